// run.cpp
//
//     RUN EQUATION-SOLVER ( 0 90 ) ORIGINAL-FREQUENCIES

#include "application/commands/commands.h"
#include "application/statistics/equationsolver.h"
#include "application/statistics/newresults.h"
#include "environment/buffer/choices.h"

namespace {

GlCbkStatus setUpSolver(GlActionText) {
  return GlPut({XSPUND("WavDir"), XSPUND("Freq"), XSPALT("AltFrq", "Specified Frequency")});
}

GlCbkStatus runSolver(GlActionText) {
  // The same limit is passed for directions and for frequencies.
  constexpr int most = 5000;
  constexpr Choice<bool> choices[] = {{"Specified Frequency", true}, {"Original Frequencies", false}};
  const auto specified = chosen("AltFrq", choices);
  if (!specified) return GlCbkStop;
  auto directions = XSGRVC("WavDir", most);
  if (directions.value.empty()) return GlRefuse("No wave directions selected");
  // Directions that do not pass hasMotionsOrForces are to be left out before solving, which is why
  // the list is not const.
  passOverAllBut(directions.value, "WavDir", hasMotionsOrForces);
  const std::vector<float> frequencies = *specified ? XSGRVC("Freq", most).value : std::vector<float>();
  // An empty list is how RSEQSO is told to take the original frequencies. It must be refused here,
  // or a forgotten list would quietly run as the other choice.
  if (*specified && frequencies.empty()) return GlRefuse("No frequencies specified");
  return RSEQSO(directions.value, frequencies) ? GlCbkDone : GlCbkStop;
}

constexpr GlAction actions[] = {
    {"Run+Equ+Upd", setUpSolver},
    {"Run+Equ+Acc", runSolver},
};

} // namespace

GlCbkStatus PCRUNF(GlActionText action) { return answerCommand("PCRUNF", actions, action); }
