// constants.h
//
// Gravity, water density and the characteristic length of a WAMIT run are settings: a results file that says them
// changes them, and one that does not takes over what is there. So that nobody takes one ship's values for another's,
// the database knows which results brought them:
//
//     const Constants before = currentConstants();
//     ... results are read ...
//     rememberSource(before, "HULL");
//
//     constantOrigin(Constant::density)       ", from the results of HULL"

#pragma once

#include <array>
#include <string>
#include <string_view>

enum class Constant { gravity, density, length };
using Constants = std::array<float, 3>; // in that order

// What the program begins with: m/s2, kg/m3 and m.
inline constexpr Constants defaultConstants{9.81f, 1025, 1};

Constants currentConstants();

// How long a metre is in the unit of length that gravity has: 3.28 for results in feet. Exactly 1 within 10 % of 9.81.
double lengthOfMetre(double gravity);

// What has changed comes from the results of this data set.
void rememberSource(const Constants& before, std::string_view dataSet);

// Where a present value comes from, to be put behind it; empty for the program's default.
struct ConstantOrigin {
  std::string text;
  bool fromResults = false; // that were read before
};
ConstantOrigin constantOrigin(Constant constant);
