/*
 * Builds or compares the directory's tables and fields as a program declares them. DSTAB finds or
 * creates a table and makes it the declared one; the DSFLD calls that follow hang their fields on
 * it, so the table has to come first. Both use findPlace to pick a slot, then compare with what is
 * there or fill a free one. What passes from call to call lies in the directory itself:
 * declaredTable, declaredField and the error count NEDIR. DSICTB and DSICFL check numbers, and
 * DSFLDL gives the lengths of a field in one record.
 */
#include "database/schema.h"

#include "database/block.h"
#include "database/errors.h"
#include "database/fieldaccess.h"
#include "database/layout.h"
#include "database/records.h"
#include "support/utilities/packed.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace ds {
namespace {

using PackedName = std::array<std::int32_t, 4>;

// Four words have room for 16 characters. Names are stored and compared in this packed form only.
PackedName packName(std::string_view name) {
  PackedName packed;
  UTPACK(packed, name);
  return packed;
}

bool sameName(std::span<const std::int32_t> stored, const PackedName& name) {
  return std::ranges::equal(stored, name);
}

// Reports an error in a declaration and counts it.
void complain(int number, std::string_view routine, std::initializer_list<int> values, std::string_view text = "") {
  DSIERR(number, routine, values, text);
  slot(NEDIR, control(CCDIR))++;
}

// What the caller numbers himself is checked against the state in which the directory was opened.
int numberingMode() {
  // The result is a mode of DSICTB and DSICFL: with JNEWRW the number must still be free, with
  // JOLDRW it need only be in range, with JOLDR it must be declared.
  switch (slot(DOSTA, control(CCDIR))) {
  case JNEWRW: return 4;
  case JOLDRW: return 3;
  case JOLDR: return 2;
  default: return DSIERR(-2, "DSTAB");
  }
}

bool callerNumbers() { return slot(PMDIR, control(CCDIR)) == JPARAM; }

// Words that are written only when they differ, so that declaring again what is there changes nothing.
void store(std::span<std::int32_t> words, std::string_view text) {
  // words may have at most 18 elements, since first() takes that many out of packed.
  std::array<std::int32_t, 18> packed;
  std::span<std::int32_t> fresh = std::span(packed).first(words.size());
  UTPACK(fresh, text);
  if (std::ranges::equal(words, fresh)) return;
  std::ranges::copy(fresh, words.begin());
  current().changed = true;
}

// Where a declaration goes: a slot that has it already, or a new one.
struct Place {
  int id = 0; // 0 there is none
  bool exists = false;
};

// state tells whether a slot is in use, name its name.
template <class InUse, class NameOf>
Place findPlace(int given, int slots, const PackedName& name, InUse inUse, NameOf nameOf) {
  // A given number is taken without a search by name, so the caller checks its range before and
  // compares the name afterwards.
  if (given != 0) return {given, inUse(given)};
  int free = 0;
  // The search goes on past a free slot, since the name may stand behind it. With A in slot 1,
  // slot 2 free and B in slot 3, B gives 3 and exists, C gives 2 and does not. When all slots have
  // other names, free stays 0.
  for (int at = 1; at <= slots; at++) {
    if (!inUse(at)) {
      if (free == 0) free = at;
    } else if (sameName(nameOf(at), name)) {
      return {at, true};
    }
  }
  return {free, false};
}

Place findTable(int given, const PackedName& name) {
  return findPlace(
      given, directory().tables(), name, [](int at) { return table(at).state() != 0; },
      [](int at) { return table(at).name(); });
}

// orders is reset together with the addresses, so makeKeyTable sets its own value only after this
// call.
void clearAccess(int id) {
  AccessWords words = access(id);
  words.first() = words.last() = words.orders() = words.root() = words.reverseRoot() = JNOADR;
}

// The smallest record of the directory: no smaller space is left over when space is given out.
void countSmallest() {
  // DSTAB calls this before it replaces declaredTable, so the table measured is the previous one,
  // with its fields in place.
  DirectoryWords here = directory();
  if (here.declaredTable() == 0) {
    here.smallest() = areaHead + areaTail;
    return;
  }
  int words = recordWords(table(here.declaredTable()).bytes());
  words += words % allocationUnit;
  // areaHead + areaTail stands for nothing measured so far: the first size replaces it, later ones
  // can only lower it. Sizes 20, 12 and 30 leave 12.
  here.smallest() = here.smallest() == areaHead + areaTail ? words : std::min(here.smallest(), words);
}

// The arguments of DSFLD that do not fit the kind.
void checkShape(int kind, const FieldShape& shape, int id) {
  // Each mismatch is counted by itself, so one declaration can raise NEDIR several times.
  if (!isFieldKind(kind)) complain(-45, "DSFLD ", {kind, id});
  if (!isKeyKind(kind) && !isDynamicKind(kind)) {
    if (shape.IKTAB != JNONE) complain(-47, "DSFLD ", {shape.IKTAB, id});
    if (shape.LBLCK != JNONE) complain(-48, "DSFLD ", {shape.LBLCK, id});
  } else {
    // DSICTB reports the error itself, so only the count is raised here; complain would report it
    // twice.
    if (callerNumbers() && DSICTB(numberingMode(), shape.IKTAB) != 0) slot(NEDIR, control(CCDIR))++;
    if (shape.LBLCK < 2) complain(-46, "DSFLD ", {shape.LBLCK, id});
  }
  if (!isFixedArrayKind(kind)) {
    if (shape.LAFLD != JNONE) complain(-50, "DSFLD ", {shape.LAFLD, id});
  } else if (shape.LAFLD < 1) {
    complain(-49, "DSFLD ", {shape.LAFLD, id});
  }
  if (kind == JCKEY && (shape.LSFLD < 1 || shape.LSFLD > longestTextKey))
    complain(-51, "DSFLD ", {shape.LSFLD, longestTextKey, id});
  if (kind != JCVAF && kind != JCAFF && kind != JCAVF && kind != JCKEY) {
    if (shape.LSFLD != JNONE) complain(-53, "DSFLD ", {shape.LSFLD, id});
  } else if (shape.LSFLD < 1) {
    complain(-52, "DSFLD ", {shape.LSFLD, id});
  }
}

// Puts a new field behind the others of its table, in the list and in the record.
void placeField(int id, int kind, const FieldShape& shape) {
  // The places in the list and in the record are found separately. The field is linked in directly
  // after declaredField, which may be in the middle of an existing list, while its bytes go to the
  // end of the record, so earlier fields keep their positions.
  DirectoryWords here = directory();
  FieldWords each = field(id);
  TableWords owner = table(here.declaredTable());
  each.kind() = kind;
  // In a table that exists it follows the last field, also when none of them has been declared again yet.
  int before = here.declaredField();
  // In a table without fields DSFLD has already entered id as firstField. Walking from there would
  // make the field its own predecessor.
  if (before == 0 && owner.firstField() != id)
    for (int at = owner.firstField(); at != 0; at = field(at).next()) before = at;
  each.previous() = before;
  each.next() = before == 0 ? 0 : field(before).next();
  if (each.next() != 0) field(each.next()).previous() = id;
  if (before != 0) field(before).next() = id;
  each.table() = here.declaredTable();
  each.length() = shape.LAFLD;
  each.textLength() = shape.LSFLD;

  FieldLayout place = fieldLayout(kind, shape.LAFLD, shape.LSFLD);
  // A negative length marks a record with a variable field. Once set the mark stays, so the sign
  // is taken off for the sum and put back at the end.
  bool varies = owner.bytes() < 0 || isVariableKind(kind);
  int length = std::abs(owner.bytes());
  // Rounds up to the unit of the field, because position counts units, not bytes. A length of 18
  // with a unit of 4 becomes 20, position 5; a length of 20 stays, thanks to the outer remainder.
  length += (place.unit - length % place.unit) % place.unit;
  each.position() = length / place.unit;
  // A field that is too large is cut so that the sum stops at JMXINT - 16 instead of overflowing.
  length += static_cast<int>(std::min<std::int64_t>(place.bytes, JMXINT - length - 16));
  owner.bytes() = varies ? -length : length;
  if (isVariableKind(kind)) owner.variableFields()++;
}

// The table that holds the index of a new key field, which has its name. 0 when there is no room.
int makeKeyTable(int id, std::string_view name, int kind, int given) {
  // A given of 0 lets findTable look for the name or a free slot; another number is the slot
  // itself.
  if (given < 0 || given > directory().tables()) {
    complain(-31, "DSFLD ", {given, directory().tables()});
    return 0;
  }
  PackedName packed = packName(name);
  Place place = findTable(given, packed);
  if (place.id == 0) {
    complain(-31, "DSFLD ", {directory().tables() + 1, directory().tables()});
    return 0;
  }
  // An index table that is there already is reported and then used as it stands, without being set
  // up again.
  if (place.exists && given != 0) complain(-32, "DSFLD ", {place.id});
  if (place.exists && given == 0) complain(-54, "DSFLD ", {place.id, 0, id}, "NMTAB of IKTAB");
  if (place.exists) return place.id;
  TableWords words = table(place.id);
  words.option() = JNONE;
  // The state is the kind of the key and not JAPPL, so DSTAB reports an attempt to declare this
  // table as one of the program's own.
  words.state() = kind;
  words.bytes() = 4 * areaHead;
  words.firstField() = id;
  std::ranges::copy(packed, words.name().begin());
  clearAccess(place.id);
  access(place.id).orders() = isTwoPartKey(kind) ? 3 : 1;
  return place.id;
}

// Compares a declaration with the field that exists.
void compareField(int id, std::string_view name, int kind, FieldShape shape) {
  FieldWords each = field(id);
  auto compare = [&](int fresh, int stored, std::string_view what) {
    if (fresh != stored) complain(-54, "DSFLD ", {fresh, stored, id}, what);
  };
  compare(kind, each.kind(), "KDFLD");
  compare(directory().declaredTable(), each.table(), "IDTBC");
  compare(shape.LAFLD, each.length(), "LAFLD");
  compare(shape.LSFLD, each.textLength(), "LSFLD");
  if (isKeyKind(kind) || isDynamicKind(kind)) {
    // shape is a copy, so a number that the program left open can be filled in from the directory.
    // The name of that table is compared all the same, after its range has been tested.
    if (!callerNumbers() && shape.IKTAB <= 0) shape.IKTAB = each.keyTable();
    if (shape.IKTAB < 1 || shape.IKTAB > directory().tables() || !sameName(table(shape.IKTAB).name(), packName(name)))
      complain(-54, "DSFLD ", {shape.IKTAB, 0, id}, "NMTAB of IKTAB");
  }
  compare(shape.IKTAB, each.keyTable(), "IKTAB");
  compare(shape.LBLCK, each.blockEntries(), "LBLCK");
}

} // namespace
} // namespace ds

