// Lines, arcs, markers and labels.

#include "graphics/drivers/characters.h"
#include "graphics/drivers/hpgl/penplotter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <utility>

namespace {

constexpr int dots = 2; // a line type: only the end of each line

// Numbers of the character sets 1 to 11. Small plotters have fewer, whose national ones (2, 3 and 4) make their letters of
// two characters, the second an accent over the first: "A{" is "Ä".
constexpr int characterSets[] = {0, 32, 30, 33, 34, 35, 36, 37, 38, 39, 31};
constexpr int smallCharacterSets[] = {0, 3, 3, 2, 2, 0, 2, 4, 4, 3, 2};

// The position of a character here is its index in the rows of nationalSets, so both must keep the
// same order and length. A row that is too short would have empty entries, and those characters
// would vanish from labels.
constexpr std::string_view replaced = "'@[\\]^`{|}~";
struct Letters {
  int characterSet;
  std::array<std::string_view, replaced.size()> of;
};
// A set without a row, such as 6, keeps these characters unchanged.
constexpr Letters nationalSets[] = {
    {2, {"'", "@", "\\", "[", "A|", " ", "`", "^", "]", "a~", " "}},
    {3, {"'", "@", "A{", "O{", "A|", " ", "`", "a}", "o}", "a~", " "}},
    {4, {"~", "@", "A{", "O{", "U{", " ^", " `", "a}", "o}", "u}", " "}},
    {5, {"~", "a`", " |", "\\", " ", " ^", " `", "e'", "u`", "e`", " }"}},
    {7, {"~", "@", " |", "\\", "e'", " ^", "u`", "a`", "o`", "e`", "i`"}},
    {8, {" '", "@", "\\", "N|", "#", " ^", "`", " ", "n~", "c", " ~"}},
    {9, {" '", "@", "A|", "C", "O|", " ^", "`", "a~", "c", "o~", " "}},
    {10, {"'", "@", "A{", "O{", "A|", " ", "`", "a}", "o}", "a~", " "}},
    {11, {"~", "E", "A{", "O{", "A|", "U{", "e'", "a}", "o}", "a|", "u}"}},
};

// Replaces single characters by what the small plotters need: in set 4 the text "[x" becomes
// "A{x", since "[" is at place 2 of the row.
std::string withAccents(int characterSet, const std::string& text) {
  const auto* row = std::ranges::find(nationalSets, characterSet, &Letters::characterSet);
  std::string written;
  for (const char character : text) {
    const std::size_t place = replaced.find(character);
    if (character == '_') {
      written += " _";
    } else if (character == '#' && (characterSet == 8 || characterSet == 9)) {
      written += ' ';
    } else if (place != std::string_view::npos && row != std::end(nationalSets)) {
      written += row->of[place];
    } else {
      written += character;
    }
  }
  return written;
}

} // namespace

// ---- Lines

HpglText& PenPlotter::command(std::string_view letters) {
  // Another command ends the list behind PR, so the next point needs its own PR. An absolute point
  // stays due.
  if (next_ == Next::following) next_ = Next::first;
  return out_.text(letters);
}

void PenPlotter::writePoint(PlotterPoint to, bool draw) {
  if (std::exchange(down_, draw) != draw) out_.text(draw ? "PD" : "PU");
  // The first point is absolute, the next starts a PR list and later ones join it: (100,250),
  // (600,250), (600,550) give PA100,250 PR500,0 ,0,300. The differences are taken between whole
  // units, so cut fractions do not add up.
  if (next_ == Next::absolute) {
    out_.text("PA").list({to.x, to.y});
    next_ = Next::first;
  } else {
    out_.text(next_ == Next::first ? "PR" : ",").list({to.x - written_.x, to.y - written_.y});
    next_ = Next::following;
  }
  written_ = to;
}

// The last digit of a line type is its pattern, those before are the pattern's length in per cent of the paper's diagonal.
void PenPlotter::writeLineType() {
  constexpr std::string_view patterns = "125346"; // of the digits from 3 to 8
  // Dots are made by the pen itself in draw(), so the plotter is told to use solid lines.
  const int type = lineType_ == dots ? 1 : lineType_;
  if (std::exchange(knownLineType_, type) == type) return;
  command("LT");
  const int digit = type % 10;
  // LT without numbers means a solid line.
  if (digit < 3 || digit > 8) return;
  int percent = type / 10;
  // Type 124 has digit 4 and 12 per cent. Here it loses the 10 and gives LT-2,2.0, while a small
  // plotter gets LT2,12.0.
  const bool adaptive = percent >= 10 && !isSmall(); // whole patterns between the points
  if (adaptive) percent -= 10;
  const char pattern = patterns[static_cast<std::size_t>(digit - 3)];
  float length = percent != 0 ? static_cast<float>(percent) : dashLength_ * dash_;
  if (percent == 0 && digit == 3) length /= 2;
  if (percent == 0 && fixedDashes_ && (pattern == '4' || pattern == '5' || pattern == '6')) length *= 2;
  out_.text(adaptive ? "-" : "").text({&pattern, 1}).text(",").real(length);
  knownDash_ = dash_;
}

// Nothing is written yet, so of several moves in a row just the last one costs pen travel.
void PenPlotter::move(Point to) {
  last_ = to;
  pending_ = Pending::move;
}

