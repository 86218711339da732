// dialogs.cpp
//
// What the dialogs of several objects do alike.

#include "database/settings.h"
#include "envfatigue/commands.h"
#include "envfatigue/functions.h"

GlCbkStatus putNames(std::string_view ident, const std::vector<std::string>& names) {
  return GlPut(XSPTVC(ident, names));
}

std::optional<std::string> chosenLibrary() {
  const auto society = XSGALT("SNSoc");
  if (!society) return {};
  std::string library = society.value;
  // This society has a second choice, the group. "Older" keeps the ident "NameKAL"; another group
  // takes the society's place in it. Nothing is stored until both choices have been read.
  if (library == "KAL") {
    const auto group = XSGALT("SNGrpKAL");
    if (!group) return {};
    if (group.value != "Older") library = group.value;
    DACHTC("SN CURVE GROUP", group.value);
  }
  DACHTC("SN CURVE SOCIETY", library);
  return "Name" + library;
}

GlCbkStatus offerSpacing(GlActionText) {
  // A name that cannot be read is treated like an unknown function: the item is hidden and the
  // dialog goes on.
  const auto name = XSGTXT("Name", functionNameWidth);
  const db::Row function = name ? db::find(FUN::NAM, name.value) : db::Row();
  if (!function || function.get(FUN::TYP) != "WAV-SPR-COS") return GlPut(XSPVAL("Space", GlHidden));
  return GlPut({XSPVAL("Space", GlValid), XSPREA("Space", 30)});
}

GlCbkStatus checkNewFunction(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  // A true answer means the name is taken, so the user gets another try and the action stops.
  if (!tellFunctionExists(name.value)) return GlCbkDone;
  XSNTRY(1);
  return GlCbkStop;
}

GlCbkStatus deleteNamed(const db::Table& table, const db::Text& key, int nameWidth, Leaving leaving) {
  const auto names = XSGTVC("Name", XsNoLimit, nameWidth);
  // Tested before the general failure, since a missing selection deserves its own message.
  if (names.missing()) return GlNothingSelected("Nothing has been selected to be deleted");
  if (!names) return GlCbkStop;
  for (const std::string& name : names.value)
    if (const db::Row row = db::find(key, name)) {
      // Has to precede the erasing, while the row can still be found by its name.
      leaving(name);
      table.erase(row);
    }
  // Noted even when none of the names had a row; putNamesToDelete must not complain about an empty
  // list right afterwards.
  GlNoteDeletion(true);
  return GlCbkDone;
}

GlCbkStatus putNamesToDelete(const std::vector<std::string>& names, std::string_view noneExist) {
  const GlCbkStatus status = GlOfferDeletion(!names.empty(), noneExist);
  if (!names.empty()) return putNames("Name", names);
  // An empty list is not put; its ident is left undefined, and the status of the offer decides how
  // the dialog goes on.
  XSPUND("Name");
  return status;
}
