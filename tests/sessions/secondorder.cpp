// Responses at the sums and differences of the wave frequencies, from a results file to the printed table.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include <complex>
#include <filesystem>

namespace {

class SecondOrder : public PrintedTables {
protected:
  SecondOrder() {
    for (ResultRecord& record : records)
      if (record.group == "WBODCON") record.words.back() = 0; // at rest
  }

  // The same value for each motion or force.
  void add(const char* group, float degrees1, float degrees2, float frequency1, float frequency2, float real,
           float imaginary) {
    const float reference = next_++;
    records.push_back(pairOfWaves(reference, degrees1, degrees2, frequency1, frequency2));
    ResultRecord result{group, {16, 1, reference, 1}};
    for (int mode = 1; mode <= 6; mode++) result.words.insert(result.words.end(), {real, imaginary});
    records.push_back(result);
  }

  ResultRecords records = analysedShip();

private:
  float next_ = 5;
};

} // namespace

// Waves of 0.5 and 0.4 rad/s have periods of 12.566 and 15.708 s and, in deep water, lengths of 246.55 and 385.24 m.
TEST_F(SecondOrder, TransferFunctions) {
  add("W2EXFSUM", 0, 0, 0.5f, 0.4f, 1, 2);
  add("W2EXFSUM", 0, 0, 0.3f, 0.4f, -3, 0);
  add("W2EXFSUM", 0, 0, 0.2f, 0.3f, 0, 0);
  add("W2EXFDIF", 0, 90, 0.5f, 0.4f, 0, -1e-9f);
  add("W2EXFDIF", 90, 0, 0.4f, 0.4f, 2, 0);
  writeTob("T.TOB", records);
  type("FILE READ TOB ' ' T\nPRINT RESPONSE-VARIABLE SECOND-ORDER FRCSUM3 0 0\n"
       "PRINT RESPONSE-VARIABLE SECOND-ORDER FRCDIF5 ( 0 90 ) ( 0 90 )\n"
       "SET PRINT PAGE-ORIENTATION LANDSCAPE\nDEFINE PRESENTATION-OPTION ABSCISSA-AXIS ENCOUNTER\n"
       "PRINT RESPONSE-VARIABLE SECOND-ORDER FRCDIF5 0 90\n"
       "PRINT RESPONSE-VARIABLE SECOND-ORDER FRCDIF5 0 0\n",
       2); // two of the four pairs that are named, and the last one, are not there
  EXPECT_EQ(count(session.out, "Directions       :"), 4) << session.out;
  EXPECT_TRUE(told("Directions       :    0.0  90.0")) << session.out;
  ASSERT_EQ(rows.size(), 6u) << session.out;
  expectRow(0, "0.200 0.300 0.500 0.000E+00 0.000E+00 0.000E+00 0.000");
  expectRow(1, "0.300 0.400 0.700 -3.000E+00 0.000E+00 3.000E+00 180.000");
  expectRow(2, "0.500 0.400 0.900 1.000E+00 2.000E+00 2.236E+00 63.435");
  expectRow(3, "0.500 0.400 0.100 0.000E+00 -1.000E-09 1.000E-09 -90.000");
  expectRow(4, "0.400 0.400 0.000 2.000E+00 0.000E+00 2.000E+00 0.000");
  expectRow(5, "246.553 385.239 0.100 0.000E+00 -1.000E-09 1.000E-09 -90.000 0.500 0.400 12.566 15.708");
  EXPECT_EQ(count(readFile("HULL.JNL"), "PRINT RESPONSE"), 3);
}

// Only their kind: neither its values count, nor its frequencies.
TEST_F(SecondOrder, OfWavesThatAreNoPairAreLeftOut) {
  add("W2EXFSUM", 0, 0, 1.5f, 1.5f, 1, 2);
  add("W2EXFSUM", 0, 0, 0.5f, 0.5f, 1, 2);
  const std::size_t wrong = records.size() - 1;
  add("W2MOTDIF", 0, 0, 0.5f, 0.4f, 3, 0);
  for (float reference : {1.0f, 99.0f}) { // a wave of first order, and none
    records[wrong].words[2] = reference;
    rows.clear();
    writeTob("T.TOB", records);
    type("FILE READ TOB ' ' T\nPRINT RESPONSE-VARIABLE HEAVE 0\nPRINT RESPONSE-VARIABLE SECOND-ORDER MOTDIF3 0 0\n",
         1);
    EXPECT_TRUE(contains(session.err,
                         "First order WDRESREF card referenced from second order response variable card: "
                         "W2EXFSUM\n"))
        << session.err;
    EXPECT_TRUE(told("range of its results, 0.4 to 1 rad/s")) << session.out;
    ASSERT_EQ(rows.size(), 3u) << session.out;
    expectRow(0, "HEAVE 0.00 0.000 0.500 0.000E+00 1.200E+00 1.200E+00 90.000");
    expectRow(2, "0.500 0.400 0.100 3.000E+00 0.000E+00 3.000E+00 0.000");
  }
  records[wrong].words.resize(10);
  records[wrong].words[0] = 10;
  writeTob("T.TOB", records);
  type("FILE READ TOB ' ' T\n", 1);
  EXPECT_TRUE(contains(session.err, "a record W2EXFSUM cannot be read")) << session.err;
}

