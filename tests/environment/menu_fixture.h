// menu_fixture.h
//
// A fresh environment for each test, and a menu from a text.
//
//     read("DEMO: MenuBar { MenuButton \"Exit\" Exit }");
//     EXPECT_EQ(item("Exit").type, GlItemType::MenuButton);

#pragma once

#include "base/options.h"
#include "base/output.h"
#include "base/registry.h"
#include "environment/buffer/binding.h"
#include "environment/items/dialogs.h"
#include "environment/items/item.h"
#include "environment/linemode/startdialog.h"
#include "environment/menu/lists.h"
#include "environment/menu/menu.h"
#include "environment/menu/states.h"
#include "support/messages/messages.h"

#include <gtest/gtest.h>

#include <array>
#include <string>
#include <string_view>

class MenuTest : public testing::Test {
protected:
  MenuTest() { reset(); }
  ~MenuTest() override { reset(); }

  static void reset() {
    GlTreeReset();
    GlDialogsReset();
    GlStartDialogReset();
    GlStatesReset();
    GlRegistryReset();
    GlOutReset();
    ArgReset();
    BfReset();
    GlBindingReset();
    resetMessages();
    MSGINI();
  }

  GlItem& read(std::string_view description) {
    builtinText = description;
    builtinLines = {builtinText};
    GlSetBuiltinMenu(builtinLines);
    return GlMenuParse();
  }

  // The report on a mistake in the description, or "".
  std::string fault(std::string_view description) {
    try {
      read(description);
      return "";
    } catch (const GlMenuFault& found) {
      return found.what();
    }
  }

  // The first item of this label below the given one (or in the whole tree).
  static GlItem* find(std::string_view label, GlItem& below) {
    for (const auto& child : below.children) {
      if (child->labelText() == label) return child.get();
      if (GlItem* found = find(label, *child)) return found;
    }
    return nullptr;
  }
  static GlItem& item(std::string_view label, GlItem* below = nullptr) {
    GlItem* found = find(label, below ? *below : *GlTheTree().root);
    EXPECT_NE(found, nullptr) << label;
    return found ? *found : *GlTheTree().root;
  }

private:
  std::string builtinText;
  std::array<std::string_view, 1> builtinLines;
};
