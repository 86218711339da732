// markers.h
//
// Markers as plotting draws them: with lines of its own, in the same shape on every device. Only for plotting itself.

#pragma once

#include "graphics/plot/pages.h"

// Draws a marker around the point. The size is that of its drawing grid in page units; a negative one is replaced by
// the size that MSIZE has set, or 3 mm, so that the next marker need not ask again.
void ZPMARK(int markerType, PlotPoint at, float& size);
