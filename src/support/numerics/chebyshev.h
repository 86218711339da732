// chebyshev.h
//
// Series of Chebyshev polynomials. The first coefficient counts half.

#pragma once

#include <span>

// The value of the series at x in (-1, 1).
double DCSEVL(double x, std::span<const double> coefficients);

// The number of leading terms that give the accuracy eta: those left out sum up to less.
int INITDS(std::span<const double> coefficients, float eta);
