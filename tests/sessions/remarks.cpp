// What a command tells of results that say less than they seem to: once, with all that it is about, and not a word
// where nothing is doubtful.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"
#include "tools/wamitruns.h"

namespace {

class DoubtfulResults : public PrintedTables {
protected:
  // 1 at all frequencies, for waves from some directions.
  static std::string unit(const std::string& name, const std::vector<double>& directions) {
    std::string points;
    for (double direction : directions)
      for (const char* frequency : {" 0.1 1 0 ", " 3 1 0 "}) points += std::to_string(direction) + frequency;
    return "CREATE RESPONSE-VARIABLE " + name + " 'x' USER-SPECIFIED 100 ( " + points + ")\n";
  }

  double response(std::size_t row) const { return std::atof(rows.at(row).at(1).c_str()); }
};

const std::string sea = "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                        "CREATE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 2\n";

} // namespace

TEST_F(DoubtfulResults, OfSeasThatEndBeforeTheResponse) {
  const std::string commands = "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT ( A B ) 0\n"
                               "CREATE LONG-TERM-FATIGUE ( A B ) 0 DOE-F\n"
                               "CREATE WORKABILITY CRANE 'x' ( A 4 B 4 ) 0\n"
                               "CREATE SHORT-TERM-RESPONSE ( A B ) 0 S 1 2 NONE\n";
  const std::string model = unit("A", {0}) + unit("B", {0}) +
                            "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 4 0.6 6 6 0.4 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                            "CREATE WAVE-SPECTRUM S 'x' PIERSON-MOSKOWITZ FULL-RANGE 5 6 1\n";
  type(model + commands);
  EXPECT_EQ(count(session.out, "* Response of A and B is still high at 1 rad/s, where the sea ends: shorter"), 4)
      << session.out;
  EXPECT_EQ(count(session.out, "DEFINE FREQUENCY-RANGE."), 4) << session.out;
  type("DEFINE FREQUENCY-RANGE 0.2 3\n" + model + commands);
  EXPECT_FALSE(told("is still high")) << session.out;
}

// Seas end at 1 rad/s when no results were read. Behind it, by integration, these have 0.89, 0.13 and 0.01 of what they
// have up to there in a sea with Tz = 8 s, and 3.4, 0.46 and 0.05 with 6 s.
TEST_F(DoubtfulResults, OfWhatAResponseDoesBehindTheSea) {
  const auto stress = [](const std::string& name, const std::string& behind) {
    return "CREATE RESPONSE-VARIABLE " + name + " 'x' USER-SPECIFIED 100 ( 0 0.2 1E7 0 0 1 1E7 0 " + behind + " )\n";
  };
  type(sea + "CREATE WAVE-SPECTRUM PM6 'x' PIERSON-MOSKOWITZ SINGLE 4 6\n" +
       stress("RISES", "0 1.5 4E7 0 0 3 4E7 0") + stress("STAYS", "0 3 1E7 0") +
       stress("FALLS", "0 1.1 0 0 0 3 0 0") +
       "CREATE RESPONSE-SPECTRUM * 0 PM NONE\nCREATE RESPONSE-SPECTRUM * 0 PM6 NONE\n");
  for (const char* names : {"RISES", "RISES and STAYS"})
    EXPECT_TRUE(told("Response of " + std::string(names) + " is still high at 1 rad/s, where the sea ends"))
        << session.out;
}

// The roll that a solver finds in head seas is a trace of that in beam seas, and its form says nothing. Nor do the ends
// of what a ship hardly answers, in seas of the shortest waves.
TEST_F(DoubtfulResults, OfMoreThanATrace) {
  for (const char* ahead : {"0.001", "0.1"}) {
    const std::string value = std::string(ahead) + " 0";
    type("DEFINE FREQUENCY-RANGE 0.1 3\nCREATE RESPONSE-VARIABLE ROLL 'x' USER-SPECIFIED 100 ( 0 0.4 " + value +
         " 0 1.5 " + value + " 90 0.4 0 0 90 0.7 1 0 90 1 0.009 0 90 1.5 0.009 0 )\n" +
         "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ SINGLE 4 12\nCREATE RESPONSE-SPECTRUM ROLL * PM NONE\n" +
         "CREATE WAVE-SPECTRUM SHORT 'x' PIERSON-MOSKOWITZ SINGLE 1 2\nCREATE RESPONSE-SPECTRUM ROLL * SHORT NONE\n");
    for (const char* end : {"0.4", "1.5"})
      EXPECT_EQ(told("is still high at " + std::string(end) + " rad/s"), value == "0.1 0") << session.out;
  }
}

