#include "application/data/names.h"

#include "application/data/tables.h"
#include "database/changes.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"

#include <algorithm>
#include <compare>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <utility>

namespace {

// Where a name stands in its list: by the first of these that differs.
struct Place {
  int group = 0;
  std::string natural = {}; // P2 before P10
  int type = 0;
  std::string name;
  auto operator<=>(const Place&) const = default;
};

// None: the row is not in the list.
using PlaceOf = std::optional<Place> (*)(const db::Row& row, std::string_view type);

// The place of the type that it begins with; -1 for none.
int typeOf(const db::Row& row, std::initializer_list<std::string_view> types) {
  const std::string type = row.get(TRC::TYP);
  const auto* found = std::ranges::find_if(types, [&](std::string_view each) { return type.starts_with(each); });
  return found == types.end() ? -1 : static_cast<int>(found - types.begin());
}

std::optional<Place> placeOfTransferFunction(const db::Row& row, std::string_view type) {
  const auto inGroup = [&](int group) {
    return group < 0 ? std::nullopt : std::optional(Place{.group = group, .name = row.get(TRC::NAM)});
  };
  if (type == "BASIC") return inGroup(typeOf(row, {"RIGID-MOTION", "EXCITATION-FORCE", "SECTIONAL-FORCE"}));
  if (!type.empty()) return inGroup(typeOf(row, {type}));
  if (const auto first = inGroup(typeOf(row, {"RIGID-MOTION", "EXCITATION-FORCE"}))) return first;
  const int other = typeOf(row, {"MEAN-DRIFT-FORCE", "DRIFT-FORCE", "SECTIONAL-FORCE", "SEA-SURFACE-ELEV",
                                 "GENERAL-RESPONSE", "RES-VAR", "PANEL-PRESSURE"});
  if (other < 0) return {};
  const std::string name = row.get(TRC::NAM);
  return Place{.group = 2, .natural = withNumberRight(name), .type = other, .name = name};
}

std::optional<Place> placeOfPoint(const db::Row& row, std::string_view) {
  const std::string name = row.get(SPP::NAM);
  return Place{.natural = withNumberRight(name), .name = name};
}

// A list that is kept in order: the dialogs' lists are filled with each command, and a large model has thousands of
// names.
class KeptNames {
public:
  std::vector<std::string> names(const db::Table& table, PlaceOf placeOf, std::string_view type) {
    ChangeMark now = std::exchange(seen_, {}); // whatever ends this halfway: the next question reads all anew
    const RowChanges changes = changesSince(now, table);
    if (changes.all) entries_.clear();
    for (const db::Row row : changes.gone) remove(row);
    for (const db::Row row : changes.made) remove(row);
    for (const db::Row row : changes.made)
      if (auto place = placeOf(row, type)) {
        Entry entry{std::move(*place), row};
        const auto at =
            changes.all ? entries_.end() : std::ranges::upper_bound(entries_, entry.place, {}, &Entry::place);
        entries_.insert(at, std::move(entry));
      }
    if (changes.all) std::ranges::stable_sort(entries_, {}, &Entry::place);
    seen_ = now;

    std::vector<std::string> names;
    names.reserve(entries_.size());
    for (const Entry& entry : entries_) names.push_back(entry.place.name);
    return names;
  }

private:
  struct Entry {
    Place place;
    db::Row row;
  };
  void remove(const db::Row& row) {
    const auto found = std::ranges::find(entries_, row, &Entry::row);
    if (found != entries_.end()) entries_.erase(found);
  }

  ChangeMark seen_;
  std::vector<Entry> entries_;
};

// The tables whose names have an order of their own.
struct Listing {
  const db::Text& key;
  const db::Table& table;
  PlaceOf placeOf;
  std::map<std::string, KeptNames, std::less<>> kept = {}; // by type
};
Listing listings[] = {{TRC::NAM, TRC::table, placeOfTransferFunction}, {SPP::NAM, SPP::table, placeOfPoint}};

} // namespace

std::vector<std::string> RSLNAM(const db::Text& key, std::string_view type) {
  for (Listing& listing : listings)
    if (listing.key.name() == key.name())
      return listing.kept[std::string(type)].names(listing.table, listing.placeOf, type);
  return EFFLNA(key, type);
}

int RSNTYP(const db::Text& key, std::string_view type) { return static_cast<int>(EFFLNA(key, type).size()); }
