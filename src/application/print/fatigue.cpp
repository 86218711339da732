// fatigue.cpp
//
// Fatigue damage, where 1 is failure: of a stress in one sea state,
//
//     Number  SN-curve            Duration   Mean-rate      Damage
//     ------------------------------------------------------------
//          1  LOGA3               3.600E+03   1.657E-01   1.435E-07
//
// and over a lifetime, for each speed of the ship, as it was computed from all sea states
//
//     HEADING       Prob  Scatter     Durat       Damage
//     ----------------------------------------------------
//          0.00     1.000 SC2         3.154E+07   8.625E-01
//      All inc.                       3.154E+07   8.625E-01
//
// or from the Weibull distribution of a long term response.

#include "application/data/results.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/fatiguedamage.h"
#include "application/statistics/longtermresponses.h"
#include "application/statistics/longtermseas.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/wave_statistics.h"
#include "environment/actions.h"
#include "support/messages/messages.h"
#include "support/printing/pagemodel.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <optional>

// Computes the damage of each spectrum once, for a duration of one, and multiplies it by every
// duration. In the example above, 1.435E-07 over 3600 is a damage of about 3.99E-11 per unit of
// time.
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
  if (!startResultTable(table, {})) return GlCbkStop;
  // Becomes GlCbkDone once the rows of a spectrum are printed. If none of the numbers leads to a
  // spectrum, the answer stays GlCbkStop.
  GlCbkStatus status = GlCbkStop;
  for (int number : numbers) {
    const auto name = RGENAM(ResultKind::spectrum, number);
    const auto spectrum = name ? EFFUCD(*name) : std::nullopt;
    // A number without a name or without a stored spectrum is skipped, and the others are still
    // printed.
    if (!spectrum) continue;
    clearHeadings();
    const double m0 = spectrum->parameter(2), period = spectrum->parameter(7);
    // Four times the root of m0 is the significant range of the stress: an m0 of 9 gives 12. The
    // max keeps a slightly negative m0 from turning the root into NaN.
    const StressRanges ranges = rayleighRanges(4 * std::sqrt(std::max(m0, 0.0)), period);
    const double damage = LTFDAM(ranges, *curve);
    // The check gets the damage before it is multiplied by a duration, as it does in PRILFW.
    checkDamage("response spectrum " + INTTXT(number), damage, *curve);
    if (!table.room(static_cast<int>(durations.size()) + 1)) break;
    for (float duration : durations)
      if (!table.row(number, curve->name, duration, ranges.rate, damage * duration) || !table.blank())
        return GlCbkStop;
    status = GlCbkDone;
  }
  return status;
}

// ---- Over a lifetime ----------------------------------------------------------------------------------------------

