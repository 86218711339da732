// Plots with two axes, told by the orders that a device gets. The window is 0 to 1 both ways, so the coordinates are
// those of the page.

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/lines.h"
#include "graphics/plot/plotting.h"
#include "graphics/recorder.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <gtest/gtest.h>
#include <unistd.h>

namespace {

class Plot : public testing::Test {
protected:
  Plot() {
    SOFCHA(0); // texts arrive as texts
    VPORT({0, 1, 0, 1});
    WINDW({0, 1, 0, 1});
    BGNPIC(1);
    CSIZES(0.01f, 0.02f);
    DEFPAG(0, 1, 1);
    DEFPAG(0, 1, 2);
    DEFAX(0, 10, 2, 1);
    DEFAX(0, 1, 0.5f, 2);
    device_.take();
  }

  // Moves and lines since the last call: "M x y" and "L x y".
  std::vector<std::string> lines() {
    std::vector<std::string> found;
    for (const std::string& order : device_.take())
      if (order.starts_with("21 ") || order.starts_with("53 "))
        found.push_back((order[0] == '2' ? "M " : "L ") + order.substr(3, order.rfind(' ') - 3));
    return found;
  }

  std::vector<std::string> texts() {
    std::vector<std::string> found;
    for (const std::string& order : device_.take())
      if (const std::size_t blank = order.find(' '); blank != std::string::npos && std::stoi(order) % 256 == 23)
        found.push_back(order.substr(blank + 1));
    return found;
  }

private:
  Recorder device_;
};

using Texts = std::vector<std::string>;

TEST(NiceNumbers, Limits) {
  const Recorder device;
  struct Case {
    float minimum, maximum, lower, upper, step;
  };
  for (const Case& c : {Case{0, 10, 0, 10, 2},
                        {0.3f, 9.7f, 0, 10, 2},
                        {-7, 23, -10, 25, 5},
                        {0, 7.3f, 0, 8, 2},
                        {0, 0.35f, 0, 0.35f, 0.05f},
                        {-10, -0.3f, -10, 0, 2},
                        {-0.02f, 0.013f, -0.02f, 0.015f, 0.005f}}) {
    const NiceLimits limits = NICLAB(c.minimum, c.maximum, 5);
    EXPECT_FLOAT_EQ(limits.lower, c.lower) << c.minimum << " " << c.maximum;
    EXPECT_FLOAT_EQ(limits.upper, c.upper) << c.minimum << " " << c.maximum;
    EXPECT_FLOAT_EQ(limits.step, c.step) << c.minimum << " " << c.maximum;
  }
  for (const Case& c : {Case{0.5f, 9.2f, 0, 10, 1},
                        {-2.5f, -0.5f, -3, 0, 1},
                        {2.000001f, 4.999999f, 2, 5, 1},
                        {2, 2.000001f, 1, 2, 1}}) {
    const NiceLimits limits = NIGLAB(c.minimum, c.maximum);
    EXPECT_EQ(limits.lower, c.lower) << c.minimum;
    EXPECT_EQ(limits.upper, c.upper) << c.minimum;
  }
  EXPECT_EXIT(NICLAB(1, 1, 5), testing::ExitedWithCode(2), "");
}

TEST(NiceNumbers, FormatsAndTexts) {
  const Recorder device;
  EXPECT_EQ(NICFMT(0, 10, 2), (NumberFormat{1, 2, 0}));
  EXPECT_EQ(NICFMT(0, 1, 0.2f), (NumberFormat{2, 3, 1}));
  EXPECT_EQ(NICFMT(0, 1.0e6f, 2.0e5f), (NumberFormat{3, 7, 1}));
  struct Case {
    float value;
    NumberFormat format;
    const char* text;
  };
  for (const Case& c : {Case{0.5f, {2, 2, 1}, ".5"},
                        {-0.5f, {2, 3, 1}, "-.5"},
                        {0.5f, {2, 3, 1}, "0.5"},
                        {2.5f, {1, 1, 0}, "3"},
                        {-2.5f, {1, 2, 0}, "-3"},
                        {1234, {3, 8, 1}, "1.2E+03"}})
    EXPECT_EQ(ZPNTXT(c.value, c.format).text, c.text);
}

TEST_F(Plot, LabelsStandAtRoundNumbers) {
  AXIS(1, 1);
  AXALAB();
  EXPECT_EQ(texts(), (Texts{"0", "2", "4", "6", "8", "10"}));

  DEFAX(10, 0.5f, -2, 1); // falls, and ends between two labels
  AXIS(1, 1);
  AXALAB();
  EXPECT_EQ(texts(), (Texts{"10", "8", "6", "4", "2"}));

  DEFAX(0, 2, 0.5f, 1); // whole numbers asked for: none stands at 0.5
  AXIS(1, 1);
  AXLAB(1, 8, 0);
  EXPECT_EQ(texts(), (Texts{"0", "1", "2"}));

  DEFAXA(std::array{-0.02f, 0.013f}, 2);
  AXIS(1, 2);
  AXANOT("last", 2);
  AXALAB();
  EXPECT_EQ(texts(), (Texts{"-0.015", "-0.010", "-0.005", "0.000", "0.005", "0.010", "0.015"}));

  DEFAXX(std::array{-1.3f, 1.2f}, 1);
  AXIS(1, 1);
  AXXLAB();
  EXPECT_EQ(texts(), (Texts{"1.0E-02", "1.0E-01", "1.0E+00", "1.0E+01", "1.0E+02"}));

  DEFAXX(std::array{-41.0f, -37.5f}, 1);
  AXIS(1, 1);
  AXXLAB();
  EXPECT_EQ(texts(), (Texts{"1.0E-41", "1.0E-40", "1.0E-39", "1.0E-38", "1.0E-37"}));

  DEFAX(0, 1, 1.0e-7f, 1); // a slip of the hand: ten million labels
  AXIS(1, 1);
  AXALAB();
  EXPECT_EQ(texts().size(), 11U);

  DEFAX(0, 200, 1, 1); // too many to stand side by side
  AXIS(1, 1);
  AXALAB();
  EXPECT_EQ(texts(), (Texts{"0",   "10",  "20",  "30",  "40",  "50",  "60",  "70",  "80",  "90", "100",
                            "110", "120", "130", "140", "150", "160", "170", "180", "190", "200"}));
}

// The lowest number of the y axis keeps clear of the first one below the plot, unless that costs its neighbour. On a
// short axis two numbers are left.
TEST_F(Plot, NumbersShareTheCorner) {
  for (const auto& [height, expected] : {std::pair{0.3f, Texts{"6.0E+08", "7.0E+08", "8.0E+08", "9.0E+08"}},
                                         {0.25f, Texts{"7.0E+08", "8.0E+08", "9.0E+08"}},
                                         {0.1f, Texts{"6.0E+08", "9.0E+08"}}}) {
    DEFPAG(0, height, 2);
    DEFAX(0.125f, 1.125f, 0.125f, 1);
    DEFAX(6e8f, 9e8f, 1e8f, 2);
    AXIS(1, 1);
    AXLAB(2, 8, 3);
    texts();
    AXIS(1, 2);
    AXLAB(3, 8, 1);
    EXPECT_EQ(texts(), expected) << height;
  }
}

TEST_F(Plot, AxesGrowOutwards) {
  AXIS(1, 1);
  const Texts first = lines();
  EXPECT_EQ(first[0], "M 1 0");
  EXPECT_EQ(first[1], "L 0 0");
  EXPECT_EQ(first[3], "L 0 -0.01"); // a tick of half a character
  AXALAB();
  lines();
  AXIS(2, 1); // beyond the labels: tick, gap, digits and gap are 1.75 characters
  EXPECT_EQ(lines().at(0), "M 1 -0.035");

  LINE(0.25f, 0.5f, 0);
  AXIS(0, 2); // through the current point
  EXPECT_EQ(lines().at(0), "M 0.25 1");
  DEFPAG(0, 1, 1); // an axis without a side has nothing to remember
}

TEST_F(Plot, CurvesBreakAtMissingValues) {
  PLOTAB(std::array{1.0f, 2.0f, 3.0f, 4.0f, 10.0f}, std::array{0.0f, 0.5f, UNDEF(), 0.5f, 1.0f}, 1);
  EXPECT_EQ(lines(), (Texts{"M 0.1 0", "L 0.2 0.5", "M 0.4 0.5", "L 1 1"}));
  EXPECT_NEAR(PAGPLO(0.25f, 0.25f).x, 2.5f, 1e-6f);
}

TEST_F(Plot, DataBeyondTheAxesAreCutOff) {
  DEFPAG(0.2f, 0.8f, 1);
  DEFAX(10, 0, 2, 1); // falls, with a step that does not know
  PLOTAB(std::array{-5.0f, 15.0f, 5.0f, 5.0f, 50.0f}, std::array{0.5f, 0.5f, 0.5f, 3.0f, 9.0f}, 1);
  EXPECT_EQ(lines(), (Texts{"M 0.8 0.5", "L 0.2 0.5", "M 0.2 0.5", "L 0.5 0.5", "L 0.5 1"}));
  PLOMAR(std::array{11.0f}, std::array{0.5f}, 1);
  PLOBAR(std::array{Bar{11, 0, 1}, Bar{5, 2, 3}}, 1, 1);
  EXPECT_EQ(lines(), Texts{});
  HACBAR(std::array{Bar{5, 0, 1.0e6f}}, 1, 45, 1); // not a million hatch lines
  EXPECT_LT(lines().size(), 1100U);
}

TEST_F(Plot, BarsAreHatchedInside) {
  HACBAR(std::array{Bar{5, 0, 1}, Bar{UNDEF(), 0, 1}}, 2, 0, 1);
  const Texts drawn = lines();
  for (const std::string& line : drawn) EXPECT_TRUE(line.find(" 0.4 ") == 1 || line.find(" 0.6 ") == 1) << line;
  EXPECT_GT(drawn.size(), 100U); // lines 2 mm apart, on a page of one metre
}

TEST_F(Plot, HatchLeavesHolesFree) {
  const std::vector<std::vector<PlotPoint>> area{{{0, 0}, {1, 0}, {1, 1}, {0, 1}},
                                                 {{0.25f, 0.25f}, {0.5f, 0.25f}, {0.5f, 0.75f}, {0.25f, 0.75f}}};
  ZPHTCH(area, {0, 0}, 0.5f, 0, 1);
  EXPECT_EQ(lines(), (Texts{"M 1 0.5", "L 0.5 0.5", "M 0.25 0.5", "L 0 0.5", "M 0 1", "L 1 1"}));
}

TEST_F(Plot, LegendEntriesStandBelowEachOther) {
  LINE(0.5f, 0.5f, 0);
  TABLEG(1, -1, "Heave");
  TABLEG(0, 2, "Two*Nlines");
  EXPECT_FLOAT_EQ(DATUSR().x, 0.5f);
  EXPECT_FLOAT_EQ(DATUSR().y, 0.5f - 1.5f * 0.02f - 2.5f * 0.02f);
}

TEST_F(Plot, LinesKeepAreasFree) {
  const std::array<PlotPoint, 4> square{{{0.25f, 0}, {0.5f, 0}, {0.5f, 1}, {0.25f, 1}}};
  ZPBPOL(square);
  BLACIR(0.5f, 0.5f, 0.25f); // they overlap
  PLOTAB(std::array{0.0f, 10.0f}, std::array{0.5f, 0.5f}, 1);
  EXPECT_EQ(lines(), (Texts{"M 0 0.5", "L 1 0.5"}));
  keepAreasFree(true);
  PLOTAB(std::array{0.0f, 4.0f, 10.0f}, std::array{0.5f, 0.5f, 0.5f}, 1);
  EXPECT_EQ(lines(), (Texts{"M 0 0.5", "L 0.25 0.5", "M 0.75 0.5", "L 1 0.5"}));
  EXPECT_FALSE(ZPBFRE(std::array<PlotPoint, 3>{{{-1, -1}, {3, -1}, {0, 5}}})); // around both
  EXPECT_TRUE(ZPBFRE(std::array<PlotPoint, 3>{{{0, 0}, {0.2f, 0}, {0, 1}}}));

  keepAreasFree(false);
  setLineWidth(6, 0.9f); // three strokes of 0.3 mm, on a page of one metre
  PLOTAB(std::array{0.0f, 10.0f}, std::array{0.5f, 0.5f}, 6);
  const Texts wide = lines();
  for (const char* height : {" 0.5", " 0.4997", " 0.5003"})
    EXPECT_TRUE(std::ranges::any_of(wide, [&](const std::string& line) { return line.ends_with(height); })) << height;
}

TEST_F(Plot, PiesLeaveOutWhatIsNothing) {
  EXPECT_FALSE(PIEDEF(std::array{0.0f, 0.0f}));
  HACSEG(1, "Nothing", 45);
  EXPECT_TRUE(texts().empty());

  PIESET("PFORMAT", {1, 2, 0});
  for (const char* expected : {"A33%", "A34%"}) { // rounded, and rounded to add up to 100
    ASSERT_TRUE(PIEDEF(std::array{1.0f, -1.0f, 1.0f}));
    HACSEG(1, "A", -1);
    EXPECT_EQ(texts(), Texts{expected});
    PIESET("SUM", {1});
  }
}

TEST_F(Plot, ErrorsNameWhoCalled) {
  testing::internal::CaptureStdout();
  EXPECT_TRUE(MMLENG("page"));
  EXPECT_FALSE(MMLENG("XYZ"));
  EXPECT_NE(testing::internal::GetCapturedStdout().find("**ZORP ERROR            68"), std::string::npos);

  const auto allMissing = [] {
    dup2(2, 1);
    DEFAXA(std::array{UNDEF(), UNDEF()}, 1);
  };
  EXPECT_EXIT(allMissing(), testing::ExitedWithCode(2), "ROUTINE NO. +642.*\n.*\n.*\n.*\n \\* Called by +670");
}

} // namespace
