/*
 * Keeps the current state, the application states and the application flags in one static record
 * and tests the conditions of items against it. A change to the states or flags goes through add
 * or remove, which gather the names that really changed and have the menus or tool bars shown anew
 * only where these test one of them. Which names are tested is known once GlCollectConditionNames
 * has walked the finished menu tree; until then changes to the sets show nothing anew.
 */
#include "environment/menu/states.h"

#include "base/text.h"
#include "platform/frontend.h"

#include <algorithm>

namespace {

// The application states or the application flags.
struct NameSet {
  StrList names;
  StrList inMenu;    // those that the menus test
  StrList inToolBar; // and the tool bars
};

struct States {
  std::string current;
  NameSet states;
  NameSet flags;
};
States all;

bool holds(const StrList& names, std::string_view name) { return StrVecIndexNoCase(names, name) >= 0; }

void showMenus() {
  if (GlItem* menuBar = GlTheTree().menuBar) frontEnd().WinUpdate(*menuBar);
}

// Shows anew what tests one of the names that changed.
void showChanges(const NameSet& set, const StrList& changed, const GlItem* cause) {
  // The lists are short, so each changed name is looked up in the tested ones, in any case.
  auto touches = [&](const StrList& tested) {
    return std::ranges::any_of(changed, [&](const std::string& name) { return holds(tested, name); });
  };
  // The menus wait for a chosen item as the cause, while the tool bars are laid out whoever made
  // the change.
  if (cause && touches(set.inMenu)) showMenus();
  if (touches(set.inToolBar)) frontEnd().WiLayoutCmdArea();
}

void add(NameSet& set, std::span<const std::string> names, const GlItem* cause) {
  StrList changed;
  for (const std::string& name : names) {
    // Names are looked up in the growing set, so a repetition within one call is dropped too:
    // "Fat", "FAT" adds "Fat" alone.
    if (name.empty() || holds(set.names, name)) continue;
    set.names.push_back(name);
    changed.push_back(name);
  }
  showChanges(set, changed, cause);
}

void remove(NameSet& set, std::span<const std::string> names, const GlItem* cause) {
  StrList changed;
  // Only names that were really set count as changed. A name given twice is erased by its first
  // mention, and the second finds nothing.
  for (const std::string& name : names)
    if (std::erase_if(set.names, [&](const std::string& known) { return StrEqualNoCase(known, name); }) > 0)
      changed.push_back(name);
  showChanges(set, changed, cause);
}

bool anyHeld(const StrList& conditions, const NameSet& set) {
  // An item without conditions passes. Otherwise one held name is enough: ("Fat","All") passes
  // when only "All" is set.
  return conditions.empty() ||
         std::ranges::any_of(conditions, [&](const std::string& name) { return holds(set.names, name); });
}

void collect(const GlItem& item, StrList& states, StrList& flags) {
  auto addMissing = [](StrList& to, const StrList& from) {
    for (const std::string& name : from)
      if (!holds(to, name)) to.push_back(name);
  };
  addMissing(states, item.ifAppState);
  addMissing(flags, item.ifFlag);
}

// What dialogs hold is shown when they open, so the walk ends at the buttons that open them.
void collectMenu(const GlItem& item) {
  // Collected before the return below, so that a button's own conditions count even though its
  // children are not visited.
  collect(item, all.states.inMenu, all.flags.inMenu);
  if (item.type == GlItemType::PushButton || item.type == GlItemType::MenuButton) return;
  for (const auto& child : item.children) collectMenu(*child);
}

} // namespace

const std::string& GlCurState() { return all.current; }

void GlSetCurState(std::string_view name, const GlItem* cause) {
  // The same name in other letters is no change, and the spelling that was set first stays.
  if (name.empty() || StrEqualNoCase(name, all.current)) return;
  all.current = name;
  if (cause) showMenus();
  frontEnd().WiLayoutCmdArea();
}

const StrList& GlAppStates() { return all.states.names; }
const StrList& GlAppFlags() { return all.flags.names; }

void GlSetAppStates(std::span<const std::string> names, const GlItem* cause) { add(all.states, names, cause); }
void GlClrAppStates(std::span<const std::string> names, const GlItem* cause) { remove(all.states, names, cause); }
void GlSetAppFlags(std::span<const std::string> names, const GlItem* cause) { add(all.flags, names, cause); }
void GlClrAppFlags(std::span<const std::string> names, const GlItem* cause) { remove(all.flags, names, cause); }

bool GlItemIfStateOk(const GlItem& item) {
  // Before GlInit has set a state, and while it is "None", every item passes here, whatever its
  // IfState says.
  return item.ifState.empty() || all.current.empty() || StrEqualNoCase(all.current, "None") ||
         holds(item.ifState, all.current);
}

bool GlItemIfAppStateOk(const GlItem& item) { return anyHeld(item.ifAppState, all.states); }
bool GlItemIfFlagOk(const GlItem& item) { return anyHeld(item.ifFlag, all.flags); }

void GlCollectConditionNames() {
  const GlTree& tree = GlTheTree();
  // Only the lists of tested names start afresh. The names that are set now, and the current
  // state, outlast a newly read menu.
  all.states.inMenu = all.flags.inMenu = all.flags.inToolBar = {};
  all.states.inToolBar = {"NoLinemodeToolbar", "NoClipboardToolbar"}; // the main window's own buttons
  if (tree.menuBar) collectMenu(*tree.menuBar);
  for (const auto& bar : tree.mainWindow->children) {
    if (bar->type != GlItemType::ToolBar) continue;
    collect(*bar, all.states.inToolBar, all.flags.inToolBar);
    for (const auto& button : bar->children) collect(*button, all.states.inToolBar, all.flags.inToolBar);
  }
}

void GlStatesReset() { all = {}; }
