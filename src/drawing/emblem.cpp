// The emblem of the heading: a ship between its sail and the sea.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"

namespace drawing {

namespace {

constexpr int sailColour = 35; // behind the colour table
constexpr int seaColour = 36;

// The figure stands in a field of 376 x 588 units. A polygon is a row of steps: a point to start at, straight lines,
// and curves that two control points bend.
struct Step {
  char kind; // 'M', 'L' or 'C'
  std::array<Point3, 3> points;
};
constexpr Step sail[] = {{'M', {{{176, 588}}}}, {'C', {{{300, 480}, {360, 360}, {360, 240}}}}, {'L', {{{176, 240}}}}};
constexpr Step hull[] = {{'M', {{{0, 200}}}},
                         {'L', {{{376, 200}}}},
                         {'C', {{{350, 120}, {310, 90}, {270, 80}}}},
                         {'L', {{{90, 80}}}},
                         {'C', {{{50, 100}, {20, 140}, {0, 200}}}}};
constexpr Step sea[] = {{'M', {{{0, 50}}}},
                        {'C', {{{90, 0}, {110, 0}, {188, 50}}}},
                        {'C', {{{270, 100}, {290, 0}, {376, 50}}}},
                        {'L', {{{376, 0}}}},
                        {'L', {{{0, 0}}}}};

Point3 onCurve(Point3 from, const std::array<Point3, 3>& p, float t) {
  const float s = 1 - t;
  const auto mix = [&](float a, float b, float c, float d) {
    return s * s * s * a + 3 * t * s * s * b + 3 * t * t * s * c + t * t * t * d;
  };
  return {mix(from.x, p[0].x, p[1].x, p[2].x), mix(from.y, p[0].y, p[1].y, p[2].y), 0};
}

// Fills a polygon; (x, y) is the lower left corner of the field.
void fill(std::span<const Step> steps, int colour, float x, float y, float scale) {
  std::vector<float> xs, ys;
  Point3 last;
  const auto add = [&](Point3 point) {
    xs.push_back(x + point.x * scale);
    ys.push_back(y + point.y * scale);
  };
  for (const Step& step : steps) {
    constexpr int pieces = 10;
    if (step.kind == 'C')
      for (int i = 1; i <= pieces; i++) add(onCurve(last, step.points, static_cast<float>(i) / pieces));
    else
      add(step.points[0]);
    last = step.points[step.kind == 'C' ? 2 : 0];
  }
  COTIND(colour);
  POLY(xs, ys, 1);
}

} // namespace

void DWWECT() {
  constexpr float red[] = {0.1f, 0.0f};
  constexpr float green[] = {0.3f, 0.6f};
  constexpr float blue[] = {0.6f, 0.7f};
  COTRGB(sailColour, red, green, blue);
}

float DWDKAL(float left, float top, float height) {
  const Library& lib = library();
  const float scale = height / 588;
  const float bottom = top - height;
  fill(sail, lib.colours ? sailColour : foreground, left, bottom, scale);
  fill(hull, foreground, left, bottom, scale);
  fill(sea, lib.colours ? seaColour : foreground, left, bottom, scale);
  return left + 376 * scale;
}

} // namespace drawing
