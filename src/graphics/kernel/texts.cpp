/*
 * Turns numbers into right-aligned texts, and the clock into a date or time. ZPITXT and ZPRTXT
 * collect the characters of a number and pass them to rightAligned, which puts blanks before them
 * or gives stars when they are too long. ZPCRTX stands apart and reads the clock itself. Nothing
 * is kept between calls.
 */
#include "graphics/kernel/texts.h"

#include "base/numbers.h"
#include "base/text.h"
#include "platform/system.h"

#include <array>
#include <chrono>
#include <cmath>
#include <cstddef>
#include <cstdlib>

namespace {

constexpr std::string_view digits = "0123456789ABCDEF";

NumberText stars(int width) { return {std::string(static_cast<std::size_t>(width), '*'), -1}; }

NumberText rightAligned(const std::string& text, int width) {
  const int start = width - static_cast<int>(text.size());
  if (start < 0) return stars(width);
  return {std::string(static_cast<std::size_t>(start), ' ') + text, start};
}

} // namespace

NumberText ZPITXT(int value, int base, int width) {
  if (base < 2 || base > 16) return {"", -2};
  std::string text;
  // Widened first, because the magnitude of the lowest int does not fit in an int.
  auto rest = static_cast<unsigned>(std::llabs(value));
  // Runs at least once, so that 0 gives "0"; 255 in base 16 gives F, then F before it.
  do {
    text.insert(text.begin(), digits[rest % static_cast<unsigned>(base)]);
    rest /= static_cast<unsigned>(base);
  } while (rest != 0);
  if (value < 0) text.insert(text.begin(), '-');
  return rightAligned(text, width);
}

// The value becomes a number from 1 to 10 and a decimal exponent; half a unit of the last digit is added, and the
// digits are taken from its front, one by one.
NumberText ZPRTXT(float value, char letter, int decimals, int width) {
  // Up to here a value counts as zero: the loop that multiplies up to 1 would never end for a 0.
  constexpr double negligible = 1e-30f;
  const bool exponential = letter == 'E' || letter == 'e';
  const int negative = value < 0 ? 1 : 0;
  double a = std::abs(static_cast<double>(value));
  if (!std::isfinite(a)) return stars(width);
  int exponent = 0;
  const bool zero = a <= negligible;
  if (!zero) {
    for (; a >= 10; ++exponent) a /= 10;
    for (; a < 1; --exponent) a *= 10;
    // 123.456 with one decimal is 1.23456 with exponent 2, so half is 0.0005 and the digits of
    // 1.23506 give 123.5. Negative places make half larger: 0.06 becomes 6 + 5 = 11, which is
    // written 0.1.
    double half = 0.5000001f;
    const int places = exponential ? decimals : decimals + exponent;
    for (int i = 0; i < places; ++i) half /= 10;
    for (int i = 0; i > places; --i) half *= 10;
    a += half;
    // The rounding may carry: 9.996 with two decimals passes 10 and becomes 10.00.
    if (a >= 10) {
      a /= 10;
      ++exponent;
    }
  }
  const auto nextDigit = [&a] {
    const int digit = a < 0 ? 0 : a >= 10 ? 9 : static_cast<int>(a);
    a = (a - digit) * 10;
    return digits[static_cast<std::size_t>(digit)];
  };

  std::string text(static_cast<std::size_t>(negative), '-');
  if (exponential) {
    if (width - decimals - 6 < 0) return stars(width);
    // Only a negative number in exactly decimals + 6 characters comes here: -1234 with three
    // decimals in 9 gives -.123E+04.
    if (width - negative - decimals - 6 < 0) {
      ++exponent; // no room for the digit before the point
    } else {
      text += nextDigit();
    }
    text += '.';
    for (int i = 0; i < decimals; ++i) text += nextDigit();
    text += letter;
    text += exponent < 0 ? '-' : '+';
    return rightAligned(text + zeroField(std::abs(exponent), 2), width);
  }

  if (zero) exponent = -1;
  int zeros = 0;
  if (exponent >= 0) {
    for (int i = 0; i <= exponent; ++i) text += nextDigit();
  } else {
    if (width - negative - decimals != 1) text += '0'; // no room for the zero before the point
    // 0.05 with three decimals has exponent -2: one zero, then the digits 5 and 0.
    zeros = exponent + decimals < 0 ? decimals : -1 - exponent;
  }
  text += '.';
  text.append(static_cast<std::size_t>(zeros), '0');
  for (int i = zeros; i < decimals; ++i) text += nextDigit();
  return rightAligned(text, width);
}

std::string ZPCRTX(int mode) {
  if (mode == 1) return "TORVA(ZORP-F)";
  if (mode < 3 || mode > 5) return "?";
  constexpr std::array<std::string_view, 7> weekdays{"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
  constexpr std::array<std::string_view, 12> months{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                    "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
  // Read once, so that date and time belong to the same moment.
  const ClockTime now = clockTime();
  const std::chrono::year_month_day date{std::chrono::year(now.year),
                                         std::chrono::month(static_cast<unsigned>(now.month)),
                                         std::chrono::day(static_cast<unsigned>(now.day))};
  // Counted from Sunday as 0, the order of the table.
  const unsigned weekday = std::chrono::weekday(std::chrono::sys_days(date)).c_encoding();
  const std::string day = std::string(weekdays[weekday]) + " " +
                          std::string(months[static_cast<std::size_t>(now.month - 1)]) + " " +
                          integerField(now.day, 2) + " ";
  const std::string time = zeroField(now.hour, 2) + ":" + zeroField(now.minute, 2) + ":" + zeroField(now.second, 2);
  if (mode == 4) return time;
  return day + (mode == 5 ? time + " " : "") + integerText(now.year);
}
