/*
 * Checks the utilities under the programs: packed text, dates, named values, files by unit number,
 * and the start, stop and banner of a run. The file tests work with real files in a temporary
 * folder and compare their bytes, and some fork processes to compete for one name. Tests that end
 * the program do so in a child process, where only the exit code and standard error can be seen.
 * Units and named values outlive a call, so fixtures and tests clear them.
 */
#include "base/callbyname.h"
#include "base/options.h"
#include "base/output.h"
#include "platform/files.h"
#include "platform/process.h"
#include "support/messages/messages.h"
#include "support/utilities/banner.h"
#include "support/utilities/dates.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"
#include "support/utilities/run.h"
#include "support/utilities/system.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

// The program name also gives the default name of the log, QUARNELO.MLG.
const VersionRecord version{"QUARNELO", "Response Tests", "6.4-02", "", "", "20-DEC-2013"};

// Reads through unit 90, which no test here uses itself. A failed open is only recorded, since
// ASSERT_EQ cannot be used in a function that returns a value.
std::vector<std::string> linesOf(const std::string& file) {
  std::vector<std::string> lines;
  std::string line;
  EXPECT_EQ(UTOPEN(90, file, "READ"), 0);
  while (readRecord(90, line) == 0) lines.push_back(line);
  UTCLOS(90);
  return lines;
}

} // namespace

// ---- Packed text

TEST(PackedText, FourCharactersAWord) {
  std::array<std::int32_t, 2> words{};
  UTPACK(words, "ABCDE");
  // The first character is in the highest byte: "ABCD" is 0x41424344. The second word is "E" and
  // three blanks, 0x45202020, and unpacking drops those blanks.
  EXPECT_EQ(words, (std::array<std::int32_t, 2>{1094861636, 1159733280}));
  EXPECT_EQ(UTUNPK(words), "ABCDE");
  // In UTF-8 this has seven characters but eight bytes, so it just fills both words.
  UTPACK(words, "FENÊTRE");
  EXPECT_EQ(UTUNPK(words), "FENÊTRE");
  UTPACK(words, "FENETRÊS"); // no half character
  EXPECT_EQ(UTUNPK(words), "FENETRÊ");
  // Only one byte is left for the last character, which needs two, so it is dropped whole.
  UTPACK(words, "FENETREÊ");
  EXPECT_EQ(UTUNPK(words), "FENETRE");
}

TEST(SmallText, JoinsAndFillsColumns) {
  EXPECT_EQ(UTCAT3("DIR/  ", "NAME", ".EXT "), "DIR/NAME.EXT");
  // The length is given because the literal would otherwise end at its zero byte. That byte is
  // passed over like a blank, and positions count from 1.
  EXPECT_EQ(UTFRST(std::string_view(" \0x", 3)), 3);
  EXPECT_EQ(UTFRST("  "), -1);
  std::string line = "a";
  // The line is first filled with blanks up to column 3, then 42 stands at the right of columns 3
  // to 6. The five digits of 12345 do not fit there and become stars.
  UTFINT(line, 3, 6, 42);
  EXPECT_EQ(line, "a   42");
  UTFINT(line, 3, 6, 12345);
  EXPECT_EQ(line, "a ****");
}

// ---- Dates

TEST(Dates, Convert) {
  // The form of the input decides the direction, and a year of two digits stays one of two digits.
  // A month 13, an unknown month name or letters among the digits give empty text.
  const struct {
    std::string_view from;
    std::string_view to;
  } cases[] = {{"20140305", "05-MAR-2014"},
               {"05-MAR-2014", "20140305"},
               {"140305", "05-MAR-14"},
               {" 5-MAR-14", "140305"},
               {"20141305", ""},
               {"05-MAX-2014", ""},
               {"2014AB05", ""},
               {"", ""}};
  for (const auto& c : cases) EXPECT_EQ(UTDCNV(c.from), c.to) << c.from;
  EXPECT_EQ(UTDCNV(UTDATE()), UTTDAY());
  EXPECT_EQ(UTDCNV("05-MAR-2014  14:07:59"), "20140305"); // the time does not count
  EXPECT_EQ(UTDATF("SHORT", "05-MAR-2014 at noon").text, "20140305");
}

