/*
 * Starts the program with its real window in a forked child and plays the user there. The child
 * sets up Qt without a display, starts the program and, once the event loop runs, hands a
 * WindowUser to the test's actions. To find a widget by its label, that user goes from the dialog
 * in front through the tree of items to their widgets, and works them by clicks and key events.
 * What it notes, and what it fails to find, is appended to a file in the current folder, which the
 * parent reads when the child has ended. So each run needs a fresh folder, and checks belong
 * behind the run, not into the actions.
 */
#include "windows/windowrun.h"

#include "application/registration.h"
#include "base/callbyname.h"
#include "base/options.h"
#include "base/text.h"
#include "environment/items/fields.h"
#include "environment/startup.h"
#include "graphics/drivers/drivers.h"
#include "graphics/kernel/driver.h"
#include "platform/process.h"
#include "support/utilities/run.h"
#include "tools/tempdir.h"
#include "windows/graphics/printer.h"
#include "windows/graphics/screen.h"
#include "windows/items/control.h"
#include "windows/mainwindow.h"
#include "windows/printwindow.h"
#include "windows/textpane.h"

#include <QAbstractButton>
#include <QAccessible>
#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QMenu>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QStyle>
#include <QTimer>
#include <algorithm>
#include <csignal>
#include <fstream>
#include <sys/wait.h>
#include <unistd.h>

// Qt's font and desktop libraries keep some memory to the end.
extern "C" const char* __lsan_default_suppressions();
// LeakSanitizer looks this function up by its name, hence the C linkage. Each line drops the leaks
// whose call stack goes through a library of that name.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus\nleak:libQt6\n"; }

