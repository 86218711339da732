#include "windows/menus.h"

#include "environment/callbacks.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/work.h"

#include <QMenu>
#include <QMenuBar>
#include <map>

namespace {

// An entry can be chosen when its conditions hold and its dialog can be shown.
bool canChoose(const GlItem& item) {
  const GlItem* child = item.firstChild();
  return GlItemIsSensitive(&item) && (!child || child->type != GlItemType::DialogBox || canShowDialog(*child));
}

void choose(GlItem& item) {
  if (item.type == GlItemType::ToggleButton) {
    item.as<TogglePart>().on = !item.as<TogglePart>().on;
    const Work work;
    GlItemActivate(GlCaller::window, item);
    return;
  }
  pressButton(item);
}

void fill(QMenu& menu, GlItem& pullDown);

void addEntry(QMenu& menu, GlItem& item) {
  if (!GlItemIsShown(&item)) return;
  switch (item.type) {
  case GlItemType::Separator: menu.addSeparator(); return;
  case GlItemType::PullDown: {
    QMenu* inner = menu.addMenu(shown(item.labelText()));
    inner->setEnabled(GlItemIsSensitive(&item));
    QObject::connect(inner, &QMenu::aboutToShow, inner, [inner, &item] { fill(*inner, item); });
    return;
  }
  case GlItemType::PushButton:
  case GlItemType::MenuButton:
  case GlItemType::ToggleButton: break;
  default: return;
  }
  const std::string label = GlItemMenuLabel(item);
  QAction* action = menu.addAction(shown(label.empty() ? "?Label?" : label).replace('&', "&&"));
  action->setEnabled(canChoose(item));
  if (item.type == GlItemType::ToggleButton) {
    action->setCheckable(true);
    action->setChecked(item.as<TogglePart>().on);
  }
  // Once the menu has closed: a command may take long, and may change the menus.
  QObject::connect(
      action, &QAction::triggered, &menu, [&item] { choose(item); }, Qt::QueuedConnection);
}

void fill(QMenu& menu, GlItem& pullDown) {
  menu.clear();
  const Work work;
  if (GlItemActivate(GlCaller::window, pullDown) != GlCbkDone) return;
  for (const auto& child : pullDown.children) addEntry(menu, *child);
}

// "&File": the key that opens the menu together with Alt, another one for each menu.
QString withKey(const QString& label, QString& taken) {
  for (qsizetype i = 0; i < label.size(); i++) {
    if (!label[i].isLetter() || taken.contains(label[i], Qt::CaseInsensitive)) continue;
    taken += label[i];
    return QString(label).insert(i, '&');
  }
  return label;
}

void closeUnusableDialogs(const GlItem& menu) {
  for (const auto& entry : menu.children) {
    GlItem* child = entry->firstChild();
    if (!child) continue;
    if (child->type != GlItemType::DialogBox)
      closeUnusableDialogs(*entry);
    else if (widgetOf(*child) && widgetOf(*child)->isVisible() &&
             !(GlItemIsShown(entry.get()) && GlItemIsSensitive(entry.get())))
      hideDialog(*child);
  }
}

} // namespace

void showMenus(QMenuBar& bar, GlItem& menuBar) {
  static std::map<const GlItem*, QPointer<QMenu>> menus;
  QString keys;
  for (const auto& child : menuBar.children) {
    if (child->type != GlItemType::PullDown) continue;
    GlItem& item = *child;
    QPointer<QMenu>& menu = menus[&item];
    if (!menu) {
      menu = bar.addMenu(withKey(shown(item.labelText()), keys));
      QObject::connect(menu, &QMenu::aboutToShow, menu, [menu = menu.data(), &item] { fill(*menu, item); });
    }
    menu->menuAction()->setVisible(GlItemIsShown(&item));
    menu->setEnabled(GlItemIsSensitive(&item));
  }
  closeUnusableDialogs(menuBar);
}
