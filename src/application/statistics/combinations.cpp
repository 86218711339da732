/*
 * Makes new response variables by reading stored ones whole, changing them in memory and storing
 * the result. Both derivatives and the first term of a sum go through multiplied, which applies a
 * factor to each complex value; further terms are added point by point once fits has confirmed
 * that they have values wherever the sum has. Since storing comes last, a source that does not
 * exist leaves nothing behind.
 */
#include "application/statistics/combinations.h"

#include "application/data/tables.h"
#include "database/settings.h"
#include "envfatigue/sorting.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <numbers>
#include <optional>
#include <utility>

namespace {

// A variable as it is stored.
std::optional<WholeVariable> readWhole(std::string_view name) {
  // An unknown name gives an empty optional, which callers pass on as false. A pair whose values
  // cannot be read is left out of the data.
  const auto control = RSTRCC(name);
  if (!control) return {};
  WholeVariable whole{control->depth, control->complex, {}};
  for (const DirectionAndSpeed& pair : storedPairs(transferFunctions, db::find(TRC::NAM, name)))
    if (auto values = storedTransferFunction(name, pair.direction, pair.froude))
      whole.data.push_back({pair, std::move(*values)});
  return whole;
}

// The same with each value multiplied by a factor that depends on the frequency of encounter.
template <class Factor>
std::optional<WholeVariable> multiplied(std::string_view source, Factor factor) {
  auto variable = readWhole(source);
  if (!variable) return {};
  for (auto& [pair, values] : variable->data) {
    // A copy, because RSENCF overwrites the frequencies it is given. The variable itself keeps its
    // wave frequencies, and only the factor sees those of encounter.
    std::vector<float> encounter = values.frequencies;
    // Directions are stored in degrees and RSENCF takes radians: 90 becomes about 1.571.
    RSENCF(pair.froude, pair.direction * std::numbers::pi_v<float> / 180, encounter);
    for (std::size_t i = 0; i < encounter.size(); i++) {
      const std::complex<float> value = factor(encounter[i]) * std::complex(values.real[i], values.imaginary[i]);
      values.real[i] = value.real();
      values.imaginary[i] = value.imag();
    }
  }
  return variable;
}

// ---- Sums ---------------------------------------------------------------------------------------------------------

// Whether the other variable has values wherever the sum has.
bool fits(const WholeVariable& sum, std::string_view firstName, const WholeVariable& other,
          std::string_view otherName) {
  constexpr std::string_view consequence = "is different from the rest of variables: $$$\n"
                                           "The variable is not included in the combination";
  // Dereferenced without a test, so both variables must exist; RSGCMB has read both before it
  // asks.
  const auto own = *RSTRCL(firstName), theirs = *RSTRCL(otherName);
  const auto sameCount = [&](std::string_view what, std::size_t expected, std::size_t given) {
    if (expected == given) return true;
    message(Severity::warning,
            "Number of " + std::string(what) + ": $$$ for variable $$$$$$$$\n" + std::string(consequence),
            static_cast<int>(given), otherName, static_cast<int>(expected));
    return false;
  };
  if (!sameCount("wave direction", own.directions.size(), theirs.directions.size()) ||
      !sameCount("Froude numbers", own.froudeNumbers.size(), theirs.froudeNumbers.size()))
    return false;
  for (const auto& [pair, values] : sum.data) {
    // A pair that the other variable lacks gives a null pointer, and is told as 0 frequencies.
    const TransferFunctionData* given = other.find(pair);
    if (given && sameFrequencies(values, *given)) continue;
    message(Severity::warning,
            "Number of Frequencies: $$$ for variable $$$$$$$$\n"
            "wave direction: $$$.$$ and Froude number: $$.$$$$$\n" +
                std::string(consequence),
            given ? static_cast<int>(given->frequencies.size()) : 0, otherName, pair.direction, pair.froude,
            static_cast<int>(values.frequencies.size()));
    return false;
  }
  return true;
}

} // namespace

