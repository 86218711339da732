// space.h
//
// Room for records in the current directory. New room comes from released areas when one fits, else from the top of
// the directory, page by page. Released areas join with released neighbours in the same page.
//
// Areas of more than 4096 words take whole pages, and only they use released areas of that size.

#pragma once

#include "database/block.h"

namespace ds {

struct Allocation {
  RecordAddress address = JNOADR;
  int size = 0; // what was asked for, or a little more
  int status = 0;
};

// An area of at least that many words, its address and size already in it (DSIDAL).
Allocation DSIDAL(int words);

// Releases an area.
void DSIDLB(RecordAddress address);

// Writes the head and tail of a new record and puts it at the end of its table (DSILNK); takes one out again
// (DSIRCD).
void DSILNK(int table, RecordAddress record);
void DSIRCD(int table, RecordAddress record);

// Sets the record addresses among the fields of a new record to JNOADR.
void DSIAFI(int table, RecordAddress record);

} // namespace ds
