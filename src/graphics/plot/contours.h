// contours.h
//
// Contour lines of a grid of heights, labelled with their level, over the whole page area (DEFPAG).

#pragma once

#include <span>

// Heights as in surfaces.h; levels from first to last. Line type 0 draws only the labels.
// REQUIRES: nx, ny in 1 to 1000. Levels that do not rise, or more than 1000 of them, are refused with a warning.
void PLOCON(std::span<const float> z, int nx, int ny, float first, float last, float step, int lineType);
