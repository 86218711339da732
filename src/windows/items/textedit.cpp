// textedit.cpp
//
// Several lines of text.

#include "base/text.h"
#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "windows/items/control.h"
#include "windows/units.h"

#include <QFocusEvent>
#include <QPlainTextEdit>

namespace {

// Tells the item when the user types or enters the box. It holds a reference, so the item must
// outlive the editor.
class Editor : public QPlainTextEdit {
public:
  Editor(GlItem& item, QWidget* parent) : QPlainTextEdit(parent), item_(item) {
    setTabChangesFocus(true);
    connect(this, &QPlainTextEdit::textChanged, this, [this] {
      // The flag tells typing from a text set by show, which is no entry of the user.
      if (document()->isModified()) GlItemMarkEntered(item_);
    });
  }

protected:
  void focusInEvent(QFocusEvent* event) override {
    // The base class goes first, so that the editor has handled its focus before the dialog hears
    // of it.
    QPlainTextEdit::focusInEvent(event);
    chooseBranch(item_);
    GlDialogSetFocus(item_);
  }

private:
  GlItem& item_;
};

void show(GlItem& item) {
  QStringList lines;
  for (const std::string& line : item.as<TextEditPart>().lines) lines << shown(line);
  widgetAs<Editor>(item)->setPlainText(lines.join('\n'));
}

// An empty box has no lines, rather than an empty one. Other lines are as many as are seen.
void read(GlItem& item) {
  TextEditPart& part = item.as<TextEditPart>();
  const std::string text = typed(widgetAs<Editor>(item)->toPlainText());
  // Cleared before the test, so that an emptied box also removes the lines of an earlier reading.
  part.lines.clear();
  if (text.empty()) return;
  for (const std::string& line : splitText(text, '\n'))
    part.lines.push_back(part.upperCase ? StrUpperDup(line) : line);
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  createLabel(item);
  TextEditPart& part = item.as<TextEditPart>();
  const GlPosition label = positionOf(item);
  // A place already given is kept. Otherwise the box goes just below the label: a label at y = 2
  // puts it at 2.85.
  if (!part.posInp) part.posInp = GlPosition{label.x, label.y + 0.85f};
  auto* editor = new Editor(item, dialogWidget(item));
  editor->setFont(fixedFont());
  editor->setLineWrapMode(QPlainTextEdit::NoWrap);
  const QPoint at = pixelOf(*part.posInp);
  editor->setGeometry(at.x(), at.y(), (part.width + 3) * units().column, heightOf(part.height));
  editor->hide();
  setWidget(item, editor);
  addHelp(item, *editor);
  // Defaults fill in only where there are no lines yet; those set before the widget existed win.
  if (part.lines.empty()) part.lines = item.defaults;
  // This puts the text into the box and does not make it visible: the editor stays hidden here.
  show(item);
}

} // namespace

const ControlKind controlTextEdit{
    .create = create, .update = updateWidgets, .hide = hideWidgets, .read = read, .show = show};
