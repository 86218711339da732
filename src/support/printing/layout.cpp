// Where the columns of a table stand on the destination's lines, and what heads each page.

#include "base/text.h"
#include "support/messages/messages.h"
#include "support/printing/printstate.h"
#include "support/text/columns.h"

#include <algorithm>
#include <utility>

namespace printing {

namespace {

constexpr int mostRecordLines = 14;
// Counted after wrapping, over all titles of the table together.
constexpr std::size_t mostTitleLines = 5;
constexpr std::size_t longestTitle = 132; // of what heads a page

// --- Columns

// Side by side on one line when that fits. Otherwise a column that would pass the width begins a new line, and all
// lines move to the right until they end together. False when that cannot be done.
bool placeColumns(const Table& table, int width, Print& print) {
  // Gets one cell for each column, in the same order; columnHeadings pairs cells[i] with
  // table.columns[i].
  print.cells.clear();
  if (table.naturalWidth <= width) {
    for (const Column& column : table.columns) {
      print.cells.push_back({0, column.valueStart, valueWidth(column), column.start, columnWidth(column)});
    }
    // Reads the last cell, so the table needs at least one column.
    print.lineEnd = print.cells.back().start + print.cells.back().width - 1;
    print.record.assign(1, "");
    return true;
  }
  // The last position used on each line so far, while shift is how far the columns of the current
  // line stand left of their natural place.
  std::vector<int> ends(1);
  int shift = 0;
  for (const Column& column : table.columns) {
    const int wide = columnWidth(column);
    if (wide > width) return false;
    // With width 50 and no shift, a column of 10 that starts at 61 would end at 70. It opens a new
    // line, shift becomes 60, and the column stands at 1 to 10.
    if (column.start - shift + wide - 1 > width) {
      ends.push_back(0);
      shift = column.start - 1;
    }
    const int start = column.start - shift;
    ends.back() = start + wide - 1;
    print.cells.push_back(
        {static_cast<int>(ends.size()) - 1, start + column.valueStart - column.start, wide, start, wide});
  }
  if (ends.size() > mostRecordLines) return false;
  print.lineEnd = std::ranges::max(ends);
  // Lines that end at 48 and 30 get a common end at 48, so the cells of the second move by 18.
  // Start and column move together, which keeps the value in its place within the column.
  for (Cell& cell : print.cells) {
    const int move = print.lineEnd - ends[static_cast<std::size_t>(cell.line)];
    cell.start += move;
    cell.column += move;
  }
  print.record.assign(ends.size(), "");
  return true;
}

// --- Column headings

struct Heading {
  // Only a view, so the table's column must outlive the heading.
  std::string_view text;
  int start;
  int columnStart;
  int columnEnd;

