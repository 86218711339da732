// fieldaccess.h
//
// Values of one field of a record whose address has been checked: what access.h and rows.h share.

#pragma once

#include "database/access.h"

namespace ds {

// True when the record is one of the table; counts the access. What is wrong is fatal.
bool checkRecord(int table, RecordAddress record);

void getField(RecordAddress record, int field, const FieldAccess& access);
void putField(int table, RecordAddress record, int field, const FieldAccess& access);

} // namespace ds
