/*
 * Brings a tabulated function onto the frequencies of a spectrum and multiplies the two point by
 * point. Both interpolating functions hand their lists to one walk over the grid, which calls back
 * for the points it reaches; the zeros elsewhere are theirs to supply beforehand. The products
 * expect values that already stand at the spectrum's frequencies.
 */
#include "envfatigue/response.h"

#include "support/numerics/machine.h"

#include <algorithm>

namespace {

// Calls set(j, value) for every point j of the grid that the function reaches, in one pass over both lists.
template <class Set>
void onGrid(std::span<const float> x, std::span<const float> y, std::span<const float> grid, Set set) {
  const std::size_t n = grid.size();
  if (x.empty() || n == 0) return;

  // Frequencies this close are the same.
  const double step = n > 1 ? (double(grid[n - 1]) - grid[0]) / static_cast<double>(n - 1) : 1;
  const double same = step > 0 ? MCON11(4) / step : 0;

  std::size_t j = 0;
  while (j < n && x[0] - double(grid[j]) > same) ++j;
  if (j == n) return;
  if (j > 0) set(j - 1, y[0]);

  // With frequencies 1 and 3, values 10 and 20 and a grid of 0, 1, 2, 3, 4, point 0 has got 10
  // above; this loop gives 10, 15 and 20 and leaves point 4 alone, provided the tolerance is below
  // 1. j is never set back, so both lists must ascend.
  for (std::size_t i = 1; i < x.size(); ++i) {
    const double width = double(x[i]) - x[i - 1];
    // Two values at one frequency make a jump: slope 0 avoids a division by zero, and a grid point
    // there takes the value before the jump.
    const double slope = width > 0 ? (double(y[i]) - y[i - 1]) / width : 0;
    for (; j < n && double(grid[j]) - x[i] <= same; ++j)
      set(j, y[i - 1] + slope * std::max(double(grid[j]) - x[i - 1], 0.0));
  }
}

} // namespace

std::vector<double> interpolated(std::span<const float> frequencies, std::span<const float> values,
                                 std::span<const float> at) {
  std::vector<double> result(at.size());
  onGrid(frequencies, values, at, [&](std::size_t j, double value) { result[j] = value; });
  return result;
}

void EFINTL(std::span<const float> frequencies, std::span<const float> values, std::span<const float> at,
            std::span<float> result) {
  std::ranges::fill(result, 0.0f);
  onGrid(frequencies, values, at, [&](std::size_t j, double value) { result[j] = static_cast<float>(value); });
}

void EFRSPC(std::span<const double> amplitudes, std::span<const float> spectrum, std::span<float> result) {
  std::ranges::transform(amplitudes, spectrum, result.begin(),
                         [](double h, float s) { return static_cast<float>(h * h * s); });
}

void EFFXSP(std::span<const double> values, std::span<const float> spectrum, std::span<float> result) {
  std::ranges::transform(values, spectrum, result.begin(),
                         [](double value, float s) { return static_cast<float>(value * s); });
}

void resampleSpectrum(std::span<const float> frequencies, std::span<const float> ordinates,
                      std::span<float> newFrequencies, std::span<float> newOrdinates) {
  if (frequencies.empty()) {
    std::ranges::fill(newFrequencies, 0.0f);
    std::ranges::fill(newOrdinates, 0.0f);
    return;
  }
  const double first = frequencies.front();
  const double range = frequencies.back() - first;
  // Four results from 0.2 to 1.4 stand at 0.2, 0.6, 1.0 and 1.4.
  for (std::size_t i = 0; i < newFrequencies.size(); ++i)
    newFrequencies[i] =
        static_cast<float>(first + range * static_cast<double>(i) / static_cast<double>(newFrequencies.size() - 1));
  EFINTL(frequencies, ordinates, newFrequencies, newOrdinates);
}
