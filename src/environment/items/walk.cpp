// walk.cpp
//
// Finding the way in the tree of items: from an item to its dialog, to the next item of a dialog or a menu, and what
// is visible on the way.

#include "environment/items/item.h"
#include "environment/linemode/iteminput.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/states.h"
#include "platform/frontend.h"

#include <algorithm>

namespace {

// The search starts with the item itself, so an item that passes the test is its own answer; null
// when the root is passed.
template <class Test>
GlItem* nearest(GlItem* item, Test test) {
  while (item && !test(*item)) item = item->parent;
  return item;
}

template <class Test>
GlItem* firstChild(const GlItem* item, Test test) {
  if (!item) return nullptr;
  auto found = std::ranges::find_if(item->children, [&](const auto& child) { return test(*child); });
  return found == item->children.end() ? nullptr : found->get();
}

// Finds the item by address among its parent's children and tests only those behind it. Null for a
// root.
template <class Test>
GlItem* nextSibling(const GlItem* item, Test test) {
  if (!item || !item->parent) return nullptr;
  const auto& siblings = item->parent->children;
  auto place = std::ranges::find(siblings, item, [](const auto& child) { return child.get(); });
  if (place == siblings.end()) return nullptr; // a hidden item
  auto found = std::find_if(place + 1, siblings.end(), [&](const auto& child) { return test(*child); });
  return found == siblings.end() ? nullptr : found->get();
}

bool any(const GlItem&) { return true; }
bool visible(const GlItem& item) { return GlItemIsVisible(&item); }

// The depth-first successor of the item within its dialog; nested dialogs are not entered.
template <class Test>
GlItem* nextInDialog(GlItem* item, Test test) {
  // Done before the loop, so a walk can start at the dialog itself, where the loop would end at
  // once. A child that fails the test is passed over with all that is below it.
  GlItem* child = firstChild(item, test);
  if (child && !GlItemIsDialog(*child)) return child;
  for (; item && !GlItemIsDialog(*item); item = item->parent)
    if (GlItem* sibling = nextSibling(item, test)) return sibling;
  return nullptr;
}

} // namespace

bool GlItemIsDialog(const GlItem& item) {
  return item.type == GlItemType::DialogBox || item.type == GlItemType::AttDialogBox;
}

bool GlItemIsChoiceBox(const GlItem& item) {
  return item.type == GlItemType::RadioBox || item.type == GlItemType::OptionMenu;
}

bool GlItemIsTransparent(const GlItem& item) {
  const ButtonPart* button = std::get_if<ButtonPart>(&item.part);
  return button && button->transparent;
}

// An AttDialogBox does not stop this search; GlItemDialogOrAtt stops at either kind.
GlItem* GlItemDialog(GlItem* item) {
  return nearest(item, [](const GlItem& i) { return i.type == GlItemType::DialogBox; });
}

GlItem* GlItemDialogOrAtt(GlItem* item) { return nearest(item, GlItemIsDialog); }

GlItem* GlItemSelection(GlItem* item) {
  return nearest(item, [](const GlItem& i) { return i.type == GlItemType::Selection; });
}

// The transparent radio button around the item, within the same dialog. The test also accepts
// dialogs, only to end the climb there; such a find is then turned into null.
GlItem* GlItemRadioAncestor(GlItem* item) {
  if (!item || GlItemIsDialog(*item)) return nullptr;
  GlItem* found = nearest(item->parent, [](const GlItem& i) {
    return GlItemIsDialog(i) || (i.type == GlItemType::RadioButton && GlItemIsTransparent(i));
  });
  return found && !GlItemIsDialog(*found) ? found : nullptr;
}

// Strictly below: an item is not below itself.
bool GlItemIsBelow(const GlItem* item, const GlItem* ancestor) {
  if (!item || !ancestor) return false;
  for (item = item->parent; item; item = item->parent)
    if (item == ancestor) return true;
  return false;
}

// Climbs to the dialog and fails at the first choice box whose chosen button is not the one the
// climb came through. Visibility is tested for the item alone, not for its ancestors. Without a
// dialog above, the climb ends at null and the answer is false.
bool GlItemOnActiveBranch(const GlItem* item) {
  if (!GlItemIsVisible(item)) return false;
  for (; item && !GlItemIsDialog(*item); item = item->parent)
    if (item->parent && GlItemIsChoiceBox(*item->parent) && GlItemChosen(*item->parent) != item) return false;
  return item != nullptr;
}

