// linear.h
//
// Systems of linear equations with complex coefficients. Factor the matrix once, look at the condition, then solve
// for as many right-hand sides as there are:
//
//     float condition = CGECO(matrix, lda, n, pivots);
//     if (condition + 1.0f == 1.0f)
//       ...                                    // singular to working precision
//     CGESL(matrix, lda, n, pivots, rhs);      // rhs now holds the solution
//
// Matrices are stored column by column; lda is the distance between columns and at least the order n.

#pragma once

#include <complex>
#include <span>
#include <vector>

// Factors the matrix in place. Returns 0, or the number of the first column (from 1) whose pivot is zero.
int CGEFA(std::span<std::complex<float>> matrix, int lda, int n, std::span<int> pivots);

// Factors the matrix in place and returns the reciprocal of its condition number in the 1-norm, estimated: near 1
// for a good matrix, 0 for a singular one or one that holds values that are not finite.
float CGECO(std::span<std::complex<float>> matrix, int lda, int n, std::span<int> pivots);

// Solves A x = b with the factors of A, or with conjugateTransposed the system of A's conjugate transpose.
void CGESL(std::span<const std::complex<float>> factors, int lda, int n, std::span<const int> pivots,
           std::span<std::complex<float>> rhs, bool conjugateTransposed = false);

// The eigenvalues of a Hermitian matrix of the order n, ascending. Only its upper triangle counts, and is lost. None
// when they cannot be found, as for values that are not finite.
std::vector<float> CHEEV(std::span<std::complex<float>> matrix, int n);
