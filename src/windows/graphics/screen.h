// screen.h
//
// Graphs on the screen.
//
// A graph stands in the main window, beside the command area; in line mode it has a window of its own. It is drawn into
// an image, which the window shows. When its size changes, the picture is drawn anew from the orders that made it, so
// that it is sharp at every size.

#pragma once

#include "windows/graphics/paintsurface.h"
#include "windows/graphics/pixeldriver.h"

#include <QImage>
#include <QPointer>
#include <QTimer>
#include <QWidget>
#include <functional>

class GraphWidget : public QWidget {
public:
  GraphWidget(QWidget* parent, QColor background);

  // Empty, of the widget's size.
  void clear();
  QImage& image() { return image_; }
  double millimetres() const; // how wide it is on this screen

  // Called a moment after the size has changed.
  std::function<void()> resized;

protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void closeEvent(QCloseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;

private:
  QImage image_;
  QColor background_;
  QTimer later_;
  QPoint pressedAt_;
  int pressedWith_ = 0;
};

class ScreenDriver : public PixelDriver {
public:
  int order(const graphics::Order& order) override;
  void release() override;
  GraphWidget* widget() { return widget_; }

protected:
  const Device& device() const override;
  bool open(const DeviceOptions& options) override;
  void newPage() override;
  void present() override;

private:
  void drawAnew();

  QPointer<GraphWidget> widget_;
  PaintSurface surface_;
  // What was drawn since the last clear, and how drawing began.
  Attributes first_;
  struct Recorded {
    int word;
    std::size_t first, count;
  };
  std::vector<Recorded> orders_;
  std::vector<Word> data_;
  bool again_ = false; // it is being drawn from them
};

// Where the graph goes: into the main window, when there is one. Takes it out again for null.
void setGraphPlace(std::function<void(GraphWidget*)> dock, QWidget* parent);
// Widgets are no longer touched: the display has gone.
void forgetScreen();
