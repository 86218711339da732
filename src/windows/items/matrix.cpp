// matrix.cpp
//
// A table in a dialog: its rows in a list, below it a field for each column and the buttons that take a row from the
// fields into the list.
//
//     Function
//     | 0.5      1.0  |
//     | 1.0      3.5  |
//     Frequency [ 1.5     ]
//     Density   [         ]
//     [Include] [Exclude] [Overwrite]
//     [Insert before] [Clear] [Help]
//
// The rows are those of the item. The list shows them and is never asked for them, so that whoever changes the item,
// line mode or the program, changes what stands here.

#include "base/output.h"
#include "base/text.h"
#include "environment/items/entered.h"
#include "environment/items/fields.h"
#include "environment/items/matrixrows.h"
#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/items/inputfield.h"
#include "windows/items/lists.h"

#include <algorithm>

namespace {

constexpr char overwrites[] = "overwrites"; // Return in the last field replaces the selected row

void showRows(GlItem& item) {
  const MatrixPart& matrix = item.as<MatrixPart>();
  std::vector<int> widths;
  for (size_t i = 0; i < matrix.columnCount; i++) {
    size_t width = 0;
    for (const std::string& value : matrix.columns[i].values) width = std::max(width, characterCount(value));
    widths.push_back(width == 0 ? 6 : static_cast<int>(width));
  }
  StrList lines(matrix.rows), row(matrix.columnCount);
  for (size_t k = 0; k < matrix.rows; k++) {
    for (size_t i = 0; i < matrix.columnCount; i++) row[i] = matrix.columns[i].values[k];
    lines[k] = trimEnd(StrJoinColumns(row, widths));
  }
  listOf(item).fill(lines);
  // As wide as the fields below it, at least.
  int right = 0;
  for (size_t i = 0; i < matrix.columnCount; i++)
    right = std::max(right, widgetOf(*matrix.columns[i].field)->geometry().right());
  fitList(item, matrix.list, right + 1 - listOf(item).x());
}

// Filled by the program, the table has other rows than the user worked on: none is selected or to be replaced.
void showOthers(GlItem& item) {
  const std::vector<size_t> selected = item.entered ? listOf(item).selected() : std::vector<size_t>();
  showRows(item);
  listOf(item).select(selected);
  if (!item.entered) listOf(item).setProperty(overwrites, false);
}

// The row in the fields; nothing when one of them is empty or holds nothing good.
std::optional<StrList> enteredRow(GlItem& item) {
  StrList row;
  for (MatrixPart::Column& column : GlMatrixColumns(item.as<MatrixPart>())) {
    const std::optional<std::string> value = enteredText(*column.field);
    if (!value) {
      widgetOf(*column.field)->setFocus();
      return {};
    }
    row.emplace_back(trim(*value));
  }
  return row;
}

void emptyFields(GlItem& item) {
  for (MatrixPart::Column& column : GlMatrixColumns(item.as<MatrixPart>())) setField(*column.field, {});
}

// The user has changed the rows.
void showChanged(GlItem& item) {
  GlItemMarkEntered(item);
  showRows(item);
}

// Before the first selected row, or at the end.
void include(GlItem& item, bool before) {
  const std::optional<StrList> row = enteredRow(item);
  if (!row) return;
  const std::vector<size_t> selected = before ? listOf(item).selected() : std::vector<size_t>();
  GlMatrixAddValues(item, selected.empty() ? 0 : selected.front() + 1, *row);
  showChanged(item);
  listOf(item).select({selected.empty() ? item.as<MatrixPart>().rows - 1 : selected.front() + 1});
  emptyFields(item);
}

void overwrite(GlItem& item) {
  const std::vector<size_t> selected = listOf(item).selected();
  if (selected.size() != 1) {
    GlOutput(channelWarning,
             selected.empty() ? "Cannot Overwrite: No item is selected\n"
                              : "Cannot Overwrite: More than one item is selected\n",
             {true, item.control});
    return;
  }
  const std::optional<StrList> row = enteredRow(item);
  if (!row) return;
  MatrixPart& matrix = item.as<MatrixPart>();
  for (size_t i = 0; i < matrix.columnCount; i++) matrix.columns[i].values[selected.front()] = (*row)[i];
  showChanged(item);
  const bool goesOn = selected.front() + 1 < matrix.rows;
  listOf(item).select({selected.front() + (goesOn ? 1 : 0)});
  listOf(item).setProperty(overwrites, goesOn);
  emptyFields(item);
}

void exclude(GlItem& item) {
  MatrixPart& matrix = item.as<MatrixPart>();
  const std::vector<size_t> selected = listOf(item).selected();
  // All at once: a long table may lose half of its rows.
  for (MatrixPart::Column& column : GlMatrixColumns(matrix)) {
    StrList rest;
    auto next = selected.begin();
    for (size_t k = 0; k < matrix.rows; k++) {
      if (next != selected.end() && *next == k)
        ++next;
      else
        rest.push_back(std::move(column.values[k]));
    }
    column.values = std::move(rest);
  }
  matrix.rows -= selected.size();
  matrix.position = 0;
  showChanged(item);
}

void clear(GlItem& item) {
  GlMatrixClear(item.as<MatrixPart>());
  showChanged(item);
}

// Return in a field leads to the next one, and in the last one takes the row.
void returnIn(GlItem& item, size_t column) {
  const MatrixPart& matrix = item.as<MatrixPart>();
  const bool isLast = column + 1 == matrix.columnCount;
  if (isLast) {
    if (listOf(item).property(overwrites).toBool())
      overwrite(item);
    else
      include(item, false);
    if (enteredText(*matrix.columns[column].field)) return; // not taken
  }
  widgetOf(*matrix.columns[isLast ? 0 : column + 1].field)->setFocus();
}

void rowIntoFields(GlItem& item) {
  const std::vector<size_t> selected = listOf(item).selected();
  if (selected.empty()) return;
  for (MatrixPart::Column& column : GlMatrixColumns(item.as<MatrixPart>()))
    setField(*column.field, column.values[selected.front()]);
}

void createButtons(GlItem& item) {
  const MatrixPart& matrix = item.as<MatrixPart>();
  const auto add = [&](GlPosition& at, std::string_view text, std::string_view tip, auto action,
                       bool goesOn = false) {
    addButton(item, text, tip, at, [&item, action, goesOn] {
      if (!goesOn) listOf(item).setProperty(overwrites, false);
      action(item);
      workedIn(item);
    });
    at.x += static_cast<float>(text.size()) + 2.5f;
  };
  const float row = item.posLab->y + static_cast<float>(matrix.list.height) * 0.6f +
                    static_cast<float>(matrix.columnCount) + (matrix.list.noLabel ? 0.5f : 1.1f);
  GlPosition at{item.posLab->x, row};
  add(at, "Include", "Include new data", [](GlItem& matrixItem) { include(matrixItem, false); });
  add(at, "Exclude", "Remove selected data", exclude);
  add(at, "Overwrite", "Overwrite selected data with new input", overwrite, true);
  at = {item.posLab->x, row + 1.1f};
  add(at, "Insert before", "Insert new input before selected data",
      [](GlItem& matrixItem) { include(matrixItem, true); });
  add(at, "Clear", "Remove all data", clear);
  add(at, "Help", "Provide a help message", showItemHelp, true);
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  GlMatrixSetup(item);
  MatrixPart& matrix = item.as<MatrixPart>();
  ListView& box = createList(item, matrix.list, true);
  box.onSelect = [&item] { workedIn(item); };
  box.onDoubleClick = [&item] { rowIntoFields(item); };
  for (size_t i = 0; i < matrix.columnCount; i++) {
    GlItem& field = *matrix.columns[i].field;
    controlInputField.create(field);
    addCompanions(item, field);
    onReturn(field, [&item, i] { returnIn(item, i); });
  }
  emptyFields(item); // line mode may have been here
  createButtons(item);
  showRows(item);
}

void hide(GlItem& item) {
  hideWidgets(item);
  if (widgetOf(item) && isDialogClosed(item)) emptyFields(item);
}

// A row that was typed and not included would be lost.
void read(GlItem& item) {
  MatrixPart& matrix = item.as<MatrixPart>();
  StrList typed;
  for (const MatrixPart::Column& column : GlMatrixColumns(matrix)) typed.push_back(typedIn(*column.field));
  const auto first = std::ranges::find_if(typed, [](const std::string& text) { return !text.empty(); });
  if (first == typed.end()) return;
  for (size_t row = 0; row < matrix.rows; row++)
    if (std::ranges::equal(typed, GlMatrixColumns(matrix), {}, {},
                           [row](const MatrixPart::Column& column) { return trim(column.values[row]); }))
      return;
  GlItem& field = *matrix.columns[static_cast<size_t>(first - typed.begin())].field;
  refuseField(field, [&] { GlOutQueue(field.labelText() + ": " + quotable(*first) + " has not been included.\n"); });
}

} // namespace

const ControlKind controlMatrix{
    .create = create, .update = updateWidgets, .hide = hide, .read = read, .show = showOthers};
