#include "windows/items/dialogs.h"

#include "base/options.h"
#include "base/output.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/journal.h"
#include "environment/linemode/startdialog.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "platform/frontend.h"
#include "platform/process.h"
#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/items/dialogwindow.h"
#include "windows/items/helptexts.h"
#include "windows/items/inputfield.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollBar>
#include <algorithm>
#include <utility>
#include <vector>

namespace {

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

// What stands in a field is selected, so that typing replaces it. Of a radio box the pressed button has the keyboard.
void giveKeyboard(const GlItem& item) {
  const GlItem* pressed = item.type == GlItemType::RadioBox ? GlItemChosen(item) : nullptr;
  QWidget* widget = widgetOf(pressed ? *pressed : item);
  if (!widget) return;
  widget->setFocus(Qt::TabFocusReason);
  if (auto* field = qobject_cast<QLineEdit*>(widget)) field->selectAll(); // the window may not be in front yet
}

void bringToFront(QWidget& window) {
  window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
  window.show();
  window.raise();
  window.activateWindow();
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

// An alternative is chosen that a command has taken away. The callback refuses it; shown anew, the dialog would choose
// another one, and store what was left there.
bool hasLostChoice(GlItem& dialog) {
  for (GlItem* at = &dialog; at; at = GlItemNextInDialog(at))
    if (const GlItem* chosen = GlItemIsChoiceBox(*at) && GlItemOnActiveBranch(at) ? GlItemChosen(*at) : nullptr)
      if (!GlItemIsVisible(chosen)) return true;
  return false;
}

// Commands may have changed what the dialog asks for. It stays where the user has put it, and so do its lists: filled
// with other rows, they scroll to what is selected, and whoever deletes one after the other would hit a wrong one.
void offerWhatThereIsNow(GlItem& dialog) {
  std::vector<std::pair<QScrollBar*, int>> places;
  for (const auto* list : widgetOf(dialog)->findChildren<QListView*>())
    places.emplace_back(list->verticalScrollBar(), list->verticalScrollBar()->value());
  GlDialogKeepEntered(dialog);
  if (!hasLostChoice(dialog)) GlItemShowChildren(dialog);
  fitDialog(dialog);
  for (const auto& [bar, value] : places) bar->setValue(value);
}

DialogWindow* windowOf(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  return dialog ? static_cast<DialogWindow*>(widgetOf(*dialog)) : nullptr;
}

// What a command said, at the foot of its dialog.
QString linesToShow(const std::vector<std::string>& told) {
  constexpr size_t most = 8;
  QStringList lines;
  for (const std::string& line : told) lines << shown(line);
  if (told.size() > most) lines = lines.first(most - 1) << "... and more, in the main window";
  return lines.join('\n');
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

void showDialog(GlItem& inside) {
  GlItem& dialog = *GlItemDialog(&inside);
  QWidget* window = widgetOf(dialog);
  if (!window) return;
  GlItemShowChildren(dialog);
  for (GlItem* part : openParts)
    if (GlItemDialog(part) == &dialog) GlItemShowChildren(*part);
  windowOf(dialog)->fit();
  const QMargins frame(units().column, units().row, units().column, units().column);
  if (!window->isMaximized()) window->setGeometry(onDesktop(window->geometry() + frame) - frame);
  if (!window->isVisible()) {
    bringToFront(*window);
    GlDialogClearFocus(dialog); // it begins at its first field, whichever was the last one before
  }
  const GlFocus focus = GlDialogFocusItem(dialog);
  const GlItem* first = focus.item == &dialog ? dialog.as<DialogPart>().focus : focus.item;
  if (!focus.stays && first) giveKeyboard(*first);
}

void openDialog(GlItem& dialog) {
  if (dialog.type != GlItemType::DialogBox) return;
  if (isAtWork(dialog)) return showDialog(dialog);
  if (GlDialogOnStack(&dialog)) {
    activate(dialog); // which says that line mode fills it
    return;
  }
  GlDialogSetOpen(dialog, true);
  createDialog(dialog);
  const bool isShown = widgetOf(dialog)->isVisible();
  if (!isShown) GlDialogUnmark(dialog); // what was left in it the last time
  if (activate(dialog))
    showDialog(dialog);
  else if (!isShown)
    GlDialogSetOpen(dialog, false);
  if (isShown && widgetOf(dialog)->isVisible()) bringToFront(*widgetOf(dialog));
}

void waitForLineMode(GlItem& dialog, bool waits) {
  DialogWindow* window = windowOf(dialog);
  window->setWaiting(waits);
  if (waits || !window->isVisible()) return;
  GlItemShowValues(dialog);
  showDialog(dialog);
}

void followCommand() {
  const Work work;
  for (GlItem* dialog : GlDialogsOpen()) {
    if (isAtWork(*dialog) || !GlDialogIsOpen(*dialog)) continue; // one may have closed another
    const bool isOutdated = GlDialogTakeOutdated(*dialog);
    if (isOutdated && !dialog->allData) GlDialogUnmark(*dialog); // it was for the other data set
    const bool isGood = isOutdated ? activate(*dialog) : GlCbkRefillChoices(*dialog);
    if (!isGood) hideDialog(*dialog);
  }
}

void hideDialog(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  if (GlItem* part = GlItemDialogOrAtt(&item); part != dialog) return closePart(*part);
  while (!openParts.empty() && GlItemDialog(openParts.back()) == dialog) closePart(*openParts.back());
  widgetOf(*dialog)->hide();
  windowOf(*dialog)->say({});
  GlItemHideChildren(*dialog); // they see that the dialog is closed
  GlDialogSetOpen(*dialog, false);
}

void fitDialog(GlItem& item) {
  if (DialogWindow* window = windowOf(item)) window->fit();
}

// --- buttons

bool activate(GlItem& item) {
  const Work work;
  const bool isFirst = atWork.empty(); // others may be called by it
  DialogWindow* window = isFirst ? windowOf(item) : nullptr;
  if (isFirst) GlOutcomeOpen();
  if (window) window->sayNoMore();
  atWork.push_back(GlItemDialog(&item));
  const bool isDone = item.type == GlItemType::DialogBox ? GlDialogReadAnew(item)
                                                         : GlItemActivate(GlCaller::window, item) == GlCbkDone;
  atWork.pop_back();
  if (isFirst) {
    QString told = linesToShow(GlOutcomeClose(isDone).told);
    if (!isDone && told.isEmpty() && !isFaultTold())
      if (const GlItem* list = emptyList(item)) told = "Nothing is selected: " + shown(list->labelText());
    if (!told.isEmpty() && window) window->say(told);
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
  if (GlItem* dialog = GlItemDialog(&button); dialog && accepts) offerWhatThereIsNow(*dialog);
  {
    const MustBeGood fields(accepts);
    if (!activate(button)) return;
  }
  if (GlItem* dialog = GlItemDialog(&button); dialog && accepts) GlDialogUnmark(*dialog); // it is stored
  if (button.as<ButtonPart>().exit) GlExit();
  followButton(button);
  followCommand();
}

void pressDefault(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !widgetOf(*dialog)) return;
  for (QPushButton* button : widgetOf(*dialog)->findChildren<QPushButton*>())
    if (button->isDefault() && button->isVisible()) return button->click();
}

void showItemHelp(GlItem& item) {
  const Work work;
  if (GlCbkHelp(GlCaller::window, item) != GlCbkExit) queueHelp(item);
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
    if (!GlJnlOpen()) GlExit(exitFailed);
    return true;
  };

  GlStartupRunning running;
  GlOutcomeOpen();
  if (GlItemActivate(GlCaller::lineMode, *dialog) != GlCbkDone || (answered && !accept())) {
    frontEnd().WIMSGB(channelError, "Program aborted: " + GlOutcomeReason());
    GlExit(exitFailed);
  }
  if (answered) return;

  createDialog(*dialog);
  auto& window = *windowOf(*dialog);
  window.setWindowTitle(mainWindow.windowTitle());
  window.setModal(true);
  // New replaces a model. Until somebody chooses it, the status is the one that fits the files.
  std::string chosen;
  const auto fitStatus = [&] {
    if (!chosen.empty() && GlJnlDbsStatus() == chosen) return;
    chosen.clear();
    GlJnlDbsFitStatus();
  };
  const QObject asking; // the fields are followed as long as this lives
  for (QLineEdit* field : window.findChildren<QLineEdit*>())
    QObject::connect(field, &QLineEdit::textChanged, &asking, fitStatus);
  for (QRadioButton* button : window.findChildren<QRadioButton*>())
    QObject::connect(button, &QRadioButton::clicked, &asking, [&] { chosen = GlJnlDbsStatus(); });
  fitStatus();
  // These two do not act as buttons of a dialog do: OK ends the question only when the files could be opened.
  onClick(*buttons.ok, [&] {
    fitStatus(); // the files may have changed
    if (accept()) window.accept();
  });
  onClick(*buttons.cancel, [&] { window.reject(); });
  GlItemShowChildren(*dialog);
  window.fit();
  window.move(mainWindow.geometry().center() - window.rect().center());
  if (window.exec() != QDialog::Accepted) GlExit();
  window.hide();
}
