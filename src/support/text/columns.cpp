#include "support/text/columns.h"

#include <algorithm>

void putText(std::string& line, int column, std::string_view text) {
  if (column < 1) {
    text.remove_prefix(std::min(text.size(), static_cast<std::size_t>(1 - column)));
    column = 1;
  }
  const std::size_t from = static_cast<std::size_t>(column) - 1;
  if (line.size() < from + text.size()) line.resize(from + text.size(), ' ');
  std::ranges::copy(text, line.begin() + static_cast<std::ptrdiff_t>(from));
}

std::size_t lineBreak(std::string_view text, std::size_t room) {
  if (text.size() <= room) return text.size();
  const std::size_t last = text.substr(0, room).find_last_of(" -");
  if (last != std::string_view::npos) return last + 1;
  return text[room] == ' ' ? room : 0;
}
