// A ship that moves: she meets the waves at other frequencies than they have, and from ahead others than from astern.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

namespace {

// Sets up seas and responses whose results can be worked out by hand or compared with each other,
// and checks the tables and remarks that the program prints. Loops put the rows of a table
// together as text, type() runs them as commands, and the printed numbers come back in rows, read
// through number() or expectRow(). One test takes its ship from TOB files instead, which must be
// written before the script reads them.
class ShipUnderWay : public PrintedTables {
protected:
  // Row and column count from 0. A missing cell throws and fails the test, while a text that is no
  // number gives 0.
  double number(std::size_t row, std::size_t column) const { return std::atof(rows.at(row).at(column).c_str()); }
};

} // namespace

// With the exponents 5 and 4 a General Gamma spectrum is the Pierson-Moskowitz spectrum by another name.
TEST_F(ShipUnderWay, MeetsTheSameWavesInTheSameSea) {
  // Each row has speed, heading, frequency, amplitude and phase. The amplitude is 20 up to 1.9
  // rad/s and 0 from 2 rad/s on.
  std::string variable = "CREATE RESPONSE-VARIABLE RUN 'x' USER-SPECIFIED SPEED-INCLUDED 5000 (\n";
  for (const char* heading : {"0", "180"})
    for (const char* value : {"0.2 20", "1.9 20", "2 0", "3 0"})
      variable += "1 " + std::string(heading) + " " + value + " 0\n";
  // The text is still empty in the first round, which creates the fatigue analysis. The second
  // round has to change it, as it exists by then.
  std::string fatigue;
  for (const char* shape : {"PIERSON-MOSKOWITZ", "GENERAL-GAMMA 5 4"})
    fatigue += "ASSIGN WAVE-SPECTRUM-SHAPE SC " + std::string(shape) + " ALL\n" +
               (fatigue.empty() ? "CREATE" : "CHANGE") +
               " LONG-TERM-FATIGUE RUN ( 0 180 ) SN3\nPRINT LONG-TERM-FATIGUE RUN 31536000 SUMMARY\n";
  type("DEFINE FREQUENCY-RANGE 0.2 3\n" + variable +
       ")\nCREATE WAVE-SPECTRUM A 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
       "CREATE WAVE-SPECTRUM B 'x' GENERAL-GAMMA SINGLE 4 8 5 4\n"
       "CREATE RESPONSE-SPECTRUM RUN ( 0 180 ) ( A B ) NONE\nPRINT RESPONSE-SPECTRUM *\n"
       "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
       "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.7 6 10 0.3 )\n"
       "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-STATISTICS 180 SC\n" +
       fatigue);
  // Two headings in two seas give rows 0 to 3, sea A before sea B. Each of the two fatigue prints
  // adds three rows, from 4 and from 7 on. The comparisons below rely on this order.
  ASSERT_EQ(rows.size(), 10u) << session.out;
  for (std::size_t heading : {0u, 1u}) {
    for (std::size_t column : {2u, 3u, 4u, 5u}) // period, m0, m1, m2
      EXPECT_NEAR(number(heading, column), number(heading + 2, column), 0.01 * number(heading, column))
          << session.out;
    EXPECT_NEAR(number(heading + 4, 4), number(heading + 7, 4), 0.01 * number(heading + 4, 4)) << session.out;
  }
  EXPECT_LT(number(0, 2), 0.7 * number(1, 2)) << "from ahead the waves come faster";
}

