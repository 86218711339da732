// Drawing a surface as a mesh, with hidden lines left out.
//
// A point is hidden when the ray from it to the viewer passes the surface on both sides: above it here, below it there.
// ZP3VIS follows the ray over the grid and compares heights where it crosses the lines of the mesh. Each point thus has
// a code: 0 hidden, 1 seen from above (the ray stays above the surface), 2 seen from below.
//
// A segment is drawn by the codes of its two ends. Where they differ, halving finds the place where it disappears.
//
// What rises above the box, or falls below it, is cut off there. The cut is flat, and hides what lies behind it.

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

struct Point {
  double x = 0;
  double y = 0;
  double z = 0;
};

Point between(const Point& a, const Point& b, double t) {
  return {std::lerp(a.x, b.x, t), std::lerp(a.y, b.y, t), std::lerp(a.z, b.z, t)};
}

// ---- Visibility of a point

// The surface as seen from one point.
class Ray {
public:
  Ray(const SurfaceState& surface, const ViewState& view, const Point& from)
      : s_(surface), from_(from), gx_(view.eye[0] - view.w * from.x), gy_(view.eye[1] - view.w * from.y),
        gz_(view.eye[2] - view.w * from.z) {}

  int code() {
    if (passesCut()) return 0;
    const Line columns{s_.nx, s_.range.xMin, s_.range.xMax, s_.dx, s_.xBordersHide};
    const Line rows{s_.ny, s_.range.yMin, s_.range.yMax, s_.dy, s_.yBordersHide};
    const auto byColumn = [this](int i, int j) { return height(i, j); };
    const auto byRow = [this](int j, int i) { return height(i, j); };
    if (std::fabs(gx_) >= tiny && !follow(columns, rows, {from_.x, from_.y}, {gx_, gy_}, byColumn)) return 0;
    if (std::fabs(gy_) >= tiny && !follow(rows, columns, {from_.y, from_.x}, {gy_, gx_}, byRow)) return 0;
    if (!pointTested_)
      if (const int code = testOwnCell(); code >= 0) return code;
    return below_ ? 2 : 1;
  }

private:
  static constexpr double tiny = 1e-6;

  // One family of mesh lines.
  struct Line {
    int count;
    double low;
    double high;
    double spacing;
    bool bordersHide;
  };

  float height(int i, int j) const {
    return s_.heights[static_cast<std::size_t>(j) * static_cast<std::size_t>(s_.nx) + static_cast<std::size_t>(i)];
  }

  // Whether the ray leaves the box where the surface has been cut off.
  bool passesCut() const {
    if (!s_.isCut || gz_ == 0) return false;
    const double limit = gz_ > 0 ? s_.zHigh : s_.zLow;
    const double way = (limit - from_.z) / gz_;
    if (way <= 0 || std::fabs(limit - from_.z) <= s_.tolerance) return false;
    const auto there = heightAt(from_.x + way * gx_, from_.y + way * gy_);
    return there && (gz_ > 0 ? *there > limit + s_.tolerance : *there < limit - s_.tolerance);
  }

  // The height of the surface within a cell; nothing outside the grid.
  std::optional<double> heightAt(double x, double y) const {
    const double column = (x - s_.range.xMin) / s_.dx;
    const double row = (y - s_.range.yMin) / s_.dy;
    if (!(column >= 0 && row >= 0 && column < s_.nx - 1 && row < s_.ny - 1)) return std::nullopt;
    const int i = static_cast<int>(column);
    const int j = static_cast<int>(row);
    const std::array<float, 4> z{height(i, j), height(i + 1, j), height(i, j + 1), height(i + 1, j + 1)};
    if (!std::ranges::all_of(z, isDefined)) return s_.zLow;
    return std::lerp(std::lerp(static_cast<double>(z[0]), z[1], column - i),
                     std::lerp(static_cast<double>(z[2]), z[3], column - i), row - j);
  }

  double withinBox(double z) const { return std::clamp<double>(z, s_.zLow, s_.zHigh); }

  // Notes on which side the ray passes; false when it has now passed on both.
  bool compare(double ray, double surface) {
    if (ray > surface + s_.tolerance) above_ = true;
    if (ray < surface - s_.tolerance) below_ = true;
    return !(above_ && below_);
  }

