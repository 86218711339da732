#include "database/store.h"

#include "database/block.h"
#include "database/dump.h"
#include "database/errors.h"
#include "database/files.h"

#include <algorithm>

namespace ds {

Engine engine;

namespace {

// How long ago a run was last used, by its stamp. The clock starts again after the largest integer.
int age(int stamp) {
  int since = control(TIMEC) - stamp;
  return since < 0 ? since + JMXINT : since;
}

// The entry for a page in the memory page table of any open directory.
std::int32_t& memoryWordOf(int directorySlot, int logicalPage) {
  int table = slot(CMDIR, directorySlot) + slot(SZDDT, directorySlot) + slot(MSDIR, directorySlot) / pageWords;
  return word(table + logicalPage);
}

void clearPage(int memoryPage) {
  for (ControlWord array : {ALPAG, FXPAG, CDPAG, TMPAG}) page(array, memoryPage) = 0;
  control(NOPAG)--;
}

// Puts a run out of memory; its changes have been written.
void removeRun(int first) {
  memoryWordOf(page(ALPAG, first), engine.logicalPage[static_cast<std::size_t>(first)]) = noWord;
  for (int last = first + runLength(first) - 1; last >= first; last--) clearPage(last);
  engine.removals++;
}

bool isChanged(int memoryPage) { return page(CDPAG, memoryPage) == -1 && page(TMPAG, memoryPage) > 0; }

// Where pages can be taken: consecutive ones that are free or hold records that nobody has fixed. The stretch whose
// latest use is longest ago wins; a free one at once. -1 when there is none. Changed pages may be left out.
int findRoom(int pages, bool changedToo = true) {
  int count = control(MXPAG), start = control(RBPAG) < count ? control(RBPAG) : 0;
  int best = -1, bestAge = -1;
  for (int i = 0; i < count; i++) {
    int first = (start + i) % count;
    // A stretch begins with a free page or with a run, not inside one.
    if (first + pages > count || page(TMPAG, first) < 0) continue;
    int youngest = JMXINT;
    bool usable = true;
    for (int at = first; at < first + pages && usable; at++) {
      if (page(ALPAG, at) == 0) continue;
      usable = page(ALPAG, at) > 0 && page(FXPAG, at) == 0 && (changedToo || !isChanged(at));
      if (page(TMPAG, at) > 0) youngest = std::min(youngest, age(page(TMPAG, at)));
    }
    if (!usable || youngest <= bestAge) continue;
    best = first;
    bestAge = youngest;
    if (youngest == JMXINT) break; // all free
  }
  return best;
}

// Writes what has changed in pages that are to be taken. 0, or -14.
int writeRoom(int first, int pages) {
  for (int at = first; at < first + pages; at++)
    // All changed pages of the file are written together: their old contents need to reach the device only once.
    if (page(ALPAG, at) != 0 && isChanged(at))
      if (int status = writeChangedPages(fileOf(page(ALPAG, at)))) return status;
  return 0;
}

// True when the words of a page that comes from the file are areas one after the other, up to its end or the top of
// the directory: what the links between them lead to can be trusted then.
bool pageIsSound(int logicalPage, int start, int pages) {
  int firstWord = logicalPage * pageWords;
  int end = std::min(pages * pageWords, directory().top() - firstWord);
  int at = 0;
  while (at < end) {
    Area area{&word(start + at)};
    RecordAddress address = std::abs(area.address());
    int size = area.size();
    if (firstWordOf(address) != firstWord + at || size < areaHead + areaTail || size > end - at ||
        area.tail() != area.address())
      return false;
    at += size;
  }
  return at == end && end > 0;
}

int damaged(std::string_view routine) {
  DatabaseFile* file = findFile(slot(UNDIR, control(CCDIR)));
  DSIERR(-13, routine, {-1}, file ? file->pages.name() : "");
  return noWord;
}

// Brings a page of the current directory in, with those that its first area goes on in. The block word, or noWord.
int readPage(int logicalPage) {
  control(FLPAG)++;
  DatabaseFile* file = findFile(slot(UNDIR, control(CCDIR)));
  int inFile = filePage(logicalPage);
  if (!file || inFile < 1) return damaged("DSIADR");

  for (int pages = 1;;) {
    int start = noWord;
    if (DSIPAL(pages, control(CCDIR), 1, start) != 0) return noWord;
    int memoryPage = start / pageWords;
    if (int status = file->pages.read(inFile, pages, &word(start))) {
      DSIPFR(pages, control(CCDIR), start);
      DSIERR(-13, "DSIPRD", {status}, file->pages.name());
      return noWord;
    }
    int needed = pagesOf(std::max(Area{&word(start)}.size(), 1));
    if (needed > pages && pages == 1 && needed <= engine.logicalPages - logicalPage) {
      DSIPFR(pages, control(CCDIR), start);
      pages = needed;
      continue;
    }
    if (needed != pages || !pageIsSound(logicalPage, start, pages)) {
      DSIPFR(pages, control(CCDIR), start);
      return damaged("DSIADR");
    }
    engine.logicalPage[static_cast<std::size_t>(memoryPage)] = logicalPage;
    return memoryWord(logicalPage) = start;
  }
}

} // namespace

int runLength(int memoryPage) {
  int last = memoryPage + 1;
  while (last < control(MXPAG) && page(TMPAG, last) < 0) last++;
  return last - memoryPage;
}

int DSIPAL(int pages, int owner, int state, int& firstWord) {
  firstWord = noWord;
  int first = findRoom(pages);
  if (first < 0) {
    DSIDMP();
    return DSIERR(-10, "DSIPAL", {pages * pageWords});
  }
  if (int status = writeRoom(first, pages)) {
    // On a full disc, pages that have not changed make room: the others are kept until they can be saved.
    first = findRoom(pages, false);
    if (first < 0) return status;
  }
  for (int at = first; at < first + pages; at++)
    if (page(ALPAG, at) != 0) removeRun(at);
  for (int at = first; at < first + pages; at++) {
    page(ALPAG, at) = owner;
    page(FXPAG, at) = 0;
    page(CDPAG, at) = state;
    page(TMPAG, at) = at == first ? control(TIMEC) : -control(TIMEC);
  }
  control(RBPAG) = first + pages;
  control(NOPAG) += pages;
  firstWord = first * pageWords + 1;
  return 0;
}

void DSIPFR(int pages, int owner, int firstWord) {
  if (pages > 0) {
    for (int at = firstWord / pageWords; pages > 0; at++, pages--) clearPage(at);
  } else {
    for (int at = 0; at < control(MXPAG); at++)
      if (std::abs(page(ALPAG, at)) == std::abs(owner)) clearPage(at);
  }
  engine.removals++;
}

void DSISDR(int directorySlot) {
  control(CCDIR) = std::max(directorySlot, 0);
  if (directorySlot < 1) {
    for (int at = OFDCT; at <= OFCMA; at++) word(at) = noWord;
    engine.logicalPages = 0;
    return;
  }
  int start = slot(CMDIR, directorySlot);
  control(OFDCT) = start;
  control(OFTAB) = start + 1;
  control(OFFLD) = start + tableWords * directory().tables() - 1;
  control(OFRCA) = control(OFFLD) + fieldWords * directory().fields() + 21;
  control(OFDBA) = control(OFRCA) + accessWords * directory().tables() + 10;
  engine.logicalPages = slot(MSDIR, directorySlot) / pageWords;
  control(OFCMA) = control(OFDBA) + engine.logicalPages;
}

int DSIADR(RecordAddress address) {
  countTranslation();
  int logicalPage = logicalPageOf(address);
  if (address <= 0 || logicalPage >= engine.logicalPages) return noWord;
  int start = memoryWord(logicalPage);
  if (start < 0) {
    start = readPage(logicalPage);
    if (start == noWord) return noWord;
  }
  return start + wordInPage(address);
}

void reportArea(RecordAddress address, Area found) { DSIERR(-3, "DSIADR", {address, found ? found.address() : 0}); }

} // namespace ds

