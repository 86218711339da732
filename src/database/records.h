// records.h
//
// Records of the current directory: creating, deleting, stepping through them, finding them by key. Most callers use
// rows.h, which does the same by the names of tables and fields.
//
// Tables that may have dynamic arrays need DEDRCN, DEDRCV and DEDRCD (dynarray.h) in place of DSRECN, DSRECV and
// DSRECD.

#pragma once

#include "database/codes.h"
#include "database/store.h"

#include <cstdint>
#include <functional>
#include <span>
#include <string_view>

struct NewRecord {
  RecordAddress address = JNOADR;
  int status = 0; // why there is none: -9 the directory is full, -10 no memory, -12 no room on the disc...
};

// A new record at the end of the table. Its keys have values that sort last until others are stored.
NewRecord DSRECN(int table);

// The same for a table with fields of variable length, each listed once with the length that it gets in this record.
struct VariableLength {
  int field = 0;
  int length = 0;
};
NewRecord DSRECV(int table, std::span<const VariableLength> lengths);

void DSRECD(int table, RecordAddress record);

// True when the address is that of a record that exists (in that table, unless table is 0).
bool DSCKAD(RecordAddress record, int table);

// Reports an address that is not that of a record; 0 or the error number.
int DSICAD(int table, RecordAddress record);

// How many records the table has.
int DSNREC(int table);

// The next (JALLNX) or previous (JALLPV) record of the table, in the order in which they were made; from JNOADR on
// the first or last one. JNOADR after the last.
RecordAddress DSADAD(int table, int direction, RecordAddress record);

// Calls the visitor for each record: in the order in which they were made (field JNONE), or by a key field.
// Phase 1 and 3, without a record, come before and after; a visitor that returns -1 ends the walk.
// Returns 0, or -1 when the walk was ended.
using RecordVisitor = std::function<int(int phase, int table, RecordAddress record)>;
int DSWALK(int table, int field, int order, int direction, const RecordVisitor& visitor);

// ---- Lookups by key -----------------------------------------------------------------------------------------------

// The first record with that key in key order, and its position. Without one: JNOADR, and the position at which it
// would stand (1 to the number of records + 1).
struct KeyPlace {
  int position = 0;
  RecordAddress record = JNOADR;
};
KeyPlace DSFCKY(int table, int field, std::string_view key);
KeyPlace DSFIKY(int table, int field, int key);

// The record alone: the quicker way while records come and go.
RecordAddress findByKey(int table, int field, std::string_view key);
RecordAddress findByKey(int table, int field, int key);

// order: JNONE, or JFORWD and JREVER for the two-part kinds.
KeyPlace DSKIA1(int table, int field, int order, std::span<const std::int32_t> key);

// The record at a position of the key order, 1 to the number of records.
RecordAddress DSADIX(int table, int field, int order, int position);
