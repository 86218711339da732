// What reading a results file leaves in the database.

#include "application/commands/commands.h"
#include "application/data/results.h"
#include "application/import/generalresponses.h"
#include "application/run.h"
#include "application/statistics/quadraticform.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/wave_statistics.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

namespace {

// Each test writes a results file with writeTob, reads it by way of the dialog and looks at what
// the database then holds.
class Import : public NewDatabase {
protected:
  static std::string read(const char* name) {
    return told([&] {
      // PCREAD is given no more than an action, so format and name have to be filled in before it.
      // The name goes without the ending .TOB.
      XSCLRB();
      XSPALT("Format", "TOB Formatted");
      XSPTXT("Name", name);
      PCREAD("Fil+Rea+Acc");
    });
  }
};

} // namespace

TEST_F(Import, KeepsWhatTheUserAssigned) {
  writeTob("T1.TOB", analysedShip());
  read("T1");
  // Set between two readings of the same file: the second one must leave the probability and the
  // sea at 90 degrees as they are.
  RSFWDC(90, {"", 0.3f, "KAL-NA"});
  read("T1");
  EXPECT_EQ(dataSetNames().size(), 3u);
  EXPECT_EQ(RSFWDC(90)->probability, 0.3f);
  EXPECT_EQ(RSFWDC(90)->waveStatistics, "KAL-NA");
}

TEST_F(Import, AFailureChangesNothing) {
  ResultRecords ship = analysedShip();
  ship[0].words = {5, 10, 1000, 1, 50}; // gravity, density, depth
  // The first word is the length of the record: 6 here, where the W1MOTION records further down
  // have 16. As this is the last record, the failure comes behind the new gravity, density and
  // depth, and none of these may stay.
  ship.back().words = {6, 1, 4, 1, 0, 0};
  writeTob("BAD.TOB", ship);
  EXPECT_NE(read("BAD").find("W1MOTION cannot be read"), std::string::npos);
  EXPECT_EQ(DAGERC("GRAVITY"), 9.81f);
  EXPECT_EQ(DAGERC("WATER DENSITY"), 1025);
  EXPECT_EQ(DAGETC("BODY NAME"), "COMMON");
  EXPECT_EQ(DSCDIR(), settingsDirectory());
  EXPECT_EQ(dataSetNames().size(), 1u);
  EXPECT_FALSE(RSFWDC(90));
  ship.back() = analysedShip().back();
  writeTob("GOOD.TOB", ship);
  read("GOOD");
  EXPECT_EQ(DAGERC("GRAVITY"), 10);
  EXPECT_EQ(RSTRCC("HEAVE")->depth, 50);
  reopen();
  // The Froude number follows the gravity in the file: with 9.81 it would be 5 / sqrt(981) =
  // 0.1596, which other tests look up as 0.16.
  EXPECT_EQ(RSTRDG("HEAVE", 90, 0.1581f)->real, (std::vector{0.6f, 0.3f})); // 5 / sqrt(1000)
}

// A file with only sum-frequency forces gives these, by the second and then the first frequency.
TEST_F(Import, SecondOrderForces) {
  ResultRecords ship = analysedShip();
  ship.push_back(pairOfWaves(5, 0, 90, 0.5f, 0.4f));
  ship.push_back(pairOfWaves(6, 0, 90, 0.3f, 0.4f));
  ship.push_back(pairOfWaves(7, 0, 90, 0.2f, 0.3f));
  // Each pair carries its own number as the force, plus in the real part and minus in the
  // imaginary part, so the result shows which pair went where. Number 7, the pair (0.2, 0.3),
  // comes first because its second frequency is the lowest.
  for (float number : {5.0f, 6.0f, 7.0f})
    ship.push_back({"W2EXFSUM", {16, 1, number, 1, number, -number, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}});
  writeTob("T2.TOB", ship);
  read("T2");
  const auto force = RS2TDG("FRCSUM1", 0, 90, 0.16f);
  ASSERT_TRUE(force);
  EXPECT_EQ(force->frequencies1, (std::vector{0.2f, 0.3f, 0.5f}));
  EXPECT_EQ(force->frequencies2, (std::vector{0.3f, 0.4f, 0.4f}));
  EXPECT_EQ(force->real, (std::vector{7.0f, 6.0f, 5.0f}));
  EXPECT_EQ(force->imaginary, (std::vector{-7.0f, -6.0f, -5.0f}));
  EXPECT_FALSE(EFEXST(TC2::NAM, {}, "FRCDIF1"));
  EXPECT_EQ(DAGERA("LOWER FREQ", 2, 1).first(), 0.2f);
}

