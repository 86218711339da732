/*
 * Opens, saves and closes database files, and takes a broken command back to the last save. An
 * opened file joins the list that the functions here share once its header has passed its checks.
 * Saving brings the indexes up to date, gathers changed record pages, directory areas and the
 * header into one list of writes, and commits them; the marks for changes are cleared after that.
 * Closing drops the directories of the file before the file leaves the list. runWhole and runSaved
 * depend on saves being held back while a command runs, so that the last save is the state from
 * before it.
 */
#include "database/dbfile.h"

#include "base/numbers.h"
#include "database/block.h"
#include "database/dates.h"
#include "database/directory.h"
#include "database/errors.h"
#include "database/files.h"
#include "database/keyindex.h"
#include "support/messages/messages.h"
#include "support/utilities/files.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <array>
#include <memory>
#include <stdexcept>
#include <utility>

namespace ds {
namespace {

// Owns the open files. The objects stay at their addresses when the list grows, so a pointer from
// findFile holds until closeFile erases its file.
std::vector<std::unique_ptr<DatabaseFile>> files;

// The first 26 words of a header, in the order of the file format. openNew adds the number of
// slots and the last page; openOld compares the sizes from index 10 on with these.
constexpr std::array<std::int32_t, 26> newHeader{codeWord,
                                                 engineVersion,
                                                 headerWords,
                                                 slotWords,
                                                 1,
                                                 0,
                                                 pageWords,
                                                 0,
                                                 0,
                                                 0,
                                                 integerBytes,
                                                 realBytes,
                                                 doubleBytes,
                                                 allocationUnit,
                                                 generationBits,
                                                 pageWords,
                                                 directoryWords,
                                                 nameLength,
                                                 descriptionLength,
                                                 tableWords,
                                                 nameLength,
                                                 descriptionLength,
                                                 fieldWords,
                                                 accessWords,
                                                 areaHead,
                                                 areaTail};

// Rounds up to whole pages. With 28 words of header and 23 a slot, 176 slots take 4076 words and
// one page, 177 slots take 4099 words and two.
int headerPages(int slots) { return (headerWords - 1 + slotWords * slots) / pageWords + 1; }

std::string unitText(int unit) { return "FORTRAN UNIT " + integerField(unit, 3); }

// Adds a stretch of whole pages to what is to be written.
void addPages(std::vector<PageFile::Write>& writes, int firstPage, const std::int32_t* words, int count,
              int directory) {
  // The list gets addresses into the caller's words, so that memory must stay where it is until
  // the writing is done.
  for (int i = 0; i < count; i++) writes.push_back({firstPage + i, words + i * pageWords, directory});
}

// Where a gathered run begins in memory, kept so that its mark can be reset once the writing has
// succeeded.
struct Run {
  int memoryPage;
  int directorySlot;
};

// The changed runs of record pages of a file, added to what is to be written.
std::vector<Run> addChangedRuns(DatabaseFile& file, std::vector<PageFile::Write>& writes) {
  std::vector<Run> runs;
  for (int at = 0; at < engine.neverUsed; at++) {
    int owner = page(ALPAG, at);
    // A page counts here when it has an owner, is in use by TMPAG and carries the mark -1 for
    // changed, and when its owner belongs to this file.
    if (owner <= 0 || page(TMPAG, at) <= 0 || page(CDPAG, at) != -1 || slot(UNDIR, owner) != file.unit) continue;
    // The table of file pages lies directly behind the directory's area, with one word for each
    // logical page. Words of the block count from 1, so memory page 0 starts at word 1.
    int filePages = slot(CMDIR, owner) + slot(SZDDT, owner);
    int inFile = word(filePages + engine.logicalPage[static_cast<std::size_t>(at)]);
    addPages(writes, inFile, &word(at * pageWords + 1), runLength(at), slot(IDDIR, owner));
    runs.push_back({at, owner});
  }
  return runs;
}

// Two states have reports of their own, which name the file concerned. The rest become -14, with
// the state itself as a detail of the report.
int writeFailure(DatabaseFile& file, int status) {
  if (status == PageFile::sideFileInTheWay) return DSIERR(status, "DSIPWR", {}, file.pages.undoName());
  if (status == PageFile::fileGone) return DSIERR(status, "DSIPWR", {}, file.pages.name());
  return DSIERR(-14, "DSIPWR", {status}, file.pages.name());
}

// Brings the indexes of directories up to date. False when there is neither memory nor disc for it.
bool finishIndexes(const std::vector<int>& slots) {
  int before = control(CCDIR);
  bool done = true;
  // The index functions work on the current directory, so each one is made current in turn, and
  // the one from before is set again at the end.
  auto forEach = [&](void (*action)()) {
    for (int each : slots) {
      DSISDR(each);
      action();
    }
  };
  engine.maySkip = true;
  try {
    forEach(writeIndexes);
  } catch (const TransferFailed&) {
    done = false;
  }
  engine.maySkip = false;
  // Trimming waits until the indexes of all these directories are written. After a failed transfer
  // none is trimmed.
  if (done) forEach(trimIndexes);
  DSISDR(before);
  return done;
}

// Opens an existing file and reads its header. 0, or the number of the report.
int openOld(DatabaseFile& file, std::string_view name) {
  int opened = file.pages.openExisting(name);
  if (opened == PageFile::sideFileMissing || opened == PageFile::sideFileDamaged)
    return DSIERR(opened, "DSIFOP", {}, file.pages.name());
  if (opened == PageFile::sideFileInTheWay) return DSIERR(opened, "DSIFOP", {}, file.pages.undoName());
  if (opened != 0) return DSIERR(-11, "DSIFOP", {opened}, name);
  // One page is enough for the checks. How many pages the whole header takes follows from its
  // number of slots, which is not to be relied on before them.
  file.header.resize(pageWords);
  if (int status = file.pages.read(1, 1, file.header.data())) return DSIERR(-13, "DSDBFO", {status}, name);
  std::vector<std::int32_t>& header = file.header;
  if (header[headerMark] != codeWord) return DSIERR(-16, "DSDBFO", {}, name);
  if (header[headerVersion] < oldestVersion)
    return DSIERR(-17, "DSDBFO", {header[headerVersion], engineVersion}, name);
  const std::int32_t* sizes = &header[10];
  if (!std::equal(sizes, sizes + 6, &newHeader[10]))
    return DSIERR(-18, "DSDBFO",
                  {sizes[0], sizes[1], sizes[2], sizes[3], sizes[4], sizes[5], newHeader[10], newHeader[11],
                   newHeader[12], newHeader[13], newHeader[14], newHeader[15]},
                  name);

  // Everything below relies on these sizes, and on a file that holds the pages that it speaks of.
  int slots = file.slots();
  // The limit on slots keeps slotWords * slots below half of JMXINT, so headerPages cannot
  // overflow with a number that came from the file.
  if (header[headerSize] != headerWords || header[headerSlotSize] != slotWords ||
      !std::equal(&header[16], &header[26], &newHeader[16]) || slots < 1 || slots > JMXINT / (2 * slotWords))
    return DSIERR(-16, "DSDBFO", {}, name);
  if (file.lastPage() < headerPages(slots) || file.lastPage() > file.pages.pages())
    return DSIERR(-13, "DSDBFO", {-1}, name);
  header.resize(static_cast<std::size_t>(headerPages(slots)) * pageWords);
  if (int status = file.pages.read(1, headerPages(slots), header.data()))
    return DSIERR(-13, "DSDBFO", {status}, name);

  int result = 0;
  // Unequal counts are reported but do not end the opening: -19 is kept as the result while the
  // file is taken into use.
  if (header[headerOpened] != header[headerClosed]) {
    result = DSIERR(-19, "DSDBFO", {header[headerOpened], header[headerClosed]}, name);
    // Pages behind the last one that the header knows may belong to a directory, unless the file has had a side file.
    if (header[sideFileWord] == 0 && file.pages.pages() > file.lastPage()) {
      // Counting these pages as used makes DSIFPG hand out new ones behind them instead of over
      // them.
      header[headerLastPage] = file.pages.pages();
      file.changed = true;
    }
  }
  // The count goes to the file at once. From 3 and 3 it becomes 4 opened and 3 closed, and only an
  // orderly closing makes that 4 and 4; otherwise the next opening finds the difference.
  header[headerOpened]++;
  int status = file.pages.writeHeader(headerOpened, {&header[headerOpened], 1});
  return status != 0 ? writeFailure(file, status) : result;
}

int openNew(DatabaseFile& file, std::string_view name, bool scratch, int slots) {
  int status = scratch ? file.pages.openScratch() : file.pages.create(name);
  if (status != 0) return DSIERR(-11, "DSIFOP", {status}, name);
  int pages = headerPages(slots);
  // The zeros matter: a slot whose first page is 0 is free. The copied header says opened once and
  // closed never, so a new file also needs its closing.
  file.header.assign(static_cast<std::size_t>(pages) * pageWords, 0);
  std::ranges::copy(newHeader, file.header.begin());
  file.header[headerSlots] = slots;
  file.header[headerLastPage] = pages;
  std::vector<PageFile::Write> writes;
  addPages(writes, 1, file.header.data(), pages, 0);
  status = file.pages.write(writes);
  return status == 0 ? 0 : writeFailure(file, status);
}

} // namespace

// Directories count from 1: slot 1 starts at index 28, slot 2 at 51. The range is not checked
// here, and the result points into the header, so it must not be kept across a resize.
DatabaseFile::Slot DatabaseFile::slot(int directory) {
  return {&header[static_cast<std::size_t>(headerWords + slotWords * (directory - 1))]};
}

DatabaseFile* findFile(int unit) {
  auto found = std::ranges::find(files, unit, [](const auto& file) { return file->unit; });
  return found == files.end() ? nullptr : found->get();
}

// For directories with a file only. One on unit 0 has none, and findFile would give null for it.
DatabaseFile& fileOf(int directorySlot) { return *findFile(slot(UNDIR, directorySlot)); }

void forgetFiles() { files.clear(); }

// Takes pages at the end of the file: with 10 as the last page, a call for 3 returns 11 and leaves
// 13. The open directories of the file are told the new last page, and the change mark gets the
// header saved.
int DSIFPG(DatabaseFile& file, int pages) {
  int firstPage = file.lastPage() + 1;
  file.header[headerLastPage] += pages;
  file.pages.reserve(file.lastPage());
  file.changed = true;
  for (int each = 1; each <= control(MCDIR); each++)
    if (slot(IDDIR, each) != 0 && slot(UNDIR, each) == file.unit) slot(LSTRC, each) = file.lastPage();
  return firstPage;
}

// Writes record pages between saves, to make memory free. There is no commit and neither header
// nor areas are written, so the last save stays the state to which the file goes back.
int writeChangedPages(DatabaseFile& file) {
  std::vector<PageFile::Write> writes;
  std::vector<Run> runs = addChangedRuns(file, writes);
  int status = file.pages.write(writes);
  // They may leave memory now: a full network drive tells late, and once only, that it has lost them.
  if (status == 0) status = file.pages.sync();
  if (status != 0) return writeFailure(file, status);
  // Reset only after the sync; after a failure the pages still count as changed and are written
  // again by a later call.
  for (Run run : runs) page(CDPAG, run.memoryPage) = 1;
  return 0;
}

int saveFile(DatabaseFile& file, bool closing) {
  // A closing is a change in itself, because the header must get its new count. Pages that were
  // written but not yet committed count too.
  bool changed = closing || file.changed || file.pages.unsaved();
  std::vector<int> slots;
  for (int each = 1; each <= control(MCDIR); each++) {
    if (slot(IDDIR, each) == 0 || slot(UNDIR, each) != file.unit) continue;
    changed = changed || beside(each).changed;
    slots.push_back(each);
  }
  if (!changed) return 0;
  engine.driveIsFull = false;
  // This comes before the changed runs are gathered, so that record pages which the indexes change
  // are among them.
  if (!finishIndexes(slots)) return -14; // which has been told

  std::vector<PageFile::Write> writes;
  std::vector<Run> runs = addChangedRuns(file, writes);

  // The area of a directory, with its table of file pages behind it, ends inside a page: what follows in memory is
  // not for the file.
  std::vector<std::vector<std::int32_t>> ends;
  // Holds the padded last pages until the write is over, since the list has only their addresses.
  ends.reserve(slots.size());
  for (int each : slots) {
    // The date lies in the area, so it must be set before the last part of the area is copied
    // below.
    if (closing || beside(each).changed) putDate(directoryOf(each).date(savedDate));
    // The table has one word for each page of records. An area of 5000 words with 409600 words for
    // records gives 5100: one whole page, and 1004 words that go into a page filled up with zeros.
    int words = slot(SZDDT, each) + slot(MSDIR, each) / pageWords;
    const std::int32_t* start = &word(slot(CMDIR, each));
    int whole = words / pageWords, rest = words % pageWords;
    addPages(writes, slot(DBDIR, each), start, whole, slot(IDDIR, each));
    if (rest > 0) {
      std::vector<std::int32_t>& end = ends.emplace_back(pageWords, 0);
      std::copy_n(start + whole * pageWords, rest, end.begin());
      addPages(writes, slot(DBDIR, each) + whole, end.data(), 1, slot(IDDIR, each));
    }
    // The header entry is filled in at each save. A new directory whose first write failed gets
    // its entry here and so comes to exist in the file.
    DatabaseFile::Slot entry = file.slot(slot(IDDIR, each));
    entry.firstPage() = slot(DBDIR, each);
    entry.size() = slot(SZDDT, each);
    entry.words() = slot(MSDIR, each);
    std::ranges::copy(title(each), entry.title());
  }

  // In order, every opening has its closing, also after runs that had none.
  std::int32_t closedBefore = file.header[headerClosed];
  // Set equal, not counted up: 5 opened and 3 closed become 5 and 5.
  if (closing) file.header[headerClosed] = file.header[headerOpened];
  addPages(writes, 1, file.header.data(), static_cast<int>(file.header.size()) / pageWords, 0);

  std::ranges::sort(writes, {}, &PageFile::Write::page);
  int status = file.pages.write(writes);
  if (status == 0) status = file.pages.commit(file.lastPage());
  if (status != 0) {
    // The file is still open after a failure, so its closing must not stay counted in memory. The
    // change marks are left as they are, and the next save tries everything again.
    file.header[headerClosed] = closedBefore;
    return writeFailure(file, status);
  }
  // Nothing counts as saved before the commit has succeeded.
  for (Run run : runs) page(CDPAG, run.memoryPage) = 1;
  for (int each : slots) beside(each).changed = false;
  file.changed = false;
  return 0;
}

namespace {

// Closes the directories of a file, and the file itself.
int closeFile(DatabaseFile& file, int option) {
  // Options 0 and 1 save first, and the directories can then be dropped with option 3. A failed
  // save does not stop the closing; its number is returned at the end.
  int result = 0;
  bool save = option <= 1;
  if (save) result = saveFile(file, true);
  for (int each = 1; each <= control(MCDIR); each++)
    if (slot(IDDIR, each) != 0 && slot(UNDIR, each) == file.unit)
      DSDIRS(file.unit, slot(IDDIR, each), save ? 3 : option);
  if (option == 3) {
    // Back to the last save, with this closing counted.
    int status = file.pages.revert();
    // Writes the number of openings into the word for closings, directly in the header of the
    // file, because the ordinary save is left out here.
    if (status == 0) status = file.pages.writeHeader(headerClosed, {&file.header[headerOpened], 1});
    if (status != 0) result = writeFailure(file, status);
  }
  // DSDIRS has emptied the entries of these directories and closed them, so this save has no areas
  // to write, just the header without them.
  if (option == 5) result = saveFile(file, true);
  int status = file.pages.close();
  if (status != 0) {
    DSIERR(-15, "DSIFCL", {status}, unitText(file.unit));
    if (result == 0) result = -15;
  }
  // This destroys the file object, so nothing may use the reference after it.
  std::erase_if(files, [&](const auto& each) { return each.get() == &file; });
  return result;
}

void closeAtStop() {
  // Only so does the program end with a code that says it.
  if (endDatabase() != 0) throw std::runtime_error("the database was not saved");
}

} // namespace
} // namespace ds

