// Displays: making, emptying and selecting them.

#include "drawing/state.h"

#include "support/messages/messages.h"

#include <algorithm>

namespace drawing {

namespace {

// Makes, empties and selects displays, which are kept in one list for each type and found by type
// and name. The routines first look the display up, report what is wrong and answer with a Status.
// DWNDIS appends a display and lets DWIDIS give it its empty state; DWSDIS makes one current and
// passes its transformation, window and viewport to the kernel. While a picture is being drawn,
// the selected display cannot be exchanged for another or given a new viewport.
struct TypeName {
  std::string_view name;
  std::size_t most;
};
// The order matters: typeOf turns the position plus one into a DisplayType, and nameOf and DWNDIS
// go back the same way. "2D", at position 1, is type 2.
constexpr TypeName types[] = {{"GRAPH", 6}, {"2D", 4}, {"3D", 4}};

// The routines return these as plain numbers, so a change of order changes what callers get.
enum Status { done, noRoom, unknownName, otherIsDrawn, illegalType, illegalCoordinates, knownName };

struct Place {
  DisplayType type = noDisplay;
  // Means something only when status is done; for an unknown name it is just 0.
  std::size_t slot = 0;
  int status = done;

  bool isSelected() const { return library().type == type && library().slot == slot; }
};

DisplayType typeOf(std::string_view name) {
  const auto* type = std::ranges::find(types, name, &TypeName::name);
  return type == std::end(types) ? noDisplay : static_cast<DisplayType>(type - types + 1);
}

// Only begins the message. The caller may add to it and has to finish it with MSGUSE.
void startMessage(std::string_view text, std::string_view type, std::string_view name) {
  MSGPUT(text);
  MSGAPP(1, type);
  MSGAPP(1, "display with name:");
  MSGAPP(1, name);
}

void reportType(std::string_view routine, std::string_view type) {
  MSGPUT("ERROR: " + std::string(routine) + " called with illegal display type:");
  MSGAPP(1, type);
  MSGUSE(2);
}

Place find(std::string_view type, std::string_view name) { // DWWFND
  const DisplayType found = typeOf(type);
  if (found == noDisplay) return {.status = illegalType};
  const std::vector<Display>& displays = displaysOf(found);
  const auto display = std::ranges::find(displays, name, &Display::name);
  // The type is kept although the name is unknown, because DWNDIS needs it to choose the list for
  // the new display.
  if (display == displays.end()) return {found, 0, unknownName};
  return {found, static_cast<std::size_t>(display - displays.begin()), done};
}

// The same for a routine that needs the display: what is wrong is reported.
Place findFor(std::string_view routine, std::string_view type, std::string_view name) {
  const Place place = find(type, name);
  if (place.status == illegalType) reportType(routine, type);
  if (place.status == unknownName) {
    startMessage("There is no", type, name);
    MSGPUT("Please call DWNDIS before " + std::string(routine) + ".");
    MSGUSE(2);
  }
  return place;
}

// An empty display. What belongs to the model rather than to the picture stays.
void empty(Display& display, DisplayType type) {
  // Whatever is not copied from the old display falls back to its default, the viewport and the
  // saved transformation included. The name must be copied, or find() would no longer know the
  // display.
  Display fresh;
  fresh.name = display.name;
  fresh.eye = display.eye;
  fresh.eyePending = display.eyePending;
  if (type != graphDisplay) {
    fresh.frame = fresh.window = {-1, 1, -1, 1, -1, 1};
    fresh.centre = {};
  }
  display = fresh;
}

} // namespace

std::vector<Display>& displaysOf(DisplayType type) { return library().displays[static_cast<std::size_t>(type) - 1]; }

std::string_view nameOf(DisplayType type) { return types[type - 1].name; }

// Needs an earlier successful DWSDIS, since without a selected type there is no list to look in.
Display& selectedDisplay() { return displaysOf(library().type)[library().slot]; }

Graph& selectedGraph() { return selectedDisplay().graph; }

bool isHeadingSelected() { return library().type == graphDisplay && library().slot == 0; }

// Widens the window about its middle until x and y have the same scale, so that shapes are not
// distorted. For a viewport of 1 by 1 and a window of 4 by 2, sx is 0.25 and sy 0.5: y grows to 1
// / 0.25 = 4, one more at each end, and z is set to 4 as well. Scales that differ by no more than
// the trifle are left alone, z included.
void DWWSWI(const Rectangle& viewport, Box& window) {
  const float width = viewport[1] - viewport[0];
  const float height = viewport[3] - viewport[2];
  const float sx = width / (window[1] - window[0]);
  const float sy = height / (window[3] - window[2]);
  const auto widen = [&window](std::size_t low, float size) {
    const float more = (size - (window[low + 1] - window[low])) / 2;
    window[low] -= more;
    window[low + 1] += more;
  };
  constexpr float trifle = 0.001f;
  if (sy > sx + trifle) {
    widen(2, height / sx);
    widen(4, 1 / sx);
  } else if (sx > sy + trifle) {
    widen(0, width / sy);
    widen(4, 1 / sy);
  }
}

} // namespace drawing