TEST(Dates, DayNumbers) {
  // The second date is subtracted from the first, and the two may have different forms.
  EXPECT_EQ(UTDATF("DIF", "20131220", "28-FEB-1999").result, 5409);
  EXPECT_EQ(UTDATF("dif", "20140305", "01-mar-2014").result, 4);
  EXPECT_EQ(UTDATF("JULIAN", "20000101").result, 2451545); // noon of that day, by definition
  EXPECT_EQ(UTDATF("FORMAT", "20000101").result, 1);
  EXPECT_EQ(UTDATF("FORMAT", "01-JAN-2000").result, 2);
  EXPECT_EQ(UTDATF("LONG", "20000101").text, "01-JAN-2000");
  // One digit short, month 13, day 32 and a year of two digits: each is refused with -1.
  for (const std::string_view date : {"2000010", "20001301", "20000132", "01-JAN-00"}) {
    EXPECT_EQ(UTDATF("FORMAT", date).result, -1) << date;
  }
  EXPECT_EQ(UTDATF("DIF", "20000101", "soon").result, -1);
}

// ---- Named values

TEST(NamedValues, HundredAtMost) {
  resetNamedValues();
  // N0 to N99 fill the hundred places, so N100 is dropped and reads as empty. A name already there
  // can still get a new value, as N5 does. Capitals count in names.
  for (int i = 0; i < 101; ++i) UTNVAL("N" + std::to_string(i), "v");
  UTNVAL("N5", "new");
  EXPECT_EQ(UTNVAL("N5"), "new");
  EXPECT_EQ(UTNVAL("n5"), "");
  EXPECT_EQ(UTNVAL("N99"), "v");
  EXPECT_EQ(UTNVAL("N100"), "");
  resetNamedValues();
}

// ---- Files

class Files : public testing::Test {
protected:
  // The units are closed here because this body runs before the folder member is destroyed.
  ~Files() override { closeAllUnits(); }
  TempDir dir;
};

// "NEW" moves the present file to .bak, over an older one: "old" replaces "older" there.
TEST_F(Files, NewKeepsTheFileBefore) {
  writeFile("RUN.LIS", "old\n");
  writeFile("RUN.LIS.bak", "older\n");
  ASSERT_EQ(UTOPEN(20, UTCAT3("", "RUN", ".LIS"), "NEW"), 0);
  EXPECT_EQ(unitOfFile(dir.path().string() + "/RUN.LIS"), 20);
  EXPECT_EQ(writeRecord(20, "new"), 0);
  EXPECT_EQ(UTCLOS(20), 0);
  EXPECT_EQ(readFile("RUN.LIS"), "new\n");
  EXPECT_EQ(readFile("RUN.LIS.bak"), "old\n");

  // A file cannot be renamed over a folder, so this blocks the way to DIR.bak and the open has to
  // fail.
  std::filesystem::create_directory("DIR.bak");
  writeFile("DIR", "kept\n"); // cannot be moved away: it must not be overwritten
  EXPECT_EQ(UTIOER(UTOPEN(20, "DIR", "NEW")), "   601:FILE ALREADY EXISTS");
  EXPECT_EQ(readFile("DIR"), "kept\n");
  std::filesystem::create_directory("folder");
  EXPECT_EQ(UTIOER(UTOPEN(20, "folder", "NEW")), "   601:FILE ALREADY EXISTS");
  EXPECT_TRUE(std::filesystem::exists("folder")); // only files make room
}

