/*
 * Writes records into result files, reads them back by group and references, and compares words
 * and statuses, also after the file was reopened, grown or damaged or met a full disc. The
 * functions whose names end in 73 take no handle: they share the file that OPEN73 opened, its
 * groups and the place of its walk. A test therefore opens a file, makes the groups it needs with
 * PTAB73 and then writes; after reopening a file with results it calls CSEL73 before it reads or
 * adds records. writeAll and readAll are a pair: the second expects what the first put in.
 */
#include "resultfile/resultfile.h"

#include "datahandling/datafiles.h"
#include "platform/files.h"
#include "tools/fulldisc.h"
#include "tools/tempdir.h"

#include <cmath>
#include <cstring>
#include <gtest/gtest.h>

namespace {

class ResultFiles : public testing::Test {
protected:
  // This body runs before dir_ is destroyed, so the result file is closed while its folder still
  // exists.
  ~ResultFiles() override { CLOS73(); }

  // A record of so many words that begins with its length and its references.
  static Record record(std::size_t length, std::vector<float> references, float last) {
    // The words start as zeros, so record(8, {7, 0, 0, 0, 4}, 1) gives 8, 7, 0, 0, 0, 4, 0, 1. The
    // length must be at least one more than the number of references; at just that length, last
    // replaces the final reference.
    Record words(length);
    words[0] = static_cast<float>(length);
    std::copy(references.begin(), references.end(), words.begin() + 1);
    words.back() = last;
    return words;
  }

  static void writeAll() {
    PTAB73("WGLOBDEF", 0);
    PTAB73("W1MOTION", 2);
    PTAB73("WGRESPON", 3);
    PTAB73("WPRECISE", 201);
    EXPECT_EQ(PRES73("WGLOBDEF", record(5, {}, 1025.0f)), 0);
    // Bodies and combinations go in from high to low, so that a walk in rising order cannot merely
    // repeat the order of writing. The last word tells the records apart: body 2 with combination
    // 3 ends in 23.
    for (float body : {2.0f, 1.0f})
      for (float combination : {3.0f, 1.0f})
        EXPECT_EQ(PRES73("W1MOTION", record(16, {body, combination}, 10.0f * body + combination)), 0);
    EXPECT_EQ(PRES73("WGRESPON", record(9000, {1, 7, 40}, 4.5f)), 0);
    EXPECT_EQ(PRES73("WPRECISE", record(10, {3}, 0.1f)), 0);
    Record text = {0, 0, 0, 2, 0};
    putText(text, "A barge of 100 m");
    putText(text, "second line");
    // putText appends to the record, so its length is known only when both texts are in it.
    text[0] = static_cast<float>(text.size());
    EXPECT_EQ(PRES73("TEXT", text), 0) << "a data group that the program knows";
  }

  static void readAll() {
    Record words;
    EXPECT_EQ(GRES73("WGLOBDEF", {1}, words), 0);
    EXPECT_EQ(words, record(5, {}, 1025.0f));
    EXPECT_EQ(GRES73("W1MOTION", {2, 3}, words), 0);
    EXPECT_EQ(words, record(16, {2, 3}, 23.0f));
    EXPECT_EQ(GRES73("WGRESPON", {1, 7, 40}, words), 0);
    EXPECT_EQ(words, record(9000, {1, 7, 40}, 4.5f));
    EXPECT_EQ(GRES73("WPRECISE", {3}, words), 0);
    EXPECT_EQ(words, record(10, {3}, 0.1f));
    std::vector<std::string> lines;
    EXPECT_EQ(GTXT73("TEXT", {1}, lines), 0);
    EXPECT_EQ(lines, (std::vector<std::string>{"A barge of 100 m", "second line"}));

    // The table spans bodies 1 to 2 and combinations 1 to 3. The pair 1, 2 lies inside it but was
    // not written; combination 4 and body -1 lie outside, which has another status.
    EXPECT_EQ(GRES73("W1MOTION", {1, 2}, words), resultNoRecord);
    EXPECT_EQ(GRES73("W1MOTION", {1, 4}, words), resultOutsideTable);
    EXPECT_EQ(GRES73("W1MOTION", {-1, 1}, words), resultOutsideTable);
    EXPECT_EQ(GRES73("W1PANEL", {1, 1}, words), resultNoGroup);
    EXPECT_EQ(GRES73("WBODY", {1}, words), resultUnknownGroup);
  }

