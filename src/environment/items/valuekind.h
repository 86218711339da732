// valuekind.h
//
// What the tables of the value kinds have in common: taking and giving attributes, and items that only their owner
// knows.

#pragma once

#include "base/output.h"
#include "base/text.h"
#include "environment/items/item.h"
#include "environment/linemode/token.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Stores an attribute in a field of the kind's part. False when the value has another type.
template <class Field>
bool GlAttrTake(const GlAttrValue& value, Field& field) {
  const auto take = [&](const auto* given) {
    if (given) field = *given;
    return given != nullptr;
  };
  if constexpr (std::is_same_v<Field, bool>) {
    const int* flag = std::get_if<int>(&value);
    if (flag) field = *flag != 0;
    return flag != nullptr;
  } else if constexpr (std::is_same_v<Field, GlFieldType>) {
    const GlFieldTypes* types = std::get_if<GlFieldTypes>(&value);
    return take(types && !types->empty() ? &types->front() : nullptr);
  } else if constexpr (std::is_same_v<Field, std::optional<GlPosition>>) {
    return take(std::get_if<GlPosition>(&value));
  } else if constexpr (std::is_same_v<Field, std::optional<std::string>>) {
    return take(std::get_if<std::string>(&value));
  } else {
    return take(std::get_if<Field>(&value));
  }
}

// The field as the answer of a getter; nothing for a position or text that was never given.
template <class Field>
std::optional<GlAttrValue> GlAttrGive(const Field& field) {
  std::optional<GlAttrValue> answer;
  if constexpr (std::is_same_v<Field, bool>) {
    answer.emplace(field ? 1 : 0);
  } else if constexpr (std::is_same_v<Field, GlFieldType>) {
    answer.emplace(GlFieldTypes{field});
  } else if constexpr (std::is_same_v<Field, std::optional<GlPosition>> ||
                       std::is_same_v<Field, std::optional<std::string>>) {
    if (field) answer.emplace(*field);
  } else {
    answer.emplace(field);
  }
  return answer;
}

// Setter and getter of the attributes that a kind keeps itself, from one list of them:
//
//     constexpr auto fields = [](auto& item, GlAttr attribute, auto use) {
//       auto& edit = item.template as<TextEditPart>();
//       switch (attribute) {
//       case GlAttr::Height: return use(edit.height);
//       default: return false;
//       }
//     };
template <auto fields>
bool GlSetFields(GlItem& item, GlAttr attribute, const GlAttrValue& value) {
  return fields(item, attribute, [&](auto& field) { return GlAttrTake(value, field); });
}
template <auto fields>
std::optional<GlAttrValue> GlGetFields(const GlItem& item, GlAttr attribute) {
  std::optional<GlAttrValue> answer;
  fields(item, attribute, [&](const auto& field) {
    answer = GlAttrGive(field);
    return true;
  });
  return answer;
}

// The attributes that all kinds with a list record share (Height, List, NoLabel, PosInp, Type, Width, Filter).
bool GlListRecordSet(GlItem& item, GlAttr attribute, const GlAttrValue& value);
std::optional<GlAttrValue> GlListRecordGet(const GlItem& item, GlAttr attribute);
// After the part of an item was copied: a mask field of its own, and the lists know the new item.
void GlListRecordCopied(GlItem& copy);

// Fills the DefineLists that the item's values come from, when they are not yet.
void GlListRecordFill(GlItem& item, ListRecord& list);
// Reads the list's values: from its DefineLists, or from the buffer under the item's Ident. False after an error.
bool GlListRecordRead(GlItem& item, ListRecord& list);
// In a window the mask field travels with the list's own value.
void GlListFilterToAi(GlItem& item, ListRecord& list);
void GlListFilterFromAi(GlItem& item, ListRecord& list);
// Answers "?": the values that match what was typed, chosen ones in parentheses.
void GlListShowValues(const StrList& values, std::optional<std::string_view> pattern,
                      const std::vector<char>& marks = {});

// The item took the word and waits for another one. Line mode logs the last word of an item; the others the item logs
// itself, here.
GlItemInput GlTakenAndMore(GlItem& item, GlTtyToken& token);
// The word changed nothing and is not logged; the item still waits.
inline GlItemInput GlNothingTaken(GlItem& item, GlTtyToken& token) {
  token.raw.reset();
  return {GlTtyResult::more, &item};
}
// The word is refused; the text, a whole line, says why.
inline GlItemInput GlWordRefused(GlItem& item, std::string_view why) {
  GlOutQueue(why);
  return {GlTtyResult::error, &item};
}

// The Action attribute of a list or a matrix: the action that counts where none is typed, REQUIRED where one must be,
// or NONE for both. `actions`: the names of the actions from number 1 on; they may be abbreviated.
template <class Part>
bool GlTakeActions(Part& part, const GlAttrValue& value, std::span<const std::string_view> actions) {
  const StrList* words = std::get_if<StrList>(&value);
  if (!words) return false;
  std::vector<std::string_view> known(actions.begin(), actions.end());
  known.insert(known.end(), {"REQUIRED", "NONE"});
  for (const std::string& word : *words) {
    const int found = StrVecFindAbbrev(known, word);
    if (found < 0) return false;
    const std::string_view name = known[static_cast<size_t>(found)];
    if (name == "REQUIRED" || name == "NONE") part.required = true;
    if (name != "REQUIRED") part.defaultAction = static_cast<typename Part::Action>(name == "NONE" ? 0 : found + 1);
  }
  return true;
}

// The next number of "GROUP <from> <to> <step>". False, with a message queued, for a step that never reaches the end.
bool GlGroupTake(GroupInput& group, double number);
// How many numbers a complete group has, and the i-th of them. The end may be missed by a millionth of the step, so
// that steps of 0.1 reach it.
double GlGroupCount(const GroupInput& group);
inline double GlGroupNumber(const GroupInput& group, double i) { return group.first + i * group.increment; }
// " (Group From)" while that number is asked for; else empty.
std::string GlGroupPrompt(const GroupInput& group);
