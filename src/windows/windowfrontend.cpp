/*
 * Carries the program's front end calls to the windows: the main window, the print window, and the
 * controls of items through a table of functions for each type. WiStart makes the windows and must
 * come before WiMainLoop, which runs the start commands and then Qt's event loop. While a command
 * runs, the polling methods call lookAtWindows before they ask whether the user wants to stop.
 */
#include "windows/windowfrontend.h"

#include "base/options.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/linemode/interpreter.h"
#include "environment/menu/lists.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "platform/process.h"
#include "platform/signals.h"
#include "support/utilities/run.h"
#include "windows/graphics/screen.h"
#include "windows/interrupt.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/mainwindow.h"
#include "windows/printwindow.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QSocketNotifier>
#include <cstdlib>
#include <unistd.h>

namespace {

// SIGTERM and its like end the program as a closed window does: a running command is interrupted first.
void endOnSignals(MainWindow& window) {
  auto* wake = new QSocketNotifier(interruptDescriptor(), QSocketNotifier::Read, &window);
  QObject::connect(wake, &QSocketNotifier::activated, &window, [&window] {
    // The read empties the descriptor; the notifier would go on firing as long as there is
    // something to read.
    std::uint64_t count = 0;
    (void)!read(interruptDescriptor(), &count, sizeof count);
    if (!Work::going()) takeInterrupt(); // there is nothing to interrupt
    if (endingCode() == 0) return;
    // An open modal dialog is rejected first, so that it does not stand in the way of the closing
    // window.
    if (auto* box = qobject_cast<QDialog*>(QApplication::activeModalWidget())) box->reject();
    window.close();
  });
}

// Returns only when the user has closed the box. Once the program is ending, no box appears.
void showBox(QWidget* owner, QMessageBox::Icon icon, const QString& caption, std::string_view text) {
  if (endingCode() != 0) return;
  if (!owner) owner = QApplication::activeWindow();
  QString lines = shown(trimEnd(text));
  const bool isHelp = icon == QMessageBox::Question;
  if (isHelp) lines.replace(' ', QChar::Nbsp); // its tables stay as they are
  QMessageBox box(icon, caption, lines, QMessageBox::Ok, owner);
  // This is the name Qt itself gives the label in the box. Should it not be found, the help text
  // merely keeps the ordinary font.
  if (auto* label = box.findChild<QLabel*>("qt_msgbox_label"); label && isHelp) label->setFont(fixedFont());
  // Otherwise Qt could take a text with "<" in it for markup.
  box.setTextFormat(Qt::PlainText);
  box.setWindowModality(Qt::ApplicationModal);
  if (!GlCbkRunning()) waitingForUser(); // what a command has half done is not saved
  box.exec();
}

} // namespace

WindowFrontEnd::WindowFrontEnd() = default;
WindowFrontEnd::~WindowFrontEnd() = default;

// ---- the main window

void WindowFrontEnd::WiStart(std::string_view, std::string_view) {
  measureUnits();
  main_ = std::make_unique<MainWindow>();
  // Both items stand for the same window, and either may be missing from the tree.
  for (GlItem* item : {GlTheTree().root.get(), GlTheTree().mainWindow})
    if (item) setWidget(*item, main_.get());
  main_->showTitle();
  main_->showMenuBar();
  // Comes after main_ is set, as WiPrintWinCreate makes no window without it. The print window
  // stays hidden until WiPrintWinRaise.
  WiPrintWinCreate(GlTheIdentity().mainTitle);
  setGraphPlace([this](GraphWidget* graph) { main_->dock(graph); }, main_.get());
}

// The application starts first, and if that fails the process ends with exitFailed. The command
// file comes next, and a forced exit is requested only after it has been submitted.
void runStartCommands(MainWindow& window) {
  if (GlStartApplication() != GlCbkDone) GlExit(exitFailed);
  GlFillUsedFlagLists();
  if (const std::optional<std::string> file = ArgGetText("COMMAND-FILE"); file && !StrIsBlank(*file)) {
    const GlScriptLine fromStart("/COMMAND-FILE", 0);
    window.submit("@" + StrQuote(*file), true);
  }
  if (ArgGetText("FORCED-EXIT") != "ON") return;
  GlTtyNoMoreCommands();
  GlExitRequest();
}

void WindowFrontEnd::WiMainLoop() {
  // The window is visible and listens for signals before the start commands run, so they can be
  // interrupted. Menus and layout are brought up to date afterwards, as those commands may have
  // changed what they show.
  main_->show();
  endOnSignals(*main_);
  askForFiles(*main_);
  runStartCommands(*main_);
  main_->showMenuBar();
  main_->makeRoomForMenus();
  main_->layOut();
  QApplication::exec();
}

void WindowFrontEnd::WiSetMainTitle() {
  if (main_) main_->showTitle();
}

void WindowFrontEnd::WiLayoutCmdArea() {
  if (main_) main_->layOut();
}

void WindowFrontEnd::WiSubmitCommand(std::string_view text, bool echo) {
  if (echo)
    main_->enter(text);
  else
    main_->submit(text, true);
}

GlFontMetrics WindowFrontEnd::fontMetrics() const { return {units().row, units().column, units().textRatio}; }

// ---- messages

