// Dialogs, filled and accepted as a user does it, and what the journal makes of it.

#include "base/numbers.h"
#include "base/output.h"
#include "base/registry.h"
#include "base/text.h"
#include "environment/buffer/binding.h"
#include "environment/linemode/journal.h"
#include "tools/resultfiles.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/texts.h"
#include "windows/mainwindow.h"
#include "windows/windowrun.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QScrollBar>
#include <QShortcut>
#include <QTest>
#include <QToolButton>
#include <algorithm>
#include <gtest/gtest.h>
#include <sstream>

namespace {

// Most runs here start with these options. The tests then look for the journal in HULL.JNL, so
// another name would have to be changed in all those places, too.
const std::vector<std::string> newHull{"/NAME=HULL", "/STATUS=NEW"};

// What a run of these commands says and prints, without the banner and the prompts.
std::string printedBy(const std::string& commands) {
  // The session has a name of its own, so that the journal HULL.JNL of the dialogs, which may be
  // the very input, is not written over. The model stays in the folder afterwards under the name
  // AGAIN, and a later run can open it with /STATUS=OLD. The added EXIT ends the input of commands
  // that do not leave by themselves.
  std::string out = runProgram({"-L", "/NAME=AGAIN", "/STATUS=NEW"}, commands + "\nEXIT\n").out;
  // Cuts up to the line break before the first prompt, which takes the banner away. The line break
  // itself stays, so two results still begin alike.
  out.erase(0, out.find("\n# "));
  // Takes out "# " wherever it stands, not just at the start of a line: prompts whose input gave
  // no output follow each other directly. "\n# # Text" becomes "\nText". Both sides of a
  // comparison must go through this function.
  for (size_t at; (at = out.find("# ")) != std::string::npos;) out.erase(at, 2);
  return out;
}

// An analysed ship with matrices and with forces of first and second order, and a result of every kind.
std::vector<std::string> wholeStudy() {
  // The seven entries become matrix records numbered 1 to 7. Those with wave 0 name no wave, the
  // others name wave 1 or 2 of the first-order waves below. Codes 12 and 21 stand there for both
  // waves, with a different value for each.
  constexpr struct {
    int wave, code;
    float value;
  } matrices[] = {{0, 11, 1000}, {1, 12, 500}, {2, 12, 700}, {1, 21, 200}, {2, 21, 300}, {0, 22, 10}, {0, 31, 9000}};
  // The numbers go on after the first-order waves 1 to 4, so that no wave is defined twice. The
  // last pair has the same frequency 0.4 on both sides; the other two have different ones.
  constexpr float secondOrderWaves[][3] = {{5, 0.5f, 0.4f}, {6, 0.3f, 0.4f}, {7, 0.4f, 0.4f}};

  ResultRecords ship = analysedShip();
  // Changes the copy of the ship in place, before anything is added to it. back() needs a record
  // with at least one word.
  for (ResultRecord& record : ship)
    if (record.group == "WBODCON") record.words.back() = 0; // at rest
  int number = 0;
  for (auto [wave, code, value] : matrices) {
    std::vector<MatrixElement> elements;
    // Steps of 11 give 11, 22, 33, 44, 55 and 66, where row and column are the same: the diagonal
    // of a matrix of six by six. All six get the same value.
    for (int element = 11; element <= 66; element += 11) elements.push_back({element, value});
    ship.push_back(matrixRecord(++number, 1, 1, wave, code, elements));
  }
  // The first word of each record written by hand here equals the number of its words, itself
  // included: 5 in this one, 16 and 17 in those below. Whoever adds or removes a word has to
  // change it as well. The two sections differ in their last word, 12 and 24.
  for (float section : {1.0f, 2.0f}) ship.push_back({"WSECTION", {5, 1, section, 0, 12 * section}});
  for (float wave : {1.0f, 2.0f, 3.0f, 4.0f}) {
    // Six pairs of numbers follow the four leading words, which makes 16. Each pair is 3000 and 0,
    // so the forces are the same for all four waves.
    ship.push_back({"W1EXFORC", {16, 1, wave, 1, 3e3, 0, 3e3, 0, 3e3, 0, 3e3, 0, 3e3, 0, 3e3, 0}});
    for (float section : {1.0f, 2.0f})
      ship.push_back({"W1SFORCE", {17, 1, section, wave, 1, 1, 0, 2, 0, 3, 0, 4, 0, 5, 0, 0, 6}});
  }
  // Each pair of waves is defined before the second-order force that refers to it by its number.
  for (const auto& [wave, first, second] : secondOrderWaves) {
    ship.push_back(pairOfWaves(wave, 0, 0, first, second));
    ship.push_back({"W2EXFDIF", {16, 1, wave, 1, 1, 0, 1, 0, 1, 0, 0, 0, 0, 0, 0, 0}});
  }
  // The file goes to the current directory, so a test must have its TempDir before it calls this
  // function. The first of the returned commands reads it again by the name SHIP.
  writeTob("SHIP.TOB", ship);
  // The order matters: lines that use STORM, PM, SEAS or MINE come after those that create them,
  // and HEAVE and ROLL come with the file that is read first. The probabilities of the scatter
  // diagram, 0.4 and 0.6, add up to 1.
  return {"FILE READ TOB ' ' SHIP",
          "DEFINE FREQUENCY-RANGE 0.2 2.0",
          "CREATE WAVE-SPECTRUM STORM 'x' PIERSON-MOSKOWITZ SINGLE 5 8",
          "CREATE WAVE-SPECTRUM PM '' PIERSON-MOSKOWITZ FULL-RANGE 5 11 2",
          "CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2",
          "CREATE WAVE-STATISTICS SEAS '' SCATTER-DIAGRAM PROBABILITY ( 1 5 0.4 3 7 0.6 )",
          "CREATE SPECIFIC-POINT BOW 'Bow' 60 0 5",
          "CREATE SN-CURVE MINE USER 'x' 3 5E7 7 DEFAULT-TAIL",
          "CREATE SPEED-REDUCTION-CURVE SLOW 'x' ( 4 0.2 6 0.1 )",
          "ASSIGN WAVE-STATISTICS 0 SEAS",
          "ASSIGN WAVE-STATISTICS 90 SEAS",
          "ASSIGN WAVE-DIRECTION-PROBABILITY 0 1",
          "CREATE RESPONSE-SPECTRUM ( HEAVE ROLL ) 0 STORM NONE",
          "CREATE RESPONSE-CO-SPECTRUM HEAVE ROLL 0 STORM NONE",
          "CREATE SHORT-TERM-RESPONSE HEAVE 0 PM 1 4 NONE",
          "CREATE LONG-TERM-RESPONSE RESPONSE-VARIABLE HEAVE 0",
          "CREATE LONG-TERM-FATIGUE HEAVE 0 MINE",
          "CREATE WORKABILITY CRANE 'x' ( HEAVE 4 ) 0"};
}

// What the program's own menu does not use: these items, and dialogs without positions.
constexpr char rareItems[] = R"(DEMO:
DefineList "Nothing" Ident "Nothing" ActTxt "Nothing" CbkFil FILL
ToolBar "Tools" { PushButton "Measure" ActTxt "Measure" CbkAcc SHOW }
MenuBar {
  PullDownMenu "Set" ActTxt "Set" {
    DialogBox "Weights" ActTxt "+Wei" CbkUpd CBKDumOK {
      TextEdit "Notes" Ident "Notes" Height 3
      PFListBox "Weight" Ident "Weight" ActTxt "+Wgt" CbkFil FILL Type "Real" Bounds <0:* AppDef
      PushButton "Unit..." {
        AttDialogBox ActTxt "+Uni" { Real "Factor" Ident "Factor"
          FinalButtons CbkAcc SHOW Action ("OK","Cancel") } }
      FinalButtons CbkAcc SHOW Action ("OK","Cancel") }
    MenuButton "Later" CbkAcc SHOW IfFlag "Nothing" }
  PullDownMenu "Select" ActTxt "Sel" {
    DialogBox "Elements" ActTxt "+Elm" {
      Selection "Elements" CbkAcc SHOW Action ("Only","Include","Clear") {
        MListBox "Element" Ident "Elm" Filter ActTxt "+Fil" CbkFil FILL Type "Name" AppDef } } }
  MenuButton "Exit" ActTxt "Exit" CbkAcc CBKDumOK Exit
}
)";

} // namespace

