/*
 * Computes Gamma, its logarithm and its sign by splitting at |x| = 10. Up to there a Chebyshev
 * series on (1, 2) is carried to x by the recurrence; beyond it Stirling's formula is used with
 * the correction from D9LGMC, and reflection serves negative x. DLNGAM goes through DGAMMA for
 * small arguments but stays in logarithms for large ones, so it reaches far past the point where
 * Gamma overflows. Limits and shortened series are computed at first use and kept.
 */
#include "support/numerics/gamma.h"

#include "support/numerics/chebyshev.h"
#include "support/numerics/errors.h"
#include "support/numerics/machine.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>

using std::numbers::pi;

namespace {

const double halfLog2Pi = 0.5 * std::log(2 * pi);

// Gamma(1 + y) - 0.9375 for y from 0 to 1, in Chebyshev polynomials of 2 y - 1.
constexpr std::array<double, 42> gammaSeries = {
    0.0085711955909893314219,  0.0044153813248410067572,   0.056850436815993633786,    -0.004219835396418560501,
    0.0013268081812124602206,  -0.00018930245297988804325, 0.000036069253274412452566, -6.0567619044608642185e-6,
    1.0558295463022833447e-6,  -1.8119673655423840483e-7,  3.1177249647153222778e-8,   -5.3542196390196871409e-9,
    9.1932755198595889469e-10, -1.5779412802883397618e-10, 2.7079806229349545433e-11,  -4.6468186538257301441e-12,
    7.9733501920074196565e-13, -1.3680782098309160258e-13, 2.3473194865638006572e-14,  -4.0274326149490669328e-15,
    6.9100517473721009121e-16, -1.1855845002219929071e-16, 2.0341485424963739552e-17,  -3.4900543417174058493e-18,
    5.9879938564853055671e-19, -1.0273780578722280745e-19, 1.762702816060529825e-20,   -3.0243206537353062612e-21,
    5.1889146602183978378e-22, -8.9027708424565766677e-23, 1.527474068493342617e-23,   -2.6207312561873629937e-24,
    4.4964640478305357821e-25, -7.7147127313369086904e-26, 1.3236354531260442768e-26,  -2.2709994129427482688e-27,
    3.8964189980016513226e-28, -6.6851981151096376918e-29, 1.1469986630894358234e-29,  -1.9679385862325896215e-30,
    3.3764488164843627241e-31, -5.7930703167801231257e-32};

// x times the correction of Stirling's formula for x >= 10, in Chebyshev polynomials of 2 (10 / x)^2 - 1.
constexpr std::array<double, 15> correctionSeries = {
    0.16663894804518632472,    -0.000013849481760675638407, 9.8108256469247294262e-9,  -1.8091294755724941943e-11,
    6.2210980418926052271e-14, -3.3996150054177219443e-16,  2.683181998482698749e-18,  -2.8680424353346432845e-20,
    3.9628370610464349029e-22, -6.831888753985773031e-24,   1.4292273559424001478e-25, -3.5475981581006874203e-27,
    1.0256800579247236032e-28, -3.4011022351910099659e-30,  1.2766421191424030372e-31};

// The result points into the series passed in, so that must outlive it; the callers keep theirs in
// static spans over constant arrays.
std::span<const double> leadingTerms(std::span<const double> series, double accuracy) {
  return series.first(static_cast<std::size_t>(INITDS(series, static_cast<float>(accuracy))));
}

// Close to a negative integer the distance to it has lost half of its digits.
bool tooNearNegativeInteger(double x) {
  static const double nearest = std::sqrt(D1MACH(4));
  // For negative x, trunc(x - 0.5) is the nearest integer: -2.6 gives trunc(-3.1) = -3, and -2.4
  // gives trunc(-2.9) = -2. The distance is taken relative to x.
  return x < -0.5 && std::abs((x - std::trunc(x - 0.5)) / x) < nearest;
}

// |x| <= 10: from the series on (1, 2), by Gamma(x + 1) = x Gamma(x) upwards or downwards.
double gammaOfSmall(double x) {
  static const std::span<const double> series = leadingTerms(gammaSeries, 0.1 * D1MACH(3));

  // For x = 3.5, y is 0.5 and steps is 2: Gamma(1.5) is multiplied by 1.5 and 2.5. For x = -1.5, y
  // is again 0.5 but steps is -3: Gamma(1.5) is divided by -1.5, -0.5 and 0.5.
  const double whole = std::floor(x);
  const double y = x - whole;
  const int steps = static_cast<int>(whole) - 1;
  double result = 0.9375 + DCSEVL(2 * y - 1, series);
  for (int i = 1; i <= steps; ++i) result *= y + i;
  if (steps >= 0) return result;

  // These tests must come before the division, where zero and the negative integers would give a
  // zero divisor.
  if (x == 0) SETERR("DGAMMA  X IS 0", 4);
  if (x < 0 && y == 0) SETERR("DGAMMA  X IS A NEGATIVE INTEGER", 4);
  if (tooNearNegativeInteger(x)) SETERR("DGAMMA  ANSWER LT HALF PRECISION, X TOO NEAR NEGATIVE INTEGER", 1);
  for (int i = 0; i < -steps; ++i) result /= x + i;
  return result;
}

} // namespace

