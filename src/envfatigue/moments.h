// moments.h
//
// Spectral moments, and what engineers read from them. The n-th moment of a spectrum S is the integral of S w^n over
// the frequency w; a ship that moves meets the waves at encounter frequencies, which then take the place of w in w^n,
// while the integral still runs over the wave frequency.

#pragma once

#include <span>

struct SpectralMoments {
  double m0 = 0;
  double m1 = 0;
  double m2 = 0;
  double m4 = 0;

  double significant = 0; // 4 sqrt(m0): the significant value, for waves the height Hs
  double period = 0;      // 2 pi sqrt(m0/m2): the mean zero up-crossing period Tz
  double bandwidth = 0;   // 0 for a single frequency, up to 1 for a very wide spectrum
};

// A response whose moments are smaller is nothing.
inline constexpr double leastMoment = 1e-15;

// Moments by the trapezoidal rule over the frequencies. The bandwidth is that of m0, m2 and m4.
// REQUIRES: as many weight frequencies and ordinates as frequencies; the order of the frequencies does not matter.
SpectralMoments EFSMOM(std::span<const float> frequencies, std::span<const float> weightFrequencies,
                       std::span<const float> ordinates, double least = leastMoment);

inline SpectralMoments EFSMOM(std::span<const float> frequencies, std::span<const float> ordinates) {
  return EFSMOM(frequencies, frequencies, ordinates);
}

// Sets the derived values from m0, m1 and m2, where m4 says nothing: after a weighted sum over directions, and for a
// general gamma spectrum, whose fourth moment may not exist.
void deriveWithoutM4(SpectralMoments& moments, double least = leastMoment);

// A general gamma wave spectrum: Hs, Tz and the exponents of S(w) = A w^-l exp(-B w^-n). It is stored by these four
// numbers, not by ordinates.
struct GeneralGamma {
  double hs = 1;
  double tz = 1;
  double l = 5;
  double n = 4;
};

// Whether there is such a spectrum: n above 0 and l above 3, so that its second moment is finite, and a gamma
// function that does not overflow.
bool isSpectrum(const GeneralGamma& sea);

// The constants of a spectrum: log A and B. REQUIRES: isSpectrum(sea).
struct GammaConstants {
  double logA = 0;
  double b = 0;
};
GammaConstants EFGGAB(const GeneralGamma& sea);

// Moments m0, m1, m2 of response times spectrum, integrated exactly. The response (a squared amplitude, or the
// product of two) is linear between its frequencies, jumps where one of them has two values, rises from 0 at frequency
// 0 and dies out as w^-n above the last one. For a ship that moves, the last argument has the encounter frequency of
// each frequency, for m1 and m2. All zero when there is no such spectrum. REQUIRES: ascending frequencies.
SpectralMoments EFRMOM(std::span<const float> frequencies, std::span<const float> response, const GeneralGamma& sea,
                       std::span<const float> encounter = {});
