// fatigue.cpp
//
// Fatigue damage, where 1 is failure: of a stress in one sea state,
//
//     Number  SN-curve            Duration   Mean-rate      Damage
//     ------------------------------------------------------------
//          1  LOGA3               3.600E+03   1.657E-01   1.435E-07

#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/fatiguedamage.h"
#include "envfatigue/functions.h"
#include "support/printing/pagemodel.h"

#include <cmath>

GlCbkStatus PRISTF(std::string_view curveName, std::span<const float> durations, std::span<const int> numbers) {
  const auto curve = readDamageCurve(curveName);
  if (!curve) return GlCbkStop;
  const ReportColumn columns[] = {
      {"Number", "Response spectrum used", 'I', 6},
      {"SN-curve", "Name of the SN curve", 'A', 16},
      {"Duration", "Sea state duration", 'E', 10, 0},
      {"Mean-rate", "Mean rate (1/TZ) for the response", 'E', 10, 3},
      {"Damage", "Expected fatigue damage", 'E', 10, 3},
  };
  ReportTable table("STHFAT", {"Short term fatigue, Rayleigh distribution"}, columns);
  if (!startResultTable(table, {.currentBody = false})) return GlCbkStop;
  GlCbkStatus status = GlCbkStop;
  for (int number : numbers) {
    const auto name = RGENAM(ResultKind::spectrum, number);
    const auto spectrum = name ? EFFUCD(*name) : std::nullopt;
    if (!spectrum) continue;
    clearHeadings();
    const double m0 = spectrum->parameter(2), period = spectrum->parameter(7);
    const StressRanges ranges = rayleighRanges(4 * std::sqrt(std::max(m0, 0.0)), period);
    const double damage = LTFDAM(ranges, *curve);
    if (!table.room(static_cast<int>(durations.size()) + 1)) break;
    for (float duration : durations)
      if (!table.row(number, curve->name, duration, ranges.rate, damage * duration) || !table.blank())
        return GlCbkStop;
    status = GlCbkDone;
  }
  return status;
}
