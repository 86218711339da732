#include "database/keyindex.h"

#include "database/errors.h"
#include "database/layout.h"
#include "database/space.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <vector>

namespace ds {
namespace {

constexpr std::int32_t lastText = 0x7E7E7E7E; // "~~~~"

// ---- The tree -----------------------------------------------------------------------------------------------------

// One order of the index of a key field.
//
// Positions count the records; places count the entries of the leaves, in which a gap may lie:
//
//     positions   1 2 3     4 5
//     places      1 2 3 4 5 6 7       gap behind position 3, of 2 entries
class Index {
public:
  Index(int field, int order)
      : key_(ds::field(field)), reverse_(order == JREVER), words_(keyWords(key_)),
        state_(current().index(key_.keyTable(), reverse_)) {}

  int entries() const { return key_.blockEntries(); }
  int levels() const { return access(key_.keyTable()).levels(); }
  std::int32_t& root() const {
    AccessWords tree = access(key_.keyTable());
    return reverse_ ? tree.reverseRoot() : tree.root();
  }
  int gapSize() const { return state_.gapSize; }
  int& lastPosition() const { return state_.lastPosition; }

  RecordAddress at(int position) {
    int place = position <= state_.gapBefore ? position : position + state_.gapSize;
    return leaf((place - 1) / entries())[(place - 1) % entries()];
  }

  // Takes an entry out, which leaves a gap of one more entry.
  void take(int position) {
    moveGap(position - 1);
    state_.gapSize++;
  }
  // Puts an entry in at a position, into the gap.
  void put(int position, RecordAddress record) {
    moveGap(position - 1);
    set(position, record);
    state_.gapBefore = state_.lastPosition = position;
    state_.gapSize--;
  }
  // What a new last place is to begin with.
  void openGap(int records) {
    state_.gapBefore = records;
    state_.gapSize = 1;
  }
  // Leaves the gap behind the last record, where its places can be removed.
  void moveGap(int before) {
    if (state_.gapSize > 0 && before < state_.gapBefore) shift(before + 1, state_.gapBefore - before, state_.gapSize);
    if (state_.gapSize > 0 && before > state_.gapBefore)
      shift(state_.gapBefore + 1 + state_.gapSize, before - state_.gapBefore, -state_.gapSize);
    state_.gapBefore = before;
  }

  // Below 0, 0 or above 0: the value sorts before, like or behind that of the record.
  int compare(std::span<const std::int32_t> value, RecordAddress record) const {
    const std::int32_t* stored = liveArea(record).at + key_.position();
    for (int i = 0; i < words_; i++) {
      int at = reverse_ ? words_ - 1 - i : i;
      std::int32_t wanted = value[static_cast<std::size_t>(at)];
      if (wanted != stored[at]) return wanted < stored[at] ? -1 : 1;
    }
    return 0;
  }

  // Whether the tree gets a level for a new last place, and how many blocks it needs.
  bool grows(int place) const { return levelsFor(place) > levels(); }
  int blocksFor(int place) const {
    int deep = levelsFor(place), count = deep > levels() ? 1 : 0;
    std::int64_t span = entries();
    for (int level = 1; level < deep; level++, span *= entries())
      if ((place - 1) % span == 0) count++;
    return count;
  }

  // Puts new blocks (as many as blocksFor says) into the path to a new last place. levels() is still that of before.
  void extend(int place, std::span<const RecordAddress> blocks) {
    int deep = levels();
    std::size_t used = 0;
    if (grows(place)) {
      RecordAddress newRoot = blocks[used++];
      if (deep > 0) {
        Area top = block(newRoot);
        top[areaHead] = root();
        changed(top);
      }
      root() = newRoot;
      deep++;
    }
    std::int64_t rest = place - 1;
    RecordAddress at = root();
    for (int level = deep; level > 1; level--) {
      Area here = block(at);
      std::int32_t& next = here[areaHead + step(level, rest)];
      if (next == JNOADR) {
        if (used == blocks.size()) DSIERR(-3, "DSIKYN", {at, place});
        next = blocks[used++];
        changed(here);
      }
      at = next;
    }
  }

