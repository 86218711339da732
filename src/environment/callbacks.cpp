/*
 * Runs the application's callbacks for menu and dialog items, in window mode and in line mode. The
 * values of a dialog go into the buffer, a registered routine is called by name with an action
 * text, and what it leaves in the buffer is brought back into the items and the pending requests.
 * GlItemActivate starts with GlCbkAccept and, when the item calls for it, goes on to GlCbkUpdate
 * or GlCbkDialogSetup, which also fills lists. They share one state and one buffer; GlCbkNested
 * sets buffer and requests aside while a callback runs in between, and puts them back.
 */
#include "environment/callbacks.h"

#include "base/output.h"
#include "base/text.h"
#include "database/dbfile.h"
#include "environment/buffer/binding.h"
#include "environment/help/help.h"
#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "environment/items/fields.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/pageviewer.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/lists.h"
#include "environment/menu/states.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "platform/frontend.h"
#include "platform/process.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace {

// The state between and during calls. There is one, so a nested call overwrites item, call and
// last, which GlCbkNested does not keep.
struct Callbacks {
  GlCbkPending pending;
  GlCbkTrace trace;
  GlCbkStatus last = GlCbkDone;
  std::string call; // the last one
  bool repeated = false;
  bool running = false;
  bool toBeLogged = false; // this click completes a command that the journal records
  bool inputError = false;
  GlItem* item = nullptr;
  // "WORD??": the labels that match, and the position asked for.
  StrList helpItems;
};
Callbacks state;

bool isExit(const GlItem& item) {
  const ButtonPart* button = std::get_if<ButtonPart>(&item.part);
  return button && button->exit;
}

GlOwner ownerOf(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  return {true, dialog ? static_cast<GlWindow*>(dialog->control) : nullptr};
}

// The interrupt dialog as long as a callback works.
class InterruptDialog {
public:
  // Hidden by the destructor, so that it goes away on each early return of the block it guards.
  explicit InterruptDialog(std::string_view text) { frontEnd().WiInterruptText(text); }
  ~InterruptDialog() { frontEnd().WiInterruptHide(); }
  InterruptDialog(const InterruptDialog&) = delete;
  InterruptDialog& operator=(const InterruptDialog&) = delete;
};

// --- the items whose values go with a call

using Visit = std::function<void(GlItem&)>;

// A button that leads to an item stands for it.
GlItem& behindButton(GlItem& item) {
  const bool button = item.type == GlItemType::PushButton || item.type == GlItemType::MenuButton;
  return button && !item.children.empty() ? *item.children.front() : item;
}

bool everyItem(const GlItem*) { return true; }

// An item that is left out hides those below it.
void visitBelow(GlItem& item, const Visit& visit, bool (*isVisited)(const GlItem*) = everyItem) {
  for (const auto& child : item.children) {
    GlItem& target = behindButton(*child);
    if (!isVisited(&target)) continue;
    visit(target);
    // A dialog below is visited itself, but not what it holds: those values belong to its own
    // calls.
    if (!GlItemIsDialog(target)) visitBelow(target, visit, isVisited);
  }
}

// All items of the item's dialog, and of the dialogs to which that is attached. Outside a dialog the item itself, and
// for a menu its entries.
void visitDialog(GlItem& item, const Visit& visit) {
  GlItem* dialog = GlItemDialogOrAtt(&item);
  if (!dialog) {
    visit(item);
    for (const auto& child : item.children) visit(behindButton(*child));
    return;
  }
  // Goes outward from an attached dialog to the one around it and ends after the first dialog box,
  // so a dialog box opened from another dialog does not carry that one's values.
  for (; dialog; dialog = GlItemDialogOrAtt(dialog->parent)) {
    visitBelow(*dialog, visit);
    if (dialog->type == GlItemType::DialogBox) break;
  }
}

// Leaves nothing old under the key: a kind that cannot write its value gets an undefined entry
// when the item has a validity state, and no entry otherwise.
void valueToBuffer(GlItem& item) {
  const std::string& key = item.key();
  if (key.empty()) return;
  if (GlKind(item).ItemToAi)
    GlKind(item).ItemToAi(item);
  else if (item.validate)
    GlAiSetUndefined(key); // the entry exists, and the callback may hide it
  else
    GlAiDelete(key);
  if (item.validate) GlAiPutValid(key, item.validState);
}

