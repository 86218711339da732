// Report tables of the sea and of SN curves, printed by the module's commands.

#include "envfatigue/prints.h"

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "envfatigue/functions.h"
#include "envfatigue/sn_library.h"
#include "envfatigue/wave_statistics.h"
#include "module_fixture.h"
#include "support/printing/pagemodel.h"
#include "support/printing/print.h"
#include "support/utilities/files.h"
#include "tools/texts.h"

#include <algorithm>
#include <cstdio>

namespace {

using Lines = std::vector<std::string>;

// Runs the print commands on data that the tests store themselves and compares the lines of the
// report. The constructor defines a file and a screen destination and selects the file. printed()
// calls a command, closes the listing and returns its lines trimmed and without blank ones, while
// output to the screen is taken with told(). The printing state outlives a fixture, so it is reset
// before and after each test.
class Prints : public Module {
protected:
  Prints() {
    resetPrinting();
    INIOPT();
    PTPRID("TORVA", CBNVRS("VERSION_0"));
    PTDDEF("FILE", 4, printToListing);
    PTDDEF("SCREEN", 6, printToScreen);
    select("FILE", 2);
    XSCLRB();
  }
  ~Prints() override {
    closeAllUnits();
    GlOutReset();
    ArgReset();
    resetPrinting();
  }

  // The printing routines and the stored setting both hold the destination and have to agree: 2
  // goes with FILE and 1 with SCREEN.
  static void select(std::string_view name, int destination) {
    PTDSEL(name);
    DACHIC("PRINT DESTIN", destination);
  }

  // What the command printed into the file: the titles of its tables and their rows.
  static Lines printed(std::string_view action) {
    EXPECT_EQ(call("EFCPRI", action), GlCbkDone);
    // The listing is closed before it is read, as its last lines could otherwise be missing from
    // the file.
    PTDCLA();
    Lines lines;
    for (const std::string& line : splitLines(readFile("TENDOX.LIS")))
      if (const std::string_view words = trim(line); !words.empty()) lines.emplace_back(words);
    return lines;
  }
  // A missing text gives lines.size(), which is why a test that wants to see a text compares with
  // std::ssize(lines).
  static std::ptrdiff_t place(const Lines& lines, std::string_view text) {
    const auto holds = [&](const std::string& line) { return line.find(text) != std::string::npos; };
    return std::ranges::find_if(lines, holds) - lines.begin();
  }

  // Abscissas and ordinates are the same numbers 1, 2, 3 ..., so the last printed pair of five
  // points is 5 and 5. Without points the function gets empty lists.
  static void store(std::string_view name, std::string_view type, const std::vector<float>& parameters,
                    int points = 0) {
    EFFUCD(name, {std::string(type), {"Sea of " + std::string(name)}, parameters});
    std::vector<float> values;
    for (int i = 1; i <= points; i++) values.push_back(static_cast<float>(i));
    EFFNXA(name, values, values);
  }
};

} // namespace

// PM1 is chosen between the two Jonswap spectra, yet their rows must follow each other at the end
// of the report.
TEST_F(Prints, SpectraOfATypeShareATable) {
  store("JS1", "WAV-SPC-JONSWAP", {201, 5, 8, 0.6101f, 7.399e-3f, 3.3f, 0.07f, 0.09f, 1});
  store("PM1", "WAV-SPC-PM", {201, 5, 8, 0.5576f});
  store("JS2", "WAV-SPC-JONSWAP", {201, 1, 8, 0.6101f, 7.399e-3f, 3.3f, 0.07f, 0.09f, 1});
  XSPALT("Spec", "Spectrum Statistics");
  XSPTVC("MName", {"JS1", "PM1", "JS2"});
  const Lines lines = printed("Pri+WSP+Acc");
  ASSERT_GE(lines.size(), 2u);
  EXPECT_EQ(lines.end()[-2], "JS1      5.000E+00   8.000  0.610 7.399E-03   3.300   0.070   0.090");
  EXPECT_EQ(lines.end()[-1].substr(0, 18), "JS2      1.000E+00");
  EXPECT_LT(place(lines, "Pierson-Moskowitz Wave Spectra"), place(lines, "Jonswap Wave Spectra"));

  XSCLRB();
  XSPALT("Spec", "Spectrum Statistics");
  EXPECT_TRUE(
      contains(told([] { EXPECT_EQ(call("EFCPRI", "Pri+WSP+Acc"), GlCbkStop); }), "No wave spectra selected"));
}

