// Records of a WAMIT run, in units, from files that tests/sessions/wamit.cpp does not have: of several bodies, of a
// body at forward speed, and of second order.

#include "resultfile/openresults.h"
#include "resultfile/resultfile.h"
#include "resultfile/wamitwriters.h"
#include "tools/wamitruns.h"

#include <gtest/gtest.h>
#include <map>

namespace {

constexpr float rho = 1000, L = 2, g = 10;
// Two pi divided by 10 s; the waves of 20 s have half of it.
constexpr float w = 0.62831853f; // at a period of 10 s

class WamitRecords : public testing::Test {
protected:
  // Reads the run R, whose waves are those of R.3.
  void read(const WamitChoice& choice = {}) {
    import.run.name = "R";
    // The steps depend on each other: the tables of RSPTAB need an open file, and RWREFS takes the
    // waves from R.3 before RWREAD turns the results into records for them.
    WamitFile forces(import.run, {".3"});
    ASSERT_NE(OPEN73("", "SCRATCH"), ResultFile::error);
    RSPTAB();
    ASSERT_TRUE(import.waves.RWREFS(forces, 201)) << forces.problem();
    ASSERT_TRUE(RWREAD(import, choice));
  }
  ~WamitRecords() override { CLOS73(); }

  static void expectRecord(std::string_view group, const References& references, const Record& expected) {
    Record record;
    EXPECT_EQ(GRES73(group, references, record), 0) << group;
    ASSERT_EQ(record.size(), expected.size()) << group;
    // The tolerance is relative to the expected word, so a word expected as 0 must be exactly 0.
    for (std::size_t i = 0; i < record.size(); i++)
      EXPECT_NEAR(record[i], expected[i], 1e-5 * std::abs(expected[i])) << group << " word " << i + 1;
  }

  TempDir dir;
  WamitImport import{.run = {}, .scale = {.density = rho, .length = L, .gravity = g}, .waves = {0.005f, 0.001f}};
};

} // namespace

TEST_F(WamitRecords, OfTwoBodies) {
  writeWaves("R.3", {10, 20}, {0, 90}, {{"1", 1, 0}});
  // Modes are numbered on through the bodies: 7 is mode 1 of body 2 and 12 its mode 6. Rotations
  // are divided by L, so the 3 of mode 4 becomes 1.5.
  writeWaves("R.4", {10, 20}, {0, 90}, {{"3", 1, 2}, {"4", 3, 4}, {"7", 5, 6}, {"12", 7, 8}});
  writeFile("R.1", "10 1 8 0.5 0.25\n20 1 8 0.5 0.25\n");
  read();
  // The direction changes fastest: combination 2 is the first period at 90 degrees, and
  // combination 3 the second period at 0.
  expectRecord("WDRESREF", {2}, {10, 2, 1, 2, 1, 2, 1.5707963f, 2, 1, w});
  expectRecord("WDRESREF", {3}, {10, 3, 1, 2, 1, 1, 0, 2, 2, w / 2});
  expectRecord("W1MOTION", {1, 4}, {16, 1, 4, 1, 0, 0, 0, 0, 1, 2, 3 / L, 4 / L, 0, 0, 0, 0});
  expectRecord("W1MOTION", {2, 4}, {16, 2, 4, 1, 5, 6, 0, 0, 0, 0, 0, 0, 0, 0, 7 / L, 8 / L});
  Record damping(42); // mode 1 of body 1 with mode 2 of body 2
  std::ranges::copy(Record{42, 2, 1, 2, 1, 21}, damping.begin());
  // Six words stand before the 36 of the matrix, which is stored by columns: row 1 of column 2 is
  // at 6 + 6 = 12. The value is 0.25 * 1000 * 0.62831853 * 8, about 1256.6.
  damping[12] = 0.25f * rho * w * L * L * L;
  expectRecord("W1MATRIX", {2}, damping);
}

TEST_F(WamitRecords, AtForwardSpeed) {
  // The values of the files with U are multiplied by t, about 0.314, and added to the others: 1 +
  // 3 * t is about 1.94.
  constexpr float speed = 5, t = speed * w / g;
  writeWaves("R.3", {10}, {0}, {{"1", 1, 0}});
  writeWaves("R.4", {10}, {0}, {{"3", 1, 2}});
  writeWaves("R.4U", {10}, {0}, {{"3", 3, 4}});
  writeWaves("R.6", {10}, {0}, {{"1", 1, 2}});
  writeWaves("R.6U", {10}, {0}, {{"1", 3, 4}});
  writeFile("R.fpt", "1 0 0 -1\n");
  std::string damping;
  // The nine components get the values 1 to 9, so that one in the wrong place is noticed. The
  // first six scale as forces, by 20000, and the last three as moments, by 40000.
  for (int i = 1; i <= 9; i++) damping += "10 0 0 1 1 0 0 " + std::to_string(i) + "\n";
  writeFile("R.8BD", damping);
  read({.speed = speed});
  expectRecord("W1MOTION", {1, 1}, {16, 1, 1, 1, 0, 0, 0, 0, 1 + 3 * t, 2 + 4 * t, 0, 0, 0, 0, 0, 0});
  expectRecord("WFLUIDKN", {1, 1}, {6, 1, 1, 1, rho * g * (1 + 3 * t), rho * g * (2 + 4 * t)});
  const float force = rho * g * L, moment = force * L;
  expectRecord(
      "W2WDDMAT", {1, 1},
      {12, 1, 1, force, 2 * force, 3 * force, 4 * force, 5 * force, 6 * force, 7 * moment, 8 * moment, 9 * moment});
}

