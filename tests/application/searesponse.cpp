#include "application/statistics/searesponse.h"

#include "application/statistics/headings.h"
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

// The amplitudes of a response without a phase.
DirectionResponse response(std::vector<float> frequencies, std::vector<float> amplitudes, float encounter = 0,
                           DirectionResponse::Kind kind = DirectionResponse::Kind::motion) {
  std::vector<float> zeros(frequencies.size());
  return DirectionResponse({std::move(frequencies), std::move(amplitudes), std::move(zeros)}, encounter, kind);
}

SpectralMoments moments(const DirectionResponse& response, const Sea& sea) {
  std::vector<float> spectrum(sea.frequencies.size());
  return response.moments(sea, spectrum);
}

Covariance covariance(const DirectionResponse& first, const DirectionResponse& second, const Sea& sea) {
  std::vector<float> coSpectrum(sea.frequencies.size());
  return first.covariance(second, sea, coSpectrum);
}

// A response whose amplitude depends on the direction alone.
class Ship {
public:
  Ship(std::vector<float> degrees, std::vector<float> amplitudes)
      : directions_(std::move(degrees)), amplitudes_(std::move(amplitudes)) {
    for (float& angle : directions_) angle *= degree;
  }

  double significantIn(const Sea& sea, const Spreading& spreading, float mainDirection) const {
    std::vector<float> weights(directions_.size());
    EXPECT_EQ(RSSPRD(spreading, directions_, mainDirection * degree, tolerance, weights), 0);
    SpectralMoments sum;
    for (std::size_t i = 0; i < weights.size(); ++i)
      addWeighted(sum, weights[i], moments(response({0.1f, 3}, {amplitudes_[i], amplitudes_[i]}), sea));
    deriveWithoutM4(sum);
    return sum.significant;
  }

private:
  std::vector<float> directions_, amplitudes_;
};

// A flat spectrum of 1 from 0.5 to 1.5 rad/s: the moments of simple functions are elementary.
struct Flat {
  std::vector<float> frequencies = grid(0.5f, 1.5f);
  std::vector<float> ordinates = std::vector<float>(201, 1);
  operator Sea() const { return {frequencies, ordinates}; }
};

} // namespace

TEST(SeaResponse, ShortCrestedSeasReachEveryDirection) {
  const PiersonMoskowitz sea;
  const std::vector<float> half = {0, 30, 60, 90, 120, 150, 180};

  std::vector<float> cosines;
  for (float angle : half) cosines.push_back(std::cos(angle * degree));
  EXPECT_NEAR(Ship(half, cosines).significantIn(sea, {2}, 90), 2.043, 0.001);

  // A sea along a direction whose opposite is given as well keeps its energy.
  EXPECT_NEAR(Ship(half, {1, 0, 0, 0, 0, 0, 0}).significantIn(sea, {2}, 0), 2.281, 0.001);

  // A ship that follows every wave gets the whole sea from everywhere, also from beyond 270 degrees, and also when
  // its directions are counted from -90.
  const double whole = Ship({90}, {1}).significantIn(sea, {0}, 90);
  const std::vector<float> ones(7, 1);
  for (float from : {0.0f, 45.0f, 270.0f, 300.0f, 350.0f, -60.0f}) {
    EXPECT_NEAR(Ship(half, ones).significantIn(sea, {2}, from), whole, 1e-5) << from;
    EXPECT_NEAR(Ship({-90, -60, -30, 0, 30, 60, 90}, ones).significantIn(sea, {2}, from), whole, 1e-5) << from;
  }
}

// A user-defined spreading function names each wave direction once, though a response may be known for 0 and for 360.
TEST(SeaResponse, FromAWholeCircle) {
  const float right = 90 * degree;
  const std::vector<float> angles = {-right, 0, right}, weights = {0.25f, 0.5f, 0.25f};
  const Ship ship({0, 90, 180, 270, 360}, {1, 1, 1, 1, 1});
  EXPECT_NEAR(ship.significantIn(PiersonMoskowitz(), {0, angles, weights}, 0), 4, 0.02);
}

