// Texts: their escape sequences, their attributes, and the way to the device, or to the strokes of a font
// (fonts.cpp).
//
// A text goes out in runs of at most 80 characters, which end at a new line, too.

#include "graphics/kernel/kernel.h"
#include "graphics/kernel/texts.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

using graphics::Inside;
using graphics::Kernel;
using graphics::kernel;
using graphics::moveBy;
using graphics::orderWord;
using graphics::PointMode;
using graphics::sendOrder;

namespace {

// ---- Reading a text

class Reader {
public:
  // Tells the caller why next() came back. Whatever the reason, run() may hold characters read
  // before it, and these have to be put out or measured before the reason is acted on.
  enum Stop { full = 1, end = 2, lineStart = 3, newLine = 4, error = 6 };

  explicit Reader(std::string_view text) : text_(latin1(text)) {}

  const std::string& run() const { return run_; }

  // Fills run() up to the next point at which something has to be done.
  Stop next() {
    // The length is tested before a character is read, so a text of exactly 80 characters gives
    // full first and then end with an empty run. Callers must therefore expect empty runs.
    constexpr std::size_t longest = 80;
    const char escape = kernel().text.escape;
    run_.clear();
    while (run_.size() < longest) {
      if (position_ >= text_.size()) return end;
      const char c = text_[position_++];
      if (c != escape) {
        store(c);
        continue;
      }
      // An escape character that is the last of the text is dropped and ends the text without an
      // error.
      if (position_ >= text_.size()) return end;
      const char command = text_[position_++];
      if (command == escape) {
        store(command);
        continue;
      }
      switch (command) {
      case '.': return end;
      case 'C': return lineStart;
      case 'N': return newLine;
      // Case belongs to the reader, not to the run: it stays over new lines and run limits until
      // "*U".
      case 'L': lower_ = true; break;
      case 'U': lower_ = false; break;
      case 'P': break;
      case 'S': upperBlock_ = true; break;
      default: ZPERRS(172, static_cast<unsigned char>(command)); return error;
      }
    }
    return full;
  }

private:
  // The order of the steps matters: after "*L*S" an "A" goes from 65 to 97 and then to 225. The
  // shift by 128 holds for one stored character, and the flag is cleared even if that character
  // was above 127 already. Control codes are replaced last, so that those which the shift itself
  // makes (5 becomes 133) turn into blanks, too.
  void store(char c) {
    int code = static_cast<unsigned char>(c);
    if (lower_ && code >= 'A' && code <= ']') code += 32;
    if (upperBlock_ && code < 128) code += 128;
    upperBlock_ = false;
    if (code < 32 || (code >= 128 && code < 160)) code = ' ';
    run_ += static_cast<char>(code);
  }

