/*
 * Reads menu descriptions and checks the item tree that results, or the report when the text is
 * wrong. read() and fault() of the fixture hand a text to GlMenuParse; the include test names a
 * file through the MENUFILE option instead. The tree, the dialogs and the options are global, so a
 * second parse within a test follows a reset(). shape() flattens a tree into one string, which
 * lets a whole structure be compared at once.
 */
#include "application/menu/menu.h"
#include "environment/menu_fixture.h"
#include "tools/tempdir.h"

#include <cstdlib>

namespace {

using enum GlItemType;

// "PullDown:Print(PushButton:(DialogBox:Short Term()))"
std::string shape(const GlItem& item) {
  // Uses the name of the item's kind, so the button made for a dialog shows as "PushButton:" with
  // an empty label.
  std::string text = std::string(GlKind(item).name) + ":" + item.labelText();
  if (item.children.empty()) return text;
  text += "(";
  for (const auto& child : item.children) text += (child == item.children.front() ? "" : " ") + shape(*child);
  return text + ")";
}

using MenuReader = MenuTest;

TEST_F(MenuReader, MakesItemsWithTheirAttributes) {
  // y becomes 1 + 1.4 = 2.4, and y-1-2 is worked out from the left: 2.4 - 1 - 2 = -0.6, where from
  // the right it would be 3.4. In [1:9> the 9 is excluded, so the check answers -2 for it but 1
  // for 1.
  read(R"(DEMO:
    y = 1  y = Y + 1.4                     % names in any case
    MenuBar { PullDownMenu "Print" ActTxt "Pri" {
      DialogBox "Short ""Term""" CbkUpd PCPRIF PosGlob (300, 100) {
        Integer ("Count","Second") Ident "Cnt" Default "3" Bounds [1:9> PosInp (12, y-1-2) Width 7
        Matrix "M" Type ("real","Text") Bounds (<0:*, *:*) } } })");
  EXPECT_EQ(GlTheTree().programName, "DEMO");
  const GlItem& dialog = item("Short \"Term\"");
  EXPECT_EQ(dialog.cbkUpd, "PCPRIF");
  EXPECT_EQ(dialog.as<DialogPart>().posGlob.x, 300);
  const GlItem& count = item("Count");
  EXPECT_EQ(count.label, (StrList{"Count", "Second"}));
  EXPECT_EQ(count.key(), "Cnt");
  EXPECT_EQ(count.defaults, StrList{"3"});
  const auto& field = count.as<FieldPart>();
  EXPECT_EQ(field.type, GlFieldType::Integer);
  EXPECT_EQ(field.width, 7);
  EXPECT_FLOAT_EQ(field.posInp->y, -0.6f);
  EXPECT_EQ(GlCheckInteger("9", field.bounds), -2);
  EXPECT_EQ(GlCheckInteger("1", field.bounds), 1);
  const auto& matrix = item("M").as<MatrixPart>();
  ASSERT_EQ(matrix.bounds.size(), 2u);
  EXPECT_EQ(matrix.bounds[0].lower, GlBound::Lower::above);
  EXPECT_EQ(matrix.bounds[0].upper, GlBound::Upper::open);
  EXPECT_EQ(matrix.bounds[1].lower, GlBound::Lower::open);
}

TEST_F(MenuReader, ADialogGetsAButtonOfItsOwn) {
  // A dialog directly in the bar is put below a MenuButton, one in a pull-down menu below a
  // PushButton, each in the dialog's place among its neighbours.
  GlItem& bar = read(R"(DEMO: MenuBar { DialogBox "A" { Label "a" } PullDownMenu "P" {
    DialogBox "B" { Label "b" } MenuButton "After" } })");
  EXPECT_EQ(shape(bar), "MenuBar:(MenuButton:(DialogBox:A(Label:a)) "
                        "PullDown:P(PushButton:(DialogBox:B(Label:b)) MenuButton:After))");
}

