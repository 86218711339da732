// Pie charts.
//
// Where a label stands is worked out in coordinates of its segment: u from the middle of the pie outwards along the
// middle of the segment, v across it, counter-clockwise.

#include "graphics/plot/pies.h"

#include "base/text.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/plot/frame.h"
#include "graphics/plot/lines.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

PlotPoint operator+(PlotPoint a, PlotPoint b) { return {a.x + b.x, a.y + b.y}; }
PlotPoint operator-(PlotPoint a, PlotPoint b) { return {a.x - b.x, a.y - b.y}; }
PlotPoint operator*(float f, PlotPoint p) { return {f * p.x, f * p.y}; }
PlotPoint polar(float angle) { return {std::cos(angle), std::sin(angle)}; }
float length(PlotPoint p) { return std::hypot(p.x, p.y); }

struct Segment {
  PlotPoint centre; // moved out, when the pie explodes
  float start = 0;  // angles in radians
  float end = 0;
  float width() const { return end - start; }
  float middle() const { return (start + end) / 2; }
};

Segment segmentOf(int number) {
  const PieState& pie = plotState().pie;
  const PieState::Options& o = pie.options;
  const auto i = static_cast<std::size_t>(number);
  // The stored angles are running ends, so segment i begins where i - 1 ends. Mode 2 centres the
  // first segment on the chosen angle, mode 3 lets it end there, otherwise it starts there: with
  // 90 degrees and angle 0, -45 to 45, -90 to 0 or 0 to 90. At least one angle must be stored.
  const float first = pie.angles[0];
  const float offset = o.angle * radiansPerDegree - (o.angleMode == 2 ? first / 2 : o.angleMode == 3 ? first : 0);
  Segment s;
  s.start = offset + (i > 1 ? pie.angles[i - 2] : 0);
  s.end = offset + pie.angles[i - 1];
  s.centre = PlotPoint{pie.x, pie.y} + o.explode * polar(s.middle());
  return s;
}

// ---- Labels

struct Label {
  std::string text;
  TextExtent extent;
  PlotPoint half;   // half width and height of its box
  PlotPoint centre; // of the box, on the page
  float angle = 0;
  bool inside = false;

  std::vector<PlotPoint> box() const {
    const PlotPoint along = half.x * polar(angle);
    const PlotPoint up = half.y * polar(angle + pi / 2);
    return {centre + along + up, centre - along + up, centre - along - up, centre + along - up};
  }
  // From the box to the pie; a third point when it bends. Empty: none.
  std::vector<PlotPoint> arrow;
};

std::string textOf(int number, std::string_view own) {
  const PieState& pie = plotState().pie;
  const PieState::Options& o = pie.options;
  const auto i = static_cast<std::size_t>(number - 1);
  std::string text(trimEnd(own));
  text += o.textBefore;
  if (o.showValue) {
    // The value is recovered from the angle it takes up. With a sum of 12, a quarter of the circle
    // gives 3 back. The angles come from absolute values, so a -3 is shown as 3 too.
    const float value = (pie.angles[i] - (i > 0 ? pie.angles[i - 1] : 0)) * pie.valuePerRadian;
    text += ZPNTXT(value, pie.valueFormat, 20).text + o.valueText;
  }
  if (o.showPercentage) text += ZPNTXT(pie.percentages[i], o.percentageFormat, 20).text + o.percentageText;
  return text;
}

