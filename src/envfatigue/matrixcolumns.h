// matrixcolumns.h
//
// What the user typed into a matrix of a dialog: one list for each column, all as long as the shortest. Whole numbers
// come as real ones.

#pragma once

#include "environment/buffer/binding.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Says that several rows of a matrix give values for the same frequency or cell. All of them are kept: a function may
// jump, but a new value may also have been meant to replace the old one.
//     tellRepeated("SC1", "cell", "Hs 2.0 and period 7.0", true)
void tellRepeated(std::string_view name, std::string_view place, std::string_view which, bool changed);
// The same for the points of a function, which are sorted. One that is changed had these frequencies before; what was
// repeated among them already is not told again.
void tellRepeatedFrequencies(std::string_view name, std::span<const float> frequencies,
                             std::optional<std::span<const float>> before = {});

// None when a column cannot be read, or has too many rows; that is told, with its consequence in a second line.
template <std::size_t n>
std::optional<std::array<std::vector<float>, n>> readColumns(const std::array<std::string_view, n>& idents,
                                                             int mostRows, std::string_view consequence) {
  std::array<std::vector<float>, n> columns;
  std::size_t rows = static_cast<std::size_t>(mostRows);
  for (std::size_t i = 0; i < n; i++) {
    XsStatus status = XsStatus::ok;
    if (XSGTYP(idents[i]).starts_with("I")) {
      const auto whole = XSGIVC(idents[i], mostRows);
      columns[i].assign(whole.value.begin(), whole.value.end());
      status = whole.status;
    } else {
      auto column = XSGRVC(idents[i], mostRows);
      columns[i] = std::move(column.value);
      status = column.status;
    }
    if (status == XsStatus::cutVector) {
      message(Severity::warning, "More than $$$$$ points are given\n" + std::string(consequence), mostRows);
      return {};
    }
    if (status != XsStatus::ok && status != XsStatus::noValue) return {};
    rows = std::min(rows, columns[i].size());
  }
  for (auto& column : columns) column.resize(rows);
  return columns;
}
