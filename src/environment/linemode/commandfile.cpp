#include "environment/linemode/commandfile.h"

#include "base/numbers.h"
#include "base/output.h"
#include "base/paths.h"
#include "environment/items/item.h"
#include "environment/linemode/interpreter.h"
#include "environment/linemode/startdialog.h"
#include "environment/linemode/tokens.h"
#include "environment/outcome.h"
#include "platform/files.h"
#include "platform/frontend.h"

#include <algorithm>
#include <deque>
#include <memory>
#include <utility>
#include <vector>

namespace {

struct InputFile {
  File file;
  std::string name; // as typed, with its extension
  int line = 1;     // that is read next
  bool openedNow = false;
  // Where the file ended when it was opened; 0 for a pipe. What the commands add to it is not read: the session's own
  // journal would grow for ever.
  std::int64_t end = 0;
  bool hasBegun = false; // comments stood before its first command
  bool isJournal = false;
  std::deque<std::string> ahead;       // the next lines, which were read already
  GlTtyRefusedCommand::Left left = {}; // by a refused command: whoever reads on finds the rest of it

  void start() {
    line = 1;
    openedNow = true;
    end = file.size();
    left = {};
    if (!file.seek(0)) return; // a pipe goes on where it is
    hasBegun = isJournal = false;
    ahead.clear();
    while (end > 0 && end <= longestScript && readAhead()) {
    }
  }
  bool isAtEnd() const { return end > 0 && file.tell() >= end; } // of a pipe nobody knows before it is read
  bool readAhead() {
    std::optional<std::string> text;
    if (!isAtEnd()) text = file.readLine();
    if (text) ahead.push_back(std::move(*text));
    return text.has_value();
  }
  std::optional<std::string> next() {
    if (ahead.empty() && !readAhead()) return {};
    std::string text = std::move(ahead.front());
    ahead.pop_front();
    if (!hasBegun) isJournal |= text.starts_with("%% Opened");
    hasBegun |= !text.starts_with('%');
    return text;
  }
};

struct CommandFiles {
  std::vector<std::unique_ptr<InputFile>> open; // the newest is the last
  int linesToRead = 0;                          // 0: to the end
  bool reading = false;
  bool halted = false; // "@" alone in the file
};
CommandFiles files;

bool refuse(int channel, const std::string& text) {
  GlOutput(channel, text);
  return false;
}

bool cannotOpen(const std::string& name) { return refuse(channelWarning, "Cannot open file: " + name + "\n"); }

bool openFile(const std::string& typed) {
  const std::string name = PathWithExtension(typed, GlJnlExtension());
  // The same file may be reached by different names.
  const std::string path = absolutePath(name);
  for (const auto& file : files.open) {
    if (absolutePath(file->name) != path) continue;
    if (file != files.open.back()) {
      GlInputFilesClear();
      return refuse(channelWarning, name + "  is already in use as an input file\nIt is not possible to read "
                                           "recursively from the same file.\n");
    }
    // Many editors put a new file in the place of the old one. A pipe goes on where it is.
    if (isPlainFile(name) || file->end > 0) {
      File anew;
      if (anew.open(name, OpenMode::read) != 0) return cannotOpen(name);
      file->file = std::move(anew);
    }
    file->start();
    GlOutput(channelNormal, "Reading from start of file: " + name + "\n");
    return true;
  }
  auto file = std::make_unique<InputFile>();
  if (file->file.open(name, OpenMode::read) != 0) return cannotOpen(name);
  file->name = name;
  file->start();
  files.open.push_back(std::move(file));
  GlOutput(channelNormal, "Reading from file: " + name + "\n");
  return true;
}

// Takes the words that belong to "@": a file name and a number of lines, each if given. False when they are refused.
struct Arguments {
  std::optional<std::string> name;
  std::optional<int> lines;
  std::optional<std::string> wrong;
};
Arguments takeArguments() {
  std::deque<GlTtyToken>& pending = GlTtyPending();
  Arguments arguments;
  const auto take = [&] {
    GlTtyToken token = std::move(pending.front());
    pending.pop_front();
    return token.value.value_or(token.raw.value_or(""));
  };
  const auto next = [&] { return pending.empty() ? GlTtyTokenKind::end : pending.front().kind; };
  const auto isComment = [](GlTtyTokenKind kind) {
    return kind == GlTtyTokenKind::comment || kind == GlTtyTokenKind::program;
  };
  if (next() == GlTtyTokenKind::quoted || next() == GlTtyTokenKind::name || next() == GlTtyTokenKind::word)
    arguments.name = take();
  if (next() == GlTtyTokenKind::integer) {
    arguments.lines = pending.front().integer;
    pending.pop_front();
  } else if (next() != GlTtyTokenKind::end && !isComment(next())) {
    arguments.wrong = take();
  }
  return arguments;
}

// The next line of the newest file; older ones go on where the newest was opened by them. No value: nothing is left.
std::optional<std::string> nextLine() {
  while (!files.open.empty()) {
    InputFile& file = *files.open.back();
    if (std::optional<std::string> line = file.next()) {
      file.line++;
      return line;
    }
    GlOutput(channelNormal, "Closing input file: " + file.name + "\n");
    files.open.pop_back();
    if (files.open.empty() || !files.open.back()->openedNow) break;
  }
  const auto more = std::ranges::find_if(files.open.rbegin(), files.open.rend(),
                                         [](const auto& file) { return !file->ahead.empty() || !file->isAtEnd(); });
  if (more != files.open.rend()) GlOutput(channelNormal, "@ goes on with " + (*more)->name + "\n");
  return {};
}

} // namespace

