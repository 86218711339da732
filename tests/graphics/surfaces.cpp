// Surfaces and contours: what is hidden, and where lines run.

#include "graphics/kernel/draw.h"
#include "graphics/kernel/transform.h"
#include "graphics/kernel/window.h"
#include "graphics/plot/plotting.h"
#include "graphics/recorder.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <gtest/gtest.h>

namespace {

// Seen from +x, -y and above, a ridge along x hides what lies behind it, and its far slope shows only its underside.
TEST(Surface, KnowsWhatIsHidden) {
  const Recorder device;
  BGNPIC(1);
  std::vector<float> ridge(25);
  std::fill_n(ridge.begin() + 10, 5, 5.0f);
  PLOMA3(ridge, 5, 5, {0, 4, 0, 4});
  const auto row = [](int j) {
    return std::array{ZP3GFL(1, j), ZP3GFL(2, j), ZP3GFL(3, j), ZP3GFL(4, j), ZP3GFL(5, j)};
  };
  EXPECT_EQ(row(5), (std::array{0, 0, 0, 1, 1}));
  EXPECT_EQ(row(4), (std::array{0, 0, 0, 2, 1}));
  EXPECT_EQ(row(1), (std::array{1, 1, 1, 1, 1}));
}

TEST(Surface, MissingHeightsStandAtTheBottom) {
  const Recorder device;
  BGNPIC(1);
  std::vector<float> flat(25, 1.0f);
  flat[12] = UNDEF();
  DEFAX(-2, 2, 1, 3);
  VUAND(30, 30, 0);
  PLOMA3(flat, 5, 5, {0, 4, 0, 4});
  EXPECT_EQ(ZP3GFL(3, 3), 0); // a deep hole
  PLOMA3(std::vector<float>(25, UNDEF()), 5, 5, {0, 4, 0, 4});
  EXPECT_EQ(ZP3GFL(3, 3), 1);
}

// A ridge of 5 along x, seen from -y at 45 degrees: it hides what lies 2 behind it, unless it is cut off at 1.
TEST(Surface, IsCutOffAtTheBox) {
  Recorder device;
  WINDW({0, 1, 0, 1});
  BGNPIC(1);
  for (const int axis : {1, 2, 3}) DEFPAG(0, 1, axis);
  std::vector<float> ridge(25);
  std::fill_n(ridge.begin() + 10, 5, 5.0f);
  DEFAX(0, 4, 1, 1);
  DEFAX(0, 4, 1, 2);
  for (const float top : {5.0f, 1.0f}) {
    DEFAX(0, top, 1, 3);
    VUAND(0, 45, 0);
    PLOMA3(ridge, 5, 5, {0, 4, 0, 4});
    EXPECT_EQ(ZP3GFL(3, 4), 0) << top;
    EXPECT_EQ(ZP3GFL(3, 5), top < 2 ? 1 : 0) << top;
  }

  // From the side, heights are heights on the page. Nothing stands above the box, whose top is a line of the surface.
  VUAND(0, 0, 0);
  device.take();
  PLOMA3(ridge, 5, 5, {0, 4, 0, 4});
  BGNTRN();
  ZP3TRN();
  const float top = USRWIN({0, 0, 1}).y;
  ENDTRN();
  float highest = 0;
  for (const std::string& order : device.take())
    if (order.starts_with("21 ") || order.starts_with("53 "))
      highest = std::max(highest, std::stof(order.substr(order.find(' ', 3))));
  EXPECT_NEAR(highest, top, 1e-3f);
}

// 12 x 8 x 6 box on a page of 1 x 1 x 1: the picture touches the page where it is tightest, and stands in its middle.
TEST(Surface, ViewFillsThePage) {
  Recorder device;
  WINDW({0, 1, 0, 1});
  BGNPIC(1);
  for (const int axis : {1, 2, 3}) DEFPAG(0, 1, axis);
  DEFAX(0, 12, 2, 1);
  DEFAX(0, 8, 2, 2);
  DEFAX(0, 6, 2, 3);
  for (const float nearness : {0.0f, 0.02f}) {
    VUAND(30, 20, nearness);
    BGNTRN();
    ZP3TRN();
    float low = 1, high = 0;
    for (const float x : {0.0f, 12.0f})
      for (const float y : {0.0f, 8.0f})
        for (const float z : {0.0f, 6.0f}) {
          const Point3 p = USRWIN({x, y, z});
          low = std::min({low, p.x, p.z});
          high = std::max({high, p.x, p.z});
        }
    ENDTRN();
    EXPECT_NEAR(low, 0, 1e-4f);
    EXPECT_NEAR(high, 1, 1e-4f);
  }
}

// z = 2x + 3y is linear: interpolation on an uneven grid gives it back exactly.
TEST(Gridding, UnevenGridAndScatteredPoints) {
  const Recorder device;
  const std::array x{0.0f, 1.0f, 4.0f};
  const std::array y{0.0f, 3.0f, 5.0f, 6.0f};
  std::vector<float> z;
  for (const float b : y)
    for (const float a : x) z.push_back(2 * a + 3 * b);
  const std::vector<float> grid = IRRMAT(x, y, z, 5, 7, {0, 4, 0, 6});
  for (std::size_t j = 0; j < 7; ++j)
    for (std::size_t i = 0; i < 5; ++i) EXPECT_NEAR(grid[j * 5 + i], 2.0 * i + 3.0 * j, 1e-5);

  const std::vector<float> one = PTSMAT(std::array{4.0f}, std::array{4.0f}, std::array{7.0f}, 10, 10, {0, 9, 0, 9});
  EXPECT_EQ(std::ranges::count(one, 7.0f), 16);
  EXPECT_EQ(std::ranges::count(one, UNDEF()), 84);
}

// A cone's level is a closed line; with linear interpolation it crosses 28 edges, all near its radius of 3.08. A height
// that equals the level exactly makes no difference, and an open line runs from border to border.
TEST(Contours, FollowTheLevel) {
  Recorder device;
  WINDW({0, 10, 0, 10});
  BGNPIC(1);
  CSIZES(1, 2); // no line is long enough for such a label
  DEFPAG(0, 10, 1);
  DEFPAG(0, 10, 2);
  std::vector<float> hill;
  for (int j = 0; j <= 10; ++j)
    for (int i = 0; i <= 10; ++i) hill.push_back(static_cast<float>(100 - (i - 5) * (i - 5) - (j - 5) * (j - 5)));
  const auto draw = [&](float first, float last) {
    device.take();
    PLOCON(hill, 11, 11, first, last, 1, 1);
    std::vector<double> distances; // from the top, of the points to which lines lead
    for (const std::string& order : device.take())
      if (order.starts_with("53 ")) {
        std::size_t next = 0;
        const double x = std::stod(order.substr(3), &next);
        distances.push_back(std::hypot(x - 5, std::stod(order.substr(3 + next)) - 5));
      }
    return distances;
  };
  const std::vector<double> line = draw(90.5f, 90.5f);
  EXPECT_EQ(line.size(), 28U);
  EXPECT_GT(std::ranges::min(line), 3.041);
  EXPECT_LT(std::ranges::max(line), 3.072);

  for (const double distance : draw(91, 91)) EXPECT_NEAR(distance, 3, 0.06); // passes through four nodes
  EXPECT_EQ(draw(101, 200).size(), 0U);
  for (const double distance : draw(60, 60)) EXPECT_GT(distance, 6); // four corners
}

} // namespace
