// A whole ship: 702 response variables in 36 wave directions at 4 speeds, a scatter diagram of 16 x 16 cells, and
// thousands of seas. The finished program does what a user types; each time includes its start, and the opening of a
// model of 140 MB where it has one.
//
//     seas        wave spectra created one by one: twice as many may take little more than twice as long
//     fatigue     long term fatigue of all variables, created and printed
//     sqliteCells the sea states and damages that this stores, written to a new SQLite file
//     summation   long term responses of 132 variables by summation, from 1,000 levels
//     numpyLevels 10 of these levels summed over the cells with numpy, where Python has it
//     gamma       long term responses of all variables in general gamma seas, which have no ordinates

#include "tools/resultfiles.h"
#include "tools/session.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <sqlite3.h>
#include <string>
#include <vector>

namespace {

constexpr int variables = 702;
constexpr int summed = 132; // sections 4, 5 and 40 to 59
constexpr int directions = 36;
constexpr int speeds = 4;
constexpr int classes = 16; // of heights and of periods

void type(const std::string& model, const std::string& status, const std::string& commands) {
  const Session session = runProgram({"/INTERFACE=LINE", "/NAME=" + model, "/STATUS=" + status},
                                     "SET PRINT DESTINATION FILE\n" + commands + "FILE EXIT\n");
  if (session.code == 1) return;
  std::cerr << session.err;
  std::exit(1);
}

void prepare() {
  writeTob("SHIP.TOB", largeAnalysis((variables - 12) / 6, speeds));
  std::string commands = "FILE READ TOB ' ' SHIP\nCREATE WAVE-STATISTICS SC '' SCATTER-DIAGRAM PROBABILITY (";
  for (int i = 0; i < classes * classes; i++)
    commands += " " + std::to_string(0.5 + 0.7 * (i / classes)) + " " + std::to_string(4 + 0.8 * (i % classes)) +
                " " + std::to_string(1.0 / (classes * classes));
  commands += " )\n";
  for (int i = 0; i < directions; i++) {
    const std::string degrees = std::to_string(i * 360 / directions);
    commands += "ASSIGN WAVE-STATISTICS " + degrees + " SC\nASSIGN WAVE-DIRECTION-PROBABILITY " + degrees + " " +
                std::to_string(1.0 / directions) + "\n";
  }
  type("SHIP", "NEW", commands);
}

void seas(benchmark::State& state) {
  std::string commands;
  for (std::int64_t i = 1; i <= state.range(0); i++)
    commands += "CREATE WAVE-SPECTRUM W" + std::to_string(i) + " '' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  for (auto _ : state) type("SEAS", "NEW", commands);
  state.SetItemsProcessed(state.iterations() * state.range(0));
}

void onShip(benchmark::State& state, const char* commands) {
  for (auto _ : state) {
    state.PauseTiming();
    std::filesystem::copy_file("SHIP.MOD", "WORK.MOD", std::filesystem::copy_options::overwrite_existing);
    state.ResumeTiming();
    type("WORK", "OLD", commands);
  }
}

void require(bool condition) {
  if (!condition) std::abort();
}

void sqliteCells(benchmark::State& state) {
  const std::vector<float> cells(classes * classes, 1.5f);
  for (auto _ : state) {
    std::filesystem::remove("CELLS.sqlite");
    sqlite3* base = nullptr;
    require(sqlite3_open("CELLS.sqlite", &base) == SQLITE_OK);
    const auto run = [&](const char* command) {
      require(sqlite3_exec(base, command, nullptr, nullptr, nullptr) == SQLITE_OK);
    };
    run("PRAGMA synchronous=OFF; PRAGMA journal_mode=OFF; BEGIN;"
        "CREATE TABLE fatigue (variable INTEGER, pair INTEGER, heights BLOB, periods BLOB, occurrences BLOB,"
        "damages BLOB, PRIMARY KEY (variable, pair)) WITHOUT ROWID");
    sqlite3_stmt* insert = nullptr;
    sqlite3_prepare_v2(base, "INSERT INTO fatigue VALUES (?, ?, ?, ?, ?, ?)", -1, &insert, nullptr);
    for (int variable = 0; variable < variables; variable++)
      for (int pair = 0; pair < directions * speeds; pair++) {
        sqlite3_bind_int(insert, 1, variable);
        sqlite3_bind_int(insert, 2, pair);
        for (int column = 3; column <= 6; column++)
          sqlite3_bind_blob(insert, column, cells.data(), static_cast<int>(cells.size() * sizeof cells[0]),
                            SQLITE_STATIC);
        require(sqlite3_step(insert) == SQLITE_DONE);
        sqlite3_reset(insert);
      }
    sqlite3_finalize(insert);
    run("COMMIT");
    sqlite3_close(base);
  }
}

void numpyLevels(benchmark::State& state) {
  if (std::system("python3 -c 'import numpy' 2> /dev/null") != 0) return state.SkipWithError("needs numpy");
  const std::string script = "import numpy as n\n"
                             "scales = n.linspace(0.5, 11, " +
                             std::to_string(classes * classes) +
                             ")[:, None]\n"
                             "levels = n.linspace(1, 10, 10)\n"
                             "for curve in range(" +
                             std::to_string(summed * directions * speeds) +
                             "):\n"
                             "  n.exp(-(levels / scales) ** 2).sum(0)\n";
  for (auto _ : state) require(std::system(("python3 -c '" + script + "'").c_str()) == 0);
}

void timed(benchmark::internal::Benchmark* benchmark) { benchmark->Unit(benchmark::kMillisecond)->UseRealTime(); }

BENCHMARK(seas)->Arg(1000)->Arg(2000)->Arg(4000)->Apply(timed);
BENCHMARK_CAPTURE(onShip, fatigue, "CREATE LONG-TERM-FATIGUE * * DOE-F\nPRINT LONG-TERM-FATIGUE * 31536000 SUMMARY\n")
    ->Apply(timed);
BENCHMARK(sqliteCells)->Apply(timed);
BENCHMARK_CAPTURE(onShip, summation, "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT ( SECL4* SECL5* ) *\n")->Apply(timed);
BENCHMARK(numpyLevels)->Apply(timed);
BENCHMARK_CAPTURE(
    onShip, gamma,
    "ASSIGN WAVE-SPECTRUM-SHAPE SC GENERAL-GAMMA 5 4 ALL\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE * *\n")
    ->Apply(timed);

} // namespace

int main(int count, char** arguments) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "quarnelo-bench-wholeship";
  std::filesystem::create_directories(folder);
  std::filesystem::current_path(folder);
  prepare();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
  std::filesystem::current_path("/");
  std::filesystem::remove_all(folder);
}
