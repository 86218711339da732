// numbers.h
//
// Numbers as text and text as numbers: the one place in the program where they meet. Nothing here depends on the
// locale.
//
//     integerField(42, 6)              "    42"
//     fixedField(3.14159, 8, 2)        "    3.14"
//     scientificField(0.00123456, 10, 3) " 1.235E-03"
//     fixedField(12345.6, 5, 1)        "*****"           it does not fit
//     generalText(0.1)                 "0.1"
//     RealToText(2.0f)                 "2.0"

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// --- Fields: right-aligned in exactly `width` characters, all stars when the number does not fit. A value that
// rounds to zero has no sign. "NaN", "Infinity" (or "Inf") and "-Infinity" ("-Inf") stand for what is no number.

std::string integerField(std::int64_t value, int width);

// With leading zeros: 7 in width 4 gives "0007", -7 gives "-007".
std::string zeroField(std::int64_t value, int width);

// Fixed point with `places` digits after the point, which is always written: 12 with no places gives "12.". The zero
// before the point is left out when only that makes it fit.
std::string fixedField(double value, int width, int places);

// One digit before the point, `places` after it, and an exponent of two digits: "1.235E-03"; an exponent of three
// digits takes the place of the letter: "1.235-103".
std::string scientificField(double value, int width, int places);

// Fixed point with `digits` significant digits followed by four blanks when 0.1 <= |value| < 10^digits (or the value
// is 0), else the scientific form with `digits` places: 90 in width 8 with 3 digits gives "90.0    ".
std::string generalField(double value, int width, int digits);

// --- Texts as long as they need to be

std::string integerText(std::int64_t value);

// `places` digits after the point; no point when there are none. As printf "%.*f".
std::string fixedText(double value, int places);

// As printf "%.*E": "1.235E-03".
std::string scientificText(double value, int places);

// `digits` significant digits at most, no trailing zeros, an exponent only for very large and small numbers. As
// printf "%.10g": 1e-05, 0.1, 100.
std::string generalText(double value, int digits = 10);

// Values as the environment shows them and writes them into the journal: always with a decimal point, 6 or 14
// significant digits ("2.0", "0.333333", "1.5e+10").
std::string RealToText(float value);
std::string DoubleToText(double value);
// The same with as many digits more as reading the very value back takes: for what the user may leave as it is.
std::string RealToExactText(float value);
std::string DoubleToExactText(double value);

// --- Reading what a person typed. The text must be a number and nothing else (blanks may follow, not precede); "1D3"
// and "1e3" are 1000. Nothing when it is no number or out of range.

std::optional<double> StrReadDouble(std::string_view text);
std::optional<float> StrReadReal(std::string_view text);

// Also "12.0" and "1e3", but no fraction.
std::optional<std::int32_t> StrReadInt(std::string_view text);

// --- Reading a column of a file. Blanks anywhere are skipped, and a field of blanks is 0. The exponent begins with
// "E", "D" or just its sign: "1 2" is 12, "1+5" is 100000, "1D3" is 1000. `places` digits are taken as decimals when
// the field has no point. Nothing when it holds anything else.

std::optional<double> readField(std::string_view field, int places = 0);
std::optional<std::int32_t> readIntegerField(std::string_view field);
