// entered.h
//
// What a dialog shows when its menu entry is chosen again: what the user has entered, or what is stored by now.
//
// Whoever looks something up and comes back finds a half-filled dialog as it was. But whoever only looked at values sees
// those that commands have stored meanwhile: OK would undo them.
//
//     Change > Specific Point                   BOW is chosen to see its values: X 60
//     CHANGE SPECIFIC-POINT BOW 'x' 65 0 5
//     Change > Specific Point                   X 65: nothing was entered
//     X Coordinate  77
//     CHANGE SPECIFIC-POINT BOW 'x' 66 0 5
//     Change > Specific Point                   X 77: that was entered, and OK stores it
//
// 1. What the user changes in the window is marked as entered (GlItem::entered). A click on what is chosen already changes
//    nothing.
// 2. The mark goes when the program gives the item a value, as to X when another point is chosen; and for the whole dialog
//    when that opens, when a button has stored it, and when a data set is selected, also the same one again, unless it
//    has AllData.
// 3. An item is a subject when the rest of its dialog, or a part of it, is about what is chosen in it, as the name of the
//    point: the program gives the values for it. Its mark only says that somebody looked at these.
// 4. Where anything but subjects is marked, the dialog keeps all that it holds, and offers what can be chosen now. Else it
//    is set up as when it opens, and what is marked is chosen again, where it is still there.

#pragma once

#include "environment/items/item.h"

bool GlItemIsSubject(const GlItem& item); // by rule 3
// The user has changed what the item holds, or begun to. The fields of a table or a list are a part of it.
void GlItemMarkEntered(GlItem& item);
// An update callback has run: takes the mark off when it gave the item a value.
void GlItemUnmarkGiven(GlItem& item);
void GlDialogUnmark(GlItem& dialog);
// The dialog keeps all that it holds, and offers what there is now, as before a button stores it. False when a callback
// refused.
bool GlDialogKeepEntered(GlItem& dialog);
// What the dialog shows when it is chosen, by rule 4. False when a callback refused.
bool GlDialogReadAnew(GlItem& dialog);
