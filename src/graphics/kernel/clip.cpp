// Clipping against the window. A window of two dimensions does not look at z. With three, a perspective can put
// points behind the eye: their w is near 0 or negative, and what joins them to visible points is cut at the near
// side of the window first.

#include "graphics/kernel/kernel.h"

#include <algorithm>
#include <bit>
#include <cstddef>

namespace graphics {

namespace {

constexpr float behindEye = 1e-6f; // a smaller w

bool flat() { return kernel().windowDimensions == 2; }

float& coordinate(Point3& p, int axis) { return axis == 0 ? p.x : axis == 1 ? p.y : p.z; }

// Moves p towards q, onto the plane on which the given coordinate has the value.
void moveOnto(Point3& p, const Point3& q, int axis, float value) {
  Point3 other = q;
  const float distance = coordinate(p, axis) - coordinate(other, axis);
  const float t = (coordinate(p, axis) - value) / distance;
  p.x += (q.x - p.x) * t;
  p.y += (q.y - p.y) * t;
  p.z += (q.z - p.z) * t;
  coordinate(p, axis) = value;
}

void moveInside(Point3& p, const Point3& q, int code) {
  const int side = std::bit_width(static_cast<unsigned>(code)) - 1; // 0 x low, 1 x high, 2 y low...
  const Axis& axis = kernel().window[static_cast<std::size_t>(side / 2)];
  moveOnto(p, q, side / 2, side % 2 == 0 ? axis.low : axis.high);
}

// Where the line from a point before the eye to one behind it leaves the window at its near side.
Point3 nearSide(const Homogeneous& newPoint, const Homogeneous& lastPoint) {
  const float high = kernel().window[2].high;
  const float f2 = newPoint[3] * high - newPoint[2];
  const float f1 = lastPoint[3] * high - lastPoint[2];
  const float t = f2 / (f2 - f1);
  const auto between = [&](std::size_t i) { return newPoint[i] + (lastPoint[i] - newPoint[i]) * t; };
  const float w = between(3);
  return {between(0) / w, between(1) / w, high};
}

} // namespace

int outcode(const Point3& p) {
  const std::array<Axis, 3>& w = kernel().window;
  int code = p.x > w[0].high ? 2 : p.x < w[0].low ? 1 : 0;
  code |= p.y > w[1].high ? 8 : p.y < w[1].low ? 4 : 0;
  if (!flat()) code |= p.z > w[2].high ? 32 : p.z < w[2].low ? 16 : 0;
  return code;
}

int outcode(const Homogeneous& image) {
  constexpr int everySide = 63;
  return !flat() && image[3] < behindEye ? everySide : outcode(divided(image));
}

ClipResult clipSegment(Point3& start, Point3& end, const Homogeneous& lastPoint, const Homogeneous& newPoint) {
  if (!flat()) {
    const bool startVisible = lastPoint[3] >= behindEye;
    const bool endVisible = newPoint[3] >= behindEye;
    const float high = kernel().window[2].high;
    if (!startVisible && !endVisible) return invisible;
    if (startVisible && !endVisible) {
      if (high < start.z) return invisible;
      end = nearSide(newPoint, lastPoint);
    } else if (!startVisible) {
      if (high < end.z) return invisible;
      start = nearSide(newPoint, lastPoint);
    }
  }
  int startCode = outcode(start);
  int endCode = outcode(end);
  const bool cutStart = startCode != 0;
  const bool cutEnd = endCode != 0;
  // Each axis moves the start once at most; what is still outside then differs by rounding only.
  for (int side = 0; startCode != 0; ++side) {
    if ((startCode & endCode) != 0) return invisible;
    if (side == 3) break;
    moveInside(start, end, startCode);
    startCode = outcode(start);
  }
  for (int side = 0; side < 3 && endCode != 0; ++side) {
    moveInside(end, start, endCode);
    endCode = outcode(end);
  }
  return static_cast<ClipResult>((cutStart ? startMoved : 0) + (cutEnd ? endMoved : 0));
}

std::vector<Homogeneous> clipPolygon(std::vector<Homogeneous> polygon) {
  const std::size_t axes = flat() ? 2 : 3;
  std::vector<Homogeneous> inside;
  for (std::size_t side = 0; side < 2 * axes; ++side) {
    const std::size_t axis = side / 2;
    const Axis& w = kernel().window[axis];
    const float sign = side % 2 == 0 ? 1.0f : -1.0f;
    const float limit = side % 2 == 0 ? w.low : w.high;
    const auto depth = [&](const Homogeneous& p) { return sign * (p[axis] - limit * p[3]); }; // 0 or more: inside

    inside.clear();
    for (std::size_t i = 0; i < polygon.size(); ++i) {
      const Homogeneous& from = polygon[i];
      const Homogeneous& to = polygon[(i + 1) % polygon.size()];
      const float d1 = depth(from);
      const float d2 = depth(to);
      if (d1 >= 0) inside.push_back(from);
      if ((d1 >= 0) == (d2 >= 0)) continue;
      const float t = d1 / (d1 - d2);
      Homogeneous crossing{};
      for (std::size_t c = 0; c < 4; ++c) crossing[c] = from[c] + (to[c] - from[c]) * t;
      inside.push_back(crossing);
    }
    polygon.swap(inside);
  }
  return polygon;
}

Inside boxInside(std::span<const Point3> offsets) {
  const Kernel& k = kernel();
  int common = 63;
  bool allInside = true;
  for (const Point3& offset : offsets) {
    Homogeneous p = transformed({offset.x, offset.y, offset.z, 0});
    for (std::size_t i = 0; i < 4; ++i) p[i] += k.last[i];
    const int code = outcode(p);
    common &= code;
    allInside = allInside && code == 0;
  }
  if (allInside) return Inside::all;
  return common != 0 ? Inside::none : Inside::partly;
}

} // namespace graphics
