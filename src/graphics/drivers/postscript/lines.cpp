// Lines, their attributes, markers and arcs.
//
// A path is written when something else than a further line comes: until then its points wait in `path_`.

#include "graphics/drivers/postscript/postscript.h"

#include <algorithm>
#include <cmath>

namespace {

// The whole tenths of a value.
float tenths(float value) { return std::trunc(value) * 0.1f; }

} // namespace

// Adding 0.5 before the cut rounds to the nearest tenth: 12.34 becomes 123.9, then 123, and so
// 12.3.
Point Postscript::rounded(Point point) const { return {tenths(10 * point.x + 0.5f), tenths(10 * point.y + 0.5f)}; }

// ---- Paths

void Postscript::move(Point to) {
  PathDriver::move(to);
  drawn_.add(to);
}

void Postscript::draw(Point to) {
  PathDriver::draw(to);
  drawn_.add(to);
  // The number of pattern tiles that fill asks for comes from these bounds, which area empties
  // when it opens a new area.
  if (style_ > 0) polygon_.add(to);
}

// Needs at least one point, since the loop counts down from size() - 1. With `stroke` false the
// path is left undrawn in the printer, for arc to add its curve or for fill to lay a pattern over
// it.
void Postscript::writePath(bool stroke) {
  const bool polygon = start_ == Start::area || start_ == Start::areaGoesOn;
  if (path_.size() == 2 && (start_ == Start::fresh || start_ == Start::joined) && wanted_.lineType == 1) {
    // A segment shorter than it is wide would be hard to see: a dot becomes as long as the line is wide.
    Point& from = path_[0];
    Point& to = path_[1];
    const Point step = to - from;
    const float width = written_.width;
    const float length = std::hypot(step.x, step.y);
    // Both ends are the same tenth here, and dividing by `length` below would fail. With width 1.5
    // the dot runs from 0.7 left of the point to 0.8 right of it.
    if (std::abs(step.x) < 0.09f && std::abs(step.y) < 0.09f) {
      from.x -= tenths(5 * width);
      to = {from.x + tenths(10 * width), from.y};
    } else if (length < width) {
      // Half of the missing length goes to each end, and the factor 5 is that half in tenths.
      // Width 3 and length 1 give 10, so a step of 1 moves each end by 1 and the segment becomes 3
      // long.
      const float longer = 5 * (width / length - 1);
      const Point outwards{tenths(longer * step.x), tenths(longer * step.y)};
      from = from - outwards;
      to = to + outwards;
    }
  }

  const bool dots = wanted_.lineType == 2 && (start_ == Start::fresh || start_ == Start::goesOn);
  // A path that is joined or goes on has its current point in the printer already.
  if (start_ == Start::fresh || start_ == Start::area) {
    numbers(1, {path_[0].x, path_[0].y}).text("ZpS^");
  }
  if (!dots) number(stroke ? 1 : 0);
  // A stack hands back its last operand first, so the steps go out backwards. The points (0,0),
  // (1,0), (1,2), drawn at once, give 1, then 0 2, then 1 0, then the count 2.
  for (std::size_t i = path_.size() - 1; i > 0; i--) {
    const Point step = path_[i] - path_[i - 1];
    numbers(1, {step.x, step.y}).wrap(63);
  }
  number(static_cast<int>(path_.size()) - 1);
  if (start_ == Start::joined) {
    out_.wrap(60);
    // Written after the count, so the procedure meets it first: the step from the end of the path
    // before to the start of this one.
    const Point gap = path_[0] - pathEnd_;
    numbers(1, {gap.x, gap.y});
  }
  out_.text(polygon ? "ZpP^" : dots ? "Zp2^" : start_ == Start::joined ? "ZpR^" : "ZpV^");

  pathIsWritten(stroke);
  // The stroke also covers an arc that began the same path.
  if (stroke) strokePending_ = false;
}

// Must come before anything that changes how lines look or writes something else, or the waiting
// lines would come out after it. A call does at most one of three things: write the path, stroke
// an arc, or close the image context.
void Postscript::finish() {
  if (style_ > 0) return; // an area is written when it ends
  if (path_.size() >= 2) {
    writePath(true);
  } else if (strokePending_) {
    out_.text("ZpE^");
    strokePending_ = false;
    pen_ = Pen::up;
  } else if (contextPending_) {
    out_.text("PxE^");
    contextPending_ = false;
  }
}

// ---- Attributes

void Postscript::setColour(int index) {
  wanted_.colour = index;
  if (index == written_.colour) return;
  finish();
  writeColour();
}

