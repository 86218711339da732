// spreading_commands.cpp
//
// Wave spreading functions: create, change, delete. A function is a row of FUN with the power of the cosine, or with
// the directions (relative to the main direction, in radians) and weights that the user typed.

#include "envfatigue/commands.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr int mostPoints = 360;
constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;
constexpr std::string_view cosinePower = "Cosine Power";
constexpr std::string_view userDefined = "User Defined";

GlCbkStatus setUpDialog(GlActionText) {
  return GlPut({XSPALT("Type", cosinePower), XSPINT("Power", 2), XSPUND("Descr"), XSPUND("Dir"), XSPUND("Weight")});
}

GlCbkStatus showFunction(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  if (!db::find(FUN::NAM, name.value)) {
    message(Severity::warning, "Wave spreading function $$$$$$$$ does not exist", name.value);
    return GlCbkStop;
  }
  const FunctionControl function = *EFFUCD(name.value);
  if (function.type == "WAV-SPR-COS")
    return GlPut({XSPTXT("Descr", function.texts[0]), XSPALT("Type", cosinePower),
                  XSPINT("Power", static_cast<int>(std::lround(function.parameter(1)))), XSPUND("Dir"),
                  XSPUND("Weight")});
  if (function.type == "WAV-SPR-USER") {
    FunctionPoints points = *EFFNXY(name.value);
    for (float& direction : points.abscissae) direction /= radiansPerDegree;
    return GlPut({XSPTXT("Descr", function.texts[0]), XSPALT("Type", userDefined), XSPUND("Power"),
                  XSPRVC("Dir", points.abscissae), XSPRVC("Weight", points.ordinates)});
  }
  tellFunctionExists(name.value);
  return GlCbkStop;
}

GlCbkStatus checkNewName(GlActionText) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  if (!db::find(FUN::NAM, name.value)) return GlCbkDone;
  tellFunctionExists(name.value);
  return GlCbkStop;
}

GlCbkStatus storeFunction(GlActionText action) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = XSGTXT("Descr", functionDescriptionWidth);
  const auto type = XSGALT("Type");
  if (!name || (!description && !description.missing()) || !type) return GlCbkStop;
  const int kind = KEYFND(type.value, {cosinePower, userDefined});
  if (kind != 1 && kind != 2) return GlCbkStop;

  FunctionControl function{.type = "", .texts = {description.value, "Wave direction", "Density"}, .parameters = {}};
  std::vector<float> directions, weights;
  if (kind == 1) {
    const auto power = XSGINT("Power");
    if (!power) return GlCbkStop;
    function.type = "WAV-SPR-COS";
    function.parameters = {static_cast<float>(power.value)};
  } else {
    const auto typedDirections = XSGRVC("Dir", mostPoints), typedWeights = XSGRVC("Weight", mostPoints);
    if ((!typedDirections && !typedDirections.missing()) || (!typedWeights && !typedWeights.missing()))
      return GlCbkStop;
    directions = typedDirections.value;
    weights = typedWeights.value;
    const std::size_t count = std::min(directions.size(), weights.size());
    if (count == 0) {
      message(Severity::warning, "No wave directions specified\nThe wave spreading function is not stored");
      return GlCbkStop;
    }
    directions.resize(count);
    weights.resize(count);
    EFSRXY(Order::ascending, directions, weights);
    for (float& direction : directions) direction *= radiansPerDegree;
    function.type = "WAV-SPR-USER";
    function.parameters = {static_cast<float>(count)};
  }

  const bool exists = bool(db::find(FUN::NAM, name.value));
  const bool create = action.starts_with("Cre");
  if (create && exists) tellFunctionExists(name.value);
  if (create == exists) return GlCbkStop;
  if (!EFFUCD(name.value, function)) return GlCbkStop;
  if (kind == 2) EFFNXA(name.value, directions, weights);
  return GlCbkDone;
}

// The dialog asks for its list again after a deletion; when that emptied it, nothing need be said.
bool deleted = false;

GlCbkStatus deleteFunctions(GlActionText) {
  const auto names = XSGTVC("Name", mostListedNames, functionNameWidth);
  if (!names) return GlCbkStop;
  for (const std::string& name : names.value)
    if (const db::Row row = db::find(FUN::NAM, name)) FUN::table.erase(row);
  deleted = true;
  return GlCbkDone;
}

GlCbkStatus listForDeletion(GlActionText) {
  const std::vector<std::string> names = EFFLNA(FUN::NAM, "WAV-SPR");
  if (!names.empty()) return putNames("Name", names);
  XSPUND("Name");
  if (std::exchange(deleted, false)) return GlCbkDone;
  message(Severity::note, "No wave spreading function exist, thus none can be deleted.");
  return GlCbkStop;
}

GlCbkStatus listFunctions(GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "WAV-SPR")); }

constexpr GlAction createActions[] = {
    {"Cre+WSF+Upd", setUpDialog},      {"Cha+WSF+Upd", setUpDialog},      {"Cha+WSF+Nam+Fil", listFunctions},
    {"Cha+WSF+Nam+Upd", showFunction}, {"Cre+WSF+Nam+Acc", checkNewName}, {"Cre+WSF+Acc", storeFunction},
    {"Cha+WSF+Acc", storeFunction},
};
constexpr GlAction deleteActions[] = {
    {"Del+Spr+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Del+Spr+Nam+Fil", listForDeletion},
    {"Del+Spr+Acc", deleteFunctions},
};

} // namespace

GlCbkStatus EFCWSF(GlActionText action) { return GlAnswer("EFCWSF", createActions, action); }
GlCbkStatus EFDLSP(GlActionText action) { return GlAnswer("EFDLSP", deleteActions, action); }
