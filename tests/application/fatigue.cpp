// Fatigue damage in closed form, against the sum over all stress ranges of their share divided by the cycles that the
// SN curve allows.

#include "application/commands/commands.h"
#include "application/data/results.h"
#include "application/print/resultprints.h"
#include "application/statistics/fatiguedamage.h"
#include "database.h"
#include "envfatigue/sn_library.h"
#include "envfatigue/wave_statistics.h"
#include "tools/texts.h"

#include <cmath>
#include <limits>

namespace {

SnCurve curveWith(std::string first, std::string second, float m0, float logA0, float s0, float m1) {
  // Chosen so that both segments meet at s0. With m0 = 3, logA0 = 12, s0 = 50 and m1 = 5 it is 12
  // + 2 * 1.699 = 15.398, and both sides allow 8e6 cycles at a range of 50. An m1 of 0 means that
  // the second segment has no slope of its own, and the value stays 0.
  const auto logA1 = m1 > 0 ? static_cast<float>(logA0 + (double(m1) - m0) * std::log10(s0)) : 0.0f;
  SnCurve curve;
  curve.name = "SN";
  curve.tails = {std::move(first), std::move(second)};
  curve.parameters = {m0, s0, 0, logA0, m1, 0, 0, logA1};
  return curve;
}

double summed(const StressRanges& ranges, const SnCurve& curve) {
  const auto& p = curve.parameters;
  // The share of stress ranges above a given one, by the Weibull distribution: 1 at range 0, and
  // exp(-1) at the scale.
  const auto exceeded = [&](double range) { return std::exp(-std::pow(range / ranges.scale, ranges.shape)); };
  const auto allowed = [&](double range) {
    // The first segment holds from s0 upwards. Below it the second slope applies or, when m1 is 0,
    // endless cycles are allowed, so that dividing by them adds no damage.
    if (range >= p[snS0]) return std::pow(10, p[snLogA0]) / std::pow(range, p[snM0]);
    return p[snM1] > 0 ? std::pow(10, p[snLogA1]) / std::pow(range, p[snM1])
                       : std::numeric_limits<double>::infinity();
  };
  double damage = 0;
  const double step = ranges.scale / 2000;
  // Takes the middle of each step, so the first interval starts at 0. It ends where hardly
  // anything is exceeded: with shape 2 at about 8.3 times the scale, after some 16,600 steps.
  for (double range = step / 2; exceeded(range) > 1e-30; range += step)
    damage += (exceeded(range - step / 2) - exceeded(range + step / 2)) / allowed(range);
  return ranges.rate * damage;
}

class Fatigue : public NewDatabase {};

} // namespace

TEST(FatigueDamage, IsTheSumOverAllRanges) {
  const SnCurve curves[] = {
      curveWith("Aligned with first", "Aligned with second", 3, 12, 50, 3),
      curveWith("Default tail", "Aligned with second", 3, 12, 50, 5),
      curveWith("Horisontal tail", "Aligned with second", 4, 14, 50, 0),
      curveWith("Arbitrary tail", "Aligned with second", 3, 12, 50, 0),
  };
  // Ranges far below the end of the first segment, about it, and far above it.
  for (const StressRanges& ranges : {StressRanges{1, 2, 0.1}, StressRanges{40, 2, 0.1}, StressRanges{40, 1.2, 0.2},
                                     StressRanges{5000, 0.9, 0.1}, StressRanges{1e8, 2, 0.1}})
    for (const SnCurve& curve : curves) {
      const double expected = summed(ranges, curve);
      // The absolute part is for an expected value of 0: with a horizontal tail and a scale of 1,
      // the sum ends long before a range of 50 and finds no damage.
      EXPECT_NEAR(LTFDAM(ranges, curve), expected, 1e-4 * expected + 1e-40) << curve.tails[0] << ranges.scale;
    }
}

TEST(FatigueDamage, NothingComesFromNothing) {
  const SnCurve curve = curveWith("Default tail", "Aligned with second", 3, 12, 50, 5);
  // A zero in either argument must give exactly 0, not an undefined number. A tiny range must also
  // give practically nothing; with the slope 5 its damage shrinks with the fifth power.
  EXPECT_EQ(LTFDAM(rayleighRanges(0, 8), curve), 0);
  EXPECT_EQ(LTFDAM(rayleighRanges(20, 0), curve), 0);
  EXPECT_LT(LTFDAM(rayleighRanges(1e-30, 8), curve), 1e-100);
}

TEST_F(Fatigue, TakesCurvesWithOneOrTwoSegments) {
  // With both tails arbitrary the curve has three segments, more than the closed form takes, so
  // reading it is refused with a message.
  SnCurve curve = curveWith("Arbitrary tail", "Arbitrary tail", 3, 12, 50, 4);
  storeSnCurve(SNC::table.create(), curve);
  std::string shown = told([] { EXPECT_FALSE(readDamageCurve("SN")); });
  EXPECT_TRUE(contains(shown, "** SN-curve SN has three segments.")) << shown;
  shown = told([] { EXPECT_FALSE(readDamageCurve("NONE")); });
  EXPECT_TRUE(contains(shown, "SN-curve named NONE does not exist")) << shown;
  for (const SnCurve& builtin : builtinSnCurves(2)) EXPECT_TRUE(readDamageCurve(builtin.name)) << builtin.name;
}

