/*
 * Keeps arrays of changing length for fields of records. The field itself holds a descriptor of
 * six words, and the values are in a chain of records of the table VAR, linked by VAR.POINT.
 * DEDYDT declares VAR and clears the remembered kinds, so it has to run before DEDYFD declares the
 * fields; after that, records are made and deleted by the DEDRC routines, which set up and release
 * the chains. An access reads and checks the descriptor first, then walks or extends the chain,
 * and writes the descriptor back when the chain has changed. Integers and reals share one
 * template, while texts have a piece each.
 */
#include "database/dynarray.h"

#include "database/block.h"
#include "database/directory.h"
#include "database/errors.h"
#include "database/fieldaccess.h"
#include "database/names.h"
#include "support/messages/messages.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

// The highest field number whose kind can be remembered. The array has one place more, as field
// numbers start at 1.
constexpr int mostFields = 576;
// The most numbers in one piece, and the size up to which appended values are merged into a single
// piece.
constexpr int pieceLength = 5000;

// The kinds that this run's declarations gave to fields.
std::array<int, mostFields + 1> declaredKinds = [] {
  std::array<int, mostFields + 1> kinds{};
  kinds.fill(-1);
  return kinds;
}();

// What a record holds of a dynamic array.
struct Descriptor {
  std::int32_t kind = 0;
  // JNOADR here means an empty array. table and field repeat where the values are, which lets
  // isSound compare them with VAR; last saves a walk through the chain when something is appended.
  std::int32_t first = JNOADR;
  std::int32_t table = 0;
  std::int32_t field = 0;
  std::int32_t count = 0;
  std::int32_t last = JNOADR;
};
// The descriptor goes to and from the record as plain integer words, so its members, their order
// and their number are the stored format.
static_assert(sizeof(Descriptor) == descriptorWords * sizeof(std::int32_t));

// The table VAR in each open directory.
struct PieceTable {
  // Tells for which opening of a directory the numbers below were looked up; -1 as long as
  // VAR.POINT has not been found.
  std::int64_t serial = -1;
  int table = 0;
  int next = 0;              // VAR.POINT
  std::array<int, 4> data{}; // VAR.INT, VAR.REA, VAR.DBL, VAR.CHR
};
// Indexed by directorySlot(). Growing moves the entries, so a reference from pieces() must not be
// kept across a call for a higher slot.
std::vector<PieceTable> pieceTables;

// The order must match the kinds in dataPlace and PieceTable::data: JDARD gives place 2, which is
// VAR.DBL.
constexpr std::array<std::string_view, 4> dataNames{"VAR.INT", "VAR.REA", "VAR.DBL", "VAR.CHR"};

// Which of them holds the values of a kind; -1 for other kinds.
int dataPlace(int kind) {
  constexpr std::array<int, 4> kinds{JIARD, JRARD, JDARD, JCARD};
  const auto* found = std::ranges::find(kinds, kind);
  return found == kinds.end() ? -1 : static_cast<int>(found - kinds.begin());
}

// Looks the numbers of VAR up once for each opening of a directory and returns them from the cache
// afterwards.
const PieceTable& pieces() {
  std::size_t slot = static_cast<std::size_t>(directorySlot());
  if (pieceTables.size() <= slot) pieceTables.resize(slot + 1);
  PieceTable& found = pieceTables[slot];
  // The slot alone is not enough: another directory can take it later, with other numbers for VAR.
  // The serial tells the two apart.
  if (found.serial == directorySerial()) return found;
  NamedItem next = DEDGID("VAR.POINT");
  // Without VAR.POINT the serial stays at -1, so the next call looks again instead of using an
  // incomplete entry.
  found = {.serial = next.status == 0 ? directorySerial() : -1, .table = next.table, .next = next.field};
  for (std::size_t i = 0; i < dataNames.size(); i++) {
    NamedItem data = DEDGID(dataNames[i]);
    if (data.status != 0) DSIERR(-42, "DEDYDT", {data.field});
    found.data[i] = data.field;
  }
  return found;
}

// The kind, the table and the data field must agree with VAR in the current directory: a
// descriptor of kind JIARD that names VAR.REA is refused. An array with values must also have a
// first piece.
bool isSound(const Descriptor& array) {
  int place = dataPlace(array.kind);
  if (place < 0 || array.table != pieces().table || array.field != pieces().data[static_cast<std::size_t>(place)])
    return false;
  // All pieces together hold no more words than that, and each text has a piece of its own.
  ds::AccessWords all = ds::access(pieces().table);
  return array.count >= 0 && array.count <= (array.kind == JCARD ? all.records() : all.words()) &&
         (array.count == 0 || array.first > 0);
}