  // Compares where the ray crosses the lines a = constant; b is the other direction. z(line, position on it).
  template <class Height>
  bool follow(const Line& a, const Line& b, std::array<double, 2> at, std::array<double, 2> towards,
              const Height& z) {
    const double slope = towards[1] / towards[0];
    const double rise = gz_ / towards[0];
    const int sign = towards[0] > 0 ? 1 : -1;
    const double start = (at[0] - a.low) / a.spacing; // in lines
    if (sign > 0 ? start > a.count - 1 + 0.01 : start < -0.01) return true;

    // From the point's own line, when it lies on one, to where the ray leaves the grid or the range of heights.
    int first = static_cast<int>(sign > 0 ? std::ceil(start - 0.01) : std::floor(start + 0.01));
    first = std::clamp(first, 0, a.count - 1);
    double steps = a.count;
    if (std::fabs(towards[1]) >= tiny) {
      const double edge = towards[1] > 0 ? b.high : b.low;
      steps = std::min(steps, std::max(0.0, (edge - at[1]) / slope * sign / a.spacing) + 1);
    }
    const double risePerLine = rise * sign * a.spacing;
    if (std::fabs(risePerLine) > s_.tolerance)
      steps = std::min(steps, std::max(0.0, ((gz_ > 0 ? s_.zHigh : s_.zLow) - from_.z) / risePerLine) + 1);

    for (int n = 0, line = first; n <= static_cast<int>(steps) && line >= 0 && line < a.count; ++n, line += sign) {
      const double distance = a.low + line * a.spacing - at[0];
      const bool own = std::fabs(distance) < 0.01 * a.spacing;
      if (own && pointTested_) continue;
      double position = (at[1] + distance * slope - b.low) / b.spacing;
      if (position < -0.01 || position > b.count - 1 + 0.01) continue;
      position = std::clamp(position, 0.0, b.count - 1.0);
      int cell = std::min(static_cast<int>(position + (towards[1] < 0 ? -0.01 : 0.01)), b.count - 2);
      cell = std::max(cell, 0);
      const float z1 = z(line, cell);
      const float z2 = z(line, cell + 1);
      const double ray = from_.z + distance * rise;
      const auto missing = [&](int neighbour) {
        return neighbour >= 0 && neighbour < a.count &&
               (!isDefined(z(neighbour, cell)) || !isDefined(z(neighbour, cell + 1)));
      };
      const bool gap = !isDefined(z1) || !isDefined(z2);
      if (gap || (own && missing(line + sign))) {
        if (!compare(ray, s_.zLow)) return false;
      } else {
        if (!compare(ray, withinBox(std::lerp(static_cast<double>(z1), z2, position - cell)))) return false;
        // A wall leads down from here: at the edge of the surface, or of a hole in it.
        const bool border = line == 0 || line == a.count - 1;
        const bool wall = border ? a.bordersHide : missing(line - 1) || missing(line + 1);
        if (!own && wall && !compare(ray, s_.zLow)) return false;
      }
      if (own) pointTested_ = true;
    }
    return true;
  }

  // A point within a cell is compared with the surface right there. -1 when it lies outside the grid.
  int testOwnCell() {
    const auto own = heightAt(from_.x, from_.y);
    if (!own) return -1;
    const double surface = withinBox(*own);
    if (!above_ && from_.z > surface + s_.tolerance) {
      if (below_) return 0;
      above_ = true;
    } else if (below_) {
      return 2;
    }
    if (from_.z >= surface - s_.tolerance) return 1;
    return above_ ? 0 : 2;
  }

  const SurfaceState& s_;
  Point from_;
  double gx_; // direction to the viewer
  double gy_;
  double gz_;
  bool above_ = false;
  bool below_ = false;
  bool pointTested_ = false;
};

int ZP3VIS(const Point& p) { return Ray(plotState().surface, plotState().view, p).code(); }

// ---- Drawing

void drawTo(const Point& p, int pen) {
  LINE3(static_cast<float>(p.x), static_cast<float>(p.y), static_cast<float>(p.z), pen);
}

