// The program in its window: started, typed into, clicked, and left.

#include "windows/mainwindow.h"
#include "base/output.h"
#include "environment/linemode/interpreter.h"
#include "platform/blockfile.h"
#include "platform/process.h"
#include "tools/fulldisc.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/textpane.h"
#include "windows/windowrun.h"
#include "windows/work.h"

#include <QApplication>
#include <QClipboard>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QMouseEvent>
#include <QPushButton>
#include <QTest>
#include <QTimer>
#include <QToolButton>
#include <csignal>
#include <cstdlib>
#include <gtest/gtest.h>
#include <optional>

namespace {

// Options shared by the tests that start with a fresh model. HULL.MOD and HULL.JNL stay in the
// test's directory after the run, so a later line mode run or journalCommands() can show what the
// window saved.
const std::vector<std::string> newHull{"/NAME=HULL", "/STATUS=NEW"};
// Has no line end: typing needs none, while text for standard input or a command file gets "\n"
// added. The 4 and 8 come back in the printed table as 4.000E+00 and 8.000, which the tests look
// for.
constexpr char spectrum[] = "CREATE WAVE-SPECTRUM JS1 'test' JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09";

// Lets a for loop declare a timer that already runs; elapsed() on a QElapsedTimer that was not
// started is undefined.
QElapsedTimer startedNow() {
  QElapsedTimer timer;
  timer.start();
  return timer;
}

// The search goes through the children at every depth and also finds a hidden field, so this works
// while command input is switched off. The result is not checked for null: the central widget must
// hold a line edit.
QLineEdit& commandLine(WindowUser& user) {
  return *user.front().mainWindow().centralWidget()->findChild<QLineEdit*>();
}

// Only queues a press and a release for each character; nothing arrives until events are
// processed, so the widget must live until then. "\r" becomes the Return key and enters the line,
// so "a\rb" enters a and leaves b standing. The other characters have no key code, just their
// text.
void postKeys(QWidget& widget, const std::string& text) {
  for (const char c : text)
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease})
      QApplication::postEvent(&widget,
                              new QKeyEvent(type, c == '\r' ? Qt::Key_Return : 0, Qt::NoModifier, QString(c)));
}

} // namespace

// Compares the window with line mode: the same accepted commands must give the same journal,
// although a refused command and ".." were typed in between.
TEST(MainWindow, RunsTypedCommandsAndKeepsTheirJournal) {
  TempDir dir;
  const std::string print = "PRINT WAVE-SPECTRUM JS1";
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.type(spectrum);
    user.type("PRINT WAVE-SPECTRUM NONE"); // refused: the program goes on
    user.type("..");
    user.type(print);
    // Notes are how the user function reports: they are collected as lines in run.notes and
    // checked when the run is over.
    user.note(user.printed());
    user.note(user.output());
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.code, 1); // as when line mode is left with EXIT
  EXPECT_TRUE(contains(run.notes, "JS1      4.000E+00   8.000")) << run.notes;
  EXPECT_TRUE(contains(run.notes, print));

  // Another model name keeps this journal beside that of the window.
  runProgram({"-L", "/NAME=LINE", "/STATUS=NEW"}, std::string(spectrum) + "\n" + print + "\nEXIT\n");
  EXPECT_EQ(journalCommands("HULL.JNL"), journalCommands("LINE.JNL"));
  // Two empty journals would be equal, too.
  EXPECT_NE(journalCommands("HULL.JNL"), "");

  // The window left a model that opens again.
  const Session again = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, print + "\nEXIT\n");
  EXPECT_TRUE(contains(again.out, "JS1")) << again.out;
}

// The run is killed while a message box is open. Nothing can be saved after that, so what the next
// session finds was on the disc before the box began to wait.
TEST(MainWindow, SavesBeforeABoxWaits) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    // Lives to the end of the function, so the box opens while work is still going on.
    const Work work;
    for (const char* command : {"DEFINE FREQUENCY-RANGE 0.2 2", spectrum}) (void)GlTtyCommand(command);
    // Set before the output that opens the box, because that call waits for the answer. SIGKILL
    // cannot be caught and runs no exit handlers.
    user.whenAsked([](QWidget&) { std::raise(SIGKILL); });
    GlOutput(channelWarning, "Look at this.", ownerProgram);
  });
  // The shell's way to report a signal: 128 + 9 = 137. That the test goes on to this line shows
  // that the user function runs in a process of its own.
  EXPECT_EQ(run.code, 128 + SIGKILL);
  const Session next = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM JS1\nEXIT\n");
  EXPECT_TRUE(contains(next.out, "JS1      4.000E+00")) << next.out;
}

