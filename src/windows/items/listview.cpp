/*
 * Shows the values that pass a mask and translates between lines and positions among all values.
 * Filling records which value stands behind each line, and both selecting and asking for the
 * selection rely on that, so a list is filled before anything is selected in it. Changes made by
 * the code itself are kept apart from the user's by a flag that is up while lines or selection are
 * being set. A user's change is noted at once, but reported only when the mouse button is released
 * or a key has been handled, and then once.
 */
#include "windows/items/listview.h"

#include "base/text.h"
#include "windows/items/control.h"
#include "windows/units.h"

#include <QMouseEvent>
#include <QPainter>
#include <QStyledItemDelegate>
#include <algorithm>
#include <utility>

namespace {

// Fonts with fixed widths have much air above and below their letters. The line where the keyboard is has a dotted frame:
// by most styles it would look selected.
class CloseLines : public QStyledItemDelegate {
public:
  using QStyledItemDelegate::QStyledItemDelegate;
  void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override {
    QStyleOptionViewItem line(option);
    // Without this flag the style draws no focus of its own; the original option still tells below
    // whether to draw the frame.
    line.state &= ~QStyle::State_HasFocus;
    QStyledItemDelegate::paint(painter, line, index);
    if (!(option.state & QStyle::State_HasFocus)) return;
    painter->save();
    painter->setPen(QPen(option.palette.color(QPalette::Dark), 1, Qt::DotLine));
    // A one-pixel pen draws a rectangle one pixel wider and higher than its size, so the frame
    // would otherwise spill into the next line.
    painter->drawRect(option.rect.adjusted(0, 0, -1, -1));
    painter->restore();
  }
  QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override {
    return {QStyledItemDelegate::sizeHint(option, index).width(), lineHeight()};
  }
};

} // namespace

ListView::ListView(QWidget* parent, bool many) : QListView(parent) {
  setFont(fixedFont());
  setUniformItemSizes(true); // thousands of lines open at once
  setItemDelegate(new CloseLines(this));
  setModel(&lines_);
  setEditTriggers(NoEditTriggers);
  setSelectionMode(many ? ExtendedSelection : SingleSelection);
  // Connected after setModel, which gives the view a new selection model; a connection to an
  // earlier one would hear nothing.
  connect(selectionModel(), &QItemSelectionModel::selectionChanged, this, [this] {
    if (!setting_) changed_ = true, told_ = false;
  });
}

void ListView::fill(const StrList& values, std::string_view mask) {
  setting_ = true;
  QStringList lines;
  shown_.clear();
  longest_ = 0;
  for (size_t i = 0; i < values.size(); i++) {
    if (!mask.empty() && !StrMatchLabel(mask, values[i])) continue;
    shown_.push_back(i);
    lines << shown(values[i]);
    longest_ = std::max(longest_, static_cast<int>(lines.back().size()));
  }
  // Setting the lines clears the selection, so equal lines are left in place.
  if (lines_.stringList() != lines) lines_.setStringList(lines);
  setting_ = changed_ = false;
}

std::vector<size_t> ListView::selected() const {
  std::vector<size_t> values;
  for (const QItemSelectionRange& range : selectionModel()->selection())
    for (int row = range.top(); row <= range.bottom(); row++) values.push_back(shown_[static_cast<size_t>(row)]);
  // Ranges come in the order they were selected; select compares the result with a sorted list.
  std::ranges::sort(values);
  return values;
}

StrList ListView::selectedTexts() const {
  std::vector<int> rows;
  for (const QModelIndex& index : selectionModel()->selectedIndexes()) rows.push_back(index.row());
  // Texts come in the order of the lines, not of the clicks.
  std::ranges::sort(rows);
  StrList texts;
  for (int row : rows) texts.push_back(typed(lines_.data(lines_.index(row), Qt::DisplayRole).toString()));
  return texts;
}

void ListView::select(const std::vector<size_t>& values) {
  std::vector<size_t> wanted;
  // Both sides must be ascending. With shown_ {0, 2, 5} and values {2, 3, 5}, the hidden 3 drops
  // out and {2, 5} become rows 1 and 2.
  std::ranges::set_intersection(values, shown_, std::back_inserter(wanted));
  changed_ = false;
  if (isVisible() && selected() == wanted) return;
  setting_ = true;
  std::vector<int> rows;
  for (size_t value : wanted)
    rows.push_back(static_cast<int>(std::ranges::lower_bound(shown_, value) - shown_.begin()));
  QItemSelection selection; // of whole ranges
  // Neighbouring rows join into one range: 1, 2, 3, 7 become 1 to 3 and 7 alone.
  for (size_t i = 0; i < rows.size();) {
    size_t end = i + 1;
    while (end < rows.size() && rows[end] == rows[end - 1] + 1) end++;
    selection.append(QItemSelectionRange(lines_.index(rows[i]), lines_.index(rows[end - 1])));
    i = end;
  }
  selectionModel()->select(selection, QItemSelectionModel::ClearAndSelect);
  if (!rows.empty()) {
    selectionModel()->setCurrentIndex(lines_.index(rows.front()), QItemSelectionModel::NoUpdate);
    // Leaves the line before the first selected one in view, if there is one.
    scrollTo(lines_.index(std::max(rows.front() - 1, 0)), PositionAtTop);
  }
  setting_ = false;
}

bool ListView::takeChanged() { return std::exchange(changed_, false); }

void ListView::settle() {
  // The flag is set before the call, so an onSelect that leads back here is not called again.
  if (!std::exchange(told_, true) && onSelect) onSelect();
}

// Ctrl takes a line out of many, and a click below them chooses none, but a list that holds one value keeps it.
QItemSelectionModel::SelectionFlags ListView::selectionCommand(const QModelIndex& index, const QEvent* event) const {
  const QItemSelectionModel::SelectionFlags command = QListView::selectionCommand(index, event);
  // Nothing is changed for a place without a line or for a command that would deselect.
  const bool deselects =
      selectionMode() == SingleSelection && (!index.isValid() || command.testFlag(QItemSelectionModel::Deselect));
  return deselects ? QItemSelectionModel::NoUpdate : command;
}

// A click on the one line that is selected selects it again.
void ListView::mousePressEvent(QMouseEvent* event) {
  QListView::mousePressEvent(event);
  if (selectionMode() == SingleSelection && indexAt(event->position().toPoint()).isValid()) told_ = false;
}

void ListView::mouseReleaseEvent(QMouseEvent* event) {
  QListView::mouseReleaseEvent(event);
  // A selection drawn with the mouse changes many times but is reported here once.
  settle();
}

void ListView::mouseDoubleClickEvent(QMouseEvent* event) {
  QListView::mouseDoubleClickEvent(event);
  // The release of the first click has already settled the selection by now.
  if (onDoubleClick && indexAt(event->position().toPoint()).isValid()) onDoubleClick();
}

void ListView::keyPressEvent(QKeyEvent* event) {
  QListView::keyPressEvent(event);
  settle();
}
