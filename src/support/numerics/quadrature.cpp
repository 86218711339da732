// The nodes are the eigenvalues of the symmetric tridiagonal matrix that the recurrence of the orthogonal
// polynomials gives; the weights follow from the first components of its eigenvectors (Golub and Welsch,
// Mathematics of Computation 23, 1969).

#include "support/numerics/quadrature.h"

#include "support/numerics/gamma.h"

#include <cmath>
#include <numbers>

extern "C" void dsteqr_(const char* compz, const int* n, double* d, double* e, double* z, const int* ldz,
                        double* work, int* info, std::size_t);

namespace {

struct Recurrence {
  std::vector<double> diagonal;
  std::vector<double> offDiagonal;
  double zerothMoment = 0; // the integral of the weight function
};

Recurrence recurrenceOf(GaussKind kind, int n, double alpha, double beta) {
  using std::numbers::pi;
  const auto size = static_cast<std::size_t>(n);
  Recurrence r{std::vector<double>(size), std::vector<double>(size), 0};

  for (std::size_t k = 0; k < size; ++k) {
    const double i = static_cast<double>(k + 1);
    switch (kind) {
    case GaussKind::legendre: r.offDiagonal[k] = i / std::sqrt(4 * i * i - 1); break;
    case GaussKind::chebyshevFirst: r.offDiagonal[k] = k == 0 ? std::sqrt(0.5) : 0.5; break;
    case GaussKind::chebyshevSecond: r.offDiagonal[k] = 0.5; break;
    case GaussKind::hermite: r.offDiagonal[k] = std::sqrt(i / 2); break;
    case GaussKind::jacobi: {
      const double s = 2 * i + alpha + beta;
      // The general formulas are 0/0 for i = 1 when alpha + beta is 0 or -1.
      r.diagonal[k] = k == 0 ? (beta - alpha) / s : (beta * beta - alpha * alpha) / ((s - 2) * s);
      r.offDiagonal[k] =
          k == 0 ? std::sqrt(4 * (1 + alpha) * (1 + beta) / ((s + 1) * s * s))
                 : std::sqrt(4 * i * (i + alpha) * (i + beta) * (i + alpha + beta) / ((s * s - 1) * s * s));
      break;
    }
    case GaussKind::laguerre:
      r.diagonal[k] = 2 * i - 1 + alpha;
      r.offDiagonal[k] = std::sqrt(i * (i + alpha));
      break;
    }
  }

  switch (kind) {
  case GaussKind::legendre: r.zerothMoment = 2; break;
  case GaussKind::chebyshevFirst: r.zerothMoment = pi; break;
  case GaussKind::chebyshevSecond: r.zerothMoment = pi / 2; break;
  case GaussKind::hermite: r.zerothMoment = std::sqrt(pi); break;
  case GaussKind::jacobi:
    r.zerothMoment =
        std::pow(2.0, alpha + beta + 1) * DGAMMA(alpha + 1) * DGAMMA(beta + 1) / DGAMMA(alpha + beta + 2);
    break;
  case GaussKind::laguerre: r.zerothMoment = DGAMMA(alpha + 1); break;
  }
  return r;
}

// The last component of the solution of (matrix - shift) x = (0, ..., 0, 1), without the last row's diagonal.
double lastOfSolution(double shift, const Recurrence& r) {
  double pivot = r.diagonal[0] - shift;
  for (std::size_t i = 1; i + 1 < r.diagonal.size(); ++i)
    pivot = r.diagonal[i] - shift - r.offDiagonal[i - 1] * r.offDiagonal[i - 1] / pivot;
  return 1 / pivot;
}

// Changes the last row so that the fixed end points become nodes.
void fixEndPoints(Recurrence& r, std::span<const double> fixed) {
  const std::size_t n = r.diagonal.size();
  if (n < 2 || fixed.empty()) return;
  const double first = lastOfSolution(fixed[0], r);
  double& coupling = r.offDiagonal[n - 2];
  if (fixed.size() > 1) coupling = std::sqrt((fixed[0] - fixed[1]) / (lastOfSolution(fixed[1], r) - first));
  r.diagonal[n - 1] = fixed[0] + first * coupling * coupling;
}

} // namespace

GaussRule GAUSSQ(GaussKind kind, int n, double alpha, double beta, std::span<const double> fixed) {
  Recurrence r = recurrenceOf(kind, n, alpha, beta);
  fixEndPoints(r, fixed);

  const auto size = static_cast<std::size_t>(n);
  std::vector<double> vectors(size * size);
  std::vector<double> work(2 * size);
  int info = 0;
  dsteqr_("I", &n, r.diagonal.data(), r.offDiagonal.data(), vectors.data(), &n, work.data(), &info, 1);

  GaussRule rule{std::move(r.diagonal), std::vector<double>(size)};
  for (std::size_t i = 0; i < size; ++i) rule.weights[i] = r.zerothMoment * vectors[i * size] * vectors[i * size];
  return rule;
}

const GaussRule& gaussLegendre60() {
  static const GaussRule rule = GAUSSQ(GaussKind::legendre, 60);
  return rule;
}
