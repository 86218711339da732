// Font 0, Simple: straight strokes on a small grid, four units wide and six high for a capital letter.
//
// A glyph is written as lines of points "xy" with a blank between two lines; a and b are -1 and -2, below the base
// line. "@A" draws another glyph first: letters with accents. At the first use this becomes the code table of
// strokes.h.
//
//     6  . . 2 . .
//     4  . 1 . 3 .        'A': "0004264440 0242"
//     2  . 4---5 .
//     0  0 . . . 6

#include "graphics/kernel/strokes.h"

#include <array>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace {

// The accents are macros because the compiler joins neighbouring string literals, but not
// string_view constants. "1625" is a stroke from (1, 6) to (2, 5), above letters such as a, which
// end at height 4.
#define GRAVE "1625"
#define ACUTE "2536"
#define CIRCUMFLEX "152635"
#define TILDE "05163546"
#define DIAERESIS "1516 3536"
#define RING "1627362516"
// Hangs from the base line through (2, 0), (3, -1), (2, -2) and (1, -2), so the same strokes serve
// C and c.
#define CEDILLA "203a2b1b"
// above capital letters
#define HIGH_GRAVE "1827"
// The high accents are the others raised by 2, here from "2536" to "2738", because capital letters
// end at height 6.
#define HIGH_ACUTE "2738"
#define HIGH_CIRCUMFLEX "172837"
#define HIGH_TILDE "07183748"
#define HIGH_DIAERESIS "1718 3738"
#define HIGH_RING "1829382718"
// The strokes of i without its dot "2526", which would get in the way of the accent; "@i" would
// bring the dot along.
#define DOTLESS_I "2420 1030 1424"

// The position is the character code minus 32: A, code 65, is entry 33. A forgotten entry would
// shift those behind it and leave the last one empty without an error from the compiler. Points
// within a line are joined, so "2622 2120" makes two strokes, from (2, 6) to (2, 2) and from (2,
// 1) to (2, 0).
constexpr std::array<std::string_view, 95> ascii{
    "",                                 // blank
    "2622 2120",                        // !
    "1614 3634",                        // "
    "1016 3036 0242 0444",              // #
    "453616050413334241301001 272a",    // $
    "0516251405 0046 2132413021",       // %
    "4014152635340201102042",           // &
    "2624",                             // '
    "36252130",                         // (
    "16252110",                         // )
    "2125 0244 0442",                   // *
    "2125 0343",                        // +
    "21201a",                           // ,
    "0343",                             // -
    "2030312120",                       // .
    "0046",                             // /
    "100105163645413010",               // 0
    "152620 1030",                      // 1
    "05163645440040",                   // 2
    "05163645443313 334241301001",      // 3
    "30360242",                         // 4
    "460604344341301001",               // 5
    "4536160501103041423303",           // 6
    "064610",                           // 7
    "13040516364544331302011030414233", // 8
    "0110304145361605041343",           // 9
    "2030312120 2333342423",            // :
    "21201a 2333342423",                // ;
    "450341",                           // <
    "0444 0242",                        // =
    "054301",                           // >
    "05163645442322 2120",              // ?
    "32341412324245361605011040",       // @
    "0004264440 0242",                  // A
    "00063645443303 3342413000",        // B
    "4536160501103041",                 // C
    "00063645413000",                   // D
    "46060040 0333",                    // E
    "460600 0333",                      // F
    "45361605011030414323",             // G
    "0006 4046 0343",                   // H
    "2026 1636 1030",                   // I
    "4641301001",                       // J
    "0006 4602 1340",                   // K
    "060040",                           // L
    "0006234640",                       // M
    "00064046",                         // N
    "100105163645413010",               // O
    "00063645443303",                   // P
    "100105163645413010 2240",          // Q
    "00063645443303 2340",              // R
    "453616050413334241301001",         // S
    "2026 0646",                        // T
    "060110304146",                     // U
    "062046",                           // V
    "0610243046",                       // W
    "0046 0640",                        // X
    "062346 2320",                      // Y
    "06460040",                         // Z
    "36161030",                         // [
    "0640",                             // backslash
    "16363010",                         // ]
    "042644",                           // ^
    "0a4a",                             // _
    GRAVE,                              // `
    "4334140301103041 4440",            // a
    "0600 0314344341301001",            // b
    "4334140301103041",                 // c
    "4640 4334140301103041",            // d
    "024243341403011030",               // e
    "45362520 1434",                    // f
    "444a3b1b0a 4334140301103041",      // g
    "0600 0314344340",                  // h
    "1424 2420 1030 2526",              // i
    "242a1b0b 2526",                    // j
    "0600 4401 1240",                   // k
    "162620 1030",                      // l
    "0004 03142320 23344340",           // m
    "0004 0314344340",                  // n
    "100103143443413010",               // o
    "040b 0314344341301001",            // p
    "444b 4334140301103041",            // q
    "0004 02243443",                    // r
    "4414031232413000",                 // s
    "26213041 1444",                    // t
    "0401103041 4440",                  // u
    "042044",                           // v
    "0410233044",                       // w
    "0044 0440",                        // x
    "0420 441b",                        // y
    "04440040",                         // z
    "36252413222130",                   // {
    "272a",                             // |
    "16252433222110",                   // }
    "03143243",                         // ~
};

