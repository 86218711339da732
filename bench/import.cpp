// Results are read and stored as the command File Read does, beside wc, which only counts their lines and words:
//
//     a results file     100 MB of text, 264 response variables in 36 directions at 200 frequencies
//     ten speeds         the same at 20 frequencies and ten speeds, a file of the same size
//     a WAMIT run        forces, motions, drift forces and pressures on 100 panels in 36 directions at 100 frequencies,
//                        with the matrices

#include "application/import/readfile.h"
#include "application/registration.h"
#include "application/run.h"
#include "envfatigue/functions.h"
#include "environment/buffer/binding.h"
#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"
#include "resultfile/wamit.h"
#include "support/messages/messages.h"
#include "tools/resultfiles.h"
#include "tools/wamitruns.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>

namespace {

// Unlike assert, this evaluates its condition in release builds too, so calls with effects may
// stand inside it. An abort skips the clean-up at the end of main, and the folder stays.
void require(bool condition) {
  if (!condition) std::abort();
}

// Each iteration starts a new database outside the timing, then times opening, transferring and
// closing together. open is a plain function pointer, so only lambdas without captures can be
// passed.
void readAndStore(benchmark::State& state, bool (*open)()) {
  for (auto _ : state) {
    state.PauseTiming();
    XSCLRB();
    XSPTXT("Model", "BENCH");
    XSPALT("Status", "New");
    XSPTXT("Device", "Unknown");
    PCINIT("Initiate+Acc");
    state.ResumeTiming();
    // The transfer is tried only if the file could be opened.
    require(open() && transferResults());
    CLOS73();
    closeDatabase();
  }
}

// The time includes starting a shell and wc, and a command that fails ends the program.
void countWords(benchmark::State& state, const char* command) {
  for (auto _ : state) require(std::system(command) == 0);
}

// Real time is essential for countWords: wc works in a process of its own, whose processor time
// isn't counted for this one.
void timed(benchmark::internal::Benchmark* benchmark) {
  benchmark->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);
}
BENCHMARK_CAPTURE(readAndStore, resultsFile, [] { return RSORIF("", "BIG", ResultsForm::text); })->Apply(timed);
BENCHMARK_CAPTURE(readAndStore, tenSpeeds, [] { return RSORIF("", "SPEEDS", ResultsForm::text); })->Apply(timed);
BENCHMARK_CAPTURE(countWords, resultsFile, "wc BIG.TOB > /dev/null")->Apply(timed);
BENCHMARK_CAPTURE(readAndStore, wamitRun, [] { return RSWAMI("RUN", mostFrequencies); })->Apply(timed);
BENCHMARK_CAPTURE(countWords, wamitRun, "wc RUN.* > /dev/null")->Apply(timed);

void writeWamitRun() {
  std::vector<double> periods, headings;
  // Periods are 2 pi over frequencies from 0.02 to 2 in steps of 0.02, so they fall from about 314
  // to 3.14.
  for (int i = 1; i <= 100; i++) periods.push_back(2 * 3.14159265358979 / (0.02 * i));
  for (int i = 0; i < 36; i++) headings.push_back(10 * i);
  std::vector<WamitItem> modes, panels;
  for (int mode = 1; mode <= 6; mode++) modes.push_back({std::to_string(mode), 0.1 * mode, -0.2});
  for (int panel = 1; panel <= 100; panel++) panels.push_back({"1 " + std::to_string(panel), 0.01 * panel, 0.5});
  writeFile("RUN.GDF", "A large run\n10 9.81\n");
  writeWaves("RUN.3", periods, headings, modes);
  writeWaves("RUN.4", periods, headings, modes);
  writeWaves("RUN.5p", periods, headings, panels);
  std::string matrices, drift;
  for (double period : periods) {
    // The 36 elements of a 6 by 6 matrix are numbered row by row: element 8 gives row 8 / 6 + 1 =
    // 2 and column 8 % 6 + 1 = 3.
    for (int element = 0; element < 36; element++)
      matrices += std::to_string(period) + " " + std::to_string(element / 6 + 1) + " " +
                  std::to_string(element % 6 + 1) + " 0.75 0.3\n";
    // Each period gets 36 headings times 3 modes, 108 lines, which makes 10,800 lines in all.
    for (double heading : headings)
      for (int mode : {1, 2, 6})
        drift += std::to_string(period) + " " + std::to_string(heading) + " " + std::to_string(heading) + " " +
                 std::to_string(mode) + " 0.1 0 0.1 0\n";
  }
  writeFile("RUN.1", matrices);
  writeFile("RUN.8", drift);
}

} // namespace

int main(int count, char** arguments) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "quarnelo-bench-import";
  std::filesystem::create_directories(folder);
  // The input files and the wc commands use names without a folder, so the working folder must be
  // set before anything is written or run.
  std::filesystem::current_path(folder);
  writeTob("BIG.TOB", largeAnalysis(42));
  writeTob("SPEEDS.TOB", largeAnalysis(42, 10));
  writeWamitRun();
  RSREGI();
  Quiet hush(2);
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
  // The program leaves the folder before deleting it, as some systems refuse to delete a working
  // folder.
  std::filesystem::current_path("/");
  std::filesystem::remove_all(folder);
}
