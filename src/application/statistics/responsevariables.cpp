/*
 * Creates a response variable from the dialog and stores it as a transfer function. CRERVA checks
 * that the name is free, reads the type and hands over to one builder, which reads its own fields
 * and leaves the calculation to RSCMBC, RSDER1, RSDER2, RSGCMB or RSUSRV. RSUSRV takes the user's
 * matrix: its rows are read, joined within tolerances, cut into one group for each pair of Froude
 * number and direction, checked against the limits and only then stored. A status other than
 * GlCbkDone ends the command before earlier results under that name are touched.
 */
#include "application/statistics/responsevariables.h"

#include "application/data/results.h"
#include "application/data/tables.h"
#include "application/data/transfer_functions.h"
#include "application/statistics/combinations.h"
#include "application/statistics/earlierresults.h"
#include "application/statistics/newresults.h"
#include "application/statistics/pointmotions.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/description.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "environment/actions.h"
#include "environment/buffer/choices.h"
#include "support/text/text.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>

namespace {

constexpr int mostRows = 21600;
constexpr std::size_t mostPairs = 360;

struct Row {
  float froude, direction, frequency, real, imaginary;
};

// No value means that the columns could not be read, and RSUSRV then stops without a message of
// its own. An empty list means that they were read but hold no rows, which RSUSRV reports itself.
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
    // Without speed each row gets the Froude number 0, so that groupsOf splits by direction alone
    // and both layouts share one path.
    for (std::size_t i = 0; i < direction.size(); i++)
      rows.push_back({0, direction[i], frequency[i], real[i], imaginary[i]});
  }
  return rows;
}

// Sorts the rows by a value, and makes those equal that follow each other within the tolerance: each takes the first
// value of its run.
void sortAndJoin(std::vector<Row>& rows, float Row::*value, float tolerance) {
  std::ranges::stable_sort(rows, {}, value);
  // Needs at least one row, as front() is read before the loop. RSUSRV turns back on an empty list
  // before it gets here.
  float first = rows.front().*value;
  for (Row& row : rows) {
    // Compared with the first value of the run and not with the previous row, so small steps
    // cannot add up. With a tolerance of 0.1, the directions 0, 0.08 and 0.16 become 0, 0 and
    // 0.16.
    if (!within(row.*value, first, tolerance)) first = row.*value;
    row.*value = first;
  }
}

// The rows of one direction and one Froude number, in the order of their frequencies.
using Group = std::span<const Row>;
// The groups are views into rows, so the list must outlive them and keep its order. They come out
// by Froude number, then by direction.
std::vector<Group> groupsOf(std::vector<Row>& rows) {
  // Both values are made equal before the last sort. That sort and the search for the end of a
  // group compare exactly, so two directions a hair apart would otherwise give two groups.
  sortAndJoin(rows, &Row::direction, DAGERC("TOLER DIR DEG"));
  sortAndJoin(rows, &Row::froude, DAGERC("TOLER FROUDE"));
  // Frequencies are not joined: equal ones stay beside each other in the group, and RSUSRV passes
  // them to tellRepeatedFrequencies.
  std::ranges::stable_sort(rows, {},
                           [](const Row& row) { return std::tie(row.froude, row.direction, row.frequency); });
  std::vector<Group> groups;
  for (auto first = rows.begin(); first != rows.end();) {
    const auto last = std::find_if(first, rows.end(), [&](const Row& row) {
      return row.froude != first->froude || row.direction != first->direction;
    });
    groups.emplace_back(first, last);
    first = last;
  }
  return groups;
}

// Called before anything is stored, so a matrix that is too large leaves no part of a variable
// behind. The first limit exceeded gives the message.
bool fitsInto(std::span<const Group> groups) {
  if (groups.size() > mostPairs) {
    message(Severity::warning,
            "More than $$$ wave directions and Froude numbers are given\nThe response variable is not stored",
            static_cast<int>(mostPairs));
    return false;
  }
  for (const Group& group : groups) {
    if (group.size() <= mostFrequencies) continue;
    message(Severity::warning,
            "More than $$$ frequencies are given for wave direction $$$$$.$$\nThe response variable is not stored",
            mostFrequencies, group.front().direction);
    return false;
  }
  return true;
}

TransferFunctionData dataOf(const Group& group) {
  TransferFunctionData data;
  for (const Row& row : group) {
    data.frequencies.push_back(row.frequency);
    data.real.push_back(row.real);
    data.imaginary.push_back(row.imaginary);
  }
  return data;
}

