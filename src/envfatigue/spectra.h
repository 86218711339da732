// spectra.h
//
// The wave spectra that the program offers, by their formulas: one-sided densities in m^2 s over the angular
// frequency in rad/s, with a zeroth moment of Hs^2/16. Heights are in m, periods in s.

#pragma once

#include "envfatigue/moments.h"

#include <span>

// A routine that tells kinds apart does so in a switch without a default: the compiler names every place where a new
// kind lacks its case.
enum WaveSpectrumKind {
  spectrumPiersonMoskowitz = 1, // given Hs, Tz                     derived: peak
  spectrumJonswap = 2,          // given Hs, Tz                     derived: peak, alpha
  spectrumTorsethaugen = 3,     // given Hs, peak                   derived: Tz
  spectrumIssc = 4,             // given Hs, mean period T1         derived: peak
  spectrumJonswapAlpha = 12,    // given alpha, peak                derived: Hs, Tz
  spectrumJonswapPeak = 22      // given Hs, peak period as period  derived: peak, alpha, and Tz as period
};

struct WaveSpectrum {
  float hs = 0;
  float period = 0;
  float alpha = 0;
  float peak = 0; // angular frequency

  // JONSWAP only: how much the peak is enhanced, and its width on either side.
  float gamma = 3.3f;
  float sigmaA = 0.07f;
  float sigmaB = 0.09f;
};

// Computes the ordinates at the frequencies and fills in the derived parameters.
void EFWSPO(WaveSpectrumKind kind, std::span<const float> frequencies, std::span<float> ordinates,
            WaveSpectrum& spectrum, float gravity);

// Swell and wind sea, each with a height, a peak period and a shape parameter above 0 (Ochi and Hubble).
struct SeaPart {
  float hs = 0;
  float peakPeriod = 0;
  float shape = 0;
};

// Returns the moments of the sum: its significant value is the Hs, its period the Tz. All zero when a peak period or
// a shape is not above 0.
SpectralMoments EFOCHI(std::span<const float> frequencies, const SeaPart& swell, const SeaPart& windSea,
                       std::span<float> ordinates);

// The general gamma spectrum. Status -1 when its exponents make no spectrum (isSpectrum in moments.h): the ordinates
// are zero then, and the caller tells the user.
[[nodiscard]] int EFGGAM(std::span<const float> frequencies, const GeneralGamma& sea, std::span<float> ordinates);
