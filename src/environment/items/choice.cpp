// choice.cpp
//
// Items that choose rather than take text: a toggle button is on or off; a radio box and an option menu hold buttons
// of which one is chosen. The radio box shows them all, the option menu only the chosen one.
//
// A toggle button puts 1 or 0 into the data buffer, the boxes the label of the chosen button. In line mode the boxes
// are menus: their buttons are chosen by label (linemode/iteminput.h).

#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/journal.h"

#include <array>

namespace {

using enum GlAttr;

// --- toggle button

constexpr std::array<std::string_view, 2> onOff = {"OFF", "ON"};

// The state that a text names: 0, 1, nameAmbiguous ("O") or nameUnknown.
int stateNamed(std::string_view text) { return StrVecFindAbbrev(onOff, text); }

std::string stateText(const GlItem& item) { return item.as<TogglePart>().on ? "On" : "Off"; }

void toggleInit(GlItem& item, GlFieldType) { item.part = TogglePart{}; }

// A Value must be a text that names one state. An ambiguous or unknown one gives a negative
// number, leaves the button as it was and returns false.
bool toggleSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  TogglePart& toggle = item.as<TogglePart>();
  if (attribute == Value) {
    const std::string* text = std::get_if<std::string>(&value);
    const int state = text ? stateNamed(*text) : nameUnknown;
    if (state >= 0) toggle.on = state != 0;
    return state >= 0;
  }
  if (attribute == Default) { // also the state in which the button starts
    if (!GlAttrTake(value, item.defaults)) return false;
    // Only a first default that names ON switches the button on; an ambiguous or unknown one
    // switches it off. An empty list leaves the state alone.
    if (!item.defaults.empty()) toggle.on = stateNamed(item.defaults.front()) == 1;
    return true;
  }
  return false;
}

std::optional<GlAttrValue> toggleGet(const GlItem& item, GlAttr attribute) {
  if (attribute == Value) return GlAttrGive(stateText(item));
  return attribute == Default ? GlAttrGive(item.defaults) : std::nullopt;
}

void ToggleBtnItemtoAi(GlItem& item) {
  if (GlAiPutInt(item.key(), item.as<TogglePart>().on) != XsStatus::ok) GlConverterError("ToggleBtnItemtoAi");
}

// A missing value is no error and keeps the present state; other failures keep it too but are
// reported. Any number except 0 counts as on.
void ToggleBtnAiToItem(GlItem& item) {
  const XsValue<std::int32_t> read = GlAiGetInt(item.key());
  if (read) {
    bool& on = item.as<TogglePart>().on;
    on = read.value != 0;
    // The reference already holds the new state here, so the default follows the value just read:
    // 5 in the buffer gives "ON".
    if (item.appDef) item.defaults = {std::string(onOff[on])};
  } else if (!read.missing()) {
    GlConverterError("ToggleBtnAiToItem");
  }
}

// Takes one token as the new state. An abort token is accepted without touching the state or the
// token; a default token keeps the state but goes on to the end, where the token gets its word.
GlItemInput toggleInput(GlItem& item, GlTtyToken& token) {
  bool& on = item.as<TogglePart>().on;
  if (GlIsAbortToken(token)) return {GlTtyResult::taken, &item};
  if (!GlIsDefaultToken(token)) {
    // Tokens of other kinds are refused without looking at their text.
    const bool isWord = token.kind == GlTtyTokenKind::name || token.kind == GlTtyTokenKind::word;
    const int state = isWord ? stateNamed(GlTokenText(token)) : nameUnknown;
    if (state < 0) {
      GlOutQueue("Input: " + GlTokenTyped(token) + " does not match: On or Off.\n");
      // "O" fits both words, so it gets this message in addition to the general one.
      if (state == nameAmbiguous) GlOutQueue("Ambiguous input: " + GlTokenTyped(token) + "\n");
      return {GlTtyResult::error, &item};
    }
    on = state != 0;
  }
  // The token now carries the full word for the resulting state, also where an abbreviation or the
  // default was given.
  token.raw = onOff[on];
  return {GlTtyResult::taken, &item};
}

// --- radio box and option menu

void choiceInit(GlItem& item, GlFieldType) {
  item.part = ChoicePart{};
  if (item.type == GlItemType::OptionMenu) item.posLab = GlPosition{1, 1};
}

// A null result means that no button fits. choiceSet then keeps the old choice, while choiceFromAi
// falls back on a visible button.
GlItem* buttonLabelled(const GlItem& box, std::string_view text) { return GlItemFindByLabel(box, text, true); }

// One list of fields serves both reading and writing: GlGetFields and GlSetFields pass in what is
// to be done with the field. That function has to return bool, because all returns of this lambda
// must have the same type as the false for an attribute that is not listed.
constexpr auto choiceFields = [](auto& item, GlAttr attribute, auto use) {
  auto& choice = item.template as<ChoicePart>();
  switch (attribute) {
  case PosInp: return use(choice.posInp);
  case Choice: return use(choice.chosen);
  default: return false;
  }
};

bool choiceSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (attribute != Value) return GlSetFields<choiceFields>(item, attribute, value);
  const std::string* text = std::get_if<std::string>(&value);
  GlItem* button = text ? buttonLabelled(item, *text) : nullptr;
  if (button) item.as<ChoicePart>().chosen = button;
  return button != nullptr;
}

