#include "graphics/plot/markers.h"

#include "graphics/kernel/draw.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"

#include <algorithm>
#include <utility>

namespace {

// A marker is one figure, or two of them; each figure stands upright (0) or is turned by quarters of a circle,
// clockwise. A code is 100 x first + second, a figure in it 25 x turn + number; the first may be missing.
constexpr std::array<int, 90> markerCodes{
    0,    1,    51,   7,    8,    2,    3,   4,    708,  703,  700,  901,  5951, 1205, 3730, 702,  703,  704,
    904,  5904, 800,  901,  5951, 5,    30,  802,  1003, 1104, 104,  5104, 1300, 1301, 1351, 1305, 1330, 1302,
    1303, 1304, 504,  3004, 0,    1,    51,  5,    30,   2,    3,    4,    1702, 4202, 0,    1401, 6551, 2105,
    630,  1602, 2203, 2304, 1804, 4304, 0,   1501, 6451, 7105, 5630, 6602, 7203, 7304, 104,  5104, 0,    1901,
    7051, 8105, 9630, 9102, 9703, 9804, 504, 3004, 0,    2001, 6951, 3105, 4630, 4102, 4703, 4804, 502,  3002};

struct Stroke {
  signed char u;
  signed char v;
  char end = ' '; // '/' ends an open line, '#' closes an area
};

// clang-format off
// On a grid from -40 to 40, with the marked point in its middle.
const std::vector<std::vector<Stroke>> figures{
    {{-20, -20}, {-20, 20}, {20, 20}, {20, -20, '#'}},                             // 0 small square
    {{-34, -20}, {34, -20}, {0, 40, '#'}},                                         // 1 triangle
    {{-40, -40}, {40, -40}, {40, 40}, {-40, 40, '#'}},                             // 2 square
    {{0, -40}, {40, 0}, {0, 40}, {-40, 0, '#'}},                                   // 3 diamond
    {{-37, -15}, {-28, -28}, {-15, -37}, {0, -40}, {15, -37}, {28, -28}, {37, -15}, {40, 0}, {37, 15}, {28, 28},
     {15, 37}, {0, 40}, {-15, 37}, {-28, 28}, {-37, 15}, {-40, 0, '#'}},           // 4 circle
    {{0, -25}, {40, 0}, {0, 25}, {-40, 0, '#'}},                                   // 5 flat diamond
    {{25, 0}, {0, 40}, {-25, 0, '#'}},                                             // 6 small triangle
    {{0, -40}, {0, 40, '/'}, {-40, 0}, {40, 0, '/'}},                              // 7 plus
    {{-40, -40}, {40, 40, '/'}, {-40, 40}, {40, -40, '/'}},                        // 8 cross
    {{-34, -20}, {0, 0}, {34, -20, '/'}, {0, 0}, {0, 40, '/'}},                    // 9 star of three rays
    {{-20, -20}, {20, 20, '/'}, {-20, 20}, {20, -20, '/'}},                        // 10 small cross
    {{-28, -28}, {28, 28, '/'}, {-28, 28}, {28, -28, '/'}},                        // 11 cross in a circle
    {{-40, 0}, {40, 0, '/'}, {0, 25}, {0, -25, '/'}},                              // 12 flat plus
    {{-2, -2}, {2, -2}, {2, 2}, {-2, 2, '#'}},                                     // 13 dot
    {{23, 0}, {0, 40}, {-23, 0, '#'}},                                             // 14 upper part of the triangle
    {{-23, 0}, {-34, -20}, {34, -20}, {23, 0, '#'}},                               // 15 its lower part
    {{40, 0}, {40, 40}, {-40, 40}, {-40, 0, '#'}},                                 // 16 half a square
    {{-40, -40}, {40, -40}, {0, 0}, {40, 40}, {-40, 40}, {0, 0, '#'}},             // 17 two quarters of a square
    {{28, 28}, {15, 37}, {0, 40}, {-15, 37}, {-28, 28}, {0, 0}, {-28, -28}, {-15, -37}, {0, -40}, {15, -37},
     {28, -28}, {0, 0, '#'}},                                                      // 18 two quarters of a circle
    {{-34, -20}, {0, -20}, {0, 40, '#'}},                                          // 19 left half of the triangle
    {{0, -20}, {34, -20}, {0, 40, '#'}},                                           // 20 right half
    {{40, 0}, {0, 25}, {-40, 0, '#'}},                                             // 21 half a flat diamond
    {{40, 0}, {0, 40}, {-40, 0, '#'}},                                             // 22 half a diamond
    {{40, 0}, {37, 15}, {28, 28}, {15, 37}, {0, 40}, {-15, 37}, {-28, 28}, {-37, 15},
     {-40, 0, '#'}},                                                               // 23 half a circle
};
// clang-format on

void drawFigure(int reference, PlotPoint at, float size, bool filled) {
  const float unit = size / 80;
  std::vector<PlotPoint> points;
  for (const Stroke& stroke : figures[static_cast<std::size_t>(reference % 25)]) {
    float u = stroke.u;
    float v = stroke.v;
    for (int turn = 0; turn < reference / 25; ++turn) {
      std::swap(u, v);
      v = -v;
    }
    points.push_back({at.x + u * unit, at.y + v * unit});
    if (stroke.end == ' ') continue;
    const bool closed = stroke.end == '#';
    if (closed && filled) {
      // Lines as close as a pen is wide look solid on every device.
      const HatchState repetition = std::exchange(plotState().hatch, {});
      if (const auto millimetre = MMLENG("PAGE"))
        ZPHTCH(std::span(&points, 1), points.front(), penWidth * millimetre->x, 0, 1);
      plotState().hatch = repetition;
    }
    ZPPLIN(points, closed, 1);
    points.clear();
  }
}

} // namespace

void ZPMARK(int markerType, PlotPoint at, float& size) {
  const int type = std::max(markerType, 0);
  const int base = type % 100 < 90 ? type % 100 : 0;
  const bool filled = (type >= 100 && base < 8) || base >= 40;

  if (size < 0) {
    const float set = DATMAR(); // in normalised device units
    const PlotPoint page = MMLENG("PAGE").value_or(PlotPoint{});
    size = page.x * (set == 0 ? 3 : set / MMLENG("NDC")->x);
  }

  const int code = markerCodes[static_cast<std::size_t>(base)];
  if (code >= 100) drawFigure(code / 100, at, size, filled);
  drawFigure(code % 100, at, size, filled && code < 100);
}
