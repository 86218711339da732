// The user's settings, as the Set dialogs keep them, on their way into the library.

#include "drawing/state.h"

#include "database/settings.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>

namespace drawing {

namespace {

constexpr int toScreen = 1;

// Only the value 1 counts as on; 0, 2 and other numbers are off.
bool on(std::string_view key) { return DAGEIC(key) == 1; }

// 0; -1 to -4: a border lies outside its range, -5, -6: there is no window between them. (DWOWWS)
int setScreenWindow(const std::array<int, 4>& window) {
  const auto& [left, right, bottom, top] = window;
  int status = 0;
  if (left < 0 || left > 120) status = -1;
  if (right < 0 || right > 120) status = -2;
  if (bottom < 0 || bottom > 100) status = -3;
  if (top < 0 || top > 100) status = -4;
  // These tests come last and replace a range code found above: left 130 with right 120 first
  // gives -1, then -5. When both sides are too small, the height is reported, as -6.
  if (top - bottom < 1)
    status = -6;
  else if (right - left < 1)
    status = -5;
  // A refused window changes nothing, so the one set before stays in use.
  if (status == 0) library().settings.screenWindow = window;
  return status;
}

// The scale is the number of the A size. 0 stands for A4, and a number outside 1 to 5 is reported
// and leaves the present scale as it was.
void setPlotScale(int scale) { // DWOPSC
  constexpr int a4 = 4;
  if (scale == 0) scale = a4;
  if (scale < 1 || scale > 5)
    message(Severity::warning, "DWOPSC called with illegal plot scale:", scale);
  else
    library().settings.plotScale = scale;
}

// Shared by the full reading of the settings and by the ending of a plot file, so that both see
// the same scale, colour and names.
void readPlotSettings() {
  Settings& settings = library().settings;
  setPlotScale(DAGEIC("PLOT PAGE-SI"));
  settings.plotColour = on("PLOT COLOUR");
  settings.plotPrefix = DAGETC("FIL PLO PRFX");
  settings.plotName = DAGETC("FIL PLO NAME");
}

// An eye at the origin gives no direction to look from, so one closer than about 0.003 is passed
// over without a message. Displays keep an eye of their own, hence the loop besides the setting.
void setEye(Point3 eye) {
  if (eye.x * eye.x + eye.y * eye.y + eye.z * eye.z <= 0.00001f) return;
  library().settings.eye = eye;
  for (const DisplayType type : {flatDisplay, spaceDisplay})
    for (Display& display : displaysOf(type)) display.eye = eye;
}

// Only the sign matters for negative and positive values: -1 is hollow, 0 solid, 3 hatched.
int filling(std::string_view key) {
  const int value = DAGEIC(key);
  return value < 0 ? hollow : value == 0 ? solid : hatched;
}

// Starts from the defaults of a new graph, which are -1, so that places for which no value is
// answered keep them. The size of the array goes along with the request because the copy checks no
// bound itself.
std::array<int, mostCurves> typesOfLines(std::string_view key) {
  std::array<int, mostCurves> types = Graph().lineTypes;
  std::ranges::copy(DAGEIA(key, 1, 0, static_cast<int>(types.size())).values, types.begin());
  return types;
}

// What was typed as a limit. Plots know no values beyond 1.0e30.
float limit(std::string_view key) {
  constexpr float largest = 1.0e29f;
  const float value = DAGERC(key);
  // NaN needs its own test, as std::clamp would hand it through. The bound lies a factor of ten
  // below 1.0e30, so the difference of two limits, at most 2.0e29, stays below it too.
  return std::isnan(value) ? 0 : std::clamp(value, -largest, largest);
}

void readAxis(GraphAxis& axis, const std::string& key) {
  axis.format = DAGEIC(key + "DEC-FO");
  axis.limits.fixed = on(key + "FIX/FR");
  // An axis that is not fixed keeps its minimum, maximum and step.
  if (axis.limits.fixed) {
    axis.limits.minimum = limit(key + "MIN");
    axis.limits.maximum = limit(key + "MAX");
    // Ten steps span the axis: 0 to 50 gives a step of 5.
    axis.limits.step = (axis.limits.maximum - axis.limits.minimum) * 0.1f;
  }
  axis.logarithmic = DAGEIC(key + "LOGLIN") == 2;
  axis.titleLocked = !on(key + "TITLE");
  // Only a locked title is replaced; otherwise the graph keeps the title it has.
  if (axis.titleLocked) axis.title = cut(DAGETC(key + "TITLE"), longestTitle);
}

// What all graphs have in common.
struct GraphSettings {
  // The initialisers read the database when the object is created, so one object can serve many
  // graphs. The axes are the exception: put() reads them anew for each graph.
  int grid = DAGEIC("DRAW GRID");
  std::array<int, mostCurves> lineTypes = typesOfLines("GRA LIN L-TY");
  std::array<int, mostCurves> markerTypes = typesOfLines("GRA LIN M-TY");
  bool markers = on("GRA LIN MARK");
  float markerSize = DAGERC("GRA LIN M-SI");
  std::string exploded = DAGEIC("GRA PIE EXPL") == 2 ? DAGETC("GRA PIE SEGM") : std::string();
  bool labelsVisible = DAGEIC("GRA PIE LAB VIS") == 2;
  bool labelsWithValue = DAGEIC("GRA PIE LAB VAL") == 2;
  // The stored choices count from 1, the graph's from 0: choice 1 becomes 0.
  int labelOrientation = DAGEIC("GRA PIE LAB ORI") - 1;
  int labelPosition = DAGEIC("GRA PIE LAB POS") - 1;

