// Colours: the table, and which of them objects are drawn in.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <iterator>

namespace drawing {

namespace {

struct Colour {
  std::string_view name;
  float hue;                   // degrees: 0 blue, 120 red, 240 green
  float lightness, saturation; // per cent
};
// An entry's place is the colour index that displays and curves keep and the kernel gets. Moving
// an entry would change the meaning of the lists in DWWGCO, where 4 is BLUE and 23 DARK-GREEN.
constexpr Colour colours[] = {
    {"BACKGROUND", 0, 0, 0},
    {"ANTI-BACKGROUND", 0, 100, 0},
    {"RED", 120, 50, 100},
    {"GREEN", 240, 50, 100},
    {"BLUE", 0, 50, 100},
    {"CYAN", 300, 50, 100},
    {"MAGENTA", 60, 50, 100},
    {"YELLOW", 180, 50, 100},
    {"ORANGE", 150, 50, 100},
    {"YELLOW-GREEN", 210, 50, 100},
    {"TURQUOISE", 270, 50, 100},
    {"CYAN-BLUE", 330, 50, 100},
    {"VIOLET", 30, 50, 100},
    {"PURPLE", 90, 50, 100},
    {"DARK-GREY", 0, 33, 0},
    {"LIGHT-GREY", 0, 66, 0},
    {"REDDISH-BROWN", 120, 50, 50},
    {"ABSINTHE", 180, 50, 50},
    {"GREYISH-GREEN", 240, 50, 50},
    {"STEEL-GREY", 300, 50, 50},
    {"LAVENDER", 0, 50, 50},
    {"GREYISH-MAGENTA", 60, 50, 50},
    {"DARK-RED", 120, 25, 100},
    {"DARK-GREEN", 240, 25, 100},
    {"DARK-BLUE", 0, 25, 100},
    {"DIM-RED", 120, 75, 100},
    {"DIM-GREEN", 240, 75, 100},
    {"DIM-BLUE", 0, 75, 100},
    {"VERY-DARK-GREY", 0, 14, 0},
    {"MEDIUM-DARK-GREY", 0, 44, 0},
    {"MEDIUM-LIGHT-GREY", 0, 56, 0},
    {"VERY-LIGHT-GREY", 0, 86, 0},
    {"BLACK", 0, 0, 0},
    {"WHITE", 0, 100, 0},
};

} // namespace

void DWWCTB() {
  // Sending starts at index 2, RED; the table keeps entries 0 and 1 so that their names can be
  // found and the indices agree.
  std::vector<float> hue, lightness, saturation;
  constexpr std::size_t first = 2; // background and foreground are the device's own
  for (const Colour& colour : std::span(colours).subspan(first)) {
    // Turns the circle by 120 degrees without going negative: RED 120 becomes 0, CYAN 300 becomes
    // 180, and BLUE 0 becomes 240.
    hue.push_back(colour.hue < 120 ? colour.hue + 240 : colour.hue - 120); // the kernel begins with red
    lightness.push_back(colour.lightness / 100);
    saturation.push_back(colour.saturation / 100);
  }
  COTHLS(first, hue, lightness, saturation);
  DWWECT();
}

// Finds the colour index to draw with. A positive object is a place in ofObjects, from 1 to 8; a
// negative one counts curves from -1 down. A negative colour asks for the default.
int DWWGCO(int object, int colour) {
  // This comes before the explicit colour is looked at, so without colours everything but the
  // background is drawn in the foreground.
  if (!library().colours && colour != background) return foreground;
  if (colour >= 0) return colour;
  constexpr int ofObjects[] = {1, 1, 1, 1, 7, 5, 2, 1};
  constexpr std::array<int, 13> ofCurves{7, 5, 3, 1, 6, 2, 4, 8, 9, 10, 11, 12, 13};
  constexpr std::array<int, 13> onPaper{4, 2, 23, 1, 6, 8, 11, 16, 13, 19, 22, 24, 12}; // yellow does not show there
  constexpr std::array<int, 13> ofPens{4, 2, 3, 1, 6, 5, 4, 2, 3, 1, 6, 5, 4}; // of which there are only a few
  if (object > 0) return ofObjects[object - 1];
  const int device = library().device;
  // Few pens are tested first, so a device that is also hardcopy still gets the pen list.
  const auto& offered = hasFewPens(device) ? ofPens : isHardcopy(device) ? onPaper : ofCurves;
  // Curves begin again after 13: object -1 takes the first entry, -13 the last, and -14 the first
  // once more.
  return offered[static_cast<std::size_t>(-object - 1) % offered.size()];
}

void DWWSCO(int object, int colour) { COTIND(DWWGCO(object, colour)); }

int colourOf(const Display& display, Object object) {
  // A lender replaces the object altogether, in its kept colour and in its default. With lender 7
  // and no colour set for it, the result is ofObjects[6], which is 2, RED.
  const int lender = display.colourFrom[object];
  const int source = lender != 0 ? lender : object;
  return DWWGCO(source, display.colours[static_cast<std::size_t>(source)]);
}

namespace {

// The order must agree with the values of Object, because the place of a name, counted from 1, is
// used directly as object number and as index into the display's colours.
constexpr std::string_view objects[] = {
    "POINT", "LINE", "POLYGON-SURFACE", "POLYGON-EDGE", "ELEMENT-CENTROID", "ELEMENT-NODE", "ELEMENT-EDGE",
    "TEXT",  "CURVE"};
constexpr int curveObject = 9;

void report(std::string_view text, std::string_view value) {
  MSGPUT(text);
  MSGAPP(1, value);
  MSGUSE(2);
}

// Where the colours of an object are kept: one, ten for the edges of polygons, none when there is no such object.
std::span<int> coloursOf(std::string_view name, int number) {
  // Each check comes before the display or graph it concerns is fetched. The span returned refers
  // to the kept colours themselves, so writing through it changes the display or curve.
  if (DWWCHK(State::selectedDisplay, false, "DWOCOL")) return {};
  const int object = KEYFND(name, objects);
  if (object < 1) {
    report("DWOCOL called with illegal OBJECT:", name);
    return {};
  }
  Display& display = selectedDisplay();
  if (object == polygonEdge) return display.edgeColours;
  if (object != curveObject) return {&display.colours[static_cast<std::size_t>(object)], 1};
  if (DWWCHK(State::selectedGraph, false, "DWOCOL")) return {};
  std::vector<GraphCurve>& curves = selectedGraph().curves;
  // Curves are found by their own number, not by their place in the graph; an unknown one gives an
  // empty span and no message.
  const auto curve = std::ranges::find(curves, number, &GraphCurve::curve);
  return curve == curves.end() ? std::span<int>() : std::span<int>(&curve->colour, 1);
}

} // namespace

} // namespace drawing

