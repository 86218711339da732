// Fatigue damage and workability, from a typed sea to the printed table.

#include "tools/printedtables.h"
#include "tools/texts.h"

namespace {

class FatigueSession : public PrintedTables {};

// A response of that size to all waves from 0 degrees.
std::string variable(const std::string& name, const std::string& size) {
  return "CREATE RESPONSE-VARIABLE " + name + " 'x' USER-SPECIFIED 100 ( 0 0.2 " + size + " 0 0 3 " + size + " 0 )\n";
}
const std::string twoSeas = "DEFINE FREQUENCY-RANGE 0.2 3\n"
                            "CREATE WAVE-STATISTICS SC2 'two' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC2\n"
                            "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
                            "CREATE SN-CURVE SND LOGA 'x' 3 12 7 DEFAULT-TAIL\n"
                            "CREATE SN-CURVE BENT LOGA 'x' 3 12 6 ARBITRARY-TAIL 4 ARBITRARY-TAIL 7 5\n";

} // namespace

// |H|^2 S = 4 from 0.5 to 1.5 rad/s: m0 = 4, Tz = 6.037 s. The damage is T/Tz (8 m0)^1.5 Gamma(2.5) / 10^12.
TEST_F(FatigueSession, InOneSeaState) {
  type("CREATE WAVE-SPECTRUM FLAT 'x' USER-SPECIFIED ( 0.5 1 1.5 1 )\n"
       "CREATE RESPONSE-VARIABLE TWO 'x' USER-SPECIFIED 100 ( 0 1.5 2 0 0 0.5 2 0 )\n"
       "CREATE RESPONSE-SPECTRUM TWO 0 FLAT NONE\n"
       "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
       "CREATE SN-CURVE BENT LOGA 'x' 3 12 6 ARBITRARY-TAIL 4 ARBITRARY-TAIL 7 5\n"
       "PRINT SHORT-TERM-FATIGUE ( 3600 10800 ) 1 SN3\n"
       "PRINT SHORT-TERM-FATIGUE 3600 1 BENT\n",
       1);
  EXPECT_TRUE(told("     1 SN3               3.600E+03  1.657E-01  1.435E-07\n")) << session.out;
  EXPECT_TRUE(told("     1 SN3               1.080E+04  1.657E-01  4.305E-07\n")) << session.out;
  EXPECT_TRUE(told("** SN-curve BENT has three segments.")) << session.out;
}

// The figures are sums over all sea states of p T/Tz / N, computed apart from this program.
TEST_F(FatigueSession, OverALifetime) {
  const std::string print = " 31536000 SUMMARY\n";
  type(variable("STRESS", "20") +
           "CREATE RESPONSE-VARIABLE TWICE 'x' USER-SPECIFIED 100 ( 0 0.2 40 0 0 3 40 0 90 0.2 40 0 90 3 40 0 )\n" +
           twoSeas +
           "CREATE WAVE-STATISTICS SC1 'one' SCATTER-DIAGRAM PROBABILITY ( 4 8 1 )\n"
           "ASSIGN WAVE-STATISTICS 90 SC1\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
           "CREATE LONG-TERM-FATIGUE STRESS 0 SN3\n"
           "PRINT LONG-TERM-FATIGUE STRESS" +
           print +
           "CREATE LONG-TERM-FATIGUE TWICE ( 0 90 ) SN3\n"
           "PRINT LONG-TERM-FATIGUE ( STRESS TWICE ) 31536000 FULL\n"
           "CREATE LONG-TERM-FATIGUE STRESS 0 SND\n"
           "CHANGE LONG-TERM-FATIGUE STRESS 0 BENT\n"
           "PRINT LONG-TERM-FATIGUE STRESS" +
           print +
           "CHANGE LONG-TERM-FATIGUE STRESS 0 SND\n"
           "PRINT LONG-TERM-FATIGUE STRESS" +
           print,
       2);
  expectRow(0, "0.00 1.000 SC2 3.154E+07 8.625E-01");
  expectRow(1, "All inc. 3.154E+07 8.625E-01");
  ASSERT_EQ(rows.size(), 16u) << session.out;
  expectRow(2, "0.00 1.000 SC2 3.154E+07 8.625E-01"); // as before the other one was computed
  expectRow(4, "0.00 2.000E+00 6.000E+00 0.70000 1.057E-01");
  expectRow(5, "0.00 6.000E+00 1.000E+01 0.30000 7.567E-01");
  expectRow(6, "0.00 1.000 SC2 3.154E+07 6.900E+00"); // twice the stress: 2^3
  expectRow(10, "0.00 6.000E+00 1.000E+01 0.30000 6.054E+00");
  expectRow(11, "90.00 4.000E+00 8.000E+00 1.00000 7.407E+00");
  EXPECT_TRUE(told("** Long term fatigue already exist for STRESS\n")) << session.out;
  EXPECT_TRUE(told("\nDamage summed over   : every sea state by itself\n")) << session.out;
  EXPECT_TRUE(told("** SN-curve BENT has three segments.")) << session.out;
  expectRow(12, "0.00 1.000 SC2 3.154E+07 8.625E-01"); // still there
  expectRow(14, "0.00 1.000 SC2 3.154E+07 8.310E-01");
}

