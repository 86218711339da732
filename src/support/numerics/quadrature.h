// quadrature.h
//
// Gauss quadrature: the integral of weight(x) f(x) is the sum of weights[i] f(nodes[i]).

#pragma once

#include <span>
#include <vector>

enum class GaussKind {
  legendre = 1,        // weight 1 on (-1, 1)
  chebyshevFirst = 2,  // 1 / sqrt(1 - x^2) on (-1, 1)
  chebyshevSecond = 3, // sqrt(1 - x^2) on (-1, 1)
  hermite = 4,         // exp(-x^2) on the whole line
  jacobi = 5,          // (1 - x)^alpha (1 + x)^beta on (-1, 1)
  laguerre = 6         // x^alpha exp(-x) from 0 to infinity
};

struct GaussRule {
  std::vector<double> nodes; // ascending
  std::vector<double> weights;
};

// The rule with n nodes. One fixed end point makes it a Radau rule, two make it a Lobatto rule.
// REQUIRES: n >= 1, more nodes than fixed end points; alpha and beta above -1.
GaussRule GAUSSQ(GaussKind kind, int n, double alpha = 0, double beta = 0, std::span<const double> fixed = {});

// The Legendre rule with 60 nodes, computed once in a run.
const GaussRule& gaussLegendre60();
