#include "application/statistics/seas.h"

#include "application/data/transfer_functions.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/response.h"
#include "envfatigue/sorting.h"
#include "envfatigue/spectrumtype.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;

// Those of the spectra when they agree, else as many as there can be over their whole range.
std::vector<float> commonFrequencies(std::span<const FunctionPoints> spectra) {
  const std::vector<float>& own = spectra[0].abscissae;
  if (std::ranges::all_of(spectra, [&](const FunctionPoints& each) { return each.abscissae == own; })) return own;
  float first = own.front(), last = own.back();
  for (const FunctionPoints& each : spectra) {
    first = std::min(first, each.abscissae.front());
    last = std::max(last, each.abscissae.back());
  }
  return EFEQGR(first, last, mostFrequencies);
}

// The directions of a variable stand for those between them. Tells when waves come from farther away.
void tellLostWaves(std::string_view sea, const ResponseVariable& variable) {
  const std::vector<float>& known = variable.directions;
  float widest = DAGERC("TOLER DIR DEG"); // gap between two that are known
  for (std::size_t i = 1; i < known.size(); i++) widest = std::max(widest, known[i] - known[i - 1]);
  for (float radians : db::find(DWC::NAM, sea).get(DWC::DIR)) {
    const float degrees = radians / radiansPerDegree;
    const auto isNear = [&](float each) {
      return std::abs(std::remainder(each - degrees, 360.0f)) < 0.999f * widest;
    };
    if (std::ranges::any_of(known, isNear)) continue;
    const auto waves = EFGDWS(sea, degrees);
    if (!waves || std::ranges::none_of(waves->ordinates, [](float density) { return density > 0; })) continue;
    message(
        Severity::note,
        "Response variable $$$$$$$$ is not known for waves from $$$$$.$$ degrees.\nThose of $$$$$$$$ are left out.",
        variable.name, degrees, sea);
    return;
  }
}

bool readDirections(StoredSea& sea, const ResponseVariable& variable) {
  for (float direction : variable.directions) {
    auto points = EFGDWS(sea.name, direction);
    if (!points || points->abscissae.empty()) return false;
    sea.spectra.push_back(std::move(*points));
  }
  if (sea.spectra.empty()) return false;
  tellLostWaves(sea.name, variable);
  sea.directional = true;
  sea.frequencies = commonFrequencies(sea.spectra);
  return true;
}

bool readOrdinates(StoredSea& sea) {
  const db::Row row = db::find(FUN::NAM, sea.name);
  const auto type = row ? spectrumTypeOf(row.get(FUN::TYP)) : std::nullopt;
  if (!type) return false;
  const FunctionControl control = *EFFUCD(sea.name);
  FunctionPoints points = *EFFNXY(sea.name);
  sea.period = control.parameter(3);
  using enum SpectrumType;
  switch (*type) {
  case piersonMoskowitz:
  case issc:
  case jonswap:
  case torsethaugen:
  case ochiHubble: break;
  case generalGamma:
    sea.gamma = {control.parameter(2), control.parameter(3), control.parameter(5), control.parameter(6)};
    points = {};
    break;
  case userSpecified: {
    FunctionPoints even{std::vector<float>(mostFrequencies), std::vector<float>(mostFrequencies)};
    resampleSpectrum(points.abscissae, points.ordinates, even.abscissae, even.ordinates);
    points = std::move(even);
    break;
  }
  case directional: return false; // such spectra are in a table of their own
  }
  sea.frequencies = points.abscissae;
  sea.spectra = {std::move(points)};
  return true;
}

// Whether a direction from behind has a share of the sea: it stands for the opposite one, which is not known.
bool usesOpposites(const ResponseVariable& variable, const MainDirection& main, float tolerance) {
  for (std::size_t i = 0; i < main.weights.size(); i++)
    if (main.weights[i] != 0 && std::abs(std::remainder(variable.directions[i] - main.degrees, 360)) > 90 + tolerance)
      return true;
  return false;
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
  const auto oneIsKnown = [&](std::size_t i) {
    const Function& wanted = function(froude, i);
    if (!wanted.frequencies.empty()) return true;
    if (!std::exchange(wanted.toldMissing, true))
      tellMissingPair("Transfer function $$$$$$$$", name, directions[i], froudeNumbers[froude],
                      "No response is computed from it");
    return false;
  };
  if (weights.empty()) return oneIsKnown(direction);
  for (std::size_t i = 0; i < weights.size(); i++)
    if (weights[i] != 0 && !oneIsKnown(i)) return false;
  return true;
}

std::vector<float> ResponseVariable::encounter(const Sea& sea, std::size_t froude, std::size_t direction) const {
  if (froudeNumbers[froude] == 0) return {};
  const std::span<const float> met = sea.gamma ? function(froude, direction).frequencies : sea.frequencies;
  std::vector<float> frequencies(met.begin(), met.end());
  RSENCF(froudeNumbers[froude], radians[direction], frequencies);
  return frequencies;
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
  std::ranges::sort(variable.froudeNumbers);
  for (float direction : variable.directions) variable.radians.push_back(direction * radiansPerDegree);
  for (float froude : variable.froudeNumbers) {
    for (float direction : variable.directions) {
      ResponseVariable::Function& function = variable.functions.emplace_back();
      auto data = storedTransferFunction(name, direction, froude);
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
  // A platform answers waves from ahead and from astern alike, a ship under way does not.
  const auto isMirrored = [&](const MainDirection& each) { return usesOpposites(variable, each, tolerance); };
  if (spreading.points.abscissae.empty() && !usable.empty() && variable.froudeNumbers.back() > 0 &&
      std::ranges::any_of(usable, isMirrored) && !std::exchange(variable.toldOpposites, true))
    message(Severity::note,
            "Response variable $$$$$$$$ is known for one half of the wave directions.\n"
            "Waves from the other half are taken as those from the opposite direction,\n"
            "though the ship moves. CHANGE RESPONSE-VARIABLE MIRROR adds them.",
            variable.name);
  if (!known)
    message(Severity::note, "Response variable $$$$$$$$ is not known for the wave directions selected",
            variable.name);
  return usable;
}
