// The upper incomplete gamma function after Gautschi (ACM Transactions on Mathematical Software 5, 1979). For x below 1
// and a above 1/2 it is what is left of Gamma(a), for other small a a series of its own; for x from 1 on a continued
// fraction gives it, or, when a is not below x, what is left of Gamma(a).

#include "support/numerics/gamma.h"

#include "support/numerics/errors.h"
#include "support/numerics/machine.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

const double eps = 0.5 * D1MACH(3);
const double halfPrecision = std::sqrt(D1MACH(4));

// The sum over k >= 1 of (-x)^k / (k! (a + k)).
double tailOfSeries(double a, double x) {
  double power = 1;
  double sum = 0;
  for (int k = 1; k <= 200; ++k) {
    power *= -x / k;
    const double term = power / (a + k);
    sum += term;
    if (std::abs(term) < eps * std::abs(sum)) return sum;
  }
  SETERR("DGAMIC  NO CONVERGENCE IN 200 TERMS OF TAYLOR-S SERIES", 2);
}

// log Gamma(1 + a) / a for a from -1/2 to 1/2, also at 0.
double logGammaSlope(double a) {
  static const std::array<double, 30> zetaMinus1 = [] {
    std::array<double, 30> values{};
    for (std::size_t k = 2; k < values.size(); ++k) values[k] = std::riemann_zeta(static_cast<double>(k)) - 1;
    return values;
  }();
  double sum = 0;
  double power = a;
  for (std::size_t k = 2; k < zetaMinus1.size(); ++k, power *= -a)
    sum += power * zetaMinus1[k] / static_cast<double>(k);
  return 1 - std::numbers::egamma - (a == 0 ? 1 : std::log1p(a) / a) + sum;
}

// Gamma(a, x) for x < 1 and a <= 1/2. Next to the integer n, Gamma(a) and the lower function are both huge and nearly
// equal: their difference is taken at a - n, where it is known in closed form, and carried down to a by
// Gamma(a, x) = (Gamma(a + 1, x) - x^a exp(-x)) / a.
double smallArguments(double a, double x) {
  const double start = a - std::min(std::round(a), 0.0);
  const double logX = std::log(x);
  const double difference = logGammaSlope(start) - logX;
  const double growth = start * difference;
  const double ratio = growth == 0 ? 1 : std::expm1(growth) / growth;
  double result = std::exp(start * logX) * (ratio * difference - tailOfSeries(start, x));
  for (double order = start - 1; order > a - 0.5; order -= 1) result = (result - std::exp(order * logX - x)) / order;
  return result;
}

// The part of Gamma(a) that lies below x, as its logarithm, for x < 1 and a > 1/2.
double logLowerPart(double a, double x, double logGammaOfAPlus1) {
  return a * std::log(x) - logGammaOfAPlus1 + std::log1p(a * tailOfSeries(a, x));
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

} // namespace

double DGAMIC(double a, double x) {
  if (x < 0) SETERR("DGAMIC  X IS NEGATIVE", 2);
  if (x == 0) {
    if (a <= 0) SETERR("DGAMIC  X = 0 AND A LE 0 SO DGAMIC IS UNDEFINED", 3);
    return std::exp(DLNGAM(a + 1) - std::log(a));
  }

  if (x < 1 && a <= 0.5) return smallArguments(a, x);
  if (x >= 1 && a < x) return std::exp(D9LGIC(a, x));

  const double logGammaOfAPlus1 = DLNGAM(a + 1);
  const double below =
      x < 1 ? logLowerPart(a, x, logGammaOfAPlus1) : a * std::log(x) + D9LGIT(a, x, logGammaOfAPlus1);
  return -std::expm1(below) * std::exp(logGammaOfAPlus1 - std::log(a));
}
