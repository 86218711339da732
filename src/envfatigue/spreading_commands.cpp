// spreading_commands.cpp
//
// Wave spreading functions: create, change, delete. A function is a row of FUN with the power of the cosine, or with
// the directions (relative to the main direction, in radians) and weights that the user typed.

#include "base/numbers.h"
#include "database/settings.h"
#include "envfatigue/changes.h"
#include "envfatigue/commands.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spreading.h"
#include "environment/actions.h"
#include "environment/buffer/choices.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <utility>

namespace {

// The dialog shows degrees, the database holds radians: showFunction divides by this factor,
// storeFunction multiplies.
constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;
constexpr std::string_view cosinePower = "Cosine Power";
constexpr std::string_view userDefined = "User Defined";
constexpr Choice<bool> types[] = {{cosinePower, true}, {userDefined, false}};

// Proposes a cosine squared and empties the fields that only a typed function uses.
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
  // The row was found just above, so there is a value to take.
  const FunctionControl function = *EFFUCD(name.value);
  if (function.type == "WAV-SPR-COS")
    return GlPut({XSPTXT("Descr", function.texts[0]), XSPALT("Type", cosinePower),
                  XSPINT("Power", static_cast<int>(std::lround(function.parameter(1)))), XSPUND("Dir"),
                  XSPUND("Weight")});
  // Fields of the other type are emptied, so that nothing from the function shown before stays in
  // the dialog.
  if (function.type == "WAV-SPR-USER") {
    FunctionPoints points = *EFFNXY(name.value);
    for (float& direction : points.abscissae) direction /= radiansPerDegree;
    return GlPut({XSPTXT("Descr", function.texts[0]), XSPALT("Type", userDefined), XSPUND("Power"),
                  XSPRVC("Dir", points.abscissae), XSPRVC("Weight", points.ordinates)});
  }
  // The name belongs to a function of another kind, since FUN also holds wave spectra and more; it
  // cannot be shown as a spreading function.
  tellFunctionExists(name.value);
  XSNTRY(1);
  return GlCbkStop;
}

// A direction that was typed several times has the last of its weights.
void keepLastWeights(std::string_view name, std::vector<float>& directions, std::vector<float>& weights) {
  // In degrees, so this has to run before the directions are turned into radians.
  const float tolerance = DAGERC("TOLER DIR DEG");
  // Each entry is compared with the later ones only. Directions 0, 30, 0 with weights 1, 2, 3
  // become 30, 0 with 2, 3. After an erasure i stays, because the next entry has moved into its
  // place.
  for (std::size_t i = 0; i < directions.size();) {
    const auto isSame = [&](float later) { return std::abs(later - directions[i]) <= tolerance; };
    const auto place = static_cast<std::ptrdiff_t>(i);
    if (std::none_of(directions.begin() + place + 1, directions.end(), isSame)) {
      i++;
      continue;
    }
    remark(Severity::note, std::string(name) + " has several weights for one direction and keeps the last one: $",
           RealToText(directions[i]) + " degrees");
    // Both arrays lose the same place, which keeps every weight beside its direction.
    directions.erase(directions.begin() + place);
    weights.erase(weights.begin() + place);
  }
}

