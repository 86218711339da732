// The options of the selected graph.

#include "drawing/state.h"

#include "base/text.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace drawing {

// Gives and changes the settings of the selected graph: its curves, axes, texts and the types that
// have a name. Each routine for graph data asks noGraph first; when that returns true, a reading
// routine gives an empty or default value and a setting one changes nothing. Curves are found by
// number on the graph, and their names are turned into values by position in the tables below.
// Both forms of DWOTYP share typeOf, which finds where a value is kept and which names it has.
std::size_t axisIndex(std::string_view axis) { return axis == "X" ? 0 : axis == "Y" ? 1 : 2; }

namespace {

bool noGraph(std::string_view routine) { return DWWCHK(State::selectedGraph, false, routine); }

// Names are compared as they are: "X" gives axis 0, "Y" axis 1, and anything else, also a small
// "x", axis 2. Ask noGraph before calling this.
GraphAxis& axisOf(std::string_view axis) { return selectedGraph().axes[axisIndex(axis)]; }

constexpr std::string_view curveTypeNames[] = {"Points", "Histogram", "Bar2D",  "Bar3D",
                                               "Pie2D",  "Surface",   "Contour"};
// In the same order as curveTypeNames, as a place in one is used in the other: "Surface" is found
// as 6 and stands here at 5. A new type needs an entry in both.
constexpr CurveType curveTypes[] = {CurveType::points, CurveType::histogram, CurveType::bar2D,  CurveType::bar3D,
                                    CurveType::pie,    CurveType::surface,   CurveType::contour};

// The curve on the selected graph, by its number; the place behind the last one when it is not there.
auto curveOnGraph(int number) { return std::ranges::find(selectedGraph().curves, number, &GraphCurve::curve); }

// An unknown name is reported and leaves the curve as it was.
void setType(GraphCurve& curve, std::string_view name) {
  const int found = KEYFND(name, curveTypeNames);
  if (found < 1) {
    MSGPUT("DWOCTY called with illegal curve type:");
    MSGAPP(1, name);
    MSGUSE(2);
    return;
  }
  curve.type = curveTypes[found - 1];
  // A filling that has been set once stays. A histogram that becomes a pie later keeps the filling
  // it got as a histogram. Types without a case below leave it unset.
  if (curve.fill != unset) return;
  const std::array<int, 3>& fillings = library().settings.fillings;
  switch (curve.type) {
  case CurveType::histogram: curve.fill = fillings[0]; break;
  case CurveType::bar2D:
  case CurveType::bar3D: curve.fill = fillings[1]; break;
  case CurveType::pie: curve.fill = fillings[2]; break;
  default: break;
  }
}

// ---- Types by name

constexpr std::string_view fonts[] = {"STANDARD", "SIMPLEX-ROMAN", "COMPLEX-ROMAN", "COMPLEX-ITALIC",
                                      "DUPLEX-ITALIC"};
constexpr std::string_view lineTypes[] = {"DEFAULT", "BLANK", "SOLID", "END-POINTS", "DOTTED", "DASHED", "DASH-DOT"};
constexpr std::string_view markerTypes[] = {"DEFAULT", "NONE",   "DELTA",   "NABLA", "PLUS",
                                            "CROSS",   "SQUARE", "DIAMOND", "CIRCLE"};
// Places are counted from the first value, here -1: DEFAULT is kept as -1, HOLLOW as 0, HATCHED as
// 1, SOLID as 2.
constexpr std::string_view fillTypes[] = {"DEFAULT", "HOLLOW", "HATCHED", "SOLID"};

// A value that has a name, where it is kept, and the value of the first name.
struct NamedValue {
  // Points into the selected display or graph, so it must be used before curves are added or
  // another one is selected.
  int* value = nullptr;
  std::span<const std::string_view> names;
  int first = -1;
};

// Nothing when the object, or its curve, is not there.
NamedValue typeOf(std::string_view object, int curve) {
  // A display must be being drawn, even to read a type or to set that of a curve.
  if (DWWCHK(State::drawingDisplay, false, "DWOTYP")) return {};
  const int found = KEYFND(object, {"TEXT", "CURVE-LINE", "CURVE-MARKER", "CURVE-FILL"});
  if (found < 1) {
    MSGPUT("DWOTYP called with illegal OBJECT:");
    MSGAPP(1, object);
    MSGUSE(2);
    return {};
  }
  // The font belongs to the display: it needs no graph, and the curve number is not looked at. Its
  // numbers begin at 1, not -1.
  if (found == 1) return {&selectedDisplay().font, fonts, 1};
  if (noGraph("DWOTYP")) return {};
  Graph& graph = selectedGraph();
  const auto entry = curveOnGraph(curve);
  if (entry == graph.curves.end()) return {};
  // Line and marker types are kept by place on the graph, not by curve number: with curves 7 and 3
  // on it, those of curve 3 are at place 1.
  const auto place = static_cast<std::size_t>(entry - graph.curves.begin());
  if (found == 2) return {&graph.lineTypes[place], lineTypes};
  if (found == 3) return {&graph.markerTypes[place], markerTypes};
  return {&entry->fill, fillTypes};
}

} // namespace

} // namespace drawing

