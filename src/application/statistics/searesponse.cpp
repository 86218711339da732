/*
 * Computes what a response variable does in a sea: its moments and spectrum, the energy left out
 * beyond the ends, and its covariance with another variable. Where the results have the closer
 * frequencies, sea and transfer function are brought onto one grid, and their products are taken
 * at its corners and halfway between them. preparedFor does the part that depends only on the
 * frequencies of the sea and keeps it in the object for moments, beyond and covariance. A general
 * gamma sea does without it and goes to EFRMOM and EFGGAM. The last two functions place a speed
 * among given Froude numbers.
 */
#include "application/statistics/searesponse.h"

#include "envfatigue/response.h"
#include "envfatigue/spectra.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>
#include <iterator>
#include <numeric>
#include <utility>

namespace {

// The line through the points of a function at ascending places; 0 beyond it, but its first value just below it (see
// response.h). Where the function jumps, the last of equal places has the value after the jump, the others that before.
std::vector<double> alongLine(std::span<const float> x, std::span<const float> y, std::span<const float> at) {
  constexpr float same = 1e-6f;
  std::vector<double> values(at.size());
  // Both counts only grow, so one pass over x is enough, but x and at must ascend.
  std::size_t below = 0, above = 0; // how many points lie below a place, and how many not above it
  for (std::size_t j = 0; j < at.size(); ++j) {
    const float place = at[j] > x.back() && at[j] <= x.back() + same ? x.back() : at[j];
    while (below < x.size() && x[below] < place) ++below;
    while (above < x.size() && x[above] <= place) ++above;
    const bool isRepeated = j > 0 && at[j - 1] == at[j], isLast = j + 1 == at.size() || at[j + 1] != at[j];
    // Here x has points at this very place. For x 1, 2, 2, 3 with y 0, 5, 8, 8 and the places 2,
    // 2, below is 1 and above 3: the first gets y[1] = 5, the last y[2] = 8. A single place 2 gets
    // 5. Places past the last point match no branch and keep their 0.
    if (below < above)
      values[j] = y[isRepeated && isLast ? above - 1 : below];
    else if (below == 0)
      values[j] = j + 1 < at.size() && at[j + 1] >= x[0] ? y[0] : 0;
    else if (below < x.size())
      values[j] = std::lerp(double(y[below - 1]), double(y[below]),
                            (double(place) - x[below - 1]) / (double(x[below]) - x[below - 1]));
  }
  return values;
}

// The product of two lines at their corners and halfway between them. A product of lines is curved: the values between
// the corners are lowered so that the trapezoidal rule gives its very integral.
std::vector<double> productOf(std::span<const double> a, std::span<const double> b) {
  std::vector<double> product;
  // For n corners the result has 2n - 1 values, with corner i at 2i, as in Grid::frequencies. Two
  // lines from 0 to 1 have the middle value 1/4 - 1/12 = 1/6, and the trapezoidal rule gives (0 +
  // 2/6 + 1) / 4 = 1/3, the integral of x^2.
  for (std::size_t i = 0; i < a.size(); ++i) {
    if (i > 0)
      product.push_back((a[i - 1] + a[i]) * (b[i - 1] + b[i]) / 4 - (a[i] - a[i - 1]) * (b[i] - b[i - 1]) / 12);
    product.push_back(a[i] * b[i]);
  }
  return product;
}

// H1 H2* of two functions at some frequencies, where each is read from its real and imaginary parts.
struct Products {
  std::vector<float> real, modulus;

