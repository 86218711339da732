/*
 * Checks the files that pictures are drawn into: how they are named, when they are opened and
 * closed, and what is left after an error. Pictures go through draw() to the device set as PLOT
 * DEVICE. A PostScript file takes further pictures until a setting such as the name or the device
 * changes, or DWEXIT closes it. The library remembers the names used in the run, so the results
 * depend on the order of the pictures.
 */
#include "drawing_fixture.h"
#include "tools/fulldisc.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <string>

namespace {

void anyCurve() { DWACUR(Values{0, 1}, Values{0, 1}, "", "Points"); }

} // namespace

TEST_F(Drawing, APlotFileHasTheWholeNameThatTheUserGave) {
  std::filesystem::create_directory("my plots");
  // A name cut at its blank would end up in this file.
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

TEST_F(Drawing, AFileStaysOpenUntilAnotherIsAskedFor) {
  draw(anyCurve);
  EXPECT_TRUE(contains(messages, "Opened plot file: HULL.PS")) << messages;
  draw(anyCurve);
  EXPECT_EQ(messages, "");
  DACHTC("FIL PLO NAME", "SECOND");
  draw(anyCurve);
  EXPECT_TRUE(contains(messages, "Closed plot file: HULL.PS\n")) << messages;
  EXPECT_TRUE(contains(readFile("HULL.PS"), "%%Pages: 2"));
  // In the middle of a picture, which leaves nothing:
  told([] {
    DWBDRW();
    DWBDIS("GRAPH", "TEST");
  });
  // The picture begun above was not ended, so the file closes with the one page it had.
  EXPECT_EQ(told([] { DWEXIT(); }), "      Closed plot file: SECOND.PS\n");
  EXPECT_TRUE(contains(readFile("SECOND.PS"), "%%Pages: 1"));
  EXPECT_EQ(told([] { DWEXIT(); }), "");
}

// Whatever comes between, no graph replaces another one of the run, and what was there before is kept.
TEST_F(Drawing, WhatHasBeenDrawnStays) {
  constexpr int postscript = 90, svg = 95;
  const auto drawOn = [this](int device) {
    DACHIC("PLOT DEVICE", device);
    EXPECT_EQ(draw(anyCurve), 0) << messages;
  };
  for (const char* name : {"HULL.PS", "HULL_2.PS", "HULM.svg"}) writeFile(name, "yesterday");
  drawOn(postscript);
  drawOn(svg);
  // An SVG file holds one picture, so the second gets HULM, with the last letter counted on;
  // PostScript goes on with HULL_2 when the device comes back.
  drawOn(svg);
  drawOn(postscript);
  DACHIC("PLOT PAGE-SI", 3);
  drawOn(postscript);
  DACHIC("PLOT COLOUR", 1);
  drawOn(postscript);
  EXPECT_TRUE(drawing::library().colours);
  // Although HULL_4.PS is gone, its name is not taken again: the next picture is in HULL_5.PS.
  std::filesystem::remove("HULL_4.PS");
  drawOn(postscript);
  DACHTC("FIL PLO NAME", "HULM"); // the second SVG page has this name
  // HULM was used above for the second page of HULL, so this one becomes HULN, and the one after
  // DWINIT HULO.
  drawOn(svg);
  told([] { DWINIT("QUARNELO", "6.4-02", "", 18); }); // forgets nothing
  DWNDIS("GRAPH", "TEST");
  drawOn(svg);
  told([] { DWEXIT(); });
  for (const char* name : {"HULL.PS", "HULL_2.PS", "HULL_3.PS", "HULL_5.PS"})
    EXPECT_TRUE(contains(readFile(name), "%%Pages: 1")) << name;
  for (const char* name : {"HULL.svg", "HULM.svg", "HULN.svg", "HULO.svg"})
    EXPECT_EQ(count(readFile(name), "</svg>"), 1) << name;
  for (const char* name : {"HULL.PS.bak", "HULL_2.PS.bak", "HULM.svg.bak"})
    EXPECT_EQ(readFile(name), "yesterday") << name;
}

// Names that the user did not ask for may belong to others, and so may those behind them. That of the model itself is
// only passed over.
TEST_F(Drawing, AFurtherNameIsNotThatOfAnotherModel) {
  for (const char* model : {"HULL.MOD", "HULM.MOD", "HULO.MOD", "HULL_p3.MOD", "HULL_2.MOD"}) writeFile(model, "");
  followModel("HULM");
  DACHTC("FIL PLO NAME", "HULL");
  // The SVG names go HULL, HULN, HULL_p2, HULL_p4: HULM is the model itself and is skipped, HULO
  // belongs to another model and ends the counting of letters, and HULL_p3 is taken too.
  // PostScript passes from HULL to HULL_3, as HULL_2 is a model.
  for (const int device : {95, 95, 95, 90, 95, 90}) {
    DACHIC("PLOT DEVICE", device);
    EXPECT_EQ(draw(anyCurve), 0) << messages;
  }
  told([] { DWEXIT(); });
  for (const char* name : {"HULL.svg", "HULN.svg", "HULL_p2.svg", "HULL_p4.svg", "HULL.PS", "HULL_3.PS"})
    EXPECT_TRUE(std::filesystem::exists(name)) << name;
  for (const char* name : {"HULM.svg", "HULO.svg", "HULL_2.PS"}) EXPECT_FALSE(std::filesystem::exists(name)) << name;
}

// The next model of a study is not there yet. Names that the user gave count on.
TEST_F(Drawing, PagesOfANumberedModelKeepItsName) {
  DACHIC("PLOT DEVICE", 95);
  const auto drawPages = [this] {
    for (int page = 1; page <= 3; page++) EXPECT_EQ(draw(anyCurve), 0) << messages;
  };
  std::filesystem::create_directory("runs");
  // Counting on from RUN1 would give RUN2.svg, the name of the next model, so pages of a name
  // taken from the model get _p2 and _p3.
  for (const char* model : {"runs/RUN1", "runs/RUN2"}) {
    followModel(model);
    drawPages();
  }
  DACHTC("FIL PLO NAME", "TIP1");
  drawPages();
  // A set, because a directory is listed in no fixed order. Comparing all entries also finds a
  // file too many.
  std::set<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator("runs")) names.insert(entry.path().filename());
  EXPECT_EQ(names, (std::set<std::string>{"RUN1.svg", "RUN1_p2.svg", "RUN1_p3.svg", "RUN2.svg", "RUN2_p2.svg",
                                          "RUN2_p3.svg", "TIP1.svg", "TIP2.svg", "TIP3.svg"}));
}

