// A picture: its beginning and end, its displays, the heading over them, and the texts and lines that all of them
// use.

#include "drawing/state.h"

#include "graphics/kernel/devices.h"
#include "graphics/kernel/draw.h"
#include "support/text/text.h"
#include "support/utilities/dates.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace drawing {

namespace {

// Leads a picture from DWBDRW to DWEDRW, with each display between its DWBDIS and DWEDIS. The
// state is in lib.drawing: -1 after the end, 0 between displays, otherwise the type of the display
// being drawn. DWBDRW measures the heading and keeps room for it; DWEDRW draws the prepared
// graphs, then the heading, and completes the picture. Nothing reaches the device before
// startDrawing, which the drawing routines call themselves. In characters, this is the height that
// the heading takes.
constexpr float headingHeight = 1.5f; // characters

bool hasHeading() { return !library().company.empty() || !library().headingKeys.empty(); }

// The keys are looked for anywhere in one string, so their order and what separates them do not
// matter.
bool headingShows(std::string_view key) { return library().headingKeys.find(key) != std::string::npos; }

// Selects the display again that was selected before.
class KeepSelected {
public:
  KeepSelected() : type_(library().type), slot_(library().slot) {}
  // Called by hand and not by a destructor, because selecting can fail and the callers pass its
  // status on.
  int restore() const { return type_ == noDisplay ? 0 : DWSDIS(nameOf(type_), displaysOf(type_)[slot_].name); }

private:
  DisplayType type_;
  std::size_t slot_;
};

std::string programLine() {
  const Library& lib = library();
  std::string line;
  const auto add = [&line](std::string_view key, std::string_view text) {
    if (headingShows(key)) TXTAPT(line, line.empty() ? 0 : 1, text);
  };
  add("TORVA", "TORVA");
  add("PROG", lib.program);
  add("VERS", lib.version);
  return line;
}

// "31 DEC 2026", with "TIME" also "14:07".
std::string dateLine() {
  // "TIME" alone shows the date as well.
  const bool withTime = headingShows("TIME");
  if (!withTime && !headingShows("DATE")) return {};
  std::string line = UTDATE();
  std::ranges::replace(line, '-', ' ');
  if (withTime) line += " " + UTTIME().substr(0, 5);
  return line;
}

// The characters of the heading, so small that its texts have room beside each other. REQUIRES: its display is being
// drawn.
void setHeadingSize() {
  const Library& lib = library();
  CFONT(selectedDisplay().font);
  float characters = 1; // with a gap around each text
  for (const std::string& text : {programLine(), lib.company, dateLine()})
    if (!text.empty()) characters += widestLetter * lengthOf(text) + 1;
  if (headingShows("KAL")) characters += 3;
  // Only ever makes characters smaller: 80 of width 0.02 would need 1.6, so the factor is 0.625;
  // 40 need 0.8 and keep their size. The factor multiplies the size that DWBDIS has just set, so
  // call this once for each time the display is begun.
  DWSCHS(Size::relative, std::min(1.0f, 1 / (characters * lib.characterWidth)));
}

void drawHeading() {
  const Library& lib = library();
  const float width = lib.characterWidth;
  const float height = lib.characterHeight;
  // The heading is laid out downwards from 1, the top: with a height of 0.04 the texts stand at
  // 0.956 and the line below them at 0.94.
  const float base = 1 - 1.1f * height;
  const auto write = [base](float x, const std::string& line) {
    if (!line.empty()) DWWTXL({x, base, 0}, {&line, 1});
  };
  const std::string program = programLine();
  const std::string date = dateLine();
  const float left = (headingShows("KAL") ? DWDKAL(width, 1 - 0.1f * height, 1.3f * height) : 0) + width;
  // Leaves one character free at the right edge: a date of 11 characters of width 0.01 begins at
  // 0.88.
  const float right = 1 - (lengthOf(date) + 1) * width;
  write(left, program);
  write(right, date);
  // The company stands in the middle, or as near to it as the others let it.
  const float length = lengthOf(lib.company) * width;
  const float behind = program.empty() ? left : left + (widestLetter * lengthOf(program) + 1) * width;
  // The outer maximum comes last: when there is not room for all, the company keeps clear of the
  // program's text rather than of the date.
  write(std::max(std::min((1 - length) / 2, right - width - widestLetter * length), behind), lib.company);
  const float below = 1 - headingHeight * height;
  if (hasHeading()) DWDLIN({0, below, 0}, {1, below, 0}, 1);
}

} // namespace

