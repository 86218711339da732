#include "windows/areaplaces.h"

#include <gtest/gtest.h>

// A window of 592 x 323 pixels, a cell of 8 x 22, lines of text 16 high.
TEST(AreaPlaces, DivideTheMainWindow) {
  AreaParts parts{.client = {592, 323}, .units = {8, 22, 16 / 22.0}};
  EXPECT_EQ(placeArea(parts).output, QRect(7, 37, 578, 279));

  parts.hasInput = true;
  const AreaPlaces places = placeArea(parts);
  EXPECT_EQ(places.output, QRect(7, 37, 406, 237));
  EXPECT_EQ(places.line, QRect(7, 298, 406, 25));
  EXPECT_EQ(places.list, QRect(486, 7, 99, 316));
  EXPECT_EQ(places.key(0, 0), QRect(420, 7, 26, 22));
  EXPECT_EQ(places.key(1, 1), QRect(453, 36, 26, 22));

  parts.hasRow = false;
  EXPECT_EQ(placeArea(parts).output, QRect(7, 7, 406, 267));
}

// A graph is square; the list, or the output pane, gets what is left.
TEST(AreaPlaces, GiveAGraphASquare) {
  AreaParts parts{.client = {800, 500}, .units = {8, 22, 16 / 22.0}, .hasInput = true, .hasGraph = true};
  AreaPlaces places = placeArea(parts);
  EXPECT_EQ(places.graph.width(), places.graph.height());
  EXPECT_EQ(places.list.right(), 800 - 7 - 1);
  EXPECT_EQ(places.line.bottom(), 500 - 7 - 1);
  EXPECT_GT(places.list.left(), places.graph.right());

  parts.client = {500, 800};
  places = placeArea(parts);
  EXPECT_EQ(places.graph.width(), places.graph.height());
  EXPECT_EQ(places.line.bottom(), 800 - 7 - 1);
  EXPECT_GT(places.output.height(), 3 * 22);
}
