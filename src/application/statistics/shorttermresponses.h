// shorttermresponses.h
//
// Create Short Term Response: the significant response as a curve over a numbered sequence of wave spectra. With
// spectra of unit wave height it is the response per metre of Hs as a function of the period.
//
//     CREATE SHORT-TERM-RESPONSE HEAVE 90 PM 1 7 NONE
//
//     Created short term response
//       Number:    1  using: HEAVE  Dir=90.0  PM1-PM7
//
// A curve is stored as a function of the data set, ISTR and its number.

#pragma once

#include "application/statistics/seas.h"
#include "base/registry.h"

#include <string_view>

// What its period is, as a title of the x axis; stored with the response.
inline constexpr std::string_view zeroUpcrossingTitle = "Zero upcrossing period (s)",
                                  meanPeriodTitle = "Mean period (s)", // of ISSC spectra
    anyPeriodTitle = "Period (s)";                                     // some of these and some of those

GlCbkStatus CRESTR(GlActionText action);

// One curve for each direction for which the variable is known, and each of its speeds. False when there is no such
// variable, or none of the spectra exists.
bool RSSTRE(std::string_view variable, const SeaSelection& seas);
