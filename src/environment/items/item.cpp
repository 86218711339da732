// item.cpp
//
// Making, copying and changing items, and the tree that holds them.

#include "environment/items/item.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/items/valuekind.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

// Keeps the one tree of items, in which a parent owns its children and a child points back to its
// parent. GlTreeReset must have made the root and the main window before items can be hung below
// them. Making, copying and attribute access first ask the item's GlItemKind what it allows;
// common attributes then go through one table of members, the others through the functions of the
// kind. The checks of typed values at the end need no tree and answer with the codes that
// GlFieldSetText passes on.
GlTree tree;

// Where GlItemFields keeps an attribute.
using Field = std::variant<std::monostate, std::string GlItemFields::*, StrList GlItemFields::*, bool GlItemFields::*,
                           int GlItemFields::*, std::optional<GlPosition> GlItemFields::*>;

// Gives a pointer to the member, so that setting and reading share this table and the visitors
// choose by its type. An attribute that is missing here gives the empty alternative, and both
// treat it as not held. An attribute put into the common set of a kind needs its case here.
Field fieldOf(GlAttr attribute) {
  switch (attribute) {
  case GlAttr::ActTxt: return &GlItemFields::actTxt;
  case GlAttr::AllData: return &GlItemFields::allData;
  case GlAttr::AppDef: return &GlItemFields::appDef;
  case GlAttr::Bitmap: return &GlItemFields::bitmap;
  case GlAttr::CbkAcc: return &GlItemFields::cbkAcc;
  case GlAttr::CbkEch: return &GlItemFields::cbkEch;
  case GlAttr::CbkFil: return &GlItemFields::cbkFil;
  case GlAttr::CbkHlp: return &GlItemFields::cbkHlp;
  case GlAttr::CbkPck: return &GlItemFields::cbkPck;
  case GlAttr::CbkUpd: return &GlItemFields::cbkUpd;
  case GlAttr::Default: return &GlItemFields::defaults;
  case GlAttr::Destroys: return &GlItemFields::destroys;
  case GlAttr::Graphics: return &GlItemFields::graphics;
  case GlAttr::HelpKey: return &GlItemFields::helpKey;
  case GlAttr::Ident: return &GlItemFields::ident;
  case GlAttr::IfAppState: return &GlItemFields::ifAppState;
  case GlAttr::IfFlag: return &GlItemFields::ifFlag;
  case GlAttr::IfState: return &GlItemFields::ifState;
  case GlAttr::Init: return &GlItemFields::init;
  case GlAttr::Interrupt: return &GlItemFields::interrupt;
  case GlAttr::JnlNewline: return &GlItemFields::jnlNewline;
  case GlAttr::JnlReplace: return &GlItemFields::jnlReplace;
  case GlAttr::LastAsDef: return &GlItemFields::lastAsDef;
  case GlAttr::Line: return &GlItemFields::line;
  case GlAttr::Loop: return &GlItemFields::loop;
  case GlAttr::Nolog: return &GlItemFields::noLog;
  case GlAttr::Obsolete: return &GlItemFields::obsolete;
  case GlAttr::PosLab: return &GlItemFields::posLab;
  case GlAttr::Prompt: return &GlItemFields::prompt;
  case GlAttr::Select: return &GlItemFields::select;
  case GlAttr::SetState: return &GlItemFields::setState;
  case GlAttr::Tip: return &GlItemFields::tip;
  case GlAttr::UpdateList: return &GlItemFields::updateList;
  case GlAttr::Validate: return &GlItemFields::validate;
  case GlAttr::ValidState: return &GlItemFields::validState;
  default: return {};
  }
}

// "<routine> called with illegal menuitem: Root: Label"
void tellIllegal(std::string_view routine, const GlItem& item) {
  GlOutQueue(routine);
  GlOutQueue(" called with illegal menuitem: ");
  GlOutQueue(GlKind(item).name);
  if (!item.labelText().empty()) {
    GlOutQueue(": ");
    GlOutQueue(item.labelText());
  }
  // The pieces before were only queued; this call ends the line and puts it out as an error, with
  // the control of the item.
  GlOutput(channelError, "\n", {true, item.control});
}

// The results 1, -1 and -2 equal kFieldGood, kFieldTooSmall and kFieldTooLarge and must stay so.
// With above 0 and to 5, the value 0 gives -1, 5 gives 1 and 5.1 gives -2.
int checkBounds(double value, const GlBounds& bounds) {
  if (bounds.empty()) return 1;
  const GlBound& bound = bounds.front();
  if (bound.lower == GlBound::Lower::above && value <= bound.low) return -1;
  if (bound.lower == GlBound::Lower::from && value < bound.low) return -1;
  if (bound.upper == GlBound::Upper::below && value >= bound.high) return -2;
  if (bound.upper == GlBound::Upper::to && value > bound.high) return -2;
  return 1;
}

} // namespace

