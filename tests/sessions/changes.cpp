// What is created and changed: values that were typed twice, and results that belong to something else by now. The user
// is told once, and only where there is something to tell.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

namespace {

// Adds to PrintedTables what a test over several sessions needs. type() comes first and has to
// leave a database HULL, goOn() continues it, and times() searches the output of the latest run.
// Notices are counted and not merely looked for, as one that is repeated is as wrong as one that
// is missing.
class Changes : public PrintedTables {
protected:
  // Another session on the same database.
  void goOn(const std::string& commands) {
    // Replaces session, so times() then sees this run alone; rows is not set here. The commands
    // must end with a line break, or FILE EXIT would be read as part of the last one.
    session = runProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=OLD"}, commands + "FILE EXIT\n");
    EXPECT_EQ(session.err, "") << session.out;
  }

  // The text, wherever its lines break.
  int times(const std::string& text) const {
    // Joining the words with single blanks lets a notice match wherever it was wrapped, and a
    // table line however it was padded. The text looked for must have single blanks as well.
    std::string said;
    for (const std::string& word : words(session.out)) said += word + " ";
    return static_cast<int>(count(said, text));
  }
};

// Two rows of four numbers: heading 0, frequency 0.5 or 1, and the values 1 and 0.
const std::string heave = "CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n";

} // namespace

TEST_F(Changes, KeepBothValuesOfOneFrequencyAndSaySo) {
  type(heave + "CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.5 2 0 )\n"
               "CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.7 2 0 )\n" // the jump is known by now
               "PRINT RESPONSE-VARIABLE H 0\n"
               "CHANGE RESPONSE-VARIABLE H 'x' 0 ( EXCLUDE 0.5 1 0 )\n"
               "PRINT RESPONSE-VARIABLE H 0\n"
               "CREATE WAVE-SPECTRUM JUMP 'x' USER-SPECIFIED ( 0.5 1 0.5 2 1.5 1 )\n"
               "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.5 2 8 0.2 2 7 0.3 )\n");
  // H begins with the frequencies 0.5 and 1. Another 0.5 and then 0.7 make 4 rows in the first
  // print; EXCLUDE takes out the row 0.5 1 0, which leaves 3 in the second. rows holds both
  // prints.
  EXPECT_EQ(rows.size(), 4u + 3) << session.out;
  EXPECT_EQ(times("H has several values for one frequency and keeps them all: 0.5 rad/s. To take one out, use "
                  "EXCLUDE with its whole row."),
            1)
      << session.out;
  // JUMP is typed with 0.5 twice, and SC below has the cell 2 7 twice, with 0.5 and 0.3. A notice
  // is due at CREATE too, not just at CHANGE.
  EXPECT_EQ(times("JUMP has several values for one frequency and keeps them all: 0.5 rad/s."), 1) << session.out;
  EXPECT_EQ(times("SC has several values for one cell and keeps them all: Hs 2.0 and period 7.0."), 1) << session.out;
}

// U = Fn sqrt(g L): 0.3 sqrt(9.81 x 100) = 9.40 m/s.
TEST_F(Changes, SayWhichSpeedAFroudeNumberIs) {
  const std::string values = " 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( 0.3 0 0.5 1 0 0.3 0 1 1 0 )\n";
  writeTob("SHIP.TOB", analysedShip());
  // The order matters: A is created before any result file is read, so the length is 1 m and the
  // speed 0.3 sqrt(9.81 x 1) = 0.94 m/s. B has the same values but comes after the file, which
  // brings 100 m.
  type("CREATE RESPONSE-VARIABLE A" + values + "FILE READ TOB ' ' SHIP\nCREATE RESPONSE-VARIABLE B" + values);
  EXPECT_EQ(times("length of 1.0 m. It comes from results that are read, and none were: 0.3 is 0.94 m/s"), 1)
      << session.out;
  EXPECT_EQ(times("length of 100.0 m, from the results that were read: 0.3 is 9.4 m/s"), 1) << session.out;
}