using namespace drawing;

std::string DWOCOL(std::string_view object, int number) {
  const std::span<int> kept = coloursOf(object, number);
  if (kept.empty()) return {};
  std::size_t place = 0;
  // The number chooses among several colours only for polygon edges. For a curve coloursOf has
  // already used it, and for other objects it has no effect.
  if (kept.size() > 1) {
    if (number < 1 || number > static_cast<int>(kept.size())) {
      message(Severity::warning, "DWOCOL called with GET and illegal polygon edge number:", number);
      return {};
    }
    place = static_cast<std::size_t>(number) - 1;
  }
  // A negative index is how the default is kept, and it must not reach the table.
  return kept[place] < 0 ? "DEFAULT" : std::string(colours[kept[place]].name);
}

void DWOCOL(std::string_view object, int number, std::string_view colour) {
  const std::span<int> kept = coloursOf(object, number);
  if (kept.empty()) return;
  std::vector<std::string_view> names;
  // The names go in table order, so the place found, less one, is the colour index: RED is found
  // at 3 and kept as 2.
  for (const Colour& entry : colours) names.push_back(entry.name);
  const int found = KEYFND(colour, names);
  // DEFAULT is no entry of the table, so it is tried only when no colour matches, and is kept as
  // -1.
  if (found < 1 && KEYFND(colour, {"DEFAULT"}) != 1) return report("DWOCOL called with illegal COLOUR:", colour);
  const int index = found < 1 ? -1 : found - 1;
  // For polygon edges, a number below 1 sets all of them at once, and one beyond the last changes
  // nothing.
  if (kept.size() == 1 || number < 1)
    std::ranges::fill(kept, index);
  else if (number <= static_cast<int>(kept.size()))
    kept[static_cast<std::size_t>(number) - 1] = index;
}

void DWWCIN(std::string_view primitive, std::string_view object) {
  if (DWWCHK(State::selectedDisplay, false, "DWWCIN")) return;
  // Both arrays run parallel to the name lists given to KEYFND below and must change together with
  // them. DEFAULT gives lender 0, which colourOf takes as the object's own colour.
  constexpr Object primitives[] = {point, line, polygonSurface, polygonEdge, text};
  constexpr int lenders[] = {0, elementCentroid, elementNode, elementEdge};
  const int drawn = KEYFND(primitive, {"POINT", "LINE", "POLYGON-SURFACE", "POLYGON-EDGE", "TEXT"});
  const int lender = KEYFND(object, {"DEFAULT", "ELEMENT-CENTROID", "ELEMENT-NODE", "ELEMENT-EDGE"});
  if (drawn < 1) return report("DWWCIN called with illegal primitive:", primitive);
  if (lender < 1) return report("DWWCIN called with illegal high-level object:", object);
  selectedDisplay().colourFrom[primitives[drawn - 1]] = lenders[lender - 1];
}
