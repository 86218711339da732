/*
 * Turns numbers into text and back on top of std::to_chars and std::from_chars, which know no
 * locale. The field routines build a text with convert, adapt its point and exponent, and let
 * rightAligned pad it or replace it by stars. The text routines skip the padding, and RealToText
 * and its relatives end in tidy. The readers of real numbers first bring their input into the form
 * that parse accepts, so telling too small from too large is left to parse alone. No state is kept
 * between calls.
 */
#include "base/numbers.h"

#include "base/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

constexpr int realDigits = 6; // one less than the decimal digits that each kind surely holds
constexpr int doubleDigits = 14;

std::string stars(int width) { return std::string(static_cast<std::size_t>(std::max(width, 0)), '*'); }

std::string rightAligned(const std::string& text, int width) {
  if (width < 0 || text.size() > static_cast<std::size_t>(width)) return stars(width);
  return std::string(static_cast<std::size_t>(width) - text.size(), ' ') + text;
}

std::string convert(double value, std::chars_format format, int places) {
  places = std::clamp(places, 0, 1000);
  // Sign, 309 digits and point take 311 characters besides the decimals, so the buffer suffices
  // and the error code of to_chars need not be looked at.
  std::string text(static_cast<std::size_t>(places) + 330, '\0'); // the longest: -1.8E308 in fixed point
  auto end = std::to_chars(text.data(), text.data() + text.size(), value, format, places).ptr;
  text.resize(static_cast<std::size_t>(end - text.data()));
  // What is shown as zero has no sign.
  if (text.starts_with('-') && text.substr(0, text.find('e')).find_first_of("123456789in") == std::string::npos)
    text.erase(0, 1);
  return text;
}

// The text for what is no number, as wide as there is room; empty for a number.
std::string notFinite(double value, int width) {
  if (std::isfinite(value)) return "";
  if (std::isnan(value)) return rightAligned("NaN", width);
  std::string sign = value < 0 ? "-" : "";
  // The long word needs 8 characters beside the sign: minus infinity is "-Infinity" in width 9,
  // but "-Inf" behind blanks in width 8, and stars in width 3.
  return rightAligned(sign + (width >= static_cast<int>(sign.size()) + 8 ? "Infinity" : "Inf"), width);
}

// A decimal number in the form that from_chars knows: digits, point, "e". What is too small is 0; nothing when it is
// no number or too large.
std::optional<double> parse(const std::string& text) {
  const char* begin = text.data();
  const char* end = begin + text.size();
  if (text.starts_with('+')) {
    ++begin;
    // from_chars takes no plus, so it is skipped here; without this test "+-5" would then pass as
    // -5.
    if (begin == end || *begin == '-') return std::nullopt;
  }
  double value = 0;
  auto [stop, error] = std::from_chars(begin, end, value);
  if (stop != end || error == std::errc::invalid_argument) return std::nullopt;
  if (error == std::errc()) return value;
  // Out of range: too small when its first digit stands far behind the point.
  std::size_t exponentAt = std::min(text.find('e'), text.size());
  std::size_t point = std::min(text.find('.'), exponentAt);
  std::size_t first = text.find_first_of("123456789");
  double exponent = 0;
  if (exponentAt < text.size()) {
    std::size_t at = exponentAt + (text[exponentAt + 1] == '+' ? 2 : 1);
    if (std::from_chars(text.data() + at, end, exponent).ec != std::errc()) exponent = text[at] == '-' ? -1e9 : 1e9;
  }
  // from_chars reports both directions alike, so the decimal position of the first digit other
  // than 0 decides: "1e-400" gives -400 + 1 - 0 = -399 and so 0, "1e400" gives 401 and so nothing.
  exponent += static_cast<double>(point) - static_cast<double>(first);
  if (exponent < 0) return 0.0;
  return std::nullopt;
}

// Makes sure that the number shows a decimal point, and removes what says nothing: zeros after the point, "e+00".
std::string tidy(const std::string& text) {
  std::size_t exponentAt = std::min(text.find('e'), text.size());
  std::string mantissa = text.substr(0, exponentAt);
  std::string exponent = text.substr(exponentAt);
  // The point has to be there before the zeros are removed, or 100 would shrink to 1: "100"
  // becomes "100." and then "100.0".
  if (mantissa.find('.') == std::string::npos) mantissa += '.';
  mantissa.erase(mantissa.find_last_not_of('0') + 1);
  if (mantissa.ends_with('.')) mantissa += '0';
  if (exponent.find_first_of("123456789") == std::string::npos) exponent.clear();
  return mantissa + exponent;
}

} // namespace

