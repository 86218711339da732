// dialogs.h
//
// Dialog windows, and what their buttons do.

#pragma once

#include "environment/items/item.h"

class QString;
class QWidget;

// Opens the dialog of a DialogBox: made at the first time, set up by its callbacks, shown. One that is open comes to the
// front, and keeps what the user has entered since it was set up or accepted; else it is set up anew. While its
// callbacks run it is only shown.
void openDialog(GlItem& dialog);
// Only shows the dialog in which the item stands, laid out anew: its callbacks have run.
void showDialog(GlItem& inside);
// Hides the dialog in which the item stands; of an attached part only that part.
void hideDialog(GlItem& item);
// Line mode fills the open dialog, which can do nothing meanwhile; or it has left it as it was.
void waitForLineMode(GlItem& dialog, bool waits);
// After a command: open dialogs show another data set when that was chosen, and what is gone is chosen in them no more.
// What was entered for all data sets stays. Those that have nothing left to show close.
void followCommand();
// A control of the dialog has another size.
void fitDialog(GlItem& item);

// The dialog says at its bottom what is wrong with a field, until that has another text or is hidden. REQUIRES: it is one
// of a dialog.
void sayAbout(QWidget& field, const QString& text);
void withdrawAbout(const QWidget& field);

// What a click on the item calls. False when it was refused.
bool activate(GlItem& item);
// Opens the dialogs that a button or choice leads to, and closes its own when it says so.
void followButton(GlItem& button);
// A button of a dialog or an entry of a menu was clicked: its callback, then the dialog that it opens or closes.
void pressButton(GlItem& button);
// Presses the button that answers the Return key in the item's dialog.
void pressDefault(GlItem& item);
// The help of an item, in a box.
void showItemHelp(GlItem& item);

// The question at start, which files the run uses. Ends the program when the user leaves it.
void askForFiles(QWidget& mainWindow);
