#include "graphics/plot/axes.h"

#include "base/numbers.h"
#include "base/text.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"
#include "graphics/plot/markers.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr float slant = 0.5340708f; // 30.6 degrees

// Draws in the axis's own coordinates until the end of the block.
class InAxis {
public:
  InAxis() {
    BGNTRN();
    MODTRN(0);
    COMP(plotState().axis.frame);
  }
  ~InAxis() { ENDTRN(); }
  InAxis(const InAxis&) = delete;
  InAxis& operator=(const InAxis&) = delete;
};

CurrentAxis& currentAxis() {
  CurrentAxis& axis = plotState().axis;
  if (axis.direction == 0) ZPERRS(633, 0);
  return axis;
}

// The point of an axis on the page.
PlotPoint onPage(float along, float across) {
  const std::array<float, 4> p = ZPVXM4({along, across, 0, 1}, plotState().axis.frame);
  return {p[0] / p[3], p[1] / p[3]};
}

// The box of a text on the current axis, anchored at a point of the axis in the middle of its height, with a little
// room on each side.
TextBox boxOf(PlotPoint anchor, float width, float height, const CharacterAttributes& text) {
  width += text.width / 8; // more would cost the number in the corner, where the y axis begins
  TextBox box;
  std::size_t i = 0;
  for (const auto& [u, v] : {PlotPoint{0, -1}, {1, -1}, {1, 1}, {0, 1}}) {
    const float along = (u - text.horizontal) * width;
    const float up = v * height / 2;
    box[i++] =
        onPage(anchor.x + along * text.cosine - up * text.sine, anchor.y + along * text.sine + up * text.cosine);
  }
  return box;
}

// Two boxes are apart when a line along one of their sides separates them.
bool overlap(const TextBox& a, const TextBox& b) {
  for (const TextBox* box : {&a, &b})
    for (const std::size_t i : {0U, 1U, 2U, 3U}) {
      const PlotPoint from = (*box)[i];
      const PlotPoint to = (*box)[(i + 1) % 4];
      const auto range = [&](const TextBox& of) {
        graphics::Extremes e{undefinedValue, -undefinedValue};
        for (const PlotPoint& p : of) {
          const float distance = (p.x - from.x) * (to.y - from.y) - (p.y - from.y) * (to.x - from.x);
          e = {std::min(e.minimum, distance), std::max(e.maximum, distance)};
        }
        return e;
      };
      const graphics::Extremes ra = range(a);
      const graphics::Extremes rb = range(b);
      if (ra.maximum < rb.minimum || rb.maximum < ra.minimum) return false;
    }
  return true;
}

// Labels meet where axes do: the later one is left out.
bool isFree(const TextBox& box) {
  return std::ranges::none_of(plotState().axes, [&](const PlotDirection& axis) {
    return std::ranges::any_of(axis.texts, [&](const TextBox& taken) { return overlap(box, taken); });
  });
}

// True when the box is free, and now taken.
bool takeRoom(const TextBox& box) {
  if (!isFree(box)) return false;
  direction(plotState().axis.direction).texts.push_back(box);
  return true;
}

void ZP2TCK() {
  CurrentAxis& axis = plotState().axis;
  const float tick = axis.outwards * DATCHR().height / 2;
  const float across = axis.reached;
  ZPPLIN(std::array{onPage(axis.length, across), onPage(0, across)}, false, 1);
  for (int i = 0; i < axis.labels; ++i) {
    const float along = axis.firstOffset + static_cast<float>(i) * axis.pageStep;
    ZPPLIN(std::array{onPage(along, across), onPage(along, across + tick)}, false, 1);
  }
  axis.reached += tick;
}

// The angle by which labels are turned that would run into each other.
float turnOf(const CurrentAxis& axis) {
  if (!axis.inSpace) return axis.direction == 1 ? slant : -slant;
  const InAxis inAxis;
  const auto window = [&](float along, float across) { return USRWIN({axis.firstOffset + along, across, 0}); };
  const Point3 first = window(0, 0);
  if (axis.direction == 3) {
    const Point3 outwards = window(0, axis.outwards * DATCHR().height);
    return (outwards.x > first.x ? 1.0f : -1.0f) * std::numbers::pi_v<float> / 2;
  }
  const Point3 second = window(axis.pageStep, 0);
  return (second.x - first.x) * (second.y - first.y) >= 0 ? -slant : slant;
}

// Which labels are drawn when they cannot all be: each second one, or fifth, tenth ...
struct Stride {
  long first = 0; // place of the first label among the multiples of the step
  long every = 1;

  bool has(std::size_t label) const { return (first + static_cast<long>(label)) % every == 0; }
};