TEST_F(Prints, PointsOneOrThreePairsALine) {
  store("SEA", "WAV-SPC-USER", {5, 1, 8}, 5);
  XSPALT("Spec", "Dump Spectrum");
  XSPTXT("SName", "SEA");
  const Lines lines = printed("Pri+WSP+Acc");
  EXPECT_LT(place(lines, "Print of wave spectrum: SEA"), std::ssize(lines));
  EXPECT_EQ(lines.back(), "5.000E+00  5.000E+00");

  // From here on the output goes to the screen, where three pairs stand on a line: four points
  // give a line of 6 numbers and one of 2.
  select("SCREEN", 1);
  store("INRS  12", "RES-SPC-AUTO", {4, 1, 8}, 4);
  const Lines screen = splitLines(told([] { EFPRFU(FunctionPrint::responseSpectrum, "INRS  12"); }));
  EXPECT_LT(place(screen, "   Print of auto response spectrum: 12"), std::ssize(screen));
  const std::ptrdiff_t row = place(screen, "1.000E+00");
  ASSERT_LT(row + 1, std::ssize(screen));
  EXPECT_EQ(splitWords(screen[static_cast<std::size_t>(row)]).size(), 6u);
  EXPECT_EQ(splitWords(screen[static_cast<std::size_t>(row) + 1]).size(), 2u);

  store("GG", "WAV-SPC-GAMMA", {0, 1, 8, 0, 5, 4});
  EXPECT_TRUE(contains(told([] { EFPRFU(FunctionPrint::waveSpectrum, "GG"); }),
                       "No spectrum ordinates exist for a general gamma spectrum"));
}

TEST_F(Prints, SpreadingWeightsAddUpToOne) {
  EFFUCD("COS2", {"WAV-SPR-COS", {"Squared"}, {2}});
  // From -90 to 90 degrees a spacing of 30 gives 180 / 30 + 1 = 7 directions. A spacing of 0.25
  // would give 721 and stops at 360, and 1e-30 asks for a count that no int can hold.
  struct Case {
    float spacing;
    std::size_t directions;
  };
  // At most 360 directions, from -90 to 90 degrees however close they were asked for.
  for (const Case& c : {Case{30, 7}, Case{0.25f, 360}, Case{1e-30f, 360}}) {
    // printed() reads the whole file, so rows of the round before must not be left in it.
    std::remove("TENDOX.LIS");
    XSCLRB();
    XSPTXT("Name", "COS2");
    XSPREA("Space", c.spacing);
    double sum = 0;
    std::size_t rows = 0;
    std::string first, last;
    for (std::string line : printed("Pri+WSF+Acc")) {
      // The first row carries the name of the function in front of its numbers. Titles and
      // headings drop out below, as their first two words are not both numbers.
      if (line.starts_with("COS2")) line.erase(0, 4);
      const std::vector<std::string> words = splitWords(line);
      if (words.size() < 2 || !readField(words[0]) || !readField(words[1])) continue;
      sum += *readField(words[1]);
      rows++;
      (first.empty() ? first : last) = words[0];
    }
    EXPECT_EQ(rows, c.directions);
    EXPECT_NEAR(sum, 1, 1e-3) << c.spacing;
    EXPECT_EQ(first, "-90.000");
    EXPECT_EQ(last, "90.000");
  }
}

