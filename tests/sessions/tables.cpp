// Tables on the screen, in the listing and in the csv file: each holds what the others do.

#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include "base/text.h"

#include <filesystem>

namespace {

class Tables : public PrintedTables {
protected:
  // Prints to the screen, the listing and the csv file, in this order.
  static std::string everywhere(const std::string& prints) {
    // The commands must end with a line end, as the next SET follows directly. The first
    // repetition sets no destination and relies on the screen being the present one, so a script
    // must not change it before. Afterwards the csv file stays the destination.
    return prints + "SET PRINT DESTINATION FILE\n" + prints + "SET PRINT DESTINATION CSV-FILE\n" + prints;
  }
};

} // namespace

TEST_F(Tables, WithoutRowsAreToldAndKeepTheirHeadings) {
  type("CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n"
       "CREATE WAVE-SPECTRUM G 'x' GENERAL-GAMMA SINGLE 4 8 5 4\nCREATE RESPONSE-SPECTRUM H 0 G NONE\n" +
       everywhere("PRINT OVERVIEW WORKABILITY-ANALYSIS\nPRINT RESPONSE-SPECTRUM DUMP-SPECTRUM 1\n"));
  // The message comes to the screen for the prints into files, too: three prints, three messages
  // in session.out.
  EXPECT_EQ(count(session.out, "   * Nothing to print: Overview of Workability Analysis\n"), 3) << session.out;
  EXPECT_EQ(count(session.out, "   * Nothing to print: Print of auto response spectrum: 1\n"), 3) << session.out;
  for (const std::string& printed : {session.out, readFile("HULL.LIS"), readFile("HULL.csv")})
    for (const char* heading : {"Description", "Ordinate"}) EXPECT_TRUE(contains(printed, heading)) << printed;
}

TEST_F(Tables, AreAsWideWhenTheModelIsOpenedAgain) {
  // One string serves both sessions, so a different heading can't come from a different command.
  const std::string print = "PRINT RESPONSE-VARIABLE H 0\n";
  type("CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n"
       "SET PRINT PAGE-ORIENTATION LANDSCAPE\n" +
       print);
  // Reads session when it is called, not when it is defined: after the second run the same call
  // gives the new heading. Without a heading, find() gives npos and substr() throws, which fails
  // the test.
  const auto heading = [&] {
    const size_t at = session.out.find("Name     WaveDir");
    return session.out.substr(at, session.out.find('\n', at) - at);
  };
  const std::string before = heading();
  // Two headings that both lack this column would be equal as well.
  EXPECT_TRUE(contains(before, "Description")) << before;
  // The second session doesn't set the page orientation. The width has to come from the model that
  // STATUS=OLD opens.
  session = runProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=OLD"}, print + "FILE EXIT\n");
  EXPECT_EQ(heading(), before) << session.out;
}

// The heading has no room for the first description, and must not cost the second model its table.
TEST_F(Tables, OfNordenstromsModelHoldTheirText) {
  const std::string text = "Winter, from the øre in the north to the southern banks, 1950 to 1975";
  // Both models get the same numbers, so that only their descriptions tell them apart.
  const std::string model = " NORDENSTROM ( 5 0.3 1 2 1 10 0.7 1 2 1 ) ;\n";
  type("CREATE WAVE-STATISTICS N1 '" + text + "'" + model + "CREATE WAVE-STATISTICS N2 'Summer'" + model +
       everywhere("PRINT WAVE-STATISTICS ( N1 N2 )\n"));
  // Each of the three texts has one print of two models, hence two headings. The description must
  // stand there unbroken, on one line.
  for (const std::string& printed : {session.out, readFile("HULL.LIS"), readFile("HULL.csv")}) {
    EXPECT_TRUE(contains(printed, text)) << printed;
    EXPECT_TRUE(contains(printed, "Summer")) << printed;
    EXPECT_EQ(count(printed, "Zero Upcrossing Periods and Limiting Sign. Wave Heigths Used:"), 2) << printed;
  }
}

