// rice.h
//
// How high the peaks of a response are: the distribution of the maxima of a Gaussian process (Rice), for a narrow
// band the Rayleigh distribution.

#pragma once

#include <vector>

struct RiceDistribution {
  double m0 = 0;        // the variance of the response
  double bandwidth = 0; // 0 to 1; up to 0.1 counts as narrow

  // The probability that a maximum exceeds the level. With a wide band maxima below zero occur, too.
  double exceedance(double level) const;

  // The level that a maximum exceeds with the probability. 0 for a response that does not move.
  double level(double probability) const;
};

// ---- Everything at once, with a report on what was asked wrongly

struct RiceRequest {
  int option = 1; // 1 elements; 2 and exceedance; 3 and level; 4 all; 5 exceedance; 6 level; 7 both
  double m0 = 0;
  double bandwidth = 0;
  double level = 0;   // whose exceedance is wanted
  double percent = 0; // of the maxima that exceed the wanted level, 0 to 100
  double step = 0;    // of the levels of the elements
  int elements = 0;   // up to 200
};

struct RiceAnswer {
  struct Element {
    double level = 0; // the middle of its step
    double probability = 0;
  };
  std::vector<Element> elements;
  double exceedance = 0;
  double level = 0;
};

// Computes what the option asks for. Values out of their range are reported on the output unit; the computation goes
// on with the nearest sound ones.
RiceAnswer EFRICE(const RiceRequest& request, int outputUnit = 6);