namespace {

// A relative name: after the fork both processes are in the same folder, and so mean the same
// file.
constexpr char notesFile[] = "notes-of-the-user";

// Labels are compared without the mark of the shortcut key and without dots: "&Read..." becomes
// "Read".
QString plain(QString label) { return label.remove('&').remove("...").trimmed(); }

// Menus fill when they open.
const QList<QAction*> opened(const QAction& menu) {
  // The signal is sent by hand, so the menu is filled without popping up. The action must have a
  // menu; the callers check that.
  emit menu.menu()->aboutToShow();
  return menu.menu()->actions();
}

// Goes down one menu for each part of the way: "Print" with "Matrix/Added Mass" looks for Print,
// then Matrix, then Added Mass. Each menu is opened before its entries are searched. An empty
// entry gives the menu itself, and a part that is not found gives null.
QAction* entryOf(MainWindow& window, std::string_view menu, std::string_view entry) {
  QList<QAction*> actions = window.menuBar()->actions();
  QAction* found = nullptr;
  for (const std::string& name :
       splitText(std::string(menu) + (entry.empty() ? "" : "/") + std::string(entry), '/')) {
    const auto at =
        std::ranges::find_if(actions, [&](QAction* each) { return plain(each->text()).toStdString() == name; });
    if (at == actions.end()) return nullptr;
    found = *at;
    // An action without a menu leaves nothing to search, so a way that goes on behind it ends in
    // null.
    actions = found->menu() ? opened(*found) : QList<QAction*>();
  }
  return found;
}

void addEntries(const QList<QAction*>& actions, const std::string& before, std::vector<std::string>& all) {
  for (const QAction* action : actions) {
    // A grey or hidden menu is left out with all that is below it.
    if (!action->isEnabled() || !action->isVisible() || action->isSeparator()) continue;
    const std::string name = before + plain(action->text()).toStdString();
    if (action->menu())
      addEntries(opened(*action), name + "/", all);
    else
      all.push_back(name);
  }
}

QElapsedTimer started() {
  QElapsedTimer timer;
  timer.start();
  return timer;
}

// The windows that can be seen, the one in front first. A box or modal dialog leaves only itself.
QWidgetList windows() {
  if (QWidget* modal = QApplication::activeModalWidget()) return {modal};
  QWidgetList all = QApplication::topLevelWidgets();
  erase_if(all, [](const QWidget* each) { return !each->isVisible(); });
  std::stable_partition(all.begin(), all.end(), [](const QWidget* each) { return each->isActiveWindow(); });
  return all;
}

// Only a dialog item whose widget is this very window counts. Dialogs can lie at any depth of the
// tree, so all of it is searched; the main window finds nothing.
const GlItem* itemOf(const QWidget* window, const GlItem& within) {
  if (within.type == GlItemType::DialogBox && widgetOf(within) == window) return &within;
  for (const auto& child : within.children)
    if (const GlItem* found = itemOf(window, *child)) return found;
  return nullptr;
}

// Windows that are no dialog of the tree are passed over, so a dialog behind the active main
// window is still found. While a modal box without an item is up, windows() has only that box, and
// the answer is null.
const GlItem* dialogInFront() {
  for (const QWidget* window : windows())
    if (const GlItem* item = itemOf(window, *GlTheTree().root)) return item;
  return nullptr;
}

// Puts the item and all below it into one list, parents first. The fields of matrix columns,
// prompts and filters are held beside the children and have to be added by hand. It stops at
// dialogs further down, as they are windows of their own. The tree keeps owning the items.
void addItems(const GlItem& item, std::vector<const GlItem*>& all) {
  all.push_back(&item);
  if (const auto* matrix = std::get_if<MatrixPart>(&item.part))
    for (size_t i = 0; i < matrix->columnCount; i++) all.push_back(matrix->columns[i].field.get());
  if (const auto* prompts = std::get_if<PFListBoxPart>(&item.part)) all.push_back(prompts->field.get());
  if (const ListRecord* list = GlListRecord(item); list && list->filter) all.push_back(list->filter.get());
  for (const auto& child : item.children)
    if (child->type != GlItemType::DialogBox) addItems(*child, all);
}

// Collects the ways through nested choice boxes. If a box offers A and B, and A has a box with X
// and Y below it, the ways are A X, A Y and B. Boxes that stand side by side are not combined:
// each adds ways of its own.
void addChoices(const GlItem& item, const WindowUser::Choices& before, std::vector<WindowUser::Choices>& all) {
  for (const auto& child : item.children) {
    if (child->type == GlItemType::DialogBox) continue;
    if (!GlItemIsChoiceBox(*child)) {
      addChoices(*child, before, all);
      continue;
    }
    for (const auto& each : child->children) {
      if (!GlItemIsVisible(each.get())) continue;
      WindowUser::Choices choices = before;
      choices.push_back(each.get());
      const size_t count = all.size();
      addChoices(*each, choices, all);
      // When nothing was added below, this choice is the end of a way. Otherwise the longer ways
      // already contain it.
      if (all.size() == count) all.push_back(choices);
    }
  }
}

// A field for a name that nothing has yet.
bool wantsNewName(const GlItem& item) {
  const auto* field = std::get_if<FieldPart>(&item.part);
  // A name field with neither of these is left alone by giveNewNames().
  return field && field->type == GlFieldType::Name && (!field->notFromList.empty() || !item.cbkAcc.empty());
}

// The widget that can be seen of the item with this label.
template <class Widget>
Widget* widgetNamed(std::string_view label) {
  // The first match in the order of the tree wins. Hidden widgets are skipped, as a label may come
  // again under a choice that is not taken now. The dialog is itself the first item of the list,
  // and with QWidget as the type it would match its own title, so dialogs are excluded.
  std::vector<const GlItem*> items;
  if (const GlItem* dialog = dialogInFront()) addItems(*dialog, items);
  for (const GlItem* item : items)
    if (auto* widget = qobject_cast<Widget*>(widgetOf(*item));
        widget && widget->isVisible() && !qobject_cast<QDialog*>(widget) && item->labelText() == label)
      return widget;
  return nullptr;
}

std::string textOfPane(const QWidget& window) {
  // The cast is not checked: the first text widget of the window has to be a TextPane.
  return static_cast<TextPane*>(window.findChild<QPlainTextEdit*>())->text().toStdString();
}

// The events go straight to the widget and are handled before this returns, so no event loop is
// needed in between.
void pressKey(QWidget& widget, int key, QChar letter = {}) {
  const QString text = letter.isNull() ? QString() : QString(letter);
  for (QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
    QKeyEvent event(type, key, Qt::NoModifier, text);
    QApplication::sendEvent(&widget, &event);
  }
}

void pressKeys(QWidget& widget, std::string_view text) {
  // Letters go with key 0: the text of the event is what an editor inserts. Only the line end
  // needs its true key.
  for (QChar c : QString::fromStdString(std::string(text))) pressKey(widget, c == '\n' ? Qt::Key_Return : 0, c);
}

// What a screen reader calls it. Menus have their value as a name, and beside it their label.
bool isNamed(QWidget& widget) {
  const QAccessibleInterface* heard = QAccessible::queryAccessibleInterface(&widget);
  return qobject_cast<QComboBox*>(&widget) ? !heard->relations(QAccessible::Label).isEmpty()
                                           : !heard->text(QAccessible::Name).isEmpty();
}

// Where a widget holds what the user reads. Labels and buttons are cells around one line of text: that of a push button
// is in the middle; with the others, whatever stands beside it counts, too.
QRect whatIsRead(const QWidget& widget) {
  const auto* button = qobject_cast<const QPushButton*>(&widget);
  if (!qobject_cast<const QLabel*>(&widget) && !qobject_cast<const QAbstractButton*>(&widget))
    return widget.geometry();
  const QFontMetrics font = widget.fontMetrics();
  // With the mnemonic flag the "&" of a button is not measured as a letter.
  const int width =
      button ? font.size(Qt::TextShowMnemonic, button->text().trimmed()).width() : widget.sizeHint().width();
  // In a cell of 100 by 30, a text of 40 by 14 starts 8 below the top: at 30 from the left in a
  // push button, at 0 in a label. A text wider than its cell gives a rectangle that sticks out,
  // which misplaced() looks for.
  return QStyle::alignedRect(Qt::LeftToRight, Qt::AlignVCenter | (button ? Qt::AlignHCenter : Qt::AlignLeft),
                             {width, font.height()}, widget.geometry());
}

// What the user sees of an item, and what the item holds.
std::pair<std::string, std::string> valueOf(const GlItem& item, const QWidget& widget) {
  const auto joined = [](const StrList& texts) {
    std::string all;
    // Each text ends with ";", so a list with one empty line (";") differs from an empty list
    // ("").
    for (const std::string& text : texts) all += text + ";";
    return all;
  };
  if (auto* field = qobject_cast<const QLineEdit*>(&widget))
    return {field->text().toStdString(), std::string(trim(item.as<FieldPart>().value.value_or("")))};
  if (auto* menu = qobject_cast<const QComboBox*>(&widget))
    return {menu->currentText().toStdString(), GlItemChosen(item) ? GlItemMenuLabel(*GlItemChosen(item)) : ""};
  if (item.type == GlItemType::ToggleButton) {
    const bool on = static_cast<const QAbstractButton&>(widget).isChecked();
    return {on ? "On" : "Off", item.as<TogglePart>().on ? "On" : "Off"};
  }
  if (item.type == GlItemType::RadioBox) {
    StrList pressed;
    // All pressed buttons are gathered, not just the first: with two pressed at once, "A;B;"
    // differs from the one choice that the item holds.
    for (const auto& child : item.children)
      if (auto* button = qobject_cast<const QAbstractButton*>(widgetOf(*child)); button && button->isChecked())
        pressed.push_back(child->labelText());
    return {joined(pressed), GlItemChosen(item) ? GlItemChosen(item)->labelText() + ";" : ""};
  }
  const auto* list = qobject_cast<const QListView*>(&widget);
  if (!list) return {};
  StrList lines, selected;
  for (int row = 0; row < list->model()->rowCount(); row++) {
    const QModelIndex index = list->model()->index(row, 0);
    lines.push_back(index.data().toString().toStdString());
    if (list->selectionModel()->isSelected(index)) selected.push_back(lines.back());
  }
  if (const auto* one = std::get_if<ListBoxPart>(&item.part))
    return {joined(selected), one->value ? *one->value + ";" : ""};
  if (const auto* many = std::get_if<MListBoxPart>(&item.part)) return {joined(selected), joined(many->selected)};
  if (const auto* matrix = std::get_if<MatrixPart>(&item.part))
    return {joined(lines), matrix->rows == lines.size() ? joined(lines) : std::to_string(matrix->rows) + " rows"};
  // Other lists are not compared with their item; they give the same text twice.
  return {joined(lines), joined(lines)};
}

// Asks again every 10 ms until a modal widget is there. A box runs an event loop of its own while
// it waits, so the timer fires there, too. The timer gets a copy of the action, as the reference
// is no longer valid by then.
void waitForAnswer(const std::function<void(QWidget&)>& action) {
  if (QWidget* box = QApplication::activeModalWidget())
    action(*box);
  else
    QTimer::singleShot(10, [action] { waitForAnswer(action); });
}

// The whole life of the child. It must never return, or the child would go on with the tests of
// its parent.
[[noreturn]] void runProgram(const std::vector<std::string>& options, const std::function<void(WindowUser&)>& actions,
                             const std::function<void(WindowUser&)>& atStart) {
  // Qt picks its platform when the QApplication is made, so this has to come before.
  setenv("QT_QPA_PLATFORM", "offscreen", 1);
  alarm(120);
  // Qt keeps referring to these for as long as the application lives, so they are static. The
  // options of the test are not among them; they go to the program further down.
  static int count = 1;
  static char name[] = "quarnelo";
  static char* words[] = {name, nullptr};
  new QApplication(count, words);
  static WindowFrontEnd& front = *new WindowFrontEnd; // lives until the process ends, as in the program
  static WindowUser user(front);

  connectStop();
  offerWindow([]() -> FrontEnd* { return &front; });
  RSREGI();
  installFileDrivers();
  installDriver(72, [] { return std::make_unique<ScreenDriver>(); });
  installDriver(6, [] { return std::make_unique<PrinterDriver>(); });
  // The name of the program stands first, as in argv.
  std::vector<std::string> line{"quarnelo"};
  line.insert(line.end(), options.begin(), options.end());
  GlStartRecord start;
  start.title = GETVRS("VERSION_0", 'P');
  ArgFromStart(line, start.title);
  start.commandLine = ArgCommandLine();
  GlInit(start);
  // The event loop does not run yet, but whenAsked() can already be set here for a box that comes
  // during the start.
  if (atStart) atStart(user);
  // Runs in the first round of the event loop: after the start, when nothing asks for files.
  static std::function<void()> begin;
  // It is static so that it can hand itself to the timer again. The actions are copied into it.
  begin = [actions] {
    if (QApplication::activeModalWidget())
      QTimer::singleShot(10, begin);
    else
      actions(user);
  };
  // This has to be set before GlStart(), which does not come back.
  QTimer::singleShot(0, begin);
  GlStart();
}

} // namespace