void startDrawing() {
  // May be called before every piece of drawing; only the first call for a picture does anything.
  if (pictureIsOpen()) return;
  Library& lib = library();
  // The page is cleared here, when something is really drawn, and the flag is reset so that this
  // happens once.
  if (std::exchange(lib.pagePending, false)) CLRDEV(currentDevice().kind(), 0);
  if (!isHeadingSelected()) DWWCTB();
  BGNPIC(1);
  DWWSCO(0, foreground);
}

// ---- Texts and lines

void DWSCHS(Size size, float factor) {
  Library& lib = library();
  if (DWWCHK(State::drawingDisplay, false, "DWSCHS")) return;
  if (size == Size::absolute) {
    // Only an absolute factor is remembered, and DWBDIS sets it again. A relative one lasts until
    // the next absolute one.
    selectedDisplay().characterFactor = factor;
    // The corners of the whole picture in window units, so that the size follows the picture and
    // not the viewport or window of this display.
    const auto corner = [&lib](std::size_t x, std::size_t y) {
      return NDCWIN({lib.picture[x], lib.picture[y], 0.5f});
    };
    const float width = corner(1, 2).x - corner(0, 2).x;
    const float height = corner(1, 3).y - corner(1, 2).y;
    const Settings& settings = lib.settings;
    if (settings.heightInMm) {
      float millimetres = pageHeight();
      if (!isHardcopy(lib.device)) {
        std::array<float, 4> reals{}; // the last one: metres to a unit
        DATDEV({}, reals);
        millimetres = 1000 * reals[3];
      }
      // A picture 2 units wide, with 200 mm and characters of 3 mm, gives a width of 0.03 and a
      // height of 0.06.
      lib.characterWidth = width * settings.characterMm / millimetres;
      lib.characterHeight = 2 * lib.characterWidth;
    } else {
      lib.characterWidth = width * 0.8f * settings.characterFactor / 80;
      lib.characterHeight = height * 0.8f * settings.characterFactor / 40;
    }
  }
  // An absolute size was computed anew above, so repeating it changes nothing; a relative 0.5
  // given twice leaves a quarter.
  lib.characterWidth *= factor;
  lib.characterHeight *= factor;
  CSIZES(lib.characterWidth, lib.characterHeight);
}

void DWWTXL(Point3 at, std::span<const std::string> lines) {
  startDrawing();
  LINE3(at.x, at.y, at.z, 0);
  std::string joined;
  for (const std::string& line : lines) {
    // Compares addresses, not contents, so a later line with the same text as the first still gets
    // its separator.
    if (&line != &lines.front()) joined += std::string{DATCHR().escape, 'N'};
    // Escaped because DW2TXT obeys escape sequences, and these lines are to appear as they are.
    joined += escaped(line);
  }
  DW2TXT(joined);
}

void DWDFRM() {
  if (DWWCHK(State::drawing, false, "DWDFRM")) return;
  const Box& window = library().window;
  // Half way between the z limits, so that the frame lies inside the window's depth.
  const float z = (window[4] + window[5]) / 2;
  startDrawing();
  DWWSCO(0, foreground);
  LINE3(window[0], window[2], z, 0);
  LINE3(window[1], window[2], z, 1);
  LINE3(window[1], window[3], z, 1);
  LINE3(window[0], window[3], z, 1);
  LINE3(window[0], window[2], z, 1);
}

} // namespace drawing

using namespace drawing;

void DW2TXT(std::string_view text) {
  if (DWWCHK(State::drawingDisplay, false, "DW2TXT")) return;
  startDrawing();
  // Upright, whichever way the model is turned.
  const Matrix turned = SAVTRN();
  BGNTRN();
  IDEN();
  // Of the old transformation only the shift is kept, so the letters are neither turned nor scaled
  // with the model. ENDTRN below closes what BGNTRN began; leave no return between them.
  XLAT3(turned[12], turned[13], turned[14]);
  const Display& display = selectedDisplay();
  CFONT(display.font);
  COTIND(colourOf(display, drawing::text));
  CHARC(text);
  ENDTRN();
}

int DWDLIN(Point3 from, Point3 to, int lineType) {
  if (DWWCHK(State::drawingDisplay, false, "DWDLIN")) return -1;
  Library& lib = library();
  const Display& display = selectedDisplay();
  // Both ends count towards the extent, from which DWEDIS computes the centre and frame of the
  // display.
  for (const Point3& point : {from, to}) lib.extent.add(point, lib.window);
  startDrawing();
  COTIND(colourOf(display, Object::line));
  LINE3(from.x, from.y, from.z, 0);
  LINE3(to.x, to.y, to.z, lineType < 0 ? display.lineType : lineType);
  return 0;
}

// ---- Pictures and their displays