// Of a sea with a peak at 0.9 rad/s half of the energy lies beyond 1 rad/s, though a Torsethaugen spectrum gets its full
// height all the same.
TEST_F(DoubtfulResults, OfSeasThatLieOutsideOfTheirRange) {
  const std::string seas =
      "CREATE WAVE-SPECTRUM TO 'x' TORSETHAUGEN SINGLE 2 7\n"
      "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 4 10 3\n"
      "CREATE WAVE-SPECTRUM GG 'x' GENERAL-GAMMA SINGLE 2 4 5 4\n"
      "CREATE WAVE-SPECTRUM OH 'x' OCHI SINGLE 1 14 3 4 3 2\n"; // a swell of 1 m, 4 m of wind sea
  type(seas + "CHANGE WAVE-SPECTRUM PM3 'x' PIERSON-MOSKOWITZ 1 4\n");
  EXPECT_EQ(count(session.out, "* More than a third of the energy of wave spectrum"), 4) << session.out;
  for (const char* name :
       {"wave spectrum TO lies", "wave spectrum OH lies", "wave spectrum PM1 lies", "wave spectrum PM3 lies"})
    EXPECT_TRUE(told(name)) << session.out;
  type("DEFINE FREQUENCY-RANGE 0.2 4\n" + seas);
  EXPECT_FALSE(told("of the energy of")) << session.out;
}

// Results of waves down to 0.15 s leave a storm a few frequencies: their steps times its Tz are above 1.
TEST_F(DoubtfulResults, OfSeasWhoseRangeIsTooWide) {
  const std::string wide =
      "* The frequency range up to 41.89 rad/s is too wide for these seas:\n"
      "      responses may be wrong. DEFINE FREQUENCY-RANGE 0.1 6, then make them\n      anew.\n";
  const std::string storm = " WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ ",
                    model = "DEFINE FREQUENCY-RANGE 0.2 41.8879\n";
  struct Case {
    std::string commands;
    int notes;
  };
  const Case cases[] = {
      {"CREATE" + storm + "SINGLE 8 4.7", 0},
      {"CREATE" + storm + "SINGLE 8 4.9\nDEFINE FREQUENCY-RANGE 0.1 6\nCHANGE" + storm + "8 4.9", 1},
      {"CREATE" + storm + "FULL-RANGE 4 16 1", 1},
      {"CREATE WAVE-SPECTRUM TO 'x' TORSETHAUGEN SINGLE 1 7", 1}, // whose Tz is that of its tail, 3.7 s
      {"CREATE WAVE-SPECTRUM OH 'x' OCHI SINGLE 1 14 3 4 4 2", 1},
      {"CREATE WAVE-SPECTRUM GG 'x' GENERAL-GAMMA SINGLE 8 12 5 4", 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.commands);
    type(model + each.commands + "\n");
    EXPECT_EQ(count(session.out, wide), each.notes) << session.out;
    EXPECT_FALSE(told("More than a third")) << session.out;
  }
  type("DEFINE FREQUENCY-RANGE 3 60\nCREATE" + storm + "SINGLE 8 10\nDEFINE FREQUENCY-RANGE 0.1 6\nCHANGE" + storm +
       "8 40\n");
  EXPECT_TRUE(told("wave spectrum PM lies")) << session.out;
  EXPECT_FALSE(told("too wide")) << session.out;

  for (const char* often : {"0", "0.1"}) {
    type(model + unit("A", {0}) + "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 4 9 0.9 6 10 " +
         often + " )\nASSIGN WAVE-STATISTICS 0 SC\nCREATE WORKABILITY CRANE 'x' ( A 4 ) 0\n");
    EXPECT_EQ(told(wide), std::string(often) != "0") << session.out;
  }
}