void WindowUser::type(std::string_view line) {
  auto& window = front_.mainWindow();
  window.enter(line);
}

// Looks through the windows from front to back and takes a visible button by its text or, for
// those with a picture only, by its tool tip.
void WindowUser::click(std::string_view label) {
  QAbstractButton* named = nullptr;
  for (QWidget* top : windows()) {
    for (QAbstractButton* button : top->findChildren<QAbstractButton*>()) {
      if (plain(button->text()).toStdString() != label && button->toolTip().toStdString() != label) continue;
      // The first match stays unless it is grey and a later one is not: an "OK" that can be
      // pressed in a window behind wins over a grey one in front.
      if (button->isVisibleTo(top) && (!named || (!named->isEnabled() && button->isEnabled()))) named = button;
    }
  }
  if (named) {
    // A file dialog knows its folder only after a moment.
    for (QElapsedTimer time = started(); !named->isEnabled() && time.elapsed() < 5000;) QApplication::processEvents();
    // If this opens a box that waits for its answer, it returns only when the box is closed. So
    // whenAsked() has to be called before.
    named->click();
    QApplication::processEvents(); // a window that it opened comes to the front
    return;
  }
  // A wrong label does not stop the run: the test finds all visible buttons in its notes.
  std::string found;
  for (QWidget* top : QApplication::topLevelWidgets())
    for (QAbstractButton* button : top->findChildren<QAbstractButton*>())
      if (button->isVisible()) found += " '" + plain(button->text()).toStdString() + "'";
  note("no button " + std::string(label) + " among" + found);
}

