// spectrum_prints.cpp
//
// Wave spectra as tables: their parameters, and their points. The points of other functions are printed the same way.

#include "envfatigue/functions.h"
#include "envfatigue/prints.h"
#include "envfatigue/spectrumtype.h"
#include "support/messages/messages.h"
#include "support/printing/pagemodel.h"
#include "support/printing/reporttable.h"
#include "support/text/text.h"

#include <algorithm>
#include <iterator>

namespace {

// ---- Parameters ---------------------------------------------------------------------------------------------------

struct Parameter {
  // Heading, explanation and number format, copied into the table's columns behind the name.
  ReportColumn column;
  std::size_t place; // in FUN.PAR, from 1
};

// These three columns are shared by several tables and stand above spectrumTables, which copies
// them, because objects in one source file are initialised in the order of their definition. Their
// places are not valid for every type: place 4 is the swell height in an Ochi-Hubble spectrum, so
// that table cannot use the peak column.
const Parameter height{{"Hs", "Significant wave height", 'E', 9, 3}, 2};
const Parameter zeroPeriod{{"Tz", "Zero upcrossing period", 'F', 7, 3}, 3};
const Parameter peak{{"OmgP", "Angular peak frequency", 'F', 6, 3}, 4};

// One table per spectrum type. The order of the parameters is the order of the columns, whatever
// their places in the function.
struct SpectrumTable {
  SpectrumType type;
  std::string title;
  std::vector<Parameter> parameters;
};

// In the order in which they are printed.
const SpectrumTable spectrumTables[] = {
    {SpectrumType::piersonMoskowitz, "Pierson-Moskowitz Wave Spectra", {height, zeroPeriod, peak}},
    {SpectrumType::jonswap,
     "Jonswap Wave Spectra",
     {height,
      zeroPeriod,
      peak,
      {{"Alhpa", "Slope parameter", 'E', 9, 3}, 5},
      {{"Gamma", "Peak enhancement factor", 'F', 7, 3}, 6},
      {{"SigmaA", "Left width", 'F', 7, 3}, 7},
      {{"SigmaB", "Right width", 'F', 7, 3}, 8}}},
    {SpectrumType::generalGamma,
     "General Gamma Wave Spectra",
     {height, zeroPeriod, {{"L-para", "L-parameter", 'F', 6, 3}, 5}, {{"N-para", "N-parameter", 'F', 6, 3}, 6}}},
    {SpectrumType::userSpecified, "User-Specified Wave Spectra", {height, zeroPeriod}},
    {SpectrumType::torsethaugen,
     "Thorsethaugen Wave Spectra",
     {height, zeroPeriod, peak, {{"Tp", "Peak period", 'F', 6, 3}, 5}}},
    {SpectrumType::ochiHubble,
     "Ochi-Hubble Wave Spectra",
     {height,
      zeroPeriod,
      {{"HsS", "Significant wave height of swell-part", 'F', 6, 3}, 4},
      {{"TpS", "Peak period of swell-part", 'F', 6, 3}, 5},
      {{"GammS", "Shape parameter of swell-part", 'E', 9, 3}, 6},
      {{"HsW", "Significant wave height of wind-part", 'F', 6, 3}, 7},
      {{"TpW", "Peak period of wind-part", 'F', 6, 3}, 8},
      {{"GammW", "Shape parameter of wind-part", 'E', 9, 3}, 9}}},
    {SpectrumType::issc, "ISSC Wave Spectra", {height, {{"T1", "Mean period", 'F', 7, 3}, 3}, peak}},
};
// Compares counts only: raising spectrumTypeCount without adding a table stops the build here.
static_assert(std::size(spectrumTables) == spectrumTypeCount - 1, "every type but the directional one has its table");

// The functions are read once and then shown to each table in turn. The name is a view of the
// caller's string, which has to outlive the printing.
struct NamedSpectrum {
  std::string_view name;
  FunctionControl control;
};

// Prints the spectra of one type and passes over the others, so the caller can hand the same list
// to every table. False when the table was stopped, which keeps EFPWSP from starting the next one.
bool printTable(const SpectrumTable& type, std::span<const NamedSpectrum> spectra) {
  std::vector<ReportColumn> columns{{"Name", "Name of the wave spectrum", 'A', 8}};
  for (const Parameter& parameter : type.parameters) columns.push_back(parameter.column);
  ReportTable table("WSPFUN", {type.title}, columns);
  table.nomenclature();
  table.blank(2);
  table.heading();
  for (const NamedSpectrum& spectrum : spectra) {
    if (spectrum.control.type != storedType(type.type)) continue;
    // Column 1 is the name, which row() receives below; the first parameter therefore goes into
    // column 2.
    int column = 1;
    for (const Parameter& parameter : type.parameters)
      table.set(++column, spectrum.control.parameter(parameter.place));
    table.row(spectrum.name);
  }
  return !table.stopped();
}

// ---- Points -------------------------------------------------------------------------------------------------------

std::string titleOf(FunctionPrint kind, std::string_view name) {
  // A lambda, so that the name is read as a number only for the two response kinds. A name that
  // yields no number is printed as 0.
  const auto number = [&] { return INTTXT(EFTXNU(name).value_or(0)); };
  switch (kind) {
  case FunctionPrint::waveSpectrum: return "Print of wave spectrum: " + std::string(name);
  case FunctionPrint::crossSpectrum: return "Print of cross response spectrum: " + number();
  case FunctionPrint::responseSpectrum: return "Print of auto response spectrum: " + number();
  case FunctionPrint::other: break;
  }
  return "";
}

} // namespace

