// SVG documents. The page is 297 x 210 mm: 11584 x 8191 units.

#include "graphics/drivers/svg/svg.h"

#include "graphics/driving.h"
#include "graphics/kernel/draw.h"

#include <gtest/gtest.h>

namespace {

const std::vector<int> a4 = {0, 0, 0, 0, 0, 297, 210};

// Cuts the file down to the content of the page's group, so that a test need not repeat the
// header. The end is searched as "</g>\n</svg>", because a "</g>" alone would also match the
// groups that are nested inside, such as that of a text or a symbol.
std::string drawn(const std::string& file) {
  const std::string rest = behind(file, "<g id=\"1\" stroke-width=\"7.8\">\n");
  return rest.substr(0, rest.find("</g>\n</svg>"));
}

class SvgPages : public PlotFiles {
protected:
  // The options must be set before NITDEV opens the device: the page size in general, then the
  // file and the title for device 95.
  bool open(std::string_view name, std::string_view title = {}) {
    file_ = NITTTY(95, name);
    NITOPT(a4);
    DEVOPT(1, file_);
    DEVOPT(2, title);
    return NITDEV(95);
  }
  static void drawPage() {
    BGNPIC(1);
    LINE(0.1f, 0.1f, 0);
    LINE(0.5f, 0.5f, 1);
    ENDPIC();
    CLRDEV(95, 0);
  }
  // The device is released first, while its file is still open for whatever it has left to write.
  void close() const {
    RLSDEV(95);
    EXPECT_EQ(ZpCloseFile(file_), 0);
  }

private:
  int file_ = -1;
};

} // namespace

// A file takes one complete document per page, and the title must appear in each. For the path,
// 0.1 of 8191 units is 819 from the left; y runs downwards in SVG, so the line starts at 8191 -
// 819 = 7372. The rest is relative: 0.4 more is 3277 to the right and up.
TEST_F(SvgPages, AreDocumentsBehindEachOther) {
  ASSERT_TRUE(open("SHIP.svg", "A & B"));
  drawPage();
  // Read while the device is still open: after CLRDEV the document must be complete, down to its
  // closing tag.
  const std::string first = readFile("SHIP.svg");
  drawPage();
  close();
  EXPECT_EQ(readFile("SHIP.svg"), first + first);
  EXPECT_EQ(first, R"(<?xml version="1.0" standalone="no"?>
<!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN"
  "http://www.w3.org/Graphics/SVG/1.1/DTD/svg11.dtd">
<svg width="297mm" height="210mm" version="1.1"
     viewBox="0 0 11584 8191" preserveAspectRatio="none"
     xmlns="http://www.w3.org/2000/svg">
<title>A &#38; B</title>
<rect x="0" y="0" width="11584" height="8191" fill="#ffffff" />
<g id="1" stroke-width="7.8">
<path fill="none" stroke="#000000" d="M819 7372l3277 -3277" />
</g>
</svg>
)");
}

// The kernel hands over 80 characters at a time; how far they reach only the browser knows.
TEST_F(SvgPages, KeepLongTextsTogether) {
  ASSERT_TRUE(open("long.svg"));
  // More than 80, so the text arrives in two pieces, which must end up on one line of one text
  // element.
  const std::string text(100, 'x');
  BGNPIC(1);
  SOFCHA(0);
  CROTA(0.5f);
  LINE(0.1f, 0.1f, 0);
  CHARC(text);
  ENDPIC();
  close();
  EXPECT_NE(readFile("long.svg").find("\n" + text + "\n</text>"), std::string::npos);
}

