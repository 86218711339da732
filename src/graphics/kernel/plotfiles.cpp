#include "graphics/kernel/plotfiles.h"

#include "base/text.h"
#include "graphics/kernel/devices.h"
#include "graphics/kernel/errors.h"
#include "platform/files.h"
#include "platform/process.h"

#include <chrono>
#include <cstdint>
#include <map>
#include <thread>
#include <utility>

namespace {

constexpr int standardOutput = 1;
constexpr int openedByDriver = 99;

struct PlotFile {
  File file;
  std::int64_t end = -1; // where the next characters belong, before an end for now
};

std::map<int, PlotFile>& files() {
  static std::map<int, PlotFile> open;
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
  files()[descriptor].file = std::move(file);
  return descriptor;
}

void ZpWriteChars(int descriptor, std::string_view characters) {
  if (descriptor == 0 || descriptor == standardOutput) return writeStandardOutput(characters);
  const auto found = files().find(descriptor);
  if (found == files().end()) return;
  PlotFile& plot = found->second;
  if (const std::int64_t end = std::exchange(plot.end, -1); end >= 0 && plot.file.truncate(end)) plot.file.seek(end);
  plot.file.write(characters);
}

void ZpWriteEnd(int descriptor, std::string_view characters) {
  const auto found = files().find(descriptor);
  if (found == files().end()) return;
  PlotFile& plot = found->second;
  if (isPlainFile(plot.file.path())) {
    const std::int64_t end = plot.end >= 0 ? plot.end : plot.file.tell();
    ZpWriteChars(descriptor, characters);
    plot.end = end;
  }
  plot.file.flush();
}

std::optional<std::string> ZpReadLine(int descriptor, int longest) {
  const auto size = static_cast<std::size_t>(longest > 0 ? longest : 0);
  if (descriptor == 0 || descriptor == standardOutput) {
    InputLine line = readStandardInput(size);
    return line.end || line.interrupted ? std::nullopt : std::optional(std::move(line.text));
  }
  const auto file = files().find(descriptor);
  if (file == files().end()) return std::nullopt;
  std::optional<std::string> line = file->second.file.readLine();
  if (line && line->size() > size) line->resize(size);
  return line;
}

int ZpCloseFile(int descriptor) {
  const auto file = files().find(descriptor);
  if (file == files().end()) return 0;
  const int error = file->second.file.close();
  files().erase(file);
  return error;
}

int ZpFileError(int descriptor) {
  const auto file = files().find(descriptor);
  return file == files().end() ? 0 : file->second.file.error();
}

void closePlotFiles() {
  for (auto& [descriptor, plot] : files()) plot.file.close();
  files().clear();
}

void ZpSleep(int milliseconds) {
  constexpr int longest = 10000;
  if (milliseconds == 0) milliseconds = 1000;
  if (milliseconds < 0 || milliseconds > longest) milliseconds = longest;
  std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}