void WindowUser::fill(std::string_view label, std::string_view text) {
  QWidget* field = widgetNamed<QLineEdit>(label);
  if (!field) field = widgetNamed<QPlainTextEdit>(label);
  if (!field) return note("no field " + std::string(label) + " in '" + dialog() + "'");
  field->setFocus();
  // Both kinds of field have this slot, so one call by name serves them. The first key then
  // replaces the old text; without any key, Delete has to remove it.
  QMetaObject::invokeMethod(field, "selectAll");
  if (text.empty()) pressKey(*field, Qt::Key_Delete);
  pressKeys(*field, text);
}

void WindowUser::press(std::string_view keys) {
  const GlItem* item = dialogInFront();
  // Asks the dialog for its own focus, which it has even when its window is not the active one.
  // Unlike fill(), this clears nothing first.
  if (QWidget* widget = item ? widgetOf(*item)->focusWidget() : nullptr)
    pressKeys(*widget, keys);
  else
    note("nothing has the keyboard in '" + dialog() + "'");
}

void WindowUser::pick(std::string_view label, std::string_view entry) {
  const QString text = QString::fromStdString(std::string(entry));
  if (auto* menu = widgetNamed<QComboBox>(label)) {
    // Qt sends activated() only when a user chooses, not for setCurrentIndex(), so it is sent by
    // hand. An entry that is not there has the index -1, which leaves the menu without a choice.
    menu->setCurrentIndex(menu->findText(text));
    emit menu->activated(menu->currentIndex());
    QApplication::processEvents();
  } else {
    note("no menu " + std::string(label) + " in '" + dialog() + "'");
  }
}

