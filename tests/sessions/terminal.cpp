// A person at a terminal, who is asked again after a mistake.

#include "tools/terminal.h"
#include "base/text.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

// A table is not lost to one wrong row that is noticed at its end: it opens again, and the message says how to correct
// the row. When the next line waits already, nobody has read that, and the command is given up.
TEST(AtATerminal, TablesOpenAgainAfterAWrongRow) {
  const TempDir dir;
  const std::string variable = " x USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 1 0 )\n";
  const std::string given = "CREATE RESPONSE-VARIABLE HEAVE" + variable + "CREATE RESPONSE-VARIABLE PITCH" +
                            variable +
                            "CREATE WAVE-STATISTICS SC x SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )\n"
                            "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n";
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type(given + "CREATE RESPONSE-VARIABLE SUM x GENERAL-COMBINATION ( PITCH 1 HAEVE 0.1 )\n");
  terminal.until("( OVERWRITE HAEVE 0.1 HEAVE 0.1 )\r\nResponse (Include)?");
  terminal.type("( OVERWRITE HAEVE 0.1 HEAVE 0.1 )\n");
  terminal.until("# ");
  terminal.type("CREATE WORKABILITY CRANE x ( HAEVE 2.5 PITCH 3 ) 0\n");
  terminal.until("( OVERWRITE HAEVE 2.5 HEAVE 2.5 )\r\nResponse (Include)?");
  terminal.type("( OVERWRITE HAEVE 2.5 HEAVE 2.5 )\n");
  terminal.until("Wave Direction (INCLUDE)?");
  terminal.type("0\n");
  terminal.until("# ");
  terminal.type("CREATE WAVE-SPREADING-FUNCTION SHORT x USER-DEFINED ( -90 0 0 -1.5 90 0 )\n");
  terminal.until("( OVERWRITE 0 -1.5 0 1.5 )\r\n");
  terminal.type("( OVERWRITE 0 -1.5 0 1.5 )\n");
  terminal.until("is:   1.50");
  terminal.type("CREATE RESPONSE-VARIABLE LATER x GENERAL-COMBINATION ( HAEVE 2 )\nFILE EXIT\n");
  EXPECT_FALSE(contains(terminal.until("session is terminated"), "OVERWRITE"));
  EXPECT_EQ(terminal.exitCode(), 1);

  const std::string journal = journalCommands("HULL.JNL");
  for (std::string_view table : {"PITCH   1\n    HEAVE   0.1 )", "HEAVE   2.5\n    PITCH   3 )", "0     1.5\n"})
    EXPECT_TRUE(contains(journal, table)) << table << "\n" << journal;
  EXPECT_FALSE(contains(journal, "HAEVE")) << journal;
  EXPECT_EQ(runProgram({"/INTERFACE=LINE", "/NAME=COPY", "/STATUS=NEW"}, "@HULL.JNL\nFILE EXIT\n").code, 1);
}

