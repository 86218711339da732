// Filled areas.
//
//     style 1, 2      the device fills: it gets the style, the outline, and style 0 at the end
//     style 3-127     hatches or patterns, whichever the device has. What it cannot do itself the kernel does with
//                     lines or rows of pixels; eight of each are defined here, and used again and again above 10.
//     style 128-8191  patterns that the device has of its own. An order has room for 128 to 255 only; what is missing
//                     goes ahead, in the upper bits of the order that tells hatches from patterns.

#include "graphics/kernel/devices.h"
#include "graphics/kernel/kernel.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string_view>
#include <utility>

using graphics::Homogeneous;
using graphics::Kernel;
using graphics::kernel;
using graphics::orderWord;
using graphics::sendOrder;
using graphics::sendPoint;
using graphics::Slot;

namespace {

constexpr int firstOwnStyle = 128;

// ---- Hatches and patterns that the kernel knows

constexpr std::array<float, 8> hatchDegrees{135, 90, 45, 0, 157.5f, 112.5f, 67.5f, 22.5f}; // styles 3 to 10

// The cells stand row by row with the top row first. There must be size * size of them, as
// sendPixelRow computes its index from size.
struct Pattern {
  int size; // columns and rows
  std::string_view cells;
};
constexpr std::array<Pattern, 8> patterns{{{2, ".XX."},
                                           {2, ".X.X"},
                                           {2, "...."},
                                           {4, "X....X.X..X....."},
                                           {4, "X....X....X..X.."},
                                           {4, "..X...X.XXXX..X."},
                                           {4, "X.........X....."},
                                           {4, ".....X..XXX..X.."}}};

// The eight entries are used in turn: styles 3 and 11 both give 0, style 10 gives 7. The style has
// to be 3 or more, as a negative difference would turn into a huge unsigned number.
std::size_t builtIn(int style) { return static_cast<std::size_t>(style - 3) % 8; }

float hatchAngle(int style) { return hatchDegrees[builtIn(style)] * radiansPerDegree; }

// ---- Scan conversion

struct Span {
  Point3 from;
  Point3 to;
};

// The parts of a horizontal line that lie inside the polygon, from left to right.
std::vector<Span> insideParts(const std::vector<Point3>& polygon, float y) {
  std::vector<Point3> crossings;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Point3& a = polygon[i];
    const Point3& b = polygon[(i + 1) % polygon.size()];
    // An end on the line counts as above it. So a corner where the outline passes through the line
    // is met once, and a level edge is skipped, which also keeps the division below from dividing
    // by 0.
    if ((a.y >= y) == (b.y >= y)) continue;
    // For an edge from (0, 0) to (4, 8) and y = 2, t is 0.25 and the crossing lies at x = 1.
    const float t = (y - a.y) / (b.y - a.y);
    crossings.push_back({a.x + (b.x - a.x) * t, y, a.z + (b.z - a.z) * t});
  }
  std::ranges::sort(crossings, {}, &Point3::x);
  std::vector<Span> parts;
  // A closed outline crosses the line an even number of times, so the sorted crossings pair up as
  // entry and exit. Where the outline overlaps itself, an area covered twice stays empty.
  for (std::size_t i = 0; i + 1 < crossings.size(); i += 2) parts.push_back({crossings[i], crossings[i + 1]});
  return parts;
}

Point3 rotated(const Point3& p, float sine, float cosine) {
  return {p.x * cosine - p.y * sine, p.x * sine + p.y * cosine, p.z};
}

void sendOutline(const std::vector<Point3>& polygon) {
  if (polygon.empty()) return;
  graphics::useLineCode(1);
  sendPoint(graphics::moveTo, polygon.front());
  for (std::size_t i = 1; i < polygon.size(); ++i) sendPoint(graphics::drawTo, polygon[i]);
  sendPoint(graphics::drawTo, polygon.front());
}

void interiorStyle(int style) { sendOrder(orderWord(8, 11, style)); }

// ---- Hatches

