#include "graphics/drivers/colours.h"

#include <algorithm>

namespace {

constexpr Rgb firstColours[16] = {
    {255, 255, 255}, {0, 0, 0},     {255, 0, 0},     {0, 255, 0},    {0, 0, 255},   {0, 255, 255},
    {255, 0, 255},   {255, 255, 0}, {219, 147, 112}, {35, 107, 142}, {255, 127, 0}, {219, 112, 219},
    {204, 127, 50},  {204, 50, 50}, {142, 35, 107},  {165, 42, 42},
};

} // namespace

ColourTable::ColourTable() { std::copy(std::begin(firstColours), std::end(firstColours), entries_.begin()); }

bool ColourTable::set(const PictureOrder& order, int current) {
  const auto component = [&order](std::size_t i) { return std::clamp(order.integer(i), 0, 255); };
  bool redefined = false;
  int index = order.integer(0);
  for (std::size_t i = 1; i + 2 < order.data.size() && index < 256; i += 3, index++) {
    if (index < 0) continue;
    entries_[static_cast<std::size_t>(index)] = {component(i), component(i + 1), component(i + 2)};
    redefined |= index == current;
  }
  return redefined;
}