// CHANGE offers another curve than that of the result. What a curve says of thick plates is told once, and not where it
// says nothing of them.
TEST_F(FatigueSession, TellsWhichCurveItTakes) {
  type(variable("A", "2E7") + variable("B", "2E7") + twoSeas +
       "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
       "CREATE LONG-TERM-FATIGUE ( A B ) 0 KAL2010_D-AIR\n"
       "CHANGE LONG-TERM-FATIGUE ( A B ) 0\n\n"
       "CHANGE LONG-TERM-FATIGUE A 0 ABS-B-A\n"
       "CHANGE LONG-TERM-FATIGUE B 0 KALC-I\n");
  EXPECT_TRUE(told("    * The SN curve of A and B is now ABS-B-A in place of KAL2010_D-AIR.\n")) << session.out;
  EXPECT_TRUE(told("    * The SN curve of B is now KALC-I in place of ABS-B-A.\n")) << session.out;
  EXPECT_EQ(count(session.out, "The SN curve of"), 2) << session.out;
  EXPECT_TRUE(told("\n      Thickness correction is left out: plates above 0.025 m have more damage.\n"))
      << session.out;
  EXPECT_EQ(count(session.out, "Thickness correction"), 3) << session.out;
}

// The column says what its periods are: those of the spectra of the cells.
TEST_F(FatigueSession, NamesThePeriodsOfTheSeas) {
  const struct {
    std::string diagrams, period;
  } cases[] = {
      {"ISSC-SCATTER PROBABILITY ( 2 8 1 )\n", "T1           Mean period of the waves\n"},
      {"HS-TP-SCATTER PROBABILITY ( 2 8 1 )\n", "Tp           Peak period of the waves\n"},
      {"HS-TP-SCATTER PROBABILITY ( 2 8 1 )\nASSIGN WAVE-SPECTRUM-SHAPE SC PIERSON-MOSKOWITZ ALL\n",
       "Tz           Mean zero upcrossing period of the waves\n"},
      {"SCATTER-DIAGRAM PROBABILITY ( 2 8 1 )\nCREATE WAVE-STATISTICS TP 'x' HS-TP-SCATTER PROBABILITY ( 2 8 1 )\n"
       "ASSIGN WAVE-STATISTICS 90 TP\n",
       "Period       Period of the waves\n"},
  };
  for (const auto& [diagrams, period] : cases) {
    type("CREATE RESPONSE-VARIABLE STRESS 'x' USER-SPECIFIED 100 ( 0 0.2 9 0 0 3 9 0 90 0.2 9 0 90 3 9 0 )\n"
         "CREATE WAVE-STATISTICS SC 'x' " +
         diagrams + "ASSIGN WAVE-STATISTICS 0 SC\nCREATE LONG-TERM-FATIGUE STRESS " +
         (period.starts_with("Period") ? "( 0 90 )" : "0") +
         " ABS-B-A\nSET PRINT DESTINATION FILE\nPRINT LONG-TERM-FATIGUE STRESS 3600 FULL\n"
         "DELETE WAVE-STATISTICS SC\nPRINT LONG-TERM-FATIGUE STRESS 3600 FULL\n");
    const std::string listing = readFile("HULL.LIS");
    EXPECT_TRUE(contains(listing, period)) << listing;
    EXPECT_TRUE(contains(listing, "Period       Period of the waves\n")) << listing;
  }
}