// So many programs do it at the same moment; answers how many failed.
template <class Action>
static int failuresAtOnce(int programs, Action action) {
  // The pipe is a starting gate: nothing is ever written to it, and a read on it returns only when
  // its last write end is closed.
  int gate[2];
  if (pipe(gate) != 0) return programs;
  for (int i = 0; i < programs; i++)
    if (fork() == 0) {
      // Each child must close its own copy of the write end, or its read would never come to the
      // end.
      close(gate[1]);
      char none = 0;
      // At the end of the pipe read gives 0, and then the action runs. _exit leaves without the
      // exit handlers and stream buffers copied from the parent.
      _exit(read(gate[0], &none, 1) != 0 || action(i) != 0); // waits until all are there
    }
  close(gate[0]);
  // Closes the last write end once all children are started, which lets them go together.
  close(gate[1]);
  int failures = 0;
  for (int i = 0; i < programs; i++) {
    // The start value counts as a failure, so a child that could not be forked, and for which
    // wait() finds nothing, is counted too. A child ended by a signal also gives a status other
    // than 0.
    int status = -1;
    wait(&status);
    failures += status != 0;
  }
  return failures;
}

// Many runs start at once in one folder, and each makes its log.
TEST_F(Files, NewIsMadeByManyProgramsAtOnce) {
  // From the second round on RUN.LOG is already there, so all eight programs also compete to move
  // it out of the way.
  for (int start = 0; start < 40; start++)
    ASSERT_EQ(failuresAtOnce(8, [](int) { return UTOPEN(20, "RUN.LOG", "NEW"); }), 0);
}

TEST_F(Files, TwoProgramsThatTakeANameAtOnceBothKeepTheirFiles) {
  for (int start = 0; start < 500; start++) {
    // A name of its own for each round, so the .bak read below can only come from this round.
    const std::string name = "RUN" + std::to_string(start);
    writeFile("0", "0");
    writeFile("1", "1");
    ASSERT_EQ(failuresAtOnce(2, [&](int i) { return takeName(std::to_string(i), name); }), 0);
    // Either program may come second, so both orders are right. A lost file would show as a
    // missing digit or a digit that stands twice.
    const std::string both = readFile(name) + readFile(name + ".bak");
    ASSERT_TRUE(both == "01" || both == "10") << both << " after " << start;
  }
}

TEST_F(Files, ATakenNameMovesOnlyFiles) {
  const auto take = [](const std::string& name) {
    writeFile("new", "new");
    return takeName("new", name);
  };
  writeFile("kept", "old");
  // Both names now mean the same file. By POSIX a rename from one to the other succeeds without
  // doing anything, so it would not free the name.
  std::filesystem::create_hard_link("kept", "kept.bak");
  EXPECT_EQ(take("kept"), 0);
  EXPECT_EQ(readFile("kept") + readFile("kept.bak"), "newold");
  // The link points to nothing. It is replaced itself, and its target is not created.
  std::filesystem::create_symlink("nowhere", "link");
  EXPECT_EQ(take("link"), 0);
  EXPECT_EQ(readFile("link"), "new");
  std::filesystem::create_directory("folder");
  EXPECT_EQ(take("folder"), EISDIR);
  writeFile("new", "new");
  // The file stays open while its name changes, and place() must then answer with the new path.
  File open;
  EXPECT_EQ(open.open("new", OpenMode::read), 0);
  EXPECT_EQ(takeName("new", "moved"), 0);
  EXPECT_EQ(open.place(), absolutePath("moved")) << "who watches the folder hears of it";
  EXPECT_EQ(takeName("none", "kept"), ENOENT);
  EXPECT_EQ(readFile("kept"), "new") << "nothing has changed";
}

