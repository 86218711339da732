#!/bin/sh
# Makes the tables of report.txt from the newest files of the solver. Ends with 0 when all was done, else with 1 and the
# reason on standard error.
cd "$(dirname "$0")" || exit 1
rm -f REPORT.LIS REPORT.csv REPORT.svg  # so that nothing of yesterday is taken for new
[ -f spar/SPAR.GDF ] || { echo "spar/SPAR.GDF is missing" >&2; exit 1; }
quarnelo /INTERFACE=LINE /NAME=REPORT /STATUS=NEW < report.txt > report.log
[ $? = 1 ] || { echo "report.txt was not done whole" >&2; exit 1; }
