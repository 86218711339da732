// The program run by a script: its exit code tells whether the work was done, standard error what was not.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/terminal.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Every test gets its own instance, and with it a new directory in `dir`. The tests write command
// files, run the program on them and compare three things: the exit code, standard error, and the
// journal, which shows what was really carried out.
class Scripts : public testing::Test {
protected:
  // The three fixed options go in front of those a test adds. Each run starts HULL as new, so
  // HULL.JNL holds the commands of the latest run alone. Read the journal before the next call, or
  // it tells of another run.
  static Session run(const std::string& input, std::vector<std::string> options = {}) {
    options.insert(options.begin(), {"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"});
    return runProgram(options, input);
  }

  TempDir dir;
};

const std::string sea = "CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";

} // namespace

TEST_F(Scripts, NoticeARefusedCommandHoweverTheyGiveIt) {
  const std::string commands = sea + sea + "CREATE WAVE-SPECTRUM W2 'x' PIERSON-MOSKOWITZ SINGLE 5 8\n";
  writeFile("SEAS.JNL", commands);

  const Session piped = run(commands + "FILE EXIT\n");
  EXPECT_EQ(piped.code, 2);
  // A message consists of the place, the command as far as it was given, the question that was
  // being answered ("Name") and the reason. The same text is expected of each way to give the
  // commands; only the place in front differs.
  const std::string refused = "CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8: "
                              "Name: W1 matches the name of an existing Wave Spectrum.\n";
  EXPECT_EQ(piped.err, "standard input:2: " + refused);
  EXPECT_TRUE(contains(piped.out, "W2")) << piped.out;

  const Session read = run("@SEAS\nFILE EXIT\n");
  EXPECT_EQ(read.code, 2);
  EXPECT_EQ(read.err, "SEAS.JNL:2: " + refused);

  // Standard input is empty here, so the command file has to bring everything and /FORCED-EXIT
  // takes the place of FILE EXIT.
  const Session atStart = run("", {"/COMMAND-FILE=SEAS", "/FORCED-EXIT"});
  EXPECT_EQ(atStart.code, 2);
  EXPECT_EQ(atStart.err, read.err);
  EXPECT_FALSE(contains(atStart.out, "W2")) << "a command file ends there";

  const Session missing = run("@NONE\nFILE EXIT\n");
  EXPECT_EQ(missing.code, 2);
  EXPECT_EQ(missing.err, "standard input:1: @NONE: Cannot open file: NONE.JNL\n");

  // A run without any fault returns 1, not 0, and one with a refusal returns 2. The tests below
  // use these two values throughout.
  EXPECT_EQ(run(sea + "FILE EXIT\n").code, 1);
  EXPECT_EQ(run(sea + "FILE EXIT\n").err, "");
}

// What follows a refusal is no answer to it. What the refused command asked for next would be one.
TEST_F(Scripts, GiveUpARefusedCommandWhole) {
  const Session session = run(sea + "CREATE WAVE-SPECTRUM W1\nSET COMPANY-NAME 'late'\n"
                                    "CREATE WAVE-SPECTRUM W2 $1/$\nSET COMPANY-NAME 'later'\n"
                                    "FILE EXIT\n");
  EXPECT_EQ(session.code, 2);
  const std::string journal = journalCommands("HULL.JNL");
  // The two SET commands stand directly behind each other, so neither refused command has left
  // anything in the journal.
  EXPECT_TRUE(contains(journal, "SET COMPANY-NAME 'late'\nSET COMPANY-NAME 'later'\n")) << journal << session.err;
}

// Lines that mean nothing directly behind it are its rest. Any others end the script.
TEST_F(Scripts, RefuseTheRestOfARefusedCommand) {
  // The missing quote is only warned of and the command is done. The warning has its own message
  // on standard error, which is why the case that uses this has one more in `told` than the
  // similar ones.
  const std::string warned = "SET COMPANY-NAME 'Yard\n";
  // `behind` is what follows the refused CREATE, `told` the number of further messages it causes,
  // and `goesOn` whether the script survives to its last command. The second case has five lines
  // but tells 2: the remark, the empty line and the assignment to a add nothing, which leaves 'x'
  // and SCATTER-DIAGRAM.
  const struct {
    std::string behind;
    int told; // lines
    bool goesOn;
  } cases[] = {
      {"'x' SCATTER-DIAGRAM OCCURENCE\n( 2 6 1\n4 8 3 )\n", 2, true},
      {"% The old ship\n\n'x'\n$a=7$\nSCATTER-DIAGRAM\n", 2, true},
      {"'' USER ( 0.3 1 )\n", 1, true}, // though a command begins with SET USER
      {"SELCT DATA-SET B\n", 1, false}, // misspelt
      {"SELECT, DATA-SET B\n", 1, false},
      {"'x'\nCRAETE SPEC Q 'x' 1 2 3\n", 2, false},
      {"SELECT DATA-SET B\n", 1, false}, // what follows would be about another ship
      {"CREATE SCATTER-DIAGRAM\n", 1, false},
      {"SET COMPANY-NAME 'x'\n2 6 1\n", 1, false},
      {"SET COMPANY-NAME 'x' 2\n", 1, false},
      {warned + "2 6 1\n", 2, false},
      {"..\n2 6 1\n", 1, false},
      {"DELETE WAVE-SPECTRUM LOOP\n( * EXCLUDE GAEL )\n2\nEND\n", 2, false},
      {"DELETE WAVE-SPECTRUM LOOP\n( * EXCLUDE GAEL )\nEND\n2\n", 2, false},
  };
  const std::string last = "SET COMPANY-NAME 'last'\n";
  for (const auto& [behind, told, goesOn] : cases) {
    const Session session = run(sea + "CREATE WAVE-SPECTRUM W1\n" + behind + last + "FILE EXIT\n");
    EXPECT_EQ(session.code, 2);
    // The 1 is the message for the CREATE itself, whose name W1 is taken already by `sea`.
    EXPECT_EQ(count(session.err, "standard input:"), 1 + told) << behind << session.err;
    EXPECT_EQ(contains(session.err, "INPUT FILE ERROR"), !goesOn) << behind << session.err;
    // The last command reaches the journal exactly when the script was not ended, so this and the
    // check for INPUT FILE ERROR must always turn out opposite ways.
    EXPECT_EQ(journalCommands("HULL.JNL").ends_with(last), goesOn) << behind;
  }
}

