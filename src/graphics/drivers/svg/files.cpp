/*
 * Keeps one record of the file opened last and of the first failure, which the driver fills and
 * callers read, and finds names for further pages.
 */
#include "graphics/drivers/svg/files.h"

#include "base/text.h"

namespace {

SvgFiles files;

char following(char c) { return c == '9' ? 'A' : c == 'Z' ? 'a' : c == 'z' ? '0' : static_cast<char>(c + 1); }

} // namespace

const SvgFiles& svgFiles() { return files; }

void resetSvgFiles() { files = {}; }

void svgFileOpened(const std::string& name) { files.latest = name; }

void svgFileFailed(const std::string& name, int error) {
  // Later errors are dropped until resetSvgFiles(), so that number and name stay a pair.
  if (error == 0 || files.error != 0) return;
  files.error = error;
  files.failed = name;
}

std::string nextPageName(const std::string& name, const std::string& first) {
  if (name.empty() || !(isDigit(name.back()) || isLetter(name.back()))) return name + "0";
  std::string next = name;
  next.back() = following(next.back());
  // Once around: of the first name with its length, or of the "0" that made it longer.
  const char begin = name.size() == first.size() ? first.back() : '0';
  // Starting from "a1", the name after "a0" is "a10".
  return next.back() == begin ? next + "0" : next;
}
