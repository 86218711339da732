/*
 * Keeps the report tables in a short list of numbered places and takes one table at a time through
 * its definition. PTTNEW opens a definition, PTFBEG opens the columns, PTFDEF and PTFWID describe
 * them, PTFEND works out their positions, and PTTEND closes the table. Two fields of the shared
 * state, defining and columnsOpen, hold how far this has come, and a call out of order is refused
 * with a status. Deleting a table, or giving its place to another, also ends its print and its
 * definition.
 */
#include "base/text.h"
#include "support/printing/printstate.h"

#include <algorithm>

namespace printing {

namespace {

constexpr std::size_t mostTables = 5;
constexpr int mostColumns = 36;
constexpr std::size_t mostTitles = 10;
constexpr std::size_t longestName = 10;
constexpr std::size_t longestHeading = 60;
constexpr std::size_t longestText = 1310;

struct Format {
  std::string_view letter;
  ColumnKind kind;
  RealForm form;
};
constexpr Format formats[] = {
    {"I", ColumnKind::integer, RealForm::none},   {"A", ColumnKind::text, RealForm::none},
    {"F", ColumnKind::real, RealForm::fixed},     {"E", ColumnKind::real, RealForm::exponent},
    {"DF", ColumnKind::twofold, RealForm::fixed}, {"DE", ColumnKind::twofold, RealForm::exponent},
};

// The layouts that PTTNEW takes.
constexpr int layoutPreset = 1;
constexpr int layoutCentred = 3;
constexpr int lastLayout = 4;

// Places count from 1, and 0 means not found. An empty name finds the first free place, which
// takePlace uses.
int findTable(std::string_view name) {
  const auto& tables = state().tables;
  const auto found = std::ranges::find(tables, name, &Table::name);
  return found == tables.end() ? 0 : static_cast<int>(found - tables.begin()) + 1;
}

// After printDone the table surely exists, because removeTable resets defining along with it. The
// callers therefore use tableAt without testing for null.
PrintStatus checkDefining(int table) {
  if (state().defining == 0) return printNotDefining;
  return state().defining == table ? printDone : printOtherTable;
}

PrintStatus checkColumnsOpen(int table) {
  const PrintStatus status = checkDefining(table);
  return status == printDone && !state().columnsOpen ? printColumnsClosed : status;
}

void removeTable(int index) {
  State& s = state();
  // The print must end while the table is still there, since endPrint reads its titles.
  if (s.print.table == index) endPrint();
  if (s.defining == index) {
    s.defining = 0;
    s.columnsOpen = false;
  }
  // The place is emptied and not erased, so the numbers of the other tables stay valid.
  s.tables[static_cast<std::size_t>(index) - 1] = Table();
}

// A free place, or that of the table after the one made last.
std::size_t takePlace() {
  State& s = state();
  if (const int free = findTable("")) {
    s.lastPlace = s.tables.size();
    return static_cast<std::size_t>(free);
  }
  if (s.tables.size() < mostTables) {
    s.tables.emplace_back();
    return s.lastPlace = s.tables.size();
  }
  // Goes round the five places: 2 is followed by 3, and 5 by 5 % 5 + 1 = 1. The table that stood
  // there is lost, even if it is being printed.
  s.lastPlace = s.lastPlace % mostTables + 1;
  removeTable(static_cast<int>(s.lastPlace));
  return s.lastPlace;
}

} // namespace

Column defaultColumn(ColumnKind kind) {
  Column column;
  column.kind = kind;
  const bool real = kind == ColumnKind::real || kind == ColumnKind::twofold;
  column.form = real ? RealForm::exponent : RealForm::none;
  column.width = real ? 10 : 8;
  column.decimals = real ? 3 : 0;
  return column;
}

int valueWidth(const Column& column) { return column.width != 0 ? column.width : defaultColumn(column.kind).width; }

// A 0 cannot be told from a value that was never set, so a real column given 0 decimals starts
// from the default of 3.
int decimalsOf(const Column& column) {
  return column.decimals != 0 ? column.decimals : defaultColumn(column.kind).decimals;
}

int columnWidth(const Column& column) {
  return std::max(valueWidth(column), static_cast<int>(characterCount(column.heading)));
}

// Do not keep the pointer over a call of PTTNEW, which may grow the list and move the tables.
Table* tableAt(int index) {
  auto& tables = state().tables;
  if (index < 1 || index > static_cast<int>(tables.size())) return nullptr;
  Table& table = tables[static_cast<std::size_t>(index) - 1];
  return table.name.empty() ? nullptr : &table;
}

} // namespace printing

using namespace printing;

PrintAnswer PTTNEW(std::string_view name, int layout) {
  State& s = state();
  name = trimEnd(name);
  if (s.defining != 0) return {printBeingDefined};
  if (name.size() > longestName) return {printNameLength};
  if (layout < layoutPreset || layout > lastLayout) return {printBadLayout};
  if (name.empty()) return {printEmptyText};
  // An existing table is handed back as it is, marked by the true, and is not opened for
  // definition.
  if (const int index = findTable(name)) return {printDone, index, true};
  const std::size_t place = takePlace();
  Table& made = s.tables[place - 1];
  made.name = name;
  made.layout = layout;
  s.defining = static_cast<int>(place);
  return {printDone, s.defining};
}

