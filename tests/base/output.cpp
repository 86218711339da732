/*
 * Follows output from the queue to its ends: standard output or error, the log, the journal echo
 * or a front end's window. Hooks and a window that records take down what reaches them. Queued
 * text goes to a stream only on a flush, and the state outlives a test, so the fixture resets it
 * before and after.
 */
#include "base/output.h"

#include "platform/process.h"

#include <gtest/gtest.h>

namespace {

// A window that remembers what it was given.
struct Window : FrontEnd {
  bool WiMessageBox(GlOwner owner, int channel, std::string_view text) override {
    shown += std::to_string(channel) + (owner.box ? "! " : " ") + std::string(text);
    return true;
  }
  bool WiPrintWinAppend(std::string_view text) override {
    printed += text;
    return true;
  }
  void WiPrintWinRaise() override { ++raised; }
  int WiPollStop() override { return stop ? 2 : 1; }

  std::string shown;
  std::string printed;
  int raised = 0;
  bool stop = false;
};

class OutputTest : public testing::Test {
protected:
  void SetUp() override {
    GlOutReset();
    GlOutHooks().log = [this](std::string_view text) { log += text; };
    GlOutHooks().journalEcho = [this](int level, std::string_view text) {
      journal += std::string(static_cast<std::size_t>(level), '%') + std::string(text);
    };
  }
  // The windows are locals of the tests, so no pointer to one may stay behind for the next test.
  void TearDown() override {
    setFrontEnd(nullptr);
    GlOutReset();
  }
  std::string written(int channel) {
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    GlOutFlush(channel);
    // Has to come before the capture is read, or text that is still buffered would be missing.
    flushStandardOutput();
    return testing::internal::GetCapturedStdout() + "|" + testing::internal::GetCapturedStderr();
  }
  std::string log;
  std::string journal;
};

} // namespace

TEST_F(OutputTest, StreamsAndLog) {
  GlOutQueue("one\n");
  GlOutQueue("two\n");
  EXPECT_EQ(written(channelError), "|one\ntwo\n");
  EXPECT_EQ(written(channelError), "|");
  GlOutQueue("three\n");
  EXPECT_EQ(written(channelWarning), "three\n|");
  GlOutQueue("nowhere\n");
  // No stream gets the text of channel 7, yet the log has it.
  EXPECT_EQ(written(7), "|");
  EXPECT_EQ(log, "one\ntwo\nthree\nnowhere\n");
  EXPECT_EQ(journal, "");
}

TEST_F(OutputTest, MessageHook) {
  Window window;
  setFrontEnd(&window);
  GlOutSetOwner(ownerProgram);
  // Mode -1 only queues, and the second call sends. Modes 0 to 2 become channels 100 to 102, while
  // those from 100 on also ask for a box, recorded as an exclamation mark. Only mode 1 comes with
  // a 2 as its last argument, hence the two percent signs in the journal.
  for (int mode : {0, 1, 2, 100, 101, 102, 110}) {
    EXPECT_EQ(GlMsgOutHook(-1, "x\x1by  "), 0); // a control character is shown as a blank
    EXPECT_EQ(GlMsgOutHook(mode, "", mode == 1 ? 2 : -1), 0);
  }
  EXPECT_EQ(window.shown, "100 x y\n101 x y\n102 x y\n100! x y\n101! x y\n102! x y\n110! x y\n");
  EXPECT_EQ(journal, "%%x y\n");
  GlMsgOutHook(-1, "kept");
  EXPECT_EQ(GlMsgOutHook(7), 7);
  EXPECT_EQ(GlMsgOutHook(-2, "dropped"), -2);
  window.shown.clear();
  GlUtilOutHook(0, "banner ");
  GlUtilOutHook(1);
  // The text "kept" was still queued after modes 7 and -2, and goes out with the banner as one
  // message.
  EXPECT_EQ(window.shown, "100 kept\nbanner\n");
}

TEST_F(OutputTest, Columns) {
  GlOutColumns(std::vector<std::string>{"A", "BB", "CCC"});
  GlOutColumns(std::vector<std::string>{"", ""});
  EXPECT_EQ(written(channelNormal), "     A     BB    CCC   \n|");
  std::vector<std::string> wide(3, std::string(32, 'x')); // two of them fit
  wide[2] = "y";
  // Two cells take 5 + 32 + 3 + 32 = 72 columns; a third would need 107 and moves to the next
  // line.
  GlOutColumns(wide);
  EXPECT_EQ(written(channelNormal), "     " + wide[0] + "   " + wide[1] + "\n     y" + std::string(34, ' ') + "\n|");
}

TEST_F(OutputTest, PrintedLinesWithoutAWindow) {
  std::string pages;
  int answer = 1;
  GlOutHooks().printedLine = [&](std::string_view line) { pages += std::string(line) + ";"; };
  GlOutHooks().pageBreak = [&] { return answer; };
  testing::internal::CaptureStdout();
  GlPrintWinLine("one ");
  EXPECT_EQ(GlPageBreakHook(), 1);
  GlPrintWinLine("two");
  answer = 2;
  EXPECT_EQ(GlPageBreakHook(), 2);
  // After an answer of 2, lines go nowhere until the next command.
  GlPrintWinLine("lost");
  GlOutNewCommand();
  GlPrintWinLine("three");
  flushStandardOutput();
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "one\ntwo\nthree\n");
  EXPECT_EQ(pages, "one;two;three;");
}

TEST_F(OutputTest, PrintWindowAndInterrupts) {
  Window window;
  setFrontEnd(&window);
  GlPrintWinLine("one");
  GlPrintWinLine("two");
  EXPECT_EQ(window.printed, "one\r\ntwo\r\n");
  // Only the first of the two lines raised the window.
  EXPECT_EQ(window.raised, 1);
  window.stop = true;
  EXPECT_EQ(GlPageBreakHook(), 2);

  setFrontEnd(nullptr);
  GlOutNewCommand();
  EXPECT_FALSE(GlInterrupted());
  raiseInterrupt();
  EXPECT_EQ(GlPageBreakHook(), 2);
  EXPECT_TRUE(GlInterrupted()); // until the next command
  GlOutNewCommand();
  EXPECT_FALSE(GlInterrupted());
}