bool isMeant(const GlItem& item) { return GlItemIfStateOk(item) && GlItemIfAppStateOk(item) && GlItemIfFlagOk(item); }

void validityFromBuffer(GlItem& item) {
  if (!item.validate || item.key().empty() || !isMeant(item)) return;
  item.validState = GlAiValidState(item.key());
  if (item.type == GlItemType::DialogBox && item.parent) item.parent->validState = item.validState;
}

void valueFromBuffer(GlItem& item) {
  if (!isMeant(item)) return;
  if (item.appDef && !item.key().empty() && GlItemIsVisible(&item) && GlKind(item).AiToItem)
    GlKind(item).AiToItem(item);
}

void readWindow(GlCaller caller, GlItem& item) {
  if (caller == GlCaller::window) visitDialog(item, [](GlItem& each) { frontEnd().WinRead(each); });
}

void showWindow(GlCaller caller, GlItem& item) {
  if (caller != GlCaller::window) return;
  visitDialog(item, [](GlItem& each) {
    if (!each.key().empty() && GlItemIsVisible(&each)) frontEnd().WinShow(each);
  });
}

void dump(GlCbkTrace::Dump direction) {
  // The direction from is asked for when the buffer is ready for the call, to when its answers are
  // back in the items; both lets either through.
  if (state.trace.dump != direction && state.trace.dump != GlCbkTrace::both) return;
  GlBufSelect();
  BfBufWrite();
}

// Everything that a callback of the item finds in the buffer.
void prepareBuffer(GlCaller caller, GlItem& item) {
  state.item = &item;
  // GlBeforeCbk first removes old requests; then the window is read into the items, and only after
  // that do the items go to the buffer, or the callback would see values from before the user's
  // typing.
  GlBeforeCbk(item);
  readWindow(caller, item);
  GlDialogToBuffer(item);
}

// --- what is done before and after a call

void tell(int channel, const std::string& text, bool alsoOnStream) {
  GlOutput(channel, text);
  if (alsoOnStream && GlWindowMode()) writeStandardOutput(text);
}

std::optional<std::string> takeText(std::string_view key) {
  // Gives nothing when the key is undefined or cannot be read as text. The entry stays in the
  // buffer; GlBeforeCbk deletes it before the next call.
  if (!GlAiDefined(key)) return {};
  const XsValue<std::string> value = GlAiGetTxt(key);
  return value ? std::optional<std::string>(value.value) : std::nullopt;
}

StrList takeTexts(std::string_view key) { return GlAiDefined(key) ? GlAiGetTvc(key).value : StrList(); }

void putNames(std::string_view key, const StrList& names) {
  if (names.empty())
    GlAiDelete(key);
  else
    GlAiPutTvc(key, names);
}

// The text takes the place of the command in the journal, as a command of its own.
void replaceJournalText(const std::string& text) {
  GlLogAdd("#", GlTtyTokenKind::insert);
  GlLogAdd(text, GlTtyTokenKind::word);
  GlJnlFlush(false, true);
  state.pending.journalReplaced = true;
}

// Climbs to the menu bar first and writes on the way back, so the path comes out from the top. For
// a dialog behind the button Open in the menu File it logs "#", File, Open.
void logPath(const GlItem& item) {
  if (item.type == GlItemType::MenuBar || !item.parent) {
    GlLogAdd("#", GlTtyTokenKind::insert);
    return;
  }
  logPath(*item.parent);
  if (GlItemIsDialog(item)) return; // its button has its name
  GlLogJnlNewline(item);
  GlLogLabel(item);
}

// A click, in the words of line mode.
void logClick(GlItem& item) {
  // The mark is taken off whatever follows, so a click is logged at most once.
  if (!std::exchange(state.toBeLogged, false) || state.pending.journalReplaced) return;
  if (item.graphics || item.noLog) return;
  GlItem* dialog = GlItemDialog(&item);
  if (dialog && dialog->noLog) return;
  if (!GlItemIsBelow(&item, GlTheTree().menuBar)) return GlLogImpossible(); // a tool bar: line mode has none
  logPath(dialog ? *dialog : item);
  if (!dialog || GlLogDialogCommand(*dialog, &item)) GlJnlFlush(false, true);
}

