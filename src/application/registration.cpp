/*
 * Ties the command names used by the menus to the routines behind them. RSREGI starts the message
 * module, walks the constant table once to register each pair, and ends with the hook for changes,
 * the device lists and the menu text.
 */
#include "application/registration.h"

#include "application/commands/commands.h"
#include "application/commands/set.h"
#include "application/menu/menu.h"
#include "application/run.h"
#include "application/statistics/earlierresults.h"
#include "base/callbyname.h"
#include "base/registry.h"
#include "drawing/drawing.h"
#include "envfatigue/module.h"
#include "environment/menu/menu.h"
#include "support/messages/messages.h"

namespace {

struct Command {
  std::string_view name;
  GlCbkStatus (*routine)(GlActionText);
};
// A name must be spelt as the menu file gives it, as PCPRIF for Print; a routine with another
// signature does not compile here.
constexpr Command commands[] = {
    {"PCASSC", PCASSC}, // Assign
    {"PCCHAF", PCCHAF}, // Change
    {"PCCREF", PCCREF}, // Create
    {"PCDEFF", PCDEFF}, // Define
    {"PCDELF", PCDELF}, // Delete
    {"PCDISF", PCDISF}, // Display
    {"PCEXIT", PCEXIT}, // Exit
    {"PCINIT", PCINIT}, // the start-up dialog
    {"PCPLOT", PCPLOT}, // Plot
    {"PCPRIF", PCPRIF}, // Print
    {"PCREAD", PCREAD}, // Read
    {"PCRUNF", PCRUNF}, // Run
    {"PCSELF", PCSELF}, // Select
    {"PCLSTF", PCLSTF}, // the list of Froude numbers
};

} // namespace

void RSREGI() {
  MSGINI(6, 5, 2);
  MSGDSU(2);
  registerVersions();
  for (const Command& command : commands) AIRGCB(command.name, command.routine);
  EFRGCB();
  changeHook() = tellEarlierResults;
  DARGCB();
  connectDeviceLists();
  GlSetBuiltinMenu(GlBuiltinMenuText());
}
