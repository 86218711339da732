// listbox.cpp
//
// A list box offers values of which one is chosen. A prompt-field list shows a column of prompts, each with a value
// that the user edits:
//
//     ListBox "Spectrum" List "WavSpc"                  Spectrum? /PM/ jon
//     PFListBox "Weights" CbkFil PCWGHT Type "Real"     Hull? /1200.0/ 1250      Deck? /300.0/ :
//
// With Select, line mode takes one prompt and its value with each command.

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/callbacks.h"
#include "environment/help/help.h"
#include "environment/items/dialogs.h"
#include "environment/items/fields.h"
#include "environment/items/kinds.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/journal.h"

#include <algorithm>

namespace {

using enum GlAttr;

// A typed pattern is handed to the callback help together with the values. Without one, the
// general help on selecting is queued. Both kinds share this: the list box passes its values, the
// prompt-field list its prompts.
void listHelp(GlItem& item, const StrList& values, std::optional<std::string_view> pattern) {
  if (pattern) {
    GlCbkHelpFromTty(*pattern, item, values, 0);
  } else {
    GlHelpSelecting(false);
  }
}

// --- list box

void boxInit(GlItem& item, GlFieldType) { item.part = ListBoxPart{}; }

// No value counts as not listed. The lookup passes false, as boxInput does for a default and not
// for typed text.
bool isListed(const ListBoxPart& box, const std::optional<std::string>& value) {
  return value && GlListLookup(box.list, *value, false) >= 0;
}

// One table serves both setting and getting: GlSetFields and GlGetFields each pass their own
// `use`. False means that the attribute is not kept here, and boxSet and boxGet then turn to the
// list record.
constexpr auto boxFields = [](auto& item, GlAttr attribute, auto use) {
  auto& box = item.template as<ListBoxPart>();
  switch (attribute) {
  case Default: return use(item.defaults);
  case Return: return use(box.isReturn);
  case Value: return use(box.value);
  default: return false;
  }
};

bool boxSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  if (!GlSetFields<boxFields>(item, attribute, value)) return GlListRecordSet(item, attribute, value);
  // The first Default becomes the present value at once, which is why Default goes through here
  // and not through `common`. An empty Default leaves the value as it was.
  if (attribute == Default && !item.defaults.empty()) item.as<ListBoxPart>().value = item.defaults.front();
  return true;
}

// A value that is not in the list is withheld, although the part still holds it and
// ListBoxItemToAi would still write it.
std::optional<GlAttrValue> boxGet(const GlItem& item, GlAttr attribute) {
  const ListBoxPart& box = item.as<ListBoxPart>();
  if (attribute == Value && !isListed(box, box.value)) return {};
  const std::optional<GlAttrValue> own = GlGetFields<boxFields>(item, attribute);
  return own ? own : GlListRecordGet(item, attribute);
}

// What is listed has its name, whatever a new name would have to look like.
GlFieldType listedType(const ListBoxPart& box) {
  return box.list.type == GlFieldType::Name ? GlFieldType::Text : box.list.type;
}

// Without a value the key is set undefined, so that a callback does not find an earlier one. The
// filter is written in every case, even after a conversion error.
void ListBoxItemToAi(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  if (!box.value) {
    GlAiSetUndefined(item.key());
  } else if (GlAiPutValFromText(listedType(box), item.key(), *box.value) != XsStatus::ok) {
    GlConverterError("ListBoxItemToAi");
  }
  GlListFilterToAi(item, box.list);
}

// The buffer changes the value only where AppDef is set; then a missing value also clears the
// item's value and default. Without AppDef the read can still report a conversion error, but the
// user's choice stays.
void ListBoxAiToItem(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  const XsValue<std::string> read = GlAiGetValAsText(item.key(), listedType(box));
  if (read.missing()) {
    if (item.appDef) {
      box.value.reset();
      item.defaults.clear();
    }
  } else if (!read) {
    GlConverterError("ListBoxAiToItem");
  } else if (item.appDef) {
    box.value = read.value;
    // Kept in step with the value, because boxDefault falls back on it when the value is not in
    // the list.
    item.defaults = {read.value};
  }
  GlListFilterFromAi(item, box.list);
}

