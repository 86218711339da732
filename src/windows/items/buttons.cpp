// buttons.cpp
//
// Labels, push buttons, and the row of buttons at the foot of a dialog.

#include "windows/items/buttons.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"

#include <QLabel>
#include <QPushButton>
#include <utility>

namespace {

// --- Label

void createText(GlItem& item) {
  createLabel(item);
  // The label is also the item's own widget, which is where showText looks for it. If createLabel
  // made none, the item stays without.
  if (labelWidgetOf(item)) setWidget(item, labelWidgetOf(item));
  GlItemCreateChildren(item);
}

void showText(GlItem& item) {
  if (auto* label = widgetAs<QLabel>(item)) {
    label->setText(shown(item.labelText()));
    // The width follows the new text; the height stays that of the row.
    label->resize(label->sizeHint().width(), label->height());
  }
}

// --- PushButton

void createButton(GlItem& item) {
  // A second call keeps the button there is, and without a dialog there is nothing to put it in.
  if (widgetOf(item) || !dialogWidget(item)) return;
  const std::string text = GlItemMenuLabel(item);
  QPushButton* button = makeButton(item, text.empty() ? "?Label?" : text, positionOf(item));
  // Those at the foot of a dialog have keys: Alt+O, Alt+A, Alt+C.
  if (item.parent->type == GlItemType::FinalButtons) button->setText("&" + button->text().trimmed());
  setWidget(item, button);
  addHelp(item, *button);
  // This has to follow setWidget, since onClick finds the button through the item.
  onClick(item, [&item] { pressButton(item); });
  if (GlItem* part = item.firstChild(); part && part->type == GlItemType::AttDialogBox) GlItemCreateChildren(*part);
}

void updateButton(GlItem& item) {
  auto* button = widgetAs<QPushButton>(item);
  if (!button) return;
  // This comes first because it also greys or enables the button, which the next test reads.
  const bool isShown = showByConditions(item);
  if (isShown && item.as<ButtonPart>().isReturn && button->isEnabled()) button->setDefault(true);
}

// --- FinalButtons

void createRow(GlItem& item) {
  GlItemAutoPos(item);
  const GlPosition label = positionOf(item);
  const GlPosition at = item.as<FinalButtonsPart>().posInp.value_or(GlPosition{label.x, label.y + 0.2f});
  float column = at.x;
  for (const auto& child : item.children) {
    // A child with a place of its own keeps it, but still moves the column on. After a label of 2
    // characters at column 1, the next child stands at 1 + 2 + 6 = 9.
    if (!child->posLab) child->posLab = GlPosition{column, at.y};
    column += static_cast<float>(child->labelText().size()) + 6;
  }
  // The places must be set by now, because a button reads its own when it is created.
  GlItemCreateChildren(item);
}

void updateRow(GlItem& item) {
  // The row has no widget, so hiding it means hiding its children.
  if (!GlItemIsShown(&item)) {
    GlItemHideChildren(item);
    return;
  }
  for (const auto& child : item.children) GlItemCopyState(*child, item);
}

} // namespace

const ControlKind controlLabel{
    .create = createText, .update = updateWithChildren, .hide = hideWithChildren, .show = showText};
const ControlKind controlPushButton{.create = createButton, .update = updateButton, .hide = hideWidgets};
const ControlKind controlFinalButtons{.create = createRow, .update = updateRow, .hide = GlItemHideChildren};

QPushButton* makeButton(GlItem& item, std::string_view text, GlPosition at) {
  auto* button = new QPushButton(shown(text), dialogWidget(item));
  placeText(*button, at, text, 10);
  // It stays hidden until an update of its item shows it.
  button->hide();
  return button;
}

void addButton(GlItem& item, std::string_view text, std::string_view tip, GlPosition at,
               std::function<void()> action) {
  QPushButton* button = makeButton(item, text, at);
  button->setToolTip(shown(tip));
  QObject::connect(button, &QPushButton::clicked, button, std::move(action));
  // As a companion it follows the item's conditions. The item must have its own widget by now,
  // because companions are kept with that.
  addCompanion(item, button);
}

void onClick(GlItem& item, std::function<void()> action) {
  auto* button = widgetAs<QPushButton>(item);
  if (!button) return;
  // Removes the connections that have the button itself as receiver, as the one below does.
  // Without this, a click would run the old action as well as the new one.
  button->disconnect(button);
  QObject::connect(button, &QPushButton::clicked, button, std::move(action));
}
