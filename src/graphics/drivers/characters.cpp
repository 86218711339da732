/*
 * Gives devices with few abilities of their own letters for national character sets, text cut down
 * to 7 bits, and markers as pen strokes. The data lies in constant tables and the functions only
 * look things up, so no state is kept between calls. sevenBits() uses the letter table backwards:
 * it asks nationalLetter() about one replaceable character after the other until the wanted letter
 * comes out.
 */
#include "graphics/drivers/characters.h"

#include <algorithm>
#include <array>

namespace {

// The place of a character here is its column in `letters`, so both must keep the same order and
// length.
constexpr std::string_view replaced = "#$@[\\]^`{|}~";

// For each character set, what takes the place of those characters; 0: nothing does.
constexpr unsigned char letters[][12] = {
    {0, 0, 0, 198, 216, 197, 0, 0, 230, 248, 229, 175},         // 2
    {0, 164, 0, 196, 214, 197, 0, 0, 228, 246, 229, 175},       // 3
    {0, 0, 167, 196, 214, 220, 0, 0, 228, 246, 252, 223},       // 4
    {163, 0, 224, 176, 231, 167, 0, 0, 233, 249, 232, 168},     // 5
    {163, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 175},                   // 6
    {163, 0, 167, 176, 231, 233, 0, 249, 224, 242, 232, 236},   // 7
    {163, 0, 167, 161, 209, 191, 0, 0, 176, 241, 231, 0},       // 8
    {0, 0, 167, 195, 199, 213, 0, 0, 227, 231, 245, 176},       // 9
    {167, 0, 0, 198, 216, 197, 0, 0, 230, 248, 229, 0},         // 10
    {0, 164, 201, 196, 214, 197, 220, 233, 228, 246, 229, 252}, // 11
};

constexpr bool up = false;
constexpr bool down = true;

constexpr MarkerStroke strokes[] = {
    {up, 1, 1},   {down, 1, 3}, {down, 3, 3}, {down, 3, 1}, {down, 1, 1}, // 0
    {up, 0, 0},   {down, 4, 0}, {down, 2, 4}, {down, 0, 0},               // 1
    {up, 2, 0},   {down, 4, 4}, {down, 0, 4}, {down, 2, 0},               // 2
    {up, 2, 0},   {down, 2, 4}, {up, 0, 2},   {down, 4, 2},               // 3
    {up, 0, 0},   {down, 4, 4}, {up, 0, 4},   {down, 4, 0},               // 4
    {up, 0, 0},   {down, 4, 0}, {down, 4, 4}, {down, 0, 4}, {down, 0, 0}, // 5
    {up, 2, 0},   {down, 4, 2}, {down, 2, 4}, {down, 0, 2}, {down, 2, 0}, // 6
    {up, 1, 0},   {down, 3, 0}, {down, 4, 1}, {down, 4, 3}, {down, 3, 4},
    {down, 1, 4}, {down, 0, 3}, {down, 0, 1}, // 7
    {down, 1, 0},
};
struct Part {
  std::size_t first;
  std::size_t count;
};
// Type 8 has no strokes of its own: {13, 8} spans plus and cross, which must therefore stay
// neighbours. Each range begins with an `up`, so no line is drawn from where the pen was before.
constexpr Part markers[] = {{0, 5}, {5, 4}, {9, 4}, {13, 4}, {17, 4}, {21, 5}, {26, 5}, {31, 9}, {13, 8}};

} // namespace

std::optional<unsigned char> nationalLetter(int characterSet, unsigned char character) {
  const std::size_t place = replaced.find(static_cast<char>(character));
  if (characterSet < 2 || characterSet > 11 || place == std::string_view::npos) return std::nullopt;
  // Set 4 with "[" reads row 2, column 3: 196, "Ä".
  const unsigned char letter = letters[characterSet - 2][place];
  return letter != 0 ? std::optional(letter) : std::nullopt;
}

// Each byte gives exactly one byte, so the text keeps its length.
std::string sevenBits(int characterSet, std::string_view text) {
  constexpr std::string_view plain = " !cLoY!S\"ca<--r-o+23'uP.,1o>????AAAAAAACEEEEIIII" // from 160 on
                                     "DNOOOOOxOUUUUYTsaaaaaaaceeeeiiiidnooooo:ouuuuyty";
  constexpr unsigned char firstPlain = 160;
  std::string bits;
  for (const char character : text) {
    const auto code = static_cast<unsigned char>(character);
    const auto standsForIt = [&](char other) {
      return nationalLetter(characterSet, static_cast<unsigned char>(other)) == code;
    };
    if (code < 127) {
      bits += code < 32 ? ' ' : character;
    } else if (const auto* other = std::ranges::find_if(replaced, standsForIt); other != replaced.end()) {
      bits += *other;
    } else {
      // `plain` has 96 characters, one for each code from 160 to 255: 233, "é", reads place 73, an
      // "e". Codes 127 to 159 become blanks.
      bits += code < firstPlain ? ' ' : plain[code - firstPlain];
    }
  }
  return bits;
}

std::span<const MarkerStroke> markerStrokes(int type) {
  const Part part = markers[type >= 0 && type < 8 ? type : 8];
  return std::span(strokes).subspan(part.first, part.count);
}
