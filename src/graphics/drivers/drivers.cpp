/*
 * Ties device numbers to drivers: each number gets a function that makes a new driver object when
 * it is called, so none is built here.
 */
#include "graphics/drivers/drivers.h"

#include "graphics/drivers/cgm/cgm.h"
#include "graphics/drivers/hpgl/hpgl2.h"
#include "graphics/drivers/hpgl/penplotter.h"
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
  installDriver(93, [] { return std::make_unique<Hpgl2>(); });
  installDriver(95, [] { return std::make_unique<Svg>(); });
  // The function does not pass the number on, so the object is made alike for all five.
  for (const int plotter : {4, 9, 18, 80, 83}) installDriver(plotter, [] { return std::make_unique<PenPlotter>(); });
}
