// From the files of a WAMIT run to printed tables.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"
#include "tools/wamitruns.h"

#include <filesystem>

namespace {

// Run W: 12 periods from 4 to 15 s in two directions. Characteristic length L = 2 m, gravity g = 9.80 m/s2, density of
// the water rho = 1025 kg/m3. Expected numbers are values of the files times the factors beside them.
// Files of further results often have a single period here; the others are missed, which counts as refused.
class ReadWamit : public PrintedTables {
protected:
  ReadWamit() {
    for (int period = 4; period <= 15; period++) periods.push_back(period);
    writeFile("W.GDF", "A barge\n2.0 9.80\n0 0\n4\n");
    writeWaves("W.3", periods, headings, {{"1", 1.5, 0}, {"5", 0.25, 0}});
    writeWaves("W.4", periods, headings, {{"5", 0.4, 0}});
  }

  std::vector<double> periods;
  std::vector<double> headings{0, 90};
};

const std::string readRun = "FILE READ WAMIT-RESULTS ' ' W\n";

// Values at the last period of one direction, 15 s: w = 0.419 rad/s.
const std::string pitch = "PRINT RESPONSE-VARIABLE PITCH 0\n";
const std::string firstPitch = "PITCH 0.00 0.000 0.419 2.000E-01 0.000E+00 2.000E-01 0.000"; // 0.4 / L

} // namespace

TEST_F(ReadWamit, ForcesAndMotions) {
  type(readRun + "PRINT RESPONSE-VARIABLE ( PITCH FORCE1 FORCE5 ) ( 0 90 )\nDEFINE CONSTANTS GRAVITY\n\n");
  ASSERT_EQ(rows.size(), 72u) << session.out;
  expectRow(0, firstPitch);
  expectRow(24, "FORCE1 0.00 0.000 0.419 6.027E+04 0.000E+00 6.027E+04 0.000"); // rho g L^2
  expectRow(48, "FORCE5 0.00 0.000 0.419 2.009E+04 0.000E+00 2.009E+04 0.000"); // rho g L^3
  EXPECT_TRUE(told("/9.8/")) << session.out;
}

// A run says no density, and one without geometry no length and gravity either: they may be another ship's.
TEST_F(ReadWamit, SaysWhoseConstantsItTakes) {
  std::filesystem::copy_file("W.3", "BARE.3");
  ResultRecords tonnesAndFeet = analysedShip();
  tonnesAndFeet[0].words = {5, 32.2f, 2, 0, 0};
  writeTob("T1.TOB", tonnesAndFeet);
  type("FILE READ WAMIT ' ' BARE\n" + readRun + "FILE READ TOB ' ' T1\nFILE READ WAMIT ' ' BARE\n" +
       "PRINT RESPONSE-VARIABLE FORCE1 0\nDEFINE CONSTANTS WATER-DENSITY 1000\n..\n" + readRun);
  for (const char* text :
       {"    * There is no geometry file:\n      BARE.GDF\n"
        "      Unless its ULEN is 1 and gravity 9.81, rotations and forces are wrong.\n",
        "      Unless its ULEN is 2 and gravity 32.2, rotations and forces are wrong.\n",
        "Default values for gravity and characteristic length used.\n"
        "      Gravity:                   9.81\n      Characteristic length:     1.00\n",
        "    * Gravity is now 9.8 in place of 9.81, also for the results of BODY1.",
        "    * Gravity is now 32.2 in place of 9.8, also for the results of BODY1 and\n      BODY2.",
        "    * Present values for gravity and characteristic length used.\n"
        "      Gravity:                   32.2, from the results of BODY3\n"
        "      Characteristic length:     2.00, from the results of BODY2\n"
        "      Water density:             2.00, from the results of BODY3\n",
        "      Water density:            1.000E+03, as defined before\n"
        "      Water depth:               infinite\n"})
    EXPECT_TRUE(told(text)) << text << session.out;
  expectRow(0, "FORCE1 0.00 0.000 0.419 3.864E+02 0.000E+00 3.864E+02 0.000"); // 1.5 rho g L^2
}

