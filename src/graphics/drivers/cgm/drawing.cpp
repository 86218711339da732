// Lines, markers, areas, arcs, images and texts.

#include "graphics/drivers/cgm/cgm.h"
#include "graphics/drivers/characters.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <string_view>
#include <utility>

namespace {

constexpr int dots = 2; // a line type: only the end of each line

// Styles from 128 on: 24 patterns, the second twelve with the two colours exchanged, for each pair of colours.
constexpr std::array<std::array<unsigned char, 8>, 12> ownPatterns = {{
    {0x88, 0x50, 0x22, 0x50, 0x88, 0x00, 0x22, 0x00},
    {0xF8, 0x88, 0x88, 0x88, 0xF8, 0x00, 0x02, 0x00},
    {0x10, 0x28, 0x44, 0x92, 0x44, 0x28, 0x10, 0x01},
    {0x8F, 0x50, 0x20, 0x50, 0x8F, 0x88, 0x88, 0x88},
    {0x08, 0x08, 0x3E, 0x22, 0xE3, 0x22, 0x3E, 0x08},
    {0x1C, 0x22, 0x41, 0x80, 0x80, 0x80, 0x41, 0x22},
    {0x18, 0x24, 0x42, 0x81, 0x18, 0x24, 0x42, 0x81},
    {0x88, 0x44, 0x22, 0x11, 0x11, 0x22, 0x44, 0x88},
    {0x1F, 0x11, 0x11, 0x11, 0xF1, 0x11, 0x11, 0x11},
    {0xFF, 0x80, 0x80, 0x80, 0xFF, 0x08, 0x08, 0x08},
    {0x88, 0x50, 0x20, 0x10, 0x08, 0x04, 0x02, 0x05},
    {0x11, 0x0A, 0x04, 0x08, 0x10, 0x20, 0x40, 0xA0},
}};
constexpr int firstOwnStyle = 128;
constexpr int ownStyles = 24 * 28; // 28 pairs of the colours 0 to 7

// Interior styles, by the standard's numbers.
enum Interior { hollow, solid, pattern, hatch };
constexpr std::string_view interiorWords[] = {"HOLLOW", "SOLID", "PAT", "HATCH"};

bool differ(float a, float b, float tolerance) { return std::abs(a - b) > tolerance; }

} // namespace

// ---- Attributes

bool Cgm::isNew(Element attribute, int value) {
  // Asking also records the value, so whoever gets true must write the attribute, or written_ and
  // the file disagree. An attribute that is not in the map yet counts as new whatever its value.
  const auto [known, first] = written_.try_emplace(attribute, value);
  return std::exchange(known->second, value) != value || first;
}

void Cgm::set(Element attribute, int value) {
  if (isNew(attribute, value)) writeElement(attribute, value);
}

void Cgm::set(Element attribute, float value, float tolerance) {
  const auto known = writtenReals_.find(attribute);
  // Compared with the value last written, not the one last asked for, so that many small steps
  // cannot add up unnoticed.
  if (known != writtenReals_.end() && !differ(known->second, value, tolerance)) return;
  writtenReals_[attribute] = value;
  file_->begin(attribute);
  file_->real(value);
  file_->end();
}

void Cgm::setInterior(int style) {
  if (!isNew(Element::interiorStyle, style)) return;
  file_->begin(Element::interiorStyle);
  file_->choice(style, interiorWords[style]);
  file_->end();
}

// ---- Lines

void Cgm::move(Point to) {
  finishLine();
  last_ = to;
}

void Cgm::draw(Point to) {
  constexpr std::size_t longest = 128; // points
  const Point from = std::exchange(last_, to);
  if (areaStyle_ > 0) return outline_.push_back(to);
  // A line is not closed: programs in which a plot is edited fill it later, and hide what lies below.
  const bool closes = line_.size() > 2 && line_.front() == to;
  // A square A B C D A becomes A B C D and then D A. A long line is cut at 128 points in the same
  // way; the next piece begins at the point where the last one ended, so the two meet.
  if (lineType_ == dots || line_.size() >= longest || closes) finishLine();
  // For dots the line starts and ends at the same point, so just the end of the stroke shows.
  if (line_.empty()) line_ = {lineType_ == dots ? to : from};
  line_.push_back(to);
}

void Cgm::finishLine() {
  if (!line_.empty()) {
    // The looks are taken from the members now, not when the points came in; this is why they may
    // not change while a line is pending.
    setLineAttributes();
    file_->begin(Element::polyline);
    file_->points(line_);
    file_->end();
  }
  line_.clear();
}

