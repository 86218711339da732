/*
 * Combines the stored transfer functions of rigid-body motions into that of one point of the ship,
 * and stores it as a new response variable. RSCMBC reads the motions for each pair of direction
 * and Froude number stored for the first of them, and gathers them by frequency. RSWPHS then
 * weights them with the lever arms, takes off the wave surface for a relative motion, and
 * differentiates last. The result is stored only after all pairs have been worked out, so a read
 * that fails halfway leaves no partial variable.
 */
#include "application/statistics/pointmotions.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "application/statistics/combinations.h"
#include "database/settings.h"
#include "envfatigue/wavelength.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using Complex = std::complex<double>;

std::size_t motionOf(std::string_view name) {
  const auto place = static_cast<std::size_t>(std::ranges::find(motionNames, name) - motionNames.begin());
  // A place beyond 5 is cut to 5, because the result indexes the six values of RigidMotions.
  return std::min<std::size_t>(place, 5);
}

// What each motion adds to that of the point.
std::array<double, 6> leverArms(MotionAxis axis, const std::array<float, 3>& position) {
  // The rotations enter as the cross product of (roll, pitch, yaw) with the position. For the
  // point (50, 10, 5), axis z gives {0, 0, 1, 10, -50, 0}: heave + 10 roll - 50 pitch.
  const auto [x, y, z] = position;
  switch (axis) {
  case MotionAxis::x: return {1, 0, 0, 0, z, -y};
  case MotionAxis::y: return {0, 1, 0, -z, 0, x};
  case MotionAxis::z: break;
  }
  return {0, 0, 1, y, -x, 0};
}

// For motions that go as exp(i w t), each derivative with time is a factor i w. At w = 0.5 a
// velocity gets 0.5i, and an acceleration its square, -0.25.
Complex derivative(MotionKind kind, double frequency) {
  switch (kind) {
  case MotionKind::acceleration: return -frequency * frequency;
  case MotionKind::displacement: break;
  case MotionKind::velocity: return {0, frequency};
  }
  return 1;
}

std::string_view typeOf(MotionKind kind) {
  switch (kind) {
  case MotionKind::acceleration: return "RES-VAR-ACCEL";
  case MotionKind::displacement: break;
  case MotionKind::velocity: return "RES-VAR-VELOCITY";
  }
  return "RES-VAR-DISP";
}

void tellOtherFrequencies(float direction, std::string_view first, const TransferFunctionData& firstData,
                          std::string_view other, const TransferFunctionData& otherData) {
  const auto count = [](const TransferFunctionData& data) { return static_cast<int>(data.frequencies.size()); };
  message(Severity::warning,
          "Illegal combination detected for wave direction: $$$$G$$\n"
          "No. of frequencies for variable $$$$$$$$ : $$$$$$\n"
          "and for corresponding variable  $$$$$$$$ : $$$$$$\n"
          "does not correspond to variable: $$$$$$$$",
          direction, first, count(firstData), other, count(otherData), first);
}

} // namespace

std::vector<Complex> RSWPHS(std::span<const float> frequencies, std::span<const RigidMotions> motions,
                            const std::array<float, 3>& position, const WaveTrain& waves, const PointMotion& wanted) {
  const double heading = waves.direction * std::numbers::pi / 180;
  // A copy, because the wave number below still needs the original frequencies. The encounter
  // frequencies serve the derivative only.
  std::vector<float> encounter(frequencies.begin(), frequencies.end());
  RSENCF(waves.froude, static_cast<float>(heading), encounter);
  const std::array<double, 6> arms = leverArms(wanted.axis, position);

  std::vector<Complex> result;
  for (std::size_t i = 0; i < frequencies.size(); i++) {
    Complex sum = 0;
    for (std::size_t m = 0; m < arms.size(); m++) sum += arms[m] * motions[i][m];
    if (wanted.relative) { // the wave lifts the surface by exp(-i phase)
      const double k = EFWNUM(frequencies[i], waves.gravity, waves.depth).k;
      // With k = 0.02 and a heading of 180 degrees, the point (50, 0) has the phase -1.
      const double phase = k * (position[0] * std::cos(heading) + position[1] * std::sin(heading));
      // arms[2] is 1 for axis z and 0 for the others, so a relative motion along x or y equals the
      // absolute one. The wave goes off before the derivative, which makes velocity and
      // acceleration relative as well.
      sum -= arms[2] * std::polar(1.0, -phase);
    }
    result.push_back(derivative(wanted.kind, encounter[i]) * sum);
  }
  return result;
}

std::optional<float> RSCMBC(std::string_view name, std::string_view description, std::string_view pointName,
                            std::span<const std::string> motions, const PointMotion& wanted, bool centreline) {
  if (motions.empty()) return {};
  const auto control = RSTRCC(motions[0]);
  if (!control) return {};
  const auto point = RSSPPG(pointName);
  if (!point) return {};
  const std::array<float, 3> position = centreline ? std::array{point->position[0], 0.0f, 0.0f} : point->position;

  const std::array<double, 6> arms = leverArms(wanted.axis, position);
  // Only motions with a lever arm matter here: on the centreline y is 0, so a vertical motion is
  // not said to lack roll. The note does not stop the work.
  for (std::size_t m = 0; m < arms.size(); m++)
    if (arms[m] != 0 && std::ranges::count(motions, motionNames[m]) == 0)
      remark(Severity::note, std::string(name) + " leaves out motions that move the point as well: $.",
             motionNames[m]);

  WholeVariable result{control->depth, control->complex, {}};
  for (const auto& [direction, froude] : storedPairs(transferFunctions, db::find(TRC::NAM, motions[0]))) {
    TransferFunctionData first;
    std::vector<RigidMotions> all;
    for (const std::string& motion : motions) {
      auto data = RSTRDG(motion, direction, froude);
      if (!data) return {};
      if (all.empty()) {
        first = *data;
        all.resize(first.frequencies.size());
      } else if (!sameFrequencies(first, *data)) {
        tellOtherFrequencies(direction, motions[0], first, motion, *data);
        // After the warning this motion stays 0 at all frequencies of this pair, as if it had not
        // been named.
        continue;
      }
      const std::size_t m = motionOf(motion);
      for (std::size_t i = 0; i < all.size(); i++) all[i][m] = Complex(data->real[i], data->imaginary[i]);
    }
    const WaveTrain waves{DAGERC("GRAVITY"), control->depth, direction, froude};
    result.add(direction, froude, first.frequencies, RSWPHS(first.frequencies, all, position, waves, wanted));
  }
  if (!result.store(name, typeOf(wanted.kind), description)) return {};
  // The real height of the point, also on the centreline, where the motion was worked out with z =
  // 0.
  return point->position[2];
}
