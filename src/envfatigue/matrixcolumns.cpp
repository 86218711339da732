/*
 * Tells of places in a matrix or function that occur more than once, and leaves the rows
 * themselves alone. The check of frequencies walks the runs of equal neighbours, so it needs
 * sorted points.
 */
#include "envfatigue/matrixcolumns.h"

#include "base/numbers.h"
#include "support/messages/remarks.h"

#include <algorithm>

void tellRepeated(std::string_view name, std::string_view place, std::string_view which, bool changed) {
  remark(Severity::note,
         std::string(name) + " has several values for one " + std::string(place) + " and keeps them all: $." +
             (changed ? " To take one out, use EXCLUDE with its whole row." : ""),
         which);
}

void tellRepeatedFrequencies(std::string_view name, std::span<const float> frequencies,
                             std::optional<std::span<const float>> before) {
  for (auto at = frequencies.begin(); at != frequencies.end();) {
    const auto next = std::find_if(at, frequencies.end(), [&](float each) { return each != *at; });
    // With 0.5 twice among the old points, three now are told, since 3 > 2, but two again are not.
    // The floor of 1 keeps a new frequency that occurs once silent.
    if (next - at > (before ? std::max<std::ptrdiff_t>(1, std::ranges::count(*before, *at)) : 1))
      tellRepeated(name, "frequency", RealToText(*at) + " rad/s", before.has_value());
    at = next;
  }
}