// The dialog gives the command that a user of line mode types. A wrong number is told at the bottom, and costs
// nothing else that was given.
TEST(Dialogs, CreateAWaveSpectrum) {
  TempDir dir;
  // Typed in the window and again in the session of line mode below, so that the two outputs can
  // be compared as a whole.
  const std::string print = "PRINT WAVE-SPECTRUM JS1";
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.choose("Create", "Wave Spectrum");
    user.fill("Name", "js1spectrum");
    user.fill("Description", "It's a test");
    // With a text, note() adds a line to run.notes; without one it gives what the dialog tells at
    // its bottom. Here the message about the shortened name is kept before the next input replaces
    // it.
    user.note(user.note());
    user.fill("Name", "js1");
    user.pick("Spectrum Type", "JONSWAP");
    user.pick("Single or Full Range", "Single");
    user.pick("Parameters", "Hs Tz");
    user.fill("Hs", "4");
    // The one wrong value. The first OK must leave the dialog open with everything else in it, so
    // that correcting this field is enough for the second OK.
    user.fill("Tz", "-8");
    user.click("OK");
    user.note(user.dialog() + ": " + user.note());
    user.fill("Tz", "8");
    // The brackets make an empty answer visible in the notes: "[]" means that the message went
    // away as soon as the field had another text.
    user.note("[" + user.note() + "]");
    // Gamma was not filled in. The 3.3 is the dialog's own proposal, and the typed command below
    // has to give the same number itself.
    user.note(user.shown("Name") + ", " + user.shown("Hs") + ", " + user.shown("Gamma"));
    user.click("OK");
    // dialog() gives the title of the open dialog, and an empty text when there is none. So "[]"
    // shows that this OK was accepted and closed it.
    user.note("[" + user.dialog() + "]");
    user.type(print);
    user.note(user.printed());
    user.choose("File", "Exit");
  });
  // Just the beginning is compared, because the printed table of the spectrum follows in the same
  // notes.
  EXPECT_TRUE(
      run.notes.starts_with("Name: JS1SPECTRUM has been truncated to JS1SPECT (8 characters)\n"
                            "Create Wave Spectrum: Tz: -8 is too small. It must be > 0.0.\n[]\nJS1, 4, 3.3\n[]\n"))
      << run.notes;
  const std::string row = "JS1      4.000E+00   8.000";
  EXPECT_TRUE(contains(run.notes, row)) << run.notes;

  // In line mode an apostrophe within quotes is written twice. The dialog took it once, and its
  // journal has to come out right all the same, or the replay below would print something else.
  const std::string typed =
      printedBy("CREATE WAVE-SPECTRUM JS1 'It''s a test' JONSWAP SINGLE HS-TZ 4 8 3.3 0.07 0.09\n" + print);
  EXPECT_TRUE(contains(typed, row)) << typed;
  // The strongest check of this test: the journal that the window wrote is typed into a new
  // session and must print exactly what the hand-written command does.
  EXPECT_EQ(printedBy(readFile("HULL.JNL")), typed);
}

// The window manager may close a dialog at any time: here while its command says something.
TEST(Dialogs, StayUntilTheirCommandHasEnded) {
  TempDir dir;
  const std::string create = "CREATE SPECIFIC-POINT BOW 'x' 1 2 3\n", remove = "DELETE SPECIFIC-POINT ( ONLY BOW )\n";
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.type(create);
    user.choose("Delete", "Specific Point");
    user.select("Specific Point", {"BOW"});
    // The hook is called while the DELETE command writes its message, that is in the middle of the
    // click on Apply. Leaving at this moment must not take the dialog away from under its running
    // command.
    GlOutHooks().log = [&](std::string_view) { user.leave(); };
    user.click("Apply");
    // The hook has to go before the next output. Otherwise that output would close a dialog, too,
    // and the two notes below would prove nothing.
    GlOutHooks().log = {};
    // The attempt to close during the command had no effect, so the title is still there. The
    // second leave(), with no command running, closes the dialog, and the brackets are empty.
    user.note(user.dialog());
    user.leave();
    user.note("[" + user.dialog() + "]");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "Delete Specific Point\n[]\n");
  EXPECT_EQ(journalCommands("HULL.JNL"), create + remove);
}

// What is wrong with a field stands at the dialog's bottom, where it covers nothing, until the field has another text or is
// not asked for.
TEST(Dialogs, TellWrongValuesAtTheirBottom) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.choose("Define", "Frequency Range");
    user.fill("Lower Frequency", "1x2");
    // 400 digits make a message that would not fit. It is shortened to the first 60 characters and
    // " ...", and misplaced() below checks that the dialog still has everything in its place.
    user.fill("Upper Frequency", std::string(400, '7') + "x");
    user.note(user.note());
    // Both fields are wrong, and the message of the lower frequency was shown. Once this field is
    // empty it has nothing wrong any more, and the message of the other field comes up instead.
    user.fill("Lower Frequency", "");
    user.note(user.note());
    // Gives an empty text when all is in its place, which is the blank line in the expected notes.
    user.note(user.misplaced());
    user.fill("Upper Frequency", "2");
    user.note("[" + user.note() + "]");
    user.click("Cancel");

    user.choose("Create", "Wave Statistics");
    // The line break at the end stands for the Return key, with which a value is put into the
    // table. As a probability, 40 is outside 0 to 1 and is refused.
    user.fill("Probability", "40\n");
    user.note(user.note());
    user.pick("Input Specifiation", "Occurence"); // of which 40 are right
    user.note("[" + user.note() + "]");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "Lower Frequency: 1x2 is not a numerical value.\n"
                       "Upper Frequency: " +
                           std::string(60, '7') +
                           " ... is not a numerical value.\n\n[]\n"
                           "Probability: 40 is too large. It must be >= 0.0 and <= 1.0.\n[]\n");
}

// A click on OK gives the keyboard to that button. Whoever is told of a wrong number types the right one.
TEST(Dialogs, GiveTheKeyboardToTheWrongValue) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.choose("Define", "Frequency Range");
    // The right value is entered last but one, so the field with the wrong value is not simply the
    // first that was touched.
    user.fill("Upper Frequency", "2");
    user.fill("Lower Frequency", "1x2");
    // The button is clicked with a real mouse event, because that moves the keyboard to it as for
    // a user. Its text is searched for "OK" rather than compared, since it may hold the "&" of a
    // shortcut key.
    for (QPushButton* button : QApplication::activeWindow()->findChildren<QPushButton*>())
      if (button->text().contains("OK")) QTest::mouseClick(button, Qt::LeftButton);
    // press() types to whatever has the keyboard and names no field. The 0.5 arrives in Lower
    // Frequency just when the refused OK has given the keyboard back to it, and replaces "1x2"
    // there.
    user.press("0.5");
    user.note(user.shown("Lower Frequency"));
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(contains(run.notes, "0.5")) << run.notes;
}

// What a dialog only showed is no command: a copy that is made from the journal would write into this model's files.
TEST(Dialogs, NameFilesInTheJournalOnlyWhenTheyAreChanged) {
  TempDir dir;
  // Accepts both dialogs of options with nothing touched. Called before and after changes of the
  // file names, it must not bring a file name into the journal at any time.
  const auto acceptOptions = [](WindowUser& user) {
    for (const char* options : {"Print", "Plot"}) {
      user.choose("Set", options);
      user.click("OK");
    }
  };
  runInWindow(newHull, [&](WindowUser& user) {
    acceptOptions(user);
    user.choose("File", "Exit");
  });
  const std::string untouched = journalCommands("HULL.JNL");
  EXPECT_TRUE(contains(untouched, "SET PRINT DESTINATION SCREEN\n") && contains(untouched, "SET PLOT COLOUR"));
  // HULL is the name of the model and so the proposed file name. It may be shown in the dialogs,
  // but a journal that held it would direct a replay to the files of this model.
  EXPECT_FALSE(contains(untouched, "HULL")) << untouched;

  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    user.choose("Set", "Print");
    // TABLES differs from what is stored, and so does HULL after that, though it is the name from
    // the start. Both are changes and must be in the journal; what counts is the value stored
    // last, not the first proposal.
    user.fill("Name", "TABLES");
    user.click("Apply");
    user.fill("Name", "HULL");
    user.click("OK");
    acceptOptions(user);
    user.type("SET PRINT FILE ' ' MORE");
    // The two colons take the defaults. The journal writes them out as ' ' and HULL, as the
    // expected lines show, because here a command and not an untouched dialog gave them.
    user.type("SET PLOT FILE : :");
    acceptOptions(user);
    user.choose("File", "Exit");
  });
  std::istringstream journal(journalCommands("HULL.JNL"));
  std::string named;
  // Keeps the commands about files in their order. Accepting the options again after each change
  // must add no line to these four.
  for (std::string line; std::getline(journal, line);)
    if (contains(line, " FILE ")) named += line + "\n";
  EXPECT_EQ(named, "SET PRINT FILE ' ' TABLES\nSET PRINT FILE ' ' HULL\nSET PRINT FILE ' ' MORE\n"
                   "SET PLOT FILE ' ' HULL\n")
      << run.notes;
}

