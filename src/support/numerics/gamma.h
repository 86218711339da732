// gamma.h
//
// The gamma function and its relatives in double precision. An argument without a result, or one whose result would
// overflow or be mostly rounding error, is reported through SETERR, which ends the run: callers test what users type
// before they call.

#pragma once

// Gamma(x).
double DGAMMA(double x);

// log |Gamma(x)|
double DLNGAM(double x);

struct LogGamma {
  double value = 0; // log |Gamma(x)|
  double sign = 1;  // +1 or -1, the sign of Gamma(x)
};
LogGamma DLGAMS(double x);

// The upper incomplete gamma function: the integral of t^(a-1) exp(-t) from x to infinity. x = 0 gives Gamma(a).
double DGAMIC(double a, double x);

// Between these arguments Gamma neither underflows nor overflows.
struct GammaLimits {
  double smallest = 0;
  double largest = 0;
};
GammaLimits D9GAML();

// What Stirling's formula lacks: log Gamma(x) - ((x - 1/2) log x - x + log(2 pi) / 2). REQUIRES: x >= 10.
double D9LGMC(double x);
