/*
 * Checks Gauss rules by integrating functions whose integrals are known. A rule is a list of nodes
 * with their weights, and the weight function of its kind is already contained in the weights, so
 * integral() adds up f alone. The fixed rule with 60 nodes is compared with tabulated values, and
 * those of GAUSSQ with integrals of 1 and x^2.
 */
#include "support/numerics/quadrature.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <numbers>

namespace {

double integral(const GaussRule& rule, const std::function<double(double)>& f) {
  double sum = 0;
  for (std::size_t i = 0; i < rule.nodes.size(); ++i) sum += rule.weights[i] * f(rule.nodes[i]);
  return sum;
}

} // namespace

// Abramowitz and Stegun, table 25.4, and the integral of e^t, e - 1/e.
TEST(Quadrature, LegendreRuleWith60Nodes) {
  const GaussRule& rule = gaussLegendre60();
  // The nodes ascend and lie symmetrically about 0, so node 30 is the first positive one and has
  // one of the two largest weights.
  EXPECT_NEAR(rule.nodes[59], 0.999210123227436, 1e-13);
  EXPECT_NEAR(rule.nodes[0], -rule.nodes[59], 1e-13);
  EXPECT_NEAR(rule.weights[30], 0.051907877631221, 1e-13);
  EXPECT_NEAR(integral(rule, [](double t) { return std::exp(t); }), 2.350402387287603, 1e-13);
}

// A rule with n nodes integrates a polynomial of degree 2 n - 1 exactly, and one less for each fixed end point.
TEST(Quadrature, RulesAreExactForTheirPolynomials) {
  using std::numbers::pi;
  struct Case {
    GaussKind kind;
    double alpha, beta;
    std::vector<double> fixed;
    double ofOne, ofSquare; // the integrals of weight(x) and weight(x) x^2
  };
  // With 4 nodes even two fixed end points leave degree 5, enough for x^2. The Jacobi weight is (1
  // - x)^alpha (1 + x)^beta: for 0 and 2, the integral of (1 + x)^2 from -1 to 1 is 8/3. The
  // Laguerre weight is x^alpha e^-x: for alpha 1 the integrals are 1! = 1 and 3! = 6.
  for (const Case& c : std::vector<Case>{{GaussKind::legendre, 0, 0, {}, 2, 2.0 / 3},
                                         {GaussKind::legendre, 0, 0, {-1}, 2, 2.0 / 3},
                                         {GaussKind::legendre, 0, 0, {-1, 1}, 2, 2.0 / 3},
                                         {GaussKind::chebyshevFirst, 0, 0, {}, pi, pi / 2},
                                         {GaussKind::chebyshevSecond, 0, 0, {}, pi / 2, pi / 8},
                                         {GaussKind::hermite, 0, 0, {}, std::sqrt(pi), std::sqrt(pi) / 2},
                                         {GaussKind::jacobi, 1, 0, {}, 2, 2.0 / 3},
                                         {GaussKind::jacobi, 0.5, -0.5, {}, pi, pi / 2},
                                         {GaussKind::jacobi, 0, 2, {}, 8.0 / 3, 16.0 / 15},
                                         {GaussKind::laguerre, 1, 0, {}, 1, 6}}) {
    const GaussRule rule = GAUSSQ(c.kind, 4, c.alpha, c.beta, c.fixed);
    EXPECT_NEAR(integral(rule, [](double) { return 1.0; }), c.ofOne, 1e-12) << static_cast<int>(c.kind);
    EXPECT_NEAR(integral(rule, [](double x) { return x * x; }), c.ofSquare, 1e-12) << static_cast<int>(c.kind);
    // A first fixed point is the lowest node, a second one the highest.
    for (std::size_t i = 0; i < c.fixed.size(); ++i)
      EXPECT_NEAR(i == 0 ? rule.nodes.front() : rule.nodes.back(), c.fixed[i], 1e-12);
  }
}
