// print.h
//
// Named report tables, and where they are printed.
//
// Who wants to print a table uses ReportTable (reporttable.h), which calls these routines in the right order. Here
// stands the vocabulary below it, and what the start of the program and the print settings need: the destinations.
//
//     PTDACT();                                          // the destination that the user selected
//     int table = PTTNEW("POINTS").index;                // define ...
//     PTTTIT(table, "Specific Points");
//     PTFBEG(table);
//     PTFDEF(table, 1, "Name", "Name of the specific point", "A");
//     PTFWID(table, 1, 8);
//     PTFDEF(table, 2, "X-coord", "X-coordinate of the point", "E");
//     PTFWID(table, 2, 10, 3);
//     PTFEND(table);
//     PTTEND(table);
//     PTTPRT("POINTS");                                  // ... print ...
//     PTVTXT(table, 1, "P1");
//     PTVREA(table, 2, 12.5f);
//     PTREND(table);
//     PTTDEL("POINTS");                                  // ... and forget it
//
// At most 5 destinations and 5 tables exist; a sixth table takes the place of one of them. A table has up to 36
// columns. Tables, columns and destinations are counted from 1.

#pragma once

#include <span>
#include <string>
#include <string_view>

struct VersionRecord; // base/callbyname.h

// What a routine answers. Below 0: nothing was printed.
enum PrintStatus {
  printDone = 0,

  printSkipped = -8, // the reader skips this print

  printTooManyDestinations = 1,
  printNoDestination = 2,  // none with this number
  printTooManyTitles = 3,  // user titles of the identification
  printNameLength = 4,     // a table's name has 1 to 10 characters
  printBadLayout = 5,      // not 1 to 4
  printEmptyText = 6,      // a blank name or title
  printBeingDefined = 7,   // the definition of another table is not finished
  printNotDefining = 8,    // no definition has begun
  printTitlesFull = 9,     // 10 titles
  printTitleLength = 10,   // more than 1310 characters
  printNoTables = 15,      // no such table
  printOtherTable = 17,    // another table is being defined
  printBadFormat = 26,     // not I, F, E, A, DF or DE
  printColumnsOpen = 28,   // PTFBEG was called twice
  printColumnsDone = 29,   // the table has its columns
  printIntegerWidth = 31,  // 1 to 20
  printRealWidth = 33,     // 3 to 20, with an exponent 7 to 20
  printTextWidth = 34,     // 1 to 72
  printColumnsClosed = 35, // PTFBEG was not called
  printColumnAbove36 = 40,
  printColumnBelow1 = 41,
  printColumnDefined = 42, // already
  printColumnSkipped = 43, // columns are defined in order
  printUnknownColumn = 45,
  printHeadingLength = 47, // more than 60 characters
  printLongHeading = 53,   // more than 1310 characters
  printNoColumns = 55,
  printBadKind = 62,     // not a kind of destination
  printNoPositions = 64, // layout 1 asks for positions that nothing can set
  printBadDecimals = 67, // more than the width holds
  printUnfinished = 74,  // the columns are missing or not ended
  printUnknownTable = 88,
  printUnknownName = 89, // no destination has it
  printTooWide = 90,     // a column is wider than the page
  printNoName = 92,
  printLongName = 93,     // a destination's name has up to 10 characters
  printNameDefined = 95,  // the destination exists; it stays as it is
  printBadAnswer = 100,   // from the prompt at the end of a page
  printNotPrinting = 101, // PTTPRT was not called for this table
  printLongLabel = 102,
  printLongWord = 103,    // does not fit on a line
  printNotInteger = 107,  // not an integer column
  printNotReal = 113,     // not a real column
  printNotText = 114,     // not a text column
  printNotSelected = 116, // no destination is selected
  printNoFileName = 117,
  printNotAFile = 118, // the destination is the screen
  printCloseFailed = 119,
  printOpenFailed = 120,
  printNothingToDelete = 121,
};

struct PrintAnswer {
  PrintStatus status = printDone;
  int index = 0;       // of the table or destination; 0 for none
  bool exists = false; // PTTNEW: a table of that name is there already
};

// --- Destinations

enum PrintKind { printToListing = 0, printToScreen = 1, printToCsv = 2 };

// Starts the module: no tables, no destinations. REQUIRES: INIOPT (pagemodel.h). dumpUnit serves PTDUMP.
void PTINIT(int dumpUnit = 7);

// What every page and the banner of every file say of the program: "PROGRAM: system  program 6.4-02 20-DEC-2013",
// and up to 4 lines of the user's own.
PrintStatus PTPRID(std::string_view systemName, const VersionRecord& program,
                   std::span<const std::string> userTitles = {});

