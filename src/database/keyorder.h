// keyorder.h
//
// The records of a table in the order of a key: what an index (keyindex.h) works with between two saves.
//
//     firsts     [    -40   |    1200   |    9000  ... ]       the first key of each piece
//     pieces     [ -40 3 17 | 1200 1201 | 9000 9022 ... ]      up to 512 entries each, never none
//
// An entry is the record's address and the first two words of its key, which are read from the record when they are
// first needed. So a value is found, put in or taken out at a cost that hardly grows with the table, and without
// bringing in the pages of the records.

#pragma once

#include "database/store.h"

#include <cstddef>
#include <cstdint>
#include <limits>
#include <span>
#include <vector>

namespace ds {

// How the words of a key are compared: as signed integers, those of texts by their characters; in the reverse order
// of a two-part key the last word first.
struct KeyForm {
  int position = 0; // in the record
  int words = 0;
  bool reverse = false;
  bool text = false;

  std::int32_t word(const std::int32_t* key, int at) const {
    std::int32_t value = key[reverse ? words - 1 - at : at];
    return text ? value ^ std::numeric_limits<std::int32_t>::min() : value;
  }
  // The first two words in one number that sorts like them.
  std::int64_t beginning(const std::int32_t* key) const {
    std::uint32_t second = words > 1 ? static_cast<std::uint32_t>(word(key, 1)) ^ 0x80000000U : 0;
    return static_cast<std::int64_t>(word(key, 0)) * (std::int64_t{1} << 32) | second;
  }
};

class KeyOrder {
public:
  // An entry, or where one can be put in: its piece and its number there, from 0.
  struct Place {
    std::size_t piece = 0;
    std::size_t entry = 0;
  };

  int size() const { return size_; }
  void append(RecordAddress record); // its key is not looked at

  RecordAddress at(Place place) const { return pieces_[place.piece].records[place.entry]; }
  RecordAddress at(int position); // 1 to size()
  int position(Place place);      // of an entry, or one behind the last

  // The first entry with that key or a higher one; the first one with a higher key. Behind the last when there is
  // none.
  Place atOrAfter(const KeyForm& form, const std::int32_t* key);
  Place after(const KeyForm& form, const std::int32_t* key);
  bool isEnd(Place place) const { return place.piece >= pieces_.size(); }
  bool hasKey(const KeyForm& form, const std::int32_t* key, Place place);

  // That record among those with the key; the end when it is not there.
  Place find(const KeyForm& form, const std::int32_t* key, RecordAddress record);

  void insert(Place place, const KeyForm& form, const std::int32_t* key, RecordAddress record);
  void erase(Place place);

  // All addresses from a piece on, in order.
  std::size_t pieces() const { return pieces_.size(); }
  std::span<const RecordAddress> piece(std::size_t number) const { return pieces_[number].records; }
  int before(std::size_t piece); // entries in the pieces before it

private:
  struct Piece {
    std::vector<std::int64_t> keys;
    std::vector<RecordAddress> records;
  };
  std::int64_t beginningOf(const KeyForm& form, std::size_t piece, std::size_t entry);
  int compare(const KeyForm& form, const std::int32_t* key, std::int64_t beginning, std::size_t piece,
              std::size_t entry);
  template <bool orEqual>
  Place search(const KeyForm& form, const std::int32_t* key);
  Place normal(Place place) const;

  std::vector<Piece> pieces_;
  std::vector<std::int64_t> firsts_;
  std::vector<int> before_; // entries before each piece, right for the first `counted_` of them
  std::size_t counted_ = 0;
  std::size_t lastPiece_ = 0; // in which a position was looked up last
  int size_ = 0;
};

} // namespace ds
