/*
 * Ties items to their Qt widgets and picks the table of functions that serves a type of item. An
 * item has one window for its label and one for its control, and companions hang on the latter;
 * showing, greying and hiding go through forEachWidget, which visits them together. Places are
 * counted in cells and turned into pixels with units(). An item without a place goes below the
 * widgets that stand before it, so those must have been created and placed earlier.
 */
#include "windows/items/control.h"

#include "base/output.h"
#include "environment/callbacks.h"
#include "windows/items/choices.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"

#include <QAbstractButton>
#include <QLabel>
#include <QShortcut>
#include <algorithm>
#include <deque>

namespace {

// They live as long as the items, which are never removed.
GlWindow* windowFor(QWidget* widget) {
  // A deque does not move its elements when it grows at the end, so the pointers held by items
  // stay valid; a vector would break them.
  static std::deque<GlWindow> windows;
  return &windows.emplace_back(GlWindow{widget});
}

QWidget* widgetBehind(const GlWindow* window) { return window ? window->widget.data() : nullptr; }

template <class Use>
void forEachWidget(const GlItem& item, Use use) {
  for (const GlWindow* window : {item.labelControl, item.control}) {
    // A widget that is a window, such as a dialog, is skipped with its companions. A label that is
    // also the control is visited twice, which changes nothing for the uses here.
    if (!window || !window->widget || window->widget->isWindow()) continue;
    use(*window->widget);
    for (const auto& companion : window->companions)
      if (companion) use(*companion);
  }
}

// The lower edge of the item's own widgets; with those of all that it holds.
int ownBottom(const GlItem& item) {
  // 0 stands for an item without widgets, and placeBelowOthers relies on that.
  int bottom = 0;
  forEachWidget(item, [&](const QWidget& widget) { bottom = std::max(bottom, widget.geometry().bottom()); });
  return bottom;
}
int wholeBottom(const GlItem& item) {
  int bottom = ownBottom(item);
  // A dialog box among the children is left out, as it takes no room in this dialog.
  for (const auto& child : item.children)
    if (child->type != GlItemType::DialogBox) bottom = std::max(bottom, wholeBottom(*child));
  return bottom;
}

bool isPlacedByParent(const GlItem& item) {
  switch (item.type) {
  case GlItemType::RadioButton:
  case GlItemType::OptionButton:
  case GlItemType::AttDialogBox:
  case GlItemType::DialogBox: return true;
  default: break;
  }
  // An item that gets this far must have a parent; a dialog box has returned above.
  const GlItem& parent = *item.parent;
  return parent.type == GlItemType::FinalButtons || parent.type == GlItemType::Selection ||
         (parent.type == GlItemType::RadioButton && GlItemIsTransparent(parent));
}

} // namespace

const ControlKind& controlKind(GlItemType type) {
  // A type without a create function cannot be shown, and canShowDialog looks for just that. The
  // separator has one that does nothing, so it does not keep a dialog from being shown.
  static constexpr ControlKind none;
  static constexpr ControlKind separator{.create = [](GlItem&) {}}; // only menus show it
  switch (type) {
  case GlItemType::DialogBox: return controlDialogBox;
  case GlItemType::AttDialogBox: return controlAttDialogBox;
  case GlItemType::Label: return controlLabel;
  case GlItemType::PushButton: return controlPushButton;
  case GlItemType::FinalButtons: return controlFinalButtons;
  case GlItemType::RadioBox: return controlRadioBox;
  case GlItemType::RadioButton: return controlRadioButton;
  case GlItemType::ToggleButton: return controlToggleButton;
  case GlItemType::OptionMenu: return controlOptionMenu;
  case GlItemType::OptionButton: return controlOptionButton;
  case GlItemType::InputField: return controlInputField;
  case GlItemType::TextEdit: return controlTextEdit;
  case GlItemType::ListBox: return controlListBox;
  case GlItemType::MListBox: return controlMListBox;
  case GlItemType::Matrix: return controlMatrix;
  case GlItemType::PFListBox: return controlPFListBox;
  case GlItemType::Selection: return controlSelection;
  case GlItemType::Separator: return separator;
  default: return none;
  }
}

// A single item without a create function, however deep, rules out the whole dialog.
bool canShowDialog(const GlItem& dialog) {
  return controlKind(dialog.type).create &&
         std::ranges::all_of(dialog.children, [](const auto& child) { return canShowDialog(*child); });
}

QWidget* widgetOf(const GlItem& item) { return widgetBehind(item.control); }
QWidget* labelWidgetOf(const GlItem& item) { return widgetBehind(item.labelControl); }
// Each call makes a new window, so companions added before it are no longer reached through the
// item.
void setWidget(GlItem& item, QWidget* widget) { item.control = windowFor(widget); }
void setLabelWidget(GlItem& item, QWidget* widget) { item.labelControl = windowFor(widget); }

void addCompanion(GlItem& item, QWidget* widget) {
  if (!widget) return;
  // Needs the item's control, so setWidget has to come first.
  item.control->companions.emplace_back(widget);
  widget->hide();
}

void addCompanions(GlItem& item, const GlItem& part) {
  addCompanion(item, labelWidgetOf(part));
  addCompanion(item, widgetOf(part));
  if (part.control)
    for (const auto& widget : part.control->companions) addCompanion(item, widget);
}

QWidget* dialogWidget(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  // Null as long as the dialog has no widget; the create functions then make nothing.
  return dialog && widgetOf(*dialog) ? contentsOf(*widgetOf(*dialog)) : nullptr;
}

