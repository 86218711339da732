/*
 * Runs a program or a shell script in a child process, feeds it input, and returns its exit code
 * and what it printed. A second child fills the pipe that the first one reads, while the output
 * goes to files in a new folder, read after the end and then removed. Given a prompt, the parent
 * kills the child once its output ends with that text.
 */
#include "tools/session.h"

#include "tools/tempdir.h"

#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <functional>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

// For a forked child only: execv() returns just on failure, and _exit() then skips the exit
// handlers and buffers inherited from the tests.
void becomeProgram(const std::vector<std::string>& options) {
  std::vector<std::string> words = {QUARNELO_PROGRAM};
  words.insert(words.end(), options.begin(), options.end());
  std::vector<char*> argv;
  for (std::string& word : words) argv.push_back(word.data());
  argv.push_back(nullptr);
  execv(argv[0], argv.data());
  _exit(127);
}

namespace {

Session run(const std::function<void()>& become, std::string_view input, std::string_view prompt = "") {
  // Files rather than pipes for what comes back: nothing can block, whatever the program prints.
  std::string scratch = (std::filesystem::temp_directory_path() / "quarnelo-session-XXXXXX").string();
  // Writes the final name into scratch, so the paths below must be made after it.
  if (!mkdtemp(scratch.data())) throw std::runtime_error("cannot make a folder for the session");
  const std::string outName = scratch + "/out", errName = scratch + "/err";

  const pid_t child = fork();
  if (child == 0) {
    signal(SIGINT, SIG_DFL); // ignored where the tests run in the background of a script
    const pid_t program = getpid();
    int feed[2];
    if (pipe(feed) != 0) _exit(127);
    if (fork() == 0) { // a writer of its own, so that the program reads a pipe
      // Ends the writer if the program leaves early. This needs its own reading end closed, or the
      // pipe would still have a reader.
      signal(SIGPIPE, SIG_DFL);
      close(feed[0]);
      size_t done = 0;
      while (done < input.size()) {
        const ssize_t n = write(feed[1], input.data() + done, input.size() - done);
        if (n <= 0) break;
        done += static_cast<size_t>(n);
      }
      while (!prompt.empty() && getppid() == program) usleep(2000); // the pipe stays open
      _exit(0);
    }
    // Otherwise the program would hold a writing end itself and never see the end of its input.
    close(feed[1]);
    dup2(feed[0], 0);
    close(feed[0]);
    dup2(open(outName.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600), 1);
    dup2(open(errName.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600), 2);
    // Must not return, or the child would go on with the parent's work below.
    become();
  }

  Session result;
  int status = 0;
  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
  for (;;) {
    if (waitpid(child, &status, WNOHANG) == child) {
      result.code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
      break;
    }
    // The next turns of the loop collect the killed child, with 128 + 9 = 137 as its code.
    if (!prompt.empty() && readFile(outName).ends_with(prompt)) kill(child, SIGKILL);
    if (std::chrono::steady_clock::now() > end) {
      kill(child, SIGKILL);
      waitpid(child, &status, 0);
      result.code = -1;
      break;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  result.out = readFile(outName);
  result.err = readFile(errName);
  std::filesystem::remove_all(scratch);
  return result;
}

} // namespace

Session runProgram(const std::vector<std::string>& options, std::string_view input) {
  return killProgramAt("", options, input);
}

Session killProgramAt(std::string_view prompt, const std::vector<std::string>& options, std::string_view input) {
  return run([&] { becomeProgram(options); }, input, prompt);
}

Session runScript(const std::string& path) {
  const std::string folders = std::filesystem::path(QUARNELO_PROGRAM).parent_path().string() + ":/usr/bin:/bin";
  return run(
      [&] {
        // Set in the child, so the tests keep their own PATH. The script finds the program by its
        // name.
        setenv("PATH", folders.c_str(), 1);
        execl("/bin/sh", "sh", path.c_str(), nullptr);
        _exit(127);
      },
      "");
}

std::filesystem::path examplesFolder() { return QUARNELO_EXAMPLES; }

std::string journalCommands(const std::string& file) {
  std::istringstream lines(readFile(file));
  std::string commands;
  for (std::string line; std::getline(lines, line);)
    if (!line.starts_with("%%")) commands += line + "\n";
  return commands;
}
