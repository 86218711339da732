// From a typed sea to a printed table. The expected figures are those of the formulas named beside them; the last
// printed digit may differ by one.

#include "tools/printedtables.h"
#include "tools/texts.h"

#include <cmath>

namespace {

class Results : public PrintedTables {};

const std::string unitResponse = "DEFINE FREQUENCY-RANGE 0.1 3.0\n"
                                 "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 5 8\n"
                                 "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 0 0.1 1 0 0 3.0 1 0 )\n"
                                 "CREATE RESPONSE-SPECTRUM UNIT 0 PM1 NONE\n";

// A variable for the directions 0 to 180 degrees in steps of 30, constant over the frequencies.
std::string byDirection(const std::string& name, double (*real)(double)) {
  std::string command = "CREATE RESPONSE-VARIABLE " + name + " '' USER-SPECIFIED 100 (";
  for (int degrees = 0; degrees <= 180; degrees += 30)
    for (const char* frequency : {"0.2", "3"})
      command += " " + std::to_string(degrees) + " " + frequency + " " + std::to_string(real(degrees)) + " 0\n";
  return command + ")\n";
}

} // namespace

// A response of 1 at all frequencies has the moments of the sea: m0 = Hs^2/16.
TEST_F(Results, AnswerToAPiersonMoskowitzSea) {
  type(unitResponse + "PRINT RESPONSE-SPECTRUM 1\n"
                      "PRINT SHORT-TERM-STATISTICS RICE RESPONSE-LEVEL 2.5 1\n"
                      "PRINT SHORT-TERM-STATISTICS RAYLEIGH RESPONSE-LEVEL 2.5 1\n");
  expectRow(0, "1 4.996E+00 8.178 1.560E+00 1.120E+00 9.209E-01 1.120E+00");
  expectRow(1, "1 1.249E+00 2.500E+00 9.418E-02 7.175E-01");
  expectRow(2, "1 1.249E+00 2.500E+00 1.349E-01 7.175E-01");
  EXPECT_TRUE(told("Created Pierson Moskowitz spectrum PM1 with Hs = 5.0 and Tz = 8.0")) << session.out;
  EXPECT_TRUE(told("Number:    1  using: UNIT  Dir=0.0  PM1")) << session.out;
  EXPECT_FALSE(told("legal alternative")) << session.out; // the dialog sets itself up again after each variable
}

TEST_F(Results, ParametersOfAJonswapSpectrum) {
  type("CREATE WAVE-SPECTRUM JS1 'x' JONSWAP SINGLE HS-TZ 5 8 3.3 0.07 0.09\nPRINT WAVE-SPECTRUM JS1\n");
  expectRow(0, "JS1 5.000E+00 8.000 0.610 7.399E-03 3.300 0.070 0.090");
}

// |H|^2 S = 4 from 0.5 to 1.5 rad/s: mn = 4 (1.5^(n+1) - 0.5^(n+1)) / (n+1).
TEST_F(Results, FlatSpectrumAndItsLargestMaximum) {
  type("CREATE WAVE-SPECTRUM FLAT 'x' USER-SPECIFIED ( 0.5 1 1.5 1 )\n"
       "CREATE RESPONSE-VARIABLE TWO 'x' USER-SPECIFIED 100 ( 0 1.5 2 0 0 0.5 2 0 )\n"
       "CREATE RESPONSE-SPECTRUM TWO 0 FLAT NONE\n"
       "PRINT RESPONSE-SPECTRUM 1\n"
       "PRINT SHORT-TERM-STATISTICS RAYLEIGH SEA-STATE-DURATION ( 10800 3 ) 1\n"
       "PRINT SHORT-TERM-STATISTICS RICE SEA-STATE-DURATION 3 1\n"
       "PRINT SHORT-TERM-STATISTICS RAYLEIGH SEA-STATE-DURATION-AND ( 10800 1e-6 ) 1\n",
       2);
  expectRow(0, "1 8.000E+00 6.037 4.000E+00 4.000E+00 4.333E+00 6.050E+00");
  expectRow(1, "1 2.000E+00 1.080E+04 7.741E+00 5.590E-04 1.789E+03 4.734E-01");
  EXPECT_TRUE(told("** Sea state duration is less than Tz for the spectrum\n      The duration is set equal to Tz"));
  // The figures that follow a warning stand in the next row of the same table.
  EXPECT_TRUE(told("6.037E+00  0.000E+00  1.000E+00  1.000E+00  4.734E-01")) << session.out; // N = 1: any maximum
  EXPECT_TRUE(told("6.037E+00  4.846E-01  8.809E-01  1.135E+00  4.734E-01")) << session.out;
  // Q = p / N and sigma sqrt(-2 ln Q), with all digits.
  expectRow(rows.size() - 1, "1 2.000E+00 1.080E+04 1.306E+01 5.590E-10 1.789E+03 4.734E-01");
}

