#include "environment/linemode/parentlink.h"

#include "environment/buffer/databuffer.h"
#include "platform/process.h"

#include <limits>

void PrTlkSelect() { BfSelectBuffer("Parent"); }
void PrTlkDelete() {}
void PrTlkClose() {}

std::optional<std::string> PrTlkReceiveCommand(std::string_view prompt) {
  writeStandardOutput(prompt);
  bool interrupted = false;
  InputLine line;
  do { // after Ctrl-C the next Return still ends the line
    line = readStandardInput(std::numeric_limits<size_t>::max());
    interrupted = interrupted || line.interrupted;
  } while (line.interrupted);
  if (interrupted) raiseInterrupt();
  return line.end ? std::string() : line.text + "\n";
}

bool PrTlkSendEvent(int, bool withBuffer) {
  if (withBuffer) BfBufDump();
  return false;
}

void PrTlkSetText(std::string_view, std::string_view) {}
void PrTlkSetInt(int) {}