// For labels that need so many steps. They stand at round numbers; when there are not two of those among the labels that
// can be drawn, at the first and the last of these.
Stride strideFor(float steps, const CurrentAxis& axis, const std::vector<long>& drawable) {
  Stride stride{std::lround(axis.firstLabel / axis.step), 1};
  constexpr std::array<long, 3> factors{1, 2, 5};
  for (std::size_t i = 0; static_cast<float>(stride.every) <= steps && stride.every < 1000000; ++i)
    stride.every = factors[(i + 1) % 3] * std::lround(std::pow(10.0, (i + 1) / 3));
  const auto isShown = [&](long label) { return stride.has(static_cast<std::size_t>(label)); };
  if (drawable.size() < 2 || std::ranges::count_if(drawable, isShown) >= 2) return stride;
  return {-drawable.front(), drawable.back() - drawable.front()};
}

enum class Scale { linear, powersOfTen };

// A 0.5 written as a whole number would be a "1" at the wrong place.
bool isRoundedAway(const LabelText& label, double value, double step) {
  const std::optional<float> shown = StrReadReal(label.text);
  return shown && std::fabs(*shown - value) > 0.1 * std::fabs(step);
}

// The numbers at the ticks. One that the format cannot show is left out; a power of ten is then written as one.
std::vector<LabelText> labelTexts(const CurrentAxis& axis, Scale scale, NumberFormat format) {
  std::vector<LabelText> labels;
  for (int i = 0; i < axis.labels; ++i) {
    if (scale == Scale::powersOfTen) {
      const int exponent = static_cast<int>(std::round(axis.firstLabel)) + (axis.step < 0 ? -i : i);
      const double value = std::pow(10.0, exponent);
      labels.push_back(ZPNTXT(static_cast<float>(value), format));
      if (isRoundedAway(labels.back(), value, value)) labels.back() = powerOfTen(exponent);
      continue;
    }
    double value = axis.firstLabel + static_cast<double>(i) * axis.step;
    if (std::fabs(value) < 1.0e-5 * std::fabs(axis.step)) value = 0; // the rest of a rounding
    labels.push_back(ZPNTXT(static_cast<float>(value), format));
    if (isRoundedAway(labels.back(), value, axis.step)) labels.back().text.clear();
  }
  return labels;
}

// Beside a plot turned labels would push the title off the page.
bool isBeside(const CurrentAxis& axis) { return axis.direction == 2 && !axis.inSpace; }

// The labels of an axis, in the way in which characters are now drawn.
struct LabelRow {
  const CurrentAxis& axis;
  const std::vector<LabelText>& labels;
  CharacterAttributes text = DATCHR();
  bool alongAxis = std::fabs(text.sine) < 0.05f;
  bool acrossAxis = std::fabs(text.cosine) < 0.05f;

  float thickness() const { return text.glyphHeight * text.height; }

  // How far a label reaches outwards.
  float depth(const LabelText& label) const {
    if (alongAxis) return thickness();
    if (acrossAxis) return label.width;
    return label.width * std::fabs(text.sine) + thickness() * std::fabs(text.cosine);
  }

  enum { both, last, first, none, centred }; // the words of AXANOT
  int annotation = direction(axis.direction).annotation;

  bool isWanted(std::size_t i) const {
    if (labels[i].text.empty() || (i == 0 && (annotation == last || annotation == none))) return false;
    return i + 1 < labels.size() || annotation == both || annotation == last;
  }

  // Where its anchor stands.
  PlotPoint placeOf(std::size_t i) const {
    const float shift = annotation == centred ? axis.pageStep / 2 : 0;
    return {axis.firstOffset + static_cast<float>(i) * axis.pageStep + shift,
            axis.reached + (acrossAxis ? 0 : axis.outwards * depth(labels[i]) / 2)};
  }
};

// Those that are drawn when there is only room for one in so many steps.
Stride chooseLabels(const LabelRow& row, float steps) {
  std::vector<long> drawable; // beside a plot, the first label moves when it has no room
  for (std::size_t i = 0; i < row.labels.size(); ++i)
    if (row.isWanted(i) &&
        (isBeside(row.axis) || isFree(boxOf(row.placeOf(i), row.labels[i].width, row.thickness(), row.text))))
      drawable.push_back(static_cast<long>(i));
  return strideFor(steps, row.axis, drawable);
}

