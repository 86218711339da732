// textpane.h
//
// A read-only text that grows at its end: the output pane of the main window, and the print window.
//
// Text comes line by line and faster than a screen can show it, so it is kept beside the widget and shown some twenty
// times a second. With a limit the older half goes when a new text would pass it.

#pragma once

#include <QElapsedTimer>
#include <QPlainTextEdit>
#include <QTimer>
#include <string_view>

class TextPane : public QPlainTextEdit {
public:
  explicit TextPane(QWidget* parent);

  // Adds the text. limit: how many characters are kept; 0 for all.
  void add(std::string_view text, int limit);
  void empty();
  QString text() const { return text_; }

protected:
  void resizeEvent(QResizeEvent* event) override;

private:
  void show();

  QString text_;
  qsizetype shown_ = 0; // so much of the text stands in the widget; -1: its beginning is not that of the text
  QTimer later_;
  QElapsedTimer sinceShown_;
};
