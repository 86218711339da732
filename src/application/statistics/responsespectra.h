// responsespectra.h
//
// Create Response Spectrum and Create Response Co Spectrum: how response variables answer the waves of a sea.
//
//     CREATE RESPONSE-SPECTRUM HEAVE 90 PM1 NONE
//
//     Created response spectrum
//       Number:    1  using: HEAVE  Dir=90.0  PM1
//
// A spectrum is stored as a function of the data set, INRS and its number (a co-spectrum: INRC), with its ordinates
// at the frequencies of the sea, unless that is a general gamma one, and these parameters:
//
//     parameter        1       2           3            4     5     6            7    8          9      10
//     RES-SPC-AUTO     points  m0          m1           m2    m4    significant  Tz   bandwidth  depth  Froude number
//     RES-SPC-CROSS    points  covariance  correlation  m0 1  m0 2  0            0    0          depth  Froude number

#pragma once

#include "application/statistics/seas.h"
#include "base/registry.h"

#include <string_view>

// Answers both dialogs.
GlCbkStatus CRERSP(GlActionText action);

// One spectrum for each speed of the variable, each sea and each direction for which it is known. With a second
// variable: the co-spectra of both. False when they cannot be used.
bool RSCRSP(std::string_view variable, std::string_view second, const SeaSelection& seas);
