/*
 * Draws lines, filled areas and hatching in page coordinates on top of the kernel's LINE and POLY.
 * ZPPLIN reads the line widths and the switch for blanked areas from plotState and either strokes
 * a wide line, leaves out hidden parts, or passes the points straight on. Hatching turns the
 * outlines until its lines lie level, finds where each line crosses them and sends the pieces
 * between through ZPPLIN, so widths and blanked areas apply there too.
 */
#include "graphics/plot/lines.h"

#include "graphics/kernel/draw.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/blanks.h"
#include "graphics/plot/frame.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void moveTo(PlotPoint point) { LINE(point.x, point.y, 0); }

// Narrows the part by one coordinate, so calls for x and y together leave what satisfies both.
// With limits 0.15 and 0.85 and a line from 0.05 to 0.45 the ratios are 0.25 and 2, and start
// becomes at least 0.25. On a falling line the ratios change places, hence min and max.
void LinePart::keepBetween(double low, double high, double first, double second) {
  if (first == second) {
    // 2 lies beyond the far end at 1, so nothing is left. The division below cannot serve a
    // coordinate that does not change.
    if (first < low || first > high) start = 2;
    return;
  }
  const double toLow = (low - first) / (second - first);
  const double toHigh = (high - first) / (second - first);
  start = std::max(start, std::min(toLow, toHigh));
  end = std::min(end, std::max(toLow, toHigh));
}

namespace {

PlotPoint between(PlotPoint a, PlotPoint b, float t) { return {std::lerp(a.x, b.x, t), std::lerp(a.y, b.y, t)}; }

// One segment of a line without what lies on blanked areas. `connected`: the pen stands at its start, then at its end.
void drawSegment(PlotPoint from, PlotPoint to, int lineType, bool& connected) {
  float drawn = 0;
  const auto drawUpTo = [&](float t) {
    if (!connected) moveTo(between(from, to, drawn));
    const PlotPoint end = between(from, to, t);
    LINE(end.x, end.y, lineType);
  };
  // The parts must come in rising order. With one from 0.3 to 0.6 this draws up to 0.3, then the
  // pen moves to 0.6 and draws to 1.
  for (const HiddenPart& part : hiddenParts(from, to)) {
    if (part.start > drawn) drawUpTo(part.start);
    drawn = part.end;
    connected = false;
  }
  if (drawn < 1) {
    drawUpTo(1);
    connected = true;
  }
}

void drawThin(std::span<const PlotPoint> points, bool closed, int lineType) {
  bool connected = false;
  for (std::size_t i = 1; i < points.size(); ++i) drawSegment(points[i - 1], points[i], lineType, connected);
  if (closed) drawSegment(points.back(), points.front(), lineType, connected);
}

// The way around a line at a distance: along its right side, around its end and back on the other side. Corners are
// round outside and sharp inside.
std::vector<PlotPoint> wayAround(std::span<const PlotPoint> points, float distance) {
  std::vector<PlotPoint> way;
  const std::size_t last = points.size() - 1;
  // Folds the index back at the end: three points are visited as 0, 1, 2, 1, 0.
  const auto vertex = [&](std::size_t k) { return points[k <= last ? k : 2 * last - k]; };
  const auto arc = [&](PlotPoint centre, float start, float extent) {
    const int steps = static_cast<int>(extent / 0.5236f) + 1; // at most 30 degrees each
    for (int i = 0; i <= steps; ++i) {
      const float angle = start + extent * static_cast<float>(i) / static_cast<float>(steps);
      way.push_back({centre.x + distance * std::cos(angle), centre.y + distance * std::sin(angle)});
    }
  };
  constexpr float pi = std::numbers::pi_v<float>;
  float before = 0; // direction of the last segment
  bool isFirst = true;
  for (std::size_t k = 0; k < 2 * last; ++k) {
    const PlotPoint from = vertex(k);
    const PlotPoint to = vertex(k + 1);
    if (std::hypot(to.x - from.x, to.y - from.y) < 0.0001f) continue;
    const float angle = std::atan2(to.y - from.y, to.x - from.x);
    // Both ends of the line get a half turn, which makes them round. Elsewhere the turn lies
    // between -pi and pi; when it is positive, the right side is the outer one.
    const float turn = isFirst || k == last ? pi : std::remainder(angle - before, 2 * pi);
    if (turn >= 0) {
      arc(from, angle - pi / 2 - turn, turn);
    } else { // the two sides meet before the corner
      const float reach = distance / std::cos(turn / 2);
      const float middle = angle - pi / 2 - turn / 2;
      // Replaces the end of the segment before by the point where both sides meet; at a right
      // angle that is 1.414 distances from the corner.
      way.back() = {from.x + reach * std::cos(middle), from.y + reach * std::sin(middle)};
    }
    way.push_back({to.x + distance * std::sin(angle), to.y - distance * std::cos(angle)});
    before = angle;
    isFirst = false;
  }
  return way;
}

// Strokes beside each other, as close as the pen is wide.
void drawWide(std::span<const PlotPoint> points, float width, float pen) {
  // Width 1 and pen 0.3 give 4 strokes, drawn as two ways around at distances 0.117 and 0.35, so
  // that the outer edge lies at 0.5. An odd number puts one stroke on the line itself.
  const int strokes = static_cast<int>((0.99f * pen + width) / pen);
  if (strokes % 2 == 1 || strokes < 2) drawThin(points, false, 1);
  for (int stroke = strokes % 2 == 1 ? 2 : 1; stroke < strokes; stroke += 2) {
    const std::vector<PlotPoint> way =
        wayAround(points, (width - pen) / 2 * static_cast<float>(stroke) / static_cast<float>(strokes - 1));
    if (!way.empty()) drawThin(way, true, 1);
  }
  // The ways around end beside the line; this leaves the pen at its last point, as a thin line
  // does.
  moveTo(points.back());
}

} // namespace

