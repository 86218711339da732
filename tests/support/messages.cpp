/*
 * Checks the message module from outside, by comparing the exact text it shows and logs. A message
 * goes into a buffer, its dollar fields are filled in order, and then it is shown by severity or,
 * through buffered(), taken out line by line. The fixture connects unit 6 to RUN.MLG and captures
 * both standard streams. The module keeps its state between calls, so it is reset before and after
 * each test.
 */
#include "support/messages/messages.h"

#include "base/output.h"
#include "platform/process.h"
#include "support/messages/remarks.h"
#include "support/utilities/files.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// The module as the application starts it, with an open log. What was shown and logged is read at the end.
class Messages : public testing::Test {
protected:
  // The log is opened before the module starts, and the captures begin last, so a failed open ends
  // the set-up with no capture left running.
  void SetUp() override {
    GlOutReset();
    resetMessages();
    ASSERT_EQ(UTOPEN(6, "RUN.MLG", "NEW"), 0);
    MSGINI(6, 5, 2);
    MSGDSU(2);
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
  }
  void TearDown() override {
    // GoogleTest allows one capture of a stream at a time, so a test that never looked at its
    // output must still end the capture here.
    if (!captured_) shown();
    closeAllUnits();
    resetMessages();
    GlOutReset();
  }

  // Ends both captures, so a test can call it once only. It also fills error, which stays empty
  // until then. The flush comes first because text still buffered would miss the capture.
  std::string shown() {
    captured_ = true;
    flushStandardOutput();
    error = testing::internal::GetCapturedStderr();
    return testing::internal::GetCapturedStdout();
  }
  std::string logged() { return readFile("RUN.MLG"); }

  // TearDown closes the units before this member is destroyed.
  TempDir dir;
  std::string error;

private:
  bool captured_ = false;
};

// Empties the buffer through MSGGET instead of showing it, so the result has neither indent nor
// stars.
std::string buffered() {
  std::string all;
  for (std::string line; MSGGET(line);) all += line + "\n";
  return all;
}

} // namespace

// The 200 characters are split as 78 + 76 + 46. The "& " that opens a continued line costs two
// columns, so full lines are 86 wide either way. The log has one more blank before each line.
TEST_F(Messages, LongTextGoesOnInFurtherLinesOnTheScreenAndInTheLog) {
  MSGPUT(std::string(200, 'x'));
  MSGUSE(2);
  const std::string first = "   ** " + std::string(78, 'x') + " &\n";
  const std::string second = "      & " + std::string(76, 'x') + " &\n";
  const std::string third = "      & " + std::string(46, 'x') + "\n";
  EXPECT_EQ(shown(), first + second + third);
  EXPECT_EQ(logged(), " " + first + " " + second + " " + third);
}

// A break at a blank needs no "&": the second line is only indented to the text of the first.
TEST_F(Messages, LongSentencesBreakBetweenWords) {
  message(Severity::warning,
          "The fixed limits on the $ axis are not both positive. Please change the limits or select a linear axis.",
          "Y");
  EXPECT_EQ(shown(), "   ** The fixed limits on the Y axis are not both positive. Please change the\n"
                     "      limits or select a linear axis.\n");
}

// The severity is limited at both ends: 5, 99 and 102 all give two stars, and -100 gives none.
TEST_F(Messages, SeverityIsShownByStarsAndNoHigherThanTheHighest) {
  const struct {
    int severity;
    std::string_view line;
  } cases[] = {{0, "      text\n"},   {1, "    * text\n"},  {2, "   ** text\n"},   {5, "   ** text\n"},
               {102, "   ** text\n"}, {99, "   ** text\n"}, {-100, "      text\n"}};
  std::string expected;
  for (const auto& c : cases) {
    MSGPUT("text");
    MSGUSE(c.severity);
    expected += c.line;
  }
  EXPECT_EQ(shown(), expected);
  EXPECT_EQ(error, "");
}