using namespace ds;

int DSDBFO(int unit, int option, std::string_view fileName, int& slots) {
  if (unit < 1) return DSIERR(-28, "DSDBFO", {unit});
  if (findFile(unit) || unitIsOpen(unit)) return DSIERR(-29, "DSDBFO", {unit});
  if (option != JNEW && option != JOLD && option != JSCR) return DSIERR(-27, "DSDBFO", {option});
  if (option != JOLD && (slots < 1 || slots > JMXINT / (2 * slotWords))) return DSIERR(-26, "DSDBFO", {slots});

  auto file = std::make_unique<DatabaseFile>();
  file->unit = unit;
  int status = option == JOLD ? openOld(*file, fileName) : openNew(*file, fileName, option == JSCR, slots);
  // A file that was not closed in order is open and joins the list. After any other number the
  // object is dropped here and the unit stays free.
  if (status != 0 && status != -19) return status;
  slots = file->slots();
  files.push_back(std::move(file));
  atStop(StopStep::database, closeAtStop);
  return status;
}

// Asks the header in memory, where a first page of 0 means a free slot. An unknown unit or a
// number out of range gives false.
bool directoryExists(int unit, int directory) {
  DatabaseFile* file = findFile(unit);
  return file && directory >= 1 && directory <= file->slots() && file->slot(directory).firstPage() != 0;
}