// Typing replaces the value of the first field, whether the dialog is new or opens again.
TEST(Dialogs, BeginAtTheirFirstField) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    // The second time the dialog opens with the 1 of the first time in its field. Typing 2 must
    // give 2 and not 12 or 21. The line break accepts the dialog.
    for (const char* gravity : {"1", "2"}) {
      user.choose("Define", "Constants");
      user.press(std::string(gravity) + "\n");
    }
    for (const char* name : {"SEA1", "SEA2"}) {
      user.choose("Create", "Wave Spectrum");
      // Goes to the field that has the keyboard, without naming it. The note shows whether that
      // was Name.
      user.press(name);
      user.note(user.shown("Name"));
      user.fill("Hs", "4");
      user.click("Cancel");
    }
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "SEA1\nSEA2\n");
  const std::string journal = readFile("HULL.JNL");
  EXPECT_TRUE(contains(journal, "DEFINE CONSTANTS GRAVITY 1\n")) << journal;
  EXPECT_TRUE(contains(journal, "DEFINE CONSTANTS GRAVITY 2\n")) << journal;
}

// Tab leads around, to what can be seen; the help names only what a dialog takes.
TEST(Dialogs, CanBeUsedByKeyboard) {
  TempDir dir;
  std::vector<std::string> options = newHull;
  // The help is read from the documentation beside the examples, so the expected sentences below
  // depend on the text of that file.
  options.push_back("/HELPFILE=" + (examplesFolder() / "../docs/quarnelo.hlp").string());
  const WindowRun run = runInWindow(options, [](WindowUser& user) {
    user.choose("Define", "Constants");
    QWidget* field = QApplication::focusWidget();
    // What to do with the help has to be arranged before it is opened. The message box is noted
    // and closed by this function. Its hard spaces are made plain ones, so that the expected text
    // can be written normally.
    user.whenAsked([&user](QWidget& box) {
      user.note(box.findChild<QLabel*>("qt_msgbox_label")->text().replace(QChar::Nbsp, ' ').toStdString());
      box.close();
    });
    // Raises the signal of the field's own shortcut directly; no key needs to be known here.
    emit field->findChild<QShortcut*>()->activated();
    const QWidget& window = *field->window();
    QWidget* last = field;
    // The comma operator presses Tab first and then asks whether the keyboard is back at the first
    // field. The limit of 20 steps ends the loop when Tab never leads back. In that case "last" is
    // some other widget, and the check of the last note can fail.
    for (int i = 0; i < 20 && (QTest::keyClick(last, Qt::Key_Tab), window.focusWidget() != field); i++) {
      last = window.focusWidget();
      if (!qobject_cast<QLineEdit*>(last) && !qobject_cast<QPushButton*>(last)) user.note("Tab stops elsewhere");
    }
    // The last stop before the round closes. It is the Cancel button, whose text has the "&" of
    // its shortcut key.
    user.note(last->property("text").toString().toStdString());
    user.choose("File", "Exit");
  });
  // The special meaning must come before the general rule. If it is missing, find() gives npos,
  // the largest value, and the comparison fails as it should.
  const size_t meaning = run.notes.find("Acceleration of gravity, in m/s2.");
  EXPECT_LT(meaning, run.notes.find("can be entered in free format.")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "Examples:     1000    1.055    2.1e-3\n")) << run.notes;
  // Without its first letter the word is found in both spellings, at the start of a sentence and
  // within it.
  EXPECT_FALSE(contains(run.notes, "xpression")) << run.notes;
  EXPECT_FALSE(contains(run.notes, "elsewhere")) << run.notes;
  EXPECT_TRUE(run.notes.ends_with("\n&Cancel\n")) << run.notes;
}

// Arrow keys choose among the buttons of one box, and leave the other box of the dialog alone. The choice is stored.
TEST(Dialogs, ChooseWithArrowKeys) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.choose("Assign", "Wave Spectrum Shape");
    // Each key goes to the widget that has the keyboard at that moment. The last Up goes back by
    // one, so General Gamma appears on the way and Jonswap is the choice that is stored.
    for (const auto key : {Qt::Key_Tab, Qt::Key_Down, Qt::Key_Down, Qt::Key_Up}) {
      QTest::keyClick(QApplication::focusWidget(), key);
      user.note(user.contents());
    }
    // accept() presses the button that stores and returns what was said against it, which is
    // nothing when the dialog was accepted.
    user.note(user.accept());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(contains(run.notes, "Spectrum Type=General Gamma; Factor L=5.0 Factor N=4.0 Sea States=All; "))
      << run.notes;
  EXPECT_TRUE(contains(run.notes, "Spectrum Type=Jonswap; ")) << run.notes;
  EXPECT_TRUE(contains(readFile("HULL.JNL"), " JONSWAP ")) << readFile("HULL.JNL");
}

// What OK would store stays selected, though Ctrl takes lines out of other lists, and a click below the lines all.
TEST(Dialogs, KeepTheRowOfAListThatHoldsOne) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    // Clicks at the middle of the selected row, or a number of row heights below it. It uses the
    // first list that is found in the active dialog, and needs one selected row: without it the
    // rectangle is empty and the click goes nowhere useful.
    const auto click = [](Qt::KeyboardModifier key, int below) {
      auto* list = QApplication::activeWindow()->findChild<QListView*>();
      const QRect row = list->visualRect(list->selectionModel()->selectedIndexes().value(0));
      QTest::mouseClick(list->viewport(), Qt::LeftButton, key, row.center() + QPoint(0, below * row.height()));
    };
    user.choose("Assign", "Wave Spectrum Shape");
    user.select("Wave Statistics", {"KAL-WW"});
    // Ctrl with a click on a selected row would normally take it out of the selection. This list
    // holds exactly one, so KAL-WW must remain.
    click(Qt::ControlModifier, 0);
    user.note(user.chosen("Wave Statistics"));
    user.click("Cancel");

    user.type("CREATE SPECIFIC-POINT BOW '' 60 0 5");
    user.choose("Change", "Specific Point");
    user.select("Specific Point Name", {"BOW"});
    user.fill("X Coordinate", "77");
    // BOW is the only point, so one row below it there is empty space. The click must neither
    // remove the selection nor read the point again, which would lose the 77.
    click(Qt::NoModifier, 1);
    user.note(user.contents());
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "KAL-WW\n"
                       "Specific Point Name=BOW; Description= X Coordinate=77 Y Coordinate=0.0 Z Coordinate=5.0 \n");
}

// Rows are put in, replaced one after the other and taken out.
TEST(Dialogs, EditTheRowsOfATable) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    const std::string years = "Periods in Years";
    // Notes the message and all rows on one line, as "message: row row". Where nothing is told,
    // the line begins with the colon.
    const auto rows = [&] {
      std::string all = user.note() + ":";
      for (const std::string& row : splitLines(user.shown(years))) all += " " + row;
      user.note(all);
    };
    user.choose("Define", "Return Period");
    rows();
    // The selected row tells where "Insert before" puts the new one: the 3 goes between 1.0 and
    // 5.0.
    user.select(years, {"5.0"});
    user.fill(years, "3");
    user.click("Insert before");
    rows();
    // Overwrite puts 20 in place of 10.0 and moves on to the next row, so the Return after 60
    // replaces 50.0. From 1.0 3 5.0 10.0 50.0 100.0 this makes 1.0 3 5.0 20 60 100.0, and Exclude
    // then takes out 1.0 and 3.
    user.select(years, {"10.0"});
    user.fill(years, "20");
    user.click("Overwrite");
    user.fill(years, "60\n"); // the next one
    user.select(years, {"1.0", "3"});
    user.click("Exclude");
    rows();
    user.fill(years, "-7\n");
    rows();
    // The number stands in the field but was not put into the table. OK must not drop it silently:
    // it refuses, names the 7 and leaves the rows as they are.
    user.fill(years, "7");
    user.click("OK");
    rows();
    // An empty field is nothing left over, so the OK at the end is accepted.
    user.fill(years, "");
    user.whenAsked([&](QWidget&) { user.click("OK"); }); // of the help
    user.click("Help");
    user.note(contains(user.output(), "Matrix with 1 column") ? "helped" : user.output());
    user.click("OK");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, ": 1.0 5.0 10.0 50.0 100.0\n"
                       ": 1.0 3 5.0 10.0 50.0 100.0\n"
                       ": 5.0 20 60 100.0\n"
                       "Periods in Years: -7 is too small. It must be > 0.0.: 5.0 20 60 100.0\n"
                       "Periods in Years: 7 has not been included.: 5.0 20 60 100.0\nhelped\n");
  // Values from the proposal keep their form with a decimal point, those that were entered are
  // written as typed.
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "DEFINE RETURN-PERIOD ( ONLY 5.0 20 60 100.0 )\n"));
}

