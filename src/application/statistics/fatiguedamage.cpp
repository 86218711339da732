#include "application/statistics/fatiguedamage.h"

#include "base/numbers.h"
#include "database/directory.h"
#include "database/settings.h"
#include "support/messages/remarks.h"
#include "support/numerics/gamma.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

bool isAligned(std::string_view tail) { return tail.starts_with("Ali"); }

constexpr double nothing = 700; // exp(-700) counts for nothing

// Gamma(a). All sea states of a command ask for the same one.
double whole(double a) {
  static double kept = 0, value = 0;
  if (a != kept) value = DGAMIC(kept = a, 0);
  return value;
}

// The integral of t^(a-1) exp(-t) from x on, and up to x: for a small x the difference of two gamma functions would
// lose its digits.
double above(double a, double x) { return x > nothing ? 0 : DGAMIC(a, x); }
double below(double a, double x) {
  if (x > a) return whole(a) - above(a, x);
  double term = 1 / a, sum = term;
  for (int n = 1; term > 1e-17 * sum; n++) {
    term *= x / (a + n);
    sum += term;
  }
  return sum * std::exp(a * std::log(x) - x);
}

} // namespace

std::optional<SnCurve> readDamageCurve(std::string_view name) {
  DirectoryScope common(settingsDirectory());
  auto curve = EFGSNC(name);
  if (!curve || isAligned(curve->tails[0]) || isAligned(curve->tails[1])) return curve;
  MSGPUT("SN-curve");
  MSGAPP(1, name);
  MSGAPP(1, "has three segments.");
  MSGPUT("The fatigue damage can be computed for one or two segments only");
  MSGUSE(2);
  return {};
}

StressRanges rayleighRanges(double significant, double period) {
  return {significant / std::numbers::sqrt2, 2, period > 0 ? 1 / period : 0};
}

double LTFDAM(const StressRanges& ranges, const SnCurve& curve) {
  if (ranges.scale <= 0 || ranges.rate <= 0) return 0;
  const auto& p = curve.parameters;
  // Each segment adds the mean of range^M / A over its ranges. With t = (range / scale)^shape that is a gamma function
  // of this order.
  const auto order = [&](float m) { return 1 + m / ranges.shape; };
  const auto factor = [&](float m, float logA) {
    return std::exp(m * std::log(ranges.scale) - logA * std::numbers::ln10);
  };
  const double first = factor(p[snM0], p[snLogA0]);
  if (isAligned(curve.tails[0]) && isAligned(curve.tails[1])) return ranges.rate * first * whole(order(p[snM0]));

  const double end = std::pow(p[snS0] / ranges.scale, ranges.shape);
  double damage = first * above(order(p[snM0]), end);
  const bool horizontal = curve.tails[0].starts_with("Hor") || p[snM1] <= 0;
  if (!horizontal) damage += factor(p[snM1], p[snLogA1]) * below(order(p[snM1]), end);
  return ranges.rate * damage;
}

void checkDamage(std::string_view stress, double damage, const SnCurve& curve) {
  constexpr double century = 100 * 365.25 * 86400, practicallyNil = 1e-9;
  if (damage * century < practicallyNil) {
    remark(Severity::note,
           "The fatigue damage of $ is practically nil. Stresses must be in N/m2, as in the SN curves.", stress);
  } else if (thicknessKind(curve.thickness) != "None") {
    const auto [reference, cutoff, exponent] = curve.thickness;
    remark(Severity::info, "Thickness correction is left out: plates above " +
                               generalText(std::max(reference, cutoff), 6) + " m have more damage.");
  }
}
