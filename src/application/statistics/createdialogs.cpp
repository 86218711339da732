/*
 * Prepares the dialogs that create wave spectra, response variables and responses, and passes
 * their answers on. The environment sends an action text to createSeaOrResponse, which looks it up
 * in one table: routines for an opening dialog fill in defaults and grey or hide what the database
 * has no data for, routines for a name refuse one that is taken, and the rest create the item.
 * Wave spectra, points and scatter diagrams are looked up in the settings directory, response
 * variables in the current one, so the scope around each lookup matters.
 */
#include "application/statistics/createdialogs.h"

#include "application/data/tables.h"
#include "application/statistics/responsespectra.h"
#include "application/statistics/responsevariables.h"
#include "application/statistics/shorttermresponses.h"
#include "application/statistics/wavespectra.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

// ---- Names that are in use ----------------------------------------------------------------------------------------

GlCbkStatus refuseName(std::string_view text, std::string_view name) {
  // The refusal is a warning together with GlCbkStop; callers return this result directly.
  message(Severity::warning, text, name);
  XSNTRY(1);
  return GlCbkStop;
}

// Looks in the current directory, so the same variable name may be used in another data set.
GlCbkStatus checkVariableName(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  if (!EFEXST(TRC::NAM, "", name.value)) return GlCbkDone;
  return refuseName("Response variable $$$$$$$$ already exists", name.value);
}

GlCbkStatus checkSpectrumName(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  // Spectra are kept with the common data, so a name taken there is refused whichever data set is
  // current. The scope lasts until the function returns.
  DirectoryScope common(settingsDirectory());
  if (!EFEXST(FUN::NAM, "", name.value)) return GlCbkDone;
  return refuseName("The name $$$$$$$$ is already in use", name.value);
}

// ---- Dialogs as they open -----------------------------------------------------------------------------------------

GlCbkStatus setUpVariable(GlActionText) {
  // Asked before the scope below opens, because response variables belong to the current data set.
  const bool variables = EFEXST(TRC::NAM), motions = EFEXST(TRC::NAM, "RIGID-MOTION");
  bool points = false;
  {
    DirectoryScope common(settingsDirectory());
    points = EFEXST(SPP::NAM);
  }
  // A combined motion needs both a point and the rigid motions; either one alone leaves its button
  // greyed and its fields hidden.
  const bool combined = points && motions;
  constexpr int valid = -1, greyed = 1, hidden = 0;
  // A choice that cannot be used stays visible but grey, while a field belonging to it disappears.
  const auto button = [](bool usable) { return usable ? valid : greyed; };
  const auto item = [](bool usable) { return usable ? valid : hidden; };
  // The dialog opens on the first type that can be used. With points and motions that is Combined
  // Motion, with other variables only it is General Combination, and with an empty database User
  // Specified, which needs no existing data.
  if (GlPut({XSPALT("RType", combined    ? "Combined Motion"
                             : variables ? "General Combination"
                                         : "User Specified"),
             XSPVAL("CombMot", button(combined)), XSPVAL("FirstDer", button(variables)),
             XSPVAL("GenComb", button(variables)), XSPVAL("SecondDer", button(variables)),
             XSPVAL("PoiNam", item(combined)), XSPVAL("ResNam", item(combined)), XSPALT("MType", "Displacement"),
             XSPALT("RelAbs", "Absolute"), XSPALT("RMode", "Z"), XSPALT("AMode", "Z"),
             XSPVAL("FirNam", item(variables)), XSPVAL("GResp", item(variables)), XSPVAL("Fact", item(variables)),
             XSPVAL("SecNam", item(variables)), XSPUND("UDir"), XSPUND("UFreq"), XSPUND("Real"), XSPUND("Imag")}) !=
      GlCbkDone)
    return GlCbkStop;
  // These fields are cleared only when they are shown, so they are not touched in a dialog that
  // hides them.
  if (combined && XSPUND("ResNam") != XsStatus::ok) return GlCbkStop;
  return variables ? GlPut({XSPUND("GResp"), XSPUND("Fact")}) : GlCbkDone;
}