using namespace ds;

int DSTAB(std::string_view name, int option, std::string_view description, int id) {
  if (control(CCDIR) < 1) return DSIERR(-71, "DSTAB "), 0;
  // DSICTB has reported the error, so only the count is raised. Only a number out of range ends
  // the call; otherwise the declaration goes on and is compared as well.
  if (callerNumbers() && DSICTB(numberingMode(), id) != 0) {
    slot(NEDIR, control(CCDIR))++;
    if (id < 1 || id > directory().tables()) return 0;
  }
  if (option != JINIT && option != JNONE) complain(-34, "DSTAB ", {option, id});

  PackedName packed = packName(name);
  if (!callerNumbers() && (id < 0 || id > directory().tables())) {
    complain(-31, "DSTAB ", {id, directory().tables()});
    return 0;
  }
  Place place = findTable(id, packed);
  if (place.id == 0) {
    complain(-31, "DSTAB ", {directory().tables() + 1, directory().tables()});
    return 0;
  }
  id = place.id;
  // The names can differ only when the number was given, as findTable otherwise went by the name.
  if (place.exists && !sameName(table(id).name(), packed)) complain(-54, "DSTAB ", {0, 0, id}, "NMTAB of IKTAB");

  countSmallest();
  directory().declaredTable() = id;
  TableWords words = table(id);
  directory().declaredField() = 0;
  if (place.exists) {
    if (words.option() != option) complain(-34, "DSTAB ", {option, id});
    if (words.state() != JAPPL) complain(-35, "DSTAB ", {JAPPL, words.state(), id}, "ICODE");
  } else {
    // An empty record already has its head, here counted in bytes, so the first field is laid out
    // behind it.
    words.bytes() = 4 * areaHead;
    words.option() = option;
    words.state() = JAPPL;
    std::ranges::copy(packed, words.name().begin());
    clearAccess(id);
    current().changed = true;
  }
  // Another description is no error: it replaces the stored one, also in a table that exists.
  // DSFLD returns before this step when the field exists.
  store(words.description(), description);
  return id;
}