TEST_F(Messages, FieldsTakeTheirValuesInOrder) {
  message(Severity::warning, "Body $$$$$$$$ at $$$.$$ has $$$$ panels, $$$$G$$$ m, $$$$$E$$", "SHIP", 3.14159f, 42,
          90.0, 1234.5);
  // Text too long for its field becomes stars, but a number is still shown: 123456 runs over its
  // five columns, and -135.00 would need seven where six are free, so it loses its decimals.
  message(Severity::info, "too long: $$$ $$$$$ $$.$ and $$$$G$$$ to $$$.$$", "SHIP", 123456, 12345.0f, -90.0f,
          -135.0f);
  EXPECT_EQ(shown(), "   ** Body SHIP     at   3.14 has   42 panels, 90.0     m, 1.23E+03\n"
                     "      too long: *** 123456 12345 and -90      to -135\n");
}

// The E of the last SIZE counts as part of the field, which is then four columns wide and gives
// "SIZ" and "   3". The H of LENGTH is plain text and stays.
TEST_F(Messages, LetterBeforeDollarsBelongsToTheField) {
  MSGPUT("LENGTH$$$ SIZE $$$ SIZE$$$");
  for (const int value : {1, 2, 3}) MSGFIV(value);
  EXPECT_EQ(buffered(), "LENGTH  1 SIZE   2 SIZ   3\n");
}

TEST_F(Messages, DollarOfAUserIsNeverAField) {
  // The dollars of "A$$$" and "B$$" arrive as values and are not searched again. No field is left
  // for "B$$" and 7, so both are appended.
  message(Severity::info, "From $$$$$$ to", "A$$$", "B$$", 7);
  message(Severity::info, "Two\nlines $$", 5);
  EXPECT_EQ(shown(), "      From A$$$   to B$$ 7\n      Two\n      lines  5\n");
}

TEST_F(Messages, ValueWithoutFieldIsAppendedAndTheMisuseLogged) {
  MSGPUT("Height $$$$.$$");
  MSGFRV(3.14159f);
  // The only field is used up, so 2.5 goes to the end. The log shows the buffer as it was before
  // that, and J is 15, one past its 14 characters.
  MSGFRV(2.5f);
  EXPECT_EQ(buffered(), "Height    3.14 2.5\n");
  flushUnit(6);
  EXPECT_EQ(logged(), "***** ILLEGAL USE OF \"KLONER\" MODULE *****\n"
                      "      SUBROUTINE: FINDLC\n"
                      "      $$ FIELD NOT FOUND, J=       15\n"
                      "      CONTENTS OF MESSAGE BUFFER:\n"
                      "      Height    3.14\n"
                      " \n");
}

// With " four five" the line has 70 characters, and " six" would make 74, so the rest moves to a
// new line. That line still has room for "eight", but not for 70 more characters.
TEST_F(Messages, AppendedTextBreaksAtABlankBeforeColumn73) {
  MSGPUT(std::string(60, 'a'));
  MSGAPP(1, "four five six seven");
  MSGAPP(1, "eight");
  MSGAPP(1, std::string(70, 'b'));
  EXPECT_EQ(buffered(), std::string(60, 'a') + " four five\nsix seven eight\n" + std::string(70, 'b') + "\n");

  MSGPUT(std::string(60, 'a'));
  MSGAPP(1, "twelve chars exactly"); // a word ends in the last column that fits
  EXPECT_EQ(buffered(), std::string(60, 'a') + " twelve\nchars exactly\n");
}

// Remarks with the same text are gathered into one, and a repeated name counts once. Without a
// dollar field the names follow the text, and of 36 names two are told and 34 counted. The second
// tellRemarks() finds nothing left to tell.
TEST_F(Messages, RemarksAreToldOnceWithWhatTheyAreAbout) {
  for (const char* name : {"HEAVE", "PITCH", "HEAVE"})
    remark(Severity::note, "No results for some wave directions: $. Waves from there are left out.", name);
  remark(Severity::warning, "The sum of the probabilities is not 1");
  for (int i = 1; i <= 36; i++) remark(Severity::info, "Mirrored:", "V" + std::to_string(i));
  tellRemarks();
  tellRemarks();
  EXPECT_EQ(shown(), "    * No results for some wave directions: HEAVE and PITCH. Waves from there\n"
                     "      are left out.\n"
                     "   ** The sum of the probabilities is not 1\n"
                     "      Mirrored: V1, V2 and 34 more\n");
}

