// spectrumchanges.h
//
// Change Wave Spectrum: the dialog shows the parameters of the spectrum that is chosen in it, and computes the
// spectrum anew from those that the user leaves there.
//
//     CHANGE WAVE-SPECTRUM PM1 'Storm' PIERSON-MOSKOWITZ 6 9
//
// Directional spectra are turned, as a whole, against the frame of reference.

#pragma once

#include "base/registry.h"

// Shows the spectrum that is named in the dialog, and only the items of its type.
GlCbkStatus CHAWSP();

// Lists its parameters, for dialogs that show them in one column.
GlCbkStatus listSpectrumParameters();

// Changes that spectrum.
GlCbkStatus changeWaveSpectrum();