// ---- The builders: each reads its part of the dialog --------------------------------------------------------------

GlCbkStatus refuse(std::string_view text, std::string_view name = {}) {
  // An empty name picks the message without an argument, so a text with a field of $ signs needs a
  // name. The result is always GlCbkStop.
  name.empty() ? message(Severity::warning, text) : message(Severity::warning, text, name);
  return GlCbkStop;
}

GlCbkStatus answer(bool done) { return done ? GlCbkDone : GlCbkStop; }

GlCbkStatus createCombinedMotion(const NewVariable& named) {
  constexpr Choice<MotionKind> kinds[] = {{"Acceleration", MotionKind::acceleration},
                                          {"Displacement", MotionKind::displacement},
                                          {"Velocity", MotionKind::velocity}};
  constexpr Choice<bool> references[] = {{"Absolute", false}, {"Relative", true}};
  constexpr Choice<MotionAxis> axes[] = {{"X", MotionAxis::x}, {"Y", MotionAxis::y}, {"Z", MotionAxis::z}};
  const auto point = XSGTXT("PoiNam", functionNameWidth);
  if (!point) return GlCbkStop;
  {
    // The scope object lives only to the closing brace, so the settings directory is in force for
    // this lookup and not for what follows.
    DirectoryScope common(settingsDirectory());
    if (!db::find(SPP::NAM, point.value))
      return refuse("Specific point $$$$$$$$ does not exist\nPlease use the CREATE SPECIFIC-POINT command",
                    point.value);
  }
  constexpr int mostMotions = 6;
  const auto motions = XSGTVC("ResNam", mostMotions, functionNameWidth);
  // A missing selection is let through here, so that the next line can answer it with its own
  // message; other failures stop at once.
  if (!motions && !motions.missing()) return GlCbkStop;
  if (motions.value.empty()) return refuse("No rigid body response variables selected\nCombination terminated");
  const auto kind = chosen("MType", kinds);
  const auto relative = chosen("RelAbs", references);
  if (!kind || !relative) return GlCbkStop;
  // The surface of the sea only moves up and down.
  const auto axis = *relative ? MotionAxis::z : chosen("AMode", axes);
  if (!axis) return GlCbkStop;
  return answer(
      RSCMBC(named.name, named.description, point.value, motions.value, {*kind, *axis, *relative}).has_value());
}

// Mean drift forces grow with the square of the waves. A sum with other variables or a derivative would have a response
// spectrum, and none of its figures would mean anything.
bool isDriftForce(std::string_view name) {
  // A name without control data counts as no drift force, so the callers first make sure that the
  // variable exists.
  const auto control = RSTRCC(name);
  return control && control->type.ends_with("DRIFT-FORCE");
}

GlCbkStatus createDerivative(const NewVariable& named, std::string_view ident,
                             bool (*derive)(std::string_view, std::string_view, std::string_view)) {
  const auto source = XSGTXT(ident, functionNameWidth);
  if (!source) return GlCbkStop;
  if (!db::find(TRC::NAM, source.value))
    return refuse("Response variable $$$$$$$$ does not exist\nDerivation terminated", source.value);
  if (isDriftForce(source.value))
    return refuse("$$$$$$$$ is a mean drift force\nDerivation terminated", source.value);
  return answer(derive(named.name, named.description, source.value));
}

GlCbkStatus createCombination(const NewVariable& named) {
  // Names and factors are paired by their place in the table, and the surplus of the longer list
  // is dropped: three names with two factors give two terms. A name given twice stays two terms.
  const auto names = XSGTVC("GResp", mostSelected);
  const auto factors = XSGRVC("Fact", mostSelected);
  std::vector<Term> terms;
  for (std::size_t i = 0; i < std::min(names.value.size(), factors.value.size()); i++)
    terms.push_back({CASCNV(names.value[i], "Upper"), factors.value[i]});
  for (const Term& term : terms)
    if (!db::find(TRC::NAM, term.variable))
      return refuseVariable(term.variable, term.factor, "Combination terminated", 1);
  if (terms.empty()) return refuse("No response variables selected\nCombination terminated");
  for (const Term& term : terms)
    if (isDriftForce(term.variable)) {
      // The status returned is that of GlReopenTable, not the GlCbkStop of refuse. For a variable
      // DRIFT1 its text is ( EXCLUDE DRIFT1 * ).
      refuse("$$$$$$$$ is a mean drift force\nCombination terminated", term.variable);
      return GlReopenTable("( EXCLUDE " + term.variable + " * )");
    }
  return answer(RSGCMB(named.name, named.description, terms));
}

