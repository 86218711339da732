// iteminput.h
//
// What one item does with a word of line mode.
//
// An item that shows its children as a menu (a pull-down, an option menu, a dialog with Select) chooses a child by
// its label. An item that has a value hands the word to its kind (GlItemKind::input). Here stands also which items
// line mode offers at all, and which one comes next in a dialog.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <optional>
#include <string>
#include <string_view>

// Gives the word to the item. `chosen`: the child is the item of the result. Messages are shown.
GlItemInput GlTtyMenuItemInput(GlItem& item, GlTtyToken& token);

// Takes a child's label as input.
bool GlTtyIsMenuLike(const GlItem& item);
// Can be reached in line mode now.
bool GlTtyOffered(const GlItem* item);
// The first child that is offered, or nullptr.
GlItem* GlTtyFirstOffered(const GlItem* item);
// The next sibling that is offered, or nullptr; never one where the children are alternatives.
GlItem* GlTtyNextOffered(const GlItem* item);
// The item that wants input after this one, or nullptr where the command is complete.
GlItem* GlTtyNextItem(GlItem* item);

// What ":" takes; shown between slashes in the prompt.
std::optional<std::string> GlTtyDefault(GlItem& item);
// The text of the prompt, without default and "?".
std::optional<std::string> GlTtyPromptText(GlItem& item);
// The words that the item accepts. `operations`: also those of lists and tables, such as ONLY and ")".
StrList GlTtyChoiceList(GlItem& item, bool operations = true);

// Answers "?" and "??". The pattern is what stood before the question mark.
void GlTtyShowChoices(GlItem& item, std::optional<std::string_view> pattern);
void GlTtyItemHelp(GlItem& item, std::optional<std::string_view> pattern);