// MIRROR forgets which variables it mirrored last, and negative headings are shown.
TEST_F(Changes, MirrorOnlyWhatIsNamed) {
  writeTob("SHIP.TOB", analysedShip());
  // HEAVE goes first, so a selection that outlived its command would mirror it again together with
  // SWAY. H then brings in the heading -90, which HEAVE does not have: asking for 0 and -90 must
  // give one table and one notice.
  type("FILE READ TOB ' ' SHIP\nCHANGE RESPONSE-VARIABLE MIRROR HEAVE\nCHANGE RESPONSE-VARIABLE MIRROR SWAY\n"
       "CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( -90 0.5 1 0 -90 1 1 0 )\n"
       "PRINT RESPONSE-VARIABLE HEAVE ( 0 -90 )\n",
       1);
  EXPECT_EQ(times("Response variable HEAVE for Froude number"), 1) << session.out;
  EXPECT_EQ(times("Wave direction -90 is not available"), 1) << session.out;
}

// What is told names the results that were made from what changes, and nothing else.
TEST_F(Changes, SayWhichResultsStayAsTheyWere) {
  // Heading 0 gets SC with probability 1, and the long term results are made from that. SD is not
  // assigned yet, so no result depends on it until a later case puts it in the place of SC.
  const std::string prepare = heave +
                              "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
                              "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.7 6 10 0.3 )\n"
                              "CREATE WAVE-STATISTICS SD 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 1 )\n"
                              "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                              "CREATE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 2\n"
                              "ASSIGN WAVE-STATISTICS 0 SC\n"
                              "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n";
  // No notice is due for any of this: the spectrum changes before a result is made from it, and
  // later come new texts, an uncertainty, a cell of probability 0 in the unassigned SD, and an
  // assignment and a range that are the same as before. Moving the first CHANGE below CREATE
  // RESPONSE-SPECTRUM would make a notice due.
  type(prepare + "CHANGE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ 5 8\n" // nothing was made from it yet
                 "CREATE WORKABILITY CRANE 'x' ( H 4 ) 0\n"
                 "CREATE LONG-TERM-FATIGUE H 0 SN3\n"
                 "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE H 0\n"
                 "CREATE RESPONSE-SPECTRUM H 0 PM1 C2\n"
                 "CHANGE RESPONSE-VARIABLE H 'another text' 0 ;\n"
                 "CHANGE SN-CURVE SN3 LOGA 'another text' 3 12 6 ALIGNED-WITH-FIRST\n"
                 "CHANGE SN-CURVE SN3 UNCERTAINTY 0.2\n" // the design curve stays
                 "CHANGE WAVE-SPREADING-FUNCTION C2 'another text' COSINE-POWER 2\n"
                 "CHANGE WAVE-STATISTICS SC 'another text' SCATTER-DIAGRAM ;\n"
                 "CHANGE WAVE-STATISTICS SD 'x' SCATTER-DIAGRAM ( 3 8 0 )\n"
                 "ASSIGN WAVE-STATISTICS 0 SC\nDEFINE FREQUENCY-RANGE 0.1 1\n"); // as they were
  const std::string stay = "Earlier results stay as they were: ";
  EXPECT_EQ(times(stay), 0) << session.out;

  // The cases run in this order on one database, each on what the one before left: SC gets its
  // shape while it is still assigned, before SD replaces it. The first case touches all four
  // results, of which two are named and the others counted as "2 more"; three are still written
  // out.
  const struct {
    std::string command, results;
  } cases[] = {
      {"CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.7 2 0 )", "response spectrum 1, long term response H and 2 more."},
      {"CHANGE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ 6 8", "response spectrum 1."},
      {"CHANGE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 4", "response spectrum 1."},
      {"CHANGE SN-CURVE SN3 LOGA 'x' 3 13 6 ALIGNED-WITH-FIRST", "long term fatigue H."},
      {"ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.5", "long term response H and long term fatigue H."},
      {"ASSIGN WAVE-SPECTRUM-SHAPE SC JONSWAP 3.3 0.07 0.09 ALL",
       "long term response H, long term fatigue H and workability CRANE."},
      {"DELETE WAVE-SPECTRUM PM1\nCREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 6 8 1",
       "response spectrum 1."},
      {"ASSIGN WAVE-STATISTICS 0 SD", "long term response H, long term fatigue H and workability CRANE."},
      {"DEFINE FREQUENCY-RANGE 0.1 3", "long term response H, long term fatigue H and workability CRANE."},
  };
  for (const auto& [command, results] : cases) {
    goOn(command + "\n");
    // The full stop belongs to the text looked for, so a longer list does not match: "response
    // spectrum 1." is not found in "response spectrum 1, long term response H".
    EXPECT_EQ(times(stay + results), 1) << command << "\n" << session.out;
    EXPECT_EQ(times("CHANGE renews long term responses and fatigue, DELETE and CREATE the others."), 1)
        << session.out;
  }
  // General gamma seas have no range.
  goOn("ASSIGN WAVE-SPECTRUM-SHAPE SC GENERAL-GAMMA 5 4 ALL\nASSIGN WAVE-SPECTRUM-SHAPE SD GENERAL-GAMMA 5 4 ALL\n");
  // Done in a session of its own, so that times() does not count what the change of shape itself
  // had to tell. Both SC and SD have the new shape by then.
  goOn("DEFINE FREQUENCY-RANGE 0.1 2\n");
  EXPECT_EQ(times(stay), 0) << session.out;
}

