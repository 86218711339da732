// spreading_graph.cpp
//
// A spreading function: how much of the wave energy comes from which side of the main direction.

#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/functions.h"
#include "envfatigue/graphs.h"
#include "envfatigue/resultgraph.h"
#include "envfatigue/spreading.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <cmath>
#include <numbers>
#include <numeric>

namespace {

// Radians in one degree: the graph is drawn in degrees, while the functions are stored and
// integrated in radians.
constexpr double degree = std::numbers::pi / 180;

// Works on its own copy, so the caller's angles stay as they are.
std::vector<float> scaled(std::vector<float> angles, double factor) {
  for (float& angle : angles) angle = static_cast<float>(angle * factor);
  return angles;
}

// -90, -90 + spacing ... 90 degrees; the last sector takes what the spacing leaves over.
std::vector<float> halfCircle(float spacing) {
  std::vector<float> angles;
  // The small margin keeps rounding from giving a point just short of 90 and then 90 again.
  // Spacing 40 gives -90, -50, -10, 30, 70 and 90. The spacing must be greater than 0, or the loop
  // would not end; EFGRSF sees to that.
  const double last = 90 - 0.001 * spacing;
  for (int i = 0; - 90 + i * static_cast<double>(spacing) < last; i++)
    angles.push_back(static_cast<float>(-90 + i * static_cast<double>(spacing)));
  angles.push_back(90);
  return angles;
}

// The power of the cosine at each direction, as weights that sum up to 1; none at the ends.
std::vector<float> cosineCurve(int power, std::span<const float> degrees) {
  std::vector<float> weights(degrees.size());
  // The ends keep 0 even for power 0, where the formula would give 1. With spacing 45 and power 2
  // the inner values 0.5, 1, 0.5 become 0.25, 0.5, 0.25.
  for (std::size_t i = 1; i + 1 < weights.size(); i++)
    weights[i] = static_cast<float>(std::abs(std::pow(std::cos(degrees[i] * degree), power)));
  const double sum = std::accumulate(weights.begin(), weights.end(), 0.0);
  for (float& weight : weights) weight = static_cast<float>(weight / sum);
  return weights;
}

} // namespace

GlCbkStatus EFGRSF(std::string_view name, float spacing) {
  const auto function = db::find(FUN::NAM, name) ? EFFUCD(name) : std::nullopt;
  if (!function) {
    message(Severity::warning, "Wave spreading function", name, "does not exist.");
    return GlCbkStop;
  }
  const bool isCosine = function->type == "WAV-SPR-COS";
  const int power = isCosine ? static_cast<int>(std::lround(function->parameter(1))) : 0;
  FunctionPoints points;
  if (isCosine) {
    constexpr float closest = 90.0f / 179; // keeps to 360 points
    // Written as a negation so that a spacing that is not a number is refused too, along with 0
    // and negative ones.
    if (!(spacing > closest)) {
      MSGPUT("Spacing too small. Max value is:");
      MSGAPR(1, closest);
      message(Severity::warning, "Cannot display wave spreading function:", name);
      return GlCbkStop;
    }
    points.abscissae = halfCircle(spacing);
    points.ordinates = cosineCurve(power, points.abscissae);
  } else {
    // Typed points are drawn as stored, apart from the change to degrees.
    points = *EFFNXY(name);
    points.abscissae = scaled(points.abscissae, 1 / degree);
    if (points.abscissae.empty()) {
      message(Severity::warning, "No points specified for wave spreading function", name);
      return GlCbkStop;
    }
  }

  ResultGraph graph;
  bool room = graph.add(points.abscissae, points.ordinates, "");
  // Taken now, because adding the histogram makes another curve the last one.
  const int curve = graph.lastCurve();
  int columns = -1;
  if (isCosine) {
    // EFCOSW wants radians and limits the angles in place, hence the copy. The histogram shows the
    // share of each whole sector, the curve the cosine power at the points themselves.
    std::vector<float> angles = scaled(points.abscissae, degree), weights(angles.size());
    EFCOSW(power, angles, weights);
    room = room && graph.add(points.abscissae, weights, "", "Histogram");
    columns = graph.lastCurve();
  }
  DWOATI("X", "Relative wave direction (Deg)");
  DWOATI("Y", "Weight");
  DWOTIT(5, "Wave Spreading function: " + std::string(name) + (isCosine ? ", Cos**" + INTTXT(power) : ""));
  DWOTIT(6, function->texts[0]);
  // Without room for all curves nothing is drawn, so the curve numbers below belong to curves that
  // were added.
  if (!room || !graph.begin()) return GlCbkStop;
  DWOTYP("CURVE-LINE", curve, "Solid");
  DWOTYP("CURVE-MARKER", curve, "None");
  if (isCosine) DWOTYP("CURVE-FILL", columns, "Hatched");
  return graph.draw({});
}
