// functions.cpp
//
// The constants, functions and procedures of the calculator.
//
// The numerical methods are those of Abramowitz and Stegun, Handbook of Mathematical Functions; the numbers of their
// formulas stand beside them.

#include "environment/calculator/symbols.h"
#include "platform/system.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <numbers>
#include <random>
#include <utility>

namespace {

constexpr double huge = std::numeric_limits<double>::infinity(); // also: cannot be computed

using Arguments = std::span<const double>;

// Sets the error and answers huge in one expression, so that the table's routines can refuse an
// argument within a conditional.
double fail(CalcError& error, CalcError kind) {
  error = kind;
  return huge;
}
double illegal(CalcError& error) { return fail(error, CalcError::argumentValue); }
// Turns positive infinity into noResult. A NaN passes unchanged, since it compares unequal to
// huge.
double checked(CalcError& error, double value) { return value == huge ? fail(error, CalcError::noResult) : value; }

// --- gamma functions

// 6.1.36, for x of 0 or more
double gamma(double x) {
  // Brings x between 1 and 2, where the polynomial holds, by gamma(x+1) = x * gamma(x). For x = 5
  // the factor becomes 4 * 3 * 2 = 24 and x ends at 2; for 0.5 it becomes 1/0.5 = 2 and x ends at
  // 1.5.
  double factor = 1;
  while (x < 1) factor /= x++;
  while (x > 2 && factor != huge) factor *= --x;
  // Infinite for x = 0, where the first division is by zero, and for large x such as 200, where
  // the product overflows. The second loop stops as soon as that happens.
  if (factor == huge) return huge;
  constexpr double b[] = {-0.577191652, 0.988205891, -0.897056937, 0.918206857,
                          -0.756704078, 0.482199394, -0.193527818, 0.035868343};
  const double t = x - 1;
  double sum = 0;
  for (int i = 7; i >= 0; --i) sum = t * (b[i] + sum);
  return factor * (1 + sum);
}

// The continued fraction a(1)/(b(1) + a(2)/(b(2) + ...)) of 6.5.31, which times x^a exp(-x) is the upper incomplete
// gamma function. Huge when 100 terms do not settle it.
double incompleteGamma(double a, double x) {
  // The fraction starts with 1/x, so an x next to zero takes the complete gamma function instead.
  if (std::abs(x) < 1e-100) return gamma(a);
  const double power = std::pow(x, a), decay = std::exp(-x);
  if (power == huge || decay == huge) return huge;
  double before = 1, numerator = 0; // the two latest numerators and denominators
  double below = 0, denominator = 1;
  double result = 0;
  for (int n = 1; n <= 100; ++n) {
    // The a(n) run 1, 1-a, 1, 2-a, 2, 3-a and so on, while the b(n) alternate between x and 1.
    // With a = 1 the second a(n) is 0, so the result stays at 1/x and the answer is exp(-x).
    const double an = n == 1 ? 1 : n % 2 == 0 ? n / 2 - a : n / 2;
    const double bn = n % 2 == 0 ? 1 : x;
    before = std::exchange(numerator, bn * numerator + an * before);
    below = std::exchange(denominator, bn * denominator + an * below);
    if (denominator == 0) return huge;
    const double previous = std::exchange(result, numerator / denominator);
    const double change = std::abs(result - previous);
    // The change is measured against the result, or by itself when the result is 0, which cannot
    // be divided by.
    if ((result == 0 ? change : change / std::abs(result)) <= 1e-8) return result * power * decay;
  }
  return huge;
}

// --- normal distribution

double density(double x) { return std::exp(-x * x / 2) / std::sqrt(2 * std::numbers::pi); }

// 26.2.17
double distribution(double x) {
  if (x == 0) return 0.5;
  const double t = 1 / (1 + 0.2316419 * std::abs(x));
  const double tail =
      density(x) * t * (0.31938153 + t * (-0.356563782 + t * (1.781477937 + t * (-1.821255978 + t * 1.330274429))));
  return x < 0 ? tail : 1 - tail;
}

// 26.2.23
double fractile(double p, CalcError& error) {
  // Written as a negation so that a NaN is refused too.
  if (!(p > 0 && p < 1)) return illegal(error);
  if (p == 0.5) return 0;
  // Works on the smaller tail and restores the sign at the end. For p = 0.975 the tail is 0.025, t
  // about 2.716 and the answer about 1.96; p = 0.025 gives about -1.96.
  const double t = std::sqrt(-2 * std::log(std::min(p, 1 - p)));
  const double x =
      t - (2.515517 + t * (0.802853 + 0.010328 * t)) / (1 + t * (1.432788 + t * (0.189269 + 0.001308 * t)));
  return p < 0.5 ? -x : x;
}

// --- random numbers: a lagged sum combined with a congruential generator

std::uint32_t random1, random2, random3;

// Sets all three words of state, so equal seeds give equal sequences.
void seed(std::uint32_t value) {
  std::minstd_rand generator(value);
  random1 = static_cast<std::uint32_t>(generator());
  random2 = static_cast<std::uint32_t>(generator());
  random3 = static_cast<std::uint32_t>(generator());
}

void seedByTime() {
  const ClockTime now = clockTime();
  seed(static_cast<std::uint32_t>(((now.day * 24 + now.hour) * 60 + now.minute) * 60 + now.second + 1));
}

double random() {
  constexpr std::uint32_t bit30 = 1u << 30;
  random3 = 129 * random3 + 907633385;
  // Splits the words into their lower 30 bits and upper 2, so that the sums below have room for
  // carries in 32 bits.
  const std::uint32_t low = random2 & (bit30 - 1), high = random2 >> 30;
  std::uint32_t lo = (random1 & (bit30 - 1)) + low;
  std::uint32_t hi = (random1 >> 30) + high;
  if (lo >= bit30) lo += low, hi += high;
  if (hi >= 4) hi -= 4, lo += 99;
  if (lo >= bit30) lo -= bit30, ++hi;
  if (hi >= 4) hi -= 4, lo += 99;
  random1 = std::exchange(random2, hi * bit30 + lo);
  // The factor is 2**-32, so the result runs from 0 up to but not including 1, and irnd relies on
  // that.
  return (random2 ^ random3) * 0x1p-32;
}

// --- the table

constexpr int oneOrMore = -1;

struct Builtin {
  std::string_view name;
  int arguments;
  CalcRoutine routine;
  std::string_view text;
};

// Makes a routine of a function of one number. It leaves the error alone, so it suits functions
// that need no test of their argument.
template <double (*function)(double)>
double plain(Arguments a, CalcError&) {
  return function(a[0]);
}

// A routine with a limited domain tests its argument before it computes, and reports through
// illegal. max and min use the element found without a test, so they need at least one argument,
// which oneOrMore asks for.
constexpr Builtin functions[] = {
    {"abs", 1, plain<std::abs>, "abs(x) : absolute value of x"},
    {"acos", 1, [](Arguments a, CalcError& e) { return std::abs(a[0]) > 1 ? illegal(e) : std::acos(a[0]); },
     "acos(x) : arccosinus function for x in [-1,1], returning radians"},
    {"asin", 1, [](Arguments a, CalcError& e) { return std::abs(a[0]) > 1 ? illegal(e) : std::asin(a[0]); },
     "asin(x) : arcsinus function for x in [-1,1], returning radians"},
    {"atan", 1, plain<std::atan>, "atan(x) : arctangens function, returning radians"},
    {"cos", 1, plain<std::cos>, "cos(x) : cosinus function at x radians"},
    {"exp", 1, plain<std::exp>, "exp(x) : exponential function (or use e^x)"},
    {"frac", 1, [](Arguments a, CalcError&) { return a[0] - std::floor(a[0]); }, "frac(x) : decimal fraction"},
    {"gamma", 1, [](Arguments a, CalcError& e) { return a[0] < 0 ? illegal(e) : checked(e, gamma(a[0])); },
     "gamma(x) : Gamma function"},
    {"ingamma", 2,
     [](Arguments a, CalcError& e) { return a[0] < 0 ? illegal(e) : checked(e, incompleteGamma(a[0], a[1])); },
     "ingamma(a,x) : Complem. incomplete gamma fct.. gamma(a) = ingamma(a,0)"},
    {"int", 1, plain<std::trunc>, "int(x) : integer part"},
    {"irnd", 1,
     [](Arguments a, CalcError&) {
       const double n = std::trunc(a[0]);
       // random() stays below 1, so the result is at most n: for n = 6 the product runs from 0 to
       // just under 6, and the answer from 1 to 6. An n below 1 gives -1.
       return n < 1 ? -1 : std::floor(random() * n) + 1;
     },
     "irnd(x) : random integer from 1 to (integer) x"},
    {"log", 1, [](Arguments a, CalcError& e) { return a[0] > 0 ? std::log(a[0]) : illegal(e); },
     "log(x) : natural logarithm"},
    {"log10", 1, [](Arguments a, CalcError& e) { return a[0] > 0 ? std::log10(a[0]) : illegal(e); },
     "log10(x) : logarithm with base 10"},
    {"max", oneOrMore, [](Arguments a, CalcError&) { return *std::ranges::max_element(a); },
     "max(x1,x2,...) : the maximum of one or more values"},
    {"min", oneOrMore, [](Arguments a, CalcError&) { return *std::ranges::min_element(a); },
     "min(x1,x2,...) : the minimum of one or more values"},
    {"mod", 2,
     [](Arguments a, CalcError& e) { return a[1] == 0 ? illegal(e) : a[0] - std::trunc(a[0] / a[1]) * a[1]; },
     "mod(x1,x2) : x1 modulus x2 = x1 - int(x1/x2) * x2"},
    {"normaldens", 3,
     [](Arguments a, CalcError& e) { return a[2] > 0 ? density((a[0] - a[1]) / a[2]) / a[2] : illegal(e); },
     "normaldens(x,mean,stdv) : Density function for Normal distribution"},
    {"normaldist", 3,
     [](Arguments a, CalcError& e) { return a[2] > 0 ? distribution((a[0] - a[1]) / a[2]) : illegal(e); },
     "normaldist(x,mean,stdv) : Distribution function for Normal distribution"},
    {"normalinv", 3,
     [](Arguments a, CalcError& e) { return a[2] > 0 ? a[1] + a[2] * fractile(a[0], e) : illegal(e); },
     "normalinv(prob,mean,stdv) : Fractile in normal distribution"},
    {"rand", 0, [](Arguments, CalcError&) { return random(); }, "rand() : random number between 0 and 1"},
    {"sin", 1, plain<std::sin>, "sin(x) : sinus function at x radians"},
    {"stdnormdens", 1, plain<density>, "stdnormdens(x) : Standard normal density function"},
    {"stdnormdist", 1, plain<distribution>, "stdnormdist(x) : Standard normal distribution function"},
    {"stdnorminv", 1, [](Arguments a, CalcError& e) { return fractile(a[0], e); },
     "stdnorminv(prob) : Fractile in standard normal distribution"},
    {"sqrt", 1, [](Arguments a, CalcError& e) { return a[0] < 0 ? illegal(e) : std::sqrt(a[0]); },
     "sqrt(x) : square root"},
    {"tan", 1, plain<std::tan>, "tan(x) : tangens function at x radians"},
};

constexpr Builtin setseed = {"setseed", 1,
                             [](Arguments a, CalcError&) {
                               // Keeps the remainder within 32 bits, with the sign of the
                               // argument. Infinity gives NaN here and so, like 0 and multiples of
                               // 2**32, seeds by the time.
                               const double value = std::fmod(std::trunc(a[0]), 0x1p32);
                               // The step through int64 below wraps a negative value, so -1
                               // becomes 4294967295; converting a negative double directly to an
                               // unsigned type would be undefined.
                               if (value == 0 || std::isnan(value))
                                 seedByTime();
                               else
                                 seed(static_cast<std::uint32_t>(static_cast<std::int64_t>(value)));
                               return 0.0;
                             },
                             "setseed(x) : set seed for random generator to x"};

void install(const Builtin& builtin, CalcSymbol::Kind kind) {
  GlTtySymInstall({.kind = kind,
                   .name = std::string(builtin.name),
                   .text = std::string(builtin.text),
                   .arguments = builtin.arguments,
                   .routine = builtin.routine});
}

} // namespace

double GlCalcPowerValue(double x, double y, CalcError& error) {
  // A negative base takes whole exponents only: (-2)**3 is -8, while (-8)**0.5 is refused, having
  // no real value.
  const bool isWhole = y == std::trunc(y);
  return x < 0 && !isWhole ? illegal(error) : std::pow(x, y);
}

// Adds to the table without looking for names already there, so a second call without
// GlTtyCalcReset in between would install them twice.
void GlTtyBuiltinsInit() {
  const auto constant = [](std::string_view name, double value, std::string_view text) {
    GlTtySymInstall(
        {.kind = CalcSymbol::constant, .name = std::string(name), .text = std::string(text), .value = value});
  };
  constant("pi", std::numbers::pi, "");
  constant("e", std::numbers::e, "");
  constant("deg", 180 / std::numbers::pi, "Radians*deg = Degrees");
  constant("goldr", std::numbers::phi, "Golden ratio");
  for (const Builtin& function : functions) install(function, CalcSymbol::function);
  install(setseed, CalcSymbol::procedure);
  seedByTime();
}
