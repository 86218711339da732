#include "application/data/names.h"

#include "application/data/tables.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"

#include <algorithm>
#include <initializer_list>
#include <iterator>

namespace {

using Names = std::vector<std::string>;

// In the order of the types. The lists of the menus are filled with each command, so the table is read once only.
Names ofTypes(std::initializer_list<std::string_view> types) {
  std::vector<Names> found(types.size());
  for (const db::Row row : db::sorted(TRC::NAM)) {
    const std::string type = row.get(TRC::TYP);
    const auto* wanted = std::ranges::find_if(types, [&](std::string_view each) { return type.starts_with(each); });
    if (wanted != types.end()) found[static_cast<std::size_t>(wanted - types.begin())].push_back(row.get(TRC::NAM));
  }
  Names names;
  for (Names& each : found) std::ranges::move(each, std::back_inserter(names));
  return names;
}

Names transferFunctionNames(std::string_view type) {
  if (type == "BASIC") return ofTypes({"RIGID-MOTION", "EXCITATION-FORCE", "SECTIONAL-FORCE"});
  if (!type.empty()) return EFFLNA(TRC::NAM, type);
  Names names = ofTypes({"RIGID-MOTION", "EXCITATION-FORCE"});
  Names others = ofTypes({"MEAN-DRIFT-FORCE", "DRIFT-FORCE", "SECTIONAL-FORCE", "SEA-SURFACE-ELEV",
                          "GENERAL-RESPONSE", "RES-VAR", "PANEL-PRESSURE"});
  EFSRNM(others);
  std::ranges::move(others, std::back_inserter(names));
  return names;
}

Names pointNames(std::string_view) {
  Names names = EFFLNA(SPP::NAM);
  EFSRNM(names);
  return names;
}

// The tables whose names have an order of their own.
struct Listing {
  const db::Text& key;
  Names (*names)(std::string_view type);
};
const Listing listings[] = {{TRC::NAM, transferFunctionNames}, {SPP::NAM, pointNames}};

} // namespace

std::vector<std::string> RSLNAM(const db::Text& key, std::string_view type) {
  for (const Listing& listing : listings)
    if (listing.key.name() == key.name()) return listing.names(type);
  return EFFLNA(key, type);
}

int RSNTYP(const db::Text& key, std::string_view type) { return static_cast<int>(EFFLNA(key, type).size()); }
