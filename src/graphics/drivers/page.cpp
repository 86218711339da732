/*
 * Reduces window, viewport and page to one scale and offset for each axis, which update() works
 * out and the call operator applies to points. Texts and bounds get their geometry here too.
 */
#include "graphics/drivers/page.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void Bounds::add(Point point) {
  low = empty ? point : Point{std::min(low.x, point.x), std::min(low.y, point.y)};
  high = empty ? point : Point{std::max(high.x, point.x), std::max(high.y, point.y)};
  empty = false;
}

float direction(Point vector) {
  float degrees = std::atan2(vector.y, vector.x) * 180.0f / std::numbers::pi_v<float>;
  if (degrees < 0) degrees += 360.0f;
  return degrees > 359.995f ? 0.0f : degrees;
}

// The data go axis by axis, so words 0 and 2 are the sizes, 1 and 3 the centres.
PageMap::Box PageMap::boxOf(const PictureOrder& order) {
  return {{order.real(0), order.real(2)}, {order.real(1), order.real(3)}};
}

void PageMap::setViewport(const PictureOrder& order) {
  viewport_ = boxOf(order);
  upToDate_ = false;
}

void PageMap::setWindow(const PictureOrder& order) {
  window_ = boxOf(order);
  update();
}

void PageMap::setPage(float unit, Point origin) {
  unit_ = unit;
  origin_ = origin;
  update();
}

void PageMap::prepare() {
  if (!upToDate_) update();
}

void PageMap::update() {
  // A window without extent gets scale 0, which puts all points on the viewport's centre in that
  // axis.
  const auto scale = [this](float viewport, float window) { return window != 0 ? viewport / window * unit_ : 0.0f; };
  scale_ = {scale(viewport_.size.x, window_.size.x), scale(viewport_.size.y, window_.size.y)};
  // The window's centre lands on the viewport's: with unit 80 and both at 0.5 the offset is 40 -
  // 40 = 0.
  offset_ = {origin_.x + viewport_.centre.x * unit_ - window_.centre.x * scale_.x,
             origin_.y + viewport_.centre.y * unit_ - window_.centre.y * scale_.y};
  upToDate_ = true;
}

Point PageMap::operator()(Point picture) const {
  return {picture.x * scale_.x + offset_.x, picture.y * scale_.y + offset_.y};
}

// Members are initialised in the order of their declaration, so baseline and up must stay declared
// before length and area.
TextPlace::TextPlace(Point start, Point end, Point top)
    : baseline(end - start), up(top - start), length(std::hypot(baseline.x, baseline.y)),
      area(baseline.x * up.y - baseline.y * up.x) {}
