// Expected values: mpmath with 40 digits.

#include "support/numerics/gamma.h"

#include "support/numerics/chebyshev.h"
#include "support/numerics/machine.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

// Gamma is compared by its quotient with the expected value, since the values reach from 1e-9 to
// 1e305 and no absolute tolerance would suit them all. The logarithm stays moderate and is
// compared by difference.
TEST(Gamma, CompleteFunctionAndItsLogarithm) {
  struct Case {
    double x, gamma;
  };
  for (const Case& c : std::vector<Case>{{0.5, 1.77245385090551603},
                                         {5, 24},
                                         {-1.5, 2.3632718012073547},
                                         {9.7, 185550.935972306742},
                                         {-9.3, 5.4202341367216958e-6},
                                         {23.4, 3.91912153054000461e+21},
                                         {-12.6, -1.49361349167763883e-9},
                                         {170.5, 5.56209241455999961e+305},
                                         {1e-8, 99999999.422784345}}) {
    EXPECT_NEAR(DGAMMA(c.x) / c.gamma, 1, 2e-13) << c.x;
    // The logarithm is that of the absolute value, so the sign comes separately: -1 for x = -12.6,
    // but 1 for x = -9.3.
    const LogGamma log = DLGAMS(c.x);
    EXPECT_NEAR(log.value, std::log(std::abs(c.gamma)), 1e-12) << c.x;
    EXPECT_EQ(log.sign, c.gamma < 0 ? -1 : 1) << c.x;
  }
  // Gamma itself would overflow here; only its logarithm can be represented.
  EXPECT_NEAR(DLNGAM(1e10) / 220258509288.810581, 1, 1e-14);
}

// One argument or more for each way in which the function is computed.
TEST(Gamma, UpperIncompleteFunction) {
  struct Case {
    double a, x, gamma;
  };
  // Zero and negative integers are valid for a as long as x is positive, although the complete
  // function has poles there: a = 0 gives the exponential integral E1(x). Values of a close to
  // such integers are delicate, because large terms nearly cancel. With x = 0 the result is the
  // complete function, Gamma(3) = 2.
  for (const Case& c : std::vector<Case>{{2.5, 1.3, 1.01211360070320343},
                                         {0.5, 0.01, 1.57311852232484333},
                                         {-0.7, 0.3, 1.29137101813824268},
                                         {-2.3, 0.4, 1.91293963569042414},
                                         {0, 0.2, 1.22265054418389309},
                                         {-1, 0.5, 0.653287724649106035},
                                         {-2, 0.3, 3.33379807293349284},
                                         {-3, 0.2, 31.1809037772919891},
                                         {-1 + 1.5e-8, 0.3, 1.56371740153413162}, // next to an integer
                                         {-1.0000000596046448, 0.02, 45.6552341856744084},
                                         {1e-9, 0.4, 0.702380118720909252},
                                         {-2.9999, 0.9, 0.134174901055830244},
                                         {-7.5, 0.01, 131803925785640.854},
                                         {12, 3, 39913950.4742085624},
                                         {30, 80, 4.33531887331487164e+20},
                                         {0.25, 5, 0.00178389116628676808},
                                         {-1.5, 2, 0.0118329941033459971},
                                         {3, 0, 2}})
    EXPECT_NEAR(DGAMIC(c.a, c.x) / c.gamma, 1, 1e-12) << c.a << " " << c.x;
  // About 1e-865, far below the smallest double: the result is exactly 0 and the run goes on.
  EXPECT_EQ(DGAMIC(2, 2000), 0);
}

// Gamma must stay finite at the upper limit. Far on the negative side it becomes tiny instead, so
// just inside the lower limit it must not have vanished to 0.
TEST(Gamma, LimitsKeepTheResultFinite) {
  const GammaLimits limits = D9GAML();
  EXPECT_NEAR(limits.largest, 171.614, 0.02); // Gamma(171.6244) is the largest double
  EXPECT_TRUE(std::isfinite(DGAMMA(limits.largest)));
  EXPECT_NE(DGAMMA(limits.smallest + 0.3), 0);
}

// Each statement runs in a child process, which must end with code 2 and print the text to its
// error output. The arguments are poles (0 and -11), a value beyond the largest of about 171.6,
// and values outside the permitted range.
TEST(Gamma, ArgumentsWithoutResultEndTheRun) {
  EXPECT_EXIT(DGAMMA(0), testing::ExitedWithCode(2), " ERROR    4 IN DGAMMA  X IS 0");
  EXPECT_EXIT(DGAMMA(-11), testing::ExitedWithCode(2), "DGAMMA  X IS A NEGATIVE INTEGER");
  EXPECT_EXIT(DGAMMA(172), testing::ExitedWithCode(2), "X SO BIG GAMMA OVERFLOWS");
  EXPECT_EXIT(DGAMIC(1, -1), testing::ExitedWithCode(2), "DGAMIC  X IS NEGATIVE");
  EXPECT_EXIT(DCSEVL(1.5, std::vector<double>{1}), testing::ExitedWithCode(2), "X OUTSIDE");
  EXPECT_EXIT(I1MACH(17), testing::ExitedWithCode(2), "I1MACH - I OUT OF BOUNDS");
}
