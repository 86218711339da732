/*
 * Keeps the menu bar in step with the tree of items. showMenus makes one action for an item and on
 * later calls only renews its text, visibility and enabled state, while the entries of a menu are
 * rebuilt by fill each time it opens. A chosen entry goes through a queued call to choose, which
 * activates the item or presses it as a button. The connections hold references to items, so the
 * items must outlive the actions made for them.
 */
#include "windows/menus.h"

#include "environment/callbacks.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/work.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QMenuBar>
#include <map>

namespace {

// An entry can be chosen when its conditions hold and its dialog can be shown.
bool canChoose(const GlItem& item) {
  // A dialog counts only when it is the first child. An entry without children needs nothing but
  // its own conditions.
  const GlItem* child = item.firstChild();
  return GlItemIsSensitive(&item) && (!child || child->type != GlItemType::DialogBox || canShowDialog(*child));
}

void choose(GlItem& item) {
  // The toggle is flipped before its action runs, so the action finds the new state: off becomes
  // on, then GlItemActivate is called.
  if (item.type == GlItemType::ToggleButton) {
    item.as<TogglePart>().on = !item.as<TogglePart>().on;
    const Work work;
    GlItemActivate(GlCaller::window, item);
    return;
  }
  pressButton(item);
}

// Once the menu has closed: a command may take long, and may change the menus.
void chooseOnClick(QAction& entry, GlItem& item) {
  // The parent receives the queued call, not the entry itself: menu.clear() may delete the entry
  // before the call is delivered.
  QObject::connect(
      &entry, &QAction::triggered, entry.parent(), [&item] { choose(item); }, Qt::QueuedConnection);
}

// "&File": the key that chooses the entry, another one for each entry of a menu. In the menu bar it goes with Alt.
QString withKey(QString label, QString& taken) {
  // An ampersand of the label is doubled so that Qt shows it. With "File" and then "Find", the
  // first becomes "&File"; F is then taken, so the second becomes "F&ind". A label whose letters
  // are all taken stays without a key.
  label.replace('&', "&&");
  for (qsizetype i = 0; i < label.size(); i++) {
    if (!label[i].isLetter() || taken.contains(label[i], Qt::CaseInsensitive)) continue;
    taken += label[i];
    return label.insert(i, '&');
  }
  return label;
}

void fill(QMenu& menu, GlItem& pullDown);

void addEntry(QMenu& menu, GlItem& item, QString& keys) {
  if (!GlItemIsShown(&item)) return;
  switch (item.type) {
  case GlItemType::Separator: menu.addSeparator(); return;
  case GlItemType::PullDown: {
    QMenu* inner = menu.addMenu(withKey(shown(item.labelText()), keys));
    inner->setEnabled(GlItemIsSensitive(&item));
    // An inner menu is filled when it opens, not together with the outer one, so its item is
    // activated only if the user gets there.
    QObject::connect(inner, &QMenu::aboutToShow, inner, [inner, &item] { fill(*inner, item); });
    return;
  }
  case GlItemType::PushButton:
  case GlItemType::MenuButton:
  case GlItemType::ToggleButton: break;
  default: return;
  }
  const std::string label = GlItemMenuLabel(item);
  QAction* action = menu.addAction(withKey(shown(label.empty() ? "?Label?" : label), keys));
  action->setEnabled(canChoose(item));
  if (item.type == GlItemType::ToggleButton) {
    action->setCheckable(true);
    action->setChecked(item.as<TogglePart>().on);
  }
  chooseOnClick(*action, item);
}

void fill(QMenu& menu, GlItem& pullDown) {
  menu.clear(); // keeps the menus within
  // Without this, each opening would leave another set of inner menus behind as children of this
  // one.
  for (QMenu* inner : menu.findChildren<QMenu*>(Qt::FindDirectChildrenOnly)) inner->deleteLater();
  const Work work;
  // The children are read after the activation, which may change them. If it does not end with
  // GlCbkDone, the menu stays empty.
  if (GlItemActivate(GlCaller::window, pullDown) != GlCbkDone) return;
  QString keys;
  for (const auto& child : pullDown.children) addEntry(menu, *child, keys);
}

// Alt with a letter chooses a menu or a button. Where none has it, nothing is typed.
class MenuKeys : public QObject {
public:
  using QObject::QObject;
  // Installed on the application, so it sees key presses for every widget. Qt tries shortcuts
  // before it sends a KeyPress, so a letter that names a menu does not get here. Alt+Q with the
  // text "q" is held back; Alt+Left has no text and passes.
  bool eventFilter(QObject*, QEvent* event) override {
    if (event->type() != QEvent::KeyPress) return false;
    const auto& key = static_cast<const QKeyEvent&>(*event);
    const bool isTaken = key.modifiers() & Qt::AltModifier && !key.text().isEmpty() && key.text()[0].isPrint();
    if (isTaken) event->ignore();
    return isTaken;
  }
};

// Goes down through entries whose first child is not a dialog, as those are menus. A dialog is
// hidden only if it is visible and its entry is hidden or grey.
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

void showMenus(QMenuBar& bar, GlItem& menuBar, const std::function<void()>& afterMenu) {
  // Keyed by the item's address. The QPointer becomes null when Qt deletes an action, and the next
  // call then makes a new one.
  static std::map<const GlItem*, QPointer<QAction>> entries;
  if (entries.empty()) qApp->installEventFilter(new MenuKeys(qApp));
  QString keys;
  for (const auto& child : menuBar.children) {
    GlItem& item = *child;
    const bool isMenu = item.type == GlItemType::PullDown;
    const bool isButton = item.type == GlItemType::MenuButton || item.type == GlItemType::PushButton;
    if (item.line || (!isMenu && !isButton)) continue;
    QPointer<QAction>& entry = entries[&item];
    if (!entry) {
      entry = isMenu ? bar.addMenu("")->menuAction() : bar.addAction("");
      if (QMenu* menu = entry->menu()) {
        QObject::connect(menu, &QMenu::aboutToShow, menu, [menu, &item] { fill(*menu, item); });
        QObject::connect(menu, &QMenu::aboutToHide, &bar, afterMenu, Qt::QueuedConnection);
      } else {
        chooseOnClick(*entry, item);
      }
    }
    // A hidden entry takes no letter, so its letters stay free for those that can be seen.
    if (GlItemIsShown(&item)) entry->setText(withKey(shown(isMenu ? item.labelText() : GlItemMenuLabel(item)), keys));
    entry->setVisible(GlItemIsShown(&item));
    entry->setEnabled(isMenu ? GlItemIsSensitive(&item) : canChoose(item));
  }
  closeUnusableDialogs(menuBar);
}
