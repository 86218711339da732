// dialog.cpp
//
// Dialog boxes, and the row of standard buttons at their foot:
//
//     FinalButtons CbkAcc PCPRIF Action ("OK","Apply","Cancel")
//
// The button that opens a dialog must disappear and turn grey together with it; so a dialog passes its conditions on
// to that button, its parent.

#include "environment/items/dialogs.h"

#include "base/output.h"
#include "base/text.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/pick.h"
#include "environment/startup.h"

#include <algorithm>
#include <array>

namespace {

using enum GlAttr;

// The dialogs that have a name (DialogPart::registeredAs).
std::vector<GlItem*> namedDialogs;

void dialogInit(GlItem& item, GlFieldType) { item.part = DialogPart{}; }

// The fields that belong to the dialog alone, for reading and writing alike. Attributes shared
// with the parent must not be added here, since dialogSet and dialogGet branch off before they
// reach this list.
constexpr auto dialogFields = [](auto& item, GlAttr attribute, auto use) {
  auto& dialog = item.template as<DialogPart>();
  switch (attribute) {
  case Accel: return use(dialog.accel);
  case Choice: return use(dialog.choice);
  case PosGlob: return use(dialog.posGlob);
  case TopLabel: return use(dialog.topLabel);
  case Transient: return use(dialog.transient);
  default: return false;
  }
};

// What the dialog shares with the button that opens it: always, or only where the button stands in a menu.
constexpr uint64_t sharedAlways = GlAttrSet({IfAppState, IfFlag, IfState, Validate, ValidState});
constexpr uint64_t sharedInMenu = GlAttrSet({Graphics, Line, Obsolete});

// Sets a shared attribute on the dialog first and passes it to the parent only if that succeeded.
// The dialog's own fields never reach the parent.
bool dialogSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  const uint64_t bit = GlAttrSet({attribute});
  if ((bit & (sharedAlways | sharedInMenu)) == 0) return GlSetFields<dialogFields>(item, attribute, value);
  if (!GlItemSetCommon(item, attribute, value)) return false;
  // The second group is passed on only if GlItemDialogOrAtt finds nothing for the parent. Thus
  // Line on a dialog whose button stands in another dialog stays with the dialog, while IfState
  // reaches the button in either case.
  const bool shared = (bit & sharedAlways) != 0 || !GlItemDialogOrAtt(item.parent);
  if (shared && item.parent) GlMenuItemSetAttrib(*item.parent, attribute, value);
  return true;
}

// Shared attributes are read from the dialog's own copy; the parent is not asked.
std::optional<GlAttrValue> dialogGet(const GlItem& item, GlAttr attribute) {
  const bool common = (GlAttrSet({attribute}) & (sharedAlways | sharedInMenu)) != 0;
  return common ? GlItemGetCommon(item, attribute) : GlGetFields<dialogFields>(item, attribute);
}

// Both pointers would still lead to items of the original dialog. The name stays with the original
// too, as the copy is not in namedDialogs.
void dialogCopied(const GlItem&, GlItem& to) {
  to.as<DialogPart>().focus = nullptr;
  to.as<DialogPart>().choice = nullptr;
  to.as<DialogPart>().registeredAs.clear();
}

// --- final buttons

struct FinalButton {
  std::string_view name;  // in the Action list
  // Blanks included, this is also how makeFinalButton and finalGet recognise a button, so the
  // labels must differ from each other.
  std::string_view label; // on the button
  std::string_view tip;
  bool accepts = false; // calls CbkAcc and refills the lists
  bool closes = false;
  bool updates = false; // calls CbkUpd with its own name in the action text
  bool helps = false;
};

