// windowrun.h
//
// The whole program in its window, on a screen that nobody sees, driven as a user does it:
//
//     TempDir dir;
//     const WindowRun run = runInWindow({"/NAME=HULL", "/STATUS=NEW"}, [](WindowUser& user) {
//       user.type("PRINT WAVE-SPECTRUM JS1");
//       user.note(user.printed());
//       user.choose("File", "Exit");
//     });
//     EXPECT_EQ(run.code, 1);
//     EXPECT_TRUE(contains(run.notes, "JS1"));
//
// The program runs in a process of its own, since it ends that process. What the user sees there comes back as notes.
// A user who does not leave is killed after two minutes.

#pragma once

#include "environment/items/item.h"
#include "windows/windowfrontend.h"

#include <QWidget>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class WindowUser {
public:
  explicit WindowUser(WindowFrontEnd& front) : front_(front) {}

  void type(std::string_view line);                                // into the command line, with Return
  void click(std::string_view label);                              // a button of the window in front
  void choose(std::string_view menu, std::string_view entry = {}); // "Matrix/Added Mass" of "Print"
  bool isGrey(std::string_view menu, std::string_view entry);
  // In the dialog in front, by the label of the item: types into a field ("\n" is Return), chooses an entry of a menu,
  // selects lines of a list (and no others).
  void fill(std::string_view label, std::string_view text);
  void press(std::string_view keys); // where the keyboard is in the dialog in front
  void pick(std::string_view label, std::string_view entry);
  void select(std::string_view label, const std::vector<std::string>& lines);
  std::string shown(std::string_view label);  // what the field or the list holds; lines end with "\n"
  std::string chosen(std::string_view label); // the selected lines of a list
  void leave();                               // the dialog in front, by the button of its frame
  // All that the dialog in front shows: "Name=COS2 Power=2 ...". What it would store instead follows after "!".
  std::string contents();
  // In each list of which one line is chosen: the last one.
  void chooseLast();
  std::string dialog(); // its title; empty when none is open
  std::string note();   // at the dialog's bottom; empty when there is none
  // What cannot be read in the dialog in front: "misplaced: ..." when a text is cut off or covered, or when a screen
  // reader finds no name.
  std::string misplaced();
  // The ways to all entries that can be chosen now: "Print/Matrix/Added Mass".
  std::vector<std::string> entries();
  // All that can be chosen in the dialog in front, each with the choices that lead there: JONSWAP, Single, Hs Tz.
  using Choices = std::vector<const GlItem*>;
  std::vector<Choices> choices();
  void take(const Choices& choices);
  void giveNewNames(); // where the dialog in front wants a name that nothing has yet
  // Takes what the dialog in front offers: in each list everything, or the first line; in each empty table a row of
  // ones. Then presses OK (or Apply), and types a five wherever a field is said to be empty. Answers what the
  // dialog says against it. It is closed in the end.
  std::string accept();
  // Does this as soon as a box or a modal dialog is shown: it waits for its answer.
  void whenAsked(std::function<void(QWidget& box)> action);

  std::string printed(); // in the print window
  std::string output();  // in the output pane
  void note(std::string_view text);

  WindowFrontEnd& front() { return front_; }

private:
  WindowFrontEnd& front_;
  int names_ = 0;
};

struct WindowRun {
  int code = 0;      // exit code; 128 + the signal when one ended it
  std::string notes; // each with a line end
};

// atStart: done before the program asks for its files.
WindowRun runInWindow(const std::vector<std::string>& options, const std::function<void(WindowUser&)>& actions,
                      const std::function<void(WindowUser&)>& atStart = {});