// There is time to make room on the disc.
TEST(MainWindow, TheExitWaitsOnceWhenTheWorkCannotBeSaved) {
  // The two rounds differ in one step: whether the disc gets room between the first and the second
  // attempt to leave.
  for (const bool makesRoom : {true, false}) {
    TempDir dir;
    const WindowRun run = runInWindow(newHull, [makesRoom](WindowUser& user) {
      // An optional, so that the disc can be freed in the middle of the function; otherwise it
      // stays full until the function ends.
      std::optional<FullDisc> full(4096);
      user.type(spectrum);
      user.whenAsked([&user](QWidget& box) {
        // The cast to a reference throws if something other than a message box asks.
        user.note(dynamic_cast<QMessageBox&>(box).text().toStdString());
        box.close();
      });
      // The first attempt meets the full disc, and the box is closed. The window must still be
      // there afterwards, for the second attempt below needs it.
      user.choose("File", "Exit");
      if (makesRoom) full.reset();
      user.front().mainWindow().close();
    });
    // The second attempt ends the program either way: with 1 as after a normal exit when there was
    // room, with 2 when the work was lost.
    EXPECT_EQ(run.code, makesRoom ? 1 : 2);
    EXPECT_TRUE(contains(run.notes, "The work cannot be saved")) << run.notes;
    const Session next = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM JS1\nEXIT\n");
    // The spectrum must be found if there was room and must be absent if there was none, so the
    // second round also proves that the disc was really full.
    EXPECT_EQ(contains(next.out, "JS1      4.000E+00"), makesRoom) << next.out;
  }
}

// Qt ends the process when the display goes away.
TEST(MainWindow, KeepsWhatWasMadeWhenALibraryEndsTheProcess) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type(spectrum);
    // exit() runs the exit handlers and destroys static objects, but does not unwind the stack:
    // destructors of local objects here and in the callers do not run, so saving cannot depend on
    // them.
    std::exit(1);
  });
  // Not the 1 that was passed to exit(): an end that the program did not choose is reported as a
  // failure.
  EXPECT_EQ(run.code, 2);
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "Closed"));
  const Session next = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM JS1\nEXIT\n");
  EXPECT_TRUE(contains(next.out, "JS1      4.000E+00")) << next.out;
}

// Whatever ends the program: a command is saved when the window waits again.
TEST(MainWindow, KeepsWhatWasMadeWhenASignalComes) {
  // SIGKILL leaves no chance to react, so it shows what had been saved before; SIGTERM can be
  // caught.
  for (const int signalled : {SIGKILL, SIGTERM}) {
    TempDir dir;
    const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
      catchSignals();
      user.type(spectrum);
      // Gives the window a turn to wait again after the command, which is when the command is
      // saved. Without it SIGKILL could come first.
      QApplication::processEvents();
      raise(signalled);
      QElapsedTimer time;
      // A caught signal may be dealt with in the event loop, so the loop has to run on. The minute
      // is a bound for a signal that does not end the program.
      for (time.start(); time.elapsed() < 60000;) QApplication::processEvents(QEventLoop::WaitForMoreEvents);
    });
    // 137 for SIGKILL, 143 for SIGTERM.
    EXPECT_EQ(run.code, 128 + signalled);
    const Session next = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM JS1\nEXIT\n");
    EXPECT_EQ(next.code, 1) << next.err;
  }
}

TEST(MainWindow, AsksForTheFilesAndEndsWhenItIsClosed) {
  TempDir dir;
  // Without options the start dialog asks for the files. The second function prepares the answer
  // to it; the first one acts in the main window that opens afterwards.
  const WindowRun run = runInWindow(
      {}, [](WindowUser& user) { user.front().mainWindow().close(); },
      [](WindowUser& user) {
        user.whenAsked([&user](QWidget& box) {
          const QList<QLineEdit*> fields = box.findChildren<QLineEdit*>();
          // The second line edit of the dialog holds the model name, from which BOAT.MOD and
          // BOAT.JNL are made.
          fields[1]->setText("BOAT");
          user.click("New");
          user.click("OK");
        });
      });
  EXPECT_EQ(run.code, 1);
  EXPECT_TRUE(contains(readFile("BOAT.JNL"), "Closed"));
  EXPECT_FALSE(readFile("BOAT.MOD").empty());

  // Cancel ends with 0, unlike a closed main window, and must not create a model under the
  // proposed name QUARNELO.
  const WindowRun left = runInWindow(
      {}, [](WindowUser&) {}, [](WindowUser& user) { user.whenAsked([&user](QWidget&) { user.click("Cancel"); }); });
  EXPECT_EQ(left.code, 0);
  EXPECT_FALSE(std::filesystem::exists("QUARNELO.MOD"));
}

