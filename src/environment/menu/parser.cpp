// parser.cpp
//
// Makes the items that the menu description describes.
//
// The language reads top down. An item-word makes an item below the current parent, the attributes after it are set
// at once, and a block in braces makes the item the parent of what is inside:
//
//     description  name ":" [header-word attributes] statement...
//     statement    MenuBar [text] [attributes] block | ToolBar text [attributes] block | name ":" block
//                  | DefineList text attributes | #include text | name "=" expression
//     block        "{" element... "}"
//     element      item-word [texts] [attributes] | block | RefCopy item-word name [attributes]
//                  | RefJump item-word name | #include text | name "=" expression
//
// References. "RefCopy DialogBox Wave" marks the place for the item of the block "Wave: { ... }", which comes later
// in the text. The first place gets the item itself, each further one a copy with all that is below it. "RefJump
// DialogBox Wave" makes a button open that dialog. Until its block is read, the place is held by an item of a type
// that the language does not have.

#include "base/numbers.h"
#include "base/text.h"
#include "environment/items/dialogs.h"
#include "environment/linemode/startdialog.h"
#include "environment/menu/lists.h"
#include "environment/menu/scanner.h"
#include "platform/frontend.h"
#include "support/utilities/run.h"

#include <algorithm>

namespace {

using Type = GlItemType;
using Token = GlMenuToken;

constexpr Type placeholder = Type::GraphicsType;
constexpr size_t maxReferenceAttributes = 20;
constexpr size_t maxColumns = MatrixPart::maxColumns;
constexpr int deepestBlock = 500;

// An attribute as written. The meaning of Type depends on the item that gets it.
struct Attribute {
  GlAttr attr;
  GlAttrValue value;
};

struct Reference {
  bool jump = false;
  std::string name;
  GlItem* item = nullptr;  // what gets the copy below it, or the button that jumps
  GlItem* place = nullptr; // the placeholder of a copy
  bool madeButton = false; // the item was made for this reference only
  int line = 0;
  std::vector<Attribute> attributes;
};

template <class... Types>
bool isOneOf(const GlItem& item, Types... types) {
  return ((item.type == types) || ...);
}

// Opens a dialog that is its child.
bool isOpener(const GlItem& item) {
  return isOneOf(item, Type::MenuButton, Type::OptionButton, Type::PushButton, Type::RadioButton);
}

// In messages an input field has the name of its field type.
std::string nameOf(const GlItem& item) {
  if (item.type == Type::InputField) return std::string(GlFieldTypeName(static_cast<int>(item.as<FieldPart>().type)));
  return std::string(GlKind(item).name);
}

bool mayStandUnder(Type child, Type parent) {
  using enum GlItemType;
  auto parentIs = [&](auto... types) { return ((parent == types) || ...); };
  switch (child) {
  case AttDialogBox: return parentIs(PushButton, OptionButton);
  case DialogBox: return parentIs(Fixedmenu, MenuButton, OptionButton, PushButton, MenuBar, PullDown);
  case Fixedmenu:
  case MenuButton:
  case PullDown: return parentIs(MenuBar, Fixedmenu, PullDown);
  case MenuBar:
  case ToolBar: return parentIs(MainWindow);
  case OptionButton: return parentIs(OptionMenu);
  case PushButton:
    return parentIs(AttDialogBox, DialogBox, Label, OptionButton, PullDown, RadioButton, Selection, ToolBar);
  case RadioButton: return parentIs(RadioBox);
  case Separator:
    return parentIs(AttDialogBox, DialogBox, Label, OptionButton, RadioButton, Selection, Fixedmenu, PullDown);
  case TorvaDbs:
  case TorvaJnl: return parentIs(Root);
  case DefineList:
  case GraphicsType:
  case MainWindow:
  case Root: return false;
  default: return parentIs(AttDialogBox, DialogBox, Label, OptionButton, RadioButton, Selection);
  }
}

class Parser {
public:
  GlItem& run() {
    GlTree& tree = GlTheTree();
    tree.programName = name();
    sign(':');
    if (next().isFrom(GlWordClass::top) &&
        (next().word->itemType() == Type::TorvaDbs || next().word->itemType() == Type::TorvaJnl)) {
      GlItem& header = GlMakeJnlDbsDialog(scanner.take().word->itemType());
      attributes(header);
    }
    do statement();
    while (next().kind != Token::end);
    dropOpenPlaces();
    if (!tree.menuBar) scanner.fail("There is no MenuBar");
    return *tree.menuBar;
  }

private:
  // --- words

