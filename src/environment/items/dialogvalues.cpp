// dialogvalues.cpp
//
// The window and line mode work in the same items, each with values of its own. Whose values the items hold:
//
//     the dialog is closed              line mode's
//     it is open                        the window's
//     it is open, line mode fills it    line mode's; the dialog shows and keeps what it had, and waits
//
// The others are kept here meanwhile.

#include "environment/items/dialogs.h"

#include "base/text.h"
#include "environment/items/fields.h"
#include "environment/linemode/commandstack.h"
#include "environment/menu/states.h"
#include "platform/frontend.h"

#include <functional>
#include <map>
#include <utility>

namespace {

// What an item holds, whatever its kind.
struct Value {
  StrList defaults;
  int validState = GlValid;
  std::optional<std::string> text;
  StrList texts;
  StrList offered; // by a list that its own callback fills
  std::vector<StrList> columns = std::vector<StrList>(MatrixPart::maxColumns);
  size_t rows = 0;
  bool on = false, entered = false;
  GlItem* chosen = nullptr;
};

void exchange(GlItem& item, Value& other) {
  std::swap(item.defaults, other.defaults);
  std::swap(item.validState, other.validState);
  std::swap(item.entered, other.entered);
  const auto exchangeList = [&](ListRecord& list) {
    if (list.lists.empty()) std::swap(list.values, other.offered);
  };
  if (auto* field = std::get_if<FieldPart>(&item.part)) {
    std::swap(field->value, other.text);
  } else if (auto* edit = std::get_if<TextEditPart>(&item.part)) {
    std::swap(edit->lines, other.texts);
  } else if (auto* toggle = std::get_if<TogglePart>(&item.part)) {
    std::swap(toggle->on, other.on);
  } else if (auto* choice = std::get_if<ChoicePart>(&item.part)) {
    std::swap(choice->chosen, other.chosen);
  } else if (auto* one = std::get_if<ListBoxPart>(&item.part)) {
    std::swap(one->value, other.text);
    exchangeList(one->list);
  } else if (auto* many = std::get_if<MListBoxPart>(&item.part)) {
    std::swap(many->selected, other.texts);
    exchangeList(many->list);
  } else if (auto* prompts = std::get_if<PFListBoxPart>(&item.part)) {
    std::swap(prompts->prompts, other.offered);
    std::swap(prompts->values, other.texts);
  } else if (auto* matrix = std::get_if<MatrixPart>(&item.part)) {
    for (size_t i = 0; i < matrix->columns.size(); i++) std::swap(matrix->columns[i].values, other.columns[i]);
    std::swap(matrix->rows, other.rows);
  }
}

struct Use {
  bool open = false, filledByLineMode = false, outdated = false;
  std::vector<Value> kept; // in the order of the dialog's items; none before the first exchange
  StrList keptStates;      // and the states that decide what the dialog shows
  bool isWindows() const { return open && !filledByLineMode; }
};
std::map<GlItem*, Use> uses;

void forEachItem(GlItem& within, const std::function<void(GlItem&)>& use) {
  for (const auto& child : within.children) {
    if (child->type == GlItemType::DialogBox) continue;
    use(*child);
    forEachItem(*child, use);
  }
}

// No menu tests these states: what depends on them is the dialog itself.
void exchangeStates(GlItem& dialog, StrList& kept, bool isFirst) {
  StrList set;
  forEachItem(dialog, [&](const GlItem& item) {
    for (const std::string& state : item.ifAppState)
      if (StrVecIndexNoCase(GlAppStates(), state) >= 0) set.push_back(state);
  });
  if (!isFirst) {
    GlClrAppStates(set);
    GlSetAppStates(kept);
  }
  kept = std::move(set);
}

// Both begin with the same values.
void exchange(GlItem& dialog, Use& use) {
  const bool isFirst = use.kept.empty();
  exchangeStates(dialog, use.keptStates, isFirst);
  size_t next = 0;
  forEachItem(dialog, [&](GlItem& item) {
    if (!isFirst) return exchange(item, use.kept[next++]);
    Value value;
    exchange(item, value);
    use.kept.push_back(value);
    exchange(item, value);
  });
}

template <class Change>
void change(GlItem& dialog, Change how) {
  Use& use = uses[&dialog];
  const bool before = use.isWindows();
  how(use);
  if (use.isWindows() == before) return;
  exchange(dialog, use);
  if (!before) return;
  forEachItem(dialog, [](GlItem& item) { // lists that were filled meanwhile proposed nothing to line mode
    if (item.type == GlItemType::ListBox && item.lastAsDef) GlListPropose(item);
  });
}

} // namespace

void GlDialogSetOpen(GlItem& dialog, bool open) {
  change(dialog, [open](Use& use) {
    use.open = open;
    use.outdated = false;
  });
}

bool GlDialogIsOpen(GlItem& item) {
  const auto found = uses.find(GlItemDialog(&item));
  return found != uses.end() && found->second.isWindows();
}

void GlDialogEnter(GlItem& item) {
  GlItem* dialog = GlDialogIsOpen(item) ? GlItemDialog(&item) : nullptr;
  if (!dialog) return;
  forEachItem(*dialog, [](GlItem& each) { frontEnd().WinRead(each); });
  change(*dialog, [](Use& use) { use.filledByLineMode = true; });
}

void GlDialogsLeave() {
  for (auto& [dialog, use] : uses) {
    if (!use.filledByLineMode) continue;
    const bool isLeft = !GlItemOnStack(dialog);
    if (isLeft) change(*dialog, [](Use& of) { of.filledByLineMode = false; });
    frontEnd().WiDialogWait(*dialog, !isLeft);
  }
}

void GlDialogsOutdate() {
  for (auto& [dialog, use] : uses) use.outdated = use.open;
}

bool GlDialogTakeOutdated(GlItem& dialog) { return std::exchange(uses[&dialog].outdated, false); }

std::vector<GlItem*> GlDialogsOpen() {
  std::vector<GlItem*> dialogs;
  for (const auto& [dialog, use] : uses)
    if (use.isWindows()) dialogs.push_back(dialog);
  return dialogs;
}

void GlDialogValuesReset() { uses.clear(); }
