// longterm.cpp
//
// Long term responses: against the probability that they are exceeded, or against the wave direction.

#include "application/graphs/scheme.h"
#include "application/statistics/longtermresponses.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "support/text/text.h"

#include <algorithm>

namespace {

// The levels up to the first that is not used, and their responses. Return periods may follow them.
void keepLevels(LongTermData& data) {
  // Cut to the shorter of the two lists first, so that the resize at the end can only shorten the
  // responses and never adds zeros to them.
  data.levels.resize(std::min({data.levels.size(), data.responses.size(), probabilityLevels}));
  // Everything from the first unused level on goes, even positive numbers behind it: 1, 2, 3, 0,
  // 50 becomes 1, 2, 3. When all levels are used, find_if gives the end and nothing is erased.
  data.levels.erase(std::ranges::find_if(data.levels, [](float level) { return level <= 0; }), data.levels.end());
  data.responses.resize(data.levels.size());
}

// Calls the routine for each result that exists, with the directions and speeds that it has. One that was emptied is
// told.
template <class Each>
void forEachResult(const GraphSelection& selection, std::span<const std::string> names, bool& isTold, Each each) {
  forEachBody(selection, [&](const std::string& body) {
    for (const std::string& name : names) {
      // A name that one body lacks is passed over without a message, because another body may have
      // it.
      const auto stored = quietly([&] { return RSLTCL(name); });
      if (stored && !stored->directions.empty()) {
        each(body, name, *stored);
      } else if (stored) {
        tellNotComputed(name);
        // Set for the whole command and never reset; draw uses it to decide whether the user has
        // already heard why the graph is empty.
        isTold = true;
      }
    }
  });
}

GlCbkStatus draw(ResultGraph& graph, LongTermKind kind, bool isTold, const std::string& whyNone) {
  // With no curve, a message already given and no further reason to add, another text would tell
  // the user nothing new. A reason in whyNone is still untold, so then the graph is asked to draw
  // and gives it.
  if (graph.curves() == 0 && isTold && whyNone.empty()) return nothingShown;
  const bool slamming = kind == LongTermKind::slamming;
  DWOATI("Y", "Response");
  DWOLTI(slamming ? "Specific Point" : "Response Variable");
  DWOTIT(5, slamming ? "Long Term Slamming Response" : "Long Term Response");
  return graph.draw(withReason("No long term response is displayed", whyNone));
}

} // namespace

GlCbkStatus DISLTP(LongTermKind kind, const GraphSelection& selection, std::span<const std::string> names) {
  ResultGraph graph;
  bool isTold = false;
  std::string whyNone;
  forEachResult(selection, names, isTold, [&](const std::string& body, const std::string& name, const auto& stored) {
    // A copy for each result, because the entry for all directions is added only where this result
    // has one.
    std::vector<float> directions = selection.directions;
    if (std::ranges::count(stored.directions, allDirections)) directions.push_back(allDirections); // always shown
    for (const auto& [froude, speed] : responseSpeeds(selection, name, stored))
      for (float direction : directions) {
        auto data = quietly([&] { return RSLTDG(name, direction, froude); });
        if (!data) {
          // Each miss overwrites the one before, so the reason given at the end is that of the
          // last pair without data.
          whyNone = storedValues(stored, direction, froude);
          continue;
        }
        // Must come before the test for empty levels, since it is what removes the unused ones.
        keepLevels(*data);
        if (data->levels.empty()) continue;
        const std::string legend = curveLegend(body, {name, directionPart(direction), speed});
        if (!addInOrder(graph, data->levels, data->responses, legend)) tellTooManyCurves(legend);
      }
  });
  DWOATI("X", "-Log10(Prob)");
  return draw(graph, kind, isTold, whyNone);
}

GlCbkStatus DISLTD(LongTermKind kind, const GraphSelection& selection, std::span<const std::string> names,
                   float level) {
  ResultGraph graph;
  bool isTold = false;
  std::string whyNone;
  forEachResult(selection, names, isTold, [&](const std::string& body, const std::string& name, const auto& stored) {
    for (const auto& [froude, speed] : responseSpeeds(selection, name, stored)) {
      std::vector<float> directions, responses;
      // Takes the directions the result has, not those of the selection, because here the
      // direction is the abscissa.
      for (float direction : stored.directions) {
        // The entry for all directions together has no place on a direction axis.
        if (direction == allDirections) continue;
        const auto response = quietly([&] { return RSLTDQ(name, direction, froude, level); });
        // A direction without a response at this level is left out of both lists, so they stay
        // paired. With 0, 45 and 90 stored and 45 missing, the curve has the points 0 and 90.
        if (!response) continue;
        directions.push_back(direction);
        responses.push_back(*response);
      }
      if (directions.empty()) {
        // Recorded only when no direction at all gave a response for this speed; single gaps are
        // not mentioned.
        whyNone = storedLevels(name, level);
        continue;
      }
      const std::string legend = curveLegend(body, {name, speed});
      if (!addInOrder(graph, directions, responses, legend)) tellTooManyCurves(legend);
    }
  });
  DWOATI("X", "Wave Direction");
  DWOTIT(6, "Probability level: " + REATXT(level, "Left", "(F10.4)"));
  return draw(graph, kind, isTold, whyNone);
}
