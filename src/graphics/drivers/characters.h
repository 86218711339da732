// characters.h
//
// Characters and markers that several devices draw in the same way.

#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

// In the character sets 2 to 11 twelve characters (# $ @ [ \ ] ^ ` { | } ~) stand for letters of a language: in set 2, "[" for
// "Æ". Answers the code of the letter in Latin-1; nothing when the character stays what it is.
std::optional<unsigned char> nationalLetter(int characterSet, unsigned char character);

// A text in Latin-1 for a device that takes 7 bits: letters as the characters that stand for them in the set, others without
// their accents. Control characters, with which a text could pass itself off as a command, become blanks.
std::string sevenBits(int characterSet, std::string_view text);

// A marker is drawn on a grid of 5 x 5 points, (0, 0) at its lower left corner and (2, 2) at its centre.
struct MarkerStroke {
  bool draw; // false: go there
  int x;
  int y;
};

// The strokes of a marker: 0 small square, 1 triangle, 2 the same upside down, 3 plus, 4 cross, 5 square, 6 diamond,
// 7 octagon, 8 (and any other) plus and cross together.
std::span<const MarkerStroke> markerStrokes(int type);
