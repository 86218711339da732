// Stops a run at every single change that it makes on the disc, the write that it stops at half done, and compares
// what the next opening finds with what was saved last. In between the opening itself is stopped, too.

#include "fixture.h"

#include "database/block.h"
#include "database/files.h"
#include "database/pagefile.h"
#include "platform/blockfile.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <functional>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

const db::Table items("ITM");
const db::Field<int> key("ITM.KEY");
const db::Field<std::string> text("ITM.TXT");
const db::Field<std::vector<int>> list("ITM.LST");

void declare() {
  DSTAB("ITM", JINIT, "Items");
  DSFLD("ITM.KEY", JIKEY, {.LBLCK = 20}, "Key");
  DSFLD("ITM.TXT", JCVAF, {.LSFLD = 400}, "Text");
  DEDYFD("ITM.LST", JIARD, "List");
}

int changesLeft = 0;
std::size_t stopAtLastChange(std::size_t bytes) {
  if (changesLeft-- > 0) return bytes;
  return bytes > 0 ? bytes / 2 : 1;
}

// The sync that fails, from 1. The side file loses what was written since the one before, but for its first block.
int failingSync = 0;
std::string onDevice;      // of the side file
bool driveIsFull = false;  // each sync of a side file with anything in it fails
int failures = 0;          // for that reason
std::string modelOnDevice; // what the next sync of the model leaves of it; it fails

void failSync(int number) {
  onDevice.clear();
  failingSync = number;
}

} // namespace

extern "C" int fdatasync(int file) {
  const std::string path = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file));
  const bool loses = path.ends_with(".undo");
  if (!modelOnDevice.empty() && path.ends_with(".MOD")) {
    modelOnDevice.resize(std::filesystem::file_size(path));
    writeFile(path, std::exchange(modelOnDevice, ""));
    return errno = ENOSPC, -1;
  }
  if (driveIsFull && loses && std::filesystem::file_size(path) > 0) return failures++, errno = ENOSPC, -1;
  if (failingSync <= 0) return static_cast<int>(syscall(SYS_fdatasync, file));
  if (--failingSync > 0) {
    if (loses) onDevice = readFile(path);
    return 0;
  }
  if (loses) writeFile(path, readFile(path).substr(0, 4096) + (onDevice.size() > 4096 ? onDevice.substr(4096) : ""));
  errno = ENOSPC;
  return -1;
}

namespace {

class Crash : public Database {
protected:
  // Runs the action in a process of its own that ends at the given change. False when it came to its end before.
  bool stopped(int change, const std::function<void()>& action) {
    changesLeft = change;
    return stopped(stopAtLastChange, action);
  }
  bool stopped(ChangeWatcher watcher, const std::function<void()>& action) {
    std::cout.flush();
    pid_t child = fork();
    if (child == 0) {
      watchChanges(watcher);
      action();
      _exit(7);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFEXITED(status));
    EXPECT_TRUE(WEXITSTATUS(status) == 0 || WEXITSTATUS(status) == 7) << WEXITSTATUS(status);
    return WEXITSTATUS(status) == 0;
  }

  // Opens the model in a memory of few pages, so that they are written between the saves, too.
  void openSmall(int option) {
    start(13 * 4096);
    ASSERT_EQ(open(option, declare, {.words = 64 * 4096}), 0);
  }

  // What belongs to a save: items with keys from 1, each with that number in its text and its list.
  static void step(int save) {
    for (db::Row row : items)
      if (row.get(key) % 3 == save % 3) items.erase(row);
    for (int i = 1; i <= 40; i++) {
      db::Row row = items.create();
      row.put(key, save * 100 + i);
      row.put(text, "made for save " + std::to_string(save));
      std::vector<int> values(static_cast<std::size_t>(i == 30 ? 6000 : i), save);
      row.put(list, values);
    }
    for (db::Row row : items) row.put(text, "save " + std::to_string(save));
  }

