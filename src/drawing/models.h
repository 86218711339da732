// models.h
//
// Displays of models, of type "2D" and "3D": what part of the model is seen, from where, and lines and texts on it.
//
//     DWNDIS("3D", "HULL"); DWSDIS("3D", "HULL");
//     DWWIND(ModelWindow::frame, {-50, 50, -20, 20, 0, 30});     // user coordinates
//     DWSPOS({0.6f, -1, 0.5f});
//     ...DWBDRW, DWBDIS...
//     DWDLIN({0, 0, 0}, {10, 0, 0}, 1);
//     LINE3(10, 0, 0, 0); DW2TXT("bow");                         // graphics/kernel/draw.h
//     ...DWEDIS (it draws the axis symbol), DWEDRW...

#pragma once

#include "graphics/kernel/window.h"

#include <array>
#include <string_view>

// The frame encloses the whole model: setting it shows all of it. The current window is the part that is shown. Limits
// as x low, x high, y low, y high, z low, z high. A window stays as it is while its display is being drawn.
enum class ModelWindow { frame, current };
std::array<float, 6> DWWIND(ModelWindow which);
void DWWIND(ModelWindow which, const std::array<float, 6>& limits);

// Looks at the model from a point; only its direction from the origin counts.
void DWSPOS(Point3 eye);

// Turns the model about its centre, on top of what has been done: degrees about the axes of the screen, to the right,
// upwards and towards the viewer.
void DWWROT(float x, float y, float z);

// A line on the display that is being drawn; type -1: that of the display. 0; -1: none is being drawn.
int DWDLIN(Point3 from, Point3 to, int lineType);

// A text at the current point, upright whichever way the model is turned. Escape sequences as for CHARC.
void DW2TXT(std::string_view text);
