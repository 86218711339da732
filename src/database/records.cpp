/*
 * Creates, deletes, steps through and looks up records by table, field and address numbers.
 * Creation keeps a fixed order: checks, room, link into the table's chain, lengths where they
 * vary, addresses, and keys last; a failure at the keys undoes the room and the link. Lookups pass
 * one common check of table, field and key form before they reach the key index. Errors found here
 * are reported through DSIERR and come back as a status, JNOADR or an empty place, so callers must
 * test the result.
 */
#include "database/records.h"

#include "base/text.h"
#include "database/block.h"
#include "database/errors.h"
#include "database/keyindex.h"
#include "database/layout.h"
#include "database/schema.h"
#include "database/space.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <array>

namespace ds {
namespace {

// There is no room for a record. A command that can be taken back whole ends here.
NewRecord refuseRecord(int status) {
  // With mayGoBack set the caller gets no status, but an exception. Whoever calls this must have
  // undone its own steps first, as finishRecord does.
  if (engine.mayGoBack) throw NoRoom{};
  return {JNOADR, status};
}

// Creates the record of that many words: in the table, zero where the table wants it.
NewRecord makeRecord(int tableId, int words) {
  Allocation room = DSIDAL(words);
  if (room.status != 0) return refuseRecord(room.status);
  DSILNK(tableId, room.address);
  if (table(tableId).option() == JINIT) {
    Area area = anyArea(room.address);
    // The fill covers room.size, the size that was given, not the words asked for. It spares the
    // head and the tail of the area, as the record is already linked.
    std::fill_n(area.at + areaHead, room.size - areaHead - areaTail, 0);
    changed(area);
  }
  return {room.address, 0};
}

// Sets the addresses and the keys of a new record; without room for its keys there is no record.
NewRecord finishRecord(int tableId, NewRecord made) {
  if (table(tableId).option() == JINIT) DSIAFI(tableId, made.address);
  if (table(tableId).keys() == 0) return made;
  int status = DSIKYN(tableId, made.address);
  if (status == 0) return made;
  // Undone in reverse: out of the chain first, then the room is given back, because a freed area
  // must not stay linked.
  DSIRCD(tableId, made.address);
  DSIDLB(made.address);
  return refuseRecord(status);
}

// Each entry must name a variable field of this table, the count must match and no field may come
// twice. Together this means that each variable field is listed exactly once. Entry numbers in the
// reports count from 1.
int checkLengths(int tableId, std::span<const VariableLength> lengths) {
  for (std::size_t i = 0; i < lengths.size(); i++) {
    int id = lengths[i].field;
    if (int status = DSICFL(1, id)) return status;
    if (!isVariableKind(field(id).kind())) return DSIERR(-83, "DSRECV", {id});
    if (field(id).table() != tableId) return DSIERR(-84, "DSRECV", {id, tableId});
    if (lengths[i].length < 0) return DSIERR(-85, "DSRECV", {static_cast<int>(i) + 1, lengths[i].length, id});
  }
  int given = static_cast<int>(lengths.size()), fields = table(tableId).variableFields();
  if (given != fields) return DSIERR(-86, "DSRECV", {given, fields});
  for (int i = 0; i < given; i++)
    for (int j = i + 1; j < given; j++)
      if (lengths[static_cast<std::size_t>(i)].field == lengths[static_cast<std::size_t>(j)].field)
        return DSIERR(-87, "DSRECV", {lengths[static_cast<std::size_t>(i)].field, i + 1, j + 1});
  return 0;
}

// Two-part keys need a direction; for the other kinds only JNONE fits.
int checkOrder(std::string_view routine, int id, int order) {
  bool fits = isTwoPartKey(field(id).kind()) ? order == JFORWD || order == JREVER : order == JNONE;
  return fits ? 0 : DSIERR(-90, routine, {order});
}

enum class KeyValue { any, integer, text, array };

// Checks a key field and the length of the value that it is looked up with (DSICKY).
int checkKey(int tableId, int id, KeyValue form, int length) {
  if (int status = DSICTB(1, tableId)) return status;
  if (int status = DSICFL(1, id)) return status;
  // Read only now, because the checks above make sure that the field number is valid.
  FieldWords key = field(id);
  int kind = key.kind();
  if (key.table() != tableId) return DSIERR(-84, "DSICKY", {id, tableId});
  if (form == KeyValue::any && !isKeyKind(kind)) return DSIERR(-92, "DSICKY", {id});
  if (form == KeyValue::integer && kind != JIKEY && kind != JAKEY) return DSIERR(-93, "DSICKY", {id});
  if (form == KeyValue::text && kind != JCKEY) return DSIERR(-94, "DSICKY", {id});
  if (form == KeyValue::array) {
    if (!isKeyKind(kind) || !isFixedArrayKind(kind)) return DSIERR(-95, "DSICKY", {id});
    // Only an array shorter than the key is refused: for a key of length 3, a length of 2 fails
    // and 5 passes.
    if (length < key.length()) return DSIERR(-97, "DSICKY", {length, key.length(), tableId, id});
  }
  return access(key.keyTable()).orders() < 1 ? DSIERR(-98, "DSICKY", {id}) : 0;
}

// A text as it is stored in a key field. Beyond its declared length it does not count.
class PackedKey {
public:
  // The text is cut before it is packed, so in a field of 8 characters ABCDEFGHIJ finds the same
  // record as ABCDEFGH. Words behind count_ are never set, and words() leaves them out.
  PackedKey(int id, std::string_view key) : count_(static_cast<std::size_t>(keyWords(field(id)))) {
    UTPACK(std::span(packed_).first(count_), firstBytes(key, static_cast<std::size_t>(field(id).textLength())));
  }
  // The span points into this object, which must outlive the search. The callers create it inside
  // the call that uses it, so it lasts until that call is done.
  std::span<const std::int32_t> words() const { return std::span(packed_).first(count_); }

private:
  std::array<std::int32_t, longestTextKey / 4> packed_;
  std::size_t count_;
};

KeyPlace findKey(int id, int order, std::span<const std::int32_t> key) {
  Found found = DSIFND(id, order, key);
  return {found.position, found.record};
}

} // namespace
} // namespace ds

