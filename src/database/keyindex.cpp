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

// One order of the index of a key field, with the blocks that hold it in the file.
class Index {
public:
  // records: as many as the blocks hold when the index is used for the first time.
  Index(int field, int order, int records)
      : key_(ds::field(field)), reverse_(order == JREVER),
        state_(current().index(key_.keyTable(), reverse_)), form_{key_.position(), keyWords(key_), reverse_,
                                                                  key_.kind() == JCKEY} {
    if (!state_.known) read(records);
  }
  Index(int field, int order) : Index(field, order, access(ds::field(field).table()).records()) {}

  KeyOrder& order() const { return state_.order; }
  const KeyForm& form() const { return form_; }
  // Whether the blocks have a place for that many records.
  bool holds(int records) const { return records <= state_.places; }

  // The record at that place when it has the key.
  RecordAddress recordWith(const std::int32_t* key, KeyOrder::Place place) const {
    return order().hasKey(form_, key, place) ? order().at(place) : RecordAddress{JNOADR};
  }
  void insert(const std::int32_t* key, RecordAddress record) {
    KeyOrder::Place place = order().after(form_, key);
    differsFrom(place.piece);
    order().insert(place, form_, key, record);
  }
  void erase(const std::int32_t* key, RecordAddress record, std::string_view routine) {
    KeyOrder::Place place = order().find(form_, key, record);
    if (order().isEnd(place)) DSIERR(-2, routine);
    differsFrom(place.piece);
    order().erase(place);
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
    state_.places = place;
    if (blocks.empty()) return;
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

  // Writes the order into the leaves, as far as they differ.
  void write() {
    if (state_.firstChanged < 0) return;
    std::size_t piece = std::min(static_cast<std::size_t>(state_.firstChanged), order().pieces());
    int number = order().before(piece) / entries(); // of the first leaf
    int size = order().size();
    // The entries of one leaf, beginning with those before the first changed piece.
    static std::vector<std::int32_t> wanted;
    wanted.clear();
    for (int at = number * entries() + 1; at <= order().before(piece); at++) wanted.push_back(order().at(at));
    for (std::size_t next = 0; number < (size + entries() - 1) / entries(); number++) {
      std::size_t most = static_cast<std::size_t>(entries());
      while (wanted.size() < most && piece < order().pieces()) {
        std::span<const RecordAddress> rest = order().piece(piece).subspan(next);
        std::size_t count = std::min(rest.size(), most - wanted.size());
        wanted.insert(wanted.end(), rest.begin(), rest.begin() + static_cast<std::ptrdiff_t>(count));
        next = count == rest.size() ? 0 : next + count;
        if (next == 0) piece++;
      }
      wanted.resize(most, JNOADR);
      Area stored = leaf(number);
      if (!std::equal(wanted.begin(), wanted.end(), stored.at + areaHead)) {
        std::ranges::copy(wanted, stored.at + areaHead);
        changed(stored);
      }
      wanted.clear();
    }
    state_.firstChanged = -1;
  }

  // The places behind the last record, from the last one on.
  int places() const { return state_.places; }
  void forgetPlaces() { state_.places = order().size(); }

  // Removes the blocks that only the last place needed, which was the first in its leaf. True when the tree lost a
  // level.
  bool removeLast(int place) {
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
    return shrinks;
  }

private:
  int entries() const { return key_.blockEntries(); }
  int levels() const { return access(key_.keyTable()).levels(); }
  std::int32_t& root() const {
    AccessWords tree = access(key_.keyTable());
    return reverse_ ? tree.reverseRoot() : tree.root();
  }
  void differsFrom(std::size_t piece) {
    int from = static_cast<int>(piece == 0 ? 0 : piece - 1); // an entry may go to the end of the piece before
    if (state_.firstChanged < 0 || from < state_.firstChanged) state_.firstChanged = from;
  }

  void read(int records) {
    state_ = {};
    state_.known = true;
    state_.places = records;
    for (int first = 0; first < records; first += entries()) {
      const std::int32_t* stored = leaf(first / entries()).at + areaHead;
      for (int i = 0; i < std::min(entries(), records - first); i++) state_.order.append(stored[i]);
    }
  }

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

  // A leaf, counted from 0.
  Area leaf(int number) const {
    std::int64_t rest = std::int64_t{number} * entries();
    RecordAddress address = root();
    for (int level = levels(); level > 1; level--) address = block(address)[areaHead + step(level, rest)];
    step(1, rest); // in a damaged tree, which has too few levels, that is an error
    return block(address);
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
  IndexState& state_;
  KeyForm form_;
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

RecordAddress recordAt(int id, int order, int position) { return Index(id, order).order().at(position); }

Found DSIFND(int id, int order, std::span<const std::int32_t> key) {
  Index index(id, order);
  KeyOrder::Place place = index.order().atOrAfter(index.form(), key.data());
  return {index.order().position(place), index.recordWith(key.data(), place)};
}

RecordAddress findRecord(int id, int order, std::span<const std::int32_t> key) {
  Index index(id, order);
  return index.recordWith(key.data(), index.order().atOrAfter(index.form(), key.data()));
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
      Index index(id, order, records - 1);
      for (int needed = index.holds(records) ? 0 : index.blocksFor(records); needed > 0 && status == 0; needed--) {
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
    setLastKey(id, record, before);
    bool grows = false;
    for (int order : ordersOf(id)) {
      Index index(id, order);
      if (!index.holds(records)) {
        std::size_t needed = static_cast<std::size_t>(index.blocksFor(records));
        grows = grows || index.grows(records);
        index.extend(records, unused.first(needed));
        unused = unused.subspan(needed);
      }
      index.insert(keyOf(id, record).data(), record);
    }
    if (grows) access(field(id).keyTable()).levels()++;
  }
  current().changed = true;
  return 0;
}

void DSIKYX(RecordAddress record, int id, std::span<const std::int32_t> newKey) {
  for (int order : ordersOf(id)) {
    Index index(id, order);
    index.erase(keyOf(id, record).data(), record, "DSIKYX");
    index.insert(newKey.data(), record);
  }
}

void DSIKYD(int tableId, RecordAddress record) {
  for (int id = table(tableId).firstKey(); id != 0; id = nextKey(field(id).next()))
    for (int order : ordersOf(id)) Index(id, order).erase(keyOf(id, record).data(), record, "DSIKYD");
  current().changed = true;
}

namespace {

// Calls the action with the key field of each index that is in use.
template <class Action>
void forEachIndex(Action action) {
  for (int keyTable = 1; keyTable <= directory().tables(); keyTable++)
    if (current().index(keyTable, false).known) action(table(keyTable).firstField());
}

} // namespace

void writeIndexes() {
  forEachIndex([](int id) {
    for (int order : ordersOf(id)) Index(id, order).write();
  });
}

void trimIndexes() {
  forEachIndex([](int id) {
    int records = access(field(id).table()).records(), size = field(id).blockEntries();
    int places = Index(id, JFORWD).places();
    // Only the first place of a leaf takes blocks with it.
    for (int place = (places - 1) / size * size + 1; places > records && place > records; place -= size) {
      bool shrunk = false;
      for (int order : ordersOf(id)) shrunk = Index(id, order).removeLast(place);
      if (shrunk) access(field(id).keyTable()).levels()--;
    }
    for (int order : ordersOf(id)) Index(id, order).forgetPlaces();
  });
}

} // namespace ds