// A table that goes on in further lines is passed over up to its ")", or to the empty line that closes it.
TEST_F(Scripts, PassOverTheTableOfARefusedCommand) {
  // `user` ends with an open parenthesis, so what a case adds behind it stands inside the table.
  // The cases with HEAVE are refused for the name, before the table begins; those with PITCH get
  // past the name and fail later, at the frequency -3 or at the undefined value.
  const std::string create = "CREATE RESPONSE-VARIABLE ", user = " 'x' USER-SPECIFIED 100 (";
  const std::string next = "SET COMPANY-NAME 'next'\n";
  const std::string refused[] = {
      create + "HEAVE" + user + " % ) of the old ship\n0 0.2 $1*(1)$ 0 % )\n\n90 0.2 1 0 ) 'more'\n",
      create + "HEAVE" + user + " (\n'no )' 0\n0 2 1 0)\n",
      create + "HEAVE" + user + "\n0 0.2 1 0\n\n% The yard's name\n",
      create + "HEAVE" + user + "\n0 0.2 1 0\n..\n",
      create + "PITCH" + user + "\n0 0.2 1 0\n0 -3 1 0\n0 2 1 0 )\n", // in its middle
      create + "PITCH 'x' USER-SPECIFIED $deep$ (\n0 0.2 1 0 )\n",
      create + "HEAVE\n",
      create + "HEAVE" + user + " 0 0.2 1 0\n0 2 1 0\n", // its ")" was forgotten
      create + "HEAVE" + user + "\n@ROWS\n0 2 1 0\n# SET COMPANY-NAME 'inserted'\n90 2 1 0 )\n",
      "CREATE LONG-TERM-FATIGUE HEAVE ( 45 ;\nDOE-F\n", // it would have asked for the curve
      create + "LOOP\nHEAVE" + user + "0 0.2 1 0\n0 2 1 0\nEND\n",
  };
  // This makes HEAVE first, so that each later CREATE of that name is refused.
  const std::string heave = create + "HEAVE" + user + " 0 0.2 1 0 0 2 1 0 )\n";
  writeFile("ROWS.JNL", "0 0.2 1 0\n");
  for (const std::string& command : refused) {
    const Session session = run(heave + command + next + "FILE EXIT\n");
    EXPECT_EQ(session.code, 2);
    // One line in all: the rows that are passed over must not be told as faults of their own,
    // however many there are.
    EXPECT_EQ(count(session.err, "\n"), 1) << session.err;
    EXPECT_TRUE(journalCommands("HULL.JNL").ends_with(next)) << command << session.err;
  }
  // Nothing follows the open table here, so the search for its end meets the end of the input.
  // That is told, too, with the command as far as its "(".
  const Session open = run(heave + create + "HEAVE" + user + "\n0 0.2 1 0\n");
  EXPECT_TRUE(contains(open.err, "100 (: The input ended before the command was complete.")) << open.err;

  // "@" goes on behind it.
  writeFile("SHIP.JNL", heave + refused[0] + next);
  // The file stops at the refused command. The "@" alone resumes it behind the whole table, not at
  // the table's next row, so `next` is carried out.
  EXPECT_EQ(run("@SHIP\n@\nFILE EXIT\n").code, 2);
  EXPECT_TRUE(journalCommands("HULL.JNL").ends_with(next));
  // Which stops there, even if the ")" was forgotten.
  writeFile("SHIP.JNL", heave + create + "HEAVE" + user + "\n0 0.2 1 0\n" + next);
  EXPECT_EQ(run("@SHIP\nFILE EXIT\n").code, 2);
  EXPECT_FALSE(journalCommands("HULL.JNL").ends_with(next));
}

// A table or list goes on behind a refused command that was inserted into it.
TEST_F(Scripts, GoOnAroundARefusedCommand) {
  // The list of PRINT SPECIFIC-POINT further down needs at least one point to choose from.
  const std::string point = "CREATE SPECIFIC-POINT P 'x' 1 2 3\n";
  // Five ways for the inserted command's table to end. The second has one more row before its ")",
  // and the last has only an empty line. None of them may close the table or list around it.
  for (const char* end : {" )\n", "\n6 0.3 )\n", " ;\n", "\n:\n", "\n\n"}) {
    const std::string refused = std::string("\n# CREATE WAVE-SPREADING-FUNCTION F 'x' USER-DEFINED ( 0 1") + end;
    // "#" inserts a command into the one being given. F exists from the first line of the script,
    // so both insertions are refused: once between the rows 4 0.1 and 5 0.2 of a curve, once
    // within the list of a PRINT.
    const Session session = run("CREATE WAVE-SPREADING-FUNCTION F 'x' USER-DEFINED ( 0 1 )\n" + point +
                                "CREATE SPEED-REDUCTION-CURVE S 'x' ( 4 0.1" + refused + "5 0.2 )\n" +
                                "PRINT SPECIFIC-POINT ( *" + refused + "P )\nPLOT\nFILE EXIT\n");
    EXPECT_EQ(count(session.err, "F matches the name"), 2) << session.err;
    const std::string journal = journalCommands("HULL.JNL");
    // The row 5 0.2 came behind the refused command. That it closes the curve's table in the
    // journal shows that the outer command kept its place.
    EXPECT_TRUE(contains(journal, "    5   0.2 )\nPRINT SPECIFIC-POINT ( ONLY P )\n")) << end << journal;
  }
}

