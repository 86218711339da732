// dump.h
//
// A readable picture of the database's memory, for those who look after this program: written before a fatal error of
// the database ends it, and when the memory is full. It goes to "dsdump.dmp"; an older one is kept as
// "dsdump.dmp.bak".
//
//     1 the memory and its pages     4 fields              7 released space
//     2 the directory                5 records of tables   8 names and descriptions
//     3 tables                       6 all records in memory

#pragma once

#include <string>

// Writes the dump: section 0 the memory and every open directory (without 7), else that section of the current one.
void DSIDMP(int section = 0);

// The lines of one section for the current directory, each ended by "\n"; all but empty ones begin with a blank.
std::string DSIDLS(int section);