  // The model after a save, as text.
  static std::string contents() {
    std::string all;
    for (db::Row row : db::sorted(key)) {
      int sum = 0;
      for (int each : row.get(list)) sum += each;
      all += std::to_string(row.get(key)) + " " + row.get(text) + " " + std::to_string(sum) + "\n";
    }
    return all;
  }
};

TEST_F(Crash, TheLastSaveSurvivesEveryStop) {
  Quiet hush(2);
  constexpr int saves = 2;
  std::vector<std::string> saved;
  ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
  step(0);
  saved.push_back(contents());
  ASSERT_EQ(DSDBFS(0, 0), 0);
  std::string first = readFile("MODEL.MOD");
  ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
  for (int save = 1; save <= saves; save++) {
    step(save);
    saved.push_back(contents());
  }
  start();

  bool more = true;
  int change = 0;
  for (; more; change++) {
    writeFile("MODEL.MOD", first); // what the last run has left beside it must not touch it
    writeFile("saves", "");
    more = stopped(change, [&] {
      openSmall(JOLD);
      for (int save = 1; save <= saves; save++) {
        step(save);
        if (saveDatabase() == 0) writeFile("saves", std::string(static_cast<std::size_t>(save), '*'));
      }
      step(saves + 1); // never saved
      start();
    });
    std::size_t done = readFile("saves").size();
    if (change % 4 == 0) stopped(change / 4 % 9, [&] { openSmall(JOLD); });

    ASSERT_NO_FATAL_FAILURE(openSmall(JOLD)) << "stopped at change " << change;
    ASSERT_EQ(contents(), saved[done]) << "stopped at change " << change << " after save " << done;
    ASSERT_FALSE(std::filesystem::exists("MODEL.MOD.undo"));
    start();
  }
  EXPECT_GT(change, 30);
}

// The header's mark is written twice in a save: before the first page and behind the last one.
std::size_t stopAtSecondMark(std::size_t bytes) {
  static int marks = 0;
  constexpr std::size_t markBytes = 8;
  return bytes == markBytes && ++marks == 2 ? 0 : bytes;
}

// A run that was killed in a save, when all its pages had been written and nothing said yet that they hold.
class StoppedSave : public Crash {
protected:
  void SetUp() override {
    Quiet hush(2);
    ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
    step(1);
    saved = contents();
    ASSERT_EQ(DSDBFS(0, 0), 0);
    std::filesystem::copy_file("MODEL.MOD", "BACKUP.MOD");
    backedUp = std::exchange(saved, "");
    ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
    step(2);
    saved = contents();
    ASSERT_EQ(DSDBFS(0, 0), 0);
    ASSERT_TRUE(stopped(stopAtSecondMark, [&] {
      openSmall(JOLD);
      step(3);
      saveDatabase();
    }));
    model = readFile("MODEL.MOD");
    side = readFile("MODEL.MOD.undo");
  }
  void restore(const std::string& sideFile) {
    writeFile("MODEL.MOD", model);
    writeFile("MODEL.MOD.undo", sideFile);
  }
  void expectSaved() { expectContents(saved); }
  void expectContents(const std::string& expected) {
    Quiet hush(2);
    ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
    EXPECT_EQ(contents(), expected);
    start();
  }

