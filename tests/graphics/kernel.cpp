// The graphics kernel: what reaches the driver of a device.

#include "graphics/kernel/draw.h"
#include "graphics/kernel/errors.h"
#include "graphics/kernel/plotfiles.h"
#include "graphics/kernel/texts.h"
#include "graphics/kernel/transform.h"
#include "graphics/kernel/window.h"
#include "graphics/recorder.h"
#include "platform/files.h"
#include "platform/process.h"
#include "support/messages/messages.h"
#include "support/utilities/run.h"
#include "tools/tempdir.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numbers>

using Lines = std::vector<std::string>;

namespace {

// Errors that are reported as long as this lives, as error number x 10 + severity.
class Errors {
public:
  Errors() {
    // The trace keeps a pointer to this object. That is why it is taken back in the destructor and
    // why copies are forbidden.
    setErrorTrace([this](ErrorRecord& record) { codes_.push_back(record.error * 10 + record.severity); });
  }
  ~Errors() { setErrorTrace({}); }
  Errors(const Errors&) = delete;
  Errors& operator=(const Errors&) = delete;
  // Empties the list as well, so each check sees just the errors since the one before.
  std::vector<int> take() { return std::exchange(codes_, {}); }

private:
  std::vector<int> codes_;
};

void expectPoint(Point3 point, float x, float y, float z) {
  EXPECT_NEAR(point.x, x, 1e-5f);
  EXPECT_NEAR(point.y, y, 1e-5f);
  EXPECT_NEAR(point.z, z, 1e-5f);
}

// Opens a picture and forgets the orders of its beginning.
void begin(Recorder& device) {
  // Window, viewport and other settings made before this call are in force, but their orders are
  // thrown away with those of the beginning.
  BGNPIC(1);
  device.take();
}

} // namespace

// ---- Pictures and lines

TEST(Kernel, SendsAClippedPicture) {
  Recorder device;
  VPORT({0, 1, 0, 1});
  WINDW({0, 100, 0, 50});
  CLICTL(1);
  BGNPIC(1);
  LINE(50, 25, 0);
  LINE(150, 25, 1);
  LINE(50, 25, 1);
  ENDPIC();
  // The low byte of an order word is its kind, the high byte its count or value: 1684 is 148 + 256
  // x 6, with six numbers. Viewport and window go out as size and centre for each axis, so 0 to
  // 100 is "100 50". Kind 21 moves and 53 draws. The way back from x = 150 is cut too, hence the
  // second move to the edge at 100.
  EXPECT_EQ(device.take(), (Lines{"1684 1 0.5 1 0.5 1 0.5", "1716 100 50 50 25 1 0.5", "B", "26", "21 50 25 0",
                                  "53 100 25 0", "21 100 25 0", "53 50 25 0", "10", "B"}));
}

TEST(Kernel, MovesOnlyWhenSomethingIsDrawn) {
  Recorder device;
  begin(device);
  LINE(1, 1, 0);
  LINE(2, 2, 0);
  LINE(3, 2, 1);
  LINER(1, 0, 1);
  LINE(5, 5, 7);
  // The first move is dropped, since a second one follows before anything is drawn. LINER adds to
  // the last point: (3, 2) and (1, 0) give (4, 2). Line type 7 is sent as 24 + 256 x 7 = 1816.
  EXPECT_EQ(device.take(), (Lines{"21 2 2 0", "53 3 2 0", "53 4 2 0", "1816", "53 5 5 0"}));

  XLAT3(10, 0, 0); // a vector is not moved by it
  LINER(1, 0, 7);
  // The type is still 7, so 1816 is not sent again.
  EXPECT_EQ(device.take(), (Lines{"53 6 5 0"}));
}

