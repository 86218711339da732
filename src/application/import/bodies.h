// bodies.h
//
// Reads what a result file holds for one body into the current directory: how large it is, and how its motions and
// forces answer the waves.
//
//     W1MOTION  body 1, wave 7     0.30 + 0.40 i  ...      SURGE, SWAY, HEAVE ... for the direction and frequency of wave 7
//
//     records                names                          type
//     W1SFORCE, WSECTION     SECL121 (section 12, part 1)   SECTIONAL-FORCE
//     W1EXFORC               FORCE1 to FORCE6               EXCITATION-FORCE
//     W1MOTION               SURGE to YAW                   RIGID-MOTION
//     W2HDRIFT               HDRFT1, HDRFT2, HDRFT6         DRIFT-FORCE
//     W2MDRIFT               DRIFT1 to DRIFT6               MEAN-DRIFT-FORCE
//     WFLUIDKN, WFKPOINT     PRES3, PVEL31, ELEV3           SEA-SURFACE-ELEV
//     WGRESPON               GRES1                          GENERAL-RESPONSE
//     W1PANPRE, WPANPRE      PS1P14 (part 1, panel 14)      PANEL-PRESSURE

#pragma once

#include "application/import/fluidpoints.h"
#include "application/import/references.h"

#include <string>
#include <vector>

// A body was analysed at one or several forward speeds; the results of each have a reference of their own.
struct SpeedResults {
  float speed = 0;
  int reference = 0;
};

struct FileBody {
  std::string name; // 16 characters
  std::string text;
  int number = 0; // in the file
  std::vector<SpeedResults> speeds;
};

struct Water {
  float gravity = 0;
  float density = 0;
  float depth = 0; // 0: deep
};

// What the settings of a data set say of it.
struct BodyFacts {
  float length = 1; // characteristic
  float lowestFrequency = 1e8f;
  float highestFrequency = 0;

  void include(float frequency);
  float froude(float speed, float gravity) const;
};

// False, with a message, when the file is damaged or the database has no room.
bool RSTBOD(const FileBody& body, const Water& water, const ResponseWaves& waves,
            const std::vector<FluidPoint>& points, BodyFacts& facts);
