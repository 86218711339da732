// hpgltext.h
//
// The language of plotters: commands of two letters, numbers behind them, texts up to a character of our choice.
//
//     PA100,250PDPR500,0,0,300PULBHeave<BEL>
//
// What both drivers write in the same way.

#pragma once

#include "graphics/drivers/page.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class HpglText {
public:
  explicit HpglText(int descriptor = 1) : descriptor_(descriptor) {}

  HpglText& text(std::string_view text); // as it is
  HpglText& integer(int value);
  HpglText& real(float value); // rounded to 3 decimals, of which one is always there: .2, 20.0, .125
  HpglText& list(std::initializer_list<int> values);
  HpglText& list(std::initializer_list<float> values);
  HpglText& encoded(int value); // the short form of polylines: digits to the base 32, low ones first

  void flush();      // to the file
  void flushAsEnd(); // the same as the end of the file for now (ZpWriteEnd)

private:
  int descriptor_;
  std::string buffer_;
};

inline constexpr std::string_view endOfLabel = "\x07";

// A point in whole plotter units; fractions are cut off.
struct PlotterPoint {
  int x = 0;
  int y = 0;
  friend bool operator==(PlotterPoint, PlotterPoint) = default;
};
PlotterPoint inUnits(Point point);

// An arc as the command AA has it, in degrees: how far it goes, counter-clockwise, and the length of the lines that it is
// made of. Nothing when it has no radius.
struct PlotterArc {
  float sweep;
  float chord;
};
std::optional<PlotterArc> plotterArc(Point begin, Point end, Point centre, bool clockwise);

// How labels look: size in centimetres (SI), direction (DI), extra space (ES) and slant (SL). Written when they change.
class LabelLook {
public:
  explicit LabelLook(float tolerance) : tolerance_(tolerance) {} // of sizes

  // False when the text has no length, and cannot be drawn. Spaces are the values of ES; without any it is left out.
  bool write(HpglText& out, const TextPlace& place, std::size_t characters, Point proportions,
             const std::vector<float>& spaces);

  // For a single upright character.
  void writeUpright(HpglText& out, Point size);

private:
  void writeSize(HpglText& out, Point size);

  float tolerance_;
  Point size_;
  Point direction_{-1, -1};
  std::vector<float> spaces_;
  float slant_ = 0;
};
