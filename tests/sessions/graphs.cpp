// Graphs as a user asks for them. The plot file is PostScript with the characters of the device, so that its texts can
// be read.

#include "tools/plotboxes.h"
#include "tools/plotpages.h"
#include "tools/printedtables.h"
#include "tools/resultfiles.h"
#include "tools/texts.h"

#include <algorithm>
#include <filesystem>

namespace {

// Types commands that draw graphs, reads the plot file back as lists of texts, one list for each
// page, and checks what a reader of the graph would see. Most tests go through draw(), which runs
// a session and fills pages; they then count texts with times() or compare whole pages, and look
// for messages in the session's output. Result files that a session reads must be written before
// draw() is called. Comparing pages is also how the tests show that PLOT and DISPLAY REFRESH
// repeat a graph unchanged.
class Graphs : public PrintedTables {
protected:
  // The three settings come first, so that the test's own commands already draw to a PostScript
  // file with readable texts. A command may still change them, but the pages are read from HULL.PS
  // whatever name was set. The number refused is handed on to type().
  void draw(const std::string& commands, int refused = 0) {
    type("SET PLOT FORMAT POSTSCRIPT\nSET DRAWING CHARACTER-TYPE HARDWARE\nSET DISPLAY DESTINATION FILE\n" + commands,
         refused);
    pages = plotPages("HULL.PS");
  }

  // Counts the texts that contain the part, not its occurrences: a text that has it twice counts
  // once.
  static int times(const PlotPage& page, std::string_view part) {
    return static_cast<int>(
        std::ranges::count_if(page, [&](const std::string& text) { return contains(text, part); }));
  }

  // In the order of drawing, and replaced by each draw().
  std::vector<PlotPage> pages;
};

// |H|^2 S = 4 from 0.5 to 1.5 rad/s.
const std::string flatSpectrum = "CREATE WAVE-SPECTRUM WBLK 'x' USER-SPECIFIED ( 0.5 1 1.5 1 )\n"
                                 "CREATE RESPONSE-VARIABLE BLK 'x' USER-SPECIFIED 100 ( 0 0.5 2 0 0 1.5 2 0 )\n"
                                 "CREATE RESPONSE-SPECTRUM BLK 0 WBLK NONE\n";

// A ship at rest with results of every kind.
const std::string everyResult = "FILE READ TOB ' ' SHIP\n"
                                "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ FULL-RANGE 6 10 2\n"
                                "CREATE WAVE-SPREADING-FUNCTION COS2 'x' COSINE-POWER 2\n"
                                "CREATE RESPONSE-SPECTRUM HEAVE 0 PM1 NONE\n"
                                "CREATE RESPONSE-CO-SPECTRUM HEAVE SECL13 0 PM1 NONE\n"
                                "CREATE SHORT-TERM-RESPONSE HEAVE 0 PM 1 3 NONE\n"
                                "ASSIGN WAVE-STATISTICS 0 KAL-NA\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
                                "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE ( HEAVE SECL13 SECL23 ) 0\n"
                                "CREATE SPECIFIC-POINT BOW 'Bow' 95 0 12.5\n"
                                "CREATE SPEED-REDUCTION-CURVE SLOW 'x' ( 4 0.2 6 0.1 )\n";

// Takes the ship of analysedShip(), stops her, and adds sectional forces, matrices and
// second-order forces, so that each kind of display has something to show. The sectional force
// grows as section times wave: 6 for section 2 in wave 3.
ResultRecords shipAtRest() {
  ResultRecords ship = analysedShip();
  ship[1].words[6] = 0; // m/s
  for (float section : {1.0f, 2.0f}) {
    ship.push_back({"WSECTION", {5, 1, section, 0, section}});
    for (float wave : {1.0f, 2.0f, 3.0f, 4.0f})
      ship.push_back({"W1SFORCE", {17, 1, section, wave, 1, 1, 0, 2, 0, section * wave, 0, 4, 0, 5, 0, 0, 6}});
  }
  ship.push_back(matrixRecord(1, 1, 1, 1, 12, {{33, 1000}}));
  ship.push_back(matrixRecord(2, 1, 1, 2, 12, {{33, 2000}}));
  ship.push_back(matrixRecord(3, 1, 1, 1, 21, {{33, 100}}));
  ship.push_back(matrixRecord(4, 1, 1, 0, 22, {{33, 10}}));
  // Raised before each use, so the nine pairs are waves 5 to 13, after the four single ones above.
  // Their force is the product of the two frequencies, from 0.16 to 0.64.
  float wave = 4;
  for (float first : {0.4f, 0.6f, 0.8f})
    for (float second : {0.4f, 0.6f, 0.8f}) {
      wave++;
      ship.push_back(pairOfWaves(wave, 0, 0, first, second));
      ship.push_back({"W2EXFDIF", {16, 1, wave, 1, first * second, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0}});
    }
  return ship;
}

} // namespace

