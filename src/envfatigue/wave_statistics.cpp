/*
 * Turns wave statistics into database rows and back, and holds the small checks that go with them.
 * Diagrams are kept as parallel arrays with one element per cell, while Nordenstrom's model is
 * packed into a single array of 215 numbers; modelOf() and parametersOf() are the two directions
 * of that packing and must agree on each position. Reading goes from the type text to a kind,
 * which decides the form to unpack. Storing goes the other way and makes the row anew when the
 * length of its parameter array differs.
 */
#include "envfatigue/wave_statistics.h"

#include "base/numbers.h"
#include "base/text.h"
#include "envfatigue/sorting.h"
#include "envfatigue/tables.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace {

// Ties a kind to the text that stands for it in the type column of the database.
struct KindNames {
  StatisticsKind kind;
  std::string_view type;
};
// Each kind needs an entry, since namesOf() uses what it finds without asking whether it found
// anything. The first 16 characters must differ between entries, because kindOf() compares no more
// than those.
constexpr KindNames kinds[] = {
    {StatisticsKind::scatter, "SCATTER"},
    {StatisticsKind::isscScatter, "ISSC-SCATTER"},
    {StatisticsKind::nordenstrom, "NORDENSTROM"},
    {StatisticsKind::allParameterScatter, "ALL-PARAM-SCATTER"},
    {StatisticsKind::peakPeriodScatter, "HSTP-SCATTER"},
};
const KindNames& namesOf(StatisticsKind kind) { return *std::ranges::find(kinds, kind, &KindNames::kind); }

// Databases hold this many characters of the type, or one more.
constexpr std::size_t typeWidth = 16;

// Both sides are cut to 16 characters before they are compared. ALL-PARAM-SCATTER has 17, so a row
// that holds ALL-PARAM-SCATTE is recognised as well as one with the whole name. Text that matches
// no entry gives none.
std::optional<StatisticsKind> kindOf(std::string_view type) {
  const auto same = [&](const KindNames& names) {
    return names.type.substr(0, typeWidth) == type.substr(0, typeWidth);
  };
  const auto found = std::ranges::find_if(kinds, same);
  return found == std::end(kinds) ? std::nullopt : std::optional(found->kind);
}

// Both texts are written to the database and compared letter by letter on reading. If one were
// spelled differently, rows stored earlier would be read as having unknown input.
constexpr std::string_view probabilities = "Probability";
constexpr std::string_view occurrences = "Occurence";

// ---- Parameters of Nordenstrom's model ----------------------------------------------------------------------------
//
//     1-3   1            4   visual periods   5   classes of Hs    6   classes of Tz   7   0 normal, 1 log-normal
//     8     deviations   9   maximum Hs      10   ah              11   bh              12   steepness
//     13    at          14   bt              15   variation       16   the first visual period: 5 values; the next ...

constexpr std::size_t modelParameters = 215;
// An index from 0, so it is the 16th value of the list above.
constexpr std::size_t firstVisualPeriod = 15;
constexpr std::size_t valuesOfVisualPeriod = 5;
// (215 - 15) / 5 = 40 rows fit in the array.
constexpr std::size_t mostStoredPeriods = (modelParameters - firstVisualPeriod) / valuesOfVisualPeriod;

// Takes a copy so that it can be stretched: a row with fewer values reads as if the rest were 0,
// and the fixed indices below stay within the array.
NordenstromStatistics modelOf(std::vector<float> p) {
  p.resize(modelParameters);
  // Counts are stored as floats; rounding keeps 2.9999 from becoming 2.
  const auto count = [](float value) { return static_cast<int>(std::lround(value)); };
  NordenstromStatistics model{.heightClasses = count(p[4]),
                              .periodClasses = count(p[5]),
                              .deviations = count(p[7]),
                              .logNormal = count(p[6]) != 0,
                              .maximumHs = p[8],
                              .ah = p[9],
                              .bh = p[10],
                              .at = p[12],
                              .bt = p[13],
                              .variation = p[14],
                              .steepness = p[11]};
  // The number of rows comes from the database, so it is held between 0 and 40: 3 gives 3.5 and is
  // cut to 3, -2 gives 0, and 100 gives 40. Without the limits the loop could read beyond the
  // array.
  const std::size_t periods =
      std::min<std::size_t>(static_cast<std::size_t>(std::max(0.0f, p[3] + 0.5f)), mostStoredPeriods);
  for (std::size_t k = 0; k < periods; k++) {
    const float* row = &p[firstVisualPeriod + valuesOfVisualPeriod * k];
    model.visualPeriods.push_back({row[0], row[1], row[2], row[3], row[4]});
  }
  return model;
}

