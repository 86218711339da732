// From the files of an analysis to printed tables.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include <cstdint>
#include <cstring>
#include <filesystem>
#include <limits>
#include <sys/stat.h>

namespace {

// Checks the way from an analysis to printed tables by writing result files, having the program
// read them and comparing what it prints. A test builds a list of ResultRecords, often alters some
// words in it, and writes it as TOB, TOJ or TOQ. It then hands commands to type(), with the number
// that should be refused if there are such. The answer is looked for in session.out, in the table
// rows or in the HULL files. Rows of earlier type() calls stay, so row numbers run on within a
// test.
class ReadResults : public PrintedTables {
protected:
  // The rows of heave that analysedShip() stands for, at 5 m/s and 100 m: F = 5 / sqrt(981).
  void expectHeave(std::size_t row) const {
    // After the frequency come the real and imaginary parts, the amplitude and the phase in
    // degrees. For 0.6 and -0.8 that is sqrt(0.36 + 0.64) = 1 and atan2(-0.8, 0.6) = -53.130. The
    // second row of a pair leaves out name, direction and F, which are the same as above.
    expectRow(row, "HEAVE 0.00 0.160 0.500 0.000E+00 1.200E+00 1.200E+00 90.000");
    expectRow(row + 1, "1.000 -5.000E-01 0.000E+00 5.000E-01 180.000");
    expectRow(row + 2, "HEAVE 90.00 0.160 0.500 6.000E-01 -8.000E-01 1.000E+00 -53.130");
    expectRow(row + 3, "1.000 3.000E-01 4.000E-01 5.000E-01 53.130");
  }
};

// Two directions with two frequencies make four rows, the step by which callers of expectHeave()
// count.
const std::string printHeave = "PRINT RESPONSE-VARIABLE HEAVE ( 0 90 )\n";

} // namespace

TEST_F(ReadResults, OfAllThreeFiles) {
  const ResultRecords ship = analysedShip();
  writeTob("T1.TOB", ship);
  writeTob("WIDE.TOB", ship, 24);
  writeToj("T1.TOJ", ship);
  writeToq("T1.TOQ", ship);
  // Reading must do without the right to write, and the comparison of bytes at the end shows that
  // the file was left as it was.
  chmod("T1.TOQ", 0444);
  const std::string bytes = readFile("T1.TOQ");
  type("FILE READ TOB-FORMATTED ' ' WIDE\n" + printHeave + "FILE READ TOB-FORMATTED ' ' T1\n" + printHeave +
       "FILE READ TOJ-UNFORMATTED ' ' T1\n" + printHeave + "FILE READ TOQ-DIRECT-ACCESS ' ' T1\n" + printHeave +
       "SET PRINT PAGE-ORIENTATION LANDSCAPE\n" + printHeave);
  for (std::size_t row = 0; row < 16; row += 4) expectHeave(row);
  // 2 pi g / w^2
  expectRow(17, "1.000 -5.000E-01 0.000E+00 5.000E-01 180.000 6.283 61.638");
  // Each of the four reads makes a body of its own, though the ship is the same.
  EXPECT_TRUE(told("Current body is now: BODY4"));
  EXPECT_EQ(readFile("T1.TOQ"), bytes);
}

// What stands there as typed comes first, then the file in the folder; capitals before small letters.
TEST_F(ReadResults, FromAFolder) {
  std::filesystem::create_directory("run");
  const ResultRecords ship = analysedShip();
  writeTob("run/a.TOB", ship);
  writeTob("run/low.tob", ship);
  writeToj("run/a.toj", ship);
  writeToq("run/a.toq", ship);
  writeTob("pre_a.TOB", ship);
  // Folder and name are first joined as typed, so pre_ and a give pre_a.TOB. There is no runa.TOB
  // yet, so run/a.TOB is taken.
  type("FILE READ TOB run a\nFILE READ TOB run/ low\nFILE READ TOJ run a\nFILE READ TOQ run a\nFILE READ TOB pre_ "
       "a\n");
  EXPECT_TRUE(told("Current body is now: BODY5")) << session.out;

  // Now the joined name exists and wins, so the empty file is refused although run/a.TOB is still
  // there.
  writeFile("runa.TOB", "");
  type("FILE READ TOB run a\nFILE READ TOB run none\n", 2);
  EXPECT_TRUE(told("runa.TOB") && told("run/none.TOB")) << session.out;
}

