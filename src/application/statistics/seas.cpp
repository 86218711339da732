#include "application/statistics/seas.h"

#include "application/data/transfer_functions.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/response.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;

// The spectra of all directions on the same frequencies, so that they can be added up.
void useCommonFrequencies(StoredSea& sea, std::span<const FunctionPoints> directions) {
  const auto same = [&](const FunctionPoints& points) { return points.abscissae == directions[0].abscissae; };
  if (std::ranges::all_of(directions, same)) {
    sea.frequencies = directions[0].abscissae;
    for (const FunctionPoints& points : directions) sea.ordinates.push_back(points.ordinates);
    return;
  }
  float first = directions[0].abscissae.front(), last = first;
  for (const FunctionPoints& points : directions) {
    first = std::min(first, points.abscissae.front());
    last = std::max(last, points.abscissae.back());
  }
  const std::array ends{first, last}, flat{1.0f, 1.0f};
  sea.frequencies.resize(mostFrequencies);
  std::vector<float> ordinates(mostFrequencies);
  resampleSpectrum(ends, flat, sea.frequencies, ordinates);
  for (const FunctionPoints& points : directions) {
    EFINTL(points.abscissae, points.ordinates, sea.frequencies, ordinates);
    sea.ordinates.push_back(ordinates);
  }
}

bool readDirections(StoredSea& sea, const ResponseVariable& variable) {
  std::vector<FunctionPoints> directions;
  for (float direction : variable.directions) {
    auto points = EFGDWS(sea.name, direction);
    if (!points || points->abscissae.empty()) return false;
    directions.push_back(std::move(*points));
  }
  if (directions.empty()) return false;
  sea.directional = true;
  useCommonFrequencies(sea, directions);
  return true;
}

bool readOrdinates(StoredSea& sea) {
  const db::Row row = db::find(FUN::NAM, sea.name);
  if (!row || !row.get(FUN::TYP).starts_with("WAV-SPC")) return false;
  const FunctionControl control = *EFFUCD(sea.name);
  FunctionPoints points = *EFFNXY(sea.name);
  sea.period = control.parameter(3);
  if (control.type == "WAV-SPC-GAMMA") {
    sea.gamma = {control.parameter(2), control.parameter(3), control.parameter(5), control.parameter(6)};
    points = {};
  } else if (control.type == "WAV-SPC-USER") {
    FunctionPoints even{std::vector<float>(mostFrequencies), std::vector<float>(mostFrequencies)};
    resampleSpectrum(points.abscissae, points.ordinates, even.abscissae, even.ordinates);
    points = std::move(even);
  }
  sea.frequencies = std::move(points.abscissae);
  sea.ordinates = {std::move(points.ordinates)};
  return true;
}

} // namespace

std::span<const float> ResponseVariable::Function::amplitudes(Amplitude kind) const {
  switch (kind) {
  case Amplitude::modulus: return modulus;
  case Amplitude::squared: return squared;
  case Amplitude::realPart: break;
  }
  return real;
}

bool ResponseVariable::isKnown(std::size_t froude, std::size_t direction, std::span<const float> weights) const {
  if (weights.empty()) return !function(froude, direction).frequencies.empty();
  for (std::size_t i = 0; i < weights.size(); i++)
    if (weights[i] != 0 && function(froude, i).frequencies.empty()) return false;
  return true;
}

std::optional<ResponseVariable> readVariable(std::string_view name) {
  const auto control = RSTRCC(name);
  if (!control) return {};
  const auto pairs = RSTRCL(name);
  if (!pairs) return {};
  ResponseVariable variable;
  variable.name = name;
  variable.type = control->type;
  variable.depth = control->depth;
  variable.directions = pairs->directions; // in the order in which they were stored
  std::ranges::sort(variable.directions);
  variable.froudeNumbers = pairs->froudeNumbers;
  for (float direction : variable.directions) variable.radians.push_back(direction * radiansPerDegree);
  for (float froude : variable.froudeNumbers) {
    for (float direction : variable.directions) {
      ResponseVariable::Function& function = variable.functions.emplace_back();
      auto data = RSTRDG(name, direction, froude);
      if (!data) continue;
      function.frequencies = std::move(data->frequencies);
      function.real = std::move(data->real);
      function.imaginary = std::move(data->imaginary);
      function.modulus.resize(function.frequencies.size());
      function.squared.resize(function.frequencies.size());
      RSAMPL(function.real, function.imaginary, Amplitude::modulus, function.modulus);
      RSAMPL(function.real, function.imaginary, Amplitude::squared, function.squared);
    }
  }
  return variable;
}

std::optional<StoredSea> readSea(std::string_view name, const ResponseVariable* variable) {
  DirectoryScope common(settingsDirectory());
  StoredSea sea;
  sea.name = name;
  const bool read = variable && db::find(DWC::NAM, name) ? readDirections(sea, *variable) : readOrdinates(sea);
  if (read) return sea;
  message(Severity::note, "Cannot find wavespectrum: $$$$$$$$", name);
  return {};
}

std::optional<StoredSpreading> readSpreading(std::string_view name) {
  StoredSpreading spreading;
  spreading.name = name;
  if (spreading.longCrested()) return spreading;
  DirectoryScope common(settingsDirectory());
  if (!EFEXST(FUN::NAM, "WAV-SPR", name)) {
    message(Severity::warning, "Wave spreading function $$$$$$$$ does not exist.", name);
    return {};
  }
  const FunctionControl control = *EFFUCD(name);
  if (control.type == "WAV-SPR-COS")
    spreading.power = static_cast<int>(std::lround(control.parameter(1)));
  else
    spreading.points = *EFFNXY(name);
  return spreading;
}

std::vector<MainDirection> mainDirections(const ResponseVariable& variable, std::span<const float> selected,
                                          const StoredSpreading& spreading) {
  const float tolerance = DAGERC("TOLER DIR DEG");
  const Spreading function{spreading.power, spreading.points.abscissae, spreading.points.ordinates};
  std::vector<MainDirection> usable;
  bool known = false;
  for (float degrees : selected) {
    const int place = EFFNDV(degrees, variable.directions, tolerance);
    if (place < 0) continue;
    known = true;
    MainDirection direction{degrees, static_cast<std::size_t>(place)};
    if (!spreading.longCrested()) {
      direction.weights.resize(variable.directions.size());
      if (RSSPRD(function, variable.radians, degrees * radiansPerDegree, tolerance * radiansPerDegree,
                 direction.weights) != 0)
        continue; // a part of the sea would be missing
    }
    usable.push_back(std::move(direction));
  }
  if (!known)
    message(Severity::note, "Response variable $$$$$$$$ is not known for the wave directions selected",
            variable.name);
  return usable;
}