  // Collects the first two references of each record until GREC73 gives a status other than 0. The
  // place of the walk belongs to the open file, so a call goes on behind the last record read and
  // does not start over.
  static std::vector<References> walk(std::string_view group) {
    std::vector<References> seen;
    Record words;
    while (GREC73(group, words) == 0) seen.push_back({wholeNumber(words[1]), wholeNumber(words[2]), 0});
    return seen;
  }

  TempDir dir_;
};

TEST_F(ResultFiles, RecordsComeBackFromAScratchFileAndFromAReopenedOne) {
  ASSERT_EQ(OPEN73("", "SCRATCH"), ResultFile::empty);
  writeAll();
  readAll();
  // The scratch file is still open here and the new one takes its place. Had its records come
  // along, PRES73 in writeAll would answer resultExists.
  ASSERT_EQ(OPEN73("A.TOQ", "NEW"), ResultFile::empty);
  writeAll();
  readAll();
  ASSERT_EQ(CLOS73(), 0);

  std::string before = readFile("A.TOQ");
  // Without write permission, and with the old bytes kept in before, the test shows that reading
  // needs no write access and that the refused PRES73 leaves the file as it was.
  std::filesystem::permissions("A.TOQ", std::filesystem::perms::owner_read);
  ASSERT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::results);
  int superelement = 0;
  ASSERT_EQ(CSEL73(0, &superelement), 0);
  EXPECT_EQ(superelement, 1);
  readAll();
  EXPECT_EQ(PRES73("W1MOTION", record(16, {5, 5}, 1.0f)), resultProtected);
  EXPECT_EQ(CLOS73(), 0);
  EXPECT_EQ(readFile("A.TOQ"), before);
}

TEST_F(ResultFiles, ARecordAddedLaterIsFoundBesideTheOthers) {
  OPEN73("A.TOQ", "NEW");
  writeAll();
  CLOS73();
  ASSERT_EQ(OPEN73("A.TOQ", "OLD"), ResultFile::results);
  CSEL73();
  // Body 30 lies far beyond bodies 1 and 2 of writeAll, so the table of references must grow
  // without losing the older records.
  EXPECT_EQ(PRES73("W1MOTION", record(16, {30, 1}, 2.0f)), 0);
  CLOS73();
  ASSERT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::results);
  CSEL73();
  Record words;
  EXPECT_EQ(GRES73("W1MOTION", {30, 1}, words), 0);
  EXPECT_EQ(GRES73("W1MOTION", {2, 3}, words), 0);
  EXPECT_EQ(GNRC73("W1MOTION").records, 5);
  EXPECT_EQ(GNRC73("WGRESPON").records, 1);
}

TEST_F(ResultFiles, AWalkMeetsEveryRecordOnce) {
  OPEN73("", "SCRATCH");
  writeAll();
  const std::vector<References> lastFastest = {{1, 1}, {1, 3}, {2, 1}, {2, 3}};
  EXPECT_EQ(GRST73("W1MOTION"), 0);
  EXPECT_EQ(walk("W1MOTION"), lastFastest);
  EXPECT_EQ(walk("W1MOTION"), lastFastest) << "it starts again after its end";
  EXPECT_EQ(GRST73("W1MOTION", WalkOrder::firstFastest), 0);
  EXPECT_EQ(walk("W1MOTION"), (std::vector<References>{{1, 1}, {2, 1}, {1, 3}, {2, 3}}));

  // Reading by reference moves the walk.
  GRST73("W1MOTION", WalkOrder::lastFastest);
  Record words;
  // The walk now stands on body 1 with combination 3, so 2, 1 and 2, 3 are left.
  GRES73("W1MOTION", {1, 3}, words);
  EXPECT_EQ(walk("W1MOTION"), (std::vector<References>{{2, 1}, {2, 3}}));
  EXPECT_EQ(recordsOf("W1MOTION"), lastFastest);
  EXPECT_EQ(GREC73("WFKPOINT", words), resultUnknownGroup);
}