// A scale of 5 makes stress ranges of 10: with the slope 2 and N = 10^12 / S^3 a duration of T does the damage
// T/Td 10^3 Gamma(2.5) / 10^12.
TEST_F(Fatigue, FromALongTermResponse) {
  // With s0 at 1 nearly all ranges lie on the first segment, and the tail aligned with it has the
  // same slope 3, which gives the Gamma(2.5) above.
  storeSnCurve(SNC::table.create(), curveWith("Aligned with first", "Aligned with second", 3, 12, 1, 3));
  RSLTCC("STRESS", {"RESPONSE", {}});
  RSLTCP("STRESS", 90, 0, {{1, 0.25f, 5, 8, 5, 2, 0.01f, 0, 1}, {}, {}});
  RSLTCP("STRESS", 361, 0, {{1, 0, 0, 8, 10, 2, 0.01f, 0}, {}, {}});
  const std::vector<float> durations{8e6f};
  std::string shown = told([&] { EXPECT_EQ(PRILFW("STRESS", "SN", durations), GlCbkDone); });
  // A period of 8 gives the rate 0.125, so a duration of 8e6 holds 1e6 cycles: 1e6 * 10^3 * 1.329
  // / 10^12 = 1.329E-03.
  EXPECT_TRUE(contains(shown, "    90.00     0.250  1.250E-01  8.000E+06  1.329E-03")) << shown;
  // Direction 361 stands for all directions together. Its scale is twice as large, and with the
  // slope 3 the damage is 2^3 = 8 times as large.
  EXPECT_TRUE(contains(shown, "All inc.             1.250E-01  8.000E+06  1.063E-02")) << shown;

  RSLTCC("SUMMED", {"RESPONSE", {}});
  // The places of the Weibull parameters hold zeros. Without a fit there is nothing to compute
  // from, and the command stops before it prints a heading.
  RSLTCP("SUMMED", 90, 0, {{1, 0.25f, 5, 8, 0, 0, 0, 0, 1}, {}, {}});
  shown = told([&] { EXPECT_EQ(PRILFW("SUMMED", "SN", durations), GlCbkStop); });
  EXPECT_TRUE(contains(shown, "Long term response SUMMED   was made without a Weibull fit")) << shown;
  EXPECT_FALSE(contains(shown, "HEADING")) << shown;
  RSLTCC("AWAY", {"RESPONSE", {}});
  RSLTCP("AWAY", 90, 0, {{1, 0.25f, 5, 8, 5, 0.1f, 2, 0, 2}, {}, {}});
  shown = told([&] { EXPECT_EQ(PRILFW("AWAY", "SN", durations), GlCbkStop); });
  EXPECT_TRUE(contains(shown, "with a threshold")) << shown;
}

// Models of older versions: a total, and zeros for what it consists of.
TEST_F(Fatigue, OfAnOldModelShowsWhatIsKnown) {
  // The stored total 1e-9 is a rate: times the duration of 1e9 it prints as 1.000E+00. The line of
  // the single direction ends after the duration, as its own damage is not known.
  RSFACC("STRESS", FatigueControl{"", "SN", {1e-9f}});
  storeFatigue("STRESS", std::vector{FatigueData{90, 0, "SC", 1, 0, {2}, {6}, {1}, {0}}});
  const std::string shown = told([&] { EXPECT_EQ(PRILFR("STRESS", std::vector{1e9f}, true), GlCbkDone); });
  EXPECT_TRUE(contains(shown, "    90.00     1.000 SC          1.000E+09\n")) << shown;
  EXPECT_TRUE(contains(shown, "All inc.                        1.000E+09  1.000E+00\n")) << shown;
  EXPECT_TRUE(contains(shown, "    90.00  2.000E+00  6.000E+00    1.00000\n")) << shown;
}

// Ctrl-C while the second variable is computed: the first one is not stored either.
TEST_F(Fatigue, StopsWhenItIsInterrupted) {
  for (const char* name : {"BRACE", "CHORD"}) {
    RSTRCC(name, TransferFunctionControl{"RES-VAR", {}, true, 0});
    RSTRDP(name, 0, 0, {{0.01f, 10}, {1, 1}, {0, 0}});
  }
  // The cell of the scatter diagram refers to its spectrum shape by name, so the name is needed
  // first.
  const std::string shape = *nameOfShape({.kind = ShapeKind::piersonMoskowitz});
  storeWaveStatistics({.name = "SEA", .kind = StatisticsKind::scatter, .total = 1, .cells = {{3, 8, 1, shape}}});
  RSFWDC(0, {"", 1, "SEA"});
  const auto create = [](std::string_view interruptedAt) {
    GlOutNewCommand();
    // Interrupts at a known place: the message that names the variable raises it, so the test does
    // not depend on timing.
    GlOutHooks().told = [=](int, bool, std::string_view text) {
      if (contains(text, interruptedAt)) raiseInterrupt();
    };
    XSPTVC("ResNam", std::vector<std::string>{"BRACE", "CHORD"});
    XSPRVC("WavDi1", std::vector{0.0f});
    XSPTXT("SncD", "ABS-B-A");
    GlCbkStatus status = GlCbkDone;
    told([&] { status = PCCREF("Cre+LTF+Acc"); });
    return status;
  };
  // BRACE comes first in the list and is already computed when CHORD is announced, but it must not
  // be found afterwards.
  EXPECT_EQ(create("variable CHORD"), GlCbkStop);
  EXPECT_FALSE(db::find(FAC::NAM, "BRACE"));
  // No message contains this text, so the same input runs to its end. That BRACE is stored now
  // shows that the interrupt, and not the input, kept it out before.
  EXPECT_EQ(create("variable NONE"), GlCbkDone);
  EXPECT_TRUE(db::find(FAC::NAM, "BRACE"));
}