// At 10 s, w = 0.62832 rad/s.
TEST_F(ReadWamit, Matrices) {
  writeFile("W.1", " -1.0 3 3 9.0\n  0.0 3 3 8.0\n 10.0 3 3 0.75 0.3\n 10.0 3 5 0.2 0\n 10.0 5 5 0.1 0.05\n");
  type(readRun +
           "PRINT MATRIX ADDED-MASS FULL-MATRIX 0.628319\nPRINT MATRIX POTENTIAL-DAMPING FULL-MATRIX 0.628319\n",
       1);
  expectRow(2, "3 0.000E+00 0.000E+00 6.150E+03 0.000E+00 3.280E+03 0.000E+00"); // rho L^3, rho L^4
  expectRow(4, "5 0.000E+00 0.000E+00 0.000E+00 0.000E+00 3.280E+03 0.000E+00"); // rho L^5
  expectRow(8, "3 0.000E+00 0.000E+00 1.546E+03 0.000E+00 0.000E+00 0.000E+00"); // w rho L^3
  expectRow(10, "5 0.000E+00 0.000E+00 0.000E+00 0.000E+00 1.030E+03 0.000E+00");
  EXPECT_TRUE(told("zero and infinite period are left out")) << session.out;

  writeFile("W.1", " -1.0 3 3 9.0\n  0.0 3 3 8.0\n");
  type(readRun + pitch, 1);
  EXPECT_TRUE(told("** There are results for     0 of    12 waves in the file:\n      W.1")) << session.out;
  expectRow(12, firstPitch);
}

TEST_F(ReadWamit, DriftForces) {
  writeFile("W.8", "10 0 0 1 0.12 0 0.12 0\n10 0 0 2 0 0 0 0\n10 0 0 6 0.05 0 0.05 0\n"
                   "10 0 90 1 9 0 9 9\n10 0 90 2 9 0 9 9\n10 0 90 6 9 0 9 9\n");
  writeFile("W.9", "10 0 0 3 0.12 0 0.12\n10 0 0 -3 9 0 9\n10 0 0 4 0.05 0 0.05\n");
  type(readRun + "PRINT RESPONSE-VARIABLE ( DRIFT3 DRIFT4 HDRFT1 HDRFT6 ) 0\n", 1);
  ASSERT_EQ(rows.size(), 4u) << session.out;
  expectRow(0, "HDRFT1 0.00 0.000 0.628 2.411E+03"); // rho g L
  expectRow(1, "HDRFT6 0.00 0.000 0.628 2.009E+03"); // rho g L^2
  expectRow(2, "DRIFT3 0.00 0.000 0.628 2.411E+03");
  expectRow(3, "DRIFT4 0.00 0.000 0.628 2.009E+03");
}

// A velocity is g / (L w) times the file's value, a quarter of a period ahead.
TEST_F(ReadWamit, PressuresAndVelocitiesInTheWater) {
  writeWaves("W.6", {10}, {0}, {{"1", 0.4, 0}, {"2", 0.3, 0}});
  writeFile("W.fpt", " 1 5.0 0.0 0.0\n 2 5.0 0.0 -3.0\n");
  writeWaves("W.7x", {10}, {0}, {{"1", 0, 0}, {"2", 0, 0}});
  writeWaves("W.7y", {10}, {0}, {{"1", 0, 0}, {"2", 0, 0}});
  writeWaves("W.7z", {10}, {0}, {{"1", 0.2, -0.1}, {"2", 0, 0}});
  type(readRun + "PRINT RESPONSE-VARIABLE ( ELEV1 PRES1 PRES2 PVEL13 ) 0\nPRINT OVERVIEW RESPONSE-VARIABLE\n", 1);
  expectRow(0, "ELEV1 0.00 0.000 0.628 4.000E-01 0.000E+00 4.000E-01 0.000");
  expectRow(1, "PRES1 0.00 0.000 0.628 4.018E+03 0.000E+00 4.018E+03 0.000"); // rho g
  expectRow(2, "PRES2 0.00 0.000 0.628 3.014E+03 0.000E+00 3.014E+03 0.000");
  expectRow(3, "PVEL13 0.00 0.000 0.628 7.799E-01 1.560E+00 1.744E+00 63.435");
  EXPECT_FALSE(told("ELEV2")) << "it lies below the surface";
}

