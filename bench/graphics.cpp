// The graphics kernel: lines and texts on their way to a driver that counts.

#include "graphics/kernel/devices.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/driver.h"
#include "graphics/kernel/transform.h"
#include "graphics/kernel/window.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <memory>

namespace {

// One count is shared by all Counter objects and is not reset between iterations or benchmarks.
long orders = 0;

struct Counter : Driver {
  int order(const graphics::Order&) override {
    ++orders;
    return 0;
  }
  void control(ControlOrder&) override {}
};

void openPicture() {
  constexpr int device = 90;
  // The driver must be installed under its number before NITDEV is called with that number.
  installDriver(device, [] { return std::make_unique<Counter>(); });
  ZORP();
  if (!NITDEV(device)) std::abort();
  WINDW({0, 1, 0, 1});
  CLICTL(1);
  BGNPIC(1);
}

// A million segments, of which about half are cut off or invisible.
void millionClippedLines(benchmark::State& state) {
  openPicture();
  ROTAD(10, 3);
  for (auto _ : state) {
    // The seed is set anew in each iteration, so each one draws the same million segments.
    unsigned random = 1;
    const auto next = [&random] {
      random = random * 1664525u + 1013904223u;
      // The upper 24 bits divided by 2^23 give 0 to just under 2, less 0.5: the coordinates run
      // from -0.5 to 1.5 around a window from 0 to 1. The first is 3967065 / 8388608 - 0.5, about
      // -0.027.
      return static_cast<float>(random >> 8) / static_cast<float>(1 << 23) - 0.5f;
    };
    for (int i = 0; i < 1000000; ++i) {
      // x is drawn in a statement of its own because C++ leaves open which argument of a call is
      // evaluated first.
      const float x = next();
      LINE(x, next(), 1);
    }
  }
  state.counters["orders"] = static_cast<double>(orders);
}
BENCHMARK(millionClippedLines)->Unit(benchmark::kMillisecond);

void thousandTexts(benchmark::State& state) {
  openPicture();
  CFONT(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    for (int i = 0; i < 1000; ++i) {
      LINE(0.1f, static_cast<float>(i) / 1000, 0);
      CHARC("Significant wave height [m]");
    }
  }
}
BENCHMARK(thousandTexts)->Arg(0)->Arg(2)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
