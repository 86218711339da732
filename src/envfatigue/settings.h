// settings.h
//
// The settings of the environment module (database/settings.h): gravity, tolerances, what its last display showed.

#pragma once

// Makes those that the database lacks. 0, or 1 when the database has no room for them.
[[nodiscard]] int EFDFLT();