TEST_F(Graphs, AFlatResponseSpectrum) {
  draw(flatSpectrum + "SET COMPANY-NAME 'x}~'\nDISPLAY RESPONSE-SPECTRUM 1\nPLOT\n");
  ASSERT_EQ(pages.size(), 2u) << session.out;
  EXPECT_EQ(times(pages[0], R"(x\345\257)"), 1) << "braces are letters in the device's character set";
  // The abscissa comes first, from 0.4 to 1.6 around the spectrum's 0.5 to 1.5, then the ordinate
  // with the constant 4 in its middle.
  EXPECT_EQ(numbersOf(pages[0]), "0.4 0.6 0.8 1.0 1.2 1.4 1.6 2 3 4 5 6 ");
  // The area under the curve is m0: a height of 4 over a width of 1.5 - 0.5 = 1 rad/s gives 4.0.
  for (const char* text : {"Response Spectrum", "1:  BLK  Dir=0.0  WBLK", "m0               4.0"})
    EXPECT_EQ(times(pages[0], text), 1) << text;
  EXPECT_EQ(pages[1], pages[0]);
  EXPECT_FALSE(told("has been selected"));
}

TEST_F(Graphs, SevenSpectraAreDrawnAndTheEighthIsTold) {
  std::string commands = flatSpectrum + "SET GRAPH YAXIS-ATTRIBUTES SPACING LOGARITHMIC\n";
  // Number 1 is already in flatSpectrum. Seven more make eight, one above what a graph takes.
  for (int i = 2; i <= 8; i++) commands += "CREATE RESPONSE-SPECTRUM BLK 0 WBLK NONE\n";
  draw(commands + "DISPLAY RESPONSE-SPECTRUM *\n");
  ASSERT_EQ(pages.size(), 1u) << session.out;
  EXPECT_EQ(times(pages[0], "BLK  Dir=0.0  WBLK"), 7);
  EXPECT_EQ(count(session.out, "Too many curves."), 1);
  EXPECT_TRUE(told("Too many curves. Display of response spectrum 8 ignored")) << session.out;
  // All curves come from the same response and sea, so their parameters are told once for all.
  EXPECT_EQ(times(pages[0], "Identical parameters"), 1);
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "DISPLAY RESPONSE-SPECTRUM")) << "it was drawn";
}

// Ten times the strain has a hundred times the energy, however little that is.
TEST_F(Graphs, ParametersOfSpectra) {
  // The squares of the amplitudes are 1E-12 and 1E-10. Both are next to zero, yet m0 and Hs must
  // not pass for equal and be shown as common to both curves. Tz is a ratio of moments, from which
  // the factor drops out, so it is common.
  draw("CREATE RESPONSE-VARIABLE A 'x' USER-SPECIFIED 100 ( 0 0.5 1E-6 0 0 1 1E-6 0 )\n"
       "CREATE RESPONSE-VARIABLE B 'x' USER-SPECIFIED 100 ( 0 0.5 1E-5 0 0 1 1E-5 0 )\n"
       "CREATE WAVE-SPECTRUM GAMMA 'x' GENERAL-GAMMA SINGLE 4 8 5 4\n"
       "CREATE WAVE-SPECTRUM PM 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
       "CREATE RESPONSE-SPECTRUM ( A B ) 0 PM NONE\n"
       "DISPLAY RESPONSE-SPECTRUM *\nDISPLAY WAVE-SPECTRUM GAMMA\n");
  ASSERT_EQ(pages.size(), 2u) << session.out;
  for (const char* label : {"m0  ", "Hs  "}) EXPECT_EQ(times(pages[0], label), 0) << label;
  EXPECT_EQ(times(pages[0], "Tz  "), 1);
  // With Tz = 8 s this is 0.71037 times 0.78540.
  EXPECT_EQ(times(pages[1], "Omega-P      0.55792"), 1) << "(0.8 / pi)^(1/4) 2 pi / Tz";
}

