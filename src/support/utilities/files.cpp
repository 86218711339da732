/*
 * Keeps a table of unit numbers and their open record files, and turns a call on a unit into a
 * call on its RecordFile. Opening checks the arguments that need no file, closes what the unit
 * held, opens the file by its action word, and enters it in the table when that gave status 0. A
 * closed unit leaves the table. The system's error numbers pass through systemStatus on the way
 * out, and UTIOER puts words to the result.
 */
#include "support/utilities/files.h"

#include "base/numbers.h"
#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"
#include "platform/system.h"
#include "support/utilities/packed.h"
#include "support/utilities/recordfile.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <map>
#include <optional>

namespace {

struct StatusText {
  int status;
  std::string_view text;
};

constexpr std::size_t longestName = 255;
constexpr int fileNotFound = 29;
constexpr int openFailure = 30;
constexpr int invalidUnit = 32;
constexpr int nameError = 43;
constexpr int keywordError = 45;
constexpr int invalidArgument = 48;

// The size is written out. An entry too many does not compile; one taken away without lowering the
// size leaves an entry with status 0 and no text, which UTIOER would then find for 0.
constexpr std::array<StatusText, 56> statusTexts{{
    {21, "DUPLICATE FILE SPECIFICATIONS"},
    {22, "INPUT RECORD TOO LONG"},
    {23, "BACKSPACE ERROR"},
    {24, "END-OF-FILE DURING READ"},
    {25, "RECORD NUMBER OUTSIDE RANGE"},
    {26, "OPEN OR DEFINE FILE REQUIRED"},
    {27, "TOO MANY RECORDS IN I/O STATEMEMT"},
    {28, "CLOSE ERROR"},
    {fileNotFound, "FILE NOT FOUND"},
    {openFailure, "OPEN FAILURE"},
    {31, "MIXED FILE ACCESS MODE"},
    {invalidUnit, "INVALID LOGICAL UNIT NUMBER"},
    {33, "ENDFILE ERROR"},
    {34, "UNIT ALREADY OPEN"},
    {35, "SEGMENTED RECORD FORMAT ERROR"},
    {36, "ATTEMPT TO ACCESS NON-EXISTENT RECORD"},
    {37, "INCONSISTENT RECORD LENGTH"},
    {38, "ERROR DURING WRITE"},
    {39, "ERROR DURING READ"},
    {40, "RECURSIVE I/O OPERATION"},
    {41, "INSUFFICIENT VIRTUAL MEMORY"},
    {42, "NO SUCH DEVICE"},
    {nameError, "FILE NAME SPECIFICATION ERROR"},
    {44, "INCONSISTENT RECORD TYPE"},
    {keywordError, "KEYWORD VALUE ERROR IN OPEN STATEMENT"},
    {46, "INCONSISTENT OPEN/CLOSE PARAMETERS"},
    {47, "WRITE TO READONLY FILE"},
    {invalidArgument, "INVALID ARGUMENT GIVEN TO THE RUN-TIME LIBRARY"},
    {49, "INVALID KEY SPECIFICATION"},
    {50, "INCONSISTENT KEY CHANGE OR DUPLICATE KEY"},
    {51, "INCONSISTENT FILE ORGANIZATION"},
    {52, "SPECIFIED RECORD LOCKED"},
    {53, "NO CURRENT RECORD"},
    {54, "REWRITE ERROR"},
    {55, "DELETE ERROR"},
    {56, "UNLOCK ERROR"},
    {57, "FIND ERROR"},
    {59, "LIST-DIRECTED I/O SYNTAX ERROR"},
    {60, "INFINITE FORMAT LOOP"},
    {61, "FORMAT/VARIABLE-TYPE MISMATCH"},
    {62, "SYNTAX ERROR IN FORMAT"},
    {63, "OUTPUT CONVERSION ERROR"},
    {64, "INPUT CONVERSION ERROR"},
    {66, "OUTPUT STATEMENT OVERFLOWS RECORD"},
    {67, "INPUT STATEMENT REQUIRES TOO MUCH DATA"},
    {68, "VARIABLE FORMAT EXPRESSION VALUE ERROR"},
    {600, "ACCESS NOT ALLOWED"},
    {601, "FILE ALREADY EXISTS"},
    {602, "FILE NOT FOUND"},
    {603, "TOO MANY OPEN FILES"},
    {605, "ILLEGAL STRUCTURE FOR UNFORMATTED FILE"},
    {607, "FILE READ-ONLY OR LOCKED AGAINST WRITING"},
    {608, "NO SPACE LEFT ON DEVICE"},
    {612, "FILE NOT OPEN FOR READING OR FILE LOCKED"},
    {613, "END OF FILE ENCOUNTERED"},
    {616, "INVALID NUMBER IN INPUT"},
}};

// The system's error numbers after a failed open, as statuses.
struct SystemError {
  int error;
  int status;
};
// Several errors share a status, such as EMFILE and ENFILE with 603, so the system's number cannot
// be got back from it. An error without an entry gets the status that the caller of systemStatus
// passes.
constexpr std::array<SystemError, 14> systemErrors{{
    {ENOENT, fileNotFound},
    {ENOTDIR, fileNotFound},
    {EEXIST, 601},
    {EACCES, 600},
    {EPERM, 600},
    {EROFS, 607},
    {ETXTBSY, 607},
    {EWOULDBLOCK, 607}, // another program has locked it
    {EMFILE, 603},
    {ENFILE, 603},
    {ENOSPC, 608},
    {EDQUOT, 608},
    {ENOMEM, 41},
    {ENAMETOOLONG, nameError},
}};

// EISDIR, for one, has no entry in the table and so becomes 30.
int openStatus(int error) { return systemStatus(error, openFailure); }

struct Units {
  // A map leaves its entries where they are in memory, so a pointer from find stays good while
  // other units are opened and closed.
  std::map<int, RecordFile> open;
  StandardUnits standard;
};

// The state is made at the first call, so it is ready even for code that runs while other globals
// are still being set up.
Units& units() {
  static Units state;
  return state;
}

// Null when no file is open on the unit. The pointer is good until UTCLOS erases the entry; do not
// keep it across a call that may close the unit.
RecordFile* find(int unit) {
  const auto found = units().open.find(unit);
  return found == units().open.end() ? nullptr : &found->second;
}

// Names count without the blanks at their end, wherever they were cut out of a field.
bool usableName(std::string_view name) { return !name.empty() && name.find('\0') == std::string_view::npos; }

// The result of one attempt to open. The file counts when status is 0; connect then moves it on
// into the table.
struct OpenedFile {
  File file;
  bool readOnly = false;
  int status = 0;
};

// Opens by the words that sequential and direct-access files share.
OpenedFile openNamed(std::string_view paddedName, std::string_view action) {
  OpenedFile opened;
  // Comes before the check of the name, because a scratch file has none and the caller may pass an
  // empty one.
  if (action == "SCRATCH") {
    opened.status = openStatus(opened.file.openScratch());
    return opened;
  }
  const std::string_view name = trimEnd(paddedName);
  if (!usableName(name)) {
    opened.status = nameError;
    return opened;
  }
  int error = 0;
  if (action == "READ") {
    error = opened.file.open(name, OpenMode::read);
    // RecordFile refuses writes by this flag, with status 47, before it touches the file.
    opened.readOnly = true;
  } else if (action == "OLD" || action == "UNKNOWN") {
    error = opened.file.open(name, OpenMode::update);
    // A file that may not be written is still opened for reading. The flag is set when this second
    // attempt succeeds; otherwise its error is the one reported.
    if (error == EACCES || error == EROFS || error == EPERM) {
      error = opened.file.open(name, OpenMode::read);
      opened.readOnly = error == 0;
    }
    // Made when the file was missing a moment ago. There is no second attempt here: should create
    // answer EEXIST, the status is 601.
    if (error == ENOENT && action == "UNKNOWN") error = opened.file.open(name, OpenMode::create);
  } else if (action == "APPEND") {
    error = opened.file.open(name, OpenMode::append);
  } else if (action == "NEW" || action == "PRINT") {
    // Only a file makes room, no folder and no device. What stays makes the open fail; but a file that another
    // program has just made, between the two steps, makes room as well, and one that it has just renamed has done so.
    error = EEXIST;
    // The number of attempts is limited, so that another program which makes the file again and
    // again cannot hold this one here.
    for (int i = 0; i < mostAttempts && error == EEXIST; ++i) {
      // With an existing "ship.3", the first pass renames it to "ship.3.bak" and creates "ship.3"
      // anew; an earlier "ship.3.bak" is replaced. Where there is no plain file, kept is 0 and
      // create decides.
      const int kept = isPlainFile(name) ? renameFile(name, std::string(name) + ".bak") : 0;
      if (kept != 0 && kept != ENOENT) {
        if (kept == EACCES || kept == EPERM || kept == EROFS) error = kept; // nothing can be written in the folder
        break;
      }
      error = opened.file.open(name, OpenMode::create);
    }
  } else {
    opened.status = keywordError;
    return opened;
  }
  opened.status = openStatus(error);
  return opened;
}

// emplace does not replace an entry, so the unit must be free by now: both callers run UTCLOS
// first. After a failed open the unit stays free.
int connect(int unit, OpenedFile opened, RecordFile::Form form, std::size_t recordBytes = 0) {
  if (opened.status == 0) {
    units().open.emplace(unit, RecordFile(std::move(opened.file), form, opened.readOnly, recordBytes));
  }
  return opened.status;
}

} // namespace