  const Token& next() { return scanner.peek(); }

  bool skip(char character) {
    if (!next().is(character)) return false;
    scanner.take();
    return true;
  }

  void sign(char character) {
    if (!skip(character)) scanner.fail("syntax error");
  }

  std::string word(Token::Kind kind) {
    if (next().kind != kind) scanner.fail("syntax error");
    return scanner.take().value;
  }
  std::string name() { return word(Token::name); }
  std::string text() { return word(Token::text); }

  StrList texts() {
    StrList list;
    if (!skip('(')) return {text()};
    do list.push_back(text());
    while (skip(','));
    sign(')');
    return list;
  }

  double expression() {
    double sum = term();
    while (true) {
      if (skip('+'))
        sum += term();
      else if (skip('-'))
        sum -= term();
      else
        return sum;
    }
  }

  double term() {
    if (++depth > deepestBlock) scanner.fail("The menu description is nested too deeply");
    double value = 0;
    if (skip('-'))
      value = -term();
    else if (skip('+'))
      value = term();
    else if (skip('(')) {
      value = expression();
      sign(')');
    } else if (next().kind == Token::integer || next().kind == Token::real || next().kind == Token::variable) {
      value = scanner.take().number;
    } else {
      scanner.fail("syntax error");
    }
    --depth;
    return value;
  }

  GlPosition position() {
    sign('(');
    const double x = expression();
    sign(',');
    const double y = expression();
    sign(')');
    return {static_cast<float>(x), static_cast<float>(y)};
  }

  // [1:9] with its limits, <0:9> without them, *:* without limits at all
  GlBound range() {
    GlBound bound;
    if (skip('['))
      bound.lower = GlBound::Lower::from;
    else if (skip('<'))
      bound.lower = GlBound::Lower::above;
    else
      sign('*');
    if (bound.lower != GlBound::Lower::open) bound.low = expression();
    sign(':');
    if (skip('*')) return bound;
    bound.high = expression();
    if (skip(']'))
      bound.upper = GlBound::Upper::to;
    else
      sign('>'), bound.upper = GlBound::Upper::below;
    return bound;
  }

  GlBounds bounds() {
    if (!skip('(')) return {range()};
    GlBounds all;
    do all.push_back(range());
    while (skip(','));
    sign(')');
    return all;
  }

  // --- attributes

  Attribute attribute() {
    const GlKeyword& keyword = *scanner.take().word;
    const auto attr = static_cast<GlAttr>(keyword.code);
    switch (keyword.argument) {
    case GlArgument::text: return {attr, text()};
    case GlArgument::list: return {attr, texts()};
    case GlArgument::callback: return {attr, name()};
    case GlArgument::position: return {attr, position()};
    case GlArgument::bounds: return {attr, bounds()};
    case GlArgument::size:
      if (next().kind != Token::integer) scanner.fail("syntax error");
      return {attr, static_cast<int>(std::min(scanner.take().number, 2147483647.0))};
    default: return {attr, 1};
    }
  }

  void attributes(GlItem& item) {
    while (next().isFrom(GlWordClass::attribute))
      if (std::string error = apply(item, attribute()); !error.empty()) scanner.fail(error);
  }

