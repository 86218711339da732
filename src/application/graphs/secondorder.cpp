// secondorder.cpp
//
// Second order transfer functions: how the sum or the difference of two wave frequencies is answered. The amplitudes
// stand over the plane of both frequencies, and are shown as a surface, as contour lines, or along a line of it:
//
//     f2 |  . . . . /. .
//        |  . . . / . . .        f1 - f2 is fixed
//        |  . . / . . . .
//        +------------------ f1

#include "application/graphs/scheme.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/sorting.h"
#include "envfatigue/wavelength.h"
#include "support/messages/remarks.h"
#include "support/numerics/tables.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace {

constexpr std::string_view title = "Amplitude of Second order Response Variable";

// One amplitude for each stored pair of frequencies, in the stored order: a real part of 3 and an
// imaginary one of 4 give 5. Both parts must have the same length.
std::vector<float> amplitudesOf(const SecondOrderData& data) {
  std::vector<float> amplitudes(data.real.size());
  std::ranges::transform(data.real, data.imaginary, amplitudes.begin(),
                         [](float real, float imaginary) { return std::hypot(real, imaginary); });
  return amplitudes;
}

// Amplitudes for each first frequency with each second one; the first frequency varies first.
struct Grid {
  std::vector<float> first;
  std::vector<float> second;
  std::vector<float> amplitudes;

  // Between the stored frequencies; none beyond them.
  std::optional<float> atFirst(std::size_t row, float frequency) const {
    // A row holds the amplitudes of one second frequency for all first ones. With three first
    // frequencies, row 2 starts at index 6.
    const auto values = amplitudes.begin() + static_cast<std::ptrdiff_t>(row * first.size());
    return interpolate(first, {values, values + static_cast<std::ptrdiff_t>(first.size())}, frequency);
  }
  std::optional<float> atSecond(std::size_t column, float frequency) const {
    std::vector<float> values;
    // A column is scattered over the rows, so the step is the length of a row: with three first
    // frequencies, column 1 is made of the indices 1, 4, 7 and so on.
    for (std::size_t i = column; i < amplitudes.size(); i += first.size()) values.push_back(amplitudes[i]);
    return interpolate(second, values, frequency);
  }

private:
  static std::optional<float> interpolate(std::span<const float> x, const std::vector<float>& y, float at) {
    const float tolerance = DAGERC("TOLERANCE FR");
    // The tolerance lets a frequency count that misses the first or last stored one only by
    // rounding. Anything further out has no value, so that a line ends where the results end.
    if (at < std::ranges::min(x) - tolerance || at > std::ranges::max(x) + tolerance) return {};
    // A single stored frequency leaves nothing to interpolate between; its value holds within the
    // tolerance.
    return y.size() == 1 ? y[0] : TABINT("CONST", "CONST", x, y, at).y;
  }
};

// None when some combination of the frequencies is missing.
std::optional<Grid> gridOf(const SecondOrderData& data, float tolerance) {
  const std::vector<float>&f1 = data.frequencies1, &f2 = data.frequencies2;
  // The first row ends where the first frequency comes back to its starting value. For f1 = 0.5,
  // 0.6, 0.5, 0.6 that is at index 2, which gives two columns. When it never comes back, all
  // points form one row. The search starts at the second element, so there must be at least one
  // frequency.
  const auto back = std::find_if(f1.begin() + 1, f1.end(), [&](float f) { return within(f, f1[0], tolerance); });
  const auto columns = static_cast<std::size_t>(back - f1.begin());
  // A last row that is not full cannot make a grid.
  if (f1.size() % columns != 0) return {};
  Grid grid{{f1.begin(), back}, {}, amplitudesOf(data)};
  for (std::size_t i = 0; i < f1.size(); i++) {
    if (i % columns == 0) grid.second.push_back(f2[i]);
    // Each point must repeat the first frequency of its column and the second one of its row.
    // Going on with the example, f2 = 0.3, 0.3, 0.4, 0.4 passes and gives the rows 0.3 and 0.4,
    // while 0.3, 0.4, 0.3, 0.4 fails at the second point.
    if (!within(f1[i], f1[i % columns], tolerance) || !within(f2[i], grid.second.back(), tolerance)) return {};
  }
  return grid;
}

// The amplitudes along a line.
struct Line {
  std::vector<float> x;
  std::vector<float> amplitudes;
  std::string_view of; // what x is
};

