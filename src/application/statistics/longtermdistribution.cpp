#include "application/statistics/longtermdistribution.h"

#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <numbers>

using std::numbers::ln10;

namespace {

constexpr int mostPasses = 5;
constexpr double never = std::numeric_limits<double>::infinity(); // the exponent of a level that nothing exceeds

double exponentOfShare(double q) { return q > 0 ? std::max(-std::log10(q), 0.0) : never; }

// The points up to the last level that is exceeded at all.
std::span<const double> reached(const LongTermCurve& curve) {
  return {curve.exponents.begin(), std::ranges::lower_bound(curve.exponents, never)};
}

// Q at each level, not yet divided by the number of maxima.
//
// The exceedances of one sea state at equal steps are r, r^4, r^9 ... (Rayleigh) or r, r^2, r^3 ... (exponential): each
// is the one eight levels before it times a factor that itself changes by a constant one. So eight go side by side, in
// pairs, as the processor multiplies two numbers at once.
std::vector<double> exceedances(std::span<const ShortTermMaxima> seaStates, const LongTermRange& range, int levels,
                                double step) {
  constexpr double negligible = 1e-37;
  constexpr std::size_t pairs = 4;
  using Pair = double __attribute__((vector_size(16)));
  struct Eight {
    Pair at[pairs];
  };
  std::vector<Eight> sums((static_cast<std::size_t>(levels) + 2 * pairs - 1) / (2 * pairs));
  const bool rayleigh = range.form == ShortTermForm::rayleigh;
  for (const ShortTermMaxima& sea : seaStates) {
    const double x = step / sea.scale, r = std::exp(rayleigh ? -x * x : -x);
    if (r < negligible) continue; // calm: it does not even reach the first level
    const double r2 = r * r, r4 = r2 * r2, r8 = r4 * r4, r16 = r8 * r8, r64 = r16 * r16 * r16 * r16;
    Eight q, factor; // r^(k^2) and r^(16 (k + 4)), or r^k and r^8
    double nextQ = r, nextFactor = rayleigh ? r64 * r16 : r8, ratio = rayleigh ? r2 * r : r;
    const auto goOn = [&] {
      nextQ *= ratio;
      if (!rayleigh) return;
      nextFactor *= r16;
      ratio *= r2;
    };
    for (std::size_t i = 0; i < pairs; i++) {
      const double firstQ = nextQ, firstFactor = nextFactor;
      goOn();
      q.at[i] = Pair{firstQ, nextQ};
      factor.at[i] = Pair{firstFactor, nextFactor};
      goOn();
    }
    const double growth = rayleigh ? r64 * r64 : 1;
    for (Eight& sum : sums) {
      if (q.at[0][0] < negligible) break;
      for (std::size_t i = 0; i < pairs; i++) {
        sum.at[i] += sea.perSecond * q.at[i];
        q.at[i] *= factor.at[i];
        factor.at[i] *= growth;
      }
    }
  }
  std::vector<double> all;
  for (const Eight& sum : sums)
    for (const Pair& two : sum.at) all.insert(all.end(), {two[0], two[1]});
  all.resize(static_cast<std::size_t>(levels));
  return all;
}

// How far above the threshold the band is to be found, judging by the levels so far: between two of them, or up to half
// as far again. 0 when the band is reached.
double CHCKPR(const LongTermCurve& curve, const ExceedanceBand& band) {
  const std::vector<double>& exponents = curve.exponents;
  const double q = std::pow(10, -exponents.back());
  if (q >= band.low && q <= band.high) return 0;

  // On the scale of a Weibull distribution, where the curve is nearly straight.
  struct Point {
    double x; // ln(level - threshold)
    double y; // ln(-ln Q)
  };
  std::vector<Point> points;
  for (std::size_t i = 0; i < exponents.size(); i++)
    if (exponents[i] > 0 && exponents[i] < never)
      points.push_back({std::log(curve.step * static_cast<double>(i + 1)), std::log(exponents[i] * ln10)});
  if (points.empty()) return q > 0 ? 2 * curve.step * static_cast<double>(exponents.size()) : curve.step;
  const double target = std::log(-std::log((band.low + band.high) / 2));
  if (target <= points.front().y) return 0.5 * std::exp(points.front().x);
  if (target >= points.back().y) return 1.5 * std::exp(points.back().x);
  const auto above = std::ranges::find_if(points, [&](const Point& point) { return point.y > target; });
  const Point &a = above[-1], &b = above[0];
  return std::exp(std::lerp(a.x, b.x, (target - a.y) / (b.y - a.y)));
}

// The distribution of all maxima from those of each direction, at common levels.
template <class Distribution>
LongTermCurve combine(std::span<const WeightedDistribution<Distribution>> directions, double threshold, double top,
                      int levels, const std::function<double(const Distribution&, double level)>& exceedance) {
  LongTermCurve all{.threshold = threshold, .step = (top - threshold) / levels};
  std::vector<double> sums(static_cast<std::size_t>(levels));
  double perSecond = 0;
  for (const auto& direction : directions) {
    if (direction.period <= 0) continue;
    const double weight = direction.probability / direction.period;
    for (std::size_t i = 0; i < sums.size(); i++)
      sums[i] += weight * exceedance(direction.distribution, threshold + static_cast<double>(i + 1) * all.step);
    perSecond += weight;
  }
  if (perSecond <= 0) return {};
  for (double sum : sums) all.exponents.push_back(exponentOfShare(sum / perSecond));
  all.period = 1 / perSecond;
  return all;
}

} // namespace

