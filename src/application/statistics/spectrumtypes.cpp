/*
 * Computes the ordinates of each type of wave spectrum on a frequency grid and lines up its
 * parameters as they are stored. The formulas also derive values that were not given, such as the
 * peak, so each function computes first and builds its parameters afterwards. The spectra are
 * returned to the caller, not stored here. The other functions remark on grids that do not suit a
 * sea, and derive the height and period of a spectrum given by points.
 */
#include "application/statistics/spectrumtypes.h"

#include "base/numbers.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/response.h"
#include "envfatigue/sorting.h"
#include "envfatigue/tables.h"
#include "resultfile/constants.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

// Computes the ordinates; the spectrum comes back with what was derived.
std::vector<float> ordinatesOf(WaveSpectrumKind kind, const SpectrumGrid& grid, WaveSpectrum& spectrum) {
  // EFWSPO fills the ordinates and also completes the spectrum, so callers must read derived
  // fields only after this call.
  std::vector<float> ordinates(grid.frequencies.size());
  EFWSPO(kind, grid.frequencies, ordinates, spectrum, grid.gravity);
  return ordinates;
}

float count(const SpectrumGrid& grid) { return static_cast<float>(grid.frequencies.size()); }

} // namespace

SpectrumGrid spectrumGrid(int directory) {
  // Without a range of the user's own, the grid runs from 0.1 to 1.0 rad/s.
  const float lower = DAGERA("LOWER FREQ", directory, 1).first(0.1f);
  const float upper = DAGERA("UPPER FREQ", directory, 1).first(1.0f);
  return {EFEQGR(lower, upper, mostFrequencies), DAGERC("GRAVITY")};
}

ComputedSpectrum piersonMoskowitz(const SpectrumGrid& grid, float hs, float tz) {
  WaveSpectrum sea{.hs = hs, .period = tz};
  std::vector<float> ordinates = ordinatesOf(spectrumPiersonMoskowitz, grid, sea);
  return {SpectrumType::piersonMoskowitz, {count(grid), hs, tz, sea.peak}, std::move(ordinates)};
}

ComputedSpectrum issc(const SpectrumGrid& grid, float hs, float t1) {
  WaveSpectrum sea{.hs = hs, .period = t1};
  std::vector<float> ordinates = ordinatesOf(spectrumIssc, grid, sea);
  return {SpectrumType::issc, {count(grid), hs, t1, sea.peak}, std::move(ordinates)};
}

ComputedSpectrum torsethaugen(const SpectrumGrid& grid, float hs, float tp) {
  // The period goes in as Tp and is read back below as the Tz of the result, which is why tp
  // itself is stored separately at the end. A Tp of 10 s puts the peak at 0.628 rad/s.
  WaveSpectrum sea{.hs = hs, .period = tp, .peak = 2 * std::numbers::pi_v<float> / tp};
  std::vector<float> ordinates = ordinatesOf(spectrumTorsethaugen, grid, sea);
  return {SpectrumType::torsethaugen, {count(grid), hs, sea.period, sea.peak, tp}, std::move(ordinates)};
}

ComputedSpectrum ochiHubble(const SpectrumGrid& grid, const SeaPart& swell, const SeaPart& windSea) {
  std::vector<float> ordinates(grid.frequencies.size());
  // Height and period of the sum come from the moments on this grid, so energy outside of it is
  // not counted. The parts are stored as given, for the dialog to show again.
  const SpectralMoments sum = EFOCHI(grid.frequencies, swell, windSea, ordinates);
  return {SpectrumType::ochiHubble,
          {count(grid), static_cast<float>(sum.significant), static_cast<float>(sum.period), swell.hs,
           swell.peakPeriod, swell.shape, windSea.hs, windSea.peakPeriod, windSea.shape},
          std::move(ordinates)};
}

ComputedSpectrum jonswap(const SpectrumGrid& grid, JonswapForm form, float first, float second,
                         const PeakShape& shape) {
  WaveSpectrum sea{.gamma = shape.gamma, .sigmaA = shape.sigmaA, .sigmaB = shape.sigmaB};
  // Only alphaAndPeak makes the two values alpha and peak; any other form takes them as Hs and Tz.
  // A caller with alpha values for a scatter diagram must therefore pass alphaAndPeak and set the
  // stored form itself.
  const bool byAlpha = form == JonswapForm::alphaAndPeak;
  (byAlpha ? sea.alpha : sea.hs) = first;
  (byAlpha ? sea.peak : sea.period) = second;
  std::vector<float> ordinates = ordinatesOf(byAlpha ? spectrumJonswapAlpha : spectrumJonswap, grid, sea);
  return {SpectrumType::jonswap,
          {count(grid), sea.hs, sea.period, sea.peak, sea.alpha, sea.gamma, sea.sigmaA, sea.sigmaB,
           static_cast<float>(form)},
          std::move(ordinates)};
}

std::optional<ComputedSpectrum> generalGamma(const SpectrumGrid& grid, const GeneralGamma& sea) {
  std::vector<float> ordinates(grid.frequencies.size());
  if (EFGGAM(grid.frequencies, sea, ordinates) != 0) return {};
  const auto real = [](double value) { return static_cast<float>(value); };
  // The zeros hold the places of the number of points and the peak, so that L and N land at
  // parameters 5 and 6, where the dialog looks for them.
  return ComputedSpectrum{
      SpectrumType::generalGamma, {0, real(sea.hs), real(sea.tz), 0, real(sea.l), real(sea.n)}, std::move(ordinates)};
}

