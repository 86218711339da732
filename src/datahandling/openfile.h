// openfile.h
//
// What is kept of a data file while it is open; for the routines of this folder only.

#pragma once

#include "datahandling/space.h"
#include "platform/blockfile.h"

#include <cstdint>
#include <string>

struct OpenFile {
  BlockFile unit;
  bool scratch = false;
  bool writable = false;
  bool changed = false;            // the control records do not say yet what the file holds
  bool shortIntegers = false;      // of 4 bytes
  std::int64_t words = 0;          // the highest one written
  std::int64_t lengthElement = 0;  // where the first control record says so; 0 when there is none
  std::int64_t accountElement = 0; // where the account is stored; 0 when there is none
  SpaceAccount account;
};

// The file under a number; none when it is not open.
OpenFile* openFile(int number);