// Looks for a place within the segment, at least `margin` away from its edges: as far out as possible, then moved away
// from the edge that is too near. The box stays upright. The answer is the centre of the box.
std::optional<PlotPoint> placeUprightInside(const Segment& segment, float radius, PlotPoint half, float margin) {
  const float m = segment.middle();
  const float w = segment.width();
  const PlotPoint out = polar(m);
  const PlotPoint across = polar(m + pi / 2);
  // The box starts with its middle on the tip of the segment. It slides out until its outermost
  // corner lies on the circle of this radius, which already leaves the margin to the rim.
  const float r = radius - margin;
  std::array<PlotPoint, 4> corners; // as (u, v)
  const std::array<PlotPoint, 4> offsets{
      {{half.x, half.y}, {-half.x, half.y}, {-half.x, -half.y}, {half.x, -half.y}}};
  for (std::size_t i = 0; i < 4; ++i)
    corners[i] = {offsets[i].x * out.x + offsets[i].y * out.y, offsets[i].x * across.x + offsets[i].y * across.y};
  // The quadrant of the middle direction picks the corner that is furthest out, in the order of
  // `offsets`. The second remainder handles negative angles: -0.5 radians gives -1, then 3, the
  // lower right corner.
  const auto outermost = static_cast<std::size_t>((static_cast<int>(std::floor(2 * m / pi)) % 4 + 4) % 4);

  PlotPoint centre;
  const auto moveBy = [&](PlotPoint by) {
    centre = centre + by;
    for (PlotPoint& corner : corners) corner = corner + by;
  };
  const PlotPoint first = corners[outermost];
  // At its own v the corner needs u = sqrt(r * r - v * v). With r = 5, a corner at (1, 3) moves by
  // 3 to (4, 3); a v beyond r never meets the circle.
  if (std::fabs(first.y) >= r) return std::nullopt;
  moveBy({std::sqrt(r * r - first.y * first.y) - first.x, 0});
  for (const PlotPoint& corner : corners)
    if (corner.x < margin) return std::nullopt;

  // Which of the two straight edges has pushed the box: 0 clockwise of the middle, 1
  // counter-clockwise. Pushed by both, it does not fit. From half a circle on, the edges are not
  // examined.
  std::array<bool, 2> pushed{};
  for (std::size_t i = 0; i < 4 && w < pi; ++i) {
    if (i == outermost) continue;
    const float angle = std::atan2(corners[i].y, corners[i].x);
    // Distance to the nearer edge, negative outside the segment. With a width of 90 degrees, a
    // corner 4 from the tip and 15 degrees off the middle has 4 * sin(30 degrees) = 2.
    const float distance = length(corners[i]) * std::sin(w / 2 - std::fabs(angle));
    if (distance >= 0.99f * margin) continue;
    const float side = angle > 0 ? 1.0f : -1.0f;
    pushed[angle > 0 ? 1 : 0] = true;
    if (pushed[0] && pushed[1]) return std::nullopt;
    const PlotPoint edge{std::cos(w / 2), side * std::sin(w / 2)};
    const PlotPoint inwards{std::sin(w / 2), -side * std::cos(w / 2)};
    // First the missing distance is made up at right angles to the edge. Then the box slides
    // parallel to that edge, which keeps the distance, until the outermost corner is back on the
    // circle: with r = 5 and b = 3 it ends 4 along the edge.
    moveBy((margin - distance) * inwards);
    const PlotPoint corner = corners[outermost];
    const float b = corner.x * inwards.x + corner.y * inwards.y;
    if (std::fabs(b) > r) return std::nullopt;
    moveBy(std::sqrt(r * r - b * b) * edge + b * inwards - corner);
  }
  return segment.centre + centre.x * out + centre.y * across;
}

std::optional<PlotPoint> placeTurnedInside(const Segment& segment, float radius, PlotPoint half, float margin) {
  const float r = radius - margin;
  if (half.y >= r) return std::nullopt;
  // Distance from the tip to the inner end of a box whose outer corners lie on the circle. With r
  // = 5 and halves of 1 and 3 it is 4 - 2 = 2.
  const float inner = std::sqrt(r * r - half.y * half.y) - 2 * half.x;
  const float corner = std::hypot(inner, half.y);
  const float w = segment.width();
  // The inner corners are the ones closest to the straight edges, so testing them is enough. For
  // half a circle or more, the inner end alone is compared with the margin.
  const bool fits =
      w >= pi ? inner >= margin
              : inner > 0 && corner >= margin && corner * std::sin(w / 2 - std::atan2(half.y, inner)) >= margin;
  if (!fits) return std::nullopt;
  return segment.centre + (inner + half.x) * polar(segment.middle());
}

