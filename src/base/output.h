// output.h
//
// Everything that the user is told goes through here: queued first, then flushed to a channel.
//
//     GlOutQueue("Unknown: PCXXXX(Pri+Acc). Not installed.\n");
//     GlOutFlush(channelWarning);
//
// or in one step: GlOutput(channelWarning, "...\n"). The texts carry their own line ends. Numerical modules use the
// message module (support/messages) instead, which ends up here.
//
// In line mode 100, 101, 110 and 200 are written to standard output and 102 to standard error; with a main window the
// text goes there, and with an owner also into a message box. A copy of every flushed text goes into the log file
// and, when asked for, into the journal.

#pragma once

#include "platform/frontend.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>

inline constexpr int channelNormal = 100;
inline constexpr int channelWarning = 101;
inline constexpr int channelError = 102;
inline constexpr int channelHelp = 110; // questions and help
inline constexpr int channelFurther = 200;

// --- The queue

void GlOutQueue(std::string_view text);
void GlOutQueueBlank(int lines = 1);

// Each text as a line of its own, after five blanks.
void GlOutQueueList(std::span<const std::string> texts);

// The texts side by side in as many columns as fit into 79 characters, three blanks apart.
void GlOutColumns(std::span<const std::string> texts);

// Shows what is queued on the channel, and empties the queue. On a number that is no channel it is only logged.
void GlOutFlush(int channel, GlOwner owner = ownerNone);

// Drops what is queued.
void GlOutQueueClear();

// Queues the text and flushes.
void GlOutput(int channel, std::string_view text, GlOwner owner = ownerNone);

// --- Set-up

// The window of the dialog whose callback is running; message boxes that the callback asks for belong to it.
void GlOutSetOwner(GlOwner owner);
GlOwner GlOutOwner();

// What higher layers add. An empty one does nothing.
struct GlOutputHooks {
  std::function<void(std::string_view text)> log;                           // copy of each flushed text: MSGLOG
  std::function<void(int channel, bool inBox, std::string_view text)> told; // what was shown, in a message box or not
  std::function<void(int level, std::string_view text)> journalEcho; // the same into the journal, after `level` "%"
  std::function<void(std::string_view line)> printedLine;            // each line printed without a print window
  std::function<int()> pageBreak; // the prompt after a printed page: 1 go on, 2 stop
};
GlOutputHooks& GlOutHooks();

// --- Numerical modules

// The message module's way in. mode -1 queues the text as one line (blanks at its end are cut). 0, 1 and 2 flush to
// channel 100, 101 and 102 without an owner; 100, 101, 102 and 110 to that channel with the current owner. With an
// echo level of 0 or more what is flushed is also written into the journal. Answers 0, or the mode when it means
// nothing.
int GlMsgOutHook(int mode, std::string_view text = {}, int journalEchoLevel = -1);

// The same for the start-up banner: mode 0 queues a line, a mode above 0 flushes to channel 100.
int GlUtilOutHook(int mode, std::string_view text = {});

// --- Printed tables on the screen

// One printed line (blanks at its end are cut): into the print text window, or to standard output without one.
// Dropped once the user has stopped the print.
void GlPrintWinLine(std::string_view text);

// After a full page: 1 go on printing, 2 stop. Asks the user when there is somebody to ask.
int GlPageBreakHook();

// --- Interrupts

// True when the user has interrupted the running command (Ctrl-C, or Abort in the window), until the next command.
// Cheap enough to ask once for every piece of work in a long computation.
bool GlInterrupted();

// The start of the next command: no interrupt, printing is allowed again, the print window comes to the front.
void GlOutNewCommand();

void GlOutReset(); // back to the state at program start, hooks too; for tests
