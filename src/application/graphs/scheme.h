// scheme.h
//
// What the graphs of results do alike: go through the bodies, read what may be missing, name the curves.

#pragma once

#include "application/data/datasets.h"
#include "application/graphs/graphs.h"
#include "database/directory.h"
#include "envfatigue/resultgraph.h"
#include "support/messages/messages.h"

#include <initializer_list>
#include <string>
#include <vector>

// The most curves of results that are told apart by number or name.
inline constexpr int mostResultCurves = 7;

// Makes the directory of a body the current one. False, after a message, when there is no such body.
bool enterBody(std::string_view body);

// Calls the routine for each body, with its directory as the current one; without bodies once, with an empty name.
template <class Each>
void forEachBody(const GraphSelection& selection, Each each) {
  if (selection.bodies.empty()) return each(std::string());
  for (const std::string& body : selection.bodies) {
    const DirectoryScope before(DSCDIR());
    if (enterBody(body)) each(body);
  }
}

// The answer of a routine that reads, without what it says when there is nothing.
template <class Read>
auto quietly(Read read) {
  const Quiet hush(4);
  return read();
}

//     HULL:  HEAVE  Dir=45.0  Fro=0.20       parts that are empty are left out
std::string curveLegend(std::string_view body, std::initializer_list<std::string> parts);
std::string directionPart(float direction, std::string_view label = "Dir="); // "All Inc." for all together
std::string froudePart(const GraphSelection& selection, float froude);       // empty without forward speed

// A speed for which a long term response is drawn, and how the legend names it.
struct ResponseSpeed {
  float froude;
  std::string part;
  bool operator==(const ResponseSpeed&) const = default;
};
// The speeds that were chosen, or else all that the result has. One with the speed reduced in high waves has no other,
// whatever was chosen. `stored`: what RSLTCL answers for it, with a direction at least.
std::vector<ResponseSpeed> responseSpeeds(const GraphSelection& selection, std::string_view name,
                                          const DirectionsAndSpeeds& stored);

// The title below the main one; in two lines when both parts do not fit into one.
void putSubtitle(const std::string& text, const std::string& more);

// Why nothing is shown for a value that was typed: "There are results for these levels: 1, 2 and 8.", or, of more than ten,
// the nearest ones. Empty without any.
std::string storedValues(std::string_view what, std::vector<float> stored, float typed);
// The same for the directions, or else for the speeds.
std::string storedValues(const DirectionsAndSpeeds& stored, float direction, float froude);
// The same for the levels of a long term response in the current data set.
std::string storedLevels(std::string_view name, float typed);
// What is said when a graph has no curves, with that reason below it.
std::string withReason(std::string text, const std::string& reason);

// Adds a curve in the order of x, whatever the order in which its points were given. For curves that have one y for each
// x: those of SN curves, say, have steps.
[[nodiscard]] bool addInOrder(ResultGraph& graph, std::vector<float> x, std::vector<float> y,
                              std::string_view legend);

// "HEAVE in body HULL", or the text alone without bodies.
std::string inBody(const std::string& text, const std::string& body);

// "Response spectrum       12 in body HULL has not been calculated.": the first text has a field for the name or
// number.
template <class Name>
void tellLeftOut(std::string_view text, const Name& name, const std::string& body, std::string_view why) {
  if (body.empty())
    message(Severity::note, text, name, why);
  else
    message(Severity::note, text, name, "in body", body, why);
}