TEST(MainWindow, OpensAModelThatIsChosenByKeyboard) {
  TempDir dir;
  // BOW exists in this model alone, so seeing it in the window's print proves that the chosen file
  // was opened.
  runProgram({"-L", "/NAME=HULL", "/STATUS=NEW"}, "CREATE SPECIFIC-POINT BOW 'x' 1 2 3\nEXIT\n");
  const WindowRun run = runInWindow(
      {},
      [](WindowUser& user) {
        user.type("PRINT SPECIFIC-POINT *");
        user.note(user.printed());
        user.choose("File", "Exit");
      },
      [](WindowUser& user) {
        user.whenAsked([&user](QWidget& start) {
          auto& browse = *start.findChild<QToolButton*>();
          EXPECT_TRUE(QTest::qWaitForWindowActive(&start)); // else its keys go to OK
          browse.setFocus();
          // The Return on the browse button may not come back before the file dialog is closed, so
          // its answer is arranged beforehand. The zero timer fires when events are next
          // processed, that is after this function has gone on to the key click.
          QTimer::singleShot(0, [&user] {
            user.whenAsked([&user](QWidget& files) {
              files.findChild<QLineEdit*>()->setText("HULL.MOD");
              user.click("Choose");
            });
          });
          QTest::keyClick(&browse, Qt::Key_Return);
          // Sent to whichever widget has the focus after the file dialog, as a real key would be,
          // so the choice must leave the focus where Return accepts the dialog.
          QTest::keyClick(start.focusWidget(), Qt::Key_Return);
        });
      });
  EXPECT_TRUE(contains(run.notes, "BOW")) << run.notes;
}

// New replaces a model: it is only proposed where there is none, whatever is typed and whatever happens meanwhile.
TEST(MainWindow, ProposesTheStatusThatFitsTheFiles) {
  TempDir dir;
  using Answer = std::function<void(WindowUser&, QLineEdit & name)>;
  // One start without options: the answer changes the dialog, OK is clicked, and the main window
  // is closed at once. Code 1 then means that the model opened and was left normally. The answer
  // is captured by value because it is called later, from the dialog.
  const auto start = [](const Answer& answer) {
    return runInWindow(
        {}, [](WindowUser& user) { user.front().mainWindow().close(); },
        [answer](WindowUser& user) {
          user.whenAsked([&user, answer](QWidget& box) {
            answer(user, *box.findChildren<QLineEdit*>()[1]);
            user.click("OK");
          });
        });
  };
  // A model that is replaced leaves its former file as .MOD.bak, so this tells New from Old after
  // the run.
  const auto isReplaced = [](const std::string& model) { return std::filesystem::exists(model + ".MOD.bak"); };
  const auto copy = [](const std::string& to) { std::filesystem::copy_file("QUARNELO.MOD", to + ".MOD"); };

  // The dialog is left as proposed twice. The first time there is no QUARNELO.MOD and it must be
  // created; the second time it exists and must be opened, not replaced.
  for (int time = 0; time < 2; time++) EXPECT_EQ(start([](WindowUser&, QLineEdit&) {}).code, 1);
  EXPECT_FALSE(isReplaced("QUARNELO"));
  copy("HULL");
  // Ways to reach an existing model without asking for New. None of them may replace it.
  const Answer answers[] = {
      [](WindowUser&, QLineEdit& name) {
        // HUL does not exist but HULL does, so the proposal has to change with the last letter.
        name.setText("HUL");
        name.setText("HULL");
      },
      [](WindowUser& user, QLineEdit& name) {
        // Old is picked while the name is still that of another model; typing HULL must not turn
        // it round.
        user.click("Old");
        name.setText("HULL");
      },
      [](WindowUser&, QLineEdit& name) { name.clear(); },
      [&copy](WindowUser&, QLineEdit& name) {
        name.setText("SHIP");
        // The file appears after its name was typed, so a status settled during typing is out of
        // date when OK is clicked.
        copy("SHIP");
      },
  };
  for (const Answer& answer : answers) EXPECT_EQ(start(answer).code, 1);
  for (const char* model : {"HULL", "SHIP", "QUARNELO"}) EXPECT_FALSE(isReplaced(model)) << model;
  // A cleared name must not be taken literally as a file with nothing before the dot.
  EXPECT_FALSE(std::filesystem::exists(".MOD"));

  // The opposite case: New is chosen by hand, and typing the name of an existing model afterwards
  // must not undo that choice. HULL is then replaced and its backup appears.
  const Answer chooses = [](WindowUser& user, QLineEdit& name) {
    user.click("New");
    name.setText("HULL");
  };
  EXPECT_EQ(start(chooses).code, 1);
  EXPECT_TRUE(isReplaced("HULL"));
}

