// commandfile.h
//
// Command input files: typed commands kept in a file, such as a journal.
//
//     @case7                 reads case7.jnl to its end
//     @case7 20              its first 20 lines; a later "@" or "@ 20" goes on from there
//     @?                     shows the files that are open
//     @..                    closes the newest one
//
// A file can open others. One loop reads them all, the newest first, and echoes each line before it runs. Each is read as
// it was when it was opened, though somebody may save it meanwhile; only a very long one, or a pipe, line by line.

#pragma once

#include "environment/linemode/refusedcommand.h"

#include <string>
#include <string_view>

// "@": takes its arguments, the pending words of the line, and reads. False when it failed or a line stopped it.
bool GlTtyReadInput(GlTtyRefusedCommand& refused);
// Lines are being read from a file at this moment.
bool GlTtyReadingFile();
// A file is open: lines are being read from it, or "@" goes on with it.
bool GlTtyFileIsOpen();

// The journal that the present line is read from, without its extension: "run/HULL", also for run/HULL.JNL.bak. Empty
// when it comes from elsewhere, or from a script that somebody has written.
std::string GlTtyJournalRead();

void GlTtyShowInputFiles();
void GlTtyCloseInputFile();

// Forgets the number of lines to read and which files were opened meanwhile. The files stay open.
void GlInputFilesClear();
// Closes all files without a word. For tests.
void GlInputFilesReset();