// Of the waves 1 (10 s) and 2 (20 s) the files have the order 1, 2; the order 2, 1 follows from it.
TEST_F(WamitRecords, OfSecondOrder) {
  writeWaves("R.3", {10, 20}, {0}, {{"1", 1, 0}});
  writeFile("R.12s", "10 20 0 0 1 0 0 3 4\n");
  writeFile("R.12d", "10 20 0 0 1 0 0 3 4\n");
  writeFile("R.16d", "10 20 0 0 5 0 0 3 4\n10 20 0 90 5 0 0 5 6\n"); // at last in crossing seas
  writeFile("R.9", "10 0 0 1 0 0 7\n20 0 0 1 0 0 7\n");
  writeFile("R.13s", "10 20 0 0 8 0 0 3 4\n");
  read({.secondForces = 12, .secondPressures = true, .secondMotions = true, .sums = true, .differences = true});
  const float force = rho * g * L;
  // Combinations 1 and 2 are the waves themselves, so the first pair is 3 and its reverse 4.
  expectRecord("WDRESREF", {3}, {14, 3, 2, 2, 1, 1, 0, 1, 0, 2, 1, w, 2, w / 2});
  expectRecord("W2EXFSUM", {1, 3}, {16, 1, 3, 1, 3 * force, 4 * force, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  expectRecord("W2EXFSUM", {1, 4}, {16, 1, 4, 1, 3 * force, 4 * force, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  // Turning the pair round changes the sign of the imaginary part in a difference, but not in a
  // sum.
  expectRecord("W2EXFDIF", {1, 4}, {16, 1, 4, 1, 3 * force, -4 * force, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  // The 7 comes from R.9, the mean force of a wave paired with itself, and so has no imaginary
  // part.
  expectRecord("W2EXFDIF", {1, 5}, {16, 1, 5, 1, 7 * force, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  // Mode 5 is a rotation and is divided by L twice: 3 becomes 0.75.
  expectRecord("W2MOTDIF", {1, 3}, {16, 1, 3, 1, 0, 0, 0, 0, 0, 0, 0, 0, 3 / (L * L), 4 / (L * L), 0, 0});
  expectRecord("W2PANSUM", {1, 3, 8}, {8, 1, 3, 8, 8, 1, 3 * force / (L * L), 4 * force / (L * L)});
  constexpr float abeam = 1.5707963f;
  // The crossing pair of R.16d gets combinations of its own, 7 and the reverse 8, in which
  // directions and frequencies change places together.
  expectRecord("WDRESREF", {7}, {14, 7, 2, 2, 1, 1, 0, 2, abeam, 2, 1, w, 2, w / 2});
  expectRecord("WDRESREF", {8}, {14, 8, 2, 2, 1, 2, abeam, 1, 0, 2, 2, w / 2, 1, w});
}

// The formulas of the two conventions, with A the wave amplitude and V the volume.
TEST(WamitScale, BetweenConventions) {
  using enum WamitConversion;
  using enum WamitQuantity;
  constexpr float A = 0.5f, V = 4, frequency = 3;
  const WamitScale scale{.density = rho, .length = L, .amplitude = A, .gravity = g, .volume = V};
  struct Case {
    WamitConversion conversion;
    WamitQuantity quantity;
    float factor;
    float next; // for rotations
  };
  // With g = 10 and L = 2 this is the root of 5, about 2.236, which makes a frequency
  // dimensionless.
  const float root = std::sqrt(g / L);
  for (const auto& [conversion, quantity, factor, next] :
       {Case{wamitToLirak, addedMass, L * L * L / V, 0},
        {wamitToLirak, damping, L * L * L / V * frequency / root, 0},
        {wamitToLirak, velocity, root / frequency, 0},
        {wamitToLirak, drift, 1, 0},
        {unitsToLirak, restoring, L / (rho * V * g), 1 / (rho * V * g)},
        {unitsToLirak, motion, 1 / A, L / A},
        {lirakToUnits, damping, rho * V * root, rho * V * root * L},
        {lirakToUnits, force, rho * V * g * A / L, rho * V * g * A},
        {wamitToUnits, secondMotion, A * A / L, A * A / L / L}}) {
    // The first factor is for translations and the second for rotations; a next of 0 means that
    // the second is not checked. For a motion from units, 1 / A is 2 and L / A is 4.
    const WamitFactors factors = RWDIMF(scale, quantity, frequency, conversion);
    EXPECT_FLOAT_EQ(factors[0], factor);
    if (next != 0) {
      EXPECT_FLOAT_EQ(factors[1], next);
    }
  }
}