// A box without a choice has no Value; an empty result stands for that, not an empty text.
std::optional<GlAttrValue> choiceGet(const GlItem& item, GlAttr attribute) {
  if (attribute != Value) return GlGetFields<choiceFields>(item, attribute);
  const GlItem* chosen = item.as<ChoicePart>().chosen;
  return chosen ? GlAttrGive(chosen->labelText()) : std::nullopt;
}

// The buttons of a copied box are copied after it.
void choiceCopied(const GlItem&, GlItem& to) { to.as<ChoicePart>().chosen = nullptr; }

// Without a choice the key is set undefined, so that an earlier label does not stay in the data
// buffer. The routine name serves the error message only.
void choiceToAi(GlItem& item, std::string_view routine) {
  const GlItem* chosen = item.as<ChoicePart>().chosen;
  if (!chosen) {
    GlAiSetUndefined(item.key());
  } else if (GlAiPutTxt(item.key(), chosen->labelText()) != XsStatus::ok) {
    GlConverterError(routine);
  }
}

// Takes the choice from the data buffer. A missing value clears it, a failed read keeps it, and a
// text that is no label is reported and replaced by the first visible button. If the buffer holds
// "Blue" and the visible buttons are Red and Green, Red is chosen; the buffer itself is not
// corrected here.
void choiceFromAi(GlItem& item, std::string_view routine, int channel) {
  // A reference to the pointer in the item, so each assignment below changes the item at once.
  GlItem*& chosen = item.as<ChoicePart>().chosen;
  const XsValue<std::string> read = GlAiGetTxt(item.key());
  if (read.missing()) {
    chosen = nullptr;
    return;
  }
  if (!read) {
    // Running out of memory is the one failure that is not reported here.
    if (read.status != XsStatus::noMemory) GlConverterError(routine);
    return;
  }
  chosen = buttonLabelled(item, read.value);
  if (!chosen) {
    GlOutput(channel,
             read.value + " isn't a legal alternative in " + std::string(GlKind(item).name) + ": " +
                 item.labelText() + "\n",
             GlOutOwner());
    chosen = GlItemFirstVisible(&item);
  }
  // The fallback also becomes the default. The test is still needed, since a box may have no
  // visible button.
  if (chosen && item.appDef) item.defaults = {chosen->labelText()};
}

// Unlike an option menu, a radio box always shows a choice.
void RadioBoxItemtoAi(GlItem& item) {
  // Order of preference: the present choice, the button named by the first default, the first
  // visible button. The result is stored in the item as well as written. Only if all three fail
  // does choiceToAi set the key undefined.
  GlItem*& chosen = item.as<ChoicePart>().chosen;
  if (!chosen && !item.defaults.empty()) chosen = buttonLabelled(item, item.defaults.front());
  if (!chosen) chosen = GlItemFirstVisible(&item);
  choiceToAi(item, "RadioBoxItemtoAi");
}

// Both boxes read in the same way, but an illegal label is an error for the radio box and only a
// warning for the option menu.
void RadioBoxAiToItem(GlItem& item) { choiceFromAi(item, "RadioBoxAiToItem", channelError); }
void OptionMenuItemtoAi(GlItem& item) { choiceToAi(item, "OptionMenuItemtoAi"); }
void OptionMenuAiToItem(GlItem& item) { choiceFromAi(item, "OptionMenuAiToItem", channelWarning); }

// Value, Choice and PosInp are not in this set; choiceSet and choiceGet deal with them.
constexpr uint64_t choiceAttributes =
    GlAttrSet({ActTxt, AppDef, CbkHlp, Default, HelpKey, Ident, IfAppState, IfFlag, IfState, JnlNewline, LastAsDef,
               Loop, PosLab, Prompt, Validate, ValidState});

} // namespace

// Default is not among the common attributes, because toggleSet must change the state along with
// it.
const GlItemKind kindToggleButton = {
    .name = "ToggleButton",
    .canBeMade = true,
    .init = toggleInit,
    .common = GlAttrSet({ActTxt, AppDef, CbkAcc, CbkHlp, CbkUpd, HelpKey, Ident, IfAppState, IfFlag, IfState, Init,
                         JnlNewline, PosLab, Prompt, UpdateList, Validate, ValidState}),
    .set = toggleSet,
    .get = toggleGet,
    .ItemToAi = ToggleBtnItemtoAi,
    .AiToItem = ToggleBtnAiToItem,
    .input = toggleInput,
    .valueList = [](GlItem&, std::optional<std::string_view>) { GlOutQueue("     Please select:  ON   or:  OFF\n"); },
    .defaultText = [](GlItem& item) { return std::optional<std::string>(stateText(item)); },
    .acceptedWords =
        [](GlItem&) {
          return StrList{"ON", "OFF"};
        },
    .log = [](GlItem& item) { GlLogAdd(onOff[item.as<TogglePart>().on], GlTtyTokenKind::name, &item); },
};

const GlItemKind kindRadioBox = {
    .name = "RadioBox",
    .canBeMade = true,
    .init = choiceInit,
    .common = choiceAttributes,
    .set = choiceSet,
    .get = choiceGet,
    .copy = choiceCopied,
    .ItemToAi = RadioBoxItemtoAi,
    .AiToItem = RadioBoxAiToItem,
};

// Differs from the radio box in its name and its two converters: this one may write an undefined
// value although buttons are visible.
const GlItemKind kindOptionMenu = {
    .name = "OptionMenu",
    .canBeMade = true,
    .init = choiceInit,
    .common = choiceAttributes,
    .set = choiceSet,
    .get = choiceGet,
    .copy = choiceCopied,
    .ItemToAi = OptionMenuItemtoAi,
    .AiToItem = OptionMenuAiToItem,
};