TEST_F(ResultFiles, LoadsShareTheirReferences) {
  OPEN73("", "SCRATCH");
  for (float value : {1.0f, 2.0f, 3.0f}) {
    // The references of a load are 7 and 4, in words 2 and 6, as the PREM73 below names them.
    // Equal references do not give resultExists here: the loads form a chain in the order of
    // writing.
    Record load = record(8, {7, 0, 0, 0, 4}, value);
    EXPECT_EQ(PRES73("BNLOAD", load), 0);
  }
  EXPECT_EQ(PRES73("BNLOAD", record(8, {7, 0, 0, 0, 5}, 4.0f)), 0);
  std::vector<std::pair<int, float>> seen;
  Record words;
  // The status of each load tells whether another with the same references follows, so only
  // resultEndOfGroup may end the loop. The load with 5 in word 6 is a chain of one and comes as
  // the last at once.
  for (int status = GREC73("BNLOAD", words); status != resultEndOfGroup; status = GREC73("BNLOAD", words))
    seen.emplace_back(status, words.back());
  EXPECT_EQ(seen,
            (std::vector<std::pair<int, float>>{
                {resultMoreInChain, 1}, {resultMoreInChain, 2}, {resultLastInChain, 3}, {resultLastInChain, 4}}));
  EXPECT_EQ(PREM73("BNLOAD", {7, 4}, 20, 1, words), -7353);
}

TEST_F(ResultFiles, PartsOfARecord) {
  OPEN73("", "SCRATCH");
  PTAB73("WSCATTER", 2);
  Record whole = record(1000, {1, 1}, 9.0f);
  // Apart from the first three words and the last, each word holds its own number counted from 1,
  // so a part that is off by one is noticed.
  for (std::size_t i = 3; i < 999; i++) whole[i] = static_cast<float>(i + 1);
  PRES73("WSCATTER", whole);
  Record part;
  // A part is given by its first word, counted from 1, and the most words wanted: 401 and 400 give
  // words 401 to 800, cut because 200 remain. From 801 only those 200 come, which is no error.
  EXPECT_EQ(GREM73("WSCATTER", {1, 1}, 401, 400, part), resultCut);
  EXPECT_EQ(part, Record(whole.begin() + 400, whole.begin() + 800));
  EXPECT_EQ(GREM73("WSCATTER", {1, 1}, 801, 400, part), 0);
  EXPECT_EQ(part.size(), 200u);
  EXPECT_EQ(GREM73("WSCATTER", {1, 1}, 1001, 400, part), resultPastRecord);
  EXPECT_EQ(GRES73("WSCATTER", {1, 1}, part, 30), resultCut);
  EXPECT_EQ(part, Record(whole.begin(), whole.begin() + 30));
}

TEST_F(ResultFiles, RecordsThatGrowKeepTheirWordsAndLeaveOthersAlone) {
  OPEN73("", "SCRATCH");
  PTAB73("WBODY", 1);
  for (float i = 1; i <= 3; i++) PRES73("WBODY", record(10, {i}, i));
  // Behind the references stand the length of the record and the first word to write, so 50 and 60
  // land in words 5 and 6.
  EXPECT_EQ(PREM73("WBODY", {2}, 10, 5, Record{50.0f, 60.0f}), 0);
  for (int length : {20, 3000, 6000}) EXPECT_EQ(PREM73("WBODY", {2}, length, length, Record{1.0f}), 0);
  Record words;
  EXPECT_EQ(GRES73("WBODY", {2}, words), 0);
  ASSERT_EQ(words.size(), 6000u);
  // Word 1 follows the growth to 6000, word 10 still holds the 2 that once ended the record, and
  // word 11 is the first that the growth filled with zero.
  EXPECT_EQ(Record(words.begin(), words.begin() + 11), (Record{6000, 2, 0, 0, 50, 60, 0, 0, 0, 2, 0}));
  EXPECT_EQ(words[2999], 1.0f);
  for (float i : {1.0f, 3.0f}) {
    EXPECT_EQ(GRES73("WBODY", {wholeNumber(i)}, words), 0);
    EXPECT_EQ(words, record(10, {i}, i));
  }
  EXPECT_EQ(PREM73("WBODY", {2}, 10, 6001, Record{1.0f}), resultPastRecord);
  EXPECT_EQ(PREM73("WBODY", {9}, 4, 2, Record{9.0f}), 0) << "a record that did not exist";
  EXPECT_EQ(GRES73("WBODY", {9}, words), 0);
  EXPECT_EQ(words, (Record{4, 9, 0, 0}));
}

