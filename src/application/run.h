// run.h
//
// Start and end of a run on a database file.
//
//     quarnelo /INTERFACE=LINE /NAME=HULL /STATUS=NEW
//
// The environment asks which database the user wants, or takes the answer from the options, and gives it to PCINIT.
// That one creates HULL.MOD with all tables, settings, the built-in SN curves and scatter diagrams, or opens it with
// the directories of all data sets. From then on the work is saved whenever the program waits for the user. The
// command Exit, and a start that failed, end in RSSTOP.

#pragma once

#include "base/registry.h"

// "Initiate+Upd": the start-up dialog appears. "Initiate+Acc": it has been answered.
GlCbkStatus PCINIT(GlActionText action);

// The command Exit. Does not return.
GlCbkStatus PCEXIT(GlActionText action);

// Closes everything and ends the program, as one whose work was done.
[[noreturn]] void RSSTOP();

// Saves and closes the database; part of every end of the program.
void closeDatabase();
