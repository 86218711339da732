// Drawing a graph: which part of the display each of its pieces takes, the axes, the titles.
//
//     +-----------------------------------------+
//     |               title lines               |
//     |     +------------------------------+    |
//     |   Y |                              |    |
//     |     |            curves            |    |
//     |     +------------------------------+    |
//     |                                 X       |     With many curves or texts, the two boxes stand to the right
//     |   +----------+         +-----------+    |     of the plot, one above the other.
//     |   |  legend  |         |   texts   |    |
//     |   +----------+         +-----------+    |
//     +-----------------------------------------+
//
// When it does not fit, smaller characters are tried.

#include "drawing/state.h"

#include "graphics/kernel/draw.h"
#include "graphics/plot/plotting.h"
#include "support/messages/messages.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>

namespace drawing {

namespace {

// The view is not a copy, and the curve's number must be known to findCurve, whose result is used
// unchecked.
std::string_view legendOf(const GraphCurve& curve) { return findCurve(curve.curve)->legend; }

// ---- Axes

struct AxisRange {
  // On a logarithmic axis all three are exponents: limits of 10 and 1000 are held as 1 and 3 with
  // step 1. low may be above high, and step is then negative.
  float low = 0;
  float high = 0;
  float step = 0;
};

// 100 gives 2. Zero and negative values come back unchanged, so that no infinity or NaN gets into
// the comparisons.
float logarithm(float value) { return value > 0 ? std::log10(value) : value; }

// Limits that the user has typed. They may fall.
std::optional<AxisRange> fixedRange(char letter, const GraphAxis& axis) {
  const float low = axis.limits.minimum;
  const float high = axis.limits.maximum;
  const std::string name(1, letter);
  if (axis.logarithmic) {
    // The typed step is not used here, as the ticks go by decades: 1 to 1000 gives 0 to 3 with
    // step 1, and 1000 to 1 gives 3 to 0 with step -1.
    if (low > 0 && high > 0) return AxisRange{logarithm(low), logarithm(high), low < high ? 1.0f : -1.0f};
    message(Severity::warning,
            "The fixed limits on the $ axis are not both positive. Please change the limits or select a linear axis.",
            name);
    return std::nullopt;
  }
  // The step takes its sign from the direction of the limits, whatever sign was typed: limits 100
  // to 0 with step 5 give -5.
  AxisRange range{low, high, std::copysign(axis.limits.step, high - low)};
  // Equal limits are passed over without a warning, because DWWAXE widens them afterwards and sets
  // a step of its own.
  if (low != high && axis.limits.step == 0) {
    message(Severity::warning, "The step between ticks on the $ axis is not positive. A default value has been used.",
            name);
    range.step = (high - low) * 0.1f;
  }
  return range;
}

// Limits from the data of all curves. A curve that cannot be shown on the axis is left out.
std::optional<AxisRange> rangeOfData(char letter, const GraphAxis& axis) {
  // Empty until the first usable curve. Starting from zeros instead would pull 0 into the range of
  // data that lies between 5 and 8.
  std::optional<Range> all;
  for (GraphCurve& curve : selectedGraph().curves) {
    Range range;
    if (!curve.drawable || !DWWCRG(letter, curve, range)) continue;
    if (axis.logarithmic && range.low <= 0) {
      MSGPUT("One or more values on the " + std::string(1, letter) + " axis is 0 or negative.");
      // This clears the curve's drawable flag, so that the axes examined after this one pass over
      // it too.
      reject(curve, "Graph number");
      continue;
    }
    all = all ? Range{std::min(all->low, range.low), std::max(all->high, range.high)} : range;
  }
  if (!all) return std::nullopt;
  // Values from 10 to 1000 become 1 to 3 with step 1; on a linear axis, values from 0 to 50 get
  // step 5.
  if (axis.logarithmic) return AxisRange{logarithm(all->low), logarithm(all->high), 1};
  return AxisRange{all->low, all->high, (all->high - all->low) * 0.1f};
}

// Nothing when the curves cannot be drawn on it, which has been reported.
std::optional<AxisRange> DWWAXE(char letter) {
  const GraphAxis& axis = selectedGraph().axes[axisIndex({&letter, 1})];
  std::optional<AxisRange> range = axis.limits.fixed ? fixedRange(letter, axis) : rangeOfData(letter, axis);
  if (!range) return range;

  // What differs by less than the numbers at the axis can show is the same.
  const float largest = std::max(std::abs(range->low), std::abs(range->high));
  // The tolerance is relative: near 1000, limits that differ by no more than about 0.01 count as
  // equal. With both at 0 the comparison is 0 > 0, so that case goes on to be widened as well.
  if (std::abs(range->high - range->low) > 1.0e-5f * largest) return range;
  const float value = range->low;
  // 4 becomes 2 to 6, -4 becomes -6 to -3, and 0 becomes -1 to 1. On a logarithmic axis it is the
  // exponent that is widened: for data of 100 it is 2, and the axis runs from 1 to 3.
  range->low = value < 0 ? 1.5f * value : value > 0 ? 0.5f * value : -1;
  range->high = value < 0 ? 0.75f * value : value > 0 ? 1.5f * value : 1;
  range->step = axis.logarithmic ? 1 : (range->high - range->low) * 0.1f;
  // The message gives limits in the user's own units, so exponents are turned back: 1 and 3 are
  // reported as 10 and 1000.
  const auto shown = [&axis](float limit) { return axis.logarithmic ? std::pow(10.0f, limit) : limit; };
  MSGPUT("The " + std::string(1, letter) + " values are all identical.");
  MSGPUT("Using axis limits: ");
  MSGAPR(1, shown(range->low));
  MSGAPR(1, shown(range->high));
  MSGUSE(1);
  return range;
}

void defineAxis(int number, const GraphAxis& axis, const AxisRange& range) {
  const std::array<float, 2> limits{range.low, range.high};
  // Fixed limits are tested first, so a fixed logarithmic axis also takes this way, with exponents
  // as its limits. The other two calls get no step: the one in range counts for fixed limits
  // alone.
  if (axis.limits.fixed)
    DEFAX(range.low, range.high, range.step, number);
  else if (axis.logarithmic)
    DEFAXX(limits, number);
  else
    DEFAXA(limits, number);
}

void drawNumbers(int number, const GraphAxis& axis) {
  // Format 0 leaves the form of the numbers to the plot routines. Other formats are forced into 1
  // to 3 below, which keeps the index into decimals within the table: 7 is treated as 3.
  if (axis.format == 0) return axis.logarithmic ? AXXLAB() : AXALAB();
  constexpr int width = 8;
  constexpr int decimals[] = {0, 0, 3, 1};
  const int kind = std::clamp(axis.format, 1, 3);
  const bool leavesFirstOut = kind == 3 && number == 1; // long numbers would run into those of the other axis
  if (leavesFirstOut) AXANOT("LAST", number);
  axis.logarithmic ? AXGLAB(kind, width, decimals[kind]) : AXLAB(kind, width, decimals[kind]);
  // The setting would otherwise stay with the axis and suppress a number the next time it is
  // drawn.
  if (leavesFirstOut) AXANOT("BOTH", number);
}

// ---- The whole graph

class GraphDrawing {
public:
  // False when it cannot be drawn, which has been reported.
  bool prepare() {
    // The font comes first because the widths of the texts are measured from here on.
    CFONT(selectedDisplay().font);
    // The order matters: checkData and findRanges both take curves off the graph, and countTexts
    // gives a legend line only to those that are left. A pie has no axes, so it needs neither
    // ranges nor a layout.
    checkData();
    if (!hasCurves() || (!isPie_ && !findRanges())) return false;
    countTexts();
    if (isPie_) return true;
    // This is only a remark. The graph is still accepted, and is drawn with its axes even if no
    // curve shows.
    if (std::ranges::none_of(graph_.curves, [this](const GraphCurve& curve) { return isWithinLimits(curve); }))
      remark(Severity::note, "No curve lies within the fixed limits of the axes. To see them all: SET GRAPH "
                             "XAXIS-ATTRIBUTES LIMITS FREE, and the same for YAXIS-ATTRIBUTES.");
    // The axes must exist before layOut, because place measures the numbers along the X axis by
    // way of drawNumbers.
    defineAxes();
    return layOut();
  }