  std::string text_;
  std::size_t position_ = 0;
  std::string run_;
  bool lower_ = false;
  bool upperBlock_ = false;
};

// ---- Extent

struct Extent : TextExtent {
  bool broken = false; // the text holds an escape sequence that does not exist
};

// Width of each line is that of its runs; behind the last character of a monospaced font there is no gap.
template <class RunWidth>
Extent measure(std::string_view text, float gap, RunWidth runWidth) {
  // A line may consist of several runs, so the gap is taken from the sum and not from each run:
  // two runs of 0.05 with a gap of 0.00375 give 0.09625. After "*C" the next characters are
  // measured from the start again, and the widest stretch counts.
  Extent extent;
  Reader reader(text);
  float line = 0;
  bool any = false;
  for (;;) {
    const Reader::Stop stop = reader.next();
    if (!reader.run().empty()) {
      line += runWidth(reader.run());
      any = true;
    }
    if (any) extent.width = std::max(extent.width, line - gap);
    if (stop == Reader::newLine) ++extent.lines;
    if (stop == Reader::newLine || stop == Reader::lineStart) {
      line = 0;
      any = false;
    }
    extent.broken = stop == Reader::error;
    if (stop == Reader::end || stop == Reader::error) return extent;
  }
}

// With the initial attributes and a monospaced font the gap is (1 - 0.7) * 0.0125 = 0.00375.
Extent nominalExtent(std::string_view text) {
  const CharacterAttributes& a = kernel().text;
  return measure(text, graphics::proportionalFont() ? 0 : (1 - a.glyphWidth) * a.width, graphics::runWidth);
}

// ---- Texts that the device draws

// Devices begin with a character set in which some characters stand for letters: "x}" is drawn as "xå". Square brackets
// are not meant so, they stand around units: a text that has some is drawn in a set where they are themselves, or "[m]"
// would come out as "ÆmÅ".
int characterSetFor(std::string_view run) {
  constexpr int plain = 1;
  return run.find_first_of("[]") == std::string_view::npos ? kernel().text.quality : plain;
}

// A changed character set is sent alone, a changed font always together with the set. One bracket
// changes the set for its whole run, and the next run without brackets changes it back.
void sendFont(std::string_view run) {
  Kernel& k = kernel();
  const int characterSet = characterSetFor(run);
  if (!k.fontSent || k.characterSetSent != characterSet) sendOrder(orderWord(8, 12, characterSet));
  if (!k.fontSent) sendOrder(orderWord(8, 13, k.text.font));
  k.fontSent = true;
  k.characterSetSent = characterSet;
}

// Sent once, then not again until CJUST clears the flag.
void sendJustification() {
  Kernel& k = kernel();
  if (k.justificationSent) return;
  const std::array<Word, 2> data{k.text.horizontal, k.text.vertical};
  sendOrder(orderWord(4, 4, 2), data);
  k.justificationSent = true;
}

// Draws one run from the current point on and leaves the point a whole run further, whether all,
// some or none of it was visible. outputText relies on this when it goes back to the start of the
// line.
void deviceText(std::string_view run) {
  Kernel& k = kernel();
  const CharacterAttributes& a = k.text;
  const auto along = [&a](float characters) {
    return Point3{characters * a.width * a.cosine, characters * a.width * a.sine, 0};
  };
  const Point3 up{-a.height * a.sine, a.height * a.cosine, 0};
  // The corners are offsets from the current point; boxInside transforms them and adds the image
  // of that point.
  const auto inside = [&up](Point3 from, Point3 to) {
    const std::array<Point3, 4> corners{from, to, {from.x + up.x, from.y + up.y, 0}, {to.x + up.x, to.y + up.y, 0}};
    return graphics::boxInside(corners);
  };
  const auto skip = [&along](std::size_t characters) {
    const Point3 by = along(static_cast<float>(characters));
    moveBy(by.x, by.y);
  };

  // The characters from first up to, but without, last are drawn. Only the two ends are trimmed:
  // the run is a straight row, so what is visible of it hangs together.
  std::size_t first = 0;
  std::size_t last = run.size(); // behind the last visible one
  if (k.clipping) {
    const Inside all = inside({}, along(static_cast<float>(run.size())));
    if (all == Inside::partly) {
      const auto visible = [&](std::size_t i) {
        // Only the glyph has to be inside; the gap behind it may cross the edge of the window.
        const auto place = static_cast<float>(i);
        return inside(along(place), along(place + a.glyphWidth)) == Inside::all;
      };
      while (first < last && !visible(first)) ++first;
      while (last > first && !visible(last - 1)) --last;
    }
    if (all == Inside::none || first == last) return skip(run.size());
  }
  const graphics::Unclipped unclipped;
  if (first > 0) skip(first);
  sendFont(run);
  // With 10 characters of which the third to the eighth are visible, first is 2 and last is 8: the
  // point skips 2, advances 6 here and skips 2 at the end.
  const Point3 advance = along(static_cast<float>(last - first));
  graphics::outputPoint({up.x, up.y, 0, 0}, 1, PointMode::up);
  graphics::outputPoint({advance.x, advance.y, 0, 0}, 1, PointMode::advance);
  k.point.x += advance.x;
  k.point.y += advance.y;
  graphics::sendProportions();
  sendJustification();
  graphics::sendText(1, run.substr(first, last - first));
  if (last < run.size()) skip(run.size() - last);
}

void outputText(std::string_view text) {
  const CharacterAttributes& a = kernel().text;
  Reader reader(text);
  float dx = 0; // back to the start of the line
  float dy = 0;
  for (;;) {
    const Reader::Stop stop = reader.next();
    if (!reader.run().empty()) {
      const float width = graphics::runWidth(reader.run());
      a.strokes == 1 ? graphics::drawStrokes(reader.run()) : deviceText(reader.run());
      dx -= width * a.cosine;
      dy -= width * a.sine;
    }
    if (stop == Reader::end || stop == Reader::error) return;
    // The run ended because of its length only: the line goes on, and so does the sum.
    if (stop == Reader::full) continue;
    if (stop == Reader::newLine) {
      dx += a.height * a.sine;
      dy -= a.height * a.cosine;
    }
    moveBy(dx, dy);
    dx = dy = 0;
  }
}

} // namespace

void graphics::sendProportions() {
  Kernel& k = kernel();
  if (k.proportionsSent) return;
  const std::array<Word, 2> data{k.text.glyphWidth, k.text.glyphHeight};
  sendOrder(orderWord(4, 7, 2), data);
  k.proportionsSent = true;
}