// Reasons not to run the callback of a click.
bool isRefused(GlItem& item) {
  // The input error comes first and is cleared by being read. The other reasons apply only to a
  // window click that completes a command: an exit goes through GlExitAsked in place of the
  // callback, and a command half entered in line mode has to be finished first.
  if (std::exchange(state.inputError, false)) return true;
  if (!state.toBeLogged || state.pending.journalReplaced) return false;
  if (isExit(item)) { // as when the window is closed
    GlExitAsked();
    return true;
  }
  if (GlTtyAtRoot()) return false;
  GlOutput(channelError, "Complete linemode command first.\n", ownerProgram);
  return true;
}

// What a misspelt name was to spare would be lost.
bool missesExclusion(GlItem& item) {
  bool misses = false;
  visitDialog(item, [&](GlItem& each) {
    if (!GlMListMissesExclusion(each)) return;
    GlOutput(GlScriptLine::channel(),
             each.promptText() + ": Cannot exclude: " + each.as<MListBoxPart>().notExcluded + "\n");
    misses = true;
  });
  return misses;
}

// Sets up the open dialogs that the callback named. What else it asked for, and its buffer, stay for the next one.
void updateDialogs() {
  // The list is moved out first, because the nested GlCbkUpdate empties the pending one while this
  // loop runs. A name that is unknown, a dialog that is not open or whose flag condition fails,
  // and one found not valid are passed over.
  for (const std::string& name : std::exchange(state.pending.updateDialog, {})) {
    GlItem* dialog = GlDialogFind(name);
    if (!dialog || !dialog->control || !GlItemIfFlagOk(*dialog) ||
        (dialog->validate && dialog->validState != GlValid))
      continue;
    // GlCbkUpdate clears the buffer, which a callback asked for by NextCallback still needs; the
    // destructor puts it back after each dialog.
    const GlCbkNested nested;
    GlCbkUpdate(GlCaller::window, *dialog);
  }
}

GlItem* takeDialogToOpen(GlCaller caller) {
  // The request is used up in either mode, but only a window opens the dialog.
  const std::optional<std::string> name = std::exchange(state.pending.openDialog, {});
  return name && caller == GlCaller::window ? GlDialogFind(*name) : nullptr;
}

void open(GlItem* dialog) {
  if (dialog) frontEnd().WiDialogOpen(*dialog);
}

// Fills those lists of the item's dialog that are wanted. prepared: the buffer is, by an update callback.
bool fillLists(GlCaller caller, GlItem& item, bool prepared, bool (*isWanted)(GlItem&)) {
  // The first list wanted prepares the buffer, once for all of them, and the first that fails
  // keeps the rest from being filled. The item must belong to a dialog; GlCbkDialogSetup tests
  // that beforehand.
  GlCbkStatus filled = GlCbkDone;
  const Visit fill = [&](GlItem& each) {
    if (filled != GlCbkDone || each.cbkFil.empty() || !isWanted(each)) return;
    if (!std::exchange(prepared, true)) prepareBuffer(caller, item);
    filled = GlCbkFill(each);
  };
  visitBelow(*GlItemDialogOrAtt(&item), fill, GlItemIsVisible);
  return filled != GlCbkStop;
}

// The lists of the menu from which the dialog's items offer their values.
void fillNamedLists(GlItem& dialog) {
  visitBelow(dialog, [](GlItem& each) {
    if (const ListRecord* list = GlListRecord(each)) GlFillLists(list->lists, &each);
    if (const FieldPart* field = std::get_if<FieldPart>(&each.part)) GlFillLists(field->notFromList);
  });
}

// Calls the callback and applies what it asks for.
GlCbkStatus call(GlItem& item, GlActionText text, const std::string& name) {
  const GlCbkStatus status = GlCbkCall(text, name);
  if (status == GlCbkExit) GlExit();
  // Runs whatever the status was, so a callback that answers GlCbkStop still has its states, flags
  // and journal requests applied.
  GlAfterCbk(item);
  return status;
}

} // namespace

// --- the pieces of a call ------------------------------------------------------------------------------------------

std::string GlActionTextOf(const GlItem& item, std::string_view kindOfCall) {
  std::string text(kindOfCall);
  // Each parent's text goes in front, so an item with the text B below one with A gives "AB+Upd".
  for (const GlItem* at = &item; at; at = at->parent) text.insert(0, at->actTxt);
  return text;
}