// Two cranes may differ in nothing but the last word.
TEST_F(Tables, KeepTheEndOfDescriptions) {
  // The quote stays open: each command adds its own letter and closes it. The semicolon within the
  // text also separates the cells of the csv file, so it must not split the description there.
  const std::string text = "'Lifting the modules of the platform; the crane has a working radius of ";
  type("CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n"
       "CREATE WAVE-STATISTICS D " +
       text + "D' SCATTER-DIAGRAM OCCURENCE ( 4 8 1 )\nCREATE SN-CURVE S LOGA " + text +
       "S' 3 12 7 ALIGNED-WITH-FIRST\nCREATE WAVE-SPECTRUM U " + text + "U' USER-SPECIFIED ( 0.5 1 1 1 )\n" +
       "ASSIGN WAVE-STATISTICS 0 D\nCREATE WORKABILITY W " + text + "W' ( H 4 ) 0\n" +
       everywhere("PRINT WAVE-STATISTICS D\nPRINT SN-CURVE S\nPRINT WAVE-SPECTRUM DUMP-SPECTRUM U\n"
                  "PRINT WORKABILITY-ANALYSIS W\n"));
  for (const std::string& printed : {session.out, readFile("HULL.LIS"), readFile("HULL.csv")}) {
    std::string inOneLine;
    // A long description may go on in the next line. With a single space between all words, its
    // end is found wherever the line was broken.
    for (const std::string& word : splitWords(printed)) inOneLine += word + ' ';
    // Quotes around a csv cell would otherwise stand between the words that are searched for.
    std::erase(inOneLine, '"');
    for (const char* end : {"D", "S", "U"})
      EXPECT_TRUE(contains(inOneLine, std::string("working radius of ") + end)) << end << printed;
  }
  // The listing is searched as it stands, so here the last word must be on the same line as those
  // before it.
  EXPECT_TRUE(contains(readFile("HULL.LIS"), "working radius of W"));
}

TEST_F(Tables, HaveOneCsvCellForATextOverSeveralColumns) {
  type("DEFINE FREQUENCY-RANGE 0.1 3\n"
       "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 0 0.1 1 0 0 3.0 1 0 )\n"
       "ASSIGN WAVE-STATISTICS 0 KAL-NA\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
       "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT 0\n"
       "CREATE SN-CURVE FLAT USER 'x' 3 5E7 7 HORISONTAL-TAIL\n"
       "CREATE WORKABILITY CRANE 'x' ( UNIT 4 UNIT 2 ) 0\n"
       "SET PRINT DESTINATION CSV-FILE\nPRINT LONG-TERM-RESPONSE RESPONSE-VARIABLE UNIT\nPRINT SN-CURVE FLAT\n"
       "PRINT WORKABILITY-ANALYSIS CRANE\n");
  const std::string csv = readFile("HULL.csv");
  // The line end in front makes this the first cell of its row.
  EXPECT_EQ(count(csv, "\n All inc.;"), 3) << csv;
  // The text is wider than one column of the printed table, but has to lie between two semicolons
  // as a single cell. Cut at the columns, it would have a semicolon inside.
  EXPECT_EQ(count(csv, ";Second  ;Horisontal tail; "), 1) << csv;
  EXPECT_EQ(count(csv, "\n --------;----------;--------\n"), 2) << "a rule has a cell in each\n" << csv;
}

// The 25th letter, which is the last that fits, has two bytes.
TEST_F(Tables, CutTextsBetweenLetters) {
  // The first 25 letters, "Sea states of the long bø", are 26 bytes: a cut after 25 bytes would
  // leave half of the ø. The periods go from 6 to 10 in steps of 2, so the line with 8.0 is the
  // middle one of three.
  type("CREATE WAVE-SPECTRUM PM 'Sea states of the long bø in winter' PIERSON-MOSKOWITZ FULL-RANGE 6 10 2\n" +
       everywhere("PRINT OVERVIEW WAVE-SPECTRUM\n"));
  for (const std::string& printed : {session.out, readFile("HULL.LIS"), readFile("HULL.csv")})
    EXPECT_TRUE(contains(printed, "Sea states of the long bø: Tz = 8.0")) << printed;
}

