/*
 * Asks Linux and the C library about the user, the machine and the time, looks for a listener at a
 * socket, and gets memory in whole pages. No state is kept here between calls, so they need no
 * order. What cannot be had shows in the result: an empty text, 0, false, no value or a null
 * pointer.
 */
#include "platform/system.h"

#include "platform/files.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <pwd.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/utsname.h>
#include <system_error>
#include <unistd.h>

std::optional<std::string> environmentVariable(std::string_view name) {
  // The view need not end in a zero byte, which getenv requires, hence the copy. A variable that
  // is set but empty still gives a value, an empty one.
  const char* value = std::getenv(std::string(name).c_str());
  if (!value) return std::nullopt;
  return value;
}

std::string userName() {
  // The effective user counts, not the one who logged in; USER serves only when the password
  // database has no entry.
  const passwd* user = getpwuid(geteuid());
  if (user && user->pw_name) return user->pw_name;
  return environmentVariable("USER").value_or("");
}

std::string computerName() {
  utsname system = {};
  return uname(&system) < 0 ? "" : system.nodename;
}

std::string processorType() {
  utsname system = {};
  return uname(&system) < 0 ? "" : system.machine;
}

std::string systemVersion() {
  utsname system = {};
  return uname(&system) < 0 ? "" : std::string(system.sysname) + " " + system.release;
}

// From the adapter's address a0:a1:a2:a3:a4:a5, its last four bytes. Adapters of a device come first: the addresses
// of virtual ones may change from day to day.
std::int32_t adapterNumber() {
  const std::string folder = "/sys/class/net/";
  std::vector<std::string> adapters = folderContents(folder);
  std::sort(adapters.begin(), adapters.end());
  // The folder is listed in no fixed order. Sorting first, and a partition that keeps that order
  // within both halves, makes the choice repeatable.
  std::stable_partition(adapters.begin(), adapters.end(),
                        [&](const std::string& name) { return fileExists(folder + name + "/device"); });
  for (const std::string& name : adapters) {
    File file;
    if (file.open(folder + name + "/address", OpenMode::read) != 0) continue;
    std::string address = file.readLine().value_or("");
    // Six bytes of two digits and five colons make 17 characters; byte n then starts at 3n. Other
    // forms of address are passed over.
    if (address.size() != 17) continue;
    auto byte = [&](std::size_t index) {
      return static_cast<std::uint32_t>(std::strtoul(address.substr(index * 3, 2).c_str(), nullptr, 16));
    };
    // 00:11:22:33:44:55 gives 0x33225544. The mask clears the sign bit, so the number is never
    // negative. Another order of the bytes would change the number of every machine.
    std::uint32_t number = (byte(3) & 127) << 24 | byte(2) << 16 | byte(5) << 8 | byte(4);
    if (number != 0) return static_cast<std::int32_t>(number);
  }
  return 0;
}

bool somebodyListensAt(std::string_view socketPath) {
  sockaddr_un address = {.sun_family = AF_UNIX, .sun_path = {}};
  // A path as long as the array is refused too: one zero byte has to remain behind it.
  if (socketPath.size() >= sizeof address.sun_path) return false;
  socketPath.copy(address.sun_path, socketPath.size());
  const int connection = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  // Non-blocking, so a listener with a full queue gives false instead of a wait. If no socket
  // could be made, connect fails on -1.
  const bool answers = connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  if (connection >= 0) close(connection);
  return answers;
}

std::string errorText(int error) { return std::generic_category().message(error); }

std::shared_ptr<void> systemMemory(std::size_t bytes, std::size_t inLargePages) {
  void* memory = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (memory == MAP_FAILED) return nullptr;
  // Only advice: its result is ignored, since the memory is usable with small pages too.
  madvise(memory, std::min(bytes, inLargePages), MADV_HUGEPAGE);
  // munmap needs the length as well, so the deleter carries it along.
  return {memory, [bytes](void* first) { munmap(first, bytes); }};
}

ClockTime clockTime() {
  std::time_t now = std::time(nullptr);
  std::tm local = {};
  localtime_r(&now, &local);
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}