void ListBoxVecAiToItem(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  if (!GlListRecordRead(item, box.list)) return GlConverterError("ListBoxVecAiToItem");
  if (!GlDialogIsOpen(item)) GlListPropose(item); // nothing is chosen for the user there
}

// The value given last, by the application or the user, as far as the item keeps it; else the first Default.
std::optional<std::string> boxDefault(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  GlListRecordFill(item, box.list);
  if ((item.appDef || item.lastAsDef) && isListed(box, box.value)) return box.value;
  return item.defaults.empty() ? std::nullopt : std::optional(item.defaults.front());
}

// Takes one token. An abort ends the item and leaves the value alone. A default token is replaced
// by the text that boxDefault gives, and anything else must be a single value. The value changes
// only after a successful lookup, so each refusal leaves the former choice in place.
GlItemInput boxInput(GlItem& item, GlTtyToken& token) {
  ListBoxPart& box = item.as<ListBoxPart>();
  if (GlIsAbortToken(token)) return {GlTtyResult::taken, &item};
  GlListRecordFill(item, box.list);

  const bool byDefault = GlIsDefaultToken(token);
  std::string text = GlTokenText(token);
  if (byDefault) {
    const std::optional<std::string> shown = boxDefault(item);
    if (!shown) return GlNothingTaken(item, token);
    text = *shown;
  } else if (!GlIsValueToken(token)) {
    return GlWordRefused(item, "Input: " + GlTokenTyped(token) + " is not one value of the list\n");
  }

  if (box.list.values.empty()) {
    GlOutQueue("There is nothing to select.\n");
    return {GlTtyResult::notAllowed, &item};
  }
  // The last argument differs: true for typed text, false for a default. A result of 0 or more is
  // an index into the values, and every negative one is a refusal.
  const int found = GlListLookup(box.list, text, !byDefault);
  if (found < 0) {
    if (byDefault) {
      GlOutQueue("Default value does not match alternative list\n");
    } else if (found == kListAmbiguous) {
      GlOutQueue("Ambiguous input: " + GlTokenTyped(token) + "\n");
    } else {
      GlOutQueue("Input: " + GlTokenTyped(token) + " does not match alternative list\n");
    }
    return {GlTtyResult::error, &item};
  }
  // The list's own text is stored, not what was typed. The token is rewritten to match, quoted for
  // the journal, so it carries the full value as well.
  box.value = box.list.values[static_cast<size_t>(found)];
  token.raw = GlJnlQuote(*box.value, &item);
  return {GlTtyResult::taken, &item};
}

void boxValueList(GlItem& item, std::optional<std::string_view> pattern) {
  ListRecord& list = item.as<ListBoxPart>().list;
  GlListRecordFill(item, list);
  GlListShowValues(list.values, pattern);
}

// The list is filled first, since the answer is a copy of its values at this moment. The help of
// the kind uses it too.
StrList boxWords(GlItem& item) {
  ListRecord& list = item.as<ListBoxPart>().list;
  GlListRecordFill(item, list);
  return list.values;
}

void boxLog(GlItem& item) { GlLogValue(item.as<ListBoxPart>().value.value_or(""), &item); }

// --- prompt-field list

constexpr std::string_view noValue = "      ";

void promptsInit(GlItem& item, GlFieldType) { item.part = PFListBoxPart{}; }

// Default is absent because this kind leaves it to the shared storage: no row takes its value from
// it. There is no list record to fall back on, so an attribute not named here is refused.
constexpr auto promptsFields = [](auto& item, GlAttr attribute, auto use) {
  auto& box = item.template as<PFListBoxPart>();
  switch (attribute) {
  case Bounds: return use(box.bounds);
  case Height: return use(box.list.height);
  case Length: return use(box.length);
  case NoLabel: return use(box.list.noLabel);
  case PosInp: return use(box.list.posInp);
  case Type: return use(box.type);
  case Width: return use(box.width);
  default: return false;
  }
};

