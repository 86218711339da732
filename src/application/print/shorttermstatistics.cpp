// shorttermstatistics.cpp
//
//     Number   StandDev   Duration  RespLevel  Prob-Q(x)   NumberTz    Epsilon
//     ------------------------------------------------------------------------
//          1   2.000E+00  1.080E+04  7.741E+00  5.590E-04  1.789E+03  ...

#include "application/print/resultprints.h"
#include "application/print/resulttable.h"
#include "envfatigue/prints.h"
#include "envfatigue/rice.h"
#include "support/messages/messages.h"

#include <algorithm>
#include <cmath>

namespace {

// Deviations, periods, probabilities and durations up to this size count as zero, which keeps them
// out of divisions and logarithms.
constexpr double nothing = 1e-30;
constexpr double unlimited = 1e30; // the level that nothing exceeds

using Input = ShortTermQuestion::Input;

// The two questions that give a probability share the last title, as both ask for a level.
std::vector<std::string> titlesOf(const ShortTermQuestion& question) {
  const std::string distribution = question.rice ? "Rice" : "Rayleigh";
  std::vector<std::string> titles{"Short Term Statistics, " + distribution + " distribution"};
  switch (question.input) {
  case Input::level: titles.emplace_back("Probability of exceedance for a random wave"); break;
  case Input::duration: titles.emplace_back("Estimate of the most probable largest level"); break;
  default: titles.emplace_back("Response level corresponding to given Q(x)");
  }
  return titles;
}

// The order of the columns is the order in which PRISTS lists its cells for the same input: level
// and probability change places between the first two questions, and the other two share one
// layout.
std::vector<ReportColumn> columnsOf(const ShortTermQuestion& question) {
  std::vector<ReportColumn> columns{
      {"Number", "Response spectrum reference number", 'I', 8},
      {"StandDev", "Standard deviation in the response spectrum", 'E', 10, 3},
  };
  const auto add = [&](const char* heading, const std::string& explanation) {
    columns.push_back({heading, explanation, 'E', 10, 3});
  };
  if (question.input == Input::level || question.input == Input::probability) {
    const std::string in = " in the distribution";
    if (question.input == Input::probability) add("Prob-Q(x)", "Probability of exceedance" + in);
    add("RespLevel", "Response level" + in);
    if (question.input == Input::level) add("Prob-Q(x)", "Probability of exceedance" + in);
  } else {
    const std::string in = question.rice ? " in the Rice distribution" : " in the Rayleigh distribution";
    add("Duration", "Sea state duration");
    add("RespLevel", "Response level" + in);
    add("Prob-Q(x)", "Probability of exceedance" + in);
    add("NumberTz", "Number of zero upcrossing periods");
  }
  add("Epsilon", "Epsilon parameter in the response spectrum");
  if (printsLandscape()) columns.push_back({"Description", "Description of the response spectrum", 'A', 50});
  return columns;
}

// The maxima of one response.
struct Maxima {
  double sigma = 0;
  double period = 0; // mean zero up-crossing period
  double bandwidth = 0;
  bool rice = false;

  // A response that does not move has no maxima, so no level is exceeded.
  bool none() const { return sigma <= nothing || period <= nothing; }

  double exceedance(double level) const {
    if (none()) return 0;
    if (rice) return RiceDistribution{sigma * sigma, bandwidth}.exceedance(level);
    // With a deviation of 2, the level 7.741 gives exp(-0.5 * 3.8705^2) = 5.59E-04.
    return std::exp(-0.5 * (level / sigma) * (level / sigma));
  }

  // The inverse of exceedance: 5.59E-04 leads back to about 7.74 for a deviation of 2. For
  // Rayleigh the probability may not be above 1, or the root would be of a negative number.
  double level(double probability) const {
    if (probability <= nothing) return unlimited;
    if (rice) return RiceDistribution{sigma * sigma, bandwidth}.level(probability);
    return sigma * std::sqrt(2 * std::log(1 / probability));
  }

