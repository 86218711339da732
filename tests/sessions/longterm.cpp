// Long term statistics as a user types them. The expected numbers were computed apart from the program, with a plain
// loop over the same sea states.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

class LongTermSession : public testing::Test {
protected:
  // What the program answers from its first prompt on.
  static std::string type(const std::string& input, std::string_view name = "HULL", std::string_view status = "NEW") {
    const Session session = runProgram(
        {"/INTERFACE=LINE", "/NAME=" + std::string(name), "/STATUS=" + std::string(status)}, input + "FILE EXIT\n");
    return session.out.substr(session.out.find("\n# ") + 1) + session.err;
  }

  static void expectLines(const std::string& shown, std::initializer_list<std::string_view> lines) {
    for (std::string_view line : lines) EXPECT_TRUE(contains(shown, line)) << line << "\n" << shown;
  }

  TempDir dir_;
};

// A variable that follows the waves, in two sea states.
const std::string twoSeas = "DEFINE FREQUENCY-RANGE 0.2 3\n"
                            "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                            "CREATE WAVE-STATISTICS SC2 'two' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC2\n"
                            "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n";

} // namespace

TEST_F(LongTermSession, ResponsesAreComputedChangedAndDeleted) {
  const std::string print = "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n";
  const std::string summed = type(twoSeas + "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT UNIT 0\n" + print);
  expectLines(summed, {"Long term response for: UNIT using long crested sea", "HEADING -LOG(Q)=2  -LOG(Q)=4",
                       "   0.00  3.696E+00  5.863E+00  7.422E+00  8.706E+00  9.824E+00",
                       "All inc. 3.696E+00  5.863E+00  7.422E+00  8.706E+00  9.824E+00",
                       "   0.00  7.862E+00  8.310E+00  8.495E+00  8.911E+00  9.085E+00"});

  // Return periods do not depend on the probabilities that are asked for.
  const std::string few = type("DEFINE LONG-TERM-PROBABILITY ( ONLY 2 )\n" + twoSeas +
                                   "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT UNIT 0\n" + print,
                               "FEW");
  expectLines(few, {"   0.00  3.696E+00\n", "   0.00  7.862E+00  8.310E+00  8.495E+00  8.911E+00  9.085E+00"});

  // Told when the result is emptied: CREATE makes another one without a fit, CHANGE does not.
  const std::string variable = twoSeas.substr(0, twoSeas.find("CREATE WAVE-STATISTICS"));
  const std::string emptied = type("DELETE RESPONSE-VARIABLE UNIT\n" + variable, "FEW", "OLD");
  expectLines(emptied, {"* UNIT has no results yet.", "* CHANGE gives long term responses a Weibull fit: UNIT."});

  // A result keeps its own return periods; a fitted one answers for any.
  const std::string changed = type("DEFINE RETURN-PERIOD ( ONLY 2.5 10000 )\n" + print +
                                       "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n"
                                       "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n" +
                                       print,
                                   "HULL", "OLD");
  expectLines(changed, {"Years=50  Years=100", "** Long term response already exist for UNIT",
                        "* CHANGE gives long term responses a Weibull fit: UNIT.",
                        "   0.00   1.000  7.050E+00  1.364E+00             1.568E+00  6.409E-02      5",
                        "   0.00  3.612E+00  5.619E+00  7.278E+00  8.743E+00  1.008E+01",
                        "All inc. 3.612E+00  5.619E+00  7.278E+00  8.743E+00  1.008E+01", "Years=2.5  Years=10000"});

  const std::string replayed = type("@HULL.JNL\n" + print, "AGAIN");
  expectLines(replayed, {"All inc. 3.612E+00  5.619E+00  7.278E+00  8.743E+00  1.008E+01"});

  const std::string deleted = type("DELETE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n"
                                   "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n",
                                   "HULL", "OLD");
  expectLines(deleted, {"Deleted L-T-R Response Variable: UNIT", "** Long term response does not exist for UNIT"});
}

