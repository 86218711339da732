// The journal file: what is written, in which lines, and what is left out.

#include "base/text.h"
#include "environment/linemode_fixture.h"
#include "tools/fulldisc.h"
#include "tools/fulldrive.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Types commands over a small menu and compares the journal they leave with the expected text,
// down to line breaks and quotes. The fixture loads the menu and opens run.jnl as a new journal
// before each test, so a test body can begin with its first command. Most tests read the result
// through journalCommands; readFile is for the raw bytes and the size. Some make the file refuse
// to grow, lose writes or be replaced, and check that later commands bring the missing ones along.
constexpr std::string_view menu = R"(DEMO:
MenuBar {
  PullDownMenu "Set" {
    DialogBox "Two Numbers" {
      Integer "First" Ident "A" Default "1"
      Integer "Second" Ident "B" Default "2"
      FinalButtons CbkAcc CBKDumOK Action ("OK") }
    DialogBox "Secret" Nolog { Integer "Code" Ident "A" FinalButtons CbkAcc CBKDumOK Action ("OK") }
    DialogBox "Renamed" JnlReplace ("SET","TWO-NUMBERS") {
      Integer "First" Ident "A" Integer "Second" Ident "B" FinalButtons CbkAcc CBKDumOK Action ("OK") }
    DialogBox "Items" { Matrix ("Items","Item") Ident "I" FinalButtons CbkAcc CBKDumOK Action ("OK") }
    DialogBox "Constants" Select {
      Real "Gravity" Ident "G"
      Label "Water" Line Select { Real "Density" Ident "D" Real "Depth" Ident "H" }
      OptionMenu "Kind" Ident "K" { OptionButton "Fresh" OptionButton "Salt" }
      FinalButtons CbkAcc CBKDumOK Action ("OK") }
    DialogBox "End" { Integer "First" Ident "A" FinalButtons CbkAcc CBKDumOK Action ("OK") }
  }
}
)";

class JournalTest : public LineModeTest {
protected:
  JournalTest() {
    start(menu);
    GlJnlReopen("run.jnl", true);
  }

  // As a member it is constructed before the constructor body, thus before run.jnl is opened.
  TempDir dir;
};

} // namespace

TEST_F(JournalTest, WritesEachCommandInFull) {
  // The ":" takes the default of its field, and the journal gets the value 1, not the sign. In the
  // loop below, ";" does so for both fields and gives 1 2.
  type("se tw : 7");
  type("SET LOOP TWO 3 4");
  type("% a remark");
  type("TWO ;");
  type("END");
  // Two commands that leave no line: this dialog is marked Nolog, and the next command is given up
  // with "..".
  type("set sec 5");
  type("SET TWO 5 ..");
  // JnlReplace writes this under the name of the dialog with the same two fields: TWO-NUMBERS 8 9.
  type("SET REN 8 9");
  type("SET 'END' 6");
  EXPECT_EQ(journalCommands(), "SET TWO-NUMBERS 1 7\n"
                               "SET TWO-NUMBERS 3 4\n"
                               "SET\n"
                               "% a remark\n"
                               "    TWO-NUMBERS 1 2\n"
                               "SET TWO-NUMBERS 8 9\n"
                               "SET 'END' 6\n");
}

TEST_F(JournalTest, KeepsInsertedCommandsWhole) {
  // The command after "#" is finished first and so is journalled first. The outer one follows in
  // one piece once 4 has completed it.
  type("SET TWO 1 # SET 'END' 3");
  type("4");
  EXPECT_EQ(journalCommands(), "SET 'END' 3\nSET TWO-NUMBERS 1 4\n");
}

TEST_F(JournalTest, BreaksLongCommandsIntoLines) {
  std::string command = "SET ITEMS (", value = "";
  // Thirty values of nine characters, blank included, make 270, far more than one line of 78 can
  // hold.
  for (int i = 0; i < 30; i++) command += " 'item " + std::string(1, static_cast<char>('a' + i % 26)) + "'";
  type(command + " )");
  const std::vector<std::string> lines = splitLines(journalCommands());
  ASSERT_GT(lines.size(), 3u);
  for (const std::string& line : lines) EXPECT_LE(line.size(), 78u);
  EXPECT_EQ(lines[0].substr(0, 30), "SET ITEMS ( INCLUDE 'item a' '");
  // The line begins with a whole value, so the break did not fall on the blank inside the quotes.
  EXPECT_EQ(lines[1].substr(0, 10), "    'item ");
}

TEST_F(JournalTest, NewOverwritesAndOldGoesOn) {
  GlJnlClose();
  writeFile("run.jnl", "SET TWO-NUMBERS 1 1"); // cut off in mid-line
  // Going on has to end the torn line first, or the next command would be glued to "1 1".
  GlJnlReopen("run.jnl", false);
  type("SET TWO 2 2");
  EXPECT_EQ(journalCommands(), "SET TWO-NUMBERS 1 1\nSET TWO-NUMBERS 2 2\n");
  GlJnlReopen("run.jnl", true);
  EXPECT_EQ(journalCommands(), "");
}

