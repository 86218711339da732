// dialoglog.cpp
//
// A dialog that was filled in a window, as the command that gives the same in line mode.
//
// The walk goes the way of line mode: from item to item as GlTtyNextItem leads, each adding its value, until the
// button that completes the command. Where the items of a dialog are chosen from a menu (Select), line mode takes one
// of them with each command; so each makes a command of its own:
//
//     SET DRAWING HEIGHT 20.0
//     SET DRAWING FRAME ON

#include "base/output.h"
#include "environment/items/item.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/journal.h"

#include <algorithm>
#include <vector>

namespace {

struct Walk {
  const GlItem* stop = nullptr;       // the button that was pressed
  std::vector<const GlItem*> visited; // of the present command
  bool failed = false;
};
Walk walk;

bool isButton(const GlItem& item) { return item.type == GlItemType::PushButton; }

bool isChoice(const GlItem& item) { return GlItemIsChoiceBox(item) || item.type == GlItemType::Fixedmenu; }

// One of the item's children is taken with each command.
bool isEnteredAsMenu(const GlItem& item) { return GlTtyIsMenuLike(item) && item.select && !isChoice(item); }

// The child that is chosen, or that leads to the pressed button.
GlItem* currentChoice(const GlItem& item) {
  for (const auto& child : item.children)
    if (child.get() == walk.stop || GlItemIsBelow(walk.stop, child.get())) return child.get();
  GlItem* chosen = GlItemChosen(item);
  return chosen ? chosen : GlItemFirstVisible(&item);
}

bool hasNoValue(const GlItem& item) { return item.type == GlItemType::InputField && !item.as<FieldPart>().value; }

void logFrom(GlItem* item);

void logChildrenOneByOne(const GlItem& menu) {
  GlLogLoop(&menu);
  const std::vector<const GlItem*> before = walk.visited;
  for (const auto& child : menu.children) {
    if (walk.failed) break;
    if (isButton(*child) || !GlTtyOffered(child.get()) || hasNoValue(*child)) continue;
    walk.visited = before;
    logFrom(child.get());
    GlLogLoopCommand();
  }
  GlLogLoopEnd(&menu);
}

// Adds the item and what follows it, up to the end of the command.
void logFrom(GlItem* item) {
  while (item && item != walk.stop) {
    if (isButton(*item) && !item->line) {
      // The command is complete, unless line mode would go on in the dialog that the button opens: up to the button
      // that was pressed there, else with its defaults.
      if (item->children.empty()) return;
      if (GlItemIsBelow(walk.stop, item)) {
        item = GlTtyNextItem(item->firstChild());
        continue;
      }
      GlLogAdd(";", GlTtyTokenKind::acceptAll, item);
      return;
    }
    if (GlTtyOffered(item)) {
      if (std::find(walk.visited.begin(), walk.visited.end(), item) != walk.visited.end()) {
        walk.failed = true;
        return;
      }
      walk.visited.push_back(item);
    }
    GlLogJnlNewline(*item);
    const bool fromMenu = item->parent && isEnteredAsMenu(*item->parent) && GlTtyOffered(item);
    if (fromMenu || isButton(*item)) GlLogLabel(*item);

    GlItem* at = item;
    if (isChoice(*item)) {
      at = currentChoice(*item);
      if (!at) return;
      if (!GlItemIsTransparent(*at)) GlLogLabel(*at);
    } else if (auto log = GlKind(*item).log) {
      log(*item);
      // Its own pieces may have ended in a loop that holds all that follows.
      if (item->type == GlItemType::Selection || (item->type == GlItemType::PFListBox && item->select)) return;
    }
    if (isEnteredAsMenu(*at)) return logChildrenOneByOne(*at);
    item = GlTtyNextItem(at);
  }
}

} // namespace

bool GlLogDialogCommand(GlItem& item, GlItem* stopItem) {
  walk = {};
  walk.stop = stopItem;
  logFrom(&item);
  const bool failed = walk.failed;
  walk = {};
  if (failed) GlLogImpossible();
  return !failed;
}

void GlLogImpossible() {
  GlOutput(channelWarning, "This command does not comply with the rules for line mode syntax.\n"
                           "It has not been logged. A Nolog attribute should be used.\n");
  GlLogDrop(GlLogDropped::command);
}

void GlLogItemsAfter(GlItem& item) {
  const std::vector<const GlItem*> before = walk.visited;
  logFrom(GlTtyNextItem(&item));
  walk.visited = before;
}
