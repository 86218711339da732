// define.cpp
//
// The Define dialogs: each shows settings when it opens, and stores them when it is accepted.
//
//     DEFINE FREQUENCY-RANGE 0.1 3.0

#include "application/commands/commands.h"
#include "application/commands/set.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/spectrumtypes.h"
#include "database/directory.h"
#include "database/settings.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

namespace {

// ---- Single values: an item of a dialog, and its setting ----------------------------------------------------------

constexpr std::string_view bodies[] = {"Single", "All"};
// Define Presentation offers these texts for its AbsAxi item; the table below ties them to the
// setting ABSCISSA AXIS.
constexpr std::string_view abscissae[] = {"Angular Frequency", "Period", "Wave Length", "Encounter Frequency",
                                          "Ordinary Frequency"};
constexpr std::string_view ordinates[] = {"Amplitude", "Phase Amplitude", "Real Imaginary"};
constexpr std::string_view angles[] = {"Radians", "Degrees"};
// One set of texts serves three settings: what is held fixed, and the abscissa for a fixed sum and
// for a fixed difference. The second order graph in display.cpp reads all three back as integers.
constexpr std::string_view secondOrder[] = {"First Direction", "Second Direction", "Difference", "Sum"};

constexpr auto real = SettingItem::Kind::real;
constexpr auto choice = SettingItem::Kind::choice;

// Each row names the dialog item, then the setting behind it. The same table drives opening and
// accepting, so a new row is both shown and stored.
constexpr SettingItem constants[] = {
    {"Grav", "GRAVITY", real},       {"Dens", "WATER DENSITY", real}, {"HsTol", "TOLERANCE HS", real},
    {"TzTol", "TOLERANCE TZ", real}, {"FrTol", "TOLERANCE FR", real},
};
constexpr SettingItem presentation[] = {
    {"SimBod", "BODY ON PLOT", choice, bodies},
    {"AbsAxi", "ABSCISSA AXIS", choice, abscissae},
    {"OrdVal", "ORDINATE VALUES", choice, ordinates},
    {"OrdUni", "ORDINATE UNITS", choice, angles},
    {"SOFixed", "SECOND ORDER FIXED", choice, secondOrder},
    {"SOSumX", "SECOND ORDER SUMX", choice, secondOrder},
    {"SODifX", "SECOND ORDER DIFX", choice, secondOrder},
    {"ConLow", "RVAR CONTOUR LOW", real},
    {"ConHigh", "RVAR CONTOUR HIGH", real},
    {"ConStep", "RVAR CONTOUR STEP", real},
};
constexpr SettingItem orientation[] = {{"StrOri", "STRUCT ORIENT", real}};

// Takes a span so that tables of different lengths can share it. A failure becomes GlCbkStop, as
// in store below.
GlCbkStatus show(std::span<const SettingItem> items) { return showSettings(items) ? GlCbkDone : GlCbkStop; }
GlCbkStatus store(std::span<const SettingItem> items) { return storeSettings(items) ? GlCbkDone : GlCbkStop; }

GlCbkStatus storeConstants(GlActionText) {
  // Must be read before the store, which overwrites it: tellFormsOfOtherUnit needs the gravity
  // that held until now.
  const float gravity = DAGERC("GRAVITY");
  const GlCbkStatus status = store(constants);
  tellFormsOfOtherUnit(gravity);
  return status;
}

// Stores the choices, then hands the two state names to XSSSTA and XSCSTA in opposite roles. With
// "All", XSSSTA gets MBody and XSCSTA gets SBody; with "Single" it is the other way round.
GlCbkStatus storePresentation(GlActionText) {
  const GlCbkStatus status = store(presentation);
  const bool all = XSGALT("SimBod").value == "All";
  XSSSTA(all ? "MBody" : "SBody");
  XSCSTA(all ? "SBody" : "MBody");
  return status;
}

// ---- Frequencies: each data set has its own -----------------------------------------------------------------------

GlCbkStatus showRange(GlActionText) {
  // The range is kept under the directory number of the current data set, so selecting another
  // data set shows another range.
  const int place = DSCDIR().directory;
  // The items are put one after the other: if Low fails, Upp is not touched and the callback
  // stops.
  const XsStatus lower = XSPREA("Low", DAGERA("LOWER FREQ", place, 1).first());
  return lower == XsStatus::ok ? GlPut(XSPREA("Upp", DAGERA("UPPER FREQ", place, 1).first())) : GlCbkStop;
}

GlCbkStatus storeRange(GlActionText) {
  const auto lower = XSGREA("Low"), upper = XSGREA("Upp");
  // Nothing has been written yet at this point or at the next check, so a refused range leaves the
  // stored one whole.
  if (!lower || !upper) return GlCbkStop;
  // Equal limits are refused too: 0.1 to 3.0 passes, 0.1 to 0.1 does not.
  if (lower.value >= upper.value) return GlRefuse("The lower frequency must be below the upper one");
  const int place = DSCDIR().directory;
  // Has to be worked out before the two writes, since afterwards the stored limits would equal the
  // typed ones. The comparison is exact, without a tolerance.
  const bool isSame =
      DAGERA("LOWER FREQ", place, 1).first() == lower.value && DAGERA("UPPER FREQ", place, 1).first() == upper.value;
  DAPURA("LOWER FREQ", std::span(&lower.value, 1), place);
  DAPURA("UPPER FREQ", std::span(&upper.value, 1), place);
  // Accepting an unchanged range tells nothing, so earlier results are only told of a real change.
  if (!isSame) tellEarlierResults({Ingredient::frequencyRange, ""});
  return GlCbkDone;
}

// ---- Five values of a matrix; those that are not used are 0 -------------------------------------------------------

constexpr int mostLevels = 5;

// Cuts the list at its first 0: {10, 100, 0, 0, 0} gives {10, 100}. Values behind a 0 would go as
// well, and a list without any 0 stays whole, because find then returns the end and nothing is
// erased.
template <class T>
std::vector<T> used(std::vector<T> values) {
  values.erase(std::ranges::find(values, T(0)), values.end());
  return values;
}

// Brings a typed list to the fixed length that is stored, the counterpart of used. Two values are
// filled up with three zeros; of seven, the first five are kept, after the warning.
template <class T>
std::vector<T> fiveValues(const XsValue<std::vector<T>>& typed, std::string_view warning) {
  if (!typed || typed.value.size() > mostLevels)
    message(Severity::warning, std::string(warning) + "\nAt most 5 in all: ( ONLY ... ) replaces those that exist");
  std::vector<T> values = typed.value;
  // Both pads and cuts. The new elements are value-initialised, so they are the 0 that used looks
  // for.
  values.resize(mostLevels);
  return values;
}

GlCbkStatus showProbabilities(GlActionText) {
  const std::vector<int> levels = used(DAGEIA("L_T_PROBABILITY").values);
  // With no level in use the item is left undefined instead of being given an empty vector.
  return GlPut(levels.empty() ? XSPUND("Prob") : XSPIVC("Prob", levels));
}

GlCbkStatus storeProbabilities(GlActionText) {
  DAPUIA("L_T_PROBABILITY", fiveValues(XSGIVC("Prob"), "The user may only define 5 probability levels which\n"
                                                       "will be used in calculation of long term probabilities"));
  return GlCbkDone;
}

GlCbkStatus showPeriods(GlActionText) {
  const std::vector<float> periods = used(DAGERA("RETURN PERIOD").values);
  return GlPut(periods.empty() ? XSPUND("Period") : XSPRVC("Period", periods));
}

GlCbkStatus storePeriods(GlActionText) {
  DAPURA("RETURN PERIOD", fiveValues(XSGRVC("Period"), "The user may only define 5 return periods which\n"
                                                       "will be used in the print of long term probabilities"));
  return GlCbkDone;
}

// Any stored value other than 1 shows as off. seaDecidesSpeeds in display.cpp tests for 1 in the
// same way.
GlCbkStatus showSpeedReduction(GlActionText) { return GlPut(XSPLOG("SpRed", DAGEIA("SPEED_REDUCT").first() == 1)); }

GlCbkStatus storeSpeedReduction(GlActionText) {
  const auto on = XSGLOG("SpRed");
  if (!on) return GlCbkStop;
  // The setting is an integer array, so the logical value goes into a named int that the span can
  // point to.
  const int value = on.value ? 1 : 0;
  DAPUIA("SPEED_REDUCT", std::span(&value, 1));
  return GlCbkDone;
}

// "+Upd" entries fill a dialog and "+Acc" entries store it. The lambdas supply the table that show
// and store need, since an action passes only its text.
constexpr GlAction actions[] = {
    {"Def+Con+Upd", [](GlActionText) { return show(constants); }},
    {"Def+Con+Acc", storeConstants},
    {"Def+Frq+Upd", showRange},
    {"Def+Frq+Acc", storeRange},
    {"Def+LTP+Upd", showProbabilities},
    {"Def+LTP+Acc", storeProbabilities},
    {"Def+Pre+Upd", [](GlActionText) { return show(presentation); }},
    {"Def+Pre+Acc", storePresentation},
    {"Def+ReP+Upd", showPeriods},
    {"Def+ReP+Acc", storePeriods},
    {"Def+SpR+Upd", showSpeedReduction},
    {"Def+SpR+Acc", storeSpeedReduction},
    {"Def+SOr+Upd", [](GlActionText) { return show(orientation); }},
    {"Def+SOr+Acc", [](GlActionText) { return store(orientation); }},
};

} // namespace

GlCbkStatus PCDEFF(GlActionText action) { return GlAnswer("PCDEFF", actions, action); }
