// The vectors and curves of all graphs.

#include "drawing/state.h"

#include "graphics/plot/pages.h"

#include <algorithm>
#include <cmath>

namespace drawing {

namespace {

// Keeps the vectors and curves that graphs refer to, in the one store of the library. Vectors are
// looked up by id and curves by their place in the list, counted from 1. Room is tested before a
// vector is added or replaced, and the running total of values has to follow each change. DWACUR
// chains the steps: two vectors, a curve of them, and the curve onto the selected graph.
constexpr std::size_t mostVectors = 100;
constexpr std::size_t mostValues = 20000;
constexpr std::size_t mostCurvesMade = 100;

CurveStore& store() { return library().store; }

auto findVector(int id) { return std::ranges::find(store().vectors, id, &Vector::id); }

bool hasRoom(std::size_t values) {
  // Labels take one of the places for vectors but add nothing to the total of values.
  return store().vectors.size() < mostVectors && store().values + values <= mostValues;
}

std::vector<float> withGaps(std::span<const float> values) {
  std::vector<float> kept(values.begin(), values.end());
  std::ranges::replace_if(
      kept, [](float value) { return !std::isfinite(value); }, UNDEF());
  return kept;
}

VectorAnswer add(Vector vector) {
  CurveStore& s = store();
  if (!hasRoom(vector.values.size())) return {.status = 1};
  vector.id = s.nextVector++;
  // Counted before the move below, which takes the values out of this vector.
  s.values += vector.values.size();
  s.vectors.push_back(std::move(vector));
  return {s.vectors.back().id, 0};
}

} // namespace

std::span<const float> valuesOf(int vector) {
  const auto found = findVector(vector);
  // The span looks into the store, so it must not be used after the vector is replaced or deleted.
  return found == store().vectors.end() ? std::span<const float>() : found->values;
}

std::span<const std::string> labelsOf(int vector) {
  const auto found = findVector(vector);
  return found == store().vectors.end() ? std::span<const std::string>() : found->labels;
}

// Adding a curve can move the list, so the pointer should not be kept across DWNCUR.
const Curve* findCurve(int number) {
  const std::vector<Curve>& curves = store().curves;
  return number >= 1 && static_cast<std::size_t>(number) <= curves.size()
             ? &curves[static_cast<std::size_t>(number) - 1]
             : nullptr;
}

} // namespace drawing

using namespace drawing;

VectorAnswer DWPVEC(std::span<const float> values) { return add({.values = withGaps(values), .labels = {}}); }

VectorAnswer DWPVEC(std::span<const std::string> labels) {
  return add({.values = {}, .labels = {labels.begin(), labels.end()}});
}

int DWPVEC(int vector, std::span<const float> values) {
  CurveStore& s = store();
  const auto found = findVector(vector);
  if (found == s.vectors.end() || !found->labels.empty()) return 2;
  // The old values make room for the new: with 19000 stored, 5000 of them here, up to 6000 fit.
  const std::size_t others = s.values - found->values.size();
  if (others + values.size() > mostValues) return 1;
  found->values = withGaps(values);
  s.values = others + values.size();
  return 0;
}

// Curves that use the vector keep its number, and valuesOf then gives them nothing.
void DWKVEC(int vector) {
  const auto found = findVector(vector);
  if (found == store().vectors.end()) return;
  store().values -= found->values.size();
  store().vectors.erase(found);
}

void DWKVEC() {
  CurveStore& s = store();
  s.vectors.clear();
  s.values = 0;
  // Numbers are used again from here on, so a curve that outlives this call may find a new vector
  // under an old number.
  s.nextVector = 1;
}

int DWNCUR(const CurveVectors& vectors, std::string_view legend) {
  std::vector<Curve>& curves = store().curves;
  if (curves.size() == mostCurvesMade) return -1;
  const auto known = [](int vector) { return findVector(vector) == store().vectors.end() ? -1 : vector; };
  const CurveVectors& v = vectors;
  curves.push_back(
      {{known(v.x), known(v.y), known(v.z), known(v.label), known(v.width)}, cut(legend, longestLegend)});
  return static_cast<int>(curves.size());
}

void DWKCUR() { store().curves.clear(); }

CurveAnswer DWACUR(std::span<const float> x, std::span<const float> y, std::string_view legend,
                   std::string_view type) {
  CurveAnswer answer;
  // The status stays 0 here, and only the curve number -1 shows that nothing was made.
  if (x.empty()) return answer;
  const VectorAnswer xs = DWPVEC(x);
  answer.x = xs.id;
  answer.status = xs.status;
  if (answer.status != 0) return answer;
  const VectorAnswer ys = DWPVEC(y);
  answer.y = ys.id;
  answer.status = ys.status;
  if (answer.status != 0) return answer;
  answer.curve = DWNCUR({.x = xs.id, .y = ys.id}, legend);
  answer.status = DWOCUR(answer.curve, type);
  return answer;
}
