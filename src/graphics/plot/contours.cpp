// Contour lines, traced cell by cell.
//
// The sides of a cell are numbered counter-clockwise, side s leads from corner s to the next one:
//
//     4 ---3--- 3
//     |         |
//     4         2        corner 1 is node (i, j), corner 3 node (i + 1, j + 1)
//     |         |
//     1 ---1--- 2
//
// A line enters a cell on one side and leaves it on another one that it crosses, until it comes back to its start or
// ends at the edge of the grid or of a hole in it. Each side is crossed once: crossed sides are marked.

#include "graphics/plot/contours.h"

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/plot/blanks.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

struct Node {
  int i = 0;
  int j = 0;
};

struct Line {
  std::vector<PlotPoint> points; // a closed line ends with its first point
  bool closed = false;
};

float length(PlotPoint a, PlotPoint b) { return std::hypot(b.x - a.x, b.y - a.y); }

class Grid {
public:
  Grid(std::span<const float> z, int nx, int ny) : z_(z), nx_(nx), ny_(ny), marks_(z.size()) {}

  int nx() const { return nx_; }
  int ny() const { return ny_; }

  // The largest slope of the cell, in heights per page unit.
  float steepness(PlotPoint at) const {
    const PlotDirection& dx = direction(1);
    const PlotDirection& dy = direction(2);
    const float width = (dx.pageHigh - dx.pageLow) / static_cast<float>(nx_ - 1);
    const float height = (dy.pageHigh - dy.pageLow) / static_cast<float>(ny_ - 1);
    const int i = std::clamp(static_cast<int>((at.x - dx.pageLow) / width), 0, nx_ - 2);
    const int j = std::clamp(static_cast<int>((at.y - dy.pageLow) / height), 0, ny_ - 2);
    float alongX = 0;
    float alongY = 0;
    const auto rise = [this](Node a, Node b) {
      return isKnown(a) && isKnown(b) ? std::fabs(value(b) - value(a)) : 0.0f;
    };
    for (const int k : {0, 1}) {
      alongX = std::max(alongX, rise({i, j + k}, {i + 1, j + k}) / width);
      alongY = std::max(alongY, rise({i + k, j}, {i + k, j + 1}) / height);
    }
    return std::hypot(alongX, alongY);
  }

  // All lines of a level. Heights closer to it than the tolerance are moved away, so that no line meets a node.
  std::vector<Line> linesAt(double level, double tolerance) {
    level_ = level;
    tolerance_ = tolerance;
    std::ranges::fill(marks_, std::uint8_t{0});
    std::vector<Line> lines;
    for (int i = 0; i < nx_; ++i)
      for (int j = 0; j < ny_; ++j)
        for (const int side : {1, 4})
          if (isCrossed({i, j}, side) && !isMarked({i, j}, side)) lines.push_back(trace({i, j}, side));
    return lines;
  }

private:
  bool isInside(Node n) const { return n.i >= 0 && n.j >= 0 && n.i < nx_ && n.j < ny_; }
  std::size_t number(Node n) const {
    return static_cast<std::size_t>(n.j) * static_cast<std::size_t>(nx_) + static_cast<std::size_t>(n.i);
  }
  float value(Node n) const { return z_[number(n)]; }
  bool isKnown(Node n) const { return isInside(n) && value(n) < 0.9f * undefinedValue; }
  double height(Node n) const {
    const double v = value(n);
    return std::fabs(v - level_) <= tolerance_ ? level_ + std::copysign(tolerance_, v - level_) : v;
  }
  PlotPoint position(Node n) const {
    const PlotDirection& dx = direction(1);
    const PlotDirection& dy = direction(2);
    return {std::lerp(dx.pageLow, dx.pageHigh, static_cast<float>(n.i) / static_cast<float>(nx_ - 1)),
            std::lerp(dy.pageLow, dy.pageHigh, static_cast<float>(n.j) / static_cast<float>(ny_ - 1))};
  }

  static Node corner(Node cell, int number) {
    return {cell.i + (number == 2 || number == 3 ? 1 : 0), cell.j + (number == 3 || number == 4 ? 1 : 0)};
  }
  static int next(int side, int by = 1) { return (side + by - 1) % 4 + 1; }

  bool isCrossed(Node cell, int side) const {
    const Node a = corner(cell, side);
    const Node b = corner(cell, next(side));
    return isKnown(a) && isKnown(b) && (height(a) >= level_) != (height(b) >= level_);
  }