// The phase has its own scale, whatever the user has chosen for the amplitudes.
TEST_F(Graphs, PhaseAboveAmplitude) {
  draw(flatSpectrum + "DEFINE PRESENTATION-OPTION RESPONSE-VARIABLE ORDINATE-VALUES PHASE-AMPLITUDE\n"
                      "SET GRAPH YAXIS-ATTRIBUTES SPACING LOGARITHMIC\n"
                      "SET GRAPH YAXIS-ATTRIBUTES TITLE SPECIFIED 'm/m'\n"
                      "DISPLAY RESPONSE-VARIABLE BLK 0\n");
  ASSERT_EQ(pages.size(), 1u) << session.out;
  // The phase keeps even steps from -180 to 180, where a logarithmic axis could not show zero or
  // negative values.
  EXPECT_TRUE(contains(numbersOf(pages[0]), "1.6 -180 -90 0 90 180 0.4 ")) << numbersOf(pages[0]);
  for (const char* text : {"Phase and Amplitude of Response Variable: BLK", "for Direction: 0.0", "m/m"})
    EXPECT_EQ(times(pages[0], text), 1) << text;
}

TEST_F(Graphs, EachDisplayIsRepeatedAsItWas) {
  // Neighbours must give different graphs, because each is compared with the page before it. The
  // numbers of spectra and short-term responses refer to what everyResult creates.
  const char* displays[] = {
      "LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE LOG-Q 0",
      "LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE WAVE-DIRECTION 8",
      "LONG-TERM-RESPONSE SECTIONAL-FORCE-DIAGRAM 3 8 0 1 2",
      "MATRIX ADDED-MASS 33",
      "MATRIX POTENTIAL-DAMPING ( 33 11 )",
      "MATRIX TOTAL-DAMPING 33",
      "RESPONSE-CO-SPECTRUM 1",
      "RESPONSE-SPECTRUM 1",
      "RESPONSE-VARIABLE ( HEAVE PITCH ) ( 0 90 )",
      "RESPONSE-VARIABLE SECOND-ORDER SURFACE FRCDIF1 0 0",
      "RESPONSE-VARIABLE SECOND-ORDER GRAPH ( FRCDIF1 FRCDIF2 ) 0 0 0.5",
      "SECTIONAL-FORCE-DIAGRAM 3 0 ( 0.5 1.0 ) 1 2",
      "SHORT-TERM-RESPONSE 1",
      "SPECIFIC-POINT BOW XZ-PLANE",
      "SPEED-REDUCTION-CURVE SLOW",
      "WAVE-SPECTRUM ( PM1 PM2 )",
      "WAVE-SPREADING-FUNCTION COS2 30",
      "SN-CURVE ( API-X ABS-T-A )",
      "SN-CURVE-SORTED KAL RP-C203-2010 ( ONLY KAL2010_B1-SEACP KAL2010_B1-SEAFC )",
  };
  writeTob("SHIP.TOB", shipAtRest());
  std::string commands = everyResult;
  // Three pages for each entry: the display, its plot and its refresh. With 19 entries that makes
  // 57.
  for (const char* display : displays) commands += "DISPLAY " + std::string(display) + "\nPLOT\nDISPLAY REFRESH\n";
  draw(commands);
  ASSERT_EQ(pages.size(), 3 * std::size(displays)) << session.out;
  for (std::size_t i = 0; i < pages.size(); i += 3) {
    EXPECT_GT(pages[i].size(), 8u) << displays[i / 3];
    EXPECT_EQ(pages[i + 1], pages[i]) << displays[i / 3];
    EXPECT_EQ(pages[i + 2], pages[i]) << displays[i / 3];
    // The page before is the last repeat of the previous entry. If the two were equal, the old
    // graph would have been shown again in place of the new one.
    EXPECT_TRUE(i == 0 || pages[i] != pages[i - 1]) << displays[i / 3];
  }
  EXPECT_FALSE(told("\n   ** ")) << session.out;
}

// The barge, which is selected afterwards, moves half as much, and is at rest.
TEST_F(Graphs, TheShipThatWasShownIsPlotted) {
  writeTob("TWO.TOB", twoBodies());
  const std::string display = "DISPLAY RESPONSE-VARIABLE HEAVE 90";
  // Page 0 shows HULL, and pages 1 and 2 repeat it while BARGE is selected. Page 3 is a new
  // display and takes BARGE; page 4 repeats that one although HULL is selected again. A repeat
  // thus goes by the ship of its display and not by the current one.
  draw("FILE READ TOB ' ' TWO\nSELECT DATA-SET HULL\n" + display +
       " *\nSELECT DATA-SET BARGE\nPLOT\nDISPLAY REFRESH\nPRINT DATA-SET\n" + display +
       "\nSELECT DATA-SET HULL\nPLOT\n");
  ASSERT_EQ(pages.size(), 5u) << session.out;
  EXPECT_EQ(pages[1], pages[0]);
  EXPECT_EQ(pages[2], pages[0]);
  // Repeating the graph of HULL has not changed the user's selection.
  EXPECT_TRUE(told("Current data set is : BARGE")) << session.out;
  EXPECT_NE(pages[3], pages[0]);
  EXPECT_EQ(pages[4], pages[3]);
}

