/*
 * Turns a stream of graphics orders into calls on a Surface. order offers each one first to the
 * picture state and handles what that leaves; control answers questions about the device and opens
 * it. Lines are not drawn at once: draw gathers points of one look in run_, and drawRun must send
 * them out before anything else is painted or shown, or the order of painting would change. While
 * an area is open the points go to area_ instead. last_ and pen_ tell where and how the next line
 * or text goes on.
 */
#include "windows/graphics/pixeldriver.h"

#include "graphics/drivers/characters.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr int cannotOpen = 234;
constexpr int noSuchWindow = 1001;
constexpr int illegalWindow = 1051;
constexpr int windows = 30;

// Behind background and foreground.
constexpr QRgb laterColours[] = {
    0xff0000, 0x00ff00, 0x0000ff, 0xffff00, 0xff00ff, 0x00ffff, 0xdb9370, 0x236b8e, 0xff7f00,
    0xdb70db, 0xcc7f32, 0xcc3232, 0x8e236b, 0xa52a2a, 0x000000, 0xc0c0c0, 0x808080, 0xffffff,
};

QPointF toPixel(Point point) { return {point.x, point.y}; }

// Gives 0 for the thinnest line. In tenths, 19 gives 0, 35 gives 3 and anything from 60 on gives
// 6. The other code has its first step at 141, which gives 2, while 140 still gives 0.
int widthOf(const PictureOrder& order) {
  if (order.action == Action::lineWidthTenth) {
    const int width = order.value / 10;
    return width < 2 ? 0 : std::min(width, 6);
  }
  const int width = static_cast<int>((static_cast<float>(order.value) - 115.25f) / 25.5f) + 1;
  return width <= 1 ? 0 : width;
}

} // namespace

// ---- Orders

int PixelDriver::order(const graphics::Order& raw) {
  constexpr int deviceWindow = 2;
  // Answered even without a surface. The result waits in status_ until control is asked with 'C':
  // window 1 is good, 2 gives 1001 and 31 gives 1051.
  if (raw.orderClass() == deviceWindow && raw.subCode() == 3) {
    status_ = raw.operand() > windows ? illegalWindow : raw.operand() != 1 ? noSuchWindow : 0;
    return 0;
  }
  if (!surface_) return 0;
  const PictureOrder order(raw);
  if (now_.picture.take(order)) return 0;
  switch (order.action) {
  case Action::move:
    last_ = toPixel(now_.picture.map(order));
    // The waiting run is left alone; the lifted pen makes the next draw send it out and start
    // anew. Inside an area a move changes last_ but adds no corner.
    if (areaStyle_ == 0) pen_ = Pen::up;
    break;
  case Action::draw: draw(toPixel(now_.picture.map(order))); break;
  case Action::text: text(orderText(raw)); break;
  // Types above 10 are drawn as solid lines.
  case Action::lineType: now_.line.type = order.value > 10 ? 1 : order.value; break;
  case Action::lineWidthCode:
  case Action::lineWidthTenth: now_.line.width = widthOf(order); break;
  case Action::arc: // a line to its end would be worse than none
    drawRun();
    last_ = toPixel(now_.picture.endPoint);
    pen_ = Pen::up;
    break;
  case Action::marker: marker(order.value); break;
  case Action::markerSize: now_.markerSize = order.real(0); break;
  case Action::area: area(order.value); break;
  case Action::colour: now_.colour = ColourTable::valid(order.integer(0)); break;
  case Action::colourTable: setColours(order); break;
  case Action::imageRow: imageRow(order); break;
  case Action::beginPicture: beginPicture(); break;
  case Action::endPicture:
    drawRun();
    present();
    break;
  case Action::nextPage: newPage(); break;
  default: break;
  }
  return 0;
}

void PixelDriver::control(ControlOrder& order) {
  switch (order.letter()) {
  case '@': {
    // Comes first, since it drops the surface and the attributes: the character set and whatever
    // open sets up have to last beyond it.
    reset();
    now_.picture.characterSet = order.words[3].integer() & 255;
    status_ = open(ZPGOPT()) ? 0 : cannotOpen;
    const Device& about = device();
    order.words[4] = about.segmentKind;
    order.words[5] = about.textCapabilities;
    order.words[6] = about.capabilities;
    break;
  }
  case 'A': {
    const float side = now_.picture.map.unit();
    const float reals[] = {static_cast<float>(extent_.width()),
                           static_cast<float>(extent_.height()),
                           10000,
                           static_cast<float>(unitInMillimetres() / 1000),
                           1 / side,
                           0.1f};
    order.answer(device().integers, reals);
    break;
  }
  // Reading the status clears it, so an error is reported once.
  case 'C': order.words[1] = std::exchange(status_, 0); break;
  case 'G':
    drawRun();
    present();
    break;
  // Measures a text without drawing it. The vectors are scaled to pixels and the width back to
  // units, then split along the baseline: a width of 100 on a baseline of (30, 40) gives 60 and
  // 80.
  case 'J': {
    if (!surface_ || order.text.empty()) break;
    const float side = now_.picture.map.unit();
    const auto scaled = [&](std::size_t i) {
      return Point{order.words[i].real() * side, order.words[i + 1].real() * side};
    };
    const TextPlace place({}, scaled(2), scaled(4));
    const double width = drawText(std::string(order.text), place, false) / side;
    order.words[2] = static_cast<float>(width * place.baseline.x / std::max(place.length, 1.0f));
    order.words[3] = static_cast<float>(width * place.baseline.y / std::max(place.length, 1.0f));
    break;
  }
  default: break;
  }
}

