#include "envfatigue/spectra.h"

#include "envfatigue/response.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

std::vector<float> grid(float from, float to, int count = 201) {
  std::vector<float> frequencies;
  for (int i = 0; i < count; ++i) frequencies.push_back(from + (to - from) * static_cast<float>(i) / (count - 1.0f));
  return frequencies;
}

} // namespace

TEST(Spectra, PiersonMoskowitzHasItsPeakAndItsEnergy) {
  std::vector<float> s(1);
  WaveSpectrum sea{.hs = 1, .period = 4.4610615f};
  EFWSPO(spectrumPiersonMoskowitz, std::vector<float>{1}, s, sea, 9.81f);
  EXPECT_FLOAT_EQ(sea.peak, 1);
  EXPECT_NEAR(s[0], 0.3125 * std::exp(-1.25), 1e-6);

  // A ship that follows every wave: the printed statistics of Hs 5 and Tz 8 between 0.1 and 3 rad/s.
  const std::vector<float> w = grid(0.1f, 3);
  s.resize(w.size());
  sea = {.hs = 5, .period = 8};
  EFWSPO(spectrumPiersonMoskowitz, w, s, sea, 9.81f);
  const SpectralMoments m = EFSMOM(w, s);
  EXPECT_NEAR(m.significant, 4.996, 0.001);
  EXPECT_NEAR(m.period, 8.178, 0.001);
  EXPECT_NEAR(m.m0, 1.560, 0.001);
  EXPECT_NEAR(m.m1, 1.120, 0.001);
  EXPECT_NEAR(m.m2, 0.9209, 0.0001);
  EXPECT_NEAR(m.m4, 1.120, 0.001);
  EXPECT_NEAR(m.bandwidth, 0.7175, 0.0001);
}

TEST(Spectra, JonswapFromAnyOfItsParameterSets) {
  const std::vector<float> w = grid(0.1f, 12, 6001);
  std::vector<float> s(w.size());
  std::vector<float> again(w.size());

  WaveSpectrum sea{.hs = 5, .period = 8};
  EFWSPO(spectrumJonswap, w, s, sea, 9.81f);
  EXPECT_NEAR(sea.peak, 0.610, 0.0005);
  EXPECT_NEAR(sea.alpha, 7.399e-3, 1e-6);
  const SpectralMoments m = EFSMOM(w, s);
  EXPECT_NEAR(m.significant, 5, 0.01);
  EXPECT_NEAR(m.period, 8, 0.02);

  WaveSpectrum fromAlpha{.alpha = sea.alpha, .peak = sea.peak};
  EFWSPO(spectrumJonswapAlpha, w, again, fromAlpha, 9.81f);
  EXPECT_NEAR(fromAlpha.hs, 5, 1e-4);
  EXPECT_NEAR(fromAlpha.period, 8, 1e-4);
  EXPECT_NEAR(again[500], s[500], 1e-4 * s[500]);

  WaveSpectrum fromPeak{.hs = 5, .period = 6.2831855f / sea.peak};
  EFWSPO(spectrumJonswapPeak, w, again, fromPeak, 9.81f);
  EXPECT_NEAR(fromPeak.period, 8, 1e-4);
  EXPECT_NEAR(fromPeak.alpha, sea.alpha, 1e-7);

  // Without enhancement it is the Pierson-Moskowitz spectrum, also right after another shape.
  WaveSpectrum plain{.hs = 5, .period = 8, .gamma = 1};
  EFWSPO(spectrumJonswap, w, s, plain, 9.81f);
  EXPECT_NEAR(plain.peak, 4.4610615 / 8, 0.001);
}

