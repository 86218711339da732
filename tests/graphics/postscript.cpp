// PostScript files: what the driver writes for orders. 1 stands for 2133/300 inch with this paper.

#include "graphics/drivers/postscript/postscript.h"

#include "graphics/driving.h"
#include "graphics/kernel/draw.h"
#include "graphics/kernel/window.h"

#include <gtest/gtest.h>

#include <cerrno>

namespace {

const std::vector<int> grey = {0, 0, 0, 0, 0, 282, 195};
const std::vector<int> colour = {0, 0, 1, 0, 0, 282, 195};

// What stands on the first page behind the attributes with which each picture begins.
std::string drawn(const std::string& file) {
  const std::string rest = behind(file, "1.5 SlW\n");
  return rest.substr(0, rest.find("PgEnd"));
}

class PostscriptFiles : public PlotFiles {};

} // namespace

TEST_F(PostscriptFiles, SayWhereTheirPagesAreDrawnOn) {
  const int file = NITTTY(90, "frame.PS");
  NITOPT(std::vector{file, 0, 0, 0, 0, 282, 195});
  ASSERT_TRUE(NITDEV(90));
  std::vector<float> reals(6);
  DATDEV({}, reals);
  const float side = 0.195f / reals[3]; // the page's height in normalised units
  const float middle = reals[0] / 2;
  VPORT({(middle - 0.455f) * side, (middle + 0.455f) * side, 0.03f * side, 0.94f * side});
  for (const bool again : {false, true}) {
    if (again) CLRDEV(90, 0);
    BGNPIC(1);
    const float corners[][2] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}};
    for (int i = 0; i < 5; i++) LINE(corners[i][0], corners[i][1], i > 0);
    ENDPIC();
    EXPECT_TRUE(readFile("frame.PS").ends_with(again ? "%%Pages: 2\n" : "%%Pages: 1\n"))
        << "complete after each picture";
  }
  RLSDEV(90);
  EXPECT_EQ(ZpCloseFile(file), 0);

  const std::string text = readFile("frame.PS");
  EXPECT_NE(text.find("/PgSta{/zpag save def 20 774 translate -90 rotate\n"), std::string::npos);
  EXPECT_EQ(drawn(text), "636.7 69.1 ZpS\n1 0 -2095.9 -2095.9 0 0 2095.9 2095.9 0 4 ZpV\n");
  EXPECT_EQ(behind(text, "%%Trailer\n"), "Zp$End Zp$Ps restore\n%%BoundingBox: 36 118 540 623\n%%Pages: 2\n");
  EXPECT_EQ(count(text, "ZpV\n"), 2);
  EXPECT_EQ(count(text, "%%Trailer"), 1);
}

TEST_F(PostscriptFiles, TellOfAFullDisc) {
  const int file = ZpOpenFile("/dev/full");
  NITOPT(std::vector{file});
  ASSERT_TRUE(NITDEV(90));
  RLSDEV(90);
  EXPECT_EQ(ZpCloseFile(file), ENOSPC);
}

TEST(Postscript, CollectsLines) {
  { // Lines with the same attributes are one path, whatever is moved in between; a dot has a length.
    Driving<Postscript> device(grey);
    device.move(0.1f, 0.1f);
    device.draw(0.2f, 0.1f);
    device.move(0.3f, 0.3f);
    device.draw(0.3f, 0.3f);
    device.order(24 + 256 * 4);
    device.draw(0.3f, 0.4f);
    EXPECT_EQ(drawn(device.close()), "213.3 213.3 ZpS\n0 213.3 0 1 ZpV\n1 1.5 0 1 212.6 426.6 ZpR\n"
                                     "4 30 Ldef\n639.9 639.9 ZpS\n1 0 213.3 1 ZpV\n");
  }
  { // A long line comes in pieces of 100 points, of which only the last one is stroked.
    Driving<Postscript> device(grey);
    device.move(0, 0);
    for (int i = 1; i < 250; i++) device.draw(static_cast<float>(i % 2), 0.5f);
    const std::string text = drawn(device.close());
    EXPECT_EQ(count(text, "ZpS\n"), 1);
    EXPECT_EQ(count(text, "99 ZpV\n"), 2);
    EXPECT_EQ(count(text, "51 ZpV\n"), 1);
    EXPECT_EQ(count(text, "\n1 "), 1);
    EXPECT_LE(text.find('\n', text.find("ZpS\n") + 4) - text.find("ZpS\n"), 85U);
  }
  { // A line goes on from the end of an arc. The arc: a quarter around (0.5, 0.5).
    Driving<Postscript> device(grey);
    device.move(0.6f, 0.5f);
    device.order(149, {0.5f, 0.5f, 0.0f});
    device.order(85, {0.5f, 0.6f, 0.0f});
    device.order(8 + 16 * 8);
    device.draw(0.4f, 0.6f);
    EXPECT_EQ(drawn(device.close()), "1066.5 1066.5 213.3 0 90 0 1 GcA\n1 -213.3 0 1 ZpV\n");
  }
}

