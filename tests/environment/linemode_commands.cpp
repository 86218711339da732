/*
 * Feeds typed lines and command files to the command interpreter over one small menu and compares
 * the prompts that come back. type() clears the shown text first, so shown() tells about the last
 * line alone, while calls and values grow through a test. The callback PCPRIF adds each count to
 * values, so a command that must not run shows by its missing number. The later tests write files
 * and read them with "@" through the same type().
 */
#include "environment/linemode_fixture.h"
#include "environment/outcome.h"
#include "platform/process.h"
#include "support/utilities/run.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Action texts add up on the way to a callback: "Pri" and "+STS" arrive as "Pri+STS+Acc". A typed
// label has a hyphen for its blank and may be cut short, as SH-T for "Short Term".
constexpr std::string_view menu = R"(DEMO:
MenuBar {
  PullDownMenu "Print" ActTxt "Pri" {
    DialogBox "Short Term" ActTxt "+STS" {
      Integer "Count" Ident "Cnt" Default "3" Bounds [1:9]
      ToggleButton "Loud" Ident "Loud" Default "OFF"
      FinalButtons CbkAcc PCPRIF Action ("OK","Cancel")
    }
    DialogBox "Constants" ActTxt "+Con" Select {
      Real "Gravity" Ident "Grav"
      Real "Density" Ident "Dens"
      FinalButtons CbkAcc PCPRIF Action ("OK","Cancel")
    }
    DialogBox "Sea" ActTxt "+Sea" {
      RadioBox "Sea" Ident "Sea" Default "Calm" {
        RadioButton "Calm"
        RadioButton "Height" Transparent { Real "Hs" Ident "Hs" Bounds <0:* }
      }
      OptionMenu "Kind" Ident "Kind" LastAsDef { OptionButton "Long" OptionButton "Short" }
      FinalButtons CbkAcc PCPRIF Action ("OK","Cancel")
    }
  }
  DialogBox "Heights" ActTxt "Hts" {
    Matrix ("Heights","Heights") Ident "Hts" Type "Real"
    FinalButtons CbkAcc PCPRIF Action ("OK","Cancel")
  }
  MenuButton "Hide" ActTxt "Hide" CbkAcc PCHIDE
  MenuButton "Exit" CbkAcc CBKDumOK Exit
}
)";

class CommandTest : public LineModeTest {
protected:
  CommandTest() {
    // Each call adds one number, -1 where the buffer holds no integer "Cnt".
    callback("PCPRIF", [this](GlActionText) {
      values.push_back(GlAiTypeName("Cnt") == "INT" ? XSGINT("Cnt").value : -1);
      return GlCbkDone;
    });
    callback("PCHIDE", [](GlActionText) { return XSSSTA("Hidden"), GlCbkDone; });
    start(menu);
  }
  std::vector<int> values;
};

} // namespace

TEST_F(CommandTest, DefaultsOneByOneAndAllAtOnce) {
  // ":" takes the default of Count alone, the empty line that of Loud, and ";" both at once; ".."
  // gives the command up, so only two 3s are counted.
  EXPECT_EQ(type("pri sh-t :"), "Loud? /OFF/");
  EXPECT_EQ(type(""), "# ");
  EXPECT_EQ(type("PRI SH-T ;"), "# ");
  EXPECT_EQ(type("PRI ;"), "Print? "); // nothing stands as default here
  EXPECT_EQ(type(".."), "# ");
  EXPECT_EQ(values, (std::vector{3, 3}));
}

TEST_F(CommandTest, AnInsertedCommandRunsWithinAnother) {
  // The command behind "#" is finished before the waiting one goes on, so "Pri+Con+Acc" comes
  // first in calls. The 5 typed before the interruption is kept.
  EXPECT_EQ(type("PRI SH-T 5 # PRI CONST GRAV 9.81"), "Loud? /OFF/");
  EXPECT_EQ(type("#"), "# ");
  EXPECT_EQ(type("PRI SH-T"), "Loud? /OFF/"); // its own dialog is taken
  EXPECT_TRUE(contains(shown(), "Recursive command entrance is not allowed. Command aborted.\n"));
  EXPECT_EQ(type("ON"), "# ");
  EXPECT_EQ(calls, (StrList{"Pri+Con+Acc", "Pri+STS+Acc"}));
  EXPECT_EQ(values.back(), 5);
}

