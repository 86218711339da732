/*
 * Lists the names stored under a key field. Transfer functions and specific points get an order of
 * their own: a function turns each row into a Place, or leaves it out, and the names are read off
 * in the order of the places. Other tables go straight to EFFLNA. The ordered lists live in static
 * storage, one for each type asked for, and are brought up to date at each call.
 */
#include "application/data/names.h"

#include "application/data/tables.h"
#include "database/keptrows.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"

#include <algorithm>
#include <compare>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>

namespace {

// Where a name stands in its list: by the first of these that differs.
struct Place {
  // The comparison takes the members in the order of declaration, so moving one changes the order
  // of the lists.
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
  // The result is the place in the list of the caller, which uses it as group or as type:
  // EXCITATION-FORCE gives 1 in the list for BASIC.
  const std::string type = row.get(TRC::TYP);
  const auto* found = std::ranges::find_if(types, [&](std::string_view each) { return type.starts_with(each); });
  return found == types.end() ? -1 : static_cast<int>(found - types.begin());
}

// With a type or BASIC, the names are in plain order within each group. Without one, motions are
// group 0, exciting forces group 1 and the other listed types group 2, where the natural name
// counts before the type. Rows of further types are left out.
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

// The tables whose names have an order of their own.
struct Listing {
  const db::Text& key;
  PlaceOf placeOf;
  std::map<std::string, KeptRows<Place>, std::less<>> kept = {}; // by type
};
Listing listings[] = {{TRC::NAM, placeOfTransferFunction}, {SPP::NAM, placeOfPoint}};

} // namespace

std::vector<std::string> RSLNAM(const db::Text& key, std::string_view type) {
  for (Listing& listing : listings) {
    if (listing.key.name() != key.name()) continue;
    const auto placeOf = [&](db::Row row) { return listing.placeOf(row, type); };
    std::vector<std::string> names;
    // The type is part of the key because placeOf depends on it: the same row can have another
    // place, or none, under another type.
    for (const auto& [place, row] : listing.kept[std::string(type)].update(key, placeOf)) names.push_back(place.name);
    return names;
  }
  return EFFLNA(key, type);
}

// This counts what EFFLNA gives, so rows that placeOfTransferFunction leaves out of RSLNAM are not
// taken off.
int RSNTYP(const db::Text& key, std::string_view type) { return static_cast<int>(EFFLNA(key, type).size()); }
