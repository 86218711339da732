// parentlink.h
//
// A parent process that drives the program in line mode.
//
// Its records travel over a connection that this system does not have, so a parent talks through the standard
// streams: the prompt goes to standard output, one line comes from standard input, and after each command the link's
// own data buffer "Parent" is dumped to standard output. Without a parent that buffer is empty, and this is how
// everybody's input is read.

#pragma once

#include <optional>
#include <string>
#include <string_view>

// Makes the process "Parent" and its data buffer the current ones.
void PrTlkSelect();
// The parent has been told that the program ends.
void PrTlkDelete();

struct PrCommand {
  std::optional<std::string> text; // with its newline; empty at the end of input; no value when a parent failed
  std::string_view fault;          // why a line from the terminal cannot be meant as it came: nothing of it may run
  bool moreWaits = false;          // the next line was there already: nobody has seen how this one ends
};
// Writes the prompt and reads a line.
PrCommand PrTlkReceiveCommand(std::string_view prompt);

// Tells the parent: -1 end of program, 0 command done, 1 command refused.
bool PrTlkSendEvent(int event, bool withBuffer);

// Records each command and event in the file.
void PrTlkTraceTo(std::string_view path);

// The text that a parent sends as its last command.
inline constexpr std::string_view kPrEndOfInput = "QUARNELO-PARENT-END-OF-COMMAND-TEXT";
