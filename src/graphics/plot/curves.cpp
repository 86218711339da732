/*
 * Draws curves, markers and bars from data values, and the legend entries that explain them. The
 * data routines bring the axis mapping up to date with ZPAXTR, turn defined values into page
 * coordinates with PLOPAG, drop or cut what lies beyond the plot and hand the rest to the line,
 * marker and fill routines. ZPAXTR has to come before the first PLOPAG. Legend entries need no
 * axes: they start at the pen's position and leave the pen where the next entry begins.
 */
#include "graphics/plot/curves.h"

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/blanks.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"
#include "graphics/plot/markers.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// The number of points; an empty curve ends the program.
std::size_t pointsOf(std::span<const float> x, std::span<const float> y) {
  argument(3);
  const std::size_t count = std::min(x.size(), y.size());
  // Limiting the count to 1 keeps the conversion to int from overflowing; only 0 then falls
  // outside the range.
  ZPIRNG(static_cast<int>(std::min<std::size_t>(count, 1)), 1, 1);
  return count;
}

// The part of a line that lies within the plot: data may go beyond axes whose limits the user has chosen.
LinePart partWithinPlot(PlotPoint from, PlotPoint to) {
  LinePart part;
  const auto cut = [&part](const PlotDirection& d, double a, double b) {
    // Rounding may put a point that belongs on the edge just outside it. A margin of 1e-5 of the
    // length, 0.000007 for a page from 0.15 to 0.85, still accepts it.
    const double trifle = 1e-5 * (static_cast<double>(d.pageHigh) - d.pageLow);
    part.keepBetween(d.pageLow - trifle, d.pageHigh + trifle, a, b);
  };
  cut(direction(1), from.x, to.x);
  cut(direction(2), from.y, to.y);
  return part;
}

bool isWithinPlot(PlotPoint point) { return !partWithinPlot(point, point).isEmpty(); }

// Collects the visible parts of successive segments and draws them as one line until the curve
// leaves the plot. Fewer than two points draw nothing.
void drawWithinPlot(std::span<const PlotPoint> points, int lineType) {
  std::vector<PlotPoint> inside; // a stretch of the line
  for (std::size_t i = 1; i < points.size(); ++i) {
    const PlotPoint from = points[i - 1];
    const PlotPoint to = points[i];
    const LinePart part = partWithinPlot(from, to);
    if (part.isEmpty()) continue;
    const auto at = [&](double t) {
      const auto within = [t](const PlotDirection& d, double a, double b) {
        // Takes back what the margin let through. From 0.75 to 0.95 with the edge at 0.85, t comes
        // out slightly above 0.5, and the clamp returns the edge itself.
        return std::clamp(static_cast<float>(std::lerp(a, b, t)), d.pageLow, d.pageHigh);
      };
      return PlotPoint{within(direction(1), from.x, to.x), within(direction(2), from.y, to.y)};
    };
    if (inside.empty()) inside.push_back(at(part.start));
    inside.push_back(at(part.end));
    // An end before 1 means that the curve goes out here; the emptied vector makes the next
    // visible part start a new line.
    if (part.end < 1) ZPPLIN(std::exchange(inside, {}), false, lineType);
  }
  ZPPLIN(inside, false, lineType);
}

// Leaves the pen at the right end of the plot.
void ZPDEND() { moveTo({direction(1).pageHigh, DATUSR().y}); }

} // namespace

void PLOTAB(std::span<const float> x, std::span<const float> y, int lineType) {
  const PlotCall call(621);
  const std::size_t count = pointsOf(x, y);
  ZPAXTR();
  std::vector<PlotPoint> stretch; // up to the next gap
  for (std::size_t i = 0; i < count; ++i)
    if (isDefined(x[i]) && isDefined(y[i]))
      stretch.push_back(PLOPAG(x[i], y[i]));
    else
      drawWithinPlot(std::exchange(stretch, {}), lineType);
  drawWithinPlot(stretch, lineType);
  ZPDEND();
}

