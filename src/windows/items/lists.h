// lists.h
//
// What the items with a list of lines have in common: the label, the mask that hides some lines, the box itself.

#pragma once

#include "environment/items/item.h"
#include "windows/items/listview.h"

// Makes the box below its label, with the record's height. Its width is that of its lines.
ListView& createList(GlItem& item, ListRecord& list, bool many);
// The box. REQUIRES: it has been made.
ListView& listOf(const GlItem& item);
// Wide enough for its lines, and at least so many pixels wide.
void fitList(GlItem& item, const ListRecord& list, int atLeast = 0);
// The user works in the list: its branch is chosen, and it has the keyboard.
void workedIn(GlItem& item);
