// Drawing the curves of a graph, each by its type.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"
#include "graphics/plot/plotting.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>

namespace drawing {

namespace {

// Draws one curve of the selected graph. The constructor derives the curve's number, line type,
// marker and legend position from its place among the graph's curves. draw() then copies the
// stored vectors, taking logarithms where an axis is logarithmic, and hands them to the routine
// for the curve's type. Points and columns go to the plot routines as they are, while surfaces and
// contours are first interpolated onto a finer, even grid. DWDCUR makes a new object for each
// call, and columnsOf works out the bars of a histogram from the stored x values and widths.
constexpr std::size_t fewPoints = 40; // of a surface: each of them is marked

// A curve with what its place among the others gives it.
class CurveDrawing {
public:
  explicit CurveDrawing(GraphCurve& entry) : entry_(entry) {
    int legendLine = graph_.titleLine.empty() ? 0 : 1;
    // Only drawable curves count, and the loop stops before this curve's own legend is added. With
    // a title and two drawable curves ahead, one of them with a legend, number_ becomes 3 and
    // legendLine 2. A drawable entry must name a stored curve, because the result of findCurve is
    // dereferenced.
    for (const GraphCurve& other : graph_.curves) {
      if (!other.drawable) continue;
      number_++;
      if (&other == &entry_) break;
      if (!findCurve(other.curve)->legend.empty()) legendLine++;
    }
    const auto place = static_cast<std::size_t>(&entry_ - graph_.curves.data());
    lineType_ = graph_.lineTypes[place];
    // A negative type asks for the default. Zero is kept, and means that drawPoints draws no line.
    if (lineType_ < 0) lineType_ = defaultLineType();
    marker_ = !graph_.markers ? -1 : graph_.markerTypes[place];
    if (graph_.markers && marker_ < 0) marker_ = defaultMarker();
    legend_ = {library().legend[0],
               library().legend[1] - 1.05f * library().characterHeight * static_cast<float>(legendLine)};
  }

  void draw() {
    // This comes before read(), which would turn such values into gaps without a word. Heights are
    // not tested here, so a z of 0 or less on a logarithmic axis does become a gap.
    if (hasValuesBelowAxis('X') || hasValuesBelowAxis('Y')) return;
    x_ = read(curve_.vectors.x, 0);
    y_ = read(curve_.vectors.y, 1);
    z_ = read(curve_.vectors.z, 2);
    DWWSCO(-number_, entry_.colour);
    CSIZES(library().characterWidth, library().characterHeight);
    CFONT(selectedDisplay().font);
    if (marker_ > 0 && graph_.markerSize > 0)
      if (const auto millimetre = MMLENG("NDC")) MSIZE(graph_.markerSize * millimetre->x);
    switch (entry_.type) {
    case CurveType::points: drawPoints(); break;
    case CurveType::histogram: drawHistogram(); break;
    case CurveType::surface:
    case CurveType::contour: drawHeights(); break;
    default: break;
    }
  }

private:
  int defaultMarker() const { // DWWDMK
    // Curve 4 gets marker 2, and curve 8 starts again with marker 1.
    constexpr int cycle[] = {1, 3, 5, 2, 4, 6, 7};
    return cycle[(number_ - 1) % 7];
  }

  // Colours tell curves apart, or kinds of lines.
  int defaultLineType() const { // DWWDLT
    constexpr int cycle[] = {1, 4, 3, 5};
    return library().colours ? 1 : cycle[(number_ - 1) % 4];
  }

  // With fixed limits, nobody has looked yet.
  bool hasValuesBelowAxis(char letter) const {
    Range range;
    if (!graph_.axes[axisIndex({&letter, 1})].logarithmic || !DWWCRG(letter, entry_, range) || range.low > 0)
      return false;
    message(Severity::warning, "One or more values on the $ axis is 0 or negative.", std::string(1, letter));
    return true;
  }

  std::vector<float> read(int vector, std::size_t axis) const {
    const std::span<const float> stored = valuesOf(vector);
    std::vector<float> values(stored.begin(), stored.end());
    if (!graph_.axes[axis].logarithmic) return values;
    // Missing values must be caught before the logarithm: log10 of 1.0e30 is 30, which would pass
    // for an ordinary value.
    for (float& value : values) value = value > 0 && value < UNDEF() ? std::log10(value) : UNDEF();
    return values;
  }

  // False when there is no legend or the list has reached the bottom of the window; the caller
  // then writes none.
  bool startLegend() const {
    if (curve_.legend.empty() || legend_.y <= library().window[2] + library().characterHeight) return false;
    LINE(legend_.x, legend_.y, 0);
    return true;
  }

