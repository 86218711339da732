// Plots in HP-GL/2 and for pen plotters.

#include "graphics/drivers/hpgl/hpgl2.h"
#include "graphics/drivers/hpgl/penplotter.h"
#include "graphics/driving.h"

#include <gtest/gtest.h>

namespace {

// HP-GL/2 on A4 without PCL: 7200 units for the shorter side. Mode 1 has colours, 0 greys.
std::vector<int> plain(int mode) { return {0, 0, 1, 0, mode, 282, 195, 0}; }

// What is drawn by the orders that follow the beginning of a picture.
template <class AnyDriver>
std::string drawn(Driving<AnyDriver>& device, std::string_view end) {
  const std::string file = device.close();
  const std::string rest = behind(file, "PA");
  return rest.substr(0, rest.find(end));
}

template <class AnyDriver>
void square(Driving<AnyDriver>& device) { // of 72 units, with the lower left corner at (72, 72)
  device.move(0.01f, 0.01f);
  device.draw(0.02f, 0.01f);
  device.draw(0.02f, 0.02f);
  device.draw(0.01f, 0.02f);
  device.draw(0.01f, 0.01f);
}

} // namespace

TEST(Hpgl2, WrapsPlotsForPrinters) {
  Driving<Hpgl2> device({0, 0, 0, 0, 0, 282, 195, 0});
  device.move(0, 0);
  device.draw(0.01f, 0);
  device.order(10);
  device.order(72);
  EXPECT_EQ(device.close(), "\x1B"
                            "E\x1B&l26a1o1h0E\x1B*p0x0Y\x1B*c7752x5285y0T\x1B%0BINTR0AC;DT\x07"
                            "SP1LTPW.2PA0,0PE7Oc_;PU;\x1B%0A\f\x1B%0B\r\n"
                            "\x1B%0A\x1B"
                            "E\r\n");
  // Turned, with the sides exchanged.
  EXPECT_NE(Driving<Hpgl2>({0, 1, 0, 0, 0, 300, 200, 1}).close().find("0o2h0E\x1B*p0x0Y\x1B*c5427x8263y0T"),
            std::string::npos);
}

// Polylines: differences, doubled, with the sign in the lowest bit; base 32, the last digit from "_" on.
TEST(Hpgl2, DrawsLines) {
  Driving<Hpgl2> device(plain(1));
  square(device);
  device.move(0.02f, 0.02f);
  device.draw(0.02f, 0.02f); // a dot
  device.order(267, {2});    // red
  device.order(24 + 256 * 2);
  device.draw(0.03f, 0.02f); // only its end
  EXPECT_EQ(drawn(device, ";PU"), "72,72PE7Oc__OcPc__Pc<OcOc__;SP2LA1,4LTPW.36PE7<Oc___");
}

TEST(Hpgl2, HasPatternsForLineTypes) {
  for (const auto& [type, command] : std::vector<std::pair<int, std::string>>{{1, "LTPW.2"},
                                                                              {35, "LT5,3.0,0PW"},
                                                                              {135, "LT-5,3.0,0PW"},
                                                                              {5, "LT5,5.0,1PW"},
                                                                              {8, "LT6,10.0,1PW"},
                                                                              {3, "LA1,4LT1,2.5,1PW.36"}}) {
    Driving<Hpgl2> device(plain(1));
    device.order(24 + 256 * type);
    device.draw(0, 0);
    EXPECT_NE(device.close().find("SP1" + command), std::string::npos) << type;
  }
}

TEST(Hpgl2, FillsAreas) {
  const auto fill = [](Driving<Hpgl2>& device, int style, bool empty = false) {
    device.order(184 + 256 * style);
    if (!empty) square(device);
    device.order(184);
  };
  const std::string outline = "PA72,72PMPE7Oc__OcPc__Pc;PM2FP";
  {
    Driving<Hpgl2> device(plain(1));
    fill(device, 1);
    fill(device, 1, true); // clipping has left nothing
    fill(device, 135);     // the first shade of pen 2
    device.draw(0, 0);     // pen 1 again
    const std::string file = device.close();
    EXPECT_NE(file.find("FT1" + outline + "SP2FT10,2PU" + outline + "SP1PUPA72,72PE7PcPc;PU;"), std::string::npos)
        << file;
  }
  { // Greys: of yellow, the fifth part of black.
    Driving<Hpgl2> device(plain(0));
    device.order(267, {7});
    fill(device, 1);
    fill(device, 135); // there are only shades of pen 1
    const std::string file = device.close();
    EXPECT_NE(file.find("FT10,11" + outline), std::string::npos) << file;
    EXPECT_EQ(count(file, "FP"), 1);
  }
}