// An upright label outside: a radial leg leads away from the pie, then one straight sideways (or upwards) to the box.
void placeOutside(Label& label, const Segment& segment, float radius, float distance, float gap) {
  const PieState::Options& o = plotState().pie.options;
  const PlotPoint out = polar(segment.middle());
  // Position 0 puts the box to the left or right, 2 does so where the segment points more sideways
  // than up or down, and the remaining choice puts it above or below.
  const bool beside = o.boxPosition == 0 || (o.boxPosition == 2 && std::fabs(out.x) > std::fabs(out.y));
  const PlotPoint away = beside ? PlotPoint{out.x >= 0 ? 1.0f : -1.0f, 0} : PlotPoint{0, out.y >= 0 ? 1.0f : -1.0f};
  const float part = beside ? std::fabs(out.x) : std::fabs(out.y); // of the radial direction that leads away
  const float sideways = beside ? std::fabs(out.y) : std::fabs(out.x);
  const float halfAway = beside ? label.half.x : label.half.y;
  const float halfSide = beside ? label.half.y : label.half.x;

  const int mode = std::max(o.legMode - 1, 0); // 0 radial, 1 straight, 2 both
  float radial = mode == 1 ? 0 : o.legs[0];
  float straight = mode == 1 ? o.legs[0] : mode == 2 ? o.legs[1] : 0;
  if (mode == 0 && radial <= 0) radial = 6 * gap;
  if (mode == 1 && straight <= 0) straight = 2 * gap;
  radial = std::max(radial, 0.0f);
  straight = std::max(straight, 0.0f);

  if (o.justify) {
    // The near sides of the boxes line up in a column, counted from the middle of the pie; the
    // segment's own shift is therefore taken off. With radius 1, part 0.5, column 2, no shift and
    // a radial leg of 0.2, the straight leg is 2 - 0.6 = 1.4.
    const float column = std::max(std::fabs(o.column), radius + 8 * gap) - o.explode * part;
    if ((radius + radial) * part > column) radial = std::max(0.0f, column / part - radius);
    straight = std::max(0.0f, column - (radius + radial) * part);
  } else if (mode != 2) {
    // The nearest corner of the box belongs on the circle at this distance from the pie.
    const float circle = radius + distance;
    // Distance from the segment's tip to the nearest point of the box for legs r and s. The
    // sideways part is 0 when the box reaches across that axis.
    const auto nearest = [&](float r, float s) {
      return std::hypot((radius + r) * part + s, std::max(0.0f, (radius + r) * sideways - halfSide));
    };
    // Halves the interval 30 times. This works because the distance never shrinks as a leg grows;
    // the upper end, which is returned, does not come to lie within the circle.
    const auto fitted = [&](float low, float high, const auto& at) {
      for (int i = 0; i < 30; ++i) (at((low + high) / 2) < circle ? low : high) = (low + high) / 2;
      return high;
    };
    const float far = 2 * (circle + halfSide + halfAway);
    // A given leg that reaches too far is shortened. One that is too short keeps its length, and
    // the other leg makes up the rest. `far` is long enough for either.
    const bool beyond = nearest(radial, straight) > circle;
    const auto alongRadial = [&](float r) { return nearest(r, straight); };
    const auto alongStraight = [&](float s) { return nearest(radial, s); };
    if (mode == 0)
      beyond ? radial = fitted(0, radial, alongRadial) : straight = fitted(0, far, alongStraight);
    else
      beyond ? straight = fitted(0, straight, alongStraight) : radial = fitted(0, far, alongRadial);
  }

  const PlotPoint edge = segment.centre + radius * out;
  const PlotPoint knee = edge + radial * out;
  const PlotPoint end = knee + straight * away;
  label.centre = end + halfAway * away;
  // The arrow keeps a gap at both ends. A leg no longer than the gap is dropped, and what it lacks
  // is taken off the other one: with gap 1 and a radial leg of 0.4, the tip lies 0.6 along the
  // straight leg. If too little remains, there is no arrow.
  if (radial > gap) {
    const PlotPoint tip = edge + gap * out;
    if (straight > gap)
      label.arrow = {end - gap * away, knee, tip};
    else if (radial > 2 * gap)
      label.arrow = {knee - (gap - straight) * out, tip};
  } else if (straight > gap) {
    label.arrow = {end - gap * away, edge + radial * out + (gap - radial) * away};
  }
}

