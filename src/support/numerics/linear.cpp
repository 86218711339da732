/*
 * Wraps LAPACK's single-precision complex routines for linear systems and Hermitian eigenvalues.
 * CGECO takes the norm, factors through CGEFA and estimates the condition; CGESL then needs those
 * factors and pivots unchanged, with the same lda and n. CHEEV stands apart and needs its matrix
 * packed with columns n apart.
 */
#include "support/numerics/linear.h"

#include <algorithm>
#include <cmath>
#include <vector>

using Complex = std::complex<float>;

extern "C" {
void cgetrf_(const int* m, const int* n, Complex* a, const int* lda, int* pivots, int* info);
// The unnamed trailing sizes are the lengths Fortran expects for character arguments, one for
// each.
void cgecon_(const char* norm, const int* n, const Complex* a, const int* lda, const float* anorm, float* rcond,
             Complex* work, float* rwork, int* info, std::size_t);
void cgetrs_(const char* trans, const int* n, const int* nrhs, const Complex* a, const int* lda, const int* pivots,
             Complex* b, const int* ldb, int* info, std::size_t);
void cheev_(const char* jobz, const char* uplo, const int* n, Complex* a, const int* lda, float* w, Complex* work,
            const int* lwork, float* rwork, int* info, std::size_t, std::size_t);
}

int CGEFA(std::span<Complex> matrix, int lda, int n, std::span<int> pivots) {
  int info = 0;
  cgetrf_(&n, &n, matrix.data(), &lda, pivots.data(), &info);
  return info;
}

float CGECO(std::span<Complex> matrix, int lda, int n, std::span<int> pivots) {
  float norm = 0;
  // The norm must be taken first, since factoring overwrites the matrix.
  for (int j = 0; j < n; ++j) {
    float column = 0;
    for (const Complex& element : matrix.subspan(static_cast<std::size_t>(j) * lda, n)) column += std::abs(element);
    // std::max would silently pass over a NaN, so it is caught here. The matrix is then still
    // unfactored and the pivots unset: CGESL must not follow.
    if (!std::isfinite(column)) return 0;
    norm = std::max(norm, column);
  }

  if (CGEFA(matrix, lda, n, pivots) != 0) return 0;

  float reciprocal = 0;
  int info = 0;
  std::vector<Complex> work(2 * static_cast<std::size_t>(n));
  std::vector<float> realWork(2 * static_cast<std::size_t>(n));
  cgecon_("1", &n, matrix.data(), &lda, &norm, &reciprocal, work.data(), realWork.data(), &info, 1);
  return info == 0 ? reciprocal : 0;
}

void CGESL(std::span<const Complex> factors, int lda, int n, std::span<const int> pivots, std::span<Complex> rhs,
           bool conjugateTransposed) {
  const int one = 1;
  int info = 0;
  // Solves for one right-hand side, overwriting rhs, which must hold n values.
  cgetrs_(conjugateTransposed ? "C" : "N", &n, &one, factors.data(), &lda, pivots.data(), rhs.data(), &n, &info, 1);
}

std::vector<float> CHEEV(std::span<Complex> matrix, int n) {
  const auto isFinite = [](const Complex& each) { return std::isfinite(each.real()) && std::isfinite(each.imag()); };
  // Looks at the whole span, so a NaN in the lower triangle also gives an empty result.
  if (!std::ranges::all_of(matrix, isFinite)) return {};
  std::vector<float> eigenvalues(static_cast<std::size_t>(n)), realWork(3 * static_cast<std::size_t>(n));
  const auto run = [&](Complex* work, int size) {
    int info = 0;
    cheev_("N", "U", &n, matrix.data(), &n, eigenvalues.data(), work, &size, realWork.data(), &info, 1, 1);
    return info;
  };
  Complex room; // with size -1 it answers how much room makes it fast
  run(&room, -1);
  // LAPACK demands at least 2 n - 1 elements; the maximum guarantees that whatever the query
  // answers.
  std::vector<Complex> work(static_cast<std::size_t>(std::max(2 * n, static_cast<int>(room.real()))));
  if (run(work.data(), static_cast<int>(work.size())) != 0) return {};
  return eigenvalues;
}
