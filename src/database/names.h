// names.h
//
// Tables and fields by their names. The table "ID" of every directory has a row for each of them; it is declared
// first and filled when all declarations are done. Names count by their first 16 characters, with their case.

#pragma once

#include "database/records.h"

#include <cstdint>
#include <span>
#include <string_view>

// Declares the table ID in the current directory. Always 0: what is wrong is reported and counted (schema.h).
int DEDIDT();

// Enters the names that are missing in it. 0, or -1 when a row could not be made.
int DEDCID();

// What a name stands for: a table, or a field of a table.
struct NamedItem {
  int status = -1; // 0 found, -1 there is no such name
  int table = 0;
  int field = 0; // JNOADR for a table
  int kind = 0;  // of a dynamic array: JIARD, JRARD, JDARD or JCARD; else -1, for a table 0
};
NamedItem DEDGID(std::string_view name);

// The first record with that key, by the name of the key field: DEDFRC("SUP.NAM", "HULL").
// Status 0 found, 1 no such record, 2 no such field.
struct NamedRecord {
  RecordAddress record = JNOADR;
  int status = 0;
};
NamedRecord DEDFRC(std::string_view field, std::string_view key);
NamedRecord DEDFRC(std::string_view field, int key);
// order: "FORWARD" or "REVERSE" for two-part keys.
NamedRecord DEDFRC(std::string_view field, std::span<const std::int32_t> key, std::string_view order = "");

// The row of the table ID for the first field of a table; the others follow it. JNOADR when it has none.
RecordAddress DEDTBF(int table);

// The dynamic arrays among the fields of a table.
struct DynamicField {
  int field = 0;
  int kind = 0; // JIARD, JRARD, JDARD or JCARD
};
std::span<const DynamicField> dynamicFields(int table);
