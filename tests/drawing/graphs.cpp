/*
 * Draws graphs into the PostScript file and checks them by the texts and numbers that can be read
 * there, by the status and by the messages. Pictures go through draw(), which clears the curves
 * and vectors first, so their curves are described anew each time. The settings are not cleared
 * between pictures and stay in force until the end of the test. A test therefore sets them before
 * draw() and puts back those that the next picture must not have.
 */
#include "drawing_fixture.h"

#include <cmath>

namespace {

void line(const Values& x, const Values& y, const char* legend = "") { DWACUR(x, y, legend, "Points"); }

// The curve refers to its vectors by their ids. z holds either one height for each point or one
// for each crossing of x and y.
void heights(const Values& x, const Values& y, const Values& z, const char* type) {
  DWOCUR(DWNCUR({.x = DWPVEC(x).id, .y = DWPVEC(y).id, .z = DWPVEC(z).id}, "QTF"), type);
}

// FIX/FR 1 makes the two limits count; 0 frees the axis again.
void fixAxis(const std::string& axis, float low, float high) {
  DACHIC("GRA " + axis + " FIX/FR", 1);
  DACHRC("GRA " + axis + " MIN", low);
  DACHRC("GRA " + axis + " MAX", high);
}

void useLogarithms(const std::string& axis) { DACHIC("GRA " + axis + " LOGLIN", 2); }

} // namespace

TEST_F(Drawing, APictureHasItsTextsAndNumbers) {
  DACHTC("COMPANY NAME", "Acme & Sons");
  DACHTC("TITLE USER 1", "yard@acme.no *N 5 $");
  const int status = draw([] {
    line({0.5f, 1.5f}, {4, 4}, "1:  BLK  @U");
    DWOATI("X", "Period (s)");
    DWOTIT(5, "Response Spectrum");
    DWOPTX(std::vector<std::string>{"Hs  4.0"});
  });
  EXPECT_EQ(status, 0) << messages;
  for (const char* text : {"yard@acme.no *N 5 $", "Response Spectrum", "Period (s)", "1:  BLK  @U", "Hs  4.0",
                           "TORVA QUARNELO 6.4-02", "Acme & Sons"})
    EXPECT_EQ(timesDrawn(text), 1) << text;
  // The numbers of the x axis come first. All heights are 4, so the y axis runs from half of that
  // to one and a half times, 2 to 6.
  EXPECT_EQ(numbers(), "0.4 0.6 0.8 1.0 1.2 1.4 1.6 2 3 4 5 6 ");
}

TEST_F(Drawing, FixedLimitsOfEveryKindAreDrawnOrRefused) {
  struct Case {
    const char* what;
    float low, high;
    bool logarithmic;
    int status;
    const char* numbers; // at the x axis
  };
  // Equal limits are widened: 1 gives 0.5 to 1.5, 0 gives -1 to 1, and with logarithms 1 gets a
  // decade to either side. Falling limits make a falling axis. A null text stands for cases where
  // just the status is checked.
  const Case cases[] = {
      {"the same", 1, 1, false, 0, "0.5 0.6 0.7 0.8 0.9 1.0 1.1 1.2 1.3 1.4 1.5 "},
      {"both 0", 0, 0, false, 0, "-1.0 -0.8 -0.6 -0.4 -0.2 0.0 0.2 0.4 0.6 0.8 1.0 "},
      {"falling", 2, 1, false, 0, "2.0 1.9 1.8 1.7 1.6 1.5 1.4 1.3 1.2 1.1 1.0 "},
      {"falling logarithms", 10, 0.1f, true, 0, "10.0 1.0 0.1 "},
      {"the same logarithms", 1, 1, true, 0, "0.1 1.0 10.0 "},
      {"logarithm of 0", 0, 1, true, 1, ""},
      {"beyond all numbers", -3e38f, INFINITY, false, 0, nullptr},
      {"no number", NAN, 1, false, 0, nullptr},
  };
  for (const Case& c : cases) {
    // Set in each case, because the setting of the case before is still in force.
    DACHIC("GRA X LOGLIN", c.logarithmic ? 2 : 1);
    fixAxis("X", c.low, c.high);
    EXPECT_EQ(draw([] { line({1, 2}, {0, 1}); }), c.status) << c.what;
    if (!c.numbers) continue;
    EXPECT_TRUE(numbers().starts_with(c.numbers)) << c.what << ": " << numbers();
  }
}

