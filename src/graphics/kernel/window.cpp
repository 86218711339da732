/*
 * Keeps the window and the viewport in the kernel and converts points between user, window and
 * device coordinates. Both are set through setAxes, which stores size and centre with the limits
 * of each axis; the conversions between window and NDC use these. USRWIN and WINUSR go through the
 * current transformation and its inverse instead.
 */
#include "graphics/kernel/window.h"

#include "graphics/kernel/kernel.h"

#include <cmath>
#include <cstddef>
#include <span>

using graphics::Axis;
using graphics::Kernel;
using graphics::kernel;

namespace {

constexpr float shortestSide = 1e-6f;

// Sets the axes one after the other, up to one that is too short: warning 15 with the place of its low limit.
bool setAxes(std::array<Axis, 3>& axes, std::span<const float> limits) {
  errorRecord().argument = 1;
  for (std::size_t i = 0; i + 1 < limits.size(); i += 2) {
    const float size = limits[i + 1] - limits[i];
    // Refuses reversed limits and NaN too. Axes before the bad one are already stored: {0, 100, 5,
    // 5} sets x, leaves y and reports place 3.
    if (!(size >= shortestSide)) {
      ZPERRS(152, static_cast<int>(i) + 1);
      return false;
    }
    axes[i / 2] = {limits[i], limits[i + 1], size, limits[i] + size / 2};
  }
  return true;
}

void setWindow(std::span<const float> limits) {
  Kernel& k = kernel();
  k.windowDimensions = static_cast<int>(limits.size() / 2);
  if (!setAxes(k.window, limits)) return;
  k.tolerance = k.window[0].size * 1e-6f;
  // Until a text size has been set, it follows the window: 100 by 50 gives characters 1.25 wide
  // and 1.25 high.
  if (!k.textSizeSet) {
    k.text.width = 0.0125f * std::abs(k.window[0].size);
    k.text.height = 0.025f * std::abs(k.window[1].size);
  }
  if (k.picture != 0) graphics::sendAxes(11, k.window);
}

} // namespace

void graphics::sendAxes(int subCode, const std::array<Axis, 3>& axes) {
  const std::array<Word, 6> data{axes[0].size,   axes[0].centre, axes[1].size,
                                 axes[1].centre, axes[2].size,   axes[2].centre};
  sendOrder(orderWord(4, subCode, 6), data);
}

void WINDW(const std::array<float, 4>& limits) {
  enterRoutine(20, Needs::nothing);
  setWindow(limits);
}

void WINDW3(const std::array<float, 6>& limits) {
  enterRoutine(21, Needs::nothing);
  setWindow(limits);
}

void VPORT(const std::array<float, 4>& limits) {
  if (!enterRoutine(40, Needs::noPicture)) return;
  // Nothing is sent here, unlike in setWindow, which sends its axes while a picture is open.
  if (setAxes(kernel().viewport, limits)) kernel().viewportDimensions = 2;
}

void CLICTL(int on) {
  enterRoutine(22, Needs::nothing);
  errorRecord().argument = 1;
  kernel().clipping = ZPIRNG(on, 0, 1) == 1;
}

std::array<float, 6> DATWIN() {
  enterRoutine(306, Needs::nothing);
  const std::array<Axis, 3>& w = kernel().window;
  return {w[0].low, w[0].high, w[1].low, w[1].high, w[2].low, w[2].high};
}

Point3 DATUSR() {
  enterRoutine(320, Needs::nothing);
  return kernel().picture != 0 ? kernel().point : Point3();
}

// ---- Conversions

Point3 USRWIN(Point3 user) {
  enterRoutine(250, Needs::nothing);
  return graphics::divided(graphics::transformed({user.x, user.y, user.z, 1}));
}

Point3 WINUSR(Point3 window) {
  enterRoutine(249, Needs::nothing);
  Kernel& k = kernel();
  // Computed at the first need and used again until setTransformation drops it.
  if (!k.inverse) {
    // ZPMINV works in place and damages what it cannot invert, so it gets a copy. On failure the
    // point comes back unchanged and no inverse is stored.
    Matrix inverse = k.transformation;
    if (!ZPMINV(inverse)) {
      ZPERRS(503, -1);
      return window;
    }
    k.inverse = inverse;
  }
  return graphics::divided(ZPVXM4({window.x, window.y, window.z, 1}, *k.inverse));
}

// With the viewport 0 to 0.7 and the window 0 to 50 in y, 0.35 becomes 0.35 * 50 / 0.7 = 25.
// Points outside are converted in the same way, not cut off.
Point3 NDCWIN(Point3 ndc) {
  enterRoutine(247, Needs::nothing);
  const auto convert = [](float u, std::size_t axis) {
    const Axis& w = kernel().window[axis];
    const Axis& v = kernel().viewport[axis];
    return w.low + (u - (v.centre - v.size / 2)) * w.size / v.size;
  };
  return {convert(ndc.x, 0), convert(ndc.y, 1), convert(ndc.z, 2)};
}

// The way back from NDCWIN: 25 is the middle of the window, so the bracket is 0 and the centre
// 0.35 remains.
Point3 WINNDC(Point3 window) {
  enterRoutine(248, Needs::nothing);
  const auto convert = [](float x, std::size_t axis) {
    const Axis& w = kernel().window[axis];
    const Axis& v = kernel().viewport[axis];
    return ((x - w.low) / w.size - 0.5f) * v.size + v.centre;
  };
  return {convert(window.x, 0), convert(window.y, 1), convert(window.z, 2)};
}
