// longtermresponse.cpp
//
// Three tables for each speed: the distribution of each direction, the response by probability, and by return period.
//
//     Long term response for: HEAVE    using long crested sea
//     Froude number         : 0.000
//
//     Parameters used in long term distribution:
//     ==========================================
//
//     HEADING     Prob     Period      Scale  Threshold      Slope      ResSD NoIter
//     ------------------------------------------------------------------------------
//        0.00    1.000  7.050E+00  1.364E+00             1.568E+00  3.404E-02      5
//     All inc.          7.050E+00  1.364E+00             1.568E+00  ...

#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "application/statistics/longtermdistribution.h"
#include "application/statistics/longtermresponses.h"
#include "application/statistics/longtermseas.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "support/text/text.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace {

// One line of all three tables. The fit is kept beside the data it came from, so the last table
// can calculate responses without fitting again.
struct Row {
  float direction;
  LongTermData data;
  LongTermParameters parameters;

  // The stored response at a place; none when the row is shorter.
  std::optional<float> response(std::size_t place) const {
    // Places below probabilityLevels belong to the probabilities, later ones to the return
    // periods. The check lets a row with fewer stored values leave its last cells empty.
    return place < data.responses.size() ? std::optional(data.responses[place]) : std::nullopt;
  }
};

const ReportColumn heading{"HEADING", "Wave direction in degrees", 'F', 7, 2};

// The direction takes column 1, so level i, counted from 0, stands in column i + 2; printValues
// relies on this.
std::vector<ReportColumn> valueColumns(std::string_view label, std::span<const float> levels) {
  std::vector<ReportColumn> columns{heading};
  for (float level : levels) {
    std::string text = std::string(label) + generalText(level, 7);
    // A title longer than ten characters widens its column: "-LOG(Q)=" has eight, so a level
    // written with four gives a width of 12. The width must be taken before the text is moved
    // away.
    const int width = std::max(10, static_cast<int>(text.size()));
    columns.push_back({std::move(text), std::string(label), 'E', width, 3});
  }
  return columns;
}

// "All inc." has eight characters and the heading column is seven wide and numeric, so the text is
// written with setAcross instead of set.
void setDirection(ReportTable& table, float direction) {
  if (direction == allDirections)
    table.setAcross(1, "All inc.");
  else
    table.set(1, direction);
}

// The text stands underlined below a blank line, on one page with the first two rows.
bool section(ReportTable& table, std::string_view text) {
  // One blank line, the text, its underline, another blank line, two lines of heading and two
  // rows: 1 + 1 + 1 + 1 + 2 + 2 = 8. Change this if the lines below change.
  constexpr int lines = 8;
  return table.room(lines, false) && table.blank() && table.line(text) && table.line(std::string(text.size(), '=')) &&
         table.blank() && table.heading();
}

// Needs at least one row, since rows[0] decides the speed text. False means that the table took no
// more output, and the caller then drops the remaining tables as well.
bool printParameters(const LongTermControl& control, float froude, std::span<const Row> rows) {
  const ReportColumn columns[] = {heading,
                                  {"Prob", "Probability of wave direction", 'F', 7, 3},
                                  {"Period", "Long term response period", 'E', 10, 3},
                                  {"Scale", "Scale parameter", 'E', 10, 3},
                                  {"Threshold", "Threshold value", 'E', 10, 3},
                                  {"Slope", "Slope parameter", 'E', 10, 3},
                                  {"ResSD", "Residual standard deviation", 'E', 10, 3},
                                  {"NoIter", "Number of iterations used", 'I', 6}};
  ReportTable table("LTRTB1", {control.type == "RESPONSE" ? "Long term response" : "Long term slamming"}, columns);
  table.nomenclature();
  table.blank();
  if (const std::string body = bodyOfResults(); !body.empty()) table.line("Current body  : " + body);
  table.line(control.texts[0]);
  // The first row speaks for the whole table: when its speed was reduced, the notice replaces the
  // Froude number.
  table.line(wasSpeedReduced(rows[0].parameters) ? std::string(speedReduced)
                                                 : "Froude number         : " + REATXT(froude, "Left", "(F7.3)"));
  if (!section(table, "Parameters used in long term distribution:")) return false;
  for (const Row& row : rows) {
    const LongTermParameters& p = row.parameters;
    const bool all = row.direction == allDirections;
    setDirection(table, row.direction);
    // The row for all directions has neither a probability nor an iteration count, so those two
    // cells stay empty.
    if (!all) table.set(2, p.probability);
    table.set(3, p.period);
    table.set(4, p.scale);
    // An empty cell tells a fit without a threshold from one whose threshold is zero.
    if (p.withThreshold) table.set(5, p.threshold);
    table.set(6, p.slope);
    table.set(7, p.residual);
    table.set(8, all ? std::nullopt : std::optional(p.passes));
    if (!table.row()) return false;
  }
  return table.blank();
}