// Without probabilities there is a damage from each direction, and no total. A command that fails stores nothing that
// would stand in the way of the next one.
TEST_F(FatigueSession, WithoutProbabilitiesOrSeas) {
  type(variable("STRESS", "20") + "CREATE RESPONSE-VARIABLE ABEAM 'x' USER-SPECIFIED 100 ( 90 0.2 1 0 90 3 1 0 )\n" +
           twoSeas +
           "CREATE LONG-TERM-FATIGUE STRESS 90 SN3\n"
           "ASSIGN WAVE-STATISTICS 90 SC2\n"
           "CREATE LONG-TERM-FATIGUE ( ABEAM STRESS ) 90 SN3\n"
           "CREATE LONG-TERM-FATIGUE ABEAM 90 SN3\n"
           "CREATE LONG-TERM-FATIGUE STRESS 0 SN3\n"
           "PRINT LONG-TERM-FATIGUE STRESS 31536000 SUMMARY\n",
       2);
  EXPECT_TRUE(told("Wave statistics have not been assigned to wave direction    90.00")) << session.out;
  EXPECT_TRUE(told("\n      ASSIGN WAVE-STATISTICS gives it")) << session.out;
  EXPECT_TRUE(told("Sum of wave direction probabilities is zero")) << session.out;
  EXPECT_FALSE(told("already exist")) << session.out;
  ASSERT_EQ(rows.size(), 2u) << session.out;
  expectRow(0, "0.00 0.000 SC2 3.154E+07 8.625E-01");
  expectRow(1, "All inc. 3.154E+07");
}

// Significant responses of 1, 2, 4 and 6 m, less what lies outside the frequencies, and twice as much.
TEST_F(FatigueSession, DaysOnWhichACraneCanWork) {
  type("DEFINE FREQUENCY-RANGE 0.2 3\n" + variable("UNIT", "1") + variable("TWICE", "2") +
           "CREATE WAVE-STATISTICS SC4 'x' SCATTER-DIAGRAM OCCURENCE ( 1 6 20 2 7 30 4 8 40 6 10 10 )\n"
           "ASSIGN WAVE-STATISTICS 0 SC4\n"
           "CREATE WORKABILITY CRANE 'x' ( twice 4 UNIT 2.5 UNIT 4 ) 0\n"
           "CREATE WORKABILITY NO 'x' ( UNIT 4 NONE 4 ) 0\n"
           "PRINT WORKABILITY-ANALYSIS CRANE\n"
           "DELETE WORKABILITY-ANALYSIS CRANE\n"
           "CREATE WORKABILITY CRANE 'x' ( TWICE 4 ) 0\n"
           "PRINT WORKABILITY-ANALYSIS CRANE\n"
           "SET PRINT DESTINATION FILE\nPRINT WORKABILITY-ANALYSIS CRANE\n",
       1);
  expectRow(0, "0.000 SC4 100");
  expectRow(1, "TWICE 4.000E+00 50.00");
  expectRow(2, "UNIT 2.500E+00 50.00"); // both limits count
  expectRow(3, "UNIT 4.000E+00 90.00");
  expectRow(4, "Combined 4.000E+00 50.00");
  EXPECT_TRUE(told("** Response variable NONE     does not exist\n      Workability analysis is terminated.\n"));
  ASSERT_EQ(rows.size(), 7u) << session.out; // one variable alone is not combined
  expectRow(6, "TWICE 4.000E+00 50.00");
  EXPECT_TRUE(contains(readFile("HULL.LIS"), "RMSallow    Allowable significant response, crest to trough"));
}
