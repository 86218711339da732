/*
 * Opens, closes, reads and writes numbered data files that are addressed from 1, in 4-byte
 * elements or 8-byte words, and that describe themselves in control records. MAOP02 fills the slot
 * of a file number in the shared state, transfers look the file up there, and MACL02 empties the
 * slot. The typed entry points turn their span into a Request, which read or write checks against
 * the slot before any bytes move. The control records go through the same calls, so a slot has to
 * be filled before they can be read or written. The written length grows in memory and goes into
 * the first record when MACL02 closes the file.
 */
#include "datahandling/datafiles.h"

#include "base/numbers.h"
#include "base/text.h"
#include "datahandling/loglines.h"
#include "datahandling/openfile.h"
#include "datahandling/textitem.h"
#include "platform/files.h"
#include "platform/system.h"
#include "support/utilities/files.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <memory>

namespace {

// The file objects stay where they are: the page pool knows them by their place.
struct State {
  // File number n is at index n - 1; a null entry means that the number is free.
  std::array<std::unique_ptr<OpenFile>, mostDataFiles> files;
  // Why the last MAOP02 failed. Failed reads, writes and closes leave it as it is.
  std::string problem;
};
State state;

// A parameter called number hides this function, so functions that word a message themselves give
// their file number another name.
std::string number(std::int64_t value, int width) { return integerField(value, width); }

// ---- Words

// How a routine words its errors.
struct Routine {
  std::string_view name;
  std::int64_t unit;                 // bytes of what it moves
  bool textFirst = false;            // the cause stands before the title
  int readPastEnd = dataReadPastEnd; // status of a read that ends behind the written words
  int writeProtected = dataProtected;
};

// Callers can see two differences besides the wording: a read of elements that runs past the end
// gives dataFailed, and writing integers to a protected file gives dataPastLimit.
constexpr Routine readElements{.name = "MARS02", .unit = 4, .textFirst = true, .readPastEnd = dataFailed};
constexpr Routine readIntegers{.name = "MARI02", .unit = 8, .textFirst = true};
constexpr Routine readReals{.name = "MARD02", .unit = 8};
constexpr Routine writeElements{.name = "MAWS02", .unit = 4};
constexpr Routine writeIntegers{.name = "MAWI02", .unit = 8, .writeProtected = dataPastLimit};
constexpr Routine writeReals{.name = "MAWT02", .unit = 8};

// The pointer counts from 1, and both it and the count are in units of the routine, not in bytes.
struct Request {
  int file;
  std::int64_t pointer;
  std::int64_t count;
};

// Logs the error and hands the status back, so that a check can return it in one statement. It
// also works for a wrong file number, because wordsWritten then gives 0.
int fail(const Routine& routine, const Request& request, int status, const std::string& text) {
  std::string title = " *** ERROR RETURN FROM " + std::string(routine.name) + " ***";
  std::string cause = "     " + text;
  logLines({"", routine.textFirst ? cause : title, routine.textFirst ? title : cause,
            "     ERROR FLAG =" + number(status, 5),
            "     Input arguments: IFILE=" + number(request.file, 4) + "  IPT=" + number(request.pointer, 12) +
                "  NW=" + number(request.count, 12) + "  MRC=" + number(wordsWritten(request.file), 12)});
  return status;
}

// A full disc, a used-up quota and a file that may not grow further share one status, so callers
// can tell lack of room from other failures.
int failSystem(const Routine& routine, const Request& request, int error) {
  bool full = error == ENOSPC || error == EDQUOT || error == EFBIG;
  return fail(routine, request, full ? dataDiscFull : dataFailed,
              full ? "Unable to increase file size." : errorText(error));
}

// Where the first and the last byte of a request lie, as words.
struct Span {
  std::int64_t first;
  std::int64_t last;
};
// Both ends are rounded down to the word that holds the byte. With 8-byte words, 4 elements from
// element 3 are bytes 8 to 23, which gives words 2 to 3. The count must be at least 1, or the last
// word could come before the first.
Span wordsOf(const Routine& routine, const Request& request) {
  return {(request.pointer - 1) * routine.unit / wordBytes + 1,
          ((request.pointer - 1 + request.count) * routine.unit - 1) / wordBytes + 1};
}

// The count comes from the size of a span, so only its upper end is tested. These bounds also keep
// the products in wordsOf small. They are in elements for every routine; write tests the stricter
// limit in words later.
bool argumentsAreWrong(const Request& request) {
  return request.file < 1 || request.file > mostDataFiles || request.pointer < 1 ||
         request.pointer > mostWords * elementsPerWord || request.count > mostWords * elementsPerWord;
}

int read(const Routine& routine, const Request& request, std::span<std::byte> to) {
  if (argumentsAreWrong(request)) return fail(routine, request, dataArgument, "Error in input argument.");
  // Nothing to move is a success even when the file is not open, since this comes before the
  // lookup.
  if (request.count == 0) return 0;
  OpenFile* file = openFile(request.file);
  if (!file) return fail(routine, request, dataNotOpen, "File is not open. IFILE" + number(request.file, 4));
  Span words = wordsOf(routine, request);
  // A read must begin in a written word but may end one word behind the last. With 10 words
  // written, two 8-byte values from word 10 pass, three give the routine's readPastEnd, and a read
  // from word 11 gives dataPastEnd.
  bool outside = words.first > file->words;
  if (outside || words.last > file->words + 1)
    return fail(routine, request, outside ? dataPastEnd : routine.readPastEnd,
                "Attempt to read outside written data.");
  if (int error = IBRD02(file->unit, (request.pointer - 1) * routine.unit, to))
    return failSystem(routine, request, error);
  return 0;
}

// Makes the same checks as read, then that the file may be written. The length and the changed
// mark are touched only after the transfer has succeeded.
int write(const Routine& routine, const Request& request, std::span<const std::byte> from) {
  if (argumentsAreWrong(request)) return fail(routine, request, dataArgument, "Error in input argument.");
  if (request.count == 0) return 0;
  OpenFile* file = openFile(request.file);
  if (!file) return fail(routine, request, dataNotOpen, "File is not open. IFILE" + number(request.file, 4));
  if (!file->writable)
    return fail(routine, request, routine.writeProtected,
                "File is protected against writing. IFILE=" + number(request.file, 4));
  Span words = wordsOf(routine, request);
  if (words.last > mostWords) return fail(routine, request, dataPastLimit, "Attempt to write outside file limit.");
  if (int error = IBWT02(file->unit, (request.pointer - 1) * routine.unit, from))
    return failSystem(routine, request, error);
  // The length never shrinks here. A write at word 100 of a file of 10 words makes it 100, so the
  // words between then count as written for read.
  file->words = std::max(file->words, words.last);
  file->changed = true;
  return 0;
}

// Takes the count from the span, so it cannot disagree with the room for the bytes. The unit of
// the routine has to equal the size of Value.
template <class Value>
int read(const Routine& routine, int file, std::int64_t pointer, std::span<Value> to) {
  return read(routine, {file, pointer, static_cast<std::int64_t>(to.size())}, std::as_writable_bytes(to));
}

template <class Value>
int write(const Routine& routine, int file, std::int64_t pointer, std::span<const Value> from) {
  return write(routine, {file, pointer, static_cast<std::int64_t>(from.size())}, std::as_bytes(from));
}

// ---- Control records

constexpr std::array<std::string_view, 10> tags = {"VELTRA",   "SCRATCH", "UNKNOWN", "EMPTY", "FILENAME",
                                                   "ALLOCATE", "EXTEND",  "RESULTS", "IEXT",  "IEND"};
constexpr std::size_t longestBody = 100;
// Ends the walk when IEXT records lead round in a circle.
constexpr std::size_t mostRecords = 1000;

bool startsFile(const std::string& tag) {
  return tag == "VELTRA" || tag == "SCRATCH" || tag == "UNKNOWN" || tag == "EMPTY";
}

// The elements from one on, as many as there are, up to what the longest record needs; none when they cannot be read.
std::vector<std::int32_t> elementsAt(OpenFile& file, std::int64_t element) {
  // Elements left, this one included: with 10 words of two elements, element 19 leaves 20 - 19 + 1
  // = 2.
  std::int64_t left = file.words * elementsPerWord - element + 1;
  if (element < 1 || left <= 0) return {};
  std::vector<std::int32_t> elements(std::min<std::size_t>(static_cast<std::size_t>(left), 21 + longestBody));
  if (IBRD02(file.unit, (element - 1) * 4, std::as_writable_bytes(std::span(elements))) != 0) return {};
  return elements;
}

// Tells whether a pointer leads to a known tag. It tests the tag only, not the length behind it.
bool isControlRecord(OpenFile& file, std::int64_t element) {
  std::optional<std::string> tag = TXWD00(elementsAt(file, element));
  return tag && std::find(tags.begin(), tags.end(), *tag) != tags.end();
}

// Where an IEXT record leads. Programs differ in the place of its pointer: it is the one that finds a record.
std::int64_t nextElement(OpenFile& file, const std::vector<std::int32_t>& values) {
  // values[0] is the length of the record, so the search begins behind it. At each place a 64-bit
  // pointer in two halves is tried before a single element; the order decides when more than one
  // would find a record.
  for (std::size_t place : {2u, 3u, 1u}) {
    if (place >= values.size()) continue;
    if (place + 1 < values.size())
      if (std::int64_t element = joinHalves(values[place], values[place + 1]); isControlRecord(file, element))
        return element;
    if (isControlRecord(file, values[place])) return values[place];
  }
  // elementsAt gives nothing for element 0, so the caller finds no record there.
  return 0;
}

void append(std::vector<std::int32_t>& to, const std::vector<std::int32_t>& what) {
  to.insert(to.end(), what.begin(), what.end());
}

// Lays all records out in one list and writes it from element 1, noting where the length and the
// account will go. Each body begins with its own length, that element included. A scratch file
// gets no name record.
int writeControlRecords(int number, OpenFile& file, std::string_view name) {
  std::vector<std::int32_t> elements = TXWD00(fitBytes(file.scratch ? "SCRATCH" : "VELTRA", 8));
  append(elements, {7, 0, 1, static_cast<std::int32_t>(elementsPerWord), 0, 0, 0});
  // Element number of the low half of the length: the fifth of the seven body values, so third
  // from the end. readFirstRecord finds the same place as body + 4.
  file.lengthElement = static_cast<std::int64_t>(elements.size()) - 2;
  if (!file.scratch) {
    append(elements, TXWD00("FILENAME"));
    std::vector<std::int32_t> packed = TXWD00(fitBytes(name, longestItemText));
    elements.push_back(static_cast<std::int32_t>(packed.size() + 1));
    append(elements, packed);
  }
  append(elements, TXWD00("ALLOCATE"));
  elements.push_back(21);
  // The next element to be added, counted from 1: the first of the 20 that hold ten 64-bit values.
  // With the length element before them they make 21.
  file.accountElement = static_cast<std::int64_t>(elements.size()) + 1;
  elements.resize(elements.size() + 20); // written when the file is closed
  append(elements, TXWD00(fitBytes("IEND", 8)));
  append(elements, {5, 0, 0, 0, 0});
  return MAWS02(number, 1, std::span<const std::int32_t>(elements));
}

// Brings the first record and the account up to date.
int updateControlRecords(int number, OpenFile& file) {
  // Zero means that no account record was found on opening, so there is no place to write to.
  if (file.accountElement > 0) {
    std::array<std::int64_t, 10> account = storedAccount(file.account);
    std::array<std::int32_t, 20> elements{};
    std::memcpy(elements.data(), account.data(), sizeof account);
    if (int status = MAWS02(number, file.accountElement, std::span<const std::int32_t>(elements))) return status;
  }
  if (file.lengthElement == 0) return 0;
  std::array<std::int32_t, 2> length{};
  // Copies the 64-bit length as it lies in memory, which is the form that joinHalves puts together
  // again.
  std::memcpy(length.data(), &file.words, sizeof length);
  return MAWS02(number, file.lengthElement, std::span<const std::int32_t>(length));
}

// ---- Opening

int refuse(int status, const std::string& problem, const std::string& line) {
  // Keeps the short reason for dataFileProblem and logs the full wording.
  state.problem = problem;
  logLines({"", " *** ERROR RETURN FROM MAOP02 ***", "     ERROR FLAG =" + number(status, 8), line});
  return status;
}

int refuseFormat(int file, const std::string& problem) {
  return refuse(dataFormat, problem,
                " *** Integer data type in file:" + number(file, 8) +
                    " cannot be processed by this library version.");
}

int refuseDamaged(const std::string& problem) { return refuse(dataFormat, problem, " *** " + problem); }

// The first words of a file from a machine of the other byte order.
bool isSwapped(OpenFile& file) {
  // Text reads the same in either byte order, but a small number does not: 2 in a 64-bit word
  // becomes 2 to the power of 57. Both signs are needed together.
  std::array<std::int64_t, 2> words{};
  if (IBRD02(file.unit, 0, std::as_writable_bytes(std::span(words))) != 0) return false;
  return std::memcmp(&words[1], "VELT    ", 8) == 0 && words[0] > 65535;
}

// Takes the length and the kind of the file from its first record.
int readFirstRecord(int number, OpenFile& file, const ControlRecord& first) {
  const std::vector<std::int32_t>& body = first.values;
  // Three values are the form without a width; otherwise the fourth value is the width, either 1
  // or elementsPerWord.
  if (body.size() < 3 || body.size() > 10) return refuseFormat(number, "The file has an unknown format");
  std::int32_t width = body.size() == 3 ? 1 : body[3];
  if (width == 1) {
    // Here each integer takes one element. The length counts elements and is rounded up to words:
    // 7 elements are (7 + 1) / 2 = 4 words. Such files can only be read, so no place for the
    // length is noted.
    file.shortIntegers = true;
    file.writable = false;
    file.words = (std::int64_t{body[1]} + 1) / elementsPerWord;
  } else if (width == elementsPerWord && body.size() >= 6) {
    file.words = joinHalves(body[4], body[5]);
    file.lengthElement = first.body + 4;
  } else {
    return refuseFormat(number, "The file has an unknown format");
  }
  // The size in bytes is rounded up, so a last word that is only partly there still counts.
  if (file.words < 0 || file.words > (file.unit.size() + wordBytes - 1) / wordBytes)
    return refuseDamaged("The file is shorter than it says.");
  return 0;
}

// Takes the length, account and kind of an existing file from its records. The status comes in as
// what was asked for and goes out as what was found.
int readControlRecords(int number, OpenFile& file, std::string& status) {
  // There are no records to read or to update later, so both element places stay 0.
  if (file.unit.size() == 0) {
    status = "EMPTY";
    return 0;
  }
  file.words = pageWords; // until the first record says how many
  if (isSwapped(file)) return refuseFormat(number, "The file was written in the other byte order");
  bool damaged = false;
  std::vector<ControlRecord> records = controlRecords(number, &damaged);
  if (records.empty() || !startsFile(records[0].tag)) return refuseDamaged("This is not a direct-access data file.");
  if (int failed = readFirstRecord(number, file, records[0])) return failed;
  // The first pass could see only one page. With the real length known, the walk is repeated to
  // reach records further on, and only this pass decides about damage.
  records = controlRecords(number, &damaged);
  if (damaged) return refuseDamaged("The control records of the file are damaged.");

  // A file asked for as OLD that fills no more than one page is reported as EMPTY; a RESULTS
  // record below overrides that.
  if (status == "OLD" && file.words <= pageWords) status = "EMPTY";
  for (const ControlRecord& record : records) {
    if (record.tag == "RESULTS") status = "RESULTS";
    if (record.tag == "EXTEND")
      return refuse(dataDiscFull, "The file goes on in another one",
                    "     Extension file control packet not defined.");
    // The stored values begin at values[1], behind the length, and only a body of exactly 21
    // elements holds all ten of them.
    if (record.tag == "ALLOCATE" && record.values.size() == 21 && !file.shortIntegers) {
      std::array<std::int64_t, 10> stored{};
      std::memcpy(stored.data(), &record.values[1], sizeof stored);
      file.account = readAccount(stored, file.words);
      file.accountElement = record.body + 1;
    }
  }
  if (!file.writable) file.account.state = 3;
  return 0;
}

std::string withoutScratchFolder(const std::string& reason) {
  std::string text = "No folder takes scratch files:";
  for (const std::string& folder : scratchFolders()) text += " " + folder;
  return text + " (" + reason + ")";
}

int openUnit(OpenFile& file, const std::string& name, std::string_view status) {
  if (status == "SCRATCH") return file.unit.openScratch();
  if (status == "NEW") return file.unit.create(name);
  if (status == "READ") return file.unit.openForReading(name);
  if (status == "OLD") return file.unit.openExisting(name);
  // An unknown status becomes an ordinary error number, so MAOP02 reports it like a failed open.
  return EINVAL;
}

} // namespace