// ---- The surface

void PixelDriver::setSurface(Surface& surface) {
  const QSizeF size = surface.size();
  // The shorter side becomes one unit: 800 by 600 pixels have an extent of 1.33 by 1.
  const double side = std::max(std::min(size.width(), size.height()), 1.0);
  setSurface(surface, size / side);
}

void PixelDriver::setSurface(Surface& surface, QSizeF extent) {
  // Only the address is kept, so the surface must live until reset or until another one is set.
  surface_ = &surface;
  extent_ = extent;
  const QSizeF size = surface.size();
  // The largest unit with which the whole extent fits in both directions.
  const double side = std::min(size.width() / extent.width(), size.height() / extent.height());
  now_.picture.map.setPage(static_cast<float>(std::max(side, 1.0)), {});
}

double PixelDriver::unitInMillimetres() const {
  // Millimetres are those of the surface's width: a unit of 600 pixels on 800 pixels and 200
  // millimetres is 150. Without a surface the answer is 1.
  return surface_ ? now_.picture.map.unit() * surface_->millimetres() / std::max(surface_->size().width(), 1.0) : 1;
}

void PixelDriver::reset() {
  surface_ = nullptr;
  now_ = {};
  run_.clear();
  area_.clear();
  areaStyle_ = 0;
  pen_ = Pen::up;
  const bool dark = device().whiteOnBlack;
  now_.colours[0] = dark ? 0x000000 : 0xffffff;
  now_.colours[1] = dark ? 0xffffff : 0x000000;
  std::ranges::copy(laterColours, now_.colours.begin() + 2);
}

void PixelDriver::setAttributes(const Attributes& attributes) {
  // The attributes may come from a page of another size; the unit of the present page is put back
  // after they are taken over.
  const float side = now_.picture.map.unit();
  now_ = attributes;
  now_.picture.map.setPage(side, {});
}

void PixelDriver::beginPicture() {
  now_.picture.map.prepare();
  now_.colour = 1;
  now_.line = {};
  pen_ = Pen::up;
}

void PixelDriver::setColours(const PictureOrder& order) {
  drawRun();
  // The first value is the index to start from, then come triples: 4, 255, 0, 0, 0, 0, 255 sets
  // colours 4 and 5. A negative index counts as 0, an incomplete triple is ignored, and the end of
  // the table stops the loop.
  for (std::size_t i = 1, index = static_cast<std::size_t>(std::max(order.integer(0), 0));
       i + 2 < order.data.size() && index < now_.colours.size(); i += 3, index++)
    now_.colours[index] = qRgb(order.integer(i), order.integer(i + 1), order.integer(i + 2));
}

// ---- Lines

void PixelDriver::draw(QPointF to) {
  if (areaStyle_ != 0) {
    area_.push_back(to);
    last_ = to;
    return;
  }
  LineLook look = now_.line;
  look.colour = colour(now_.colour);
  // The old run goes out with its old look, so this must stand before runLook_ changes. drawRun
  // also lifts the pen, which makes the new run start at last_: after A, B, C and a change of
  // colour, a line to D is drawn as C, D.
  if (look != runLook_ || run_.size() == longestRun) drawRun();
  runLook_ = look;
  if (pen_ != Pen::down) {
    drawRun();
    run_.push_back(last_);
  }
  run_.push_back(to);
  pen_ = Pen::down;
  last_ = to;
}

// The run ends here; a line that goes on from it starts at its last point.
void PixelDriver::drawRun() {
  // A single point makes no line. After reset the run is empty, so the missing surface is not
  // touched.
  if (run_.size() > 1) surface_->polyline(run_, runLook_);
  run_.clear();
  // Pen::afterText is left as it is, because text calls this before drawText looks at it.
  if (pen_ == Pen::down) pen_ = Pen::up;
}