std::string integerField(std::int64_t value, int width) { return rightAligned(integerText(value), width); }

std::string zeroField(std::int64_t value, int width) {
  std::string text = integerText(value);
  if (width < 0 || text.size() > static_cast<std::size_t>(width)) return stars(width);
  text.insert(value < 0 ? 1 : 0, static_cast<std::size_t>(width) - text.size(), '0');
  return text;
}

std::string fixedField(double value, int width, int places) {
  if (!std::isfinite(value)) return notFinite(value, width);
  std::string text = convert(value, std::chars_format::fixed, places);
  if (places <= 0) text += '.';
  // One character too many can be saved by the zero before the point: 0.25 with 2 places fits into
  // width 3 as ".25". With no places this is not done, as "0." would lose its one digit.
  if (text.size() == static_cast<std::size_t>(std::max(width, 0)) + 1 && places > 0) {
    if (text.starts_with("0.")) text.erase(0, 1);
    if (text.starts_with("-0.")) text.erase(1, 1);
  }
  return rightAligned(text, width);
}

std::string scientificField(double value, int width, int places) {
  if (!std::isfinite(value)) return notFinite(value, width);
  std::string text = scientificText(value, places);
  std::size_t exponentAt = text.find('E');
  // A three-digit exponent makes "E-103" five characters long. The letter goes, and exponentAt
  // then points at the sign, so that a point put in below still lands behind the digit.
  if (text.size() - exponentAt > 4) text.erase(exponentAt, 1);
  if (places <= 0) text.insert(exponentAt, 1, '.');
  return rightAligned(text, width);
}

std::string generalField(double value, int width, int digits) {
  double size = std::fabs(value);
  if (!std::isfinite(value)) return notFinite(value, width);
  if (size != 0 && (size < 0.1 || size >= std::pow(10.0, digits))) return scientificField(value, width, digits);
  // 0.5 with 3 digits has none before the point and gets 3 places. In width 8 four characters are
  // left beside the blanks, so fixedField drops the zero and writes ".500".
  int before = size == 0 ? 1 : 0; // digits before the point
  while (before < digits && size >= std::pow(10.0, before)) ++before;
  std::string text = fixedField(value, width - 4, digits - before);
  // Stars from fixedField cover 4 characters less than the field, so they are made anew for the
  // full width.
  return width < 5 || text.starts_with('*') ? stars(width) : text + "    ";
}

std::string integerText(std::int64_t value) { return std::to_string(value); }

std::string fixedText(double value, int places) {
  return std::isfinite(value) ? convert(value, std::chars_format::fixed, places)
                              : notFinite(value, value < 0 ? 4 : 3);
}

std::string scientificText(double value, int places) {
  if (!std::isfinite(value)) return notFinite(value, value < 0 ? 4 : 3);
  std::string text = convert(value, std::chars_format::scientific, places);
  std::replace(text.begin(), text.end(), 'e', 'E');
  return text;
}

std::string generalText(double value, int digits) {
  return std::isfinite(value) ? convert(value, std::chars_format::general, digits)
                              : notFinite(value, value < 0 ? 4 : 3);
}

std::string RealToText(float value) {
  // What is not finite bypasses tidy, which would make "Inf.0" of it.
  return std::isfinite(value) ? tidy(generalText(value, realDigits)) : generalText(value);
}

std::string DoubleToText(double value) {
  return std::isfinite(value) ? tidy(generalText(value, doubleDigits)) : generalText(value);
}

namespace {

template <class Number>
std::string exactText(Number value, int digits) {
  if (!std::isfinite(value)) return generalText(value);
  constexpr int enough = std::numeric_limits<Number>::max_digits10;
  std::string text = generalText(value, digits);
  // Adds digits until the text reads back as the same value: 1234567 as a float fails with 6
  // digits, as 1.23457e+06, and succeeds with 7. max_digits10 digits suffice for the type, so the
  // loop can end there. A text rounded beyond the largest double reads as nothing, which value_or
  // turns into a mismatch.
  while (digits < enough && static_cast<Number>(parse(text).value_or(0)) != value)
    text = generalText(value, ++digits);
  return tidy(text);
}

} // namespace

