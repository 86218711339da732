/*
 * Computes the fatigue damage of stresses over all sea states and directions, and stores it.
 * CRELTF reads the dialog, lets RSLTFC compute each variable, and replaces stored results once the
 * whole list is computed. RSLTFC goes through the speeds and, within each, the directions;
 * storeLongTermFatigue relies on that order to find the direction of a result again.
 */
#include "application/statistics/longtermfatigue.h"

#include "application/data/deletion.h"
#include "application/data/tables.h"
#include "application/statistics/newresults.h"
#include "database/settings.h"
#include "environment/buffer/binding.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <utility>

namespace {

FatigueData damageInDirection(const LongTermDirection& direction, const std::vector<SeaStateResponse>& responses,
                              const SnCurve& curve, float shortestPeriod) {
  // Responses and cells run in parallel: response i belongs to cell i of the scatter diagram. The
  // damage is weighted with the probability of the cell here, but not yet with that of the
  // direction, which RSLTFC applies to the total.
  FatigueData data;
  data.direction = direction.degrees;
  data.scatterDiagram = direction.statistics->name;
  data.probability = direction.probability;
  data.damages.reserve(responses.size());
  double sum = 0;
  for (std::size_t i = 0; i < responses.size(); i++) {
    const auto [significant, period] = responses[i];
    // Responses with too short a period count as no damage, but still take their place in the
    // list, which keeps it in step with the cells.
    const double damage = period < shortestPeriod ? 0
                                                  : direction.statistics->cells[i].probability *
                                                        LTFDAM(rayleighRanges(significant, period), curve);
    sum += damage;
    data.damages.push_back(static_cast<float>(damage));
  }
  data.damage = static_cast<float>(sum);
  return data;
}

// The sea states are added here: they are the same for all variables, and a ship has hundreds of these.
bool storeLongTermFatigue(std::string_view variable, const SnCurve& curve, LongTermFatigue fatigue,
                          const LongTermSeas& seas) {
  const std::string text(fatigue.speedReduced ? speedReduced : "");
  if (!RSFACC(variable, FatigueControl{text, curve.name, fatigue.totals})) return false;
  for (std::size_t i = 0; i < fatigue.results.size(); i++) {
    FatigueData& result = fatigue.results[i];
    // Results lie speed by speed, so the remainder is the direction: with 3 directions, result 4
    // is direction 1 at the second speed.
    for (const LongTermCell& cell : seas.directions[i % seas.directions.size()].statistics->cells) {
      result.heights.push_back(cell.hs);
      result.periods.push_back(seas.spectrumOf(cell).period);
      result.occurrences.push_back(static_cast<float>(cell.probability));
    }
  }
  return storeFatigue(variable, fatigue.results);
}

} // namespace

std::optional<LongTermFatigue> RSLTFC(std::string_view name, const SnCurve& curve, const LongTermSeas& seas) {
  const auto variable = readVariable(name);
  if (!variable) return {};
  if (variable->drift()) {
    message(Severity::warning, "Cannot include drift forces in a fatigue analysis");
    return {};
  }
  message(Severity::info, "Response variable $$$$$$$$ is analysed", name);
  const float shortestPeriod = DAGERC("TOLERANCE TZ");
  LongTermResponses stress(*variable, seas);
  LongTermFatigue fatigue;
  fatigue.speedReduced = seas.speedCurves.has_value();
  float largest = 0;
  for (std::size_t pass = 0; pass < stress.passes(); pass++) {
    double total = 0;
    for (std::size_t d = 0; d < seas.directions.size(); d++) {
      const auto responses = stress.inCells(d, pass);
      if (!responses) return {};
      FatigueData result = damageInDirection(seas.directions[d], *responses, curve, shortestPeriod);
      result.froude = variable->froudeNumbers[pass];
      // Two directions with probability 0.5 and damages 0.2 and 0.4 give 0.3. The largest damage,
      // for checkDamage, stays unweighted.
      total += double(result.probability) * result.damage;
      largest = std::max(largest, result.damage);
      fatigue.results.push_back(std::move(result));
    }
    fatigue.totals.push_back(static_cast<float>(total));
  }
  checkDamage(name, largest, curve);
  return fatigue;
}

GlCbkStatus CRELTF(GlActionText action) {
  // Other actions count as Change, for which the earlier result is looked up below.
  const bool create = action.starts_with("Cre");
  auto directions = selectedDirections("WavDi1");
  if (!directions) return GlCbkStop;
  passOverUnused(*directions, "WavDi1");
  const auto variables = selectedVariables();
  const auto curveName = XSGTXT("SncD", snCurveNameWidth);
  if (!variables || !curveName) return GlCbkStop;
  const auto curve = readDamageCurve(curveName.value);
  if (!curve) return GlCbkStop;
  const auto seas = RSENVD(LongTermUse::fatigue, *directions);
  if (!seas) return GlCbkStop;
  directionsAreWhole(*seas, "give the whole damage for all directions included");

  // Stored when all are complete: a command that fails changes nothing.
  std::vector<std::pair<std::string, LongTermFatigue>> results;
  for (const std::string& name : *variables) {
    // A variable that may not be written is passed over, while one that fails to compute ends the
    // command.
    if (!canWriteResult(create, longTermFatigue, "Long term fatigue", "for", name)) continue;
    message(Severity::info, "Creating long term fatigue for variable $$$$$$$$", name);
    auto fatigue = RSLTFC(name, *curve, *seas);
    if (!fatigue) return GlCbkStop;
    results.emplace_back(name, std::move(*fatigue));
  }
  for (auto& [name, fatigue] : results) {
    // Must be read before RSDELF removes the result, as the remark compares its SN curve with the
    // new one.
    const auto before = create ? std::nullopt : RSFACC(name);
    RSDELF(name, "FAT-CALC");
    if (!storeLongTermFatigue(name, *curve, std::move(fatigue), *seas)) return GlCbkStop;
    if (before && before->snCurve != curve->name)
      remark(Severity::note, "The SN curve of $ is now " + curve->name + " in place of " + before->snCurve + ".",
             name);
  }
  return GlCbkDone;
}