TEST(MainWindow, CopiesFromTheFieldOfADialog) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.click("Toggle command input mode");
    user.choose("Create", "Wave Spectrum");
    user.fill("Description", "A gale");
    // The Description field, which fill() leaves with the keyboard focus. The pointer is used
    // again below, when the focus has moved away.
    auto* field = qobject_cast<QLineEdit*>(QApplication::focusWidget());
    field->selectAll();
    MainWindow& window = user.front().mainWindow();
    window.activateWindow(); // as the click on the button does
    QApplication::processEvents();
    // Records that the situation to be tested really arose: the focus has left the dialog, and
    // copying must still find the field with the selection.
    user.note(QApplication::focusWidget() == field ? "in the dialog" : "in the main window");
    user.click("Copy selected text to clipboard");
    user.note(QApplication::clipboard()->text().toStdString());
    user.click("Cut selected text to clipboard");
    // The brackets make an empty field visible in the notes: Cut has to remove the text from the
    // dialog, not just copy it.
    user.note("[" + field->text().toStdString() + "]");
    // Who goes on in the main window means what stands there.
    postKeys(commandLine(user), "X");
    QApplication::processEvents();
    user.click("Paste text from clipboard");
    user.note(commandLine(user).text().toStdString());
    user.choose("File", "Exit");
  });
  // The X was typed into the command line before pasting, so the clipboard text follows it there
  // instead of going back to the dialog.
  EXPECT_EQ(run.notes, "in the main window\nA gale\n[]\nXA gale\n");
}

// However the cursor came there. A printed table has the keyboard, too, but takes nothing. Without a command line the
// dialog behind the window is meant.
TEST(MainWindow, PastesIntoTheCommandLine) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    QApplication::clipboard()->setText("A gale");
    // Brings the main window to the front, waits for the given milliseconds while events are
    // handled, pastes, and notes what the command line holds. The suffix shows that the focus was
    // elsewhere before, so that the paste had to choose its target. With 0 the events are handled
    // just once.
    const auto pasteIn = [&](MainWindow& window, int after) {
      QWidget* before = QApplication::focusWidget();
      window.activateWindow();
      for (QElapsedTimer time = startedNow(); time.elapsed() < after;) QApplication::processEvents();
      QApplication::processEvents();
      user.click("Paste text from clipboard");
      user.note(commandLine(user).text().toStdString() + (before == &commandLine(user) ? "" : " from elsewhere"));
      // Otherwise the next paste would be added to this one.
      commandLine(user).clear();
    };
    // The same steps with two outcomes: without a command line the text goes into the dialog's
    // field, with one it goes into the command line and the field stays empty.
    for (const bool hasCommandLine : {false, true}) {
      if (hasCommandLine) user.click("Toggle command input mode");
      user.choose("Create", "Wave Spectrum");
      user.fill("Description", "");
      const auto* field = qobject_cast<QLineEdit*>(QApplication::focusWidget());
      pasteIn(user.front().mainWindow(), 500);
      user.note("[" + field->text().toStdString() + "]");
      user.leave();
    }
    user.type("PRINT OVERVIEW WAVE-STATISTICS");
    // Gives the keyboard to the print window, found by the end of its title, so that the last
    // paste starts from a widget that takes no text.
    for (QWidget* window : QApplication::topLevelWidgets())
      if (window->isVisible() && window->windowTitle().endsWith("Print")) window->activateWindow();
    QApplication::processEvents();
    pasteIn(user.front().mainWindow(), 0);
    user.choose("File", "Exit");
  });
  // Two lines for each round of the loop, command line first and then the field in brackets, and
  // one for the print window.
  EXPECT_EQ(run.notes, " from elsewhere\n[A gale]\nA gale from elsewhere\n[]\nA gale from elsewhere\n");
}

