// files.h
//
// The open database files, for the files of this folder. The header page and the slots of the directories are kept in
// memory and written with the next save.

#pragma once

#include "database/pagefile.h"

#include <cstdint>
#include <vector>

namespace ds {

// Words of a file's header, from 0.
enum HeaderWord {
  headerMark,
  headerVersion,
  headerSize,
  headerSlotSize,
  headerOpened,
  headerClosed,
  headerSlots = 26,
  headerLastPage
};

struct DatabaseFile {
  int unit = 0;
  PageFile pages;
  std::vector<std::int32_t> header; // whole pages
  bool changed = false;             // the header differs from what was saved

  int lastPage() const { return header[headerLastPage]; }
  int slots() const { return header[headerSlots]; }

  struct Slot {
    std::int32_t* at;
    std::int32_t& firstPage() const { return at[0]; }
    std::int32_t& size() const { return at[1]; }
    std::int32_t& words() const { return at[2]; }
    std::int32_t* title() const { return at + 3; }
  };
  Slot slot(int directory); // 1 to slots()
};

// The open file on a unit; none when there is none.
DatabaseFile* findFile(int unit);
DatabaseFile& fileOf(int directorySlot); // of an open directory that has one

// Takes new pages at the end of the file, and answers the first one. On a full disc they stay in memory, and the next
// save finds their room or says that there is none.
int DSIFPG(DatabaseFile& file, int pages);

// Writes the changed pages of all directories of the file, without saving: makes room in memory. 0, or -14.
int writeChangedPages(DatabaseFile& file);

// Saves the file: all its directories and its header. closing also counts the closing. 0, or -14.
int saveFile(DatabaseFile& file, bool closing);

// Reads the open directories of the file again as they were last saved; those that were not are closed. 0, or why not.
int reopenDirectories(DatabaseFile& file);

void forgetFiles(); // without saving; for DSINIT

} // namespace ds