// Null for a number out of range as well as for a free one, so callers need one test. The pointer
// holds until MACL02 closes the file.
OpenFile* openFile(int number) {
  return number >= 1 && number <= mostDataFiles ? state.files[static_cast<std::size_t>(number - 1)].get() : nullptr;
}

bool dataFileIsOpen(int file) { return openFile(file) != nullptr; }

const std::string& dataFileProblem() { return state.problem; }

std::int64_t wordsWritten(int file) {
  const OpenFile* open = openFile(file);
  return open ? open->words : 0;
}

bool hasShortIntegers(int file) {
  const OpenFile* open = openFile(file);
  return open && open->shortIntegers;
}

// On success the status becomes EMPTY, RESULTS or what was asked for; on failure it stays "ERROR"
// and the slot is free again, unless the file was already open.
int MAOP02(int number_, std::string_view name, std::string& status) {
  state.problem.clear();
  std::string asked = std::move(status);
  status = "ERROR";
  if (number_ < 1 || number_ > mostDataFiles)
    return refuse(dataFileNumber, "There is no such file number",
                  " *** FILE NUMBER IS WRONG" + number(number_, 8) + " MAXIMUM" + number(mostDataFiles, 8));
  if (openFile(number_))
    return refuse(dataIsOpen, "The file is open already", " *** File is open, IFILE:" + number(number_, 8));

  std::string path(trimEnd(name));
  // An existing file has to be moved aside before create is called on its path. Only a negative
  // result stops the opening.
  if (asked == "NEW")
    if (int kept = UTRENM(path, path + ".bak"); kept < 0)
      return refuse(dataRename, "The existing file cannot be kept as " + path + ".bak",
                    "     RENAME failed, IER = " + number(kept, 10));

  std::unique_ptr<OpenFile>& place = state.files[static_cast<std::size_t>(number_ - 1)];
  // The slot is filled before the unit opens, because the control records are read and written by
  // file number.
  place = std::make_unique<OpenFile>();
  place->scratch = asked == "SCRATCH";
  place->writable = asked != "READ";
  if (int error = openUnit(*place, path, asked)) {
    place.reset();
    state.problem = error == EWOULDBLOCK ? "File locked by another user." : errorText(error);
    if (asked == "SCRATCH") state.problem = withoutScratchFolder(state.problem);
    logLines({" *** ERROR ***, ICAT00 has detected CIO I/O  error:",
              "     Direct access CIO OPEN failed, IOSTAT = " + number(dataFailed, 10), "     " + state.problem});
    return dataFailed;
  }

  int failed = 0;
  if (asked == "NEW" || asked == "SCRATCH") {
    place->account = newAccount();
    failed = writeControlRecords(number_, *place, path);
    asked = "EMPTY";
  } else {
    failed = readControlRecords(number_, *place, asked);
  }
  if (failed != 0) {
    if (state.problem.empty()) state.problem = "The file cannot be written";
    // The page pool knows the unit by its place in memory, so its pages have to go before the
    // object does.
    forgetPages(place->unit);
    place.reset();
    return failed;
  }
  status = asked;
  return 0;
}