TEST_F(Drawing, NothingIsWrittenThroughALink) {
  writeFile("precious", "text");
  for (const int device : {90, 95, 13}) {
    DACHIC("PLOT DEVICE", device);
    const std::string name = "HULL" + std::string(plotFormat(device)->extension);
    // The link lies at the name that nameBeside gives for the plot file; writing through it would
    // replace the text of precious.
    std::filesystem::create_symlink("precious", nameBeside(name));
    EXPECT_EQ(draw(anyCurve), 0) << messages;
    EXPECT_GT(readFile(name).size(), 1000u);
    EXPECT_FALSE(std::filesystem::is_symlink(name));
  }
  EXPECT_EQ(readFile("precious"), "text");
}

// As after a kill: nothing is closed.
TEST_F(Drawing, APictureIsInTheFileWhenItIsComplete) {
  for (const int device : {90, 95, 13, 80, 93, 335}) {
    DACHIC("PLOT DEVICE", device);
    DACHTC("FIL PLO NAME", "P" + std::to_string(device));
    draw(anyCurve);
    // Taken before DWEXIT, while the file is still open. Its size then has to be that after the
    // close, but for the 8 characters that device 80 adds.
    const std::string name = drawing::library().plotFile.name;
    const std::string written = readFile(name);
    told([] { DWEXIT(); });
    const std::size_t penPutAway = device == 80 ? 8 : 0;
    EXPECT_EQ(written.size() + penPutAway, readFile(name).size()) << name;
  }
}

