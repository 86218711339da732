// responsespectra.cpp
//
//     Number   Response   RespTz    Moment0    Moment1    Moment2    Moment4
//     ----------------------------------------------------------------------
//          1   4.996E+00   8.178   1.560E+00  1.120E+00  9.209E-01  1.120E+00

#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/labels.h"
#include "envfatigue/prints.h"
#include "support/printing/pagemodel.h"

#include <cmath>

namespace {

// The order must match the arguments of row() in PRIRSP, which fill the columns from the left. The
// description must stay last, because a narrow page drops the last column.
const std::vector<ReportColumn> spectrumColumns{
    {"Number", "Response spectrum number", 'I', 6},
    {"Response", "Significant response", 'E', 10, 3},
    {"RespTz", "Zero upcrossing period for the response spectrum", 'F', 7, 3},
    {"Moment0", "Zero spectrum moment", 'E', 10, 3},
    {"Moment1", "First spectrum moment", 'E', 10, 3},
    {"Moment2", "Second spectrum moment", 'E', 10, 3},
    {"Moment4", "Fourth spectrum moment", 'E', 10, 3},
    {"Description", "Description of the response spectrum", 'A', 50},
};
const std::vector<ReportColumn> crossColumns{
    {"Number", "Response Cross spectrum number", 'I', 6},
    {"CoVariance", "Covariance of the response variables", 'E', 10, 3},
    {"CorCoeff", "Correlation coeffient", 'E', 10, 3},
    {"Moment01", "Zero spectrum moment for the first variable", 'E', 10, 3},
    {"Moment02", "Zero spectrum moment for the second variable", 'E', 10, 3},
    {"Description", "Description of the cross spectrum", 'A', longestLabel},
};

} // namespace

// Prints the chosen spectra through printSelection, which is given the function that writes one
// numbered result.
GlCbkStatus PRIRSP(ResultKind kind, std::span<const int> numbers) {
  const bool cross = kind == ResultKind::crossSpectrum;
  const bool described = printsLandscape();
  std::span<const ReportColumn> columns = cross ? crossColumns : spectrumColumns;
  // The description's column number is taken before the columns are cut: 8 for spectra and 6 for
  // cross spectra.
  const int description = static_cast<int>(columns.size());
  // Only the view is shortened; the shared column lists stay complete for the next print.
  if (!described) columns = columns.first(columns.size() - 1);

  ReportTable table("RSPFUN", {cross ? "Response Cross Spectra" : "Response Spectra"}, columns);
  return printSelection(table, {}, numbers, [&](int number) {
    const auto name = RGENAM(kind, number);
    const auto spectrum = name ? EFFUCD(*name) : std::nullopt;
    // A number without a name or a stored spectrum is passed over without a row or a message.
    if (!spectrum) return;
    clearHeadings(); // the pages that follow hold nothing but results
    // The description must be set before row(), which writes the line with the cells set so far.
    if (described) table.set(description, spectrum->texts[0]);
    const auto value = [&](std::size_t i) { return spectrum->parameter(i); };
    // A cross spectrum keeps covariance, correlation and the two zero moments in places 2 to 5,
    // where an ordinary spectrum keeps its moments.
    if (cross) {
      table.row(number, value(2), value(3), value(4), value(5));
      return;
    }
    const float m0 = value(2);
    // Four times the root of the zero moment: 1.560 gives 4 * 1.249 = 4.996. A moment that is
    // negative, not a number or practically zero gives 0, so no root of a negative value is taken.
    const float significant = m0 > 1e-30f ? 4 * std::sqrt(m0) : 0;
    table.row(number, significant, value(7), m0, value(3), value(4), value(5));
  });
}
