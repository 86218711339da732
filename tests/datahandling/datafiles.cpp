/*
 * Checks the paged data files: opening and closing them by number, handing out and giving back
 * areas, and reading and writing at any position. Each test works in a temporary directory of its
 * own, mostly with file 1 as A.TOQ. A file has to be opened first, and its bytes on disc are
 * looked at after the close. Positions count from 1; a page is 1024 words of 8 bytes, and the
 * first page holds the file's own records.
 */
#include "datahandling/datafiles.h"

#include "datahandling/space.h"
#include "tools/fulldisc.h"
#include "tools/tempdir.h"

#include <algorithm>
#include <cstring>
#include <gtest/gtest.h>
#include <numeric>
#include <random>

namespace {

class DataFiles : public testing::Test {
protected:
  // Number 0 closes every open file. This runs before dir_ is destroyed, so the files are closed
  // when their directory goes.
  ~DataFiles() override { MACL02(0); }

  // Opens file 1, and answers the keyword that comes back.
  static std::string open(std::string_view status, std::string_view name = "A.TOQ") {
    std::string keyword(status);
    MAOP02(1, name, keyword);
    return keyword;
  }

  // A small file with something in it.
  static void makeFile() {
    ASSERT_EQ(open("NEW"), "EMPTY");
    // Two 4-byte elements make a word, so element 2050 is the second half of word 1025, the first
    // word of page 2.
    ASSERT_EQ(MAWS02(1, 2050, std::vector<float>{1.5f, 2.5f, 3.5f}), 0);
    ASSERT_EQ(MACL02(1), 0);
  }

  static void patch(std::size_t byte, std::int32_t value) {
    std::string bytes = readFile("A.TOQ");
    std::memcpy(&bytes.at(byte), &value, sizeof value);
    writeFile("A.TOQ", bytes);
  }

