// Printing of a large fatigue report: 36 wave directions with 625 cells of a scatter diagram and 4 rows each.

#include "base/callbyname.h"
#include "platform/files.h"
#include "support/printing/pagemodel.h"
#include "support/printing/reporttable.h"
#include "support/utilities/files.h"

#include <benchmark/benchmark.h>

// The benchmark library may call this function several times, so each call resets the printing and
// defines everything anew. Both destinations are defined, and the argument selects the one that is
// measured.
static void printFatigue(benchmark::State& state, const char* destination) {
  // The order and the kinds of the columns must agree with the values given to table.row: three
  // real numbers, an integer, a real number and a text.
  const std::vector<ReportColumn> columns = {
      {"WaveDir", "Wave direction", 'F', 8, 2}, {"Hs", "Wave height", 'F', 8, 2},
      {"Tz", "Wave period", 'F', 8, 2},         {"Cycles", "Cycles", 'I', 10},
      {"Damage", "Damage", 'E', 10, 3},         {"Curve", "SN curve", 'A', 16}};
  resetPrinting();
  INIOPT();
  PTPRID("TORVA", VersionRecord{"QUARNELO", "", "6.4-02", "", "", "20-DEC-2013"});
  PTDDEF("FILE", 4, printToListing);
  PTDDEF("CSVFILE", 4, printToCsv);
  const std::string file = temporaryFolder() + "/quarnelo-bench";
  PTDFIL(destination, "", file);
  PTDSEL(destination);
  constexpr int rows = 36 * 625 * 4;
  for (auto _ : state) {
    ReportTable table("LOTFAT", {"Long term fatigue"}, columns);
    table.nomenclature();
    table.heading();
    for (int i = 0; i < rows; ++i) {
      const auto value = static_cast<float>(i);
      // The divisors spread the 90,000 rows over directions from 0 to just under 36, heights below
      // 10 and periods below 13.
      table.row(value / 2500, value / 9000, value / 7000, i, value * 1.234e-9f, "SN-CURVE-C");
    }
  }
  state.SetItemsProcessed(state.iterations() * rows);
  // PTDCLA comes before the files are removed.
  PTDCLA();
  removeFile(file + ".LIS");
  removeFile(file + ".csv");
}
BENCHMARK_CAPTURE(printFatigue, listing, "FILE")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(printFatigue, csv, "CSVFILE")->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
