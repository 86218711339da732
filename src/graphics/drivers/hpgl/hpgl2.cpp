/*
 * Turns the kernel's orders into HP-GL/2, with PCL around it for printers. open() must come first,
 * since it sets the mode, the paper and the map on which the rest depends. Line attributes and
 * pens are only noted in wanted_; writeAttributes() puts them into the file before something is
 * drawn, and only where they differ from known_. Colours and patterns do not wait: they change the
 * grey table or are written at once.
 */
#include "graphics/drivers/hpgl/hpgl2.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float usualWidth = 0.2f; // of a line, in mm
constexpr float widest = 5;
constexpr std::string_view endOfPrint = "\x1B%0A\x1B"
                                        "E\r\n";

// Without margins, in plotter units. `pens` is for pen plotters, which reach less far.
Point paperOf(int code, bool pens) {
  switch (code) {
  case 10: return {46080, 33200};
  case 1: return {32160, 22280};
  case 2: return {23320, 15320};
  case 3: return pens ? Point{15320, 11440} : Point{16000, 11200};
  default: return pens ? Point{10440, 7800} : Point{11200, 7800};
  }
}

} // namespace

void Hpgl2::handle(const PictureOrder& order) {
  switch (order.action) {
  case Action::lineType: {
    const int digit = order.value % 10;
    // Types ending in 1 or 2 lose their length, because draw() compares the whole number with 2 to
    // find dotted lines: 42 becomes 2.
    wanted_.lineType = digit > 2 ? order.value : std::max(digit, 1);
    break;
  }
  case Action::lineWidthTenth:
    // The value counts tenths of the usual width: 25 gives 0.5 mm.
    wanted_.width =
        order.value == 0 ? usualWidth : std::min(usualWidth * static_cast<float>(order.value) / 10, widest);
    break;
  case Action::dashTenth: wanted_.dash = dashScaleOf(order); break;
  case Action::markerSize: {
    const float size = order.real(0) * picture_.map.unit();
    markerSize_ = size < 5 ? 80 : size;
    break;
  }
  case Action::pattern: definePattern(order); break;
  case Action::colour: selectPen(order.integer(0)); break;
  case Action::colourTable: setColours(order); break;
  case Action::beginPicture: beginPicture(); break;
  case Action::endPicture: endPicture(); break;
  case Action::nextPage: endPage(false); break;
  case Action::endOfDevice: endPage(true); break;
  default: break;
  }
}

void Hpgl2::open(ControlOrder& order) {
  const auto option = [&order](std::size_t k) { return openOption(order, k); };
  out_ = HpglText(openDescriptor(order));
  picture_.proportions = {0.67f, 0.5f};
  printer_ = option(3) == 0;
  mode_ = option(5) >= greys && option(5) <= otherColours ? static_cast<Mode>(option(5)) : greys;
  turned_ = option(8) > 0;
  order.words[6] = mode_ == pens ? 1 : 1033; // colour table; the others also patterns of their own

  // 40 units to the millimetre, less 600 for margins: 210 mm gives 7800. Paper too small for the
  // margins keeps one unit.
  const auto units = [](int millimetres) { return std::max(40.0f * static_cast<float>(millimetres) - 600, 1.0f); };
  const bool given = option(6) > 0 && option(7) > 0;
  paper_ = given ? Point{units(option(6)), units(option(7))} : paperOf(option(4), mode_ == pens);
  if (turned_) std::swap(paper_.x, paper_.y);
  picture_.map = PageMap(std::min(paper_.x, paper_.y));

  if (printer_) {
    // A unit of 1/40 mm is about 0.709 decipoints; 180 more are a quarter of an inch. A side of
    // 11200 gives 7941 + 180 = 8121.
    const auto decipoints = [](float side) { return static_cast<int>(side * 0.709f + 0.5f) + 180; };
    out_.text("\x1B"
              "E")
        .text("\x1B&l26a")
        .text(turned_ ? "0o" : "1o")
        .text(option(2) != 0 ? "2h0E" : "1h0E");
    out_.text("\x1B*p0x0Y").text("\x1B*c").integer(decipoints(paper_.x)).text("x");
    out_.integer(decipoints(paper_.y)).text("y0T").text("\x1B%0B");
  }
  out_.text("IN");
  if (!printer_ && turned_) out_.text("RO90;IP;");
  if (mode_ != greys) out_.text("NP").integer(highestPen() + 1);
  if (mode_ != pens) out_.text("TR0AC");
  out_.text(";DT").text(endOfLabel);
  const ColourTable table;
  // Built like an order of the kernel: index 0, then three parts for each of eight pens. This way
  // greys and PC commands come from the same code as later changes.
  std::vector<Word> first{0};
  for (int pen = 0; pen < 8; pen++)
    for (const int part : {table[pen].red, table[pen].green, table[pen].blue}) first.emplace_back(part);
  setColours(PictureOrder({27, first}));
  out_.flush();
}

