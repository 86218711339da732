// sorting.h
//
// Lists of numbers that are sorted together with their companions, and searches in them.
//
//     std::vector<float> directions = {90, 0, 45}, probabilities = {0.2f, 0.5f, 0.3f};
//     std::vector<int> from = EFSRXY(Order::ascending, directions, probabilities);
//         directions      0    45   90
//         probabilities   0.5  0.3  0.2
//         from            1    2    0       where each value stood before; for further companions: reorder()
//
// Equal values may change places.

#pragma once

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class Order { ascending, descending };

std::vector<int> EFSRTX(Order order, std::span<float> values);
std::vector<int> EFSRXY(Order order, std::span<float> x, std::span<float> y);
std::vector<int> EFSRT3(Order order, std::span<float> keys, std::span<float> companion1, std::span<float> companion2);

// By the first key, and within groups of rows whose first keys differ from one row to the next by no more than the
// tolerance, by the second one. The first keys of a group stay as they were.
std::vector<int> EFSRT2(Order order, float tolerance, std::span<float> key1, std::span<float> key2,
                        std::span<float> companion);

// Puts a further companion into the order that a sort returned.
template <class T>
void reorder(std::span<const int> from, std::vector<T>& companion) {
  std::vector<T> sorted;
  sorted.reserve(from.size());
  for (int i : from) sorted.push_back(companion[static_cast<std::size_t>(i)]);
  companion = std::move(sorted);
}

// What sorts names by the number at their end: S1, S2, S10. It moves to the end of the width, so that S2 is "S      2";
// names of the full width stay as they are.
std::string withNumberRight(std::string_view name, std::size_t width = 8);

// Whether two values differ by no more than the tolerance. Numbers with decimals are not exact: 5.63 and 5.625 are
// 0.005 apart for the user, and so they are here.
bool within(float a, float b, float tolerance);

// The first place, from 0, whose value differs by no more than the tolerance, or whose text is equal; -1 for none.
int EFFNDV(float value, std::span<const float> values, float tolerance);

// The values without those that differ by no more than the tolerance from one that came before.
std::vector<float> distinctValues(std::span<const float> values, float tolerance);

// So many values from start to end, both included, at equal distances. One value is the start.
std::vector<float> EFEQGR(float start, float end, int count);
