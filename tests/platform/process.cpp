/*
 * Checks how the process reads its standard input, answers signals, starts other programs and
 * ends, using real pipes, signals and exit codes. Where the code under test ends the process,
 * EXPECT_EXIT runs it in a child and looks at the exit code and the standard error. Signals and
 * the stop hook belong to the whole process, so the tests set the state they depend on themselves.
 */
#include "platform/process.h"

#include "platform/files.h"
#include "platform/frontend.h"
#include "platform/signals.h"
#include "tools/fulldrive.h"
#include "tools/tempdir.h"

#include <csignal>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <string>
#include <thread>
#include <unistd.h>

namespace {

// Takes the place of standard input for the length of a test.
class TypedInput {
public:
  // Keeps a duplicate of the real standard input, which the destructor puts back. The reading end
  // lives on only as descriptor 0, so end() is all it takes for a reader to see the end of input.
  TypedInput() : before_(dup(STDIN_FILENO)) {
    int ends[2];
    if (pipe(ends) != 0) std::abort();
    dup2(ends[0], STDIN_FILENO);
    close(ends[0]);
    to_ = ends[1];
  }
  ~TypedInput() {
    end();
    dup2(before_, STDIN_FILENO);
    close(before_);
  }
  void type(std::string_view text) {
    ASSERT_EQ(write(to_, text.data(), text.size()), static_cast<ssize_t>(text.size()));
  }
  void end() {
    if (to_ >= 0) close(to_);
    to_ = -1;
  }

private:
  int before_;
  int to_ = -1;
};

} // namespace

TEST(Process, ReadsLines) {
  TypedInput input;
  input.type("PRINT\r\n\n123456789\nlast");
  input.end();
  EXPECT_EQ(readStandardInput().text, "PRINT");
  InputLine empty = readStandardInput();
  EXPECT_EQ(empty.text, "");
  EXPECT_FALSE(empty.end);
  // A limit drops the rest of the line: 6789 is gone and the next call gives "last".
  // File::readLine would keep it for the next call.
  EXPECT_EQ(readStandardInput(5).text, "12345");
  EXPECT_EQ(readStandardInput().text, "last");
  EXPECT_TRUE(readStandardInput().end);
}

TEST(Process, CtrlCInterruptsTheWaitForALine) {
  std::signal(SIGINT, SIG_DFL); // also where the tests run in the background of a script
  catchSignals();
  TypedInput input;
  const pthread_t reader = pthread_self();
  const std::string state = "/proc/self/task/" + std::to_string(gettid()) + "/stat";
  std::thread typist([&] {
    while (readFile(state).find(") S") == std::string::npos) std::this_thread::yield(); // until it waits
    // SIGCONT alone must not end the wait or print the prompt again; the SIGINT after it does end
    // the wait. Both go to the reading thread, since a signal to the process could be taken by
    // this one.
    pthread_kill(reader, SIGCONT);
    pthread_kill(reader, SIGINT);
  });
  testing::internal::CaptureStdout();
  InputLine line = readStandardInput(999, "Ready ");
  typist.join();
  EXPECT_EQ(testing::internal::GetCapturedStdout(), "Ready ") << "programs that read it count the prompts";
  EXPECT_TRUE(line.interrupted);
  EXPECT_FALSE(line.end);
  EXPECT_FALSE(frontEnd().WiInterruptPoll());
  input.type("next\n");
  EXPECT_EQ(readStandardInput().text, "next");

  raise(SIGINT);
  EXPECT_TRUE(frontEnd().WiInterruptPoll());
  EXPECT_FALSE(frontEnd().WiInterruptPoll());
}