// Two commands in one line of a script: what the first one said is no reason of the second.
TEST_F(CommandTest, ARefusalHasAReasonOfItsOwn) {
  // A successful command speaks first, so the report on HIDE must end in "refused" and not in this
  // text.
  callback("PCPRIF", [](GlActionText) { return GlOutput(channelNormal, "Printed.\n"), GlCbkDone; });
  callback("PCHIDE", [](GlActionText) { return GlCbkStop; });
  const auto script = [this] {
    const GlScriptLine line("RUN.JNL", 7);
    type("PRI CONST GRAV 9.81 HIDE");
    UTEXIT(exitDone);
  };
  EXPECT_EXIT(script(), testing::ExitedWithCode(exitFailed), "RUN.JNL:7: PRI CONST GRAV 9.81 HIDE: refused\n");
}

TEST_F(CommandTest, ALoopRepeatsFromItsPoint) {
  EXPECT_EQ(type("LOOP"), "# ");
  EXPECT_EQ(shown(), "It is not possible to start a LOOP at the top command level\n");
  EXPECT_EQ(type("PRI LOOP"), "Print? ");
  type("LOOP");
  EXPECT_EQ(shown(), "Repeated use of LOOP ignored\n");
  // The loop point is the Print menu: each accepted dialog leads back there, and the line goes
  // straight on with the next.
  EXPECT_EQ(type("SH-T 1 ON SH-T 2 ON"), "Print? ");
  EXPECT_EQ(type("SH-T <<<"), "Print? ");
  EXPECT_EQ(type("SH-T END"), "Count? /3/");   // not where the loop began
  EXPECT_EQ(type("<<< SH-T 9 ON"), "Print? "); // drops the rest of its line
  EXPECT_EQ(type("END"), "# ");
  EXPECT_EQ(type("PRI LOOP SH-T 3 .."), "# "); // ends the loop too
  EXPECT_EQ(type("PRI SH-T 4 ON"), "# ");
  // The 9 went with the rest of its line and the 3 with "..".
  EXPECT_EQ(values, (std::vector{1, 2, 4}));
}

TEST_F(CommandTest, ALoopIsThatOfItsOwnCommand) {
  EXPECT_EQ(type("PRI LOOP # PRI CONST GRAV 9.81"), "Print? ");
  EXPECT_EQ(type("SH-T 1 ON"), "Print? ");
  EXPECT_EQ(type("END"), "# ");

  EXPECT_EQ(type("HEIGHTS ( 1 LOOP"), "Heights (Include)? /)/"); // not between the values
  EXPECT_EQ(shown(), "LOOP cannot be used inside a selection.\n");
  EXPECT_EQ(type(".."), "# ");
  EXPECT_EQ(type("HEIGHTS 2"), "# "); // the parenthesis was closed with its command
}

TEST_F(CommandTest, ChoosesFromADialogAndFromARadioBox) {
  EXPECT_EQ(type("PRI CONST"), "Constants? ");
  EXPECT_EQ(type("DENS 1025"), "# ");
  EXPECT_EQ(type("PRI SEA"), "Sea? /CALM/");
  EXPECT_EQ(type("2.5"), "Kind? /LONG/"); // taken by the field behind "Height"
  // Dialog and radio box share the label "Sea": the inner lookup finds the dialog, the outer one
  // then searches below it for the box.
  EXPECT_EQ(GlItemChosen(item("Sea", &item("Sea")))->labelText(), "Height");
  EXPECT_EQ(type("SHORT"), "# ");
  EXPECT_EQ(type("PRI SEA CALM"), "Kind? /SHORT/");
  EXPECT_EQ(type("-1"), "Kind? /SHORT/");
  EXPECT_EQ(shown(), "Input: -1 does not match alternative list\n");
}

TEST_F(CommandTest, ErrorsLeaveTheCommandWhereItIs) {
  EXPECT_EQ(type("PRI S SH-T 5 ON"), "Print? "); // the rest of the line is not run
  EXPECT_EQ(shown(), "Ambiguous input: S\n");
  type("FOO");
  EXPECT_TRUE(contains(shown(), "You may use ? or ?? or HELP to get more help.\n"));
  EXPECT_EQ(type("SH-T 10"), "Count? /3/");
  EXPECT_TRUE(values.empty());
}

TEST_F(CommandTest, ACommandThatBecomesInvalidIsAborted) {
  // The dialog depends on the state "Shown", which the inserted HIDE takes away before the waiting
  // command can read its 5.
  item("Short Term").ifAppState = {"Shown"};
  GlSetAppStates(StrList{"Shown"});
  callback("PCHIDE", [](GlActionText) { return XSCSTA("Shown"), GlCbkDone; });
  EXPECT_EQ(type("PRI SH-T # HIDE 5 ON"), "# ");
  EXPECT_TRUE(contains(shown(), "The following command is presently not valid and is therefore aborted:\n"));
  EXPECT_TRUE(values.empty());
}

