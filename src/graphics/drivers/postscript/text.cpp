// Texts in the fonts of the printer.
//
// The kernel gives a text as its characters and a parallelogram: where its baseline begins and ends, and the top of its
// first cell. Size, slant and angle follow from that.

#include "graphics/drivers/characters.h"
#include "graphics/drivers/postscript/postscript.h"

#include <cmath>
#include <string_view>

namespace {

constexpr int firstSpecial = 18; // these have no letters, and keep their own encoding
constexpr float usualProportion = 0.7f;

struct Font {
  std::string_view name; // and that of its copy, which has the encoding ISO-Latin-1
  float widthFactor;     // size of the font for glyphs of width 1
  float spacingFactor;
  int outlineOf = -1; // the font whose outline it is
};
constexpr Font fonts[] = {
    {"/Courier /GfA", 1.71526f, 0.87f},
    {"/Helvetica /GfB", 1.37174f, 0.80f},
    {"/Times-Roman /GfC", 1.51057f, 0.72f},
    {"/Times-Italic /GfD", 1.51515f, 0.72f},
    {"/Helvetica-Bold /GfE", 1.37174f, 0.80f},
    {"/Bookman-Light /GfF", 1.46843f, 0.89f},
    {"/Times-Bold /GfG", 1.46843f, 0.72f},
    {"/GfH", 1.37174f, 0.80f, 4},
    {"/AvantGarde-Book /GfI", 1.35318f, 0.80f},
    {"/NewCenturySchlbk-Roman /GfJ", 1.38504f, 0.80f},
    {"/Palatino-Roman /GfK", 1.44092f, 0.72f},
    {"/Bookman-Demi /GfL", 1.46843f, 0.94f},
    {"/AvantGarde-Demi /GfM", 1.35318f, 0.80f},
    {"/NewCenturySchlbk-Bold /GfN", 1.38504f, 0.81f},
    {"/Palatino-Bold /GfO", 1.46413f, 0.72f},
    {"/GfP", 1.46843f, 0.94f, 11},
    {"/GfQ", 1.35318f, 0.80f, 12},
    {"/ZapfChancery-MediumItalic /GfR", 1.70358f, 0.63f},
    {"/Symbol", 1.48588f, 0.71f},
    {"/ZapfDingbats", 1.33511f, 1.15f},
};

} // namespace

// Makes a font known on the page. Fonts are copied only where they are used.
void Postscript::defineFont(int font) {
  if (font >= firstSpecial || defined_[static_cast<std::size_t>(font)]) return;
  const Font& entry = fonts[font];
  if (entry.outlineOf >= 0) defineFont(entry.outlineOf);
  out_.text(entry.name).put(' ');
  number(font);
  if (entry.outlineOf >= 0) {
    number(entry.outlineOf).text("MfO^");
  } else {
    out_.text("Cfont^");
  }
  defined_[static_cast<std::size_t>(font)] = true;
}

void Postscript::selectFont(float width, float height, float slant) {
  const bool same = selected_.font == fontNumber() && std::abs(width - selected_.width) < 0.1f &&
                    std::abs(height - selected_.height) < 0.1f && std::abs(slant - selected_.slant) < 0.01f;
  if (same) return;
  selected_ = {fontNumber(), width, height, slant};
  const Font& font = fonts[fontNumber()];
  const float size = height * font.widthFactor;
  if (fontNumber() >= firstSpecial) out_.text(font.name).text(" findfont ");
  out_.put('[');
  numbers(2, {width * font.widthFactor / usualProportion}).text("0 ");
  numbers(2, {size * slant, size}).text("0 0] ");
  if (fontNumber() >= firstSpecial) {
    out_.text("makefont setfont^");
  } else {
    number(fontNumber()).text("Sfont^");
  }
}

void Postscript::writeString(const std::string& characters) {
  const auto octal = [this](unsigned char code) {
    const auto digit = [code](int shift) { return static_cast<char>('0' + ((code >> shift) & 7)); };
    out_.put('\\').put(digit(6)).put(digit(3)).put(digit(0));
  };
  out_.put('(');
  for (const char character : characters) {
    if (out_.column() > 70) out_.put('\\').endLine(); // the string goes on in the next line
    const auto code = static_cast<unsigned char>(character);
    const auto letter = fontNumber() < firstSpecial ? nationalLetter(picture_.characterSet, code) : std::nullopt;
    if (letter) {
      octal(*letter);
    } else if (code < 32 || code > 126) {
      octal(code);
    } else {
      if (character == '\\' || character == '(' || character == ')') out_.put('\\');
      out_.put(character);
    }
  }
  out_.put(')');
}

void Postscript::text(const std::string& characters) {
  finish();
  if (characters.empty()) return;
  defineFont(fontNumber());

  const TextPlace place(last_, picture_.endPoint, picture_.topPoint);
  const auto count = static_cast<float>(characters.size());
  const float advance = place.length / count;
  const float width = picture_.proportions.x * advance;
  const float height = place.height() * picture_.proportions.y;
  const float angle = direction(place.baseline);
  const bool goesOn = pen_ == Pen::afterText;
  const Point begin = last_;
  last_ = picture_.endPoint;
  if (width < 1 || height < 1) return; // too small to be seen
  selectFont(width, height, place.slant());

  // Cells that are wider or narrower for their glyphs than usual: the characters move apart or together.
  const Font& font = fonts[fontNumber()];
  const bool spaced = std::abs(usualProportion - picture_.proportions.x) > 0.01f;
  const float spacing = (usualProportion - picture_.proportions.x) * advance * font.widthFactor * font.spacingFactor;
  if (spaced) numbers(2, {spacing});
  writeString(characters);
  if (goesOn) {
    // From where the last text really ended, which its cells do not tell.
    numbers(2, {angle - textAngle_, textAngle_}).text(spaced ? "Gax2^" : "Gtx2^");
  } else if (picture_.justification == 0) {
    numbers(1, {angle, begin.x, begin.y}).text(spaced ? "GaX^" : "GtX^");
  } else {
    // The printer knows how wide the text is, and moves it back by that part of it.
    numbers(1, {angle});
    if (spaced) numbers(1, {(count - 1) * spacing});
    numbers(2, {picture_.justification});
    const float drawn = (count - 1) * advance + width;
    const Point at = begin + (picture_.justification * drawn / place.length) * place.baseline;
    numbers(1, {at.x, at.y}).text(spaced ? "GaxJ^" : "GtxJ^");
  }
  drawn_.add(picture_.endPoint);
  drawn_.add(picture_.topPoint);
  drawn_.add(picture_.endPoint + place.up);
  textAngle_ = angle;
  pen_ = picture_.justification == 0 ? Pen::afterText : Pen::up;
}
