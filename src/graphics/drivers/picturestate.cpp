/*
 * Keeps the settings that drivers share and turns width and dash orders into numbers. take()
 * answers true when an order is thereby dealt with, and false leaves it to the driver.
 */
#include "graphics/drivers/picturestate.h"

#include <algorithm>

bool PictureState::take(const PictureOrder& order) {
  switch (order.action) {
  case Action::viewport: map.setViewport(order); return true;
  case Action::window: map.setWindow(order); return true;
  // Mapped at once, so a window that comes later does not shift the point.
  case Action::endPoint: endPoint = map(order); return true;
  case Action::topPoint: topPoint = map(order); return true;
  case Action::justification: justification = order.real(0); return true;
  case Action::proportions: proportions = {order.real(0), order.real(1)}; return true;
  case Action::characterSet: characterSet = std::min(order.value, 11); return true;
  case Action::font: font = order.value; return true;
  case Action::areaKind:
    // A value of 5 gives a high part of 1 and, from its low two bits, hatches.
    areaHighPart = order.value / 4;
    hatches = (order.value & 3) == 1;
    return true;
  default: return false;
  }
}

float lineWidthOf(const PictureOrder& order, float usual) {
  constexpr float thinnest = 0.01f;
  constexpr float widest = 12;
  const auto value = static_cast<float>(order.value);
  if (order.action == Action::lineWidthTenth) return order.value == 0 ? thinnest : usual * value / 10;
  // With a usual width of 1, code 64 gives 0.5, 128 gives 1 and 255 gives 12.
  if (order.value < 128) return std::max(usual * value / 128, thinnest);
  return usual + (std::min(value, 255.0f) - 128) * (widest - usual) / 127;
}

float dashScaleOf(const PictureOrder& order) {
  return order.value == 0 ? 1.0f : static_cast<float>(order.value) / 10;
}