// The two sea states in mm, and a strain of 1E-6 for each m: a millionth of the response above.
TEST_F(LongTermSession, StrainsInMillimetresAreThere) {
  const std::string shown =
      type("DEFINE FREQUENCY-RANGE 0.2 3\n"
           "DEFINE CONSTANTS GRAVITY 9810\n"
           "CREATE RESPONSE-VARIABLE STRAIN 'x' USER-SPECIFIED 5E6 ( 0 0.2 1E-9 0 0 3 1E-9 0 )\n"
           "CREATE WAVE-STATISTICS SC2 'two' SCATTER PROBABILITY ( 2E3 6 0.7 6E3 10 0.3 )\n"
           "ASSIGN WAVE-STATISTICS 0 SC2\n"
           "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
           "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT STRAIN 0\n"
           "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE STRAIN\n"
           "CREATE WORKABILITY LIFTS 'x' ( STRAIN 3E-6 ) 0\n"
           "PRINT WORKABILITY-ANALYSIS LIFTS\n"
           "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 8 9 1\n"
           "CREATE SHORT-TERM-RESPONSE STRAIN 0 PM 1 2 NONE\n"
           "PRINT SHORT-TERM-RESPONSE *\n"
           "CREATE RESPONSE-SPECTRUM STRAIN 0 PM1 NONE\n"
           "PRINT RESPONSE-SPECTRUM *\n"
           "CREATE RESPONSE-CO-SPECTRUM STRAIN STRAIN 0 PM1 NONE\n"
           "PRINT RESPONSE-CO-SPECTRUM *\n");
  expectLines(shown,
              {"   0.00  3.696E-06  5.863E-06  7.422E-06  8.706E-06  9.824E-06", "STRAIN    3.000E-06    70.00",
               "   8.000  9.993E-10", "1  9.993E-10   8.178", "1.000E+00  6.241E-20"});
  // Nor do they vanish where the unit is longer than 1 m.
  expectLines(type("DEFINE CONSTANTS GRAVITY 1\n"
                   "CREATE RESPONSE-VARIABLE STRAIN 'x' USER-SPECIFIED 500 ( 0 0.2 1E-6 0 0 3 1E-6 0 )\n" +
                       twoSeas +
                       "CREATE WORKABILITY LIFTS 'x' ( STRAIN 3E-6 ) 0\n"
                       "PRINT WORKABILITY-ANALYSIS LIFTS\n",
                   "LONG"),
              {"STRAIN    3.000E-06    70.00"});
}

// In head seas a solver finds a sway of 1E-8: a rounding error, and no maximum. The row for all directions is then that
// of beam seas. A roll of a thousandth counts.
TEST_F(LongTermSession, RoundingErrorsAreNoMaximaInAnyUnit) {
  const struct {
    std::string gravity, ahead, abeam, seas;
    std::string_view all;
  } cases[] = {{"9.81", "1E-8", "1", "SCATTER PROBABILITY ( 2 6 0.7 6 10 0.3 )", "3.696E+00  5.863E+00"},
               {"9810", "1E-8", "1", "SCATTER PROBABILITY ( 2E3 6 0.7 6E3 10 0.3 )", "3.696E+03  5.863E+03"},
               {"9810", "1E-8", "1", "HS-TP-SCATTER PROBABILITY ( 2E3 6 0.7 6E3 10 0.3 )", "3.732E+03  5.887E+03"},
               {"9810", "1E-8", "1E-5", "SCATTER PROBABILITY ( 2E3 6 0.7 6E3 10 0.3 )", "3.247E-02  5.590E-02"},
               {"9.81", "1E-2", "1E6", "SCATTER PROBABILITY ( 2 6 0.7 6 10 0.3 )", "3.696E+06  5.863E+06"}}; // N
  for (const auto& [gravity, ahead, abeam, seas, all] : cases) {
    const std::string shown =
        type("DEFINE FREQUENCY-RANGE 0.2 3\nDEFINE CONSTANTS GRAVITY " + gravity +
             "\nCREATE RESPONSE-VARIABLE SHIP 'x' USER-SPECIFIED 5E6 ( 0 0.2 " + ahead + " 0 0 3 " + ahead +
             " 0 90 0.2 " + abeam + " 0 90 3 " + abeam + " 0 )\nCREATE WAVE-STATISTICS SC 'x' " + seas +
             "\nASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-STATISTICS 90 SC\n"
             "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.5\nASSIGN WAVE-DIRECTION-PROBABILITY 90 0.5\n"
             "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT SHIP *\nPRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE SHIP\n");
    expectLines(shown, {"All inc. " + std::string(all)});
  }
}

// Directions have no probability until it is assigned. Zeros in their place could be taken for responses.
TEST_F(LongTermSession, DirectionsWithoutAProbabilityAreLeftOut) {
  const std::string shown =
      type(twoSeas + "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n"
                     "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n"
                     "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n");
  expectLines(shown, {"** No long term response is created", "   0.00  3.612E+00"});
}

