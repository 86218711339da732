// plain.cpp
//
// The kinds that have no value of their own: buttons, menus, labels and what only gives structure.

#include "environment/buffer/binding.h"
#include "environment/buffer/values.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/menu/states.h"

#include <algorithm>

namespace {

using enum GlAttr;

// The button kinds and Label share one ButtonPart, though a single kind uses only some of its
// fields. It has to be in place before setButton or getButton runs, since both go straight to
// item.as<ButtonPart>().
void initButton(GlItem& item, GlFieldType) { item.part = ButtonPart{}; }

// The settings that the buttons have between them.
bool setButton(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  // Returns false for an attribute that has no field here, and also when GlAttrTake does not
  // accept the value for the field. Which attributes a kind may use at all is not decided here but
  // in setOwn.
  auto& button = item.as<ButtonPart>();
  switch (attribute) {
  case Accel: return GlAttrTake(value, button.accel);
  case Delete: return GlAttrTake(value, button.closes);
  case Return: return GlAttrTake(value, button.isReturn);
  case Transparent: return GlAttrTake(value, button.transparent);
  case JumpTo: return GlAttrTake(value, button.jumpTo);
  case Choice: return GlAttrTake(value, button.choice);
  case Exit:
    if (!GlAttrTake(value, button.exit)) return false;
    // The tree keeps one exit item, so a later button that is given Exit takes the place of an
    // earlier one. Only true registers the button; setting false changes just its own flag.
    if (button.exit) GlTheTree().exitItem = &item;
    return true;
  default: return false;
  }
}

// The mirror of setButton: an attribute added to one switch needs its case in the other, or it can
// be set but not read back.
std::optional<GlAttrValue> getButton(const GlItem& item, GlAttr attribute) {
  const auto& button = item.as<ButtonPart>();
  switch (attribute) {
  case Accel: return GlAttrGive(button.accel);
  case Delete: return GlAttrGive(button.closes);
  case Return: return GlAttrGive(button.isReturn);
  case Transparent: return GlAttrGive(button.transparent);
  case JumpTo: return GlAttrGive(button.jumpTo);
  case Choice: return GlAttrGive(button.choice);
  case Exit: return GlAttrGive(button.exit);
  default: return {};
  }
}

// Of these, the ones that a kind accepts.
template <uint64_t own>
bool setOwn(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  // GlAttrSet turns the attribute into a bit mask, and the bit must be in the kind's own set
  // before setButton sees it. With own = {Accel, Exit}, as for MenuButton, JumpTo gives false
  // although ButtonPart has a field for it.
  return (own & GlAttrSet({attribute})) && setButton(item, attribute, value);
}
template <uint64_t own>
std::optional<GlAttrValue> getOwn(const GlItem& item, GlAttr attribute) {
  // An attribute outside the set gives no value, even though the field exists and holds its
  // default. Give getOwn the same set as setOwn in a kind, so that what can be set can also be
  // read.
  return (own & GlAttrSet({attribute})) ? getButton(item, attribute) : std::nullopt;
}

// --- PullDown: a menu that is described in several places collects its conditions

constexpr uint64_t conditions = GlAttrSet({IfAppState, IfFlag, IfState});

// The three conditions are merged with what the item already has, where other attributes simply
// replace the old value. With IfState {A, B} stored, a second description giving {B, C} leaves {A,
// B, C}.
bool setPullDown(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (!(conditions & GlAttrSet({attribute}))) return setOwn<GlAttrSet({Choice})>(item, attribute, value);
  auto given = std::get_if<StrList>(&value);
  if (!given) return false;
  // This relies on GlItemGetCommon giving a StrList for the three conditions. An attribute added
  // to the set above must be of that type too, because std::get throws on another alternative.
  StrList all = std::get<StrList>(*GlItemGetCommon(item, attribute));
  // The search is in the growing result, so a name repeated within the new list is also added just
  // once. An empty list leaves the conditions as they were.
  for (const std::string& name : *given)
    if (std::ranges::find(all, name) == all.end()) all.push_back(name);
  return GlItemSetCommon(item, attribute, all);
}

// Conditions are read from the common fields, where setPullDown stores the merged list; only
// Choice comes from the ButtonPart.
std::optional<GlAttrValue> getPullDown(const GlItem& item, GlAttr attribute) {
  return conditions & GlAttrSet({attribute}) ? GlItemGetCommon(item, attribute)
                                             : getOwn<GlAttrSet({Choice})>(item, attribute);
}

// --- MenuBar and ToolBar

void initBar(GlItem& item, GlFieldType) { item.prompt = {"# "}; }

// The state that the menu begins with.
bool setMenuBar(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  // The common field is filled first, because the next step reads item.setState back from the
  // item. If the value is refused, the current state stays untouched.
  if (attribute != SetState || !GlItemSetCommon(item, attribute, value)) return false;
  GlSetCurState(item.setState);
  return true;
}

std::optional<GlAttrValue> getMenuBar(const GlItem& item, GlAttr attribute) {
  return attribute == SetState ? GlItemGetCommon(item, attribute) : std::nullopt;
}

// --- Label: shows a text that the application may change

void LabelItemtoAi(GlItem& item) {
  // An empty label is stored as undefined and not as an empty text, which LabelAiToItem can then
  // tell apart as missing.
  XsStatus status =
      item.labelText().empty() ? GlAiSetUndefined(item.key()) : GlAiPutTxt(item.key(), item.labelText());
  if (status != XsStatus::ok) GlConverterError("LabelItemtoAi");
}

// Missing is tested before failure, so that an undefined value shows as one blank and is not
// reported as a converter error. That blank is set whether or not appDef is on, while a text that
// is present replaces the label only with appDef.
void LabelAiToItem(GlItem& item) {
  auto text = GlAiGetTxt(item.key());
  if (text.missing())
    item.label = {" "};
  else if (!text)
    GlConverterError("LabelAiToItem");
  else if (item.appDef)
    item.label = {text.value};
}

} // namespace