TEST_F(ResultFiles, WhatCannotBeWritten) {
  Record words = record(16, {1, 1}, 1.0f);
  EXPECT_EQ(PRES73("W1MOTION", words), resultNotOpen);
  OPEN73("", "SCRATCH");
  PTAB73("W1MOTION", 2);
  EXPECT_EQ(PRES73("W1MOTION", words), 0);
  EXPECT_EQ(PRES73("W1MOTION", words), resultExists);
  EXPECT_EQ(PRES73("W1MOTION", record(16, {0, 1}, 1.0f)), resultBadReference);
  EXPECT_EQ(PRES73("W1MOTION", record(16, {2e9f, 2e9f}, 1.0f)), 0) << "a high reference costs nothing";
  EXPECT_EQ(PTAB73("W1MOTION", 2), resultGroupExists);
  // G2 to G200 are 199 groups and make 200 with W1MOTION; one more is refused.
  for (int i = 2; i <= 200; i++) EXPECT_EQ(PTAB73("G" + std::to_string(i), 1), 0);
  EXPECT_EQ(PTAB73("G201", 1), resultTooManyGroups);
}

TEST_F(ResultFiles, SmallRecordsShareAPage) {
  OPEN73("A.TOQ", "NEW");
  PTAB73("WPANEL", 1);
  for (float i = 1; i <= 5000; i++) PRES73("WPANEL", record(10, {i}, i));
  CLOS73();
  // A record has 40 bytes, and 8 more are allowed for finding it: 240000 bytes, with 49152 for six
  // pages of 8192. A page for each record would take 40960000.
  EXPECT_LT(std::filesystem::file_size("A.TOQ"), 5000u * (40 + 8) + 6 * 8192);
}

