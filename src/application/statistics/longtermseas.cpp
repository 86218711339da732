/*
 * Gathers the sea states of each wave direction and works out the significant response and period
 * of a ship response in them. RSENVD reads the statistics assigned to the directions, turns a
 * Nordenstrom model into cells like those of a scatter diagram, and has Spectra put each distinct
 * spectrum once into a shared list, to which cells refer by place. LongTermResponses then goes
 * through the cells of a direction: inCells picks the speed, respond combines the directions of
 * short-crested seas, and moments does the costly integration once. Most spectra are for a height
 * of 1, so one result serves cells of many heights, multiplied by their height at the end.
 */
#include "application/statistics/longtermseas.h"

#include "application/data/results.h"
#include "application/data/transfer_functions.h"
#include "application/statistics/spectrumtypes.h"
#include "base/output.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/scatter_library.h"
#include "envfatigue/wave_statistics.h"
#include "resultfile/constants.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <tuple>
#include <utility>

namespace {

// What follows when the seas of a direction cannot be used.
std::string_view consequenceOf(LongTermUse use) {
  return use == LongTermUse::response ? "Cannot calculate long term response" : "Cannot perform workability analysis";
}

// ---- Spectra ------------------------------------------------------------------------------------------------------

// The zero up-crossing period of a general gamma spectrum with that peak period.
double zeroCrossingPeriod(double peakPeriod, double l, double n) {
  // Needs l above 3, as the second moment of the spectrum is infinite otherwise. With l = 5 and n
  // = 4 the factors are 0.751 and 0.946, so a peak period of 10 s gives 7.10 s.
  return peakPeriod * std::exp((std::lgamma((l - 1) / n) - std::lgamma((l - 3) / n)) / 2) * std::pow(n / l, 1 / n);
}

// The general gamma spectrum that is assumed when a shape is missing has the form of a Pierson-Moskowitz one.
constexpr SpectrumShape assumedShape{.kind = ShapeKind::generalGamma, .l = 5, .n = 4};

// The spectra of all cells, each computed once.
class Spectra {
public:
  // Grid, list and consequence are referred to, not copied, so they must outlive this object.
  Spectra(std::vector<LongTermSpectrum>& spectra, const SpectrumGrid& grid, std::string_view consequence)
      : spectra_(spectra), grid_(grid), consequence_(consequence), tolerance_(DAGERC("TOLERANCE TZ")) {}

  // Cells of one diagram whose periods are nearly the same share a spectrum.
  void beginDiagram(bool peakPeriods) {
    // Must come before the first cell of a diagram. It says what the periods mean, and forgets the
    // near periods of the previous diagram, while the exact matches in computed_ and the shapes
    // stay for all diagrams.
    peakPeriods_ = peakPeriods;
    seaStates_.clear();
  }

  // The place of the spectrum for a cell. None when it has none, which is told.
  std::optional<std::size_t> placeOf(float hs, float period, const std::string& shapeName) {
    // A period that is near another is not entered itself, so matches cannot drift. With a
    // tolerance of 0.1, periods of 8.00, 8.08 and 8.16 give two spectra: 8.08 takes that of 8.00,
    // but 8.16 is too far from 8.00 and gets its own.
    const auto near = std::ranges::find_if(seaStates_, [&](const SeaState& each) {
      return std::abs(each.period - period) < tolerance_ && each.shape == shapeName;
    });
    if (near != seaStates_.end()) return near->place;
    const auto shape = shapeOf(shapeName);
    if (!shape) return {};
    // A cell without height or period gets an empty spectrum. Were it entered under height 1,
    // later cells of the same period and shape would find zeros. Torsethaugen spectra change form
    // with height, so they are kept for each height.
    const bool unitHeight = shape->kind != ShapeKind::torsethaugen && hs > 0 && period > 0;
    // The size of the list before the insertion is the place that push_back fills next, so both
    // must stay together. Places remain valid when the list grows, where pointers would not.
    const auto [known, isNew] =
        computed_.try_emplace({shapeName, period, unitHeight ? 1 : hs, peakPeriods_}, spectra_.size());
    if (isNew) spectra_.push_back(compute(*shape, hs, period));
    // Spectra that hold for one height are left out here, since the search for near periods does
    // not compare heights.
    if (unitHeight) seaStates_.push_back({period, shapeName, known->second});
    return known->second;
  }

private:
  struct SeaState {
    float period;
    std::string shape;
    std::size_t place;
  };

  // Gives the shape to use, or none after a message when it cannot serve with a single period.
  std::optional<SpectrumShape> shapeOf(const std::string& name) {
    const auto known = shapes_.find(name);
    if (known != shapes_.end()) return known->second;
    auto shape = readSpectrumShape(name);
    if (!shape) {
      message(Severity::note, "Wave spectrum shape with name $$$$$$$$ does not exist\nGeneral Gamma shape assumed",
              name);
      // The assumed shape goes into shapes_ under the missing name, so the note comes once for
      // each name.
      shape = assumedShape;
    }
    if (shape->kind == ShapeKind::ochiHubble) { // has two periods
      message(Severity::warning,
              "Wave spectrum shape $$$$$$$$ cannot be used with one period\n" + std::string(consequence_), name);
      return {};
    }
    // Height and period are set to 1 because only l and n are in question here.
    if (shape->kind == ShapeKind::generalGamma && !isSpectrum({1, 1, shape->l, shape->n})) {
      tellNoGammaSpectrum(shape->l, shape->n, consequence_);
      return {};
    }
    shapes_.emplace(name, *shape);
    return shape;
  }

  LongTermSpectrum compute(const SpectrumShape& shape, float hs, float period) const {
    // The zeros must be as many as the frequencies, because the two are handed on together when
    // moments are computed. The spectrum is not marked as one of unit height, so nothing is
    // multiplied by the height later.
    if (hs <= 0 || period <= 0)
      return LongTermSpectrum{std::vector<float>(grid_.frequencies.size()), {}, period, false};
    const auto tabulated = [](ComputedSpectrum&& spectrum, bool unitHeight = true) {
      return LongTermSpectrum{std::move(spectrum.ordinates), {}, spectrum.parameters[2], unitHeight};
    };
    switch (shape.kind) {
    case ShapeKind::piersonMoskowitz:
      // This function takes a zero up-crossing period, so a peak period is divided by the ratio of
      // the two first.
      return tabulated(piersonMoskowitz(grid_, 1, peakPeriods_ ? period / peakByZeroCrossing : period));
    case ShapeKind::issc: return tabulated(issc(grid_, 1, period));
    case ShapeKind::jonswap: {
      WaveSpectrum sea{
          .hs = 1, .period = period, .gamma = shape.gamma, .sigmaA = shape.sigmaA, .sigmaB = shape.sigmaB};
      LongTermSpectrum spectrum{std::vector<float>(grid_.frequencies.size()), {}};
      EFWSPO(peakPeriods_ ? spectrumJonswapPeak : spectrumJonswap, grid_.frequencies, spectrum.ordinates, sea,
             grid_.gravity);
      // The period is read back from the sea after the call, so that the spectrum carries what
      // EFWSPO left there.
      spectrum.period = sea.period;
      return spectrum;
    }
    case ShapeKind::torsethaugen: { // its form depends on the height
      LongTermSpectrum spectrum = tabulated(torsethaugen(grid_, hs, period), false);
      // The cell's own period replaces the tabulated one. It is a peak period here, which RSENVD
      // allows for by converting the period of spectra that are not of unit height.
      spectrum.period = period;
      return spectrum;
    }
    case ShapeKind::generalGamma: {
      const double tz = peakPeriods_ ? zeroCrossingPeriod(period, shape.l, shape.n) : period;
      // No ordinates are tabulated: the parameters are kept, and the moments are computed from
      // them.
      return LongTermSpectrum{{}, GeneralGamma{1, tz, shape.l, shape.n}, static_cast<float>(tz)};
    }
    // shapeOf has refused this shape already.
    case ShapeKind::ochiHubble: break;
    }
    return {};
  }

  std::vector<LongTermSpectrum>& spectra_;
  const SpectrumGrid& grid_;
  std::string_view consequence_;
  float tolerance_;
  bool peakPeriods_ = false;
  // The last part of the key is needed because 8 s as a peak period and 8 s as a zero up-crossing
  // period are different seas.
  std::map<std::tuple<std::string, float, float, bool>, std::size_t> computed_; // shape, period, height, peak period
  std::vector<SeaState> seaStates_;
  std::map<std::string, SpectrumShape> shapes_;
};

// ---- Nordenstrom's model as a scatter diagram ---------------------------------------------------------------------

struct ShipScale {
  // Makes the classes of Nordenstrom's model dimensional: heights are multiplied by the length,
  // periods by the root of length over gravity. For 100 m and 9.81 that root is 3.19 s, so a class
  // period of 2.5 stands for 7.98 s.
  float length = 1;
  float gravity = 9.81f;
};

// The probabilities of the cells: element [i * heightClasses + k] for period class i and height class k.
std::vector<double> PRSEAS(const NordenstromStatistics& model, const NordenstromClasses& classes,
                           const ShipScale& ship) {
  // The shares are laid out by visual period first: element j * periods + i is the part of visual
  // period j that falls in period class i.
  const std::vector<float> periodShares = EFNDPR(periodModel(model), classes, ship.length, ship.gravity);
  const std::size_t periods = classes.periods.size(), heights = static_cast<std::size_t>(model.heightClasses);
  const double step = double(model.maximumHs) / model.heightClasses;
  std::vector<double> probabilities(periods * heights);
  for (std::size_t i = 0; i < periods; i++) {
    // The greatest height that counts in this period class. Higher cells get no probability, and
    // what they lose is not given to others.
    const double highest = double(classes.heights[i]) * ship.length;
    for (std::size_t j = 0; j < model.visualPeriods.size(); j++) {
      const VisualPeriod& row = model.visualPeriods[j];
      const double weight = double(row.probability) * periodShares[j * periods + i];
      double exceeded = 1;
      for (std::size_t k = 0; k < heights; k++) {
        // The upper edge of the class as a visual height, from inverting Hs = ah * Hv^bh. With ah
        // = 2 and bh = 0.5, an edge of 4 gives (4 / 2)^2 = 4.
        const double visualHeight = std::pow(static_cast<double>(k + 1) * step / model.ah, 1 / double(model.bh));
        // Heights up to h0 are exceeded with certainty, so such classes get nothing and exceeded
        // stays 1. The first class that reaches past h0 takes all from there. This also keeps a
        // negative base out of the power below.
        if (visualHeight <= row.h0) continue;
        // A Weibull distribution: a class gets the difference between its edges. With h0 = 0,
        // hcMinusH0 = 2 and gamma = 1, edges at 1 and 2 are exceeded with 0.607 and 0.368, so the
        // class between them gets 0.239 before weighting.
        const double above = std::exp(-std::pow((visualHeight - row.h0) / row.hcMinusH0, row.gamma));
        if ((static_cast<double>(k) + 0.5) * step <= highest)
          probabilities[i * heights + k] += weight * (exceeded - above);
        // Must also happen for a class that was too high to count, or the next one would take over
        // its share.
        exceeded = above;
      }
    }
  }
  double sum = 0;
  for (double each : probabilities) sum += each;
  // The sum falls short through cells above the limit of their period class and heights above
  // maximumHs. The probabilities are used as they are, not scaled to 1.
  if (sum < 0.99)
    message(Severity::note, "Warning from routine PRSEAS, sum of scatter diagram\nis low: DPRSUM = $$$$$$G$$$", sum);
  return probabilities;
}

// Turns the model into cells at the middle of each height class. With steps of 0.5, class 3 stands
// for a height of 1.75. Empty when there are no period or height classes.
std::vector<SeaCell> cellsOf(const NordenstromStatistics& model, const ShipScale& ship) {
  const NordenstromClasses classes = EFNDCL(periodModel(model), ship.length, ship.gravity);
  if (classes.periods.empty() || model.heightClasses < 1) return {};
  const std::vector<double> probabilities = PRSEAS(model, classes, ship);
  const float unit = std::sqrt(ship.length / ship.gravity);
  const float step = model.maximumHs / static_cast<float>(model.heightClasses);
  std::vector<SeaCell> cells;
  // The number of cells so far serves as index into the probabilities, so the loops must run in
  // the order of PRSEAS: periods outside, heights inside. With 20 height classes, period class 2
  // and height class 3 make cell 43.
  for (float period : classes.periods)
    for (int k = 0; k < model.heightClasses; k++)
      cells.push_back({(static_cast<float>(k) + 0.5f) * step, period * unit,
                       static_cast<float>(probabilities[cells.size()]), model.shape, model.spreading});
  return cells;
}

// ---- Wave statistics ----------------------------------------------------------------------------------------------

// None, with a message, when they cannot be used.
std::shared_ptr<const LongTermStatistics> readSeas(LongTermUse use, WaveStatistics&& stored, const ShipScale& ship,
                                                   Spectra& spectra) {
  if (stored.kind == StatisticsKind::allParameterScatter) {
    message(
        Severity::warning,
        "Wave statistics with name $$$$$$$$ is an All-Parameter\nscatter diagram. This is not handled in Quarnelo",
        stored.name);
    return {};
  }
  if (stored.kind == StatisticsKind::nordenstrom) {
    if (use != LongTermUse::response) {
      message(Severity::warning,
              "Wave statistics with name $$$$$$$$ is a Nordenstroems\nmodel. It cannot be used in a workability "
              "analysis",
              stored.name);
      return {};
    }
    // From here on the model is treated like a scatter diagram with zero up-crossing periods.
    // Without cells it is told, but still gives statistics, which are then empty.
    stored.cells = cellsOf(stored.nordenstrom, ship);
    if (stored.cells.empty()) tellNoPeriods(stored.name);
  } else {
    if (use != LongTermUse::response) tellOtherTotal(stored);
    const auto occurs = [](const SeaCell& cell) { return cell.probability > 0; };
    if (use == LongTermUse::response && std::ranges::none_of(stored.cells, occurs))
      remark(Severity::note, "Scatter diagrams without a sea state that occurs give responses of 0: $", stored.name);
    if (lengthOfMetre(ship.gravity) != 1) {
      // One of that name may also have come with results, in their unit.
      const std::vector<SeaCell> builtin = builtinScatterDiagram(stored.name);
      // Only heights are compared, and they must agree in number and order. A diagram whose
      // heights were converted to another unit therefore gives no remark.
      if (!builtin.empty() && std::ranges::equal(stored.cells, builtin, {}, &SeaCell::hs, &SeaCell::hs))
        remark(Severity::note, "The heights of $ are in m, but gravity is not that of results in m.", stored.name);
    }
  }
  auto statistics = std::make_shared<LongTermStatistics>();
  statistics->name = stored.name;
  statistics->total = stored.total;
  spectra.beginDiagram(stored.kind == StatisticsKind::peakPeriodScatter);
  for (const SeaCell& cell : stored.cells) {
    const auto spectrum = spectra.placeOf(cell.hs, cell.period, cell.shape);
    if (!spectrum) return {};
    // Cells without a spreading function share the entry NONE.
    const std::string name = isAssigned(cell.spreading) ? cell.spreading : "NONE";
    auto& spreadings = statistics->spreadings;
    auto spreading = std::ranges::find(spreadings, name, &StoredSpreading::name);
    if (spreading == spreadings.end()) {
      auto function = readSpreading(name);
      if (!function) return {};
      // Inserting can move the elements, so the iterator is renewed from the result. Cells keep
      // the place instead.
      spreading = spreadings.insert(spreadings.end(), std::move(*function));
    }
    LongTermCell added{cell.hs, cell.probability, *spectrum,
                       static_cast<std::size_t>(spreading - spreadings.begin())};
    // Cells with the same spectrum and spreading are of one kind: their responses differ at most
    // by the factor of height. A spectrum used at heights of 1.5 and 2.5 gives one kind, and
    // inCells computes it once for each speed.
    const auto alike = std::ranges::find_if(statistics->cells, [&](const LongTermCell& other) {
      return other.spectrum == added.spectrum && other.spreading == added.spreading;
    });
    added.kind = alike == statistics->cells.end() ? statistics->kinds++ : alike->kind;
    statistics->cells.push_back(added);
  }
  return statistics;
}

} // namespace

// Counts cells of zero probability too, and is 0 when there are no cells.
float LongTermStatistics::highest() const {
  float highest = 0;
  for (const LongTermCell& cell : cells) highest = std::max(highest, cell.hs);
  return highest;
}

// The last cell decides for the whole diagram. Without cells the answer is false.
bool LongTermStatistics::shortCrested() const {
  return !cells.empty() && !spreadings[cells.back().spreading].longCrested();
}

// None as soon as one direction cannot be used. For a long term response, directions of
// probability 0 are left out, so a place in the result need not be the place in the given
// directions: take the degrees from the entry.
std::optional<LongTermSeas> RSENVD(LongTermUse use, std::span<const float> directions) {
  const int directory = DSCDIR().directory;
  const SpectrumGrid grid = spectrumGrid(directory);
  const ShipScale ship{DAGERA("CHAR LENGTH", directory, 1).first(1.0f), DAGERC("GRAVITY")};
  const std::string consequence(consequenceOf(use));
  message(Severity::info, "Establishing environmental data for $$ wave directions",
          static_cast<int>(directions.size()));

  // The values above belong to the directory of the results and are read before this scope turns
  // to that of the settings, which holds until the function returns.
  DirectoryScope common(settingsDirectory());
  LongTermSeas seas;
  seas.frequencies = grid.frequencies;
  // Without curves every cell is computed at the speed of the pass.
  if (DAGEIA("SPEED_REDUCT", 1, 1).first(0) == 1 && use != LongTermUse::workability)
    seas.speedCurves = readSpeedCurves();
  Spectra spectra(seas.spectra, grid, consequence);
  // Directions with the same statistics share one object, so its messages come once as well.
  std::map<std::string, std::shared_ptr<const LongTermStatistics>> read;
  for (float degrees : directions) {
    const WaveDirection stored = RSFWDC(degrees).value_or(WaveDirection());
    if (use == LongTermUse::response && stored.probability == 0) {
      message(Severity::note,
              "Direction probability is set to zero. Long term\nresponse is not performed for wave direction "
              "$$$$$$F$$",
              degrees);
      remark(Severity::note, "ASSIGN WAVE-DIRECTION-PROBABILITY gives a wave direction its probability.");
      continue;
    }
    if (!isAssigned(stored.waveStatistics)) {
      message(Severity::warning,
              "Wave statistics have not been assigned to wave direction $$$$$F$$\n" + consequence +
                  "\nASSIGN WAVE-STATISTICS gives it a scatter diagram",
              degrees);
      return {};
    }
    // A new name gives a null pointer here, which is filled through the reference.
    auto& statistics = read[stored.waveStatistics];
    if (!statistics) {
      auto found = readWaveStatistics(stored.waveStatistics);
      if (!found) {
        message(Severity::warning,
                "Wave statistics with name $$$$$$$$ does not exist\nbut is referred from direction $$$$$$$$E$$$\n" +
                    consequence,
                stored.waveStatistics, degrees);
        return {};
      }
      statistics = readSeas(use, std::move(*found), ship, spectra);
      if (!statistics) return {};
      for (const LongTermCell& cell : statistics->cells) { // the errors of many seas even out
        const LongTermSpectrum& sea = seas.spectrumOf(cell);
        // Wants a zero up-crossing period, which spectra of unit height carry. Gamma spectra are
        // left out because they have no table that the grid could cut off.
        if (cell.probability > 0 && !sea.gamma)
          tellWideRange(grid, sea.unitHeight ? sea.period : sea.period / peakByZeroCrossing, 402);
      }
    }
    seas.directions.push_back({degrees, stored.probability, statistics});
    // Asks at height 0 only to learn whether there is a curve. inCells relies on this message when
    // it enters zeros for such a direction.
    if (seas.speedCurves && !RSSPDL(*seas.speedCurves, degrees, 0, std::array{0.0f}))
      message(Severity::warning,
              "No speed-reduction curve is assigned to wave direction $$$$$F$$\nThe response is zero there", degrees);
  }
  return seas;
}

// Three directions of 0.3333 sum to 0.9999 and pass; twelve of 0.083 sum to 0.996 and do not.
bool directionsAreWhole(const LongTermSeas& seas, std::string_view consequence) {
  double sum = 0;
  for (const LongTermDirection& direction : seas.directions) sum += direction.probability;
  if (std::abs(sum - 1) <= 0.001) return true;
  if (sum < 0.001)
    message(Severity::note, "Sum of wave direction probabilities is zero. Cannot\n" + std::string(consequence));
  else
    message(Severity::note, "Sum of wave direction probabilities is $$$$$F$$$$ Cannot\n" + std::string(consequence),
            sum);
  return false;
}

// ---- Responses ----------------------------------------------------------------------------------------------------

LongTermResponses::LongTermResponses(const ResponseVariable& variable, const LongTermSeas& seas)
    : variable_(variable), seas_(seas), moments_(variable.froudeNumbers.size() * variable.directions.size()),
      spectrum_(seas.frequencies.size()), leastInUnitSea_(leastInUnitSea()) {}

// Moments for one speed and one single direction, computed when first asked for. A negative m0
// marks those still to do. With 7 directions, speed 1 and direction 3 are pair 10.
const LongTermResponses::Moments& LongTermResponses::moments(std::size_t spectrum, std::size_t froude,
                                                             std::size_t direction) {
  std::vector<Moments>& ofPair = moments_[froude * variable_.directions.size() + direction];
  if (ofPair.empty()) ofPair.resize(seas_.spectra.size());
  Moments& wanted = ofPair[spectrum];
  if (wanted.m0 < 0) {
    const LongTermSpectrum& stored = seas_.spectra[spectrum];
    const Sea sea{seas_.frequencies, stored.ordinates, stored.gamma};
    const DirectionResponse& response = variable_.response(froude, direction);
    const SpectralMoments computed = response.moments(sea, spectrum_);
    // Rounding can leave m0 slightly below zero, which would look like a value not yet computed.
    wanted = {std::max(computed.m0, 0.0), computed.m2, response.beyond(sea)};
  }
  return wanted;
}

// Moments of the single directions are added with the weights of the spreading function, and
// significant value and period are derived from the sums, since these two cannot be added
// themselves. For a spectrum of unit height the result is per unit of height.
LongTermResponses::Response LongTermResponses::respond(std::size_t spectrum, std::size_t froude,
                                                       const MainDirection& main) {
  SpectralMoments sum;
  Beyond beyond;
  main.forEach([&](std::size_t direction, double weight) {
    const Moments& each = moments(spectrum, froude, direction);
    sum.m0 += weight * each.m0;
    sum.m2 += weight * each.m2;
    addWeighted(beyond, weight, each.beyond);
  });
  // Rounding errors, as of sway in head seas, would count among the maxima.
  if (variable_.isTrace(froude, main, 1e-6f)) sum = {};
  // What counts as no response at all depends on the height: a unit sea has its own limit.
  deriveWithoutM4(sum, seas_.spectra[spectrum].unitHeight ? leastInUnitSea_ : leastMoment);
  return {{sum.significant, sum.period}, sum.m0, beyond};
}

// REQUIRES: speed curves have been read. None when the direction has no curve.
std::optional<FroudeNeighbours> LongTermResponses::reducedSpeeds(float direction, float hs) const {
  const auto speeds = RSSPDL(*seas_.speedCurves, direction, hs, variable_.froudeNumbers);
  if (speeds && speeds->beyond > 0 && speeds->beyond > DAGERC("TOLER FROUDE"))
    remark(Severity::note,
           "Speed-reduction curves go beyond the speeds for which there are results, and the nearest one is "
           "taken: $. Their speeds are Froude numbers, not knots.",
           variable_.name);
  return speeds;
}

