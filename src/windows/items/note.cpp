#include "windows/items/note.h"

#include "base/text.h"
#include "windows/items/control.h"

#include <QLabel>
#include <QPointer>
#include <algorithm>
#include <utility>

namespace {

struct Note {
  QPointer<QLabel> label;
  QPointer<const QWidget> field;
};
Note note; // one at a time

QStringList messages;
constexpr qsizetype mostMessages = 8; // lines

constexpr int gap = 3;

// Right of the field where there is room for a line, else below it, else above.
QPoint placeBeside(const QWidget& field, const QSize& size) {
  const QSize room = field.parentWidget()->size();
  const QRect at = field.geometry();
  if (at.right() + gap + size.width() <= room.width()) return {at.right() + gap, at.center().y() - size.height() / 2};
  const int x = std::max(std::min(at.x(), room.width() - size.width() - gap), 0);
  const bool below = at.bottom() + gap + size.height() <= room.height();
  return {x, below ? at.bottom() + gap : at.top() - gap - size.height()};
}

} // namespace

void noteBeside(QWidget& field, const QString& text) {
  if (note.label) delete note.label;
  note = {new QLabel(text.trimmed(), field.parentWidget()), &field};
  QLabel& label = *note.label;
  label.setObjectName("note");
  label.setTextFormat(Qt::PlainText);
  label.setStyleSheet("QLabel { background: #fff4d6; color: #8a1f11; border: 1px solid #b5361f; padding: 2px 4px; }");
  label.setMaximumWidth(std::max(field.parentWidget()->width() - 2 * gap, 200));
  label.setWordWrap(label.sizeHint().width() > label.maximumWidth());
  label.adjustSize();
  label.move(placeBeside(field, label.size()));
  label.show();
  label.raise();
}

void withdrawNote(const QWidget& field) {
  if (note.field == &field && note.label) note.label->hide();
}

void keepMessage(std::string_view text) {
  for (const std::string& line : splitLines(text))
    if (const size_t at = line.find_first_not_of(" *"); at != std::string::npos) messages << shown(line.substr(at));
}

QString takeMessages() {
  QStringList lines = std::exchange(messages, {});
  if (lines.size() > mostMessages) lines = lines.first(mostMessages - 1) << "... and more, in the main window";
  return lines.join('\n');
}
