// define.h
//
// Tables as data: each module lists the fields of its tables and declares them with one call.
//
//     namespace SPP {
//     inline const db::Table table("SPP");
//     inline const db::Text NAM("SPP.NAM");
//     inline const db::Reals PAR("SPP.PAR");
//     }
//
//     using namespace form;
//     const FieldDefinition fieldsSPP[] = {
//         {SPP::NAM, characterKey(8), "Specific point name (JCKEY)"},
//         {SPP::PAR, reals(3), "Specific point coordinates (JRARF)"},
//     };
//     defineTable({SPP::table, "Specific point table name is SPP", fieldsSPP});

#pragma once

#include "database/rows.h"
#include "database/schema.h"

#include <span>
#include <string_view>

// The types of fields.
namespace db {
using Integer = Field<int>;
using Real = Field<float>;
using Text = Field<std::string>;
using Integers = Field<std::vector<int>>;
using Reals = Field<std::vector<float>>;
using Texts = Field<std::vector<std::string>>;
} // namespace db

// The kind of a field, and its size.
struct FieldForm {
  int kind = 0;
  FieldShape shape;
};

namespace form {

// Keys; block is the number of entries in a block of the key's index.
constexpr FieldForm characterKey(int length, int block = 1000) { return {JCKEY, {.LBLCK = block, .LSFLD = length}}; }
constexpr FieldForm integerKey(int block = 1000) { return {JIKEY, {.LBLCK = block}}; }

inline constexpr FieldForm integer{JIVAR, {}};
inline constexpr FieldForm real{JRVAR, {}};
inline constexpr FieldForm doubleReal{JDVAR, {}};
constexpr FieldForm text(int length) { return {JCVAF, {.LSFLD = length}}; }

constexpr FieldForm integers(int count) { return {JIARF, {.LAFLD = count}}; }
constexpr FieldForm reals(int count) { return {JRARF, {.LAFLD = count}}; }
constexpr FieldForm texts(int count, int length) { return {JCAFF, {.LAFLD = count, .LSFLD = length}}; }

// Arrays whose length is given when a row is made.
inline constexpr FieldForm variableIntegers{JIARV, {}};
inline constexpr FieldForm variableReals{JRARV, {}};

// Arrays of any length.
inline constexpr FieldForm dynamicIntegers{JIARD, {}};
inline constexpr FieldForm dynamicReals{JRARD, {}};
inline constexpr FieldForm dynamicDoubles{JDARD, {}};
inline constexpr FieldForm dynamicTexts{JCARD, {}};

} // namespace form

struct FieldDefinition {
  const db::Name& name;
  FieldForm form;
  std::string_view description;
};

struct TableDefinition {
  const db::Table& table;
  std::string_view description;
  std::span<const FieldDefinition> fields;
};

// Declares the table in the current directory, and its fields in their order. New rows are zero. Faults are counted
// by the database and told when the declarations end (DSDIRU).
void defineTable(const TableDefinition& definition);
