// Statistics of responses at the sums and differences of the wave frequencies.

#include "application/statistics/secondorder.h"

#include "application/data/results.h"
#include "database.h"
#include "database/settings.h"
#include "envfatigue/functions.h"
#include "tools/texts.h"

#include <cmath>
#include <functional>

namespace {

using Reals = std::vector<float>;
using Complex = std::complex<float>;

// Puts the same flat spectrum into the database before each test, so that the expected numbers
// follow from the transfer functions a test stores and from the spacing of its mesh.
class SecondOrder : public NewDatabase {
protected:
  SecondOrder() { storeSpectrum("FLAT", 2); }

  // The assertions need a function returning void, since ASSERT_TRUE leaves by a return statement
  // that a constructor cannot hold. A failure ends this helper but not the test that follows.
  static void storeSpectrum(std::string_view name, float density) {
    ASSERT_TRUE(EFFUCD(name, {"WAV-SPC-USER", {}, {}}));
    // Two points with equal density make the spectrum constant between 0.1 and 2, a range that
    // holds all frequencies of the meshes below.
    EFFNXA(name, Reals{0.1f, 2}, Reals{density, density});
  }

  // Gives one complex value to all the frequencies of a direction. The short-crested test calls
  // this three times for SURGE, so storing the control again must succeed and must keep the
  // directions that are there.
  static void storeFirstOrder(float direction, const Reals& frequencies, Complex value) {
    ASSERT_TRUE(RSTRCC("SURGE", TransferFunctionControl{"RIGID-MOTION", {}}));
    ASSERT_TRUE(
        RSTRDP("SURGE", direction, 0,
               {frequencies, Reals(frequencies.size(), value.real()), Reals(frequencies.size(), value.imag())}));
  }

  // The value of two waves, numbered by direction and frequency.
  using Value = std::function<Complex(std::size_t i, std::size_t u, std::size_t j, std::size_t m)>;
  // Writes the full square of frequency pairs for each ordered pair of directions, with the first
  // frequency running fastest. Both halves come from the value function, so a test decides itself
  // whether the two are symmetric.
  static void store(std::string_view name, const Reals& directions, const Reals& frequencies, const Value& value) {
    const db::Row control = RS2TCC(name, {"MOTION", {}});
    for (std::size_t i = 0; i < directions.size(); i++)
      for (std::size_t j = 0; j < directions.size(); j++) {
        SecondOrderData data;
        for (std::size_t m = 0; m < frequencies.size(); m++)
          for (std::size_t u = 0; u < frequencies.size(); u++) {
            data.frequencies1.push_back(frequencies[u]);
            data.frequencies2.push_back(frequencies[m]);
            data.real.push_back(value(i, u, j, m).real());
            data.imaginary.push_back(value(i, u, j, m).imag());
          }
        ASSERT_TRUE(RS2TDP(control, directions[i], directions[j], 0, data));
      }
  }
  // The lambda takes the four indices and ignores them; it holds a copy of the value, since it
  // outlives the argument.
  static Value constant(Complex value) {
    return [=](auto...) { return value; };
  }

  // With eigenvalues L and first order parts G the seven entries are the sums of L, G^2, 2 L^2, 6
  // L G^2, 8 L^3, 48 L^2 G^2 and 48 L^4, in this order. The absolute part of the tolerance, 1e-6,
  // lets an expected zero pass with rounding errors; the index in the message tells which sum
  // failed.
  static void expectSums(const SecondOrderSums& sums, const std::array<double, 7>& expected) {
    const double found[] = {sums.l, sums.gg, sums.ll2, sums.lgg6, sums.lll8, sums.llgg48, sums.llll48};
    for (std::size_t i = 0; i < expected.size(); i++)
      EXPECT_NEAR(found[i], expected[i], 1e-5 * std::abs(expected[i]) + 1e-6) << i;
  }
};

// The names stand for the first order, the sums and the differences, in this order; an empty name
// leaves that part out.
const SecondOrderResponse surge{"SURGE", "MOTSUM1", "MOTDIF1"};
// The step of 0.2 times the density 2 gives each wave the energy 0.4.
const Reals threeFrequencies{0.4f, 0.6f, 0.8f};

} // namespace