  // Runs later than prepare, when the picture ends, and relies on the ranges, titles and box sizes
  // that prepare has left in this object.
  void draw() {
    CFONT(selectedDisplay().font);
    if (isPie_) return drawPies();
    defineAxes(); // another graph may have been prepared since
    // Repeated for its effects: it sets the page of the plot again, which another graph may have
    // changed, and the positions that the titles and texts use.
    place();
    drawTitles();
    // Must come before the frame below, since it stores the place of the legend in the library.
    drawTexts();
    drawAxes();
    for (GraphCurve& curve : graph_.curves)
      if (curve.drawable) DWDCUR(curve);
    // Back to the foreground colour, so that the frame does not take the colour of the last curve.
    DWWSCO(0, foreground);
    if (legendLines_ > 0) {
      const auto [x, y] = lib_.legend;
      // Three lines count as 2.5, so the frame reaches from one character height above the first
      // line's position to 2.625 below it.
      const float lines = static_cast<float>(legendLines_) - 0.5f;
      PLOREC(x - cw(), x + legendWidth() + cw(), y - 1.05f * lines * ch(), y + ch(), 1);
    }
  }

private:
  enum class Boxes { none, below, right }; // where legend and texts stand

  // Width and height are asked of the library each time and not kept, because layOut and
  // drawTitles change the character size on the way.
  float cw() const { return lib_.characterWidth; }
  float ch() const { return lib_.characterHeight; }
  float legendWidth() const { return legendColumns_ * cw(); }
  float textWidth() const { return textColumns_ * cw(); }

