// workability.cpp
//
// On which share of the sea states of each wave direction work is possible: first the sea of each direction, then
//
//     RespVar   RMSallow      0.000   45.000   90.000
//     ------------------------------------------------
//     HEAVE     2.000E+00     90.00    87.50    52.00
//     ROLL      4.000E+00     95.00    80.00    50.00
//     ---------------------------------------------- ...
//     Combined  4.000E+00     90.00    78.00    45.00

#include "application/statistics/workability.h"
#include "application/data/results.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "database/settings.h"
#include "envfatigue/prints.h"
#include "support/printing/pagemodel.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

namespace {

// One row per wave direction. False means that the reader stopped, and PRIWOR then leaves out the
// percentages.
bool printSeas(std::string_view name, const WorkabilityControl& control) {
  const ReportColumn columns[] = {
      {"WaveDir", "Wave direction in degrees", 'F', 8, 3},
      {"ScatterDiagram", "Name of scatter diagram assigned to wave direction", 'A', 14},
      {"Occurence", "Total number of occurencies in scatter diagram", 'I', 9},
      {"Probability", "Total probability in scatter diagram", 'E', 11, 4},
  };
  ReportTable table("WAATB1", {"Workability Analysis", control.text}, columns);
  // The headings wait until the line with the name of the analysis is written.
  if (!startResultTable(table, {.heading = false})) return false;
  table.line("Workability Analysis " + std::string(name));
  table.blank();
  if (!table.heading()) return false;
  clearHeadings();
  for (std::size_t d = 0; d < control.directions.size(); d++) {
    // The lists may be shorter than the directions: a missing total counts as 0, a missing diagram
    // leaves its cell empty.
    const float total = d < control.occurrences.size() ? control.occurrences[d] : 0;
    table.set(1, control.directions[d]);
    if (d < control.scatterDiagrams.size()) table.set(2, control.scatterDiagrams[d]);
    // A total of 1.0003 is printed as a probability, one of 1000 as a rounded count; the other
    // cell of the two stays empty.
    const bool occurrences = total >= 1.5f; // probabilities add up to 1, more or less
    if (occurrences) table.set(3, static_cast<int>(std::lround(total)));
    table.set(4, occurrences ? std::nullopt : std::optional(total));
    if (!table.row()) return false;
  }
  return table.blank(2);
}

struct PrintedResponse {
  std::string name;
  WorkabilityData data;
};

// The responses in so many directions from the first one on.
bool printBlock(std::span<const PrintedResponse> responses, std::span<const float> directions, std::size_t first) {
  std::vector<ReportColumn> columns{
      {"RespVar", "Name of response variable included", 'A', 8},
      {"RMSallow", "Allowable significant response, crest to trough (4 standard deviations)", 'E', 10, 3}};
  for (float direction : directions) {
    // Eight characters, as wide as the column that it heads.
    const std::string heading = REATXT(direction, "Right", "(F8.3)", 0, 8);
    columns.push_back({heading, "Wave direction: " + heading, 'F', 8, 2});
  }
  ReportTable table("WAATB2", {"Workability Analysis"}, columns, ReportTable::Start::samePage);
  if (!table.room(static_cast<int>(responses.size()) + 7, false)) return false;
  // The columns are explained once, before the first block, and not on the screen.
  if (first == 0 && !printsToScreen()) {
    table.nomenclature();
    table.blank(2);
  }
  table.line("Workability measurement as percentage of occurencies:");
  table.line(std::string(53, '='));
  table.blank();
  if (!table.heading()) return false;
  clearHeadings();
  for (const PrintedResponse& response : responses) {
    // With several responses the last one holds the combined result. It is known by its position,
    // not its name, so the order from PRIWOR must be kept.
    const bool combined = responses.size() > 1 && &response == &responses.back();
    if (combined) {
      table.setAcross(1, std::string(72, '-'));
      if (!table.row()) return false;
    }
    table.set(1, combined ? std::string_view("Combined") : std::string_view(response.name));
    table.set(2, response.data.allowable);
    // The values cover all directions, so the block starts reading at its first one: in a block
    // from index 6, column 3 shows value 6. A share of 0.875 is printed as 87.50.
    for (std::size_t i = 0; i < directions.size() && first + i < response.data.values.size(); i++)
      table.set(static_cast<int>(i) + 3, 100 * response.data.values[first + i]);
    if (!table.row()) return false;
  }
  return table.blank();
}

// How many direction columns fit beside the two leading ones, by the page setting.
std::size_t directionsInBlock(std::size_t all) {
  switch (DAGEIC("PRINT ORIENT")) {
  case 1: return 9;   // landscape
  case 3: return all; // wide and long
  default: return 6;
  }
}

} // namespace

GlCbkStatus PRIWOR(std::string_view name) {
  const auto control = RSWACC(name);
  // Variables are looked up only if there is control data, so the one check below covers both.
  const auto variables = control ? RSWACR(name) : std::nullopt;
  if (!variables) return GlCbkStop;
  std::vector<PrintedResponse> responses;
  // The place advances for each variable, also for one without data, so that later variables still
  // find their own.
  for (int place = 0; const std::string& variable : *variables)
    if (auto data = RSWADG(name, place++)) responses.push_back({variable, std::move(*data)});
  if (!printSeas(name, *control)) return GlCbkStop;
  const std::span<const float> directions = control->directions;
  const std::size_t size = directionsInBlock(directions.size());
  // With 14 directions and 6 to a block this prints 6, 6 and 2. A size of 0 can arise only without
  // directions, and then the loop does not start.
  for (std::size_t first = 0; first < directions.size(); first += size)
    if (!printBlock(responses, directions.subspan(first, std::min(size, directions.size() - first)), first))
      return GlCbkStop;
  return GlCbkDone;
}