TEST_F(ReadResults, OfDamagedFilesAreRefused) {
  const ResultRecords ship = analysedShip();
  writeTob("NOEND.TOB", ship, 16, FileEnd::missing);
  writeTob("T1.TOB", ship);
  writeToj("CUT.TOJ", ship);
  writeToq("CUT.TOQ", ship);
  for (const char* file : {"CUT.TOJ", "CUT.TOQ"}) resize_file(dir.path() / file, file_size(dir.path() / file) / 2);
  writeFile("EMPTY.TOB", "");
  type("FILE READ TOB ' ' NOEND\nFILE READ TOJ ' ' CUT\nFILE READ TOQ ' ' CUT\nFILE READ TOB ' ' EMPTY\n"
       "FILE READ TOQ ' ' NONE\nFILE READ TOB ' ' T1\n" +
           printHeave,
       5);
  EXPECT_EQ(count(session.out, "** Cannot open Results Interface File"), 5) << session.out;
  // The five refused files used up no number, so the first good one is BODY1.
  EXPECT_TRUE(told("Current body is now: BODY1"));
  expectHeave(0);

  // The rest of a file is read when the table of its motions has 9 references, or lies outside of the file.
  writeToq("BAD.TOQ", ship);
  const std::string bytes = readFile("BAD.TOQ");
  for (const auto& [place, value] : {std::pair{28, 9}, {43, 0x70}, {43, 0x80}}) {
    std::string damaged = bytes;
    damaged.at(damaged.find("W1MOTION") + static_cast<std::size_t>(place)) = static_cast<char>(value);
    writeFile("BAD.TOQ", damaged);
    // The read counts as refused, yet the body is kept with what could be read.
    type("FILE READ TOQ ' ' BAD\n", 1);
    EXPECT_TRUE(told("** The results interface file is damaged. Results may be missing.")) << session.out;
    EXPECT_TRUE(told("Current body is now: BODY1")) << session.out;
  }
}

// A terminal takes them for commands: "ESC [ 2 J" clears it, and U+009B is "ESC [" in one.
TEST_F(ReadResults, ControlCharactersOfTextsAreNeitherShownNorPrinted) {
  ResultRecords ship = twoBodies();
  for (ResultRecord& record : ship)
    if (!record.lines.empty()) record.lines[1] = "The\x1b[2J ship\x07 \xC2\x9B 2J";
  writeTob("T1.TOB", ship);
  type("FILE READ TOB ' ' T1\nPRINT DATA-SET\nSET PRINT DESTINATION FILE\nPRINT DATA-SET\n"
       "SET PRINT DESTINATION CSV-FILE\nPRINT DATA-SET\n");
  for (const std::string& text : {session.out, readFile("HULL.LIS"), readFile("HULL.csv")}) {
    // Each control character becomes one blank, even U+009B with its two bytes: between ship and
    // 2J stand two such blanks and two that were there before.
    EXPECT_TRUE(contains(text, "The [2J ship    2J")) << text;
    EXPECT_EQ(text.find_first_of("\x1b\x07\x9B"), std::string::npos) << text;
  }
}