GlCbkStatus GlCbkCall(GlActionText text, std::string_view name) {
  const std::string call = std::string(name) + "(" + std::string(text) + ")";
  if (state.trace.header == GlCbkTrace::all) tell(channelNormal, "Calling: " + call + "\n", true);
  // Compares with the previous call while storing this one: the same name and action text twice in
  // a row count as repeated.
  state.repeated = call == std::exchange(state.call, call);
  // Kept and put back, so that the end of a callback within a callback does not make the outer one
  // look finished.
  const bool inAnother = std::exchange(state.running, true);
  // Stands when runWhole returns without a result from the routine: the answer is then a stop, not
  // an unknown name.
  GlCallResult result{true, GlCbkStop};
  runWhole([&] {
    result = GlCallRegistered(name, text);
    return !result.brokenOff;
  });
  state.running = inAnother;
  state.last = result.status;
  // A name nobody registered gives a warning and counts as done, so the command goes on.
  if (!result.called) {
    tell(channelWarning, "Unknown: " + (name.empty() ? "(NULL)" + call : call) + ". Not installed.\n",
         state.trace.header != GlCbkTrace::off);
    return state.last = GlCbkDone;
  }
  if (result.status != GlCbkDone && state.trace.header != GlCbkTrace::off) {
    tell(channelError, "Call of: " + call + " returned status = " + std::to_string(result.status) + "\n", true);
  }
  return result.status;
}

void GlBeforeCbk(GlItem& item) {
  putNames("CurAppState", GlAppStates());
  putNames("CurAppFlag", GlAppFlags());
  putNames("HelpItemList", state.helpItems);

  const GlItem* selection = item.parent && item.parent->type == GlItemType::Selection ? item.parent : nullptr;
  if (selection) {
    GlAiDelete("ShowThese");
    GlAiDelete("ShowSelect");
  }
  GlAiPutInt("FirstSelectn", selection && !selection->as<SelectionPart>().done ? 1 : 0);

  static constexpr std::string_view directives[] = {"SetAppState",  "ClrAppState", "SetAppFlag",   "ClrAppFlag",
                                                    "NextCallback", "NextAction",  "OpenDialog",   "UpdateDialog",
                                                    "MainTitle",    "JnlFilename", "JnlOverwrite", "JnlTextReplace"};
  // Requests left in the buffer by an earlier callback would otherwise be carried out again by
  // GlAfterCbk. This matters in a NextCallback chain, where the buffer is not cleared between
  // calls.
  for (std::string_view key : directives) GlAiDelete(key);
  GlCbkPending& pending = state.pending;
  pending.nextCallback = pending.nextAction = pending.openDialog = pending.mainTitle = {};
  pending.updateDialog.clear();
}

void GlAfterCbk(GlItem& item) {
  GlSetAppStates(takeTexts("SetAppState"), &item);
  GlClrAppStates(takeTexts("ClrAppState"), &item);
  GlSetAppFlags(takeTexts("SetAppFlag"), &item);
  GlClrAppFlags(takeTexts("ClrAppFlag"), &item);

  GlCbkPending& pending = state.pending;
  if (item.parent && item.parent->type == GlItemType::Selection) {
    pending.showThese = takeTexts("ShowThese");
    pending.showSelect = GlAiDefined("ShowSelect") ? GlAiGetIvc("ShowSelect").value : std::vector<int>();
    // The two lists belong together by position, so lists of unequal length, say three names and
    // two numbers, are both dropped.
    if (pending.showThese.size() != pending.showSelect.size()) {
      pending.showThese.clear();
      pending.showSelect.clear();
    }
  }
  pending.nextCallback = takeText("NextCallback");
  pending.nextAction = takeText("NextAction");
  pending.openDialog = takeText("OpenDialog");
  pending.updateDialog = takeTexts("UpdateDialog");
  pending.mainTitle = takeText("MainTitle");
  if (pending.mainTitle) frontEnd().WiSetMainTitle();
  if (const std::optional<std::string> file = takeText("JnlFilename"))
    GlJnlReopen(*file, GlAiDefined("JnlOverwrite") && GlAiGetInt("JnlOverwrite").value != 0);
  if (const std::optional<std::string> text = takeText("JnlTextReplace")) replaceJournalText(*text);
}

void GlDialogToBuffer(GlItem& item) { visitDialog(item, valueToBuffer); }
void GlBufferToDialog(GlItem& item) {
  visitDialog(item, validityFromBuffer); // a choice can only take an alternative that is valid
  visitDialog(item, valueFromBuffer);
}

void GlCbkClearBuffer() {
  GlBufSelect();
  BfClearBuffer();
}