// The motion of a point is made from the six motions and the point, what else is made from others perhaps from any.
TEST_F(Changes, SayWhichVariablesStayAsTheyWere) {
  writeTob("SHIP.TOB", analysedShip());
  type("FILE READ TOB ' ' SHIP\nCREATE SPECIFIC-POINT TIP 'x' 10 0 20\n" + heave +
       "CREATE RESPONSE-VARIABLE TIPZ 'x' COMBINED-MOTION TIP * DISPLACEMENT ABSOLUTE Z\n"
       "CREATE RESPONSE-VARIABLE HVEL 'x' FIRST-DERIVATED HEAVE\n");
  const std::string stay = "Variables made from others stay as they were: ";
  EXPECT_EQ(times(stay), 0) << session.out;
  // The order counts here too. H and HVEL are deleted together, so nothing made from H is left to
  // name, and deleting TIP afterwards names TIPZ alone. Changing H names HVEL but not TIPZ, as H
  // is none of the six motions, and changing HVEL does not name HVEL itself.
  const struct {
    std::string command, variables;
  } cases[] = {
      {"CHANGE RESPONSE-VARIABLE HEAVE 'x' 0 ( 0.7 2 0 )", "TIPZ and HVEL."},
      {"CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.7 2 0 )", "HVEL."},
      {"CHANGE RESPONSE-VARIABLE HVEL 'x' 0 ( 0.7 2 0 )", ""},
      {"CHANGE RESPONSE-VARIABLE MIRROR HEAVE", "TIPZ and HVEL."},
      {"CHANGE SPECIFIC-POINT TIP 'another text' 10 0 20", ""},
      {"CHANGE SPECIFIC-POINT TIP 'x' 12 0 20", "TIPZ and HVEL."},
      {"DELETE RESPONSE-VARIABLE ( H HVEL )", ""},
      {"DELETE SPECIFIC-POINT TIP", "TIPZ."},
  };
  for (const auto& [command, variables] : cases) {
    goOn(command + "\n");
    // With an empty list the opening words alone are looked for and may not appear at all.
    // Otherwise the whole list must appear once.
    EXPECT_EQ(times(stay + variables), variables.empty() ? 0 : 1) << command << "\n" << session.out;
  }
}