int DWBDRW() {
  constexpr int failed = -2;
  // The device is opened last, only when both checks have passed.
  if (DWWCHK(State::initialised, false, "DWBDRW") || DWWCHK(State::drawing, true, "DWBDRW") || !openDevice())
    return failed;
  Library& lib = library();
  lib.picture = DWWDVP();
  VPORT(lib.picture);
  // Must be set before the heading's DWBDIS below, which refuses to begin a display outside a
  // picture.
  lib.drawing = 0;
  SOFCHA(lib.settings.strokes ? 1 : 0);
  lib.share[1] = 1;
  if (!hasHeading()) return 0;

  // How high the heading will be is known once its display has a size for characters. Huge ones never take it all.
  const KeepSelected selected;
  if (const int status = DWBDIS("GRAPH", headingDisplay); status != 0) return status;
  setHeadingSize();
  const float height = headingHeight * lib.characterHeight / (lib.window[3] - lib.window[2]);
  // The part of the height left to the other displays: characters 0.04 high in a window of height
  // 1 take 0.06 and leave 0.94. At least half is left.
  lib.share[1] = std::max(1 - height, 0.5f);
  DWEDIS();
  return selected.restore();
}

int DWBDIS(std::string_view type, std::string_view name) {
  constexpr int notNow = 3;
  if (DWWCHK(State::drawing, false, "DWBDIS") || DWWCHK(State::drawingDisplay, true, "DWBDIS")) return notNow;
  if (const int status = DWSDIS(type, name); status != 0) return status;
  Library& lib = library();
  // Must come before DWSCHS, which does nothing unless a display is being drawn.
  lib.drawing = lib.type;

  const Display& display = selectedDisplay();
  const std::array<float, 2> share = isHeadingSelected() ? std::array<float, 2>{1, 1} : lib.share;
  const auto place = [&](std::size_t axis, std::size_t side) {
    const float low = lib.picture[2 * axis];
    // Scales the viewport into the display's share: in a picture from 0 to 0.8 with a share of
    // 0.95, an upper edge of 1 comes to 0.76. The heading's display has the whole picture, which
    // is why it can draw above the others.
    return low + display.viewport[2 * axis + side] * share[axis] * (lib.picture[2 * axis + 1] - low);
  };
  VPORT({place(0, 0), place(0, 1), place(1, 0), place(1, 1)});
  if (lib.type != graphDisplay) startDrawing(); // a graph may yet be refused
  DWSCHS(Size::absolute, display.characterFactor);
  return 0;
}

int DWEDIS() {
  if (DWWCHK(State::drawingDisplay, false, "DWEDIS")) return 1;
  Library& lib = library();
  Display& display = selectedDisplay();
  if (lib.type != graphDisplay) {
    const Point3 low = WINNDC({lib.window[0], lib.window[2], 0});
    const Point3 high = WINNDC({lib.window[1], lib.window[3], 0});
    const float width = high.x - low.x;
    // The axis symbol stands 5% in from the lower left corner, with a size of 3% of the width.
    // Graphs have none.
    DWWTRI(lib.type, low.x + 0.05f * width, low.y + 0.05f * (high.y - low.y), 0.03f * width);
  }
  display.centre = lib.extent.centre(lib.window);
  display.frame = lib.extent.frame(display.viewport, lib.window);
  display.transformation = SAVTRN();
  // A graph's display may end without anything having been drawn, and then there is no picture to
  // end.
  if (pictureIsOpen()) ENDPIC();
  lib.drawing = 0;
  VPORT(lib.picture);
  return 0;
}

int DWEDRW() {
  if (DWWCHK(State::drawingDisplay, true, "DWEDRW")) return -2;
  if (DWWCHK(State::drawing, false, "DWEDRW")) return -1;
  constexpr int refused = 1, notWritten = -3;
  Library& lib = library();
  // Taken out before anything can fail, like the refusal below, so that the next picture begins
  // without them.
  const std::vector<PreparedGraph> graphs = std::exchange(lib.graphs, {});
  if (std::exchange(lib.refused, false)) {
    lib.drawing = -1;
    dropPicture();
    return refused;
  }
  const KeepSelected selected;
  int status = 0;
  const auto draw = [&status](std::string_view display, const auto& content) {
    // After the first failure the remaining displays are skipped and its status is kept.
    if (status == 0) status = DWBDIS("GRAPH", display);
    if (status != 0) return;
    startDrawing();
    content();
    status = DWEDIS();
  };
  for (const PreparedGraph& graph : graphs) draw(graph.display, graph.draw);
  // The heading's display is drawn even when there is no heading text, since the frame around the
  // picture belongs to it.
  draw(headingDisplay, [] {
    DWDFRM();
    setHeadingSize();
    drawHeading();
  });
  // The selection is restored after a failure too, but an earlier status goes first.
  if (const int again = selected.restore(); status == 0) status = again;
  lib.drawing = -1;
  return completePicture() ? status : notWritten;
}
