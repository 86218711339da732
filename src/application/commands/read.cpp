// read.cpp
//
//     FILE READ TOB-FORMATTED run/ ship          % run/ship.TOB
//     Current body is now: BODY1
//     New seas get the range of its results, 0.2094 to 1.571 rad/s
//     FILE READ WAMIT-RESULTS run/ ship          % run/ship.GDF, run/ship.1, run/ship.3 ...

#include "application/commands/commands.h"
#include "application/import/readfile.h"
#include "database/dbfile.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/buffer/choices.h"
#include "resultfile/constants.h"
#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"
#include "resultfile/wamit.h"

namespace {

GlCbkStatus setUpRead(GlActionText) {
  return GlPut({XSPTXT("Prefix", DAGETC("FIL RIF PRFX")), XSPTXT("Name", "G1")});
}

// The first three are read by RSORIF and differ only in the form of the file; wamit has a reader
// of its own.
enum class Source { toq, tob, toj, wamit };

bool read(Source source, std::string_view prefix, std::string_view name) {
  // Copied before anything is opened, since reading can change the constants and the old ones are
  // wanted below whether the transfer succeeds or not.
  const Constants before = currentConstants();
  bool open = false;
  switch (source) {
  case Source::toq: open = RSORIF(prefix, name, ResultsForm::directAccess); break;
  case Source::tob: open = RSORIF(prefix, name, ResultsForm::text); break;
  case Source::toj: open = RSORIF(prefix, name, ResultsForm::binary); break;
  case Source::wamit: open = RSWAMI(wamitRunName(prefix, name), mostFrequencies); break;
  }
  if (!open) return false;
  const bool transferred = transferResults();
  // Comes before the outcome is looked at, so that it is called after a failed transfer too.
  CLOS73();
  // BODY NAME is read only now, after the transfer, which can change the current body. On failure
  // one constant, the third, is put back.
  if (transferred)
    rememberSource(before, DAGETC("BODY NAME"));
  else
    DAPURA("CHAR LENGTH", std::span(&before[2], 1)); // a WAMIT run brings its own
  return transferred;
}

GlCbkStatus readResults(GlActionText) {
  constexpr Choice<Source> sources[] = {{"TOQ Direct Access", Source::toq},
                                        {"TOB Formatted", Source::tob},
                                        {"TOJ Unformatted", Source::toj},
                                        {"WAMIT Results", Source::wamit}};
  const auto source = chosen("Format", sources);
  const auto prefix = XSGTXT("Prefix"), name = XSGTXT("Name");
  // Format and name are required. The prefix is not tested and goes on as it is.
  if (!source || !name) return GlCbkStop;
  // The whole read, from opening to remembering the source, runs within one runSaved, whose answer
  // decides the status.
  return runSaved([&] { return read(*source, prefix.value, name.value); }) ? GlCbkDone : GlCbkStop;
}

constexpr GlAction actions[] = {
    {"Fil+Rea+Upd", setUpRead},
    {"Fil+Rea+Acc", readResults},
};

} // namespace

GlCbkStatus PCREAD(GlActionText action) { return GlAnswer("PCREAD", actions, action); }
