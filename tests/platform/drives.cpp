// Drives that differ from the disc of a test: what the system answers there is answered here.

#include "platform/blockfile.h"
#include "platform/files.h"
#include "tools/fulldrive.h"
#include "tools/tempdir.h"

#include <cerrno>
#include <fcntl.h>
#include <functional>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/vfs.h>
#include <unistd.h>
#include <utility>

namespace {

// The kind of drive that the system functions below imitate. On a disc they pass their calls on to
// the kernel.
enum class Drive { disc, windowsShare, mountedByUser } drive = Drive::disc;

class Drives : public testing::Test {
protected:
  // Goes back to the disc before dir is destroyed, and for the next test.
  ~Drives() override { drive = Drive::disc; }
  TempDir dir;
};

int refuse(int error) {
  errno = error;
  return -1;
}

int changesWithTheName = 0;
// Counts the watched changes at which the model can be found under its name, and lets all bytes
// through.
std::size_t countThem(std::size_t bytes) {
  changesWithTheName += fileExists("HULL.MOD");
  return bytes;
}

std::function<void()> meanwhile; // what another program does as soon as a file is moved
std::string held;                // a file that nobody may rename; its server replaces it all the same

} // namespace

extern "C" {
// These definitions take the place of the C library's functions of the same name. They reach the
// kernel through syscall, because a call by name would come back here. A lock held by somebody
// else is reported by the share as EACCES.
int flock(int file, int operation) noexcept {
  const auto result = static_cast<int>(syscall(SYS_flock, file, operation));
  return result != 0 && drive == Drive::windowsShare ? refuse(EACCES) : result;
}
int fallocate(int file, int mode, off_t start, off_t length) {
  if (drive != Drive::disc) return refuse(EOPNOTSUPP);
  return static_cast<int>(syscall(SYS_fallocate, file, mode, start, length));
}
int statfs(const char* path, struct statfs* status) noexcept {
  const auto result = static_cast<int>(syscall(SYS_statfs, path, status));
  // Makes the folder look like one on a Windows share to whoever asks for its file system.
  if (drive == Drive::windowsShare) status->f_type = 0xFE534D42;
  return result;
}
int renameat2(int fromFolder, const char* from, int toFolder, const char* to, unsigned flags) noexcept {
  if (drive == Drive::mountedByUser) return refuse(EINVAL);
  if (from == held) return refuse(EBUSY);
  const auto result = static_cast<int>(syscall(SYS_renameat2, fromFolder, from, toFolder, to, flags));
  // Emptied before it is called, so it runs once, and renames that follow do not start it again.
  if (result == 0 && meanwhile) std::exchange(meanwhile, nullptr)();
  return result;
}
int rename(const char* from, const char* to) noexcept {
  if (drive == Drive::windowsShare && to != held && access(to, F_OK) == 0)
    return refuse(EACCES); // as if it were open
  // Goes straight to the kernel, not through renameat2 above, so neither its refusals nor
  // meanwhile apply.
  return static_cast<int>(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
}
int link(const char* from, const char* to) noexcept {
  if (drive != Drive::mountedByUser) return static_cast<int>(syscall(SYS_linkat, AT_FDCWD, from, AT_FDCWD, to, 0));
  // Reports success but leaves an empty file: the content has not come along, and the caller must
  // not take the name for a second one of its file.
  writeFile(to, "");
  return 0;
}
}

TEST_F(Drives, AFileKeepsWhatItHoldsWhenItTakesAFreeName) {
  for (const Drive each : {Drive::disc, Drive::mountedByUser}) {
    drive = each;
    writeFile("new", "table");
    std::filesystem::remove("HULL.LIS");
    EXPECT_EQ(renameToFreeName("new", "HULL.LIS"), 0);
    EXPECT_EQ(readFile("HULL.LIS"), "table");
    writeFile("new", "other");
    // A taken name is refused, and both files keep what they hold.
    EXPECT_EQ(renameToFreeName("new", "HULL.LIS"), EEXIST);
    EXPECT_EQ(readFile("HULL.LIS") + readFile("new"), "tableother");
  }
}

// Such a share gives nobody the name of an open file.
TEST_F(Drives, AnOpenModelIsMovedOutOfTheWayOnAWindowsShare) {
  for (const Drive each : {Drive::disc, Drive::windowsShare}) {
    drive = each;
    writeFile("HULL.MOD", "old");
    writeFile("new", "new");
    changesWithTheName = 0;
    watchChanges(countThem);
    EXPECT_EQ(replaceFile("new", "HULL.MOD", "HULL.MOD.bak"), 0);
    watchChanges(nullptr);
    // On the share the old model has to leave its name before the new one can take it, so one
    // watched change fewer finds the name in place.
    EXPECT_EQ(changesWithTheName, each == Drive::disc ? 2 : 1);
    EXPECT_EQ(readFile("HULL.MOD") + readFile("HULL.MOD.bak"), "newold");
  }
}

TEST_F(Drives, AnOpenBackupMakesRoomOnAWindowsShare) {
  drive = Drive::windowsShare;
  struct Case {
    bool nameIsTaken, newFileIsGone;
    int error;
    std::string kept;
  };
  // The old backup is moved aside, and then meanwhile strikes. If only the name is taken, the new
  // file still wins. If the new file is gone, the old backup returns to its name, unless another
  // program's file stands there: that one is kept.
  for (const Case& each : {Case{false, false, 0, "new"}, Case{true, false, 0, "new"},
                           Case{false, true, ENOENT, "old"}, Case{true, true, ENOENT, "theirs"}}) {
    writeFile("HULL.LIS", "new");
    writeFile("HULL.LIS.bak", "old");
    meanwhile = [&] {
      if (each.nameIsTaken) writeFile("HULL.LIS.bak", "theirs");
      if (each.newFileIsGone) std::filesystem::remove("HULL.LIS");
    };
    EXPECT_EQ(renameFile("HULL.LIS", "HULL.LIS.bak"), each.error);
    EXPECT_EQ(readFile("HULL.LIS.bak"), each.kept);
    // Nothing that was moved aside may be left behind.
    EXPECT_EQ(folderContents("."), std::vector<std::string>{"HULL.LIS.bak"});
  }
  std::filesystem::create_directory("HULL");
  // A folder cannot replace a file, so the backup stays as the last case left it.
  EXPECT_EQ(renameFile("HULL", "HULL.LIS.bak"), EACCES);
  EXPECT_EQ(readFile("HULL.LIS.bak"), "theirs");
  writeFile("HULL.LIS", "new");
  // Now the backup cannot be moved aside, but renaming straight over it works, and that way has to
  // be tried as well.
  held = "HULL.LIS.bak";
  EXPECT_EQ(renameFile("HULL.LIS", "HULL.LIS.bak"), 0);
  // The fixture resets only the drive, so this would last into other tests.
  held.clear();
  EXPECT_EQ(readFile("HULL.LIS.bak"), "new");
}

TEST_F(Drives, ALockedFileIsToldAsLocked) {
  for (const Drive each : {Drive::disc, Drive::windowsShare}) {
    drive = each;
    writeFile("HULL.MOD", "");
    // Two openings of one file conflict even within one process. Both objects end with each round,
    // so no lock lasts into the next.
    BlockFile first, second;
    EXPECT_EQ(first.openExisting("HULL.MOD"), 0);
    EXPECT_EQ(second.openExisting("HULL.MOD"), EWOULDBLOCK);
  }
}

TEST_F(Drives, AFileLearnsWhatADriveHasLost) {
  File file;
  ASSERT_EQ(file.open("HULL.JNL", OpenMode::create), 0);
  file.write("kept");
  EXPECT_EQ(file.deliver(), 0);
  loseWrites("HULL.JNL");
  file.write("lost");
  EXPECT_EQ(file.deliver(), ENOSPC);
  file.write("more");
  EXPECT_EQ(file.deliver(), ENOSPC) << "it lacks something, though the drive has told it once only";
  // Shortening the file to the 4 bytes of "kept" removes everything that was incomplete, and with
  // it the error; writing can go on from there.
  EXPECT_TRUE(file.takeBack(4));
  file.write(" again");
  EXPECT_EQ(file.deliver(), 0);
  EXPECT_EQ(file.close(), 0);
  EXPECT_EQ(readFile("HULL.JNL"), "kept again");
}

// Where no room can be reserved, nothing is written in its place: a server would answer each write.
TEST_F(Drives, AFileGrowsAtOnce) {
  drive = Drive::windowsShare;
  BlockFile file;
  ASSERT_EQ(file.create("HULL.MOD"), 0);
  // The share refuses fallocate, yet the reservation must succeed: the file gets its length of
  // 1048576 bytes, but no blocks, which shows that no zeros were written to fill it.
  EXPECT_EQ(file.reserve(1 << 20), 0);
  struct stat status {};
  ASSERT_EQ(stat("HULL.MOD", &status), 0);
  EXPECT_EQ(status.st_size, 1 << 20);
  EXPECT_EQ(status.st_blocks, 0);
}
