/*
 * Builds the texts that the graphs share, and finds out why a graph stays empty. Legends are
 * joined from parts, and an empty part vanishes, so directionPart and froudePart can be passed on
 * without a test. The reasons work alike: storedLevels and both forms of storedValues answer with
 * an empty text when they have nothing to tell, and withReason then adds no line. The functions
 * keep no state of their own, but enterBody changes the current directory, so it has to come
 * before results are read by name.
 */
#include "application/graphs/scheme.h"

#include "application/data/tables.h"
#include "application/statistics/longtermresponses.h"
#include "base/numbers.h"
#include "base/text.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "envfatigue/sorting.h"
#include "support/text/text.h"

#include <algorithm>
#include <utility>

bool enterBody(std::string_view body) {
  if (RSSUPD(body)) return true;
  message(Severity::note, "Cannot find a body named:", body);
  return false;
}

std::string curveLegend(std::string_view body, std::initializer_list<std::string> parts) {
  std::string legend(body);
  if (!body.empty()) legend += ":";
  for (const std::string& part : parts) {
    if (part.empty()) continue;
    if (!legend.empty()) legend += "  ";
    legend += part;
  }
  return legend;
}

std::string directionPart(float direction, std::string_view label) {
  if (direction == allDirections) return "All Inc.";
  return std::string(label) + REATXT(direction, "Left", "(F10.1)");
}

std::string froudePart(const GraphSelection& selection, float froude) {
  return selection.froudeNumbers.empty() ? "" : "Fro=" + REATXT(froude, "Left", "(F10.2)");
}

std::vector<ResponseSpeed> responseSpeeds(const GraphSelection& selection, std::string_view name,
                                          const DirectionsAndSpeeds& stored) {
  // A copy, because froudePart looks at the list of speeds in the selection it is given: with the
  // stored speeds filled in, each legend gets its "Fro=" although the user chose none.
  GraphSelection shown = selection;
  if (stored.froudeNumbers == std::vector{0.0f}) { // of a ship at rest, or at whatever speed the sea left her
    // Takes the first stored direction to stand for the result, so `stored.directions` must not be
    // empty.
    const auto data = quietly([&] { return RSLTDG(name, stored.directions.front(), 0); });
    if (data && wasSpeedReduced(longTermParameters(*data, false)))
      return {{0, hasForwardSpeed() ? "Speed reduced" : ""}};
  } else if (selection.froudeNumbers.empty()) {
    shown.froudeNumbers = stored.froudeNumbers;
  }
  std::vector<ResponseSpeed> speeds;
  for (float froude : shown.speeds()) speeds.push_back({froude, froudePart(shown, froude)});
  return speeds;
}

void putSubtitle(const std::string& text, const std::string& more) {
  constexpr std::size_t longestTitle = 60;
  const std::string line = text + more;
  const bool fits = line.size() <= longestTitle;
  DWOTIT(6, fits ? line : text);
  // `more` usually starts with blanks that part it from `text`; on a line of its own they would
  // shift the title.
  DWOTIT(7, fits ? "" : trim(more));
}

std::string storedValues(std::string_view what, std::vector<float> stored, float typed) {
  std::ranges::sort(stored);
  // std::unique only removes neighbours that are equal, hence the sorting first. lower_bound below
  // needs the order too.
  stored.erase(std::unique(stored.begin(), stored.end()), stored.end());
  if (stored.empty()) return {};
  constexpr std::size_t mostNamed = 10;
  const bool isMany = stored.size() > mostNamed;
  if (isMany) {
    const auto above = std::ranges::lower_bound(stored, typed);
    // Of 1 to 12 with 4.5 typed, `above` is at 5 and 4 and 5 remain. Below 1 only 1 remains,
    // beyond 12 only 12. The new vector is complete before it replaces the one that the iterators
    // point into.
    stored = {above == stored.begin() ? above : above - 1, above == stored.end() ? above : above + 1};
  }
  std::string values;
  for (std::size_t i = 0; i < stored.size(); i++)
    values += (i == 0 ? "" : i + 1 < stored.size() ? ", " : " and ") + generalText(stored[i], 6);
  return (isMany ? "The nearest " + std::string(what) + " with results: "
                 : "There are results for these " + std::string(what) + ": ") +
         values + ".";
}

std::string storedValues(const DirectionsAndSpeeds& stored, float direction, float froude) {
  std::vector<float> directions = stored.directions;
  // The mark for all directions together is no angle, and must neither match the typed one nor be
  // listed. If the typed direction is found among the rest, the speed is taken to be what is
  // missing.
  std::erase(directions, allDirections);
  return EFFNDV(direction, directions, DAGERC("TOLER DIR DEG")) < 0
             ? storedValues("wave directions", std::move(directions), direction)
             : storedValues("Froude numbers", stored.froudeNumbers, froude);
}

std::string storedLevels(std::string_view name, float typed) {
  const db::Row control = db::find(LTC::NAM, name);
  if (!control) return {};
  std::vector<float> levels;
  for (const auto& [direction, froude] : storedPairs(longTermResponses, control))
    if (const auto data = RSLTDG(name, direction, froude))
      for (std::size_t i = 0; i < std::min(probabilityLevels, data->levels.size()); i++)
        if (data->levels[i] > 0) levels.push_back(data->levels[i]);
  // Levels that recur for several directions and speeds are still in the list; storedValues sorts
  // them and drops the repeats.
  return storedValues("levels", std::move(levels), typed);
}

std::string withReason(std::string text, const std::string& reason) {
  return reason.empty() ? text : text + "\n" + reason;
}

bool addInOrder(ResultGraph& graph, std::vector<float> x, std::vector<float> y, std::string_view legend) {
  // Sorts the copies that came in by value, x and y together, so the caller's points keep their
  // order.
  EFSRXY(Order::ascending, x, y);
  return graph.add(x, y, legend);
}

std::string inBody(const std::string& text, const std::string& body) {
  return body.empty() ? text : text + " in body " + body;
}
