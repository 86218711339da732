#include "environment/items/entered.h"

#include "environment/buffer/binding.h"
#include "environment/callbacks.h"
#include "environment/items/fields.h"
#include "platform/frontend.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace {

bool holdsSubject(const GlItem& within) {
  return std::ranges::any_of(within.children,
                             [](const auto& child) { return GlItemIsSubject(*child) || holdsSubject(*child); });
}

// The list whose chosen row says what the rest of the dialog is about, as the name of what is changed.
GlItem* leadingList(GlItem& dialog) {
  for (GlItem* at = &dialog; at; at = GlItemNextInDialog(at))
    if (const auto* list = std::get_if<ListBoxPart>(&at->part); list && at->init && GlItemOnActiveBranch(at))
      return list->value ? at : nullptr;
  return nullptr;
}

// Choices that the program is to make, of a dialog that it does not set up: they would be those of the last time,
// accepted or not.
void forgetChoices(GlItem& dialog) {
  if (!dialog.cbkUpd.empty()) return;
  for (GlItem* at = &dialog; at; at = GlItemNextInDialog(at))
    if (auto* list = std::get_if<ListBoxPart>(&at->part); list && at->appDef && !at->init) list->value.reset();
}

// What the user has entered, or only chosen to look at it.
std::vector<GlItem*> enteredItems(GlItem& dialog, bool onlyLookedAt) {
  std::vector<GlItem*> items;
  for (GlItem* at = dialog.firstChild(); at; at = GlItemNextInDialog(at))
    if (at->entered && GlItemOnActiveBranch(at) && GlItemIsSubject(*at) == onlyLookedAt) items.push_back(at);
  return items;
}

// What the user has chosen in an item to see its values: an alternative, or a row or a number.
struct Look {
  GlItem* item;
  GlItem* alternative = GlItemChosen(*item);
  std::optional<std::string> text = textOf() ? *textOf() : std::nullopt;

  std::optional<std::string>* textOf() const {
    if (auto* list = std::get_if<ListBoxPart>(&item->part)) return &list->value;
    if (auto* field = std::get_if<FieldPart>(&item->part)) return &field->value;
    return nullptr;
  }
  // Chosen again, where it is still there.
  void repeat() const {
    if (!GlItemOnActiveBranch(item) || !(text || GlItemIsVisible(alternative))) return;
    if (alternative)
      item->as<ChoicePart>().chosen = alternative;
    else
      *textOf() = text;
    frontEnd().WinShow(*item); // from where the callback gets it
    item->entered = GlItemActivate(GlCaller::window, alternative ? *alternative : *item) == GlCbkDone;
    if (!item->entered && !alternative) textOf()->reset();
  }
};

} // namespace

bool GlItemIsSubject(const GlItem& item) {
  if ((item.type == GlItemType::ListBox && item.init) || !item.cbkUpd.empty()) return true;
  const GlItem* chosen = GlItemIsChoiceBox(item) ? GlItemChosen(item) : nullptr;
  return chosen && holdsSubject(*chosen);
}

void GlItemMarkEntered(GlItem& item) { (GlListRecord(*item.parent) ? *item.parent : item).entered = true; }

void GlItemUnmarkGiven(GlItem& item) {
  if (item.appDef && !GlItemIsSubject(item) && std::ranges::any_of(item.ident, GlAiWasPut)) item.entered = false;
}

void GlDialogUnmark(GlItem& dialog) {
  for (GlItem* at = &dialog; at; at = GlItemNextInDialog(at)) at->entered = false;
}

bool GlDialogKeepEntered(GlItem& dialog) {
  if (GlCbkRevalidate(dialog) != GlCbkDone) return false;
  if (GlItem* list = leadingList(dialog); list && GlCbkRevalidate(*list) != GlCbkDone) return false;
  return GlCbkRefillLists(dialog);
}

bool GlDialogReadAnew(GlItem& dialog) {
  if (!enteredItems(dialog, false).empty()) return GlDialogKeepEntered(dialog);
  std::vector<Look> looks;
  for (GlItem* item : enteredItems(dialog, true)) {
    frontEnd().WinRead(*item); // a number may still be typed
    looks.push_back({item});
  }
  forgetChoices(dialog);
  if (GlItemActivate(GlCaller::window, dialog) != GlCbkDone) return false;
  if (GlItem* list = leadingList(dialog); list && GlItemActivate(GlCaller::window, *list) != GlCbkDone)
    list->as<ListBoxPart>().value.reset();
  for (const Look& look : looks) look.repeat();
  GlItemShowValues(dialog);
  return true;
}