std::string RealToExactText(float value) { return exactText(value, realDigits); }
std::string DoubleToExactText(double value) { return exactText(value, doubleDigits); }

std::optional<double> StrReadDouble(std::string_view text) {
  // Refuses leading blanks, and words such as "inf" that from_chars would take.
  if (text.empty() || (!isDigit(text[0]) && text[0] != '.' && text[0] != '+' && text[0] != '-')) return std::nullopt;
  std::string number(text.substr(0, text.find_last_not_of(" \t\r\n\f\v") + 1));
  for (char& character : number)
    if (character == 'd' || character == 'D' || character == 'E') character = 'e';
  if (number.find_first_not_of("0123456789.+-e") != std::string::npos) return std::nullopt;
  return parse(number);
}

std::optional<float> StrReadReal(std::string_view text) {
  auto value = StrReadDouble(text);
  if (!value || std::fabs(*value) >= std::numeric_limits<float>::max()) return std::nullopt;
  return static_cast<float>(*value);
}

std::optional<std::int32_t> StrReadInt(std::string_view text) {
  auto value = StrReadDouble(text);
  // Both ends are excluded, so the range is from -2147483646 to 2147483646.
  if (!value || std::fabs(*value) >= 2147483647.0 || *value != std::trunc(*value)) return std::nullopt;
  return static_cast<std::int32_t>(*value);
}

std::optional<double> readField(std::string_view field, int places) {
  std::string mantissa;
  std::string exponent;
  bool inExponent = false;
  bool point = false;
  int digits = 0;
  for (char character : field) {
    if (character == ' ' || character == '\0') continue;
    if (isDigit(character)) {
      (inExponent ? exponent : mantissa) += character;
      if (!inExponent) ++digits;
    } else if (character == '.' && !inExponent && !point) {
      mantissa += '.';
      point = true;
    } else if ((character == '+' || character == '-') && (inExponent ? exponent.empty() : mantissa.empty())) {
      (inExponent ? exponent : mantissa) += character;
    } else if ((character == '+' || character == '-' || character == 'E' || character == 'e' || character == 'D' ||
                character == 'd') &&
               !inExponent && digits > 0) {
      // Reached by a letter or by a sign behind digits: in "1+5" the mantissa is no longer empty,
      // so the plus opens the exponent, whereas in "1E+5" the letter has opened it and the branch
      // above takes the plus as its sign.
      inExponent = true;
      if (character == '+' || character == '-') exponent += character;
    } else {
      return std::nullopt;
    }
  }
  if (mantissa.empty() && !inExponent) return 0.0;
  if (digits == 0 || (inExponent && exponent.find_first_of("0123456789") == std::string::npos)) return std::nullopt;
  if (!point && places > 0) {
    std::size_t sign = isDigit(mantissa[0]) ? 0 : 1;
    // Zeros go in behind the sign until the decimals are complete: "-12" with 3 places becomes
    // "-012" and then "-.012"; "1234" with 2 places becomes "12.34".
    if (digits < places) mantissa.insert(sign, static_cast<std::size_t>(places - digits), '0');
    mantissa.insert(mantissa.size() - static_cast<std::size_t>(places), 1, '.');
  }
  return parse(exponent.empty() ? mantissa : mantissa + "e" + exponent);
}

std::optional<std::int32_t> readIntegerField(std::string_view field) {
  std::string digits;
  for (char character : field)
    if (character != ' ' && character != '\0') digits += character;
  if (digits.empty()) return 0;
  const char* begin = digits.data() + (digits.starts_with('+') && digits.size() > 1 && isDigit(digits[1]) ? 1 : 0);
  std::int32_t value = 0;
  auto [stop, error] = std::from_chars(begin, digits.data() + digits.size(), value);
  // A point or an exponent stops the reading early, so "12.0" is refused here though StrReadInt
  // takes it.
  if (error != std::errc() || stop != digits.data() + digits.size()) return std::nullopt;
  return value;
}
