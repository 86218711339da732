/*
 * Keeps a table as parallel lists, one per column: row r is the r-th string of each column in use,
 * and matrix.rows is their common length, which adding, removing and clearing must keep equal.
 * GlMatrixSetup builds the columns and their input fields once from the item's Idents and Labels,
 * and adding values calls it first. The search compares the text in those input fields with the
 * stored rows. Row arguments of the search and of removal count from 0, but matrix.position and
 * the position for adding count from 1, with 0 for none.
 */
#include "environment/items/matrixrows.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/items/fields.h"
#include "environment/linemode/journal.h"

#include <algorithm>

namespace {

using Column = MatrixPart::Column;

// Numbers are compared as read, so for Real "1.0" equals "1". A text that cannot be read as a
// number equals nothing, not even the same text.
bool equalValues(GlFieldType type, const std::string& a, const std::string& b) {
  if (type == GlFieldType::Real) return StrReadReal(a) && StrReadReal(a) == StrReadReal(b);
  if (type == GlFieldType::Double) return StrReadDouble(a) && StrReadDouble(a) == StrReadDouble(b);
  return StrEqualNoCase(a, b);
}

// A column where nothing was entered is not skipped: it takes part with an empty string.
bool matches(Column& column, size_t row) {
  const std::string& entered = GlMatrixEntered(column);
  return column.pattern ? StrWildMatch(entered, column.values[row])
                        : equalValues(column.type, column.values[row], entered);
}

} // namespace

std::span<Column> GlMatrixColumns(MatrixPart& matrix) { return {matrix.columns.data(), matrix.columnCount}; }

std::string& GlMatrixEntered(Column& column) {
  std::optional<std::string>& value = column.field->as<FieldPart>().value;
  // The caller gets a reference into the field itself, so writing to it changes the field. Even a
  // mere look turns a missing value into an empty one.
  if (!value) value.emplace();
  return *value;
}

bool GlMatrixHasValue(const Column& column, const std::string& value) {
  return std::any_of(column.values.begin(), column.values.end(),
                     [&](const std::string& other) { return equalValues(column.type, other, value); });
}

std::vector<size_t> GlMatrixMatchingRows(MatrixPart& matrix) {
  const std::span<Column> columns = GlMatrixColumns(matrix);
  std::vector<size_t> rows;
  for (size_t row = 0; row < matrix.rows; row++)
    if (std::all_of(columns.begin(), columns.end(), [&](Column& column) { return matches(column, row); }))
      rows.push_back(row);
  return rows;
}

// The row must exist, as erase has no check of its own.
void GlMatrixRemoveRow(MatrixPart& matrix, size_t row) {
  for (Column& column : GlMatrixColumns(matrix))
    column.values.erase(column.values.begin() + static_cast<std::ptrdiff_t>(row));
  matrix.rows--;
  // The position counts from 1, so the removed row had row + 1. With 3 rows and position 3,
  // removing row 0 gives position 2. Removing row 1 at position 2 leaves 2, now the former third
  // row; removing row 2 at position 3 leaves nothing there and gives 0.
  if (matrix.position > row + 1) matrix.position--;
  if (matrix.position > matrix.rows) matrix.position = 0;
}

// Only the values go; the columns and their input fields stay, so no new setup is needed.
void GlMatrixClear(MatrixPart& matrix) {
  for (Column& column : matrix.columns) column.values.clear();
  matrix.rows = matrix.position = 0;
}

StrList GlMatrixLines(const GlItem& item, GlMatrixText purpose) {
  const MatrixPart& matrix = item.as<MatrixPart>();
  const bool journal = purpose == GlMatrixText::forJournal;
  std::vector<StrList> rows(matrix.rows);
  std::vector<int> widths;
  for (size_t i = 0; i < matrix.columnCount; i++) {
    size_t width = journal ? 0 : characterCount(item.label[i + 1]); // the heading
    for (size_t row = 0; row < matrix.rows; row++) {
      const std::string_view value = trim(matrix.columns[i].values[row]);
      // Quoting comes before measuring, so that the quotes count in the column's width.
      rows[row].push_back(journal ? GlJnlQuote(value, &item) : StrQuoteIfBlank(value));
      width = std::max(width, characterCount(rows[row].back()));
    }
    widths.push_back(static_cast<int>(width));
  }
  StrList lines;
  if (!journal) lines.emplace_back(trimEnd(StrJoinColumns(std::span(item.label).subspan(1, widths.size()), widths)));
  for (const StrList& row : rows) lines.emplace_back(trimEnd(StrJoinColumns(row, widths)));
  return lines;
}