bool isDialogClosed(GlItem& item) {
  const QWidget* contents = dialogWidget(item);
  // A dialog that was never created does not count as closed.
  return contents && !contents->isVisible();
}

void placeBelowOthers(GlItem& item) {
  // An option menu in row 1 counts as having no place, even if that row was given on purpose.
  const bool hasPlace =
      item.posLab && (item.type != GlItemType::OptionMenu || item.posLab->y != 1); // its default is 1
  if (hasPlace || !GlItemDialog(&item) || isPlacedByParent(item)) return;
  int bottom = 0;
  float column = 1;
  // Climbs from the item towards the dialog until something above it has a widget. At each level
  // the siblings before it count, then the parent's own widgets; later siblings do not.
  for (const GlItem* at = &item; bottom == 0 && at->type != GlItemType::DialogBox; at = at->parent) {
    for (const auto& before : at->parent->children) {
      if (before.get() == at) break;
      bottom = std::max(bottom, wholeBottom(*before));
    }
    bottom = std::max(bottom, ownBottom(*at->parent));
    if (const GlItem& parent = *at->parent; parent.parent && GlItemIsChoiceBox(*parent.parent))
      column = positionOf(*parent.parent).x + 2; // what a choice holds
  }
  // With a lower edge at 90 and rows of 30, the item goes to row 3.3. With nothing above it, it
  // goes to row 1.
  item.posLab = {column, bottom == 0 ? 1 : static_cast<float>(bottom) / static_cast<float>(units().row) + 0.3f};
}

GlPosition positionOf(const GlItem& item) { return item.posLab.value_or(GlPosition{1, 1}); }

QPoint pixelOf(GlPosition position) {
  // Fractions of a pixel are cut off, and nothing lies nearer to the edge than 1: with columns of
  // 8, x 2.3 gives 18 and x 0 gives 1.
  return {std::max(static_cast<int>(position.x * static_cast<float>(units().column)), 1),
          std::max(static_cast<int>(position.y * static_cast<float>(units().row)), 1)};
}

// It multiplies first, since 6 / 10 alone would be 0 in whole numbers. Rows of 30 give lines of
// 18, and a field of three lines is 58 high.
int lineHeight() { return units().row * 6 / 10; }
int heightOf(int lines) { return lines * lineHeight() + 4; }

void placeText(QWidget& widget, GlPosition position, std::string_view text, int more) {
  // The wider of two measures wins: cells for each byte of the text, or the text in the widget's
  // font. With columns of 8 and 10 more, four letters give 42; if the font needs 30 for them, 30 +
  // 16 = 46 is taken.
  const int cells = static_cast<int>(text.size()) * units().column + more;
  const int least = widget.fontMetrics().horizontalAdvance(shown(text).trimmed()) + std::max(more, 16);
  const QPoint at = pixelOf(position);
  widget.setGeometry(at.x(), at.y(), std::max(cells, least), units().row);
}

void createLabel(GlItem& item) {
  // A label that exists is kept. Past this line the item must have a place, because posLab is read
  // below without a test.
  if (labelWidgetOf(item) || !GlItemAutoPos(item)) return;
  auto* label = new QLabel(shown(item.labelText()), dialogWidget(item));
  // Otherwise Qt would take a text that looks like markup for rich text.
  label->setTextFormat(Qt::PlainText);
  const QPoint at = pixelOf(*item.posLab);
  label->setGeometry(at.x(), at.y(), label->sizeHint().width(), units().row);
  label->hide();
  setLabelWidget(item, label);
}

bool showByConditions(GlItem& item) {
  const bool isShown = GlItemIsShown(&item), enabled = GlItemIsSensitive(&item);
  forEachWidget(item, [=](QWidget& widget) {
    // Hidden widgets are greyed or enabled too, so their state is right when they appear.
    widget.setEnabled(enabled);
    widget.setVisible(isShown);
  });
  return isShown;
}

void updateWidgets(GlItem& item) { showByConditions(item); }

void hideWidgets(GlItem& item) {
  forEachWidget(item, [](QWidget& widget) { widget.hide(); });
}

void updateWithChildren(GlItem& item) {
  if (showByConditions(item))
    GlItemShowChildren(item);
  else
    GlItemHideChildren(item);
}

void hideWithChildren(GlItem& item) {
  GlItemHideChildren(item);
  hideWidgets(item);
}

void addHelp(GlItem& item, QWidget& widget) {
  // Buttons are left out, since Qt already gives their text to screen readers.
  if (!qobject_cast<QAbstractButton*>(&widget)) widget.setAccessibleName(shown(item.labelText()).trimmed());
  if (!item.tip.empty()) widget.setToolTip(shown(item.tip));
  // The key works only while the focus is in this widget or its children, so the F1 keys of
  // several items in one dialog do not clash.
  auto* key = new QShortcut(QKeySequence(Qt::Key_F1), &widget, nullptr, nullptr, Qt::WidgetWithChildrenShortcut);
  QObject::connect(key, &QShortcut::activated, &widget, [&item] { showItemHelp(item); });
}

void chooseBranch(GlItem& item) {
  // Using an item inside a radio button that is not chosen chooses that button too. If it is
  // chosen already, nothing is done.
  if (GlItem* button = GlItemRadioAncestor(&item); button && GlItemChosen(*button->parent) != button)
    selectChoice(*button);
}

// The length is passed along because a string_view need not end with a zero.
QString shown(std::string_view text) { return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())); }
std::string typed(const QString& text) { return text.toStdString(); }