// What all curves of a graph have in common.
TEST_F(Graphs, TitlesHoldForAllShortTermResponses) {
  // Response 1 comes from an ISSC sea and response 2 from a Pierson-Moskowitz sea. The first graph
  // can name the mean period and the unit per HS. The second shows both responses, so its titles
  // say only what is true of each.
  draw("CREATE WAVE-SPECTRUM IX 'x' ISSC FULL-RANGE 6 10 2\n"
       "CREATE WAVE-SPECTRUM PM1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n"
       "CREATE RESPONSE-VARIABLE ONE 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1.5 1 0 )\n"
       "CREATE SHORT-TERM-RESPONSE ONE 0 IX 1 3 NONE\nCREATE SHORT-TERM-RESPONSE ONE 0 PM 1 1 NONE\n"
       "DISPLAY SHORT-TERM-RESPONSE 1\nDISPLAY SHORT-TERM-RESPONSE ( 1 2 )\n");
  ASSERT_EQ(pages.size(), 2u) << session.out;
  EXPECT_EQ(times(pages[0], "Mean period (s)"), 1);
  EXPECT_EQ(times(pages[0], "Significant response (unit per HS)"), 1);
  EXPECT_EQ(times(pages[1], "Period (s)"), 1);
  EXPECT_EQ(times(pages[1], "per HS"), 0);
}

// At each size of characters, with titles as long as they can be typed, all texts are there and none covers another.
TEST_F(Graphs, TextsHaveRoomAtEverySize) {
  // 80 characters, the most that a title may have. The mark at the end shows whether the last one
  // was lost.
  const std::string longest = std::string(79, 'm') + "!";
  std::string commands = "SET TITLE '" + longest + "' 'Hs ≥ 4 m' '' ''\nSET COMPANY-NAME '" + longest +
                         "'\nSET GRAPH YAXIS-ATTRIBUTES TITLE SPECIFIED '" + longest + "'\n";
  const char* sizes[] = {"0.6", "1", "1.5", "2.5"};
  for (const char* size : sizes)
    commands += "SET DRAWING FONT-SIZE RELATIVE " + std::string(size) +
                "\nDISPLAY RESPONSE-SPECTRUM ( 1 2 3 4 5 6 7 )\n"
                "DISPLAY RESPONSE-VARIABLE SECOND-ORDER SURFACE FRCDIF1 0 0\n"
                "DISPLAY SN-CURVE-SORTED HSE *\n";
  // One spectrum is in everyResult, two come from PM1 and PM2 here, and four from the loop: seven,
  // as many as one graph can hold.
  std::string spectra = "CREATE RESPONSE-SPECTRUM HEAVE 0 ( PM1 PM2 ) NONE\n";
  for (int i = 0; i < 4; i++) spectra += "CREATE RESPONSE-SPECTRUM HEAVE 0 PM1 NONE\n";
  writeTob("SHIP.TOB", shipAtRest());
  draw(everyResult + spectra + commands);
  ASSERT_EQ(pages.size(), 3 * std::size(sizes)) << session.out;
  EXPECT_EQ(misplacedTexts("HULL.PS"), "");
  for (std::size_t i = 0; i < pages.size(); i++) {
    // Once each as title, company name and title of the ordinate.
    EXPECT_EQ(times(pages[i], longest), 3) << "page " << i + 1;
    EXPECT_EQ(times(pages[i], "Hs >= 4 m"), 1) << "page " << i + 1;
    // Each size has three pages in the order of the commands: spectra, surface, SN-curves. The
    // remainder of the page number by 3 tells which one it is.
    EXPECT_EQ(times(pages[i], ":  HEAVE  Dir=0.0  PM"), i % 3 == 0 ? 7 : 0) << "page " << i + 1;
    EXPECT_EQ(times(pages[i], "Number of cycles"), i % 3 == 2 ? 1 : 0) << "page " << i + 1;
  }
}

