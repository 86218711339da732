#include "support/utilities/packed.h"

#include "environment/base/numbers.h"
#include "environment/base/text.h"
#include "platform/process.h"

#include <algorithm>

void UTPACK(std::span<std::int32_t> words, std::string_view text) {
  std::size_t next = 0;
  for (std::int32_t& word : words) {
    word = 0;
    for (int i = 0; i < 4; ++i, ++next) word = word << 8 | (next < text.size() ? text[next] & 127 : ' ');
  }
}

std::string UTUNPK(std::span<const std::int32_t> words) {
  std::string text;
  text.reserve(words.size() * 4);
  for (const std::int32_t word : words) {
    for (int shift = 24; shift >= 0; shift -= 8) text += static_cast<char>(static_cast<std::uint32_t>(word) >> shift);
  }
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
  const std::size_t first = text.find_first_not_of(std::string_view(" \0", 2));
  return first == std::string_view::npos ? -1 : static_cast<int>(first) + 1;
}

void UTFINT(std::string& line, int first, int last, int value) {
  if (first < 1 || last < first) return;
  const auto end = static_cast<std::size_t>(last);
  if (line.size() < end) line.resize(end, ' ');
  const int width = last - first + 1;
  line.replace(static_cast<std::size_t>(first) - 1, static_cast<std::size_t>(width), integerField(value, width));
}

int UTCPUT(int since) { return static_cast<int>(cpuSeconds() * 100) - since; }
