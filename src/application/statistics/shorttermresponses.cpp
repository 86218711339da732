#include "application/statistics/shorttermresponses.h"

#include "application/statistics/labels.h"
#include "application/statistics/newresults.h"
#include "application/transferfunctions.h"
#include "environment/buffer/binding.h"
#include "support/messages/messages.h"

namespace {

constexpr int prefixWidth = 4;
constexpr int mostSpectra = 10000;

// The response of a variable to one sea, for one speed.
SeaStateResponse respond(const ResponseVariable& variable, const StoredSea& stored, std::size_t froude,
                         const MainDirection& main) {
  const Sea sea = stored.from(main.place);
  const Amplitude kind = variable.drift() ? Amplitude::realPart : sea.gamma ? Amplitude::squared : Amplitude::modulus;
  const float speed = variable.froudeNumbers[froude];
  std::vector<DirectionResponse> responses;
  std::vector<std::vector<float>> encounters;
  encounters.reserve(variable.directions.size());
  const auto add = [&](std::size_t i, float weight) {
    const ResponseVariable::Function& function = variable.function(froude, i);
    std::vector<float>& encounter = encounters.emplace_back();
    if (speed != 0 && !sea.gamma) {
      encounter.assign(sea.frequencies.begin(), sea.frequencies.end());
      RSENCF(speed, variable.radians[i], encounter);
    }
    responses.push_back({function.frequencies, function.amplitudes(kind), encounter, weight});
  };
  if (main.weights.empty())
    add(main.place, 1);
  else
    for (std::size_t i = 0; i < main.weights.size(); i++)
      if (main.weights[i] != 0) add(i, main.weights[i]);
  return responseToSeaState(sea, responses, variable.drift());
}

} // namespace

bool RSSTRE(std::string_view name, const SeaSelection& sequence) {
  const auto variable = readVariable(name);
  if (!variable) return false;
  std::vector<StoredSea> seas;
  for (const std::string& each : sequence.spectra)
    if (auto sea = readSea(each)) seas.push_back(std::move(*sea));
  if (seas.empty()) return false;

  NewResults results(ResultKind::shortTerm, "Created short term response");
  for (const MainDirection& direction : mainDirections(*variable, sequence.directions, sequence.spreading)) {
    for (std::size_t froude = 0; froude < variable->froudeNumbers.size(); froude++) {
      if (!variable->isKnown(froude, direction.place, direction.weights)) continue;
      std::vector<float> periods, responses;
      for (const StoredSea& sea : seas) {
        periods.push_back(sea.period);
        responses.push_back(static_cast<float>(respond(*variable, sea, froude, direction).significant));
      }
      const std::string label = RSCLAB({.variable = name,
                                        .direction = direction.degrees,
                                        .froude = results.inLabel(variable->froudeNumbers[froude]),
                                        .spectrum = seas.front().name,
                                        .lastSpectrum = seas.back().name,
                                        .spreading = sequence.spreading.name});
      const FunctionControl control{
          "SHO-TRM-RESP",
          {label, "Zero upcrossing period (s)",
           variable->drift() ? "Expected value (unit per HS*HS)" : "Significant response (unit per HS)"},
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
  const SeaSelection seas{std::move(*directions), spectrumSequence(prefix.value, first.value, last.value),
                          std::move(*spreading)};
  return forEachVariable([&](const std::string& name) { return RSSTRE(name, seas); });
}
