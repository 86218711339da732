/*
 * Checks File and the path helpers against the real file system, mostly under relative names in a
 * temporary folder. Failures of open and close come back as errno values, while write and truncate
 * answer true or false, so several tests follow a failure from the call that meets it to the close
 * that tells it. Full devices, a second writer and a terminal play the outside world.
 */
#include "platform/files.h"

#include "tools/fulldisc.h"
#include "tools/tempdir.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

TEST(Files, OpenModes) {
  TempDir dir;
  writeFile("old", "12345");
  File file;
  EXPECT_EQ(file.open("missing", OpenMode::read), ENOENT);
  EXPECT_EQ(file.open("missing", OpenMode::append), ENOENT);
  EXPECT_EQ(file.open("old", OpenMode::create), EEXIST);
  EXPECT_EQ(file.open(".", OpenMode::read), EISDIR);
  EXPECT_FALSE(file.isOpen());
  EXPECT_EQ(readFile("old"), "12345");

  // Update writes over the start and keeps the rest, so "ab" turns 12345 into ab345. Opening again
  // must bring the buffered "ab" to the file before "cd" is appended.
  ASSERT_EQ(file.open("old", OpenMode::update), 0);
  file.write("ab");
  ASSERT_EQ(file.open("old", OpenMode::append), 0); // closes the first
  file.write("cd");
  file.close();
  EXPECT_EQ(readFile("old"), "ab345cd");

  ASSERT_EQ(file.open("old", OpenMode::read), 0);
  EXPECT_FALSE(file.write("x") && file.flush() == 0);
  EXPECT_NE(file.error(), 0);
  ASSERT_EQ(file.open("old", OpenMode::replace), 0);
  file.close();
  EXPECT_EQ(readFile("old"), "");
}

TEST(Files, ClosingTellsThatSomethingWasLost) {
  File file;
  ASSERT_EQ(file.open("/dev/full", OpenMode::update), 0);
  const std::string block(1 << 16, 'x'); // more than is buffered
  EXPECT_FALSE(file.write(block));
  EXPECT_EQ(file.close(), ENOSPC);
  EXPECT_EQ(file.close(), 0);

  TempDir dir;
  ASSERT_EQ(file.open("plot", OpenMode::create), 0);
  {
    // The limit is gone before close is called, so EFBIG must have been kept from the failed
    // truncate.
    const FullDisc full(10);
    EXPECT_FALSE(file.truncate(20));
  }
  EXPECT_EQ(file.close(), EFBIG);
}

TEST(Files, ReadsAndWritesInTurn) {
  TempDir dir;
  File file;
  ASSERT_EQ(file.openScratch("."), 0);
  EXPECT_TRUE(folderContents(".").empty());
  file.write("0123456789");
  EXPECT_EQ(file.size(), 10);
  file.seek(2);
  char two[2];
  EXPECT_EQ(file.read(two, 2), 2u);
  EXPECT_EQ(file.tell(), 4);
  // Two bytes read from 2 leave the position at 4, whatever was read ahead. So x and y replace 4
  // and 5, and the next read gives 67.
  file.write("xy"); // right after a read
  file.read(two, 2);
  EXPECT_EQ(std::string(two, 2), "67");
  file.seek(8);
  char rest[9];
  EXPECT_EQ(file.read(rest, 9), 2u);
  EXPECT_EQ(file.error(), 0);
  EXPECT_TRUE(file.truncate(6));
  file.seek(0);
  EXPECT_EQ(file.readLine(), "0123xy");
}

TEST(Files, WhatIsWrittenAtASharedEndStandsTogetherAndReadsNothingAgain) {
  // The first number in /proc/self/io counts the bytes this process has read. Reading the list
  // once more would add over 100000, far above the 10000 allowed for all ten rounds.
  const auto bytesRead = [] {
    std::string label;
    long bytes = 0;
    std::ifstream("/proc/self/io") >> label >> bytes;
    return bytes;
  };
  TempDir dir;
  File file;
  ASSERT_EQ(file.open("list", OpenMode::create), 0);
  file.write("title\n");
  file.shareEnd();
  std::string expected = "title\n" + std::string(100000, '-');
  std::ofstream("list", std::ios::app) << std::string(100000, '-');
  const long before = bytesRead();
  for (int table = 0; table < 10; ++table) {
    file.shareEnd();
    EXPECT_EQ(file.endsWithLine(), table > 0);
    // The remark is appended between two writes of one table, yet stands before both: they wait in
    // the buffer until flush puts them at the end as it is then.
    file.write("\none ");
    std::ofstream("list", std::ios::app) << "remark";
    file.write("table\n");
    EXPECT_EQ(file.flush(), 0);
    expected += "remark\none table\n";
  }
  EXPECT_LT(bytesRead() - before, 10000);
  EXPECT_EQ(readFile("list"), expected);
}