GlCbkPending& GlPending() { return state.pending; }

struct GlCbkNested::Saved {
  BfBuffer buffer;
  GlCbkPending pending;
};

GlCbkNested::GlCbkNested() : saved(std::make_unique<Saved>(Saved{GlBufSelect(), state.pending})) {}

GlCbkNested::~GlCbkNested() {
  GlBufSelect() = std::move(saved->buffer);
  state.pending = std::move(saved->pending);
}

// --- the kinds of call ---------------------------------------------------------------------------------------------

GlCbkStatus GlCbkUpdate(GlCaller caller, GlItem& item) {
  GlOutSetOwner(ownerOf(item));
  // Cleared even when there is no callback, so that the lists filled afterwards by
  // GlCbkDialogSetup start from an empty buffer.
  GlCbkClearBuffer();
  GlItem* dialog = GlItemDialogOrAtt(&item);
  const std::string& name = !item.cbkUpd.empty() || !dialog ? item.cbkUpd : dialog->cbkUpd;
  if (name.empty()) return GlCbkDone;

  prepareBuffer(caller, item);
  dump(GlCbkTrace::from);
  // Asked only now, so that an input error reported while prepareBuffer read the window still
  // prevents the call.
  if (isRefused(item)) return GlCbkStop;
  GlAiBeginPuts();
  const GlCbkStatus status = call(item, GlActionTextOf(item, "+Upd"), name);
  if (status == GlCbkStop) return status;
  visitDialog(item, GlItemUnmarkGiven);
  GlBufferToDialog(item);
  dump(GlCbkTrace::to);
  showWindow(caller, item);
  if (isExit(item)) GlExit();

  GlItem* toOpen = status == GlCbkDone ? takeDialogToOpen(caller) : nullptr;
  // Has to come before updateDialogs: the updates there pass through isRefused and logClick too,
  // and would take this click for theirs while toBeLogged is set.
  logClick(item);
  GlRefillUpdateLists(item);
  updateDialogs();
  open(toOpen);
  return status;
}

GlCbkStatus GlCbkDialogSetup(GlCaller caller, GlItem& item) {
  const GlCbkStatus status = GlCbkUpdate(caller, item);
  if (status == GlCbkStop) return status;
  GlItem* dialog = GlItemDialogOrAtt(&item);
  if (!dialog) return status;

  // The lists see the buffer as the update callback left it.
  const bool prepared = !item.cbkUpd.empty() || !dialog->cbkUpd.empty();
  return fillLists(caller, item, prepared, [](GlItem&) { return true; }) ? status : GlCbkStop;
}

bool GlCbkRefillChoices(GlItem& dialog) {
  const GlCbkNested nested;
  GlCbkClearBuffer();
  return fillLists(GlCaller::window, dialog, false, [](GlItem& list) {
    const auto* one = std::get_if<ListBoxPart>(&list.part);
    const auto* many = std::get_if<MListBoxPart>(&list.part);
    return (one && one->value) || (many && !many->selected.empty());
  });
}

GlCbkStatus GlCbkRevalidate(GlItem& item) {
  const std::string& name = item.cbkUpd.empty() ? GlItemDialogOrAtt(&item)->cbkUpd : item.cbkUpd;
  if (name.empty()) return GlCbkDone;
  const GlCbkNested nested;
  GlCbkClearBuffer();
  prepareBuffer(GlCaller::window, item);
  // GlCbkCall instead of call: only the validity states are taken over, while values and requests
  // of the callback are dropped with the nested buffer. An item without an update callback of its
  // own has to be in a dialog.
  const GlCbkStatus status = GlCbkCall(GlActionTextOf(item, "+Upd"), name);
  if (status == GlCbkDone) visitDialog(item, validityFromBuffer);
  return status;
}

bool GlCbkRefillLists(GlItem& dialog) {
  fillNamedLists(dialog);
  const GlCbkNested nested;
  GlCbkClearBuffer();
  return fillLists(GlCaller::window, dialog, false, [](GlItem&) { return true; });
}

