#include "database/names.h"

#include "database/block.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/errors.h"
#include "database/fieldaccess.h"
#include "database/schema.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <array>

namespace {

constexpr int nameLength = ds::nameLength;
constexpr int keyBlock = 100;

// The table ID of a directory and its fields, and where the fields of each table begin in it. Kept for each open
// directory, and found again when another one has taken its place.
struct NameTable {
  std::int64_t serial = -1;
  int table = 0;
  int key = 0;
  int meaning = 0;
  // By table: the row of its first field, and its dynamic arrays. Read at the first question.
  std::vector<RecordAddress> firstFields;
  std::vector<std::vector<DynamicField>> dynamicFields;
};
struct Names {
  std::vector<NameTable> directories;
} names;

// The current directory's; none when it has no table ID.
NameTable* nameTable() {
  std::size_t slot = static_cast<std::size_t>(directorySlot());
  if (slot == 0) return nullptr;
  if (names.directories.size() <= slot) names.directories.resize(slot + 1);
  NameTable& found = names.directories[slot];
  if (found.serial == directorySerial()) return &found;
  found = {};
  auto named = [](auto words, std::string_view name) { return UTUNPK(words.name()) == name; };
  for (int id = 1; id <= ds::directory().fields(); id++) {
    if (ds::field(id).kind() == JCKEY && named(ds::field(id), "ID.KEY")) found.key = id;
    if (ds::field(id).kind() == JIARF && named(ds::field(id), "ID.TBL")) found.meaning = id;
  }
  if (found.key == 0 || found.meaning == 0 || ds::field(found.meaning).length() != 3) return nullptr;
  found.table = ds::field(found.key).table();
  found.serial = directorySerial();
  return &found;
}

using Meaning = std::array<std::int32_t, 3>; // table, field or -1, dynamic kind

// True when there is such a table or field, it has the name that the row is for, and can hold what it is to hold.
bool isSound(const Meaning& meaning, const std::int32_t* name) {
  auto [tableId, fieldId, kind] = meaning;
  if (tableId < 1 || tableId > ds::directory().tables() || fieldId > ds::directory().fields()) return false;
  if (fieldId < 1) return std::ranges::equal(ds::table(tableId).name(), std::span(name, nameLength / 4));
  ds::FieldWords field = ds::field(fieldId);
  bool dynamic = isDynamicKind(kind) || kind == JCARD;
  return field.table() == tableId && std::ranges::equal(field.name(), std::span(name, nameLength / 4)) &&
         (!dynamic || (field.kind() == JIARF && field.length() == descriptorWords));
}

// What a row of the table says. Everybody relies on its numbers, so they are checked here.
Meaning readMeaning(const NameTable& table, RecordAddress record) {
  Meaning meaning{};
  ds::getField(record, table.meaning, {.kind = ValueKind::integerArray, .value = meaning.data(), .room = 3});
  if (!isSound(meaning, ds::liveArea(record).at + ds::field(table.key).position()))
    DSIERR(-3, "DEDGID", {meaning[0], meaning[1]});
  return meaning;
}

// Enters a name unless it is there. False when there is no room.
bool enterName(const NameTable& table, const std::string& name, Meaning meaning) {
  if (DSFCKY(table.table, table.key, name).record != JNOADR) return true;
  NewRecord made = DSRECN(table.table);
  if (made.status != 0) return false;
  int length = nameLength, count = 3;
  std::string key = name;
  DSXC1(JPUT, table.table, made.address, table.key, key, length);
  DSXIA1(JPUT, table.table, made.address, table.meaning, std::span(meaning), count);
  return true;
}

bool isTable(const NameTable& table, int id) {
  return id >= 1 && static_cast<std::size_t>(id) < table.firstFields.size();
}

// The current directory's table ID with its lists of fields filled.
const NameTable* fieldLists() {
  NameTable* table = nameTable();
  if (!table || !table->firstFields.empty()) return table;
  std::size_t tables = static_cast<std::size_t>(ds::directory().tables()) + 1;
  table->firstFields.assign(tables, JNOADR);
  table->dynamicFields.assign(tables, {});
  DSWALK(table->table, JNONE, JNONE, JALLNX, [&](int phase, int, RecordAddress at) {
    if (phase != 2) return 0;
    auto [owner, field, kind] = readMeaning(*table, at);
    if (field < 0 || !isTable(*table, owner)) return 0;
    RecordAddress& first = table->firstFields[static_cast<std::size_t>(owner)];
    if (first == JNOADR) first = at;
    if (isDynamicKind(kind) || kind == JCARD)
      table->dynamicFields[static_cast<std::size_t>(owner)].push_back({field, kind});
    return 0;
  });
  return table;
}

NamedRecord answer(KeyPlace found) { return {found.record, found.record == JNOADR ? 1 : 0}; }

} // namespace

int DEDIDT() {
  DSTAB("ID", JINIT, " ");
  DSFLD("ID.KEY", JCKEY, {.LBLCK = keyBlock, .LSFLD = nameLength}, " ");
  DSFLD("ID.TBL", JIARF, {.LAFLD = 3}, " ");
  return 0;
}

int DEDCID() {
  NameTable* table = nameTable();
  if (!table) return -1;
  table->firstFields.clear();
  for (int id = 1; id <= ds::directory().tables(); id++)
    if (ds::table(id).state() == JAPPL && !enterName(*table, UTUNPK(ds::table(id).name()), {id, JNOADR, 0}))
      return -1;
  for (int id = 1; id <= ds::directory().fields(); id++)
    if (ds::field(id).kind() > 0 &&
        !enterName(*table, UTUNPK(ds::field(id).name()), {ds::field(id).table(), id, dynamicKind(id)}))
      return -1;
  return 0;
}

NamedItem DEDGID(std::string_view name) {
  const NameTable* table = nameTable();
  if (!table) return {};
  RecordAddress record = DSFCKY(table->table, table->key, name).record;
  if (record == JNOADR) return {};
  Meaning meaning = readMeaning(*table, record);
  return {0, meaning[0], meaning[1], meaning[2]};
}

NamedRecord DEDFRC(std::string_view field, std::string_view key) {
  NamedItem item = DEDGID(field);
  return item.status != 0 ? NamedRecord{JNOADR, 2} : answer(DSFCKY(item.table, item.field, key));
}

NamedRecord DEDFRC(std::string_view field, int key) {
  NamedItem item = DEDGID(field);
  return item.status != 0 ? NamedRecord{JNOADR, 2} : answer(DSFIKY(item.table, item.field, key));
}

NamedRecord DEDFRC(std::string_view field, std::span<const std::int32_t> key, std::string_view order) {
  NamedItem item = DEDGID(field);
  if (item.status != 0) return {JNOADR, 2};
  int sign = order == "FORWARD" ? JFORWD : order == "REVERSE" ? JREVER : JNONE;
  return answer(DSKIA1(item.table, item.field, sign, key));
}

RecordAddress DEDTBF(int tableId) {
  const NameTable* table = fieldLists();
  return table && isTable(*table, tableId) ? table->firstFields[static_cast<std::size_t>(tableId)] : JNOADR;
}

std::span<const DynamicField> dynamicFields(int tableId) {
  const NameTable* table = fieldLists();
  if (!table || !isTable(*table, tableId)) return {};
  return table->dynamicFields[static_cast<std::size_t>(tableId)];
}
