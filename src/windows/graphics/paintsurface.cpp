/*
 * Draws lines, polygons, pixels and texts with a QPainter on a device lent by the caller. Points
 * come with y growing upwards and pass through place, which turns them over by the page height, so
 * setPage must have given the size before anything is drawn. Drawing outside begin and end does
 * nothing, but text can still measure.
 */
#include "windows/graphics/paintsurface.h"

#include <QFont>
#include <QFontMetricsF>
#include <algorithm>
#include <cmath>

namespace {

// The remainder by 4 chooses the family, the next binary digit bold, and 8 or more italic: 13 is
// Arial, bold and italic. The number must not be negative, as it indexes the table.
QFont fontOf(int number, double height) {
  constexpr const char* families[] = {"Courier New", "Arial", "Times New Roman", "Times New Roman"};
  QFont font(families[number % 4]);
  font.setBold(number / 4 % 2 == 1);
  font.setItalic(number >= 8);
  // The height is that of a line, not of the letters' square.
  constexpr int sample = 200;
  font.setPixelSize(sample);
  const double line = QFontMetricsF(font).height();
  // Scales by a large sample to keep rounding small: if 200 pixels give a line of 230, a height of
  // 23 needs 20 pixels. Qt refuses a size of 0, hence at least 1.
  font.setPixelSize(std::max(static_cast<int>(std::lround(height * sample / line)), 1));
  return font;
}

Qt::PenStyle styleOf(int type) {
  switch (type) {
  case 3: return Qt::DotLine;
  case 4: return Qt::DashLine;
  case 5: return Qt::DashDotLine;
  default: return Qt::SolidLine;
  }
}

} // namespace

void PaintSurface::setPage(QSizeF size, double millimetres, double unit) {
  size_ = size;
  millimetres_ = millimetres;
  unit_ = unit;
}

bool PaintSurface::begin(QPaintDevice& device) {
  // A painter that is still active cannot begin again.
  end();
  if (!painter_.begin(&device)) return false;
  painter_.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
  return true;
}

void PaintSurface::end() {
  if (painter_.isActive()) painter_.end();
}

void PaintSurface::polyline(std::span<const QPointF> points, const LineLook& look) {
  if (!painter_.isActive() || points.empty() || look.type == 0) return;
  QPen pen(QColor::fromRgb(look.colour), std::max(look.width, 1) * unit_, styleOf(look.type), Qt::RoundCap,
           Qt::RoundJoin);
  // Round caps would lengthen each dash and dot by the pen's width and fill the gaps.
  if (look.type >= 3 && look.type <= 5) pen.setCapStyle(Qt::FlatCap);
  painter_.setPen(pen);
  // This type sets a single dot at the end of the line.
  if (look.type == 2) {
    painter_.drawPoint(place(points.back()));
    return;
  }
  QList<QPointF> placed;
  placed.reserve(static_cast<qsizetype>(points.size()));
  for (const QPointF& point : points) placed << place(point);
  painter_.drawPolyline(placed);
}

void PaintSurface::polygon(std::span<const QPointF> points, QRgb inside, QRgb outline) {
  if (!painter_.isActive()) return;
  QList<QPointF> placed;
  for (const QPointF& point : points) placed << place(point);
  painter_.setPen(QPen(QColor::fromRgb(outline), unit_));
  painter_.setBrush(QColor::fromRgb(inside));
  painter_.drawPolygon(placed);
}

void PaintSurface::pixels(QPointF first, std::span<const QRgb> row) {
  if (!painter_.isActive()) return;
  // Each colour fills one square of the device, with the turned y as its top edge.
  const QPointF at = place(first);
  for (std::size_t i = 0; i < row.size(); i++)
    painter_.fillRect(QRectF(at.x() + static_cast<double>(i), at.y(), 1, 1), QColor::fromRgb(row[i]));
}

double PaintSurface::text(const QString& text, QPointF at, const TextLook& look, bool draw) {
  const QFont font = fontOf(look.font, look.height);
  const double width = QFontMetricsF(font).horizontalAdvance(text);
  if (!draw || !painter_.isActive()) return width;
  painter_.save();
  painter_.translate(place(at));
  // Qt turns clockwise for positive angles, so the sign makes the angle count anticlockwise.
  painter_.rotate(-look.angle);
  painter_.setFont(font);
  painter_.setPen(QColor::fromRgb(look.colour));
  // 0 starts the text at the point, 0.5 centres it and 1 ends it there: a width of 80 with 0.5
  // starts at -40.
  painter_.drawText(QPointF(-width * look.justified, 0), text);
  painter_.restore();
  return width;
}
