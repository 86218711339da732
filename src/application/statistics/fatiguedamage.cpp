#include "application/statistics/fatiguedamage.h"

#include "database/directory.h"
#include "database/settings.h"
#include "support/messages/messages.h"
#include "support/numerics/gamma.h"

#include <cmath>
#include <numbers>

namespace {

bool isAligned(std::string_view tail) { return tail.starts_with("Ali"); }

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
  if (isAligned(curve.tails[0]) && isAligned(curve.tails[1])) return ranges.rate * first * DGAMIC(order(p[snM0]), 0);

  const double end = std::pow(p[snS0] / ranges.scale, ranges.shape);
  const auto above = [&](float m) { return end > 700 ? 0 : DGAMIC(order(m), end); }; // exp(-700) counts for nothing
  double damage = first * above(p[snM0]);
  const bool horizontal = curve.tails[0].starts_with("Hor") || p[snM1] <= 0;
  if (!horizontal) damage += factor(p[snM1], p[snLogA1]) * (DGAMIC(order(p[snM1]), 0) - above(p[snM1]));
  return ranges.rate * damage;
}