// ---- Opening and closing

int UTOPEN(int unit, std::string_view name, std::string_view action, std::string_view form) {
  // 0 is the answer of unitOfFile for no unit, so it must not become the number of one.
  if (unit < 1) return invalidUnit;
  std::size_t longest = 0; // any length
  // "UNFORMATTED=0512" gives the length 512 and leaves "UNFORMATTED" as the form. A length of 0 is
  // refused, because RecordFile takes 0 to mean no limit.
  if (const std::size_t equals = form.find('='); equals != std::string_view::npos) {
    const auto length = readIntegerField(form.substr(equals + 1));
    if (!length || *length < 1) return keywordError;
    longest = static_cast<std::size_t>(*length);
    form = form.substr(0, equals);
  }
  // Trimmed after the cut, so blanks before the equals sign do no harm either.
  form = trimEnd(form);
  std::optional<RecordFile::Form> kind;
  if (form == "FORMATTED") kind = RecordFile::Form::text;
  if (form == "UNFORMATTED" || form == "IEEE-UNFORMATTED") kind = RecordFile::Form::binary;
  if (!kind) return keywordError;
  // A wrong form has returned by now and left the unit as it was. A wrong name or action shows
  // after this line, when the old file is already closed.
  UTCLOS(unit);
  return connect(unit, openNamed(name, action), *kind, longest);
}

