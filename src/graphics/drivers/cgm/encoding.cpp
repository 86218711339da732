/*
 * Writes the elements of a metafile in one of three encodings: binary, character or clear text. A
 * caller begins an element, hands over its values in the order the standard wants and ends it. The
 * binary encoding holds the values back until then, because their length stands in front of them;
 * the character encoding gathers its bytes and writes them at the end; clear text writes its
 * records at once. Defaults are whole elements between beginDefaults and endDefaults.
 */
#include "graphics/drivers/cgm/encoding.h"

#include "base/text.h"
#include "graphics/kernel/plotfiles.h"
#include "graphics/kernel/texts.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <string>

namespace {

// The value of an Element is its class times 100 plus its number: 412 is number 12 of class 4.
int classOf(Element element) { return static_cast<int>(element) / 100; }
int numberOf(Element element) { return static_cast<int>(element) % 100; }

// In 1/65536, cut off towards minus infinity.
std::int64_t fixedPoint(float value) {
  constexpr double largest = 1e9;
  // -0.5 gives -32768, and -0.00001 gives -1, not 0. The clamp comes before the multiplication and
  // keeps the result far inside 64 bits.
  return std::llround(std::floor(std::clamp(static_cast<double>(value), -largest, largest) * 65536));
}

// ---- Binary
//
//     00 00  41 9F  00 10 ...       an element of 30 bytes or less gets an empty one in front of it, so that all have
//            ^^^^^                  heads of four bytes
//            class x 4096 + number x 32 + length; 31: the length is the next word
//
// Values: words of 16 bits, high byte first. Reals: 16 bits before the binary point and 16 behind it.

class Binary : public Encoding {
public:
  explicit Binary(int file) : file_(file) {}

  void begin(Element element) override {
    element_ = element;
    values_.clear();
  }

  void end() override {
    const std::string bytes = written(element_, values_);
    // Between beginDefaults and endDefaults whole elements, heads included, pile up in defaults_
    // instead of going to the file.
    inDefaults_ ? void(defaults_ += bytes) : ZpWriteChars(file_, bytes);
  }

  void beginDefaults() override { inDefaults_ = true; }
  void endDefaults() override {
    inDefaults_ = false;
    // The collected elements become the values of a single one, whose length is known only now.
    ZpWriteChars(file_, written(Element::defaultsReplacement, defaults_));
    defaults_.clear();
  }

  void integer(int value) override { putWord(values_, value); }
  void integers(std::span<const int> values) override {
    for (const int value : values) integer(value);
  }
  void real(float value) override {
    // 1.5 is 98304, the words 1 and 32768; -0.5 is the words 0xFFFF and 0x8000, that is -1 and a
    // half more. The whole part has to fit into 16 bits with its sign.
    const std::int64_t bits = fixedPoint(value);
    integer(static_cast<int>(bits >> 16 & 0xFFFF));
    integer(static_cast<int>(bits & 0xFFFF));
  }
  void point(Point point) override {
    real(point.x);
    real(point.y);
  }
  void points(std::span<const Point> points) override {
    for (const Point each : points) point(each);
  }
  void colour(Rgb colour) override {
    for (const int part : {colour.red, colour.green, colour.blue}) values_ += static_cast<char>(part);
  }
  void string(std::string_view text) override {
    // One byte holds the length, and 255 would announce a longer form, so a string must have at
    // most 254 characters.
    values_ += static_cast<char>(text.size());
    values_ += text;
  }
  void choice(int value, std::string_view) override { integer(value); }

  void precision(Element of) override {
    // 1 stands for fixed point; then come the bits before and behind the point. What is told here
    // must change together with real, putWord and colour, which write the values.
    if (of == Element::realPrecision || of == Element::vdcRealPrecision) return integers(std::vector{1, 16, 16});
    integer(of == Element::colourPrecision ? 8 : 16);
  }
  void elementList() override { integers(std::vector{1, -1, 1}); }
  void scale(float factor) override { // always a floating-point number, whatever other reals are
    const auto bits = std::bit_cast<std::uint32_t>(factor);
    integer(static_cast<int>(bits >> 16));
    integer(static_cast<int>(bits & 0xFFFF));
  }
  void listFormat(Element of) override {
    if (of == Element::cellArray) integer(1); // a value for each cell
  }

private:
  static void putWord(std::string& to, int value) {
    to += static_cast<char>(value >> 8 & 255);
    to += static_cast<char>(value & 255);
  }

