// Lines, arcs, markers, areas and labels.

#include "graphics/drivers/characters.h"
#include "graphics/drivers/hpgl/hpgl2.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int dots = 2;        // a line type: only the end of each line
constexpr float usualDash = 5; // mm

// Of the character sets 0 to 11. The device has no letters of Portugal, set 9.
constexpr int symbolSets[] = {0, 21, 4, 19, 39, 38, 37, 9, 83, 21, 4, 19};
constexpr int withoutLetters = 9;

constexpr int shades[] = {2, 5, 15, 30, 40, 60, 90}; // per cent, of the styles from 128 on

} // namespace

// ---- The pen

void Hpgl2::endPolyline() {
  if (std::exchange(polyline_, false)) out_.text(";");
}

HpglText& Hpgl2::command(std::string_view letters) {
  endPolyline();
  return out_.text(letters);
}

// A point that does not move the pen is drawn only when nothing is there yet. A move ends with a line of no length, which
// is a dot: dotted lines are made of them.
void Hpgl2::writePoint(PlotterPoint to, bool draw) {
  if (absolute_) {
    if (down_) command("PU");
    command("PA").list({to.x, to.y});
    absolute_ = down_ = false;
    written_ = to;
    return;
  }
  if (to == written_ && (down_ || !draw)) return;
  if (!std::exchange(polyline_, true)) out_.text("PE7");
  if (!draw) out_.text("<");
  out_.encoded(to.x - written_.x).encoded(to.y - written_.y);
  if (!draw) out_.encoded(0).encoded(0);
  down_ = true;
  written_ = to;
}

void Hpgl2::writeStart() {
  absolute_ = true;
  writePoint(inUnits(last_), false);
}

// ---- Attributes

void Hpgl2::writeAttributes() {
  if (wanted_.pen != known_.pen) command("SP").integer(wanted_.pen);
  // Dots are round, and have a size that can be seen.
  const auto isRound = [](int lineType) { return lineType % 10 == 2 || lineType % 10 == 3; };
  const bool round = isRound(wanted_.lineType);
  if (wanted_.lineType != known_.lineType || wanted_.dash != known_.dash) {
    if (round) {
      command("LA1,4");
    } else if (isRound(known_.lineType)) {
      command("LA");
    }
    writeLineType();
  }
  const float width = std::max(wanted_.width, round ? 0.36f : 0.0f);
  if (width != known_.width) command("PW").real(width);
  known_ = wanted_;
  known_.width = width;
}

// The last digit of a line type is its pattern, those before are the pattern's length in per cent of the paper's diagonal.
void Hpgl2::writeLineType() {
  constexpr std::string_view patterns = "1253468"; // of the digits from 3 on
  command("LT");
  const int digit = wanted_.lineType % 10;
  if (digit <= dots) return;
  int percent = wanted_.lineType / 10;
  const bool adaptive = percent >= 10; // whole patterns between the points
  if (adaptive) percent -= 10;
  const char pattern = patterns[static_cast<std::size_t>(digit - 3)];
  float length = percent != 0 ? static_cast<float>(percent) : usualDash * wanted_.dash;
  if (digit == 3) length /= 2;
  if (pattern == '6' || pattern == '8') length *= 2;
  out_.text(adaptive ? "-" : "").text({&pattern, 1}).text(",").real(length).text(percent != 0 ? ",0" : ",1");
}

// ---- Lines

void Hpgl2::move(Point to) {
  last_ = to;
  pending_ = Pending::move;
  if (!areaOpen_) return;
  writeStart();
  command("PM");
  outlineOpen_ = true;
  pending_ = Pending::nothing;
}

void Hpgl2::draw(Point to) {
  writeAttributes();
  const bool dotted = wanted_.lineType == dots;
  if (pending_ != Pending::nothing && !dotted) writePoint(inUnits(last_), false);
  writePoint(inUnits(to), !dotted);
  if (dotted && !down_) writePoint(inUnits(to), true);
  pending_ = Pending::nothing;
  last_ = to;
}

