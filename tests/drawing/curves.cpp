/*
 * Checks the store of vectors, the curves of a graph and the columns of a histogram. The vectors
 * share 20000 places and a hundred numbers, so what one call puts in decides whether the next one
 * fits.
 */
#include "drawing_fixture.h"

#include <cmath>

TEST_F(Drawing, FortyNinePairsOf201ValuesFit) {
  const Values values(201, 1);
  for (int pair = 1; pair <= 49; pair++) {
    EXPECT_EQ(DWPVEC(values).status, 0);
    EXPECT_EQ(DWPVEC(values).status, 0);
  }
  // 98 vectors take 19698 places and this one makes it 19899, so 201 more are refused and 101 fit
  // exactly.
  EXPECT_EQ(DWPVEC(values).status, 0);
  EXPECT_EQ(DWPVEC(values).status, 1);
  EXPECT_EQ(DWPVEC(Values(101)).status, 0); // the last ones
  EXPECT_EQ(DWPVEC(Values()).status, 1);    // a hundred vectors
}

TEST_F(Drawing, VectorsKeepTheirNumbers) {
  const int first = DWPVEC(Values{1, 2}).id;
  const int second = DWPVEC(Values{3}).id;
  // The other vector takes one place, so 19999 fit. The refused 20000 leave the old values
  // standing.
  EXPECT_EQ(DWPVEC(first, Values(19999)), 0);
  EXPECT_EQ(DWPVEC(first, Values(20000)), 1);
  EXPECT_EQ(DWPVEC(99, Values{1}), 2);
  EXPECT_EQ(drawing::valuesOf(first).size(), 19999u);
  DWKVEC(first);
  EXPECT_EQ(drawing::valuesOf(second)[0], 3);
  EXPECT_EQ(DWPVEC(Values(19999)).id, second + 1);
  DWKVEC();
  EXPECT_EQ(DWPVEC(Values{1}).id, 1);
}

TEST_F(Drawing, AGraphHoldsFiftyCurves) {
  told([] { DWSDIS("GRAPH", "TEST"); });
  for (int i = 0; i < 50; i++) EXPECT_EQ(DWOCUR(DWNCUR({}, ""), "Points"), 0);
  EXPECT_EQ(DWOCUR(1, "Points"), 1);
  EXPECT_EQ(DWOCUR(51, "Points"), 2);
}

TEST_F(Drawing, ColumnsOfAHistogramTouchEachOther) {
  const auto columns = [](const Values& x, const Values& widths) {
    const int curve = DWNCUR({.x = DWPVEC(x).id, .width = widths.empty() ? -1 : DWPVEC(widths).id}, "");
    std::string text;
    for (const drawing::Column& column : drawing::columnsOf(*drawing::findCurve(curve)))
      text += std::to_string(std::lround(100 * column.centre)) + "/" +
              std::to_string(std::lround(100 * column.width)) + " ";
    return text;
  };
  // Edges lie midway between the values: the column at 2 reaches from 1.5 to 3, so its centre is
  // 2.25 and its width 1.5.
  EXPECT_EQ(columns({1, 2, 4}, {}), "100/100 225/150 400/200 ");
  EXPECT_EQ(columns({1, 2}, {3}), "100/300 200/300 ");
  EXPECT_EQ(columns({7}, {}), "700/100 ");
}