  // The last position taken, counted in characters rather than bytes.
  int end() const { return start + static_cast<int>(characterCount(text)) - 1; }
  bool leavesColumn() const { return start < columnStart || end() > columnEnd; }
};

// To the right above whole numbers, in the middle above real ones, to the left above texts.
int headingOffset(ColumnKind kind, int spare) {
  // spare is negative when the heading is longer than the values, and then pulls it to the left:
  // at -3 it starts 3 places earlier above whole numbers and 1 place earlier above real ones.
  switch (kind) {
  case ColumnKind::integer: return spare;
  case ColumnKind::text: return 0;
  default: return spare / 2;
  }
}

// A heading longer than the values below it may reach out of its column, as long as that disturbs nobody.
void keepApart(std::vector<Heading>& headings, int width, bool strictly) {
  // Repeated because a heading put back may now touch a neighbour that was undisturbed before. The
  // loop relies on headings no wider than their columns: one put back at its column's start then
  // no longer leaves the column and is not moved again.
  for (bool moved = true; moved;) {
    moved = false;
    for (std::size_t i = 0; i < headings.size(); ++i) {
      Heading& heading = headings[i];
      if (!heading.leavesColumn()) continue;
      // One free place must remain between neighbours: a heading that ends at 10 disturbs one that
      // starts at 11, but not one at 12. For CSV, leaving the column is reason enough, as the line
      // is cut at the column edges.
      const bool disturbs = strictly || heading.start < 1 || heading.end() > width ||
                            (i > 0 && headings[i - 1].end() + 1 >= heading.start) ||
                            (i + 1 < headings.size() && heading.end() + 1 >= headings[i + 1].start);
      if (!disturbs) continue;
      heading.start = heading.columnStart;
      moved = true;
    }
  }
}

std::vector<std::string> columnHeadings(const Table& table, const Print& print, const Destination& destination) {
  const bool csv = destination.kind == printToCsv;
  // One line of headings for each line of the record, and a last one for the dashes.
  std::vector<std::string> lines(print.record.size() + 1);
  std::size_t longest = static_cast<std::size_t>(print.lineEnd);
  for (std::size_t line = 0; line < print.record.size(); ++line) {
    std::vector<Heading> headings;
    for (std::size_t i = 0; i < print.cells.size(); ++i) {
      const Cell& cell = print.cells[i];
      const Column& column = table.columns[i];
      if (cell.line != static_cast<int>(line) || column.heading.empty()) continue;
      const int spare = cell.width - static_cast<int>(characterCount(column.heading));
      headings.push_back({column.heading, cell.start + headingOffset(column.kind, spare), cell.column,
                          cell.column + cell.columnWidth - 1});
    }
    keepApart(headings, destination.width, csv);
    for (const Heading& heading : headings) putText(lines[line], heading.start, heading.text);
    longest = std::max(longest, characterCount(lines[line]));
  }
  lines.back().assign(longest, '-');
  // separateColumns takes its cells from state().print, so print has to be that same object, as
  // PTTPRT passes it.
  if (csv) {
    for (std::size_t line = 0; line < lines.size(); ++line) {
      separateColumns(lines[line], line < print.record.size() ? static_cast<int>(line) : 0);
    }
  }
  return lines;
}

// --- Headings of the page

std::vector<std::string> identification() {
  std::vector<std::string> lines;
  const auto room = static_cast<std::size_t>(mainHeadingRoom());
  if (room == 0) return lines;
  for (const std::string& line : state().identification) lines.emplace_back(firstCharacters(line, room));
  return lines;
}

std::vector<std::string> titleLines(const Table& table) {
  std::vector<std::string> lines;
  const auto room = static_cast<std::size_t>(subHeadingRoom());
  // takeLine subtracts 1 from the width, so it must not be called without room.
  if (room == 0) return lines;
  for (const std::string& title : table.titles) {
    std::string_view rest = trimEnd(firstCharacters(title, longestTitle));
    while (!rest.empty() && lines.size() < mostTitleLines) lines.push_back(takeLine("", rest, room));
  }
  return lines;
}

// The page of the destination, longer when it could not hold the headings and one row.
void setPage(const Table& table, Destination& destination, Print& print) {
  const bool paper = destination.kind != printToScreen;
  clearHeadings();
  if (destination.unit != 0) INIUNI(destination.unit);
  // The page is set up twice: here with the width and a provisional length, and below with the
  // final length, once the headings are counted.
  INIPAG(std::max(destination.length, 2), destination.width);
  const std::vector<std::string> columns = columnHeadings(table, print, destination);
  std::vector<std::string> program = paper ? identification() : std::vector<std::string>();
  std::vector<std::string> titles = paper ? titleLines(table) : std::vector<std::string>();
  if (destination.kind == printToCsv) {
    for (std::string& line : program) line = csvText(line);
    for (std::string& line : titles) line = csvText(line);
  }
  // Each block that is not empty costs one line more, and the last 1 is added on top. Six program
  // lines, two titles, two lines of column headings and a record of one line need 6 + 2 + 1 + 1 +
  // 2 + 1 + 1 = 14.
  const std::size_t least = program.size() + titles.size() + (program.empty() ? 0 : 1) + (titles.empty() ? 0 : 1) +
                            columns.size() + print.record.size() + 1;
  // The destination keeps its own length, so the next table starts from that again.
  print.length = std::max(destination.length, static_cast<int>(least));
  print.headingLines = static_cast<int>(columns.size());
  INIPAG(print.length, destination.width);
  // Depends on open as it was before openDestination sets it, so setPage has to run first.
  MAIHDG(program, paper && !destination.open);
  // A screen passes true without touching the request of PTDACT; for a file the request is used up
  // here.
  SUBHDG(titles, !paper || std::exchange(state().restartSubPages, false));
  TABHDG(columns);
}

// Whether the next table goes on below the last one.
bool goesOn(int& option, bool before) {
  // Options 2 and 3 hold for one table and then turn into 1 and 0. After 2, this table does not go
  // on below the last one, but those after it do. An option outside 0 to 3 leaves the decision to
  // whether the last print had started.
  switch (option) {
  case 0: return false;
  case 1: return true;
  case 2: option = 1; return false;
  case 3: option = 0; return true;
  default: return before;
  }
}

} // namespace

std::string takeLine(std::string_view start, std::string_view& text, std::size_t width) {
  const std::string_view whole = text;
  std::string line;
  // At least one character of room is left even when start fills the width, so each call takes
  // something from the text: width 10 and a start of 12 give room 1.
  std::size_t room = width - std::min(characterCount(start), width - 1);
  // Quoting for CSV can make the line longer than the width. Each further try starts from the
  // whole text again with one character less, so only the last one counts.
  do {
    std::size_t length = lineBreak(whole, room);
    // No place to break was found, so the text is cut where the room ends.
    if (length == 0) length = firstCharacters(whole, room).size();
    line.assign(start).append(trimEnd(whole.substr(0, length)));
    // Blanks at the break are dropped, so the next line begins with text; when only blanks remain,
    // the text becomes empty and the caller's loop ends.
    text = whole.substr(std::min(whole.find_first_not_of(' ', length), whole.size()));
  } while (printsOn(printToCsv) && characterCount(csvText(line)) > width && --room > 0);
  return line;
}

std::string csvText(std::string_view text) {
  if (text.find_first_of(";\"") == std::string_view::npos) return std::string(text);
  std::string quoted = "\"";
  const std::string_view bare = trim(text);
  for (char c : bare) quoted += c == '"' ? "\"\"" : std::string(1, c);
  quoted += '"';
  // Filled up to the old size so that later columns keep their place: "a;b" with five blanks
  // behind it, 8 in all, becomes 5 with its quotes and is padded to 8.
  if (quoted.size() < text.size()) quoted.resize(text.size(), ' ');
  return quoted;
}

void separateColumns(std::string& line, int recordLine) {
  std::string separated;
  std::size_t begin = 0; // of the column
  for (Cell& cell : state().print.cells) {
    if (cell.line != recordLine) continue;
    // Positions count from 1, so the last one of the column is also the offset just behind it.
    // With columns at 1 to 8 and 10 to 14, the second is cut from offset 9 to 14, and the ";"
    // replaces what stood at position 9.
    const std::size_t end = static_cast<std::size_t>(cell.column + cell.columnWidth) - 1;
    if (begin > 0) separated += ';';
    if (const std::size_t length = characterCount(line); length < end) line.append(end - length, ' ');
    // A text kept in wide replaces what was cut from the line, and is emptied so that the next
    // line does not repeat it.
    const std::string wide = std::exchange(cell.wide, "");
    separated +=
        csvText(wide.empty() ? firstCharacters(line, end).substr(firstCharacters(line, begin).size()) : wide);
    begin = end + 1; // behind the ";"
  }
  line = std::move(separated);
}

} // namespace printing

