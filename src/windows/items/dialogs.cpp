#include "windows/items/dialogs.h"

#include "base/options.h"
#include "base/output.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/startup.h"
#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/items/helptexts.h"
#include "windows/items/inputfield.h"
#include "windows/items/note.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QCloseEvent>
#include <QDialog>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QStyle>
#include <QVBoxLayout>
#include <algorithm>
#include <utility>
#include <vector>

namespace {

class DialogWindow : public QDialog {
public:
  DialogWindow(GlItem& item, QWidget* owner) : QDialog(owner), item_(item) {
    area_->setFrameShape(QFrame::NoFrame);
    area_->setWidget(new QWidget);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(area_, 1);
    layout->addWidget(foot_);
    foot_->setObjectName("foot");
    foot_->setTextFormat(Qt::PlainText);
    foot_->setWordWrap(true);
    foot_->setStyleSheet("QLabel { background: #fff4d6; color: #8a1f11; padding: 4px 8px; }");
    foot_->hide();
    const std::string& top = item.as<DialogPart>().topLabel;
    setWindowTitle(shown(top.empty() ? item.labelText() : top));
  }
  QWidget* contents() const { return area_->widget(); }

  // Below all that it holds, the dialog says why it could not do what it was asked. Nothing: it has nothing to say.
  void say(const QString& text) {
    foot_->setText(text);
    foot_->setVisible(!text.isEmpty());
  }
  // Where nothing is shown at the top, the rest moves up. Answers how far down it has moved, in pixels.
  int closeGapAbove(int top) {
    const int lift = std::max(lift_ + top - units().row, 0), down = std::exchange(lift_, lift) - lift;
    for (QObject* child : contents()->children())
      if (auto* widget = qobject_cast<QWidget*>(child)) widget->move(widget->x(), widget->y() + down);
    return down;
  }
  int footHeight(int width) const {
    foot_->ensurePolished();
    return foot_->isHidden() ? 0 : foot_->heightForWidth(width);
  }

protected:
  void closeEvent(QCloseEvent* event) override {
    event->ignore(); // hidden, never destroyed: the next opening shows it where it was
    reject();
  }
  void reject() override {
    if (!isModal())
      hideDialog(item_);
    else
      QDialog::reject();
  }

private:
  GlItem& item_;
  QScrollArea* area_ = new QScrollArea(this);
  QLabel* foot_ = new QLabel(this);
  int lift_ = 0; // so many pixels all controls stand higher than they were placed
};

// As large as what is shown in it, with a margin of a column and a row; with bars to move in it where the screen is
// smaller than that.
void fitWindow(QWidget& window) {
  QWidget* contents = contentsOf(window);
  QRect all;
  for (const QObject* child : contents->children())
    if (const auto* widget = qobject_cast<const QWidget*>(child);
        widget && !widget->isHidden() && widget->objectName() != "note")
      all |= widget->geometry();
  all.translate(0, static_cast<DialogWindow&>(window).closeGapAbove(all.top()));
  const QSize size(all.right() + units().column + 6, all.bottom() + units().row / 2 + 6);
  contents->resize(size);
  const QSize screen = desktopRect().size() - QSize(2 * units().column, 2 * units().row); // the window has a frame
  const int bar = window.style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 2;
  const bool tooWide = size.width() > screen.width(), tooHigh = size.height() > screen.height();
  const int foot = static_cast<DialogWindow&>(window).footHeight(std::min(size.width(), screen.width()));
  window.resize((size + QSize(tooHigh ? bar : 0, (tooWide ? bar : 0) + foot)).boundedTo(screen));
}

void createDialog(GlItem& item) {
  if (widgetOf(item)) return;
  GlItem* main = GlTheTree().mainWindow;
  auto* window = new DialogWindow(item, main ? widgetOf(*main) : nullptr);
  setWidget(item, window);
  const GlPosition at = item.as<DialogPart>().posGlob;
  window->move(static_cast<int>(at.x), static_cast<int>(at.y));
  GlItemCreateChildren(item);
}

void updateDialog(GlItem& item) {
  if (!GlItemIsShown(&item)) {
    hideDialog(item);
    return;
  }
  showDialog(item);
}

// The first list of the dialog in which nothing is selected.
GlItem* emptyList(GlItem& button) {
  for (GlItem* at = GlItemDialogOrAtt(&button); at; at = GlItemNextInDialog(at)) {
    const auto* one = std::get_if<ListBoxPart>(&at->part);
    const auto* many = std::get_if<MListBoxPart>(&at->part);
    if (((one && !one->value) || (many && many->selected.empty())) && GlItemOnActiveBranch(at)) return at;
  }
  return nullptr;
}

void say(GlItem& item, const QString& text) {
  const GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  static_cast<DialogWindow*>(widgetOf(*dialog))->say(text);
  fitWindow(*widgetOf(*dialog));
}

// The dialogs whose callbacks run now.
std::vector<const GlItem*> atWork;

bool isAtWork(const GlItem& dialog) { return std::ranges::find(atWork, &dialog) != atWork.end(); }

// --- A part of a dialog that is shown only while it is wanted. Meanwhile the rest of the dialog waits.

std::vector<GlItem*> openParts;

bool isOpen(const GlItem& part) { return std::ranges::find(openParts, &part) != openParts.end(); }

void setWaiting(const GlItem& item, bool waits) {
  for (const auto& child : item.children) {
    if (GlItemIsDialog(*child)) continue;
    child->disabled = waits;
    setWaiting(*child, waits);
  }
}

void updatePart(GlItem& part) {
  if (isOpen(part))
    GlItemShowChildren(part);
  else
    GlItemHideChildren(part);
}

void openPart(GlItem& part) {
  if (!activate(part)) return;
  GlItem& around = *GlItemDialogOrAtt(part.parent);
  if (!isOpen(part)) openParts.push_back(&part);
  setWaiting(around, true);
  showDialog(around);
}

void closePart(GlItem& part) {
  std::erase(openParts, &part);
  GlItemHideChildren(part);
  GlItem& around = *GlItemDialogOrAtt(part.parent);
  setWaiting(around, false);
  showDialog(around);
}

} // namespace