TEST(Kernel, ChecksWhatARoutineNeeds) {
  Recorder device;
  Errors errors;
  LINE(1, 1, 1);
  LINE(2, 2, 1);
  EXPECT_EQ(errors.take(), std::vector{82}); // no picture: told once
  BGNPIC(1);
  BGNPIC(2); // ends the first
  EXPECT_EQ(errors.take(), std::vector{72});
  // The second BGNPIC closes the open picture with 10 before its own 42.
  EXPECT_EQ(device.take(), (Lines{"B", "26", "G", "10", "B", "B", "42"}));
  ENDPIC();
  ENDPIC();
  ENDPIC();
  // The first ENDPIC ends the picture; the other two together give one error.
  EXPECT_EQ(errors.take(), std::vector{82});
}

TEST(KernelDeathTest, StopsAfterAnErrorOfTheProgram) {
  Recorder device;
  BGNPIC(1);
  // Each EXPECT_EXIT runs its statement in a child process, so the picture stays open for the next
  // one and the test itself goes on.
  EXPECT_EXIT(LINE(1, 1, 256), testing::ExitedWithCode(2), "Error 11 .*LINE.*argument 3, value 256");
  EXPECT_EXIT(SELDEV(90), testing::ExitedWithCode(2), "Error 13 .*SELDEV");
  const auto failWithWork = [] {
    // Registered within the child, so the step does not stay behind for other tests. Its message
    // shows that the steps of a stop are also run when the program ends with an error.
    atStop(StopStep::database, [] { writeStandardError("The user's work is saved"); });
    RETAIN(2);
  };
  EXPECT_EXIT(failWithWork(), testing::ExitedWithCode(2), "The user's work is saved");
}

// ---- Clipping

TEST(Kernel, ClipsSegments) {
  struct Case {
    float x1, y1, x2, y2;
    Lines sent;
  };
  const Case cases[] = {
      {2, 5, 8, 5, {"21 2 5 0", "53 8 5 0"}},
      {-10, -10, 20, 20, {"21 0 0 0", "53 10 10 0"}},
      {-5, 5, 5, 15, {}}, // touches the corner (0, 10) only
      {-5, 4, 5, 14, {"21 0 9 0", "53 1 10 0"}},
      {-5, 6, 5, 16, {}}, // passes the corner outside
      {11, 0, 12, 10, {}},
  };
  for (const Case& c : cases) {
    Recorder device;
    WINDW({0, 10, 0, 10});
    CLICTL(1);
    begin(device);
    LINE(c.x1, c.y1, 0);
    LINE(c.x2, c.y2, 1);
    Lines sent = device.take();
    // A line that touches the window in one point may come as a move and a draw to the same place.
    // Without the three characters of "21 " and "53 " both are equal, and that counts as nothing.
    if (sent.size() == 2 && sent[0].substr(3) == sent[1].substr(3)) sent.clear(); // a point on the edge
    EXPECT_EQ(sent, c.sent) << c.x1 << " " << c.y1;
  }
}

// The eye stands at (0, 0, 10): the line ends where the near side of the window, z = 5, cuts it.
TEST(Kernel, CutsLinesThatGoBehindTheEye) {
  Recorder device;
  WINDW3({-10, 10, -10, 10, -10, 5});
  PERS(0, 0, 10);
  CLICTL(1);
  begin(device);
  LINE3(1, 0, 0, 0);
  LINE3(1, 0, 20, 1);
  // z / (1 - z / 10) = 5 at z = 10 / 3, and x is 1 / (1 - 1 / 3) there
  EXPECT_EQ(device.take(), (Lines{"21 1 0 0", "53 1.5 0 5"}));
  // This line starts at z = 20 and ends at z = 30, both behind the eye, so nothing of it is left.
  LINE3(2, 0, 30, 1);
  EXPECT_EQ(device.take(), Lines{});
}

// ---- Transformations and coordinates

