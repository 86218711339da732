// searesponse.h
//
// What a response variable does at one speed in waves from one direction, and in a sea of such waves:
//
//     const DirectionResponse roll({frequencies, real, imaginary});
//     roll.moments({seaFrequencies, ordinates}, spectrum).significant
//
// The moments are integrals over the frequencies of the sea. A resonance can be narrower than the distance between two
// of them, so those of the transfer function take part when some of them lie closer together:
//
//     transfer function    .-----------.-----.-.-.-.-.---------.
//     sea                  |   |   |   |   |   |   |   |   |   |
//     integral             |   |   |   || |||||||||||  ||  |   |
//
// In a short-crested sea the moments of all directions are summed with their weights (headings.h).
//
// Where the sea or the transfer function ends, the response may still be high. beyond() tells how much of it lies there.

#pragma once

#include "application/data/transfer_functions.h"
#include "envfatigue/moments.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

// A wave spectrum: ordinates at frequencies, or a general gamma spectrum, which has none.
struct Sea {
  std::span<const float> frequencies;
  std::span<const float> ordinates;
  std::optional<GeneralGamma> gamma = {};
  bool whole = false;         // given point by point: there are no waves beyond its frequencies
  double least = leastMoment; // smaller moments of a response are nothing
};

// What is left out beyond an end of the frequencies that a sea and the results share.
struct LeftOut {
  double energy = 0;    // estimated, as m0
  float frequency = 0;  // where they end
  bool seaEnds = false; // before the results
};
using Beyond = std::array<LeftOut, 2>; // longer waves, shorter waves

struct Covariance {
  double m012 = 0; // the covariance
  double m01 = 0;  // the variances
  double m02 = 0;

  // So small that they may be rounding errors, which correlate, too.
  bool isSmall() const;
  double correlation(double least = leastMoment) const; // 0 when a response is nothing
};

class DirectionResponse {
public:
  DirectionResponse() = default; // not known

  // A drift force follows the energy of the waves: it is real, and not squared.
  enum class Kind { motion, drift };
  // A moving ship meets waves of the frequency w at w + encounter w^2.
  explicit DirectionResponse(TransferFunctionData function, float encounter = 0, Kind kind = Kind::motion);

  bool isKnown() const { return !function_.frequencies.empty(); }
  std::span<const float> frequencies() const { return function_.frequencies; }
  float highest() const { return highest_; } // amplitude

  // The moments of the response, and its spectrum at the frequencies of the sea (untouched for a general gamma sea).
  SpectralMoments moments(const Sea& sea, std::span<float> spectrum) const;

  // A quarter of the frequency times the response spectrum's ordinate at either end: the tail of a wave spectrum, which
  // falls as w^-5, has that much energy; behind a sea that ends first, more or less as the response changes there. Half
  // of it for a general gamma sea, whose moments reach beyond the ends. None where the transfer function is below a
  // hundredth of its highest value.
  Beyond beyond(const Sea& sea) const;

  // With another variable. The co-spectrum is given as that of moments().
  Covariance covariance(const DirectionResponse& other, const Sea& sea, std::span<float> coSpectrum) const;

private:
  // The frequencies of the integral, when there are more of them than those of the sea.
  struct Grid {
    std::vector<float> corners;     // between which everything is linear
    std::vector<float> frequencies; // the corners, and halfway between them
    std::vector<double> places;     // among those of the sea: 2.5 lies halfway between the third and the fourth one

    static Grid finer(std::span<const float> sea, std::span<const float> first, std::span<const float> second = {});
    // Ordinates of the sea times a response at each frequency.
    std::vector<float> times(std::span<const float> ordinates, std::span<const double> response) const;
  };
  // What does not depend on the height and period of a sea.
  struct Prepared {
    std::vector<float> sea;       // the frequencies for which this was made
    std::vector<double> function; // at these
    std::vector<float> encounter; // those of the integral as they are met
    Grid grid;
    std::vector<double> response; // at the frequencies of the grid; squared unless it is a drift force
    struct End {                  // of the frequencies that the sea and the results share
      float frequency;
      float reach;  // of the results beyond the sea; below 0 that of the sea beyond the results
      double place; // among the frequencies of the sea; below 0 when nothing is shared
      double response;
    };
    std::array<End, 2> ends;
  };
  const Prepared& preparedFor(std::span<const float> seaFrequencies) const;
  std::vector<float> met(std::span<const float> frequencies) const;

  TransferFunctionData function_;
  std::vector<float> modulus_, squared_;
  float highest_ = 0;
  float encounter_ = 0;
  Kind kind_ = Kind::motion;
  mutable Prepared prepared_;
};

// Adds m0 to m4. Call deriveWithoutM4 when the sum is complete.
void addWeighted(SpectralMoments& sum, double weight, const SpectralMoments& moments);
void addWeighted(Beyond& sum, double weight, const Beyond& beyond);

// The significant value (for a drift force the expected value, 2 m0) and the mean zero up-crossing period.
struct SeaStateResponse {
  double significant = 0;
  double period = 0;
};

// ---- Forward speed

// The Froude number that a speed-reduction curve allows at a wave height: its first one below the curve, its last one
// above it. REQUIRES: one point or more, heights that ascend.
float reducedFroude(std::span<const float> heights, std::span<const float> froudeNumbers, float hs);

// The places of a Froude number's neighbours in an ascending list, and how far it lies between them. Outside the list
// both are its end, and it lies that much beyond it.
struct FroudeNeighbours {
  std::size_t lower = 0;
  std::size_t upper = 0;
  double fraction = 0;
  float beyond = 0;
};
FroudeNeighbours neighboursOf(float froude, std::span<const float> froudeNumbers);