// However its list or table was closed, and whatever comes next. A command file stops at each of them, and "@" goes on.
TEST_F(Scripts, GoOnBehindARefusedCommand) {
  const std::string curve = "CREATE SPEED-REDUCTION-CURVE ";
  // W1 and S exist before any case begins. The cases that make S again are refused for the name,
  // and `excludes` has a spectrum that it could delete.
  const std::string before = sea + curve + "S 'x' ( 4 0.2 )\n";
  const std::string excludes = "DELETE WAVE-SPECTRUM ( * EXCLUDE GAEL"; // refused when it is closed
  const std::string refused[] = {
      curve + "S 'x' ( 4 0.1",
      curve + "S\n'x'\n( 4 0.1",
      curve + "S 'x' (\n4 0.1\n\n% Storm\n5 $1/5$",
      "CREATE RESPONSE-VARIABLE PITCH 'x' USER-SPECIFIED 100 (\n0 0.2 1 0\n0 -3 1 0\n0 2 1 0", // in its middle
      curve + "C 'x' ( 4 $deep$ 5 0.1",
      "CHANGE SPECIFIC-POINT ( INCLUDE FORE\n    SET AFT PLOT\n    INCLUDE\n    EXCLUDE *", // there are none
      excludes,
  };
  // Three signs, each on the line of the last row and on a line of its own, and the empty line.
  // With the seven entries of `next` this makes 49 combinations for each refused command.
  const std::string_view closed[] = {" )\n", "\n)\n", " ;\n", "\n;\n", " :\n", "\n:\n", "\n\n"};
  // Each entry leaves a trace that can be counted: a name in the journal, a line in the file SHELL
  // or, for PLOT, a message on standard error. An entry that was swallowed as the rest of the
  // refused command would lack its trace.
  const std::string next[] = {
      "SET COMPANY-NAME 'line'\n",
      "SET\nCOMPANY-NAME\n'words'\n",
      "@REST\n",
      "PLOT\n",
      "!echo done >> SHELL\n",
      "$ a=7 $\nSET COMPANY-NAME $a$\n",
      curve + "LOOP\nS 'x' ( 4 0.1 ;\nEND\nSET COMPANY-NAME 'loop'\n",
  };
  writeFile("REST.JNL", "SET COMPANY-NAME 'file'\n");
  for (const std::string& command : refused) {
    std::string script, file = before, readOn;
    // The session in the terminal has a name of its own, PASTED, because the other ways to give
    // the commands, which follow below, all write to HULL.JNL.
    Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=PASTED", "/STATUS=NEW"}); });
    terminal.until("\r\n# ");
    terminal.type(before);
    for (std::string_view end : closed) {
      std::string part;
      for (const std::string& each : next) part.append(command).append(end).append(each);
      script += part;
      if (end != "\n\n" || command != excludes) file += part; // an empty line closes nothing there
      // In the command file, each closing sign brings the refused command seven times, once before
      // each entry of `next`, and the file stops every time. One "@" is therefore not enough. 4 *
      // 7 = 28 for each sign leaves room for the other stops.
      for (size_t i = 0; i < 4 * std::size(next); ++i) readOn += "@\n";
      // The answer to "@?" comes only when everything typed before it has been worked through.
      // Waiting for it keeps the next part from being typed too early.
      terminal.type(part + "@?\n");
      terminal.until("No input file is open.");
    }
    terminal.type("FILE EXIT\n");
    // At a terminal the refusals do not count: the same commands that give a script the code 2 end
    // with 1 here.
    EXPECT_EQ(terminal.exitCode(), 1);

    // 'line' occurs once in each round of `next`, so its number in the commands is the number of
    // rounds, and every other trace must be found equally often. That makes 7 for the whole
    // script, and 6 for the file when `excludes` is not closed by an empty line. An entry added to
    // `next` must not contain 'line' again.
    const auto check = [&](const std::string& name, const std::string& commands) {
      const std::string journal = journalCommands(name + ".JNL");
      for (std::string_view done : {"'line'", "'words'", "'file'", "'loop'", " 7\n"})
        EXPECT_EQ(count(journal, done), count(commands, "'line'")) << done << " in " << name << ":\n" << command;
      EXPECT_EQ(count(readFile("SHELL"), "done"), count(commands, "'line'")) << name << ":\n" << command;
      // The shell command appends to SHELL, so a file left over would be counted again by the next
      // check.
      std::filesystem::remove("SHELL");
    };
    check("PASTED", script);
    const Session piped = run(before + script + "FILE EXIT\n");
    // Piped input has no display for PLOT, which is refused once for each closing sign.
    EXPECT_EQ(count(piped.err, ": PLOT: No display"), static_cast<int>(std::size(closed))) << piped.err;
    check("HULL", script);
    writeFile("ALL.JNL", file);
    run("@ALL\n" + readOn + "FILE EXIT\n");
    check("HULL", file);
    // The command file is opened by the option this time, and standard input brings nothing but
    // the "@" lines that resume it.
    run(readOn + "FILE EXIT\n", {"/COMMAND-FILE=ALL"});
    check("HULL", file);
  }
}