  // A side belongs to the node at its lower or left end: bit 1 leads along x, bit 2 along y.
  std::uint8_t& markOf(Node cell, int side) {
    return marks_[number(side == 2 ? corner(cell, 2) : side == 3 ? corner(cell, 4) : cell)];
  }
  static std::uint8_t bit(int side) { return side % 2 == 1 ? 1 : 2; }
  bool isMarked(Node cell, int side) { return (markOf(cell, side) & bit(side)) != 0; }

  // The side on which a line leaves; 0 when the cell is not whole.
  int exitOf(Node cell, int entry) const {
    double sum = 0;
    for (const int number : {1, 2, 3, 4}) {
      if (!isKnown(corner(cell, number))) return 0;
      sum += height(corner(cell, number));
    }
    const int right = next(entry);
    const int left = next(entry, 3);
    if (isCrossed(cell, left) && isCrossed(cell, right)) // a saddle: the mean decides which corners belong together
      return (level_ < sum / 4) == (level_ < height(corner(cell, entry))) ? right : left;
    return isCrossed(cell, left) ? left : isCrossed(cell, right) ? right : next(entry, 2);
  }

  Line trace(Node start, int startSide) {
    Line line;
    for (const bool first : {true, false}) {
      Node cell = start;
      int entry = startSide;
      if (!first) { // from the start on the other way
        std::reverse(line.points.begin(), line.points.end());
        step(cell, entry);
      }
      for (bool record = first;; record = true) {
        if (record) {
          const Node a = corner(cell, entry);
          const Node b = corner(cell, next(entry));
          const double part = (level_ - height(a)) / (height(b) - height(a));
          const PlotPoint from = position(a);
          const PlotPoint to = position(b);
          line.points.push_back({static_cast<float>(std::lerp(static_cast<double>(from.x), to.x, part)),
                                 static_cast<float>(std::lerp(static_cast<double>(from.y), to.y, part))});
          markOf(cell, entry) |= bit(entry);
        }
        const int exit = exitOf(cell, entry);
        if (exit == 0) break;
        if (isMarked(cell, exit)) {
          line.points.push_back(line.points.front());
          line.closed = true;
          return line;
        }
        entry = exit;
        step(cell, entry);
      }
    }
    return line;
  }

  // Into the neighbour across this side, which is the opposite side there.
  static void step(Node& cell, int& side) {
    cell.i += side == 2 ? 1 : side == 4 ? -1 : 0;
    cell.j += side == 3 ? 1 : side == 1 ? -1 : 0;
    side = next(side, 2);
  }

  std::span<const float> z_;
  int nx_;
  int ny_;
  std::vector<std::uint8_t> marks_;
  double level_ = 0;
  double tolerance_ = 0;
};

// ---- Lines with their labels

constexpr float labelDistance = 0.8f; // page units
constexpr float firstLabel = 0.2f;    // part of an open line before its first label

class Labeller {
public:
  Labeller(const Grid& grid, float step, bool single, int lineType)
      : grid_(grid), step_(step), single_(single), lineType_(lineType), text_(DATCHR()) {
    CJUST(0.5f, text_.glyphHeight / 2);
  }
  ~Labeller() {
    CROTA(text_.angle);
    CJUST(text_.horizontal, text_.vertical);
  }
  Labeller(const Labeller&) = delete;
  Labeller& operator=(const Labeller&) = delete;

  void setLevel(float level) {
    label_ = ZPNTXT(level, NICFMT(0, 0, level), 20);
    slot_ = label_.width + text_.height; // with a gap of half a character on each side
  }

  void draw(const Line& line) {
    const std::vector<PlotPoint>& p = line.points;
    std::vector<float> along{0};
    for (std::size_t k = 1; k < p.size(); ++k) along.push_back(along.back() + length(p[k - 1], p[k]));
    const float whole = along.back();
    const float distance = std::min(whole, std::max(slot_, labelDistance - slot_));
    float since = distance + 0.01f; // the last label; a closed line gets one at once
    if (!line.closed) since = distance - std::max(slot_, firstLabel * whole - slot_ / 2);

    stretch_ = {p[0]};
    for (std::size_t k = 1; k < p.size(); ++k) {
      if (k > 1) since += along[k - 1] - along[k - 2];
      if (since >= distance && whole - along[k - 1] > slot_)
        if (const std::size_t end = place(p, along, k - 1); end != 0) {
          since = length(p[end], centre_);
          k = end;
          continue;
        }
      stretch_.push_back(p[k]);
    }
    drawStretch();
  }

private:
  void drawStretch() { ZPPLIN(std::exchange(stretch_, {}), false, std::max(lineType_, 0)); }

