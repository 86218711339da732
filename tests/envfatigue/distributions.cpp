/*
 * Checks the numerical routines for Rice distributed maxima, wave spreading weights, Nordenstrom
 * classes and wave numbers against closed formulas or independently computed values. The routines
 * are called directly with plain numbers and vectors, without the module fixture the command tests
 * use. Angles are written in degrees and turned into radians before each spreading call. Several
 * routines write into vectors the caller has sized or filled, so those vectors carry results from
 * one call to the next.
 */
#include "envfatigue/nordenstrom.h"
#include "envfatigue/rice.h"
#include "envfatigue/spreading.h"
#include "envfatigue/wavelength.h"

#include "support/messages/messages.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <numeric>
#include <vector>

namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

// Takes its argument by value, so the angles can be converted in place and a braced list can be
// passed.
std::vector<float> radians(std::vector<float> degrees) {
  for (float& angle : degrees) angle *= degree;
  return degrees;
}

} // namespace

// Expected: the root of the distribution function with 30 digits (mpmath); for the narrow band sqrt(2 ln(1/p)).
TEST(Rice, LevelsFromVeryProbableToVeryRare) {
  struct Case {
    double bandwidth, probability, level;
  };
  for (const Case& c : std::vector<Case>{{0.8, 0.9, -0.3844936446},
                                         {0.8, 1e-6, 5.158427456},
                                         {0.5, 0.5, 1.049404907},
                                         {1, 0.999, -3.090232306},
                                         {0.05, 0.5, 1.177410023},
                                         {0.1, 1e-6, 5.256521770}}) {
    // Levels scale with the root of m0. With m0 = 4 the factor is 2, while the table holds levels
    // for m0 = 1.
    const RiceDistribution maxima{4, c.bandwidth};
    EXPECT_NEAR(maxima.level(c.probability), 2 * c.level, 1e-7) << c.bandwidth << " " << c.probability;
    // The ratio is compared rather than the difference, which would say nothing for a probability
    // of 1e-6.
    EXPECT_NEAR(maxima.exceedance(2 * c.level) / c.probability, 1, 1e-7);
  }
  EXPECT_EQ((RiceDistribution{0, 0.5}.level(0.1)), 0);
  // Probabilities of 1 and 0 have no finite root, yet the search must end with a finite level.
  EXPECT_TRUE(std::isfinite(RiceDistribution{1, 0.8}.level(1)));
  EXPECT_TRUE(std::isfinite(RiceDistribution{1, 0.8}.level(0)));
}

TEST(Rice, ElementsAddUpAndWrongRequestsAreReported) {
  // 60 elements of 0.1 reach level 6, beyond which only about exp(-18) = 1.5e-8 is left, so the
  // sum is 1 within 1e-7. Element 9 is represented by its middle, 9.5 * 0.1 = 0.95.
  RiceAnswer answer =
      EFRICE({.option = 4, .m0 = 1, .bandwidth = 0.05, .level = 2, .percent = 1, .step = 0.1, .elements = 60});
  double sum = 0;
  for (const RiceAnswer::Element& element : answer.elements) sum += element.probability;
  EXPECT_NEAR(sum, 1, 1e-7);
  EXPECT_NEAR(answer.elements[9].level, 0.95, 1e-12);
  EXPECT_NEAR(answer.exceedance, std::exp(-2), 1e-12);
  EXPECT_NEAR(answer.level, std::sqrt(2 * std::log(100)), 1e-9);

  // Several wrong values in one request are all reported, not just the first, and the answer is
  // still filled, cut to 200 elements.
  const std::string output =
      told([&] { answer = EFRICE({.option = 9, .m0 = 1, .bandwidth = 1.5, .step = 0.1, .elements = 300}); });
  EXPECT_TRUE(contains(output, "     EPSLON IS NEGATIVE OR GREATER THAN ONE")) << output;
  EXPECT_TRUE(contains(output, "          NSIG IS TOO BIG"));
  EXPECT_TRUE(contains(output, "ICOPAR= 1"));
  EXPECT_EQ(answer.elements.size(), 200u);
}

TEST(Spreading, CosinePowerSharesTheForwardHalf) {
  // Sectors with borders at 22.5 and 67.5 degrees; given in no order, about a main direction across 0.
  const std::vector<float> directions = radians({350, 80, 35, 170, 260, 305});
  std::vector<float> weights(6);
  // Relative to 350 degrees, 35 and 305 lie 45 degrees to either side, and each gets a quarter of
  // the cos^2 integral. The sectors of 80 and 260 count only from 67.5 to 90 degrees, which leaves
  // 0.01246; 170 points backwards and gets 0.
  EXPECT_EQ(EFSPRW({.power = 2}, directions, 350 * degree, 1e-4f, weights), 0);
  const std::vector<float> expected = {0.47508f, 0.01246f, 0.25f, 0, 0.01246f, 0.25f};
  for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_NEAR(weights[i], expected[i], 1e-5) << i;

  // The integrals of cos^n over the half circle: pi, 2, pi/2, 4/3, 3 pi/8.
  const std::vector<double> sums = {3.14159265, 2, 1.57079633, 4.0 / 3, 1.17809725};
  for (int power = 0; power < 5; ++power) {
    std::vector<float> angles = {-2, 0.3f, 1};
    std::vector<float> shares(3);
    // The return value is the integral itself; the shares are already divided by it. The angle -2
    // lies outside the half circle and must not spoil the sum.
    EXPECT_NEAR(EFCOSW(power, angles, shares), sums[power], 1e-6);
    EXPECT_NEAR(shares[0] + shares[1] + shares[2], 1, 1e-6);
  }
}

