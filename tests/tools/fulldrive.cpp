#include "tools/fulldrive.h"

#include "tools/tempdir.h"

#include <cerrno>
#include <sys/syscall.h>
#include <unistd.h>
#include <utility>

namespace {
std::string losing; // the file
std::string onDrive;
} // namespace

void loseWrites(std::string_view file) {
  losing = std::filesystem::absolute(file);
  onDrive = readFile(losing);
}

// In place of the system's, in every test program that closes descriptors itself. As long as no file loses its writes, it
// does the same.
extern "C" int close(int descriptor) {
  std::error_code none;
  const bool loses =
      !losing.empty() && std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(descriptor), none) == losing;
  const auto result = static_cast<int>(syscall(SYS_close, descriptor));
  if (!loses || std::filesystem::file_size(losing) <= onDrive.size()) return result;
  const std::string file = std::exchange(losing, "");
  onDrive.resize(std::filesystem::file_size(file)); // what is lost reads as zeros
  writeFile(file, onDrive);
  errno = ENOSPC;
  return -1;
}