PrintStatus PTTDEL(std::string_view name) {
  name = trimEnd(name);
  // An empty name must not reach findTable, which would take it for a free place.
  const int index = name.empty() ? 0 : findTable(name);
  if (index == 0) return printNothingToDelete;
  removeTable(index);
  return printDone;
}

PrintStatus PTTTIT(int table, std::string_view text) {
  if (const PrintStatus status = checkDefining(table); status != printDone) return status;
  std::vector<std::string>& titles = tableAt(table)->titles;
  text = trimEnd(text);
  if (titles.size() == mostTitles) return printTitlesFull;
  if (text.empty()) return printEmptyText;
  if (text.size() > longestText) return printTitleLength;
  titles.emplace_back(text);
  return printDone;
}

PrintStatus PTFBEG(int table) {
  if (const PrintStatus status = checkDefining(table); status != printDone) return status;
  if (state().columnsOpen) return printColumnsOpen;
  if (tableAt(table)->hasColumns) return printColumnsDone;
  // PTFEND resets columnsOpen but not hasColumns, so the columns of a table can be opened only
  // once.
  tableAt(table)->hasColumns = state().columnsOpen = true;
  return printDone;
}

PrintStatus PTFDEF(int table, int column, std::string_view heading, std::string_view longHeading,
                   std::string_view format) {
  if (const PrintStatus status = checkColumnsOpen(table); status != printDone) return status;
  std::vector<Column>& columns = tableAt(table)->columns;
  // Columns come in order and without gaps. After two of them only number 3 is taken: 2 answers
  // printColumnDefined and 4 answers printColumnSkipped.
  const int next = static_cast<int>(columns.size()) + 1;
  if (column > mostColumns) return printColumnAbove36;
  if (column < 1) return printColumnBelow1;
  if (column < next) return printColumnDefined;
  if (column > next) return printColumnSkipped;
  const auto* found = std::ranges::find(formats, trimEnd(format), &Format::letter);
  if (found == std::end(formats)) return printBadFormat;
  Column& made = columns.emplace_back();
  made.kind = found->kind;
  made.form = found->form;
  heading = trimEnd(heading);
  longHeading = trimEnd(longHeading);
  if (characterCount(heading) > longestHeading) return printHeadingLength;
  made.heading = heading;
  if (longHeading.size() > longestText) return printLongHeading;
  made.longHeading = longHeading;
  return printDone;
}

PrintStatus PTFWID(int table, int column, int width, int decimals) {
  if (const PrintStatus status = checkColumnsOpen(table); status != printDone) return status;
  std::vector<Column>& columns = tableAt(table)->columns;
  if (column < 1 || column > static_cast<int>(columns.size())) return printUnknownColumn;
  Column& sized = columns[static_cast<std::size_t>(column) - 1];
  // The least of 3 and the most of 20 for fixed columns also keep fitsFixed inside its list of
  // powers.
  const int least = sized.form == RealForm::exponent ? 7 : sized.form == RealForm::fixed ? 3 : 1;
  const int most = sized.kind == ColumnKind::text ? 72 : 20;
  if (width < least || width > most) {
    if (sized.kind == ColumnKind::integer) return printIntegerWidth;
    return sized.kind == ColumnKind::text ? printTextWidth : printRealWidth;
  }
  // Two places stay free for the decimal point and a digit before it: width 6 takes at most 4
  // decimals, as in 0.1234.
  if (sized.form == RealForm::fixed && decimals > width - 2) return printBadDecimals;
  sized.width = width;
  sized.decimals = sized.form == RealForm::none ? 0 : std::max(decimals, 0);
  return printDone;
}

PrintStatus PTFEND(int table) {
  if (const PrintStatus status = checkColumnsOpen(table); status != printDone) return status;
  Table& ended = *tableAt(table);
  if (ended.columns.empty()) return printNoColumns;
  if (ended.layout == layoutPreset) return printNoPositions;
  int start = 1;
  for (Column& column : ended.columns) {
    // Spare is what the heading has over the values. For a heading of 12 above values of 10 in a
    // column at 10 it is 2, so the values begin at 12, or at 11 when centred, and the next column
    // begins at 10 + 12 + 1 = 23.
    const int spare = columnWidth(column) - valueWidth(column);
    column.start = start;
    column.valueStart = start + (ended.layout == layoutCentred ? spare / 2 : spare);
    start += columnWidth(column) + 1;
  }
  // After the loop start lies two past the last character, because of the blank between columns:
  // if the last column ends at 38, start is 40.
  ended.naturalWidth = start - 2;
  state().columnsOpen = false;
  return printDone;
}

PrintStatus PTTEND(int table) {
  if (const PrintStatus status = checkDefining(table); status != printDone) return status;
  // Both tests are needed: columnsOpen is false before PTFBEG as well as after PTFEND, and
  // hasColumns tells the two apart.
  if (state().columnsOpen || !tableAt(table)->hasColumns) return printUnfinished;
  state().defining = 0;
  return printDone;
}

// Needs no open definition, so the flag can change while the table prints; PTREND reads it afresh
// for each row.
PrintStatus PTTFLG(int table, bool repeatHeading) {
  Table* const flagged = tableAt(table);
  if (!flagged) return printNoTables;
  flagged->repeatHeading = repeatHeading;
  return printDone;
}
