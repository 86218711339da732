// inputfield.cpp
//
// A line to type in. Its text is checked when the user leaves it or presses Return; a field for a file has a button
// beside it that shows the files.

#include "windows/items/inputfield.h"
#include "base/output.h"
#include "base/paths.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "environment/items/dialogs.h"
#include "environment/items/entered.h"
#include "environment/items/fields.h"
#include "environment/linemode/startdialog.h"
#include "environment/pick.h"
#include "windows/filechoice.h"
#include "windows/items/control.h"
#include "windows/items/dialogs.h"
#include "windows/units.h"

#include <QApplication>
#include <QFocusEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QShortcut>
#include <QToolButton>
#include <QValidator>
#include <utility>

namespace {

void show(GlItem& item);

bool isFileField(const FieldPart& part) {
  return part.type == GlFieldType::Filename || part.type == GlFieldType::Dirname;
}

// What the field holds. Nothing is a text, too: a blank, as ' ' is in line mode.
std::string textIn(const GlItem& item) {
  const std::string text = typed(widgetAs<QLineEdit>(item)->text());
  if (item.as<FieldPart>().type != GlFieldType::Text) return std::string(trim(text));
  return text.empty() ? " " : text;
}

struct Reading {
  bool mustBeGood = false;
  bool told = false; // one fault at a time
};
Reading reading;

void tellFault(GlItem& item, std::string& text, int result) {
  GlFieldError(item, text, result);
  if (result == kFieldTooLong) widgetAs<QLineEdit>(item)->setText(shown(text)); // it has been cut
  GlOutFlush(channelError, {true, item.control});
}

// Where each item makes a command of its own, one without a value makes none.
bool mayBeEmpty(GlItem& item) {
  const GlItem* dialog = GlItemDialog(&item);
  return dialog && dialog->select;
}

// Where the user goes from a field. What the dialog shows when a button is pressed is what counts: it does not follow
// the field any more.
enum class GoesTo { field, button };

// The text was typed and the user leaves it: takes it over when it is good, and calls what the field calls. Otherwise
// says why, at the dialog's bottom.
bool check(GlItem& item, bool leaving, GoesTo next) {
  if (!item.hasUntakenText) return true;
  std::string text = textIn(item);
  const int result = GlFieldSetText(item, text);
  if (result != kFieldGood && result != kFieldTooLong) {
    if (leaving && StrIsBlank(text)) return true;
    tellFault(item, text, result);
    return false;
  }
  if (result == kFieldTooLong) tellFault(item, text, result);
  GlFieldTakeValue(item, text);
  item.hasUntakenText = false;
  if (text.empty() || (next == GoesTo::button && item.cbkAcc.empty()) || activate(item)) return true;
  item.hasUntakenText = true; // refused: it is asked again
  return false;
}

// Capitals while they are typed.
class Capitals : public QValidator {
public:
  using QValidator::QValidator;
  State validate(QString& text, int&) const override {
    text = shown(StrUpperDup(typed(text)));
    return Acceptable;
  }
};

class Field : public QLineEdit {
public:
  Field(GlItem& item, QWidget* parent) : QLineEdit(parent), item_(item) {
    const FieldPart& part = item.as<FieldPart>();
    if (part.upperCase) setValidator(new Capitals(this));
    if (part.type == GlFieldType::Text) setMaxLength(part.length); // others are told: half a number is another one
    connect(this, &QLineEdit::textChanged, this, [this] { withdrawAbout(*this); });
    connect(this, &QLineEdit::textEdited, this, [this] {
      item_.hasUntakenText = true;
      GlItemMarkEntered(item_);
    });
  }

  std::function<void()> onReturn;

protected:
  void keyPressEvent(QKeyEvent* event) override {
    if (event->key() == Qt::Key_Up || event->key() == Qt::Key_Down) {
      focusNextPrevChild(event->key() == Qt::Key_Down);
      return;
    }
    if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter) {
      QLineEdit::keyPressEvent(event);
      return;
    }
    const bool isGood = check(item_, false, onReturn ? GoesTo::field : GoesTo::button);
    event->setAccepted(!isGood || onReturn); // else it goes on to the dialog's button
    if (isGood && onReturn) onReturn();
  }
  void focusInEvent(QFocusEvent* event) override {
    QLineEdit::focusInEvent(event);
    chooseBranch(item_);
    GlDialogSetFocus(item_);
    if (!item_.cbkPck.empty()) GlPickArm(&item_);
  }
  void focusOutEvent(QFocusEvent* event) override {
    QLineEdit::focusOutEvent(event);
    const Qt::FocusReason reason = event->reason();
    if (reason == Qt::PopupFocusReason || reason == Qt::ActiveWindowFocusReason) return;
    // A button finishes the typing itself, where it wants to: Cancel does not.
    if (reason == Qt::MouseFocusReason && qobject_cast<QPushButton*>(QApplication::focusWidget())) return;
    check(item_, true, GoesTo::field);
  }

private:
  GlItem& item_;
};