  // Writes the label into a gap that begins at point `start`. Returns the point to which the line has been drawn, 0
  // when there is no good place here: neighbouring lines are too close, the line bends, or the plot ends.
  std::size_t place(const std::vector<PlotPoint>& p, const std::vector<float>& along, std::size_t start) {
    const float depth = text_.height * text_.glyphHeight + text_.height / 2;
    const float slope = single_ ? 0 : grid_.steepness(p[start]);
    if (slope != 0 && step_ / slope < depth) return 0;
    std::size_t end = start + 1;
    while (end < p.size() && length(p[start], p[end]) < slot_) ++end;
    if (end == p.size() || length(p[start], p[end]) / (along[end] - along[start]) < 0.95f) return 0;

    PlotPoint stop = p[end];
    for (float part = 0.2f; part < 1.1f; part += 0.2f) {
      stop = {std::lerp(p[end - 1].x, p[end].x, part), std::lerp(p[end - 1].y, p[end].y, part)};
      if (length(p[start], stop) > slot_) break;
    }
    const float scale = slot_ / length(p[start], stop);
    const PlotPoint chord{(stop.x - p[start].x) * scale, (stop.y - p[start].y) * scale};
    stop = {p[start].x + chord.x, p[start].y + chord.y};
    const PlotPoint centre{(p[start].x + stop.x) / 2, (p[start].y + stop.y) / 2};

    const PlotPoint half{(std::fabs(chord.x) + std::fabs(chord.y) * depth / slot_) / 2 + text_.height / 2,
                         (std::fabs(chord.y) + std::fabs(chord.x) * depth / slot_) / 2 + text_.height / 2};
    const PlotDirection& dx = direction(1);
    const PlotDirection& dy = direction(2);
    if (centre.x - half.x < dx.pageLow || centre.x + half.x > dx.pageHigh || centre.y - half.y < dy.pageLow ||
        centre.y + half.y > dy.pageHigh)
      return 0;

    const PlotPoint up{-chord.y * depth / slot_ / 2, chord.x * depth / slot_ / 2};
    if (!ZPBFRE(std::array<PlotPoint, 4>{{{p[start].x - up.x, p[start].y - up.y},
                                          {stop.x - up.x, stop.y - up.y},
                                          {stop.x + up.x, stop.y + up.y},
                                          {p[start].x + up.x, p[start].y + up.y}}}))
      return 0;

    drawStretch();
    centre_ = centre;
    moveTo(centre);
    CROTA(chord.x < 0 ? std::atan2(-chord.y, -chord.x) : std::atan2(chord.y, chord.x)); // never upside down
    CHARC(label_.text);
    stretch_ = {stop, p[end]};
    return end;
  }

  const Grid& grid_;
  float step_;
  bool single_;
  int lineType_;
  CharacterAttributes text_;
  LabelText label_;
  float slot_ = 0;
  PlotPoint centre_;               // of the last label
  std::vector<PlotPoint> stretch_; // of the line, since that label
};

} // namespace

void PLOCON(std::span<const float> z, int nx, int ny, float first, float last, float step, int lineType) {
  const PlotCall call(740);
  argument(2);
  ZPIRNG(nx, 1, 1000);
  argument(3);
  ZPIRNG(ny, 1, 1000);
  argument(6);
  if (!(last >= first && step > 0 && (last - first) / step < 1000)) {
    ZPERRS(152, 1000);
    return;
  }
  if (nx == 1 || ny == 1) {
    ZPERRS(732, 1);
    return;
  }
  const std::size_t nodes = static_cast<std::size_t>(nx) * static_cast<std::size_t>(ny);
  argument(1);
  if (z.size() < nodes) ZPERRS(714, static_cast<int>(nodes));

  graphics::Extremes heights{undefinedValue, -undefinedValue};
  for (const float height : z.first(nodes))
    if (height < 0.9f * undefinedValue)
      heights = {std::min(heights.minimum, height), std::max(heights.maximum, height)};
  const double range = (static_cast<double>(heights.maximum) - heights.minimum) * 1.1;
  if (range <= 0 || heights.maximum < first || heights.minimum > last) return;

  Grid grid(z.first(nodes), nx, ny);
  Labeller labeller(grid, step, first + step > last, lineType);
  for (int k = 0; k <= 1000; ++k) {
    double level = first + static_cast<double>(k) * step;
    if (std::fabs(level) < 1.0e-5 * step) level = 0; // the rest of a rounding
    if (level > last + step * 0.001 || level > heights.maximum) break;
    if (level < heights.minimum) continue;
    labeller.setLevel(static_cast<float>(level));
    for (const Line& line : grid.linesAt(level, range * 0.0002))
      if (line.points.size() > 1) labeller.draw(line);
  }
}
