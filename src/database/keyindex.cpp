#include "database/keyindex.h"

#include "database/errors.h"
#include "database/layout.h"
#include "database/space.h"

#include <algorithm>
#include <array>
#include <vector>

namespace ds {
namespace {

constexpr std::int32_t lastText = 0x7E7E7E7E; // "~~~~"

// ---- The tree
// ------------------------------------------------------------------------------------------------------

// One order of the index of a key field.
class Index {
public:
  Index(int field, int order) : key_(ds::field(field)), reverse_(order == JREVER), words_(keyWords(key_)) {}

  int entries() const { return key_.blockEntries(); }
  int levels() const { return access(key_.keyTable()).levels(); }
  std::int32_t& root() const {
    AccessWords tree = access(key_.keyTable());
    return reverse_ ? tree.reverseRoot() : tree.root();
  }

  // The entries of the leaf that holds the position; first is the position of the first of them. Good until pages
  // leave the memory.
  struct Leaf {
    std::int32_t* entries = nullptr;
    int first = 0;
    Area block() const { return {entries - areaHead}; }
  };
  const Leaf& leaf(int position) {
    if (leaf_.entries && removals_ == engine.removals && position >= leaf_.first &&
        position - leaf_.first < entries())
      return leaf_;
    std::int64_t rest = position - 1, span = 1;
    int deep = levels();
    for (int i = 1; i < deep; i++) span *= entries();
    RecordAddress at = root();
    for (int level = deep; level > 1; level--, span /= entries()) {
      at = block(at)[areaHead + static_cast<int>(rest / span)];
      rest %= span;
    }
    leaf_ = {block(at).at + areaHead, position - static_cast<int>(rest)};
    removals_ = engine.removals;
    return leaf_;
  }

  std::int32_t& entry(int position) {
    const Leaf& here = leaf(position);
    return here.entries[position - here.first];
  }

  void set(int position, RecordAddress record) {
    entry(position) = record;
    changed(leaf(position).block());
  }

