// What could take work from the user: a disc without room, missing streams, Ctrl-C. And what a script learns of it.

#include "tools/fulldisc.h"
#include "tools/session.h"
#include "tools/tempdir.h"
#include "tools/terminal.h"
#include "tools/texts.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Ends with its newline, so that it can be joined with other commands, typed at a terminal or
// looked for as a whole line in a journal. Later runs ask for W1 to learn whether the model kept
// it.
const std::string sea = "CREATE WAVE-SPECTRUM W1 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";

// googletest builds a new fixture for each test, so every test has its own TempDir, while the runs
// within one test share what they leave behind.
class Losses : public testing::Test {
protected:
  // A run with /STATUS=OLD opens what an earlier one left. The tests expect 1 as the exit code of
  // a run without errors, and 2 after a refused command or a failed save.
  static Session run(const std::string& input, std::vector<std::string> options = {"/STATUS=NEW"}) {
    options.insert(options.begin(), {"/INTERFACE=LINE", "/NAME=HULL"});
    return runProgram(options, input);
  }

  // Starts the program without some of its standard streams.
  static int runWithout(const std::vector<int>& streams, std::vector<std::string> options) {
    options.insert(options.begin(), {"/INTERFACE=LINE", "/NAME=HULL"});
    const pid_t child = fork();
    if (child == 0) {
      // The order matters. First all three streams get /dev/null, then closefrom drops the spare
      // descriptors that open returned, and only then are the chosen streams closed: open takes
      // the lowest free number and would fill the gaps again.
      for (int stream = 0; stream <= 2; stream++) dup2(open("/dev/null", O_RDWR), stream);
      closefrom(3);
      for (const int stream : streams) close(stream);
      // Must not return, or the child would run on through the rest of the test beside its parent.
      becomeProgram(options);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // Exit codes are 0 to 255, so -1 for a program ended by a signal matches none that a test
    // expects.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

  TempDir dir;
};

} // namespace

// The model would take the place of a stream that is missing, and get what is written there.
TEST_F(Losses, AModelOutlivesMissingStreams) {
  writeFile("SEAS.JNL", sea + sea); // the second one is refused, on standard error
  // With stream 2 closed, for example, the next file to be opened gets number 2, and the message
  // about the refused command would go into it. The type is written out because nested braces
  // cannot be deduced.
  for (const std::vector<int>& missing : std::initializer_list<std::vector<int>>{{0, 1, 2}, {0}, {2}}) {
    EXPECT_EQ(runWithout(missing, {"/STATUS=NEW", "/COMMAND-FILE=SEAS", "/FORCED-EXIT"}), 2);
    EXPECT_EQ(runWithout(missing, {"/STATUS=OLD"}), 1) << "no input is an end of input";
    // Prints W1 from the reopened model: 1 means that it can still be read and that the work is in
    // it.
    const Session after = run("PRINT WAVE-SPECTRUM W1\nFILE EXIT\n", {"/STATUS=OLD"});
    EXPECT_EQ(after.code, 1) << after.err;
  }
}

// A person has time to make room; a second exit right behind ends the program.
TEST_F(Losses, TheExitWaitsForRoomOnce) {
  for (const bool makesRoom : {true, false}) {
    Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
    // The prompt shows that the start is over, so the limit set below meets only what is written
    // later.
    terminal.until("\n# ");
    rlimit before;
    prlimit(terminal.process(), RLIMIT_FSIZE, nullptr, &before);
    // Only the soft limit is lowered. With the hard one kept, the old value can be put back
    // without privileges.
    const rlimit full{4096, before.rlim_max};
    prlimit(terminal.process(), RLIMIT_FSIZE, &full, nullptr);
    terminal.type(sea);
    terminal.until("\n# ");
    terminal.type("FILE EXIT\n");
    // A new prompt after FILE EXIT shows that the program is still running.
    const std::string refused = terminal.until("\n# ");
    EXPECT_TRUE(contains(refused, "The work cannot be saved: "));
    EXPECT_EQ(count(refused, "Failed to WRITE"), 1) << refused;
    if (makesRoom) prlimit(terminal.process(), RLIMIT_FSIZE, &before, nullptr);
    terminal.type("FILE EXIT\n");
    if (!makesRoom) terminal.until("HULL.MOD was not saved: ERROR DURING WRITE\r\n");
    EXPECT_EQ(terminal.exitCode(), makesRoom ? 1 : 2);
    // Without room W1 must be missing, though the first pass saved one under the same name:
    // /STATUS=NEW has begun a new model.
    EXPECT_EQ(run("PRINT WAVE-SPECTRUM W1\nFILE EXIT\n", {"/STATUS=OLD"}).code, makesRoom ? 1 : 2);
  }
}

TEST_F(Losses, TheExitWaitsForTheJournal) {
  Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
  terminal.until("\n# ");
  terminal.type(sea);
  terminal.until("\n# ");
  rlimit before;
  prlimit(terminal.process(), RLIMIT_FSIZE, nullptr, &before);
  // Leaves 10 bytes, and the PRINT command below has 22, so the journal cannot take it whole.
  const rlimit full{std::filesystem::file_size("HULL.JNL") + 10, before.rlim_max};
  prlimit(terminal.process(), RLIMIT_FSIZE, &full, nullptr);
  terminal.type("PRINT WAVE-SPECTRUM W1\n"); // changes nothing in the model
  terminal.until("\n# ");
  terminal.type("FILE EXIT\n");
  terminal.until("The work cannot be saved: Cannot write to journal file: HULL.JNL: ");
  terminal.until("\n# ");
  prlimit(terminal.process(), RLIMIT_FSIZE, &before, nullptr);
  terminal.type("FILE EXIT\n");
  EXPECT_EQ(terminal.exitCode(), 1);
  // The command that found no room was kept, and written once there was some.
  EXPECT_TRUE(contains(journalCommands("HULL.JNL"), "PRINT WAVE-SPECTRUM"));
}

// Removed, or another file was renamed to it or copied into it. What is renamed itself is followed.
TEST_F(Losses, AModelThatIsGoneIsAFailure) {
  const std::string next = "CREATE WAVE-SPECTRUM W2 'x' PIERSON-MOSKOWITZ SINGLE 4 8\n";
  // The command runs while the model is open; name is the model to look into afterwards, empty if
  // none is left. Copying onto HULL.MOD keeps the file but changes its contents: the backup gives
  // 2, an identical copy 1. A renamed model is still the same file, so the work is then found in
  // SHIP.
  const struct {
    std::string command, name;
    int code;
  } cases[] = {{"rm HULL.MOD", "", 2},
               {"cp HULL.MOD COPY && mv COPY HULL.MOD", "HULL", 2},
               {"cp HULL.MOD.bak HULL.MOD", "HULL", 2},
               {"cp HULL.MOD COPY && cp COPY HULL.MOD && rm COPY", "HULL", 1},
               {"mv HULL.MOD SHIP.MOD && cp SHIP.MOD HULL.MOD", "SHIP", 1},
               {"mv HULL.MOD SHIP.MOD && mv SHIP.MOD HULL.MOD", "HULL", 1}};
  for (const auto& [command, name, code] : cases) {
    SCOPED_TRACE(command);
    for (const std::string& work : {next, std::string()}) {
      const Session piped = run(sea + "!" + command + "\n" + work + "FILE EXIT\n");
      EXPECT_EQ(piped.code, code) << piped.err;
      EXPECT_EQ(contains(piped.out, "HULL.MOD was removed or replaced"), code == 2) << piped.out;
      const std::string reason = "Error while stopping: HULL.MOD was not saved: HULL.MOD was removed or replaced\n";
      EXPECT_EQ(piped.err, code == 2 ? reason : "");
      // Nothing may be written into the file that took the place of the model: it still equals the
      // backup.
      EXPECT_TRUE(command != "cp HULL.MOD.bak HULL.MOD" || readFile("HULL.MOD") == readFile("HULL.MOD.bak"));
      if (name.empty()) continue;
      const Session after = runProgram({"-L", "/NAME=" + name, "/STATUS=OLD"}, "PRINT WAVE-SPECTRUM W2\nFILE EXIT\n");
      // W2 is found only if it was created and saved. After the move to SHIP that gives 1 with the
      // extra command, and 2 without it.
      EXPECT_EQ(after.code, work.empty() || code == 2 ? 2 : 1) << after.err;
    }
  }
  const Session named = runProgram({"-L", "/NAME=100YR", "/STATUS=NEW"}, "!rm 100YR.MOD\nFILE EXIT\n");
  EXPECT_TRUE(contains(named.err, " 100YR.MOD was not saved: 100YR.MOD was removed or replaced\n")) << named.err;

  for (const std::string& work : {next, std::string()}) {
    Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
    terminal.until("\n# ");
    std::filesystem::copy_file("HULL.MOD", "COPY");
    std::filesystem::rename("COPY", "HULL.MOD");
    // Another run opens the copy, which now has the name, and saves W1 there, while the first
    // program still holds the old file.
    EXPECT_EQ(run(sea + "FILE EXIT\n", {"/STATUS=OLD"}).code, 1);
    if (!work.empty()) {
      terminal.type(work);
      terminal.until("\n# ");
      terminal.type("FILE EXIT\n");
      const std::string refused = terminal.until("\n# ");
      EXPECT_TRUE(contains(refused, "The work cannot be saved: HULL.MOD was removed or replaced.")) << refused;
      EXPECT_TRUE(contains(refused, "/HULL.JNL.\r\n")) << refused;
      const std::string both = readFile("HULL.JNL"); // into which the other run has written, too
      EXPECT_TRUE(contains(both, "\n" + sea) && contains(both, "\n" + work)) << both;
    }
    // With work this is the second exit, after one refusal. Without any there is nothing to wait
    // for, and the first exit ends the program, also with 2.
    terminal.type("FILE EXIT\n");
    EXPECT_EQ(terminal.exitCode(), 2);
  }
}

// Many editors put a new file in the place of the old one.
TEST_F(Losses, TheJournalIsTheFileBesideItsModel) {
  const std::string one = "SET COMPANY-NAME one\n", edited = "SET COMPANY-NAME ONE\n", two = "SET COMPANY-NAME two\n";
  // sed -i writes a new file and renames it to the old name, so a descriptor opened before still
  // leads to the old contents.
  const std::string edit = "sed -i s/one/ONE/ ";
  // The commands are what the file must hold in the end, exactly. Where printf leaves out the last
  // newline, the next command must still begin a line of its own. A link to another file gets
  // nothing written through it.
  const struct {
    std::string command, file, commands;
  } cases[] = {
      {edit + "HULL.JNL", "HULL.JNL", edited + two},
      {"sed -i.bak s/one/ONE/ HULL.JNL", "HULL.JNL", edited + two},
      {"printf 'SET COMPANY-NAME ONE' > new && mv new HULL.JNL", "HULL.JNL", edited + two},
      {"printf 'SET COMPANY-NAME ONE' >> HULL.JNL", "HULL.JNL", one + edited + two},
      {"rm HULL.MOD && " + edit + "HULL.JNL", "HULL.JNL", edited + two},
      {"mkdir moved && mv HULL.* moved && " + edit + "moved/HULL.JNL", "moved/HULL.JNL", edited + two},
      {"mv HULL.JNL OURS && mv HULL.MOD SHIP.MOD && cp SHIP.MOD HULL.MOD && echo > HULL.JNL", "OURS", one + two},
      {"echo script > theirs && ln -sf theirs HULL.JNL", "theirs", "script\n"},
      {"rm HULL.JNL", "HULL.JNL", two}};
  for (const auto& [command, file, commands] : cases) {
    run(one + "!" + command + "\n" + two + "FILE EXIT\n");
    EXPECT_EQ(journalCommands(file), commands) << command;
  }
  EXPECT_TRUE(contains(readFile("HULL.JNL"), "%% Opened")) << "a replay takes it for a script";
}

// The pen plotter puts its pen away then.
TEST_F(Losses, APlotFileThatCannotBeClosedIsAFailure) {
  std::string plots = sea + "SET DISPLAY DESTINATION FILE\nSET PLOT FORMAT HPGL-7550\n";
  for (int i = 0; i < 60; i++) plots += "DISPLAY WAVE-SPECTRUM W1\n"; // the file is longer than the model
  writeFile("PLOTS.JNL", plots);
  EXPECT_EQ(run(plots + "FILE EXIT\n").code, 1);

  // The run before had room and gives the full length. Four bytes less stops only the end of the
  // plot, and the shorter model still fits.
  const FullDisc full(std::filesystem::file_size("HULL.HP70") - 4);
  const std::string reason = "FILE EXIT: Sketro error: Cannot close plot file HULL.HP70 File too large\n";
  const Session piped = run(plots + "FILE EXIT\n");
  EXPECT_EQ(piped.code, 2);
  EXPECT_EQ(piped.err, "standard input:64: " + reason);
  const Session atStart = run("", {"/STATUS=NEW", "/COMMAND-FILE=PLOTS", "/FORCED-EXIT"});
  EXPECT_EQ(atStart.code, 2);
  EXPECT_EQ(atStart.err, "At the end: " + reason);
}

// The listing is longer than the model, and what follows it is short.
TEST_F(Losses, AListingThatCannotBeClosedLeavesTheNextOne) {
  std::string prints = sea + "SET PRINT DESTINATION FILE\n";
  for (int i = 0; i < 12; i++) prints += "PRINT SN-CURVE *\n";
  EXPECT_EQ(run(prints + "FILE EXIT\n").code, 1);
  // Again four bytes short of the length measured with room, so that the listing fails at its end.
  const FullDisc full(std::filesystem::file_size("HULL.LIS") - 4);
  const Session after = run(prints + "SET PRINT FILE ' ' NEXT\nPRINT WAVE-SPECTRUM W1\nFILE EXIT\n");
  EXPECT_EQ(after.code, 2);
  EXPECT_EQ(count(after.err, "\n"), 2) << after.err;
  EXPECT_TRUE(contains(after.err, "SET PRINT FILE ' ' NEXT: Cannot close the print file: HULL.LIS")) << after.err;
  EXPECT_TRUE(contains(readFile("NEXT.LIS"), " W1 "));
}

TEST_F(Losses, AListingThatCannotTakeItsNameIsRefusedEachTime) {
  // A directory has the name already, so no listing can take it.
  std::filesystem::create_directory("HULL.LIS");
  const std::string print = "PRINT WAVE-SPECTRUM W1\n";
  const Session refused = run("SET PRINT DESTINATION FILE\n" + sea + print + print + "FILE EXIT\n");
  EXPECT_EQ(refused.code, 2);
  EXPECT_EQ(count(refused.err, "Cannot open the print file: HULL.LIS"), 2) << refused.err;
  // Nor may an unfinished listing stay behind under a temporary name.
  for (const auto& file : std::filesystem::directory_iterator("."))
    EXPECT_FALSE(contains(file.path().string(), ".part")) << file.path();
}
