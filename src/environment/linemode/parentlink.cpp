#include "environment/linemode/parentlink.h"

#include "environment/buffer/databuffer.h"
#include "platform/files.h"
#include "platform/process.h"

#include <limits>

namespace {

File traceFile;

// Written at once, so that the file is complete when the parent ends this program.
void trace(std::string_view line) {
  if (!traceFile.isOpen()) return;
  traceFile.write(std::string(line) + "\n");
  traceFile.flush();
}

} // namespace

void PrTlkSelect() { BfSelectBuffer("Parent"); }

void PrTlkDelete() { traceFile.close(); }

std::optional<std::string> PrTlkReceiveCommand(std::string_view prompt) {
  trace("PrTlkReceiveCommand start");
  const InputLine line = readStandardInput(std::numeric_limits<size_t>::max(), prompt);
  if (line.interrupted) { // what was typed so far is gone; the prompt comes again on a line of its own
    writeStandardOutput("\n");
    raiseInterrupt();
  }
  trace("PrTlkReceiveCommand cmd: " + line.text);
  trace("PrTlkReceiveCommand exit");
  return line.end ? std::string() : line.text + "\n";
}

bool PrTlkSendEvent(int, bool withBuffer) {
  trace("PrTlkSendEvent start");
  if (withBuffer) BfBufDump();
  trace("PrTlkSendEvent exit, process not opened");
  return false;
}

void PrTlkTraceTo(std::string_view path) { traceFile.open(path, OpenMode::replace); }
