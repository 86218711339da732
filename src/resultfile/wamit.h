// wamit.h
//
// Opens what a WAMIT run has computed as a results file:
//
//     ship.GDF                 characteristic length and gravity
//     ship.3 (or .2), ship.4   exciting forces, motions: one of them must be there
//     ship.1 .5p .6 .8 ...     what else the run has: wamitwriters.h
//
//     if (!RSWAMI("run/ship", mostFrequencies)) return GlCbkStop;
//     ... GRES73("W1MOTION", {1, 1}, record) ...                         // resultfile.h
//     CLOS73();

#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// The run's name from a folder and a name as typed, as resultsName (openresults.h) finds it.
std::string wamitRunName(std::string_view prefix, std::string_view name);

// The name is that of the run's files, without an extension. A run with more frequencies than asked for loses some.
// False when the results cannot be read; the user has been told, and no result file is open. Else the setting
// CHAR LENGTH is that of the run; its gravity is in the results, as that of any other file.
bool RSWAMI(std::string_view name, std::size_t mostFrequencies);