  void drawPoints() {
    constexpr std::size_t manyPoints = 20;
    // With a line to show the course of a long curve, five markers are enough. Without one, every
    // point is marked, or the rest would not be seen.
    if (marker_ > 0 && x_.size() > manyPoints && lineType_ != 0) {
      for (std::size_t i = 0; i < 5; i++) {
        // The middle of each fifth: 30 points give the indices 2, 8, 14, 20 and 26. As there are
        // more than 20 points, the subtraction cannot go below zero.
        const std::size_t point = (x_.size() + 2 * x_.size() * i) / 10 - 1;
        PLOMAR({&x_[point], 1}, {&y_[point], 1}, marker_);
      }
    } else if (marker_ > 0) {
      PLOMAR(x_, y_, marker_);
    }
    if (lineType_ > 0 && x_.size() > 1) PLOTAB(x_, y_, lineType_);
    if (startLegend()) TABLEG(lineType_, marker_, escaped(curve_.legend));
  }

  void drawHistogram() {
    constexpr float hatchAngle = 45;
    const int fill = entry_.fill != unset ? entry_.fill : library().colours ? solid : hollow;
    const std::vector<Column> columns = columnsOf(curve_);
    for (std::size_t i = 0; i < columns.size(); i++) {
      const Bar bar{columns[i].centre, 0, y_[i]};
      if (fill == hollow)
        PLOBAR({&bar, 1}, columns[i].width, 1);
      else if (fill == hatched)
        HACBAR({&bar, 1}, columns[i].width, hatchAngle, 1);
      else
        FILBAR({&bar, 1}, columns[i].width, 1, 1);
    }
    if (!startLegend()) return;
    if (fill == hollow || fill == hatched)
      BARLEG(0, fill == hollow ? -1 : hatchAngle, escaped(curve_.legend));
    else
      FILLEG(0, 1, escaped(curve_.legend));
  }

  // ---- Heights over a plane: the values of a grid, or of as many points

  struct Grid {
    std::vector<float> heights;
    int nx = 0;
    int ny = 0;
  };

  static bool rises(const std::vector<float>& values) {
    // Strictly: two equal neighbours, or fewer than two values, do not count as rising.
    return values.size() > 1 && std::ranges::adjacent_find(values, std::ranges::greater_equal()) == values.end();
  }

  // The points of the grid, each with its own x and y.
  void spreadOut() {
    // Collected apart, because forEachPoint still reads x_, y_ and isGrid_ while it runs. A grid
    // of 3 by 2 becomes six points, and isGrid_ must then be false so that they are read one to
    // one.
    std::vector<float> x, y;
    forEachPoint([&](float px, float py, float) {
      x.push_back(px);
      y.push_back(py);
    });
    x_ = x;
    y_ = y;
    isGrid_ = false;
  }

  // A finer one, with even steps, over the part of the data that lies between the limits of the axes.
  Grid evenGrid(const GridRange& range) const {
    const auto finer = [](std::size_t lines) { return std::min(2 * static_cast<int>(lines), 1000); };
    if (isGrid_) {
      const int nx = finer(x_.size());
      const int ny = finer(y_.size());
      return {IRRMAT(x_, y_, z_, nx, ny, range), nx, ny};
    }
    // Points further apart than the lines would leave holes between them.
    const int lines = finer(static_cast<std::size_t>(std::lround(std::sqrt(static_cast<double>(x_.size())))));
    const auto linesOf = [lines](const std::vector<float>& values, float low, float high) {
      const graphics::Extremes all = MIMATB(values);
      // The lines are shared out by extent, so a range over half of the data gets 20 of 40. The
      // divisor is not zero, since drawHeights calls evenGrid only for a range with some extent
      // inside the data.
      const float share = (high - low) / (all.maximum - all.minimum);
      return std::max(2, static_cast<int>(std::lround(share * static_cast<float>(lines))));
    };
    const int nx = linesOf(x_, range.xMin, range.xMax);
    const int ny = linesOf(y_, range.yMin, range.yMax);
    return {PTSMAT(x_, y_, z_, nx, ny, range), nx, ny};
  }

  static graphics::Extremes withinAxis(int axis, const std::vector<float>& values) {
    const graphics::Extremes ends = limitsOfAxis(axis);
    const graphics::Extremes all = MIMATB(values);
    // Where data and axis do not overlap, the minimum exceeds the maximum: data from 0 to 10 on an
    // axis from 12 to 20 give 12 and 10. drawHeights tests for that.
    return {std::max(all.minimum, ends.minimum), std::min(all.maximum, ends.maximum)};
  }