// Short-crested seas need all of them.
TEST_F(Import, SecondOrderMotionsForAllPairsOfDirections) {
  ResultRecords ship = analysedShip();
  float number = 5;
  for (float first = 0; first <= 180; first += 10)
    for (float second = 0; second <= 180; second += 10, number++) {
      ship.push_back(pairOfWaves(number, first, second, 0.5f, 0.5f));
      // Behind the fourth word stand the real and imaginary parts of the six motions in turn. The
      // first motion holds the first direction and the second motion the second, so exchanged
      // directions would show: MOTDIF2 at (180, 170) must be 170.
      ship.push_back({"W2MOTDIF", {16, 1, number, 0, first, 0, second, 0, 0, 0, 0, 0, 0, 0, 0, 0}});
    }
  writeTob("T2.TOB", ship);
  read("T2");
  EXPECT_EQ(RS2DIR("MOTDIF1", 0.16f)->size(), 19u);
  EXPECT_EQ(RS2TDG("MOTDIF2", 180, 170, 0.16f)->real, std::vector{170.0f});
}

// Directions in the file are global ones; a diagram goes to that of the transfer functions, less the orientation.
TEST_F(Import, ScatterDiagrams) {
  DACHRC("STRUCT ORIENT", 90);
  ResultRecords ship = analysedShip();
  // From the ninth word on, a cell takes three words: height, period and how often it occurs. Here
  // 10, 30 and 60 add up to 100, so the third cell must get 60 / 100 = 0.6.
  ship.push_back({"WSCATTER", {14, 1, 1, 0, 2, 3, 2, 3, 1, 5, 10, 1, 6, 30}}); // 3 cells in two records
  ship.push_back({"WSCATTER", {11, 1, 2, 0, 2, 3, 2, 3, 2, 5, 60}});
  ship.push_back({"WSCATTER", {11, 2, 1, 2, 1, 1, 1, 3, 3, 8, 1}}); // for wave 2, from 90 degrees
  ship.push_back({"WSCATTER", {11, 3, 1, 3, 1, 1, 1, 3, 3, 8, 1}}); // for wave 3, from 0: no results for -90
  ship.push_back({"WSCATTER", {11, 4, 1, 1, 1, 1, 1, 3, 3, 8, 1}}); // the first record assigns nothing
  for (float i = 5; i < 205; i++)
    ship.push_back({"WSCATTER", {11, i, 1, 3, 1, 1, 1, 3, 3, 8, 1}}); // more than a message
  writeTob("S.TOB", ship);
  const std::string said = read("S");
  EXPECT_NE(said.find("scatter diagram:      100"), std::string::npos) << said;
  // SCAT3 to SCAT204 have no heading. These are 202 names, too many for one message, so the list
  // is spread over three.
  EXPECT_EQ(count(said, "* Scatter diagrams are assigned to no heading."), 3) << said;
  EXPECT_NE(said.find(" SCAT3 for 0, SCAT4 for 90, SCAT5"), std::string::npos) << said;
  EXPECT_EQ(count(said, "SCAT"), 202) << said;
  DirectoryScope common(settingsDirectory());
  const auto sea = readWaveStatistics("SCAT1");
  ASSERT_TRUE(sea && sea->cells.size() == 3);
  EXPECT_EQ(sea->cells[1].period, 6);
  EXPECT_EQ(sea->cells[2].probability, 0.6f);
  EXPECT_EQ(RSFWDC(0)->waveStatistics, "SCAT2");
  EXPECT_EQ(RSFWDC(90)->waveStatistics, "NONE");
}

// One that lacks cells would pass for the whole, without its highest seas.
TEST_F(Import, ScatterDiagramsThatAreNotWholeAreRefusedAndTheOthersRead) {
  ResultRecords ship = analysedShip();
  std::vector<float> many{8 + 3 * 1600, 1, 1, 0, 1, 1600, 1600, 3};
  // There are 40 cells for each height from 0.5 to 20, and the probabilities add up to 1, so the
  // number of cells, 1600 against 625, is the reason for the refusal.
  for (int i = 0; i < 1600; i++) many.insert(many.end(), {0.5f * static_cast<float>(i / 40 + 1), 5, 1 / 1600.0f});
  ship.push_back({"WSCATTER", many});
  ship.push_back({"WSCATTER", {14, 2, 1, 0, 2, 3, 2, 3, 1, 5, 10, 1, 6, 30}}); // the record with the third is missing
  ship.push_back({"WSCATTER", {11, 3, 1, 0, 2, 1, 1, 3, 3, 8, 0}});            // seen never
  ship.push_back({"WSCATTER", {11, 4, 1, 99, 1, 1, 1, 3, 3, 8, 1}});           // for a wave that is not there
  ship.push_back({"WSCATTER", {11, 5, 1, 0, 1, 1, 1, 3, 3, 8, -1}});
  ship.push_back({"WSCATTER", {11, 7, 1, 0, 1, 1, 1, 3, 3, 8, 1}});
  writeTob("S.TOB", ship);
  const std::string said = read("S");
  for (const char* text : {"More than   625 points are given\n      The scatter diagram SCAT1    is not stored",
                           "Cells of the diagram are missing in the file\n      The scatter diagram SCAT2 ",
                           "No cells in the diagram specified\n      The scatter diagram SCAT3 ",
                           "A cell of the diagram occurs less than 0 times\n      The scatter diagram SCAT5 "})
    EXPECT_NE(said.find(text), std::string::npos) << text << "\n" << said;
  DirectoryScope common(settingsDirectory());
  for (const char* name : {"SCAT1", "SCAT2", "SCAT3", "SCAT4", "SCAT5"})
    EXPECT_FALSE(readWaveStatistics(name)) << name;
  EXPECT_TRUE(readWaveStatistics("SCAT7"));
}