// A dialog that opens again shows what was given last time. It counts as if it were typed: a curve of the same name is
// not replaced, statistics that were deleted are not assigned, and the journal has all that line mode asks for.
TEST(Dialogs, WhatIsLeftFromLastTimeIsCheckedAgain) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type("CREATE WAVE-SPREADING-FUNCTION COS2 'x' COSINE-POWER 2");
    // The first round enters the values and the second just presses OK on what is left in the
    // dialogs. Creating the same curve again must be refused, while printing again is allowed,
    // which explains the counts 1 and 2 below.
    for (int time = 0; time < 2; time++) {
      user.choose("Create", "Speed-reduction curve");
      if (time == 0) user.fill("Name", "SLOW\n");
      user.note(user.accept());
      user.choose("Print", "Wave Spreading Function");
      if (time == 0) user.select("Function Name", {"COS2"});
      user.click("OK");
    }
    // The rows have four numbers each: wave direction, frequency, real and imaginary part. These
    // two are for direction 0, with 1 at frequency 0.2 and 0.1 at frequency 2, so there is a
    // heading to which statistics can be assigned.
    user.type("CREATE RESPONSE-VARIABLE HEAVE 'x' USER-SPECIFIED 100 ( 0 0.2 1 0 0 2 0.1 0 )");
    user.type("CREATE WAVE-STATISTICS SEAS 'x' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )");
    user.type("ASSIGN WAVE-STATISTICS 0 SEAS");
    user.type("DELETE WAVE-STATISTICS SEAS");
    user.choose("Assign", "Wave Statistics");
    user.note(user.accept());
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(contains(run.notes, "Curve SLOW     already exists")) << run.notes;
  const std::string journal = readFile("HULL.JNL");
  EXPECT_EQ(count(journal, "CREATE SPEED-REDUCTION-CURVE SLOW"), 1) << journal;
  EXPECT_EQ(count(journal, "ASSIGN WAVE-STATISTICS 0.0 SEAS"), 1) << run.notes;
  // Nobody entered the 30.0. It is the dialog's proposal, and it is written out because line mode
  // asks for it in a replay.
  EXPECT_EQ(count(journal, "PRINT WAVE-SPREADING-FUNCTION COS2 30.0\n"), 2) << journal;
}

// What a command finds doubtful is told after a dialog, too, and a heading stays when its last variable is deleted.
TEST(Dialogs, ChangeAVariableAndDeleteAnother) {
  TempDir dir;
  writeTob("SHIP.TOB", analysedShip());
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    // H gets values at heading 0 and X at heading 10, so neither has both. The warnings, the
    // heading that stays and the journal of the fatigue command below all rest on this.
    user.type("CREATE RESPONSE-VARIABLE H 'x' USER-SPECIFIED 100 ( 0 0.5 1 0 0 1 1 0 )");
    user.type("CREATE RESPONSE-VARIABLE X 'x' USER-SPECIFIED 100 ( 10 0.5 1 0 10 1 1 0 )");
    user.choose("Change", "Response Variable");
    // H has a value at 0.5 already. The row 0.5 2 0, included by the Return, gives it a second one
    // for the same frequency, which the command accepts and reports.
    user.fill("Angular Frequency", "0.5");
    user.fill("Real Part", "2");
    user.fill("Imaginary Part", "0\n");
    user.click("OK");
    user.note(user.output());
    // Neither is known for both directions. Who chooses all lines of a list did not name them.
    const std::string leftOut = "** Wave direction 10.0     is not available for response variable H";
    user.choose("Print", "Response Variable");
    user.select("Response Variable", {"H", "X"});
    user.select("Wave Direction", {"0.0", "10.0"});
    user.click("OK");
    user.note(contains(user.output(), leftOut) ? "chosen: warned" : "chosen: noted");
    user.type("PRINT RESPONSE-VARIABLE ( H X ) ( 0 10 )");
    user.note(contains(user.output(), leftOut) ? "typed: warned" : "typed: noted");
    user.choose("Delete", "Response Variable");
    user.select("Response Variable", {"X"});
    user.click("OK");
    user.choose("Print", "Response Variable");
    // X was the only variable with values at heading 10, and it is deleted now. The list must
    // still offer 10.0.
    user.note("left:" + user.shown("Wave Direction"));
    user.click("Cancel");
    // H has values at heading 0, and statistics are assigned there. Both headings are selected in
    // the dialog below, but the command in the journal must come down to ( ONLY 0.0 ).
    user.type("ASSIGN WAVE-STATISTICS 0 KAL-NA");
    user.choose("Create", "Long Term Fatigue");
    user.select("Response Variable", {"H"});
    user.select("Wave Direction", {"0.0", "10.0"});
    user.click("OK");
    user.type("FILE READ TOB ' ' SHIP");
    // In the first round HEAVE is selected, OK is accepted and both the title and the message are
    // empty. In the second nothing is selected, so the dialog stays open with its message, and the
    // Cancel after the loop closes it.
    for (bool first : {true, false}) { // MIRROR begins with nothing selected
      user.choose("Change", "Response Variable");
      user.click("Mirror");
      if (first) user.select("Response Variable", {"HEAVE"});
      user.click("OK");
      user.note("mirror: " + user.dialog() + " " + user.note());
    }
    user.click("Cancel");
    user.choose("File", "Exit");
  });
  EXPECT_TRUE(contains(run.notes, "H has several values for one frequency and keeps them all: 0.5 rad/s."))
      << run.notes;
  EXPECT_TRUE(contains(run.notes, "chosen: noted\ntyped: warned\n")) << run.notes;
  EXPECT_TRUE(contains(run.notes, "left:0.0\n10.0\n\n")) << run.notes;
  // All of them are selected, and the journal names the one that was meant.
  const std::string journal = readFile("HULL.JNL");
  EXPECT_TRUE(contains(journal, "CREATE LONG-TERM-FATIGUE ( ONLY H ) ( ONLY 0.0 )")) << journal;
  EXPECT_TRUE(contains(run.notes, "mirror:  \nmirror: Change Response Variable No response variables selected\n"))
      << run.notes;
}

// Other desktops leave more room between the menus and beside the circle of a choice. Where they are scaled, rounding may
// take a pixel from a window.
TEST(Dialogs, AreWholeOnOtherDesktops) {
  TempDir dir;
  const WindowRun run = runInWindow(
      newHull,
      [](WindowUser& user) {
        // The events are processed before anything is looked at, because the layout follows the
        // new size only then.
        const auto losePixel = [](QWidget& window) {
          window.resize(window.size() - QSize(1, 1));
          QApplication::processEvents();
        };
        MainWindow& main = user.front().mainWindow();
        losePixel(main);
        // Qt shows this button at the end of a menu bar when not all menus fit. If it is visible,
        // the lost pixel has cost a menu.
        if (main.findChild<QToolButton*>("qt_menubar_ext_button")->isVisible()) user.note("menus are hidden");
        for (const auto& [menu, entry] : {std::pair{"Display", "SN Curve Sorted"}, {"Set", "Drawing"}}) {
          user.choose(menu, entry);
          losePixel(*QApplication::activeWindow());
          // The title, followed directly by the places where something is cut off or covers
          // something. The expected lines are titles alone.
          user.note(user.dialog() + user.misplaced());
          user.leave();
        }
        user.choose("File", "Exit");
      },
      [](WindowUser&) { qApp->setStyleSheet("QMenuBar, QRadioButton, QCheckBox { spacing: 20px }"); });
  EXPECT_EQ(run.notes, "Display SN curve\nDrawing Options\n");
}

// Whatever can be chosen from the menus gives commands that line mode takes, with the same outcome.
TEST(Dialogs, AllGiveCommandsThatCanBeReplayed) {
  TempDir dir;
  const std::vector<std::string> study = wholeStudy();
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    for (const std::string& line : study) user.type(line);
    // Two asterisks at the start of a line mark a warning. If the study does not run as planned,
    // many dialogs would have nothing to offer, so this is noted and makes the test fail.
    if (contains(user.output(), "\n   ** ")) user.note("not studied: " + user.output());
    // Two rounds over all entries: what deletes comes last, so that the other dialogs still find
    // the objects of the study.
    for (bool deletes : {false, true})
      for (const std::string& entry : user.entries()) {
        // The menu is what stands before the first slash; the rest may hold another one.
        // "Set/Graph/Line Options" gives "Set" and "Graph/Line Options".
        const std::string menu = entry.substr(0, entry.find('/'));
        if ((menu == "File" && entry != "File/Read") || menu == "Help" || menu == "Debug" ||
            (menu == "Delete") != deletes)
          continue;
        user.choose(menu, entry.substr(menu.size() + 1));
        if (user.dialog().empty()) continue;
        std::vector<WindowUser::Choices> all = user.choices();
        // A dialog without alternatives still has to be tried once, so it gets one empty set of
        // choices.
        if (all.empty()) all.emplace_back();
        for (const WindowUser::Choices& choices : all) {
          // When the last set was accepted, the dialog may have closed. After a refusal it is
          // still open and is used as it stands.
          if (user.dialog().empty()) user.choose(menu, entry.substr(menu.size() + 1));
          user.take(choices);
          // Names used before would make commands that create something fail because it exists
          // already, and not for a fault in the dialog.
          user.giveNewNames();
          std::string name = entry;
          for (const GlItem* choice : choices) name += ", " + choice->labelText();
          if (const std::string fault = user.misplaced(); !fault.empty()) user.note(name + " " + fault);
          // Whether the journal has changed decides what counts as accepted. The initializers run
          // from left to right, so "before" is read before accept() writes; the order of the two
          // names must stay.
          const std::string before = readFile("HULL.JNL"), refusal = user.accept();
          user.note(name + (readFile("HULL.JNL") != before ? " accepted" : " refused: " + refusal));
        }
      }
    // The dialogs of the Set menu have been accepted with all their choices and may have sent the
    // printing elsewhere. The overview must come to the screen, in the window and in the replay.
    user.type("SET PRINT DESTINATION SCREEN");
    user.type("..");
    user.type("PRINT OVERVIEW ALL");
    writeFile("printed", user.printed());
    user.choose("File", "Exit");
  });
  // Counts lines that contain the word, unlike the function of the same name in texts.h, which
  // counts each place and is hidden here.
  const auto count = [&](std::string_view word) {
    return std::ranges::count_if(splitLines(run.notes),
                                 [&](const std::string& line) { return contains(line, word); });
  };
  // The limits make sure that the walk really reaches the dialogs. With no entries at all, the
  // checks for missing messages and misplaced fields would succeed without having looked at
  // anything.
  EXPECT_GT(count(" accepted"), 180) << run.notes;
  EXPECT_LT(count(" refused: "), 50) << run.notes;
  EXPECT_FALSE(contains(run.notes, "refused: \n")) << run.notes; // what is refused is told
  EXPECT_EQ(count("misplaced") + count("not studied"), 0) << run.notes;

  const std::string replayed = printedBy(readFile("HULL.JNL"));
  size_t at = 0;
  // Each line that the window printed must occur in the replay, in the same order. The search goes
  // on behind the last match, so a line that was printed twice must come twice. Other text in
  // between is allowed, since the replay also shows what earlier commands printed.
  for (const std::string& line : splitLines(readFile("printed"))) {
    const size_t found = replayed.find(line, at);
    ASSERT_NE(found, std::string::npos) << line << "\n--- after ---\n" << replayed.substr(at, 2000);
    at = found + line.size();
  }
}

