/*
 * Collects curves in a graph of the drawing library, puts them out as one picture and fills a box
 * with their parameters. Curves are counted as the library accepts them; without one, drawing ends
 * in a message. open_ records how far the picture has been begun, so that begin(), drawDisplay()
 * and end() take it up where it stands and the destructor can close what is left.
 */
#include "envfatigue/resultgraph.h"

#include "base/text.h"
#include "drawing/curves.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "environment/actions.h"
#include "support/messages/remarks.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

// ---- The graph ----------------------------------------------------------------------------------------------------

ResultGraph::ResultGraph(int room) : room_(room) {
  DWKCUR();
  DWKVEC();
  DWIDIS("GRAPH", resultDisplay);
  DWIDIS("GRAPH", upperDisplay);
  DWRSET(); // what it warns of is no reason to stop
  // The result display comes last and so stays selected for the curves that follow.
  for (std::string_view display : {upperDisplay, resultDisplay}) {
    DWSDIS("GRAPH", display);
    DWOGAD("Adjust");
  }
}

bool ResultGraph::add(std::span<const float> x, std::span<const float> y, std::string_view legend,
                      std::string_view type) {
  if (curves_ == room_) return false;
  const CurveAnswer curve = DWACUR(x, y, legend, type);
  if (curve.status != 0) return false;
  curves_++;
  lastCurve_ = curve.curve;
  return true;
}

bool ResultGraph::addHeights(std::span<const float> x, std::span<const float> y, std::span<const float> z,
                             std::string_view type) {
  CurveVectors vectors;
  const std::pair<int*, std::span<const float>> parts[] = {{&vectors.x, x}, {&vectors.y, y}, {&vectors.z, z}};
  for (const auto& [vector, values] : parts) {
    const VectorAnswer answer = DWPVEC(values);
    if (answer.status != 0) return false;
    *vector = answer.id;
  }
  const int curve = DWNCUR(vectors, "");
  if (DWOCUR(curve, type) != 0) return false;
  curves_++;
  lastCurve_ = curve;
  return true;
}

bool ResultGraph::begin(std::string_view display) {
  // Each stage opens only on top of the one before it; a display that the caller has already begun
  // is kept.
  if (open_ == Open::nothing && DWBDRW() == 0) open_ = Open::picture;
  if (open_ == Open::picture && DWBDIS("GRAPH", display) == 0) open_ = Open::display;
  return open_ == Open::display;
}

bool ResultGraph::drawDisplay(std::string_view display) {
  if (!begin(display)) return false;
  const bool drawn = DWDGRA() == 0;
  if (DWEDIS() == 0) open_ = Open::picture;
  return drawn && open_ == Open::picture;
}

bool ResultGraph::end() {
  bool ended = true;
  if (open_ == Open::display) ended = DWEDIS() == 0;
  // DWEDRW stands first in the condition, so that the picture is closed even when its display
  // could not be.
  if (open_ != Open::nothing) ended = DWEDRW() == 0 && ended;
  open_ = Open::nothing;
  return ended;
}

GlCbkStatus ResultGraph::draw(std::string_view withoutCurves) {
  if (curves_ == 0) {
    message(Severity::warning, withoutCurves);
    return GlCbkStop;
  }
  const bool drawn = drawDisplay(resultDisplay);
  return end() && drawn ? GlCbkDone : GlCbkStop;
}

GlCbkStatus ResultGraph::drawBelow(float share, std::string_view withoutCurves) {
  if (curves_ == 0) return draw(withoutCurves);
  // A share of 0.7 gives the upper graph the heights from 0.7 to 1 and the lower one those from 0
  // to 0.7.
  DWSVPT("GRAPH", upperDisplay, {0, 1, share, 1});
  DWSVPT("GRAPH", resultDisplay, {0, 1, 0, share});
  const bool upper = drawDisplay(upperDisplay);
  // The titles have been drawn with the upper graph; emptied, they do not appear again over the
  // lower one.
  for (int line = 1; line <= 8; line++) DWOTIT(line, "");
  return draw(withoutCurves) == GlCbkDone && upper ? GlCbkDone : GlCbkStop;
}

void tellTooManyCurves(std::string_view curve) {
  remark(GlLeftOut(), "Too many curves. Display of $ ignored.", curve);
}

// A negative value passes the test as well, so callers give the largest magnitude.
void widenTinyRange(float largest, std::string_view axis) {
  constexpr float tiny = 1e-9f;
  if (largest <= tiny && !DWOALM(axis).fixed && DWOASP(axis) == "LINEAR") DWOALM(axis, {true, 0, 1, 0.25f});
}

// ---- Parameters ---------------------------------------------------------------------------------------------------

namespace {

bool practicallyEqual(float a, float b) {
  constexpr float tolerance = 1e-6f;
  // The tolerance is relative to b: 5 accepts a difference of 0.000005, while 0 is matched by 0
  // alone.
  return std::abs(a - b) <= tolerance * std::abs(b);
}

} // namespace

std::string parameterLine(std::string_view label, float value, std::size_t labelWidth) {
  constexpr std::size_t width = 20;
  return fit(label, labelWidth) + REATXT(value, "Right", "Pretty", 5, static_cast<int>(width - labelWidth));
}

void SharedParameters::add(std::span<const LabelledValue> parameters) {
  // The count, not an empty list, tells the first curve: once nothing is shared, a later curve
  // must not fill the list again.
  if (curves_++ == 0) {
    shared_.assign(parameters.begin(), parameters.end());
    return;
  }
  std::erase_if(shared_, [&](const auto& known) {
    return std::ranges::none_of(parameters, [&](const LabelledValue& other) {
      return known.first == other.first && practicallyEqual(known.second, other.second);
    });
  });
}

void SharedParameters::putBox() const {
  if (shared_.empty()) return;
  std::vector<std::string> lines{curves_ == 1 ? "Parameter values" : "Identical parameters"};
  for (const auto& [label, value] : shared_) lines.push_back(parameterLine(label, value));
  DWOPTX(lines);
}