using namespace ds;

NewRecord DSRECN(int tableId) {
  if (int status = DSICTB(1, tableId)) return {JNOADR, status};
  // A positive byte count means records of one size. Zero or a negative count belongs to DSRECV,
  // and its amount is then the size of the fixed part.
  if (table(tableId).bytes() <= 0) return {JNOADR, DSIERR(-81, "DSRECN", {tableId})};
  NewRecord made = makeRecord(tableId, recordWords(table(tableId).bytes()));
  return made.status != 0 ? made : finishRecord(tableId, made);
}

NewRecord DSRECV(int tableId, std::span<const VariableLength> lengths) {
  if (int status = DSICTB(1, tableId)) return {JNOADR, status};
  if (table(tableId).bytes() > 0) return {JNOADR, DSIERR(-82, "DSRECV", {tableId})};
  if (int status = checkLengths(tableId, lengths)) return {JNOADR, status};

  // The data follows the fixed part, in the order in which the caller lists the fields.
  auto forEachField = [&](auto action) {
    // Counts in bytes, but hands on each start in elements of the field. With bytes() at -10 the
    // fixed part ends at 10, rounded up to 12; a JDARV field then starts at 16, which is element
    // 2. This runs twice, to measure and to fill in, and both runs must arrive at the same places.
    std::int64_t at = -std::int64_t{table(tableId).bytes()};
    at += (4 - at % 4) % 4;
    for (VariableLength each : lengths) {
      FieldWords one = field(each.field);
      std::int64_t unit = one.kind() == JDARV ? 8 : 4;
      at += (unit - at % unit) % unit;
      action(one, each.length, at / unit);
      at += variableBytes(one.kind(), each.length, one.textLength());
    }
    return at;
  };
  int spared = 0;
  // The first run only measures: it finds the end of the data and counts the empty fields that get
  // one extra word each.
  std::int64_t bytes = forEachField([&](FieldWords one, int length, std::int64_t) {
    if (length == 0 && isRoomSpared(one.kind())) spared++;
  });
  // An area has 32-bit sizes; what is beyond is beyond any directory, too.
  int words = static_cast<int>(std::min<std::int64_t>((bytes + 3) / 4 + spared + areaTail, JMXINT - pageWords));
  NewRecord made = makeRecord(tableId, words);
  if (made.status != 0) return made;
  Area area = anyArea(made.address);
  // The second run must follow makeRecord, whose zero fill would wipe these values, and precede
  // finishRecord, which may still give the record up.
  forEachField([&](FieldWords one, int length, std::int64_t at) {
    std::int32_t* slot = &area[one.position() * (one.kind() == JDARV ? 2 : 1)];
    setSlotValue(one.kind(), slot, givenLength, length);
    setSlotValue(one.kind(), slot, usedLength, -1);
    // The distance is counted in elements from the field's own position: data at element 6 for a
    // field at position 2 gives 4.
    setSlotValue(one.kind(), slot, dataDistance, static_cast<int>(at) - one.position());
  });
  changed(area);
  return finishRecord(tableId, made);
}

void DSRECD(int tableId, RecordAddress record) {
  if (DSICTB(1, tableId) != 0 || DSICAD(tableId, record) != 0) return;
  // DSICAD does not compare tables, so a record of another table is caught here, before anything
  // is changed.
  if (int found = anyArea(record).table(); found != tableId) {
    DSIERR(-76, "DSRECD", {tableId, record, found});
    return;
  }
  // Keys and chain let go of the record before its room is freed; otherwise they would point to a
  // freed area.
  if (table(tableId).keys() > 0) DSIKYD(tableId, record);
  DSIRCD(tableId, record);
  DSIDLB(record);
}

