/*
 * Keeps the open plot files in one table, from descriptor to file, which the functions here share.
 * ZpOpenFile adds an entry, ZpWriteChars and ZpReadLine look it up, and ZpCloseFile removes it;
 * descriptors 0 and 1 go around the table. A plain file can carry an end for now: PlotFileEnd
 * notes where it began, and the next write first cuts the file back to that place.
 */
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
  bool canBeTakenBack = false; // what has been written: it is no plotter
  std::int64_t end = -1;       // where the next characters belong, before an end for now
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
  name = trim(name);
  const bool isDevice = fileExists(name) && !isPlainFile(name);
  if (!isDevice) removeFile(name);
  if (file.open(name, isDevice ? OpenMode::replace : OpenMode::create) != 0) return -1;
  // The count starts at 3 and passes over 99, which NITTTY answers when the driver opens the file
  // itself. A number is free again once its file is closed.
  int descriptor = standardOutput + 2;
  while (files().contains(descriptor) || descriptor == openedByDriver) ++descriptor;
  files()[descriptor] = {std::move(file), !isDevice};
  return descriptor;
}

void ZpWriteChars(int descriptor, std::string_view characters) {
  if (descriptor == 0 || descriptor == standardOutput) return writeToDevice(characters);
  const auto found = files().find(descriptor);
  if (found == files().end()) return;
  PlotFile& plot = found->second;
  // The exchange forgets the mark, so the cut happens once. With 500 characters and an end of 20
  // more, the next write shortens the file from 520 to 500 and goes on there.
  if (const std::int64_t end = std::exchange(plot.end, -1); end >= 0 && plot.file.truncate(end)) plot.file.seek(end);
  plot.file.write(characters);
}

PlotFileEnd::PlotFileEnd(int descriptor) : descriptor_(descriptor) {
  const auto found = files().find(descriptor);
  if (found == files().end() || !found->second.canBeTakenBack) return;
  const PlotFile& plot = found->second;
  // When an end for now already stands there, the new one takes over its start, as tell() would
  // give the position behind the old end.
  start_ = plot.end >= 0 ? plot.end : plot.file.tell();
}

PlotFileEnd::~PlotFileEnd() {
  const auto found = files().find(descriptor_);
  if (found == files().end()) return;
  found->second.end = start_;
  found->second.file.flush();
}

void ZpWriteEnd(int descriptor, std::string_view characters) {
  // The object lives until the write is done. Its destructor then sets the mark, which
  // ZpWriteChars may just have cleared, and empties the buffer.
  if (const PlotFileEnd end(descriptor); end.canBeTakenBack()) ZpWriteChars(descriptor, characters);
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
  // The entry owns the file, so the error has to be fetched before the entry is erased.
  const int error = file->second.file.close();
  files().erase(file);
  return error;
}

int ZpFlushFile(int descriptor) {
  const auto file = files().find(descriptor);
  if (file == files().end()) return 0;
  file->second.file.flush();
  return file->second.file.error();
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
