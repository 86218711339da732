// A results file of 100 MB of text: 264 response variables in 36 directions at 200 frequencies. It is read and stored as
// the command File Read does, beside wc, which only counts its lines and words.

#include "application/import/readfile.h"
#include "application/registration.h"
#include "application/run.h"
#include "environment/buffer/binding.h"
#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"
#include "tools/resultfiles.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>

namespace {

void require(bool condition) {
  if (!condition) std::abort();
}

void readAndStore(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    XSCLRB();
    XSPTXT("Model", "BENCH");
    XSPALT("Status", "New");
    XSPTXT("Device", "Unknown");
    PCINIT("Initiate+Acc");
    state.ResumeTiming();
    require(RSORIF("BIG", ResultsForm::text) && transferResults());
    CLOS73();
    closeDatabase();
  }
}
BENCHMARK(readAndStore)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);

void countWords(benchmark::State& state) {
  for (auto _ : state) require(std::system("wc BIG.TOB > /dev/null") == 0);
}
BENCHMARK(countWords)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);

} // namespace

int main(int count, char** arguments) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "quarnelo-bench-import";
  std::filesystem::create_directories(folder);
  std::filesystem::current_path(folder);
  writeTob("BIG.TOB", largeAnalysis(42));
  RSREGI();
  Quiet hush(2);
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
  std::filesystem::current_path("/");
  std::filesystem::remove_all(folder);
}
