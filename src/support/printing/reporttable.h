// reporttable.h
//
// A report table: what every Print command makes.
//
//     const ReportColumn pointColumns[] = {
//         {"Name",    "Name of the specific point", 'A', 8},
//         {"X-coord", "X-coordinate of the point",  'E', 10, 3},
//         {"Count",   "Number of hits",             'I', 6},
//     };
//
//     ReportTable table("POINTS", {"Specific Points"}, pointColumns);
//     table.nomenclature();
//     table.blank(2);
//     if (!table.heading()) return -1;                                  // the reader has seen enough
//     for (const Point& point : points) {
//       if (!table.row(point.name, point.x, point.hits)) return -1;
//     }
//
// prints to the screen, the listing file or the csv file, whichever the user selected:
//
//     Name      X-coord     Count
//     ----------------------------
//     P1        1.250E+01       7
//
// Everything that prints answers false once the reader has stopped the print at the end of a page, or the file could
// not be written; from then on nothing is printed, so a routine may look at it only where that saves work. A table is
// forgotten when its ReportTable goes; what is printed stays. Only one table prints at a time: begin the next one
// when the last one is done.
//
// A print that is spread over several calls keeps its table between them in a std::optional<ReportTable>.

#pragma once

#include "support/printing/print.h"

#include <algorithm>
#include <concepts>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct ReportColumn {
  std::string heading;
  std::string explanation; // for the nomenclature
  char format = 'A';       // 'A' text, 'I' whole number, 'F' fixed point, 'E' with an exponent
  int width = 8;
  int decimals = 0;
};

class ReportTable {
public:
  // Where the table begins. A table that goes on below another one is named samePage.
  enum class Start { newPage, samePage };

  // A table of that name that is still there goes.
  ReportTable(std::string_view name, const std::vector<std::string>& titles, std::span<const ReportColumn> columns,
              Start start = Start::newPage);
  ~ReportTable();
  ReportTable(ReportTable&& other) noexcept;
  ReportTable& operator=(ReportTable&& other) noexcept;

  // The explanation of all columns, on paper only.
  bool nomenclature();

  // A line of text, and empty lines.
  bool line(std::string_view text);
  // What does not fit beside the label goes on below the text.
  bool line(std::string_view label, std::string_view text);
  bool blank(int lines = 1);

  // The column headings. Needed before the first row when anything was printed before it, and always on the screen;
  // new pages repeat them by themselves.
  bool heading();

  // Keeps the next lines on one page.
  bool room(int lines, bool withHeading = true);

  // New pages begin without the column headings, for a table that only has lines of text.
  void noHeadingOnNewPages();

  // Prints a row: one value for each column from the first on, std::nullopt for an empty cell. Whole numbers may
  // stand in real columns, texts in any column ("Calc error"). A row that ends before the last
  // column, or behind it, is refused with a message: its values would stand below the wrong headings. One without any
  // cell is an empty line.
  template <class... Values>
  bool row(const Values&... values);

  // Fills a cell ahead of row(): table.set(5, depth); table.row(name);
  template <class Value>
  void set(int column, const Value& value);

  // A text from a column on, over the cells to its right.
  void setAcross(int column, std::string_view text);

  bool stopped() const;

private:
  void put(int column, std::string_view text);
  void put(int column, int value);
  void put(int column, float value);
  bool writeRow();
  char formatOf(int column) const;
  bool check(PrintStatus status);

  std::string name_; // empty when there is nothing to delete
  std::string formats_;
  int reached_ = 0; // the last column for which the next row has a cell
  int table_ = 0;
  bool failed_ = false;
};

// --- Templates

template <class Value>
void ReportTable::set(int column, const Value& value) {
  reached_ = std::max(reached_, column);
  if constexpr (std::convertible_to<const Value&, std::string_view>) {
    put(column, std::string_view(value));
  } else if constexpr (std::integral<Value>) {
    static_assert(sizeof(Value) <= sizeof(int), "a printed whole number is an int");
    put(column, static_cast<int>(value));
  } else if constexpr (std::floating_point<Value>) {
    put(column, static_cast<float>(value));
  } else if constexpr (!std::same_as<Value, std::nullopt_t>) {
    if (value) set(column, *value); // an optional value
  }
}

template <class... Values>
bool ReportTable::row(const Values&... values) {
  [[maybe_unused]] int column = 0;
  (set(++column, values), ...);
  return writeRow();
}