// Results of half the circle serve for the other half, too, but only mirrored ones are right.
TEST_F(ShipUnderWay, NeedsTheOtherHalfOfTheCircle) {
  ResultRecords ship = analysedShip();
  // Adds waves 5 and 6 from 135 degrees (3 x 0.7853982 rad), each with a motion record that
  // repeats the number of its wave.
  for (int i : {1, 2}) {
    ship.push_back(waveRecord(4 + i, 3, 3 * 0.7853982, i, 1.0 / i));
    ship.push_back({"W1MOTION", {16, 1, 4.0f + static_cast<float>(i), 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0}});
  }
  writeTob("MOVES.TOB", ship);
  // The two files differ in this word only, so MOVES must be written before it is set to 0.
  ship[1].words.back() = 0;
  writeTob("RESTS.TOB", ship);
  const std::string respond = "CREATE RESPONSE-SPECTRUM HEAVE 0 PM C2\n";
  type("CREATE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 2\n"
       "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
       "FILE READ TOB ' ' RESTS\n" +
       respond + "FILE READ TOB ' ' MOVES\n" + respond + "CHANGE RESPONSE-VARIABLE MIRROR HEAVE\n" + respond);
  EXPECT_EQ(count(session.out, "using: HEAVE  Dir=0.0"), 3) << session.out;
  // Three spectra are made, but only two bring the remark.
  EXPECT_EQ(count(session.out, "* There are no results for waves from the other side: HEAVE."), 2) << session.out;
}

// All waves come from 270 degrees.
TEST_F(ShipUnderWay, WavesFromUnknownDirectionsAreNotLostInSilence) {
  // ALL gets results at all four headings, HALF only at 0, 90 and 180 degrees. The sea has its
  // energy at 270 degrees, where HALF knows nothing.
  std::string sea, all, half;
  for (int heading = 0; heading < 360; heading += 90) {
    const std::string at = " " + std::to_string(heading);
    sea += at + " 0.2 0" + at + " 0.6 " + (heading == 270 ? "4" : "0") + at + " 1 0";
    const std::string unit = at + " 0.2 1 0" + at + " 1 1 0";
    all += unit;
    if (heading <= 180) half += unit;
  }
  type("CREATE WAVE-SPECTRUM TD 'x' 2D-USER-SPECIFIED (" + sea + " )\n" +
       "CREATE RESPONSE-VARIABLE ALL 'x' USER-SPECIFIED 100 (" + all + " )\n" +
       "CREATE RESPONSE-VARIABLE HALF 'x' USER-SPECIFIED 100 (" + half + " )\n" +
       "CREATE RESPONSE-SPECTRUM ( ALL HALF ) 0 TD NONE\nPRINT RESPONSE-SPECTRUM ( 1 2 )\n");
  // The moments are those of a single frequency, 0.6 rad/s: 0.4 x 0.6 = 0.24, 0.4 x 0.36 = 0.144
  // and 0.4 x 0.1296 = 0.05184. The height is 4 x sqrt(0.4) = 2.530, the period 2 pi / 0.6 =
  // 10.472.
  expectRow(0, "1 2.530E+00 10.472 4.000E-01 2.400E-01 1.440E-01 5.184E-02"); // a quarter of 4 x 0.4
  EXPECT_TRUE(told("left out: HALF (180 to 360 degrees)")) << session.out;
}

// Of all speeds that are known, an analysis of workability takes one, and says which.
TEST_F(ShipUnderWay, WorksAtTheLowestSpeed) {
  std::string variable;
  for (const char* speed : {"0.1", "0.3"})
    for (const char* frequency : {"0.2", "3"})
      variable += std::string(speed) + " 0 " + frequency + (speed[2] == '1' ? " 1 0 " : " 9 0 ");
  type("DEFINE FREQUENCY-RANGE 0.2 3\nCREATE RESPONSE-VARIABLE SP 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( " +
       variable +
       ")\nCREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 0.6 6 8 0.4 )\n"
       "ASSIGN WAVE-STATISTICS 0 SC\nCREATE WORKABILITY CRANE 'x' ( SP 4 ) 0\nPRINT WORKABILITY-ANALYSIS CRANE\n");
  EXPECT_TRUE(told("Only the lowest speed is analysed, the Froude number  0.100")) << session.out;
  // With amplitude 1 the response is as high as the sea: 2 m stays below the limit of 4, 6 m does
  // not, which leaves the 0.6 of the lower sea. At the higher speed even 2 m would give 18, and
  // nothing would be left. The criterion is in the last row, behind those of the seas.
  expectRow(rows.size() - 1, "SP 4.000E+00 60.00");
}
