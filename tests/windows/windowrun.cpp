#include "windows/windowrun.h"

#include "application/registration.h"
#include "environment/base/callbyname.h"
#include "environment/base/options.h"
#include "environment/startup.h"
#include "platform/process.h"
#include "support/utilities/run.h"
#include "tools/tempdir.h"
#include "windows/mainwindow.h"
#include "windows/printwindow.h"
#include "windows/textpane.h"

#include <QAbstractButton>
#include <QAction>
#include <QApplication>
#include <QElapsedTimer>
#include <QMenu>
#include <QMenuBar>
#include <QTimer>
#include <csignal>
#include <fstream>
#include <sys/wait.h>
#include <unistd.h>

// Qt's font and desktop libraries keep some memory to the end.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus\nleak:libQt6\n"; }

namespace {

constexpr char notesFile[] = "notes-of-the-user";

QString plain(QString label) { return label.remove('&').remove("...").trimmed(); }

// Menus fill when they open.
QAction* entryOf(MainWindow& window, std::string_view menu, std::string_view entry) {
  for (QAction* top : window.menuBar()->actions()) {
    if (plain(top->text()).toStdString() != menu || !top->menu()) continue;
    emit top->menu()->aboutToShow();
    for (QAction* action : top->menu()->actions())
      if (plain(action->text()).toStdString() == entry) return action;
  }
  return nullptr;
}

QElapsedTimer started() {
  QElapsedTimer timer;
  timer.start();
  return timer;
}

void waitForAnswer(const std::function<void(QWidget&)>& action) {
  if (QWidget* box = QApplication::activeModalWidget())
    action(*box);
  else
    QTimer::singleShot(10, [action] { waitForAnswer(action); });
}

[[noreturn]] void runProgram(const std::vector<std::string>& options, const std::function<void(WindowUser&)>& actions,
                             const std::function<void(WindowUser&)>& atStart) {
  setenv("QT_QPA_PLATFORM", "offscreen", 1);
  alarm(20);
  static int count = 1;
  static char name[] = "quarnelo";
  static char* words[] = {name, nullptr};
  new QApplication(count, words);
  static WindowFrontEnd front;
  static WindowUser user(front);

  connectStop();
  offerWindow([]() -> FrontEnd* { return &front; });
  RSREGI();
  std::vector<std::string> line{"quarnelo"};
  line.insert(line.end(), options.begin(), options.end());
  GlStartRecord start;
  start.title = GETVRS("VERSION_0", 'P');
  ArgFromStart(line, start.title);
  start.commandLine = ArgCommandLine();
  GlInit(start);
  if (atStart) atStart(user);
  // Runs in the first round of the event loop: after the start, when nothing asks for files.
  static std::function<void()> begin;
  begin = [actions] {
    if (QApplication::activeModalWidget())
      QTimer::singleShot(10, begin);
    else
      actions(user);
  };
  QTimer::singleShot(0, begin);
  GlStart();
}

} // namespace

void WindowUser::type(std::string_view line) {
  auto& window = front_.mainWindow();
  window.enter(line);
}

void WindowUser::click(std::string_view label) {
  QWidget* window = QApplication::activeModalWidget();
  for (QWidget* top : QApplication::topLevelWidgets()) {
    if (window ? top != window : !top->isVisible()) continue;
    for (QAbstractButton* button : top->findChildren<QAbstractButton*>()) {
      if (plain(button->text()).toStdString() != label && button->toolTip().toStdString() != label) continue;
      if (!button->isVisibleTo(top)) continue;
      // A file dialog knows its folder only after a moment.
      for (QElapsedTimer time = started(); !button->isEnabled() && time.elapsed() < 5000;)
        QApplication::processEvents();
      button->click();
      return;
    }
  }
  std::string found;
  for (QWidget* top : QApplication::topLevelWidgets())
    for (QAbstractButton* button : top->findChildren<QAbstractButton*>())
      if (button->isVisible()) found += " '" + plain(button->text()).toStdString() + "'";
  note("no button " + std::string(label) + " among" + found);
}

void WindowUser::choose(std::string_view menu, std::string_view entry) {
  QAction* action = entryOf(front_.mainWindow(), menu, entry);
  if (!action)
    note("no entry " + std::string(entry));
  else
    action->trigger();
  QApplication::processEvents();
}

bool WindowUser::isGrey(std::string_view menu, std::string_view entry) {
  const QAction* action = entryOf(front_.mainWindow(), menu, entry);
  return action && !action->isEnabled();
}

void WindowUser::whenAsked(std::function<void(QWidget&)> action) { waitForAnswer(std::move(action)); }

std::string WindowUser::printed() { return front_.printWindow().findChild<TextPane*>()->text().toStdString(); }
std::string WindowUser::output() { return front_.mainWindow().findChild<TextPane*>()->text().toStdString(); }

void WindowUser::note(std::string_view text) { std::ofstream(notesFile, std::ios::app) << text << '\n'; }

WindowRun runInWindow(const std::vector<std::string>& options, const std::function<void(WindowUser&)>& actions,
                      const std::function<void(WindowUser&)>& atStart) {
  const pid_t child = fork();
  if (child == 0) runProgram(options, actions, atStart);
  int status = 0;
  waitpid(child, &status, 0);
  WindowRun run;
  run.code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
  run.notes = readFile(notesFile);
  return run;
}