TEST_F(Prints, SnCurvesShowTheirBranches) {
  SnCurve own{"OWN",
              "Mine",
              "USER",
              {"Arbitrary tail", "Horisontal tail"},
              {3, 50, 7, 12.1f, 5, 20, 9, 15.5f, 0, 0},
              {0.025f, 0.0249f, 0.25f},
              0};
  storeSnCurve(SNC::table.create(), own);
  told([] { EFSNL1(); });
  XSPTVC("Name", {"KALC-I", "OWN"});
  const Lines lines = printed("Pri+SNC+Acc");
  // Nine lines, from the first branch of KALC-I to the cut-off thickness of OWN; the very last
  // line of the report is left out.
  const Lines end(lines.end() - 10, lines.end() - 1);
  EXPECT_EQ(end, (Lines{"First      3.000  7.644E+07   7.000  30.650  30.650  None",
                        "Second     5.000                     46.420", "Thickness correction: None",
                        "OWN              Mine", "First      3.000  5.000E+01   7.000  12.100  12.100  None",
                        "Second     5.000  2.000E+01   9.000  15.500", "Third      Horisontal tail",
                        "Thickness correction: Arbitrary      ThickRef   2.5E-02", "ThickCut   2.49E-02"}));
}

// The field with the chosen curves carries the name of the group, and the command keeps that group
// as a setting.
TEST_F(Prints, SnCurvesOfASocietyHaveTheirOwnList) {
  told([] { EFSNL4(); });
  XSPALT("SNSoc", "KAL");
  XSPALT("SNGrpKAL", "RP-C203-2010");
  XSPTVC("NameRP-C203-2010", {"KAL2010_T-AIR"});
  const Lines lines = printed("Pri+SNG+Acc");
  EXPECT_LT(place(lines, "KAL2010_T-AIR"), std::ssize(lines));
  EXPECT_EQ(DAGETC("SN CURVE SOCIETY"), "RP-C203-2010");
}

// Diagrams of older databases do not say whether they were given by occurrences.
TEST_F(Prints, ScatterDiagramsWithoutAFormGoByTheirTotal) {
  WaveStatistics statistics{.name = "OLD", .total = 5, .cells = {{2, 8, 0.5f, "PDPM1"}, {3, 8, 0.5f, "PDPM1"}}};
  // The cells refer to the shape PDPM1 by name, so it is made sure of before the diagrams are
  // stored.
  ASSERT_TRUE(nameOfShape({ShapeKind::piersonMoskowitz}));
  ASSERT_TRUE(storeWaveStatistics(statistics));
  statistics.name = "OLD2";
  // A total of 5 is taken as a number of occurrences, so 0.5 becomes 0.5 * 5 = 2.5 and prints as
  // 3. A total of 1.9 still counts as a sum of probabilities, and 0.5 prints as it is.
  statistics.total = 1.9f;
  ASSERT_TRUE(storeWaveStatistics(statistics));
  XSPTVC("Name", {"OLD", "OLD2"});
  const Lines lines = printed("Pri+WST+Acc");
  EXPECT_LT(place(lines, "2.000E+00   8.000        3 P-M"), std::ssize(lines)); // 2.5, rounded away from 0
  EXPECT_LT(place(lines, "Total number of occurences: 5"), std::ssize(lines));
  EXPECT_LT(place(lines, "2.000E+00   8.000 5.000E-01 P-M"), std::ssize(lines));
}

// DMP has no points and shows as a single fraction, so the last line is the second point of EQ.
TEST_F(Prints, ConstantDampingHasNoPoints) {
  store("DMP", "EQU-DMP-CON", {0.05f});
  store("EQ", "EQU-SPC-ACC", {2}, 2);
  XSPTVC("Name", {"DMP", "EQ"});
  const Lines lines = printed("Pri+EqD+Acc");
  EXPECT_LT(place(lines, "Damping as fraction of critical damping: 5.0E-02"), std::ssize(lines));
  EXPECT_EQ(lines.back(), "2.000E+00  2.000E+00");
}
