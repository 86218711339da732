// valuekind.h
//
// What the tables of the value kinds have in common: taking and giving attributes, and items that only their owner
// knows.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <optional>
#include <string>
#include <type_traits>
#include <utility>

// Stores an attribute in the field of a kind's part. False when the value has another type.
template <class Field>
bool GlAttrTake(const GlAttrValue& value, Field& field) {
  if constexpr (std::is_same_v<Field, bool>) {
    const int* flag = std::get_if<int>(&value);
    if (flag) field = *flag != 0;
    return flag != nullptr;
  } else if constexpr (std::is_same_v<Field, std::optional<GlPosition>>) {
    const GlPosition* position = std::get_if<GlPosition>(&value);
    if (position) field = *position;
    return position != nullptr;
  } else {
    const Field* given = std::get_if<Field>(&value);
    if (given) field = *given;
    return given != nullptr;
  }
}

// The same field as the answer of a getter; nothing for a position that was never given.
template <class Field>
std::optional<GlAttrValue> GlAttrGive(const Field& field) {
  if constexpr (std::is_same_v<Field, bool>) {
    return std::optional<GlAttrValue>(std::in_place, field ? 1 : 0);
  } else if constexpr (std::is_same_v<Field, std::optional<GlPosition>> ||
                       std::is_same_v<Field, std::optional<std::string>>) {
    if (!field) return {};
    return std::optional<GlAttrValue>(std::in_place, *field);
  } else {
    return std::optional<GlAttrValue>(std::in_place, field);
  }
}

// The attributes that all kinds with a list record share (Height, List, NoLabel, PosInp, Type, Width, Filter).
bool GlListRecordSet(GlItem& item, GlAttr attribute, const GlAttrValue& value);
std::optional<GlAttrValue> GlListRecordGet(const GlItem& item, GlAttr attribute);
// After the part of an item was copied: a mask field of its own, and the lists know the new item.
void GlListRecordCopied(GlItem& copy);

// The DefineLists that the item's values come from, filled when they are not yet.
void GlListRecordFill(ListRecord& list);
// Reads the list's values: from its DefineLists, or from the buffer under the item's Ident. False after an error.
bool GlListRecordRead(GlItem& item, ListRecord& list);
// The mask field of a window's list travels with the list's own value.
void GlListFilterToAi(GlItem& item, ListRecord& list);
void GlListFilterFromAi(GlItem& item, ListRecord& list);
// Answers "?": the values that match what was typed, chosen ones in parentheses.
void GlListShowValues(const ListRecord& list, std::optional<std::string_view> pattern, bool asIs = false,
                      const std::vector<char>& marks = {});
// Answers "WORD??": the help callback gets the values that match the word.
void GlListItemHelp(GlItem& item, const StrList& texts, std::string_view pattern);

// A number, a quoted text, a name or another word.
inline bool GlIsValueToken(const GlTtyToken& token) {
  return token.kind >= GlTtyTokenKind::integer && token.kind <= GlTtyTokenKind::word;
}
inline bool GlIsDefaultToken(const GlTtyToken& token) {
  return token.kind == GlTtyTokenKind::accept || token.kind == GlTtyTokenKind::acceptAll;
}
inline bool GlIsAbortToken(const GlTtyToken& token) {
  return token.kind == GlTtyTokenKind::abort || token.kind == GlTtyTokenKind::back;
}
// What the token means, and what was typed; empty for an empty line.
inline std::string GlTokenText(const GlTtyToken& token) { return token.value.value_or(""); }
inline std::string GlTokenTyped(const GlTtyToken& token) { return token.raw.value_or(token.value.value_or("")); }