// The 0 at the corner gives way to the number of another axis.
TEST_F(Graphs, ASurfaceHasTwoNumbersUpwardsAtEverySize) {
  ResultRecords ship = shipAtRest();
  // The smallest product, 0.4 * 0.4 = 0.16, becomes 0, and the largest, 0.8 * 0.8 = 0.64, becomes
  // 1.4e5 * 0.48 = 67200.
  for (ResultRecord& record : ship)
    if (record.group == "W2EXFDIF") record.words[4] = 1.4e5f * (record.words[4] - 0.16f); // 0 to 67200
  writeTob("SHIP.TOB", ship);
  std::string commands = "FILE READ TOB ' ' SHIP\n";
  for (const char* size : {"1", "1.3", "1.7", "2", "2.5"})
    commands += "SET DRAWING FONT-SIZE RELATIVE " + std::string(size) +
                "\nDISPLAY RESPONSE-VARIABLE SECOND-ORDER SURFACE FRCDIF1 0 0\n";
  draw(commands);
  ASSERT_EQ(pages.size(), 5u) << session.out;
  // Four zeros in a row occur only in the large numbers of the upward axis, not in the
  // frequencies.
  for (const PlotPage& page : pages) EXPECT_GE(times(page, "0000"), 2) << numbersOf(page);
}

// A sea has next to nothing at low frequencies. What another graph showed before costs this one no number.
TEST_F(Graphs, NumbersOfVerySmallValues) {
  writeTob("SHIP.TOB", shipAtRest());
  draw(everyResult + "DEFINE FREQUENCY-RANGE 0.2 2.0\n"
                     "CREATE WAVE-SPECTRUM SEA 'x' PIERSON-MOSKOWITZ SINGLE 4 7.7\n"
                     "DISPLAY WAVE-SPECTRUM SEA\n"
                     "DISPLAY RESPONSE-VARIABLE SECOND-ORDER SURFACE FRCDIF1 0 0\n"
                     "DISPLAY WAVE-SPECTRUM SEA\n"
                     "SET GRAPH YAXIS-ATTRIBUTES SPACING LOGARITHMIC\n"
                     "DISPLAY WAVE-SPECTRUM SEA\n");
  ASSERT_EQ(pages.size(), 4u) << session.out;
  // The surface drawn in between has left nothing behind that changes this graph.
  EXPECT_EQ(pages[2], pages[0]);
  // At 0.2 rad/s the factor exp(-16 pi^3 / (Tz w)^4) of the spectrum is exp(-88), about 5E-39. The
  // axis begins at 1E-30 all the same, and has a number for every five decades.
  EXPECT_TRUE(contains(numbersOf(pages[3]), "2.0 1.0E-30 1.0E-25 ")) << numbersOf(pages[3]);
}

// The limits may be those of an earlier graph. They stay, and a line that only passes through them is seen.
TEST_F(Graphs, FixedLimitsWithoutACurveAreTold) {
  const std::string display = "DISPLAY RESPONSE-SPECTRUM 1\n", note = "* No curve lies within the fixed limits";
  const auto limits = [](const std::string& axis, const std::string& values) {
    return "SET GRAPH " + axis + "AXIS-ATTRIBUTES LIMITS " + values + "\n";
  };
  // The window is only 0.01 rad/s wide, but the curve at 4 runs right through it, and 4 also lies
  // between 0 and 10. So there is no note.
  draw(flatSpectrum + limits("X", "FIXED 0.93 0.94") + display + limits("Y", "FIXED 0 10") + display);
  EXPECT_FALSE(told(note)) << session.out;
  // First the window begins at 4 rad/s, beyond the end of the curve at 1.5. Then the abscissa is
  // free again, but the ordinate begins at 20, above the curve at 4. Each display gives one note,
  // and is drawn nevertheless.
  draw(flatSpectrum + limits("X", "FIXED 4 30") + display + limits("X", "FREE") + limits("Y", "FIXED 20 30") +
       display);
  EXPECT_EQ(count(session.out, note), 2) << session.out;
  EXPECT_EQ(pages.size(), 2u);
}

// What shows nothing leaves no page, is not repeated, and stays out of the journal.
TEST_F(Graphs, ARefusedDisplayLeavesNothing) {
  // Refused are the first PLOT, which has nothing to repeat, the sectional forces, which do not
  // exist, and the spectrum against frequency of encounter. The last PLOT repeats the wave
  // spectrum, since a refused display does not take the place of the one that was shown.
  draw("PLOT\n" + flatSpectrum +
           "DISPLAY WAVE-SPECTRUM WBLK\n"
           "DISPLAY SECTIONAL-FORCE-DIAGRAM 3 0 0.5 1 20\n"
           "DEFINE PRESENTATION-OPTION ABSCISSA-AXIS ENCOUNTER-FREQUENCY\n"
           "DISPLAY RESPONSE-SPECTRUM 1\n"
           "PLOT\n",
       3);
  EXPECT_TRUE(told("** No display has been performed")) << session.out;
  EXPECT_TRUE(told("** No Sectional force diagram is displayed")) << session.out;
  EXPECT_TRUE(told("Display of response-spectra is not available versus frequency of encounter")) << session.out;
  ASSERT_EQ(pages.size(), 2u) << session.out;
  EXPECT_EQ(times(pages[1], "Wave Spectrum"), 1);
  const std::string journal = readFile("HULL.JNL");
  // One DISPLAY and one PLOT succeeded, and only these would be replayed.
  EXPECT_EQ(count(journal, "\nDISPLAY "), 1) << journal;
  EXPECT_EQ(count(journal, "\nPLOT"), 1) << journal;
}