bool sameFrequencies(const TransferFunctionData& a, const TransferFunctionData& b) {
  return sameValues(a.frequencies, b.frequencies, DAGERC("TOLERANCE FR"));
}

// Gives the first pair, in the order of data, that lies within both tolerances. The pointer leads
// into data, so a later add can make it invalid.
const TransferFunctionData* WholeVariable::find(const DirectionAndSpeed& pair) const {
  const float directionTolerance = DAGERC("TOLER DIR DEG"), froudeTolerance = DAGERC("TOLER FROUDE");
  const auto found = std::ranges::find_if(data, [&](const Data& each) {
    return within(each.pair.direction, pair.direction, directionTolerance) &&
           within(each.pair.froude, pair.froude, froudeTolerance);
  });
  return found == data.end() ? nullptr : &found->values;
}

// Values are computed in double and stored in single precision. They must be in the order of the
// frequencies and as many; neither is checked here.
void WholeVariable::add(float direction, float froude, const std::vector<float>& frequencies,
                        std::span<const std::complex<double>> values) {
  TransferFunctionData result{frequencies, {}, {}};
  for (const std::complex<double>& value : values) {
    result.real.push_back(static_cast<float>(value.real()));
    result.imaginary.push_back(static_cast<float>(value.imag()));
  }
  data.push_back({{direction, froude}, std::move(result)});
}

// The control record is written first, as the data belong to its name. all_of then stops at the
// first pair that cannot be stored and answers false.
bool WholeVariable::store(std::string_view name, std::string_view type, std::string_view description,
                          std::string_view abscissa) const {
  if (!RSTRCC(name,
              {std::string(type), {std::string(description), std::string(abscissa), "Amplitude"}, complex, depth}))
    return false;
  return std::ranges::all_of(
      data, [&](const Data& each) { return RSTRDP(name, each.pair.direction, each.pair.froude, each.values); });
}

bool RSDER1(std::string_view name, std::string_view description, std::string_view source) {
  // A factor of i times the frequency turns the phase by 90 degrees: at 0.5 rad/s the value 2+1i
  // becomes -0.5+1i.
  const auto result = multiplied(source, [](float frequency) { return std::complex(0.0f, frequency); });
  return result && result->store(name, "RES-VAR-FIR-DER", description, "Angular frequency (rad/s)");
}

bool RSDER2(std::string_view name, std::string_view description, std::string_view source) {
  // The factor for the first derivative, applied twice: at 0.5 rad/s it is -0.25, and 2+1i becomes
  // -0.5-0.25i.
  const auto result = multiplied(source, [](float frequency) { return -frequency * frequency; });
  return result && result->store(name, "RES-VAR-SEC-DER", description);
}

bool RSGCMB(std::string_view name, std::string_view description, std::span<const Term> terms) {
  if (terms.empty()) return false;
  // The first term decides the pairs and frequencies of the sum. Its factor does not depend on the
  // frequency, so the lambda ignores its argument.
  auto sum = multiplied(terms[0].variable, [&](float) { return terms[0].factor; });
  if (!sum) return false;
  for (const Term& term : terms.subspan(1)) {
    const auto other = readWhole(term.variable);
    if (!other) return false;
    // A term that does not fit is left out and the rest still count, whereas an unknown one ends
    // the whole combination above.
    if (!fits(*sum, terms[0].variable, *other, term.variable)) continue;
    for (auto& [pair, values] : sum->data) {
      // find cannot give null here and the indexes match, because fits has just checked each pair
      // and its frequencies. With factors 2.1 and 0.04, real parts 2 and 10 add up to 4.2 + 0.4 =
      // 4.6.
      const TransferFunctionData& added = *other->find(pair);
      for (std::size_t i = 0; i < values.frequencies.size(); i++) {
        values.real[i] += term.factor * added.real[i];
        values.imaginary[i] += term.factor * added.imaginary[i];
      }
    }
  }
  return sum->store(name, "RES-VAR-GENERAL", description);
}