// A wave has the energy 0.4, so that all elements are 0.4 where waves differ and 0.2 where they add: the eigenvalues
// are 3 (0.4 + 0.2) and 3 (0.4 - 0.2), and the first order lies in the first one, with 1.2.
TEST_F(SecondOrder, SumsInALongCrestedSea) {
  store("MOTDIF1", {0}, threeFrequencies, constant(1));
  store("MOTSUM1", {0}, threeFrequencies, constant(0.5f));
  storeFirstOrder(0, threeFrequencies, 1);
  // Replaces the three values just stored with five. The 9s at 0.5 and 0.7 are not on the second
  // order mesh, so the sum of G^2 stays 3 x 0.4 = 1.2 only if the frequencies are matched by value
  // and not by place.
  ASSERT_TRUE(
      RSTRDP("SURGE", 0, 0, {{0.4f, 0.5f, 0.6f, 0.7f, 0.8f}, {1, 9, 1, 9, 1}, Reals(5)})); // also between them
  const SecondOrderSea sea{"FLAT", "NONE", 0};
  const auto itself = CAL2MD(ResponseMode::itself, sea, surge);
  ASSERT_TRUE(itself);
  expectSums(*itself, {2.4, 1.2, 2 * (1.8 * 1.8 + 0.6 * 0.6), 6 * 1.8 * 1.2, 8 * (5.832 + 0.216), 48 * 3.24 * 1.2,
                       48 * (10.4976 + 0.1296)});
  // The variances of what changes with w, with w1 - w2 and with w1 + w2.
  const auto derivative = CAL2MD(ResponseMode::derivative, sea, surge);
  ASSERT_TRUE(derivative);
  // Each wave counts with its frequency squared: 0.4^2, 0.6^2 and 0.8^2.
  EXPECT_NEAR(derivative->gg, 0.4 * (0.16 + 0.36 + 0.64), 1e-6);
  // Over the nine ordered pairs (w1 - w2)^2 adds up to 4 x 0.04 + 2 x 0.16 = 0.48, and (w1 + w2)^2
  // to 4.64 + 2 x 4.4 = 13.44. They are weighted with the squared elements 0.4^2 and 0.2^2, and
  // the factor 4 is the 2 of 2 L^2 times the two blocks of each kind.
  EXPECT_NEAR(derivative->ll2, 4 * (0.16 * 0.48 + 0.04 * 13.44), 1e-5);
  // What is left out counts nothing.
  const auto sumsOnly = CAL2MD(ResponseMode::itself, sea, {"", "MOTSUM1", ""});
  ASSERT_TRUE(sumsOnly);
  expectSums(*sumsOnly, {0, 0, 2 * 2 * 0.36, 0, 0, 0, 48 * 2 * 0.1296});
}

// cos^2 gives 1/2 + 1/pi of the energy to the main direction, and half of the rest to each side. The eigenvalues hold
// against the powers of the matrix itself.
TEST_F(SecondOrder, SumsInAShortCrestedSea) {
  {
    // The spreading function is stored in the settings directory; the braces end the scope before
    // any transfer function is stored.
    const DirectoryScope common(settingsDirectory());
    ASSERT_TRUE(EFFUCD("COS2", {"WAV-SPR-COS", {}, {2}}));
  }
  const Reals directions{0, 90, 180};
  // The integral of 2/pi cos^2 from -45 to 45 degrees is 0.818, which leaves 0.091 for each of the
  // directions 0 and 180.
  const double main = 0.5 + 1 / std::numbers::pi, side = (1 - main) / 2;
  const SecondOrderSea sea{"FLAT", "COS2", 90};
  // The first order is zero in the main direction, where the second order is not, so the mixed
  // sums must be 0. The sides have the squared magnitudes 1 and 4, which gives the 5 in the sum of
  // G^2; the phase of the value i has no effect on it.
  storeFirstOrder(0, threeFrequencies, {0, 1});
  storeFirstOrder(90, threeFrequencies, 0);
  storeFirstOrder(180, threeFrequencies, 2);
  store("MOTDIF1", directions, threeFrequencies,
        [](std::size_t i, std::size_t, std::size_t j, std::size_t) { return i == 1 && j == 1 ? 1.0f : 0.0f; });
  store("MOTSUM1", directions, threeFrequencies, constant(0));
  const auto sums = CAL2MD(ResponseMode::itself, sea, surge);
  ASSERT_TRUE(sums);
  // Only the block of the main direction is filled: three equal waves of energy 0.4 times its
  // share give the eigenvalue 1.2 x 0.818 = 0.982. It occurs twice, as the matrix holds the block
  // and its conjugate.
  const double l = 1.2 * main;
  expectSums(*sums, {2 * l, 5 * 1.2 * side, 4 * l * l, 0, 16 * l * l * l, 0, 96 * l * l * l * l});

  // Any transfer functions.
  const auto wave = [](std::size_t i, std::size_t u) { return static_cast<float>(3 * i + u); };
  // Exchanging the two waves keeps the cosine and turns the sign of the sine, which is the
  // conjugate symmetry that differences need. At equal frequencies the imaginary part is set to 0
  // because k - n is 3 or 6 between directions, and its sine would not vanish.
  store("MOTDIF1", directions, threeFrequencies, [&](std::size_t i, std::size_t u, std::size_t j, std::size_t m) {
    const float k = wave(i, u), n = wave(j, m);
    return Complex(std::cos(k * n), u == m ? 0 : std::sin(k - n));
  });
  // Sums need plain symmetry: both parts are unchanged when the waves are exchanged.
  store("MOTSUM1", directions, threeFrequencies, [&](std::size_t i, std::size_t u, std::size_t j, std::size_t m) {
    return Complex(std::cos(wave(i, u) + wave(j, m)), wave(i, u) * wave(j, m) / 50);
  });
  const auto any = CAL2MD(ResponseMode::itself, sea, surge);
  ASSERT_TRUE(any);
  const WaveMesh mesh{directions, threeFrequencies};
  const HermitianMatrix q = *RS2DAT(ResponseMode::itself, sea, surge, mesh, *waveAmplitudes(sea, mesh));
  // Each wave has two rows, one for itself and one for its conjugate, so nine waves make 18.
  const std::size_t n = 2 * mesh.size();
  // The sum of the nth powers of the eigenvalues equals the trace of the nth power of the matrix,
  // so these four numbers check the eigenvalues without solving for them.
  double trace = 0, squares = 0, cubes = 0, fourths = 0;
  for (std::size_t i = 0; i < n; i++) {
    trace += q[i * n + i].real();
    for (std::size_t j = 0; j < n; j++) {
      std::complex<double> squared;
      // Element i, j of the squared matrix, stored by columns and added up in double precision.
      for (std::size_t k = 0; k < n; k++)
        squared += std::complex<double>(q[k * n + i]) * std::complex<double>(q[j * n + k]);
      // Equality is exact here; the shortcuts below for the second and fourth powers hold only for
      // a Hermitian matrix.
      EXPECT_EQ(q[i * n + j], std::conj(q[j * n + i]));
      squares += std::norm(q[i * n + j]);
      cubes += (squared * std::complex<double>(q[i * n + j])).real();
      // For a Hermitian matrix the trace of the fourth power is the sum of the squared magnitudes
      // of the elements of its square.
      fourths += std::norm(squared);
    }
  }
  // The three sums with G are compared with themselves, since powers of the matrix say nothing
  // about the first order.
  expectSums(*any, {trace, any->gg, 2 * squares, any->lgg6, 8 * cubes, any->llgg48, 48 * fourths});
}

