/*
 * Answers for a program without a window, and holds the front end in use, which is never null.
 */
#include "platform/frontend.h"

#include "platform/process.h"

void FrontEnd::WiStart(std::string_view, std::string_view) {}
void FrontEnd::WiSubmitCommand(std::string_view, bool) {}
bool FrontEnd::WiMessageBox(GlOwner, int, std::string_view) { return false; }

void FrontEnd::WIMSGB(int, std::string_view text) {
  while (!text.empty() && (text.back() == ' ' || text.back() == '\n' || text.back() == '\0')) text.remove_suffix(1);
  writeStandardError(std::string(text) + "\n");
}

bool FrontEnd::WiPrintWinCreate(std::string_view) { return false; }
bool FrontEnd::WiPrintWinAppend(std::string_view) { return false; }
void FrontEnd::WiInterruptText(std::string_view) {}
// Ctrl-C is reported once, but after a signal that asks for the end takeInterrupt() stays true.
bool FrontEnd::WiInterruptPoll() { return takeInterrupt(); }

namespace {

FrontEnd noWindow;
FrontEnd* installed = &noWindow;
FrontEnd* (*offered)() = nullptr;

} // namespace

FrontEnd& frontEnd() { return *installed; }

void setFrontEnd(FrontEnd* other) { installed = other ? other : &noWindow; }

void offerWindow(FrontEnd* (*open)()) { offered = open; }

bool openWindow() {
  // When nothing is offered or the routine answers null, the front end installed before stays.
  FrontEnd* window = offered ? offered() : nullptr;
  if (window) setFrontEnd(window);
  return window != nullptr;
}
