// listview.h
//
// A list to select in: one line, or any number of them. What is selected are positions among the values, whether all
// of these are shown or a mask hides some.

#pragma once

#include "environment/items/parts.h"

#include <QListView>
#include <QStringListModel>
#include <functional>
#include <string_view>
#include <vector>

class ListView : public QListView {
public:
  ListView(QWidget* parent, bool many);

  // Shows the values that pass the mask (none: all). What is selected stays while the lines are the same.
  void fill(const StrList& values, std::string_view mask = {});
  int rows() const { return static_cast<int>(shown_.size()); }
  int longest() const { return longest_; } // characters of the longest line

  std::vector<size_t> selected() const;
  StrList selectedTexts() const; // as they are shown, whatever has become of the values since
  // The first selected line comes into view. But a visible list in which just these are selected stays as it is, with
  // its place and its start for Shift: somebody works in it.
  void select(const std::vector<size_t>& values);
  // The user has changed the selection since it was last set or asked.
  bool takeChanged();

  // Once the user has finished a selection; on a double click.
  std::function<void()> onSelect, onDoubleClick;

protected:
  QItemSelectionModel::SelectionFlags selectionCommand(const QModelIndex& index, const QEvent* event) const override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void settle();

  QStringListModel lines_;
  std::vector<size_t> shown_; // the value behind each line
  int longest_ = 0;
  bool setting_ = false, changed_ = false, told_ = true;
};