// What is pasted or written into a file may have empty lines between the rows. A program that sends one, and waits,
// closes the table.
TEST_F(Scripts, MayHaveEmptyLinesInTables) {
  // The table is still open at the end of this text. Whatever a case puts behind it decides
  // whether an empty line there closes the table or is passed over.
  const std::string begin = "CREATE RESPONSE-VARIABLE HEAVE 'x' USER-SPECIFIED 100 (\n0 0.2 1 0\n0 2 1 0\n";
  const std::string rows = "\n% From the beam\n90 0.2 1 0\n90 2 $1/2$ 0\n\n\n180 0.2 1 0\n180 2 1 0)\n";
  const Session whole = run(begin + rows + "FILE EXIT\n");
  EXPECT_EQ(whole.code, 1) << whole.err;
  EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "180 2 1 0 )")) << journalCommands("HULL.JNL");

  // This ends within a list, behind its first value. In front of it the script has an empty line
  // that does close the table of HEAVE, since a command follows and not a row.
  const std::string print = "CREATE WAVE-SPECTRUM W 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                            "CREATE RESPONSE-SPECTRUM HEAVE 0 W NONE\n"
                            "PRINT SHORT-TERM-STATISTICS RAYLEIGH SEA-STATE-DURATION (\n3600\n";
  // In the first two answers the empty line ends the list and the 1 chooses the response spectrum.
  // In the last two, 7200 still belongs to the list, although it, too, comes behind an empty line.
  // The journal is looked at after the loop and so shows the last answer.
  for (const char* answer : {"\n1\n", "\n( 1 )\n", "\n7200 ) 1\n", "\n7200\n\n)\n1\n"}) {
    const Session session = run(begin + "\n" + print + answer + "FILE EXIT\n");
    EXPECT_EQ(session.code, 1) << answer << session.err;
  }
  EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "3600 7200 )")) << journalCommands("HULL.JNL");
  // A line that goes on in the next one is no empty one.
  EXPECT_EQ(run(begin + "\n" + print.substr(0, print.size() - 1) + "\\\n\n10800 )\n1\nFILE EXIT\n").code, 1);
  EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "3600 10800 )")) << journalCommands("HULL.JNL");

  const std::string prompt = "Response Spectrum (INCLUDE)? ";
  // Nothing more is sent behind the empty line. The program must have closed the list and asked
  // its next question without looking further ahead, or it would wait for ever for a line that its
  // partner does not send.
  const Session waits =
      killProgramAt(prompt, {"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}, begin + "\n" + print + "\n");
  EXPECT_TRUE(waits.out.ends_with(prompt)) << waits.out;
}

// Cells that are empty in a spreadsheet are no words: the rows behind them are others than those that it shows. People who
// align a table by hand, or give a row several lines, mean what they type.
TEST_F(Scripts, TellThatEmptyCellsShiftTheOthers) {
  const std::string diagram = "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM OCCURENCE (\n";
  const auto spectrum = [](const std::string& name, const std::string& rows) {
    return "CREATE WAVE-SPECTRUM " + name + " 'x' USER-SPECIFIED (\n" + rows + "0.3\t1\n0.4\t4\n)\n";
  };
  // `notes` counts the remarks about shifted rows. W1 shows what happens: 0.21 and 0.23 have empty
  // cells beside them, so the words are 0.21 0.23 0.3 1 0.4 4, and the first pair becomes 0.21
  // with 0.23. The last two cases get none: one has three words in each row despite its empty
  // cells, the other splits every row on purpose.
  const struct {
    std::string commands;
    int notes;
  } cases[] = {{spectrum("W1", "0.21\t\n0.23\t\n") + spectrum("W2", "0.21\t\n0.23\t\n"), 2},
               {diagram + "2\t5\t10\n\t6\t20\n\t7\t30\n\t8\t40\n4\t6\t5\n)\n", 1},
               {diagram + "\t2\t\t5\t10\t\n\n\t4 \t 6\t20 )\n", 0},
               {diagram + "2\n\t5 10\n4\n\t6 20\n)\n", 0}};
  for (const auto& [commands, notes] : cases) {
    writeFile("TABLE.JNL", commands);
    for (const std::string& given : {commands, std::string("@TABLE\n")}) {
      const Session session = run(given + "FILE EXIT\n");
      EXPECT_EQ(count(session.out, "* Some rows of the table go over several lines."), notes) << session.out;
      // The remark is no warning: the table is stored as it was read and the run counts as
      // faultless.
      EXPECT_EQ(session.code, 1) << session.err;
    }
  }
}

// What the next question offers is no row, though it looks like one: a name and a number.
TEST_F(Scripts, CloseATableOfNamesByAnEmptyLine) {
  // The empty line behind GR 2.5 is the point in question. An answer such as "Include 0" has the
  // form of another row, a name and a number, but must go to the question for directions. The last
  // answer, GR 2, really is a further row.
  const std::string begin =
      "CREATE RESPONSE-VARIABLE GR 'x' USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 1 0 90 0.2 1 0 90 2 1 0 )\n"
      "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.7 6 10 0.3 )\n"
      "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
      "CREATE WORKABILITY CRANE 'x' (\nGR 2.5\n\n";
  for (const char* answer : {"ONLY 0", "Include 0", "INCL 0", "GROUP 0 45 45", "0", "GR 2 )\n0"}) {
    const Session session = run(begin + answer + "\nFILE EXIT\n");
    EXPECT_EQ(session.code, 1) << answer << session.err;
  }
  // A row of a refused command, one word a line, is no next command of the loop.
  const Session loop = run(begin + "0\nCREATE WORKABILITY LOOP\nCRANE 'x' (\nGR\n2\nGR\n3\n) 0\nEND\nFILE EXIT\n");
  // CRANE exists from the first command. The one message is for its name; the seven words and
  // signs behind it, most on lines of their own, must add none.
  EXPECT_EQ(count(loop.err, "standard input:"), 1) << loop.err;
}

// Once, with the place.
TEST_F(Scripts, TellWhatTheCalculatorRefuses) {
  const Session session = run("CREATE SPECIFIC-POINT P 'x' $height$ 2 3\nCREATE SPECIFIC-POINT P 'x' $2*$ 2 3\n"
                              "CREATE SPECIFIC-POINT P 'x' $log(0)$ 2 3\nFILE EXIT\n");
  EXPECT_EQ(session.err, "standard input:1: CREATE SPECIFIC-POINT P 'x' $height$ 2 3: height is undefined\n"
                         "standard input:2: CREATE SPECIFIC-POINT P 'x' $2*$ 2 3: syntax error\n"
                         "standard input:3: CREATE SPECIFIC-POINT P 'x' $log(0)$ 2 3: Illegal argument value: log\n");
}

// Else the next command's "*" would delete everything.
TEST_F(Scripts, EndAListToDeleteWhereTheNextCommandBegins) {
  // One spectrum is named SET, like a command. In "SET PRINT )" the word can therefore be a name
  // of the list as well as the beginning of a command, and the case below expects it to be taken
  // as a name.
  const std::string made = sea + "CREATE WAVE-SPECTRUM SET 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  const std::string missing = ": Missing ) before the next command: ", ran = "PRINT WAVE-SPECTRUM INCLUDE *\n";
  // `fault` is the end of standard error, and `journal` is everything that may follow the two
  // commands of `made`.
  const struct {
    std::string commands, fault, journal;
  } cases[] = {
      {"DELETE WAVE-SPECTRUM ( W1\nPRINT WAVE-SPECTRUM *\n", "( W1" + missing + "PRINT\n", ran},
      {"DELETE WAVE-SPECTRUM (\nW1\n% old\n$a=7$ pri wave-spec *\n", "( W1 % old" + missing + "pri\n",
       "% $a=7$\n" + ran},
      {"DELETE WAVE-SPECTRUM LOOP\n( W1\nPRINT WAVE-SPECTRUM *\n", "( W1" + missing + "PRINT\n", ran},
      {"DELETE WAVE-SPECTRUM ( W1\n# DELETE SN-CURVE (\nPRINT WAVE-SPECTRUM *\n", missing + "PRINT\n", ran},
      // These go on with the list.
      {"DELETE WAVE-SPECTRUM ( W1\nSET PRINT )\n", "match: PRINT (SET, W1)\n",
       "DELETE WAVE-SPECTRUM ( INCLUDE W1 SET )\n"},
      {"DELETE WAVE-SPECTRUM ( W1\n'PRINT' WAVE-SPECTRUM )\n", "match: PRINT (SET, W1)\n",
       "DELETE WAVE-SPECTRUM ( INCLUDE W1 )\n"},
      {"DELETE WAVE-SPECTRUM ( W1\nPRINT W2 )\n", "match: PRINT (SET, W1)\n",
       "DELETE WAVE-SPECTRUM ( INCLUDE W1 )\n"},
      {"PRINT WAVE-SPECTRUM ( W1\nPRINT WAVE-SPECTRUM *\n)\n", "match: PRINT (SET, W1)\n",
       "PRINT WAVE-SPECTRUM ( INCLUDE W1 * )\n"},
  };
  for (const auto& [commands, fault, journal] : cases) {
    writeFile("SEAS.JNL", made + commands);
    for (const Session& session :
         {run(made + commands + "FILE EXIT\n"), run("", {"/COMMAND-FILE=SEAS", "/FORCED-EXIT"})}) {
      EXPECT_EQ(session.code, 2);
      EXPECT_TRUE(session.err.ends_with(fault)) << commands << session.err;
      // Both commands of `made` end with "4 8". The "8\n" in front pins down that nothing stands
      // between them and the expected text, in particular no part of a DELETE that was given up.
      EXPECT_TRUE(journalCommands("HULL.JNL").ends_with("8\n" + journal)) << journalCommands("HULL.JNL");
    }
  }
}

