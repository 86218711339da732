/*
 * Reads and writes the values of records through names instead of numbers. A name is resolved to
 * table, field and kind, and the answer is kept in the name for as long as the same opening of the
 * directory is current. Reads and writes then check the kind and the record before a value moves.
 * There the path splits: dynamic arrays go through the DEDY routines, other fields through
 * getField and putField. Stepping and key lookups rest on the numbered record routines, and JNOADR
 * stands for no row.
 */
#include "database/rows.h"

#include "database/block.h"
#include "database/directory.h"
#include "database/dynarray.h"
#include "database/errors.h"
#include "database/fieldaccess.h"
#include "database/names.h"
#include "database/schema.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace db {
namespace {

// Chooses the path for reading, writing and measuring. It also tells look() which kinds to keep as
// the name lookup gave them.
bool isDynamic(int kind) { return isDynamicKind(kind) || kind == JCARD; }

// What a field must hold to be read and written as that type.
bool holds(int kind, ValueKind wanted) {
  // Dynamic arrays of integers, reals and texts are let in by their kind, next to what valueKind
  // says. Doubles have no such case.
  switch (wanted) {
  case ValueKind::integerArray: return kind == JIARD || valueKind(kind) == wanted;
  case ValueKind::realArray: return kind == JRARD || valueKind(kind) == wanted;
  case ValueKind::textArray: return kind == JCARD || valueKind(kind) == wanted;
  default: return valueKind(kind) == wanted;
  }
}

// The field, when the record has it and it holds such values; what is wrong is fatal.
const Name::Meaning& prepare(RecordAddress record, const Name& field, ValueKind wanted) {
  const Name::Meaning& meaning = field.meaning();
  // The message carries the field's name, because DSIERR is given numbers only.
  if (!holds(meaning.kind, wanted)) {
    message(Severity::info, "Field $$$$$$$$$$$$$$$$ is used as a value of another kind", field.name());
    DSIERR(-103, "ROWS", {static_cast<int>(wanted), meaning.field});
  }
  ds::checkRecord(meaning.table, record);
  return meaning;
}

template <class T>
T getOne(RecordAddress record, const Name& field, ValueKind kind) {
  // Starts as zero or an empty text, so the result is defined even if nothing is written into it.
  T value{};
  const Name::Meaning& meaning = prepare(record, field, kind);
  ds::getField(record, meaning.field, {.kind = kind, .value = &value, .room = 1});
  return value;
}

template <class T>
void putOne(RecordAddress record, const Name& field, ValueKind kind, T value) {
  const Name::Meaning& meaning = prepare(record, field, kind);
  ds::putField(meaning.table, record, meaning.field, {.kind = kind, .value = &value, .room = 1});
}

int moveDynamic(int option, const Name::Meaning& field, RecordAddress record, std::span<int> values) {
  return DEDYIA(option, field.table, record, field.field, 1, values);
}
int moveDynamic(int option, const Name::Meaning& field, RecordAddress record, std::span<float> values) {
  return DEDYAR(option, field.table, record, field.field, 1, values);
}
int moveDynamic(int option, const Name::Meaning& field, RecordAddress record, std::span<std::string> values) {
  // All of one length, as programs expect them that keep names in fields of eight characters.
  std::size_t length = 8;
  // The longest text sets the length for all, but never below 8: texts of 2 and 5 characters are
  // stored with 8, texts of 2 and 11 with 11. A read passes 0 instead.
  if (option != JGET)
    for (const std::string& value : values) length = std::max(length, value.size());
  return DEDYAC(option, field.table, record, field.field, 1, values, option == JGET ? 0 : static_cast<int>(length));
}
// Needed all the same: getArray and putArray are also compiled for double, and the choice between
// the paths is made only at run time.
int moveDynamic(int, const Name::Meaning&, RecordAddress, std::span<double>) { return 0; } // there is no such access

template <class T>
int getArray(RecordAddress record, const Name& field, ValueKind kind, std::span<T> values) {
  const Name::Meaning& meaning = prepare(record, field, kind);
  if (isDynamic(meaning.kind)) return moveDynamic(JGET, meaning, record, values);
  int count = 0;
  ds::getField(record, meaning.field, {.kind = kind, .value = values.data(), .room = values.size(), .count = &count});
  // Holds the result to the size of the span, whatever count comes back.
  return std::min(count, static_cast<int>(values.size()));
}

template <class T>
std::vector<T> getAll(const Row& row, const Name& field, ValueKind kind) {
  // A negative size must become 0 before the cast, which would turn -1 into a huge number. An
  // empty array reads 0 of 0 values and is not told as damaged.
  std::vector<T> values(static_cast<std::size_t>(std::max(row.size(field), 0)));
  // What ends before its length is damaged as a whole.
  if (getArray(row.address(), field, kind, std::span(values)) == static_cast<int>(values.size())) return values;
  ds::tellDamaged(ds::field(field.meaning().field));
  return {};
}

template <class T>
void putArray(RecordAddress record, const Name& field, ValueKind kind, std::span<const T> values, int option) {
  const Name::Meaning& meaning = prepare(record, field, kind);
  // The routines below take one span for both ways and do not write into it here.
  std::span<T> same(const_cast<T*>(values.data()), values.size());
  // The option, JREPL or JAPP, matters only on this path; putField is not told of it.
  if (isDynamic(meaning.kind)) {
    moveDynamic(option, meaning, record, same);
    return;
  }
  int count = static_cast<int>(values.size());
  // No values leave an array of fixed length as it is.
  if (count == 0 && !isVariableKind(meaning.kind)) return;
  // For a field of variable length a count of 0 does get here and is passed on.
  ds::putField(meaning.table, record, meaning.field,
               {.kind = kind, .value = same.data(), .room = same.size(), .count = &count});
}

} // namespace