TEST_F(DoubtfulResults, OfShortCrestedSeasFromUnknownDirections) {
  std::vector<double> half, whole;
  for (int direction = 0; direction < 360; direction += 45) {
    whole.push_back(direction);
    if (direction <= 180) half.push_back(direction);
  }
  const std::string variables = "DEFINE FREQUENCY-RANGE 0.1 3\n" + sea + unit("DECK", half) + unit("ROLL", {90}) +
                                unit("MAST", {0}) + unit("ALL", whole);
  type(variables + "CREATE RESPONSE-SPECTRUM * * PM C2\n");
  EXPECT_EQ(count(session.out, "There are no results for"), 1) << session.out;
  for (const char* each : {"DECK (180 to 360 degrees), MAST (all but 0", "and ROLL (all but 90"})
    EXPECT_TRUE(told(each)) << session.out;

  // Waves from abeam are known from all their directions, as are those of a long-crested sea.
  type(variables + "CREATE RESPONSE-SPECTRUM DECK 90 PM C2\nCREATE RESPONSE-SPECTRUM * * PM NONE\n"
                   "CREATE RESPONSE-SPECTRUM ALL * PM C2\n");
  EXPECT_FALSE(told("There are no results for")) << session.out;
}

// Where one side or the other is known each 45 degrees, a gap of 90 is a heading that was forgotten. Coarse analyses
// and those that are finer ahead are meant so.
TEST_F(DoubtfulResults, OfShortCrestedSeasFromAForgottenHeading) {
  writeWaves("SHIP.4", {5, 10, 20}, {0, 45, 90, 135, 180, 225, 270}, {{"3", 1, 0}});
  type("FILE READ WAMIT-RESULTS ' ' SHIP\n" + sea + unit("DECK", {0, 45, 90, 135, 180, 270}) +
       unit("COARSE", {0, 90, 180, 270}) + unit("TURNED", {22.5, 112.5, 202.5, 292.5}) +
       unit("AHEAD", {0, 20, 45, 90, 180, 270, 315, 340}) +
       unit("FINE", {0, 20, 45, 90, 135, 180, 225, 270, 315, 340}) +
       "CREATE RESPONSE-SPECTRUM ( HEAVE DECK COARSE AHEAD FINE ) 0 PM C2\n"
       "CREATE RESPONSE-SPECTRUM TURNED * PM C2\n");
  EXPECT_EQ(count(session.out, "short-crested seas come"), 1) << session.out;
  EXPECT_TRUE(told("short-crested seas come: HEAVE (270 to 360 degrees) and DECK (180 to 270\n"
                   "      and 270 to 360 degrees). Those from the nearest"))
      << session.out;
}

// Weights are kept as they are typed: these make the sea twice as strong.
TEST_F(DoubtfulResults, OfSpreadingWeights) {
  type("DEFINE FREQUENCY-RANGE 0.1 3\n" + sea + unit("A", {45, 90, 135}) +
           "CREATE WAVE-SPREADING-FUNCTION US 'x' USER-DEFINED ( -45 0.5 0 1 45 0.5 )\n"
           "CREATE WAVE-SPREADING-FUNCTION NO 'x' USER-DEFINED ( -45 0.5 0 -1 45 0.5 )\n"
           "CREATE RESPONSE-SPECTRUM A 90 PM US\nPRINT RESPONSE-SPECTRUM 1\nPRINT WAVE-SPREADING-FUNCTION US\n",
       1);
  EXPECT_NEAR(response(0), 4 * std::sqrt(2), 0.02);
  EXPECT_TRUE(told("Total weight of wave spreading function US       is:   2.00")) << session.out;
  EXPECT_TRUE(told("Total weight: 2.0")) << session.out;
  EXPECT_TRUE(told("** The weight of a wave direction is less than 0")) << session.out;
}

// The response uses three weights, and the fourth one was not meant to count.
TEST_F(DoubtfulResults, OfSpreadingWeightsThatDoNotCount) {
  type("DEFINE FREQUENCY-RANGE 0.1 3\n" + sea + unit("A", {45, 90, 135}) +
           "CREATE WAVE-SPREADING-FUNCTION US 'x' USER-DEFINED ( 0 0.5 0 0.25 -45 0.25 45 0.25 )\n"
           "CREATE WAVE-SPREADING-FUNCTION NO 'x' USER-DEFINED ( -45 0 0 0 45 0 )\n"
           "CREATE RESPONSE-SPECTRUM A 90 PM US\nCREATE RESPONSE-SPECTRUM A 90 PM NO\nPRINT RESPONSE-SPECTRUM 1\n",
       2);
  EXPECT_NEAR(response(0), 4 * std::sqrt(0.75), 0.02);
  EXPECT_TRUE(told("function US       is:  0.750")) << session.out;
  EXPECT_TRUE(told("US has several weights for one direction and keeps the last one: 0.0")) << session.out;
  EXPECT_EQ(count(session.out, "** All weights of a wave spreading function are 0"), 2) << session.out;
}

