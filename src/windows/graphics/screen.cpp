/*
 * Draws orders into a widget's image and records them, so that the picture can be painted again at
 * another size. A new page empties the record and notes the attributes in force; later orders are
 * appended before the base class draws them. When the widget's size has settled, its timer leads
 * to drawAnew, which replays the record with again_ set, so that nothing is recorded twice. Clicks
 * take a separate path, from the widget straight to the pick function.
 */
#include "windows/graphics/screen.h"

#include "environment/pick.h"
#include "windows/items/control.h"
#include "windows/pictures.h"
#include "windows/units.h"

#include <QApplication>
#include <QCloseEvent>
#include <QMouseEvent>
#include <QScreen>
#include <algorithm>
#include <utility>

namespace {

struct Place {
  std::function<void(GraphWidget*)> dock;
  QWidget* parent = nullptr;
  bool isGone = false;
};
Place place;

// 1 without a key, 2 with Shift, 3 with Ctrl.
int keyboardOf(const QMouseEvent& event) {
  // Shift is tested first, so Shift and Ctrl together count as Shift.
  if (event.modifiers() & Qt::ShiftModifier) return GlPickPoint::shift;
  return event.modifiers() & Qt::ControlModifier ? GlPickPoint::ctrl : GlPickPoint::none;
}

} // namespace

void setGraphPlace(std::function<void(GraphWidget*)> dock, QWidget* parent) {
  place.dock = std::move(dock);
  place.parent = parent;
}

// From now on open fails, and release ends the surface but leaves the widget alone.
void forgetScreen() { place.isGone = true; }

// ---- The widget

GraphWidget::GraphWidget(QWidget* parent, QColor background) : QWidget(parent), background_(background) {
  setObjectName("graph");
  // Qt no longer erases the background, so paintEvent has to cover the whole widget.
  setAttribute(Qt::WA_OpaquePaintEvent);
  setMinimumSize(60, 60);
  later_.setSingleShot(true);
  connect(&later_, &QTimer::timeout, this, [this] {
    if (resized) resized();
  });
}

void GraphWidget::clear() {
  // The image is made in device pixels: a widget of 400 by 300 at a ratio of 1.5 gets 600 by 450.
  // Painting still counts in the widget's units, because the image knows the ratio.
  const double density = devicePixelRatioF();
  image_ = QImage((QSizeF(size()) * density).toSize(), QImage::Format_RGB32);
  image_.setDevicePixelRatio(density);
  image_.fill(background_);
}

double GraphWidget::millimetres() const {
  constexpr double usualDots = 96; // an inch, where the screen does not say
  const double dots = screen() ? screen()->physicalDotsPerInchX() : usualDots;
  // A density outside 40 to 800 is not believed. At 96 dots, a width of 960 is 254 millimetres.
  return width() * 25.4 / (dots > 40 && dots < 800 ? dots : usualDots);
}

void GraphWidget::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  // Until the timer has run, the image may be smaller than the widget; the rest shows the
  // background.
  painter.fillRect(rect(), background_);
  painter.drawImage(0, 0, image_);
}

void GraphWidget::resizeEvent(QResizeEvent*) {
  constexpr int soon = 60; // milliseconds: not for each step of a dragged corner
  // Starting a running timer begins the wait anew, so a whole drag ends in one call.
  later_.start(soon);
}

void GraphWidget::closeEvent(QCloseEvent* event) { event->ignore(); } // it belongs to the program

void GraphWidget::mousePressEvent(QMouseEvent* event) {
  pressedAt_ = event->pos();
  pressedWith_ = keyboardOf(*event);
}

// A click that did not move is a pick.
void GraphWidget::mouseReleaseEvent(QMouseEvent* event) {
  const QPoint moved = event->pos() - pressedAt_;
  if (event->button() != Qt::LeftButton || keyboardOf(*event) != pressedWith_ || std::abs(moved.x()) > 2 ||
      std::abs(moved.y()) > 2)
    return;
  // Picks count y from the lower edge: in a widget 300 high, a click at 20 from the top gives 280.
  GlGraPointPicked({.button = GlPickPoint::left,
                    .keyboard = static_cast<GlPickPoint::Keyboard>(pressedWith_),
                    .window = 1,
                    .x = event->pos().x(),
                    .y = height() - event->pos().y()});
}