void Hpgl2::arc(bool clockwise) {
  writeAttributes();
  if (pending_ != Pending::nothing) writeStart();
  if (!std::exchange(down_, true)) command("PD");
  const PlotterPoint centre = inUnits(picture_.topPoint);
  if (const auto arc = plotterArc(last_, picture_.endPoint, picture_.topPoint, clockwise))
    command("AA").list({centre.x, centre.y}).text(",").list({arc->sweep, arc->chord}).text(";");
  last_ = picture_.endPoint;
  written_ = inUnits(last_);
  pending_ = Pending::nothing;
}

void Hpgl2::marker(int type) {
  const int lineType = std::exchange(wanted_.lineType, 1);
  writeAttributes();
  const int half = static_cast<int>(markerSize_) / 2;
  const PlotterPoint centre = inUnits(last_);
  for (const MarkerStroke& stroke : markerStrokes(type))
    writePoint({centre.x - half + stroke.x * (half / 2), centre.y - half + stroke.y * (half / 2)}, stroke.draw);
  wanted_.lineType = lineType;
  pending_ = Pending::move;
}

// ---- Areas

void Hpgl2::area(int style) {
  if (areaOpen_) return endArea(); // any order ends the area that is open
  if (mode_ == pens || style <= 0) return;
  Fill fill{0, 0};
  penAfterArea_ = -1;
  if (style == 1) {
    fill = mode_ == greys && wanted_.pen > 0 ? Fill{10, grey_[static_cast<std::size_t>(fillPen_)]} : Fill{1, 0};
  } else if (style >= 3 && style <= 10) {
    fill = {11, style - 2};
  } else if (style >= 128) { // the shades of pen 1, then those of pen 2 ...
    constexpr int count = std::size(shades);
    const int number = style - 128;
    if (number >= (mode_ == greys ? count : 7 * count)) return;
    penAfterArea_ = std::exchange(wanted_.pen, number / count + 1);
    fill = {10, shades[number % count]};
  }
  if (fill.kind == 0) return;
  wanted_.lineType = 1;
  writeAttributes();
  endPolyline();
  if (fill != knownFill_) {
    out_.text("FT").integer(fill.kind);
    if (fill.kind > 1) out_.text(",").integer(fill.value);
  }
  knownFill_ = fill;
  areaOpen_ = true;
  outlineOpen_ = false;
}

void Hpgl2::endArea() {
  areaOpen_ = false;
  if (outlineOpen_) { // else clipping has left nothing, and the plotter would fill the last area again
    polyline_ = false;
    out_.text(";PM2FP");
    absolute_ = true;
  }
  pending_ = Pending::move;
  if (penAfterArea_ >= 0) wanted_.pen = penAfterArea_;
}

// ---- Labels

void Hpgl2::text(const std::string& characters) {
  constexpr Font fonts[] = {{0, 48, 0, 0}, {0, 52, 0, 0},  {0, 5, 0, 0}, {0, 5, 0, 1},
                            {0, 52, 3, 0}, {0, 101, 0, 0}, {0, 5, 3, 0}, {0, 3, 0, 0, 0}};
  writeAttributes();
  if (pending_ == Pending::move) writeStart(); // else it goes on where the last label ended
  Font font = fonts[picture_.fontOf(std::size(fonts))];
  font.symbols = symbolSets[picture_.characterSet];
  if (font != knownFont_) {
    command("SD1,").integer(font.symbols).text(",2,").integer(font.spacing).text(",5,").integer(font.posture);
    out_.text(",6,").integer(font.weight).text(",7,").integer(font.typeface).text("SS");
  }
  knownFont_ = font;

  const TextPlace place(last_, picture_.endPoint, picture_.topPoint);
  const float width = picture_.proportions.x;
  endPolyline();
  if (look_.write(out_, place, characters.size(), picture_.proportions, {(0.7f - width) / width})) {
    const int letters = picture_.characterSet == withoutLetters ? 1 : picture_.characterSet;
    out_.text("LB").text(sevenBits(letters, characters)).text(endOfLabel);
  }
  last_ = picture_.endPoint;
  pending_ = Pending::labelEnd;
  absolute_ = true;
}
