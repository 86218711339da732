#include "windows/graphics/printer.h"

#include "windows/printwindow.h"

#include <QPageLayout>

namespace {

QString outputFile;

} // namespace

void printToFile(const QString& name) { outputFile = name; }

const PixelDriver::Device& PrinterDriver::device() const {
  static constexpr int integers[] = {0,  0, 10, 0, 0,   0, 0, 4, 1, 1, 1,    0, 33,
                                     16, 1, 3,  0, 255, 2, 2, 0, 0, 1, 4095, 1};
  static const Device printer{.segmentKind = 4, .textCapabilities = 289, .capabilities = 35, .integers = integers};
  return printer;
}

bool PrinterDriver::open(const DeviceOptions& options) {
  if (outputFile.isEmpty() && printerName().isEmpty()) return false;
  printer_ = std::make_unique<QPrinter>(QPrinter::HighResolution);
  if (outputFile.isEmpty())
    printer_->setPrinterName(printerName());
  else
    printer_->setOutputFileName(outputFile);
  printer_->setDocName("ZORP Printer");
  constexpr int upright = 1, turned = 2;
  if (options.integers[8] == upright) printer_->setPageOrientation(QPageLayout::Portrait);
  if (options.integers[8] == turned) printer_->setPageOrientation(QPageLayout::Landscape);
  begin();
  return surface_.isActive();
}

void PrinterDriver::begin() {
  constexpr double thinnest = 0.15; // millimetres
  const double perMillimetre = printer_->resolution() / 25.4;
  const QSizeF size = printer_->pageLayout().paintRectPixels(printer_->resolution()).size();
  surface_.begin(*printer_, size, size.width() / perMillimetre, thinnest * perMillimetre);
  setSurface(surface_);
  isEmpty_ = true;
}

int PrinterDriver::order(const graphics::Order& order) {
  const Action action = PictureOrder(order).action;
  if (action == Action::draw || action == Action::text || action == Action::marker) isEmpty_ = false;
  return PixelDriver::order(order);
}

void PrinterDriver::newPage() {
  if (isEmpty_) return;
  surface_.end(); // the document goes to the printer
  begin();
}