const Name::Meaning* Name::look() const {
  // Directories share the 16 places by their slot: slots 2 and 18 both use place 2, and the serial
  // tells whose meaning is there. A reference to a meaning therefore holds only until another
  // directory takes the place.
  Meaning& known = meanings_[static_cast<std::size_t>(directorySlot()) % meanings_.size()];
  std::int64_t serial = directorySerial();
  // A serial of 0 never counts as a match, so the name is then looked up each time.
  if (known.serial == serial && serial != 0) return &known;
  NamedItem item = DEDGID(name_);
  // A failure is not kept, so a name that is defined later is found at the next call.
  if (item.status != 0) return nullptr;
  int kind = item.kind;
  // For a plain field the kind comes from the field's own description. A dynamic array keeps the
  // kind from the name lookup, and so does a name without a field.
  if (item.field > 0 && !isDynamic(kind)) kind = ds::field(item.field).kind();
  known = {serial, item.table, item.field, kind};
  return &known;
}

bool Name::defined() const { return look() != nullptr; }

const Name::Meaning& Name::meaning() const {
  if (const Meaning* found = look()) return *found;
  message(Severity::info, "The database has no table or field $$$$$$$$$$$$$$$$", name_);
  DSIERR(-42, "ROWS", {0});
  // Gives the reference something to refer to on this path: table, field and kind are 0.
  static const Meaning none;
  return none;
}

int Row::get(const Field<int>& field) const { return getOne<int>(address_, field, ValueKind::integer); }
float Row::get(const Field<float>& field) const { return getOne<float>(address_, field, ValueKind::real); }
double Row::get(const Field<double>& field) const { return getOne<double>(address_, field, ValueKind::doubleValue); }
std::string Row::get(const Field<std::string>& field) const {
  return getOne<std::string>(address_, field, ValueKind::text);
}
std::vector<int> Row::get(const Field<std::vector<int>>& field) const {
  return getAll<int>(*this, field, ValueKind::integerArray);
}
std::vector<float> Row::get(const Field<std::vector<float>>& field) const {
  return getAll<float>(*this, field, ValueKind::realArray);
}
std::vector<double> Row::get(const Field<std::vector<double>>& field) const {
  return getAll<double>(*this, field, ValueKind::doubleArray);
}
std::vector<std::string> Row::get(const Field<std::vector<std::string>>& field) const {
  return getAll<std::string>(*this, field, ValueKind::textArray);
}
// Reads straight into the caller's span without asking for the size first, so fewer values than
// places are not taken as damage, unlike in getAll.
int Row::get(const Field<std::vector<int>>& field, std::span<int> values) const {
  return getArray(address_, field, ValueKind::integerArray, values);
}
int Row::get(const Field<std::vector<float>>& field, std::span<float> values) const {
  return getArray(address_, field, ValueKind::realArray, values);
}

void Row::put(const Field<int>& field, int value) const { putOne(address_, field, ValueKind::integer, value); }
void Row::put(const Field<float>& field, float value) const { putOne(address_, field, ValueKind::real, value); }
void Row::put(const Field<double>& field, double value) const {
  putOne(address_, field, ValueKind::doubleValue, value);
}

