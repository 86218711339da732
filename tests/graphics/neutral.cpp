// The neutral plot file and the command file: their records.

#include "graphics/driving.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/window.h"
#include "tools/told.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstring>

namespace {

// Reads the file on unit 20 until readRecord returns non-zero, so an end of file and a read error
// both just end the list. A record's length must be a multiple of sizeof(Value), because the copy
// takes all its bytes.
template <class Value>
std::vector<std::vector<Value>> recordsOf(const char* name) {
  std::vector<std::vector<Value>> records;
  std::vector<std::byte> record;
  EXPECT_EQ(UTOPEN(20, name, "READ", "UNFORMATTED"), 0);
  while (readRecord(20, record) == 0) {
    records.emplace_back(record.size() / sizeof(Value));
    std::memcpy(records.back().data(), record.data(), record.size());
  }
  UTCLOS(20);
  return records;
}

class NeutralFiles : public PlotFiles {};

} // namespace

TEST_F(NeutralFiles, HoldAPlotEach) {
  using Triple = std::array<float, 3>;
  for (const char* name : {"A.PLO", "B.PLO"}) {
    SCOPED_TRACE(name);
    ASSERT_EQ(UTOPEN(18, name, "NEW", "UNFORMATTED"), 0);
    // The device takes its output unit from this option, so the unit is opened first, then named
    // here, and only then is NITDEV called.
    NITOPT(std::array{18});
    ASSERT_TRUE(NITDEV(13));
    VPORT({0, 0.25f, 0, 0.25f}); // 20 x 20 cm
    BGNPIC(1);
    LINE(0.5f, 0.5f, 0);
    LINE(0, 0, 0);
    LINE(1, 0, 1);
    ENDPIC();
    CLRDEV(13, 0);
    BGNPIC(1);
    COTIND(3);
    LINE(0, 0.5f, 0);
    LINE(0.03f, 0.5f, 4); // 0.6 cm: a dash, a gap, and the beginning of a dash
    MSIZE(0.01f);
    MARKER(3); // 0.8 cm
    ENDPIC();
    RLSDEV(13);
    EXPECT_EQ(UTCLOS(18), 0);

    const auto records = recordsOf<float>(name);
    ASSERT_EQ(records.size(), 3U);
    std::vector<float> ends(200);
    // Records without plot data hold -1, -2, ... -200, so a stale or shifted value would show.
    for (std::size_t i = 0; i < ends.size(); i++) ends[i] = -static_cast<float>(i + 1);
    EXPECT_EQ(records[1], ends);
    EXPECT_EQ(records[2], ends);
    // Each triple is x, y in cm and a code: 3 moves, 2 draws, 999 ends the plot. Of two moves in a
    // row only the last is kept, so (0.5, 0.5) is missing. The viewport's 0.25 is 20 cm, so the
    // marker size 0.01 gives 0.8 cm: strokes reach 0.4 cm either side of (0.6, 10).
    const Triple expected[] = {{0, 18, 6},       {0, 0, 3},     {20, 0, 2},   {0, 0, 16},    {3, 0, 12},
                               {0, 10, 3},       {0.25, 10, 2}, {0.5, 10, 3}, {0.6f, 10, 2}, {0.6f, 9.6f, 3},
                               {0.6f, 10.4f, 2}, {0.2f, 10, 3}, {1, 10, 2},   {0, 0, 999},   {0, 0, 0}};
    for (std::size_t i = 0; i < std::size(expected); i++) {
      for (std::size_t k = 0; k < 3; k++) EXPECT_NEAR(records[0][3 * i + k], expected[i][k], 1e-4f) << i;
    }
  }
  NITOPT(std::array{18}); // nothing is open there
  told([] { EXPECT_FALSE(NITDEV(13)); });
}

// Lines from which the letter H can be read: two uprights and a bar, in a cell of 4 x 4 cm.
TEST_F(NeutralFiles, DrawTheirLetters) {
  ASSERT_EQ(UTOPEN(18, "H.PLO", "NEW", "UNFORMATTED"), 0);
  NITOPT(std::array{18});
  ASSERT_TRUE(NITDEV(13));
  BGNPIC(1);
  SOFCHA(0);
  CSIZES(0.05f, 0.05f);
  LINE(0.1f, 0.1f, 0);
  CHARC("H");
  ENDPIC();
  RLSDEV(13);
  UTCLOS(18);
  SOFCHA(1);
  const std::vector<float> plot = recordsOf<float>("H.PLO").front();
  float inked = 0;
  float right = 0;
  float top = 0;
  // Starts at the third triple, so that i - 3 always finds a preceding point.
  for (std::size_t i = 6; i < 200 && plot[i + 2] != 999; i += 3) {
    if (plot[i + 2] != 2) continue;
    // Strokes run along x or y, so the sum of both differences is their length: two uprights of 2
    // cm and a bar of 2.8 cm.
    inked += std::abs(plot[i] - plot[i - 3]) + std::abs(plot[i + 1] - plot[i - 2]);
    right = std::max(right, plot[i]);
    top = std::max(top, plot[i + 1]);
  }
  EXPECT_NEAR(right, 8 + 4 * 0.7f, 1e-3f);
  EXPECT_NEAR(top, 8 + 4 * 0.5f, 1e-3f);
  EXPECT_NEAR(inked, 2 * 2 + 2.8f, 1e-3f);
}

TEST_F(NeutralFiles, KeepTheOrdersThemselves) {
  const int magic = 'P' + 256 * ('R' + 256 * ('O' + 256 * 'Z'));
  ASSERT_EQ(NITTTY(8, "orders.cmd"), 99);
  ASSERT_TRUE(NITDEV(8));
  BGNPIC(1);
  // 130 orders of three words make 390, more than the 279 a record holds behind its magic word,
  // which forces a second record.
  for (int i = 0; i < 130; i++) LINE(0.5f, 0.25f, 1);
  ENDPIC();
  RLSDEV(8);
  const auto records = recordsOf<std::int32_t>("orders.cmd");
  ASSERT_EQ(records.size(), 2U);
  std::vector<std::int32_t> orders;
  for (const auto& record : records) {
    ASSERT_EQ(record.size(), 280U);
    EXPECT_EQ(record[0], magic);
    // Joined without the magic words, since an order may straddle two records.
    orders.insert(orders.end(), record.begin() + 1, record.end());
  }
  // The points have lost their z; behind the last order, which clears the device, there are only zeros.
  const std::int32_t point[] = {53 + 1024, 0x3f000000, 0x3e800000};
  const auto first = std::search(orders.begin(), orders.end(), std::begin(point), std::end(point));
  ASSERT_NE(first, orders.end());
  for (int i = 0; i < 130; i++) ASSERT_TRUE(std::equal(std::begin(point), std::end(point), first + 3 * i)) << i;
  const auto last = std::find(orders.begin(), orders.end(), 72 + 256 * 255);
  // One more word stands between the last point and the clearing order.
  EXPECT_EQ(last - first, 130 * 3 + 1);
  EXPECT_TRUE(std::all_of(last + 1, orders.end(), [](int word) { return word == 0; }));
}
