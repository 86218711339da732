// The sea and SN curves as a user defines them: typed, printed, printed again in a later session, and replayed.

#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Runs one whole session and returns what it wrote. FILE EXIT is added here, so the input must end
// with a newline and must not exit by itself. Nothing but the files on disk links one call to the
// next.
Session run(std::string_view name, std::string_view status, const std::string& input) {
  return runProgram({"/INTERFACE=LINE", "/NAME=" + std::string(name), "/STATUS=" + std::string(status)},
                    input + "FILE EXIT\n");
}

// What the print commands showed: the program's words between its prompts.
std::string printed(const Session& session) { return session.out.substr(session.out.find("\n# ") + 1); }

} // namespace

TEST(SeaSession, DefinitionsPrintTheSameEverAfter) {
  TempDir dir;
  // The bounds in each PART are a range of heights, then one of periods. 2 2 0 9 picks only the
  // sea 2/5, and 1 1 0 5.5 takes 1/5 but not 1/6. No height lies in 3 to 9, so that command is
  // refused.
  const std::string definitions = "CREATE SN-CURVE UC1 USER 'x' 3 5E7 7 DEFAULT-TAIL\n"
                                  "CREATE WAVE-STATISTICS SC1 'Site' SCATTER OCCURENCE ( 1 5 10 1 6 30 2 5 60 )\n"
                                  "CREATE WAVE-SPREADING-FUNCTION C2 'x' COSINE-POWER 2\n"
                                  "ASSIGN WAVE-SPECTRUM-SHAPE SC1 JONSWAP 3.3 0.07 0.09 PART 2 2 0 9\n"
                                  "ASSIGN WAVE-SPREADING-FUNCTION SC1 C2 PART 1 1 0 5.5\n"
                                  "ASSIGN WAVE-SPREADING-FUNCTION SC1 C2 PART 3 9 0 5.5\n"
                                  "CREATE WAVE-STATISTICS NOR1 'x' NORDENSTROM "
                                  "( 5 0.3 1 2 1 10 0.5 1 2 1 15 0.2 1 2 1 ) 5 ;\n"
                                  "CHANGE WAVE-STATISTICS NOR1 'y' NORDENSTROM ( ) ;\n";
  const std::string prints = "PRINT SN-CURVE UC1\nPRINT WAVE-STATISTICS SC1\nPRINT WAVE-SPREADING-FUNCTION C2 45\n"
                             "PRINT WAVE-STATISTICS NOR1\n";
  const Session defined = run("SEA", "NEW", definitions);
  EXPECT_TRUE(contains(defined.err, "No sea state lies within these bounds. Nothing is assigned to SC1"))
      << defined.err;
  // One line in all: the refusal above is the only complaint, so the other definitions were taken.
  EXPECT_EQ(count(defined.err, "\n"), 1) << defined.err;
  // Read before SEA is opened again, so that it holds the defining session alone.
  const std::string journal = readFile("SEA.JNL");
  const std::string later = printed(run("SEA", "OLD", prints));
  // The SN constants are 7 + 3 log10 5E7 = 30.097 and, for the slope 5, 45.495. The spreading
  // weights are the integral of 2/pi cos2 over sectors of 45 degrees, 0.475 in the middle; the
  // sector at -90 is cut in half, which leaves 0.012.
  for (std::string_view line :
       {"First      3.000  5.000E+07   7.000  30.097  30.097  None", "Second     5.000                     45.495",
        "1.000E+00   5.000       10 P-M                                       C2",
        "2.000E+00   5.000       60 JON                   3.300  0.070  0.090", "Total number of occurences: 100",
        "C2         -90.000  1.246E-02 x", "-45.000  2.500E-01", "0.000  4.751E-01", "   3.677         3.019",
        "  12.671        35.846"})
    EXPECT_TRUE(contains(later, line)) << line << "\n" << later;
  // The closing lines are cut off, as run ends the replay with its own exit.
  run("AGAIN", "NEW", journal.substr(0, journal.find("%% \n%% Closed")));
  // Compares the whole text, so it also covers what the list above leaves out.
  EXPECT_EQ(printed(run("AGAIN", "OLD", prints)), later);
}

// T1 = 1.086 Tz = 0.772 Tp, from the moments of the ISSC spectrum.
TEST(SeaSession, IsscSeasHaveTheMeanPeriodOfAnyScatterDiagram) {
  TempDir dir;
  const Session session = run("SEA", "NEW",
                              "CREATE WAVE-STATISTICS TZ 'x' SCATTER-DIAGRAM PROBABILITY ( 2 8.5 1 )\n"
                              "CREATE WAVE-STATISTICS T1 'x' ISSC-SCATTER PROBABILITY ( 2 8.5 1 )\n"
                              "CREATE WAVE-STATISTICS TP 'x' HS-TP-SCATTER PROBABILITY ( 2 8.5 0.5 2 12 0.5 )\n"
                              "CREATE WAVE-STATISTICS AP 'x' ALL-PARAM-SCATTER OCHI-HUBBLE PROBABILITY "
                              "( 2 12 3 1 6 1 1 )\n"
                              "CREATE WAVE-SPECTRUM IZ 'x' ISSC ISSC-SCATTER TZ\n"
                              "CREATE WAVE-SPECTRUM IM 'x' ISSC ISSC-SCATTER T1\n"
                              "CREATE WAVE-SPECTRUM IP 'x' ISSC ISSC-SCATTER TP\n"
                              "CREATE WAVE-SPECTRUM IA 'x' ISSC ISSC-SCATTER AP\n"
                              "PRINT WAVE-SPECTRUM ( IZ1 IM1 IP1 IP2 IA1 )\n");
  // Seas are numbered by their row in the diagram, hence IP1 and IP2. From 8.5 s come 9.235 as Tz,
  // 8.500 as T1 and 6.560 as Tp. IA1 equals IP2, as both have a peak at 12 s.
  for (std::string_view row :
       {"IZ1      1.000E+00   9.235", "IM1      1.000E+00   8.500", "IP1      1.000E+00   6.560",
        "IP2      1.000E+00   9.261", "IA1      1.000E+00   9.261"})
    EXPECT_TRUE(contains(session.out, row)) << row << "\n" << session.out;
}
