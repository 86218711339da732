// lines.h
//
// Every line that plotting draws on the page goes through these. Only for plotting itself.

#pragma once

#include "graphics/plot/pages.h"

#include <span>
#include <vector>

void moveTo(PlotPoint point);

// The part of a straight line on which some coordinates lie between limits: from 0 at its first point to 1 at its second.
struct LinePart {
  double start = 0;
  double end = 1;
  bool isEmpty() const { return start > end; }
  // Leaves out where a coordinate lies outside the limits: it is `first` and `second` at the two points.
  void keepBetween(double low, double high, double first, double second);
};

// A line through the points; closed: and back to the first one. Line type 0 only moves.
void ZPPLIN(std::span<const PlotPoint> points, bool closed, int lineType);

// An area with a fill style of the kernel.
void fillArea(std::span<const PlotPoint> points, int style);

// Points of an arc around a centre, and the centre behind them; angles in radians. At most `most` points in all.
std::vector<PlotPoint> ZPARCP(PlotPoint centre, float radius, float start, float extent, int most);

// Hatch lines over an area of one or more closed outlines (later ones are holes). One of the lines, which are `spacing`
// apart, passes through the origin. Angle in radians. REQUIRES: spacing > 0.
void ZPHTCH(std::span<const std::vector<PlotPoint>> outlines, PlotPoint origin, float spacing, float angle,
            int lineType);
