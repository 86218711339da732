#include "graphics/drivers/drivers.h"

#include "graphics/drivers/postscript/postscript.h"
#include "graphics/kernel/driver.h"

#include <memory>

void installFileDrivers() {
  installDriver(90, [] { return std::make_unique<Postscript>(); });
}