TEST_F(ReadWamit, PressuresOnPanels) {
  writeWaves("W.5p", periods, headings, {{"1 1", 0.1, 0}, {"1 2", 0.2, 0}, {"2 1", 0.3, 0}});
  type(readRun + "PRINT RESPONSE-VARIABLE ( PS1P1 PS1P2 PS2P1 ) ( 0 90 )\n");
  ASSERT_EQ(rows.size(), 72u) << session.out;
  expectRow(0, "PS1P1 0.00 0.000 0.419 1.005E+03 0.000E+00 1.005E+03 0.000"); // rho g
  expectRow(24, "PS1P2 0.00 0.000 0.419 2.009E+03 0.000E+00 2.009E+03 0.000");
  expectRow(48, "PS2P1 0.00 0.000 0.419 3.014E+03 0.000E+00 3.014E+03 0.000");
}

// Solvers of different ages and settings write the same run in different ways.
TEST_F(ReadWamit, HoweverTheRunWasWritten) {
  std::vector<double> frequencies;
  for (double period : periods) frequencies.push_back(2 * 3.14159265358979 / period);
  const std::string motions = readFile("W.4");
  std::string otherEnds;
  for (char c : motions) otherEnds += c == '\n' ? std::string("\0\r\n", 3) : std::string(1, c == ' ' ? '\t' : c);
  std::string commands = readRun + pitch;
  const auto add = [&](const std::string& name) {
    writeFile(name + ".gdf", "\n2.0, 9.80 ULEN GRAV\n");
    commands += "FILE READ WAMIT-RESULTS ' ' " + name + "\n" + pitch;
  };
  add("TITLE");
  writeFile("TITLE.4", " WAMIT Numeric output -- Filename: title.4   12-Jan-2026\n\n" + otherEnds);
  add("FORCES2");
  writeWaves("FORCES2.2", periods, headings, {{"1", 1, 0}});
  writeFile("FORCES2.4", motions);
  std::filesystem::create_directory("RUN");
  add("RUN/FREQ");
  writeFile("RUN/CONFIG.WAM", "! IPEROUT=4\n IPERIN=1\n iperout = 2! rad/s\n");
  writeWaves("RUN/FREQ.4", frequencies, headings, {{"5", 0.4, 0}});
  add("RUN/PERIOD");
  writeFile("RUN/PERIOD.CFG", "IPEROUT=1\n");
  writeFile("RUN/PERIOD.4", motions);
  std::filesystem::create_directory("NAMED"); // where fnames.wam has the .cfg of one run
  writeFile("NAMED/FNAMES.WAM", "..\\NAMED\\Common.cfg\r\nHULL.pot\r\nLast.frc\r\n");
  writeFile("NAMED/common.CFG", "IPEROUT=2\n");
  add("NAMED/LAST");
  writeFile("NAMED/LAST.cfg", "IPERIN=1\n");
  writeFile("NAMED/LAST.4", readFile("RUN/FREQ.4"));
  add("NAMED/FIRST");
  writeFile("NAMED/FIRST.4", motions);
  std::filesystem::create_directory("NEXT"); // where the next run has no results yet
  writeFile("NEXT/fnames.wam", "NEXT.cfg\nNEXT.pot\nNEXT.frc\n");
  writeFile("NEXT/NEXT.cfg", "IPEROUT=2\n");
  writeFile("NEXT/DONE.frc", "");
  add("NEXT/DONE");
  writeFile("NEXT/DONE.4", motions);
  add("NEXT/OWN");
  writeFile("NEXT/OWN.cfg", "IPERIN=1\n");
  writeFile("NEXT/OWN.4", motions);
  type(commands);
  ASSERT_EQ(rows.size(), 12 * 9u) << session.out;
  for (std::size_t run = 0; run < 9; run++) expectRow(12 * run, firstPitch);
}

// As typed, and where a newcomer leaves out the "/".
TEST_F(ReadWamit, FromAFolder) {
  std::filesystem::create_directory("run1");
  for (const char* extension : {".GDF", ".3", ".4"})
    std::filesystem::rename(std::string("W") + extension, std::string("run1/W") + extension);
  type("FILE READ WAMIT-RESULTS run1 W\n" + pitch + "FILE READ WAMIT-RESULTS run1/ W\n" + pitch);
  ASSERT_EQ(rows.size(), 24u) << session.out;
  expectRow(0, firstPitch);

  writeWaves("run1W.4", periods, headings, {{"5", 0.2, 0}}); // the name as typed comes first, without geometry
  type("FILE READ WAMIT-RESULTS run1 W\n" + pitch + "FILE READ WAMIT-RESULTS run1 X\n", 1);
  expectRow(24, "PITCH 0.00 0.000 0.419 2.000E-01 0.000E+00 2.000E-01 0.000");
  EXPECT_TRUE(told("run1/X.4")) << session.out;
}

