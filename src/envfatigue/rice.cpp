/*
 * Computes how the maxima of a Gaussian response are distributed: the share above a level and, the
 * other way round, the level for a share. A narrow band has a closed formula for the level; for a
 * wide one, level() searches by bisection with exceedance(). EFRICE reports unsuitable input
 * without stopping, then builds its table and single answers from these two methods.
 */
#include "envfatigue/rice.h"

#include "support/utilities/files.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <string>
#include <string_view>

namespace {

constexpr double narrow = 0.1;
constexpr double noVariance = 1e-36;
constexpr int mostElements = 200;

using Lines = std::initializer_list<std::string_view>;

void error(int unit, int indent, std::string_view line) {
  writeRecord(unit, "     ***** E R R O R ***** E R R O R ***** E R R O R ***** E R R O R *****");
  writeRecord(unit, std::string(indent, ' ').append(line));
}

void warning(int unit, Lines lines) {
  writeRecord(unit, "          *****  WARNING  *****  WARNING  *****  WARNING  ****");
  for (std::string_view line : lines) writeRecord(unit, line.empty() ? "" : std::string(10, ' ').append(line));
}

} // namespace

double RiceDistribution::exceedance(double x) const {
  if (m0 < noVariance) return 0;
  const double rayleigh = std::exp(-x * x / (2 * m0));
  if (bandwidth <= narrow) return x < 0 ? 0 : rayleigh;

  // erfc keeps the digits of small probabilities that 1 - erf would lose.
  const double narrowness = std::sqrt(1 - bandwidth * bandwidth);
  const double z = x / (std::sqrt(2 * m0) * bandwidth);
  // At x = 0 this is half of 1 + narrowness: a bandwidth of 0.6 gives 0.8 and thus 0.9, so a tenth
  // of the maxima lie below zero. With bandwidth 1 the second term vanishes and the normal
  // distribution remains.
  return 0.5 * (std::erfc(z) + narrowness * rayleigh * std::erfc(-narrowness * z));
}

double RiceDistribution::level(double probability) const {
  if (m0 < noVariance) return 0;
  const double sigma = std::sqrt(m0);
  // Keeps the logarithm finite for a probability of 0.
  const double p = std::clamp(probability, 1e-300, 1.0);
  const double rayleigh = sigma * std::sqrt(-2 * std::log(p));
  if (bandwidth <= narrow) return rayleigh;

  // A wide band lowers the maxima: the level lies below that of the narrow band, and far enough below zero everything
  // exceeds it.
  double high = rayleigh + 1e-6 * sigma;
  double low = std::min(high, 0.0) - sigma;
  while (exceedance(low) < p && low > -40 * sigma) low *= 2;
  // The exceedance is at least p at low and less than p at high. The smallest tolerance, 1e-13
  // sigma, lets the search end when the level is close to zero.
  while (high - low > 1e-10 * std::max(std::abs(high), 1e-3 * sigma)) {
    const double middle = (low + high) / 2;
    (exceedance(middle) >= p ? low : high) = middle;
  }
  return (low + high) / 2;
}

RiceAnswer EFRICE(const RiceRequest& request, int unit) {
  const double sigma = std::sqrt(std::max(request.m0, 0.0));
  if (request.step < 0) error(unit, 10, "STESIG HAS BEEN GIVEN A NEGATIVE VALUE");
  if (request.elements > mostElements) error(unit, 10, "NSIG IS TOO BIG");
  // The elements should cover three standard deviations: variance 4 and step 0.5 need 12 of them.
  if (request.step > 0 && request.elements < std::floor(3 * sigma / request.step))
    warning(unit, {"NSIG IS SO SMALL THAT THE PROBABILITY-ELEMENTS FOR ", "",
                   "THE HIGHER VALUES OF THE VARIABLE WILL BE MISSING"});
  if (request.m0 < 0) error(unit, 10, "RMOM0 HAS BEEN GIVEN A NEGATIVE VALUE");
  if (request.bandwidth < 0 || request.bandwidth > 1) error(unit, 5, "EPSLON IS NEGATIVE OR GREATER THAN ONE");
  int option = request.option;
  if (option < 1 || option > 7) {
    warning(unit, {"ICOPAR HAS AN ILLEGAL VALUE.", "THE PROGRAM HAS SET ICOPAR= 1 IN ORDER TO AVOID A ", "", "STOP"});
    option = 1;
  }
  if (request.percent < 0 || request.percent > 100) error(unit, 10, "  PRCENT IS NEGATIVE OR GREATER THAN 100");

  const RiceDistribution maxima{request.m0, std::clamp(request.bandwidth, 0.0, 1.0)};
  RiceAnswer answer;
  if (option <= 4) {
    answer.elements.resize(static_cast<std::size_t>(std::clamp(request.elements, 0, mostElements)));
    // An element is the difference between the exceedances at its two bounds; starting at 0 leaves
    // out maxima below zero. With variance 1, bandwidth 0 and step 1, the first is 1 - 0.607 =
    // 0.393 at level 0.5.
    double below = maxima.exceedance(0);
    for (std::size_t i = 0; i < answer.elements.size(); ++i) {
      const double above = maxima.exceedance(static_cast<double>(i + 1) * request.step);
      answer.elements[i] = {(static_cast<double>(i) + 0.5) * request.step, below - above};
      below = above;
    }
  }
  // What the option does not ask for stays 0.
  if (option == 2 || option == 4 || option == 5 || option == 7) answer.exceedance = maxima.exceedance(request.level);
  if (option == 3 || option == 4 || option >= 6) answer.level = maxima.level(request.percent / 100);
  return answer;
}