  // Takes the curves off the graph that cannot be drawn on any axes.
  void checkData() {
    // The tests build on each other: lengths first, then whether there are values at all, then
    // their extent. The first that fails decides, so a curve gets one reason.
    for (GraphCurve& curve : graph_.curves) {
      const CurveVectors& vectors = findCurve(curve.curve)->vectors;
      const std::size_t x = valuesOf(vectors.x).size();
      const std::size_t y = valuesOf(vectors.y).size();
      // For a surface or contour, Z is either a full grid or one value per point: 10 X and 5 Y
      // values go with 50 Z values, and 40, 40 and 40 are accepted as separate points.
      const std::size_t z = valuesOf(vectors.z).size();
      if (x == 0)
        leaveOut(curve, "The length of the X vector is 0");
      else if (isPie_)
        continue;
      else if (!isOneGraph_ && x != y)
        leaveOut(curve, "The length of the X and Y vector is not the same");
      else if (isOneGraph_ && x * y != z && (x != y || x != z))
        leaveOut(curve, "The number of points specified on the X Y and Z axis do not match each other.");
      else if (!hasValues(curve))
        leaveOut(curve, "There is no value that can be drawn");
      else if (isOneGraph_ && (!hasExtent(curve, 'X') || !hasExtent(curve, 'Y')))
        curve.drawable = false;
    }
  }

  // The reason is put first and reject adds the curve and sends it, so that the user sees both as
  // one message.
  static void leaveOut(GraphCurve& curve, std::string_view reason) {
    MSGPUT(reason);
    reject(curve, "Graph number");
  }

  // DWWCRG is called only for its answer here: it is false for a vector in which no defined value
  // is found. The range is thrown away.
  bool hasValues(const GraphCurve& curve) const {
    Range range;
    return DWWCRG('X', curve, range) && DWWCRG('Y', curve, range) && (!isOneGraph_ || DWWCRG('Z', curve, range));
  }

  // A surface needs data at different places along both axes.
  static bool hasExtent(const GraphCurve& curve, char letter) {
    Range range;
    if (DWWCRG(letter, curve, range) && range.low < range.high) return true;
    message(Severity::note,
            "Upper and lower bound on the $ axsis is the\nsame point. Surface plot is therefore not possible",
            std::string(1, letter));
    return false;
  }

  // Not a plain question: it reports when nothing is left. It is asked again after each axis,
  // because rangeOfData may have rejected the last curve.
  bool hasCurves() const {
    if (std::ranges::any_of(graph_.curves, &GraphCurve::drawable)) return true;
    message(Severity::warning, "There is no graph with legal data.\nNo display has been performed.");
    return false;
  }

  bool findRanges() {
    for (int i = 0; i < axisCount_; i++) {
      std::optional<AxisRange> range = DWWAXE("XYZ"[i]);
      // hasCurves stands first so that losing the last curve gets its message. When curves are
      // left but the range is empty, fixedRange has already reported why.
      if (!hasCurves() || !range) return false;
      if (isSurface_ && range->low > range->high) // the box is seen from one side: its axes rise
        range = AxisRange{range->high, range->low, -range->step};
      // Kept for draw, which defines the axes again from these values.
      ranges_[static_cast<std::size_t>(i)] = *range;
    }
    return true;
  }