  // Moves the entry at one position to another; those between move by one place, each leaf in one piece. What leaves
  // a leaf at its end is carried to the next.
  void move(int from, int to) {
    std::int32_t carried = entry(from);
    for (int at = to;;) {
      Leaf here = leaf(at);
      std::int32_t* entry = here.entries + (at - here.first);
      std::int32_t* other = here.entries + std::clamp(from - here.first, 0, entries() - 1);
      std::int32_t leaving = *other;
      if (from < to) {
        std::copy(other + 1, entry + 1, other);
      } else {
        std::copy_backward(entry, other, other + 1);
      }
      *entry = carried;
      changed(here.block());
      carried = leaving;
      if (from >= here.first && from - here.first < entries()) return;
      at = from < to ? here.first - 1 : here.first + entries();
    }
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

  // How many blocks a new last position needs, and whether the tree gets a level for it.
  bool grows(int position) const {
    std::int64_t most = 1;
    for (int i = 0; i < levels(); i++) most *= entries();
    return levels() == 0 || most < position;
  }
  int blocksFor(int position) const {
    if ((position - 1) % entries() != 0) return 0;
    int deep = levels() + (grows(position) ? 1 : 0), count = deep > levels() ? 1 : 0;
    std::int64_t span = 1;
    for (int level = 1; level < deep; level++) {
      span *= entries();
      if ((position - 1) % span == 0) count++;
    }
    return count;
  }

  // Puts new blocks (as many as blocksFor says) into the path to a new last position. levels() is still that of
  // before.
  void extend(int position, std::span<const RecordAddress> blocks) {
    int deep = levels();
    std::size_t used = 0;
    if (grows(position)) {
      RecordAddress newRoot = blocks[used++];
      if (deep > 0) {
        Area top = block(newRoot);
        top[areaHead] = root();
        changed(top);
      }
      root() = newRoot;
      deep++;
    }
    std::int64_t rest = position - 1, span = 1;
    for (int i = 1; i < deep; i++) span *= entries();
    RecordAddress at = root();
    for (int level = deep; level > 1; level--, span /= entries()) {
      Area here = block(at);
      std::int32_t& next = here[areaHead + static_cast<int>(rest / span)];
      if (next == JNOADR) {
        next = blocks[used++];
        changed(here);
      }
      at = next;
      rest %= span;
    }
  }

  // Removes the last position, with the blocks that only it needed. True when the tree lost a level.
  bool removeLast(int position) {
    int deep = levels();
    if ((position - 1) % entries() != 0) {
      set(position, JNOADR);
      return false;
    }
    std::int64_t span = 1;
    for (int i = 1; i < deep; i++) span *= entries();
    bool shrinks = position - 1 <= (deep > 1 ? span : 0);
    RecordAddress at = root();
    if (shrinks) {
      Area top = block(at);
      RecordAddress first = deep > 1 ? top[areaHead] : JNOADR, second = deep > 1 ? top[areaHead + 1] : JNOADR;
      release(at);
      root() = first;
      at = second;
      deep--;
      span /= entries();
    }
    // The path to the position; from where it begins a block, the blocks go.
    bool releasing = shrinks;
    std::int64_t rest = shrinks ? 0 : position - 1;
    for (int level = deep; level > 0 && at != JNOADR; level--, span = std::max<std::int64_t>(span / entries(), 1)) {
      Area here = block(at);
      RecordAddress next = JNOADR;
      if (level > 1) {
        int which = static_cast<int>(rest / span);
        rest %= span;
        next = here[areaHead + which];
        if (!releasing && rest == 0) {
          here[areaHead + which] = JNOADR;
          changed(here);
        }
      }
      if (releasing) release(at);
      if (rest == 0) releasing = true;
      at = next;
    }
    leaf_ = {};
    return shrinks;
  }

private:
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
  Leaf leaf_;
  std::int64_t removals_ = -1;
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

RecordAddress recordAt(int id, int order, int position) { return Index(id, order).entry(position); }

Found DSIFND(Search search, int id, int order, int records, std::span<const std::int32_t> key, RecordAddress record) {
  if (records < 1) return {search == Search::exactly ? 0 : 1, JNOADR};
  int orders = access(field(id).keyTable()).orders();
  if (orders != 3 && orders != (order == JREVER ? 2 : 1)) DSIERR(-2, "DSIFND");

  // The end where the answer often is: values that come in order cost one comparison.
  Index index(id, order);
  int low = 0, high = records + 1, found = 0;
  RecordAddress match = JNOADR;
  int probe = search == Search::first ? 1 : records;
  while (true) {
    RecordAddress at = index.entry(probe);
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
  if (search == Search::first) return {high, match};
  if (search == Search::last) return {found != 0 ? low : low + 1, match};

  // Among equal values, from the last one back.
  for (int at = found; at >= 1; at--) {
    RecordAddress entry = index.entry(at);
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
    for (int order : ordersOf(id))
      for (int needed = Index(id, order).blocksFor(records); needed > 0 && status == 0; needed--) {
        Allocation block = newBlock(field(id));
        status = block.status;
        if (status == 0) blocks.push_back(block.address);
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
      std::size_t needed = static_cast<std::size_t>(index.blocksFor(records));
      if (needed == 0) continue;
      grows = index.grows(records);
      index.extend(records, unused.first(needed));
      unused = unused.subspan(needed);
    }
    if (grows) access(field(id).keyTable()).levels()++;
    for (int order : ordersOf(id)) Index(id, order).set(records, record);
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
    Found place = DSIFND(Search::last, id, order, from == records ? records - 1 : records, newKey);
    int to = place.record == JNOADR ? place.position : place.position + 1;
    if (from < to) to--;
    if (from != to) Index(id, order).move(from, to);
  }
}

void DSIKYD(int tableId, RecordAddress record) {
  int records = access(tableId).records();
  for (int id = table(tableId).firstKey(); id != 0; id = nextKey(field(id).next())) {
    std::span<const std::int32_t> key = keyOf(id, record);
    bool shrunk = false;
    for (int order : ordersOf(id)) {
      int at = DSIFND(Search::exactly, id, order, records, key, record).position;
      if (at == 0) DSIERR(-2, "DSIKYD");
      Index index(id, order);
      if (at < records) index.move(at, records);
      shrunk = index.removeLast(records);
    }
    if (shrunk) access(field(id).keyTable()).levels()--;
  }
  current().changed = true;
}

} // namespace ds
