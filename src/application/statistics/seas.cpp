/*
 * Reads what a statistics command computes from, and tells the user which waves its results leave
 * out. readVariable comes first, as readSea fetches a directional spectrum for the directions of
 * that variable and mainDirections returns places among them. These places index the radians, the
 * weights, the spectra of a directional sea and the cache of transfer functions, so the sorted
 * list must stay as it is afterwards. Transfer functions are read later, when response() is first
 * asked for a pair.
 */
#include "application/statistics/seas.h"

#include "application/statistics/headings.h"
#include "application/statistics/variablechanges.h"
#include "base/numbers.h"
#include "database/settings.h"
#include "envfatigue/moments.h"
#include "envfatigue/response.h"
#include "envfatigue/sorting.h"
#include "environment/actions.h"
#include "resultfile/constants.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <utility>

namespace {

constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;

// Those of the spectra when they agree, else as many as there can be over their whole range.
std::vector<float> commonFrequencies(std::span<const FunctionPoints> spectra) {
  // The comparison is exact. There must be at least one spectrum, with ascending points, since the
  // ends of the lists are taken for the extremes: 0.2 to 1.5 and 0.3 to 2 rad/s give a range of
  // 0.2 to 2.
  const std::vector<float>& own = spectra[0].abscissae;
  if (std::ranges::all_of(spectra, [&](const FunctionPoints& each) { return each.abscissae == own; })) return own;
  float first = own.front(), last = own.back();
  for (const FunctionPoints& each : spectra) {
    first = std::min(first, each.abscissae.front());
    last = std::max(last, each.abscissae.back());
  }
  return EFEQGR(first, last, mostFrequencies);
}

std::vector<float> onBothSides(const std::vector<float>& directions) {
  std::vector<float> both = directions;
  for (float each : directions) both.push_back(-each);
  return both;
}

// What the other side of a symmetric ship adds, when the user can have it.
KnownWaves knownWhenMirrored(const ResponseVariable& variable, double gap) {
  // A variable that cannot be mirrored keeps its own directions. The callers then find the same
  // gaps as before and do not advise a mirroring.
  const bool isAdded = canBeMirrored(variable.name, variable.type);
  return {isAdded ? onBothSides(variable.directions) : variable.directions, gap};
}

// Waves that come from some directions.
struct DirectedWaves {
  std::vector<float> degrees;
  std::vector<float> shares;    // of the circle
  std::vector<double> energies; // m2; the sum is that of the sea

  // Needs one spectrum for each direction, in the same order. A spectrum counts for its share of
  // the circle: two directions with shares of 0.5 and m0 of 1 and 3 m2 give energies of 0.5 and
  // 1.5, a sea of 2 m2.
  DirectedWaves(std::span<const float> directions, std::span<const FunctionPoints> spectra)
      : degrees(directions.begin(), directions.end()), shares(directions.size()) {
    directionShares(degrees, shares);
    for (std::size_t i = 0; i < shares.size(); i++)
      energies.push_back(shares[i] * EFSMOM(spectra[i].abscissae, spectra[i].ordinates).m0);
  }