// The position is the character code minus 160: A with a grave accent, code 192, is entry 32.
// After "@" come one letter from the table above and one blank, as addGlyph takes off exactly
// three characters. Where strokes and an accent are put together directly, the " " between them is
// needed too, or a line would join the letter to its accent.
constexpr std::array<std::string_view, 96> latin{
    "",                                   // no-break space
    "2420 2526",                          // inverted !
    "@c 252a",                            // cent
    "453625210040 1333",                  // pound
    "1232341412 0112 4132 4534 0514",     // currency
    "062346 2320 0343 0242",              // yen
    "2724 222a",                          // broken bar
    "46160514344332 00304132120314",      // section
    DIAERESIS,                            //
    "100105163645413010 3424132232",      // copyright
    "163633131535",                       // feminine ordinal
    "240220 442240",                      // <<
    "034341",                             // not
    "0343",                               // soft hyphen
    "100105163645413010 1215353414 2432", // registered
    "0646",                               // macron
    "1526352415",                         // degree
    "2226 0444 0040",                     // plus-minus
    "1526351333",                         // superscript 2
    "163625342313",                       // superscript 3
    ACUTE,                                //
    "040b 01103041 4440",                 // micro
    "30361605041333 364640",              // pilcrow
    "2232332322",                         // middle dot
    CEDILLA,                              //
    "152623",                             // superscript 1
    "1526352415 1333",                    // masculine ordinal
    "042200 244220",                      // >>
    "051613 0046 40432141",               // 1/4
    "051613 0046 2233422040",             // 1/2
    "062615241303 0046 40432141",         // 3/4
    "41301001022324 2526",                // inverted ?
    "@A " HIGH_GRAVE,
    "@A " HIGH_ACUTE,
    "@A " HIGH_CIRCUMFLEX,
    "@A " HIGH_TILDE,
    "@A " HIGH_DIAERESIS,
    "@A " HIGH_RING,
    "002646 262040 1343", // AE
    "@C " CEDILLA,
    "@E " HIGH_GRAVE,
    "@E " HIGH_ACUTE,
    "@E " HIGH_CIRCUMFLEX,
    "@E " HIGH_DIAERESIS,
    "@I " HIGH_GRAVE,
    "@I " HIGH_ACUTE,
    "@I " HIGH_CIRCUMFLEX,
    "@I " HIGH_DIAERESIS,
    "@D 0323", // Eth
    "@N " HIGH_TILDE,
    "@O " HIGH_GRAVE,
    "@O " HIGH_ACUTE,
    "@O " HIGH_CIRCUMFLEX,
    "@O " HIGH_TILDE,
    "@O " HIGH_DIAERESIS,
    "0145 0541", // multiplication
    "@O 0046",   // O with stroke
    "@U " HIGH_GRAVE,
    "@U " HIGH_ACUTE,
    "@U " HIGH_CIRCUMFLEX,
    "@U " HIGH_DIAERESIS,
    "@Y " HIGH_ACUTE,
    "0006 053544433202",      // Thorn
    "0005163645342342413020", // sharp s
    "@a " GRAVE,
    "@a " ACUTE,
    "@a " CIRCUMFLEX,
    "@a " TILDE,
    "@a " DIAERESIS,
    "@a " RING,
    "0414232110010242433423 213040", // ae
    "@c " CEDILLA,
    "@e " GRAVE,
    "@e " ACUTE,
    "@e " CIRCUMFLEX,
    "@e " DIAERESIS,
    DOTLESS_I " " GRAVE,
    DOTLESS_I " " ACUTE,
    DOTLESS_I " " CIRCUMFLEX,
    DOTLESS_I " " DIAERESIS,
    "@o 1643 2546", // eth
    "@n " TILDE,
    "@o " GRAVE,
    "@o " ACUTE,
    "@o " CIRCUMFLEX,
    "@o " TILDE,
    "@o " DIAERESIS,
    "0343 2526 2021", // division
    "@o 0044",        // o with stroke
    "@u " GRAVE,
    "@u " ACUTE,
    "@u " CIRCUMFLEX,
    "@u " DIAERESIS,
    "@y " ACUTE,
    "060b 0314344341301001", // thorn
    "@y " DIAERESIS,
};

