/*
 * Ties data values to places on the page: a direction keeps a page range and a data range, and
 * ZPAXTR turns the two into a linear scale and offset. The defining calls store ranges in the
 * shared plot state and reset `mapped`, so the arithmetic waits until a conversion asks for it.
 * Automatic limits run from MIMATB through NICLAB or NIGLAB into the same fields. Defining
 * something also ends the current axis, after keeping how far it has grown.
 */
#include "graphics/plot/pages.h"

#include "graphics/kernel/devices.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/axes.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"
#include "graphics/plot/numbers.h"

#include <algorithm>
#include <cmath>

namespace {

// Keeps how far the current axis has grown, for the next axis on that side.
void leaveAxis() {
  CurrentAxis& axis = plotState().axis;
  if (axis.direction != 0 && axis.side != 0)
    direction(axis.direction).reached[static_cast<std::size_t>(axis.side - 1)] = axis.reached;
  axis.direction = 0;
}

void ZPAXDF(int number) {
  // A new definition outdates the label texts, the mapping and the view together; with `mapped`
  // left standing, ZPAXTR would return early and keep the old scale.
  direction(number).defined = true;
  direction(number).texts.clear();
  plotState().mapped = false;
  plotState().view.computed = false;
  leaveAxis();
  if (pictureIsOpen()) moveTo({0.5f, 1.0f});
}

void setAxis(int number, const NiceLimits& limits, bool falling) {
  // A falling axis swaps its ends and turns the step around, so that stepping from the start still
  // leads to the end: 0, 10 and 2 become 10, 0 and -2.
  PlotDirection& d = direction(number);
  d.start = falling ? limits.upper : limits.lower;
  d.end = falling ? limits.lower : limits.upper;
  d.step = falling ? -limits.step : limits.step;
  ZPAXDF(number);
}

graphics::Extremes limitsOf(std::span<const float> values, int axis) {
  argument(2);
  // The size is cut to 0 or 1, so an empty span fails the range check and a huge one cannot
  // overflow the int.
  ZPIRNG(static_cast<int>(std::min<std::size_t>(values.size(), 1)), 1, 1);
  argument(3);
  ZPIRNG(axis, 1, 3);
  return MIMATB(values);
}

} // namespace

void DEFPAG(float low, float high, int axis) {
  const PlotCall call(600);
  leaveAxis();
  argument(3);
  ZPIRNG(axis, 1, 3);
  argument(2);
  if (!(low < high)) ZPERRS(623, 0);
  direction(axis).pageLow = low;
  direction(axis).pageHigh = high;
  for (PlotDirection& each : plotState().axes) each.texts.clear(); // those of the plot before
  plotState().mapped = false;
  plotState().view.computed = false;
}

void DEFAX(float start, float end, float step, int axis) {
  const PlotCall call(601);
  argument(4);
  ZPIRNG(axis, 1, 3);
  argument(2);
  if (start == end) ZPERRS(623, 0);
  argument(3);
  if (!(step != 0)) ZPERRS(623, 0);
  // The sign follows the range, which makes the quotient below positive on a falling axis too.
  // From 0 to 2000 in steps of 1 it is 2000, and NICLAB then supplies 200.
  step = std::copysign(step, end - start);

  // Nobody can read a thousand labels, and a step that was typed with a few zeros too many would draw for hours.
  if ((static_cast<double>(end) - start) / step > 1000)
    step = std::copysign(NICLAB(std::min(start, end), std::max(start, end), 10).step, step);

  PlotDirection& d = direction(axis);
  d.start = start;
  d.end = end;
  d.step = step;
  ZPAXDF(axis);
}

void DEFAXA(std::span<const float> values, int axis, bool falling) {
  const PlotCall call(670);
  const graphics::Extremes extremes = limitsOf(values, axis);
  setAxis(axis, NICLAB(extremes.minimum, extremes.maximum, 5), falling);
}

void DEFAXX(std::span<const float> values, int axis, bool falling) {
  const PlotCall call(671);
  const graphics::Extremes extremes = limitsOf(values, axis);
  setAxis(axis, NIGLAB(extremes.minimum, extremes.maximum), falling);
}

graphics::Extremes MIMATB(std::span<const float> values, int stride) {
  const PlotCall call(640);
  // The limits start the wrong way round, so the first value present replaces both. If there is
  // none, minimum < maximum fails later in NICLAB or NIGLAB.
  graphics::Extremes extremes{undefinedValue, -undefinedValue};
  for (std::size_t i = 0; i < values.size(); i += static_cast<std::size_t>(stride))
    if (isDefined(values[i])) {
      extremes.minimum = std::min(extremes.minimum, values[i]);
      extremes.maximum = std::max(extremes.maximum, values[i]);
    }
  return extremes;
}

float UNDEF() { return undefinedValue; }

graphics::Extremes limitsOfAxis(int axis) {
  const auto [low, high] = std::minmax(direction(axis).start, direction(axis).end);
  return {low, high};
}

AxisLabels labelsOf(const PlotDirection& axis) {
  // The first label is the first multiple of the step from the start on: 0.5 to 2 with step 1
  // gives label 1 and a count of 2. The small allowances keep a label that rounding has pushed
  // just past either end. From 32000 steps on, the start itself is taken.
  const double steps = static_cast<double>(axis.start) / axis.step;
  const double trifle = std::fabs(steps) > 1000 ? 0.01 : 0.0001;
  const float first =
      std::fabs(steps) < 32000 ? static_cast<float>(std::ceil(steps - trifle) * axis.step) : axis.start;
  return {first, std::max(0, static_cast<int>((static_cast<double>(axis.end) - first) / axis.step + 1.0001))};
}

