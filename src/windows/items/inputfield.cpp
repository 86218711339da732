// inputfield.cpp
//
// A line to type in. Its text is checked when the user leaves it or presses Return; a field for a file has a button
// beside it that shows the files.

#include "environment/base/output.h"
#include "environment/base/paths.h"
#include "environment/base/text.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/items/fields.h"
#include "environment/linemode/startdialog.h"
#include "environment/pick.h"
#include "platform/files.h"
#include "windows/filechoice.h"
#include "windows/items/control.h"
#include "windows/units.h"
#include "windows/work.h"

#include <QEvent>
#include <QFocusEvent>
#include <QLineEdit>
#include <QToolButton>

namespace {

bool isFileField(const FieldPart& part) {
  return part.type == GlFieldType::Filename || part.type == GlFieldType::Dirname;
}

// What the field holds; nothing for a blank one, unless blanks mean something in it.
std::string textIn(const GlItem& item) {
  const std::string text = typed(widgetAs<QLineEdit>(item)->text());
  return item.as<FieldPart>().type == GlFieldType::Text ? text : std::string(trim(text));
}

// Takes the text over when it is valid; otherwise says why, in a box at the field.
void check(GlItem& item, bool leaving) {
  if (!item.edited) return;
  item.edited = false;
  std::string text = textIn(item);
  const int result = GlFieldSetText(item, text);
  if (result != kFieldGood && !(leaving && StrIsBlank(text))) {
    GlFieldError(item, text, result);
    GlOutFlush(channelError, {true, item.control});
  }
  if (result != kFieldGood && result != kFieldTooLong) return;
  GlFieldTakeValue(item, text);
  const Work work;
  if (!text.empty()) GlItemActivate(GlCaller::window, item);
}

class Field : public QLineEdit {
public:
  Field(GlItem& item, QWidget* parent) : QLineEdit(parent), item_(item) {
    connect(this, &QLineEdit::textEdited, this, [this] { item_.edited = true; });
    connect(this, &QLineEdit::returnPressed, this, [this] { check(item_, false); });
  }
  void addBrowseButton(QToolButton* button) { browse_ = button; }

  // The button beside it is there and usable when the field is.
  void setVisible(bool visible) override {
    QLineEdit::setVisible(visible);
    if (browse_) browse_->setVisible(visible);
  }

protected:
  void focusInEvent(QFocusEvent* event) override {
    QLineEdit::focusInEvent(event);
    chooseBranch(item_);
    GlDialogSetFocus(item_);
    if (!item_.cbkPck.empty()) GlPickArm(&item_);
  }
  void focusOutEvent(QFocusEvent* event) override {
    QLineEdit::focusOutEvent(event);
    if (event->reason() != Qt::PopupFocusReason && event->reason() != Qt::ActiveWindowFocusReason) check(item_, true);
  }
  void changeEvent(QEvent* event) override {
    QLineEdit::changeEvent(event);
    if (browse_ && event->type() == QEvent::EnabledChange) browse_->setEnabled(isEnabled());
  }

private:
  GlItem& item_;
  QToolButton* browse_ = nullptr;
};

// The field that holds the folder of the files that this one names, or null.
GlItem* folderField(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  return item.ident.size() > 1 && dialog ? GlItemFindMatch(item.ident[1], dialog) : nullptr;
}

void put(GlItem& item, const std::string& text) {
  widgetAs<QLineEdit>(item)->setText(shown(text));
  item.edited = true;
}

void browse(GlItem& item) {
  const FieldPart& part = item.as<FieldPart>();
  GlItem* folder = folderField(item);
  const bool hasFolder = folder && folder != &item && widgetOf(*folder);
  FileQuestion question{.title = part.topLabel.empty() ? item.labelText() : part.topLabel,
                        .start = (hasFolder ? std::string(trim(textIn(*folder))) : std::string()) + textIn(item),
                        .types = part.fileTypes,
                        .owner = dialogWidget(item)};
  if (!question.types.empty() && StrEqualNoCase(question.types.front(), "OLD")) {
    question.mustExist = true;
    question.types.erase(question.types.begin());
  }
  const std::string path = part.type == GlFieldType::Dirname ? askForFolder(question) : askForFile(question);
  if (path.empty()) return;
  if (!hasFolder) {
    put(item, path);
    return;
  }
  put(*folder, std::string(PathDirPart(path)));
  const std::string name = PathFileName(path);
  put(item, name.substr(0, name.rfind('.')));
  GlJnlDbsSetStatus(PathAccess(path, "rw") ? "Old" : "New");
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  FieldPart& part = item.as<FieldPart>();
  createLabel(item);
  const GlPosition label = item.posLab.value_or(GlPosition{1, 1});
  if (!part.posInp) part.posInp = GlPosition{label.x + static_cast<float>(item.labelText().size()) + 3, label.y};
  auto* field = new Field(item, dialogWidget(item));
  field->setFont(fixedFont());
  const QPoint at = pixelOf(*part.posInp);
  const int height = std::min(field->sizeHint().height(), units().row);
  field->setGeometry(at.x(), at.y() + (units().row - height) / 2, part.width * units().column + 12, height);
  field->hide();
  setWidget(item, field);
  addHelp(item, *field);
  if (item.select && isFileField(part)) {
    auto* button = new QToolButton(dialogWidget(item));
    button->setText("...");
    button->setToolTip(part.type == GlFieldType::Dirname ? "Browse for directory" : "Browse for file");
    button->setGeometry(field->geometry().right() + units().column, field->y(), field->height() + 4, field->height());
    button->hide();
    field->addBrowseButton(button);
    QObject::connect(button, &QToolButton::clicked, button, [&item] { browse(item); });
  }
  if (!item.appDef && !item.lastAsDef && !item.defaults.empty()) part.value = item.defaults.front();
  controlInputField.show(item);
}

void update(GlItem& item) { showByConditions(item); }

// Before a callback: a text that is not valid is told, and the callback is not called.
void read(GlItem& item) {
  if (!widgetOf(item)) return;
  std::string text = textIn(item);
  const int result = GlFieldSetText(item, text);
  if (result != kFieldGood && GlItemOnActiveBranch(&item) && !widgetOf(item)->isHidden()) {
    GlFieldError(item, text, result);
    GlOutFlush(channelError, {true, item.control});
    if (result != kFieldTooLong) {
      GlCbkInputError();
      widgetOf(item)->setFocus();
    }
  }
  item.edited = false;
  if (result == kFieldGood || result == kFieldTooLong) GlFieldTakeValue(item, text);
}

void show(GlItem& item) {
  if (!widgetOf(item)) return;
  const std::string value = item.as<FieldPart>().value.value_or("");
  widgetAs<QLineEdit>(item)->setText(StrIsBlank(value) ? QString() : shown(value));
  item.edited = false;
}

} // namespace

const ControlKind controlInputField{
    .create = create, .update = update, .hide = hideWidgets, .read = read, .show = show};