  // An empty text, or what is wrong.
  std::string apply(GlItem& item, const Attribute& attribute) {
    std::string errors;
    GlAttrValue value = attribute.value;
    switch (attribute.attr) {
    case GlAttr::List:
    case GlAttr::NotFromList:
    case GlAttr::UpdateList:
      for (const std::string& ident : std::get<StrList>(value))
        if (!GlListFind(ident)) errors += "There is no List with Ident: " + ident + '\n';
      break;
    case GlAttr::Type:
      if (nameOf(item) != GlFieldTypeName(static_cast<int>(GlFieldType::Filename)))
        value = fieldTypes(std::get<StrList>(value), errors);
      break;
    default: break;
    }
    const std::string keyword(GlKeywordOf(attribute.attr));
    if (!errors.empty())
      return errors + "Error in the argument for the " + keyword + " attribute in " + nameOf(item) + " declaration\n";
    if (!GlMenuItemSetAttrib(item, attribute.attr, value))
      return "The " + keyword + " attribute cannot be used with " + nameOf(item) + '\n';
    if (attribute.attr == GlAttr::Validate) GlMenuItemSetAttrib(item, GlAttr::ValidState, -1);
    return {};
  }

  static GlFieldTypes fieldTypes(const StrList& words, std::string& errors) {
    GlFieldTypes types;
    for (const std::string& word : words) {
      int type = 1;
      while (type <= 7 && !StrEqualNoCase(GlFieldTypeName(type), word)) ++type;
      if (type > 7)
        errors += "Illegal type specification: " + word + '\n';
      else
        types.push_back(static_cast<GlFieldType>(type));
    }
    if (words.size() > maxColumns)
      errors += "Too many arguments to Type attribute. Max allowed: " + integerText(maxColumns) + '\n';
    return types;
  }

  // --- statements

  void statement() {
    if (next().kind == Token::include) return include();
    if (next().kind == Token::name || next().kind == Token::variable) {
      const std::string first = scanner.take().value;
      return next().is(':') ? namedBlock(first) : assignment(first);
    }
    if (!next().isFrom(GlWordClass::top)) scanner.fail("syntax error");
    GlTree& tree = GlTheTree();
    const GlKeyword& keyword = *scanner.take().word;
    GlItem* item = nullptr;
    switch (keyword.itemType()) {
    case Type::DefineList:
      item = GlMenuItemNew(*tree.root, Type::DefineList);
      item->label = {text()};
      if (!next().isFrom(GlWordClass::attribute)) scanner.fail("syntax error");
      return attributes(*item);
    case Type::MenuBar:
      if (!tree.menuBar) tree.menuBar = GlMenuItemNew(*tree.mainWindow, Type::MenuBar);
      item = tree.menuBar;
      if (next().kind == Token::text) item->label = {text()};
      break;
    case Type::ToolBar: {
      const std::string label = text();
      item = childLabelled(*tree.mainWindow, Type::ToolBar, label);
      if (!item) {
        item = GlMenuItemNew(*tree.mainWindow, Type::ToolBar);
        item->label = {label};
      }
      break;
    }
    case Type::GraphicsType: notImplemented(keyword);
    default: scanner.fail("syntax error"); // a header word in the wrong place
    }
    attributes(*item);
    block(*item);
  }

  void include() {
    scanner.take();
    scanner.include(text());
  }

  void assignment(const std::string& variable) {
    sign('=');
    scanner.assign(variable, expression());
  }

  [[noreturn]] void notImplemented(const GlKeyword& keyword) {
    scanner.fail("The menu item " + std::string(keyword.word) + " is not yet implemented");
  }

  static GlItem* childLabelled(const GlItem& parent, Type type, std::string_view label) {
    auto found = std::ranges::find_if(parent.children, [&](const auto& child) {
      return child->type == type && StrEqualNoCase(child->labelText(), label);
    });
    return found == parent.children.end() ? nullptr : found->get();
  }

  // --- blocks and items

  void block(GlItem& parent) {
    if (++depth > deepestBlock) scanner.fail("The menu description is nested too deeply");
    sign('{');
    GlItem* last = &parent; // a block belongs to the item before it
    do element(parent, last);
    while (!next().is('}'));
    scanner.take();
    --depth;
  }

  void element(GlItem& parent, GlItem*& last) {
    if (next().kind == Token::include)
      include();
    else if (next().kind == Token::name || next().kind == Token::variable)
      assignment(scanner.take().value);
    else if (next().is('{'))
      block(*last);
    else if (next().isFrom(GlWordClass::reference))
      reference(parent);
    else
      last = &item(parent);
  }