TEST_F(Files, OpenFailuresHaveTheirTexts) {
  std::filesystem::create_directory("folder");
  EXPECT_EQ(UTIOER(UTOPEN(20, "none.txt", "OLD")), "    29:FILE NOT FOUND");
  EXPECT_EQ(UTIOER(UTOPEN(20, "folder", "READ")), "    30:OPEN FAILURE");
  EXPECT_EQ(UTIOER(UTOPEN(20, "", "NEW")), "    43:FILE NAME SPECIFICATION ERROR");
  EXPECT_EQ(UTIOER(UTOPEN(20, "x", "WRITE")), "    45:KEYWORD VALUE ERROR IN OPEN STATEMENT");
  EXPECT_EQ(UTIOER(UTOPEN(20, "x", "NEW", "UNFORMATTED=ab")), "    45:KEYWORD VALUE ERROR IN OPEN STATEMENT");
  // A failed open leaves the unit closed, and a wrong keyword is noticed before any file is made.
  EXPECT_FALSE(unitIsOpen(20));
  EXPECT_EQ(UTIOER(9999), "OPERATING SYSTEM MESSAGE NO.:   9999");
  EXPECT_FALSE(fileExists("x"));
}

TEST_F(Files, LinesAreReadAppendedAndStepped) {
  // Both kinds of line end, and a last line without one. Reading drops the "\r" as well.
  writeFile("a.txt", "one\r\ntwo\nthree");
  std::string line;
  ASSERT_EQ(UTOPEN(20, "a.txt", "OLD"), 0);
  EXPECT_EQ(readRecord(20, line), 0);
  EXPECT_EQ(line, "one");
  while (readRecord(20, line) == 0) {
  }
  EXPECT_EQ(backspaceUnit(20), 0); // the end itself
  EXPECT_EQ(backspaceUnit(20), 0);
  EXPECT_EQ(readRecord(20, line), 0);
  EXPECT_EQ(line, "three");
  // After "three" was read, two steps back lead to the start of "two". Writing there cuts off all
  // that follows, while the first line keeps its own line end.
  EXPECT_EQ(backspaceUnit(20), 0);
  EXPECT_EQ(backspaceUnit(20), 0);
  EXPECT_EQ(writeRecord(20, "2"), 0); // becomes the last
  UTCLOS(20);
  EXPECT_EQ(readFile("a.txt"), "one\r\n2\n");

  writeFile("cut.txt", "no line end");
  // The last line is not complete, so a line end is added before the new record. Otherwise the two
  // would run together.
  ASSERT_EQ(UTOPEN(20, "cut.txt", "APPEND"), 0);
  writeRecord(20, "2");
  UTCLOS(20);
  EXPECT_EQ(readFile("cut.txt"), "no line end\n2\n");

  ASSERT_EQ(UTOPEN(20, "a.txt", "APPEND"), 0);
  writeRecord(20, "3");
  // A file opened to append can also be read from its start.
  rewindUnit(20);
  EXPECT_EQ(readRecord(20, line), 0);
  EXPECT_EQ(line, "one");
  ASSERT_EQ(UTOPEN(20, "a.txt", "READ"), 0); // closes it first
  EXPECT_EQ(UTIOER(writeRecord(20, "4")), "    47:WRITE TO READONLY FILE");
  EXPECT_EQ(readFile("a.txt"), "one\r\n2\n3\n");
}