  double energy() const { return std::accumulate(energies.begin(), energies.end(), 0.0); }
  double energyBeyond(const KnownWaves& known) const {
    double sum = 0;
    // Each half of a share is judged by its middle. A share of 1/12 is 30 degrees wide, so its
    // halves have their middles 90 / 12 = 7.5 degrees to either side. Half the energy is beyond
    // when just one of them is unknown.
    for (std::size_t i = 0; i < degrees.size(); i++)
      for (int side : {-1, 1}) // either half of its share may be known
        if (!known.include(degrees[i] + side * 90 * shares[i])) sum += energies[i] / 2;
    return sum;
  }
};

// Remarks on the waves of a directional sea that the variable leaves out, as it is not known for their directions. Where
// it is known, a narrow swell may still fall between two of its directions, or count for all that one of them stands
// for: then it takes another wave height than that of the sea.
void tellLostWaves(const StoredSea& sea, const ResponseVariable& variable) {
  constexpr double halfCircle = 179.99, little = 0.01, much = 0.15; // of the energy
  std::vector<float> directions;
  std::vector<FunctionPoints> spectra;
  for (float radians : db::find(DWC::NAM, sea.name).get(DWC::DIR)) {
    auto points = EFGDWS(sea.name, degreesOf(radians));
    if (!points) return;
    directions.push_back(degreesOf(radians));
    spectra.push_back(std::move(*points));
  }
  if (sameValues(directions, variable.directions, DAGERC("TOLER DIR DEG"))) return; // all are taken as they are
  const DirectedWaves all(directions, spectra), taken(variable.directions, sea.spectra);
  const KnownWaves known(variable.directions, halfCircle);
  const double energy = all.energy(), beyond = all.energyBeyond(known);
  // What is taken and what is beyond should add up to the whole. With 1 m2 in the sea, 0.6 taken
  // and 0.2 beyond, 0.2 is unexplained; that is more than 0.15, and the wave heights are told.
  const bool isOtherSea = std::abs(taken.energy() + beyond - energy) > much * energy;
  const auto height = [](double m0) { return generalText(static_cast<float>(4 * std::sqrt(m0)), 3) + " m"; };
  if (isOtherSea)
    remark(Severity::note,
           "Known for some of the directions from which waves come, these variables take another wave height than "
           "that of the sea: $",
           variable.name + " (" + height(taken.energy()) + " in place of " + height(energy) + " in " + sea.name +
               ")");
  if (beyond <= little * energy) return;
  // If the mirrored directions would cover what is missing, the advice is to mirror. Otherwise the
  // gaps are listed, unless the remark on the wave height has been made already.
  if (all.energyBeyond(knownWhenMirrored(variable, halfCircle)) <= little * energy)
    remark(Severity::note,
           "There are no results for waves from the other side, and these are left out: $. CHANGE RESPONSE-VARIABLE "
           "MIRROR adds that side.",
           variable.name);
  else if (!isOtherSea)
    remark(Severity::note,
           "There are no results for some directions from which waves come, and these are left out: $",
           variable.name + " (" + known.missing() + ")");
}

// Fails as a whole when one direction has no points, since StoredSea::from finds a spectrum by the
// place of its direction and a gap would shift those that follow. The remarks come after the loop
// because they need the complete set.
bool readDirections(StoredSea& sea, const ResponseVariable& variable) {
  for (float direction : variable.directions) {
    auto points = EFGDWS(sea.name, direction);
    if (!points || points->abscissae.empty()) return false;
    sea.spectra.push_back(std::move(*points));
  }
  if (sea.spectra.empty()) return false;
  tellLostWaves(sea, variable);
  sea.directional = true;
  sea.whole = true;
  sea.frequencies = commonFrequencies(sea.spectra);
  return true;
}

bool readOrdinates(StoredSea& sea) {
  const db::Row row = db::find(FUN::NAM, sea.name);
  const auto type = row ? spectrumTypeOf(row.get(FUN::TYP)) : std::nullopt;
  if (!type) return false;
  const FunctionControl control = *EFFUCD(sea.name);
  FunctionPoints points = *EFFNXY(sea.name);
  sea.type = *type;
  sea.hs = control.parameter(2);
  sea.period = control.parameter(3);
  if (sea.hasUnitHeight()) sea.least = leastInUnitSea();
  using enum SpectrumType;
  switch (*type) {
  case piersonMoskowitz:
  case issc:
  case jonswap:
  case torsethaugen:
  case ochiHubble: break;
  case generalGamma:
    // The shape is given by its parameters alone. Dropping the points leaves the frequencies below
    // empty, too, and from() passes the sea on with gamma instead.
    sea.gamma = {control.parameter(2), control.parameter(3), control.parameter(5), control.parameter(6)};
    points = {};
    break;
  case userSpecified: {
    FunctionPoints even{std::vector<float>(mostFrequencies), std::vector<float>(mostFrequencies)};
    resampleSpectrum(points.abscissae, points.ordinates, even.abscissae, even.ordinates);
    points = std::move(even);
    sea.whole = true;
    break;
  }
  case directional: return false; // such spectra are in a table of their own
  }
  sea.frequencies = points.abscissae;
  sea.spectra = {std::move(points)};
  return true;
}

// In a short-crested sea waves also come from directions for which the variable is not known. Remarks on what stands for
// them, when their energy counts.
void tellAssumedWaves(const ResponseVariable& variable, const MainDirection& main, int power) {
  constexpr double widest = 90, little = 0.01;
  const auto lacks = [&](const KnownWaves& known) { return known.shareOfOthers(main.degrees, power) > little; };
  // Where both sides of the ship together leave no gap above 45 degrees, one of 90 is a direction that was forgotten.
  // Four directions may do so, too, but lie 90 degrees apart.
  const bool isFine =
      variable.directions.size() > 4 && KnownWaves(onBothSides(variable.directions), 45).missing().empty();
  // The limit of 89 makes a gap of exactly 90 count. With 0, 45, 90, 180, 225, 270 and 315
  // degrees, the mirror image of 225 is 135, so both sides together are fine, and the gap from 90
  // to 180 shows that 135 was forgotten.
  const KnownWaves known(variable.directions, isFine ? widest - 1 : widest);
  if (!lacks(known)) return;
  // Tested again with the full 90 degrees: a gap that only the stricter limit finds is a forgotten
  // direction, for which the list of gaps says more than advice to mirror.
  if (lacks({variable.directions, widest}) && !lacks(knownWhenMirrored(variable, widest)))
    remark(Severity::note,
           "There are no results for waves from the other side: $. In short-crested seas those from the opposite "
           "direction stand for them. CHANGE RESPONSE-VARIABLE MIRROR adds that side.",
           variable.name);
  else
    remark(Severity::note,
           "There are no results for some directions from which waves of short-crested seas come: $. Those from the "
           "nearest or the opposite direction stand for them.",
           variable.name + " (" + known.missing() + ")");
}

} // namespace

// Fills its cache on first use, though const. Places go by speed, then direction: with 3
// directions, speed 1 and direction 2 are at 1 * 3 + 2 = 5. References stay valid because the
// cache gets its size once, in readVariable.
const DirectionResponse& ResponseVariable::response(std::size_t froude, std::size_t direction) const {
  std::optional<DirectionResponse>& wanted = responses_[froude * directions.size() + direction];
  if (wanted) return *wanted;
  // The current directory may have changed since the variable was read, so the one noted then is
  // used here.
  const DirectoryScope own(directory_);
  auto data = storedTransferFunction(name, directions[direction], froudeNumbers[froude]);
  const float speed = froudeNumbers[froude];
  // A missing pair is cached as empty data, so it is not looked up again. At zero speed waves are
  // met at their own frequency, and the factor is 0.
  wanted.emplace(data ? std::move(*data) : TransferFunctionData(),
                 speed == 0 ? 0 : encounterFactor(speed, radians[direction]),
                 drift() ? DirectionResponse::Kind::drift : DirectionResponse::Kind::motion);
  return *wanted;
}

bool ResponseVariable::isKnown(std::size_t froude, const MainDirection& main) const {
  bool known = true;
  main.forEach([&](std::size_t i, float) {
    // forEach cannot be stopped, so the flag skips the rest after the first missing pair and keeps
    // it to one remark.
    if (!known || response(froude, i).isKnown()) return;
    known = false;
    remark(GlLeftOut({"ResNam", "WavDir"}), "No response is computed where the transfer function does not exist: $",
           name + " (wave direction " + generalText(directions[i], 6) + ", Froude number " +
               generalText(froudeNumbers[froude], 4) + ")");
  });
  return known;
}

// Needs the transfer functions of all directions at this speed. With a peak of 0.02 here and 5
// elsewhere, 0.02 < 0.01 * 5 makes it a trace. A response that is 0 everywhere is none, as 0 < 0
// fails.
bool ResponseVariable::isTrace(std::size_t froude, const MainDirection& main, float little) const {
  float here = 0, anywhere = 0;
  main.forEach([&](std::size_t i, float) { here = std::max(here, response(froude, i).highest()); });
  for (std::size_t i = 0; i < directions.size(); i++) anywhere = std::max(anywhere, response(froude, i).highest());
  return here < little * anywhere;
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
  // After the sort, so that degrees and radians share their places.
  for (float direction : variable.directions) variable.radians.push_back(direction * radiansPerDegree);
  variable.directory_ = DSCDIR();
  variable.responses_.resize(variable.froudeNumbers.size() * variable.directions.size());
  return variable;
}