  const GlKeyword& itemWord() {
    if (!next().isFrom(GlWordClass::item) && !next().isFrom(GlWordClass::field)) scanner.fail("syntax error");
    return *scanner.take().word;
  }

  GlItem& item(GlItem& parent) {
    const GlKeyword& keyword = itemWord();
    const Type type = keyword.itemType();
    if (type == Type::Fixedmenu || type == Type::Slider) notImplemented(keyword);

    const bool hasLabel = next().kind == Token::text || next().is('(');
    const bool wantsLabel = type != Type::AttDialogBox && type != Type::FinalButtons && type != Type::Separator;
    const StrList label = hasLabel ? texts() : StrList();
    const std::string typeName(keyword.wordClass == GlWordClass::field ? keyword.word : GlKind(type).name);
    if (hasLabel && !wantsLabel) scanner.fail(typeName + " cannot have a label.");
    if (!hasLabel && wantsLabel) scanner.fail(typeName + " must have a label.");

    GlItem* made = type == Type::PullDown ? childLabelled(parent, type, label.front()) : nullptr;
    if (!made) {
      if (!mayStandUnder(type, parent.type))
        scanner.fail(std::string(GlKind(type).name) + " cannot be a child of: " + std::string(GlKind(parent).name));
      const auto fieldType =
          keyword.wordClass == GlWordClass::field ? static_cast<GlFieldType>(keyword.code) : GlFieldType::Text;
      GlItem& above = type == Type::DialogBox && !isOpener(parent) ? opener(parent) : parent;
      made = GlMenuItemNew(above, type, fieldType);
      made->label = label;
    }
    if (!defined) defined = made;
    attributes(*made);
    return *made;
  }

  // A button without a label, to open the dialog that will be its child. Menus show the dialog's label for it.
  static GlItem& opener(GlItem& parent) {
    const Type type = parent.type == Type::MenuBar      ? Type::MenuButton
                      : parent.type == Type::OptionMenu ? Type::OptionButton
                                                        : Type::PushButton;
    return *GlMenuItemNew(parent, type);
  }

  // --- references

  void reference(GlItem& parent) {
    const bool jump = scanner.take().word->code == 1;
    const Type type = itemWord().itemType();
    Reference made;
    made.jump = jump;
    made.item = &parent;
    made.line = scanner.line();
    made.name = name();
    if (jump) {
      if (!isOneOf(parent, Type::OptionButton, Type::PushButton, Type::RadioButton))
        scanner.fail("Cannot set a RefJump on a menuitem of type: " + std::string(GlKind(parent).name));
      references.push_back(std::move(made));
      return;
    }
    if (type == Type::DialogBox && !isOneOf(parent, Type::PushButton, Type::OptionButton, Type::RadioButton)) {
      made.item = GlMenuItemNew(parent, parent.type == Type::MenuBar ? Type::MenuButton : Type::PushButton);
      made.madeButton = true;
    }
    made.place = &GlItemAppend(*made.item, placeholder);
    while (next().isFrom(GlWordClass::attribute)) {
      made.attributes.push_back(attribute());
      if (made.attributes.size() > maxReferenceAttributes)
        scanner.fail("Too many attributes on Ref: " + made.name + "\nOnly " + integerText(maxReferenceAttributes) +
                     " attributes allowed.");
    }
    references.push_back(std::move(made));
  }

