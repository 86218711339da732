// menus.h
//
// The menu bar. Its menus follow the tree of items: which of them are there changes with the program's states, and what
// a menu holds is found when it opens.

#pragma once

#include "environment/items/item.h"

#include <functional>

class QMenuBar;

// Shows the menus that the states allow, and closes the dialogs of entries that have become grey or gone. `afterMenu`
// is called when a menu has closed.
void showMenus(QMenuBar& bar, GlItem& menuBar, const std::function<void()>& afterMenu);