// Weights of cos^2 on half a circle in steps of 30 degrees.
TEST_F(Results, ShortCrestedSeas) {
  type("DEFINE FREQUENCY-RANGE 0.2 3\n"
       "CREATE WAVE-SPECTRUM S4 '' PIERSON-MOSKOWITZ SINGLE 4 8\n"
       "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2\n" +
       byDirection("COSINE", [](double degrees) { return std::cos(degrees * M_PI / 180); }) +
       byDirection("AHEAD", [](double degrees) { return degrees == 0 ? 1.0 : 0.0; }) +
       "CREATE RESPONSE-SPECTRUM COSINE 90 S4 COS2\n"
       "CREATE RESPONSE-SPECTRUM COSINE 90 S4 NONE\n"
       "CREATE RESPONSE-SPECTRUM AHEAD 0 S4 COS2\n"
       "PRINT RESPONSE-SPECTRUM ( 1 2 3 )\n");
  ASSERT_EQ(rows.size(), 3u) << session.out;
  EXPECT_TRUE(sameCell(rows[0][1], "2.043E+00")) << rows[0][1];
  EXPECT_EQ(rows[1][1], "0.000E+00");
  EXPECT_TRUE(sameCell(rows[2][1], "2.281E+00")) << rows[2][1];
}

TEST_F(Results, GoToListingsAndCsvFiles) {
  type(unitResponse + "SET PRINT FILE '' RES\n"
                      "SET PRINT DESTINATION FILE\nPRINT RESPONSE-SPECTRUM 1\n"
                      "SET PRINT PAGE-ORIENTATION LANDSCAPE\n"
                      "SET PRINT DESTINATION CSV-FILE\nPRINT RESPONSE-SPECTRUM 1\n");
  EXPECT_TRUE(rows.empty());
  const std::string listing = readFile("RES.LIS"), csv = readFile("RES.csv");
  EXPECT_TRUE(contains(listing, "RespTz      Zero upcrossing period for the response spectrum\n"));
  EXPECT_TRUE(contains(listing, "\n      1  4.996E+00   8.178  1.560E+00  1.120E+00  9.2")) << listing;
  EXPECT_TRUE(contains(csv, "\n      1; 4.996E+00;  8.178; 1.560E+00; 1.120E+00; 9.2")) << csv;
  EXPECT_TRUE(contains(csv, ";UNIT  Dir=0.0  PM1\n")) << csv;
}

TEST_F(Results, ShortTermResponseOverAFamilyOfSeas) {
  type("DEFINE FREQUENCY-RANGE 0.1 3\n"
       "CREATE WAVE-SPECTRUM PM 'Unit seas' PIERSON-MOSKOWITZ FULL-RANGE 5 16 2\n"
       "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 0 0.1 1 0 0 3.0 1 0 )\n"
       "CREATE SHORT-TERM-RESPONSE UNIT 0 PM 1 7 NONE\n"
       "PRINT SHORT-TERM-RESPONSE 1\n");
  EXPECT_TRUE(told("from PM1 (Tz = 5.0) to PM7 (Tz = 16.0)")) << session.out;
  EXPECT_TRUE(told("Short Term Response number 1: UNIT  Dir=0.0  PM1-PM7")) << session.out;
  ASSERT_EQ(rows.size(), 2u) << session.out;
  ASSERT_EQ(rows[1].size(), 6u); // four pairs and three
  // A response of 1 gives back the height of the sea, 1 m, but for what lies outside the frequencies.
  for (std::size_t row = 0; row < 2; row++)
    for (std::size_t i = 1; i < rows[row].size(); i += 2) EXPECT_NEAR(std::atof(rows[row][i].c_str()), 1, 0.01);
  EXPECT_EQ(rows[1][4], "16.000");
}

