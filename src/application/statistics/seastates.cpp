/*
 * Sums the response to one sea over the directions from which its waves come, and finds the speeds
 * that a ship keeps in waves of a given height. readSpeedCurves reads the reduction curves once;
 * RSSPDL then works on them without the database.
 */
#include "application/statistics/seastates.h"

#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"

#include <cmath>
#include <string>
#include <utility>

SeaStateResponse RSSRSP(const ResponseVariable& variable, const StoredSea& stored, std::size_t froude,
                        const MainDirection& main) {
  const Sea sea = stored.from(main.place);
  std::vector<float> spectrum(sea.frequencies.size());
  SpectralMoments sum;
  Beyond beyond;
  double size = 0; // drift forces of several directions may cancel out
  main.forEach([&](std::size_t direction, float weight) {
    const DirectionResponse& response = variable.response(froude, direction);
    const SpectralMoments moments = response.moments(sea, spectrum);
    addWeighted(sum, weight, moments);
    size += std::abs(weight * moments.m0);
    addWeighted(beyond, std::abs(weight), response.beyond(sea));
  });
  tellBeyond(variable, froude, main, size, beyond);
  // Significant value and period are derived after the summation, since they do not add up as
  // moments do.
  deriveWithoutM4(sum, sea.least);
  // A mean drift force is twice the integral of spectrum times transfer function. It keeps its
  // sign, which weights below 0 may turn.
  return {variable.drift() ? 2 * sum.m0 : sum.significant, sum.period};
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
  // The first curve with a direction within the tolerance is taken, even if a later one lies
  // closer.
  for (const SpeedCurves::Curve& curve : all.curves)
    if (EFFNDV(direction, curve.directions, all.tolerance) >= 0)
      return neighboursOf(reducedFroude(curve.heights, curve.froudeNumbers, hs), froudeNumbers);
  return {};
}
