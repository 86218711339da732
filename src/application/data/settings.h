// settings.h
//
// The application's own settings (database/settings.h).
//
// Some arrays have one value for each data set, at the place of its directory's number: "LOWER FREQ", "UPPER FREQ",
// "CHAR LENGTH", "FORWARD SPEED", "MAX_RE_SPEC", "MAX_CO_SPEC", "MAX_ST_RESP".
//
//     float length = DAGERA("CHAR LENGTH", DSCDIR().directory, 1).first(1.0f);

#pragma once

// Makes those that the database lacks, those of the environment module first. 0, or 1 when there is no room.
[[nodiscard]] int RSINCD(int scratchUnit);
