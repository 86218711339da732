// curves.h
//
// Data in a plot with two axes: curves, markers, bars, and the legend that explains them.
//
// Values are data values; a missing one (1.0e30 or more) breaks a curve and leaves out a marker or a bar. What lies
// beyond the axes is cut off at the edge of the plot.
//
// Line types: 0 none, 1 solid, 2 to 5 broken, up to 255.
// Markers: 0 to 89; 1 triangle, 2 the same upside down, 3 plus, 4 cross, 5 square, 6 diamond, 7 circle; 100 more gives
// them filled. In a legend -1 is none.

#pragma once

#include <span>
#include <string_view>

// ---- Curves. REQUIRES: as many y as x values, at least one.

void PLOTAB(std::span<const float> x, std::span<const float> y, int lineType);
void PLOMAR(std::span<const float> x, std::span<const float> y, int markerType);

// ---- Bars, each from its first to its second value, centred on its position along the axis (1: upright bars on the
// x axis, 2: lying ones on the y axis). The width is in data units of that axis.

struct Bar {
  float position = 0;
  float first = 0;
  float second = 0;
};

void PLOBAR(std::span<const Bar> bars, float width, int axis);
void HACBAR(std::span<const Bar> bars, float width, float hatchAngle, int axis); // degrees; negative: not hatched
void FILBAR(std::span<const Bar> bars, float width, int fillIndex, int axis);

// ---- Legends: a sample and its text at the current point. The current point then moves down to the next entry.

void TABLEG(int lineType, int markerType, std::string_view text);

// Box size 0: two characters wide.
void BARLEG(float boxSize, float hatchAngle, std::string_view text);
void FILLEG(float boxSize, int fillIndex, std::string_view text);
