// scatter_library.cpp

#include "envfatigue/scatter_library.h"

#include "base/callbyname.h"
#include "support/messages/messages.h"

#include <array>
#include <string>

namespace {

// The sea states of one period: for wave heights of 1 m, 2 m, 3 m... how many of 100,000 they are.
struct PeriodRow {
  // Periods rise by 1 from row to row in both tables. A new row must go in its place, since cells
  // keeps the order of the rows and does not sort.
  float tz;
  // Slot i belongs to the wave height i + 1. A row may list fewer than 16 numbers: the language
  // sets the rest to zero, and cells leaves zeros out.
  std::array<int, 16> counts;
};

// clang-format off

constexpr PeriodRow north_atlantic[] = {
  //     Hs      1     2     3     4     5     6    7    8    9  10  11  12  13  14  15  16
  { 4.5, {  72,    5}},
  { 5.5, {1416,  365,   62,   12,    2,    1}},
  { 6.5, {4594, 3299, 1084,  318,   89,   25,   7,   2,   1}},
  { 7.5, {4937, 8001, 4428, 1898,  721,  254,  85,  27,   8,  3,  1}},
  { 8.5, {2590, 8022, 6920, 4126, 2039,  896, 363, 138,  50, 17,  6,  2,  1}},
  { 9.5, { 839, 4393, 5567, 4440, 2772, 1482, 709, 312, 128, 50, 18,  7,  2,  1}},
  {10.5, { 195, 1571, 2791, 2889, 2225, 1418, 791, 398, 184, 80, 33, 13,  5,  2,  1}},
  {11.5, {  36,  414,  993, 1301, 1212,  907, 580, 330, 171, 82, 37, 15,  6,  2,  1}},
  {12.5, {   5,   87,  274,  445,  494,  428, 311, 197, 113, 59, 29, 13,  6,  2,  1,  1}},
  {13.5, {   1,   16,   63,  124,  162,  160, 131,  92,  58, 33, 17,  8,  4,  2,  1}},
  {14.5, {   0,    3,   12,   30,   45,   50,  46,  35,  24, 15,  8,  4,  2,  1}},
  {15.5, {   0,    0,    2,    6,   11,   14,  14,  12,   9,  6,  3,  2,  1,  1}},
  {16.5, {   0,    0,    0,    1,    2,    3,   4,   3,   3,  2,  1,  1}},
  {17.5, {   0,    0,    0,    0,    1,    1,   1,   1,   1,  1}},
};

constexpr PeriodRow world_wide[] = {
  //     Hs      1     2     3     4     5    6    7    8   9  10  11  12  13  14
  { 3.5, { 311,   20}},
  { 4.5, {2734,  764,   57,    4}},
  { 5.5, {6402, 4453,  902,  150,   25,   4,   1}},
  { 6.5, {7132, 8841, 3474, 1007,  258,  63,  15,   4,  1}},
  { 7.5, {5071, 9045, 5549, 2401,  859, 277,  84,  25,  7,  2,  1}},
  { 8.5, {2711, 6020, 4973, 2881, 1338, 540, 198,  69, 23,  7,  2,  1}},
  { 9.5, {1202, 3000, 3004, 2156, 1230, 597, 258, 103, 39, 14,  5,  2,  1}},
  {10.5, { 470, 1225, 1377, 1154,  776, 440, 219,  99, 42, 16,  6,  2,  1}},
  {11.5, { 169,  435,  518,  485,  372, 240, 136,  69, 32, 14,  6,  2,  1,  1}},
  {12.5, {  57,  140,  169,  171,  146, 105,  66,  37, 19,  9,  4,  2,  1}},
  {13.5, {  19,   42,   50,   53,   49,  39,  27,  17,  9,  5,  2,  1}},
  {14.5, {   6,   12,   14,   15,   15,  13,  10,   6,  4,  2,  1,  1}},
  {15.5, {   2,    3,    4,    4,    4,   4,   3,   2,  1,  1,  1}},
  {16.5, {   1,    1,    1,    1,    1,   1,   1,   1,  1}},
};

// clang-format on

struct Diagram {
  std::string_view name;
  std::string_view text;
  // A view of one of the tables above, which exist as long as the program runs. Cells are worked
  // out anew at each call.
  std::span<const PeriodRow> rows;
};
// Also the order of installation: when KAL-NA cannot be installed, KAL-WW is not tried.
constexpr Diagram diagrams[] = {{"KAL-NA", "KAL North Atlantic", north_atlantic},
                                {"KAL-WW", "KAL World Wide trade", world_wide}};

// Turns counts into fractions of 1. The row {4.5, {72, 5}} gives height 1 with 0.00072 and height
// 2 with 0.00005, and nothing for the other 14 slots. The shape of the cells is left for install
// to fill in.
std::vector<SeaCell> cells(const Diagram& diagram) {
  std::vector<SeaCell> result;
  for (const PeriodRow& row : diagram.rows)
    for (std::size_t i = 0; i < row.counts.size(); i++)
      if (row.counts[i] > 0) result.push_back({float(i + 1), row.tz, float(row.counts[i] / 1e5)});
  return result;
}

// False when the name is taken, when no shape can be named, or when the statistics cannot be
// stored. The first two are found out before any statistics are written.
bool install(const Diagram& diagram) {
  if (db::find(WST::NAM, diagram.name)) {
    message(Severity::warning, "Wave statistics $$$$$$$$$$$$ already exists", diagram.name);
    return false;
  }
  // One shape serves all cells of the diagram, so its name is fetched once, before the cells are
  // made.
  const auto shape = nameOfShape({defaultShape(StatisticsKind::scatter)});
  if (!shape) return false;
  WaveStatistics statistics{
      .name = std::string(diagram.name), .text = std::string(diagram.text), .cells = cells(diagram)};
  for (SeaCell& cell : statistics.cells) {
    cell.shape = *shape;
    // The total is summed from the rounded fractions of the cells, so it need not be exactly 1.
    statistics.total += cell.probability;
  }
  message(Severity::info, "Total probability of the scatter diagram is: $$$$$$G$$$", statistics.total);
  if (!storeWaveStatistics(statistics)) return false;
  // Comes last, so that WSSNEW is called only for a diagram that has been stored.
  CBNCL2("WSSNEW", diagram.name);
  return true;
}

} // namespace

// The name must match exactly, capitals included. The database is not touched.
std::vector<SeaCell> builtinScatterDiagram(std::string_view name) {
  for (const Diagram& diagram : diagrams)
    if (diagram.name == name) return cells(diagram);
  return {};
}

int EFWSBI() {
  // Stops at the first failure. When KAL-WW fails, a KAL-NA that was stored just before stays.
  for (const Diagram& diagram : diagrams)
    if (!install(diagram)) return 1;
  return 0;
}
