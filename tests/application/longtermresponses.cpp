// Long term responses: the distributions, and slamming, which the menu does not offer.

#include "application/statistics/longtermresponses.h"

#include "application/print/resultprints.h"
#include "application/statistics/longtermdistribution.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/wave_statistics.h"
#include "tools/texts.h"

#include <cmath>
#include <numbers>

namespace {

using std::numbers::ln10;

constexpr ExceedanceBand band{1e-12, 1e-10};

} // namespace

// One sea state is its own long term distribution, with a Weibull slope of 2. The first guess of the levels may be off
// by any factor that a badly known sea can bring about.
TEST(LongTermDistribution, FindsTheRangeOfLevels) {
  const ShortTermMaxima sea[] = {{0.1, 3}};
  for (int levels : {10, 1000})
    for (double first : {6.0, 30.0, 3000.0}) {
      const LongTermCurve curve = sumSeaStates(sea, {.first = first, .band = band, .levels = levels});
      EXPECT_EQ(curve.period, 10);
      const auto fit = FITLTD(curve);
      ASSERT_TRUE(fit) << first;
      for (int exponent : {2, 8, 10}) {
        const double expected = 3 * std::sqrt(exponent * ln10);
        EXPECT_NEAR(fit->levelAt(exponent) / expected, 1, 1e-6) << first;
        if (levels == 1000 && first < 1000) {
          EXPECT_NEAR(curve.levelAt(exponent) / expected, 1, 1e-3) << first;
        }
      }
    }
  EXPECT_EQ(sumSeaStates({}, {.first = 1, .band = band, .levels = 10}).period, 0);
}

// Two directions of equal probability, one with twice the response and half as many maxima: 1/3 of all are large.
TEST(LongTermDistribution, CombinesDirectionsByTheirMaxima) {
  const ShortTermMaxima small[] = {{0.2, 1}}, large[] = {{0.1, 2}};
  const LongTermCurve curves[] = {sumSeaStates(small, {.first = 5, .band = band, .levels = 1000}),
                                  sumSeaStates(large, {.first = 10, .band = band, .levels = 1000})};
  const WeightedDistribution<LongTermCurve> directions[] = {{0.5, curves[1].period, curves[1]},
                                                            {0.5, curves[0].period, curves[0]}};
  const LongTermCurve all = RSEXCS(directions, 1000);
  EXPECT_NEAR(all.period, 1 / 0.15, 1e-9);
  EXPECT_NEAR(all.levelAt(8), 2 * std::sqrt(8 * ln10 - std::log(3)), 0.01);
  const double middle = 2.0 / 3 * std::exp(-2.25) + 1.0 / 3 * std::exp(-2.25 / 4);
  EXPECT_NEAR(all.exponentAt(1.5), -std::log10(middle), 0.001);
}

// A point 2 m above the water on a ship that does not move: the surface moves against it as the waves do, Hs 6 m and
// Tz 8 s. Pressures above the threshold have an exponential distribution.
TEST_F(NewDatabase, LongTermSlamming) {
  DAPURA("LOWER FREQ", std::vector{0.1f});
  DAPURA("UPPER FREQ", std::vector{4.0f});
  DAPURA("CHAR LENGTH", std::vector{100.0f});
  for (const char* motion : {"SURGE", "SWAY", "HEAVE", "ROLL", "PITCH", "YAW"}) {
    RSTRCC(motion, TransferFunctionControl{"RIGID-MOTION", {}, true, 0});
    std::vector<float> frequencies;
    for (int i = 0; i < 200; i++) frequencies.push_back(0.1f + 0.02f * static_cast<float>(i));
    RSTRDP(motion, 0, 0, {frequencies, std::vector(200, 0.0f), std::vector(200, 0.0f)});
  }
  RSSPPP(PointWriting::create, "BOW", {"Bow", {0, 0, 2}});
  storeWaveStatistics({.name = "SEA", .total = 1, .cells = {{6, 8, 1, *nameOfShape({})}}});
  RSFWDC(0, {"", 1, "SEA"});

  const auto create = [](const char* action) {
    XSPALT("LTRTyp", "Slamming");
    XSPTXT("PoiNam", "BOW");
    XSPREA("Slam", 1.5f);
    XSPREA("Thres", 0.1f);
    XSPRVC("WavDi2", std::array{0.0f});
    return CRELTR(action);
  };
  told([&] { EXPECT_EQ(create("Cre+LTR+Acc"), GlCbkDone); });
  EXPECT_TRUE(contains(told([&] { EXPECT_EQ(create("Cre+LTR+Acc"), GlCbkStop); }), "slamming already exist in BOW"));
  told([&] { EXPECT_EQ(create("Cha+LTR+Acc"), GlCbkDone); });
  EXPECT_FALSE(db::find(TRC::NAM, "SLAM__RM"));
  EXPECT_EQ(RSLTCC("BOW")->type, "SLAMMING");

  const LongTermParameters found = longTermParameters(*RSLTDG("BOW", 0, 0), true);
  const double g = 9.81, sigma = 6.0 / 4;
  const double speed = std::sqrt(found.scale / (1e4 * g) / (2 * 1.5 * 2)); // of the surface
  EXPECT_NEAR(speed, sigma * 2 * std::numbers::pi / 8, 0.02);              // a little is lost above 4 rad/s
  const double height = 2 / sigma, fast = 0.1 * std::sqrt(g * 100) / speed;
  const double period = 2 * std::numbers::pi * sigma / speed * std::exp((height * height + fast * fast) / 2);
  EXPECT_NEAR(found.period, period, 0.01 * period);
  EXPECT_NEAR(found.slope, 1, 1e-4);
  EXPECT_NEAR(found.threshold, 2 * 1.5 * g * 100 * 0.01, 1e-3);
  EXPECT_EQ(longTermParameters(*RSLTDG("BOW", allDirections, 0), true).threshold, found.threshold);

  const std::string shown = told([] { EXPECT_EQ(PRILTR("BOW"), GlCbkDone); });
  for (std::string_view text : {"Long term slamming in: BOW", "Years=100"})
    EXPECT_TRUE(contains(shown, text)) << shown;
}
