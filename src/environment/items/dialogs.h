// dialogs.h
//
// Dialog boxes by name, whose values they hold, the item in a dialog that has the keyboard, and the operations of a
// Selection item.

#pragma once

#include "environment/items/item.h"

#include <string_view>
#include <vector>

// --- dialogs by name -----------------------------------------------------------------------------------------------

// Callbacks open and update dialogs by these names. A dialog has one name: the last one given. Other items are
// ignored.
void GlDialogRegister(std::string_view name, GlItem& dialog);
// The DialogBox registered under exactly this name, or nullptr.
GlItem* GlDialogFind(std::string_view name);

// --- values --------------------------------------------------------------------------------------------------------

// The window and line mode work in the same items, each with values of its own: what one of them enters or leaves
// unfinished does not show up in the other. From the moment it is opened until it is closed the dialog holds those of
// the window.
void GlDialogSetOpen(GlItem& dialog, bool open);
// The item's dialog is open, and holds the window's values. And all such dialogs.
bool GlDialogIsOpen(GlItem& item);
std::vector<GlItem*> GlDialogsOpen();
// Line mode goes into the item's dialog. It has left it when a line has run and the dialog is not on its stack.
void GlDialogEnter(GlItem& item);
void GlDialogsLeave();
// What dialogs show belongs to another data set now: the window reads the open ones anew when the command has ended.
void GlDialogsOutdate();
bool GlDialogTakeOutdated(GlItem& dialog); // true once

// --- focus (window mode) -------------------------------------------------------------------------------------------

void GlDialogSetFocus(GlItem& item);
void GlDialogClearFocus(GlItem& item);

struct GlFocus {
  bool stays = false;     // the item that has the focus keeps it
  GlItem* item = nullptr; // else: the item that gets it, or nullptr
};
// Who gets the focus when the dialog, or the part of it below the item, is shown.
GlFocus GlDialogFocusItem(GlItem& item);

// --- selection operations ------------------------------------------------------------------------------------------

// Include, Exclude, Only ...: the number of an operation word (case counts), 0 for another word.
int GlSelOpLookup(std::string_view word);
// Lists the operations that are available now.
void GlSelCommandList(GlItem& selection);
// True while "(" is open in line mode: the selection goes on after an operation.
bool GlSelIsOpen(const GlItem* selection);
// Line mode: carries out the current operation after its objects were given. The status of the callback.
int GlSelActivate(GlItem& selection);
// Queues the help on the buttons that can be pressed now.
void GlSelButtonHelp(GlItem& selection);
// A button of the selection was pressed: the journal names its operation.
void GlSelRecordButton(GlItem& button);

// No names, no open dialogs (tests).
void GlDialogsReset();
void GlDialogValuesReset();
