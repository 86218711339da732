/*
 * Turns moves and lines into device orders and keeps the current point up to date. LINE, LINE3 and
 * LINER set the kernel's point first and then go through line, which checks the call, to
 * outputPoint, where the point is transformed, clipped if need be and sent. Code 0 moves without
 * sending anything; other codes draw from the stored image of the last point. The pen-up flag puts
 * off the device's own move until a line really starts.
 */
#include "graphics/kernel/kernel.h"

#include <cstddef>

using graphics::Homogeneous;
using graphics::Kernel;
using graphics::kernel;
using graphics::PointMode;

namespace graphics {

Homogeneous transformed(const Homogeneous& point) {
  return kernel().transformed ? ZPVXM4(point, kernel().transformation) : point;
}

Homogeneous imageOfOrigin() { return transformed({0, 0, 0, 1}); }

void useLineCode(int code) {
  if (code == kernel().lineCode) return;
  sendOrder(orderWord(8, 1, code));
  kernel().lineCode = code;
}

void outputPoint(Homogeneous point, int code, PointMode mode) {
  Kernel& k = kernel();
  point = transformed(point);
  if (mode != PointMode::absolute) {
    // A relative point comes with w = 0, so the shift of the transformation does not enter it a
    // second time: that is already in the last image.
    for (std::size_t i = 0; i < 4; ++i) point[i] += k.last[i];
  }
  ClipResult clipped = visible;
  if (code != 0) {
    Point3 end = divided(point);
    if (k.clipping || k.penUp) {
      Point3 start = divided(k.last);
      if (k.clipping) clipped = clipSegment(start, end, k.last, point);
      if (clipped != invisible && (k.penUp || clipped == startMoved || clipped == bothMoved)) {
        sendPoint(moveTo, start);
      }
    }
    if (clipped != invisible) {
      useLineCode(code);
      sendPoint(mode == PointMode::advance ? textAdvance : mode == PointMode::up ? textUp : drawTo, end);
      k.penUp = false;
      if (mode == PointMode::up) return; // the top of a character cell is no place to go on from
    }
  }
  k.last = point;
  // After a move, or when the end was cut off, the device does not stand at k.last, so the next
  // line has to send a move first. The comparison relies on the order of the values of ClipResult.
  if (clipped >= endMoved || code == 0) k.penUp = true;
}

void moveBy(float dx, float dy) {
  kernel().point.x += dx;
  kernel().point.y += dy;
  outputPoint({dx, dy, 0, 0}, 0, PointMode::relative);
}

} // namespace graphics

namespace {

void line(int routine, int codeArgument, Homogeneous to, int code, PointMode mode) {
  if (!enterRoutine(routine, Needs::openPicture)) return;
  errorRecord().argument = codeArgument;
  graphics::outputPoint(to, ZPIRNG(code, 0, 255), mode);
}

} // namespace

// The current point moves in any case, also when there is no open picture.

void LINE(float x, float y, int code) {
  Point3& point = kernel().point;
  point = {x, y, point.z};
  line(106, 3, {x, y, point.z, 1}, code, PointMode::absolute);
}

void LINE3(float x, float y, float z, int code) {
  kernel().point = {x, y, z};
  line(104, 4, {x, y, z, 1}, code, PointMode::absolute);
}

void LINER(float dx, float dy, int code) {
  Point3& point = kernel().point;
  point = {point.x + dx, point.y + dy, point.z};
  line(107, 3, {dx, dy, 0, 0}, code, PointMode::relative);
}