TEST(Files, ScratchFilesLieInTheFirstFolderThatTakesThem) {
  TempDir dir;
  const char* const set = std::getenv("TMPDIR");
  // Copied, because setenv may change or free the text that getenv points to.
  const std::string before = set ? set : "";
  setenv("TMPDIR", "gone/", 1);
  EXPECT_EQ(scratchFolders().front(), "gone");
  File file;
  EXPECT_EQ(file.openScratch(), 0);
  EXPECT_EQ(usedScratchFolder(), "/tmp");
  if (before.empty())
    unsetenv("TMPDIR");
  else
    setenv("TMPDIR", before.c_str(), 1);
  EXPECT_EQ(makeScratchFile({"gone", "."}) >= 0 ? usedScratchFolder() : "", ".");
  EXPECT_EQ(file.openScratch("gone"), ENOENT);
  EXPECT_TRUE(folderContents(".").empty());
}

TEST(Files, Lines) {
  TempDir dir;
  const std::string mark(byteOrderMark);
  writeFile("text", mark + "one\r\n\nabcdef\n" + mark + "last");
  File file;
  ASSERT_EQ(file.open("text", OpenMode::read), 0);
  EXPECT_EQ(file.readLine(), "one");
  EXPECT_EQ(file.readLine(), "");
  EXPECT_EQ(file.readLine(4), "abcd");
  EXPECT_EQ(file.readLine(4), "ef");
  EXPECT_EQ(file.readLine(), mark + "last");
  EXPECT_EQ(file.readLine(), std::nullopt);
}

// A plotter is asked and answers on one line, which has no positions.
TEST(Files, ReadsAndWritesOnATerminal) {
  // The test holds the master side of a pseudo terminal; the other side can be opened only after
  // grantpt and unlockpt.
  const int other = posix_openpt(O_RDWR | O_NOCTTY);
  ASSERT_TRUE(other >= 0 && grantpt(other) == 0 && unlockpt(other) == 0);
  File line;
  ASSERT_EQ(line.open(ptsname(other), OpenMode::replace), 0);
  for (const std::string answer : {"24", "8"}) {
    line.write("OS;");
    ASSERT_EQ(write(other, (answer + "\n").data(), answer.size() + 1), static_cast<ssize_t>(answer.size() + 1));
    EXPECT_EQ(line.readLine(), answer);
  }
  EXPECT_EQ(line.close(), 0);
  close(other);
}

TEST(Files, NamesAndDirectories) {
  TempDir dir;
  std::filesystem::create_directory("sub");
  writeFile("sub/a", "new");
  writeFile("b", "old");
  EXPECT_EQ(renameFile("sub\\a", "b"), 0);
  EXPECT_EQ(readFile("b"), "new");
  EXPECT_EQ(renameFile("sub/a", "b"), ENOENT);
  EXPECT_EQ(absolutePath("sub/../b"), absolutePath(".\\b"));
  EXPECT_NE(absolutePath("sub/new"), absolutePath("new"));
  EXPECT_TRUE(PathAccess("b", "rw"));
  EXPECT_FALSE(PathAccess("sub/a", ""));
  EXPECT_TRUE(isDirectory("sub"));
  EXPECT_FALSE(isDirectory("b"));
  // Nothing in a name keeps its end from the system.
  File file;
  // The length keeps the zero byte in the string; without it the name would end at "profile". In
  // the folder a question mark stands in its place.
  EXPECT_EQ(file.open(std::string("profile\0.svg", 12), OpenMode::create), 0);
  EXPECT_TRUE(fileExists("profile?.svg"));
}