void ZPPLIN(std::span<const PlotPoint> points, bool closed, int lineType) {
  if (points.empty()) return;
  const LineState& lines = plotState().lines;
  const auto type = static_cast<std::size_t>(std::max(lineType, 0));
  if (type < lines.widths.size() && lines.widths[type] > 0 && points.size() > 1) {
    const float millimetre = MMLENG("PAGE").value_or(PlotPoint{}).x;
    std::vector<PlotPoint> all(points.begin(), points.end());
    if (closed) all.push_back(points.front());
    drawWide(all, lines.widths[type] * millimetre, penWidth * millimetre);
  } else if (lines.keepsFree && lineType != 0) {
    drawThin(points, closed, lineType);
  } else {
    moveTo(points.front());
    for (const PlotPoint& point : points.subspan(1)) LINE(point.x, point.y, lineType);
    if (closed) LINE(points.front().x, points.front().y, lineType);
  }
}

void fillArea(std::span<const PlotPoint> points, int style) {
  std::vector<float> x, y;
  for (const PlotPoint& point : points) {
    x.push_back(point.x);
    y.push_back(point.y);
  }
  POLY(x, y, style);
}

// As many points as keep the chords within 30 / 100000 of the window's width from the circle.
std::vector<PlotPoint> ZPARCP(PlotPoint centre, float radius, float start, float extent, int most) {
  const std::array<float, 6> window = DATWIN();
  const double tolerance = 30 * (window[1] - window[0]) * 0.00001;
  int whole = 7;
  if (0.5 * radius >= tolerance) {
    // Half a chord over its distance from the centre, for a chord that lies one tolerance inside
    // the circle: the tangent of half its angle. Radius 0.35 in a window of width 1 gives 0.0414
    // and 76 chords to the full circle.
    const double chord = std::sqrt((2 * radius - tolerance) * tolerance) / (radius - tolerance);
    if (chord <= 0.4816)
      whole = std::max(7, static_cast<int>(std::min(10000.0, std::numbers::pi / std::atan(chord) + 0.9999)));
  }
  // Keeps one place for the centre, so that no more than `most` points come back; `most` must be
  // at least 4.
  const int count = std::clamp(static_cast<int>(std::fabs(extent) * whole / 6.2832 + 0.99999), 3, most - 1);
  std::vector<PlotPoint> points;
  for (int i = 0; i < count; ++i) {
    const double angle = start + static_cast<double>(extent) * i / (count - 1);
    points.push_back({static_cast<float>(centre.x + radius * std::cos(angle)),
                      static_cast<float>(centre.y + radius * std::sin(angle))});
  }
  points.push_back(centre);
  return points;
}