// Values for prompts, lines of text, a part that opens within a dialog, buttons that select, a tool bar: what the
// callbacks get, and what they get again when the journal is typed.
TEST(Dialogs, WhatOtherMenusMayUse) {
  TempDir dir;
  // The menu has to exist before the program starts, because the option names it.
  writeFile("demo.mnu", rareItems);
  const WindowRun run = runInWindow({"/MENUFILE=demo.mnu"}, [](WindowUser& user) {
    // FILL and SHOW are the names that the menu gives for its callbacks, so both must be
    // registered before the first dialog opens.
    GlRegistryAdd("FILL", [](GlActionText) {
      // Three prompts ask for three weights. With 1200 and 300 the first OK is refused with "No
      // input to: Weight.", and the 20 completes them.
      XSPTVC("Weight", {"Hull", "Deck", "Mast"});
      XSPTVC("Elm", {"A1", "B1", "B2"});
      return GlCbkDone;
    });
    // Notes the action text and all that was stored, with texts in quotes, so that the empty line
    // between "one" and "two" shows as ''. The same function is called by the dialogs and by the
    // replay, which makes the two directly comparable.
    GlRegistryAdd("SHOW", [&user](GlActionText text) {
      std::string all(text);
      for (float weight : XSGRVC("Weight").value) all += " " + RealToText(weight);
      for (const char* key : {"Notes", "Elm"})
        for (const std::string& line : XSGTVC(key).value) all += " '" + line + "'";
      user.note(all);
      return GlCbkDone;
    });
    // Starts a journal under a known name, which is typed again further down.
    GlJnlReopen("run.jnl", true);
    if (!user.isGrey("Set", "Later") || user.isGrey("Set", "Weights")) user.note("not grey, or too grey");
    user.choose("Set", "Weights");
    user.fill("Notes", "one\n\ntwo");
    // The bounds of this item exclude 0 and what is below it. 1200 goes into the list and -3 is
    // refused.
    user.fill("Weight", "1200\n-3\n");
    user.note(user.note());
    user.fill("Weight", "300\n");
    user.click("OK");
    user.note(user.note());
    user.fill("Weight", "20\n");
    // Opens the part within the dialog. Its own OK accepts, which is why the action text has +Uni
    // between those of the dialog and the button.
    user.click("Unit");
    user.fill("Factor", "9.81");
    user.note(user.misplaced());
    user.click("OK"); // of that part
    user.click("Cancel");
    user.choose("Select", "Elements");
    // The mask leaves B1 and B2 of the three names. Selecting both then gives exactly what was
    // meant.
    user.fill("Mask:", "B*\n");
    user.note(user.shown("Element"));
    user.select("Element", {"B1", "B2"});
    user.click("Only");
    user.click("Measure"); // which line mode does not know
    // The journal is closed before it is read, so that it is complete and the replay does not add
    // to the file it comes from.
    GlJnlClose();
    user.note("--- again");
    for (const std::string& line : splitLines(readFile("run.jnl"))) user.type(line);
    user.choose("Exit");
  });
  const std::string weights = "Set+Wei+Uni+Acc 1200.0 300.0 20.0 'one' '' 'two'\n",
                    elements = "Sel+Elm+Only+Acc 'B1' 'B2'\n";
  EXPECT_EQ(run.notes, "Weight: -3 is too small. It must be > 0.0.\n"
                       "No input to: Weight.\n\n" +
                           weights + "B1\nB2\n\n" + elements + "Measure+Acc\n--- again\n" + weights + elements);
  EXPECT_EQ(run.code, 0);
}

// An edit that was cancelled is gone when the dialog opens again: it shows what is stored for the chosen row.
TEST(Dialogs, ShowWhatIsStoredWhenTheyOpen) {
  // Each case chooses a row, edits one field and cancels. Where there is no text to enter, the
  // table is emptied with Clear instead.
  constexpr struct {
    const char *menu, *entry, *list, *row, *field, *edit;
  } cases[] = {
      {"Change", "Wave Spreading Function", "Name", "COS10", "Power", "7"},
      {"Change", "Wave Statistics", "Name", "SEAS", "Diagram", nullptr},
      {"Change", "Specific Point", "Specific Point Name", "BOW", "X Coordinate", "61"},
      {"Assign", "Wave Statistics", "Wave Direction", "0.0", "Wave Statistics", "KAL-NA"},
      {"Assign", "Speed-reduction curve wave-direction", "Wave Direction", "0.0", "Speed-Curve Name", "SLOW"},
      {"Assign", "Wave Direction Probability", "Wave Direction", "0.0", "Probability", "0.5"}};
  TempDir dir;
  const std::vector<std::string> study = wholeStudy();
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    for (const std::string& line : study) user.type(line);
    user.type("CREATE WAVE-SPREADING-FUNCTION COS10 'x' COSINE-POWER 10");
    for (const auto& [menu, entry, list, row, field, edit] : cases) {
      user.choose(menu, entry);
      user.select(list, {row});
      const std::string stored = user.contents();
      if (!edit)
        user.click("Clear");
      else if (contains(user.shown(field), "\n")) // a list
        user.select(field, {edit});
      else
        user.fill(field, edit);
      // Guards the case itself: if the edit had changed nothing, finding the stored contents again
      // would prove nothing.
      if (user.contents() == stored) user.note("not edited");
      user.click("Cancel");
      user.choose(menu, entry);
      if (user.contents() != stored) user.note("and again: " + user.contents());
      user.click("Cancel");
    }
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "");
}

