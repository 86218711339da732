// settings.h
//
// The settings of the environment module (database/settings.h): gravity, tolerances, what its last display showed.

#pragma once

// Makes them in a new database. 0, or 1 when the database has no room for them.
[[nodiscard]] int EFDFLT();