// ---- Hatching

namespace {

// The area in coordinates that are turned so that the hatch lines lie level, with the origin of the hatch at (0, 0).
class Turned {
public:
  Turned(PlotPoint origin, double angle) : origin_(origin), sine_(std::sin(angle)), cosine_(std::cos(angle)) {}

  std::array<double, 2> in(PlotPoint p) const {
    const double x = p.x - origin_.x;
    const double y = p.y - origin_.y;
    return {x * cosine_ + y * sine_, -x * sine_ + y * cosine_};
  }
  PlotPoint out(double x, double y) const {
    return {static_cast<float>(origin_.x + x * cosine_ - y * sine_),
            static_cast<float>(origin_.y + x * sine_ + y * cosine_)};
  }

private:
  PlotPoint origin_;
  double sine_;
  double cosine_;
};

// One set of parallel lines. The drawing direction changes with each position, which saves a pen its way back.
void hatch(std::span<const std::vector<PlotPoint>> outlines, PlotPoint origin, double spacing, double angle,
           int lineType, int lines, double groupWidth) {
  angle = std::remainder(angle, std::numbers::pi);
  if (std::fabs(angle) <= 0.001) angle = 0;
  const Turned turned(origin, angle);

  struct Edge {
    std::array<double, 2> from, to;
  };
  std::vector<Edge> edges;
  double low = undefinedValue;
  double high = -undefinedValue;
  for (const std::vector<PlotPoint>& outline : outlines)
    for (std::size_t i = 0; i < outline.size(); ++i) {
      edges.push_back({turned.in(outline[i]), turned.in(outline[(i + 1) % outline.size()])});
      low = std::min(low, edges.back().from[1]);
      high = std::max(high, edges.back().from[1]);
    }

  std::vector<double> crossings;
  for (int line = 0; line < lines; ++line) {
    // The lines of a group lie evenly around a multiple of the spacing: three with width 0.4 and
    // spacing 10 stand at -2, 0 and 2.
    const double total = lines > 1 ? groupWidth * spacing : 0;
    const double offset = lines > 1 ? total * (static_cast<double>(line) / (lines - 1) - 0.5) : 0;
    bool leftToRight = true;
    const double rounding = 1e-9 * spacing;
    for (double u = std::ceil((low - offset - rounding) / spacing); u * spacing + offset <= high + rounding; ++u) {
      const double h = u * spacing + offset;
      crossings.clear();
      // An end on the line counts as above it, so a corner where the outline passes through counts
      // once and a level edge not at all. Crossings of closed outlines therefore come in pairs,
      // and the divisor is not zero.
      for (const Edge& e : edges)
        if ((e.from[1] < h) != (e.to[1] < h))
          crossings.push_back(std::lerp(e.from[0], e.to[0], (h - e.from[1]) / (e.to[1] - e.from[1])));
      std::sort(crossings.begin(), crossings.end());
      if (!leftToRight) std::reverse(crossings.begin(), crossings.end());
      // Pairs are the pieces inside: crossings 1, 3, 5, 8 give 1 to 3 and 5 to 8, which leaves
      // holes free.
      for (std::size_t i = 0; i + 1 < crossings.size(); i += 2)
        ZPPLIN(std::array{turned.out(crossings[i], h), turned.out(crossings[i + 1], h)}, false, lineType);
      leftToRight = !leftToRight;
    }
  }
}

} // namespace

void ZPHTCH(std::span<const std::vector<PlotPoint>> outlines, PlotPoint origin, float spacing, float angle,
            int lineType) {
  const HatchState repetition = plotState().hatch;
  hatch(outlines, origin, spacing, angle, lineType, repetition.lines, repetition.width);
  // The second set stands at a right angle to the first, with the same spacing but its own count
  // and group width.
  if (repetition.crossLines > 0)
    hatch(outlines, origin, spacing, angle + std::numbers::pi / 2, lineType, repetition.crossLines,
          repetition.crossWidth);
}
