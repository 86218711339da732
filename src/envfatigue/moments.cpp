#include "envfatigue/moments.h"

#include "support/numerics/gamma.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

using std::numbers::pi;

namespace {

constexpr double nothing = 1e-15;

double rootOrZero(double x) { return x > 0 && std::isfinite(x) ? std::sqrt(x) : 0; }

void derive(SpectralMoments& m, double squaredNarrowness) {
  m.significant = 4 * rootOrZero(m.m0);
  m.period = 2 * pi * rootOrZero(m.m0 / m.m2);
  m.bandwidth = rootOrZero(1 - squaredNarrowness);
}

// The integral of x^(a-1) exp(-x) from t = exp(logT) on, for a > -1. When t is too small for a number, only its power
// counts.
double gammaAbove(double a, double logT) {
  const double t = std::exp(logT);
  if (t > 1e-300) return DGAMIC(a, t);
  return a == 0 ? -logT - std::numbers::egamma : std::tgamma(a) - std::exp(a * logT) / a;
}

// A frequency, the response to it, and how many times as often a moving ship meets such waves.
struct Met {
  double frequency = 0;
  double response = 0;
  double ratio = 1;
};

// Adds m1 and m2 between two frequencies for a sea of Hs = 4. There the response and the ratio are linear. By Gauss'
// rule over the logarithm of the frequency.
void addEncounterMoments(const GeneralGamma& sea, const GammaConstants& constants, const Met& from, const Met& to,
                         double& m1, double& m2) {
  const double silent = std::pow(constants.b / 700, 1 / sea.n); // no waves below it
  const double low = std::log(std::max(from.frequency, silent)), high = std::log(to.frequency);
  if (!(low < high)) return;
  const double longest = std::min(0.1, 0.2 / sea.n);
  const int steps = static_cast<int>(std::min(std::ceil((high - low) / longest), 1e5));
  const double half = (high - low) / steps / 2;
  struct Point {
    double place, weight;
  };
  constexpr std::array<Point, 3> points{{{-0.7745966692414834, 5. / 9}, {0, 8. / 9}, {0.7745966692414834, 5. / 9}}};
  for (int i = 0; i < steps; ++i)
    for (const auto& [place, weight] : points) {
      const double logW = low + half * (2 * i + 1 + place), w = std::exp(logW);
      const double share = (w - from.frequency) / (to.frequency - from.frequency);
      const double met = w * std::abs(std::lerp(from.ratio, to.ratio, share));
      const double energy = weight * half * std::lerp(from.response, to.response, share) *
                            std::exp(constants.logA + (1 - sea.l) * logW - constants.b * std::pow(w, -sea.n));
      m1 += met * energy;
      m2 += met * met * energy;
    }
}

} // namespace

SpectralMoments EFSMOM(std::span<const float> frequencies, std::span<const float> weightFrequencies,
                       std::span<const float> ordinates) {
  SpectralMoments m;
  for (std::size_t i = 0; i + 1 < frequencies.size(); ++i) {
    const double half = std::abs(double(frequencies[i + 1]) - frequencies[i]) / 2;
    const double w1 = std::abs(weightFrequencies[i]);
    const double w2 = std::abs(weightFrequencies[i + 1]);
    const double s1 = half * ordinates[i];
    const double s2 = half * ordinates[i + 1];
    m.m0 += s1 + s2;
    m.m1 += s1 * w1 + s2 * w2;
    m.m2 += s1 * w1 * w1 + s2 * w2 * w2;
    m.m4 += s1 * w1 * w1 * w1 * w1 + s2 * w2 * w2 * w2 * w2;
  }
  if (m.m2 >= nothing || m.m4 >= nothing) derive(m, m.m2 / m.m0 * (m.m2 / m.m4));
  return m;
}

void deriveWithoutM4(SpectralMoments& m) {
  m.significant = m.period = m.bandwidth = 0;
  if (m.m0 >= nothing || m.m2 >= nothing) derive(m, m.m1 / m.m0 * (m.m1 / m.m2));
}

