#include "envfatigue/spectra.h"

#include "resultfile/constants.h"
#include "support/numerics/gamma.h"
#include "support/numerics/quadrature.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

namespace {

// Constants of the formulas below in the precision with which they have always been used: they show in the printed
// parameters.
constexpr double twoPi = 6.2831855;
constexpr double piSquared = 9.869605;

constexpr double lowestRatio = 0.1; // to the peak; nothing is left of a spectrum below

// ---- One peak: Pierson-Moskowitz and ISSC

// c x^-5 exp(-d x^-4), with x the frequency in units of the given one.
void singlePeak(std::span<const float> frequencies, std::span<float> ordinates, double unit, double c, double d) {
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    const double x = frequencies[i] / unit;
    const double x4 = x * x * x * x;
    ordinates[i] = x < lowestRatio ? 0.0f : static_cast<float>(c / (x4 * x) * std::exp(-d / x4));
  }
}

// ---- JONSWAP

// The exponent of gamma at x = frequency / peak frequency.
double enhancement(double x, const WaveSpectrum& s) {
  const double distance = (x - 1) / (x < 1 ? s.sigmaA : s.sigmaB);
  return std::exp(-distance * distance / 2);
}

// The zeroth and second moment of a JONSWAP spectrum with peak frequency 1 and alpha g^2 = 1. They depend on the
// shape alone, which the sea states of a scatter diagram share.
struct JonswapIntegrals {
  float gamma = 0;
  float sigmaA = 0;
  float sigmaB = 0;
  double i0 = 0;
  double i2 = 0;
};

const JonswapIntegrals& integralsOf(const WaveSpectrum& s) {
  static JonswapIntegrals kept;
  const auto same = [](float a, float b) { return std::abs(a - b) < 1e-5f; };
  if (kept.i0 > 0 && same(s.gamma, kept.gamma) && same(s.sigmaA, kept.sigmaA) && same(s.sigmaB, kept.sigmaB))
    return kept;

  // From 0.6 to 4 by quadrature; above 4 nothing is enhanced any more, and the integrals are known. What lies below
  // 0.6 is left out on purpose: the alpha of existing results was normalised without it.
  kept = {s.gamma, s.sigmaA, s.sigmaB, 0.2 * (1 - std::exp(-0.0048828125)), 0.031199211875597637};
  const GaussRule& rule = gaussLegendre60();
  const double logGamma = std::log(s.gamma);
  for (std::size_t i = 0; i < rule.nodes.size(); ++i) {
    const double x = 2.3 + 1.7 * rule.nodes[i];
    const double x4 = x * x * x * x;
    const double f0 = std::exp(-1.25 / x4 + enhancement(x, s) * logGamma) / (x4 * x);
    kept.i0 += 1.7 * rule.weights[i] * f0;
    kept.i2 += 1.7 * rule.weights[i] * f0 * x * x;
  }
  return kept;
}

void jonswap(WaveSpectrumKind kind, std::span<const float> frequencies, std::span<float> ordinates, WaveSpectrum& s,
             double gravity) {
  const auto& [gamma, sigmaA, sigmaB, i0, i2] = integralsOf(s);
  const double ratio = std::sqrt(i0 / i2); // Tz / Tp

  if (kind == spectrumJonswapAlpha) {
    s.hs = static_cast<float>(4 * gravity * std::sqrt(s.alpha * i0) / (double(s.peak) * s.peak));
    s.period = static_cast<float>(twoPi * ratio / s.peak);
  } else {
    if (kind == spectrumJonswapPeak) s.period = static_cast<float>(s.period * ratio);
    const double steepness = piSquared * s.hs / (gravity * s.period * s.period);
    s.peak = static_cast<float>(twoPi / s.period * ratio);
    s.alpha = static_cast<float>(steepness * steepness * i0 / (i2 * i2));
  }

  const double logGamma = std::log(s.gamma);
  const double level = s.alpha * gravity * gravity;
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    const double w = frequencies[i];
    const double x = w / s.peak;
    ordinates[i] = x < lowestRatio
                       ? 0.0f
                       : static_cast<float>(level / (w * w * w * w * w) *
                                            std::exp(-1.25 / (x * x * x * x) + enhancement(x, s) * logGamma));
  }
}

// ---- Torsethaugen

struct Peak {
  double hs = 0;
  double period = 0;
  double gamma = 1;
  double n = 0; // the spectrum falls as x^-n above the peak and dies as exp(-n/m x^-m) below
  double m = 4;
};

double shapeFactor(const Peak& p) {
  const double a = (p.n - 1) / p.m;
  return p.m * std::pow(p.n / p.m, a) / DGAMIC(a, 0);
}

struct TwoPeaks {
  Peak first;
  Peak second;
};