// H P is HEAVE PITCH there, and not HELP PROGRAMMING-MODE. What is deleted has its whole name.
TEST_F(Scripts, GoOnWithAListWhoseNamesLookLikeACommand) {
  const std::string unit = " 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n", point = "CREATE SPECIFIC-POINT ";
  // The names are chosen to be abbreviated like commands: H and P fit HEAVE and PITCH, PR fits
  // PROW and SPEC fits SPECK. Renaming any of them takes the point from its case.
  const std::string made = "CREATE RESPONSE-VARIABLE HEAVE" + unit + "CREATE RESPONSE-VARIABLE PITCH" + unit +
                           "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n"
                           "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                           "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE * 0\n" +
                           point + "HULL 'x' 1 2 3\n" + point + "PROW 'x' 1 2 3\n" + point + "SPECK 'x' 1 2 3\n";
  const std::string change = "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE (", listed = "PRINT SPECIFIC-POINT ";
  // In the first case the line of short words goes on with the list, and the run is faultless. In
  // the second PRI fits neither variable, so a command begins there. In the third PR and SPEC
  // would fit two points, but a list to delete takes no abbreviations, so they are a command as
  // well.
  const struct {
    std::string commands, journal;
    int code;
  } cases[] = {
      {change + "\nH P ) 0\n", change + " INCLUDE H P ) INCLUDE 0\n", 1},
      {change + " HEAVE\nPRI SPEC *\n", listed + "INCLUDE *\n", 2},
      {"DELETE SPECIFIC-POINT ( HULL\nPR SPEC ( * )\n", listed + "( INCLUDE * )\n", 2},
  };
  for (const auto& [commands, journal, code] : cases) {
    writeFile("SHIP.JNL", made + commands);
    for (const Session& session :
         {run(made + commands + "FILE EXIT\n"), run("", {"/COMMAND-FILE=SHIP", "/FORCED-EXIT"})}) {
      EXPECT_EQ(session.code, code) << commands << session.err;
      EXPECT_TRUE(journalCommands("HULL.JNL").ends_with(journal)) << journalCommands("HULL.JNL");
    }
  }
}

TEST_F(Scripts, EndInTheMiddleOfACommand) {
  const std::string ended = ": The input ended before the command was complete.\n";
  const std::pair<std::string, std::string> cases[] = {
      {"CREATE WAVE-SPECTRUM W2\n", "1: CREATE WAVE-SPECTRUM W2"},
      {sea + "DELETE WAVE-SPECTRUM ( W1\n", "2: DELETE WAVE-SPECTRUM ( W1"},
      {sea + "CREATE WAVE-SPECTRUM LOOP\nW2 'x'\n", "2: CREATE WAVE-SPECTRUM LOOP W2 'x'"},
      {"SET # CREATE WAVE-SPECTRUM LOOP\n", "1: SET # CREATE WAVE-SPECTRUM LOOP"},
      {"", ""},
      {sea + "CREATE WAVE-SPECTRUM LOOP\nW2 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n", ""}, // nothing was begun
  };
  for (const auto& [commands, open] : cases) {
    writeFile("SEAS.JNL", commands);
    const Session piped = run(commands);
    const Session atStart = run("", {"/COMMAND-FILE=SEAS", "/FORCED-EXIT"});
    EXPECT_EQ(piped.code, open.empty() ? 1 : 2) << commands;
    EXPECT_EQ(atStart.code, piped.code) << commands;
    EXPECT_EQ(atStart.err, open.empty() ? "" : "SEAS.JNL:" + open + ended);
    // Standard input may have more to tell behind this message, so only the beginning is compared;
    // for the command file it must be all there is.
    EXPECT_EQ(piped.err.starts_with("standard input:" + open + ended), !open.empty()) << piped.err;
  }
  // The backslash promises another line that never comes. The command looks complete but is not
  // carried out, and the message leaves the backslash away.
  const Session continued = run(sea + "SET COMPANY-NAME 'x' \\");
  EXPECT_EQ(continued.code, 2);
  EXPECT_TRUE(continued.err.starts_with("standard input:2: SET COMPANY-NAME 'x'" + ended)) << continued.err;
}

