// A WAMIT run of 36 directions and 100 frequencies: forces, motions, matrices, drift forces, and pressures on 100 panels.
// It is read and stored as the command File Read does, beside wc, which only counts lines and words.

#include "resultfile/wamit.h"
#include "application/import/readfile.h"
#include "application/registration.h"
#include "application/run.h"
#include "envfatigue/functions.h"
#include "environment/buffer/binding.h"
#include "resultfile/resultfile.h"
#include "support/messages/messages.h"
#include "tools/wamitruns.h"

#include <benchmark/benchmark.h>
#include <cstdlib>

namespace {

// Works whatever NDEBUG says, unlike assert, so a failed read or a missing wc ends the run instead
// of giving a time for work that was not done.
void require(bool condition) {
  if (!condition) std::abort();
}

void readAndStore(benchmark::State& state) {
  // Each pass starts a model of its own with status New. Setting it up is left out of the time,
  // while closing the file and the database is counted.
  for (auto _ : state) {
    state.PauseTiming();
    XSCLRB();
    XSPTXT("Model", "BENCH");
    XSPALT("Status", "New");
    XSPTXT("Device", "Unknown");
    PCINIT("Initiate+Acc");
    state.ResumeTiming();
    // The && keeps transferResults from running after a failed read.
    require(RSWAMI("BIG", mostFrequencies) && transferResults());
    CLOS73();
    closeDatabase();
  }
}
BENCHMARK(readAndStore)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);

void countWords(benchmark::State& state) {
  for (auto _ : state) require(std::system("wc BIG.* > /dev/null") == 0);
}
// The work is done in a child process, which the processor time of this one would miss; hence the
// real time.
BENCHMARK(countWords)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);

void writeRun() {
  std::vector<double> periods, headings;
  // The frequencies are evenly spaced from 0.02 to 2, and the periods fall from 314.159 for i = 1
  // to 3.14159 for i = 100.
  for (int i = 1; i <= 100; i++) periods.push_back(2 * 3.14159265358979 / (0.02 * i));
  for (int i = 0; i < 36; i++) headings.push_back(10 * i);
  std::vector<WamitItem> modes, panels;
  for (int mode = 1; mode <= 6; mode++) modes.push_back({std::to_string(mode), 0.1 * mode, -0.2});
  for (int panel = 1; panel <= 100; panel++) panels.push_back({"1 " + std::to_string(panel), 0.01 * panel, 0.5});
  writeFile("BIG.GDF", "A large run\n10 9.81\n");
  writeWaves("BIG.3", periods, headings, modes);
  writeWaves("BIG.4", periods, headings, modes);
  writeWaves("BIG.5p", periods, headings, panels);
  std::string matrices, drift;
  for (double period : periods) {
    // Counts through a 6 x 6 matrix row by row: element 8 gives row 8 / 6 + 1 = 2 and column 8 % 6
    // + 1 = 3.
    for (int element = 0; element < 36; element++)
      matrices += std::to_string(period) + " " + std::to_string(element / 6 + 1) + " " +
                  std::to_string(element % 6 + 1) + " 0.75 0.3\n";
    // The heading is written twice, as a pair of equal directions. That makes 100 x 36 x 3 =
    // 10,800 lines.
    for (double heading : headings)
      for (int mode : {1, 2, 6})
        drift += std::to_string(period) + " " + std::to_string(heading) + " " + std::to_string(heading) + " " +
                 std::to_string(mode) + " 0.1 0 0.1 0\n";
  }
  writeFile("BIG.1", matrices);
  writeFile("BIG.8", drift);
}

} // namespace

int main(int count, char** arguments) {
  const TempDir folder;
  // The files must be there before the benchmarks run, since both of them read BIG.
  writeRun();
  RSREGI();
  Quiet hush(2);
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
