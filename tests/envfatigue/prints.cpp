#include "envfatigue/spectrumprint.h"

#include "envfatigue/tables.h"

#include "database/fixture.h"
#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/base/output.h"
#include "environment/base/text.h"
#include "platform/process.h"
#include "support/printing/pagemodel.h"
#include "support/printing/print.h"
#include "support/utilities/files.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

class SpectrumPrints : public Database {
protected:
  SpectrumPrints() {
    resetMessages();
    MSGINI(0);
    resetPrinting();
    INIOPT();
    PTPRID("TORVA", VersionRecord{"QUARNELO", "Response Tests", "6.4-02", "", "", "20-DEC-2013"});
    PTDDEF("FILE", 4, printToListing);
    PTDSEL("FILE");
    EXPECT_EQ(open(JNEW, EFINTB), 0);
  }
  ~SpectrumPrints() override {
    closeAllUnits();
    GlOutReset();
    ArgReset();
    resetPrinting();
    resetMessages();
  }

  static void store(std::string_view name, std::string_view type, const std::vector<float>& parameters,
                    int ordinates = 0) {
    const db::Row row = FUN::table.create({{FUN::PAR, static_cast<int>(parameters.size())}});
    row.put(FUN::NAM, name);
    row.put(FUN::TYP, type);
    row.put(FUN::TXT, std::vector<std::string>{"Sea of " + std::string(name)});
    row.put(FUN::PAR, parameters);
    std::vector<float> frequencies;
    for (int i = 1; i <= ordinates; i++) frequencies.push_back(static_cast<float>(i));
    row.put(FUN::FRQ, frequencies);
    row.put(FUN::AMP, frequencies);
  }

  // What was printed below the title, without empty lines and blanks at the ends.
  static std::vector<std::string> printed() {
    PTDCLA();
    std::vector<std::string> lines;
    const std::string text = readFile("TENDOX.LIS");
    for (const std::string& line : splitLines(text.substr(text.find("SUB PAGE:"))))
      if (const std::string_view words = trim(line); !words.empty()) lines.emplace_back(words);
    lines.erase(lines.begin());
    return lines;
  }
};

} // namespace

TEST_F(SpectrumPrints, ParametersInTheColumnsOfTheirType) {
  store("JS1", "WAV-SPC-JONSWAP", {201, 5, 8, 0.6101f, 7.399e-3f, 3.3f, 0.07f, 0.09f, 1});
  EXPECT_EQ(EFPWSP(1, "JS1"), 0);
  EXPECT_EQ(EFPWSP(2, "JS1"), 0);
  EXPECT_EQ(EFPWSP(2, "NOWHERE"), 0);
  EXPECT_EQ(EFPWSP(3, "JS1"), 0);
  EXPECT_EQ(EFPWSP(4, "JS1"), -1);

  const std::vector<std::string> lines = printed();
  ASSERT_GE(lines.size(), 3u);
  EXPECT_EQ(lines.back(), "JS1      5.000E+00   8.000  0.610 7.399E-03   3.300   0.070   0.090");
  EXPECT_NE(readFile("TENDOX.LIS").find("Jonswap Wave Spectra"), std::string::npos);
}

TEST_F(SpectrumPrints, OrdinatesOneOrThreePairsALine) {
  store("SEA", "WAV-SPC-USER", {5, 1, 8}, 5);
  EXPECT_EQ(EFPRFU(1, 2, "SEA"), 0);
  std::vector<std::string> lines = printed();
  ASSERT_GE(lines.size(), 5u);
  EXPECT_EQ(lines.back(), "5.000E+00  5.000E+00");
  EXPECT_NE(readFile("TENDOX.LIS").find("Print of wave spectrum: SEA"), std::string::npos);

  store("INRS  12", "RES-SPC-AUTO", {4, 1, 8}, 4);
  EXPECT_EQ(EFPRFU(5, 1, "INRS  12"), 0);
  lines = printed();
  EXPECT_EQ(lines.back(), "4.000E+00  4.000E+00");
  EXPECT_NE(readFile("TENDOX.LIS").find("   Print of auto response spectrum: 12"), std::string::npos);

  store("GG", "WAV-SPC-GAMMA", {0, 1, 8, 0, 5, 4});
  EXPECT_EQ(EFPRFU(1, 2, "GG"), 0);
  EXPECT_EQ(printed().back(), "No spectrum ordinates exist for a general gamma spectrum");
}