  Products(const TransferFunctionData& a, const TransferFunctionData& b, std::span<const float> at) {
    const auto line = [&](const TransferFunctionData& function, const std::vector<float>& values) {
      return alongLine(function.frequencies, values, at);
    };
    const std::vector<double> re1 = line(a, a.real), im1 = line(a, a.imaginary);
    const std::vector<double> re2 = line(b, b.real), im2 = line(b, b.imaginary);
    for (std::size_t i = 0; i < at.size(); ++i) {
      // The modulus comes from the same interpolated parts as the real value, not from a line
      // through the moduli, so but for rounding their ratio stays between -1 and 1.
      const double squared1 = re1[i] * re1[i] + im1[i] * im1[i], squared2 = re2[i] * re2[i] + im2[i] * im2[i];
      real.push_back(static_cast<float>(re1[i] * re2[i] + im1[i] * im2[i]));
      modulus.push_back(static_cast<float>(std::sqrt(squared1 * squared2)));
    }
  }
};

// How far two responses go together, from -1 to 1, at the corners of the lines through their products and halfway between
// them. It changes slowly where phases turn fast, and real and imaginary parts are far from the line between two values.
std::vector<double> agreement(std::span<const double> real, std::span<const double> modulus) {
  std::vector<double> shares;
  const auto add = [&](double part, double whole) { shares.push_back(whole > 0 ? part / whole : 0); };
  for (std::size_t i = 0; i < real.size(); ++i) {
    // Halfway it is the ratio of the sums, not the mean of the ratios: real 2, -1 with modulus 2,
    // 4 gives 1, 1/6, -1/4. A modulus of 0 gives 0.
    if (i > 0) add(real[i - 1] + real[i], modulus[i - 1] + modulus[i]);
    add(real[i], modulus[i]);
  }
  return shares;
}

// Between two ordinates, at place 2.5 halfway between the third and the fourth one.
double ordinateAt(std::span<const float> ordinates, double place) {
  // The place must not be negative, as it is cut to an unsigned index. A whole place reads no
  // second ordinate, so the last one can be asked for.
  const auto j = static_cast<std::size_t>(place);
  const double between = place - static_cast<double>(j);
  return between > 0 ? std::lerp(double(ordinates[j]), double(ordinates[j + 1]), between) : ordinates[j];
}

} // namespace

// ---- The frequencies of the integral ------------------------------------------------------------------------------

DirectionResponse::Grid DirectionResponse::Grid::finer(std::span<const float> sea, std::span<const float> first,
                                                       std::span<const float> second) {
  if (sea.size() < 2) return {};
  // The mean distance less one percent: 19 frequencies from 0.2 to 2 give 0.099, so results 0.1
  // apart add nothing, while those 0.05 apart do. A jump, two points at one frequency, counts as
  // closer too.
  const double close = 0.99 * (double(sea.back()) - sea.front()) / static_cast<double>(sea.size() - 1);
  std::vector<float> added;
  bool isFiner = false;
  for (std::span<const float> own : {first, second})
    for (std::size_t i = 0; i < own.size(); ++i) {
      // A frequency that the sea has as well is added again: with the corner doubled, alongLine
      // can give the values before and after a jump.
      if (own[i] >= sea.front() && own[i] < sea.back()) added.push_back(own[i]);
      if (i > 0 && own[i] > sea.front() && own[i - 1] < sea.back() && double(own[i]) - own[i - 1] < close)
        isFiner = true;
    }
  if (!isFiner) return {};
  std::ranges::sort(added);

  Grid grid;
  const auto add = [&](float frequency, double place) {
    if (!grid.corners.empty()) {
      grid.frequencies.push_back(std::midpoint(grid.corners.back(), frequency));
      grid.places.push_back(std::midpoint(grid.places.back(), place));
    }
    grid.corners.push_back(frequency);
    grid.frequencies.push_back(frequency);
    grid.places.push_back(place);
  };
  auto next = added.begin();
  for (std::size_t j = 0; j < sea.size(); ++j) {
    add(sea[j], static_cast<double>(j));
    // Between the sea frequencies 0.4 and 0.5 at places 0 and 1, an added 0.45 gets the place 0.5.
    // The loop runs only for frequencies below sea[j + 1] and not below sea[j], so the divisor is
    // above 0.
    for (; j + 1 < sea.size() && next != added.end() && *next < sea[j + 1]; ++next)
      add(*next, static_cast<double>(j) + (double(*next) - sea[j]) / (double(sea[j + 1]) - sea[j]));
  }
  return grid;
}

std::vector<float> DirectionResponse::Grid::times(std::span<const float> ordinates,
                                                  std::span<const double> response) const {
  std::vector<float> product(places.size());
  for (std::size_t i = 0; i < places.size(); ++i)
    product[i] = static_cast<float>(ordinateAt(ordinates, places[i]) * response[i]);
  return product;
}