// The label of a segment in its place; empty when there is none, or no room for it.
Label labelOf(int number, std::string_view own, const Segment& segment) {
  PieState& pie = plotState().pie;
  PieState::Options& o = pie.options;
  Label label;
  label.text = textOf(number, own);
  if (StrIsBlank(label.text)) return {};
  const CharacterAttributes c = DATCHR();
  label.extent = DATCXC(label.text);
  // Mode 2 treats the stored width as a minimum, so a longer text widens its own box. Mode 1
  // stores the width of the next label that is not blank and switches to 2, so the order in which
  // segments are drawn matters.
  if (o.boxWidthMode == 2) label.extent.width = std::max(label.extent.width, o.boxWidth);
  if (o.boxWidthMode == 1) {
    o.boxWidth = label.extent.width;
    o.boxWidthMode = 2;
  }
  const float margin = o.boxMargin * c.height;
  // The last line counts with the height of its glyphs alone. Two lines with a glyphHeight of 0.7
  // make 1.7 character heights.
  const float height = (static_cast<float>(label.extent.lines - 1) + c.glyphHeight) * c.height;
  label.half = {label.extent.width / 2 + margin, height / 2 + margin};

  const float insideDistance = std::max(o.insideDistance, 0.01f) * c.height;
  const float outsideDistance = std::max(o.outsideDistance, 0.01f) * c.height;
  const float gap = std::min(c.height, outsideDistance) / 8;
  const float middle = segment.middle();
  const bool onLeft = std::cos(middle) < 0;
  // On the left half the text gets another half turn, or it would stand upside down.
  if (o.rotate) label.angle = onLeft ? middle + pi : middle;

  // 0 goes straight outside and 2 gives the label up when it does not fit; 1 tries inside first
  // and then falls through to a place outside.
  if (o.inside != 0) {
    const auto place = o.rotate ? placeTurnedInside : placeUprightInside;
    if (const auto centre = place(segment, pie.radius, label.half, insideDistance)) {
      label.centre = *centre;
      label.inside = true;
      return label;
    }
    if (o.inside == 2) return {};
  }
  if (o.rotate) {
    label.centre = segment.centre + (pie.radius + outsideDistance + label.half.x) * polar(middle);
    label.arrow = {segment.centre + (pie.radius + outsideDistance - gap) * polar(middle),
                   segment.centre + (pie.radius + gap) * polar(middle)};
  } else {
    placeOutside(label, segment, pie.radius, outsideDistance, gap);
  }
  return label;
}

void writeLabel(const Label& label, bool onLeft) {
  const int mode = plotState().pie.options.textJustification;
  const CharacterAttributes before = DATCHR();
  float justification = mode == 1 ? 0 : mode == 3 ? 1 : 0.5f;
  // 4 aligns labels on the left half to the left and those on the right half to the right; 5 does
  // the opposite.
  if (mode == 4 || mode == 5) justification = onLeft == (mode == 4) ? 0 : 1;
  CROTA(label.angle);
  CJUST(justification, 0);
  const PlotPoint along = polar(label.angle);
  const PlotPoint up = polar(label.angle + pi / 2);
  const auto lines = static_cast<float>(label.extent.lines);
  // Where the foot of the first line stands, from the middle of the box.
  float height = ((lines - 1 + before.glyphHeight) / 2 - before.glyphHeight) * before.height;

  const std::string newLine{before.escape, 'N'};
  std::string_view rest = label.text;
  while (!rest.empty()) {
    const std::size_t end = std::min(rest.find(newLine), rest.size());
    const PlotPoint at = label.centre + (justification - 0.5f) * label.extent.width * along + height * up;
    LINE(at.x, at.y, 0);
    CHARC(rest.substr(0, end));
    rest.remove_prefix(std::min(end + newLine.size(), rest.size()));
    height -= before.height;
  }
  CROTA(before.angle);
  CJUST(before.horizontal, before.vertical);
}

