// machine.h
//
// Machine constants under the numbers by which the numerical routines ask for them.

#pragma once

#include <array>

// Single precision: 1 smallest positive number used, 2 largest number used, 3 smallest and 4 largest relative
// spacing, 5 log10(2). REQUIRES: index 1 to 5.
constexpr float MCON11(int index) {
  constexpr std::array<float, 5> constants = {0x1.000002p-126f, 0x1p127f, 0x1p-24f, 0x1p-23f, 0.30102995f};
  return constants.at(static_cast<std::size_t>(index - 1));
}

// Double precision, in the order of MCON11. These are rounded decimals, not exact powers of two: the limits of
// the gamma functions follow from them. REQUIRES: index 1 to 5.
constexpr double D1MACH(int index) {
  constexpr std::array<double, 5> constants = {2.225073859E-308, 1.797693134E+308, 1.110223024625157E-16,
                                               2.220446049250314E-16, 0.3010299956639812};
  return constants.at(static_cast<std::size_t>(index - 1));
}

// Integer constants 1 to 16: the units for input, output, punch and error messages, then the sizes of integers
// and reals. Any other index ends the run with exit code 2.
int I1MACH(int index);
