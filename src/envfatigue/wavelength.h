// wavelength.h
//
// Wave numbers, and the abscissa on which prints and graphs show frequencies.

#pragma once

#include <span>
#include <string_view>

// The wave number k of a frequency w in water of a depth h, from w^2 = g k tanh(k h); deep water when the depth is 0
// or less. iterations: the steps taken; 1000 with k = 0 for a frequency of 0.
struct WaveNumber {
  double k = 0;
  int iterations = 0;
};
WaveNumber EFWNUM(double frequency, double gravity, double depth, double tolerance = 0);

// The setting "ABSCISSA AXIS". The last two are for first order transfer functions, which convert to them on their own;
// everything here leaves frequencies as they are for them.
enum AbscissaKind {
  abscissaFrequency = 1,
  abscissaPeriod = 2,
  abscissaWaveLength = 3,
  abscissaEncounterFrequency = 4,
  abscissaHertz = 5
};

// The title of that axis; frequencies have the one that is given.
std::string_view abscissaTitle(int kind, std::string_view ofFrequencies);

// A frequency in rad/s as the abscissa asks for: itself, a period in s or a wave length in m. Read the gravity (the
// setting "GRAVITY") anew for every print or graph: the user may have changed it.
float EFCVAB(int kind, float frequency, float depth, float gravity);

// Converts a list of frequencies in place. Periods and wave lengths come in reverse, together with the companion
// values, so that an ascending list stays ascending.
void EFCVAX(int kind, float depth, float gravity, std::span<float> frequencies, std::span<float> companion);