TEST_F(Files, BinaryRecordsStandBetweenTheirLengths) {
  const std::array<float, 2> values{1.0f, -2.5f};
  std::vector<std::byte> record;
  ASSERT_EQ(UTOPEN(20, "a.bin", "NEW", "UNFORMATTED"), 0);
  EXPECT_EQ(writeRecord(20, std::as_bytes(std::span(values))), 0);
  EXPECT_EQ(writeRecord(20, std::span<const std::byte>()), 0);
  // The first step goes back over the empty record, the second over the one with the two numbers.
  EXPECT_EQ(backspaceUnit(20), 0);
  EXPECT_EQ(backspaceUnit(20), 0);
  EXPECT_EQ(readRecord(20, record), 0);
  EXPECT_TRUE(std::ranges::equal(record, std::as_bytes(std::span(values))));
  EXPECT_EQ(readRecord(20, record), 0);
  EXPECT_TRUE(record.empty());
  EXPECT_EQ(readRecord(20, record), endOfFile);
  UTCLOS(20);
  // Each record has its byte count before and behind it, lowest byte first: 4 + 8 + 4 bytes for
  // the two numbers and 4 + 4 for the empty record make 24.
  EXPECT_EQ(readFile("a.bin"), std::string("\x08\0\0\0\0\0\x80\x3f\0\0\x20\xc0\x08\0\0\0\0\0\0\0\0\0\0\0", 24));

  // Lengths that do not hold what they say are refused, not followed.
  for (const std::string& damage : {std::string("\xff\xff\xff\x7f"
                                                "abcd",
                                                8),
                                    std::string("\x02\0\0\0ab\x03\0\0\0", 10), std::string("\x02\0", 2)}) {
    // In turn: a length far beyond the end of the file, a length behind the data that differs from
    // the one before it, and a file that ends within its first length.
    writeFile("b.bin", damage);
    ASSERT_EQ(UTOPEN(20, "b.bin", "OLD", "UNFORMATTED"), 0);
    EXPECT_EQ(UTIOER(readRecord(20, record)), "    35:SEGMENTED RECORD FORMAT ERROR");
  }
}

TEST_F(Files, DirectRecordsByNumber) {
  std::array<std::int32_t, 4> words{1, 2, 3, 4};
  ASSERT_EQ(UTDAOP(20, "a.db", "NEW", 4), 0);
  // Record 3 is written before record 2 exists, so records can come in any order. Numbers count
  // from 1.
  EXPECT_EQ(UTDART("W", 20, 3, words), 0);
  // Only two of the four words are given, and the rest of the record reads back as zeros.
  EXPECT_EQ(UTDART("W", 20, 2, std::span(words).first(2)), 0);
  EXPECT_EQ(UTDART("R", 20, 2, words), 0);
  EXPECT_EQ(words, (std::array<std::int32_t, 4>{1, 2, 0, 0}));
  EXPECT_EQ(UTDART("R", 20, 3, words), 0);
  EXPECT_EQ(words, (std::array<std::int32_t, 4>{1, 2, 3, 4}));
  EXPECT_EQ(UTDART("R", 20, 4, words), -3);
  EXPECT_EQ(UTDART("X", 20, 1, words), -999);
  EXPECT_EQ(UTDART("R", 20, 0, words), 25);
  UTDACL(20);
  // Three records of four words with four bytes each.
  EXPECT_EQ(std::filesystem::file_size("a.db"), 48U);
}

TEST_F(Files, ScratchFileHasNoName) {
  std::string line;
  ASSERT_EQ(UTOPEN(20, "", "SCRATCH"), 0);
  writeRecord(20, "text");
  rewindUnit(20);
  EXPECT_EQ(readRecord(20, line), 0);
  EXPECT_EQ(line, "text");
  EXPECT_EQ(unitFileName(20), "");
  // The unit is still open here, so the scratch file has no entry in the folder even while it is
  // in use.
  EXPECT_TRUE(std::filesystem::is_empty("."));
}

TEST_F(Files, TemporaryNamesDifferBetweenRuns) {
  EXPECT_TRUE(UTTMPN().ends_with(std::to_string(processId()))) << UTTMPN(); // the whole number
}

TEST_F(Files, Rename) {
  writeFile("a", "a");
  writeFile("b", "b");
  // A missing source gives 1 and leaves the target alone, while the next call replaces an existing
  // target.
  EXPECT_EQ(UTRENM("none", "b"), 1);
  EXPECT_EQ(UTRENM("a", "b"), 0);
  EXPECT_EQ(readFile("b"), "a");
  EXPECT_EQ(UTRENM("b", "no/such/folder"), -1);
  EXPECT_EQ(UTRENM("b", std::string(256, 'b')), -2);
  // Neither of the two failed calls has moved or changed the file.
  EXPECT_EQ(readFile("b"), "a");
}

