// promptlist.cpp
//
// A list of prompts, each with a value (PFListBox). The field below it changes the value of the selected one; Return
// leads to the next.

#include "base/output.h"
#include "base/text.h"
#include "environment/items/fields.h"
#include "windows/items/control.h"
#include "windows/items/inputfield.h"
#include "windows/items/lists.h"

#include <algorithm>

namespace {

// Row 0 also stands for "nothing selected", even in an empty list, so a caller must compare the
// result with the number of rows before using it as an index.
size_t selectedRow(const GlItem& item) {
  const std::vector<size_t> selected = listOf(item).selected();
  return selected.empty() ? 0 : selected.front();
}

void showRows(GlItem& item) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  // Prompts and values belong together by index. While their counts differ, the list stays as it
  // is.
  if (box.prompts.size() != box.values.size()) return;
  const size_t selected = selectedRow(item);
  size_t width = 0;
  for (const std::string& prompt : box.prompts) width = std::max(width, characterCount(prompt));
  StrList lines;
  // The values line up three characters behind the longest prompt: with prompts of 4 and 9
  // characters, each is fitted to 12.
  for (size_t i = 0; i < box.prompts.size(); i++)
    lines.push_back(fit(box.prompts[i], width + 3) + std::string(trim(box.values[i])));
  listOf(item).fill(lines);
  fitList(item, box.list);
  if (selected < lines.size()) listOf(item).select({selected});
}

void valueIntoField(GlItem& item) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  if (const size_t row = selectedRow(item); row < box.values.size())
    setField(*box.field, std::string(trim(box.values[row])));
}

void takeValue(GlItem& item) {
  PFListBoxPart& box = item.as<PFListBoxPart>();
  const std::optional<std::string> value = enteredText(*box.field);
  size_t row = selectedRow(item);
  if (row >= box.values.size()) return;
  // Without a usable value the row keeps its old one, and Return still moves on.
  if (value) box.values[row] = trim(*value);
  showRows(item);
  // The last row leads back to the first: of three rows, row 2 gives (2 + 1) % 3 = 0. The check
  // above keeps the divisor from being zero.
  row = (row + 1) % box.values.size();
  listOf(item).select({row});
  setField(*box.field, {});
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  GlItem& field = GlPFListEditField(item);
  ListView& box = createList(item, item.as<PFListBoxPart>().list, false);
  box.onSelect = [&item] { workedIn(item); };
  box.onDoubleClick = [&item] { valueIntoField(item); };
  controlInputField.create(field);
  addCompanions(item, field);
  setField(field, {});
  onReturn(field, [&item] { takeValue(item); });
  showRows(item);
}

void hide(GlItem& item) {
  hideWidgets(item);
  // Hidden in a dialog that stays open, the field keeps what was typed.
  if (widgetOf(item) && isDialogClosed(item)) setField(*item.as<PFListBoxPart>().field, {});
}

// Numbers are given for all prompts or for none. What was typed for one and not taken would be lost.
void read(GlItem& item) {
  const PFListBoxPart& box = item.as<PFListBoxPart>();
  GlItem& field = *box.field;
  const size_t selected = selectedRow(item);
  // Text equal to the value of the selected row is already in the list, so nothing would be lost.
  if (const std::string text = typedIn(field);
      !text.empty() && selected < box.values.size() && text != trim(box.values[selected]))
    refuseField(field, [&] {
      GlOutQueue(box.prompts[selected] + ": " + quotable(text) + " has not been taken: press Return.\n");
    });

  const auto blank = std::ranges::find_if(box.values, [](const std::string& value) { return StrIsBlank(value); });
  // Setting the field to an empty text tells whether it accepts a blank. If not, values "1", "",
  // "3" are refused with the second row selected, while three blanks pass.
  const int result = GlFieldSetText(field, "");
  if (blank == box.values.end() || result == kFieldGood || std::ranges::all_of(box.values, StrIsBlank)) return;
  listOf(item).select({static_cast<size_t>(blank - box.values.begin())});
  std::string none;
  refuseField(field, [&] { GlFieldError(field, none, result); });
}

} // namespace

const ControlKind controlPFListBox{
    .create = create, .update = updateWidgets, .hide = hide, .read = read, .show = showRows, .refill = showRows};
