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
// While the program works, an index may have a gap where records were deleted last. It moves to where the next entry
// is taken out or put in, so that neighbours go and come without moving all that lies behind them. In the saved file
// there is none.
//
// Values are compared word by word as signed integers. Records with the same value stand in the order in which they
// came there.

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

// Looks a value up among the first records of the order.
//     first    the first record with it; without one the position at which it would stand
//     last     the last record with it; without one the position at which it would be put in
//     exactly  that record among those with the value; position 0 when it is not there
enum class Search { first = 1, last = 2, exactly = 3 };
struct Found {
  int position = 0;
  RecordAddress record = JNOADR;
};
Found DSIFND(Search search, int field, int order, int records, std::span<const std::int32_t> key,
             RecordAddress record = JNOADR);

// Enters a new record, the last of its table, at the end of every index, and gives its keys values that sort last.
// 0, or why there was no room; nothing has been entered then.
int DSIKYN(int table, RecordAddress record);

// Moves a record to the place of its new value, which the caller stores afterwards.
void DSIKYX(int table, RecordAddress record, int field, std::span<const std::int32_t> newKey);

// Takes a record out of every index, before it leaves the table.
void DSIKYD(int table, RecordAddress record);

// Closes the gaps in all indexes of the current directory, and gives back the blocks that are not needed any more.
void closeIndexGaps();

} // namespace ds
