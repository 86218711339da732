#include "windows/items/dialogwindow.h"

#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QCloseEvent>
#include <QStyle>
#include <QVBoxLayout>
#include <algorithm>
#include <utility>

DialogWindow::DialogWindow(GlItem& item, QWidget* owner) : QDialog(owner), item_(item) {
  area_->setFrameShape(QFrame::NoFrame);
  area_->setFocusPolicy(Qt::NoFocus); // Tab leads from the last button to the first field
  area_->setWidget(new QWidget);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addWidget(area_, 1);
  layout->addWidget(band_);
  band_->setObjectName("band");
  band_->setTextFormat(Qt::PlainText);
  band_->setWordWrap(true);
  band_->setStyleSheet("QLabel { background: #fff4d6; color: #8a1f11; padding: 4px 8px; }");
  band_->hide();
  const std::string& top = item.as<DialogPart>().topLabel;
  setWindowTitle(shown(top.empty() ? item.labelText() : top));
}

void DialogWindow::fit() {
  if (about_ && about_->isHidden()) return say({});
  QRect all;
  for (const QObject* child : contents()->children())
    if (const auto* widget = qobject_cast<const QWidget*>(child); widget && !widget->isHidden())
      all |= widget->geometry();
  all.translate(0, closeGapAbove(all.top()));
  const QSize size(all.right() + units().column + 6, all.bottom() + units().row / 2 + 6);
  contents()->resize(size - QSize(1, 1)); // on a scaled screen rounding may take a pixel from the window
  if (isMaximized()) return;
  const QSize screen = desktopRect().size() - QSize(2 * units().column, 2 * units().row); // the window has a frame
  const int bar = style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 2;
  const bool tooWide = size.width() > screen.width(), tooHigh = size.height() > screen.height();
  const int band = bandHeight(std::min(size.width(), screen.width()));
  resize((size + QSize(tooHigh ? bar : 0, (tooWide ? bar : 0) + band)).boundedTo(screen));
}

// Where nothing is shown at the top, the rest moves up. Answers how far down it has moved, in pixels.
int DialogWindow::closeGapAbove(int top) {
  const int lift = std::max(lift_ + top - units().row, 0), down = std::exchange(lift_, lift) - lift;
  for (QObject* child : contents()->children())
    if (auto* widget = qobject_cast<QWidget*>(child)) widget->move(widget->x(), widget->y() + down);
  return down;
}

int DialogWindow::bandHeight(int width) const {
  band_->ensurePolished();
  return band_->isHidden() ? 0 : band_->heightForWidth(width);
}

void DialogWindow::say(const QString& text, const QWidget* about) {
  about_ = about;
  band_->setText(text.trimmed());
  band_->setVisible(!text.isEmpty());
  fit();
}

void DialogWindow::withdraw(const QWidget& about) {
  if (about_ == &about) say({});
}

void DialogWindow::sayNoMore() {
  if (!about_) say({});
}

void DialogWindow::setWaiting(bool waits) {
  contents()->setEnabled(!waits);
  say(waits ? "This dialogbox is active in linemode.\nPlease go back to linemode and complete the command." : "");
}

void DialogWindow::closeEvent(QCloseEvent* event) {
  event->ignore(); // hidden, never destroyed: the next opening shows it where it was
  // While a command runs it stays: the journal reads it when that has ended.
  if (!Work::going()) reject();
}

void DialogWindow::reject() {
  if (!isModal())
    hideDialog(item_);
  else
    QDialog::reject();
}

QWidget* contentsOf(QWidget& window) { return static_cast<DialogWindow&>(window).contents(); }

void sayAbout(QWidget& field, const QString& text) { static_cast<DialogWindow*>(field.window())->say(text, &field); }
void withdrawAbout(const QWidget& field) { static_cast<DialogWindow*>(field.window())->withdraw(field); }
