// printdialogs.h
//
// The Print dialogs of response spectra, short term responses and statistics, fatigue, workability and definitions.

#pragma once

#include "base/registry.h"

GlCbkStatus printResults(GlActionText action);

// Response variables and matrices, and what is stored: datadialogs.cpp.
GlCbkStatus printData(GlActionText action);