TEST_F(Graphs, SayWhichValuesThereAre) {
  const struct {
    std::string display, reason;
  } cases[] = {
      {"LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE WAVE-DIRECTION 7",
       "No long term response is displayed There are results for these levels: 2, 4, 6, 8 and 10."},
      {"LONG-TERM-RESPONSE SECTIONAL-FORCE-DIAGRAM 3 7 0 1 2",
       "No long term response is displayed There are results for these levels: 2, 4, 6, 8 and 10."},
      {"RESPONSE-VARIABLE AHEAD 90",
       "No Response variable is displayed There are results for these wave directions: 0."},
      {"LONG-TERM-RESPONSE SECTIONAL-FORCE-DIAGRAM 3 8 0 5 6", "No long term response is displayed"},
      {"SECTIONAL-FORCE-DIAGRAM 3 0 0.7 1 2",
       "No Sectional force diagram is displayed There are results for these frequencies: 0.5 and 1."},
      {"SECTIONAL-FORCE-DIAGRAM 3 0 0.5 1 5",
       "No Sectional force diagram is displayed There are results for these sections: 1 and 2."},
      {"RESPONSE-VARIABLE SECOND-ORDER GRAPH FRCDIF1 0 0 5",
       "There are no results at the fixed frequency of 5.0, only from"},
  };
  writeTob("SHIP.TOB", shipAtRest());
  std::string commands = everyResult + "CREATE RESPONSE-VARIABLE AHEAD 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )\n"
                                       "DISPLAY RESPONSE-SPECTRUM 1\n";
  for (const auto& [display, reason] : cases) commands += "DISPLAY " + display + "\n";
  // Each case is one refusal. The spectrum displayed before them and the PLOT after them give the
  // two pages.
  draw(commands + "PLOT\n", static_cast<int>(std::size(cases)));
  for (const auto& [display, reason] : cases) EXPECT_TRUE(contains(session.err, reason)) << session.err;
  ASSERT_EQ(pages.size(), 2u) << session.out;
  EXPECT_EQ(pages[1], pages[0]);          // the last one that was shown
  EXPECT_EQ(times(pages[0], "Depth"), 0); // of deep water
}

// 5 m/s are Fn = U / sqrt(g L) = 0.16 for a ship of 100 m, and 0.23 for one of 50 m.
TEST_F(Graphs, ShowEachShipAtItsSpeed) {
  ResultRecords ship = analysedShip();
  writeTob("LONG.TOB", ship);
  // The file LONG is already written, so only the ship in SHORT has the length of 50 m.
  ship[2].words[2] = 50;
  writeTob("SHORT.TOB", ship);
  draw("FILE READ TOB ' ' LONG\nFILE READ TOB ' ' SHORT\nDEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL\n"
       "DISPLAY RESPONSE-VARIABLE ( BODY1 BODY2 ) HEAVE 0 *\n");
  ASSERT_EQ(pages.size(), 1u) << session.out;
  for (const char* legend : {"BODY1:  HEAVE  Dir=0.0  Fro=0.16", "BODY2:  HEAVE  Dir=0.0  Fro=0.23"})
    EXPECT_EQ(times(pages[0], legend), 1) << legend;

  ship[1].words[6] = 0; // one that lies still does not ask for speeds
  writeTob("STILL.TOB", ship);
  // No speeds are given after the direction here, unlike above, where the star chose all of them.
  draw("FILE READ TOB ' ' LONG\nFILE READ TOB ' ' STILL\nDEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL\n"
       "DISPLAY RESPONSE-VARIABLE ( BODY1 BODY2 ) HEAVE 0\n");
  ASSERT_EQ(pages.size(), 1u) << session.out;
  for (const char* legend : {"BODY1:  HEAVE  Dir=0.0  Fro=0.16", "BODY2:  HEAVE  Dir=0.0  Fro=0.00"})
    EXPECT_EQ(times(pages[0], legend), 1) << legend;
}

