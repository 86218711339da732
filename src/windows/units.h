// units.h
//
// Fonts, and the cell in which the menu description places things: positions of dialogs are given in columns and rows
// (PosLab (10,3.5)), and the main window divides its area in the same cells.

#pragma once

#include <QFont>
#include <QRect>
#include <QWidget>

struct Units {
  int column = 7;         // pixels
  int row = 21;           // pixels: as high as a list to choose from
  double textRatio = 0.6; // the height of a line of text, in rows
};

// Measured when the main window is made; before that, the values above.
const Units& units();
void measureUnits();

QFont textFont();  // the desktop's own, for labels and buttons
QFont fixedFont(); // where columns stand below each other

// Where windows may stand.
QRect desktopRect();
// The rectangle moved into the desktop, its size kept; at its top and left edge where it is too large.
QRect onDesktop(QRect place);
// Puts the upper left corner of the window's frame there, or as near as the desktop allows: its title can be seen. The
// size is that of its inside.
void placeWindow(QWidget& window, QRect place);
