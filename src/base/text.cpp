#include "base/text.h"

#include "base/numbers.h"

#include <algorithm>
#include <bit>

namespace {

constexpr std::string_view whiteSpace("\0 \t\n\r\f\v", 7);

// The second byte of a character, or a later one.
bool continues(char byte) { return (byte & 0xC0) == 0x80; }

bool sameLetter(char a, char b) { return toUpper(a) == toUpper(b); }

template <class Names>
int findAbbrev(const Names& names, std::string_view word) {
  int exact = nameUnknown;
  int abbreviation = nameUnknown;
  for (std::size_t i = 0; i < names.size(); ++i) {
    NameMatch match = StrAbbrevMatch(names[i], word);
    if (match == NameMatch::none) continue;
    int& found = match == NameMatch::exact ? exact : abbreviation;
    found = found == nameUnknown ? static_cast<int>(i) : nameAmbiguous;
  }
  return exact != nameUnknown ? exact : abbreviation;
}

template <class Read>
std::vector<bool> equalFlags(std::span<const std::string> entries, std::string_view text, Read read) {
  std::vector<bool> flags(entries.size());
  auto wanted = read(text);
  if (wanted)
    for (std::size_t i = 0; i < entries.size(); ++i) flags[i] = read(entries[i]) == wanted;
  return flags;
}

// By the first letters that differ: -1, 0 or 1.
int compareLetters(std::string_view a, std::string_view b) {
  for (std::size_t i = 0; i < std::min(a.size(), b.size()); ++i)
    if (a[i] != b[i] && !sameLetter(a[i], b[i]))
      return static_cast<unsigned char>(toUpper(a[i])) < static_cast<unsigned char>(toUpper(b[i])) ? -1 : 1;
  return 0;
}

} // namespace

std::size_t characterCount(std::string_view text) {
  return text.size() - static_cast<std::size_t>(std::ranges::count_if(text, continues));
}

std::string_view firstCharacters(std::string_view text, std::size_t count) {
  if (text.size() <= count) return text;
  std::size_t end = 0;
  for (; end < text.size() && (count > 0 || continues(text[end])); ++end)
    if (!continues(text[end])) --count;
  return text.substr(0, end);
}

std::string quotable(std::string_view text) {
  constexpr std::size_t most = 60;
  if (characterCount(text) <= most) return std::string(text);
  return std::string(trimEnd(firstCharacters(text, most))) + " ...";
}

std::string_view firstBytes(std::string_view text, std::size_t bytes) {
  if (text.size() <= bytes) return text;
  std::size_t end = bytes;
  while (end > 0 && continues(text[end])) --end;
  return text.substr(0, end);
}

std::string fit(std::string_view text, std::size_t width) {
  std::string field(firstCharacters(text, width));
  return field.append(width - std::min(characterCount(field), width), ' ');
}

std::string fitRight(std::string_view text, std::size_t width) {
  text = firstCharacters(text, width);
  return std::string(width - std::min(characterCount(text), width), ' ').append(text);
}

std::string fitBytes(std::string_view text, std::size_t bytes) {
  std::string field(firstBytes(text, bytes));
  field.resize(bytes, ' ');
  return field;
}

std::string_view trimEnd(std::string_view text) {
  return text.substr(0, text.find_last_not_of(std::string_view("\0 ", 2)) + 1);
}

std::string_view trim(std::string_view text) {
  std::size_t first = text.find_first_not_of(whiteSpace);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(whiteSpace) - first + 1);
}

bool StrIsBlank(std::string_view text) { return trim(text).empty(); }

std::string StrUpperDup(std::string_view text) {
  std::string copy(text);
  std::transform(copy.begin(), copy.end(), copy.begin(), toUpper);
  return copy;
}

std::string StrLowerDup(std::string_view text) {
  std::string copy(text);
  std::transform(copy.begin(), copy.end(), copy.begin(), toLower);
  return copy;
}