bool DSCKAD(RecordAddress record, int tableId) {
  if (record <= 0 || engine.block.empty() || control(CCDIR) < 1) return false;
  // At this level any positive address passes, without a look at its area or table.
  if (checkLevel() == 1) return true;
  Area area = areaIfAny(record);
  return area && area.address() == record && (tableId <= 0 || area.table() == tableId);
}

int DSICAD(int tableId, RecordAddress record) {
  if (control(CCDIR) < 1) return DSIERR(-71, "DSICAD");
  Area area = areaIfAny(record);
  if (area && area.address() == record) return 0;
  // An area that holds the negated address has its own number, -74. The table only goes into the
  // report and is not compared.
  return DSIERR(area && area.address() == -record ? -74 : -75, "DSICAD", {tableId, record});
}

// A table number that fails its check gives 0, just like an empty table.
int DSNREC(int tableId) { return DSICTB(1, tableId) != 0 ? 0 : access(tableId).records(); }

RecordAddress DSADAD(int tableId, int direction, RecordAddress record) {
  if (DSICTB(1, tableId) != 0) return JNOADR;
  if (direction != JALLNX && direction != JALLPV) {
    DSIERR(-89, "DSADAD", {direction});
    return JNOADR;
  }
  bool forward = direction == JALLNX;
  AccessWords records = access(tableId);
  RecordAddress next = forward ? records.first() : records.last();
  if (record != JNOADR) {
    if (checkLevel() > 1 && DSICAD(tableId, record) != 0) return JNOADR;
    Area area = anyArea(record);
    next = forward ? area.next() : area.previous();
  }
  // Every record must lead back to where the step came from: then a damaged chain has no circles.
  if (next != JNOADR) {
    // In a chain A, B, C whose C leads back to B, the step from C finds A as the previous record
    // of B, and that is reported. At the start record is JNOADR, so the first record must have no
    // previous one.
    Area area = liveArea(next);
    if (area.table() != tableId || (forward ? area.previous() : area.next()) != record)
      DSIERR(-3, "DSADAD", {record, next});
  }
  return next;
}

int DSWALK(int tableId, int id, int order, int direction, const RecordVisitor& visitor) {
  bool stopped = visitor(1, tableId, JNOADR) == -1;
  if (id == JNONE) {
    RecordAddress record = JNOADR;
    // The next step starts from the record just visited, so the visitor must not delete it.
    while (!stopped && (record = DSADAD(tableId, direction, record)) != JNOADR)
      stopped = visitor(2, tableId, record) == -1;
  } else {
    // Counted once, before the loop: with 5 records JALLPV visits positions 5 down to 1. A visitor
    // that makes or deletes records would shift the positions.
    int records = DSNREC(tableId);
    for (int i = 1; i <= records && !stopped; i++) {
      int position = direction == JALLPV ? records + 1 - i : i;
      stopped = visitor(2, tableId, DSADIX(tableId, id, order, position)) == -1;
    }
  }
  // Phase 3 comes even after an early end, and its result is not looked at.
  visitor(3, tableId, JNOADR);
  return stopped ? -1 : 0;
}

KeyPlace DSFCKY(int tableId, int id, std::string_view key) {
  // A failed check gives position 0, which no real place in the key order has.
  if (checkKey(tableId, id, KeyValue::text, 0) != 0) return {};
  return findKey(id, JFORWD, PackedKey(id, key).words());
}

KeyPlace DSFIKY(int tableId, int id, int key) {
  if (checkKey(tableId, id, KeyValue::integer, 1) != 0) return {};
  return findKey(id, JFORWD, {&key, 1});
}

RecordAddress findByKey(int tableId, int id, std::string_view key) {
  // JNOADR stands for a failed check as well as for a key that is not there.
  if (checkKey(tableId, id, KeyValue::text, 0) != 0) return JNOADR;
  return findRecord(id, JFORWD, PackedKey(id, key).words());
}

RecordAddress findByKey(int tableId, int id, int key) {
  if (checkKey(tableId, id, KeyValue::integer, 1) != 0) return JNOADR;
  return findRecord(id, JFORWD, {&key, 1});
}

KeyPlace DSKIA1(int tableId, int id, int order, std::span<const std::int32_t> key) {
  if (checkKey(tableId, id, KeyValue::array, static_cast<int>(key.size())) != 0) return {};
  if (checkOrder("DSKIA1", id, order) != 0) return {};
  return findKey(id, order, key);
}

RecordAddress DSADIX(int tableId, int id, int order, int position) {
  if (checkKey(tableId, id, KeyValue::any, 0) != 0 || checkOrder("DSADIX", id, order) != 0) return JNOADR;
  // The range is that of the present moment, read again at each call.
  int records = access(tableId).records();
  if (position < 1 || position > records) {
    DSIERR(-91, "DSADIX", {position, records, tableId});
    return JNOADR;
  }
  return recordAt(id, order, position);
}
