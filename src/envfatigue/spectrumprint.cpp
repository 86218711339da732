/*
 * Prints wave spectra from the FUN table, either their parameters or their points. EFPWSP is
 * called in phases: 1 opens a table with the columns for the named spectrum's type, 2 adds a row
 * for each further call, and 3 closes it. Between these calls the table lives in parameterPrint,
 * so only one can be open at a time. EFPRFU does its work in a single call and leaves that table
 * alone. In both, a missing function is reported and does not count as a failure.
 */
#include "envfatigue/spectrumprint.h"

#include "envfatigue/tables.h"
#include "support/messages/messages.h"
#include "support/printing/reporttable.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <vector>

namespace {

// The function's row; a missing one is reported.
db::Row functionRow(std::string_view name) {
  // The row is returned even when it is empty; the callers test it and leave with 0.
  const db::Row row = db::find(FUN::NAM, name);
  if (!row)
    message(Severity::warning, "Function named $$$$$$$$ does not exist\nNo function control data return", name);
  return row;
}

// ---- Parameters of wave spectra

// A column and the parameter that it shows, counted from 1.
struct ParameterColumn {
  // Must be 1 or more in every entry, because printParameters subtracts 1 to get the index.
  int parameter = 0;
  ReportColumn column;
};

// The layout of the table for one type of spectrum; the type is compared with the text stored in
// the function.
struct SpectrumType {
  std::string_view type;
  std::string_view title;
  std::vector<ParameterColumn> columns; // behind the name
};

// Shared by the layouts below, which copy them and therefore have to come later. Place 3 is the
// zero upcrossing period for most types but the mean period for ISSC, hence two columns for it.
const ParameterColumn hs{2, {"Hs", "Significant wave height", 'E', 9, 3}};
const ParameterColumn tz{3, {"Tz", "Zero upcrossing period", 'F', 7, 3}};
const ParameterColumn t1{3, {"T1", "Mean period", 'F', 7, 3}};
const ParameterColumn peak{4, {"OmgP", "Angular peak frequency", 'F', 6, 3}};

// The entry with the empty type has to stay last: typeOf takes the first entry that fits, and this
// one fits everything.
const SpectrumType spectrumTypes[] = {
    {"WAV-SPC-PM", "Pierson-Moskowitz Wave Spectra", {hs, tz, peak}},
    {"WAV-SPC-ISSC", "ISSC Wave Spectra", {hs, t1, peak}},
    {"WAV-SPC-JONSWAP",
     "Jonswap Wave Spectra",
     {hs,
      tz,
      peak,
      {5, {"Alhpa", "Slope parameter", 'E', 9, 3}},
      {6, {"Gamma", "Peak enhancement factor", 'F', 7, 3}},
      {7, {"SigmaA", "Left width", 'F', 7, 3}},
      {8, {"SigmaB", "Right width", 'F', 7, 3}}}},
    {"WAV-SPC-TH", "Thorsethaugen Wave Spectra", {hs, tz, peak, {5, {"Tp", "Peak period", 'F', 6, 3}}}},
    {"WAV-SPC-GAMMA",
     "General Gamma Wave Spectra",
     {hs, tz, {5, {"L-para", "L-parameter", 'F', 6, 3}}, {6, {"N-para", "N-parameter", 'F', 6, 3}}}},
    {"WAV-SPC-OCHIHUBB",
     "Ochi-Hubble Wave Spectra",
     {hs,
      tz,
      {4, {"HsS", "Significant wave height of swell-part", 'F', 6, 3}},
      {5, {"TpS", "Peak period of swell-part", 'F', 6, 3}},
      {6, {"GammS", "Shape parameter of swell-part", 'E', 9, 3}},
      {7, {"HsW", "Significant wave height of wind-part", 'F', 6, 3}},
      {8, {"TpW", "Peak period of wind-part", 'F', 6, 3}},
      {9, {"GammW", "Shape parameter of wind-part", 'E', 9, 3}}}},
    {"WAV-SPC-USER", "User-Specified Wave Spectra", {hs, tz}},
    {"", "", {hs, tz}}, // any other
};

// The search cannot fail, since the last entry accepts any type; without that entry the
// dereference would go past the end of the array.
const SpectrumType& typeOf(const db::Row& row) {
  const std::string type = row.get(FUN::TYP);
  return *std::ranges::find_if(spectrumTypes,
                               [&](const auto& each) { return each.type == type || each.type.empty(); });
}

struct ParameterPrint {
  std::optional<ReportTable> table;
};
// Holds the open table from phase 1 to phase 3 of EFPWSP, and nothing outside them.
ParameterPrint parameterPrint;

// Replaces a table that is still open. The steps are chained, so the first one that fails keeps
// the later ones from printing and makes phase 1 return -1.
bool openParameterTable(const SpectrumType& type) {
  std::vector<ReportColumn> columns = {{"Name", "Name of the wave spectrum", 'A', 8}};
  for (const ParameterColumn& each : type.columns) columns.push_back(each.column);
  ReportTable& table = parameterPrint.table.emplace("WSPFUN", std::vector{std::string(type.title)}, columns);
  return table.nomenclature() && table.blank(2) && table.heading();
}

// The columns follow the type of this row, while the table has those of the spectrum named in
// phase 1. The caller therefore has to give spectra of one type to each table. False when no table
// is open.
bool printParameters(std::string_view name, const db::Row& row) {
  if (!parameterPrint.table) return false;
  const std::vector<float> parameters = row.get(FUN::PAR);
  int column = 1;
  for (const ParameterColumn& each : typeOf(row).columns) {
    ++column;
    // A function may hold fewer parameters than its type has columns: with four stored, a JONSWAP
    // spectrum sets Hs, Tz and the peak, and the columns from the fifth parameter on get no value.
    if (each.parameter <= std::ssize(parameters)) parameterPrint.table->set(column, parameters[each.parameter - 1]);
  }
  return parameterPrint.table->row(name);
}

// ---- Ordinates

// "wave spectrum: PM1", "auto response spectrum: 12"
std::string subjectOf(int kind, std::string_view name) {
  if (kind == 1) return "wave spectrum: " + std::string(name);
  if (kind <= 3) return "response spectrum/function: " + std::string(name);
  // The number of a response spectrum starts behind the first four characters, after any blanks:
  // "ABCD  12" gives "12". A name that is shorter or has only blanks there gives an empty number,
  // as min keeps substr within the name.
  const std::string_view number = name.substr(std::min(name.find_first_not_of(' ', 4), name.size()));
  const std::string_view what = kind == 4 ? "cross " : kind == 5 ? "auto " : "";
  return std::string(what) + "response spectrum: " + std::string(number);
}

} // namespace

