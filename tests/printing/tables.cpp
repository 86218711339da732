/*
 * Checks what a table looks like and which calls its definition allows. Most tests go through
 * ReportTable, which defines and prints in one object; the others make the PTT, PTF and PTV calls
 * themselves to see the status each returns. Those calls need an order: a new table, its titles,
 * its columns between PTFBEG and PTFEND, then PTTEND, PTTPRT and the cells. The expected lines are
 * written out in full, because the exact place of each character is what is tested.
 */
#include "printing/printing.h"
#include "tools/texts.h"

#include <algorithm>

namespace {

const ReportColumn columns[] = {
    {"Point", "Name of the point", 'A', 8},
    {"X-coordinate", "Where it is", 'F', 8, 2},
    {"Count", "Number of hits", 'I', 6},
    {"Hs", "Significant wave height", 'E', 10, 3},
};

// Cells without the blanks that fill them up, so that headings can be compared whatever the width
// of their columns.
Lines trimmed(std::string_view line) {
  Lines parts;
  for (const std::string& part : splitText(line, ';')) parts.emplace_back(trim(part));
  return parts;
}

} // namespace

// --- Layout

TEST_F(Printing, ListingHasHeadingsAndRows) {
  use("FILE");
  {
    ReportTable table("POINTS", {"Specific Points"}, columns);
    EXPECT_TRUE(table.row("P1", 12.345f, 7, 0.00123456f));
    // row() accepts a text for a column of whole numbers and sets it to the right like a number,
    // whereas PTVTXT refuses it. An empty optional leaves the cell blank.
    EXPECT_TRUE(table.row("P2", std::nullopt, "none", std::nullopt)); // an empty cell, a text in a column of numbers
  }

  const Lines page = pagesOf("TENDOX.LIS");
  ASSERT_EQ(page.size(), 10u);
  EXPECT_EQ(page[0], "\f");
  EXPECT_EQ(page[1].substr(1, 6), "DATE: ");
  EXPECT_EQ(page[1].substr(36, 48), "PROGRAM: TORVA    QUARNELO  6.4-02  20-DEC-2013 ");
  EXPECT_EQ(page[1].substr(120), "PAGE:     1");
  EXPECT_EQ(page[4].substr(36, 15), "Specific Points");
  EXPECT_EQ(page[4].substr(116), "SUB PAGE:     1");
  // A column is as wide as its format or its heading, whichever is wider: 8, 12, 6 and 10 with
  // three blanks between them make 39 dashes. The 8 characters of a coordinate stand in the middle
  // of its 12.
  EXPECT_EQ(Lines(page.begin() + 6, page.end()), (Lines{
                                                     " Point    X-coordinate  Count     Hs",
                                                     " ---------------------------------------",
                                                     " P1            12.35        7  1.235E-03",
                                                     " P2                    none",
                                                 }));
}

TEST_F(Printing, CsvHasCompleteCells) {
  use("CSVFILE");
  ReportTable table("POINTS", {}, columns);
  table.row("\"A;B", 12.345f, 7, 0.00123456f);
  // The table is still in scope here, so closing the file is what brings its lines to the disc
  // before they are read.
  PTDCLA();
  const Lines page = pagesOf("TENDOX.csv");
  ASSERT_GE(page.size(), 3u);
  EXPECT_EQ(trimmed(page[page.size() - 3]), (Lines{"Point", "X-coordinate", "Count", "Hs"}));
  EXPECT_EQ(page[page.size() - 2], " --------;------------;------;----------");
  EXPECT_EQ(page.back(), " \"\"\"A;B\" ;     12.35  ;     7; 1.235E-03"); // as spreadsheets quote a text
}

TEST_F(Printing, LayoutsPlaceValuesAndHeadings) {
  struct Case {
    int layout;
    std::string heading;
    // The text is cut to 8 characters below a heading of 16. Layout 3 puts half of the 8 spare
    // blanks before it, layout 4 all of them; one more blank starts each line of a listing.
    std::string row;
  };
  // A whole number with the default width below a heading of 16: in the middle, or to the right.
  for (const Case& c : {Case{3, " Number of cycles Type", "     1234567*       12"},
                        Case{4, " Number of cycles Type", "         1234567*   12"}}) {
    use("FILE");
    PTDACT();
    const int table = PTTNEW("T", c.layout).index;
    PTFBEG(table);
    PTFDEF(table, 1, "Number of cycles", "", "A");
    PTFDEF(table, 2, "Type", "", "I");
    PTFWID(table, 2, 4);
    PTFEND(table);
    PTTEND(table);
    ASSERT_EQ(PTTPRT("T").status, printDone);
    PTVTXT(table, 1, "1234567*cut");
    PTVINT(table, 2, 12);
    PTREND(table);
    // Deleting the table frees its name, so that the next round can define T again with another
    // layout.
    PTTDEL("T");
    const Lines page = pagesOf("TENDOX.LIS");
    EXPECT_EQ(page[page.size() - 3], c.heading) << c.layout;
    EXPECT_EQ(page.back(), c.row) << c.layout;
  }
}

