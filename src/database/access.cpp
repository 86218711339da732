#include "database/access.h"

#include "base/text.h"
#include "database/block.h"
#include "database/errors.h"
#include "database/fieldaccess.h"
#include "database/keyindex.h"
#include "database/layout.h"
#include "database/records.h"
#include "database/schema.h"
#include "support/messages/remarks.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <cstring>

namespace ds {
namespace {

// Where the values of a field stand in its record, and how many there are.
struct Values {
  std::int32_t* at = nullptr;
  int room = 0;   // values that fit
  int stored = 0; // values that it has
};

int wordsPerValue(int kind) { return kind >= JDVAR && kind <= JDARV ? 2 : 1; }

Values findValues(Area record, FieldWords field) {
  int kind = field.kind();
  std::int32_t* slot = record.at + field.position() * wordsPerValue(kind);
  bool text = kind == JCVAF || kind == JCKEY;
  if (!isVariableKind(kind)) {
    int length = text ? field.textLength() : isFixedArrayKind(kind) ? field.length() : 1;
    return {slot, length, length};
  }
  VariableData data = variableData(record, field);
  return {record.at + data.start, data.room, data.used < 0 ? data.room : data.used};
}

// Stores a key, moving the record in its index when it differs.
void putKey(RecordAddress record, int id, std::span<const std::int32_t> key) {
  FieldWords each = field(id);
  const std::int32_t* stored = anyArea(record).at + each.position();
  if (std::equal(key.begin(), key.end(), stored)) return;
  if (access(each.keyTable()).orders() > 0) DSIKYX(record, id, key);
  Area area = anyArea(record);
  std::ranges::copy(key, area.at + each.position());
  changed(area);
}

int checkCount(int number, int count, int least, int most, int tableId, int id) {
  return count >= least && count <= most ? 0 : DSIERR(number, "DSXXXX", {count, least, most, tableId, id});
}

// Arrays and single numbers, moved as they are.
void moveNumbers(void* to, const void* from, int count, int kind) {
  if (count > 0) std::memcpy(to, from, static_cast<std::size_t>(count * wordsPerValue(kind)) * integerBytes);
}

void getNumbers(Area record, int id, const FieldAccess& access) {
  Values values = findValues(record, field(id));
  moveNumbers(access.value, values.at, std::min(values.stored, static_cast<int>(access.room)), field(id).kind());
  if (access.count) *access.count = values.stored;
}

void putNumbers(int tableId, RecordAddress record, int id, const FieldAccess& access) {
  FieldWords each = field(id);
  int kind = each.kind();
  int count = access.count ? *access.count : 1, room = static_cast<int>(access.room);
  Area area = anyArea(record);
  Values values = findValues(area, each);
  if (checkCount(-104, count, isVariableKind(kind) ? 0 : 1, values.room, tableId, id) != 0) return;
  if (isKeyKind(kind)) {
    // A key is stored whole.
    int words = keyWords(each);
    if (room < words && checkCount(-104, room, words, words, tableId, id) != 0) return;
    putKey(record, id, {static_cast<const std::int32_t*>(access.value), static_cast<std::size_t>(words)});
    return;
  }
  if (isVariableKind(kind)) setSlotValue(kind, area.at + each.position() * wordsPerValue(kind), usedLength, count);
  moveNumbers(values.at, access.value, std::min(count, room), kind);
}

void getText(Area record, int id, const FieldAccess& access) {
  Values values = findValues(record, field(id));
  *static_cast<std::string*>(access.value) = UTUNPK({values.at, static_cast<std::size_t>(textWords(values.stored))});
  if (access.count) *access.count = values.stored;
}

void putText(int tableId, RecordAddress record, int id, const FieldAccess& access) {
  FieldWords each = field(id);
  std::string_view text = *static_cast<const std::string*>(access.value);
  int count = access.count ? *access.count : static_cast<int>(text.size());
  Area area = anyArea(record);
  Values values = findValues(area, each);
  if (checkCount(-106, count, each.kind() == JCVAV ? 0 : 1, values.room, tableId, id) != 0) return;
  text = firstBytes(text, static_cast<std::size_t>(count));
  if (each.kind() == JCKEY) {
    std::array<std::int32_t, longestTextKey / 4> packed;
    std::span<std::int32_t> key = std::span(packed).first(static_cast<std::size_t>(keyWords(each)));
    UTPACK(key, text);
    putKey(record, id, key);
    return;
  }
  if (each.kind() == JCVAV) setSlotValue(JCVAV, area.at + each.position(), usedLength, count);
  UTPACK({values.at, static_cast<std::size_t>(textWords(count))}, text);
}

void getTexts(Area record, int id, const FieldAccess& access) {
  FieldWords each = field(id);
  Values values = findValues(record, each);
  auto* texts = static_cast<std::string*>(access.value);
  std::size_t words = static_cast<std::size_t>(textWords(each.textLength()));
  int count = std::min(values.stored, static_cast<int>(access.room));
  for (int i = 0; i < count; i++) texts[i] = UTUNPK({values.at + static_cast<std::size_t>(i) * words, words});
  if (access.count) *access.count = values.stored;
  if (access.length) *access.length = each.textLength();
}

void putTexts(int tableId, RecordAddress record, int id, const FieldAccess& access) {
  FieldWords each = field(id);
  Area area = anyArea(record);
  Values values = findValues(area, each);
  int length = access.length ? *access.length : each.textLength();
  int count = access.count ? *access.count : static_cast<int>(access.room);
  if (checkCount(-106, length, 1, each.textLength(), tableId, id) != 0 ||
      checkCount(-104, count, each.kind() == JCAVF ? 0 : 1, values.room, tableId, id) != 0)
    return;
  if (each.kind() == JCAVF) setSlotValue(JCAVF, area.at + each.position(), usedLength, count);
  const auto* texts = static_cast<const std::string*>(access.value);
  int words = textWords(each.textLength());
  count = std::min(count, static_cast<int>(access.room));
  for (int i = 0; i < count; i++)
    UTPACK({values.at + i * words, static_cast<std::size_t>(textWords(length))},
           firstBytes(texts[i], static_cast<std::size_t>(length)));
}

} // namespace

VariableData variableData(Area record, FieldWords field) {
  int kind = field.kind(), words = wordsPerValue(kind);
  const std::int32_t* slot = record.at + field.position() * words;
  VariableData data{slotValue(kind, slot, givenLength), slotValue(kind, slot, usedLength)};
  std::int64_t start = (slot - record.at) + std::int64_t{slotValue(kind, slot, dataDistance)} * words;
  // What the record says of itself must lie inside it.
  if (data.room < 0 || data.used > data.room || start < 0 ||
      start + variableBytes(kind, data.room, field.textLength()) / 4 > record.size() - areaTail) {
    tellDamaged(field);
    return {};
  }
  data.start = static_cast<int>(start);
  return data;
}

void tellDamaged(FieldWords field) {
  remark(Severity::warning, "The model is damaged. These values are read as empty: $.", UTUNPK(field.name()));
}

bool checkRecord(int tableId, RecordAddress record) {
  Area area = areaIfAny(record);
  if (!area || area.address() != record) return DSICAD(tableId, record) == 0;
  if (area.table() != tableId) return DSIERR(-76, "DSXXXX", {tableId, record, area.table()}) == 0;
  // Shorter than its fields: damaged.
  if (area.size() < recordWords(table(tableId).bytes())) return DSIERR(-3, "DSXXXX", {record, area.size()}) == 0;
  AccessWords records = access(tableId);
  if (records.accesses() < JMXINT) records.accesses()++;
  return true;
}

void getField(RecordAddress record, int id, const FieldAccess& access) {
  Area area = anyArea(record);
  switch (access.kind) {
  case ValueKind::none: DSIERR(-2, "DSXXXX"); return;
  case ValueKind::text: return getText(area, id, access);
  case ValueKind::textArray: return getTexts(area, id, access);
  default: return getNumbers(area, id, access);
  }
}

void putField(int tableId, RecordAddress record, int id, const FieldAccess& access) {
  changed(anyArea(record));
  current().changesOf(tableId).add(record);
  switch (access.kind) {
  case ValueKind::none: DSIERR(-2, "DSXXXX"); return;
  case ValueKind::text: return putText(tableId, record, id, access);
  case ValueKind::textArray: return putTexts(tableId, record, id, access);
  default: return putNumbers(tableId, record, id, access);
  }
}

} // namespace ds

