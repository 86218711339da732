// module.cpp
//
// The window's module, quarnelo-window.so, as the program opens it: for its main window, for a graph on the screen in
// line mode, and for a printer.

#include "environment/callbacks.h"
#include "platform/process.h"
#include "platform/system.h"
#include "support/utilities/run.h"
#include "windows/graphics/printer.h"
#include "windows/graphics/screen.h"
#include "windows/windowfrontend.h"

#include <QApplication>
#include <QEventLoop>
#include <QSocketNotifier>
#include <algorithm>
#include <unistd.h>
#include <xcb/xcb.h>

namespace {

// Qt ends the process when no display answers, so it is asked here first.
bool xAnswers() {
  xcb_connection_t* connection = xcb_connect(nullptr, nullptr);
  const bool answers = xcb_connection_has_error(connection) == 0;
  xcb_disconnect(connection);
  return answers;
}

// At the place where its clients look for it: a name that is set but empty is none, and leads nowhere.
bool waylandAnswers() {
  std::string path = environmentVariable("WAYLAND_DISPLAY").value_or("wayland-0");
  if (!path.starts_with('/')) path = environmentVariable("XDG_RUNTIME_DIR").value_or("") + "/" + path;
  return path.starts_with('/') && somebodyListensAt(path);
}

// QT_QPA_PLATFORM lists platforms, "wayland;xcb:option", of which Qt takes the first one that works.
bool findDisplay() {
  const QString platforms = qEnvironmentVariable("QT_QPA_PLATFORM");
  if (platforms.isEmpty()) return xAnswers();
  return std::ranges::any_of(platforms.split(';', Qt::SkipEmptyParts), [](const QString& platform) {
    const QString name = platform.section(':', 0, 0, QString::SectionSkipEmpty).toLower();
    if (name == "xcb") return xAnswers();
    return name.startsWith("wayland") ? waylandAnswers() : !name.isEmpty(); // others draw without a display
  });
}

// Asked before a printer makes Qt work without one.
bool hasDisplay() {
  static const bool isThere = findDisplay();
  return isThere;
}

// A display that goes away ends the process from within Qt, wherever the program is. Destroyed before the stop steps run
// (run.h), this has them save what the user made, without what a command has half done.
struct BeforeStop {
  ~BeforeStop() {
    forgetScreen();
    // What still waits to be deleted stays: newer Qt would delete it after all that it stands on.
    QCoreApplication::removePostedEvents(nullptr, QEvent::DeferredDelete);
    if (GlCbkRunning()) noteInternalError();
  }
};

// It lives until the process ends: stopping goes through exit, from wherever the program is.
void startQt() {
  // Qt would take Wayland where it can, but there no window comes to the front or chooses its place.
  static char name[] = "quarnelo", option[] = "-platform", platforms[] = "xcb;wayland";
  static char* words[] = {name, option, platforms, nullptr};
  static int count = qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM") ? 3 : 1;
  new QApplication(count, words);
  QApplication::setQuitOnLastWindowClosed(false);
  thread_local const BeforeStop beforeStop;
}

// Line mode waits for typed lines: its windows live on meanwhile.
void waitWithWindows() {
  QEventLoop loop;
  const QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
  const QSocketNotifier interrupt(interruptDescriptor(), QSocketNotifier::Read);
  QObject::connect(&input, &QSocketNotifier::activated, &loop, &QEventLoop::quit);
  QObject::connect(&interrupt, &QSocketNotifier::activated, &loop, [&loop] {
    std::uint64_t count = 0;
    (void)!read(interruptDescriptor(), &count, sizeof count);
    loop.quit();
  });
  loop.exec();
}

} // namespace

// The front end with a main window; null where no display can show it.
extern "C" FrontEnd* openMainWindow() {
  if (!hasDisplay()) return nullptr;
  startQt();
  return new WindowFrontEnd;
}

// The driver of graphs on the screen; null where there is none.
extern "C" Driver* makeScreenDriver() {
  if (!hasDisplay()) return nullptr;
  if (!qApp) {
    startQt();
    setInputWait(waitWithWindows);
  }
  return new ScreenDriver;
}

// The driver of the printer, which needs no display.
extern "C" Driver* makePrinterDriver() {
  if (!qApp) {
    if (!hasDisplay()) setenv("QT_QPA_PLATFORM", "offscreen", 1);
    startQt();
  }
  return new PrinterDriver;
}