TEST(Hpgl2, WritesLabels) {
  Driving<Hpgl2> device(plain(1));
  device.text("V\xE6r\xF8", 0.1f, 0.1f, 0.2f, 0.1f);
  device.text("A\x07SP8;\x1B%", 0.1f, 0.2f, 0.4f, 0.1f); // no text becomes a command
  device.draw(0.5f, 0.21f);
  EXPECT_EQ(drawn(device, ";PU"), "720,720SD1,4,2,1,5,0,6,0,7,48SSSI.603,.9DI127.0,.0ES.045LBV{r|\x07"
                                  "PA720,1440LBA SP8; %\x07"
                                  "PA3600,1440PE7_Oc");
}

TEST(Hpgl2, DrawsArcsAndMarkers) {
  Driving<Hpgl2> device(plain(1));
  device.move(0.2f, 0.1f);
  device.order(149, {0.1f, 0.1f, 0.0f}); // centre
  device.order(85, {0.1f, 0.2f, 0.0f});  // a quarter to the left
  device.order(136);
  device.order(85, {0.2f, 0.1f, 0.0f}); // and back
  device.order(136 + 256);
  device.order(85, {0.2f, 0.1f, 0.0f}); // a circle
  device.order(136);
  device.order(8 + 256 * 3); // plus
  EXPECT_EQ(drawn(device, ";PU"), "1440,720PDAA720,720,90.0,5.0;AA720,720,-90.0,5.0;AA720,720,360.0,5.0;"
                                  "PE7<_Pa___?d<PaPa__?d_");
}

TEST(PenPlotter, DrawsOnA7550) {
  Driving<PenPlotter> device({0, 0, 1, 4}, 80); // A4: 10870 x 7600 units
  square(device);
  device.order(24 + 256 * 4); // dashed
  device.draw(0, 0);
  device.order(72); // a new sheet, when something is drawn on it
  device.order(beginPicture);
  device.text("V\xE6r\xF8", 0.1f, 0.1f, 0.2f, 0.1f);
  device.order(8 + 256 * 3);
  EXPECT_EQ(device.close(), "\x1B.(\x1B.I30;;17:\x1B.N;19;:\x1B.M;0;10:DFAP7CA5DT\x07VS;CV0;"
                            "SP1PA76,76LTPDPR76,0,0,76,-76,0,0,-76LT2,1.623PR-76,-76"
                            "PUPG1;SP1CS32PA760,760SI.637,.95DI127.0,.0ES-.005,.0LBV{r|\x07"
                            "PA2280,760SASI.3,.4LBD\x07"
                            "PU;SPPG;\x1B.)");
}

// The 7470 has no national letters: it puts accents over plain ones.
TEST(PenPlotter, WritesLettersWithAccents) {
  const auto label = [](int characterSet, const std::string& text) {
    Driving<PenPlotter> device({0, 0, 1}, 9);
    device.order(200 + 256 * characterSet);
    device.text(text, 0, 0, 0.5f, 0.1f);
    const std::string written = behind(device.close(), "LB");
    return written.substr(0, written.find('\x07'));
  };
  EXPECT_EQ(label(2, "V\xE6r\xF8_1"), "V^r] _1");
  EXPECT_EQ(label(4, "Gr\xF6\xDF"
                     "e"),
            "Gro} e");
  EXPECT_EQ(label(6, "a[b"), "a[b");
}

TEST(PenPlotter, KnowsPaperAndModels) {
  struct Case {
    int device, paper, model;
    std::string corner, last;
  };
  for (const Case& c : {Case{18, 1, 9001, "PA-15720,-11360", "SPAH;"}, // roll paper
                        {18, 4030, 7580, "PA-8000,-6000", "SPNR;"},
                        {4, 3, 0, "PR0,0", "SPPR-11040,0;"}}) {
    Driving<PenPlotter> device({0, 0, 1, c.paper, c.model}, c.device);
    device.move(0, 0);
    device.draw(1, 0);
    const std::string file = device.close();
    EXPECT_NE(file.find(c.corner + "LTPD"), std::string::npos) << file;
    EXPECT_NE(file.find(c.last), std::string::npos) << file;
  }
}

// A file at whose other end there is no plotter.
TEST(PenPlotter, StopsWaitingWhenNobodyAnswers) {
  Driving<PenPlotter> device({0, 0, 0, 4}, 80);
  device.move(0, 0);
  device.draw(1, 0);
  EXPECT_NE(device.close().find("PA0,0LTPDPR7600,0PU;"), std::string::npos);
}
