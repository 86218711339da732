/*
 * Turns a sequence of stored seas into curves of response against period. CRESTR gathers the whole
 * selection from the dialog and checks it before it hands each variable to RSSTRE. RSSTRE reads
 * the seas once, then computes one value per sea for each direction and speed and stores the
 * curve. The points keep the order of the sequence, and the same list of seas also decides the
 * titles and the label.
 */
#include "application/statistics/shorttermresponses.h"

#include "application/statistics/labels.h"
#include "application/statistics/newresults.h"
#include "application/statistics/seastates.h"
#include "environment/buffer/binding.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

constexpr int prefixWidth = 4;
// The limit counts both ends: 1 to 10000 is accepted, 1 to 10001 is not.
constexpr int mostSpectra = 10000;

std::string_view periodTitle(const std::vector<StoredSea>& seas) {
  // With 3 ISSC spectra among 7 seas the count is neither 0 nor 7, which gives the neutral title.
  const auto count = std::ranges::count(seas, SpectrumType::issc, &StoredSea::type);
  return count == 0 ? zeroUpcrossingTitle : count == std::ssize(seas) ? meanPeriodTitle : anyPeriodTitle;
}

// What the values are. Those of seas 1 m high are also those for each metre of height.
std::string responseTitle(bool drift, const std::vector<StoredSea>& seas) {
  // One title serves the whole curve, so a single sea of another height is enough to lose the "per
  // HS" form. Drift is given per HS squared.
  const bool unitHeight = std::ranges::all_of(seas, &StoredSea::hasUnitHeight);
  if (drift) return unitHeight ? "Expected value (unit per HS*HS)" : "Expected value (unit)";
  return unitHeight ? "Significant response (unit per HS)" : "Significant response (unit)";
}

} // namespace

bool RSSTRE(std::string_view name, const SeaSelection& sequence) {
  const auto variable = readVariable(name);
  if (!variable) return false;
  std::vector<StoredSea> seas;
  // Numbers without a spectrum are skipped, so a sequence may have gaps: PM1 to PM3 without PM2
  // gives a curve of two points.
  for (const std::string& each : sequence.spectra)
    if (auto sea = readSea(each)) seas.push_back(std::move(*sea));
  if (seas.empty()) return false;

  NewResults results(ResultKind::shortTerm, "Created short term response");
  for (const MainDirection& direction : mainDirections(*variable, sequence.directions, sequence.spreading)) {
    for (std::size_t froude = 0; froude < variable->froudeNumbers.size(); froude++) {
      if (!variable->isKnown(froude, direction)) continue;
      std::vector<float> periods, responses;
      for (const StoredSea& sea : seas) {
        periods.push_back(sea.period);
        responses.push_back(static_cast<float>(RSSRSP(*variable, sea, froude, direction).significant));
      }
      // The label names the first and last sea that were found, which need not be the ends of the
      // sequence that was asked for.
      const std::string label = RSCLAB({.variable = name,
                                        .direction = direction.degrees,
                                        .froude = results.inLabel(variable->froudeNumbers[froude]),
                                        .spectrum = seas.front().name,
                                        .lastSpectrum = seas.back().name,
                                        .spreading = sequence.spreading.name});
      // The one parameter is the number of points in the curve.
      const FunctionControl control{"SHO-TRM-RESP",
                                    {label, std::string(periodTitle(seas)), responseTitle(variable->drift(), seas)},
                                    {static_cast<float>(periods.size())}};
      if (!results.store(control, periods, responses)) return false;
    }
  }
  return true;
}

GlCbkStatus CRESTR(GlActionText) {
  auto directions = selectedDirections();
  if (!directions) return GlCbkStop;
  const auto prefix = XSGTXT("Prefix", prefixWidth);
  const auto first = XSGINT("MinS"), last = XSGINT("MaxS");
  if (!prefix || !first || !last) return GlCbkStop;
  if (last.value < first.value || last.value - first.value >= mostSpectra) {
    message(Severity::warning,
            "The sequence numbers $$$$$$ to $$$$$$ are not possible\nNo short term response is created", first.value,
            last.value);
    return GlCbkStop;
  }
  auto spreading = selectedSpreading();
  if (!spreading) return GlCbkStop;
  // Directions and spreading are moved into the selection and must not be used below this line.
  const SeaSelection seas{std::move(*directions), spectrumSequence(prefix.value, first.value, last.value),
                          std::move(*spreading)};
  const auto names = selectedVariables();
  if (!names || !hasNumbers(ResultKind::shortTerm, *names, seas, 1)) return GlCbkStop;
  return forEachVariable([&](const std::string& name) { return RSSTRE(name, seas); });
}
