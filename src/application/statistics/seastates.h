// seastates.h
//
// The response of a variable in one sea state: what short term responses and all statistics over a lifetime are made
// of. And how fast a ship still goes in it.
//
//     RSSRSP(heave, sea, 0, direction).significant           at the first speed of the variable
//     RSSPDL(readSpeedCurves(), 90, 6.5f, {{0.1f, 0.2f}})    the speeds near that in waves of 6.5 m from 90 degrees

#pragma once

#include "application/statistics/seas.h"

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

// REQUIRES: variable.isKnown(froude, direction).
SeaStateResponse RSSRSP(const ResponseVariable& variable, const StoredSea& sea, std::size_t froude,
                        const MainDirection& direction);

// The speed-reduction curves of all wave directions, in ascending order of their wave heights.
struct SpeedCurves {
  struct Curve {
    std::vector<float> directions; // degrees
    std::vector<float> heights;
    std::vector<float> froudeNumbers;
  };
  std::vector<Curve> curves;
  float tolerance = 0; // degrees
};
SpeedCurves readSpeedCurves();

// The speeds, in an ascending list, between which a ship goes against waves of this height from this direction
// (degrees). None when the direction has no curve.
std::optional<FroudeNeighbours> RSSPDL(const SpeedCurves& curves, float direction, float hs,
                                       std::span<const float> froudeNumbers);
