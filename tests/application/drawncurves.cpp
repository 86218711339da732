/*
 * Copies a curve's values and legend out of the drawing library and counts the selected graph's
 * curves; the number asked for must exist.
 */
#include "drawncurves.h"

#include "drawing/state.h"

DrawnCurve drawnCurve(int number) {
  const drawing::Curve& curve = *drawing::findCurve(number);
  const auto values = [](int vector) {
    const std::span<const float> stored = drawing::valuesOf(vector);
    return std::vector<float>(stored.begin(), stored.end());
  };
  return {values(curve.vectors.x), values(curve.vectors.y), curve.legend};
}

std::size_t drawnCurves() { return drawing::selectedGraph().curves.size(); }