TEST_F(Drawing, CurvesThatCannotBeDrawnAreLeftOut) {
  useLogarithms("X");
  EXPECT_EQ(draw([] {
              line({0, 2}, {3, 4}, "from 0");
              line({1, 2}, {3}, "uneven");
              line({1, 2}, {NAN, 1e30f}, "missing");
              // One curve with legal data is enough for the status 0, and the axis is made from it
              // alone, 10 to 1000.
              line({10, 1000}, {3, 4}, "good");
            }),
            0);
  EXPECT_TRUE(contains(messages, "One or more values on the X axis is 0 or negative.\n"
                                 "      Graph number 1 with legend: from 0 will not be drawn."))
      << messages;
  EXPECT_TRUE(contains(messages, "Graph number 2 with legend: uneven will not be drawn.")) << messages;
  EXPECT_TRUE(contains(messages, "Graph number 3 with legend: missing will not be drawn.")) << messages;
  EXPECT_TRUE(numbers().starts_with("10 100 1000 ")) << numbers();

  EXPECT_EQ(draw([] { line({0, 2}, {3, 4}, "alone"); }), 1);
  EXPECT_TRUE(contains(messages, "There is no graph with legal data.\n      No display has been performed."));
  EXPECT_FALSE(contains(messages, "identical")) << messages;
}

TEST_F(Drawing, ValuesThatAreAllTheSameGetAnAxis) {
  EXPECT_EQ(draw([] { line({1, 2}, {5, 5.00001f}); }), 0); // a rounding apart
  EXPECT_TRUE(contains(messages, "The Y values are all identical.\n      Using axis limits: 2.5 7.5")) << messages;
  EXPECT_TRUE(numbers().ends_with(" 3 4 5 6 7 8 ")) << numbers();
}

// Also without markers, for which surfaces once ended the program.
TEST_F(Drawing, SurfacesNeedDataAtDifferentPlaces) {
  DACHIC("GRA LIN MARK", 0);
  const Values three{1, 2, 3};
  const Values nine{1, 2, 3, 4, 5, 6, 7, 8, 9};
  for (const char* type : {"Surface", "Contour"}) {
    EXPECT_EQ(draw([&] { heights(three, three, nine, type); }), 0) << messages;
    EXPECT_EQ(draw([&] { heights({3, 2, 1}, three, nine, type); }), 0) << messages;
    // Three heights for three places are taken as scattered points, since a grid would need nine.
    EXPECT_EQ(draw([&] { heights({1, 3, 2}, three, three, type); }), 0) << messages; // scattered
    EXPECT_EQ(draw([&] { heights(three, three, Values(9), type); }), 0) << messages;
    EXPECT_EQ(draw([&] { heights({1}, {1}, {5}, type); }), 1);
    EXPECT_TRUE(contains(messages, "Upper and lower bound on the X axsis is the\n      same point.")) << messages;
    EXPECT_EQ(draw([&] { heights(three, {1}, three, type); }), 1);
    // Two y values fit neither three scattered points nor a grid, which would need six heights.
    EXPECT_EQ(draw([&] { heights(three, {1, 2}, three, type); }), 1);
    EXPECT_TRUE(contains(messages, "do not match each other")) << messages;
  }
}

