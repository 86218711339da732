// run.h
//
// Start and stop of a run, its log file, and the one way out of the process.
//
// A run of QUARNELO writes QUARNELO.MLG: the banner, then everything that is shown to the user. The log of the run
// before is kept as QUARNELO.MLG.bak.
//
// Whoever ends the program calls UTEXIT. Before the process ends, these steps run, in this order, each one once:
//
//     StopStep::database   save and close what the user made; after an internal error: go back to its last save
//     StopStep::journal    write its trailer
//     StopStep::parent     tell the process that started this one
//     StopStep::log        close the log and input files      (filled by UTSTRT)
//
// The module that owns a step fills it when it has something to lose:
//
//     atStop(StopStep::journal, [] { closeJournal(); });
//
// A step that fails does not keep the others from running: what it throws is caught, and UTEXIT called from within a
// step goes on with the next one.

#pragma once

#include "platform/process.h" // the exit codes

#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct VersionRecord; // base/callbyname.h

// ---- The way out

enum class StopStep { database, journal, parent, log };

// Fills a step, in place of what it held; an empty function takes it out.
void atStop(StopStep step, std::function<void()> action);

// Runs the steps, closes all files and ends the process with the code (platform/process.h), or with a higher one that
// something else asked for: a step that failed, or failRun.
[[noreturn]] void UTEXIT(int code);

// The run goes on, but will not end with a lower code.
void failRun(int code);

// An internal error has happened: what is in memory may be half done. The database step goes back to the last save.
void noteInternalError();
bool afterInternalError();

// For what nobody can go on after: writes the lines to standard error, and to the log when there is one, then the
// wind-up and walkback lines to the log, and stops with code 2.
[[noreturn]] void fatalStop(const std::vector<std::string>& lines);

// The wind-up and walkback lines alone, to the log.
void WINDUP();
void WALK();

// Makes the layers below end the program through UTEXIT, too. The first thing that main calls. When a library ends the
// process, because the display has gone for instance, the steps run as well, before anything is destroyed; the code is 2.
void connectStop();

// ---- A run

// Starts a run: opens its log and input file and writes the banner (option as in banner.h). The log is the program's
// name with ".MLG", or the named value "OUTNAME" (system.h); "NOOPEN" there opens none. An input file is opened only
// when "INPNAME" names one. A file that cannot be opened ends the program with code 2.
void UTSTRT(const VersionRecord& version, std::string_view bannerOption);

// Closes the log and input files.
void UTSTOP();

// The program's name as given to UTSTRT. (UTPNAM)
const std::string& UTPNAM();

// True when the option RUN-MODE is BATCH.
bool UTBTCH();
