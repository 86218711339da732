/*
 * Packs a text into a counted item of 4-byte words and unpacks it again, checking the count first.
 */
#include "datahandling/textitem.h"

#include "base/text.h"

#include <algorithm>
#include <cstring>

std::vector<std::int32_t> TXWD00(std::string_view text) {
  text = firstBytes(text, longestItemText);
  std::size_t words = std::max<std::size_t>(1, (text.size() + 3) / 4);
  std::string padded = fitBytes(text, 4 * words);
  std::vector<std::int32_t> item(1 + words);
  // Five characters need two words, so the item has three and begins with 3 + 256 x 5 = 1283.
  item[0] = static_cast<std::int32_t>(item.size() + 256 * text.size());
  std::memcpy(&item[1], padded.data(), padded.size());
  return item;
}

std::size_t itemWords(std::span<const std::int32_t> words) {
  // Zero and negative values must go before the split, as a negative remainder would become a huge
  // unsigned count.
  if (words.empty() || words[0] <= 0) return 0;
  auto count = static_cast<std::size_t>(words[0] % 256);
  auto characters = static_cast<std::size_t>(words[0] / 256);
  bool sound = count >= 2 && count <= words.size() && characters + 1 >= count && characters <= 4 * (count - 1);
  return sound ? count : 0;
}

std::optional<std::string> TXWD00(std::span<const std::int32_t> words) {
  std::size_t count = itemWords(words);
  if (count == 0) return std::nullopt;
  std::string text(4 * (count - 1), ' ');
  std::memcpy(text.data(), &words[1], text.size());
  return std::string(trimEnd(text));
}