GammaLimits D9GAML() {
  // Newton's method on Stirling's formula, once for the smallest and once for the largest representable result.
  const double logSmallest = std::log(D1MACH(1));
  // Works with the positive magnitude; the sign is restored in the return. The constant 0.2258 is
  // log(pi / 2) / 2, from the reflected formula with the sine taken as 1.
  double smallest = -logSmallest;
  double step = 1;
  for (int i = 0; i < 10 && std::abs(step) >= 0.005; ++i) {
    const double logX = std::log(smallest);
    step = smallest * ((smallest + 0.5) * logX - smallest - 0.2258 + logSmallest) / (smallest * logX + 0.5);
    smallest -= step;
  }
  // The loop also ends when its rounds run out, so the last step is tested again.
  if (std::abs(step) >= 0.005) SETERR("D9GAML  UNABLE TO FIND XMIN", 1);

  const double logLargest = std::log(D1MACH(2));
  double largest = logLargest;
  step = 1;
  for (int i = 0; i < 20 && std::abs(step) >= 0.005; ++i) {
    const double logX = std::log(largest);
    step = largest * ((largest - 0.5) * logX - largest + 0.9189 - logLargest) / (largest * logX - 0.5);
    largest -= step;
  }
  if (std::abs(step) >= 0.005) SETERR("D9GAML  UNABLE TO FIND XMAX", 2);

  largest -= 0.01;
  // The margin of 0.01 is twice the tolerance of the iteration. The second bound keeps |x| at most
  // largest - 1, so that Gamma(|x|), which DGAMMA needs for reflection, does not overflow either.
  return {std::max(-smallest + 0.01, -largest + 1), largest};
}

double D9LGMC(double x) {
  static const std::span<const double> series = leadingTerms(correctionSeries, D1MACH(3));
  static const double oneTermIsEnough = 1 / std::sqrt(D1MACH(3));
  // The smaller of D1MACH(2) / 12 and 1 / (12 D1MACH(1)), taken through logarithms: below it
  // neither 12 x overflows nor 1 / (12 x) underflows.
  static const double underflow = std::exp(std::min(std::log(D1MACH(2) / 12), -std::log(12 * D1MACH(1))));

  if (x < 10) SETERR("D9LGMC  X MUST BE GE 10", 1);
  if (x >= underflow) SETERR("D9LGMC  X SO BIG D9LGMC UNDERFLOWS", 2);
  if (x >= oneTermIsEnough) return 1 / (12 * x);
  // Maps x >= 10 into the range DCSEVL accepts: x = 10 gives 1, x = 20 gives -0.5, and large x
  // approaches -1.
  const double inverse = 10 / x;
  return DCSEVL(2 * inverse * inverse - 1, series) / x;
}

double DGAMMA(double x) {
  static const GammaLimits limits = D9GAML();

  const double y = std::abs(x);
  if (y <= 10) return gammaOfSmall(x);

  if (x > limits.largest) SETERR("DGAMMA  X SO BIG GAMMA OVERFLOWS", 3);
  if (x < limits.smallest) SETERR("DGAMMA  X SO SMALL GAMMA UNDERFLOWS", 2);

  const double result = std::exp((y - 0.5) * std::log(y) - y + halfLog2Pi + D9LGMC(y));
  if (x > 0) return result;

  // Reflection.
  if (x == std::trunc(x)) SETERR("DGAMMA  X IS A NEGATIVE INTEGER", 4);
  if (tooNearNegativeInteger(x)) SETERR("DGAMMA  ANSWER LT HALF PRECISION BECAUSE X TOO NEAR NEGATIVE INTEGER", 1);
  // Gamma(-y) = -pi / (y sin(pi y) Gamma(y)), where result holds Gamma(y). At y = 10.5 the sine is
  // 1, so the value is negative.
  return -pi / (y * std::sin(pi * y) * result);
}

double DLNGAM(double x) {
  // Keeps x log x, the dominant term, within the range of double.
  static const double largest = D1MACH(2) / std::log(D1MACH(2));

  const double y = std::abs(x);
  if (y <= 10) return std::log(std::abs(DGAMMA(x)));
  if (y > largest) SETERR("DLNGAM  DABS(X) SO BIG DLNGAM OVERFLOWS", 2);
  if (x > 0) return halfLog2Pi + (x - 0.5) * std::log(x) - x + D9LGMC(y);

  if (x == std::trunc(x)) SETERR("DLNGAM  X IS A NEGATIVE INTEGER", 3);
  if (tooNearNegativeInteger(x)) SETERR("DLNGAM  ANSWER LT HALF PRECISION BECAUSE X TOO NEAR NEGATIVE INTEGER", 1);
  // The logarithm of the reflection formula: log(pi) less halfLog2Pi leaves log(pi / 2) / 2, and
  // since x = -y the remaining Stirling terms appear with x.
  return 0.5 * std::log(pi / 2) + (x - 0.5) * std::log(y) - x - std::log(std::abs(std::sin(pi * y))) - D9LGMC(y);
}

LogGamma DLGAMS(double x) {
  // Below zero the sign alternates from one integer to the next.
  const bool negative = x <= 0 && std::fmod(-std::trunc(x), 2.0) + 0.1 < 1.0;
  return {DLNGAM(x), negative ? -1.0 : 1.0};
}