// A damaged one is that of an empty array.
Descriptor readDescriptor(RecordAddress record, int field) {
  // The defaults have a kind that is not sound unless the field is read, so a read that leaves
  // them as they are ends in the branch for damage.
  Descriptor stored;
  ds::getField(record, field, {.kind = ValueKind::integerArray, .value = &stored, .room = descriptorWords});
  if (isSound(stored)) return stored;
  ds::tellDamaged(ds::field(field));
  Descriptor empty;
  // The kind is taken from the declaration, so the caller can go on and store values of the right
  // kind. The record keeps its old descriptor until something is written.
  for (DynamicField each : dynamicFields(ds::field(field).table()))
    if (each.field == field) empty.kind = each.kind;
  empty.table = pieces().table;
  if (int place = dataPlace(empty.kind); place >= 0) empty.field = pieces().data[static_cast<std::size_t>(place)];
  return empty;
}

void writeDescriptor(int table, RecordAddress record, int field, Descriptor descriptor) {
  int count = descriptorWords;
  ds::putField(table, record, field,
               {.kind = ValueKind::integerArray, .value = &descriptor, .room = descriptorWords, .count = &count});
}

// One piece of a chain: how many values it has room for, and the one behind it.
int pieceSize(RecordAddress piece, int dataField) {
  // NA1 is JNONE when the field has no array length, as for a text; its number of characters is in
  // NC1.
  FieldLengths lengths = DSFLDL(pieces().table, piece, dataField);
  return lengths.NA1 != JNONE ? lengths.NA1 : lengths.NC1;
}

// The address when a piece is there; a damaged chain ends.
RecordAddress checkedPiece(RecordAddress piece) { return DSCKAD(piece, pieces().table) ? piece : JNOADR; }

// A link that cannot be read leaves JNOADR, and one that does not lead to a record of VAR becomes
// JNOADR, so callers need just one test for the end.
RecordAddress nextPiece(RecordAddress piece) {
  std::int32_t next = JNOADR;
  ds::getField(piece, pieces().next, {.kind = ValueKind::integer, .value = &next, .room = 1});
  return checkedPiece(next);
}

// Adds an empty piece to a chain. False when there is no room, which is reported.
bool addPiece(Descriptor& chain, int length) {
  // A piece is a record with four fields of variable length, and only the one for the chain's kind
  // gets room: for 200 reals the lengths are 0, 200, 0 and 0.
  const PieceTable& table = pieces();
  std::array<VariableLength, 4> lengths;
  for (std::size_t i = 0; i < lengths.size(); i++)
    lengths[i] = {table.data[i], static_cast<int>(i) == dataPlace(chain.kind) ? length : 0};
  NewRecord piece = DSRECV(table.table, lengths);
  if (piece.status != 0) {
    message(Severity::warning, "ERROR: from DSRECV");
    return false;
  }
  std::int32_t address = piece.address;
  // The first piece of an empty chain is reached from the descriptor, any later one from the piece
  // before it. The descriptor changes only in memory here; the caller has to write it.
  if (chain.last == JNOADR) {
    chain.first = address;
  } else {
    ds::putField(table.table, chain.last, table.next, {.kind = ValueKind::integer, .value = &address, .room = 1});
  }
  chain.last = address;
  return true;
}

void releaseChain(const Descriptor& chain) {
  // Never more pieces than values: a damaged chain ends.
  int left = chain.count;
  for (RecordAddress piece = checkedPiece(chain.first); piece != JNOADR && left-- > 0;) {
    // The link has to be read before the piece is deleted, as it is part of that piece.
    RecordAddress next = nextPiece(piece);
    DSRECD(pieces().table, piece);
    piece = next;
  }
}

// Reads or writes all values of one piece.
void movePiece(int option, RecordAddress piece, const Descriptor& chain, ValueKind kind, void* values, int count) {
  // count is a number of values for arrays, but a number of characters for a text.
  FieldAccess access{.kind = kind, .value = values, .room = static_cast<std::size_t>(count), .count = &count};
  if (option == JGET) {
    ds::getField(piece, chain.field, access);
  } else {
    ds::putField(pieces().table, piece, chain.field, access);
  }
}

