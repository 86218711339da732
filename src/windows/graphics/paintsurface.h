// paintsurface.h
//
// A surface on anything that Qt paints on.

#pragma once

#include "windows/graphics/surface.h"

#include <QPainter>

class PaintSurface : public Surface {
public:
  // unit: pixels of one step of a line's width.
  void setPage(QSizeF size, double millimetres, double unit);
  // Nothing can be drawn before it. False when the device refuses.
  bool begin(QPaintDevice& device);
  void end();

  QSizeF size() const override { return size_; }
  double millimetres() const override { return millimetres_; }
  void polyline(std::span<const QPointF> points, const LineLook& look) override;
  void polygon(std::span<const QPointF> points, QRgb inside, QRgb outline) override;
  void pixels(QPointF first, std::span<const QRgb> row) override;
  double text(const QString& text, QPointF at, const TextLook& look, bool draw) override;

private:
  QPointF place(QPointF point) const { return {point.x(), size_.height() - point.y()}; }

  QPainter painter_;
  QSizeF size_{1, 1};
  double millimetres_ = 1;
  double unit_ = 1;
};
