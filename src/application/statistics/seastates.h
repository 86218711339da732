// seastates.h
//
// The response of a variable in one sea state: what short term responses and all statistics over a lifetime are made
// of.
//
//     RSSRSP(heave, sea, 0, direction).significant       at the first speed of the variable
//     RSSPDI(heave, sea, 6.5f, direction).significant    at the speed that the ship keeps in waves of 6.5 m

#pragma once

#include "application/statistics/seas.h"

#include <cstddef>
#include <optional>
#include <span>

// REQUIRES: variable.isKnown(froude, direction.place, direction.weights).
SeaStateResponse RSSRSP(const ResponseVariable& variable, const StoredSea& sea, std::size_t froude,
                        const MainDirection& direction);

// The speeds, in an ascending list, between which a speed-reduction curve lets the ship go against waves of this height
// from this direction (degrees). None when the direction has no curve that reaches so high.
std::optional<FroudeNeighbours> RSSPDL(float direction, float hs, std::span<const float> froudeNumbers);

// Zero when there is no such speed, or the variable is not known at it.
SeaStateResponse RSSPDI(const ResponseVariable& variable, const StoredSea& sea, float hs,
                        const MainDirection& direction);