// 0 closes every open file, going on after a failure, and returns the first failing status.
// Otherwise the slot is emptied even when writing failed, so closing cannot be tried again.
int MACL02(int number_) {
  if (number_ == 0) {
    int first = 0;
    for (int file = 1; file <= mostDataFiles; file++)
      if (openFile(file))
        if (int status = MACL02(file); status != 0 && first == 0) first = status;
    return first;
  }
  auto fail = [](int status, const std::string& line) {
    logLines({line, " *** ERROR RETURN FROM MACL02 ***", "     ERROR FLAG =" + number(status, 5)});
    return status;
  };
  auto failWriting = [&](int error) {
    return fail(dataCloseFailed,
                " *** Error writing buffer to disk. IST:" + number(-error, 6) + " " + errorText(error));
  };
  if (number_ < 0 || number_ > mostDataFiles)
    return fail(dataCloseNumber,
                " *** FILE NUMBER IS WRONG" + number(number_, 8) + " MAXIMUM" + number(mostDataFiles, 8));
  OpenFile* file = openFile(number_);
  if (!file) return fail(dataWasClosed, " *** MD-FILE" + number(number_, 5) + " IS NOT OPEN.");

  int status = 0;
  // A scratch file or an unchanged one has nothing to save. The changed mark is set only by write,
  // which needs a writable file, so the update below is never refused as protected.
  if (!file->scratch && file->changed) {
    status = updateControlRecords(number_, *file);
    // The pages are flushed even when the records could not be updated, so the data still gets its
    // chance. A flush error replaces the earlier status.
    if (int error = flushPages(file->unit)) status = failWriting(error);
  }
  forgetPages(file->unit);
  // A close error is reported only when nothing failed before it, and never for a scratch file.
  if (int error = file->unit.close(); error != 0 && status == 0 && !file->scratch) status = failWriting(error);
  state.files[static_cast<std::size_t>(number_ - 1)].reset();
  return status;
}