// The value of a row, 1 to n; nothing when it is blank.
std::optional<std::string> rowValue(const PFListBoxPart& box, int row) {
  // Row 2 is index 1. For row 0 the subtraction wraps to a huge index, so the test for row < 1 has
  // to stand beside the size check.
  const size_t index = static_cast<size_t>(row) - 1;
  if (row < 1 || index >= box.values.size() || StrIsBlank(box.values[index])) return {};
  return box.values[index];
}

// Value means that of the row being edited. With row at -1 or 0 there is none.
std::optional<GlAttrValue> promptsGet(const GlItem& item, GlAttr attribute) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  return attribute == Value ? GlAttrGive(rowValue(box, box.row)) : GlGetFields<promptsFields>(item, attribute);
}

// The part was copied with its pointer, so both items would share one edit field that belongs to
// the original. Once reset, GlPFListEditField makes the copy its own.
void promptsCopied(const GlItem&, GlItem& to) {
  to.as<PFListBoxPart>().field.reset();
  to.as<PFListBoxPart>().row = -1;
}

// With no rows at all the test also holds, and the key becomes undefined. If only some rows are
// blank, the whole vector is written, which keeps each value at the place of its prompt.
void PFListBoxItemToAi(GlItem& item) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  if (std::all_of(box.values.begin(), box.values.end(), [](const std::string& text) { return StrIsBlank(text); })) {
    GlAiSetUndefined(item.key());
  } else if (GlAiPutVecFromText(box.type, item.key(), box.values) != XsStatus::ok) {
    GlAiSetUndefined(item.key());
    GlConverterError("PFListBoxItemToAi");
  }
}

void PFListBoxAiToItem(GlItem& item) {
  PFListBoxPart& box = item.as<PFListBoxPart>();
  box.values.clear();
  if (!item.appDef) return;
  XsValue<StrList> read = GlAiGetVecAsText(box.type, item.key(), GlDigits::exact);
  if (read) {
    box.values = std::move(read.value);
  } else if (!read.missing()) {
    GlConverterError("PFListBoxAiToItem");
  }
}

// Takes the new prompts and makes the values fit them. The row is left first, since its number
// belongs to the old prompts. Without AppDef, typed values are dropped with each refill; with it,
// those read by PFListBoxAiToItem stay, so that routine has to run before this one.
void PFListBoxVecAiToItem(GlItem& item) {
  PFListBoxPart& box = item.as<PFListBoxPart>();
  box.row = -1;
  XsValue<StrList> read = GlAiGetTvc(item.key());
  box.prompts = std::move(read.value);
  if (!item.appDef) box.values.clear();
  if (!read && !read.missing()) {
    GlConverterError("PFListBoxVecAiToItem", true);
    box.prompts.clear();
  } else if (box.values.empty()) {
    // One blank text for each prompt, so that a row number serves both vectors: three prompts give
    // three blank rows.
    box.values.assign(box.prompts.size(), std::string(noValue));
  } else if (box.values.size() != box.prompts.size()) {
    GlOutput(channelError, "Error in PFListBox: " + item.labelText() + ".     Ident: " + item.key() +
                               "\nAll columns in a PFListBox must have same length\n");
    box.prompts.clear();
  }
}

// Edits the row: 1 to n, 0 while a prompt is to be chosen.
void startRow(GlItem& item, int row) {
  // Loading the edit field here keeps the previous row's value out of the next row. For row 0 the
  // field is emptied.
  PFListBoxPart& box = item.as<PFListBoxPart>();
  box.row = row;
  GlPFListEditField(item).as<FieldPart>().value = rowValue(box, row);
}

// Line mode comes to the item, or back to it.
PFListBoxPart& enterBox(GlItem& item) {
  PFListBoxPart& box = item.as<PFListBoxPart>();
  // A row of -1 means that input is not in the item. Prompt, default, help and input can each come
  // first, so all enter through here; a row of 0 or more is left alone, and repeated calls do not
  // lose the place.
  if (box.row < 0) startRow(item, item.select ? 0 : 1);
  return box;
}