using namespace printing;

// Stored without a test; goesOn interprets it when the next table is printed.
void PTSOPT(int option) { state().breakOption = option; }

PrintAnswer PTTPRT(std::string_view name) {
  State& s = state();
  name = trimEnd(name);
  if (s.defining != 0) return {printBeingDefined};
  if (name.empty() || name.size() > 10) return {printNameLength};
  const auto found = std::ranges::find(s.tables, name, &Table::name);
  if (found == s.tables.end()) return {printUnknownTable};
  const int index = static_cast<int>(found - s.tables.begin()) + 1;
  // Looked up before this test, so the caller learns the table's number even when no destination
  // is selected.
  if (s.selected == 0) return {printNotSelected, index};
  Destination& destination = s.destinations[static_cast<std::size_t>(s.selected) - 1];

  if (s.print.table != 0) keepPrint(); // that one has not ended, and may go on
  // Has to be read before the print is replaced by a fresh one.
  const bool before = s.print.started;
  s.print = Print();
  s.print.table = index;
  s.print.destination = s.selected;
  s.print.warnings = warningsIssued();
  s.print.goesOn = goesOn(s.breakOption, before);
  s.print.started = s.print.goesOn && !std::exchange(s.dropped, false);
  s.stop = s.skip = s.skipped = false;
  // Done before the file is touched, so a table that is too wide neither opens nor changes one.
  if (!placeColumns(*found, destination.width, s.print)) {
    s.print = Print();
    return {printTooWide, index};
  }
  // Comes before setPage and the test below, because it may clear open, which both of them read.
  followDestination(destination);
  setPage(*found, destination, s.print);
  if (destination.kind != printToScreen && !destination.open) {
    if (const PrintStatus status = openDestination(destination); status != printDone) {
      s.print = Print();
      s.stop = true;
      return {status, index};
    }
    s.print.started = false; // the banner has a page of its own
  }
  // Asked last, since opening the file may just have cleared started.
  if (destination.kind != printToScreen && !s.print.started) holdPage();
  return {printDone, index};
}