TEST_F(Tables, OfSnCurvesHaveHeadingsOnEachPage) {
  type("SET PRINT DESTINATION FILE\nPRINT SN-CURVE *\n");
  const std::vector<std::string> pages = splitText(readFile("HULL.LIS"), '\f');
  // With no pages the loop below would check nothing and pass.
  ASSERT_GT(pages.size(), 10u);
  for (std::size_t page = 1; page < pages.size(); page++) // the first is the banner
    EXPECT_TRUE(contains(pages[page], "Name             Branch")) << pages[page];
}

// For one of these numbers of variables, the empty line behind them is the first of the second page.
TEST_F(Tables, OfNamesHaveHeadingsOnEachPage) {
  ResultRecords ship = analysedShip();
  ship.push_back(pairOfWaves(5, 0, 0, 0.5f, 0.5f));
  ship.push_back({"W2EXFDIF", {16, 1, 5, 1, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0}});
  writeTob("SHIP.TOB", ship);
  // The ship must be read first, as the variables below combine its HEAVE.
  std::string commands = "FILE READ TOB ' ' SHIP\nSET PRINT DESTINATION FILE\n";
  for (int i = 1; i <= 60; i++) {
    commands += "CREATE RESPONSE-VARIABLE V" + std::to_string(i) + " '' GENERAL-COMBINATION ( HEAVE 1 )\n";
    // Prints after the 31st variable and after each later one, 30 times in all. Each list is one
    // line longer than the last, so the page break meets every position near the end of a list.
    if (i > 30) commands += "PRINT OVERVIEW RESPONSE-VARIABLE\n";
  }
  type(commands);
  const std::vector<std::string> pages = splitText(readFile("HULL.LIS"), '\f');
  // The banner and 30 lists of one page each would make 31 parts. More than 31 means that a list
  // went on to a second page.
  ASSERT_GT(pages.size(), 31u) << session.out;
  for (std::size_t page = 1; page < pages.size(); page++)
    EXPECT_TRUE(contains(pages[page], "Name     Description")) << pages[page];
}

// The probabilities of a built-in diagram add up to 1.0001.
TEST_F(Tables, OfWorkabilityTellProbabilitiesFromOccurrences) {
  // TWO counts one sea of 1 m and one of 2 m, together 2 occurrences. KAL-NA has probabilities,
  // whose sum lies just above 1 and must not be taken for a count.
  type("DEFINE FREQUENCY-RANGE 0.1 3\n"
       "CREATE RESPONSE-VARIABLE UNIT 'x' USER-SPECIFIED 100 ( 0 0.1 1 0 90 0.1 1 0 0 3.0 1 0 90 3.0 1 0 )\n"
       "CREATE WAVE-STATISTICS TWO 'x' SCATTER OCCURENCE ( 1 5 1 2 5 1 )\n"
       "ASSIGN WAVE-STATISTICS 0 KAL-NA\nASSIGN WAVE-STATISTICS 90 TWO\n"
       "CREATE WORKABILITY CRANE 'x' ( UNIT 4 ) ( 0 90 )\nPRINT WORKABILITY-ANALYSIS CRANE\n");
  ASSERT_GE(rows.size(), 2u) << session.out;
  // A sum of probabilities is printed with an exponent, a number of occurrences as a whole number.
  EXPECT_EQ(rows[0], (Cells{"0.000", "KAL-NA", "1.0001E+00"}));
  EXPECT_EQ(rows[1], (Cells{"90.000", "TWO", "2"}));
}