bool StrEqualNoCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), sameLetter);
}

bool StrBeginsNoCase(std::string_view text, std::string_view beginning) {
  return StrEqualNoCase(text.substr(0, beginning.size()), beginning);
}

std::size_t StrFindNoCase(std::string_view text, std::string_view part, std::size_t from) {
  if (from > text.size()) return std::string_view::npos;
  auto found =
      std::search(text.begin() + static_cast<std::ptrdiff_t>(from), text.end(), part.begin(), part.end(), sameLetter);
  if (found == text.end() && !part.empty()) return std::string_view::npos;
  return static_cast<std::size_t>(found - text.begin());
}

std::vector<std::string> splitLines(std::string_view text) {
  if (text.ends_with('\n'))
    text.remove_suffix(1);
  else if (text.empty())
    return {};
  std::vector<std::string> lines = splitText(text, '\n');
  for (std::string& line : lines)
    if (line.ends_with('\r')) line.pop_back();
  return lines;
}

std::vector<std::string> splitText(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (;;) {
    std::size_t end = text.find(separator);
    parts.emplace_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::vector<std::string> splitWords(std::string_view text) {
  std::vector<std::string> words;
  for (text = trim(text); !text.empty(); text = trim(text)) {
    std::size_t end = std::min(text.find_first_of(whiteSpace), text.size());
    words.emplace_back(text.substr(0, end));
    text.remove_prefix(end);
  }
  return words;
}

NameMatch StrAbbrevMatch(std::string_view name, std::string_view word) {
  if (word.empty()) return NameMatch::none;
  bool oneWord = name.find(' ') == std::string_view::npos;
  std::size_t at = 0; // in the name
  for (std::size_t i = 0; i < word.size(); ++i, ++at) {
    if (at < name.size() && sameLetter(name[at], word[i])) continue;
    if (word[i] != '-' || i == 0 || !oneWord) return NameMatch::none;
    at = name.find('-', at);
    if (at == std::string_view::npos) return NameMatch::none;
  }
  if (word.size() == name.size()) return NameMatch::exact;
  return StrEqualNoCase(name, "EXIT") ? NameMatch::none : NameMatch::abbreviation;
}

int StrVecFindAbbrev(std::span<const std::string> names, std::string_view word) { return findAbbrev(names, word); }
int StrVecFindAbbrev(std::span<const std::string_view> names, std::string_view word) {
  return findAbbrev(names, word);
}

int StrVecIndex(std::span<const std::string> texts, std::string_view text) {
  auto found = std::find(texts.begin(), texts.end(), text);
  return found == texts.end() ? -1 : static_cast<int>(found - texts.begin());
}

int StrVecIndexNoCase(std::span<const std::string> texts, std::string_view text) {
  auto found =
      std::find_if(texts.begin(), texts.end(), [&](const auto& other) { return StrEqualNoCase(other, text); });
  return found == texts.end() ? -1 : static_cast<int>(found - texts.begin());
}

bool StrHasWildcard(std::string_view text) { return text.find_first_of("&*") != std::string_view::npos; }

bool StrWildMatch(std::string_view pattern, std::string_view text, bool caseCounts) {
  std::size_t p = 0;
  std::size_t t = 0;
  std::size_t star = std::string_view::npos; // the last "*" seen, and where the text goes on after it
  std::size_t resume = 0;
  while (t < text.size()) {
    if (p < pattern.size() && pattern[p] == '*') {
      star = p++;
      resume = t;
    } else if (p < pattern.size() &&
               (pattern[p] == '&' || pattern[p] == text[t] || (!caseCounts && sameLetter(pattern[p], text[t])))) {
      ++p;
      ++t;
    } else if (star != std::string_view::npos) {
      p = star + 1;
      t = ++resume;
    } else {
      return false;
    }
  }
  return pattern.find_first_not_of('*', p) == std::string_view::npos;
}

bool StrMatchLabel(std::string_view word, std::string_view label) {
  return StrHasWildcard(word) ? StrWildMatch(word, label) : StrAbbrevMatch(label, word) != NameMatch::none;
}

std::vector<bool> StrVecWildFlags(std::span<const std::string> texts, std::string_view pattern) {
  std::vector<bool> flags;
  for (const std::string& text : texts) flags.push_back(StrWildMatch(pattern, text));
  return flags;
}

std::vector<bool> RealVecEqualFlags(std::span<const std::string> entries, std::string_view text) {
  return equalFlags(entries, text, StrReadReal);
}

std::vector<bool> DblVecEqualFlags(std::span<const std::string> entries, std::string_view text) {
  return equalFlags(entries, text, StrReadDouble);
}

int StrCompareNatural(std::string_view a, std::string_view b) {
  if (a.empty() || b.empty()) return static_cast<int>(!a.empty()) - static_cast<int>(!b.empty());
  if (a.size() == b.size() || !isDigit(a.back()) || !isDigit(b.back())) return compareLetters(a, b);
  if (a.size() > b.size()) return -StrCompareNatural(b, a);
  // Beside "A10" the text "A9" is "A 9".
  const std::size_t blanks = b.size() - a.size();
  std::size_t number = a.size();
  while (number > 0 && isDigit(a[number - 1])) --number;
  int order = compareLetters(a.substr(0, number), b);
  for (std::size_t i = number; order == 0 && i < number + blanks; ++i) order = compareLetters(" ", b.substr(i));
  return order != 0 ? order : compareLetters(a.substr(number), b.substr(number + blanks));
}

// A Shell sort and not std::sort: a beginning counts as equal to the whole text, so equality does not carry over from
// one pair to the next, which std::sort relies on.
void StrVecSortNatural(std::vector<std::string>& texts) {
  for (std::size_t gap = std::bit_ceil(texts.size() + 1) - 1; gap > 0; gap /= 2)
    for (std::size_t i = gap; i < texts.size(); ++i)
      for (std::size_t j = i; j >= gap && StrCompareNatural(texts[j - gap], texts[j]) > 0; j -= gap)
        std::swap(texts[j - gap], texts[j]);
}

std::string StrQuote(std::string_view text, char quote) {
  if (text.size() > 1 && text.front() == quote && text.back() == quote) return std::string(text);
  std::string quoted(1, quote);
  for (char character : text.empty() ? std::string_view(" ") : text) {
    if (character == quote) quoted += quote;
    quoted += character;
  }
  return quoted += quote;
}

std::string StrQuoteIfBlank(std::string_view text, char quote) {
  return text.empty() || text.find(' ') != std::string_view::npos ? StrQuote(text, quote) : std::string(text);
}

std::optional<std::string> StrQuoted(std::string_view text, std::size_t& position) {
  if (position >= text.size() || text[position] != '\'') return std::nullopt;
  std::string inside;
  for (std::size_t i = position + 1; i < text.size(); ++i) {
    if (text[i] == '\'') {
      if (i + 1 == text.size() || text[i + 1] != '\'') {
        position = i + 1;
        return inside.empty() ? " " : inside;
      }
      ++i;
    }
    inside += text[i];
  }
  return std::nullopt;
}

std::string StrJoinColumns(std::span<const std::string> texts, std::span<const int> widths) {
  std::string line;
  for (std::size_t i = 0; i < widths.size(); ++i) {
    if (i > 0) line += "   ";
    line += fit(i < texts.size() ? texts[i] : "", static_cast<std::size_t>(widths[i]));
  }
  return line;
}

std::vector<std::string> StrSplitColumns(std::string_view text, std::span<const int> widths) {
  std::vector<std::string> columns;
  for (int width : widths) {
    columns.push_back(fit(text, static_cast<std::size_t>(width)));
    text.remove_prefix(firstCharacters(text, static_cast<std::size_t>(width) + 3).size());
  }
  return columns;
}
