#include "envfatigue/spectrumtype.h"

std::string_view storedType(SpectrumType type) {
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

std::optional<SpectrumType> spectrumTypeOf(std::string_view stored) {
  for (int i = 0; i <= static_cast<int>(SpectrumType::directional); i++)
    if (const auto type = static_cast<SpectrumType>(i); storedType(type) == stored) return type;
  return {};
}
