/*
 * Reads the selections of commands that compute results of response variables, narrows the
 * directions that "*" stands for, and hands out numbers under which results are stored as
 * functions. The selection helpers return nothing when there is no usable choice, so a command can
 * stop early. Before computing, hasNumbers compares the expected results with the free numbers and
 * may set the stored counter back to zero. A NewResults object reads that counter when it is made,
 * advances its own copy with each stored result and writes it back when destroyed, so hasNumbers
 * has to run before the object exists.
 */
#include "application/statistics/newresults.h"

#include "application/data/datasets.h"
#include "application/data/names.h"
#include "application/data/results.h"
#include "application/data/tables.h"
#include "base/numbers.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/wave_statistics.h"
#include "environment/actions.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <set>
#include <utility>

namespace {

// How many letters differ at least, are missing or too many.
std::size_t typos(std::string_view typed, std::string_view meant) {
  // Between what was compared of `typed` and each beginning of `meant`.
  std::vector<std::size_t> row(meant.size() + 1);
  // Against an empty beginning of `typed`, each beginning of `meant` costs its own length in
  // missing letters.
  std::iota(row.begin(), row.end(), std::size_t{0});
  for (std::size_t i = 0; i < typed.size(); i++) {
    // One row serves for the whole table, so `before` saves the value diagonally above before it
    // is overwritten.
    std::size_t before = std::exchange(row[0], i + 1);
    for (std::size_t j = 0; j < meant.size(); j++) {
      const std::size_t changed = before + (typed[i] == meant[j] ? 0 : 1);
      before = row[j + 1];
      // The cheapest of three ways: replace or keep the letter, drop one from `typed`, or add one
      // from `meant`. "HEAV" against "HEAVE" ends at 1, for the missing E.
      row[j + 1] = std::min({changed, before + 1, row[j] + 1});
    }
  }
  return row.back();
}

} // namespace

std::optional<std::vector<float>> selectedDirections(std::string_view ident) {
  auto directions = XSGRVC(ident, mostSelected);
  if (directions && !directions.value.empty()) return std::move(directions.value);
  // An empty selection and a missing item get this warning; other failures of the read return
  // without one from here.
  if (directions || directions.missing()) message(Severity::warning, "No wave directions selected.");
  return {};
}

void passOverAllBut(std::vector<float>& directions, std::string_view ident,
                    const std::function<bool(float direction)>& isWanted) {
  if (GlLeftOut({ident}) == Severity::warning) return; // they are named
  std::vector<float> wanted;
  std::vector<std::size_t> others;
  for (std::size_t i = 0; i < directions.size(); i++) {
    if (isWanted(directions[i]))
      wanted.push_back(directions[i]);
    else
      others.push_back(i);
  }
  // Without a wanted direction the whole selection stays, so the command never goes on with an
  // empty list.
  if (wanted.empty()) return;
  // The positions in `others` count in the list as it was before filtering.
  GlDeselect(ident, others);
  directions = std::move(wanted);
}

void passOverUnused(std::vector<float>& directions, std::string_view ident) {
  std::set<int> known; // to a transfer function of any data set
  // Reading the tables of the data sets is put off until a direction has neither a probability nor
  // wave statistics of its own.
  const auto readKnown = [&] {
    const DirectoryScope callers(DSCDIR());
    const auto add = [&](const db::Table& table, const db::Reals& field) {
      for (const db::Row row : table)
        for (float radians : row.get(field)) known.insert(waveDirectionKey(degreesOf(radians)));
    };
    for (const std::string& name : dataSetNames()) {
      if (!RSSUPD(name)) continue;
      add(TRC::table, TRC::DIR);
      add(TC2::table, TC2::DI1);
      add(TC2::table, TC2::DI2);
    }
  };
  passOverAllBut(directions, ident, [&](float direction) {
    const auto stored = RSFWDC(direction);
    if (stored && (stored->probability != 0 || isAssigned(stored->waveStatistics))) return true;
    if (known.empty()) readKnown();
    // Tables hold radians and the selection degrees, so both sides are compared by their integer
    // key and not as floating point numbers.
    return known.contains(waveDirectionKey(direction));
  });
}

std::optional<StoredSpreading> selectedSpreading() {
  const auto name = XSGTXT("WavSpr", functionNameWidth);
  if (!name) return {};
  return readSpreading(name.value);
}

std::optional<std::vector<std::string>> selectedVariables(std::string_view ident) {
  auto names = XSGTVC(ident, mostSelected, functionNameWidth);
  if (names && !names.value.empty()) return std::move(names.value);
  if (names || names.missing()) message(Severity::warning, "No response variable is selected.");
  return {};
}

GlCbkStatus refuseVariable(std::string_view name, float value, std::string_view consequence, int items) {
  message(Severity::warning, "Response variable $$$$$$$$ does not exist\n" + std::string(consequence), name);
  const std::vector<std::string> variables = RSLNAM(TRC::NAM);
  if (variables.empty()) return GlCbkStop;
  // The first of several equally close names is taken.
  const auto meant =
      std::ranges::min_element(variables, {}, [&](std::string_view each) { return typos(name, each); });
  // The value goes behind both names, so the corrected row keeps it: HEAV with a value printed as
  // 0.5 gives "( OVERWRITE HEAV 0.5 HEAVE 0.5 )".
  const std::string number = " " + generalText(value, 7) + " ";
  return GlReopenTable("( OVERWRITE " + std::string(name) + number + *meant + number + ")", items);
}

GlCbkStatus forEachVariable(const std::function<bool(const std::string& name)>& routine) {
  const auto names = selectedVariables();
  if (!names) return GlCbkStop;
  bool done = false;
  // The routine stands before `done`, since the other order would skip the remaining variables
  // after the first success.
  for (const std::string& name : *names) done = routine(name) || done;
  return done ? GlCbkDone : GlCbkStop;
}