int DSFLD(std::string_view name, int kind, const FieldShape& given, std::string_view description, int id) {
  if (control(CCDIR) < 1) return DSIERR(-71, "DSFLD "), 0;
  DirectoryWords here = directory();
  if (callerNumbers()) {
    if (DSICFL(numberingMode(), id) != 0) slot(NEDIR, control(CCDIR))++;
    if (id < 1 || id > here.fields()) return 0;
  } else if (here.declaredTable() == 0) {
    complain(-44, "DSFLD ", {});
  } else if (id < 0 || id > here.fields()) {
    complain(-55, "DSFLD ", {id, here.fields()});
    return 0;
  }
  // A missing table has been reported by complain above or, in modes 3 and 4, by DSICFL.
  if (here.declaredTable() == 0) return 0;

  FieldShape shape = given;
  bool indexed = isKeyKind(kind) || isDynamicKind(kind);
  // JNONE means that no number was given; 0 makes makeKeyTable look for a slot and compareField
  // take the stored number.
  if (indexed && !callerNumbers() && shape.IKTAB == JNONE) shape.IKTAB = 0;
  int errors = slot(NEDIR, control(CCDIR));
  checkShape(kind, shape, id);
  bool sound = slot(NEDIR, control(CCDIR)) == errors;

  PackedName packed = packName(name);
  Place place = findPlace(
      id, here.fields(), packed, [](int at) { return field(at).kind() != 0; },
      [](int at) { return field(at).name(); });
  if (place.id == 0) {
    complain(-55, "DSFLD ", {here.fields() + 1, here.fields()});
    return 0;
  }
  id = place.id;
  // An existing field is compared even if its shape is faulty, and becomes declaredField so that a
  // new field after it is linked in behind it.
  if (place.exists) {
    if (!sameName(field(id).name(), packed)) complain(-54, "DSFLD ", {0, 0, id}, "NMFLD of IDFLD");
    here.declaredField() = id;
    compareField(id, name, kind, shape);
    return id;
  }

  // Records that exist have no room for it.
  if (access(here.declaredTable()).records() > 0) {
    complain(-57, "DSFLD ", {id});
    return 0;
  }
  // A field that cannot be what it should takes no place: the directory is closed when its declarations end.
  if (!sound) return 0;
  // The index table comes first, so that a lack of room ends the call before anything of the field
  // is written.
  if (indexed) {
    shape.IKTAB = makeKeyTable(id, name, kind, shape.IKTAB);
    if (shape.IKTAB == 0) return 0;
  }
  TableWords owner = table(here.declaredTable());
  if (owner.firstField() == 0) owner.firstField() = id;
  placeField(id, kind, shape);
  FieldWords each = field(id);
  each.keyTable() = shape.IKTAB;
  each.blockEntries() = shape.LBLCK;
  std::ranges::copy(packed, each.name().begin());
  store(each.description(), description);
  // Dynamic arrays have an index table too but are not counted as keys. firstKey is set once, when
  // the old count was 0.
  if (isKeyKind(kind) && owner.keys()++ == 0) owner.firstKey() = id;
  here.declaredField() = id;
  current().changed = true;
  return id;
}

