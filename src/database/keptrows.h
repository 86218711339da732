// keptrows.h
//
// What is asked of a table with each command, kept in order between them: the names that dialogs offer, the results
// that a change may concern. A large model has thousands of them, and only rows that have changed since are read.
//
//     struct Place { std::string name; auto operator<=>(const Place&) const = default; };
//     static KeptRows<Place> kept;                             // one for each list
//     for (const auto& [place, row] : kept.update(SPP::table, [](db::Row row) {
//            return std::optional(Place{row.get(SPP::NAM)});   // none: the row is not in the list
//          })) ...

#pragma once

#include "database/changes.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

template <class Place>
class KeptRows {
public:
  struct Entry {
    Place place;
    db::Row row;
  };

  // The rows of the table in the current directory, or of the table that a field belongs to.
  template <class PlaceOf>
  const std::vector<Entry>& update(const db::Name& table, PlaceOf placeOf) {
    ChangeMark now = std::exchange(seen_, {}); // whatever ends this halfway: the next question reads all anew
    const RowChanges changes = changesSince(now, table);
    if (changes.all) entries_.clear();
    for (const db::Row row : changes.gone) remove(row);
    for (const db::Row row : changes.made) remove(row);
    for (const db::Row row : changes.made)
      if (std::optional<Place> place = placeOf(row)) {
        Entry entry{std::move(*place), row};
        const auto at =
            changes.all ? entries_.end() : std::ranges::upper_bound(entries_, entry.place, {}, &Entry::place);
        entries_.insert(at, std::move(entry));
      }
    if (changes.all) std::ranges::stable_sort(entries_, {}, &Entry::place);
    seen_ = now;
    return entries_;
  }

private:
  void remove(db::Row row) {
    const auto found = std::ranges::find(entries_, row, &Entry::row);
    if (found != entries_.end()) entries_.erase(found);
  }

  ChangeMark seen_;
  std::vector<Entry> entries_;
};
