/*
 * Runs the device: it sorts the orders of a picture to the methods that carry them out, and frames
 * their output with prolog, pages and trailer. Opening works out the sheet, then writes the prolog
 * and the first page, in that order. Each page start forgets what was last written, so that
 * attributes, fonts and patterns are sent again when needed. The bounds in `drawn_` and the page
 * count grow over the whole document and reach the file in the trailer, which is written after
 * each picture and once more at the end.
 */
#include "graphics/drivers/postscript/postscript.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double pointsPerMillimetre = 72 / 25.4;
constexpr int unitsPerInch = 300;
constexpr float usualWidth = 1.5f; // of a line

} // namespace

void Postscript::handle(const PictureOrder& order) {
  switch (order.action) {
  case Action::lineType: setLineType(order.value > 9 ? 1 : order.value); break;
  // A width code within 0.1 of the present width changes nothing, while a width in tenths is
  // written at any difference.
  case Action::lineWidthCode: setLineWidth(lineWidthOf(order, usualWidth), 0.1f); break;
  case Action::lineWidthTenth: setLineWidth(lineWidthOf(order, usualWidth), 0); break;
  case Action::dashTenth: setDash(dashScaleOf(order)); break;
  case Action::markerSize: {
    const float size = order.real(0) * 0.5f * picture_.map.unit();
    // Sizes that come out below 3 units, zero included, fall back to the usual one.
    markerSize_ = size < 3 ? 14.7f : size;
    break;
  }
  case Action::pattern: definePattern(order); break;
  case Action::colour: setColour(ColourTable::valid(order.integer(0))); break;
  case Action::colourTable: setColourTable(order); break;
  case Action::imageStart: imageStart(order); break;
  case Action::imageRow: imageRow(order); break;
  case Action::imageEnd: imageEnd(); break;
  case Action::beginPicture: beginPicture(); break;
  case Action::endPicture: endPicture(); break;
  case Action::nextPage:
    // Lines that still wait belong to the old page and must go out before PgEnd.
    finish();
    out_.text("^PgEnd^");
    beginPage();
    break;
  case Action::endOfDevice: endDocument(); break;
  default: break;
  }
}

// The path goes first, since until then its points are not in the text that is flushed.
void Postscript::flush() {
  finish();
  out_.flush();
}

void Postscript::open(ControlOrder& order) {
  const auto option = [&order](std::size_t k) { return openOption(order, k); };
  out_ = PlotText(openDescriptor(order));
  order.words[6] = 683; // colour table, patterns of its own: styles 3 to 7

  sheet_.showpage = option(2) != 1;
  sheet_.colour = option(3) == 1;
  const int paper = option(4) >= 0 && option(4) <= 3 ? option(4) : 0;
  // In units of 1/300 inch: 150 pixels per inch give a side of 2, which is also the default.
  if (option(5) > 0) sheet_.pixel = static_cast<float>(unitsPerInch) / static_cast<float>(option(5));

  // Margins belong to the paper as the printer takes it: turned with the drawing when that lies on its side.
  const auto points = [](int millimetres) { return static_cast<int>(millimetres * pointsPerMillimetre + 0.5); };
  if (option(8) > 0) sheet_.marginX = points(option(8));
  if (option(9) > 0) sheet_.marginY = points(option(9));
  constexpr int papers[][2] = {{297, 210}, {210, 297}, {420, 297}, {297, 420}};
  const bool given = option(6) > 0 && option(7) > 0;
  const int paperWidth = given ? option(6) : papers[paper][0];
  const int paperHeight = given ? option(7) : papers[paper][1];
  // The paper code decides this even when options 6 and 7 give the measures.
  sheet_.landscape = paper == 0 || paper == 2;
  const int besides = sheet_.landscape ? sheet_.marginY : sheet_.marginX;
  const int above = sheet_.landscape ? sheet_.marginX : sheet_.marginY;
  // On its side, the drawing's x runs along the height of the paper, so it loses the vertical
  // margins. A4 with the usual margins: 841 - 50 = 791 wide and 595 - 40 = 555 high. At least 1
  // remains, however large the margins, so that capabilities can divide by the shorter side.
  sheet_.width = std::max(static_cast<int>(paperWidth * pointsPerMillimetre) - 2 * besides, 1);
  sheet_.height = std::max(static_cast<int>(paperHeight * pointsPerMillimetre) - 2 * above, 1);
  const int shorter = std::min(sheet_.width, sheet_.height);
  // The shorter side in units: 555 points give 2312.
  picture_.map = PageMap(std::floor(static_cast<float>(shorter) * unitsPerInch / 72));

  writeProlog();
  beginPage();
}