// Serves both creating and changing. All input is read and checked before the database is touched,
// so a refused function leaves the stored one as it was.
GlCbkStatus storeFunction(GlActionText action) {
  const auto name = XSGTXT("Name", functionNameWidth);
  const auto description = typedDescription();
  const auto isCosine = chosen("Type", types);
  if (!name || !description || !isCosine) return GlCbkStop;

  // The texts are the description and the labels of the abscissa and the ordinate.
  FunctionControl function{.type = "", .texts = {*description, "Wave direction", "Density"}, .parameters = {}};
  std::vector<float> directions, weights;
  if (*isCosine) {
    const auto power = XSGINT("Power");
    if (!power) return GlCbkStop;
    function.type = "WAV-SPR-COS";
    // The single parameter of a cosine function is its power, which showFunction rounds back to an
    // integer.
    function.parameters = {static_cast<float>(power.value)};
  } else {
    constexpr std::string_view notStored = "The wave spreading function is not stored";
    auto columns = readColumns<2>({"Dir", "Weight"}, mostFrequencies, notStored);
    if (!columns) return GlCbkStop;
    directions = std::move((*columns)[0]);
    weights = std::move((*columns)[1]);
    if (directions.empty()) {
      message(Severity::warning, "No wave directions specified\n" + std::string(notStored));
      return GlCbkStop;
    }
    // Only the first negative weight is reported. The table then opens again with a command text
    // that pairs the entry with its positive value: for -0.2 at 30 degrees it holds 30 -0.2 and 30
    // 0.2.
    if (const auto negative = std::ranges::find_if(weights, [](float weight) { return weight < 0; });
        negative != weights.end()) {
      message(Severity::warning, "The weight of a wave direction is less than 0\n" + std::string(notStored));
      const std::string direction = generalText(directions[static_cast<std::size_t>(negative - weights.begin())], 7);
      return GlReopenTable("( OVERWRITE " + direction + " " + generalText(*negative, 7) + " " + direction + " " +
                           generalText(-*negative, 7) + " )");
    }
    // Comes before sorting, because the last weight is meant in the order of typing.
    keepLastWeights(name.value, directions, weights);
    EFSRXY(Order::ascending, directions, weights);
    // Only a warning: such a function is still stored.
    if (std::ranges::all_of(weights, [](float weight) { return weight == 0; })) tellNoWeights(name.value);
    for (float& direction : directions) direction *= radiansPerDegree;
    function.type = "WAV-SPR-USER";
    // For a typed function the parameter is the number of directions.
    function.parameters = {static_cast<float>(directions.size())};
  }

  const bool create = action.starts_with("Cre");
  // Creating needs a free name, changing an existing one.
  if (create ? tellFunctionExists(name.value) : !db::find(FUN::NAM, name.value)) return GlCbkStop;
  // The old row and its points must be read before the new ones overwrite them, or the comparison
  // would find no difference.
  const auto before = create ? std::nullopt : EFFUCD(name.value);
  const FunctionPoints points = EFFNXY(name.value).value_or(FunctionPoints());
  // The description is left out: a new text alone is stored, but not told as a change. When
  // creating there is no earlier function, so a change is told. Points count only for a typed
  // function, whose directions are in radians by now, as stored.
  const bool isSame = before && before->type == function.type && before->parameters == function.parameters &&
                      (*isCosine || (points.abscissae == directions && points.ordinates == weights));
  if (!EFFUCD(name.value, function)) return GlCbkStop;
  if (!isSame) tellChanged({Ingredient::spreading, name.value});
  // A cosine function has no points to store.
  if (*isCosine) return GlCbkDone;
  EFFNXA(name.value, directions, weights);
  // The weights are stored as typed and not scaled to 1, so the user is told what they add up to.
  message(Severity::info, "Total weight of wave spreading function $$$$$$$$ is: $$$$$$G$$$", name.value,
          std::accumulate(weights.begin(), weights.end(), 0.0));
  return GlCbkDone;
}

// Both stored types, WAV-SPR-COS and WAV-SPR-USER, begin with this text.
GlCbkStatus listFunctions(GlActionText) { return putNames("Name", EFFLNA(FUN::NAM, "WAV-SPR")); }

// Creating and changing share the set-up and the storing; storeFunction tells them apart by the
// start of the action. Only changing lists the names and shows what is stored, and only creating
// checks a new name as it is typed.
constexpr GlAction createActions[] = {
    {"Cre+WSF+Upd", setUpDialog},      {"Cha+WSF+Upd", setUpDialog},          {"Cha+WSF+Nam+Fil", listFunctions},
    {"Cha+WSF+Nam+Upd", showFunction}, {"Cre+WSF+Nam+Acc", checkNewFunction}, {"Cre+WSF+Acc", storeFunction},
    {"Cha+WSF+Acc", storeFunction},
};
// The name starts empty, so the user has to pick what is deleted.
constexpr GlAction deleteActions[] = {
    {"Del+Spr+Upd", [](GlActionText) { return GlPut(XSPUND("Name")); }},
    {"Del+Spr+Nam+Fil",
     [](GlActionText) {
       return putNamesToDelete(EFFLNA(FUN::NAM, "WAV-SPR"),
                               "No wave spreading function exist, thus none can be deleted.");
     }},
    {"Del+Spr+Acc", [](GlActionText) { return deleteNamed(FUN::table, FUN::NAM, functionNameWidth); }},
};

} // namespace

GlCbkStatus EFCWSF(GlActionText action) { return GlAnswer("EFCWSF", createActions, action); }
GlCbkStatus EFDLSP(GlActionText action) { return GlAnswer("EFDLSP", deleteActions, action); }