  static std::string written(Element element, const std::string& values) {
    constexpr std::size_t longestShort = 30;
    constexpr std::size_t longestPart = 32766;
    constexpr int goesOn = 0x8000;
    const int head = classOf(element) * 4096 + numberOf(element) * 32;
    std::string bytes;
    if (values.size() <= longestShort) {
      // A head of 0 means class 0, number 0 and no values, which readers pass over.
      putWord(bytes, 0);
      putWord(bytes, head + static_cast<int>(values.size()));
      bytes += values;
    } else {
      putWord(bytes, head + 31);
      // Long values go in parts with a length each, and 0x8000 is added when another follows:
      // 40000 bytes are a part of 32766, marked 0xFFFE, and one of 7234. Only the last part can be
      // odd, so one filler byte below is enough.
      for (std::size_t at = 0; at < values.size(); at += longestPart) {
        const std::size_t left = values.size() - at;
        putWord(bytes, left > longestPart ? goesOn + static_cast<int>(longestPart) : static_cast<int>(left));
        bytes.append(values, at, longestPart);
      }
    }
    // Elements begin at even places; the filler is not counted in the length.
    if (values.size() % 2 != 0) bytes += '\0';
    return bytes;
  }

  int file_;
  Element element_ = Element::beginMetafile;
  std::string values_; // of the element that is open
  bool inDefaults_ = false;
  std::string defaults_;
};

// ---- Character encoding
//
// An element is one or two bytes below 0x40, its values have bytes from 0x40 on: 0x20 says that more bytes follow, 0x10 in
// the first one is the sign, and the rest are bits of the number, high ones first. A line end is only for the eye.

class Character : public Encoding {
public:
  explicit Character(int file) : file_(file) {}

  void begin(Element element) override {
    const int number = numberOf(element);
    switch (const int group = classOf(element); group) {
    // The second byte skips 0x2B and 0x2C, which open and close the defaults: number 11 gives 0x2A
    // and 13 gives 0x2D.
    case 1: opcode(0x31, number + (number <= 11 ? 0x1F : 0x20)); break;
    case 4: number <= 11 ? put(0x1F + number) : opcode(0x34, 0x14 + number); break;
    case 5:
      // The second byte has gaps: 8 gives 0x28 but 9 gives 0x30, and 20 gives 0x3B. From 21 on the
      // first byte is 0x36, and the second starts again at 0x20.
      if (number <= 8)
        opcode(0x35, 0x1F + number);
      else if (number <= 20)
        opcode(0x35, 0x27 + number);
      else
        opcode(0x36, number + (number <= 33 ? 0x0B : 0x0E));
      break;
    default: opcode(0x30 + group, 0x1F + number); break;
    }
    if (element == Element::beginMetafile) text_ += endOfString;
  }
  void end() override {
    text_ += '\n';
    ZpWriteChars(file_, text_);
    text_.clear();
  }
  // Nothing is written yet: the two bytes wait in text_ and leave with the first element that
  // ends. For this reason begin must not clear text_.
  void beginDefaults() override { opcode(0x31, 0x2B); }
  void endDefaults() override {
    opcode(0x31, 0x2C);
    end();
  }

  void integer(int value) override { number(value); }
  void integers(std::span<const int> values) override {
    for (const int value : values) integer(value);
  }
  void real(float value) override { number(towardsZero(value)); }
  void point(Point point) override {
    real(point.x);
    real(point.y);
  }
  void points(std::span<const Point> points) override { // the first one, then the way to each next
    std::int64_t x = 0;
    std::int64_t y = 0;
    for (const Point each : points) {
      // The difference is taken between positions already cut off, and is not itself cut off, so a
      // long line does not drift from its true end.
      number(towardsZero(each.x) - x);
      number(towardsZero(each.y) - y);
      x = towardsZero(each.x);
      y = towardsZero(each.y);
    }
  }
  void colour(Rgb colour) override { // two bits of each part in a byte
    // High bits first: the top bit of red, green and blue, then the next bit of the three, make
    // one byte. White gives 0x7F four times.
    for (int low = 6; low >= 0; low -= 2) {
      int bits = 0;
      for (int bit = low + 1; bit >= low; bit--)
        for (const int part : {colour.red, colour.green, colour.blue}) bits = 2 * bits + (part >> bit & 1);
      put(0x40 + bits);
    }
  }
  void string(std::string_view text) override { text_ += "\x1BX" + std::string(text) + std::string(endOfString); }
  void choice(int value, std::string_view) override { integer(value); }

