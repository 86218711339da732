// The start-up question and the journal in whole runs of the program.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// One dialog with a number from 1 to 9 and a switch. Abbreviations like PRI and SH-T are matched
// against its labels, and Exit carries Nolog.
constexpr std::string_view menu = R"(DEMO:
TorvaJnl CbkUpd CBKDumOK CbkAcc CBKDumOK
MenuBar {
  PullDownMenu "Print" ActTxt "Pri" {
    DialogBox "Short Term" ActTxt "+STS" {
      Integer "Count" Ident "Cnt" Default "3" Bounds [1:9]
      ToggleButton "Loud" Ident "Loud" Default "OFF"
      FinalButtons CbkAcc CBKMsgOK Action ("OK","Cancel") } }
  MenuButton "Exit" ActTxt "Bye" CbkAcc CBKDumOK Exit Nolog
}
)";

class JournalSession : public testing::Test {
protected:
  JournalSession() { writeFile("demo.mnu", menu); }

  static Session run(std::vector<std::string> options, std::string_view input = "") {
    // These go in front of the options of the test. Whatever a test leaves out, such as the name
    // or the status, is asked for or takes its default.
    options.insert(options.begin(), {"-L", "/MENUFILE=demo.mnu"});
    return runProgram(options, input);
  }

  TempDir dir;
};

// Both the full names and one command to a line matter here: this is the form in which the journal
// keeps what was typed in short.
constexpr std::string_view twoCommands = "PRINT SHORT-TERM 5 ON\nPRINT SHORT-TERM 6 OFF\n";

} // namespace

TEST_F(JournalSession, AJournalRepeatsTheWork) {
  // The loop must come out as two separate commands without LOOP and END. Selecting a printer is
  // answered with a message only, and the run still ends with 0.
  const Session first = run({"/NAME=one", "/STATUS=NEW"}, "PRI LOOP SH-T 5 ON SH-T 6 OFF END\n"
                                                          "FILE SELECT-PRINTER...\nEXIT\n");
  EXPECT_EQ(first.code, 0);
  EXPECT_TRUE(contains(first.out, "printer is selected in the window")) << first.out;
  EXPECT_EQ(journalCommands("one.jnl"), twoCommands);
  const std::string journal = readFile("one.jnl");
  EXPECT_TRUE(journal.starts_with("%% \n%% Opened   : "));
  // The closing lines follow the last command directly, so neither the printer command nor EXIT
  // left a line.
  EXPECT_TRUE(contains(journal, "6 OFF\n%% \n%% Closed   : ")) << journal;
  EXPECT_TRUE(journal.ends_with("\n%% \n"));

  // The name is given without its file type. With no input typed, /FORCED-EXIT ends the run after
  // the file.
  EXPECT_EQ(run({"/NAME=two", "/STATUS=NEW", "/COMMAND-FILE=one", "/FORCED-EXIT"}).code, 0);
  EXPECT_EQ(journalCommands("two.jnl"), twoCommands);

  // Reading the very journal that is being written ends where it ended before.
  EXPECT_EQ(run({"/NAME=two", "/STATUS=OLD", "/COMMAND-FILE=two", "/FORCED-EXIT"}).code, 0);
  // Status OLD appends: two commands were there, two are read and added, which makes four. Reading
  // on into the added lines would never end.
  EXPECT_EQ(journalCommands("two.jnl"), std::string(twoCommands) + std::string(twoCommands));
}

TEST_F(JournalSession, ANewJournalDoesNotOverwriteItsCommandFile) {
  writeFile("one.jnl", twoCommands);
  // The same file is spelled in two ways, "one" and "./one.jnl", so comparing the names as typed
  // would not notice it. A new journal would then empty the file before it is read.
  const Session session = run({"/NAME=one", "/STATUS=NEW", "/COMMAND-FILE=./one.jnl", "/FORCED-EXIT"});
  EXPECT_TRUE(contains(session.err, "The command file one.jnl is also the journal file")) << session.err;
  EXPECT_EQ(session.code, 2);
  EXPECT_EQ(readFile("one.jnl"), twoCommands);
}

TEST_F(JournalSession, AsksForTheFilesOneByOne) {
  // The colon takes the default name DEMO, and "New" replaces the default status OLD.
  const Session session = run({}, "run_\n:\nNew\nPRI SH-T 1 ON\nEXIT\n");
  // Typed input is not echoed, so the three questions stand on one line.
  EXPECT_EQ(session.out, "Journal File Prefix? / /Journal File Name? /DEMO/Journal File Status? /OLD/"
                         "# Action text: Pri+STS+Acc\n# ")
      << session.err;
  EXPECT_EQ(journalCommands("run_DEMO.jnl"), "PRINT SHORT-TERM 1 ON\n");

  // Return takes the defaults, except at the very first question.
  const Session defaults = run({}, "two_\n\n\nEXIT\n");
  // The default status is OLD although no such journal exists yet; the file is then created.
  EXPECT_EQ(defaults.out, "Journal File Prefix? / /Journal File Name? /DEMO/Journal File Status? /OLD/# ");
  EXPECT_TRUE(std::filesystem::exists("two_DEMO.jnl"));

  // An empty first answer ends the run like the end of the input, so EXIT is not reached and no
  // journal appears.
  const Session empty = run({}, "\nEXIT\n");
  EXPECT_TRUE(contains(empty.err, "END OF INPUT  --  FORCED EXIT OF PROGRAM"));
  EXPECT_EQ(empty.code, 0);
  EXPECT_FALSE(std::filesystem::exists("DEMO.jnl"));
}

TEST_F(JournalSession, OptionsAnswerWhateverTheyHold) {
  std::filesystem::create_directory("my runs");
  // The backslash separates folders here, while the blank, the quote and the "!" stay part of the
  // name.
  const Session session = run({"/PREFIX=my runs\\", "/NAME=a '!touch oops"}, "EXIT\n");
  EXPECT_EQ(session.code, 0) << session.out << session.err;
  EXPECT_TRUE(std::filesystem::exists("my runs/a '!touch oops.jnl"));
  EXPECT_FALSE(std::filesystem::exists("oops"));

  // An empty variable in a script.
  EXPECT_EQ(run({"/PREFIX=", "/NAME=b", "/STATUS=NEW"}, "EXIT\n").code, 0);
  // The empty prefix counts as an answer. EXIT is the only line of input, so a question would have
  // swallowed it.
  EXPECT_TRUE(std::filesystem::exists("b.jnl"));

  const Session refused = run({"/NAME=one", "/STATUS=UNKNOWN"}, "EXIT\n");
  EXPECT_EQ(refused.code, 2) << refused.out;

  // No status is given, and the message shows that Old was taken. A folder that is not there is
  // reported, not created.
  const Session missing = run({"/NAME=nowhere/one"}, "EXIT\n");
  EXPECT_TRUE(contains(missing.err, "Cannot open journal file: nowhere/one.jnl with status: Old: "
                                    "There is no folder nowhere/\n"))
      << missing.err;
  EXPECT_EQ(missing.code, 2);
}

TEST_F(JournalSession, UpperCaseChangesTheFileTypeOnly) {
  std::string upper(menu);
  // The 8 is the length of "TorvaJnl", so the callbacks behind it on the line stay.
  upper.replace(upper.find("TorvaJnl"), 8, "TorvaJnl UpperCase");
  writeFile("demo.mnu", upper);
  EXPECT_EQ(run({"/NAME=one"}, "EXIT\n").code, 0);
  EXPECT_TRUE(std::filesystem::exists("one.JNL"));
}
