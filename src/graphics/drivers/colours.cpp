/*
 * Reads colours out of orders into the table, and finds the two colours of a numbered pattern.
 */
#include "graphics/drivers/colours.h"

#include <algorithm>

namespace {

constexpr Rgb firstColours[16] = {
    {255, 255, 255}, {0, 0, 0},     {255, 0, 0},     {0, 255, 0},    {0, 0, 255},   {0, 255, 255},
    {255, 0, 255},   {255, 255, 0}, {219, 147, 112}, {35, 107, 142}, {255, 127, 0}, {219, 112, 219},
    {204, 127, 50},  {204, 50, 50}, {142, 35, 107},  {165, 42, 42},
};

} // namespace

Rgb colourAt(const PictureOrder& order, std::size_t i) {
  const auto part = [&order](std::size_t word) { return std::clamp(order.integer(word), 0, 255); };
  return {part(i), part(i + 1), part(i + 2)};
}

// Takes off 1, 2, 3 ... until the rest is below the second colour: 4 becomes 3, then 1, which
// gives (1, 3).
ColourPair colourPair(int number) {
  ColourPair pair{number, 1};
  for (; pair.first >= pair.second; pair.second++) pair.first -= pair.second;
  return pair;
}

ColourTable::ColourTable() { std::copy(std::begin(firstColours), std::end(firstColours), entries_.begin()); }

bool ColourTable::set(const PictureOrder& order, int current) {
  bool redefined = false;
  int index = order.integer(0);
  // A negative index is skipped, but its three words still count; an incomplete colour at the end
  // is dropped.
  for (std::size_t i = 1; i + 2 < order.data.size() && index < 256; i += 3, index++) {
    if (index < 0) continue;
    entries_[static_cast<std::size_t>(index)] = colourAt(order, i);
    redefined |= index == current;
  }
  return redefined;
}