void PLOMAR(std::span<const float> x, std::span<const float> y, int markerType) {
  const PlotCall call(624);
  const std::size_t count = pointsOf(x, y);
  argument(4);
  ZPIRNG(markerType, -255, 255);
  ZPAXTR();
  float size = -1;
  // The centre alone decides: a marker is handed on or left out, but not cut here.
  for (std::size_t i = 0; i < count; ++i)
    if (isDefined(x[i]) && isDefined(y[i]))
      if (const PlotPoint at = PLOPAG(x[i], y[i]); isWithinPlot(at)) ZPMARK(markerType, at, size);
  ZPDEND();
}

// ---- Bars

namespace {

// How the inside of a bar or of a box in the legend is drawn.
struct Filling {
  enum class Kind { none, hatched, filled } kind = Kind::none;
  float angle = 0; // radians
  int style = 0;
};

Filling hatchedAt(float degrees) {
  return degrees < 0 ? Filling{} : Filling{Filling::Kind::hatched, degrees * radiansPerDegree, 0};
}
Filling filledWith(int style) { return {Filling::Kind::filled, 0, style}; }

void drawBox(PlotPoint a, PlotPoint b, const Filling& filling) {
  const std::vector<PlotPoint> corners{{a.x, b.y}, {b.x, b.y}, {b.x, a.y}, {a.x, a.y}};
  if (filling.kind == Filling::Kind::hatched) {
    // Without a length for the millimetre the hatch is left out and the outline still drawn.
    // Anchoring the pattern at the middle gives boxes of equal size the same hatch wherever they
    // stand.
    if (const auto millimetre = MMLENG("PAGE"))
      ZPHTCH(std::span(&corners, 1), {(a.x + b.x) / 2, (a.y + b.y) / 2}, hatchDistance * millimetre->x, filling.angle,
             1);
  } else if (filling.kind == Filling::Kind::filled) {
    fillArea(corners, filling.style);
    if (filling.style == 1) // an outline in the same colour would not show
      return;
  }
  ZPPLIN(corners, true, 1);
}

// Cuts off what of a box lies beyond the plot; false when nothing is left.
bool cutToPlot(PlotPoint& a, PlotPoint& b) {
  const auto cut = [](const PlotDirection& d, float& from, float& to) {
    // Both ends beyond the same edge leave nothing; otherwise each is pulled to the edge. On a
    // page from 0.15 to 0.85, a box from 0.8 to 0.95 becomes 0.8 to 0.85.
    if (std::max(from, to) < d.pageLow || std::min(from, to) > d.pageHigh) return false;
    from = std::clamp(from, d.pageLow, d.pageHigh);
    to = std::clamp(to, d.pageLow, d.pageHigh);
    return true;
  };
  return cut(direction(1), a.x, b.x) && cut(direction(2), a.y, b.y);
}

void drawBars(std::span<const Bar> bars, float width, int axis, const Filling& filling) {
  ZPAXTR();
  for (const Bar& bar : bars) {
    // A NaN fails the comparison in isDefined as well, so it also leaves the bar out.
    if (!isDefined(bar.position) || !isDefined(bar.first) || !isDefined(bar.second)) continue;
    const float low = bar.position - width / 2;
    const float high = bar.position + width / 2;
    PlotPoint from = axis == 1 ? PLOPAG(low, bar.first) : PLOPAG(bar.first, low);
    PlotPoint to = axis == 1 ? PLOPAG(high, bar.second) : PLOPAG(bar.second, high);
    if (cutToPlot(from, to)) drawBox(from, to, filling);
  }
}

int barAxis(int axis, int argumentNumber) {
  argument(argumentNumber);
  return ZPIRNG(axis, 1, 2);
}

} // namespace

void PLOBAR(std::span<const Bar> bars, float width, int axis) {
  const PlotCall call(626);
  // Checked here although HACBAR checks it too, so that an error names argument 6 of this routine
  // and not 7 of the other.
  barAxis(axis, 6);
  HACBAR(bars, width, -1, axis);
}