// The order here does not matter for the row: buttons are made in the order of the Action list.
constexpr std::array<FinalButton, 7> finalButtons = {{
    {.name = "Apply", .label = " Apply ", .tip = "Accept input data and leave dialog open", .accepts = true},
    {.name = "Cancel", .label = " Cancel ", .tip = "Cancel input data and close dialog", .closes = true},
    {.name = "Close", .label = " Close ", .tip = "Close the dialog", .closes = true},
    {.name = "OK", .label = "  OK  ", .tip = "Accept input data and close dialog", .accepts = true, .closes = true},
    {.name = "Update", .label = " Update ", .tip = "Update the data in the dialog", .updates = true},
    {.name = "Reset", .label = " Reset ", .tip = "Reset data in the dialog to default values", .updates = true},
    {.name = "Help", .label = " Help ", .tip = "Provide a help message", .helps = true},
}};

void finalInit(GlItem& item, GlFieldType) { item.part = FinalButtonsPart{}; }

// Adds one button to the row, or nothing if its label is already there. Conditions, callbacks and
// help are copied from the row at this moment, so the row must have them before Action is set, as
// in the example at the top.
void makeFinalButton(GlItem& row, const FinalButton& kind) {
  const auto has = [&](auto test) { return std::any_of(row.children.begin(), row.children.end(), test); };
  if (has([&](const auto& child) { return child->labelText() == kind.label; })) return;
  // Reads the ButtonPart of every child, so the row may hold nothing but buttons.
  const bool hasReturn = has([](const auto& child) { return child->template as<ButtonPart>().isReturn; });

  GlItem* button = GlMenuItemNew(row, GlItemType::PushButton);
  if (!button) return;
  GlItemCopyConditions(*button, row);
  button->label = {std::string(kind.label)};
  button->noLog = row.noLog;
  button->tip = kind.tip;
  ButtonPart& part = button->as<ButtonPart>();
  part.closes = kind.closes;
  if (kind.accepts) { // the first of OK and Apply answers the Return key
    button->cbkAcc = row.cbkAcc;
    button->interrupt = row.interrupt;
    button->updateList = row.updateList;
    button->init = row.init;
    // With ("OK","Apply") this is OK, with ("Apply","OK") it is Apply.
    part.isReturn = !hasReturn;
  }
  if (kind.updates) {
    button->cbkUpd = row.cbkUpd;
    // Set whatever the row says, unlike for the accepting buttons, which take the row's value.
    button->init = true;
    // Gives "+Update" or "+Reset", by which the shared callback can tell the two apart.
    button->actTxt = "+" + std::string(kind.name);
  }
  if (kind.helps) {
    button->cbkHlp = row.cbkHlp;
    button->helpKey = row.helpKey;
  }
}

// An unknown name does not stop the others: ("OK","Foo","Cancel") makes OK and Cancel, reports Foo
// and returns false. Setting Action again adds buttons and removes none.
bool finalSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (attribute == PosInp) return GlAttrTake(value, item.as<FinalButtonsPart>().posInp);
  StrList names;
  if (attribute != Action || !GlAttrTake(value, names)) return false;
  bool legal = true;
  for (const std::string& name : names) {
    const auto row = std::find_if(finalButtons.begin(), finalButtons.end(),
                                  [&](const FinalButton& button) { return StrEqualNoCase(button.name, name); });
    if (row != finalButtons.end()) {
      makeFinalButton(item, *row);
    } else {
      GlOutput(channelError, "Illegal Action label: " + name + "   in FinalBtns item\n");
      legal = false;
    }
  }
  return legal;
}

// The Action list is not stored but rebuilt from the labels of the children. Names therefore come
// back in the spelling of the table, "OK" for a given "ok", and without repetitions.
std::optional<GlAttrValue> finalGet(const GlItem& item, GlAttr attribute) {
  if (attribute == PosInp) return GlAttrGive(item.as<FinalButtonsPart>().posInp);
  if (attribute != Action) return {};
  StrList names;
  for (const auto& child : item.children)
    for (const FinalButton& button : finalButtons)
      if (child->labelText() == button.label) names.emplace_back(button.name);
  return GlAttrGive(names);
}