void tellUnknownDirection(Severity severity, std::string_view variable, float degrees) {
  remark(severity,
         "Response variable " + std::string(variable) + " is not known for the wave directions selected: $.",
         RealToText(degrees));
}

void tellBeyond(const ResponseVariable& variable, std::size_t froude, const MainDirection& main, double m0,
                const Beyond& beyond) {
  constexpr double much = 0.2;
  constexpr std::string_view waves[] = {"longer", "shorter"};
  for (std::size_t i = 0; i < beyond.size(); i++) {
    const auto& [energy, frequency, seaEnds] = beyond[i];
    // For an m0 of 10, an energy of 1.5 is passed over and 2.5 is told. isTrace() stands last, as
    // it may have to read further transfer functions.
    if (!(energy > 0) || energy < much * m0 || variable.isTrace(froude, main)) continue;
    remark(Severity::note,
           "Response of $ is still high at " + generalText(frequency, frequency < 1 ? 2 : 3) + " rad/s, " +
               (seaEnds ? "where the sea ends: " : "where its results end: ") + std::string(waves[i]) +
               " waves are left out." + (seaEnds ? " Seas get their range from DEFINE FREQUENCY-RANGE." : ""),
           variable.name);
  }
}

double leastInUnitSea() {
  // Moments go with the square of the wave height. With 1000 units to the metre, a sea of one unit
  // has a millionth of the moments of one of 1 m, and the limit falls as much. Units longer than a
  // metre leave it as it is.
  const double metre = std::max(1.0, lengthOfMetre(DAGERC("GRAVITY")));
  return leastMoment / (metre * metre);
}

std::optional<StoredSea> readSea(std::string_view name, const ResponseVariable* variable) {
  DirectoryScope common(settingsDirectory());
  StoredSea sea;
  sea.name = name;
  // A directional spectrum that cannot be read for the variable is not tried as an ordinary one.
  // Both failures end in the same message.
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
  // The points stay empty for a cosine power, and mainDirections tells the two kinds apart by
  // that.
  if (control.type == "WAV-SPR-COS")
    spreading.power = static_cast<int>(std::lround(control.parameter(1)));
  else
    spreading.points = *EFFNXY(name);
  const std::vector<float>& weights = spreading.points.ordinates;
  if (!weights.empty() && std::ranges::max(weights) == 0) tellNoWeights(name);
  return spreading;
}

std::vector<MainDirection> mainDirections(const ResponseVariable& variable, std::span<const float> selected,
                                          const StoredSpreading& spreading) {
  const float tolerance = DAGERC("TOLER DIR DEG");
  const Spreading function{spreading.power, spreading.points.abscissae, spreading.points.ordinates};
  // Waves from the opposite direction push a ship the other way, but heave and yaw forces stay the same.
  const bool turnsRound = variable.drift() && !variable.name.ends_with('3') && !variable.name.ends_with('6');
  std::vector<MainDirection> usable;
  std::vector<float> unknown;
  for (float degrees : selected) {
    const int place = EFFNDV(degrees, variable.directions, tolerance);
    if (place < 0) {
      unknown.push_back(degrees);
      continue;
    }
    // Long-crested seas leave the weights empty, for which forEach uses this place alone with a
    // weight of 1.
    MainDirection direction{degrees, static_cast<std::size_t>(place)};
    if (!spreading.longCrested()) {
      direction.weights.resize(variable.directions.size());
      if (RSSPRD(function, variable.radians, degrees * radiansPerDegree, tolerance * radiansPerDegree,
                 direction.weights, turnsRound ? -1 : 1) != 0)
        continue; // a part of the sea would be missing
      if (spreading.points.abscissae.empty()) tellAssumedWaves(variable, direction, spreading.power);
    }
    usable.push_back(std::move(direction));
  }
  const Severity severity = GlLeftOut({"ResNam", "WavDir"});
  // While some directions are usable, the unknown ones are told only at the severity of a warning.
  // When none was found, they are told at any severity.
  if (severity == Severity::warning || unknown.size() == selected.size())
    for (float degrees : unknown) tellUnknownDirection(severity, variable.name, degrees);
  return usable;
}