// Returns 0 to go on and -1 for an unknown phase, a failed print or a table that was stopped.
int EFPWSP(int phase, std::string_view name) {
  if (phase < 1 || phase > 3) return -1;
  if (phase == 3) {
    // Has to be asked before the reset, which destroys the table. The name is not used in this
    // phase, and closing without an open table gives 0.
    const bool stopped = parameterPrint.table && parameterPrint.table->stopped();
    parameterPrint.table.reset();
    return stopped ? -1 : 0;
  }
  const db::Row row = functionRow(name);
  if (!row) return 0;
  return (phase == 1 ? openParameterTable(typeOf(row)) : printParameters(name, row)) ? 0 : -1;
}

// Layout 1 is the screen, any other the printed page. Returns 0 in every case, also when the table
// is stopped halfway.
int EFPRFU(int kind, int layout, std::string_view name) {
  const db::Row row = functionRow(name);
  if (!row) return 0;

  const bool onScreen = layout == 1;
  const std::string title = "Print of " + subjectOf(kind, name);
  const std::vector<std::string> texts = row.get(FUN::TXT);
  // A function without texts is printed without a description; front() must not be called on an
  // empty list.
  const std::string description = texts.empty() ? "" : texts.front();

  const std::size_t pairs = onScreen ? 3 : 1;
  std::vector<ReportColumn> columns;
  for (std::size_t i = 0; i < pairs; ++i) {
    columns.push_back({"Freq", "Angular frequency", 'E', 10, 3});
    columns.push_back({"Ordinate", "Spectrum/function ordinate", 'E', 10, 3});
  }
  std::vector<std::string> titles;
  // The page titles leave room for 44 characters of the description, the line on the screen below
  // for 69.
  if (!onScreen) titles = {title, description.substr(0, 44)};
  ReportTable table("DMPSPC", titles, columns);
  if (onScreen) {
    table.blank(2);
    table.line((kind == 2 || kind == 3 ? "    " : "   ") + title);
    if (!description.empty()) table.line("   " + description.substr(0, 69));
  }
  table.blank();
  table.heading();

  // The type is compared as stored text. The headings are already out at this point, and the
  // sentence takes the place of the rows.
  if (row.get(FUN::TYP) == "WAV-SPC-GAMMA") {
    table.line("No spectrum ordinates exist for a general gamma spectrum");
    table.blank();
    return 0;
  }

  const std::vector<float> frequencies = row.get(FUN::FRQ);
  const std::vector<float> ordinates = row.get(FUN::AMP);
  // The two lists are stored separately; the shorter one sets the number of points, so that
  // neither is read past its end.
  const std::size_t points = std::min(frequencies.size(), ordinates.size());
  // Each turn fills one row, and a stop ends the loop before the next. With seven points on the
  // screen the last row holds one pair.
  for (std::size_t first = 0; first < points && !table.stopped(); first += pairs) {
    for (std::size_t i = first; i < std::min(first + pairs, points); ++i) {
      // Counted from the start of the row: in the row that begins at point 3, point 4 goes into
      // columns 3 and 4.
      const int column = static_cast<int>(2 * (i - first)) + 1;
      table.set(column, frequencies[i]);
      table.set(column + 1, ordinates[i]);
    }
    table.row();
  }
  table.blank();
  return 0;
}