TEST(SeaResponse, MomentsInOneDirection) {
  const Flat sea;
  SpectralMoments m = moments(response({0.1f, 3}, {2, 2}), sea);
  EXPECT_NEAR(m.significant, 8, 1e-5);
  EXPECT_NEAR(m.period, 6.037, 0.001);
  EXPECT_NEAR(m.m1, 4, 1e-5);
  EXPECT_NEAR(m.m2, 13.0 / 3, 1e-3);
  EXPECT_NEAR(m.m4, 6.05, 1e-3);

  // At forward speed the waves have the same energy, and are met at w + w^2 from ahead, at w - w^2 from astern, where
  // the short ones are overtaken.
  m = moments(response({0.1f, 3}, {2, 2}, 1), sea);
  EXPECT_NEAR(m.significant, 8, 1e-5);
  EXPECT_NEAR(m.m1, 4 * (1 + 13.0 / 12), 1e-3);
  EXPECT_NEAR(moments(response({0.1f, 3}, {2, 2}, -1), sea).m1, 1, 1e-3);

  EXPECT_NEAR(moments(response({0.1f, 3}, {2, 2}, 0, DirectionResponse::Kind::drift), sea).m0, 2, 1e-5);
}

// Beyond the frequency w a Pierson-Moskowitz spectrum has the energy 1 - exp(-b / w^4) of m0, with b = 16 pi^3 / Tz^4, and
// its ordinate gives b / w^4 exp(-b / w^4): nearly the same in short waves, and the more the longer they are.
TEST(SeaResponse, KnowsHowMuchLiesBeyondItsFrequencies) {
  const PiersonMoskowitz sea;
  const auto energy = [](double w) {
    const double share = 16 * std::pow(std::numbers::pi, 3) / std::pow(8 * w, 4);
    return share * std::exp(-share);
  };
  const auto check = [&](const LeftOut& end, float frequency, bool seaEnds, double expected) {
    EXPECT_FLOAT_EQ(end.frequency, frequency);
    EXPECT_EQ(end.seaEnds, seaEnds);
    EXPECT_NEAR(end.energy, expected, 0.01 * expected + 1e-4);
  };
  const DirectionResponse narrow = response({0.6f, 1.3f}, {2, 2}), wide = response({0.1f, 4}, {2, 2});
  const Sea gamma{{}, {}, GeneralGamma{4, 8, 5, 4}}; // its moments have the other half
  for (const auto& [any, whole] : {std::pair(Sea(sea), 4), std::pair(gamma, 2)}) {
    check(narrow.beyond(any)[0], 0.6f, false, whole * energy(0.6));
    check(narrow.beyond(any)[1], 1.3f, false, whole * energy(1.3));
  }
  check(wide.beyond(sea)[0], 0.2f, true, 0);
  check(wide.beyond(sea)[1], 3, true, 4 * energy(3));

  // Nothing in common: all is beyond. A sea given point by point ends where there are no more waves.
  EXPECT_GT(response({3.5f, 4}, {2, 2}).beyond(sea)[0].energy, 1);
  const Flat points;
  Sea typed = points;
  typed.whole = true;
  EXPECT_EQ(wide.beyond(typed)[0].energy + wide.beyond(typed)[1].energy, 0);
  EXPECT_GT(narrow.beyond(typed)[1].energy, 1);
}

// Behind a sea of 1 at its end e = 1.5 rad/s, a response r has the integral of r^2 (e / w)^5, a drift force that of r.
TEST(SeaResponse, KnowsWhatItDoesInShorterWaves) {
  const Flat sea;
  const auto beyond = [&](DirectionResponse::Kind kind, auto amplitude) {
    std::vector<float> frequencies, amplitudes;
    for (float w = 0.1f; w < 60; w *= 1.02f) {
      frequencies.push_back(w);
      amplitudes.push_back(amplitude(w));
    }
    return response(frequencies, amplitudes, 0, kind).beyond(sea)[1].energy;
  };
  using enum DirectionResponse::Kind;
  EXPECT_NEAR(beyond(motion, [](float w) { return w; }), std::pow(1.5, 3) / 2, 0.01);
  EXPECT_NEAR(beyond(motion, [](float w) { return w < 1.6f ? 1.0f : 0.0f; }), 0.08, 0.02);
  EXPECT_NEAR(beyond(drift, [](float w) { return 4 - 2 * w; }), 0, 0.01); // changes its sign, and cancels out
  EXPECT_NEAR(beyond(drift, [](float w) { return -w; }), std::pow(1.5, 2) / 3, 0.01);
  EXPECT_EQ(response({5, 6}, {1, 1}).beyond(sea)[1].energy, 0); // not known where the sea ends
}

