/*
 * Keeps the program's single print page and sends lines to a unit or to the screen, beginning a
 * new page when the room runs out. The setters fill the shared `page`; the printing routines test
 * the room left, write headings where needed, and then the text. Unit records pass through one
 * function, which writes them or, while `held` is set, stores them. Screen lines use the same line
 * count and table heading but are not held. INIOPT has to come first, and INIPAG before the
 * headings, because their texts and labels are placed for the width in force when they are set.
 */
#include "support/printing/pagemodel.h"

#include "base/numbers.h"
#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "support/text/columns.h"
#include "support/utilities/dates.h"
#include "support/utilities/files.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

namespace {

constexpr int noPaging = 100000;
constexpr int paperWidth = 131; // of what is written, unless the lines are wider than any paper
constexpr int widest = 1310;
constexpr int narrow = 79; // has headings of its own
constexpr std::size_t mostPageHeadings = 5;
constexpr std::size_t mostTableHeadings = 15;

struct Page {
  int unit = 0; // 0: INIOPT has not been called
  int length = 60;
  int width = 132;
  int lineFeeds = 1;
  int line = noPaging; // lines that stand on the page; at first more than fit, so the first line starts a page
  int number = 0;
  int subNumber = 0;
  std::vector<std::string> main;
  std::vector<std::string> sub;
  std::vector<std::string> table;
  std::string eject = "\f";
  int error = 0;
  std::string record; // the one being written, kept for its memory

  bool wide() const { return width > 132; }
  int headingWidth() const { return wide() ? paperWidth : width; }
  // A width of 132 gives 131, because write() puts a blank in front and the record then has 132
  // characters. A width of 200 stays 200 for lines, while main and sub headings keep to 131.
  int paper() const { return wide() ? width : std::min(width, paperWidth); }
  int headings() const { return static_cast<int>(main.size() + sub.size() + table.size()); }
};
Page page;

// Holds a copy of the whole page, so that dropping also takes back line counts, page numbers and
// headings changed in the meantime.
struct HeldPage {
  Page before;
  std::vector<std::string> records;
};
std::optional<HeldPage> held;

void needPage(std::string_view routine) {
  if (page.unit == 0) illegalPrintUse(routine, "THE PAGE IS NOT INITIALISED. UNIT", 0);
}

// A negative width counts as 0; converted to an unsigned size it would become huge and cut
// nothing.
std::string_view cut(std::string_view text, int width) {
  return trimEnd(firstCharacters(text, static_cast<std::size_t>(std::max(width, 0))));
}

// --- Lines to the unit

void writeRecordOfPage(std::string_view record) {
  if (held) return void(held->records.emplace_back(record));
  const int status = writeRecord(page.unit, record);
  // Only the first failure is kept; later ones do not replace it until takePrintError has cleared
  // it.
  if (page.error == 0) page.error = status;
}

// Counts the line as well as writing it. Whoever calls writeRecordOfPage directly has to advance
// page.line too, or the page end comes too late.
void write(std::string_view text) {
  page.record.assign(1, ' ').append(text.empty() ? " " : text);
  writeRecordOfPage(page.record);
  ++page.line;
}

// How a page begins: for a print that looks ahead, and for a plain line that came to the end of the page.
enum class Heading { trimmed, full };

void writeHeadings(const std::vector<std::string>& lines, Heading form) {
  const int width = std::min(page.headingWidth(), paperWidth);
  for (const std::string& line : lines) {
    write(form == Heading::full ? std::string_view(fit(line, static_cast<std::size_t>(width))) : cut(line, width));
  }
  // This blank line counts on the page, although page.headings() does not include it.
  if (!lines.empty() && form == Heading::trimmed) write("");
}

void writeTableHeading(int width) {
  for (const std::string& line : page.table) write(cut(line, width));
}

void startPage(Heading form, bool withTableHeading) {
  const int w = page.headingWidth();
  writeRecordOfPage(page.eject);
  page.line = 0;
  if (!page.main.empty()) {
    std::string& first = page.main[0];
    putText(first, w == narrow ? 1 : 7, UTDATE());
    putText(first, w == narrow ? 13 : 25, w == narrow ? UTTIME().substr(0, 5) : UTTIME());
    // At a width of 132 the number takes columns 126 to 131 and so covers the last blank of the
    // "PAGE: " label, which MAIHDG put at column 121. The number is raised first, so a count of 0
    // prints as page 1.
    putText(first, w - 6, integerField(++page.number, 6));
    writeHeadings(page.main, form);
  }
  if (!page.sub.empty()) {
    putText(page.sub.back(), w - 6, integerField(++page.subNumber, 6));
    writeHeadings(page.sub, form);
  }
  if (withTableHeading) writeTableHeading(form == Heading::full ? paperWidth : page.paper());
}

// Each line costs lineFeeds lines, and the sum must stay below the length. With 60 lines, single
// feed and 55 used, 4 more fit (59) but 5 do not (60). Asking for 0 lines never fits, which is how
// callers force a new page.
bool fits(int lines) { return lines != 0 && lines * page.lineFeeds + page.line < page.length; }

// For a line that belongs to nothing: the whole heading comes again.
void CHGPAG(int lines) {
  if (!fits(lines)) startPage(Heading::full, true);
}

// --- Lines to the screen

void show(std::string_view text) {
  GlPrintWinLine(text.empty() ? " " : text);
  ++page.line;
}

void CHGSCR(int lines) {
  if (fits(lines)) return;
  page.line = 0;
  for (const std::string& line : page.table) show(cut(line, std::min(page.width, 132)));
}

// --- Headings

struct HeadingKind {
  std::string_view routine;
  std::string_view tooMany;
  std::string_view tooLong;
  std::string_view number; // label of the page number
  int narrowRoom;
  int reserved; // characters of a wider line that are not for the text
};
constexpr HeadingKind mainKind{"MAIHDG", "TOO MANY LINES IN MAIN HEADING", "MAIN HEADING LINE TOO LONG", "PAGE: ", 48,
                               50};
constexpr HeadingKind subKind{
    "SUBHDG", "TOO MANY LINES IN SUB HEADING", "SUB HEADING LINE IS TOO LONG", "SUB PAGE: ", 44, 54};

// At 132 characters a main heading has 132 - 50 = 82, filling columns 36 to 117 ahead of the label
// at 121. A sub heading has 78, because its label is longer and begins at 117.
int roomOf(const HeadingKind& kind) {
  const int w = page.headingWidth();
  return w == narrow ? kind.narrowRoom : std::max(w - kind.reserved, 0);
}

// Takes a new heading's number of lines in place of the old one.
void checkCount(const HeadingKind& kind, std::size_t count, std::size_t most, std::size_t old) {
  if (count > most) illegalPrintUse(kind.routine, kind.tooMany, static_cast<int>(count));
  // The lines being replaced leave the sum: with 3 main, 1 sub and 4 table lines, a new table
  // heading of 6 gives 8 - 4 + 6 = 10.
  const int total = page.headings() - static_cast<int>(old) + static_cast<int>(count);
  if (total >= page.length) illegalPrintUse(kind.routine, "PAGE SIZE LESS THAN HEADING SIZE", total);
}

void setHeading(const HeadingKind& kind, std::vector<std::string>& heading, std::span<const std::string> lines) {
  needPage(kind.routine);
  checkCount(kind, lines.size(), mostPageHeadings, heading.size());
  heading.clear();
  for (const std::string& line : lines) {
    const std::string_view text = trimEnd(line);
    if (const int length = static_cast<int>(characterCount(text)); length > roomOf(kind))
      illegalPrintUse(kind.routine, kind.tooLong, length);
    putText(heading.emplace_back(), page.headingWidth() == narrow ? 19 : 36, text);
  }
}

} // namespace