GlCbkStatus GlCbkAccept(GlItem& item, GlCaller caller) {
  GlOutSetOwner(ownerOf(item));
  GlCbkStatus status = GlCbkDone;
  GlItem* toOpen = nullptr;
  if (!item.cbkAcc.empty()) {
    GlCbkClearBuffer();
    prepareBuffer(caller, item);
    dump(GlCbkTrace::from);
    if (isRefused(item) || (caller == GlCaller::lineMode && missesExclusion(item))) return GlCbkStop;
    status = call(item, GlActionTextOf(item, "+Acc"), item.cbkAcc);
    if (status == GlCbkStop) return status;
    if (isExit(item)) GlExit();
    if (status == GlCbkDone) toOpen = takeDialogToOpen(caller);
  }
  logClick(item);
  if (status == GlCbkDone) GlRefillUpdateLists(item);
  updateDialogs();

  // Callbacks that the first one asked for, each with the buffer as the one before left it.
  while (status == GlCbkDone && state.pending.nextCallback) {
    // Copied before GlBeforeCbk, which empties the requests. Without NextAction the text is the
    // item's own for accept. The chain goes on until a callback leaves NextCallback undefined or
    // does not answer GlCbkDone.
    const std::string name = *state.pending.nextCallback;
    const std::string text = state.pending.nextAction.value_or(GlActionTextOf(item, "+Acc"));
    GlBeforeCbk(item);
    status = call(item, text, name);
    // A stop leaves without opening a dialog; after another status a dialog asked for earlier is
    // still opened.
    if (status == GlCbkStop) return status;
    if (status != GlCbkDone) break;
    if (GlItem* dialog = takeDialogToOpen(caller)) toOpen = dialog;
    GlRefillUpdateLists(item);
    updateDialogs();
  }
  open(toOpen);
  return status;
}

GlCbkStatus GlCbkHelp(GlCaller caller, GlItem& item) {
  GlOutSetOwner(ownerOf(item));
  const bool allSaid = GlHelpItem(caller == GlCaller::lineMode, item);
  if (!item.cbkHlp.empty()) {
    const WaitCursor cursor;
    GlCbkClearBuffer();
    prepareBuffer(caller, item);
    dump(GlCbkTrace::from);
    const GlCbkStatus status = GlCbkCall(GlActionTextOf(item, "+Hlp"), item.cbkHlp);
    if (status == GlCbkExit) GlExit();
    if (status != GlCbkDone) return status;
  }
  // GlCbkExit means here that GlHelpItem has said all there is, not that the program ends; that
  // case was dealt with above.
  return allSaid ? GlCbkExit : GlCbkDone;
}

GlCbkStatus GlCbkHelpFromTty(std::string_view word, GlItem& item, const StrList& labels, int index) {
  state.helpItems = GlTtyMatchLabel(labels, word, false);
  // The position follows the labels as text: labels A and B at index 2 give A, B, "2". GlBeforeCbk
  // hands the list over as HelpItemList, and it is cleared afterwards so that later callbacks do
  // not get it.
  if (!state.helpItems.empty()) state.helpItems.push_back(std::to_string(index));
  const GlCbkStatus status = GlCbkHelp(GlCaller::lineMode, item);
  state.helpItems.clear();
  return status;
}

GlCbkStatus GlCbkFill(GlItem& item) {
  if (item.cbkFil.empty()) return GlCbkDone;
  GlOutSetOwner(ownerOf(item));
  const WaitCursor cursor;
  const bool listBox = item.type == GlItemType::ListBox || item.type == GlItemType::PFListBox;
  // The callback answers with the list under the key that otherwise holds the value, so the value
  // is removed first.
  if (listBox) GlAiDelete(item.key());
  const GlCbkStatus status = GlCbkCall(GlActionTextOf(item, "+Fil"), item.cbkFil);
  if (status != GlCbkDone) {
    GlOutput(GlScriptLine::channel(),
             "        GlCbkFill: Error returned from application call back : " + item.labelText() + "\n");
    if (status == GlCbkExit) GlExit();
    return GlCbkStop;
  }
  if (GlKind(item).VecAiToItem) GlKind(item).VecAiToItem(item);
  frontEnd().WinRefill(item);
  if (listBox) { // its value takes the place of the list
    GlAiDelete(item.key());
    valueToBuffer(item);
  }
  return GlCbkDone;
}