TEST_F(Printing, LongHeadingsKeepTheirLetters) {
  // Above whole numbers a heading ends with them, unless it would touch its neighbour.
  std::vector<ReportColumn> numbers = {{"Name", "", 'A', 12}, {"Occurrences", "", 'I', 5}};
  use("SCREEN");
  const auto heading = [&] { return shown([&] { ReportTable("T", {}, numbers).heading(); }).at(0); };
  // The second column starts at 13 and is 11 wide like its heading. Its 5 digits stand in the
  // middle and end at 21, so the heading ends there too and begins at 10, above the room of the
  // first column. With a third column the headings start where their columns do, at 13 and 25.
  EXPECT_EQ(heading(), "Name      Occurrences");
  numbers.push_back({"Number of hits", "", 'I', 5});
  EXPECT_EQ(heading(), "Name         Occurrences Number of hits");
}

TEST_F(Printing, WideTableFlowsOntoFurtherLines) {
  std::vector<ReportColumn> many(10, {"Description", "", 'A', 20});
  // The last heading has 11 letters, so this column becomes 11 wide instead of 10. The last line
  // then has 3 * 21 + 11 = 74 characters, and the shorter lines above are moved in by 12 to end at
  // the same place.
  many.back().width = 10;
  use("SCREEN");
  const Lines lines = shown([&] {
    ReportTable table("WIDE", {}, many);
    table.heading();
    table.row("1", "2", "3", "4", "5", "6", "7", "8", "9", "10");
  });
  EXPECT_EQ(lines, (Lines{
                       "            Description          Description          Description",
                       "            Description          Description          Description",
                       "Description          Description          Description          Description",
                       std::string(74, '-'),
                       "            1                    2                    3",
                       "            4                    5                    6",
                       "7                    8                    9                    10",
                   }));

  // One column of 72 cannot be broken over lines, so on a screen 70 wide the whole table is
  // refused.
  many.push_back({"Wide", "", 'A', 72});
  use("SCREEN", 0, 70);
  const Lines refused = shown([&] { ReportTable("WIDE", {}, many).row("1"); });
  EXPECT_TRUE(contains(refused.at(0), "Table WIDE       cannot be printed. Print status:  90"));
}

// --- Values

TEST_F(Printing, NumbersThatDoNotFitLoseDecimalsThenBecomeStars) {
  use("SCREEN");
  const ReportColumn numbers[] = {{"I", "", 'I', 8}, {"F", "", 'F', 8, 2}, {"E", "", 'E', 10, 3}};
  const Lines lines = shown([&] {
    ReportTable table("T", {}, numbers);
    table.row(-1234567, 99999.99f, 12345.6f);
    // With two decimals 100000.00 needs 9 characters, so one decimal is given up and 100000.0 fits
    // in 8. A whole number has nothing to give up, and 123456789 becomes stars. So does 1e12
    // below, which is too long even without decimals.
    table.row(123456789, 100000.0f, -1e-30f);
    table.row(0, -9999.99f, 0.0f);
    table.row(1, -10000.0f, 1e30f);
    table.row(2, 1e12f, 1.0f);
  });
  EXPECT_EQ(lines, (Lines{
                       "-1234567 99999.99  1.235E+04",
                       "******** 100000.0 -1.000E-30",
                       "       0 -9999.99  0.000E+00",
                       "       1 -10000.0  1.000E+30",
                       "       2 ********  1.000E+00",
                   }));
}

TEST_F(Printing, RowsHaveACellForEachColumn) {
  use("SCREEN");
  const Lines lines = shown([&] {
    ReportTable table("T", {}, columns);
    EXPECT_TRUE(table.row("P1", 1.0f, 1, 1.0f));
    EXPECT_TRUE(table.row()); // an empty line
    // A row has either no cells or one for each column. Three of four are refused with a message,
    // which comes third because nothing has asked for headings on the screen.
    EXPECT_FALSE(table.row("P2", 1.0f, 1));
  });
  ASSERT_GE(lines.size(), 3u);
  EXPECT_EQ(lines[2], "   ** Table T          cannot be printed: it has   4 columns, but a row of   3.");
}

