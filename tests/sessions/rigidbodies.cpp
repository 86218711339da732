// The motions of bodies from their matrices and the exciting forces.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include <algorithm>

namespace {

class EquationSolver : public PrintedTables {
protected:
  // Adds a matrix that has the same value for each motion.
  void diagonal(int first, int second, int wave, int code, float value) {
    std::vector<MatrixElement> elements;
    for (int element = 11; element <= 66; element += 11) elements.push_back({element, value});
    records.push_back(matrixRecord(++matrices_, first, second, wave, code, elements));
  }

  void force(float body, float wave, float real, float imaginary = 0) {
    ResultRecord record{"W1EXFORC", {16, body, wave, 1}};
    for (int mode = 1; mode <= 6; mode++) record.words.insert(record.words.end(), {real, imaginary});
    records.push_back(record);
  }

  // analysedShip() at rest, with waves of 1.0 and 0.5 rad/s from 90 and from 0 degrees.
  void floatFreely() {
    records = analysedShip();
    for (ResultRecord& record : records)
      if (record.group == "WBODCON") record.words.back() = 0;
    diagonal(1, 1, 1, 12, 500);
    diagonal(1, 1, 2, 12, 700);
    diagonal(1, 1, 1, 21, 200);
    diagonal(1, 1, 2, 21, 300);
    for (float wave : {1.0f, 3.0f}) force(1, wave, 3000, 500);
    for (float wave : {2.0f, 4.0f}) force(1, wave, 2600, 1000);
  }

  ResultRecords records;

private:
  int matrices_ = 0;
};

constexpr const char* printHeave = "PRINT RESPONSE-VARIABLE HEAVE 0\n";

} // namespace

// F / (C - w^2 (M + A) + i w B), with M = 1000 and C = 8000 + 1000 of the anchors: at 0.7 rad/s
// F = 2760 + 800 i, A = 620, B = 260.
TEST_F(EquationSolver, MotionsFollowFromMatricesAndForces) {
  floatFreely();
  diagonal(1, 1, 0, 11, 1000);
  diagonal(1, 1, 0, 31, 8000);
  diagonal(1, 1, 0, 32, 1000);
  records.push_back({"WBODCON", {7, 2, 1, 1, 1, 1, 5}}); // under way, in waves from the side
  for (float wave : {1.0f, 2.0f})
    records.push_back({"W1MOTION", {16, 2, wave, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}});
  writeTob("S.TOB", records);
  type(std::string("FILE READ TOB ' ' S\n") + "CREATE RESPONSE-VARIABLE HVEL 'x' FIRST-DERIVATED HEAVE\n" +
           "RUN EQUATION-SOLVER 0 ( 1.00001 0.7 1 )\n" + printHeave + // 0.5 keeps its 1.2 i
           "RUN EQUATION-SOLVER ( 0 90 ) 0.4\n"
           "RUN EQUATION-SOLVER ( 0 90 ) ORIGINAL-FREQUENCIES\n" +
           printHeave +
           "CHANGE MATRIX RESTORING 33 500\n" // nothing but the damping holds it at 1.0
           "RUN EQUATION-SOLVER 0 ORIGINAL-FREQUENCIES\n" +
           printHeave + "CHANGE MATRIX BODY-MATRIX 35 200\nPRINT MATRIX BODY-MASS\n",
       1);
  ASSERT_EQ(rows.size(), 13u) << session.out;
  expectRow(0, "HEAVE 0.00 0.000 0.500 0.000E+00 1.200E+00 1.200E+00 90.000");
  expectRow(1, "0.700 3.383E-01 8.998E-02 3.501E-01 14.894");
  expectRow(2, "1.000 4.015E-01 5.596E-02 4.054E-01 7.935");
  EXPECT_TRUE(told("is outside the frequency range of the excitation forces")) << session.out;
  expectRow(3, "HEAVE 0.00 0.000 0.500 3.052E-01 1.113E-01 3.248E-01 20.035");
  expectRow(4, "1.000 4.015E-01 5.596E-02 4.054E-01 7.935");
  expectRow(6, "1.000 2.500E+00 -1.500E+01 1.521E+01 -80.538");
  expectRow(9, "3 0.000E+00 0.000E+00 1.000E+03 0.000E+00 2.000E+02 0.000E+00");
  EXPECT_EQ(count(session.out, "Variables made from others stay as they were: HVEL."), 3) << session.out;
  EXPECT_EQ(count(session.out, "The motions at speed stay as"), 3) << session.out;
  EXPECT_EQ(count(session.out, "Until RUN EQUATION-SOLVER * ORIGINAL-FREQUENCIES the motions stay"), 2)
      << session.out;
  const std::string journal = readFile("HULL.JNL");
  EXPECT_EQ(count(journal, "RUN EQUATION-SOLVER"), 3) << journal;
}

// Each ship has one more result that the equation solver does not compute, the first one none.
TEST_F(EquationSolver, SaysWhatKeepsTheOldMooring) {
  const auto result = [](const char* group, float wave, std::size_t words) {
    ResultRecord record{group, {static_cast<float>(words), 1, wave, 1}};
    record.words.resize(words, 1);
    return record;
  };
  const ResultRecord slowDrift = result("W2MOTDIF", 5, 16);
  const std::vector<ResultRecords> others = {{},
                                             {pairOfWaves(5, 0, 0, 0.5f, 0.5f), slowDrift},
                                             {result("W2HDRIFT", 1, 6)},
                                             {result("W2MDRIFT", 1, 9)},
                                             {{"WGRESPON", {11, 1, 1, 1, 1, 101, 7, 5, 0, 1, 0}}}};
  floatFreely();
  diagonal(1, 1, 0, 31, 8000);
  std::string commands;
  for (std::size_t i = 0; i < others.size(); i++) {
    ResultRecords ship = records;
    ship.insert(ship.end(), others[i].begin(), others[i].end());
    const std::string name = "S" + std::to_string(i);
    writeTob(name + ".TOB", ship);
    commands += "FILE READ TOB ' ' " + name + "\nCHANGE MATRIX RESTORING 11 500\n";
  }
  type(commands);

  EXPECT_EQ(count(session.out, "the motions stay"), 5) << session.out;
  EXPECT_EQ(count(session.out, "Second order results, drift forces, forces in sections, pressures"), 4)
      << session.out;
}