TEST(Kernel, AddsStepsBeforeOrAfterTheOthers) {
  Recorder device;
  // In mode 0 a new step acts before those already there: 1 x 2 + 1 = 3. In mode 1 it acts after
  // them: (1 + 1) x 2 = 4.
  for (const int mode : {0, 1}) {
    IDEN();
    MODTRN(mode);
    XLAT3(1, 0, 0);
    SCAL(2, 0);
    expectPoint(USRWIN({1, 0, 0}), mode == 0 ? 3.0f : 4.0f, 0, 0);
  }
  MODTRN(0);
  // Keeps the matrix of the last round, mode 1, while the rotations are tried out. ENDTRN brings
  // it back, so the same point gives 4 again.
  BGNTRN();
  IDEN();
  // Axes 1, 2 and 3 are x, y and z. A quarter turn takes y to z, z to x and x to y.
  ROTAD(90, 1);
  expectPoint(USRWIN({0, 1, 0}), 0, 0, 1);
  IDEN();
  ROTAD(90, 2);
  expectPoint(USRWIN({0, 0, 1}), 1, 0, 0);
  IDEN();
  ROTAD(90, 3);
  expectPoint(USRWIN({1, 0, 0}), 0, 1, 0);
  ENDTRN();
  expectPoint(USRWIN({1, 0, 0}), 4, 0, 0);

  Errors errors;
  ENDTRN();
  for (int i = 0; i < 11; ++i) BGNTRN();
  // One error is from the ENDTRN without a beginning, the other from the eleven BGNTRN in a row,
  // which are more than can be nested.
  EXPECT_EQ(errors.take(), (std::vector{162, 162}));
}

TEST(Kernel, LooksFromAPoint) {
  Recorder device;
  PERS(0, 0, 10);
  // The factor is 1 / (1 - z / 10), which is 2 at z = 5.
  expectPoint(USRWIN({3, 4, 5}), 6, 8, 10); // halfway to the eye everything is twice as large
  IDEN();
  AXON(3, 4, 12); // depth is the part of a point along the direction of sight, (3, 4, 12) / 13
  expectPoint(USRWIN({3, 4, 12}), 0, 0, 13);
  const Point3 up = USRWIN({0, 1, 0}); // upright stays upright
  // The vector keeps its length: 153 / 169 + 16 / 169 = 1. Its depth is 4 / 13, the y part of the
  // direction of sight.
  expectPoint(up, 0, std::sqrt(9.0f + 144.0f) / 13, 4.0f / 13);
  const Point3 p = USRWIN({0.3f, -2, 7});
  expectPoint(WINUSR(p), 0.3f, -2, 7);
}

TEST(Kernel, InvertsMatrices) {
  const Matrix matrix{2, 1, 0, 0.5f, 0, 100, 3, 0, 1, 0, 0.01f, 0, 5, 6, 7, 1};
  Matrix inverse = matrix;
  // ZPMINV works in place, so the original is kept for the product.
  ASSERT_TRUE(ZPMINV(inverse));
  const Matrix unit = product(matrix, inverse);
  for (std::size_t i = 0; i < 16; ++i) EXPECT_NEAR(unit[i], ZPMUNI()[i], 1e-4f) << i;
  // The second row is all zeros, so there is no inverse.
  Matrix singular{1, 2, 3, 4, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0};
  EXPECT_FALSE(ZPMINV(singular));
}

TEST(Kernel, ConvertsBetweenWindowAndDevice) {
  Recorder device;
  Errors errors;
  VPORT({0.2f, 0.6f, 0, 0.5f});
  WINDW({0, 100, 0, 50});
  // 0.4 lies in the middle of 0.2 to 0.6 and becomes 50; 0.25 is the middle of 0 to 0.5 and
  // becomes 25.
  expectPoint(NDCWIN({0.4f, 0.25f, 0.5f}), 50, 25, 0.5f);
  expectPoint(WINNDC({0, 50, 0}), 0.2f, 0.5f, 0);
  EXPECT_FLOAT_EQ(DATCHR().width, 1.25f);
  EXPECT_FLOAT_EQ(DATCHR().height, 1.25f);
  WINDW({1, 2, 5, 5}); // x is taken, y is too short
  EXPECT_EQ(errors.take(), std::vector{152});
  EXPECT_EQ(DATWIN(), (std::array<float, 6>{1, 2, 0, 50, 0, 1}));
}

// ---- Texts