void hatchByKernel(std::vector<Point3> polygon, int style) {
  float spacing = 0.01f;
  // A height of 500 at spacing 0.01 would take 50000 lines; two rounds of the loop below raise the
  // spacing to 1, which leaves 500.
  constexpr float mostLines = 2000;
  const float angle = hatchAngle(style);
  const float sine = std::sin(angle);
  const float cosine = std::cos(angle);
  // Turned back by the hatch angle, the hatch lines become level, as insideParts needs them. Their
  // ends are turned forward again before they are sent.
  for (Point3& p : polygon) p = rotated(p, -sine, cosine);
  const auto [lowest, highest] = std::ranges::minmax(polygon, {}, &Point3::y);
  while ((highest.y - lowest.y) / spacing > mostLines) spacing *= 10; // a window in other units than 0 to 1

  graphics::useLineCode(1);
  bool backwards = false;
  const int first = static_cast<int>(std::floor(highest.y / spacing));
  const int last = static_cast<int>(std::ceil(lowest.y / spacing));
  for (int line = first; line >= last; --line) {
    std::vector<Span> parts = insideParts(polygon, static_cast<float>(line) * spacing);
    if (backwards) std::ranges::reverse(parts);
    for (const Span& part : parts) {
      sendPoint(graphics::moveTo, rotated(backwards ? part.to : part.from, sine, cosine));
      sendPoint(graphics::drawTo, rotated(backwards ? part.from : part.to, sine, cosine));
    }
    // The direction alternates, so the next line starts near the end of this one; a line without
    // parts does not count.
    if (!parts.empty()) backwards = !backwards;
  }
}

void hatch(Slot& device, const std::vector<Point3>& polygon, int style) {
  if (!device.can(fillsHatches) || device.hatches < style) return hatchByKernel(polygon, style);
  if (style <= 10 && !device.hatchDefined[builtIn(style)]) {
    // The angle goes out in hundredths of a radian, cut to a whole number: 135 degrees are 2.356,
    // hence 235.
    const std::array<Word, 2> definition{style, static_cast<int>(100 * hatchAngle(style))};
    sendOrder(orderWord(11, 3, 2), definition);
    device.hatchDefined[builtIn(style)] = true;
  }
  interiorStyle(style);
  sendOutline(polygon);
  interiorStyle(0);
}

// ---- Patterns

constexpr std::size_t longestOrder = 119; // data words

void sendPixelRow(int x1, int x2, int y, const Pattern& pattern) {
  const auto cell = [&pattern](int column, int row) {
    // In C++ the remainder of a negative number is not positive: column -1 of a pattern of 4 needs
    // the -1 + 4 = 3, so that the pattern runs on across 0.
    const auto wrapped = [&pattern](int i) { return ((i % pattern.size) + pattern.size) % pattern.size; };
    // Rows count upwards but the cells begin at the top, so row 0 of a 4 by 4 pattern starts at
    // cell 12.
    const int index = (pattern.size - 1 - wrapped(row)) * pattern.size + wrapped(column);
    return pattern.cells[static_cast<std::size_t>(index)] == 'X' ? 1 : 0;
  };
  std::vector<Word> data;
  for (int x = x1; x <= x2; ++x) {
    // An order begins with the place of its first pixel, which leaves room for 117 cells. A row
    // from 0 to 199 goes out as 0 to 116 and 117 to 199.
    if (data.empty()) data = {x, y};
    data.emplace_back(cell(x, y));
    if (data.size() < longestOrder && x < x2) continue;
    sendOrder(orderWord(11, 6, static_cast<int>(data.size())), data);
    data.clear();
  }
}

void patternByKernel(const Slot& device, std::vector<Point3> polygon, int style) {
  std::array<float, 7> reals{};
  DATDEV({}, reals);
  if (!(reals[4] > 0) || !(reals[6] > 0)) return;
  for (Point3& p : polygon) {
    const Point3 ndc = WINNDC(p);
    // Rows are rounded here so that the loop below steps through whole numbers; x keeps its
    // fraction until the crossings are known.
    p = {ndc.x / reals[4], std::round(ndc.y / reals[6]), 0};
  }
  const auto [lowest, highest] = std::ranges::minmax(polygon, {}, &Point3::y);
  const bool spans = device.can(fillsPatternSpans);
  if (!spans) sendOrder(orderWord(12, 0, 1));
  // As insideParts counts a corner on the line as above it, a rectangle from row 0 to row 10 gets
  // the rows 10 down to 1. Row 0 is left to a neighbour below that has its upper edge there.
  for (float y = highest.y; y >= lowest.y; --y) {
    for (const Span& part : insideParts(polygon, y)) {
      const int x1 = static_cast<int>(std::lround(part.from.x));
      const int x2 = static_cast<int>(std::lround(part.to.x));
      const int row = static_cast<int>(y);
      if (spans) {
        const std::array<Word, 3> data{x1, x2, row};
        sendOrder(orderWord(11, 8, 3), data);
      } else {
        sendPixelRow(x1, x2, row, patterns[builtIn(style)]);
      }
    }
  }
  if (!spans) sendOrder(orderWord(12, 0, 0));
}