// What is typed or chosen elsewhere meanwhile does not change what an open dialog shows and stores; but it shows
// another data set when that is chosen, and nothing as chosen that is gone.
TEST(Dialogs, StoreWhatTheyShow) {
  TempDir dir;
  writeTob("TWO.TOB", twoBodies());
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char* line : {"FILE READ TOB ' ' TWO", "SELECT DATA-SET HULL", "DEFINE FREQUENCY-RANGE 0.2 2.0",
                             "CREATE WAVE-SPECTRUM STORM '' PIERSON-MOSKOWITZ SINGLE 5 8",
                             "CREATE WAVE-SPECTRUM CALM '' PIERSON-MOSKOWITZ SINGLE 1 6",
                             "CREATE SN-CURVE MINE USER 'x' 3 5E7 7 DEFAULT-TAIL"})
      user.type(line);

    user.choose("Change", "Wave Spectrum");
    user.select("Name", {"STORM"});
    // An unfinished command of the same kind. While it waits for more, the dialog tells that line
    // mode has the command, and ".." leaves it so that the dialog can go on.
    user.type("CHANGE WAVE-SPECTRUM CALM");
    user.note(user.note());
    user.type("..");
    user.fill("Hs", "9");
    user.click("OK");

    user.choose("Create", "Wave Statistics");
    user.fill("Name", "S1");
    user.fill("Hs", "3");
    user.fill("Tz", "7");
    user.fill("Probability", "1\n");
    // The dialog for S1 has the row 3 7 1 included by now. The typed row 2 8 1 belongs to S2 and
    // must not get into the table that OK stores.
    user.type("CREATE WAVE-STATISTICS S2 '' SCATTER-DIAGRAM PROBABILITY ( 2 8 1 )");
    user.click("OK");

    user.choose("Change", "Response Variable");
    user.select("Response Variable", {"HEAVE"});
    user.note(user.shown("Function"));
    // A second dialog opens beside the first one. After its OK the first is in use again and must
    // show HEAVE of BARGE: the value at 0.5 goes from 1.2 to 0.6.
    user.choose("Select", "Data Set");
    user.select("Data Set or Body Name", {"BARGE"});
    user.click("OK");
    user.note(user.shown("Function"));
    user.click("Cancel");

    user.choose("Create", "Long Term Fatigue");
    user.select("SN curve", {"MINE"});
    user.type("DELETE SN-CURVE MINE");
    user.note("[" + user.chosen("SN curve") + "]");
    user.leave();

    user.type("CREATE SPECIFIC-POINT BOW '' 60 0 5");
    user.type("CREATE SPECIFIC-POINT STERN '' 0 0 5");
    user.choose("Change", "Specific Point");
    user.select("Specific Point Name", {"BOW"});
    // BOW is gone while the dialog shows it. OK must say that nothing is selected and not change
    // STERN, which now stands in its place in the list.
    user.type("DELETE SPECIFIC-POINT BOW");
    user.click("OK");
    user.note(user.note());
    user.select("Specific Point Name", {"STERN"});
    // With the last point there is nothing left to change, and the dialog closes by itself, hence
    // the empty brackets.
    user.type("DELETE SPECIFIC-POINT STERN");
    user.note("[" + user.dialog() + "]");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "This dialogbox is active in linemode.\n"
                       "Please go back to linemode and complete the command.\n"
                       "0.5   0.0    1.2\n1.0   -0.5   0.0\n\n"
                       "0.5   0.0     0.6\n1.0   -0.25   0.0\n\n[]\n"
                       "Nothing is selected: Specific Point Name\n[]\n");
  const std::string journal = readFile("HULL.JNL");
  // STORM was chosen and CALM typed. The journal must have STORM, with the 9 that was entered and
  // the 8.0 that was shown.
  EXPECT_TRUE(contains(journal, "CHANGE WAVE-SPECTRUM STORM ' ' PIERSON-MOSKOWITZ 9 8.0\n")) << journal;
  EXPECT_TRUE(contains(journal, "CREATE WAVE-STATISTICS S1 ' ' SCATTER-DIAGRAM PROBABILITY ( ONLY\n    3   7   1 )"))
      << journal;
}

// Line mode proposes a curve of an earlier session, or one that is left, though all lists were filled for the open dialog.
TEST(Dialogs, LeaveLineModeWhatItProposes) {
  TempDir dir;
  // Leaves a model named AGAIN with two curves in the folder. The window opens it as the model of
  // an earlier session.
  printedBy(
      "CREATE SN-CURVE MINE USER 'x' 3 5E7 7 DEFAULT-TAIL\nCREATE SN-CURVE OTHER USER 'x' 3 5E7 7 DEFAULT-TAIL");
  const WindowRun run = runInWindow({"/NAME=AGAIN", "/STATUS=OLD"}, [](WindowUser& user) {
    // Opening the dialog fills its lists. The commands typed after this are to work with both
    // curves as they were stored, and with OTHER after MINE is deleted.
    user.choose("Change", "SN curve");
    user.type("CHANGE SN-CURVE MINE USER 'first' 4 5E7 7 DEFAULT-TAIL");
    user.type("DELETE SN-CURVE MINE");
    user.type("CHANGE SN-CURVE OTHER USER 'second' 5 5E7 7 DEFAULT-TAIL");
    user.choose("File", "Exit");
  });
  const std::string journal = readFile("AGAIN.JNL");
  EXPECT_TRUE(contains(journal, "CHANGE SN-CURVE MINE USER 'first' 4 5E7 7 DEFAULT-TAIL")) << journal;
  EXPECT_TRUE(contains(journal, "CHANGE SN-CURVE OTHER USER 'second' 5 5E7 7 DEFAULT-TAIL")) << journal;
}

// Whoever looks something up and comes back by the menu entry finds a half-filled dialog as it was, in front, with what
// there is now in its lists. What nobody entered since it was set up or accepted is read again.
TEST(Dialogs, KeepWhatIsEnteredWhenTheyAreChosenAgain) {
  TempDir dir;
  writeTob("TWO.TOB", twoBodies());
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char* line : {"FILE READ TOB ' ' TWO", "SELECT DATA-SET HULL", "CREATE SPECIFIC-POINT BOW '' 60 0 5",
                             "CREATE SPECIFIC-POINT STERN '' 61 0 5"})
      user.type(line);
    // Chooses the entry of the dialog that is open already and notes "kept" when its contents are
    // the same, or both versions when not.
    const auto again = [&](const char* menu, const char* entry) {
      const std::string before = user.contents();
      user.choose(menu, entry);
      user.note(user.contents() == before ? "kept" : "was " + before + "\nis  " + user.contents());
    };

    user.choose("Create", "Wave Statistics");
    user.fill("Name", "S1");
    user.pick("Input Specifiation", "Occurence");
    user.fill("Hs", "3");
    user.fill("Tz", "7");
    user.fill("Occurence", "1\n");
    // Entered after the row 3 7 1 was included. This 4 has to survive all that follows, since the
    // next row takes it over: with Tz 8 and occurrence 2 it becomes 4 8 2 in the journal.
    user.fill("Hs", "4");
    again("Create", "Wave Statistics");
    user.type("SELECT DATA-SET BARGE"); // seas belong to all data sets
    user.type("SELECT DATA-SET HULL");
    QWidget* window = QApplication::activeWindow();
    // Maximized first and minimized then. Choosing the entry must bring the window back in the
    // size it had before, not as a small one.
    window->showMaximized();
    window->showMinimized();
    again("Create", "Wave Statistics");
    user.note(window->isMinimized() ? "minimized" : window->isMaximized() ? "maximized" : "small");
    user.fill("Tz", "8");
    user.fill("Occurence", "2\n");
    user.click("Apply");
    // Apply has stored everything and nothing was entered since, so the dialog begins anew with an
    // empty diagram.
    user.choose("Create", "Wave Statistics");
    user.note("[" + user.shown("Diagram") + "]");
    user.click("Cancel");

    user.choose("Create", "Response Variable");
    user.fill("Description", "x");
    user.type("CREATE SPECIFIC-POINT MAST '' 0 0 30");
    user.choose("Create", "Response Variable");
    user.note(user.shown("Description") + " " + user.shown("Point Name"));
    user.click("Cancel");

    user.type("CREATE SN-CURVE AAA USER 'x' 3 5E7 7 DEFAULT-TAIL");
    user.choose("Print", "Long Term Fatigue");
    user.click("Weibull");
    // AAA is selected in one alternative, which is then hidden behind the other. Its deletion must
    // be noticed there as well when Weibull comes back.
    user.select("SN curve", {"AAA"});
    user.click("Rayleigh");
    user.type("DELETE SN-CURVE AAA");
    user.choose("Print", "Long Term Fatigue");
    user.click("Weibull");
    user.note("[" + user.chosen("SN curve") + "]"); // and not another one
    user.click("Cancel");

    user.choose("Change", "Specific Point");
    user.select("Specific Point Name", {"STERN"});
    user.fill("X Coordinate", "62");
    user.select("Specific Point Name", {"BOW"}); // what was typed for the other one is gone
    // Choosing BOW dropped the 62 meant for STERN, so nothing counts as entered. The dialog may
    // read the point again and shows 65.0.
    user.type("CHANGE SPECIFIC-POINT BOW 'new' 65 0 5");
    user.choose("Change", "Specific Point");
    user.note(user.contents());
    // Now something is entered. The 77 must outlast both the menu entry and the other data set,
    // and OK stores it together with the description "new".
    user.fill("X Coordinate", "77");
    user.choose("Change", "Specific Point");
    user.type("SELECT DATA-SET BARGE"); // points belong to all data sets, too, and speed-reduction curves
    user.click("OK");
    user.choose("Create", "Speed-reduction curve");
    user.fill("Significant wave height", "4");
    user.fill("Froude number", "0.2\n");
    user.type("SELECT DATA-SET HULL");
    user.note(user.shown("Hs Froude"));
    user.click("Cancel");

    user.choose("Change", "Response Variable");
    user.select("Response Variable", {"PITCH"});
    user.type("CHANGE RESPONSE-VARIABLE PITCH 'new' 0 ( )");
    user.choose("Change", "Response Variable");
    user.note(user.chosen("Response Variable") + " " + user.shown("Description"));
    // Unlike points and seas, a response variable belongs to its data set. What was entered for
    // the one of HULL must not appear after the change to BARGE.
    user.fill("Description", "of the hull");
    user.type("SELECT DATA-SET BARGE");
    user.note(contains(user.contents(), "of the hull") ? "on the barge" : "not on the barge");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes,
            "kept\nkept\nmaximized\n[]\nx BOW\nMAST\nSTERN\n\n[]\n"
            "Specific Point Name=BOW; Description=new X Coordinate=65.0 Y Coordinate=0.0 Z Coordinate=5.0 \n"
            "4   0.2\n\nPITCH new\nnot on the barge\n");
  const std::string journal = readFile("HULL.JNL");
  EXPECT_TRUE(contains(journal, "OCCURENCE ( ONLY\n    3   7   1\n    4   8   2 )")) << journal;
  EXPECT_TRUE(contains(journal, "CHANGE SPECIFIC-POINT BOW new 77 ")) << journal;
}

