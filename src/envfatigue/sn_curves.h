// sn_curves.h
//
// SN curves: how many cycles of a stress range a detail endures.
//
// A curve has one to three straight segments in log S against log N:
//
//     log S |  \                        segment 1   log N = logA0 - M0 log S     down to S0, where log N = logN0
//           |   \   M0                  segment 2   log N = logA1 - M1 log S     down to S1, where log N = logN1
//        S0 |....\_                     segment 3   log N = logA2 - M2 log S
//           |      \__   M1
//        S1 |.........\___              M1 or M2 = 0: a horizontal tail, no failure below S0 or S1
//           |             \_____ M2     S1 = 0: segment 2 goes on without end
//           +------------------------
//                logN0  logN1   log N
//
// The table SNC holds a row for each curve. Built-in curves are in N/m^2 and metres; a user's curve is in the units
// in which it was typed.

#pragma once

#include "envfatigue/tables.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

inline constexpr int snCurveNameWidth = 16;

// The places of a curve's parameters.
enum SnParameter { snM0, snS0, snLogN0, snLogA0, snM1, snS1, snLogN1, snLogA1, snM2, snLogA2, snParameterCount };

// How a curve is corrected for the thickness of the plate: reference and cut-off thickness, exponent; all zero for no
// correction. It is stored and shown; the curves themselves are never changed by it.
using ThicknessCorrection = std::array<float, 3>;

// "None", "Standard T curve" or "Arbitrary", as the dialog offers them.
std::string_view thicknessKind(const ThicknessCorrection& correction);

struct SnCurve {
  std::string name;
  std::string text;
  std::string type;                 // "USER", "LOGA", "STOCHASTIC", or "LIBRARY-" and a standard
  std::array<std::string, 2> tails; // what follows segment 1 and segment 2: "Aligned with first" ...
  std::array<float, snParameterCount> parameters{};
  ThicknessCorrection thickness{};
  float deviation = 0; // standard deviation of log10 K0
};

// Writes the curve into a row of the table SNC.
void storeSnCurve(db::Row row, const SnCurve& curve);

// Reads a curve of the current directory (they are in directory 1). None when it does not exist, which is told.
std::optional<SnCurve> EFGSNC(std::string_view name);

// Reads and writes the thickness correction of a curve. A reference thickness of 0 stores none. When there is no such
// curve, that is told: no correction, or false.
std::optional<ThicknessCorrection> EFTSNC(std::string_view name);
bool EFTSNC(std::string_view name, const ThicknessCorrection& correction);
