// shorttermresponse.cpp
//
//        Short Term Response number 1: HEAVE  Dir=90.0  PM1-PM7
//
//       Tz     Response      Tz     Response      Tz     Response      Tz     Response
//     --------------------------------------------------------------------------------
//      4.000   1.234E-01    5.000   2.345E-01    6.000   3.456E-01    7.000   4.567E-01
//
// ISSC spectra have a mean period T1 instead.

#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/shorttermresponses.h"
#include "envfatigue/prints.h"
#include "envfatigue/tables.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>

namespace {

// What the periods of all these responses are.
ReportColumn periodColumn(std::span<const int> numbers) {
  // All responses share one column definition, so the kinds of period are collected over the whole
  // selection first.
  bool anyTz = false, anyT1 = false, anyOther = false;
  for (int number : numbers) {
    const auto name = RGENAM(ResultKind::shortTerm, number);
    // A number without a name or a stored row has no say in the heading.
    const db::Row row = name ? db::find(FUN::NAM, *name) : db::Row();
    if (!row) continue;
    // The second text tells the kind of period. One that is neither of the two known titles counts
    // as Tz.
    const std::string title = row.first<3>(FUN::TXT)[1];
    (title == meanPeriodTitle ? anyT1 : title == anyPeriodTitle ? anyOther : anyTz) = true;
  }
  // One response over Tz and one over T1 already make the neutral heading necessary, since either
  // name would be wrong for the other.
  if (anyOther || (anyTz && anyT1)) return {"Period", "Wave period specified", 'F', 8, 3};
  if (anyT1) return {"T1", "Mean period specified", 'F', 8, 3};
  return {"Tz", "Zero upcrossing period specified", 'F', 8, 3};
}

} // namespace

GlCbkStatus PRISTR(std::span<const int> numbers) {
  const std::size_t pairs = printsToScreen() ? 4 : 1;
  const ReportColumn period = periodColumn(numbers);
  std::vector<ReportColumn> columns;
  for (std::size_t i = 0; i < pairs; i++) {
    columns.push_back(period);
    columns.push_back({"Response", "Short term response as 4*sqrt(m0)", 'E', 10, 3});
  }
  ReportTable table("STRFUN", {"Short term Response"}, columns);
  // Each response writes the headings itself, below its own title line.
  return printSelection(table, {.nomenclature = false, .heading = false}, numbers, [&](int number) {
    const auto name = RGENAM(ResultKind::shortTerm, number);
    const auto response = name ? EFFUCD(*name) : std::nullopt;
    if (!response) return;
    const std::string line = "   Short Term Response number " + INTTXT(number) + ": ";
    const std::string& label = response->texts[0];
    // The start of the line takes 33 characters for a number of one digit, so a label of up to 39
    // stays on it; a longer one gets its own line.
    const bool fits = line.size() + label.size() <= 72;
    const FunctionPoints points = *EFFNXY(*name);
    // The stored count is rounded and kept from going below 0, and never reaches past the points
    // that exist.
    const std::size_t count = std::min(points.abscissae.size(),
                                       static_cast<std::size_t>(std::max(std::lround(response->parameter(1)), 0L)));
    constexpr int above = 4; // lines: the result and the column headings
    // Rounds up to whole rows: 10 points in 4 pairs need (10 + 3) / 4 = 3 rows, and 7 lines in
    // all.
    if (!table.room(static_cast<int>((count + pairs - 1) / pairs) + above, false)) return;
    if (!table.line(fits ? line + label : line) || (!fits && !table.line("      " + label)) || !table.heading())
      return;
    for (std::size_t first = 0; first < count; first += pairs) {
      // Touches the last column so that the row has its full width; a full row overwrites it. With
      // 10 points the third row fills only columns 1 to 4.
      table.set(static_cast<int>(2 * pairs), std::nullopt); // the last row may be shorter
      for (std::size_t i = first; i < std::min(first + pairs, count); i++) {
        const int column = static_cast<int>(2 * (i - first)) + 1;
        table.set(column, points.abscissae[i]);
        table.set(column + 1, points.ordinates[i]);
      }
      if (!table.row()) return;
    }
    table.blank();
  });
}
