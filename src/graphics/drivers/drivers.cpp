#include "graphics/drivers/drivers.h"

#include "graphics/drivers/cgm/cgm.h"
#include "graphics/drivers/neutral/commandfile.h"
#include "graphics/drivers/neutral/neutral.h"
#include "graphics/drivers/postscript/postscript.h"
#include "graphics/drivers/svg/svg.h"
#include "graphics/kernel/driver.h"

#include <memory>

void installFileDrivers() {
  installDriver(8, [] { return std::make_unique<CommandFile>(); });
  installDriver(13, [] { return std::make_unique<Neutral>(); });
  installDriver(35, [] { return std::make_unique<Cgm>(); });
  installDriver(90, [] { return std::make_unique<Postscript>(); });
  installDriver(95, [] { return std::make_unique<Svg>(); });
}