const std::string& GlItem::labelText() const {
  // Static, because a reference is returned and must outlive the call when there is no label.
  static const std::string none;
  return label.empty() ? none : label.front();
}

const std::string& GlItem::promptText() const { return prompt.empty() ? labelText() : prompt.front(); }

// The first Ident is the key under which the value goes to and from the data buffer; without one
// it is empty.
const std::string& GlItem::key() const {
  static const std::string none;
  return ident.empty() ? none : ident.front();
}

// Does not ask whether the kind may be made; that is left to GlMenuItemNew, and GlTreeReset makes
// the main window this way. Type and parent are set before init runs. The reference stays good
// when further children are added, since the parent holds pointers.
GlItem& GlItemAppend(GlItem& parent, GlItemType type, GlFieldType fieldType) {
  auto item = std::make_unique<GlItem>();
  item->type = type;
  item->parent = &parent;
  if (auto init = GlKind(type).init) init(*item, fieldType);
  return *parent.children.emplace_back(std::move(item));
}

GlItem* GlMenuItemNew(GlItem& parent, GlItemType type, GlFieldType fieldType) {
  // A kind that cannot be made gives a message naming the parent, and nullptr, which callers must
  // test for.
  if (GlKind(type).canBeMade) return &GlItemAppend(parent, type, fieldType);
  GlOutQueue("GlMenuItemNew called with illegal menuitem type: ");
  GlOutQueue(GlKind(type).name);
  GlOutQueue("\nParent is: ");
  GlOutQueue(GlKind(parent).name);
  if (!parent.labelText().empty()) {
    GlOutQueue(": ");
    GlOutQueue(parent.labelText());
  }
  GlOutput(channelError, "\n", {true, parent.control});
  return nullptr;
}

std::shared_ptr<GlItem> GlMenuItemNewChild(GlFieldType fieldType, GlItemType type, GlItem& parent) {
  GlItem* item = GlMenuItemNew(parent, type, fieldType);
  if (!item) return nullptr;
  GlItemCopyConditions(*item, parent);
  // The item was hung into the parent only to be made, and leaves its children again: the caller
  // owns it. Its parent pointer still leads to the parent, which must therefore live as long as
  // that is used.
  return GlItemUnlink(*item);
}

GlItem* GlMenuItemCopy(const GlItem& item, GlItem& newParent) {
  const GlItemKind& kind = GlKind(item);
  if (!kind.canBeMade) {
    tellIllegal("GlMenuItemCopy", item);
    return nullptr;
  }
  auto copy = std::make_unique<GlItem>();
  // Copies the attributes and the part but no children, so a copied item starts without any.
  static_cast<GlItemFields&>(*copy) = item;
  // The controls are those of the original in its window. With them, the copy would change what
  // the original shows.
  copy->control = copy->labelControl = nullptr;
  copy->parent = &newParent;
  // The kind puts right what must not be shared or carried on, as editCopied closes an open text.
  // The copy has its parent by now but is not yet among the children.
  if (kind.copy) kind.copy(item, *copy);
  return newParent.children.emplace_back(std::move(copy)).get();
}

bool GlItemSetCommon(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  const bool stored = std::visit(
      [&]<class T>(T field) {
        if constexpr (std::is_same_v<T, std::monostate>)
          return false;
        else
          return GlAttrTake(value, item.*field);
      },
      fieldOf(attribute));
  // The tree keeps a list of the flag names in use. A name is entered once, however many items
  // depend on it.
  if (stored && attribute == GlAttr::IfFlag) {
    for (const std::string& name : item.ifFlag)
      if (std::ranges::find(tree.flagNames, name) == tree.flagNames.end()) tree.flagNames.push_back(name);
  }
  return stored;
}

std::optional<GlAttrValue> GlItemGetCommon(const GlItem& item, GlAttr attribute) {
  return std::visit(
      [&]<class T>(T field) -> std::optional<GlAttrValue> {
        if constexpr (std::is_same_v<T, std::monostate>)
          return {};
        else
          return GlAttrGive(item.*field);
      },
      fieldOf(attribute));
}