  std::string backedUp;    // contents of the save before, in BACKUP.MOD
  std::string saved;       // contents of the last save
  std::string model, side; // what the killed run left
};

TEST_F(StoppedSave, IsUndoneAlsoWhenThatIsStopped) {
  bool more = true;
  int change = 0;
  for (; more; change++) {
    restore(side);
    more = stopped(change, [&] {
      Quiet hush(2);
      openSmall(JOLD);
    });
    SCOPED_TRACE(change);
    expectSaved();
  }
  EXPECT_GT(change, 5);
}

TEST_F(StoppedSave, LeavesABackupAlone) {
  restore(side);
  writeFile("MODEL.MOD", readFile("BACKUP.MOD"));
  expectContents(backedUp);
}

// Whoever may read a model can make up a side file for it, and leave it where he may write.
TEST_F(StoppedSave, IsUndoneOnlyWithASideFileOfItsOwners) {
  std::int32_t unchanged = 0; // all was written, and the side file was about to go
  std::memcpy(&model[ds::changingWord * sizeof unchanged], &unchanged, sizeof unchanged);
  restore(side);
  expectSaved();
  if (geteuid() != 0) GTEST_SKIP() << "only root can give files away";

  constexpr uid_t owner = 12345, stranger = 12346;
  const auto give = [&](uid_t modelOwner, uid_t sideOwner) {
    restore(side);
    ASSERT_EQ(chown("MODEL.MOD", modelOwner, 0), 0);
    ASSERT_EQ(chown("MODEL.MOD.undo", sideOwner, 0), 0);
  };
  give(owner, owner);
  expectSaved();
  give(owner, stranger);
  Quiet hush(2);
  ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
  EXPECT_TRUE(contains(contents(), "save 3"));
  EXPECT_FALSE(std::filesystem::exists("MODEL.MOD.undo"));
}

TEST_F(StoppedSave, KeepsOldPagesFromThoseWhoMayNotReadTheModel) {
  for (const mode_t rights : {0600, 0640, 0664}) {
    writeFile("MODEL.MOD", readFile("BACKUP.MOD"));
    ASSERT_TRUE(geteuid() != 0 || chown("MODEL.MOD", 12345, 12345) == 0);
    ASSERT_EQ(chmod("MODEL.MOD", rights), 0);
    EXPECT_TRUE(stopped(stopAtSecondMark, [&] {
      openSmall(JOLD);
      step(2);
      saveDatabase();
    }));
    struct stat of {
    }, sideFile{};
    ASSERT_EQ(stat("MODEL.MOD", &of), 0);
    ASSERT_EQ(stat("MODEL.MOD.undo", &sideFile), 0);
    EXPECT_EQ(sideFile.st_mode & 0777, rights);
    EXPECT_EQ(sideFile.st_gid, of.st_gid);
  }
}

// Somebody removed the model that is open here, and the run that made it anew was killed.
TEST_F(StoppedSave, IsNotForThoseWhoHadTheModelBefore) {
  for (const bool writing : {false, true}) {
    SCOPED_TRACE(writing);
    writeFile("MODEL.MOD", readFile("BACKUP.MOD"));
    std::filesystem::remove("MODEL.MOD.undo");
    std::string said = told([&] {
      ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
      if (writing) step(4);
      EXPECT_EQ(std::filesystem::exists("MODEL.MOD.undo"), writing);
      std::filesystem::remove("MODEL.MOD");
      std::filesystem::remove("MODEL.MOD.undo");
      restore(side);
      items.create();
      EXPECT_NE(saveDatabase(), 0);
      EXPECT_NE(DSDBFS(0, 0), 0);
    });
    EXPECT_EQ(count(said, " MODEL.MOD was removed or replaced\n"), 2) << said;
    EXPECT_TRUE(readFile("MODEL.MOD") == model && readFile("MODEL.MOD.undo") == side);
    expectSaved();
  }
}

// A backup, or what a killed run has left, with its side file, is copied into the file that is open.
TEST_F(Crash, AFileThatIsCopiedIntoTheOpenOneStaysAsItIs) {
  const std::vector<std::int32_t> page(ds::pageWords, 7), other(ds::pageWords, 8);
  const std::vector<ds::PageFile::Write> pages{{1, page.data(), 0}, {2, page.data(), 1}};
  const std::vector<ds::PageFile::Write> changes{{1, other.data(), 0}, {2, other.data(), 1}};
  const auto make = [&](ds::PageFile& file) {
    ASSERT_EQ(file.create("MODEL.MOD"), 0);
    ASSERT_EQ(file.write(pages), 0);
    ASSERT_EQ(file.commit(2), 0);
  };
  ds::PageFile killed;
  make(killed);
  ASSERT_EQ(killed.write(changes), 0);
  const std::string left = readFile("MODEL.MOD"), side = readFile("MODEL.MOD.undo");
  ASSERT_EQ(killed.close(), 0);
  const std::string backup = readFile("MODEL.MOD");

  for (const std::string& copy : {backup, left, std::string()})
    for (const bool changed : {false, true}) {
      SCOPED_TRACE(testing::Message() << copy.size() << changed);
      ds::PageFile file;
      make(file);
      EXPECT_EQ(changed ? file.write(changes) : 0, 0);
      writeFile("MODEL.MOD", copy);
      if (copy == left) writeFile("MODEL.MOD.undo", side);
      EXPECT_EQ(file.followName(), ds::PageFile::fileGone);
      EXPECT_EQ(file.write(changes), ds::PageFile::fileGone);
      EXPECT_EQ(file.writeHeader(4, {page.data(), 1}), ds::PageFile::fileGone);
      EXPECT_EQ(file.revertDirectory(1), 0);
      EXPECT_EQ(file.revert(), ds::PageFile::fileGone);
      EXPECT_EQ(file.close(), 0);
      EXPECT_TRUE(readFile("MODEL.MOD") == copy);
      EXPECT_EQ(readFile("MODEL.MOD.undo") == side, copy == left);
      std::filesystem::remove("MODEL.MOD.undo");
    }

  // Changes that are half written do not fit the last save any more.
  ds::PageFile file;
  make(file);
  const std::string saved = readFile("MODEL.MOD");
  ASSERT_EQ(file.write(changes), 0);
  writeFile("MODEL.MOD", saved);
  EXPECT_EQ(file.followName(), ds::PageFile::fileGone);
}

TEST_F(StoppedSave, TellsWhichFileIsInTheWay) {
  writeFile("MODEL.MOD", readFile("BACKUP.MOD"));
  std::filesystem::remove("MODEL.MOD.undo");
  std::filesystem::create_directory("MODEL.MOD.undo"); // cannot be removed like a file, whoever tries
  int slots = 0;
  EXPECT_TRUE(
      contains(told([&] { EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), -5); }), " MODEL.MOD.undo is in the way\n"));
}

