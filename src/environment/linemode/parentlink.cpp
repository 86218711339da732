#include "environment/linemode/parentlink.h"

#include "environment/buffer/databuffer.h"
#include "platform/files.h"
#include "platform/process.h"

#include <algorithm>
#include <limits>

namespace {

File traceFile;

// Written at once, so that the file is complete when the parent ends this program.
void trace(std::string_view line) {
  if (!traceFile.isOpen()) return;
  traceFile.write(std::string(line) + "\n");
  traceFile.flush();
}

// Rows that are pasted from a spreadsheet have tabs.
bool hasControlCharacters(std::string_view text) {
  return std::ranges::any_of(text, [](unsigned char character) {
    const bool isSpace = character >= '\t' && character <= '\r';
    return (character < ' ' && !isSpace) || character == 0x7f;
  });
}

std::string_view faultOf(const InputLine& line) {
  if (line.cut)
    return "The terminal passed on only the beginning of this line. Nothing of it was done.\n"
           "Please give it in parts: a line that ends in \\ goes on in the next one, without a blank between them.\n";
  if (inputIsTerminal() && hasControlCharacters(line.text))
    return "This line has control characters, as arrow keys leave them. Nothing of it was done.\n";
  return {};
}

} // namespace

void PrTlkSelect() { BfSelectBuffer("Parent"); }

void PrTlkDelete() { traceFile.close(); }

PrCommand PrTlkReceiveCommand(std::string_view prompt) {
  trace("PrTlkReceiveCommand start");
  const InputLine line = readStandardInput(std::numeric_limits<size_t>::max(), prompt);
  if (line.interrupted) { // what was typed so far is gone; the prompt comes again on a line of its own
    writeStandardOutput("\n");
    raiseInterrupt();
  }
  trace("PrTlkReceiveCommand cmd: " + line.text);
  trace("PrTlkReceiveCommand exit");
  return {line.end ? std::string() : line.text + "\n", faultOf(line), line.moreWaits};
}

bool PrTlkSendEvent(int, bool withBuffer) {
  trace("PrTlkSendEvent start");
  if (withBuffer) BfBufDump();
  trace("PrTlkSendEvent exit, process not opened");
  return false;
}

void PrTlkTraceTo(std::string_view path) { traceFile.open(path, OpenMode::replace); }