using namespace ds;

void DSXXXX(int entry, int option, int tableId, RecordAddress record, std::span<const FieldAccess> fields) {
  bool mayInsert = entry == 10 || entry == 20 || entry == 40;
  if (option != JPUT && option != JGET && !(mayInsert && (option == JINS || option == JREM))) {
    DSIERR(-102, "DSXXXX", {entry, option});
    return;
  }
  if (DSICTB(1, tableId) != 0) return;
  for (const FieldAccess& each : fields) {
    if (each.field == JNONE) continue;
    if (each.field < 1 || each.field > directory().fields()) {
      DSIERR(-41, "DSXXXX", {each.field, directory().fields()});
      return;
    }
    FieldWords one = field(each.field);
    int failure = !isFieldKind(one.kind())             ? DSIERR(-42, "DSXXXX", {each.field})
                  : valueKind(one.kind()) != each.kind ? DSIERR(-103, "DSXXXX", {entry, each.field})
                  : one.table() != tableId             ? DSIERR(-84, "DSXXXX", {each.field, tableId})
                                                       : 0;
    if (failure != 0) return;
  }
  if (!checkRecord(tableId, record)) return;
  DSPAGE(option == JPUT ? JPDT : JPT, record);
  for (const FieldAccess& each : fields) {
    if (each.field == JNONE) continue;
    if (option == JPUT) {
      putField(tableId, record, each.field, each);
    } else {
      getField(record, each.field, each);
    }
  }
}