// What a person types in answer to the prompt belongs to the list. Nobody has seen it where the next line came along.
TEST(AtATerminal, AListToDeleteEndsWhereThePastedNextCommandBegins) {
  const TempDir dir;
  const std::string list = "DELETE SPECIFIC-POINT ( BOW\n", next = "PRINT SPECIFIC-POINT *\n";
  const std::string missing = "Missing ) before the next command: PRINT\r\n";
  writeFile("OLD.JNL", list + next);
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type("CREATE SPECIFIC-POINT BOW x 1 2 3\n");
  terminal.until("\r\n# ");
  for (const std::string& text : {list + next, std::string("@OLD\n")}) {
    terminal.type(text);
    terminal.until(missing);
    terminal.until("BOW ");
    terminal.until("\r\n# ");
  }
  terminal.type(list);
  terminal.until("(INCLUDE)? /)/");
  terminal.type(next);
  terminal.until("Cannot match: SPECIFIC-POINT\r\n");
  terminal.until("(INCLUDE)? /)/");
  terminal.type("..\nFILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
}

// Wave spectra and spreading functions share their names. A table would be lost when that is noticed at its end.
TEST(AtATerminal, ATakenNameIsRefusedBeforeTheTableIsTyped) {
  const TempDir dir;
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type("CREATE WAVE-SPECTRUM GALE x PIERSON-MOSKOWITZ SINGLE 3 8\nCREATE WAVE-SPREADING-FUNCTION GALE\n");
  terminal.until("** Function GALE         already exists");
  terminal.until("Name of the Wave Spreading Function? ");
  terminal.type("SHORT x USER-DEFINED ( -90 0 0 1 90 0 )\n");
  terminal.until("is:   1.00");
  terminal.type("CREATE WAVE-SPECTRUM SHORT\n");
  terminal.until("** The name SHORT    is already in use\r\nName? ");
  terminal.type("TYPED x USER-SPECIFIED ( 0.2 1 1 1 )\n");
  terminal.until("Created user defined wave spectrum: TYPED");
  terminal.type("FILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
}

// Whatever the command does with them.
TEST(AtATerminal, AMisspeltNameAfterExcludeIsAskedForAgain) {
  const TempDir dir;
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type("CREATE SPECIFIC-POINT BOW x 1 2 3\nCREATE SPECIFIC-POINT TIP x 1 2 3\n"
                "PRINT SPECIFIC-POINT ( * EXCLUDE BWO )\n");
  terminal.until("Cannot exclude: BWO\r\n");
  terminal.until("(EXCLUDE)? ");
  terminal.type("BOW )\n");
  terminal.until("TIP ");
  terminal.until("\r\n# ");
  terminal.type("DELETE SPECIFIC-POINT ( * EXCLUDE BWO\n)\n"); // pasted: nobody has seen that nothing matched
  terminal.until("Cannot exclude: BWO\r\nSelect Specific Point to be deleted (EXCLUDE)? ");
  terminal.type("\n"); // to get out: BOW would go, too
  terminal.until("(EXCLUDE)? ");
  terminal.type("BOW )\n");
  terminal.until("\r\n# ");
  terminal.type("DELETE SPECIFIC-POINT ( * EXCLUDE BWO\n");
  terminal.until("Cannot match: BWO\r\n");
  terminal.until("(EXCLUDE)? ");
  terminal.type("\n");
  terminal.until("(EXCLUDE)? ");
  terminal.type(")\n"); // is meant
  terminal.until("Deleted Specific Point: BOW");
  terminal.type("FILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
  const std::string journal = journalCommands("HULL.JNL");
  EXPECT_TRUE(contains(journal, "PRINT SPECIFIC-POINT ( INCLUDE * EXCLUDE BOW )\n")) << journal;
  EXPECT_TRUE(contains(journal, "DELETE SPECIFIC-POINT ( INCLUDE * EXCLUDE BOW )\n")) << journal;
}

// A script that the journal becomes would not find what only a person may shorten. Older journals have it as typed.
TEST(AtATerminal, AShortenedNameThatIsDeletedIsWholeInTheJournal) {
  const TempDir dir;
  const std::string point = "CREATE SPECIFIC-POINT STERN x 1 2 3\n";
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type(point + "DELETE SPECIFIC-POINT STE\n");
  terminal.until("Deleted Specific Point: STERN");
  terminal.type("FILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
  EXPECT_EQ(journalCommands("HULL.JNL"), point + "DELETE SPECIFIC-POINT INCLUDE STERN\n");
  writeFile("OLD.JNL", "%% Opened\n" + point + "DELETE SPECIFIC-POINT INCLUDE STE\n");
  EXPECT_EQ(runProgram({"/INTERFACE=LINE", "/NAME=COPY", "/STATUS=NEW"}, "@OLD\nFILE EXIT\n").code, 1);
}

// Some terminals pass on two line ends for each of a Windows text. As Return, an empty line would close the table, and a
// part of it be stored.
TEST(AtATerminal, EmptyLinesDoNotClosePastedTables) {
  const TempDir dir;
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  terminal.type("CREATE WAVE-STATISTICS SC x SCATTER-DIAGRAM PROBABILITY (\n\n2\t6\t0.5\n\t\t\n\n6\t9\t0.3\n\n)\n\n"
                "CREATE SPECIFIC-POINT BOW x 1 2 3\n");
  terminal.until("Total probability of scatter diagram SC is:  0.800");
  terminal.type(
      "CREATE WAVE-STATISTICS SC2 x SCATTER-DIAGRAM PROBABILITY (\n2 6 0.5\n\nCREATE SPECIFIC-POINT TIP x 1 2 3\n");
  terminal.until("Total probability of scatter diagram SC2 is:  0.500"); // closed by Return, as a command follows
  terminal.type("PRINT SPECIFIC-POINT *\n");
  terminal.until("TIP ");
  // No row of a table, but the answer to what is asked next.
  terminal.type("CREATE RESPONSE-VARIABLE SWAY x USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 1 0 90 0.2 1 0 90 2 1 0 )\n"
                "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-STATISTICS 90 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                "CREATE WORKABILITY CRANE x (\nSWAY 2.5\n\n( 0 90 )\nPRINT WORKABILITY-ANALYSIS CRANE\n");
  terminal.until("SWAY ");
  terminal.type("FILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
}

// Whoever types half a row sees what is asked next. Whoever pastes a table with empty cells does not.
TEST(AtATerminal, SplitRowsAreToldWherePasted) {
  const TempDir dir;
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\r\n# ");
  const std::string spectrum = " x USER-SPECIFIED (\n0.2\t\n0.3\t\n0.4 2 )\n", note = "Some rows of the table";
  for (const std::string& line : splitLines("CREATE WAVE-SPECTRUM W1" + spectrum)) {
    terminal.type(line + "\n");
    EXPECT_FALSE(contains(terminal.until(line.ends_with(')') ? "Created" : "? "), note));
  }
  terminal.type("CREATE WAVE-SPECTRUM W2" + spectrum);
  EXPECT_TRUE(contains(terminal.until("Created"), note));
}
