// dynarray.h
//
// Dynamic arrays: fields that hold any number of integers, reals or texts.
//
// The record itself has six integers: the kind, the first piece, the table and field that hold the pieces, the number
// of values, the last piece. The pieces are records of the table "VAR", of up to 5000 numbers or of one text each.
//
// Most callers use rows.h. Records of tables with such fields are made and deleted by the routines here.

#pragma once

#include "database/records.h"
#include "database/schema.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

inline constexpr int descriptorWords = 6;

// Declares the table VAR in the current directory. 0; a directory with more than 576 fields ends the program.
int DEDYDT();

// Declares a dynamic-array field of the table declared last: JIARD, JRARD, JDARD or JCARD. Returns its number.
int DEDYFD(std::string_view name, int kind, std::string_view description);

// The kind of the dynamic array that a field was declared as in this run; -1 for any other field.
int dynamicKind(int field);

// Create and delete records; their dynamic arrays are empty, and released.
NewRecord DEDRCN(int table);
NewRecord DEDRCV(int table, std::span<const VariableLength> lengths);
void DEDRCD(int table, RecordAddress record);

// Empties one dynamic array of a new record, or of one that has values.
void DEDYIF(int table, int field, RecordAddress record, int kind);
void DEDYFR(int table, RecordAddress record, int field);

// Read and write. first counts from 1.
//     JGET    from first on, as many values as are stored and fit into the span; first 0: from the first one
//     JPUT    overwrites stored values, or fills an empty array (first 1)
//     JAPP    appends
//     JREPL   replaces all that is stored
// Returns the number of values moved. What is refused moves nothing and is reported.
int DEDYIA(int option, int table, RecordAddress record, int field, int first, std::span<std::int32_t> values);
int DEDYAR(int option, int table, RecordAddress record, int field, int first, std::span<float> values);

// Texts: each is stored with its length, or with the given one, filled up with blanks; and read without blanks at its
// end. length 0 when reading: whatever length they have.
int DEDYAC(int option, int table, RecordAddress record, int field, int first, std::span<std::string> texts,
           int length);

// How many values are stored.
int DEDYLN(int table, RecordAddress record, int field);

// The lengths of any field. For a dynamic array NA1 and NA2 are the number of values; 0 and -1 when it never had any.
FieldLengths DEDFLN(int table, RecordAddress record, int field);