// Takes a copy, since the depth is filled in here. The name and description in it are still views
// of the strings that CRERVA holds.
GlCbkStatus createUserSpecified(NewVariable named) {
  constexpr Choice<bool> speeds[] = {{"Zero-speed", false}, {"Speed-included", true}};
  const auto speedIncluded = chosen("Spedopt", speeds);
  if (!speedIncluded) return GlCbkStop;
  const auto depth = XSGREA(*speedIncluded ? "SDepth" : "Depth");
  if (!depth) return GlCbkStop;
  named.depth = depth.value;
  return answer(RSUSRV(named, *speedIncluded));
}

// Only results that were read give the length of the ship that Froude numbers refer to.
void tellSpeed(float froude) {
  const float length = DAGERA("CHAR LENGTH", DSCDIR().directory, 1).first(1);
  // At a length of 100 m and a gravity of 9.81 m/s2, the Froude number 0.2 is 0.2 * 31.32 = 6.26
  // m/s.
  const float speed = froude * std::sqrt(length * DAGERC("GRAVITY"));
  const bool isRead = EFEXST(BOD::NAM);
  message(isRead ? Severity::info : Severity::note,
          "Froude numbers refer to a characteristic length of " + REATXT(length) + " m" +
              (isRead ? ",\nfrom the results that were read: "
                      : ".\nIt comes from results that are read, and none were: ") +
              REATXT(froude, "Left", "Pretty", 3) + " is " + REATXT(speed, "Left", "Pretty", 3) + " m/s");
}

} // namespace

bool RSUSRV(const NewVariable& variable, bool speedIncluded) {
  auto rows = readRows(speedIncluded);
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

  // A set, since several groups can share a Froude number: directions 0 and 90 at 0 and 0.2 are
  // four groups but two speeds. Its order puts the highest one last, which tellSpeed gets as its
  // example.
  std::set<float> speeds;
  for (const Group& group : groups) {
    const auto& [froude, direction, frequency, real, imaginary] = group.front();
    speeds.insert(froude);
    const TransferFunctionData data = dataOf(group);
    tellRepeatedFrequencies(variable.name, data.frequencies);
    if (RSTRDP(variable.name, direction, froude, data)) registerWaveDirection(direction);
  }
  if (speedIncluded) {
    const int place = DSCDIR().directory;
    const int count = static_cast<int>(speeds.size());
    DAPUIA("FORWARD SPEED", std::span(&count, 1), place);
    tellSpeed(*speeds.rbegin());
  }
  return true;
}

GlCbkStatus CRERVA(GlActionText) {
  enum class Type { combinedMotion, firstDerivative, combination, secondDerivative, userSpecified };
  constexpr Choice<Type> types[] = {{"Combined Motion", Type::combinedMotion},
                                    {"First Derivated", Type::firstDerivative},
                                    {"General Combination", Type::combination},
                                    {"Second Derivated", Type::secondDerivative},
                                    {"User Specified", Type::userSpecified}};
  const auto name = XSGTXT("Name", functionNameWidth);
  if (!name) return GlCbkStop;
  if (db::find(TRC::NAM, name.value))
    return refuse("Response variable $$$$$$$$ already exist\nCombination terminated", name.value);
  const auto description = typedDescription();
  const auto type = chosen("RType", types);
  if (!description || !type) return GlCbkStop;
  // Holds views only, so name and description must stay alive until the builder returns.
  const NewVariable named{name.value, *description};
  GlCbkStatus status = GlCbkStop;
  switch (*type) {
  case Type::combinedMotion: status = createCombinedMotion(named); break;
  case Type::firstDerivative: status = createDerivative(named, "FirNam", RSDER1); break;
  case Type::combination: status = createCombination(named); break;
  case Type::secondDerivative: status = createDerivative(named, "SecNam", RSDER2); break;
  case Type::userSpecified: status = createUserSpecified(named); break;
  }
  if (status != GlCbkDone) return status;
  deleteEarlierResults(Ingredient::variable, name.value);
  tellEarlierResults({Ingredient::variable, name.value});
  return GlCbkDone;
}