  // Removes the last place, with the blocks that only it needed. True when the tree lost a level.
  bool removeLast(int place) {
    if ((place - 1) % entries() != 0) {
      set(place, JNOADR);
      return false;
    }
    int deep = levels();
    std::int64_t rest = place - 1;
    RecordAddress at = root();
    bool shrinks = levelsFor(place - 1) < deep;
    if (shrinks) root() = deep > 1 ? block(at)[areaHead] : JNOADR;
    // The path to the place; from where it begins a block, the blocks go.
    bool releasing = shrinks;
    for (int level = deep; level > 0; level--) {
      Area here = block(at);
      RecordAddress next = JNOADR;
      if (level > 1) {
        std::int32_t& entry = here[areaHead + step(level, rest)];
        next = entry;
        if (!releasing && rest == 0) {
          entry = JNOADR;
          changed(here);
        }
      }
      if (releasing) release(at);
      if (rest == 0) releasing = true;
      at = next;
    }
    state_.leaves.resize(static_cast<std::size_t>((place - 1) / entries()));
    return shrinks;
  }

private:
  // Levels of a tree with that many places.
  int levelsFor(int places) const {
    int deep = places > 0 ? 1 : 0;
    for (std::int64_t most = entries(); most < places; most *= entries()) deep++;
    return deep;
  }

  // The entry, from 0, that leads to a place from a block of that level (1 is a leaf). rest is the place among those
  // below the block, then among those below the entry, both from 0.
  int step(int level, std::int64_t& rest) const {
    std::int64_t span = 1;
    for (; level > 1 && span <= rest; level--) span *= entries();
    std::int64_t entry = rest / span;
    if (entry >= entries()) DSIERR(-3, "DSIFND", {root(), levels()});
    rest %= span;
    return static_cast<int>(entry);
  }

  // The entries of a leaf, counted from 0. It is looked up in the tree once while no page leaves the memory.
  std::int32_t* leaf(int number) const {
    std::size_t at = static_cast<std::size_t>(number);
    if (state_.removals == engine.removals && at < state_.leaves.size() && state_.leaves[at])
      return state_.leaves[at];
    std::int64_t rest = std::int64_t{number} * entries();
    RecordAddress address = root();
    for (int level = levels(); level > 1; level--) address = block(address)[areaHead + step(level, rest)];
    std::int32_t* found = block(address).at + areaHead + step(1, rest);
    if (state_.removals != engine.removals) state_.leaves.clear();
    state_.removals = engine.removals;
    if (at >= state_.leaves.size()) state_.leaves.resize(at + 1);
    return state_.leaves[at] = found;
  }

  void set(int place, RecordAddress record) {
    std::int32_t* entry = leaf((place - 1) / entries());
    entry[(place - 1) % entries()] = record;
    changed({entry - areaHead});
  }

  // Moves a row of entries up or down by some places, in pieces that lie within one leaf before and after.
  void shift(int place, int count, int distance) {
    static std::vector<std::int32_t> piece;
    int size = entries();
    while (count > 0) {
      // Up from the end, down from the start: nothing is overwritten before it has moved.
      int from = distance > 0 ? place + count - 2 : place - 1, to = from + distance, length = 0;
      int source = from / size, first = from % size, target = to / size, start = to % size;
      if (distance > 0) {
        length = std::min({count, first + 1, start + 1});
        first -= length - 1;
        start -= length - 1;
      } else {
        length = std::min({count, size - first, size - start});
        place += length;
      }
      count -= length;
      // The two leaves need not be in memory at the same time.
      const std::int32_t* values = leaf(source) + first;
      if (source != target) {
        piece.assign(values, values + length);
        values = piece.data();
      }
      std::int32_t* entries = leaf(target);
      std::memmove(entries + start, values, static_cast<std::size_t>(length) * integerBytes);
      changed({entries - areaHead});
    }
  }

