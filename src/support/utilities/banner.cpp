/*
 * Lays out the opening page of a listing in memory and writes it line by line once it is complete.
 * UTBANR turns the option into a Layout, lets wideHead or narrowHead draw the upper part, and adds
 * the second piece of the subtitle, the support line, the identification and the closing line. The
 * parts share one Page and hand on line numbers, so a part that grows moves those below it. Texts
 * put later overwrite earlier ones, and some steps depend on that order.
 */
#include "support/utilities/banner.h"

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "support/text/columns.h"
#include "support/utilities/bigletters.h"
#include "support/utilities/dates.h"
#include "support/utilities/files.h"
#include "support/utilities/run.h"
#include "support/utilities/system.h"

#include <algorithm>
#include <string>
#include <vector>

// A narrow banner, not on a new page:
//
//      4  the suite's name in large letters, 10 lines
//     16            **************************
//     18            *    Q U A R N E L O     *
//     20            *    Response Tests      *
//     22            **************************
//     24                  support line
//     26  Program id   : 6.4-02       Computer         : x86_64
//         Release date : ...          and 4 lines more
//     32  the notes of this version, when it has any, and the closing line
//
// A new page has its parts further apart; the wide one has the program's name in large letters, too.

namespace {

constexpr std::string_view supportLine = "Support: your TORVA administrator";
constexpr std::string_view closingLine = "Check input and results before you rely on them.";

constexpr int pageWidth = 131;

struct Layout {
  bool newPage = false;
  bool wide = false;
  bool small = false;

  int centre() const { return wide ? 65 : 40; }
  int width() const { return wide ? pageWidth : 79; }
};

Layout layoutOf(std::string_view option) {
  if (option == "SHORT") return {false, false, false};
  if (option == "SHORT/SMALL") return {false, false, true};
  if (option == "NARROW") return {true, false, false};
  if (option == "NARROW/SMALL") return {true, false, true};
  // Unknown options get here as well as "LONG" and "WIDE", and for them UTBTCH decides. A wide
  // layout therefore always has a new page and is never small.
  const bool wide = option == "LONG" || option == "WIDE" || UTBTCH();
  return {wide, wide, false};
}

// Lines and columns count from 1. What lies outside the width is cut.
class Page {
public:
  explicit Page(int width) : width_(width) {}

  void put(int line, int column, std::string_view text) {
    std::string& row = at(line);
    putText(row, column, text);
    // The minimum keeps resize from lengthening a row that is shorter than the width.
    row.resize(std::min(row.size(), static_cast<std::size_t>(width_)));
  }

  void stars(int line, int left, int right) {
    // Both ends count: 28 to 51 makes 24 stars. A right end before the left one makes none.
    put(line, left, std::string(static_cast<std::size_t>(std::max(right - left + 1, 0)), '*'));
  }

  std::string& at(int line) {
    // Missing lines up to this one are created empty. The line must be at least 1, and the
    // reference returned holds only until a later call makes the page grow.
    if (lines_.size() < static_cast<std::size_t>(line)) lines_.resize(static_cast<std::size_t>(line));
    return lines_[static_cast<std::size_t>(line) - 1];
  }

  const std::vector<std::string>& lines() const { return lines_; }

private:
  int width_;
  std::vector<std::string> lines_;
};

int length(std::string_view text) { return static_cast<int>(text.size()); }

// The subtitle goes in pieces of one line: into the box, below it, and what is left into the closing line.
std::string_view piece(std::string_view subtitle, int number, const Layout& layout) {
  // On a narrow page the pieces are bytes 0 to 78, 79 to 157, and all from 158 on. A piece past
  // the end is empty, and each is a view into the subtitle, which must outlive it.
  const std::size_t size = static_cast<std::size_t>(std::min(layout.width(), 80));
  const std::size_t from = std::min(subtitle.size(), size * static_cast<std::size_t>(number));
  return trimEnd(subtitle.substr(from, number < 2 ? size : std::string_view::npos));
}

struct Box {
  int left;
  int right;

