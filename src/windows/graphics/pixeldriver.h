// pixeldriver.h
//
// The driver of everything that is drawn in pixels: picture orders of the graphics kernel become lines, areas and texts
// on a surface. The screen and the printer are such drivers; they bring the surface, and say what a new page is.

#pragma once

#include "graphics/drivers/colours.h"
#include "graphics/drivers/picturestate.h"
#include "graphics/kernel/driver.h"
#include "windows/graphics/surface.h"

#include <array>
#include <vector>

class PixelDriver : public Driver {
public:
  int order(const graphics::Order& order) override;
  void control(ControlOrder& order) override;

protected:
  // What the device is like. `open` opens it and answers whether that went well.
  struct Device {
    int segmentKind = 0, textCapabilities = 0, capabilities = 0;
    std::span<const int> integers; // the answer to order 'A'
    bool whiteOnBlack = false;
  };
  virtual const Device& device() const = 0;
  virtual bool open(const DeviceOptions& options) = 0;
  virtual void newPage() = 0;
  virtual void present() {} // what is drawn so far can be seen

  // The surface on which to draw from now on; it outlives the drawing. extent: the part of the unit square's sides that
  // pictures take in x and y; by default, all of the surface.
  void setSurface(Surface& surface);
  void setSurface(Surface& surface, QSizeF extent);
  QSizeF extent() const { return extent_; }
  QRgb colour(int index) const { return now_.colours[static_cast<std::size_t>(ColourTable::valid(index))]; }

  // How things are drawn until an order changes it. What was drawn before can be drawn again from it.
  struct Attributes {
    PictureState picture;
    std::array<QRgb, 256> colours{};
    int colour = 1;
    LineLook line;
    float markerSize = 0; // a part of the unit square
  };
  const Attributes& attributes() const { return now_; }
  void setAttributes(const Attributes& attributes);

private:
  static constexpr std::size_t longestRun = 200;

  void reset();
  void beginPicture();
  void draw(QPointF to);
  void drawRun();
  void drawArea();
  void marker(int type);
  void area(int style);
  void setColours(const PictureOrder& order);
  void imageRow(const PictureOrder& order);
  void text(const std::string& characters);
  double drawText(const std::string& characters, const TextPlace& place, bool draw);
  double halfMarker() const;
  double unitInMillimetres() const;

  Surface* surface_ = nullptr;
  QSizeF extent_{1, 1};
  Attributes now_;

  QPointF last_;
  enum class Pen { down, afterText, up } pen_ = Pen::up;
  QPointF textEnd_;
  std::vector<QPointF> run_; // drawn with runLook_ when it ends
  LineLook runLook_;
  std::vector<QPointF> area_;
  int areaStyle_ = 0; // 0: no area is collected
  int status_ = 0;
};
