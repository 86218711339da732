#include "application/statistics/createdialogs.h"

#include "application/statistics/responsespectra.h"
#include "application/statistics/responsevariables.h"
#include "application/statistics/shorttermresponses.h"
#include "application/statistics/wavespectra.h"
#include "application/tables.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

constexpr int nameWidth = 8;
constexpr int mostNames = 10000;

bool ok(std::initializer_list<XsStatus> puts) {
  return std::ranges::all_of(puts, [](XsStatus status) { return status == XsStatus::ok; });
}

GlCbkStatus puts(std::initializer_list<XsStatus> each) { return ok(each) ? GlCbkDone : GlCbkStop; }

// ---- Names that are in use ----------------------------------------------------------------------------------------

GlCbkStatus refuseName(std::string_view text, std::string_view name) {
  message(Severity::warning, text, name);
  XSNTRY(1);
  return GlCbkStop;
}

GlCbkStatus checkVariableName(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  if (!name) return GlCbkStop;
  if (!EFEXST(TRC::NAM, "", name.value)) return GlCbkDone;
  return refuseName("Response variable $$$$$$$$ already exists", name.value);
}

GlCbkStatus checkSpectrumName(GlActionText) {
  const auto name = XSGTXT("Name", nameWidth);
  if (!name) return GlCbkStop;
  DirectoryScope common(settingsDirectory());
  if (!EFEXST(FUN::NAM, "", name.value)) return GlCbkDone;
  return refuseName("The name $$$$$$$$ is already in use", name.value);
}

// ---- Lists --------------------------------------------------------------------------------------------------------

struct NameList {
  std::string_view field; // of the action text: "Cre+RSp+RNm+Fil"
  std::string_view ident;
  const db::Text& key;
  std::string_view type;
  bool common; // in directory 1
  std::string_view empty;
};
const NameList lists[] = {
    {"+RNm+", "ResNam", TRC::NAM, "", false, "No response variables exist"},
    {"+R1N+", "Resp1", TRC::NAM, "", false, "No response variables exist"},
    {"+R2N+", "Resp2", TRC::NAM, "", false, "No response variables exist"},
    {"+Spc+", "WavSpc", FUN::NAM, "WAV-SPC", true, "No wave spectra exist"},
    {"+Spr+", "WavSpr", FUN::NAM, "WAV-SPR", true, ""},
    {"+PNm+", "PoiNam", SPP::NAM, "", true, "No specfic points exist"},
    {"+RCN+", "ResNam", TRC::NAM, "RIGID-MOTION", false, "No motion response variables exist"},
    {"+RFN+", "FirNam", TRC::NAM, "", false, "No response variables exist"},
    {"+RSN+", "SecNam", TRC::NAM, "", false, "No response variables exist"},
};

GlCbkStatus fillList(GlActionText action) {
  const auto list =
      std::ranges::find_if(lists, [&](const NameList& each) { return action.substr(7, 5) == each.field; });
  if (list == std::end(lists)) return GlIllegalAction("PCCREF", action);
  std::vector<std::string> names;
  {
    DirectoryScope scope(list->common ? settingsDirectory() : DSCDIR());
    names = EFFLNA(list->key, list->type, mostNames);
  }
  if (list->ident == "WavSpr") names.emplace_back("NONE");
  if (names.empty()) return GlRefuse(list->empty);
  return GlPut(XSPTVC(list->ident, names));
}

GlCbkStatus fillDirections(GlActionText) {
  DirectoryScope common(settingsDirectory());
  return GlPut(XSPRVC("WavDir", EFFWDA()));
}

// ---- Dialogs as they open -----------------------------------------------------------------------------------------

GlCbkStatus setUpVariable(GlActionText) {
  const bool variables = EFEXST(TRC::NAM), motions = EFEXST(TRC::NAM, "RIGID-MOTION");
  bool points = false;
  {
    DirectoryScope common(settingsDirectory());
    points = EFEXST(SPP::NAM);
  }
  const bool combined = points && motions;
  constexpr int valid = -1, greyed = 1, hidden = 0;
  const auto button = [](bool usable) { return usable ? valid : greyed; };
  const auto item = [](bool usable) { return usable ? valid : hidden; };
  if (!ok({XSPALT("RType", combined    ? "Combined Motion"
                           : variables ? "General Combination"
                                       : "User Specified"),
           XSPVAL("CombMot", button(combined)), XSPVAL("FirstDer", button(variables)),
           XSPVAL("GenComb", button(variables)), XSPVAL("SecondDer", button(variables)),
           XSPVAL("PoiNam", item(combined)), XSPVAL("ResNam", item(combined)), XSPALT("MType", "Displacement"),
           XSPALT("RelAbs", "Absolute"), XSPALT("RMode", "Z"), XSPALT("AMode", "Z"),
           XSPVAL("FirNam", item(variables)), XSPVAL("GResp", item(variables)), XSPVAL("Fact", item(variables)),
           XSPVAL("SecNam", item(variables)), XSPUND("UDir"), XSPUND("UFreq"), XSPUND("Real"), XSPUND("Imag")}))
    return GlCbkStop;
  if (combined && !ok({XSPUND("ResNam")})) return GlCbkStop;
  if (variables && !ok({XSPUND("GResp"), XSPUND("Fact")})) return GlCbkStop;
  return GlCbkDone;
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
  const auto put = [](std::span<const Default> values) {
    return std::ranges::all_of(values,
                               [](const Default& each) { return XSPREA(each.ident, each.value) == XsStatus::ok; });
  };
  if (!ok({XSPALT("SpcTyp", "Pierson Moskowitz"), XSPALT("FHsAl", "Hs Tz"), XSPALT("SHsAl", "Hs Tz")}) ||
      !put(defaults))
    return GlCbkStop;
  for (std::string_view range : {"GSFR", "JSFR", "PSFR", "TSFR", "ISFR"})
    if (XSPALT(range, "Single") != XsStatus::ok) return GlCbkStop;
  {
    DirectoryScope common(settingsDirectory());
    if (EFEXST(WST::NAM, "SCATTER") && !put(forDiagrams)) return GlCbkStop;
  }
  return puts({XSPUND("Freq"), XSPUND("Dens"), XSPUND("Head"), XSPUND("Freq-2D"), XSPUND("Dens-2D")});
}

constexpr GlAction actions[] = {
    {"Cre+WSP+Upd", setUpSpectrum},
    {"Cre+WSP+Nam+Acc", checkSpectrumName},
    {"Cre+WSP+Acc", createWaveSpectrum},

    {"Cre+RVa+Upd", setUpVariable},
    {"Cre+RVa+Nam+Acc", checkVariableName},
    {"Cre+RVa+Acc", CRERVA},

    {"Cre+RSp+Upd",
     [](GlActionText) {
       return puts({XSPUND("ResNam"), XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RSp+Dir+Fil", fillDirections},
    {"Cre+RSp+Acc", CRERSP},

    {"Cre+RCS+Upd",
     [](GlActionText) {
       return puts({XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RCS+Dir+Fil", fillDirections},
    {"Cre+RCS+Acc", CRERSP},

    {"Cre+STR+Upd",
     [](GlActionText) {
       return puts({XSPUND("ResNam"), XSPUND("WavDir"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+STR+Dir+Fil", fillDirections},
    {"Cre+STR+Acc", CRESTR},
};

} // namespace

GlCbkStatus createSeaOrResponse(GlActionText action) {
  const bool known = std::ranges::any_of(actions, [&](const GlAction& each) { return each.text == action; });
  if (!known && XSTEST("FIL", action)) return fillList(action);
  return GlAnswer("PCCREF", actions, action);
}
