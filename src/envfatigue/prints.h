// prints.h
//
// Report tables of the sea and of SN curves. They go wherever the user has prints go. What a table needs is read from
// the current directory; a name that does not exist is told, and the others are printed.

#pragma once

#include "base/registry.h"

#include <span>
#include <string>
#include <string_view>

// Where the user has prints go, and on which pages. Points stand several pairs a line on the screen and one pair a line
// in a file; on a landscape page, tables have room for descriptions.
bool printsToScreen();
bool printsLandscape();

// The points of a function: three pairs a line on the screen, one pair a line in a file.
//
//     Print of wave spectrum: PM1                              JONSWAP spectra and the like
//
//     Angular frequency Spectrum/function ordinate ...
//             1.000E-01                  0.000E+00 ...
enum class FunctionPrint { other, waveSpectrum, crossSpectrum, responseSpectrum };
void EFPRFU(FunctionPrint kind, std::string_view name, std::string_view body = {});

// The parameters of wave spectra: a table for each type that occurs, in a fixed order. False when the reader stopped.
bool EFPWSP(std::span<const std::string> names);

// A spreading function. One of cosine power is printed at directions that are so many degrees apart.
void EFPWSF(std::string_view name, float spacing);

// SN curves, one below the other. False when the reader stopped.
bool EFPRSN(std::span<const std::string> names);

// Wave statistics. The length is the characteristic one of the selected data set: classes of Nordenstrom's model go by
// it. False when the reader stopped; a name that does not exist prints nothing.
bool EFPWST(std::string_view name, float length);

// A constant damping function.
void EFPEQD(std::string_view name);

// Nothing is selected, which the text says. A person is asked again, from so many items back; a script goes on, as its
// pattern may find nothing.
GlCbkStatus nothingToPrint(std::string_view text, int items = 1);