using namespace drawing;

// ---- Curves

int DWOCUR(int curve, std::string_view type) {
  // Returns 0 when the curve was added, 1 when the graph is full, 2 when there is no such curve
  // and 3 without a graph.
  if (noGraph("DWOCUR")) return 3;
  if (!findCurve(curve)) return 2;
  std::vector<GraphCurve>& curves = selectedGraph().curves;
  if (curves.size() == mostCurves) return 1;
  // The curve is added before its type is judged, so with an illegal type it stays on the graph
  // with the type it began with, and 0 is returned. A number may be added twice; later searches by
  // number find the first entry.
  setType(curves.emplace_back(GraphCurve{.curve = curve}), type);
  return 0;
}

std::string DWOCTY(int curve) {
  if (noGraph("DWOCTY")) return {};
  const auto entry = curveOnGraph(curve);
  if (entry == selectedGraph().curves.end()) return {};
  return std::string(curveTypeNames[std::ranges::find(curveTypes, entry->type) - std::begin(curveTypes)]);
}

void DWOCTY(int curve, std::string_view type) {
  if (noGraph("DWOCTY")) return;
  // A curve that is not on the graph is passed over without a message.
  if (const auto entry = curveOnGraph(curve); entry != selectedGraph().curves.end()) setType(*entry, type);
}

namespace {

// Contour levels have no curve number: they are those of the curve that was added last.
GraphCurve* lastCurve() {
  if (noGraph("DWOCON")) return nullptr;
  if (!selectedGraph().curves.empty()) return &selectedGraph().curves.back();
  message(Severity::warning, "DWOCON called while no curve is active. Setting of contour levels ignored.");
  return nullptr;
}

} // namespace

ContourLevels DWOCON() {
  const GraphCurve* curve = lastCurve();
  return curve ? curve->levels : ContourLevels();
}

void DWOCON(const ContourLevels& levels) {
  GraphCurve* curve = lastCurve();
  if (!curve) return;
  // The step must lead from minimum to maximum, up or down: 0 to 10 by 2 and 10 to 0 by -2 both
  // give 20. Equal limits or a step of 0 give 0 and are refused.
  if ((levels.maximum - levels.minimum) * levels.step > 0) {
    curve->levels = levels;
    return;
  }
  MSGPUT("DWOCON called with unusable contour levels:");
  MSGPUT("Min:");
  MSGAPR(1, levels.minimum);
  MSGAPP(1, "Max:");
  MSGAPR(1, levels.maximum);
  MSGAPP(1, "Step:");
  MSGAPR(1, levels.step);
  MSGPUT("This setting is ignored.");
  MSGUSE(2);
}

// ---- Axes

