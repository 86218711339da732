// textitem.h
//
// A text held in 4-byte words, as data files keep names and lines of text:
//
//     "WDRESREF"   2051 'WDRE' 'SREF'     2051 = 3 + 256 x 8: words of the item, characters of the text
//
// The last word is filled with blanks.

#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

inline constexpr std::size_t longestItemText = 80; // characters; a longer text is cut

// Packs a text, with the blanks at its end.
std::vector<std::int32_t> TXWD00(std::string_view text);

// The number of words that the item at the start of these says it has; 0 when this is no item.
std::size_t itemWords(std::span<const std::int32_t> words);

// Unpacks the item at the start of these, without blanks at its end. Nothing when this is no item.
std::optional<std::string> TXWD00(std::span<const std::int32_t> words);
