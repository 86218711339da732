// keyindex.h
//
// The index of a key field: the addresses of all records of the table, in the order of the field's value.
//
// Positions run from 1 to the number of records, without gaps. The addresses stand in blocks of LBLCK entries, which
// form a tree whose shape follows from the positions alone:
//
//     LBLCK 4, 11 records           root  [ leaf 1 | leaf 2 | leaf 3 |  -1  ]
//                                   leaf 1 [ 1 2 3 4 ]   leaf 2 [ 5 6 7 8 ]   leaf 3 [ 9 10 11 - ]
//
// So a position is found without comparing anything, and a value by halving the positions. Blocks are records of a
// table that the key has for itself. Two-part keys have a second index, ordered by the last part first.
//
// While the program works, the order itself is kept beside the blocks (keyorder.h), which only have the places for it.
// The blocks are brought up to date with each save.
//
// Values are compared word by word, as signed integers or as characters. Records with the same value stand in the
// order in which they came there.

#pragma once

#include "database/block.h"

#include <span>

namespace ds {

// The words of a key.
int keyWords(FieldWords key);

// The next key field of a table at or behind this one; 0 when there is none.
int nextKey(int field);

// The record at a position (1 to the number of records).
RecordAddress recordAt(int field, int order, int position);

// The first record with a value, and its position; without one the position at which it would stand.
struct Found {
  int position = 0;
  RecordAddress record = JNOADR;
};
Found DSIFND(int field, int order, std::span<const std::int32_t> key);

// The same without the position, which takes its time while records come and go.
RecordAddress findRecord(int field, int order, std::span<const std::int32_t> key);

// Enters a new record, the last of its table, in every index, and gives its keys values that sort last.
// 0, or why there was no room; nothing has been entered then.
int DSIKYN(int table, RecordAddress record);

// Moves a record to the place of its new value, which the caller stores afterwards.
void DSIKYX(RecordAddress record, int field, std::span<const std::int32_t> newKey);

// Takes a record out of every index, before it leaves the table.
void DSIKYD(int table, RecordAddress record);

// Brings the blocks of all indexes of the current directory up to date. Nothing is lost when that ends halfway.
void writeIndexes();
// Gives back the blocks that are not needed any more.
void trimIndexes();

} // namespace ds