// Each of them must carry the energy and the period that it was asked for.
TEST(Spectra, HeightsAndPeriodsOfTheOtherSpectra) {
  const std::vector<float> w = grid(0, 12, 6001);
  std::vector<float> s(w.size());

  WaveSpectrum issc{.hs = 3, .period = 8};
  EFWSPO(spectrumIssc, w, s, issc, 9.81f);
  SpectralMoments m = EFSMOM(w, s);
  EXPECT_NEAR(m.significant, 3, 0.003);
  EXPECT_NEAR(2 * 3.14159265 * m.m0 / m.m1, 8, 0.02); // the mean period

  // A wind sea and swell, with their ordinates at 0.5 and 0.8 rad/s by the published formulas, computed apart.
  for (const auto& [tp, at05, at08] : {std::tuple(9.0f, 0.5611, 1.4867), std::tuple(14.0f, 2.1446, 0.7783)}) {
    WaveSpectrum twoPeaks{.hs = 4, .peak = 6.2831855f / tp};
    EFWSPO(spectrumTorsethaugen, w, s, twoPeaks, 9.81f);
    m = EFSMOM(w, s);
    EXPECT_NEAR(m.significant, 4, 1e-4);
    EXPECT_NEAR(m.period, twoPeaks.period, 1e-3);
    const auto highest = std::ranges::max_element(s) - s.begin();
    EXPECT_NEAR(6.2831855f / w[highest], tp, 0.2);
    EXPECT_NEAR(s[250], at05, 0.002);
    EXPECT_NEAR(s[400], at08, 0.002);

    const double feet = 32.185 / 9.81; // in a metre
    WaveSpectrum inFeet{.hs = static_cast<float>(4 * feet), .peak = 6.2831855f / tp};
    EFWSPO(spectrumTorsethaugen, w, s, inFeet, 32.185f);
    EXPECT_NEAR(inFeet.period, twoPeaks.period, 1e-3);
    EXPECT_NEAR(s[250] / feet / feet, at05, 0.002);
    EXPECT_NEAR(s[400] / feet / feet, at08, 0.002);
  }
  // Exactly at the limit between the two the second peak has no energy.
  WaveSpectrum limit{.hs = 1, .peak = 6.2831855f / 6.6f};
  EFWSPO(spectrumTorsethaugen, w, s, limit, 9.81f);
  EXPECT_NEAR(EFSMOM(w, s).significant, 1, 1e-4);

  m = EFOCHI(w, {3, 12, 3}, {4, 6, 1.5f}, s);
  EXPECT_NEAR(m.significant, 5, 0.005);
  EXPECT_EQ(s[0], 0);
  EXPECT_EQ(EFOCHI(w, {3, 12, 0}, {4, 6, 1.5f}, s).significant, 0);

  EXPECT_EQ(EFGGAM(w, {3, 8, 6, 3}, s), 0);
  m = EFSMOM(w, s);
  EXPECT_NEAR(m.significant, 3, 0.003);
  EXPECT_NEAR(m.period, 8, 0.02);
  EXPECT_EQ(EFGGAM(w, {3, 8, 3, 4}, s), -1); // its second moment is infinite
}

TEST(Moments, TrapezoidsWeightedWithEncounterFrequencies) {
  const std::vector<float> w = {1, 2};
  const std::vector<float> one = {1, 1};
  SpectralMoments m = EFSMOM(w, one);
  EXPECT_EQ(m.m0, 1);
  EXPECT_EQ(m.m2, 2.5);
  EXPECT_EQ(m.m4, 8.5);
  m = EFSMOM(w, std::vector<float>{-2, 0}, one);
  EXPECT_EQ(m.m0, 1);
  EXPECT_EQ(m.m1, 1);
  m = EFSMOM(w, std::vector<float>{0, 0});
  EXPECT_EQ(m.significant + m.period + m.bandwidth, 0);
}

// Expected: the integrals by adaptive quadrature with 30 digits (mpmath).
TEST(Moments, ResponseToGeneralGammaSeas) {
  const std::vector<float> w = {0.3f, 0.6f, 1, 2};
  const std::vector<float> response = {1, 4, 2, 0.5f};
  struct Case {
    GeneralGamma sea;
    double m0, m1, m2;
  };
  for (const Case& c : std::vector<Case>{{{3, 8, 5, 4}, 1.707531537, 1.148089914, 0.8342415246},
                                         {{3, 8, 4, 5}, 1.583553203, 0.980941893, 0.6735207261},
                                         {{3, 8, 6, 3}, 1.713238635, 1.184786448, 0.8797491784},
                                         // As near to an integral of order -1 as rounding comes.
                                         {{3, 8, 3.2f, 0.8f}, 0.5240562452, 0.229710144, 0.1624076802}}) {
    const SpectralMoments m = EFRMOM(w, response, c.sea);
    EXPECT_NEAR(m.m0, c.m0, 1e-6);
    EXPECT_NEAR(m.m1, c.m1, 1e-6);
    EXPECT_NEAR(m.m2, c.m2, 1e-6);
    EXPECT_NEAR(m.bandwidth, std::sqrt(1 - c.m1 * c.m1 / (c.m0 * c.m2)), 1e-5);
  }

  // Exponents that take exp(-B w^-n) to 1 long before the last frequency.
  const SpectralMoments steep =
      EFRMOM(std::vector<float>{0.05f, 0.1f, 1, 1e4f}, std::vector<float>{1, 4, 2, 0.5f}, {3, 90, 3.3f, 90});
  EXPECT_NEAR(steep.m0, 0.5679938, 1e-5);
  EXPECT_NEAR(steep.m1, 0.03828258, 1e-6);
  EXPECT_NEAR(steep.m2, 0.006111547, 1e-6);

  // A response of 1 everywhere gives the sea itself back, with any number of frequencies, from 0 on.
  const std::vector<float> many = grid(0, 20, 1001);
  const SpectralMoments m = EFRMOM(many, std::vector<float>(many.size(), 1), {3, 8, 5, 4});
  EXPECT_NEAR(m.significant, 3, 1e-4);
  EXPECT_NEAR(m.period, 8, 1e-2);
  EXPECT_EQ(EFRMOM(w, response, {3, 8, 2, 4}).m0, 0);
}