TEST_F(MenuReader, MenusWrittenInTwoPlacesAreOne) {
  // Labels meet without regard to case and the first spelling stays. The states are joined without
  // repeating "B", and the second MenuBar gives the bar its label.
  GlItem& bar = read(R"(DEMO: MenuBar { PullDownMenu "Print" IfState ("A","B") { MenuButton "one" } }
    MenuBar "# " SetState "Freq" { PullDownMenu "PRINT" IfState ("B","C") { MenuButton "two" } }
    ToolBar "T" { PushButton "x" } ToolBar "t" { PushButton "y" })");
  EXPECT_EQ(shape(bar), "MenuBar:# (PullDown:Print(MenuButton:one MenuButton:two))");
  EXPECT_EQ(item("Print").ifState, (StrList{"A", "B", "C"}));
  EXPECT_EQ(GlCurState(), "Freq");
  EXPECT_EQ(shape(item("T")), "ToolBar:T(PushButton:x PushButton:y)");
}

TEST_F(MenuReader, ABlockGoesToAllItsReferences) {
  // D is copied to each RefCopy with the attributes written there. The reference to "Never", which
  // has no block, adds nothing and is no error. RefJump only points to its dialog, so "Jump" has
  // no children.
  GlItem& bar = read(R"(DEMO: MenuBar { PullDownMenu "P" {
        RefCopy DialogBox D PosGlob (300,300)  MenuButton "after"  RefCopy DialogBox D IfFlag "F"
        RefCopy DialogBox Never }
      PullDownMenu "Q" { RefCopy DialogBox D } }
    D: { DialogBox "Dia" ActTxt "+D" { Label "L"  PushButton "Go" { RefCopy DialogBox E } PushButton "Jump" {
        RefJump DialogBox E } } }
    E: { DialogBox "Sub" { Label "M" } })");
  const std::string dialog = "PushButton:(DialogBox:Dia(Label:L PushButton:Go(DialogBox:Sub(Label:M)) "
                             "PushButton:Jump))";
  EXPECT_EQ(shape(bar),
            "MenuBar:(PullDown:P(" + dialog + " MenuButton:after " + dialog + ") PullDown:Q(" + dialog + "))");
  const GlItem& p = item("P");
  const GlItem& first = *p.children[0]->firstChild();
  const GlItem& second = *p.children[2]->firstChild();
  EXPECT_EQ(first.as<DialogPart>().posGlob.x, 300);
  // 100 is what a dialog has without PosGlob: the 300 of the first reference does not reach the
  // second.
  EXPECT_EQ(second.as<DialogPart>().posGlob.x, 100);
  EXPECT_EQ(second.actTxt, "+D");
  EXPECT_EQ(second.ifFlag, StrList{"F"});
  EXPECT_EQ(second.parent->ifFlag, StrList{"F"}); // the button in the menu turns grey with its dialog
  EXPECT_TRUE(first.parent->ifFlag.empty());
  for (const GlItem* each : {&first, &second}) {
    const GlItem* jump = each->children[2].get();
    ASSERT_NE(jump->as<ButtonPart>().jumpTo, nullptr);
    EXPECT_EQ(jump->as<ButtonPart>().jumpTo->labelText(), "Sub");
  }
  // The dialog is found by the name of its block, not by its label.
  EXPECT_EQ(GlDialogFind("D")->labelText(), "Dia");
}

