// longtermresponses.h
//
// Create and Change Long Term Response: which level a response exceeds once in so many waves, or in so many years.
//
//     CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE ( 0 45 90 )     a Weibull distribution fitted to the sum
//     CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT HEAVE ( 0 45 90 )        read from the sum over all sea states
//
// A result has one row of LTD for each direction and speed, and one for all directions together, as direction 361, when
// their probabilities sum to 1:
//
//     LTD.PAR  1 reference value   2 probability of the direction   3 passes    4 mean period of the response
//              5 scale             6 slope                          7 residual  8 0          9 1
//              10 whether the speed was reduced in high waves
//     LTD.QJF  n for the probability 10^-n
//     LTD.XDM  the response at each of them
//
// The reference value makes responses independent of units. A slamming result has its threshold, divided by that
// value, before the slope, and 2 as the ninth parameter. A result by summation has zeros from the scale on; its QJF and
// XDM have ten places: five for probabilities, and five for return periods in years. For all directions together there
// are eight parameters.

#pragma once

#include "application/data/results.h"
#include "base/registry.h"

#include <optional>
#include <span>
#include <string_view>

inline constexpr float allDirections = 361;

// Answers both dialogs. What is stored is replaced when the new result is complete.
GlCbkStatus CRELTR(GlActionText action);

// CHANGE always fits: whoever renews a result that has no fit gets other numbers. Tells it for such a result.
void tellNewFit(std::string_view name);

// ---- What is stored, for those who read it

// A result without directions was emptied (earlierresults.h): there is none yet.
void tellNotComputed(std::string_view name);

// The parameters of one row.
struct LongTermParameters {
  float reference = 1;
  float probability = 0;
  int passes = 0;
  float period = 0;
  float scale = 0; // 0: a result by summation
  float threshold = 0;
  float slope = 0;
  float residual = 0;
  bool withThreshold = false;
  std::optional<bool> speedReduced = {}; // not known for all directions, nor in models of older versions

  // The response, in its units, that is exceeded with a probability of 10^-exponent. REQUIRES: not by summation.
  double levelAt(double exponent) const;
};
// A slamming result has thresholds; the row for all directions does not say so itself.
LongTermParameters longTermParameters(const LongTermData& data, bool slamming);

// Whether the speed was reduced in high waves, by the first row of a result. Models of older versions do not say: there
// today's setting holds.
bool wasSpeedReduced(const LongTermParameters& first);

// Says when a row answers for return periods, those of the settings, that lie far beyond what its distribution was fitted
// to. Not for a result by summation.
void tellBeyondFit(std::string_view name, const LongTermData& data, const LongTermParameters& distribution);