TEST_F(StoppedSave, IsNotUndoneWithADamagedSideFile) {
  constexpr std::size_t header = 24, record = 16 + 16384;
  ASSERT_EQ((side.size() - header) % record, 0u);
  for (std::size_t at = header + 5000; at < side.size(); at += record) {
    std::string damaged = side;
    damaged[at] ^= 4;
    // A record that is missing is no better than a wrong one.
    for (const std::string& each : {damaged, side.substr(0, at)}) {
      restore(each);
      int slots = 0;
      const std::string said = told([&] { EXPECT_EQ(DSDBFO(1, JOLD, "MODEL.MOD", slots), -8); });
      EXPECT_TRUE(said.ends_with(" MODEL.MOD.undo is damaged: go on with a backup\n")) << said;
      EXPECT_TRUE(readFile("MODEL.MOD") == model);
      EXPECT_TRUE(readFile("MODEL.MOD.undo") == each);
    }
  }
  // What was never needed may be cut off.
  restore(side + side.substr(header, 1000));
  expectSaved();
}

// In a small memory its pages are written in many batches.
TEST_F(Crash, ARefusedCommandThatChangedManyPagesLeavesNothing) {
  Quiet hush(2);
  ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
  for (int i = 1; i <= 1500; i++) items.create().put(key, i);
  for (db::Row row : items) row.put(text, "before");
  ASSERT_EQ(saveDatabase(), 0);
  const std::string before = contents();
  EXPECT_FALSE(runWhole([] {
    for (db::Row row : items) row.put(text, "changed");
    return false;
  }));
  EXPECT_EQ(contents(), before);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
  EXPECT_EQ(contents(), before);
}