TEST(Spreading, GivenWeightsMustMeetTheirDirections) {
  const std::vector<float> directions = radians({0, 30, 60, 90});
  const std::vector<float> angles = radians({-30, 0, 30});
  const std::vector<float> user = {0.3f, 0.5f, 0.2f};
  std::vector<float> weights(4);
  // The angles are relative to the main direction: -30, 0 and 30 about 60 meet 30, 60 and 90, so
  // direction 0 gets nothing.
  EXPECT_EQ(EFSPRW({.angles = angles, .weights = user}, directions, 60 * degree, 1e-4f, weights), 0);
  EXPECT_EQ(weights, (std::vector<float>{0, 0.3f, 0.5f, 0.2f}));
  EXPECT_EQ(EFSPRW(longCrested, directions, 30 * degree, 1e-4f, weights), 0);
  EXPECT_EQ(weights, (std::vector<float>{0, 1, 0, 0}));

  MSGINI();
  const Quiet hush(2);
  // About main direction 0, the angle -30 meets no given direction. The call fails, but the
  // weights that did fit are written, without being scaled up to 1.
  EXPECT_EQ(EFSPRW({.angles = angles, .weights = user}, directions, 0, 1e-4f, weights), -1);
  EXPECT_EQ(weights, (std::vector<float>{0.5f, 0.2f, 0, 0}));
}

TEST(Nordenstrom, ClassesSpanTheScatterAndHoldAllOfIt) {
  const std::vector<float> visual = {5, 15};
  NordenstromModel model{.visualPeriods = visual,
                         .classes = 11,
                         .deviations = 3,
                         .variation = 0.1f,
                         .steepness = 0.07f,
                         .at = 1,
                         .bt = 1};
  // Length and gravity are the same number, so their ratio is 1 and drops out of the steepness
  // check. The periods run from 5 * (1 - 3 * 0.1) = 3.5 to 15 * (1 + 3 * 0.1) = 19.5, in equal
  // steps of the logarithm.
  NordenstromClasses classes = EFNDCL(model, 9.81f, 9.81f);
  ASSERT_EQ(classes.periods.size(), 11u);
  EXPECT_NEAR(classes.periods.front(), 3.5, 1e-5);
  EXPECT_NEAR(classes.periods.back(), 19.5, 1e-4);
  EXPECT_NEAR(classes.step, std::log(19.5 / 3.5) / 10, 1e-6);
  EXPECT_NEAR(classes.heights[4] * 2 * 3.14159265 / (classes.periods[4] * classes.periods[4]), 0.07, 1e-6);

  // With narrow classes the probabilities of each visual period add up to 1, whatever the ship's length.
  model.classes = 200;
  for (bool logNormal : {false, true}) {
    model.logNormal = logNormal;
    model.deviations = 4;
    classes = EFNDCL(model, 100, 9.81f);
    // The result has one row for each visual period, with the 200 classes side by side in it.
    const std::vector<float> p = EFNDPR(model, classes, 100, 9.81f);
    for (int row = 0; row < 2; ++row)
      EXPECT_NEAR(std::accumulate(p.begin() + row * 200, p.begin() + (row + 1) * 200, 0.0), 1, 2e-3) << logNormal;
  }

  model.logNormal = false;
  // The loop left deviations at 4, so the shortest period would be 5 * (1 - 4 * 0.5) = -5, which
  // has no logarithm. An empty result is the refusal.
  model.variation = 0.5f; // the shortest period would be negative
  EXPECT_TRUE(EFNDCL(model, 100, 9.81f).periods.empty());
}

TEST(WaveLength, DispersionAndAbscissas) {
  EXPECT_NEAR(EFWNUM(1, 9.81, 10).k, 0.121582337927, 1e-6);
  // Depth 0 stands for deep water, where k is the squared frequency over gravity. The next depth
  // gives kd = 20, deep enough for that same formula to need no iteration.
  EXPECT_EQ(EFWNUM(1, 9.81, 0).k, 1 / 9.81);
  EXPECT_EQ(EFWNUM(1, 9.81, 9.81 * 20).iterations, 0);
  EXPECT_EQ(EFWNUM(0, 9.81, 10).k, 0);

  std::vector<float> w = {0.5f, 1, 2};
  std::vector<float> companion = {1, 2, 3};
  EFCVAX(abscissaFrequency, 0, 9.81f, w, companion);
  EXPECT_EQ(w[0], 0.5f);
  // The conversion works in place. Wave length falls with frequency, so the values are turned
  // round to stay ascending and the companion is turned with them: frequency 2 now comes first as
  // 2 pi g / 4.
  EFCVAX(abscissaWaveLength, 0, 9.81f, w, companion);
  EXPECT_NEAR(w[0], 2 * 3.14159265 * 9.81 / 4, 1e-4);
  EXPECT_NEAR(w[2], 2 * 3.14159265 * 9.81 / 0.25, 1e-3);
  EXPECT_EQ(companion, (std::vector<float>{3, 2, 1}));
}