// Both frequencies in steps of 0.04 instead of 0.02, 26 of 51. In a sea of the density 4 a constant answer of 1 has the
// mean 2 x 26 x 4 x 0.04.
TEST_F(SecondOrder, AnEvenChoiceOfTooManyFrequencies) {
  std::vector<float> frequencies;
  for (int i = 0; i <= 50; i++) frequencies.push_back(0.1f + 0.02f * static_cast<float>(i));
  for (float first : frequencies)
    for (float second : frequencies) add("W2MOTDIF", 0, 0, first, second, 1, 0);
  writeTob("T.TOB", records);
  type("FILE READ TOB ' ' T\nCREATE WAVE-SPECTRUM FLAT '' USER-SPECIFIED ( 0.1 4 2 4 )\n"
       "PRINT SECOND-ORDER-STATISTICS DIFFERENCE SECOND-ORDER-ONLY MOTION-3 FLAT NONE 0 ( )\n");
  EXPECT_TRUE(told("for 51 frequencies, and room for 50. One\n      in 2 is kept: MOTDIF.")) << session.out;
  EXPECT_TRUE(told("Mean value        : 8.32\n")) << session.out;
  EXPECT_TRUE(
      told("wave spectrum FLAT lies outside of the\n      second order results, which reach from 0.1 to 1.1 rad/s"))
      << session.out;
}

TEST_F(SecondOrder, ResultsAtSpeedSayWhichItIs) {
  for (ResultRecord& record : records)
    if (record.group == "WBODCON") record.words.back() = 5; // m/s: Fn = 5 / sqrt(9.81 x 100)
  add("W2MOTDIF", 0, 0, 0.5f, 0.5f, 1, 0);
  writeTob("T.TOB", records);
  type("FILE READ TOB ' ' T\nCREATE WAVE-SPECTRUM FLAT '' USER-SPECIFIED ( 0.1 4 2 4 )\n"
       "PRINT SECOND-ORDER-STATISTICS DIFFERENCE SECOND-ORDER-ONLY MOTION-3 FLAT NONE 0 ( )\n"
       "PRINT RESPONSE-VARIABLE SECOND-ORDER MOTDIF3 * *\nDISPLAY RESPONSE-VARIABLE SECOND-ORDER GRAPH MOTDIF3 0 0 "
       "0.5\n",
       3);
  EXPECT_EQ(count(session.err, "only known for the Froude number 0.159"), 3) << session.err;
}

// Two waves and a heave of 1.2 i and -0.5. With the eigenvalues l of the quadratic form and the first-order response b
// along its eigenvectors, the mean is sum l, the variance sum (b2 + 2 l2), the third and fourth cumulants are
// sum (6 b2 l + 8 l3) and sum (48 b2 l2 + 48 l4); of the differences alone l is 1 + sqrt 2 and 1 - sqrt 2, each twice.
// Extremes come from the cubic Hermite transformation that has these four moments.
TEST_F(SecondOrder, StatisticsOfASea) {
  for (float first : {0.5f, 1.0f})
    for (float second : {0.5f, 1.0f}) {
      add("W2MOTSUM", 0, 0, first, second, 0.25f, first * second);
      add("W2MOTDIF", 0, 0, first, second, 0.5f, second - first);
    }
  for (float first : {0.5f, 0.502f})
    for (float second : {0.5f, 0.502f}) add("W2EXFDIF", 0, 0, first, second, 1, 0);
  writeTob("T.TOB", records);
  const std::string print = "PRINT SECOND-ORDER-STATISTICS ";
  type("FILE READ TOB ' ' T\nCREATE WAVE-SPECTRUM FLAT '' USER-SPECIFIED ( 0.3 4 1.2 4 )\n" + print +
           "ALL FIRST-ORDER-INCLUDED MOTION-3 FLAT NONE 0 ( 0.01 0.1 )\n" + print +
           "DIFFERENCE SECOND-ORDER-ONLY MOTION-3 FLAT NONE 0 ( )\n" + print +
           "DIFFERENCE SECOND-ORDER-ONLY EXCITATIONFORCE-4 FLAT NONE 0 ( 0.999 0.01 )\n" +
           print + // slower than the sea
           "SUM SECOND-ORDER-ONLY EXCITATIONFORCE-4 FLAT NONE 0 0.01\n",
       2);
  EXPECT_TRUE(told("Using: All frequencies\n       Response variable: MOTSUM3 and MOTDIF3 and HEAVE\n"))
      << session.out;
  EXPECT_TRUE(told("Mean value        : 4.0\nStandard deviation: 7.50866\n"
                   "Skewness          : 1.8244\nKurtosis          : 10.5201\n"));
  EXPECT_TRUE(told("Response variable: MOTDIF3\n"));
  EXPECT_TRUE(told("Standard deviation: 4.89898\nSkewness          : 1.90516\nKurtosis          : 8.66667\n"));
  ASSERT_GE(rows.size(), 4u) << session.out;
  EXPECT_EQ(count(session.out, "lies outside of the\n      second order results"), 1) << session.out; // 0.5 to 0.502
  expectRow(0, "0.010000 -1.161E+02 1.817E+02");
  expectRow(1, "0.100000 -8.643E+01 1.412E+02");
  expectRow(2, "0.999000 Calc error Calc error");
  expectRow(3, "0.010000 -1.245E-01 3.192E-01");
  EXPECT_TRUE(told("FRCSUM4 does not exist")) << session.out;
  EXPECT_EQ(count(readFile("HULL.JNL"), "PRINT SECOND"), 2); // not those that failed
}

