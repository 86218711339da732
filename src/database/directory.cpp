/*
 * Creates, opens and closes directories: their slot in memory, their area in the block and their
 * entry in the file header. DSDIRO picks a free slot, then either makes an empty area or reads one
 * from the file, whose contents are checked before the directory can be used. Closing empties the
 * slot and leaves the file to the functions for saving and reverting. Most steps work on the
 * current directory, so DSISDR has to come before them. After a file has gone back to its last
 * save, reopenDirectories reads its directories again.
 */
#include "database/directory.h"

#include "database/block.h"
#include "database/dates.h"
#include "database/errors.h"
#include "database/files.h"
#include "database/layout.h"
#include "support/utilities/files.h"
#include "support/utilities/packed.h"

#include <algorithm>

namespace ds {
namespace {

constexpr int defaultTables = 48;
constexpr int defaultFields = 144;
constexpr int defaultRecordWords = 16777216;
constexpr int mostRecordWords = 268435456; // an address has 28 bits for them

// Counts in 64 bits, so that large numbers from a caller or a file can be compared with the limits
// before they are cut to int.
std::int64_t areaWords(std::int64_t tables, std::int64_t fields) {
  return directoryWords + (tableWords + accessWords) * tables + fieldWords * fields;
}

// The slot of an open directory; 0 when it is not open.
int findSlot(int unit, int id) {
  for (int each = 1; each <= control(MCDIR); each++)
    if (slot(IDDIR, each) == id && id != 0 && slot(UNDIR, each) == unit) return each;
  return 0;
}

// The slot of an open directory (DSIDRL); 0 after a report.
int openSlot(int unit, int id) {
  int found = findSlot(unit, id);
  if (found == 0) DSIERR(-67, "DSIDRL", {unit, id});
  return found;
}

// A slot for a directory that is to be opened (DSIDRL). 0, or the number of the report.
int chooseSlot(int unit, int id, int status, int& chosen) {
  if (control(NODIR) >= control(MCDIR)) return DSIERR(-64, "DSIDRL", {unit, id, control(MCDIR)});
  if (findSlot(unit, id) != 0) return DSIERR(-66, "DSIDRL", {unit, id});
  if (unit > 0) {
    DatabaseFile* file = findFile(unit);
    if (!file) return DSIERR(-65, "DSIDRL", {unit});
    if (id < 1 || id > file->slots()) return DSIERR(-62, "DSIDRL", {unit, id, id, file->slots()});
    bool exists = file->slot(id).firstPage() != 0;
    if (!exists && status != JNEWRW) return DSIERR(-63, "DSIDRL", {unit, id});
    if (exists && status == JNEWRW) return DSIERR(-61, "DSIDRL", {unit, id});
  }
  // This search needs no limit: the count of open directories was below the number of slots, so
  // one is free.
  for (chosen = 1; slot(IDDIR, chosen) != 0;) chosen++;
  return 0;
}

bool within(std::int64_t value, std::int64_t least, std::int64_t most) { return value >= least && value <= most; }

// An unused table is sound. The size of a record may be negative, and abs works in 64 bits because
// the smallest int has no positive counterpart.
bool tableIsSound(int id, std::int64_t words) {
  TableWords each = table(id);
  AccessWords records = access(id);
  int fields = directory().fields();
  if (each.state() == 0) return true;
  if ((each.state() != JAPPL && !isKeyKind(each.state()) && !isDynamicKind(each.state())) ||
      !within(std::abs(std::int64_t{each.bytes()}), 4 * areaHead, 4 * words) ||
      !within(each.firstField(), 0, fields) || !within(each.firstKey(), 0, fields) || records.records() < 0 ||
      records.words() < 0 || !within(records.levels(), 0, 31))
    return false;
  if (each.state() != JAPPL) return true;
  // Its fields end, belong to it and lie within its records; the keys are as many as it says.
  int keys = 0, variable = 0, steps = 0;
  for (int at = each.firstField(); at != 0; at = field(at).next()) {
    // The count of steps ends a chain that leads back into itself: it cannot be longer than there
    // are fields.
    if (!within(at, 1, fields) || ++steps > fields) return false;
    FieldWords one = field(at);
    FieldLayout place = fieldLayout(one.kind(), one.length(), one.textLength());
    // A field must end within the record: position 3 with units of 4 bytes and a length of 4 bytes
    // needs a record of at least 16.
    if (!isFieldKind(one.kind()) || one.table() != id || one.position() < 0 ||
        std::int64_t{one.position()} * place.unit + place.bytes > std::abs(std::int64_t{each.bytes()}))
      return false;
    // The first key met in the chain must be the one that the table names as its first.
    if (isKeyKind(one.kind()) && ++keys == 1 && each.firstKey() != at) return false;
    if (isVariableKind(one.kind())) variable++;
  }
  return keys == each.keys() && variable == each.variableFields();
}

bool fieldIsSound(int id) {
  FieldWords each = field(id);
  int kind = each.kind();
  if (kind == 0) return true;
  ValueKind value = valueKind(kind);
  bool text = value == ValueKind::text || value == ValueKind::textArray;
  // Lengths are asked for only where the kind has them, and keys and dynamic fields must also name
  // an index table that exists.
  return isFieldKind(kind) && within(each.table(), 1, directory().tables()) &&
         (!isFixedArrayKind(kind) || each.length() >= 1) && (!text || kind == JCVAV || each.textLength() >= 1) &&
         (kind != JCKEY || each.textLength() <= longestTextKey) &&
         (!(isKeyKind(kind) || isDynamicKind(kind)) ||
          (within(each.keyTable(), 1, directory().tables()) && within(each.blockEntries(), 2, JMXINT / 8)));
}

// True when everything in the area of the current directory that leads somewhere leads to a place that exists.
bool areaIsSound(DatabaseFile& file, int words) {
  DirectoryWords here = directory();
  if (!within(here.top(), 0, words) || here.top() % allocationUnit != 0 || here.freeAreas() < 0 ||
      !within(here.declaredTable(), 0, here.tables()))
    return false;
  // Rounds up: with pages of 4096 words, a top of 5000 means two pages in use.
  const int pages = (here.top() + pageWords - 1) / pageWords;
  for (int at = 0; at < pages; at++)
    if (filePage(at) != noWord && !within(filePage(at), 2, file.lastPage())) return false;
  // Behind the last page in use there is nothing to lose.
  std::fill_n(&filePage(pages), words / pageWords - pages, noWord);
  // Fields go before tables, since tableIsSound follows the chains of fields and works out their
  // layout.
  for (int id = 1; id <= here.fields(); id++)
    if (!fieldIsSound(id)) return false;
  for (int id = 1; id <= here.tables(); id++)
    if (!tableIsSound(id, words)) return false;
  return true;
}

struct Place {
  int size = 0;      // words of the area
  int firstPage = 0; // in the file
};

// Enters a directory in a slot, with its area from that word of the block on, and makes it the current one.
void enterSlot(int chosen, int unit, int id, int status, const DirectoryShape& shape, int start, Place place) {
  // Null for unit 0, whose directories live in memory only. The callers make the slot current with
  // DSISDR afterwards.
  DatabaseFile* file = findFile(unit);
  slot(UNDIR, chosen) = unit;
  slot(IDDIR, chosen) = id;
  slot(DOSTA, chosen) = status;
  slot(XXUNI, chosen) = shape.secondUnit;
  slot(PMDIR, chosen) = shape.numbering;
  slot(NEDIR, chosen) = 0;
  UTPACK(title(chosen), shape.title);
  slot(CMDIR, chosen) = start;
  slot(DBDIR, chosen) = place.firstPage;
  slot(SZDDT, chosen) = place.size;
  slot(MSDIR, chosen) = shape.words;
  slot(LSTRC, chosen) = file ? file->lastPage() : 0;
  control(NODIR)++;
  beside(chosen) = OpenDirectory{};
  // A new number for each opening tells apart two directories that used the same slot one after
  // the other.
  beside(chosen).serial = ++engine.openings;
  // One more than there are tables, because table numbers start at 1.
  beside(chosen).indexes.resize(static_cast<std::size_t>(shape.tables) + 1);
  beside(chosen).changes.resize(static_cast<std::size_t>(shape.tables) + 1);
}

void leaveSlot(int closed) {
  // The memory goes back while the slot is still filled in. Once IDDIR is 0, chooseSlot can take
  // the slot again.
  DSIPFR(0, closed, 0);
  for (ControlWord array : {UNDIR, IDDIR, CMDIR, DBDIR, SZDDT, MSDIR, LSTRC}) slot(array, closed) = 0;
  control(NODIR)--;
  beside(closed) = OpenDirectory{};
}

int createDirectory(int unit, int id, int chosen, DirectoryShape& shape) {
  if (shape.tables < 1) shape.tables = defaultTables;
  if (shape.fields < 1) shape.fields = defaultFields;
  // Record words are made up to whole pages: 5000 become 8192. The sizes used go back to the
  // caller in shape.
  shape.words = shape.words < 1 ? defaultRecordWords : std::min(pagesOf(shape.words) * pageWords, mostRecordWords);
  int pages = shape.words / pageWords;
  std::int64_t size = areaWords(shape.tables, shape.fields);
  // Two tables with a word for each page follow the area in memory. The first, with the file
  // pages, also goes to the file.
  if (size + 2 * pages > control(SIZIA))
    return DSIERR(-10, "DSDIRO", {static_cast<int>(std::min<std::int64_t>(size + 2 * pages, JMXINT))});

  Place place{static_cast<int>(size), 0};
  int start = noWord;
  int memoryPages = pagesOf(place.size + 2 * pages);
  // Comes before the slot and the file are touched, so a failure here leaves nothing to undo.
  if (int status = DSIPAL(memoryPages, -chosen, -1, start)) return status;
  DatabaseFile* file = findFile(unit);
  if (file) place.firstPage = DSIFPG(*file, pagesOf(place.size + pages));

  enterSlot(chosen, unit, id, JNEWRW, shape, start, place);
  std::fill_n(&word(start), place.size, 0);
  // No page of records has a place yet, neither in the file nor in memory.
  std::fill_n(&word(start + place.size), 2 * pages, noWord);
  word(start) = shape.tables;
  word(start + 1) = shape.fields;
  DSISDR(chosen);
  directory().firstFree() = JNOADR;
  if (!file) return 0;
  putDate(directory().date(createdDate));
  for (DirectoryDate each : {unusedDate, savedDate, openedDate}) UTPACK(directory().date(each), "");
  beside(chosen).changed = true;

  // In the file it exists from now on, empty, whatever becomes of the declarations; on a full disc from the next save
  // that finds room.
  std::vector<std::int32_t> pagesOfArea(static_cast<std::size_t>(pagesOf(place.size + pages)) * pageWords, 0);
  std::copy_n(&word(start), place.size + pages, pagesOfArea.begin());
  std::vector<PageFile::Write> writes;
  for (int at = 0; at < pagesOf(place.size + pages); at++)
    writes.push_back({place.firstPage + at, &pagesOfArea[static_cast<std::size_t>(at * pageWords)], id});
  // A failed write is no failure of the call: the directory works in memory, and its entry stays
  // empty until saveFile fills it in.
  if (file->pages.write(writes) != 0) return 0;
  DatabaseFile::Slot entry = file->slot(id);
  entry.firstPage() = place.firstPage;
  entry.size() = place.size;
  entry.words() = shape.words;
  std::ranges::copy(title(chosen), entry.title());
  return 0;
}

// The caller has made sure that the unit has a file and the entry is in use. The words wanted can
// only enlarge the directory; fewer than it has are ignored.
int openDirectory(int unit, int id, int status, int chosen, DirectoryShape& shape) {
  DatabaseFile& file = *findFile(unit);
  DatabaseFile::Slot entry = file.slot(id);
  Place place{entry.size(), entry.firstPage()};
  int wanted = shape.words < 1 ? 0 : std::min(pagesOf(shape.words) * pageWords, mostRecordWords);
  shape.words = entry.words();
  shape.title = UTUNPK({entry.title(), titleWords});
  shape.tables = shape.fields = 0;
  auto unsound = [&] { return DSIERR(-16, "DSDIRO", {}, file.pages.name()); };
  // These numbers come from the file and decide how much memory is taken and which pages are read,
  // so they are checked first.
  if (!within(shape.words, pageWords, mostRecordWords) || shape.words % pageWords != 0 ||
      !within(place.size, areaWords(1, 1), control(SIZIA)) || !within(place.firstPage, 2, file.lastPage()))
    return unsound();

  int pagesBefore = shape.words / pageWords;
  bool grows = wanted > shape.words;
  if (grows) shape.words = wanted;
  int pages = shape.words / pageWords;
  int memoryPages = pagesOf(place.size + 2 * pages);
  int start = noWord;
  if (int failure = DSIPAL(memoryPages, -chosen, 1, start)) return failure;
  int failure = file.pages.read(place.firstPage, pagesOf(place.size + pagesBefore), &word(start));
  if (failure != 0) {
    // The slot has not been entered yet, so leaveSlot cannot give back this memory.
    DSIPFR(memoryPages, -chosen, start);
    return DSIERR(-13, "DSDIRO", {failure}, file.pages.name());
  }
  shape.tables = word(start);
  shape.fields = word(start + 1);
  // The area names its own numbers of tables and fields, and they must lead to exactly the size
  // that the header entry gives.
  if (shape.tables < 1 || shape.fields < 1 || areaWords(shape.tables, shape.fields) != place.size) {
    DSIPFR(memoryPages, -chosen, start);
    return unsound();
  }
  // Clears everything behind the table that was read. Growing from 100 to 150 pages leaves 300
  // words, of which the last 200 are set.
  std::fill_n(&word(start + place.size + pagesBefore), 2 * pages - pagesBefore, noWord);
  // A longer table of pages needs another place in the file.
  if (grows) place.firstPage = DSIFPG(file, pagesOf(place.size + pages));
  enterSlot(chosen, unit, id, status, shape, start, place);
  DSISDR(chosen);
  // A directory that grew must be saved, for until then the entry in the header still leads to its
  // old place.
  current().changed = grows;
  // The check reads the area through the current directory, so it cannot come before the slot is
  // entered.
  if (!areaIsSound(file, shape.words)) {
    leaveSlot(chosen);
    DSISDR(0);
    return unsound();
  }
  file.pages.forgetSideFile();
  // The declarations of this run begin with the first table.
  directory().declaredTable() = directory().declaredField() = 0;
  // Does not mark the directory as changed: opening alone causes no save, and the date goes to the
  // file with the next one.
  putDate(directory().date(openedDate));
  return 0;
}

} // namespace

int reopenDirectories(DatabaseFile& file) {
  int before = control(CCDIR), result = 0;
  for (int each = 1; each <= control(MCDIR); each++) {
    int id = slot(IDDIR, each), status = slot(DOSTA, each);
    if (id == 0 || slot(UNDIR, each) != file.unit) continue;
    // Taken from the slot before leaveSlot clears it. The old size is asked for again, so a
    // directory that grew after the save grows once more.
    DirectoryShape shape{.words = slot(MSDIR, each), .numbering = slot(PMDIR, each), .secondUnit = slot(XXUNI, each)};
    leaveSlot(each);
    // A directory made after the last save has no entry any more and stays closed.
    if (file.slot(id).firstPage() == 0) continue;
    // Opens into the same slot, so slot numbers stay valid while the serial changes. A failure
    // does not stop the others.
    if (int failure = openDirectory(file.unit, id, status, each, shape)) result = failure;
  }
  // With no current directory before is 0, and max keeps it from being used as a slot number.
  DSISDR(slot(IDDIR, std::max(before, 1)) != 0 ? before : 0);
  return result;
}

} // namespace ds

