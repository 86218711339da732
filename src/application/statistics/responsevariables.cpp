#include "application/statistics/responsevariables.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "application/statistics/matrixcolumns.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/sorting.h"
#include "environment/actions.h"
#include "support/text/text.h"

#include <cmath>
#include <set>
#include <tuple>

namespace {

constexpr int mostRows = 21600;
constexpr std::size_t mostPairs = 360;
constexpr float sameGroup = 0.01f; // of directions and of Froude numbers

struct Row {
  float froude, direction, frequency, real, imaginary;
};

std::optional<std::vector<Row>> readRows(bool speedIncluded) {
  constexpr std::string_view consequence = "The response variable is not stored";
  std::vector<Row> rows;
  if (speedIncluded) {
    const auto columns = readColumns<5>({"SFronu", "SUDir", "SUFreq", "SReal", "SImag"}, mostRows, consequence);
    if (!columns) return {};
    const auto& [froude, direction, frequency, real, imaginary] = *columns;
    for (std::size_t i = 0; i < froude.size(); i++)
      rows.push_back({froude[i], direction[i], frequency[i], real[i], imaginary[i]});
  } else {
    const auto columns = readColumns<4>({"UDir", "UFreq", "Real", "Imag"}, mostRows, consequence);
    if (!columns) return {};
    const auto& [direction, frequency, real, imaginary] = *columns;
    for (std::size_t i = 0; i < direction.size(); i++)
      rows.push_back({0, direction[i], frequency[i], real[i], imaginary[i]});
  }
  return rows;
}

// The rows of one direction and one Froude number, in the order of their frequencies.
struct Group {
  float froude, direction;
  std::vector<Row> rows;
};
std::vector<Group> groupsOf(std::vector<Row> rows) {
  std::ranges::stable_sort(rows, {}, [](const Row& row) { return std::tie(row.froude, row.direction); });
  std::vector<Group> groups;
  for (const Row& row : rows) {
    const auto fits = [&](const Group& group) {
      return std::abs(row.froude - group.froude) <= sameGroup &&
             std::abs(row.direction - group.direction) <= sameGroup;
    };
    auto group = std::ranges::find_if(groups, fits);
    if (group == groups.end()) group = groups.insert(group, {row.froude, row.direction, {}});
    group->rows.push_back(row);
  }
  for (Group& group : groups) std::ranges::stable_sort(group.rows, {}, &Row::frequency);
  return groups;
}

bool fitsInto(std::span<const Group> groups) {
  if (groups.size() > mostPairs) {
    message(Severity::warning,
            "More than $$$ wave directions and Froude numbers are given\nThe response variable is not stored",
            static_cast<int>(mostPairs));
    return false;
  }
  for (const Group& group : groups) {
    if (group.rows.size() <= mostFrequencies) continue;
    message(Severity::warning,
            "More than $$$ frequencies are given for wave direction $$$$$.$$\nThe response variable is not stored",
            static_cast<int>(mostFrequencies), group.direction);
    return false;
  }
  return true;
}

TransferFunctionData dataOf(const Group& group) {
  TransferFunctionData data;
  for (const Row& row : group.rows) {
    data.frequencies.push_back(row.frequency);
    data.real.push_back(row.real);
    data.imaginary.push_back(row.imaginary);
  }
  return data;
}

GlCbkStatus createUserSpecified(const NewVariable& named) {
  const auto speed = XSGALT("Spedopt");
  if (!speed) return GlCbkStop;
  const bool speedIncluded = speed.value.starts_with('S');
  const auto depth = XSGREA(speedIncluded ? "SDepth" : "Depth");
  if (!depth) return GlCbkStop;
  return RSUSRV({named.name, named.description, depth.value}, speedIncluded) ? GlCbkDone : GlCbkStop;
}

} // namespace

bool RSUSRV(const NewVariable& variable, bool speedIncluded) {
  const auto rows = readRows(speedIncluded);
  if (!rows) return false;
  if (rows->empty()) {
    message(Severity::warning, "No values for a user specifed response\nvariable given. The variable is not stored");
    return false;
  }
  const std::vector<Group> groups = groupsOf(*rows);
  if (!fitsInto(groups)) return false;
  TransferFunctionControl control;
  control.type = speedIncluded ? "RES-VAR-USER-FWS" : "RES-VAR-USER";
  control.texts = {std::string(variable.description), "Angular Frequency (rad/s)", "Amplitude"};
  control.complex = true;
  control.depth = variable.depth;
  if (!RSTRCC(variable.name, control)) return false;

  std::set<float> speeds;
  for (const Group& group : groups) {
    speeds.insert(group.froude);
    if (RSTRDP(variable.name, group.direction, group.froude, dataOf(group))) registerWaveDirection(group.direction);
  }
  if (speedIncluded) {
    const int place = DSCDIR().directory;
    const int count = static_cast<int>(speeds.size());
    DAPUIA("FORWARD SPEED", std::span(&count, 1), place);
    // Without a result file nobody has given the length of the ship.
    const float length = DAGERA("CHAR LENGTH", place, 1).first(1);
    message(Severity::info, "Froude numbers refer to a characteristic length of " + REATXT(length) + " m");
  }
  return true;
}

GlCbkStatus CRERVA(GlActionText action) {
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  if (db::find(TRC::NAM, name.value)) {
    message(Severity::warning, "Response variable $$$$$$$$ already exist\nCombination terminated", name.value);
    return GlCbkStop;
  }
  const auto description = XSGTXT("Descr", functionDescriptionWidth);
  const auto type = XSGALT("RType");
  if ((!description && !description.missing()) || !type) return GlCbkStop;
  if (type.value == "User Specified") return createUserSpecified({name.value, description.value});
  return GlNotBuilt(action); // combined motions, derivatives and combinations
}