void drawChosen(const LabelRow& row, const Stride& stride) {
  const auto& [axis, labels, text, alongAxis, acrossAxis, annotation] = row;
  for (std::size_t i = 0; i < labels.size(); ++i) {
    if (!stride.has(i) || !row.isWanted(i)) continue;
    auto [along, across] = row.placeOf(i);
    float thickness = row.thickness();
    if (const float raised = labels[i].width / 2 - 0.6f * text.height;
        isBeside(axis) && alongAxis && along < raised) {
      // It reaches down to the first number below the plot, so it moves up; or it goes, when the next number would.
      const std::size_t following = i + static_cast<std::size_t>(stride.every);
      const float next = following < labels.size() ? along + static_cast<float>(stride.every) * axis.pageStep -
                                                         labels[following].width / 2 - text.width
                                                   : axis.length;
      if (raised + labels[i].width / 2 < next)
        along = raised;
      else
        thickness *= 1.5f; // unless that first number is short
    }
    if (!takeRoom(boxOf({along, across}, labels[i].width, thickness, text))) continue;
    LINE3(along, across, 0, 0);
    CHARC(labels[i].text);
  }
}

void drawLabels(Scale scale, NumberFormat format) {
  argument(1);
  ZPIRNG(format.kind, 1, 3);
  if (format.kind != 1) {
    argument(3);
    ZPIRNG(format.decimals, 0, 29);
  }
  CurrentAxis& axis = currentAxis();
  if (axis.labels == 0) return;

  const std::vector<LabelText> labels = labelTexts(axis, scale, format);
  const CharacterAttributes before = DATCHR();
  const float room = std::max(labels.front().width, labels.back().width) + before.width;
  const float step = std::fabs(axis.pageStep);
  bool turned = std::fabs(before.sine) < 0.05f && room >= step;
  // Below a plot turned labels may not have room. Then every second one is left out, or more.
  const bool thinned =
      turned && (isBeside(axis) || step * std::sin(slant) < 1.2f * before.glyphHeight * before.height);
  turned = turned && !thinned;
  if (turned) CROTA(before.angle + turnOf(axis));

  const InAxis inAxis;
  const LabelRow unjustified{axis, labels};
  const float height = axis.outwards * unjustified.text.height;
  axis.reached += height / 4;
  CJUST(!unjustified.acrossAxis                     ? 0.5f
        : axis.outwards * unjustified.text.sine > 0 ? 0.0f
                                                    : 1.0f,
        unjustified.text.glyphHeight / 2);
  const LabelRow row{axis, labels};
  if (!plotState().measures) drawChosen(row, thinned ? chooseLabels(row, room / step) : Stride());
  float deepest = 0;
  for (const LabelText& label : labels) deepest = std::max(deepest, row.depth(label));
  axis.reached += height / 2 + axis.outwards * deepest;

  if (turned) CROTA(before.angle);
  CJUST(before.horizontal, before.vertical);
}

// ---- Grids

// Lines or dots across the plot, drawn there and back in turn.
class GridPen {
public:
  GridPen(int axis, int lineType) : axis_(axis), other_(direction(3 - axis)), lineType_(lineType) {}

  void draw(float position) {
    if (lineType_ == 2 || lineType_ == -1)
      dots(position);
    else if (lineType_ == 1 && back_)
      ZPPLIN(std::array{at(position, other_.pageLow), at(position, other_.pageHigh)}, false, lineType_);
    else
      ZPPLIN(std::array{at(position, other_.pageHigh), at(position, other_.pageLow)}, false, lineType_);
    back_ = !back_;
  }

private:
  PlotPoint at(float position, float across) const {
    return axis_ == 1 ? PlotPoint{position, across} : PlotPoint{across, position};
  }

  void dots(float position) {
    for (int i = 0; i < other_.labels; ++i) {
      const float distance = static_cast<float>(i) * other_.pageStep;
      const PlotPoint p = at(position, back_ ? other_.pageLow + distance : other_.pageHigh - distance);
      if (lineType_ == 2)
        ZPPLIN(std::array{p, p}, false, 1);
      else
        ZPMARK(0, p, markerSize_);
    }
  }

  int axis_;
  const PlotDirection& other_;
  int lineType_;
  bool back_ = false;
  float markerSize_ = -1;
};

void ZPGRID(int subdivisions, int lineType, Scale scale) {
  argument(1);
  ZPIRNG(subdivisions, 1, 100);
  argument(2);
  ZPIRNG(lineType, -1, 255);
  if (lineType == 0) return;
  const CurrentAxis& axis = currentAxis();
  GridPen pen(axis.direction, lineType);
  const float low = direction(axis.direction).pageLow;
  for (int step = -1; step <= axis.labels; ++step)
    for (int j = 0; j < subdivisions; ++j) {
      float part = static_cast<float>(j) / static_cast<float>(subdivisions);
      if (scale == Scale::powersOfTen) {
        part = std::log10(1 + 9 * part);
        if (axis.step < 0) part = 1 - part;
      }
      const float position = axis.firstOffset + (static_cast<float>(step) + part) * axis.pageStep;
      if (position >= 0 && position <= axis.length + 0.001f) pen.draw(low + position);
    }
}

} // namespace