// The inverse of modelOf(): the order of the list is the order of storage. The third value is the
// total that readWaveStatistics() takes from the same place for all kinds, so a model has the
// total 1.
std::vector<float> parametersOf(const NordenstromStatistics& model) {
  const auto number = [](auto count) { return static_cast<float>(count); };
  std::vector<float> p{1,
                       1,
                       1,
                       number(model.visualPeriods.size()),
                       number(model.heightClasses),
                       number(model.periodClasses),
                       model.logNormal ? 1.0f : 0.0f,
                       number(model.deviations),
                       model.maximumHs,
                       model.ah,
                       model.bh,
                       model.steepness,
                       model.at,
                       model.bt,
                       model.variation};
  for (const VisualPeriod& row : model.visualPeriods)
    p.insert(p.end(), {row.tv, row.probability, row.h0, row.hcMinusH0, row.gamma});
  // Filled up with zeros to the full length, whatever the number of visual periods. Models thus
  // all need rows of one size, and changing a model can reuse its row.
  p.resize(modelParameters);
  return p;
}

} // namespace

std::optional<WaveStatistics> readWaveStatistics(std::string_view name) {
  const db::Row row = db::find(WST::NAM, name);
  if (!row) return {};
  const auto kind = kindOf(row.get(WST::TYP));
  if (!kind) return {};
  WaveStatistics statistics;
  statistics.name = name;
  statistics.text = row.get(WST::TXT);
  statistics.kind = *kind;
  const std::string input = row.get(WST::INP);
  if (input == probabilities) statistics.input = CellInput::probability;
  if (input == occurrences) statistics.input = CellInput::occurrences;
  const std::vector<float> parameters = row.get(WST::PAR);
  // A diagram stores its numbers of Hs and period classes in the first two places. They are not
  // read, since they follow from the cells.
  if (parameters.size() >= 3) statistics.total = parameters[2];

  const std::vector<std::string> cellShapes = row.get(WST::SPC), spreadings = row.get(WST::SPR);
  if (*kind == StatisticsKind::nordenstrom) {
    statistics.nordenstrom = modelOf(parameters);
    // A model has one shape and one spreading function for all its sea states, kept as the first
    // element of arrays that hold one per cell for diagrams.
    if (!cellShapes.empty()) statistics.nordenstrom.shape = cellShapes[0];
    if (!spreadings.empty()) statistics.nordenstrom.spreading = spreadings[0];
    return statistics;
  }
  const std::vector<float> hs = row.get(WST::HSI), periods = row.get(WST::TZI), shares = row.get(WST::PRB);
  // The shortest of the three arrays decides, so that a cell has all its numbers. Shapes and
  // spreadings may be shorter still: cells beyond their end keep an empty shape and "NONE".
  const std::size_t cells = std::min({hs.size(), periods.size(), shares.size()});
  for (std::size_t i = 0; i < cells; i++) {
    SeaCell cell{.hs = hs[i], .period = periods[i], .probability = shares[i]};
    if (i < cellShapes.size()) cell.shape = cellShapes[i];
    if (i < spreadings.size()) cell.spreading = spreadings[i];
    statistics.cells.push_back(std::move(cell));
  }
  return statistics;
}