  void put(Graph& graph) const {
    constexpr int dotted = 3;
    // A grid setting of 1 becomes line type 3; other values are passed on as line types unchanged.
    graph.grid = grid == 1 ? dotted : grid;
    graph.lineTypes = lineTypes;
    graph.markerTypes = markerTypes;
    graph.markers = markers;
    graph.markerSize = markerSize;
    graph.explodedSegment = exploded;
    graph.labelsVisible = labelsVisible;
    graph.labelsWithValue = labelsWithValue;
    graph.labelOrientation = labelOrientation;
    graph.labelPosition = labelPosition;
    readAxis(graph.axes[0], "GRA X ");
    readAxis(graph.axes[1], "GRA Y ");
    readAxis(graph.axes[2], "GRA Z ");
  }
};

} // namespace

} // namespace drawing

using namespace drawing;

void endPlotWithOtherSettings() {
  if (!DWWINF()) return;
  // Must come before the call below, which compares the open plot file with these settings.
  readPlotSettings();
  endOtherPlotFile(DAGEIC("PLOT DEVICE"));
}

// Brings the stored settings into the library and its existing displays. A faulty device or window
// is told and makes the result 1, but the rest is still read. An illegal plot scale is reported by
// setPlotScale and does not change the result.
int DWRSET() {
  Library& lib = library();
  Settings& settings = lib.settings;
  int status = 0;
  const auto warn = [&status](std::string_view text) {
    message(Severity::note, text);
    status = 1;
  };
  // The destination decides under which key the device number is looked up.
  if (DWSDEV(DAGEIC(DAGEIC("DISP DESTINA") == toScreen ? "DISP DEVICE" : "PLOT DEVICE")) != 0)
    warn("WARNING: Display device setting is in error");
  if (setScreenWindow(
          {DAGEIC("DISP WI LEFT"), DAGEIC("DISP WI RIGH"), DAGEIC("DISP WI BOTT"), DAGEIC("DISP WI TOP")}) != 0)
    warn("WARNING: Workstation-Window setting is in error");
  setEye({DAGERC("DRAW EYE X"), DAGERC("DRAW EYE Y"), DAGERC("DRAW EYE Z")});
  settings.strokes = on("DRAW CHARACT");
  settings.heightInMm = on("DRAW FONT SZ");
  settings.characterFactor = DAGERC("DRAW FONT FA");
  settings.characterMm = DAGERC("DRAW FONT MM");
  readPlotSettings();
  settings.displayColour = on("DISP COLOUR");
  lib.company = cut(DAGETC("COMPANY NAME"), longestTitle);
  settings.fillings = {filling("GRA HIS FILL"), filling("GRA BAR FILL"), filling("GRA PIE FILL")};

  const int font = DAGEIC("DRAW FONT");
  for (std::vector<Display>& displays : lib.displays)
    for (Display& display : displays) display.font = font;
  // Created before the loop, so that the common values are read once for all graphs.
  const GraphSettings ofGraphs;
  for (Display& display : displaysOf(graphDisplay)) ofGraphs.put(display.graph);

  // The user has four title lines; the other four of the eight are emptied, so that no earlier
  // text stays in them.
  for (int line = 1; line <= 4; line++) DWOTIT(line, DAGETC("TITLE USER " + std::to_string(line)));
  for (int line = 5; line <= 8; line++) DWOTIT(line, "");
  return status;
}
