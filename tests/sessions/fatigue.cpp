// Fatigue damage and workability, from a typed sea to the printed table.

#include "tools/printedtables.h"

namespace {

class FatigueSession : public PrintedTables {};

} // namespace

// |H|^2 S = 4 from 0.5 to 1.5 rad/s: m0 = 4, Tz = 6.037 s. The damage is T/Tz (8 m0)^1.5 Gamma(2.5) / 10^12.
TEST_F(FatigueSession, InOneSeaState) {
  type("CREATE WAVE-SPECTRUM FLAT 'x' USER-SPECIFIED ( 0.5 1 1.5 1 )\n"
       "CREATE RESPONSE-VARIABLE TWO 'x' USER-SPECIFIED 100 ( 0 1.5 2 0 0 0.5 2 0 )\n"
       "CREATE RESPONSE-SPECTRUM TWO 0 FLAT NONE\n"
       "CREATE SN-CURVE SN3 LOGA 'x' 3 12 6 ALIGNED-WITH-FIRST\n"
       "CREATE SN-CURVE BENT LOGA 'x' 3 12 6 ARBITRARY-TAIL 4 ARBITRARY-TAIL 7 5\n"
       "PRINT SHORT-TERM-FATIGUE ( 3600 10800 ) 1 SN3\n"
       "PRINT SHORT-TERM-FATIGUE 3600 1 BENT\n");
  EXPECT_TRUE(told("     1 SN3               3.600E+03  1.657E-01  1.435E-07\n")) << session.out;
  EXPECT_TRUE(told("     1 SN3               1.080E+04  1.657E-01  4.305E-07\n")) << session.out;
  EXPECT_TRUE(told("** SN-curve BENT has three segments.")) << session.out;
}