// A table of responses: the title, the text above it, what the columns are, and their levels.
struct Values {
  std::string_view identifier;
  std::string title;
  std::string_view text;
  std::string_view label;
  std::vector<float> levels;
};

// The callback gets the row and the level's index from 0, and returns nothing to leave the cell
// empty. Both response tables share this layout and differ only in their levels and callback.
bool printValues(const Values& values, std::span<const Row> rows,
                 const std::function<std::optional<float>(const Row&, std::size_t column)>& response) {
  // Starts on the page in use, so the table follows the previous one; section() still asks for
  // enough room first.
  ReportTable table(values.identifier, {values.title}, valueColumns(values.label, values.levels),
                    ReportTable::Start::samePage);
  if (!section(table, values.text)) return false;
  for (const Row& row : rows) {
    setDirection(table, row.direction);
    for (std::size_t i = 0; i < values.levels.size(); i++) table.set(static_cast<int>(i) + 2, response(row, i));
    if (!table.row()) return false;
  }
  return table.blank();
}

// The values from a place on, up to the first that is not used.
std::vector<float> usedValues(const std::vector<float>& all, std::size_t from = 0) {
  // Takes at most probabilityLevels values, also when they are return periods. The first zero or
  // negative value ends the list: 10, 100, 0, 50 gives 10 and 100. A start beyond the end gives an
  // empty list.
  std::vector<float> used;
  for (std::size_t i = from; i < std::min(all.size(), from + probabilityLevels) && all[i] > 0; i++)
    used.push_back(all[i]);
  return used;
}

// The tables are printed in a fixed order, and the first one to be stopped ends the speed.
bool printSpeed(std::string_view name, const LongTermControl& control, float froude, std::span<const Row> rows) {
  if (!printParameters(control, froude, rows)) return false;

  const std::string title =
      (control.type == "RESPONSE" ? "Long term response for " : "Long term slamming in ") + std::string(name);
  // The levels of the first row head the columns for every direction, so the rows are taken to
  // share the same levels.
  const std::vector<float>& stored = rows[0].data.levels;
  if (!printValues({"LTRTB2", title, "Response given probability of exceedance:", "-LOG(Q)=", usedValues(stored)},
                   rows, [](const Row& row, std::size_t i) { return row.response(i); }))
    return false;

  // A sum has its own return periods; a distribution answers for any.
  const bool fitted = stored.size() <= probabilityLevels ||
                      std::ranges::any_of(rows, [](const Row& row) { return row.parameters.scale > 0; });
  // With a fit, the years come from the user's setting and need not have been stored. Without one,
  // only the return periods stored after the probability levels have responses, so the headings
  // must come from there.
  const std::vector<float> years =
      fitted ? usedValues(DAGERA("RETURN PERIOD").values) : usedValues(stored, probabilityLevels);
  return printValues({"LTRTB3", title, "Response given return period in years:", "Years=", years}, rows,
                     [&](const Row& row, std::size_t i) -> std::optional<float> {
                       // The stored return periods follow the probabilities, so column i is found
                       // probabilityLevels places further on.
                       if (!fitted) return row.response(probabilityLevels + i);
                       const LongTermParameters& p = row.parameters;
                       // One fitted direction is enough to make the whole table calculated, so a
                       // direction without a usable fit can still arrive here. It shows zero, and
                       // the calculation below is not tried with a zero scale or period.
                       if (p.scale <= 0 || p.period <= 0) return 0.0f;
                       // The return period is turned into an exceedance exponent with the row's
                       // own response period, so the same number of years can mean a different
                       // level for each direction.
                       return static_cast<float>(p.levelAt(exponentOf(years[i], p.period)));
                     });
}

} // namespace

// An unknown name gives GlCbkDone with nothing printed; GlCbkStop comes only from a table that was
// stopped.
GlCbkStatus PRILTR(std::string_view name) {
  const auto control = RSLTCC(name);
  const auto pairs = control ? RSLTCL(name) : std::nullopt;
  if (!pairs) return GlCbkDone;
  // There is no return here: without directions the loops below collect no rows, and nothing is
  // printed.
  if (pairs->directions.empty()) tellNotComputed(name);
  const bool slamming = control->type != "RESPONSE";
  for (float froude : pairs->froudeNumbers) {
    std::vector<Row> rows;
    for (float direction : pairs->directions)
      if (auto data = RSLTDG(name, direction, froude)) {
        // The fit and its message both read the data, so they must come before the data is moved
        // into the row.
        const LongTermParameters parameters = longTermParameters(*data, slamming);
        tellBeyondFit(name, *data, parameters);
        rows.push_back({direction, std::move(*data), parameters});
      }
    // A speed without data in any direction is passed over, which also keeps rows[0] valid in the
    // functions above.
    if (!rows.empty() && !printSpeed(name, *control, froude, rows)) return GlCbkStop;
  }
  return GlCbkDone;
}