TEST(Kernel, HandsTextsToTheDevice) {
  Recorder device;
  CSIZES(1, 2);
  SOFCHA(0);
  begin(device);
  LINE(10, 10, 0);
  CHARC("AB*N*LDE*U å漢"); // Latin-1 has nothing like the last one
  // 149 gives a point one cell height above the start and 85 the end of the baseline: two letters
  // of width 1 lead from 10 to 12. *N goes down by a height of 2. The second run has five
  // characters, hence 23 + 256 x 5 = 1303, and what does not exist in Latin-1 becomes a question
  // mark.
  EXPECT_EQ(device.take(), (Lines{"712", "216", "21 10 10 0", "149 10 12 0", "85 12 10 0", "628 0.7 0.5", "580 0 0",
                                  "535 AB", "21 10 8 0", "149 10 10 0", "85 15 8 0", "1303 de \xE5?"}));
  CHARC("[m]"); // in a character set where brackets are not letters
  EXPECT_EQ(device.take()[0], "456");
  // The set for the brackets, 200 + 256, is left again as soon as a text does without them.
  CHARC("m");
  EXPECT_EQ(device.take()[0], "712");
  LINE(15, 8, 0);
  CJUST(0.5f, 0);
  CHARC("ABCD"); // 3.7 wide without the gap behind the D
  // Half of 3.7 to the left of 15 is 13.15. A centred text leaves the pen where it was.
  EXPECT_EQ(device.take()[0], "21 13.15 8 0");
  expectPoint(DATUSR(), 15, 8, 0);
}

TEST(Kernel, WritesNearSignsForWhatDevicesLack) {
  EXPECT_EQ(latin1("Hs ≥ 4 m – “α” to Ω, 5 μm, m⁴, Łódź, e\u0301 ü"),
            "Hs >= 4 m - \"alpha\" to Omega, 5 \xB5m, m4, L\xF3"
            "dz, e \xFC");
  EXPECT_EQ(latin1("\x80"
                   "a\xE2\x82"),
            "?a?"); // damaged
}

TEST(Kernel, ReadsEscapeSequences) {
  Recorder device;
  Errors errors;
  SOFCHA(0);
  struct Case {
    std::string_view text;
    Lines runs;
  };
  const std::string longText(100, 'x');
  const Case cases[] = {{"A**B", {"A*B"}},
                        {"AB*.DE", {"AB"}},
                        {"AB*CDE", {"AB", "DE"}},
                        {"*SA", {"\xC1"}},
                        {"A*", {"A"}},
                        {"A*QB", {"A"}}, // there is no such sequence
                        {longText, {longText.substr(0, 80), longText.substr(80)}}};
  for (const Case& c : cases) {
    begin(device);
    CHARC(c.text);
    Lines runs;
    for (const std::string& line : device.take()) {
      const int word = std::atoi(line.c_str());
      // Kind 23 carries the characters; moves and attributes are passed over.
      if ((word & 255) == 23) runs.push_back(line.substr(line.find(' ') + 1));
    }
    EXPECT_EQ(runs, c.runs) << c.text;
    ENDPIC();
  }
  EXPECT_EQ(errors.take(), std::vector{172});
  EXPECT_EQ(escaped("2*3"), "2**3");
}

TEST(Kernel, CutsDeviceTextsAtTheWindow) {
  Recorder device;
  WINDW({0, 10, 0, 10});
  CSIZES(1, 1);
  SOFCHA(0);
  CLICTL(1);
  begin(device);
  LINE(-2.5f, 5, 0);
  CHARC("ABCDEF");
  const Lines sent = device.take();
  // The cells begin at -2.5, -1.5, -0.5 and 0.5. C crosses the edge and is left out as a whole, so
  // D is the first one sent. The pen still advances by all six: -2.5 + 6 = 3.5.
  EXPECT_EQ(sent.back(), "791 DEF");
  expectPoint(DATUSR(), 3.5f, 5, 0);
  LINE(20, 5, 0);
  CHARC("ABC");
  EXPECT_EQ(device.take(), Lines{});
  expectPoint(DATUSR(), 23, 5, 0);
}