bool GlTtyReadInput(GlTtyRefusedCommand& refused) {
  // Before the first line runs: the lines use the same list of pending words.
  const Arguments arguments = takeArguments();
  if (arguments.name && !openFile(*arguments.name)) return false;
  if (arguments.wrong) {
    return refuse(channelWarning, "Cannot understand input:   " + *arguments.wrong + "\n" +
                                      "Please use HELP COMMAND-INPUT-FILE to get more information.\n");
  }
  if (arguments.lines && *arguments.lines <= 0)
    return refuse(channelWarning, "Please specify a positive number of lines to read.\n");
  if (files.open.empty()) return refuse(channelWarning, "No input file is open.\n");
  if (arguments.lines) files.linesToRead = *arguments.lines + (files.reading ? 1 : 0);
  if (files.reading) { // the loop below, which ran this very line, goes on with what was asked for
    if (!arguments.name && !arguments.lines) files.halted = true;
    return true;
  }

  std::deque<GlTtyToken> after = std::exchange(GlTtyPending(), {});
  const WaitCursor cursor;
  files.reading = GlTheTree().readingCommandFile = true;
  files.halted = false;
  GlTtySetStopped(false);
  refused.goOn(std::exchange(files.open.back()->left, {}));
  files.open.back()->openedNow = true; // it goes on behind those that it opens
  bool interrupted = false, atEnd = false;
  while ((!GlTtyStopped() || refused.leftAnything()) && !files.halted) {
    interrupted = GlInterrupted();
    if (interrupted) {
      GlOutput(GlScriptLine::channel(), "Interrupted.\n");
      break;
    }
    const std::optional<std::string> line = nextLine();
    atEnd = !line;
    if (atEnd) break;
    const bool isRest = GlTtyStopped();
    if (isRest && !refused.passesOver(*line)) {
      files.open.back()->ahead.push_front(*line);
      files.open.back()->line--;
      break;
    }
    GlOutput(channelNormal, *line + "\n");
    std::optional<GlScriptLine> script;
    if (GlScriptLine::any()) script.emplace(files.open.back()->name, files.open.back()->line - 1);
    if (!isRest) GlTtyCommand(*line + "\r");
    if (files.linesToRead > 0 && --files.linesToRead == 0) break;
  }
  files.reading = GlTheTree().readingCommandFile = false;
  if (atEnd)
    refused.fileEnds();
  else if (GlTtyStopped() && !files.open.empty())
    files.open.back()->left = refused.interrupt();
  GlInputFilesClear();
  const bool done = !GlTtyStopped() && !interrupted;
  GlTtyPending() = done ? std::move(after) : std::deque<GlTtyToken>();
  return done;
}

bool GlTtyReadingFile() { return files.reading; }
bool GlTtyFileIsOpen() { return !files.open.empty(); }

std::string GlTtyJournalRead() {
  if (!files.reading || files.open.empty() || !files.open.back()->isJournal) return {};
  std::string_view name = files.open.back()->name;
  if (name.ends_with(".bak")) name.remove_suffix(4);
  return std::string(name.substr(0, name.rfind('.')));
}

void GlTtyShowInputFiles() {
  if (files.open.empty()) GlOutQueue("No input file is open.\n");
  for (size_t i = files.open.size(); i-- > 0;) {
    const InputFile& file = *files.open[i];
    const bool newest = i + 1 == files.open.size();
    GlOutQueue((newest ? "Reading command input from " : "Opened from ") + file.name + " at line " +
               integerText(newest ? file.line : file.line - 1) + "\n");
  }
  GlOutFlush(channelNormal);
}

void GlTtyCloseInputFile() {
  if (files.open.empty()) {
    GlOutput(channelNormal, "Cannot close a command input file. No file is open.\n");
    return;
  }
  GlOutput(channelNormal, "Closing input file: " + files.open.back()->name + "\n");
  files.open.pop_back();
}

void GlInputFilesClear() {
  files.linesToRead = 0;
  for (const auto& file : files.open) file->openedNow = false;
}

void GlInputFilesReset() {
  files = {};
  GlTheTree().readingCommandFile = false;
}