// What a way to append leaves: the number of values added to the chain.
template <class T>
int appendNumbers(Descriptor& chain, ValueKind kind, std::span<T> values) {
  // Cuts the values into pieces of at most pieceLength: 12,000 values give 5000, 5000 and 2000.
  // The count grows only after a piece is filled, so it fits the chain even when there is no room
  // for the next one.
  int added = 0, wanted = static_cast<int>(values.size());
  while (added < wanted) {
    int length = std::min(wanted - added, pieceLength);
    if (!addPiece(chain, length)) break;
    movePiece(JPUT, chain.last, chain, kind, &values[static_cast<std::size_t>(added)], length);
    chain.count += length;
    added += length;
  }
  return added;
}

// With a length above 0 the pieces have that size, else each has the size of its text. An empty
// text gets a piece too, which keeps the count equal to the number of pieces.
int appendTexts(Descriptor& chain, std::span<std::string> texts, int length) {
  int added = 0;
  for (std::string& text : texts) {
    int size = length > 0 ? length : static_cast<int>(text.size());
    if (!addPiece(chain, size)) break;
    movePiece(JPUT, chain.last, chain, ValueKind::text, &text, size);
    chain.count++;
    added++;
  }
  return added;
}

// Appends, or replaces what is stored once the new values have their room. append adds to the chain it is given.
template <class Append>
int extend(int option, int table, RecordAddress record, int field, Descriptor stored, int wanted, Append append) {
  // For JREPL the new chain is built beside the old one. The old pieces are released only after
  // the descriptor points to the new ones, so the record never refers to pieces that are gone; if
  // room runs out, the new pieces are released and the stored array stays. JAPP keeps what did fit
  // and returns that number.
  Descriptor chain = stored;
  if (option == JREPL) {
    chain.first = chain.last = JNOADR;
    chain.count = 0;
  }
  int added = append(chain);
  if (option == JREPL && added < wanted) {
    releaseChain(chain);
    return 0;
  }
  writeDescriptor(table, record, field, chain);
  if (option == JREPL) releaseChain(stored);
  return added;
}

// The 0 is the number of values moved, so a caller can return it directly.
int refuse(std::string_view text) {
  message(Severity::warning, text);
  return 0;
}

// What is wrong with a JPUT, nothing when it fits.
std::string_view putFault(const Descriptor& chain, int first, std::size_t count) {
  // An empty array can only be started at position 1. Otherwise the values must lie within what is
  // stored: with 100 values, 10 from position 91 fit and 11 do not. The sum has 64 bits so that it
  // cannot overflow.
  if (chain.first == JNOADR) return first == 1 ? "" : "ERROR: JPUT, Creating a new record with wrong IPOS";
  if (first < 1 || first - 1 + static_cast<std::int64_t>(count) > chain.count)
    return "ERROR: JPUT, Storing beyond the allocated area";
  return "";
}

template <class T>
int numbers(int option, int table, RecordAddress record, int field, int first, std::span<T> values, int kind,
            ValueKind valueKind, std::string_view wrongKind) {
  if (!ds::checkRecord(table, record)) return 0;
  Descriptor chain = readDescriptor(record, field);
  if (chain.kind != kind) return refuse(wrongKind);
  if (option == JPUT) {
    if (std::string_view fault = putFault(chain, first, values.size()); !fault.empty()) return refuse(fault);
    // The first JPUT into an empty array has no piece to write to, so it is carried out as an
    // append.
    if (chain.first == JNOADR) option = JAPP;
  }
  // With 4000 values stored, 500 more are merged into one piece of 4500; with 4800 the sum passes
  // 5000 and a new piece is added behind.
  if (option == JAPP && chain.count > 0 && chain.count + static_cast<std::int64_t>(values.size()) <= pieceLength) {
    // Values that come one by one end up in one piece all the same, which is read from one place.
    std::vector<T> all(static_cast<std::size_t>(chain.count));
    // Unless every old value has been read, nothing is replaced. The result counts the appended
    // values only, not those copied along.
    if (numbers<T>(JGET, table, record, field, 1, all, kind, valueKind, wrongKind) < chain.count) return 0;
    all.insert(all.end(), values.begin(), values.end());
    bool done = numbers<T>(JREPL, table, record, field, 1, all, kind, valueKind, wrongKind) > 0;
    return done ? static_cast<int>(values.size()) : 0;
  }
  if (option == JAPP || option == JREPL)
    return extend(option, table, record, field, chain, static_cast<int>(values.size()),
                  [&](Descriptor& into) { return appendNumbers(into, valueKind, values); });
  if (option != JGET && option != JPUT) return 0;

  // Only JGET can come here with a position below 1, as putFault has refused it for JPUT. The
  // request is cut to what is stored: 20 values from position 91 of 100 become 10.
  first = std::max(first, 1);
  int wanted = std::min(static_cast<int>(values.size()), chain.count - first + 1), moved = 0;
  if (chain.first == JNOADR || wanted < 1) return 0;
  // Kept between calls so that its memory is used again; there is one for each type of value.
  static std::vector<T> work;
  int start = 1; // position of the piece's first value
  for (RecordAddress piece = checkedPiece(chain.first); moved < wanted; piece = nextPiece(piece)) {
    if (piece == JNOADR || start > chain.count) {
      refuse("ERROR: REQUESTED LENGTH OF DATA IS TOO BIG");
      break;
    }
    // A size of at least 1 makes start grow with every piece, so that even a damaged chain runs
    // past chain.count and ends.
    int size = std::max(pieceSize(piece, chain.field), 1), next = first + moved;
    // Pieces that end before the wanted position are only counted. With pieces of 5000 and 20
    // values from 4991, the first piece gives 10 after a skip of 4990, and the second gives 10
    // from its start.
    if (next < start + size) {
      int skip = next - start, count = std::min(size - skip, wanted - moved);
      T* caller = &values[static_cast<std::size_t>(moved)];
      // The caller's memory is used directly when reading from the start of a piece or writing a
      // whole one. A JPUT to part of a piece goes through work, so that the values around it are
      // written back unchanged.
      if (skip == 0 && (count == size || option == JGET)) {
        movePiece(option, piece, chain, valueKind, caller, count);
      } else {
        work.resize(static_cast<std::size_t>(size));
        movePiece(JGET, piece, chain, valueKind, work.data(), size);
        if (option == JGET) {
          std::copy_n(work.begin() + skip, count, caller);
        } else {
          std::copy_n(caller, count, work.begin() + skip);
          movePiece(JPUT, piece, chain, valueKind, work.data(), size);
        }
      }
      moved += count;
    }
    start += size;
  }
  return moved;
}

} // namespace

