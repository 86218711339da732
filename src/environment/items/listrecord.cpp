// listrecord.cpp
//
// The list of values that list boxes offer: its settings, where the values come from, and which of them a typed text
// means.

#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/items/fields.h"
#include "environment/items/listplaces.h"
#include "environment/items/valuekind.h"
#include "environment/linemode/tokens.h"
#include "environment/menu/lists.h"
#include "environment/startup.h"

#include <algorithm>

namespace {

using enum GlAttr;

// One table serves both setting and getting: it picks the field for an attribute and hands it to
// the callback. The item must be of a type for which GlListRecord gives a record, as the pointer
// is used at once. Filter is not here, since it is an item to be made and not a plain field.
constexpr auto recordFields = [](auto& item, GlAttr attribute, auto use) {
  auto& list = *GlListRecord(item);
  switch (attribute) {
  case Height: return use(list.height);
  case List: return use(list.lists);
  case NoLabel: return use(list.noLabel);
  case PosInp: return use(list.posInp);
  case Type: return use(list.type);
  case Width: return use(list.width);
  default: return false;
  }
};

GlHiddenItem makeFilter(GlItem& item) {
  GlHiddenItem filter = GlMenuItemNewChild(GlFieldType::Text, GlItemType::InputField, item);
  if (!filter) return filter;
  filter->label = {"Mask:"};
  filter->as<FieldPart>().width = 8;
  return filter;
}

// The mask field counts in window mode only. Its ident is given late, at the first use, from the
// key of the list: a list with the key Names gets NamesFilter.
bool hasActiveFilter(GlItem& item, ListRecord& list) {
  if (!list.filter || !GlWindowMode()) return false;
  if (list.filter->key().empty()) {
    list.filter->ident = {item.key() + "Filter"};
    list.filter->appDef = item.appDef;
  }
  return true;
}

} // namespace

ListRecord* GlListRecord(GlItem& item) {
  switch (item.type) {
  case GlItemType::ListBox: return &item.as<ListBoxPart>().list;
  case GlItemType::MListBox: return &item.as<MListBoxPart>().list;
  case GlItemType::PFListBox: return &item.as<PFListBoxPart>().list;
  case GlItemType::Matrix: return &item.as<MatrixPart>().list;
  default: return nullptr;
  }
}

const ListRecord* GlListRecord(const GlItem& item) { return GlListRecord(const_cast<GlItem&>(item)); }

bool GlListRecordSet(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  ListRecord& list = *GlListRecord(item);
  // The value is not looked at: naming the attribute makes the filter, and a second time keeps the
  // one that is there.
  if (attribute == Filter) {
    if (!list.filter) list.filter = makeFilter(item);
    return true;
  }
  if (!GlSetFields<recordFields>(item, attribute, value)) return false;
  if (attribute == List) {
    GlListAddUser(list.lists, item);
    // Lists that yield no type leave the one set before.
    list.type = GlListType(list.lists).value_or(list.type);
  }
  return true;
}

std::optional<GlAttrValue> GlListRecordGet(const GlItem& item, GlAttr attribute) {
  return attribute == Filter ? GlAttrGive(GlListRecord(item)->filter.get())
                             : GlGetFields<recordFields>(item, attribute);
}

void GlListRecordCopied(GlItem& copy) {
  ListRecord& list = *GlListRecord(copy);
  GlListAddUser(list.lists, copy);
  if (!list.filter) return;
  // The settings are copied out first, because the next line replaces the filter that holds them.
  // The copy needs a filter of its own, made as its child.
  const GlItemPart settings = list.filter->part;
  list.filter = makeFilter(copy);
  if (list.filter) list.filter->part = settings;
}

void GlListRecordFill(GlItem& item, ListRecord& list) {
  if (list.filled || list.lists.empty()) return;
  // Set before the lists are filled, so that a call that comes back here meanwhile returns at
  // once.
  list.filled = true;
  GlFillLists(list.lists);
  // A list that was full already does not tell its users again.
  if (list.values.empty() && GlListCount(list.lists) > 0) GlKind(item).VecAiToItem(item);
}

bool GlListRecordRead(GlItem& item, ListRecord& list) {
  if (!list.lists.empty()) {
    // Given lists win over the data buffer, which is read only when there are none.
    list.values = GlListValues(list.lists);
    return true;
  }
  XsValue<StrList> read = GlAiGetVecAsText(list.type, item.key());
  list.values = std::move(read.value);
  // A vector that is missing is no failure; the list is then just what the read left in values.
  return read || read.missing();
}

void GlListFilterToAi(GlItem& item, ListRecord& list) {
  if (hasActiveFilter(item, list)) GlKind(*list.filter).ItemToAi(*list.filter);
}

void GlListFilterFromAi(GlItem& item, ListRecord& list) {
  if (!hasActiveFilter(item, list)) return;
  GlKind(*list.filter).AiToItem(*list.filter);
  // A filter without a value gives an empty mask.
  list.mask = trim(list.filter->as<FieldPart>().value.value_or(""));
}

int GlListLookup(const ListRecord& list, std::string_view text, bool mayAbbreviate) {
  const StrList& values = list.values;
  if (list.type <= GlFieldType::Double) {
    const std::vector<bool> equal =
        list.type == GlFieldType::Real ? RealVecEqualFlags(values, text) : DblVecEqualFlags(values, text);
    const auto found = std::find(equal.begin(), equal.end(), true);
    // Equal numbers are settled before near ones. With 0.199547 in the list, 0.2 gets past this
    // line and is found below, provided that abbreviations are allowed.
    if (found != equal.end()) return static_cast<int>(found - equal.begin());
    if (!mayAbbreviate) return kListNoMatch;
    const GlListPlaces::Found near = GlListPlaces(list.type, values).find(text);
    if (near.isAmbiguous) return kListAmbiguous;
    return near.places.empty() ? kListNoMatch : static_cast<int>(near.places.front());
  }
  // Exact text goes first, so that AB is found even if ABC, which it abbreviates, is in the list
  // too.
  if (const int exact = StrVecIndex(values, text); exact >= 0) return exact;
  if (mayAbbreviate) return StrVecFindAbbrev(values, text);
  const int same = StrVecIndexNoCase(values, text);
  return same >= 0 ? same : kListNoMatch;
}

void GlListShowValues(const StrList& values, std::optional<std::string_view> pattern,
                      const std::vector<char>& marks) {
  GlTtyShowNoMatch(pattern, GlTtyMatchLabel(values, pattern, true, marks));
}
