/*
 * Solves the dispersion relation for the wave number and uses it to turn frequencies into the
 * periods or wave lengths of a chosen abscissa. EFCVAX converts a whole list through EFCVAB, which
 * calls EFWNUM only for wave lengths.
 */
#include "envfatigue/wavelength.h"

#include <algorithm>
#include <cmath>
#include <numbers>

WaveNumber EFWNUM(double frequency, double gravity, double depth, double tolerance) {
  if (frequency == 0 || gravity <= 0) return {0, 1000};
  const double deep = frequency * frequency / gravity;
  // From 20 on, tanh equals 1 in double precision, so the deep-water value is already the
  // solution.
  if (depth <= 0 || deep * depth >= 20) return {deep, 0};

  // Newton's method on deep/k = tanh(k h); from the deep-water value the steps only go up.
  WaveNumber wave{deep, 0};
  double step = 0;
  do {
    const double t = std::tanh(wave.k * depth);
    const double q = deep / wave.k;
    // The divisor is the negated slope of deep/k - tanh(k h), where q * q / deep stands for
    // deep/k^2.
    step = (q - t) / ((1 - t * t) * depth + q * q / deep);
    wave.k += step;
    ++wave.iterations;
  } while (step / wave.k > std::max(tolerance, 1e-5) && wave.iterations < 200);
  return wave;
}

std::string_view abscissaTitle(int kind, std::string_view ofFrequencies) {
  if (kind == abscissaPeriod) return "Wave period (seconds)";
  if (kind == abscissaWaveLength) return "Wave length (m)";
  return ofFrequencies;
}

float EFCVAB(int kind, float frequency, float depth, float gravity) {
  constexpr double twoPi = 2 * std::numbers::pi;
  if (kind == abscissaPeriod) return static_cast<float>(twoPi / frequency);
  if (kind == abscissaWaveLength) return static_cast<float>(twoPi / EFWNUM(frequency, gravity, depth).k);
  return frequency;
}

void EFCVAX(int kind, float depth, float gravity, std::span<float> frequencies, std::span<float> companion) {
  if (kind != abscissaPeriod && kind != abscissaWaveLength) return;
  for (float& value : frequencies) value = EFCVAB(kind, value, depth, gravity);
  // The companion is reversed over its own length, so it must have as many values as there are
  // frequencies for the pairs to stay together.
  std::ranges::reverse(frequencies);
  std::ranges::reverse(companion);
}
