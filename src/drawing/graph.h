// graph.h
//
// The graph of the selected GRAPH display: its curves, axes, titles and texts, and drawing it.
//
// Each option has two routines of one name: without a value it answers, with a value it sets. DWIDIS (drawing.h) puts
// all of them back, DWRSET then sets what the user has chosen. Axes are "X" and "Y"; anything else is Z.

#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

// Prepares the graph: it is drawn when the picture ends. REQUIRES: its display is being drawn (else 3). 0: it will be
// drawn, without curves that cannot be drawn (each has been reported); 1: it is refused, and nothing of the picture
// will be drawn.
int DWDGRA();

// ---- Curves
//
// Types: "Points", "Histogram", "Bar2D", "Bar3D", "Pie2D", "Surface", "Contour". The first curve decides what kind of
// graph it is: a plot with two axes, a pie, a surface or its contours.

// Adds a curve. 0; 1: the graph holds 50 already, 2: there is no such curve, 3: no graph is selected.
int DWOCUR(int curve, std::string_view type);

std::string DWOCTY(int curve);
void DWOCTY(int curve, std::string_view type);

// Levels of the contour lines of the curve added last.
struct ContourLevels {
  float minimum = 0;
  float maximum = 1;
  float step = 0.2f;
};
ContourLevels DWOCON();
void DWOCON(const ContourLevels& levels); // the step must lead from minimum to maximum, else the levels stay

// ---- Axes

std::string DWOATI(std::string_view axis);
void DWOATI(std::string_view axis, std::string_view title); // stays as it is when the user has given one
void dropUsersTitle(std::string_view axis);                 // which is for another graph of the same picture

// Limits that are not fixed follow from the data.
struct AxisLimits {
  bool fixed = false;
  float minimum = 0;
  float maximum = 0;
  float step = 0;
};
AxisLimits DWOALM(std::string_view axis);
void DWOALM(std::string_view axis, const AxisLimits& limits);

std::string_view DWOASP(std::string_view axis); // "LOG" or "LINEAR"
void DWOASP(std::string_view axis, std::string_view scale);

// "Adjust": the plot takes the room that titles and legend leave. "Fixed": the same room in each graph.
std::string_view DWOGAD();
void DWOGAD(std::string_view adjustment);

// ---- Texts

std::string DWOLTI(); // the line above the legend
void DWOLTI(std::string_view title);

std::vector<std::string> DWOPTX(); // a box of up to 20 lines of 26 characters
void DWOPTX(std::span<const std::string> texts);

// ---- Types and colours, by name
//
//     "TEXT"           STANDARD, SIMPLEX-ROMAN, COMPLEX-ROMAN, COMPLEX-ITALIC, DUPLEX-ITALIC
//     "CURVE-LINE"     DEFAULT, BLANK, SOLID, END-POINTS, DOTTED, DASHED, DASH-DOT
//     "CURVE-MARKER"   DEFAULT, NONE, DELTA, NABLA, PLUS, CROSS, SQUARE, DIAMOND, CIRCLE
//     "CURVE-FILL"     DEFAULT, HOLLOW, HATCHED, SOLID
// REQUIRES: a display is being drawn.

std::string DWOTYP(std::string_view object, int curve);
void DWOTYP(std::string_view object, int curve, std::string_view type);

// Colours of POINT, LINE, POLYGON-SURFACE, POLYGON-EDGE (number: 1 to 10, 0 sets all), ELEMENT-CENTROID,
// ELEMENT-NODE, ELEMENT-EDGE, TEXT and CURVE (number: the curve). "DEFAULT", "RED", "DARK-BLUE" ...
std::string DWOCOL(std::string_view object, int number);
void DWOCOL(std::string_view object, int number, std::string_view colour);

// Has points, lines, polygons or texts of a model drawn in the colour of its ELEMENT-..., or in their own
// ("DEFAULT").
void DWWCIN(std::string_view primitive, std::string_view object);
