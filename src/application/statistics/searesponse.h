// searesponse.h
//
// The response of one variable to one sea. In a long-crested sea it comes from one wave direction; in a short-crested
// one it is the weighted sum over all directions of the transfer function:
//
//     RSAMPL              amplitudes of each direction          once for a command
//     RSSPRD              weight of each direction              once for a main direction
//     responseToSea       moments of the response               for each sea state and direction
//     addWeighted, deriveWithoutM4                              their sum
//
// or in one call, for what long-term statistics need, responseToSeaState.

#pragma once

#include "envfatigue/moments.h"
#include "envfatigue/spreading.h"

#include <optional>
#include <span>

// ---- Transfer functions

enum class Amplitude { modulus, squared, realPart };

// The amplitudes of a transfer function. General gamma spectra take them squared, mean drift forces are real.
void RSAMPL(std::span<const float> real, std::span<const float> imaginary, Amplitude kind,
            std::span<float> amplitudes);

// ---- Directions

// The weight of each direction of a transfer function in a short-crested sea. Angles are in radians. When the
// directions cover no more than a half circle, the cosine power lets each of them stand for the opposite one, too,
// unless that is given itself. Status as EFSPRW.
int RSSPRD(const Spreading& spreading, std::span<const float> directions, float mainDirection, float tolerance,
           std::span<float> weights);

// For a directional wave spectrum: the share of the full circle that each direction stands for. Ascending degrees.
void directionShares(std::span<const float> degrees, std::span<float> shares);

// ---- One sea

// A wave spectrum: ordinates at frequencies, or a general gamma spectrum, which has none.
struct Sea {
  std::span<const float> frequencies;
  std::span<const float> ordinates;
  std::optional<GeneralGamma> gamma;
};

// What one direction of a response variable does in a sea. A moving ship meets the sea's frequencies at others; for a
// general gamma sea, which has none, those of the transfer function are given.
struct DirectionResponse {
  std::span<const float> frequencies; // of the transfer function
  std::span<const float> amplitudes;  // from RSAMPL: squared for a general gamma sea, the real part for drift forces
  std::span<const float> encounter;   // where a moving ship meets them; none at rest
  double weight = 1;
};

// The moments of the response, and its spectrum at the sea's frequencies (untouched for a general gamma sea). A drift
// force follows the waves' energy: its amplitude is not squared.
SpectralMoments responseToSea(const Sea& sea, const DirectionResponse& response, bool drift,
                              std::span<float> responseSpectrum);

// Adds m0 to m4. Call deriveWithoutM4 when the sum is complete.
void addWeighted(SpectralMoments& sum, double weight, const SpectralMoments& moments);

// The significant value (for a drift force the expected value, 2 m0) and the mean zero up-crossing period.
struct SeaStateResponse {
  double significant = 0;
  double period = 0;
};
SeaStateResponse responseToSeaState(const Sea& sea, std::span<const DirectionResponse> directions, bool drift);

// ---- Two variables in one sea

struct TransferFunction {
  std::span<const float> frequencies;
  std::span<const float> real;
  std::span<const float> imaginary;
};

struct Covariance {
  double m012 = 0; // the covariance
  double m01 = 0;  // the variances
  double m02 = 0;

  double correlation() const;
};

// Also gives the co-spectrum at the sea's frequencies (untouched for a general gamma sea).
Covariance covarianceInSea(const Sea& sea, const TransferFunction& first, const TransferFunction& second,
                           std::span<float> coSpectrum);

// ---- Forward speed

// The Froude number that a speed-reduction curve allows at a wave height: its first one below the curve, its last one
// above it. REQUIRES: one point or more, heights that ascend.
float reducedFroude(std::span<const float> heights, std::span<const float> froudeNumbers, float hs);

// The places of a Froude number's neighbours in an ascending list, and how far it lies between them. Outside the list
// both are its end.
struct FroudeNeighbours {
  std::size_t lower = 0;
  std::size_t upper = 0;
  double fraction = 0;
};
FroudeNeighbours neighboursOf(float froude, std::span<const float> froudeNumbers);
