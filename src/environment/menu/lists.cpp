#include "environment/menu/lists.h"

#include "base/text.h"
#include "environment/buffer/values.h"
#include "environment/callbacks.h"
#include "environment/items/fields.h"
#include "environment/items/kinds.h"
#include "environment/menu/states.h"
#include "environment/startup.h"
#include "platform/frontend.h"

#include <algorithm>

namespace {

using enum GlAttr;

// Tells by the lists' flags which of them have values.
void applyFlags(const StrList& filled) {
  StrList withValues, empty;
  for (const std::string& ident : filled) {
    const GlItem* list = GlListFind(ident);
    (list->as<DefineListPart>().values.empty() ? empty : withValues).push_back(ident);
  }
  GlSetAppFlags(withValues, GlTheTree().root.get());
  GlClrAppFlags(empty, GlTheTree().root.get());
}

void fill(GlItem& list) {
  GlCbkNested nested;
  GlCbkClearBuffer();
  GlBeforeCbk(list);
  GlCbkFill(list);
  GlAfterCbk(list);
  list.as<DefineListPart>().filled = true;
}

template <class Use>
void forEachList(std::span<const std::string> names, Use use) {
  for (const std::string& name : names)
    if (GlItem* list = GlListFind(name)) use(*list, list->as<DefineListPart>());
}

// In line mode a box whose value the application sets needs no values before it is used: it reads them then
// (GlListRecordFill). Boxes that propose a value of their own take it from each new list.
bool readsLater(const GlItem& user) {
  const ListRecord* list = GlListRecord(user);
  return !GlWindowMode() && user.appDef && list && !list->filled;
}

// Takes the values that the fill callback left in the buffer, and hands them on.
void ListVecAiToItem(GlItem& item) {
  auto& list = item.as<DefineListPart>();
  auto read = GlAiGetVecAsText(list.type, item.key());
  list.values.clear();
  if (!read && !read.missing()) return GlConverterError("ListVecAiToItem");
  list.values = std::move(read.value);
  if (list.type == GlFieldType::Name) StrVecSortNatural(list.values);
  for (GlItem* user : list.users)
    if (auto take = GlKind(*user).VecAiToItem; take && !readsLater(*user)) take(*user);
}

bool setList(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  auto types = std::get_if<GlFieldTypes>(&value);
  if (attribute != Type || !types || types->empty()) return false;
  item.as<DefineListPart>().type = types->front();
  return true;
}

std::optional<GlAttrValue> getList(const GlItem& item, GlAttr attribute) {
  if (attribute != Type) return {};
  return GlFieldTypes{item.as<DefineListPart>().type};
}

} // namespace

const GlItemKind kindDefineList = {
    .name = "DefineList",
    .canBeMade = true,
    .init = [](GlItem& item, GlFieldType) { item.part = DefineListPart{}; },
    .common = GlAttrSet({ActTxt, CbkFil, Ident, IfFlag}),
    .set = setList,
    .get = getList,
    .VecAiToItem = ListVecAiToItem,
};

GlItem* GlListFind(std::string_view ident) {
  for (const auto& item : GlTheTree().root->children)
    if (item->type == GlItemType::DefineList && item->key() == ident) return item.get();
  return nullptr;
}

void GlListAddUser(std::span<const std::string> names, GlItem& item) {
  forEachList(names, [&](GlItem&, DefineListPart& list) {
    if (std::ranges::find(list.users, &item) == list.users.end()) list.users.push_back(&item);
  });
}

int GlListCount(std::span<const std::string> names) {
  std::size_t count = 0;
  forEachList(names, [&](GlItem&, DefineListPart& list) { count += list.values.size(); });
  return static_cast<int>(count);
}

StrList GlListValues(std::span<const std::string> names) {
  StrList values;
  forEachList(names, [&](GlItem&, DefineListPart& list) {
    values.insert(values.end(), list.values.begin(), list.values.end());
  });
  if (GlListType(names) == GlFieldType::Name) StrVecSortNatural(values);
  return values;
}

std::optional<GlFieldType> GlListType(std::span<const std::string> names) {
  std::optional<GlFieldType> type;
  forEachList(names, [&](GlItem&, DefineListPart& list) {
    type = !type || *type == list.type ? list.type : GlFieldType::Text;
  });
  return type;
}

void GlFillLists(std::span<const std::string> names, GlItem* item) {
  StrList filled;
  forEachList(names, [&](GlItem& list, DefineListPart& part) {
    if (!part.filled) {
      fill(list);
      filled.push_back(list.key());
    } else if (item) {
      frontEnd().WinRefill(*item);
    }
  });
  applyFlags(filled);
}

void GlFillUsedFlagLists() { GlFillLists(GlTheTree().flagNames); }

void GlRefillUpdateLists(GlItem& item) {
  StrList names;
  auto add = [&](const std::string& ident) {
    if (GlListFind(ident) && std::ranges::find(names, ident) == names.end()) names.push_back(ident);
  };
  for (const std::string& ident : item.updateList) add(ident);
  for (const auto& list : GlTheTree().root->children) {
    if (list->type != GlItemType::DefineList || GlAiTypeName(list->key()) != "INT" ||
        GlAiGetInt(list->key()).value != 1)
      continue;
    add(list->key());
    GlAiDelete(list->key()); // done once, also when another callback follows with the same buffer
  }
  forEachList(names, [](GlItem& list, DefineListPart&) { fill(list); });
  applyFlags(names);
}