void Postscript::capabilities(ControlOrder& order) {
  const int integers[] = {0,   0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 1, 33, 20, 1, 3, sheet_.colour ? 0 : 1,
                          255, 1, 2, 5, 0, 1, 0};
  const auto shorter = static_cast<float>(std::min(sheet_.width, sheet_.height));
  // Both sides relative to the shorter one: a sheet of 791 by 555 points gives about 1.425 and 1.
  const float reals[] = {static_cast<float>(sheet_.width) / shorter,
                         static_cast<float>(sheet_.height) / shorter,
                         10000,
                         picture_.map.unit() / unitsPerInch * 0.0254f, // metres
                         sheet_.pixel / (picture_.map.unit() + 0.1f),
                         5};
  order.answer(integers, reals);
}

void Postscript::beginPicture() {
  picture_.map.prepare();
  path_.clear();
  pen_ = Pen::up;
  pathLength_ = 0;
  // Each picture starts from the default attributes, and only those that differ from what the page
  // has are written. On a new page all three differ.
  wanted_ = {};
  if (written_.colour != wanted_.colour) writeColour();
  if (written_.lineType != wanted_.lineType) writeLineType();
  if (written_.width != wanted_.width) writeLineWidth();
}

// A page begins without colour, dashes, fonts and patterns: the end of the one before has undone them.
void Postscript::beginPage() {
  pages_++;
  out_.text("^%%Page: ? ").integer(pages_).text("^PgSta^0 SlC 0 SlJ 2.613 SmL^");
  // No real attribute equals these values, so the next comparison with them leads to writing.
  written_ = unknown;
  defined_ = {};
  selected_ = {};
  // The cells are kept; only their copy in the printer is gone, and area sends it again on the
  // next use.
  for (Pattern& pattern : patterns_) pattern.written = false;
  out_.flush();
}

// The file can be read from now on, also while it waits for the next picture.
void Postscript::endPicture() {
  flush();
  // The copy is taken before the trailer and put back after it, so that the next picture goes on
  // with the page as if there had been no trailer.
  const PlotText soFar = out_;
  writeTrailer();
  out_.flushAsEnd();
  out_ = soFar;
}

void Postscript::endDocument() {
  finish();
  writeTrailer();
  out_.flush();
}

void Postscript::writeTrailer() {
  out_.text("^PgEnd^%%Trailer^Zp$End Zp$Ps restore^%%BoundingBox: ");
  // In points, along the drawing's axes. A document without a line shows its printable area.
  const auto points = [](float units) { return static_cast<int>(units * 0.24f); };
  const int left = drawn_.empty ? 0 : points(drawn_.low.x);
  const int right = drawn_.empty ? sheet_.width - 1 : points(drawn_.high.x);
  const int bottom = drawn_.empty ? 0 : points(drawn_.low.y);
  const int top = drawn_.empty ? sheet_.height - 1 : points(drawn_.high.y);
  const int end = sheet_.width + sheet_.marginY; // on its side, the drawing's x runs downwards from here
  // On its side, the paper's x is the drawing's y, and the paper's y is counted back from `end`.
  // An empty A4 sheet of 791 by 555 with margins 20 and 25 has `end` 816 and gives 20 25 575 817.
  number(sheet_.marginX + (sheet_.landscape ? bottom : left));
  number(sheet_.landscape ? end - (right + 1) : sheet_.marginY + bottom);
  number(sheet_.marginX + (sheet_.landscape ? top : right) + 1);
  out_.integer((sheet_.landscape ? end - left : sheet_.marginY + top) + 1);
  out_.text("^%%Pages: ").integer(pages_).text("^");
}