// The same sea as ordinates: what a ship meets must not depend on how the sea was typed, nor on the seas, frequencies
// and speeds before it. From one case to the next only one number changes.
TEST(Moments, EncounterWithGeneralGammaSeas) {
  std::vector<float> w = {0.2f, 0.5f, 0.9f, 1.4f, 6}, squared = {1, 1.5f, 1, 0, 0};
  const std::vector<float> fine = grid(0.01f, 6, 20001);
  std::vector<float> ordinates(fine.size()), response(fine.size()), met(fine.size());
  struct Case {
    GeneralGamma sea;
    float third = 0.9f; // of the frequencies
  };
  for (const auto& [sea, third] : std::vector<Case>{
           {{3, 8, 5, 4}}, {{3, 8, 5, 3}}, {{3, 8, 6, 3}}, {{3, 7, 6, 3}}, {{3, 7, 6, 3}, 1}, {{3, 8, 12, 11}}}) {
    w[2] = third;
    ASSERT_EQ(EFGGAM(fine, sea, ordinates), 0);
    EFFXSP(interpolated(w, squared, fine), ordinates, response);
    for (float speed : {0.0f, 0.5f, -0.5f, -1.5f}) { // from ahead, from astern, and waves that the ship overtakes
      const auto meet = [&](float frequency) { return frequency + speed * frequency * frequency; };
      std::ranges::transform(fine, met.begin(), meet);
      std::vector<float> encounter(w.size());
      std::ranges::transform(w, encounter.begin(), meet);
      if (speed == 0) encounter.clear();
      const SpectralMoments expected = EFSMOM(fine, met, response), m = EFRMOM(w, squared, sea, encounter);
      EXPECT_NEAR(m.m1, expected.m1, 0.002 * expected.m1) << sea.tz << " " << sea.l << " " << sea.n << " " << speed;
      EXPECT_NEAR(m.m2, expected.m2, 0.002 * expected.m2) << sea.tz << " " << sea.l << " " << sea.n << " " << speed;
    }
  }
}

TEST(Response, InterpolatesInsideAndKeepsTheAreaBelow) {
  const std::vector<float> x = {2, 3, 5};
  const std::vector<float> y = {1, 3, 7};
  std::vector<float> r(8);
  EFINTL(x, y, std::vector<float>{0, 1, 1.5f, 2, 2.5f, 4, 5, 6}, r);
  EXPECT_EQ(r, (std::vector<float>{0, 0, 1, 1, 2, 5, 7, 0}));

  // The grid begins inside, ends inside, or misses the function.
  r.resize(3);
  EFINTL(x, y, std::vector<float>{2.5f, 3, 4}, r);
  EXPECT_EQ(r, (std::vector<float>{2, 3, 5}));
  EFINTL(x, y, std::vector<float>{6, 7, 8}, r);
  EXPECT_EQ(r, (std::vector<float>{0, 0, 0}));
  EFINTL(x, y, std::vector<float>{0, 0.5f, 1}, r);
  EXPECT_EQ(r, (std::vector<float>{0, 0, 0}));

  const std::vector<float> at = {1, 2.5f, 5};
  const std::vector<float> spectrum = {2, 10, 1};
  EFRSPC(interpolated(x, y, at), spectrum, r);
  EXPECT_EQ(r, (std::vector<float>{2, 40, 49}));
  EFFXSP(interpolated(x, y, at), spectrum, r);
  EXPECT_EQ(r, (std::vector<float>{2, 20, 7}));
}

TEST(Response, TypedSpectraOnAnEquidistantGrid) {
  std::vector<float> w(5);
  std::vector<float> s(5);
  resampleSpectrum(std::vector<float>{1, 2, 5}, std::vector<float>{1, 5, 2}, w, s);
  EXPECT_EQ(w, (std::vector<float>{1, 2, 3, 4, 5}));
  EXPECT_EQ(s, (std::vector<float>{1, 5, 4, 3, 2}));
}
