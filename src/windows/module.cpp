// module.cpp
//
// The window's module, quarnelo-window.so, as the program opens it.

#include "windows/windowfrontend.h"

#include <QApplication>
#include <cstdlib>
#include <xcb/xcb.h>

namespace {

// Qt ends the process when no display answers, so it is asked here first.
bool hasDisplay() {
  if (const char* platform = std::getenv("QT_QPA_PLATFORM"); platform && *platform) return true;
  xcb_connection_t* connection = xcb_connect(nullptr, nullptr);
  const bool answers = xcb_connection_has_error(connection) == 0;
  xcb_disconnect(connection);
  return answers;
}

} // namespace

// The front end with a main window; null where no display can show it.
extern "C" FrontEnd* openMainWindow() {
  if (!hasDisplay()) return nullptr;
  static int count = 1;
  static char name[] = "quarnelo";
  static char* words[] = {name, nullptr};
  // Both live until the process ends: stopping goes through exit, from wherever the program is.
  new QApplication(count, words);
  QApplication::setQuitOnLastWindowClosed(false);
  return new WindowFrontEnd;
}
