/*
 * Interpolates in a table of points and numbers the interval that holds a value. Both searches
 * walk up from the low end and stop at the first point or boundary that settles the answer. They
 * keep no state, and input they refuse comes back as a negative flag or number.
 */
#include "support/numerics/tables.h"

#include "base/text.h"

namespace {

bool startsWith(std::string_view option, char upper, char lower) {
  return !option.empty() && (option[0] == upper || option[0] == lower);
}

// The line through points i - 1 and i.
float onSegment(std::span<const float> x, std::span<const float> y, std::size_t i, float at) {
  return y[i - 1] + (at - x[i - 1]) * (y[i] - y[i - 1]) / (x[i] - x[i - 1]);
}

} // namespace

TableValue TABINT(std::string_view optionBelow, std::string_view optionAbove, std::span<const float> x,
                  std::span<const float> y, float at) {
  // The shorter span sets the number of points, so surplus values in the other are ignored.
  const std::size_t n = x.size() < y.size() ? x.size() : y.size();
  if (n < 2) return {tableTooShort, 0};

  if (at < x[0]) {
    if (!startsWith(optionBelow, 'L', 'l')) return {tableBelow, y[0]};
    if (x[0] >= x[1]) return {tableNotIncreasing, 0};
    return {tableBelow, onSegment(x, y, 1, at)};
  }

  // A faulty table is noticed only among the points walked over, so this stays a walk.
  for (std::size_t i = 1; i < n; ++i) {
    if (x[i] <= x[i - 1]) return {tableNotIncreasing, 0};
    if (at <= x[i]) return {tableInside, onSegment(x, y, i, at)};
  }

  if (startsWith(optionAbove, 'C', 'c')) return {tableAbove, y[n - 1]};
  return {tableAbove, onSegment(x, y, n - 1, at)};
}

int INTSRC(std::string_view notation, float value, std::span<const float> boundaries) {
  if (boundaries.size() < 2) return -1;
  notation = trimEnd(notation);
  const bool closedLeft = notation.starts_with('[');
  if (!closedLeft && notation != "]" && notation != "+]") return -2;

  const std::size_t n = boundaries.size() - 1;
  // With boundaries 0, 1, 2 and the value 2 this gives interval 2; the loop below would find no
  // boundary above 2 and return 3.
  if (notation == "[+" && value == boundaries[n]) return static_cast<int>(n);
  if (notation == "+]" && value == boundaries[0]) return 1;

  for (std::size_t k = 0; k <= n; ++k)
    if (closedLeft ? value < boundaries[k] : value <= boundaries[k]) return static_cast<int>(k);
  return static_cast<int>(n + 1);
}
