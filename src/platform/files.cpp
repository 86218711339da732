/*
 * Reads and writes files through buffered stdio streams, and looks up, renames and removes files
 * by path. A File opens a descriptor first and wraps it in a stream; reads and writes pass through
 * turn(), which flushes and repositions when the direction changes. Two numbers carry failures:
 * error_ tells of the latest one, while lost_ remembers a failed write until close() reports it or
 * takeBack() cuts the file to a good length. Paths given by callers go through nativePath() before
 * the system sees them. Scratch files are unlinked as soon as they are made, so only their
 * descriptor keeps them.
 */
#include "platform/files.h"

#include "platform/system.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <random>
#include <stdio_ext.h>
#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>
#include <utility>

int File::open(std::string_view path, OpenMode mode) {
  close();
  error_ = 0;
  path_ = nativePath(path);
  int flags = O_CLOEXEC;
  switch (mode) {
  case OpenMode::read: flags |= O_RDONLY; break;
  case OpenMode::update:
  case OpenMode::append: flags |= O_RDWR; break;
  case OpenMode::create: flags |= O_RDWR | O_CREAT | O_EXCL; break;
  case OpenMode::replace: flags |= O_RDWR | O_CREAT | O_TRUNC; break;
  }
  int descriptor = ::open(path_.c_str(), flags, 0666);
  if (descriptor < 0) return error_ = errno;
  struct stat status = {};
  // The system opens a directory for reading without complaint, so it has to be refused here.
  if (fstat(descriptor, &status) == 0 && S_ISDIR(status.st_mode)) {
    ::close(descriptor);
    return error_ = EISDIR;
  }
  // "r+" neither creates nor empties anything; the flags above have done that. From here the
  // stream owns the descriptor, and only when fdopen fails must it be closed by hand, after errno
  // is saved.
  handle_.reset(fdopen(descriptor, mode == OpenMode::read ? "r" : "r+"));
  if (!handle_) {
    error_ = errno;
    ::close(descriptor);
    return error_;
  }
  // Only the position is set. O_APPEND is left to shareEnd, so a later seek still decides where a
  // write goes.
  if (mode == OpenMode::append) fseeko(handle_.get(), 0, SEEK_END);
  return 0;
}

int File::openScratch(std::string_view folder) {
  close();
  error_ = 0;
  path_.clear();
  int descriptor = folder.empty() ? makeScratchFile() : makeScratchFile({nativePath(folder)});
  if (descriptor < 0) return error_ = errno;
  handle_.reset(fdopen(descriptor, "r+"));
  if (handle_) return 0;
  error_ = errno;
  ::close(descriptor);
  return error_;
}

int File::close() {
  last_ = Last::none;
  if (!handle_) return 0;
  int lost = std::exchange(lost_, 0);
  // release() takes the stream from the unique_ptr, whose deleter would otherwise close it a
  // second time. An error of fclose takes the place of an earlier lost write.
  if (std::fclose(handle_.release()) != 0) lost = errno;
  return lost == 0 ? 0 : error_ = lost;
}

// A stream must be positioned between a write and a read, and the other way round.
bool File::turn(Last to) {
  if (!handle_) {
    error_ = EBADF;
    return false;
  }
  if (last_ != Last::none && last_ != to) {
    if (flush() != 0) return false;
    if (fseeko(handle_.get(), 0, SEEK_CUR) != 0 && errno != ESPIPE) { // a terminal has no positions
      error_ = errno;
      return false;
    }
  }
  // Set only after the flush above: flush() looks at last_ to know whether output may be waiting.
  last_ = to;
  return true;
}

std::string File::place() const { return handle_ ? placeOfOpenFile(fileno(handle_.get())) : ""; }

std::size_t File::read(void* to, std::size_t size) {
  if (size == 0 || !turn(Last::read)) return 0;
  // Forgets an earlier end of file, so that a file that has grown since can be read on, and an
  // earlier error, so that ferror speaks of this read alone.
  std::clearerr(handle_.get());
  std::size_t got = std::fread(to, 1, size, handle_.get());
  if (got < size && std::ferror(handle_.get())) error_ = errno;
  return got;
}

std::optional<std::string> File::readLine(std::size_t longest) {
  if (!turn(Last::read)) return std::nullopt;
  std::clearerr(handle_.get());
  std::string line;
  while (line.size() < longest) {
    int character = getc_unlocked(handle_.get());
    if (character == EOF) {
      if (std::ferror(handle_.get())) error_ = errno;
      // An end or an error after some characters still hands these out; the next call then answers
      // nothing.
      if (line.empty()) return std::nullopt;
      return line;
    }
    if (character == '\n') {
      if (line.ends_with('\r')) line.pop_back();
      return line;
    }
    line += static_cast<char>(character);
    // After the three bytes of the mark the position is 3, so the same bytes at the start of a
    // later line are kept. For a pipe tell() is -1, which passes the test as well.
    if (line == byteOrderMark && tell() <= 3) line.clear(); // a pipe has no position
  }
  return line;
}

