// axes.h
//
// Drawing the axes that pages.h (or, for z, the surface) defines.
//
// Everything here works on the current axis, which AXIS or AXIS3 chooses, and draws outwards: each step starts beyond
// what the last one drew, so the order is that of the picture.
//
//     AXIS(1, 1);            // the x axis on the lower page edge: its line and ticks
//     AXANOT("LAST", 1);     // leave out the first label
//     AXALAB();              // the labels
//     AXTIT("PERIOD (s)");   // the title, at the far end
//     AXGRD(1, 1);           // grid lines at the ticks
//
// A number format is three numbers: kind 1 whole, 2 fixed point, 3 exponent form; width; decimals.
//
// REQUIRES for all but AXIS, AXIS3 and AXANOT: a current axis (error 63 ends the program).

#pragma once

#include <functional>
#include <string_view>

// ---- Choosing an axis

// Makes an axis current: 1 below, -1 above the plot, 2 on the left, -2 on the right.
void SELAX(int axis);

// Makes an axis current and draws its line and ticks. Kinds:
//     0, 3   through the current point
//     1      on the edge of the page
//     2      next to the axis drawn before on that side
// A negative kind places it without drawing.
void AXIS(int kind, int axis);

// An axis of the box around a surface, 1 to 3: on the edge of the box where the viewer reads it best; a negative
// number takes the opposite edge.
void AXIS3(int axis);

// ---- Labels

// Which labels an axis shows: "BOTH" ends, "LAST" only (not the first), "FIRST" only (not the last), "NONE" of the
// two, or "CENTRE": between the ticks.
void AXANOT(std::string_view option, int axis);

// Labels of an axis of values, of one of decimal exponents (shown as powers of ten), and both in the format that
// suits the numbers.
void AXLAB(int kind, int width, int decimals);
void AXGLAB(int kind, int width, int decimals);
void AXALAB();
void AXXLAB();

// How far from the plot the labels of an axis would reach that the routine draws; it draws nothing now. Labels that have
// no room beside each other are slanted, and reach further.
float AXDEEP(int axis, const std::function<void()>& drawLabels);

// ---- Title and grid

// In smaller characters when it is longer than the axis.
void AXTIT(std::string_view title);

// Grid lines across the plot, at the labels and at the steps between them. Line type 0 draws none, 2 and -1 dots. On
// an axis of exponents 9 subdivisions give the lines 1, 2, ... 9 of each decade.
void AXGRD(int subdivisions, int lineType);
void AXGGRD(int subdivisions, int lineType);