// Waves from 0, 90 and 180 degrees that arrive with other phases, which only the values for two headings show. The drift
// is the square of their sum, so it has an exponential distribution: its deviation is its mean, 2 x 4 x 0.5 for each of
// two frequencies, its skewness 2 and its kurtosis 9.
TEST_F(SecondOrder, SlowDriftInAShortCrestedSea) {
  const std::complex<float> phases[] = {{1, 0}, {0, 1}, {-1, 0}};
  for (int i : {0, 1, 2})
    for (int j : {0, 1, 2})
      for (float first : {0.5f, 1.0f})
        for (float second : {0.5f, 1.0f}) {
          const std::complex<float> value = phases[i] * std::conj(phases[j]);
          add("W2MOTDIF", 90.0f * static_cast<float>(i), 90.0f * static_cast<float>(j), first, second, value.real(),
              value.imag());
        }
  writeTob("T.TOB", records);
  type("FILE READ TOB ' ' T\nCREATE WAVE-SPECTRUM FLAT '' USER-SPECIFIED ( 0.3 4 1.2 4 )\n"
       "CREATE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 2\n"
       "PRINT SECOND-ORDER-STATISTICS DIFFERENCE SECOND-ORDER-ONLY MOTION-3 FLAT C2 90 ( )\n");
  EXPECT_TRUE(told("Mean value        : 8.0\nStandard deviation: 8.0\nSkewness          : 2.0\n"
                   "Kurtosis          : 9.0\n"))
      << session.out;
}

// Results from 0.3 to 1.2 rad/s, in steps of 0.1. Heights are 4 sqrt m0: the densities at ten frequencies times the step,
// and the area below the lines between the points.
TEST_F(SecondOrder, TellWhichSeasTheyTakeForOthers) {
  struct Case {
    const char *sea, *remark;
  };
  const Case cases[] = {
      {"PIERSON-MOSKOWITZ SINGLE 8 10.5", nullptr},
      {"JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09", nullptr},
      {"USER-SPECIFIED ( 0.39 1E-6 0.4 4 0.45 10 0.5 4 0.51 1E-6 )", nullptr},
      {"USER-SPECIFIED ( 0.1 1E-6 0.2 4 0.25 1E-6 )", nullptr}, // lies outside, as another remark says
      {"USER-SPECIFIED ( 0.4 4 0.45 10 0.5 4 )",
       "reach beyond wave spectrum SEA and take its last\n      density there, "
       "which makes a wave height of 8 in place of 3.35."},
      {"USER-SPECIFIED ( 0.31 1E-6 0.35 10 0.39 1E-6 )",
       "lie too far apart for wave spectrum SEA, which makes\n      a wave height of 0.004 in place of 2.53."},
  };
  std::filesystem::copy(examplesFolder() / "drift", ".");
  for (const auto& [sea, remark] : cases) {
    SCOPED_TRACE(sea);
    type("FILE READ TOB ' ' DRIFT\nCREATE WAVE-SPECTRUM SEA '' " + std::string(sea) +
         "\nPRINT SECOND-ORDER-STATISTICS DIFFERENCE FIRST-ORDER-INCLUDED MOTION-1 SEA NONE 0 0.1\n");
    EXPECT_EQ(count(session.out, "* Second order results"), remark ? 1 : 0) << session.out;
    EXPECT_TRUE(!remark || told(remark)) << session.out;
  }
}