bool tellWideRange(const SpectrumGrid& grid, float tz, float limit) {
  constexpr float advised = 6; // a range that ends there would not get better
  const float first = grid.frequencies.front(), last = grid.frequencies.back();
  // With the limit 201, a Tz of 10 s on 0.1 to 30 rad/s gives 299 and a remark, while a Tz of 5 s
  // gives 149.5 and none. A grid that ends at 6 rad/s or below passes whatever the Tz.
  if (last <= advised || tz * (last - first) <= limit) return false;
  remark(Severity::note, "The frequency range up to " + generalText(last, 4) +
                             " rad/s is too wide for these seas: responses may be wrong. DEFINE FREQUENCY-RANGE 0.1 "
                             "6, then make them anew.");
  return true;
}

void tellEnergyOutside(std::string_view name, const SpectrumGrid& grid, const ComputedSpectrum& spectrum) {
  if (spectrum.type == SpectrumType::generalGamma) return; // its moments have no range
  const float first = grid.frequencies.front(), last = grid.frequencies.back();
  const std::span<const float> p = spectrum.parameters;
  const bool isSum = spectrum.type == SpectrumType::ochiHubble; // whose own height is that inside
  // Energies add, not heights: a swell of 3 m and a wind sea of 4 m make 5 m. Indices here count
  // from 0, so p[3] is parameter 4.
  const float hs = isSum ? std::hypot(p[3], p[6]) : p[1];
  float tz = isSum ? std::max(p[4], p[7]) / peakByZeroCrossing : p[2]; // of its longer part
  double inside = 0;
  if (spectrum.type == SpectrumType::torsethaugen) {
    tz = p[4] / peakByZeroCrossing; // its own goes by its tail
    // The ordinates on the user's grid are already scaled to the full height and would hide what
    // is missing. The spectrum is therefore computed again on a much wider grid, and only the part
    // within the user's range is summed.
    const SpectrumGrid wide{EFEQGR(0.05f, 20, 4001), grid.gravity};
    std::vector<float> ordinates = torsethaugen(wide, hs, p[4]).ordinates;
    for (std::size_t i = 0; i < ordinates.size(); i++)
      if (wide.frequencies[i] < first || wide.frequencies[i] > last) ordinates[i] = 0;
    inside = EFSMOM(wide.frequencies, ordinates).m0;
  } else {
    inside = EFSMOM(grid.frequencies, spectrum.ordinates).m0;
  }
  constexpr double most = 2.0 / 3;
  // The variance of a sea is Hs squared over 16: for Hs of 4 m it is 1, and the remark comes when
  // less than 0.667 is inside.
  const bool isOutside = inside < most * hs * hs / 16;
  // True when the peak lies below the first frequency. With Tz 10 s and a first frequency of 0.5,
  // 14.08 s times 0.5 is 7.04, above 2 pi: the peak is at 0.446 rad/s.
  const bool isBelow = isOutside && tz * peakByZeroCrossing * first > 2 * std::numbers::pi_v<float>;
  // At most one remark is made. A grid that is too wide is told first, except when the peak lies
  // below the range, where the lower end is the trouble.
  if (!isBelow && tellWideRange(grid, tz, 201)) return;
  if (isOutside)
    remark(Severity::note,
           "More than a third of the energy of wave spectrum $ lies outside of the frequency range from " +
               generalText(first, 4) + " to " + generalText(last, 4) + " rad/s",
           name);
}

void tellFormsOfOtherUnit(float gravityBefore) {
  // What counts is the ratio of the new gravity to the old one. GRAVITY is read before the scope
  // below switches to the settings directory.
  if (lengthOfMetre(defaultConstants[0] * DAGERC("GRAVITY") / gravityBefore) == 1) return;
  DirectoryScope common(settingsDirectory());
  for (const std::string& name : EFFLNA(FUN::NAM, storedType(SpectrumType::torsethaugen)))
    remark(Severity::note,
           "Torsethaugen spectra keep the form that they got with the gravity of their time: $. CHANGE WAVE-SPECTRUM "
           "makes them anew.",
           name);
}

std::vector<float> parametersOfPoints(std::span<const float> frequencies, std::span<const float> densities) {
  // The user's points may be unevenly spaced, so the moments are taken from a resampled curve of
  // mostFrequencies points.
  std::array<float, mostFrequencies> grid{}, spectrum{};
  resampleSpectrum(frequencies, densities, grid, spectrum);
  const SpectralMoments moments = EFSMOM(grid, spectrum);
  // The stored count is that of the user's points, not of the resampled curve.
  return {static_cast<float>(frequencies.size()), static_cast<float>(moments.significant),
          static_cast<float>(moments.period)};
}

std::array<std::string, 3> spectrumTexts(std::string_view description) {
  // The description must stay first: the change dialog reads and replaces it as texts[0].
  return {std::string(description), "Angular Frequency (rad/s)", "Energy density ((l**2)*s)"};
}
