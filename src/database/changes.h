// changes.h
//
// Which rows of a table have changed since somebody looked last: for lists that are kept beside the database and
// brought up to date, where reading the whole table anew with each command would be felt. Those in an order of their
// own are KeptRows (keptrows.h).
//
//     static ChangeMark seen;                                  // one for each list
//     const RowChanges changes = changesSince(seen, TRC::table);
//     if (changes.all) list.clear();                           // another directory, or too much to tell
//     for (db::Row row : changes.gone) ...                     // take it out when it is there
//     for (db::Row row : changes.made) ...                     // read it, and put it in or in place of what it was
//
// Dynamic arrays count as part of their row.

#pragma once

#include "database/rows.h"

#include <cstdint>
#include <vector>

// Up to where somebody knows the changes of a table, in one opening of a directory.
struct ChangeMark {
  std::int64_t serial = -1;
  std::int64_t count = 0;
};

struct RowChanges {
  bool all = false;          // nothing that was known holds any more; `made` has all rows of the table
  std::vector<db::Row> gone; // erased; another row may have come to its address since
  std::vector<db::Row> made; // there now, made or changed; new ones in the order of the table
};

// In the current directory, of a table or the one that a field belongs to. Moves the mark to now.
RowChanges changesSince(ChangeMark& mark, const db::Name& table);
