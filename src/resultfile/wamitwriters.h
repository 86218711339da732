// wamitwriters.h
//
// The results of a WAMIT run as records of the open results file. Each routine reads one file of the run, gives the
// values their units and writes the records that bodies.h and matrices.h of the application describe:
//
//     ship.3    RWEXFO   W1EXFORC        ship.5p          RWPANP   W1PANPRE
//     ship.4    RWMOTN   W1MOTION        ship.6, .fpt     RWFLPR   WFLUIDKN, WFKPOINT
//     ship.1    RWMATX   W1MATRIX        ship.7x .7y .7z  RWFLVE   WFLUIDKN
//     ship.8    RWHDRF   W2HDRIFT
//     ship.9    RWMDRF   W2MDRIFT
//
// A file is read to its end before the first record is written: a damaged one leaves nothing behind.

#pragma once

#include "resultfile/wamitscale.h"
#include "resultfile/wamitwaves.h"

struct WamitImport {
  WamitRun run;
  WamitScale scale;
  WamitWaves waves;
};

// A missing file is no error.
enum class WamitTransfer {
  done,
  damaged, // nothing of the file was transferred, which has been told
  failed   // a record could not be written: whyRefused73() says why
};

WamitTransfer RWEXFO(WamitImport& import);
WamitTransfer RWMOTN(WamitImport& import);
WamitTransfer RWMATX(WamitImport& import);
WamitTransfer RWHDRF(WamitImport& import);
WamitTransfer RWMDRF(WamitImport& import);
enum class PanelPressure { whole, diffracted };
WamitTransfer RWPANP(WamitImport& import, PanelPressure pressure = PanelPressure::whole);
WamitTransfer RWFLPR(WamitImport& import, float speed = 0); // with the velocities

// A run can have more, which the command does not read: results at forward speed (m/s) in .4U, .6U and .8BD, radiated
// pressures on panels in .5pr, and results of second order, for the sum or the difference of two waves' frequencies:
// forces in .11s, .11d, .12s and .12d, motions in .16s and .16d, pressures on panels in .13s and .13d. Mean forces are
// the differences of equal frequencies.
WamitTransfer RWMOTU(WamitImport& import, float speed);
WamitTransfer RWWDDM(WamitImport& import);
WamitTransfer RWPANR(WamitImport& import);
WamitTransfer RWQTF2(WamitImport& import, int number, bool sum); // of the file: 11, 12 or 16
WamitTransfer RWDGFO(WamitImport& import);
WamitTransfer RWDGMO(WamitImport& import);
WamitTransfer RWPAN2(WamitImport& import, bool sum);

// Which of these to read. Forces and matrices must be right; of the other files a damaged one, which has been told, is
// left out. False when the import must end.
struct WamitChoice {
  float speed = 0;
  bool partsOfPressure = false; // on panels
  int secondForces = 0;         // 11 or 12: from these files
  bool secondPressures = false;
  bool secondMotions = false;
  bool sums = false;
  bool differences = false;
};
bool RWREAD(WamitImport& import, const WamitChoice& choice = {});

// Tells that something of the run was not transferred, and why.
void refuseWamit(std::string_view what, std::string_view reason);