// ---- Segments

// Draws in a colour until the end of the block; a negative one is the current colour.
class Colour {
public:
  explicit Colour(int index) : before_(colourIndex()) {
    if (index >= 0 && index != before_) COTIND(index);
  }
  ~Colour() {
    if (colourIndex() != before_) COTIND(before_);
  }
  // Not to be copied: a copy would set the old colour back at the end of its own life.
  Colour(const Colour&) = delete;
  Colour& operator=(const Colour&) = delete;

private:
  int before_;
};

// FILSEG sets a style, HACSEG a spacing. With neither above 0, a segment gets its outline and
// label alone.
struct SegmentFill {
  int style = 0; // above 0: filled, else hatched when there is a spacing
  float angle = 0;
  float spacing = 0;
};

void ZPPSEG(int number, std::string_view own, const SegmentFill& fill) {
  const PieState& pie = plotState().pie;
  const Segment segment = segmentOf(std::abs(number));
  // Placed before anything is drawn, since the hatching has to know which box to leave free.
  const Label label = labelOf(std::abs(number), own, segment);
  const PieState::Options& o = pie.options;
  const int colour = colourIndex();
  const bool isFilled = fill.style > 0;
  const bool isHatched = !isFilled && fill.spacing > 0;

  // A negative number draws the label without its segment.
  if (number > 0) {
    const std::vector<PlotPoint> outline = ZPARCP(segment.centre, pie.radius, segment.start, segment.width(), 80);
    std::vector<std::vector<PlotPoint>> area{outline};
    if (label.inside && o.fillBox) area.push_back(label.box()); // hatching leaves the label free
    if (isHatched)
      ZPHTCH(area, segment.centre, fill.spacing, fill.angle, 1);
    else if (isFilled)
      fillArea(outline, fill.style);
    const int outlineColour = (isFilled || isHatched) && o.outlineColour >= 0 ? o.outlineColour : colour;
    if (fill.style != 1 || outlineColour != colour) {
      const Colour drawn(outlineColour);
      ZPPLIN(outline, true, 1);
    }
  }
  if (label.text.empty()) return;

  if (o.arrow != 0 && !label.arrow.empty()) {
    const Colour drawn(o.arrowColour);
    // An arrow has two points or three. With three, the leg from the box to the knee is a plain
    // line, and the head belongs to the last leg.
    const std::size_t last = label.arrow.size() - 1;
    if (last == 2) ZPPLIN(std::span(label.arrow).first(2), false, 1);
    const PlotPoint from = label.arrow[last - 1];
    const PlotPoint to = label.arrow[last];
    PLARRW(from.x, from.y, to.x, to.y, o.arrowSize > 0 ? o.arrowSize : 0.3f, 1, o.arrow == 1);
  }
  int behind = -1; // colour behind the text, when it is known
  if (isFilled) {
    // A box colour from 0 on means style 1 in that colour; -1 and -2 repeat the style of the
    // segment, and anything lower is a style number: -5 gives style 5, in the current colour.
    const int style = o.boxColour >= 0 ? 1 : o.boxColour >= -2 ? fill.style : -o.boxColour;
    if (label.inside) behind = colour;
    const int boxColour = o.boxColour >= 0 ? o.boxColour : colour;
    const bool repeats = label.inside && style == fill.style && boxColour == colour;
    if (o.fillBox) {
      behind = boxColour;
      const Colour drawn(boxColour);
      if (!repeats) fillArea(label.box(), style);
    }
  }
  if (o.frameBox) {
    const Colour drawn(o.frameColour);
    ZPPLIN(label.box(), true, 1);
  }
  // Text in the colour that lies behind it would vanish, so it moves on by one: inside a segment
  // filled in colour 3 it is written in 4. With nothing known behind it, the current colour stays.
  const Colour drawn(o.textColour >= 0 ? o.textColour : behind == colour ? colour + 1 : colour);
  writeLabel(label, std::cos(segment.middle()) < 0);
}

