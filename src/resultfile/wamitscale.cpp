/*
 * Works out the factors that take results between WAMIT's dimensionless form, Lirak's and units.
 * RWDIMF gets the factor for translations from fromWamit or fromLirak and derives the other two
 * from it by further lengths. Nothing is kept between calls. Where the length or the frequency is
 * a divisor, it must not be zero.
 */
#include "resultfile/wamitscale.h"

#include <cmath>
#include <functional>

namespace {

using enum WamitQuantity;

// The first factor; each further one has another length in it.
float fromWamit(const WamitScale& s, WamitQuantity quantity, float frequency) {
  const float L = s.length, pressureOfWave = s.density * s.gravity * s.amplitude;
  switch (quantity) {
  case addedMass: return s.density * L * L * L;
  case damping: return s.density * frequency * L * L * L;
  case restoring: return s.density * s.gravity * L * L;
  case force: return pressureOfWave * L * L;
  case pressure: return pressureOfWave;
  case motion: return s.amplitude;
  case velocity: return s.gravity * s.amplitude / (L * frequency);
  case drift:
  case secondForce: return pressureOfWave * s.amplitude * L;
  case secondMotion: return s.amplitude * s.amplitude / L;
  case secondPressure: return pressureOfWave * s.amplitude / L;
  }
  return 0;
}

float fromLirak(const WamitScale& s, WamitQuantity quantity, float frequency) {
  const float mass = s.density * s.volume;
  switch (quantity) {
  case addedMass: return mass;
  case damping: return mass * std::sqrt(s.gravity / s.length);
  case restoring: return mass * s.gravity / s.length;
  case force: return mass * s.gravity * s.amplitude / s.length;
  case velocity: return s.amplitude * std::sqrt(s.gravity / s.length);
  case pressure:
  case motion:
  case drift:
  case secondForce:
  case secondMotion:
  case secondPressure: break; // as above
  }
  // What Lirak scales no differently from WAMIT comes from there, so wamitToLirak has the same
  // value above and below the line for it.
  return fromWamit(s, quantity, frequency);
}

} // namespace

WamitFactors RWDIMF(const WamitScale& scale, WamitQuantity quantity, float frequency, WamitConversion conversion) {
  using enum WamitConversion;
  if (conversion == wamitToLirak) {
    // The further lengths are the same in both forms and cancel, so one ratio serves all three
    // places.
    const float factor = fromWamit(scale, quantity, frequency) / fromLirak(scale, quantity, frequency);
    return {factor, factor, factor};
  }
  WamitFactors factors{};
  factors[0] =
      conversion == wamitToUnits ? fromWamit(scale, quantity, frequency) : fromLirak(scale, quantity, frequency);
  const bool perLength = quantity == motion || quantity == secondMotion; // the angle of a rotation
  // With density 1025, length 2, gravity 9.8 and amplitude 1 a force gets 40180, 80360 and 160720,
  // a motion 1, 0.5 and 0.25.
  for (std::size_t i = 1; i < factors.size(); i++)
    factors[i] = perLength ? factors[i - 1] / scale.length : factors[i - 1] * scale.length;
  if (conversion == unitsToLirak)
    for (float& factor : factors) factor = 1 / factor;
  return factors;
}