TEST_F(Crash, AStoppedReplacementKeepsTheOldModel) {
  Quiet hush(2);
  ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
  step(1);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  std::string old = readFile("MODEL.MOD");
  bool more = true;
  for (int change = 0; more; change++) {
    std::filesystem::remove("MODEL.MOD.bak");
    writeFile("MODEL.MOD", old);
    more = stopped(change, [&] { openSmall(JNEW); });
    EXPECT_TRUE(readFile("MODEL.MOD") == old || readFile("MODEL.MOD.bak") == old) << "stopped at change " << change;
  }
}

// A network drive may take all that is written, and tell only then, and once, that its disc was full.
TEST_F(Crash, ADriveThatLosesTheSideFileOnceDoesNotLoseTheSave) {
  Quiet hush(2);
  const auto openLarge = [&](int option) {
    start(largestMemory);
    ASSERT_EQ(open(option, declare, {.words = 64 * 4096}), 0);
  };
  ASSERT_NO_FATAL_FAILURE(openLarge(JNEW));
  step(1);
  const std::string saved = contents();
  ASSERT_EQ(DSDBFS(0, 0), 0);
  EXPECT_TRUE(stopped(stopAtSecondMark, [&] {
    openLarge(JOLD);
    step(2);
    failSync(1);
    if (saveDatabase() == -14) saveDatabase();
  }));
  ASSERT_NO_FATAL_FAILURE(openLarge(JOLD));
  EXPECT_EQ(contents(), saved);
}

// What makes room in memory between two saves is written, and may be lost before the next one.
TEST_F(Crash, ADriveThatLosesPagesOnceDoesNotLoseTheModel) {
  Quiet hush(2);
  start(largestMemory);
  ASSERT_EQ(open(JNEW, declare, {.words = 64 * 4096}), 0);
  step(1);
  ASSERT_EQ(saveDatabase(), 0);
  step(2);
  ASSERT_EQ(ds::writeChangedPages(*ds::findFile(1)), 0);
  step(3);
  const std::string made = contents();
  modelOnDevice = readFile("MODEL.MOD");
  EXPECT_EQ(ds::writeChangedPages(*ds::findFile(1)), -14);
  ASSERT_TRUE(saveDatabase() == 0 || saveDatabase() == 0);
  ASSERT_EQ(DSDBFS(0, 0), 0);
  ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
  EXPECT_EQ(contents(), made);
}

// Each sync fails once, and the run is stopped at each change behind it.
TEST_F(Crash, AFailedSyncAndAStopBehindItLeaveTheLastSave) {
  const std::vector<std::int32_t> changed(ds::pageWords, 8);
  const auto write = [](ds::PageFile& file, const std::vector<std::int32_t>& words,
                        std::initializer_list<int> pages) {
    std::vector<ds::PageFile::Write> writes;
    for (int each : pages) writes.push_back({each, words.data(), 1});
    return file.write(writes);
  };
  ds::PageFile made;
  ASSERT_EQ(made.create("MODEL.MOD"), 0);
  for (int page = 1; page <= 4; page++)
    ASSERT_EQ(write(made, std::vector<std::int32_t>(ds::pageWords, page), {page}), 0);
  ASSERT_EQ(made.commit(4), 0);
  ASSERT_EQ(made.close(), 0);
  const std::string saved = readFile("MODEL.MOD");
  const auto expectSaved = [&] {
    ds::PageFile file;
    ASSERT_EQ(file.openExisting("MODEL.MOD"), 0);
    EXPECT_TRUE(readFile("MODEL.MOD").substr(4 * ds::pageWords) == saved.substr(4 * ds::pageWords));
  };
  for (int sync = 1; sync <= 4; sync++)
    for (const bool again : {false, true}) {
      bool more = true;
      for (int change = 0; more; change++) {
        SCOPED_TRACE(testing::Message() << "sync " << sync << ", again " << again << ", change " << change);
        writeFile("MODEL.MOD", saved);
        std::filesystem::remove("MODEL.MOD.undo");
        more = stopped(change, [&] {
          ds::PageFile file;
          file.openExisting("MODEL.MOD");
          failSync(sync);
          if ((write(file, changed, {2, 3}) == 0 && write(file, changed, {4}) == 0) || again)
            write(file, changed, {1, 4, 3, 2});
          file.close();
        });
        ASSERT_NO_FATAL_FAILURE(expectSaved());
      }
    }

  // While only new pages are written, a machine that fails may leave room for a record, and nothing in it.
  writeFile("MODEL.MOD", saved);
  EXPECT_FALSE(stopped(1000, [&] {
    ds::PageFile file;
    file.openExisting("MODEL.MOD");
    write(file, changed, {5});
    _exit(7);
  }));
  std::filesystem::resize_file("MODEL.MOD.undo", 20000);
  expectSaved();
}

