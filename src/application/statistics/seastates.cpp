#include "application/statistics/seastates.h"

#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"

#include <cmath>

SeaStateResponse RSSRSP(const ResponseVariable& variable, const StoredSea& stored, std::size_t froude,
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

std::optional<FroudeNeighbours> RSSPDL(float direction, float hs, std::span<const float> froudeNumbers) {
  DirectoryScope common(settingsDirectory());
  const float tolerance = DAGERC("TOLER DIR DEG");
  for (const std::string& name : RSLNAM(SPD::NAM)) {
    if (EFFNDV(direction, RSSPCA(name), tolerance) < 0) continue;
    auto curve = RSSPDC(name);
    EFSRXY(Order::ascending, curve->heights, curve->froudeNumbers); // kept as they were typed
    const auto froude = reducedFroude(curve->heights, curve->froudeNumbers, hs);
    if (froude) return neighboursOf(*froude, froudeNumbers);
  }
  return {};
}

SeaStateResponse RSSPDI(const ResponseVariable& variable, const StoredSea& sea, float hs,
                        const MainDirection& direction) {
  const auto speeds = RSSPDL(direction.degrees, hs, variable.froudeNumbers);
  const auto isKnown = [&](std::size_t froude) {
    return variable.isKnown(froude, direction.place, direction.weights);
  };
  if (!speeds || !isKnown(speeds->lower) || !isKnown(speeds->upper)) return {};
  const SeaStateResponse lower = RSSRSP(variable, sea, speeds->lower, direction);
  const SeaStateResponse upper = RSSRSP(variable, sea, speeds->upper, direction);
  return {std::lerp(lower.significant, upper.significant, speeds->fraction),
          std::lerp(lower.period, upper.period, speeds->fraction)};
}