// What a user may find in the files of an analysis; the imported motions stay as they are.
TEST_F(EquationSolver, StopsBeforeItStoresWrongMotions) {
  floatFreely();
  writeTob("NOMASS.TOB", records);
  diagonal(1, 1, 0, 11, 1000);
  diagonal(1, 1, 0, 31, 1500);
  ResultRecords aheadOnly = records; // 90 degrees come after 0
  std::erase_if(aheadOnly, [](const ResultRecord& each) { return each.group == "W1EXFORC" && each.words[2] < 3; });
  writeTob("AHEAD.TOB", aheadOnly);
  for (ResultRecord& record : records) // nothing holds it at 1.0 rad/s
    if (record.group == "W1MATRIX" && record.words[5] == 21) record.words[6] = 0;
  writeTob("LOOSE.TOB", records);
  std::erase_if(records, [](const ResultRecord& record) { return record.group == "W1EXFORC"; });
  writeTob("NOFORCE.TOB", records);
  std::string commands;
  for (const char* file : {"NOMASS", "LOOSE", "NOFORCE", "AHEAD"})
    commands += "FILE READ TOB ' ' " + std::string(file) + "\nRUN EQUATION-SOLVER ( 0 90 ) ORIGINAL\n" + printHeave;
  type(commands, 4);
  EXPECT_TRUE(told("** Body mass matrix does not exist")) << session.out;
  EXPECT_TRUE(told("* Singular system of equations for frequency 1.00")) << session.out;
  EXPECT_TRUE(told("** Number of excitation forces is not 6\n      The equation solver is terminated"));
  ASSERT_EQ(rows.size(), 8u) << session.out;
  for (std::size_t row = 0; row < 8; row += 2)
    expectRow(row, "HEAVE 0.00 0.000 0.500 0.000E+00 1.200E+00 1.200E+00 90.000");
  EXPECT_EQ(count(readFile("HULL.JNL"), "RUN"), 0);
}

// The other ship has waves from 270 degrees. Roll has them, too, once it is mirrored, and the forces have not.
TEST_F(EquationSolver, PassesOverWavesOfOtherShips) {
  floatFreely();
  diagonal(1, 1, 0, 11, 1000);
  diagonal(1, 1, 0, 31, 8000);
  writeTob("ONE.TOB", records);
  for (ResultRecord& record : records)
    if (record.group == "WDRESREF" && record.words[6] > 0) record.words[6] *= 3;
  writeTob("TWO.TOB", records);
  const std::string solve = "RUN EQUATION-SOLVER * ORIGINAL-FREQUENCIES\n";
  type("FILE READ TOB ' ' ONE\nFILE READ TOB ' ' TWO\nSELECT DATA-SET BODY1\n" + solve +
           "CHANGE RESPONSE-VARIABLE MIRROR ROLL\n" + solve + "CHANGE RESPONSE-VARIABLE MIRROR FORCE*\n" + solve +
           "PRINT RESPONSE-VARIABLE HEAVE 270\n",
       1);
  EXPECT_TRUE(contains(session.err, "wave direction 270.")) << session.err;
  EXPECT_TRUE(told("** CHANGE RESPONSE-VARIABLE MIRROR FORCE* adds the forces from the other side\n")) << session.out;
  EXPECT_EQ(count(readFile("HULL.JNL"), "RUN EQUATION-SOLVER INCLUDE * ORIGINAL-FREQUENCIES"), 2);
  EXPECT_EQ(rows.size(), 2u) << session.out;
}

// Heave of both at 1.0 rad/s: (100 - 10 - 10) x - 20 y = 100 and -30 x + (100 - 10 - 40) y = 200.
// The database has them in the order of their names, the file has HULL first.
TEST_F(EquationSolver, BodiesActOnEachOther) {
  records = twoBodies();
  for (ResultRecord& record : records)
    if (record.group == "WBODCON") record.words.back() = 0;
  std::erase_if(records, [](const ResultRecord& record) { return record.group == "W1MATRIX"; });
  float added = 0;
  for (int first : {1, 2})
    for (int second : {1, 2}) {
      diagonal(first, second, 1, 12, added += 10);
      diagonal(first, second, 1, 21, 0);
    }
  for (int body : {1, 2}) {
    diagonal(body, body, 0, 11, 10);
    diagonal(body, body, 0, 31, 100);
    force(static_cast<float>(body), 1, 100 * static_cast<float>(body));
  }
  writeTob("TWO.TOB", records);
  type("FILE READ TOB ' ' TWO\nRUN EQUATION-SOLVER 90 0.9\nRUN EQUATION-SOLVER 90 1\nPRINT RESPONSE-VARIABLE HEAVE "
       "90\n"
       "SELECT DATA-SET HULL\nPRINT RESPONSE-VARIABLE HEAVE 90\n",
       1);
  EXPECT_TRUE(told("Frequency .900     is outside")) << session.out; // there is only one
  ASSERT_EQ(rows.size(), 4u) << session.out;
  expectRow(1, "1.000 5.588E+00 0.000E+00 5.588E+00 0.000");
  expectRow(3, "1.000 2.647E+00 0.000E+00 2.647E+00 0.000");
}
