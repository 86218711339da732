/*
 * Prints small tables through ReportTable and the PT and WRLINE calls, then reads the listing, the
 * csv file or the captured screen to see where pages, headings and rows went. The fixture sets up
 * three destinations, and use() selects one with its page size before a test prints. Many tests
 * print several tables in a row, because what matters is how a later print finds the file:
 * continued, moved, replaced, full or changed by somebody else. The rows hold 0.500, so counting
 * that text counts the rows.
 */
#include "environment/linemode/pageviewer.h"
#include "platform/files.h"
#include "printing/printing.h"
#include "tools/fulldisc.h"
#include "tools/texts.h"

namespace {

const ReportColumn columns[] = {{"Number", "", 'I', 8}, {"Value", "", 'F', 8, 3}};

// Prints one table, which ends when the function returns. With from above to it has headings and
// no rows. It gives up at the first refused row, as after a stop on the screen or a failed file.
void printRows(int from, int to, ReportTable::Start start = ReportTable::Start::newPage,
               std::string_view name = "T") {
  ReportTable table(name, {"Title of " + std::string(name)}, columns, start);
  table.heading();
  for (int i = from; i <= to; ++i) {
    if (!table.row(i, 0.5f)) return;
  }
}

} // namespace

// --- Pages of a file

TEST_F(Printing, ShortPageHoldsHeadingsAndOneRow) {
  // Five lines are fewer than the headings take, yet each page still gets one row, so three rows
  // make three pages. Each page has a line with its page number and one with its sub page number,
  // which gives 6 matches, and the fifth belongs to page 3.
  use("FILE", 5);
  printRows(1, 3);
  const Lines lines = pagesOf("TENDOX.LIS");
  EXPECT_EQ(with(lines, "\f").size(), 3u);
  EXPECT_EQ(with(lines, "0.500").size(), 3u);
  EXPECT_EQ(with(lines, " Number").size(), 3u);
  const Lines numbered = with(lines, " PAGE: ");
  ASSERT_EQ(numbered.size(), 6u); // pages and sub pages
  EXPECT_EQ(numbered[4].substr(120), "PAGE:     3");
}

TEST_F(Printing, LongTitlesGoOnInTheNextLine) {
  std::string title = "Long";
  while (title.size() < 130) title += " title";
  use("FILE", 0, 79); // 44 characters for a title
  {
    // "Long" and six times " title" make 40 characters, and a seventh would make 46, above 44.
    // Each long title would need four lines, but five in all are printed, the last of them shared
    // with the sub page number. The rest is left out.
    ReportTable table("T", {title, title, "more"}, columns);
    table.row(1, 2.0f);
  }
  const Lines titles = with(pagesOf("TENDOX.LIS"), "title");
  ASSERT_EQ(titles.size(), 5u);
  EXPECT_EQ(titles[0], std::string(19, ' ') + "Long title title title title title title");
  EXPECT_EQ(titles[4].substr(64), "SUB PAGE:     1");
}

TEST_F(Printing, TablesContinueWhereToldTo) {
  use("FILE", 30);
  printRows(1, 2);
  // U finds room on the page, so it starts without a form feed, but it still prints its own column
  // headings.
  printRows(3, 4, ReportTable::Start::samePage, "U");
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "\f").size(), 1u);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), " Number").size(), 2u);
  printRows(5, 6);
  const Lines pages = with(pagesOf("TENDOX.LIS"), "PROGRAM:");
  ASSERT_EQ(pages.size(), 2u);
  EXPECT_EQ(pages[1].substr(120), "PAGE:     2"); // pages run on through a file, sub pages begin again
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "SUB PAGE:     1").size(), 2u);
}

TEST_F(Printing, RoomKeepsLinesTogether) {
  use("FILE", 20);
  {
    ReportTable table("T", {}, columns);
    table.blank(10);
    // The headings and ten blank lines fill 13 of the 20 lines. Eight more would make 21, so the
    // page is changed before the first of them is printed.
    table.room(8, false);
    table.line("first of eight");
    table.noHeadingOnNewPages();
    for (int i = 0; i < 20; ++i) table.row(i, 0.5f);
  }
  const Lines lines = pagesOf("TENDOX.LIS");
  EXPECT_EQ(with(lines, "\f").size(), 3u);
  EXPECT_EQ(lines.at(14), "\f");
  EXPECT_EQ(with(lines, "Number").size(), 0u);
}