TEST(Svg, CollectsLinesAndAreas) {
  Driving<Svg> device(a4);
  device.move(0.1f, 0.1f);
  device.draw(0.2f, 0.1f);
  device.move(0.1f, 0.2f);
  device.draw(0.1f, 0.3f);
  // A new style in the middle of a line ends the collected path. The next one has to start with
  // the point reached so far, (0.1, 0.3), which is M819 5734.
  device.order(24 + 256 * 4); // dashed
  device.draw(0.2f, 0.3f);
  device.order(24 + 256);
  for (const int style : {1, 129, 129}) { // solid, and twice a pattern, which is defined once
    device.order(184 + 256 * style);
    // This starting point does not open the expected outline, which begins at the end of the first
    // draw, 819 8191. The last draw leads back here, and filling closes the outline anyway.
    device.move(0, 0);
    device.draw(0.1f, 0);
    device.draw(0.1f, 0.1f);
    device.draw(0, 0);
    device.order(184);
  }
  device.order(184 + 256); // an area that clipping has left empty
  device.order(184);
  // A symbol at the current point, the corner (0, 0), where the last area ended: hence
  // translate(0,8191).
  device.order(8 + 256 * 3);
  const std::string area = "#p129)\" d=\"M819 8191v-819l-819 819\" />\n";
  EXPECT_EQ(drawn(device.close()),
            "<path fill=\"none\" stroke=\"#000000\" d=\"M819 7372h819m-819 -819v-819\n\" />\n"
            "<path fill=\"none\" stroke=\"#000000\" stroke-dasharray=\"78,78\" d=\"M819 5734h819\n\" />\n"
            "<path fill=\"#000000\" stroke=\"#000000\" d=\"M819 8191v-819l-819 819\n\" />\n"
            "<defs><pattern id=\"p129\" patternUnits=\"userSpaceOnUse\" stroke-width=\"1\"\n"
            "x=\"0\" y=\"0\" width=\"98\" height=\"98\" viewBox=\"0 0 8 8\" >\n"
            "<path fill=\"#ffffff\" d=\"M0 0h8v8h-8z\" />\n"
            "<path fill=\"none\" stroke=\"#000000\" d=\"M0 4h8m-4 -4v8\" />\n</pattern></defs>\n"
            "<path fill=\"url(" +
                area + "<path fill=\"url(" + area +
                "<g transform=\"translate(0,8191) scale(29.3)\" >\n"
                "<path fill=\"none\" stroke=\"#000000\" stroke-width=\"0.3\" d=\"m-2 0h4m-2 2v-4\" />\n</g>\n");
}

TEST(Svg, WritesTexts) {
  { // One element for texts that follow each other; letters of the character set, and what XML would lose or misread.
    Driving<Svg> device(a4);
    device.order(216 + 256);
    device.text("A  <&", 0.1f, 0.1f, 0.5f, 0.1f);
    device.order(85, {0.9f, 0.1f, 0.0f});
    device.order(149, {0.6f, 0.2f, 0.0f});
    // Three characters, two to a word with the first in the high byte; the count ends the text
    // before the low byte of the second word. The bracket becomes letter 198, while the circumflex
    // stays as it is.
    device.order(23 + 256 * 3, {'[' * 256 + 0x80, '^' * 256});
    EXPECT_EQ(behind(drawn(device.close()), "font-size=\"573\"\nfill=\"#000000\" >\n"),
              "A &#160;&#60;&#38;&#198;&#128;^\n</text>\n</g>\n");
  }
  { // From (0.5, 0.2) upwards: turned to the left.
    Driving<Svg> device(a4);
    device.order(580, {0.5f, 0.0f});
    device.move(0.5f, 0.2f);
    device.order(149, {0.4f, 0.2f, 0.0f});
    device.order(85, {0.5f, 0.8f, 0.0f});
    device.order(23 + 256 * 2, {'u' * 256 + 'p'});
    const std::string text = drawn(device.close());
    // Only the place and the turn are compared, not the exact scale. The angle is -90 because SVG
    // counts angles clockwise.
    EXPECT_EQ(text.find("<g transform=\"translate(4095,"), 0U);
    EXPECT_NE(text.find(") rotate(-90) scale("), std::string::npos);
    EXPECT_NE(text.find("text-anchor=\"middle\""), std::string::npos);
  }
}
