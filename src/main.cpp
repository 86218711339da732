// The program's entry point: it puts the layers together, and nothing else.

#include "application/registration.h"
#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/startup.h"
#include "graphics/drivers/drivers.h"
#include "platform/frontend.h"
#include "platform/module.h"
#include "platform/process.h"
#include "support/utilities/run.h"

#include <string>
#include <vector>

int main(int count, char** words) {
  connectStop();
  catchSignals();
  offerWindow([]() -> FrontEnd* {
    const auto open = reinterpret_cast<FrontEnd* (*)()>(moduleRoutine("quarnelo-window.so", "openMainWindow"));
    return open ? open() : nullptr;
  });
  RSREGI();
  installFileDrivers();

  GlStartRecord start;
  start.title = GETVRS("VERSION_0", 'P');
  ArgFromStart(std::vector<std::string>(words, words + count), start.title);
  start.commandLine = ArgCommandLine();
  GlInit(start);
  GlStart();
}