// A triangle of height 1 and half the width b has the integral b, its square 2 b / 3. The frequencies of the sea are
// 0.005 rad/s apart.
TEST(SeaResponse, FindsNarrowResonances) {
  const Flat sea;
  for (float b : {0.002f, 0.01f, 0.02f})
    for (float peak : {1.0f, 1.0013f, 1.0025f}) {
      std::vector<float> frequencies = {0.4f}, once = {0};
      for (int i = -5; i <= 5; ++i) {
        frequencies.push_back(peak + b * static_cast<float>(i) / 5);
        once.push_back(1 - std::abs(static_cast<float>(i)) / 5);
      }
      frequencies.push_back(1.6f);
      once.push_back(0);
      std::vector<float> twice = once;
      for (float& each : twice) each *= 2;

      const DirectionResponse narrow = response(frequencies, once);
      const SpectralMoments m = moments(narrow, sea);
      EXPECT_NEAR(m.m0 / b, 2.0 / 3, 0.005) << b << " " << peak;
      EXPECT_NEAR(m.m2 / b, 2.0 / 3, 0.01) << b << " " << peak;
      EXPECT_NEAR(moments(response(frequencies, once, 1), sea).m1 / b, 4.0 / 3, 0.02);
      EXPECT_NEAR(moments(response(frequencies, once, 0, DirectionResponse::Kind::drift), sea).m0 / b, 1, 0.005);
      const Covariance both = covariance(narrow, response(frequencies, twice), sea);
      EXPECT_NEAR(both.m012 / b, 4.0 / 3, 0.01);
      EXPECT_NEAR(both.correlation(), 1, 1e-5);
      EXPECT_NEAR(covariance(response({0.1f, 3}, {1, 1}), narrow, sea).m012 / b, 1, 0.005);
    }
}

// A general gamma spectrum has no frequencies; those of the finer function count.
TEST(SeaResponse, FindsNarrowResonancesOfEitherVariable) {
  const DirectionResponse wide = response({0.1f, 3}, {1, 1});
  const DirectionResponse narrow = response({0.1f, 0.69f, 0.7f, 0.71f, 3}, {0, 0, 50, 0, 0});
  const Sea gamma{{}, {}, GeneralGamma{4, 8, 5, 4}};
  const double expected = covariance(wide, narrow, PiersonMoskowitz()).m012;
  EXPECT_NEAR(covariance(narrow, wide, gamma).m012 / expected, 1, 0.004);
  EXPECT_NEAR(covariance(wide, narrow, gamma).m012 / expected, 1, 0.004);
}

// 1 below 0.8 rad/s and 3 above.
TEST(SeaResponse, JumpsWhereAFrequencyHasTwoValues) {
  const DirectionResponse jump = response({0.1f, 0.8f, 0.8f, 3}, {1, 1, 3, 3});
  EXPECT_NEAR(moments(jump, Flat()).m0, 0.3 + 0.7 * 9, 1e-5);
  EXPECT_NEAR(covariance(jump, jump, Flat()).m012, 0.3 + 0.7 * 9, 1e-5);
  const Sea gamma{{}, {}, GeneralGamma{4, 8, 5, 4}};
  const double significant = moments(jump, PiersonMoskowitz()).significant;
  EXPECT_NEAR(moments(jump, gamma).significant / significant, 1, 0.003);
  const DirectionResponse moving = response({0.1f, 0.8f, 0.8f, 3}, {1, 1, 3, 3}, 0.3f);
  EXPECT_NEAR(moments(moving, gamma).period / moments(moving, PiersonMoskowitz()).period, 1, 0.03);
}

