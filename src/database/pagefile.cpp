#include "database/pagefile.h"

#include "base/paths.h"
#include "database/block.h"
#include "platform/files.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <random>
#include <utility>

namespace ds {
namespace {

constexpr std::int64_t pageBytes = pageWords * integerBytes;
// A file grows by that many pages at a time; a save cuts it to what is used.
constexpr int growth = 64;

using Page = std::array<std::int32_t, pageWords>;

struct UndoHeader {
  std::array<char, 8> mark{'D', 'S', 'U', 'N', 'D', 'O', '0', '1'};
  std::int32_t savedPages = 0;
  std::int32_t number = 0;
  std::uint32_t sum = 0;
  std::int32_t records = 0; // that are needed, -1: none; 0 in side files that do not say it
};
struct UndoRecord {
  std::int32_t page = 0;
  std::int32_t directory = 0;
  std::uint32_t sum = 0;
  std::int32_t spare = 0;
  Page content;
};
static_assert(sizeof(UndoHeader) == 24 && sizeof(UndoRecord) == 16 + pageBytes);

std::uint32_t checksum(std::uint64_t sum, std::span<const std::int32_t> words) {
  for (std::int32_t each : words) sum = (sum ^ static_cast<std::uint32_t>(each)) * 0x9E3779B97F4A7C15u + (sum >> 29);
  return static_cast<std::uint32_t>(sum ^ (sum >> 32));
}
std::uint32_t checksum(const UndoHeader& header) {
  std::array<std::int32_t, 2> words{header.savedPages, header.number};
  return checksum(1, words);
}
std::uint32_t checksum(const UndoRecord& record) {
  return checksum(static_cast<std::uint64_t>(record.page) << 32 | static_cast<std::uint32_t>(record.directory),
                  record.content);
}

// An error of BlockFile as an I/O status; other is what stands for errors that have no status of their own.
int ioStatus(int error, int other) {
  if (error <= 0) return error;
  return error == EWOULDBLOCK ? 607 : systemStatus(error, other);
}
constexpr int writeError = 38;
constexpr int readError = 39;

// What the header of a file says of its side file.
struct SideFileMark {
  std::int32_t number = 0;
  std::int32_t changing = 0; // 1: the file needs it
};
constexpr std::int64_t markPosition = sideFileWord * integerBytes;
static_assert(changingWord == sideFileWord + 1);

int writeMark(BlockFile& file, SideFileMark mark) { return file.write(markPosition, &mark, sizeof mark); }

std::int64_t recordPosition(int record) {
  return static_cast<std::int64_t>(sizeof(UndoHeader)) + record * static_cast<std::int64_t>(sizeof(UndoRecord));
}

// Reads a record, from 0. 0, an error, or that it is damaged.
int readRecord(const BlockFile& undo, int number, UndoRecord& record) {
  int error = undo.read(recordPosition(number), &record, sizeof record);
  return error != 0 ? error : record.page > 0 && checksum(record) == record.sum ? 0 : PageFile::sideFileDamaged;
}

// Counts the records that can be used. 0, an error, or that one is damaged that is needed.
int countRecords(const BlockFile& undo, const UndoHeader& header, int& records) {
  static UndoRecord record;
  int error = 0;
  for (records = 0; recordPosition(records + 1) <= undo.size(); records++)
    if ((error = readRecord(undo, records, record)) != 0) break;
  if (error == PageFile::sideFileDamaged && header.records != 0 && records >= header.records) error = 0;
  return error == 0 && records < header.records ? PageFile::sideFileDamaged : error;
}

// Writes the old pages back that the side file holds: all, or those of one directory.
int writeBack(BlockFile& file, const BlockFile& undo, int records, SideFileMark mark, int directory = -1) {
  static UndoRecord record;
  for (int i = 0; i < records; i++) {
    if (int error = readRecord(undo, i, record)) return error;
    if (directory >= 0 && record.directory != directory) continue;
    if (record.page == 1) std::memcpy(&record.content[sideFileWord], &mark, sizeof mark);
    if (int error = file.write((record.page - 1) * pageBytes, record.content.data(), pageBytes)) return error;
  }
  return 0;
}

int removeSideFile(const std::string& name) {
  int error = removeForGood(name);
  return error == 0 || error == ENOENT ? 0 : PageFile::sideFileInTheWay;
}

// Puts a file back to its last save when its side file stands beside it. That one stays, and can be used again.
int recover(BlockFile& file, const std::string& undoName, bool& recovered) {
  SideFileMark mark;
  if (int error = file.read(markPosition, &mark, sizeof mark)) return error > 0 ? error : 0;
  BlockFile undo;
  int opened = undo.openForReading(undoName);
  if (opened == EWOULDBLOCK || (mark.changing == 1 && opened != 0 && opened != ENOENT)) return opened;
  UndoHeader header;
  bool belongs = undo.isOpen() && undo.read(0, &header, sizeof header) == 0 && header.mark == UndoHeader{}.mark &&
                 header.sum == checksum(header) && header.number == mark.number &&
                 // A save had come to its end but for the last step. Whoever reads the file can make this up.
                 (mark.changing == 1 || (header.records > 0 && undo.isTrustedFor(file)));
  if (!belongs) return mark.changing == 1 ? PageFile::sideFileMissing : removeSideFile(undoName);
  int records = 0;
  if (int error = countRecords(undo, header, records)) return error;
  mark.changing = 1;
  int error = writeMark(file, mark);
  if (error == 0) error = writeBack(file, undo, records, mark);
  if (std::int64_t saved = header.savedPages * pageBytes; error == 0 && file.size() > saved)
    error = file.truncate(saved);
  mark.changing = 0;
  if (error == 0) error = writeMark(file, mark);
  if (error == 0) error = file.sync();
  recovered = error == 0;
  return error;
}

// A number that no other side file has; 0 stands in files that never had one.
std::int32_t newNumber() { return static_cast<std::int32_t>(std::random_device()() & JMXINT) | 1; }

} // namespace

int PageFile::openExisting(std::string_view name) {
  name_ = absolutePath(name);
  if (int error = file_.openExisting(name_)) return ioStatus(error, 30);
  if (int error = recover(file_, undoName(), recovered_)) {
    file_.close();
    return ioStatus(error, 30);
  }
  (void)file_.read(markPosition, &number_, sizeof number_); // a file without one is refused by its reader
  savedNumber_ = number_;
  pages_ = savedPages_ = static_cast<int>(std::min<std::int64_t>(file_.size() / pageBytes, JMXINT));
  return 0;
}

int PageFile::forgetSideFile() {
  if (!recovered_) return 0;
  if (int error = removeSideFile(undoName())) return error;
  recovered_ = false;
  return 0;
}

int PageFile::create(std::string_view name) {
  name_ = absolutePath(name);
  new_ = true;
  number_ = newNumber(); // the header tells by it that pages behind the last one are nobody's
  if (fileExists(name_))
    if (int error = replaced_.openExisting(name_)) return ioStatus(error, 30);
  if (fileExists(newName())) {
    // Left by a run that was stopped, unless that run is still at it.
    BlockFile left;
    int error = left.openExisting(newName());
    if (error == 0) error = removeFile(newName());
    if (error != 0) return ioStatus(error, 30);
  }
  return ioStatus(file_.create(newName()), 30);
}

// Puts the new file in the place of the one that had its name.
int PageFile::takeName() {
  int error = 0;
  if (replaced_.isOpen()) {
    // It is put in order before it becomes the backup. When that cannot be done, its side file goes with it.
    bool recovered = false;
    error = recover(replaced_, undoName(), recovered);
    if (error == sideFileDamaged) error = renameFile(undoName(), name_ + ".bak.undo");
    if (error == sideFileMissing) error = 0;
  }
  if (error == 0) error = removeSideFile(undoName());
  if (error == 0) error = replaceFile(newName(), name_, name_ + ".bak");
  if (error != 0) return error;
  replaced_.close();
  new_ = false;
  return 0;
}

int PageFile::openScratch() {
  scratch_ = true;
  return ioStatus(file_.openScratch(), 30);
}

int PageFile::close() {
  int status = undo_.isOpen() ? revert() : 0;
  undo_.close();
  int closed = ioStatus(file_.close(), 28);
  if (std::exchange(new_, false)) removeFile(newName());
  replaced_.close();
  return status != 0 && status != fileGone ? status : closed; // there is nothing left to undo then
}

int PageFile::read(int firstPage, int count, std::int32_t* to) const {
  if (firstPage < 1 || firstPage > pages_ || count > pages_ - firstPage + 1) return -1;
  return ioStatus(file_.read((firstPage - 1) * pageBytes, to, static_cast<std::size_t>(count * pageBytes)),
                  readError);
}

int PageFile::readWords(int page, int firstWord, std::span<std::int32_t> to) const {
  if (page < 1 || page > pages_) return -1;
  return ioStatus(file_.read((page - 1) * pageBytes + firstWord * integerBytes, to.data(), to.size_bytes()),
                  readError);
}

// Another file was copied into this one, or somebody is at it: it has not got our number.
bool PageFile::isOverwritten() const {
  std::int32_t number = 0;
  const int error = file_.read(markPosition, &number, sizeof number);
  if (error != 0) return error < 0; // where nothing can be seen, it is ours
  // As long as nobody knows whether the new number has reached the file, it may have either.
  return number != number_ && (secured_ >= 0 || number != savedNumber_);
}

// Somebody may have given the file, or its folder, another name; or removed it, and put another one in its place.
int PageFile::followName() {
  // A file server keeps a removed file that is open under a name that begins with .nfs.
  const std::string now = file_.path();
  if (!PathFileName(now).starts_with(".nfs") && file_.findAt(now) == 0) {
    name_ = now;
    return isOverwritten() ? fileGone : 0;
  }
  // It may have been put back without the system's telling. Where nothing can be seen, it is not gone.
  return file_.findAt(name_) == ENOENT || isOverwritten() ? fileGone : 0;
}

int PageFile::beginUndo() {
  written_ = true;
  // Before the first save there is nothing to go back to.
  if (scratch_ || savedPages_ == 0) return 0;
  if (int status = followName()) return status;
  if (undo_.isOpen()) return 0;
  // Nobody else has the file open. A side file that lies here could not be removed, or was copied here meanwhile.
  if (int status = removeSideFile(undoName())) return status;
  recovered_ = false;
  number_ = newNumber();
  records_ = 0;
  onDevice_ = secured_ = -1;
  int error = undo_.createLike(undoName(), file_);
  if (error == EEXIST) return sideFileInTheWay;
  if (error == 0) error = writeUndoHeader();
  if (error == 0) error = syncFolderOf(undoName());
  if (error != 0) {
    undo_.close();
    removeFile(undoName());
    return ioStatus(error, writeError);
  }
  kept_.assign(static_cast<std::size_t>(savedPages_) + 1, 0);
  return 0;
}

int PageFile::writeUndoHeader() {
  UndoHeader header;
  header.savedPages = savedPages_;
  header.number = number_;
  header.sum = checksum(header);
  header.records = records_ > 0 ? records_ : -1;
  return undo_.write(0, &header, sizeof header);
}

int PageFile::keep(const Write& write, const std::int32_t* oldContent) {
  static UndoRecord record;
  record.page = write.page;
  record.directory = write.directory;
  std::memcpy(record.content.data(), oldContent, pageBytes);
  record.sum = checksum(record);
  if (int error = undo_.write(recordPosition(records_), &record, sizeof record)) return forgetUnsecured(error);
  kept_[static_cast<std::size_t>(write.page)] = ++records_;
  return 0;
}

// A full drive may tell late, and once only, that it has lost what was written. It is kept anew before the next try.
int PageFile::forgetUnsecured(int error) {
  records_ = std::max(onDevice_, 0);
  std::ranges::replace_if(
      kept_, [&](int record) { return record > records_; }, 0);
  return ioStatus(error, writeError);
}

// Brings the side file to the device before the pages change that its last records hold, and only then says that they
// are needed: a machine that fails cannot leave a file that waits for what was never written. Until the first time the
// file does not know of the side file, and records and header go together.
int PageFile::secureUndo() {
  if (!undo_.isOpen() || records_ == secured_) return 0;
  bool first = secured_ < 0;
  int error = 0;
  if (onDevice_ >= 0 && (error = undo_.sync()) == 0) onDevice_ = records_;
  if (error == 0) error = writeUndoHeader();
  if (error == 0) error = undo_.sync();
  if (error == 0) onDevice_ = records_;
  if (error == 0 && first) error = writeMark(file_, {number_, 1});
  if (error == 0 && first) error = file_.sync();
  if (error != 0) return forgetUnsecured(error);
  secured_ = records_;
  return 0;
}

int PageFile::write(std::span<const Write> wanted) {
  if (wanted.empty()) return 0;
  if (int status = beginUndo()) return status;
  static Page first, old;
  std::vector<Write> writes(wanted.begin(), wanted.end());
  for (Write& each : writes) {
    if (each.page != 1) continue;
    SideFileMark mark{number_, undo_.isOpen() ? 1 : 0};
    std::copy_n(each.words, pageWords, first.begin());
    std::memcpy(&first[sideFileWord], &mark, sizeof mark);
    each.words = first.data();
  }
  // First the old contents; a page that does not differ is not written at all.
  std::vector<bool> same(writes.size(), false);
  for (std::size_t i = 0; i < writes.size(); i++) {
    int number = writes[i].page;
    if (!undo_.isOpen() || number > savedPages_ || kept_[static_cast<std::size_t>(number)] != 0) continue;
    if (int status = read(number, 1, old.data())) return status;
    same[i] = std::memcmp(old.data(), writes[i].words, pageBytes) == 0;
    if (same[i]) continue;
    if (int status = keep(writes[i], old.data())) return status;
  }
  int status = secureUndo();
  if (status == 0) status = reserve(std::ranges::max(writes, {}, &Write::page).page);
  if (status != 0) return status;
  // Pages that follow one another in the file and in memory go in one piece.
  for (std::size_t i = 0; i < writes.size();) {
    std::size_t end = i + 1;
    while (end < writes.size() && !same[i] && !same[end] && writes[end].page == writes[end - 1].page + 1 &&
           writes[end].words == writes[end - 1].words + pageWords)
      end++;
    if (!same[i])
      if (int error = file_.write((writes[i].page - 1) * pageBytes, writes[i].words, (end - i) * pageBytes))
        return ioStatus(error, writeError);
    i = end;
  }
  return 0;
}

int PageFile::sync() { return ioStatus(file_.sync(), writeError); }

int PageFile::reserve(int pages) {
  if (pages <= pages_) return 0;
  if (int status = beginUndo()) return status;
  int longer = std::max(pages, pages_ + growth);
  int error = file_.reserve(longer * pageBytes);
  // A disc that has no room for a group may still have it for what is needed now.
  if (error != 0) error = file_.reserve((longer = pages) * pageBytes);
  if (error != 0) return ioStatus(error, writeError);
  pages_ = longer;
  return 0;
}

int PageFile::writeHeader(int firstWord, std::span<const std::int32_t> words) {
  if (isOverwritten()) return fileGone;
  return ioStatus(file_.write(firstWord * integerBytes, words.data(), words.size_bytes()), writeError);
}

int PageFile::endUndo(int pages) {
  int error = 0;
  if (undo_.isOpen()) {
    // Once it is empty, it does not matter what happens to its name or to that of its folder.
    error = undo_.truncate(0);
    if (error != 0) return error;
    error = undo_.sync();
    // Where it lies now: another model may have the old name. One that cannot be removed is in beginUndo's way.
    std::string place = undo_.path();
    undo_.close();
    removeFile(place.empty() ? undoName() : place);
  }
  written_ = false;
  savedNumber_ = number_;
  pages_ = savedPages_ = pages;
  return error;
}

int PageFile::commit(int pages) {
  // Pages that were taken for a directory and never written are there all the same.
  if (int status = reserve(pages)) return status;
  int error = 0;
  if (pages < pages_) error = file_.truncate(pages * pageBytes);
  // All that is to be saved is in the file: it could do without its side file.
  if (error == 0) error = writeMark(file_, {number_, 0});
  if (error == 0 && !scratch_) error = file_.sync();
  if (error == 0 && new_) error = takeName();
  if (error == 0) error = endUndo(pages);
  return ioStatus(error, writeError);
}

int PageFile::revert() {
  if (isOverwritten()) {
    // The other file's own side file may have been copied with it.
    UndoHeader header;
    if (undo_.isOpen() && undo_.read(0, &header, sizeof header) == 0 && header.number == number_)
      endUndo(savedPages_);
    return fileGone;
  }
  if (!undo_.isOpen()) return 0;
  if (onDevice_ < 0) {
    // The file is about to get its number: the side file must not ask for what a failed drive has lost.
    int error = undo_.truncate(0);
    if (error == 0) error = undo_.sync();
    if (int status = forgetUnsecured(error)) return status;
  }
  int error = writeBack(file_, undo_, secured_, {number_, 1});
  if (error == 0) error = file_.truncate(savedPages_ * pageBytes);
  if (error == 0) error = writeMark(file_, {number_, 0});
  if (error == 0) error = file_.sync();
  if (error == 0) error = endUndo(savedPages_);
  return ioStatus(error, writeError);
}

int PageFile::revertDirectory(int directory) {
  return undo_.isOpen() && secured_ > 0 && !isOverwritten()
             ? ioStatus(writeBack(file_, undo_, secured_, {number_, 1}, directory), writeError)
             : 0;
}

} // namespace ds