// The total damping is the potential one at each frequency plus the viscous one.
TEST_F(ReadResults, MatricesOfABody) {
  ResultRecords ship = analysedShip();
  ship.push_back(matrixRecord(1, 1, 1, 1, 21, {{33, 2000}}));
  ship.push_back(matrixRecord(2, 1, 1, 2, 21, {{33, 3000}}));
  ship.push_back(matrixRecord(3, 1, 1, 0, 22, {{33, 500}, {35, 7}}));
  writeTob("M.TOB", ship);
  type("FILE READ TOB ' ' M\nPRINT MATRIX TOTAL-DAMPING SINGLE-ELEMENT 33\n"
       "PRINT MATRIX TOTAL-DAMPING FULL-MATRIX 0.5\nPRINT MATRIX BODY-MASS\n",
       1);
  // 2000 + 500 at 1 rad/s, and below it 3000 + 500 at 0.5 rad/s.
  expectRow(0, "1.000 2.500E+03 6.283E+00 6.164E+01");
  expectRow(1, "0.500 3.500E+03 1.257E+01 2.466E+02");
  expectRow(4, "3 0.000E+00 0.000E+00 3.500E+03 0.000E+00 7.000E+00 0.000E+00");
  expectRow(6, "5 0.000E+00 0.000E+00 0.000E+00 0.000E+00 0.000E+00 0.000E+00");
  EXPECT_TRUE(told("** Body mass matrix does not exist"));
}

TEST_F(ReadResults, SectionsPointsAndStructure) {
  ResultRecords ship = analysedShip();
  ship.push_back({"WSECTION", {5, 1, 1, 0, 12}});
  ship.push_back({"WFKPOINT", {5, 1, 10, 0, 0}});
  ship.push_back({"WFKPOINT", {5, 2, 10, 0, -5}});
  // Waves 1 to 4 are two directions with two frequencies each, so the results are given for all
  // four. The first word of a record counts its words, itself included: 11, 17 and 12 here.
  for (float wave : {1.0f, 2.0f, 3.0f, 4.0f}) {
    ship.push_back({"WGRESPON", {11, 1, 1, wave, 1, 101, 7, 5, 0, 1, 0}});
    ship.push_back({"W1SFORCE", {17, 1, 1, wave, 1, 1, 0, 2, 0, 3, 0, 4, 0, 5, 0, 0, 6}});
    for (float point : {1.0f, 2.0f}) // 9.81 x 1025: that of a wave of 1 m
      ship.push_back({"WFLUIDKN", {12, wave, point, 1, 10055.25f, 0, 0, 0, 0, 0, 0, 0}});
  }
  writeTob("G.TOB", ship);
  type("FILE READ TOB ' ' G\nPRINT RESPONSE-VARIABLE ( ELEV1 SECL126 ) 0\nPRINT OVERVIEW RESPONSE-VARIABLE\n");
  // A pressure of 10055.25 divided by 9.81 x 1025 is an elevation of 1 m.
  expectRow(0, "ELEV1 0.00 0.160 0.500 1.000E+00 0.000E+00 1.000E+00 0.000");
  // Component 6 is the last pair of the record, 0 and 6: purely imaginary, and so at 90 degrees.
  expectRow(2, "SECL126 0.00 0.160 0.500 0.000E+00 6.000E+00 6.000E+00 90.000");
  for (const char* line :
       {"GRES1    MY_Node_101", "SECL121  Sectional force in section  12",
        "ELEV1    Sea surface elevation in point FKPT1", "PVEL23   Particle velocity in point     FKPT2"})
    EXPECT_TRUE(told(line)) << session.out;
  EXPECT_FALSE(told("ELEV2")) << "it lies below the surface";
}

