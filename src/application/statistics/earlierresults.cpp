/*
 * Tells the user which stored results were made from something that has since changed, and clears
 * results that belong to an earlier object of the same name. For a change it first works out which
 * wave statistics and directions are touched, then goes through the numbered results, long term
 * responses, fatigue and workability, and remarks on those that depend on it. Some changes concern
 * the current data set alone, others are followed through all data sets. Nothing is recalculated.
 */
#include "application/statistics/earlierresults.h"

#include "application/data/datasets.h"
#include "application/data/deletion.h"
#include "application/data/pairs.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/statistics/labels.h"
#include "application/statistics/longtermresponses.h"
#include "base/numbers.h"
#include "database/directory.h"
#include "database/keptrows.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "envfatigue/wave_statistics.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <compare>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace {

// Tells of what stays as it was in the current data set, and names that one when there are several.
class Telling {
public:
  // Reads the current data set when it is made, so it must be made after the switch to the data
  // set that it reports on, and anew for each one.
  explicit Telling(std::string_view what)
      : text_(std::string(what) + ": $" + (severalDataSets() ? " in " + currentDataSet() : "") + ".") {}
  void operator()(std::string_view object) const {
    remark(Severity::note, text_, object);
    any_ = true;
  }
  void operator()(std::string_view kind, std::string_view name) const {
    (*this)(std::string(kind) + " " + std::string(name));
  }

  bool any() const { return any_; }

private:
  std::string text_;
  // Changed from const calls, because the functions that tell receive this object by const
  // reference.
  mutable bool any_ = false;
};

// What of the sea has changed, as results know it.
struct ChangedSea {
  std::vector<std::string> statistics;
  std::vector<float> directions; // degrees
};

ChangedSea seaOf(const Ingredient& changed) {
  // Relies on the order of the kinds: each one from waveDirection to speedCurve belongs to a
  // single direction. A kind added between them would be treated so too.
  if (changed.kind >= Ingredient::waveDirection && changed.kind <= Ingredient::speedCurve)
    return {{}, {changed.direction}};
  ChangedSea sea;
  // The wave statistics, shapes and directions below are read from the settings directory, not
  // from the data set of the caller.
  DirectoryScope common(settingsDirectory());
  if (changed.kind == Ingredient::waveStatistics) sea.statistics = {changed.name};
  const auto isChanged = [&](const auto& seas) {
    if (changed.kind == Ingredient::spreading) return seas.spreading == changed.name;
    // A change of the frequency range touches every sea whose shape can be read and is not the
    // general gamma. A shape that cannot be read counts as untouched.
    const auto shape = readSpectrumShape(seas.shape);
    return shape && shape->kind != ShapeKind::generalGamma; // which has no range
  };
  if (changed.kind == Ingredient::spreading || changed.kind == Ingredient::frequencyRange)
    for (const std::string& name : EFFLNA(WST::NAM)) {
      // One affected cell is enough, and the Nordenstrom sea counts like a cell. Statistics that
      // cannot be read are passed over.
      const auto statistics = readWaveStatistics(name);
      if (statistics && (std::ranges::any_of(statistics->cells, isChanged) || isChanged(statistics->nordenstrom)))
        sea.statistics.push_back(name);
    }
  // Carries the change on from statistics to the directions that use them, for results that store
  // only directions. When no statistics are affected, no direction is added.
  for (float direction : EFFWDA())
    if (const auto stored = RSFWDC(direction); stored && std::ranges::count(sea.statistics, stored->waveStatistics))
      sea.directions.push_back(direction);
  return sea;
}

// Whether the results of a direction, or those made from wave statistics, belong to the sea.
bool isFrom(const ChangedSea& sea, std::span<const float> radians, std::span<const std::string> statistics) {
  // When both sides name wave statistics, the names alone decide. Otherwise, as after a change to
  // one direction, the directions are compared.
  if (!sea.statistics.empty() && !statistics.empty())
    return std::ranges::find_first_of(statistics, sea.statistics) != statistics.end();
  // Results store radians and the sea holds degrees, so a stored 0.7854 is compared as about 45,
  // within this tolerance, because the conversion is seldom exact.
  const float tolerance = DAGERC("TOLER DIR DEG");
  return std::ranges::any_of(radians,
                             [&](float each) { return EFFNDV(degreesOf(each), sea.directions, tolerance) >= 0; });
}