TEST_F(Changes, AndPrintsNameTheShipWhenThereAreSeveral) {
  writeTob("SHIP.TOB", analysedShip());
  const std::string ship = "FILE READ TOB ' ' SHIP\nCREATE RESPONSE-VARIABLE HVEL 'x' FIRST-DERIVATED HEAVE\n"
                           "CREATE RESPONSE-SPECTRUM HEAVE 0 PM1 NONE\nPRINT RESPONSE-SPECTRUM 1\n",
                    spectrum = "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  type(spectrum + ship);
  // With a single ship its name would tell nothing, so the heading leaves it out.
  EXPECT_FALSE(told("Current body:")) << session.out;
  // Reading the same file twice gives the ships BODY1 and BODY2, and the second is the current
  // one. The spectrum PM1 serves both, so its change gives a notice for each; the change of HEAVE
  // concerns BODY2 alone. That makes one notice for BODY1 and two for BODY2.
  type(spectrum + ship + ship +
       "CHANGE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ 5 8\nCHANGE RESPONSE-VARIABLE HEAVE 'x' 0 ( 0.7 2 0 )\n"
       "PRINT RESPONSE-SPECTRUM DUMP-SPECTRUM 1\n");
  EXPECT_EQ(times("Current body: BODY2 Number"), 1) << session.out;
  EXPECT_EQ(times("Earlier results stay as they were: response spectrum 1 in BODY1."), 1) << session.out;
  EXPECT_EQ(times("Earlier results stay as they were: response spectrum 1 in BODY2."), 2) << session.out;
  EXPECT_EQ(times("Variables made from others stay as they were: HVEL in BODY2."), 1) << session.out;
  EXPECT_EQ(times("auto response spectrum: 1 of BODY2"), 1) << session.out;
  // TWO is made before BODY1 is selected and ONE after it. The range is then changed for BODY1, so
  // the notice must name ONE and leave out TWO.
  goOn("CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 1 )\nASSIGN WAVE-STATISTICS 0 SC\n"
       "CREATE WORKABILITY TWO 'x' ( HEAVE 4 ) 0\nSELECT DATA-SET BODY1\n"
       "CREATE WORKABILITY ONE 'x' ( HEAVE 4 ) 0\nDEFINE FREQUENCY-RANGE 0.1 3\n"); // of this ship alone
  EXPECT_EQ(times("Earlier results stay as they were: workability ONE in BODY1."), 1) << session.out;
  EXPECT_EQ(times("Earlier results stay"), 1) << session.out;

  ResultRecords platforms = twoBodies();
  // A first line "Hull" becomes the one name, and any other first line becomes the second. Records
  // without lines are passed over, as they have no lines[0]. The name is expected back in capitals
  // and with all its 14 characters.
  for (ResultRecord& record : platforms)
    if (!record.lines.empty()) record.lines[0] = record.lines[0] == "Hull" ? "Platform-North" : "Platform-South";
  writeTob("TWO.TOB", platforms);
  type(spectrum + "FILE READ TOB ' ' TWO\nCREATE RESPONSE-SPECTRUM HEAVE 90 PM1 NONE\nPRINT RESPONSE-SPECTRUM 1\n");
  EXPECT_EQ(times("Current body: PLATFORM-SOUTH Number"), 1) << session.out;
}

// A stress of 1 Pa does not get the damage of the stress that had its name before. It is computed by CHANGE, as it was
// there before, or by CREATE, as there is none yet.
TEST_F(Changes, GiveNothingNewTheResultsOfAnEarlierName) {
  const std::string again = "DELETE RESPONSE-VARIABLE H\n" + heave,
                    prints = "PRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE H\nPRINT LONG-TERM-FATIGUE H 1E9 SUMMARY\n"
                             "PRINT LONG-TERM-FATIGUE WEIBULL H SN3 1E9\n",
                    noneYet = "No long term response has been computed for H",
                    deleted =
                        "H has no results yet. Those of an earlier one are deleted: long term response and long "
                        "term fatigue.";
  // The results are computed first, then H is deleted and created twice. The first deletion takes
  // the results along and says so, the second finds none. The probability changes last, when there
  // is no result left that could stay as it was.
  const std::string empty = heave +
                            "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
                            "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.7 6 10 0.3 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                            "CREATE LONG-TERM-FATIGUE H 0 SN3\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE H 0\n" +
                            again + again + "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.9\n";
  for (const std::string way : {"CHANGE", "CREATE"}) {
    type(empty + way + " LONG-TERM-FATIGUE H 0 SN3\n" + way + " LONG-TERM-RESPONSE RESPONSE-VARIABLE H 0\n" + prints);
    EXPECT_EQ(times(deleted), 1) << session.out; // the second time there were none
    EXPECT_EQ(times("Earlier results stay"), 0) << session.out;
    EXPECT_EQ(times("Long term fatigue for: H"), 2) << session.out;
  }
  // A command file goes on when it prints or displays what is not there yet.
  writeFile("OLD.JNL", empty + prints + "DISPLAY LONG-TERM-RESPONSE RESPONSE-VARIABLE H LOG-Q 0\n" +
                           "PRINT OVERVIEW ALL\nDELETE LONG-TERM-RESPONSE RESPONSE-VARIABLE H\n"
                           "DELETE LONG-TERM-FATIGUE H\nCREATE SPECIFIC-POINT THEEND 'x' 1 2 3\n");
  // The command file OLD is the OLD.JNL just written, and /FORCED-EXIT ends the run behind it, as
  // no input is given. THEEND is created by the last command, so finding it in the journal shows
  // that no print, display or deletion of a missing result stopped the file.
  session = runProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW", "/COMMAND-FILE=OLD", "/FORCED-EXIT"}, "");
  EXPECT_EQ(times(noneYet), 3) << session.out;
  EXPECT_EQ(times("No long term fatigue has been computed for H"), 1) << session.out;
  EXPECT_EQ(times("Long Term Responses Calculated = 0"), 1) << session.out;
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "THEEND")) << session.out << session.err;
}

