/*
 * Checks that EXTM11 copies a block out of a matrix stored by columns, with the first row and
 * column counted from 1, and that a block reaching outside gives -1 and leaves the target
 * unchanged.
 */
#include "resultfile/submatrix.h"

#include <gtest/gtest.h>
#include <vector>

namespace {

TEST(Submatrix, ABlockOfTheMatrixIsCopied) {
  const std::vector<double> matrix = {11, 21, 31, 12, 22, 32, 13, 23, 33, 14, 24, 34}; // 3 rows, 4 columns
  std::vector<double> block(4);
  EXPECT_EQ(EXTM11(matrix, {3, 4}, 2, 3, block, {2, 2}), 0);
  EXPECT_EQ(block, (std::vector<double>{23, 33, 24, 34}));
  EXPECT_EQ(EXTM11(matrix, {3, 4}, 3, 1, block, {2, 2}), -1) << "one row too long";
  EXPECT_EQ(EXTM11(matrix, {3, 4}, 1, 4, block, {2, 2}), -1);
  EXPECT_EQ(EXTM11(matrix, {3, 4}, 0, 1, block, {2, 2}), -1);
  EXPECT_EQ(block, (std::vector<double>{23, 33, 24, 34})) << "nothing was copied";
}

} // namespace