// --- Setting up

void INIOPT() {
  page = Page();
  held.reset();
  page.unit = UTUNIT().output;
  // Without paging the length equals the starting value of page.line, so the first line still
  // begins a page and gets its headings.
  if (const auto length = ArgGetInt("PRINT-PAGESIZE")) page.length = *length < 1 ? noPaging : *length;
  // In Fortran carriage control a "1" in the first column starts a new page; the blank that
  // write() puts first means ordinary single spacing.
  if (const auto eject = ArgGetText("PRINT-FORMFEED"); eject && StrEqualNoCase(*eject, "FORTRAN")) page.eject = "1";
}

void INIUNI(int unit) {
  needPage("INIUNI");
  if (unit < 1 || unit > 99) illegalPrintUse("INIUNI", "UNIT NUMBER IS NOT PERMITTED:", unit);
  page.unit = unit;
}

void INIPAG(int linesPerPage, int charactersPerLine, int lineFeeds) {
  needPage("INIPAG");
  const int headings = page.headings();
  if (linesPerPage <= headings) illegalPrintUse("INIPAG", "PAGE SIZE LESS THAN HEADING SIZE", headings);
  if (charactersPerLine > widest) illegalPrintUse("INIPAG", "TOO MANY CHARACTERS PER LINE", charactersPerLine);
  // With 60 lines and 10 lines of headings, 1 to 49 line feeds are accepted.
  if (lineFeeds < 1 || lineFeeds >= linesPerPage - headings) {
    illegalPrintUse("INIPAG", "IMPERMISSIBLE NO. OF LINFEEDS", lineFeeds);
  }
  page.length = linesPerPage;
  page.width = charactersPerLine;
  page.lineFeeds = lineFeeds;
}

// Places only the fixed labels here; startPage fills in date, time and page number anew for each
// page. An empty heading has no first line to put them on, so pages are then not counted either.
void MAIHDG(std::span<const std::string> lines, bool restartPages) {
  setHeading(mainKind, page.main, lines);
  if (!lines.empty()) {
    const int w = page.headingWidth();
    std::string& first = page.main[0];
    putText(first, w - 11, mainKind.number);
    if (w != narrow) putText(first, 1, "DATE: ");
    if (w != narrow) putText(first, 19, "TIME: ");
  }
  if (restartPages) page.number = 0;
}

