/*
 * Finds the enumerator whose stored name equals the given text; an unknown name gives none.
 */
#include "envfatigue/spectrumtype.h"

std::optional<SpectrumType> spectrumTypeOf(std::string_view stored) {
  for (std::size_t i = 0; i < spectrumTypeCount; i++)
    if (const auto type = static_cast<SpectrumType>(i); storedType(type) == stored) return type;
  return {};
}
