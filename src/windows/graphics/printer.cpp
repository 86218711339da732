/*
 * Each page is measured first and painted later: preparePage sets up a printer and the size of the
 * surface, and painting begins with the first order that draws. The flag isEmpty_ links the
 * methods: preparePage sets it, the first drawing order clears it, and control lays the page out
 * again only while it is set.
 */
#include "windows/graphics/printer.h"

#include "windows/printwindow.h"

#include <QPageLayout>
#include <utility>

const PixelDriver::Device& PrinterDriver::device() const {
  static constexpr int integers[] = {0,  0, 10, 0, 0,   0, 0, 4, 1, 1, 1,    0, 33,
                                     16, 1, 3,  0, 255, 2, 2, 0, 0, 1, 4095, 1};
  static const Device printer{.segmentKind = 4, .textCapabilities = 289, .capabilities = 35, .integers = integers};
  return printer;
}

bool PrinterDriver::open(const DeviceOptions& options) {
  direction_ = options.integers[8];
  return preparePage();
}

// The user may have chosen another printer since the last page.
bool PrinterDriver::preparePage() {
  surface_.end(); // the document goes to the printer
  isEmpty_ = true;
  // The surface has to end first, because this assignment destroys the printer that the last page
  // was painted on.
  printer_ = std::make_unique<QPrinter>(QPrinter::HighResolution);
  if (!usePrinter(*printer_)) return false;
  printer_->setDocName("ZORP Printer");
  constexpr int upright = 1, turned = 2;
  if (direction_ == upright) printer_->setPageOrientation(QPageLayout::Portrait);
  if (direction_ == turned) printer_->setPageOrientation(QPageLayout::Landscape);

  constexpr double thinnest = 0.15; // millimetres
  // At 600 dots an inch this is 23.6 dots, which makes the thinnest line about 3.5 dots wide.
  const double perMillimetre = printer_->resolution() / 25.4;
  const QSizeF size = printer_->pageLayout().paintRectPixels(printer_->resolution()).size();
  surface_.setPage(size, size.width() / perMillimetre, thinnest * perMillimetre);
  setSurface(surface_);
  return true;
}

int PrinterDriver::order(const graphics::Order& order) {
  const Action action = PictureOrder(order).action;
  const bool draws = action == Action::draw || action == Action::text || action == Action::marker;
  // The flag is cleared before begin is tried, so a printer that refuses is reported once for a
  // page.
  if (draws && std::exchange(isEmpty_, false) && !surface_.begin(*printer_)) tellPrinterRefused();
  return PixelDriver::order(order);
}

// Pictures are laid out for the page that is chosen now.
void PrinterDriver::control(ControlOrder& order) {
  if (order.letter() == 'A' && isEmpty_) preparePage();
  PixelDriver::control(order);
}

void PrinterDriver::newPage() { preparePage(); }
