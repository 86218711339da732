/*
 * Evaluates Chebyshev series and finds how many of their terms are worth evaluating. INITDS is
 * meant to run once per series, its count then shortening what DCSEVL gets.
 */
#include "support/numerics/chebyshev.h"

#include "support/numerics/errors.h"

#include <cmath>

double DCSEVL(double x, std::span<const double> coefficients) {
  if (coefficients.empty()) SETERR("DCSEVL  NUMBER OF TERMS LE 0", 2);
  if (coefficients.size() > 1000) SETERR("DCSEVL  NUMBER OF TERMS GT 1000", 3);
  if (x < -1.0 || x > 1.0) SETERR("DCSEVL  X OUTSIDE (-1,+1)", 1);

  // Clenshaw's recurrence, from the last term to the first.
  double b0 = 0;
  double b1 = 0;
  double b2 = 0;
  for (std::size_t i = coefficients.size(); i-- > 0;) {
    b2 = b1;
    b1 = b0;
    b0 = 2 * x * b1 - b2 + coefficients[i];
  }
  // Halves the first coefficient: for {c} alone b0 = c and b2 = 0, giving c / 2.
  return 0.5 * (b0 - b2);
}

int INITDS(std::span<const double> coefficients, float eta) {
  if (coefficients.empty()) SETERR("INITDS  NUMBER OF COEFFICIENTS LT 1", 2);

  float left = 0;
  // With {1, 0.1, 0.01, 0.001} and eta 0.005 the sum passes eta at 0.011, so 3 terms stay.
  std::size_t terms = coefficients.size();
  for (; terms > 0; --terms) {
    left += static_cast<float>(std::abs(coefficients[terms - 1]));
    if (left > eta) break;
  }
  if (terms == coefficients.size()) SETERR("INITDS  ETA MAY BE TOO SMALL", 1);
  return static_cast<int>(terms);
}
