#include "application/statistics/longtermresponses.h"

#include "application/data/deletion.h"
#include "application/data/tables.h"
#include "application/statistics/longtermdistribution.h"
#include "application/statistics/longtermseas.h"
#include "application/statistics/newresults.h"
#include "database/directory.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "environment/actions.h"
#include "environment/base/output.h"
#include "environment/base/text.h"
#include "environment/buffer/choices.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>

namespace {

constexpr int fittedLevels = 10;
constexpr int summedLevels = 1000;

// ---- Settings -----------------------------------------------------------------------------------------------------

template <class Values>
Values leadingPositive(Values values) {
  values.erase(std::ranges::find_if(values, [](auto value) { return value <= 0; }), values.end());
  return values;
}

struct Levels {
  std::vector<int> exponents = leadingPositive(DAGEIA("L_T_PROBABILITY").values);
  std::vector<float> years = leadingPositive(DAGERA("RETURN PERIOD").values);

  // A structure that lasts so long needs levels that are exceeded as seldom as the rarest of these.
  ExceedanceBand band() const {
    const double high = exponents.empty() ? 0.1 : std::pow(10, -std::ranges::max(exponents));
    return {high / 100, high};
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
  if ((type == "EXCITATION-FORCE" || type == "SECTIONAL-FORCE") && !name.empty() && name.back() >= '0' &&
      name.back() <= '9') {
    const double force = DAGERC("WATER DENSITY") * breadth * length * length;
    return name.back() <= '3' ? force : force * length; // 4 to 6 are moments
  }
  return 1;
}

// ---- One direction ------------------------------------------------------------------------------------------------

// The sum over all sea states. None, with a message, when the variable is not known in one of them.
std::optional<LongTermCurve> sumDirection(LongTermResponses& responses, const LongTermSeas& seas,
                                          std::size_t direction, std::size_t pass, const ExceedanceBand& band,
                                          int levels) {
  const LongTermStatistics& statistics = *seas.directions[direction].statistics;
  const auto inCells = responses.inCells(direction, pass);
  if (!inCells) return {};
  std::vector<ShortTermMaxima> seaStates;
  double largest = 0; // significant response per metre of Hs
  for (std::size_t i = 0; i < inCells->size(); i++) {
    const SeaStateResponse& response = (*inCells)[i];
    const LongTermCell& cell = statistics.cells[i];
    if (!(response.period > 0) || !(response.significant > 0)) continue;
    seaStates.push_back({cell.probability / response.period, response.significant / (2 * std::numbers::sqrt2)});
    largest = std::max(largest, response.significant / cell.hs);
  }
  return sumSeaStates(
      seaStates, {.first = statistics.highest() * largest / std::numbers::sqrt2, .band = band, .levels = levels});
}

LongTermData dataOf(const LongTermParameters& p, bool all) {
  std::vector<float> parameters{p.reference, p.probability, static_cast<float>(p.passes), p.period, p.scale};
  if (p.withThreshold) parameters.push_back(p.threshold);
  parameters.insert(parameters.end(), {p.slope, p.residual});
  parameters.resize(8);
  if (!all) parameters.push_back(p.withThreshold ? 2.0f : 1.0f);
  return {std::move(parameters), {}, {}};
}

// ---- A variable ---------------------------------------------------------------------------------------------------

struct LongTermResult {
  LongTermControl control;
  struct Row {
    float direction;
    float froude;
    LongTermData data;
  };
  std::vector<Row> rows;
};

class Computation {
public:
  Computation(const ResponseVariable& variable, const LongTermSeas& seas, bool combined)
      : variable_(variable), seas_(seas), combined_(combined), reference_(RSSCAL(variable)),
        responses_(variable, seas) {}

