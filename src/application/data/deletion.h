// deletion.h
//
// Deletes what is stored under a name in the current directory, with all data rows that belong to it.

#pragma once

#include <string_view>

// The kind is the type of the row, or for tables without types a word of its own:
//     RES-VAR ...         transfer function             RESPONSE, SLAMMING       long term response
//     WAV-SPC ...         wave spectrum                 FAT-CALC                 long term fatigue
//     RES-SPC-AUTO        response spectrum             WORK-ANALY               workability analysis
//     RES-SPC-CROSS       response co-spectrum          SPEC-POINT               specific point
//     SHO-TRM-RESP        short term response
// A deleted response spectrum gives its number free: the highest number of its kind falls by one.
// 0; 1 there is nothing of that name; -1, with a message, there is no such kind.
int RSDELF(std::string_view name, std::string_view kind);
