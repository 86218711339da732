/*
 * Finds where a typed text stands in a list through two maps that the constructor fills: from a
 * normalized key to places, and from a three-digit rounding to keys. A lookup tries the key first
 * and turns to the roundings only for real numbers. Stored and typed texts pass through the same
 * two functions, so a change to either acts on both sides.
 */
#include "environment/items/listplaces.h"

#include "base/numbers.h"

#include <optional>
#include <set>

namespace {

bool isReal(GlFieldType type) { return type == GlFieldType::Real || type == GlFieldType::Double; }

std::optional<double> numberOf(GlFieldType type, std::string_view text) {
  if (type != GlFieldType::Real) return StrReadDouble(text);
  const auto number = StrReadReal(text);
  return number ? std::optional<double>(*number) : std::nullopt;
}

// Equal numbers have equal keys, however they are written. Empty: not a number.
std::string keyOf(GlFieldType type, std::string_view text) {
  if (type > GlFieldType::Double) return std::string(text);
  const auto number = numberOf(type, text);
  return number ? DoubleToText(*number == 0 ? 0 : *number) : "";
}

// 5.62 and 5.63 for 5.625; else one.
std::set<std::string> inThreeDigits(std::string_view text) {
  constexpr double half = 1e-7; // more than the error of a half that no binary number can hold
  std::set<std::string> keys;
  if (const auto number = StrReadDouble(text))
    for (double factor : {1 - half, 1 + half}) keys.insert(generalText(*number * factor, 3));
  return keys;
}

} // namespace

GlListPlaces::GlListPlaces(GlFieldType type, std::span<const std::string> values) : type_(type) {
  for (size_t i = 0; i < values.size(); i++) {
    const std::string key = keyOf(type, values[i]);
    std::vector<size_t>& places = places_[key];
    // A text keeps its first place, a number each of them: 1.0 and 1.00 at 0 and 2 give {0, 2}.
    if (places.empty() || type <= GlFieldType::Double) places.push_back(i);
    if (isReal(type))
      for (const std::string& rounded : inThreeDigits(values[i])) inThreeDigits_[rounded].insert(key);
  }
}

GlListPlaces::Found GlListPlaces::find(std::string_view typed) const {
  const std::string key = keyOf(type_, typed);
  // Values that are no numbers were stored under the empty key; an unreadable typed number must
  // not find them.
  if (key.empty()) return {};
  if (const auto found = places_.find(key); found != places_.end()) return {found->second};
  if (!isReal(type_)) return {};
  std::set<std::string> numbers;
  for (const std::string& rounded : inThreeDigits(typed))
    if (const auto found = inThreeDigits_.find(rounded); found != inThreeDigits_.end())
      numbers.insert(found->second.begin(), found->second.end());
  // The set counts a number once even if both roundings lead to it.
  if (numbers.size() != 1) return {{}, false, !numbers.empty()};
  return {places_.at(*numbers.begin()), false};
}