  Area block(RecordAddress address) const {
    Area area = liveArea(address);
    if (area.table() != key_.keyTable() || area.size() < entries() + areaHead + areaTail)
      DSIERR(-3, "DSIFND", {address, area.table()});
    return area;
  }
  void release(RecordAddress address) const {
    DSIRCD(key_.keyTable(), address);
    DSIDLB(address);
  }

  FieldWords key_;
  bool reverse_;
  int words_;
  IndexState& state_;
};

// The orders that a key is kept in.
std::span<const int> ordersOf(int id) {
  static constexpr std::array<int, 2> both{JFORWD, JREVER};
  FieldWords key = field(id);
  bool two = isTwoPartKey(key.kind());
  if (access(key.keyTable()).orders() != (two ? 3 : 1)) DSIERR(-98, "DSIKYD", {id});
  return std::span(both).first(two ? 2 : 1);
}

// A new block of an index, all its entries empty.
Allocation newBlock(FieldWords key) {
  Allocation block = DSIDAL(key.blockEntries() + areaHead + areaTail);
  if (block.status != 0) return block;
  DSILNK(key.keyTable(), block.address);
  Area area = anyArea(block.address);
  std::fill_n(area.at + areaHead, key.blockEntries(), JNOADR);
  changed(area);
  return block;
}

// Values for a new record that put it behind all others.
void setLastKey(int id, RecordAddress record, RecordAddress before) {
  FieldWords key = field(id);
  if (key.kind() == JIKEY || key.kind() == JAKEY) {
    std::int32_t value = before == JNOADR ? 0 : liveArea(before)[key.position()];
    anyArea(record)[key.position()] = value == JMXINT ? value : value + 1;
  } else {
    std::fill_n(anyArea(record).at + key.position(), keyWords(key), key.kind() == JCKEY ? lastText : JMXINT);
  }
  changed(anyArea(record));
}

// The present key of a record; good until the next call.
std::span<const std::int32_t> keyOf(int id, RecordAddress record) {
  static std::vector<std::int32_t> words;
  const std::int32_t* at = liveArea(record).at + field(id).position();
  words.assign(at, at + keyWords(field(id)));
  return words;
}

} // namespace

int keyWords(FieldWords key) {
  if (key.kind() == JCKEY) return textWords(key.textLength());
  return key.kind() == JIKEY || key.kind() == JAKEY ? 1 : key.length();
}

int nextKey(int id) {
  while (id != 0 && !isKeyKind(field(id).kind())) id = field(id).next();
  return id;
}

RecordAddress recordAt(int id, int order, int position) { return Index(id, order).at(position); }

Found DSIFND(Search search, int id, int order, int records, std::span<const std::int32_t> key, RecordAddress record) {
  if (records < 1) return {search == Search::exactly ? 0 : 1, JNOADR};
  int orders = access(field(id).keyTable()).orders();
  if (orders != 3 && orders != (order == JREVER ? 2 : 1)) DSIERR(-2, "DSIFND");

  Index index(id, order);
  // Who changes or deletes a record has often just looked it up.
  if (int last = index.lastPosition();
      search == Search::exactly && last >= 1 && last <= records && index.at(last) == record)
    return {last, record};

  // The end where the answer often is: values that come in order cost one comparison.
  int low = 0, high = records + 1, found = 0;
  RecordAddress match = JNOADR;
  int probe = search == Search::first ? 1 : records;
  while (true) {
    RecordAddress at = index.at(probe);
    int side = index.compare(key, at);
    if (side == 0) {
      match = at;
      found = probe;
    }
    if (side < 0 || (side == 0 && search == Search::first)) {
      high = probe;
    } else {
      low = probe;
    }
    if (low + 1 >= high) break;
    probe = low + (high - low) / 2;
  }
  if (search == Search::first) {
    index.lastPosition() = high;
    return {high, match};
  }
  if (search == Search::last) return {found != 0 ? low : low + 1, match};

  // Among equal values, from the last one back.
  for (int at = found; at >= 1; at--) {
    RecordAddress entry = index.at(at);
    if (entry == record) return {at, record};
    if (index.compare(key, entry) != 0) break;
  }
  return {0, JNOADR};
}

int DSIKYN(int tableId, RecordAddress record) {
  int records = access(tableId).records();
  int firstKey = table(tableId).firstKey();
  // All blocks first: when there is no room for one of them, nothing has been entered anywhere.
  static std::vector<RecordAddress> blocks;
  blocks.clear();
  int status = 0;
  for (int id = firstKey; id != 0 && status == 0; id = nextKey(field(id).next()))
    for (int order : ordersOf(id)) {
      Index index(id, order);
      for (int needed = index.gapSize() > 0 ? 0 : index.blocksFor(records); needed > 0 && status == 0; needed--) {
        Allocation block = newBlock(field(id));
        status = block.status;
        if (status == 0) blocks.push_back(block.address);
      }
    }
  if (status != 0) {
    for (RecordAddress block : blocks) {
      DSIRCD(liveArea(block).table(), block);
      DSIDLB(block);
    }
    return status;
  }

  std::span<const RecordAddress> unused = blocks;
  for (int id = firstKey; id != 0; id = nextKey(field(id).next())) {
    RecordAddress before = records > 1 ? recordAt(id, JFORWD, records - 1) : JNOADR;
    bool grows = false;
    for (int order : ordersOf(id)) {
      Index index(id, order);
      if (index.gapSize() > 0) continue;
      if (std::size_t needed = static_cast<std::size_t>(index.blocksFor(records)); needed > 0) {
        grows = index.grows(records);
        index.extend(records, unused.first(needed));
        unused = unused.subspan(needed);
      }
      index.openGap(records - 1);
    }
    if (grows) access(field(id).keyTable()).levels()++;
    for (int order : ordersOf(id)) Index(id, order).put(records, record);
    setLastKey(id, record, before);
  }
  current().changed = true;
  return 0;
}

void DSIKYX(int tableId, RecordAddress record, int id, std::span<const std::int32_t> newKey) {
  int records = access(tableId).records();
  std::span<const std::int32_t> oldKey = keyOf(id, record);
  for (int order : ordersOf(id)) {
    int from = DSIFND(Search::exactly, id, order, records, oldKey, record).position;
    if (from == 0) DSIERR(-2, "DSIKYX");
    Index index(id, order);
    index.take(from);
    Found place = DSIFND(Search::last, id, order, records - 1, newKey);
    index.put(place.record == JNOADR ? place.position : place.position + 1, record);
  }
}

void DSIKYD(int tableId, RecordAddress record) {
  int records = access(tableId).records();
  for (int id = table(tableId).firstKey(); id != 0; id = nextKey(field(id).next())) {
    std::span<const std::int32_t> key = keyOf(id, record);
    for (int order : ordersOf(id)) {
      int at = DSIFND(Search::exactly, id, order, records, key, record).position;
      if (at == 0) DSIERR(-2, "DSIKYD");
      Index(id, order).take(at);
    }
  }
  current().changed = true;
}

void closeIndexGaps() {
  for (int keyTable = 1; keyTable <= directory().tables(); keyTable++) {
    int size = current().index(keyTable, false).gapSize;
    if (size == 0) continue;
    int id = table(keyTable).firstField();
    int records = access(field(id).table()).records();
    for (int order : ordersOf(id)) Index(id, order).moveGap(records);
    for (int place = records + size; place > records; place--) {
      bool shrunk = false;
      for (int order : ordersOf(id)) shrunk = Index(id, order).removeLast(place);
      if (shrunk) access(keyTable).levels()--;
    }
    for (bool reverse : {false, true}) current().index(keyTable, reverse) = {};
  }
}

} // namespace ds