// What a ship does at rest is shown as before, once she has a variable with speeds, and when that is gone again.
TEST_F(Graphs, ShowAShipAtRestAmongSpeeds) {
  std::string values;
  for (const char* speed : {"0.1", "0.2", "0.3", "0.4", "0.5", "0.6", "0.7", "0.8", "0.9", "1"})
    values += " " + std::string(speed) + " 0 0.5 1 0 " + speed + " 0 1 2 0";
  // Five pages: REST alone, its plot once SAILS exists, both variables, REST after SAILS is
  // deleted, and REST as a common variable. The display with empty brackets is the one refused.
  draw("CREATE RESPONSE-VARIABLE REST 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 2 0 )\n"
       "DISPLAY RESPONSE-VARIABLE REST 0\n"
       "CREATE RESPONSE-VARIABLE SAILS 'x' USER-SPECIFIED SPEED-INCLUDED 100 (" +
           values +
           " )\nPLOT\nDISPLAY RESPONSE-VARIABLE REST 0 ( )\nDISPLAY RESPONSE-VARIABLE ( REST SAILS ) 0 *\n"
           "DELETE RESPONSE-VARIABLE SAILS\nDISPLAY RESPONSE-VARIABLE REST 0 0\n"
           "DEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL\nDISPLAY RESPONSE-VARIABLE COMMON REST 0 0\n",
       1); // nobody chose a speed
  ASSERT_EQ(pages.size(), 5u) << session.out;
  EXPECT_EQ(times(pages[2], "SAILS  Dir=0.0  Fro="), 10);
  // The first page was drawn before there were speeds and names none. From then on the legend says
  // Fro=0.00, even on the page after the deletion.
  for (std::size_t i = 0; i < pages.size(); i++) EXPECT_EQ(times(pages[i], "REST  Dir=0.0  Fro=0.00"), i > 0) << i;
}

// Speed reduction may be switched on or off between a result and its graph.
TEST_F(Graphs, ShowLongTermResponsesAtTheSpeedsThatTheyHave) {
  const auto displays = [](const std::string& speed) {
    std::string all;
    for (const char* graph : {"RESPONSE-VARIABLE SECL13 LOG-Q 0", "RESPONSE-VARIABLE SECL13 WAVE-DIRECTION 8",
                              "SECTIONAL-FORCE-DIAGRAM 3 8 0 1 1"})
      all += "DISPLAY LONG-TERM-RESPONSE " + std::string(graph) + speed + "\n";
    return all;
  };
  // The first result is computed before the reduction is switched on, and shown after it. CHANGE
  // then computes with the reduction on, and that result is shown after it is switched off. Each
  // time the legend must follow the state at the computing, not at the display.
  draw("CREATE RESPONSE-VARIABLE SECL13 'x' USER-SPECIFIED SPEED-INCLUDED 100 "
       "( 0.1 0 0.2 1 0 0.1 0 3 1 0 0.2 0 0.2 2 0 0.2 0 3 2 0 )\n"
       "CREATE WAVE-STATISTICS SC 'x' SCATTER-DIAGRAM PROBABILITY ( 2 7 0.7 6 10 0.3 )\n"
       "ASSIGN WAVE-STATISTICS 0 SC\nASSIGN WAVE-DIRECTION-PROBABILITY 0 1\n"
       "CREATE SPEED-REDUCTION-CURVE SLOW 'x' ( 4 0.2 7 0.1 )\n"
       "ASSIGN SPEED-REDUCTION-CURVE 0 SLOW\nCREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE SECL13 0\n"
       "DEFINE SPEED-REDUCTION SPEED-REDUCTION ON\n" +
       displays("") +
       "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE SECL13 0\nDEFINE SPEED-REDUCTION SPEED-REDUCTION OFF\n" +
       displays(" 0.2"));
  ASSERT_EQ(pages.size(), 6u) << session.out;
  for (std::size_t i = 0; i < pages.size(); i++) {
    // Pages 0 to 2 show the result for both speeds, pages 3 to 5 the reduced one.
    const bool reduced = i >= 3;
    for (const char* speed : {"Fro=0.10", "Fro=0.20"}) EXPECT_EQ(times(pages[i], speed) > 0, !reduced) << i;
    EXPECT_EQ(times(pages[i], "Speed reduced") > 0, reduced) << i;
  }

  writeTob("SHIP.TOB", shipAtRest()); // who has no speed that could be reduced
  // The first three displays are of a ship at rest with the reduction on. The fourth asks for all
  // ships at 0.1, a speed that only the second ship has through her variable V.
  draw(everyResult +
       "DEFINE SPEED-REDUCTION SPEED-REDUCTION ON\nASSIGN SPEED-REDUCTION-CURVE 0 SLOW\n"
       "CHANGE LONG-TERM-RESPONSE RESPONSE-VARIABLE SECL13 0\n" +
       displays("") +
       "DEFINE SPEED-REDUCTION SPEED-REDUCTION OFF\nFILE READ TOB ' ' SHIP\n"
       "CREATE RESPONSE-VARIABLE V 'x' USER-SPECIFIED SPEED-INCLUDED 100 ( 0.1 0 0.5 1 0 0.1 0 1 1 0 )\n"
       "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE SECL13 0\n"
       "DEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL\n"
       "DISPLAY LONG-TERM-RESPONSE RESPONSE-VARIABLE * SECL13 LOG-Q 0 0.1\n"); // a speed of the other ship
  ASSERT_EQ(pages.size(), 4u) << session.out;
  for (const PlotPage& page : pages) EXPECT_EQ(times(page, "Speed reduced"), 0);
  EXPECT_EQ(times(pages[3], "SECL13  Dir=0.0"), 1);
}