bool canWriteResult(bool create, const PairFields& results, std::string_view what, std::string_view place,
                    std::string_view name) {
  const db::Row row = db::find(results.name, name);
  // A row without results counts as absent when creating but as present when changing, which lets
  // both commands accept it.
  const bool exists = row && (!create || row.size(results.rows) > 0);
  if (create != exists) return true;
  message(Severity::warning,
          std::string(what) + (create ? " already exist " : " does not exist ") + std::string(place) +
              " $$$$$$$$\nIt can be " +
              (create ? "modified by use of the CHANGE command" : "created by use of the CREATE command"),
          name);
  return false;
}

namespace {

// Both arrays are indexed by the value of ResultKind, so their order must follow its enumerators.
constexpr std::array<std::string_view, 3> highestNumber{"MAX_CO_SPEC", "MAX_RE_SPEC", "MAX_ST_RESP"};
constexpr std::array<std::string_view, 3> typeOfResults{"RES-SPC-CROSS", "RES-SPC-AUTO", "SHO-TRM-RESP"};

// The results of one variable in one sea.
std::size_t resultsOf(std::string_view name, ResultKind kind, const SeaSelection& selection) {
  const Quiet hush(2); // what is wrong with it is told when it is computed
  const auto variable = readVariable(name);
  // A drift variable has results for short term responses only, so for the other kinds it adds
  // nothing to the count.
  if (!variable || (variable->drift() && kind != ResultKind::shortTerm)) return 0;
  std::size_t count = 0;
  for (const MainDirection& direction : mainDirections(*variable, selection.directions, selection.spreading))
    for (std::size_t froude = 0; froude < variable->froudeNumbers.size(); froude++)
      if (variable->isKnown(froude, direction)) count++;
  return count;
}

} // namespace

bool hasNumbers(ResultKind kind, const std::vector<std::string>& variables, const SeaSelection& selection,
                std::size_t seas) {
  constexpr std::size_t mostSpeeds = 100;
  const int directory = DSCDIR().directory;
  const std::string_view setting = highestNumber[static_cast<std::size_t>(kind)];
  const std::vector<std::string> stored = EFFLNA(FUN::NAM, typeOfResults[static_cast<std::size_t>(kind)]);
  // Free numbers above `last`: those up to highestResult less the stored names that sort behind
  // it. This needs `stored` sorted and names that sort as their numbers do. If highestResult were
  // 100, with `last` 90 and 4 names behind it, 6 would be left.
  const auto numbersBehind = [&](int last) {
    const auto inUse = stored.end() - std::ranges::upper_bound(stored, RGENAM(kind, last).value_or(""));
    return static_cast<std::size_t>(std::max<std::ptrdiff_t>(highestResult - last - inUse, 0));
  };
  const std::size_t left = numbersBehind(DAGEIA(setting, directory, 1).first(0)), all = numbersBehind(0);
  // A quick estimate that spares reading the variables when it already fits. With forward speed, 2
  // variables, 3 directions and 4 seas give 2 * 3 * 4 * 100 = 2400.
  const std::size_t most =
      variables.size() * selection.directions.size() * seas * (hasForwardSpeed() ? mostSpeeds : 1);
  if (most <= left) return true;
  std::size_t count = 0;
  for (const std::string& name : variables) count += seas * resultsOf(name, kind, selection);
  if (count <= left) return true;
  // Gaps left lower down suffice, so the counter restarts at zero; NewResults::store steps over
  // the numbers still in use.
  if (count <= all) { // counting begins anew
    constexpr int none = 0;
    DAPUIA(setting, std::span(&none, 1), directory);
    return true;
  }
  message(Severity::warning,
          "This would make $$$$$$$$ results, and there are numbers for $$$$ more\nNothing has been computed",
          static_cast<int>(count), static_cast<int>(all));
  return false;
}

NewResults::NewResults(ResultKind kind, std::string_view heading)
    : kind_(kind), heading_(heading), directory_(DSCDIR().directory) {
  setting_ = highestNumber[static_cast<std::size_t>(kind)];
  number_ = DAGEIA(setting_, directory_, 1).first(0);
  forwardSpeed_ = hasForwardSpeed();
}

// The counter is written back only here, once for all results of the command.
NewResults::~NewResults() { DAPUIA(setting_, std::span(&number_, 1), directory_); }

bool NewResults::store(const FunctionControl& control, std::span<const float> abscissae,
                       std::span<const float> ordinates) {
  // With number_ at 7 and result 8 already stored, the loop moves number_ to 8 and tries 9. It
  // ends without a name once RGENAM has none to give.
  auto name = RGENAM(kind_, number_ + 1);
  while (name && EFEXST(FUN::NAM, "", *name)) name = RGENAM(kind_, ++number_ + 1); // one that is stored stays
  if (!name) {
    message(Severity::warning,
            "The highest number of a result, $$$$, is in use\nThe result is not stored:\n" + control.texts[0],
            highestResult);
    return false;
  }
  // number_ is raised only after the function is stored, so a failure here leaves the same number
  // for the next result.
  if (!EFFUCD(*name, control)) return false;
  EFFNXA(*name, abscissae, ordinates);
  ++number_;
  // The exchange empties the heading, so it is printed once, and not at all if no result gets
  // stored.
  if (!heading_.empty()) MSGPUT(std::exchange(heading_, ""));
  MSGPUT("  Number: $$$$");
  MSGFIV(number_);
  MSGAPP(2, "using:");
  MSGAPP(1, control.texts[0]);
  MSGUSE(0);
  return true;
}

std::optional<float> NewResults::inLabel(float froude) const {
  return forwardSpeed_ ? std::optional(froude) : std::nullopt;
}