  TempDir dir_;
};

TEST_F(DataFiles, AreasAreWholePagesAndReusedWhenGivenBack) {
  open("NEW");
  EXPECT_EQ(IAMD03(1, 1), 1025);
  EXPECT_EQ(IAMD03(1, 1), 2049);
  // 2049 elements need 1025 words and so two pages. They begin at word 3073, which counted in
  // elements is 2 * 3072 + 1 = 6145.
  EXPECT_EQ(IAMS03(1, 2049), 6145);
  EXPECT_EQ(REMD03(1, 2049, 1), 0);
  EXPECT_EQ(REMD03(1, 2049, 1), 1) << "it was free already";
  EXPECT_EQ(IAMD03(1, 1), 2049);

  // Free neighbours join, and at the end of the used space they leave it.
  EXPECT_EQ(REMD03(1, 1025, 1024), 0);
  EXPECT_EQ(REMD03(1, 2049, 1024), 0);
  EXPECT_EQ(IAMD03(1, 2048), 1025);
  // Gives back the last two pages. Had they stayed as a free area, the 5000 words would have gone
  // behind them to 5121; instead they begin at 3073.
  EXPECT_EQ(REMS03(1, 6145, 2049), 0);
  EXPECT_EQ(IAMI03(1, 5000), 3073);

  EXPECT_EQ(REMI03(1, 3074, 1), -2) << "not the start of an area";
  EXPECT_EQ(REMI03(1, 1025 + 100 * 1024, 1), 1) << "never handed out";
  EXPECT_EQ(IAMI03(1, 0), -2);
  EXPECT_EQ(IAMI03(1, mostWords), -3);
}

TEST_F(DataFiles, TheAccountOutlivesTheClose) {
  open("NEW");
  std::int64_t first = IAMI03(1, 1024), second = IAMI03(1, 1024), third = IAMI03(1, 1024);
  MDCI02(1, third, 1024, 7);
  REMI03(1, second, 1024);
  MACL02(1);
  EXPECT_EQ(open("OLD"), "OLD");
  // The areas began at 1025, 2049 and 3073. Now the free 2049 goes first and then 4097, so both
  // the free areas and the end of the used space were stored.
  EXPECT_EQ(IAMI03(1, 1), second);
  EXPECT_EQ(IAMI03(1, 1), third + 1024);
  EXPECT_LT(first, second);
}

TEST_F(DataFiles, AFileHasItsExactBytes) {
  open("NEW");
  ASSERT_EQ(MAWS02(1, 2050, std::vector<float>{1.5f, 2.5f, 3.5f}), 0);
  std::vector<float> back(4);
  EXPECT_EQ(MARS02(1, 2049, std::span(back)), 0);
  EXPECT_EQ(back, (std::vector<float>{0.0f, 1.5f, 2.5f, 3.5f}));
  ASSERT_EQ(MACL02(1), 0);

  std::string bytes = readFile("A.TOQ");
  EXPECT_EQ(bytes.size(), 16384u);
  using namespace std::string_literals;
  // The suffix s makes strings of full length; as plain literals they would end at the first zero
  // byte.
  EXPECT_EQ(bytes.substr(0, 40),
            "\x03\x08\0\0VELTRA  \x07\0\0\0\0\0\0\0\x01\0\0\0\x02\0\0\0\x02\x04\0\0\0\0\0\0\0\0\0\0"s);
  EXPECT_EQ(bytes.substr(40, 32), "\x03\x08\0\0FILENAME\x16\0\0\0\x15\x50\0\0A.TOQ       "s);
  EXPECT_EQ(bytes.substr(140, 24), "\x03\x08\0\0ALLOCATE\x15\0\0\0\x01\0\0\0\0\0\0\0"s);
  EXPECT_EQ(bytes.substr(236, 16), "\x03\x08\0\0IEND    \x05\0\0\0"s);
  EXPECT_EQ(open("OLD"), "OLD");
}

TEST_F(DataFiles, ReadsEndOneWordBehindWhatWasWritten) {
  open("NEW");
  MAWI02(1, 2000, std::vector<std::int64_t>{1, 2});
  auto read = [](std::int64_t from, std::size_t count) {
    std::vector<std::int64_t> words(count, -1);
    int status = MARI02(1, from, words);
    return std::pair(status, words.back());
  };
  EXPECT_EQ(read(2001, 1), std::pair(0, std::int64_t{2}));
  // Word 2001 is the last one written. One word further reads as 0, two further are refused with
  // -20, and a read that begins at 2002 with -3.
  EXPECT_EQ(read(2001, 2), std::pair(0, std::int64_t{0}));
  EXPECT_EQ(read(2001, 3).first, -20);
  EXPECT_EQ(read(2002, 1).first, -3);
  EXPECT_EQ(read(0, 1).first, -2);
  EXPECT_EQ(read(1500, 100), std::pair(0, std::int64_t{0})) << "a gap";
  std::vector<float> elements(6);
  EXPECT_EQ(MARS02(1, 4001, std::span(elements)), -1);
}

TEST_F(DataFiles, AFileOpenForReadingNeverChanges) {
  makeFile();
  std::string before = readFile("A.TOQ");
  std::filesystem::permissions("A.TOQ", std::filesystem::perms::owner_read);
  EXPECT_EQ(open("READ"), "READ");
  EXPECT_EQ(MAWS02(1, 2049, std::vector<float>{1.0f}), -219);
  EXPECT_EQ(MAWT02(1, 1025, std::vector<double>{1.0}), -219);
  EXPECT_EQ(MAWI02(1, 1025, std::vector<std::int64_t>{1}), -4);
  // A request for space is refused like a write, since it would change the account in the file.
  EXPECT_EQ(IAMI03(1, 1), -319);
  EXPECT_EQ(MACL02(1), 0);
  EXPECT_EQ(readFile("A.TOQ"), before);
}

TEST_F(DataFiles, ANewFileKeepsTheOldOne) {
  makeFile();
  std::string before = readFile("A.TOQ");
  open("NEW");
  EXPECT_EQ(readFile("A.TOQ.bak"), before);
  MACL02(1);
  EXPECT_EQ(open("OLD"), "EMPTY");
}

TEST_F(DataFiles, NumbersAreChecked) {
  std::string status = "NEW";
  EXPECT_EQ(MAOP02(0, "A.TOQ", status), -202);
  EXPECT_EQ(status, "ERROR");
  EXPECT_EQ(MACL02(1), 209);
  EXPECT_EQ(MACL02(26), -201);
  open("NEW");
  status = "OLD";
  EXPECT_EQ(MAOP02(1, "A.TOQ", status), -208);
}

TEST_F(DataFiles, DamagedFilesAreRefused) {
  struct Case {
    const char* what;
    void (*damage)();
  };
  // Byte offsets into what makeFile writes: the record of the name begins at byte 40 and its
  // length stands 12 bytes in, hence 52. At lengthOfFile the cases patch the upper four bytes,
  // where -1 makes the number negative.
  constexpr std::int32_t lengthOfName = 52, lengthOfFile = 28, lengthOfFirst = 12;
  const Case cases[] = {
      {"a record of negative length", [] { patch(lengthOfName, -3); }},
      {"a record of length 0", [] { patch(lengthOfName, 0); }},
      {"a record longer than any", [] { patch(lengthOfName, 1 << 30); }},
      {"a first record of a later version", [] { patch(lengthOfFirst, 40); }},
      {"a file cut off", [] { std::filesystem::resize_file("A.TOQ", 8000); }},
      {"a file that says it is longer", [] { patch(lengthOfFile + 4, 1); }},
      {"a file of negative length", [] { patch(lengthOfFile + 4, -1); }},
      {"a file of another program", [] { writeFile("A.TOQ", std::string(20000, 'x')); }},
      {"the other byte order",
       [] { writeFile("A.TOQ", std::string("\0\0\0\0\0\0\x08\x03VELT    ", 16) + std::string(9000, ' ')); }},
      {"no file", [] { std::filesystem::remove("A.TOQ"); }},
      {"a folder", [] { std::filesystem::remove("A.TOQ"), std::filesystem::create_directory("A.TOQ"); }},
  };
  for (const Case& damaged : cases) {
    SCOPED_TRACE(damaged.what);
    std::filesystem::remove_all("A.TOQ");
    makeFile();
    damaged.damage();
    for (const char* keyword : {"OLD", "READ"}) {
      std::string status = keyword;
      EXPECT_LT(MAOP02(1, "A.TOQ", status), 0);
      EXPECT_EQ(status, "ERROR");
      EXPECT_FALSE(dataFileProblem().empty());
      // An open that failed must not keep the number. The next keyword would then get -208, which
      // passes the check for a negative status as well.
      EXPECT_FALSE(dataFileIsOpen(1));
    }
  }
}

TEST_F(DataFiles, PagesThatCannotBeWrittenAreReported) {
  open("NEW");
  MAWI02(1, 1, std::vector<std::int64_t>(5 * pageWords, 1));
  std::string other = "NEW";
  MAOP02(2, "B.TOQ", other);
  MAWI02(2, 1025, std::vector<std::int64_t>{2});
  {
    // File 1 has five pages and there is room for two, while B.TOQ ends in its second page. The
    // close reports the failure, yet gives up file 1 and finishes the other.
    FullDisc full(2 * pageBytes);
    EXPECT_EQ(MACL02(0), -2);
  }
  EXPECT_FALSE(dataFileIsOpen(1));
  EXPECT_EQ(open("OLD", "B.TOQ"), "OLD") << "the other file is whole";
}

// More than the page pool holds, with short and long transfers, beside an array in memory.
TEST_F(DataFiles, RandomTransfersGiveBackWhatWasWritten) {
  constexpr std::int64_t words = 4 << 20; // 32 MB
  constexpr std::int64_t begin = 1025;
  std::vector<std::int64_t> expected(words);
  std::mt19937_64 random(16);
  open("NEW");
  // Writing the last word first makes the file span the whole range, so reads of places not
  // written yet give 0, as in expected.
  MAWI02(1, begin + words - 1, std::vector<std::int64_t>{0});
  std::vector<std::int64_t> buffer;
  for (int i = 0; i < 20000; i++) {
    // Mostly short ones; every tenth is long, and half of these begin with a page.
    std::int64_t most = i % 10 == 0 ? 30000 : 300;
    auto count = static_cast<std::int64_t>(random() % static_cast<std::uint64_t>(most)) + 1;
    auto at = static_cast<std::int64_t>(random() % static_cast<std::uint64_t>(words - count));
    // begin - 1 is one whole page, so a multiple of pageWords in at is also the start of a page in
    // the file.
    if (i % 20 == 0) at -= at % pageWords;
    buffer.resize(static_cast<std::size_t>(count));
    if (random() % 2 == 0) {
      std::iota(buffer.begin(), buffer.end(), static_cast<std::int64_t>(random() >> 1));
      std::copy(buffer.begin(), buffer.end(), expected.begin() + at);
      ASSERT_EQ(MAWI02(1, begin + at, buffer), 0);
    } else {
      ASSERT_EQ(MARI02(1, begin + at, buffer), 0);
      ASSERT_TRUE(std::equal(buffer.begin(), buffer.end(), expected.begin() + at)) << i;
    }
  }
  // After the close and a new open, the comparison runs on what reached the disc.
  ASSERT_EQ(MACL02(1), 0);
  ASSERT_EQ(open("READ"), "READ");
  buffer.resize(words);
  ASSERT_EQ(MARI02(1, begin, buffer), 0);
  EXPECT_TRUE(buffer == expected);
}

} // namespace
