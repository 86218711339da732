// pages.h
//
// Where a plot lies on the page, and which data range its axes span.
//
//     DEFPAG(0.15f, 0.85f, 1);              // page extent of direction 1 (x) ...
//     DEFPAG(0.20f, 0.80f, 2);              // ... and of direction 2 (y)
//     DEFAXA(frequencies, 1);               // nice limits and step from data
//     DEFAX(0.0f, 2.0f, 0.5f, 2);           // or given ones
//     AXIS(1, 1); AXALAB(); AXTIT("FREQUENCY");         // axes.h
//     PLOTAB(frequencies, amplitudes, 1);               // curves.h
//
// Coordinate systems, with the words by which MMLENG knows them:
//     "PLO"   data values along the axes
//     "PAG"   the user coordinates of the kernel; page extents are given in them, and all plotting draws in them
//     "WIN"   window coordinates of the kernel
//     "NDC"   normalised device coordinates
//
// Directions and axes have one numbering: 1 x, 2 y, 3 z (surfaces only). A value of 1.0e30 or more is missing data.
//
// Misuse (an axis number that does not exist, an axis without extent, plotting before both axes are defined) is an
// error of severity 3, which ends the program: callers check what a user can get wrong.

#pragma once

#include <optional>
#include <span>
#include <string_view>

struct PlotPoint {
  float x = 0;
  float y = 0;
};

// ---- Pages and axes. Each call leaves no axis current: AXIS or SELAX (axes.h) must follow before labels are drawn.

// The plot extends from low to high in this direction. REQUIRES: low < high.
void DEFPAG(float low, float high, int axis);

// Data values at the low and the high end, and the distance between labels. An axis may fall. The sign of the step does
// not matter, and one that asks for more than a thousand labels is replaced by a nice one.
// REQUIRES: start != end, step != 0.
void DEFAX(float start, float end, float step, int axis);

// Nice limits and step from data. falling: the largest value stands at the low end. REQUIRES: two different values.
void DEFAXA(std::span<const float> values, int axis, bool falling = false);

// The same with whole numbers as limits and a step of 1: an axis of decimal exponents.
void DEFAXX(std::span<const float> values, int axis, bool falling = false);

// ---- Data

namespace graphics {

struct Extremes {
  float minimum = 0;
  float maximum = 0;
};

} // namespace graphics

// Over every stride-th value that is not missing; 1.0e30 and -1.0e30 when all are. REQUIRES: values, stride >= 1.
graphics::Extremes MIMATB(std::span<const float> values, int stride = 1);

// Values from here on are missing data: 1.0e30.
float UNDEF();

// The data values at the ends of an axis. REQUIRES: it is defined.
graphics::Extremes limitsOfAxis(int axis);

// ---- Coordinates

PlotPoint PLOPAG(float x, float y);         // data to page
PlotPoint PAGPLO(float pageX, float pageY); // page to data

// Units of the system for one millimetre on the device, in x and in y; nothing for a word that is no system (a
// warning is printed).
std::optional<PlotPoint> MMLENG(std::string_view system);

// The outline of a rectangle in page coordinates; line type 0 draws nothing.
void PLOREC(float x1, float x2, float y1, float y2, int lineType);
