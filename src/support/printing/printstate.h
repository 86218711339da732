// printstate.h
//
// What report tables, their destinations and the print that goes on consist of. Only the files of this folder include
// it.
//
// A column takes up the larger of its own width and its heading. Columns stand one blank apart:
//
//     Point    X-coordinate  Count     Hs            columns begin at 1, 10, 23 and 30,
//     P1            12.35        7  1.235E-03        their values at 1, 12, 23 and 30
//
// When they do not fit on the destination's line they flow onto further ones; a Cell says where a column then stands.

#pragma once

#include "base/callbyname.h"
#include "support/printing/pagemodel.h"
#include "support/printing/print.h"

#include <string>
#include <string_view>
#include <vector>

namespace printing {

// --- Tables

enum class ColumnKind { integer = 1, real = 2, text = 3, twofold = 4 };
enum class RealForm { none = 0, fixed = 1, exponent = 2 };

struct Column {
  std::string heading;
  std::string longHeading;
  ColumnKind kind = ColumnKind::text;
  RealForm form = RealForm::none;
  int width = 0;      // 0: that of defaultColumn
  int decimals = 0;   // the same
  int start = 0;      // where the column begins,
  int valueStart = 0; // and where its values do; from PTFEND on
};

// What a column has that says nothing else.
Column defaultColumn(ColumnKind kind);
int valueWidth(const Column& column);
int decimalsOf(const Column& column);
int columnWidth(const Column& column);

struct Table {
  std::string name; // empty: the place is free
  int layout = 0;
  std::vector<std::string> titles;
  bool hasColumns = false; // from PTFBEG on
  std::vector<Column> columns;
  int naturalWidth = 0;
  bool repeatHeading = true;
};

// --- Destinations

struct Destination {
  std::string name;
  int unit = 0;
  PrintKind kind = printToListing;
  int width = 0;
  int length = 0;
  std::string directory;
  std::string fileName = "TENDOX";
  bool open = false;    // the unit holds its file
  std::string path;     // of that file,
  std::string beside;   // and where a new one is written until something stands in it; empty from then on
  std::string identity; // of the file, whatever its name is now
};

// Before each print: a file that was replaced or removed since the last one is not open any more.
void followDestination(Destination& destination);

// Opens the file. A new one begins with the banner, one that this run has written goes on. A failure is reported.
PrintStatus openDestination(Destination& destination);

// The file has got its first lines, and its name with them. False after a failure, which has been reported.
bool keepDestination(Destination& destination);

// Nothing has been printed: a new file is gone again.
void dropDestination(Destination& destination);

// For when the file is opened again.
void rememberPages(const Destination& destination);

// --- The print that goes on

struct Cell {
  int line = 0;          // of the record, from 0
  int start = 0;         // where the value begins,
  int width = 0;         // and how wide it may be
  int column = 0;        // where the column begins,
  int columnWidth = 0;   // and how wide it is
  std::string wide = {}; // of a csv row: the text that runs on over the next columns, which is one cell
};

struct Print {
  int table = 0; // 0: none
  int destination = 0;
  bool started = false;            // it has written something
  bool goesOn = false;             // below another table
  bool hasRows = false;            // these are its content,
  bool hasText = false;            // and text, but not what stands above the first headings of its columns
  int warnings = 0;                // that were told before it
  int length = 0;                  // lines of its pages
  int headingLines = 0;            // of the table heading
  int lineEnd = 0;                 // where the last value of each line ends
  std::vector<Cell> cells;         // one for each column
  std::vector<std::string> record; // the row that is being filled
};

struct State {
  int dumpUnit = 7;
  std::string systemName;
  VersionRecord program;
  std::vector<std::string> identification; // the main heading

  std::vector<Destination> destinations;
  int selected = 0;
  bool restartSubPages = false;

  std::vector<Table> tables;
  std::size_t lastPlace = 0; // of the table made last, from 1: when all places are taken the next one goes
  int defining = 0;          // the table that is being defined
  bool columnsOpen = false;

  int breakOption = 0;
  Print print;
  bool dropped = false; // the last print, with its page
  bool stop = false;    // the reader has seen enough, or the file cannot be written
  bool skip = false;    // the reader skips this table,
  bool skipped = false; // and the caller does not know it yet
};
State& state();

Table* tableAt(int index); // none for a place that is free
Destination& destinationOfPrint();
bool printsOn(PrintKind kind);

// A text as one cell of a csv file: in quotes when it holds a quotation mark or a ";", which would join cells or split
// them.
std::string csvText(std::string_view text);

// Takes the first line off the text: behind the start, as much as a line of that width holds, with the quotation marks
// that it needs in a csv file. A word that is longer than a line is cut.
std::string takeLine(std::string_view start, std::string_view& text, std::size_t width);

// Puts the ";" between the columns of one line of a csv file.
void separateColumns(std::string& line, int recordLine);

// Room for so many lines, or a new page (0: always). On the screen the reader is asked at the end of each page.
PrintStatus pageControl(int lines, PageMode mode);

// The first output of a table begins a new page, on paper.
PrintStatus startPrint(PageMode mode);

// True when nothing more is printed.
bool silent();

void printLine(std::string_view text);

// Prints the headings that wait for the first row. False when the file is not there any more.
bool keepPrint();

// The table being printed goes, and headings without a row with it. What it printed reaches its file now: the user may
// look at it while the program runs.
void endPrint();

} // namespace printing
