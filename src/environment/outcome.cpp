#include "environment/outcome.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/text.h"
#include "environment/callbacks.h"
#include "platform/process.h"
#include "support/messages/remarks.h"
#include "support/utilities/run.h"

#include <utility>

namespace {

struct State {
  GlOutcome command;
  std::string lastSaid; // by the application, whatever its severity
  std::string place;    // of the script's line that runs now; empty: no script
};
State state;

// The lines of a message without the stars and blanks before them.
std::vector<std::string> linesOf(std::string_view text) {
  std::vector<std::string> lines;
  for (const std::string& line : splitLines(text)) {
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
  const std::vector<std::string> lines = linesOf(text);
  if (isWarning && command.warning.empty()) command.warning = joined(lines);
  if (isWarning) command.done = false;
  if (GlCbkRunning()) state.lastSaid = joined(lines);
  if (!inBox && (channel != channelNormal || trim(text).starts_with('*')))
    command.told.insert(command.told.end(), lines.begin(), lines.end());
}

void report(const std::string& reason, std::string_view words) {
  constexpr size_t longest = 80;
  failRun(exitFailed);
  std::string typed = joined({std::string(words)});
  if (characterCount(typed) > longest) typed = std::string(firstCharacters(typed, longest - 3)) + "...";
  writeStandardError(state.place + ": " + typed + (typed.empty() ? "" : ": ") +
                     (reason.empty() ? "refused" : reason) + "\n");
}

} // namespace

void GlOutcomeOpen() {
  state.command = {};
  state.lastSaid.clear();
  GlOutHooks().told = listen;
}

GlOutcome GlOutcomeClose(bool done, std::string_view words) {
  tellRemarks();
  const std::string reason = GlOutcomeReason();
  GlOutcome command = std::exchange(state.command, {});
  command.done = command.done && done;
  state.lastSaid.clear(); // a line may hold a further command
  if (!command.done && GlScriptLine::any()) report(reason, words);
  return command;
}

std::string GlOutcomeReason() { return state.command.warning.empty() ? state.lastSaid : state.command.warning; }

GlScriptLine::GlScriptLine(std::string_view file, int line)
    : before_(std::exchange(state.place, std::string(file) + (line > 0 ? ":" + integerText(line) : ""))) {}
GlScriptLine::~GlScriptLine() { state.place = std::move(before_); }
bool GlScriptLine::any() { return !state.place.empty(); }
int GlScriptLine::channel() { return any() ? channelWarning : channelError; }