TEST_F(CommandTest, ALineGoesOnAfterABackslash) {
  // The parts are joined with nothing between them: "SH" and "-T" make the one word SH-T.
  EXPECT_EQ(type("PRI SH\\"), ">> ");
  EXPECT_EQ(type("-T 5 ON\n"), "# ");
  EXPECT_EQ(values, (std::vector{5}));
}

TEST_F(CommandTest, WindowsListsWhatTheItemAccepts) {
  type("PRI SEA CALM");
  EXPECT_EQ(GlTtyChoices().words, (StrList{"LONG", "SHORT", "LOOP"}));
  EXPECT_EQ(GlTtyChoices().current, 0);
  type(".. PRI SH-T");
  EXPECT_EQ(GlTtyChoices().words, (StrList{"3", "LOOP"}));
}

// --- command input files

TEST_F(CommandTest, ReadsFilesWithinFiles) {
  TempDir dir;
  // The outer file runs 1 and opens the second, which runs 2 and stops at "@outer", as that file
  // still has lines to read. The next "@" finishes the inner file with 3; the outer one then waits
  // for another "@".
  writeFile("outer.jnl", "PRI SH-T 1 ON\n@'in ner' % now this\n\nPRI SH-T 4 ON\n");
  writeFile("in ner.jnl", "PRI SH-T 2 ON\r\n@outer\nPRI SH-T 3 ON\n");
  type("@outer");
  EXPECT_TRUE(contains(shown(), "outer.jnl  is already in use as an input file\n"));
  EXPECT_EQ(values, (std::vector{1, 2})); // a refused "@" stops the reading
  type("@");
  EXPECT_EQ(values, (std::vector{1, 2, 3}));
  EXPECT_TRUE(contains(shown(), "Closing input file: in ner.jnl\n@ goes on with outer.jnl\n"));
  type("@?");
  EXPECT_EQ(shown(), "Reading command input from outer.jnl at line 3\n");
  writeFile("in ner.jnl", "PRI SH-T 5 ON\n");
  // This takes the blank third line of outer.jnl. The later "@ 1" takes the fourth, after which
  // there is nothing left to go on with.
  type("@ 1");
  type("@'in ner'"); // the last line of the outer one waits
  EXPECT_TRUE(contains(shown(), "@ goes on with outer.jnl\n"));
  type("@ 1");
  type("@'in ner'");
  EXPECT_FALSE(contains(shown(), "@ goes on"));
}

TEST_F(CommandTest, GoesOnBehindTheFilesThatAStoppedOneOpens) {
  TempDir dir;
  // 10 is above the bound 9, so reading stops before "@inner" and the unfinished command has to be
  // dropped with "..". A single "@" then runs the inner file and goes on with the rest of the
  // outer one.
  writeFile("outer.jnl", "PRI SH-T 10 ON\n@inner\nPRI SH-T 2 ON\n");
  writeFile("inner.jnl", "PRI SH-T 1 ON\n");
  type("@outer");
  EXPECT_TRUE(values.empty());
  type("..");
  type("@");
  EXPECT_EQ(values, (std::vector{1, 2}));
  EXPECT_FALSE(contains(shown(), "@ goes on"));
}

TEST_F(CommandTest, RunsACorrectedFileAsItIsNow) {
  TempDir dir;
  const auto correct = [](std::string_view text) { // as most editors do
    writeFile("new", text);
    // Renaming puts another file under the old name, so one that is still open keeps its old text.
    std::filesystem::rename("new", "a.txt");
  };
  correct("PRI SH-T 1 ON\nFOO\nPRI SH-T 9 ON\n");
  type("@a.txt");
  correct("PRI SH-T 2 ON\nFOO\nPRI SH-T 3 ON\n");
  type("@a.txt");
  EXPECT_TRUE(contains(shown(), "Reading from start of file: a.txt\n"));
  EXPECT_EQ(values, (std::vector{1, 2}));
  std::filesystem::remove("a.txt");
  type("@a.txt");
  EXPECT_EQ(shown(), "Cannot open file: a.txt\n");
  // A name that cannot be opened leaves the stopped file as it was, so "@" still runs its 3.
  type("@");
  EXPECT_EQ(values, (std::vector{1, 2, 3}));
  correct("FOO\nPRI SH-T 9 ON\n");
  type("@a.txt");
  writeFile("a.txt", "");
  type("@a.txt");
  EXPECT_EQ(values, (std::vector{1, 2, 3}));
}

