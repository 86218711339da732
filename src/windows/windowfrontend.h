// windowfrontend.h
//
// The front end with a main window: what platform/frontend.h promises, shown with Qt.

#pragma once

#include "platform/frontend.h"

#include <memory>

// The names are enough here because the members below are smart pointers. A source file that
// creates, deletes or uses the windows needs their full definitions.
class MainWindow;
class PrintWindow;

class WindowFrontEnd : public FrontEnd {
public:
  WindowFrontEnd();
  // Has to be defined where MainWindow and PrintWindow are complete types, since std::unique_ptr
  // cannot delete an incomplete one. Defaulting it in this header would fail to compile.
  ~WindowFrontEnd() override;

  void WiStart(std::string_view title, std::string_view commandLine) override;
  void WiMainLoop() override;
  void WiSetMainTitle() override;
  void WiLayoutCmdArea() override;
  void WiSubmitCommand(std::string_view text, bool echo) override;
  GlFontMetrics fontMetrics() const override;

  bool WiMessageBox(GlOwner owner, int channel, std::string_view text) override;
  void WIMSGB(int channel, std::string_view text) override;

  bool WiPrintWinCreate(std::string_view title) override;
  bool WiPrintWinAppend(std::string_view text) override;
  void WiPrintWinRaise() override;
  int WiPollStop() override;
  void WiPrintSetup() override;

  void WiDialogOpen(GlItem& dialog) override;
  void WiDialogWait(GlItem& dialog, bool waits) override;
  void WiInterruptText(std::string_view text) override;
  void WiInterruptHide() override;
  bool WiInterruptPoll() override;
  void WiWaitCursor() override;
  void WiArrowCursor() override;

  void WinCreate(GlItem& item) override;
  void WinUpdate(GlItem& item) override;
  void WinHide(GlItem& item) override;
  void WinRead(GlItem& item) override;
  void WinShow(GlItem& item) override;
  void WinRefill(GlItem& item) override;

  // For tests.
  MainWindow& mainWindow() { return *main_; }
  // Dereferences the pointer without a check, as mainWindow() does, so the window must exist by
  // then. The reference lasts no longer than the window it refers to.
  PrintWindow& printWindow() { return *print_; }

private:
  // Members are destroyed in reverse order: left to themselves, print_ goes first and the main
  // window after it.
  std::unique_ptr<MainWindow> main_;
  std::unique_ptr<PrintWindow> print_;
};

// The commands that the options ask for at start.
void runStartCommands(MainWindow& window);
