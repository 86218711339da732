/*
 * Keeps pages of all files in one pool, a list ordered by last use with a hash index into it.
 * IBRD02 and IBWT02 cut a request at page borders; each piece goes through the pool, except that a
 * long, page-aligned stretch goes straight to the file and is then matched with the pool's copies.
 * Changed pages are written when their place is needed or by flushPages. forgetPages drops them
 * unwritten, so a caller who wants to keep the data flushes first.
 */
#include "datahandling/pages.h"

#include <algorithm>
#include <cstring>
#include <list>
#include <memory>
#include <unordered_map>
#include <vector>

namespace {

constexpr std::size_t mostPages = 2048; // 16 MB
constexpr std::int64_t directBytes = 16000 * wordBytes;

struct Key {
  const BlockFile* file = nullptr;
  std::int64_t page = 0; // from 0
  bool operator==(const Key&) const = default;
};

struct KeyHash {
  std::size_t operator()(const Key& key) const {
    // Multiplying spreads small page numbers over the whole word before they meet the pointer's
    // hash; the unsigned product may wrap.
    return std::hash<const BlockFile*>()(key.file) ^ static_cast<std::size_t>(key.page) * 0x9E3779B97F4A7C15u;
  }
};

struct Page {
  BlockFile* file = nullptr; // none: free
  std::int64_t number = 0;
  bool changed = false;
  std::unique_ptr<std::byte[]> bytes;
};

// What the file holds of a stretch; zeros where it ends before.
int readFile(const BlockFile& file, std::int64_t position, std::byte* to, std::int64_t size) {
  // In a file of 10000 bytes, page 1 begins at 8192: 1808 bytes are read and the other 6384 set to
  // 0. Behind the end the clamp gives 0 and nothing is read.
  std::int64_t there = std::clamp<std::int64_t>(file.size() - position, 0, size);
  std::memset(to + there, 0, static_cast<std::size_t>(size - there));
  return there == 0 ? 0 : file.read(position, to, static_cast<std::size_t>(there));
}

class Pool {
public:
  Page* find(const BlockFile& file, std::int64_t number) {
    // Runs of small transfers mostly stay on one page, so the front is tried before the index.
    if (!pages_.empty() && pages_.front().file == &file && pages_.front().number == number) return &pages_.front();
    auto found = index_.find({&file, number});
    return found == index_.end() ? nullptr : bringToFront(found->second);
  }

  // The page, read from the file unless it will be overwritten as a whole.
  int get(BlockFile& file, std::int64_t number, bool overwritten, Page*& page) {
    page = find(file, number);
    if (page) return 0;
    if (int error = makeRoom()) return error;
    Page& last = pages_.back();
    // The page gets its file and index entry only after the read. If that fails, it stays free at
    // the end of the list, where makeRoom finds it again.
    if (!overwritten)
      if (int error = readFile(file, number * pageBytes, last.bytes.get(), pageBytes)) return error;
    last.file = &file;
    last.number = number;
    auto place = std::prev(pages_.end());
    index_[{&file, number}] = place;
    page = bringToFront(place);
    return 0;
  }

  int flush(const BlockFile& file) {
    std::vector<Page*> changed;
    for (Page& page : pages_)
      if (page.file == &file && page.changed) changed.push_back(&page);
    // Ascending page numbers make the writes run forward through the file.
    std::sort(changed.begin(), changed.end(), [](const Page* a, const Page* b) { return a->number < b->number; });
    int first = 0;
    for (Page* page : changed)
      if (int error = write(*page); error != 0 && first == 0) first = error;
    return first;
  }

  void forget(const BlockFile& file) {
    // Index and list must both lose the file: an entry left behind would point to a removed page,
    // and a later BlockFile at the same address would find it.
    std::erase_if(index_, [&](const auto& entry) { return entry.first.file == &file; });
    pages_.remove_if([&](const Page& page) { return page.file == &file; });
  }

private:
  using Place = std::list<Page>::iterator;

  Page* bringToFront(Place place) {
    // Splicing relinks the node without moving the Page, so the iterators in the index and
    // pointers to pages stay valid.
    pages_.splice(pages_.begin(), pages_, place);
    return &*place;
  }

