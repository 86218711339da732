/*
 * Finds how much of the time work is possible, given a highest allowed response for each chosen
 * variable. The command reads names, limits and directions, obtains the sea statistics and has the
 * analysis compare the significant response with the limit in each cell of each direction. The
 * probabilities of the cells that pass add up to a share for the direction. With several limits a
 * combined result follows, counting the cells where they are all met. Storage begins after the
 * whole analysis has succeeded.
 */
#include "application/statistics/workability.h"

#include "application/data/deletion.h"
#include "application/data/tables.h"
#include "application/statistics/newresults.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/sorting.h"
#include "environment/buffer/binding.h"
#include "support/messages/remarks.h"
#include "support/text/text.h"

#include <algorithm>

namespace {

// Whether work is possible, in each cell of each direction.
using WorkableCells = std::vector<std::vector<bool>>;

std::vector<float> sharesOf(const WorkableCells& workable, const LongTermSeas& seas) {
  std::vector<float> shares;
  for (std::size_t d = 0; d < workable.size(); d++) {
    double share = 0;
    // The flags are matched to the cells by position. With probabilities 0.2, 0.5 and 0.3 and only
    // the second cell failing, the share is 0.5. The sum is kept in double because many small
    // terms are added.
    for (std::size_t i = 0; i < workable[d].size(); i++)
      if (workable[d][i]) share += seas.directions[d].statistics->cells[i].probability;
    shares.push_back(static_cast<float>(share));
  }
  return shares;
}

std::optional<WorkableCells> workableCells(const ResponseLimit& limit, const ResponseVariable& variable, float froude,
                                           const LongTermSeas& seas) {
  const int speed = EFFNDV(froude, variable.froudeNumbers, DAGERC("TOLER FROUDE"));
  // A negative index means that no known speed lies within the tolerance.
  if (speed < 0) {
    message(Severity::warning,
            "Response variable $$$$$$$$ is not known for Froude number $$$$G$$$\nWorkability analysis is terminated.",
            limit.variable, froude);
    return {};
  }
  LongTermResponses responses(variable, seas);
  WorkableCells workable;
  for (std::size_t d = 0; d < seas.directions.size(); d++) {
    const auto inCells = responses.inCells(d, static_cast<std::size_t>(speed));
    if (!inCells) return {};
    std::vector<bool>& cells = workable.emplace_back();
    // A response exactly at the limit still allows work. Comparing as float keeps digits that the
    // limit cannot hold from deciding.
    for (const SeaStateResponse& response : *inCells)
      cells.push_back(static_cast<float>(response.significant) <= limit.allowable);
  }
  return workable;
}

std::optional<std::vector<ResponseLimit>> typedLimits() {
  const auto names = XSGTVC("Resp", mostSelected, functionNameWidth);
  // An invalid list ends here, while a missing one goes on to the message about having no
  // variables.
  if (!names && !names.missing()) return {};
  if (names.value.empty()) {
    message(Severity::warning, "No response variables specified");
    return {};
  }
  const auto levels = XSGRVC("Allow", mostSelected);
  if (!levels || levels.value.size() < names.value.size()) return {};
  std::vector<ResponseLimit> limits;
  // The count before the insertion is the index of the matching limit. More limits than names are
  // accepted and the surplus is ignored.
  for (const std::string& name : names.value) limits.push_back({CASCNV(name, "Upper"), levels.value[limits.size()]});
  for (const ResponseLimit& limit : limits)
    if (!db::find(TRC::NAM, limit.variable)) {
      constexpr int itemsBack = 2; // the directions follow the table
      refuseVariable(limit.variable, limit.allowable, "Workability analysis is terminated.", itemsBack);
      return {};
    }
  return limits;
}

} // namespace

std::optional<std::vector<WorkabilityOfResponse>> RSWORC(std::span<const ResponseLimit> limits,
                                                         const LongTermSeas& seas) {
  std::vector<WorkabilityOfResponse> results;
  WorkableCells all;
  std::optional<float> froude;
  for (const ResponseLimit& limit : limits) {
    const auto variable = readVariable(limit.variable);
    if (!variable) return {};
    if (variable->drift()) {
      message(Severity::warning, "Cannot included drift forces in a workability analysis");
      return {};
    }
    constexpr auto rotations = std::span(motionNames).last<3>();
    // 1 radian is about 57 degrees, so a limit this large suggests that degrees were meant. The
    // analysis goes on all the same.
    if (limit.allowable >= 1 && variable->type == "RIGID-MOTION" && std::ranges::count(rotations, limit.variable))
      remark(Severity::note, "Limits of rotations are in radians, not in degrees: $.",
             limit.variable + " " + generalText(limit.allowable, 6));
    message(Severity::info, "Response variable $$$$$$$$ is analysed", limit.variable);
    // The first variable settles the speed for the whole analysis. Combining cells makes sense
    // only at one speed, so a later variable that lacks it ends the analysis.
    if (!froude) {
      froude = variable->froudeNumbers.empty() ? 0 : variable->froudeNumbers[0];
      if (variable->froudeNumbers.size() > 1)
        message(Severity::info, "Only the lowest speed is analysed, the Froude number $$.$$$", *froude);
    }
    auto workable = workableCells(limit, *variable, *froude, seas);
    if (!workable) return {};
    results.push_back({limit.variable, {limit.allowable, sharesOf(*workable, seas)}});
    // The first variable's cells are the starting point. They are moved, so the shares above must
    // have been taken already.
    if (all.empty()) {
      all = std::move(*workable);
      continue;
    }
    // A cell stays workable only if every variable allows it: 1 1 0 and 1 0 1 leave 1 0 0.
    for (std::size_t d = 0; d < all.size(); d++)
      for (std::size_t i = 0; i < all[d].size(); i++) all[d][i] = all[d][i] && (*workable)[d][i];
  }
  // A single limit needs no combined result, which would repeat its shares.
  if (limits.size() > 1)
    results.push_back({std::string(combinedResponses), {limits.back().allowable, sharesOf(all, seas)}});
  return results;
}

GlCbkStatus CREWOR(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  if (!name || !description) return GlCbkStop;
  const auto limits = typedLimits();
  if (!limits) return GlCbkStop;
  auto directions = selectedDirections();
  if (!directions) return GlCbkStop;
  passOverUnused(*directions);
  const auto seas = RSENVD(LongTermUse::workability, *directions);
  if (!seas) return GlCbkStop;
  const auto results = RSWORC(*limits, *seas);
  if (!results) return GlCbkStop;

  WorkabilityControl control{*description, *directions, {}, {}};
  // Both lists follow the order of the directions, one entry each.
  for (const LongTermDirection& direction : seas->directions) {
    control.scatterDiagrams.push_back(direction.statistics->name);
    control.occurrences.push_back(direction.statistics->total);
  }
  // An older analysis of this name is removed only now, so a failed calculation leaves it in
  // place.
  RSDELF(name.value, "WORK-ANALY");
  if (!RSWACC(name.value, control)) return GlCbkStop;
  const auto store = [&](const WorkabilityOfResponse& each) {
    return storeWorkability(name.value, each.variable, each.data);
  };
  return std::ranges::all_of(*results, store) ? GlCbkDone : GlCbkStop;
}