// A misspelt name counts, a pattern that finds nothing does not, and neither goes into the journal.
TEST_F(Scripts, GoOnWhenAListDoesNotHaveWhatIsNamed) {
  const std::string seas = sea + "CREATE WAVE-SPECTRUM GALE 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  // `fault` has to be found on standard error and is empty where the run must be faultless.
  // `journal` is what the command leaves behind, empty if it was refused whole.
  struct Case {
    std::string command, fault, journal;
  };
  const Case cases[] = {
      {"DELETE WAVE-SPECTRUM ( W1 GAEL X* )", "GAEL", "DELETE WAVE-SPECTRUM ( INCLUDE W1 )\n"},
      {"DELETE WAVE-SPECTRUM ( * EXCLUDE X* GALE )", "", "DELETE WAVE-SPECTRUM ( INCLUDE * EXCLUDE GALE )\n"},
      {"DELETE WAVE-SPECTRUM X*", "", "DELETE WAVE-SPECTRUM ( )\n"},
      {"DELETE SPECIFIC-POINT *", "", "DELETE SPECIFIC-POINT ( )\n"}, // of which there are none
      {"DELETE WAVE-SPECTRUM GAEL", "Cannot match: GAEL", ""},
      // What is deleted has its whole name.
      {"DELETE WAVE-SPECTRUM ( w1 GAL )", "Cannot match: GAL", "DELETE WAVE-SPECTRUM ( INCLUDE w1 )\n"},
      {"DELETE WAVE-SPECTRUM ( * EXCLUDE GAL )", "", "DELETE WAVE-SPECTRUM ( INCLUDE * EXCLUDE GAL )\n"},
      {"PRINT RESPONSE-SPECTRUM GROUP 1 9 1", "", "PRINT RESPONSE-SPECTRUM ( )\n"},
      // What was to be spared would be lost.
      {"DELETE WAVE-SPECTRUM ( * EXCLUDE GAEL )", "GAEL", ""},
      {"DELETE WAVE-SPECTRUM EXCLUDE GAEL", "GAEL", ""},
      {"DELETE WAVE-SPECTRUM LOOP\n( * EXCLUDE GAEL )\n( W1 )\nEND", "GAEL", "DELETE WAVE-SPECTRUM ( ONLY W1 )\n"},
      {"DELETE WAVE-SPECTRUM LOOP\n( GALE\n$deep$ )\n( W1 )\nEND", "deep is undefined",
       "DELETE WAVE-SPECTRUM ( ONLY W1 )\n"},
      {"PRINT WAVE-SPECTRUM ( * EXCLUDE GAEL )", "GAEL", "PRINT WAVE-SPECTRUM ( INCLUDE * EXCLUDE )\n"},
      // No pattern helps where there is nothing.
      {"CHANGE SPECIFIC-POINT P1", "No specific points exist", ""},
      {"CHANGE SN-CURVE MINE", "No SN curves of your own exist", ""},
  };
  for (const Case& each : cases) {
    const Session session = run(seas + each.command + "\nSET COMPANY-NAME 'x'\nFILE EXIT\n");
    EXPECT_EQ(session.code, each.fault.empty() ? 1 : 2) << each.command << session.err;
    EXPECT_EQ(session.err.empty(), each.fault.empty()) << session.err;
    EXPECT_TRUE(contains(session.err, each.fault)) << session.err;
    // The whole journal is compared, so a name that was not found cannot slip in anywhere. In the
    // first case GAEL is told, X* is dropped silently, and ( INCLUDE W1 ) is all that remains.
    EXPECT_EQ(journalCommands("HULL.JNL"), seas + each.journal + "SET COMPANY-NAME 'x'\n");
  }
}

// The most alike first, numbers in their order. Only where a word is wrong, and not on standard output.
TEST_F(Scripts, NameWhatWasOnOfferInPlaceOfAWrongWord) {
  const std::string made = sea +
                           "CREATE WAVE-SPECTRUM W2 'x' ISSC SINGLE 4 8\n"
                           "CREATE RESPONSE-VARIABLE HEAVE 'x' USER-SPECIFIED 100 ( 0 1 1 0 45 1 1 0 90 1 1 0 )\n";
  const std::string noMatch = " does not match alternative list";
  // `reason` is expected in both outputs, `offered` on standard error alone. On standard output
  // the line must end right behind the reason.
  const struct {
    std::string command, reason, offered;
  } cases[] = {
      {"SET PRINT DESTINATION FILLE", "FILLE" + noMatch, " (FILE, CSV-FILE, SCREEN)"},
      {"CREATE WAVE-SPECTRUM W5 '' JONSWAP 5 8", "5" + noMatch, " (FULL-RANGE, SCATTER-DIAGRAM, SINGLE)"},
      {"5", "5" + noMatch, " (a command: FILE, ASSIGN, CHANGE, CREATE, ...)"},
      {"PRINT RESPONSE-VARIABLE HEAVE 46", "Cannot match: 46", " (0.0, 45.0, 90.0)"},
      {"PRINT RESPONSE-VARIABLE HEAVE ( 4 90 )", "Cannot match: 4", " (0.0, 45.0, 90.0)"}, // 90 is printed
      {"PRINT WAVE-SPECTRUM W", "Ambiguous input: W", " (W1, W2)"},
      {"DELETE WAVE-SPECTRUM :", "There is no default.", ""},
      {"CREATE SPEED-REDUCTION-CURVE S '' ( 4 foo )", "foo is not a numerical value.", ""},
  };
  for (const auto& [command, reason, offered] : cases) {
    const Session session = run(made + command + "\nFILE EXIT\n");
    EXPECT_EQ(session.code, 2);
    EXPECT_TRUE(contains(session.err, reason + offered + "\n")) << session.err;
    EXPECT_TRUE(contains(session.out, reason + "\n")) << session.out;
  }
}