void PenPlotter::draw(Point to) {
  const bool dotted = lineType_ == dots;
  if (pending_ != Pending::nothing && !dotted) writePoint(inUnits(last_), false);
  writeLineType();
  // A dot: the pen travels to the end while up and is then lowered on the spot.
  if (dotted) writePoint(inUnits(to), false);
  writePoint(inUnits(to), true);
  pending_ = Pending::nothing;
  last_ = to;
}

void PenPlotter::arc(bool clockwise) {
  const Point begin = std::exchange(last_, picture_.endPoint);
  // Nothing is drawn without arcs in the plotter, which capabilities() reports; the current point
  // still goes to the end.
  if (!drawsArcs()) {
    pending_ = Pending::move;
    return;
  }
  if (std::exchange(pending_, Pending::nothing) != Pending::nothing) writePoint(inUnits(begin), false);
  writeLineType();
  const PlotterPoint centre = inUnits(picture_.topPoint);
  const auto arc = plotterArc(begin, last_, picture_.topPoint, clockwise);
  constexpr int farthest = 32767; // that a small plotter knows
  // A centre out of range makes the arc so flat that a straight line to its end replaces it.
  if (isSmall() && std::max(std::abs(centre.x), std::abs(centre.y)) > farthest) {
    next_ = Next::absolute;
    writePoint(inUnits(last_), true);
  } else {
    if (!std::exchange(down_, true)) out_.text("PD");
    if (arc) command("AA").list({centre.x, centre.y}).text(",").list({arc->sweep, arc->chord});
    written_ = inUnits(last_);
  }
  // The plotter finds the end of the arc itself from a rounded centre and sweep. An absolute point
  // keeps that error out of what follows.
  next_ = Next::absolute;
}

// ---- Markers

void PenPlotter::marker(int type) {
  if (isSmall()) return strokeMarker(type);
  constexpr std::string_view characters = "OCHDEAFBLGIJKNM";
  if (pending_ != Pending::nothing) writePoint(inUnits(last_), false);
  if (!std::exchange(markerSet_, true)) command("SA");
  look_.writeUpright(out_, {markerSize_, markerSize_ * 5 / 3.75f});
  out_.text("LB").text(characters.substr(static_cast<std::size_t>(type), 1)).text(endOfLabel);
  // The label has moved the pen past the character, so the next point is absolute and starts again
  // from last_.
  next_ = Next::absolute;
  pending_ = Pending::move;
}

void PenPlotter::strokeMarker(int type) {
  // Strokes are solid whatever the line type. It is put back afterwards, and since writeLineType()
  // then knows type 1, the next line writes its pattern again.
  const int lineType = std::exchange(lineType_, 1);
  writeLineType();
  lineType_ = lineType;
  const int half = static_cast<int>(markerSize_) / 2;
  const PlotterPoint centre = inUnits(last_);
  // Strokes lie on a grid whose point (2, 2) is the centre: size 80 gives half 40 and steps of 20,
  // and -40 + 2 * 20 = 0.
  for (const MarkerStroke& stroke : markerStrokes(type))
    writePoint({centre.x - half + stroke.x * (half / 2), centre.y - half + stroke.y * (half / 2)}, stroke.draw);
  pending_ = Pending::move;
}

// ---- Labels

int PenPlotter::characterSetNumber() const {
  const bool few = model_ == 7470 || (model_ == 7440 && !enhanced_);
  // Sets count from 1, and anything lower is taken as 1. Set 4 is place 3: 33 in the full table, 2
  // in the small one.
  const auto place = static_cast<std::size_t>(std::max(picture_.characterSet, 1) - 1);
  return few ? smallCharacterSets[place] : characterSets[place];
}

void PenPlotter::text(const std::string& characters) {
  const int set = characterSetNumber();
  if (std::exchange(knownCharacterSet_, set) != set) command("CS").integer(set);
  if (pending_ == Pending::move) writePoint(inUnits(last_), false); // else it goes on where the last label ended
  if (std::exchange(down_, false)) out_.text("PU");

  const TextPlace place(last_, picture_.endPoint, picture_.topPoint);
  const Point glyph{isSmall() ? 0.67f : picture_.proportions.x, picture_.proportions.y};
  std::vector<float> spaces;
  if (!isSmall()) {
    if (std::exchange(markerSet_, false)) command("SS");
    // A character cell is 1.5 times as wide and twice as high as its letter. ES makes up the
    // difference: width 0.5 gives 2 / 1.5 - 1 = .333, so the text still fills its length.
    spaces = {2 / (3 * glyph.x) - 1, 1 / (2 * glyph.y) - 1};
  }
  // The size comes from the untranslated text, so a letter written with an accent counts once.
  if (look_.write(out_, place, characters.size(), glyph, spaces)) {
    const std::string text = sevenBits(picture_.characterSet, characters);
    const bool accents = set >= 2 && set <= 4;
    out_.text("LB").text(accents ? withAccents(picture_.characterSet, text) : text).text(endOfLabel);
  }
  last_ = picture_.endPoint;
  // A text that follows directly carries on without a move, while lines and markers first go to
  // last_.
  pending_ = Pending::labelEnd;
  next_ = Next::absolute;
}