// Collects all columns first and touches the database afterwards. Arrays that the kind does not
// use stay empty and are written like the others.
bool storeWaveStatistics(const WaveStatistics& statistics) {
  std::vector<float> hs, periods, shares, parameters;
  std::vector<std::string> cellShapes, spreadings;
  if (statistics.kind == StatisticsKind::nordenstrom) {
    parameters = parametersOf(statistics.nordenstrom);
    cellShapes.push_back(statistics.nordenstrom.shape);
    spreadings.push_back(statistics.nordenstrom.spreading);
  } else {
    for (const SeaCell& cell : statistics.cells) {
      hs.push_back(cell.hs);
      periods.push_back(cell.period);
      shares.push_back(cell.probability);
      cellShapes.push_back(cell.shape);
      spreadings.push_back(cell.spreading);
    }
    // Three values for a diagram against 215 for a model, so replacing one by the other under the
    // same name needs a new row below.
    parameters = {static_cast<float>(classCount(hs)), static_cast<float>(classCount(periods)), statistics.total};
  }

  db::Row row = db::find(WST::NAM, statistics.name);
  const int count = static_cast<int>(parameters.size());
  if (row && row.size(WST::PAR) != count) { // the length is fixed when a row is made
    WST::table.erase(row);
    row = {};
  }
  if (!row) row = WST::table.create({{WST::PAR, count}});
  if (!row) return false;
  row.put(WST::NAM, statistics.name);
  row.put(WST::TXT, statistics.text);
  row.put(WST::TYP, namesOf(statistics.kind).type);
  row.put(WST::ASP, statistics.kind == StatisticsKind::allParameterScatter ? "Ochi Hubble" : "");
  // Unknown input is stored as a blank text, which matches neither word when it is read again.
  row.put(WST::INP, statistics.input == CellInput::probability   ? probabilities
                    : statistics.input == CellInput::occurrences ? occurrences
                                                                 : "");
  row.put(WST::PAR, parameters);
  row.put(WST::HSI, hs);
  row.put(WST::TZI, periods);
  row.put(WST::PRB, shares);
  row.put(WST::SPC, cellShapes);
  row.put(WST::SPR, spreadings);
  return true;
}

// Takes over what concerns the periods only. The parameters of the heights and the probabilities
// of the visual periods are left out.
NordenstromModel periodModel(const NordenstromStatistics& statistics) {
  NordenstromModel model{.visualPeriods = {},
                         .classes = statistics.periodClasses,
                         .deviations = statistics.deviations,
                         .logNormal = statistics.logNormal,
                         .variation = statistics.variation,
                         .steepness = statistics.steepness,
                         .at = statistics.at,
                         .bt = statistics.bt};
  for (const VisualPeriod& row : statistics.visualPeriods) model.visualPeriods.push_back(row.tv);
  return model;
}

// Adds up the cells rather than using the stored total, which is a number of observations when
// occurrences were given. A sum of 0.995 passes and 0.985 is remarked on. Meant for diagrams: a
// model has no cells and would add up to 0.
void tellOtherTotal(const WaveStatistics& statistics) {
  constexpr double little = 0.00999;
  double total = 0;
  for (const SeaCell& cell : statistics.cells) total += cell.probability;
  if (std::abs(total - 1) < little) return;
  remark(Severity::note,
         "The probabilities of a scatter diagram should add up to 1: $. Workability and fatigue damage are wrong in "
         "proportion.",
         statistics.name + " (" + generalText(total, 4) + ")");
}

void tellNoPeriods(std::string_view name) {
  remark(Severity::warning,
         "Nordenstrom's model has no periods, and long term responses are 0: $. With a normal distribution, standard "
         "deviations times coefficient must be less than 1.",
         name);
}

int classCount(std::span<const float> values) { return static_cast<int>(distinctValues(values, 0.001f).size()); }

// The words are compared exactly, so "none" in small letters counts as a name.
bool isAssigned(std::string_view name) {
  return !StrIsBlank(name) && name != "NONE" && name != "UNDEFINE" && name != "$NONE";
}
