/*
 * Takes line-mode commands that are typed, picked from a list or given by buttons, and echoes
 * typed lines in the output pane, beside menus and perhaps a docked graph. Input goes through
 * enter, which splits and echoes it, to submit, which runs one line and then renews prompt, layout
 * and keyboard focus; a chosen command file goes to submit directly. Whether a button is shown is
 * not stored but asked in layOut, so a changed state becomes visible only when that runs.
 * dialogField_ ties focus changes, window activation and clicks together for the clipboard
 * buttons.
 */
#include "windows/mainwindow.h"

#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/linemode/commandfile.h"
#include "environment/linemode/commandstack.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/startdialog.h"
#include "environment/menu/states.h"
#include "environment/outcome.h"
#include "environment/startup.h"
#include "windows/filechoice.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/menus.h"
#include "windows/pictures.h"
#include "windows/textpane.h"
#include "windows/work.h"

#include <QApplication>
#include <QCloseEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenuBar>
#include <QPushButton>
#include <QToolButton>
#include <algorithm>
#include <limits>

namespace {

constexpr int outputLimit = 10000; // characters
constexpr int clickDelay = 200;    // milliseconds: a click that brings the window to the front follows sooner
constexpr char separator[] = "- - - - - -";

bool hasState(std::string_view name) { return StrVecIndexNoCase(GlAppStates(), name) >= 0; }
bool always() { return true; }
bool hasFileButtons() { return !hasState("NoLinemodeToolbar"); }
bool hasOpenFile() { return hasFileButtons() && GlTtyFileIsOpen(); }
bool hasClipboardButtons() { return !hasState("NoClipboardToolbar"); }

// The line-mode buttons, two by two.
struct Key {
  const char* label;
  const char* tip;
  const char* command;
  // With it, a command left unfinished opens the command input, or renews the prompt where that is
  // open already. The two help keys leave both alone.
  bool showsPrompt;
};
constexpr Key keyTable[] = {{"..", "Abort current command", "..", true},
                            {"#", "Insert new command", "#", true},
                            {"//", "Select current default", ":", true},
                            {";", "Select default repeatedly", ";", true},
                            {"?", "Simple help", "?", false},
                            {"??", "Extended help", "??", false},
                            {"@", "Read current command input file", "@", true},
                            {"@1", "Read one line from file", "@ 1", true}};
// The index of "@" in the table. Keys from here on are shown only while a command file is open, so
// a key put in before them must raise this number.
constexpr size_t firstFileKey = 6;

// Null is allowed and gives false, as qobject_cast passes it on.
bool holdsText(const QWidget* widget) {
  return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QPlainTextEdit*>(widget);
}

} // namespace

MainWindow::MainWindow()
    : area_(new QWidget(this)), output_(new TextPane(area_)), prompt_(new QLabel("#", area_)),
      line_(new QLineEdit(area_)), list_(new QListWidget(area_)) {
  setCentralWidget(area_);
  setWindowIcon(pictures::icon(pictures::program));
  // The order of these two calls is the order of the buttons from left to right.
  addRow();
  addToolBars();
  addInput();
  // Remembers the last text field used in another window. Focus that moves on to something else
  // does not clear it; that is left to the timer, the event filter and setInput.
  connect(qApp, &QApplication::focusChanged, this, [this](QWidget*, QWidget* now) {
    if (now && now->window() != this && holdsText(now)) dialogField_ = now;
  });
  // Installed on the application, the filter sees the events of all its widgets, dialogs included.
  qApp->installEventFilter(this);
  cameByItself_.setSingleShot(true);
  cameByItself_.setInterval(clickDelay);
  // No clipboard button was pressed soon after the window came to the front, so the user came for
  // the window itself and the dialog's field is forgotten.
  connect(&cameByItself_, &QTimer::timeout, this, [this] { dialogField_ = nullptr; });

  const QRect desktop = desktopRect();
  const int scale = std::max(units().column, 8);
  // On a desktop 1920 wide with columns of 10 and rows of 33 pixels, left is 204, the width 600 *
  // 10 / 8 = 750 and the height 350 * 33 / 22 = 525. Smaller units count as 8 and 22.
  const int left = desktop.width() >= 1024 ? 204 : desktop.width() >= 800 ? 154 : 104;
  const int width = std::min(600 * scale / 8, desktop.width() - left);
  const int height = (desktop.width() >= 800 ? 350 : 300) * std::max(units().row, 22) / 22;
  setGeometry(desktop.left() + left, desktop.top() + 30, width, height);
}

