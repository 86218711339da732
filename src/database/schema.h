// schema.h
//
// Tables and fields. A program declares them each time it opens a directory, one table after the other, each followed
// by its fields; in a new directory that creates them, in an existing one it is compared with what the file holds.
//
//     int table = DSTAB("SUP", JINIT, "Data sets");
//     DSFLD("SUP.NAM", JCKEY, {.LBLCK = 1000, .LSFLD = 16}, "Name");
//     DSFLD("SUP.TYP", JIKEY, {.LBLCK = 1000}, "Type");
//     DSFLD("SUP.PAR", JRARF, {.LAFLD = 31}, "Parameters");
//     DEDYFD("SUP.FRQ", JRARD, "Frequencies");                  // a dynamic array: dynarray.h
//
// Faulty declarations are reported and counted; DSDIRU (directory.h) says how many there were.

#pragma once

#include "database/codes.h"
#include "database/store.h"

#include <string_view>

// Declares a table; the fields that follow belong to it. option: JINIT (new records are zero) or JNONE.
// Returns its number, 0 when there is no room. table: its number where the caller numbers, else 0.
int DSTAB(std::string_view name, int option, std::string_view description, int table = 0);

// What a field needs beyond its kind. JNONE where it does not apply.
struct FieldShape {
  int IKTAB = JNONE; // keys, where the caller numbers: the table that holds the key's index
  int LBLCK = JNONE; // keys: entries in a block of the index, at least 2
  int LAFLD = JNONE; // arrays of fixed length: their length
  int LSFLD = JNONE; // texts: their length; keys up to 80
};

// Declares a field of the table declared last. name: table, point and field, 16 characters.
// Returns its number, 0 when there is no room or no table.
int DSFLD(std::string_view name, int kind, const FieldShape& shape, std::string_view description, int field = 0);

// The lengths of a field in one record: declared and used length of an array (NA1, NA2) and of a text (NC1, NC2);
// JNONE where they do not apply.
struct FieldLengths {
  int NA1 = JNONE;
  int NA2 = JNONE;
  int NC1 = JNONE;
  int NC2 = JNONE;
};
FieldLengths DSFLDL(int table, RecordAddress record, int field);

// Check the number of a table or field of the current directory; 0 or the error number.
//     1  fatal unless it is declared     2  it must be declared
//     3  it must be in range             4  it must not be declared
// For fields, 3 and 4 also ask that a table is being declared.
int DSICTB(int mode, int table);
int DSICFL(int mode, int field);
