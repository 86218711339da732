// From the files of an analysis to printed tables.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include <algorithm>
#include <sys/stat.h>

namespace {

class ReadResults : public PrintedTables {
protected:
  // The rows of heave that analysedShip() stands for, at 5 m/s and 100 m: F = 5 / sqrt(981).
  void expectHeave(std::size_t row) const {
    expectRow(row, "HEAVE 0.00 0.160 0.500 0.000E+00 1.200E+00 1.200E+00 90.000");
    expectRow(row + 1, "1.000 -5.000E-01 0.000E+00 5.000E-01 180.000");
    expectRow(row + 2, "HEAVE 90.00 0.160 0.500 6.000E-01 -8.000E-01 1.000E+00 -53.130");
    expectRow(row + 3, "1.000 3.000E-01 4.000E-01 5.000E-01 53.130");
  }

  bool printed(const std::string& name) const {
    return std::ranges::any_of(rows, [&](const Cells& row) { return !row.empty() && row[0] == name; });
  }
};

const std::string printHeave = "PRINT RESPONSE-VARIABLE HEAVE ( 0 90 )\n";

} // namespace

TEST_F(ReadResults, OfAllThreeFiles) {
  const ResultRecords ship = analysedShip();
  writeTob("T1.TOB", ship);
  writeTob("WIDE.TOB", ship, 24);
  writeToj("T1.TOJ", ship);
  writeToq("T1.TOQ", ship);
  chmod("T1.TOQ", 0444);
  const std::string bytes = readFile("T1.TOQ");
  type("FILE READ TOB-FORMATTED ' ' WIDE\n" + printHeave + "FILE READ TOB-FORMATTED ' ' T1\n" + printHeave +
       "FILE READ TOJ-UNFORMATTED ' ' T1\n" + printHeave + "FILE READ TOQ-DIRECT-ACCESS ' ' T1\n" + printHeave);
  for (std::size_t row = 0; row < 16; row += 4) expectHeave(row);
  EXPECT_TRUE(told("Current body is now: BODY4"));
  EXPECT_EQ(readFile("T1.TOQ"), bytes);
}
