// Response variables made from others, specific points and speed-reduction curves, as a user types them.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

class Definitions : public testing::Test {
protected:
  // The session, from the first prompt on.
  static std::string type(const std::string& commands, const std::string& name = "HULL",
                          const std::string& status = "NEW", int refused = 0) {
    const Session session =
        runProgram({"/INTERFACE=LINE", "/NAME=" + name, "/STATUS=" + status}, commands + "FILE EXIT\n");
    EXPECT_EQ(std::ranges::count(session.err, '\n'), refused) << session.err;
    return session.out.substr(std::min(session.out.find("\n# "), session.out.size()));
  }

  TempDir dir;
};

} // namespace

// A response of 1 at all frequencies has the moments of the sea; its derivative has m2 for m0. What moves together has
// a correlation of 1, a motion and its velocity have none.
TEST_F(Definitions, OfVariablesFromOthers) {
  const std::string commands = "DEFINE FREQUENCY-RANGE 0.2 3\n"
                               "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                               "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 0 0.2 1 0 0 3 1 0 )\n"
                               "CREATE RESPONSE-VARIABLE VEL 'v' FIRST-DERIVATED UNIT\n"
                               "CREATE RESPONSE-VARIABLE TWICE 't' GENERAL-COMBINATION ( UNIT 2 )\n"
                               "CREATE RESPONSE-SPECTRUM ( UNIT VEL ) 0 PM1 NONE\n"
                               "CREATE RESPONSE-CO-SPECTRUM UNIT TWICE 0 PM1 NONE\n"
                               "CREATE RESPONSE-CO-SPECTRUM UNIT VEL 0 PM1 NONE\n";
  const std::string prints = "PRINT RESPONSE-SPECTRUM ( 1 2 )\nPRINT RESPONSE-CO-SPECTRUM ( 1 2 )\n";
  type(commands);
  const std::string shown = type(prints, "HULL", "OLD");
  EXPECT_TRUE(contains(shown, "1  3.997E+00   8.178  9.985E-01")) << shown;
  EXPECT_TRUE(contains(shown, "2  3.071E+00   5.697  5.894E-01")) << shown;
  EXPECT_TRUE(contains(shown, "1  1.997E+00  1.000E+00  9.985E-01  3.994E+00")) << shown;
  EXPECT_TRUE(contains(shown, "2  0.000E+00  0.000E+00  9.985E-01  5.894E-01")) << shown;
}