// --- Files

TEST_F(Printing, ListingAndCsvShareAUnit) {
  writeFile("RUN.LIS", "of an earlier run\n");
  // The blanks around the name are dropped and the extension is added according to the
  // destination, so the same name gives RUN.LIS and RUN.csv.
  EXPECT_EQ(PTDFIL("FILE", "  ", "  RUN "), printDone);
  EXPECT_EQ(PTDFIL("CSVFILE", "", "RUN"), printDone);
  use("FILE");
  printRows(1, 1);
  use("CSVFILE");
  printRows(2, 2);
  use("FILE");
  printRows(3, 3);
  // Closing does not begin a new listing: the next print opens RUN.LIS again and adds to it. With
  // rows 1, 3 and 4 it holds three, and the banner stands there once.
  EXPECT_EQ(PTDCLA(), printDone);
  printRows(4, 4);
  EXPECT_EQ(with(pagesOf("RUN.LIS"), "0.500").size(), 3u);
  EXPECT_EQ(with(pagesOf("RUN.csv"), "0.500").size(), 1u);
  EXPECT_EQ(readFile("RUN.LIS.bak"), "of an earlier run\n");
  const Lines numbered = with(pagesOf("RUN.LIS"), "PROGRAM:"); // it goes on each time, without a title page
  ASSERT_EQ(numbered.size(), 3u);
  EXPECT_EQ(numbered[2].substr(120), "PAGE:     3");
  EXPECT_EQ(count(readFile("RUN.LIS"), "Access time"), 1);
}

// What happens to a listing between the first two of three prints, and where they stand then.
TEST_F(Printing, EachPrintGoesOnWhereTheFileEndsThen) {
  const std::string otherRun = "echo Remark > new; mv $file $file.bak; mv new $file; ";
  // A file changed or replaced under its name is continued at its end, and one that is gone is
  // begun anew with a banner. When another run has moved the listing to .bak, the prints follow it
  // there. A second such run overwrites that .bak, so the listing no longer exists and the prints
  // go to the file that now has the name.
  const struct {
    std::string happens;
    std::string file;
    std::string kept; // as .bak
  } cases[] = {
      {"printf Remark >> $file", "banner 1 Remark 2 3", ""},
      {"sed -i '$aRemark' $file", "banner 1 Remark 2 3", ""}, // puts a new file in its place
      {"echo Remark > $file", "Remark 2 3", ""},
      {"rm $file", "banner 2 3", ""},
      {"mv $file old", "banner 2 3", ""},
      {otherRun, "Remark", "banner 1 2 3"},
      {otherRun + otherRun, "Remark 2 3", "Remark"},
  };
  // Sums up a file as a list of words in order of the lines. The first digit from 1 to 3 in a row
  // is its number, since 0.500 has none of them.
  const auto holds = [](const std::string& file) {
    std::string found;
    for (const std::string& line : splitLines(readFile(file))) {
      if (contains(line, "Access time")) found += " banner";
      if (line.starts_with("Remark")) found += " Remark";
      if (contains(line, "0.500")) found += " " + std::string(1, line[line.find_first_of("123")]);
    }
    return found.substr(found.empty() ? 0 : 1);
  };
  for (const auto& [destination, extension] : {std::pair("FILE", ".LIS"), std::pair("CSVFILE", ".csv")}) {
    int number = 0;
    for (const auto& each : cases) {
      const std::string name = "RUN" + std::to_string(++number), file = name + extension;
      SCOPED_TRACE(file + ": " + each.happens);
      EXPECT_EQ(PTDFIL(destination, "", name), printDone);
      use(destination);
      printRows(1, 1);
      ASSERT_EQ(std::system(("file=" + file + "; " + each.happens).c_str()), 0);
      printRows(2, 2);
      printRows(3, 3);
      EXPECT_EQ(holds(file), each.file);
      EXPECT_EQ(holds(file + ".bak"), each.kept);
      // Writing at the old position in a file that was cut short would leave a gap of zero bytes.
      EXPECT_FALSE(contains(readFile(file), std::string(1, '\0')));
    }
  }
}

