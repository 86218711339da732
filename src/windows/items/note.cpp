/*
 * Collects message lines until they are taken as one text: lines of only blanks and stars are
 * dropped, and of nine kept, seven come out with a closing remark as the eighth.
 */
#include "windows/items/note.h"

#include "base/text.h"
#include "windows/items/control.h"

#include <QStringList>
#include <utility>

namespace {

QStringList messages;
constexpr qsizetype mostMessages = 8; // lines

} // namespace

void keepMessage(std::string_view text) {
  for (const std::string& line : splitLines(text))
    if (const size_t at = line.find_first_not_of(" *"); at != std::string::npos) messages << shown(line.substr(at));
}

QString takeMessages() {
  QStringList lines = std::exchange(messages, {});
  if (lines.size() > mostMessages) lines = lines.first(mostMessages - 1) << "... and more, in the main window";
  return lines.join('\n');
}
