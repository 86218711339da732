// pick.h
//
// Pointing at something in a drawing to give a dialog its value.
//
// The field that has the keyboard is armed. When the user picks a point, the field's CbkPck, where it has one, is called
// with an action text that ends with "+Pck" and finds out what was hit:
//
//     before the call   "PickIdent" the field's Ident, "PickWindow", "PickX", "PickY",
//                       "PickButton" Left, Middle, Right, "PickKeyboard" None, Shift, Ctrl, "PickMode" Graphics, Line
//     after it          "PickHitValue" what was hit, "PickHitDesc" how to name it to the user: texts, as many of each
//
// The first value goes into the field, and the dialog's next field with a CbkPck is armed.

#pragma once

#include "environment/callbacks.h"
#include "environment/items/item.h"

// Arms an item, or none. A value picked for line mode is entered as a command instead.
void GlPickArm(GlItem* item, GlCaller asker = GlCaller::window);
GlItem* GlPickArmed();

struct GlPickPoint {
  enum Button { left = 1, middle, right } button = left;
  enum Keyboard { none = 1, shift, ctrl } keyboard = none;
  int window = 0;
  int x = 0, y = 0;
};

// The user picked a point in a graphics window.
void GlGraPointPicked(const GlPickPoint& point);