// A run's file can be a pipe or a device. The writer sends Ctrl-C once the program reads, and never ends.
TEST_F(ReadWamit, CtrlCEndsAFileWithoutEnd) {
  type("!mkfifo W.cfg\n!(echo IPERIN=1; kill -INT $PPID; yes) > W.cfg &\n" + readRun, 1);
  EXPECT_TRUE(told("reading was interrupted")) << session.out;
}

// A name that is cut may be that of another run.
TEST_F(ReadWamit, FromFoldersWithLongNames) {
  std::string folder = dir.path().string();
  for (int depth = 0; depth < 5; depth++) folder += "/" + std::string(200, 'f');
  std::filesystem::create_directories(folder);
  for (const char* extension : {".GDF", ".3", ".4"})
    std::filesystem::copy_file(std::string("W") + extension, folder + "/SPAR_10" + extension);
  writeWaves(folder + "/SPAR_1.4", periods, headings, {{"5", 0.1, 0}});
  type("FILE READ WAMIT-RESULTS '" + folder + "/' SPAR_10\n" + pitch);
  expectRow(0, firstPitch);
  type(journalCommands("HULL.JNL"));
  ASSERT_EQ(rows.size(), 24u) << session.out;
  expectRow(12, firstPitch);
}

TEST_F(ReadWamit, DamagedFilesAreRefusedWithTheirLine) {
  const std::string good = "10 0 1 1 0 1 0\n";
  struct Case {
    std::string extension, text, told;
  };
  const std::vector<Case> cases = {
      {"GDF", "title\n2.0\n", "X0.GDF, line 2: the characteristic length and gravity are missing"},
      {"GDF", "title\n0 9.8\n", "X1.GDF, line 2: length and gravity must be numbers above 0"},
      {"cfg", "IPEROUT=3\n", "X2.cfg, line 1: the results are for wave numbers"},
      {"3", "", "X3.3, line 1: there are no results"},
      {"3", good + "10 90 1 1 0 1\n", "X4.3, line 2: 6 values in place of 7"},
      {"3", good + "10 90 1 1 0 1 0 0\n", "X5.3, line 2: 8 values in place of 7"},
      {"3", good + "10 90 1 1 0 O.5 0\n", "X6.3, line 2: \"O.5\" is no number"},
      {"3", "1O 0 1 1 0 1 0\n" + good, "X7.3, line 1: \"1O\" is no number"},
      {"3", good + "10 90 1 1 0 NaN 0\n", "X8.3, line 2: \"NaN\" is no number"},
      {"3", good + "10 90 1 1 0 1E99 0\n", "X9.3, line 2: \"1E99\" is no number"},
      {"3", good + "10 90 0 1 0 1 0\n", "X10.3, line 2: there is no mode 0"},
      {"3", good + "10 90 1" + std::string(100, '\0') + " 1 0 1 0\n", "X11.3, line 2: the line is damaged"},
      {"1", "11.5 3 3 1 1\n", "X12.1, line 1: the exciting forces or motions have no such wave"},
      {"1", "10 3 1 1\n", "X13.1, line 1: 4 values in place of 5"},
  };
  std::string commands;
  for (std::size_t i = 0; i < cases.size(); i++) {
    const std::string name = "X" + std::to_string(i);
    for (const char* extension : {".GDF", ".3", ".4"})
      std::filesystem::copy_file(std::string("W") + extension, name + extension);
    writeFile(name + "." + cases[i].extension, cases[i].text);
    commands += "FILE READ WAMIT-RESULTS ' ' " + name + "\n";
  }
  std::filesystem::create_directory("LIST"); // its fnames.wam may have named a .cfg
  writeFile("LIST/fnames.wam", std::string(100, '\0'));
  std::filesystem::copy_file("W.4", "LIST/W.4");
  commands += "FILE READ WAMIT-RESULTS LIST W\n";
  type(commands + "FILE READ WAMIT-RESULTS ' ' NONE\nPRINT DATA-SET\n" + readRun + pitch,
       static_cast<int>(cases.size()) + 2);
  EXPECT_TRUE(told("LIST/fnames.wam, line 1: the line is damaged")) << session.out;
  for (const Case& each : cases) EXPECT_TRUE(told(each.told)) << each.told << "\n" << session.out;
  EXPECT_TRUE(told("** Error locating WAMIT results file:\n      NONE.4")) << session.out;
  EXPECT_EQ(rows.at(0), (Cells{"COMMON", "Directory", "1", "for", "Common", "Data"})) << "nothing of a damaged run";
  expectRow(2, firstPitch);
}