// Whoever only looks something up has entered nothing: commands that were typed meanwhile are shown, and not undone by OK.
TEST(Dialogs, ShowWhatACommandHasChangedWhereOthersOnlyLooked) {
  TempDir dir;
  ResultRecords ships = twoBodies();
  for (int kind : {11, 31}) ships.push_back(matrixRecord(kind, 1, 1, 0, kind, {{33, 500}}));
  writeTob("TWO.TOB", ships);
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char* line :
         {"FILE READ TOB ' ' TWO", "SELECT DATA-SET HULL", "ASSIGN WAVE-DIRECTION-PROBABILITY 0 0.125",
          "ASSIGN WAVE-DIRECTION-PROBABILITY 90 0.125"})
      user.type(line);
    user.choose("Change", "Response Variable");
    // Going to another part and back enters nothing, and neither does selecting PITCH. The dialog
    // must therefore show the typed description when it is chosen again.
    user.click("Mirror");
    user.click("Data");
    user.select("Response Variable", {"PITCH"});
    user.type("CHANGE RESPONSE-VARIABLE PITCH 'new' 0 ( )");
    user.choose("Change", "Response Variable");
    user.note(user.chosen("Response Variable") + user.shown("Description"));
    user.click("Cancel");

    user.choose("Set", "Graph/Line Options");
    user.fill("Line Number", "3");
    user.type("SET GRAPH LINE-OPTIONS LINE-TYPE 3 DOTTED");
    user.choose("Set", "Graph/Line Options");
    user.choose("Set", "Graph/Line Options");
    user.note(user.shown("Line Number") + " " + user.shown("Type"));
    user.click("Cancel");

    user.choose("Change", "Matrix");
    user.select("Body", {"HULL"});
    user.click("Restoring");
    user.select("Element (ij)", {"33"});
    user.type("CHANGE MATRIX HULL RESTORING 33 1234");
    user.choose("Change", "Matrix");
    user.note(user.contents());
    user.click("Cancel");

    // What was typed for one heading is gone, though the other one has the same.
    user.choose("Assign", "Wave Direction Probability");
    user.select("Wave Direction", {"0.0"});
    user.fill("Probability", "0.125");
    user.select("Wave Direction", {"90.0"});
    // The 0.125 typed for heading 0 equals the stored value of heading 90. It must not be taken
    // for an entry at 90, which would hide the new 0.25.
    user.type("ASSIGN WAVE-DIRECTION-PROBABILITY 90 0.25");
    user.choose("Assign", "Wave Direction Probability");
    user.note(user.shown("Probability"));
    user.click("Cancel");

    // Clicks on what is chosen already.
    user.type("CREATE WAVE-STATISTICS SITE '' SCATTER-DIAGRAM PROBABILITY ( 2 6 1 )");
    user.type("CREATE WAVE-SPREADING-FUNCTION COS2 '' COSINE-POWER 2");
    user.choose("Assign", "Wave Spreading Function");
    user.click("All");
    user.select("Wave Statistics", {"SITE"});
    user.type("ASSIGN WAVE-SPREADING-FUNCTION SITE COS2 ALL");
    user.choose("Assign", "Wave Spreading Function");
    user.note(user.contents());
    user.click("Cancel");

    // What a command has deleted is chosen no more.
    user.choose("Delete", "Wave Spreading Function");
    user.select("Wave Spreading Function", {"COS2"});
    user.type("DELETE WAVE-SPREADING-FUNCTION ( ONLY COS2 )");
    user.choose("Delete", "Wave Spreading Function");
    user.click("OK");
    user.note(user.note());
    user.click("Cancel");

    // What can be chosen now, though the rest stays as it was entered.
    user.choose("Create", "Response Variable");
    // From here on the dialog has something entered and must keep it, while its lists follow the
    // points and variables that come and go.
    user.fill("Name", "TIPZ");
    user.type("CREATE SPECIFIC-POINT TIP '' 60 0 5");
    user.choose("Create", "Response Variable");
    user.pick("Response Type", "Combined Motion");
    user.note(user.shown("Name") + " " + user.shown("Point Name"));
    user.pick("Response Type", "First Derivated");
    user.type("DELETE SPECIFIC-POINT TIP");
    user.type("CREATE RESPONSE-VARIABLE AAA '' GENERAL-COMBINATION ( HEAVE 2 )");
    user.choose("Create", "Response Variable");
    user.note((contains(user.shown("Response Variable Name"), "AAA") ? "AAA" : "none") + user.note());
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "PITCHnew\n3 Dotted\n"
                       "Body=HULL; Matrix Type=Restoring; Element (ij)=33; Value=1234.0 \n0.25\n"
                       "Wave Statistics=SITE; Wave Spreading=COS2; Sea States=All; \n"
                       "Nothing has been selected to be deleted\nTIPZ TIP\n\nAAA\n");
}

// Commands may change what an open dialog asks for. It shows that when a button stores, and journals can be replayed.
TEST(Dialogs, AskWhatTheirCommandAsksNow) {
  TempDir dir;
  writeTob("TWO.TOB", twoBodies());
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    // Types a command while the dialog is open, presses Apply and notes what the dialog asks for
    // after that.
    const auto accept = [&user](const char* meanwhile) {
      user.type(meanwhile);
      user.click("Apply");
      user.note(user.contents());
    };
    user.type("CREATE RESPONSE-VARIABLE A '' USER-SPECIFIED 100 ( 0 0.5 1 0 )");
    user.choose("Create", "Response Variable");
    user.fill("Name", "B");
    user.pick("Response Type", "User Specified");
    // Fills a row of the alternative that is left again below. It must not be stored along with
    // the combination.
    for (const char* field : {"Wave Direction", "Wave Frequency", "Real", "Imaginary"}) user.fill(field, "1");
    user.click("Include");
    user.pick("Response Type", "General Combination");
    user.fill("Response", "A");
    user.fill("Factor", "2\n");
    accept("DELETE RESPONSE-VARIABLE A"); // and what was left in the other alternative is not stored
    user.click("Cancel");

    for (const char* line : {"FILE READ TOB ' ' TWO", "SET DISPLAY DESTINATION FILE",
                             "CREATE WAVE-SPREADING-FUNCTION SWELL '' COSINE-POWER 2"})
      user.type(line);
    user.choose("Display", "Response Variable");
    user.select("Variable Name", {"HEAVE"});
    user.select("Wave Direction", {"0.0"});
    // With this option the display command asks for a body, too. Apply must show the new field and
    // refuse with its message; with SINGLE the field goes away again.
    accept("DEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES ALL");
    user.note(user.note());
    user.select("Body", {"BARGE"});
    user.click("Apply");
    accept("DEFINE PRESENTATION-OPTION SIMULTANEOUS-BODIES SINGLE");
    user.click("Cancel");
    user.choose("Print", "Wave Spreading Function");
    user.select("Function Name", {"SWELL"});
    user.fill("Space", "45");
    // A function defined by the user is printed without a spacing, so the Space with its 45 is not
    // asked for any more and is missing in the noted contents.
    accept("CHANGE WAVE-SPREADING-FUNCTION SWELL '' USER-DEFINED ( ONLY 0 1 )");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes,
            "Name=B Description= Response Type=General Combination Combination=A   2; \n"
            "Body= Order=First Order; Variable Name=HEAVE; Wave Direction=0.0; \nNo Body has been selected\n"
            "Order=First Order; Variable Name=HEAVE; Wave Direction=0.0; \nFunction Name=SWELL; \n");
  const std::string journal = readFile("HULL.JNL");
  // An end by the menu entry File, Exit gives code 1, as in the example of terminal.h. A journal
  // with an answer too many or too few would get out of step before it.
  EXPECT_EQ(runProgram({"-L", "/NAME=AGAIN", "/STATUS=NEW"}, journal + "EXIT\n").code, 1) << journal;
}

// Whoever deletes one row after the other clicks at the same place, also when a command has deleted another one.
TEST(Dialogs, LeaveListsWhereTheyAreWhenAButtonStores) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char letter : std::string("ABCDEFGHIJKLMNOPQRST"))
      user.type(std::string("CREATE SPECIFIC-POINT ") + letter + " '' 1 2 3");
    user.choose("Delete", "Specific Point");
    auto* list = QApplication::activeWindow()->findChild<QListView*>();
    list->verticalScrollBar()->setValue(5);
    for (int i = 0; i < 5; i++) {
      if (i == 3) user.type("DELETE SPECIFIC-POINT A");
      QTest::mouseClick(list->viewport(), Qt::LeftButton, {}, list->viewport()->rect().center());
      user.note(user.chosen("Specific Point"));
      user.click("Apply");
    }
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "I\nJ\nK\nL\nN\n");
}