// What is drawn of a segment: [line kind][code of its end][code of its start]. 3 all, 0 nothing; 1, 2 the part with
// that code; -1, -2 that part and then the one with the other code.
constexpr int segmentRules[3][3][3] = {
    {{0, 1, 2}, {1, 3, -2}, {2, -1, 3}},
    {{0, 1, 0}, {1, 3, 1}, {0, 1, 0}},
    {{0, 0, 2}, {0, 0, 2}, {2, 2, 3}},
};

void ZP3SEG(const Point& p, int code, int pen) {
  SurfaceState& s = plotState().surface;
  if (!s.hidesLines) {
    drawTo(p, pen);
    return;
  }
  const Point from{s.previous[0], s.previous[1], s.previous[2]};
  const int fromCode = s.previousCode;
  s.previous = {static_cast<float>(p.x), static_cast<float>(p.y), static_cast<float>(p.z)};
  s.previousCode = code;
  if (pen == 0) {
    if (code != 0) drawTo(p, 0);
    return;
  }
  const int rule = segmentRules[s.lineKind][code][fromCode];
  if (rule == 3) {
    drawTo(p, pen);
    return;
  }
  int part = std::abs(rule);
  for (int pass = 0; pass < (rule == 0 ? 0 : rule > 0 ? 1 : 2); ++pass, part = 3 - part) {
    const bool startIsPart = fromCode == part;
    double low = 0;
    double high = 1;
    double edge = 0.5;
    for (int i = 0; i < 10; ++i) {
      edge = (low + high) / 2;
      ((ZP3VIS(between(from, p, edge)) == part) == startIsPart ? low : high) = edge;
    }
    const Point change = between(from, p, edge);
    if (part == code) {
      drawTo(change, 0);
      drawTo(p, pen);
    } else {
      drawTo(change, pen);
    }
  }
}

void ZP3SEG(const Point& p, int pen) { ZP3SEG(p, plotState().surface.hidesLines ? ZP3VIS(p) : 0, pen); }

// ---- The mesh

class Mesh {
public:
  explicit Mesh(SurfaceState& surface) : s_(surface) {}

  void findCodes() {
    for (int j = 0; j < s_.ny; ++j)
      for (int i = 0; i < s_.nx; ++i) s_.codes[node(i, j)] = static_cast<std::uint8_t>(ZP3VIS(at(i, j)));
  }

  // Lines there and back in turn.
  void draw() const {
    for (int j = 0; j < s_.ny; ++j) drawLine(s_.nx, j % 2 == 1, [j](int i) { return std::array{i, j}; });
    for (int i = 0; i < s_.nx; ++i) drawLine(s_.ny, i % 2 == 1, [i](int j) { return std::array{i, j}; });
    if (s_.isCut)
      for (const float limit : {s_.zLow, s_.zHigh}) drawEdgeOfCut(limit);
  }

private:
  std::size_t node(int i, int j) const {
    return static_cast<std::size_t>(j) * static_cast<std::size_t>(s_.nx) + static_cast<std::size_t>(i);
  }
  bool missing(int i, int j) const { return !isDefined(s_.heights[node(i, j)]); }
  Point at(int i, int j) const {
    return {s_.range.xMin + static_cast<double>(i) * s_.dx, s_.range.yMin + static_cast<double>(j) * s_.dy,
            missing(i, j) ? s_.zLow : s_.heights[node(i, j)]};
  }

  template <class Node>
  void drawLine(int count, bool backwards, const Node& nodeOf) const {
    for (int n = 0; n < count; ++n) {
      const auto [i, j] = nodeOf(backwards ? count - 1 - n : n);
      const Point to = at(i, j);
      if (n > 0) {
        // At the edge of a hole the line leads down to its bottom, or up from it.
        const auto [pi, pj] = nodeOf(backwards ? count - n : n - 1);
        Point from = at(pi, pj);
        if (missing(pi, pj) != missing(i, j)) {
          const Point edge = missing(i, j) ? from : to;
          const Point bottom{edge.x, edge.y, s_.zLow};
          drawWithinBox(from, bottom, ZP3VIS(bottom));
          from = bottom;
        }
        drawWithinBox(from, to, s_.codes[node(i, j)]);
      } else {
        ZP3SEG(to, s_.codes[node(i, j)], 0);
      }
    }
  }

