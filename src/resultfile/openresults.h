// openresults.h
//
// Opens what an analysis computed, whichever of its three files the user has:
//
//     ship.TOQ   direct access: read where it is
//     ship.TOB   text             } read whole into a scratch file
//     ship.TOJ   binary records   }
//
//     if (!RSORIF("run/", "ship", ResultsForm::text)) return GlCbkStop;
//     ... GRES73("WGLOBDEF", {1}, record) ...                            // resultfile.h
//     CLOS73();

#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

// The path of the file with one of these extensions, which may be in capitals or small letters; empty without one.
std::string findResults(std::string_view name, std::initializer_list<std::string_view> extensions);

// The name of such files from a folder and a name as typed: joined as they are ("run/" and "ship"), else, when the first
// one is a folder ("run") and has no files that begin so beside it, that of files in the folder.
std::string resultsName(std::string_view prefix, std::string_view name,
                        std::initializer_list<std::string_view> extensions);

// Whether a line has a hole, as a bad disc leaves it: many zero bytes in a row. Single ones count as blanks.
bool hasHole(std::string_view line);

enum class ResultsForm { directAccess, text, binary }; // .TOQ, .TOB, .TOJ

// Prefix and name as typed, without an extension. False when the results cannot be read, in full; the user has been told,
// and no result file is open.
bool RSORIF(std::string_view prefix, std::string_view name, ResultsForm form);

// Declares the data groups that the program reads on the open result file. The first negative status of PTAB73, else 0.
int RSPTAB();
