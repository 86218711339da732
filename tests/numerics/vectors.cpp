/*
 * Checks scaling, extremes, matrix products and conversions of angles, with strides, empty vectors
 * and values that are no numbers.
 */
#include "support/numerics/vectors.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

TEST(Vectors, ScalingReachesEveryStrideAndClearsWhatIsNoNumber) {
  std::vector<float> x = {1, 2, 3, 4, 5};
  RVSCAL(2, x, 2);
  EXPECT_EQ(x, (std::vector<float>{2, 2, 6, 4, 10}));
  RVSCAL(-1, x);
  EXPECT_EQ(x, (std::vector<float>{-2, -2, -6, -4, -10}));

  x[1] = std::numeric_limits<float>::quiet_NaN();
  x[2] = std::numeric_limits<float>::infinity();
  // Zero must be assigned, since NaN or infinity times 0 is NaN.
  RVSCAL(0, x);
  EXPECT_EQ(x, std::vector<float>(5, 0.0f));
}

TEST(Vectors, SmallestAndLargest) {
  const std::vector<float> x = {3, -9, 1, 9, 2};
  EXPECT_EQ(RVMINS(x), -9);
  EXPECT_EQ(RVMAXS(x), 9);
  // A stride of 2 sees 3, 1 and 2; a stride of 0 sees the first element only.
  EXPECT_EQ(RVMINS(x, 2), 1);
  EXPECT_EQ(RVMAXS(x, 2), 3);
  EXPECT_EQ(RVMAXS(x, 0), 3);
  EXPECT_EQ(RVMAXS({}), 0);
}

TEST(Vectors, MatrixProductByColumns) {
  const std::vector<float> a = {1, 4, 2, 5, 3, 6}; // 1 2 3 / 4 5 6
  const std::vector<float> b = {1, 0, 2, 0, 1, 3}; // columns (1 0 2) and (0 1 3)
  std::vector<float> p(4);
  // The sizes are those of 2 x 3 times 3 x 2. The first element is 1 * 1 + 3 * 2 = 7, the next one
  // down 4 * 1 + 6 * 2 = 16.
  MXMULT(a, b, p, 2, 3, 2);
  EXPECT_EQ(p, (std::vector<float>{7, 16, 11, 23}));
}

TEST(Vectors, AnglesAndPeriods) {
  EXPECT_FLOAT_EQ(ANGCNV("R2D", 3.1415927f), 180);
  EXPECT_FLOAT_EQ(ANGCNV("D2R ", 90), 1.5707964f);
  // Small letters are not recognised, which gives 0; a trailing blank does no harm.
  EXPECT_EQ(ANGCNV("r2d", 1), 0);
  EXPECT_FLOAT_EQ(TPIDIV(-1), -6.2831855f);
  // A divisor this close to 0 gives 0 instead of a huge quotient.
  EXPECT_EQ(TPIDIV(1e-8f), 0);
}
