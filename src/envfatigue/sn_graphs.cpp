// sn_graphs.cpp
//
// SN curves: the stress range against the number of cycles that it can be endured, both logarithmic.

#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/functions.h"
#include "envfatigue/graphs.h"
#include "envfatigue/resultgraph.h"
#include "envfatigue/sn_curves.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <array>
#include <cmath>
#include <limits>

namespace {

// In the order of SnParameter, since putBox uses one index for both the label and the value.
constexpr std::array<std::string_view, snParameterCount> labels{"M0", "S0",    "logN0", "logA0", "M1",
                                                                "S1", "logN1", "logA1", "M2",    "logA2"};

// Point i is cycles[i] with stresses[i], so both grow together.
struct Points {
  std::vector<float> cycles;
  std::vector<float> stresses;
};

// The corners of the curve, with a decade of stresses above the first one and below the last one. A horizontal tail is
// two decades of cycles long.
Points pointsOf(const SnCurve& curve) {
  const auto& p = curve.parameters;
  // Zero marks a slope or stress that the curve does not have.
  const auto isZero = [](float value) { return value < std::numeric_limits<float>::min(); };
  Points points;
  const auto add = [&](double logCycles, double stress) {
    points.cycles.push_back(static_cast<float>(std::pow(10, logCycles)));
    points.stresses.push_back(static_cast<float>(stress));
  };
  // The last point. A horizontal tail ends at a whole decade: logN0 = 8.30103 gives
  // trunc(10.30103), so 1E10 cycles. A sloping one ends where its line reaches a tenth of the last
  // corner's stress.
  const auto addEnd = [&](float slope, float intercept, float logCycles, float stress) {
    if (isZero(slope))
      add(std::trunc(logCycles + 2), stress);
    else
      add(intercept - slope * std::log10(0.1 * stress), 0.1 * stress);
  };
  // Ten times S0 on the first line, M0 decades of cycles before the corner: M0 = 3 and logN0 = 7
  // start at 1E4 cycles.
  add(p[snLogA0] - p[snM0] * std::log10(10.0 * p[snS0]), 10.0 * p[snS0]);
  add(p[snLogN0], p[snS0]);
  // Without S1 there is no second corner, so the tail starts at S0.
  if (isZero(p[snS1])) {
    addEnd(p[snM1], p[snLogA1], p[snLogN0], p[snS0]);
  } else {
    add(p[snLogN1], p[snS1]);
    addEnd(p[snM2], p[snLogA2], p[snLogN1], p[snS1]);
  }
  return points;
}

// Parameters that are zero are left out. The mean intercept and its deviation are added, since the
// curve holds only the design intercept.
void putBox(const SnCurve& curve) {
  constexpr std::size_t labelWidth = 7;
  std::vector<std::string> lines{"Parameter values"};
  const auto add = [&](std::string_view label, float value) {
    lines.push_back(parameterLine(label, value, labelWidth));
  };
  for (std::size_t i = 0; i < labels.size(); i++)
    if (curve.parameters[i] > 0) add(labels[i], curve.parameters[i]);
  add("logK0", curve.parameters[snLogA0] + 2 * curve.deviation);
  add("S(lK0)", curve.deviation);
  DWOPTX(lines);
}

} // namespace

GlCbkStatus EFDISN(std::span<const std::string> names) {
  ResultGraph graph;
  DWOASP("X", "LOG");
  DWOASP("Y", "LOG");
  std::optional<SnCurve> last;
  const auto add = [&](const Points& points, const std::string& legend) {
    if (!graph.add(points.cycles, points.stresses, legend)) tellTooManyCurves(legend);
  };
  for (const std::string& name : names) {
    // Checked first, so that a missing name gets a mere note and EFGSNC below has a row to read.
    if (!db::find(SNC::NAM, name)) {
      message(Severity::note, "SN curve", name, "does not exist.");
      continue;
    }
    last = EFGSNC(name);
    Points points = pointsOf(*last);
    // The mean is drawn only when a single curve was asked for.
    const bool withMean = names.size() == 1 && last->deviation > 0;
    add(points, name + (withMean ? ", Deterministic" : ""));
    if (!withMean) continue;
    // Raises the stresses so that log N on the first line grows by two deviations. For API-X, with
    // a deviation of 0.2838 and M0 = 4.38, the factor is 10^0.1296 = 1.35.
    for (float& stress : points.stresses)
      stress = static_cast<float>(stress * std::pow(10.0, 2 * last->deviation / last->parameters[snM0]));
    add(points, name + ", Stochastic mean");
  }
  // One name may have given two lines, design and mean, so the number of names is tested as well.
  if (last && (graph.curves() == 1 || names.size() == 1)) putBox(*last);
  DWOATI("X", "Number of cycles");
  DWOATI("Y", "Stress");
  DWOTIT(5, "SN curve");
  return graph.draw("No SN curve is displayed");
}
