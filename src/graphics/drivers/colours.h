// colours.h
//
// The colour table of a plot file: 256 entries, of which the first 16 have colours from the start. Index 0 is white, 1
// black.

#pragma once

#include "graphics/drivers/pictureorder.h"

#include <array>

struct Rgb {
  int red = 0; // 0 to 255
  int green = 0;
  int blue = 0;

  friend bool operator==(const Rgb&, const Rgb&) = default;
};

// The colour whose red, green and blue begin at data word i of an order.
Rgb colourAt(const PictureOrder& order, std::size_t i);

// Built-in patterns exist in each pair of two of the first eight colours, counted by the second one, then by the first:
// (0, 1), (0, 2), (1, 2), (0, 3) ...
struct ColourPair {
  int first = 0;
  int second = 1;
};
ColourPair colourPair(int number);

class ColourTable {
public:
  ColourTable();

  // An index outside the table is 1.
  static int valid(int index) { return index >= 0 && index < 256 ? index : 1; }
  Rgb operator[](int index) const { return entries_[static_cast<std::size_t>(valid(index))]; }

  // Takes the entries of an order (Action::colourTable). True when the entry `current` was among them.
  bool set(const PictureOrder& order, int current);

private:
  std::array<Rgb, 256> entries_;
};
