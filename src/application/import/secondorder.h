// secondorder.h
//
// Forces and motions that two waves cause together, at the difference and at the sum of their frequencies:
//
//     W2EXFDIF   FRCDIF1 to FRCDIF6     W2MOTDIF   MOTDIF1 to MOTDIF6
//     W2EXFSUM   FRCSUM1 to FRCSUM6     W2MOTSUM   MOTSUM1 to MOTSUM6

#pragma once

#include "application/import/bodies.h"

// Reads those of one body at one speed into the current directory. False, with a message, when the file is damaged or
// the database has no room.
bool RSTSO2(float froude, int reference, float depth, const ResponseWaves& waves, BodyFacts& facts);
