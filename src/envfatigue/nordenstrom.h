// nordenstrom.h
//
// The period side of Nordenstrom's model of the long-term sea. Observers report a visual period Tv; the zero
// up-crossing period Tz scatters about at * Tv^bt. Classes of Tz are built that span this scatter, each with the
// probability that it belongs to each visual period.
//
// Periods are in units of sqrt(L/g) and heights in units of L, the characteristic length of the ship, as the
// frequencies of transfer functions are.

#pragma once

#include <vector>

struct NordenstromModel {
  std::vector<float> visualPeriods; // Tv in s, ascending
  int classes = 0;                  // of Tz to build
  int deviations = 0;               // of the scatter that the classes reach beyond the outer visual periods
  bool logNormal = false;           // the scatter; else normal
  float variation = 0;              // its coefficient
  float steepness = 0;              // of the steepest waves
  float at = 0;
  float bt = 0;
};

struct NordenstromClasses {
  float step = 0;             // of the logarithm of the period
  std::vector<float> periods; // a geometric progression
  std::vector<float> heights; // the highest Hs that the steepness allows
};

// Empty when the parameters leave no positive period to begin with.
NordenstromClasses EFNDCL(const NordenstromModel& model, float length, float gravity);

// The probability of each class, row by row: element [i * classes + j] for visual period i and class j.
std::vector<float> EFNDPR(const NordenstromModel& model, const NordenstromClasses& classes, float length,
                          float gravity, float threshold = 1e-5f);
