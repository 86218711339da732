/*
 * Builds classes of the wave period and gives each its probability under a normal or lognormal
 * scatter about a power of the visual period. The classes have to be built first, because the
 * probabilities use their periods and their step. Both calls need the same model, length and
 * gravity: periods are stored divided by sqrt(length / gravity) and are multiplied by it again
 * before they are compared with a centre in seconds.
 */
#include "envfatigue/nordenstrom.h"

#include "support/numerics/machine.h"

#include <cmath>
#include <numbers>

using std::numbers::pi;

namespace {

double centre(const NordenstromModel& model, float visualPeriod) {
  return model.at * std::pow(visualPeriod, model.bt);
}

double logDeviation(const NordenstromModel& model) {
  return std::sqrt(std::log1p(double(model.variation) * model.variation));
}

} // namespace

NordenstromClasses EFNDCL(const NordenstromModel& model, float length, float gravity) {
  NordenstromClasses result;
  if (model.visualPeriods.empty() || model.classes < 1) return result;

  const double unit = std::sqrt(length / gravity);
  const double reach = model.deviations * (model.logNormal ? logDeviation(model) : model.variation);
  const double first =
      centre(model, model.visualPeriods.front()) / unit * (model.logNormal ? std::exp(-reach) : 1 - reach);
  const double last =
      centre(model, model.visualPeriods.back()) / unit * (model.logNormal ? std::exp(reach) : 1 + reach);
  // A normal scatter can reach below zero: 4 deviations of 0.3 give 1 - 1.2 = -0.2, which has no
  // logarithm. Written with ! so that NaN ends here, too.
  if (!(first > 0) || !(last > 0)) return result;

  // Three classes from 4 to 16 have the step log(4) / 2 = log(2), hence the periods 4, 8 and 16. A
  // single class would divide by zero, so it takes step 0 and stays at the first period.
  const double step = model.classes > 1 ? std::log(last / first) / (model.classes - 1) : 0;
  result.step = static_cast<float>(step);
  for (int i = 0; i < model.classes; ++i) {
    const double period = first * std::exp(i * step);
    result.periods.push_back(static_cast<float>(period));
    result.heights.push_back(static_cast<float>(model.steepness * period * period / (2 * pi)));
  }
  return result;
}

std::vector<float> EFNDPR(const NordenstromModel& model, const NordenstromClasses& classes, float length,
                          float gravity, float threshold) {
  const double unit = std::sqrt(length / gravity);
  // A class extends half a step to either side in the logarithm, so it is x * 2 sinh(step / 2)
  // wide. That x is multiplied in below for the normal density; in the lognormal one it cancels
  // against the 1 / x of the density.
  const double width = 2 * std::sinh(classes.step / 2.0) / std::sqrt(2 * pi);
  const double sigma = model.logNormal ? logDeviation(model) : model.variation;

  std::vector<float> probabilities;
  probabilities.reserve(model.visualPeriods.size() * classes.periods.size());
  for (std::size_t i = 0; i < model.visualPeriods.size(); ++i)
    for (float period : classes.periods) {
      const double x = period * unit / centre(model, model.visualPeriods[i]);
      const double distance = (model.logNormal ? std::log(x) : x - 1) / sigma;
      const double density = width / sigma * std::exp(-distance * distance / 2) * (model.logNormal ? 1 : x);
      const auto probability = static_cast<float>(density);
      probabilities.push_back(i > 0 && std::abs(probability - threshold) <= MCON11(4) ? 0 : probability);
    }
  return probabilities;
}
