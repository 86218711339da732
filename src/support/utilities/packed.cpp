/*
 * Packs text into 32-bit words and unpacks it by shifting bytes, so the numbers are the same
 * whatever the byte order of the machine. The other routines join text, search it, and set numbers
 * into columns counted from 1. They share no state and can be called in any order.
 */
#include "support/utilities/packed.h"

#include "base/numbers.h"
#include "base/text.h"
#include "platform/process.h"
#include "support/text/columns.h"

#include <algorithm>

namespace {
// Goes through unsigned char, because a negative char would be widened with ones and spoil the
// other bytes of its word.
std::uint32_t byte(char character) { return static_cast<unsigned char>(character); }
} // namespace

void UTPACK(std::span<std::int32_t> words, std::string_view text) {
  text = firstBytes(text, words.size() * 4);
  const std::size_t whole = std::min(words.size(), text.size() / 4);
  const char* next = text.data();
  for (std::size_t i = 0; i < whole; ++i, next += 4)
    words[i] =
        static_cast<std::int32_t>(byte(next[0]) << 24 | byte(next[1]) << 16 | byte(next[2]) << 8 | byte(next[3]));
  constexpr std::int32_t blanks = 0x20202020;
  // "ABCDE" in two words fills the first, and the second becomes blanks here; the loop below then
  // puts the E into its top byte.
  std::fill(words.begin() + static_cast<std::ptrdiff_t>(whole), words.end(), blanks);
  // What is left of the text shares its word with blanks.
  if (whole < words.size())
    for (std::size_t i = 0; i < text.size() - whole * 4; ++i) {
      // At most three bytes are left, so the shifts are 24, 16 and 8.
      const int shift = 24 - 8 * static_cast<int>(i);
      words[whole] = static_cast<std::int32_t>((static_cast<std::uint32_t>(words[whole]) & ~(255U << shift)) |
                                               byte(next[i]) << shift);
    }
}

std::string UTUNPK(std::span<const std::int32_t> words) {
  // Words of blanks or zeros at the end hold no text.
  std::size_t count = words.size();
  while (count > 0 && (words[count - 1] == 0x20202020 || words[count - 1] == 0)) --count;
  std::string text(count * 4, ' ');
  char* next = text.data();
  for (const std::int32_t word : words.first(count))
    for (int shift = 24; shift >= 0; shift -= 8)
      *next++ = static_cast<char>(static_cast<std::uint32_t>(word) >> shift);
  // The trimmed view points into the text itself, so just its size is used.
  text.resize(trimEnd(text).size());
  return text;
}

std::string UTUPPC(std::string_view text) { return StrUpperDup(text); }

std::string UTCAT3(std::string_view first, std::string_view second, std::string_view third) {
  std::string joined;
  for (const std::string_view part : {first, second, third}) joined += trimEnd(part);
  return joined;
}

int UTFRST(std::string_view text) {
  // The length 2 is given because the literal would otherwise end at its zero.
  const std::size_t first = text.find_first_not_of(std::string_view(" \0", 2));
  return first == std::string_view::npos ? -1 : static_cast<int>(first) + 1;
}

void UTFINT(std::string& line, int first, int last, int value) {
  if (first < 1 || last < first) return;
  putText(line, first, integerField(value, last - first + 1));
}

// The fraction is cut off: 12.345 seconds are 1234, and less an earlier 1200 that leaves 34.
int UTCPUT(int since) { return static_cast<int>(cpuSeconds() * 100) - since; }