// With the window goes all that it said.
TEST(MainWindow, SaysWhyAModelCannotBeOpened) {
  const TempDir dir;
  runProgram({"-L", "/NAME=OPEN", "/STATUS=NEW"}, "FILE EXIT\n");
  // Long enough to be read as a file with content, but not a model.
  writeFile("TEXT.MOD", std::string(20000, 'x'));
  // Stays open until the test ends, so the window finds OPEN.MOD in use by another process.
  BlockFile open;
  ASSERT_EQ(open.openExisting("OPEN.MOD"), 0);
  struct Case {
    std::vector<std::string> options;
    std::string reason;
  };
  // The last case has no options: there the start dialog comes first, and Old is clicked for a
  // model that does not exist.
  const Case cases[] = {{{"/NAME=NOSUCH", "/STATUS=OLD"}, "Cannot start with NOSUCH.MOD: FILE NOT FOUND"},
                        {{"/NAME=OPEN", "/STATUS=OLD"}, "Cannot start with OPEN.MOD: FILE READ-ONLY OR LOCKED"},
                        {{"/NAME=TEXT", "/STATUS=OLD"}, "Cannot start with TEXT.MOD: File is not a DATABASE file"},
                        {{}, "Cannot start with QUARNELO.MOD: FILE NOT FOUND"}};
  for (const Case& each : cases) {
    const WindowRun run = runInWindow(
        each.options, [](WindowUser&) {},
        [](WindowUser& user) {
          // Answers both kinds of box: it notes and closes a message, and sends off the start
          // dialog. Being static, it can name itself in the timer without a capture and is still
          // there after the function that set it has returned.
          static std::function<void(QWidget&)> answer = [&user](QWidget& box) {
            if (auto* message = qobject_cast<QMessageBox*>(&box)) {
              user.note(message->text().toStdString());
              message->close();
              return;
            }
            user.click("Old"); // in the start dialog
            // The message may open before the click on OK returns, so the same answer is set again
            // from a timer that was started first.
            QTimer::singleShot(0, [&user] { user.whenAsked(answer); });
            user.click("OK");
          };
          user.whenAsked(answer);
        });
    EXPECT_EQ(run.code, 2);
    EXPECT_TRUE(contains(run.notes, each.reason)) << run.notes;
  }
}

// Names of files are names, whatever they hold.
TEST(MainWindow, ReadsACommandFileWithAnyName) {
  TempDir dir;
  // If the name were split at its blanks, another file would be sought; if the part behind "!"
  // were run as a shell command, X.jnl would appear, which the last check excludes.
  writeFile("a b !touch X.jnl", std::string(spectrum) + "\n");
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.whenAsked([&user](QWidget& box) {
      box.findChild<QLineEdit*>()->setText("a b !touch X.jnl");
      user.click("Choose");
    });
    user.click("Read command input file");
    user.note(user.output());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(contains(run.notes, "Created Jonswap spectrum")) << run.notes;
  EXPECT_FALSE(std::filesystem::exists("X.jnl"));
}

TEST(MainWindow, FailsWhenItsCommandFileEndsInTheMiddleOfACommand) {
  const TempDir dir;
  writeFile("OPEN.JNL", "DELETE WAVE-SPECTRUM (\n");
  writeFile("LOOP.JNL", "CREATE WAVE-SPECTRUM LOOP\n");
  // Both runs use status NEW, so the second does not build on the model of the first. The user
  // function does nothing: /FORCED-EXIT has to end the program.
  const auto run = [](const char* file) {
    return runInWindow({"/NAME=HULL", "/STATUS=NEW", file, "/FORCED-EXIT"}, [](WindowUser&) {}).code;
  };
  // A list whose parenthesis is still open at the end of the file counts as a failure.
  EXPECT_EQ(run("/COMMAND-FILE=OPEN"), 2);
  EXPECT_EQ(run("/COMMAND-FILE=LOOP"), 1);
}

