// files.h
//
// Files by unit number: the numerical modules open a file on a number of their choice, and read and write its records
// through that number.
//
//     std::string line;
//     if (int status = UTOPEN(36, "ship.3", "OLD"); status != 0)
//       return message(Severity::warning, UTIOER(status));
//     while (readRecord(36, line) == 0) ...
//     UTCLOS(36);
//
// Units 5 and 6 are the standard input and output. They are connected from the start; once a run has opened its log
// (support/utilities/run.h), unit 6 is the log file. Other numbers are free: any from 1 to 99.
//
// Status: 0 done, -1 the end of the file, above 0 an error whose text UTIOER gives (29 file not found, 30 cannot
// open, 32 no such unit, 38 and 39 error during write and read...). No routine here reports anything.
//
// "FORMATTED" files hold lines of text. "UNFORMATTED" sequential files hold each record between two 4-byte lengths.
// Direct-access files hold records of one length, found by their number, and nothing else.

#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

constexpr int endOfFile = -1;

// ---- Opening and closing

// Opens a file for reading and writing records one after the other. A unit that is already in use is closed first;
// call UTCLOS for that where its status matters.
//     "OLD"              an existing file, read from its start
//     "READ"             the same, never written
//     "APPEND"           an existing file, written at its end
//     "NEW", "PRINT"     a new file; an existing one of that name is kept as name.bak
//     "SCRATCH"          a file without a name, gone when it is closed or the program ends
//     "UNKNOWN"          an existing file, or a new one
// form: "FORMATTED" or "UNFORMATTED"; "UNFORMATTED=0512" refuses to write records of more than 512 bytes.
// Both "/" and "\" separate folders. UTCAT3 (packed.h) joins folder, name and extension.
// UTOPFM is this with the form "FORMATTED", UTOPRD with the action "READ".
[[nodiscard]] int UTOPEN(int unit, std::string_view name, std::string_view action,
                         std::string_view form = "FORMATTED");

// Closes the unit; the file remains, unless it is a scratch file. A unit that is not open is no error. (Also known as
// UTCLSU.) A full disc can show here for the first time: look at the status of a file that matters.
int UTCLOS(int unit);

// ---- Records of sequential files

// The next line of text, without its line end.
[[nodiscard]] int readRecord(int unit, std::string& line);

// The next binary record, whole. One that is damaged is status 35 or 39.
[[nodiscard]] int readRecord(int unit, std::vector<std::byte>& record);

// Writes one line of text, or one binary record: writeRecord(18, std::as_bytes(std::span(values))).
// The record becomes the last one of the file.
int writeRecord(int unit, std::string_view line);
int writeRecord(int unit, std::span<const std::byte> record);

int rewindUnit(int unit);    // back to the first record
int backspaceUnit(int unit); // back by one record; after a read that met the end, only to behind the last record
int appendToUnit(int unit);  // what follows is written at the end of the file, also when others write there

// Hands everything that was written to the system.
int flushUnit(int unit);

// The same, and the status of what was written since the file was opened: not 0 when something of it was lost.
int completeUnit(int unit);

// ---- Direct-access files

// Opens a file of records of the given number of 4-byte words. status is "OLD", "NEW" (an existing file of that name
// is kept as name.bak), "SCRATCH" or "UNKNOWN".
[[nodiscard]] int UTDAOP(int unit, std::string_view name, std::string_view status, int recordWords);

int UTDACL(int unit);

// Reads ("R") or writes ("W") the record with that number, from 1. Fewer words than the record has may be moved; the
// rest of a written record is then zero. -3 when the record lies beyond the end of the file, -999 for another option.
[[nodiscard]] int UTDART(std::string_view option, int unit, std::int64_t record, std::span<std::int32_t> words);

// ---- Units

// True when a file is open on the unit. The standard streams do not count as files.
bool unitIsOpen(int unit);

// The name under which the file was opened; empty for a scratch file and a free unit.
std::string unitFileName(int unit);
std::string unitPlace(int unit); // and where it lies now

// The unit on which a file is open, 0 for none.
int unitOfFile(std::string_view name);

// The units that serve as standard input and output: 5 and 6, unless somebody sets others. (UTUNIT)
struct StandardUnits {
  int input = 5;
  int output = 6;
};
StandardUnits UTUNIT();
void UTUNIT(StandardUnits units);

// Closes every file. Part of the way out of the program; tests call it, too.
void closeAllUnits();

// ---- Files that take their name once they are worth it
//
//     const std::string beside = nameBeside("HULL.LIS");          // is written; HULL.LIS stays as it is
//     ...
//     if (int error = takeName(beside, "HULL.LIS")) ...           // what it was before is kept as HULL.LIS.bak

// A name for this run's file, in the same folder; a plotter or another device is written itself.
std::string nameBeside(std::string_view name);

// 0, or the system's error number: then nothing has changed.
[[nodiscard]] int takeName(const std::string& beside, const std::string& name);

// ---- Names and texts

// Moves a file to a new name; a file that has the name already is replaced, in one step. 0 done, 1 no such file, -1
// failed, -2 a name of more than 255 characters.
int UTRENM(std::string_view from, std::string_view to);

// The text of a status: "    29:FILE NOT FOUND"; "OPERATING SYSTEM MESSAGE NO.:  9999" for one that is unknown.
std::string UTIOER(int status);

// The status for one of the system's error numbers (platform/files.h), the other one where it has none of its own.
int systemStatus(int error, int other);

// What the names of this run's temporary files begin with: the folder of TMPDIR, the user and the process number.
const std::string& UTTMPN();

// The login name of the user; empty when the system gives none.
const std::string& UTUSER();
