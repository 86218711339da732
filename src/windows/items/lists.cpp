// lists.cpp
//
// Lists of values: one of them is chosen (ListBox), or any number (MListBox).

#include "windows/items/lists.h"

#include "base/text.h"
#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "environment/items/fields.h"
#include "environment/items/valuekind.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/items/inputfield.h"
#include "windows/units.h"

#include <QScrollBar>
#include <algorithm>
#include <string_view>
#include <unordered_set>

namespace {

// A list whose record sets no width is sized for at least this many characters, even when its
// lines are shorter or it has none.
constexpr int fewestCharacters = 10;

// The field "Mask:" between the label and the box.
void createMask(GlItem& item, ListRecord& list, float row) {
  GlItem& mask = *list.filter;
  const float column = item.posLab ? item.posLab->x : 1;
  mask.posLab = GlPosition{column, row};
  mask.as<FieldPart>().posInp = GlPosition{column + 6.5f, row};
  // The field has to exist before onReturn below, which hangs the action on its widget.
  controlInputField.create(mask);
  addCompanions(item, mask);
  onReturn(mask, [&item, &list, &mask] {
    // Runs once Return found the mask's text good. A blank mask yields no text and becomes an
    // empty one, which lets each value pass. As the list has a filter, show then fills the box
    // again with the new mask.
    list.mask = trim(enteredText(mask).value_or(""));
    controlKind(item.type).show(item);
  });
}

// Shows the list's values, from wherever they come.
void fillView(GlItem& item) {
  ListRecord& list = *GlListRecord(item);
  // The record gets its values first, then the box takes those that pass the mask. The width comes
  // last, since it can depend on the longest line now shown.
  GlListRecordFill(item, list);
  listOf(item).fill(list.values, list.mask);
  fitList(item, list);
}

// Return and a double click press the button that stands for the dialog. What the dialog cannot show is not chosen.
void connectList(GlItem& item, bool isReturn) {
  listOf(item).onSelect = [&item] {
    const auto* box = std::get_if<ListBoxPart>(&item.part);
    // Copied before read overwrites the value: it is compared afterwards, and put back when
    // activate refuses the new one.
    const std::optional<std::string> before = box ? box->value : std::nullopt;
    controlKind(item.type).read(item);
    // A click on the row that is chosen already enters nothing.
    if (!box || item.as<ListBoxPart>().value != before || GlItemIsSubject(item)) GlItemMarkEntered(item);
    if (activate(item)) return workedIn(item);
    // An MListBox has no copy to go back to, so its new selection stays even when it is refused.
    if (!box) return;
    item.as<ListBoxPart>().value = before;
    controlKind(item.type).show(item);
  };
  if (!item.init || isReturn) listOf(item).onDoubleClick = [&item] { pressDefault(item); };
}

// --- ListBox

void selectValue(GlItem& item) {
  const ListBoxPart& box = item.as<ListBoxPart>();
  // Negative when the list lacks the value; the empty choice below then clears the selection.
  const int at = box.value ? GlListLookup(box.list, *box.value, false) : kListNoMatch;
  listOf(item).select(at >= 0 ? std::vector{static_cast<size_t>(at)} : std::vector<size_t>());
}

// The order matters: the value is looked up in the renewed list, a value that has gone is dropped,
// and only then can the first one be proposed in its place. The selection follows from whatever
// value remains.
void refillOne(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  fillView(item);
  if (box.value && GlListLookup(box.list, *box.value, false) < 0) box.value.reset();
  // Only a dialog that opens proposes a choice: of an open one the user knows what is chosen.
  if (!box.value && item.lastAsDef && !item.entered && !box.list.values.empty() && !listOf(item).isVisible())
    box.value = box.list.values.front();
  selectValue(item);
}

void createOne(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  createList(item, item.as<ListBoxPart>().list, false);
  connectList(item, item.as<ListBoxPart>().isReturn);
  // Fill before selecting: ListView::select drops positions that have no line yet.
  fillView(item);
  selectValue(item);
}

void readOne(GlItem& item) {
  ListBoxPart& box = item.as<ListBoxPart>();
  // An untouched list leaves the value alone, so reading does not lose one that the mask hides. A
  // changed list with nothing selected keeps the old value, too.
  if (!listOf(item).takeChanged()) return;
  if (const StrList chosen = listOf(item).selectedTexts(); !chosen.empty()) box.value = chosen.front();
}

void showOne(GlItem& item) {
  // The mask may have changed since the last fill. Without a filter the lines stay as they are.
  if (item.as<ListBoxPart>().list.filter) fillView(item);
  selectValue(item);
}

// --- MListBox

void selectMarked(GlItem& item) {
  MListBoxPart& box = item.as<MListBoxPart>();
  GlMListMarkSelected(item);
  std::vector<size_t> rows;
  // Marks stand at the same positions as the values, so marks of no, yes, yes give rows 1 and 2.
  // They come out ascending, as ListView::select needs them.
  for (size_t i = 0; i < box.marks.size(); i++)
    if (box.marks[i]) rows.push_back(i);
  listOf(item).select(rows);
}

void refillMany(GlItem& item) {
  fillView(item);
  MListBoxPart& box = item.as<MListBoxPart>();
  if (item.entered) { // as rows; the program may give patterns
    const std::unordered_set<std::string_view> rows(box.list.values.begin(), box.list.values.end()); // thousands
    // The lookup runs just for texts that are no exact row. With rows A and B and a selection of A
    // and D, D goes unless the lookup finds it. The set holds views into the list's values, which
    // must not change meanwhile.
    std::erase_if(box.selected,
                  [&](auto& each) { return !rows.contains(each) && GlListLookup(box.list, each, false) < 0; });
  }
  selectMarked(item);
}

void createMany(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  MListBoxPart& box = item.as<MListBoxPart>();
  createList(item, box.list, true);
  connectList(item, false);
  // Has to precede the refill, which turns the selected texts into marks and rows.
  if (!item.defaults.empty() && !item.appDef) box.selected = item.defaults;
  refillMany(item);
}

void readMany(GlItem& item) {
  // Only shown lines count: with A and B selected, a mask that hides B and a Ctrl click on C, the
  // selection becomes A and C. Unlike in a ListBox, choosing nothing empties it.
  if (listOf(item).takeChanged()) item.as<MListBoxPart>().selected = listOf(item).selectedTexts();
}

void showMany(GlItem& item) {
  if (item.as<MListBoxPart>().list.filter) fillView(item);
  selectMarked(item);
}

} // namespace