GlItem* GlItemNextSibling(const GlItem* item) { return nextSibling(item, any); }
GlItem* GlItemFirstVisible(const GlItem* item) { return firstChild(item, visible); }
GlItem* GlItemNextVisible(const GlItem* item) { return nextSibling(item, visible); }
GlItem* GlItemNextVisibleInDialog(GlItem* item) { return nextInDialog(item, visible); }
GlItem* GlItemNextInDialog(GlItem* item) { return nextInDialog(item, any); }

// Like the walk through visible items, but of a choice box only the chosen branch is entered.
GlItem* GlItemNextEntry(GlItem* item) {
  if (!item) return nullptr;
  GlItem* inside = GlItemIsChoiceBox(*item)
                       ? GlItemChosen(*item)
                       : firstChild(item, [](const GlItem& i) { return visible(i) && !GlItemIsDialog(i); });
  if (inside) return inside;
  for (; item && !GlItemIsDialog(*item); item = item->parent) {
    // Siblings here are the other choices of the box, which must not follow the chosen one. With A
    // chosen from A and B, the walk leaves A, climbs to the box and goes on beside it.
    if (item->parent && GlItemIsChoiceBox(*item->parent)) continue;
    if (GlItem* sibling = nextSibling(item, visible)) return sibling;
  }
  return nullptr;
}

// Depth first through the whole menu, up to its MenuBar; neither dialogs nor hidden states stop
// it.
GlItem* GlItemNextInMenu(GlItem* item) {
  if (!item) return nullptr;
  if (item->firstChild()) return item->firstChild();
  for (; item && item->type != GlItemType::MenuBar; item = item->parent)
    if (GlItem* sibling = nextSibling(item, any)) return sibling;
  return nullptr;
}

// Searches behind the item to the end of the dialog, then once more from the dialog's start. The
// second round can come back to the item itself when no other one has a pick callback and is
// shown.
GlItem* GlItemNextPick(GlItem* item) {
  GlItem* dialog = GlItemDialogOrAtt(item);
  if (!dialog) return nullptr;
  auto find = [](GlItem* from) {
    do from = GlItemNextInDialog(from);
    while (from && (from->cbkPck.empty() || !GlItemIsShown(from)));
    return from;
  };
  GlItem* found = find(item);
  return found ? found : find(dialog);
}

// A menu button with children, or a push button outside dialogs, is represented by its first
// child; that is null for such a push button without children. Other items stand for themselves.
GlItem* GlItemOfferedFor(GlItem& child) {
  const bool stands = child.type == GlItemType::MenuButton
                          ? child.firstChild() != nullptr
                          : child.type == GlItemType::PushButton && !GlItemDialogOrAtt(child.parent);
  return stands ? child.firstChild() : &child;
}

// Looks at direct children only and returns the first match. Both labels go through
// GlTtyLabelWord, so they are compared in the same form.
GlItem* GlItemFindByLabel(const GlItem& item, std::string_view text, bool transparentToo) {
  const std::string wanted = GlTtyLabelWord(text);
  for (const auto& child : item.children) {
    GlItem* meant = GlItemOfferedFor(*child);
    if (!GlTtyOffered(meant)) continue;
    if (meant->type == GlItemType::RadioButton && GlItemIsTransparent(*meant) && !transparentToo) continue;
    if (GlTtyLabelWord(meant->labelText()) == wanted) return meant;
  }
  return nullptr;
}

// Starts behind the given item, so passing the last find continues the search. An input field must
// have exactly this key; for other items the text may be any part of an ident.
GlItem* GlItemFindMatch(std::string_view text, GlItem* item) {
  while ((item = GlItemNextInDialog(item))) {
    if (item->type == GlItemType::InputField ? item->key() == text
                                             : std::ranges::any_of(item->ident, [&](const std::string& ident) {
                                                 return ident.find(text) != std::string::npos;
                                               }))
      return item;
  }
  return nullptr;
}