TEST_F(Crash, OnAFullDriveAFileGoesBackToItsLastSave) {
  const std::vector<std::int32_t> words(ds::pageWords, 7);
  const std::vector<ds::PageFile::Write> writes{{2, words.data(), 1}};
  ds::PageFile file;
  ASSERT_EQ(file.create("MODEL.MOD"), 0);
  ASSERT_EQ(file.commit(2), 0);
  driveIsFull = true;
  EXPECT_NE(file.write(writes), 0);
  EXPECT_EQ(file.revert(), 0);
  driveIsFull = false;
  EXPECT_FALSE(std::filesystem::exists("MODEL.MOD.undo"));
  EXPECT_EQ(file.write(writes), 0);
  EXPECT_EQ(file.commit(2), 0);
}

// Each try writes all changed pages.
TEST_F(Crash, OnAFullDriveWhatHasNotChangedMakesRoom) {
  Quiet hush(2);
  ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
  for (int i = 1; i <= 40; i++) items.create().put(list, std::vector<int>(3000, i));
  ASSERT_EQ(saveDatabase(), 0);
  contents();
  (*items.begin()).put(key, 7);
  driveIsFull = true;
  for (int i = 0; i < 3; i++) contents();
  driveIsFull = false;
  EXPECT_LT(failures, 5);
  EXPECT_EQ(saveDatabase(), 0);
}

TEST_F(Crash, AModelLiesWithItsSideFileOrIsRefused) {
  Quiet hush(2);
  std::filesystem::create_directory("real");
  writeFile("real/MODEL.MOD", "");
  std::filesystem::create_symlink("real/MODEL.MOD", "MODEL.MOD");
  ASSERT_NO_FATAL_FAILURE(openSmall(JNEW));
  step(1);
  std::string saved = contents();
  ASSERT_EQ(DSDBFS(0, 0), 0);
  // Comes to its end without a save, with pages written in between.
  EXPECT_FALSE(stopped(1000000, [&] {
    openSmall(JOLD);
    for (int save = 2; save < 6; save++) step(save);
  }));
  ASSERT_TRUE(std::filesystem::exists("real/MODEL.MOD.undo"));

  std::filesystem::copy_file("real/MODEL.MOD", "COPY.MOD");
  int slots = 0;
  start();
  EXPECT_EQ(DSDBFO(1, JOLD, "COPY.MOD", slots), -20);
  writeFile("COPY.MOD.undo", "of another file");
  EXPECT_EQ(DSDBFO(1, JOLD, "COPY.MOD", slots), -20);
  std::filesystem::copy_file("real/MODEL.MOD.undo", "COPY.MOD.undo",
                             std::filesystem::copy_options::overwrite_existing);
  EXPECT_EQ(DSDBFO(1, JOLD, "COPY.MOD", slots), -19);
  ASSERT_EQ(DSDBFS(0, 0), 0);

  ASSERT_NO_FATAL_FAILURE(openSmall(JOLD));
  EXPECT_EQ(contents(), saved);
}

} // namespace
