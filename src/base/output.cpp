#include "base/output.h"

#include "base/notes.h"
#include "base/text.h"
#include "platform/process.h"

#include <algorithm>
#include <utility>

namespace {

struct Output {
  std::string queue;
  bool isNote = false; // what is queued, or is being told
  GlOwner owner;
  GlOutputHooks hooks;
  int journalEchoLevel = -1; // -1: no copy into the journal
  bool interrupted = false;
  bool printStopped = false;
  bool raisePrintWindow = true;
};
Output output;

void writeToStream(int channel, std::string_view text) {
  switch (channel) {
  case channelError: writeStandardError(text); break;
  case channelNormal:
  case channelWarning:
  case channelHelp:
  case channelFurther: writeStandardOutput(text); break;
  default: break;
  }
}

} // namespace

void GlOutQueue(std::string_view text) { output.queue += text; }

void GlOutQueueBlank(int lines) { output.queue.append(static_cast<std::size_t>(std::max(lines, 0)), '\n'); }

void GlOutQueueList(std::span<const std::string> texts) {
  for (const std::string& text : texts) output.queue += "     " + text + "\n";
}

void GlOutColumns(std::span<const std::string> texts) {
  std::size_t width = 0;
  for (const std::string& text : texts) width = std::max(width, characterCount(text));
  if (width == 0) return;
  std::size_t columns = std::max<std::size_t>((79 - 5 - 3) / (width + 3), 1);
  for (std::size_t i = 0; i < texts.size(); ++i) {
    if (i % columns == 0) output.queue += "     ";
    output.queue += fit(texts[i], width);
    output.queue += (i + 1) % columns == 0 ? "\n" : "   ";
  }
  if (texts.size() % columns != 0) output.queue += "\n";
}

void GlOutFlush(int channel, GlOwner owner) {
  const std::string text = withoutControls(output.queue, "\n\t");
  output.queue.clear();
  const bool isNote = std::exchange(output.isNote, false);
  if (text.empty()) return;
  if (!frontEnd().WiMessageBox(owner, channel, text)) writeToStream(channel, text);
  if (output.hooks.log) output.hooks.log(text);
  output.isNote = isNote;
  if (output.hooks.told) output.hooks.told(channel, owner.box, text);
  output.isNote = false;
  if (output.journalEchoLevel >= 0 && output.hooks.journalEcho)
    output.hooks.journalEcho(output.journalEchoLevel, text);
}

void GlOutQueueClear() {
  output.queue.clear();
  output.isNote = false;
}

void GlOutNote() { output.isNote = true; }
bool GlOutIsNote() { return output.isNote; }

void GlOutput(int channel, std::string_view text, GlOwner owner) {
  GlOutQueue(text);
  GlOutFlush(channel, owner);
}

void GlOutSetOwner(GlOwner owner) { output.owner = owner; }
GlOwner GlOutOwner() { return output.owner; }
GlOutputHooks& GlOutHooks() { return output.hooks; }

int GlMsgOutHook(int mode, std::string_view text, int journalEchoLevel) {
  if (mode == -1) {
    GlOutQueue(trimEnd(text));
    GlOutQueueBlank();
    return 0;
  }
  bool plain = mode >= 0 && mode <= 2;
  if (!plain && mode != channelNormal && mode != channelWarning && mode != channelError && mode != channelHelp)
    return mode;
  int before = output.journalEchoLevel;
  output.journalEchoLevel = journalEchoLevel;
  if (plain)
    GlOutFlush(channelNormal + mode);
  else
    GlOutFlush(mode, output.owner);
  output.journalEchoLevel = before;
  return 0;
}

int GlUtilOutHook(int mode, std::string_view text) {
  if (mode < 0) return mode;
  if (mode == 0) return GlMsgOutHook(-1, text);
  GlOutFlush(channelNormal);
  return 0;
}

void GlPrintWinLine(std::string_view text) {
  if (output.printStopped) return;
  const std::string line = withoutControls(trimEnd(text), "\t");
  if (frontEnd().WiPrintWinAppend(line + "\r\n")) {
    if (output.raisePrintWindow) frontEnd().WiPrintWinRaise();
    output.raisePrintWindow = false;
    return;
  }
  writeStandardOutput(line + "\n");
  if (output.hooks.printedLine) output.hooks.printedLine(line);
}

int GlPageBreakHook() {
  if (GlInterrupted() || output.printStopped) return 2;
  int answer = 1;
  if (frontEnd().WiPollStop() == 2)
    answer = 2;
  else if (output.hooks.pageBreak)
    answer = output.hooks.pageBreak();
  output.printStopped = answer == 2;
  return answer;
}

bool GlInterrupted() {
  if (!output.interrupted && frontEnd().WiInterruptPoll()) output.interrupted = true;
  return output.interrupted;
}

void GlOutNewCommand() {
  output.interrupted = false;
  output.printStopped = false;
  output.raisePrintWindow = true;
}

void GlOutReset() { output = Output(); }
