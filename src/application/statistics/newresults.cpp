#include "application/statistics/newresults.h"

#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/buffer/binding.h"
#include "support/messages/messages.h"

#include <array>
#include <utility>

std::optional<std::vector<float>> selectedDirections(std::string_view ident) {
  auto directions = XSGRVC(ident, mostSelected);
  if (directions && !directions.value.empty()) return std::move(directions.value);
  if (directions || directions.missing()) message(Severity::warning, "No wave directions selected.");
  return {};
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

GlCbkStatus forEachVariable(const std::function<bool(const std::string& name)>& routine) {
  const auto names = selectedVariables();
  if (!names) return GlCbkStop;
  bool done = false;
  for (const std::string& name : *names) done = routine(name) || done;
  return done ? GlCbkDone : GlCbkStop;
}

bool canWriteResult(bool create, const db::Text& key, std::string_view what, std::string_view place,
                    std::string_view name) {
  if (create != static_cast<bool>(db::find(key, name))) return true;
  message(Severity::warning,
          std::string(what) + (create ? " already exist " : " does not exist ") + std::string(place) +
              " $$$$$$$$\nIt can be " +
              (create ? "modified by use of the CHANGE command" : "created by use of the CREATE command"),
          name);
  return false;
}

NewResults::NewResults(ResultKind kind, std::string_view heading)
    : kind_(kind), heading_(heading), directory_(DSCDIR().directory) {
  constexpr std::array<std::string_view, 3> settings{"MAX_CO_SPEC", "MAX_RE_SPEC", "MAX_ST_RESP"};
  setting_ = settings[static_cast<std::size_t>(kind)];
  number_ = DAGEIA(setting_, directory_, 1).first(0);
  forwardSpeed_ = DAGEIA("FORWARD SPEED", directory_, 1).first(0) > 0;
}

NewResults::~NewResults() { DAPUIA(setting_, std::span(&number_, 1), directory_); }

bool NewResults::store(const FunctionControl& control, std::span<const float> abscissae,
                       std::span<const float> ordinates) {
  auto name = RGENAM(kind_, number_ + 1);
  while (name && EFEXST(FUN::NAM, "", *name)) name = RGENAM(kind_, ++number_ + 1); // one that is stored stays
  if (!name) {
    message(Severity::warning,
            "The highest number of a result, $$$$, is in use\nThe result is not stored:\n" + control.texts[0],
            highestResult);
    return false;
  }
  if (!EFFUCD(*name, control)) return false;
  EFFNXA(*name, abscissae, ordinates);
  ++number_;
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