double exponentOf(double years, double period) { return std::log10(years * secondsPerYear / period); }

double LongTermCurve::exponentAt(double level) const {
  const std::span<const double> known = reached(*this);
  if (known.size() < 2) return known.empty() ? never : known[0];
  const double place = (level - threshold) / step - 1;
  const auto i = static_cast<std::size_t>(std::clamp(place, 0.0, static_cast<double>(known.size() - 2)));
  return std::max(std::lerp(known[i], known[i + 1], place - static_cast<double>(i)), 0.0);
}

double LongTermCurve::levelAt(double exponent) const {
  const std::span<const double> known = reached(*this);
  if (known.size() < 2) return 0;
  const auto above = std::ranges::upper_bound(known, exponent) - known.begin();
  const auto i = static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(above - 1, 0, std::ssize(known) - 2));
  const double rise = known[i + 1] - known[i];
  const double place = static_cast<double>(i + 1) + (rise > 0 ? (exponent - known[i]) / rise : 0);
  return std::max(threshold + step * place, 0.0);
}

LongTermCurve sumSeaStates(std::span<const ShortTermMaxima> seaStates, const LongTermRange& range) {
  double perSecond = 0;
  for (const ShortTermMaxima& sea : seaStates) perSecond += sea.perSecond;
  if (perSecond <= 0) return {};
  LongTermCurve curve{.threshold = range.threshold, .period = 1 / perSecond};
  const auto sum = [&](double reach, int levels) {
    curve.step = reach / levels;
    curve.exponents.clear();
    for (double each : exceedances(seaStates, range, levels, curve.step))
      curve.exponents.push_back(exponentOfShare(each / perSecond));
  };
  // A few levels are enough to find out how far they must reach.
  const int few = std::min(range.levels, 40);
  double reach = range.first;
  for (curve.passes = 1;; curve.passes++) {
    sum(reach, few);
    const double next = curve.passes == mostPasses ? 0 : CHCKPR(curve, range.band);
    if (next == 0) break;
    reach = next;
  }
  if (few < range.levels) sum(reach, range.levels);
  return curve;
}

// ---- Weibull distributions ----------------------------------------------------------------------------------------

double WeibullFit::exceedance(double level) const {
  return level <= threshold ? 1 : std::exp(-std::pow((level - threshold) / scale, slope));
}

double WeibullFit::levelAt(double exponent) const {
  return exponent <= 0 || slope <= 0 ? 0 : threshold + scale * std::pow(exponent * ln10, 1 / slope);
}

std::optional<WeibullFit> FITLTD(const LongTermCurve& curve) {
  double w = 0, wx = 0, wy = 0, wxx = 0, wxy = 0, wyy = 0;
  int points = 0;
  for (std::size_t i = 0; i < curve.exponents.size(); i++) {
    const double exponent = curve.exponents[i];
    if (exponent <= 0 || exponent == never) continue;
    const double number = static_cast<double>(i + 1), weight = number * number;
    const double x = std::log(curve.step * number), y = std::log(exponent * ln10);
    w += weight;
    wx += weight * x;
    wy += weight * y;
    wxx += weight * x * x;
    wxy += weight * x * y;
    wyy += weight * y * y;
    points++;
  }
  const double divisor = w * wxx - wx * wx;
  if (points < 3 || !(divisor > 0)) {
    message(Severity::warning, "WARNING FROM S/R FITLTD: INSUFFICIENT DATA\nPOINTS TO FIT DISTRIBUTION, NRSPXX = $$$",
            points);
    return {};
  }
  const double slope = (w * wxy - wx * wy) / divisor;
  const double intercept = (wxx * wy - wx * wxy) / divisor;
  const double variance = (wyy - wxy * slope - wy * intercept) / w;
  return WeibullFit{std::exp(-intercept / slope), slope, curve.threshold, std::sqrt(std::max(variance, 0.0))};
}

LongTermCurve RSLTDF(std::span<const WeightedDistribution<WeibullFit>> directions, double top, int levels) {
  double threshold = top;
  for (const auto& direction : directions)
    if (direction.period > 0) threshold = std::min(threshold, direction.distribution.threshold);
  return combine<WeibullFit>(directions, threshold, top, levels,
                             [](const WeibullFit& fit, double level) { return fit.exceedance(level); });
}

LongTermCurve RSEXCS(std::span<const WeightedDistribution<LongTermCurve>> directions, int levels) {
  double top = 0;
  for (const auto& direction : directions) top = std::max(top, direction.distribution.top());
  return combine<LongTermCurve>(directions, 0, top, levels, [](const LongTermCurve& curve, double level) {
    return std::pow(10, -curve.exponentAt(level));
  });
}
