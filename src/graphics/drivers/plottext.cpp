/*
 * Collects the text of a plot file in buffer_ and hands it on in large pieces. The number methods
 * all write through put(), which keeps column_ right for endLine() and wrap().
 */
#include "graphics/drivers/plottext.h"

#include "graphics/kernel/plotfiles.h"

#include <algorithm>
#include <cmath>

PlotText& PlotText::text(std::string_view text) {
  for (const char character : text) character == '^' ? endLine() : put(character);
  return *this;
}

PlotText& PlotText::put(char character) {
  constexpr std::size_t enough = 8192;
  // column_ is left alone by the flush, since the line goes on.
  if (buffer_.size() >= enough) flush();
  buffer_ += character;
  column_++;
  return *this;
}

PlotText& PlotText::endLine() {
  if (column_ > 0) buffer_ += '\n';
  column_ = 0;
  return *this;
}

PlotText& PlotText::integer(int value) {
  if (value < 0) put('-');
  // 1234567 becomes 234567. The wider type allows the absolute value of the smallest int.
  const std::string digits = std::to_string(std::abs(static_cast<long long>(value)) % 1000000);
  for (const char digit : digits) put(digit);
  return *this;
}

PlotText& PlotText::hexadecimal(int byte) {
  constexpr char digits[] = "0123456789abcdef";
  return put(digits[byte / 16]).put(digits[byte % 16]);
}

PlotText& PlotText::real(float value, int decimals) {
  // Half of the last decimal is added and the rest cut off: 0.346 with two decimals becomes 0.351,
  // then 0.35. decimals must be 0 to 3.
  constexpr double rounding[] = {0, 0.05, 0.005, 0.0005};
  const double highest = 1e9;
  double rest = std::abs(static_cast<double>(value)) + rounding[decimals];
  rest = rest < highest ? rest : highest; // also when it is no number
  if (value < 0) put('-');
  const double whole = std::floor(rest);
  integer(static_cast<int>(whole));
  std::string digits;
  for (rest -= whole; decimals > 0; decimals--) {
    rest *= 10;
    const int digit = std::min(static_cast<int>(rest), 9);
    digits += static_cast<char>('0' + digit);
    rest -= digit;
  }
  // When all digits are zeros the search finds nothing, the position wraps to 0, and the point is
  // dropped too.
  digits.erase(digits.find_last_not_of('0') + 1);
  if (!digits.empty()) put('.');
  for (const char digit : digits) put(digit);
  return *this;
}

void PlotText::flush() {
  if (!buffer_.empty() && descriptor_ >= 0) ZpWriteChars(descriptor_, buffer_);
  buffer_.clear();
}

void PlotText::flushAsEnd() {
  // Called even with an empty buffer, unlike the write in flush().
  if (descriptor_ >= 0) ZpWriteEnd(descriptor_, buffer_);
  buffer_.clear();
}
