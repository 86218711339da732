// A Selection in line mode: each operation presses its button, with the objects that were named.

#include "base/text.h"
#include "environment/linemode_fixture.h"
#include "tools/tempdir.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <utility>

namespace {

// Presses the buttons of a Selection by typed commands and records each press in the order it
// comes. The PICK callback adds the operation and its object to a list, which the tests compare
// with what was typed. One test also types the journal back and expects the same list, less the
// operations that only listed.
constexpr std::string_view menu = R"(DEMO:
MenuBar {
  PullDownMenu "Select" ActTxt "Sel" {
    DialogBox "Elements" ActTxt "+Elm" {
      Selection "Elements" CbkAcc PICK Action ("Clear","Exclude","Include","Only","List") {
        Text "Element" Ident "Elm" } } }
}
)";

class SelectionTest : public LineModeTest {
protected:
  SelectionTest() {
    callback("PICK", [this](GlActionText text) {
      // Drops the last four characters of the action text and keeps the part that names the
      // button.
      std::string operation(text.substr(0, text.size() - 4));
      // Clear names no object, so Elm could only hold that of an earlier operation.
      if (!text.starts_with("Sel+Elm+Clear")) operation += " " + XSGTXT("Elm").value;
      done.push_back(operation);
      return GlCbkDone;
    });
    start(menu);
  }
  StrList done;
  TempDir dir;
};

} // namespace

TEST_F(SelectionTest, CarriesOutOneOperation) {
  EXPECT_EQ(type("SEL ELE"), "Elements (Include)? ");
  EXPECT_EQ(type("excl A*"), "# ") << shown();
  type("SEL ELE ONLY B1");
  type("SEL ELE CLEAR");
  // In quotes, CL is no short form of CLEAR but an object, and it goes to the default operation,
  // Include.
  type("SEL ELE 'CL'");
  EXPECT_EQ(done, (StrList{"Sel+Elm+Exclude A*", "Sel+Elm+Only B1", "Sel+Elm+Clear", "Sel+Elm+Include CL"}));
}

// What was only listed is left out of the journal, and nothing else.
TEST_F(SelectionTest, IsRepeatedByTheJournalAlsoWhenSomethingWasListed) {
  GlJnlReopen("run.jnl", true);
  type("SEL ELE ( ONLY A* LIST B1 C1 EXCLUDE A2 )");
  type("SEL ELE LIST A1");
  type("SEL ELE ( LIST A1 INCLUDE A3 )");
  GlJnlClose();
  // LIST is carried out once for each object: B1, C1 and twice A1.
  EXPECT_EQ(std::erase_if(done, [](const std::string& each) { return each.starts_with("Sel+Elm+List"); }), 4u);
  // Leaves the list empty, so that it then holds only what the replay does.
  const StrList first = std::exchange(done, {});
  EXPECT_EQ(first, (StrList{"Sel+Elm+Only A*", "Sel+Elm+Exclude A2", "Sel+Elm+Include A3"}));
  for (const std::string& line : splitLines(journalCommands("run.jnl"))) type(line);
  EXPECT_TRUE(GlTtyAtRoot());
  EXPECT_EQ(done, first);
}

TEST_F(SelectionTest, CarriesOutSeveralInParentheses) {
  GlJnlReopen("run.jnl", true);
  type("SEL ELE ( ONLY A*");
  EXPECT_EQ(type("B1 CLEAR"), "Elements (Include)? /)/");
  type("EXCLUDE A2 )");
  EXPECT_TRUE(GlTtyAtRoot());
  EXPECT_EQ(done, (StrList{"Sel+Elm+Only A*", "Sel+Elm+Include B1", "Sel+Elm+Clear", "Sel+Elm+Exclude A2"}));
  GlJnlClose();
  const std::string journal = readFile("run.jnl");
  // A journal line ends after a named object, not where the typed line ended. CLEAR names none and
  // shares its line with EXCLUDE A2.
  EXPECT_TRUE(contains(journal, "\nSELECT ELEMENTS ( ONLY A*\n    B1\n    CLEAR EXCLUDE A2\n    )\n")) << journal;
}