using namespace drawing;

int DWNDIS(std::string_view type, std::string_view name) {
  const Place place = find(type, name);
  if (place.status == illegalType) {
    reportType("DWNDIS", type);
    return illegalType;
  }
  // Here done is the bad case: the name was found, so it is taken.
  if (place.status == done) {
    startMessage("Cannot initialize new", type, name);
    MSGPUT("There is another display with the same name.");
    MSGUSE(2);
    return knownName;
  }
  std::vector<Display>& displays = displaysOf(place.type);
  if (displays.size() == types[place.type - 1].most) {
    MSGPUT("No more");
    MSGAPP(1, type);
    MSGAPP(1, "displays available.");
    MSGAPP(1, "Cannot initialize new display.");
    MSGUSE(2);
    return noRoom;
  }
  // The list may move as it grows, so references to displays of this type must not be held across
  // this call.
  Display& display = displays.emplace_back();
  display.name = name;
  display.eye = library().settings.eye;
  // Name and eye are set before this, as DWIDIS finds the display by its name and leaves both in
  // place.
  return DWIDIS(type, name);
}

int DWIDIS(std::string_view type, std::string_view name) {
  const Place place = findFor("DWIDIS", type, name);
  if (place.status != done) return place.status;
  // During drawing only the display being drawn may be emptied.
  if (library().drawing >= 1 && !place.isSelected()) {
    message(Severity::warning, "Programming error using Sketro routine DWIDIS\n"
                               "Cannot initialize a display while it is being drawn");
    return otherIsDrawn;
  }
  Display& display = displaysOf(place.type)[place.slot];
  empty(display, place.type);
  // The transformation in force is the kernel's. Without this, DWSDIS would save the old one back
  // into the emptied display when another is selected.
  if (place.isSelected()) IDEN();
  return done;
}

int DWSDIS(std::string_view type, std::string_view name) {
  const Place place = findFor("DWSDIS", type, name);
  if (place.status != done) return place.status;
  Library& lib = library();
  if (lib.drawing >= 1) { // its window and viewport are in use
    // Selecting the same display again is harmless but must not set up its window anew in the
    // middle of a picture.
    if (place.isSelected()) return done;
    MSGPUT("Another display is currently being drawn.");
    startMessage("Cannot select", type, name);
    MSGUSE(2);
    return otherIsDrawn;
  }
  // Has to come before type and slot change, because selectedDisplay() goes by them. At the first
  // selection there is nothing to save.
  if (lib.type != noDisplay) selectedDisplay().transformation = SAVTRN();
  lib.type = place.type;
  lib.slot = place.slot;

  Display& display = selectedDisplay();
  TRAN(display.transformation);
  Rectangle viewport = display.viewport;
  // Viewports are shares of the picture: with a share of 0.5 in x, 0 to 1 becomes 0 to 0.5. The
  // heading keeps its own coordinates.
  if (!isHeadingSelected())
    viewport = {viewport[0] * lib.share[0], viewport[1] * lib.share[0], viewport[2] * lib.share[1],
                viewport[3] * lib.share[1]};
  lib.window = display.window; // which stays as it is: the next picture may have another shape
  DWWSWI(viewport, lib.window);
  WINDW3(lib.window);
  WINDW({lib.window[0], lib.window[1], lib.window[2], lib.window[3]});
  VPORT(viewport);
  lib.extent = {};
  // The eye is passed on once, at the first selection after it was left pending.
  if (place.type != graphDisplay && display.eyePending) {
    DWSPOS(display.eye);
    display.eyePending = false;
  }
  return done;
}

int DWSVPT(std::string_view type, std::string_view name, const std::array<float, 4>& viewport) {
  const Place place = findFor("DWSVPT", type, name);
  if (place.status != done) return place.status;
  if (library().drawing >= 1 && place.isSelected()) {
    startMessage("Illegal attempt to change the viewport of", type, name);
    MSGAPP(0, ". The viewport cannot be changed while the");
    MSGAPP(1, "display is being drawn.");
    MSGUSE(2);
    return otherIsDrawn;
  }
  // Both pairs must rise strictly, as DWWSWI divides by scales made from the width and height. The
  // viewport is only stored here; DWSDIS applies it at the next selection.
  if (viewport[0] < viewport[1] && viewport[2] < viewport[3]) {
    displaysOf(place.type)[place.slot].viewport = viewport;
    return done;
  }
  MSGPUT("Attempt to set viewport with illegal coordinates:");
  constexpr std::string_view lines[] = {
      "   VPT(1) = Xlo =", "   VPT(2) = Xhi =", "   VPT(3) = Ylo =", "   VPT(4) = Yhi ="};
  for (std::size_t i = 0; i < viewport.size(); i++) {
    MSGPUT(lines[i]);
    MSGAPR(1, viewport[i]);
  }
  MSGUSE(2);
  return illegalCoordinates;
}