// Lines have to match in full. One that the list does not have is passed over without a note.
void WindowUser::select(std::string_view label, const std::vector<std::string>& lines) {
  auto* list = widgetNamed<QListView>(label);
  if (!list) return note("no list " + std::string(label) + " in '" + dialog() + "'");
  list->clearSelection();
  for (int row = 0; row < list->model()->rowCount(); row++) {
    const QModelIndex index = list->model()->index(row, 0);
    if (std::ranges::find(lines, index.data().toString().toStdString()) != lines.end())
      list->selectionModel()->select(index, QItemSelectionModel::Select);
  }
  pressKey(*list, Qt::Key_Shift); // the user has finished
}

std::string WindowUser::shown(std::string_view label) {
  const QWidget* widget = widgetNamed<QWidget>(label);
  QStringList lines;
  if (auto* field = qobject_cast<const QLineEdit*>(widget)) return field->text().toStdString();
  if (auto* menu = qobject_cast<const QComboBox*>(widget)) return menu->currentText().toStdString();
  if (auto* list = qobject_cast<const QListView*>(widget))
    for (int row = 0; row < list->model()->rowCount(); row++)
      lines << list->model()->index(row, 0).data().toString() + "\n";
  // An unknown label ends here, too, with an empty text.
  return lines.join("").toStdString();
}

std::string WindowUser::chosen(std::string_view label) {
  QStringList lines;
  if (const auto* list = widgetNamed<QListView>(label))
    for (const QModelIndex& index : list->selectionModel()->selectedIndexes()) lines << index.data().toString();
  return lines.join(" ").toStdString();
}