TEST(Kernel, MeasuresTexts) {
  Recorder device(hasColourTable, measuresTexts);
  // A cell is 0.0125 wide, and the gap behind the last letter, 0.3 of a cell, does not count: 2.7
  // x 0.0125. With two lines the longer one decides.
  EXPECT_NEAR(DATCXC("ABC").width, 0.03375f, 1e-6f);
  const TextExtent two = DATCXC("AB*NDEFG");
  EXPECT_NEAR(two.width, 4 * 0.0125f - 0.3f * 0.0125f, 1e-6f);
  EXPECT_EQ(two.lines, 2);
  CFONT(1); // proportional: the same text is as wide in any order
  EXPECT_GT(DATCXC("WWW").width, 2 * DATCXC("iii").width);
  EXPECT_NEAR(DATCXC("Wi").width, DATCXC("iW").width, 1e-6f);
  SOFCHA(0);
  BGNPIC(1);
  EXPECT_NEAR(DATCXC("ABCD").width, 0.025f, 1e-6f); // the device knows better
}

// Every character of every font stays within its own line, and the pen ends where the next character begins.
TEST(Kernel, DrawsCharactersOfAllFonts) {
  for (const int font : {0, 1, 2, 3, 4}) {
    Recorder device;
    CSIZES(21, 42); // one unit of the proportional fonts
    CFONT(font);
    // Moves the escape character to a code that the loop skips. As long as it is the asterisk,
    // that one could not be drawn like other characters.
    CESCAP(127);
    begin(device);
    for (int code = 33; code < 256; ++code) {
      if (code >= 127 && code <= 160) continue;
      // From 128 on a code takes two bytes of UTF-8: 0xE5 becomes C3 A5.
      const std::string letter =
          code < 128 ? std::string(1, static_cast<char>(code))
                     : std::string{static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 63))};
      LINE(0, 0, 0);
      CHARC(letter);
      const float next = DATUSR().x;
      EXPECT_GT(next, 3) << font << " " << code;
      const Lines sent = device.take();
      // A move and at least one line: no character may be empty.
      EXPECT_GE(sent.size(), 2u) << font << " " << code;
      for (const std::string& point : sent) {
        // The order word has two digits and a blank, so x starts at position 3 and y behind the
        // next blank.
        const std::size_t blank = point.find(' ', 3);
        const double x = std::atof(point.substr(3).c_str());
        const double y = std::atof(point.substr(blank).c_str());
        EXPECT_TRUE(x > -8 && x < next + 8 && y > -14 && y < 36) << font << " " << code << ": " << point;
      }
    }
  }
}

TEST(Kernel, LeavesStrokesToADeviceThatKnowsThem) {
  Recorder device(hasColourTable, drawsStrokeStrings);
  CSIZES(1, 2);
  CROTA(std::numbers::pi_v<float> / 2);
  begin(device);
  CHARC("ABC");
  const Lines sent = device.take();
  ASSERT_EQ(sent.size(), 5u);
  EXPECT_EQ(sent[0], "628 0.7 0.5");
  EXPECT_EQ(sent[3], "807 ABC");
  EXPECT_EQ(sent[4], "228");
  // Turned by a quarter, three cells of width 1 lead upwards from (0, 0).
  expectPoint(DATUSR(), 0, 3, 0);
  CHARC("AB");
  EXPECT_EQ(device.take()[0].substr(0, 3), "21 "); // a short one is drawn here
}

// ---- Markers, colours, areas

TEST(Kernel, SendsMarkersInsideTheWindow) {
  Recorder device;
  CLICTL(1);
  MSIZE(0.02f);
  begin(device);
  LINE(0.5f, 0.5f, 0);
  MARKER(3);
  MARKER(4);
  LINE(1.5f, 0.5f, 0);
  MARKER(3);
  // Size and position go out once for both markers, 8 + 256 x 3 and 8 + 256 x 4. The one at x =
  // 1.5 lies outside and sends nothing, not even its move.
  EXPECT_EQ(device.take(), (Lines{"356 0.02", "21 0.5 0.5 0", "776", "1032"}));
}

