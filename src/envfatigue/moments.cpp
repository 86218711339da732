#include "envfatigue/moments.h"

#include "support/numerics/gamma.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

using std::numbers::pi;

namespace {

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

// A place of Gauss' rule between two frequencies of a response.
struct GaussPoint {
  double frequency;
  double share; // of the way from the one to the other
  double weight;
  double density; // of a sea of Hs = 4
};

// By Gauss' rule over the logarithm of the frequency.
std::vector<GaussPoint> gaussPoints(const GeneralGamma& sea, const GammaConstants& constants, double from,
                                    double to) {
  const double silent = std::pow(constants.b / 700, 1 / sea.n); // no waves below it
  const double low = std::log(std::max(from, silent)), high = std::log(to);
  if (!(low < high)) return {};
  const double longest = std::min(0.1, 0.2 / sea.n);
  const int steps = static_cast<int>(std::min(std::ceil((high - low) / longest), 1e5));
  const double half = (high - low) / steps / 2;
  struct Point {
    double place, weight;
  };
  constexpr std::array<Point, 3> points{{{-0.7745966692414834, 5. / 9}, {0, 8. / 9}, {0.7745966692414834, 5. / 9}}};
  std::vector<GaussPoint> result;
  result.reserve(points.size() * static_cast<std::size_t>(steps));
  for (int i = 0; i < steps; ++i)
    for (const auto& [place, weight] : points) {
      const double logW = low + half * (2 * i + 1 + place), w = std::exp(logW);
      result.push_back({w, (w - from) / (to - from), weight * half,
                        std::exp(constants.logA + (1 - sea.l) * logW - constants.b * std::pow(w, -sea.n))});
    }
  return result;
}

// What the moments take from a sea of Hs = 4 and the frequencies of a response, whatever the response is there. EFRMOM
// has the formula.
struct SeaIntegrals {
  double scale = 0;                            // B^(1/n)
  double whole = 0;                            // Gamma(s0)
  std::vector<std::array<double, 4>> partials; // [i][k]: the integral of w^k S from 0 to frequency i
  double t = 0;                                // at the last frequency
  std::array<double, 3> above{};               // beyond it
  std::vector<std::vector<GaussPoint>> points; // below each frequency; none before a ship moves in this sea
};

SeaIntegrals integrate(const GeneralGamma& sea, double b, std::span<const float> frequencies) {
  const auto order = [&](int k) { return (sea.l - 1 - k) / sea.n; };
  SeaIntegrals result;
  result.scale = std::pow(b, 1 / sea.n);
  result.whole = DGAMIC(order(0), 0);
  result.partials.resize(frequencies.size());
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    if (frequencies[i] <= 0) continue;
    const double logT = std::log(b) - sea.n * std::log(double(frequencies[i]));
    result.t = std::exp(logT);
    if (logT > std::log(700)) continue; // exp(-t) is zero
    double factor = 1 / result.whole;
    for (int k = 0; k < 4; ++k, factor *= result.scale) result.partials[i][k] = factor * gammaAbove(order(k), logT);
  }
  for (int k = 0; k < 3 && result.t > 0; ++k)
    result.above[k] = DGAMIC(order(k) + 1, 0) - (result.t > 700 ? 0 : DGAMIC(order(k) + 1, result.t));
  return result;
}

// Kept between calls: a ship has hundreds of responses in the same seas. REQUIRES: isSpectrum(sea).
const SeaIntegrals& integralsOf(const GeneralGamma& sea, std::span<const float> frequencies, bool isMoving) {
  constexpr std::size_t most = 1000; // seas, in some 40 MB; a scatter diagram has up to 625
  static std::unordered_map<std::string, SeaIntegrals> kept;
  const std::array<double, 3> form{sea.tz, sea.l, sea.n};
  std::string key(reinterpret_cast<const char*>(form.data()), sizeof form);
  key.append(reinterpret_cast<const char*>(frequencies.data()), frequencies.size_bytes());

  auto found = kept.find(key);
  if (found != kept.end() && (!isMoving || !found->second.points.empty())) return found->second;
  const GammaConstants constants = EFGGAB({4, sea.tz, sea.l, sea.n});
  if (found == kept.end()) {
    if (kept.size() == most) kept.clear();
    found = kept.emplace(std::move(key), integrate(sea, constants.b, frequencies)).first;
  }
  if (isMoving) {
    std::vector<std::vector<GaussPoint>> points;
    double from = 0;
    for (double to : frequencies) {
      points.push_back(gaussPoints(sea, constants, from, to));
      from = std::max(from, to);
    }
    found->second.points = std::move(points);
  }
  return found->second;
}

} // namespace

SpectralMoments EFSMOM(std::span<const float> frequencies, std::span<const float> weightFrequencies,
                       std::span<const float> ordinates, double least) {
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
  if (m.m2 >= least || m.m4 >= least) derive(m, m.m2 / m.m0 * (m.m2 / m.m4));
  return m;
}

void deriveWithoutM4(SpectralMoments& m, double least) {
  m.significant = m.period = m.bandwidth = 0;
  if (m.m0 >= least || m.m2 >= least) derive(m, m.m1 / m.m0 * (m.m1 / m.m2));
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

  const bool isMoving = !encounter.empty();
  const SeaIntegrals& integrals = integralsOf(sea, frequencies, isMoving);
  std::array<double, 3> sums{};
  std::array<double, 4> before{};
  double w = 0;
  double value = 0;
  double ratio = 1;      // how many times as often a moving ship meets such waves
  double m1 = 0, m2 = 0; // at the encounter frequencies
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    if (frequencies[i] <= w) { // the response jumps there, or begins
      value = response[i];
      continue;
    }
    if (isMoving) { // between two frequencies the response and the ratio are linear
      const double next = encounter[i] / frequencies[i];
      for (const GaussPoint& point : integrals.points[i]) {
        const double met = point.frequency * std::abs(std::lerp(ratio, next, point.share));
        const double energy = point.weight * std::lerp(value, double(response[i]), point.share) * point.density;
        m1 += met * energy;
        m2 += met * met * energy;
      }
      ratio = next;
    }
    const double slope = (response[i] - value) / (frequencies[i] - w);
    w = frequencies[i];
    value = response[i];
    const std::array<double, 4>& here = integrals.partials[i];
    for (std::size_t k = 0; k < sums.size(); ++k)
      sums[k] += (value - slope * w) * (here[k] - before[k]) + slope * (here[k + 1] - before[k + 1]);
    before = here;
  }

  if (isMoving) {
    sums[1] = m1;
    sums[2] = m2;
  }

  // Above the last frequency: value (w/x)^n. What a ship meets there counts as at that frequency.
  if (integrals.t > 0) {
    double factor = value / (integrals.t * integrals.whole);
    for (std::size_t k = 0; k < sums.size(); ++k, factor *= integrals.scale * std::abs(ratio))
      sums[k] += factor * integrals.above[k];
  }

  const double energy = sea.hs * sea.hs / 16;
  m.m0 = energy * sums[0];
  m.m1 = energy * sums[1];
  m.m2 = energy * sums[2];
  deriveWithoutM4(m);
  return m;
}
