#include "drawing_fixture.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

namespace {

void anyCurve() { DWACUR(Values{0, 1}, Values{0, 1}, "", "Points"); }

} // namespace

TEST_F(Drawing, APlotFileHasTheWholeNameThatTheUserGave) {
  std::filesystem::create_directory("my plots");
  writeFile("my", "precious");
  for (const char* prefix : {"my plots/", "my plots\\"}) {
    DACHTC("FIL PLO PRFX", prefix);
    for (const int device : {90, 95, 13}) {
      DACHIC("PLOT DEVICE", device);
      EXPECT_EQ(draw(anyCurve), 0) << messages;
    }
  }
  told([] { DWEXIT(); });
  EXPECT_EQ(readFile("my"), "precious");
  for (const char* name : {"my plots/HULL.PS", "my plots/HULL.svg", "my plots/HULL.PLO"})
    EXPECT_GT(readFile(name).size(), 1000u) << name;
}

TEST_F(Drawing, AFileStaysOpenUntilItGetsAnotherName) {
  draw(anyCurve);
  EXPECT_TRUE(contains(messages, "Opened plot file: HULL.PS")) << messages;
  draw(anyCurve);
  EXPECT_EQ(messages, "");
  DACHTC("FIL PLO NAME", "SECOND");
  draw(anyCurve);
  EXPECT_TRUE(contains(messages, "Closed plot file: HULL.PS\n")) << messages;
  EXPECT_TRUE(contains(readFile("HULL.PS"), "%%Pages: 2"));
  // In the middle of a picture:
  told([] {
    DWBDRW();
    DWBDIS("GRAPH", "TEST");
  });
  EXPECT_EQ(told([] { DWEXIT(); }), "      Closed plot file: SECOND.PS\n");
  EXPECT_TRUE(contains(readFile("SECOND.PS"), "%%Pages: 2"));
  EXPECT_EQ(told([] { DWEXIT(); }), "");
}

// A larger page size would move the picture off the paper that the file was begun with.
TEST_F(Drawing, AnOpenFileKeepsItsPageSizeAndColours) {
  const auto viewport = [] {
    const std::string file = readFile("HULL.PS");
    const std::size_t at = file.rfind("ZpV");
    return file.substr(file.rfind('[', at), at - file.rfind('[', at));
  };
  draw(anyCurve);
  const std::string first = viewport();
  DACHIC("PLOT PAGE-SI", 3);
  DACHIC("PLOT COLOUR", 1);
  draw(anyCurve);
  EXPECT_EQ(viewport(), first);
  EXPECT_FALSE(drawing::library().colours);
}

// It takes no larger sheets than A3, and has eight pens.
TEST_F(Drawing, APenPlotterGetsWhatItCanDraw) {
  DACHIC("PLOT DEVICE", 80);
  DACHIC("PLOT PAGE-SI", 1);
  DACHIC("PLOT COLOUR", 1);
  draw([] {
    for (const char* name : {"One", "Two", "Three"}) DWACUR(Values{0, 1}, Values{0, 1}, "", name);
  });
  told([] { DWEXIT(); });
  const std::string file = readFile("HULL.HP70");
  int farthest = 0;
  for (std::size_t at = file.find("PA"); at != std::string::npos; at = file.find("PA", at + 1))
    farthest = std::max(farthest, std::atoi(file.c_str() + at + 2));
  EXPECT_GT(farthest, 10870); // an A4 sheet
  EXPECT_LT(farthest, 15970);
  for (const char* pen : {"SP4", "SP2", "SP3"}) EXPECT_TRUE(contains(file, pen)) << pen;
}

TEST_F(Drawing, AFullDiscIsReportedWithThePicture) {
  struct Format {
    int device;
    const char* name;
  };
  for (const Format format : {Format{90, "HULL.PS"}, Format{95, "HULL.svg"}}) {
    std::filesystem::create_symlink("/dev/full", format.name);
    DACHIC("PLOT DEVICE", format.device);
    EXPECT_EQ(draw(anyCurve), -3);
    EXPECT_TRUE(contains(messages, std::string("** Sketro error: Cannot close plot file\n      ") + format.name +
                                       "\n      No space left on device"))
        << messages;
    EXPECT_EQ(told([] { DWEXIT(); }), "") << "and is closed";
  }
}

TEST_F(Drawing, WhatCannotBeOpenedIsRefusedAndTheNextPictureIsDrawn) {
  for (const int device : {90, 95, 13, 80, 6}) {
    DACHTC("FIL PLO PRFX", "no such folder/");
    DACHIC("PLOT DEVICE", device);
    EXPECT_EQ(draw(anyCurve), -1);
    EXPECT_EQ(count(messages, "**"), 1) << messages;
    EXPECT_EQ(told([] { DWEXIT(); }), "");
  }
  DACHIC("DISP DESTINA", 1);
  EXPECT_EQ(draw(anyCurve), -1);
  EXPECT_TRUE(contains(messages, "SET DISPLAY DESTINATION FILE")) << messages;
  DACHIC("DISP DESTINA", 2);
  DACHIC("PLOT DEVICE", 90);
  DACHTC("FIL PLO PRFX", "");
  EXPECT_EQ(draw(anyCurve), 0) << messages;
}

TEST_F(Drawing, ListsOfDevicesHoldWhatCanBeUsed) {
  connectDeviceLists();
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 87).status, -3);
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 90).status, 2);
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 72).status, 1); // also without a screen, or models do not open
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 6).status, 2);
}
