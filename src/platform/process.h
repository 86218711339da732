// process.h
//
// This process: its three standard streams, its end, Ctrl-C, and the programs that it starts.

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// --- Standard streams
//
// Text for the user goes through the output channels (base/output.h); these are what they write to.
// Standard output is buffered; it is flushed before anything goes to standard error and before a line is read, so
// that everything appears in the order in which it was written.

// A stream that the program was started without leads to /dev/null: else the first file that is opened, a model, would
// take its place and get what is written to it. Called before anything is opened.
void connectMissingStreams();

void writeStandardOutput(std::string_view text);
void writeStandardError(std::string_view text);
void flushStandardOutput();
void writeToDevice(std::string_view bytes); // on standard output, as they are

// A text of a file or a model may hold what commands a terminal. The two streams get blanks in its place.
std::string withoutControls(std::string_view text, std::string_view kept);

struct InputLine {
  std::string text; // without its line end, at most `longest` characters; the rest of a longer line is dropped
  bool end = false; // there is no further input; the text is empty
  bool interrupted = false; // Ctrl-C came before a line did; the text is empty, and the interrupt is taken
  // Of a terminal only:
  bool cut = false;       // it passed on no more than this beginning of the line, or just this much was typed
  bool moreWaits = false; // the next line was there already: whoever typed it has not seen what becomes of this one
};
// The prompt is written when there is nothing more to be told before it, and again after Ctrl-Z and "fg".
InputLine readStandardInput(std::size_t longest = 999, std::string_view prompt = {});
// The line is read again, as it was, before those that were put back earlier.
void putBackInput(InputLine line);
// A line can be read without waiting for it, or comes within so many milliseconds.
bool inputWaits(int patience = 0);

// Installs what is done whenever the program has to wait for a line: when a person is to type it, or the other end of
// a pipe. What it tells appears before the prompt. A main window's loop calls waitingForUser before it waits.
void setWaitHook(void (*beforeWaiting)());
void waitingForUser();

// Installs what waits for input in place of the system: a window has to be painted meanwhile. It returns when standard
// input can be read, or when interruptDescriptor() can: it becomes readable with each Ctrl-C.
void setInputWait(void (*wait)());
int interruptDescriptor();

bool inputIsTerminal();
bool outputIsTerminal();

// --- The end of the process
//
// There is one way out of the program: UTEXIT of the utility module, which first saves what the user made. Code of
// the lowest layers, which cannot call it by name, calls stopProgram; everybody else calls UTEXIT.

// The codes with which it ends; a signal gives 128 plus its number. Of several the highest counts.
inline constexpr int exitLeft = 0;   // the user left the start: nothing was done
inline constexpr int exitDone = 1;   // the work was done; callers know this code
inline constexpr int exitFailed = 2; // something was not done, and standard error says what

// Hands over to UTEXIT when it is installed, else ends the process. Does not return.
[[noreturn]] void stopProgram(int code);

// Installs the routine that stopProgram hands over to. It must not return.
void setStopHook(void (*stop)(int code));

// Flushes the standard streams and ends the process, nothing else: the last step of UTEXIT. Output that did not
// reach its file is reported, and is a failure.
[[noreturn]] void endProcess(int code);

// --- Ctrl-C
//
// After catchSignals, Ctrl-C no longer ends the program; it is remembered until somebody asks. Callers ask through
// GlInterrupted (base/output.h). A reader of our output that goes away no longer ends the program either.

void catchSignals();
bool takeInterrupt();  // true once for each Ctrl-C
void raiseInterrupt(); // as if Ctrl-C had been typed

// --- Time

double cpuSeconds(); // processor time that this process has used

// Stop-watch in hundredths of a second, counted in whole seconds: the time since the first call less the earlier
// value. Call it with 0 to start, and with that answer to learn what has passed since.
std::int32_t ELPSTM(std::int32_t earlier);

// --- Other programs

std::int32_t processId();
std::string executablePath(); // of this program; empty when it cannot be had

// Runs a command of the user's own in the shell and waits for its end; its output appears among ours. Answers its
// exit code, 128 + the signal that ended it, or -1 when it could not be started. Never build the command from file
// names or other text from outside: use startProgram, which knows no shell.
int runShell(std::string_view command);

// Starts a program with its arguments, without a shell, and does not wait for it. False when it cannot be run.
bool startProgram(std::string_view path, std::span<const std::string> arguments);