// In water of 30 m: w^2 = g k tanh(30 k), so k = 0.03342 at 0.5 rad/s. At encounter the frequency is w + U w^2 / g.
TEST_F(ReadResults, AbscissaeAndUnits) {
  ResultRecords ship = analysedShip();
  ship[0].words = {5, 9.81f, 1025, 1, 30};
  // Words 4 to 15 are the real and imaginary parts of six motions in turn, so 10 and 12 are real
  // parts.
  for (ResultRecord& record : ship)
    if (record.group == "W1MOTION") record.words[10] = record.words[12] = 0.1f; // roll and pitch, in radians
  writeTob("D.TOB", ship);
  const std::string option = "DEFINE PRESENTATION-OPTION ", print = "PRINT RESPONSE-VARIABLE ( PITCH ROLL ) 0\n";
  type("FILE READ TOB ' ' D\n" + option + "RESPONSE-VARIABLE ORDINATE-UNITS DEGREES\n" + print + option +
       "ABSCISSA-AXIS WAVE-LENGTH\n" + print + option + "ABSCISSA-AXIS ENCOUNTER\n" + print + option +
       "ABSCISSA-AXIS ORDINARY\n" + print);
  // 0.1 x 180 / pi = 5.730 degrees. Each print gives four rows, two for PITCH and two for ROLL.
  expectRow(0, "PITCH 0.00 0.160 0.500 5.730E+00 0.000E+00 5.730E+00 0.000");
  expectRow(2, "ROLL 0.00 0.160 0.500 5.730E+00 0.000E+00 5.730E+00 0.000");
  // 2 pi / 0.03342 = 188.0 m.
  expectRow(6, "ROLL 0.00 0.160 188.029 5.730E+00 0.000E+00 5.730E+00 0.000");
  // 0.5 + 5 x 0.25 / 9.81 = 0.627 rad/s.
  expectRow(10, "ROLL 0.00 0.160 0.627 5.730E+00 0.000E+00 5.730E+00 0.000");
  // The last row is that of 1 rad/s, or 1 / (2 pi) = 0.159 Hz.
  expectRow(15, "0.159 5.730E+00 0.000E+00 5.730E+00 0.000");
}

// They follow the square of the waves, so they have no response spectrum, by no way round either.
TEST_F(ReadResults, MeanDriftForcesAreNotCombined) {
  ResultRecords ship = analysedShip();
  for (float wave : {1.0f, 2.0f, 3.0f, 4.0f}) ship.push_back({"W2HDRIFT", {6, 1, wave, 500, 0, 0}});
  writeTob("D.TOB", ship);
  type("FILE READ TOB ' ' D\nCREATE RESPONSE-VARIABLE A 'x' FIRST-DERIVATED HDRFT1\n"
       "CREATE RESPONSE-VARIABLE B 'x' GENERAL-COMBINATION ( HEAVE 1 HDRFT1 1 )\n"
       "CREATE RESPONSE-VARIABLE C 'x' GENERAL-COMBINATION ( HEAVE 2 )\nPRINT OVERVIEW RESPONSE-VARIABLE\n",
       2);
  EXPECT_TRUE(told("** HDRFT1   is a mean drift force\n      Derivation terminated")) << session.out;
  EXPECT_TRUE(told("** HDRFT1   is a mean drift force\n      Combination terminated")) << session.out;
  EXPECT_FALSE(told("\nA  ") || told("\nB  ")) << session.out;
  // C is a combination too, but without the drift force, and is made.
  EXPECT_TRUE(told("\nC  ")) << session.out;
}

TEST_F(ReadResults, UpToTheMostFrequencies) {
  ResultRecords ship = analysedShip();
  std::erase_if(ship,
                [](const ResultRecord& record) { return record.group == "WDRESREF" || record.group == "W1MOTION"; });
  int wave = 0;
  // The count runs on over headings and loops, so a wave has a number of its own, which its motion
  // record repeats.
  const auto add = [&](int heading, double radians, double frequency) {
    wave++;
    ship.push_back(waveRecord(wave, heading, radians, wave, frequency));
    ship.push_back({"W1MOTION", {16, 1, static_cast<float>(wave), 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}});
  };
  for (int i = 1; i <= 201; i++) add(1, 0, 0.01 * i);
  for (int i = 1; i <= 10; i++) add(2, 1.5707963, 0.1 * i);
  writeTob("F.TOB", ship);
  for (int i = 202; i <= 500; i++) add(1, 0, 0.01 * i);
  writeTob("MORE.TOB", ship);
  type("SET PRINT DESTINATION FILE\nFILE READ TOB ' ' F\n" + printHeave);
  std::string listing = readFile("HULL.LIS");
  // 201 frequencies at 0 degrees and 10 at 90 degrees.
  EXPECT_EQ(count(listing, " 1.000E+00  0.000E+00  1.000E+00    0.000"), 211) << listing;

  // Of more than that both ends stay, as a short sea needs the upper one.
  type("SET PRINT DESTINATION FILE\nFILE READ TOB ' ' MORE\n" + printHeave);
  EXPECT_TRUE(told("an even\n      choice between them are kept for the wave directions 0.0.")) << session.out;
  listing = readFile("HULL.LIS");
  // The 500 at 0 degrees are cut to 201, and the 10 of the other direction stay.
  EXPECT_EQ(count(listing, " 1.000E+00  0.000E+00  1.000E+00    0.000"), 211) << listing;
  // From 500 to 201 an even step is 499 / 200 = 2.495 places, so 0.030 follows 0.010 and 4.980
  // comes before 5.000.
  for (const char* frequency : {" 0.010 ", " 0.030 ", " 4.980 ", " 5.000 "})
    EXPECT_EQ(count(listing, std::string(frequency) + "  1.000E+00"), 1) << frequency;
}

