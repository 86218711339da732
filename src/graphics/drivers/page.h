// page.h
//
// Where things lie on a driver's page: points in its units, the map from a picture's coordinates to them, directions.

#pragma once

#include "graphics/drivers/pictureorder.h"

struct Point {
  float x = 0;
  float y = 0;

  friend bool operator==(const Point&, const Point&) = default;
  friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
  friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
  friend Point operator*(float factor, Point a) { return {factor * a.x, factor * a.y}; }
};

// The smallest upright rectangle around points.
struct Bounds {
  void add(Point point);

  Point low;
  Point high;
  bool empty = true;
};

// The direction of a vector in degrees, from 0 up to 359.995.
float direction(Point vector);

// Maps the window onto the viewport, and the viewport onto the page, whose unit square has sides of `unit` and its lower
// left corner at the origin. Until there are orders, window and viewport are the unit square.
//
// A window counts at once, a viewport from the next window or prepare() on: drivers call that when a picture begins.
class PageMap {
public:
  PageMap() = default;
  explicit PageMap(float unit, Point origin = {}) : unit_(unit), origin_(origin) { update(); }

  void setViewport(const PictureOrder& order);
  void setWindow(const PictureOrder& order);
  void prepare();

  // Another page, with the same window and viewport.
  void setPage(float unit, Point origin);

  Point operator()(Point picture) const;
  Point operator()(const PictureOrder& point) const { return (*this)({point.real(0), point.real(1)}); }

  float unit() const { return unit_; }
  Point viewportSize() const { return viewport_.size; } // as parts of the unit square
  Point viewportCentre() const { return viewport_.centre; }

private:
  struct Box {
    Point size{1, 1};
    Point centre{0.5f, 0.5f};
  };
  static Box boxOf(const PictureOrder& order);
  void update();

  float unit_ = 1;
  Point origin_;
  Box viewport_;
  Box window_;
  Point scale_{1, 1};
  Point offset_;
  bool upToDate_ = true;
};

// A text's place: how its baseline runs, and how high and slanted its cells are.
struct TextPlace {
  TextPlace(Point start, Point end, Point top);

  Point baseline; // from the start of the text to its end
  Point up;       // from the start to the top of the first cell
  float length;   // of the baseline
  float area;     // baseline x up; 0 or less: nothing can be drawn
  float height() const { return length > 0 ? area / length : 0; }
  // The tangent of the angle.
  float slant() const { return area != 0 ? (baseline.x * up.x + baseline.y * up.y) / area : 0; }
};