// Each direction has its own sea, and each speed its own response: sigma = 4 and 6 ahead, and a share of 0.4 with 2 and
// 4 abeam. Levels of sigma sqrt(2 ln(share / Q)), damages of T/Tz (8 sigma^2)^1.5 Gamma(2.5) / 10^12; 0.1 % of the
// energy lies beyond the frequencies.
TEST_F(LongTermSession, DirectionsAndSpeedsKeepWhatIsTheirs) {
  std::string variable = "CREATE RESPONSE-VARIABLE SP 'x' USER-SPECIFIED SPEED-INCLUDED 5000 (";
  for (const char* point : {"0.1 0 : 4", "0.1 90 : 1", "0.3 0 : 6", "0.3 90 : 2"})
    for (const char* frequency : {"0.2", "3"})
      variable += " " + std::string(point).replace(std::string(point).find(':'), 1, frequency) + " 0";
  const std::string shown = type("DEFINE FREQUENCY-RANGE 0.2 3\n" + variable +
                                 ")\nCREATE WAVE-STATISTICS S4 'x' SCATTER-DIAGRAM PROBABILITY ( 4 8 1 )\n"
                                 "CREATE WAVE-STATISTICS S2 'x' SCATTER-DIAGRAM PROBABILITY ( 2 8 0.6 8 8 0.4 )\n"
                                 "ASSIGN WAVE-STATISTICS 0 S4\nASSIGN WAVE-STATISTICS 90 S2\n"
                                 "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.5\nASSIGN WAVE-DIRECTION-PROBABILITY 90 0.5\n"
                                 "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT SP *\n"
                                 "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE SP\n"
                                 "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
                                 "CREATE LONG-TERM-FATIGUE SP * SN3\nPRINT LONG-TERM-FATIGUE SP 31536000 SUMMARY\n"
                                 "CREATE WORKABILITY CRANE 'x' ( SP 6 ) *\nPRINT WORKABILITY-ANALYSIS CRANE\n");
  expectLines(shown, {"   0.00  1.213E+01", "  90.00  5.428E+00", "All inc. 1.120E+01", "   0.00  1.820E+01",
                      "  90.00  1.086E+01", "All inc. 1.687E+01", "S4          3.154E+07  7.641E-03",
                      "S2          3.154E+07  3.790E-04", "S4          3.154E+07  2.739E-02",
                      "S2          3.154E+07  3.032E-03", "SP        6.000E+00     0.00    60.00"});
}

// CHANGE would overwrite what a misspelt name was to spare: the levels are still those of the sum.
TEST_F(LongTermSession, AMisspeltNameSparesAllResults) {
  const std::string shown = type(twoSeas + "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT UNIT 0\n"
                                           "CREATE LONG-TERM-FATIGUE UNIT 0 DOE-F\n"
                                           "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE ( * EXCLUDE UNTI ) 0\n"
                                           "CHANGE LONG-TERM-FATIGUE ( * EXCLUDE UNTI )\n( 0 )\nAPI-X\n"
                                           "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n");
  expectLines(shown, {"API-X: Response Variable: Cannot exclude: UNTI", "All inc. 3.696E+00  5.863E+00"});
  EXPECT_FALSE(contains(journalCommands("HULL.JNL"), "CHANGE"));
}

// What fails leaves the old result as it was, and no half of a new one.
TEST_F(LongTermSession, AFailedChangeKeepsTheOldResult) {
  type(twoSeas + "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n"
                 "CREATE RESPONSE-VARIABLE AHEAD 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                 "CREATE RESPONSE-VARIABLE SIDE 'x' USER-SPECIFIED 5000 ( 90 0.2 1 0 90 3 1 0 )\n"
                 "ASSIGN WAVE-STATISTICS 90 SC2\nASSIGN WAVE-DIRECTION-PROBABILITY 90 0.5\n");
  type("CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 90\n", "HULL", "OLD");
  type("CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE ( AHEAD SIDE ) 0\n", "HULL", "OLD");
  const std::string shown = type("PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n"
                                 "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE AHEAD 0\n"
                                 "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE SIDE 90\n"
                                 "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE SIDE\n",
                                 "HULL", "OLD");
  expectLines(shown, {"   0.00  3.612E+00", "Sum of wave direction probabilities is     0.5000 Cannot",
                      "  90.00   0.500  7.050E+00  1.364E+00"});
  EXPECT_FALSE(contains(shown, "already exist")) << shown;
}