void Row::put(const Field<std::string>& field, std::string_view value) const {
  const Name::Meaning& meaning = prepare(address_, field, ValueKind::text);
  // The whole field is written, so that nothing of a longer text stays behind.
  bool varies = meaning.kind == JCVAV;
  // The room of a JCVAV field differs from record to record, so it is asked for with the address.
  // For HULL, a fixed field of 8 characters gets a count of 8, while a JCVAV field with room for
  // 20 gets 4. A longer value is cut to the room.
  int room = varies ? DSFLDL(meaning.table, address_, meaning.field).NC1 : ds::field(meaning.field).textLength();
  int count = varies ? std::min(room, static_cast<int>(value.size())) : room;
  // The field access takes a pointer to a std::string, so the view has to be copied.
  std::string text(value);
  ds::putField(meaning.table, address_, meaning.field,
               {.kind = ValueKind::text, .value = &text, .room = 1, .count = &count});
}

void Row::put(const Field<std::vector<int>>& field, std::span<const int> values) const {
  putArray(address_, field, ValueKind::integerArray, values, JREPL);
}
void Row::put(const Field<std::vector<float>>& field, std::span<const float> values) const {
  putArray(address_, field, ValueKind::realArray, values, JREPL);
}
void Row::put(const Field<std::vector<double>>& field, std::span<const double> values) const {
  putArray(address_, field, ValueKind::doubleArray, values, JREPL);
}
void Row::put(const Field<std::vector<std::string>>& field, std::span<const std::string> values) const {
  putArray(address_, field, ValueKind::textArray, values, JREPL);
}

void Row::append(const Field<std::vector<int>>& field, std::span<const int> values) const {
  putArray(address_, field, ValueKind::integerArray, values, JAPP);
}
void Row::append(const Field<std::vector<float>>& field, std::span<const float> values) const {
  putArray(address_, field, ValueKind::realArray, values, JAPP);
}
void Row::append(const Field<std::vector<std::string>>& field, std::span<const std::string> values) const {
  putArray(address_, field, ValueKind::textArray, values, JAPP);
}

int Row::size(const Name& field) const {
  const Name::Meaning& meaning = field.meaning();
  if (isDynamic(meaning.kind)) return DEDYLN(meaning.table, address_, meaning.field);
  FieldLengths lengths = DSFLDL(meaning.table, address_, meaning.field);
  // NA2 counts when it is not negative, otherwise NA1, and never less than 0: with NA1 at 10, an
  // NA2 of 3 gives 3 and an NA2 of -1 gives 10.
  return lengths.NA2 >= 0 ? lengths.NA2 : std::max(lengths.NA1, 0);
}

// The next row is fetched at once, which is why the row at hand may be erased; the one after it
// must stay. At the end DSADAD must not be asked, since from JNOADR it would begin again at the
// first row.
RowsInOrder::Iterator::Iterator(int table, RecordAddress at)
    : table_(table), at_(at), next_(at == JNOADR ? JNOADR : DSADAD(table, JALLNX, at)) {}

// Builds a fresh iterator at the row kept in next_, which in turn fetches the one behind it. A row
// made while the loop is at the last one is not visited.
RowsInOrder::Iterator& RowsInOrder::Iterator::operator++() { return *this = Iterator(table_, next_); }

// An empty table gives JNOADR here, which equals end().
RowsInOrder::Iterator RowsInOrder::begin() const { return {table_, DSADAD(table_, JALLNX, JNOADR)}; }

int Table::size() const { return DSNREC(meaning().table); }
// The status is dropped: without room the row has the address JNOADR and tests as false. The DEDR
// routines are used throughout, as the table may have dynamic arrays.
Row Table::create() const { return Row(DEDRCN(meaning().table).address); }

Row Table::create(std::initializer_list<Length> lengths) const {
  std::vector<VariableLength> sizes;
  // Keeps the caller's order, and resolves each name, so an unknown one is fatal before a record
  // is made.
  for (const Length& each : lengths) sizes.push_back({each.field.meaning().field, each.length});
  return Row(DEDRCV(meaning().table, sizes).address);
}

void Table::erase(Row row) const { DEDRCD(meaning().table, row.address()); }

// The kind is not checked by prepare() but in findByKey. A field that is not a text key is
// reported there and gives no row.
Row find(const Field<std::string>& key, std::string_view value) {
  const Name::Meaning& meaning = key.meaning();
  return Row(findByKey(meaning.table, meaning.field, value));
}

// Takes JIKEY and JAKEY fields, so rows can also be found by the address of another row that they
// hold.
Row find(const Field<int>& key, int value) {
  const Name::Meaning& meaning = key.meaning();
  return Row(findByKey(meaning.table, meaning.field, value));
}

// The size is read once, and the loop runs over positions 1 to size_; with 3 rows it ends at 4.
// table_ must stay declared before size_, which is computed from it. The iterator asks with JNONE,
// so a two-part key does not fit here.
SortedRows::SortedRows(const Name& key)
    : table_(key.meaning().table), key_(key.meaning().field), size_(DSNREC(table_)) {}

} // namespace db
