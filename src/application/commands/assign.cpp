// assign.cpp
//
// The command Assign Speed-reduction Curve: how fast the ship still goes in high waves from one direction.

#include "application/commands/commands.h"
#include "application/data/results.h"
#include "application/statistics/earlierresults.h"
#include "database/settings.h"
#include "envfatigue/functions.h"

namespace {

GlCbkStatus accept(GlActionText) {
  const auto direction = XSGREA("WavDir");
  const auto curve = XSGTXT("SpcNam", functionNameWidth);
  if (!direction || !curve) return GlCbkStop;
  RSSPCA(curve.value, direction.value);
  if (DAGEIA("SPEED_REDUCT", 1, 1).first(0) == 1) tellEarlierResults({Ingredient::speedCurve, "", direction.value});
  return GlCbkDone;
}

constexpr GlAction actions[] = {
    {"Ass+SPC+Dir+Upd", [](GlActionText) { return XSGREA("WavDir") ? GlCbkDone : GlCbkStop; }},
    {"Ass+SPC+Acc", accept},
};

} // namespace

GlCbkStatus PCASSC(GlActionText action) { return answerCommand("PCASSC", actions, action); }
