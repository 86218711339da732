// surfaces.h
//
// Surfaces z(x, y) seen in space, with hidden lines left out.
//
//     DEFPAG(...); DEFAXA(...) for 1, 2 and 3;
//     VUSCA(0.5f, 3);                                    // half as high
//     VUAND(50, 40, 0);                                  // seen from azimuth 50, elevation 40 degrees, far away
//     AXIS3(1); AXALAB(); AXTIT("X"); ...                // axes.h
//     std::vector<float> grid = IRRMAT(x, y, z, 40, 40, range);
//     PLOMA3(grid, 40, 40, range);
//     M3GRID(32, 1, 1, 1, 1, 1);                         // grid lines on the walls behind the surface
//
// Heights stand row by row: the value of node (i, j), i = 1 to nx along x and j = 1 to ny along y, is number
// (j - 1) nx + i. A missing height (1.0e30 or more) is drawn at the bottom of the box.

#pragma once

#include <span>
#include <vector>

// ---- The view

// From which side the box is seen, in degrees. Azimuth 0 looks from -y, rising azimuths turn the eye towards +x,
// rising elevations lift it towards +z. The eye is 1 / nearness away from the middle of the box, in stretched data
// units; 0 gives a parallel projection. A good one is 1 / (5 x diagonal of the box).
void VUAND(float azimuth, float elevation, float nearness);
void VUANG(float azimuth, float elevation, float nearness); // in radians

// Stretches an axis, 1 to 3, before the box is projected. REQUIRES: a factor other than 0.
void VUSCA(float factor, int axis);

// Composes the current transformation with the view: kernel routines then draw in data coordinates. The caller opens
// and closes the transformation block (BGNTRN, ENDTRN).
void ZP3TRN();

// ---- Heights on a regular grid from other data

// The data coordinates of the first and last column and row.
struct GridRange {
  float xMin = 0;
  float xMax = 0;
  float yMin = 0;
  float yMax = 0;
};

// From a grid with uneven spacing. REQUIRES: rising x and y, at least two each; one z for each pair, x varying first;
// mx, my >= 2.
std::vector<float> IRRMAT(std::span<const float> x, std::span<const float> y, std::span<const float> z, int mx,
                          int my, const GridRange& range);

// From scattered points; nodes more than two node lines from every point are missing. REQUIRES: mx, my >= 2.
std::vector<float> PTSMAT(std::span<const float> x, std::span<const float> y, std::span<const float> z, int mx,
                          int my, const GridRange& range);

// ---- Drawing

// The surface. Keeps a copy of it, for what is drawn with it afterwards. REQUIRES: nx, ny in 2 to 1000, a range with
// extent in both directions.
void PLOMA3(std::span<const float> z, int nx, int ny, const GridRange& range);

// Nothing of a surface lies between the limits of the axes: M3GRID then draws the walls of an empty box.
void emptyBox();

// How a node (from 1) of the last surface is seen: 0 hidden, 1 from above, 2 from below.
int ZP3GFL(int i, int j);

// A line through space, hidden by the last surface: pen 0 moves there, 1 draws, 2 draws in one piece.
void M3LIN(float x, float y, float z, int pen);

// Grid lines on the walls of the box.
//     walls       1, 2, 4, 8 added up choose x low, x high, y low, y high (none: all); 32 only those behind the
//                 surface, 64 only those in front of it, when the surface reaches them: else they would hang in
//                 the air
//     linesX..Z   lines in each step of the axis, 0 none; -9 gives the lines of a decade
//     lineKind    0 what is visible, 1 only what is seen from above, 2 only from below
//     borderMode  whether the edge of the surface hides what is below it: 0 no, 1 in front of front walls, 2 yes
void M3GRID(int walls, int linesX, int linesY, int linesZ, int lineKind, int borderMode);