void Cgm::setLineAttributes() {
  // Indexed by the kernel's number, 1 to 6, giving the standard's: 1 solid, 2 dashed, 3 dotted, 4
  // and 5 dash-dot and dash-dot-dot. Type 2 is solid, as draw makes its dots itself. A number
  // above 6 becomes negative, 7 giving -7, which the standard leaves to private types.
  constexpr int types[] = {1, 1, 1, 3, 2, 4, 5};
  set(Element::lineColour, colour_);
  set(Element::lineWidth, lineWidth_, 0.00001f);
  set(Element::lineType, lineType_ <= 6 ? types[lineType_] : -lineType_);
}

void Cgm::arc(bool clockwise) {
  finishLine();
  const Point begin = std::exchange(last_, picture_.endPoint);
  const Point centre = picture_.topPoint;
  const Point from = begin - centre;
  const Point to = last_ - centre;
  const bool full = !differ(begin.x, last_.x, 0.00001f) && !differ(begin.y, last_.y, 0.00001f);
  if (full) {
    set(Element::fillColour, colour_);
    // A circle counts as an area in the standard, so it is left hollow, and its edge takes the
    // fill colour, not the line colour.
    setInterior(hollow);
  } else {
    setLineAttributes();
  }
  file_->begin(full ? Element::circle : Element::arcCentre);
  file_->point(centre);
  if (!full) { // counter-clockwise
    // A clockwise arc is the same curve with its ends exchanged. Both are vectors from the centre,
    // not points on the page.
    file_->point(clockwise ? to : from);
    file_->point(clockwise ? from : to);
  }
  file_->real(std::hypot(from.x, from.y));
  file_->end();
}

// ---- Markers

void Cgm::marker(int type) {
  constexpr int types[] = {1, -1, -2, 2, 5, -5, -6, 4, 3}; // dot, plus, star, circle and cross are the standard's own
  finishLine();
  set(Element::markerType, types[type]);
  set(Element::markerColour, colour_);
  set(Element::markerSize, markerSize_, 0.00001f);
  file_->begin(Element::polymarker);
  file_->point(last_);
  file_->end();
}

// ---- Areas

void Cgm::area(int style) {
  // A style above 0 opens an area and 0 closes it; draw collects the corners in between. The style
  // is looked up at the end, with the colour that holds then.
  if (style > 0) {
    finishLine();
    outline_.clear();
    areaStyle_ = style;
    return;
  }
  const int begun = std::exchange(areaStyle_, 0);
  if (begun == 0 || outline_.size() < 3) return; // clipping may have left nothing
  selectStyle(begun);
  file_->begin(Element::polygon);
  file_->points(outline_);
  file_->end();
}

void Cgm::selectStyle(int style) {
  Interior interior = style == 1 ? solid : hollow;
  // Style 130 with a high part of 1 becomes 258.
  if (style >= firstOwnStyle) style += firstOwnStyle * picture_.areaHighPart;
  if (picture_.hatches && style >= firstOwnStyle) {
    set(Element::hatchIndex, style - firstOwnStyle + 1);
    interior = hatch;
  } else if (style >= firstOwnStyle) {
    selectOwnPattern(style);
    interior = pattern;
  } else if (const auto defined = patterns_.find(style); defined != patterns_.end() && !picture_.hatches) {
    selectPattern(style - 2, defined->second.columns, defined->second.rows);
    interior = pattern;
  }
  setInterior(interior);
  // The cells of a pattern have colours of their own, so the fill colour matters to the other
  // interiors alone.
  if (interior != pattern) set(Element::fillColour, colour_);
}

void Cgm::selectOwnPattern(int style) {
  // Style 177 gives number 49: slot 1 of the 24, with colour pair 2. Beyond the last style the
  // first pattern is taken.
  const int number = style - firstOwnStyle < ownStyles ? style - firstOwnStyle : 0;
  const int slot = number % 24;
  // set is a colour here and hides the member function of that name for the rest of this function.
  const auto [clear, set] = colourPair(number / 24);

  constexpr int side = 8;
  constexpr int firstIndex = 9; // those before are patterns that orders define
  int& colours = ownPatterns_[static_cast<std::size_t>(slot)];
  // A slot holds one pair of colours at a time, noted as 8 x clear + set: 1 and 2 give 10. Another
  // pair in the same slot replaces its table entry, which is one of 9 to 32.
  if (std::exchange(colours, side * clear + set) != side * clear + set) {
    const bool exchanged = slot >= 12;
    std::vector<int> cells;
    // Bits are read from the high end: 0x88 gives one cell of set, three of clear, and the same
    // again. Slots 12 to 23 use the rows of slots 0 to 11 with the colours swapped.
    for (const unsigned char row : ownPatterns[static_cast<std::size_t>(slot % 12)])
      for (int bit = side - 1; bit >= 0; bit--)
        cells.push_back((row >> bit & 1) == (exchanged ? 0 : 1) ? set : clear);
    writePattern(firstIndex + slot, side, side, cells);
  }
  selectPattern(firstIndex + slot, side, side);
}