  void namedBlock(const std::string& blockName) {
    sign(':');
    // Only what was read before the block takes part in it.
    std::vector<Reference> copies, jumps;
    std::erase_if(references, [&](Reference& r) {
      if (r.name != blockName) return false;
      (r.jump ? jumps : copies).push_back(std::move(r));
      return true;
    });
    if (copies.empty()) scanner.fail("There is no RefCopy to: " + blockName);

    defined = nullptr;
    Reference& first = copies.front();
    block(*first.item);
    if (!defined) scanner.fail("syntax error");
    GlItem& original = *defined;
    registerDialog(first, original); // before its copies: it is the one that callbacks open by name

    for (size_t i = 1; i < copies.size(); ++i) {
      Reference& copy = copies[i];
      GlItem& above = original.type == Type::DialogBox && !isOpener(*copy.item) ? opener(*copy.item) : *copy.item;
      GlItem& made = *GlMenuItemCopy(original, above);
      set(copy, made);
      takePlace(copy, &above == copy.item ? made : above);
      registerDialog(copy, made);
      passOn(made);
      copyChildren(original, made);
    }
    GlItem* top = &original;
    while (top->parent != first.item) top = top->parent;
    takePlace(first, *top);
    set(first, original);

    if (!jumps.empty() && original.type != Type::DialogBox) scanner.fail("RefJump can only refer to a DialogBox");
    for (Reference& jump : jumps) GlMenuItemSetAttrib(*jump.item, GlAttr::JumpTo, &original);
  }

  // Sets the attributes that were written at the reference.
  void set(const Reference& from, GlItem& item) {
    for (const Attribute& attribute : from.attributes)
      if (std::string error = apply(item, attribute); !error.empty())
        scanner.fail(error + "Cannot set attribute from Ref: " + from.name + " at approx. line number " +
                     integerText(from.line));
  }

  // Moves the item, the last child of the reference's item, to where the reference stood.
  static void takePlace(const Reference& from, GlItem& item) {
    auto& siblings = from.item->children;
    std::unique_ptr<GlItem> moved = GlItemUnlink(item);
    *std::ranges::find(siblings, from.place, [](const auto& child) { return child.get(); }) = std::move(moved);
  }

  static void registerDialog(const Reference& from, GlItem& item) {
    if (item.type == Type::DialogBox) GlDialogRegister(from.name, item);
  }

  // The button that opens a dialog in a menu comes and goes with it, as the attributes of the first one have it.
  static void passOn(const GlItem& dialog) {
    GlItem& button = *dialog.parent;
    if (dialog.type != Type::DialogBox || !isOneOf(button, Type::MenuButton, Type::PushButton) ||
        GlItemDialogOrAtt(&button))
      return;
    for (auto list : {&GlItemFields::ifFlag, &GlItemFields::ifState, &GlItemFields::ifAppState})
      if (!(dialog.*list).empty()) button.*list = dialog.*list;
    for (auto flag : {&GlItemFields::graphics, &GlItemFields::line, &GlItemFields::obsolete, &GlItemFields::validate})
      if (dialog.*flag) button.*flag = true;
  }

  // Copies what is below an item. References there that still wait for their block wait at the copy, too.
  void copyChildren(const GlItem& from, GlItem& to) {
    for (const auto& child : from.children) {
      if (child->type == placeholder) {
        auto waiting = std::ranges::find(references, child.get(), &Reference::place);
        if (waiting == references.end()) continue;
        Reference again = *waiting;
        again.item = &to;
        again.place = &GlItemAppend(to, placeholder);
        references.push_back(std::move(again));
        continue;
      }
      GlItem* copy = GlMenuItemCopy(*child, to);
      for (size_t i = 0, known = references.size(); i < known; ++i) {
        if (!references[i].jump || references[i].item != child.get()) continue;
        Reference again = references[i];
        again.item = copy;
        references.push_back(std::move(again));
      }
      copyChildren(*child, *copy);
    }
  }

  // References whose block never came build nothing.
  void dropOpenPlaces() {
    for (const Reference& open : references) {
      if (open.jump) continue;
      GlItemUnlink(*open.place);
      if (open.madeButton) GlItemUnlink(*open.item);
    }
  }

  GlMenuScanner scanner;
  std::vector<Reference> references; // those that wait for their block
  GlItem* defined = nullptr;         // the first item of the named block that is being read
  int depth = 0;
};

} // namespace

GlItem& GlMenuParse() { return Parser().run(); }

GlItem& GlMenuRead() {
  try {
    return GlMenuParse();
  } catch (const GlMenuFault& fault) {
    frontEnd().WIMSGB(102, fault.what());
    UTEXIT(exitFailed);
  }
}
