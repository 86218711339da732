// session.h
//
// Runs the finished program as a user does: options, typed lines, and what comes back.
//
//     TempDir dir;
//     Session run = runProgram({"-L", "/MENUFILE=demo.mnu"}, "PRI SH-T 5 ON\nEXIT\n");
//     EXPECT_EQ(run.out, "# Action text: Pri+STS+Acc\n# ");
//     EXPECT_EQ(run.code, 0);
//
// The program runs in the current directory, with the lines on its standard input (a pipe, not a terminal). One that
// has not ended after two minutes is killed and reported with code -1.

#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct Session {
  std::string out;
  std::string err;
  int code = 0; // exit code; 128 + the signal when one ended the program
};

Session runProgram(const std::vector<std::string>& options, std::string_view input);

// The same with a user who does not leave: the program is killed when it waits at this prompt.
Session killProgramAt(std::string_view prompt, const std::vector<std::string>& options, std::string_view input);

// The same for a shell script that calls it by its name, quarnelo.
Session runScript(const std::string& path);

// This process becomes the program.
[[noreturn]] void becomeProgram(const std::vector<std::string>& options);

// Where the sessions lie that a new user can run.
std::filesystem::path examplesFolder();

// The commands that a journal holds so far, without its head and foot.
std::string journalCommands(const std::string& file = "run.jnl");