bool File::write(const void* from, std::size_t size) {
  if (size == 0) return isOpen();
  if (!turn(Last::write)) return false;
  if (std::fwrite(from, 1, size, handle_.get()) == size) return true;
  // Later writes that succeed do not clear lost_, so close() and deliver() still report this one.
  error_ = lost_ = errno;
  return false;
}

bool File::seek(std::int64_t position) {
  // flush() also refuses a file that is not open, so the handle is valid below. After positioning,
  // either direction may follow, hence Last::none.
  if (flush() != 0) return false;
  last_ = Last::none;
  if (fseeko(handle_.get(), position, SEEK_SET) == 0) return true;
  error_ = errno;
  return false;
}

void File::shareEnd() {
  if (!handle_ || (fcntl(fileno(handle_.get()), F_GETFL) & O_APPEND) != 0) return;
  seek(size()); // a buffer that is given right behind a write passes the next piece on at once
  constexpr std::size_t room = 1 << 17;
  // The buffer lives in the deleter because the stream uses it until fclose has written the rest.
  // After close() it stays there until the next shareEnd replaces it.
  auto& buffer = handle_.get_deleter().buffer;
  buffer = std::make_unique<char[]>(room);
  std::setvbuf(handle_.get(), buffer.get(), _IOFBF, room);
  // F_SETFL leaves the access mode alone, so the file can still be read and written.
  fcntl(fileno(handle_.get()), F_SETFL, O_APPEND);
}

bool File::endsWithLine() {
  // An empty file, or one whose last byte cannot be read, counts as ending with a line. size()
  // flushes first, so pread sees what was just written.
  char last = '\n';
  // Past the buffer, which would be filled for it.
  if (const std::int64_t end = size(); end > 0) (void)!pread(fileno(handle_.get()), &last, 1, end - 1);
  return last == '\n';
}

std::int64_t File::tell() const { return handle_ ? ftello(handle_.get()) : 0; }

std::int64_t File::size() {
  if (!handle_) return 0;
  flush();
  struct stat status = {};
  return fstat(fileno(handle_.get()), &status) == 0 ? status.st_size : 0;
}

bool File::truncate(std::int64_t size) {
  if (flush() != 0) return false;
  if (ftruncate(fileno(handle_.get()), size) == 0) return true;
  // A failed cut counts as a lost write, so close() reports it too.
  error_ = lost_ = errno;
  return false;
}

int File::flush() {
  if (!handle_) return error_ = EBADF;
  if (last_ != Last::write || std::fflush(handle_.get()) == 0) return 0;
  return error_ = lost_ = errno;
}

int File::deliver() {
  flush();
  if (handle_ && lost_ == 0) lost_ = closeCopy(fileno(handle_.get()));
  return lost_ == 0 ? 0 : error_ = lost_;
}

bool File::takeBack(std::int64_t size) {
  if (!handle_) return false;
  // The order matters: the waiting bytes are thrown away and last_ is reset first, or truncate()
  // would try to write them again and fail on a full disc. ftruncate does not move the position,
  // so seek() follows.
  __fpurge(handle_.get());
  lost_ = 0;
  last_ = Last::none;
  return truncate(size) && seek(size);
}

std::string nativePath(std::string_view path) {
  std::string native(path);
  std::ranges::replace(native, '\\', '/');
  std::ranges::replace(native, '\0', '?'); // it would end the name for the system, without its extension
  return native;
}

bool fileExists(std::string_view path) { return access(nativePath(path).c_str(), F_OK) == 0; }