TEST(MainWindow, SwitchesCommandInputAndShowsWhatCanBeTyped) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    auto* list = user.front().mainWindow().findChild<QListWidget*>();
    // Joins the entries with blanks, also behind the last one; hence the blank between EXIT and
    // the line end in the check below.
    const auto listed = [&] {
      QString all;
      for (int i = 0; i < list->count(); i++) all += list->item(i)->text() + " ";
      return all.toStdString();
    };
    user.note(list->isVisible() ? "shown" : "hidden");
    user.click("Toggle command input mode");
    user.note(listed());
    // An unfinished command: the list must now offer the words that can follow, FRAME among them,
    // instead of the first words of commands.
    user.type("SET DRAWING");
    user.note(listed());
    user.click("Toggle command input mode"); // gives the command up
    user.note(list->isVisible() ? "shown" : "hidden");
    // Accepted only if SET DRAWING was really given up; otherwise these words would be taken as
    // its continuation.
    user.type(spectrum);
    user.note(user.output());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(run.notes.starts_with("hidden\nFILE ASSIGN")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "HELP - - - - - - EXIT \n")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "FRAME")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "\nhidden\n")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "Created Jonswap")) << run.notes;
}

TEST(CommandLine, EntersPastedLinesOneByOneUpToARefusedOne) {
  TempDir dir;
  const auto create = [](const std::string& name) {
    return "CREATE WAVE-SPECTRUM " + name + " ' ' JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09\n";
  };
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.click("Toggle command input mode");
    // PRINT is refused, as no spectrum NONE exists, so JS3 behind it must not be created.
    const std::string text =
        "% two seas\n" + create("JS1") + create("JS2") + "PRINT WAVE-SPECTRUM NONE\n" + create("JS3");
    // The ".." leaves the command refused before. JS3 was never created, so EXCLUDE JS3 is refused
    // in turn; if the closing parenthesis were still entered, DELETE could go through with * alone
    // and take both spectra.
    const std::string excludes = "..\nDELETE WAVE-SPECTRUM ( * EXCLUDE JS3\n)";
    // The list is still open at the end of its line. The PRINT behind it must become a command of
    // its own and the DELETE must not take effect.
    const std::string unclosed = "..\nDELETE WAVE-SPECTRUM ( JS1\nPRINT WAVE-SPECTRUM *";
    for (const std::string& pasted : {text, excludes, unclosed}) {
      QApplication::clipboard()->setText(QString::fromStdString(pasted));
      commandLine(user).paste();
      postKeys(commandLine(user), "\r");
      QApplication::processEvents();
    }
    user.note(user.output());
    user.choose("File", "Exit");
  });
  // Neither DELETE is there, and the last line comes from the third paste. The journal writes the
  // * with INCLUDE, although it was pasted without.
  EXPECT_EQ(journalCommands("HULL.JNL"),
            "% two seas\n" + create("JS1") + create("JS2") + "PRINT WAVE-SPECTRUM INCLUDE *\n");
  EXPECT_TRUE(contains(run.notes, "The lines after this one were not entered.")) << run.notes;
}

// More than a field usually holds, with empty lines between the rows; the one behind them closes the table.
TEST(CommandLine, TakesPastedTablesWhole) {
  TempDir dir;
  // 24 x 24 = 576 rows of 67 to 69 characters with their line ends, over 39,000 in all. A
  // QLineEdit takes 32,767 by default, so the end of the table would be cut off.
  constexpr int steps = 24;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.click("Toggle command input mode");
    std::string text = "CREATE WAVE-STATISTICS SC x SCATTER-DIAGRAM OCCURENCE (\n";
    for (int hs = 1; hs <= steps; hs++)
      for (int tz = 1; tz <= steps; tz++)
        text += std::to_string(hs) + std::string(60, ' ') + std::to_string(tz) + " 77\n\n";
    // No closing parenthesis is pasted: the empty line behind the last row, followed by a new
    // command, has to supply it.
    QApplication::clipboard()->setText(QString::fromStdString(text + "CREATE SPECIFIC-POINT BOW x 1 2 3\n"));
    commandLine(user).paste();
    postKeys(commandLine(user), "\r");
    QApplication::processEvents();
    user.choose("File", "Exit");
  });
  const std::string journal = journalCommands("HULL.JNL");
  // No row may be lost or entered twice.
  EXPECT_EQ(count(journal, " 77"), steps * steps);
  EXPECT_TRUE(contains(journal, " 77 )\nCREATE SPECIFIC-POINT BOW")) << journal;
}