// ---- The driver

const PixelDriver::Device& ScreenDriver::device() const {
  static constexpr int integers[] = {0, 1, 10, 0,   1, 0, 12, 4, 1, 1,    0, 1,  33, 16,
                                     1, 2, 0,  255, 2, 2, 0,  0, 1, 4095, 0, 30, 235};
  static const Device screen{
      .segmentKind = 4, .textCapabilities = 417, .capabilities = 35, .integers = integers, .whiteOnBlack = true};
  return screen;
}

bool ScreenDriver::open(const DeviceOptions& options) {
  if (!qApp || place.isGone) return false;
  widget_ = new GraphWidget(place.parent, QColor::fromRgb(colour(0)));
  widget_->resized = [this] { drawAnew(); };
  if (place.dock) {
    place.dock(widget_);
  } else {
    widget_->setWindowTitle(options.texts[0].empty() ? "ZORP-F 01" : shown(options.texts[0]));
    widget_->setWindowIcon(pictures::icon(pictures::program));
    // Options 3 to 6: where it stands, in parts of the screen's smaller side.
    const QRect desktop = desktopRect();
    const int side = std::min(desktop.width(), desktop.height());
    int left = options.integers[2], right = options.integers[3], bottom = options.integers[4],
        top = options.integers[5];
    // An empty range in either direction replaces all four. With a desktop of 1920 by 1080, the
    // parts are of 1080: the window starts 432 from the left and is 864 wide and 648 high.
    if (left >= right || bottom >= top) left = 40, right = 120, bottom = 0, top = 60;
    const auto pixels = [side](int part) { return part * side / 100; };
    // The options count upwards from the lower edge. QRect::bottom is the last row inside, hence
    // the 1.
    placeWindow(*widget_, QRect(desktop.left() + pixels(left), desktop.bottom() + 1 - pixels(top),
                                pixels(right - left), pixels(top - bottom)));
    widget_->setAttribute(Qt::WA_ShowWithoutActivating);
  }
  widget_->show();
  // This comes after docking or placing, because the image takes the size that the widget has
  // then.
  newPage();
  return true;
}

int ScreenDriver::order(const graphics::Order& order) {
  if (!widget_) return PixelDriver::order(order);
  if (!again_ && PictureOrder(order).action != Action::nextPage) {
    // The offset is kept, not a pointer, which would not survive the growth of data_. With 10
    // words stored and 4 to come, first is 10 and count is 4.
    orders_.push_back({order.word, data_.size(), order.data.size()});
    data_.insert(data_.end(), order.data.begin(), order.data.end());
  }
  return PixelDriver::order(order);
}

void ScreenDriver::newPage() {
  if (!again_) {
    orders_.clear();
    data_.clear();
    first_ = attributes();
  }
  surface_.end(); // it paints into the image that is about to go
  widget_->clear();
  surface_.setPage(widget_->size(), widget_->millimetres(), 1);
  surface_.begin(widget_->image());
  // In a replay, drawAnew sets the surface itself, with the extent the picture had.
  if (!again_) setSurface(surface_);
  widget_->update();
}

void ScreenDriver::present() {
  if (widget_) widget_->update();
}

// The picture keeps its shape, as large as the window allows.
void ScreenDriver::drawAnew() {
  // Set before newPage, which would otherwise empty the record that is about to be replayed.
  again_ = true;
  newPage();
  // The replay starts from first_ and changes attributes on its way; drawing later goes on with
  // these.
  const Attributes latest = attributes();
  setSurface(surface_, extent());
  setAttributes(first_);
  for (const Recorded& each : orders_) order({each.word, std::span(data_).subspan(each.first, each.count)});
  setAttributes(latest);
  again_ = false;
  present();
}

void ScreenDriver::release() {
  surface_.end();
  if (!widget_ || place.isGone) return;
  // The timer may still be running and the widget lives until the event loop deletes it, so its
  // way back to the driver is cut first.
  widget_->resized = {};
  widget_->hide();
  if (place.dock) place.dock(nullptr);
  widget_->deleteLater();
}