// declaredKinds has no place for higher field numbers, so a directory with more fields is refused
// before anything is declared. The kinds of earlier declarations are forgotten here.
int DEDYDT() {
  if (directorySlot() != 0 && ds::directory().fields() > mostFields) {
    message(Severity::warning, " ERROR from dedydf, to many fields");
    UTEXIT(exitFailed);
  }
  declaredKinds.fill(-1);
  DSTAB("VAR", JINIT, " ");
  DSFLD("VAR.POINT", JAVAR, {}, " ");
  DSFLD("VAR.INT", JIARV, {}, " ");
  DSFLD("VAR.REA", JRARV, {}, " ");
  DSFLD("VAR.DBL", JDARV, {}, " ");
  DSFLD("VAR.CHR", JCVAV, {}, " ");
  return 0;
}

// To the database the field is a plain integer array with room for a descriptor; the kind of its
// values is remembered only in declaredKinds. A number above mostFields is returned but its kind
// is not kept.
int DEDYFD(std::string_view name, int kind, std::string_view description) {
  int field = DSFLD(name, JIARF, {.LAFLD = static_cast<int>(descriptorWords)}, description);
  if (field > 0 && field <= mostFields) declaredKinds[static_cast<std::size_t>(field)] = kind;
  return field;
}

// A number out of range gives -1, the same as a field that was not declared through DEDYFD.
int dynamicKind(int field) {
  return field < 1 || field > mostFields ? -1 : declaredKinds[static_cast<std::size_t>(field)];
}

namespace {

// Gives each dynamic field of a new record the descriptor of an empty array, so that later reads
// do not take whatever the record holds there for a damaged one. A record that could not be made
// is passed on with its status.
NewRecord emptyArrays(int table, NewRecord made) {
  if (made.status != 0) return made;
  for (DynamicField each : dynamicFields(table)) DEDYIF(table, each.field, made.address, each.kind);
  return made;
}

} // namespace

NewRecord DEDRCN(int table) { return emptyArrays(table, DSRECN(table)); }

NewRecord DEDRCV(int table, std::span<const VariableLength> lengths) {
  return emptyArrays(table, DSRECV(table, lengths));
}

// The chains go first: the descriptors in the record are what leads to the pieces, which would
// stay in VAR out of reach if the record were deleted before them.
void DEDRCD(int table, RecordAddress record) {
  if (!ds::checkRecord(table, record)) return;
  for (DynamicField each : dynamicFields(table)) DEDYFR(table, record, each.field);
  DSRECD(table, record);
}

