#include "environment/menu_fixture.h"

namespace {

class ItemWalk : public MenuTest {
protected:
  ItemWalk() {
    read(R"(DEMO: MenuBar { PullDownMenu "P" {
      DialogBox "D" {
        Text "a" Ident "A" CbkPck PK
        RadioBox "R" PosInp (3,4) { RadioButton "r1" { Text "b" Ident "B" }
                                    RadioButton "r2" Transparent { Text "c" Ident "C" CbkPck PK } }
        Selection "S" Ident ("Sel","SelMore") { PushButton "s" }
        Text "d" Ident "D" IfState "Time" } }
      MenuButton "Exit" } )");
  }

  // The labels from the item on, as the routine goes.
  template <class Next>
  std::string walk(std::string_view from, Next next) {
    std::string labels;
    for (GlItem* at = next(&item(from)); at; at = next(at)) labels += at->labelText() + " ";
    return labels;
  }
};

TEST_F(ItemWalk, GoesThroughADialogAndAMenu) {
  GlItem& radioBox = item("R");
  EXPECT_EQ(walk("D", GlItemNextInDialog), "a R r1 b r2 c S s d ");
  EXPECT_EQ(walk("c", GlItemNextInDialog), "S s d ");
  GlSetCurState("Freq");
  EXPECT_EQ(walk("D", GlItemNextVisibleInDialog), "a R r1 b r2 c S s ");
  EXPECT_EQ(walk("D", GlItemNextEntry), "a R S s "); // nothing chosen yet
  radioBox.as<ChoicePart>().chosen = &item("r1");
  EXPECT_EQ(walk("D", GlItemNextEntry), "a R r1 b S s ");
  EXPECT_EQ(walk("P", GlItemNextInMenu), " D a R r1 b r2 c S s d Exit ");

  EXPECT_EQ(GlItemFindMatch("More", &item("D"))->labelText(), "S"); // any part of any Ident
  EXPECT_EQ(GlItemFindMatch("C", &item("D"))->labelText(), "c");    // a field only by its whole Ident
  EXPECT_EQ(GlItemFindMatch("Nothing", &item("D")), nullptr);
}

TEST_F(ItemWalk, FindsWhatIsAboveAnItem) {
  EXPECT_EQ(GlItemDialog(&item("b")), &item("D"));
  EXPECT_EQ(GlItemDialog(&item("P")), nullptr);
  EXPECT_EQ(GlItemSelection(&item("s")), &item("S"));
  EXPECT_EQ(GlItemRadioAncestor(&item("c")), &item("r2"));
  EXPECT_EQ(GlItemRadioAncestor(&item("b")), nullptr); // r1 is not transparent
  EXPECT_TRUE(GlItemIsBelow(&item("b"), &item("R")));
  EXPECT_FALSE(GlItemIsBelow(&item("R"), &item("R")));
}

TEST_F(ItemWalk, PicksGoRound) {
  item("R").as<ChoicePart>().chosen = &item("r1");
  EXPECT_EQ(GlItemNextPick(&item("a")), &item("c"));
  EXPECT_EQ(GlItemNextPick(&item("c")), &item("a"));
  EXPECT_EQ(GlItemNextPick(&item("Exit")), nullptr);
}

TEST_F(ItemWalk, OnlyTheChosenAlternativeIsShownAndActive) {
  GlItem& radioBox = item("R");
  radioBox.as<ChoicePart>().chosen = &item("r2");
  EXPECT_FALSE(GlItemIsShown(&item("b")));
  EXPECT_FALSE(GlItemOnActiveBranch(&item("b")));
  EXPECT_TRUE(GlItemOnActiveBranch(&item("c")));
  radioBox.as<ChoicePart>().chosen = &item("r1");
  EXPECT_TRUE(GlItemIsShown(&item("b")));
  EXPECT_TRUE(GlItemIsShown(&item("c"))); // transparent
  EXPECT_FALSE(GlItemOnActiveBranch(&item("c")));

  GlItem& c = item("c");
  GlItemAutoPos(c);
  EXPECT_EQ(c.posLab->x, 5); // beside its button, the second of the box at (3, 4)
  EXPECT_EQ(c.posLab->y, 5);
  GlItemAutoPos(item("a"));
  EXPECT_EQ(item("a").posLab->x, 1);
}