// Checks the segment number; false when there is no pie.
bool isSegment(int number) {
  argument(1);
  const int count = static_cast<int>(plotState().pie.angles.size());
  if (count == 0) {
    ZPERRS(662, 0);
    return false;
  }
  ZPIRNG(std::abs(number), 1, count);
  return true;
}

} // namespace

void DEFPIE(float x, float y, float radius) {
  const PlotCall call(660);
  PieState& pie = plotState().pie;
  pie.x = x;
  pie.y = y;
  pie.radius = radius;
}

bool PIEDEF(std::span<const float> values) {
  const PlotCall call(665);
  PieState& pie = plotState().pie;
  // Cleared before the checks: after a failure there are no angles, and isSegment then finds no
  // pie.
  pie.angles.clear();
  pie.percentages.clear();
  argument(2);
  ZPIRNG(static_cast<int>(std::min<std::size_t>(values.size(), 31)), 1, 30);
  double sum = 0;
  for (const float value : values) sum += std::fabs(value);
  argument(1);
  if (!(sum >= smallestLength)) {
    ZPERRS(112, 0);
    return false;
  }

  pie.valuePerRadian = static_cast<float>(sum / (2 * std::numbers::pi));
  pie.valueFormat = pie.options.valueFormat;
  double angle = 0;
  for (const float value : values) {
    angle += std::fabs(value) / sum * 2 * std::numbers::pi;
    pie.angles.push_back(static_cast<float>(angle));
    // Kind 0 leaves the format to the data: the largest kind, width and number of decimals among
    // the values serve for all. Formats and SUM are read here, so PIESET has to come before PIEDEF
    // to affect this pie.
    if (pie.options.valueFormat.kind == 0) {
      const NumberFormat format = NICFMT(0, 0, value);
      pie.valueFormat = {std::max(pie.valueFormat.kind, format.kind), std::max(pie.valueFormat.width, format.width),
                         std::max(pie.valueFormat.decimals, format.decimals)};
    }
  }

  // Percentages in units of their last digit. To make them add up, those change that were rounded furthest.
  const int unit = static_cast<int>(std::round(std::pow(10.0, pie.options.percentageFormat.decimals)));
  std::vector<int> rounded;
  std::vector<double> rest;
  int excess = -100 * unit;
  for (const float value : values) {
    const double exact = std::fabs(value) / sum * 100 * unit;
    rounded.push_back(static_cast<int>(exact + 0.5));
    // In whole thousandths, so that tiny rounding differences do not decide between equal shares.
    // Three equal values without decimals give 33 each and an excess of -1; the first then becomes
    // 34.
    rest.push_back(std::trunc((exact - rounded.back()) * 1000));
    excess += rounded.back();
  }
  if (pie.options.sumTo100)
    for (; excess != 0; excess += excess > 0 ? -1 : 1) {
      // An excess is taken from the share that was rounded up the furthest, a shortage is added to
      // the one rounded down the furthest. Setting its rest to 0 lets the next turn choose
      // another.
      const auto at = excess > 0 ? std::ranges::min_element(rest) : std::ranges::max_element(rest);
      rounded[static_cast<std::size_t>(at - rest.begin())] += excess > 0 ? -1 : 1;
      *at = 0;
    }
  for (const int percentage : rounded)
    pie.percentages.push_back(static_cast<float>(percentage) / static_cast<float>(unit));
  return true;
}

