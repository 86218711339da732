/*
 * Checks the solution of complex linear systems, whose matrices are stored by columns. CGECO
 * factors a matrix in place, fills the pivots and returns a condition between 0 (singular) and 1;
 * CGESL then solves with these factors, for the matrix or its conjugate transpose. The matrix is
 * therefore overwritten, and whatever needs its original elements must be computed or copied
 * before.
 */
#include "support/numerics/linear.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

using Complex = std::complex<float>;
using namespace std::complex_literals;

namespace {

void expectNear(const std::vector<Complex>& found, const std::vector<Complex>& expected) {
  for (std::size_t i = 0; i < expected.size(); ++i) EXPECT_LT(std::abs(found[i] - expected[i]), 1e-5f) << i;
}

} // namespace

TEST(Linear, SolvesWithMatrixAndWithItsConjugateTranspose) {
  // The rows are (4+i, 1-2i, 0.5), (1, 3-i, 2i), (0.25i, 1, 5), in columns of 4 elements.
  std::vector<Complex> a = {4.0f + 1if, 1, 0.25if, 99, 1.0f - 2if, 3.0f - 1if, 1, 99, 0.5f, 2if, 5, 99};
  const std::vector<Complex> solution = {1.0f + 1if, -2.0f + 0.5if, 3.0f - 1if};
  std::vector<Complex> rhs = {3.5f + 9if, -2.5f + 10.5if, 12.75f - 4.25if};

  std::vector<Complex> transposedRhs(3);
  // Element j + 4 * i stands in row j and column i, so this sums over a column: the conjugate
  // transpose times the solution. The 99s only fill the columns up to 4 and must not be read.
  for (std::size_t i = 0; i < 3; ++i)
    for (std::size_t j = 0; j < 3; ++j) transposedRhs[i] += std::conj(a[j + 4 * i]) * solution[j];

  std::vector<int> pivots(3);
  const float condition = CGECO(a, 4, 3, pivots);
  EXPECT_GT(condition, 0.1f);
  EXPECT_LE(condition, 1.0f);
  CGESL(a, 4, 3, pivots, rhs);
  expectNear(rhs, solution);
  CGESL(a, 4, 3, pivots, transposedRhs, true);
  expectNear(transposedRhs, solution);
}

TEST(Linear, ConditionTellsGoodFromSingular) {
  std::vector<int> pivots(3);
  std::vector<Complex> identity = {1, 0, 0, 0, 1, 0, 0, 0, 1};
  EXPECT_EQ(CGECO(identity, 3, 3, pivots), 1.0f);

  std::vector<Complex> emptyColumn = {1, 2, 3, 0, 0, 0, 1, 5, 1if};
  std::vector<Complex> copy = emptyColumn;
  // The result counts from 1: the second column has no pivot.
  EXPECT_EQ(CGEFA(copy, 3, 3, pivots), 2);
  EXPECT_EQ(CGECO(emptyColumn, 3, 3, pivots), 0.0f);

  std::vector<Complex> sameRows = {1, 1, 2, 0.3f, 0.3f, 1, 7, 7, 3};
  // Rounding may leave a tiny pivot instead of 0, so the condition need only be negligible beside
  // 1.
  EXPECT_EQ(CGECO(sameRows, 3, 3, pivots) + 1.0f, 1.0f);

  std::vector<Complex> notANumber = {1, 0, 0, std::numeric_limits<float>::quiet_NaN()};
  // A NaN must be told as singular, not handed on as the condition.
  EXPECT_EQ(CGECO(notANumber, 2, 2, pivots), 0.0f);
}