// What is changed belongs to one ship. The others' speeds are for displays, and so is that of variables at rest.
TEST_F(Graphs, LeaveChangesTheSpeedsOfTheShip) {
  ResultRecords ship = analysedShip();
  writeTob("LONG.TOB", ship);
  ship[2].words[2] = 50; // m, and a Froude number of 0.23
  writeTob("SHORT.TOB", ship);
  // LONG is read last and is therefore the current ship. The question mark asks for the speeds on
  // offer while V is being changed.
  draw("FILE READ TOB ' ' SHORT\nFILE READ TOB ' ' LONG\nDEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL\n"
       "CREATE RESPONSE-VARIABLE V 'x' USER-SPECIFIED SPEED-INCLUDED 100 "
       "( 0.1 0 0.5 1 0 0.1 0 1 1 0 0.2 0 0.5 1 0 0.2 0 1 1 0 )\n"
       "CREATE RESPONSE-VARIABLE REST 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 2 0 )\n"
       "CHANGE RESPONSE-VARIABLE V 'x'\n?\n0.2 0 ( 0.7 2 0 )\n");
  // 0.1 and 0.2 come from V, and 0.159638 = 5 / sqrt(9.81 * 100) is the ship's own speed. The list
  // has neither the 0.23 of SHORT nor the 0 of REST.
  EXPECT_TRUE(told("\n     0.1        0.159638   0.2        \n")) << session.out;
}

// The next plot file can be written again. Brackets in a title are no letters of another language.
TEST_F(Graphs, AFullDiscIsTold) {
  // On Linux each write to this device fails for lack of space, so the plot file behaves as on a
  // full disc.
  std::filesystem::create_symlink("/dev/full", "FULL.PS");
  draw(flatSpectrum + "SET PLOT FILE '' FULL\n"
                      "DISPLAY WAVE-SPECTRUM WBLK\n"
                      "SET PLOT FILE '' HULL\n"
                      "SET GRAPH XAXIS-ATTRIBUTES TITLE SPECIFIED 'Frequency [rad/s]'\n"
                      "DISPLAY RESPONSE-SPECTRUM 1\n",
       1);
  EXPECT_TRUE(told("FULL.PS\n      No space left on device")) << session.out;
  ASSERT_EQ(pages.size(), 1u) << session.out;
  EXPECT_EQ(times(pages[0], "Frequency [rad/s]"), 1);
  // The display that could not be written is left out of the journal, so a replay does not repeat
  // it.
  EXPECT_FALSE(contains(readFile("HULL.JNL"), "DISPLAY WAVE-SPECTRUM"));
}

// It may come from a session in the window. Its graphs can be plotted all the same.
TEST_F(Graphs, AJournalGoesOnWhereThereIsNoScreen) {
  writeFile("SHOWN.JNL", "DISPLAY WAVE-SPECTRUM WBLK\nPLOT\nPRINT OVERVIEW WAVE-SPECTRUM\n");
  // Typed without draw(), which would send displays to a file. Here the DISPLAY finds no screen,
  // but the journal runs on: PLOT still draws the spectrum, and PRINT still lists it.
  type("SET PLOT FORMAT POSTSCRIPT\n" + flatSpectrum + "@SHOWN\n");
  EXPECT_TRUE(told("There is no screen to draw on here")) << session.out;
  EXPECT_TRUE(told("WBLK     x")) << session.out;
  // Read here directly, because type() does not fill pages. The one page is that of PLOT.
  EXPECT_EQ(plotPages("HULL.PS").size(), 1u);
}