TEST(SeaResponse, CorrelationOfTwoVariables) {
  const PiersonMoskowitz sea;
  const std::vector<float> at = {0.1f, 3}, zero = {0, 0}, one = {1, 1};
  const DirectionResponse real = response(at, one);
  for (const Sea& any : {Sea(sea), Sea{{}, {}, GeneralGamma{4, 8, 5, 4}}}) {
    const Covariance opposed = covariance(real, response(at, {-2, -2}), any);
    EXPECT_NEAR(opposed.correlation(), -1, 1e-6);
    EXPECT_NEAR(opposed.m02 / opposed.m01, 4, 1e-6);
    EXPECT_NEAR(covariance(real, DirectionResponse({at, zero, one}), any).correlation(), 0, 1e-6);
    EXPECT_EQ(covariance(real, response(at, zero), any).correlation(), 0);

    // 1 + 2 i and 3 + i: a covariance of 1 3 + 2 1, and variances of 5 and 10; also between finer frequencies.
    for (const std::vector<float>& own : {at, {0.1f, 1, 1.001f, 3}}) {
      const auto constant = [&](float re, float im) {
        return DirectionResponse({own, std::vector(own.size(), re), std::vector(own.size(), im)});
      };
      EXPECT_NEAR(covariance(constant(1, 2), constant(3, 1), any).correlation(), 5 / std::sqrt(50), 1e-6);
    }
  }
}

// The surface of waves from ahead, 50 and 40 m from the origin: their phases turn by up to 1.6 rad between two frequencies,
// but by a fifth of that against each other. The one follows the other by k 10 m.
TEST(SeaResponse, CorrelationFarFromTheOrigin) {
  const PiersonMoskowitz sea;
  const auto wavesAt = [](double place, float first, float step) {
    TransferFunctionData surface;
    for (float w = first; w < 3.1f; w += step) {
      surface.frequencies.push_back(w);
      surface.real.push_back(static_cast<float>(std::cos(w * w / 9.81 * place)));
      surface.imaginary.push_back(static_cast<float>(-std::sin(w * w / 9.81 * place)));
    }
    return DirectionResponse(std::move(surface));
  };
  double together = 0, all = 0;
  for (std::size_t i = 0; i < sea.frequencies.size(); ++i) {
    together += std::cos(std::pow(sea.frequencies[i], 2) / 9.81 * 10) * sea.ordinates[i];
    all += sea.ordinates[i];
  }
  for (float step : {0.05f, 0.01f}) { // coarser and finer than the sea
    const DirectionResponse bow = wavesAt(50, 0.15f, step), foot = wavesAt(40, 0.15f, step);
    EXPECT_NEAR(covariance(bow, bow, sea).correlation(), 1, 1e-6);
    EXPECT_NEAR(covariance(bow, foot, sea).correlation(), together / all, 0.001);
    const DirectionResponse between = wavesAt(40, 0.17f, step);
    EXPECT_NEAR(covariance(bow, between, sea).correlation(), together / all, 0.001);
    EXPECT_FLOAT_EQ(covariance(bow, between, sea).m012, covariance(between, bow, sea).m012);
  }
}

// Halfway to the neighbours; into a half circle without any only as far as on the other side.
TEST(SeaResponse, SharesOfTheCircle) {
  struct Case {
    std::vector<float> degrees;
    std::vector<float> shares; // in degrees
  };
  const Case cases[] = {
      {{30}, {360}},
      {{0, 180}, {180, 180}},
      {{0, 45, 90, 270}, {67.5f, 45, 45, 90}},
      {{0, 30, 60, 90, 120, 150, 180}, {30, 30, 30, 30, 30, 30, 30}},
      {{-90, -30, 0, 30, 90}, {60, 45, 30, 45, 60}},
      {{0, 120, 240, 360}, {60, 120, 120, 60}},
      {{-90, 0, 90, 180}, {90, 90, 90, 90}},
  };
  for (const Case& each : cases) {
    std::vector<float> shares(each.degrees.size());
    directionShares(each.degrees, shares);
    for (std::size_t i = 0; i < shares.size(); i++) EXPECT_FLOAT_EQ(360 * shares[i], each.shares[i]) << i;
  }
}

TEST(SeaResponse, ReducedSpeed) {
  const std::vector<float> heights = {2, 4, 6};
  const std::vector<float> froude = {0.3f, 0.2f, 0.05f};
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 1), 0.3f);
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 2.5f), 0.275f);
  EXPECT_FLOAT_EQ(reducedFroude(heights, froude, 7), 0.05f);

  const std::vector<float> computed = {0, 0.1f, 0.2f};
  const FroudeNeighbours between = neighboursOf(0.15f, computed);
  EXPECT_EQ(between.lower, 1u);
  EXPECT_EQ(between.upper, 2u);
  EXPECT_NEAR(between.fraction, 0.5, 1e-6);
  EXPECT_EQ(neighboursOf(0.3f, computed).lower, 2u);
  EXPECT_EQ(neighboursOf(-1, computed).upper, 0u);
}
