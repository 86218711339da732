/*
 * Carries a level u of a standard Gaussian response over to one with given mean, deviation,
 * skewness and kurtosis, through a cubic in Hermite polynomials. HERTRF and HERCOF take its
 * coefficients from the same helper. Above kurtosis 3 the cubic is evaluated at u, below it HERCUB
 * inverts it. HERCOF tells whether the cubic ascends.
 */
#include "application/statistics/hermite.h"

#include <cmath>

namespace {

struct Coefficients {
  double h3 = 0;
  double h4 = 0;
  double scale = 1;
};

// Near 3 the coefficient h4 goes to 0, by which HERCUB would divide.
bool isGaussian(const FourMoments& moments) { return std::abs(moments.kurtosis - 3) < 1e-6; }
bool isHardening(const FourMoments& moments) { return moments.kurtosis > 3; }

// REQUIRES: not Gaussian.
Coefficients coefficients(const FourMoments& moments, SofteningModel model) {
  const double excess = moments.kurtosis - 3, skewness = moments.skewness;
  if (isHardening(moments)) {
    // Kurtosis 5 without skewness: h4 = (sqrt(4) - 1) / 18 = 0.056, scale = 0.991.
    const double h4 = (std::sqrt(1.5 * excess + 1) - 1) / 18, h3 = skewness / (36 * h4 + 6);
    return {h3, h4, std::sqrt(1 / (1 + 2 * h3 * h3 + 6 * h4 * h4))};
  }
  const double linear = excess / 24;
  if (model == SofteningModel::first) return {skewness / 6, linear, 1};
  const double h4 = linear - 27 * linear * linear, h3 = skewness / 6 / std::abs(24 * h4 + 1);
  return {h3, h4, 1 / std::sqrt(1 + 10 * h3 * h3 + 42 * h4 * h4)};
}

} // namespace

bool HERCOF(const FourMoments& moments, SofteningModel model) {
  const double skewness = moments.skewness, kurtosis = moments.kurtosis;
  if (!(moments.deviation > 0) || !(kurtosis > 0) || !(8.0 / 9 * kurtosis - 1 - skewness * skewness >= 0))
    return false;
  if (isGaussian(moments)) return true;
  const auto [h3, h4, scale] = coefficients(moments, model);
  const double slope = isHardening(moments) ? 1 - 3 * h4 : -(3 * h4 + 1);
  // The discriminant of the cubic's derivative: not above 0, the curve has no turning points.
  return 4 * h3 * h3 - 12 * slope * h4 <= 0;
}

std::optional<double> HERTRF(const FourMoments& moments, SofteningModel model, double u) {
  if (!(moments.deviation > 0) || !(moments.kurtosis > 0)) return {};
  if (isGaussian(moments)) return moments.mean + moments.deviation * u;
  const auto [h3, h4, scale] = coefficients(moments, model);
  const double unit = moments.deviation * scale;
  if (isHardening(moments)) return moments.mean + unit * (u + h3 * (u * u - 1) + h4 * (u * u * u - 3 * u));
  // Solves u = z - h3 (z^2 - 1) - h4 (z^3 - 3 z) for z.
  auto level = HERCUB(h4, h3, -(3 * h4 + 1), u - h3);
  if (!level) return {};
  if (model == SofteningModel::second) *level -= 6 * h3 * h4;
  return moments.mean + unit * *level;
}

std::optional<double> HERCUB(double a3, double a2, double a1, double a0) {
  const double p2 = a2 / a3, p1 = a1 / a3, p0 = a0 / a3;
  const double q = p1 / 3 - p2 * p2 / 9, r = (p2 * p1 - 3 * p0) / 6 - p2 * p2 * p2 / 27;
  const double discriminant = q * q * q + r * r;
  // Below 0 there are three roots, at 0 two unless all coincide.
  if (!(discriminant >= 0) || (discriminant == 0 && 4 * p2 * p2 - 12 * p1 > 1e-10)) return {};
  const double root = std::sqrt(discriminant);
  // z^3 + 3 z - 4 has q = 1, r = 2, root = 2.236: 1.618 - 0.618 = 1.
  return std::cbrt(r + root) + std::cbrt(r - root) - p2 / 3;
}