namespace {

// Shared by the summary, the cells and the Weibull table, so that directions look the same in all
// three.
const ReportColumn headingColumn{"HEADING", "Wave direction in degrees", 'F', 9, 2};
const ReportColumn probabilityColumn{"Prob", "Probability of wave direction", 'F', 9, 3};

std::string speedLine(float froude) { return "Froude number        : " + REATXT(froude, "Left", "(F7.3)"); }

// What the results are for, and what the damage is summed over. False when the reader has seen enough.
bool startLongTermTable(ReportTable& table, std::string_view name, std::string_view sum, std::string_view curve,
                        std::string_view speed) {
  // Everything up to the blank line stands above the column headings, so heading must come last.
  // Its result alone tells whether to go on.
  table.nomenclature();
  table.blank(2);
  // The line is left out when the results have no body to name.
  if (const std::string body = bodyOfResults(); !body.empty()) table.line("Current body         : " + body);
  table.line("Long term fatigue for: " + std::string(name));
  table.line("Damage summed over   : " + std::string(sum));
  table.line("SN-curve             : " + std::string(curve));
  table.line(speed);
  table.blank();
  return table.heading();
}

// Models of older versions hold zeros for what a direction or a cell adds to the total. These are not shown, nor is a
// total of nothing when the directions had no probabilities.
std::optional<double> shown(double damage, bool known) { return known ? std::optional(damage) : std::nullopt; }

// Prints the directions of one speed and then their total, each for every duration. The stored
// damages are per unit of time: in the example above, 8.625E-01 over 3.154E+07 is about 2.73E-08.
bool printSummary(std::string_view name, const FatigueControl& control, float froude, double total,
                  std::span<const FatigueData> directions, std::span<const float> durations) {
  const ReportColumn columns[] = {
      headingColumn,
      probabilityColumn,
      {"Scatter", "Name of scatter diagram", 'A', 10},
      {"Durat", "Sea state duration", 'E', 10, 3},
      {"Damage", "Expected total fatigue damage", 'E', 10, 3},
  };
  ReportTable table("LTFRAY", {"Long term fatigue, Rayleigh distributions"}, columns);
  // The text of the control, when there is one, replaces the Froude number in the lines above the
  // table.
  const std::string speed = control.text.empty() ? speedLine(froude) : control.text; // which tells of reduced speed
  if (!startLongTermTable(table, name, "every sea state by itself", control.snCurve, speed)) return false;
  // Tells real zeros from missing ones. With a total of 0.8 and only zeros in the directions, the
  // directions are left blank and the total is shown. With a total of 0 and a direction of 0.3 it
  // is the other way round. When all are zero, the zeros are real and all are shown.
  const bool known = std::ranges::any_of(directions, [](const auto& each) { return each.damage != 0; });
  for (const FatigueData& data : directions) {
    if (!table.room(static_cast<int>(durations.size()) + 1)) return false;
    for (float duration : durations)
      if (!table.row(data.direction, data.probability, data.scatterDiagram, duration,
                     shown(double(data.damage) * duration, known || total == 0)))
        return false;
  }
  for (float duration : durations)
    if (!table.row("All inc.", std::nullopt, std::nullopt, duration, shown(total * duration, total != 0 || !known)))
      return false;
  return true;
}

// ---- The periods of the sea states: those of their spectra

enum class Period { zeroUpcrossing, mean, peak, unknown };

// Unknown when the wave statistics are gone or have changed, and when there are some of several kinds.
Period periodOf(const FatigueData& data) {
  // The wave statistics are read from the settings directory. The scope ends with the function,
  // and must be open before readWaveStatistics is called.
  DirectoryScope common(settingsDirectory());
  const auto statistics = readWaveStatistics(data.scatterDiagram);
  if (!statistics) return Period::unknown;
  // The first two kinds settle the period by themselves. A scatter diagram of peak periods does
  // not, as the spectrum made from it may have another period, so it goes on to the comparison
  // below.
  switch (statistics->kind) {
  case StatisticsKind::scatter: return Period::zeroUpcrossing;
  case StatisticsKind::isscScatter: return Period::mean;
  case StatisticsKind::peakPeriodScatter: break;
  case StatisticsKind::nordenstrom:
  case StatisticsKind::allParameterScatter: return Period::unknown;
  }
  // Torsethaugen spectra keep the peak period of their cells, the others have one of their own.
  const auto isOfCell = [&](float period) { return std::ranges::count(statistics->cells, period, &SeaCell::period); };
  // The match is exact, since a kept period is a plain copy. With cells at 8 and 10, periods of 8
  // and 10 are peak periods, 6.1 and 7.7 are zero upcrossing periods, and 8 with 7.7 is unknown. A
  // direction without periods counts as peak, because all_of holds for an empty list.
  if (std::ranges::all_of(data.periods, isOfCell)) return Period::peak;
  return std::ranges::none_of(data.periods, isOfCell) ? Period::zeroUpcrossing : Period::unknown;
}

// One column serves all directions, so a specific heading is used only when they agree on the kind
// of period. If they differ, or the kind is unknown, the heading is the neutral Period.
ReportColumn periodColumn(std::span<const FatigueData> directions) {
  // Without directions the heading is Tz: there is no first one to ask, and all_of then holds.
  const Period period = directions.empty() ? Period::zeroUpcrossing : periodOf(directions[0]);
  const bool isOne = std::ranges::all_of(directions, [&](const auto& each) { return periodOf(each) == period; });
  switch (isOne ? period : Period::unknown) {
  case Period::zeroUpcrossing: return {"Tz", "Mean zero upcrossing period of the waves", 'E', 10, 3};
  case Period::mean: return {"T1", "Mean period of the waves", 'E', 10, 3};
  case Period::peak: return {"Tp", "Peak period of the waves", 'E', 10, 3};
  case Period::unknown: break;
  }
  return {"Period", "Period of the waves", 'E', 10, 3};
}

// Prints what each cell of the scatter diagram adds, for one speed.
bool printCells(double total, std::span<const FatigueData> directions, std::span<const float> durations) {
  const ReportColumn columns[] = {
      headingColumn,
      {"Hs", "Significant wave height", 'E', 10, 3},
      periodColumn(directions),
      {"Cell-prob", "Probability of seastate", 'F', 10, 5},
      {"Pdam", "Expected partial fatigue damage", 'E', 10, 3},
  };
  ReportTable table("LTFRAY", {"Fatigue, partial results"}, columns);
  if (!startResultTable(table, {})) return false;
  const auto hasDamage = [](const FatigueData& each) {
    return std::ranges::any_of(each.damages, [](float damage) { return damage != 0; });
  };
  // Judged over all directions together: a single cell with damage makes every zero in the table a
  // real one. A total of zero does the same.
  const bool known = total == 0 || std::ranges::any_of(directions, hasDamage);
  for (const FatigueData& data : directions) {
    // The four lists belong together by index. The shortest sets the number of cells, so that
    // lists of different lengths are not read past their end.
    const std::size_t cells =
        std::min({data.heights.size(), data.periods.size(), data.occurrences.size(), data.damages.size()});
    // The whole list of cells is repeated for each duration, in the order of the durations. No
    // column shows which duration a block belongs to.
    for (float duration : durations)
      for (std::size_t i = 0; i < cells; i++)
        if (!table.row(data.direction, data.heights[i], data.periods[i], data.occurrences[i],
                       shown(double(data.damages[i]) * duration, known)))
          return false;
  }
  return true;
}

} // namespace

