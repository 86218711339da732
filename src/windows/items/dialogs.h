// dialogs.h
//
// Dialog windows, and what their buttons do.

#pragma once

#include "environment/items/item.h"

class QWidget;

// Opens the dialog of a DialogBox: made at the first time, set up by its callbacks, shown.
void openDialog(GlItem& dialog);
// Only shows it, laid out anew: its callbacks have run.
void showDialog(GlItem& dialog);
// Hides the dialog in which the item stands.
void hideDialog(GlItem& item);

// A button of a dialog or an entry of a menu was clicked: its callback, then the dialog that it opens or closes.
void pressButton(GlItem& button);
// The button of a choice becomes the chosen one; what it holds is shown.
void selectRadio(GlItem& button);
// The help of an item, in a box.
void showItemHelp(GlItem& item);

// The question at start, which files the run uses. Ends the program when the user leaves it.
void askForFiles(QWidget& mainWindow);