// The wind sea and the swell that a total Hs and a peak period stand for. Tf is the peak period of a fully developed
// sea: a longer one means swell. The formulas hold in m and s.
TwoPeaks EFTHPA(double hs, double tp, double gravity) {
  const double tf = 6.6 * std::cbrt(hs);
  const double n = 0.5 * std::sqrt(hs) + 3.2;
  const double kg = 35 * (1 + 3.5 * std::exp(-hs));
  TwoPeaks peaks{{hs, tp, 1, n, 4}, {hs, tf + 2, 1, n, 4}};

  if (tp > tf) {
    const double e = (tp - tf) / (25 - tf);
    const double r = 0.6 + 0.4 * std::exp(-e / 0.3 * (e / 0.3));
    peaks.first.hs = r * hs;
    peaks.first.gamma = kg * std::pow(twoPi * hs / (gravity * tf * tf), 0.857) * (1 + 6 * e);
    peaks.second.hs = std::sqrt(1 - r * r) * hs;
    peaks.second.m = 4 * (1 - 0.7 * std::exp(-hs / 3));
    const double s4 = 0.08 * (1 - std::exp(-hs / 3));
    const double energy = shapeFactor(peaks.second) * peaks.second.hs * peaks.second.hs;
    peaks.second.period = std::pow(16 * s4 * std::pow(0.4, n) / energy, -1 / (n - 1));
  } else {
    const double e = (tf - tp) / (tf - 2 * std::sqrt(hs));
    const double r = 0.7 + 0.3 * std::exp(-e / 0.5 * (e / 0.5));
    peaks.first.hs = r * hs;
    peaks.first.gamma = kg * std::pow(twoPi * peaks.first.hs / (gravity * tp * tp), 0.857);
    peaks.second.hs = std::sqrt(1 - r * r) * hs;
  }
  return peaks;
}

// Scales the ordinates to a height. Returns their zero up-crossing period.
double EFSNOR(std::span<const float> frequencies, double hs, std::span<float> ordinates) {
  const SpectralMoments moments = EFSMOM(frequencies, ordinates);
  if (moments.m0 <= 0) return 0;
  const double factor = hs * hs / (16 * moments.m0);
  for (float& s : ordinates) s = static_cast<float>(s * factor);
  return moments.period;
}

// One peak, scaled to its height.
void EFTHSP(std::span<const float> frequencies, const Peak& p, std::span<float> ordinates) {
  std::ranges::fill(ordinates, 0.0f);
  if (p.hs <= 0) return;
  const double logGamma = std::log(p.gamma);
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    const double x = frequencies[i] * p.period / twoPi;
    const double distance = (x - 1) / (x < 1 ? 0.07 : 0.09);
    if (x > 0)
      ordinates[i] = static_cast<float>(std::exp(-p.n * std::log(x) - p.n / p.m * std::pow(x, -p.m) +
                                                 logGamma * std::exp(-distance * distance / 2)));
  }
  EFSNOR(frequencies, p.hs, ordinates);
}

void torsethaugen(std::span<const float> frequencies, std::span<float> ordinates, WaveSpectrum& s, double gravity) {
  const double metre = lengthOfMetre(gravity);
  const TwoPeaks peaks = EFTHPA(s.hs / metre, twoPi / s.peak, gravity / metre);
  std::vector<float> second(ordinates.size());
  EFTHSP(frequencies, peaks.first, ordinates);
  EFTHSP(frequencies, peaks.second, second);
  std::ranges::transform(ordinates, second, ordinates.begin(), std::plus());
  s.period = static_cast<float>(EFSNOR(frequencies, s.hs, ordinates));
}

} // namespace

void EFWSPO(WaveSpectrumKind kind, std::span<const float> frequencies, std::span<float> ordinates, WaveSpectrum& s,
            float gravity) {
  switch (kind) {
  case spectrumPiersonMoskowitz:
    s.peak = 4.4610615f / s.period;
    singlePeak(frequencies, ordinates, s.peak, 0.3125 * s.hs * s.hs / s.peak, 1.25);
    break;
  case spectrumIssc: {
    const double mean = twoPi / s.period;
    s.peak = static_cast<float>(0.77177143 * mean);
    singlePeak(frequencies, ordinates, mean, 0.11086766 * s.hs * s.hs / mean, 0.44347063);
    break;
  }
  case spectrumJonswap:
  case spectrumJonswapAlpha:
  case spectrumJonswapPeak: jonswap(kind, frequencies, ordinates, s, gravity); break;
  case spectrumTorsethaugen: torsethaugen(frequencies, ordinates, s, gravity); break;
  }
}

SpectralMoments EFOCHI(std::span<const float> frequencies, const SeaPart& swell, const SeaPart& windSea,
                       std::span<float> ordinates) {
  std::ranges::fill(ordinates, 0.0f);
  for (const SeaPart& part : {swell, windSea})
    if (part.shape <= 0 || part.peakPeriod <= 0) return {};

  for (const SeaPart& part : {swell, windSea}) {
    const double peak = twoPi / part.peakPeriod;
    const double d = 4.0 * part.shape + 1;
    const double level = double(part.hs) * part.hs / (4 * peak);
    const double logShape = part.shape * std::log(d / 4) - DLNGAM(part.shape);
    for (std::size_t i = 0; i < frequencies.size(); ++i) {
      const double x = frequencies[i] / peak;
      if (x > 0)
        ordinates[i] += static_cast<float>(level * std::exp(logShape - d * std::log(x) - d / (4 * x * x * x * x)));
    }
  }
  return EFSMOM(frequencies, ordinates);
}

int EFGGAM(std::span<const float> frequencies, const GeneralGamma& sea, std::span<float> ordinates) {
  std::ranges::fill(ordinates, 0.0f);
  if (!isSpectrum(sea)) return -1;
  const auto [logA, b] = EFGGAB(sea);
  for (std::size_t i = 0; i < frequencies.size(); ++i) {
    const double w = frequencies[i];
    if (w > 0) ordinates[i] = static_cast<float>(std::exp(logA - sea.l * std::log(w) - b * std::pow(w, -sea.n)));
  }
  return 0;
}
