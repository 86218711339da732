/*
 * Starts the program, chooses its interface and ends it again, with one static record for all of
 * this. GlInit must come first: it reads the options, picks window, line mode or parent link,
 * registers the callbacks and builds the menu. GlStart then hands control to the loop of the
 * chosen interface. An exit goes through the menu's exit item, whose callback may put it off when
 * a person asked for it.
 */
#include "environment/startup.h"

#include "base/callbyname.h"
#include "base/numbers.h"
#include "base/options.h"
#include "base/output.h"
#include "base/registry.h"
#include "base/text.h"
#include "environment/buffer/binding.h"
#include "environment/calculator/calculator.h"
#include "environment/callbacks.h"
#include "environment/help/debugmenu.h"
#include "environment/help/help.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/pageviewer.h"
#include "environment/linemode/parentlink.h"
#include "environment/menu/menu.h"
#include "environment/menu/states.h"
#include "environment/outcome.h"
#include "platform/frontend.h"
#include "platform/module.h"
#include "platform/process.h"
#include "platform/signals.h"
#include "support/messages/messages.h"
#include "support/utilities/run.h"

#include <algorithm>
#include <utility>

namespace {

struct Start {
  bool initialised = false;
  bool windowMode = false;
  bool linkedToParent = false;
  // Set by GlExitRequest, after which GlExitCanWait no longer agrees to wait.
  bool mustEnd = false;
  // Set while the exit item runs, and read afterwards by GlExitAsked or GlCommandDone.
  bool exitPutOff = false;
  GlIdentity identity;
  void (*afterCommand)() = nullptr;
  StrList unusedOptions; // not told yet
};
Start state;

void chooseInterface() {
  // The order matters: openWindow is tried last, so no window is opened for INTERFACE LINE or for
  // a program that a parent runs. When it fails, the program goes on in line mode.
  state.windowMode = ArgGetText("INTERFACE") != "LINE" && !ArgIsGiven("PARENT-NETADDR") && openWindow();
  PrTlkSelect();
  if (state.windowMode) return;
  const std::optional<int> address = ArgGetInt("PARENT-NETADDR");
  // The link needs both the address and the node; with one of them missing this is plain line
  // mode.
  if (!address || !ArgGetText("PARENT-NODE")) return;
  if (ArgIsGiven("NETDBG")) PrTlkTraceTo(integerText(*address) + ".dbg");
  state.linkedToParent = true;
}

void leaveParent() {
  PrTlkSelect();
  PrTlkSendEvent(-1, false);
  PrTlkDelete();
}

void findHelpFile(std::string program) {
  // A help file named by option wins if it can be set; otherwise one is derived from the program's
  // name.
  if (const std::optional<std::string> file = ArgGetText("HELPFILE"); file && GlHelpFileSet(*file)) return;
  if (program.size() > 7)
    if (const size_t extension = StrFindNoCase(program, ".exe"); extension != std::string::npos)
      program.erase(extension);
  if (!program.empty()) GlHelpFileSet(program + ".hlp");
}

void endJournal() {
  GlTellUnusedOptions(); // for which a start may have failed
  GlJnlClose();
}

GlCbkStatus fileMenu(GlActionText text) {
  // The texts are the actions of the buttons made in GlFileMenuItems with "+Acc" behind them, so
  // both places must be changed together.
  if (text == "Fil+Linemode+On+Acc")
    XSCSTA("NoLinemodeToolbar");
  else if (text == "Fil+Clipboard+On+Acc")
    XSCSTA("NoClipboardToolbar");
  else if (text == "Fil+Pri+Set+Acc" && state.windowMode)
    frontEnd().WiPrintSetup();
  else if (text == "Fil+Pri+Set+Acc")
    message(Severity::note, "The printer is selected in the window; without it there is none to select");
  return GlCbkDone;
}

// The built-in entries of the File menu.
void GlFileMenuItems() {
  // The menu bar must exist by now, which is why this runs after GlMenuRead.
  GlItem& bar = *GlTheTree().menuBar;
  const auto isFile = [](const auto& item) {
    return item->type == GlItemType::PullDown && StrEqualNoCase(trim(item->labelText()), "File");
  };
  const auto found = std::find_if(bar.children.begin(), bar.children.end(), isFile);
  GlItem* menu = found == bar.children.end() ? nullptr : found->get();
  if (menu) {
    // The described menu has a File menu already, and the separator sets its own entries off from
    // the built-in ones.
    GlMenuItemNew(*menu, GlItemType::Separator);
  } else {
    menu = GlMenuItemNew(bar, GlItemType::PullDown);
    menu->label = {"File"};
    // The new menu was added at the end and moves to the front: Edit, View, File becomes File,
    // Edit, View. Only the owning pointers move, so menu stays valid.
    std::rotate(bar.children.begin(), bar.children.end() - 1, bar.children.end());
  }
  const auto button = [&](const char* label, const char* action, const StrList& states) {
    GlItem* item = GlMenuItemNew(*menu, GlItemType::MenuButton);
    item->label = {label};
    item->actTxt = action;
    // The callback is found by this name, which is registered at the end of the function.
    item->cbkAcc = "FileMenuCbk";
    item->ifAppState = states;
    item->noLog = true; // about the window: a replay would ask again, or stop at what is not on offer
  };
  button("Select Printer...", "Fil+Pri+Set", {});
  // The separator carries both states, so it is on offer when at least one of the two entries
  // below it is.
  GlMenuItemNew(*menu, GlItemType::Separator)->ifAppState = {"NoLinemodeToolbar", "NoClipboardToolbar"};
  button("Enable Command Line Input", "Fil+Linemode+On", {"NoLinemodeToolbar"});
  button("Show Clipboard Buttons", "Fil+Clipboard+On", {"NoClipboardToolbar"});
  GlRegistryAdd("FileMenuCbk", fileMenu);
}

void buildMenu() {
  GlTreeReset();
  GlMenuRead();
  GlFileMenuItems();
  // Must follow GlFileMenuItems, or the states that its entries test would be missed and changes
  // to them would not show in the menu.
  GlCollectConditionNames();
  const std::string helpFile = GlTheTree().programName + ".hlp";
  // Tried first under the name as it is, then as a document file in small letters.
  if (!GlHelpFileSet(helpFile)) GlHelpFileSet(documentFile(StrLowerDup(helpFile)));
  GlHelpMenuBuild();
}

} // namespace