TEST_F(CommandTest, RunsAFileThatIsSavedMeanwhileAsItWas) {
  TempDir dir;
  // Puts over 5000 characters between the two commands. A reader that fetched the file in smaller
  // pieces could meet the text saved by the callback, whose FOO would stop it.
  const std::string remark = "% " + std::string(5000, '-') + "\n";
  callback("PCPRIF", [&](GlActionText) {
    values.push_back(XSGINT("Cnt").value);
    writeFile("a.txt", "% Longer\n" + remark + "FOO\n" + remark);
    return GlCbkDone;
  });
  writeFile("a.txt", "PRI SH-T 1 ON\n" + remark + "PRI SH-T 2 ON\n");
  type("@a.txt");
  EXPECT_EQ(values, (std::vector{1, 2}));
  EXPECT_TRUE(shown().ends_with("Closing input file: a.txt\n")) << shown().substr(shown().size() - 200);
}

TEST_F(CommandTest, ReadsAsManyLinesAsAskedFor) {
  TempDir dir;
  writeFile("a.txt", "PRI SH-T 1 ON\nPRI SH-T 2 ON\nPRI SH-T 3 ON\n@\nPRI SH-T 4 ON\n");
  type("@a.txt 1");
  EXPECT_EQ(values, (std::vector{1}));
  type("@ 1");
  EXPECT_EQ(values, (std::vector{1, 2}));
  type("@"); // to the line that holds only "@"
  EXPECT_EQ(values, (std::vector{1, 2, 3}));
  type("@a.txt 0");
  EXPECT_TRUE(contains(shown(), "Reading from start of file: a.txt\n"));
  EXPECT_TRUE(contains(shown(), "Please specify a positive number of lines to read.\n"));
  type("@..");
  EXPECT_EQ(shown(), "Closing input file: a.txt\n");
  type("@.. @");
  EXPECT_EQ(shown(), "Cannot close a command input file. No file is open.\nNo input file is open.\n");
  // No file is open here, and the count of 1 must not linger: the next line runs three commands,
  // up to the "@" in the file.
  type("@ 1");
  type("@a.txt"); // which is read as far as it says
  EXPECT_EQ(values, (std::vector{1, 2, 3, 1, 2, 3}));
}

TEST_F(CommandTest, AFileThatNamesItselfRunsUntilCtrlC) {
  TempDir dir;
  writeFile("self.jnl", "PRI SH-T 1 ON\n@self\n");
  callback("PCPRIF", [this](GlActionText) {
    // callback() logs a call before it runs this routine, so the interrupt comes within call 2000;
    // one more would mean that the file went on.
    if (calls.size() == 2000) raiseInterrupt();
    return GlCbkDone;
  });
  type("@self");
  EXPECT_EQ(calls.size(), 2000u);
}

TEST_F(CommandTest, ObsoleteCommandsWorkInFilesOnly) {
  TempDir dir;
  item("Hide").obsolete = true;
  writeFile("old.jnl", "HIDE\n");
  type("HIDE");
  EXPECT_TRUE(calls.empty());
  type("@old");
  EXPECT_EQ(calls, (StrList{"Hide+Acc"}));
}

// --- the journal of typed commands

TEST_F(CommandTest, TheJournalRepeatsTheWork) {
  TempDir dir;
  GlJnlReopen("run.jnl", true);
  type("pri sh-t 5");
  type("% remember this");
  type("# pri const grav 9.81");
  type("on");
  type("PRI LOOP SH-T 1 ON SH-T 2 : END");
  type("PRI SH-T 7 ..");
  GlJnlClose();
  // Commands stand in the order in which they were finished, so the inserted one precedes the one
  // it interrupted. The loop is written out as two whole commands, ":" as the value ON that it
  // took, and the command given up with ".." is left out.
  EXPECT_EQ(journalCommands(), "PRINT CONSTANTS GRAVITY 9.81\nPRINT SHORT-TERM 5\n% remember this\n    ON\n"
                               "PRINT SHORT-TERM 1 ON\nPRINT SHORT-TERM 2 ON\n");

  // Emptied so that the calls of the replay are compared alone.
  const StrList typed = std::exchange(calls, {});
  type("@run");
  EXPECT_EQ(calls, typed);
}
