// lines.h
//
// Every line that plotting draws on the page goes through these. Only for plotting itself.

#pragma once

#include "graphics/plot/pages.h"

#include <span>
#include <vector>

void moveTo(PlotPoint point);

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