// Writes an empty descriptor without looking at the one before. Pieces that the field already has
// are not released, so this is for new records; DEDYFR is the way to empty a field in use.
void DEDYIF(int table, int field, RecordAddress record, int kind) {
  int place = dataPlace(kind);
  if (place < 0) {
    MSGPUT("DEDYIF only implements JIARD,JRARD,JDARD,JCARD");
    MSGUSE(3);
    return;
  }
  if (!ds::checkRecord(table, record)) return;
  writeDescriptor(table, record, field,
                  {.kind = kind, .table = pieces().table, .field = pieces().data[static_cast<std::size_t>(place)]});
}

// Releases the pieces and leaves an empty array of the same kind, to which values can be added
// again.
void DEDYFR(int table, RecordAddress record, int field) {
  if (!ds::checkRecord(table, record)) return;
  Descriptor chain = readDescriptor(record, field);
  if (dataPlace(chain.kind) < 0) return;
  releaseChain(chain);
  chain.first = chain.last = JNOADR;
  chain.count = 0;
  writeDescriptor(table, record, field, chain);
}

int DEDYIA(int option, int table, RecordAddress record, int field, int first, std::span<std::int32_t> values) {
  return numbers(option, table, record, field, first, values, JIARD, ValueKind::integerArray,
                 "ERROR: DEDYIA can only access integer fields");
}

int DEDYAR(int option, int table, RecordAddress record, int field, int first, std::span<float> values) {
  return numbers(option, table, record, field, first, values, JRARD, ValueKind::realArray,
                 "ERROR: DEDYAR can only access REAL fields");
}

// A text has a piece of its own, so its position is the number of its piece, and reaching position
// 500 means following the chain past 499 others. A length above 0 applies to all texts; otherwise
// the size of each counts.
int DEDYAC(int option, int table, RecordAddress record, int field, int first, std::span<std::string> texts,
           int length) {
  if (option == JPUT && texts.empty()) return refuse("ERROR: JPUT, N is ZERO");
  if (!ds::checkRecord(table, record)) return 0;
  Descriptor chain = readDescriptor(record, field);
  if (chain.kind != JCARD) return refuse("ERROR: DEDYAC can only access Character fields");
  if (option == JPUT) {
    if (std::string_view fault = putFault(chain, first, texts.size()); !fault.empty()) return refuse(fault);
    if (chain.first == JNOADR) option = JAPP;
  }
  if (option == JAPP || option == JREPL)
    return extend(option, table, record, field, chain, static_cast<int>(texts.size()),
                  [&](Descriptor& into) { return appendTexts(into, texts, length); });
  if (option != JGET && option != JPUT) return 0;

  first = std::max(first, 1);
  int wanted = std::min(static_cast<int>(texts.size()), chain.count - first + 1), moved = 0;
  RecordAddress piece = checkedPiece(chain.first);
  for (int at = 1; moved < wanted; at++, piece = nextPiece(piece)) {
    if (piece == JNOADR) {
      refuse("ERROR: REQUESTED LENGTH OF DATA IS TO BIG");
      break;
    }
    if (at < first) continue;
    std::string& text = texts[static_cast<std::size_t>(moved)];
    int size = pieceSize(piece, chain.field);
    int needed = length > 0 ? length : static_cast<int>(text.size());
    // JPUT writes into the piece as it is and cannot enlarge it: 14 characters do not go into a
    // piece of 12, while 10 do. Texts before the one refused stay written and are counted in the
    // result.
    if (option == JPUT && size < needed) {
      refuse("ERROR: JPUT, An entry in the array has wrong length");
      break;
    }
    // Only a given length limits reading: a piece of 12 is refused for a length of 10, but read in
    // full for a length of 0.
    if (option == JGET && length > 0 && size > length) {
      refuse("ERROR: JGET, An entry in the array is too short");
      break;
    }
    movePiece(option, piece, chain, ValueKind::text, &text, size);
    moved++;
  }
  return moved;
}

// The result is 0 for an empty array and also for a record that checkRecord refuses.
int DEDYLN(int table, RecordAddress record, int field) {
  return ds::checkRecord(table, record) ? readDescriptor(record, field).count : 0;
}

// For a dynamic field the stored length would be that of the descriptor, so the number of values
// is given instead; other fields go to DSFLDL.
FieldLengths DEDFLN(int table, RecordAddress record, int field) {
  bool dynamic = std::ranges::find(dynamicFields(table), field, &DynamicField::field) != dynamicFields(table).end();
  if (!dynamic) return DSFLDL(table, record, field);
  FieldLengths lengths;
  if (!ds::checkRecord(table, record)) return lengths;
  Descriptor chain = readDescriptor(record, field);
  lengths.NA1 = chain.count;
  // -1 marks an array that has no piece yet.
  lengths.NA2 = chain.first == JNOADR ? -1 : chain.count;
  return lengths;
}
