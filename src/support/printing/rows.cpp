// What is printed of a table: rows, lines of text, and the pages on which they stand.

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "support/messages/messages.h"
#include "support/messages/remarks.h"
#include "support/printing/printstate.h"
#include "support/text/columns.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <array>
#include <utility>

namespace printing {

namespace {

// What the reader answers at the end of a page.
enum Answer { answerSkip = 0, answerGoOn = 1, answerStop = 2 };

// Stop and skip come back as printDone too, so a caller has to ask silent() before it prints on.
PrintStatus askReader() {
  State& s = state();
  switch (GlPageBreakHook()) {
  case answerGoOn: return printDone;
  case answerStop: s.stop = true; return printDone;
  case answerSkip: s.skip = s.skipped = true; return printDone;
  default: return printBadAnswer;
  }
}

// Setting stop keeps the same message from coming again with each further line.
void reportPrintError(int fileStatus) {
  MSGPUT("Cannot write to the print file:");
  MSGAPP(1, unitFileName(destinationOfPrint().unit));
  MSGOPR(fileStatus);
  MSGUSE(2);
  state().stop = true;
}

// The cell of the table being printed that takes the value.
struct Place {
  PrintStatus status = printDone;
  const Column* column = nullptr;
  Cell* cell = nullptr;
  std::string* line = nullptr;

  void put(std::string_view value) const { putText(*line, cell->start, value); }
};

// Look at the status first: after a failure the pointers are null. They point into the vectors of
// the print and the table, so they are for use at once and not for keeping.
Place findPlace(int table, int column) {
  Print& print = state().print;
  const Table* const printed = tableAt(table);
  if (!printed || print.table != table) return {printNotPrinting};
  if (column < 1 || column > static_cast<int>(print.cells.size())) return {printUnknownColumn};
  const auto i = static_cast<std::size_t>(column) - 1;
  Cell& cell = print.cells[i];
  return {printDone, &printed->columns[i], &cell, &print.record[static_cast<std::size_t>(cell.line)]};
}

// 10 to the powers 0 to 20, as the single-precision numbers with which a value is compared.
constexpr std::array<float, 21> powers = [] {
  std::array<float, 21> list{};
  double power = 1;
  for (float& each : list) {
    each = static_cast<float>(power);
    power *= 10;
  }
  return list;
}();

// Compares the value with the largest one that leaves room for the decimal point and, below zero,
// for the sign. With width 6 and 2 decimals the limits are (100000 - 1) / 100 = 999.99 and (1 -
// 10000) / 100 = -99.99. The width must lie between 2 and 21 to stay inside powers; PTFWID allows
// 3 to 20 for fixed columns.
bool fitsFixed(float value, int width, int decimals) {
  const auto power = [](int exponent) { return powers[static_cast<std::size_t>(exponent)]; };
  if (value >= 0) return value <= (power(width - 1) - 1) / power(decimals);
  return !(value < (1 - power(width - 2)) / power(decimals));
}

} // namespace

Destination& destinationOfPrint() {
  State& s = state();
  return s.destinations[static_cast<std::size_t>(s.print.destination) - 1];
}

bool printsOn(PrintKind kind) { return destinationOfPrint().kind == kind; }

bool silent() { return state().stop || state().skip; }

PrintStatus pageControl(int lines, PageMode mode) {
  if (silent()) return printDone;
  // With 60 lines to a page and the current line at 57, two more lines fit (59), but three count
  // as full (60).
  const bool full = lines == 0 || currentLine() + lines >= state().print.length;
  if (printsOn(printToScreen)) {
    if (full) {
      // The reader is asked before the screen is cleared for more; after a stop or skip NEWSCR is
      // not reached.
      if (const PrintStatus status = askReader(); status != printDone || silent()) return status;
    }
    NEWSCR(lines, mode);
  } else {
    // On paper an interruption is looked for only when a page is full, not at every line.
    if (full && GlInterrupted()) state().stop = true;
    if (!state().stop) NEWPAG(lines, mode);
  }
  return printDone;
}

PrintStatus startPrint(PageMode mode) {
  // The exchange stands first so that the print is marked as started on the screen as well,
  // although only paper gets a new page here.
  if (std::exchange(state().print.started, true) || printsOn(printToScreen)) return printDone;
  return pageControl(0, mode);
}

void printLine(std::string_view text) {
  if (printsOn(printToScreen)) {
    WRSCR(text);
    return;
  }
  WRLINE(text);
  if (const int status = takePrintError(); status != 0) reportPrintError(status);
}

bool keepPrint() {
  if (!pageIsHeld()) return true;
  // The held page may go out only once the destination has kept its file. A failure has been
  // reported by then, so it is enough to drop the page and stop.
  if (!keepDestination(destinationOfPrint())) {
    dropPage();
    state().stop = true;
    return false;
  }
  releasePage();
  return true;
}

void endPrint() {
  State& s = state();
  // Warnings issued since the print began count as the reason why it is empty, and the note below
  // would then add nothing.
  const bool empty = !s.print.hasRows && !s.print.hasText, refused = warningsIssued() != s.print.warnings;
  if (empty && !silent() && !s.print.goesOn && !refused) {
    const std::vector<std::string>& titles = tableAt(s.print.table)->titles;
    noteNothingToPrint(titles.empty() ? "" : titles[0]);
  }
  if (!printsOn(printToScreen)) {
    Destination& destination = destinationOfPrint();
    // Only a page that is still held can be taken back. An empty print without a warning is not
    // dropped for being empty; it goes through keepPrint like one with rows.
    s.dropped = pageIsHeld() && (s.stop || (empty && refused));
    if (s.dropped) {
      dropPage();
      dropDestination(destination);
    } else {
      keepPrint();
      // The flush can bring up a write error that no line has shown yet. After a stop it is not
      // reported again.
      if (const int status = flushUnit(destination.unit); status != 0 && !s.stop) reportPrintError(status);
      rememberPages(destination);
    }
  }
  // The table number is 0 again, so calls for cells and rows answer printNotPrinting until another
  // print begins.
  s.print = Print();
}

} // namespace printing

using namespace printing;

void noteNothingToPrint(std::string_view title) { remark(Severity::note, "Nothing to print:", title); }

// --- Cells

PrintStatus PTVTXT(int table, int column, std::string_view text) {
  const Place place = findPlace(table, column);
  if (place.status != printDone) return place.status;
  if (place.column->kind != ColumnKind::text) return printNotText;
  text = trimEnd(text);
  // A blank text writes nothing and leaves the cell as it was.
  if (!text.empty()) place.put(fit(text, static_cast<std::size_t>(valueWidth(*place.column))));
  return printDone;
}

PrintStatus PTVINT(int table, int column, int value) {
  const Place place = findPlace(table, column);
  if (place.status != printDone) return place.status;
  if (place.column->kind != ColumnKind::integer) return printNotInteger;
  place.put(integerField(value, valueWidth(*place.column)));
  return printDone;
}

PrintStatus PTVREA(int table, int column, float value) {
  const Place place = findPlace(table, column);
  if (place.status != printDone) return place.status;
  if (place.column->kind != ColumnKind::real) return printNotReal;
  const int width = valueWidth(*place.column);
  // A fixed value that is too wide gives up decimals one by one: 1234.5 with width 6 and 2
  // decimals is over 999.99, but with 1 decimal the limit is 9999.9 and it fits. What does not fit
  // even without decimals, such as 123456 in width 6, becomes a row of asterisks. The exponent
  // form keeps its decimals.
  int decimals = decimalsOf(*place.column);
  while (place.column->form != RealForm::exponent && decimals > 0 && !fitsFixed(value, width, decimals)) decimals--;
  if (place.column->form == RealForm::exponent) {
    place.put(scientificField(value, width, decimals));
  } else if (fitsFixed(value, width, decimals)) {
    place.put(fixedField(value, width, decimals));
  } else {
    place.put(std::string(static_cast<std::size_t>(width), '*'));
  }
  return printDone;
}

PrintStatus PTVANY(int table, int column, std::string_view text, bool runOn) {
  const Place place = findPlace(table, column);
  if (place.status != printDone) return place.status;
  Cell& cell = *place.cell;
  // An empty text counts as a rule too, so it never becomes a wide cell.
  const bool isRule = text.find_first_not_of('-') == std::string_view::npos; // below each column
  if (runOn && !isRule && printsOn(printToCsv)) {
    cell.wide = trim(text);
    return printDone;
  }
  // The end is the last position that may be filled. A column at 10 that is 12 wide, with values
  // at 12 that are 10 wide, gives min(22, 22) - 1 = 21 and so room for 10 characters. A text that
  // runs on may go as far as the last value of the line.
  const int end =
      runOn ? state().print.lineEnd : std::min(cell.start + cell.width, cell.column + cell.columnWidth) - 1;
  place.put(firstCharacters(trimEnd(text), static_cast<std::size_t>(end - cell.start + 1)));
  return printDone;
}

// --- Rows and lines

PrintStatus PTREND(int table) {
  Print& print = state().print;
  const Table* const printed = tableAt(table);
  if (!printed || print.table != table) return printNotPrinting;
  const PageMode mode = printed->repeatHeading ? pageWithHeading : pagePlain;
  print.hasRows = true;
  if (!keepPrint()) return printOpenFailed;
  PrintStatus status = startPrint(mode);
  // Room is asked for the whole record, so a row that flows over several lines is not split
  // between two pages.
  if (status == printDone) status = pageControl(static_cast<int>(print.record.size()), mode);
  const bool csv = printsOn(printToCsv);
  for (std::size_t i = 0; i < print.record.size(); ++i) {
    std::string& line = print.record[i];
    if (status == printDone && !silent()) {
      if (csv) separateColumns(line, static_cast<int>(i));
      printLine(trimEnd(line));
    }
    // The line is emptied even when silence or a status kept it from being printed; its values
    // would otherwise show through in the next row.
    line.clear();
  }
  return status;
}

PrintStatus PTWTXT(int table, std::string_view text) {
  if (state().skipped) return printSkipped;
  if (state().print.table != table || !tableAt(table)) return printNotPrinting;
  PrintStatus status = startPrint(pagePlain);
  if (status == printDone) status = pageControl(1, pagePlain);
  if (status != printDone || silent()) return status;
  const std::string_view line = firstCharacters(trimEnd(text), static_cast<std::size_t>(destinationOfPrint().width));
  // Blank lines do not make a print count as having content.
  if (!trim(line).empty()) state().print.hasText = true;
  printLine(printsOn(printToCsv) ? csvText(line) : std::string(line));
  return printDone;
}

// --- Pages

PrintStatus PTPAGE(int table, int mode) {
  if (state().skipped) return printSkipped;
  const Table* const printed = tableAt(table);
  if (state().print.table != table || !printed) return printNotPrinting;
  // Without repeated headings only mode 1 has an effect, a plain new page.
  if (!printed->repeatHeading) return mode == 1 ? pageControl(0, pagePlain) : printDone;
  if (mode == 0) return pageControl(state().print.headingLines, pagePlain);
  if (mode == 2) return pageControl(state().print.headingLines, pageHeadingNow);
  return pageControl(0, pageWithHeading);
}

PrintStatus PTLFED(int table, int lines, bool withHeading) {
  if (state().skipped) return printSkipped;
  if (state().print.table != table || !tableAt(table)) return printNotPrinting;
  const PageMode mode = withHeading ? pageWithHeading : pagePlain;
  if (const PrintStatus status = startPrint(mode); status != printDone || silent()) return status;
  // A negative count becomes 0, which asks for a new page whatever room is left.
  return pageControl(std::max(lines, 0), mode);
}

// Asking is how the caller learns of a skip, so the calls stop answering printSkipped. The skip
// flag itself stays set, and the rest of the table remains silent.
bool PTSTOP() {
  state().skipped = false;
  return state().stop;
}