void PIESET(std::string_view option, std::initializer_list<int> whole, std::initializer_list<float> real) {
  const PlotCall call(666);
  PieState::Options& o = plotState().pie.options;
  // Numbers that the caller leaves out count as 0, whole and real ones alike; PIESET("ROT") thus
  // switches turning off.
  const auto integer = [&](int lowest, int highest, std::size_t position = 0) {
    argument(2);
    return ZPIRNG(position < whole.size() ? whole.begin()[position] : 0, lowest, highest);
  };
  const auto number = [&](std::size_t position = 0) {
    return position < real.size() ? real.begin()[position] : 0.0f;
  };
  // The text begins behind the first blank of the option, further blanks included: "PER  %" gives
  // " %". Without a blank the old text stays.
  const auto text = [&](std::string& target) {
    if (const std::size_t blank = option.find(' '); blank != std::string_view::npos)
      target = option.substr(blank + 1);
  };
  const auto format = [&](int mostDecimals) {
    return NumberFormat{integer(0, 3), integer(0, 30, 1), integer(0, mostDecimals, 2)};
  };

  // The values are places in the list of words below, counted from 1, so both need the same order;
  // 0, for an unknown word, ends in the default branch.
  enum {
    INS = 1,
    ROT,
    EXP,
    BOXDI,
    ARROW,
    ANG,
    JUS,
    DAT,
    PER,
    PRE,
    TEXTCO,
    BOXCO,
    FRAMEC,
    TEXTBO,
    FRAMEB,
    SUM,
    OUTLIN,
    PIEDI,
    ARRCOL,
    SEGBLA,
    DFORM,
    PFORM,
    TEXTJU,
    DEF,
    ARRLEN,
    BOXWI,
    ARRSIZ,
    BOXPOS
  };
  constexpr std::array<std::string_view, 28> options{
      "INS",    "ROT",   "EXP",    "BOXDI",  "ARROW",  "ANG",   "JUS",    "DAT",   "PER",    "PRE",
      "TEXTCO", "BOXCO", "FRAMEC", "TEXTBO", "FRAMEB", "SUM",   "OUTLIN", "PIEDI", "ARRCOL", "SEGBLA",
      "DFORM",  "PFORM", "TEXTJU", "DEF",    "ARRLEN", "BOXWI", "ARRSIZ", "BOXPOS"};
  switch (ZPOPTN(options, option)) {
  case INS: o.inside = integer(0, 2); break;
  case ROT: o.rotate = integer(0, 1) == 1; break;
  case EXP: o.explode = integer(0, 1) == 1 ? number() : 0; break;
  case BOXDI: o.boxMargin = number(); break;
  case ARROW: o.arrow = integer(0, 2); break;
  case ANG:
    o.angleMode = integer(0, 3);
    o.angle = number();
    break;
  case JUS:
    o.justify = integer(0, 1) == 1;
    o.column = number();
    break;
  case DAT:
    o.showValue = integer(0, 1) == 1;
    text(o.valueText);
    break;
  case PER:
    o.showPercentage = integer(0, 1) == 1;
    text(o.percentageText);
    break;
  case PRE: text(o.textBefore); break;
  case TEXTCO: o.textColour = integer(-1, 32767); break;
  case BOXCO: o.boxColour = integer(-8191, 32767); break;
  case FRAMEC: o.frameColour = integer(-1, 32767); break;
  case TEXTBO: o.fillBox = integer(0, 1) == 1; break;
  case FRAMEB: o.frameBox = integer(0, 1) == 1; break;
  case SUM: o.sumTo100 = integer(0, 1) == 1; break;
  case OUTLIN: o.outlineColour = integer(-1, 32767); break;
  case PIEDI: {
    const int which = whole.size() == 0 ? 0 : *whole.begin();
    if (which != 2) o.insideDistance = number();
    if (which != 1) o.outsideDistance = number();
    break;
  }
  case ARRCOL: o.arrowColour = integer(-1, 32767); break;
  case SEGBLA: integer(0, 1); break;
  case DFORM: o.valueFormat = format(29); break;
  // Kind 0 brings the default back here, whereas DFORM keeps it as the sign that PIEDEF is to
  // choose.
  case PFORM:
    o.percentageFormat = format(4);
    if (o.percentageFormat.kind == 0) o.percentageFormat = PieState::Options().percentageFormat;
    break;
  case TEXTJU: o.textJustification = integer(0, 5); break;
  case DEF: o = {}; break;
  case ARRLEN:
    o.legMode = integer(0, 3);
    o.legs = {number(0), number(1)};
    break;
  case BOXWI:
    o.boxWidthMode = integer(0, 2);
    o.boxWidth = number();
    break;
  case ARRSIZ: o.arrowSize = number(); break;
  case BOXPOS: o.boxPosition = integer(0, 2); break;
  default: argument(1); ZPERRS(682, -1);
  }
}

