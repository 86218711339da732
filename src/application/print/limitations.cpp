/*
 * Prints a list of fixed program limits as report text, headed by the version, and stops at the
 * first line the table refuses. The figures are literals, so the printed list changes only when
 * they are edited here.
 */
#include "application/print/resultprints.h"
#include "database/settings.h"
#include "support/printing/reporttable.h"
#include "support/text/text.h"

#include <string>

namespace {

struct Limit {
  std::string_view what;
  int value;
};
constexpr Limit limits[] = {
    {"Maximum Number of Wave Directions               : ", 360},
    {"Maximum Number of Frequencies                   : ", 201},
    {"Maximum Number of Freq. comb. in 2nd order trf. : ", 2500},
    {"Maximum Number of Sections with Sectional Loads : ", 100},
    {"Maximum Number of General Responses             : ", 10000},
    {"Maximum Number of Zero Upcrossing Periods       : ", 25},
    {"Maximum Number of Siginficant Wave Heights      : ", 25},
    {"Maximum Number of Points forming a graph        : ", 500},
    {"Maximum Length of Variable Name                 : ", 8},
    {"Maximum Length of User given text strings       : ", 50},
};

} // namespace

void PRILIM() {
  // Nothing below fills a row: the limits go out through line(), so these columns receive no
  // values.
  const ReportColumn columns[] = {{"Text1", "Dummy text 1"}, {"Text2", "Dummy text 2"}};
  // Position 0 is valid even in an empty text, so a version shorter than eleven characters is
  // taken whole.
  ReportTable table("POINTS", {"Limitations in version:", DAGETC("VERSION ID").substr(0, 11) + " of QUARNELO"},
                    columns);
  table.noHeadingOnNewPages();
  for (const Limit& limit : limits) {
    table.blank();
    if (!table.line(std::string(limit.what) + INTTXT(limit.value))) return;
  }
}
