// openresults.h
//
// Opens what an analysis computed, whichever of its three files the user has:
//
//     ship.TOQ   direct access: read where it is
//     ship.TOB   text             } read whole into a scratch file
//     ship.TOJ   binary records   }
//
//     if (!RSORIF("run/ship", ResultsForm::text)) return GlCbkStop;
//     ... GRES73("WGLOBDEF", {1}, record) ...                            // resultfile.h
//     CLOS73();

#pragma once

#include <string_view>

enum class ResultsForm { directAccess, text, binary }; // .TOQ, .TOB, .TOJ

// The name is without its extension. False when the results cannot be read, in full; the user has been told, and no
// result file is open.
bool RSORIF(std::string_view name, ResultsForm form);

// Declares the data groups that the program reads on the open result file. The first negative status of PTAB73, else 0.
int RSPTAB();