  static int write(Page& page) {
    int error = page.file->write(page.number * pageBytes, page.bytes.get(), pageBytes);
    if (error == 0) page.changed = false;
    return error;
  }

  // Makes the last page a free one: a new one, else the one that nobody has asked for the longest.
  int makeRoom() {
    if (!pages_.empty() && !pages_.back().file) return 0;
    if (pages_.size() < mostPages) {
      pages_.emplace_back().bytes = std::make_unique<std::byte[]>(pageBytes);
      return 0;
    }
    Page& last = pages_.back();
    // When this write fails, the page keeps its changes and its index entry, and the request that
    // needed the place fails instead.
    if (last.changed)
      if (int error = write(last)) return error;
    index_.erase({last.file, last.number});
    last.file = nullptr;
    return 0;
  }

  std::list<Page> pages_; // the one asked for last comes first
  std::unordered_map<Key, Place, KeyHash> index_;
};

Pool& pool() {
  static Pool only;
  return only;
}

// Whole pages that may pass by the pool, from a position with so many bytes to go; 0 when it is not worth it.
std::int64_t directPart(std::int64_t position, std::int64_t left) {
  // With 128000 bytes to go from a page border, 15 pages (122880 bytes) pass by the pool; the last
  // 5120 bytes go through it on the next round.
  return position % pageBytes == 0 && left >= directBytes ? left / pageBytes * pageBytes : 0;
}

} // namespace

int IBRD02(BlockFile& file, std::int64_t position, std::span<std::byte> to) {
  std::byte* at = to.data();
  auto left = static_cast<std::int64_t>(to.size());
  while (left > 0) {
    std::int64_t part = directPart(position, left);
    if (part > 0) {
      if (int error = readFile(file, position, at, part)) return error;
      // Only changed pages are laid over what was read, since an unchanged one holds nothing newer
      // than the file.
      for (std::int64_t done = 0; done < part; done += pageBytes)
        if (const Page* page = pool().find(file, (position + done) / pageBytes); page && page->changed)
          std::memcpy(at + done, page->bytes.get(), pageBytes);
    } else {
      std::int64_t offset = position % pageBytes;
      // A request for 16 bytes at position 8184 takes 8 from the end of page 0, then 8 from the
      // start of page 1.
      part = std::min(left, pageBytes - offset);
      Page* page = nullptr;
      if (int error = pool().get(file, position / pageBytes, false, page)) return error;
      std::memcpy(at, page->bytes.get() + offset, static_cast<std::size_t>(part));
    }
    at += part;
    position += part;
    left -= part;
  }
  return 0;
}

int IBWT02(BlockFile& file, std::int64_t position, std::span<const std::byte> from) {
  const std::byte* at = from.data();
  auto left = static_cast<std::int64_t>(from.size());
  while (left > 0) {
    std::int64_t part = directPart(position, left);
    if (part > 0) {
      if (int error = file.write(position, at, static_cast<std::size_t>(part))) return error;
      // The pool's copies follow once the file has the data. Otherwise later small reads would
      // return old bytes, and a later flush would write them over the new ones.
      for (std::int64_t done = 0; done < part; done += pageBytes)
        if (Page* page = pool().find(file, (position + done) / pageBytes)) {
          std::memcpy(page->bytes.get(), at + done, pageBytes);
          page->changed = false;
        }
    } else {
      std::int64_t offset = position % pageBytes;
      part = std::min(left, pageBytes - offset);
      Page* page = nullptr;
      // A piece that covers the whole page needs no read first; a shorter one does, to keep the
      // bytes around it.
      if (int error = pool().get(file, position / pageBytes, part == pageBytes, page)) return error;
      std::memcpy(page->bytes.get() + offset, at, static_cast<std::size_t>(part));
      page->changed = true;
    }
    at += part;
    position += part;
    left -= part;
  }
  return 0;
}

int flushPages(BlockFile& file) { return pool().flush(file); }

void forgetPages(const BlockFile& file) { pool().forget(file); }
