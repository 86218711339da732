#include "windows/items/dialogs.h"

#include "environment/base/options.h"
#include "environment/base/output.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/startup.h"
#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QCloseEvent>
#include <QDialog>
#include <algorithm>

namespace {

class DialogWindow : public QDialog {
public:
  DialogWindow(GlItem& item, QWidget* owner) : QDialog(owner), item_(item) {
    const std::string& top = item.as<DialogPart>().topLabel;
    setWindowTitle(shown(top.empty() ? item.labelText() : top));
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
};

// As large as what is shown in it, with a margin of a column and a row.
void fitWindow(QWidget& window) {
  QRect all;
  for (const QObject* child : window.children())
    if (const auto* widget = qobject_cast<const QWidget*>(child);
        widget && !widget->isHidden() && !widget->isWindow())
      all |= widget->geometry();
  window.resize(all.right() + units().column + 6, all.bottom() + units().row / 2 + 6);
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

} // namespace

const ControlKind controlDialogBox{.create = createDialog, .update = updateDialog, .hide = hideDialog};

void showDialog(GlItem& dialog) {
  QWidget* window = widgetOf(dialog);
  if (!window) return;
  GlItemShowChildren(dialog);
  fitWindow(*window);
  window->setGeometry(onDesktop(window->geometry()));
  const bool opens = !window->isVisible();
  window->show();
  if (opens) window->raise();
  const GlFocus focus = GlDialogFocusItem(dialog);
  if (!focus.stays && focus.item)
    if (QWidget* widget = widgetOf(*focus.item)) widget->setFocus();
}

void openDialog(GlItem& dialog) {
  if (dialog.type != GlItemType::DialogBox) return;
  createDialog(dialog);
  const Work work;
  // Its callbacks run; then it is shown.
  if (GlItemActivate(GlCaller::window, dialog) == GlCbkDone) showDialog(dialog);
}

void hideDialog(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  GlItemHideChildren(*dialog);
  widgetOf(*dialog)->hide();
}

void pressButton(GlItem& button) {
  const Work work;
  if (GlItemActivate(GlCaller::window, button) != GlCbkDone) return;
  const ButtonPart& part = button.as<ButtonPart>();
  if (part.exit) GlExit();
  if (GlItem* child = button.firstChild(); child && child->type == GlItemType::DialogBox) openDialog(*child);
  if (part.closes) hideDialog(button);
  if (part.jumpTo) openDialog(*part.jumpTo);
}

void showItemHelp(GlItem& item) {
  const Work work;
  if (GlCbkHelp(GlCaller::window, item) == GlCbkExit) return;
  if (GlKind(item).help) GlKind(item).help(item, {});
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
