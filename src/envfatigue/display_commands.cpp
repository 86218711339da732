// display_commands.cpp
//
// What the Display dialogs of the sea and of SN curves show, and the graphs that they draw.

#include "envfatigue/commands.h"
#include "envfatigue/functions.h"
#include "envfatigue/graphs.h"
#include "envfatigue/sn_curves.h"
#include "support/messages/messages.h"

namespace {

// Shared by the Upd entries of the spectra, SN curve and wave statistics dialogs, which all choose
// from "MName". Each starts without a choice, so that names from one table are not carried into
// another.
GlCbkStatus clearNames(GlActionText) { return GlPut(XSPUND("MName")); }

// One routine serves two dialogs, and the start of the action text tells them apart. EFFLNA takes
// the type as a beginning, so "EQU-SPC" brings EQU-SPC-ACC, EQU-SPC-DIS and EQU-SPC-VEL into one
// list.
GlCbkStatus listSpectra(GlActionText action) {
  return putNames("MName", EFFLNA(FUN::NAM, action.starts_with("Dis+WSP") ? "WAV-SPC" : "EQU-SPC"));
}

GlCbkStatus displaySpectra(GlActionText action) {
  const std::vector<std::string> names = XSGTVC("MName", XsNoLimit, functionNameWidth).value;
  if (names.empty()) return GlRefuse("No wave spectra are selected");
  return action.starts_with("Dis+WSP") ? EFDWSP(names) : EFGREQ(names);
}

// ---- Spreading functions ------------------------------------------------------------------------------------------

// The type of the function under "Name". None when it does not exist: line mode asks again.
std::optional<std::string> typeOfChosen(std::string& name) {
  // The name goes back through the parameter before the lookup, so the message below can quote it
  // and displaySpreading can draw it.
  const auto given = XSGTXT("Name", functionNameWidth);
  if (!given) return {};
  name = given.value;
  if (const db::Row row = db::find(FUN::NAM, name)) return row.get(FUN::TYP);
  MSGPUT("There is no Wave Spreading Function called");
  MSGAPP(1, name);
  GlRefuse();
  return {};
}

GlCbkStatus showSpacing(GlActionText action) {
  std::string name;
  // The type itself is not used here. The lookup makes sure that the function exists before a
  // spacing is offered for it.
  return typeOfChosen(name) ? offerSpacing(action) : GlCbkStop;
}

GlCbkStatus displaySpreading(GlActionText) {
  std::string name;
  const auto type = typeOfChosen(name);
  if (!type) return GlCbkStop;
  const auto spacing = XSGREA("Space");
  // Only a function of cosine power is drawn at spaced directions, so a missing spacing stops that
  // type alone. Other types are drawn without one.
  if (*type == "WAV-SPR-COS" && !spacing) return GlCbkStop;
  return EFGRSF(name, spacing.value);
}

// ---- SN curves ----------------------------------------------------------------------------------------------------

GlCbkStatus displayCurves(std::string_view ident) {
  const std::vector<std::string> names = XSGTVC(ident, XsNoLimit, snCurveNameWidth).value;
  return names.empty() ? GlRefuse("No SN curves are selected") : EFDISN(names);
}

// The list that holds the choice depends on the library, so its ident is asked for first. No
// library chosen means Stop, and nothing is drawn.
GlCbkStatus displayCurvesOfLibrary(GlActionText) {
  const auto ident = chosenLibrary();
  return ident ? displayCurves(*ident) : GlCbkStop;
}

// -------------------------------------------------------------------------------------------------------------------

GlCbkStatus tellNoStatistics(GlActionText) {
  message(Severity::info, "Sorry, display of wave statistics not programmed");
  return GlCbkDone;
}

// GlAnswer gets this table together with the action text. Handlers that serve more than one dialog
// receive the text too and look at how it starts, so renaming an entry means changing those tests
// as well.
constexpr GlAction actions[] = {
    {"Dis+WSP+Upd", clearNames},
    {"Dis+WSP+MNm+Fil", listSpectra},
    {"Dis+WSP+Acc", displaySpectra},

    {"Dis+WSF+Upd", offerSpacing},
    {"Dis+WSF+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "WAV-SPR")); }},
    {"Dis+WSF+Nam+Upd", showSpacing},
    {"Dis+WSF+Acc", displaySpreading},

    {"Dis+SNC+Upd", clearNames},
    {"Dis+SNC+MNm+Fil", [](GlActionText) { return putNames("MName", snCurveNames()); }},
    {"Dis+SNC+Acc", [](GlActionText) { return displayCurves("MName"); }},
    {"Dis+SNG+Upd", [](GlActionText) { return GlCbkDone; }},
    {"Dis+SNG+Acc", displayCurvesOfLibrary},

    {"Dis+WST+Upd", clearNames},
    {"Dis+WST+Nam+Fil", [](GlActionText) { return putNames("MName", EFFLNA(WST::NAM)); }},
    {"Dis+WST+Acc", tellNoStatistics},

    {"Dis+EqS+Upd", clearNames},
    {"Dis+EqS+MNm+Fil", listSpectra},
    {"Dis+EqS+Acc", displaySpectra},
};

// The kinds must agree with how the handlers read the items: "Name" with XSGTXT, "Space" with
// XSGREA, "MName" with XSGTVC. An item that a new display reads has to be added here, or repeating
// that display will not find it.
constexpr KeptItem items[] = {{"Name", KeptAs::text}, {"Space", KeptAs::real}, {"MName", KeptAs::texts}};

} // namespace

std::span<const KeptItem> seaDisplayItems() { return items; }

GlCbkStatus EFCDIS(GlActionText action) {
  const GlCbkStatus status = displayAnswer(GlAnswer("EFCDIS", actions, action));
  // Filling a list or updating a field can be Done as well, but only an accepted dialog is a
  // display worth repeating.
  if (status != GlCbkDone || !XSTEST("ACC", action)) return status;
  if (action == "Dis+SNG+Acc") {
    // Its curves are chosen from one of several lists. They are kept as if they came from the list of all.
    XSPTVC("MName", XSGTVC(*chosenLibrary()).value);
    // With the names under "MName", a repeat runs displayCurves("MName") and does not depend on
    // the library that was chosen.
    action = "Dis+SNC+Acc";
  }
  // This reads the items from the data buffer, so it has to follow the change of "MName" above.
  keepDisplay("MORVA", action, items);
  XSSFLG("AllowPlot");
  XSSFLG("Plot");
  return status;
}