  // The line at which the surface leaves the box, cell by cell.
  void drawEdgeOfCut(double limit) const {
    for (int j = 0; j + 1 < s_.ny; ++j)
      for (int i = 0; i + 1 < s_.nx; ++i) {
        if (missing(i, j) || missing(i + 1, j) || missing(i, j + 1) || missing(i + 1, j + 1)) continue;
        const std::array<Point, 4> corners{at(i, j), at(i + 1, j), at(i + 1, j + 1), at(i, j + 1)};
        int pen = 0; // there are two crossings, or four
        for (std::size_t k = 0; k < corners.size(); ++k) {
          const Point& a = corners[k];
          const Point& b = corners[(k + 1) % corners.size()];
          if ((a.z > limit) == (b.z > limit)) continue;
          ZP3SEG(between(a, b, (limit - a.z) / (b.z - a.z)), pen);
          pen = 1 - pen;
        }
      }
  }

  // The pen stands at the first point if that lies in the box.
  void drawWithinBox(const Point& from, const Point& to, int code) const {
    LinePart part;
    part.keepBetween(s_.zLow - s_.tolerance, s_.zHigh + s_.tolerance, from.z, to.z);
    if (part.isEmpty()) return;
    if (part.start > 0) ZP3SEG(between(from, to, part.start), 0);
    part.end < 1 ? ZP3SEG(between(from, to, part.end), 1) : ZP3SEG(to, code, 1);
  }

  SurfaceState& s_;
};

// An axis that nobody has defined takes its limits from the data. It stays undefined: the next surface does so again.
void setLimits(PlotDirection& axis, float low, float high) {
  if (axis.defined) return;
  axis.start = low;
  axis.end = high;
  axis.step = NICLAB(low, high, 5).step;
}

void ZP3MSH(std::span<const float> z, int nx, int ny, const GridRange& range) {
  argument(2);
  ZPIRNG(nx, 2, 1000);
  argument(3);
  ZPIRNG(ny, 2, 1000);
  argument(4);
  if (!(range.xMin < range.xMax)) ZPERRS(114, 0);
  argument(6);
  if (!(range.yMin < range.yMax)) ZPERRS(114, 0);
  const std::size_t nodes = static_cast<std::size_t>(nx) * static_cast<std::size_t>(ny);
  argument(1);
  if (z.size() < nodes) ZPERRS(714, static_cast<int>(nodes));

  PlotState& state = plotState();
  SurfaceState& s = state.surface;
  s = {};
  s.nx = nx;
  s.ny = ny;
  s.heights.assign(z.begin(), z.begin() + static_cast<std::ptrdiff_t>(nodes));
  s.codes.resize(nodes);
  s.range = range;
  s.dx = (range.xMax - range.xMin) / static_cast<float>(nx - 1);
  s.dy = (range.yMax - range.yMin) / static_cast<float>(ny - 1);

  setLimits(state.axes[0], range.xMin, range.xMax);
  setLimits(state.axes[1], range.yMin, range.yMax);
  PlotDirection& up = state.axes[2];
  if (!up.defined) {
    graphics::Extremes heights = MIMATB(s.heights);
    if (heights.minimum > heights.maximum) heights = {0, 0}; // all are missing
    if (heights.maximum - heights.minimum < 1e-6f)
      heights.maximum = std::max(1.001f * heights.minimum, heights.minimum + 0.001f * (range.xMax - range.xMin));
    const NiceLimits limits = NICLAB(heights.minimum, heights.maximum, 5);
    up.start = limits.lower;
    up.end = limits.upper;
    up.step = limits.step;
  }
  s.zLow = std::min(up.start, up.end);
  s.zHigh = std::max(up.start, up.end);
  s.tolerance = (s.zHigh - s.zLow) * 0.0001f;
  s.isCut = std::ranges::any_of(s.heights, [&s](float h) { return isDefined(h) && (h < s.zLow || h > s.zHigh); });
  state.view.computed = false;
}

} // namespace

void emptyBox() { plotState().surface = {}; }