  bool isWithinLimits(std::size_t axis, Range values) const {
    // Sorted, because fixed limits may fall.
    const auto [low, high] = std::minmax(ranges_[axis].low, ranges_[axis].high);
    if (graph_.axes[axis].logarithmic) values = {logarithm(values.low), logarithm(values.high)};
    // Overlap is enough, and touching counts: for limits 0 to 10, values from 8 to 15 are within,
    // values from 11 to 15 are not.
    return values.high >= low && values.low <= high;
  }

  // A line is looked at piece by piece: between the limits of one axis it may leave those of the other.
  bool isWithinLimits(const GraphCurve& curve) const {
    if (!curve.drawable) return false;
    if (curve.type != CurveType::points) {
      // Curves of the other types are judged by their whole extent, and one axis on which they
      // miss the limits is enough to rule them out.
      for (int i = 0; i < axisCount_; i++)
        if (Range all; DWWCRG("XYZ"[i], curve, all) && !isWithinLimits(static_cast<std::size_t>(i), all))
          return false;
      return true;
    }
    const CurveVectors& vectors = findCurve(curve.curve)->vectors;
    const std::span<const float> x = valuesOf(vectors.x), y = valuesOf(vectors.y);
    // Values from UNDEF() upwards mark gaps in the data.
    const auto isDefined = [&](std::size_t i) { return x[i] < UNDEF() && y[i] < UNDEF(); };
    for (std::size_t i = 0; i < x.size(); i++) {
      if (!isDefined(i)) continue;
      // The first point, and a point after a gap, has no line leading to it and is tested as a
      // piece of its own.
      const std::size_t before = i > 0 && isDefined(i - 1) ? i - 1 : i;
      const auto piece = [&](std::span<const float> values) {
        return Range{std::min(values[before], values[i]), std::max(values[before], values[i])};
      };
      // Both axes must agree on the same piece. It is judged by the rectangle around it, so a
      // slanting piece that passes just outside a corner still counts.
      if (isWithinLimits(0, piece(x)) && isWithinLimits(1, piece(y))) return true;
    }
    return false;
  }

  // To be called once for each object: it appends to titles_ and counts up legendLines_, so a
  // second call would double them. Empty title lines are skipped and leave no gap.
  void countTexts() {
    for (const std::string& title : lib_.titles)
      if (!title.empty()) titles_.push_back(title);
    // These have no legend or text box, so boxes_ stays none and only the titles take room.
    if (isPie_ || isOneGraph_) return;
    if (!graph_.titleLine.empty()) {
      legendLines_ = 1;
      legendColumns_ = lengthOf(graph_.titleLine);
    }
    for (const GraphCurve& curve : graph_.curves) {
      if (!curve.drawable || legendOf(curve).empty()) continue;
      constexpr float sample = 4;
      // A curve without a legend text takes no line. The others need four columns more than their
      // text.
      legendLines_++;
      legendColumns_ = std::max(legendColumns_, lengthOf(legendOf(curve)) + sample);
    }
    for (const std::string& text : graph_.texts) textColumns_ = std::max(textColumns_, lengthOf(text));
    // The title line counts as well: with it, six named curves still fit below the plot, and a
    // seventh sends both boxes to the right.
    if (legendLines_ > 0)
      boxes_ = legendLines_ <= 7 && texts() <= 8 ? Boxes::below : Boxes::right;
    else if (texts() > 0)
      boxes_ = texts() <= 8 ? Boxes::below : Boxes::right;
  }

  int texts() const { return static_cast<int>(graph_.texts.size()); }

  float titlesHeight() const {
    // Titles are drawn at 1.25 times the normal size, and 1.5 lines are added as a gap: two titles
    // take 1.25 x 3.5 = 4.375 character heights.
    return titles_.empty() ? 0 : 1.25f * (static_cast<float>(titles_.size()) + 1.5f) * ch();
  }