  void precision(Element of) override {
    // The -16 agrees with real, which writes whole multiples of 1/65536 without an exponent.
    if (of == Element::realPrecision || of == Element::vdcRealPrecision)
      return integers(std::vector{16, -16, -16, 1});
    integer(of == Element::colourPrecision ? 8 : of == Element::indexPrecision ? 14 : 16);
  }
  void elementList() override { string("A"); }
  void scale(float factor) override { real(factor); }
  void listFormat(Element) override { integer(0); }

private:
  static constexpr std::string_view endOfString = "\x1B\\";

  // fixedPoint cuts downwards; going through the positive value treats both signs alike, so
  // -0.00001 gives 0.
  static std::int64_t towardsZero(float value) { return value < 0 ? -fixedPoint(-value) : fixedPoint(value); }

  void put(int byte) { text_ += static_cast<char>(byte); }
  void opcode(int first, int second) {
    put(first);
    put(second);
  }
  void number(std::int64_t value) {
    const std::int64_t magnitude = value < 0 ? -value : value;
    // The first byte must leave 0x10 free for the sign. 100 takes two groups, 3 and 4, and becomes
    // 0x63 0x44; -100 is 0x73 0x44. 16 does not fit into four bits and becomes 0x60 0x50; 0 is
    // 0x40 alone.
    int shift = 0; // of the first group of five bits; it has room for four only
    while (magnitude >> shift >= 16) shift += 5;
    for (const int first = shift; shift >= 0; shift -= 5) {
      const int sign = shift == first && value < 0 ? 0x10 : 0;
      put(0x40 + (shift > 0 ? 0x20 : 0) + sign + static_cast<int>(magnitude >> shift & 31));
    }
  }

  int file_;
  std::string text_;
};

// ---- Clear text

std::string_view nameOf(Element element) {
  // Clear text ignores case and underscores in names, so these are for the eye. As there is no
  // default label, a compiler can warn of an element that has no name here.
  switch (element) {
  case Element::beginMetafile: return "Beg_MF";
  case Element::endMetafile: return "End_MF";
  case Element::beginPicture: return "BegPic";
  case Element::beginPictureBody: return "BegPicBody";
  case Element::endPicture: return "EndPic";
  case Element::metafileVersion: return "MF_Version";
  case Element::metafileDescription: return "MF_Desc";
  case Element::vdcType: return "VDC_Type";
  case Element::integerPrecision: return "INTEGER_Prec";
  case Element::realPrecision: return "REAL_Prec";
  case Element::indexPrecision: return "INDEX_Prec";
  case Element::colourPrecision: return "ColrPrec";
  case Element::colourIndexPrecision: return "ColrIndexPrec";
  case Element::maximumColourIndex: return "MaxColrIndex";
  case Element::colourValueExtent: return "ColrValueExt";
  case Element::elementList: return "MF_ElemList";
  case Element::defaultsReplacement: return "BegMF_Defaults";
  case Element::characterSetList: return "CharSetList";
  case Element::scalingMode: return "ScaleMode";
  case Element::markerSizeMode: return "MarkerSizeMode";
  case Element::vdcExtent: return "VDC_Ext";
  case Element::backgroundColour: return "BackColr";
  case Element::vdcRealPrecision: return "VDC_RealPrec";
  case Element::polyline: return "Line";
  case Element::polymarker: return "Marker";
  case Element::text: return "Text";
  case Element::polygon: return "Polygon";
  case Element::cellArray: return "CellArray";
  case Element::circle: return "Circle";
  case Element::arcCentre: return "ArcCtr";
  case Element::lineType: return "LineType";
  case Element::lineWidth: return "LineWidth";
  case Element::lineColour: return "LineColr";
  case Element::markerType: return "MarkerType";
  case Element::markerSize: return "MarkerSize";
  case Element::markerColour: return "MarkerColr";
  case Element::textFont: return "TextFontIndex";
  case Element::textPrecision: return "TextPrec";
  case Element::characterExpansion: return "CharExpan";
  case Element::characterSpacing: return "CharSpace";
  case Element::textColour: return "TextColr";
  case Element::characterHeight: return "CharHeight";
  case Element::characterOrientation: return "CharOri";
  case Element::characterSet: return "CharSetIndex";
  case Element::interiorStyle: return "IntStyle";
  case Element::fillColour: return "FillColr";
  case Element::hatchIndex: return "HatchIndex";
  case Element::patternIndex: return "PatIndex";
  case Element::patternTable: return "PatTable";
  case Element::patternSize: return "PatSize";
  case Element::colourTable: return "ColrTable";
  }
  return {};
}

class ClearText : public Encoding {
public:
  explicit ClearText(int unit) : unit_(unit) {}