TEST_F(Printing, GoesOnInAFolderThatWasMoved) {
  std::filesystem::create_directory("run");
  PTDFIL("FILE", "run/", "RUN");
  use("FILE");
  printRows(1, 1);
  // The second print finds the listing in its new place although the name it was opened by no
  // longer leads there. Once the file is deleted, only the old name is left, and its folder is
  // missing.
  std::filesystem::rename("run", "moved");
  printRows(2, 2);
  EXPECT_EQ(with(pagesOf("moved/RUN.LIS"), "0.500").size(), 2u);
  std::filesystem::remove_all("moved");
  EXPECT_EQ(with(shown([] { printRows(3, 3); }), "Cannot open the print file: run/RUN.LIS").size(), 1u);
}

TEST_F(Printing, NewFilesMayBeReadOnly) {
  std::filesystem::permissions(".", std::filesystem::perms::all);
  // With this mask a new file has no write permission, so it could not be opened for writing a
  // second time. The second print must therefore go on without doing so.
  const mode_t before = umask(0222);
  const uid_t user = geteuid();
  ASSERT_EQ(seteuid(user == 0 ? 65534 : user), 0); // root may write everywhere
  use("FILE");
  printRows(1, 1);
  printRows(2, 2);
  ASSERT_EQ(seteuid(user), 0);
  umask(before);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "0.500").size(), 2u);
}

// Of two runs that print to one listing, each table stands whole.
TEST_F(Printing, WhatOthersWriteMeanwhileStandsBesideTheTable) {
  use("FILE");
  printRows(1, 1);
  std::ofstream("TENDOX.LIS", std::ios::app) << std::string(120000, '\n'); // the table crosses a block of the file
  {
    ReportTable table("T", {}, columns);
    table.heading();
    for (int i = 1; i <= 1000; ++i) {
      // Ten remarks are appended by another writer while the table is being printed. Each must
      // remain a line of its own, and no row may be lost or split: 1000 rows and the one printed
      // before make 1001.
      if (i % 100 == 0) std::ofstream("TENDOX.LIS", std::ios::app) << "Remark\n";
      ASSERT_TRUE(table.row(i, 0.5f));
    }
  }
  const Lines lines = pagesOf("TENDOX.LIS");
  EXPECT_EQ(with(lines, "0.500").size(), 1001u);
  EXPECT_EQ(std::ranges::count(lines, "Remark"), 10);
}

TEST_F(Printing, HeadingsWithoutARowStayAndAreTold) {
  use("FILE");
  EXPECT_EQ(told([] {
              printRows(1, 0);
              tellRemarks();
            }),
            "    * Nothing to print: Title of T\n");
  printRows(2, 2);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), " Number").size(), 2u);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "PROGRAM:").at(1).substr(120), "PAGE:     2");
}

TEST_F(Printing, RefusedPrintsLeaveNothing) {
  // A warning after the headings, with no row printed, takes the headings back. The old listing is
  // then neither replaced nor renamed, and the page is not counted, so the next table still gets
  // page 2.
  const auto refused = [] {
    told([] {
      ReportTable table("T", {"Title"}, columns);
      table.heading();
      message(Severity::warning, "No such spring");
    });
  };
  writeFile("TENDOX.LIS", "of an earlier run\n");
  use("FILE");
  refused();
  EXPECT_EQ(readFile("TENDOX.LIS"), "of an earlier run\n");
  printRows(1, 1);
  const std::string printed = readFile("TENDOX.LIS");
  refused();
  EXPECT_EQ(readFile("TENDOX.LIS"), printed);
  printRows(2, 2);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "PROGRAM:").at(1).substr(120), "PAGE:     2");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator("."), {}), 2) << "the listing and its .bak";
}

// What went wrong has been told; a text below the headings is content.
TEST_F(Printing, HeadingsWithoutARowAreNoNewsAfterAWarning) {
  use("FILE");
  EXPECT_EQ(told([] {
              ReportTable table("T", {"Title"}, columns);
              table.heading();
              message(Severity::warning, "No such spring");
            }) + told(tellRemarks),
            "   ** No such spring\n");
  {
    ReportTable table("T", {"Title"}, columns);
    table.line("above");
    table.heading();
    // A line below the headings is enough to make them count as printed, so no remark says that
    // there was nothing to print.
    table.line("below");
  }
  EXPECT_EQ(told(tellRemarks), "");
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "below").size(), 1u);
}

