#include "application/registration.h"

#include "application/menu.h"
#include "application/run.h"
#include "database/setdialogs.h"
#include "envfatigue/module.h"
#include "environment/actions.h"
#include "environment/base/callbyname.h"
#include "environment/base/registry.h"
#include "environment/menu/menu.h"
#include "support/messages/messages.h"

namespace {

struct Command {
  std::string_view name;
  GlCbkStatus (*routine)(GlActionText);
};
constexpr Command commands[] = {
    {"PCASSC", GlNotBuilt}, // Assign
    {"PCCHAF", GlNotBuilt}, // Change
    {"PCCREF", GlNotBuilt}, // Create
    {"PCDEFF", GlNotBuilt}, // Define
    {"PCDELF", GlNotBuilt}, // Delete
    {"PCDISF", GlNotBuilt}, // Display
    {"PCEXIT", PCEXIT},     // Exit
    {"PCINIT", PCINIT},     // the start-up dialog
    {"PCPLOT", GlNotBuilt}, // Plot
    {"PCPRIF", GlNotBuilt}, // Print
    {"PCREAD", GlNotBuilt}, // Read
    {"PCRUNF", GlNotBuilt}, // Run
    {"PCSELF", GlNotBuilt}, // Select
    {"PCLSTF", GlNotBuilt}, // the list of Froude numbers
};

} // namespace

void RSREGI() {
  MSGINI(6, 5, 2);
  MSGDSU(2);
  registerVersions();
  for (const Command& command : commands) AIRGCB(command.name, command.routine);
  EFRGCB();
  DARGCB();
  GlSetBuiltinMenu(GlBuiltinMenuText());
}