double PixelDriver::halfMarker() const {
  constexpr double usual = 2.5; // millimetres
  const double side = unitInMillimetres();
  const double size = now_.markerSize * side;
  // From millimetres to units to pixels, then half. With a unit of 150 millimetres and 600 pixels,
  // the usual 2.5 gives 5 pixels.
  return (size < 0.5 ? usual : size) / side * now_.picture.map.unit() / 2;
}

void PixelDriver::marker(int type) {
  drawRun();
  const LineLook look{colour(now_.colour), 1, 0};
  std::vector<QPointF> stroke;
  const double step = halfMarker() / 2;
  for (const MarkerStroke& each : markerStrokes(type)) {
    // A stroke that is not drawn lifts the pen: what was gathered goes out and a new line starts
    // at its point.
    if (!each.draw) {
      if (stroke.size() > 1) surface_->polyline(stroke, look);
      stroke.clear();
    }
    // The strokes lie on a grid whose point (2, 2) falls on last_; a coordinate of 4 is half a
    // marker away from it.
    stroke.push_back(last_ + QPointF(each.x - 2, each.y - 2) * step);
  }
  if (stroke.size() > 1) surface_->polyline(stroke, look);
}

// ---- Areas

void PixelDriver::area(int style) {
  drawRun();
  // Needs the style and the corners of the area that ends here, so it comes before both are
  // replaced.
  if (style == 0) drawArea();
  areaStyle_ = style == 2 ? 0 : style; // 2: hollow, its outline has been drawn
  area_.clear();
}

void PixelDriver::drawArea() {
  // Fewer than three corners enclose nothing.
  if (areaStyle_ == 0 || area_.size() < 3) return;
  // Style 1 has its outline in its own colour, other filled styles in colour 0, the background.
  surface_->polygon(area_, colour(now_.colour), colour(areaStyle_ == 1 ? now_.colour : 0));
}

void PixelDriver::imageRow(const PictureOrder& order) {
  drawRun();
  std::vector<QRgb> row;
  // The first two values are the position in pixels, not passed through the map; the rest are
  // colour numbers. 10, 20, 1, 1, 0 paints three pixels from (10, 20).
  for (std::size_t i = 2; i < order.data.size(); i++) row.push_back(colour(order.integer(i)));
  surface_->pixels(QPointF(order.integer(0), order.integer(1)), row);
}

// ---- Texts

void PixelDriver::text(const std::string& characters) {
  drawRun();
  const auto at = [](QPointF point) { return Point{static_cast<float>(point.x()), static_cast<float>(point.y())}; };
  const TextPlace place(at(last_), now_.picture.endPoint, now_.picture.topPoint);
  drawText(characters, place, true);
  // A text that starts at its point can be continued: the next one begins where the letters really
  // ended, not at the end that the order named. Any other justification, a move or a line breaks
  // the chain.
  pen_ = now_.picture.justification == 0 ? Pen::afterText : Pen::up;
  last_ = toPixel(now_.picture.endPoint);
}

double PixelDriver::drawText(const std::string& characters, const TextPlace& place, bool draw) {
  const double height = place.height() * now_.picture.proportions.y;
  // Letters lower than one pixel are left out, and the width counts as 0.
  if (characters.empty() || height < 1) {
    textEnd_ = last_;
    return 0;
  }
  QString shown;
  for (const char character : characters) {
    const auto code = static_cast<unsigned char>(character);
    // A character without a national letter keeps its code, which as a QChar is the Latin-1
    // character.
    shown += QChar(nationalLetter(now_.picture.characterSet, code).value_or(code));
  }
  TextLook look;
  look.colour = colour(now_.colour);
  look.font = now_.picture.fontOf(16);
  look.height = 2 * height;
  look.angle = direction(place.baseline);
  look.justified = now_.picture.justification;

  // Part of the way along the letters: the gap behind the last one does not count.
  const auto count = static_cast<double>(characters.size());
  // With a length of 100, 10 characters and a proportion of 0.8, the last gap is 2 and 98 remain.
  const double drawn = place.length - (1 - now_.picture.proportions.x) * place.length / count;
  const QPointF along = toPixel(place.baseline) / std::max(place.length, 1.0f);
  // The start moves forward by the justified part and the surface moves the text back by the same
  // part of its real width. A centred text thus stays centred when the font is wider or narrower
  // than ordered.
  const QPointF start = pen_ == Pen::afterText ? textEnd_ : last_ + along * (now_.picture.justification * drawn);
  const double width = surface_->text(shown, start, look, draw);
  // Measuring must not move the place where the next text goes on.
  if (draw) textEnd_ = start + along * width;
  return width;
}
