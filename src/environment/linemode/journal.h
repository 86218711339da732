// journal.h
//
// The journal: every accepted command, in the words that line mode reads.
//
//     %%
//     %% Opened   : 03-MAR-2025  14:05:09  by user: anna
//     %% Program  : DEMO
//     %% Computer : quay
//     %%
//     PRINT SHORT-TERM 5 ON
//     DEFINE SPECTRUM 'My sea' ( ONLY 0.0 45.0 90.0 )
//     %%
//     %% Closed   : 03-MAR-2025  14:31:44
//     %%
//
// A journal is read back as a command input file and repeats the work. It works in two stages. While a command is
// given, its words are kept as pieces, newest last; when the command is complete, or a callback asks for it,
// GlJnlFlush lays the pieces out into lines of at most 78 characters and writes them:
//
//     typed            PRI LOOP SH-T 5 ON SH-T 6 OFF END
//     pieces           PRINT LOOP SHORT-TERM 5 ON                  GlJnlFlush, then back to LOOP
//                      PRINT LOOP SHORT-TERM 6 OFF                 GlJnlFlush, then back to LOOP
//     journal          PRINT SHORT-TERM 5 ON
//                      PRINT SHORT-TERM 6 OFF
//
// "#" starts a command within a command: what stands before it belongs to the outer one.

#pragma once

#include "environment/linemode/token.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

struct GlItem;

// --- the file ------------------------------------------------------------------------------------------------------

// What would keep GlJnlOpen from opening the journal, told before any file of the run is touched: false after a
// message. A new journal also asks for the command file that the run was started with.
bool GlJnlCanOpen();
// Opens the journal that the start-up dialog names and writes its header. Without a start-up dialog in the menu there
// is no journal, and the answer is true. False, with a message, when it cannot be opened or when a new journal would
// overwrite the command file that the run was started with: the program is to end with code 2.
bool GlJnlOpen();
// Goes on in another file: closes the open journal and opens this one, from its start or at its end.
void GlJnlReopen(std::string_view file, bool overwrite);
// Writes what the journal still lacks. Why that cannot be done; empty when it has everything.
std::string GlJnlCatchUp();
// Where the open journal lies now, whoever renamed it; empty when it was removed.
std::string GlJnlPlace();
// Writes the trailer and closes. Does nothing when no journal is open; called at every end of the program.
void GlJnlClose();

// --- words as the journal writes them ------------------------------------------------------------------------------

// A value so that line mode reads it back as this very value: as it is, or in quotes when a bare word would be taken
// for something else. Every value goes through here: what GlLogValue adds, and the full value that an item puts in
// place of the typed word (GlTtyToken::raw). The item decides which action words (INCLUDE, GROUP ...) need quotes.
std::string GlJnlQuote(std::string_view value, const GlItem* item = nullptr);
// The same, always in quotes.
std::string GlJnlQuoted(std::string_view value);
// A label in line-mode form and capitals ("Wave Spectrum" is WAVE-SPECTRUM), in quotes only when it would not be read
// as one word.
std::string GlJnlLabel(std::string_view label);

// --- the pieces of the command being given -------------------------------------------------------------------------

// Adds a piece as it stands. No text: a mark. "(" and ")" are stored as group marks whatever their kind.
void GlLogAdd(std::optional<std::string_view> text, GlTtyTokenKind kind, const GlItem* item = nullptr);
// A value, through GlJnlQuote.
void GlLogValue(std::string_view text, const GlItem* item);
// A word of a menu, through GlJnlLabel, then the item's JnlReplace texts.
void GlLogWord(std::string_view text, const GlItem* item);
// The item's label as a word, without the dots of "Options...".
void GlLogLabel(const GlItem& item);
// As many line breaks as the item's JnlNewline says.
void GlLogJnlNewline(const GlItem& item);
// The item's JnlReplace texts take the place of everything before them in the command.
void GlLogJnlReplace(const GlItem& item);
void GlLogComment(std::string_view text);
// Text shown to the user, as comments: each line after `level` "%" and a blank. Level 0: the line as it is; below 0:
// nothing. The output queue calls it for every text while its echo level is 0 or more.
void GlLogOutputLines(int level, std::string_view text);

// How much of the command GlLogDrop takes away.
enum class GlLogDropped {
  command, // all back to the last "#", the "#" too
  toLoop,  // back to the last "#" (dropped too) or LOOP (kept)
  loop     // the last LOOP too, and on to the "#" or LOOP before it
};
void GlLogDrop(GlLogDropped what);

// Who may have to take words back remembers where the pieces stood before them, and goes back there. Comments that the
// user typed since then stay.
size_t GlLogPosition();
void GlLogDropTo(size_t position);
// Puts the whole value of a list or a matrix in place of the words that it was given between two positions, at the item
// `at` (itself, or the choice before it).
void GlLogWholeValue(size_t from, size_t to, const GlItem& at, GlItem& list);

// Queues the command given so far, laid out in lines, on channel 100.
void GlLogShow();

// --- writing -------------------------------------------------------------------------------------------------------

// Writes the current command to the journal, unless `noLog` is set or one of its items has NoLog. With `drop` its
// pieces are dropped afterwards, back to the last "#" or LOOP.
void GlJnlFlush(bool noLog, bool drop);
// Adds the pieces of a whole dialog with its present values, up to the item that was pressed, as line mode would take
// them. Used in window mode, after a "#" and the labels on the way to the dialog. False, with a message, when the
// dialog cannot be told in line mode; its pieces are then dropped.
bool GlLogDialogCommand(GlItem& item, GlItem* stopItem);
void GlLogImpossible(); // that message
// For the kinds of items: adds what follows the item in its dialog.
void GlLogItemsAfter(GlItem& item);
// For items that one command after the other may change: each command is written in full, and the loop adds nothing.
//
//     GlLogLoop(&item);  for (...) { ... GlLogLoopCommand(); }  GlLogLoopEnd(&item);
void GlLogLoop(const GlItem* item);
void GlLogLoopCommand();
void GlLogLoopEnd(const GlItem* item);

// No journal, no pieces (tests).
void GlJnlReset();
