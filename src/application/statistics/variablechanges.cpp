/*
 * Replaces values of a stored response variable, either with points typed for one direction and
 * speed or with copies from the opposite side of the ship. Mirroring sorts the variable's name
 * into symmetric or antisymmetric, then walks its stored speeds and directions, turns signs where
 * needed and stores each copy. Both ways compare the new values with the stored ones before
 * writing, because that comparison decides whether earlier results have to be told about. The two
 * queries share the name test and the mirrored direction with the mirroring itself.
 */
#include "application/statistics/variablechanges.h"

#include "application/data/results.h"
#include "application/statistics/earlierresults.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "envfatigue/matrixcolumns.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>

namespace {

// ---- Mirroring ----------------------------------------------------------------------------------------------------

enum class Symmetry { symmetric, antisymmetric };

// None for a variable that cannot be mirrored.
std::optional<Symmetry> symmetryOf(std::string_view name) {
  constexpr std::string_view symmetric[] = {"SURGE", "HEAVE", "PITCH", "FORCE1", "FORCE3", "FORCE5"};
  constexpr std::string_view antisymmetric[] = {"SWAY", "ROLL", "YAW", "FORCE2", "FORCE4", "FORCE6"};
  const auto isName = [&](std::string_view each) { return each == name; };
  if (std::ranges::any_of(symmetric, isName)) return Symmetry::symmetric;
  if (std::ranges::any_of(antisymmetric, isName)) return Symmetry::antisymmetric;
  if (!name.starts_with("SECL")) return {}; // sectional forces: 1 to 6 at the end
  const char last = name.back();
  return last == '1' || last == '3' || last == '5' ? Symmetry::symmetric : Symmetry::antisymmetric;
}

// The other side of the ship, from 0 to below 360 degrees. A direction that the variable has already, perhaps as -45
// for 315, is that one.
float mirrored(float direction, std::span<const float> known, float tolerance) {
  // Two directions mirror each other when their sum is a multiple of 360: 45 + 315 = 360 and 45 +
  // (-45) = 0 both leave a remainder of 0.
  const auto same = [&](float each) { return std::abs(std::remainder(each + direction, 360.0f)) <= tolerance; };
  const auto found = std::ranges::find_if(known, same);
  if (found != known.end()) return *found;
  // 45 gives 315, and 0 gives 0 rather than 360. A direction above 360 leaves a negative rest: 400
  // gives -40, which becomes 320.
  const float turned = std::fmod(360 - direction, 360.0f);
  return turned < 0 ? turned + 360 : turned;
}

void tellMirrored(std::string_view name, float froude, float direction, float onto) {
  MSGPUT("Response variable");
  MSGAPP(1, name);
  MSGAPP(1, "for Froude number: $.$$$");
  MSGFRV(froude);
  MSGAPP(1, "and direction: $$$.$$");
  MSGFRV(direction);
  MSGAPP(1, "is mirrored onto direction $$$.$$");
  MSGFRV(onto);
  MSGUSE(0);
}

// Whether the variable has other values than these so far.
bool isNew(const TransferFunctionData& data, std::string_view name, float direction, float froude) {
  // Has to be asked before the values are stored, or they would be compared with themselves. The
  // comparison is exact, and a direction and speed without stored values count as new.
  const auto before = storedTransferFunction(name, direction, froude);
  return !before || before->frequencies != data.frequencies || before->real != data.real ||
         before->imaginary != data.imaginary;
}

void tellChange(std::span<const Ingredient> variables) {
  for (const Ingredient& each : variables) tellEarlierResults(each);
  tellMadeVariables(variables);
}

bool mirror(const std::string& name, Symmetry symmetry, std::vector<Ingredient>& changed) {
  const auto pairs = RSTRCL(name);
  if (!pairs) return false;
  const float tolerance = DAGERC("TOLER DIR DEG");
  bool isChanged = false;
  for (float froude : pairs->froudeNumbers) {
    for (auto direction = pairs->directions.rbegin(); direction != pairs->directions.rend(); ++direction) {
      // 0 and 180 degrees are their own mirror images. Without this an antisymmetric variable
      // would have its own values there replaced by their negatives.
      if (std::abs(std::remainder(*direction, 180.0f)) < tolerance) continue; // on the line
      const float onto = mirrored(*direction, pairs->directions, tolerance);
      // What is known for 0 to 180 degrees counts: new values for 45 are not lost to the old mirror of them at 315.
      if (std::remainder(*direction, 360.0f) < 0 && storedTransferFunction(name, onto, froude)) continue;
      auto data = storedTransferFunction(name, *direction, froude);
      if (!data) continue;
      // Negating both parts keeps the amplitude and turns the phase by 180 degrees.
      if (symmetry == Symmetry::antisymmetric)
        for (auto* values : {&data->real, &data->imaginary})
          std::ranges::transform(*values, values->begin(), std::negate());
      // Compared before RSTRDP overwrites the old values. Once one direction differs the rest need
      // no comparison, as the variable is listed once.
      isChanged = isChanged || isNew(*data, name, onto, froude);
      registerWaveDirection(onto);
      if (!RSTRDP(name, onto, froude, *data)) return false;
      tellMirrored(name, froude, *direction, onto);
    }
  }
  if (isChanged) changed.push_back({Ingredient::variable, name});
  return true;
}

} // namespace