TEST_F(Printing, FileThatCannotBeOpenedIsReported) {
  PTDFIL("FILE", "missing/", "RUN");
  use("FILE");
  const Lines lines = shown([] {
    ReportTable table("T", {}, columns);
    EXPECT_FALSE(table.row(1, 2.0f));
    EXPECT_TRUE(table.stopped());
  });
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_TRUE(contains(lines[0], "Cannot open the print file: missing/RUN.LIS"));
  EXPECT_TRUE(contains(lines[1], "29:FILE NOT FOUND"));
}

TEST_F(Printing, FullDiscIsReported) {
  std::filesystem::create_symlink("/dev/full", "full.lis");
  // A single row fits in the buffer, so the failure shows when the table ends. With 100000 rows
  // the buffer has to be written on the way, and row() returns false long before the last.
  for (const int rows : {1, 100000}) { // found when the table ends, and while it is printed
    use("FILE");
    int printed = 0;
    const Lines lines = shown([&] {
      ReportTable table("T", {}, columns);
      ASSERT_EQ(UTOPEN(unit, "full.lis", "APPEND"), 0);
      while (printed < rows && table.row(1, 0.5f)) ++printed;
    });
    EXPECT_LT(printed, 10000);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_TRUE(contains(lines[0], "Cannot write to the print file: full.lis"));
    EXPECT_TRUE(contains(lines[1], "608:NO SPACE LEFT ON DEVICE"));
  }
}

TEST_F(Printing, AFullDriveKeepsTheListingOfTheDayBefore) {
  writeFile("TENDOX.LIS", "yesterday\n");
  use("FILE");
  for (int run = 0; run < 2; ++run) {
    // Room for 100 bytes is too little for the new listing. The old one must keep its name and
    // content, and no half-written file may stay beside it. Only the print after the loop, with
    // room again, moves it to .bak.
    const FullDisc full(100);
    const Lines lines = shown([] { printRows(1, 1); });
    ASSERT_EQ(lines.size(), 2u) << "it is told once";
    EXPECT_TRUE(contains(lines[0], "Cannot write to the print file: TENDOX.LIS"));
    EXPECT_EQ(folderContents("."), Lines{"TENDOX.LIS"});
  }
  EXPECT_EQ(readFile("TENDOX.LIS"), "yesterday\n");
  printRows(1, 1);
  EXPECT_EQ(with(pagesOf("TENDOX.LIS"), "0.500").size(), 1u);
  EXPECT_EQ(readFile("TENDOX.LIS.bak"), "yesterday\n");
}

TEST_F(Printing, DestinationsAreChecked) {
  EXPECT_EQ(PTDDEF("FILE", 9, printToListing).status, printNameDefined);
  EXPECT_EQ(PTDDEF("FILE", 9, printToListing).index, 1);
  EXPECT_EQ(PTDDEF("", 9, printToListing).status, printNoName);
  EXPECT_EQ(PTDDEF("MORE THAN 10", 9, printToListing).status, printLongName);
  EXPECT_EQ(PTDDEF("FOUR", 9, printToListing).index, 4);
  EXPECT_EQ(PTDDEF("FIVE", 9, printToListing).index, 5);
  EXPECT_EQ(PTDDEF("SIX", 9, printToListing).status, printTooManyDestinations);
  EXPECT_EQ(PTDSEL("file").status, printUnknownName);
  EXPECT_EQ(PTDFIL("SCREEN", "", "RUN"), printNotAFile);
  EXPECT_EQ(PTDFIL("FILE", "", " "), printNoFileName);
  EXPECT_EQ(PTDSIZ(6, 1, 1), printNoDestination);
  // A width above the limit is reduced to 1310. The second use() passes 0, which keeps the width
  // set before.
  use("FILE", 0, 2000);
  EXPECT_EQ(PTDACT(), 1310);
  use("FILE");
  EXPECT_EQ(PTDACT(), 1310);
}