// ---- One variable -------------------------------------------------------------------------------------------------

DirectionResponse::DirectionResponse(TransferFunctionData function, float encounter, Kind kind)
    : function_(std::move(function)), encounter_(encounter), kind_(kind) {
  for (std::size_t i = 0; i < function_.frequencies.size(); ++i) {
    const double re = function_.real[i], im = function_.imaginary[i], squared = re * re + im * im;
    modulus_.push_back(static_cast<float>(std::sqrt(squared)));
    squared_.push_back(static_cast<float>(squared));
    highest_ = std::max(highest_, modulus_.back());
  }
}

std::vector<float> DirectionResponse::met(std::span<const float> frequencies) const {
  std::vector<float> encounter(frequencies.begin(), frequencies.end());
  // At a factor of 0.5, w = 0.8 is met at 0.8 + 0.5 * 0.64 = 1.12. With a negative factor the
  // results need not ascend: at -0.5, 1 gives 0.5 and 2 gives 0.
  for (float& frequency : encounter) frequency += encounter_ * frequency * frequency;
  return encounter;
}

// Keeps the work for one list of frequencies, compared bit by bit. The reference is to prepared_
// itself, so a later call with another list changes what it shows, although the method is const.
const DirectionResponse::Prepared& DirectionResponse::preparedFor(std::span<const float> seaFrequencies) const {
  if (prepared_.sea.size() == seaFrequencies.size() &&
      std::memcmp(prepared_.sea.data(), seaFrequencies.data(), seaFrequencies.size_bytes()) == 0)
    return prepared_;
  prepared_.sea.assign(seaFrequencies.begin(), seaFrequencies.end());
  prepared_.function =
      interpolated(function_.frequencies, kind_ == Kind::drift ? function_.real : modulus_, seaFrequencies);
  prepared_.grid = Grid::finer(seaFrequencies, function_.frequencies);
  const Grid& grid = prepared_.grid;
  prepared_.encounter = met(grid.frequencies.empty() ? seaFrequencies : grid.frequencies);
  const bool drift = kind_ == Kind::drift;
  // Without a finer grid there are no corners, and the response stays empty. A drift force is
  // multiplied by a line of ones, which leaves its plain mean halfway.
  const std::vector<double> line = alongLine(function_.frequencies, drift ? function_.real : modulus_, grid.corners);
  prepared_.response = productOf(line, drift ? std::vector<double>(line.size(), 1) : line);
  // The ends are not filled in here; beyond() turns back in both cases before it reads them.
  if (seaFrequencies.empty() || function_.frequencies.empty()) return prepared_;

  const std::span<const float> sea = seaFrequencies, own = function_.frequencies;
  // Both reaches are above 0 where the results go on past the sea: a sea from 0.3 to 1.5 and
  // results from 0.2 to 2 end at 0.3 and 1.5, with reaches 0.1 and 0.5.
  prepared_.ends = {{{std::max(sea.front(), own.front()), sea.front() - own.front(), -1, 0},
                     {std::min(sea.back(), own.back()), own.back() - sea.back(), -1, 0}}};
  for (auto& end : prepared_.ends) {
    const double response = alongLine(own, drift ? function_.real : modulus_, std::span(&end.frequency, 1))[0];
    end.response = drift ? response : response * response;
    const auto above = std::ranges::lower_bound(sea, end.frequency);
    if (above == sea.end() || end.frequency < sea.front()) continue;
    end.place = static_cast<double>(above - sea.begin());
    // The sea has a frequency before this one, since the end is not below its first. An end at
    // 0.45 between 0.4 and 0.6 at places 0 and 1 gets 1 - 0.15 / 0.2 = 0.25.
    if (*above > end.frequency) end.place -= (double(*above) - end.frequency) / (double(*above) - *(above - 1));
  }
  if (own.front() > sea.back()) return prepared_; // it is not known where the sea ends

  // What is known of shorter waves counts: each change of the response, for the waves from there on, which fall as w^-5.
  auto& end = prepared_.ends[1];
  double from = end.frequency, before = end.response;
  for (auto i = std::ranges::upper_bound(own, end.frequency) - own.begin(); i < std::ssize(own); ++i) {
    // The change counts from halfway between the two frequencies, and the energy of the waves
    // beyond falls with the fourth power: from an end at 1 to results at 3, halfway is 2, and a
    // change of 16 adds 1.
    const double after = drift ? function_.real[i] : squared_[i];
    end.response += (after - before) * std::pow(2 * end.frequency / (from + own[i]), 4);
    from = own[i];
    before = after;
  }
  return prepared_;
}

