#include "database/store.h"

#include "database/block.h"
#include "database/dump.h"
#include "database/errors.h"
#include "database/files.h"
#include "platform/system.h"

#include <algorithm>
#include <new>
#include <utility>

namespace ds {

Engine engine;

namespace {

// The entry for a page in the memory page table of any open directory.
std::int32_t& memoryWordOf(int directorySlot, int logicalPage) {
  int table = slot(CMDIR, directorySlot) + slot(SZDDT, directorySlot) + slot(MSDIR, directorySlot) / pageWords;
  return word(table + logicalPage);
}

void clearPage(int memoryPage) {
  for (ControlWord array : {ALPAG, FXPAG, CDPAG, TMPAG}) page(array, memoryPage) = 0;
  control(NOPAG)--;
  engine.firstFree = std::min(engine.firstFree, memoryPage);
}

// Puts a run out of memory; its changes have been written.
void removeRun(int first) {
  memoryWordOf(page(ALPAG, first), engine.logicalPage[static_cast<std::size_t>(first)]) = noWord;
  for (int last = first + runLength(first) - 1; last >= first; last--) clearPage(last);
}

bool isChanged(int memoryPage) { return page(CDPAG, memoryPage) == -1 && page(TMPAG, memoryPage) > 0; }

// Consecutive memory pages that nobody has; -1 when they are not found at once.
int findFree(int pages) {
  if (pages > 1) return engine.neverUsed + pages <= control(MXPAG) ? engine.neverUsed : -1;
  int& at = engine.firstFree;
  while (at < control(MXPAG) && page(ALPAG, at) != 0) at++;
  return at < control(MXPAG) ? at : -1;
}

// Where pages can be taken: consecutive ones that are free or hold records that nobody has fixed. The search goes
// around the memory from where it ended last, and passes by a run once for having been used since. -1 when there is
// none. Changed pages may be left out.
int findRoom(int pages, bool changedToo = true) {
  auto canTake = [&](int at) {
    if (page(ALPAG, at) == 0) return true;
    if (page(ALPAG, at) < 0 || page(FXPAG, at) != 0 || (!changedToo && isChanged(at))) return false;
    return std::exchange(engine.touched[static_cast<std::size_t>(at)], 0) == 0;
  };
  int count = control(MXPAG), first = control(RBPAG);
  for (int rounds = 0; rounds < 4;) {
    if (first + pages > count) {
      first = 0;
      rounds++;
      continue;
    }
    // A stretch begins with a free page or with a run, not inside one.
    int at = first;
    if (page(TMPAG, first) >= 0)
      while (at < first + pages && canTake(at)) at++;
    if (at == first + pages) return first;
    first = at + 1;
  }
  return -1;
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
    engine.transferFailed = DSIPAL(pages, control(CCDIR), 1, start) != 0;
    if (engine.transferFailed) return noWord;
    int memoryPage = start / pageWords;
    if (int status = file->pages.read(inFile, pages, &word(start))) {
      DSIPFR(pages, control(CCDIR), start);
      engine.transferFailed = true;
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

BlockWords::BlockWords(int& count) {
  // For what results of an analysis are read into. A larger model goes on in small pages: a virtual machine may have
  // given its free large ones back, and waits for new ones.
  constexpr std::size_t inLargePages = 128 << 20;
  // A damaged head may reach over the end.
  const auto bytes = [&] { return (static_cast<std::size_t>(count) + 1 + areaHead) * sizeof(std::int32_t); };
  while (!(words_ = systemMemory(bytes(), inLargePages)) && count / 2 >= defaultWords) count /= 2;
  if (!words_) throw std::bad_alloc();
}

int runLength(int memoryPage) {
  int last = memoryPage + 1;
  while (last < control(MXPAG) && page(TMPAG, last) < 0) last++;
  return last - memoryPage;
}

int DSIPAL(int pages, int owner, int state, int& firstWord) {
  firstWord = noWord;
  int first = findFree(pages);
  if (first < 0 && engine.driveIsFull) first = findRoom(pages, false); // else all are written again each time
  if (first < 0) first = findRoom(pages);
  if (first < 0) {
    DSIDMP();
    return DSIERR(-10, "DSIPAL", {pages * pageWords});
  }
  if (int status = writeRoom(first, pages)) {
    // On a full disc, pages that have not changed make room: the others are kept until they can be saved.
    engine.driveIsFull = true;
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
  engine.touched[static_cast<std::size_t>(first)] = 1;
  engine.neverUsed = std::max(engine.neverUsed, first + pages);
  control(RBPAG) = first + pages;
  control(NOPAG) += pages;
  firstWord = first * pageWords + 1;
  return 0;
}

void DSIPFR(int pages, int owner, int firstWord) {
  if (pages > 0) {
    for (int at = firstWord / pageWords; pages > 0; at++, pages--) clearPage(at);
  } else {
    for (int at = 0; at < engine.neverUsed; at++)
      if (std::abs(page(ALPAG, at)) == std::abs(owner)) clearPage(at);
  }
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
  engine.transferFailed = false;
  int logicalPage = logicalPageOf(address);
  if (address <= 0 || logicalPage >= engine.logicalPages) return noWord;
  int start = memoryWord(logicalPage);
  if (start < 0) {
    start = readPage(logicalPage);
    if (start == noWord) return noWord;
  }
  touch(start);
  return start + wordInPage(address);
}

void reportArea(RecordAddress address, Area found) {
  if (!found && engine.transferFailed) {
    if (engine.maySkip) throw TransferFailed{};
    // The reason, a full disc or one that cannot be read, has been told.
    static const std::string lines[] = {"%DS--------FATAL: The work cannot go on without the DATABASE file",
                                        "                  The file stays as it was last saved"};
    DSERRO(true, lines);
  }
  DSIERR(-3, "DSIADR", {address, found ? found.address() : 0});
}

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
  engine.block = BlockWords(size);
  pages = size / pageWords;
  engine.logicalPage.assign(static_cast<std::size_t>(pages), 0);
  engine.touched.assign(static_cast<std::size_t>(pages), 0);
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