const ControlKind controlDialogBox{.create = createDialog, .update = updateDialog, .hide = hideDialog};
const ControlKind controlAttDialogBox{
    .create = GlItemCreateChildren, .update = updatePart, .hide = GlItemHideChildren};

QWidget* contentsOf(QWidget& window) { return static_cast<DialogWindow&>(window).contents(); }

void showDialog(GlItem& inside) {
  GlItem& dialog = *GlItemDialog(&inside);
  QWidget* window = widgetOf(dialog);
  if (!window) return;
  GlItemShowChildren(dialog);
  for (GlItem* part : openParts)
    if (GlItemDialog(part) == &dialog) GlItemShowChildren(*part);
  fitWindow(*window);
  const QMargins frame(units().column, units().row, units().column, units().column);
  window->setGeometry(onDesktop(window->geometry() + frame) - frame);
  if (!window->isVisible()) {
    window->show();
    window->raise();
    window->activateWindow();
  }
  const GlFocus focus = GlDialogFocusItem(dialog);
  const GlItem* first = focus.item == &dialog ? dialog.as<DialogPart>().focus : focus.item;
  if (!focus.stays && first && widgetOf(*first)) widgetOf(*first)->setFocus(Qt::TabFocusReason);
}

void openDialog(GlItem& dialog) {
  if (dialog.type != GlItemType::DialogBox) return;
  createDialog(dialog);
  if (isAtWork(dialog) || activate(dialog)) showDialog(dialog);
}

void hideDialog(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  if (GlItem* part = GlItemDialogOrAtt(&item); part != dialog) return closePart(*part);
  while (!openParts.empty() && GlItemDialog(openParts.back()) == dialog) closePart(*openParts.back());
  widgetOf(*dialog)->hide();
  GlItemHideChildren(*dialog); // they see that the dialog is closed
}

void fitDialog(GlItem& item) {
  if (const GlItem* dialog = GlItemDialog(&item); dialog && widgetOf(*dialog)) fitWindow(*widgetOf(*dialog));
}

// --- buttons

bool activate(GlItem& item) {
  const Work work;
  const bool isFirst = atWork.empty(); // others may be called by it
  if (isFirst) {
    takeMessages();
    say(item, {});
  }
  atWork.push_back(GlItemDialog(&item));
  const bool isDone = GlItemActivate(GlCaller::window, item) == GlCbkDone;
  atWork.pop_back();
  if (isFirst) {
    QString told = takeMessages();
    if (!isDone && told.isEmpty() && !isFaultTold())
      if (const GlItem* list = emptyList(item)) told = "Nothing is selected: " + shown(list->labelText());
    if (!told.isEmpty()) say(item, told);
  }
  return isDone;
}

void followButton(GlItem& button) {
  const ButtonPart& part = button.as<ButtonPart>();
  if (GlItem* child = button.firstChild(); child && GlItemIsDialog(*child)) {
    if (child->type == GlItemType::DialogBox)
      openDialog(*child);
    else
      openPart(*child);
  }
  if (part.closes) hideDialog(button);
  if (part.jumpTo) openDialog(*part.jumpTo);
}

void pressButton(GlItem& button) {
  const bool accepts = !button.cbkAcc.empty();
  if (accepts && !finishTyping(button)) return;
  {
    const MustBeGood fields(accepts);
    if (!activate(button)) return;
  }
  if (button.as<ButtonPart>().exit) GlExit();
  followButton(button);
}

void pressDefault(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  for (QPushButton* button : widgetOf(*dialog)->findChildren<QPushButton*>())
    if (button->isDefault() && button->isVisible()) return button->click();
}

void showItemHelp(GlItem& item) {
  const Work work;
  if (GlCbkHelp(GlCaller::window, item) == GlCbkExit) return;
  queueHelp(item);
  GlOutFlush(channelHelp, {true, item.control});
}

void askForFiles(QWidget& mainWindow) {
  GlItem* header = GlTheTree().header;
  GlItem* dialog = header ? header->firstChild() : nullptr;
  if (!dialog) return;
  const bool answered = ArgIsGiven("PREFIX") || ArgIsGiven("NAME") || ArgIsGiven("STATUS");
  const GlStartupButtons buttons = GlStartupDialogButtons();
  const auto accept = [&] {
    const Work work;
    if (GlItemActivate(GlCaller::window, *buttons.ok) != GlCbkDone) return false;
    if (!GlJnlOpen()) GlExit(1);
    return true;
  };

  GlStartupRunning running;
  if (GlItemActivate(GlCaller::lineMode, *dialog) != GlCbkDone || (answered && !accept())) {
    GlOutput(channelError, "Program aborted\n");
    GlExit(1);
  }
  if (answered) return;

  createDialog(*dialog);
  auto& window = static_cast<QDialog&>(*widgetOf(*dialog));
  window.setWindowTitle(mainWindow.windowTitle());
  window.setModal(true);
  // These two do not act as buttons of a dialog do: OK ends the question only when the files could be opened.
  onClick(*buttons.ok, [&] {
    if (accept()) window.accept();
  });
  onClick(*buttons.cancel, [&] { window.reject(); });
  GlItemShowChildren(*dialog);
  fitWindow(window);
  window.move(mainWindow.geometry().center() - window.rect().center());
  if (window.exec() != QDialog::Accepted) GlExit();
  window.hide();
}
