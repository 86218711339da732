// Texts.
//
// The kernel gives a text as its characters and a parallelogram: where its baseline begins and ends, and the top of its
// first cell. The text element stands at the origin of a group that is moved, turned, slanted and stretched accordingly.
// A text that goes on where the one before ended, and looks alike, is added to the same element: browsers know better
// than the cells how wide its letters are.

#include "graphics/drivers/characters.h"
#include "graphics/drivers/svg/svg.h"

#include <cmath>
#include <numbers>
#include <string_view>

namespace {

constexpr float usualProportion = 0.7f;

enum class Look { plain, italic, bold, outline }; // outlines are bold
struct Font {
  std::string_view family;
  float widthFactor; // true width of a text, as a part of what its cells take
  float sizeFactor;  // font size for a glyph of height 1
  float spacingFactor;
  Look look = Look::plain;
};
constexpr Font fonts[] = {
    {"Courier New, Courier", 0.99f, 1.63997f, 1.43f},
    {"Arial, Helvetica", 0.791f, 1.3997f, 1.1f},
    {"Times New Roman, Times", 0.782f, 1.5103f, 1.1f},
    {"Times New Roman, Times", 0.782f, 1.5103f, 1.05f, Look::italic},
    {"Arial, Helvetica", 0.791f, 1.3997f, 1.1f, Look::bold},
    {"Garamond", 0.78f, 1.60183f, 1.1f},
    {"Times New Roman, Times", 0.782f, 1.5103f, 1.1f, Look::bold},
    {"Arial, Helvetica", 0.791f, 1.3997f, 1.1f, Look::outline},
    {"Verdana", 0.882f, 1.38444f, 1.15f},
    {"Georgia", 0.816f, 1.43936f, 1.1f},
    {"Palatino Linotype", 0.757f, 1.46072f, 1.1f},
    {"Garamond", 0.78f, 1.60183f, 1.18f, Look::bold},
    {"Verdana", 0.993f, 1.38444f, 1.3f, Look::bold},
    {"Georgia", 0.921f, 1.43936f, 1.21f, Look::bold},
    {"Palatino Linotype", 0.757f, 1.46072f, 1.1f, Look::bold},
    {"Georgia", 0.921f, 1.43936f, 1.21f, Look::outline},
    {"Times New Roman, Times", 0.782f, 1.5103f, 1.1f, Look::outline},
    {"Verdana", 0.993f, 1.38444f, 1.3f, Look::outline},
    {"Monotype Corsiva", 0.791f, 1.75439f, 1.1f},
    {"Wingdings", 1.15f, 1.33486f, 1.5f},
};

} // namespace

// Angles are written with one decimal.
bool Svg::TextLook::alike(const TextLook& other) const {
  const auto near = [](float a, float b, float tolerance) { return std::abs(a - b) < tolerance; };
  return font == other.font && glyphWidth == other.glyphWidth && near(angle, other.angle, 0.05f) &&
         near(slant, other.slant, 0.05f) && near(aspect, other.aspect, 0.01f) && near(size, other.size, 0.1f);
}

float Svg::widthFactor() const { return fonts[fontNumber()].widthFactor; }

void Svg::writeReference(unsigned char code) { out_.text("&#").integer(code).put(';'); }

void Svg::writeCharacter(unsigned char code) {
  const auto character = static_cast<char>(code);
  if (code < 32) { // no XML file may hold these
    out_.put(' ');
  } else if (code > 126 || character == '"' || character == '&' || character == '<' || character == '>') {
    writeReference(code);
  } else {
    out_.put(character);
  }
}

void Svg::text(const std::string& characters) {
  if (characters.empty()) return;
  const TextPlace place(last_, picture_.endPoint, picture_.topPoint);
  const float advance = place.length / static_cast<float>(characters.size());
  if (picture_.proportions.x * advance >= 1 &&
      place.height() * picture_.proportions.y >= 1) { // else it is too small to be seen
    openText(place, advance);
    constexpr unsigned char fixedBlank = 160; // of several plain ones viewers show one, of those at the start none
    char before = ' ';
    for (const char character : characters) {
      const auto code = static_cast<unsigned char>(character);
      if (const auto letter = nationalLetter(picture_.characterSet, code)) {
        writeReference(*letter);
      } else if (character == ' ' && before == ' ') {
        writeReference(fixedBlank);
      } else {
        writeCharacter(code);
      }
      before = character;
    }
  }
  if (picture_.justification != 0) finish();
  pen_ = picture_.justification != 0 ? Pen::up : Pen::afterText;
  last_ = picture_.endPoint;
}

void Svg::openText(const TextPlace& place, float advance) {
  const Font& font = fonts[fontNumber()];
  const float width = picture_.proportions.x * advance;
  const float height = place.height() * picture_.proportions.y;
  TextLook look;
  look.angle = direction(place.baseline);
  look.slant = std::atan(place.slant()) * 180 / std::numbers::pi_v<float>;
  look.aspect = width / height / usualProportion;
  look.size = font.sizeFactor * height;
  look.glyphWidth = picture_.proportions.x;
  look.font = fontNumber();
  if (textOpen_ && pen_ == Pen::afterText && look.alike(look_)) return;
  finish();
  look_ = look;

  // A justified text is hung up at its middle or at one of its ends, whichever is nearer. The part of it that lies in
  // between is measured with the width that it will really have.
  Pixel at = rounded(last_);
  std::string_view anchor;
  const float part = picture_.justification;
  if (part != 0) {
    const Point drawn = ((place.length - advance + width) / place.length) * place.baseline;
    const Point spare = (1 - font.widthFactor) * drawn;
    Point point = last_;
    if (part < 0.25f) {
      point = point + part * spare;
    } else if (part <= 0.75f) {
      point = point + 0.5f * drawn + (part - 0.5f) * spare;
      anchor = "middle";
    } else {
      point = point + drawn - (1 - part) * spare;
      anchor = "end";
    }
    at = {static_cast<int>(point.x), static_cast<int>(point.y)};
  }

  const bool stretched = std::abs(look.aspect - 1) > 0.01f;
  out_.text("<g transform=\"translate(").integer(at.x).put(',').integer(height_ - at.y);
  // In the file y runs downwards, so that angles turn the other way.
  if (look.angle > 0.1f) out_.text(") rotate(").real(-look.angle, 1);
  if (std::abs(look.slant) > 0.1f) out_.text(") skewX(").real(-look.slant, 1);
  if (stretched) out_.text(") scale(").real(look.aspect, 3).text(",1");
  out_.text(")\" >^<text x=\"0\" y=\"0\" font-family=\"").text(font.family);
  out_.text("\"^font-size=\"").integer(static_cast<int>(look.size + 0.5f));
  if (font.look == Look::bold || font.look == Look::outline) out_.text("\" font-weight=\"bold");
  if (font.look == Look::italic) out_.text("\" font-style=\"italic");
  if (std::abs(picture_.proportions.x - usualProportion) > 0.01f) {
    const float spacing = (usualProportion - picture_.proportions.x) * font.spacingFactor * advance / look.aspect;
    out_.text("\" letter-spacing=\"").real(spacing, 2);
  }
  if (!anchor.empty()) out_.text("\" text-anchor=\"").text(anchor);
  out_.text("\"^fill=");
  if (font.look == Look::outline && !stretched) {
    out_.text("\"none\" stroke-width=\"").real(lineWidth_ / look.aspect, 1).text("\" stroke=");
  }
  writeColour(colour_).text(" >^");
  textOpen_ = true;
}
