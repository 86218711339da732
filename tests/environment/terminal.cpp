// What only happens at a terminal: Ctrl-C and Ctrl-Z at the prompt, the question after a printed page, pasted lines, and
// what a terminal makes of a line.

#include "tools/terminal.h"
#include "environment/linemode/pageviewer.h"
#include "environment/linemode_fixture.h"
#include "platform/process.h"
#include "tools/terminal.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

constexpr std::string_view printMenu = R"(DEMO:
MenuBar {
  DialogBox "Print" { Integer "Count" Ident "Cnt" FinalButtons CbkAcc CBKMsgOK Action ("OK") }
  MenuButton "Exit" CbkAcc CBKDumOK Exit
}
)";

void lineMode() {
  setFrontEnd(nullptr);
  GlSetWindowMode(false);
  catchSignals();
  GlTtyMainLoop();
}

} // namespace

TEST_F(LineModeTest, AsksAPersonAgainAfterAMistake) {
  start(printMenu);
  Terminal terminal(lineMode);
  terminal.until("# ");
  terminal.type("PRUNT\n");
  terminal.until("Input: PRUNT does not match alternative list\r\n# ");
  terminal.type("PRINT many\n");
  terminal.until("many is not a whole number.\r\n");
  terminal.until("Count? ");
  terminal.type("7\n");
  terminal.until("Action text: +Acc");
  terminal.type("EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 0);
}

TEST_F(LineModeTest, CtrlCAbortsTheCommandAtThePromptAtOnce) {
  start(printMenu);
  Terminal terminal(lineMode);
  terminal.until("# ");
  terminal.type("PRINT\n");
  terminal.until("Count? ");
  terminal.type("5\x03");
  EXPECT_FALSE(contains(terminal.until("# "), "Action text"));
  terminal.type("PRINT 7\n");
  terminal.until("Action text: +Acc");
  terminal.type("EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 0);
}

TEST_F(LineModeTest, ShowsThePromptAgainAfterCtrlZ) {
  start(printMenu);
  Terminal terminal(lineMode);
  terminal.until("# ");
  terminal.type("PRINT\n");
  terminal.until("Count? ");
  terminal.stopAndGoOn();
  EXPECT_EQ(terminal.until("Count? "), "Count? ");
  terminal.type("7\nEXIT\n");
  terminal.until("Action text: +Acc");
  EXPECT_EQ(terminal.exitCode(), 0);
}

// A terminal passes on 4,095 characters of a line, and what an arrow key sends as part of the text.
TEST_F(LineModeTest, RefusesLinesThatCannotBeMeantAsTheyCame) {
  start(printMenu);
  Terminal terminal(lineMode);
  terminal.until("# ");
  const std::string_view longer = "The terminal passed on only the beginning of this line.";
  terminal.type("PRINT 1\\\n" + std::string(4096, '2') + "\n");
  terminal.until(longer);
  EXPECT_FALSE(contains(terminal.until("\r\n# "), "Count?"));
  terminal.type("PRINT 7" + std::string(4095 - 7, ' ') + "\n");
  terminal.until(longer);
  terminal.until("# ");
  terminal.type("PRINT 7\x1b[D\n");
  terminal.until("This line has control characters");
  terminal.until("# ");
  terminal.type("PRINT\t7" + std::string(4094 - 7, ' ') + "\n");
  EXPECT_FALSE(contains(terminal.until("Action text: +Acc"), longer));
  terminal.type("EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 0);
}

// Whoever pastes several lines has not seen that one of them is refused: the next one is a new command. As many wrong
// lines as end the program when they are typed one by one do not end it.
TEST_F(LineModeTest, PastedLinesDoNotAnswerARefusedOne) {
  start(printMenu);
  Terminal terminal(lineMode);
  terminal.until("# ");
  terminal.type("PRINT many\nPRINT 7\n");
  EXPECT_FALSE(contains(terminal.until("Action text: +Acc"), "Count?"));
  std::string wrong;
  for (int line = 0; line < 1100; line++) wrong += "X\n";
  terminal.type(wrong + "PRINT many\n"); // the last line is answered
  terminal.until("Count? ");
  terminal.type("7\n");
  terminal.until("Action text: +Acc");
  terminal.type("EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 0);
}

TEST_F(LineModeTest, TakesNoPastedCommandForAPrintOption) {
  Terminal terminal([] {
    setFrontEnd(nullptr);
    GlPageViewInit();
    readStandardInput(999, "Ready ");
    for (int page = 1; page <= 4; page++) {
      GlPrintWinLine("Line on page " + std::to_string(page));
      if (GlPageBreakHook() == 2) break;
    }
    writeStandardOutput("Next: " + readStandardInput().text + ".\n");
  });
  terminal.until("Ready ");
  terminal.type("go\n\nC P 1\n"); // an empty line, and a command that begins as CONTINUE-PRINT does
  const std::string shown = terminal.until("Next: C P 1.");
  EXPECT_TRUE(contains(shown,
                       "Line on page 1\r\nEnd of page 1. Give print option? /CONTINUE-PRINT/ Line on page 2\r\n"
                       "Line on page 3\r\nLine on page 4\r\n"))
      << shown;
  EXPECT_EQ(terminal.exitCode(), 0);
}

// Nobody is there to go on after it.
TEST_F(LineModeTest, CtrlCEndsAScript) {
  start(R"(DEMO:
MenuBar { DialogBox "Print" { Integer "Count" Ident "Cnt" FinalButtons CbkAcc LONGWORK Action ("OK") }
          MenuButton "Exit" CbkAcc CBKDumOK Exit }
)");
  callback("LONGWORK", [](GlActionText) {
    raiseInterrupt();
    return GlCbkDone;
  });
  const auto script = [](bool duringTheStart) {
    int lines[2];
    if (pipe(lines) != 0 || dup2(lines[0], STDIN_FILENO) < 0) return;
    (void)!write(lines[1], "PRINT 1\nPRINT 2\nEXIT\n", 21);
    if (duringTheStart) raiseInterrupt();
    lineMode();
  };
  EXPECT_EXIT(script(false), testing::ExitedWithCode(2), "standard input:1: PRINT 1: Interrupted");
  EXPECT_EXIT(script(true), testing::ExitedWithCode(2), "standard input:1: Interrupted");
}

// The rows that would tell whether an empty line closes the table do not come any more.
TEST_F(LineModeTest, CtrlCBehindAnEmptyLineDoesNotCloseATable) {
  start(R"(DEMO:
MenuBar { DialogBox "Levels" { Matrix ("Levels","Level") Ident "L" Type "Real" FinalButtons CbkAcc CBKDumOK Action ("OK") } }
)");
  type("LEVELS ( 1");
  raiseInterrupt();
  GlTtyLinesAhead waiting(GlTtyShowWaiting);
  GlTtyCommand("\n", &waiting);
  EXPECT_FALSE(GlTtyAtRoot());
  EXPECT_TRUE(readStandardInput().interrupted); // which gives the command up
}

TEST_F(LineModeTest, AsksAfterEachPrintedPage) {
  Terminal terminal([] {
    setFrontEnd(nullptr);
    GlPageViewInit();
    for (int page = 1; page <= 5; page++) {
      GlPrintWinLine("Line on page " + std::to_string(page));
      if (GlPageBreakHook() == 2) break;
    }
    GlOutput(channelNormal, "Printing is over\n");
  });
  terminal.until("Line on page 1\r\nEnd of page 1. Give print option? /CONTINUE-PRINT/ ");
  terminal.type("\n");
  terminal.until("Line on page 2\r\nEnd of page 2. Give print option? ");
  terminal.type("FIRST\n");
  terminal.until("Line on page 1\r\nEnd of page 1 (2 pages printed). Give print option? ");
  terminal.type("3\n");
  terminal.until("Please specify a valid page number from 1 to 2\r\n");
  terminal.until("option? ");
  terminal.type("NEXT?\n");
  terminal.until("     NEXT-PRINTED-PAGE   <PAGE NUMBER>");
  terminal.until("option? ");
  terminal.type("REMAINING\n");
  const std::string rest = terminal.until("Printing is over");
  EXPECT_TRUE(contains(rest, "Line on page 5"));
  EXPECT_EQ(terminal.exitCode(), 0);
}
