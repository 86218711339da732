// options.h
//
// The options of the command line and of the argument file.
//
//     quarnelo -L /MENUFILE=demo.mnu /FORCED-EXIT /COM-F=run.jnl
//
//     if (auto file = ArgGetText("MENUFILE")) ...      // "demo.mnu"
//     if (ArgIsGiven("FORCED-EXIT")) ...
//     int height = ArgGetInt("PRINT-PAGESIZE").value_or(60);
//
// Names may be abbreviated, both by the user and in the questions below. "NO" before the name of an option that has
// such a form negates it: a flag becomes "OFF", a keyword its first one, anything else has no text. Words without "/"
// are kept as ARG1, ARG2 and ARG3. Options that the program does not know are kept as texts under the name as typed.
// At most 100 options are kept. Errors appear as "Cmd.Line: ..." on standard output, as no output channel exists yet;
// the program starts whatever the options contain.

#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// --- Questions

bool ArgIsGiven(std::string_view name);

// The option's text: a keyword in full, "ON" or "OFF" for a flag, else as typed. Nothing when the option is not
// given, has no text, or the name means several options.
std::optional<std::string> ArgGetText(std::string_view name);

// The option's integer: that of an integer option, else its text read as one. Nothing also when that is no integer.
std::optional<std::int32_t> ArgGetInt(std::string_view name);

// What was given and nobody asks for, as typed: misspelt options, and words without "/". Those that the argument file
// has for all programs may be meant for another one.
std::vector<std::string> ArgUnused();

// The list of options that users need, when /HELP or --help asks for it; else empty.
std::string_view ArgHelp();

// The whole command line as one text: a blank before each word.
const std::string& ArgCommandLine();

// --- Start-up

// Reads the command line. words[0] is the path of the program; EXECUTABLE becomes the given program name, or words[0]
// when that is empty. Answers the number of errors.
int ArgFromStart(std::span<const std::string> words, std::string_view programName = {});

// Reads the argument file that the option ARGFILE names: the lines in its sections [TORVA] and [program name]. What
// is set already stays. Answers the number of errors; 0 without a file.
//
//     [QUARNELO]
//     /PREFIX=/data/runs/ /NAME='my ship'
//     STATUS=NEW
//
// A value without quotes ends at a blank, or where another option follows at once: /NAME=fpso/STATUS=NEW
int ArgReadFile(std::string_view section);

// --- Storing

enum class ArgType { flag = 1, keyword, file, text, integer, real };

// Stores an option as if it had been typed: a known one is checked. False when it was refused, which is then
// reported.
bool ArgSetText(std::string_view name, std::optional<std::string_view> text);

void ArgReset(); // forgets everything; for tests