// None when the codes do not go together.
std::optional<Line> lineThrough(const Grid& grid, const SecondOrderLine& line) {
  const int fixed = line.fixed;
  // With one of the two frequencies fixed only the other can vary, so the abscissa that was asked
  // for is ignored. It counts only when the sum or the difference is fixed.
  const int abscissa = fixed == firstFrequency    ? secondFrequency
                       : fixed == secondFrequency ? firstFrequency
                                                  : line.abscissa;
  // Also guards the index into `names`. What is fixed cannot be the abscissa as well, since all
  // points would have the same x.
  if (fixed < firstFrequency || fixed > frequencySum || abscissa < firstFrequency || abscissa > frequencySum ||
      abscissa == fixed)
    return {};
  const float value = line.frequency;
  constexpr std::string_view names[] = {" for first direction", " for second direction", " for difference",
                                        " for sum"};
  Line points{{}, {}, names[abscissa - 1]};
  // Points for which the grid has no amplitude are left out, so the line may be shorter than the
  // grid or even empty. An empty line is still an answer, other than none, which means wrong
  // codes.
  const auto add = [&](float x, std::optional<float> amplitude) {
    if (!amplitude) return;
    points.x.push_back(x);
    points.amplitudes.push_back(*amplitude);
  };
  // Goes from row to row, so that each x is a stored second frequency and only the first one needs
  // interpolation. With the difference fixed at 0.1, f2 = 0.4 asks for f1 = 0.5; with the sum
  // fixed at 0.9, it asks for f1 = 0.5 as well.
  if (abscissa == secondFrequency) {
    for (std::size_t i = 0; i < grid.second.size(); i++) {
      const float f2 = grid.second[i];
      const float f1 = fixed == firstFrequency ? value : fixed == frequencyDifference ? value + f2 : value - f2;
      add(f2, grid.atFirst(i, f1));
    }
    return points;
  }
  // Goes from column to column for the other abscissae, and interpolates in the second frequency.
  // With the difference fixed at 0.1, f1 = 0.5 gives f2 = 0.4, and the point stands at 0.9 when
  // drawn against the sum. The first frequency is never the fixed one here, since that case was
  // answered above.
  for (std::size_t i = 0; i < grid.first.size(); i++) {
    const float f1 = grid.first[i];
    const float f2 = fixed == secondFrequency ? value : fixed == frequencyDifference ? f1 - value : value - f1;
    add(abscissa == firstFrequency ? f1 : abscissa == frequencySum ? f1 + f2 : f1 - f2, grid.atSecond(i, f2));
  }
  return points;
}

// No line runs through the data at this fixed frequency.
void tellRange(const Grid& grid, const SecondOrderLine& line, std::string_view name) {
  const auto [low1, high1] = std::ranges::minmax(grid.first);
  const auto [low2, high2] = std::ranges::minmax(grid.second);
  // In the order of the codes for what is fixed. First frequencies from 0.4 to 1.0 and second ones
  // from 0.3 to 0.9 give differences from -0.5 to 0.7 and sums from 0.7 to 1.9. The index is in
  // range because this is called only after lineThrough has accepted the codes.
  const std::pair<float, float> ranges[] = {
      {low1, high1}, {low2, high2}, {low1 - high2, high1 - low2}, {low1 + low2, high1 + high2}};
  const auto& [low, high] = ranges[line.fixed - 1];
  remark(Severity::warning,
         "There are no results at the fixed frequency of " + RealToText(line.frequency) + ", only from " +
             RealToText(low) + " to " + RealToText(high) + " rad/s: $.",
         name);
}

} // namespace

// Draws the amplitudes over both frequencies for one pair of directions: as contour lines when
// `contours` is given, else as a surface.
GlCbkStatus DISRVC(std::string_view body, std::string_view name, float direction1, float direction2,
                   const ContourChoice* contours) {
  // Stands before enterBody, so that it takes note of the directory that was current until then.
  const DirectoryScope before(DSCDIR());
  if (!body.empty() && !enterBody(body)) return GlCbkStop;
  const auto control = RS2TCC(name);
  const auto data = control ? RS2TDG(name, direction1, direction2, 0) : std::nullopt;
  if (!data || data->frequencies1.empty()) return GlCbkStop;
  // The step must lead from the minimum to the maximum. 0 to 10 by 2 passes, and so does 10 to 0
  // by -2; a step of zero or equal limits give a product of 0. Written with "not greater", the
  // test also turns away values that are not numbers.
  if (contours && !((contours->maximum - contours->minimum) * contours->step > 0)) {
    MSGPUT("Contour levels are unusable:");
    MSGPUT("Min:");
    MSGAPR(1, contours->minimum);
    MSGAPP(2, "Max:");
    MSGAPR(1, contours->maximum);
    MSGAPP(2, "Step:");
    MSGAPR(1, contours->step);
    MSGUSE(2);
    return GlCbkStop;
  }

  std::vector<float> x = data->frequencies1, y = data->frequencies2, z = amplitudesOf(*data);
  // On a full grid x and y are cut down to one value for each column and row. Otherwise they stay
  // as long as z, with a pair of frequencies for each amplitude.
  if (const auto grid = gridOf(*data, DAGERC("TOLERANCE FR"))) {
    x = grid->first;
    y = grid->second;
  }
  float largest = std::ranges::max(z);
  constexpr float large = 1e6f;
  // Never with contours: their levels were typed in the unit of the stored amplitudes and would no
  // longer fit. An amplitude of 2500000 is shown as 2500, and the title of the axis says so.
  const bool inThousands = !contours && largest >= large;
  if (inThousands) {
    for (float& amplitude : z) amplitude *= 0.001f;
    largest *= 0.001f;
  }
  const int abscissa = DAGEIC("ABSCISSA AXIS");
  const float gravity = DAGERC("GRAVITY");
  EFCVAX(abscissa, control->depth, gravity, x, {});
  EFCVAX(abscissa, control->depth, gravity, y, z);

  ResultGraph graph;
  if (!graph.addHeights(x, y, z, contours ? "Contour" : "Surface")) return GlCbkStop;
  if (contours) DWOCON({contours->minimum, contours->maximum, contours->step});
  widenTinyRange(largest, "Z");
  for (std::string_view axis : {"X", "Y"}) DWOATI(axis, abscissaTitle(abscissa, control->texts[1]));
  DWOATI("Z", inThousands ? "Amplitude / 1000" : "Amplitude");
  DWOTIT(5, title);
  putSubtitle(curveLegend(body, {control->texts[0]}),
              "  " + directionPart(direction1, "Dir1=") + "  " + directionPart(direction2, "Dir2="));
  return graph.draw({});
}