// Items that can have the keyboard.
bool takesInput(const GlItem& item) {
  // Push buttons are not among these types, so the search in GlDialogFocusItem passes over them.
  switch (item.type) {
  case GlItemType::InputField:
  case GlItemType::TextEdit:
  case GlItemType::ListBox:
  case GlItemType::MListBox:
  case GlItemType::PFListBox:
  case GlItemType::Matrix:
  case GlItemType::OptionMenu:
  case GlItemType::RadioBox:
  case GlItemType::ToggleButton: return true;
  default: return false;
  }
}

} // namespace

// The attributes shared with the parent are missing from the common ones on purpose: dialogSet has
// to see them to pass them on.
const GlItemKind kindDialogBox = {
    .name = "DialogBox",
    .canBeMade = true,
    .init = dialogInit,
    .common = GlAttrSet({ActTxt, AllData, CbkHlp, CbkUpd, Default, Destroys, HelpKey, Ident, Init, JnlNewline,
                         JnlReplace, LastAsDef, Loop, Nolog, Prompt, Select, UpdateList}),
    .set = dialogSet,
    .get = dialogGet,
    .copy = dialogCopied,
};

// Action and PosInp are left to finalSet, as Action makes buttons instead of storing a value.
const GlItemKind kindFinalButtons = {
    .name = "FinalButtons",
    .canBeMade = true,
    .init = finalInit,
    .common = GlAttrSet({ActTxt, CbkAcc, CbkHlp, CbkUpd, HelpKey, Ident, IfAppState, IfFlag, IfState, Init, Interrupt,
                         PosLab, UpdateList, Validate, ValidState}),
    .set = finalSet,
    .get = finalGet,
};

// --- dialogs by name

void GlDialogRegister(std::string_view name, GlItem& dialog) {
  // This test must come first, since only a DialogBox has the DialogPart used below.
  if (dialog.type != GlItemType::DialogBox) return;
  dialog.as<DialogPart>().registeredAs = name;
  // A dialog that gets a new name is already in the list and must not be entered twice.
  if (std::find(namedDialogs.begin(), namedDialogs.end(), &dialog) == namedDialogs.end())
    namedDialogs.push_back(&dialog);
}

GlItem* GlDialogFind(std::string_view name) {
  // If two dialogs have the same name, the one registered first is found.
  for (GlItem* dialog : namedDialogs)
    if (dialog->as<DialogPart>().registeredAs == name) return dialog;
  return nullptr;
}

// Forgets the pointers without deleting the dialogs, which the list does not own. Names left in
// the dialogs have no effect until they are registered again.
void GlDialogsReset() {
  namedDialogs.clear();
  GlDialogValuesReset();
}

// --- focus

void GlDialogSetFocus(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !GlWindowMode()) return;
  dialog->as<DialogPart>().focus = &item;
  GlPickArm(&item);
}

void GlDialogClearFocus(GlItem& item) {
  // Any item of the dialog will do: the focus is dropped even if another item has it.
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !GlWindowMode()) return;
  dialog->as<DialogPart>().focus = nullptr;
  GlPickArm(nullptr);
}

// Keeps the focus if it is shown and lies within the item. Otherwise the first input item from
// here on is looked for, which may take the focus away from another part of the dialog.
GlFocus GlDialogFocusItem(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  if (!dialog || !GlWindowMode()) return {.item = dialog ? dialog : GlTheTree().root.get()};

  const auto inside = [&](const GlItem* other) { return other == &item || GlItemIsBelow(other, &item); };
  const GlItem* focus = dialog->as<DialogPart>().focus;
  // A hidden item cannot keep the focus; it is forgotten and the search below finds a successor.
  if (focus && !GlItemIsShown(focus)) {
    GlDialogClearFocus(item);
  } else if (focus && inside(focus)) {
    return {.stays = true};
  }
  // The walk can run past the end of the item. What it finds there is returned without becoming
  // the dialog's focus, and nullptr if nothing is left.
  GlItem* next = &item;
  while (next && !takesInput(*next)) next = GlItemNextEntry(next);
  if (!next || !inside(next)) return {.item = next};
  // For a group with a push button and then an input field, the field is remembered as the focus,
  // but the dialog is what the caller gets.
  GlDialogSetFocus(*next);
  return {.item = dialog};
}