void Cgm::selectPattern(int index, int columns, int rows) {
  const Point size{static_cast<float>(columns) * pixel_.x, static_cast<float>(rows) * pixel_.y};
  if (size != patternSize_) {
    file_->begin(Element::patternSize);
    // The standard wants the height vector first, then the width vector.
    file_->point({0, size.y});
    file_->point({size.x, 0});
    file_->end();
  }
  patternSize_ = size;
  set(Element::patternIndex, index);
}

// A row of pixels: one cell for each, in a band of their height.
void Cgm::imageRow(const PictureOrder& order) {
  if (order.data.size() < 3) return;
  finishLine();
  std::vector<int> cells;
  for (const Word cell : order.data.subspan(2)) cells.push_back(cell.integer());
  const auto count = static_cast<int>(cells.size());
  // The data are column, row and then the colours. begin is the upper left corner of the band,
  // which reaches one pixel down from there.
  const Point begin{static_cast<float>(order.integer(0)) * pixel_.x, static_cast<float>(order.integer(1)) * pixel_.y};
  const Point end = begin + Point{static_cast<float>(count) * pixel_.x, 0};
  file_->begin(Element::cellArray);
  // The standard's order of corners: the start, the one opposite, then the end of the first row.
  file_->point(begin);
  file_->point(end - Point{0, pixel_.y});
  file_->point(end);
  for (const int value : {count, 1, 0}) file_->integer(value); // columns, rows, 0: colours as everywhere else
  file_->listFormat(Element::cellArray);
  file_->integers(cells);
  file_->end();
}

// ---- Texts
//
// The standard has a text's height, and its width and spacing as parts of that; the kernel says where its baseline ends
// (endPoint), and where its first cell does (topPoint).

void Cgm::text(const std::string& characters) {
  constexpr float usualWidth = 0.7f; // of a glyph in its cell
  constexpr std::size_t longest = 254;
  finishLine();
  const Point begin = std::exchange(last_, picture_.endPoint);
  const Point up = picture_.topPoint - begin;
  const Point along = last_ - begin;
  const float cell = std::hypot(up.x, up.y);
  const float length = std::hypot(along.x, along.y);
  const auto [glyphWidth, glyphHeight] = picture_.proportions;
  const float height = cell * glyphHeight;
  // The steps below divide by height and length. Written as negations, the tests also stop a value
  // that is not a number.
  if (characters.empty() || !(height > 0) || !(length > 0)) return;

  // Spacing and expansion add up to advance / height, so the string keeps its length however wide
  // the glyphs are: with a glyph width of 0.35 both are half of it.
  const float advance = length / static_cast<float>(characters.size());
  set(Element::characterHeight, height, 0.00001f);
  set(Element::characterSpacing, (1 - glyphWidth / usualWidth) * advance / height, 0.0001f);
  set(Element::characterExpansion, advance * glyphWidth / usualWidth / height, 0.0001f);
  const std::array<float, 4> orientation{up.x / cell, up.y / cell, along.x / length, along.y / length};
  const auto changed = [](float a, float b) { return differ(a, b, 0.0001f); };
  if (!std::equal(orientation.begin(), orientation.end(), orientation_.begin(), std::not_fn(changed))) {
    orientation_ = orientation;
    file_->begin(Element::characterOrientation);
    for (const float part : orientation) file_->real(part);
    file_->end();
  }
  set(Element::textColour, colour_);
  set(Element::textFont, picture_.font + 1);
  set(Element::characterSet, picture_.characterSet);

  file_->begin(Element::text);
  file_->point(begin);
  file_->choice(1, "FINAL");
  // Cut because the binary encoding has one byte for the length. advance was taken from the whole
  // string, so the characters that are left keep their places.
  file_->string(sevenBits(picture_.characterSet, characters.substr(0, longest)));
  file_->end();
}
