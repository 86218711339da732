/*
 * Turns picture orders into triples of x, y and code, packed into records of 200 reals. PlotDriver
 * has the points mapped to centimetres before move() and draw() get them; the drawing methods
 * break their shapes into pen movements, and plot() limits these to the page and hands them to
 * file_. A new page or pen is only noted at first, and announce() writes it before the next
 * stroke. last_ and penUp_ tie the methods together: whoever leaves the pen elsewhere sets penUp_,
 * so that the next line begins with a movement to last_.
 */
#include "graphics/drivers/neutral/neutral.h"

#include "graphics/drivers/characters.h"
#include "graphics/kernel/strokes.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <cmath>
#include <vector>

// ---- The file

void NeutralFile::begin(int unit) {
  unit_ = unit;
  plot({0, static_cast<float>(unit)}, 6);
}

// A record goes out as soon as it is full, so used_ stays below 200 between calls. As 200 is no
// multiple of 3, the 67th triple of the first record has its code in the second.
void NeutralFile::put(float value) {
  record_[used_++] = value;
  if (used_ < recordLength) return;
  writeRecord(unit_, std::as_bytes(std::span(record_))); // an error is kept, and told to whoever closes the unit
  used_ = 0;
}

void NeutralFile::plot(Point point, int code) {
  put(point.x);
  put(point.y);
  put(static_cast<float>(code));
}

void NeutralFile::end() {
  plot({0, 0}, 999);
  while (used_ > 0) put(0);
  // The zeros above have brought used_ back to 0, so each round fills and writes exactly one
  // record.
  for (int record = 0; record < 2; record++) {
    for (std::size_t i = 1; i <= recordLength; i++) put(-static_cast<float>(i));
  }
  backspaceUnit(unit_); // a further plot in the same file takes the place of the last record
}

void NeutralFile::endForNow() {
  // end() overwrites record_ and used_, so the copy brings back the unfinished record, which is
  // written again from its start when more is plotted.
  const NeutralFile soFar = *this;
  constexpr std::size_t triple = 3;
  // The triple of the end may itself cross a joint: with used_ = 197 it just fills the record,
  // with 198 its code falls into a second one, and one more record must be stepped back over.
  const int lastRecords = used_ + triple > recordLength ? 2 : 1;
  end();
  for (int record = 0; record < lastRecords + 1; record++) backspaceUnit(unit_); // and the first of the end records
  *this = soFar;
}

// ---- The device

void Neutral::handle(const PictureOrder& order) {
  switch (order.action) {
  case Action::lineType: lineType_ = order.value; break;
  case Action::markerSize: {
    const float half = order.real(0) * 0.5f * picture_.map.unit();
    // A size of 0.01 gives 0.01 x 0.5 x 80 = 0.4 cm; zero, a negative size or a missing data word
    // gives 0.1 cm.
    halfMarker_ = half > 0.00001f ? half : 0.1f;
    break;
  }
  case Action::colour: setColour(order.integer(0)); break;
  case Action::nextPage: pagePending_ = true; break;
  case Action::beginPicture:
    // A viewport that no window order has followed takes effect here.
    picture_.map.prepare();
    lineType_ = 1;
    setColour(1);
    break;
  case Action::endPicture: file_.endForNow(); break;
  default: break;
  }
}

void Neutral::open(ControlOrder& order) {
  const int given = openDescriptor(order);
  // openDescriptor() gives at least 1, and 1 is also its answer when nothing was asked for, so
  // unit 13 stands in for it.
  const int unit = given > 1 ? given : 13;
  isOpen_ = unitIsOpen(unit);
  if (isOpen_) file_.begin(unit);
  picture_.map = PageMap(80); // centimetres
  order.words[6] = hasColourTable;
}

void Neutral::capabilities(ControlOrder& order) {
  constexpr int integers[] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 33, 1, 0, 1, 0, 7, 0, 0, 0, 0, 0, 0};
  constexpr float reals[] = {45, 1, 10000, 0.8f, 0.0000625f, 1};
  order.answer(integers, reals);
}

void Neutral::release() {
  if (isOpen_) file_.end();
  isOpen_ = false;
}

// Colours outside 0 to 7 become 1. Several changes before a stroke cost a single code 12, with the
// last colour.
void Neutral::setColour(int colour) {
  if (colour < 0 || colour > 7) colour = 1;
  if (colour != colour_) penPending_ = true;
  colour_ = colour;
}

// ---- Drawing

void Neutral::announce() {
  if (pagePending_) file_.plot({0, 0}, newPage);
  if (penPending_) file_.plot({static_cast<float>(colour_), 0}, newPen);
  pagePending_ = penPending_ = false;
}

void Neutral::plot(Point point, Code code) {
  const float side = picture_.map.unit();
  // Size plus twice the centre is twice the right edge of the viewport. The unit viewport gives 1
  // + 2 x 0.5 = 2, thus 160 cm, which is also the least; a right edge at 1.5 gives 240 cm.
  const float rightmost = std::max(picture_.map.viewportSize().x + 2 * picture_.map.viewportCentre().x, 2.0f) * side;
  file_.plot({std::clamp(point.x, 0.0f, rightmost), std::clamp(point.y, 0.0f, side)}, code);
}