// The field that holds the folder of the files that this one names, or null.
GlItem* folderField(GlItem& item) {
  GlItem* dialog = GlItemDialog(&item);
  return item.ident.size() > 1 && dialog ? GlItemFindMatch(item.ident[1], dialog) : nullptr;
}

void put(GlItem& item, const std::string& text) {
  widgetAs<QLineEdit>(item)->setText(shown(text));
  item.hasUntakenText = true;
  GlItemMarkEntered(item);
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
  widgetOf(item)->setFocus(); // where Return accepts what was chosen
  if (!hasFolder) {
    put(item, path);
    return;
  }
  put(*folder, std::string(PathDirPart(path)));
  const std::string name = PathFileName(path);
  put(item, name.substr(0, name.rfind('.')));
  GlJnlDbsFitStatus();
}

void create(GlItem& item) {
  if (widgetOf(item) || !dialogWidget(item)) return;
  FieldPart& part = item.as<FieldPart>();
  createLabel(item);
  const GlPosition label = positionOf(item);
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
    addCompanion(item, button);
    QObject::connect(button, &QToolButton::clicked, button, [&item] { browse(item); });
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter}) // else they press the dialog's button
      new QShortcut(key, button, button, &QToolButton::click, Qt::WidgetShortcut);
  }
  if (!item.appDef && !item.lastAsDef && !item.defaults.empty()) part.value = item.defaults.front();
  controlInputField.show(item);
}

void hide(GlItem& item) {
  hideWidgets(item);
  if (!widgetOf(item) || !isDialogClosed(item)) return;
  if (std::exchange(item.hasUntakenText, false)) show(item);
}

void read(GlItem& item) {
  std::string text = textIn(item);
  const int result = GlFieldSetText(item, text);
  const bool isGood = result == kFieldGood || result == kFieldTooLong;
  if (!isGood && !(StrIsBlank(text) && mayBeEmpty(item)))
    refuseField(item, [&] { GlFieldError(item, text, result); });
  if (isGood)
    GlFieldTakeValue(item, text);
  else
    item.as<FieldPart>().value.reset();
  if (isGood) item.hasUntakenText = false;
}

void show(GlItem& item) {
  auto* field = widgetAs<QLineEdit>(item);
  const std::optional<std::string>& value = item.as<FieldPart>().value;
  if (!value && item.hasUntakenText) return; // not good yet, and still being typed
  if (const QString text = !value || StrIsBlank(*value) ? QString() : shown(*value); text != field->text()) {
    field->setText(text);
    field->setCursorPosition(0);
  }
  item.hasUntakenText = false;
}

} // namespace

const ControlKind controlInputField{
    .create = create, .update = updateWidgets, .hide = hide, .read = read, .show = show};

void onReturn(GlItem& field, std::function<void()> action) { widgetAs<Field>(field)->onReturn = std::move(action); }

void setField(GlItem& field, std::optional<std::string> text) {
  field.as<FieldPart>().value = std::move(text);
  field.hasUntakenText = false;
  show(field);
}

std::optional<std::string> enteredText(GlItem& field) {
  std::string text = textIn(field);
  if (StrIsBlank(text)) return {};
  if (const int result = GlFieldSetText(field, text); result != kFieldGood) {
    tellFault(field, text, result);
    return {};
  }
  return text;
}

std::string typedIn(const GlItem& field) { return std::string(trim(textIn(field))); }

void refuseField(GlItem& field, const std::function<void()>& queueReason) {
  if (!reading.mustBeGood || reading.told || !GlItemOnActiveBranch(&field) ||
      !widgetOf(field)->isVisibleTo(dialogWidget(field)))
    return;
  reading.told = true;
  widgetOf(field)->setFocus();
  queueReason();
  GlOutFlush(channelError, {true, field.control});
  GlCbkInputError();
}

bool finishTyping(GlItem& item) {
  for (GlItem* at = GlItemDialog(&item); at; at = GlItemNextInDialog(at))
    if (at->type == GlItemType::InputField && at->hasUntakenText && GlItemOnActiveBranch(at) &&
        !check(*at, true, GoesTo::button)) {
      widgetOf(*at)->setFocus(); // the button that was clicked has it
      return false;
    }
  return true;
}

MustBeGood::MustBeGood(bool must) : before_(reading.mustBeGood) { reading = {must, false}; }
MustBeGood::~MustBeGood() { reading = {before_, false}; }
bool isFaultTold() { return reading.told; }