int UTCLOS(int unit) {
  RecordFile* file = find(unit);
  if (!file) return 0;
  // The status is fetched before erase destroys the RecordFile. The entry goes even when closing
  // failed, so the unit is free afterwards in either case.
  const int status = file->close();
  units().open.erase(unit);
  return status;
}

// Takes the first entry anew each time, since UTCLOS erases it and an iterator to it would no
// longer be good. The statuses of closing are dropped.
void closeAllUnits() {
  while (!units().open.empty()) UTCLOS(units().open.begin()->first);
}

// ---- Records. A unit without a file is the standard stream of its number, or an error.

int readRecord(int unit, std::string& line) {
  // A file opened on the number of the standard input comes before the stream.
  if (RecordFile* file = find(unit)) return file->readLine(line);
  line.clear();
  if (unit != StandardUnits().input) return invalidUnit;
  InputLine typed = readStandardInput();
  line = std::move(typed.text);
  return typed.end ? endOfFile : 0;
}

int writeRecord(int unit, std::string_view line) {
  // Listings and logs are read at terminals, too. A new page begins with a form feed.
  if (RecordFile* file = find(unit)) return file->writeLine(withoutControls(line, "\f\t"));
  if (unit != StandardUnits().output) return invalidUnit;
  writeStandardOutput(std::string(line) + "\n");
  return 0;
}

// Binary records have no standard stream to fall back on: without a file the answer is 32, also
// for units 5 and 6.
int readRecord(int unit, std::vector<std::byte>& record) {
  RecordFile* file = find(unit);
  return file ? file->readBinary(record) : invalidUnit;
}

int writeRecord(int unit, std::span<const std::byte> record) {
  RecordFile* file = find(unit);
  return file ? file->writeBinary(record) : invalidUnit;
}

int rewindUnit(int unit) {
  RecordFile* file = find(unit);
  return file ? file->rewind() : invalidUnit;
}

int backspaceUnit(int unit) {
  RecordFile* file = find(unit);
  return file ? file->backspace() : invalidUnit;
}

int appendToUnit(int unit) {
  RecordFile* file = find(unit);
  return file ? file->toEnd() : invalidUnit;
}

// A unit without a file has nothing waiting to be written, so this is no error here or in
// completeUnit, unlike in the calls that move the position.
int flushUnit(int unit) {
  RecordFile* file = find(unit);
  return file ? file->flush() : 0;
}

int completeUnit(int unit) {
  RecordFile* file = find(unit);
  return file ? file->complete() : 0;
}

// ---- Direct access

int UTDAOP(int unit, std::string_view name, std::string_view status, int recordWords) {
  if (unit < 1) return invalidUnit;
  // At least one word, because RecordFile divides by the record length in its check of the record
  // number.
  if (recordWords < 1) return invalidArgument;
  UTCLOS(unit);
  // Widened before it is multiplied, so a large number of words does not overflow an int. 128
  // words make records of 512 bytes.
  return connect(unit, openNamed(name, status), RecordFile::Form::direct, static_cast<std::size_t>(recordWords) * 4);
}

int UTDACL(int unit) { return UTCLOS(unit); }

