// definitions.cpp
//
// Specific points and speed-reduction curves.
//
//     Name         HS     Froudeno.
//     -----------------------------
//     SLOW         0.000  2.000E-01
//                  6.000  1.000E-01

#include "application/data/results.h"
#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "database/settings.h"

namespace {

// Shared by the two tables of speed-reduction curves. PRISPP gives its own start, which also turns
// the nomenclature off.
constexpr ResultTableStart common{.currentBody = false}; // they belong to all bodies

// The name stands in the first row only.
std::optional<std::string_view> inFirstRow(std::string_view name, std::size_t row) {
  // The view points into the name of the caller, which must live until the row is written. Later
  // rows get no value, so their name column stays blank.
  return row == 0 ? std::optional(name) : std::nullopt;
}

} // namespace

// Prints one row for each selected point. A name that RSSPPG does not find is passed over without
// a row.
GlCbkStatus PRISPP(std::span<const std::string> names) {
  // The orientation sets only the width of the description: 30 characters in portrait, 70
  // otherwise.
  const bool portrait = DAGEIC("PRINT ORIENT") == 2;
  const ReportColumn columns[] = {
      {"Name", "Name of the specific point", 'A', 8},
      {"X-coord", "X-coordinate of the point", 'E', 10, 3},
      {"Y-coord", "Y-coordinate of the point", 'E', 10, 3},
      {"Z-coord", "Z-coordinate of the point", 'E', 10, 3},
      {"Description", "Description of the specific point", 'A', portrait ? 30 : 70},
  };
  ReportTable table("POINTS", {"Specific Points"}, columns);
  return printSelection(table, {.nomenclature = false, .currentBody = false}, names, [&](const std::string& name) {
    if (const auto point = RSSPPG(name))
      table.row(name, point->position[0], point->position[1], point->position[2], point->text);
  });
}

// Prints a curve with its wave directions, one to a row. A curve without directions gives no row,
// only the blank line that ends each group.
GlCbkStatus PRISPA(std::span<const std::string> names) {
  const ReportColumn columns[] = {{"Name", "Name of the Speed-Reduction Curve", 'A', 8},
                                  {"WaveDir", "Assigned wave direction, in degrees", 'F', 7, 2}};
  ReportTable table("SPCCOR", {"Speed-Reduction Curve Correspondence "}, columns);
  return printSelection(table, common, names, [&](const std::string& name) {
    // The return in the loop below leaves only this lambda, not PRISPA. Whether other names follow
    // is up to printSelection.
    const std::vector<float> directions = RSSPCA(name);
    for (std::size_t i = 0; i < directions.size(); i++)
      if (!table.row(inFirstRow(name, i), directions[i])) return;
    table.blank();
  });
}

GlCbkStatus PRISPR(std::span<const std::string> names) {
  const ReportColumn columns[] = {{"Name", "Name of the Speed-Reduction Curve", 'A', 8},
                                  {"HS", "Significant wave height", 'F', 8, 3},
                                  {"Froudeno.", "Froude number", 'E', 10, 3}};
  ReportTable table("SPCURV", {"Speed-Reduction Curve"}, columns);
  return printSelection(table, common, names, [&](const std::string& name) {
    const auto curve = RSSPDC(name);
    // A curve that is not found leaves no trace, not even the blank line.
    if (!curve) return;
    // The heights set the number of rows, so there must be at least as many Froude numbers as
    // heights.
    for (std::size_t i = 0; i < curve->heights.size(); i++)
      if (!table.row(inFirstRow(name, i), curve->heights[i], curve->froudeNumbers[i])) return;
    table.blank();
  });
}