SpectralMoments DirectionResponse::moments(const Sea& sea, std::span<float> spectrum) const {
  const bool drift = kind_ == Kind::drift;
  if (sea.gamma) {
    SpectralMoments m = EFRMOM(function_.frequencies, drift ? function_.real : squared_, *sea.gamma,
                               encounter_ != 0 ? met(function_.frequencies) : std::vector<float>());
    deriveWithoutM4(m, sea.least);
    return m;
  }
  const Prepared& prepared = preparedFor(sea.frequencies);
  (drift ? EFFXSP : EFRSPC)(prepared.function, sea.ordinates, spectrum);
  // The spectrum is given at the frequencies of the sea in either case. With a finer grid the
  // moments are not taken from it, and may differ from an integral over it.
  if (prepared.grid.frequencies.empty()) return EFSMOM(sea.frequencies, prepared.encounter, spectrum, sea.least);
  return EFSMOM(prepared.grid.frequencies, prepared.encounter, prepared.grid.times(sea.ordinates, prepared.response),
                sea.least);
}

Beyond DirectionResponse::beyond(const Sea& sea) const {
  constexpr float close = 0.01f;
  constexpr double trace = 0.01 * 0.01; // of the highest response, squared as that at the end
  // With a highest value of 2 the limit is 0.0001 * 2 * 2 = 0.0004 for a motion, whose response is
  // squared, and 0.0002 for a drift force.
  const double least = trace * highest_ * (kind_ == Kind::drift ? 1 : highest_);
  const auto energy = [&](double frequency, double response, double ordinate) {
    return response < least ? 0 : frequency * response * ordinate / 4;
  };
  Beyond beyond;
  if (!isKnown()) return beyond;
  if (sea.gamma) { // ends nowhere, and EFRMOM counts about half of the rest
    const std::array ends{function_.frequencies.front(), function_.frequencies.back()};
    const std::array squared{squared_.front(), squared_.back()};
    std::array<float, 2> ordinates{};
    if (EFGGAM(ends, *sea.gamma, ordinates) == 0)
      for (std::size_t i = 0; i < ends.size(); ++i)
        beyond[i] = {energy(ends[i], kind_ == Kind::drift ? std::sqrt(squared[i]) : squared[i], ordinates[i]) / 2,
                     ends[i]};
    return beyond;
  }
  if (sea.frequencies.empty()) return beyond;
  const Prepared& prepared = preparedFor(sea.frequencies);
  for (std::size_t i = 0; i < beyond.size(); ++i) {
    const auto& end = prepared.ends[i];
    // A sea given point by point leaves something out only where the results stop 0.01 or more
    // inside it.
    if (sea.whole && end.reach > -close) continue;
    const double ordinate = end.place < 0 ? std::ranges::max(sea.ordinates) : ordinateAt(sea.ordinates, end.place);
    beyond[i] = {energy(end.frequency, std::abs(end.response), ordinate), end.frequency, end.reach > close};
  }
  return beyond;
}

void addWeighted(SpectralMoments& sum, double weight, const SpectralMoments& moments) {
  sum.m0 += weight * moments.m0;
  sum.m1 += weight * moments.m1;
  sum.m2 += weight * moments.m2;
  sum.m4 += weight * moments.m4;
}

void addWeighted(Beyond& sum, double weight, const Beyond& beyond) {
  for (std::size_t i = 0; i < sum.size(); ++i) {
    const double energy = sum[i].energy + weight * beyond[i].energy;
    // Frequency and side change hands when a new share exceeds the sum so far: of the shares 1, 2
    // and 2.5 in turn, the second leaves its own, as 2.5 is below 3. The total is computed before,
    // since the assignment overwrites it.
    if (weight * beyond[i].energy > sum[i].energy) sum[i] = beyond[i];
    sum[i].energy = energy;
  }
}

