/*
 * Places and breaks texts by characters, while the strings themselves are cut in bytes;
 * firstCharacters leads from the one count to the other.
 */
#include "support/text/columns.h"

#include "base/text.h"

#include <algorithm>

void putText(std::string& line, int column, std::string_view text) {
  if (column < 1) {
    // At column -1 two characters fall away, those for columns -1 and 0, and the rest starts in
    // column 1.
    text.remove_prefix(firstCharacters(text, static_cast<std::size_t>(1 - column)).size());
    column = 1;
  }
  const std::size_t before = static_cast<std::size_t>(column) - 1, width = characterCount(text);
  if (const std::size_t length = characterCount(line); length < before + width)
    line.append(before + width - length, ' ');
  const std::size_t from = firstCharacters(line, before).size();
  line.replace(from, firstCharacters(std::string_view(line).substr(from), width).size(), text);
}

std::size_t lineBreak(std::string_view text, std::size_t room) {
  const std::string_view line = firstCharacters(text, room);
  if (line.size() == text.size()) return text.size();
  std::size_t last = line.find_last_of(" -");
  // A blank just behind a single word means that the word fills the room exactly: "ab cd" with
  // room 2 gives 2.
  if (last == std::string_view::npos) return text[line.size()] == ' ' ? line.size() : 0;
  if (last > 0 && line[last - 1] == ' ' && line[last] == '-' && isDigit(text[last + 1]))
    --last; // the sign of a number
  return last + 1;
}
