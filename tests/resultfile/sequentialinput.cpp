/*
 * Writes small sequential files, reads them with SequentialInput and compares the records, the
 * statuses and the text of problem(). The fixture opens a scratch result file and calls RSPTAB
 * before anything is read, and groups such as GCOORD are added with PTAB73 first. readText stores
 * a text and hands it to readAll, which calls GREC73 until the file ends or an error comes. Both
 * forms are covered, with round trips through SequentialOutput as well as damaged and endless
 * files.
 */
#include "resultfile/sequentialinput.h"

#include "base/output.h"
#include "platform/process.h"
#include "resultfile/openresults.h"
#include "resultfile/sequentialoutput.h"
#include "support/messages/messages.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <cstring>
#include <gtest/gtest.h>

namespace {

using Read = std::pair<std::string, Record>;

class SequentialInputTest : public testing::Test {
protected:
  // RSPTAB comes after OPEN73 because groups are made in the open result file.
  SequentialInputTest() {
    MSGINI();
    OPEN73("", "SCRATCH");
    RSPTAB();
  }
  ~SequentialInputTest() override {
    CLOS73();
    resetMessages();
  }

  // The records that come with status 0, and the last status.
  std::vector<Read> readAll(const char* name, SequentialInput::Form form) {
    // The same input is opened again for each file of a test, so open must forget the file before.
    EXPECT_EQ(input.open(name, form), 0);
    std::vector<Read> records;
    Read next;
    // A positive status, such as that of a record cut or left out, does not end the loop; a
    // negative one or resultEndOfFile does. statuses keeps growing over several calls, while
    // status holds just the last one.
    do {
      status = input.GREC73(next.first, next.second);
      if (status == 0) records.push_back(next);
      statuses.push_back(status);
    } while (status >= 0 && status != resultEndOfFile);
    return records;
  }
  std::vector<Read> readText(std::string_view text) {
    writeFile("A.TOB", text);
    return readAll("A.TOB", SequentialInput::Form::text);
  }

  // Declared before input, so that it is destroyed after it and the folder outlives the reader.
  TempDir dir;
  SequentialInput input;
  int status = 0;
  std::vector<int> statuses;
};

const std::string end = "IEND      4.00000000E+00\n";

} // namespace

TEST_F(SequentialInputTest, NumbersStandInTheirColumns) {
  // The fields are cut by column and not at blanks: the first case has two numbers of 16
  // characters with nothing between them. A blank field is 0, the exponent may have D or no letter
  // at all, and 1E-60 is too small for a float and becomes 0.
  const struct {
    const char* fields; // two of 16 columns
    float first, second;
  } cases[] = {
      {"-1.12345678E+010-2.1234567890E+1", -1.12345678e10f, -21.234568f}, // they touch
      {"                  2.50000000E+00", 0, 2.5f},
      {"  1.50000000D+01  1.50000000+001", 15, 15},
      {"              7.     .5000000000", 7, 0.5f},
      {"  1.00000000E-60", 0, 0},
  };
  for (const auto& each : cases) {
    const std::string fields = each.fields;
    const auto records = readText("W1MOTION  4.00000000E+00  1.00000000E+00" + fields + "\r\n" + end);
    ASSERT_EQ(records.size(), 1u) << fields;
    EXPECT_EQ(records[0], Read("W1MOTION", {4, 1, each.first, each.second})) << fields;
  }
  // Fortran fills a field with asterisks when a number does not fit, so this must be an error and
  // not a 0.
  EXPECT_TRUE(readText("W1MOTION  4.00000000E+00  1.00000000E+00         *******\n" + end).empty());
  EXPECT_EQ(status, resultTextError);
  EXPECT_EQ(input.problem(), "Line 1: This is no number.");
}