TEST_F(Drawing, ARefusedGraphLeavesNothing) {
  const auto refuse = [this] {
    // 0 and -1 have no logarithm, so no curve is left. The first time no file may be made at all,
    // and after a good picture no page may be added.
    EXPECT_EQ(draw([] { DWACUR(Values{0, 1}, Values{0, -1}, "", "Points"); }), 1) << messages;
  };
  DACHIC("GRA Y LOGLIN", 2);
  refuse();
  EXPECT_FALSE(std::filesystem::exists("HULL.PS"));
  EXPECT_FALSE(contains(messages, "plot file")) << messages;
  EXPECT_EQ(draw([] { DWACUR(Values{0, 1}, Values{1, 2}, "", "Points"); }), 0) << messages;
  refuse();
  told([] { DWEXIT(); });
  EXPECT_TRUE(contains(readFile("HULL.PS"), "%%Pages: 1"));
}

TEST(PlotFiles, PagesAreCountedByTheirLastCharacter) {
  std::string name = "run9";
  const std::string first = name;
  std::string last;
  // 26 capitals, 26 small letters and the digits 0 to 8 make 61 steps. One more would bring back
  // run9, so a character is added instead and the counting begins at 0.
  for (int i = 0; i < 61; i++) {
    name = drawing::nextPageName(name, first);
    last += name.back();
  }
  EXPECT_EQ(last, "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz012345678");
  EXPECT_EQ(drawing::nextPageName(name, first), "run90");
  EXPECT_EQ(drawing::nextPageName("run90", first), "run91");
  EXPECT_EQ(drawing::nextPageName("run.", "run."), "run.0");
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
  // Takes the number behind each PA and keeps the largest; atoi stops at the first character that
  // is no digit.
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
    // /dev/full can be opened, but each write to it fails for want of space. The plot file is then
    // closed with the picture, so DWEXIT has nothing to tell.
    std::filesystem::create_symlink("/dev/full", format.name);
    DACHIC("PLOT DEVICE", format.device);
    EXPECT_EQ(draw(anyCurve), -3);
    EXPECT_TRUE(contains(messages, std::string("** Sketro error: Cannot close plot file\n      ") + format.name +
                                       "\n      No space left on device"))
        << messages;
    EXPECT_EQ(told([] { DWEXIT(); }), "") << "and is closed";
  }
}

TEST_F(Drawing, APictureForWhichThereIsNoRoomIsRefusedInEachFormat) {
  for (const int device : {90, 95, 13, 80, 93, 335}) {
    DACHIC("PLOT DEVICE", device);
    EXPECT_EQ(draw(anyCurve), 0) << messages;
    const std::string name = drawing::library().plotFile.name;
    {
      // Half of the present size is less than the file already needs, so a further picture cannot
      // be stored. The limit ends with the block, and the next picture succeeds.
      const FullDisc full(readFile(name).size() / 2);
      EXPECT_EQ(draw(anyCurve), -3) << name << messages;
      EXPECT_TRUE(contains(messages, "Cannot close plot file")) << name << messages;
    }
    EXPECT_EQ(draw(anyCurve), 0) << name << messages;
  }
}

TEST_F(Drawing, WhatCannotBeOpenedIsRefusedAndTheNextPictureIsDrawn) {
  for (const int device : {90, 95, 13, 80, 6}) {
    DACHTC("FIL PLO PRFX", "no such folder/");
    DACHIC("PLOT DEVICE", device);
    // Each device is refused with a single error, and no file is left open for DWEXIT to close.
    EXPECT_EQ(draw(anyCurve), -1);
    EXPECT_EQ(count(messages, "**"), 1) << messages;
    EXPECT_TRUE(device == 6 || contains(messages, "There is no folder no such folder/")) << messages;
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
  // The lists are connected before they are asked: device 87 is refused with -3, while the others
  // answer a positive number.
  connectDeviceLists();
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 87).status, -3);
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 90).status, 2);
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 72).status, 1); // also without a screen, or models do not open
  EXPECT_EQ(DWLDEV("DEVICE-NAME", 6).status, 2);
}