// What an analysis may leave out, and what the user may ask for all the same.
TEST_F(SecondOrder, MeshesMustBeRegular) {
  const Reals frequencies{0.5f, 0.6f};
  const auto one = constant(1);
  store("MOTDIF1", {0, 90, 180}, frequencies, one);
  store("MOTSUM1", {0, 90, 180}, threeFrequencies, one);
  store("UNEVEN", {0, 30, 90}, frequencies, one);
  store("STEPS", {0}, {0.4f, 0.5f, 0.7f}, one);
  // Is 1 for (0.6, 0.5) and 0 for (0.5, 0.6), which breaks the symmetry of sums as well as that of
  // differences.
  store("SKEW", {0}, frequencies, [](auto, std::size_t u, auto, std::size_t m) { return Complex(u > m); });
  // Even an imaginary part of 1e-7 at equal frequencies is refused.
  store("LATE", {0}, frequencies,
        [](auto, std::size_t u, auto, std::size_t m) { return Complex(1, u == m ? 1e-7f : 0); });
  store("HOLE", {0}, frequencies, one);
  // Writes the pair of directions again without (0.6, 0.6), so three of the four frequency pairs
  // remain.
  RS2TDP(db::find(TC2::NAM, "HOLE"), 0, 0, 0, {{0.5f, 0.6f, 0.5f}, {0.5f, 0.5f, 0.6f}, {1, 1, 1}, {0, 0, 0}});
  store("PAIRS", {0}, frequencies, one);
  // Adds the directions (0, 90) without (90, 0) or (90, 90), so the pairs no longer form a full
  // square.
  RS2TDP(db::find(TC2::NAM, "PAIRS"), 0, 90, 0, {});
  // For MOTDIF1 with 0.5 and 0.6, direction 0 has the right number of frequencies but a wrong one,
  // direction 90 has too few, and direction 180 has no first order at all.
  storeFirstOrder(0, {0.5f, 0.7f}, 1);
  storeFirstOrder(90, {0.5f}, 1);
  // Each reason is a part of the expected message. COS2 is not stored in this test, yet with the
  // main direction 180 the missing span must be reported.
  const struct {
    SecondOrderSea sea;
    SecondOrderResponse response;
    const char* reason;
  } cases[] = {
      {{"FLAT", "NONE", 0}, {"", "", "NOTHING"}, "NOTHING does not exist"},
      {{"FLAT", "NONE", 0}, {"", "", "PAIRS"}, "directions stored with PAIRS do not form an orthogonal set"},
      {{"FLAT", "NONE", 0}, {"", "", "UNEVEN"}, "set of directions for UNEVEN is not equidistant"},
      {{"FLAT", "NONE", 45}, {"", "", "MOTDIF1"}, "main direction 45.00 is not stored with MOTDIF1"},
      {{"FLAT", "NONE", 0, 0.2f}, {"", "", "MOTDIF1"}, "no direction stored for MOTDIF1"},
      {{"FLAT", "COS2", 180}, {"", "", "MOTDIF1"}, "do not span 180 degrees around the main"},
      {{"FLAT", "COS2", 90}, {"", "", "MOTDIF1"}, "Cannot find wave spreading function: COS2"},
      {{"NOSEA", "NONE", 0}, {"", "", "MOTDIF1"}, "Cannot find data for wave spectrum: NOSEA"},
      {{"FLAT", "NONE", 0}, {"", "HOLE", ""}, "frequencies stored with HOLE do not form an orthogonal set"},
      {{"FLAT", "NONE", 0}, {"", "STEPS", ""}, "set of frequencies for STEPS is not equidistant"},
      {{"FLAT", "NONE", 0}, {"", "MOTSUM1", "MOTDIF1"}, "contain different numbers of frequencies"},
      {{"FLAT", "NONE", 0}, {"", "SKEW", ""}, "check for symmetry"},
      {{"FLAT", "NONE", 0}, {"", "", "SKEW"}, "check for conjugate symmetry"},
      {{"FLAT", "NONE", 0}, {"", "", "LATE"}, "check for a real diagonal"},
      {{"FLAT", "NONE", 0}, {"SURGE", "", "MOTDIF1"}, "frequency meshes for SURGE and the second order"},
      {{"FLAT", "NONE", 90}, {"SURGE", "", "MOTDIF1"}, "number of frequencies in the mesh for the first order"},
      {{"FLAT", "NONE", 180}, {"SURGE", "", "MOTDIF1"}, "SURGE not found for wave direction 180.00"},
  };
  for (const auto& each : cases) {
    std::string text = told([&] { EXPECT_FALSE(CAL2MD(ResponseMode::itself, each.sea, each.response)); });
    // Long messages are broken by a line end and six spaces; these seven characters become one
    // space, so a reason is found wherever the break falls.
    for (std::size_t at; (at = text.find("\n      ")) != text.npos;) text.replace(at, 7, " ");
    EXPECT_TRUE(contains(text, each.reason)) << text;
    EXPECT_TRUE(contains(text, "Cannot calculate moments in second order statistics")) << text;
  }
  // A calculation that gives up must not leave another directory current.
  EXPECT_EQ(DSCDIR(), settingsDirectory());
}

