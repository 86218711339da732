/*
 * Writes the same five records as text and as binary and checks the exact layout of each.
 * writeRecords makes the file in the current folder, so its caller needs a TempDir first. The text
 * is compared by columns; the binary file is read back record by record through unit 30, where the
 * first 8 bytes and the length of each are compared. In both forms the file ends with an IEND that
 * no PRES73 asked for.
 */
#include "resultfile/sequentialoutput.h"

#include "support/utilities/files.h"
#include "tools/tempdir.h"

#include <cstring>
#include <gtest/gtest.h>

namespace {

void writeRecords(std::string_view name, SequentialOutput::Form form) {
  SequentialOutput output;
  ASSERT_EQ(output.open(name, form), 0);
  Record motion(2500, 0.5f);
  motion[0] = 6.0f;
  // The span passes only the six words that the length names; the same array serves for the long
  // record later.
  EXPECT_EQ(output.PRES73("W1MOTION", std::span(motion).first(6)), 0);
  EXPECT_EQ(output.PRES73("GNODE", Record{7, 1, 2, 3, 4, 5, 6}), 0) << "model data";
  // The length may stay 0, since the card of a TEXT begins with its second word. The card of
  // TDSETNAM does show its length, 4, which does not count the name.
  Record text = {0, 1, 2, 1, 0};
  putText(text, "A barge");
  EXPECT_EQ(output.PRES73("TEXT", text), 0);
  Record set = {4, 1, 108, 0};
  putText(set, "Deck");
  EXPECT_EQ(output.PRES73("TDSETNAM", set), 0);
  motion[0] = 2500.0f;
  EXPECT_EQ(output.PRES73("W1MOTION", motion), 0);
  EXPECT_EQ(output.close(), 0);
}

TEST(SequentialOutput, TextHasItsColumns) {
  TempDir dir;
  writeRecords("A.TOB", SequentialOutput::Form::text);
  std::string text = readFile("A.TOB");
  // The search starts at 8 to step over the first W1MOTION, so the comparison stops before the
  // long record.
  EXPECT_EQ(text.substr(0, text.find("W1MOTION", 8)),
            "W1MOTION  6.00000000E+00  5.00000000E-01  5.00000000E-01  5.00000000E-01\n"
            "          5.00000000E-01  5.00000000E-01\n"
            "GNODE     1.00000000E+00  2.00000000E+00  3.00000000E+00  4.00000000E+00\n"
            "          5.00000000E+00  6.00000000E+00\n"
            "TEXT      1.00000000E+00  2.00000000E+00  1.00000000E+00  0.00000000E+00\n"
            "A barge\n"
            "TDSETNAM  4.00000000E+00  1.00000000E+00  1.08000000E+02  0.00000000E+00\n"
            "        Deck\n");
  EXPECT_TRUE(text.ends_with("\nIEND      4.00000000E+00  0.00000000E+00  0.00000000E+00  0.00000000E+00\n"));
}

TEST(SequentialOutput, BinaryRecordsHaveTheirLengths) {
  TempDir dir;
  writeRecords("A.TOJ", SequentialOutput::Form::binary);
  ASSERT_EQ(UTOPEN(30, "A.TOJ", "READ", "UNFORMATTED"), 0);
  std::vector<std::pair<std::string, std::size_t>> seen;
  std::vector<std::byte> record;
  while (readRecord(30, record) == 0)
    seen.emplace_back(std::string(reinterpret_cast<const char*>(record.data()), 8), record.size());
  UTCLOS(30);
  // 0.5 is 3F000000 in hexadecimal, stored with its low byte first, and 3F is a question mark. The
  // size 8 must be given because the string would otherwise end at its first zero byte.
  const std::string half("\0\0\0?\0\0\0?", 8); // two words of 0.5
  // The first four words of a result stand with its name in 24 bytes, and the rest follow without
  // a name in records of at most 1024 words: 2500 - 4 = 1024 + 1024 + 448. Model data such as
  // GNODE goes on in cards with a blank name.
  EXPECT_EQ(seen, (std::vector<std::pair<std::string, std::size_t>>{{"IRECSIZE", 24},
                                                                    {"W1MOTION", 24},
                                                                    {half, 8},
                                                                    {"GNODE   ", 24},
                                                                    {"        ", 24},
                                                                    {"TEXT    ", 24},
                                                                    {"A barge ", 72},
                                                                    {"TDSETNAM", 24},
                                                                    {"Deck    ", 8},
                                                                    {"W1MOTION", 24},
                                                                    {half, 4096},
                                                                    {half, 4096},
                                                                    {half, 4 * 448},
                                                                    {"IEND    ", 24}}));
}

} // namespace
