// definitions.cpp
//
// Speed-reduction curves and specific points.

#include "application/graphs/scheme.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "support/text/text.h"

// Of the selection only the bodies matter to a curve, which is drawn over all its wave heights. A
// name that fails one of the three checks is told and skipped, and the loop goes on with the next.
GlCbkStatus DISSPC(const GraphSelection& selection, std::span<const std::string> names) {
  ResultGraph graph(mostResultCurves);
  forEachBody(selection, [&](const std::string& body) {
    for (const std::string& name : names) {
      const auto curve = RSSPDC(name);
      if (!curve) {
        tellLeftOut("Speed curve $$$$$$$$ does not exist", name, body, "");
        continue;
      }
      if (curve->heights.empty()) {
        tellLeftOut("Speed-reduction curve $$$$$$$$", name, body, "has not been calculated.");
        continue;
      }
      const std::string legend = (body.empty() ? "" : body + ":") + " " + name + ": " + curve->texts[0];
      if (!addInOrder(graph, curve->heights, curve->froudeNumbers, legend)) {
        tellTooManyCurves(inBody("Speed-reduction curve " + name, body));
        continue;
      }
      // Set again for each curve that was added, so the axis titles are those of the last one.
      DWOATI("X", curve->texts[1]);
      DWOATI("Y", curve->texts[2]);
    }
  });
  DWOTIT(5, "Speed-reduction curve");
  return graph.draw("No Speed-reduction curve is displayed");
}

GlCbkStatus DISSPP(std::span<const std::string> names, std::string_view plane) {
  // Turns an axis letter of the plane into an index of position: for "XZ", place(0) is 0 and
  // place(1) is 'Z' - 'X' = 2. The plane must have two letters from X to Z, since nothing is
  // checked here.
  const auto place = [&](std::size_t axis) { return static_cast<std::size_t>(plane[axis] - 'X'); };
  ResultGraph graph;
  std::optional<SpecificPoint> last;
  for (const std::string& name : names) {
    const auto point = RSSPPG(name);
    if (!point) continue;
    last = point;
    // Each point goes in as a curve with a single value on each axis, so graph.curves() below
    // counts points.
    if (!graph.add(std::span(&point->position[place(0)], 1), std::span(&point->position[place(1)], 1), name))
      message(Severity::note, "Too many points. Display of $$$$$$$$ ignored", name);
  }
  // Coordinates and description belong to one point, so they are written only when the graph holds
  // exactly one.
  if (graph.curves() == 1) {
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < 3; i++)
      lines.push_back(parameterLine(std::string(1, "XYZ"[i]), last->position[i], 2));
    DWOPTX(lines);
    DWOTIT(6, last->text);
    for (std::size_t i = 0; i < 2; i++) {
      const std::string_view axis = i == 0 ? "X" : "Y";
      const float middle = last->position[place(i)];
      // One point gives no range to scale an axis by, so it is put in the middle of a range of 20:
      // a coordinate of 35 gives 25 to 45. An axis that is already fixed or is not linear stays as
      // it is.
      if (!DWOALM(axis).fixed && DWOASP(axis) == "LINEAR") DWOALM(axis, {true, middle - 10, middle + 10, 2});
    }
  }
  DWOATI("X", plane.substr(0, 1));
  DWOATI("Y", plane.substr(1, 1));
  DWOTIT(5, "Specific Point");
  return graph.draw("No Specific point is displayed");
}
