// Markers, areas, patterns and gradients.

#include "graphics/drivers/svg/svg.h"

#include <string_view>

namespace {

constexpr std::string_view markers[] = {
    // in a box of 4 x 4 around the centre, y downwards; marker 0 is a disc
    "",
    "m0 -2l2 4h-4z",
    "m0 2l2 -4h -4z",
    "m-2 0h4m-2 2v-4",
    "m-2 -2l4 4m-4 0l4 -4",
    "m-2 -2h4v4h-4z",
    "m-2 0l2 2 2 -2 -2 -2z",
    "m-1 -2h2l1 1v2l-1 1h-2l-1 -1v-2z",
    "m-2 0h4m-2 2v-4m2 0l-4 4m4 0l-4 -4",
};

// A filled shape is painted with fill; an unfilled one is only stroked, with fill "none", as open
// lines enclose nothing worth filling.
struct Shape { // in a tile of 8 x 8
  std::string_view path;
  bool filled;
};
// The order and number of the entries are part of the style numbers, since writePattern() takes
// the remainder by the count as its index. An entry added here changes the look of the styles
// behind it.
constexpr Shape shapes[] = {
    {"M1 1l5 5M1 6l5 -5", false},
    {"M0 4h8m-4 -4v8", false},
    {"M0 0l8 8m-8 0l8 -8", false},
    {"M1 1h5v5h-5z", true},
    {"M1 4l3 3l3 -3l-3 -3z", true},
    {"M0 8h8l-4 -8z", true},
    {"M0 0 v8l8 -4z", true},
    {"M-1 1l5 5l5 -5", false},
    {"M1 -1l5 5l-5 5", false},
    {"M0 4h2v2h4v-4h-4v2m4 0h2m-4 2v2m0 -6v-2", false},
    {"M0 2h2v-2M0 5h2v3M5 0v2h3M5 8v-3h3M2 2l3 3M2 5l3 -3", false},
    {"M1 4l3 3v2v-2l3 -3h2h-2l-3 -3v-2v2l-3 3h-2", false},
};

constexpr int solid = 1;
constexpr int firstPattern = 128;
// For example 2357 = 2048 + 256 + 3 * 16 + 5: kind 2, from colour 3 to colour 5 in the middle and
// back to 3.
constexpr int firstGradient = 1024; // bits 0-3 and 4-7 two colours, bit 8 back to the first one, bits 10-12 the kind

} // namespace

void Svg::marker(int type) {
  finish();
  pen_ = Pen::up;
  const Pixel at = rounded(last_);
  if (type == 0) {
    out_.text("<circle cx=\"").integer(at.x).text("\" cy=\"").integer(height_ - at.y);
    out_.text("\" r=\"").real(millimetre_, 1).text("\" stroke=\"none\" fill=");
    writeColour(colour_).text(" />^");
    return;
  }
  const float scale = 0.25f * markerSize_;
  out_.text("<g transform=\"translate(").integer(at.x).put(',').integer(height_ - at.y);
  out_.text(") scale(").real(scale, 1).text(")\" >^<path fill=\"none\" stroke=");
  // The group's scale also enlarges the stroke, so the width is divided by it. With 39 units to a
  // millimetre, a marker of 3 mm has scale 29.3, and the usual width 7.8 is written as 0.3.
  writeColour(colour_).text(" stroke-width=\"").real(usualWidth_ / scale, 1);
  out_.text("\" d=\"").text(markers[type]).text("\" />^</g>^");
}

void Svg::area(int style) {
  if (style_ > 0) { // any order ends the area that is open
    style_ = 0;
    if (path_.size() >= 2) writePath(true);
    path_.clear();
    start_ = Start::fresh;
    pen_ = Pen::up;
    return;
  }
  if (style >= firstPattern) {
    // The high part carries the style beyond the patterns: 130 with a high part of 7 becomes 1026,
    // a gradient of kind 1.
    style += 128 * picture_.areaHighPart;
  } else if (style != solid) {
    return;
  }
  // This must come before style_ is set, because finish() returns at once while an area is open.
  finish();
  // area() clears style_ before the outline is written, so writeAreaHead() relies on the copy in
  // fill_.
  style_ = fill_ = style;
  path_.clear();
  start_ = Start::area;
}

// The beginning of the element, before its outline. What a style needs is defined once in a document.
void Svg::writeAreaHead() {
  if (fill_ == solid) {
    out_.text("<path fill=");
    writeColour(colour_).text(" stroke=");
    writeColour(colour_);
    return;
  }
  const bool pattern = fill_ < firstGradient;
  const bool linear = ((fill_ >> 10) & 7) < 5;
  // The definition has to be written before the path tag begins. insert() reports true only for a
  // style that is new in this document.
  if (definitions_.insert(fill_).second) pattern ? writePattern() : writeGradient();
  out_.text("<path fill=\"url(#").text(pattern ? "p" : linear ? "lg" : "rg").integer(fill_).text(")\"");
}

// Styles count through the shapes first and then through the colour pairs: 141 is 13 behind the
// first pattern, hence shape 1, the cross, in colour pair 1.
void Svg::writePattern() {
  constexpr int count = std::size(shapes);
  const Shape& shape = shapes[(fill_ - firstPattern) % count];
  const auto [background, colour] = colourPair((fill_ - firstPattern) / count);

  const int tile = static_cast<int>(tile_ + 0.5f);
  out_.text("<defs><pattern id=\"p").integer(fill_).text("\" patternUnits=\"userSpaceOnUse\" stroke-width=\"1\"^");
  out_.text("x=\"0\" y=\"0\" width=\"").integer(tile).text("\" height=\"").integer(tile);
  out_.text("\" viewBox=\"0 0 8 8\" >^<path fill=");
  writeColour(background).text(" d=\"M0 0h8v8h-8z\" />^<path fill=");
  // The colour that follows lands in stroke for an unfilled shape and in fill for a filled one.
  if (!shape.filled) out_.text("\"none\" stroke=");
  writeColour(colour).text(" d=\"").text(shape.path).text("\" />^</pattern></defs>^");
}

void Svg::writeGradient() {
  const int kind = (fill_ >> 10) & 7;
  const int first = (fill_ >> 4) & 15;
  const int second = fill_ & 15;
  const bool back = (fill_ & 256) != 0;
  const bool linear = kind < 5;
  const std::string_view element = linear ? "linearGradient" : "radialGradient";
  out_.text("<defs><").text(element).text(linear ? " id=\"lg" : " id=\"rg").integer(fill_);
  // Each piece begins by closing the quotation mark before it. Coordinates left out take SVG's
  // defaults, a vector from left to right; kind 2 runs upwards, 3 down to the right, 4 up to the
  // right.
  if (kind == 2) out_.text("\" x2=\"0%\" y1=\"100%\" y2 = \"0%");
  if (kind == 3) out_.text("\" y2=\"100%");
  if (kind == 4) out_.text("\" y1=\"100%\" y2 = \"0%");
  out_.text(linear ? "\">^" : "\" cx=\"50%\" cy=\"50%\" r=\"60%\">^");
  const auto stop = [this](std::string_view offset, int colour) {
    out_.text("<stop offset=\"").text(offset).text("\" stop-color=");
    writeColour(colour).text(" />^");
  };
  stop(linear ? "5%" : "0%", first);
  if (back) stop("50%", second);
  stop(linear ? "95%" : "100%", back ? first : second);
  out_.text("</").text(element).text("></defs>^");
}