TEST_F(Import, ScatterDiagramsWithOneNameGetOthers) {
  ResultRecords ship = analysedShip();
  ship.push_back({"TDSCATTE", {-4, 41, 2, 1}});
  // Both names begin with the same eight letters, NORTHSEA, and a stored name keeps no more. The
  // first diagram takes it, and the second falls back on its number as SCAT2. Their heights of 1
  // and 2 tell them apart.
  for (float diagram : {1.0f, 2.0f}) { // from 90 and from 0 degrees
    ship.push_back({"WSCATTER", {11, diagram, 1, diagram + 1, 1, 1, 1, 3, diagram, 8, 1}});
    ship.push_back({"TDSCATTE", {4, diagram, 116, 172}, {diagram == 1 ? "NORTHSEA-090" : "NORTHSEA-000", "A sea"}});
  }
  writeTob("S.TOB", ship);
  const auto remarks = [] {
    read("S");
    return told(tellRemarks);
  };
  remarks();
  // The file is read again at the end of each round, so the second round checks that a repeated
  // reading adds no further names and moves no diagram.
  for (int reading = 1; reading <= 2; reading++) {
    EXPECT_EQ(RSFWDC(90)->waveStatistics, "NORTHSEA");
    EXPECT_EQ(RSFWDC(0)->waveStatistics, "SCAT2");
    DirectoryScope common(settingsDirectory());
    EXPECT_EQ(readWaveStatistics("SCAT2")->cells[0].hs, 2);
    EXPECT_EQ(EFFLNA(WST::NAM).size(), 4u) << "with the two that the program has";
    EXPECT_EQ(count(remarks(), "stay at their headings"), 0);
  }
  // With this orientation the first diagram would belong to 0 instead of 90. The assignments made
  // before stay, and a remark tells so.
  DACHRC("STRUCT ORIENT", 90); // too late
  EXPECT_NE(remarks().find("is now: 90 (NORTHSEA) and 0 (SCAT2). "), std::string::npos);
}

// Ships at one site, with the same sea for all waves. The second one was analysed for other headings.
TEST_F(Import, KnownScatterDiagramsGoToOtherHeadings) {
  ResultRecords ship = analysedShip();
  const auto write = [&](const char* name, const std::vector<float>& waves) {
    // ship is captured by reference, so B.TOB also gets the waves that are added after A.TOB is
    // written. The diagrams differ in number and wave but hold the same sea.
    ResultRecords records = ship;
    for (float diagram = 1; float wave : waves)
      records.push_back({"WSCATTER", {11, diagram++, 1, wave, 1, 1, 1, 3, 3, 8, 1}});
    writeTob(name, records);
  };
  write("A.TOB", {3, 2}); // from 0 and 90 degrees
  for (float wave : {5.0f, 6.0f}) {
    ship.push_back(waveRecord(static_cast<int>(wave), 3, 0.78539816, wave == 5 ? 1 : 2, wave == 5 ? 1.0 : 0.5));
    ship.push_back({"W1MOTION", {16, 1, wave, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}});
  }
  write("B.TOB", {2, 5}); // from 90 and 45
  const auto remarks = [](const char* name) {
    read(name);
    return told(tellRemarks);
  };
  remarks("A");
  // B has its SCAT1 at 90, where A left SCAT2. Both are the same sea, so the assignment stays
  // without a remark, and 45 gets SCAT2.
  EXPECT_EQ(count(remarks("B"), "stay at their headings"), 0);
  for (float heading : {45.0f, 90.0f}) EXPECT_EQ(RSFWDC(heading)->waveStatistics, "SCAT2");
  // KAL-NA is not the sea in the file, so this time the reading has to tell what stays assigned.
  RSFWDC(45, {"", 0, "KAL-NA"});
  EXPECT_NE(remarks("B").find("is now: 90 (SCAT2) and 45 (KAL-NA). "), std::string::npos);
}

TEST_F(Import, NamesOfGeneralResponses) {
  // A place of more than eight digits, such as 123456789, turns into eight asterisks. The part
  // shows up in the names with StrPt or Section, and type 0 gets a general text.
  const struct {
    int type, component, place, part;
    const char* text;
  } cases[] = {{1, 6, 7, 0, "Dis_RZ_Node_7"},
               {2, 9, 7, 0, "Disp_Node_7"},
               {4, 30, 12, 3, "SIGEQU_Element_12_StrPt_3"},
               {5, 26, 1, 2, "HOOP_Element_1_StrPt_2"},
               {6, 10, 4, 2, "MXX_Element_4_Section_2"},
               {7, 5, 123456789, 0, "MY_Node_********"},
               {0, 1, 1, 1, "General response variable"}};
  for (const auto& each : cases)
    told([&] { EXPECT_EQ(RSGRNM(each.type, each.component, each.place, each.part), each.text); });
}
