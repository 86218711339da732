// mainwindow.h
//
// The main window: menu bar, a row of buttons, the output pane, and, while command input is on, what line mode needs:
// prompt, command line, a list of what can be typed, and buttons for its special words.
//
// Whatever is typed or clicked here becomes a line for line mode, so the window and the terminal drive the same tree of
// commands and write the same journal.

#pragma once

#include "windows/areaplaces.h"

#include <QListWidget>
#include <QMainWindow>
#include <QPointer>
#include <QTimer>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class GlTtyLinesAhead;
class QLabel;
class QLineEdit;
class QPushButton;
class QToolButton;
class TextPane;

class MainWindow : public QMainWindow {
public:
  MainWindow();

  // Runs a line of commands. showPrompt: what line mode asks next is shown, and command input is switched on for it.
  void submit(std::string_view text, bool showPrompt, GlTtyLinesAhead* ahead = nullptr);
  // The same after writing it into the output pane, as if it had been typed.
  void enter(std::string_view text, bool showPrompt = true);

  void echo(std::string_view text); // into the output pane
  void showMenuBar();
  void makeRoomForMenus();
  void layOut(); // the parts of the area, and which of them are there
  void showTitle();
  // A graph gets its place in the window, which grows for the first one; null takes it out.
  void dock(QWidget* graph);
  void printed() { printed_ = true; } // the print window has been brought up: it may keep the keyboard

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;
  void changeEvent(QEvent* event) override;
  void closeEvent(QCloseEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void showEvent(QShowEvent* event) override;

private:
  struct RowButton {
    QToolButton* widget;
    enum Group { status, files, clipboard, application } group;
    std::function<bool()> isShown;
  };

  AreaParts parts() const;
  void grow(QSize wanted);
  void addRow();
  void addToolBars();
  void addInput();
  void setInput(bool on);
  void showPrompt(const std::string& prompt);
  void readCommandFile();
  void takeChoice();
  void takeKeyboard(Qt::FocusReason reason = Qt::OtherFocusReason);
  void useClipboard(const char* what);

  QWidget* area_;
  std::vector<RowButton> row_;
  TextPane* output_;
  QLabel* prompt_;
  QLineEdit* line_;
  QListWidget* list_;
  std::vector<QPushButton*> keys_;
  QWidget* graph_ = nullptr;
  QPointer<QWidget> dialogField_; // of another window, that had the keyboard last
  QTimer cameByItself_;           // to the front, unless a click on a clipboard button follows
  bool input_ = false;
  bool printed_ = false;
  std::string folder_; // of the command input file that was read last
};