void PLOMA3(std::span<const float> z, int nx, int ny, const GridRange& range) {
  const PlotCall call(700);
  ZP3MSH(z, nx, ny, range);
  const SurfaceState& surface = plotState().surface;
  if (std::ranges::all_of(surface.heights, [&](float h) { return isDefined(h) && h > surface.zHigh; }) ||
      std::ranges::all_of(surface.heights, [&](float h) { return h < surface.zLow; }))
    return emptyBox();
  BGNTRN();
  MODTRN(0);
  ZP3TRN();
  Mesh mesh(plotState().surface);
  mesh.findCodes();
  mesh.draw();
  ENDTRN();
}

int ZP3GFL(int i, int j) {
  const SurfaceState& s = plotState().surface;
  return s.codes[static_cast<std::size_t>(j - 1) * static_cast<std::size_t>(s.nx) + static_cast<std::size_t>(i - 1)];
}

// ---- Lines through space

namespace {

// A long line can disappear and come back several times: it is sampled wherever it crosses a line of the mesh.
void drawHidden(const Point& to) {
  const SurfaceState& s = plotState().surface;
  const Point from{s.previous[0], s.previous[1], s.previous[2]};
  const auto codeAt = [&](double t) {
    const int code = ZP3VIS(between(from, to, t));
    return s.lineKind != 0 && code != s.lineKind ? 0 : code;
  };
  std::vector<double> samples;
  const auto addCrossings = [&](double a, double b, double low, double spacing, int count) {
    if (std::fabs(b - a) <= 1e-6) return;
    for (int line = 0; line < count; ++line)
      if (const double t = (low + line * spacing - a) / (b - a); t > 0 && t < 1) samples.push_back(t);
  };
  addCrossings(from.x, to.x, s.range.xMin, s.dx, s.nx);
  addCrossings(from.y, to.y, s.range.yMin, s.dy, s.ny);
  samples.push_back(1);
  std::sort(samples.begin(), samples.end());

  int state = codeAt(0);
  double drawn = 0; // up to here
  double last = 0;  // sample
  for (const double t : samples) {
    if (codeAt(t) != state) {
      constexpr int parts = 10;
      for (int part = 1; part <= parts; ++part) {
        const double here = std::lerp(last, t, static_cast<double>(part) / parts);
        const int code = codeAt(here);
        if (code == state) continue;
        const double before = std::lerp(last, t, static_cast<double>(part - 1) / parts);
        if (before > drawn) ZP3SEG(between(from, to, before), 1);
        ZP3SEG(between(from, to, here), 1);
        drawn = here;
        state = code;
      }
    }
    last = t;
  }
  if (drawn < 1) ZP3SEG(to, 1);
}

void lineTo(const Point& to, int pen) {
  if (pen == 1 && plotState().surface.hidesLines)
    drawHidden(to);
  else
    ZP3SEG(to, pen);
}

} // namespace

void M3LIN(float x, float y, float z, int pen) {
  const PlotCall call(708);
  lineTo({x, y, z}, pen);
}

// ---- Grid lines on the walls of the box