  // Finds the place of the plot, with smaller characters when there is none.
  bool layOut() {
    const float before = selectedDisplay().characterFactor;
    constexpr int mostTries = 10;
    // Up to ten reductions, each to 0.8 of the size before, which ends at about 0.11 of the first.
    // When a size fits, it stays in force for the display.
    for (int tries = 0; !place(); tries++) {
      if (tries == 0) message(Severity::note, "Viewport is too small - adjusting character size.");
      if (tries == mostTries) {
        message(Severity::warning, "Viewport is too small - adjustment of character size failed.");
        // A refused graph must not leave its display with tiny characters.
        DWSCHS(Size::absolute, before);
        return false;
      }
      DWSCHS(Size::absolute, 0.8f * selectedDisplay().characterFactor);
    }
    return true;
  }

  // Works inwards from the edges of the window and can be repeated, as each position is computed
  // afresh. False means that the present character size leaves too little room.
  bool place() {
    const bool adjust = graph_.adjust;
    const Box& window = lib_.window;
    // With "Fixed", room is kept for a title even when there is none, since the plots would
    // otherwise differ in size from graph to graph.
    const auto titleSpace = [&](std::size_t axis) { return adjust && graph_.axes[axis].title.empty() ? 0.0f : ch(); };
    const float left = window[0] + 2 * ch() + 2 * titleSpace(1);
    right_ = window[1] - 5 * cw();
    // Adjusted, a widest box of 20 columns puts the edge 5 + 20 + 5.5 = 30.5 character widths from
    // the window's; fixed, it is 26 whatever the texts are.
    if (boxes_ == Boxes::right)
      right_ = adjust ? right_ - std::max(legendWidth(), textWidth()) - 5.5f * cw() : window[1] - 26 * cw();
    firstTitle_ = window[3] - 3 * ch();
    top_ = window[3] - 2 * ch() - titlesHeight();
    xAxisSpace_ = titleSpace(0);
    float below = window[2] + 2 * ch();
    if (boxes_ == Boxes::below) {
      // The boxes stand side by side, so the longer one decides: 3 legend lines and 5 texts take 7
      // character heights. Fixed plots keep 9.
      below += adjust ? (static_cast<float>(std::max(texts(), legendLines_)) + 2) * ch() : 9 * ch();
      if (boxesWidth() > window[1] - window[0]) return false;
    }
    bottom_ = below + xAxisSpace_;
    // A plot that is only a strip shows nothing, and the numbers of a surface stand around it.
    const float leastShare = isSurface_ ? 0.6f : 0.25f;
    const float least = leastShare * (window[3] - window[2]);
    if (right_ - left < leastShare * (window[1] - window[0]) || top_ - bottom_ < least) return false;
    // To the right the boxes stand one above the other, so their lines add up, and must fit
    // between the titles and the bottom of the window.
    const float boxes = 1.1f * static_cast<float>(legendLines_ + texts() + 1) * ch();
    if (boxes_ == Boxes::right && boxes > top_ - window[2]) return false;
    // The page is set before the numbers are measured. If they turn out deeper, it is set a second
    // time with a higher bottom edge.
    DEFPAG(left, right_, 1);
    DEFPAG(bottom_, top_, 2);
    if (!adjust || isSurface_) return true;
    const float level = 1.25f * ch(); // labels that are not slanted
    // Only what goes beyond level labels is added: numbers 3 character heights deep cost 1.75
    // more. drawTexts also uses this sum, to put the boxes under them.
    xAxisSpace_ += std::max(0.0f, AXDEEP(1, [this] { drawNumbers(1, graph_.axes[0]); }) - level);
    bottom_ = below + xAxisSpace_;
    // Raising the bottom edge may have made the plot too low after all, so the height is tested
    // again.
    if (top_ - bottom_ < least) return false;
    DEFPAG(bottom_, top_, 2);
    return true;
  }

  // Of legend and texts side by side, with the frames around them and the gaps beside those.
  float boxesWidth() const {
    // A legend of 20 columns beside texts of 26 needs 24 + 30 + 1 = 55 character widths.
    const float legend = legendLines_ > 0 ? legendWidth() + 4 * cw() : 0;
    return legend + (texts() > 0 ? textWidth() + 4 * cw() : 0) + cw();
  }

