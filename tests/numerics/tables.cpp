/*
 * Checks linear interpolation in tables and the search for the interval that holds a value. TABINT
 * returns a value with a flag that tells where the argument lies or what is wrong with the table.
 * INTSRC returns the number of an interval, with a notation that decides to which side a boundary
 * belongs.
 */
#include "support/numerics/tables.h"

#include <gtest/gtest.h>

#include <vector>

TEST(Tables, InterpolationInsideAndOutside) {
  const std::vector<float> x = {1, 2, 4};
  const std::vector<float> y = {10, 20, 60};

  struct Case {
    const char* below;
    const char* above;
    float at;
    int flag;
    float y;
  };
  // Inside, 3 lies halfway between 2 and 4, so the result is 20 + 40 / 2 = 40. Outside, CONST
  // keeps the end value, while linear extends the end interval: at 5, 60 + 1 * 20 = 80.
  for (const Case& c : std::vector<Case>{{"CONST", "CONST", 1, tableInside, 10},
                                         {"CONST", "CONST", 3, tableInside, 40},
                                         {"CONST", "CONST", 4, tableInside, 60},
                                         {"CONST", "CONST", 0, tableBelow, 10},
                                         {"CONST", "CONST", 5, tableAbove, 60},
                                         {"linear", "linear", 0, tableBelow, 0},
                                         {"linear", "linear", 5, tableAbove, 80},
                                         {"", "", 0, tableBelow, 10}, // not symmetric
                                         {"", "", 5, tableAbove, 80}}) {
    const TableValue found = TABINT(c.below, c.above, x, y, c.at);
    EXPECT_EQ(found.flag, c.flag) << c.at;
    EXPECT_FLOAT_EQ(found.y, c.y) << c.at << c.below;
  }
}

TEST(Tables, FaultyTablesAreNoticedUpToTheValue) {
  const std::vector<float> x = {1, 2, 2, 3};
  const std::vector<float> y = {1, 2, 3, 4};
  EXPECT_EQ(TABINT("C", "C", x, y, 1.5f).flag, tableInside);
  // The repeated 2 is met only on the way to 2.5; 1.5 is found before it.
  EXPECT_EQ(TABINT("C", "C", x, y, 2.5f).flag, tableNotIncreasing);
  EXPECT_EQ(TABINT("L", "C", std::vector<float>{2, 1}, y, 0).flag, tableNotIncreasing);
  EXPECT_EQ(TABINT("C", "C", std::vector<float>{1}, y, 1).flag, tableTooShort);
}

TEST(Tables, IntervalNotations) {
  const std::vector<float> boundaries = {1, 2, 3};
  struct Case {
    const char* notation;
    std::vector<int> found; // for 0.5, 1, 1.5, 2, 3, 4
  };
  const std::vector<float> values = {0.5f, 1, 1.5f, 2, 3, 4};
  // 0 means below the first boundary and 3 above the last. With [ an interval holds its lower
  // boundary, so 2 is in interval 2; with ] its upper one, so 2 is in interval 1. A plus adds the
  // outermost boundary that would be left out: 3 for [ and 1 for ]. An unknown notation gives -2.
  for (const Case& c : std::vector<Case>{{"[", {0, 1, 1, 2, 3, 3}},
                                         {"[)", {0, 1, 1, 2, 3, 3}},
                                         {"[+ ", {0, 1, 1, 2, 2, 3}},
                                         {"]", {0, 0, 1, 1, 2, 3}},
                                         {"+]", {0, 1, 1, 1, 2, 3}},
                                         {"(", {-2, -2, -2, -2, -2, -2}}})
    for (std::size_t i = 0; i < values.size(); ++i)
      EXPECT_EQ(INTSRC(c.notation, values[i], boundaries), c.found[i]) << c.notation << " " << values[i];
  // A single boundary encloses no interval.
  EXPECT_EQ(INTSRC("[", 1, std::vector<float>{1}), -1);
}