// Ends the run of codes of a glyph. The first code of a point contains 96 and so differs from it,
// but the second can be 0 as well, for x = 0; a reader has to take the codes of a point in pairs.
constexpr int endOfGlyph = 0;
constexpr int pointCode = 96;
// Set when a line leads to the point, clear when it is reached by a move. Coordinates go up to 12
// and fit into the four bits below.
constexpr int drawBit = 16;
// Point codes reach 96 + 16 + 12 = 124 at most, so this bit alone tells a call from a point.
constexpr int callCode = 128;

// codes holds the glyphs one behind the other, and starts gives the index of the first code for a
// character. The end code at index 0 is there from the beginning, so a character without strokes
// leads to it and draws nothing.
struct CodeTable {
  std::vector<int> codes{endOfGlyph};
  std::array<int, 256> starts{}; // 0: the empty glyph
};

// 11 and 12 stay clear of the digits and still fit into four bits. Other characters are not
// caught, so a glyph may contain digits, a and b only, besides its blanks and the call.
int coordinate(char c) { return c == 'a' ? 11 : c == 'b' ? 12 : c - '0'; }

void addGlyph(CodeTable& table, int character, std::string_view glyph) {
  if (glyph.empty()) return;
  // "!" is the first glyph with strokes and starts at 1, behind the end code. Its 4 points take 8
  // codes, the end one more, so the next glyph starts at 10.
  table.starts[static_cast<std::size_t>(character)] = static_cast<int>(table.codes.size());
  if (glyph[0] == '@') {
    // The called glyph must be in the table already: otherwise its start is still 0, and the
    // accent would stand there without a letter.
    const int called = table.starts[static_cast<unsigned char>(glyph[1])];
    // The index is split over two codes: 300 becomes 128 + 1 = 129 and 44. The upper part has
    // seven bits, so starts have to stay below 32768.
    table.codes.push_back(callCode | called >> 8);
    table.codes.push_back(called & 255);
    glyph.remove_prefix(3);
  }
  int draw = 0;
  for (std::size_t i = 0; i < glyph.size(); i += 2) {
    if (glyph[i] == ' ') {
      draw = 0;
      // Steps over the blank to the first digit of the new line; the loop then goes on in twos
      // from there. A second blank in a row would be read as a coordinate.
      ++i;
    }
    // y goes first, together with the flags, and x follows. "2622" becomes 102, 2 for the move to
    // (2, 6) and 114, 2 for the line to (2, 2).
    table.codes.push_back(pointCode | draw | coordinate(glyph[i + 1]));
    table.codes.push_back(coordinate(glyph[i]));
    draw = drawBit;
  }
  table.codes.push_back(endOfGlyph);
}

const CodeTable& codeTable() {
  // Made once, at the first call. Later calls get the same table, so an index from ZPCHIX stays
  // good for ZPSTRK.
  static const CodeTable table = [] {
    CodeTable made;
    for (std::size_t i = 0; i < ascii.size(); ++i) addGlyph(made, static_cast<int>(i) + 32, ascii[i]);
    // Has to follow the loop above, because these glyphs call letters that it adds.
    for (std::size_t i = 0; i < latin.size(); ++i) addGlyph(made, static_cast<int>(i) + 160, latin[i]);
    return made;
  }();
  return table;
}

} // namespace

// Answers where the codes of a character begin, for reading on with ZPSTRK. Codes 127 to 159 have
// no glyph and give 0, the empty glyph, just like values outside 0 to 255.
int ZPCHIX(int character, int) {
  return character < 0 || character > 255 ? 0 : codeTable().starts[static_cast<std::size_t>(character)];
}

// An index outside the table reads as the end of a glyph, so a caller that steps on through the
// codes comes to a stop there.
int ZPSTRK(int index) {
  const std::vector<int>& codes = codeTable().codes;
  return index < 0 || index >= static_cast<int>(codes.size()) ? endOfGlyph : codes[static_cast<std::size_t>(index)];
}