  static bool isWithinAxis(int axis, float value) {
    const graphics::Extremes ends = limitsOfAxis(axis);
    return value >= ends.minimum && value <= ends.maximum;
  }

  void drawHeights() {
    // 4 x values, 5 y values and 20 heights make a grid; otherwise each height needs its own x and
    // y. A single point passes too, and is then spread out because rises() wants two values.
    isGrid_ = x_.size() * y_.size() == z_.size();
    if (isGrid_ && !(rises(x_) && rises(y_))) spreadOut();
    const graphics::Extremes x = withinAxis(1, x_);
    const graphics::Extremes y = withinAxis(2, y_);
    const GridRange range{x.minimum, x.maximum, y.minimum, y.maximum};
    const bool isWithin = range.xMin < range.xMax && range.yMin < range.yMax;
    const Grid grid = isWithin ? evenGrid(range) : Grid();
    if (entry_.type == CurveType::contour) {
      const ContourLevels& levels = entry_.levels;
      if (isWithin) PLOCON(grid.heights, grid.nx, grid.ny, levels.minimum, levels.maximum, levels.step, lineType_);
      if (isMarked())
        forEachPoint([this](float px, float py, float pz) {
          if (pz < UNDEF()) PLOMAR({&px, 1}, {&py, 1}, marker_);
        });
      return;
    }
    isWithin ? PLOMA3(grid.heights, grid.nx, grid.ny, range) : emptyBox();
    if (isMarked()) {
      BGNTRN();
      MODTRN(0);
      ZP3TRN();
      forEachPoint([this](float px, float py, float pz) {
        // This leaves out one point, not the loop, so ENDTRN below still closes what BGNTRN
        // opened.
        if (pz >= UNDEF() || !isWithinAxis(1, px) || !isWithinAxis(2, py) || !isWithinAxis(3, pz)) return;
        LINE3(px, py, pz, 0);
        MARKER(marker_);
      });
      ENDTRN();
    }
    if (graph_.grid == 0) return;
    DWWSCO(0, foreground);
    const auto lines = [this](std::size_t axis) { return graph_.axes[axis].logarithmic ? -9 : 1; };
    M3GRID(32, lines(0), lines(1), lines(2), 1, 1);
    M3GRID(64, lines(0), lines(1), lines(2), 2, 1);
  }

  bool isMarked() const { return marker_ > 0 && z_.size() <= fewPoints; }

  template <class Draw>
  void forEachPoint(Draw draw) const {
    for (std::size_t i = 0; i < z_.size(); i++) {
      // In a grid x runs fastest: with 3 x values, height 4 belongs to x_[1] and y_[1].
      isGrid_ ? draw(x_[i % x_.size()], y_[i / x_.size()], z_[i]) : draw(x_[i], y_[i], z_[i]);
    }
  }

  GraphCurve& entry_;
  // Members are initialised in the order of declaration, so entry_ has to stay above this line.
  const Curve& curve_ = *findCurve(entry_.curve);
  const Graph& graph_ = selectedGraph();
  int number_ = 0; // among the curves that are drawn, from 1
  int lineType_ = 0;
  int marker_ = -1;
  PlotPoint legend_;
  std::vector<float> x_, y_, z_;
  bool isGrid_ = false;
};

} // namespace

std::vector<Column> columnsOf(const Curve& curve) {
  const std::span<const float> x = valuesOf(curve.vectors.x);
  const std::span<const float> widths = valuesOf(curve.vectors.width);
  std::vector<Column> columns;
  for (std::size_t i = 0; i < x.size(); i++) {
    // Given widths win, and the last one serves all further columns. Otherwise the columns meet
    // halfway between neighbours: x values 0, 2 and 6 give columns from -1 to 1, 1 to 4 and 4 to
    // 8, the middle one with centre 2.5 and width 3.
    if (!widths.empty())
      columns.push_back({x[i], widths[std::min(i, widths.size() - 1)]});
    else if (x.size() == 1)
      columns.push_back({x[i], 1});
    else if (i == 0)
      columns.push_back({x[i], x[1] - x[0]});
    else if (i + 1 == x.size())
      columns.push_back({x[i], x[i] - x[i - 1]});
    else
      columns.push_back({(x[i - 1] + 2 * x[i] + x[i + 1]) / 4, (x[i + 1] - x[i - 1]) / 2});
  }
  return columns;
}

// The curve must be an element of the selected graph's own list, because its place is found by
// subtracting pointers.
void DWDCUR(GraphCurve& curve) { CurveDrawing(curve).draw(); }

} // namespace drawing
