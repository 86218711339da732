// Surfaces with hidden lines and contours, on a device that takes everything and does nothing with it.

#include "graphics/plot/plotting.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/draw.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {

// The values lie row after row, with i running fastest, so point (i, j) is at j * n + i. The
// factors are floats to keep i / n from being an integer division that gives 0.
std::vector<float> waves(int n) {
  std::vector<float> z;
  for (int j = 0; j < n; ++j)
    for (int i = 0; i < n; ++i) z.push_back(std::sin(20.0f * i / n) * std::cos(15.0f * j / n));
  return z;
}

void open() {
  ZORP();
  if (!NITDEV(1)) std::abort();
  BGNPIC(1);
}

void surface(benchmark::State& state) {
  open();
  const int n = static_cast<int>(state.range(0));
  const std::vector<float> z = waves(n);
  for (auto _ : state) PLOMA3(z, n, n, {0, 1, 0, 1});
}
BENCHMARK(surface)->Arg(30)->Arg(100)->Unit(benchmark::kMillisecond);

void contours(benchmark::State& state) {
  open();
  const std::vector<float> z = waves(100);
  // A product of a sine and a cosine stays between -1 and 1, the limits given here.
  for (auto _ : state) PLOCON(z, 100, 100, -1, 1, 0.1f, 1);
}
BENCHMARK(contours)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
