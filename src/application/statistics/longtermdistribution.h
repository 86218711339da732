// longtermdistribution.h
//
// How often a response exceeds a level over the years. In one sea state its maxima are Rayleigh distributed. Summed over
// all sea states, each with its probability and its number of maxima per second, they give the long term distribution:
//
//     -log10(Q)                          *       Q   the share of all maxima that exceed a level
//       10 |                      *
//        8 |                 *                   at 10^-8 a ship of 20 years, at a period T the level that is
//        6 |             *                       exceeded once in T seconds / Q
//        4 |         *
//        2 |     *
//          +------------------------------ level
//
// That curve is read by interpolation (LongTermCurve), or a Weibull distribution is fitted to ten points of it
// (WeibullFit), Q = exp(-((x - threshold) / scale)^slope).
//
// Slamming pressures are exponentially distributed above a threshold instead.

#pragma once

#include <optional>
#include <span>
#include <vector>

inline constexpr double secondsPerYear = 3.1536e7;

// The exponent of the probability that a level with this return period has: 8 stands for 10^-8. The period is the mean
// one of the maxima.
double exponentOf(double years, double period);

enum class ShortTermForm { rayleigh, exponential };

// The maxima of a response in one sea state.
struct ShortTermMaxima {
  double perSecond = 0; // how often there is one, times the probability of the sea state
  double scale = 0;     // of Q = exp(-(x / scale)^2), or exp(-(x - threshold) / scale)
};

struct LongTermCurve {
  double threshold = 0; // level i, from 1, is threshold + i * step
  double step = 0;
  std::vector<double> exponents = {}; // -log10(Q) at each level
  double period = 0;                  // mean time between two maxima; 0 when there are none
  int passes = 0;                     // in which the levels were adjusted

  double top() const { return threshold + step * static_cast<double>(exponents.size()); }
  // Both by interpolation, beyond the ends by extrapolation; 0 for a response without maxima.
  double exponentAt(double level) const;
  double levelAt(double exponent) const;
};

// How far the levels reach: until Q at the highest one lies between these.
struct ExceedanceBand {
  double low = 0;
  double high = 0;
};

struct LongTermRange {
  ShortTermForm form = ShortTermForm::rayleigh;
  double threshold = 0;
  double first = 0; // the reach of the levels above the threshold to begin with
  ExceedanceBand band;
  int levels = 0;
};
LongTermCurve sumSeaStates(std::span<const ShortTermMaxima> seaStates, const LongTermRange& range);

struct WeibullFit {
  double scale = 0;
  double slope = 0;
  double threshold = 0;
  double residual = 0; // standard deviation of ln(-ln Q)

  double exceedance(double level) const;
  double levelAt(double exponent) const; // 0 for a probability of 1 or more
};
// By least squares with a weight that grows with the level. None, with a message, when fewer than three levels are
// exceeded.
std::optional<WeibullFit> FITLTD(const LongTermCurve& curve);

// One direction of several.
template <class Distribution>
struct WeightedDistribution {
  double probability = 0; // of the direction
  double period = 0;      // mean time between two maxima
  Distribution distribution;
};
// All directions together. The levels reach to the highest one of them.
LongTermCurve RSLTDF(std::span<const WeightedDistribution<WeibullFit>> directions, double top, int levels);
LongTermCurve RSEXCS(std::span<const WeightedDistribution<LongTermCurve>> directions, int levels);