bool isDirectory(std::string_view path) {
  struct stat status = {};
  return stat(nativePath(path).c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

bool isPlainFile(std::string_view path) {
  struct stat status = {};
  return stat(nativePath(path).c_str(), &status) == 0 && S_ISREG(status.st_mode);
}

bool isLink(std::string_view path) {
  struct stat status = {};
  return lstat(nativePath(path).c_str(), &status) == 0 && S_ISLNK(status.st_mode);
}

bool PathAccess(std::string_view path, std::string_view letters) {
  // F_OK is 0, so letters only add demands: "rw" needs both rights, and "" asks for existence
  // alone.
  int mode = F_OK;
  if (letters.find_first_of("rRxX") != std::string_view::npos) mode |= R_OK;
  if (letters.find_first_of("wW") != std::string_view::npos) mode |= W_OK;
  return access(nativePath(path).c_str(), mode) == 0;
}

bool isOnWindowsShare(std::string_view path) {
  constexpr std::uint32_t cifs = 0xFF534D42, smb2 = 0xFE534D42;
  struct statfs drive {};
  // Asked of the folder: somebody may just have moved the file.
  if (::statfs((std::filesystem::path(nativePath(path)).parent_path() / ".").c_str(), &drive) != 0) return false;
  // Compared as 32 bits without a sign, since the type of f_type differs between machines.
  const auto type = static_cast<std::uint32_t>(drive.f_type);
  return type == cifs || type == smb2;
}

int closeCopy(int descriptor) {
  const int copy = fcntl(descriptor, F_DUPFD_CLOEXEC, 0);
  // Without a copy nothing can be learned, and the answer is 0.
  return copy >= 0 && ::close(copy) != 0 && errno != EINTR ? errno : 0;
}

namespace {
// Such a share gives nobody the name of an open file, and removes that file for the attempt: it is moved away first.
int renameOnWindowsShare(const std::string& from, const std::string& to) {
  const auto move = [](const std::string& name, const std::string& freeName) {
    return renameat2(AT_FDCWD, name.c_str(), AT_FDCWD, freeName.c_str(), RENAME_NOREPLACE) == 0 ? 0 : errno;
  };
  int error = move(from, to);
  // Each round moves the present file aside to a name like "A.old123" and tries again. EEXIST
  // after that means that another program took the name in between. ENOENT from the move aside
  // means that the name has become free.
  for (int i = 0; i < mostAttempts && error == EEXIST; ++i) {
    const std::string old = to + ".old" + std::to_string(std::random_device()());
    // Where a program lets nobody rename it, or a longer name has no room, it can often still be replaced.
    if (error = move(to, old); error != 0 && error != ENOENT)
      return std::rename(from.c_str(), to.c_str()) == 0 ? 0 : errno;
    error = move(from, to);
    // It gets its name back when the new file cannot have it, unless somebody else has taken it meanwhile.
    if (error == 0 || move(old, to) == EEXIST) removeFile(old);
  }
  return error;
}
} // namespace

int renameFile(std::string_view from, std::string_view to) {
  const std::string oldName = nativePath(from), newName = nativePath(to);
  if (isOnWindowsShare(to) && !isDirectory(from) && !isDirectory(to)) return renameOnWindowsShare(oldName, newName);
  return std::rename(oldName.c_str(), newName.c_str()) == 0 ? 0 : errno;
}

int renameToFreeName(std::string_view from, std::string_view to) {
  const int here = AT_FDCWD;
  if (renameat2(here, nativePath(from).c_str(), here, nativePath(to).c_str(), RENAME_NOREPLACE) == 0) return 0;
  // Some file systems have no such rename. A second name, by link(), can be that of another, empty file there.
  return errno == EEXIST || fileExists(to) ? EEXIST : renameFile(from, to);
}

int removeFile(std::string_view path) { return unlink(nativePath(path).c_str()) == 0 ? 0 : errno; }

std::string absolutePath(std::string_view path) {
  std::error_code failed;
  std::string native = nativePath(path);
  // Links are resolved in the part of the path that exists; the rest is only tidied as text.
  auto whole = std::filesystem::weakly_canonical(std::filesystem::absolute(native, failed), failed);
  return failed ? native : whole.string();
}

std::string placeOfOpenFile(int descriptor) {
  std::error_code failed;
  return std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(descriptor), failed).string();
}

std::string fileIdentity(std::string_view path) {
  struct stat status = {};
  if (stat(nativePath(path).c_str(), &status) != 0) return "";
  // The colon keeps the pairs apart: device 1 with inode 23 gives "1:23", device 12 with inode 3
  // gives "12:3".
  return std::to_string(status.st_dev) + ":" + std::to_string(status.st_ino);
}

std::vector<std::string> folderContents(std::string_view folder) {
  std::vector<std::string> names;
  std::error_code failed;
  std::filesystem::directory_iterator entry(nativePath(folder), failed);
  // An error halfway ends the loop, and the names found so far are kept.
  for (; !failed && entry != std::filesystem::directory_iterator(); entry.increment(failed))
    names.push_back(entry->path().filename().string());
  return names;
}

std::string PathCurrentDir() {
  std::error_code failed;
  auto path = std::filesystem::current_path(failed);
  return failed ? std::string() : path.string();
}

// ---- Scratch files

namespace {
std::string folderOfFiles = ".";
std::string usedFolder;
} // namespace

// Made absolute now, so that a later change of the current directory does not move it.
void setFolderOfFiles(std::string_view folder) { folderOfFiles = absolutePath(folder.empty() ? "." : folder); }
const std::string& usedScratchFolder() { return usedFolder; }

std::vector<std::string> scratchFolders() {
  std::vector<std::string> folders;
  for (std::string folder :
       {nativePath(environmentVariable("TMPDIR").value_or("")), std::string("/tmp"), folderOfFiles}) {
    while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
    // With TMPDIR set to "/tmp/", the slash goes and "/tmp" is listed once. "/tmp" itself is
    // always in the list, so temporaryFolder() finds a first entry.
    if (!folder.empty() && std::ranges::find(folders, folder) == folders.end()) folders.push_back(folder);
  }
  return folders;
}

// The list needs at least one folder, or -1 comes with errno 0.
int makeScratchFile(const std::vector<std::string>& folders) {
  int first = 0;
  for (const std::string& folder : folders) {
    std::string name = folder + "/quarnelo-XXXXXX";
    const int descriptor = mkostemp(name.data(), O_CLOEXEC);
    if (descriptor >= 0) {
      // The file loses its name at once and lasts until its last descriptor is closed, however the
      // program ends.
      unlink(name.c_str());
      usedFolder = folder;
      return descriptor;
    }
    if (first == 0) first = errno;
  }
  errno = first;
  return -1;
}
