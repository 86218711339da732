/*
 * Collects text in text_ and copies it to the widget at intervals. add and empty change only text_
 * and shown_; show brings the widget up to date, at once or when the timer fires.
 */
#include "windows/textpane.h"

#include "windows/items/control.h"
#include "windows/units.h"

#include <QScrollBar>
#include <algorithm>

namespace {

constexpr int showEvery = 50; // milliseconds

} // namespace

TextPane::TextPane(QWidget* parent) : QPlainTextEdit(parent) {
  setReadOnly(true);
  setTextInteractionFlags(Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
  setUndoRedoEnabled(false);
  setLineWrapMode(NoWrap);
  setFont(fixedFont());
  later_.setSingleShot(true);
  connect(&later_, &QTimer::timeout, this, [this] { show(); });
  sinceShown_.start();
}

void TextPane::add(std::string_view text, int limit) {
  QString more = shown(text);
  more.remove('\r');
  // With a limit of 100, 90 characters kept and 20 new ones, the search for a line end starts at
  // 45. Found at 50, it removes 51 characters and leaves 39. Without a line end, or if the new
  // text alone reaches the limit, all the old text goes.
  if (limit > 0 && !text_.isEmpty() && text_.size() + more.size() > limit) {
    const qsizetype end = more.size() >= limit ? -1 : text_.indexOf('\n', text_.size() / 2);
    text_.remove(0, end < 0 ? text_.size() : end + 1);
    shown_ = -1;
  }
  text_ += more;
  // A timer already running is not restarted; otherwise steady output would keep postponing the
  // display.
  if (sinceShown_.elapsed() >= showEvery)
    show();
  else if (!later_.isActive())
    later_.start(showEvery);
}

void TextPane::empty() {
  text_.clear();
  shown_ = -1;
  show();
}

// Who reads the latest lines goes on seeing them.
void TextPane::resizeEvent(QResizeEvent* event) {
  // Asked before the base class handles the event, since that changes the scroll range.
  const bool atEnd = verticalScrollBar()->value() == verticalScrollBar()->maximum();
  QPlainTextEdit::resizeEvent(event);
  if (atEnd) verticalScrollBar()->setValue(verticalScrollBar()->maximum());
}

// Hides QWidget::show: within this class the name means updating the text.
void TextPane::show() {
  later_.stop();
  if (shown_ < 0) {
    setPlainText(text_);
  } else if (shown_ < text_.size()) {
    QTextCursor end(document());
    end.movePosition(QTextCursor::End);
    end.insertText(text_.mid(shown_));
  }
  shown_ = text_.size();
  horizontalScrollBar()->setValue(0);
  // The line below the last one is empty; it need not be seen.
  verticalScrollBar()->setValue(verticalScrollBar()->maximum());
  sinceShown_.restart();
}