// What the program writes it reads again, of all kinds.
TEST_F(SequentialInputTest, ReadsWhatIsWritten) {
  Record motion(2500);
  for (std::size_t i = 0; i < motion.size(); i++) motion[i] = static_cast<float>(i);
  motion[0] = 2500;
  Record text{0, 1, 2, 2, 0}, name{0, 7, 116, 0};
  // Each line comes back filled with blanks to 72 characters, so the texts are made that long
  // beforehand: 7 + 65 and 8 + 64.
  putText(text, std::string("A barge") + std::string(65, ' '));
  putText(text, std::string("of steel") + std::string(64, ' '));
  putText(name, "Deck            ");
  text[0] = static_cast<float>(text.size());
  name[0] = static_cast<float>(name.size());
  PTAB73("GCOORD", 1);
  PTAB73("TDSETNAM", 1);
  const std::vector<Read> records{{"GCOORD", {9, 1, 2, 3, 4, 5, 6, 7, 8}},
                                  {"W1MOTION", motion},
                                  {"TEXT", text},
                                  {"TDSETNAM", name},
                                  {"W1MOTION", {5, 1, 2, 3, 4}}};
  for (auto [file, out, in] : {std::tuple("A.TOB", SequentialOutput::Form::text, SequentialInput::Form::text),
                               std::tuple("A.TOJ", SequentialOutput::Form::binary, SequentialInput::Form::binary)}) {
    SequentialOutput output;
    ASSERT_EQ(output.open(file, out), 0);
    for (const auto& [group, words] : records) output.PRES73(group, words);
    // Closing comes before reading, since it completes the file with its IEND.
    ASSERT_EQ(output.close(), 0);
    const std::vector<Read> read = readAll(file, in);
    ASSERT_EQ(read.size(), records.size()) << input.problem();
    for (std::size_t i = 0; i < records.size(); i++) {
      EXPECT_EQ(read[i].first, records[i].first);
      // Texts in words are no numbers that could be compared.
      ASSERT_EQ(read[i].second.size(), records[i].second.size()) << records[i].first;
      // Characters packed into a float can form a NAN, which is not equal to itself, so the bytes
      // are compared. The check of the sizes before this keeps memcmp inside both records.
      EXPECT_EQ(std::memcmp(read[i].second.data(), records[i].second.data(), 4 * read[i].second.size()), 0)
          << records[i].first;
    }
  }
}

// Without IRECSIZE the words of a result come four at a time, after a blank name.
TEST_F(SequentialInputTest, BinaryCardsAndLongWords) {
  std::string bytes;
  // Builds an unformatted Fortran record, with its length in bytes before and after the data.
  // Eight bytes of name and four words make 24 for float and 40 for double.
  const auto record = [&]<class Word>(std::string name, std::initializer_list<Word> words) {
    const auto length = static_cast<std::uint32_t>(8 + words.size() * sizeof(Word));
    const std::string mark(reinterpret_cast<const char*>(&length), sizeof length);
    name.resize(8, ' ');
    bytes += mark + name + std::string(reinterpret_cast<const char*>(words.begin()), length - 8) + mark;
  };
  record("W1MOTION", {6.0f, 1.0f, 2.0f, 3.0f});
  // The length 6 was announced, so 4 and 5 are taken and the two zeros that fill the card are
  // dropped.
  record("", {4.0f, 5.0f, 0.0f, 0.0f});
  // The cards behind this one hold doubles; their words are narrowed, so 0.1 is expected as 0.1f.
  record("FORMAT24", {2.0f, 24.16f, 0.0f, 0.0f});
  record("W1MOTION", {5.0, 1.0, 3.0, 0.1});
  record("", {0.2, 0.0, 0.0, 0.0});
  record("IEND", {4.0, 0.0, 0.0, 0.0});
  writeFile("A.TOJ", bytes);
  EXPECT_EQ(readAll("A.TOJ", SequentialInput::Form::binary),
            (std::vector<Read>{{"W1MOTION", {6, 1, 2, 3, 4, 5}}, {"W1MOTION", {5, 1, 3, 0.1f, 0.2f}}}))
      << input.problem();
}