// ---- Reading and writing

int MARS02(int file, std::int64_t element, std::span<float> to) { return read(readElements, file, element, to); }
int MARS02(int file, std::int64_t element, std::span<std::int32_t> to) {
  return read(readElements, file, element, to);
}
int MARD02(int file, std::int64_t word, std::span<double> to) { return read(readReals, file, word, to); }
int MAWS02(int file, std::int64_t element, std::span<const float> from) {
  return write(writeElements, file, element, from);
}
int MAWS02(int file, std::int64_t element, std::span<const std::int32_t> from) {
  return write(writeElements, file, element, from);
}
int MAWT02(int file, std::int64_t word, std::span<const double> from) { return write(writeReals, file, word, from); }

// In a file of short integers the word number is used as an element number: word 10 is element 10.
// The values are read into a buffer and widened, and errors are logged under the name MARS02.
int MARI02(int file, std::int64_t word, std::span<std::int64_t> to) {
  if (!hasShortIntegers(file)) return read(readIntegers, file, word, to);
  std::vector<std::int32_t> elements(to.size());
  if (int status = MARS02(file, word, std::span(elements))) return status;
  std::copy(elements.begin(), elements.end(), to.begin());
  return 0;
}

int MAWI02(int file, std::int64_t word, std::span<const std::int64_t> from) {
  return write(writeIntegers, file, word, from);
}