int DSICTB(int mode, int id) {
  if (control(CCDIR) < 1) return DSIERR(-71, "DSICTB");
  // The range comes first, so table() is asked only about numbers that have a slot. Mode 1 has
  // error numbers of its own, -36 and -37.
  if (id < 1 || id > directory().tables()) return DSIERR(mode == 1 ? -36 : -31, "DSICTB", {id, directory().tables()});
  bool declared = table(id).state() != 0;
  if (mode < 1 || mode > 4) return DSIERR(-2, "DSICTB");
  if (mode <= 2 && !declared) return DSIERR(mode == 1 ? -37 : -33, "DSICTB", {id});
  if (mode == 4 && declared) return DSIERR(-32, "DSICTB", {id});
  return 0;
}

int DSICFL(int mode, int id) {
  if (control(CCDIR) < 1) return DSIERR(-71, "DSICFL");
  if (id < 1 || id > directory().fields()) return DSIERR(mode == 1 ? -41 : -55, "DSICFL", {id, directory().fields()});
  bool declared = field(id).kind() != 0;
  if (mode < 1 || mode > 4) return DSIERR(-2, "DSICFL");
  if (mode <= 2 && !declared) return DSIERR(mode == 1 ? -42 : -57, "DSICFL", {id});
  if (mode == 4 && declared) return DSIERR(-56, "DSICFL", {id});
  // Asked last, so in mode 4 a number that is taken gives -56 even when no table is being
  // declared.
  if (mode >= 3 && directory().declaredTable() == 0) return DSIERR(-44, "DSICFL");
  return 0;
}

FieldLengths DSFLDL(int tableId, RecordAddress record, int id) {
  // The checks grow with the level: above 1 the record address is checked, at 5 the two numbers as
  // well.
  if (checkLevel() == 5) {
    DSICTB(1, tableId);
    DSICFL(1, id);
  }
  if (checkLevel() > 1) DSICAD(tableId, record);
  FieldWords each = field(id);
  int kind = each.kind();
  FieldLengths result;
  if (isFixedArrayKind(kind)) {
    result.NA1 = result.NA2 = each.length();
    if (kind == JCAFF) result.NC1 = result.NC2 = each.textLength();
  } else if (isVariableKind(kind)) {
    // For JCVAV the lengths kept with the record are those of a text, for the other variable kinds
    // those of an array; the conditional picks the member to assign to.
    VariableData data = variableData(liveArea(record), each);
    (kind == JCVAV ? result.NC1 : result.NA1) = data.room;
    (kind == JCVAV ? result.NC2 : result.NA2) = data.used;
    if (kind == JCAVF) result.NC1 = result.NC2 = each.textLength();
  } else if (kind == JCVAF || kind == JCKEY) {
    result.NC1 = result.NC2 = each.textLength();
  } else if (isDynamicKind(kind)) {
    DSIERR(-110, "DSFLDL", {kind, id});
  } else if (!isFieldKind(kind)) {
    DSIERR(-2, "DSFLDL");
  }
  return result;
}
