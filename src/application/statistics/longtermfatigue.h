// longtermfatigue.h
//
// The fatigue damage that a stress does over a lifetime: in each sea state of each wave direction the stress ranges
// have a Rayleigh distribution, and the damage is summed with the probabilities of the sea states. Everything is per
// second, and 1 is failure.

#pragma once

#include "application/data/results.h"
#include "application/statistics/fatiguedamage.h"
#include "application/statistics/longtermseas.h"
#include "base/registry.h"

#include <optional>
#include <string_view>
#include <vector>

struct LongTermFatigue {
  std::vector<float> totals;        // for each speed, of all directions, weighted with their probabilities
  std::vector<FatigueData> results; // for each speed, of each direction; without the sea states of the cells
  bool speedReduced = false;        // in high waves; there is one speed then, by name
};

// None, with a message, when it cannot be computed. REQUIRES: the curve is from readDamageCurve.
std::optional<LongTermFatigue> RSLTFC(std::string_view variable, const SnCurve& curve, const LongTermSeas& seas);

// Create and Change Long Term Fatigue. A result is replaced only when the new one is complete.
GlCbkStatus CRELTF(GlActionText action);