GlCbkStatus setUpSpectrum(GlActionText) {
  struct Default {
    std::string_view ident;
    float value;
  };
  constexpr Default defaults[] = {
      {"GFL", 5.0f},    {"GFN", 4.0f},     {"GSDL", 5.0f},    {"GSDN", 4.0f},   {"GSL", 5.0f},     {"GSN", 4.0f},
      {"JFHGam", 3.3f}, {"JFHSiA", 0.07f}, {"JFHSiB", 0.09f}, {"JFAGam", 3.3f}, {"JFASiA", 0.07f}, {"JFASiB", 0.09f},
      {"JSHGam", 3.3f}, {"JSHSiA", 0.07f}, {"JSHSiB", 0.09f}, {"JSAGam", 3.3f}, {"JSASiA", 0.07f}, {"JSASiB", 0.09f},
  };
  constexpr Default forDiagrams[] = {{"JSDGam", 3.3f}, {"JSDSiA", 0.07f}, {"JSDSiB", 0.09f}};
  // Stops at the first value the dialog does not accept, which makes the whole set-up answer
  // GlCbkStop.
  const auto put = [](std::span<const Default> values) {
    return std::ranges::all_of(values,
                               [](const Default& each) { return XSPREA(each.ident, each.value) == XsStatus::ok; });
  };
  if (GlPut({XSPALT("SpcTyp", "Pierson Moskowitz"), XSPALT("FHsAl", "Hs Tz"), XSPALT("SHsAl", "Hs Tz")}) !=
          GlCbkDone ||
      !put(defaults))
    return GlCbkStop;
  for (std::string_view range : {"GSFR", "JSFR", "PSFR", "TSFR", "ISFR"})
    if (XSPALT(range, "Single") != XsStatus::ok) return GlCbkStop;
  {
    // The fields for diagrams get their defaults only if a scatter diagram exists. The scope ends
    // before the last fields are cleared.
    DirectoryScope common(settingsDirectory());
    if (EFEXST(WST::NAM, "SCATTER") && !put(forDiagrams)) return GlCbkStop;
  }
  return GlPut({XSPUND("Freq"), XSPUND("Dens"), XSPUND("Head"), XSPUND("Freq-2D"), XSPUND("Dens-2D")});
}

// Texts ending in Upd come when a dialog opens, Nam+Acc when its name is entered, and Acc when the
// dialog is accepted. A new dialog needs at least its Acc entry here to have an effect.
constexpr GlAction actions[] = {
    {"Cre+WSP+Upd", setUpSpectrum},
    {"Cre+WSP+Nam+Acc", checkSpectrumName},
    {"Cre+WSP+Acc", createWaveSpectrum},

    {"Cre+RVa+Upd", setUpVariable},
    {"Cre+RVa+Nam+Acc", checkVariableName},
    {"Cre+RVa+Acc", CRERVA},

    {"Cre+RSp+Upd",
     [](GlActionText) {
       return GlPut({XSPUND("ResNam"), XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RSp+Acc", CRERSP},

    {"Cre+RCS+Upd",
     [](GlActionText) {
       // CRERSP serves this dialog and the one above; this one has no ResNam to clear, so the
       // routine must tell them apart by the action text or the fields.
       return GlPut({XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RCS+Acc", CRERSP},

    {"Cre+STR+Upd",
     [](GlActionText) {
       // No wave spectrum is cleared here, unlike in the two dialogs above.
       return GlPut({XSPUND("ResNam"), XSPUND("WavDir"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+STR+Acc", CRESTR},
};

} // namespace

GlCbkStatus createSeaOrResponse(GlActionText action) { return GlAnswer("PCCREF", actions, action); }