TEST(ProcessDeathTest, SignalsThatWereIgnoredStaySo) {
  const auto hangUp = [] {
    std::signal(SIGINT, SIG_IGN);
    std::signal(SIGHUP, SIG_IGN);
    catchSignals();
    raise(SIGINT);
    if (takeInterrupt()) endProcess(1);
    raise(SIGHUP);
    raise(SIGXFSZ);
    const int before = endingCode();
    raise(SIGTERM);
    // SIGTERM counts as an interrupt each time it is asked for, unlike Ctrl-C, which one poll uses
    // up. The code was 0 before, in spite of SIGXFSZ, and is now 128 + 15 = 143.
    endProcess(before == 0 && takeInterrupt() && takeInterrupt() ? endingCode() : 1);
  };
  EXPECT_EXIT(hangUp(), testing::ExitedWithCode(128 + SIGTERM), "");
}

TEST(Process, Shell) {
  TempDir dir;
  EXPECT_EQ(runShell("printf a >out; exit 3"), 3);
  EXPECT_EQ(readFile("out"), "a");
  EXPECT_EQ(runShell("kill -9 $$"), 128 + 9);
  EXPECT_FALSE(startProgram("./missing", {}));
}

TEST(ProcessDeathTest, LostOutputIsNoSuccess) {
  TempDir dir;
  const auto printTo = [](const char* file) {
    if (!std::freopen(file, "w", stdout)) std::abort();
    if (isPlainFile(file)) loseWrites(file); // also when it went to the drive long before the end
    writeStandardOutput("a table");
    flushStandardOutput();
    endProcess(0);
  };
  for (const char* file : {"/dev/full", "report.log"})
    EXPECT_EXIT(printTo(file), testing::ExitedWithCode(2), "^Cannot write to the standard output: No space left");
}

// Ctrl-Z and "fg", or Ctrl-C, while a pager has not read all.
TEST(ProcessDeathTest, NeitherAStopNorCtrlCLosesOutput) {
  const auto goOnInAWrite = [](int signal) {
    std::signal(SIGINT, SIG_DFL);
    catchSignals();
    int ends[2];
    if (pipe(ends) != 0) std::abort();
    dup2(ends[1], STDOUT_FILENO);
    // Filling the pipe to its capacity makes the next write block, so that the signal arrives in
    // the middle of it.
    std::string text(static_cast<std::size_t>(fcntl(ends[1], F_GETPIPE_SZ)), '.');
    if (write(ends[1], text.data(), text.size()) < 0) std::abort(); // there is no room for more
    char last = 0;
    const pthread_t writer = pthread_self();
    const std::string task = "/proc/self/task/" + std::to_string(gettid());
    std::thread pager([&] {
      const auto await = [&task](const std::string& file, std::string_view state) {
        while (readFile(task + file).find(state) == std::string::npos) std::this_thread::yield();
      };
      await("/stat", ") S");
      pthread_kill(writer, signal);
      // Only when no signal is pending any more may the pipe be drained; otherwise the write could
      // finish before SIGCONT reaches it.
      if (signal == SIGCONT) await("/status", "SigPnd:\t0000000000000000"); // it has come
      while (read(ends[0], text.data(), 1) > 0) last = text[0];
    });
    TypedInput input;
    input.end();
    writeStandardOutput("table");
    readStandardInput();
    // The pager sees the end only when both descriptors of the writing end are closed. With one
    // left open, join would wait forever.
    close(ends[1]);
    close(STDOUT_FILENO);
    pager.join();
    endProcess(last == 'e' ? 0 : 1);
  };
  EXPECT_EXIT(goOnInAWrite(SIGCONT), testing::ExitedWithCode(0), "^$");
  EXPECT_EXIT(goOnInAWrite(SIGINT), testing::ExitedWithCode(0), "^$");
}

TEST(ProcessDeathTest, StopGoesThroughTheHook) {
  EXPECT_EXIT(stopProgram(3), testing::ExitedWithCode(3), "");
  setStopHook([](int code) {
    writeStandardError("saved");
    endProcess(code + 1);
  });
  EXPECT_EXIT(stopProgram(3), testing::ExitedWithCode(4), "saved");
  setStopHook(nullptr);
}