TEST_F(JournalTest, GetsWhatItLacksWhenThereIsRoom) {
  type("SET TWO 1 1");
  const std::string before = readFile("run.jnl");
  {
    // Leaves five bytes of room, while the next command needs 20 with its line break.
    const FullDisc full(before.size() + 5);
    type("SET TWO 2 2");
    EXPECT_TRUE(contains(shown(), "Cannot write to journal file: run.jnl: File too large")) << shown();
    type("SET TWO 3 3");
    EXPECT_EQ(shown(), "") << "it is told once";
    EXPECT_EQ(readFile("run.jnl"), before) << "no line is torn";
  }
  // The limit ended with the block. This command brings the two that were held back along, in the
  // order typed.
  type("SET TWO 4 4");
  EXPECT_EQ(journalCommands(),
            "SET TWO-NUMBERS 1 1\nSET TWO-NUMBERS 2 2\nSET TWO-NUMBERS 3 3\nSET TWO-NUMBERS 4 4\n");
  const std::string commands = journalCommands();
  {
    const FullDisc full(readFile("run.jnl").size());
    type("SET TWO 5 5");
  }
  // The copy takes over the name, so a handle kept open would still lead to the old file. Both the
  // owed 5 5 and the new 6 6 must land in the new one.
  std::filesystem::copy_file("run.jnl", "edited");
  std::filesystem::rename("edited", "run.jnl");
  type("SET TWO 6 6");
  EXPECT_EQ(journalCommands(), commands + "SET TWO-NUMBERS 5 5\nSET TWO-NUMBERS 6 6\n");
}

TEST_F(JournalTest, GetsAgainWhatANetworkDriveHasLost) {
  type("SET TWO 1 1");
  loseWrites("run.jnl");
  type("SET TWO 2 2");
  EXPECT_TRUE(contains(shown(), "Cannot write to journal file: run.jnl: No space left on device")) << shown();
  type("SET TWO 3 3");
  EXPECT_EQ(journalCommands(), "SET TWO-NUMBERS 1 1\nSET TWO-NUMBERS 2 2\nSET TWO-NUMBERS 3 3\n");
}

TEST_F(JournalTest, TellsAtTheEndThatItLacksSomething) {
  // On Linux this device can be opened but refuses each write for lack of space, so the command is
  // still owed at the close.
  GlJnlReopen("/dev/full", false);
  type("SET TWO 1 1");
  GlJnlClose();
  EXPECT_TRUE(contains(shown(), "/dev/full: No space left on device\nThe journal is not complete.")) << shown();
}

TEST_F(JournalTest, QuotesWhatWouldBeReadAsSomethingElse) {
  GlItem list, field;
  list.type = GlItemType::MListBox;
  field.type = GlItemType::InputField;
  // Each row has a value, its form in a list box and its form in a plain field. "gr" and "INCLUDE"
  // are quoted only where actions are read. A quote inside a word may stand bare, but within
  // quotes it is doubled.
  for (const auto& [value, inList, inField] : std::initializer_list<std::array<std::string_view, 3>>{
           {"plain", "plain", "plain"},
           {"", "' '", "' '"},
           {"a b", "'a b'", "'a b'"},
           {"it's", "it's", "it's"},
           {"it's b", "'it''s b'", "'it''s b'"},
           {"'a'", "'''a'''", "'''a'''"},
           {"Loop", "'Loop'", "'Loop'"},
           {"a:b", "'a:b'", "'a:b'"},
           {"a\tb", "'a\tb'", "'a\tb'"},
           {"x\\", "'x\\'", "'x\\'"},
           {"gr", "'gr'", "gr"},
           {"INCLUDE", "'INCLUDE'", "INCLUDE"},
           {"..", "'..'", "'..'"},
       }) {
    EXPECT_EQ(GlJnlQuote(value, &list), inList);
    EXPECT_EQ(GlJnlQuote(value, &field), inField);
  }
}

TEST_F(JournalTest, ADialogFromAWindowBecomesOneCommandForEachOfItsChoices) {
  GlItem& dialog = item("Constants");
  // Density gets no value and must leave no command.
  item("Gravity", &dialog).as<FieldPart>().value = "9.81";
  item("Depth", &dialog).as<FieldPart>().value = "100";
  GlMenuItemSetAttrib(item("Kind", &dialog), GlAttr::Value, std::string("Salt"));
  logAccepted(dialog);
  EXPECT_EQ(journalCommands(), "SET CONSTANTS GRAVITY 9.81\n"
                               "SET CONSTANTS WATER DEPTH 100\n"
                               "SET CONSTANTS KIND SALT\n");
  const std::string commands = journalCommands();
  // This empties the file, so the commands had to be copied before it.
  GlJnlReopen("run.jnl", true);
  for (const std::string& line : splitLines(commands)) type(line);
  EXPECT_TRUE(GlTtyAtRoot());
  EXPECT_EQ(journalCommands(), commands);
}