// ---- A run

class RunTest : public Files {
protected:
  // Output, messages, named values and arguments belong to the whole process, so they are cleared
  // before a test as well as after it.
  RunTest() { clear(); }
  // Runs before the destructor of Files, so the modules are reset while the units are still open.
  ~RunTest() override { clear(); }

  static void clear() {
    GlOutReset();
    resetMessages();
    resetNamedValues();
    ArgReset();
  }
};

TEST_F(RunTest, LogHoldsTheBannerAndAllThatIsShown) {
  writeFile("QUARNELO.MLG", "the run before\n");
  testing::internal::CaptureStdout();
  MSGINI();
  UTSTRT(version, "SHORT");
  message(Severity::warning, "Hello");
  // The log is read only after the stop, when the last lines have been written.
  UTSTOP();
  flushStandardOutput();
  const std::string shown = testing::internal::GetCapturedStdout();
  EXPECT_EQ(readFile("QUARNELO.MLG.bak"), "the run before\n");

  const std::vector<std::string> log = linesOf("QUARNELO.MLG");
  ASSERT_GT(log.size(), 30U);
  EXPECT_EQ(log.back(), "    ** Hello");
  // The name is spaced to 15 characters. The frame of 26 leaves 24 inside, so four blanks go
  // before it and five behind.
  EXPECT_EQ(log[17], " " + std::string(26, ' ') + "*    Q U A R N E L O     *");
  EXPECT_EQ(log[15], " " + std::string(26, ' ') + std::string(26, '*'));
  EXPECT_EQ(log[25].substr(0, 25), "   Program id   : 6.4-02 ");

  std::string expected; // the log is what was shown, each line after a blank
  // Relies on the blank at the start of each log line: substr(1) throws on an empty one.
  for (const std::string& line : log) expected += line.substr(1) + "\n";
  const auto withoutEndBlanks = [](std::string text) {
    // Takes away one blank before a line end at a time until none is left, so a longer row of
    // blanks goes too.
    for (std::size_t at; (at = text.find(" \n")) != std::string::npos;) text.erase(at, 1);
    return text;
  };
  EXPECT_EQ(withoutEndBlanks(shown), withoutEndBlanks(expected));
}

TEST_F(RunTest, LogAndInputFilesByNamedValue) {
  // This value keeps the log from being opened at all. Any other value used below is the name of
  // the log.
  UTNVAL("OUTNAME", "NOOPEN");
  UTSTRT(version, "NONE");
  EXPECT_TRUE(std::filesystem::is_empty("."));
  UTNVAL("OUTNAME", "other.log");
  UTSTRT(version, "NONE");
  EXPECT_EQ(unitFileName(6), "other.log");
  // A second open with "NEW" would have moved the log to other.log.bak.
  UTSTRT(version, "NONE"); // it is open already
  EXPECT_FALSE(fileExists("other.log.bak"));

  UTNVAL("INPNAME", "none.inp");
  EXPECT_EXIT(UTSTRT(version, "NONE"), testing::ExitedWithCode(2), "Error opening none.inp\n.*29:FILE NOT FOUND");
  ArgSetText("RUN-MODE", "batch");
  // In batch mode only the first line is said. The anchors make the test fail if the system's text
  // follows it.
  EXPECT_EXIT(UTSTRT(version, "NONE"), testing::ExitedWithCode(2), "^Error opening none.inp\n$");
}