// The exciting forces are enough for an analysis: what cannot be used beside them is named and left out.
TEST_F(ReadWamit, WhatIsWrongBesideTheForcesIsLeftOut) {
  writeFile("W.4", "10 0 5 1 0 1 0\n10 0 5 1 0\n");
  writeWaves("W.6", {10}, {0}, {{"1", 0.4, 0}});
  writeWaves("W.7x", {10}, {0}, {{"1", 0.4, 0}});
  writeWaves("W.5p", {10}, {0, 45}, {{"1 1", 0.4, 0}});
  type(readRun + "PRINT OVERVIEW RESPONSE-VARIABLE\n", 1);
  for (const char* text :
       {"W.4, line 2: 5 values", "files that are missing: W.fpt", "No match found for direction:\n        45.0 ",
        "W.5p, line 2: the exciting forces or motions have no such wave", "FORCE1"})
    EXPECT_TRUE(told(text)) << text << "\n" << session.out;
  for (const char* text : {"PITCH", "PRES1", "PS1P1"}) EXPECT_FALSE(told(text)) << text;
}

// A file that ends too early would give zeros for the rest of its last wave.
TEST_F(ReadWamit, WavesWithoutAllTheirResultsAreLeftOut) {
  std::string forces = readFile("W.3");
  forces.resize(forces.rfind('\n', forces.size() - 2) + 1);
  writeFile("W.3", forces);
  type(readRun + "PRINT RESPONSE-VARIABLE FORCE1 ( 0 90 )\n", 1);
  EXPECT_TRUE(told("** Incomplete results for     1 waves are left out. The first end in:\n      W.3, line 47"))
      << session.out;
  ASSERT_EQ(rows.size(), 23u) << session.out;
  expectRow(12, "FORCE1 90.00 0.000 0.449 6.027E+04 0.000E+00 6.027E+04 0.000");
}

TEST_F(ReadWamit, WavesThatAFileLacksAreMissed) {
  writeWaves("W.4", {4, 5, 6}, headings, {{"5", 0.4, 0}});
  type(readRun, 1);
  EXPECT_TRUE(told("   ** There are results for     6 of    24 waves in the file:\n      W.4")) << session.out;
}

// Beyond the six motions: shapes in which the hull bends, or the motions of another body.
TEST_F(ReadWamit, FurtherModesAreToldOnce) {
  const auto run = [&](int last) {
    std::vector<WamitItem> modes;
    for (int mode = 1; mode <= last; mode++) modes.push_back({std::to_string(mode), 0.1, 0});
    for (const char* file : {"W.3", "W.4"}) writeWaves(file, periods, headings, modes);
  };
  run(9);
  type(readRun);
  EXPECT_TRUE(told("    * Generalized modes from WAMIT cannot be\n      converted. Mode numbers   7 to   9 are"))
      << session.out;
  run(12);
  type(readRun, 1);
  EXPECT_EQ(count(session.out, "   ** Multi body results"), 1) << session.out;
}

