// print_commands.cpp
//
// What the Print dialogs of the sea and of SN curves show, and what they print.

#include "database/settings.h"
#include "envfatigue/commands.h"
#include "envfatigue/functions.h"
#include "envfatigue/prints.h"
#include "envfatigue/sn_curves.h"
#include "environment/buffer/choices.h"
#include "support/messages/remarks.h"
#include "support/printing/print.h"

#include <algorithm>

namespace {

GlCbkStatus clearNames(GlActionText) { return GlPut(XSPUND("Name")); }

// ---- Wave spectra -------------------------------------------------------------------------------------------------

GlCbkStatus showSpectra(GlActionText) { return GlPut({XSPALT("Spec", "Spectrum Statistics"), XSPUND("MName")}); }

GlCbkStatus listSpectra(GlActionText action) {
  // Statistics take several names from MName, a dump takes one from SName. The action text tells
  // which of the two lists is being filled.
  return putNames(action == "Pri+WSP+MNm+Fil" ? "MName" : "SName", EFFLNA(FUN::NAM, "WAV-SPC"));
}

// The dialog offers directional spectra, too, but no table shows them.
bool isDirectional(const std::string& name, Severity severity) {
  // Only a name found among the directional spectra is held back. One that is in neither table
  // passes here and reaches the print routine.
  if (!db::find(DWC::NAM, name)) return false;
  remark(severity, "Wave spectrum $ is directional and cannot be printed", name);
  return true;
}

GlCbkStatus printSpectra(GlActionText) {
  constexpr Choice<bool> contents[] = {{"Spectrum Statistics", true}, {"Dump Spectrum", false}};
  const auto statistics = chosen("Spec", contents);
  if (!statistics) return GlCbkStop;
  if (!*statistics) {
    const auto name = XSGTXT("SName", functionNameWidth);
    if (!name) return GlRefuse("No wave spectra selected");
    // A directional spectrum is answered with the warning alone, and the callback still ends as
    // done.
    if (!isDirectional(name.value, Severity::warning)) EFPRFU(FunctionPrint::waveSpectrum, name.value);
    return GlCbkDone;
  }
  std::vector<std::string> names = XSGTVC("MName", XsNoLimit, functionNameWidth).value;
  if (names.empty()) return nothingToPrint("No wave spectra selected");
  // Settled once, before the names are gone through, so that every directional spectrum in the
  // list is told with the same severity.
  const Severity severity = GlLeftOut({"MName"});
  std::erase_if(names, [&](const std::string& name) { return isDirectional(name, severity); });
  EFPWSP(names);
  return GlCbkDone;
}

// ---- Spreading functions ------------------------------------------------------------------------------------------

GlCbkStatus showSpacing(GlActionText action) {
  const auto name = XSGTXT("Name", functionNameWidth);
  // Without a name, or with one for which no function is found, the callback stops before a
  // spacing is offered.
  return name && EFFUCD(name.value) ? offerSpacing(action) : GlCbkStop;
}

GlCbkStatus printSpreading(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  const auto function = EFFUCD(name.value);
  if (!function) return GlCbkStop;
  float spacing = 0;
  // Only this type reads the spacing from the dialog, and there it must be above zero. For the
  // others the field is not looked at, so whatever it holds cannot stop the print, and 0 is passed
  // on.
  if (function->type == "WAV-SPR-COS") {
    const auto typed = XSGREA("Space");
    if (!typed || typed.value <= 0) return GlCbkStop;
    spacing = typed.value;
  }
  EFPWSF(name.value, spacing);
  return GlCbkDone;
}

// ---- SN curves ----------------------------------------------------------------------------------------------------

GlCbkStatus printCurves(std::string_view ident) {
  // The caller says which field holds the names, so the plain dialog and the one that goes by
  // library share everything from here on.
  const std::vector<std::string> names = XSGTVC(ident, XsNoLimit, snCurveNameWidth).value;
  if (names.empty()) return nothingToPrint("No SN-curves selected");
  EFPRSN(names);
  // Looked up after the print and without influence on it: a single name that is not in the table
  // turns the status into a stop, although the whole list has already been handed over.
  const bool allExist =
      std::ranges::all_of(names, [](const std::string& name) { return bool(db::find(SNC::NAM, name)); });
  return allExist ? GlCbkDone : GlCbkStop;
}

GlCbkStatus printCurvesOfLibrary(GlActionText) {
  // The chosen library decides only which field is read. Without a choice nothing is printed, and
  // no remark is made here.
  const auto ident = chosenLibrary();
  return ident ? printCurves(*ident) : GlCbkStop;
}

// ---- Wave statistics ----------------------------------------------------------------------------------------------

GlCbkStatus printStatistics(GlActionText) {
  const std::vector<std::string> names = XSGTVC("Name", XsNoLimit, functionNameWidth).value;
  if (names.empty()) return nothingToPrint("No wave statistics selected");
  // The length belongs to the directory of the caller, while this callback runs in the settings
  // directory. It therefore relies on the directory that the wrapper noted on the way in; the
  // current one would be the wrong place to look.
  const float length = DAGERA("CHAR LENGTH", selectedDirectory().directory, 1).first(1);
  for (const std::string& name : names)
    if (!EFPWST(name, length)) break; // the reader stopped
  return GlCbkDone;
}

// ---- Earthquakes --------------------------------------------------------------------------------------------------

GlCbkStatus printEarthquakeFunctions(GlActionText) {
  const std::vector<std::string> names = XSGTVC("Name", XsNoLimit, functionNameWidth).value;
  if (names.empty()) return nothingToPrint("No earthquake spectra selected");
  for (const std::string& name : names) {
    const db::Row row = db::find(FUN::NAM, name);
    // The dialogs for spectra and for damping both end here, so the type in the row, not the
    // action, picks the print. The row is tested first because a missing one has no type to read;
    // such a name goes to the general print.
    if (row && row.get(FUN::TYP) == "EQU-DMP-CON")
      EFPEQD(name);
    else
      EFPRFU(FunctionPrint::other, name);
  }
  return GlCbkDone;
}

// For each kind of object, Upd prepares the dialog, Fil supplies the names of a list and Acc
// prints. A dialog with nothing to prepare still has its Upd entry, which just answers that it is
// done. A new kind of print needs its entries here, as this table is what EFCPRI searches.
constexpr GlAction actions[] = {
    {"Pri+WSP+Upd", showSpectra},
    {"Pri+WSP+MNm+Fil", listSpectra},
    {"Pri+WSP+SNm+Fil", listSpectra},
    {"Pri+WSP+Acc", printSpectra},

    {"Pri+WSF+Upd", offerSpacing},
    {"Pri+WSF+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "WAV-SPR")); }},
    {"Pri+WSF+Nam+Upd", showSpacing},
    {"Pri+WSF+Acc", printSpreading},

    {"Pri+SNC+Upd", clearNames},
    {"Pri+SNC+Nam+Fil", [](GlActionText) { return putNames("Name", snCurveNames()); }},
    {"Pri+SNC+Acc", [](GlActionText) { return printCurves("Name"); }},
    {"Pri+SNG+Upd", [](GlActionText) { return GlCbkDone; }},
    {"Pri+SNG+Acc", printCurvesOfLibrary},

    {"Pri+WST+Upd", clearNames},
    {"Pri+WST+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(WST::NAM)); }},
    {"Pri+WST+Acc", printStatistics},

    {"Pri+EqS+Upd", clearNames},
    {"Pri+EqS+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "EQU-SPC")); }},
    {"Pri+EqS+Acc", printEarthquakeFunctions},
    {"Pri+EqD+Upd", clearNames},
    {"Pri+EqD+Nam+Fil", [](GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "EQU-DMP")); }},
    {"Pri+EqD+Acc", printEarthquakeFunctions},
};

} // namespace

GlCbkStatus nothingToPrint(std::string_view text, int items) {
  return GlNothingSelected(text, items, noteNothingToPrint);
}

// Registered through the wrapper for the settings directory, so the lookups by name in the
// functions above need not change directory themselves.
GlCbkStatus EFCPRI(GlActionText action) { return GlAnswer("EFCPRI", actions, action); }
