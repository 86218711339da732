// The library of statistical distributions.

#include "application/statistics/distributions.h"

#include "support/messages/messages.h"
#include "tools/texts.h"
#include "tools/told.h"

#include <gtest/gtest.h>

class Distributions : public testing::Test {
protected:
  Distributions() { MSGINI(); }
};

TEST_F(Distributions, AreFoundByNameAndNumber) {
  // The name is found in lower case too.
  EXPECT_EQ(DISLOK("PARAM", "stand-dev"), 105);
  EXPECT_EQ(DISLOK("DISTRB", "Normal"), 16);
  EXPECT_EQ(DISLOK("INPSEQ", "M-C-K-LOW"), 90);
  // A name counts only within its own group: Mean is a parameter, so it is not found among the
  // distributions. An unknown group finds nothing.
  EXPECT_FALSE(DISLOK("DISTRB", "Mean"));
  EXPECT_FALSE(DISLOK("OTHER", "Normal"));
  EXPECT_EQ(DISNAM(28), "Weibull");
  EXPECT_EQ(descriptionOf(135), "M");
  // The numbering has gaps, and a number in a gap or outside the range gives no name.
  for (int unused : {0, 29, 50, 91, 136}) EXPECT_FALSE(DISNAM(unused)) << unused;
}

TEST_F(Distributions, KnowTheirParameters) {
  // Goes from the distribution to its input sequence and from there to the numbers of its
  // parameters, whose order matters.
  const auto weibull = DISPM(inputOfDistribution(28)->computation);
  EXPECT_EQ(std::vector(weibull->parameters.begin(), weibull->parameters.end()), (std::vector{131, 115, 102}));
  EXPECT_EQ(DISPM(79)->count, -1);
  EXPECT_TRUE(contains(told([] { EXPECT_FALSE(DISPM(91)); }), "Illegal input sequence number:         91 in DISPM"));
  EXPECT_EQ(boundsOfParameter(134)->upper.value, 1);
}

// A constraint belongs to each sequence that has all of its parameters; the argument of the distribution is always
// there.
TEST_F(Distributions, KnowTheirConstraints) {
  const auto moments = constraintsOfSequence(67);
  ASSERT_FALSE(moments.empty());
  EXPECT_EQ(moments[0].number, 164);
  EXPECT_EQ(moments[0].text, "8/9 Kurtosis  - Skewness**2 must be >= 1");
  // Positions count from 1 within the sequence and follow the order of the text: kurtosis is the
  // fourth parameter, skewness the third.
  EXPECT_EQ(moments[0].positions, (std::vector{4, 3}));
  const auto mean = constraintsOfSequence(57);
  // An assertion, since the elements are indexed below.
  ASSERT_EQ(mean.size(), 2u);
  EXPECT_EQ(mean[0].text, "Argument must be greater than Lower-Bound");
  // Here -1 stands for the argument of the distribution, which has no place among the parameters.
  EXPECT_EQ(mean[0].positions, (std::vector{-1, 2}));
  EXPECT_EQ(mean[1].text, "Mean must be greater than Lower-Bound");
}

TEST_F(Distributions, SayWhatIsWrong) {
  const auto shown = [](auto... values) {
    return told([&] {
      DISMSG(values...);
      MSGUSE(0);
    });
  };
  // Parameter 104 is printed by its name, and both numbers get three decimals.
  EXPECT_EQ(shown("MustBeLessThan", 104, 0, 2.0, 1.5), "      Mean        :   2.000     must be <   1.500\n");
  EXPECT_TRUE(contains(shown("MeanCannotBe0WithCOV"), "Mean         cannot be 0 when Coef-of-Var  is specified"));
  EXPECT_TRUE(contains(shown("Other"), "DISMSG Called with illegal key: Other"));
}
