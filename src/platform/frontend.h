// frontend.h
//
// The window side of the program, as everything below it sees it.
//
// Callers write frontEnd().WiWaitCursor() and do not care whether there is a window. What stands here is the front
// end of a program without one: it shows nothing, and answers so that the caller uses the standard streams. The main
// window derives from FrontEnd, overrides what it can show, and installs itself with setFrontEnd at start.

#pragma once

#include <string_view>

struct GlItem;   // an item of the menu and dialog tree (environment/menu)
struct GlWindow; // a window or control; only the front end knows what it is

// To whom a message belongs. Nobody: it is only written. The program: a message box of its own. A window: a message
// box in front of it.
struct GlOwner {
  bool box = false;
  GlWindow* window = nullptr;
};
inline constexpr GlOwner ownerNone{};
inline constexpr GlOwner ownerProgram{true, nullptr};

// Size of the dialog font in pixels, and the height of a tool-bar row relative to it.
struct GlFontMetrics {
  int height = 21;
  int width = 7;
  double toolbarRow = 0.6;
};

class FrontEnd {
public:
  virtual ~FrontEnd() = default;

  // Main window
  virtual void WiStart(std::string_view title, std::string_view commandLine);
  virtual void WiMainLoop() {}
  virtual void WiSetMainTitle() {}
  virtual void WiLayoutCmdArea() {}
  virtual void WiSubmitCommand(std::string_view text, bool echo);
  virtual GlFontMetrics fontMetrics() const { return {}; }

  // Messages. WiMessageBox answers false when there is no window to show the text: the caller then writes it to the
  // channel's stream. WIMSGB is for what must be seen before or beside the output channels (fatal start-up errors):
  // it always shows the text, here on standard error. Channels: 100 information, 101 warning, 102 error, 110
  // question.
  virtual bool WiMessageBox(GlOwner owner, int channel, std::string_view text);
  virtual void WIMSGB(int channel, std::string_view text);

  // Print text window. WiPrintWinCreate answers whether the window exists afterwards; WiPrintWinAppend whether there
  // was one to take the line; WiPollStop 2 when its Stop button was clicked, 1 when it exists, 0 when there is none.
  virtual bool WiPrintWinCreate(std::string_view title);
  virtual bool WiPrintWinAppend(std::string_view text);
  virtual void WiPrintWinRaise() {}
  virtual int WiPollStop() { return 0; }
  virtual void WiPrintSetup() {}

  // Dialogs, interrupt dialog and cursors. WiInterruptPoll is true once for each interrupt; here that is Ctrl-C.
  virtual void WiDialogOpen(GlItem&) {}
  virtual void WiDialogWait(GlItem&, bool) {} // line mode fills the open dialog, or has left it
  virtual void WiInterruptText(std::string_view text);
  virtual void WiInterruptHide() {}
  virtual bool WiInterruptPoll();
  virtual void WiWaitCursor() {}
  virtual void WiArrowCursor() {}

  // The control of an item: made, shown or greyed by its conditions, hidden; its value taken into the item, the
  // item's value shown in it, its list of choices filled again. Each looks at the item's kind itself.
  virtual void WinCreate(GlItem&) {}
  virtual void WinUpdate(GlItem&) {}
  virtual void WinHide(GlItem&) {}
  virtual void WinRead(GlItem&) {}
  virtual void WinShow(GlItem&) {}
  virtual void WinRefill(GlItem&) {}
};

// The front end in use; the one without a window until another is installed.
FrontEnd& frontEnd();

// Installs a front end, which the caller keeps alive; none brings back the one without a window.
void setFrontEnd(FrontEnd* other);

// The window costs time to load, and machines without a display need not have what it stands on. So it is opened only
// when it is wanted: main() offers the routine that does it, and openWindow calls it and installs what it answers.
// False when no routine was offered, or when it answers nothing: no display can show a window.
void offerWindow(FrontEnd* (*open)());
bool openWindow();

// The pointer shows that the program is at work, for as long as the object lives.
class WaitCursor {
public:
  WaitCursor() { frontEnd().WiWaitCursor(); }
  ~WaitCursor() { frontEnd().WiArrowCursor(); }
  WaitCursor(const WaitCursor&) = delete;
  WaitCursor& operator=(const WaitCursor&) = delete;
};