TEST_F(ItemWalk, ConditionsHideOrGreyAnItem) {
  GlItem& a = item("a");
  struct State {
    bool visible, shown, sensitive;
    bool operator==(const State&) const = default;
  };
  auto state = [&] { return State{GlItemIsVisible(&a), GlItemIsShown(&a), GlItemIsSensitive(&a)}; };
  EXPECT_EQ(state(), (State{true, true, true}));

  a.ifState = {"Time"};
  EXPECT_TRUE(state().visible); // no state is set
  GlSetCurState("None");
  EXPECT_TRUE(state().visible);
  GlSetCurState("Freq");
  EXPECT_EQ(state(), (State{false, false, true}));
  GlSetCurState("TIME");
  EXPECT_TRUE(state().visible);

  a.ifAppState = {"X", "Y"};
  EXPECT_EQ(state(), (State{false, false, true}));
  GlSetAppStates(StrList{"y"});
  EXPECT_TRUE(state().visible);
  GlClrAppStates(StrList{"Y"});
  EXPECT_FALSE(state().visible);
  a.ifAppState.clear();

  a.ifFlag = {"F"};
  EXPECT_EQ(state(), (State{false, true, false}));
  GlSetAppFlags(StrList{"F", "f"});
  EXPECT_EQ(GlAppFlags(), StrList{"F"});
  EXPECT_EQ(state(), (State{true, true, true}));

  a.validate = true;
  a.validState = 0;
  EXPECT_EQ(state(), (State{false, false, false}));
  a.validState = 1;
  EXPECT_EQ(state(), (State{false, true, false}));
  a.validState = -1;

  a.obsolete = true;
  EXPECT_EQ(state(), (State{false, false, true}));
  GlTheTree().readingCommandFile = true;
  EXPECT_EQ(state(), (State{true, false, true}));
}

TEST_F(ItemWalk, LabelsInMenusTellOfDialogs) {
  EXPECT_EQ(GlItemMenuLabel(*item("D").parent), "D...");
  GlItem& exit = item("Exit");
  EXPECT_EQ(GlItemMenuLabel(exit), "Exit");
  GlItemAppend(exit, GlItemType::DialogBox).label = {"Options"};
  exit.label = {"Plot  "};
  EXPECT_EQ(GlItemMenuLabel(exit), "Plot...  ");
  exit.label = {"Plot... now"};
  EXPECT_EQ(GlItemMenuLabel(exit), "Plot... now");
}

TEST_F(ItemWalk, RefusesWhatAKindCannotDo) {
  GlItem& separator = *GlMenuItemNew(item("P"), GlItemType::Separator);
  EXPECT_FALSE(GlMenuItemSetAttrib(separator, GlAttr::Ident, StrList{"x"}));
  EXPECT_FALSE(GlMenuItemGetAttrib(separator, GlAttr::Ident));
  testing::internal::CaptureStderr();
  EXPECT_EQ(GlMenuItemNew(item("P"), GlItemType::Slider), nullptr);
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "GlMenuItemNew called with illegal menuitem type: Slider\nParent is: PullDown: P\n");
}

TEST_F(ItemWalk, ALabelTakesItsTextFromTheBuffer) {
  GlItem& label = *GlMenuItemNew(item("D"), GlItemType::Label);
  label.label = {"old"};
  label.ident = {"Lab"};
  label.appDef = true;
  const GlItemKind& kind = GlKind(label);
  kind.ItemToAi(label);
  EXPECT_EQ(XSGTXT("Lab").value, "old");
  XSPTXT("Lab", "new");
  kind.AiToItem(label);
  EXPECT_EQ(label.labelText(), "new");
  XSPUND("Lab");
  kind.AiToItem(label);
  EXPECT_EQ(label.labelText(), " ");
}

TEST(CheckValue, KnowsNumbersNamesAndBounds) {
  const GlBounds oneToFive = {{GlBound::Lower::from, GlBound::Upper::to, 1, 5}};
  const GlBounds inside = {{GlBound::Lower::above, GlBound::Upper::below, 0, 2}};
  const struct {
    int (*check)(std::string_view, const GlBounds&);
    std::string_view text;
    const GlBounds& bounds;
    int result;
  } cases[] = {
      {GlCheckInteger, "2.5", {}, 0},        {GlCheckInteger, "1d3", {}, 1},
      {GlCheckInteger, "2147483647", {}, 1}, {GlCheckInteger, "-2147483647", {}, 1},
      {GlCheckInteger, "2147483648", {}, 0}, {GlCheckInteger, "7", oneToFive, -2},
      {GlCheckInteger, "5", oneToFive, 1},   {GlCheckInteger, "0", oneToFive, -1},
      {GlCheckDouble, "0", inside, -1},      {GlCheckDouble, "2", inside, -2},
      {GlCheckReal, "1e39", {}, 0},          {GlCheckDouble, "1e39", {}, 1},
      {GlCheckDouble, "x", {}, 0},
  };
  for (const auto& c : cases) EXPECT_EQ(c.check(c.text, c.bounds), c.result) << c.text;
  EXPECT_TRUE(GlNameSyntaxOk("2a-b_C"));
  for (std::string_view bad : {"", "_a", "-a", "a b", "a.b"}) EXPECT_FALSE(GlNameSyntaxOk(bad)) << bad;
}

} // namespace
