// define.cpp
//
// The Define dialogs: each shows settings when it opens, and stores them when it is accepted.
//
//     DEFINE FREQUENCY-RANGE 0.1 3.0

#include "application/commands/commands.h"
#include "database/directory.h"
#include "database/settings.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <vector>

namespace {

using Texts = std::span<const std::string_view>;

// ---- Single values: an item of a dialog, and its setting ----------------------------------------------------------

constexpr std::string_view bodies[] = {"Single", "All"};
constexpr std::string_view abscissae[] = {"Angular Frequency", "Period", "Wave Length", "Encounter Frequency",
                                          "Ordinary Frequency"};
constexpr std::string_view ordinates[] = {"Amplitude", "Phase Amplitude", "Real Imaginary"};
constexpr std::string_view angles[] = {"Radians", "Degrees"};
constexpr std::string_view secondOrder[] = {"First Direction", "Second Direction", "Difference", "Sum"};

struct Item {
  std::string_view ident;
  std::string_view key;
  Texts alternatives = {}; // a choice is stored as its place, from 1; an item without alternatives is a real number
};
constexpr Item constants[] = {
    {"Grav", "GRAVITY"},       {"Dens", "WATER DENSITY"}, {"HsTol", "TOLERANCE HS"},
    {"TzTol", "TOLERANCE TZ"}, {"FrTol", "TOLERANCE FR"},
};
constexpr Item presentation[] = {
    {"SimBod", "BODY ON PLOT", bodies},
    {"AbsAxi", "ABSCISSA AXIS", abscissae},
    {"OrdVal", "ORDINATE VALUES", ordinates},
    {"OrdUni", "ORDINATE UNITS", angles},
    {"SOFixed", "SECOND ORDER FIXED", secondOrder},
    {"SOSumX", "SECOND ORDER SUMX", secondOrder},
    {"SODifX", "SECOND ORDER DIFX", secondOrder},
    {"ConLow", "RVAR CONTOUR LOW"},
    {"ConHigh", "RVAR CONTOUR HIGH"},
    {"ConStep", "RVAR CONTOUR STEP"},
};
constexpr Item orientation[] = {{"StrOri", "STRUCT ORIENT"}};

GlCbkStatus show(std::span<const Item> items) {
  for (const Item& item : items) {
    XsStatus status = XsStatus::ok;
    if (item.alternatives.empty()) {
      status = XSPREA(item.ident, DAGERC(item.key));
    } else {
      const auto place = static_cast<std::size_t>(DAGEIC(item.key)) - 1;
      status = XSPALT(item.ident, item.alternatives[std::min(place, item.alternatives.size() - 1)]);
    }
    if (status != XsStatus::ok) return GlCbkStop;
  }
  return GlCbkDone;
}

GlCbkStatus store(std::span<const Item> items) {
  for (const Item& item : items) {
    if (item.alternatives.empty()) {
      const auto value = XSGREA(item.ident);
      if (!value) return GlCbkStop;
      DACHRC(item.key, value.value);
    } else {
      const auto chosen = XSGALT(item.ident);
      const auto place = std::ranges::find(item.alternatives, chosen.value);
      if (!chosen || place == item.alternatives.end()) return GlCbkStop;
      DACHIC(item.key, static_cast<int>(place - item.alternatives.begin()) + 1);
    }
  }
  return GlCbkDone;
}

GlCbkStatus storePresentation(GlActionText) {
  const GlCbkStatus status = store(presentation);
  const bool all = XSGALT("SimBod").value == "All";
  XSSSTA(all ? "MBody" : "SBody");
  XSCSTA(all ? "SBody" : "MBody");
  return status;
}

// ---- Frequencies: each data set has its own -----------------------------------------------------------------------

GlCbkStatus showRange(GlActionText) {
  const int place = DSCDIR().directory;
  const XsStatus lower = XSPREA("Low", DAGERA("LOWER FREQ", place, 1).first());
  return lower == XsStatus::ok ? GlPut(XSPREA("Upp", DAGERA("UPPER FREQ", place, 1).first())) : GlCbkStop;
}

GlCbkStatus storeRange(GlActionText) {
  const auto lower = XSGREA("Low"), upper = XSGREA("Upp");
  if (!lower || !upper) return GlCbkStop;
  if (lower.value >= upper.value) return GlRefuse("The lower frequency must be below the upper one");
  const int place = DSCDIR().directory;
  DAPURA("LOWER FREQ", std::span(&lower.value, 1), place);
  DAPURA("UPPER FREQ", std::span(&upper.value, 1), place);
  return GlCbkDone;
}

// ---- Five values of a matrix; those that are not used are 0 -------------------------------------------------------

constexpr int mostLevels = 5;

template <class T>
std::vector<T> used(std::vector<T> values) {
  values.erase(std::ranges::find(values, T(0)), values.end());
  return values;
}

template <class T>
std::vector<T> fiveValues(const XsValue<std::vector<T>>& typed, std::string_view warning) {
  if (!typed) message(Severity::warning, warning);
  std::vector<T> values = typed.value;
  values.resize(mostLevels);
  return values;
}

GlCbkStatus showProbabilities(GlActionText) {
  const std::vector<int> levels = used(DAGEIA("L_T_PROBABILITY").values);
  return GlPut(levels.empty() ? XSPUND("Prob") : XSPIVC("Prob", levels));
}

GlCbkStatus storeProbabilities(GlActionText) {
  DAPUIA("L_T_PROBABILITY",
         fiveValues(XSGIVC("Prob", mostLevels), "The user may only define 5 probability levels which\n"
                                                "will be used in calculation of long term probabilities"));
  return GlCbkDone;
}

GlCbkStatus showPeriods(GlActionText) {
  const std::vector<float> periods = used(DAGERA("RETURN PERIOD").values);
  return GlPut(periods.empty() ? XSPUND("Period") : XSPRVC("Period", periods));
}

GlCbkStatus storePeriods(GlActionText) {
  DAPURA("RETURN PERIOD",
         fiveValues(XSGRVC("Period", mostLevels), "The user may only define 5 return periods which\n"
                                                  "will be used in the print of long term probabilities"));
  return GlCbkDone;
}

GlCbkStatus storeSpeedReduction(GlActionText) {
  const auto on = XSGLOG("SpRed");
  if (!on) return GlCbkStop;
  const int value = on.value ? 1 : 0;
  DAPUIA("SPEED_REDUCT", std::span(&value, 1));
  return GlCbkDone;
}

constexpr GlAction actions[] = {
    {"Def+Con+Upd", [](GlActionText) { return show(constants); }},
    {"Def+Con+Acc", [](GlActionText) { return store(constants); }},
    {"Def+Frq+Upd", showRange},
    {"Def+Frq+Acc", storeRange},
    {"Def+LTP+Upd", showProbabilities},
    {"Def+LTP+Acc", storeProbabilities},
    {"Def+Pre+Upd", [](GlActionText) { return show(presentation); }},
    {"Def+Pre+Acc", storePresentation},
    {"Def+ReP+Upd", showPeriods},
    {"Def+ReP+Acc", storePeriods},
    {"Def+SpR+Upd", [](GlActionText) { return GlCbkDone; }},
    {"Def+SpR+Acc", storeSpeedReduction},
    {"Def+SOr+Upd", [](GlActionText) { return show(orientation); }},
    {"Def+SOr+Acc", [](GlActionText) { return store(orientation); }},
};

} // namespace

GlCbkStatus PCDEFF(GlActionText action) { return GlAnswer("PCDEFF", actions, action); }
