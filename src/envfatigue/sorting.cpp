/*
 * Sorts lists of floats with their companions, and searches and builds such lists. A sort first
 * works out a permutation from the untouched keys, then applies it to the keys and each companion,
 * and returns it so that callers can reorder more. The sorts build on one another, from one list
 * up to two keys with a companion. The searches share one comparison with a tolerance.
 */
#include "envfatigue/sorting.h"

#include "base/text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

namespace {

// Above this length sorting by exchange would be felt.
constexpr std::size_t longList = 400;

// Equal values count as out of order when descending, so {5, 5} is exchanged and gives the places
// {1, 0}; ascending leaves them.
bool outOfOrder(Order order, float first, float later) {
  return order == Order::ascending ? first > later : first <= later;
}

// Where each value of the sorted list stands now. Equal values end up where exchanging them pair by pair puts them:
// results that were computed from such lists in the past depend on it.
std::vector<int> placesInOrder(Order order, std::span<const float> values) {
  std::vector<int> from(values.size());
  std::iota(from.begin(), from.end(), 0);
  const auto value = [&](std::size_t i) { return values[static_cast<std::size_t>(from[i])]; };
  if (from.size() <= longList) {
    // Only the places are exchanged, and value() reads through them: ascending {90, 0, 45} goes
    // from {0, 1, 2} over {1, 0, 2} to {1, 2, 0}. Writing i + 1 keeps an empty list from wrapping
    // below zero.
    for (std::size_t i = 0; i + 1 < from.size(); i++)
      for (std::size_t j = i + 1; j < from.size(); j++)
        if (outOfOrder(order, value(i), value(j))) std::swap(from[i], from[j]);
    return from;
  }
  std::ranges::stable_sort(from, [&](int a, int b) {
    const float first = values[static_cast<std::size_t>(a)], second = values[static_cast<std::size_t>(b)];
    return order == Order::ascending ? first < second : first > second;
  });
  return from;
}

// Needs at least as many values as places; values beyond them stay put.
void reorderInPlace(std::span<const int> from, std::span<float> values) {
  std::vector<float> sorted(values.begin(), values.end());
  reorder(from, sorted);
  std::ranges::copy(sorted, values.begin());
}

} // namespace

std::vector<int> EFSRTX(Order order, std::span<float> values) {
  std::vector<int> from = placesInOrder(order, values);
  reorderInPlace(from, values);
  return from;
}

std::vector<int> EFSRXY(Order order, std::span<float> x, std::span<float> y) {
  std::vector<int> from = EFSRTX(order, x);
  reorderInPlace(from, y);
  return from;
}

std::vector<int> EFSRT3(Order order, std::span<float> keys, std::span<float> companion1,
                        std::span<float> companion2) {
  std::vector<int> from = EFSRXY(order, keys, companion1);
  reorderInPlace(from, companion2);
  return from;
}

// Groups are chained from neighbour to neighbour: with a tolerance of 1, the first keys 0, 1, 2
// form one group.
std::vector<int> EFSRT2(Order order, float tolerance, std::span<float> key1, std::span<float> key2,
                        std::span<float> companion) {
  const std::vector<int> byFirst = EFSRT3(order, key1, key2, companion);
  std::vector<int> from;
  for (std::size_t begin = 0; begin < key1.size();) {
    std::size_t end = begin + 1;
    while (end < key1.size() && std::abs(key1[end] - key1[end - 1]) <= tolerance) end++;
    const std::size_t count = end - begin;
    // The inner sort counts places from the start of the group; byFirst turns them into places in
    // the original list. key1 is left out on purpose.
    for (int place : EFSRXY(order, key2.subspan(begin, count), companion.subspan(begin, count)))
      from.push_back(byFirst[begin + static_cast<std::size_t>(place)]);
    begin = end;
  }
  return from;
}

std::string withNumberRight(std::string_view name, std::size_t width) {
  if (name.size() >= width) return std::string(name);
  // A name of digits alone gives npos + 1, which is 0, so all of it is the number.
  const std::size_t digits = name.size() - (name.find_last_not_of("0123456789") + 1);
  std::string_view number = name.substr(name.size() - digits);
  while (number.size() > 1 && number.front() == '0') number.remove_prefix(1); // 02 is 2
  const std::string_view word = name.substr(0, name.size() - digits);
  return std::string(word) + fitRight(number, width - word.size());
}

bool within(float a, float b, float tolerance) {
  constexpr double rounding = std::numeric_limits<float>::epsilon(); // half of it in each value
  // The difference is taken in double, so the slack covers only the rounding of the floats: about
  // 7e-7 at 5.63.
  return std::abs(double(a) - b) <= tolerance + rounding * std::max({std::abs(a), std::abs(b), tolerance});
}

int EFFNDV(float value, std::span<const float> values, float tolerance) {
  const auto found = std::ranges::find_if(values, [&](float each) { return within(value, each, tolerance); });
  return found == values.end() ? -1 : static_cast<int>(found - values.begin());
}

// Compares with the values kept, not with the previous one: 0, 1, 2 with a tolerance of 1 leave 0
// and 2.
std::vector<float> distinctValues(std::span<const float> values, float tolerance) {
  std::vector<float> distinct;
  for (float value : values)
    if (EFFNDV(value, distinct, tolerance) < 0) distinct.push_back(value);
  return distinct;
}

// A count of 1 would divide by zero, hence its own case; 0 or less gives an empty list.
std::vector<float> EFEQGR(float start, float end, int count) {
  std::vector<float> values;
  for (int i = 0; i < count; i++)
    values.push_back(count == 1 ? start
                                : static_cast<float>(start + static_cast<double>(i) / (count - 1) *
                                                                 (static_cast<double>(end) - start)));
  return values;
}