// The sixteenths of a quarter circle have three decimals. All are offered, and each is found.
TEST_F(Definitions, OfDirectionsBetweenTheDegrees) {
  std::string commands = "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                         "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 (\n";
  for (int i = 0; i <= 16; i++)
    for (const char* frequency : {"0.1", "1"}) commands += std::to_string(i * 5.625) + " " + frequency + " 1 0\n";
  const std::string shown = type(commands + ")\nCREATE RESPONSE-SPECTRUM UNIT * PM1 NONE\n");
  EXPECT_EQ(count(shown, "using: UNIT"), 17) << shown;
}

// A dialog with a matrix begins empty each time.
TEST_F(Definitions, DoNotInheritRows) {
  const std::string shown = type("CREATE SPEED-REDUCTION-CURVE A 'x' ( 4 0.2 6 0.1 )\n"
                                 "CREATE SPEED-REDUCTION-CURVE B 'x' ( 5 0.2 7 0.1 )\n"
                                 "PRINT SPEED-REDUCTION B\n"
                                 "CREATE RESPONSE-VARIABLE SA 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( 0.1 0 1 1 0 )\n"
                                 "CREATE RESPONSE-VARIABLE SB 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( 0.2 0 1 1 0 )\n"
                                 "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
                                 "CREATE RESPONSE-SPECTRUM SB 0 PM1 NONE\n");
  EXPECT_TRUE(contains(shown, "B           5.000")) << shown;
  EXPECT_FALSE(contains(shown, "Nothing to print")) << shown; // though no direction has the curve
  EXPECT_EQ(count(shown, "using: SB"), 1) << shown;
}

// What is defined is printed, changed, and prints the same from the journal. A wrong answer in between leaves nothing.
TEST_F(Definitions, OfPointsAndSpeedsReplay) {
  const std::string commands = "CREATE SPECIFIC-POINT BOW 'Bow' 95 0 12.5\n"
                               "CREATE SPECIFIC-POINT BOW\n"
                               "CREATE SPECIFIC-POINT STERN 'Stern' -95 0 12.5\n"
                               "CHANGE SPECIFIC-POINT BOW 'Forward' 96 : 12\n"
                               "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 45 0.2 1 0 45 3 1 0 )\n"
                               "CHANGE RESPONSE-VARIABLE UNIT 'y' 45 ( ONLY 0.2 2 0 3 2 0 )\n"
                               "CREATE SPEED-REDUCTION-CURVE SLOW 'Slow' ( 4 0.2 6 0.1 )\n"
                               "ASSIGN SPEED-REDUCTION-CURVE 45 SLOW\n"
                               "DELETE SPEED-REDUCTION-DATA\n"
                               "DELETE SPECIFIC-POINT STERN\n"
                               "PRINT SPECIFIC-POINT BOW\n"
                               "PRINT SPEED-REDUCTION SLOW\n";
  const std::string shown = type(commands, "HULL", "NEW", 2);
  EXPECT_TRUE(contains(shown, "** Specific point BOW      already exists")) << shown;
  EXPECT_TRUE(contains(shown, "BOW       9.600E+01  0.000E+00  1.200E+01 Forward")) << shown;
  EXPECT_TRUE(contains(shown, "SLOW       45.00")) << shown;
  EXPECT_TRUE(contains(shown, "SLOW        4.000  2.000E-01\n            6.000  1.000E-01")) << shown;
  EXPECT_TRUE(contains(shown, "is not implemented.")) << shown;

  const std::string again = type("@HULL.JNL\n", "AGAIN");
  EXPECT_TRUE(contains(again, "BOW       9.600E+01  0.000E+00  1.200E+01 Forward")) << again;
  EXPECT_TRUE(contains(again, "SLOW        4.000  2.000E-01\n            6.000  1.000E-01")) << again;
}

// What is left out of a description is told, and no reason to create nothing.
TEST_F(Definitions, KeepWhatFitsOfALongDescription) {
  const std::string text = "'" + std::string(75, 'x') + "'";
  const std::string shown =
      type("CREATE WAVE-SPECTRUM PM1 " + text + " PIERSON-MOSKOWITZ SINGLE 4 8\n" + "CREATE SPECIFIC-POINT BOW " +
           text + " 95 0 12.5\n" + "CREATE RESPONSE-VARIABLE UNIT " + text +
           " USER-SPECIFIED 100 ( 0 0.2 1 0 0 3 1 0 )\n" + "CREATE WAVE-STATISTICS SC " + text +
           " SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )\n" + "CREATE WAVE-SPREADING-FUNCTION C2 " + text +
           " COSINE-POWER 2\n" + "CREATE SPEED-REDUCTION-CURVE SLOW " + text + " ( 4 0.2 6 0.1 )\n" +
           "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-SPREADING-FUNCTION SC C2 ALL\nPRINT SPEED-REDUCTION SLOW\n"
           "CREATE WORKABILITY CRANE " +
           text + " ( UNIT 4 ) 0\nPRINT WAVE-STATISTICS SC\nCREATE RESPONSE-SPECTRUM UNIT 0 PM1 C2\n");
  EXPECT_TRUE(contains(shown, "Decription: xxx")) << shown;
  EXPECT_TRUE(contains(shown, "SLOW        4.000  2.000E-01")) << shown;
  EXPECT_TRUE(contains(shown, "using: UNIT  Dir=0.0  PM1  C2")) << shown;
}