bool databaseIsGone(int unit) {
  DatabaseFile* file = findFile(unit);
  return file && file->pages.followName() == PageFile::fileGone;
}

int endDatabase() {
  // After an internal error the contents of memory may be wrong, so files are closed with option 3
  // and nothing from memory is saved.
  if (!afterInternalError()) return DSDBFS(0, 0);
  int result = 0;
  // closeFile takes the file off the list even when it fails, which is what ends this loop.
  while (!files.empty())
    if (int status = closeFile(*files.back(), 3); status != 0) result = status;
  return result;
}

int saveDatabase() {
  // A save in the middle of a command would replace the state to which runWhole goes back.
  if (engine.inCommand) return 0;
  int result = 0;
  // A failure does not keep the other files from being saved; the first number is the one
  // returned.
  for (const auto& file : files)
    if (int status = saveFile(*file, false); status != 0 && result == 0) result = status;
  return result;
}

// ---- Whole commands -----------------------------------------------------------------------------------------------
//
// What a command has changed is taken back by going back to the last save. That one is made before each command once a
// directory is more than half full: no command stores more than there is already, except one that reads a file, which
// clears up after itself.

namespace {

bool isSaved() {
  for (const auto& file : files)
    if (file->changed || file->pages.unsaved()) return false;
  // Looks at directories of every unit. One on unit 0 has no file, so if it is marked as changed,
  // saving files does not clear that.
  for (int each = 1; each <= control(MCDIR); each++)
    if (slot(IDDIR, each) != 0 && beside(each).changed) return false;
  return true;
}

bool mayBecomeFull() {
  // With 16777216 words for records, a directory counts from the first word above 8388608.
  for (int each = 1; each <= control(MCDIR); each++)
    if (slot(IDDIR, each) != 0 && directoryOf(each).top() > slot(MSDIR, each) / 2) return true;
  return false;
}

// The header in memory is read again, since slots and the last page may have changed after the
// save. The directories come last, because they are opened by that header.
int goBack(DatabaseFile& file) {
  int status = file.pages.revert();
  if (status == 0) status = file.pages.read(1, headerPages(file.slots()), file.header.data());
  if (status != 0) return DSIERR(-13, "DSDIRS", {status}, file.pages.name());
  file.changed = false;
  return reopenDirectories(file);
}

// Everything as it was at the last save, and the user in the directory that he had then.
bool goBack(DirectoryName directory) {
  // Stops at the first file that fails, with others perhaps gone back already. The callers end the
  // program then.
  for (const auto& file : files)
    if (goBack(*file) != 0) return false;
  restoreDirectory(directory);
  return true;
}

[[noreturn]] void cannotGoBack() { fatalStop({"What was made stays as it was last saved."}); }

// While a command runs.
class CommandScope {
public:
  // The order counts: saveDatabase does nothing once inCommand is set, and isSaved must look after
  // the save. Whether the save succeeded is seen from isSaved, not from its number.
  CommandScope() {
    if (mayBecomeFull()) saveDatabase();
    engine.mayGoBack = isSaved();
    engine.inCommand = true;
  }
  // Runs after exceptions too, so that saving is possible again however the command ends.
  ~CommandScope() { engine.inCommand = engine.mayGoBack = false; }
  CommandScope(const CommandScope&) = delete;
  CommandScope& operator=(const CommandScope&) = delete;
};

} // namespace

