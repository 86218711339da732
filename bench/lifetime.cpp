// The fatigue damage of stresses over a lifetime: 36 wave directions, each with a scatter diagram of 625 sea states, in
// long-crested and in short-crested seas. onePlainLoop computes the damage from one direction as one would write it
// down, sea state by sea state, without storing anything: the time of one variable is to be compared with 36 of it.

#include "application/data/transfer_functions.h"
#include "application/statistics/longtermfatigue.h"
#include "application/statistics/spectrumtypes.h"
#include "database/settings.h"
#include "envfatigue/wave_statistics.h"
#include "newdatabase.h"
#include "support/messages/messages.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <numbers>

namespace {

// prepare stores this many variables, so no benchmark may ask for more.
constexpr int mostVariables = 20;
constexpr int classes = 25; // of Hs and of Tz
// The 25 heights run from 0.5 to 0.5 + 0.6 * 24 = 14.9, and the periods below from 4 to 16.
constexpr float heightOf(int i) { return 0.5f + 0.6f * static_cast<float>(i); }
constexpr float periodOf(int i) { return 4 + 0.5f * static_cast<float>(i); }

// prepare fills the directions and the curve once; the benchmarks only read them.
std::vector<float> directions;
SnCurve curve;

std::string variableName(int i) { return "STRESS" + std::to_string(i); }

// Each of the 625 cells has the probability 1/625 = 0.0016, so together they make up the total of
// 1.
void storeSeas(const std::string& name, const std::string& spreading) {
  const std::string shape = *nameOfShape({.kind = ShapeKind::piersonMoskowitz});
  WaveStatistics statistics{.name = name, .input = CellInput::probability, .total = 1};
  for (int i = 0; i < classes; i++)
    for (int j = 0; j < classes; j++)
      statistics.cells.push_back({heightOf(i), periodOf(j), 1.0f / (classes * classes), shape, spreading});
  storeWaveStatistics(statistics);
}

// The spreading COS2 is stored before the seas that name it, and each variable gets its control
// before its points.
void prepare() {
  EFFUCD("COS2", {"WAV-SPR-COS", {}, {2}});
  storeSeas("LONG", "NONE");
  storeSeas("SHORT", "COS2");
  const std::vector<float> frequencies = spectrumGrid(1).frequencies;
  // The response is 20 at each frequency with no imaginary part. Its square is the factor 400 in
  // onePlainLoop, and the two must change together.
  const std::vector<float> stresses(frequencies.size(), 20.0f), zeros(frequencies.size());
  for (int i = 0; i < 36; i++) directions.push_back(10.0f * static_cast<float>(i));
  for (int i = 0; i < mostVariables; i++) {
    RSTRCC(variableName(i), TransferFunctionControl{.type = "RES-VAR", .texts = {}});
    for (float direction : directions) RSTRDP(variableName(i), direction, 0, {frequencies, stresses, zeros});
  }
  curve.name = "SN";
  curve.tails = {"Default tail", "Aligned with second"};
  curve.parameters = {3, 46.4f, 7, 12, 5, 0, 0, 15.33f};
}

// Each direction has the probability 1/36 and the same diagram. The seas are prepared once per
// iteration and shared by all variables, so their cost per variable falls as the variables
// increase.
void fatigue(benchmark::State& state, const std::string& seasOfAll) {
  Quiet hush(2);
  for (float direction : directions) RSFWDC(direction, {"", 1.0f / 36, seasOfAll});
  for (auto _ : state) {
    const auto seas = RSENVD(LongTermUse::fatigue, directions);
    // SkipWithError doesn't leave this inner loop, so seas is tested before each use.
    for (int i = 0; i < state.range(0); i++)
      if (!seas || !RSLTFC(variableName(i), curve, *seas)) state.SkipWithError("no result");
  }
}
BENCHMARK_CAPTURE(fatigue, longCrested, "LONG")->Arg(5)->Arg(mostVariables)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(fatigue, shortCrested, "SHORT")->Arg(5)->Arg(mostVariables)->Unit(benchmark::kMillisecond);

void onePlainLoop(benchmark::State& state) {
  const std::vector<float> w = spectrumGrid(1).frequencies;
  constexpr double pi = std::numbers::pi;
  for (auto _ : state) {
    double damage = 0;
    for (int i = 0; i < classes; i++)
      for (int j = 0; j < classes; j++) {
        const double hs = heightOf(i), tz = periodOf(j);
        // The constants a and b of the Pierson-Moskowitz spectrum are chosen so that the area a /
        // (4b) is hs * hs / 16. For hs = 0.5 that is 0.015625, times 400 makes m0 about 6.25, and
        // 4 * sqrt(m0) is a stress range of about 10.
        const double a = 4 * std::pow(pi, 3) * hs * hs / std::pow(tz, 4), b = 16 * std::pow(pi, 3) / std::pow(tz, 4);
        double m0 = 0, m2 = 0, previous = 0;
        for (std::size_t k = 0; k < w.size(); k++) {
          const double s = 400 * a / std::pow(w[k], 5) * std::exp(-b / std::pow(w[k], 4));
          // The trapezoidal rule needs two points, so the first frequency only sets previous.
          if (k > 0) {
            const double step = (w[k] - w[k - 1]) / 2;
            m0 += step * (s + previous);
            m2 += step * (s * w[k] * w[k] + previous * w[k - 1] * w[k - 1]);
          }
          previous = s;
        }
        // The moments give the significant range and the mean period between zero crossings; the
        // damage is weighted with the cell's probability, 1/625.
        damage += LTFDAM(rayleighRanges(4 * std::sqrt(m0), 2 * pi * std::sqrt(m0 / m2)), curve) / (classes * classes);
      }
    benchmark::DoNotOptimize(damage);
  }
}
BENCHMARK(onePlainLoop)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }
