#include "application/registration.h"

#include "application/menu.h"
#include "application/run.h"
#include "database/setdialogs.h"
#include "environment/base/callbyname.h"
#include "environment/base/registry.h"
#include "environment/buffer/binding.h"
#include "environment/menu/menu.h"
#include "support/messages/messages.h"

namespace {

// The routine of a command that this version does not have yet. Lists stay empty without a word.
GlCbkStatus notBuilt(GlActionText action) {
  if (XSTEST("FIL", action)) return GlCbkDone;
  message(Severity::warning, "This command is not available yet.");
  return GlCbkStop;
}

struct Command {
  std::string_view name;
  GlCbkStatus (*routine)(GlActionText);
};
constexpr Command commands[] = {
    {"PCASSC", notBuilt}, // Assign
    {"PCCHAF", notBuilt}, // Change
    {"PCCREF", notBuilt}, // Create
    {"PCDEFF", notBuilt}, // Define
    {"PCDELF", notBuilt}, // Delete
    {"PCDISF", notBuilt}, // Display
    {"PCEXIT", PCEXIT},   // Exit
    {"PCINIT", PCINIT},   // the start-up dialog
    {"PCPLOT", notBuilt}, // Plot
    {"PCPRIF", notBuilt}, // Print
    {"PCREAD", notBuilt}, // Read
    {"PCRUNF", notBuilt}, // Run
    {"PCSELF", notBuilt}, // Select
    {"PCLSTF", notBuilt}, // the list of Froude numbers

    {"EFCASS", notBuilt}, {"EFCCRE", notBuilt}, {"EFCDEL", notBuilt},
    {"EFCDIS", notBuilt}, {"EFCPRI", notBuilt}, {"EFCLST", notBuilt},
};

} // namespace

void RSREGI() {
  MSGINI(6, 5, 2);
  MSGDSU(2);
  registerVersions();
  for (const Command& command : commands) AIRGCB(command.name, command.routine);
  DARGCB();
  GlSetBuiltinMenu(GlBuiltinMenuText());
}