TEST(CommandLine, TakesWhatIsTypedDuringACommandWhenItHasEnded) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.click("Toggle command input mode");
    // Types while a command seems to run. Polling for 200 ms gives the keys time to arrive; the
    // first note, with its "-", shows what the command line holds meanwhile. The block then ends
    // the work, and the second note shows what became of the keys.
    const auto typeDuringWork = [&](const std::string& text, bool abort) {
      {
        const Work work;
        postKeys(commandLine(user), text);
        for (QElapsedTimer time = startedNow(); time.elapsed() < 200;) (void)user.front().WiInterruptPoll();
        // After an abort the keys that were held back are dropped, not entered.
        if (abort) abortWork();
        user.note(commandLine(user).text().toStdString() + "-");
      }
      QApplication::processEvents();
      user.note(commandLine(user).text().toStdString());
      commandLine(user).clear();
    };
    typeDuringWork("% first\r% second\rPRI", false);
    typeDuringWork("% third\rPRI", true);
    user.choose("File", "Exit");
  });
  // Nothing shows during the work. Afterwards the first call has entered two lines and left PRI
  // standing; the second, aborted, leaves an empty line, and "% third" is absent from the journal.
  EXPECT_EQ(run.notes, "-\nPRI\n-\n\n");
  EXPECT_EQ(journalCommands("HULL.JNL"), "% first\n% second\n");
}

// A command file that stopped at an error waits: it can be read on, or closed.
TEST(CommandLine, HasButtonsForAWaitingCommandFile) {
  TempDir dir;
  // The third command is the first with JS2 in place of JS1, put together from the text before the
  // name and the text from 'test' on.
  const std::string first = std::string(spectrum) + "\n",
                    third = first.substr(0, first.find("JS1")) + "JS2" + first.substr(first.find(" 'test'"));
  writeFile("a.JNL", first + "PRINT NOTHING\n" + third);
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type("@a"); // the refused command waits for a better word: the command line is there
    user.type("..");
    // Reads on behind the refused command, which creates JS2.
    user.click("@1");
    user.click("Close command input file");
    // Clicked once more to show that the button went with the file. The notes must begin with the
    // complaint about this click, so the earlier buttons were found.
    user.click("@1");
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(run.notes.starts_with("no button @1 among")) << run.notes;
  EXPECT_EQ(journalCommands("HULL.JNL"), first + third);
}

// Each menu has a letter of its own, also one that comes later; a letter that none has does not go into the command.
TEST(CommandLine, LeavesAltToTheMenus) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.click("Toggle command input mode");
    // Carries the text "q" along with Alt, so a field that looked at the text alone would insert
    // it.
    QKeyEvent key(QEvent::KeyPress, Qt::Key_Q, Qt::AltModifier, "q");
    QApplication::sendEvent(&commandLine(user), &key);
    user.note("'" + commandLine(user).text().toStdString() + "'");
    QString letters;
    for (const QAction* menu : user.front().mainWindow().menuBar()->actions()) {
      if (!menu->isVisible()) continue;
      // indexOf() gives -1 when there is no "&", so 0 means that the menu has no letter. For a
      // text like "&File" it is 1, the place of the F.
      const qsizetype at = menu->text().indexOf('&') + 1;
      // Notes a menu without a letter or with one already taken, whatever its case. The run
      // expects no such note, just the empty quotes of the command line.
      if (at == 0 || letters.contains(menu->text()[at], Qt::CaseInsensitive)) user.note(menu->text().toStdString());
      letters += menu->text()[at];
    }
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "''\n");
}

TEST(Menus, LeaveNothingBehindWhenTheyOpenAgain) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    const auto menus = [&] {
      (void)user.entries();
      // Objects given to deleteLater() exist until their deferred delete event is handled. Sending
      // these events now keeps menus already given up out of the count.
      QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
      return user.front().mainWindow().findChildren<QMenu*>().size();
    };
    const auto first = menus();
    for (int i = 0; i < 3; i++) (void)menus();
    // More than 10 at the start guards against a search that finds hardly a menu and would compare
    // equal for no good reason. The last count follows the fifth opening.
    user.note(first > 10 && menus() == first ? "as before" : "more");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "as before\n");
}

TEST(TextPane, DropsItsOlderHalfAtTheLimit) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    TextPane pane(nullptr);
    const std::string line = std::string(99, 'x') + "\n";
    // 80 lines of 100 characters: 8,000, still below the limit of 10,000.
    for (int i = 0; i < 80; i++) pane.add(line, 10000);
    // 4 + 5,996 = 6,000 more would make 14,000. The 9,900 expected are 39 old lines and the new
    // text in full.
    pane.add("new " + std::string(5996, 'y'), 10000);
    user.note(std::to_string(pane.text().size()));
    // Longer than the limit by itself: the older text goes, but this one is kept whole, as the
    // expected 10001 shows.
    pane.add(std::string(10001, 'z'), 10000);
    user.note(std::to_string(pane.text().size()) + (pane.toPlainText() == pane.text() ? " shown" : " later"));
    user.choose("File", "Exit");
  });
  // Compares the beginning only, so either " shown" or " later" may follow: the widget may lag
  // behind the text that the pane holds.
  EXPECT_TRUE(run.notes.starts_with("9900\n10001")) << run.notes;
}

