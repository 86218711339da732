// resultfile.h
//
// Results interface files: what a hydrodynamic analysis computed, as records of named data groups.
//
//     WDRESREF  10.0  3.0  1.0  2.0 ...         the words of a record, single-precision numbers:
//               |     `--- its reference        word 1 says how many there are, the references of the record follow
//               `--- number of words            (none, one, two or three, as the data group has it)
//
// Reading by reference, and one after the other:
//
//     if (OPEN73("run/ship.TOQ", "READ") != ResultFile::results || CSEL73() != 0) return refuse(whyRefused73());
//     Record record;
//     if (GRES73("W1MOTION", {1, 3}, record) == 0) ...                  // body 1, combination 3
//     GRST73("WDRESREF");
//     while (GREC73("WDRESREF", record) == 0) ...                       // every record that exists, in order
//     CLOS73();
//
// One file is open at a time. A file of another kind is read whole into a scratch file first, and then answers
// through the same calls:
//
//     OPEN73("", "SCRATCH");
//     PTAB73("W1MOTION", 2);                                            // a data group with two references
//     PRES73("W1MOTION", record);                                       // for each record
//
// Every call answers a status: 0 done, above 0 a condition that the caller expects and handles (no such record),
// below 0 an error, whose lines are in the run's log. After an error the next call starts afresh.

#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

using Record = std::vector<float>;

// The reference values, from 1; those that a data group does not have are not looked at.
using References = std::array<int, 3>;

inline constexpr int longestRecord = 10000; // words

enum ResultStatus {
  resultDone = 0,
  resultEndOfGroup = 7303,       // no further record
  resultCut = 7304,              // the record is longer than asked for; its first words are there
  resultOutsideTable = 7305,     // no record has references that high, or they are not above 0
  resultNoRecord = 7306,         // no record with these references
  resultExists = 7307,           // there is one already; nothing is written
  resultNoGroup = 7309,          // the file has no such data group, but the name is known
  resultGroupExists = 7310,      // declared before
  resultPastRecord = 7332,       // the first word asked for lies behind the record
  resultUnknownGroup = 7331,     // neither the file nor the program knows the name
  resultMoreInChain = 7351,      // a record of kind 5 was read, and others with the same references follow
  resultLastInChain = 7352,      // it was the last one with these references
  resultNoSuperelement = 7345,   // the file has no results for it
  resultNotOpen = -7308,         // no result file is open
  resultTextExpected = -7301,    // GTXT73 for a data group without text
  resultCloseError = -7349,      // not everything could be written
  resultTableWriteError = -7314, // of a pointer table
  resultWriteError = -7315,      // of a record
  resultNoSpace = -7318,         // no room in the file
  resultProtected = -7319,       // the file is open for reading
  resultTableReadError = -7324,  // of a pointer table
  resultReadError = -7325,       // of a record
  resultTooManyGroups = -7334,   // more than 200
  resultBadReference = -7336,    // a reference of a record to be written is not above 0
  resultTableDamaged = -7337,    // a pointer table in the file
  resultNoResults = -7346,       // the file holds no results
  resultRecordDamaged = -7356    // its length, its references or a value are not what they must be
};

// Tells the user the version of these routines; the first thing that a run does with them.
void KESTRL();

// ---- Opening and closing

enum class ResultFile { error, empty, results };

// Opens a direct-access results file; one that is open is closed first.
//     "READ"      an existing file, which is never written; it may be write-protected
//     "OLD"       an existing file, for reading and writing
//     "NEW"       a new file; an existing one of that name is kept as name.bak
//     "SCRATCH"   a file without a name, gone when it is closed
// `results`: CSEL73 can find its records. `empty`: a new file, or an existing one without results, which is closed
// again. After `error` no file is open.
ResultFile OPEN73(std::string_view path, std::string_view status);

// Selects the results of one superelement of an existing file; 0 takes the first there is. REQUIRED before its
// records are read. selected, when given, receives its number.
int CSEL73(int superelement = 0, int* selected = nullptr);

// Closes the file and forgets its data groups. A new file is made complete: OPEN73 finds its results again. No file
// open is no error.
int CLOS73();

// Why the last call that failed did so, in words for the user ("File not found."); empty when none did since OPEN73.
const std::string& whyRefused73();
// Says that a record cannot be used, and why. Always false.
bool tellDamaged(std::string_view group);

// ---- Data groups

// What the name of a data group means: in the open file, else (status resultNoGroup) in the program's own list. An
// unknown name is resultUnknownGroup, without references and of kind 0.
struct DataGroupType {
  int status = resultUnknownGroup;
  int references = 0; // that a record has: 0 to 3
  int kind = 0;       // 0, 1 results; 2, 3, 5 model data; 4 text
};
DataGroupType FDGI73(std::string_view group);

// Declares a data group on a file that is written. code: 100 x precision (2 for words of 8 bytes) + 10 x kind +
// references; of a data group in the program's own list only the precision counts. resultGroupExists when it is there.
int PTAB73(std::string_view group, int code);

// How many records a data group has, and its highest references (1 where it has none).
struct RecordCount {
  int status = resultNotOpen;
  int records = 0;
  References highest{};
};
RecordCount GNRC73(std::string_view group);

// ---- Reading

// The record with these references. A data group without references has one record.
int GRES73(std::string_view group, References references, Record& record, int longest = longestRecord);

// A part of it: up to `most` words from the word `first`, which counts from 1.
int GREM73(std::string_view group, References references, int first, int most, Record& words);

// The records of a data group in the order of their references: GRST73 goes before the first one, GREC73 reads the
// next. Reading by reference moves there as well. After resultEndOfGroup the walk starts again. Only data groups of
// kind 5 have several records with the same references; for those GREC73 answers one of the two chain statuses.
enum class WalkOrder { keep, lastFastest, firstFastest };
int GRST73(std::string_view group, WalkOrder order = WalkOrder::keep);
int GREC73(std::string_view group, Record& record, int longest = longestRecord);

// The same order as a list, without reading a record.
std::vector<References> recordsOf(std::string_view group);

// The lines of a text record (TEXT, DATE), without blanks at their ends; at most `most`.
int GTXT73(std::string_view group, References references, std::vector<std::string>& lines, int most = 15);

// ---- Writing

// Writes a record; its references stand in it. A data group that was not declared is declared as the program knows
// it, an unknown one with one reference.
int PRES73(std::string_view group, std::span<const float> record);

// Writes words of a record from the word `first` on. The record is made `length` words long when it is shorter; one
// that does not exist is created.
int PREM73(std::string_view group, References references, int length, int first, std::span<const float> words);

// ---- Words

// Whole numbers travel as reals: the nearest one, halves away from zero. What no int can hold becomes the largest or
// smallest int, what is no number 0.
int wholeNumber(float word);

// A text in a record: one word for its length, then four characters a word. putText appends one. takeText reads the
// one at `word` (from 1), as UTF-8, and moves behind it; false, without moving, when there is none.
void putText(Record& record, std::string_view text);
bool takeText(std::span<const float> record, std::size_t& word, std::string& text);
