// spreading.h
//
// Short-crested seas: how much of the wave energy comes from each of the directions for which a response is known.
// Angles are in radians.

#pragma once

#include <span>
#include <string_view>

// A spreading function: cos^power about the main direction, or weights at angles relative to it.
struct Spreading {
  int power = 0;
  std::span<const float> angles = {}; // none for the cosine power
  std::span<const float> weights = {};
};

// All energy from the main direction.
inline constexpr float mainDirectionAngle[] = {0};
inline constexpr float mainDirectionWeight[] = {1};
inline constexpr Spreading longCrested{0, mainDirectionAngle, mainDirectionWeight};

// The weight of each direction. Status -1, with a message, when the angles of the spreading function do not match the
// directions one to one within the tolerance; the weights of those that match are set all the same.
int EFSPRW(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights);

// Warns that all weights of a spreading function are 0.
void tellNoWeights(std::string_view name);

// Weights of cos^power for ascending angles, each standing for the sector that is nearer to it than to its
// neighbours. The angles are limited to -90 to 90 degrees in place. Returns the sum before it is made 1.
double EFCOSW(int power, std::span<float> angles, std::span<float> weights);