GlCbkStatus GlStartApplication() {
  constexpr std::string_view name = "StartApplication";
  GlTellUnusedOptions();
  // An application without this routine is no error, so it is looked up first; GlCbkCall would
  // warn.
  if (!GlRegistryFind(name)) return GlCbkDone;
  GlItem* window = GlTheTree().mainWindow;
  GlItem* toOpen = nullptr;
  {
    const WaitCursor cursor;
    GlCbkClearBuffer();
    GlBeforeCbk(*window);
    const GlCbkStatus status = GlCbkCall(" ", name);
    // Returns before GlAfterCbk, so requests of a failed start are not carried out.
    if (status != GlCbkDone) return status;
    GlAfterCbk(*window);
    toOpen = takeDialogToOpen(GlWindowMode() ? GlCaller::window : GlCaller::lineMode);
  }
  open(toOpen);
  return GlCbkDone;
}

GlCbkStatus GlItemActivate(GlCaller caller, GlItem& item) {
  // A refused click leaves its mark set, so both start afresh here.
  state.toBeLogged = false;
  state.pending.journalReplaced = false;
  const WaitCursor cursor;
  if (caller == GlCaller::lineMode) GlDialogEnter(item);
  if (GlItemIsDialog(item)) fillNamedLists(item);
  if (caller == GlCaller::window) {
    if (GlDialogOnStack(&item)) {
      GlOutput(channelError,
               "This dialogbox is active in linemode.\nPlease go back to linemode and complete the command.\n",
               ownerProgram);
      return GlCbkStop;
    }
    const bool completes = !item.cbkAcc.empty() || (item.init && item.line);
    const bool leadsOn = item.type == GlItemType::PushButton && GlTtyFirstOffered(&item);
    // Only a click that finishes a command is logged: not one on a button that leads on, nor one
    // after which line mode would ask for more.
    state.toBeLogged = completes && !leadsOn && !GlTtyAsksMoreAfter(item);
    if (item.type == GlItemType::PushButton && item.parent->type == GlItemType::Selection) GlSelRecordButton(item);
  }
  if (item.type == GlItemType::Selection) return GlCbkDone;
  if (!item.setState.empty()) GlSetCurState(item.setState, &item);

  // Printing starts anew. An interrupt stays while a line or a file runs on: it is to end them.
  if (caller == GlCaller::window || !GlInterrupted()) GlOutNewCommand();
  GlPageViewNewCommand();

  if (!item.cbkAcc.empty()) {
    const InterruptDialog interrupt(item.interrupt);
    const GlCbkStatus status = GlCbkAccept(item, caller);
    if (status != GlCbkDone) return status;
  }
  GlItem* dialog = GlItemDialogOrAtt(&item);
  // In a window the rest of the dialog follows an item that has an update callback; line mode goes on asking.
  const bool updates = item.init || (caller == GlCaller::window && !item.cbkUpd.empty());
  // Within a dialog only the dialog itself or an item that updates goes on; outside one, an item
  // needs an update callback.
  if (dialog ? !GlItemIsDialog(item) && !updates : item.cbkUpd.empty()) return GlCbkDone;

  const InterruptDialog interrupt(item.interrupt);
  if (!dialog) return GlCbkUpdate(caller, item);
  const GlCbkStatus status = GlCbkDialogSetup(caller, item);
  // Opened only after its values and lists are ready, and not when the setup failed.
  if (status == GlCbkDone && caller == GlCaller::window) open(GlItemDialog(&item));
  return status;
}

// --- settings and state --------------------------------------------------------------------------------------------

GlCbkTrace& GlTrace() { return state.trace; }
bool GlCbkRunning() { return state.running; }
GlItem* GlCbkItem() { return state.item; }
GlCbkStatus GlCbkLastStatus() { return state.last; }
bool GlCbkRepeated() { return state.repeated; }
void GlCbkInputError() { state.inputError = true; }

void GlCbkRegisterBuiltin() {
  const auto show = [](int channel, GlActionText text) {
    GlOutput(channel, "Action text: " + std::string(text) + "\n", GlOutOwner());
  };
  // The comma operator shows the text and then answers the status. The two CBKDum routines answer
  // without showing anything.
  GlRegistryAdd("CBKMsgErr", [show](GlActionText text) { return show(channelWarning, text), GlCbkStop; });
  GlRegistryAdd("CBKMsgOK", [show](GlActionText text) { return show(channelNormal, text), GlCbkDone; });
  GlRegistryAdd("CBKDumErr", [](GlActionText) { return GlCbkStop; });
  GlRegistryAdd("CBKDumOK", [](GlActionText) { return GlCbkDone; });
}

// Also puts the trace settings back to their defaults.
void GlCbkReset() { state = {}; }
