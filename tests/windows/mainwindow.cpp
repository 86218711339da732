// The program in its window: started, typed into, clicked, and left.

#include "windows/mainwindow.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/textpane.h"
#include "windows/windowrun.h"
#include "windows/work.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QMouseEvent>
#include <QPushButton>
#include <QToolButton>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

const std::vector<std::string> newHull{"/NAME=HULL", "/STATUS=NEW"};
constexpr char spectrum[] = "CREATE WAVE-SPECTRUM JS1 'test' JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09";

} // namespace

TEST(MainWindow, RunsTypedCommandsAndKeepsTheirJournal) {
  TempDir dir;
  const std::string print = "PRINT WAVE-SPECTRUM JS1";
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.type(spectrum);
    user.type("PRINT WAVE-SPECTRUM NONE"); // refused: the program goes on
    user.type("..");
    user.type(print);
    user.note(user.printed());
    user.note(user.output());
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.code, 1); // as when line mode is left with EXIT
  EXPECT_TRUE(contains(run.notes, "JS1      4.000E+00   8.000")) << run.notes;
  EXPECT_TRUE(contains(run.notes, print));

  runProgram({"-L", "/NAME=LINE", "/STATUS=NEW"}, std::string(spectrum) + "\n" + print + "\nEXIT\n");
  EXPECT_EQ(journalCommands("HULL.JNL"), journalCommands("LINE.JNL"));
  EXPECT_NE(journalCommands("HULL.JNL"), "");

  // The window left a model that opens again.
  const Session again = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, print + "\nEXIT\n");
  EXPECT_TRUE(contains(again.out, "JS1")) << again.out;
}

// Qt ends the process when the display goes away.
TEST(MainWindow, KeepsWhatWasMadeWhenALibraryEndsTheProcess) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type(spectrum);
    std::exit(1);
  });
  EXPECT_EQ(run.code, 2);
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "Closed"));
  const Session next = runProgram({"-L", "/NAME=HULL", "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM JS1\nEXIT\n");
  EXPECT_TRUE(contains(next.out, "JS1      4.000E+00")) << next.out;
}

TEST(MainWindow, AsksForTheFilesAndEndsWhenItIsClosed) {
  TempDir dir;
  const WindowRun run = runInWindow(
      {}, [](WindowUser& user) { user.front().mainWindow().close(); },
      [](WindowUser& user) {
        user.whenAsked([&user](QWidget& box) {
          const QList<QLineEdit*> fields = box.findChildren<QLineEdit*>();
          fields[1]->setText("BOAT");
          user.click("New");
          user.click("OK");
        });
      });
  EXPECT_EQ(run.code, 1);
  EXPECT_TRUE(contains(readFile("BOAT.JNL"), "Closed"));
  EXPECT_FALSE(readFile("BOAT.MOD").empty());

  const WindowRun left = runInWindow(
      {}, [](WindowUser&) {}, [](WindowUser& user) { user.whenAsked([&user](QWidget&) { user.click("Cancel"); }); });
  EXPECT_EQ(left.code, 0);
  EXPECT_FALSE(std::filesystem::exists("QUARNELO.MOD"));
}

// Names of files are names, whatever they hold.
TEST(MainWindow, ReadsACommandFileWithAnyName) {
  TempDir dir;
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

TEST(MainWindow, SwitchesCommandInputAndShowsWhatCanBeTyped) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    auto* list = user.front().mainWindow().findChild<QListWidget*>();
    const auto listed = [&] {
      QString all;
      for (int i = 0; i < list->count(); i++) all += list->item(i)->text() + " ";
      return all.toStdString();
    };
    user.note(list->isVisible() ? "shown" : "hidden");
    user.click("Toggle command input mode");
    user.note(listed());
    user.type("SET DRAWING");
    user.note(listed());
    user.click("Toggle command input mode"); // gives the command up
    user.note(list->isVisible() ? "shown" : "hidden");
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

TEST(TextPane, DropsItsOlderHalfAtTheLimit) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    TextPane pane(nullptr);
    const std::string line = std::string(99, 'x') + "\n";
    for (int i = 0; i < 80; i++) pane.add(line, 10000);
    pane.add("new " + std::string(5996, 'y'), 10000);
    user.note(std::to_string(pane.text().size()));
    pane.add(std::string(10001, 'z'), 10000);
    user.note(std::to_string(pane.text().size()) + (pane.toPlainText() == pane.text() ? " shown" : " later"));
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(run.notes.starts_with("9900\n10001")) << run.notes;
}

// A command asks now and then whether it may go on. Until it has ended only Abort, Stop and the print window work.
TEST(LongCommand, CanBeAbortedAndStartsNothingElse) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    FrontEnd& front = user.front();
    auto* toggle = user.front().mainWindow().findChild<QToolButton*>();
    int pressed = 0;
    QObject::connect(toggle, &QToolButton::pressed, toggle, [&] { pressed++; });
    const auto press = [](QWidget* widget) {
      const QPointF at = widget->rect().center();
      for (QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease})
        QApplication::postEvent(widget, new QMouseEvent(type, at, widget->mapToGlobal(at), Qt::LeftButton,
                                                        Qt::LeftButton, Qt::NoModifier));
    };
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
      press(toggle);
      for (QWidget* top : QApplication::topLevelWidgets())
        for (QPushButton* button : top->findChildren<QPushButton*>())
          if (top->isVisible() && button->text() == "Abort") press(button);
      user.note(untilInterrupted() ? "aborted" : "went on");
      front.WiInterruptHide();
    }
    user.note(std::to_string(pressed) + " started");
    press(toggle);
    QApplication::processEvents();
    user.note(std::to_string(pressed) + " started");

    const Work work;
    user.front().mainWindow().close();
    user.note(untilInterrupted() ? "closing aborts" : "went on");
  });
  EXPECT_EQ(run.notes, "aborted\n0 started\n1 started\nclosing aborts\n");
  EXPECT_EQ(run.code, 1); // and the program ends when the command has returned
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "Closed"));
}
