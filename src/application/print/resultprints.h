// resultprints.h
//
// The application's report tables. They go wherever the user has prints go, and read the results of the current data
// set. Results are known by their numbers; a number without a result is told, and the others are printed.

#pragma once

#include "application/data/results.h"
#include "base/registry.h"
#include "envfatigue/functions.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

// The moments of response spectra, or the covariances of cross spectra.
GlCbkStatus PRIRSP(ResultKind kind, std::span<const int> numbers);

// Short term statistics: how large the maxima of a response become. Probabilities are from 0 to 1.
struct ShortTermQuestion {
  enum Input {
    level = 1,             // how probable is it that a maximum exceeds a level?
    probability,           // which level is exceeded with a probability?
    duration,              // which level is the most probable largest one in so many seconds?
    durationAndProbability // which level does the largest one in so many seconds exceed with a probability?
  };
  bool rice = false; // else Rayleigh
  Input input = level;
  std::vector<float> values = {};    // levels, probabilities or durations
  std::vector<float> durations = {}; // to the probabilities
};
GlCbkStatus PRISTS(const ShortTermQuestion& question, std::span<const int> numbers);

// Short term responses: the significant response in seas of different periods.
GlCbkStatus PRISTR(std::span<const int> numbers);

// The fatigue damage that the stresses of response spectra do in sea states of so many seconds.
GlCbkStatus PRISTF(std::string_view curveName, std::span<const float> durations, std::span<const int> numbers);

// The fatigue damage of a stress over durations in s: as it was computed from all sea states, if wanted with the part
// of each of them; or from the Weibull distribution of its long term response.
GlCbkStatus PRILFR(std::string_view name, std::span<const float> durations, bool full);
GlCbkStatus PRILFW(std::string_view name, std::string_view curveName, std::span<const float> durations);

// A workability analysis.
GlCbkStatus PRIWOR(std::string_view name);

// A long term response: the distribution of each direction, and the response by probability and by return period.
GlCbkStatus PRILTR(std::string_view name);

// Definitions that all data sets share, in directory 1: specific points; the wave directions of speed-reduction
// curves, and the curves themselves.
GlCbkStatus PRISPP(std::span<const std::string> names);
GlCbkStatus PRISPA(std::span<const std::string> names);
GlCbkStatus PRISPR(std::span<const std::string> names);

// Response variables in waves from these directions, at all speeds. A direction that a variable lacks is told.
GlCbkStatus PRIRVA(std::span<const std::string> names, std::span<const float> directions);

// Second order response variables, for each first direction with each second one.
GlCbkStatus PRIRV2(std::span<const std::string> names, std::span<const float> firstDirections,
                   std::span<const float> secondDirections);

// The statistics of a response with second order parts in one sea state, and its extremes that are passed with the
// probabilities.
struct SecondOrderQuestion {
  enum Frequencies { sums, differences, all };
  Frequencies frequencies = all;
  bool firstOrder = false; // included
  std::string variable;    // EXCITATIONFORCE-1 to -6, MOTION-1 to -6
  std::string spectrum;
  std::string spreading;
  float direction = 0;
  std::vector<float> probabilities{};
};
GlCbkStatus PRI2ST(const SecondOrderQuestion& question);

// A matrix at one frequency, or one element of it (row and column from 1 to 6) at all. The owner is as in results.h.
void printMatrix(std::string_view owner, MatrixKind kind, float frequency);
void printMatrixElement(std::string_view owner, MatrixKind kind, int row, int column);

// What is stored: "All" counts everything; "RVa" (response variables), "Mat", "WSt" and so on list the names.
void PRIOVV(std::string_view kind);

// The data sets, or the same as superelements.
void PRIDAT(bool asSuperelements);

// The sizes that the program can handle.
void PRILIM();