void Postscript::writeColour() {
  written_.colour = wanted_.colour;
  if (!sheet_.colour) {
    // Grey runs from 0 to 25500, so pure red, 30 * 255 = 7650, gives 0.3.
    numbers(3, {static_cast<float>(grey(wanted_.colour)) / 25500}).text("Gv^");
    return;
  }
  const Rgb colour = colours_[wanted_.colour];
  const auto part = [](int component) { return static_cast<float>(component) / 255; };
  numbers(2, {part(colour.red), part(colour.green), part(colour.blue)}).text("RGB^");
}

void Postscript::setLineType(int type) {
  const int before = written_.lineType;
  if (type == before) {
    wanted_.lineType = type;
    return;
  }
  // The wish changes only after this, because writePath reads the wanted type and would draw the
  // waiting lines in the new one.
  finish();
  wanted_.lineType = type;
  writeLineType();
}

void Postscript::writeLineType() {
  const int type = wanted_.lineType;
  if (written_.lineType == 2) out_.text("0 SlC^");
  if (type == 2) out_.text("1 SlC^"); // round ends make dots
  if (type <= 2) {
    // The unknown type 999 of a new page passes this test too, so solid lines are then set
    // explicitly.
    if (written_.lineType >= 3) out_.text("Lt1^");
  } else {
    // Type 6 is type 4 at half the size: with a dash scale of 1 it is written as 4 15, type 4
    // itself as 4 30.
    const float size = wanted_.dash * (type == 6 ? 15 : 30);
    number(type == 6 ? 4 : type);
    number(static_cast<int>(size + 0.5f)).text("Ldef^");
  }
  written_.lineType = type;
  written_.dash = wanted_.dash;
}

// While lines are solid or dotted the scale is only remembered; writeLineType uses it when a
// dashed type is chosen.
void Postscript::setDash(float scale) {
  if (scale != written_.dash && wanted_.lineType >= 3) {
    finish();
    wanted_.dash = scale;
    writeLineType();
  }
  wanted_.dash = scale;
}

void Postscript::setLineWidth(float width, float tolerance) {
  // Compared with the width on the page, not with the last wish, so small changes cannot add up
  // unnoticed.
  if (std::abs(width - written_.width) > tolerance) {
    finish();
    wanted_.width = width;
    writeLineWidth();
  }
}

void Postscript::writeLineWidth() {
  written_.width = wanted_.width;
  numbers(2, {wanted_.width}).text("SlW^");
}

// ---- Markers and arcs

void Postscript::marker(int type) {
  finish();
  number(type);
  numbers(1, {markerSize_, last_.x, last_.y}).text("Mark^");
  pen_ = Pen::up;
}

void Postscript::arc(bool clockwise) {
  const Point centre = picture_.topPoint;
  const Point end = picture_.endPoint;
  const Point begin = last_;
  const bool goesOn = pen_ == Pen::down;
  if (!goesOn) {
    finish();
  } else if (path_.size() >= 2) {
    writePath(false);
  }
  // The call above may have written only a path or a stroke, which leaves the image context open.
  if (contextPending_) finish();
  path_.clear();

  const Point spoke = begin - centre;
  if (std::abs(spoke.x) < 1 && std::abs(spoke.y) < 1) return;
  const float radius = std::hypot(spoke.x, spoke.y);
  const float from = direction(spoke);
  float to = direction(end - centre);
  // Ends less than 2 units apart mean a full circle; without the extra 360 degrees the two angles
  // would nearly coincide.
  const bool circle = std::abs(end.x - begin.x) < 2 && std::abs(end.y - begin.y) < 2;
  if (circle) to = from + 360;
  drawn_.add(begin);
  drawn_.add(end);
  // The ends alone do not bound an arc, so the extreme points on the axes that it passes are
  // added. From 45 to 135 degrees anticlockwise, the axis at 90 is 45 on and within the 90 of the
  // arc; the axis at 0 is 315 on and is left out.
  for (int quarter = 0; quarter < 4; quarter++) {
    const auto axis = static_cast<float>(90 * quarter);
    const auto turned = [clockwise](float angle, float start) {
      const float turn = clockwise ? start - angle : angle - start;
      return turn < 0 ? turn + 360 : turn;
    };
    if (!circle && turned(axis, from) > turned(to, from)) continue;
    const float x = quarter == 0 ? radius : quarter == 2 ? -radius : 0;
    const float y = quarter == 1 ? radius : quarter == 3 ? -radius : 0;
    drawn_.add(centre + Point{x, y});
  }
  numbers(1, {centre.x, centre.y, radius, from, to});
  out_.text(clockwise ? "1" : "0").text(goesOn ? " 0 GcA^" : " 1 GcA^");

  // Lines that follow go on from the end of the arc, in the same path.
  last_ = end;
  pathEnd_ = rounded(end);
  path_ = {pathEnd_};
  start_ = Start::goesOn;
  pen_ = Pen::down;
  strokePending_ = true;
}