  // RSLTRF: a Weibull distribution for each direction.
  bool fit() {
    return forEachSpeed(fittedLevels, [&](std::span<const LongTermCurve> curves, float froude) {
      std::vector<WeightedDistribution<WeibullFit>> fits;
      double top = 0;
      for (std::size_t i = 0; i < curves.size(); i++) {
        std::optional<WeibullFit> distribution = WeibullFit{};
        if (curves[i].period > 0) distribution = FITLTD(curves[i]);
        if (!distribution) return false;
        fits.push_back({seas_.directions[i].probability, curves[i].period, *distribution});
        top = std::max(top, curves[i].top());
        addFit(seas_.directions[i].degrees, froude, curves[i], seas_.directions[i].probability, *distribution);
      }
      if (!combined_) return true;
      const LongTermCurve all = RSLTDF(fits, top, fittedLevels);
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
      const LongTermCurve all = RSEXCS(weighted, summedLevels);
      if (all.period > 0) addSum(allDirections, froude, all, 0);
      return true;
    });
  }

  LongTermResult result;

private:
  template <class Add>
  bool forEachSpeed(int levels, Add add) {
    for (std::size_t pass = 0; pass < responses_.passes(); pass++) {
      const float froude = seas_.speedCurves ? 0 : variable_.froudeNumbers[pass];
      std::vector<LongTermCurve> curves;
      for (std::size_t i = 0; i < seas_.directions.size(); i++) {
        const float degrees = seas_.directions[i].degrees;
        if (seas_.speedCurves)
          message(Severity::info, "Speed Reduction is inferred. Wave direction: $$$$F$$$", degrees);
        else
          message(Severity::info, "Forward speed $$$F$$$$ and wave direction $$$$F$$$", froude, degrees);
        auto curve = sumDirection(responses_, seas_, i, pass, levels_.band(), levels);
        if (!curve || GlInterrupted()) return false;
        curves.push_back(std::move(*curve));
      }
      if (!add(curves, froude)) return false;
    }
    return true;
  }

  LongTermParameters parametersOf(const LongTermCurve& curve, float probability) const {
    LongTermParameters parameters;
    parameters.reference = static_cast<float>(reference_);
    parameters.probability = probability;
    parameters.passes = curve.passes;
    parameters.period = static_cast<float>(curve.period);
    return parameters;
  }

  void addFit(float direction, float froude, const LongTermCurve& curve, float probability,
              const WeibullFit& distribution) {
    LongTermParameters parameters = parametersOf(curve, probability);
    parameters.scale = static_cast<float>(distribution.scale);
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
    if (direction != allDirections) data.parameters.back() = 1;
    data.levels.resize(2 * probabilityLevels);
    data.responses.resize(2 * probabilityLevels);
    const auto add = [&](std::size_t place, float level, double exponent) {
      data.levels[place] = level;
      if (curve.period > 0) data.responses[place] = static_cast<float>(curve.levelAt(exponent));
    };
    for (std::size_t i = 0; i < std::min(levels_.exponents.size(), probabilityLevels); i++)
      add(i, static_cast<float>(levels_.exponents[i]), levels_.exponents[i]);
    for (std::size_t i = 0; i < std::min(levels_.years.size(), probabilityLevels); i++)
      add(probabilityLevels + i, levels_.years[i], exponentOf(levels_.years[i], curve.period));
    result.rows.push_back({direction, froude, std::move(data)});
  }