// A limit that is always kept is kept 120 % of the time. Levels over a lifetime go by the shares alone.
TEST_F(DoubtfulResults, OfProbabilitiesWithAnotherSum) {
  std::string commands =
      "DEFINE FREQUENCY-RANGE 0.2 3\n" + unit("A", {0}) + "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n";
  for (const char* diagram : {"MORE 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 3 8 0.5 )",
                              "LIKE 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 3 8 0.305 )",
                              "SEEN 'x' SCATTER-DIAGRAM OCCURENCE ( 2 6 7 3 8 5 )"}) {
    const std::string name(diagram, 4);
    commands += "CREATE WAVE-STATISTICS " + std::string(diagram) + "\nASSIGN WAVE-STATISTICS 0 " + name +
                "\nCREATE WORKABILITY " + name + " 'x' ( A 9 ) 0\nPRINT WORKABILITY-ANALYSIS " + name + "\n" +
                (name == "MORE" ? "CREATE" : "CHANGE") + " LONG-TERM-FATIGUE A 0 DOE-F\n";
  }
  type(commands + "ASSIGN WAVE-STATISTICS 0 MORE\nCREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT A 0\n");
  expectRow(1, "A 9.000E+00 120.00");
  expectRow(3, "A 9.000E+00 100.50");
  expectRow(5, "A 9.000E+00 100.00");
  EXPECT_EQ(count(session.out, "should add up to 1"), 3) << session.out; // made, and used twice
  EXPECT_EQ(count(session.out, "add up to 1: MORE (1.2)."), 3) << session.out;
}

// Gravity tells the unit, whether results bring it or a command. It may change after the seas were made.
TEST_F(DoubtfulResults, OfSeasInMetresForAShipInFeet) {
  ResultRecords inFeet = analysedShip();
  inFeet[0].words = {5, 32.2f, 2, 0, 0};
  writeTob("FEET.TOB", inFeet);
  type("CREATE WAVE-SPECTRUM TH 'x' TORSETHAUGEN SINGLE 3 9\nFILE READ TOB ' ' FEET\n" + unit("A", {0, 90}) +
       "CREATE WAVE-STATISTICS OWN 'x' SCATTER-DIAGRAM PROBABILITY ( 6 8 1 )\n"
       "ASSIGN WAVE-STATISTICS 0 KAL-NA\nASSIGN WAVE-STATISTICS 90 OWN\n"
       "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.5\nASSIGN WAVE-DIRECTION-PROBABILITY 90 0.5\n"
       "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT A *\nCREATE WORKABILITY FEET 'x' ( A 1 ) *\n"
       "DEFINE CONSTANTS GRAVITY 9.0\n..\nCREATE LONG-TERM-FATIGUE A * DOE-F\n");
  EXPECT_EQ(count(session.out, "* The heights of KAL-NA are in m, but gravity is not that of results in m.\n"), 2)
      << session.out;
  EXPECT_EQ(count(session.out, "* Torsethaugen spectra keep the form that they got"), 2) << session.out;
}