// The axes of a surface rise, however its limits were typed, and its box has walls when nothing stands in it.
TEST_F(Drawing, SurfacesTakeAnyFixedLimits) {
  const Values three{1, 2, 3};
  const auto linesWith = [&](const char* axis, float low, float high) {
    for (const char* other : {"X", "Y", "Z"}) DACHIC("GRA " + std::string(other) + " FIX/FR", 0);
    fixAxis(axis, low, high);
    EXPECT_EQ(draw([&] { heights(three, three, {1, 2, 3, 4, 5, 6, 7, 8, 9}, "Surface"); }), 0) << messages;
    // The file is still open, but a finished picture is in it with its trailer. The part compared
    // starts behind the line with the page number, because that differs from picture to picture.
    const std::string plot = readFile("HULL.PS");
    const std::string page = plot.substr(plot.rfind("%%Page: "));
    return page.substr(page.find('\n'), page.find("%%Trailer") - page.find('\n'));
  };
  for (const char* axis : {"X", "Y", "Z"}) {
    EXPECT_EQ(linesWith(axis, 3, 1), linesWith(axis, 1, 3)) << axis;
    // The data reach from 1 to 3, and to 9 in height, so nothing lies between 20 and 30. Without
    // the grid the page differs, which shows that the empty box had its walls drawn.
    const std::string empty = linesWith(axis, 20, 30);
    DACHIC("DRAW GRID", 0);
    EXPECT_NE(linesWith(axis, 20, 30), empty) << axis;
    DACHIC("DRAW GRID", 1);
  }
}

TEST_F(Drawing, CharactersShrinkUntilTheGraphFits) {
  DACHRC("DRAW FONT FA", 8);
  EXPECT_EQ(draw([] { line({1, 2}, {1, 2}, "legend"); }), 0);
  EXPECT_EQ(count(messages, "Viewport is too small - adjusting character size."), 1) << messages;
  DACHRC("DRAW FONT FA", 1000);
  EXPECT_EQ(draw([] { line({1, 2}, {1, 2}, "legend"); }), 1);
  EXPECT_TRUE(contains(messages, "adjustment of character size failed")) << messages;
}

TEST_F(Drawing, AUsersAxisTitleWinsOverThatOfTheProgram) {
  // The key exists twice, as a number that chooses and as a text that holds the title; 2 chooses
  // the user's.
  DACHIC("GRA Y TITLE", 2);
  DACHTC("GRA Y TITLE", "My title");
  draw([] {
    line({1, 2}, {1, 2});
    DWOATI("Y", "Amplitude");
    EXPECT_EQ(DWOATI("Y"), "My title");
  });
  EXPECT_EQ(timesDrawn("My title"), 1);
  EXPECT_EQ(timesDrawn("Amplitude"), 0);
}

// Lines 1 to 20 have types of their own.
TEST_F(Drawing, LinesHaveTheTypesThatTheUserChose) {
  const int dotted[] = {3};
  DAPUIA("GRA LIN L-TY", dotted, 2);
  draw([] {
    line({1, 2}, {1, 2});
    line({1, 2}, {2, 2});
    EXPECT_EQ(DWOTYP("CURVE-LINE", 1), "DEFAULT");
    EXPECT_EQ(DWOTYP("CURVE-LINE", 2), "DOTTED");
    // With a third argument the type is set, and the beginning of its name is enough.
    DWOTYP("CURVE-LINE", 2, "DASH-D");
    EXPECT_EQ(DWOTYP("CURVE-LINE", 2), "DASH-DOT");
    DWOCOL("CURVE", 1, "dark-r");
    EXPECT_EQ(DWOCOL("CURVE", 1), "DARK-RED");
    EXPECT_EQ(DWOCOL("CURVE", 2), "DEFAULT");
  });
}

TEST_F(Drawing, PiesShowTheirSegments) {
  DACHIC("GRA PIE FILL", 1);
  const auto pie = [](const Values& values, const std::vector<std::string>& labels) {
    DWOCUR(DWNCUR({.x = DWPVEC(values).id, .label = DWPVEC(labels).id}, "Share"), "Pie2D");
  };
  EXPECT_EQ(draw([&] {
              pie({1, 3}, {"Surge", "Sway"});
              // The pie before has 3 / (1 + 3) = 75%. Here the sum is 0, and the next has one
              // value for two labels; both are left out while the status stays 0.
              pie({0, 0}, {"a", "b"});
              pie({1}, {"a", "b"});
            }),
            0);
  EXPECT_EQ(timesDrawn("Surge"), 1);
  EXPECT_EQ(timesDrawn("75.0%"), 1);
  EXPECT_TRUE(contains(messages, "Pie number 2 with legend: Share will not be drawn.")) << messages;
  EXPECT_TRUE(contains(messages, "Pie number 3 with legend: Share will not be drawn.")) << messages;
}
