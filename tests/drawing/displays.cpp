/*
 * Checks the displays: making and choosing them by type and name, their viewports, the order in
 * which a picture is begun and ended, and the view of a model. The messages are caught with told
 * and checked beside the status codes. DWBDRW begins a picture before DWBDIS begins a display in
 * it, and the display has to end before the picture.
 */
#include "drawing_fixture.h"

#include <cmath>

TEST_F(Drawing, DisplaysAreMadeOnceAndOnlySixGraphs) {
  messages = told([] {
    EXPECT_EQ(DWNDIS("graph", "A"), 4);
    EXPECT_EQ(DWNDIS("GRAPH", "TEST"), 6);
    EXPECT_EQ(DWIDIS("GRAPH", "NONE"), 2);
    for (const char* name : {"A", "B", "C", "D"}) EXPECT_EQ(DWNDIS("GRAPH", name), 0);
    // TEST of the fixture, A to D and the heading make six.
    EXPECT_EQ(DWNDIS("GRAPH", "E"), 1); // the heading has one, too
  });
  EXPECT_TRUE(contains(messages, "ERROR: DWNDIS called with illegal display type: graph")) << messages;
  EXPECT_TRUE(contains(messages, "There is no GRAPH display with name: NONE")) << messages;
  EXPECT_TRUE(contains(messages, "No more GRAPH displays available. Cannot initialize new display.")) << messages;
}

TEST_F(Drawing, AViewportWithoutHeightIsRefused) {
  told([] {
    EXPECT_EQ(DWSVPT("GRAPH", "TEST", {0, 1, 0.5f, 0.5f}), 5);
    EXPECT_EQ(DWSVPT("GRAPH", "TEST", {0.5f, 0.5f, 0, 1}), 5);
    EXPECT_EQ(DWSVPT("GRAPH", "TEST", {0, 1, 0.5f, 1}), 0);
  });
  EXPECT_EQ(draw([] { DWACUR(Values{0, 1}, Values{0, 1}, "", "Points"); }), 0);
}

TEST_F(Drawing, CallsInTheWrongOrderAreReportedAndDoNothing) {
  messages = told([] {
    EXPECT_EQ(DWEDRW(), -1);
    EXPECT_EQ(DWBDIS("GRAPH", "TEST"), 3);
    EXPECT_EQ(DWOCUR(1, "Points"), 3);
    DWRSET();
    ASSERT_EQ(DWBDRW(), 0);
    EXPECT_EQ(DWBDRW(), -2);
    ASSERT_EQ(DWBDIS("GRAPH", "TEST"), 0);
    EXPECT_EQ(DWSVPT("GRAPH", "TEST", {0, 1, 0, 1}), 3);
    EXPECT_EQ(DWSDEV(95), -2);
    // The display is still open, so the picture cannot end; before DWBDRW the same call answered
    // -1.
    EXPECT_EQ(DWEDRW(), -2);
  });
  EXPECT_TRUE(
      contains(messages, "Programming error using Sketro routine: DWBDRW\n      DWBDRW has already been called"))
      << messages;
}

// From there it lies straight in front: x and y are those of the centre.
TEST_F(Drawing, AModelIsSeenFromItsEyePoint) {
  told([] {
    DWNDIS("3D", "MODEL");
    DWSDIS("3D", "MODEL");
  });
  for (const Point3 eye : {Point3{0.6f, -1.0f, 0.5f}, Point3{-2, 1, -1}, Point3{0, 0, 1}}) {
    DWSPOS(eye);
    const Point3 seen = USRWIN(eye);
    EXPECT_NEAR(seen.x, 0, 1e-5);
    EXPECT_NEAR(seen.y, 0, 1e-5);
    // The depth is the distance of the eye from the origin, for {-2, 1, -1} the root of 6, about
    // 2.45.
    EXPECT_NEAR(seen.z, std::hypot(eye.x, eye.y, eye.z), 1e-5);
  }
  DWWIND(ModelWindow::frame, {10, 0, 0, 5, 0, 1}); // a new centre, which keeps its place when the model is turned
  // The middle of the window, whose x limits run from 10 down to 0.
  const Point3 centre = USRWIN({5, 2.5f, 0.5f});
  DWWROT(20, 30, 40);
  EXPECT_NEAR(USRWIN({5, 2.5f, 0.5f}).x, centre.x, 1e-4);
  EXPECT_NEAR(USRWIN({5, 2.5f, 0.5f}).y, centre.y, 1e-4);
}
