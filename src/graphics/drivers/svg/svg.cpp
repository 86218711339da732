/*
 * Turns the orders of a picture into SVG documents and keeps the state of the device and its
 * pages. open() derives all sizes from the page's millimetres, and handle() then passes each order
 * to the attribute setters or to the page methods. A new page is only noted; the next picture ends
 * the old document and begins the new one. Whatever changes an attribute or ends a group must
 * first finish the element that is still open.
 */
#include "graphics/drivers/svg/svg.h"

#include "graphics/kernel/texts.h"

#include <algorithm>

namespace {

constexpr float unitSquare = 8191;

} // namespace

void Svg::handle(const PictureOrder& order) {
  switch (order.action) {
  // Unknown types above 5 are drawn solid.
  case Action::lineType: setLineType(order.value > 5 ? 1 : order.value); break;
  case Action::lineWidthCode: setLineWidth(lineWidthOf(order, usualWidth_), 0.1f); break;
  case Action::lineWidthTenth: setLineWidth(lineWidthOf(order, usualWidth_), 0); break;
  case Action::dashTenth: setDash(dashScaleOf(order)); break;
  case Action::markerSize: {
    const float size = order.real(0) * unitSquare;
    // Sizes below half a millimetre, 0 among them, mean the usual 3 mm.
    markerSize_ = size < 0.5f * millimetre_ ? 3 * millimetre_ : size;
    break;
  }
  case Action::colour: setColour(ColourTable::valid(order.integer(0))); break;
  case Action::colourTable: {
    // The change is tried on a copy, so that finish() still finds the old table in colours_.
    ColourTable changed = colours_;
    if (changed.set(order, colour_)) finish(); // what is open still has the old colour
    colours_ = changed;
    break;
  }
  case Action::beginPicture: beginPicture(order.value); break;
  case Action::endPicture:
    finish();
    out_.text("</g>^").flush();
    // out_ is flushed first, so that the end tag comes behind the group. documentOpen_ stays set,
    // since another picture may join the same document.
    PlotText(descriptor_).text("</svg>^").flushAsEnd();
    break;
  // Waiting for the next picture avoids an empty document when none follows.
  case Action::nextPage: pagePending_ = true; break;
  case Action::endOfDevice:
    endDocument();
    out_.flush();
    break;
  default: break; // images are not written
  }
}

void Svg::control(ControlOrder& order) {
  if (order.letter() != 'J') return PlotDriver::control(order);
  for (const std::size_t i : {2, 3}) order.words[i] = order.words[i].real() * widthFactor();
}

void Svg::capabilities(ControlOrder& order) {
  const int integers[] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 0, 33, 20, 1, 4, 0, 255, 1, 2, 0, 0, 0, 0};
  const auto shorter = static_cast<float>(std::min(widthMm_, heightMm_));
  // The sides are given relative to the shorter one: 297 by 210 mm becomes 1.41 and 1.
  const float reals[] = {static_cast<float>(widthMm_) / shorter,
                         static_cast<float>(heightMm_) / shorter,
                         10000,
                         shorter / 1000,
                         tile_ * 0.125f / unitSquare,
                         50};
  order.answer(integers, reals);
}

void Svg::flush() {
  finish();
  pen_ = Pen::up;
  out_.flush();
}

void Svg::open(ControlOrder& order) {
  const auto option = [&order](std::size_t k) { return openOption(order, k); };
  const DeviceOptions& options = ZPGOPT();
  descriptor_ = openDescriptor(order);
  out_ = PlotText(descriptor_);
  title_ = options.texts[1].empty() ? "ZORP-F SVG" : latin1(options.texts[1]);
  background_ = option(2);
  order.words[6] = 33; // colour table; interior styles are patterns

  // Both sides must be given, otherwise the size stays as it was.
  if (option(6) > 0 && option(7) > 0) {
    widthMm_ = option(6);
    heightMm_ = option(7);
  }
  const auto shorter = static_cast<float>(std::min(widthMm_, heightMm_));
  const auto units = [shorter](int side) {
    // A page of 297 by 210 mm gets 11584 by 8191 units, and a millimetre about 39.
    return static_cast<int>(static_cast<float>(side) / shorter * unitSquare + 0.5f);
  };
  width_ = units(widthMm_);
  height_ = units(heightMm_);
  millimetre_ = unitSquare / shorter;
  usualWidth_ = lineWidth_ = 0.2f * millimetre_;
  markerSize_ = 3 * millimetre_;
  // The option counts tenths of a millimetre; without it a tile measures 2.5 mm.
  tile_ = millimetre_ * (option(5) > 0 ? 0.1f * static_cast<float>(option(5)) : 2.5f);
  picture_.map = PageMap(unitSquare);
}

// ---- Pages

void Svg::beginPicture(int identifier) {
  if (pagePending_) beginDocument();
  pagePending_ = false;
  picture_.map.prepare();
  // Each picture begins with these attributes again, whereas the marker size and the colour table
  // carry over.
  colour_ = lineType_ = 1;
  dash_ = 1;
  lineWidth_ = usualWidth_;
  path_.clear();
  start_ = Start::fresh;
  pen_ = Pen::up;
  pathLength_ = 0;
  // writePath() leaves out stroke-width when it equals this one, so the two must agree.
  out_.text("<g id=\"").integer(identifier).text("\" stroke-width=\"").real(usualWidth_, 1).text("\">^");
}

void Svg::beginDocument() {
  endDocument();
  documentOpen_ = true;
  // Pattern and gradient ids hold only within their document, so the new one must define again
  // what it uses.
  definitions_.clear();
  out_.text("<?xml version=\"1.0\" standalone=\"no\"?>^"
            "<!DOCTYPE svg PUBLIC \"-//W3C//DTD SVG 1.1//EN\"^"
            "  \"http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd\">^");
  out_.text("<svg width=\"")
      .integer(widthMm_)
      .text("mm\" height=\"")
      .integer(heightMm_)
      .text("mm\" version=\"1.1\"^");
  out_.text("     viewBox=\"0 0 ")
      .integer(width_)
      .text(" ")
      .integer(height_)
      .text("\" preserveAspectRatio=\"none\"^");
  out_.text("     xmlns=\"http://www.w3.org/2000/svg\">^<title>");
  // Goes through writeCharacter() because a title may contain characters such as & or <.
  for (const char character : title_) writeCharacter(static_cast<unsigned char>(character));
  out_.text("</title>^");
  if (background_ < 0) return;
  out_.text("<rect x=\"0\" y=\"0\" width=\"").integer(width_).text("\" height=\"").integer(height_).text("\" fill=");
  writeColour(background_).text(" />^");
}

void Svg::endDocument() {
  if (documentOpen_) out_.text("^</svg>^");
  documentOpen_ = false;
}
