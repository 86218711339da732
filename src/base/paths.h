// paths.h
//
// Parts of a path, ini files, and the tools that are installed with this program. Both "/" and "\" separate directories.
// What concerns the files themselves (existence, renaming, the current directory) is in platform/files.h.

#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string PathDirPart(std::string_view path);   // "run/a/model.toq" gives "run/a/"; empty without a directory
std::string PathFileName(std::string_view path);  // "model.toq"
std::string PathBaseName(std::string_view path);  // "model": up to the first "." of the file name
std::string PathExtension(std::string_view path); // ".toq": from the first "." of the file name on; may be empty

// Adds the extension (with its ".") to a path that has none.
std::string PathWithExtension(std::string_view path, std::string_view extension);

// The value of a key in a section of an ini file:
//
//     [General]
//     BELWARDE_HOME = /opt/torva
//
// Section and key are found without regard to case; blanks and one pair of quotes around the value are taken off. A
// file named without a directory is looked for in the user's home directory, then in /etc. Nothing when the file or
// the key is missing.
std::optional<std::string> GlIniGet(std::string_view section, std::string_view key, std::string_view file);

// The directory of the installed tools, with a separator at its end; empty when no ini file names their home.
std::string GlHomeBinDir();

// The path of such a tool, by its name in any case: beside this program, else in the directory of the tools. Empty when
// there is none.
std::string GlExeFind(std::string_view name);

// Starts the program that lists what is known of this program's version, and does not wait. False when it is not
// installed.
bool GlStatusListRun();

// Runs a shell command that the user gave, and waits for its end.
void GlShellRun(std::string_view command);