TEST_F(Messages, InputOutputErrorIsALineOfItsOwn) {
  MSGPUT("Cannot open file");
  MSGOPR(29);
  MSGUSE(2);
  EXPECT_EQ(shown(), "   ** Cannot open file\n          29:FILE NOT FOUND\n");
}

TEST_F(Messages, QuietStretchesNest) {
  {
    Quiet outer(4);
    Quiet inner(1);
    MSGPUT("hidden");
    MSGUSE(2);
  }
  // Both stretches have ended here. The hidden message was dropped, not kept for later, and a
  // further "ON" has no stretch to end, so it is logged as illegal.
  MSGPUT("seen");
  MSGUSE(2);
  MSGLVL("ON", 4);
  flushUnit(6);
  EXPECT_EQ(shown(), "   ** seen\n");
  EXPECT_TRUE(contains(logged(), "ILLEGAL \"ON: CALL. LEVEL=        4"));
}

TEST_F(Messages, FullBufferIsClearedAndLogged) {
  // The 25th line finds 24 in the buffer, which is cleared first, so only that last line remains.
  for (int i = 0; i < 25; ++i) MSGPUT("line");
  EXPECT_EQ(buffered(), "line\n");
  flushUnit(6);
  EXPECT_TRUE(contains(logged(), "CLEARING BUFFER: TOO MANY LINES IN BUFFER:       24"));
}

TEST_F(Messages, StatusWordDecidesWhatIsShown) {
  MSGOPS('S', 1);
  MSGSTS("GLIMRA", "XSGTVC", -3, statusError);
  EXPECT_TRUE(MSGSTE());
  // Shows the error and clears the status, so the checks below find neither error nor routine.
  MSGSTU(0);
  EXPECT_FALSE(MSGSTE());
  EXPECT_EQ(MSGSTG().routine, "");

  MSGSTS("", "XSGIVC", 1, statusWarning);
  MSGSTU(-1); // dropped
  MSGTRC("", "HERE", "passing");
  MSGUSE(0);
  EXPECT_EQ(shown(), "   ** ERROR (status -3) set by XSGTVC in GLIMRA\n      TRACE: passing set by HERE\n");
}

TEST_F(Messages, LogKeepsEmptyLinesAndStartsWhenItsFileIsOpen) {
  // Without an open unit 6 MSGLOG writes nothing, so "before" and "after" are missing from the
  // file. The line end in "C\n" adds no empty line.
  closeAllUnits();
  MSGLOG("before");
  ASSERT_EQ(UTOPEN(6, "RUN.MLG", "NEW"), 0);
  MSGLOG("A\n\nB");
  MSGLOG("C\n");
  closeAllUnits();
  MSGLOG("after");
  EXPECT_EQ(logged(), " A\n  \n B\n C\n");
  EXPECT_EQ(shown(), "");
}

TEST_F(Messages, FatalErrorIsSaidOnStandardErrorAndInTheLog) {
  shown(); // these tests catch standard error themselves
  EXPECT_EXIT(MSGSYS("PCPRIF"), testing::ExitedWithCode(2),
              "\\*\\*\\*\\*\\* SYSTEM ERROR IN ROUTINE: PCPRIF \\*\\*\\*\\*\\*");
  EXPECT_EXIT(MSGLVL("AWAY", 1), testing::ExitedWithCode(2), "ILLEGAL VALUE OF OPTION = AWAY");
  // EXPECT_EXIT runs its statement in a child process, but the child writes to the same log file,
  // so its lines can be read here.
  const std::string log = logged();
  EXPECT_TRUE(contains(log, "ILLEGAL VALUE OF OPTION = AWAY        0"));
  EXPECT_TRUE(contains(log, " ***** WINDUP DUMMY ROUTINE CALLED\n        \n        \n %PROGRAM WALKBACK"));
  // Takes back the MSGINI of the set-up, so that the next call meets a module that was not
  // started.
  resetMessages();
  EXPECT_EXIT(MSGPUT("too early"), testing::ExitedWithCode(2), "KLONER HAS NOT BEEN INITIALISED");
}
