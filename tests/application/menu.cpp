// The built-in menu, read as the program reads it at its start.

#include "application/menu/menu.h"

#include "environment/items/item.h"
#include "environment/menu/lists.h"
#include "environment/menu/menu.h"

#include <gtest/gtest.h>

#include <functional>
#include <set>

namespace {

void walk(const GlItem& item, const std::function<void(const GlItem&)>& visit) {
  visit(item);
  for (const auto& child : item.children) walk(*child, visit);
}

class Menu : public testing::Test {
protected:
  // A mistake in the text would end the program.
  static void SetUpTestSuite() {
    GlTreeReset();
    GlSetBuiltinMenu(GlBuiltinMenuText());
    GlMenuRead();
  }
  static void TearDownTestSuite() { GlTreeReset(); }

  static std::vector<const GlItem*> all(GlItemType type) {
    std::vector<const GlItem*> found;
    walk(*GlTheTree().root, [&](const GlItem& item) {
      if (item.type == type) found.push_back(&item);
    });
    return found;
  }
};

TEST_F(Menu, HasAMenuForEachVerb) {
  EXPECT_EQ(GlTheTree().programName, "QUARNELO");

  std::vector<std::string> menus;
  for (const auto& menu : GlTheTree().menuBar->children)
    if (menu->type == GlItemType::PullDown) menus.push_back(menu->labelText());
  EXPECT_EQ(menus, (std::vector<std::string>{"Debug", "File", "Assign", "Change", "Create", "Define", "Delete",
                                             "Display", "Print", "Run", "Select", "Set"}));
}

// The data buffer holds one value for each ident: two fields of a dialog with the same one would overwrite each
// other.
TEST_F(Menu, DialogsNameEachValueOnce) {
  for (const GlItem* dialog : all(GlItemType::DialogBox)) {
    if (!GlItemIsBelow(dialog, GlTheTree().menuBar)) continue; // the start-up dialog has a rule of its own
    std::set<std::string> idents;
    walk(*dialog, [&](const GlItem& item) {
      if (&item == dialog) return;
      for (const std::string& ident : item.ident)
        EXPECT_TRUE(idents.insert(ident).second) << dialog->actTxt << " " << ident;
    });
  }
}

// A list that nothing fills could never be answered.
TEST_F(Menu, ListsHaveASource) {
  int lists = 0;
  for (GlItemType type : {GlItemType::ListBox, GlItemType::MListBox, GlItemType::PFListBox})
    for (const GlItem* list : all(type)) {
      const auto names = GlMenuItemGetAttrib(*list, GlAttr::List);
      const auto* sources = names ? std::get_if<StrList>(&*names) : nullptr;
      EXPECT_TRUE(!list->cbkFil.empty() || (sources && !sources->empty())) << list->labelText() << " " << list->key();
      lists++;
    }
  EXPECT_GT(lists, 100);
}

} // namespace
