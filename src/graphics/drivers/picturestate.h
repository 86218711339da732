// picturestate.h
//
// What all drivers keep in the same way: the map to their page, auxiliary points and how texts look.
//
//     const PictureOrder order(raw);
//     if (picture_.take(order)) return 0;        // it only set one of these
//     switch (order.action) { ... }              // the rest is the driver's own

#pragma once

#include "graphics/drivers/page.h"

struct PictureState {
  bool take(const PictureOrder& order);

  // The font, for a device with so many of them.
  int fontOf(int count) const { return font < count ? font : 0; }

  PageMap map;
  Point endPoint; // see Action::endPoint
  Point topPoint;
  float justification = 0; // 0: a text begins at its point, 1: it ends there
  Point proportions{0.7f, 0.5f};
  int characterSet = 2;
  int font = 0;
  int areaHighPart = 0; // see Action::areaKind
  bool hatches = false;
};

// The width that an order asks for (Action::lineWidthCode, Action::lineWidthTenth), never 0.
float lineWidthOf(const PictureOrder& order, float usual);

// The length of dashes that an order asks for (Action::dashTenth); 1 is the usual one.
float dashScaleOf(const PictureOrder& order);
