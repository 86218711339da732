// fieldaccess.h
//
// Values of one field of a record whose address has been checked: what access.h and rows.h share.

#pragma once

#include "database/access.h"
#include "database/block.h"

namespace ds {

// True when the record is one of the table; counts the access. What is wrong is fatal.
bool checkRecord(int table, RecordAddress record);

// Where a record has the data of a field of variable length: none when what it says of them is damaged, which is told.
struct VariableData {
  int room = 0;  // values that fit
  int used = 0;  // those that were stored, below 0 for none yet
  int start = 0; // from the record's first word
};
VariableData variableData(Area record, FieldWords field);

// Tells once a command that a value cannot be read and counts as empty.
void tellDamaged(FieldWords field);

void getField(RecordAddress record, int field, const FieldAccess& access);
void putField(int table, RecordAddress record, int field, const FieldAccess& access);

} // namespace ds