TEST_F(ReadResults, BodiesAreChosenWhateverTheyAreCalled) {
  ResultRecords bodies = twoBodies();
  for (ResultRecord& record : bodies)
    if (!record.lines.empty()) record.lines[0] = record.lines[0] == "Hull" ? "FENÊTRE" : "No 2 (aft)";
  writeTob("TWO.TOB", bodies);
  // The first name is cut short after a letter of two bytes; the second has blanks and brackets
  // and stands in quotes.
  type("FILE READ TOB ' ' TWO\nSELECT DATA-SET FENÊ\nPRINT RESPONSE-VARIABLE HEAVE 90\n"
       "SELECT DATA-SET 'NO 2 (AFT)'\nPRINT DATA-SET\n");
  expectRow(0, "HEAVE 90.00 0.160 0.500 6.000E-01 -8.000E-01 1.000E+00 -53.130");
  EXPECT_TRUE(told("Current data set is : NO 2 (AFT)")) << session.out;
  // The journal gets the full name for the short one that was typed.
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "SELECT DATA-SET FENÊTRE\n"));
}

// A real analysis needs more than the 64 MB that a directory has by itself.
TEST_F(ReadResults, ABodyHasRoomForLargeModels) {
  writeTob("T1.TOB", analysedShip());
  type("FILE READ TOB ' ' T1\n");
  const std::string file = readFile("HULL.MOD");
  std::int32_t words = 0; // of the second directory's slot in the file's header
  std::memcpy(&words, &file.at(4 * (28 + 23 + 2)), sizeof words);
  // 2^27 words of 4 bytes are 512 MB, eight times the 64 MB.
  EXPECT_GE(words, 1 << 27);
}

TEST_F(ReadResults, SeveralBodiesOrNone) {
  ResultRecords bodies = twoBodies();
  writeTob("TWO.TOB", bodies);
  for (ResultRecord& record : bodies) // the last result of the second body is too short
    if (record.group == "W1MOTION" && record.words[1] == 2 && record.words[2] == 4)
      record.words.assign({6, 2, 4, 1, 0, 0});
  writeTob("HALF.TOB", bodies);
  writeTob("T1.TOB", analysedShip());
  type("FILE READ TOB ' ' HALF\nPRINT DATA-SET\nFILE READ TOB ' ' TWO\nPRINT RESPONSE-VARIABLE HEAVE 90\n"
       "SELECT DATA-SET HULL\nPRINT RESPONSE-VARIABLE HEAVE 90\n"
       "PRINT MATRIX ADDED-MASS HULL SINGLE 33\nPRINT MATRIX ADDED-MASS HULL-BARGE SINGLE 33\n"
       "PRINT MATRIX ADDED-MASS BARGE-HULL SINGLE 33\nPRINT MATRIX ADDED-MASS BARGE SINGLE 33\n"
       "FILE READ TOB ' ' T1\n",
       2);
  EXPECT_TRUE(told("** Results Interface File: a record W1MOTION cannot be read"));
  // The fault lies in the last result of the second body, so the refusal must also undo what was
  // read before it.
  EXPECT_EQ(rows.at(0), (Cells{"COMMON", "Directory", "1", "for", "Common", "Data"}))
      << "nothing of the damaged file";
  EXPECT_TRUE(told("Current data set is : COMMON"));
  // The two rows of COMMON come first. After the read of TWO the second body is current, and
  // SELECT brings back the first.
  expectRow(2, "HEAVE 90.00 0.000 0.500 3.000E-01 -4.000E-01 5.000E-01 -53.130");
  expectRow(4, "HEAVE 90.00 0.160 0.500 6.000E-01 -8.000E-01 1.000E+00 -53.130");
  // The order of a pair matters: HULL-BARGE gives 20 and BARGE-HULL 30.
  for (std::size_t i = 0; i < 4; i++)
    EXPECT_EQ(rows.at(6 + i).at(1), (Cells{"1.000E+01", "2.000E+01", "3.000E+01", "4.000E+01"}[i]));
  EXPECT_TRUE(told("may only contain one multiple body")) << "that is full";
}