  // Wide enough for both, and within the line.
  void widen(int newLeft, int newRight, int width) {
    // The present edges bound the clamps, so the box can grow but not shrink. This needs left to
    // be at least 1 and right at most the width beforehand.
    left = std::clamp(newLeft, 1, left);
    right = std::clamp(newRight, right, width);
  }
};

// Both answer the next free line.
int wideHead(Page& page, const VersionRecord& version, const Layout& layout) {
  constexpr int top = 20;
  constexpr int bottom = 37;
  const int centre = layout.centre();
  int line = 7;
  for (const std::string& row : suiteLetters()) page.put(line++, 32, row);

  const std::vector<std::string> name = bigLetters(version.module, pageWidth);
  const int n = length(name[0]);
  const std::string_view subtitle = piece(version.subtitle, 0, layout);
  const int widest = std::max(n, length(subtitle));
  Box box{centre, centre};
  // If the wider of name and subtitle takes 40 columns, 45 to 84, the box runs from 38 to 92.
  box.widen(58 - widest / 2, 72 + widest - widest / 2, layout.width());
  for (line = top; line <= bottom; ++line) {
    // The frame is two stars thick: two full rows at the top and bottom, two columns at either
    // side.
    if (line <= top + 1 || line >= bottom - 1) page.stars(line, box.left, box.right);
    page.stars(line, box.left, box.left + 1);
    page.stars(line, box.right - 1, box.right);
  }
  line = 24;
  // Centring a name of 130 columns would start it in column 0 and lose its first column, so names
  // from 128 columns on start in column 1.
  for (const std::string& row : name) page.put(line++, n < 128 ? centre - n / 2 : 1, row);
  page.put(33, centre - length(subtitle) / 2, subtitle);
  return 40;
}

int narrowHead(Page& page, const VersionRecord& version, const Layout& layout) {
  const int centre = layout.centre();
  const bool loose = layout.small && layout.newPage; // one more line between the parts
  int top = layout.newPage ? 20 : 16;
  int nameLine = top + 2;
  Box box{centre, centre};
  if (layout.small) {
    const int suiteLine = layout.newPage ? 6 : 5;
    page.put(suiteLine, 33, "T  O  R  V  A");
    top = 3;
    nameLine = suiteLine + (loose ? 3 : 2);
    box = {28, 51};
  } else {
    int line = 4;
    for (const std::string& row : suiteLetters()) page.put(line++, 7, row);
  }

  std::string name;
  // A blank after each letter doubles the length, so starting at centre - b puts the name in the
  // middle; the last blank is trimmed later.
  for (const char c : version.module) name += {c, ' '};
  const int b = length(version.module);
  const std::string_view subtitle = piece(version.subtitle, 0, layout);
  const int u = length(subtitle);
  // A name of 8 letters stands in columns 32 to 46 and makes the box 27 to 52. The second call
  // widens it further if the subtitle needs more.
  box.widen(35 - b, b + 44, layout.width());
  box.widen(35 - u / 2, 45 + u - u / 2, layout.width());
  const int subtitleLine = nameLine + (loose ? 3 : 2);
  const int bottom = subtitleLine + (loose ? 3 : 2);
  page.stars(top, box.left, box.right);
  for (int line = top; line <= bottom; ++line) {
    page.stars(line, box.left, box.left);
    page.stars(line, box.right, box.right);
  }
  page.stars(bottom, box.left, box.right);
  page.put(nameLine, centre - b, trimEnd(name));
  page.put(subtitleLine, std::max(centre - u / 2, 1), subtitle);
  return bottom + (layout.newPage ? 4 : 2);
}

// Answers the last line used.
int identification(Page& page, int first, const VersionRecord& version, const Layout& layout) {
  const int centre = layout.centre();
  // The two columns of entries start at 3 and 43 on a narrow page, at 16 and 80 on a wide one.
  const int left = centre - centre / 2 - 17;
  const int right = centre + centre / 2 - 17;
  const Installation& machine = UTINST();
  page.put(first, left, "Program id   : " + version.version);
  page.put(first + 1, left, "Release date : " + version.date);
  page.put(first + 2, left, "Access time  : " + UTDATE() + " " + UTTIME());
  if (!UTUSER().empty()) page.put(first + 3, left, "User id      : " + UTUSER());
  const std::string blanks(pageWidth, ' '); // a long text on the left ends where the right column begins
  const std::vector<std::string> column{
      "Computer         : " + machine.processor, "Impl. update     : " + version.implementation,
      "Operating system : " + machine.system, "CPU id           : " + zeroField(machine.machine, 10),
      "Installation     : " + machine.installation};
  int line = first;
  // This must come after the left entries: the added blanks wipe out whatever they left from here
  // to the end of the line.
  for (const std::string& text : column) page.put(line++, right, text + blanks);

  // The five entries on the right set the height, whether or not a user id stands on the left.
  int last = first + 4;
  std::string_view notes = trimEnd(version.further);
  if (notes.empty()) return last;
  last = first + (layout.newPage ? 7 : 6);
  page.put(last, left, "Special notes for this program version :");
  for (; !notes.empty(); notes.remove_prefix(std::min<std::size_t>(notes.size(), 50))) {
    page.put(++last, left + 3, firstCharacters(notes, 50));
  }
  return last;
}

} // namespace

void UTBANR(int unit, const VersionRecord& version, std::string_view option) {
  if (trimEnd(option) == "NONE") return;
  const Layout layout = layoutOf(trimEnd(option));
  const int centre = layout.centre();
  Page page(layout.width());
  // In the carriage control of Fortran listings, a 1 in the first column starts a new page.
  if (layout.newPage) page.put(1, 1, "1");
  int line = layout.wide ? wideHead(page, version, layout) : narrowHead(page, version, layout);

  // Without a second piece nothing is put here and the support line takes this line.
  if (const std::string_view second = piece(version.subtitle, 1, layout); !second.empty()) {
    page.put(line, std::max(centre - length(second) / 2, 1), second);
    line += layout.newPage && !layout.wide ? 3 : 2;
  }
  page.put(line, centre - 18, supportLine);
  // With "SHORT" and a subtitle of one piece, the support line is 24, the identification runs from
  // 26 to 30, and the closing line is 32.
  line = identification(page, line + (layout.newPage ? 4 : 2), version, layout);
  line += layout.newPage ? 3 : 2;
  const std::string_view rest = piece(version.subtitle, 2, layout);
  page.put(line, centre - centre / 2 - 17, rest.empty() ? closingLine : rest);
  // Called for its effect alone: the page grows by two empty lines behind the closing line.
  page.at(line + 2);

  const bool shown = unit == UTUNIT().output;
  for (const std::string& text : page.lines()) {
    const std::string_view full = trimEnd(text);
    // An empty line goes out as a single blank, so no record is empty.
    const std::string_view record = full.empty() ? " " : full;
    if (shown) {
      GlUtilOutHook(0, record);
    } else {
      writeRecord(unit, record);
    }
  }
  // Follows the last line once, and not when the banner goes to another unit.
  if (shown) GlUtilOutHook(1);
}
