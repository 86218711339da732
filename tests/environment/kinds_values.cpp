// The items that take values, as line mode uses them: what they accept, what they refuse and say, and what the
// application gets.

#include "environment/buffer/values.h"
#include "environment/items/fields.h"
#include "environment/linemode_fixture.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

namespace {

// Gives single commands to the items that take values and checks either the values handed to the
// application or the message that refuses them. SHOW, the accept callback of each dialog, turns
// the variables V and W into a text such as [a][1]. Most tests go through give(), which types a
// line, returns that text or else what was said, and gets back to the root. Items keep their
// values from one command to the next within a test, so the order of the rows in a table of cases
// matters.
constexpr std::string_view menu = R"(DEMO:
DefineList "Wave Spectrum" Ident "Spectra" Type "Name" CbkFil FILSPC
DefineList "Direction" Ident "Dirs" Type "Real" CbkFil FILDIR
MenuBar {
  PullDownMenu "Field" ActTxt "F" {
    DialogBox "Whole" { Integer "Count" Ident "V" Bounds [0:9] FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Limit" { Integer "Count" Ident "V" FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "New" { Name "Spectrum" Ident "V" Length 8 UpperCase NotFromList "Spectra"
                      FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Text" { Text "Title" Ident "V" Length 5 FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Last" { Real "Height" Ident "V" Default "2.5" LastAsDef FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "First" { Integer "Count" Ident "V" Default "3" AppDef FinalButtons CbkAcc SHOW Action ("OK") }
  }
  PullDownMenu "List" {
    DialogBox "One" { ListBox "Spectrum" Ident "V" List "Spectra" Default "PM" LastAsDef
                      FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Many" { MListBox "Direction" Ident "V" List "Dirs" FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Own" CbkUpd UPDOWN { MListBox "Response" Ident "V" CbkFil FILOWN Type "Name" AppDef
                                    FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Required" { MListBox "Spectrum" Ident "V" List "Spectra" Action ("REQUIRED")
                           FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Prompts" { PFListBox "Weights" Ident "V" CbkFil FILPRO Type "Real" Bounds [0:*]
                          FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Choose" { PFListBox "Weights" Ident "V" CbkFil FILPRO Type "Real" Select
                         FinalButtons CbkAcc SHOW Action ("OK") }
  }
  PullDownMenu "Table" {
    DialogBox "Rows" { Matrix ("Rows","Name","Number") Ident ("V","W") Type ("Text","Integer") Bounds (*:*, [0:9])
                       FinalButtons CbkAcc SHOW Action ("OK") }
    DialogBox "Numbers" { Matrix ("Numbers","Number") Ident "V" Type "Integer" Bounds [0:100]
                          FinalButtons CbkAcc SHOW Action ("OK") }
  }
}
)";

class KindsTest : public LineModeTest {
protected:
  KindsTest() {
    // JON is also the beginning of JONSWAP, and IN that of INCLUDE; several cases depend on it.
    callback("FILSPC", [](GlActionText) { return XSPTVC("Spectra", {"PM", "JONSWAP", "JON", "IN"}), GlCbkDone; });
    callback("FILDIR", [](GlActionText) {
      return XSPRVC("Dirs", std::array{0.0f, 45.0f, 90.0f, 135.0f, 180.0f}), GlCbkDone;
    });
    // "Deck" is a whole prompt and also the beginning of another, which matters when a prompt is
    // chosen by name.
    callback("FILPRO", [](GlActionText) { return XSPTVC("V", {"Hull", "Deck", "Deck cargo"}), GlCbkDone; });
    // The dialog "Own" uses V for two things: FILOWN puts the values to choose from there, and
    // UPDOWN the ones that are selected.
    callback("UPDOWN", [](GlActionText) { return XSPTVC("V", {"Heave"}), GlCbkDone; });
    callback("FILOWN", [](GlActionText) { return XSPTVC("V", {"Surge", "Heave", "Pitch"}), GlCbkDone; });
    callback("SHOW", [this](GlActionText) {
      // Only the dialog "Rows" has a column for W; for the others its text adds nothing.
      got = text("V") + text("W");
      return GlCbkDone;
    });
    start(menu);
  }

  static std::string text(std::string_view key) {
    // The first letter of the type tells how to read the vector, and what is not I, R or D is read
    // as text. An empty type gives an empty string and UND gives "(none)", so a test can tell an
    // emptied selection from a variable that has no type.
    const std::string type = XSGTYP(key);
    if (type.empty()) return "";
    if (type == "UND") return "(none)";
    const GlFieldType field = type.starts_with("I")   ? GlFieldType::Integer
                              : type.starts_with("R") ? GlFieldType::Real
                              : type.starts_with("D") ? GlFieldType::Double
                                                      : GlFieldType::Text;
    std::string all;
    for (const std::string& value : GlAiGetVecAsText(field, key).value) all += "[" + value + "]";
    return all;
  }

  // The value that the command gave to the application; or, when none reached it, what was said.
  std::string give(std::string_view line) {
    // Without this, a refused command would seem to give the value of the one before.
    got.clear();
    type(line);
    // Once the callback has run, messages are dropped. A test that expects both a value and a
    // message has to call type() and shown() itself.
    const std::string result = got.empty() ? shown() : got;
    // A refused value leaves its question open. Giving the command up keeps the next line from
    // being taken as the answer.
    if (!GlTtyAtRoot()) type("..");
    return result;
  }

  std::string got;
  TempDir dir;
};

struct Case {
  std::string_view typed, result;
};

} // namespace

TEST_F(KindsTest, InputFieldsTakeValuesOfTheirTypeOnly) {
  // Whether a number is whole goes by its value, so 2.0 passes and 2.5 does not. The item of LIMIT
  // has no bounds of its own, but 2147483647 is the largest value of a 32-bit integer, and one
  // more is refused. The check against existing names ignores case: pm is refused because of PM.
  for (const Case& test : std::initializer_list<Case>{
           {"FIELD WHOLE 2.0", "[2]"},
           {"FIELD WHOLE 2.5", "Count: 2.5 is not a whole number.\n"},
           {"FIELD WHOLE 10", "Count: 10 is too large. It must be >= 0.0 and <= 9.0.\n"},
           {"FIELD WHOLE -1", "Count: -1 is too small. It must be >= 0.0 and <= 9.0.\n"},
           {"FIELD LIMIT 1d3", "[1000]"},
           {"FIELD LIMIT 2147483647", "[2147483647]"},
           {"FIELD LIMIT -2147483647", "[-2147483647]"},
           {"FIELD LIMIT 2147483648", "Count: 2147483648 is not a whole number.\n"},
           {"FIELD LIMIT (", "Count: ( is not a whole number.\n"},
           {"FIELD NEW abc", "[ABC]"},
           {"FIELD NEW a.b", "Spectrum: a.b is not a name.\n"},
           {"FIELD NEW pm", "Spectrum: pm matches the name of an existing Wave Spectrum.\n"},
           {"FIELD TEXT Title", "[Title]"},
       })
    EXPECT_EQ(give(test.typed), test.result) << test.typed;
}

TEST_F(KindsTest, AnOverlongTextIsCutAndCheckedAgain) {
  // The message has the text as it was typed, abcdefgh, while the application gets it in upper
  // case.
  type("FIELD NEW abcdefghij");
  EXPECT_EQ(shown(), "Spectrum: abcdefghij has been truncated to abcdefgh (8 characters)\n");
  EXPECT_EQ(got, "[ABCDEFGH]");
  type("FIELD TEXT 'too long'");
  EXPECT_EQ(shown(), "Title: too long has been truncated to too l (5 characters)\n");
  EXPECT_EQ(got, "[too l]");
  // What is left after the cut may be a name that exists.
  item("Spectrum", &item("New")).as<FieldPart>().length = 3;
  // Cut to three characters, JONathan is JON, which is in the list; the whole word is not. The
  // check therefore has to come after the cut.
  EXPECT_TRUE(contains(give("FIELD NEW JONathan"), "matches the name of an existing Wave Spectrum"));
}

TEST_F(KindsTest, TheLastValueIsTheDefault) {
  // The default of the menu, 2.5, counts until another value is accepted. From then on 7 is shown
  // in the prompt and is what ":" takes.
  EXPECT_EQ(give("FIELD LAST :"), "[2.5]");
  EXPECT_EQ(give("FIELD LAST 7"), "[7.0]");
  EXPECT_EQ(type("FIELD LAST"), "Height? /7/");
  type("..");
  EXPECT_EQ(give("FIELD LAST :"), "[7.0]");
}

TEST_F(KindsTest, ReturnTakesWhatThePromptShows) {
  EXPECT_EQ(type("FIELD FIRST"), "Count? /3/"); // the application has not set a value yet
  type("");
  EXPECT_EQ(got, "[3]");
  // Nothing is shown at an empty list: Return asks again, a typed ":" is told why.
  EXPECT_EQ(type("LIST MANY"), "Direction (INCLUDE)? ");
  EXPECT_EQ(type(""), "Direction (INCLUDE)? ");
  EXPECT_EQ(shown(), "");
  EXPECT_EQ(type(":"), "Direction (INCLUDE)? ");
  EXPECT_EQ(shown(), "There is no default.\n");
}

TEST_F(KindsTest, AListBoxTakesOneOfItsValues) {
  // The third row gets JON because the second has made it the last value. "jo" begins both JONSWAP
  // and JON and is refused; "jons" begins only one.
  for (const Case& test : std::initializer_list<Case>{
           {"LIST ONE :", "[PM]"},
           {"LIST ONE jon", "[JON]"}, // in full, so the longer name does not matter
           {"LIST ONE :", "[JON]"},
           {"LIST ONE jo", "Ambiguous input: jo\n"},
           {"LIST ONE jons", "[JONSWAP]"},
           {"LIST ONE x", "Input: x does not match alternative list\n"},
       })
    EXPECT_EQ(give(test.typed), test.result) << test.typed;

  // A remembered value that is gone gives way to the default, also when another one begins with it.
  GlItem& box = item("Spectrum", &item("One"));
  // A typed word may be short, but a kept value must be one of the list in full. JONS begins
  // JONSWAP and still gives way to PM.
  box.as<ListBoxPart>().value = "JONS";
  GlKind(box).VecAiToItem(box);
  EXPECT_EQ(box.as<ListBoxPart>().value, "PM");
}

TEST_F(KindsTest, NumbersInAListAreChosenByTheirValue) {
  // 9 does not find 90, since numbers are not matched by their beginning. A group selects those of
  // its numbers that the list has: 0 to 90 in steps of 1 takes out 0, 45 and 90 and passes over
  // the rest, which leaves 135 and 180. The group 180 80 -90 runs downwards through 180 and 90. A
  // step that leads away from the end, or is 0, is refused.
  for (const Case& test : std::initializer_list<Case>{
           {"LIST MANY 90", "[90.0]"},
           {"LIST MANY ONLY '45'", "[45.0]"},
           {"LIST MANY ONLY 9", "Direction: Cannot match: 9\n"},
           {"LIST MANY ONLY GROUP 0 100 45", "[0.0][45.0][90.0]"},
           {"LIST MANY ONLY GROUP 180 80 -90", "[90.0][180.0]"},
           {"LIST MANY ( ONLY * EXCL GROUP 0 90 1 )", "[135.0][180.0]"},
           {"LIST MANY GROUP 0 90 -1", "The group STEP value: -1 will create an infinite number of values\n"
                                       "Group FROM: 0   Group TO: 90\n"},
           {"LIST MANY GROUP 0 90 0", "The step cannot be 0\n"},
           {"LIST MANY ( EXCL * )", "(none)"},
       })
    EXPECT_EQ(give(test.typed), test.result) << test.typed;
}

// What the program prints with three digits finds the number itself, if only one can be meant.
TEST_F(KindsTest, NumbersInAListMayBeTypedWithOtherDigits) {
  // Takes the place of the list that the fixture gave, with numbers that lie close together.
  callback("FILDIR", [](GlActionText) {
    return XSPRVC("Dirs", std::array{5.625f, 0.2514f, 0.2512f, 0.979999f, 0.98f, -33.75f, 0.0f}), GlCbkDone;
  });
  // 5.625 is found by 5.62 as well as 5.63, but not by 5.6, which has too few digits. 0.251 could
  // mean 0.2514 or 0.2512 and is refused, while an exact match wins: 0.98 is not ambiguous
  // although 0.979999 rounds to it. 0.0001 does not find 0.0. The group gives 0, 5.63 and 11.26,
  // of which the first two find a number.
  for (const Case& test : std::initializer_list<Case>{
           {"LIST MANY ONLY 5.62", "[5.625]"},
           {"LIST MANY ONLY 5.63", "[5.625]"},
           {"LIST MANY ONLY 5.6250001", "[5.625]"},
           {"LIST MANY ONLY -33.8", "[-33.75]"},
           {"LIST MANY ONLY 5.6", "Direction: Cannot match: 5.6\n"},
           {"LIST MANY ONLY 0.0001", "Direction: Cannot match: 0.0001\n"},
           {"LIST MANY ONLY 0.251", "Ambiguous input: 0.251\nDirection: Cannot match: 0.251\n"},
           {"LIST MANY ONLY 0.2512", "[0.2512]"},
           {"LIST MANY ONLY 0.98", "[0.98]"},
           {"LIST MANY ONLY GROUP 0 12 5.63", "[5.625][0.0]"},
       })
    EXPECT_EQ(give(test.typed), test.result) << test.typed;
}

TEST_F(KindsTest, ARequiredActionComesFirst) {
  EXPECT_EQ(give("LIST REQUIRED PM"), "Cannot understand: PM. Please select an action.\n");
  EXPECT_EQ(give("LIST REQUIRED INCL PM"), "[PM]");
  EXPECT_EQ(type("LIST REQUIRED"), "Spectrum (Select Action)? /INCLUDE/");
  // Taking the default of the action prompt only chooses INCLUDE. PM is still selected from the
  // command before, so ")" is offered next, which would leave the selection as it is.
  EXPECT_EQ(type(":"), "Spectrum (INCLUDE)? /)/");
  EXPECT_EQ(type("IN"), "# "); // also a value of this name
  EXPECT_EQ(got, "[IN][PM]");
}

TEST_F(KindsTest, TheApplicationSetsValuesAndSelection) {
  // The application has selected Heave, so ")" is offered at once. The list shows that value in
  // parentheses, and "pit" adds to it instead of replacing it.
  EXPECT_EQ(type("LIST OWN"), "Response (INCLUDE)? /)/");
  type("?");
  EXPECT_TRUE(contains(shown(), "     Surge     (Heave)   Pitch")) << shown();
  type("pit");
  EXPECT_EQ(got, "[Heave][Pitch]");
}

TEST_F(KindsTest, AnAbortedSelectionLeavesTheFormerOne) {
  EXPECT_EQ(give("LIST MANY ( 0 45 )"), "[0.0][45.0]");
  type("LIST MANY ( ONLY 90 ..");
  // The offered ")" tells that something is selected. Taking it hands over 0 and 45, not the 90 of
  // the command given up.
  EXPECT_EQ(type("LIST MANY"), "Direction (INCLUDE)? /)/");
  type(":");
  EXPECT_EQ(got, "[0.0][45.0]");
}

TEST_F(KindsTest, AValueThatWasDeletedIsNotSelectedWhenItsNameComesBack) {
  EXPECT_EQ(give("LIST MANY ( 45 90 )"), "[45.0][90.0]");
  GlItem& box = item("Direction", &item("Many"));
  // The first list lacks 45, which leaves only 90 selected. The second has 45 again, and a box
  // that had merely hidden it would now give three values instead of 0 and 90.
  for (const StrList& values : {StrList{"0.0", "90.0"}, StrList{"0.0", "45.0", "90.0"}}) {
    GlListFind("Dirs")->as<DefineListPart>().values = values;
    GlKind(box).VecAiToItem(box);
  }
  EXPECT_EQ(give("LIST MANY 0"), "[0.0][90.0]");
}

TEST_F(KindsTest, PromptFieldsAreFilledRowByRow) {
  EXPECT_EQ(type("LIST PROMPTS"), "Hull? ");
  EXPECT_EQ(type("-1"), "Hull? ");
  EXPECT_EQ(shown(), "Weights: -1 is too small. It must be >= 0.0.\n");
  // Two values on one line fill Hull and Deck, so the next question is for the third row.
  EXPECT_EQ(type("1 2"), "Deck cargo? ");
  EXPECT_EQ(type("3"), "# ");
  EXPECT_EQ(got, "[1.0][2.0][3.0]");

  // Here a word names the row to fill. "dec" begins two prompts, while "deck" is one of them in
  // full and so is not ambiguous.
  EXPECT_EQ(give("LIST CHOOSE dec 5"), "Ambiguous input: dec\n");
  type("LIST CHOOSE deck 5");
  // There is one value for each prompt, in their order. Rows that were not chosen hold six blanks,
  // not an empty string.
  EXPECT_EQ(item("Weights", &item("Choose")).as<PFListBoxPart>().values, (StrList{"      ", "5", "      "}));
}

TEST_F(KindsTest, AMatrixIsEditedByRows) {
  // Each row of cases starts from what the last accepted one left. OVERW replaces the row a 1 by x
  // 9, INSERT puts c 3 before the row b with whatever number, and & 9 finds x 9 and removes it.
  // Two stars fit every row and are ambiguous. For NUMBERS, 1 3 5 loses 1 and 3 to the first
  // group, the missing 2 does no harm, and the second adds 9, 8 and 7 in its own order. A refused
  // command, such as c 10, leaves the rows as they were.
  for (const Case& test : std::initializer_list<Case>{
           {"TABLE ROWS INS a 1", "Cannot select a value, there is none available.\n"},
           {"TABLE ROWS ( a 1 b 2 )", "[a][b][1][2]"},
           {"TABLE ROWS c 10", "Number: 10 is too large. It must be >= 0.0 and <= 9.0.\n"},
           {"TABLE ROWS ( OVERW a 1 'x' 9 )", "[x][b][9][2]"},
           {"TABLE ROWS ( INSERT b * c 3 )", "[x][c][b][9][3][2]"},
           {"TABLE ROWS OVERWRITE * * z 1", "Ambiguous match:   *   *\n"},
           {"TABLE ROWS EXCLUDE & 9", "[c][b][3][2]"},
           {"TABLE ROWS ( )", "[c][b][3][2]"},
           {"TABLE ROWS ( ONLY 'ONLY' 1 d 2 )", "[ONLY][d][1][2]"},
           {"TABLE NUMBERS ( GROUP 1 5 2 )", "[1][3][5]"},
           {"TABLE NUMBERS ( EXCL GROUP 1 3 1 INCL GROUP 9 7 -1 )", "[5][9][8][7]"},
           {"TABLE NUMBERS GROUP 2 2 1", "The group TO value: 2 must be different from the group  FROM value: 2\n"},
           {"TABLE NUMBERS GROUP 90 110 10", "Number: 110 is too large. It must be >= 0.0 and <= 100.0.\n"},
       })
    EXPECT_EQ(give(test.typed), test.result) << test.typed;
}

TEST_F(KindsTest, AMatrixListsItsRows) {
  // LIST shows the rows entered so far, before the command is complete, and quotes 'a b' as it has
  // to be typed.
  type("TABLE ROWS ( 'a b' 1 c 2 LIST )");
  EXPECT_EQ(shown(), "     Name    Number\n"
                     "     'a b'   1\n"
                     "     c       2\n");
}

TEST_F(KindsTest, ARefusedGroupBeginsAnew) {
  GlJnlReopen("run.jnl", true);
  // 110 is out of bounds, and the whole group goes with it, 90 and 100 included. The action Only
  // stays, so the next line begins with GROUP again, and the journal has just the second group.
  EXPECT_EQ(type("TABLE NUMBERS ONLY GROUP 90 110 10"), "Number (Only)? ");
  type("GROUP 90 100 10");
  EXPECT_EQ(got, "[90][100]");
  GlJnlClose();
  EXPECT_TRUE(contains(readFile("run.jnl"), "\nTABLE NUMBERS ONLY GROUP 90 100 10\n"));
}

TEST_F(KindsTest, BackTakesTheUnfinishedRowAway) {
  type("TABLE ROWS ( a 1 b");
  // The row b still lacks its number. One "<<<" removes the name and leaves the finished row a 1
  // alone.
  EXPECT_EQ(type("<<<"), "Name (Include)? /)/");
  type("c 3 )");
  EXPECT_EQ(got, "[a][c][1][3]");
}

TEST_F(KindsTest, ColumnsOfDifferentLengthLeaveAMatrixEmpty) {
  GlItem& matrix = item("Rows", &item("Table"));
  // The dialog and its matrix are both called "Rows". The lookup gives the dialog, whose first
  // child is the matrix.
  GlItem& table = *matrix.children.front();
  table.appDef = true;
  XSPTVC("V", {"a", "b", "c"});
  XSPIVC("W", std::array{1, 2, 3, 4});
  // Three names meet four numbers here. The matrix does not pair the first three but reports the
  // column and keeps no row at all.
  GlKind(table).AiToItem(table);
  EXPECT_EQ(shown(), "Error in Matrix: Number.     Ident: W\nAll columns in a matrix must have same length\n");
  EXPECT_EQ(table.as<MatrixPart>().rows, 0u);
}
