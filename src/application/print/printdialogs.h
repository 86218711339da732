// printdialogs.h
//
// The Print dialogs of response spectra, short term responses and short term statistics.

#pragma once

#include "environment/base/registry.h"

GlCbkStatus printResults(GlActionText action);

// Response variables and matrices, and what is stored: datadialogs.cpp.
GlCbkStatus printData(GlActionText action);
