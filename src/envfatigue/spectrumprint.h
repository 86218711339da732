// spectrumprint.h
//
// Prints of wave spectra and of other functions in the database.

#pragma once

#include <string_view>

// The parameters of wave spectra of one type, a row for each:
//
//     EFPWSP(1, "PM1");     // the table, with the columns of the type of PM1
//     EFPWSP(2, "PM1");     // a row
//     EFPWSP(3, "PM1");     // the end
//
// Status 0; -1 when the reader stopped the print, and for another phase.
int EFPWSP(int phase, std::string_view name);

// The ordinates of one function. kind: 1 a wave spectrum, 2 and 3 another function, 4 a response cross spectrum, 5 a
// response spectrum. layout: the print destination; on the screen (1) three pairs share a line. Always 0.
int EFPRFU(int kind, int layout, std::string_view name);
