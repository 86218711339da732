// Areas, patterns and images.
//
// Pixels travel as run-length strings, which the procedure UnP of the prolog unpacks: a byte up to 127 is a level, a byte
// 128 + n stands for n pixels of the level before it. With colours there are three streams in one string; each takes a
// byte when its last one is used up.

#include "graphics/drivers/postscript/postscript.h"

#include <algorithm>

namespace {

constexpr int solid = 1;
constexpr int firstPattern = 3; // styles 3 to 7 are the patterns that orders have defined
constexpr int firstBuiltIn = 128;
constexpr int builtIn = 24;     // of them there are so many,
constexpr int colourPairs = 28; // each in so many pairs of colours
constexpr std::size_t mostCells = 1024;

// Which of the colours red, green and blue the eight basic colours contain.
constexpr bool basicColours[8][3] = {
    {true, true, true},   {false, false, false},
    {false, false, true}, {true, false, false}, // white, black, blue, red
    {false, true, false}, {true, true, false},
    {false, true, true},  {true, false, true}, // green, yellow, cyan, magenta
};

// The index of a built-in pattern for one of red, green and blue, so that its ones show the first colour of the pair and
// its zeros the second.
int componentPattern(int pattern, int pair, int component) {
  const auto [first, second] = colourPair(pair);
  const bool inFirst = basicColours[first][component];
  const bool inSecond = basicColours[second][component];
  if (inFirst == inSecond) return inFirst ? 25 : 24;            // all ones, all zeros
  return inFirst ? pattern : (pattern + builtIn / 2) % builtIn; // which is its complement
}

// The last multiple of a step that is not above the value.
float multipleBelow(float value, float step) { return static_cast<float>(static_cast<int>(value / step)) * step; }

} // namespace

int Postscript::grey(int index) const {
  const Rgb colour = colours_[index];
  return 30 * colour.red + 59 * colour.green + 11 * colour.blue;
}

// ---- Areas

void Postscript::area(int style) {
  if (style_ > 0) { // any order ends the area that is open
    const bool enough = path_.size() > 2 || start_ == Start::areaGoesOn;
    if (enough) fill();
    path_.clear();
    pen_ = Pen::up;
    style_ = 0;
    return;
  }
  if (style >= firstBuiltIn) {
    style += 128 * picture_.areaHighPart;
    if (style >= firstBuiltIn + builtIn * (sheet_.colour ? colourPairs : 1)) return;
  } else if (style >= firstPattern) {
    const auto pattern = static_cast<std::size_t>(style - firstPattern);
    if (pattern >= patterns_.size() || patterns_[pattern].cells.empty()) return;
  } else if (style != solid) {
    return;
  }
  finish();
  if (style >= firstPattern && style < firstBuiltIn) writePattern(style - firstPattern);
  style_ = style;
  path_.clear();
  start_ = Start::area;
  polygon_ = {};
}

void Postscript::fill() {
  if (style_ == solid) return writePath(true);
  writePath(false);
  const bool defined = style_ < firstBuiltIn;
  const auto place = static_cast<std::size_t>(defined ? style_ - firstPattern : 0);
  const Pattern& pattern = patterns_[place];
  const float tileWidth = sheet_.pixel * static_cast<float>(defined ? pattern.width : 8);
  const float tileHeight = sheet_.pixel * static_cast<float>(defined ? pattern.height : 8);

  // Columns of tiles, side by side. Those that orders have defined run downwards from the top, the others upwards.
  const float left = multipleBelow(polygon_.low.x, tileWidth);
  out_.text("ClP ");
  number(static_cast<int>((polygon_.high.x + 1 - left) / tileWidth) + 1);
  if (defined) {
    const float top = multipleBelow(polygon_.high.y + tileHeight, tileHeight);
    numbers(1, {left, top});
    number(style_ - firstPattern);
    number(pattern.width);
    number(static_cast<int>((top - polygon_.low.y) / sheet_.pixel) + 1).text("Fudf^");
    return;
  }
  const float bottom = multipleBelow(polygon_.low.y, tileHeight);
  numbers(1, {left, bottom});
  const int index = style_ - firstBuiltIn;
  if (sheet_.colour) {
    for (int component = 0; component < 3; component++)
      number(componentPattern(index % builtIn, index / builtIn, component));
  } else {
    number(index);
  }
  number(static_cast<int>((polygon_.high.y + 1 - bottom) / sheet_.pixel) + 1).text("Fpdf^");
}

// ---- Patterns

