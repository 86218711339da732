// spectrumtype.h
//
// The types of stored wave spectra. Code that tells them apart does so in a switch without a default, and tables are
// checked against spectrumTypeCount, so that the compiler names every place where a new type lacks its case or row.

#pragma once

#include <cstddef>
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
constexpr std::string_view storedType(SpectrumType type) {
  using enum SpectrumType;
  switch (type) {
  case piersonMoskowitz: return "WAV-SPC-PM";
  case issc: return "WAV-SPC-ISSC";
  case jonswap: return "WAV-SPC-JONSWAP";
  case torsethaugen: return "WAV-SPC-TH";
  case ochiHubble: return "WAV-SPC-OCHIHUBB";
  case generalGamma: return "WAV-SPC-GAMMA";
  case userSpecified: return "WAV-SPC-USER";
  case directional: return "WAV-SPC-US2D";
  }
  return {};
}

// How many there are: behind the last one, no stored type follows.
inline constexpr std::size_t spectrumTypeCount = [] {
  std::size_t count = 0;
  while (!storedType(static_cast<SpectrumType>(count)).empty()) count++;
  return count;
}();

std::optional<SpectrumType> spectrumTypeOf(std::string_view stored);
