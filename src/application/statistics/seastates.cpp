#include "application/statistics/seastates.h"

#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"

#include <string>
#include <utility>

SeaStateResponse RSSRSP(const ResponseVariable& variable, const StoredSea& stored, std::size_t froude,
                        const MainDirection& main) {
  const Sea sea = stored.from(main.place);
  const Amplitude kind = variable.drift() ? Amplitude::realPart : sea.gamma ? Amplitude::squared : Amplitude::modulus;
  std::vector<DirectionResponse> responses;
  std::vector<std::vector<float>> encounters;
  encounters.reserve(variable.directions.size());
  const auto add = [&](std::size_t i, float weight) {
    const ResponseVariable::Function& function = variable.function(froude, i);
    encounters.push_back(variable.encounter(sea, froude, i));
    responses.push_back({function.frequencies, function.amplitudes(kind), encounters.back(), weight});
  };
  if (main.weights.empty())
    add(main.place, 1);
  else
    for (std::size_t i = 0; i < main.weights.size(); i++)
      if (main.weights[i] != 0) add(i, main.weights[i]);
  return responseToSeaState(sea, responses, variable.drift());
}

SpeedCurves readSpeedCurves() {
  DirectoryScope common(settingsDirectory());
  SpeedCurves all{{}, DAGERC("TOLER DIR DEG")};
  for (const std::string& name : RSLNAM(SPD::NAM)) {
    std::vector<float> directions = RSSPCA(name);
    auto curve = RSSPDC(name);
    if (directions.empty() || !curve || curve->heights.empty()) continue;
    EFSRXY(Order::ascending, curve->heights, curve->froudeNumbers); // kept as they were typed
    all.curves.push_back({std::move(directions), std::move(curve->heights), std::move(curve->froudeNumbers)});
  }
  return all;
}

std::optional<FroudeNeighbours> RSSPDL(const SpeedCurves& all, float direction, float hs,
                                       std::span<const float> froudeNumbers) {
  for (const SpeedCurves::Curve& curve : all.curves)
    if (EFFNDV(direction, curve.directions, all.tolerance) >= 0)
      return neighboursOf(reducedFroude(curve.heights, curve.froudeNumbers, hs), froudeNumbers);
  return {};
}
