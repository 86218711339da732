// pagemodel.h
//
// The printed page: its length and width, the headings that every page repeats, and the line on which it stands.
//
// There is one page for the whole program. Report tables (reporttable.h) set it up for the destination that the user
// chose; whoever just has a line to print uses WRLINE. A page of a listing file looks like this:
//
//     (form feed)
//      DATE: 05-MAR-2014 TIME: 14:07:59    PROGRAM: TORVA    QUARNELO  6.4-02 ...    PAGE:      1    main heading
//
//                                         Specific Points                        SUB PAGE:      1    sub heading
//
//      Name      X-coord    Y-coord                                                                  table heading
//      ------------------------------
//      P1        1.000E+00  0.000E+00                                                                lines
//
// Each record of the file begins with one blank. On the screen there is no page eject, no main and no sub heading,
// and no such blank.
//
// A misuse (a heading longer than the page, a unit that cannot be) ends the program with a message that names the
// routine.

#pragma once

#include <span>
#include <string>
#include <string_view>

// --- Setting up

// Puts the page back to its start: unit 6, 132 characters, 60 lines, no headings. The options PRINT-PAGESIZE (lines a
// page; below 1 no paging) and PRINT-FORMFEED (ASCII or FORTRAN) change that. REQUIRED before anything else here.
void INIOPT();

// The unit (support/utilities/files.h), 1 to 99, to which lines are written.
void INIUNI(int unit);

// More than one line feed puts blank lines behind each line.
void INIPAG(int linesPerPage, int charactersPerLine, int lineFeeds = 1);

// --- Headings; no lines removes one. At most 5 main and sub heading lines, 15 table heading lines.

void MAIHDG(std::span<const std::string> lines, bool restartPages = false);
void SUBHDG(std::span<const std::string> lines, bool restartSubPages = false);
void TABHDG(std::span<const std::string> lines);

// Removes all three: the pages that follow carry none.
void clearHeadings();

// The characters that a line of each heading may have at the present width.
int mainHeadingRoom();
int subHeadingRoom();

// --- Lines that may yet be taken back: headings, until there is something below them

void holdPage(); // keeps from here on what is printed to the unit
bool pageIsHeld();
void releasePage(); // prints it
void dropPage();    // forgets it: the page is as it was

// --- Numbers of pages

int pagesPrinted();
void continuePages(int printed); // in place of the number that MAIHDG has begun with

// --- Printing to the unit

enum PageMode {
  pagePlain = 0,       // a new page has no table heading
  pageWithHeading = 1, // it has one
  pageHeadingNow = 2,  // the table heading is written even when no new page is needed
};

// Keeps the next `lines` lines together: starts a new page when they do not fit. 0 always starts one.
void NEWPAG(int lines, PageMode mode);

// One line. A line longer than the page is wide is cut, after a warning that stands before it.
void WRLINE(std::string_view text);

// The file status (support/utilities/files.h) of the first line that could not be written since this was last asked;
// 0 when all were written.
int takePrintError();

// --- Printing to the screen: the same without headings of the page

void startScreenPage(); // the screen counts as empty
void NEWSCR(int lines, PageMode mode);
void WRSCR(std::string_view text);

// --- Questions and misuse

int linesPerPage();
int currentLine(); // lines that stand on the page
int printUnit();

// Reports the misuse of a routine and ends the program.
[[noreturn]] void illegalPrintUse(std::string_view routine, std::string_view text, int value);
