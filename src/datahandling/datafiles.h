// datafiles.h
//
// Direct-access files of 8-byte words, each known by a number from 1 to 25.
//
//     std::string status = "NEW";
//     MAOP02(1, "ship.TOQ", status);                 // status is "EMPTY" now
//     std::int64_t area = IAMS03(1, 12);             // room for 12 elements (space.h)
//     MAWS02(1, area, std::span(values));
//     MACL02(1);
//
// Words count from 1. Reals of single precision lie two to a word and count as elements, also from 1: word w holds
// the elements 2w - 1 and 2w. The first 1024 words belong to the control records, of elements each:
//
//     element  1  2051 'VELT' 'RA  '   7 0 1 2 <last word written, 8 bytes> 0
//             11  2051 'FILE' 'NAME'  22 20501 <the name, 80 characters>
//             36  2051 'ALLO' 'CATE'  21 <the space account, ten words: space.h>
//             60  2051 'IEND' '    '   5 0 0 0 0
//
// A record is a tag, the number of elements that follow it (this one included), and these. In a file that is not made
// with a name of its own the first tag is the status with which it was opened, and FILENAME is missing. The results of
// an analysis are announced by a record RESULTS; IEXT says where the records go on.
//
// Every routine answers 0 when all went well, else a negative status, and writes what is wrong to the run's log. What
// follows an error starts afresh.

#pragma once

#include "datahandling/pages.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

inline constexpr int mostDataFiles = 25;
inline constexpr std::int64_t elementsPerWord = 2;
inline constexpr std::int64_t mostWords = 137438952960; // that a file may have

enum DataStatus {
  dataWasClosed = 209,    // MACL02: the file was not open
  dataFailed = -1,        // the system could not read, write or open the file
  dataArgument = -2,      // an argument is wrong
  dataCloseFailed = -2,   // MACL02: not everything could be written
  dataPastEnd = -3,       // a read outside the written words
  dataPastLimit = -4,     // a write outside what a file may have
  dataDiscFull = -7,      // the file cannot grow
  dataReadPastEnd = -20,  // a read that begins within the written words and ends behind them
  dataCloseNumber = -201, // MACL02: no such file number
  dataFileNumber = -202,  // no such file number
  dataFormat = -204,      // the file is none of ours, or damaged
  dataRename = -205,      // the old file could not be kept as name.bak
  dataIsOpen = -208,      // the number is in use
  dataNotOpen = -218,     // the file is not open
  dataProtected = -219    // the file is open for reading
};

// ---- Opening and closing

// Opens a file under a number.
//     "NEW"      a new file; an existing one of that name is kept as name.bak
//     "OLD"      an existing file
//     "READ"     the same, never written
//     "SCRATCH"  a file without a name, gone when it is closed
// status comes back as "EMPTY" for a new file and an old one without contents, "RESULTS" for one with results, "ERROR"
// when it cannot be opened, else as it was.
int MAOP02(int file, std::string_view name, std::string& status);

// Writes what has changed and closes the file; 0 closes all that are open. Also after an error the file is closed.
int MACL02(int file);

bool dataFileIsOpen(int file);

// Why the last MAOP02 failed, in words for the user; empty when it did not.
const std::string& dataFileProblem();

// The highest word written.
std::int64_t wordsWritten(int file);

// ---- Reading and writing
//
// A read may end one word behind the last word written, which reads as 0, and no further. What lies between written
// words reads as 0.

int MARS02(int file, std::int64_t element, std::span<float> to);
int MARS02(int file, std::int64_t element, std::span<std::int32_t> to);
int MARD02(int file, std::int64_t word, std::span<double> to);
int MAWS02(int file, std::int64_t element, std::span<const float> from);
int MAWS02(int file, std::int64_t element, std::span<const std::int32_t> from);
int MAWT02(int file, std::int64_t word, std::span<const double> from);

// Whole numbers. In files of programs with integers of 4 bytes, which can be read only, they are elements, and so are
// the pointers to them.
int MARI02(int file, std::int64_t word, std::span<std::int64_t> to);
int MAWI02(int file, std::int64_t word, std::span<const std::int64_t> from);
bool hasShortIntegers(int file);

// Sets a run of words to one value.
int MDCI02(int file, std::int64_t word, std::int64_t count, std::int64_t value);

// ---- Control records

struct ControlRecord {
  std::string tag;
  std::int64_t element = 0;         // at which it begins
  std::int64_t body = 0;            // the element behind the tag
  std::vector<std::int32_t> values; // from there on; the first is their number
};

// The records of a file up to and with IEND, in order; at most 1000. They end before one that is damaged; with
// `damaged` the caller learns of it.
std::vector<ControlRecord> controlRecords(int file, bool* damaged = nullptr);

// Two elements that hold one number, the low half first.
std::int64_t joinHalves(std::int32_t low, std::int32_t high);
