// The upper incomplete gamma function after Gautschi (ACM Transactions on Mathematical Software 5, 1979). For small x
// it follows from Tricomi's entire function
//
//     g(a, x) = x^(-a) (1 - Gamma(a, x) / Gamma(a))
//
// which a Taylor series gives; for large x from a continued fraction, of the function itself when x > a and of g
// otherwise. A negative a next to an integer has a series of its own.

#include "support/numerics/gamma.h"

#include "support/numerics/errors.h"
#include "support/numerics/machine.h"

#include <cmath>
#include <numbers>

namespace {

const double eps = 0.5 * D1MACH(3);
const double logSmallest = std::log(D1MACH(1));
const double halfPrecision = std::sqrt(D1MACH(4));

// Tricomi's function for 0 < x < 1. gammaOfAPlus1 belongs to a + 1.
double D9GMIT(double a, double x, LogGamma gammaOfAPlus1) {
  if (x <= 0) SETERR("D9GMIT  X SHOULD BE GT 0", 1);

  const double nearest = std::trunc(a < 0 ? a - 0.5 : a + 0.5);
  const double distance = a - nearest;
  const double start = a < -0.5 ? distance : a;

  double power = start;
  double sum = 1;
  int k = 1;
  for (; k <= 200; ++k) {
    power *= -x / k;
    const double term = power / (start + k);
    sum += term;
    if (std::abs(term) < eps * std::abs(sum)) break;
  }
  if (k > 200) SETERR("D9GMIT  NO CONVERGENCE IN 200 TERMS OF TAYLOR-S SERIES", 2);

  if (a >= -0.5) return std::exp(-gammaOfAPlus1.value + std::log(sum));

  // From the start near zero down to a.
  const double logOfSeries = -nearest * std::log(x) - DLNGAM(1 + distance) + std::log(sum);
  const int steps = static_cast<int>(-nearest) - 1;
  double term = 1;
  sum = 1;
  for (int i = 1; i <= steps; ++i) {
    term *= x / (distance - (steps + 1 - i));
    sum += term;
    if (std::abs(term) < eps * std::abs(sum)) break;
  }
  if (sum == 0 || distance == 0) return std::exp(logOfSeries);

  double result = 0;
  const double logOfSum = -x - gammaOfAPlus1.value + std::log(std::abs(sum));
  if (logOfSum > logSmallest) result = gammaOfAPlus1.sign * std::copysign(std::exp(logOfSum), sum);
  if (logOfSeries > logSmallest) result += std::exp(logOfSeries);
  return result;
}

// Gamma(a, x) for a next to zero or a negative integer and small x.
double D9GMIC(double a, double x) {
  if (a > 0) SETERR("D9GMIC  A MUST BE NEAR A NEGATIVE INTEGER", 2);
  if (x <= 0) SETERR("D9GMIC  X MUST BE GT ZERO", 3);

  const int m = static_cast<int>(-(a - 0.5));
  double power = 1;
  double sum = 1;
  int k = 1;
  for (; k <= 200; ++k) {
    power *= -x / (m + k + 1);
    const double term = power / (k + 1);
    sum += term;
    if (std::abs(term) < eps * sum) break;
  }
  if (k > 200) SETERR("D9GMIC  NO CONVERGENCE IN 200 TERMS OF CONTINUED FRACTION", 4);

  const double logX = std::log(x);
  double result = -logX - std::numbers::egamma + x * sum / (m + 1);
  if (m == 0) return result;
  if (m == 1) return -result - 1 + 1 / x;

  power = m;
  sum = 1;
  for (int i = 1; i < m; ++i) {
    power *= -x / i;
    const double term = power / (m - i);
    sum += term;
    if (std::abs(term) < eps * std::abs(sum)) break;
  }
  for (int i = 1; i <= m; ++i) result += 1.0 / i;

  const double logOfResult = std::log(result) - DLNGAM(m + 1.0);
  result = logOfResult > logSmallest ? std::exp(logOfResult) : 0;
  if (m % 2 == 1) result = -result;
  if (sum != 0) result += std::copysign(std::exp(-m * logX + std::log(std::abs(sum) / m)), sum);
  if (result == 0) SETERR("D9GMIC  RESULT UNDERFLOWS", 1);
  return result;
}

// The logarithm of Tricomi's function for x >= 1 and a >= x.
double D9LGIT(double a, double x, double logGammaOfAPlus1) {
  if (x <= 0 || a < x) SETERR("D9LGIT  X SHOULD BE GT 0.0 AND LE A", 2);

  const double ax = a + x;
  double r = 0;
  double p = 1;
  double sum = 1;
  int k = 1;
  for (; k <= 200; ++k) {
    const double t = (a + k) * x * (1 + r);
    r = t / ((ax + k) * (ax + 1 + k) - t);
    p *= r;
    sum += p;
    if (std::abs(p) < eps * sum) break;
  }
  if (k > 200) SETERR("D9LGIT  NO CONVERGENCE IN 200 TERMS OF CONTINUED FRACTION", 3);

  const double h = 1 - x * sum / (ax + 1);
  if (h < halfPrecision) SETERR("D9LGIT  RESULT LESS THAN HALF PRECISION", 1);
  return -x - logGammaOfAPlus1 - std::log(h);
}

// log Gamma(a, x) for x >= 1 and a < x.
double D9LGIC(double a, double x) {
  const double xpa = x + 1 - a;
  const double xma = x - 1 - a;
  double r = 0;
  double p = 1;
  double sum = 1;
  int k = 1;
  for (; k <= 300; ++k) {
    const double t = k * (a - k) * (1 + r);
    r = -t / ((xma + 2 * k) * (xpa + 2 * k) + t);
    p *= r;
    sum += p;
    if (std::abs(p) < eps * sum) break;
  }
  if (k > 300) SETERR("D9LGIC  NO CONVERGENCE IN 300 TERMS OF CONTINUED FRACTION", 1);
  return a * std::log(x) - x + std::log(sum / xpa);
}

// Whether Gamma(a, x) must come from the series for an a next to zero or a negative integer.
bool needsSeriesAtInteger(double a, double nearest, double x) {
  const double distance = std::abs(a - nearest);
  if (a > 0.5 || distance > 0.001) return false;
  double e = 2;
  if (-nearest > 1) e = 2 * (-nearest + 2) / (nearest * nearest - 1);
  e -= std::log(x) * std::pow(x, -0.001);
  return e * distance <= eps;
}

} // namespace

