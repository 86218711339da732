// text.h
//
// Texts: trimming and padding, comparing, matching what the user typed against names, quoting, columns.
//
// A text is a std::string or a std::string_view without blanks around it. A blank-padded field exists only where a
// text enters a file record, a database field or a printed column: fit() makes it there, and trimEnd() takes it
// apart.

#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// --- Characters. A text is UTF-8: a character has one to four bytes, and no cut leaves half of one.

std::size_t characterCount(std::string_view text);
std::string_view firstCharacters(std::string_view text, std::size_t count);
// As many whole characters as a field of that many bytes holds, in a file or the database.
std::string_view firstBytes(std::string_view text, std::size_t bytes);
// What a message quotes of a text: all of it, or the beginning of a long one and "...".
std::string quotable(std::string_view text);

// --- Padding and trimming

// Exactly `width` characters: cut at the end, or filled with blanks. fitRight puts the blanks first; fitBytes fills a
// field of so many bytes.
std::string fit(std::string_view text, std::size_t width);
std::string fitRight(std::string_view text, std::size_t width);
std::string fitBytes(std::string_view text, std::size_t bytes);

// Without the blanks and zero characters at its end: what a field holds.
std::string_view trimEnd(std::string_view text);

// Without white space and zero characters at both ends: what a person typed.
std::string_view trim(std::string_view text);

bool StrIsBlank(std::string_view text); // nothing but white space, or nothing at all

// --- Digits, letters and their case. Only the letters A to Z.

constexpr bool isDigit(char c) { return c >= '0' && c <= '9'; }
constexpr char toUpper(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; }
constexpr char toLower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }
constexpr bool isLetter(char c) { return toUpper(c) >= 'A' && toUpper(c) <= 'Z'; }

std::string StrUpperDup(std::string_view text);
std::string StrLowerDup(std::string_view text);
bool StrEqualNoCase(std::string_view a, std::string_view b);
bool StrBeginsNoCase(std::string_view text, std::string_view beginning);

// Position of the part in the text without regard to case, or std::string_view::npos.
std::size_t StrFindNoCase(std::string_view text, std::string_view part, std::size_t from = 0);

// --- Splitting

std::vector<std::string> splitLines(std::string_view text); // at "\n" and "\r\n"; a last line end adds no line
std::vector<std::string> splitText(std::string_view text, char separator); // n separators give n + 1 parts
std::vector<std::string> splitWords(std::string_view text);                // at white space; no empty words

// --- Names and abbreviations
//
// The user may shorten the name of an option, a menu item or a command: P-F means PLOT-FORMAT. A "-" that is typed
// later than at the first position skips to the name's next "-" (only in names without blanks). The name EXIT must be
// typed in full. Keywords of the numerical modules follow a rule of their own: KEYFND.

enum class NameMatch { none, abbreviation, exact };
NameMatch StrAbbrevMatch(std::string_view name, std::string_view word);

// The position of the name that the word means: an exact match wins, else the only abbreviation.
inline constexpr int nameAmbiguous = -1;
inline constexpr int nameUnknown = -2;
int StrVecFindAbbrev(std::span<const std::string> names, std::string_view word);
int StrVecFindAbbrev(std::span<const std::string_view> names, std::string_view word);

// Position of the first equal text, -1 when there is none.
int StrVecIndex(std::span<const std::string> texts, std::string_view text);
int StrVecIndexNoCase(std::span<const std::string> texts, std::string_view text);

// --- Wildcards: "*" stands for any characters, "&" for exactly one.

bool StrHasWildcard(std::string_view text);
bool StrWildMatch(std::string_view pattern, std::string_view text, bool caseCounts = false);

// A typed word against a label: by wildcards when it holds one, else as an abbreviation.
bool StrMatchLabel(std::string_view word, std::string_view label);

// One flag for each text: the pattern matches it (without regard to case).
std::vector<bool> StrVecWildFlags(std::span<const std::string> texts, std::string_view pattern);

// One flag for each entry: it is the same number as the text, in single or in double precision ("1" and "1.0" are).
std::vector<bool> RealVecEqualFlags(std::span<const std::string> entries, std::string_view text);
std::vector<bool> DblVecEqualFlags(std::span<const std::string> entries, std::string_view text);

// --- Natural order: without regard to case, and A9 before A10. Empty texts come first.

// -1, 0 or 1. A text and a beginning of it are equal.
int StrCompareNatural(std::string_view a, std::string_view b);
void StrVecSortNatural(std::vector<std::string>& texts);

// --- Quotes

// The text in quotes, those inside doubled; an empty text gives one blank in quotes; a quoted text stays as it is.
std::string StrQuote(std::string_view text, char quote = '\'');

// The same, but only when the text is empty or holds a blank.
std::string StrQuoteIfBlank(std::string_view text, char quote = '\'');

// Reads a text in single quotes that begins at the position, and moves the position past it. Two quotes inside stand
// for one; an empty text gives one blank. Nothing when the closing quote is missing.
std::optional<std::string> StrQuoted(std::string_view text, std::size_t& position);

// --- Columns of a list: each `width` wide, three blanks between them

std::string StrJoinColumns(std::span<const std::string> texts, std::span<const int> widths);
std::vector<std::string> StrSplitColumns(std::string_view text, std::span<const int> widths);