std::string GlItemMenuLabel(const GlItem& item) {
  const GlItem* child = item.firstChild();
  const bool hasDialog = child && child->type == GlItemType::DialogBox;
  std::string label = hasDialog && item.labelText().empty() ? child->labelText() : item.labelText();
  auto button = std::get_if<ButtonPart>(&item.part);
  const bool opens = hasDialog || (button && button->jumpTo);
  // The dots go behind the last character that is not a blank, so "Open  " becomes "Open...  ".
  // For an empty or blank label npos + 1 wraps to 0 and they go to the front.
  if (opens && label.find("...") == std::string::npos) label.insert(label.find_last_not_of(' ') + 1, "...");
  return label;
}

// --- visible, shown, sensitive -------------------------------------------------------------------------------------

bool GlItemIsVisible(const GlItem* item) {
  return item && (!item->obsolete || GlTheTree().readingCommandFile) && GlItemIfStateOk(*item) &&
         GlItemIfAppStateOk(*item) && GlItemIfFlagOk(*item) && (!item->validate || item->validState == GlValid);
}

// Differs from GlItemIsVisible: a failed flag does not hide the item, and of the validation states
// only GlHidden does. Obsolete items stay hidden even while a command file is read.
bool GlItemIsShown(const GlItem* item) {
  if (!item || item->obsolete || !GlItemIfStateOk(*item) || !GlItemIfAppStateOk(*item) ||
      (item->validate && item->validState == GlHidden))
    return false;
  const GlItem* parent = item->parent;
  // Inside a button the choice alone decides, and the line rules below are not reached. Children
  // of a transparent radio button are shown whether it is chosen or not.
  if (parent && (parent->type == GlItemType::RadioButton || parent->type == GlItemType::OptionButton)) {
    const GlItem* box = parent->parent;
    return (parent->type == GlItemType::RadioButton && GlItemIsTransparent(*parent)) ||
           (box && GlItemIsChoiceBox(*box) && GlItemChosen(*box) == parent);
  }
  if (!item->line) return true;
  switch (item->type) {
  case GlItemType::MenuButton:
  case GlItemType::PullDown: return false;
  case GlItemType::PushButton: return GlItemDialogOrAtt(item->parent) != nullptr;
  default: return true;
  }
}

bool GlItemIsSensitive(const GlItem* item) {
  return item && GlItemIfFlagOk(*item) && !item->disabled && (!item->validate || item->validState == GlValid);
}

// Gives the label a position if it has none yet; one that is set is kept. Items outside a
// DialogBox are left untouched.
bool GlItemAutoPos(GlItem& item) {
  if (!GlItemDialog(&item)) return false;
  if (!item.posLab) {
    const GlItem* button = item.parent;
    if (button && button->type == GlItemType::RadioButton && GlItemIsTransparent(*button)) {
      const GlItem& box = *button->parent;
      GlPosition position = box.as<ChoicePart>().posInp.value_or(GlPosition{});
      // The label goes two columns right of the box's position and one row down for each button
      // before this one: with the box at x 10, y 5, the third button's item gets x 12, y 7.
      position.x += 2;
      for (const auto& child : box.children) {
        if (child.get() == button) break;
        position.y += 1;
      }
      item.posLab = position;
      return false;
    }
    item.posLab = {1, 1};
  }
  return !item.labelText().empty();
}

// --- controls ------------------------------------------------------------------------------------------------------

void GlItemCreateChildren(GlItem& item) {
  for (const auto& child : item.children) frontEnd().WinCreate(*child);
}

void GlItemShowChildren(GlItem& item) {
  for (const auto& child : item.children)
    if (child->type != GlItemType::DialogBox) frontEnd().WinUpdate(*child);
}

void GlItemHideChildren(GlItem& item) {
  for (const auto& child : item.children)
    if (child->type != GlItemType::DialogBox) frontEnd().WinHide(*child);
}

// Goes down through all levels, but a nested DialogBox is left out with everything in it. Each
// control is refilled before it is shown, and before its children.
void GlItemShowValues(GlItem& within) {
  for (const auto& child : within.children) {
    if (child->type == GlItemType::DialogBox) continue;
    frontEnd().WinRefill(*child);
    frontEnd().WinShow(*child);
    GlItemShowValues(*child);
  }
}

// The front end is told last, when the target already holds the new state.
void GlItemCopyState(GlItem& target, const GlItem& source) {
  target.validate = source.validate;
  target.validState = source.validState;
  target.disabled = source.disabled;
  frontEnd().WinUpdate(target);
}