double DGAMIC(double a, double x) {
  if (x < 0) SETERR("DGAMIC  X IS NEGATIVE", 2);
  if (x == 0) {
    if (a <= 0) SETERR("DGAMIC  X = 0 AND A LE 0 SO DGAMIC IS UNDEFINED", 3);
    return std::exp(DLNGAM(a + 1) - std::log(a));
  }

  const double signOfA = a < 0 ? -1 : 1;
  const double nearest = std::trunc(a + 0.5 * signOfA);
  LogGamma gammaOfAPlus1;
  double tricomi = 1; // its sign, or 0
  double logTricomi = 0;
  if (x < 1) {
    if (needsSeriesAtInteger(a, nearest, x)) return D9GMIC(a, x);
    gammaOfAPlus1 = DLGAMS(a + 1);
    const double g = D9GMIT(a, x, gammaOfAPlus1);
    tricomi = g == 0 ? 0 : std::copysign(1.0, g);
    logTricomi = g == 0 ? 0 : std::log(std::abs(g));
  } else {
    if (a < x) return std::exp(D9LGIC(a, x));
    gammaOfAPlus1.value = DLNGAM(a + 1);
    logTricomi = D9LGIT(a, x, gammaOfAPlus1.value);
  }

  // Gamma(a, x) = Gamma(a) (1 - x^a g(a, x)), with Gamma(a) = Gamma(a + 1) / a.
  const double logGammaOfA = gammaOfAPlus1.value - std::log(std::abs(a));
  const double sign = signOfA * gammaOfAPlus1.sign;
  double rest = 1;
  if (tricomi != 0) {
    static const double logPrecision = -std::log(D1MACH(3));
    const double t = a * std::log(x) + logTricomi;
    if (t > logPrecision) return -tricomi * sign * std::exp(t + logGammaOfA);
    if (t > -logPrecision) rest = 1 - tricomi * std::exp(t);
    if (std::abs(rest) < halfPrecision) SETERR("DGAMIC  RESULT LT HALF PRECISION", 1);
  }
  return std::copysign(std::exp(std::log(std::abs(rest)) + logGammaOfA), rest * sign);
}