// Writes one value into count words, in pieces of at most 16 pages: 40 pages go as 16, 16 and 8.
// Zero or a negative count writes nothing and gives 0. After a failure the earlier pieces stay
// written.
int MDCI02(int file, std::int64_t word, std::int64_t count, std::int64_t value) {
  std::vector<std::int64_t> words(static_cast<std::size_t>(std::clamp<std::int64_t>(count, 0, 16 * pageWords)),
                                  value);
  while (count > 0) {
    std::int64_t part = std::min<std::int64_t>(count, static_cast<std::int64_t>(words.size()));
    if (int status = MAWI02(file, word, std::span<const std::int64_t>(words).first(static_cast<std::size_t>(part))))
      return status;
    word += part;
    count -= part;
  }
  return 0;
}

// ---- Control records

std::int64_t joinHalves(std::int32_t low, std::int32_t high) {
  std::array<std::int32_t, 2> halves = {low, high};
  std::int64_t whole = 0;
  std::memcpy(&whole, halves.data(), sizeof whole);
  return whole;
}

// Walks from element 1 to IEND, returning what it has when it meets no tag, a bad length or the
// record limit. A number that is not open gives an empty list.
std::vector<ControlRecord> controlRecords(int number_, bool* damaged) {
  std::vector<ControlRecord> records;
  if (damaged) *damaged = false;
  OpenFile* file = openFile(number_);
  std::int64_t element = 1;
  while (file && records.size() < mostRecords) {
    std::vector<std::int32_t> elements = elementsAt(*file, element);
    std::optional<std::string> tag = TXWD00(elements);
    if (!tag) break;
    std::size_t body = itemWords(elements);
    std::int32_t length = body < elements.size() ? elements[body] : 0;
    // A length below 1 is tested first: it also covers a tag that fills all the elements, where
    // the subtraction could wrap. The upper bound keeps the copy below inside the elements read.
    if (length < 1 || length > static_cast<std::int32_t>(std::min(longestBody, elements.size() - body))) {
      // Only a known tag with a bad length is damage; text that is no tag simply ends the records.
      if (damaged) *damaged = std::find(tags.begin(), tags.end(), *tag) != tags.end();
      break;
    }
    auto begin = elements.begin() + static_cast<std::ptrdiff_t>(body);
    ControlRecord record{*tag, element, element + static_cast<std::int64_t>(body), {begin, begin + length}};
    // The length counts its own element. With a tag of 3 elements at element 1, the body is at 4,
    // and a length of 7 puts the next record at 11.
    element = record.tag == "IEXT" ? nextElement(*file, record.values) : record.body + length;
    records.push_back(std::move(record));
    if (records.back().tag == "IEND") break;
  }
  return records;
}