  void begin(Element element) override { line(" " + std::string(nameOf(element))); }
  void end() override { line(" ;"); }
  void beginDefaults() override { line(" BegMF_Defaults ;"); }
  void endDefaults() override {
    line(" EndMF_Defaults");
    end();
  }

  void integer(int value) override { line("    " + inColumn(value, 6)); }
  void integers(std::span<const int> values) override {
    // One value looks as if integer had been called. More go eight to a line, the first line set
    // in by two further blanks; an empty list writes no line.
    if (values.size() == 1) return integer(values[0]);
    constexpr std::size_t perLine = 8;
    for (std::size_t i = 0; i < values.size(); i += perLine) {
      std::string text = i == 0 ? "  " : "";
      for (const int value : values.subspan(i, std::min(perLine, values.size() - i)))
        text += "  " + inColumn(value, 6);
      line(text);
    }
  }
  void real(float value) override { line("    " + exponential(value)); }
  void point(Point point) override { line("    (" + exponential(point.x) + "," + exponential(point.y) + ")"); }
  void points(std::span<const Point> points) override {
    for (const Point each : points) point(each);
  }
  void colour(Rgb colour) override {
    line("    " + inColumn(colour.red, 3) + "," + inColumn(colour.green, 3) + "," + inColumn(colour.blue, 3));
  }
  void string(std::string_view text) override {
    std::string quoted;
    // A quotation mark within the text is doubled, as a single one would end the string.
    for (const char character : text) quoted.append(character == '"' ? 2 : 1, character);
    line("    \"" + quoted + "\"");
  }
  // Here the word counts and the number is dropped; the other two encodings do the opposite.
  void choice(int, std::string_view word) override { line("    " + std::string(word)); }

  void precision(Element of) override { // by the smallest and the largest value
    const auto range = [this](int largest) {
      integer(-largest);
      integer(largest);
    };
    // These ranges say the same as the bits in the character encoding: 8191 is the largest number
    // of 14 bits with a sign, 255 that of 8 bits without. The default label serves both kinds of
    // reals.
    switch (of) {
    case Element::integerPrecision: return range(32767);
    case Element::indexPrecision: return range(8191);
    case Element::colourPrecision: return integer(255);
    case Element::colourIndexPrecision: return integer(32767);
    default:
      real(-32767);
      real(32767);
      integer(5); // digits
    }
  }
  void elementList() override { string("DRAWINGPLUS"); }
  void scale(float factor) override { real(factor); }
  void listFormat(Element) override {}

private:
  static std::string inColumn(int value, std::size_t width) { return fitRight(std::to_string(value), width); }
  static std::string exponential(float value) { return ZPRTXT(value, 'E', 5, 11).text; }

  void line(const std::string& text) { writeRecord(unit_, text); }

  int unit_;
};

} // namespace

std::unique_ptr<Encoding> makeEncoding(int mode, int output) {
  // A mode other than 3 and 4 gives the character encoding. That one and the binary one take
  // output as a file descriptor, clear text takes it as a unit.
  if (mode == 3) return std::make_unique<Binary>(output);
  if (mode == 4) return std::make_unique<ClearText>(output);
  return std::make_unique<Character>(output);
}
