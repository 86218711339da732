// pointmotions.h
//
// How a point of the ship moves: the rigid-body motions with their lever arms, as a new response variable.
//
//     CREATE RESPONSE-VARIABLE BOWZ 'Bow' COMBINED-MOTION BOW ( HEAVE ROLL PITCH ) DISPLACEMENT ABSOLUTE Z
//
//     Z motion of the point (x, y, z) = heave + y roll - x pitch
//
// The relative motion is that against the surface of the incoming wave at the point: green water, slamming, air gap.

#pragma once

#include <array>
#include <complex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class MotionKind { acceleration, displacement, velocity };
enum class MotionAxis { x, y, z };

// The six motions at one frequency: surge, sway, heave, roll, pitch, yaw.
using RigidMotions = std::array<std::complex<double>, 6>;

// What the waves are like in which the ship moves.
struct WaveTrain {
  float gravity = 9.81f;
  float depth = 0;     // of the water; 0: deep
  float direction = 0; // degrees
  float froude = 0;
};

struct PointMotion {
  MotionKind kind = MotionKind::displacement;
  MotionAxis axis = MotionAxis::z;
  bool relative = false; // to the surface of the wave
};

// The motion of a point for each frequency, from the rigid-body motions at it.
std::vector<std::complex<double>> RSWPHS(std::span<const float> frequencies, std::span<const RigidMotions> motions,
                                         const std::array<float, 3>& position, const WaveTrain& waves,
                                         const PointMotion& wanted);

// Makes a response variable of the motion of a specific point, from the rigid-body motions with these names. A motion
// that is not among them counts as zero. On the centreline the point lies at (x, 0, 0). Returns the point's height z;
// none, with a message, when a motion or the point does not exist: nothing is stored then.
std::optional<float> RSCMBC(std::string_view name, std::string_view description, std::string_view point,
                            std::span<const std::string> motions, const PointMotion& wanted, bool centreline = false);
