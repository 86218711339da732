// sections.cpp
//
// Forces and moments in the cross sections of a ship, from section to section.

#include "application/data/tables.h"
#include "application/graphs/scheme.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "support/text/text.h"

#include <algorithm>
#include <complex>

namespace {

constexpr std::string_view forceNames[] = {"Axial force in X direction",  "Shear force in Y direction",
                                           "Shear force in Z direction",  "Torsional moment about X axis",
                                           "Bending moment about Y axis", "Bending moment about Z axis"};

// A force outside 1 to 6 gets the nearest name, so the index stays within the table: 0 gives the
// axial force, 9 the bending moment about Z.
std::string nameOf(const Sections& sections) {
  return std::string(forceNames[static_cast<std::size_t>(std::clamp(sections.force, 1, 6) - 1)]);
}

// SECL123: section 12, along z. Names have 8 characters.
constexpr int highestSection = 999;
std::string sectionName(int section, int force) { return "SECL" + INTTXT(section) + INTTXT(force); }

// The coordinates of one curve. Both lists grow together in `add`, so equal places belong to the
// same section.
struct Points {
  std::vector<float> sections;
  std::vector<float> values;

  void add(int section, float value) {
    sections.push_back(static_cast<float>(section));
    values.push_back(value);
  }
};

// Without points there is no curve and no message; the caller has to note a reason itself. A
// message comes only when the graph does not take the curve.
void addCurve(ResultGraph& graph, const Points& points, const std::string& legend) {
  if (!points.sections.empty() && !graph.add(points.sections, points.values, legend)) tellTooManyCurves(legend);
}

// What there is of a force that is not known for these values.
std::string whyNoForce(std::string_view name, float direction, float froude, float frequency) {
  // Results for this direction and speed mean that only the frequency can be missing. Without them
  // the direction is looked at first, then the speed.
  if (const auto data = storedTransferFunction(name, direction, froude))
    return storedValues("frequencies", data->frequencies, frequency);
  const auto stored = quietly([&] { return RSTRCL(name); });
  return stored ? storedValues(*stored, direction, froude) : "";
}

// The common end of both diagrams. `withoutCurves` has to be complete by now, as the graph gets it
// here.
GlCbkStatus draw(ResultGraph& graph, const Sections& sections, std::string_view title, const std::string& subtitle,
                 std::string_view withoutCurves) {
  DWOATI("X", "Section number");
  DWOATI("Y", nameOf(sections));
  DWOTIT(5, title);
  putSubtitle(nameOf(sections), subtitle);
  return graph.draw(withoutCurves);
}

} // namespace

// Draws the long term response at one level from section to section, with a curve for each
// direction and speed. The sections are read first, as each may have speeds of its own, and the
// curves are made from all the speeds found.
GlCbkStatus DISLTS(const GraphSelection& selection, const Sections& sections, float level) {
  ResultGraph graph;
  std::string whyNone;
  forEachBody(selection, [&](const std::string& body) {
    struct Section {
      int number;
      std::string name;
      std::vector<ResponseSpeed> speeds;
    };
    std::vector<Section> responses;
    std::vector<ResponseSpeed> speeds; // of any section
    // Both ends are cut to 0 and 999, as higher numbers do not fit into a name. Asking for 0 to
    // 5000 looks at 1000 names.
    const int last = std::min(sections.last, highestSection);
    for (int section = std::max(sections.first, 0); section <= last; section++) {
      const std::string name = sectionName(section, sections.force);
      const auto stored = quietly([&] { return RSLTCL(name); });
      // responseSpeeds reads the first direction, so a result without any must not reach it.
      if (!stored || stored->directions.empty()) continue;
      responses.push_back({section, name, responseSpeeds(selection, name, *stored)});
      // Speeds are equal only if their legends are too. A section whose speed was reduced in high
      // waves has a Froude number of 0, as one at rest may have, but comes into another curve.
      for (const ResponseSpeed& speed : responses.back().speeds)
        if (!std::ranges::count(speeds, speed)) speeds.push_back(speed);
    }
    for (const ResponseSpeed& speed : speeds)
      for (float direction : selection.directions) {
        Points points;
        for (const auto& [section, name, own] : responses) {
          // A section without this speed leaves no point, and the curve goes on with the next
          // section.
          if (!std::ranges::count(own, speed)) continue;
          if (const auto response = quietly([&] { return RSLTDQ(name, direction, speed.froude, level); }))
            points.add(section, *response);
          else if (whyNone.empty())
            whyNone = storedLevels(name, level);
        }
        // Added even when no section had a value, which addCurve passes over.
        addCurve(graph, points, curveLegend(body, {directionPart(direction), speed.part}));
      }
  });
  return draw(graph, sections, "Long Term Response, Sectional Force Diagram",
              " for probability level " + REATXT(level, "Left", "(F10.4)"),
              withReason("No long term response is displayed", whyNone));
}

// Draws the amplitudes of the forces at given frequencies for one wave direction. A body takes
// part only if all sections asked for exist, while DISLTS draws those it finds.
GlCbkStatus DISSFD(const GraphSelection& selection, const Sections& sections, std::span<const float> frequencies) {
  // Only the first direction is used; an empty list throws.
  const float direction = selection.directions.at(0);
  ResultGraph graph;
  std::string whyNone;
  forEachBody(selection, [&](const std::string& body) {
    const auto exists = [&](int section) { return EFEXST(TRC::NAM, {}, sectionName(section, sections.force)); };
    for (int section = sections.first; section <= sections.last; section++)
      if (!exists(section)) { // a diagram with a gap would mislead
        // Goes through all numbers that a name can hold, to tell which sections there are. Of more
        // than ten, storedValues names just those next to the missing one.
        std::vector<float> others;
        for (int other = 0; other <= highestSection; other++)
          if (exists(other)) others.push_back(static_cast<float>(other));
        whyNone = storedValues("sections", others, static_cast<float>(section));
        // Leaves this body only; forEachBody goes on with the next.
        return;
      }
    for (float frequency : frequencies)
      for (float froude : selection.speeds()) {
        Points points;
        // The values are complex, and the absolute value drops the phase: 3 + 4i is drawn as 5.
        for (int section = sections.first; section <= sections.last; section++)
          if (const auto value =
                  quietly([&] { return RSTRDF(sectionName(section, sections.force), direction, froude, frequency); }))
            points.add(section, std::abs(*value));
        // The first section stands for all of them, as a reason for each would say much the same.
        // A later empty curve replaces the reason.
        if (points.sections.empty())
          whyNone = whyNoForce(sectionName(sections.first, sections.force), direction, froude, frequency);
        addCurve(graph, points,
                 curveLegend(body, {"Freq=" + REATXT(frequency, "Left", "(F10.3)"), froudePart(selection, froude)}));
      }
  });
  DWOLTI("Sectional Force Diagram");
  return draw(graph, sections, "Sectional Force Diagram", " for Direction " + REATXT(direction, "Left", "(F10.1)"),
              withReason("No Sectional force diagram is displayed", whyNone));
}