void MainWindow::addRow() {
  const auto add = [&](pictures::Name picture, const QString& tip, RowButton::Group group, bool (*isShown)(),
                       auto action) {
    auto* button = new QToolButton(area_);
    button->setIcon(pictures::icon(picture));
    button->setIconSize({pictures::size - 4, pictures::size - 4});
    button->setAutoRaise(true);
    button->setToolTip(tip);
    // A button that took the focus would take it from the very field that cut, copy and paste are
    // to work on.
    button->setFocusPolicy(Qt::NoFocus);
    connect(button, &QToolButton::clicked, this, action);
    // isShown is kept as a function and asked at each layout, as with the close button, which
    // depends on a file being open.
    row_.push_back({button, group, isShown});
  };
  const std::string module = GlTheIdentity().module.value_or("");
  if (!StrEqualNoCase(module, "STATUS")) {
    add(pictures::status, module.empty() ? QString("TORVA Status Lists") : "Status List for " + shown(module),
        RowButton::status, always, [] { GlCallRegistered("GlHelpStatusCbk", "+Sta+Run+Acc"); });
  }
  add(pictures::commandInput, "Toggle command input mode", RowButton::files, hasFileButtons,
      [this] { setInput(!input_); });
  add(pictures::readFile, "Read command input file", RowButton::files, hasFileButtons, [this] { readCommandFile(); });
  add(pictures::closeFile, "Close command input file", RowButton::files, hasOpenFile, [this] { enter("@.."); });
  add(pictures::cut, "Cut selected text to clipboard", RowButton::clipboard, hasClipboardButtons,
      [this] { useClipboard("cut"); });
  add(pictures::copy, "Copy selected text to clipboard", RowButton::clipboard, hasClipboardButtons,
      [this] { useClipboard("copy"); });
  add(pictures::paste, "Paste text from clipboard", RowButton::clipboard, hasClipboardButtons,
      [this] { useClipboard("paste"); });
}

// Cut, copy and paste work where the keyboard is, as their usual keys do. A click on their buttons brings this window to
// the front, and the keyboard with it: then it was in a dialog's field. Into a printed table nothing can be pasted.
void MainWindow::useClipboard(const char* what) {
  // A field hidden or disabled since then no longer counts, and the widget with the focus is used.
  const bool wasInDialog = dialogField_ && dialogField_->isVisible() && dialogField_->isEnabled();
  QWidget* field = wasInDialog ? dialogField_.data() : QApplication::focusWidget();
  // A paste meant for a read-only widget goes to the command line instead, provided that is shown.
  if (input_ && field && field->property("readOnly").toBool() && std::string_view(what) == "paste") {
    line_->setFocus();
    field = line_;
  }
  // Called by name, because QLineEdit and QPlainTextEdit both have these slots but share no base
  // class that declares them.
  if (holdsText(field)) QMetaObject::invokeMethod(field, what);
}

// The user goes on in this window, where the command line or the output gets the keyboard.
bool MainWindow::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::KeyPress) {
    const auto* widget = qobject_cast<QWidget*>(watched);
    // A press on a clipboard button stops the timer, so the dialog's field is still known when the
    // click arrives. A press or key elsewhere in this window forgets the field, provided the
    // command input is open or the event is for the output.
    const auto isUsed = [widget](const RowButton& each) {
      return each.group == RowButton::clipboard && each.widget == widget;
    };
    if (std::ranges::any_of(row_, isUsed))
      cameByItself_.stop();
    else if (widget && widget->window() == this && (input_ || output_->isAncestorOf(widget)))
      dialogField_ = nullptr;
  }
  // The filter only watches: the event goes on to its widget.
  return QMainWindow::eventFilter(watched, event);
}