std::string WindowUser::contents() {
  std::string all;
  std::vector<const GlItem*> items;
  if (const GlItem* dialog = dialogInFront()) addItems(*dialog, items);
  for (const GlItem* item : items) {
    const QWidget* widget = widgetOf(*item);
    // Items without a key are left out, as are those that cannot be seen.
    if (!widget || !widget->isVisible() || item->key().empty()) continue;
    const auto [seen, held] = valueOf(*item, *widget);
    // A field that shows 2 gives "Power=2 " when its item holds 2, and "Power=2!3 " when it holds
    // 3.
    all += item->labelText() + "=" + seen + (seen == held ? " " : "!" + held + " ");
  }
  return all;
}

void WindowUser::leave() {
  if (const GlItem* item = dialogInFront()) widgetOf(*item)->close();
}

void WindowUser::chooseLast() {
  std::vector<const GlItem*> items;
  if (const GlItem* dialog = dialogInFront()) addItems(*dialog, items);
  // Lists of several choices and tables are skipped by their type, empty lists by their count of
  // rows, as there is no last row to choose.
  for (const GlItem* item : items) {
    auto* list = item->type == GlItemType::ListBox ? qobject_cast<QListView*>(widgetOf(*item)) : nullptr;
    if (!list || !list->isVisible() || list->model()->rowCount() == 0) continue;
    list->setCurrentIndex(list->model()->index(list->model()->rowCount() - 1, 0));
    pressKey(*list, Qt::Key_Shift);
  }
}

std::string WindowUser::dialog() {
  const GlItem* item = dialogInFront();
  return item ? widgetOf(*item)->windowTitle().toStdString() : "";
}

std::string WindowUser::note() {
  const GlItem* item = dialogInFront();
  const auto* label = item ? widgetOf(*item)->findChild<QLabel*>("band") : nullptr;
  return label && label->isVisible() ? label->text().toStdString() : "";
}

std::string WindowUser::misplaced() {
  QApplication::processEvents(); // the window may still get its size
  const GlItem* dialog = dialogInFront();
  if (!dialog) return "";
  const QWidget& contents = *contentsOf(*widgetOf(*dialog));
  std::vector<QRect> seen;
  // Contents that are larger than the area around them can only be seen by scrolling.
  std::string found = contents.parentWidget()->rect().contains(contents.geometry()) ? "" : " behind scroll bars";
  for (QObject* child : contents.children()) {
    auto* widget = qobject_cast<QWidget*>(child);
    if (!widget || !widget->isVisible()) continue;
    const QRect read = whatIsRead(*widget);
    // Three things have to hold: the cell lies within the contents, its text within the cell, and
    // the text covers none seen before. Comparing with earlier ones is enough, as each pair is met
    // once; the later of the two is named.
    const bool isGood = contents.rect().contains(widget->geometry()) && widget->geometry().contains(read) &&
                        std::ranges::none_of(seen, [&](const QRect& other) { return other.intersects(read); });
    if (!isGood) found += " '" + widget->property("text").toString().trimmed().toStdString() + "'";
    if (widget->focusPolicy() != Qt::NoFocus && !isNamed(*widget)) found += " without a name";
    seen.push_back(read);
  }
  return found.empty() ? "" : "misplaced:" + found;
}

std::vector<std::string> WindowUser::entries() {
  std::vector<std::string> all;
  addEntries(front_.mainWindow().menuBar()->actions(), "", all);
  return all;
}

std::vector<WindowUser::Choices> WindowUser::choices() {
  std::vector<Choices> all;
  if (const GlItem* dialog = dialogInFront()) addChoices(*dialog, {}, all);
  return all;
}

// Goes from the outermost choice inwards, since an inner one may only be shown once the outer one
// is taken. A choice without a button of its own is an entry in the menu of its parent.
void WindowUser::take(const Choices& choices) {
  for (const GlItem* choice : choices) {
    if (auto* button = qobject_cast<QAbstractButton*>(widgetOf(*choice)))
      button->click();
    else
      pick(choice->parent->labelText(), GlItemMenuLabel(*choice));
  }
}

