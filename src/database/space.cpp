#include "database/space.h"

#include "database/errors.h"
#include "database/files.h"

#include <algorithm>
#include <array>

namespace ds {
namespace {

// ---- The chain of released areas ----------------------------------------------------------------------------------
//
// A ring through the previous and next words of the areas; the directory knows the one that was released last. Beside
// it their sizes are kept in memory, so that looking for room reads no pages.

// Head and links of a released area, also when its page is only in the file: it is not brought in for that.
std::array<std::int32_t, areaHead> freeHead(RecordAddress address) {
  std::array<std::int32_t, areaHead> head{};
  int logicalPage = logicalPageOf(address);
  if (address <= 0 || logicalPage >= engine.logicalPages) DSIERR(-3, "DSIDAL", {address, 0});
  DatabaseFile* file = findFile(slot(UNDIR, control(CCDIR)));
  int at = wordInPage(address);
  if (memoryWord(logicalPage) > 0 || !file || at + areaHead > pageWords) {
    Area area = freeArea(address);
    std::copy_n(area.at, areaHead, head.begin());
  } else if (file->pages.readWords(filePage(logicalPage), at, head) != 0 || head[0] != -address) {
    DSIERR(-3, "DSIDAL", {address, head[0]});
  }
  return head;
}

FreeSpace& freeSpace() {
  FreeSpace& space = current().freeSpace;
  if (space.known) return space;
  space = {};
  space.known = true;
  RecordAddress first = directory().firstFree();
  int left = directory().freeAreas();
  for (RecordAddress at = first; first != JNOADR;) {
    std::array<std::int32_t, areaHead> head = freeHead(at);
    // A ring that does not close after as many areas as there are is damaged.
    if (left-- <= 0) DSIERR(-3, "DSIDAL", {at, directory().freeAreas()});
    space.bySize.emplace(head[4], at);
    at = head[2];
    if (at == first) break;
  }
  return space;
}

void takeFromChain(Area area) {
  DirectoryWords here = directory();
  RecordAddress address = -area.address(), previous = area.previous(), next = area.next();
  freeSpace().bySize.erase({area.size(), address});
  if (next == address) {
    here.firstFree() = JNOADR;
    return;
  }
  Area before = freeArea(previous);
  before.next() = next;
  changed(before);
  Area after = freeArea(next);
  after.previous() = previous;
  changed(after);
  if (here.firstFree() == address) here.firstFree() = next;
}

void putIntoChain(RecordAddress address) {
  DirectoryWords here = directory();
  Area area = anyArea(address);
  int size = area.size();
  RecordAddress head = here.firstFree(), after = address;
  if (head == JNOADR) {
    head = address;
  } else {
    Area first = freeArea(head);
    after = first.next();
    first.next() = address;
    changed(first);
    Area second = freeArea(after);
    second.previous() = address;
    changed(second);
    area = anyArea(address);
  }
  area.setAddress(-address);
  area.previous() = head;
  area.next() = after;
  changed(area);
  here.firstFree() = address;
  freeSpace().bySize.emplace(size, address);
}

// ---- Allocation ---------------------------------------------------------------------------------------------------

// Cuts the upper words off a released area of several pages: they become a run of their own.
void splitRun(RecordAddress address, int lowerWords) {
  int lower = logicalPageOf(address), upper = lower + lowerWords / pageWords;
  if (filePage(lower) > 0) filePage(upper) = filePage(lower) + lowerWords / pageWords;
  memoryWord(upper) = memoryWord(lower) + lowerWords;
  int memoryPage = memoryWord(upper) / pageWords;
  page(TMPAG, memoryPage) = control(TIMEC);
  page(CDPAG, memoryPage) = -1;
  engine.logicalPage[static_cast<std::size_t>(memoryPage)] = upper;
}

// Room from a released area; no address when none fits.
Allocation takeFreeArea(int words) {
  DirectoryWords here = directory();
  if (here.firstFree() == JNOADR || words > here.largestFree()) return {};
  FreeSpace& space = freeSpace();
  auto found = space.bySize.lower_bound({words, 0});
  if (found == space.bySize.end() || (words <= pageWords && found->first > pageWords)) {
    here.largestFree() = space.bySize.rbegin()->first;
    return {};
  }
  auto [size, address] = *found;
  Area area = freeArea(address);
  if (area.size() != size) DSIERR(-3, "DSIDAL", {address, area.size()});

  int rest = size - words;
  RecordAddress given = nextGeneration(address);
  if (rest >= here.smallest() && rest >= words) {
    space.bySize.erase(found);
    area.size() = rest;
    area.tail() = -address;
    changed(area);
    space.bySize.emplace(rest, address);
    here.freeWords() -= words;
    given = makeAddress(firstWordOf(address) + rest, given & 7);
    if (rest >= pageWords && size > pageWords) splitRun(address, rest);
  } else {
    takeFromChain(area);
    here.freeWords() -= size;
    if (--here.freeAreas() == 0) here.freeWords() = here.largestFree() = 0;
    words = size;
  }
  return {given, words, 0};
}

// Makes what is left of the page at the top a released area, so that the top is at a new page.
void leavePage() {
  DirectoryWords here = directory();
  int top = here.top(), rest = pageWords - top % pageWords;
  RecordAddress address = makeAddress(top, 1);
  Area area = anyArea(address);
  area.size() = rest;
  area.setAddress(address);
  changed(area);
  here.top() = top + rest;
  DSIDLB(address);
}

// New pages at the top. 0 or why there are none.
int addPages(int count) {
  int directorySlot = control(CCDIR);
  DatabaseFile* file = findFile(slot(UNDIR, directorySlot));
  int start = noWord;
  int owner = file ? directorySlot : -directorySlot;
  if (int status = DSIPAL(count, owner, -1, start)) return status;
  std::fill_n(&word(start), count * pageWords, noWord);
  int logicalPage = directory().top() / pageWords;
  filePage(logicalPage) = file ? DSIFPG(*file, count) : noWord;
  memoryWord(logicalPage) = start;
  engine.logicalPage[static_cast<std::size_t>(start / pageWords)] = logicalPage;
  return 0;
}

} // namespace

Allocation DSIDAL(int words) {
  DirectoryWords here = directory();
  int limit = slot(MSDIR, control(CCDIR));
  if (words > limit) return {JNOADR, 0, DSIERR(-9, "DSIDAL", {words, limit})};
  words += words % allocationUnit;
  if (words > pageWords) words = pagesOf(words) * pageWords;

  Allocation result = takeFreeArea(words);
  if (result.address == JNOADR) {
    int inPage = here.top() % pageWords;
    if (inPage == 0 || inPage + words > pageWords) {
      if (inPage != 0) leavePage();
      if (words > limit - here.top()) return {JNOADR, 0, DSIERR(-9, "DSIDAL", {words, limit})};
      if (int status = addPages(pagesOf(words))) return {JNOADR, 0, status};
    }
    // The page is checked against the top when it comes in from the file, so it has to be here before the top moves.
    if (DSIADR(makeAddress(here.top(), 1)) == noWord) return {JNOADR, 0, -13};
    // A rest of the page that nothing would fit into goes with the area.
    int rest = (pageWords - (here.top() + words) % pageWords) % pageWords;
    if (words <= pageWords && (rest < here.smallest() || rest < words)) words += rest;
    result = {makeAddress(here.top(), 1), words, 0};
  }
  Area area = anyArea(result.address);
  area.size() = result.size;
  area.setAddress(result.address);
  changed(area);
  here.top() = std::max(here.top(), firstWordOf(result.address) + result.size);
  return result;
}

void DSIDLB(RecordAddress address) {
  DirectoryWords here = directory();
  freeSpace(); // reads the chain, if it has to, before it changes
  Area area = anyArea(address);
  int released = area.size(), merged = released, count = 1;
  RecordAddress result = address;

  if (released <= pageWords) {
    // The word before the area is the tail of its neighbour below; its own head says the same.
    if (wordInPage(address) != 0) {
      std::int32_t tail = area[-1];
      Area below = findArea(std::abs(tail));
      if (!below || below.address() != tail || below.at + below.size() != area.at)
        DSIERR(-3, "DSIDLB", {below ? below.address() : 0, tail});
      if (tail < 0) {
        int size = below.size();
        takeFromChain(below);
        area = anyArea(address);
        area.setAddress(-address); // the old address stays one of a deleted record
        changed(area);
        result = -tail;
        merged += size;
        count--;
      }
    }
    int end = firstWordOf(address) + released;
    if (end % pageWords != 0 && end != here.top()) {
      Area above{anyArea(address).at + released};
      std::int32_t head = above.address();
      if (firstWordOf(std::abs(head)) != end) DSIERR(-3, "DSIDLB", {head, end});
      if (head < 0) {
        int size = above.size();
        takeFromChain(above);
        merged += size;
        count--;
      }
    }
  }
  Area whole = anyArea(result);
  whole.size() = merged;
  whole.tail() = whole.address();
  changed(whole);
  putIntoChain(result);
  here.freeWords() += released;
  here.freeAreas() += count;
  here.largestFree() = std::max(here.largestFree(), merged);
}

void DSILNK(int tableId, RecordAddress record) {
  AccessWords records = access(tableId);
  Area area = anyArea(record);
  area.previous() = records.last();
  area.next() = JNOADR;
  area.table() = tableId;
  changed(area);
  records.words() += area.size();
  if (records.last() != JNOADR) {
    Area before = liveArea(records.last());
    before.next() = record;
    changed(before);
  }
  records.last() = record;
  if (records.records()++ == 0) records.first() = record;
  current().changesOf(tableId).add(record);
}

void DSIRCD(int tableId, RecordAddress record) {
  Area area = liveArea(record);
  if (area.table() != tableId) DSIERR(-76, "DSIRCD", {tableId, record, area.table()});
  AccessWords records = access(tableId);
  RecordAddress previous = area.previous(), next = area.next();
  records.records()--;
  records.words() -= area.size();
  records.deleted()++;
  if (previous == JNOADR) {
    records.first() = next;
  } else {
    Area before = liveArea(previous);
    before.next() = next;
    changed(before);
  }
  if (next == JNOADR) {
    records.last() = previous;
  } else {
    Area after = liveArea(next);
    after.previous() = previous;
    changed(after);
  }
  current().changed = true;
  current().changesOf(tableId).add(-record);
}

void DSIAFI(int tableId, RecordAddress record) {
  Area area = anyArea(record);
  for (int id = table(tableId).firstField(); id != 0; id = field(id).next()) {
    FieldWords each = field(id);
    std::int32_t* at = area.at + each.position();
    if (each.kind() == JAVAR) *at = JNOADR;
    if (each.kind() == JAARF) std::fill_n(at, each.length(), JNOADR);
    if (each.kind() == JAARV) std::fill_n(at + at[2], at[0], JNOADR);
  }
  changed(area);
}

} // namespace ds