TEST(Kernel, SetsColours) {
  const std::vector<float> zeros(40, 0.0f);
  const std::vector<float> ones(40, 1.0f);
  Recorder device;
  begin(device);
  COTIND(9);
  COTHLS(3, std::vector{120.0f}, std::vector{0.5f}, std::vector{1.0f}); // pure green
  EXPECT_EQ(device.take(), (Lines{"267 9", "1051 3 0 255 0"}));
  COTRGB(0, ones, zeros, zeros);
  const Lines sent = device.take();
  ASSERT_EQ(sent.size(), 2u); // 39 entries go into one order
  // The first order holds entries 0 to 38, so the second begins at index 39 with the one that is
  // left.
  EXPECT_EQ(sent[1], "1051 39 255 0 0");

  Recorder pens(0); // has no colour table
  BGNPIC(1);
  COTRGB(3, std::vector{1.0f}, std::vector{0.0f}, std::vector{0.0f});
  pens.take();
  COTIND(3); // red is code 60
  COTIND(9); // as 1
  // The entry set by COTRGB is kept although the device has no table, and index 3 becomes the
  // nearest code: 56 + 256 x 60 = 15416. Index 9 was not set and gives 56 alone.
  EXPECT_EQ(pens.take(), (Lines{"15416", "56"}));
}

TEST(Kernel, FillsAreas) {
  const std::vector<float> x{0, 1, 1, 0};
  const std::vector<float> y{0, 0, 1, 1};
  {
    Recorder device(hasColourTable | fillsPatterns | stylesArePatterns);
    begin(device);
    POLY(std::span(x).first(3), std::span(y).first(3), 1);
    // The outline is closed with a line back to its first point before 184 ends the area.
    EXPECT_EQ(device.take(), (Lines{"440", "21 0 0 0", "53 1 0 0", "53 1 1 0", "53 0 0 0", "184"}));
    POLY(x, y, 3);
    const Lines first = device.take();
    POLY(x, y, 3);
    const Lines second = device.take();
    EXPECT_EQ(first.size(), second.size() + 1); // the pattern is defined once
    EXPECT_EQ(first[1], "1835 3 2 2 0 1 1 0");
    POLY(x, y, 300); // 172 + 128
    EXPECT_EQ(device.take()[0], "1564");
  }
  {
    Recorder device;
    WINDW({0, 0.5f, 0, 2});
    CLICTL(1);
    begin(device);
    POLY(x, y, 2);
    // The square is cut at x = 0.5 and sent as one closed outline, not as separate lines.
    EXPECT_EQ(device.take(), (Lines{"696", "21 0 0 0", "53 0.5 0 0", "53 0.5 1 0", "53 0 1 0", "53 0 0 0", "184"}));
  }
}

// Hatch lines 0.01 apart, drawn to and fro: in a unit square, 100 of them of length 1.
TEST(Kernel, HatchesForADeviceThatCannot) {
  Recorder device;
  begin(device);
  // Shifted by half a distance, the edges lie between two hatch lines, so rounding cannot add or
  // lose one: y runs from 0.01 to 1.
  POLY(std::vector<float>{0, 1, 1, 0}, std::vector<float>{0.005f, 0.005f, 1.005f, 1.005f}, 6);
  const Lines sent = device.take();
  // One order for the looks, then a move and a draw for each of the 100 lines. Every second one
  // runs from right to left.
  ASSERT_EQ(sent.size(), 201u);
  EXPECT_EQ(sent[0], "284");
  EXPECT_EQ(sent[1], "21 0 1 0");
  EXPECT_EQ(sent[2], "53 1 1 0");
  EXPECT_EQ(sent[3], "21 1 0.99 0");
  EXPECT_EQ(sent[4], "53 0 0.99 0");
}

// ---- Devices and files

namespace {
// Answers the control order 'C' with a code in word 1, and NITDEV then returns false.
struct Refusing : Driver {
  int order(const graphics::Order&) override { return 0; }
  void control(ControlOrder& order) override {
    if (order.letter() == 'C') order.words[1] = 133;
  }
};
} // namespace

