// Long term responses and fatigue at the size of a whole study: 36 wave directions, each with a scatter diagram of 625
// cells of its own, and up to 20 response variables, in long-crested and in short-crested seas, as the commands Create
// Long Term Response and Create Long Term Fatigue compute and store them. PlainLoop is the least that one direction of
// one variable must take: the exceedance of 1000 levels in each cell, by the formula.

#include "application/data/deletion.h"
#include "application/data/results.h"
#include "application/statistics/longtermfatigue.h"
#include "application/statistics/longtermresponses.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/wave_statistics.h"
#include "environment/buffer/binding.h"
#include "newdatabase.h"
#include "support/messages/messages.h"

#include <benchmark/benchmark.h>
#include <cmath>

namespace {

constexpr int directions = 36;
constexpr int classes = 25; // of heights and of periods
constexpr int variables = 20;

std::string variable(int i) { return "STRESS" + std::to_string(i + 1); }
std::string diagram(int i, bool spread) { return (spread ? "SHORT" : "LONG") + std::to_string(i + 1); }
float degrees(int i) { return 10.0f * static_cast<float>(i); }

void storeDiagrams(bool spread) {
  const std::string shape = *nameOfShape({.kind = ShapeKind::piersonMoskowitz});
  for (int d = 0; d < directions; d++) {
    WaveStatistics sea{.name = diagram(d, spread), .total = 1};
    for (int i = 0; i < classes * classes; i++)
      sea.cells.push_back({0.5f + 0.6f * static_cast<float>(i / classes),
                           4 + 0.5f * static_cast<float>(i % classes) + 0.01f * static_cast<float>(d),
                           1.0f / (classes * classes), shape, spread ? "COS2" : "NONE"});
    storeWaveStatistics(sea);
  }
}

void prepare() {
  EFFUCD("COS2", {"WAV-SPR-COS", {}, {2}});
  storeDiagrams(false);
  storeDiagrams(true);
  std::vector<float> frequencies, real, imaginary;
  for (int i = 0; i < 60; i++) {
    frequencies.push_back(0.1f + 0.03f * static_cast<float>(i));
    real.push_back(20 / (1 + frequencies.back()));
    imaginary.push_back(frequencies.back());
  }
  for (int v = 0; v < variables; v++) {
    RSTRCC(variable(v), TransferFunctionControl{.type = "RES-VAR", .texts = {}});
    for (int d = 0; d < directions; d++) RSTRDP(variable(v), degrees(d), 0, {frequencies, real, imaginary});
  }
}

enum Kind { summed, fitted, fatigue };

// Arguments: kind, number of variables, 1 for short-crested seas.
void create(benchmark::State& state) {
  Quiet hush(2);
  const auto kind = static_cast<Kind>(state.range(0));
  std::vector<std::string> names;
  std::vector<float> selected;
  for (int v = 0; v < state.range(1); v++) names.push_back(variable(v));
  for (int d = 0; d < directions; d++) {
    selected.push_back(degrees(d));
    RSFWDC(degrees(d), {"", 1.0f / directions, diagram(d, state.range(2) == 1)});
  }
  XSPALT("LTRTyp", kind == summed ? "No Weibull-fit" : "Response Variable");
  for (const char* ident : {"ResNam", "ResNamNW"}) XSPTVC(ident, names);
  for (const char* ident : {"WavDi1", "WavDi1NW"}) XSPRVC(ident, selected);
  XSPTXT("SncD", "DOE-F");
  for (auto _ : state) {
    const GlCbkStatus status = kind == fatigue ? CRELTF("Cre+LTF+Acc") : CRELTR("Cre+LTR+Acc");
    if (status != GlCbkDone) {
      state.SkipWithError("no results");
      break;
    }
    state.PauseTiming();
    for (const std::string& name : names) RSDELF(name, kind == fatigue ? "FAT-CALC" : "RESPONSE");
    state.ResumeTiming();
  }
  state.SetItemsProcessed(state.iterations() * state.range(1) * directions * classes * classes);
}

void plainLoop(benchmark::State& state) {
  constexpr int levels = 1000;
  std::vector<double> sums(levels);
  for (auto _ : state) {
    for (int cell = 0; cell < classes * classes; cell++) {
      const double scale = 1 + 0.1 * (cell / classes);
      for (int i = 0; i < levels; i++) {
        const double x = 0.01 * (i + 1) / scale;
        sums[static_cast<std::size_t>(i)] += std::exp(-x * x);
      }
    }
    benchmark::DoNotOptimize(sums.data());
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * classes * classes);
}

} // namespace

BENCHMARK(create)
    ->Name("CreateLongTerm")
    ->ArgNames({"kind", "variables", "spread"})
    ->ArgsProduct({{summed, fitted, fatigue}, {1, 5, variables}, {0, 1}})
    ->Unit(benchmark::kMillisecond);
BENCHMARK(plainLoop)->Name("PlainLoop")->Unit(benchmark::kMillisecond);

int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }
