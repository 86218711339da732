/*
 * Computes long term distributions of response variables and of slamming pressures, and stores
 * them with the levels at chosen probabilities or return periods. CRELTR reads the dialog, and
 * subjectOf turns a variable or a slamming point into a Subject that yields the maxima of each sea
 * state. Computation goes through speeds and directions, hands the maxima to sumSeaStates, and
 * keeps a Weibull fit or the summed curve as rows for store. Subject and Computation refer to the
 * seas, which must outlive them. dataOf and longTermParameters share the positions in a list of
 * numbers and must change together.
 */
#include "application/statistics/longtermresponses.h"

#include "application/data/deletion.h"
#include "application/data/tables.h"
#include "application/statistics/longtermdistribution.h"
#include "application/statistics/longtermseas.h"
#include "application/statistics/newresults.h"
#include "application/statistics/pointmotions.h"
#include "base/numbers.h"
#include "base/text.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "environment/buffer/choices.h"
#include "support/messages/remarks.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <numbers>
#include <utility>

namespace {

// FITLTD needs at least three usable levels. With 1000 levels sumSeaStates first finds the reach
// with 40 of them; with ten it uses these from the start.
constexpr int fittedLevels = 10;
constexpr int summedLevels = 1000;

// ---- Settings -----------------------------------------------------------------------------------------------------

template <class Values>
Values leadingPositive(Values values) {
  // Cuts the list at the first value that is not positive, even if positive ones follow: 8, 4, 0,
  // 2 becomes 8, 4.
  values.erase(std::ranges::find_if(values, [](auto value) { return value <= 0; }), values.end());
  return values;
}

// Taken as a lower bound, it gives the largest exponent that a return period can need: 20 years
// are 6.3e8 seconds, so 8.8.
constexpr double shortestPeriod = 1; // of the maxima of a response

// The probabilities, as exponents, and the return periods in years. Both are read from the
// settings when an object is made, so a later change of the settings does not reach it.
struct Levels {
  std::vector<int> exponents = leadingPositive(DAGEIA("L_T_PROBABILITY").values);
  std::vector<float> years = leadingPositive(DAGERA("RETURN PERIOD").values);

  // The levels reach as far as the rarest of the probabilities, and where responses are read from the sum, of those
  // that the return periods can have. Slams are rare themselves.
  ExceedanceBand band(ShortTermForm form, bool summed) const {
    double rarest = 1;
    for (int exponent : exponents) rarest = std::max(rarest, static_cast<double>(exponent));
    if (summed)
      for (float each : years) rarest = std::max(rarest, exponentOf(each, shortestPeriod));
    const bool slamming = form == ShortTermForm::exponential;
    // An exponent of 8 gives the band 1e-10 to 1e-8, or 1e-7 to 1e-6 for slamming. Summed with a
    // return period of 100 years, the exponent becomes 9.5 and the band begins at 3.2e-12.
    const double high = (slamming ? 100 : 1) * std::pow(10, -rarest);
    // A share of 1 or more bounds nothing. This happens for slamming with a small exponent: 1
    // gives 100 * 0.1 = 10, and the fixed band is taken.
    return high < 1 ? ExceedanceBand{high / (slamming ? 10 : 100), high} : ExceedanceBand{0.01, 0.1};
  }
};

// ---- Units --------------------------------------------------------------------------------------------------------

// The value that makes a response independent of units: the length of the ship for her heave, its weight for a force.
double RSSCAL(const ResponseVariable& variable) {
  const double length = DAGERA("CHAR LENGTH", DSCDIR().directory, 1).first(1.0f);
  const double gravity = DAGERC("GRAVITY"), breadth = length / 6.5;
  const std::string_view type = variable.type, name = variable.name;
  if (type == "RIGID-MOTION") return name == "SURGE" || name == "SWAY" || name == "HEAVE" ? length : 1;
  if (type == "RES-VAR-DISP" || type == "PANEL-PRESSURE" || type == "SEA-SURFACE-ELEV") return length;
  if (type == "RES-VAR-VELOCITY") return std::sqrt(gravity * length);
  if (type == "RES-VAR-ACCEL") return gravity;
  // back() needs a name that is not empty, so that is tested first. A name without a digit at its
  // end keeps the factor 1.
  if ((type == "EXCITATION-FORCE" || type == "SECTIONAL-FORCE") && !name.empty() && name.back() >= '0' &&
      name.back() <= '9') {
    const double force = DAGERC("WATER DENSITY") * breadth * length * length;
    return name.back() <= '3' ? force : force * length; // 4 to 6 are moments
  }
  return 1;
}

// ---- What is summed -----------------------------------------------------------------------------------------------

// The maxima in the sea states of one direction, and where to look for the levels that they exceed.
struct DirectionMaxima {
  // Sea states without a response are left out, so positions here are not those of the cells. An
  // empty list leads to a curve with the period 0.
  std::vector<ShortTermMaxima> seaStates;
  LongTermRange range;
};

// What a Computation needs to know of a response, whether it is a variable or a slamming pressure.
// The function keeps references to the seas, and for slamming to the RelativeMotion, so both must
// live as long as it is called.
struct Subject {
  std::vector<float> froudeNumbers; // one for each pass
  // Stored with the result. A fit also gives its threshold in units of it.
  double reference = 1;
  bool withThreshold = false;
  // None, with a message, when a response is not known in one of the seas.
  std::function<std::optional<DirectionMaxima>(std::size_t direction, std::size_t pass)> maxima;
};

// If the significant value is 4 standard deviations, the quotient is sqrt(2) of them, the scale in
// Q = exp(-(x / scale)^2). A value of 8 gives 2.83.
constexpr double rayleighScale = 2 * std::numbers::sqrt2; // of a significant value

Subject subjectOf(const ResponseVariable& variable, const LongTermSeas& seas) {
  // Shared, because the function outlives this call and std::function needs something that can be
  // copied.
  const auto responses = std::make_shared<LongTermResponses>(variable, seas);
  const auto maxima = [=, &seas](std::size_t direction, std::size_t pass) -> std::optional<DirectionMaxima> {
    const LongTermStatistics& statistics = *seas.directions[direction].statistics;
    const auto inCells = responses->inCells(direction, pass);
    if (!inCells) return {};
    DirectionMaxima found;
    double largest = 0; // per metre of Hs
    for (std::size_t i = 0; i < inCells->size(); i++) {
      const SeaStateResponse& response = (*inCells)[i];
      const LongTermCell& cell = statistics.cells[i];
      // Also leaves out NaN. Without this test the period would be a divisor of 0 here, and the
      // scale one in the sum over the sea states.
      if (!(response.period > 0) || !(response.significant > 0)) continue;
      // A cell with the probability 0.02 and a period of 8 seconds gives 0.0025 maxima per second.
      found.seaStates.push_back({cell.probability / response.period, response.significant / rayleighScale});
      largest = std::max(largest, response.significant / cell.hs);
    }
    // A first guess: twice the scale that the response would have if the highest sea had the
    // strongest response per metre. sumSeaStates moves the reach from there until it meets the
    // band.
    found.range.first = 2 * statistics.highest() * largest / rayleighScale;
    return found;
  };
  // With speed curves there is a single pass, and its Froude number 0 merely fills the place.
  return {seas.speedCurves ? std::vector{0.0f} : variable.froudeNumbers, RSSCAL(variable), false, maxima};
}

// ---- Slamming -----------------------------------------------------------------------------------------------------
//
// A point slams when it leaves the water and comes back faster than a threshold. The pressure grows with the square of
// the relative velocity; in one sea state it has an exponential distribution.

struct Slamming {
  std::string point;
  double coefficient = 1;
  double threshold = 0; // of the relative velocity, in units of sqrt(g L)
};

// The vertical motion of the point against the surface of the waves, as two response variables that exist as long as
// this lives.
class RelativeMotion {
public:
  explicit RelativeMotion(std::string_view point) {
    const auto height = make(names[0], "Internal relative motion in point:", point, MotionKind::displacement);
    // The height is taken from the first call; the second one is asked only whether it succeeded.
    if (height && make(names[1], "Internal relative velocity in point:", point, MotionKind::velocity)) {
      motion = readVariable(names[0]);
      velocity = readVariable(names[1]);
      height_ = *height;
    }
  }
  // Deletes both names even if the second was not made, so that a failure halfway leaves no
  // variable behind.
  ~RelativeMotion() {
    for (std::string_view name : names) RSDELF(name, "RES-VAR");
  }
  // A copy would delete the variables at its end while the first object still uses them.
  RelativeMotion(const RelativeMotion&) = delete;
  RelativeMotion& operator=(const RelativeMotion&) = delete;

  explicit operator bool() const { return motion && velocity; }
  double height() const { return height_; } // of the point above the water

  std::optional<ResponseVariable> motion, velocity;

private:
  static constexpr std::string_view names[] = {"SLAM__RM", "SLAM__RV"};

  static std::optional<float> make(std::string_view name, const std::string& text, std::string_view point,
                                   MotionKind kind) {
    const std::vector<std::string> motions(motionNames.begin(), motionNames.end());
    return RSCMBC(name, text + std::string(point), point, motions, {kind, MotionAxis::z, true}, true);
  }

  float height_ = 0;
};

Subject subjectOf(const Slamming& slamming, const RelativeMotion& relative, const LongTermSeas& seas) {
  const double length = DAGERA("CHAR LENGTH", DSCDIR().directory, 1).first(1.0f), gravity = DAGERC("GRAVITY");
  const double reference = 10000 * gravity;
  const double pressure = 2 * slamming.coefficient * gravity * length * reference; // at a velocity of sqrt(g L)
  const auto motions = std::make_shared<LongTermResponses>(*relative.motion, seas);
  const auto velocities = std::make_shared<LongTermResponses>(*relative.velocity, seas);
  const auto maxima = [=, &relative, &seas](std::size_t direction,
                                            std::size_t pass) -> std::optional<DirectionMaxima> {
    const LongTermStatistics& statistics = *seas.directions[direction].statistics;
    const auto motion = motions->inCells(direction, pass), velocity = velocities->inCells(direction, pass);
    if (!motion || !velocity) return {};
    DirectionMaxima found;
    double largest = 0; // velocity per metre of Hs
    for (std::size_t i = 0; i < motion->size(); i++) {
      const LongTermCell& cell = statistics.cells[i];
      const double moves = (*motion)[i].significant / rayleighScale;
      // Divided by sqrt(g L), the speed is in the same unit as the threshold.
      const double speed = (*velocity)[i].significant / rayleighScale / std::sqrt(gravity * length);
      if (!(moves > 0) || !(speed > 0)) continue;
      const double emerges = relative.height() / moves, fast = slamming.threshold / speed;
      // The product of two Rayleigh probabilities: that the motion exceeds the height of the
      // point, and the velocity the threshold. With the ratios 1 and 0.5 it is exp(-1.25) = 0.29.
      const double share = std::exp(-emerges * emerges - fast * fast); // of the cycles that end in a slam
      // The velocity v has Q = exp(-(v / speed)^2). With the pressure p = pressure * v^2 this
      // becomes exp(-p / (pressure * speed^2)), an exponential distribution with that scale.
      found.seaStates.push_back({cell.probability * share / (*motion)[i].period, pressure * speed * speed});
      largest = std::max(largest, speed / cell.hs);
    }
    const double highest = statistics.highest() * largest;
    found.range.form = ShortTermForm::exponential;
    // The pressure at the threshold velocity, where the exponential distribution begins.
    found.range.threshold = pressure * slamming.threshold * slamming.threshold;
    // Three scales of the exponential distribution in the highest sea, again as a first guess that
    // sumSeaStates corrects.
    found.range.first = 3 * pressure * highest * highest;
    return found;
  };
  return {relative.motion->froudeNumbers, reference, true, maxima};
}

// ---- What is stored -----------------------------------------------------------------------------------------------

LongTermData dataOf(const LongTermParameters& p, bool all) {
  // The order is fixed: reference, probability, passes, period, scale, the threshold if there is
  // one, slope, residual.
  std::vector<float> parameters{p.reference, p.probability, static_cast<float>(p.passes), p.period, p.scale};
  if (p.withThreshold) parameters.push_back(p.threshold);
  parameters.insert(parameters.end(), {p.slope, p.residual});
  // Without a threshold there are seven values. Filling up to eight puts the two marks below at
  // positions 8 and 9 in both cases.
  parameters.resize(8);
  // The row of all directions has no marks, so longTermParameters must be told there whether it is
  // slamming. In the others 2 means with a threshold and 1 without; 0 is left to mean unknown.
  if (!all)
    parameters.insert(parameters.end(), {p.withThreshold ? 2.0f : 1.0f, p.speedReduced == true ? 1.0f : 0.0f});
  return {std::move(parameters), {}, {}};
}

struct LongTermResult {
  LongTermControl control;
  struct Row {
    float direction;
    float froude;
    LongTermData data;
  };
  std::vector<Row> rows;
};

// One run over all speeds and directions for one subject. Call either fit or sum, once, as both
// append to result, and use the rows only when it returned true: a failure can leave some of them
// behind.
class Computation {
public:
  Computation(const Subject& subject, const LongTermSeas& seas, bool combined)
      : subject_(subject), seas_(seas), combined_(combined) {}

  // RSLTRF: a Weibull distribution for each direction.
  bool fit() {
    return forEachSpeed(fittedLevels, [&](std::span<const LongTermCurve> curves, float froude) {
      std::vector<WeightedDistribution<WeibullFit>> fits;
      double top = 0;
      for (std::size_t i = 0; i < curves.size(); i++) {
        // A direction without maxima keeps an empty fit, whose levels are all 0. It still gets its
        // row, and RSLTDF passes over it because its period is 0.
        std::optional<WeibullFit> distribution = WeibullFit{};
        if (curves[i].period > 0) distribution = FITLTD(curves[i]);
        if (!distribution) return false;
        fits.push_back({seas_.directions[i].probability, curves[i].period, *distribution});
        top = std::max(top, curves[i].top());
        addFit(seas_.directions[i].degrees, froude, curves[i], seas_.directions[i].probability, *distribution);
      }
      if (!combined_) return true;
      const LongTermCurve all = RSLTDF(fits, top, fittedLevels);
      // No direction has maxima: the rows of the directions stay, without one for all together,
      // and this is no failure.
      if (all.period <= 0) return true;
      const auto distribution = FITLTD(all);
      if (distribution) addFit(allDirections, froude, all, 0, *distribution);
      return distribution.has_value();
    });
  }

  // RSLTRN: the summed distribution itself.
  bool sum() {
    return forEachSpeed(summedLevels, [&](std::span<const LongTermCurve> curves, float froude) {
      std::vector<WeightedDistribution<LongTermCurve>> weighted;
      for (std::size_t i = 0; i < curves.size(); i++) {
        weighted.push_back({seas_.directions[i].probability, curves[i].period, curves[i]});
        addSum(seas_.directions[i].degrees, froude, curves[i], seas_.directions[i].probability);
      }
      if (!combined_) return true;
      // The curves are added as shares at common levels, each weighted with the probability of its
      // direction divided by its period, so that directions with quicker maxima count more.
      const LongTermCurve all = RSEXCS(weighted, summedLevels);
      if (all.period > 0) addSum(allDirections, froude, all, 0);
      return true;
    });
  }

  LongTermResult result;

private:
  template <class Add>
  bool forEachSpeed(int levels, Add add) {
    // For each speed the curves of all directions are gathered before they are handed on, curve i
    // for direction i. Rows are therefore ordered by speed first.
    for (std::size_t pass = 0; pass < subject_.froudeNumbers.size(); pass++) {
      const float froude = subject_.froudeNumbers[pass];
      std::vector<LongTermCurve> curves;
      for (std::size_t i = 0; i < seas_.directions.size(); i++) {
        const float degrees = seas_.directions[i].degrees;
        if (seas_.speedCurves)
          message(Severity::info, "Speed Reduction is inferred. Wave direction: $$$$F$$$", degrees);
        else
          message(Severity::info, "Forward speed $$$F$$$$ and wave direction $$$$F$$$", froude, degrees);
        auto maxima = subject_.maxima(i, pass);
        if (!maxima) return false;
        // The subject knows only its form, threshold and first reach; the band and the number of
        // levels are added here. The number of levels also tells whether return periods count in
        // the band.
        maxima->range.band = levels_.band(maxima->range.form, levels == summedLevels);
        maxima->range.levels = levels;
        curves.push_back(sumSeaStates(maxima->seaStates, maxima->range));
      }
      if (!add(curves, froude)) return false;
    }
    return true;
  }

  LongTermParameters parametersOf(const LongTermCurve& curve, float probability) const {
    LongTermParameters parameters;
    parameters.reference = static_cast<float>(subject_.reference);
    parameters.probability = probability;
    parameters.passes = curve.passes;
    parameters.period = static_cast<float>(curve.period);
    parameters.speedReduced = seas_.speedCurves.has_value();
    return parameters;
  }

  void addFit(float direction, float froude, const LongTermCurve& curve, float probability,
              const WeibullFit& distribution) {
    LongTermParameters parameters = parametersOf(curve, probability);
    parameters.scale = static_cast<float>(distribution.scale);
    // The threshold is stored in units of the reference, the scale is not.
    // LongTermParameters::levelAt multiplies the threshold again.
    parameters.threshold = static_cast<float>(distribution.threshold / subject_.reference);
    parameters.withThreshold = subject_.withThreshold;
    parameters.slope = static_cast<float>(distribution.slope);
    parameters.residual = static_cast<float>(distribution.residual);
    LongTermData data = dataOf(parameters, direction == allDirections);
    for (int exponent : levels_.exponents) {
      data.levels.push_back(static_cast<float>(exponent));
      data.responses.push_back(static_cast<float>(distribution.levelAt(exponent)));
    }
    result.rows.push_back({direction, froude, std::move(data)});
  }

  void addSum(float direction, float froude, const LongTermCurve& curve, float probability) {
    LongTermData data = dataOf(parametersOf(curve, probability), direction == allDirections);
    // The first half holds exponents of probabilities, the second return periods in years. Places
    // without a setting stay 0. tellNewFit knows a result without a fit by this length.
    data.levels.resize(2 * probabilityLevels);
    data.responses.resize(2 * probabilityLevels);
    const auto add = [&](std::size_t place, float level, double exponent) {
      data.levels[place] = level;
      if (curve.period > 0) data.responses[place] = static_cast<float>(curve.levelAt(exponent));
    };
    for (std::size_t i = 0; i < std::min(levels_.exponents.size(), probabilityLevels); i++)
      add(i, static_cast<float>(levels_.exponents[i]), levels_.exponents[i]);
    // A return period becomes an exponent through the mean period of this curve: 20 years at 8
    // seconds are 6.3e8 / 8 maxima, so 7.9. Without maxima the exponent is not used, and the
    // response stays 0.
    for (std::size_t i = 0; i < std::min(levels_.years.size(), probabilityLevels); i++)
      add(probabilityLevels + i, levels_.years[i], exponentOf(levels_.years[i], curve.period));
    result.rows.push_back({direction, froude, std::move(data)});
  }

  const Subject& subject_;
  const LongTermSeas& seas_;
  bool combined_;
  Levels levels_;
};

std::string titleOf(std::string_view beginning, std::string_view name, bool fitted, const LongTermSeas& seas) {
  const std::string title = std::string(beginning) + std::string(name) + " ";
  // The last direction speaks for all, and there must be at least one: readEnvironment refuses
  // seas without directions.
  const bool shortCrested = seas.directions.back().statistics->shortCrested();
  return (fitted ? fit(title, 33) : title) + (shortCrested ? "using short crested sea" : "using long crested sea");
}

bool store(std::string_view name, const LongTermResult& result) {
  // An earlier result goes first, so that the new rows do not mix with the old ones.
  if (db::find(LTC::NAM, name)) RSDELF(name, result.control.type);
  const db::Row control = RSLTCC(name, result.control);
  if (!control) return false;
  PairList pairs(longTermResponses, control);
  // Stops at the first row that fails. The pairs are stored even then, and the deletion below
  // takes the whole result away again, so that no part of it remains.
  const bool isWhole = std::ranges::all_of(result.rows, [&](const LongTermResult::Row& row) {
    return RSLTCP(pairs, row.direction, row.froude, row.data);
  });
  pairs.store();
  if (!isWhole) {
    RSDELF(name, result.control.type);
    return false;
  }
  for (const LongTermResult::Row& row : result.rows)
    tellBeyondFit(name, row.data, longTermParameters(row.data, result.control.type == "SLAMMING"));
  return true;
}

// ---- The dialogs --------------------------------------------------------------------------------------------------

enum class Kind { fitted, summed, slamming };

// The seas of a command.
struct Environment {
  LongTermSeas seas;
  bool combined = false;
};

std::optional<Environment> readEnvironment(std::span<const float> directions) {
  auto seas = RSENVD(LongTermUse::response, directions);
  if (!seas) return {};
  if (seas->directions.empty()) {
    message(Severity::warning, "No long term response is created");
    return {};
  }
  // When the directions do not make up the whole, the rows for each direction are still computed,
  // but none for all together.
  const bool combined = directionsAreWhole(*seas, "calculate long term response for all directions included");
  return Environment{std::move(*seas), combined};
}

// Without rows for a drift force, which has no long term response. None when it failed.
std::optional<LongTermResult> respond(Kind kind, const std::string& name, const Environment& sea) {
  message(Severity::info, "Creating long term response for variable $$$$$$$$", name);
  const auto variable = readVariable(name);
  if (!variable) return {};
  if (variable->drift()) {
    remark(GlLeftOut({"ResNam", "ResNamNW"}), "Cannot create long term response for drift forces: $", name);
    return LongTermResult();
  }
  const bool fitted = kind == Kind::fitted;
  const Subject subject = subjectOf(*variable, sea.seas);
  Computation computation(subject, sea.seas, sea.combined);
  // Both have given their message when they fail. The computation refers to the subject, which is
  // therefore a variable of its own here and not a temporary one.
  if (!(fitted ? computation.fit() : computation.sum())) return {};
  computation.result.control = {
      "RESPONSE", {titleOf("Long term response for: ", name, fitted, sea.seas), "-Log(Q)", "Long term response"}};
  return std::move(computation.result);
}

bool slam(const Slamming& slamming, const Environment& sea) {
  // Made before the subject, which refers to it, and so destroyed after it. The two internal
  // variables go when this function ends, whether or not a result was stored.
  const RelativeMotion relative(slamming.point);
  if (!relative) return false;
  message(Severity::info, "Creating long term slamming in station $$$$$$$$", slamming.point);
  const Subject subject = subjectOf(slamming, relative, sea.seas);
  Computation computation(subject, sea.seas, sea.combined);
  if (!computation.fit()) return false;
  computation.result.control = {
      "SLAMMING",
      {titleOf("Long term slamming in: ", slamming.point, true, sea.seas), "-Log(Q)", "Long term response"}};
  return store(slamming.point, computation.result);
}

GlCbkStatus createSlamming(bool create) {
  const auto directions = selectedDirections("WavDi2");
  if (!directions) return GlCbkStop;
  const auto point = XSGTXT("PoiNam", functionNameWidth);
  const auto coefficient = XSGREA("Slam"), threshold = XSGREA("Thres");
  if (!point || !coefficient || !threshold ||
      !canWriteResult(create, longTermResponses, "Long term slamming", "in", point.value))
    return GlCbkStop;
  auto sea = readEnvironment(*directions);
  if (!sea) return GlCbkStop;
  sea->seas.speedCurves.reset(); // at the speeds of the motions
  return slam({point.value, coefficient.value, threshold.value}, *sea) ? GlCbkDone : GlCbkStop;
}

GlCbkStatus setUp() {
  const bool variables = EFEXST(TRC::NAM);
  bool points = false;
  {
    // Specific points are looked up in the settings directory. The scope ends with the block, so
    // the lookup does not affect what follows.
    DirectoryScope common(settingsDirectory());
    points = EFEXST(SPP::NAM);
  }
  if (!variables) { // slamming needs the motions
    message(Severity::warning,
            std::string(points ? "No response variable exist." : "No response variable or specific point exist.") +
                "\nCannot create long term response.");
    return GlCbkStop;
  }
  return GlPut({XSPVAL("RVarBtn", GlValid), XSPVAL("RVNWBtn", GlValid),
                XSPVAL("SlamBtn", points ? GlValid : GlGreyed), XSPALT("LTRTyp", "Response Variable"),
                XSPUND("ResNam"), XSPUND("ResNamNW"), XSPUND("WavDi1"), XSPUND("WavDi1NW"), XSPREA("Slam", 1),
                XSPREA("Thres", 0.15f), XSPUND("WavDi2")});
}

} // namespace

void tellNewFit(std::string_view name) {
  const auto pairs = RSLTCL(name);
  if (!pairs || pairs->directions.empty()) return;
  // The first direction and speed are enough, as one command writes all rows in one form. This
  // must run before store, which deletes the old result.
  const auto before = RSLTDG(name, pairs->directions.front(), pairs->froudeNumbers.front());
  if (before && before->levels.size() > probabilityLevels)
    remark(Severity::note, "CHANGE gives long term responses a Weibull fit: $. DELETE and CREATE keep them without.",
           name);
}

double LongTermParameters::levelAt(double exponent) const {
  return WeibullFit{scale, slope, double(threshold) * reference, residual}.levelAt(exponent);
}

LongTermParameters longTermParameters(const LongTermData& data, bool slamming) {
  std::vector<float> p = data.parameters;
  LongTermParameters parameters;
  // A mark of 0, or none, leaves the choice to the caller. With a threshold the slope is at
  // position 6 and the residual at 7, otherwise at 5 and 6.
  parameters.withThreshold = p.size() >= 9 && p[8] != 0 ? p[8] > 1.5f : slamming;
  if (p.size() >= 10) parameters.speedReduced = p[9] != 0;
  // Fills up short lists with 0, and cuts longer ones, so the mark at position 9 has to be read
  // before.
  p.resize(9);
  parameters.reference = p[0];
  parameters.probability = p[1];
  parameters.passes = static_cast<int>(std::lround(p[2]));
  parameters.period = p[3];
  parameters.scale = p[4];
  const std::size_t next = parameters.withThreshold ? 6 : 5;
  if (parameters.withThreshold) parameters.threshold = p[5];
  parameters.slope = p[next];
  parameters.residual = p[next + 1];
  return parameters;
}

bool wasSpeedReduced(const LongTermParameters& first) {
  // A result that does not record it is judged by the setting in force now.
  return first.speedReduced.value_or(DAGEIA("SPEED_REDUCT", 1, 1).first(0) == 1);
}

void tellBeyondFit(std::string_view name, const LongTermData& data, const LongTermParameters& distribution) {
  const Levels inForce;
  // An empty fit or a direction without maxima has nothing to extend.
  if (distribution.scale <= 0 || distribution.period <= 0 || inForce.years.empty()) return;
  const float longest = std::ranges::max(inForce.years);
  float rarest = 1;
  for (float exponent : data.levels) rarest = std::max(rarest, exponent);
  constexpr double reach = 2; // the highest level that was fitted is up to 100 times rarer
  // With a period of 8 seconds and a rarest exponent of 8, 100 years need 8.6 and pass, while
  // 10000 years need 10.6, which is more than 10.
  if (exponentOf(longest, distribution.period) <= rarest + reach) return;
  // Rounded up for the shortest period, so that it is enough for every response: 10000 years give
  // 11.5, so 12. If such an exponent is already set, CHANGE alone extends the fit.
  const int enough = static_cast<int>(std::ceil(exponentOf(longest, shortestPeriod)));
  std::string cure = "CHANGE extends it.";
  if (std::ranges::none_of(inForce.exponents, [&](int exponent) { return exponent >= enough; })) {
    const bool isFull = inForce.exponents.size() >= probabilityLevels; // which DEFINE refuses to add to
    const std::string level = isFull ? "( ONLY " + integerText(enough) + " )" : integerText(enough);
    cure = "DEFINE LONG-TERM-PROBABILITY " + level + ", then CHANGE, extends it.";
  }
  remark(Severity::note, "Return periods lie beyond the Weibull fit: $. " + cure, name);
}

void tellNotComputed(std::string_view name) {
  remark(GlLeftOut({"ResNam", "LrsNam", "RVar", "Spec"}), "No long term response has been computed for $", name);
}

GlCbkStatus CRELTR(GlActionText action) {
  // This action fills the dialog before there are any choices to read.
  if (XSTEST("UPD", action)) return setUp();
  constexpr Choice<Kind> kinds[] = {
      {"Response Variable", Kind::fitted}, {"No Weibull-fit", Kind::summed}, {"Slamming", Kind::slamming}};
  const auto kind = chosen("LTRTyp", kinds);
  if (!kind) return GlCbkStop;
  const bool create = action.starts_with("Cre");
  if (*kind == Kind::slamming) return createSlamming(create);
  const bool fitted = *kind == Kind::fitted;
  // The dialog has separate fields for results with and without a fit, and reading the others
  // would give the wrong selection.
  const auto directions = selectedDirections(fitted ? "WavDi1" : "WavDi1NW");
  if (!directions) return GlCbkStop;
  const auto names = selectedVariables(fitted ? "ResNam" : "ResNamNW");
  if (!names) return GlCbkStop;
  // Read once and shared by all variables, which are thus computed for the same seas.
  const auto sea = readEnvironment(*directions);
  if (!sea) return GlCbkStop;
  // Stored when all are complete: a command that fails changes nothing.
  std::vector<std::pair<std::string, LongTermResult>> results;
  for (const std::string& name : *names) {
    if (!canWriteResult(create, longTermResponses, "Long term response", "for", name)) continue;
    auto result = respond(*kind, name, *sea);
    if (!result) return GlCbkStop;
    if (!create) tellNewFit(name);
    // A drift force comes back without rows. It has been remarked on, is not stored, and does not
    // stop the other variables.
    if (!result->rows.empty()) results.emplace_back(name, std::move(*result));
  }
  const auto stored = [](const auto& result) { return store(result.first, result.second); };
  return std::ranges::all_of(results, stored) ? GlCbkDone : GlCbkStop;
}
