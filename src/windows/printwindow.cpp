/*
 * Shows printed text in a window and puts it on paper. The choice of printer and the name of an
 * output file are kept here for the whole run, and a job takes them over through usePrinter,
 * whether it comes from printText or from another caller. choosePrinter fills its dialog the same
 * way and stores the result with keepPrinter.
 */
#include "windows/printwindow.h"

#include "base/output.h"
#include "windows/pictures.h"
#include "windows/textpane.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QDialogButtonBox>
#include <QHBoxLayout>
#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>
#include <QPushButton>
#include <QScrollBar>
#include <QVBoxLayout>
#include <optional>

namespace {

constexpr int limit = 10'000'000; // characters
constexpr int rows = 24, columns = 80;

// The initial values mean that nothing has been chosen: usePrinter then takes the default printer
// and leaves its page layout and duplex mode alone.
struct Chosen {
  QString printer; // empty: the machine's default
  std::optional<QPageLayout> page;
  int copies = 1;
  QPrinter::DuplexMode duplex = QPrinter::DuplexAuto; // as the printer does by itself
};
Chosen chosen;
QString outputFile;

void tellNoPrinter() { GlOutput(channelWarning, "There is no printer on this machine.\n", ownerProgram); }

} // namespace

void choosePrinter(QWidget* owner) {
  if (QPrinterInfo::availablePrinterNames().isEmpty()) {
    tellNoPrinter();
    return;
  }
  QPrinter printer;
  // Loads the earlier choice, so the dialog opens with it. After a cancel, that choice stays as it
  // was.
  usePrinter(printer);
  QPrintDialog dialog(&printer, owner);
  dialog.setWindowTitle("Select Printer");
  dialog.setOptions(QAbstractPrintDialog::PrintShowPageSize); // not to a file: each job would replace it
  if (auto* buttons = dialog.findChild<QDialogButtonBox*>())
    if (QPushButton* ok = buttons->button(QDialogButtonBox::Ok)) ok->setText("OK");
  if (dialog.exec() == QDialog::Accepted) keepPrinter(printer);
}

void keepPrinter(const QPrinter& printer) {
  // A duplex mode equal to the printer's default is stored as DuplexAuto, and later jobs then do
  // not set one.
  const bool isOwn = printer.duplex() == QPrinterInfo(printer).defaultDuplexMode();
  chosen = {printer.printerName(), printer.pageLayout(), printer.copyCount(),
            isOwn ? QPrinter::DuplexAuto : printer.duplex()};
}

// The result tells only whether there is a name or a file. For a chosen printer that has been
// removed it is still true, and the failure shows when painting begins.
bool usePrinter(QPrinter& job) {
  const QString name = chosen.printer.isEmpty() ? QPrinterInfo::defaultPrinterName() : chosen.printer;
  job.setPrinterName(name);
  // Qt keeps another printer when it does not know the name. A job without one does not begin.
  if (job.printerName() != name)
    job.setPrinterName({});
  else if (!outputFile.isEmpty())
    job.setOutputFileName(outputFile);
  if (chosen.page) job.setPageLayout(*chosen.page);
  job.setCopyCount(chosen.copies);
  if (chosen.duplex != QPrinter::DuplexAuto) job.setDuplex(chosen.duplex);
  // With an output file a job is possible even on a machine without a printer.
  return !name.isEmpty() || !outputFile.isEmpty();
}

void printToFile(const QString& name) { outputFile = name; }

void tellPrinterRefused() { GlOutput(channelError, "The printer did not take the page.\n", ownerProgram); }

PrintWindow::PrintWindow(const QString& title) : text_(new TextPane(this)) {
  setProgramTitle(title);
  setWindowIcon(pictures::icon(pictures::print));
  setAttribute(Qt::WA_ShowWithoutActivating);
  worksDuringCommands(*this);

  auto* buttons = new QHBoxLayout;
  const auto button = [&](const char* label, const char* tip, auto action) {
    auto* made = new QPushButton(label, this);
    made->setToolTip(tip);
    buttons->addWidget(made);
    connect(made, &QPushButton::clicked, this, action);
  };
  button("Clear", "Remove all text from window", [this] { text_->empty(); });
  button("Stop", "Stop adding text to window", [] { stopPrinting(); });
  button("Print All", "Hardcopy of all text", [this] { printText(text_->text()); });
  // Qt separates the lines of a selection with U+2029, while printText splits at '\n'. Without the
  // replacement the selection would be printed as one long line.
  button("Print Selected", "Hardcopy of selected text",
         [this] { printText(text_->textCursor().selectedText().replace(QChar::ParagraphSeparator, '\n')); });
  buttons->addStretch();

  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(4, 4, 4, 4);
  layout->addWidget(text_);
  layout->addLayout(buttons);

  const QFontMetrics font(fixedFont());
  const int bar = text_->verticalScrollBar()->sizeHint().width() + 12;
  // Room for 24 lines of 80 characters: where an "m" is 10 pixels wide, the text takes 800 pixels,
  // and the scroll bar and margin are added.
  resize(font.horizontalAdvance(QString(columns, 'm')) + bar, rows * font.height() + bar + 40);
  const QRect desktop = desktopRect();
  move(desktop.left(), desktop.bottom() - height() - 30); // room for the frame
}

void PrintWindow::setProgramTitle(const QString& title) { setWindowTitle(title + "    Print"); }

void PrintWindow::add(std::string_view line) { text_->add(line, limit); }

void PrintWindow::bringUp() {
  // show() alone would leave a minimized window minimized.
  if (isMinimized()) showNormal();
  show();
  raise();
}

// Prints line by line, without wrapping. Too wide a line makes the whole job smaller, and the page
// then holds more lines.
void PrintWindow::printText(const QString& text) {
  if (text.isEmpty()) return;
  QPrinter printer;
  if (!usePrinter(printer)) {
    tellNoPrinter();
    return;
  }
  printer.setDocName("Print");
  QPainter painter;
  if (!painter.begin(&printer)) {
    tellPrinterRefused();
    return;
  }
  painter.setFont(fixedFont());
  QStringList lines = text.split('\n');
  // A text that ends with '\n' leaves an empty last piece, which could cost an extra page.
  if (lines.last().isEmpty()) lines.removeLast();
  const int height = painter.fontMetrics().lineSpacing();
  const QSizeF page = printer.pageLayout().paintRectPixels(printer.resolution()).size();
  // Starts at 1, so that a text of blank lines does not lead to a division by zero.
  int widest = 1;
  for (const QString& line : lines) widest = std::max(widest, painter.fontMetrics().horizontalAdvance(line));
  const double scale = std::min(page.width() / widest, 1.0); // all letters are smaller where one line needs it
  painter.scale(scale, scale);
  const int linesPerPage = std::max(static_cast<int>(page.height() / scale) / height, 1);
  for (qsizetype i = 0; i < lines.size(); i++) {
    const int line = static_cast<int>(i) % linesPerPage;
    if (i > 0 && line == 0 && !printer.newPage()) {
      tellPrinterRefused();
      return;
    }
    // drawText takes the baseline, so the ascent is added to keep the first line from being cut
    // off at the top.
    painter.drawText(0, line * height + painter.fontMetrics().ascent(), lines[i]);
  }
}