// AttDialogPart has no fields, so there is no set or get here: the common attributes are the only
// settings.
const GlItemKind kindAttDialogBox = {
    .name = "AttDialogBox",
    .canBeMade = true,
    .init = [](GlItem& item, GlFieldType) { item.part = AttDialogPart{}; },
    .common = GlAttrSet(
        {ActTxt, CbkHlp, CbkUpd, Default, IfAppState, IfFlag, IfState, Init, JnlNewline, Loop, Prompt, Select}),
};

// A Label gets a ButtonPart for the sake of Choice, the one field of it that can be set or read
// here. It is also the only kind in this group with converters, since its text can come from the
// application.
const GlItemKind kindLabel = {
    .name = "Label",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt, AppDef, Bitmap, CbkHlp, Default, HelpKey, Ident, IfAppState, IfFlag, IfState,
                         JnlNewline, LastAsDef, Line, PosLab, Select, Validate, ValidState}),
    .set = setOwn<GlAttrSet({Choice})>,
    .get = getOwn<GlAttrSet({Choice})>,
    .ItemToAi = LabelItemtoAi,
    .AiToItem = LabelAiToItem,
};

// SetState is left out of the common set because setMenuBar has to do more than store it: it also
// makes that state the current one.
const GlItemKind kindMenuBar = {
    .name = "MenuBar",
    .canBeMade = true,
    .init = initBar,
    .common = GlAttrSet({ActTxt, CbkUpd, HelpKey, Prompt}),
    .set = setMenuBar,
    .get = getMenuBar,
};

// It begins with the same "# " prompt as the menu bar, but does not list Prompt among its
// attributes.
const GlItemKind kindToolBar = {
    .name = "ToolBar",
    .canBeMade = true,
    .init = initBar,
    .common = GlAttrSet({Ident, IfAppState, IfFlag, IfState}),
};

const GlItemKind kindMenuButton = {
    .name = "MenuButton",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt,     Bitmap,   CbkAcc,   CbkHlp,     Graphics,   HelpKey,    Ident,
                         IfAppState, IfFlag,   IfState,  Interrupt,  JnlNewline, JnlReplace, Line,
                         Nolog,      Obsolete, SetState, UpdateList, Validate,   ValidState}),
    .set = setOwn<GlAttrSet({Accel, Exit})>,
    .get = getOwn<GlAttrSet({Accel, Exit})>,
};

// IfAppState, IfFlag and IfState are missing from the common set on purpose: setPullDown handles
// them, and listing them as common as well would give them two ways in, one of them without the
// merging.
const GlItemKind kindPullDown = {
    .name = "PullDown",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt, CbkUpd, Default, Destroys, Graphics, HelpKey, Ident, JnlNewline, JnlReplace,
                         LastAsDef, Line, Loop, Obsolete, Prompt, Validate, ValidState}),
    .set = setPullDown,
    .get = getPullDown,
};

const GlItemKind kindPushButton = {
    .name = "PushButton",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt, Bitmap,  CbkAcc, CbkHlp,    CbkUpd,     Graphics,   HelpKey,  Ident,     IfAppState,
                         IfFlag, IfState, Init,   Interrupt, JnlNewline, JnlReplace, Line,     Nolog,     Obsolete,
                         PosLab, Prompt,  Select, SetState,  Tip,        UpdateList, Validate, ValidState}),
    .set = setOwn<GlAttrSet({Accel, Delete, Exit, JumpTo, Return})>,
    .get = getOwn<GlAttrSet({Accel, Delete, Exit, JumpTo, Return})>,
};

const GlItemKind kindOptionButton = {
    .name = "OptionButton",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt, CbkAcc, CbkHlp, CbkUpd, Default, HelpKey, Ident, IfAppState, IfFlag, IfState, Init,
                         Interrupt, JnlNewline, Loop, Select, UpdateList, Validate, ValidState}),
    .set = setOwn<GlAttrSet({Delete, JumpTo, Choice, Transparent})>,
    .get = getOwn<GlAttrSet({Delete, JumpTo, Choice, Transparent})>,
};

const GlItemKind kindRadioButton = {
    .name = "RadioButton",
    .canBeMade = true,
    .init = initButton,
    .common = GlAttrSet({ActTxt, CbkAcc, CbkHlp, CbkUpd, Default, HelpKey, Ident, IfAppState, IfFlag, IfState, Init,
                         JnlNewline, Loop, Prompt, Select, UpdateList, Validate, ValidState}),
    .set = setOwn<GlAttrSet({JumpTo, Choice, Transparent})>,
    .get = getOwn<GlAttrSet({JumpTo, Choice, Transparent})>,
};

// Without an init a separator gets no part of its own, so code that handles items of several kinds
// must not ask it for a ButtonPart.
const GlItemKind kindSeparator = {
    .name = "Separator",
    .canBeMade = true,
    .common = GlAttrSet({IfAppState, IfFlag, IfState, PosLab, Validate, ValidState}),
};