// The buttons of the menu's tool bars come after the window's own.
void MainWindow::addToolBars() {
  for (const auto& bar : GlTheTree().mainWindow->children) {
    if (bar->type != GlItemType::ToolBar) continue;
    for (const auto& child : bar->children) {
      GlItem& item = *child;
      if (item.type != GlItemType::PushButton) continue;
      auto* button = new QToolButton(area_);
      button->setText(shown(GlItemMenuLabel(item)));
      button->setToolTip(shown(item.tip));
      button->setFocusPolicy(Qt::NoFocus);
      connect(button, &QToolButton::clicked, this, [&item] { pressButton(item); });
      // Asking whether the button is shown also brings its enabled state up to date. The item is
      // held by reference and must outlive the button.
      row_.push_back({button, RowButton::application, [&item, button] {
                        button->setEnabled(GlItemIsSensitive(&item));
                        return GlItemIsShown(item.parent) && GlItemIsShown(&item);
                      }});
    }
  }
}

void MainWindow::addInput() {
  prompt_->setFont(fixedFont());
  prompt_->setTextFormat(Qt::PlainText);
  line_->setFont(fixedFont());
  line_->setMaxLength(std::numeric_limits<int>::max()); // whole tables are pasted
  connect(line_, &QLineEdit::returnPressed, this, [this] { enter(typed(line_->text())); });
  list_->setFont(fixedFont());
  connect(list_, &QListWidget::itemClicked, this, [this] { takeChoice(); });
  connect(list_, &QListWidget::itemActivated, this, [this] { takeChoice(); });
  // The buttons hold references into the table, which is static and so lasts as long as they do.
  for (const Key& key : keyTable) {
    auto* button = new QPushButton(key.label, area_);
    button->setToolTip(key.tip);
    button->setFocusPolicy(Qt::NoFocus);
    connect(button, &QPushButton::clicked, this, [this, &key] { enter(key.command, key.showsPrompt); });
    keys_.push_back(button);
  }
}

// ---- commands

// Pasted lines come one after the other, each as if it had been typed.
void MainWindow::enter(std::string_view text, bool showPrompt) {
  // A command that is still at work must not be joined by a second one.
  if (Work::going()) return;
  std::vector<std::string> lines = splitLines(text);
  // Return on an empty line is an entry too: it is submitted as one empty text.
  if (lines.empty()) lines.emplace_back();
  size_t next = 0;
  // Lets a running command look at the lines still to come, until it wants no more. next already
  // counts the current line: while the first of three runs it is 1, so the second and third are
  // offered.
  GlTtyLinesAhead ahead([&](const GlTtyLinesAhead::Visitor& wantsMore) {
    for (size_t i = next; i < lines.size() && wantsMore({.text = lines[i]}); i++) {
    }
  });
  for (const std::string& line : lines) {
    ahead.cameEarlier = next++ > 0;
    echo(line);
    submit(line, showPrompt, &ahead);
    // After the last line there is nothing left to drop, so a stop is reported only when lines
    // remain.
    if (&line == &lines.back() || !(GlTtyStopped() || Work::wasAborted())) continue;
    echo("The lines after this one were not entered.");
    return;
  }
}

void MainWindow::submit(std::string_view text, bool showsPrompt, GlTtyLinesAhead* ahead) {
  if (Work::going()) return;
  const Work work;
  if (!GlScriptLine::any()) GlOutNewCommand(); // Ctrl-C during the start is for the command file of the start
  // Reset before the command runs, so that the test at the end sees only what this command
  // printed.
  printed_ = false;
  const std::string prompt = GlTtyCommand(text, ahead);
  followCommand();
  if (showsPrompt) {
    // setInput shows the prompt itself, so the one returned by the command is needed only where
    // the input is open already.
    if (!input_ && !GlTtyAtRoot())
      setInput(true);
    else if (input_)
      showPrompt(prompt);
  }
  layOut();
  line_->clear();
  // After printed output the keyboard stays where it is.
  if (!printed_) takeKeyboard();
}