// Prints a summary for each speed, followed by its cells when full is set. It needs both the
// control and the list of directions and speeds, and stops at the first table that does not run to
// its end.
GlCbkStatus PRILFR(std::string_view name, std::span<const float> durations, bool full) {
  const auto control = RSFACC(name);
  const auto pairs = control ? RSFACL(name) : std::nullopt;
  if (!pairs) return GlCbkStop;
  for (std::size_t i = 0; i < pairs->froudeNumbers.size(); i++) {
    const float froude = pairs->froudeNumbers[i];
    // The totals go by the index of the speed. Where the list is shorter, the total counts as 0,
    // which printSummary leaves blank if the directions do have damage.
    const double total = i < control->totalDamage.size() ? control->totalDamage[i] : 0;
    const std::vector<FatigueData> directions = RSFADG(name, pairs->directions, froude, full);
    if (!printSummary(name, *control, froude, total, directions, durations)) return GlCbkStop;
    if (full && !printCells(total, directions, durations)) return GlCbkStop;
  }
  return GlCbkDone;
}

namespace {

// One direction as PRILFW needs it: the ranges go to LTFDAM, the rest to the table and the line
// about the speed.
struct WeibullOfDirection {
  float direction;
  float probability;
  StressRanges ranges;
  bool reduced; // the speed in high waves
};

// None, with a message, when the response has no Weibull distribution with two parameters.
std::optional<std::vector<WeibullOfDirection>> weibullAt(std::string_view name, const DirectionsAndSpeeds& pairs,
                                                         float froude) {
  std::vector<WeibullOfDirection> all;
  // One direction with a slope above zero is enough to count as fitted, but a threshold in any
  // direction refuses the whole speed.
  bool fitted = false, threshold = false;
  for (float direction : pairs.directions) {
    const auto data = RSLTDG(name, direction, froude);
    // Directions without data at this speed are skipped, so the list can be shorter than that of
    // the pairs.
    if (!data) continue;
    const LongTermParameters weibull = longTermParameters(*data, false);
    fitted = fitted || weibull.slope > 0;
    threshold = threshold || weibull.withThreshold;
    // The rate is the inverse of the period, so a period of 8 gives 0.125. Without a period it is
    // 0 instead of a division by zero.
    const double rate = weibull.period > 0 ? 1 / double(weibull.period) : 0;
    // The response is an amplitude; a stress range is twice as large.
    all.push_back({direction,
                   weibull.probability,
                   {2 * double(weibull.scale), weibull.slope, rate},
                   weibull.speedReduced == true});
  }
  // Fitted can only be true after an entry was added, so a returned list is never empty. PRILFW
  // relies on this when it takes the front one.
  if (fitted && !threshold) return all;
  message(GlLeftOut({"LrsNam"}),
          threshold
              ? "Long term response $$$$$$$$ has a Weibull distribution with a threshold\nNo fatigue damage can be "
                "computed from it"
              : "Long term response $$$$$$$$ was made without a Weibull fit\nNo fatigue damage can be computed "
                "from it",
          name);
  return {};
}

} // namespace

