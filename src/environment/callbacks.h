// callbacks.h
//
// How the environment talks to the application.
//
// The user completes an item: a line of line mode or a click. The item names a routine, say CbkAcc PCPRIF, and every
// item on the way down to it adds a piece to the action text:
//
//     PullDownMenu "Print" ActTxt "Pri"  >  DialogBox "Short Term" ActTxt "+STS"  >  OK        "Pri+STS+Acc"
//
// The environment writes its states and the values of the open dialog into the data buffer "Glimra", calls PCPRIF
// with the action text, does what the routine left in the buffer as directives ("NextCallback", "OpenDialog",
// "SetAppFlag" ...), and reads the values that belong to the application (AppDef) back into the dialog. There are
// five kinds of call, told by the end of the action text:
//
//     +Upd  set up or update a dialog       +Fil  fill a list        +Pck  graphics pick
//     +Acc  accept and execute              +Hlp  help

#pragma once

#include "base/registry.h"
#include "environment/items/item.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Who activates an item. A window shows values in its controls and opens dialogs; line mode does neither.
enum class GlCaller { window, lineMode };

// Completes the item: its accept callback, the set-up of the dialog that it opens, its update callback. Answers the
// status of the last callback (registry.h says what they mean); nonzero: refused. Line mode's own way in is
// GlTtyActivate (linemode/interpreter.h).
GlCbkStatus GlItemActivate(GlCaller caller, GlItem& item);

// --- the kinds of call ---------------------------------------------------------------------------------------------

// Runs the update callback of the item, or of its dialog.
GlCbkStatus GlCbkUpdate(GlCaller caller, GlItem& item);
// The update callback of the dialog, then the fill callbacks of its items.
GlCbkStatus GlCbkDialogSetup(GlCaller caller, GlItem& item);
// Fills the lists again in which something is chosen in the open dialog: what is gone is chosen no more. False when a
// list has nothing to offer.
bool GlCbkRefillChoices(GlItem& dialog);
// The same for all its lists, without touching what else the user has entered.
bool GlCbkRefillLists(GlItem& dialog);
// Of what the update callback of the item gives only what can be chosen now, and no values.
GlCbkStatus GlCbkRevalidate(GlItem& item);
// The accept callback, and the callbacks that it asks for next.
GlCbkStatus GlCbkAccept(GlItem& item, GlCaller caller);
// The help text of the item's HelpKey, then its help callback. -1: nothing more is to be shown.
GlCbkStatus GlCbkHelp(GlCaller caller, GlItem& item);
// Help asked by "WORD??": the callback finds the labels that match the word, and the position asked for, in
// "HelpItemList".
GlCbkStatus GlCbkHelpFromTty(std::string_view word, GlItem& item, const StrList& labels, int index);
// Calls the fill callback of the item and lets it take the values. The buffer must be ready; see GlCbkNested.
GlCbkStatus GlCbkFill(GlItem& item);
// The routine "StartApplication", when the program has one.
GlCbkStatus GlStartApplication();

// --- the pieces of a call ------------------------------------------------------------------------------------------

// The ActTxt of the item and of all above it, root first, and the kind of call.
std::string GlActionTextOf(const GlItem& item, std::string_view kindOfCall);
// Calls the routine by name. A name that nobody registered is reported and answers 0.
GlCbkStatus GlCbkCall(GlActionText text, std::string_view name);
// States and flags to the buffer; directives of an earlier call out of it.
void GlBeforeCbk(GlItem& item);
// Applies the directives.
void GlAfterCbk(GlItem& item);
// The values of the item's dialog to the buffer, and back for the items that have AppDef.
void GlDialogToBuffer(GlItem& item);
void GlBufferToDialog(GlItem& item);

// The environment's own buffer, selected and emptied.
void GlCbkClearBuffer();

// What callbacks asked for and what is still to be done.
struct GlCbkPending {
  std::optional<std::string> nextCallback, nextAction, openDialog, mainTitle, jnlFilename;
  StrList updateDialog;
  bool jnlOverwrite = false;
  // For the List operation of a Selection: the values and, one for each, whether it is selected.
  StrList showThese;
  std::vector<int> showSelect;
  bool journalReplaced = false; // JnlTextReplace was written: the command itself is not logged
};
GlCbkPending& GlPending();

// A call within the work of another one, such as the filling of a list: the buffer's values and what is pending are
// those of the outer call again when the guard goes.
class GlCbkNested {
public:
  GlCbkNested();
  ~GlCbkNested();
  GlCbkNested(const GlCbkNested&) = delete;
  GlCbkNested& operator=(const GlCbkNested&) = delete;

private:
  struct Saved;
  std::unique_ptr<Saved> saved;
};

// --- settings and state --------------------------------------------------------------------------------------------

// Set from the Debug menu.
struct GlCbkTrace {
  enum Header { off, error, all } header = off;   // calls are told
  enum Dump { none, from, to, both } dump = none; // the buffer is printed before ("From Glimra") and after
};
GlCbkTrace& GlTrace();

bool GlCbkRunning();           // a callback is at work: no pick may start another
GlItem* GlCbkItem();           // whose dialog the data buffer holds
GlCbkStatus GlCbkLastStatus(); // of the last callback called
bool GlCbkRepeated();          // the callback before it was the same, with the same action text
// The window could not take the text of a field over, and has said so: the call under way is given up.
void GlCbkInputError();

// Registers CBKMsgOK, CBKMsgErr, CBKDumOK and CBKDumErr, the routines for menus under construction: the first two
// write the action text that they get.
void GlCbkRegisterBuiltin();
// Nothing pending, no trace. For tests.
void GlCbkReset();