// Draws one curve for each variable and pair of directions along the same line through the
// frequency plane. Wrong codes for the line end the whole display; data that cannot be used costs
// only its own curve.
GlCbkStatus DISRV2(const GraphSelection& selection, std::span<const std::string> names,
                   std::span<const float> directions2, const SecondOrderLine& line) {
  const float tolerance = DAGERC("TOLERANCE FR"), gravity = DAGERC("GRAVITY");
  const int abscissa = DAGEIC("ABSCISSA AXIS");
  ResultGraph graph(mostResultCurves);
  float largest = 0;
  bool codesFit = true, isOutside = false;
  std::string whyNone;

  const auto addPair = [&](const std::string& body, const std::string& name, const TransferFunctionControl& control,
                           float direction1, float direction2) {
    const auto data = quietly([&] { return RS2TDG(name, direction1, direction2, 0); });
    // The reason is kept for the case that no curve comes about at all; a later variable replaces
    // that of an earlier one.
    if (const std::string speeds = data ? "" : otherSpeeds(name, 0); !speeds.empty())
      whyNone = name + " is " + speeds;
    if (!data || data->frequencies1.empty()) return;
    const auto tellTooMany = [&] {
      tellTooManyCurves(inBody(
          name + " " + REATXT(direction1, "Left", "(F6.1)") + " " + REATXT(direction2, "Left", "(F6.1)"), body));
    };
    // Tested before the grid is made, so that no work is done for a curve without a place, and
    // each one left out is still named.
    if (graph.curves() == mostResultCurves) return tellTooMany();
    const auto grid = gridOf(*data, tolerance);
    if (!grid) {
      message(Severity::note, name + " does not contain all frequency combinations  at Dir1 =" +
                                  REATXT(direction1, "Left", "(F6.1)") +
                                  " and Dir2 =" + REATXT(direction2, "Left", "(F6.1)") + ". Graph display ignored.");
      return;
    }
    auto points = lineThrough(*grid, line);
    // Wrong codes are wrong for every pair, so the loops below skip the remaining ones once this
    // is false, and the message comes once at the end.
    codesFit = points.has_value();
    if (!codesFit) return;
    if (points->x.empty()) {
      isOutside = true;
      return tellRange(*grid, line, name);
    }
    // From the whole grid, not only from the line.
    largest = std::max(largest, std::ranges::max(grid->amplitudes));
    EFCVAX(abscissa, control.depth, gravity, points->x, points->amplitudes);
    if (!graph.add(points->x, points->amplitudes,
                   curveLegend(body, {name, directionPart(direction1, "Dir1="), directionPart(direction2, "Dir2=")})))
      return tellTooMany();
    DWOATI("X", std::string(abscissaTitle(abscissa, control.texts[1])).append(points->of));
  };
  forEachBody(selection, [&](const std::string& body) {
    for (const std::string& name : names) {
      const auto control = quietly([&] { return RS2TCC(name); });
      if (!control) continue;
      if (!control->complex) {
        message(Severity::note, name + " does not contain complex data. Graph display ignored.");
        continue;
      }
      for (float direction1 : selection.directions)
        for (float direction2 : directions2)
          if (codesFit) addPair(body, name, *control, direction1, direction2);
    }
  });
  if (!codesFit) {
    message(Severity::warning, "DISRV2 called with illegal value of IFIX:", line.fixed,
            "and/or IABSC:", line.abscissa);
    return GlCbkStop;
  }
  // tellRange has already explained the empty graph, so no second message is wanted.
  if (isOutside && graph.curves() == 0) return nothingShown;
  widenTinyRange(largest);
  DWOATI("Y", "Amplitude");
  DWOTIT(5, title);
  constexpr std::string_view fixed[] = {"(First direction)", "(Second direction)", "(Difference)", "(Sum)"};
  // The codes are tested only when a pair has been read. Without any data a wrong one gets this
  // far, and the clamp keeps the index within the four texts.
  DWOTIT(6,
         "Fixed frequency: " + REATXT(line.frequency) + " " + std::string(fixed[std::clamp(line.fixed, 1, 4) - 1]));
  return graph.draw(withReason("No Second order response variable is displayed", whyNone));
}