// Menus and dialogs leave the keyboard to the command line.
void MainWindow::takeKeyboard(Qt::FocusReason reason) {
  // An open popup, such as a menu, keeps the keyboard.
  if (input_ && !QApplication::activePopupWidget()) line_->setFocus(reason);
}

void MainWindow::setInput(bool on) {
  // A command left halfway could not be continued without the input, so it is aborted before the
  // input closes.
  if (!on && !GlTtyAtRoot()) enter("..");
  input_ = on;
  if (on) {
    dialogField_ = nullptr;
    showPrompt(GlTtyPrompt());
    line_->setFocus();
  }
  layOut();
}

void MainWindow::showPrompt(const std::string& prompt) {
  prompt_->setText(prompt.empty() ? " " : shown(prompt));
  const GlTtyWords choices = GlTtyChoices();
  QStringList words, leave;
  // Words that begin with EXIT, in any case, go to the end of the list, below the separator.
  for (const std::string& word : choices.words)
    (StrEqualNoCase(word.substr(0, 4), "EXIT") ? leave : words) << shown(word);
  if (!leave.isEmpty()) words << separator << leave;
  list_->clear();
  list_->addItems(words);
  for (int i = 0; i < list_->count(); i++) list_->item(i)->setToolTip(list_->item(i)->text()); // the list is narrow
  if (choices.current >= 0) {
    const QString current = shown(choices.words[static_cast<size_t>(choices.current)]);
    // Regrouping moves the words, so the row is found by text: from EXIT, A, B with current 2 the
    // list becomes A, B, separator, EXIT, and B is in row 1.
    list_->setCurrentRow(static_cast<int>(words.indexOf(current)));
  }
}

void MainWindow::takeChoice() {
  const QListWidgetItem* item = list_->currentItem();
  if (!item) return;
  // The separator is an ordinary row of the list and can be clicked, but it is no command.
  if (item->text() == separator) {
    list_->clearSelection();
    line_->setFocus();
    return;
  }
  enter(typed(item->text()));
}

void MainWindow::readCommandFile() {
  // The first search starts beside the journal, if there is a header; later ones start in the
  // folder of the last file chosen.
  if (folder_.empty() && GlTheTree().header) folder_ = PathDirPart(GlJnlDbsFilename());
  const std::string path = askForFile({.title = "Command Input File",
                                       .start = folder_,
                                       .types = {"*.jnl", "Journal file (*.JNL)", "*", "All files (*.*)"},
                                       .mustExist = true,
                                       .owner = this});
  if (path.empty()) return;
  folder_ = PathDirPart(path);
  submit("@" + StrQuote(path), true); // one quoted text, whatever the name holds
}

// ---- what is shown

void MainWindow::echo(std::string_view text) {
  std::string line(text);
  // A missing line end is added and an existing one kept, so an empty text gives one blank line.
  if (!line.ends_with('\n')) line += '\n';
  output_->add(line, outputLimit);
}

void MainWindow::showMenuBar() {
  if (GlItem* bar = GlTheTree().menuBar) showMenus(*menuBar(), *bar, [this] { takeKeyboard(); });
}

// Qt hides the last menus where the window is narrower than all of them.
void MainWindow::makeRoomForMenus() {
  const int needed = menuBar()->sizeHint().width() + 1; // on a scaled screen rounding may take a pixel
  grow({std::min(needed, desktopRect().width()), 0});
}

void MainWindow::showTitle() {
  const std::string program = GlTheIdentity().mainTitle, more = GlPending().mainTitle.value_or("");
  setWindowTitle(shown(StrIsBlank(more) ? program : program + "  " + more));
}