// Journals name it before its next variable is created. "*" passes over it where it could not be used.
TEST_F(Changes, KeepAHeadingWithoutVariables) {
  // Gives a variable two rows, at the frequencies 0.1 and 1, for one heading.
  const auto variable = [](const std::string& name, const std::string& heading) {
    return "CREATE RESPONSE-VARIABLE " + name + " 'x' USER-SPECIFIED 100 ( " + heading + " 0.1 1 0 " + heading +
           " 1 1 0 )\n";
  };
  const std::string workability = "CREATE WORKABILITY CRANE 'x' ( H 4 ) ", unassigned = "have not been assigned";
  // Deleting A and B leaves the headings 10 and 20 without variables, and "?" must still list
  // them. Statistics are assigned to heading 0 alone, so the first "*" has to pass over 10 and 20
  // quietly, for workability and fatigue alike.
  type(variable("H", "0") + variable("A", "10") + variable("B", "20") +
           "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 1 )\nASSIGN WAVE-STATISTICS 0 SC\n"
           "DELETE RESPONSE-VARIABLE ( A B )\nPRINT RESPONSE-VARIABLE H\n?\n..\n" +
           workability + "*\nDELETE WORKABILITY *\nCREATE LONG-TERM-FATIGUE H * KAL2010_D-AIR\n" + workability +
           "( 0 10 )\nASSIGN WAVE-DIRECTION-PROBABILITY 20 0.1\n" + workability + "*\n",
       2);
  EXPECT_EQ(times("in parentheses): 0.0 10.0 20.0"), 1) << session.out;
  // "( 0 10 )" asks for heading 10 outright, so the missing assignment is reported. Heading 20 is
  // reported once it has a probability, for then "*" no longer passes over it.
  EXPECT_EQ(times(unassigned + " to wave direction 10.00"), 1) << session.out; // it is named
  EXPECT_EQ(times(unassigned + " to wave direction 20.00"), 1) << session.out; // the user wants it
}

TEST_F(Changes, SayWhichMotionsAPointGoesWithout) {
  writeTob("SHIP.TOB", analysedShip());
  // TIP lies at x = 10 and y = 0, so its vertical motion is heave plus pitch over an arm of 10 m,
  // and roll over an arm of 0. A takes HEAVE alone and lacks PITCH. B takes all motions with "*"
  // and must give no notice.
  type("FILE READ TOB ' ' SHIP\nCREATE SPECIFIC-POINT TIP 'x' 10 0 20\n"
       "CREATE RESPONSE-VARIABLE A 'x' COMBINED-MOTION TIP HEAVE DISPLACEMENT ABSOLUTE Z\n"
       "CREATE RESPONSE-VARIABLE B 'x' COMBINED-MOTION TIP * DISPLACEMENT ABSOLUTE Z\n");
  EXPECT_EQ(times("leaves out motions"), 1) << session.out;
  EXPECT_EQ(times("A leaves out motions that move the point as well: PITCH."), 1) << session.out; // roll has no arm
}

// 1 MPa typed as 1 wears nothing out.
TEST_F(Changes, SayWhenAStressIsInOtherUnits) {
  std::string commands = "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 1 )\n"
                         "DEFINE FREQUENCY-RANGE 0.1 3\n";
  // The same text serves as name and as value: S1 has a stress of 1 and S1E6 one of 1E6. With the
  // exponent 3 of the curve, a stress a million times larger does 10^18 times the damage. The
  // frequencies 0.1 and 3 are the ends of the range defined above.
  for (const char* stress : {"1", "1E6"})
    commands += "CREATE RESPONSE-VARIABLE S" + std::string(stress) + " 'x' USER-SPECIFIED 100 ( 0 0.1 " + stress +
                " 0 0 3 " + stress + " 0 )\n";
  type(commands + "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                  "CREATE SN-CURVE STEEL LOGA 'x' 3 29 6 ALIGNED-WITH-FIRST\n"
                  "CREATE LONG-TERM-FATIGUE ( S1 S1E6 ) 0 STEEL\n");
  // The sentence names S1 alone, so a notice that listed S1E6 beside it would not match.
  EXPECT_EQ(times("The fatigue damage of S1 is practically nil. Stresses must be in N/m2, as in the SN curves."), 1)
      << session.out;
}
