/*
 * Keeps the addresses of records sorted by key in a list of pieces. A search halves the pieces by
 * their first keys, then the entries of one piece, and gives a place that insert and erase work
 * on; it holds only until the next of these changes the order. Changes move entries within a piece
 * and only now and then split or remove one. Positions come from running sums, which a change
 * makes stale from its piece on and which are counted again when asked for.
 */
#include "database/keyorder.h"

#include "database/block.h"

#include <algorithm>

namespace ds {
namespace {

constexpr std::size_t mostEntries = 512;
// A key that has not been read yet. One that really begins like this is read each time.
constexpr std::int64_t unread = std::numeric_limits<std::int64_t>::min() + 1;

// Members call it as ds::at, because KeyOrder::at hides the plain name.
template <class T>
auto at(std::vector<T>& values, std::size_t place) {
  return values.begin() + static_cast<std::ptrdiff_t>(place);
}

} // namespace

void KeyOrder::append(RecordAddress record) {
  // Pieces are filled to the brim here, so the first insert into one of them splits it or begins a
  // new one.
  if (pieces_.empty() || pieces_.back().records.size() == mostEntries) {
    pieces_.emplace_back();
    firsts_.push_back(unread);
  }
  pieces_.back().keys.push_back(unread);
  pieces_.back().records.push_back(record);
  size_++;
}

int KeyOrder::before(std::size_t piece) {
  // One sum more than pieces, the last being the total: pieces of 512, 512 and 3 entries give 0,
  // 512, 1024, 1027.
  before_.resize(pieces_.size() + 1);
  if (counted_ == 0) before_[counted_++] = 0;
  for (; counted_ <= piece; counted_++)
    before_[counted_] = before_[counted_ - 1] + static_cast<int>(pieces_[counted_ - 1].records.size());
  return before_[piece];
}

int KeyOrder::position(Place place) { return before(place.piece) + static_cast<int>(place.entry) + 1; }

RecordAddress KeyOrder::at(int position) {
  // Who goes through the positions stays in a piece for long.
  std::size_t piece = lastPiece_;
  // The remembered piece may have gone since. The two calls also make its sums right, which the
  // last line relies on.
  if (piece >= pieces_.size() || before(piece) >= position || before(piece + 1) < position) {
    before(pieces_.size());
    // With sums 0, 512, 1024, position 513 finds 1024 at index 2, so piece 1, entry 0; position
    // 512 gives piece 0, entry 511.
    auto above = std::lower_bound(before_.begin(), before_.end(), position);
    piece = lastPiece_ = static_cast<std::size_t>(above - before_.begin()) - 1;
  }
  return pieces_[piece].records[static_cast<std::size_t>(position - 1 - before_[piece])];
}

std::int64_t KeyOrder::beginningOf(const KeyForm& form, std::size_t piece, std::size_t entry) {
  std::int64_t& known = pieces_[piece].keys[entry];
  // The result is kept, so one order must be used with the same form throughout.
  if (known == unread) known = form.beginning(liveArea(pieces_[piece].records[entry]).at + form.position);
  return known;
}

// Below 0, 0 or above 0: the key sorts before, like or behind that of the entry.
int KeyOrder::compare(const KeyForm& form, const std::int32_t* key, std::int64_t beginning, std::size_t piece,
                      std::size_t entry) {
  std::int64_t other = beginningOf(form, piece, entry);
  if (beginning != other) return beginning < other ? -1 : 1;
  // The number held all words of a short key; only longer keys with equal beginnings need the
  // record itself.
  if (form.words <= 2) return 0;
  const std::int32_t* stored = liveArea(pieces_[piece].records[entry]).at + form.position;
  for (int i = 2; i < form.words; i++)
    if (std::int32_t wanted = form.word(key, i), found = form.word(stored, i); wanted != found)
      return wanted < found ? -1 : 1;
  return 0;
}

KeyOrder::Place KeyOrder::normal(Place place) const {
  // The end of a piece and the start of the next are the same position, but only the latter can be
  // read as an entry.
  if (place.piece < pieces_.size() && place.entry == pieces_[place.piece].records.size()) return {place.piece + 1, 0};
  return place;
}

// Behind all entries that sort before the key, or like it.
template <bool orEqual>
KeyOrder::Place KeyOrder::search(const KeyForm& form, const std::int32_t* key) {
  if (pieces_.empty()) return {};
  std::int64_t beginning = form.beginning(key);
  auto isBehind = [&](std::size_t piece, std::size_t entry) {
    int side = compare(form, key, beginning, piece, entry);
    return orEqual ? side >= 0 : side > 0;
  };
  // Keys that come in order are put in at the end.
  std::size_t last = pieces_.size() - 1, size = pieces_[last].records.size();
  // No piece is ever empty, so size - 1 is an entry.
  if (isBehind(last, size - 1)) return {last, size};

  std::size_t low = 0;
  for (std::size_t high = pieces_.size(); low < high;) {
    std::size_t middle = (low + high) / 2;
    std::int64_t& first = firsts_[middle];
    if (first == unread) first = beginningOf(form, middle, 0);
    // Unequal beginnings, or keys of at most two words, are decided by the numbers alone, without
    // a look at the piece.
    bool behind = beginning == first && form.words > 2 ? isBehind(middle, 0)
                  : orEqual                            ? beginning >= first
                                                       : beginning > first;
    if (behind) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  if (low == 0) return {};
  std::size_t piece = low - 1;
  // Entry 0 was already passed when the piece was chosen.
  low = 1;
  for (std::size_t high = pieces_[piece].records.size(); low < high;) {
    std::size_t middle = (low + high) / 2;
    if (isBehind(piece, middle)) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  return {piece, low};
}

KeyOrder::Place KeyOrder::atOrAfter(const KeyForm& form, const std::int32_t* key) {
  return normal(search<false>(form, key));
}
KeyOrder::Place KeyOrder::after(const KeyForm& form, const std::int32_t* key) { return search<true>(form, key); }

bool KeyOrder::hasKey(const KeyForm& form, const std::int32_t* key, Place place) {
  return !isEnd(place) && compare(form, key, form.beginning(key), place.piece, place.entry) == 0;
}

KeyOrder::Place KeyOrder::find(const KeyForm& form, const std::int32_t* key, RecordAddress record) {
  // Among equal keys from the last one back: there is what has just been made.
  Place place = after(form, key), first = atOrAfter(form, key);
  // When the key is missing, the place is not behind the first one and the loop does not run.
  while (place.piece > first.piece || (place.piece == first.piece && place.entry > first.entry)) {
    if (place.entry == 0) {
      place.piece--;
      place.entry = pieces_[place.piece].records.size();
    }
    place.entry--;
    if (at(place) == record) return place;
  }
  return {pieces_.size(), 0};
}

void KeyOrder::insert(Place place, const KeyForm& form, const std::int32_t* key, RecordAddress record) {
  if (pieces_.empty()) {
    pieces_.emplace_back();
    firsts_.push_back(unread);
  }
  // The end, as atOrAfter gives it, becomes the end of the last piece.
  if (place.piece == pieces_.size()) place = {place.piece - 1, pieces_.back().records.size()};
  if (pieces_[place.piece].records.size() == mostEntries) {
    // At the very end a new piece begins, so that keys that come in order fill the pieces; others are cut in half.
    bool atEnd = place.piece + 1 == pieces_.size() && place.entry == mostEntries;
    // With 256 kept, entry 300 becomes entry 44 of the upper piece, while entry 256 still goes to
    // the end of the lower one. At the very end the upper piece starts empty and gets its entry
    // below.
    std::size_t kept = atEnd ? mostEntries : mostEntries / 2;
    Piece upper;
    Piece& lower = pieces_[place.piece];
    upper.keys.reserve(mostEntries);
    upper.records.reserve(mostEntries);
    upper.keys.assign(ds::at(lower.keys, kept), lower.keys.end());
    upper.records.assign(ds::at(lower.records, kept), lower.records.end());
    lower.keys.resize(kept);
    lower.records.resize(kept);
    firsts_.insert(ds::at(firsts_, place.piece + 1), upper.keys.empty() ? unread : upper.keys.front());
    pieces_.insert(ds::at(pieces_, place.piece + 1), std::move(upper));
    // The sum before the changed piece itself still holds.
    counted_ = std::min(counted_, place.piece + 1);
    if (atEnd || place.entry > kept) place = {place.piece + 1, place.entry - kept};
  }
  // Fetched anew, since inserting a piece may have moved them all.
  Piece& piece = pieces_[place.piece];
  // Taken from the caller's key, not the record: DSIKYX enters the new value before it is stored
  // there.
  piece.keys.insert(ds::at(piece.keys, place.entry), form.beginning(key));
  piece.records.insert(ds::at(piece.records, place.entry), record);
  firsts_[place.piece] = piece.keys.front();
  counted_ = std::min(counted_, place.piece + 1);
  size_++;
}

void KeyOrder::erase(Place place) {
  Piece& piece = pieces_[place.piece];
  piece.keys.erase(ds::at(piece.keys, place.entry));
  piece.records.erase(ds::at(piece.records, place.entry));
  size_--;
  counted_ = std::min(counted_, place.piece + 1);
  if (!piece.keys.empty()) {
    firsts_[place.piece] = piece.keys.front();
    return;
  }
  // An empty piece must go, because search reads the first entry of pieces unasked.
  pieces_.erase(ds::at(pieces_, place.piece));
  firsts_.erase(ds::at(firsts_, place.piece));
}

} // namespace ds