bool runWhole(const std::function<bool()>& command) {
  // An inner command has no way back of its own; its false goes to the outer one, which decides.
  // Without a file there is no save to go back to.
  if (files.empty() || engine.inCommand) return command();
  CommandScope scope;
  DirectoryName directory = DSCDIR();
  std::int64_t changes = engine.changes;
  try {
    if (command()) return true;
  } catch (const NoRoom&) {
    message(Severity::warning, "The model has no room for what this command stores.");
  }
  // A command that stored nothing, for example one broken off at its first question, needs no
  // going back and no message.
  if (engine.changes == changes) return false;
  // Without mayGoBack the last save may be older than this command, and going back would also take
  // away earlier work. The program stops instead.
  if (!engine.mayGoBack || !goBack(directory)) cannotGoBack();
  message(Severity::warning, "Nothing of this command was stored.");
  return false;
}

bool runSaved(const std::function<bool()>& work) {
  // Lifts the command's ban on saving for this one call; the flag is set again before the work
  // runs.
  const bool inCommand = std::exchange(engine.inCommand, false);
  saveDatabase();
  engine.inCommand = inCommand;
  const bool saved = isSaved();
  // From here on an outer command can go back to this save but no further: what it stored before
  // is now in the file.
  engine.mayGoBack = inCommand && saved;
  const DirectoryName directory = DSCDIR();
  const std::int64_t changes = engine.changes;
  if (work()) return true;
  // Where saving was not possible, changes stay as they are and the answer is just false.
  if (saved && engine.changes != changes && !goBack(directory)) cannotGoBack();
  return false;
}

int DSDBFS(int unit, int option) {
  if (option < 0 || option > 5 || option == 4) return DSIERR(-27, "DSDBFS", {option});
  if (unit < 0 || (unit == 0 && option != 0)) return DSIERR(-28, "DSDBFS", {unit});
  int result = 0;
  if (option != 0) {
    DatabaseFile* file = findFile(unit);
    if (!file) return DSIERR(-65, "DSDBFS", {unit});
    return option == 2 ? saveFile(*file, false) : closeFile(*file, option);
  }
  while (!files.empty())
    if (int status = closeFile(*files.back(), 0); status != 0 && result == 0) result = status;
  // What is still open now are directories without a file, on unit 0. They are dropped; the block
  // is tested first because the control words lie in it.
  if (!engine.block.empty())
    for (int each = 1; each <= control(MCDIR); each++)
      if (slot(IDDIR, each) != 0) DSDIRS(slot(UNDIR, each), slot(IDDIR, each), 3);
  return result;
}
