// What could take work from the user: a disc without room, missing streams, Ctrl-C. And what a script learns of it.

#include "tools/fulldisc.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/terminal.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

const std::string sea = "CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";

class Losses : public testing::Test {
protected:
  static Session run(const std::string& input, std::vector<std::string> options = {"/STATUS=NEW"}) {
    options.insert(options.begin(), {"/INTERFACE=LINE", "/NAME=HULL"});
    return runProgram(options, input);
  }

  // Runs the program as a shell starts it.
  static int shell(const std::string& rest) {
    const int status = std::system((programPath() + " /INTERFACE=LINE /NAME=HULL " + rest).c_str());
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

  TempDir dir;
};

} // namespace

// The model would take the place of a stream that is missing, and get what is written there.
TEST_F(Losses, AModelOutlivesMissingStreams) {
  writeFile("SEAS.JNL", sea + sea); // the second one is refused, on standard error
  for (const char* missing : {"<&- >&- 2>&-", "<&-", "</dev/null 2>&-"}) {
    EXPECT_EQ(shell("/STATUS=NEW /COMMAND-FILE=SEAS /FORCED-EXIT >out " + std::string(missing)), 2) << missing;
    EXPECT_EQ(shell("/STATUS=OLD >out " + std::string(missing)), 1) << missing << " and no command";
    const Session after = run("PRINT WAVE-SPECTRUM W1\nFILE EXIT\n", {"/STATUS=OLD"});
    EXPECT_EQ(after.code, 1) << missing << after.err;
  }
}

// A person has time to make room; a second exit right behind ends the program.
TEST_F(Losses, TheExitWaitsForRoomOnce) {
  for (const bool makesRoom : {true, false}) {
    Terminal terminal([] {
      execl(programPath().c_str(), "quarnelo", "/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW", nullptr);
    });
    terminal.until("\n# ");
    rlimit before;
    prlimit(terminal.process(), RLIMIT_FSIZE, nullptr, &before);
    const rlimit full{4096, before.rlim_max};
    prlimit(terminal.process(), RLIMIT_FSIZE, &full, nullptr);
    terminal.type(sea);
    terminal.until("\n# ");
    terminal.type("FILE EXIT\n");
    EXPECT_TRUE(contains(terminal.until("\n# "), "The work cannot be saved: "));
    if (makesRoom) prlimit(terminal.process(), RLIMIT_FSIZE, &before, nullptr);
    terminal.type("FILE EXIT\n");
    EXPECT_EQ(terminal.exitCode(), makesRoom ? 1 : 2);
    EXPECT_EQ(run("PRINT WAVE-SPECTRUM W1\nFILE EXIT\n", {"/STATUS=OLD"}).code, makesRoom ? 1 : 2);
  }
}

// What shows only when a file is closed, and what cannot take its name.
TEST_F(Losses, AFileThatCannotBeWrittenIsToldAtTheEnd) {
  const std::string print = "SET PRINT DESTINATION FILE\n" + sea + "PRINT WAVE-SPECTRUM W1\n";
  std::filesystem::create_directory("HULL.LIS");
  const Session refused = run(print + "PRINT WAVE-SPECTRUM W1\nFILE EXIT\n");
  EXPECT_EQ(refused.code, 2);
  EXPECT_EQ(count(refused.err, "Cannot open the print file: HULL.LIS"), 2) << refused.err;
}
