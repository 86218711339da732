// listplaces.h
//
// Where the values of a list stand that a typed text names. Numbers are shown with fewer digits than the list has, so
// they may be typed with fewer, or with all that the user knows:
//
//     list    0.199547   0.25    5.625
//     typed   0.2        0.250   5.63 or 5.62     also 0.19954678
//
// The same number always wins. Else, in lists of real numbers, it is the only one that agrees with the typed one in
// three significant digits; halves may be rounded either way.

#pragma once

#include "environment/items/parts.h"

#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class GlListPlaces {
public:
  GlListPlaces(GlFieldType type, std::span<const std::string> values);

  struct Found {
    std::vector<size_t> places; // several when the list has the number several times
    bool isSame = true;         // else it was typed with other digits
    bool isAmbiguous = false;   // different numbers agree with it: no places
  };
  // Texts must be equal, case included.
  Found find(std::string_view typed) const;

private:
  GlFieldType type_;
  std::unordered_map<std::string, std::vector<size_t>> places_;          // of each value
  std::unordered_map<std::string, std::set<std::string>> inThreeDigits_; // the real numbers that are the same then
};