void ZPAXTR() {
  PlotState& state = plotState();
  if (state.mapped) return;
  for (const int number : {1, 2}) {
    PlotDirection& d = direction(number);
    if (!d.defined) ZPERRS(613, number);
    // Page 0.2 to 0.8 for data 0 to 2 gives scale 0.3 and offset 0.2, so the value 1 lands at 0.5.
    // On a falling axis the scale is negative.
    d.scale = (d.pageHigh - d.pageLow) / (d.end - d.start);
    d.offset = d.pageLow - d.start * d.scale;
    d.pageStep = d.step * d.scale;

    const AxisLabels labels = labelsOf(d);
    d.firstLabel = labels.first;
    d.labels = labels.count;
    d.firstOffset = (d.firstLabel - d.start) * d.scale;
  }
  state.mapped = true;
}

void SELAX(int axis) {
  const PlotCall call(603);
  argument(1);
  const int number = ZPIRNG(std::abs(axis), 1, 2);
  // Has to come before the reset below, which would wipe out how far the old axis has grown.
  leaveAxis();
  const PlotDirection& d = direction(number);
  const PlotDirection& other = direction(3 - number);
  CurrentAxis& a = plotState().axis;
  a = {};
  a.direction = number;
  a.side = axis > 0 ? 1 : 2;
  // Sign of the way out of the plot in the axis's own frame. The frame of direction 2 is turned by
  // a quarter, its second coordinate pointing left, hence the opposite sign.
  a.outwards = (number == 1) == (a.side == 1) ? -1.0f : 1.0f;
  a.reached = d.reached[static_cast<std::size_t>(a.side - 1)];
  a.length = d.pageHigh - d.pageLow;
  a.firstOffset = d.firstOffset;
  a.pageStep = d.pageStep;
  a.firstLabel = d.firstLabel;
  a.step = d.step;
  a.labels = d.labels;
  placeAxis(a.side == 1 ? other.pageLow : other.pageHigh);
}

void placeAxis(float across) {
  CurrentAxis& a = plotState().axis;
  const float low = direction(a.direction).pageLow;
  if (a.direction == 1)
    a.frame = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, low, across, 0, 1};
  else
    a.frame = {0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1, 0, across, low, 0, 1};
}

PlotPoint PLOPAG(float x, float y) {
  const PlotCall call(650);
  ZPAXTR();
  const PlotDirection& dx = direction(1);
  const PlotDirection& dy = direction(2);
  return {x * dx.scale + dx.offset, y * dy.scale + dy.offset};
}

PlotPoint PAGPLO(float pageX, float pageY) {
  const PlotCall call(651);
  ZPAXTR();
  const PlotDirection& dx = direction(1);
  const PlotDirection& dy = direction(2);
  return {(pageX - dx.offset) / dx.scale, (pageY - dy.offset) / dy.scale};
}

std::optional<PlotPoint> MMLENG(std::string_view system) {
  const PlotCall call(699);
  constexpr std::array<std::string_view, 4> systems{"PLO", "PAG", "WIN", "NDC"};
  const int chosen = ZPOPTN(systems, system);
  if (chosen == 0) {
    argument(1);
    ZPERRS(682, -1);
    return std::nullopt;
  }

  // One unit of the system in normalised device coordinates.
  PlotPoint unit{1, 1};
  if (chosen <= 2) {
    // A data unit is first turned into page units; from there both systems take the same way.
    PlotPoint step{1, 1};
    if (chosen == 1) {
      ZPAXTR();
      step = {direction(1).scale, direction(2).scale};
    }
    const auto ndc = [](float x, float y) { return WINNDC(USRWIN({x, y, 0})); };
    const Point3 origin = ndc(0, 0);
    const Point3 alongX = ndc(step.x, 0);
    const Point3 alongY = ndc(0, step.y);
    unit = {std::hypot(alongX.x - origin.x, alongX.y - origin.y),
            std::hypot(alongY.x - origin.x, alongY.y - origin.y)};
  } else if (chosen == 3) {
    const Point3 origin = WINNDC({0, 0, 0});
    const Point3 far = WINNDC({1, 1, 0});
    unit = {far.x - origin.x, far.y - origin.y};
  }

  std::array<float, 4> device{};
  DATDEV({}, device);
  // A zero length or a zero device[3] yields 1.0e6 instead of a division by zero.
  const auto perMillimetre = [&](float length) {
    return length == 0 || device[3] == 0 ? 1.0e6f : 0.001f / device[3] / length;
  };
  return PlotPoint{perMillimetre(unit.x), perMillimetre(unit.y)};
}

void PLOREC(float x1, float x2, float y1, float y2, int lineType) {
  const PlotCall call(676);
  if (lineType == 0) return;
  argument(5);
  ZPIRNG(lineType, 1, 255);
  // From the middle of a side on: a broken line then has no gap at that corner.
  ZPPLIN(std::array<PlotPoint, 5>{{{(x1 + x2) / 2, y1}, {x2, y1}, {x2, y2}, {x1, y2}, {x1, y1}}}, true, lineType);
}
