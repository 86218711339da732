// headings.h
//
// Waves come from all around, a response variable is known for some directions. Each of them stands for a part of the
// sea:
//
//     RSSPRD             its weight in a short-crested sea
//     directionShares    its share of the circle, for a directional wave spectrum
//
// and KnownWaves tells which waves none of them stands for. Directions are angles: -90 degrees are 270, and 360 are 0.

#pragma once

#include "envfatigue/spreading.h"

#include <span>
#include <string>
#include <vector>

// The weight of each direction of a transfer function in a short-crested sea. Angles are in radians. When the
// directions cover no more than a half circle, the cosine power lets each of them stand for the opposite one, too,
// unless that is given itself. The response to waves from there is this one times the factor. Status as EFSPRW.
int RSSPRD(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights, float factor = 1);

// The share of the full circle that each direction stands for, halfway to its neighbours. Where the next one is half a
// circle away or more, nothing is known of the waves between them: a direction takes as much there as on its other side.
void directionShares(std::span<const float> degrees, std::span<float> shares);

// The waves that some directions stand for.
class KnownWaves {
public:
  // Two directions that lie no farther apart than the gap also stand for the waves between them.
  KnownWaves(std::span<const float> degrees, double gap);

  bool include(double degrees) const;
  // The share of the energy of a sea, spread as a power of the cosine, that comes from elsewhere.
  double shareOfOthers(double mainDirection, int power) const;
  // "180 to 360 degrees", "all but 90 degrees"; nothing when no wave is missing.
  std::string missing() const;

private:
  struct Gap {
    double from = 0;
    double width = 0;
  };
  std::vector<Gap> gaps_;
  double reach_ = 0.5; // of a direction into a gap
};