// The pattern lies along the bar in the same way on both axes.
void HACBAR(std::span<const Bar> bars, float width, float hatchAngle, int axis) {
  const PlotCall call(627);
  barAxis(axis, 7);
  // A negative angle must stay as it is: -1 + 90 would turn no hatch into one at 89 degrees.
  drawBars(bars, width, axis, hatchedAt(axis == 2 && hatchAngle >= 0 ? hatchAngle + 90 : hatchAngle));
}

void FILBAR(std::span<const Bar> bars, float width, int fillIndex, int axis) {
  const PlotCall call(682);
  argument(6);
  ZPIRNG(fillIndex, 1, 8191);
  barAxis(axis, 7);
  drawBars(bars, width, axis, filledWith(fillIndex));
}

// ---- Legends

namespace {

// An entry of a legend: upright text whatever the caller has set, and the step down to the next entry.
class LegendEntry {
public:
  LegendEntry() : before_(DATCHR()) {
    CROTA(0);
    CJUST(0, 0);
    const Point3 here = DATUSR();
    at_ = {here.x, here.y};
  }
  ~LegendEntry() {
    CROTA(before_.angle);
    CJUST(before_.horizontal, before_.vertical);
  }
  LegendEntry(const LegendEntry&) = delete;
  LegendEntry& operator=(const LegendEntry&) = delete;

  float width() const { return before_.width; } // of a character
  PlotPoint at(float dx, float dy) const { return {at_.x + dx, at_.y + dy}; }

  // The text is drawn only when ZPBFRE accepts its rectangle, but the pen moves down in either
  // case, so that later entries keep their places. Three lines of height 0.02 reach down to -0.04,
  // and the next entry starts at -0.07.
  void write(float dx, std::string_view text) const {
    const TextExtent extent = DATCXC(text);
    const auto lines = static_cast<float>(extent.lines);
    const float low = -(lines - 1) * before_.height;
    if (ZPBFRE(std::array{at(dx, low), at(dx + extent.width, low), at(dx + extent.width, before_.height),
                          at(dx, before_.height)})) {
      moveTo(at(dx, 0));
      CHARC(text);
    }
    moveTo(at(0, -(lines + 0.5f) * before_.height));
  }

private:
  CharacterAttributes before_;
  PlotPoint at_;
};

void boxLegend(float boxSize, const Filling& filling, std::string_view text) {
  const LegendEntry entry;
  // The sample is a box of this width and half as high, with half a width free on either side; the
  // text follows at twice the width.
  const float size = boxSize < 0.001f ? 2 * entry.width() : boxSize;
  drawBox(entry.at(size / 2, 0), entry.at(1.5f * size, size / 2), filling);
  entry.write(2 * size, text);
}

} // namespace

void TABLEG(int lineType, int markerType, std::string_view text) {
  const PlotCall call(631);
  argument(1);
  ZPIRNG(lineType, 0, 255);
  argument(2);
  ZPIRNG(markerType, -255, 255);
  const LegendEntry entry;
  const float w = entry.width();
  // Any negative type counts as no marker. The sample is then a level line, otherwise a peak with
  // the marker at its top.
  if (markerType < 0) {
    ZPPLIN(std::array{entry.at(w, w / 2), entry.at(3 * w, w / 2)}, false, lineType);
  } else {
    float size = -1;
    ZPMARK(markerType, entry.at(2 * w, w / 2), size);
    ZPPLIN(std::array{entry.at(w / 2, 0), entry.at(2 * w, w / 2), entry.at(3.5f * w, 0)}, false, lineType);
  }
  entry.write(4 * w, text);
}

void BARLEG(float boxSize, float hatchAngle, std::string_view text) {
  const PlotCall call(632);
  boxLegend(boxSize, hatchedAt(hatchAngle), text);
}

void FILLEG(float boxSize, int fillIndex, std::string_view text) {
  const PlotCall call(635);
  argument(2);
  ZPIRNG(fillIndex, 1, 8191);
  boxLegend(boxSize, filledWith(fillIndex), text);
}
