/*
 * Keeps one dialog for all commands: the first offer with a text makes it, later ones change its
 * text and show it again. Withdrawing only hides it, so a press of Dismiss stays in force as long
 * as the dialog exists.
 */
#include "windows/interrupt.h"

#include "windows/items/control.h"
#include "windows/work.h"

#include <QApplication>
#include <QDialog>
#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

namespace {

class Interrupt : public QDialog {
public:
  explicit Interrupt(QWidget* owner) : QDialog(owner), text_(new QLabel(this)) {
    setWindowTitle("Interrupt");
    worksDuringCommands(*this);
    text_->setTextFormat(Qt::PlainText);
    auto* buttons = new QDialogButtonBox(this);
    const auto add = [&](const char* label, QDialogButtonBox::ButtonRole role, auto action) {
      connect(buttons->addButton(label, role), &QPushButton::clicked, this, [this, action] {
        hide();
        action();
      });
    };
    add("Abort", QDialogButtonBox::DestructiveRole, [] { abortWork(); });
    add("Close", QDialogButtonBox::AcceptRole, [] {});
    add("Dismiss", QDialogButtonBox::RejectRole, [this] { dismissed_ = true; });
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(text_);
    layout->addWidget(buttons);
  }
  void offer(std::string_view text) {
    if (dismissed_) return;
    text_->setText(shown(text));
    show();
    // Clicks and keys stay in the queue meanwhile, so no button can act within this call.
    QApplication::processEvents(QEventLoop::ExcludeUserInputEvents); // painted before the work begins
  }

private:
  QLabel* text_;
  bool dismissed_ = false;
};

// It becomes null when the owning window takes the dialog with it; the next offer then makes a new
// one, which is not dismissed.
QPointer<Interrupt> dialog;

} // namespace

void offerInterrupt(std::string_view text) {
  if (text.empty()) return;
  if (!dialog) dialog = new Interrupt(QApplication::activeWindow());
  dialog->offer(text);
}

void withdrawInterrupt() {
  if (dialog) dialog->hide();
}
