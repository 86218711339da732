// What is created and changed: values that were typed twice, and results that belong to something else by now. The user
// is told once, and only where there is something to tell.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

namespace {

class Changes : public PrintedTables {
protected:
  // The text, wherever its lines break.
  int times(const std::string& text) const {
    std::string said;
    for (const std::string& word : words(session.out)) said += word + " ";
    return static_cast<int>(count(said, text));
  }
};

const std::string heave = "CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n";

} // namespace

TEST_F(Changes, KeepBothValuesOfOneFrequencyAndSaySo) {
  type(heave + "CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.5 2 0 )\n"
               "CHANGE RESPONSE-VARIABLE H 'x' 0 ( 0.7 2 0 )\n" // the jump is known by now
               "PRINT RESPONSE-VARIABLE H 0\n"
               "CREATE WAVE-SPECTRUM JUMP 'x' USER-SPECIFIED ( 0.5 1 0.5 2 1.5 1 )\n"
               "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.5 2 8 0.2 2 7 0.3 )\n");
  EXPECT_EQ(rows.size(), 4u) << session.out;
  EXPECT_EQ(times("H has several values for one frequency and keeps them all: 0.5 rad/s. To replace a value, use "
                  "OVERWRITE."),
            1)
      << session.out;
  EXPECT_EQ(times("JUMP has several values for one frequency and keeps them all: 0.5 rad/s."), 1) << session.out;
  EXPECT_EQ(times("SC has several values for one cell and keeps them all: Hs 2.0 and period 7.0."), 1) << session.out;
}

// U = Fn sqrt(g L): 0.3 sqrt(9.81 x 100) = 9.40 m/s.
TEST_F(Changes, SayWhichSpeedAFroudeNumberIs) {
  const std::string values = " 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( 0.3 0 0.5 1 0 0.3 0 1 1 0 )\n";
  writeTob("SHIP.TOB", analysedShip());
  type("CREATE RESPONSE-VARIABLE A" + values + "FILE READ TOB ' ' SHIP\nCREATE RESPONSE-VARIABLE B" + values);
  EXPECT_EQ(times("length of 1.0 m. It comes from results that are read, and none were: 0.3 is 0.94 m/s"), 1)
      << session.out;
  EXPECT_EQ(times("length of 100.0 m, from the results that were read: 0.3 is 9.4 m/s"), 1) << session.out;
}

// MIRROR forgets which variables it mirrored last, and negative headings are shown.
TEST_F(Changes, MirrorOnlyWhatIsNamed) {
  writeTob("SHIP.TOB", analysedShip());
  type("FILE READ TOB ' ' SHIP\nCHANGE RESPONSE-VARIABLE MIRROR HEAVE\nCHANGE RESPONSE-VARIABLE MIRROR SWAY\n"
       "CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( -90 0.5 1 0 -90 1 1 0 )\n"
       "PRINT RESPONSE-VARIABLE HEAVE ( 0 -90 )\n");
  EXPECT_EQ(times("Response variable HEAVE for Froude number"), 1) << session.out;
  EXPECT_EQ(times("Wave direction -90 is not available"), 1) << session.out;
}