TEST(Postscript, FillsAreas) {
  const auto square = [](auto& device, int style) {
    device.order(184 + 256 * style);
    device.move(0, 0);
    device.draw(0.1f, 0);
    device.draw(0.1f, 0.1f);
    device.draw(0, 0.1f);
    device.draw(0, 0);
    device.order(184);
  };
  const std::string outline = "0 -213.3 -213.3 0 0 213.3 3 ZpP\n";
  { // A pattern is defined once on each page.
    Driving<Postscript> device(grey);
    device.order(43 + 256 * 7, {3, 2, 2, 0, 1, 1, 0});
    square(device, 3);
    square(device, 3);
    square(device, 1);
    const std::string patterned = "213.3 0 ZpS\n0 " + outline + "ClP 54 0 216 0 2 109 Fudf\n";
    EXPECT_EQ(drawn(device.close()), "0 <7f00817f>4 UdP\n" + patterned + patterned + "213.3 0 ZpS\n1 " + outline);
  }
  { // Style 128 + 24: the first pattern in white and blue, so that red and green have it and blue is always there.
    Driving<Postscript> device(colour);
    square(device, 128 + 24);
    device.order(267, {2});
    const std::string text = drawn(device.close());
    EXPECT_EQ(behind(text, "ZpP\n"), "ClP 14 0 0 0 0 25 108 Fpdf\n1 0 0 RGB\n");
  }
  { // Three colours in one string: red, green and blue each have a byte only when their last one is used up.
    Driving<Postscript> device(colour);
    device.order(107 + 256 * 6, {10, 20, 2, 2, 2, 4});
    EXPECT_EQ(drawn(device.close()), "PsS\n20 40 <7f0000828382007f>4 PxW\nPxE\n");
  }
}

TEST(Postscript, WritesTexts) {
  struct Case {
    const char* what;
    int font;
    float justification;
    const char* text;
    const char* expected; // behind the choice of the font
  };
  const Case cases[] = {
      {"national letters", 0, 0, "x}~", "(x\\345\\257)0 213.3 213.3 GtX\n"},
      {"Latin-1, brackets and a caret", 1, 0, "\xe6(^)\\", "(\\346\\(^\\)\\330)0 213.3 213.3 GtX\n"},
      {"centred: at its true middle", 1, 0.5f, "ab", "(ab)0 0.5 394.6 213.3 GtxJ\n"},
  };
  for (const Case& example : cases) {
    SCOPED_TRACE(example.what);
    Driving<Postscript> device(grey);
    device.order(216 + 256 * example.font);
    device.order(580, {example.justification, 0.0f});
    device.text(example.text, 0.1f, 0.1f, 0.2f, 0.05f);
    EXPECT_EQ(behind(drawn(device.close()), "Sfont\n"), example.expected);
  }

  // A font is defined and chosen once on a page, and anew on the next one.
  Driving<Postscript> device(grey);
  device.order(216 + 256 * 7);
  for (const int page : {1, 2}) {
    if (page == 2) {
      device.order(endPicture);
      device.order(72);
      device.order(beginPicture);
    }
    device.text("ab", 0.1f, 0.1f, 0.2f, 0.05f);
    device.text("cd", 0.1f, 0.3f, 0.2f, 0.05f);
  }
  const std::string text = device.close();
  EXPECT_EQ(count(text, "/Helvetica-Bold /GfE 4 Cfont\n/GfH 7 4 MfO\n"), 2);
  EXPECT_EQ(count(text, "Sfont\n"), 2);
}