// It may be a later command, in a loop or where the name was forgotten. Behind CHANGE, old results would be taken for new
// ones.
TEST_F(Scripts, EndWhereOneNameMeansNothing) {
  // The long-term response is there so that CHANGE has an old result. With UNTI for UNIT it would
  // stay unchanged, and later commands would print it as if it were new.
  const std::string made = sea + "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 5000 ( 0 0.2 1 0 0 3 1 0 )\n"
                                 "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n"
                                 "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                                 "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n";
  for (const char* command :
       {"DELETE WAVE-SPECTRUM LOOP\nGAEL\nEND\n", "DELETE LOOP\nWAVE-SPECTRUM GAEL\nEND\n",
        "DELETE WAVE-SPECTRUM\nSELECT DATA-SET HULL\n", "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNTI 0\n"}) {
    const Session session = run(made + command + "SET COMPANY-NAME 'x'\nFILE EXIT\n");
    EXPECT_TRUE(contains(session.err, "INPUT FILE ERROR")) << command << session.err;
    EXPECT_FALSE(contains(journalCommands("HULL.JNL"), "COMPANY")) << command;
  }
}

// Older journals hold the wrong name, and behind it the right one.
TEST_F(Scripts, ReplayAListThatWasCorrected) {
  const std::string seas = sea + "CREATE WAVE-SPECTRUM GALE 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  // GAEL cannot be matched, but GALE behind it is the correction. The list is therefore carried
  // out without the wrong name and GALE is spared, while the code still becomes 2. With GAEL alone
  // behind EXCLUDE the whole command would be refused.
  writeFile("SEAS.JNL", seas + "DELETE WAVE-SPECTRUM ( INCLUDE * EXCLUDE GAEL GALE )\nSET COMPANY-NAME 'x'\n");
  for (const Session& session : {run("@SEAS\nFILE EXIT\n"), run("", {"/COMMAND-FILE=SEAS", "/FORCED-EXIT"})}) {
    EXPECT_EQ(session.code, 2);
    EXPECT_EQ(session.err, "SEAS.JNL:3: DELETE WAVE-SPECTRUM ( INCLUDE * EXCLUDE GAEL GALE ): "
                           "Select Wave Spectrum to be deleted: Cannot match: GAEL (GALE, W1)\n");
    EXPECT_EQ(journalCommands("HULL.JNL"),
              seas + "DELETE WAVE-SPECTRUM ( INCLUDE * EXCLUDE GALE )\nSET COMPANY-NAME 'x'\n");
  }
}

// A program that reads the prompts is asked again, as a person is, until a word means nothing.
TEST_F(Scripts, MayBeAParentThatAnswers) {
  const std::vector<std::string> parent = {"/PARENT-NETADDR=17", "/PARENT-NODE=A"};
  const Session session = run(sea + sea + "W2 'x' PIERSON-MOSKOWITZ SINGLE -4\n4 8\nFILE EXIT\n", parent);
  EXPECT_EQ(session.code, 2);
  EXPECT_TRUE(contains(session.err, "Hs: -4 is too small. It must be > 0.0.\nstandard input:3: ")) << session.err;
  EXPECT_FALSE(contains(session.out, "too small")) << session.out;
  EXPECT_EQ(journalCommands("HULL.JNL"), sea + "CREATE WAVE-SPECTRUM W2 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n");

  // NONSENSE is no answer to anything, so the input ends there and the valid command behind it is
  // not carried out.
  const Session wrong = run("NONSENSE\n" + sea, parent);
  EXPECT_EQ(wrong.code, 2);
  EXPECT_TRUE(contains(wrong.err, "INPUT FILE ERROR")) << wrong.err;
  EXPECT_EQ(journalCommands("HULL.JNL"), "");
}

// Whoever warns, the application or line mode: a warning counts, a note does not.
TEST_F(Scripts, CountWhatLineModeWarnsOf) {
  const Session unclosed = run("SET COMPANY-NAME 'Yard\nFILE EXIT\n");
  EXPECT_EQ(unclosed.code, 2);
  EXPECT_EQ(unclosed.err, "standard input:1: SET COMPANY-NAME 'Yard: Warning: Added missing ' at end of: 'Yard\n");
  EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "SET COMPANY-NAME 'Yard'\n")) << "done all the same";

  // The last letter takes bytes 72 and 73, so a cut between them would leave half a character. The
  // notes have to name 71 characters, which is the text without that letter.
  const std::string text = " '" + std::string(71, 'x') + "\u00f8' 3 12 "; // 73 bytes
  const std::string curves = "CREATE SN-CURVE A LOGA" + text + "7 DEFAULT-TAIL\nCHANGE SN-CURVE A LOGA" + text +
                             "7 DEFAULT-TAIL\nCREATE SN-CURVE S STOCHASTIC" + text + "0.1 7 DEFAULT-TAIL\n";
  const Session notes = run("@?\n@..\n" // no file is open
                            "CREATE WAVE-SPECTRUM LONG-NAMED 'cut' PIERSON-MOSKOWITZ SINGLE 4 8\n" +
                            curves + "FILE EXIT\n");
  EXPECT_TRUE(contains(notes.out, "LONG-NAMED has been truncated to LONG-NAM")) << notes.out;
  EXPECT_EQ(count(notes.out, "(71 characters)"), 3) << notes.out;
  EXPECT_EQ(notes.err, "");
  EXPECT_EQ(notes.code, 1);
}

