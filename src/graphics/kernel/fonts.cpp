// Characters that the kernel draws stroke by stroke.
//
// Font 0, Simple, is monospaced and comes from simplefont.cpp. The others are proportional: Grotesque, Roman
// Normal, Roman Italic and Roman Bold are the Hershey fonts futural, timesr, timesi and timesrb, of which
// tools/strokefonts.cpp makes the tables. They were originally created by Dr. A. V. Hershey while working at the U.
// S. National Bureau of Standards; the format of their data by James Hurt, Cognition, Inc.
//
// Their glyphs are pairs of letters, each the distance from "R": first the left and the right side of the
// character, then points, x to the right and y down; " R" lifts the pen. The base line lies at 9, the top of a
// capital letter at -12, of a small one at -5. These fonts know ASCII only: letters with accents and signs are put
// together here.

#include "graphics/kernel/kernel.h"
#include "graphics/kernel/strokefonts.inc"
#include "graphics/kernel/strokes.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <map>
#include <optional>
#include <string_view>

namespace graphics {

namespace {

struct Stroke {
  float x, y;
  bool draw; // false: a move
};

struct Glyph {
  float advance = 0;
  std::vector<Stroke> strokes; // from the left end of the base line
};

// ---- Proportional fonts

constexpr float baseLine = 9;
constexpr float gridHeight = 21; // of a capital letter

struct Font {
  const std::array<std::string_view, 95>& glyphs;
  int lines;   // how many lines next to each other make a stem
  float slant; // of what stands above the base line
};

const Font& proportional(int number) {
  static const std::array<Font, 4> fonts{{{futural, 1, 0}, {timesr, 2, 0}, {timesi, 2, 0.25f}, {timesrb, 3, 0}}};
  return fonts[static_cast<std::size_t>(number - 1)];
}

float distance(char letter) { return static_cast<float>(letter - 'R'); }

constexpr float everything = -100;

// A glyph in the making: parts of other glyphs and strokes drawn by hand, in the grid of the fonts.
class Composer {
public:
  explicit Composer(const Font& from) : font_(from) {}

  // Another character, scaled about the middle of its base line and moved.
  Composer& add(char character, float scale = 1, float x = 0, float y = 0) {
    return addGlyph(font_.glyphs[static_cast<std::size_t>(character - ' ')], scale, x, y);
  }

  Composer& addGlyph(std::string_view glyph, float scale = 1, float x = 0, float y = 0, float above = everything) {
    left_ = std::min(left_, distance(glyph[0]) * std::abs(scale) + x);
    right_ = std::max(right_, distance(glyph[1]) * std::abs(scale) + x);
    return addLines(glyph.substr(2), scale, x, y, above, 0);
  }

  // A letter without its dot.
  Composer& addDotless(char character) {
    constexpr float belowDot = -9;
    return addGlyph(font_.glyphs[static_cast<std::size_t>(character - ' ')], 1, 0, 0, belowDot);
  }

  // Strokes by hand, as thick as those of the font.
  Composer& draw(std::string_view lines, float x = 0, float y = 0) {
    for (int i = 0; i < font_.lines; ++i) {
      const float beside = static_cast<float>(i) - static_cast<float>(font_.lines - 1) / 2;
      addLines(lines, 1, x + beside, y, everything, font_.slant);
    }
    return *this;
  }

  // At least this much room on both sides.
  Composer& sides(float left, float right) {
    left_ = std::min(left_, left);
    right_ = std::max(right_, right);
    return *this;
  }

  Glyph glyph() const {
    Glyph made{right_ - left_, strokes_};
    for (Stroke& stroke : made.strokes) {
      stroke.x -= left_;
      stroke.y = baseLine - stroke.y;
    }
    return made;
  }

private:
  // Leaves out the lines of which all points lie higher than `above`.
  Composer& addLines(std::string_view lines, float scale, float x, float y, float above, float slant) {
    std::size_t begin = 0;
    while (begin < lines.size()) {
      std::size_t end = begin; // of this line: pairs up to a lifted pen
      while (end + 1 < lines.size() && lines.substr(end, 2) != " R") end += 2;
      const std::string_view line = lines.substr(begin, end - begin);
      begin = end + 2;
      bool visible = false;
      for (std::size_t i = 0; i + 1 < line.size(); i += 2) visible = visible || distance(line[i + 1]) > above;
      for (std::size_t i = 0; visible && i + 1 < line.size(); i += 2) {
        const float px = distance(line[i]) * scale + x;
        const float py = (distance(line[i + 1]) - baseLine) * scale + baseLine + y;
        strokes_.push_back({px - slant * py, py, i > 0});
      }
    }
    return *this;
  }

