// outcome.h
//
// How a command ended: done or refused, and why.
//
// Line mode and dialogs open a command and close it again. What the user is told in between belongs to it. A dialog
// shows it at its foot. In a script nobody reads along: there the first warning goes to standard error, after the place
// and the command, and the run ends with code 2, whatever else it does:
//
//     HULL.JNL:12: CREATE WAVE-SPECTRUM W1: Wave spectrum W1 exists already
//     standard input:3: PRINT LONG-TERM-FATIGUE ( HEAVE ROLL ): No long term fatigue has been computed for HEAVE
//
// The second one printed the other variable. A command that was done, but with a warning, did not do all that it was
// asked for, and counts as refused, whoever warns: the application or line mode. What is only worth knowing is said
// with a note.

#pragma once

#include <string>
#include <string_view>
#include <vector>

struct GlOutcome {
  bool done = true;    // and without a warning
  std::string warning; // the first that was shown, as one line
  // Notes, warnings and errors that no message box showed, without the stars before them.
  std::vector<std::string> told;
};

// A command begins: nothing was told yet. One that never closes is forgotten with the next.
void GlOutcomeOpen();

// It ends. What it found doubtful is told now (support/messages/remarks.h). In a script a refusal is reported; `words`
// is the command as it was typed.
GlOutcome GlOutcomeClose(bool done, std::string_view words = {});

// The command was told a warning already. The first one is the reason that a script is told.
bool GlOutcomeWarned();
// What was on offer in place of the word that brought it: a script is told so behind the reason, and nobody else.
void GlOutcomeOffer(std::string_view words);

// Why the command cannot go on, as one line: its first warning, else its last note, else what was said last. A script is
// not told the latter: it is about the work that was under way. Empty when nothing was said.
std::string GlOutcomeReason();

// What is told as long as it lives is the reason only where there is no other: that the buffer cut a value says less
// than the command that wanted it.
class GlOutcomeAside {
public:
  GlOutcomeAside();
  ~GlOutcomeAside();
  GlOutcomeAside(const GlOutcomeAside&) = delete;
  GlOutcomeAside& operator=(const GlOutcomeAside&) = delete;
};

// As long as it lives, what is typed comes from this line of a script. Line 0: from no line, as on the command line.
class GlScriptLine {
public:
  GlScriptLine(std::string_view file, int line);
  ~GlScriptLine();
  GlScriptLine(const GlScriptLine&) = delete;
  GlScriptLine& operator=(const GlScriptLine&) = delete;

  // What is typed comes from a script at all. A command file that a person reads in is none.
  static bool any();
  static const std::string& place(); // "HULL.JNL:12"; empty: none
  // Where a refused word is told. On standard error, but a script is told there once, with the place.
  static int channel();

private:
  std::string before_;
};