// Each call takes one token, and box.row remembers the place between calls. With Select, "Hull"
// moves row 0 to row 1 and asks for more; "1250" is then stored in values[0], the row returns to
// -1 and the item is finished. Without Select, input starts at row 1 and runs to the last row.
GlItemInput promptsInput(GlItem& item, GlTtyToken& token) {
  PFListBoxPart& box = enterBox(item);
  if (GlIsAbortToken(token)) {
    // Rows finished before the abort keep their new values.
    box.row = -1;
    return {GlTtyResult::taken, &item};
  }
  if (box.row == 0) {
    const int found = GlIsValueToken(token) ? StrVecFindAbbrev(box.prompts, GlTokenText(token)) : nameUnknown;
    if (found < 0) {
      return GlWordRefused(item, found == nameAmbiguous
                                     ? "Ambiguous input: " + GlTokenTyped(token) + "\n"
                                     : "Input: " + GlTokenTyped(token) + " does not match alternative list.\n");
    }
    token.raw = GlJnlQuote(box.prompts[static_cast<size_t>(found)], &item);
    startRow(item, found + 1);
    return GlTakenAndMore(item, token);
  }
  const size_t row = static_cast<size_t>(box.row);
  // An empty list ends up here with row 1 and no values. The check also guards the index below.
  if (row > box.values.size()) {
    return GlWordRefused(item, "There is nothing to select.\n");
  }
  GlItem& field = GlPFListEditField(item);
  // The edit field checks the text. Its other results are passed on with the list as the item,
  // since the field is no child in the tree; the row stays, so the same one is asked again.
  if (const GlItemInput result = GlKind(field).input(field, token); result.result != GlTtyResult::taken)
    return {result.result, &item};
  box.values[row - 1] = field.as<FieldPart>().value.value_or(std::string(noValue));
  if (!item.select && row < box.values.size()) {
    startRow(item, box.row + 1);
    return GlTakenAndMore(item, token);
  }
  box.row = -1;
  return {GlTtyResult::taken, &item};
}

void promptsValueList(GlItem& item, std::optional<std::string_view> pattern) {
  if (enterBox(item).row > 0) {
    GlItem& field = GlPFListEditField(item);
    GlKind(field).valueList(field, pattern);
  } else {
    GlListShowValues(item.as<PFListBoxPart>().prompts, pattern);
  }
}

void promptsHelp(GlItem& item, std::optional<std::string_view> pattern) {
  if (enterBox(item).row > 0) {
    GlFieldHelp(GlPFListEditField(item), true, true);
  } else {
    listHelp(item, item.as<PFListBoxPart>().prompts, pattern);
  }
}

std::optional<std::string> promptsPrompt(GlItem& item) {
  const PFListBoxPart& box = enterBox(item);
  if (box.row > 0 && static_cast<size_t>(box.row) <= box.prompts.size())
    return box.prompts[static_cast<size_t>(box.row) - 1];
  return item.promptText();
}

// Without Select, every row is written, blank ones too, because input takes the values by position
// and a gap would shift the rest. With Select, each value follows its prompt, so blank rows are
// left out: with Hull at 1250 and Deck blank, only Hull is logged.
void promptsLog(GlItem& item) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  const auto logValue = [&](const std::string& value) { GlLogValue(trim(value), &item); };
  if (!item.select) {
    for (const std::string& value : box.values) logValue(value);
    return;
  }
  GlLogLoop(&item);
  for (size_t i = 0; i < box.prompts.size() && i < box.values.size(); i++) {
    if (StrIsBlank(box.values[i])) continue;
    GlLogValue(box.prompts[i], &item);
    logValue(box.values[i]);
    GlLogItemsAfter(item);
    GlLogLoopCommand();
  }
  GlLogLoopEnd(&item);
}

} // namespace

// A value of the application stands even if it is not listed, and so does a listed last value
// under LastAsDef. Otherwise a listed first Default is taken, and failing that the first row, but
// only under LastAsDef. If nothing applies, the old value remains.
void GlListPropose(GlItem& listBox) {
  ListBoxPart& box = listBox.as<ListBoxPart>();
  if (listBox.appDef || (listBox.lastAsDef && isListed(box, box.value))) return;
  if (!listBox.defaults.empty() && isListed(box, listBox.defaults.front())) {
    box.value = listBox.defaults.front();
  } else if (listBox.lastAsDef && !box.list.values.empty()) {
    box.value = box.list.values.front();
  }
}