// At a Froude number of 0.1 the response is 1, at 0.3 it is 3; waves of 4 m slow the ship from 0.3 to 0.2.
TEST_F(LongTermSession, ASpeedCurveReducesTheResponse) {
  const std::string shown = type("DEFINE FREQUENCY-RANGE 0.2 3\n"
                                 "CREATE RESPONSE-VARIABLE SP 'x' USER-SPECIFIED SPEED-INCLUDED 5000 "
                                 "( 0.1 90 0.2 1 0 0.1 90 3 1 0 0.3 90 0.2 3 0 0.3 90 3 3 0 )\n"
                                 "CREATE SPEED-REDUCTION-CURVE SLOW 'x' ( 2 0.3 6 0.1 )\n"
                                 "ASSIGN SPEED-REDUCTION-CURVE 90 SLOW\n"
                                 "DEFINE SPEED-REDUCTION SPEED-REDUCTION ON ;\n"
                                 "CREATE WAVE-STATISTICS S1 'one' SCATTER-DIAGRAM PROBABILITY ( 4 8 1 )\n"
                                 "ASSIGN WAVE-STATISTICS 90 S1\n"
                                 "ASSIGN WAVE-DIRECTION-PROBABILITY 90 1\n"
                                 "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT SP 90\n"
                                 "CREATE LONG-TERM-FATIGUE SP 90 DOE-F\n"
                                 "DEFINE SPEED-REDUCTION SPEED-REDUCTION OFF ;\n"
                                 "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE SP\n"
                                 "PRINT LONG-TERM-FATIGUE SP 3600 SUMMARY\n");
  expectLines(shown, {"  90.00  6.065E+00  8.577E+00  1.051E+01  1.213E+01"});
  EXPECT_EQ(count(shown, "Speed-reduction is accounted for"), 2) << shown;
}

// A speed in knots where a Froude number belongs: the ship goes on at the nearest speed that there is.
TEST_F(LongTermSession, SpeedsBeyondTheResultsAreTold) {
  const std::string model = "CREATE RESPONSE-VARIABLE SP 'x' USER-SPECIFIED SPEED-INCLUDED 5000 "
                            "( 0.1 90 0.2 1 0 0.1 90 3 1 0 0.3 90 0.2 3 0 0.3 90 3 3 0 )\n"
                            "CREATE SPEED-REDUCTION-CURVE KNOTS 'x' ( 2 15 6 8 )\n"
                            "CREATE SPEED-REDUCTION-CURVE FROUDE 'x' ( 2 0.3 6 0.1 )\n"
                            "DEFINE SPEED-REDUCTION SPEED-REDUCTION ON ;\n"
                            "CREATE WAVE-STATISTICS S1 'one' SCATTER-DIAGRAM PROBABILITY ( 1 8 0.5 7 8 0.5 )\n"
                            "ASSIGN WAVE-STATISTICS 90 S1\nASSIGN WAVE-DIRECTION-PROBABILITY 90 1\n"
                            "ASSIGN SPEED-REDUCTION-CURVE 90 ";
  const std::string respond = "\nCREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT SP 90\n";
  const std::string told = "* Speed-reduction curves go beyond the speeds for which there are";
  EXPECT_EQ(count(type("DEFINE FREQUENCY-RANGE 0.2 3\n" + model + "KNOTS" + respond), told), 1);
  EXPECT_EQ(count(type("DEFINE FREQUENCY-RANGE 0.2 3\n" + model + "FROUDE" + respond), told), 0);
}

// The search for the levels of a distribution begins by the highest sea state, also when that does not occur: it decides
// the last digits, which reports have. The search is over sooner here.
TEST_F(LongTermSession, CellsWithoutAProbabilityCount) {
  std::string commands = "DEFINE FREQUENCY-RANGE 0.2 3\n"
                         "CREATE RESPONSE-VARIABLE A 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                         "CREATE RESPONSE-VARIABLE B 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                         "CREATE RESPONSE-VARIABLE C 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                         "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n";
  for (const char* each : {"A ( 2 7 0.7 6 8 0.3 )", "B ( 2 7 0.7 6 8 0.3 12 14 0 )", "C ( 2 7 0 )"}) {
    const std::string name(each, 1);
    commands += "CREATE WAVE-STATISTICS " + name + " 'x' SCATTER-DIAGRAM PROBABILITY" + (each + 1) +
                "\nASSIGN WAVE-STATISTICS 0 " + name + "\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE " + name +
                " 0\n";
  }
  const std::string shown = type(commands + "ASSIGN WAVE-STATISTICS 0 B\nCREATE LONG-TERM-FATIGUE B 0 KAL2010_D-AIR\n"
                                            "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE ( A B )\n"
                                            "PRINT LONG-TERM-FATIGUE B 1E9 FULL\n");
  expectLines(shown, {"   0.00   1.000  7.470E+00  1.463E+00             1.623E+00  6.080E-02      5",
                      "   0.00   1.000  7.470E+00  1.463E+00             1.623E+00  6.080E-02      3",
                      "     0.00  1.200E+01  1.400E+01    0.00000  0.000E+00"});
  EXPECT_TRUE(contains(shown, "* Scatter diagrams without a sea state that occurs give responses of 0: C")) << shown;
}

