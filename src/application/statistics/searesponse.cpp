#include "application/statistics/searesponse.h"

#include "envfatigue/response.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>
#include <vector>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Brought into the range from 0 to 2 pi.
float onCircle(float angle) {
  const float turned = std::fmod(angle, 2 * pi);
  return turned < 0 ? turned + 2 * pi : turned;
}

bool sameDirection(float a, float b, float tolerance) { return std::abs(std::remainder(a - b, 2 * pi)) <= tolerance; }

} // namespace

void RSAMPL(std::span<const float> real, std::span<const float> imaginary, Amplitude kind,
            std::span<float> amplitudes) {
  for (std::size_t i = 0; i < real.size(); ++i) {
    const double re = real[i];
    const double im = imaginary[i];
    const double squared = re * re + im * im;
    amplitudes[i] = kind == Amplitude::realPart  ? real[i]
                    : kind == Amplitude::squared ? static_cast<float>(squared)
                                                 : static_cast<float>(std::sqrt(squared));
  }
}

int RSSPRD(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights) {
  if (directions.empty()) return 0;
  std::vector<float> all(directions.size());
  std::ranges::transform(directions, all.begin(), onCircle);

  // Entry n + i of the longer list is the opposite of direction standsFor[i].
  std::vector<std::size_t> standsFor;
  const bool halfCircle = std::abs(directions.back() - directions.front()) <= pi + tolerance;
  if (halfCircle && spreading.angles.empty())
    for (std::size_t k = 0; k < directions.size(); ++k) {
      const float opposite = onCircle(directions[k] + pi);
      const auto given = [&](float direction) { return sameDirection(direction, opposite, tolerance); };
      if (std::ranges::none_of(directions, given)) {
        all.push_back(opposite);
        standsFor.push_back(k);
      }
    }

  std::vector<float> allWeights(all.size());
  const int status = EFSPRW(spreading, all, onCircle(mainDirection), tolerance, allWeights);
  std::ranges::copy_n(allWeights.begin(), static_cast<std::ptrdiff_t>(directions.size()), weights.begin());
  for (std::size_t i = 0; i < standsFor.size(); ++i) weights[standsFor[i]] += allWeights[directions.size() + i];
  return status;
}

void directionShares(std::span<const float> degrees, std::span<float> shares) {
  const std::size_t n = degrees.size();
  for (std::size_t k = 0; k < n; ++k) {
    const float before = k > 0 ? degrees[k - 1] : degrees[n - 1] - 360;
    const float after = k + 1 < n ? degrees[k + 1] : degrees[0] + 360;
    shares[k] = (after - before) / 720;
  }
}

SpectralMoments responseToSea(const Sea& sea, const DirectionResponse& response, bool drift,
                              std::span<float> responseSpectrum) {
  if (sea.gamma) return EFRMOM(response.frequencies, response.amplitudes, *sea.gamma, response.encounter);

  const auto respond = drift ? EFFXSP : EFRSPC;
  respond(response.frequencies, response.amplitudes, sea.frequencies, sea.ordinates, responseSpectrum);
  return EFSMOM(sea.frequencies, response.encounter.empty() ? sea.frequencies : response.encounter, responseSpectrum);
}

void addWeighted(SpectralMoments& sum, double weight, const SpectralMoments& moments) {
  sum.m0 += weight * moments.m0;
  sum.m1 += weight * moments.m1;
  sum.m2 += weight * moments.m2;
  sum.m4 += weight * moments.m4;
}

SeaStateResponse responseToSeaState(const Sea& sea, std::span<const DirectionResponse> directions, bool drift) {
  std::vector<float> spectrum(sea.frequencies.size());
  SpectralMoments sum;
  for (const DirectionResponse& direction : directions)
    if (direction.weight != 0) addWeighted(sum, direction.weight, responseToSea(sea, direction, drift, spectrum));
  deriveWithoutM4(sum);
  return {drift ? 2 * sum.m0 : sum.significant, sum.period};
}

double Covariance::correlation() const { return m01 * m02 > 1e-15 ? m012 / std::sqrt(m01 * m02) : 0; }

Covariance covarianceInSea(const Sea& sea, const TransferFunction& first, const TransferFunction& second,
                           std::span<float> coSpectrum) {
  // Both on the same frequencies: those of the sea, or of the first function when the sea has none.
  const std::span<const float> at = sea.gamma ? first.frequencies : sea.frequencies;
  const auto interpolated = [&](std::span<const float> frequencies, std::span<const float> values) {
    std::vector<float> result(at.size());
    EFINTL(frequencies, values, at, result);
    return result;
  };
  const std::vector<float> re1 = interpolated(first.frequencies, first.real);
  const std::vector<float> im1 = interpolated(first.frequencies, first.imaginary);
  const std::vector<float> re2 = interpolated(second.frequencies, second.real);
  const std::vector<float> im2 = interpolated(second.frequencies, second.imaginary);
  std::vector<float> product(at.size());
  for (std::size_t i = 0; i < at.size(); ++i) product[i] = re1[i] * re2[i] + im1[i] * im2[i];

  const auto variance = [&](const TransferFunction& function) {
    std::vector<float> amplitudes(function.frequencies.size());
    RSAMPL(function.real, function.imaginary, sea.gamma ? Amplitude::squared : Amplitude::modulus, amplitudes);
    return responseToSea(sea, {function.frequencies, amplitudes, {}, 1}, false, coSpectrum).m0;
  };
  Covariance result{0, variance(first), variance(second)};
  if (sea.gamma) {
    result.m012 = EFRMOM(at, product, *sea.gamma).m0;
  } else {
    std::ranges::transform(product, sea.ordinates, coSpectrum.begin(), std::multiplies());
    result.m012 = EFSMOM(at, coSpectrum).m0;
  }
  return result;
}

float reducedFroude(std::span<const float> heights, std::span<const float> froudeNumbers, float hs) {
  const auto above = std::ranges::find_if(heights, [&](float height) { return height >= hs; });
  if (above == heights.end()) return froudeNumbers.back();
  const auto b = static_cast<std::size_t>(above - heights.begin());
  if (b == 0) return froudeNumbers[0];
  return froudeNumbers[b - 1] +
         (froudeNumbers[b] - froudeNumbers[b - 1]) * (hs - heights[b - 1]) / (heights[b] - heights[b - 1]);
}

FroudeNeighbours neighboursOf(float froude, std::span<const float> list) {
  const auto above = static_cast<std::size_t>(std::ranges::lower_bound(list, froude) - list.begin());
  if (above == 0) return {};
  if (above == list.size()) return {above - 1, above - 1, 0};
  return {above - 1, above, (froude - list[above - 1]) / (list[above] - list[above - 1])};
}
