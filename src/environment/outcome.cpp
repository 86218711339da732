/*
 * Gathers what the user is told between the opening and closing of a command and makes one outcome
 * of it. GlOutcomeOpen hooks the listener into the output, which sorts each message into the
 * shared state, and GlOutcomeClose takes the result out and opens the next command at once. In a
 * script a refusal also goes to standard error with its place, which GlScriptLine sets and which
 * outlasts the single commands.
 */
#include "environment/outcome.h"

#include "base/notes.h"
#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/startup.h"
#include "platform/process.h"
#include "support/messages/remarks.h"
#include "support/utilities/run.h"

#include <utility>

namespace {

struct State {
  GlOutcome command;
  std::string offer;    // behind its warning
  std::string note;     // the last
  std::string aside;    // the first warning that was only told aside
  std::string lastSaid; // whatever its severity
  bool isAside = false;
  std::string place; // of the script's line that runs now; empty: no script
};
State state;

// The lines of a message without the stars and blanks before them.
std::vector<std::string> linesOf(std::string_view text) {
  std::vector<std::string> lines;
  for (const std::string& line : splitLines(text)) {
    // A line of nothing but blanks and stars is dropped; " ** No waves " becomes "No waves".
    const size_t at = line.find_first_not_of(" *");
    if (at != std::string::npos) lines.emplace_back(trimEnd(std::string_view(line).substr(at)));
  }
  return lines;
}

std::string joined(const std::vector<std::string>& lines) {
  std::string text;
  for (const std::string& line : lines)
    for (const std::string& word : splitWords(line)) text += (text.empty() ? "" : " ") + word;
  return text;
}

void listen(int channel, bool inBox, std::string_view text) {
  GlOutcome& command = state.command;
  const bool isWarning = channel == channelWarning || channel == channelError;
  const bool isNote = GlOutIsNote();
  const std::vector<std::string> lines = linesOf(text);
  state.lastSaid = joined(lines);
  if (isNote) state.note = state.lastSaid;
  if (isWarning) {
    // A warning told aside refuses the command as well; it only ranks lower as the reason.
    command.done = false;
    std::string& first = state.isAside ? state.aside : command.warning;
    // Later warnings do not replace the first one, since they often follow from it.
    if (first.empty()) first = state.lastSaid;
  }
  // What a message box showed is left out, and so is normal output that is no note.
  if (!inBox && (isNote || channel != channelNormal))
    command.told.insert(command.told.end(), lines.begin(), lines.end());
}

std::string reason() {
  // The first warning wins, then the last note, and a warning told aside comes last.
  if (!state.command.warning.empty()) return state.command.warning;
  return state.note.empty() ? state.aside : state.note;
}

void report(const std::string& reason, std::string_view words) {
  constexpr size_t longest = 80;
  // Marks the run as failed but lets it go on, so the script's further lines still run.
  failRun(exitFailed);
  const std::string why = GlInterrupted() ? "Interrupted." : reason;
  std::string typed = joined({std::string(words)});
  // Cut to 77 characters, so that with the three dots it is 80 again.
  if (characterCount(typed) > longest) typed = std::string(firstCharacters(typed, longest - 3)) + "...";
  writeStandardError(state.place + ": " + typed + (typed.empty() ? "" : ": ") + (why.empty() ? "refused" : why) +
                     "\n");
}

} // namespace

void GlOutcomeOpen() {
  // Everything is wiped but the place, as several commands may come from one line of a script.
  const std::string place = std::exchange(state, {}).place;
  state.place = place;
  GlOutHooks().told = listen;
}

GlOutcome GlOutcomeClose(bool done, std::string_view words) {
  // Must come before the reason is read: a remark may itself be told as a warning and so refuse
  // the command.
  tellRemarks();
  // The offer is added only for the report; the outcome that is returned holds the bare warning.
  const std::string why = reason() + state.offer;
  // Copied, because GlOutcomeOpen below wipes the state.
  GlOutcome command = state.command;
  command.done = command.done && done;
  GlOutcomeOpen(); // a line may hold a further command
  if (!command.done && GlScriptLine::any()) report(why, words);
  return command;
}

bool GlOutcomeWarned() { return !state.command.warning.empty(); }
void GlOutcomeOffer(std::string_view words) { state.offer = words; }

std::string GlOutcomeReason() {
  const std::string why = reason();
  return why.empty() ? state.lastSaid : why;
}

GlOutcomeAside::GlOutcomeAside() { state.isAside = true; }
GlOutcomeAside::~GlOutcomeAside() { state.isAside = false; }

GlScriptLine::GlScriptLine(std::string_view file, int line)
    : before_(std::exchange(state.place, std::string(file) + (line > 0 ? ":" + integerText(line) : ""))) {}
GlScriptLine::~GlScriptLine() { state.place = std::move(before_); }
bool GlScriptLine::any() { return !state.place.empty(); }
const std::string& GlScriptLine::place() { return state.place; }
int GlScriptLine::channel() { return any() && !GlLinkedToParent() ? channelWarning : channelError; }
