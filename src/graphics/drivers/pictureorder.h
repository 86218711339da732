// pictureorder.h
//
// What a picture order means, read once for all drivers.
//
//     int order(const graphics::Order& raw) override {
//       const PictureOrder order(raw);
//       switch (order.action) {
//       case Action::move: pen = map({order.real(0), order.real(1)}); break;
//       case Action::lineType: setLineType(order.value); break;
//       ...
//       }
//       return 0;
//     }
//
// driver.h of the kernel lists the order words. Words that no file driver uses are Action::ignored.

#pragma once

#include "graphics/kernel/driver.h"

#include <span>

enum class Action {
  ignored,
  // Transformation. Data: size and centre of x, size and centre of y
  viewport,
  window,
  // Points. Data: x, y, z
  move,
  draw,
  endPoint, // of a text's baseline, or of an arc
  topPoint, // of a text's first character cell; the centre of an arc
  // Texts
  text,          // orderText gives the characters
  justification, // data: horizontal, vertical
  proportions,   // data: width and height of a glyph as parts of the character cell
  characterSet,  // value; 2 to 11 have national letters (characters.h)
  font,          // value
  // Lines
  lineType,       // value
  lineWidthCode,  // value: 128 is the driver's usual width, 0 the thinnest, 255 the widest line
  lineWidthTenth, // value: tenths of the usual width
  dashTenth,      // value: tenths of the usual length of dashes, 0 means 10
  arc,            // value 0: counter-clockwise, else clockwise
  // Markers
  marker,     // value: type
  markerSize, // data: size in normalised units
  // Areas
  area,     // value: style; 0 ends the area
  areaKind, // value: 4 x n adds 128 x n to styles of 128 or more; + 1: these are hatches
  pattern,  // data: style (+ 256: goes on in the next order), columns, rows, cells
  // Colours
  pen,         // value: colour code, for devices without a colour table
  colour,      // data: index
  colourTable, // data: first index, then red, green, blue (0 to 255) of each entry
  // Images. Data in pixels
  imageStart, // x, y, columns, rows, repeat factor in x and in y
  imageRow,   // x, y, then a colour index for each pixel
  imageEnd,
  // Pages
  beginPicture, // value: identifier
  endPicture,
  nextPage,
  endOfDevice // the last order that a driver gets
};

// Integer option k (from 1) in the order that opens a device.
inline int openOption(const ControlOrder& open, std::size_t k) { return open.words[6 + k].integer(); }

// The file or unit that the device writes to: option 1; without it the variant of the device number; else 1, standard
// output.
int openDescriptor(const ControlOrder& open);

struct PictureOrder {
  explicit PictureOrder(const graphics::Order& order);

  // Data word i, from 0; 0 when the order has fewer.
  float real(std::size_t i) const { return i < data.size() ? data[i].real() : 0.0f; }
  int integer(std::size_t i) const { return i < data.size() ? data[i].integer() : 0; }

  Action action = Action::ignored;
  int value = 0;
  std::span<const Word> data;
};