bool WindowFrontEnd::WiMessageBox(GlOwner owner, int channel, std::string_view text) {
  if (!main_) return false;
  main_->echo(text);
  if (!owner.box) return true;
  QWidget* window = owner.window ? owner.window->widget.data() : nullptr;
  // A message about an input field is shown at the field instead of in a box. Help is excepted and
  // gets a box.
  if (qobject_cast<QLineEdit*>(window) && channel != channelHelp) {
    sayAbout(*window, shown(text));
    return true;
  }
  switch (channel) {
  case 100: showBox(window, QMessageBox::Information, {}, text); break;
  case 101: showBox(window, QMessageBox::Warning, {}, text); break;
  case 102: showBox(window, QMessageBox::Critical, {}, text); break;
  case 110: showBox(window, QMessageBox::Question, {}, text); break;
  default: break;
  }
  return true;
}

void WindowFrontEnd::WIMSGB(int channel, std::string_view text) {
  FrontEnd::WIMSGB(channel, text); // fatal errors: whoever started the program sees them, too
  if (endingCode() != 0 || UTBTCH() || ArgGetText("FORCED-EXIT") == "ON") return; // nobody closes a box
  switch (channel) {
  case 100: showBox(nullptr, QMessageBox::Information, "Information", text); break;
  case 101: showBox(nullptr, QMessageBox::Warning, "Warning", text); break;
  case 102:
    QApplication::beep();
    showBox(nullptr, QMessageBox::Critical, "Error", text);
    break;
  case 110: showBox(nullptr, QMessageBox::Question, "Help", text); break;
  default: showBox(nullptr, QMessageBox::Critical, {}, text); break;
  }
}

// ---- printed tables

bool WindowFrontEnd::WiPrintWinCreate(std::string_view title) {
  // An existing window only gets the new title and keeps its text.
  if (print_)
    print_->setProgramTitle(shown(title));
  else if (main_)
    print_ = std::make_unique<PrintWindow>(shown(title));
  return print_ != nullptr;
}

bool WindowFrontEnd::WiPrintWinAppend(std::string_view text) {
  if (!print_) return false;
  // The windows come first, so that a click on Stop counts for this very line. After a stop the
  // line is dropped, yet the result is true because the window exists.
  lookAtWindows();
  if (!printingStopped()) print_->add(text);
  return true;
}

void WindowFrontEnd::WiPrintWinRaise() {
  if (!print_) return;
  print_->bringUp();
  main_->printed();
}

int WindowFrontEnd::WiPollStop() {
  lookAtWindows();
  // A stop comes before the rest: 2 after a stop, otherwise 1 with a print window and 0 without.
  return printingStopped() ? 2 : print_ ? 1 : 0;
}

void WindowFrontEnd::WiPrintSetup() { choosePrinter(main_.get()); }

// ---- dialogs, long commands

void WindowFrontEnd::WiDialogOpen(GlItem& dialog) { openDialog(dialog); }
void WindowFrontEnd::WiDialogWait(GlItem& dialog, bool waits) { waitForLineMode(dialog, waits); }
void WindowFrontEnd::WiInterruptText(std::string_view text) { offerInterrupt(text); }
void WindowFrontEnd::WiInterruptHide() { withdrawInterrupt(); }

bool WindowFrontEnd::WiInterruptPoll() {
  lookAtWindows();
  // An interrupt is turned into an abort here, and takeAbort then reports it together with one
  // requested elsewhere.
  if (takeInterrupt()) abortWork();
  return takeAbort();
}

// Qt keeps these cursors on a stack, so each call needs its own WiArrowCursor.
void WindowFrontEnd::WiWaitCursor() { QApplication::setOverrideCursor(Qt::WaitCursor); }
void WindowFrontEnd::WiArrowCursor() { QApplication::restoreOverrideCursor(); }

// ---- items

void WindowFrontEnd::WinCreate(GlItem& item) {
  const ControlKind& kind = controlKind(item.type);
  // A type without a create function gets no widget; the methods below likewise skip functions
  // that a type does not have.
  if (!kind.create) return;
  placeBelowOthers(item);
  kind.create(item);
}

void WindowFrontEnd::WinUpdate(GlItem& item) {
  // The menu bar is updated as a whole by the main window, not through the table.
  if (&item == GlTheTree().menuBar) {
    if (main_) main_->showMenuBar();
  } else if (const ControlKind& kind = controlKind(item.type); kind.update) {
    kind.update(item);
  }
}

void WindowFrontEnd::WinHide(GlItem& item) {
  if (const ControlKind& kind = controlKind(item.type); kind.hide) kind.hide(item);
}

void WindowFrontEnd::WinRead(GlItem& item) {
  if (const ControlKind& kind = controlKind(item.type); item.control && kind.read) kind.read(item);
}

void WindowFrontEnd::WinShow(GlItem& item) {
  if (const ControlKind& kind = controlKind(item.type); item.control && kind.show) kind.show(item);
}

void WindowFrontEnd::WinRefill(GlItem& item) {
  // Such a list is passed on to the items that use it, and only to those whose widget is visible.
  if (item.type == GlItemType::DefineList) { // its values are those of the open dialogs' lists
    for (GlItem* user : item.as<DefineListPart>().users)
      if (const QWidget* widget = widgetOf(*user); widget && widget->isVisible()) WinRefill(*user);
    return;
  }
  if (!GlDialogIsOpen(item)) return; // line mode fills the dialog, which shows what it had
  if (const ControlKind& kind = controlKind(item.type); item.control && kind.refill) kind.refill(item);
}