// Groups the spectra by type, in the order of spectrumTables and not in that of the names. Names
// without a function are left out silently. True also when nothing was there to print.
bool EFPWSP(std::span<const std::string> names) {
  std::vector<NamedSpectrum> spectra;
  for (const std::string& name : names)
    if (auto control = EFFUCD(name)) spectra.push_back({name, std::move(*control)});
  // all_of ends at the first table that returns false, so a stop in one table also drops the ones
  // behind it.
  return std::ranges::all_of(spectrumTables, [&](const SpectrumTable& table) {
    // A type that does not occur counts as done; otherwise its title and headings would be printed
    // above no rows.
    const bool occurs = std::ranges::any_of(
        spectra, [&](const NamedSpectrum& spectrum) { return spectrum.control.type == storedType(table.type); });
    return !occurs || printTable(table, spectra);
  });
}

// Prints the points of one function as pairs of frequency and ordinate. An unknown name prints
// nothing, and a general gamma spectrum gets a line of text in place of numbers.
void EFPRFU(FunctionPrint kind, std::string_view name, std::string_view body) {
  const std::optional<FunctionControl> control = EFFUCD(name);
  if (!control) return;
  const bool onScreen = printsToScreen();
  // Three pairs side by side on the screen make six columns; elsewhere one pair makes two.
  const std::size_t pairs = onScreen ? 3 : 1;
  const std::string title = titleOf(kind, name) + (body.empty() ? "" : " of " + std::string(body));
  const std::string& description = control->texts[0];

  std::vector<std::string> titles;
  // The title is empty for a function of another kind without a body, and then it must not take up
  // a title line.
  if (!title.empty()) titles.push_back(title);
  if (!onScreen && !description.empty()) titles.push_back(description);
  std::vector<ReportColumn> columns;
  for (std::size_t i = 0; i < pairs; i++) {
    columns.push_back({"Freq", "Angular frequency", 'E', 10, 3});
    columns.push_back({"Ordinate", "Spectrum/function ordinate", 'E', 10, 3});
  }
  ReportTable table("DMPSPC", titles, columns);
  // On the screen the description is no page title, so it is written here as a line under the
  // title.
  if (onScreen) {
    table.blank(2);
    table.line("   " + title);
    if (!description.empty()) table.line("   " + description);
  }
  table.blank();
  // Has to come before the headings, which would otherwise stand above a table without numbers.
  if (control->type == storedType(SpectrumType::generalGamma)) {
    table.line("No spectrum ordinates exist for a general gamma spectrum");
    table.blank();
    return;
  }
  table.heading();
  clearHeadings(); // the pages that follow hold nothing but numbers
  // The control was found under the same name above, which the dereference relies on.
  const FunctionPoints points = *EFFNXY(name);
  // Seven points in three pairs give rows that start at 0, 3 and 6, the last with a single point.
  for (std::size_t first = 0; first < points.abscissae.size() && !table.stopped(); first += pairs) {
    const std::size_t count = std::min(pairs, points.abscissae.size() - first);
    // A full row overwrites this empty value: on the screen the third pair fills columns 5 and 6.
    // With one point only columns 1 and 2 get numbers, and column 6 stays empty.
    table.set(static_cast<int>(2 * pairs), std::nullopt); // the last row may be shorter
    for (std::size_t i = 0; i < count; i++) {
      // The pairs start at columns 1, 3 and 5.
      const int column = static_cast<int>(2 * i) + 1;
      table.set(column, points.abscissae[first + i]);
      table.set(column + 1, points.ordinates[first + i]);
    }
    table.row();
  }
  table.blank();
}