// Its classes of heights end below the highest seas.
TEST_F(DoubtfulResults, OfANordenstromModelWithItsDefaults) {
  type(unit("A", {0}) + "CREATE WAVE-STATISTICS NOR 'x' NORDENSTROM ( 5 0.3 1 2 1 10 0.7 1 2 1 ) ;\n"
                        "ASSIGN WAVE-STATISTICS 0 NOR\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                        "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE A 0\n");
  EXPECT_TRUE(told("    * Warning from routine PRSEAS, sum of scatter diagram\n      is low")) << session.out;
}

// Nine deviations of 0.12 reach below a period of 0.
TEST_F(DoubtfulResults, OfANordenstromModelWithoutPeriods) {
  type(unit("A", {0}) + "CREATE WAVE-STATISTICS NOR 'x' NORDENSTROM ( 5 0.3 1 2 1 10 0.7 1 2 1 ) 20 NORMAL 9 ;\n"
                        "ASSIGN WAVE-STATISTICS 0 NOR\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                        "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT A 0\n"
                        "CHANGE WAVE-STATISTICS NOR 'x' NORDENSTROM ( ) 20 NORMAL 8 ;\n",
       2);
  EXPECT_EQ(count(session.out, "** Nordenstrom's model has no periods"), 2) << session.out;
}

// A head sea of 4 m, spread as the square of the cosine over headings 30 degrees apart. Of results from 0 to 180
// degrees, one side is missing: a third of the energy, half of what does not come from ahead.
TEST_F(DoubtfulResults, OfADirectionalSeaFromUnknownDirections) {
  std::string points;
  std::vector<double> half, whole, negative;
  for (int heading = 0; heading < 360; heading += 30) {
    whole.push_back(heading);
    if (heading <= 180) half.push_back(heading);
    negative.push_back(heading - 180);
    const double ahead = std::max(std::cos(heading * 3.14159265 / 180), 0.0);
    for (const char* frequency : {" 0.5 ", " 1 "}) // 2 (rad/s) m2 s make 1 m2, and 4 cos^2 has a mean of 1
      points += std::to_string(heading) + frequency + std::to_string(8 * ahead * ahead) + " ";
  }
  whole.push_back(360);
  type("CREATE WAVE-SPECTRUM TD 'x' 2D-USER-SPECIFIED ( " + points + ")\n" + unit("HALF", half) +
       unit("NEG", negative) + unit("WHOLE", whole) +
       "CREATE RESPONSE-SPECTRUM * 0 TD NONE\nPRINT RESPONSE-SPECTRUM *\n");
  EXPECT_NEAR(response(0), 4 * std::sqrt(2.0 / 3), 0.01) << session.out;
  EXPECT_NEAR(response(1), 4, 0.01) << session.out;
  EXPECT_NEAR(response(2), 4, 0.01) << session.out;
  EXPECT_TRUE(told("HALF (180 to 360 degrees)")) << session.out;
}

// A swell of 4 m from one heading: 24 of them share the circle, and 24 x 2 (rad/s) m2 s make 1 m2.
TEST_F(DoubtfulResults, OfASwellBetweenKnownDirections) {
  const auto swell = [](int from) {
    std::string points;
    for (int heading = 0; heading < 360; heading += 15)
      for (const char* frequency : {" 0.5 ", " 1 "})
        points += std::to_string(heading) + frequency + (heading == from ? "48 " : "0 ");
    return "CREATE WAVE-SPECTRUM SW" + std::to_string(from) + " 'x' 2D-USER-SPECIFIED ( " + points + ")\n";
  };
  std::vector<double> all;
  for (int heading = 0; heading < 360; heading += 15) all.push_back(heading);
  type(swell(30) + unit("ALL", all) + "CREATE RESPONSE-SPECTRUM ALL 0 SW30 NONE\nPRINT RESPONSE-SPECTRUM 1\n");
  EXPECT_NEAR(response(0), 4, 0.01) << session.out;
  for (const char* remark : {"another wave height", "There are no results"})
    EXPECT_FALSE(told(remark)) << session.out;

  // Known for the headings of the sea, and no others.
  type("CREATE WAVE-SPECTRUM HEAD 'x' 2D-USER-SPECIFIED ( 0 0.5 2 0 1 2 )\n" + unit("HEAD0", {0}) +
       "CREATE RESPONSE-SPECTRUM HEAD0 0 HEAD NONE\nPRINT RESPONSE-SPECTRUM 1\n");
  EXPECT_NEAR(response(0), 4, 0.01) << session.out;
  for (const char* remark : {"another wave height", "There are no results"})
    EXPECT_FALSE(told(remark)) << session.out;

  writeTob("SHIP.TOB", analysedShip()); // for 0 and 90 degrees
  type(swell(30) + swell(300) + unit("FOUR", {0, 90, 180, 270}) + unit("ONE", {30}) +
       "CREATE RESPONSE-SPECTRUM ( FOUR ONE ) * SW30 NONE\n"
       "FILE READ TOB ' ' SHIP\nCREATE RESPONSE-SPECTRUM HEAVE 0 SW300 NONE\n");
  EXPECT_EQ(count(session.out, "another wave height"), 1) << session.out;
  EXPECT_TRUE(told("FOUR (0 m in place of 4 m")) << session.out;
  EXPECT_TRUE(told("ONE (19.6 m in place")) << session.out; // all 24 shares of the circle
  EXPECT_TRUE(told("out: HEAVE. CHANGE RESPONSE-VARIABLE MIRROR")) << session.out;
}

// What was named is missing, and the command counts as refused; what "*" passes over is not.
TEST_F(DoubtfulResults, LeftOutOfWhatWasNamed) {
  ResultRecords ship = analysedShip();
  for (float wave : {1.0f, 2.0f, 3.0f, 4.0f}) ship.push_back({"W2HDRIFT", {6, 1, wave, 500, 0, 0}});
  writeTob("D.TOB", ship);
  const std::string model = "FILE READ TOB ' ' D\n" + unit("A", {45}) + unit("B", {45}) + unit("C", {45}) + sea +
                            "CREATE WAVE-SPECTRUM TD 'x' 2D-USER-SPECIFIED ( 0 0.5 1 0 1 1 90 0.5 1 90 1 1 )\n"
                            "CREATE WAVE-SPECTRUM S 'x' PIERSON-MOSKOWITZ FULL-RANGE 7 9 2\n"
                            "SET DISPLAY DESTINATION FILE\n"
                            "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-STATISTICS 45 SC\n"
                            "ASSIGN WAVE-STATISTICS 90 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 45 1\n"
                            "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT A 45\nCREATE LONG-TERM-RESPONSE RESP B 45\n";
  struct Case {
    std::string command, leftOut;
    int counts;
  };
  const std::string drift = "response spectrum for drift forces: HDRFT1", unknown = "is not known for the wave dir";
  const Case cases[] = {
      {"CREATE RESPONSE-SPECTRUM ( A HDRFT1 ) 45 PM NONE", drift, 1},
      {"CREATE RESPONSE-SPECTRUM * 45 PM NONE", drift, 0},
      {"CREATE RESPONSE-SPECTRUM ( * EXCLUDE A ) 45 PM NONE", drift, 0},
      {"CREATE LONG-TERM-RESPONSE RESP ( HDRFT1 C ) 45", "Cannot create long term response for drift", 1},
      {"CREATE RESPONSE-SPECTRUM ( A HEAVE ) ( 45 90 ) PM NONE", unknown, 1},
      {"CREATE RESPONSE-SPECTRUM ( A HEAVE ) * PM NONE", "", 0},
      {"CREATE RESPONSE-SPECTRUM HEAVE ( 0 45 90 ) PM NONE", unknown, 1}, // all that there are, but named
      {"CREATE SHORT-TERM-RESPONSE * 45 S 1 2 NONE", unknown, 0},
      {"DISPLAY RESPONSE-VARIABLE ( A HEAVE ) ( 45 90 ) *", unknown, 1},
      {"PRINT RESPONSE-VARIABLE ( A HEAVE ) 45", "is not available for response variable HEAVE", 1},
      {"PRINT RESPONSE-VARIABLE * *", "is not available for response variable HEAVE", 0},
      {"PRINT WAVE-SPECTRUM ( PM TD )", "TD is directional", 1},
      {"PRINT WAVE-SPECTRUM *", "TD is directional", 0},
      {"PRINT LONG-TERM-FATIGUE WEIBULL * DOE-F 3600", "A        was made without a Weibull fit", 0},
      {"PRINT LONG-TERM-FATIGUE WEIBULL A DOE-F 3600", "A        was made without a Weibull fit", 1},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.command);
    type(model + each.command + "\n", each.counts);
    EXPECT_TRUE(told(each.leftOut)) << session.out;
  }
}