  const Font& font_;
  float left_ = 0;
  float right_ = 0;
  std::vector<Stroke> strokes_;
};

// Accents: their base point is the middle of the letter's top, or of the base line for the cedilla.
constexpr std::string_view grave = "OKSO";
constexpr std::string_view acute = "UKQO";
constexpr std::string_view circumflex = "NORKVO";
constexpr std::string_view tilde = "MOOLRMUOWL";
constexpr std::string_view diaeresis = "MMNNOMNLMM RUMVNWMVLUM";
constexpr std::string_view ring = "QJSJULUNSPQPONOLQJ";
constexpr std::string_view cedilla = "RRQTSTTVSXPX";
constexpr std::string_view circle = "NHVHZK\\O\\UZYV\\N\\JYHUHOJKNH"; // about (0, 0)

constexpr float smallTop = -5;
constexpr float capitalTop = -12;

struct Accented {
  int code;
  char letter;
  std::string_view accent;
};

constexpr Accented accented[] = {
    {0xC0, 'A', grave},      {0xC1, 'A', acute},      {0xC2, 'A', circumflex}, {0xC3, 'A', tilde},
    {0xC4, 'A', diaeresis},  {0xC5, 'A', ring},       {0xC7, 'C', cedilla},    {0xC8, 'E', grave},
    {0xC9, 'E', acute},      {0xCA, 'E', circumflex}, {0xCB, 'E', diaeresis},  {0xCC, 'I', grave},
    {0xCD, 'I', acute},      {0xCE, 'I', circumflex}, {0xCF, 'I', diaeresis},  {0xD1, 'N', tilde},
    {0xD2, 'O', grave},      {0xD3, 'O', acute},      {0xD4, 'O', circumflex}, {0xD5, 'O', tilde},
    {0xD6, 'O', diaeresis},  {0xD9, 'U', grave},      {0xDA, 'U', acute},      {0xDB, 'U', circumflex},
    {0xDC, 'U', diaeresis},  {0xDD, 'Y', acute},      {0xE0, 'a', grave},      {0xE1, 'a', acute},
    {0xE2, 'a', circumflex}, {0xE3, 'a', tilde},      {0xE4, 'a', diaeresis},  {0xE5, 'a', ring},
    {0xE7, 'c', cedilla},    {0xE8, 'e', grave},      {0xE9, 'e', acute},      {0xEA, 'e', circumflex},
    {0xEB, 'e', diaeresis},  {0xEC, 'i', grave},      {0xED, 'i', acute},      {0xEE, 'i', circumflex},
    {0xEF, 'i', diaeresis},  {0xF1, 'n', tilde},      {0xF2, 'o', grave},      {0xF3, 'o', acute},
    {0xF4, 'o', circumflex}, {0xF5, 'o', tilde},      {0xF6, 'o', diaeresis},  {0xF9, 'u', grave},
    {0xFA, 'u', acute},      {0xFB, 'u', circumflex}, {0xFC, 'u', diaeresis},  {0xFD, 'y', acute},
    {0xFF, 'y', diaeresis}};

Glyph latinGlyph(const Font& from, int code) {
  Composer c(from);
  for (const Accented& one : accented) {
    if (one.code != code) continue;
    one.letter == 'i' ? c.addDotless('i') : c.add(one.letter);
    const bool small = one.letter >= 'a';
    if (one.accent != grave && one.accent != acute) c.sides(-6, 6);
    return c.draw(one.accent, 0, one.accent == cedilla ? baseLine : small ? smallTop : capitalTop).glyph();
  }
  constexpr float raised = -8.5f; // superscripts
  constexpr float half = 0.6f;
  const auto mathematical = [](char character) { return mathlow[static_cast<std::size_t>(character - ' ')]; };
  switch (code) {
  case 0xA1: return c.add('!', -1, 0, -14).glyph();                                  // inverted !
  case 0xA2: return c.add('c').draw("RIR_").glyph();                                 // cent
  case 0xA3: return c.sides(-10, 10).draw("YIWGUFSFQGPIPLRTRWPZN[Y[ RMQVQ").glyph(); // pound
  case 0xA4: return c.add('o').draw("KLNO RYLVO RKZNW RYZVW").glyph();               // currency
  case 0xA5: return c.add('Y').draw("LRXR RLVXV").glyph();                           // yen
  case 0xA6: return c.sides(-4, 4).draw("RBRO RRURb").glyph();                       // broken bar
  case 0xA7: return c.add('s', 1, 0, -7).add('s').glyph();                           // section
  case 0xA8: return c.sides(-8, 8).draw(diaeresis, 0, smallTop).glyph();             //
  case 0xA9: return c.sides(-13, 13).draw(circle).add('C', half, 0, -4).glyph();     // copyright
  case 0xAA: return c.add('a', half, 0, raised).glyph();                             // feminine ordinal
  case 0xAB: return c.add('<', half, -4, -3).add('<', half, 4, -3).glyph();          // <<
  case 0xAC: return c.sides(-13, 13).draw("IR[R[W").glyph();                         // not
  case 0xAD: return c.add('-').glyph();                                              // soft hyphen
  case 0xAE: return c.sides(-13, 13).draw(circle).add('R', half, 0, -4).glyph();     // registered
  case 0xAF: return c.sides(-8, 8).draw("LDXD").glyph();                             // macron
  case 0xB0: return c.addGlyph(mathematical('`')).glyph();                           // degree
  case 0xB1: return c.addGlyph(mathematical('!')).glyph();                           // plus-minus
  case 0xB2: return c.add('2', half, 0, raised).glyph();                             //
  case 0xB3: return c.add('3', half, 0, raised).glyph();                             //
  case 0xB4: return c.sides(-6, 6).draw(acute, 0, smallTop).glyph();                 //
  case 0xB5: return c.add('u').draw("MRMb").glyph();                                 // micro
  case 0xB6: return c.sides(-9, 9).draw("R[RFMGKJKMMPRQ RRFYF RWFW[").glyph();       // pilcrow
  case 0xB7: return c.addGlyph(mathematical('$')).glyph();                           // middle dot
  case 0xB8: return c.sides(-6, 6).draw(cedilla, 0, baseLine).glyph();               //
  case 0xB9: return c.add('1', half, 0, raised).glyph();                             //
  case 0xBA: return c.add('o', half, 0, raised).glyph();                             // masculine ordinal
  case 0xBB: return c.add('>', half, -4, -3).add('>', half, 4, -3).glyph();          // >>
  case 0xBC: return c.add('1', half, -8, raised).add('/', 0.8f, 0, -2).add('4', half, 8).glyph();
  case 0xBD: return c.add('1', half, -8, raised).add('/', 0.8f, 0, -2).add('2', half, 8).glyph();
  case 0xBE: return c.add('3', half, -8, raised).add('/', 0.8f, 0, -2).add('4', half, 8).glyph();
  case 0xBF: return c.add('?', -1, 0, -14).glyph();                                      // inverted ?
  case 0xC6: return c.sides(-14, 14).draw("E[QF RQFQ[ RQF]F RQP[P RQ[][ RIUQU").glyph(); // AE
  case 0xD0: return c.add('D').draw("IPRP").glyph();                                     // Eth
  case 0xD7: return c.addGlyph(mathematical('#')).glyph();                               // multiplication
  case 0xD8: return c.add('O').draw("K]YD").glyph();                                     // O with stroke
  case 0xDE: return c.add('I', 1, -4).add('D', 0.55f, 0, -5).glyph();                    // Thorn
  case 0xDF: return c.sides(-9, 9).draw("M[MLNINHPFSFUGVIVKUMRPTPVRWUWWVYTZQZ").glyph(); // sharp s
  case 0xE6: return c.add('a', 1, -7).add('e', 1, 7).glyph();                            // ae
  case 0xF0: return c.add('o').draw("NFVP RNKUF").glyph();                               // eth
  case 0xF7: return c.addGlyph(mathematical('x')).glyph();                               // division
  case 0xF8: return c.add('o').draw("L]XL").glyph();                                     // o with stroke
  case 0xFE: return c.add('b').add('p').glyph();                                         // thorn
  default: return c.add(' ').glyph();                                                    // no-break space
  }
}

// ---- Font 0: the codes of strokes.h

void followCodes(int index, Glyph& glyph, float& x, float& y) {
  for (;;) {
    const int code = ZPSTRK(index++);
    if (code < 32) return;
    const auto signedValue = [](int c) { return static_cast<float>((c & 15) <= 10 ? c & 15 : 10 - (c & 15)); };
    if (code >= 128) {
      followCodes((code & 15) * 256 + ZPSTRK(index++), glyph, x, y);
      continue;
    }
    if (code < 64) {
      x = signedValue(code);
    } else {
      y = signedValue(code);
      if (code >= 96) x = signedValue(ZPSTRK(index++));
    }
    glyph.strokes.push_back({x, y, (code & 16) != 0});
  }
}

Glyph simpleGlyph(int code) {
  Glyph glyph;
  float x = 0;
  float y = 0;
  followCodes(ZPCHIX(code), glyph, x, y);
  return glyph;
}

// ---- All fonts

const Glyph& glyphOf(int font, int code) {
  static std::map<int, Glyph> made; // those that have been drawn
  const auto [glyph, isNew] = made.try_emplace(font * 256 + code);
  if (isNew) {
    const bool isAscii = code >= ' ' && code < 127;
    glyph->second = font == 0 ? simpleGlyph(code)
                    : isAscii ? Composer(proportional(font)).add(static_cast<char>(code)).glyph()
                              : latinGlyph(proportional(font), code);
  }
  return glyph->second;
}

int fontUsed() {
  const int asked = kernel().text.font;
  return asked >= 1 && asked <= 4 ? asked : asked <= 7 && asked > 4 ? 1 : 0;
}

// Sends a run of font 0 as text: the device draws its strokes.
void sendStrokeString(std::string_view characters) {
  Kernel& k = kernel();
  const CharacterAttributes& a = k.text;
  sendProportions();
  if (k.penUp) sendPoint(moveTo, divided(k.last));
  k.penUp = false;
  useLineCode(1);
  Matrix matrix = ZPMUNI();
  matrix[0] = a.cosine * a.width;
  matrix[1] = a.sine * a.width;
  matrix[4] = -a.sine * a.height;
  matrix[5] = a.cosine * a.height;
  if (k.transformed) matrix = product(matrix, k.transformation);
  std::array<Word, 16> data;
  std::copy(matrix.begin(), matrix.end(), data.begin());
  sendOrder(orderWord(4, 12, 16), data);
  sendText(2, characters);
  sendOrder(orderWord(4, 14));
}

} // namespace

bool proportionalFont() { return kernel().text.strokes == 1 && fontUsed() != 0; }

float runWidth(std::string_view characters) {
  const float width = kernel().text.width;
  if (!proportionalFont()) return static_cast<float>(characters.size()) * width;
  float sum = 0;
  for (const char c : characters) sum += glyphOf(fontUsed(), static_cast<unsigned char>(c)).advance;
  return sum * width / gridHeight;
}

void drawStrokes(std::string_view characters) {
  Kernel& k = kernel();
  const CharacterAttributes a = k.text;
  const int number = fontUsed();
  const float width = runWidth(characters);
  const Point3 advance{width * a.cosine, width * a.sine, 0};
  const Point3 up{-a.height * a.sine, a.height * a.cosine, 0};

  const std::array<Point3, 4> corners{Point3{}, advance, up, Point3{advance.x + up.x, advance.y + up.y, 0}};
  const Inside inside = k.clipping ? boxInside(corners) : Inside::all;
  constexpr std::size_t shortestString = 3;
  if (number == 0 && inside == Inside::none) return moveBy(advance.x, advance.y);
  if (number == 0 && inside == Inside::all && characters.size() >= shortestString &&
      k.current->can(drawsStrokeStrings)) {
    sendStrokeString(characters);
    return moveBy(advance.x, advance.y);
  }

  std::optional<Unclipped> unclipped;
  if (inside == Inside::all) unclipped.emplace();
  const float unitX = number == 0 ? 0.25f * a.glyphWidth * a.width : a.width / gridHeight;
  const float unitY = a.glyphHeight * a.height / (number == 0 ? 6 : gridHeight);
  float x = 0; // where the pen is, from the start of the run
  float y = 0;
  const auto go = [&](float toX, float toY, int code) {
    const float dx = toX - x;
    const float dy = toY - y;
    outputPoint({dx * a.cosine - dy * a.sine, dx * a.sine + dy * a.cosine, 0, 0}, code, PointMode::relative);
    x = toX;
    y = toY;
  };
  float origin = 0; // of the character
  for (const char c : characters) {
    const int code = static_cast<unsigned char>(c);
    const Glyph& glyph = glyphOf(number, code);
    for (const Stroke& stroke : glyph.strokes) go(origin + stroke.x * unitX, stroke.y * unitY, stroke.draw ? 1 : 0);
    origin += number == 0 ? a.width : glyph.advance * unitX;
  }
  go(width, 0, 0);
  k.point.x += advance.x;
  k.point.y += advance.y;
}

} // namespace graphics