void SUBHDG(std::span<const std::string> lines, bool restartSubPages) {
  setHeading(subKind, page.sub, lines);
  if (!lines.empty()) putText(page.sub.back(), page.headingWidth() - 15, subKind.number);
  if (restartSubPages) page.subNumber = 0;
}

void TABHDG(std::span<const std::string> lines) {
  constexpr HeadingKind kind{"TABHDG", "TOO MANY LINES IN TABLE HEADING", "TABLE HEADING LINE TOO LONG", "", 0, 0};
  needPage(kind.routine);
  checkCount(kind, lines.size(), mostTableHeadings, page.table.size());
  for (const std::string& line : lines) {
    // Trailing blanks do not count towards the length, and cut() drops them again when the heading
    // is written.
    const int length = static_cast<int>(characterCount(trimEnd(line)));
    if (length > page.width) illegalPrintUse(kind.routine, kind.tooLong, length);
  }
  page.table.assign(lines.begin(), lines.end());
}

// The page and sub page numbers go on from where they are, since no restart is asked for.
void clearHeadings() {
  MAIHDG({});
  SUBHDG({});
  TABHDG({});
}

int mainHeadingRoom() { return roomOf(mainKind); }
int subHeadingRoom() { return roomOf(subKind); }

// --- Lines that may yet be taken back

void holdPage() { held = HeldPage{page, {}}; }
bool pageIsHeld() { return held.has_value(); }

void releasePage() {
  // `held` must be empty before the loop, or writeRecordOfPage would store the records again.
  // Lines and pages were counted when the records were made, so they are not counted here.
  const std::optional<HeldPage> released = std::exchange(held, std::nullopt);
  if (!released) return;
  for (const std::string& record : released->records) writeRecordOfPage(record);
}

void dropPage() {
  if (held) page = std::move(held->before);
  held.reset();
}

// --- Numbers of pages

int pagesPrinted() { return page.number; }
// startPage adds 1 before it prints, so after continuePages(7) the next page with a main heading
// is number 8.
void continuePages(int printed) { page.number = printed; }

// --- Printing to the unit

void NEWPAG(int lines, PageMode mode) {
  needPage("NEWPAG");
  if (!fits(lines)) {
    startPage(Heading::trimmed, mode != pagePlain);
  } else if (mode == pageHeadingNow) {
    // The test above looks at `lines` alone, so a caller who wants this heading kept together with
    // its rows has to include its height.
    writeTableHeading(page.paper());
  }
}

void WRLINE(std::string_view text) {
  needPage("WRLINE");
  if (const int length = static_cast<int>(characterCount(text)); length > page.width) {
    CHGPAG(5);
    for (int i = 0; i < 3; ++i) writeRecordOfPage("");
    writeRecordOfPage("  ***WARNING*** FROM PRINT MODULE. ");
    writeRecordOfPage(" NEXT LINE HAS " + integerField(length, 4) + " CHARACTERS - TRUNCATED TO" +
                      integerField(page.width, 4));
    // Three empty records and two of warning, none of which went through write().
    page.line += 5;
  }
  if (page.line >= page.length) CHGPAG(0);
  write(firstCharacters(text, static_cast<std::size_t>(page.paper())));
  // The line itself is the first feed, so a lineFeeds of 2 adds one blank record.
  for (int feed = 1; feed < page.lineFeeds; ++feed) {
    writeRecordOfPage(" ");
    ++page.line;
  }
}

int takePrintError() { return std::exchange(page.error, 0); }

// --- Printing to the screen

void startScreenPage() { page.line = 0; }

void NEWSCR(int lines, PageMode mode) {
  needPage("NEWSCR");
  const bool room = fits(lines);
  if (!room) page.line = 0;
  // With room, the heading is shown only for pageHeadingNow; on a fresh screen it is shown for
  // every mode but pagePlain.
  if (room ? mode != pageHeadingNow : mode == pagePlain) return;
  for (const std::string& line : page.table) show(cut(line, page.width));
}

void WRSCR(std::string_view text) {
  needPage("WRSCR");
  if (static_cast<int>(characterCount(text)) > page.width) {
    CHGSCR(5);
    GlPrintWinLine("** Print WARNING: Next line truncated");
    page.line += 5;
  }
  if (page.line >= page.length) CHGSCR(0);
  show(cut(text, page.width));
  for (int feed = 1; feed < page.lineFeeds; ++feed) show("");
}

// --- Questions and misuse

int linesPerPage() { return page.length; }
int currentLine() { return page.line; }
int printUnit() { return page.unit; }

void illegalPrintUse(std::string_view routine, std::string_view text, int value) {
  // Does not return, so the checks in the setters can go on without a branch for the failed case.
  fatalStop({"***** ILLEGAL USE OF \"TENDOS\" MODULE *****", "      SUBROUTINE: " + std::string(routine),
             "     " + std::string(text) + " " + integerText(value)});
}
