// matrices.cpp
//
// Elements of added mass and damping matrices against the frequency.

#include "application/graphs/scheme.h"
#include "database/settings.h"
#include "drawing/drawing.h"
#include "drawing/graph.h"
#include "envfatigue/sorting.h"
#include "envfatigue/wavelength.h"
#include "environment/actions.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int size = 6;

// The matrices of one body or pair, at all frequencies.
struct StoredMatrices {
  std::string selection; // as it was chosen; empty for the current data set
  MatrixControl control;
  std::vector<float> frequencies;
  std::vector<Matrix> matrices;

  // A control row without parameters counts as depth 0.
  float depth() const { return control.parameters.empty() ? 0 : control.parameters[0]; }

  // One value for each frequency, in the order of frequencies, because readMatrices fills both
  // lists in step.
  std::vector<float> element(int row, int column) const {
    std::vector<float> values;
    for (const Matrix& matrix : matrices) values.push_back(matrix.at(row, column));
    return values;
  }
};

void tellWithPair(std::string_view text, const std::string& selection) {
  if (selection.empty())
    message(Severity::note, text);
  else
    message(Severity::note, text, "for", selection);
}

// Goes from the selection to the owner of the data, then to control data, frequencies and
// matrices, and gives up at the first step that fails. The result is complete or absent:
// matrices[i] belongs to frequencies[i], and there is at least one of each.
std::optional<StoredMatrices> readMatrices(const std::string& selection, MatrixKind kind) {
  // Stays empty for the current data set; a selection is turned into its owner by RSBPAI.
  std::string owner;
  if (!selection.empty()) {
    const auto body = RSBPAI(selection);
    if (!body) {
      message(Severity::note, "Cannot identify body selection:", selection);
      return {};
    }
    owner = body->owner;
  }
  StoredMatrices stored{.selection = selection, .control = {}, .frequencies = {}, .matrices = {}};
  const auto control = RSMACC(owner, kind);
  if (!control) {
    tellWithPair("Cannot access matrix data", selection);
    return {};
  }
  stored.control = *control;
  if (const auto frequencies = RSMFRQ(owner, kind)) stored.frequencies = *frequencies;
  if (stored.frequencies.empty()) {
    tellWithPair("Cannot find frequency data", selection);
    return {};
  }
  // Sorted before the matrices are read, since each is fetched by its frequency. Sorting
  // afterwards would part the two lists.
  EFSRTX(Order::ascending, stored.frequencies);
  for (float frequency : stored.frequencies) {
    stored.matrices.push_back(RSMATG(owner, kind, frequency, size, size));
    // One matrix that cannot be read discards the whole set, so a curve never has a gap or a
    // shifted value.
    if (!stored.matrices.back()) return {};
  }
  return stored;
}

std::string elementName(int row, int column) { return "(" + INTTXT(row) + "," + INTTXT(column) + ")"; }

// Values that are all the same get an axis that starts at 0.
void showConstant(float value) {
  constexpr float zero = 1e-9f;
  // Limits that are already fixed, and axes that are not linear, are left alone.
  if (DWOALM("Y").fixed || DWOASP("Y") != "LINEAR") return;
  if (std::abs(value) <= zero)
    DWOALM("Y", {true, -1, 1, 0.25f});
  else
    DWOALM("Y", {true, std::min(2 * value, 0.0f), std::max(2 * value, 0.0f), 0.2f * std::abs(value)});
}

} // namespace

GlCbkStatus DISMTX(const GraphSelection& selection, MatrixKind kind, std::span<const int> elements) {
  const int abscissa = DAGEIC("ABSCISSA AXIS");
  const float gravity = DAGERC("GRAVITY");
  ResultGraph graph;
  float lowest = 0, highest = 0;
  const auto addElements = [&](const StoredMatrices& stored) {
    for (int element : elements) {
      const int row = element / 10, column = element % 10;
      const std::string name = elementName(row, column);
      // Tested before the matrices are touched, as the digits come unchecked from the caller: 17
      // would ask for column 7 and 70 for column 0.
      const bool exists = row >= 1 && row <= size && column >= 1 && column <= size;
      // Each element starts from a fresh copy of the frequencies, because EFCVAX is handed them to
      // convert to the chosen abscissa and the stored ones serve the next element too.
      std::vector<float> frequencies = stored.frequencies, values;
      if (exists) {
        values = stored.element(row, column);
        EFCVAX(abscissa, stored.depth(), gravity, frequencies, values);
      }
      const std::string legend = stored.selection.empty() ? name : name + " " + stored.selection;
      // An element that does not exist is never offered to the graph. Both failures share the
      // message below, but only a refused curve is put down to too many curves.
      if (!exists || !graph.add(frequencies, values, legend)) {
        if (exists) MSGPUT("Too many curves.");
        MSGPUT("Cannot display");
        MSGAPP(1, stored.control.texts[0]);
        MSGAPP(1, name);
        if (!stored.selection.empty()) MSGAPP(1, "for " + stored.selection);
        MSGUSE(static_cast<int>(GlLeftOut()));
        continue;
      }
      const auto [least, most] = std::ranges::minmax(values);
      // The first curve sets both limits outright. Starting from the initial 0 would make a
      // constant 5 look like a range from 0 to 5, and showConstant would not be called.
      lowest = graph.curves() == 1 ? least : std::min(lowest, least);
      highest = graph.curves() == 1 ? most : std::max(highest, most);
    }
    DWOATI("Y", stored.control.texts[1]);
    DWOTIT(5, CASCNV(CASCNV(stored.control.texts[0], "Upper"), "Initial"));
  };
  std::vector<std::string> bodies = selection.bodies;
  // One empty name stands for the current data set, so the loop below runs once for it.
  if (bodies.empty()) bodies.emplace_back();
  for (const std::string& body : bodies)
    if (const auto stored = readMatrices(body, kind)) addElements(*stored);
  // Judged over all curves together: two constant ones at 2 and 5 span 3 and keep the usual axis.
  if (highest - lowest <= 1e-9f) showConstant(lowest);
  DWOATI("X", abscissaTitle(abscissa, "Angular Frequency (rad/s)"));
  DWOLTI("Matrix Element");
  return graph.draw("No matrix element is displayed");
}