TEST_F(SequentialInputTest, TellsWhatItLeavesOut) {
  std::string text = "W1MOTION  2.00000000E+04\n";
  // The first card counts as four words, and 4999 lines of four make up the 20000 announced. All
  // of them must be passed over before UNKNOWN can be found.
  for (int i = 0; i < 4999; i++) text += "          1.00000000E+00  1.00000000E+00  1.00000000E+00  1.00000000E+00\n";
  text += "UNKNOWN   4.00000000E+00  1.00000000E+00  1.00000000E+00\n"
          "          5.00000000E+00\n" // belongs to nothing
          "W1MOTION  4.00000000E+00  1.00000000E+00  1.00000000E+00\n";
  std::vector<Read> records;
  const std::string said = told([&] { records = readText(text + end); });
  EXPECT_EQ(records, (std::vector<Read>{{"W1MOTION", {4, 1, 1, 0}}}));
  // Neither the record that is too long nor the unknown group stops the reading. The stray line
  // behind UNKNOWN gets no status of its own.
  EXPECT_EQ(statuses, (std::vector{int(resultCut), int(resultUnknownGroup), 0, int(resultEndOfFile)}));
  EXPECT_EQ(count(said, "data group W1MOTION has more than 10000 words"), 1) << said;
}

TEST_F(SequentialInputTest, CtrlCEndsAFileWithoutEnd) {
  raiseInterrupt();
  for (const auto form : {SequentialInput::Form::text, SequentialInput::Form::binary}) {
    // /dev/zero never ends, so only the interrupt can stop the reading. It was raised once and
    // must still hold for the second form.
    readAll("/dev/zero", form);
    EXPECT_LT(status, 0);
    EXPECT_TRUE(contains(input.problem(), "Reading was interrupted")) << input.problem();
  }
  GlOutNewCommand();
}

// A bad disc leaves whole sectors of them, in numbers and in texts; some programs put a few behind a number.
TEST_F(SequentialInputTest, ZeroBytesAreBlanksUnlessTheyAreAHole) {
  const std::string motion = "W1MOTION  4.00000000E+00  1.00000000E+00  2.00000000E+00",
                    text = "TEXT      1.00000000E+00  1.00000000E+00  1.00000000E+00\nA barge";
  // Puts the zero bytes at the end of the line: 99 are read as blanks, and 100 are a hole.
  const auto readWith = [&](const std::string& line, std::size_t zeros) {
    return readText(line + std::string(zeros, '\0') + "\n" + end);
  };
  EXPECT_EQ(readWith(motion, 99), (std::vector<Read>{{"W1MOTION", {4, 1, 2, 0}}}));
  EXPECT_EQ(readWith(text, 99).size(), 1u);
  EXPECT_TRUE(readWith(motion, 100).empty());
  EXPECT_EQ(input.problem(), "Line 1: The line is damaged: zero bytes in place of text.");
  EXPECT_TRUE(readWith(text, 100).empty());
  EXPECT_TRUE(contains(input.problem(), "Line 2: The line is damaged")) << input.problem();
}

// Lengths that a damaged file makes up end with the file.
TEST_F(SequentialInputTest, DamagedFilesEnd) {
  // None of these files holds what its card announces. The lengths reach from a plausible 9000
  // through negative ones to 2000000000, whose size in bytes no longer fits 32 bits.
  for (const char* card : {"W1MOTION  9.00000000E+03\n", "W1MOTION  2.00000000E+09\n",
                           "TEXT                      "
                           "                  9.00000000E+08\n",
                           "TDBODNAM -9.00000000E+08  4.10000000E+01\n",
                           "BNWALO                                      "
                           "            9.00000000E+08  9.00000000E+08\n",
                           "FORMATXX  1.20000000E+01\n"}) {
    told([&] { readText(card); });
    EXPECT_LT(status, 0) << card;
    EXPECT_FALSE(input.problem().empty()) << card;
  }
}
