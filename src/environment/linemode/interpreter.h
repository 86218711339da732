// interpreter.h
//
// Line mode: commands typed instead of clicked.
//
//     # PRINT SHORT-TERM 5 ON          all at once, or abbreviated: PRI SH-T 5 ON
//
//     # PRINT                          or one by one, each with its prompt and default
//     Print? SHORT-TERM
//     Count? /3/ 5
//     Loud? /OFF/                      an empty line takes the default
//
// Each word is given to the current item, the last one on the command stack (commandstack.h). It takes a value or chooses
// a child; then the next item that wants input becomes current, and where none is left, the command is complete and the
// stack unwinds to its root. Standard input, the command area of the main window, command files and a parent process
// all come in through GlTtyCommand.

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/pastedrows.h"
#include "environment/linemode/token.h"

#include <string>
#include <string_view>

// Reads and runs commands from standard input until the program ends.
[[noreturn]] void GlTtyMainLoop();

// Runs one line and answers the prompt for the next one. `ahead`: what comes after it, where that is known.
std::string GlTtyCommand(std::string_view line, GlTtyLinesAhead* ahead = nullptr);
std::string GlTtyPrompt();

// The words that the current item accepts, for a list beside the command line. `current`: where the default stands
// among them, or -1.
struct GlTtyWords {
  StrList words;
  int current = -1;
};
GlTtyWords GlTtyChoices();

// The program ends before the next line: a command of a script that is still open counts as refused.
void GlTtyNoMoreCommands();
// The commands come from a person, who sees what is refused, and not from a script, a command file or a parent.
bool GlTtyPersonTypes();

// Activates an item from line mode. Refused (nonzero): the stack has gone back to where the user answers again.
int GlTtyActivate(GlItem& item);

// What was typed runs now, and who typed it answers again where it is refused. Not so in a script, nor when the next
// line waits already.
bool GlTtyAsksAgain();

// The word that is interpreted now and the one behind it choose a command from the menu bar.
bool GlTtyBeginsCommand(const GlTtyToken& word);

// Lines after this item still belong to the same command: line mode asks for more.
bool GlTtyAsksMoreAfter(GlItem& item);

// --- for the start-up dialog ---------------------------------------------------------------------------------------

// While it is on, "#" and "@" are refused. Turning it on clears the abandon flag.
void GlTtySetStartup(bool on);
// ".." was typed since then.
bool GlTtyAbandoned();
// " *     END OF INPUT  --  FORCED EXIT OF PROGRAM    *" between two lines of stars, on standard error.
void GlTtyEndOfInputBanner();
// True for the text that a parent process sends, and for the empty one, at the end of its commands.
bool GlTtyIsEndOfInput(std::string_view text);

// --- for command files ---------------------------------------------------------------------------------------------

// Set by an error, a refused callback or an abort in the present line.
bool GlTtyStopped();
void GlTtySetStopped(bool on);

// No command, no continued line, no errors. For tests.
void GlTtyReset();