bool isSpectrum(const GeneralGamma& sea) {
  static const double largest = D9GAML().largest;
  if (!(sea.tz > 0 && sea.n > 0 && sea.l > 3 && (sea.l - 1) / sea.n + 1 < largest)) return false;
  const double b = EFGGAB(sea).b; // a mistyped n of some thousands takes it out of range
  return b > 0 && std::isfinite(b);
}

// m0 = A/n B^-s0 Gamma(s0) and m2/m0 = B^(2/n) Gamma(s2) / Gamma(s0), where sk = (l - 1 - k) / n.
GammaConstants EFGGAB(const GeneralGamma& sea) {
  const double s0 = (sea.l - 1) / sea.n;
  const double s2 = (sea.l - 3) / sea.n;
  const double logB = sea.n * (std::log(2 * pi / sea.tz) + (DLNGAM(s0) - DLNGAM(s2)) / 2);
  return {std::log(sea.hs * sea.hs / 16 * sea.n) + s0 * logB - DLNGAM(s0), std::exp(logB)};
}

// With t = B w^-n, the integral of w^k S from 0 to w is Hs^2/16 B^(k/n) Gamma(sk, t) / Gamma(s0). A linear piece
// q0 + q1 w of the response needs it for k and k + 1.
SpectralMoments EFRMOM(std::span<const float> frequencies, std::span<const float> response, const GeneralGamma& sea,
                       std::span<const float> encounter) {
  SpectralMoments m;
  if (frequencies.empty() || !isSpectrum(sea)) return m;

  const GammaConstants constants = EFGGAB({4, sea.tz, sea.l, sea.n});
  const double b = constants.b;
  const double scale = std::pow(b, 1 / sea.n);
  const auto order = [&](int k) { return (sea.l - 1 - k) / sea.n; };
  const double whole = DGAMIC(order(0), 0);

  // partial[k]: the integral of w^k S from 0 to the frequency, for Hs = 4.
  using Partial = std::array<double, 4>;
  const auto partialTo = [&](double logT) {
    Partial partial{};
    if (logT > std::log(700)) return partial; // exp(-t) is zero
    double factor = 1 / whole;
    for (int k = 0; k < 4; ++k, factor *= scale) partial[k] = factor * gammaAbove(order(k), logT);
    return partial;
  };

  std::array<double, 3> sums{};
  Partial before{};
  double w = 0;
  double value = 0;
  double t = 0;
  double m1 = 0, m2 = 0; // at the encounter frequencies
  Met last;
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    if (frequencies[i] <= w) { // the response jumps there, or begins
      last.response = value = response[i];
      continue;
    }
    if (!encounter.empty()) {
      const Met here{frequencies[i], response[i], encounter[i] / frequencies[i]};
      addEncounterMoments(sea, constants, last, here, m1, m2);
      last = here;
    }
    const double slope = (response[i] - value) / (frequencies[i] - w);
    w = frequencies[i];
    value = response[i];
    const double logT = std::log(b) - sea.n * std::log(w);
    t = std::exp(logT);
    const Partial here = partialTo(logT);
    for (std::size_t k = 0; k < sums.size(); ++k)
      sums[k] += (value - slope * w) * (here[k] - before[k]) + slope * (here[k + 1] - before[k + 1]);
    before = here;
  }

  if (!encounter.empty()) {
    sums[1] = m1;
    sums[2] = m2;
  }

  // Above the last frequency: value (w/x)^n. What a ship meets there counts as at that frequency.
  if (t > 0) {
    double factor = value / (t * whole);
    for (int k = 0; k < 3; ++k, factor *= scale * std::abs(last.ratio))
      sums[k] += factor * (DGAMIC(order(k) + 1, 0) - (t > 700 ? 0 : DGAMIC(order(k) + 1, t)));
  }

  const double energy = sea.hs * sea.hs / 16;
  m.m0 = energy * sums[0];
  m.m1 = energy * sums[1];
  m.m2 = energy * sums[2];
  deriveWithoutM4(m);
  return m;
}