int UTDART(std::string_view option, int unit, std::int64_t record, std::span<std::int32_t> words) {
  constexpr int beyondEnd = -3;
  constexpr int unknownOption = -999;
  // The option is checked before the unit, so a wrong one gives -999 even when no file is open.
  if (option != "R" && option != "W") return unknownOption;
  RecordFile* file = find(unit);
  if (!file) return invalidUnit;
  // The words go out as they lie in memory, in the byte order of the machine.
  if (option == "W") return file->writeDirect(record, std::as_bytes(words));
  const int status = file->readDirect(record, std::as_writable_bytes(words));
  // Direct access has its own number for the end, -3 in place of -1; other statuses pass
  // unchanged.
  return status == endOfFile ? beyondEnd : status;
}

// ---- Units

bool unitIsOpen(int unit) { return find(unit) != nullptr; }

std::string unitFileName(int unit) {
  const RecordFile* file = find(unit);
  return file ? file->path() : std::string();
}

std::string unitPlace(int unit) {
  const RecordFile* file = find(unit);
  return file ? file->place() : std::string();
}

int unitOfFile(std::string_view name) {
  // Both names are made absolute, so a relative name finds a file that was opened by its full
  // path.
  const std::string wanted = absolutePath(trimEnd(name));
  // The map runs in order of unit number, so the lowest unit answers when a file is open on
  // several. Scratch files have an empty path and are passed over.
  for (const auto& [unit, file] : units().open) {
    if (!file.path().empty() && absolutePath(file.path()) == wanted) return unit;
  }
  return 0;
}

StandardUnits UTUNIT() { return units().standard; }
void UTUNIT(StandardUnits standard) { units().standard = standard; }

// ---- Files that take their name once they are worth it

std::string nameBeside(std::string_view name) {
  // HULL.LIS becomes HULL.LIS.part812 in process 812. A device keeps its name, and takeName then
  // sees two equal names and has nothing to do.
  const bool isDevice = fileExists(name) && !isPlainFile(name) && !isDirectory(name);
  return std::string(name) + (isDevice ? "" : ".part" + integerText(processId()));
}

int takeName(const std::string& beside, const std::string& name) {
  if (beside == name) return 0;
  const std::string kept = name + ".bak";
  // True while the old file lies under its .bak name, so that a later failure knows whether there
  // is something to put back.
  bool keeps = false;
  int error = EEXIST;
  // What another program puts there between the two steps is kept, too.
  for (int i = 0; i < mostAttempts && error == EEXIST; ++i) {
    if (isPlainFile(name)) {
      error = renameFile(name, kept);
      // ENOENT means that the old file went away after the check, which leaves the name as free as
      // a rename would.
      if (error != 0 && error != ENOENT) return error;
      keeps = error == 0;
    }
    // Answers EEXIST when the name has been taken again, and the loop then moves that newcomer
    // aside as well.
    error = renameToFreeName(beside, name);
  }
  if (error == EEXIST) error = renameFile(beside, name); // a link that leads nowhere makes room, a folder does not
  // Puts the old file back if the name is still free. The caller gets the error that led here, not
  // the outcome of this step.
  if (error != 0 && keeps) renameToFreeName(kept, name);
  return error;
}

// ---- Names and texts

int UTRENM(std::string_view from, std::string_view to) {
  from = trimEnd(from);
  to = trimEnd(to);
  // The lengths are compared without trailing blanks and before the disc is looked at, so -2 comes
  // ahead of 1.
  if (std::max(from.size(), to.size()) > longestName) return -2;
  if (!usableName(from) || !fileExists(from)) return 1;
  // The comparison and the check bind tighter than the question mark: 0 needs both a usable new
  // name and a successful rename.
  return usableName(to) && renameFile(from, to) == 0 ? 0 : -1;
}

int systemStatus(int error, int other) {
  // 0 has no entry in the table and would otherwise come out as the caller's fallback.
  if (error == 0) return 0;
  const auto* found = std::ranges::find(systemErrors, error, &SystemError::error);
  return found == systemErrors.end() ? other : found->status;
}

// Meant for statuses above 0: neither 0 nor the end of file, -1, has an entry, and both would read
// as messages of the operating system.
std::string UTIOER(int status) {
  const std::string number = integerField(status, 6);
  const auto* found = std::ranges::find(statusTexts, status, &StatusText::status);
  if (found == statusTexts.end()) return "OPERATING SYSTEM MESSAGE NO.: " + number;
  return number + ":" + std::string(found->text);
}

// Worked out once, at the first call; a later change of TMPDIR has no effect. With TMPDIR=/tmp, no
// user name and process 812 it is "/tmp/TMP812"; without TMPDIR it has no folder.
const std::string& UTTMPN() {
  static const std::string prefix = [] {
    std::string folder = environmentVariable("TMPDIR").value_or("");
    if (!folder.empty()) folder += '/';
    return folder + (UTUSER().empty() ? "TMP" : UTUSER()) + integerText(processId());
  }();
  return prefix;
}

// Asked of the system once. The reference stays good for later calls, and UTTMPN builds on it.
const std::string& UTUSER() {
  static const std::string name = userName();
  return name;
}
