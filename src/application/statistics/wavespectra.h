// wavespectra.h
//
// Create Wave Spectrum: one spectrum, or a family for a range of periods or for the periods of a scatter diagram.
//
//     CREATE WAVE-SPECTRUM PM1 'Storm' PIERSON-MOSKOWITZ SINGLE 5 8
//     CREATE WAVE-SPECTRUM PM 'Unit seas' PIERSON-MOSKOWITZ FULL-RANGE 5 16 2      PM1 (Tz 5) to PM7 (Tz 16), Hs 1
//
// The spectra belong to all data sets: they are stored in directory 1.

#pragma once

#include "application/statistics/spectrumtypes.h"
#include "base/registry.h"
#include "environment/buffer/choices.h"

#include <iterator>

// The types as the dialogs call them.
inline constexpr Choice<SpectrumType> spectrumTypeLabels[] = {
    {"General Gamma", SpectrumType::generalGamma},         {"JONSWAP", SpectrumType::jonswap},
    {"Pierson Moskowitz", SpectrumType::piersonMoskowitz}, {"User Specified", SpectrumType::userSpecified},
    {"Torsethaugen", SpectrumType::torsethaugen},          {"Ochi Hubble", SpectrumType::ochiHubble},
    {"2D User Specified", SpectrumType::directional},      {"ISSC", SpectrumType::issc},
};
static_assert(std::size(spectrumTypeLabels) == spectrumTypeCount, "the dialogs offer every type");

// How a JONSWAP spectrum is given.
inline constexpr Choice<JonswapForm> jonswapFormLabels[] = {
    {"Hs Tz", JonswapForm::heightAndPeriod},
    {"Alpha OmegaP", JonswapForm::alphaAndPeak},
};

// Answers the accepted dialog: finds the type and the range, and calls one of the routines below.
GlCbkStatus createWaveSpectrum(GlActionText action);

enum class SpectrumRange { full = 1, scatterDiagram = 2, single = 3 };

GlCbkStatus CREISS(SpectrumRange range);
GlCbkStatus CREPMS(SpectrumRange range);
GlCbkStatus CRETOR(SpectrumRange range);
GlCbkStatus CREOCH(); // one spectrum of swell and wind sea
GlCbkStatus CREJON(SpectrumRange range, JonswapForm form);
GlCbkStatus CREGAM(SpectrumRange range);
GlCbkStatus CREUSR(); // point by point
GlCbkStatus CREU2D(); // point by point, with a heading for each