using namespace ds;

int DSDIRO(int unit, int id, int status, DirectoryShape& shape) {
  if (unit < 0) return DSIERR(-28, "DSDIRO", {unit});
  if ((status != JNEWRW && status != JOLDRW && status != JOLDR) || (unit == 0 && status != JNEWRW))
    return DSIERR(-27, "DSDIRO", {status});
  if (shape.secondUnit < 0) return DSIERR(-28, "DSDIRO", {shape.secondUnit});
  if (shape.secondUnit > 0 && (unitIsOpen(shape.secondUnit) || findFile(shape.secondUnit)))
    return DSIERR(-29, "DSDIRO", {shape.secondUnit});
  if (shape.numbering != JCOMON && shape.numbering != JPARAM) return DSIERR(-30, "DSDIRO", {shape.numbering});
  // Halved for the comparison: 268435456 words give 134217728 and still pass.
  if (status == JNEWRW && shape.words / 2 > 134217728)
    return DSIERR(-39, "DSDIRO", {shape.words, integerBytes, generationBits});

  int chosen = 0;
  if (int failure = chooseSlot(unit, id, status, chosen)) return failure;
  int before = control(CCDIR);
  int result =
      status == JNEWRW ? createDirectory(unit, id, chosen, shape) : openDirectory(unit, id, status, chosen, shape);
  // If nothing was entered in the slot, the directory that was current before the call becomes
  // current again.
  if (result != 0 && slot(IDDIR, chosen) == 0) DSISDR(before);
  return result;
}

