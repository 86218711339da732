// newdatabase.h
//
// Runs the benchmarks of a program on a new database, in a folder that goes with them.
//
//     int main(int argc, char** argv) { runOnNewDatabase(argc, argv, prepare); }

#pragma once

#include "application/registration.h"
#include "application/run.h"
#include "environment/buffer/binding.h"
#include "platform/files.h"

#include <benchmark/benchmark.h>
#include <filesystem>

inline void runOnNewDatabase(int argc, char** argv, void (*prepare)()) {
  benchmark::Initialize(&argc, argv);
  const std::filesystem::path program = std::filesystem::path(argv[0]).filename();
  const std::filesystem::path folder = std::filesystem::path(temporaryFolder()) / ("quarnelo-" + program.string());
  std::filesystem::create_directories(folder);
  std::filesystem::current_path(folder);

  RSREGI();
  XSPTXT("Model", "BENCH");
  XSPALT("Status", "New");
  XSPTXT("Device", "Unknown");
  PCINIT("Initiate+Acc");
  prepare();
  benchmark::RunSpecifiedBenchmarks();
  closeDatabase();
  std::filesystem::remove_all(folder);
}
