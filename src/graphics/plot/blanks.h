// blanks.h
//
// Areas that the lines of plots keep free, and lines that are wider than a pen. Both are off until somebody sets them.
//
//     BLACIR(0.5f, 0.5f, 0.1f);             // page coordinates
//     keepAreasFree(true);
//     PLOTAB(x, y, 1);                      // the curve stops at the circle and goes on behind it
//
// Texts of legends and contour lines that would stand on such an area are left out.

#pragma once

#include "graphics/plot/pages.h"

#include <span>
#include <vector>

// A circle, the part of one between an arc and its chord, or between the arc and the centre (sector). Angles in
// degrees.
void BLACIR(float x, float y, float radius);
void BLAARC(float x, float y, float radius, float start, float extent, bool sector);

// Any polygon.
void ZPBPOL(std::span<const PlotPoint> points);

void keepAreasFree(bool on);

// The parts of a line from one point (0) to another (1) that lie on such areas, in order and apart from each other. A
// line without length is hidden in whole or not at all.
struct HiddenPart {
  float start = 0;
  float end = 1;
};
std::vector<HiddenPart> hiddenParts(PlotPoint from, PlotPoint to);

// True when the polygon touches none of the areas, or they are not kept free.
bool ZPBFRE(std::span<const PlotPoint> polygon);

// Draws the line types 6 to 15 this wide, in millimetres; 0 as thin as the others.
void setLineWidth(int lineType, float millimetres);