TEST_F(MenuReader, ReportsMistakesWithTheirPlace) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"DEMO:\nMenuBar {\nMenuButton \"Exit\" Exit NoLog\n}",
       "NOTE: NoLog looks like Nolog, but uses different case.\nsyntax error\nError near line 4"},
      {"DEMO: MenuBar {\n Slider \"S\" }", "The menu item Slider is not yet implemented\nError near line 2"},
      {"DEMO: MenuBar { DialogBox \"D\" { Integer Ident \"a\" } }", "Integer must have a label.\n"},
      {"DEMO: MenuBar { PullDownMenu \"D\" { Separator \"a\" } }", "Separator cannot have a label.\n"},
      {"DEMO: MenuBar { Integer \"a\" }", "InputField cannot be a child of: MenuBar\n"},
      {"DEMO: MenuBar { MenuButton \"a\" Width 3 }", "The Width attribute cannot be used with MenuButton\n"},
      {"DEMO: MenuBar { DialogBox \"D\" { ListBox \"a\" List (\"x\",\"y\") } }",
       "There is no List with Ident: x\nThere is no List with Ident: y\n"
       "Error in the argument for the List attribute in ListBox declaration\n"},
      {"DEMO: MenuBar { DialogBox \"D\" { Matrix \"a\" Type \"Whole\" } }", "Illegal type specification: Whole\n"},
      {"DEMO: MenuBar { MenuButton \"a\" } X: { DialogBox \"D\" }", "There is no RefCopy to: X\n"},
      {"DEMO: MenuBar { MenuButton \"a\" { RefJump DialogBox X } }",
       "Cannot set a RefJump on a menuitem of type: MenuButton\n"},
      {"DEMO: x_1 = 2 MenuBar { MenuButton \"a\" }", "syntax error\n"},
      {"DEMO:\nMenuBar { MenuButton \"\" }", "SCAN:Character constant cannot be empty.Line 2"},
      {"DEMO: MenuBar { #include \"nothere.mnu\" }", "Cannot open menu file: nothere.mnu\n"},
      {"DEMO: MenuBar {", "syntax error\n"},
      {"", "syntax error\n"},
  };
  for (const auto& [text, report] : cases) {
    reset();
    const std::string found = fault(text);
    EXPECT_TRUE(found.starts_with(report)) << text << "\n gives " << found;
  }
  reset();
  std::string many = "DEMO: ";
  // v0 to v186 are 187 variables, which fit; v187 is the first one too many.
  for (int i = 0; i < 188; ++i) many += "v" + std::to_string(i) + "=1 ";
  EXPECT_EQ(fault(many).substr(0, 39), "Too many variables. Cannot create v187\n");
  reset();
  // A reader that went one call deeper for each brace without a limit could run out of stack here;
  // a report is expected.
  EXPECT_TRUE(fault("DEMO: MenuBar { " + std::string(100000, '{')).find("Error near line 1") != std::string::npos);
}

TEST_F(MenuReader, ReadsIncludedFilesAndNamesThemInReports) {
  TempDir dir;
  std::filesystem::create_directory("wrk");
  std::filesystem::create_directories("main/inc");
  setenv("TORVA_WRK", "wrk", 1);
  setenv("TORVA_MAIN", "main", 1);
  // The first include is found in the directory of one variable, the second in "inc" below that of
  // the other.
  writeFile("wrk/one.inc", "MenuButton \"one\"\n#include \"two.inc\"\nMenuButton \"three\"");
  writeFile("main/inc/two.inc", "MenuButton \"two\"\n");
  writeFile("demo.mnu", "DEMO:\nMenuBar {\n #include \"one.inc\"\n MenuButton \"four\"\n}\n");
  ArgSetText("MENUFILE", "demo.mnu");
  EXPECT_EQ(shape(GlMenuParse()), "MenuBar:(MenuButton:one MenuButton:two MenuButton:three MenuButton:four)");

  reset();
  // reset() clears the options too, so the file has to be named again.
  ArgSetText("MENUFILE", "demo.mnu");
  writeFile("main/inc/two.inc", "\n\nMenuButton");
  try {
    GlMenuParse();
    FAIL();
  } catch (const GlMenuFault& found) {
    EXPECT_STREQ(found.what(), "MenuButton must have a label.\nError near line 3 in wrk/one.inc\n"
                               "Included at line 3 in demo.mnu\n");
  }
  unsetenv("TORVA_WRK");
  unsetenv("TORVA_MAIN");

  reset();
  ArgSetText("MENUFILE", "/dev/zero"); // has no end
  EXPECT_THROW(GlMenuParse(), GlMenuFault);
}

TEST_F(MenuReader, ReadsTheProgramsOwnMenu) {
  GlSetBuiltinMenu(GlBuiltinMenuText());
  GlItem& bar = GlMenuParse();
  // A loose limit, so the program's menu can grow without a change here.
  EXPECT_GT(bar.children.size(), 5u);
  EXPECT_NE(GlTheTree().exitItem, nullptr);
  EXPECT_NE(GlTheTree().header, nullptr);
  GlItem* dialog = GlDialogFind("RSPriSTR");
  ASSERT_NE(dialog, nullptr);
  EXPECT_EQ(dialog->actTxt, "Pri+STR");
}

} // namespace