// A model keeps no room for what it did not get.
TEST_F(ReadResults, ADamagedFileLeavesNothingBehind) {
  ResultRecords ship = largeAnalysis(1);
  writeToj("T1.TOJ", ship);
  // Searching from the end puts the fault late in the file, when much of the body has been read.
  const auto last = std::ranges::find(ship.rbegin(), ship.rend(), "W1SFORCE", &ResultRecord::group);
  // The new list is built from the old words before it replaces them.
  last->words = {6, last->words[1], last->words[2], last->words[3], 1, 0}; // too short
  writeToj("CUT.TOJ", ship);
  const auto sizeAfter = [this](const std::string& commands, int refused) {
    type("CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n" + commands + "PRINT DATA-SET\n", refused);
    return std::filesystem::file_size("HULL.MOD");
  };
  const auto without = sizeAfter("", 0);
  EXPECT_EQ(sizeAfter("FILE READ TOJ ' ' CUT\nFILE READ TOJ ' ' CUT\nFILE READ TOJ ' ' CUT\n", 3), without);
  // Two calls have printed so far, with two rows each.
  EXPECT_EQ(rows.size(), 4u) << "twice COMMON";
  const auto whole = sizeAfter("FILE READ TOJ ' ' T1\n", 0);
  // A whole file read after a cut one must take up the same room as it does by itself.
  EXPECT_EQ(sizeAfter("FILE READ TOJ ' ' CUT\nFILE READ TOJ ' ' T1\n", 1), whole);
}

// Statistics of what is no number would come out as 0, without a word.
TEST_F(ReadResults, ValuesThatAreNoNumbersAreRefused) {
  ResultRecords ship = analysedShip();
  std::string commands;
  for (const float wrong : {std::numeric_limits<float>::quiet_NaN(), std::numeric_limits<float>::infinity()}) {
    // The length of the commands so far tells the files apart: W0, then W42.
    const std::string name = "W" + std::to_string(commands.size());
    ship.back().words[8] = wrong;
    writeToj(name + ".TOJ", ship);
    writeToq(name + ".TOQ", ship);
    commands += "FILE READ TOJ ' ' " + name + "\nFILE READ TOQ ' ' " + name + "\n";
  }
  writeTob("LARGE.TOB", analysedShip());
  std::string text = readFile("LARGE.TOB");
  // The new text has the same length, so the columns stay in place; 1.2E+39 is beyond the largest
  // float, about 3.4E+38.
  text.replace(text.rfind("1.20000005E+00"), 14, "1.20000005E+39");
  writeFile("LARGE.TOB", text);
  type(commands + "FILE READ TOB ' ' LARGE\nPRINT DATA-SET\n", 5);
  EXPECT_EQ(count(session.out, "a record W1MOTION cannot be read\n      A value is no number, or infinite."), 4)
      << session.out;
  EXPECT_TRUE(told("LARGE.TOB\n      Line 39: This number is too large.")) << session.out;
  EXPECT_EQ(rows.size(), 2u) << "no data set but COMMON";
}