int DSDIRU(int unit, int id, int option) {
  if (unit < 0) return DSIERR(-28, "DSDIRU", {unit});
  if (option != 0) return DSIERR(-27, "DSDIRU", {option});
  int found = openSlot(unit, id);
  int errors = slot(NEDIR, found);
  if (errors == 0) return 0;
  DSIERR(-60, "DSDIRU", {errors, unit, id});
  // Faulty declarations are not kept: the directory is closed without saving.
  DSDIRS(unit, id, 3);
  return -60;
}

int DSDIRS(int unit, int id, int option) {
  if (option < 0 || option > 5 || option == 4) return DSIERR(-27, "DSDIRS", {option});
  if (unit < 0 || (unit == 0 && option < 3)) return DSIERR(-28, "DSDIRS", {unit});
  int closed = openSlot(unit, id);
  DatabaseFile* file = findFile(unit);
  // What cannot be saved is not thrown away.
  if (option <= 2)
    if (int status = saveFile(*file, false)) return status;
  if (option == 2) return 0;

  int result = 0;
  if (option >= 3 && file)
    if (int status = file->pages.revertDirectory(id)) result = DSIERR(-14, "DSDIRS", {status}, file->pages.name());
  if (option == 5 && file) {
    DatabaseFile::Slot entry = file->slot(id);
    // A first page of 0 frees the entry. The file learns of it at the next save, for which it is
    // marked as changed.
    entry.firstPage() = entry.size() = entry.words() = 0;
    UTPACK({entry.title(), titleWords}, "");
    file->changed = true;
  }
  int before = control(CCDIR);
  leaveSlot(closed);
  // Closing the current directory leaves none current; closing another one does not move the user.
  DSISDR(before == closed ? 0 : before);
  return result;
}

DirectoryName DSCDIR() {
  // The control words lie in the block, so an empty block must be caught first. The empty name
  // stands for no directory, and DSDIRA accepts it.
  if (engine.block.empty() || control(CCDIR) < 1) return {};
  return {slot(UNDIR, control(CCDIR)), slot(IDDIR, control(CCDIR))};
}

int DSDIRA(int unit, int id) {
  // The empty name leaves the current directory as it is.
  if (unit == 0 && id == 0) return 0;
  int found = openSlot(unit, id);
  if (found == 0) return -67;
  DSISDR(found);
  return 0;
}

void restoreDirectory(DirectoryName name) {
  // Makes no report: when the directory is no longer open, findSlot gives 0 and none is current.
  if (!engine.block.empty()) DSISDR(findSlot(name.unit, name.directory));
}

// Unlike the slot, this number changes when a directory is opened again, so a holder of old
// positions can notice it.
std::int64_t directorySerial() { return engine.block.empty() || control(CCDIR) < 1 ? 0 : current().serial; }
int directorySlot() { return engine.block.empty() ? 0 : control(CCDIR); }
