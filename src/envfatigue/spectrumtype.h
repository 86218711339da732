// spectrumtype.h
//
// The types of stored wave spectra. Code that tells them apart does so in a switch without a default, so that the
// compiler names every place where a new type lacks its case.

#pragma once

#include <optional>
#include <string_view>

enum class SpectrumType {
  piersonMoskowitz, // WAV-SPC-PM
  issc,             // WAV-SPC-ISSC
  jonswap,          // WAV-SPC-JONSWAP
  torsethaugen,     // WAV-SPC-TH
  ochiHubble,       // WAV-SPC-OCHIHUBB
  generalGamma,     // WAV-SPC-GAMMA: known by its parameters, without ordinates
  userSpecified,    // WAV-SPC-USER
  directional       // WAV-SPC-US2D, in the table DWC
};

// As FUN.TYP and DWC.TYP have it.
std::string_view storedType(SpectrumType type);
std::optional<SpectrumType> spectrumTypeOf(std::string_view stored);