std::string DWOATI(std::string_view axis) { return noGraph("DWOATI") ? std::string() : axisOf(axis).title; }

void DWOATI(std::string_view axis, std::string_view title) {
  // A locked title stays, without a message, until dropUsersTitle unlocks it.
  if (!noGraph("DWOATI") && !axisOf(axis).titleLocked) axisOf(axis).title = cut(title, longestTitle);
}

void dropUsersTitle(std::string_view axis) {
  // Only unlocks: the text itself stays until the next DWOATI.
  if (!noGraph("DWOATI")) axisOf(axis).titleLocked = false;
}

AxisLimits DWOALM(std::string_view axis) { return noGraph("DWOALM") ? AxisLimits() : axisOf(axis).limits; }

void DWOALM(std::string_view axis, const AxisLimits& limits) {
  if (!noGraph("DWOALM")) axisOf(axis).limits = limits;
}

std::string_view DWOASP(std::string_view axis) {
  return !noGraph("DWOASP") && axisOf(axis).logarithmic ? "LOG" : "LINEAR";
}

void DWOASP(std::string_view axis, std::string_view scale) {
  // The second letter decides, in either case: "LIN" is linear, "LOG" is not. A text of fewer than
  // two characters means logarithmic.
  if (!noGraph("DWOASP")) axisOf(axis).logarithmic = scale.size() < 2 || toUpper(scale[1]) != 'I';
}

std::string_view DWOGAD() { return !noGraph("DWOGAD") && selectedGraph().adjust ? "Adjust" : "Fixed"; }

void DWOGAD(std::string_view adjustment) {
  if (noGraph("DWOGAD")) return;
  const char letter = adjustment.empty() ? ' ' : toUpper(adjustment[0]);
  if (letter == 'A' || letter == 'F') {
    selectedGraph().adjust = letter == 'A';
    return;
  }
  MSGPUT("DWOGAD called with illegal CADJ:");
  MSGAPP(1, adjustment);
  MSGUSE(5);
}

// ---- Texts

std::string DWOLTI() { return noGraph("DWOLTI") ? std::string() : selectedGraph().titleLine; }

void DWOLTI(std::string_view title) {
  if (!noGraph("DWOLTI")) selectedGraph().titleLine = cut(title, longestTitle);
}

std::vector<std::string> DWOPTX() { return noGraph("DWOPTX") ? std::vector<std::string>() : selectedGraph().texts; }

void DWOPTX(std::span<const std::string> texts) {
  if (noGraph("DWOPTX")) return;
  constexpr std::size_t most = 20;
  std::vector<std::string>& kept = selectedGraph().texts;
  // The new texts replace all earlier ones, so an empty list removes them. From a longer list the
  // first 20 are kept, each cut to 26.
  kept.clear();
  for (const std::string& text : texts.first(std::min(texts.size(), most))) kept.push_back(cut(text, 26));
}

// ---- Types

std::string DWOTYP(std::string_view object, int curve) {
  const NamedValue type = typeOf(object, curve);
  if (!type.value) return {};
  const int place = *type.value - type.first;
  // A value outside the names gives an empty text instead of a wrong name.
  return place >= 0 && place < static_cast<int>(type.names.size())
             ? std::string(type.names[static_cast<std::size_t>(place)])
             : std::string();
}

void DWOTYP(std::string_view object, int curve, std::string_view type) {
  const NamedValue current = typeOf(object, curve);
  if (!current.value) return;
  // The reverse of the reading above: "DASHED" is the sixth line type and is kept as 6 - 1 - 1 =
  // 4; "SIMPLEX-ROMAN", the second font, as 2 - 1 + 1 = 2.
  if (const int found = KEYFND(type, current.names); found > 0) {
    *current.value = found - 1 + current.first;
    return;
  }
  MSGPUT("DWOTYP called with illegal TYPE:");
  MSGAPP(1, type);
  MSGAPP(1, "when setting");
  MSGAPP(1, object);
  MSGUSE(2);
}
