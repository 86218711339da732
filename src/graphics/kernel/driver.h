// driver.h
//
// What a driver of an output device has to do, and what the graphics kernel sends it.
//
//     class Postscript : public Driver { ... };
//     installDriver(90, [] { return std::make_unique<Postscript>(); });      // once, at start of the program
//
// NITDEV(90) then makes a new Postscript object and calls, in this order:
//
//     initialise()                       nothing is known yet; most drivers need no such step
//     control('@')                       open the output; answer what the device can do
//     control('C')                       did that go well?
//     order(...), control(...)           pictures
//     release()                          finish the output; the object is deleted afterwards
//
// A driver never calls the drawing routines. Coordinates arrive in window coordinates; the driver maps the window
// onto the viewport (both are sent at the beginning of each picture) and the viewport onto its page.
//
// Picture orders
//
// An order is one word and its data: bits 0-3 of the word are the class, bits 4-7 the sub-code, bits 8 and up the
// operand: a small value, or the number of data words.
//
//     class sub  word        data
//       2    3   50+256w     -           select device window w; control('C') follows
//       4    4   580         2 reals     text justification, horizontal and vertical
//       4    6   356         1 real      marker size
//       4    7   628         2 reals     glyph width and height as parts of the character cell (0.7, 0.5)
//       4    9   1684        6 reals     viewport: size and centre of x, of y, of z
//       4   11   1716        6 reals     window: the same
//       4   12   4292        16 reals    character matrix, row by row (before a stroke-font string)
//       4   14   228         -           end of a stroke-font string
//       5    1   21          3 reals     move to x, y, z
//       5    3   53          3 reals     draw to x, y, z
//       5    5   85          3 reals     end of a text's baseline
//       5    9   149         3 reals     top of a text's first character cell
//       7    1   23+256n     characters  text of n characters at the current point: orderText gives it
//       7    2   39+256n     characters  stroke-font string
//       8    0   8+256t      -           marker of type t at the current point
//       8    1   24+256c     -           line code c, 1 to 255
//       8    3   56+256p     -           colour code p (devices without colour table only)
//       8    4   72+256m     -           clear the device, mode m; 255 before release()
//       8   11   184+256s    -           begin an area of interior style s; s = 0 ends it and has it filled
//       8   12   200+256q    -           text quality q
//       8   13   216+256f    -           font f
//      10        10+16i      -           begin picture i; i = 0 ends the picture
//      11    0   267         1 integer   colour index
//      11    1   27+256n     n integers  colour table: first index, then red, green, blue (0-255) of each entry
//      11    2   43+256n     n integers  pattern: style, columns, rows, cells row by row
//      11    3   571         2 integers  hatch: style, 100 x its angle in radians
//      11    6   107+256n    n integers  row of pattern pixels: first x, y, then one cell for each pixel
//      11    8   907         3 integers  span of the current pattern: x1, x2, y
//      12    0   268, 12     -           begin and end of pixel rows
//      12    1   28+256k     -           interior styles above 2 are hatches (k = 1) or patterns (k = 2)

#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One word of data: an integer or a real, as the order says.
class Word {
public:
  constexpr Word() = default;
  constexpr Word(std::int32_t value) : bits_(value) {}
  constexpr Word(float value) : bits_(std::bit_cast<std::int32_t>(value)) {}

  constexpr std::int32_t integer() const { return bits_; }
  constexpr float real() const { return std::bit_cast<float>(bits_); }

  friend constexpr bool operator==(Word, Word) = default;

private:
  std::int32_t bits_ = 0;
};

namespace graphics {

struct Order {
  int word = 0;
  std::span<const Word> data;

  int orderClass() const { return word & 15; }
  int subCode() const { return (word >> 4) & 15; }
  int operand() const { return static_cast<int>(static_cast<std::uint32_t>(word) >> 8); }
  int picture() const { return static_cast<int>(static_cast<std::uint32_t>(word) >> 4); } // class 10
};

} // namespace graphics

// The characters of a text order (class 7), in Latin-1: two to a data word, the first in bits 8-15.
std::string orderText(const graphics::Order& order);

// A control order: a letter, its words, and room for the answer.
//
//     '@'  open         words[1]   variant + (slot - 1) x 4096; the variant is the device number / 100
//                       words[3]   device number x 256 + 2; the low byte is the initial character set
//                       words[7-16] integer options 1 to 10 (all options: ZPGOPT)
//                       answer: words[4] segment kind (0 for files, 4 for screen and printer),
//                               words[5] text capabilities (TextCapability), words[6] DeviceCapability
//     'A'  capabilities answer: integers and reals, as many as there is room for (answer() does it)
//                       reals: 1 and 2 the extent in x and y in normalised units, 4 the length of one normalised unit
//                       on paper in metres, 5 and 7 the resolution in x and y
//     'B'  sent at the beginning and at the end of each picture; nothing to do for a driver that keeps no pictures
//     'C'  status       answer: words[1] 0, or error number x 10 + severity: 1, 2 warn, 3 refuses the device
//     'G'  flush        make visible what has been drawn so far
//     'J'  text extent  text is the text; words[2], words[3] its nominal advance (x, y), words[4], words[5] its up
//                       vector, in normalised units. Answer: the true advance in words[2], words[3]
struct ControlOrder {
  std::array<Word, 17> words{}; // words[0]: number of words that are used x 256 + letter
  std::span<int> integers;
  std::span<float> reals;
  std::string_view text; // Latin-1

  char letter() const { return static_cast<char>(words[0].integer() & 127); }

  // Answers 'A' from a driver's tables: what is asked for, as far as the tables go.
  void answer(std::span<const int> integerTable, std::span<const float> realTable);
};

// Bits of the open answer, words[5].
enum TextCapability {
  drawsStrokeStrings = 2, // takes font 0 strings with a character matrix (class 7, sub-code 2)
  measuresTexts = 256     // answers 'J'
};

// Bits of the open answer, words[6]. Bits 7-10 hold the number of its own pattern styles less 2, bits 11-14 that of
// its hatch styles; 0 and 15 mean that it has them all.
enum DeviceCapability {
  hasColourTable = 1,
  fillsPatternSpans = 4,
  fillsPatterns = 8,
  fillsHatches = 16,
  stylesArePatterns = 32 // interior styles above 2 are patterns, not hatches
};

class Driver {
public:
  virtual ~Driver() = default;
  virtual void initialise() {}
  virtual int order(const graphics::Order& order) = 0; // 0: taken; anything else is an error of the driver, and fatal
  virtual void control(ControlOrder& order) = 0;
  virtual void release() {}
};

// Makes a driver known under its device number (0 to 99), in place of the one known before; an empty function takes
// it away. Drivers stay known when the package is initialised again. A function that answers nothing says that the
// device cannot be used on this machine.
//
// The objects of a static library that nobody calls are not linked: a driver cannot register itself by a global
// object. Give the folder one routine, "void installFileDrivers();", that main calls.
void installDriver(int device, std::function<std::unique_ptr<Driver>()> make);

// The options that were set for the device that is being opened (NITOPT, DEVOPT, NITTTY). Only valid in
// initialise() and control('@'). Options that nobody set are 0 or empty. Option k is [k - 1].
struct DeviceOptions {
  std::array<int, 20> integers{};
  std::array<float, 20> reals{};
  std::array<std::string, 10> texts; // UTF-8, trimmed
};
const DeviceOptions& ZPGOPT();
