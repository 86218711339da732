// The response to a sea from one direction, of a variable that is known for 36 directions and 4 speeds with 100
// frequencies each: what a command that asks for one pair must do. PlainLoop is the same integral over lists in memory.

#include "application/statistics/seas.h"
#include "newdatabase.h"

#include <benchmark/benchmark.h>
#include <cmath>

namespace {

// The sea has 201 frequencies from 0.1 to 2.1, the transfer function 100 from 0.1 to 2.08. The
// grids differ, so the response has to be interpolated.
std::vector<float> frequencies, ordinates, amplitudes;
TransferFunctionData function;

void prepare() {
  for (int i = 0; i < 201; i++) {
    frequencies.push_back(0.1f + 0.01f * static_cast<float>(i));
    ordinates.push_back(1 / (1 + frequencies.back()));
  }
  for (int i = 0; i < 100; i++) {
    function.frequencies.push_back(0.1f + 0.02f * static_cast<float>(i));
    function.real.push_back(1 / (1 + function.frequencies.back()));
    function.imaginary.push_back(0.5f);
  }
  // The variable is created before its 36 * 4 = 144 pairs are stored; they share one function, so
  // only their number makes the reading harder.
  RSTRCC("HEAVE", TransferFunctionControl{.type = "RES-VAR", .texts = {}});
  for (int direction = 0; direction < 36; direction++)
    for (int speed = 0; speed < 4; speed++)
      RSTRDP("HEAVE", 10.0f * static_cast<float>(direction), 0.1f * static_cast<float>(speed), function);
}

// The variable is read anew in each iteration, because that is part of what a command must do. The
// work space for the spectrum is allocated once, outside the timing.
void respond(benchmark::State& state) {
  std::vector<float> spectrum(frequencies.size());
  for (auto _ : state) {
    const auto heave = readVariable("HEAVE");
    benchmark::DoNotOptimize(heave->response(0, 0).moments({frequencies, ordinates}, spectrum).m0);
  }
}

void plainLoop(benchmark::State& state) {
  for (auto _ : state) {
    double m0 = 0, m1 = 0, m2 = 0, before = 0;
    // Both lists ascend, so j only moves forward and each list is passed through once. It stops at
    // 98, which keeps j + 1 inside the 100 points.
    for (std::size_t i = 0, j = 0; i < frequencies.size(); i++) {
      const double w = frequencies[i];
      while (j + 2 < function.frequencies.size() && function.frequencies[j + 1] < w) j++;
      const double share = (w - function.frequencies[j]) / (function.frequencies[j + 1] - function.frequencies[j]);
      const double re = std::lerp(function.real[j], function.real[j + 1], share);
      const double im = std::lerp(function.imaginary[j], function.imaginary[j + 1], share);
      // The squared amplitude of the response times the ordinate of the sea is the response
      // spectrum at w.
      const double energy = (re * re + im * im) * ordinates[i];
      // Area of the trapezoid since the previous frequency; the first point has none before it and
      // adds 0.
      const double area = i > 0 ? (energy + before) / 2 * (w - frequencies[i - 1]) : 0;
      m0 += area;
      m1 += area * w;
      m2 += area * w * w;
      before = energy;
    }
    benchmark::DoNotOptimize(m0 + m1 + m2);
  }
}

} // namespace

BENCHMARK(respond)->Name("OnePair")->Unit(benchmark::kMicrosecond);
BENCHMARK(plainLoop)->Name("PlainLoop")->Unit(benchmark::kMicrosecond);

int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }
