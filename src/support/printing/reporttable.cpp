/*
 * Defines a table through the PT calls in the order that they demand, starts its print, then fills
 * the cells of one row at a time and sends the row off with PTREND. The statuses that matter run
 * through check, which remembers a failure in failed_; from then on no value or line is passed on
 * and the printing methods answer false. The table itself lives in the shared printing state and
 * is found there by number or by name, so the object owns little more than the name that its
 * destructor deletes.
 */
#include "support/printing/reporttable.h"

#include "base/text.h"
#include "support/messages/messages.h"
#include "support/printing/printstate.h"

#include <utility>

using namespace printing;

ReportTable::ReportTable(std::string_view name, const std::vector<std::string>& titles,
                         std::span<const ReportColumn> columns, Start start)
    : name_(name) {
  // A table that goes on below another one shares its page, and so must not begin one.
  if (start == Start::newPage) PTDACT();
  PTSOPT(start == Start::newPage ? 0 : 3);
  // PTTNEW hands back an existing table of this name without opening it for definition, and PTTTIT
  // would then refuse the titles.
  PTTDEL(name_);
  const PrintAnswer made = PTTNEW(name_);
  table_ = made.index;
  check(made.status);
  for (const std::string& title : titles) {
    if (!title.empty()) check(PTTTIT(table_, title));
  }
  check(PTFBEG(table_));
  int number = 0;
  for (const ReportColumn& column : columns) {
    ++number;
    check(PTFDEF(table_, number, column.heading, column.explanation, std::string_view(&column.format, 1)));
    check(PTFWID(table_, number, column.width, column.decimals));
    formats_ += column.format;
  }
  check(PTFEND(table_));
  check(PTTEND(table_));
  if (!failed_) check(PTTPRT(name_).status);
}

ReportTable::~ReportTable() {
  // This ends the print if it is still going on. It also closes a definition that broke off
  // halfway, which would keep PTTNEW from making any other table.
  if (!name_.empty()) PTTDEL(name_);
}

// The other one is left with an empty name, so its destructor deletes nothing.
ReportTable::ReportTable(ReportTable&& other) noexcept
    : name_(std::exchange(other.name_, "")), formats_(std::move(other.formats_)), reached_(other.reached_),
      table_(other.table_), failed_(other.failed_) {}

ReportTable& ReportTable::operator=(ReportTable&& other) noexcept {
  std::swap(name_, other.name_); // the other one deletes what this one had
  std::swap(formats_, other.formats_);
  std::swap(reached_, other.reached_);
  std::swap(table_, other.table_);
  std::swap(failed_, other.failed_);
  return *this;
}

// Only a misuse in the program, or a page too narrow for a column, comes here with a failure that nobody has
// reported.
bool ReportTable::check(PrintStatus status) {
  // Only the first failure is told, since later ones mostly follow from it.
  if (status > printDone && !failed_) {
    failed_ = true;
    if (status != printOpenFailed) {
      message(Severity::warning, "Table $$$$$$$$$$ cannot be printed. Print status: $$$", name_, int(status));
    }
  }
  return !stopped();
}

// PTSTOP also clears the skipped flag, so it must be called even when failed_ is set.
bool ReportTable::stopped() const { return PTSTOP() || failed_; }

bool ReportTable::nomenclature() {
  if (!failed_) PTNOME(table_);
  return !stopped();
}

bool ReportTable::line(std::string_view text) { return failed_ ? false : check(PTWTXT(table_, text)); }

bool ReportTable::line(std::string_view label, std::string_view text) {
  if (failed_) return false;
  std::string start(label);
  // The body runs once even for an empty text, so that the label is printed. Later lines begin
  // with as many blanks as the label has characters.
  do {
    if (!line(takeLine(start, text, static_cast<std::size_t>(destinationOfPrint().width)))) return false;
    start.assign(characterCount(label), ' ');
  } while (!text.empty());
  return true;
}

bool ReportTable::blank(int lines) {
  while (lines-- > 0) line("");
  return !stopped();
}

bool ReportTable::heading() {
  if (failed_) return false;
  // Text above the headings does not count as content: without a row the table still ends as an
  // empty one.
  state().print.hasText = false;
  // The first page of a listing has the headings already when the row comes first.
  const bool first = !state().print.started && !printsOn(printToScreen);
  return check(first ? PTLFED(table_, 1) : PTPAGE(table_, 2));
}

bool ReportTable::room(int lines, bool withHeading) {
  return failed_ ? false : check(PTLFED(table_, lines, withHeading));
}

void ReportTable::noHeadingOnNewPages() { PTTFLG(table_, false); }

void ReportTable::setAcross(int column, std::string_view text) {
  reached_ = static_cast<int>(formats_.size());
  if (!failed_) check(PTVANY(table_, column, text, true));
}

char ReportTable::formatOf(int column) const {
  // Column 0 wraps round to the largest number, so the one comparison catches both ends.
  const auto i = static_cast<std::size_t>(column) - 1;
  return i < formats_.size() ? formats_[i] : ' ';
}

void ReportTable::put(int column, std::string_view text) {
  if (!failed_) check(formatOf(column) == 'A' ? PTVTXT(table_, column, text) : PTVANY(table_, column, text));
}

void ReportTable::put(int column, int value) {
  if (formatOf(column) != 'I') return put(column, static_cast<float>(value));
  if (!failed_) check(PTVINT(table_, column, value));
}

void ReportTable::put(int column, float value) {
  if (!failed_) check(PTVREA(table_, column, value));
}

bool ReportTable::writeRow() {
  const int columns = static_cast<int>(formats_.size());
  // With 5 columns a row of 4 values is refused, but row(name) after set(5, depth) reaches 5 and
  // passes. A row without cells has reached 0 and is let through as an empty line.
  if (const int reached = std::exchange(reached_, 0); reached != 0 && reached != columns && !failed_) {
    message(Severity::warning, "Table $$$$$$$$$$ cannot be printed: it has $$$ columns, but a row of $$$.", name_,
            columns, reached);
    failed_ = true;
  }
  return failed_ ? false : check(PTREND(table_));
}