ListView& createList(GlItem& item, ListRecord& list, bool many) {
  const bool hasLabel = !list.noLabel;
  if (hasLabel) createLabel(item);
  if (!item.posLab) item.posLab = GlPosition{1, 1};
  // With a label at row 3, the mask stands at 3.92 and the box at 3 + 0.85 + 1.1 = 4.95, or at
  // 3.85 without a mask. A position that the record already has wins over this one.
  const float maskRow = item.posLab->y + (hasLabel ? 0.92f : 0);
  float row = item.posLab->y + (hasLabel ? 0.85f : 0);
  if (list.filter) row += 1.1f;
  if (!list.posInp) list.posInp = GlPosition{item.posLab->x, row};

  auto* box = new ListView(dialogWidget(item), many);
  const QPoint at = pixelOf(*list.posInp);
  // One column wide only until fitList knows the lines.
  box->setGeometry(at.x(), at.y(), units().column, heightOf(list.height));
  box->hide();
  setWidget(item, box);
  addHelp(item, *box);
  if (list.filter) createMask(item, list, maskRow);
  return *box;
}

ListView& listOf(const GlItem& item) { return *widgetAs<ListView>(item); }

void fitList(GlItem& item, const ListRecord& list, int atLeast) {
  ListView& box = listOf(item);
  const int characters = list.width > 0 ? list.width : std::max(box.longest(), fewestCharacters);
  const int text =
      box.fontMetrics().horizontalAdvance(QString(characters, '0')); // a column has no fraction of a pixel
  // Ten digits of 8 pixels and a scroll bar of 16 make 80 + 10 + 16 = 106 pixels, unless atLeast
  // is more.
  const int width = std::max(text + 10 + box.verticalScrollBar()->sizeHint().width(), atLeast);
  if (box.width() == width) return;
  box.resize(width, box.height());
  // A box still being created is hidden, so its first fitting does not touch the dialog.
  if (box.isVisible()) fitDialog(item);
}

void workedIn(GlItem& item) {
  GlDialogSetFocus(item);
  chooseBranch(item);
}

const ControlKind controlListBox{.create = createOne,
                                 .update = updateWidgets,
                                 .hide = hideWidgets,
                                 .read = readOne,
                                 .show = showOne,
                                 .refill = refillOne};
const ControlKind controlMListBox{.create = createMany,
                                  .update = updateWidgets,
                                  .hide = hideWidgets,
                                  .read = readMany,
                                  .show = showMany,
                                  .refill = refillMany};
