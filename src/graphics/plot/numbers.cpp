#include "graphics/plot/numbers.h"

#include "base/numbers.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/texts.h"
#include "graphics/plot/frame.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

NiceLimits NICLAB(float minimum, float maximum, int intervals) {
  const PlotCall call(642);
  argument(1);
  if (!(minimum < maximum)) ZPERRS(113, 0);
  argument(3);
  ZPIRNG(intervals, 1, 1000);

  const double raw = (static_cast<double>(maximum) - minimum) / intervals;
  const double decade = std::pow(10.0, std::floor(std::log10(raw)));
  const double mantissa = raw / decade;
  // Between two factors the geometric mean decides: the square roots of 2, 10 and 50.
  const double factor = mantissa < 1.414214 ? 1 : mantissa < 3.162278 ? 2 : mantissa < 7.071068 ? 5 : 10;
  const double step = decade * factor;

  // A value within 2.0e-5 steps of a multiple of the step lies on it.
  const double lower = std::floor(minimum / step + 2.0e-5) * step;
  const double upper = std::ceil(maximum / step - 2.0e-5) * step;
  return {std::min(static_cast<float>(lower), minimum), std::max(static_cast<float>(upper), maximum),
          static_cast<float>(step)};
}

NiceLimits NIGLAB(float minimum, float maximum) {
  const PlotCall call(643);
  argument(1);
  if (!(minimum < maximum)) ZPERRS(113, 0);
  const float upper = std::ceil(maximum - 1.0e-5f);
  return {std::min(std::floor(minimum + 1.0e-5f), upper - 1), upper, 1}; // never without extent
}

namespace {

// Digits that a number needs to be shown exactly, up to five, and the power of ten of the first one.
struct Digits {
  int exponent = 0;
  int count = 1;
};

Digits digitsOf(float value) {
  const double magnitude = std::fabs(static_cast<double>(value));
  Digits digits;
  digits.exponent = static_cast<int>(std::floor(std::log10(magnitude) + 0.0001));
  const double mantissa = magnitude / std::pow(10.0, digits.exponent);
  for (double unit = 1; digits.count < 5; ++digits.count, unit /= 10)
    if (std::fabs(mantissa - std::round(mantissa / unit) * unit) < 0.0001) break;
  return digits;
}

} // namespace

NumberFormat NICFMT(float first, float second, float reference) {
  const PlotCall call(644);
  int& smallest = plotState().referenceExponent;
  int decimals = 0;
  int positions = 0;
  int significant = 0;
  bool isReference = true;
  for (const float value : {reference, second, first}) {
    if (std::fabs(value) >= 1.0e-30f) {
      const Digits digits = digitsOf(value);
      if (isReference) smallest = digits.exponent;
      // What is smaller than the reference, the rest of a rounding, asks for no digits of its own.
      if (digits.exponent >= smallest) {
        decimals = std::max(decimals, digits.count - digits.exponent - 1);
        positions = std::max(positions, std::max(digits.exponent + 1, 1) + (value < 0 ? 1 : 0));
        significant = std::max(significant, digits.count);
      }
    }
    isReference = false;
  }
  if (first < 0) positions = std::max(positions, 1);

  const int room = significant + 5;
  if (positions <= room && decimals == 0) return {1, positions, 0};
  if (positions + decimals + 1 <= room) return {2, positions + decimals + 1, decimals};
  return {3, std::max(room, 7) + (first < 0 ? 1 : 0), std::max(significant - 1, 1)};
}

NumberFormat NIGFMT(float firstExponent, float secondExponent) {
  const PlotCall call(645);
  constexpr float smallest = -29; // below it, a number counts as 0
  const float first = std::pow(10.0f, std::max(std::trunc(firstExponent), smallest));
  return NICFMT(first, std::pow(10.0f, std::max(std::trunc(secondExponent), smallest)), first);
}

LabelText ZPNTXT(float value, NumberFormat format, int room) {
  std::string text;
  if (format.kind == 1 && std::fabs(value) < 2.0e9f)
    text = ZPITXT(static_cast<int>(std::round(value)), 10, room).text;
  else if (format.kind == 3)
    text = ZPRTXT(value, 'E', format.decimals, room).text;
  else
    text = ZPRTXT(value, 'F', format.kind == 1 ? 0 : format.decimals, room).text;
  text.erase(0, std::min(text.find_first_not_of(' '), text.size()));
  if (format.kind == 1 && text.ends_with('.')) text.pop_back();

  // Without room for it, the zero before the point is left out: ".5", "-.5".
  if (format.kind == 2) {
    const int before = format.width - format.decimals;
    if (before == 1 && text.starts_with("0."))
      text.erase(0, 1);
    else if (before == 2 && text.starts_with("-0."))
      text.erase(1, 1);
  }
  return {text, DATCXC(text).width};
}

LabelText powerOfTen(int exponent) {
  const std::string text = (exponent < 0 ? "1.0E-" : "1.0E+") + zeroField(std::abs(exponent), 2);
  return {text, DATCXC(text).width};
}