using namespace ds;

void DSINIT(int directories, int integerSize, int realSize, int doubleSize, int level, int reportUnit, int dumpUnit,
            int words) {
  if (integerSize != integerBytes) DSIERR(-21, "DSINIT", {integerSize, integerBytes});
  if (realSize != realBytes) DSIERR(-22, "DSINIT", {realSize, realBytes});
  if (doubleSize != doubleBytes) DSIERR(-23, "DSINIT", {doubleSize, doubleBytes});
  if (directories < 1) DSIERR(-24, "DSINIT", {directories});

  forgetFiles();
  int size = words < 1 ? defaultWords : words;
  int pages = size / pageWords;
  std::int64_t needed = 4 * std::int64_t{pages} + 31 * std::int64_t{directories} + 154;
  if (needed > size)
    DSIERR(-25, "DSINIT", {directories, static_cast<int>(std::min<std::int64_t>(needed, JMXINT)), size});

  // Serial numbers go on: what others keep for an opening must not seem to hold again.
  std::int64_t openings = engine.openings;
  engine = Engine{};
  engine.openings = openings;
  engine.block.assign(static_cast<std::size_t>(size) + 1 + areaHead, 0); // a damaged head may reach over the end
  engine.logicalPage.assign(static_cast<std::size_t>(pages), 0);
  engine.directories.resize(static_cast<std::size_t>(directories) + 1);
  control(SIZIA) = size;
  control(MXPAG) = pages;
  for (int i = 0; i < 4; i++) word(ALPAG + i) = controlWords + 1 + i * pages;
  control(TIMEC) = 1;
  control(ICHCK) = std::clamp(level, 1, 5);
  control(IEUNI) = reportUnit;
  control(IDUNI) = dumpUnit;
  // A list of copies of pages outside the block, which stays empty: one place, none in use, five words.
  int afterMap = controlWords + 1 + 4 * pages;
  word(20) = 1;
  for (int i = 0; i < 5; i++) word(22 + i) = afterMap - 1 + i;
  control(MCDIR) = directories;
  for (int i = 0; i < 6; i++) word(UNDIR + i) = afterMap + 4 + i * directories;
  control(TXDIR) = afterMap + 4 + 6 * directories;
  for (int i = 0; i < 5; i++) word(CMDIR + i) = afterMap + 4 + (26 + i) * directories;
  word(afterDirectories) = afterMap + 5 + 31 * directories;
  DSISDR(0);

  int start = noWord;
  if (DSIPAL(pagesOf(static_cast<int>(needed) - 1), -(directories + 1), 1, start) != 0 || start != 1)
    DSIERR(-2, "DSINIT");
}

DSParameters DSPARM() {
  int pages = engine.block.empty() ? 0 : control(MXPAG);
  return {engineVersion, integerBytes, realBytes, doubleBytes, longestTextKey, std::max(pages, defaultPages),
          pageWords};
}

void DSPAGE(int option, RecordAddress record) {
  int logicalPage = logicalPageOf(record);
  int start = record > 0 && logicalPage < engine.logicalPages ? memoryWord(logicalPage) : noWord;
  if (start < 0) DSIERR(-40, "DSPAGE", {record, start / pageWords});
  if (option < JPF || option > JPT) DSIERR(-27, "DSPAGE", {option});

  int at = start / pageWords;
  if (option == JPF) {
    page(FXPAG, at)++;
    return;
  }
  if (option == JPRT || option == JPRDT) page(FXPAG, at)--;
  if (option == JPRDT || option == JPDT) {
    page(CDPAG, at) = -1;
    current().changed = true;
  }
  control(TIMEC) = control(TIMEC) == JMXINT ? 1 : control(TIMEC) + 1;
  page(TMPAG, at) = control(TIMEC);
}