// Without justification the text starts at the current point and moves it. Otherwise the start is
// shifted first, and the point is put back afterwards. The shift comes from the widest line and
// one character height, so several lines share their left edge and are not centred one by one.
void CHARC(std::string_view text) {
  if (!enterRoutine(145, Needs::openPicture)) return;
  Kernel& k = kernel();
  const CharacterAttributes& a = k.text;
  if (std::abs(a.horizontal) + std::abs(a.vertical) < 1e-6f) return outputText(text);

  const Point3 point = k.point;
  const graphics::Homogeneous last = k.last;
  // Measuring comes first, so a justified text with an unknown escape sequence is not drawn at
  // all.
  if (const Extent extent = nominalExtent(text); !extent.broken) {
    // At angle 0, horizontal 0.5 and a width of 0.05 the text starts 0.025 to the left of the
    // point.
    const float back = a.horizontal * extent.width;
    const float down = a.vertical * a.height;
    moveBy(down * a.sine - back * a.cosine, -back * a.sine - down * a.cosine);
    outputText(text);
  }
  // Point and image belong together and go back as a pair, without an order to the device.
  k.point = point;
  k.last = last;
  k.penUp = true;
}

// The device is asked only in an open picture, when it draws the characters itself and can measure
// them; otherwise the nominal widths count.
TextExtent DATCXC(std::string_view text) {
  enterRoutine(316, Needs::nothing);
  Kernel& k = kernel();
  if (k.picture == 0 || k.text.strokes == 1 || !k.current->can(measuresTexts)) return nominalExtent(text);

  graphics::sendProportions();
  sendJustification();
  // The driver gets the nominal advance of the run and puts the real one in its place in words 2
  // and 3. Their ratio scales the width in user coordinates: nominal 100, real 90 and a width of
  // 0.05 give 0.045. Without a nominal length there is no ratio, and the width stays as it is.
  return measure(text, 0, [&k](const std::string& run) {
    sendFont(run);
    const CharacterAttributes& a = k.text;
    const Point3 from = WINNDC(graphics::divided(k.last));
    const auto vector = [&](float dx, float dy) {
      const Point3 to = WINNDC(USRWIN({k.point.x + dx, k.point.y + dy, k.point.z}));
      return std::array<float, 2>{to.x - from.x, to.y - from.y};
    };
    const float width = graphics::runWidth(run);
    const std::array<float, 2> advance = vector(width * a.cosine, width * a.sine);
    const std::array<float, 2> up = vector(-a.height * a.sine, a.height * a.cosine);
    ControlOrder order = graphics::controlOrder(5, 'J');
    order.words[1] = -static_cast<int>(run.size());
    order.words[2] = advance[0];
    order.words[3] = advance[1];
    order.words[4] = up[0];
    order.words[5] = up[1];
    order.text = run;
    graphics::sendControl(order);
    const float nominal = std::hypot(advance[0], advance[1]);
    return nominal > 0 ? width * std::hypot(order.words[2].real(), order.words[3].real()) / nominal : width;
  });
}

// Doubles the escape character in force at the time of the call, so a later CESCAP makes the
// result unfit.
std::string escaped(std::string_view text) {
  std::string result;
  for (const char c : text) result.append(c == kernel().text.escape ? 2 : 1, c);
  return result;
}

// ---- Attributes

void CSIZES(float width, float height) {
  // No flag has to be cleared: deviceText sends height and advance anew with each run that it
  // draws.
  enterRoutine(190, Needs::nothing);
  kernel().text.width = width;
  kernel().text.height = height;
  kernel().textSizeSet = true;
}

// Sine and cosine must change together with the angle, since the layout of texts here reads only
// these two.
void CROTA(float radians) {
  enterRoutine(193, Needs::nothing);
  CharacterAttributes& a = kernel().text;
  a.angle = radians;
  a.sine = std::sin(radians);
  a.cosine = std::cos(radians);
}

void CROTAD(float degrees) {
  CROTA(degrees * radiansPerDegree);
  // Comes after the call, because CROTA enters itself as routine 193.
  errorRecord().routine = 194;
}

void CJUST(float horizontal, float vertical) {
  enterRoutine(195, Needs::nothing);
  kernel().text.horizontal = horizontal;
  kernel().text.vertical = vertical;
  kernel().justificationSent = false;
}

void CFONT(int font) {
  enterRoutine(196, Needs::nothing);
  errorRecord().argument = 1;
  kernel().text.font = ZPIRNG(font, 0, 127);
  // Makes the next sendFont send character set and font again.
  kernel().fontSent = false;
}

void CESCAP(int code) {
  enterRoutine(91, Needs::nothing);
  errorRecord().argument = 1;
  kernel().text.escape = static_cast<char>(ZPIRNG(code, 32, 127));
}

void SOFCHA(int strokes) {
  enterRoutine(90, Needs::nothing);
  errorRecord().argument = 1;
  kernel().text.strokes = ZPIRNG(strokes, 0, 1);
}

CharacterAttributes DATCHR() {
  enterRoutine(313, Needs::nothing);
  return kernel().text;
}
