// wamitscale.h
//
// Factors that give the dimensionless results of a WAMIT run their units: the exciting force of its file, for example,
// is divided by density, gravity, wave amplitude and the square of the run's characteristic length.
//
//     const WamitScale scale{.density = 1025, .length = 2, .gravity = 9.8f};
//     const WamitFactors factors = RWDIMF(scale, WamitQuantity::force);
//     surge *= factors[0];
//     pitch *= factors[1];

#pragma once

#include <array>

struct WamitScale {
  float density = 0;
  float length = 0;
  float amplitude = 1;
  float gravity = 0;
  float volume = 1;
};

enum class WamitQuantity {
  addedMass,
  damping,
  restoring,
  force,
  pressure,
  motion,
  velocity,
  drift,
  secondForce, // of second order
  secondMotion,
  secondPressure
};

// Lirak: made dimensionless with the volume in place of the length.
enum class WamitConversion { wamitToUnits, wamitToLirak, unitsToLirak, lirakToUnits };

// Of a matrix: for translations, for translations with rotations, for rotations. Of motions and forces: for
// translations and for rotations. Else the first one.
using WamitFactors = std::array<float, 3>;

// The frequency is needed for damping and velocities.
WamitFactors RWDIMF(const WamitScale& scale, WamitQuantity quantity, float frequency = 0,
                    WamitConversion conversion = WamitConversion::wamitToUnits);