void WindowUser::giveNewNames() {
  std::vector<const GlItem*> items;
  if (const GlItem* dialog = dialogInFront()) addItems(*dialog, items);
  for (const GlItem* item : items)
    if (wantsNewName(*item)) fill(item->labelText(), "N" + std::to_string(++names_));
}

std::string WindowUser::accept() {
  const GlItem* dialog = dialogInFront();
  if (!dialog) return "no dialog";
  auto& window = static_cast<QDialog&>(*widgetOf(*dialog));
  std::vector<const GlItem*> items;
  addItems(*dialog, items);
  for (const GlItem* item : items) {
    auto* list = qobject_cast<QListView*>(widgetOf(*item));
    if (!list || !list->isVisible()) continue;
    const auto* matrix = std::get_if<MatrixPart>(&item->part);
    if (matrix && matrix->rows == 0) {
      // Each column gets a 1 and Return, which makes up the first row.
      for (size_t i = 0; i < matrix->columnCount; i++) {
        QWidget& field = *widgetOf(*matrix->columns[i].field);
        pressKey(field, 0, '1');
        pressKey(field, Qt::Key_Return);
      }
    } else if (!matrix && list->model()->rowCount() > 0 && !list->selectionModel()->hasSelection()) {
      if (list->selectionMode() == QAbstractItemView::ExtendedSelection)
        list->selectAll();
      else
        list->setCurrentIndex(list->model()->index(0, 0));
      pressKey(*list, Qt::Key_Shift);
    }
  }
  // Each round presses the button and, if a field is said to be empty, types a 5 where the dialog
  // has put the keyboard. With two empty fields reported one after the other, the third round gets
  // through. The limit ends it when a 5 does not help.
  for (int tries = 0; tries < 12; tries++) {
    const auto buttons = window.findChildren<QPushButton*>();
    const auto standard = std::ranges::find_if(buttons, [](const QPushButton* button) {
      const QString text = plain(button->text());
      return button->isVisible() && button->isEnabled() && (text == "OK" || text == "Apply");
    });
    if (standard == buttons.end()) break;
    (*standard)->click();
    if (note().starts_with("No input") && window.focusWidget())
      pressKey(*window.focusWidget(), 0, '5');
    else
      break;
  }
  // This is read before the dialog is closed, as note() sees only an open one. After Apply a
  // dialog may stay open even if it took everything.
  const std::string refusal = note();
  window.reject();
  return refusal;
}

void WindowUser::choose(std::string_view menu, std::string_view entry) {
  QAction* action = entryOf(front_.mainWindow(), menu, entry);
  if (!action)
    note("no entry " + std::string(entry));
  else
    action->trigger();
  // A dialog that was opened gets to the front here, so that the next step finds it.
  QApplication::processEvents();
}

bool WindowUser::isGrey(std::string_view menu, std::string_view entry) {
  const QAction* action = entryOf(front_.mainWindow(), menu, entry);
  // An entry that does not exist counts as not grey, so a misspelt name also gives false.
  return action && !action->isEnabled();
}

// Call this before the step that opens the box. If a modal dialog is already open, the action runs
// at once on that one.
void WindowUser::whenAsked(std::function<void(QWidget&)> action) { waitForAnswer(std::move(action)); }

std::string WindowUser::printed() { return textOfPane(front_.printWindow()); }
std::string WindowUser::output() { return textOfPane(front_.mainWindow()); }

// The file is opened and closed for each note, so what was written before a crash is still there
// for the parent.
void WindowUser::note(std::string_view text) { std::ofstream(notesFile, std::ios::app) << text << '\n'; }

WindowRun runInWindow(const std::vector<std::string>& options, const std::function<void(WindowUser&)>& actions,
                      const std::function<void(WindowUser&)>& atStart) {
  const pid_t child = fork();
  if (child == 0) runProgram(options, actions, atStart);
  int status = 0;
  waitpid(child, &status, 0);
  WindowRun run;
  // An exit with 1 gives 1; an end by the alarm, signal 14 on Linux, gives 142.
  run.code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
  run.notes = readFile(notesFile);
  return run;
}
