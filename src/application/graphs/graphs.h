// graphs.h
//
// Graphs of the application's results, on the screen or in the plot file (envfatigue/resultgraph.h). What cannot be
// shown is told or, when it is only missing for one of several bodies, directions or speeds, left out; the others are
// drawn. Stop when nothing was.

#pragma once

#include "application/data/results.h"
#include "base/registry.h"
#include "envfatigue/functions.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

// For which bodies, directions and speeds.
struct GraphSelection {
  std::vector<std::string> bodies = {};  // none: the current data set, which texts then do not name
  std::vector<float> directions = {};    // degrees
  std::vector<float> froudeNumbers = {}; // none: the results have no forward speed
  std::vector<float> speeds() const { return froudeNumbers.empty() ? std::vector<float>{0} : froudeNumbers; }
};

// The answer when there is nothing to show, which has been told: the command is done, but there is no new picture that
// PLOT could repeat.
inline constexpr GlCbkStatus nothingShown = 2;

// ---- Transfer functions against the frequency: transferfunctions.cpp, secondorder.cpp

// As the user wants them (setting "ORDINATE VALUES"): the amplitudes of all; or of the first one amplitude and phase,
// or real and imaginary part.
GlCbkStatus DISRVG(const GraphSelection& selection, std::span<const std::string> names);

// A second order one over the plane of its two frequencies; its contour lines from minimum to maximum.
struct ContourChoice {
  float minimum, maximum, step;
};
GlCbkStatus DISRVC(std::string_view body, std::string_view name, float direction1, float direction2,
                   const ContourChoice* contours);

// Second order ones along a line of that plane, on which one quantity is fixed. The codes are those of the settings
// "SECOND ORDER ...".
enum SecondOrderQuantity { firstFrequency = 1, secondFrequency, frequencyDifference, frequencySum };
struct SecondOrderLine {
  int fixed = firstFrequency;
  float frequency = 0;
  int abscissa = secondFrequency; // when a difference or a sum is fixed
};
GlCbkStatus DISRV2(const GraphSelection& selection, std::span<const std::string> names,
                   std::span<const float> directions2, const SecondOrderLine& line);

// ---- Results with numbers: spectra.cpp

GlCbkStatus DISRSP(ResultKind kind, const GraphSelection& selection, std::span<const int> numbers);
GlCbkStatus DISSTR(const GraphSelection& selection, std::span<const int> numbers);

// ---- Long term responses: longterm.cpp

enum class LongTermKind { response, slamming };
GlCbkStatus DISLTP(LongTermKind kind, const GraphSelection& selection, std::span<const std::string> names);
// Against the wave direction, at a level n that is exceeded with a probability of 10^-n.
GlCbkStatus DISLTD(LongTermKind kind, const GraphSelection& selection, std::span<const std::string> names,
                   float level);

// ---- Sectional forces along the ship: sections.cpp

struct Sections {
  int force = 1; // 1 to 3 along x, y and z, 4 to 6 about them
  int first = 1;
  int last = 1;
};
// Long term responses at a level; amplitudes in regular waves of these frequencies, from the first direction.
GlCbkStatus DISLTS(const GraphSelection& selection, const Sections& sections, float level);
GlCbkStatus DISSFD(const GraphSelection& selection, const Sections& sections, std::span<const float> frequencies);

// ---- Matrices: matrices.cpp

// Elements of a matrix against the frequency: 35 is in row 3 and column 5. The bodies can be pairs (data/datasets.h).
GlCbkStatus DISMTX(const GraphSelection& selection, MatrixKind kind, std::span<const int> elements);

// ---- Definitions: definitions.cpp

GlCbkStatus DISSPC(const GraphSelection& selection, std::span<const std::string> names);
// plane: "XY", "XZ" or "YZ".
GlCbkStatus DISSPP(std::span<const std::string> names, std::string_view plane);
