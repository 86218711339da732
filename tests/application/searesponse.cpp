#include "application/statistics/searesponse.h"

#include "envfatigue/spectra.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <vector>

namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;
constexpr float tolerance = 0.005f * degree;

std::vector<float> grid(float from, float to) {
  std::vector<float> frequencies;
  for (int i = 0; i < 201; ++i) frequencies.push_back(from + (to - from) * static_cast<float>(i) / 200);
  return frequencies;
}

// Hs 4, Tz 8 between 0.2 and 3 rad/s.
struct PiersonMoskowitz {
  std::vector<float> frequencies = grid(0.2f, 3);
  std::vector<float> ordinates = std::vector<float>(201);
  PiersonMoskowitz() {
    WaveSpectrum parameters{.hs = 4, .period = 8};
    EFWSPO(spectrumPiersonMoskowitz, frequencies, ordinates, parameters, 9.81f);
  }
  operator Sea() const { return {frequencies, ordinates, {}}; }
};

// A response whose amplitude depends on the direction alone.
class Ship {
public:
  Ship(std::vector<float> degrees, std::vector<float> amplitudes) : directions_(std::move(degrees)) {
    for (float& angle : directions_) angle *= degree;
    for (float amplitude : amplitudes) amplitudes_.emplace_back(2, amplitude);
  }

  double significantIn(const Sea& sea, int power, float mainDirection) const {
    std::vector<float> weights(directions_.size());
    EXPECT_EQ(RSSPRD({.power = power}, directions_, mainDirection * degree, tolerance, weights), 0);
    std::vector<DirectionResponse> responses;
    for (std::size_t i = 0; i < weights.size(); ++i)
      responses.push_back({frequencies_, amplitudes_[i], {}, weights[i]});
    return responseToSeaState(sea, responses, false).significant;
  }

private:
  std::vector<float> frequencies_ = {0.1f, 3};
  std::vector<float> directions_;
  std::vector<std::vector<float>> amplitudes_;
};

} // namespace

TEST(SeaResponse, ShortCrestedSeasReachEveryDirection) {
  const PiersonMoskowitz sea;
  const std::vector<float> half = {0, 30, 60, 90, 120, 150, 180};

  std::vector<float> cosines;
  for (float angle : half) cosines.push_back(std::cos(angle * degree));
  EXPECT_NEAR(Ship(half, cosines).significantIn(sea, 2, 90), 2.043, 0.001);

  // A sea along a direction whose opposite is given as well keeps its energy.
  EXPECT_NEAR(Ship(half, {1, 0, 0, 0, 0, 0, 0}).significantIn(sea, 2, 0), 2.281, 0.001);

  // A ship that follows every wave gets the whole sea from everywhere, also from beyond 270 degrees, and also when
  // its directions are counted from -90.
  const double whole = Ship({90}, {1}).significantIn(sea, 0, 90);
  const std::vector<float> ones(7, 1);
  for (float from : {0.0f, 45.0f, 270.0f, 300.0f, 350.0f, -60.0f}) {
    EXPECT_NEAR(Ship(half, ones).significantIn(sea, 2, from), whole, 1e-5) << from;
    EXPECT_NEAR(Ship({-90, -60, -30, 0, 30, 60, 90}, ones).significantIn(sea, 2, from), whole, 1e-5) << from;
  }
}

// A flat spectrum of 1 from 0.5 to 1.5 rad/s and an amplitude of 2; the moments of a constant are elementary.
TEST(SeaResponse, MomentsInOneDirection) {
  const std::vector<float> w = grid(0.5f, 1.5f);
  const std::vector<float> one(201, 1);
  const std::vector<float> at = {0.1f, 3};
  const std::vector<float> two = {2, 2};
  std::vector<float> spectrum(201);
  const Sea sea{w, one, {}};

  SpectralMoments m = responseToSea(sea, {at, two, {}, 1}, false, spectrum);
  EXPECT_NEAR(m.significant, 8, 1e-5);
  EXPECT_NEAR(m.period, 6.037, 0.001);
  EXPECT_NEAR(m.m1, 4, 1e-5);
  EXPECT_NEAR(m.m2, 13.0 / 3, 1e-3);
  EXPECT_NEAR(m.m4, 6.05, 1e-3);

  // At forward speed the waves are met twice as often, and have the same energy.
  std::vector<float> encounter = w;
  for (float& frequency : encounter) frequency *= 2;
  m = responseToSea(sea, {at, two, encounter, 1}, false, spectrum);
  EXPECT_NEAR(m.significant, 8, 1e-5);
  EXPECT_NEAR(m.period, 6.037 / 2, 0.001);

  // A drift force is 2 m0 of amplitude times spectrum.
  const std::vector<DirectionResponse> drift = {{at, two, {}, 1}};
  EXPECT_NEAR(responseToSeaState(sea, drift, true).significant, 4, 1e-5);
}

TEST(SeaResponse, CorrelationOfTwoVariables) {
  const PiersonMoskowitz sea;
  const std::vector<float> at = {0.1f, 3};
  const std::vector<float> zero = {0, 0};
  const std::vector<float> one = {1, 1};
  const std::vector<float> minusTwo = {-2, -2};
  std::vector<float> coSpectrum(201);

  const Sea gamma{{}, {}, GeneralGamma{4, 8, 5, 4}};
  for (const Sea& any : {Sea(sea), gamma}) {
    const Covariance opposed = covarianceInSea(any, {at, one, zero}, {at, minusTwo, zero}, coSpectrum);
    EXPECT_NEAR(opposed.correlation(), -1, 1e-6);
    EXPECT_NEAR(opposed.m02 / opposed.m01, 4, 1e-6);
    EXPECT_NEAR(covarianceInSea(any, {at, one, zero}, {at, zero, one}, coSpectrum).correlation(), 0, 1e-6);
    EXPECT_EQ(covarianceInSea(any, {at, one, zero}, {at, zero, zero}, coSpectrum).correlation(), 0);
  }
}

TEST(SeaResponse, SharesOfTheCircle) {
  std::vector<float> shares(4);
  directionShares(std::vector<float>{0, 45, 90, 270}, shares);
  EXPECT_EQ(shares, (std::vector<float>{135.0f / 720, 90.0f / 720, 225.0f / 720, 270.0f / 720}));
  shares.resize(1);
  directionShares(std::vector<float>{30}, shares);
  EXPECT_EQ(shares[0], 1);
}

TEST(SeaResponse, ReducedSpeed) {
  const std::vector<float> heights = {2, 4, 6};
  const std::vector<float> froude = {0.3f, 0.2f, 0.05f};
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 1), 0.3f);
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 3), 0.25f);
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 7), 0.05f);

  const std::vector<float> computed = {0, 0.1f, 0.2f};
  const FroudeNeighbours between = neighboursOf(0.15f, computed);
  EXPECT_EQ(between.lower, 1u);
  EXPECT_EQ(between.upper, 2u);
  EXPECT_NEAR(between.fraction, 0.5, 1e-6);
  EXPECT_EQ(neighboursOf(0.3f, computed).lower, 2u);
  EXPECT_EQ(neighboursOf(-1, computed).upper, 0u);
}