// 500 frequencies from 0.01 to 5 rad/s; a response variable has room for 201.
TEST_F(ReadWamit, MoreFrequenciesThanThereIsRoomFor) {
  std::string forces, matrices;
  for (int i = 500; i >= 1; i--) {
    const std::string period = std::to_string(2 * 3.14159265358979 / (0.01 * i)), value = std::to_string(0.01 * i);
    forces += period + " 0 3 0 0 " + value + " 0\n";
    matrices += period + " 3 3 " + value + " 0\n";
  }
  for (const char* file : {"W.3", "W.4"}) writeFile(file, forces);
  writeFile("W.1", matrices);
  type("SET PRINT DESTINATION FILE\n" + readRun + "PRINT RESPONSE-VARIABLE ( HEAVE FORCE3 ) 0\n" +
       "PRINT MATRIX ADDED-MASS SINGLE-ELEMENT 33\n");
  EXPECT_TRUE(told("    * The results are for   500 frequencies.   299 of them are left out")) << session.out;
  const std::string listing = readFile("HULL.LIS");
  EXPECT_EQ(count(listing, "  0.000E+00  "), 2 * 201); // the imaginary parts
  for (const char* row : {"0.010   1.000E-02", "0.030   3.000E-02", "4.980   4.980E+00", "5.000   5.000E+00",
                          "5.000   2.009E+05", "5.000  4.100E+04", "4.980  4.084E+04", "0.010  8.200E+01"})
    EXPECT_EQ(count(listing, row), 1) << row;
}

// The most probable largest surge in three hours, sqrt(2 m0 ln N) with the spectrum and the motions of the example's
// formulas integrated numerically: 2.838 m.
TEST_F(ReadWamit, TheExampleRunsWithoutAWarning) {
  std::filesystem::copy(examplesFolder() / "spar", "spar");
  type(readFile(examplesFolder() / "spar.txt"));
  EXPECT_NEAR(std::stod(rows.back().at(3)), 2.838, 0.005) << session.out;
  EXPECT_FALSE(told("\n    * ")) << session.out;
  EXPECT_FALSE(told("\n   ** ")) << session.out;
}

// A sea of 8 m and 10 s, and a run that ends too early. The rest of the formulas' integral, and what the tail of the
// response spectrum lets expect beyond the last period, each over what was found: heave 0.00 and 0.00 (30 s), 0.98 and
// 1.5 (20 s); surge 0.03 and 0.12 (20 s), 0.87 and 1.0 (15 s).
TEST_F(ReadWamit, ResultsThatEndWhereTheSparStillAnswers) {
  struct Case {
    double longest; // period
    const char* range;
    const char* remark;
  };
  const Case cases[] = {
      {30, "0.2094", ""},
      {20, "0.3142",
       "* Response of HEAVE is still high at 0.31 rad/s, where its results end:\n      longer waves are"},
      {15, "0.4189",
       "* Response of HEAVE and SURGE is still high at 0.42 rad/s, where its\n      results end: longer"},
  };
  for (const auto& [longest, range, remark] : cases) {
    for (const auto& file : std::filesystem::directory_iterator(examplesFolder() / "spar")) {
      std::istringstream lines(readFile(file.path()));
      std::string kept;
      for (std::string line; std::getline(lines, line);)
        if (file.path().extension() == ".GDF" || std::atof(line.c_str()) < longest + 0.1) kept += line + "\n";
      writeFile(file.path().filename().string(), kept);
    }
    type("FILE READ WAMIT ' ' SPAR\nCREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 8 10\n"
         "CREATE WAVE-SPECTRUM GG 'x' GENERAL-GAMMA SINGLE 8 10 5 4\n"
         "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 1 5 0.9 8 10 0.1 )\n"
         "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
         "CREATE RESPONSE-SPECTRUM ( HEAVE SURGE ) 0 PM1 NONE\nCREATE RESPONSE-CO-SPECTRUM HEAVE SURGE 0 PM1 NONE\n"
         "CREATE RESPONSE-SPECTRUM ( HEAVE SURGE ) 0 GG NONE\n"
         "CREATE SHORT-TERM-RESPONSE ( HEAVE SURGE ) 0 PM 1 1 NONE\n"
         "CREATE LONG-TERM-RESPONSE NO-WEIBULL-FIT ( HEAVE SURGE ) 0\n"
         "CREATE WORKABILITY CRANE 'x' ( HEAVE 1 SURGE 1 ) 0\n");
    EXPECT_TRUE(told("New seas get the range of its results, " + std::string(range) + " to 1.571 rad/s"));
    EXPECT_EQ(count(session.out, "is still high"), *remark ? 6 : 0) << session.out;
    EXPECT_TRUE(told(remark)) << session.out;
  }
}
