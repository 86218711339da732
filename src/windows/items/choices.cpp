// choices.cpp
//
// Items that choose: a box to tick (ToggleButton), buttons of which one is pressed (RadioBox), a list that drops down
// (OptionMenu). What an alternative holds is shown while it is chosen.

#include "windows/items/choices.h"

#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"

#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QRadioButton>
#include <QStyle>
#include <QWheelEvent>
#include <algorithm>

namespace {

constexpr char borrowsLabel[] = "borrowsLabel";

// Without a choice that can be seen, the default one is taken, else the first. A radio box whose value comes from the
// program may have none.
void ensureChoice(GlItem& box) {
  GlItem*& chosen = box.as<ChoicePart>().chosen;
  if (GlItemIsVisible(chosen) || (!chosen && box.appDef && box.type == GlItemType::RadioBox)) return;
  GlItem* byDefault = box.defaults.empty() ? nullptr : GlItemFindByLabel(box, box.defaults.front(), true);
  chosen = GlItemIsVisible(byDefault) ? byDefault : GlItemFirstVisible(&box);
}

// The user has chosen: what the alternative calls, and where it leads.
void chooseByUser(GlItem& button) {
  if (GlItemChosen(*button.parent) != &button) GlItemMarkEntered(*button.parent);
  selectChoice(button);
  if (!activate(button)) return;
  followButton(button);
  GlDialogSetFocus(*button.parent);
  chooseBranch(button);
}

// A style may draw the box beside the text, and the gap between them, wider than the cells for them.
void placeChoice(QAbstractButton& button, GlPosition at, std::string_view text) {
  placeText(button, at, text, 3 * units().column);
  button.resize(std::max(button.width(), button.sizeHint().width()), button.height());
}

// --- ToggleButton

void createToggle(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  auto* box = new QCheckBox(shown(item.labelText()), dialogWidget(item));
  placeChoice(*box, positionOf(item), item.labelText());
  box->hide();
  box->setChecked(item.as<TogglePart>().on);
  setWidget(item, box);
  addHelp(item, *box);
  QObject::connect(box, &QCheckBox::clicked, box, [&item](bool on) {
    item.as<TogglePart>().on = on;
    GlItemMarkEntered(item);
    if (activate(item)) chooseBranch(item);
  });
}

void readToggle(GlItem& item) { item.as<TogglePart>().on = widgetAs<QCheckBox>(item)->isChecked(); }
void showToggle(GlItem& item) { widgetAs<QCheckBox>(item)->setChecked(item.as<TogglePart>().on); }

// --- RadioBox and its buttons

// The buttons of one box: arrow keys go from one to the next, and choose it. Two boxes may stand in one dialog.
QButtonGroup* buttonsOf(const GlItem& box) { return widgetOf(box)->findChild<QButtonGroup*>(); }

void showPressed(GlItem& item) {
  if (!widgetOf(item)) return;
  const GlItem* chosen = GlItemChosen(item);
  buttonsOf(item)->setExclusive(false); // there may be no choice
  for (const auto& child : item.children)
    if (auto* button = widgetAs<QRadioButton>(*child)) button->setChecked(child.get() == chosen);
  buttonsOf(item)->setExclusive(true);
}

void createRadioBox(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  createLabel(item);
  ChoicePart& part = item.as<ChoicePart>();
  const GlPosition label = positionOf(item);
  if (!part.posInp) part.posInp = GlPosition{label.x + 2, label.y + 1};
  setWidget(item, labelWidgetOf(item) ? labelWidgetOf(item) : new QWidget(dialogWidget(item)));
  new QButtonGroup(widgetOf(item));
  GlItemCreateChildren(item);
  for (const auto& button : item.children) GlItemCreateChildren(*button);
  ensureChoice(item);
}

void updateRadioBox(GlItem& item) {
  ensureChoice(item);
  updateWithChildren(item);
  showPressed(item);
}

void createRadioButton(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  const GlItem& box = *item.parent;
  GlPosition at = box.as<ChoicePart>().posInp.value_or(GlPosition{1, 1});
  const auto before = std::ranges::find_if(box.children, [&](const auto& each) { return each.get() == &item; });
  at.y += -0.05f + 0.95f * static_cast<float>(before - box.children.begin());
  // A choice without a word of its own borrows that of what it holds, which then always stays beside it.
  const GlItem* held = item.firstChild();
  const bool borrows = GlItemIsTransparent(item) && held && !held->posLab;
  const std::string& text = borrows ? held->labelText() : item.labelText();
  auto* button = new QRadioButton(shown(text), dialogWidget(item));
  button->setProperty(borrowsLabel, borrows);
  buttonsOf(box)->addButton(button);
  placeChoice(*button, at, text);
  button->hide();
  setWidget(item, button);
  addHelp(item, *button);
  QObject::connect(button, &QRadioButton::clicked, button, [&item] { chooseByUser(item); });
}

// --- OptionMenu and its buttons

// Turning the wheel over a dialog moves the dialog; it must not change a value on the way.
class Menu : public QComboBox {
public:
  using QComboBox::QComboBox;

protected:
  void wheelEvent(QWheelEvent* event) override { event->ignore(); }
};

// The entries are the alternatives that can be seen now; each knows its place among the children.
void showEntries(GlItem& item) {
  ensureChoice(item);
  auto* menu = widgetAs<QComboBox>(item);
  menu->clear();
  for (size_t i = 0; i < item.children.size(); i++) {
    const GlItem& button = *item.children[i];
    if (!GlItemIsVisible(&button)) continue;
    menu->addItem(shown(GlItemMenuLabel(button)), static_cast<int>(i));
    if (&button == GlItemChosen(item)) menu->setCurrentIndex(menu->count() - 1);
  }
  if (!GlItemChosen(item)) menu->setCurrentIndex(-1);
}

GlItem* entryShown(GlItem& item) {
  const QVariant place = widgetAs<QComboBox>(item)->currentData();
  return place.isValid() ? item.children[static_cast<size_t>(place.toInt())].get() : nullptr;
}

void createMenu(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  createLabel(item);
  ChoicePart& part = item.as<ChoicePart>();
  const GlPosition label = positionOf(item);
  if (!part.posInp) part.posInp = GlPosition{label.x + static_cast<float>(item.labelText().size()) + 1, label.y};
  auto* menu = new Menu(dialogWidget(item));
  int width = 0;
  for (const auto& button : item.children)
    width = std::max(width, menu->fontMetrics().horizontalAdvance(shown(GlItemMenuLabel(*button))));
  const QPoint at = pixelOf(*part.posInp);
  const int frame = menu->style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 4 * units().column;
  menu->setGeometry(at.x(), at.y(), width + frame, menu->sizeHint().height());
  menu->hide();
  setWidget(item, menu);
  addHelp(item, *menu);
  // Screen readers get the menu's value as its name, and ask which label belongs to it.
  if (auto* text = qobject_cast<QLabel*>(labelWidgetOf(item))) text->setBuddy(menu);
  GlItemCreateChildren(item);
  showEntries(item);
  QObject::connect(menu, &QComboBox::activated, menu, [&item] {
    if (GlItem* button = entryShown(item)) chooseByUser(*button);
  });
}

void updateMenu(GlItem& item) {
  showEntries(item);
  updateWithChildren(item);
}

void readMenu(GlItem& item) {
  if (GlItem* button = entryShown(item)) item.as<ChoicePart>().chosen = button;
}

// What an alternative holds is shown while it is chosen.
void updateAlternative(GlItem& item) {
  const bool stays = widgetOf(item) && widgetOf(item)->property(borrowsLabel).toBool();
  if (showByConditions(item) && (stays || GlItemChosen(*item.parent) == &item))
    GlItemShowChildren(item);
  else
    GlItemHideChildren(item);
}

} // namespace

const ControlKind controlToggleButton{
    .create = createToggle, .update = updateWidgets, .hide = hideWidgets, .read = readToggle, .show = showToggle};
const ControlKind controlRadioBox{
    .create = createRadioBox, .update = updateRadioBox, .hide = hideWithChildren, .show = showPressed};
const ControlKind controlRadioButton{
    .create = createRadioButton, .update = updateAlternative, .hide = hideWithChildren};
const ControlKind controlOptionMenu{
    .create = createMenu, .update = updateMenu, .hide = hideWithChildren, .read = readMenu, .show = showEntries};
const ControlKind controlOptionButton{
    .create = GlItemCreateChildren, .update = updateAlternative, .hide = GlItemHideChildren};

void selectChoice(GlItem& button) {
  GlItem& box = *button.parent;
  box.as<ChoicePart>().chosen = &button;
  controlKind(box.type).show(box);
  if (!button.init) showDialog(button);
}
