// secondorder.h
//
// Statistics of a response that has parts at the sums and differences of the wave frequencies: slow drift of a moored
// ship, springing of a tension leg. Such a response is not Gaussian; its skewness and kurtosis say how much larger its
// extremes are.
//
//     auto sums = CAL2MD(ResponseMode::itself, {"PM1", "NONE", 0}, {"SURGE", "MOTSUM1", "MOTDIF1"});
//     FourMoments surge = sums->moments();
//     Extremes extremes = EXT2ST(0.01, surge, 10800, meanPeriod);

#pragma once

#include "application/statistics/hermite.h"
#include "application/statistics/quadraticform.h"

#include <optional>

// Over the eigenvalues l of the quadratic form, g being the part of the first order response in the eigenvector.
// Without the first order, all with g are 0.
struct SecondOrderSums {
  double l = 0;
  double gg = 0;     // sum of g^2: the variance of the first order response
  double ll2 = 0;    // of 2 l^2: that of the second order response
  double lgg6 = 0;   // of 6 l g^2
  double lll8 = 0;   // of 8 l^3
  double llgg48 = 0; // of 48 l^2 g^2
  double llll48 = 0; // of 48 l^4

  double variance() const { return gg + ll2; }
  // REQUIRES: a variance above 0.
  FourMoments moments() const;
};

// None, with a message, when the transfer functions are not known on a regular mesh of frequencies, and in a
// short-crested sea of directions, or when the sea is not known. Of the derivative, which gives the mean period, only
// the mean and the variance are computed: the rest takes seconds.
std::optional<SecondOrderSums> CAL2MD(ResponseMode mode, const SecondOrderSea& sea,
                                      const SecondOrderResponse& response);

// The smallest and the largest value in a duration that are passed with the probability. One is missing when the
// moments allow no answer, and both when the probability is not between 0 and 1 or the duration is too short.
struct Extremes {
  std::optional<double> smallest;
  std::optional<double> largest;
};
Extremes EXT2ST(double probability, const FourMoments& moments, double duration, double meanPeriod);
