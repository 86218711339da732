// tables.h
//
// Values from tables: linear interpolation, and the interval that holds a value.

#pragma once

#include <span>
#include <string_view>

enum TableFlag { tableNotIncreasing = -2, tableTooShort = -1, tableInside = 0, tableBelow = 1, tableAbove = 2 };

struct TableValue {
  TableFlag flag = tableTooShort;
  float y = 0; // meaningless when the flag is negative
};

// The ordinate at "at" in a table with increasing abscissas x. What happens outside the table depends on the first
// letter of the two options, and not in the same way on both sides: below the first point only "L..." extends the
// first segment, above the last point everything except "C..." extends the last one. The other choice is the
// constant end value.
TableValue TABINT(std::string_view optionBelow, std::string_view optionAbove, std::span<const float> x,
                  std::span<const float> y, float at);

// The number, from 1, of the interval between neighbouring boundaries that holds a value; 0 below them all, the
// number of intervals plus 1 above them, -1 with fewer than two boundaries, -2 for an unknown notation.
//
//     "["   closed on the left          "[+"   the last interval is closed on the right, too
//     "]"   closed on the right         "+]"   the first interval is closed on the left, too
int INTSRC(std::string_view notation, float value, std::span<const float> boundaries);