void fillPattern(Slot& device, const std::vector<Point3>& polygon, int style) {
  if (!device.can(fillsPatterns) || device.patterns < style) return patternByKernel(device, polygon, style);
  if (style <= 10 && !device.patternDefined[builtIn(style)]) {
    const Pattern& pattern = patterns[builtIn(style)];
    std::vector<Word> data{style, pattern.size, pattern.size};
    for (const char cell : pattern.cells) data.emplace_back(cell == 'X' ? 1 : 0);
    sendOrder(orderWord(11, 2, static_cast<int>(data.size())), data);
    device.patternDefined[builtIn(style)] = true;
  }
  interiorStyle(style);
  sendOutline(polygon);
  interiorStyle(0);
}

// ---- The polygon

void fill(const std::vector<Homogeneous>& vertices, int styleArgument, int style) {
  // For both callers the number of vertices is checked under the argument just before the style.
  errorRecord().argument = styleArgument - 1;
  ZPIRNG(static_cast<int>(vertices.size()), 3, 10000);
  errorRecord().argument = styleArgument;
  ZPIRNG(style, 1, 8191);

  Kernel& k = kernel();
  Slot& device = *k.current;
  const bool hasPatterns = device.can(stylesArePatterns);
  // Style 300 gives the range 300 / 128 - 1 = 1, sent as 4 * 1 on top of the 1 or 2, and below
  // told = 128 + 44 = 172. Together, 172 + 1 * 128, they make up 300 again.
  const int ownRange = style < firstOwnStyle ? 0 : style / firstOwnStyle - 1;
  if (style > 2) sendOrder(orderWord(12, 1, (hasPatterns ? 2 : 1) + 4 * ownRange));

  int told = 0; // the style that the device gets; 0: the kernel sees to the filling
  if (style <= 2) {
    told = style;
  } else if (style >= firstOwnStyle) {
    told = firstOwnStyle + style % firstOwnStyle;
  } else if (hasPatterns && (device.capabilities & 14) == 0) {
    // With none of the bits in 14 set, the device fills the area in style 2 in place of a pattern.
    told = 2;
  }

  const Homogeneous& first = vertices.front();
  k.point = {first[0], first[1], first[2]};
  if (told != 0) interiorStyle(told);
  // Without clipping the vertices go through outputPoint, which looks after k.last and the pen
  // itself. The index runs one step past the last vertex to come back to the first and close the
  // outline.
  if (told != 0 && !k.clipping) {
    for (std::size_t i = 0; i <= vertices.size(); ++i) {
      graphics::outputPoint(vertices[i % vertices.size()], i == 0 ? 0 : 1, graphics::PointMode::absolute);
    }
  } else {
    std::vector<Homogeneous> images;
    for (const Homogeneous& vertex : vertices) images.push_back(graphics::transformed(vertex));
    // This path goes around outputPoint, so the state is set by hand: the last point is the first
    // vertex, as after the other path, and the pen counts as up because the filling may leave the
    // device elsewhere.
    k.last = images.front();
    k.penUp = true;
    if (k.clipping) images = graphics::clipPolygon(std::move(images));
    std::vector<Point3> polygon;
    for (const Homogeneous& image : images) polygon.push_back(graphics::divided(image));
    if (told != 0) {
      sendOutline(polygon);
    } else if (polygon.size() >= 3) {
      hasPatterns ? fillPattern(device, polygon, style) : hatch(device, polygon, style);
    }
  }
  if (told != 0) interiorStyle(0);
}

} // namespace

void POLY(std::span<const float> x, std::span<const float> y, int style) {
  if (!enterRoutine(134, Needs::openPicture)) return;
  std::vector<Homogeneous> vertices;
  // The shortest array decides the number of vertices. Their z is that of the current point, which
  // fill changes only afterwards.
  for (std::size_t i = 0; i < std::min(x.size(), y.size()); ++i)
    vertices.push_back({x[i], y[i], kernel().point.z, 1});
  fill(vertices, 4, style);
}

void POLY3(std::span<const float> x, std::span<const float> y, std::span<const float> z, int style) {
  if (!enterRoutine(132, Needs::openPicture)) return;
  std::vector<Homogeneous> vertices;
  for (std::size_t i = 0; i < std::min({x.size(), y.size(), z.size()}); ++i)
    vertices.push_back({x[i], y[i], z[i], 1});
  fill(vertices, 5, style);
}