bool GlMenuItemSetAttrib(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  const GlItemKind& kind = GlKind(item);
  // A kind that takes no attributes at all is reported as a mistake of the caller. One that merely
  // lacks this attribute gives false without a message.
  if (!kind.common && !kind.set) {
    tellIllegal("GlMenuItemSetAttrib", item);
    return false;
  }
  // The common set decides alone: when the value is refused there, the function of the kind is not
  // tried.
  if (kind.common & GlAttrSet({attribute})) return GlItemSetCommon(item, attribute, value);
  return kind.set && kind.set(item, attribute, value);
}

std::optional<GlAttrValue> GlMenuItemGetAttrib(const GlItem& item, GlAttr attribute) {
  const GlItemKind& kind = GlKind(item);
  if (!kind.common && !kind.get) {
    tellIllegal("GlMenuItemGetAttrib", item);
    return {};
  }
  if (kind.common & GlAttrSet({attribute})) return GlItemGetCommon(item, attribute);
  return kind.get ? kind.get(item, attribute) : std::nullopt;
}

void GlItemCopyConditions(GlItem& target, const GlItem& source) {
  // Replaces the conditions of the target and does not add to them. ValidState and Validate stay
  // its own.
  target.ifFlag = source.ifFlag;
  target.ifState = source.ifState;
  target.ifAppState = source.ifAppState;
}

std::unique_ptr<GlItem> GlItemUnlink(GlItem& item) {
  // The item must have a parent, so the root cannot be unlinked.
  auto& siblings = item.parent->children;
  auto place = std::ranges::find(siblings, &item, [](const auto& child) { return child.get(); });
  if (place == siblings.end()) return nullptr;
  // Ownership is taken out first; erasing the place while it still held the item would destroy it.
  // The parent pointer of the item is left as it was.
  std::unique_ptr<GlItem> taken = std::move(*place);
  siblings.erase(place);
  return taken;
}

GlItem* GlItemChosen(const GlItem& item) {
  // Goes through the attribute, so it works for different kinds and gives nullptr for one without
  // a choice. A kind without any attributes also causes the message of GlMenuItemGetAttrib.
  auto answer = GlMenuItemGetAttrib(item, GlAttr::Choice);
  auto chosen = answer ? std::get_if<GlItem*>(&*answer) : nullptr;
  return chosen ? *chosen : nullptr;
}

std::optional<std::string> GlItemValueText(const GlItem& item) {
  auto answer = GlMenuItemGetAttrib(item, GlAttr::Value);
  // A Value that is not a single text counts as none.
  auto text = answer ? std::get_if<std::string>(&*answer) : nullptr;
  return text ? std::optional(*text) : std::nullopt;
}

// --- checking typed values -----------------------------------------------------------------------------------------

int GlCheckDouble(std::string_view text, const GlBounds& bounds) {
  auto value = StrReadDouble(text);
  return value ? checkBounds(*value, bounds) : 0;
}

int GlCheckReal(std::string_view text, const GlBounds& bounds) {
  auto value = StrReadDouble(text);
  // Beyond the range of single precision the answer is 0, not a number of this type, and not -2,
  // which is kept for the bounds of the field.
  if (!value || std::abs(*value) > std::numeric_limits<float>::max()) return 0;
  return checkBounds(*value, bounds);
}

int GlCheckInteger(std::string_view text, const GlBounds& bounds) {
  auto value = StrReadDouble(text);
  // Judged by value and not by spelling: 2.1e3 is 2100 and passes, 2.5 gives 0. The range is the
  // same for both signs, so -2147483648 gives 0 as well.
  if (!value || std::abs(*value) > std::numeric_limits<int32_t>::max() || *value != std::trunc(*value)) return 0;
  return checkBounds(*value, bounds);
}

bool GlNameSyntaxOk(std::string_view text) {
  auto isWordCharacter = [](char c) { return isLetter(c) || isDigit(c) || c == '_' || c == '-'; };
  // BOW-1 and 9a pass; -1, _a and the empty text do not. The test for empty must come first, as
  // front() needs a character.
  return !text.empty() && text.front() != '_' && text.front() != '-' && std::ranges::all_of(text, isWordCharacter);
}

// --- the tree itself -----------------------------------------------------------------------------------------------

GlTree& GlTheTree() { return tree; }

void GlTreeReset() {
  // Destroys all items and forgets the flag names. Pointers and references to items from before
  // are no longer good.
  tree = {};
  // Made by hand, because GlItemAppend needs a parent and the root has none.
  tree.root = std::make_unique<GlItem>();
  tree.root->type = GlItemType::Root;
  tree.mainWindow = &GlItemAppend(*tree.root, GlItemType::MainWindow);
}
