// packed.h
//
// Texts packed into integer words, as the database keeps its keys, and a few small text routines.
//
//     "ABCDE" in 2 words:  1094861636  'A' 'B' 'C' 'D'
//                          1159733280  'E' ' ' ' ' ' '
//
// Four bytes a word, the first in the most significant byte, blanks to the end. So comparing two packed texts word by
// word, as numbers without a sign, orders them as texts.

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Packs the text into all the words; what does not fit is cut, between two characters.
void UTPACK(std::span<std::int32_t> words, std::string_view text);

// The packed text, without trailing blanks.
std::string UTUNPK(std::span<const std::int32_t> words);

// The text with a..z as A..Z.
std::string UTUPPC(std::string_view text);

// The three texts joined, each without its trailing blanks: the way to name a file by folder, name and extension.
std::string UTCAT3(std::string_view first, std::string_view second, std::string_view third);

// The position, from 1, of the first character that is neither blank nor zero; -1 when there is none.
int UTFRST(std::string_view text);

// Writes the value right-justified into the columns first to last (from 1) of a line; stars when it does not fit.
void UTFINT(std::string& line, int first, int last, int value);

// A stop-watch: the CPU time of the process in hundredths of a second, less an earlier answer.
//     int start = UTCPUT(); ...; int used = UTCPUT(start);
int UTCPUT(int since = 0);