// Winterstein's transformation of a Gaussian level; u = sqrt(2 ln(1080 / -ln 0.99)) = 4.814.
TEST(Hermite, Levels) {
  // The moments are mean, standard deviation, skewness and kurtosis; a kurtosis below 3 is soft
  // and one above 3 is wide.
  const FourMoments soft{0, 1, 0.1, 2.5}, wide{1, 2, 0.2, 3.5};
  EXPECT_NEAR(*HERTRF(soft, SofteningModel::first, 3), 2.8237, 1e-4);
  EXPECT_NEAR(*HERTRF(soft, SofteningModel::second, 3), 2.8882, 1e-4);
  // This close to a kurtosis of 3 the level is taken as Gaussian and the skewness 0.5 has no
  // effect: 1 + 2 x 3 = 7.
  EXPECT_EQ(HERTRF({1, 2, 0.5, 3 + 5e-7}, SofteningModel::first, 3), 7);
  // A duration of 10800 with the period 10 gives 1080 maxima. A Gaussian response would reach 1 +
  // 2 x 4.814 = 10.63 and -8.63; the kurtosis widens both ends and the positive skewness favours
  // the upper one.
  const Extremes extremes = EXT2ST(0.01, wide, 10800, 10);
  EXPECT_NEAR(*extremes.largest, 15.417, 1e-3);
  EXPECT_NEAR(*extremes.smallest, -10.754, 1e-3);
  // A kurtosis cannot be less than 1 + skewness^2. Without skewness the limit itself, 1, has no
  // coefficients; a skewness of 2 would need at least 5.
  EXPECT_TRUE(HERCOF({0, 1, 0, 2}, SofteningModel::first));
  EXPECT_FALSE(HERCOF({0, 1, 0, 1}, SofteningModel::first));
  // The level divides by -ln(1 - probability), which is zero for 0 and infinite for 1.
  for (double probability : {0.0, 1.0}) EXPECT_FALSE(EXT2ST(probability, wide, 10800, 10).largest);
  EXPECT_FALSE(EXT2ST(0.5, wide, 6, 10).largest);             // less than one maximum
  EXPECT_FALSE(EXT2ST(0.5, {0, 1, 2, 3}, 10800, 10).largest); // no distribution is so skew and so flat
}