// Defines a destination. Destinations may share a unit: each print then opens its own file on it.
PrintAnswer PTDDEF(std::string_view name, int unit, PrintKind kind);

// Selects the destination of the prints that follow.
PrintAnswer PTDSEL(std::string_view name);

// Begins a print on the selected destination: a new page on the screen, sub pages counted from 1. Answers the width
// of its lines.
int PTDACT();

// The page of a destination, in lines and characters (at most 1310). What is below 1 stays as it is. A page too short
// for a table's headings and one row is longer for that table.
PrintStatus PTDSIZ(int destination, int linesPerPage, int charactersPerLine);

// The file of a destination: directory + name + ".LIS" or ".csv". It is opened by the next print. One that this run
// has written is continued; one from before is kept as name.LIS.bak.
PrintStatus PTDFIL(std::string_view name, std::string_view directory, std::string_view fileName);

// Closes the file of a destination; the next print opens it again. PTDCLA closes all.
PrintStatus PTDCLS(int destination);
PrintStatus PTDCLA();

// --- Defining a table

// Creates a table and begins its definition. Layout 3 centres each value under its heading, 2 and 4 put it to the
// right. When the table exists nothing is created: PTTDEL it first for a fresh one.
PrintAnswer PTTNEW(std::string_view name, int layout = 3);

PrintStatus PTTDEL(std::string_view name);

// A title. The first ones head each page, in up to 5 lines.
PrintStatus PTTTIT(int table, std::string_view text);

PrintStatus PTFBEG(int table);

// Formats: "A" text, "I" whole number, "F" fixed point, "E" with an exponent. ("DF" and "DE" exist, but take no
// values.) The long heading explains the column in the nomenclature; ".BR." in it starts a new line, ".SP." leaves
// one empty.
PrintStatus PTFDEF(int table, int column, std::string_view heading, std::string_view longHeading,
                   std::string_view format);

// Without it a column has 8 characters, a real one 10 and 3 decimals. 0 decimals also mean 3.
PrintStatus PTFWID(int table, int column, int width, int decimals = 0);

PrintStatus PTFEND(int table); // places the columns
PrintStatus PTTEND(int table); // ends the definition

// Whether each new page repeats the table's heading. It does, unless this says no.
PrintStatus PTTFLG(int table, bool repeatHeading);

// --- Printing

// Starts to print a table on the selected destination, and opens its file when it is not open. Columns that do not
// fit side by side flow onto further lines. Until the next PTTPRT this is the table being printed.
// A file that cannot be opened or written is reported, and PTSTOP answers true.
PrintAnswer PTTPRT(std::string_view name);

// Where the next tables begin:
//     0  each on a new page            2  the next one on a new page, those after it where the last one ended
//     1  where the last one ended      3  the other way round
void PTSOPT(int option);

// Fill the cells of the row. A number that does not fit becomes stars, a text is cut, a blank text does nothing.
PrintStatus PTVTXT(int table, int column, std::string_view text);
PrintStatus PTVINT(int table, int column, int value);
PrintStatus PTVREA(int table, int column, float value);

// A text in a column of any kind. With runOn it may go on over the cells to the right.
PrintStatus PTVANY(int table, int column, std::string_view text, bool runOn = false);

// Prints the row and empties its cells.
PrintStatus PTREND(int table);

// A line of text between the rows.
PrintStatus PTWTXT(int table, std::string_view text);

// 1: a new page. 2: the column headings, here or on a new page. 0: room for them, without them.
PrintStatus PTPAGE(int table, int mode);

// Room for so many lines, or a new page, with the column headings when asked for. 0 lines: a new page.
PrintStatus PTLFED(int table, int lines, bool withHeading = true);

// The explanation of all columns; not on the screen.
PrintStatus PTNOME(int table);

// True when the reader had enough at the end of a page, or the file cannot be written. Nothing is printed until the
// next PTTPRT.
bool PTSTOP();

// Tells, when the command ends, that there was nothing to print under this title. A table that ends without a row or a
// text below its headings does so by itself, wherever it is printed, and leaves nothing in a file.
void noteNothingToPrint(std::string_view title);

// --- For the search of errors

// Writes all tables and destinations into PTDUMP.DMP.
void PTDUMP();

// A number of a column, or its default: 3 kind (1 integer, 2 real, 3 text, 4 double), 4 width, 5 form (1 fixed point,
// 2 exponent), 6 decimals, 7 digits of the exponent, 8 where the value begins. One that cannot be ends the program
// after PTDUMP.
int PTGFPR(int table, int column, int attribute);

// Puts the module back to before PTINIT, for tests.
void resetPrinting();
