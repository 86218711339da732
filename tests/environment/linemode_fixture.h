// linemode_fixture.h
//
// Typed lines, the callbacks that they reach, and what is shown.
//
//     read(menu);
//     callback("PCPRIF", [](GlActionText) { return GlCbkDone; });
//     EXPECT_EQ(type("PRI SH-T"), "Count? /3/");
//     EXPECT_EQ(calls, (StrList{"Pri+STS+Upd"}));

#pragma once

#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/journal.h"
#include "environment/menu_fixture.h"
#include "environment/startup.h"
#include "platform/frontend.h"
#include "tools/session.h"
#include "tools/tempdir.h"

class LineModeTest : public MenuTest {
protected:
  LineModeTest() {
    resetLineMode();
    setFrontEnd(&screen);
    GlSetWindowMode(true); // an input error does not end the program
    GlCbkRegisterBuiltin();
    GlSetCurState("None");
  }
  ~LineModeTest() override {
    resetLineMode();
    setFrontEnd(nullptr);
    GlSetWindowMode(false);
  }

  void start(std::string_view menu) {
    read(menu);
    GlCmdStackReset(GlTheTree().menuBar);
  }

  void callback(const std::string& name, GlCallback routine) {
    AIRGCB(name, GlCallback([this, routine](GlActionText text) {
             calls.emplace_back(text);
             return routine(text);
           }));
  }

  std::string type(std::string_view line) {
    screen.text.clear();
    return GlTtyCommand(line);
  }
  const std::string& shown() const { return screen.text; }

  // Logs a dialog of the menu "Set" as if it had been accepted in a window.
  static void logAccepted(GlItem& dialog) {
    GlLogAdd("#", GlTtyTokenKind::insert);
    GlLogLabel(item("Set"));
    GlLogLabel(*dialog.parent);
    EXPECT_TRUE(GlLogDialogCommand(dialog, &item("  OK  ", &dialog)));
    GlJnlFlush(false, true);
  }

  StrList calls;

private:
  struct Screen : FrontEnd {
    std::string text;
    bool WiMessageBox(GlOwner, int, std::string_view shownText) override {
      text += shownText;
      return true;
    }
  };
  Screen screen;

  static void resetLineMode() {
    GlCbkReset();
    GlTtyReset();
    GlInputFilesReset();
    GlJnlReset();
  }
};