namespace {

struct Wall {
  std::size_t across; // the axis that it stands on: 0 x, 1 y
  double position;
  bool behind; // the viewer sees it from within the box
};

std::array<Wall, 4> ZP3FAC() {
  const PlotState& state = plotState();
  const ViewState& view = state.view;
  std::array<Wall, 4> walls{};
  for (std::size_t k = 0; k < 2; ++k) {
    const PlotDirection& d = state.axes[k];
    const double eye = view.eye[k];
    const bool behindLow = view.isParallel ? eye > 0 : eye / view.w > d.start;
    const bool behindHigh = view.isParallel ? !behindLow : eye / view.w < d.end;
    walls[2 * k] = {k, d.start, behindLow};
    walls[2 * k + 1] = {k, d.end, behindHigh};
  }
  return walls;
}

// Whether the surface reaches all four walls.
bool fillsBox(const PlotState& state) {
  const GridRange& range = state.surface.range;
  const auto reaches = [](const PlotDirection& axis, float low, float high) {
    const double gap = 0.001 * std::fabs(axis.end - axis.start);
    return low <= std::min(axis.start, axis.end) + gap && high >= std::max(axis.start, axis.end) - gap;
  };
  return reaches(state.axes[0], range.xMin, range.xMax) && reaches(state.axes[1], range.yMin, range.yMax);
}

// Where the grid lines of an axis stand: n in each step, or for -9 the lines of a decade.
std::vector<double> gridPositions(const PlotDirection& axis, int n) {
  std::vector<double> positions;
  const double step = std::fabs(axis.step);
  const double low = std::min(axis.start, axis.end);
  const double high = std::max(axis.start, axis.end);
  if (n == 0 || !(step > 0)) return positions;
  const double trifle = 1e-5 * step;
  const double first = std::floor(low / step) - 1;
  for (double k = first; k <= first + 2000 && k * step <= high + trifle; ++k)
    for (int i = 0; i < std::abs(n); ++i) {
      const double part = n > 0 ? static_cast<double>(i) / n : std::log10(1 + i * 9.0 / -n);
      const double at = (k + part) * step;
      if (at >= low - trifle && at <= high + trifle) positions.push_back(at);
    }
  // The edges of the wall have lines, too.
  if (positions.empty() || positions.front() > low + trifle) positions.insert(positions.begin(), low);
  if (positions.back() < high - trifle) positions.push_back(high);
  return positions;
}

} // namespace

void M3GRID(int walls, int linesX, int linesY, int linesZ, int lineKind, int borderMode) {
  const PlotCall call(713);
  const std::array<int, 3> lines{linesX, linesY, linesZ};
  argument(1);
  ZPIRNG(walls, 0, 127);
  for (int i = 0; i < 3; ++i) {
    argument(2 + i);
    ZPIRNG(lines[static_cast<std::size_t>(i)], -100, 100);
  }
  argument(5);
  ZPIRNG(lineKind, 0, 2);
  argument(6);
  ZPIRNG(borderMode, 0, 2);
  ZP3VST();
  PlotState& state = plotState();
  SurfaceState& s = state.surface;

  const int chosen = (walls & 15) == 0 ? 15 : walls & 15;
  const bool onlyBehind = (walls & 96) == 32;
  const bool onlyInFront = (walls & 96) == 64;
  if (onlyInFront && (s.heights.empty() || !fillsBox(state))) return;
  const std::array<Wall, 4> faces = ZP3FAC();
  const auto isDrawn = [&](std::size_t w) {
    return (chosen >> w & 1) != 0 && !(onlyBehind && !faces[w].behind) && !(onlyInFront && faces[w].behind);
  };
  std::array<bool, 2> border{borderMode == 2, borderMode == 2};
  if (borderMode == 1)
    for (std::size_t w = 0; w < faces.size(); ++w)
      if (isDrawn(w) && !faces[w].behind) border[faces[w].across] = true;

  BGNTRN();
  MODTRN(0);
  ZP3TRN();
  for (std::size_t k = 0; k < 3; ++k) {
    const std::vector<double> positions = gridPositions(state.axes[k], lines[k]);
    for (std::size_t w = 0; w < faces.size(); ++w) {
      const Wall& wall = faces[w];
      if (!isDrawn(w) || wall.across == k) continue;
      s.lineKind = lineKind;
      s.hidesLines = !s.heights.empty() && (wall.behind || lineKind != 0);
      s.xBordersHide = wall.behind && lineKind != 1 && border[0];
      s.yBordersHide = wall.behind && lineKind != 1 && border[1];

      // Lines go up the wall, or along it, there and back in turn.
      const PlotDirection& run = k == 2 ? state.axes[1 - wall.across] : state.axes[2];
      bool back = false;
      for (const double position : positions) {
        const auto at = [&](double along) {
          std::array<double, 3> p{along, along, along};
          p[wall.across] = wall.position;
          p[k] = position;
          return Point{p[0], p[1], p[2]};
        };
        ZP3SEG(at(back ? run.end : run.start), 0);
        lineTo(at(back ? run.start : run.end), 1);
        back = !back;
      }
    }
  }
  ENDTRN();
  s.lineKind = 0;
  s.hidesLines = true;
  s.xBordersHide = s.yBordersHide = false;
}