// Response spectra, co-spectra and short term responses are known by a number.
struct NumberedResult {
  std::string name;
  // Refers to a literal in numberedResult, so it remains valid after that function returns.
  std::string_view kind;
  std::string label;
  bool ofTwo = false;
  auto operator<=>(const NumberedResult&) const = default;
};

std::optional<NumberedResult> numberedResult(db::Row row) {
  struct Kind {
    std::string_view type, label;
  };
  constexpr Kind kinds[] = {{"RES-SPC-AUTO", "response spectrum"},
                            {"RES-SPC-CROSS", "response co-spectrum"},
                            {"SHO-TRM-RESP", "short term response"}};
  const std::string type = row.get(FUN::TYP);
  // Other types of function share the table; they give none and are not kept.
  const auto* kind = std::ranges::find(kinds, type, &Kind::type);
  if (kind == std::end(kinds)) return {};
  return NumberedResult{row.get(FUN::NAM), kind->label, row.first<1>(FUN::TXT)[0], type == "RES-SPC-CROSS"};
}

void tellNumbered(const Ingredient& changed, const Telling& tell) {
  // These results do not store what they were made from in fields of their own, so the label is
  // searched for it. Changes of other kinds, such as wave statistics or a direction, concern none
  // of them.
  const auto isMade = [&](std::string_view label, bool ofTwo) {
    switch (changed.kind) {
    case Ingredient::variable: return isOfVariable(label, changed.name, ofTwo);
    case Ingredient::waveSpectrum: return isOfSpectrum(label, changed.name);
    case Ingredient::spreading: return isOfSpreading(label, changed.name);
    default: return false;
    }
  };
  // Lives on between calls, with an entry for each data set directory, so that the rows of one are
  // not mixed up with those of another.
  static std::map<int, KeptRows<NumberedResult>> results; // by data set: thousands
  for (const auto& [result, row] : results[DSCDIR().directory].update(FUN::table, numberedResult))
    if (isMade(result.label, result.ofTwo)) tell(result.kind, integerText(EFTXNU(result.name).value_or(0)));
}

bool isMotion(std::string_view name) { return std::ranges::count(motionNames, name) > 0; }

void tellLongTermResponses(const Ingredient& changed, const ChangedSea& sea, const Telling& tell) {
  for (const db::Row row : db::sorted(LTC::NAM)) {
    if (row.size(LTC::LTD) == 0) continue; // emptied
    const std::string name = row.get(LTC::NAM);
    const bool slamming = row.get(LTC::TYP) == "SLAMMING";
    // A long term response has the name of its variable, while slamming has the name of a point
    // and depends on the motions. A changed motion therefore touches all slamming results, a
    // changed point only its own. Other changes are judged by direction, as no wave statistics are
    // passed here.
    const bool isMade = changed.kind == Ingredient::variable
                            ? (slamming ? isMotion(changed.name) : name == changed.name)
                        : changed.kind == Ingredient::point ? slamming && name == changed.name
                                                            : isFrom(sea, row.get(LTC::DIR), {});
    if (isMade) tell(slamming ? "slamming" : "long term response", name);
  }
}

void tellFatigue(const Ingredient& changed, const ChangedSea& sea, const Telling& tell) {
  for (const db::Row row : db::sorted(FAC::NAM)) {
    if (row.size(FAC::FAD) == 0) continue; // emptied
    const std::string name = row.get(FAC::NAM);
    // Only fatigue depends on an SN curve. For changes of the sea, the statistics stored with the
    // result are compared before its directions.
    const bool isMade = changed.kind == Ingredient::variable  ? name == changed.name
                        : changed.kind == Ingredient::snCurve ? row.get(FAC::SNC) == changed.name
                                                              : isFrom(sea, row.get(FAC::DIR), row.get(FAC::SCA));
    if (isMade) tell("long term fatigue", name);
  }
}

void tellWorkability(const Ingredient& changed, const ChangedSea& sea, const Telling& tell) {
  if (changed.kind == Ingredient::probability || changed.kind == Ingredient::speedCurve) return; // it has none
  for (const db::Row row : db::sorted(WAC::NAM)) {
    // One workability analysis can cover several variables, so the name is looked for in a list.
    const bool isMade = changed.kind == Ingredient::variable ? std::ranges::count(row.get(WAC::RVA), changed.name) > 0
                                                             : isFrom(sea, row.get(WAC::DIR), row.get(WAC::SCA));
    if (isMade) tell("workability", row.get(WAC::NAM));
  }
}

