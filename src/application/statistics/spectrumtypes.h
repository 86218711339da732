// spectrumtypes.h
//
// Wave spectra as they are stored: a row of FUN with their parameters and their ordinates.
//
//     parameter            1       2    3    4      5      6      7       8       9
//     WAV-SPC-PM           points  Hs   Tz   peak
//     WAV-SPC-ISSC         points  Hs   T1   peak
//     WAV-SPC-TH           points  Hs   Tz   peak   Tp
//     WAV-SPC-JONSWAP      points  Hs   Tz   peak   alpha  gamma  sigmaA  sigmaB  form
//     WAV-SPC-OCHIHUBB     points  Hs   Tz   swell: Hs, Tp, shape     wind sea: Hs, Tp, shape
//     WAV-SPC-GAMMA        0       Hs   Tz   0      L      N
//     WAV-SPC-USER         points  Hs   Tz
//
// Heights are in m, periods in s; the peak is an angular frequency in rad/s.

#pragma once

#include "envfatigue/functions.h"
#include "envfatigue/moments.h"
#include "envfatigue/spectra.h"
#include "envfatigue/spectrumtype.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Where the ordinates are computed, and with which gravity.
struct SpectrumGrid {
  std::vector<float> frequencies;
  float gravity = 0;
};

// 201 frequencies over the range that the user defined for the data set in this directory.
SpectrumGrid spectrumGrid(int directory);

struct ComputedSpectrum {
  SpectrumType type = SpectrumType::piersonMoskowitz;
  std::vector<float> parameters;
  std::vector<float> ordinates; // at the frequencies of the grid
};

// How a JONSWAP spectrum was given.
enum class JonswapForm { scatterDiagram = 0, heightAndPeriod = 1, alphaAndPeak = 2 };
struct PeakShape {
  float gamma = 3.3f;
  float sigmaA = 0.07f;
  float sigmaB = 0.09f;
};

ComputedSpectrum piersonMoskowitz(const SpectrumGrid& grid, float hs, float tz);
ComputedSpectrum issc(const SpectrumGrid& grid, float hs, float t1);
ComputedSpectrum torsethaugen(const SpectrumGrid& grid, float hs, float tp);
ComputedSpectrum ochiHubble(const SpectrumGrid& grid, const SeaPart& swell, const SeaPart& windSea);
// hs and tz, or alpha and the peak frequency, as the form says.
ComputedSpectrum jonswap(const SpectrumGrid& grid, JonswapForm form, float first, float second,
                         const PeakShape& shape);
// None when its exponents make no spectrum.
std::optional<ComputedSpectrum> generalGamma(const SpectrumGrid& grid, const GeneralGamma& sea);

// The peak period of a Pierson-Moskowitz spectrum in terms of its zero up-crossing period.
inline constexpr float peakByZeroCrossing = 1.4077158f;

// Remarks that the frequencies of the grid lie too far apart for a sea with that Tz, whose peak falls between them: when
// Tz times their range is above the limit. False when it is not.
bool tellWideRange(const SpectrumGrid& grid, float tz, float limit);

// Remarks on a spectrum for which the grid is too wide, or with much of its energy outside of it. A Torsethaugen
// spectrum has its full height inside all the same: what counts is how it was before it was scaled.
void tellEnergyOutside(std::string_view name, const SpectrumGrid& grid, const ComputedSpectrum& spectrum);

// Remarks on Torsethaugen spectra when gravity has another unit of length than before: their form goes by their height
// in m.
void tellFormsOfOtherUnit(float gravityBefore);

// The parameters of a spectrum given point by point, in ascending order. Hs and Tz come from the line between the
// points.
std::vector<float> parametersOfPoints(std::span<const float> frequencies, std::span<const float> densities);

// The texts of a spectrum: its description, and the labels of its axes.
std::array<std::string, 3> spectrumTexts(std::string_view description);