TEST_F(Printing, CellsRefuseOtherKinds) {
  use("SCREEN");
  ReportTable table("T", {}, columns);
  // Asking for T again gives the index of the table that ReportTable has defined, so the cell
  // calls can be tried on it directly.
  const int t = PTTNEW("T").index;
  EXPECT_EQ(PTVTXT(t, 3, "x"), printNotText);
  EXPECT_EQ(PTVINT(t, 1, 1), printNotInteger);
  EXPECT_EQ(PTVREA(t, 3, 1), printNotReal);
  EXPECT_EQ(PTVREA(t, 5, 1), printUnknownColumn);
  EXPECT_EQ(PTVREA(t + 1, 1, 1), printNotPrinting);
  const Lines lines = shown([&] {
    // The 72 dashes are cut at the end of the last column, 8 + 12 + 6 + 10 and three blanks
    // between: 39.
    table.setAcross(1, std::string(72, '-')); // up to the end of the last column
    table.row();
  });
  EXPECT_EQ(lines, Lines{std::string(39, '-')});
}

// --- Definition

TEST_F(Printing, DefinitionIsChecked) {
  EXPECT_EQ(PTTNEW("").status, printEmptyText);
  EXPECT_EQ(PTTNEW("MORE THAN 10").status, printNameLength);
  EXPECT_EQ(PTTNEW("T", 5).status, printBadLayout);
  const int t = PTTNEW("T", 1).index;
  // Only one table can be in definition at a time, even under another name, until it is ended or
  // deleted.
  EXPECT_EQ(PTTNEW("U").status, printBeingDefined);
  EXPECT_EQ(PTTPRT("T").status, printBeingDefined);
  for (int i = 0; i < 10; ++i) EXPECT_EQ(PTTTIT(t, "title"), printDone);
  EXPECT_EQ(PTTTIT(t, "title"), printTitlesFull);
  EXPECT_EQ(PTFDEF(t, 1, "A", "", "I"), printColumnsClosed);
  EXPECT_EQ(PTFBEG(t), printDone);
  EXPECT_EQ(PTFBEG(t), printColumnsOpen);
  EXPECT_EQ(PTFEND(t), printNoColumns);
  // Columns must be defined in order from 1. A refused definition uses up no number, so column 1
  // is still free after the bad format.
  EXPECT_EQ(PTFDEF(t, 2, "B", "", "I"), printColumnSkipped);
  EXPECT_EQ(PTFDEF(t, 1, "A", "", "X"), printBadFormat);
  EXPECT_EQ(PTFDEF(t, 1, "A", "", "F "), printDone);
  EXPECT_EQ(PTFDEF(t, 1, "A", "", "F"), printColumnDefined);
  // Beside the decimals there must be room for a digit and the point: 6 characters hold four
  // decimals but not five.
  EXPECT_EQ(PTFWID(t, 1, 6, 5), printBadDecimals);
  EXPECT_EQ(PTFWID(t, 1, 6, 4), printDone);
  EXPECT_EQ(PTFWID(t, 1, 21, 4), printRealWidth);
  EXPECT_EQ(PTFWID(t, 2, 6, 4), printUnknownColumn);
  for (int i = 2; i <= 36; ++i) EXPECT_EQ(PTFDEF(t, i, "A", "", "I"), printDone);
  EXPECT_EQ(PTFDEF(t, 37, "A", "", "I"), printColumnAbove36);
  EXPECT_EQ(PTTEND(t), printUnfinished);
  EXPECT_EQ(PTFEND(t), printNoPositions); // layout 1 can never be completed
  EXPECT_EQ(PTTDEL("T"), printDone);
  EXPECT_EQ(PTTDEL("T"), printNothingToDelete);
  EXPECT_EQ(PTTNEW("U").status, printDone); // the unfinished definition went with its table
}

TEST_F(Printing, SixthTableReplacesOne) {
  const auto define = [](std::string_view name) {
    const PrintAnswer made = PTTNEW(name);
    PTFBEG(made.index);
    PTFDEF(made.index, 1, "A", "", "I");
    PTFEND(made.index);
    PTTEND(made.index);
    return made;
  };
  for (const char* name : {"T1", "T2", "T3", "T4", "T5"}) define(name);
  EXPECT_TRUE(PTTNEW("T3").exists);
  // There are five places. T6 takes that of T1, the oldest, and T7 that of T2. After T4 is
  // deleted, T8 goes into the empty fourth place instead of pushing out T3.
  EXPECT_EQ(define("T6").index, 1);
  EXPECT_EQ(define("T7").index, 2);
  EXPECT_EQ(PTTDEL("T1"), printNothingToDelete);
  EXPECT_EQ(PTTDEL("T4"), printDone);
  EXPECT_EQ(define("T8").index, 4);
}

