// create.cpp
//
// What the Create dialogs show when they open, and what is done when they are accepted; Change Long Term Response and
// Change Long Term Fatigue compute their results anew in the same way.

#include "application/commands/commands.h"
#include "application/data/names.h"
#include "application/data/tables.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/longtermfatigue.h"
#include "application/statistics/longtermresponses.h"
#include "application/statistics/responsespectra.h"
#include "application/statistics/responsevariables.h"
#include "application/statistics/shorttermresponses.h"
#include "application/statistics/wavespectra.h"
#include "application/statistics/workability.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "support/messages/messages.h"

#include <algorithm>

namespace {

// ---- Names that are in use ----------------------------------------------------------------------------------------

// Refuses a name as soon as it is typed; the dialog keeps its other values.
template <const db::Text& key, bool common>
GlCbkStatus checkName(std::string_view text) {
  // The key says which table is searched and common in which directory: the settings for what data
  // sets share, DSCDIR() for the rest. A wrong flag would search the wrong place and let a used
  // name through. Done means that the name is free; an item without a name stops without a
  // message.
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  DirectoryScope scope(common ? settingsDirectory() : DSCDIR());
  if (!EFEXST(key, "", name.value)) return GlCbkDone;
  message(Severity::warning, text, name.value);
  XSNTRY(1);
  return GlCbkStop;
}

// A function with a name, unlike the checks written as lambdas in the table below, because
// checkAndCreate takes it as well.
GlCbkStatus checkCurve(GlActionText) { return checkName<SPD::NAM, true>("Curve $$$$$$$$ already exists"); }
GlCbkStatus checkAnalysis(GlActionText) {
  return checkName<WAC::NAM, false>("Workability analysis named $$$$$$$$ already exists");
}

// A dialog that opens again still has the name of last time, which nobody typed: it is checked with the rest.
template <GlCbkStatus (*check)(GlActionText), GlCbkStatus (*create)(GlActionText)>
GlCbkStatus checkAndCreate(GlActionText action) {
  // create runs only after Done. Any other status goes back as it is, and the check has already
  // told the user why.
  const GlCbkStatus status = check(action);
  return status == GlCbkDone ? create(action) : status;
}

// ---- Dialogs as they open -----------------------------------------------------------------------------------------

// Items that begin empty. A matrix would keep the rows of the object that was made last, and the next one would get
// them, too.
GlCbkStatus undefine(std::initializer_list<std::string_view> idents) {
  // Stops at the first item that fails; those after it keep their values.
  return std::ranges::all_of(idents, [](std::string_view ident) { return XSPUND(ident) == XsStatus::ok; })
             ? GlCbkDone
             : GlCbkStop;
}

GlCbkStatus setUpVariable(GlActionText) {
  // A combined motion needs rigid motions, while the other combinations need just some variable;
  // hence two questions about the same table.
  const bool variables = EFEXST(TRC::NAM), motions = !RSLNAM(TRC::NAM, "RIGID-MOTION").empty();
  bool points = false;
  {
    // Points lie in the settings directory. The block ends the scope at once, so that the rest of
    // the dialog is set up in the directory of the data set.
    DirectoryScope common(settingsDirectory());
    points = EFEXST(SPP::NAM);
  }
  const bool combined = points && motions;
  // Choices that cannot be used stay visible but greyed, whereas the items that belong to them
  // disappear.
  const auto button = [](bool usable) { return usable ? GlValid : GlGreyed; };
  const auto item = [](bool usable) { return usable ? GlValid : GlHidden; };
  // The first type that the model allows is preselected. With variables but no specific points,
  // that is General Combination, with CombMot greyed and PoiNam hidden. An empty model leaves only
  // User Specified.
  if (GlPut({XSPALT("RType", combined    ? "Combined Motion"
                             : variables ? "General Combination"
                                         : "User Specified"),
             XSPVAL("CombMot", button(combined)), XSPVAL("FirstDer", button(variables)),
             XSPVAL("GenComb", button(variables)), XSPVAL("SecondDer", button(variables)),
             XSPVAL("PoiNam", item(combined)), XSPVAL("ResNam", item(combined)), XSPALT("MType", "Displacement"),
             XSPALT("RelAbs", "Absolute"), XSPALT("RMode", "Z"), XSPALT("AMode", "Z"),
             XSPVAL("FirNam", item(variables)), XSPVAL("GResp", item(variables)), XSPVAL("Fact", item(variables)),
             XSPVAL("SecNam", item(variables))}) != GlCbkDone)
    return GlCbkStop;
  // ResNam, GResp and Fact are emptied only where they are shown. The columns for typed values,
  // which need nothing from the model, are emptied each time.
  if (combined && XSPUND("ResNam") != XsStatus::ok) return GlCbkStop;
  if (variables && undefine({"GResp", "Fact"}) != GlCbkDone) return GlCbkStop;
  return undefine({"UDir", "UFreq", "Real", "Imag", "SFronu", "SUDir", "SUFreq", "SReal", "SImag"});
}

GlCbkStatus setUpSpectrum(GlActionText) {
  struct Default {
    std::string_view ident;
    float value;
  };
  // These are put anew each time the dialog opens, so values typed for the last spectrum do not
  // carry over to the next.
  constexpr Default defaults[] = {
      {"GFL", 5.0f},    {"GFN", 4.0f},     {"GSDL", 5.0f},    {"GSDN", 4.0f},   {"GSL", 5.0f},     {"GSN", 4.0f},
      {"JFHGam", 3.3f}, {"JFHSiA", 0.07f}, {"JFHSiB", 0.09f}, {"JFAGam", 3.3f}, {"JFASiA", 0.07f}, {"JFASiB", 0.09f},
      {"JSHGam", 3.3f}, {"JSHSiA", 0.07f}, {"JSHSiB", 0.09f}, {"JSAGam", 3.3f}, {"JSASiA", 0.07f}, {"JSASiB", 0.09f},
  };
  // Kept apart from the others because they are put only where a scatter diagram exists.
  constexpr Default forDiagrams[] = {{"JSDGam", 3.3f}, {"JSDSiA", 0.07f}, {"JSDSiB", 0.09f}};
  // Ends at the first value that is not taken, and then the whole set-up stops.
  const auto put = [](std::span<const Default> values) {
    return std::ranges::all_of(values,
                               [](const Default& each) { return XSPREA(each.ident, each.value) == XsStatus::ok; });
  };
  if (GlPut({XSPALT("SpcTyp", "Pierson Moskowitz"), XSPALT("FHsAl", "Hs Tz"), XSPALT("SHsAl", "Hs Tz")}) !=
          GlCbkDone ||
      !put(defaults))
    return GlCbkStop;
  // Each of these items has its own choice of range, and all of them begin with a single sea
  // state.
  for (std::string_view range : {"GSFR", "JSFR", "PSFR", "TSFR", "ISFR"})
    if (XSPALT(range, "Single") != XsStatus::ok) return GlCbkStop;
  {
    // Wave statistics are looked up in the settings directory; the scope ends before the columns
    // are emptied below.
    DirectoryScope common(settingsDirectory());
    if (EFEXST(WST::NAM, "SCATTER") && !put(forDiagrams)) return GlCbkStop;
  }
  return undefine({"Freq", "Dens", "Head", "Freq-2D", "Dens-2D"});
}

// ---- Specific points and speed-reduction curves -------------------------------------------------------------------

GlCbkStatus createPoint(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto point = readPoint();
  if (!name || !point || !RSSPPP(PointWriting::create, name.value, *point)) return GlCbkStop;
  // Comes last, so that a point that was not stored leaves earlier results as they are.
  // changePoint only tells about such results; here they are deleted.
  deleteEarlierResults(Ingredient::point, name.value);
  return GlCbkDone;
}

GlCbkStatus CRESPR(GlActionText) {
  constexpr int mostPoints = 10;
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  if (!name || !description) return GlCbkStop;
  // Reads the two columns together, with at most 10 points. No columns means that they could not
  // be used, and the curve is given up.
  const auto columns = readColumns<2>({"UHs", "UFro"}, mostPoints, "The curve is not stored");
  if (!columns) return GlCbkStop;
  const auto& [heights, froudeNumbers] = *columns;
  // Columns without a single row come through readColumns as a valid answer, so they are caught
  // here, before an empty curve could be stored.
  if (heights.empty()) {
    message(Severity::warning, "No values for a user specifed Speed-reduction\ncurve given. The curve is not stored");
    return GlCbkStop;
  }
  // The three texts are the description and the names of the two axes, in the order of the
  // columns: heights first, then the Froude numbers that belong to them.
  const SpeedCurve curve{{*description, "Significant wave height", "Froude number"}, heights, froudeNumbers};
  return RSSPDC(name.value, curve) ? GlCbkDone : GlCbkStop;
}

// ---- Results over a lifetime --------------------------------------------------------------------------------------

GlCbkStatus setUpFatigue(GlActionText) {
  // Serves Create and Change alike. Both compute fatigue from response variables, so without one
  // the dialog does not open; otherwise the variable and the direction must be chosen anew.
  if (EFEXST(TRC::NAM)) return undefine({"ResNam", "WavDi1"});
  message(Severity::warning, "No response variable exist.\nCannot create long term fatigue.");
  return GlCbkStop;
}

// In a dialog, Upd sets it up, Nam+Acc checks the name as soon as it is typed, and Acc creates the
// object. The entries that begin with Cha lead to the same functions as those with Cre, since such
// a change is a new computation.
constexpr GlAction actions[] = {
    {"Cre+WSP+Upd", setUpSpectrum},
    {"Cre+WSP+Nam+Acc",
     [](GlActionText) { return checkName<FUN::NAM, true>("The name $$$$$$$$ is already in use"); }},
    {"Cre+WSP+Acc", createWaveSpectrum},

    {"Cre+RVa+Upd", setUpVariable},
    {"Cre+RVa+Nam+Acc",
     [](GlActionText) { return checkName<TRC::NAM, false>("Response variable $$$$$$$$ already exists"); }},
    {"Cre+RVa+Acc", CRERVA},

    {"Cre+SPP+Nam+Acc",
     [](GlActionText) { return checkName<SPP::NAM, true>("Specific point $$$$$$$$ already exists"); }},
    {"Cre+SPP+Acc", createPoint},

    {"Cre+SPR+Upd",
     [](GlActionText) {
       // The name is not among the emptied items, so it may still be that of the last curve. That
       // is why the Acc entry goes through checkAndCreate.
       return undefine({"UHs", "UFro"});
     }},
    {"Cre+SPR+Nam+Acc", checkCurve},
    {"Cre+SPR+Acc", checkAndCreate<checkCurve, CRESPR>},

    {"Cre+RSp+Upd",
     [](GlActionText) {
       // The spreading starts as NONE, so that only the variable, the direction and the spectrum
       // have to be chosen.
       return GlPut({XSPUND("ResNam"), XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RSp+Acc", CRERSP},

    {"Cre+RCS+Upd",
     [](GlActionText) {
       // Unlike for a response spectrum, ResNam is not touched here. CRERSP accepts both dialogs
       // and gets a different action text from each.
       return GlPut({XSPUND("WavDir"), XSPUND("WavSpc"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+RCS+Acc", CRERSP},

    {"Cre+STR+Upd",
     [](GlActionText) {
       return GlPut({XSPUND("ResNam"), XSPUND("WavDir"), XSPTXT("WavSpr", "NONE")});
     }},
    {"Cre+STR+Acc", CRESTR},

    {"Cre+LTR*", CRELTR},
    {"Cha+LTR*", CRELTR},

    {"Cre+LTF+Upd", setUpFatigue},
    {"Cre+LTF+Acc", CRELTF},
    {"Cha+LTF+Upd", setUpFatigue},
    {"Cha+LTF+Acc", CRELTF},

    {"Cre+Wor+Upd",
     [](GlActionText) {
       // Here, too, the name stays from last time and is checked again on Acc.
       return undefine({"Resp", "Allow", "WavDir"});
     }},
    {"Cre+Wor+Nam+Acc", checkAnalysis},
    {"Cre+Wor+Acc", checkAndCreate<checkAnalysis, CREWOR>},
};

} // namespace

// Shared by createPoint and changePoint. It is all or nothing: a missing description or coordinate
// gives no point, so neither of them can store half of one. x, y and z become position[0], [1] and
// [2], the order in which choosePoint shows them again.
std::optional<SpecificPoint> readPoint() {
  const auto description = typedDescription();
  const auto x = XSGREA("XCoor"), y = XSGREA("YCoor"), z = XSGREA("ZCoor");
  if (!description || !x || !y || !z) return {};
  return SpecificPoint{*description, {x.value, y.value, z.value}};
}

GlCbkStatus PCCREF(GlActionText action) { return answerCommand("PCCREF", actions, action); }
