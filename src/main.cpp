// The program's entry point: it puts the layers together, and nothing else.

#include "application/registration.h"
#include "base/callbyname.h"
#include "base/options.h"
#include "environment/startup.h"
#include "graphics/drivers/drivers.h"
#include "graphics/kernel/driver.h"
#include "platform/frontend.h"
#include "platform/module.h"
#include "platform/process.h"
#include "support/utilities/run.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace {

// What the window's module makes; null where it, or what it stands on, is not installed.
template <class Made>
Made* fromWindowModule(std::string_view routine) {
  const auto make = reinterpret_cast<Made* (*)()>(moduleRoutine("quarnelo-window.so", routine));
  return make ? make() : nullptr;
}

} // namespace

int main(int count, char** words) {
  connectMissingStreams();
  connectStop();
  catchSignals();
  offerWindow([] { return fromWindowModule<FrontEnd>("openMainWindow"); });
  RSREGI();
  installFileDrivers();
  installDriver(72, [] { return std::unique_ptr<Driver>(fromWindowModule<Driver>("makeScreenDriver")); });
  installDriver(6, [] { return std::unique_ptr<Driver>(fromWindowModule<Driver>("makePrinterDriver")); });

  GlStartRecord start;
  start.title = GETVRS("VERSION_0", 'P');
  ArgFromStart(std::vector<std::string>(words, words + count), start.title);
  start.commandLine = ArgCommandLine();
  GlInit(start);
  GlStart();
}