// --- Text

// On a page of 79 characters a heading has 44. The quotation marks of a csv file count; a sign stays with its number.
TEST_F(Printing, LongTextsGoOnBelow) {
  // Up to the colon there are 42 characters, so the sign alone would just fit in 44. It still goes
  // down with its number.
  const std::string direction = "Scatter diagram for global wave direction: -45";
  const std::string quoted =
      "Winter; from the northern to the southern \"banks\", as it was seen by ships in 1950 to 75";
  for (const char* destination : {"FILE", "CSVFILE"}) {
    use(destination, 0, 79);
    ReportTable table("T", {direction, quoted}, columns);
    table.line("Description: ", direction);
    table.line("Description: ", quoted);
  }
  PTDCLA();
  const std::string heading(19, ' ');
  // Collects the lines from the first title on, without the 19 blanks before a heading or the
  // single one before other lines, and without empty lines. The 13 blanks of a continued
  // description stay, since they belong to what is checked.
  const auto written = [&](const std::string& file) {
    const Lines page = pagesOf(file);
    const auto first = std::ranges::find_if(page, [](const auto& line) { return contains(line, "Scatter"); });
    Lines lines;
    for (std::string_view line : Lines(first, page.end())) {
      line.remove_prefix(line.starts_with(heading) ? heading.size() : 1);
      if (!trim(line).empty()) lines.emplace_back(line);
    }
    return lines;
  };
  EXPECT_EQ(written("TENDOX.LIS"),
            (Lines{
                "Scatter diagram for global wave direction:",
                "-45",
                "Winter; from the northern to the southern",
                "\"banks\", as it was seen by ships in 1950 to",
                "75                                           SUB PAGE:     1",
                "Description: Scatter diagram for global wave direction: -45",
                "Description: Winter; from the northern to the southern \"banks\", as it was seen",
                "             by ships in 1950 to 75",
            }));
  // The text from "banks" to 1950 has 40 characters. Two doubled marks and the two around it make
  // 44, so "to" moves to the next line, while in the listing it still fits as 43.
  EXPECT_EQ(written("TENDOX.csv"),
            (Lines{
                "Scatter diagram for global wave direction:",
                "-45",
                "\"Winter; from the northern to the southern\"",
                "\"\"\"banks\"\", as it was seen by ships in 1950\"",
                "to 75                                        SUB PAGE:     1",
                "Description: Scatter diagram for global wave direction: -45",
                "\"Description: Winter; from the northern to the southern \"\"banks\"\", as it was\"",
                "             seen by ships in 1950 to 75",
            }));
}

TEST_F(Printing, NomenclatureExplainsColumns) {
  std::string words;
  for (int i = 0; i < 40; ++i) words += "word ";
  // In the explanation .br. starts a new line and .SP. leaves an empty one, in capitals or not. A
  // column without explanation gets its heading alone. The 140 letters of X have no blank to break
  // at and are more than the 123 columns of text, so X is missing from the list, yet the call
  // succeeds.
  const ReportColumn explained[] = {{"Name", words, 'A', 8},
                                    {"Hs", "", 'F', 8, 2},
                                    {"Tz", "One.br.two.SP.three", 'F', 8, 2},
                                    {"X", std::string(140, 'x'), 'F', 8, 2}};
  use("FILE");
  {
    ReportTable table("T", {}, explained);
    EXPECT_TRUE(table.nomenclature());
    EXPECT_TRUE(table.line("after"));
  }
  Lines page = pagesOf("TENDOX.LIS");
  page.erase(page.begin(), std::ranges::find(page, " NOMENCLATURE:"));
  // The text stands in the columns 9 to 131, 24 words of it: the longest heading and 5.
  EXPECT_EQ(page, (Lines{
                      " NOMENCLATURE:",
                      "  ",
                      " Name    " + std::string(trimEnd(words.substr(0, 24 * 5))),
                      "         " + std::string(trimEnd(words.substr(24 * 5))),
                      " Hs",
                      " Tz      One",
                      "         two",
                      "  ",
                      "         three",
                      " after",
                  }));
  use("SCREEN");
  // On the screen the nomenclature prints nothing at all.
  EXPECT_EQ(shown([&] { ReportTable("T", {}, explained).nomenclature(); }), Lines());
}