// The movement itself is not written before draw() needs it, so a row of moves leaves nothing but
// the last point.
void Neutral::move(Point to) {
  announce();
  last_ = to;
  penUp_ = true;
}

void Neutral::arc(bool) { // a line to its end would be worse than none
  last_ = picture_.endPoint;
  penUp_ = true;
}

void Neutral::draw(Point to) {
  announce();
  // Line type 0 writes no stroke, yet last_ moves on and penUp_ is set below, so the next visible
  // line starts at the right place.
  if (lineType_ != 0) {
    if (penUp_) {
      plot(last_, moveTo);
      // A new line begins its dashes anew; a further piece of the same line keeps penUp_ false and
      // carries the pattern round the corner.
      dashType_ = 0;
    }
    if (lineType_ >= 3 && lineType_ <= 5) {
      drawDashes(to);
    } else {
      if (lineType_ == 2) plot(to, moveTo); // only a dot
      plot(to, drawTo);
    }
  }
  penUp_ = lineType_ == 0;
  last_ = to;
}

void Neutral::drawDashes(Point to) {
  static const std::vector<float> patterns[] = {
      // centimetres: draw, leave out, draw ...
      {0.02f, 0.25f},
      {0.25f, 0.25f},
      {0.25f, 0.125f, 0, 0.125f},
  };
  const std::vector<float>& pattern = patterns[lineType_ - 3];
  if (dashType_ != lineType_) {
    dash_ = 0;
    dashLeft_ = pattern[0];
    dashType_ = lineType_;
  }
  // Even entries are drawn and odd ones left out. This holds when dash_ wraps round because each
  // pattern has an even number of entries.
  const auto code = [this] { return dash_ % 2 == 0 ? drawTo : moveTo; };
  const Point way = to - last_;
  const float length = std::hypot(way.x, way.y);
  float done = 0;
  // With type 4, a line of 0.6 cm is drawn to 0.25, skipped to 0.5 and drawn to its end; 0.15 cm
  // of that dash is left for the next piece. A line of length 0 never enters the loop, so nothing
  // is divided by 0.
  while (length - done > dashLeft_) {
    done += dashLeft_;
    plot(last_ + (done / length) * way, code());
    dash_ = (dash_ + 1) % pattern.size();
    dashLeft_ = pattern[dash_];
  }
  dashLeft_ -= length - done;
  plot(to, code());
}

void Neutral::marker(int type) {
  announce();
  // Stroke coordinates count quarters of the marker's width from its lower left corner: 2 lies on
  // the current point, 4 on the far edge. last_ stays as it is.
  const Point corner = last_ - Point{halfMarker_, halfMarker_};
  for (const MarkerStroke& stroke : markerStrokes(type)) {
    const Point step{static_cast<float>(stroke.x), static_cast<float>(stroke.y)};
    plot(corner + (halfMarker_ / 2) * step, stroke.draw ? drawTo : moveTo);
  }
  penUp_ = true;
}

void Neutral::text(const std::string& characters) {
  const TextPlace place(last_, picture_.endPoint, picture_.topPoint);
  const Point begin = last_;
  // The current point moves to the end of the baseline even when nothing can be drawn, so begin
  // has to be saved first.
  last_ = picture_.endPoint;
  penUp_ = true;
  if (characters.empty() || place.length < 0.01f || std::abs(place.area) < 0.0001f) return;
  announce();

  // strokes.h says how a glyph is written, and how large it is in its cell.
  const Point advance = (1 / static_cast<float>(characters.size())) * place.baseline;
  const Point unitX = (0.25f * picture_.proportions.x) * advance;
  const Point unitY = (picture_.proportions.y / 6) * place.up;
  // The low four bits hold 0 to 10, or -1 to -5 as 11 to 15: 13 means -3.
  const auto value = [](int code) { return (code & 15) > 10 ? 10 - (code & 15) : code & 15; };
  for (std::size_t i = 0; i < characters.size(); i++) {
    const Point origin = begin + static_cast<float>(i) * advance;
    std::vector<int> callers;
    int x = 0;
    int y = 0;
    int next = ZPCHIX(static_cast<unsigned char>(characters[i]), picture_.characterSet);
    while (true) {
      const int code = ZPSTRK(next++);
      if (code < 32) {
        if (callers.empty()) break;
        next = callers.back();
        callers.pop_back();
      } else if (code >= 128) {
        // A call takes its target from two codes, 130 and 5 giving 2 x 256 + 5 = 517. The place to
        // return to is saved after both are read; a code below 32 returns there, or ends the glyph
        // when no caller is left.
        const int called = (code & 15) * 256 + ZPSTRK(next++);
        callers.push_back(next);
        next = called;
      } else {
        (code < 64 ? x : y) = value(code);
        // Codes from 32 change x, from 64 y, and from 96 y with x in the code after it; the other
        // coordinate keeps its value. 83 is 64 + 16 + 3: y becomes 3, with the pen down.
        if (code >= 96) x = value(ZPSTRK(next++));
        plot(origin + static_cast<float>(x) * unitX + static_cast<float>(y) * unitY, code & 16 ? drawTo : moveTo);
      }
    }
  }
}
