#include "platform/blockfile.h"

#include "platform/files.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace {

ChangeWatcher watcher = nullptr;

// Before a change that is made whole or not at all.
void announceChange() {
  if (watcher && watcher(0) != 0) _exit(0);
}

int openPath(std::string_view path, int flags, int& handle, mode_t rights = 0666) {
  do handle = ::open(nativePath(path).c_str(), flags | O_CLOEXEC, rights);
  while (handle < 0 && errno == EINTR);
  return handle < 0 ? errno : 0;
}

} // namespace

void watchChanges(ChangeWatcher newWatcher) { watcher = newWatcher; }

BlockFile::BlockFile(BlockFile&& other) noexcept : handle_(std::exchange(other.handle_, -1)) {}

BlockFile& BlockFile::operator=(BlockFile&& other) noexcept {
  if (this != &other) {
    close();
    handle_ = std::exchange(other.handle_, -1);
  }
  return *this;
}

int BlockFile::openExisting(std::string_view path) {
  close();
  if (int error = openPath(path, O_RDWR, handle_)) return error;
  return lock(path);
}

int BlockFile::openForReading(std::string_view path) {
  close();
  // A pipe would wait for its writer here; lock() refuses it.
  if (int error = openPath(path, O_RDONLY | O_NONBLOCK, handle_)) return error;
  return lock(path, true);
}

int BlockFile::create(std::string_view path) {
  close();
  announceChange();
  if (int error = openPath(path, O_RDWR | O_CREAT | O_EXCL, handle_)) return error;
  return lock(path);
}

int BlockFile::createLike(std::string_view path, const BlockFile& other) {
  close();
  struct stat model {};
  if (::fstat(other.handle_, &model) != 0) return errno;
  announceChange();
  if (int error = openPath(path, O_RDWR | O_CREAT | O_EXCL, handle_, 0600)) return error;
  // A group that we cannot give it is replaced by ours, which may do what everybody may.
  mode_t rights = model.st_mode & 0666;
  if (::fchown(handle_, static_cast<uid_t>(-1), model.st_gid) != 0) rights = (rights & 0606) | (rights & 06) << 3;
  (void)::fchmod(handle_, rights); // some file systems have no rights
  return lock(path);
}

int BlockFile::openScratch() {
  close();
  handle_ = makeScratchFile();
  return handle_ < 0 ? errno : 0;
}

int BlockFile::lock(std::string_view path, bool shared) {
  int error = 0;
  // File systems without locks do not keep a user from his file. Windows shares answer EACCES when another one has it.
  if (::flock(handle_, (shared ? LOCK_SH : LOCK_EX) | LOCK_NB) != 0 && (errno == EWOULDBLOCK || errno == EACCES))
    error = EWOULDBLOCK;
  // Another program may have moved the file away between the opening and the lock.
  if (error == 0 && findAt(path) != 0) error = EWOULDBLOCK;
  if (error == 0 && !isPlainFile(path)) error = isDirectory(path) ? EISDIR : EINVAL;
  if (error != 0) close();
  return error;
}

int BlockFile::close() {
  if (handle_ < 0) return 0;
  int result = ::close(std::exchange(handle_, -1));
  return result != 0 && errno != EINTR ? errno : 0;
}

int BlockFile::read(std::int64_t position, void* to, std::size_t size) const {
  auto* at = static_cast<char*>(to);
  while (size > 0) {
    ssize_t moved = ::pread(handle_, at, size, position);
    if (moved < 0 && errno == EINTR) continue;
    if (moved < 0) return errno;
    if (moved == 0) return -1;
    at += moved;
    position += moved;
    size -= static_cast<std::size_t>(moved);
  }
  return 0;
}

int BlockFile::write(std::int64_t position, const void* from, std::size_t size) {
  std::size_t allowed = watcher ? std::min(watcher(size), size) : size;
  bool stop = allowed < size;
  const auto* at = static_cast<const char*>(from);
  size = allowed;
  while (size > 0) {
    ssize_t moved = ::pwrite(handle_, at, size, position);
    if (moved < 0 && errno == EINTR) continue;
    if (moved < 0) return errno;
    at += moved;
    position += moved;
    size -= static_cast<std::size_t>(moved);
  }
  if (stop) _exit(0);
  return 0;
}

std::string BlockFile::path() const { return placeOfOpenFile(handle_); }

int BlockFile::findAt(std::string_view path) const {
  struct stat opened {
  }, named{};
  if (::fstat(handle_, &opened) != 0 || ::stat(nativePath(path).c_str(), &named) != 0)
    return errno == ENOTDIR || errno == ESTALE ? ENOENT : errno;
  return opened.st_ino == named.st_ino && opened.st_dev == named.st_dev ? 0 : ENOENT;
}

bool BlockFile::isTrustedFor(const BlockFile& other) const {
  struct stat own {
  }, others{};
  return ::fstat(handle_, &own) == 0 && ::fstat(other.handle_, &others) == 0 &&
         (own.st_uid == ::geteuid() || own.st_uid == others.st_uid);
}

std::int64_t BlockFile::size() const {
  struct stat status {};
  return ::fstat(handle_, &status) == 0 ? status.st_size : 0;
}

int BlockFile::reserve(std::int64_t newSize) {
  std::int64_t old = size();
  if (newSize <= old) return 0;
  announceChange();
  while (::fallocate(handle_, 0, old, newSize - old) != 0) {
    // Many network drives reserve nothing; a full disc shows there when the new bytes are written.
    if (errno == EOPNOTSUPP) return truncate(newSize);
    if (errno != EINTR) return errno;
  }
  return 0;
}

int BlockFile::truncate(std::int64_t newSize) {
  announceChange();
  int result = 0;
  do result = ::ftruncate(handle_, newSize);
  while (result != 0 && errno == EINTR);
  return result != 0 ? errno : 0;
}

int BlockFile::sync() { return ::fdatasync(handle_) != 0 ? errno : 0; }

int removeForGood(std::string_view path) {
  announceChange();
  if (int error = removeFile(path)) return error;
  return syncFolderOf(path);
}

int replaceFile(std::string_view from, std::string_view to, std::string_view backup) {
  announceChange();
  if (fileExists(to)) {
    // A second name for the old file. Where a file can have only one, or an open one gives none away, it is moved.
    std::string second = nativePath(backup) + ".tmp";
    ::unlink(second.c_str());
    bool linked = !isOnWindowsShare(to) && ::link(nativePath(to).c_str(), second.c_str()) == 0;
    if (int error = renameFile(linked ? second : std::string(to), backup)) {
      if (linked) ::unlink(second.c_str());
      return error;
    }
  }
  announceChange();
  if (int error = renameFile(from, to)) return error;
  return syncFolderOf(to);
}

int syncFolderOf(std::string_view path) {
  std::string name = nativePath(path);
  std::size_t slash = name.rfind('/');
  std::string folder = slash == std::string::npos ? "." : slash == 0 ? "/" : name.substr(0, slash);
  int handle = -1;
  if (int error = openPath(folder, O_RDONLY | O_DIRECTORY, handle)) return error;
  int error = ::fsync(handle) != 0 ? errno : 0;
  ::close(handle);
  // Some file systems cannot sync a folder; they have no other way either.
  return error == EINVAL ? 0 : error;
}
