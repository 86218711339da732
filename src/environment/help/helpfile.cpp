#include "base/output.h"
#include "base/text.h"
#include "environment/help/help.h"
#include "platform/files.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace {

struct Entry {
  std::string key;
  std::vector<std::string> lines;
};

struct HelpFile {
  std::string path;
  bool loaded = false;
  std::vector<Entry> entries;
};
HelpFile help;

constexpr std::string_view keyMark = "..KEY..";

bool isEntry(const Entry& entry, std::span<const std::string> keys) {
  return std::ranges::any_of(keys, [&](const std::string& key) { return StrEqualNoCase(trim(key), entry.key); });
}

bool load() {
  if (help.loaded) return true;
  File file;
  if (help.path.empty() || file.open(help.path, OpenMode::read) != 0) return false;
  while (std::optional<std::string> line = GlInterrupted() ? std::nullopt : file.readLine()) {
    if (StrBeginsNoCase(*line, keyMark)) {
      help.entries.push_back({std::string(trim(std::string_view(*line).substr(keyMark.size()))), {}});
    } else if (!help.entries.empty() && !line->starts_with('%')) {
      help.entries.back().lines.push_back(std::move(*line));
    }
  }
  if (GlInterrupted()) help.entries.clear();
  return help.loaded = !GlInterrupted();
}

} // namespace

bool GlHelpFileSet(std::string_view name) {
  if (GlHelpFileKnown()) return true;
  if (name.empty()) return false;
  for (std::string_view folder : {"", "/torva/etc/", "/usr/users/torva/etc/"}) {
    const std::string path = std::string(folder) + std::string(name);
    if (!fileExists(path) || isDirectory(path)) continue;
    help.path = path;
    return true;
  }
  return false;
}

bool GlHelpFileKnown() { return !help.path.empty(); }

GlHelpResult GlHelpPrint(bool lineMode, std::span<const std::string> keys) {
  if (!load()) return GlHelpResult::nothing;
  GlHelpResult result = GlHelpResult::nothing;
  bool printing = true;
  for (const Entry& entry : help.entries) {
    if (!isEntry(entry, keys)) continue;
    if (result == GlHelpResult::nothing) result = GlHelpResult::shown;
    for (std::string_view line : entry.lines) {
      const auto takeMark = [&](std::string_view mark) {
        if (!StrBeginsNoCase(line, mark)) return false;
        line.remove_prefix(mark.size());
        return true;
      };
      if (!line.starts_with("..")) {
        if (printing) GlHelpLine(line);
      } else if (takeMark("..ONLYLINE..")) {
        printing = lineMode;
      } else if (takeMark("..ONLYGRAPHICS..")) {
        printing = !lineMode;
      } else if (takeMark("..ONLYOFF..")) {
        printing = true;
      } else if (takeMark("..NO MORE..")) {
        result = GlHelpResult::noMore;
      } else if (takeMark("..HEADER..")) {
        if (printing) GlHelpHeading(trim(line));
      } else if (takeMark("..SUBHEADER..")) {
        if (printing) GlHelpSubheading(trim(line));
      }
    }
    if (lineMode) GlOutFlush(channelNormal);
  }
  return result;
}

std::vector<std::string> GlHelpText(std::span<const std::string> keys) {
  std::vector<std::string> text;
  if (!load()) return text;
  for (const Entry& entry : help.entries)
    if (isEntry(entry, keys))
      std::ranges::copy_if(entry.lines, std::back_inserter(text),
                           [](const std::string& line) { return !line.starts_with(".."); });
  return text;
}