// The file says at which element a record is, and where the results of a superelement are.
TEST_F(ResultFiles, DamagedAndForeignFilesAreRefused) {
  OPEN73("A.TOQ", "NEW");
  writeAll();
  CLOS73();
  const std::string sound = readFile("A.TOQ");
  const std::size_t results = sound.find("RESULTS ");
  ASSERT_NE(results, std::string::npos);
  // Patches a fresh copy of the sound bytes, so that damage does not add up from case to case.
  // at() checks only the first byte; the values must fit before the end of the string.
  auto with = [&](std::size_t byte, std::vector<std::int32_t> values) {
    std::string bytes = sound;
    std::memcpy(&bytes.at(byte), values.data(), values.size() * 4);
    writeFile("A.TOQ", bytes);
  };

  with(results + 12, {3});
  ASSERT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::results);
  int superelement = 0;
  EXPECT_EQ(CSEL73(9), resultNoSuperelement);
  EXPECT_EQ(CSEL73(1, &superelement), 0) << "the only one there is";
  EXPECT_EQ(superelement, 3);
  readAll();

  // OPEN73 still accepts this file: the false place of the results shows only when CSEL73 looks
  // for them.
  with(results + 16, {77, 0});
  ASSERT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::results);
  EXPECT_EQ(CSEL73(), resultNoResults);
  EXPECT_FALSE(whyRefused73().empty());

  // A record IEXT that leads to itself.
  const std::int32_t element = static_cast<std::int32_t>(results / 4);
  // Elements are words of 4 bytes counted from 1, and link is written 4 bytes before the name.
  // With the name at byte 400 it would begin at byte 396, which is element 100 or 400 / 4, so the
  // record points at itself.
  std::vector<std::int32_t> link = {2051, 0, 0, 5, 0, element, 0, 0};
  std::memcpy(&link[1], "IEXT    ", 8);
  with(results - 4, link);
  EXPECT_NE(OPEN73("A.TOQ", "READ"), ResultFile::results);

  // Pointers and lengths without sense: a status for each record, and no crash.
  const std::size_t motion = sound.find("W1MOTION");
  for (int word = 6; word < 40; word++)
    for (std::int32_t value : {-1, 0, 1, 1000000000}) {
      with(motion - 4 + static_cast<std::size_t>(word) * 4, {value});
      // A refusal is a good outcome too; only files that still open are read further.
      if (OPEN73("A.TOQ", "READ") != ResultFile::results || CSEL73() != 0) continue;
      Record record;
      for (int body = 1; body <= 2; body++) GRES73("W1MOTION", {body, 1}, record);
      GRST73("W1MOTION");
      // Damaged pointers could lead the walk in a circle, so it stops after 100 records.
      for (int i = 0; i < 100 && GREC73("W1MOTION", record) != resultEndOfGroup; i++)
        EXPECT_LE(record.size(), 10000u);
    }

  // More references than a record has room for.
  with(sound.find("WPRECISE") + 28, {209});
  ASSERT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::results);
  EXPECT_EQ(CSEL73(), 0);
  Record precise;
  EXPECT_EQ(GRES73("WPRECISE", {3}, precise), resultUnknownGroup);

  writeFile("A.TOQ", "");
  EXPECT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::empty);
  writeFile("A.TOQ", "WGLOBDEF  0.50000000E+01\n");
  EXPECT_EQ(OPEN73("A.TOQ", "READ"), ResultFile::error);
}

// Records pass through memory: it may be a read that finds the disc full.
TEST_F(ResultFiles, AFullDiscIsCalledThat) {
  OPEN73("", "SCRATCH");
  PTAB73("W1MOTION", 2);
  Record words = record(longestRecord, {1, 1}, 1);
  {
    FullDisc full(16384);
    int status = 0;
    // words[2] is the combination, so each turn writes a new record. The bound of 1000 ends the
    // loop if no write ever fails.
    for (; status == 0 && words[2] < 1000; words[2]++) status = PRES73("W1MOTION", words);
    EXPECT_EQ(status, resultWriteError);
    EXPECT_EQ(whyRefused73(), "The disc is full: " + usedScratchFolder() + " has no more room for scratch files.");
  }
}

TEST(ResultWords, TextsOfASolverBecomeUtf8) {
  Record words;
  // The byte F8 is a letter in Latin-1 and cannot stand alone in UTF-8, so it is converted to C3
  // B8. The second text is UTF-8 already and must not be converted again.
  putText(words, "Sj\xF8 og b\xF8lge");
  putText(words, "Sj\xC3\xB8");
  std::size_t word = 1;
  std::string text;
  EXPECT_TRUE(takeText(words, word, text));
  EXPECT_EQ(text, "Sj\xC3\xB8 og b\xC3\xB8lge");
  EXPECT_TRUE(takeText(words, word, text));
  EXPECT_EQ(text, "Sj\xC3\xB8");
  EXPECT_FALSE(takeText(words, word, text));
}

// Halves round away from zero, numbers beyond the range of int stop at its limits and NAN gives 0.
// A plain cast would be undefined for the last two kinds.
TEST(ResultWords, WholeNumbers) {
  struct {
    float word;
    int number;
  } const cases[] = {{2.5f, 3}, {-2.5f, -3}, {2.4999f, 2}, {3e10f, 2147483647}, {-3e10f, -2147483647 - 1}, {NAN, 0}};
  for (auto [word, number] : cases) EXPECT_EQ(wholeNumber(word), number) << word;
}

} // namespace
