// surface.h
//
// What pictures are drawn on: a window's image, or a printer's page. The driver above it knows orders and attributes,
// the surface knows points and pens. Points are in its units (on a screen, pixels), with y upwards from the lower left
// corner.

#pragma once

#include <QColor>
#include <QPointF>
#include <QSizeF>
#include <QString>
#include <span>

struct LineLook {
  QRgb colour = 0;
  int type = 1;  // 0 nothing, 2 a dot at the end, 3 dots, 4 dashes, 5 dashes and dots, else solid
  int width = 0; // in steps; 0 the thinnest

  friend bool operator==(const LineLook&, const LineLook&) = default;
};

struct TextLook {
  QRgb colour = 0;
  int font = 0;         // 0 to 15: fixed, sans, serif, serif; then the same bold, italic, and both
  double height = 0;    // of a line of text
  double angle = 0;     // degrees, anticlockwise
  double justified = 0; // the part of the text that lies before its point
};

class Surface {
public:
  virtual ~Surface() = default;
  virtual QSizeF size() const = 0;
  virtual double millimetres() const = 0; // how wide it is

  virtual void polyline(std::span<const QPointF> points, const LineLook& look) = 0;
  virtual void polygon(std::span<const QPointF> points, QRgb inside, QRgb outline) = 0;
  virtual void pixels(QPointF first, std::span<const QRgb> row) = 0;
  // How wide the text is; it is only measured when `draw` is not set.
  virtual double text(const QString& text, QPointF at, const TextLook& look, bool draw) = 0;
};
