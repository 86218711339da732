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

// A missing file is no error. What else is not `done` has been told.
enum class WamitTransfer {
  done,
  damaged, // nothing of the file was transferred
  failed   // a record could not be written
};

WamitTransfer RWEXFO(WamitImport& import);
WamitTransfer RWMOTN(WamitImport& import);
WamitTransfer RWMATX(WamitImport& import);
WamitTransfer RWHDRF(WamitImport& import);
WamitTransfer RWMDRF(WamitImport& import);
WamitTransfer RWPANP(WamitImport& import);
WamitTransfer RWFLPR(WamitImport& import); // with the velocities

// Tells that something of the run was not transferred, and why.
void refuseWamit(std::string_view what, std::string_view reason);