void tellInDataSet(const Ingredient& changed, const ChangedSea& sea) {
  const Telling tell("Earlier results stay as they were");
  tellNumbered(changed, tell);
  if (changed.kind != Ingredient::waveSpectrum) { // those of a lifetime have their sea from wave statistics
    tellLongTermResponses(changed, sea, tell);
    tellFatigue(changed, sea, tell);
    tellWorkability(changed, sea, tell);
  }
  // The advice is given once for each data set, and only when something was told.
  if (tell.any())
    remark(Severity::note, "CHANGE renews long term responses and fatigue, DELETE and CREATE the others.");
}

template <class Action>
void inAllDataSets(Action action) {
  // Opens the directory that is already current, so that the caller gets it back at the end
  // however often the loop switches.
  DirectoryScope callers(DSCDIR());
  for (const std::string& name : dataSetNames())
    if (RSSUPD(name)) action();
}

} // namespace

void tellEarlierResults(const Ingredient& changed) {
  // Worked out once, before any switch, since it comes from the common settings and holds for each
  // data set.
  const ChangedSea sea = seaOf(changed);
  if (changed.kind == Ingredient::variable || changed.kind == Ingredient::frequencyRange)
    return tellInDataSet(changed, sea);
  inAllDataSets([&] { tellInDataSet(changed, sea); });
}

void tellMadeVariables(std::span<const Ingredient> changed) {
  // An empty list has to leave here, because the first element is read below.
  if (changed.empty()) return;
  constexpr std::string_view ofVariables[] = {"RES-VAR-GENERAL", "RES-VAR-FIR-DER", "RES-VAR-SEC-DER"},
                             ofPoints[] = {"RES-VAR-DISP", "RES-VAR-VELOCITY", "RES-VAR-ACCEL"};
  // The first one stands for all: the list must not mix points with variables.
  const bool isPoint = changed.front().kind == Ingredient::point;
  const auto isChanged = [&](const std::string& name) {
    return std::ranges::count(changed, name, &Ingredient::name) > 0;
  };
  // Variables at points are made from the motions, so a changed motion touches them as a changed
  // point does.
  const bool areMotions = std::ranges::any_of(changed, isMotion, &Ingredient::name);
  const auto tellInDataSet = [&] {
    const Telling tell("Variables made from others stay as they were");
    const auto tellThose = [&](std::span<const std::string_view> types) {
      for (const db::Row row : db::sorted(TRC::NAM)) {
        const std::string name = row.get(TRC::NAM);
        // A variable that was itself changed is not told as one that stayed. With points the names
        // in the list are those of points, so they are not compared with variables.
        if (std::ranges::count(types, row.get(TRC::TYP)) && (isPoint || !isChanged(name))) tell(name);
      }
    };
    if (isPoint || areMotions) tellThose(ofPoints); // first: a remark names two, and counts the others
    tellThose(ofVariables);
  };
  isPoint ? inAllDataSets(tellInDataSet) : tellInDataSet();
}

void deleteEarlierResults(Ingredient::Kind kind, std::string_view name) {
  // The name is put in here, and the "$" is left for the kind of result that is deleted.
  const std::string text = std::string(name) + " has no results yet. Those of an earlier one are deleted: $.";
  const auto emptyLongTerm = [&](std::string_view type, std::string_view result) {
    const db::Row row = db::find(LTC::NAM, name);
    // A slamming result and a response can have the same name, so the type must match. One already
    // emptied is left alone, without a remark.
    if (!row || row.get(LTC::TYP) != type || row.size(LTC::LTD) == 0) return;
    remark(Severity::note, text, result);
    tellNewFit(name);
    // The control has to be read before the deletion and is written back after it, so the settings
    // of the calculation survive while its results go.
    const auto control = RSLTCC(name);
    RSDELF(name, type);
    RSLTCC(name, *control);
  };
  // A point has only slamming results, and they are emptied in each data set. For any other kind,
  // the response and the fatigue of the current data set are cleared.
  if (kind == Ingredient::point) return inAllDataSets([&] { emptyLongTerm("SLAMMING", "slamming"); });
  emptyLongTerm("RESPONSE", "long term response");
  const db::Row row = db::find(FAC::NAM, name);
  if (!row || row.size(FAC::FAD) == 0) return;
  // Copied before the row is deleted, since it is the one setting that is written back. The other
  // fields of the control start empty.
  const std::string curve = row.get(FAC::SNC);
  RSDELF(name, "FAT-CALC");
  RSFACC(name, FatigueControl{{}, curve, {}});
  remark(Severity::note, text, "long term fatigue");
}
