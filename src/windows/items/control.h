// control.h
//
// The controls of the items in dialogs.
//
// Everything above talks to a window through FrontEnd: WinCreate, WinUpdate, WinHide, WinRead, WinShow, WinRefill, each
// with an item. What they do depends on the kind of the item, so each kind has one table here, as it has one in the
// environment (GlItemKind):
//
//     kind            create makes        read takes from the control, show puts into it
//     InputField      label + edit        the text
//     RadioBox        label + buttons     which button is checked
//     Matrix          label + list, an    no rows: these change as the user works on them
//                     edit per column,
//                     buttons
//
// A control is a widget whose place follows from the item's position in columns and rows. It is made when its dialog
// is first opened, and afterwards only shown and hidden. An entry whose dialog holds a kind without a table is grey.

#pragma once

#include "environment/items/item.h"

#include <QPointer>
#include <QWidget>
#include <optional>
#include <string>
#include <vector>

// What stands behind GlItem::control and GlItem::labelControl.
struct GlWindow {
  QPointer<QWidget> widget;
  std::vector<QPointer<QWidget>> companions = {}; // shown, hidden and greyed together with it
};

struct ControlKind {
  void (*create)(GlItem&) = nullptr;
  void (*update)(GlItem&) = nullptr; // shown or hidden, enabled or grey, by the item's conditions; its children too
  void (*hide)(GlItem&) = nullptr;
  void (*read)(GlItem&) = nullptr;   // the control's value into the item
  void (*show)(GlItem&) = nullptr;   // and back
  void (*refill)(GlItem&) = nullptr; // the list of values that it offers
};

// The table of a kind; one without `create` has no control in dialogs.
const ControlKind& controlKind(GlItemType type);
// All items of the dialog have a control.
bool canShowDialog(const GlItem& dialog);

// The tables, each in the file of its kind.
extern const ControlKind controlDialogBox, controlAttDialogBox, controlLabel, controlPushButton, controlFinalButtons,
    controlToggleButton, controlRadioBox, controlRadioButton, controlOptionMenu, controlOptionButton,
    controlInputField, controlTextEdit, controlListBox, controlMListBox, controlMatrix, controlPFListBox,
    controlSelection;

// --- For the kinds

// The item's widget, or null while it has none.
QWidget* widgetOf(const GlItem& item);
QWidget* labelWidgetOf(const GlItem& item);
template <class Widget>
Widget* widgetAs(const GlItem& item) {
  return static_cast<Widget*>(widgetOf(item));
}
// Remembers the widget as the item's control.
void setWidget(GlItem& item, QWidget* widget);
void setLabelWidget(GlItem& item, QWidget* widget);

// One more widget of the item, beside its control. REQUIRES: the item has its control.
void addCompanion(GlItem& item, QWidget* widget);
// All widgets of an item that belongs to this one and is not among its children (a column's field, a mask).
void addCompanions(GlItem& item, const GlItem& part);

// What holds the controls of the dialog in which the item stands.
QWidget* dialogWidget(GlItem& item);
// An item that is hidden is so with its whole dialog: nothing of what was typed and not taken shall be there next time.
bool isDialogClosed(GlItem& item);
QWidget* contentsOf(QWidget& dialogWindow);

// Gives an item for which the menu description has no position one below the item before it.
// REQUIRES: it is created next.
void placeBelowOthers(GlItem& item);
// Where the menu description puts the item; the upper left corner when it does not say.
GlPosition positionOf(const GlItem& item);
// The pixel of a position in columns and rows.
QPoint pixelOf(GlPosition position);
// Lists stand close: their lines, and the boxes that show so many of them.
int lineHeight();
int heightOf(int lines);

// Puts a button there, as wide as a cell for each character and so many pixels more, and never narrower than its text.
void placeText(QWidget& widget, GlPosition at, std::string_view text, int more);

// Makes the label beside a control, where the item has one and a place for it.
void createLabel(GlItem& item);

// Shows or hides the item's widgets, by the conditions that the menu description gives it. Answers whether it is shown.
bool showByConditions(GlItem& item);

// For the tables of kinds that hold no other items.
void updateWidgets(GlItem& item);
void hideWidgets(GlItem& item);

// What the item holds is shown with it, and hidden with it.
void updateWithChildren(GlItem& item);
void hideWithChildren(GlItem& item);

// The item's Tip, its help on F1, and its name for screen readers.
void addHelp(GlItem& item, QWidget& widget);

// What the user does in a branch of a choice chooses that branch.
void chooseBranch(GlItem& item);

QString shown(std::string_view text);   // UTF-8 to what Qt shows
std::string typed(const QString& text); // and back
