// wave_statistics.h
//
// Wave statistics: which sea states occur at a place, and how often. Each wave direction names those that hold for it.
//
//     const db::Row direction = db::find(FWD::DIR, waveDirectionKey(45));
//     if (isAssigned(direction.get(FWD::STA)))
//       if (const auto sea = readWaveStatistics(direction.get(FWD::STA)))
//         for (const SeaCell& cell : sea->cells)
//           ... cell.hs, cell.period, cell.probability, readSpectrumShape(cell.shape) ...
//
// They are of five kinds: scatter diagrams, whose cells differ in what their period is, and Nordenstrom's model, which
// has no cells but parameters (nordenstrom.h computes with them).
//
//     SCATTER             Hs, mean zero up-crossing period Tz
//     ISSC-SCATTER        Hs, mean period T1
//     HSTP-SCATTER        Hs, peak period Tp
//     ALL-PARAM-SCATTER   Hs, Tp and shape of the swell; Hs, Tp and shape of the wind sea, in the cell's own shape
//     NORDENSTROM         -
//
// Everything here works on directory 1, which must be current.

#pragma once

#include "envfatigue/nordenstrom.h"
#include "envfatigue/spectrum_shapes.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

inline constexpr int mostCells = 625;

enum class StatisticsKind { scatter, isscScatter, nordenstrom, allParameterScatter, peakPeriodScatter };

// What the user gives for each cell: a probability, or how often it was observed.
enum class CellInput { unknown, probability, occurrences };

// One sea state.
struct SeaCell {
  float hs = 0;     // significant wave height; of the swell for all parameters
  float period = 0; // Tz, T1 or Tp by kind
  float probability = 0;
  std::string shape = {};         // of the spectrum: readSpectrumShape()
  std::string spreading = "NONE"; // a row of FUN; isAssigned() tells a short-crested sea
  bool operator==(const SeaCell&) const = default;
};

// How high observers see the waves of one visual period.
struct VisualPeriod {
  float tv = 0;
  float probability = 0; // of the period
  float h0 = 0;          // the height is distributed with this location,
  float hcMinusH0 = 0;   // this scale
  float gamma = 0;       // and this exponent
  bool operator==(const VisualPeriod&) const = default;
};

struct NordenstromStatistics {
  std::vector<VisualPeriod> visualPeriods = {}; // at most 20
  int heightClasses = 0;
  int periodClasses = 0;
  int deviations = 0; // of the scatter of Tz that the classes span
  bool logNormal = false;
  float maximumHs = 0;
  float ah = 0; // Hs = ah * Hv^bh
  float bh = 0;
  float at = 0; // Tz = at * Tv^bt
  float bt = 0;
  float variation = 0; // coefficient of the scatter of Tz
  float steepness = 0;
  std::string shape = {};
  std::string spreading = "NONE";
  bool operator==(const NordenstromStatistics&) const = default;
};

struct WaveStatistics {
  std::string name = {};
  std::string text = {};
  StatisticsKind kind = StatisticsKind::scatter;
  CellInput input = CellInput::unknown;
  float total = 0;                        // of the probabilities, or of the occurrences; 1 for Nordenstrom's model
  std::vector<SeaCell> cells = {};        // none for Nordenstrom's model
  NordenstromStatistics nordenstrom = {}; // for that kind only
};

// The spectrum shape that the cells of a new diagram have. Cells of all parameters each have their own.
inline constexpr ShapeKind defaultShape(StatisticsKind kind) {
  switch (kind) {
  case StatisticsKind::isscScatter: return ShapeKind::issc;
  case StatisticsKind::peakPeriodScatter: return ShapeKind::torsethaugen;
  case StatisticsKind::allParameterScatter: return ShapeKind::ochiHubble;
  case StatisticsKind::scatter:
  case StatisticsKind::nordenstrom: break;
  }
  return ShapeKind::piersonMoskowitz;
}

// Remarks on probabilities that do not add up to 1, and on what follows from it.
void tellOtherTotal(const WaveStatistics& statistics);
// Warns that a Nordenstrom model has no sea states.
void tellNoPeriods(std::string_view name);

// What nordenstrom.h takes: EFNDCL(periodModel(statistics.nordenstrom), length, gravity) gives the classes of Tz.
NordenstromModel periodModel(const NordenstromStatistics& statistics);

// None without a message when there are none of that name, or of a kind that the program does not know.
std::optional<WaveStatistics> readWaveStatistics(std::string_view name);

// Writes them, over those of the same name if there are some. False: the database has no room, which it reports.
bool storeWaveStatistics(const WaveStatistics& statistics);

// How many different values there are: a value within 0.001 of one that came before it is the same.
int classCount(std::span<const float> values);

// Whether a name of wave statistics or of a spreading function stands for one: "NONE", "UNDEFINE", "$NONE" and a blank
// one do not.
bool isAssigned(std::string_view name);
