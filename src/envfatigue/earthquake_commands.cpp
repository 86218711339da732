// earthquake_commands.cpp
//
// Earthquake spectra and damping functions: create, assign, delete. The built-in menu has no dialogs for them; a menu
// description of one's own may. Both are functions over the angular frequency; damping can also be one constant.

#include "envfatigue/commands.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

namespace {

// Has a name of its own because create() branches on it: this is the one type that has a
// coefficient in place of points.
constexpr std::string_view constantDamping = "EQU-DMP-CON";
// The codes share the beginning "EQU-DMP", by which listDamping finds them. A type with another
// beginning would be stored but not offered for assignment or deletion.
constexpr Choice<std::string_view> dampingTypes[] = {{"Constant", constantDamping},
                                                     {"Frequency Dependent", "EQU-DMP-FRQ"}};
constexpr Choice<std::string_view> spectrumTypes[] = {
    {"Acceleration", "EQU-SPC-ACC"}, {"Displacement", "EQU-SPC-DIS"}, {"Velocity", "EQU-SPC-VEL"}};

// The type must be spelled as one of the labels in dampingTypes or spectrumTypes. Both columns are
// emptied, so no points of an earlier function are left in the dialog.
GlCbkStatus propose(std::string_view type) { return GlPut({XSPALT("Type", type), XSPUND("Freq"), XSPUND("Value")}); }

// The size n is deduced from the table, so the two damping types and the three spectrum types go
// through the same code.
template <std::size_t n>
GlCbkStatus create(const Choice<std::string_view> (&types)[n], std::string_view notStored) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  const auto type = chosen("Type", types);
  // The name is checked last, so the message about a taken name comes only when the other items
  // could be read. The check matters because EFFUCD would write over an existing function of that
  // name.
  if (!name || !description || !type || tellFunctionExists(name.value)) return GlCbkStop;
  FunctionControl function{std::string(*type), {*description, "Angular frequency", "Density"}, {}};
  // Constant damping is complete with its single parameter, which EFPEQD prints as parameter(1).
  // It returns here and gets no points. No spectrum type has this code, so spectra go on to the
  // columns.
  if (*type == constantDamping) {
    const auto coefficient = XSGREA("Coeff");
    if (!coefficient) return GlCbkStop;
    function.parameters = {coefficient.value};
    return EFFUCD(name.value, function) ? GlCbkDone : GlCbkStop;
  }
  auto columns = readColumns<2>({"Freq", "Value"}, mostFrequencies, notStored);
  if (!columns) return GlCbkStop;
  auto& [frequencies, values] = *columns;
  if (frequencies.empty()) {
    // The caller's text continues a sentence that begins with "The", so it starts in lower case
    // and has no article.
    message(Severity::warning, "No wave frequencies specified. The\n" + std::string(notStored));
    return GlCbkStop;
  }
  // The points may be typed in any order, but FunctionPoints promises ascending abscissae. Both
  // columns are handed over together, so that each value stays with its frequency.
  EFSRXY(Order::ascending, frequencies, values);
  // The first parameter counts the points, as a float: three frequencies give {3.0}. It is set
  // before EFFUCD, which makes the row with room for just as many parameters as it is given.
  function.parameters = {static_cast<float>(frequencies.size())};
  // The control data go first because they make the row that EFFNXA then looks up by name. Without
  // a row there is nowhere to put the points.
  if (!EFFUCD(name.value, function)) return GlCbkStop;
  EFFNXA(name.value, frequencies, values);
  return GlCbkDone;
}

// They would be assigned to the global directions of a structure, which no database has.
GlCbkStatus tellNoDirections(GlActionText) {
  // Stop in place of Done, so the dialog does not count as carried out.
  message(Severity::warning, "No global directions exist");
  return GlCbkStop;
}

GlCbkStatus listDamping(std::string_view ident) { return putNames(ident, EFFLNA(FUN::NAM, "EQU-DMP")); }
GlCbkStatus listSpectra(std::string_view ident) { return putNames(ident, EFFLNA(FUN::NAM, "EQU-SPC")); }
GlCbkStatus deleteFunctions(GlActionText) { return deleteNamed(FUN::table, FUN::NAM, functionNameWidth); }

// The name is checked as soon as it is accepted, before the user types any points, and once more
// by create() when the whole dialog is.
constexpr GlAction createDamping[] = {
    {"Cre+EqD+Upd", [](GlActionText) { return propose("Constant"); }},
    {"Cre+EqD+Nam+Acc", checkNewFunction},
    {"Cre+EqD+Acc", [](GlActionText) { return create(dampingTypes, "earthquake damping function is not stored"); }},
};
constexpr GlAction createSpectrum[] = {
    {"Cre+EqS+Upd", [](GlActionText) { return propose("Displacement"); }},
    {"Cre+EqS+Nam+Acc", checkNewFunction},
    {"Cre+EqS+Acc", [](GlActionText) { return create(spectrumTypes, "earthquake spectrum is not stored"); }},
};
constexpr GlAction assignDamping[] = {{"Ass+EqD+Nam+Fil", [](GlActionText) { return listDamping("DmpNam"); }},
                                      {"Ass+EqD+Acc", tellNoDirections}};
constexpr GlAction assignSpectrum[] = {{"Ass+EqS+Nam+Fil", [](GlActionText) { return listSpectra("SpcNam"); }},
                                       {"Ass+EqS+Nam+Upd", tellNoDirections},
                                       {"Ass+EqS+Acc", tellNoDirections}};
constexpr GlAction deleteDamping[] = {{"Del+EqD+Nam+Fil", [](GlActionText) { return listDamping("Name"); }},
                                      {"Del+EqD+Acc", deleteFunctions}};
constexpr GlAction deleteSpectra[] = {{"Del+EqS+Nam+Fil", [](GlActionText) { return listSpectra("Name"); }},
                                      {"Del+EqS+Acc", deleteFunctions}};

} // namespace

GlCbkStatus EFCEQD(GlActionText action) { return GlAnswer("EFCEQD", createDamping, action); }
GlCbkStatus EFCEQS(GlActionText action) { return GlAnswer("EFCEQS", createSpectrum, action); }
GlCbkStatus EFAEQD(GlActionText action) { return GlAnswer("EFAEQD", assignDamping, action); }
GlCbkStatus EFAEQS(GlActionText action) { return GlAnswer("EFAEQS", assignSpectrum, action); }
GlCbkStatus EFDLQD(GlActionText action) { return GlAnswer("EFDLQD", deleteDamping, action); }
GlCbkStatus EFDLQS(GlActionText action) { return GlAnswer("EFDLQS", deleteSpectra, action); }
