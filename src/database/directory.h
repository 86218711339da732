// directory.h
//
// Directories: each has tables, fields and records of its own. Up to ten are open at a time; one of them is the
// current one, and every routine of schema.h, records.h, rows.h and so on works on it.
//
//     {
//       DirectoryScope common(1, 1);       // directory 1 of unit 1 is the current one...
//       ...
//     }                                    // ...and the one before is again

#pragma once

#include "database/codes.h"

#include <cstdint>
#include <string>

// Room for the records of large models: 1 GB, as far as addresses reach. Only what is used is in the file.
inline constexpr int largeDirectory = 268435456;

struct DirectoryShape {
  std::string title = {}; // 80 characters
  int tables = 0;         // below 1: 48
  int fields = 0;         // below 1: 144
  int words = 0;          // for records; below 1: 16,777,216, else rounded up to whole pages
  int numbering = JCOMON; // JCOMON: the database numbers tables and fields; JPARAM: the caller does
  int secondUnit = 0;
};

// Creates a directory (JNEWRW) or opens one (JOLDRW, JOLDR), and makes it the current one. Unit 0 is a directory that
// lives in memory only. The shape returns what was chosen, or what the file holds; a directory of the file that has
// fewer words than the shape asks for gets them.
[[nodiscard]] int DSDIRO(int unit, int directory, int status, DirectoryShape& shape);

// Ends the declarations of tables and fields. -60 when some of them were faulty or differ from what the file holds:
// the directory is closed then, and nothing of them reaches the file.
[[nodiscard]] int DSDIRU(int unit, int directory, int option = 0);

// Saves and closes an open directory.
//     0, 1  save and close     2  save     3  close without saving     5  delete it from the file
int DSDIRS(int unit, int directory, int option);

// The current directory; 0 and 0 when there is none.
struct DirectoryName {
  int unit = 0;
  int directory = 0;
  bool operator==(const DirectoryName&) const = default;
};
DirectoryName DSCDIR();

// Makes an open directory the current one; 0 and 0 does nothing.
int DSDIRA(int unit, int directory);

// Makes the directory current when it is still open, else none.
void restoreDirectory(DirectoryName name);

// Makes a directory the current one until the end of the block.
class DirectoryScope {
public:
  DirectoryScope(int unit, int directory) : before_(DSCDIR()) {
    if (before_ != DirectoryName{unit, directory}) DSDIRA(unit, directory);
  }
  explicit DirectoryScope(DirectoryName name) : DirectoryScope(name.unit, name.directory) {}
  ~DirectoryScope() {
    if (before_ != DSCDIR()) restoreDirectory(before_);
  }
  DirectoryScope(const DirectoryScope&) = delete;
  DirectoryScope& operator=(const DirectoryScope&) = delete;

private:
  DirectoryName before_;
};

// A number that no other opening of a directory has had, for caches of table and field numbers; 0 without a
// directory.
std::int64_t directorySerial();
// The place of the current directory among the open ones, from 1; 0 without a directory.
int directorySlot();