// ---- Two variables ------------------------------------------------------------------------------------------------

bool Covariance::isSmall() const { return !(m01 * m02 > leastMoment); }

double Covariance::correlation(double least) const {
  return !isSmall() || (m01 > least && m02 > least) ? m012 / std::sqrt(m01 * m02) : 0;
}

Covariance DirectionResponse::covariance(const DirectionResponse& other, const Sea& sea,
                                         std::span<float> coSpectrum) const {
  // For a sea with ordinates these calls also fill prepared_ in both objects, which the
  // co-spectrum below reads directly. Until then coSpectrum is only their working space.
  Covariance result{0, moments(sea, coSpectrum).m0, other.moments(sea, coSpectrum).m0};

  const TransferFunctionData &a = function_, &b = other.function_;
  if (sea.gamma) {
    // Between the frequencies of the first function, and those of the second one where it has more.
    const std::vector<float> more = Grid::finer(a.frequencies, b.frequencies).corners;
    const std::vector<float>& at = more.empty() ? a.frequencies : more;
    result.m012 = EFRMOM(at, Products(a, b, at).real, *sea.gamma).m0;
    return result;
  }

  std::vector<float> both;
  // Both lists must ascend. A frequency that both have comes out once, and one that a list repeats
  // at a jump stays repeated.
  std::ranges::set_union(a.frequencies, b.frequencies, std::back_inserter(both));
  const Products products(a, b, both);
  const std::vector<double> onSea = agreement(interpolated(both, products.real, sea.frequencies),
                                              interpolated(both, products.modulus, sea.frequencies));
  for (std::size_t i = 0; i < coSpectrum.size(); ++i)
    coSpectrum[i] =
        static_cast<float>(prepared_.function[i] * other.prepared_.function[i] * onSea[2 * i] * sea.ordinates[i]);
  const Grid grid = Grid::finer(sea.frequencies, a.frequencies, b.frequencies);
  if (grid.frequencies.empty()) {
    result.m012 = EFSMOM(sea.frequencies, coSpectrum).m0;
    return result;
  }
  // Lines through the moduli, as for the variances, which are then scaled by the agreement. Both
  // steps give 2n - 1 values for n corners, so they match one to one.
  std::vector<double> product = productOf(alongLine(a.frequencies, modulus_, grid.corners),
                                          alongLine(b.frequencies, other.modulus_, grid.corners));
  const std::vector<double> onGrid =
      agreement(alongLine(both, products.real, grid.corners), alongLine(both, products.modulus, grid.corners));
  std::ranges::transform(product, onGrid, product.begin(), std::multiplies());
  result.m012 = EFSMOM(grid.frequencies, grid.times(sea.ordinates, product)).m0;
  return result;
}

// ---- Forward speed ------------------------------------------------------------------------------------------------

float reducedFroude(std::span<const float> heights, std::span<const float> froudeNumbers, float hs) {
  const auto above = std::ranges::find_if(heights, [&](float height) { return height >= hs; });
  if (above == heights.end()) return froudeNumbers.back();
  const auto b = static_cast<std::size_t>(above - heights.begin());
  if (b == 0) return froudeNumbers[0];
  // The height before the one found is below hs, so the divisor is above 0. Heights 2 and 4 with
  // 0.3 and 0.1 give 0.3 - 0.2 * 1 / 2 = 0.2 at hs 3.
  return froudeNumbers[b - 1] +
         (froudeNumbers[b] - froudeNumbers[b - 1]) * (hs - heights[b - 1]) / (heights[b] - heights[b - 1]);
}

FroudeNeighbours neighboursOf(float froude, std::span<const float> list) {
  // The list must not be empty. In 0, 0.1, 0.3 the number 0.15 gets the places 1 and 2 and the
  // fraction 0.25. An exact match after the first entry is the upper neighbour, with the fraction
  // 1.
  const auto above = static_cast<std::size_t>(std::ranges::lower_bound(list, froude) - list.begin());
  if (above == 0) return {.beyond = list.front() - froude};
  if (above == list.size()) return {above - 1, above - 1, 0, froude - list.back()};
  return {above - 1, above, (froude - list[above - 1]) / (list[above] - list[above - 1])};
}