// 40,000 characters: without its column headings nobody knows which heading and variable a row belongs to.
TEST(PrintWindow, KeepsTheBeginningOfALongTable) {
  TempDir dir;
  // Copied into the test's directory because the command below names the folder by a relative
  // path.
  std::filesystem::copy(examplesFolder() / "year", "year");
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type("FILE READ WAMIT-RESULTS year/ YEAR");
    user.type("PRINT RESPONSE-VARIABLE ( HEAVE PITCH ) *");
    user.note(user.printed());
    user.choose("File", "Exit");
  });
  // The headings must open the text, so the limit may not have cut it from the top. The message is
  // kept to 200 characters because the table is long.
  EXPECT_TRUE(run.notes.starts_with("\n\nName     WaveDir")) << run.notes.substr(0, 200);
}

// A command asks now and then whether it may go on. Until it has ended only Abort, Stop and the print window work.
TEST(LongCommand, CanBeAbortedAndStartsNothingElse) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    FrontEnd& front = user.front();
    auto* toggle = user.front().mainWindow().findChild<QToolButton*>();
    int pressed = 0;
    QObject::connect(toggle, &QToolButton::pressed, toggle, [&] { pressed++; });
    // Posted, not sent: the click waits in the queue until the running command asks whether it may
    // go on.
    const auto press = [](QWidget* widget) {
      const QPointF at = widget->rect().center();
      for (QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease})
        QApplication::postEvent(widget, new QMouseEvent(type, at, widget->mapToGlobal(at), Qt::LeftButton,
                                                        Qt::LeftButton, Qt::NoModifier));
    };
    // Plays the part of a long command: asks again and again, for at most 5 seconds, until it is
    // told to stop.
    const auto untilInterrupted = [&] {
      QElapsedTimer time;
      time.start();
      while (time.elapsed() < 5000)
        if (front.WiInterruptPoll()) return true;
      return false;
    };
    {
      const Work work;
      front.WiInterruptText("Computing the sea");
      // Queued before the click on Abort, so it has had its turn by the time the abort is seen.
      press(toggle);
      // The Abort button is looked for after WiInterruptText(), which announces the command, and
      // only in windows that are visible.
      for (QWidget* top : QApplication::topLevelWidgets())
        for (QPushButton* button : top->findChildren<QPushButton*>())
          if (top->isVisible() && button->text() == "Abort") press(button);
      user.note(untilInterrupted() ? "aborted" : "went on");
      front.WiInterruptHide();
    }
    user.note(std::to_string(pressed) + " started");
    // The same click once the work has ended. That it counts now shows that the work blocked the
    // first one, not a badly aimed click.
    press(toggle);
    QApplication::processEvents();
    user.note(std::to_string(pressed) + " started");

    // Work again, this time to the end of the function: closing the window must interrupt the
    // command instead of ending the program under it.
    const Work work;
    user.front().mainWindow().close();
    user.note(untilInterrupted() ? "closing aborts" : "went on");
  });
  EXPECT_EQ(run.notes, "aborted\n0 started\n1 started\nclosing aborts\n");
  EXPECT_EQ(run.code, 1); // and the program ends when the command has returned
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "Closed"));
}

// In the terminal from which the window was started.
TEST(LongCommand, IsInterruptedByCtrlCAndTheNextOneIsNot) {
  const TempDir dir;
  writeFile("SEAS.JNL", std::string(spectrum) + "\n");
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    raiseInterrupt(); // seen once the command runs
    // Two commands in one text. The interrupt that is already waiting stops the entry, so TIP must
    // not be reached.
    user.front().WiSubmitCommand("CREATE SPECIFIC-POINT BOW x 1 2 3\nCREATE SPECIFIC-POINT TIP x 1 2 3", true);
    // The interrupt is used up by then: a command file read afterwards has to run normally and
    // create JS1.
    user.type("@SEAS");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.code, 1);
  const std::string journal = journalCommands("HULL.JNL");
  EXPECT_FALSE(contains(journal, "TIP")) << "pasted behind the interrupted one";
  EXPECT_TRUE(contains(journal, "CREATE WAVE-SPECTRUM JS1")) << journal;
}