void GlVersionInfo() {
  GlIdentity& identity = state.identity;
  const GlCbkNested keepBuffer; // asked in the middle of a callback when a journal is opened
  GlCbkClearBuffer();
  // VERSION_0 goes before STARTUPINFO. Without either the program's name is the title, and nothing
  // is read from the buffer.
  const bool known = GlRegistryFind("VERSION_0") != nullptr;
  if (known) {
    XSVERS(1, CBNVRS("VERSION_0"));
  } else if (GlRegistryFind("STARTUPINFO")) {
    if (GlCallRegistered("STARTUPINFO", "").status != GlCbkDone) return;
  } else {
    identity.mainTitle = identity.programName;
    return;
  }
  // The second members are references, so an assignment in the loop below writes straight into the
  // identity.
  const std::pair<std::string_view, std::optional<std::string>&> texts[] = {
      {"Module", identity.module},     {"Version ID", identity.versionId},   {"Version Date", identity.versionDate},
      {"Subtitle", identity.subtitle}, {"Impl Update", identity.implUpdate}, {"Access Time", identity.accessTime},
      {"Computer", identity.computer}, {"Oper System", identity.operSystem}, {"Installation", identity.installation},
      {"User Name", identity.userName}};
  // A key that the callback did not supply leaves the former value in place.
  for (const auto& [key, text] : texts)
    if (const auto read = GlAiGetTxt(key)) text = read.value;
  if (const auto read = GlAiGetInt("CPU Id")) identity.cpuId = read.value;

  // Module "Alpha" with version "2.1" gives "Alpha  2.1". Without a module the program's name
  // stands alone, even if a version is known.
  identity.mainTitle = identity.module.value_or(identity.programName);
  if (identity.module && identity.versionId) identity.mainTitle += "  " + *identity.versionId;
}

void GlInit(GlStartRecord& start) {
  // Asked for help, the program prints it and ends before a window, journal or link is opened.
  if (const std::string_view help = ArgHelp(); !help.empty()) {
    writeStandardOutput(help);
    UTEXIT(exitLeft);
  }
  // Set before GlVersionInfo, which falls back on this name for the title.
  state.identity.programName = start.title;
  chooseInterface();
  // Registered early, so that a start that fails later still tells the unused options and closes
  // the journal.
  atStop(StopStep::journal, endJournal);
  if (state.linkedToParent) atStop(StopStep::parent, leaveParent);

  GlCbkRegisterBuiltin();
  GlDebugRegister();
  GlTtyCalcInit();
  GlVersionInfo();
  // Needs GlVersionInfo before it, because the module's name, where there is one, decides which
  // option file is read.
  ArgReadFile(state.identity.module.value_or(start.title));
  // Kept for GlTellUnusedOptions, which tells them later; asked for after the option file, so that
  // its options are known too.
  state.unusedOptions = ArgUnused();
  GlOutHooks().journalEcho = GlLogOutputLines;
  findHelpFile(start.title);

  // The state and the flag are set before the menu is built, so conditions have something to be
  // tested against from the first showing on.
  GlSetCurState("None");
  GlSetAppFlags(StrList{"AlwaysActive"});
  buildMenu();
  // The menu may name the program otherwise than the caller did, and the window then bears the
  // menu's name.
  start.title = GlTheTree().programName;
  // The stack starts at the menu bar, so the tree must be built.
  GlCmdStackReset(GlTheTree().menuBar);

  if (state.windowMode)
    frontEnd().WiStart(start.title, start.commandLine);
  else if (!frontEnd().WiPrintWinCreate(state.identity.programName))
    GlPageViewInit();
  // Set last, so GlStart refuses to run after an incomplete start.
  state.initialised = true;
}

void GlStart() {
  if (!state.initialised) {
    writeStandardOutput("PROGRAMMING ERROR: GlInit has not been called before GlStart.\n");
    UTEXIT(exitFailed);
  }
  if (!state.windowMode) GlTtyMainLoop();
  frontEnd().WiMainLoop();
  // The event loop is not expected to come back, so getting here counts as a failed start.
  writeStandardError("STARTUP ERROR: The event handler did not get control.\n");
  UTEXIT(exitFailed);
}

void GlTellUnusedOptions() {
  std::string names;
  // The list is emptied as it is read, so that the call from endJournal does not tell the same
  // options twice.
  for (const std::string& option : std::exchange(state.unusedOptions, {}))
    names += (names.empty() ? "" : ", ") + option;
  if (!names.empty()) writeStandardError("Unknown options were left out: " + names + ". /HELP lists the options.\n");
}

void GlExit(int code) { UTEXIT(code); }

void GlExitRequest(int code) {
  // Set before the exit item runs, so that its callback finds GlExitCanWait false and the run ends
  // in any case.
  state.mustEnd = true;
  if (code != 0) failRun(code);
  if (GlItem* item = GlTheTree().exitItem) GlItemActivate(GlCaller::lineMode, *item);
  GlExit(code);
}

void GlExitAsked() {
  // Cleared first, so that only a put-off made by this exit item counts. If its callback calls
  // GlExitPutOff, the run goes on.
  state.exitPutOff = false;
  if (GlItem* item = GlTheTree().exitItem) GlItemActivate(GlCaller::lineMode, *item);
  if (!state.exitPutOff) GlExit();
}

bool GlExitCanWait() {
  // A run that has failed already must end, just as one that was told to by GlExitRequest.
  const bool mustEnd = state.mustEnd || endingCode() != 0;
  // Waiting makes sense only if someone can answer: not in a script, a command file or a program
  // run by a parent.
  const bool personAsked = !GlScriptLine::any() && !GlTtyReadingFile() && !state.linkedToParent;
  return !mustEnd && personAsked && !GlCbkRepeated();
}

void GlExitPutOff() { state.exitPutOff = true; }

void GlSetCommandHook(void (*afterCommand)()) { state.afterCommand = afterCommand; }
void GlCommandDone() { // an exit that was put off has just tried to save
  // The flag is cleared in the same step, so only the one command that put off the exit goes
  // without the hook.
  if (!std::exchange(state.exitPutOff, false) && state.afterCommand) state.afterCommand();
}

bool GlWindowMode() { return state.windowMode; }
void GlSetWindowMode(bool on) { state.windowMode = on; }
bool GlLinkedToParent() { return state.linkedToParent; }
GlIdentity& GlTheIdentity() { return state.identity; }
