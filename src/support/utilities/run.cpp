/*
 * Keeps one record for the whole run: its name, its exit code and the steps still to be run before
 * the process ends. UTSTRT fills the name, opens the files and registers their closing. UTEXIT,
 * fatalStop, an uncaught exception and the end of the thread that called connectStop all come to
 * runStopSteps, which moves an index through the steps, so that none is started twice. The exit
 * code passes through failRun, which can raise it but not lower it.
 */
#include "support/utilities/run.h"

#include "base/callbyname.h"
#include "base/options.h"
#include "base/text.h"
#include "platform/frontend.h"
#include "platform/signals.h"
#include "support/utilities/banner.h"
#include "support/utilities/files.h"
#include "support/utilities/system.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <memory>
#include <new>
#include <utility>

namespace {

struct Run {
  std::string program;
  std::array<std::function<void()>, 4> steps; // by StopStep
  std::size_t nextStep = 0;                   // those before it have been started
  int exitCode = 0;
  bool internalError = false;
  bool isLeft = false; // through UTEXIT
};

// Built at the first call, so a step can be filled even before main begins.
Run& state() {
  static Run run;
  return run;
}

// What a step throws ends here. The code rises to at least exitFailed and the loop in runStopSteps
// goes on with the next step.
void runStep(const std::function<void()>& step) {
  try {
    step();
    return;
  } catch (const std::exception& error) {
    writeStandardError(std::string("Error while stopping: ") + error.what() + "\n");
  } catch (...) {
    writeStandardError("Error while stopping.\n");
  }
  failRun(exitFailed);
}

void runStopSteps() {
  Run& run = state();
  while (run.nextStep < run.steps.size()) {
    // The index moves on before the step runs: when step 1 calls UTEXIT, the nested loop begins at
    // step 2. The function is moved into a local, so it stays alive even if the step refills its
    // own place.
    const std::function<void()> step = std::move(run.steps[run.nextStep++]);
    if (step) runStep(step);
  }
  closeAllUnits();
}

// A library may end the process, as Qt does when its display goes away. What belongs to a thread is destroyed before
// everything else then: the steps find all that they need.
struct EndFromElsewhere {
  ~EndFromElsewhere() {
    // UTEXIT has done the work already; an ordinary end must not turn into a failed one.
    if (state().isLeft) return;
    setFrontEnd(nullptr); // nobody answers a message box
    failRun(exitFailed);
    runStopSteps();
    // _Exit neither flushes the C streams nor runs further destructors, so buffered output has to
    // go out here.
    std::fflush(nullptr);
    std::_Exit(state().exitCode);
  }
};

[[noreturn]] void cannotOpen(const std::string& name, int status) {
  constexpr int errorBox = 102;
  frontEnd().WIMSGB(errorBox, "Error opening " + name);
  // The reason comes in a box of its own, which a batch run leaves out.
  if (!UTBTCH()) frontEnd().WIMSGB(errorBox, UTIOER(status));
  UTEXIT(exitFailed);
}

void openLog() {
  const std::string chosen = UTNVAL("OUTNAME");
  // A file that already has a unit is not opened a second time.
  if (chosen == "NOOPEN" || (!chosen.empty() && unitOfFile(chosen) != 0)) return;
  const std::string name = chosen.empty() ? state().program + ".MLG" : chosen;
  if (const int status = UTOPEN(UTUNIT().output, name, "NEW"); status != 0) cannotOpen(name, status);
}

void openInput() {
  const std::string name = UTNVAL("INPNAME");
  if (name.empty()) return;
  if (const int status = UTOPEN(UTUNIT().input, name, "READ"); status != 0) cannotOpen(name, status);
}

} // namespace

// ---- The way out

void atStop(StopStep step, std::function<void()> action) {
  // A step that has already been started is not run again, even when it is filled anew during the
  // stop.
  state().steps[static_cast<std::size_t>(step)] = std::move(action);
}

void failRun(int code) { state().exitCode = std::max(state().exitCode, code); }

void noteInternalError() {
  state().internalError = true;
  failRun(exitFailed);
}
bool afterInternalError() { return state().internalError; }

// The steps come before endingCode, and a failure in them still counts in the final code. isLeft
// must be set before endProcess, or the destructor of EndFromElsewhere could take this for an end
// from elsewhere.
void UTEXIT(int code) {
  failRun(code);
  runStopSteps();
  failRun(endingCode());
  state().isLeft = true;
  endProcess(state().exitCode);
}

void fatalStop(const std::vector<std::string>& lines) {
  // Must come before UTEXIT, so that the database step finds afterInternalError true.
  noteInternalError();
  const int log = UTUNIT().output;
  for (const std::string& line : lines) {
    writeStandardError(line + "\n");
    if (unitIsOpen(log)) writeRecord(log, line);
  }
  WINDUP();
  WALK();
  UTEXIT(exitFailed);
}

void WINDUP() { writeRecord(UTUNIT().output, " ***** WINDUP DUMMY ROUTINE CALLED"); }

void WALK() {
  const std::string blanks(8, ' ');
  for (const std::string& line :
       {blanks, blanks, std::string(" %PROGRAM WALKBACK BY BRIVEN:WALK:"),
        std::string(" _________________________________"), blanks, std::string(" %NOT IMPLEMENTED")}) {
    writeRecord(UTUNIT().output, line);
  }
}

// An exception that nobody caught. There is memory again for the way out when there was none.
std::unique_ptr<std::array<char, 1 << 20>> memoryForTheEnd;

[[noreturn]] void stopAfterException() {
  // Gives back 1 MiB before the first string is built, as the strings and the stop steps need
  // memory.
  memoryForTheEnd.reset();
  std::string reason = "an unknown error";
  try {
    // Null when terminate was called without an exception; the reason then stays "an unknown
    // error".
    if (std::exception_ptr thrown = std::current_exception()) std::rethrow_exception(thrown);
  } catch (const std::bad_alloc&) {
    reason = "there is no memory left";
  } catch (const std::exception& error) {
    reason = error.what();
  } catch (...) {
  }
  fatalStop({"The program cannot go on: " + reason + ".", "What was made stays as it was last saved."});
}

void connectStop() {
  setStopHook(UTEXIT);
  memoryForTheEnd = std::make_unique<std::array<char, 1 << 20>>();
  std::set_terminate(stopAfterException);
  // Belongs to the calling thread. Called from a worker thread, it would stop the whole program
  // when that worker ends.
  thread_local const EndFromElsewhere end;
}

// ---- A run

void UTSTRT(const VersionRecord& version, std::string_view bannerOption) {
  state().program = version.module;
  openLog();
  // Filled once the log is open and before the input is tried: if the input cannot be opened, the
  // log is still closed on the way out.
  atStop(StopStep::log, UTSTOP);
  openInput();
  UTBANR(UTUNIT().output, version, bannerOption);
}

void UTSTOP() {
  UTCLOS(UTUNIT().output);
  if (!UTNVAL("INPNAME").empty()) UTCLOS(UTUNIT().input);
}

const std::string& UTPNAM() { return state().program; }

bool UTBTCH() { return StrEqualNoCase(ArgGetText("RUN-MODE").value_or(""), "BATCH"); }