TEST_F(ReadResults, WhatAFileLacksIsSaid) {
  ResultRecords ship = analysedShip();
  ship.insert(ship.begin(), {"", {1, 2, 3, 4}}); // as if its first card were lost
  // The name is one letter short, so the group is unknown; it is named in a message and the rest
  // is read.
  ship.push_back({"W1MOTON", {4, 1, 1, 1}});
  writeTob("LOST.TOB", ship);
  std::erase_if(ship, [](const ResultRecord& record) { return record.group == "WBODCON"; });
  writeTob("NOBODY.TOB", ship);
  type("FILE READ TOB ' ' LOST\n" + printHeave + "FILE READ TOB ' ' NOBODY\n", 2);
  expectHeave(0);
  EXPECT_EQ(count(session.out, "** Line 1 belongs to no record"), 2) << session.out;
  EXPECT_EQ(count(session.out, "* Records of unknown data groups are left out: W1MOTON."), 2) << session.out;
  EXPECT_TRUE(told("** The file has no bodies (records WBODCON) and no scatter diagrams")) << session.out;
}

// Each run begins with point 1. In z a point moves by heave less x times the pitch: 10 x 0.1 for run A and 77 x 0.1
// for run B.
TEST_F(ReadResults, PointsOfAFurtherRunStayWhereTheyAre) {
  const auto writeRun = [](const std::string& name, float x) {
    ResultRecords ship = analysedShip();
    for (ResultRecord& record : ship)
      if (record.group == "W1MOTION")
        record.words = {16, 1, record.words[2], 1, 0, 0, 0, 0, 0, 0, 0, 0, 0.1f, 0, 0, 0};
    // Point 1 lies elsewhere in each run and gets a new name, FKPT3, in the second. Point 2 has
    // the same place in both and stays FKPT2.
    ship.push_back({"WFKPOINT", {5, 1, x, 0, 0}});
    ship.push_back({"WFKPOINT", {5, 2, 20, 0, -5}});
    for (float wave : {1.0f, 2.0f, 3.0f, 4.0f})
      for (float point : {1.0f, 2.0f}) ship.push_back({"WFLUIDKN", {6, wave, point, 1, 10055.25f, 0}});
    writeTob(name, ship);
  };
  writeRun("A.TOB", 10);
  writeRun("B.TOB", 77);
  type("FILE READ TOB ' ' A\nFILE READ TOB ' ' B\nPRINT OVERVIEW RESPONSE-VARIABLE\n"
       "CREATE RESPONSE-VARIABLE A '' COMBINED-MOTION FKPT1 * DISPLACEMENT ABSOLUTE Z\n"
       "CREATE RESPONSE-VARIABLE B '' COMBINED-MOTION FKPT3 * DISPLACEMENT ABSOLUTE Z\n"
       "SET PRINT PAGE-ORIENTATION PORTRAIT\nPRINT RESPONSE-VARIABLE ( A B ) 0\nFILE READ TOB ' ' B\n");
  EXPECT_TRUE(told("other names: 1 is FKPT3.")) << session.out;
  EXPECT_TRUE(told("PRES1    Pressure calculated in point   FKPT3")) << session.out;
  EXPECT_TRUE(told("ELEV1    Sea surface elevation in point FKPT3")) << session.out;
  EXPECT_TRUE(told("PRES2    Pressure calculated in point   FKPT2")) << session.out;
  // The overview may add rows before these, so the two tables of two rows are counted from the
  // end.
  const std::size_t first = rows.size() - 4;
  // -10 x 0.1 = -1 and -77 x 0.1 = -7.7; both are negative, so the phase is 180 degrees.
  expectRow(first, "A 0.00 0.160 0.500 -1.000E+00 0.000E+00 1.000E+00 180.000");
  expectRow(first + 2, "B 0.00 0.160 0.500 -7.700E+00 0.000E+00 7.700E+00 180.000");
}
