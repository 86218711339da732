// The statistics of a second order response in a short-crested sea, and the period that its extremes need, as the
// command Print Second Order Statistics asks for them. 50 frequencies from each of 19 directions make a quadratic form
// of the order 1900.

#include "application/statistics/secondorder.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "envfatigue/functions.h"
#include "newdatabase.h"

#include <cmath>

namespace {

void store(const char* name, float sign) {
  const db::Row control = RS2TCC(name, {"MOTION", {}});
  for (int i = 0; i < 19; i++)
    for (int j = 0; j < 19; j++) {
      SecondOrderData data;
      for (int m = 0; m < 50; m++)
        for (int u = 0; u < 50; u++) {
          data.frequencies1.push_back(0.2f + 0.02f * static_cast<float>(u));
          data.frequencies2.push_back(0.2f + 0.02f * static_cast<float>(m));
          const auto first = static_cast<float>(50 * i + u), second = static_cast<float>(50 * j + m);
          data.real.push_back(std::cos(first + sign * second));
          data.imaginary.push_back(u == m && sign < 0 ? 0 : std::sin(first + sign * second));
        }
      RS2TDP(control, 10 * static_cast<float>(i), 10 * static_cast<float>(j), 0, data);
    }
}

void prepare() {
  EFFUCD("FLAT", {"WAV-SPC-USER", {}, {}});
  EFFNXA("FLAT", std::vector{0.1f, 2.0f}, std::vector{1.0f, 1.0f});
  EFFUCD("COS2", {"WAV-SPR-COS", {}, {2}});
  store("MOTSUM1", 1);
  store("MOTDIF1", -1);
}

void quadraticForm(benchmark::State& state) {
  for (auto _ : state) {
    for (ResponseMode mode : {ResponseMode::itself, ResponseMode::derivative})
      if (!CAL2MD(mode, {"FLAT", "COS2", 90}, {"", "MOTSUM1", "MOTDIF1"})) state.SkipWithError("no sums");
  }
}
BENCHMARK(quadraticForm)->Unit(benchmark::kSecond);

} // namespace

int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }
