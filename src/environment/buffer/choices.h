// choices.h
//
// What the user chose in an option menu or among radio buttons. The dialog gives the label of the alternative; a
// routine knows each of them by a value:
//
//     constexpr Choice<int> modes[] = {{"X", 1}, {"Y", 2}, {"Z", 3}};
//     const std::optional<int> mode = chosen("AMode", modes);
//
// A label that the table lacks is a fault of the program: menu and routine have drifted apart. It is told, and the
// command ends.

#pragma once

#include "environment/buffer/binding.h"
#include "support/text/text.h"

#include <array>
#include <optional>
#include <string_view>

template <class T>
struct Choice {
  std::string_view label;
  T value;
};

void tellUnknownChoice(std::string_view ident, std::string_view label);

// None when nothing is chosen, too.
template <class T, std::size_t n>
std::optional<T> chosen(std::string_view ident, const Choice<T> (&choices)[n]) {
  const auto label = XSGALT(ident);
  if (!label) return {};
  std::array<std::string_view, n> labels;
  for (std::size_t i = 0; i < n; i++) labels[i] = choices[i].label;
  const int place = KEYFND(label.value, labels);
  if (place > 0) return choices[place - 1].value;
  tellUnknownChoice(ident, label.value);
  return {};
}

// The label that stands for a value.
template <class T, std::size_t n>
constexpr std::string_view labelOf(T value, const Choice<T> (&choices)[n]) {
  for (const Choice<T>& choice : choices)
    if (choice.value == value) return choice.label;
  return {};
}
