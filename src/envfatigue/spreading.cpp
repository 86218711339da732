/*
 * Spreads wave energy over the directions for which a response is known. The weights of a cosine
 * power come from its exact integral over the sector around each angle, and typed weights are
 * matched to directions by angle. Both ways first turn a direction into an angle relative to the
 * main direction, so that a sea around north does not fall apart at 360 degrees. Nothing is kept
 * between calls; results go into the caller's spans.
 */
#include "envfatigue/spreading.h"

#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

constexpr float halfPi = 1.5707964f;
constexpr float twoPi = 6.2831855f;

// The integral of cos^power from 0 to an angle.
double cosineIntegral(int power, double angle) {
  // Each pass raises the power by two: I(m) = cos^(m-1) sin / m + (m-1)/m I(m-2), from I(0) =
  // angle or I(1) = sin. For power 2 at 90 degrees the first term vanishes and half of 1.571
  // remains, 0.785.
  const double c = std::cos(angle);
  const double s = std::sin(angle);
  const bool odd = power % 2 != 0;
  double integral = odd ? s : angle;
  double cosines = odd ? c * c : c; // cos^(m-1)
  for (int m = odd ? 3 : 2; m <= power; m += 2, cosines *= c * c)
    integral = cosines * s / m + (m - 1.0) / m * integral;
  return integral;
}

// Brings a difference to between -90 and 270 degrees, less the tolerance, by one turn at most:
// main direction 350 and direction 10 give -340, then 20. The caller's two directions must
// therefore lie within about one turn of each other.
float relative(float direction, float mainDirection, float tolerance) {
  float d = direction - mainDirection;
  if (d > 3 * halfPi - tolerance) d -= twoPi;
  if (d < -halfPi - tolerance) d += twoPi;
  return d;
}

} // namespace

double EFCOSW(int power, std::span<float> angles, std::span<float> weights) {
  if (angles.empty()) return 0;
  power = std::min(power, 100'000); // within a fifth of a degree
  for (float& angle : angles) angle = std::clamp(angle, -halfPi, halfPi);

  // The sectors join without gaps from -90 to 90 degrees, so the sum is the integral over the half
  // circle. For angles -90, 0, 90 and power 1 they end at -45, 45 and 90: 0.293, 1.414, 0.293,
  // which divided by 2 give 0.146, 0.707, 0.146.
  double sum = 0;
  double lower = cosineIntegral(power, -halfPi);
  for (std::size_t k = 0; k < angles.size(); ++k) {
    const double end = k + 1 < angles.size() ? (double(angles[k]) + angles[k + 1]) / 2 : halfPi;
    const double upper = cosineIntegral(power, end);
    weights[k] = static_cast<float>(std::abs(upper - lower));
    sum += weights[k];
    lower = upper;
  }
  for (float& weight : weights.first(angles.size())) weight = static_cast<float>(weight / sum);
  return sum;
}

void tellNoWeights(std::string_view name) {
  remark(Severity::warning, "All weights of a wave spreading function are 0, which leaves no waves: $", name);
}

int EFSPRW(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights) {
  std::ranges::fill(weights, 0.0f);

  // No angles means a cosine power.
  if (spreading.angles.empty()) {
    // The directions of the forward half share the energy, in the order of their angles.
    std::vector<std::size_t> forward;
    for (std::size_t i = 0; i < directions.size(); ++i)
      if (relative(directions[i], mainDirection, tolerance) < halfPi + tolerance) forward.push_back(i);
    const auto angleOf = [&](std::size_t i) { return relative(directions[i], mainDirection, tolerance); };
    // EFCOSW puts sector ends midway between neighbours and so needs ascending angles; forward
    // keeps the indices that lead the shares back to their directions.
    std::ranges::stable_sort(forward, {}, angleOf);

    std::vector<float> angles(forward.size());
    std::vector<float> shares(forward.size());
    std::ranges::transform(forward, angles.begin(), angleOf);
    EFCOSW(spreading.power, angles, shares);
    for (std::size_t k = 0; k < forward.size(); ++k) weights[forward[k]] = shares[k];
    return 0;
  }

  // Counts pairs, so a typed angle that no direction meets leaves the count short.
  int matches = 0;
  for (std::size_t i = 0; i < directions.size(); ++i)
    for (std::size_t j = 0; j < spreading.angles.size(); ++j)
      if (std::abs(relative(directions[i], mainDirection, tolerance) - spreading.angles[j]) < tolerance) {
        weights[i] = spreading.weights[j];
        ++matches;
      }
  const int wanted = static_cast<int>(spreading.angles.size());
  if (matches == wanted) return 0;
  message(Severity::warning,
          "Error in correspondence relative and main wave directions\n"
          "Only $$$$ of $$$$ matches for main direction $$$$$F$$$",
          matches, wanted, mainDirection * 57.295776f);
  return -1;
}
