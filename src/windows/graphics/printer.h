// printer.h
//
// Graphs on paper: each page is a document of its own on the printer in use. It goes there when the page is complete.

#pragma once

#include "windows/graphics/paintsurface.h"
#include "windows/graphics/pixeldriver.h"

#include <QPrinter>
#include <memory>

class PrinterDriver : public PixelDriver {
public:
  int order(const graphics::Order& order) override;
  void control(ControlOrder& order) override;
  void release() override { surface_.end(); }

protected:
  const Device& device() const override;
  bool open(const DeviceOptions& options) override;
  void newPage() override;

private:
  bool preparePage();

  std::unique_ptr<QPrinter> printer_;
  PaintSurface surface_;
  int direction_ = 0;
  bool isEmpty_ = true;
};
