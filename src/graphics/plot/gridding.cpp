// Heights on a regular grid, from data on an uneven grid or at scattered points.

#include "graphics/plot/frame.h"

#include <algorithm>
#include <cmath>

namespace {

// Position m of n even ones.
double even(float low, float high, int m, int n) { return low + (static_cast<double>(high) - low) * m / (n - 1); }

// For each of n even positions, the interval between given ones in which it lies, and how far into it.
struct Place {
  std::size_t interval = 0;
  // 0 at the lower given value, 1 at the next; below 0 or above 1 when the position lies outside
  // the given values.
  double part = 0;
};
// The interval only moves forward, so the given values must rise and low must not exceed high; at
// least two values and two positions are needed. The last interval also serves the high end: with
// 0, 1, 4 and five positions from 0 to 4, position 2 gives interval 1 and part 1/3, position 4
// gives interval 1 and part 1.
std::vector<Place> placesIn(std::span<const float> given, float low, float high, int n) {
  std::vector<Place> places;
  std::size_t interval = 0;
  for (int m = 0; m < n; ++m) {
    const double at = even(low, high, m, n);
    while (interval + 2 < given.size() && at >= given[interval + 1]) ++interval;
    places.push_back(
        {interval, (at - given[interval]) / (static_cast<double>(given[interval + 1]) - given[interval])});
  }
  return places;
}

} // namespace

std::vector<float> IRRMAT(std::span<const float> x, std::span<const float> y, std::span<const float> z, int mx,
                          int my, const GridRange& range) {
  const PlotCall call(731);
  const std::vector<Place> columns = placesIn(x, range.xMin, range.xMax, mx);
  const std::vector<Place> rows = placesIn(y, range.yMin, range.yMax, my);
  std::vector<float> grid;
  grid.reserve(columns.size() * rows.size());
  for (const Place& row : rows)
    for (const Place& column : columns) {
      const auto height = [&](std::size_t dx, std::size_t dy) {
        return z[(row.interval + dy) * x.size() + column.interval + dx];
      };
      const std::array<float, 4> corners{height(0, 0), height(1, 0), height(0, 1), height(1, 1)};
      // One missing corner makes the node missing, even where that corner would have no weight.
      if (!std::ranges::all_of(corners, isDefined)) {
        grid.push_back(undefinedValue);
        continue;
      }
      // Along y on both sides first, then along x: corners 10, 20, 30, 40 with row part 0.5 and
      // column part 0.25 give 20 and 30, then 22.5.
      const double left = std::lerp(static_cast<double>(corners[0]), corners[2], row.part);
      const double right = std::lerp(static_cast<double>(corners[1]), corners[3], row.part);
      grid.push_back(static_cast<float>(std::lerp(left, right, column.part)));
    }
  return grid;
}

// Each point counts at the nodes up to two node lines away, with the inverse square of its distance.
std::vector<float> PTSMAT(std::span<const float> x, std::span<const float> y, std::span<const float> z, int mx,
                          int my, const GridRange& range) {
  const PlotCall call(730);
  const double dx = (static_cast<double>(range.xMax) - range.xMin) / (mx - 1);
  const double dy = (static_cast<double>(range.yMax) - range.yMin) / (my - 1);
  const std::size_t nodes = static_cast<std::size_t>(mx) * static_cast<std::size_t>(my);
  std::vector<double> sums(nodes);
  std::vector<double> weights(nodes);
  for (std::size_t k = 0; k < std::min({x.size(), y.size(), z.size()}); ++k) {
    if (!isDefined(z[k])) continue;
    const double column = (x[k] - range.xMin) / dx; // counted from 0
    const double row = (y[k] - range.yMin) / dy;
    // Points farther out reach no node. The negated form also rejects NaN, and the limits keep the
    // conversions to int in range.
    if (!(column > -2 && column < mx + 1 && row > -2 && row < my + 1)) continue;
    const int c0 = static_cast<int>(std::floor(column));
    const int r0 = static_cast<int>(std::floor(row));
    for (int j = std::max(0, r0 - 1); j <= std::min(my - 1, r0 + 2); ++j)
      for (int i = std::max(0, c0 - 1); i <= std::min(mx - 1, c0 + 2); ++i) {
        const double distance = std::hypot(i - column, j - row);
        // Distances are in node spacings: half a spacing weighs 4, a whole one 1. The fixed weight
        // avoids a division by zero and lets a point on a node all but determine its height.
        const double weight = distance < 0.005 ? 1000000 : 1 / (distance * distance);
        const auto node = static_cast<std::size_t>(j) * static_cast<std::size_t>(mx) + static_cast<std::size_t>(i);
        weights[node] += weight;
        sums[node] += weight * z[k];
      }
  }
  // Nodes that no point reached keep the missing value.
  std::vector<float> grid(nodes, undefinedValue);
  for (std::size_t i = 0; i < nodes; ++i)
    if (weights[i] != 0) grid[i] = static_cast<float>(sums[i] / weights[i]);
  return grid;
}
