// The built-in SN curves and scatter diagrams.

#include "envfatigue/scatter_library.h"
#include "envfatigue/sn_library.h"

#include "database/fixture.h"
#include "platform/process.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>

namespace {

// Checks the built-in SN curves and scatter diagrams, first as the library functions return them
// and then as the commands store them in a new database. The curves of installers 1 to 4 are
// gathered into one map under their names, from which the curve tests read counts, parameters and
// texts. The database tests use a fixture that captures standard output. They fetch what was
// printed once, after the last command, because fetching it ends the capture.
std::map<std::string, SnCurve> allCurves() {
  std::map<std::string, SnCurve> curves;
  for (int installer = 1; installer <= 4; installer++)
    for (const SnCurve& curve : builtinSnCurves(installer)) curves[curve.name] = curve;
  return curves;
}

// A name that occurs twice collapses into one entry of the map, so the count of its type falls
// short. The expected counts add up to 144, the number of rows that FillANewDatabase finds.
TEST(SnLibrary, HoldsEachCurveOnce) {
  std::map<std::string, int> types;
  for (const auto& [name, curve] : allCurves()) types[curve.type]++;
  const std::map<std::string, int> expected = {
      {"LIBRARY-KALOLD", 7},         {"LIBRARY-NS", 9},  {"LIBRARY-API", 2},  {"LIBRARY-NORSOK", 15},
      {"LIBRARY-HSE", 24},           {"LIBRARY-DOE", 4}, {"LIBRARY-ABS", 27}, {"LIBRARY-KALCN30.7-2010", 3},
      {"LIBRARY-KALRPC203-2010", 53}};
  EXPECT_EQ(types, expected);
}

// A misprint in a table shows as a step at the end of the first segment. The standards round S0, so that up to 0.02
// remain.
TEST(SnLibrary, SegmentsMeet) {
  for (const auto& [name, curve] : allCurves()) {
    const auto& p = curve.parameters;
    // S0 is the stress where the first segment ends, so log N0 must follow from log A - M log S.
    // For KALC-I log S0 is 7.8833, which gives 30.65 - 3 * 7.8833 = 7.00, and the second segment
    // gives 46.42 - 5 * 7.8833 = 7.003.
    const double logS0 = std::log10(p[snS0]);
    EXPECT_NEAR(p[snLogA0] - p[snM0] * logS0, p[snLogN0], 1e-4) << name;
    if (p[snM1] > 0) {
      EXPECT_NEAR(p[snLogA1] - p[snM1] * logS0, p[snLogN0], 0.02) << name;
    }
    // Holds in both directions: a horizontal tail without an M1 of 0 fails, and so does the
    // reverse.
    EXPECT_EQ(curve.tails[0] == "Horisontal tail", p[snM1] == 0) << name;
  }
}

TEST(SnLibrary, StoresNewtonsAndMetres) {
  const auto curves = allCurves();
  struct Case {
    const char* name;
    const char* tail;
    float m0, s0, logN0, logA0, m1, logN1, logA1, deviation;
  };
  // Log a of the standards plus 6 M, as stresses are a million times larger.
  const Case cases[] = {
      {"KALC-I", "Arbitrary tail", 3, 7.6442e7f, 7, 30.65f, 5, 46.42f, 46.42f, 0},
      {"KAL2010_B1-AIR", "Arbitrary tail", 4, 1.0697e8f, 7, 39.117f, 5, 0, 47.146f, 0},
      {"KAL-X", "Horisontal tail", 4.1f, 3.4e7f, 8.30103f, 39.1801f, 0, 0, 0, 0.4f},
      {"NO-B1-S", "Arbitrary tail", 3, 1.483e8f, 6, 30.5134f, 5, 0, 46.8557f, 0},
      {"HSE-T-FC", "Aligned with first", 3, 2.154e7f, 8, 29.9997f, 3, 0, 29.9997f, 0},
  };
  for (const Case& expected : cases) {
    const SnCurve& curve = curves.at(expected.name);
    const auto& p = curve.parameters;
    EXPECT_EQ(curve.tails[0], expected.tail) << expected.name;
    EXPECT_EQ(curve.tails[1], "Aligned with second");
    EXPECT_FLOAT_EQ(p[snM0], expected.m0);
    // Compared as a ratio, because floats near 1e8 are 8 apart and an absolute tolerance of 1e-4
    // would demand the very same float.
    EXPECT_NEAR(p[snS0] / expected.s0, 1, 1e-4) << expected.name;
    EXPECT_NEAR(p[snLogN0], expected.logN0, 1e-4);
    EXPECT_NEAR(p[snLogA0], expected.logA0, 1e-4) << expected.name;
    EXPECT_FLOAT_EQ(p[snM1], expected.m1);
    EXPECT_NEAR(p[snLogN1], expected.logN1, 1e-4) << expected.name;
    EXPECT_NEAR(p[snLogA1], expected.logA1, 1e-4) << expected.name;
    EXPECT_FLOAT_EQ(curve.deviation, expected.deviation);
  }
  EXPECT_EQ(curves.at("KALC-I").text, "KALC I-curve welded joint air or CP          (Units: N/m^2)");
  EXPECT_EQ(curves.at("NO-F-S").thickness, (std::array{0.025f, 0.0249f, 0.25f}));
  EXPECT_EQ(curves.at("KAL2010_T-AIR").thickness, (std::array{0.032f, 0.032f, 0.25f}));
}

// 16 height and 14 period classes would make 224 cells, but KAL-NA has 156, so a class pair may
// have no cell. Its total of 1.00009 is kept and not scaled to 1.
TEST(ScatterLibrary, CoversAllSeaStates) {
  struct Case {
    const char* name;
    std::size_t cells;
    float total;
    int heights, periods;
    SeaCell last;
  };
  for (const Case& expected : {Case{"KAL-NA", 156, 1.00009f, 16, 14, {10, 17.5f, 0.00001f}},
                               Case{"KAL-WW", 142, 1.0f, 14, 14, {9, 16.5f, 0.00001f}}}) {
    const std::vector<SeaCell> cells = builtinScatterDiagram(expected.name);
    ASSERT_EQ(cells.size(), expected.cells);
    double total = 0;
    std::vector<float> heights, periods;
    for (const SeaCell& cell : cells) {
      total += cell.probability;
      heights.push_back(cell.hs);
      periods.push_back(cell.period);
    }
    EXPECT_NEAR(total, expected.total, 1e-6);
    EXPECT_EQ(classCount(heights), expected.heights);
    EXPECT_EQ(classCount(periods), expected.periods);
    EXPECT_EQ(cells.back().hs, expected.last.hs);
    EXPECT_EQ(cells.back().period, expected.last.period);
    EXPECT_EQ(cells.back().probability, expected.last.probability);
  }
}

// The values need no order: in the second list the last 1.0 falls into the class of the first.
TEST(ScatterLibrary, ClassesAreAThousandthWide) {
  EXPECT_EQ(classCount(std::vector{1.0f, 1.0009f}), 1);
  EXPECT_EQ(classCount(std::vector{1.0f, 1.0011f, 2.0f, 1.0f}), 3);
}

class BuiltinLibraries : public Database {
protected:
  BuiltinLibraries() {
    MSGINI(6, 5, 2);
    EXPECT_EQ(open(JNEW, EFINTB), 0);
    testing::internal::CaptureStdout();
  }
  // An ASSERT that leaves a test early skips its told(). GoogleTest allows one capture of standard
  // output at a time, so it must end here before the next fixture starts its own.
  ~BuiltinLibraries() override {
    if (!told_) told();
  }
  std::string told() {
    told_ = true;
    flushStandardOutput();
    return testing::internal::GetCapturedStdout();
  }

private:
  bool told_ = false;
};

TEST_F(BuiltinLibraries, FillANewDatabase) {
  EXPECT_EQ(EFSNL1(), 0);
  EXPECT_EQ(EFSNL2(), 0);
  EXPECT_EQ(EFSNL3(), 0);
  EXPECT_EQ(EFSNL4(), 0);
  EXPECT_EQ(SNC::table.size(), 144);
  const db::Row curve = db::find(SNC::NAM, "KAL-X");
  ASSERT_TRUE(curve);
  EXPECT_EQ(curve.get(SNC::TYP), "LIBRARY-KALOLD");
  EXPECT_EQ(curve.get(SNC::OPT), (std::vector<std::string>{"Horisontal tail", "Aligned with second"}));
  EXPECT_FLOAT_EQ(curve.get(SNC::PAR)[snS0], 3.4e7f);
  EXPECT_FLOAT_EQ(curve.get(SNC::SLK), 0.4f);

  EXPECT_EQ(EFWSBI(), 0);
  const db::Row sea = db::find(WST::NAM, "KAL-NA");
  ASSERT_TRUE(sea);
  const std::vector<float> parameters = sea.get(WST::PAR);
  ASSERT_EQ(parameters.size(), 3u);
  EXPECT_EQ(parameters[0], 16);
  EXPECT_EQ(parameters[1], 14);
  EXPECT_NEAR(parameters[2], 1.00009, 1e-5);
  EXPECT_EQ(sea.size(WST::PRB), 156);
  EXPECT_EQ(sea.get(WST::SPC), std::vector<std::string>(156, "PDPM1"));
  EXPECT_EQ(db::find(FUN::NAM, "PDPM1").get(FUN::TYP), "WAV-SHA-PM");
  const std::string text = told();
  // The search begins one character after the first Total and must end at the last one. One
  // message for each of the two diagrams satisfies this; a single message or a third one fails.
  EXPECT_EQ(text.find("Total probability of the scatter diagram is:", text.find("Total") + 1), text.rfind("Total"));
}

// EFSNL1 stores KALC-I, meets the user's KALC-Ib and returns -1. Nothing is rolled back, so the
// user's curve and KALC-I make the two rows.
TEST_F(BuiltinLibraries, StopAtANameThatExists) {
  SnCurve own;
  own.name = "KALC-Ib";
  own.type = "USER";
  storeSnCurve(SNC::table.create(), own);
  EXPECT_EQ(EFSNL1(), -1);
  EXPECT_TRUE(db::find(SNC::NAM, "KALC-I"));
  EXPECT_EQ(SNC::table.size(), 2);

  EXPECT_EQ(EFWSBI(), 0);
  // Installing the diagrams again returns 1 instead of -1 and leaves the two rows alone.
  EXPECT_EQ(EFWSBI(), 1);
  EXPECT_EQ(WST::table.size(), 2);
  const std::string text = told();
  EXPECT_TRUE(contains(text, "SN-curve KALC-Ib  already exists")) << text;
  EXPECT_TRUE(contains(text, "of type: USER")) << text;
  EXPECT_TRUE(contains(text, "Wave statistics KAL-NA")) << text;
}

} // namespace