  // In a wide band there are more maxima than zero up-crossings.
  double meanPeriod() const { return rice ? period * std::sqrt(1 - bandwidth * bandwidth) : period; }
};

struct Largest {
  double duration = 0;
  double level = 0;
  double exceedance = 0; // of one maximum
  double count = 0;      // of maxima
};

// The largest maximum in a duration: its most probable level, or the one that it exceeds with the probability.
Largest largestIn(const Maxima& maxima, double duration, std::optional<double> probability) {
  Largest largest{duration};
  // Only the duration is filled in then; level, probability and count stay 0.
  if (duration <= nothing || maxima.period <= nothing) return largest;
  // For Rice the maxima follow each other faster than the zero up-crossings. With Tz = 8 and a
  // bandwidth of 0.6 their mean period is 6.4, so a duration of 7 is kept and one of 5 becomes 8.
  // The count below is thus at least 1, and 1 / count is a valid probability.
  if (duration < maxima.period && duration <= maxima.meanPeriod()) {
    message(Severity::warning,
            "Sea state duration is less than Tz for the spectrum\nThe duration is set equal to Tz");
    largest.duration = maxima.period;
  }
  largest.count = largest.duration / maxima.meanPeriod();
  // 1 - (1 - p)^(1/N), without the digits that this loses for a large N.
  largest.exceedance = probability ? -std::expm1(std::log1p(-*probability) / largest.count) : 1 / largest.count;
  largest.level = maxima.level(largest.exceedance);
  return largest;
}

} // namespace

GlCbkStatus PRISTS(const ShortTermQuestion& question, std::span<const int> numbers) {
  const std::vector<ReportColumn> columns = columnsOf(question);
  const int lastColumn = static_cast<int>(columns.size());
  const bool described = printsLandscape();
  // The column of Epsilon, which is the last one unless a description follows it.
  const int lastValue = described ? lastColumn - 1 : lastColumn;
  ReportTable table("RSPFUN", titlesOf(question), columns);
  return printSelection(table, {}, numbers, [&](int number) {
    const auto name = RGENAM(ResultKind::spectrum, number);
    const auto spectrum = name ? EFFUCD(*name) : std::nullopt;
    // Room for one row per value and the empty one after them, so that the rows of a spectrum stay
    // together.
    if (!spectrum || !table.room(static_cast<int>(question.values.size()) + 1)) return;
    // Parameter 2 is the variance. A negative one is taken as 0, since its root would not be a
    // number.
    const Maxima maxima{std::sqrt(std::max(spectrum->parameter(2), 0.0f)), spectrum->parameter(7),
                        spectrum->parameter(8), question.rice};
    table.set(1, number);
    table.set(2, maxima.sigma);
    for (std::size_t i = 0; i < question.values.size(); i++) {
      const double value = question.values[i];
      const auto print = [&](std::initializer_list<double> cells) {
        // Number and deviation hold columns 1 and 2, so the first cell lands in column 3.
        int column = 2;
        for (double cell : cells) table.set(++column, cell);
      };
      switch (question.input) {
      case Input::level: print({value, maxima.exceedance(value), maxima.bandwidth}); break;
      case Input::probability: print({value, maxima.level(value), maxima.bandwidth}); break;
      case Input::duration:
      case Input::durationAndProbability: {
        // Durations belong to the probabilities by index, so there must be at least as many of
        // them.
        const Largest largest = question.input == Input::duration ? largestIn(maxima, value, std::nullopt)
                                                                  : largestIn(maxima, question.durations[i], value);
        // Without variance the probability, count and bandwidth are left empty; the last value
        // column is still touched so that the row keeps its width.
        if (spectrum->parameter(2) <= nothing) {
          print({largest.duration, largest.level});
          table.set(lastValue, std::nullopt);
        } else {
          print({largest.duration, largest.level, largest.exceedance, largest.count, maxima.bandwidth});
        }
      }
      }
      // The description stands in the first row of a spectrum only.
      if (described) table.set(lastColumn, i == 0 ? std::optional(spectrum->texts[0]) : std::nullopt);
      if (!table.row()) return;
    }
    // Several rows for one spectrum are set off from the next by an empty row; single rows follow
    // each other directly.
    if (question.values.size() > 1) table.row();
  });
}
