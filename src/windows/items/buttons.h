// buttons.h
//
// Push buttons, for the kinds of items that add some of their own to a dialog.

#pragma once

#include "environment/items/item.h"

#include <functional>
#include <string_view>

class QPushButton;

// What a click on the push button does, in place of what it did.
void onClick(GlItem& button, std::function<void()> action);

// A push button in the dialog of the item, for a kind that has buttons of its own.
QPushButton* makeButton(GlItem& item, std::string_view text, GlPosition at);
// The same, shown and greyed together with the item.
void addButton(GlItem& item, std::string_view text, std::string_view tip, GlPosition at,
               std::function<void()> action);
