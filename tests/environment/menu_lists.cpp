#include "environment/callbacks.h"
#include "environment/menu_fixture.h"

#include <map>

namespace {

// What the application knows, and how often it was asked for each list.
std::map<std::string, StrList, std::less<>> known;
std::map<std::string, int, std::less<>> asked;

GlCbkStatus fill(GlActionText text) {
  const std::string ident(text.substr(0, text.find('+')));
  ++asked[ident];
  XSPTVC(ident, known[ident]);
  return GlCbkDone;
}

class MenuLists : public MenuTest {
protected:
  MenuLists() {
    GlCbkReset();
    known = {{"Nam", {"B10", "B9", "a"}}, {"Txt", {"z", "y"}}, {"Non", {}}};
    asked.clear();
    GlRegistryAdd("FILL", fill);
    read(R"(DEMO:
      DefineList "Names" Ident "Nam" Type "Name" CbkFil FILL ActTxt "Nam"
      DefineList "Texts" Ident "Txt" CbkFil FILL ActTxt "Txt"
      DefineList "None" Ident "Non" CbkFil FILL ActTxt "Non"
      MenuBar { DialogBox "D" { ListBox "L" Ident "L" List ("Txt","Nam") UpdateList "Txt" }
                DialogBox "A" { ListBox "Own" Ident "O" List "Nam" AppDef }
                MenuButton "M" IfFlag "Non" } )");
  }
};

TEST_F(MenuLists, AreFilledOnceAndSetTheirFlags) {
  const StrList all = {"Txt", "Nam", "Unknown", "Non"};
  XSPINT("Kept", 1);
  GlFillLists(all);
  GlFillLists(all);
  EXPECT_EQ(asked, (std::map<std::string, int, std::less<>>{{"Nam", 1}, {"Txt", 1}, {"Non", 1}}));
  EXPECT_EQ(GlAppFlags(), (StrList{"Txt", "Nam"}));
  EXPECT_FALSE(GlItemIsSensitive(&item("M")));
  EXPECT_EQ(XSGINT("Kept").value, 1); // the callback under way keeps its buffer
  EXPECT_EQ(GlListCount(all), 5);
  EXPECT_EQ(GlListValues(all), (StrList{"z", "y", "a", "B9", "B10"}));
  EXPECT_EQ(GlListType(all), GlFieldType::Text);
  EXPECT_EQ(GlListType(StrList{"Nam"}), GlFieldType::Name);
  EXPECT_EQ(GlListFind("nam"), nullptr);
}

TEST_F(MenuLists, AreFilledAgainWhenAnItemOrACallbackAsks) {
  GlFillUsedFlagLists();
  EXPECT_EQ(asked["Non"], 1); // only the list that an item tests
  EXPECT_EQ(asked["Nam"], 0);
  known["Non"] = {"now"};
  GlBufSelect();
  XSPINT("Non", 1); // as a callback leaves it
  GlRefillUpdateLists(item("L"));
  EXPECT_EQ(asked["Non"], 2);
  EXPECT_EQ(asked["Txt"], 1);
  EXPECT_TRUE(GlItemIsSensitive(&item("M")));
  GlRefillUpdateLists(item("M"));
  EXPECT_EQ(asked["Non"], 2); // the request has been met
}

// A box that has not been used yet may be behind its list, but never shows it.
TEST_F(MenuLists, AreOfferedAsTheyAreNow) {
  GlItem& box = item("Own");
  const auto change = [](const StrList& names) {
    known["Nam"] = names;
    XSPINT("Nam", 1);
    GlRefillUpdateLists(item("M"));
  };
  GlFillLists(StrList{"Nam"});
  change({"P10", "P9"});
  EXPECT_EQ(GlKind(box).acceptedWords(box), (StrList{"P9", "P10"}));
  change({"P11"});
  EXPECT_EQ(GlKind(box).acceptedWords(box), StrList{"P11"});
}

} // namespace