// The sea spreads over half the compass, and the moving ship meets its waves faster from ahead than from astern.
TEST_F(LongTermSession, AMovingShipInShortCrestedSeas) {
  const std::string shown =
      type("DEFINE FREQUENCY-RANGE 0.2 3\n"
           "CREATE RESPONSE-VARIABLE RUN 'x' USER-SPECIFIED SPEED-INCLUDED 5000 "
           "( 1 0 0.2 1 0 1 0 3 1 0 1 90 0.2 2 0 1 90 3 2 0 1 180 0.2 3 0 1 180 3 3 0 1 270 0.2 2 0 1 270 3 2 0 )\n"
           "CREATE WAVE-STATISTICS SC2 'two' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )\n"
           "ASSIGN WAVE-SPECTRUM-SHAPE SC2 JONSWAP 3.3 0.07 0.09 ALL\n"
           "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2\n"
           "ASSIGN WAVE-SPREADING-FUNCTION SC2 COS2 ALL\n"
           "ASSIGN WAVE-STATISTICS 0 SC2\nASSIGN WAVE-DIRECTION-PROBABILITY 0 0.25\n"
           "ASSIGN WAVE-STATISTICS 180 SC2\nASSIGN WAVE-DIRECTION-PROBABILITY 180 0.75\n"
           "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE RUN *\n"
           "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE RUN\n");
  expectLines(shown, {"using short crested sea", "   0.00   0.250  5.814E+00  1.672E+00             1.558E+00",
                      " 180.00   0.750  1.008E+01  3.996E+00             1.590E+00",
                      "All inc. 9.719E+00  1.546E+01  2.029E+01  2.460E+01  2.856E+01"});
  EXPECT_EQ(count(shown, "probability is set to zero"), 2) << shown; // abeam
  EXPECT_EQ(count(shown, "* ASSIGN WAVE-DIRECTION-PROBABILITY gives"), 1) << shown;
}

// Up to 10^-8 is fitted with an exponent of 6, and one of all maxima in 100 years is one of 10^8.65: note at CREATE and at
// PRINT.
TEST_F(LongTermSession, ReturnPeriodsBeyondTheFitAreTold) {
  constexpr std::string_view note = "    * Return periods lie beyond the Weibull fit: UNIT.";
  const std::string print = "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\n";
  const struct {
    std::string settings, kind;
    int notes;
  } cases[] = {{"", "RESPONSE-VARIABLE", 0},
               {"DEFINE LONG-TERM-PROBABILITY ( ONLY 7 )\n", "RESPONSE-VARIABLE", 0},
               {"DEFINE LONG-TERM-PROBABILITY ( ONLY 6 )\n", "RESPONSE-VARIABLE", 2},
               {"DEFINE LONG-TERM-PROBABILITY ( ONLY 6 )\n", "NO-WEIBULL-FIT", 0}};
  for (const auto& [settings, kind, notes] : cases) {
    const std::string shown = type(settings + twoSeas + "CREATE LONG-TERM-RESPONSE " + kind + " UNIT 0\n" + print);
    EXPECT_EQ(count(shown, note), notes) << settings << kind << shown;
  }
  type("DEFINE LONG-TERM-PROBABILITY ( ONLY 6 )\n" + twoSeas +
       "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n");
  const std::string sooner =
      type("DEFINE RETURN-PERIOD 200\n" + print + "DEFINE RETURN-PERIOD ( ONLY 1 10 )\n" + print, "HULL", "OLD");
  EXPECT_EQ(count(sooner, note), 1) << sooner;
  expectLines(sooner, {"At most 5 in all: ( ONLY ... ) replaces those that exist"});
  // What the note advises is possible.
  expectLines(type("DEFINE RETURN-PERIOD ( ONLY 100 )\n" + print +
                       "DEFINE LONG-TERM-PROBABILITY ( ONLY 1 2 3 4 5 )\n" + print +
                       "DEFINE LONG-TERM-PROBABILITY ( ONLY 10 )\n" + print,
                   "HULL", "OLD"),
              {"DEFINE\n      LONG-TERM-PROBABILITY 10, then CHANGE, extends it.",
               "DEFINE\n      LONG-TERM-PROBABILITY ( ONLY 10 ), then CHANGE, extends it.",
               "Weibull fit: UNIT. CHANGE extends it."});
}
