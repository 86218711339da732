#include "graphics/plot/lines.h"

#include "graphics/kernel/draw.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/frame.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void ZPDRAW(PlotPoint to, int lineType) { LINE(to.x, to.y, lineType); }

void ZPPLIN(std::span<const PlotPoint> points, bool closed, int lineType) {
  if (points.empty())
    return;
  ZPDRAW(points.front(), 0);
  for (const PlotPoint& point : points.subspan(1))
    ZPDRAW(point, lineType);
  if (closed)
    ZPDRAW(points.front(), lineType);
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
    const double chord = std::sqrt((2 * radius - tolerance) * tolerance) / (radius - tolerance);
    if (chord <= 0.4816)
      whole = std::max(7, static_cast<int>(std::min(10000.0, std::numbers::pi / std::atan(chord) + 0.9999)));
  }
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

struct Heights {
  double low = 1e30;
  double high = -1e30;
  void add(double y) {
    low = std::min(low, y);
    high = std::max(high, y);
  }
};

// What the window can show, and as much again on each side: an area that goes far beyond it, a bar on an axis that was
// cut short, would otherwise get millions of lines that nobody sees.
Heights visibleHeights(const Turned& turned) {
  const std::array<float, 6> w = DATWIN();
  const float dx = w[1] - w[0];
  const float dy = w[3] - w[2];
  Heights heights;
  for (const float x : {w[0] - dx, w[1] + dx})
    for (const float y : {w[2] - dy, w[3] + dy}) {
      const Point3 user = WINUSR({x, y, 0});
      heights.add(turned.in({user.x, user.y})[1]);
    }
  return heights;
}

// One set of parallel lines. The drawing direction changes with each position, which saves a pen its way back.
void hatch(std::span<const std::vector<PlotPoint>> outlines, PlotPoint origin, double spacing, double angle,
           int lineType, int lines, double groupWidth) {
  angle = std::remainder(angle, std::numbers::pi);
  if (std::fabs(angle) <= 0.001)
    angle = 0;
  const Turned turned(origin, angle);

  struct Edge {
    std::array<double, 2> from, to;
  };
  std::vector<Edge> edges;
  Heights area;
  for (const std::vector<PlotPoint>& outline : outlines)
    for (std::size_t i = 0; i < outline.size(); ++i) {
      edges.push_back({turned.in(outline[i]), turned.in(outline[(i + 1) % outline.size()])});
      area.add(edges.back().from[1]);
    }
  const Heights visible = visibleHeights(turned);
  const double low = std::max(area.low, visible.low);
  const double high = std::min(area.high, visible.high);

  std::vector<double> crossings;
  for (int line = 0; line < lines; ++line) {
    const double total = lines > 1 ? groupWidth * spacing : 0;
    const double offset = lines > 1 ? total * (static_cast<double>(line) / (lines - 1) - 0.5) : 0;
    bool leftToRight = true;
    const double rounding = 1e-9 * spacing;
    for (double u = std::ceil((low - offset - rounding) / spacing); u * spacing + offset <= high + rounding; ++u) {
      const double h = u * spacing + offset;
      crossings.clear();
      for (const Edge& e : edges)
        if ((e.from[1] < h) != (e.to[1] < h))
          crossings.push_back(std::lerp(e.from[0], e.to[0], (h - e.from[1]) / (e.to[1] - e.from[1])));
      std::sort(crossings.begin(), crossings.end());
      if (!leftToRight)
        std::reverse(crossings.begin(), crossings.end());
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
  if (repetition.crossLines > 0)
    hatch(outlines, origin, spacing, angle + std::numbers::pi / 2, lineType, repetition.crossLines,
          repetition.crossWidth);
}
