/*
 * Records areas in the shared plot state and works out which stretches of a line lie on them. A
 * circle is kept as its centre and a radius, other shapes as polygons whose last point joins the
 * first. hiddenParts cuts the endless line through two points with each area, takes the crossings
 * in pairs as entry and exit, clips them to the line and merges the overlaps. ZPBFRE applies it to
 * the sides of a polygon. Areas can be added while the switch is off, but are heeded only while it
 * is on.
 */
#include "graphics/plot/blanks.h"

#include "graphics/kernel/errors.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"

#include <algorithm>
#include <cmath>

namespace {

// Where the line through two points, 0 at the first and 1 at the second, enters and leaves an area, in turn.
std::vector<float> crossingsOf(PlotPoint from, PlotPoint to, const BlankedArea& area) {
  const PlotPoint d{to.x - from.x, to.y - from.y};
  const float square = d.x * d.x + d.y * d.y;
  const auto along = [&](PlotPoint p) { return ((p.x - from.x) * d.x + (p.y - from.y) * d.y) / square; };
  const auto beside = [&](PlotPoint p) { return (p.x - from.x) * d.y - (p.y - from.y) * d.x; };
  std::vector<float> crossings;
  if (area.radius > 0) {
    const float distance = beside(area.points[0]);
    // The square of half the chord; beside() is the distance times the line's length, hence the
    // division. From (0, 0) to (2, 0) with radius 0.5 around (1, 0), it is 0.25 and the crossings
    // are 0.25 and 0.75.
    const float half = area.radius * area.radius - distance * distance / square;
    if (half > 0) {
      const float middle = along(area.points[0]);
      crossings = {middle - std::sqrt(half / square), middle + std::sqrt(half / square)};
    }
    return crossings;
  }
  PlotPoint a = area.points.back();
  for (const PlotPoint b : area.points) {
    const float da = beside(a);
    const float db = beside(b);
    // A corner exactly on the line counts with the positive side, so the crossings stay even in
    // number and can be paired.
    if ((da < 0) != (db < 0)) crossings.push_back(std::lerp(along(a), along(b), da / (da - db)));
    a = b;
  }
  std::sort(crossings.begin(), crossings.end());
  return crossings;
}

} // namespace

std::vector<HiddenPart> hiddenParts(PlotPoint from, PlotPoint to) {
  constexpr float shortest = 0.00001f;
  std::vector<HiddenPart> parts;
  const LineState& lines = plotState().lines;
  if (!lines.keepsFree) return parts;
  const bool isPoint = std::hypot(to.x - from.x, to.y - from.y) < shortest;
  // Gives the line a direction; its squared length is a divisor in crossingsOf.
  if (isPoint) to = {from.x + shortest, from.y};
  for (const BlankedArea& area : lines.areas) {
    const std::vector<float> crossings = crossingsOf(from, to, area);
    for (std::size_t i = 0; i + 1 < crossings.size(); i += 2)
      if (crossings[i] < 1 && crossings[i + 1] > 0)
        parts.push_back({std::max(crossings[i], 0.0f), std::min(crossings[i + 1], 1.0f)});
  }
  if (isPoint && !parts.empty()) return {HiddenPart{}};

  // Areas that overlap or touch hide one part.
  std::ranges::sort(parts, {}, &HiddenPart::start);
  // Sorted by start, each part need only be compared with the last one kept: 0 to 0.4 and 0.3 to
  // 0.6 become 0 to 0.6.
  std::vector<HiddenPart> apart;
  for (const HiddenPart& part : parts)
    if (!apart.empty() && part.start < apart.back().end + 0.0001f)
      apart.back().end = std::max(apart.back().end, part.end);
    else
      apart.push_back(part);
  return apart;
}

bool ZPBFRE(std::span<const PlotPoint> polygon) {
  const LineState& lines = plotState().lines;
  if (!lines.keepsFree) return true;
  const BlankedArea own{{polygon.begin(), polygon.end()}};
  for (std::size_t i = 0; i < polygon.size(); ++i)
    if (!hiddenParts(polygon[i], polygon[(i + 1) % polygon.size()]).empty()) return false;
  // No side meets an area: one may still lie within the polygon.
  return std::ranges::none_of(lines.areas, [&](const BlankedArea& area) {
    // One point of the area is enough, since no side meets it. It lies within when a ray from it
    // crosses the polygon an odd number of times.
    const PlotPoint p = area.points.front();
    const std::vector<float> crossings = crossingsOf(p, {p.x + 1, p.y}, own);
    return std::ranges::count_if(crossings, [](float t) { return t > 0; }) % 2 == 1;
  });
}

void ZPBPOL(std::span<const PlotPoint> points) {
  if (!points.empty()) plotState().lines.areas.push_back({{points.begin(), points.end()}});
}

void BLACIR(float x, float y, float radius) {
  const PlotCall call(658);
  if (radius > 0) plotState().lines.areas.push_back({{{x, y}}, radius});
}

void BLAARC(float x, float y, float radius, float start, float extent, bool sector) {
  const PlotCall call(659);
  std::vector<PlotPoint> points = ZPARCP({x, y}, radius, start * radiansPerDegree, extent * radiansPerDegree, 64);
  // Without it the closing side is the chord.
  if (!sector) points.pop_back(); // the centre
  ZPBPOL(points);
}

void keepAreasFree(bool on) { plotState().lines.keepsFree = on; }

void setLineWidth(int lineType, float millimetres) {
  plotState().lines.widths[static_cast<std::size_t>(ZPIRNG(lineType, 6, 15))] = millimetres;
}