// Prints one table for each speed, with the damage taken from the Weibull distribution of each
// direction instead of from single sea states. A speed that weibullAt refuses ends the printing,
// and later speeds are not tried.
GlCbkStatus PRILFW(std::string_view name, std::string_view curveName, std::span<const float> durations) {
  const auto curve = readDamageCurve(curveName);
  // The results are looked up only once the curve is read, so the one test below covers both.
  const auto pairs = curve ? RSLTCL(name) : std::nullopt;
  if (!pairs) return GlCbkStop;
  if (pairs->directions.empty()) tellNotComputed(name);
  const ReportColumn columns[] = {
      headingColumn,
      probabilityColumn,
      {"Mean-rate", "Long term mean rate (1/Td) for the response", 'E', 10, 3},
      {"Duration", "Sea state duration", 'E', 10, 3},
      {"Damage", "Expected fatigue damage", 'E', 10, 3},
  };
  for (float froude : pairs->froudeNumbers) {
    const auto directions = weibullAt(name, *pairs, froude);
    if (!directions) return GlCbkStop;
    ReportTable table("LOTFAT", {"Long term fatigue, Weibull distribution"}, columns);
    // The first direction speaks for the whole table, as there is one line about the speed above
    // it.
    const std::string speed = directions->front().reduced ? std::string(speedReduced) : speedLine(froude);
    constexpr std::string_view sum = "the fitted distribution, which overrates small responses";
    if (!startLongTermTable(table, name, sum, curve->name, speed)) return GlCbkStop;
    // Keeps the largest damage of the directions, so that checkDamage is called once for a speed,
    // after its rows, and not for each direction.
    double largest = 0;
    for (const auto& [direction, probability, ranges, reduced] : *directions) {
      const double damage = LTFDAM(ranges, *curve);
      largest = std::max(largest, damage);
      if (!table.room(static_cast<int>(durations.size()) + 1)) return GlCbkStop;
      for (float duration : durations) {
        // The row for all directions is known by its direction, which equals allDirections.
        // Rounding both to whole numbers avoids an exact comparison of floats. This row has a name
        // instead of an angle, and no probability.
        const bool printed = std::lround(direction) == std::lround(allDirections)
                                 ? table.row("All inc.", std::nullopt, ranges.rate, duration, damage * duration)
                                 : table.row(direction, probability, ranges.rate, duration, damage * duration);
        if (!printed) return GlCbkStop;
      }
    }
    checkDamage(name, largest, *curve);
  }
  return GlCbkDone;
}