float AXDEEP(int axis, const std::function<void()>& drawLabels) {
  AXIS(-1, axis);
  CurrentAxis& current = plotState().axis;
  plotState().measures = true;
  drawLabels();
  plotState().measures = false;
  return std::fabs(current.reached);
}

void AXIS(int kind, int axis) {
  const PlotCall call(610);
  ZPAXTR();
  argument(1);
  ZPIRNG(kind, -3, 3);
  SELAX(axis);
  CurrentAxis& a = plotState().axis;
  PlotDirection& d = direction(a.direction);
  const auto side = static_cast<std::size_t>(a.side - 1);
  int place = std::abs(kind);
  if (place == 2 && !d.axisDrawn[side]) {
    argument(1);
    ZPERRS(642, kind);
    place = 1;
  }
  if (place == 1) {
    d.texts.clear();
    d.axisDrawn[side] = true;
    d.reached[side] = a.reached = 0;
  } else if (place != 2) {
    const Point3 here = DATUSR();
    placeAxis(a.direction == 1 ? here.y : here.x);
    a.side = 0;
    a.reached = 0;
  }
  if (kind >= 0) ZP2TCK();
}

void AXANOT(std::string_view option, int axis) {
  const PlotCall call(605);
  argument(2);
  ZPIRNG(axis, 1, 3);
  constexpr std::array<std::string_view, 5> options{"BOT", "LAS", "FIR", "NON", "CEN"};
  const int found = ZPOPTN(options, option);
  if (found == 0) {
    argument(1);
    ZPERRS(682, -1);
    return;
  }
  direction(axis).annotation = found - 1;
}

void AXLAB(int kind, int width, int decimals) {
  const PlotCall call(611);
  drawLabels(Scale::linear, {kind, width, decimals});
}

void AXGLAB(int kind, int width, int decimals) {
  const PlotCall call(613);
  drawLabels(Scale::powersOfTen, {kind, width, decimals});
}

void AXALAB() {
  const PlotCall call(672);
  const CurrentAxis& axis = currentAxis();
  const float beyond = axis.firstLabel + static_cast<float>(axis.labels) * axis.step;
  const NumberFormat format = NICFMT(axis.firstLabel, beyond, axis.step);
  AXLAB(format.kind, format.width, format.decimals);
}

void AXXLAB() {
  const PlotCall call(673);
  const CurrentAxis& axis = currentAxis();
  // The smallest number comes first: it says how many decimals there are.
  const float last = axis.firstLabel + static_cast<float>(axis.labels - 1) * axis.step;
  const NumberFormat format =
      axis.step < 0 ? NIGFMT(last, axis.firstLabel) : NIGFMT(axis.firstLabel, last + axis.step);
  AXGLAB(format.kind, format.width, format.decimals);
}

void AXTIT(std::string_view title) {
  const PlotCall call(614);
  CurrentAxis& axis = currentAxis();
  const CharacterAttributes before = DATCHR();
  if (std::fabs(before.cosine) > 0.05f && std::fabs(before.cosine) < 0.95f) {
    ZPERRS(651, 0);
    return;
  }
  const std::string_view shown = trimEnd(title);
  if (const float fit = std::fabs(axis.length) / DATCXC(shown).width; fit < 1 && std::fabs(before.sine) < 0.5f)
    CSIZES(fit * before.width, fit * before.height);
  const CharacterAttributes text = DATCHR();
  const TextExtent extent = DATCXC(shown);
  const float height = axis.outwards * text.height;
  const float glyph = text.glyphHeight;
  const auto moreLines = static_cast<float>(extent.lines - 1);
  float across = axis.reached + height / 4;
  if (std::fabs(text.sine) < 0.5f) {
    CJUST(axis.length * text.cosine >= 0 ? 1.0f : 0.0f, (glyph - moreLines) / 2);
    axis.reached = across + (glyph + moreLines) * height;
    across += (glyph + moreLines) * height / 2;
    takeRoom(boxOf({axis.length, across}, extent.width, (glyph + moreLines) * text.height, DATCHR()));
  } else {
    CJUST(axis.outwards * text.sine > 0 ? 0.0f : 1.0f, text.sine * axis.length < 0 ? glyph : -moreLines);
    axis.reached = across + extent.width * axis.outwards;
  }
  {
    const InAxis inAxis;
    LINE3(axis.length, across, 0, 0);
    CHARC(shown);
  }
  axis.reached += height / 2;
  CSIZES(before.width, before.height);
  CJUST(before.horizontal, before.vertical);
}

void AXGRD(int subdivisions, int lineType) {
  const PlotCall call(617);
  ZPGRID(subdivisions, lineType, Scale::linear);
}

void AXGGRD(int subdivisions, int lineType) {
  const PlotCall call(618);
  ZPGRID(subdivisions, lineType, Scale::powersOfTen);
}
