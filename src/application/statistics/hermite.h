// hermite.h
//
// The four-moment transformation: which level does a response that is not Gaussian reach, where a Gaussian one with the
// mean 0 and the deviation 1 would reach u?
//
//     kurtosis above 3   hardening: wide tails, from a polynomial in u
//     kurtosis 3         Gaussian: mean + deviation u
//     kurtosis below 3   softening: narrow tails, where u is a polynomial in the level; two models of its coefficients

#pragma once

#include <optional>

struct FourMoments {
  double mean = 0;
  double deviation = 0;
  double skewness = 0;
  double kurtosis = 3;
};

enum class SofteningModel { first = 1, second = 2 };

// Whether the transformation exists and ascends for these moments.
bool HERCOF(const FourMoments& moments, SofteningModel model);

// The level for u. None when there is no single one.
std::optional<double> HERTRF(const FourMoments& moments, SofteningModel model, double u);

// The real root of a3 z^3 + a2 z^2 + a1 z + a0. None when there are several. REQUIRES: a3 is not 0.
std::optional<double> HERCUB(double a3, double a2, double a1, double a0);
