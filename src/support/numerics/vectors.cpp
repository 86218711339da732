/*
 * Works in place or into spans that the caller owns and sizes; no state is kept between calls.
 * RVMINS and RVMAXS share one strided search and differ in the comparison they hand to it.
 */
#include "support/numerics/vectors.h"

#include "base/text.h"
#include "support/numerics/machine.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

template <class Better>
float bestOf(std::span<const float> x, std::size_t stride, Better better) {
  if (x.empty()) return 0;
  float best = x[0];
  // Stride 0 would never advance, so the loop is skipped and the first element stands.
  for (std::size_t i = stride; stride > 0 && i < x.size(); i += stride)
    if (better(x[i], best)) best = x[i];
  return best;
}

} // namespace

void RVSCAL(float factor, std::span<float> x, std::size_t stride) {
  if (factor == 1.0f || stride == 0) return;
  // 0 is assigned, not multiplied, because 0 times infinity or NaN is NaN.
  for (std::size_t i = 0; i < x.size(); i += stride) x[i] = factor == 0.0f ? 0.0f : factor * x[i];
}

void RVZERO(std::span<float> x) { std::ranges::fill(x, 0.0f); }

void IVFILL(std::int32_t value, std::span<std::int32_t> x) { std::ranges::fill(x, value); }

float RVMINS(std::span<const float> x, std::size_t stride) {
  return bestOf(x, stride, [](float a, float b) { return a < b; });
}

float RVMAXS(std::span<const float> x, std::size_t stride) {
  return bestOf(x, stride, [](float a, float b) { return a > b; });
}

std::vector<std::size_t> evenChoice(std::size_t count, std::size_t most) {
  std::vector<std::size_t> places(std::min(count, most));
  const std::size_t steps = places.size() - 1;
  // Rounds to the nearest place in whole numbers: 8 values with room for 4 give 0, 2, 5, 7. A
  // single value takes the first branch, which avoids dividing by 0 steps.
  for (std::size_t i = 0; i < places.size(); i++)
    places[i] = places.size() == count ? i : (2 * i * (count - 1) + steps) / (2 * steps);
  return places;
}

void MXMULT(std::span<const float> a, std::span<const float> b, std::span<float> p, std::size_t n, std::size_t k,
            std::size_t m) {
  // p must not overlap a or b, since results are stored while both are still being read.
  for (std::size_t j = 0; j < m; ++j)
    for (std::size_t i = 0; i < n; ++i) {
      float sum = 0;
      for (std::size_t l = 0; l < k; ++l) sum += a[i + l * n] * b[l + j * k];
      p[i + j * n] = sum;
    }
}

float ANGCNV(std::string_view option, float angle) {
  option = trimEnd(option);
  if (option == "R2D") return angle * 57.295776f;
  if (option == "D2R") return angle * 0.017453292f;
  return 0;
}

float TPIDIV(float x) { return std::abs(x) <= MCON11(3) ? 0.0f : 2.0f * std::numbers::pi_v<float> / x; }