  void defineAxes() {
    for (int number = 1; number <= axisCount_; number++) {
      const auto i = static_cast<std::size_t>(number - 1);
      defineAxis(number, graph_.axes[i], ranges_[i]);
    }
    if (!isSurface_) return;
    // No extent is 0, which the divisions below rely on: DWWAXE has widened limits that were
    // equal.
    const auto extent = [this](std::size_t i) { return std::abs(ranges_[i].high - ranges_[i].low); };
    const float dx = extent(0), dy = extent(1), dz = extent(2);
    // Y is stretched to look as long as X, and Z half as long. Extents of 100, 10 and 5 give
    // factors of 10 and 10.
    VUSCA(dx / dy, 2);
    VUSCA(0.5f * dx / dz, 3);
    VUAND(50, 40, 1 / (5 * std::hypot(dx, dy, dz)));
  }

  void drawTitles() {
    if (titles_.empty()) return;
    // Kept to undo the enlargement at the end; otherwise axes and legend would be drawn larger
    // than they were laid out.
    const float factor = selectedDisplay().characterFactor;
    DWSCHS(Size::relative, 1.25f);
    CJUST(0.5f, 0);
    const float room = (lib_.window[1] - lib_.window[0] - 2 * cw()) / widestLetter;
    float y = firstTitle_;
    for (const std::string& title : titles_) {
      // A title twice as wide as the room is drawn at half size, in width and height alike.
      // Shorter ones are not enlarged.
      const float fit = std::min(1.0f, room / (lengthOf(title) * cw()));
      CSIZES(fit * cw(), fit * ch());
      LINE(0.5f, y, 0);
      CHARC(escaped(title));
      // Back to full size before the next title, because lengthOf divides the measured width by
      // the library's character width and would find it too short.
      CSIZES(cw(), ch());
      y -= ch();
    }
    // Left-justified again, as the texts and legend that follow give the position where they
    // start.
    CJUST(0, 0);
    DWSCHS(Size::absolute, factor);
  }

  // The first line of the legend, and the box with texts.
  void drawTexts() {
    // A reference, not a copy: what is set here is the place of the legend that draw reads again
    // for the frame.
    auto& [x, y] = lib_.legend;
    if (boxes_ == Boxes::below) {
      x = lib_.window[0] + 3 * cw();
      y = bottom_ - 3.5f * ch() - xAxisSpace_;
    } else if (boxes_ == Boxes::right) {
      x = right_ + (graph_.adjust ? 4.5f : 3) * cw(); // beside half of the last number below the plot
      y = top_ - ch();
    }
    if (!graph_.titleLine.empty()) {
      LINE(x, y, 0);
      CHARC(escaped(graph_.titleLine));
    }
    if (texts() == 0) return;
    // Below the plot the text box is set against the right edge of the window; at the side it
    // shares the legend's left edge.
    float textX = boxes_ == Boxes::below ? lib_.window[1] - textWidth() - 3 * cw() : x;
    // Under a legend of 3 lines the texts start 1.1 x 4 = 4.4 character heights below its first
    // line, which leaves room for both frames.
    float textY =
        boxes_ == Boxes::below || legendLines_ == 0 ? y : y - 1.1f * (static_cast<float>(legendLines_) + 1) * ch();
    PLOREC(textX - cw(), textX + textWidth() + cw(), textY - (static_cast<float>(texts()) - 0.5f) * ch(),
           textY + ch(), 1);
    for (const std::string& text : graph_.texts) {
      LINE(textX, textY, 0);
      CHARC(escaped(text));
      textY -= ch();
    }
  }

  void drawAxes() {
    DWWSCO(0, foreground);
    for (int number = 1; number <= axisCount_; number++) {
      const GraphAxis& axis = graph_.axes[static_cast<std::size_t>(number - 1)];
      // Each axis is finished before the next one begins, because the routines for its numbers and
      // its title are not told which axis they belong to.
      isSurface_ ? AXIS3(number) : AXIS(1, number);
      drawNumbers(number, axis);
      if (graph_.grid != 0 && !isSurface_) drawGrid(number, axis.logarithmic);
      AXTIT(escaped(axis.title));
    }
  }

  void drawGrid(int number, bool logarithmic) {
    if (!logarithmic) return AXGRD(1, graph_.grid);
    // Limits are exponents here, so their difference is the number of decades: 1 to 1000 is 3 and
    // gets 9 lines in each, while 12 decades get one.
    const AxisRange& decades = ranges_[static_cast<std::size_t>(number - 1)];
    constexpr float many = 10; // their lines within a decade would be a grey area
    AXGGRD(std::abs(decades.high - decades.low) > many ? 1 : 9, graph_.grid);
  }