void Postscript::definePattern(const PictureOrder& order) {
  const int style = order.integer(0) & 255;
  const auto place = static_cast<std::size_t>(style - firstPattern);
  if (style < firstPattern || place >= patterns_.size() || order.data.size() < 3) return;
  Pattern& pattern = patterns_[place];
  if (!pattern.goesOn) {
    pattern = {};
    pattern.width = std::clamp(order.integer(1), 1, static_cast<int>(mostCells));
    pattern.height = std::clamp(order.integer(2), 1, static_cast<int>(mostCells) / pattern.width);
  }
  for (const Word cell : order.data.subspan(3)) {
    if (pattern.cells.size() < mostCells) pattern.cells.push_back(cell);
  }
  pattern.goesOn = order.integer(0) / 256 != 0;
}

void Postscript::writePattern(int index) {
  Pattern& pattern = patterns_[static_cast<std::size_t>(index)];
  if (pattern.written) return;
  pattern.cells.resize(static_cast<std::size_t>(pattern.width * pattern.height));
  number(index);
  writePixels(pattern.cells);
  number(pattern.width * pattern.height).text("UdP^");
  pattern.written = true;
}

void Postscript::setColourTable(const PictureOrder& order) {
  if (!colours_.set(order, written_.colour)) return;
  finish();
  writeColour();
}

// ---- Images, in pixels of the size that the device was opened with

void Postscript::imageStart(const PictureOrder& order) {
  finish();
  const auto value = [&order](std::size_t i) { return static_cast<float>(order.integer(i)); };
  const float size = sheet_.pixel;
  const Point scale{value(4) * value(2) * size, value(5) * size};
  const float bottom = value(1) * size;
  const float top = value(3) * scale.y + bottom;
  const int left = static_cast<int>(value(0) * size + 0.5f);
  imageWidth_ = std::clamp(order.integer(2), 1, static_cast<int>(mostCells));
  numbers(3, {scale.x, scale.y});
  number(left);
  number(static_cast<int>(top - scale.y + 0.5f));
  number(imageWidth_).text("PhS^");
  imageOpen_ = true;
  drawn_.add({static_cast<float>(left), bottom});
  drawn_.add({static_cast<float>(left) + scale.x, top});
}

void Postscript::imageRow(const PictureOrder& order) {
  if (order.data.size() < 3) return;
  const auto pixels = order.data.subspan(2, std::min(order.data.size() - 2, mostCells));
  if (imageOpen_) {
    writePixels(pixels.first(std::min(pixels.size(), static_cast<std::size_t>(imageWidth_))));
    out_.text(" PhP^");
    return;
  }
  // The interpreter's memory is freed now and then.
  if (!contextPending_ || contextPixels_ > 10000) {
    finish();
    out_.text("PsS^");
    contextPending_ = true;
    contextPixels_ = 0;
    pen_ = Pen::up;
  }
  const auto count = static_cast<int>(pixels.size());
  const Point at = sheet_.pixel * Point{static_cast<float>(order.integer(0)), static_cast<float>(order.integer(1))};
  numbers(1, {at.x, at.y});
  writePixels(pixels);
  number(count).text("PxW^");
  contextPixels_ += count;
  drawn_.add(at);
  drawn_.add(at + sheet_.pixel * Point{static_cast<float>(count), 1});
}

void Postscript::imageEnd() {
  if (imageOpen_) out_.text("PxE^");
  imageOpen_ = false;
  pen_ = Pen::up;
}

void Postscript::writeByte(int value) { out_.hexadecimal(value).wrap(70); }

void Postscript::writePixels(std::span<const Word> indices) {
  constexpr int longestRun = 127;
  const int streams = sheet_.colour ? 3 : 1;
  const auto level = [&](std::size_t i, int stream) {
    const int index = ColourTable::valid(indices[i].integer());
    if (!sheet_.colour) return grey(index) / 200;
    const Rgb colour = colours_[index];
    return (stream == 0 ? colour.red : stream == 1 ? colour.green : colour.blue) / 2;
  };
  out_.put('<');
  int covered[3] = {0, 0, 0}; // pixels that the stream's last byte still stands for
  for (std::size_t i = 0; i < indices.size(); i++) {
    for (int stream = 0; stream < streams; stream++) {
      if (covered[stream] > 0) {
        covered[stream]--;
        continue;
      }
      const int value = level(i, stream);
      if (i == 0 || value != level(i - 1, stream)) {
        writeByte(value);
        continue;
      }
      int run = 1;
      while (run < longestRun && i + static_cast<std::size_t>(run) < indices.size() &&
             level(i + static_cast<std::size_t>(run), stream) == value)
        run++;
      writeByte(128 + run);
      covered[stream] = run - 1;
    }
  }
  out_.put('>');
}