void GlMatrixSetup(GlItem& item) {
  MatrixPart& matrix = item.as<MatrixPart>();
  // The flag is set before the work, so a matrix that ends up with no columns is not set up, nor
  // its faults reported, a second time.
  if (matrix.columnCount > 0 || matrix.list.filled) return;
  matrix.list.filled = true;
  if (!item.posLab) item.posLab = GlPosition{1, 1};

  const size_t idents = item.ident.size();
  const size_t labels = item.label.empty() ? 0 : item.label.size() - 1; // the first is the matrix's own
  std::string faults;
  if (labels != idents)
    faults += "The number of Idents and Labels do not match in Matrix\n"
              "The first Label identifies is assigned to the box itself\n"
              "The remaining Labels must match Idents one for one\n";
  if (std::max(idents, labels) > MatrixPart::maxColumns)
    faults += "Too many columns in Matrix.\nThe maximal number of columns in a Matrix is: " +
              integerText(MatrixPart::maxColumns) + "\n";
  // The smallest count keeps ident[k] and label[k + 1] within their lists: 3 Idents and 5 Labels,
  // thus 4 headings, make 3 columns.
  matrix.columnCount = std::min({idents, labels, MatrixPart::maxColumns});

  const auto number = [](std::string_view what, const StrList& texts) {
    std::string lines;
    for (size_t i = 0; i < texts.size(); i++)
      lines += std::string(what) + " " + integerField(static_cast<int>(i), 2) + " :   " + texts[i] + "\n";
    return lines;
  };
  // After this, prompts are either absent or as many as the Idents, which the loop below needs to
  // read prompt[k].
  if (!item.prompt.empty() && item.prompt.size() != idents) {
    faults += "Illegal number of Prompts in Matrix. The number of Prompts and Idents must be equal.\n"
              "The Prompts are ignored.\n" +
              number("Prompt", item.prompt);
    item.prompt.clear();
  }
  if (!faults.empty())
    GlOutput(channelError, faults + number("Ident ", item.ident) + number("Label ", item.label), GlOutOwner());

  size_t longest = 0;
  for (size_t k = 0; k < matrix.columnCount; k++) longest = std::max(longest, item.label[k + 1].size());
  // The input fields start below the list, 0.6 for each line of its height. At y = 1 with height 5
  // and a label this is 1 + 3 + 0.45 + 0.6 = 5.05, and each further field stands 1 lower.
  const float top =
      item.posLab->y + static_cast<float>(matrix.list.height) * 0.6f + 0.45f + (matrix.list.noLabel ? 0.0f : 0.6f);
  for (size_t k = 0; k < matrix.columnCount; k++) {
    MatrixPart::Column& column = matrix.columns[k];
    column.field = GlMenuItemNewChild(column.type, GlItemType::InputField, item);
    GlItem& field = *column.field;
    FieldPart& part = field.as<FieldPart>();
    field.label = {item.label[k + 1]};
    if (!item.prompt.empty()) field.prompt = {item.prompt[k]};
    if (k < item.helpKey.size()) field.helpKey = {item.helpKey[k]};
    const float row = top + static_cast<float>(k);
    field.posLab = GlPosition{item.posLab->x, row};
    part.posInp = GlPosition{item.posLab->x + 3 + static_cast<float>(longest), row};
    if (matrix.length > 0) part.length = matrix.length;
    if (matrix.width > 0) part.width = matrix.width;
    // Each numeric column gets the bounds from its own index on, so that its own come first: of
    // three, column 1 gets the last two.
    if (column.type <= GlFieldType::Double && k < matrix.bounds.size())
      part.bounds.assign(matrix.bounds.begin() + static_cast<std::ptrdiff_t>(k), matrix.bounds.end());
  }
}

void GlMatrixAddValues(GlItem& item, size_t position, std::span<const std::string> values) {
  GlMatrixSetup(item);
  MatrixPart& matrix = item.as<MatrixPart>();
  // Position 0 or one past the end appends. With 2 rows, position 2 puts the new row before the
  // second, and 7 becomes 3.
  if (position == 0 || position > matrix.rows) position = matrix.rows + 1;
  for (size_t i = 0; i < matrix.columnCount; i++) {
    StrList& column = matrix.columns[i].values;
    // Missing values become empty strings, so that the columns stay equally long; values beyond
    // the last column are ignored.
    column.insert(column.begin() + static_cast<std::ptrdiff_t>(position) - 1,
                  i < values.size() ? values[i] : std::string());
  }
  matrix.rows++;
}