TEST(Kernel, GoesOnWhenADeviceCannotBeOpened) {
  Recorder device;
  MSGINI();
  installDriver(72, [] { return std::make_unique<Refusing>(); });
  EXPECT_FALSE(NITDEV(72));
  EXPECT_FALSE(NITDEV(87)); // nobody drives it
  EXPECT_FALSE(deviceIsOpen(72));
  BGNPIC(1); // on the device from before
  EXPECT_EQ(device.take(), (Lines{"B", "26"}));
  EXPECT_EQ(INQDRV(72), 1);
  EXPECT_EQ(INQDRV(87), -1);
  EXPECT_EQ(INQDRV(335), -2);
  // Takes the driver away again, so that later tests do not find it.
  installDriver(72, {});
}

TEST(Kernel, SwitchesBetweenDevices) {
  Recorder device;
  ASSERT_TRUE(NITDEV(1)); // the empty one
  BGNPIC(1);
  LINE(1, 1, 1);
  EXPECT_EQ(device.take(), Lines{});
  ENDPIC();
  CLRDEV(Recorder::number, 3);
  RLSDEV(1);
  SELDEV(Recorder::number);
  BGNPIC(2);
  // CLRDEV names its device and reaches the recorder although device 1 is selected: 72 + 256 x 3 =
  // 840. Pictures come back to it after SELDEV.
  EXPECT_EQ(device.take(), (Lines{"840", "B", "42"}));
}

TEST(PlotFiles, KeepTheWholeNameAndTheFirstError) {
  const TempDir folder;
  const std::string name = folder.path().string() + "/my plots, " + std::string(80, 'x') + ".PS";
  // The blanks behind the name are cut; those within it, the comma and the length stay. Numbers
  // below 3 are the standard streams.
  const int file = NITTTY(90, name + "  ");
  ASSERT_GE(file, 3);
  ZpWriteChars(file, "%!PS\n");
  EXPECT_EQ(ZpCloseFile(file), 0);
  EXPECT_TRUE(fileExists(name));
  EXPECT_EQ(NITTTY(90, folder.path().string() + "/none/x.PS"), -1);

  // Every write to /dev/full fails for lack of space. The error comes up while writing, and
  // ZpCloseFile must still report it.
  const int full = ZpOpenFile("/dev/full");
  ASSERT_GE(full, 3);
  ZpWriteChars(full, std::string(100000, ' '));
  EXPECT_NE(ZpCloseFile(full), 0);
}

TEST(PlotTexts, WriteNumbers) {
  struct Case {
    float value;
    char letter;
    int decimals, width;
    std::string text;
  };
  const Case cases[] = {
      {3.14159f, 'F', 2, 8, "    3.14"}, {0.05f, 'F', 1, 5, "  0.1"},       {12345, 'E', 2, 10, "  1.23E+04"},
      {-0.25f, 'F', 2, 5, "-0.25"},      {-0.25f, 'F', 2, 4, "-.25"},       {0, 'F', 2, 6, "  0.00"},
      {99.96f, 'F', 1, 5, "100.0"},      {1234, 'F', 1, 5, "*****"},        {-12345, 'E', 2, 8, "-.12E+05"},
      {0.0001f, 'F', 2, 5, " 0.00"},     {0.00123f, 'e', 1, 8, " 1.2e-03"}, {1e7f, 'F', 0, 9, "10000000."},
  };
  for (const Case& c : cases) {
    const NumberText got = ZPRTXT(c.value, c.letter, c.decimals, c.width);
    EXPECT_EQ(got.text, c.text);
    EXPECT_EQ(got.start, c.text[0] == '*' ? -1 : static_cast<int>(c.text.find_first_not_of(' ')));
  }
  EXPECT_EQ(ZPITXT(-255, 16, 6).text, "   -FF");
  EXPECT_EQ(ZPITXT(1000, 10, 3).start, -1);
  EXPECT_EQ(ZPCRTX(5).size(), 24u);
}