  const ResponseVariable& variable_;
  const LongTermSeas& seas_;
  bool combined_;
  double reference_;
  LongTermResponses responses_;
  Levels levels_;
};

std::string titleOf(std::string_view name, bool fitted, const LongTermSeas& seas) {
  const std::string title = "Long term response for: " + std::string(name) + " ";
  const bool shortCrested = !seas.directions.empty() && seas.directions.back().statistics->shortCrested();
  return (fitted ? fit(title, 33) : title) + (shortCrested ? "using short crested sea" : "using long crested sea");
}

bool store(std::string_view name, const LongTermResult& result) {
  if (db::find(LTC::NAM, name)) RSDELF(name, result.control.type);
  if (!RSLTCC(name, result.control)) return false;
  for (const LongTermResult::Row& row : result.rows)
    if (!RSLTCP(name, row.direction, row.froude, row.data)) {
      RSDELF(name, result.control.type);
      return false;
    }
  return true;
}

// ---- The dialogs --------------------------------------------------------------------------------------------------

enum class Kind { fitted, summed, slamming };

bool compute(Kind kind, const std::string& name, const LongTermSeas& seas, bool combined) {
  message(Severity::info, "Creating long term response for variable $$$$$$$$", name);
  const auto variable = readVariable(name);
  if (!variable) return false;
  if (variable->drift()) {
    message(Severity::info, "Cannot create long term response for drift forces");
    return true;
  }
  const bool fitted = kind == Kind::fitted;
  Computation computation(*variable, seas, combined);
  if (!(fitted ? computation.fit() : computation.sum())) return false;
  computation.result.control = {"RESPONSE", {titleOf(name, fitted, seas), "-Log(Q)", "Long term response"}};
  return store(name, computation.result);
}

// Whether there is a result exactly when one is to be changed.
bool canWrite(bool create, std::string_view name) {
  if (create != EFEXST(LTC::NAM, "", name)) return true;
  message(Severity::warning,
          create ? "Long term response already exist for $$$$$$$$\nIt can be modified by use of the CHANGE command"
                 : "Long term response does not exist for $$$$$$$$\nIt can be created by use of the CREATE command",
          name);
  return false;
}

GlCbkStatus setUp() {
  const bool variables = EFEXST(TRC::NAM);
  bool points = false;
  {
    DirectoryScope common(settingsDirectory());
    points = EFEXST(SPP::NAM);
  }
  if (!variables && !points) {
    message(Severity::warning, "No response variable or specific point exist.\nCannot create long term response.");
    return GlCbkStop;
  }
  const auto button = [](bool usable) { return usable ? -1 : 1; };
  return GlPut({XSPVAL("RVarBtn", button(variables)), XSPVAL("RVNWBtn", button(variables)),
                XSPVAL("SlamBtn", button(points)), XSPALT("LTRTyp", "Response Variable"), XSPUND("ResNam"),
                XSPUND("ResNamNW"), XSPUND("WavDi1"), XSPUND("WavDi1NW"), XSPREA("Slam", 1), XSPREA("Thres", 0.15f),
                XSPUND("WavDi2")});
}

} // namespace

double LongTermParameters::levelAt(double exponent) const {
  return WeibullFit{scale, slope, double(threshold) * reference, residual}.levelAt(exponent);
}

LongTermParameters longTermParameters(const LongTermData& data, bool slamming) {
  std::vector<float> p = data.parameters;
  LongTermParameters parameters;
  parameters.withThreshold = p.size() >= 9 && p[8] != 0 ? p[8] > 1.5f : slamming;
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

GlCbkStatus CRELTR(GlActionText action) {
  if (XSTEST("UPD", action)) return setUp();
  constexpr Choice<Kind> kinds[] = {
      {"Response Variable", Kind::fitted}, {"No Weibull-fit", Kind::summed}, {"Slamming", Kind::slamming}};
  const auto kind = chosen("LTRTyp", kinds);
  if (!kind) return GlCbkStop;
  const bool create = action.starts_with("Cre");
  const auto directions = XSGRVC(*kind == Kind::fitted ? "WavDi1" : "WavDi1NW", mostSelected);
  if (directions.value.empty()) return GlRefuse("No wave directions selected.");
  const auto names = XSGTVC(*kind == Kind::fitted ? "ResNam" : "ResNamNW", mostSelected, functionNameWidth);
  if (names.value.empty()) return GlRefuse("No response variable is selected.");

  const auto seas = RSENVD(LongTermUse::response, directions.value);
  if (!seas) return GlCbkStop;
  const bool combined = directionsAreWhole(*seas, "calculate long term response for all directions included");
  for (const std::string& name : names.value)
    if (canWrite(create, name) && !compute(*kind, name, *seas, combined)) return GlCbkStop;
  return GlCbkDone;
}