TEST_F(Results, WhatCannotBeIsRefused) {
  type(unitResponse + "CREATE WAVE-SPECTRUM GG '' GENERAL-GAMMA SINGLE 4 8 3 4\n"
                      "CREATE WAVE-SPECTRUM PM '' PIERSON-MOSKOWITZ FULL-RANGE 8 5 1\n"
                      "CREATE WAVE-SPECTRUM PM '' PIERSON-MOSKOWITZ FULL-RANGE 5 8 1e-5\n"
                      "CREATE RESPONSE-SPECTRUM UNIT 0 PM1 NONE\n"
                      "PRINT RESPONSE-SPECTRUM 2\n",
       3);
  EXPECT_TRUE(told("There is no General Gamma spectrum with L = 3.0 and N = 4.0")) << session.out;
  EXPECT_TRUE(told("Maximum Tz value must be greater or\n      equal to minimum Tz value specified")) << session.out;
  EXPECT_TRUE(told("gives more than 9999 spectra")) << session.out;
  EXPECT_EQ(rows.size(), 1u) << session.out; // and the program goes on
}

// 17 directions in 601 seas. A journal would lack what was made before the numbers ran out.
TEST_F(Results, AreRefusedBeforeTheirNumbersRunOut) {
  std::string variable = "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 (\n";
  for (int i = 0; i <= 16; i++)
    for (const char* frequency : {"0.1", "1"}) variable += std::to_string(i * 10) + " " + frequency + " 1 0\n";
  type(variable + ")\nCREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 5 65 0.1\n"
                  "CREATE RESPONSE-SPECTRUM UNIT * * NONE\nCREATE RESPONSE-SPECTRUM UNIT 0 PM1 NONE\n",
       1);
  EXPECT_TRUE(told("This would make    10217 results, and there are numbers for 9999 more")) << session.out;
  EXPECT_TRUE(told("Number:    1  using: UNIT")) << session.out;
}

TEST_F(Results, TheExampleRunsWithoutAWarning) {
  type(readFile(examplesFolder() / "heave.txt"));
  EXPECT_EQ(rows.size(), 6u) << session.out;
  EXPECT_FALSE(told("\n    * ")) << session.out;
  EXPECT_FALSE(told("\n   ** ")) << session.out;
}

// With the barge's formulas, the spectra of all sea states integrated numerically from 0.1 to 4 rad/s: what is exceeded
// once in 100 years by the sum of their Rayleigh distributions, the damage of Rayleigh distributed stress ranges, and
// the share of the sea states in which four standard deviations are at most 1.5 m.
TEST_F(Results, TheExampleOfAYearRunsWithoutAWarning) {
  std::filesystem::copy(examplesFolder() / "year", "year");
  type(readFile(examplesFolder() / "year.txt"));
  EXPECT_FALSE(told("\n    * ")) << session.out;
  EXPECT_FALSE(told("\n   ** ")) << session.out;
  ASSERT_EQ(rows.size(), 3 * 9 + 9 + 8 + 2u) << session.out;
  EXPECT_NEAR(std::stod(rows[26].back()), 0.3066, 0.001);
  EXPECT_NEAR(std::stod(rows[35].back()), 0.1040, 0.002);
  expectRow(44, "CRANE 1.500E+00 67.81 44.52 78.08 67.81 67.81 44.52");
  expectRow(45, "CRANE 1.500E+00 26.71 44.52");
}
