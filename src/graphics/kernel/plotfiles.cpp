#include "graphics/kernel/plotfiles.h"

#include "environment/base/text.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/errors.h"
#include "platform/files.h"
#include "platform/process.h"

#include <chrono>
#include <map>
#include <thread>

namespace {

constexpr int standardOutput = 1;
constexpr int openedByDriver = 99;

std::map<int, File>& files() {
  static std::map<int, File> open;
  return open;
}

} // namespace

int NITTTY(int device, std::string_view name) {
  enterRoutine(0, Needs::nothing);
  if (device != 8 && device != 3) return ZpOpenFile(name);
  DEVOPT(1, trim(name));
  return openedByDriver;
}

int ZpOpenFile(std::string_view name) {
  File file;
  if (file.open(trim(name), OpenMode::replace) != 0) return -1;
  int descriptor = standardOutput + 2;
  while (files().contains(descriptor) || descriptor == openedByDriver) ++descriptor;
  files()[descriptor] = std::move(file);
  return descriptor;
}

void ZpWriteChars(int descriptor, std::string_view characters) {
  if (descriptor == 0 || descriptor == standardOutput) return writeStandardOutput(characters);
  if (const auto file = files().find(descriptor); file != files().end()) file->second.write(characters);
}

std::optional<std::string> ZpReadLine(int descriptor, int longest) {
  const auto size = static_cast<std::size_t>(longest > 0 ? longest : 0);
  if (descriptor == 0 || descriptor == standardOutput) {
    InputLine line = readStandardInput(size);
    return line.end || line.interrupted ? std::nullopt : std::optional(std::move(line.text));
  }
  const auto file = files().find(descriptor);
  if (file == files().end()) return std::nullopt;
  std::optional<std::string> line = file->second.readLine();
  if (line && line->size() > size) line->resize(size);
  return line;
}

int ZpCloseFile(int descriptor) {
  const auto file = files().find(descriptor);
  if (file == files().end()) return 0;
  const int error = file->second.close();
  files().erase(file);
  return error;
}

void closePlotFiles() {
  for (auto& [descriptor, file] : files()) file.close();
  files().clear();
}

void ZpSleep(int milliseconds) {
  constexpr int longest = 10000;
  if (milliseconds == 0) milliseconds = 1000;
  if (milliseconds < 0 || milliseconds > longest) milliseconds = longest;
  std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}