void Hpgl2::capabilities(ControlOrder& order) {
  const int areas = mode_ != pens ? 1 : 0;
  const int filling = mode_ != pens ? 3 : 1;
  const int shades = mode_ == greys || mode_ == otherColours ? 1 : 0;
  const int highest = highestPen();
  const int integers[] = {0,  0, 0, 0,       0,      0,       0,     0, 0, 1, 0, 1,
                          33, 8, 1, filling, shades, highest, areas, 1, 8, 0, 0, 0};
  const float unit = picture_.map.unit();
  const float reals[] = {paper_.x / unit, paper_.y / unit, 10000, unit / 40000, 1 / unit, 5};
  order.answer(integers, reals);
}

// ---- Pages

void Hpgl2::beginPicture() {
  picture_.map.prepare();
  // known_ stays as it is, so attributes the file already has are not written again.
  wanted_ = {1, 1, 1, usualWidth};
  fillPen_ = 1;
  absolute_ = true;
}

void Hpgl2::endPicture() {
  // PE must be closed by its semicolon before PU can follow.
  endPolyline();
  if (down_) out_.text("PU;");
  down_ = false;
  out_.flush();
  if (printer_) HpglText(out_).text(endOfPrint).flushAsEnd(); // until the next picture comes
}

void Hpgl2::endPage(bool last) {
  if (printer_) {
    command(last ? endOfPrint : "\x1B%0A\f\x1B%0B\r\n");
  } else {
    writePoint({}, false);
    // The text below begins with the semicolon that closes the polyline; endPolyline() would write
    // a second one.
    polyline_ = false;
    out_.text(last ? ";SPPG;\r\n" : ";PG;\r\n");
  }
  // Nothing is taken for granted on the next page: the -1 values differ from any valid attribute,
  // so all are written again.
  known_ = {};
  knownFill_ = {};
  out_.flush();
}

// ---- Pens

void Hpgl2::selectPen(int number) {
  const auto valid = [number](int highest) { return number >= 0 && number <= highest ? number : 1; };
  // Lines and areas have different limits: with greys, colour 5 draws lines with pen 1, but fills
  // areas with the grey of entry 5.
  wanted_.pen = valid(highestPen());
  fillPen_ = valid(255);
}

void Hpgl2::setColours(const PictureOrder& order) {
  if (mode_ == pens) return;
  int pen = order.integer(0);
  for (std::size_t i = 1; i + 2 < order.data.size() && pen < 256; i += 3, pen++) {
    if (pen < 0) continue;
    const auto [red, green, blue] = colourAt(order, i);
    if (mode_ == greys) {
      // The weights add up to 100, so the result stays within 0 and 100: white gives 0, black 100,
      // pure red 70.
      grey_[static_cast<std::size_t>(pen)] = 100 - (30 * red + 59 * green + 11 * blue) / 255;
    } else {
      command("PC").list({pen, red, green, blue});
    }
  }
}

void Hpgl2::definePattern(const PictureOrder& order) {
  const int style = order.integer(0) & 255;
  if (mode_ == pens || style < 3 || style > 10 || order.data.size() < 3) return;
  const auto side = [&order](std::size_t i) { return std::min(order.integer(i), 64); };
  // A large pattern comes in several orders, and all but the last have 256 added to the style: 259
  // is style 3 with more to follow. Only the first part writes RF; later ones just add cells, so
  // no other command may come in between. The number style - 2 is the one area() uses to fill with
  // it.
  if (!patternGoesOn_) command("RF").list({style - 2, side(1), side(2)});
  for (const Word cell : order.data.subspan(3)) {
    const int pen = cell.integer();
    out_.text(",").integer(pen <= highestPen() ? pen : 1);
  }
  patternGoesOn_ = order.integer(0) > 255;
  if (!patternGoesOn_) out_.text(";");
}
