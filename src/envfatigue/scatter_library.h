// scatter_library.h
//
// The built-in scatter diagrams: how often each sea state occurs, in the North Atlantic and in world-wide trade. A
// new database gets both; the user can assign them to wave directions, and delete them, but not change them.

#pragma once

#include "envfatigue/wave_statistics.h"

#include <string_view>
#include <vector>

// The cells of "KAL-NA" or "KAL-WW", by rising period and wave height; none for another name.
std::vector<SeaCell> builtinScatterDiagram(std::string_view name);

// Writes both diagrams into the table WST of the current directory, and the spectrum shape that they name into FUN.
// 0, or 1 when one of that name exists: that is reported, and nothing more is written.
int EFWSBI();
