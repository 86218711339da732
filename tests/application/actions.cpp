// Every command of the menu is answered by a routine that knows it.

#include "application/menu.h"
#include "application/registration.h"
#include "application/settings.h"
#include "application/tables.h"
#include "database/settings_fixture.h"
#include "environment/buffer/binding.h"
#include "environment/callbacks.h"
#include "environment/menu/menu.h"

#include <functional>
#include <set>

namespace {

class Actions : public Database {
protected:
  // The tree is emptied before the menu is read into it. The expectations here report a failure
  // without ending the constructor, so one failed step can bring further failures after it.
  Actions() {
    GlTreeReset();
    RSREGI();
    GlMenuRead();
    EXPECT_EQ(open(JNEW,
                   [] {
                     DADADM();
                     DADCTB();
                     RSINTB();
                   },
                   {.title = "", .tables = 96, .fields = 288}),
              0);
    DASDIR(1);
    EXPECT_EQ(DAINCD({"", "HULL", "QUARNELO", "6.4-02", "20-DEC-2013", 9}), 0);
    EXPECT_EQ(RSINCD(14), 0);
  }
  ~Actions() override {
    // The tree, the registry and the bindings outlive the fixture object, so they are emptied
    // here; otherwise the next test in the same process would start with what this one registered.
    DASDIR(0);
    GlTreeReset();
    GlRegistryReset();
    GlBindingReset();
    resetDevices();
    resetMessages();
  }
};

// Visits an item before its children, depth first, so the root is included. The visitor gets a
// mutable item but must not change the children of the one being walked.
void walk(GlItem& item, const std::function<void(GlItem&)>& visit) {
  visit(item);
  for (const auto& child : item.children) walk(*child, visit);
}

} // namespace

TEST_F(Actions, AreAllAnswered) {
  // A set, because several items can share a callback and an action; each pair is then called
  // once.
  std::set<std::pair<std::string, std::string>> calls;
  const auto add = [&](const std::string& callback, const GlItem& item, std::string_view kind) {
    if (callback == "PCINIT" || callback == "PCEXIT") return; // they start and end the program
    if (callback.starts_with("EF") || callback.starts_with("PC")) calls.emplace(callback, GlActionTextOf(item, kind));
  };
  walk(*GlTheTree().root, [&](GlItem& item) {
    add(item.cbkAcc, item, "+Acc");
    add(item.cbkFil, item, "+Fil");
    // An update routine of the item itself comes first. The one of its dialog is taken only when
    // the item has none and is marked init.
    const GlItem* dialog = GlItemDialogOrAtt(&item);
    if (!item.cbkUpd.empty())
      add(item.cbkUpd, item, "+Upd");
    else if (dialog && item.init)
      add(dialog->cbkUpd, item, "+Upd");
  });
  // Guards against an empty pass: if the menu were not read, the loop below would have nothing to
  // check.
  EXPECT_GT(calls.size(), 300u);
  for (const auto& [callback, action] : calls) {
    // Values that one routine left in the buffer must not become the input of the next.
    XSCLRB();
    const std::string text = told([&] { EXPECT_TRUE(GlCallRegistered(callback, action).called) << callback; });
    const bool refused = text.find("is illegal") != std::string::npos;
    // Compares both ways: this one action must be refused, and no other may be.
    EXPECT_EQ(refused, action == "SNCurveNew+Fil") << callback << " " << action << "\n" << text;
  }
}
