// buttons.cpp
//
// Labels, push buttons, the row of buttons at the foot of a dialog, and radio buttons.

#include "windows/items/buttons.h"
#include "environment/callbacks.h"
#include "environment/linemode/iteminput.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <algorithm>

namespace {

// As wide as a cell for each character, and never narrower than its text.
void place(QWidget& widget, GlPosition position, std::string_view text, int more) {
  const int cells = static_cast<int>(text.size()) * units().column + more;
  const QPoint at = pixelOf(position);
  widget.setGeometry(at.x(), at.y(), std::max(cells, widget.sizeHint().width()), units().row);
}

// --- Label

void createText(GlItem& item) {
  createLabel(item);
  if (labelWidgetOf(item)) setWidget(item, labelWidgetOf(item));
  GlItemCreateChildren(item);
}

void updateAll(GlItem& item) {
  if (showByConditions(item))
    GlItemShowChildren(item);
  else
    GlItemHideChildren(item);
}

void hideAll(GlItem& item) {
  GlItemHideChildren(item);
  hideWidgets(item);
}

void showText(GlItem& item) {
  if (auto* label = widgetAs<QLabel>(item)) {
    label->setText(shown(item.labelText()));
    label->resize(label->sizeHint().width(), label->height());
  }
}

// --- PushButton

void createButton(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  const std::string text = GlItemMenuLabel(item);
  auto* button = new QPushButton(shown(text.empty() ? "?Label?" : text), dialogWidget(item));
  button->setAutoDefault(false);
  place(*button, item.posLab.value_or(GlPosition{1, 1}), text, 10 + units().column);
  button->hide();
  setWidget(item, button);
  addHelp(item, *button);
  onClick(item, [&item] { pressButton(item); });
}

void updateButton(GlItem& item) {
  auto* button = widgetAs<QPushButton>(item);
  if (!button) return;
  const bool isShown = showByConditions(item);
  if (isShown && item.as<ButtonPart>().isReturn && button->isEnabled()) button->setDefault(true);
}

// --- FinalButtons

void createRow(GlItem& item) {
  GlItemAutoPos(item);
  const GlPosition at = item.as<FinalButtonsPart>().posInp.value_or(
      GlPosition{item.posLab.value_or(GlPosition{1, 1}).x, item.posLab.value_or(GlPosition{1, 1}).y + 0.2f});
  float column = at.x;
  for (const auto& child : item.children) {
    if (!child->posLab) child->posLab = GlPosition{column, at.y};
    column += static_cast<float>(child->labelText().size()) + 6;
  }
  GlItemCreateChildren(item);
}

void updateRow(GlItem& item) {
  if (!GlItemIsShown(&item)) {
    GlItemHideChildren(item);
    return;
  }
  for (const auto& child : item.children) GlItemCopyState(*child, item);
}

// --- RadioBox and its buttons

void createRadioBox(GlItem& item) {
  createLabel(item);
  ChoicePart& part = item.as<ChoicePart>();
  const GlPosition label = item.posLab.value_or(GlPosition{1, 1});
  if (!part.posInp) part.posInp = GlPosition{label.x + 2, label.y + 1};
  GlItemCreateChildren(item);
  for (const auto& button : item.children) GlItemCreateChildren(*button);
  if (!GlItemIsVisible(part.chosen) && !item.appDef)
    part.chosen = item.lastAsDef || item.defaults.empty() ? GlItemFirstVisible(&item)
                                                          : GlItemFindByLabel(item, item.defaults.front(), true);
}

void showChoice(GlItem& item) {
  const GlItem* chosen = GlItemChosen(item);
  for (const auto& child : item.children)
    if (auto* button = widgetAs<QRadioButton>(*child)) button->setChecked(child.get() == chosen);
}

void readChoice(GlItem& item) {
  for (const auto& child : item.children)
    if (const auto* button = widgetAs<QRadioButton>(*child); button && !button->isHidden() && button->isChecked())
      item.as<ChoicePart>().chosen = child.get();
}

void updateRadioBox(GlItem& item) {
  updateAll(item);
  showChoice(item);
}

void createRadioButton(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  const GlItem& box = *item.parent;
  GlPosition at = box.as<ChoicePart>().posInp.value_or(GlPosition{1, 1});
  const auto before = std::ranges::find_if(box.children, [&](const auto& each) { return each.get() == &item; });
  at.y += -0.05f + 0.95f * static_cast<float>(before - box.children.begin());
  auto* button = new QRadioButton(shown(item.labelText()), dialogWidget(item));
  button->setAutoExclusive(false); // the box decides: two boxes may stand in one dialog
  place(*button, at, item.labelText(), 3 * units().column);
  button->hide();
  setWidget(item, button);
  addHelp(item, *button);
  QObject::connect(button, &QRadioButton::clicked, button, [&item] {
    selectRadio(item);
    const Work work;
    if (GlItemActivate(GlCaller::window, item) != GlCbkDone) return;
    if (GlItem* target = item.as<ButtonPart>().jumpTo) openDialog(*target);
    chooseBranch(item);
  });
}

void updateRadioButton(GlItem& item) {
  if (showByConditions(item) && GlItemChosen(*item.parent) == &item)
    GlItemShowChildren(item);
  else
    GlItemHideChildren(item);
}

} // namespace

const ControlKind controlLabel{.create = createText, .update = updateAll, .hide = hideAll, .show = showText};
const ControlKind controlPushButton{.create = createButton, .update = updateButton, .hide = hideWidgets};
const ControlKind controlFinalButtons{.create = createRow, .update = updateRow, .hide = GlItemHideChildren};
const ControlKind controlRadioBox{
    .create = createRadioBox, .update = updateRadioBox, .hide = hideAll, .read = readChoice, .show = showChoice};
const ControlKind controlRadioButton{.create = createRadioButton, .update = updateRadioButton, .hide = hideAll};

void onClick(GlItem& item, std::function<void()> action) {
  auto* button = widgetAs<QPushButton>(item);
  if (!button) return;
  button->disconnect(button);
  QObject::connect(button, &QPushButton::clicked, button, std::move(action));
}

void selectRadio(GlItem& button) {
  GlItem& box = *button.parent;
  box.as<ChoicePart>().chosen = &button;
  showChoice(box);
  if (GlItem* dialog = GlItemDialog(&button); dialog && !button.init) showDialog(*dialog);
}