// One response for each cell, in the order of the cells. None when the user interrupts or when
// results are missing for a direction or speed that is needed. With speed reduction the pass does
// not choose the speed.
std::optional<std::vector<SeaStateResponse>> LongTermResponses::inCells(std::size_t directionPlace,
                                                                        std::size_t pass) {
  if (GlInterrupted()) return {};
  const LongTermDirection& direction = seas_.directions[directionPlace];
  const LongTermStatistics& statistics = *direction.statistics;
  // In the order of the spreadings, so that the place stored in a cell finds its main direction.
  std::vector<MainDirection> mains; // for each spreading function
  for (const StoredSpreading& spreading : statistics.spreadings) {
    std::vector<MainDirection> usable = mainDirections(variable_, std::span(&direction.degrees, 1), spreading);
    if (usable.empty()) return {};
    mains.push_back(std::move(usable[0]));
  }
  // One place for each speed and kind: with 40 kinds, speed 2 and kind 5 are at 85.
  std::vector<std::optional<Response>> known(variable_.froudeNumbers.size() * statistics.kinds);
  // Of all cells, where the likely and high responses count most.
  double energy = 0;
  Beyond beyond;
  std::vector<SeaStateResponse> responses;
  responses.reserve(statistics.cells.size());
  for (const LongTermCell& cell : statistics.cells) {
    const MainDirection& main = mains[cell.spreading];
    // Equal neighbours mean that nothing is interpolated.
    const auto speeds =
        seas_.speedCurves ? reducedSpeeds(direction.degrees, cell.hs) : FroudeNeighbours{pass, pass, 0};
    if (!speeds) { // RSENVD has told it
      // A zero response keeps the list in step with the cells.
      responses.emplace_back();
      continue;
    }
    const auto respondAt = [&](std::size_t froude) -> std::optional<SeaStateResponse> {
      std::optional<Response>& each = known[froude * statistics.kinds + cell.kind];
      if (!each) {
        if (!variable_.isKnown(froude, main)) return {};
        each = respond(cell.spectrum, froude, main);
      }
      const double height = seas_.spectrumOf(cell).unitHeight ? cell.hs : 1, squared = height * height;
      // m0 grows with the square of the height, so a cell adds its probability times the square of
      // its true m0 to the energy. For probability 0.1, height 2 and a unit m0 of 3, importance is
      // 4.8 and the energy grows by 14.4, which is 0.1 * 12 * 12.
      const double importance = cell.probability * each->m0 * squared * squared;
      energy += importance * each->m0;
      addWeighted(beyond, importance, each->beyond);
      return each->response;
    };
    auto response = respondAt(speeds->lower);
    if (response && speeds->upper != speeds->lower) {
      const auto upper = respondAt(speeds->upper);
      if (!upper) return {};
      // A fraction of 0.25 between 2.0 and 3.0 gives 2.25, still per unit of height.
      response = {std::lerp(response->significant, upper->significant, speeds->fraction),
                  std::lerp(response->period, upper->period, speeds->fraction)};
    }
    if (!response) return {};
    // Only the copy is multiplied, as the stored response serves other heights too. The period
    // does not depend on the height.
    if (seas_.spectrumOf(cell).unitHeight) response->significant *= cell.hs;
    responses.push_back(*response);
  }
  for (const MainDirection& main : mains) tellBeyond(variable_, pass, main, energy, beyond);
  return responses;
}
