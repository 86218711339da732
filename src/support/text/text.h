// text.h
//
// Texts and numbers as the numerical modules write and read them: keywords that may be abbreviated, upper and lower
// case, numbers in a compact layout.
//
// Texts carry no blanks at their end, in or out. Where a column or a record needs a text of a fixed width, fit(text,
// width) of base/text.h makes it. The exceptions are the layouts that only make sense in a width
// ("Right", "Center", "Zero"): they return a text of exactly that width.
//
// Option texts count by their first letters: callers write "Upper", "Left", "Pretty".

#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

// The length without trailing blanks and zero characters (also known as UTLENT).
int LENTRM(std::string_view text);

// The position, from 1, of the first character that is neither; the length + 1 when there is none.
int POSNBL(std::string_view text);

// Looks a typed word up in a list of keywords, without regard to case. Each part between hyphens may be abbreviated:
// "F-R" finds FULL-RANGE.
//     i   the keyword's place in the list, from 1; an exact match wins over abbreviations
//     0   none matches
//     -m  the word is ambiguous, m keywords match
// This is not the match of the menu (base/text.h), which follows another rule.
int KEYFND(std::string_view key, std::span<const std::string_view> keywords);
int KEYFND(std::string_view key, std::span<const std::string> keywords);
int KEYFND(std::string_view key, std::initializer_list<std::string_view> keywords);

// Converts a text:
//     "Upper", "Lower"    A..Z and a..z; other characters stay
//     "Left"              without leading blanks
//     "Right", "Center"   moved within the length of the text as given: CASCNV(fit(name, 8), "Right");
//                         an odd blank goes to the right, with "CenterLeft" to the left
//     "Initial"           SEA STATE becomes Sea State; a text with any lower-case letter stays
//     "+H", "-H"          blanks between words become hyphens, and back
//     "-T"                tabs become blanks
//     "X:abc"             without the characters a, b and c
std::string CASCNV(std::string_view text, std::string_view option);

// A whole number as text. "Left": just the number; "Right", "Center", "Zero" (leading zeros): in the given width.
std::string INTTXT(int value, std::string_view option = "Left", int width = 0);

// A real number as text. option as in INTTXT, without "Zero".
//
// layout "Pretty" is the compact one: as few characters as show the number with the given significant digits (0 means
// 6 for REATXT, 11 for DBLTXT) in a column of the given width; fixed point from 0.1 to 10^digits, else with an
// exponent.
//     REATXT(0.05f, "Left", "Pretty", 6, 12)   5.0E-02
//     REATXT(100.0f, "Left", "Pretty", 6, 12)  100.0
// layout "(F7.3)", also with E or G: that format; the result is trimmed. Stars when the number does not fit.
std::string REATXT(float value, std::string_view option = "Left", std::string_view layout = "Pretty", int digits = 0,
                   int width = 24);
std::string DBLTXT(double value, std::string_view option = "Left", std::string_view layout = "Pretty", int digits = 0,
                   int width = 30);

// Reads a number. Blanks count for nothing ("1 2" is 12), the exponent may begin with E, D or just its sign ("1+5" is
// 100000), an empty text is 0.
// status: 0 read; -1 beyond a 32-bit integer (the value is the largest one), -2 had a fraction (cut off), -3 no
// digit; above 0 not a number.
struct ReadInteger {
  int value = 0;
  int status = 0;
};
struct ReadDouble {
  double value = 0;
  int status = 0;
};
ReadInteger TXTINT(std::string_view text);
ReadDouble TXTDBL(std::string_view text);

// Append after the given number of blanks.
void TXTAPT(std::string& text, int blanks, std::string_view more);
void TXTAPI(std::string& text, int blanks, int value);

// True when the text matches the pattern: "*" stands for any characters, "&" for exactly one. Case counts.
bool PATMAT(std::string_view text, std::string_view pattern);