// The text is not compared with the list here. Under AppDef the default follows the value, as in
// ListBoxAiToItem.
void GlListEnterText(GlItem& listBox, std::string_view text) {
  listBox.as<ListBoxPart>().value = text;
  if (listBox.appDef) listBox.defaults = {std::string(text)};
  frontEnd().WinShow(listBox);
}

// Makes the one edit field at the first call and returns the same one afterwards. Type, label,
// length, width and bounds are copied only then, so they must be set on the list before.
GlItem& GlPFListEditField(GlItem& item) {
  PFListBoxPart& box = item.as<PFListBoxPart>();
  if (box.field) return *box.field;
  box.field = GlMenuItemNewChild(box.type, GlItemType::InputField, item);
  GlItem& field = *box.field;
  field.label = item.label;
  if (!item.prompt.empty()) field.prompt = {item.prompt.front()};
  field.appDef = true;
  if (!item.posLab) item.posLab = GlPosition{1, 1};
  const float label = box.list.noLabel ? 0.0f : 0.6f;
  // The field goes below the list, at 0.6 for each row. With the label at y = 1 and 10 rows, y is
  // 1 + 6 + 0.6 + 0.5 = 8.1, or 7.5 with NoLabel.
  field.posLab =
      GlPosition{item.posLab->x, item.posLab->y + static_cast<float>(box.list.height) * 0.6f + label + 0.5f};

  FieldPart& part = field.as<FieldPart>();
  if (box.length > 0) part.length = box.length;
  if (box.width > 0) part.width = box.width;
  // Relies on the order of GlFieldType, where the number types come first; bounds mean nothing for
  // the text types after them.
  if (box.type <= GlFieldType::Double) part.bounds = box.bounds;
  return field;
}

// Default and Value are left out of `common` on purpose: boxSet and boxGet must see them.
const GlItemKind kindListBox = {
    .name = "ListBox",
    .canBeMade = true,
    .init = boxInit,
    .common = GlAttrSet({ActTxt,     AppDef,    CbkAcc, CbkEch,     CbkFil,     CbkHlp,   CbkPck,
                         CbkUpd,     HelpKey,   Ident,  IfAppState, IfFlag,     IfState,  Init,
                         JnlNewline, LastAsDef, PosLab, Prompt,     UpdateList, Validate, ValidState}),
    .set = boxSet,
    .get = boxGet,
    .copy = [](const GlItem&, GlItem& to) { GlListRecordCopied(to); },
    .ItemToAi = ListBoxItemToAi,
    .AiToItem = ListBoxAiToItem,
    .VecAiToItem = ListBoxVecAiToItem,
    .input = boxInput,
    .valueList = boxValueList,
    .help = [](GlItem& item, std::optional<std::string_view> pattern) { listHelp(item, boxWords(item), pattern); },
    .defaultText = boxDefault,
    .acceptedWords = boxWords,
    .log = boxLog,
};

const GlItemKind kindPFListBox = {
    .name = "PFListBox",
    .canBeMade = true,
    .init = promptsInit,
    .common = GlAttrSet({ActTxt, AppDef, CbkFil, CbkHlp, Default, HelpKey, Ident, IfAppState, IfFlag, IfState,
                         JnlNewline, PosLab, Prompt, Select, Validate, ValidState}),
    .set = GlSetFields<promptsFields>,
    .get = promptsGet,
    .copy = promptsCopied,
    .ItemToAi = PFListBoxItemToAi,
    .AiToItem = PFListBoxAiToItem,
    .VecAiToItem = PFListBoxVecAiToItem,
    .input = promptsInput,
    .valueList = promptsValueList,
    .help = promptsHelp,
    .defaultText = [](GlItem& item) { return rowValue(enterBox(item), item.as<PFListBoxPart>().row); },
    .promptText = promptsPrompt,
    .log = promptsLog,
};