  void drawPies() {
    // No layout is made for a pie, so the place of the first title, which place sets for other
    // graphs, is set here.
    firstTitle_ = lib_.window[3] - 2 * ch();
    const Rectangle box{lib_.window[0] + 2 * cw(), lib_.window[1] - 2 * cw(), lib_.window[2] + ch(),
                        lib_.window[3] - ch() - titlesHeight()};
    drawTitles();
    for (GraphCurve& curve : graph_.curves)
      if (curve.drawable) DWWPIE(curve, box);
    DWWSCO(0, foreground);
  }

  // The order of these members matters: they are initialised as declared, and the later ones ask
  // graph_ and isSurface_. What kind of graph it is stays fixed from then on.
  Library& lib_ = library();
  Graph& graph_ = selectedGraph();
  const bool isPie_ = graph_.holds(CurveType::pie);
  const bool isSurface_ = graph_.holds(CurveType::surface);
  const int axisCount_ = isSurface_ ? 3 : 2;
  const bool isOneGraph_ = isSurface_ || graph_.holds(CurveType::contour); // without legend

  std::array<AxisRange, 3> ranges_{};
  std::vector<std::string> titles_;
  int legendLines_ = 0;
  float legendColumns_ = 0;
  float textColumns_ = 0;
  Boxes boxes_ = Boxes::none;

  float right_ = 0, bottom_ = 0, top_ = 0; // of the plot
  float firstTitle_ = 0;
  float xAxisSpace_ = 0; // for its title, and for numbers that are slanted
};

} // namespace

// The curve must be an element of the selected graph's list, not a copy: its number is worked out
// from its address, so the third one is reported as 3.
void reject(GraphCurve& curve, std::string_view what) {
  MSGPUT(what);
  MSGAPI(1, static_cast<int>(&curve - selectedGraph().curves.data()) + 1);
  if (!legendOf(curve).empty()) {
    MSGAPP(1, "with legend:");
    MSGAPP(1, legendOf(curve));
  }
  MSGAPP(1, "will not be drawn.");
  MSGUSE(2);
  curve.drawable = false;
}

bool DWWCRG(char axis, const GraphCurve& entry, Range& range) {
  const Curve& curve = *findCurve(entry.curve);
  // Any letter other than X and Y means Z.
  const std::span<const float> values = valuesOf(axis == 'X'   ? curve.vectors.x
                                                 : axis == 'Y' ? curve.vectors.y
                                                               : curve.vectors.z);
  if (values.empty()) return false;
  if (axis == 'X' && entry.type == CurveType::histogram) {
    const std::vector<Column> columns = columnsOf(curve);
    // From the outer edge of the first column to that of the last: centres from 1 to 5 with width
    // 1 give 0.5 to 5.5, so that the end columns are not cut in half.
    range = {columns.front().centre - columns.front().width / 2, columns.back().centre + columns.back().width / 2};
    return true;
  }
  const graphics::Extremes extremes = MIMATB(values);
  // A minimum above the maximum means that no defined value was found.
  if (extremes.minimum > extremes.maximum) return false;
  range = {extremes.minimum, extremes.maximum};
  // Relies on the order of CurveType: all types from histogram to bar3D are taken to stand on the
  // axis.
  const bool standsOnAxis = entry.type >= CurveType::histogram && entry.type <= CurveType::bar3D;
  // The foot of the columns must be in view: 3 to 8 becomes 0 to 8, and -4 to -2 becomes -4 to 0.
  if (axis == 'Y' && standsOnAxis) range = {std::min(range.low, 0.0f), std::max(range.high, 0.0f)};
  return true;
}

} // namespace drawing

int DWDGRA() {
  constexpr int notNow = 3;
  if (drawing::DWWCHK(drawing::State::drawingGraph, false, "DWDGRA")) return notNow;
  // Shared with the function that is queued below, because drawing happens long after this routine
  // has returned.
  const auto graph = std::make_shared<drawing::GraphDrawing>();
  if (!graph->prepare()) {
    // The flag belongs to the whole picture, so one refused graph is enough to hold back the
    // others.
    drawing::library().refused = true;
    return 1;
  }
  drawing::library().graphs.push_back({drawing::selectedDisplay().name, [graph] { graph->draw(); }});
  return 0;
}