// 4 degrees and 20 years, typed as they are. What was not read from results may be in degrees.
TEST_F(DoubtfulResults, OfDegreesAndYears) {
  writeTob("SHIP.TOB", analysedShip());
  type(unit("ROLL", {0}) +
       "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n"
       "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
       "CREATE WORKABILITY TYPED 'x' ( ROLL 4 ) 0\nCREATE LONG-TERM-FATIGUE ROLL 0 DOE-F\n"
       "PRINT LONG-TERM-FATIGUE ROLL 3600 SUMMARY\nPRINT LONG-TERM-FATIGUE ROLL ( 20 3600 3599 ) SUMMARY\n"
       "FILE READ TOB ' ' SHIP\nCREATE WORKABILITY READ 'x' ( HEAVE 4 ROLL 1 PITCH 0.99 YAW 4 ) 0\n");
  EXPECT_EQ(count(session.out, "Lifetimes are in"), 1) << session.out;
  EXPECT_TRUE(told("* Lifetimes are in seconds, not in years: 20 and 3599.")) << session.out;
  EXPECT_EQ(count(session.out, "Limits of rotations"), 1) << session.out;
  EXPECT_TRUE(told("* Limits of rotations are in radians, not in degrees: ROLL 1 and YAW 4.")) << session.out;
}