bool canBeMirrored(std::string_view name, std::string_view type) {
  return symmetryOf(name) && (type == "RIGID-MOTION" || type == "EXCITATION-FORCE" || type == "SECTIONAL-FORCE");
}

bool canMirrorOnto(std::string_view name, float direction, float froude) {
  const auto pairs = RSTRCL(name);
  const float tolerance = DAGERC("TOLER DIR DEG");
  // A known direction must both mirror onto the wanted one and have values at this speed, since a
  // direction may be listed without them.
  return pairs && std::ranges::any_of(pairs->directions, [&](float each) {
           return within(mirrored(each, pairs->directions, tolerance), direction, tolerance) &&
                  storedTransferFunction(name, each, froude);
         });
}

bool CHARVM(std::span<const std::string> names) {
  std::vector<Ingredient> changed;
  // A variable without symmetry counts as done. The first failure ends the loop, but changes
  // collected until then are still told.
  const bool done = std::ranges::all_of(names, [&](const std::string& name) {
    const auto symmetry = symmetryOf(name);
    return !symmetry || mirror(name, *symmetry, changed);
  });
  tellChange(changed);
  return done;
}

bool CHARVA(std::string_view name, std::string_view description) {
  auto control = RSTRCC(name);
  const auto pairs = control ? RSTRCL(name) : std::nullopt;
  if (!pairs) return false;
  float froude = pairs->froudeNumbers.empty() ? 0 : pairs->froudeNumbers[0];
  // The speed is asked for only when there is a choice; otherwise the single one is used, or 0
  // when none is listed.
  if (pairs->froudeNumbers.size() > 1) {
    const auto chosen = XSGREA("Froud");
    if (!chosen) return false;
    froude = chosen.value;
  }
  const auto direction = XSGREA("WavDir");
  if (!direction) return false;
  auto columns = readColumns<3>({"Freq", "RPart", "IPart"}, mostFrequencies, "The response variable is not changed");
  if (!columns) return false;
  auto& [frequencies, real, imaginary] = *columns;
  if (frequencies.empty()) {
    message(Severity::warning, "All values of the response variable removed\nThe reponse variable is not changed");
    return false;
  }
  // The parts move along with their frequency. isNew compares point by point, so the order has to
  // be settled before it.
  EFSRT3(Order::ascending, frequencies, real, imaginary);
  const TransferFunctionData data{frequencies, real, imaginary};
  const auto before = storedTransferFunction(name, direction.value, froude).value_or(TransferFunctionData());
  tellRepeatedFrequencies(name, frequencies, before.frequencies);
  if (isNew(data, name, direction.value, froude)) {
    const Ingredient variable{Ingredient::variable, std::string(name)};
    tellChange({&variable, 1});
  }
  control->texts[0] = description;
  // The description goes first, and the values are not written if that fails.
  return RSTRCC(name, *control) && RSTRDP(name, direction.value, froude, data);
}