// Neither the progress that was told before it, nor that the buffer cut a value.
TEST_F(Scripts, TellWhyACommandWasRefused) {
  const std::string variables = "CREATE RESPONSE-VARIABLE A 'x' USER-SPECIFIED 100 ( 0 0.2 1 0 0 3 1 0 )\n"
                                "CREATE RESPONSE-VARIABLE B 'x' USER-SPECIFIED 100 ( 45 0.2 1 0 45 3 1 0 )\n"
                                "DEFINE FREQUENCY-RANGE 0.2 3\n"
                                "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n"
                                "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-STATISTICS 45 SC\n"
                                "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                                "CREATE WAVE-SPECTRUM U 'x' USER-SPECIFIED ( 0.5 1 1 1 )\n";
  std::string points;
  // 202 points from 0.01 to 2.02, one more than the 201 that are allowed.
  for (int i = 1; i <= 202; i++) points += " " + std::to_string(i * 0.01) + " 1";
  const std::string unknown = "Response variable A is not known for the wave directions selected: 45.0.\n";
  const std::pair<std::string, std::string> cases[] = {
      {"CREATE LONG-TERM-FATIGUE A ( 0 45 ) DOE-F", unknown},
      {"CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT B ( 0 45 )",
       "Response variable B is not known for the wave directions selected: 0.0.\n"},
      {"CREATE WAVE-SPECTRUM W 'x' USER-SPECIFIED (" + points + " )",
       "More than 201 points are given The wave spectrum is not stored\n"},
      {"CHANGE WAVE-SPECTRUM U 'x' USER-SPECIFIED (" + points + " )",
       "Maximum number of frequencies is: 201 This number has been exceeded. Change of wave spectrum U is "
       "terminated\n"},
  };
  for (const auto& [command, reason] : cases) {
    const Session session = run(variables + command + "\nFILE EXIT\n");
    EXPECT_EQ(session.code, 2);
    // Only the first 20 characters of the command are compared. What matters is the end of the
    // message, where the reason must stand with nothing behind it.
    EXPECT_TRUE(session.err.starts_with("standard input:9: " + command.substr(0, 20))) << session.err;
    EXPECT_TRUE(session.err.ends_with(": " + reason)) << session.err;
  }
}

// The journal of a window runs where there is none, too, also when the user's profile names a platform of Qt.
TEST_F(Scripts, MayDisplayWithoutAScreen) {
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  setenv("XDG_RUNTIME_DIR", dir.path().c_str(), 1);
  setenv("LC_ALL", "C.UTF-8", 1); // newer Qt complains of others
  for (const char* platform : {"", "xcb", "wayland", "wayland-egl;XCB:option", "offscreen"}) {
    setenv("QT_QPA_PLATFORM", platform, 1);
    const Session session = run(sea + "DISPLAY WAVE-SPECTRUM W1\nFILE EXIT\n");
    EXPECT_EQ(session.code, 1) << platform;
    EXPECT_EQ(session.err, "");
    // Of these platforms only offscreen draws without a screen. The message must therefore be
    // missing there and appear for all the others, while DISPLAY is accepted and goes into the
    // journal each time.
    const bool needsNone = std::string_view(platform) == "offscreen";
    EXPECT_NE(contains(session.out, "There is no screen to draw on here."), needsNone) << session.out;
    EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "DISPLAY WAVE-SPECTRUM INCLUDE W1\n"));
  }
  // The variable belongs to the process of the tests and would be handed down to programs that
  // later tests start.
  unsetenv("QT_QPA_PLATFORM");
}

// As some editors write it. Elsewhere it is a part of a word.
TEST_F(Scripts, MayBeginWithAByteOrderMark) {
  const std::string mark = "\xEF\xBB\xBF";
  writeFile("EMPTY.JNL", mark);
  writeFile("INNER.JNL", mark + "% Seas\r\n" + sea);
  writeFile("SEAS.JNL", mark + "@INNER\r\n" + sea);
  const std::string refused = "SEAS.JNL:2: CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8: "
                              "Name: W1 matches the name of an existing Wave Spectrum.\n";
  EXPECT_EQ(run(mark + "@EMPTY\n@SEAS\nFILE EXIT\n").err, refused);
  EXPECT_EQ(run("", {"/COMMAND-FILE=SEAS", "/FORCED-EXIT"}).err, refused);
  EXPECT_EQ(run(mark).err, run("").err);
  EXPECT_TRUE(run(sea + mark + sea).err.starts_with("standard input:2: " + mark + "CREATE"));
}

// Somebody corrects a remark at the top while it runs, and a command writes behind its end.
TEST_F(Scripts, AreReadAsTheyWereAtTheirBeginning) {
  // The shell reads the first line as the name, and the program gets the rest. Its first command
  // writes the same file anew, one byte longer because 9 became 12, and appends a line. The remark
  // of 5000 dashes keeps the later commands far from the beginning, so a reader that fetches small
  // blocks would meet them only after the change, shifted by that byte.
  writeFile("job.txt",
            "HULL\n% Sea of 9 m\n"
            "!sed 's/9 m/12 m/' job.txt > new; cat new > job.txt; echo SET COMPANY-NAME added >> job.txt\n%" +
                std::string(5000, '-') + "\n" + sea + "SET COMPANY-NAME 'last'\n");
  writeFile("run.sh",
            "(read name; quarnelo /INTERFACE=LINE /NAME=$name /STATUS=NEW > log; echo $?; grep COMP) < job.txt\n");
  // The 1 is the program's exit code. grep reads on from where the program left the shared input,
  // and finds only the appended line: the program has taken everything that was there when it
  // began, and nothing more.
  EXPECT_EQ(runScript("run.sh").out, "1\nSET COMPANY-NAME added\n");
  EXPECT_TRUE(journalCommands("HULL.JNL").ends_with("-\n" + sea + "SET COMPANY-NAME 'last'\n"));
}
