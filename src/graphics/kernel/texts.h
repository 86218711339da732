// texts.h
//
// Numbers as the package writes them at axes, texts for the heads of plot files, and the encoding of devices.

#pragma once

#include <string>
#include <string_view>

// A number right-aligned in `width` characters. `start` is the position of its first character, from 0; -1 when it
// did not fit: then the text is all stars. (-2: base outside 2 to 16)
struct NumberText {
  std::string text;
  int start = 0;
};
NumberText ZPITXT(int value, int base, int width);

// Letter 'F': fixed point. 'E' or 'e': one digit before the point, exponent of two digits. A zero before the point,
// or the digit before the point of 'E', is left out when only that makes it fit.
NumberText ZPRTXT(float value, char letter, int decimals, int width);

// 1: the creator, 3: the date "Fri Mar  7 2014", 4: the time "14:07:59", 5: both "Fri Mar  7 14:07:59 2014", else
// "?".
std::string ZPCRTX(int mode);

// UTF-8 as Latin-1, the encoding of devices. What it lacks is written with what it has: "-" for a dash, ">=", "omega",
// "S" for an S with a caron; what is not known either becomes "?". (latin1.cpp)
std::string latin1(std::string_view utf8);