// What was picked with Ctrl stays when Shift adds more after Apply. The second click of a double click hits the same row.
TEST(Dialogs, LeaveListsToWhoWorksInThem) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char letter : std::string("ABCDEFGHIJKLMNOPQRST"))
      user.type(std::string("CREATE WAVE-SPECTRUM ") + letter + " '' PIERSON-MOSKOWITZ SINGLE 4 8");
    QListView* list = nullptr;
    const auto open = [&](const char* menu) {
      user.choose(menu, "Wave Spectrum");
      list = QApplication::activeWindow()->findChild<QListView*>();
    };
    const auto click = [&](int line, Qt::KeyboardModifier key = Qt::NoModifier) { // of those in view
      const int height = list->sizeHintForRow(0);
      QTest::mouseClick(list->viewport(), Qt::LeftButton, key, {height, line * height + height / 2});
      user.note(user.chosen(list->accessibleName().toStdString()));
    };
    open("Print");
    click(0);
    click(2, Qt::ControlModifier);
    user.click("Apply");
    // Shift selects from the row clicked last, C, to E. A, picked before Apply, must remain, which
    // gives A C D E.
    click(4, Qt::ShiftModifier);
    user.click("Cancel");

    open("Change");
    // The first click may not scroll the list, or the second one at the same place would select
    // another row than E.
    for (int i = 0; i < 2; i++) click(4);
    for (int i = 0; i < 2; i++) { // opened again, the dialog proposes the first one, which comes into view
      list->verticalScrollBar()->setValue(list->verticalScrollBar()->maximum());
      user.click("Cancel");
      user.choose("Change", "Wave Spectrum");
    }
    click(0);
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "A\nA C\nA C D E\nE\nE\nA\n");
}

// Return replaces row after row of the table in which Overwrite was pressed, and adds a row to the next one.
TEST(Dialogs, OverwriteTheRowsOfOneTable) {
  TempDir dir;
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    for (const char* name : {"SITE", "CALM", "TWIN"})
      user.type("CREATE WAVE-STATISTICS " + std::string(name) +
                " '' SCATTER-DIAGRAM PROBABILITY ( 1 5 0.2 2 6 0.3 3 7 0.5 )");
    // Fills the three fields of a row but does not include it. Whether Overwrite or Return follows
    // decides what becomes of it.
    const auto row = [&](const char* height) {
      user.fill("Hs", height);
      user.fill("Tz", "9");
      user.fill("Probability", "0.1");
    };
    const auto open = [&](const char* name) {
      user.choose("Change", "Wave Statistics");
      user.select("Name", {name});
    };
    open("SITE");
    user.select("Diagram", {"1.0   5.0   0.2"});
    row("4");
    // Replaces the first row by 4 9 0.1 and moves to the second. Return after the next values then
    // replaces that one, although the menu entry was chosen in between.
    user.click("Overwrite");
    user.choose("Change", "Wave Statistics");
    row("5");
    user.press("\n");
    user.note(user.shown("Diagram"));
    user.click("Apply");
    // Another table, and then SITE again after Apply: in both Return must add 6 9 0.1 at the end,
    // though the third row is selected and would be lost by overwriting.
    for (const char* name : {"CALM", "SITE"}) {
      user.select("Name", {name});
      user.select("Diagram", {"3.0   7.0   0.5"});
      row("6");
      user.press("\n");
      user.note(user.shown("Diagram"));
    }
    user.select("Name", {"CALM"});
    user.select("Diagram", {"1.0   5.0   0.2"});
    // The row gets the values it had, so CALM and TWIN look the same afterwards. That the table is
    // a different one must be known in another way than by its rows.
    user.fill("Hs", "1");
    user.fill("Tz", "5");
    user.fill("Probability", "0.2");
    user.click("Overwrite"); // with what stood there: the next one has the same rows
    user.select("Name", {"TWIN"});
    row("6");
    user.press("\n");
    user.note(user.shown("Diagram"));
    // The note is taken before a row is selected, the selection at the end is for the next round.
    // Both notes must be empty.
    for (int i = 0; i < 2; i++) { // opened again, the table has no row to exclude that was picked before
      user.click("Cancel");
      user.choose("Change", "Wave Statistics");
      user.note(user.chosen("Diagram"));
      user.select("Diagram", {"1.0   5.0   0.2"});
    }
    user.choose("File", "Exit");
  });
  const std::string added = "1.0   5.0   0.2\n2.0   6.0   0.3\n3.0   7.0   0.5\n6     9     0.1\n\n";
  EXPECT_EQ(run.notes, "4     9     0.1\n5     9     0.1\n3.0   7.0   0.5\n\n" + added +
                           "4.0   9.0   0.1\n5.0   9.0   0.1\n3.0   7.0   0.5\n6     9     0.1\n\n" + added + "\n\n");
}

// The value beside a number or a body is that of the one which is shown. A button takes what stands there when it is
// pressed.
TEST(Dialogs, ShowTheValueOfWhatIsChosen) {
  TempDir dir;
  ResultRecords bodies = twoBodies();
  // The same element has 1000 for the first body and 500 for the second, so the value shown tells
  // to which body it belongs.
  bodies.push_back(matrixRecord(5, 1, 1, 0, 11, {{33, 1000}}));
  bodies.push_back(matrixRecord(6, 2, 2, 0, 11, {{33, 500}}));
  writeTob("TWO.TOB", bodies);
  const WindowRun run = runInWindow(newHull, [](WindowUser& user) {
    user.type("FILE READ TOB ' ' TWO");
    user.choose("Change", "Matrix");
    user.select("Body", {"HULL"});
    user.select("Element (ij)", {"33"});
    user.fill("Value", "7");
    user.click("Apply");
    user.select("Body", {"BARGE"});
    user.note(user.contents());
    // Back at HULL the value must be the 7 that Apply stored, and not the 500 of BARGE or the 1000
    // from the file.
    user.select("Body", {"HULL"});
    user.note(user.contents());
    user.click("Cancel");

    user.choose("Set", "Graph/Line Options");
    user.pick("Type", "Dashed");
    user.click("Apply");
    user.fill("Line Number", "2");
    user.fill("Marker Size", "2");
    user.note(user.shown("Type"));
    user.pick("Type", "Dotted");
    user.fill("Line Number", "3\n");
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "Body=BARGE; Matrix Type=Body Matrix; Element (ij)=33; Value=500.0 \n"
                       "Body=HULL; Matrix Type=Body Matrix; Element (ij)=33; Value=7.0 \nDefault\n");
  const std::string journal = readFile("HULL.JNL");
  EXPECT_TRUE(contains(journal, "LINE-TYPE 1 DASHED")) << journal;
  EXPECT_TRUE(contains(journal, "LINE-TYPE 3 DOTTED")) << journal;
}

// Every dialog shows the same when its command was typed meanwhile, and would store nothing else; also when it opens
// again.
TEST(Dialogs, KeepWhatTheyShow) {
  TempDir dir;
  const std::vector<std::string> study = wholeStudy();
  const WindowRun run = runInWindow(newHull, [&](WindowUser& user) {
    for (const std::string& line : study) user.type(line);
    int dialogs = 0;
    for (const std::string& entry : user.entries()) {
      // An entry without a slash is its own menu. min() keeps the start of the rest within the
      // text then, because substr() throws when it begins beyond the end.
      const std::string menu = entry.substr(0, entry.find('/')),
                        rest = entry.substr(std::min(menu.size() + 1, entry.size()));
      if (menu == "File" || menu == "Help" || menu == "Debug") continue;
      user.choose(menu, rest);
      if (user.dialog().empty()) continue;
      dialogs++;
      user.chooseLast();
      const std::string before = user.contents();
      // An exclamation mark in the contents is taken as the sign that the dialog would store
      // something else than it shows.
      if (contains(before, "!")) user.note(entry + " would store: " + before);
      std::string command = entry;
      // Blanks become hyphens first and slashes become blanks after that: "Create/Wave Spectrum"
      // gives "Create Wave-Spectrum". The other way round, the blanks made from slashes would
      // become hyphens as well.
      std::ranges::replace(command, ' ', '-');
      std::ranges::replace(command, '/', ' ');
      user.type(command + " ;"); // takes the defaults that there are
      // Leaves the command if the defaults were not enough to finish it. Otherwise the next
      // entries would be typed as answers to it.
      user.type("..");
      if (const std::string now = user.contents(); now != before)
        user.note(entry + " showed: " + before + "\n  and now: " + now);
      user.leave();
      user.choose(menu, rest);
      if (const std::string now = user.contents(); contains(now, "!")) user.note(entry + " would store: " + now);
      user.leave();
    }
    // Without this lower limit the test would also succeed if the walk found few dialogs or none.
    if (dialogs < 90) user.note("only " + std::to_string(dialogs));
    user.choose("File", "Exit");
  });
  EXPECT_EQ(run.notes, "") << run.notes;
}