void HACSEG(int segment, std::string_view label, float hatchAngle) {
  const PlotCall call(667);
  if (!isSegment(segment)) return;
  SegmentFill fill;
  // A negative angle or segment number leaves the spacing at 0, which ZPPSEG takes as no hatching.
  if (segment > 0 && hatchAngle >= 0) {
    fill.angle = hatchAngle * radiansPerDegree;
    fill.spacing = hatchDistance * MMLENG("PAGE").value_or(PlotPoint{}).x;
  }
  ZPPSEG(segment, label, fill);
}

void FILSEG(int segment, std::string_view label, int fillIndex) {
  const PlotCall call(668);
  if (!isSegment(segment)) return;
  argument(3);
  ZPIRNG(fillIndex, 1, 8191);
  ZPPSEG(segment, label, {fillIndex, 0, 0});
}

void HACREP(int lines, float width, int crossLines, float crossWidth) {
  const PlotCall call(689);
  argument(1);
  ZPIRNG(lines, 1, 9);
  argument(3);
  ZPIRNG(crossLines, 0, 9);
  // A width has a meaning for two lines or more and is 0 otherwise: 3, 1.5, 1, 0.4 is kept as 3,
  // 1, 1, 0.
  plotState().hatch = {lines, lines > 1 ? std::clamp(width, 0.0f, 1.0f) : 0, crossLines,
                       crossLines > 1 ? std::clamp(crossWidth, 0.0f, 1.0f) : 0};
}

void PLARRW(float x1, float y1, float x2, float y2, float headLength, float headWidth, bool filled) {
  const PlotCall call(694);
  const PlotPoint millimetre = MMLENG("PAGE").value_or(PlotPoint{1, 1});
  const PlotPoint from{x1, y1};
  const PlotPoint to{x2, y2};
  // At least a tenth of a millimetre, so that two equal points do not lead to a division by zero.
  const float whole = std::max(length(to - from), 0.1f * millimetre.x);
  const PlotPoint unit = (1 / whole) * (to - from);
  const PlotPoint across{unit.y, -unit.x};
  // The head length counts in character heights and is cut to the whole arrow, so a short one is
  // all head.
  const float head = std::min(DATCHR().height * headLength, whole);
  const float half = headWidth * head / 2;
  const PlotPoint base = from + (whole - head) * unit;
  if (filled && half > 0) {
    bool back = false;
    const float spacing = penWidth * millimetre.y;
    // Strokes along the arrow, a pen width apart, fill the triangle; at half the offset they are
    // half as long as the head. Every second one runs back, which saves the pen the way to its
    // next start.
    for (float offset = -half + spacing; offset < half; offset += spacing, back = !back) {
      const PlotPoint foot = base + offset * across;
      const PlotPoint side = foot + head * (1 - std::fabs(offset) / half) * unit;
      ZPPLIN(back ? std::array{side, foot} : std::array{foot, side}, false, 1);
    }
  }
  ZPPLIN(std::array{to, base + half * across, base - half * across}, true, 1);
  if (head < whole) ZPPLIN(std::array{base, from}, false, 1);
}
