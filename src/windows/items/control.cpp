#include "windows/items/control.h"

#include "environment/base/output.h"
#include "environment/callbacks.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"

#include <QLabel>
#include <QShortcut>
#include <algorithm>
#include <deque>

namespace {

// They live as long as the items, which are never removed.
GlWindow* windowFor(QWidget* widget) {
  static std::deque<GlWindow> windows;
  return &windows.emplace_back(GlWindow{widget});
}

QWidget* widgetBehind(const GlWindow* window) { return window ? window->widget.data() : nullptr; }

} // namespace

const ControlKind& controlKind(GlItemType type) {
  static constexpr ControlKind none;
  switch (type) {
  case GlItemType::DialogBox: return controlDialogBox;
  case GlItemType::Label: return controlLabel;
  case GlItemType::PushButton: return controlPushButton;
  case GlItemType::FinalButtons: return controlFinalButtons;
  case GlItemType::RadioBox: return controlRadioBox;
  case GlItemType::RadioButton: return controlRadioButton;
  case GlItemType::InputField: return controlInputField;
  default: return none;
  }
}

bool canShowDialog(const GlItem& dialog) {
  return controlKind(dialog.type).create &&
         std::ranges::all_of(dialog.children, [](const auto& child) { return canShowDialog(*child); });
}

QWidget* widgetOf(const GlItem& item) { return widgetBehind(item.control); }
QWidget* labelWidgetOf(const GlItem& item) { return widgetBehind(item.labelControl); }
void setWidget(GlItem& item, QWidget* widget) { item.control = windowFor(widget); }
void setLabelWidget(GlItem& item, QWidget* widget) { item.labelControl = windowFor(widget); }

QWidget* dialogWidget(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  return dialog ? widgetOf(*dialog) : nullptr;
}

QPoint pixelOf(GlPosition position) {
  return {std::max(static_cast<int>(position.x * static_cast<float>(units().column)), 1),
          std::max(static_cast<int>(position.y * static_cast<float>(units().row)), 1)};
}

void createLabel(GlItem& item) {
  if (labelWidgetOf(item) || !GlItemAutoPos(item)) return;
  auto* label = new QLabel(shown(item.labelText()), dialogWidget(item));
  label->setTextFormat(Qt::PlainText);
  const QPoint at = pixelOf(*item.posLab);
  label->setGeometry(at.x(), at.y(), label->sizeHint().width(), units().row);
  label->hide();
  setLabelWidget(item, label);
}

bool showByConditions(GlItem& item) {
  const bool isShown = GlItemIsShown(&item), enabled = GlItemIsSensitive(&item);
  for (QWidget* widget : {labelWidgetOf(item), widgetOf(item)}) {
    if (!widget || widget->isWindow()) continue;
    widget->setEnabled(enabled);
    widget->setVisible(isShown);
  }
  return isShown;
}

void hideWidgets(GlItem& item) {
  for (QWidget* widget : {labelWidgetOf(item), widgetOf(item)})
    if (widget && !widget->isWindow()) widget->hide();
}

void addHelp(GlItem& item, QWidget& widget) {
  if (!item.tip.empty()) widget.setToolTip(shown(item.tip));
  auto* key = new QShortcut(QKeySequence(Qt::Key_F1), &widget, nullptr, nullptr, Qt::WidgetWithChildrenShortcut);
  QObject::connect(key, &QShortcut::activated, &widget, [&item] { showItemHelp(item); });
}

void chooseBranch(GlItem& item) {
  if (GlItem* button = GlItemRadioAncestor(&item); button && GlItemChosen(*button->parent) != button)
    selectRadio(*button);
}

QString shown(std::string_view text) { return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())); }
std::string typed(const QString& text) { return text.toStdString(); }
