// The menu and the routines behind it fit together.

#include "base/registry.h"
#include "database.h"
#include "environment/callbacks.h"
#include "environment/help/debugmenu.h"
#include "environment/menu/menu.h"

#include <functional>
#include <set>

namespace {

// Walks the menu tree from its root, gathers the calls its items can make, then looks up each
// routine and runs it with its action text. The tree is global, so the fixture empties it before
// reading the menu and again at the end.
class Commands : public NewDatabase {
protected:
  Commands() {
    GlCbkRegisterBuiltin();
    GlDebugRegister();
    GlTreeReset();
    GlMenuRead();
  }
  ~Commands() override { GlTreeReset(); }

  // Each call that the menu can make, once: the routine and its action text.
  using Call = std::pair<std::string, std::string>;
  static std::set<Call> calls() {
    std::set<Call> found;
    std::function<void(GlItem&)> visit = [&](GlItem& item) {
      const GlItem* dialog = GlItemDialogOrAtt(&item);
      // An item's own update routine comes first; without one, an item with an initial value uses
      // that of its dialog.
      if (!item.cbkUpd.empty())
        found.emplace(item.cbkUpd, GlActionTextOf(item, "+Upd"));
      else if (item.init && dialog && !dialog->cbkUpd.empty())
        found.emplace(dialog->cbkUpd, GlActionTextOf(item, "+Upd"));
      if (!item.cbkAcc.empty()) found.emplace(item.cbkAcc, GlActionTextOf(item, "+Acc"));
      if (!item.cbkFil.empty()) found.emplace(item.cbkFil, GlActionTextOf(item, "+Fil"));
      for (const auto& child : item.children) visit(*child);
    };
    visit(*GlTheTree().root);
    return found;
  }
};

TEST_F(Commands, EveryChoiceOfTheMenuIsAnswered) {
  std::set<Call> all = calls();
  // A walk that found nothing would let the loop below pass without a check.
  EXPECT_GT(all.size(), 300u);
  for (const auto& [routine, action] : all) {
    EXPECT_TRUE(GlRegistryFind(routine)) << routine << " " << action;
    // These two are only looked up, not run.
    if (routine == "PCINIT" || routine == "PCEXIT") continue;
    XSCLRB();
    std::string text = told([&, &routine = routine, &action = action] { GlCallRegistered(routine, action); });
    const bool refused = text.find("is illegal") != std::string::npos;
    // Checked both ways: this one action must be refused, and any other refusal fails.
    EXPECT_EQ(refused, action == "SNCurveNew+Fil") << routine << " " << action << "\n" << text;
  }
}

} // namespace
