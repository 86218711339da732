// errors.h
//
// Failures of the database: every routine that fails says so here and returns the same negative number.
//
//     return DSIERR(-9, "DSIDAL", {size, limit});
//
// shows the user
//
//     %DS--------INFO:  Failed to ALLOCATE space
//                       Requested RECORD size =        70000 would exceed
//                       max. DIRECTORY size MSDIR =        65536 integer words
//
// Numbers fall into classes. Information and errors in the description of tables and fields: the program goes on, and
// the caller sees the number. Programming errors and internal errors are fatal: what was made is saved, a dump of the
// memory is written (dump.h), and the program ends with code 2.

#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Reports the failure. values fill the "$" fields of its text; for the failures of file operations the first one is
// the I/O status. text is the file's name (-5 to -20, -43) or the name of the argument that differs (-35, -54). Returns
// the number, unless the failure is fatal.
int DSIERR(int number, std::string_view routine, std::initializer_list<int> values = {}, std::string_view text = "");

// The lines of a report, as shown; for a number that is not in the table the report says so.
struct DSReport {
  std::vector<std::string> lines;
  bool fatal = false;
};
DSReport reportText(int number, std::string_view routine, std::span<const int> values, std::string_view text);

// Issues the lines, each as a message of its own. A fatal report then closes every database file and ends the program
// with code 2.
void DSERRO(bool fatal, std::span<const std::string> lines);
