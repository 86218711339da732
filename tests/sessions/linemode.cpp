// Whole runs in line mode: typed lines in, prompts, messages, files and the exit code out.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Two dialogs are defined apart and brought into the menus by RefCopy. The labels and defaults of
// the first give the prompts that the tests expect.
constexpr std::string_view demo = R"(DEMO:
MenuBar {
  PullDownMenu "Print" ActTxt "Pri" { RefCopy DialogBox ShortTerm }
  PullDownMenu "Trace" { RefCopy DialogBox Dbg }
  MenuButton "Exit" ActTxt "Bye" CbkAcc CBKDumOK Exit Nolog
}
ShortTerm: { DialogBox "Short Term" ActTxt "+STS" {
  Integer "Count" Ident "Cnt" Default "3" Bounds [1:9]
  ToggleButton "Loud" Ident "Loud" Default "OFF"
  FinalButtons CbkAcc CBKMsgOK Action ("OK","Cancel") } }
Dbg: { DialogBox "Callback" ActTxt "Dbg+Cbk" CbkUpd GlDebugCbkCbk {
  OptionMenu "Header" Ident "Header" AppDef { OptionButton "Off" OptionButton "All" }
  OptionMenu "XS" Ident "XSPr" AppDef { OptionButton "Off" OptionButton "All" }
  OptionMenu "Dump" Ident "Buffer" AppDef { OptionButton "Off" OptionButton "From Glimra" }
  FinalButtons CbkAcc GlDebugCbkCbk Action ("OK") } }
)";

// Put together from the action texts along the way, "Pri" and "+STS", and ended by "+Acc" when the
// dialog is accepted.
constexpr std::string_view done = "Action text: Pri+STS+Acc\n";

class LineModeSession : public testing::Test {
protected:
  LineModeSession() { writeFile("demo.mnu", demo); }

  Session run(std::string_view input, std::vector<std::string> options = {}) {
    options.insert(options.begin(), {"-L", "/MENUFILE=demo.mnu"});
    return runProgram(options, input);
  }

  TempDir dir;
};

} // namespace

TEST_F(LineModeSession, TakesACommandAtOnceOrByPrompts) {
  const Session atOnce = run("PRI SH-T 5 ON\nEXIT\n");
  // The input is not echoed, so the answer follows the prompt directly. The last "# " is the
  // prompt that EXIT answered.
  EXPECT_EQ(atOnce.out, "# Action text: Pri+STS+Acc\n# ");
  EXPECT_EQ(atOnce.code, 0);

  // The two empty lines take the defaults shown between the strokes, 3 and OFF.
  const Session prompted = run("PRI\nSH-T\n\n\nEXIT\n");
  EXPECT_EQ(prompted.out, "# Print? Count? /3/Loud? /OFF/Action text: Pri+STS+Acc\n# ");
  EXPECT_EQ(prompted.code, 0);
  EXPECT_EQ(prompted.err, "");
}

TEST_F(LineModeSession, EndsWithCode2AfterAnInputError) {
  const Session session = run("PRI FOO\nPRI SH-T 5 ON\n");
  EXPECT_TRUE(contains(session.err, "Input: FOO does not match alternative list (SHORT-TERM"));
  EXPECT_TRUE(contains(session.err, " *     INPUT FILE ERROR -- FORCED EXIT OF PROGRAM  *\n"));
  // No action text follows: the good command on the second line is not run any more.
  EXPECT_EQ(session.out, "# Input: FOO does not match alternative list\n");
  EXPECT_EQ(session.code, 2);
}

TEST_F(LineModeSession, ListsWhatCanBeTypedInMenuOrder) {
  const Session session = run("?\nEXI?\nEX\n");
  // FILE and HELP are offered although the menu above does not define them.
  EXPECT_TRUE(contains(session.out, "\n     FILE    PRINT   TRACE   EXIT    HELP    \n")) << session.out;
  EXPECT_TRUE(contains(session.err, "Input: EX does not match")); // EXIT is typed in full
  EXPECT_EQ(session.code, 2);
}

TEST_F(LineModeSession, EndOfInputEndsInOrder) {
  // Without EXIT the run is ended for the user, but that is no error as long as the commands
  // worked.
  const Session session = run("PRI SH-T 5 ON\n");
  EXPECT_TRUE(contains(session.err, " *     END OF INPUT  --  FORCED EXIT OF PROGRAM    *\n"));
  EXPECT_EQ(session.code, 0);
}

TEST_F(LineModeSession, RunsACommandFileFromItsCommandLine) {
  // Neither a blank nor "!" in the name may split it or reach the shell.
  writeFile("my !touch oops.jnl", "PRI SH-T 1 ON\n\nPRI SH-T 2 OFF\r\n");
  // The input is empty, so the commands can come only from the file.
  const Session session = run("", {"/COMMAND-FILE=my !touch oops", "/FORCED-EXIT"});
  // Two results show that the blank line is skipped and that the carriage return does not become
  // part of OFF.
  EXPECT_EQ(count(session.out, done), 2) << session.out << session.err;
  EXPECT_TRUE(contains(session.out, "\nProgram exit requested from command line\n"));
  EXPECT_EQ(session.code, 0);
  EXPECT_FALSE(std::filesystem::exists("oops"));
  // A shell could have created the file with or without the type that is added to the name.
  EXPECT_FALSE(std::filesystem::exists("oops.jnl"));
}

TEST_F(LineModeSession, AFailedCommandFileGivesCode2) {
  const Session missing = run("", {"/COMMAND-FILE=none", "/FORCED-EXIT"});
  EXPECT_TRUE(contains(missing.out, "Cannot open file: none.jnl\n"));
  EXPECT_EQ(missing.code, 2);

  // Replaces the menu of the fixture by one with a command that is refused.
  writeFile("demo.mnu", "DEMO:\nMenuBar {\n  MenuButton \"Refuse\" CbkAcc CBKMsgErr\n"
                        "  MenuButton \"Exit\" CbkAcc CBKDumOK Exit\n}\n");
  writeFile("a.jnl", "REFUSE\nREFUSE\n");
  const Session refused = run("", {"/COMMAND-FILE=a", "/FORCED-EXIT"});
  // The file holds the command twice but it runs once: the first refusal stops the reading.
  EXPECT_EQ(count(refused.out, "Action text: +Acc\n"), 1) << refused.out;
  EXPECT_EQ(refused.code, 2);
}