TEST_F(Printing, WideFileHasWideLines) {
  std::vector<ReportColumn> many(30, {"Column", "", 'I', 10});
  use("FILE", 0, 1310);
  {
    ReportTable table("T", {"Wide"}, many);
    table.set(static_cast<int>(std::size(many)), std::nullopt);
    table.row(1, 2);
  }
  const Lines lines = pagesOf("TENDOX.LIS");
  EXPECT_EQ(lines.at(7), " " + std::string(30 * 11 - 1, '-'));
  EXPECT_EQ(lines.at(1).size(), 131u); // the headings stay on the paper
}

// --- The screen

TEST_F(Printing, ScreenAsksAtTheEndOfEachPage) {
  use("SCREEN");
  int asked = 0;
  // The answer 1 goes on and 2 stops. The third question gets a 2, so printing ends after 3 pages
  // of 21 rows, with row 63 as the last.
  GlOutHooks().pageBreak = [&asked] { return ++asked < 3 ? 1 : 2; };
  const Lines lines = shown([] { printRows(1, 100); });
  EXPECT_EQ(asked, 3);
  // Pages of 23 lines, each with two of headings. Nothing comes after the answer to stop.
  EXPECT_EQ(lines.size(), 3 * 23u);
  EXPECT_EQ(with(lines, "0.500").size(), 3 * 21u);
  EXPECT_EQ(lines.back(), "      63    0.500");
}

TEST_F(Printing, ScreenShowsAllWhenNobodyIsAsked) {
  use("SCREEN");
  const Lines lines = shown([] {
    GlPageViewInit(); // the output is no terminal: nothing may be read
    printRows(1, 100);
  });
  EXPECT_EQ(with(lines, "0.500").size(), 100u);
  EXPECT_EQ(lines.front(), "  Number  Value");
  EXPECT_EQ(with(lines, "Title"), Lines());
}

// --- Plain lines

TEST_F(Printing, PlainLinesStartPagesAndAreCut) {
  ASSERT_EQ(UTOPEN(unit, "plain.lis", "NEW"), 0);
  INIUNI(unit);
  INIPAG(9, 132);
  for (int i = 0; i < 4; ++i) WRLINE("line");
  // Three blank lines, two of warning and the text itself need six lines; after the four already
  // printed that is more than 9. The cut to 132 includes the blank in the first column, which
  // leaves 131 of the 140 letters.
  WRLINE(std::string(140, 'x')); // with its warning it goes to a new page
  WRLINE("after");
  UTCLOS(unit);
  EXPECT_EQ(splitLines(readFile("plain.lis")),
            (Lines{"\f", " line", " line", " line", " line", "\f", "", "", "", "  ***WARNING*** FROM PRINT MODULE. ",
                   " NEXT LINE HAS  140 CHARACTERS - TRUNCATED TO 132", " " + std::string(131, 'x'), " after"}));
}

TEST_F(Printing, OptionsSetPageAndFormFeed) {
  ArgSetText("PRINT-PAGESIZE", "0");
  ArgSetText("PRINT-FORMFEED", "FORTRAN");
  // A page size of 0 means practically endless pages, and FORTRAN puts a 1 in the first column
  // where the form feed would stand.
  INIOPT();
  EXPECT_EQ(linesPerPage(), 100000);
  ASSERT_EQ(UTOPEN(unit, "plain.lis", "NEW"), 0);
  INIUNI(unit);
  WRLINE("line");
  UTCLOS(unit);
  EXPECT_EQ(readFile("plain.lis"), "1\n line\n");
}

TEST_F(Printing, MisuseEndsTheProgram) {
  const Lines sixteen(16, "heading");
  EXPECT_EXIT(TABHDG(sixteen), testing::ExitedWithCode(2), "TOO MANY LINES IN TABLE HEADING 16");
  EXPECT_EXIT(INIUNI(100), testing::ExitedWithCode(2), "SUBROUTINE: INIUNI");
  EXPECT_EXIT(PTGFPR(1, 1, 1), testing::ExitedWithCode(2), "Pointer to ITFLD is out of range");
  // The child that ended wrote the dump into the working folder it shares with the test, so it can
  // be read here.
  EXPECT_TRUE(contains(readFile("PTDUMP.DMP"), "Number of defined logical devices        :       3"));
}
