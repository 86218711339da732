// numbers.h
//
// Numbers that people like to read: limits and steps of 1, 2 or 5 times a power of ten, and the shortest format that
// shows a set of numbers exactly.

#pragma once

#include <string>

struct NiceLimits {
  float lower = 0;
  float upper = 0;
  float step = 0;
};

// Limits around the range, in about as many steps as asked for: 0.3 to 9.7 in 5 gives 0, 10 and 2.
// REQUIRES: minimum < maximum, 1 to 1000 intervals.
NiceLimits NICLAB(float minimum, float maximum, int intervals);

// Whole numbers around the range, step 1. REQUIRES: minimum < maximum.
NiceLimits NIGLAB(float minimum, float maximum);

struct NumberFormat {
  int kind = 1;     // 1 whole number, 2 fixed point, 3 exponent form
  int width = 0;    // characters, sign and point included; 0.5 in kind 2 is ".5" when there is no room for more
  int decimals = 0; // kinds 2 and 3
  bool operator==(const NumberFormat&) const = default;
};

// A format for two values and a third that decides what is small, usually the step between them.
NumberFormat NICFMT(float first, float second, float reference);

// A format for two powers of ten, given by their exponents.
NumberFormat NIGFMT(float firstExponent, float secondExponent);

struct LabelText {
  std::string text;
  float width = 0; // in page units, with the current character size
};

// The number in that format, without leading blanks, in at most `room` characters (stars when it needs more).
LabelText ZPNTXT(float value, NumberFormat format, int room = 30);

// "1.0E-40"
LabelText powerOfTen(int exponent);