AreaParts MainWindow::parts() const {
  return {.client = area_->size(),
          .units = units(),
          .hasRow = std::ranges::any_of(row_, [](const RowButton& button) { return button.isShown(); }),
          .hasInput = input_,
          .hasGraph = graph_ != nullptr};
}

void MainWindow::dock(QWidget* graph) {
  // Set before anything is measured, since parts() reads it. Null takes the graph out of the
  // layout.
  graph_ = graph;
  if (graph) {
    graph->setParent(area_);
    // What the window needs beyond its area: a window 600 high with an area of 550 adds 50 to the
    // height wanted for the graph.
    const QSize frame = size() - area_->size();
    grow(sizeForGraph(parts(), desktopRect().size()) + frame);
  }
  layOut();
}

void MainWindow::grow(QSize wanted) {
  // The window is only enlarged, and not while maximized. A zero leaves that side alone: 700 x 0
  // wanted at 600 x 400 gives 700 x 400.
  if (!isMaximized() && (wanted.width() > width() || wanted.height() > height()))
    placeWindow(*this, QRect(pos(), wanted.expandedTo(size())));
}

void MainWindow::layOut() {
  const AreaPlaces places = placeArea(parts());
  if (graph_) graph_->setGeometry(places.graph);

  int x = areaGap;
  // The last button that is shown. Hidden ones are passed over, so a group that is hidden
  // altogether leaves no second gap.
  const RowButton* before = nullptr;
  for (const RowButton& button : row_) {
    const bool isShown = button.isShown();
    if (isShown && before && before->group != button.group) x += areaGap;
    if (isShown) {
      const int width = button.widget->text().isEmpty() ? pictures::size : button.widget->sizeHint().width();
      button.widget->setGeometry(x, areaGap, width, pictures::size);
      x += width;
      before = &button;
    }
    // x is now the right edge of a shown button, so one that would reach past the row is hidden
    // whole rather than cut off.
    button.widget->setVisible(isShown && x <= places.rowWidth);
  }

  output_->setGeometry(places.output);
  prompt_->setGeometry(places.prompt);
  line_->setGeometry(places.line);
  list_->setGeometry(places.list);
  for (QWidget* widget : std::initializer_list<QWidget*>{prompt_, line_, list_}) widget->setVisible(input_);
  for (size_t i = 0; i < keys_.size(); i++) {
    // Two keys share the first number: keys 4 and 5 get 2, 0 and 2, 1.
    keys_[i]->setGeometry(places.key(static_cast<int>(i / 2), static_cast<int>(i % 2)));
    keys_[i]->setVisible(input_ && (i < firstFileKey || GlTtyFileIsOpen()));
  }
}

// ---- events

void MainWindow::closeEvent(QCloseEvent* event) {
  event->ignore(); // the program ends from within, or not at all
  // While a command runs, the wish to end is handed on and GlExitAsked is not called.
  if (Work::going()) return endAfterWork();
  const Work work; // the program may go on
  GlExitAsked();
}

void MainWindow::changeEvent(QEvent* event) {
  QMainWindow::changeEvent(event);
  if (event->type() != QEvent::ActivationChange) return;
  // Stopped on leaving as well as on coming, so that an old delay cannot run out during a later
  // visit.
  cameByItself_.stop();
  if (!isActiveWindow()) return;
  // A button of the row already held down brought the window to the front by that click, so the
  // dialog's field must not be forgotten.
  const bool isClicked = std::ranges::any_of(row_, [](const RowButton& each) { return each.widget->isDown(); });
  if (input_ && !isClicked) cameByItself_.start();
  if (focusWidget() != output_)
    takeKeyboard(Qt::ActiveWindowFocusReason); // a field that loses it so keeps its selection
}

void MainWindow::resizeEvent(QResizeEvent* event) {
  QMainWindow::resizeEvent(event);
  // The widgets are placed by hand and not by a Qt layout, so each new size needs this call.
  layOut();
}

void MainWindow::showEvent(QShowEvent* event) {
  QMainWindow::showEvent(event);
  layOut();
}