TEST_F(RunTest, EveryStepOfTheStopRunsOnce) {
  // Filled out of order; the second one fails, the third one stops the program again.
  const auto stop = [](int code) {
    // Standard error is what EXPECT_EXIT compares, so the order of the words there is the order of
    // the steps.
    const auto say = [](std::string_view text) { writeStandardError(text); };
    atStop(StopStep::log, [say] { say("log."); });
    atStop(StopStep::parent, [say] {
      say("parent.");
      // A stop within the stop neither starts the steps again nor skips the rest: the log step
      // still follows, and the first exit code stays.
      UTEXIT(0);
    });
    atStop(StopStep::database, [say] { say("database."); });
    atStop(StopStep::journal, [say, code] {
      say("journal.");
      if (code != 3) throw std::runtime_error("disc full");
    });
    UTEXIT(code);
  };
  EXPECT_EXIT(stop(3), testing::ExitedWithCode(3), "^database.journal.parent.log.$");
  // The exception is reported and the later steps still run, but the exit code 0 becomes 2.
  EXPECT_EXIT(stop(0), testing::ExitedWithCode(2), "^database.journal.Error while stopping: disc full\nparent.log.$");
}

TEST_F(RunTest, WhatNobodyCaughtEndsInOrder) {
  // With noexcept the exception ends in std::terminate. Without it the test framework would catch
  // the exception itself, and the handling under test would not be reached.
  const auto stop = []() noexcept {
    connectStop();
    atStop(StopStep::database, [] { writeStandardError(afterInternalError() ? "last save" : "save"); });
    const std::function<void()> work = [] { throw std::bad_alloc(); };
    work();
  };
  EXPECT_EXIT(stop(), testing::ExitedWithCode(2), "there is no memory left.\n.*\nlast save");
}

TEST_F(RunTest, LowerLayersStopTheSameWay) {
  const auto stop = [] {
    // Links stopProgram() to the steps of atStop(), so that a stop from a lower layer also saves,
    // and keeps its exit code 4.
    connectStop();
    atStop(StopStep::database, [] { writeStandardError("saved"); });
    stopProgram(4);
  };
  EXPECT_EXIT(stop(), testing::ExitedWithCode(4), "saved");
}

// ---- Banner

TEST_F(RunTest, BannerOfAListingFile) {
  VersionRecord full = version;
  // These 106 characters fit no line of 79, so the subtitle must be broken there, and the notes of
  // 120 are expected in pieces of 50, 50 and 20.
  full.subtitle = std::string(75, 's') + "-" + std::string(30, 't');
  full.further = std::string(120, 'n');
  const struct {
    std::string_view option;
    std::size_t width;
    std::string_view first;
  } cases[] = {{"SHORT", 79, " "},        {"SHORT/SMALL", 79, " "}, {"NARROW", 79, "1"},
               {"NARROW/SMALL", 79, "1"}, {"LONG", 131, "1"},       {"WIDE", 131, "1"}};
  for (const auto& c : cases) {
    // "NEW" gives each option an empty file, so the lines read back belong to one banner only.
    ASSERT_EQ(UTOPEN(20, "a.lis", "NEW"), 0);
    UTBANR(20, full, c.option);
    UTCLOS(20);
    const std::vector<std::string> lines = linesOf("a.lis");
    std::string all;
    for (const std::string& line : lines) {
      EXPECT_LE(line.size(), c.width) << c.option;
      all += line + "\n";
    }
    // The first column is Fortran's carriage control: "1" starts a new page, and the short banners
    // go on with a blank.
    EXPECT_EQ(lines[0], c.first) << c.option;
    // Nothing of a long subtitle and of the notes is lost.
    EXPECT_TRUE(contains(all, std::string(75, 's'))) << c.option;
    EXPECT_TRUE(contains(all, "t\n")) << c.option;
    EXPECT_TRUE(contains(all, "   " + std::string(50, 'n') + "\n")) << c.option;
    EXPECT_TRUE(contains(all, "   " + std::string(20, 'n') + "\n")) << c.option;
  }
  ASSERT_EQ(UTOPEN(20, "a.lis", "NEW"), 0);
  // With "NONE" not even an empty line is written.
  UTBANR(20, full, "NONE");
  UTCLOS(20);
  EXPECT_EQ(readFile("a.lis"), "");
}
