#include "platform/process.h"

#include "platform/files.h"
#include "platform/signals.h"
#include "platform/system.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <deque>
#include <fcntl.h>
#include <filesystem>
#include <optional>
#include <poll.h>
#include <spawn.h>
#include <stdio_ext.h>
#include <sys/eventfd.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <termios.h>
#include <unistd.h>
#include <utility>
#include <vector>

extern char** environ;

namespace {

volatile std::sig_atomic_t interrupts = 0;
volatile std::sig_atomic_t ending = 0;       // the first signal that asked for the end
volatile std::sig_atomic_t continued = 0;    // Ctrl-Z and "fg"
volatile std::sig_atomic_t shellCommand = 0; // the process that we wait for

constexpr int endingSignals[] = {SIGTERM, SIGHUP, SIGXCPU};

void (*stopHook)(int code) = nullptr;
void (*waitHook)() = nullptr;

int outputError = 0; // why the standard output lacks something

void noteOutput(bool written) {
  if (!written && outputError == 0) outputError = errno;
}

int interruptEvent = -1;
void (*waitElsewhere)() = nullptr;

void endWait() {
  constexpr std::uint64_t one = 1;
  if (interruptEvent >= 0) (void)!write(interruptEvent, &one, sizeof one);
}

void countInterrupt(int signal) {
  interrupts = 1;
  const int before = errno;
  if (signal != SIGINT) {
    if (ending == 0) ending = signal;
    if (shellCommand > 0) kill(shellCommand, signal);
  }
  endWait();
  errno = before;
}

void noteContinued(int) {
  continued = 1;
  const int before = errno;
  endWait();
  errno = before;
}

// While it lives, the program learns that it was stopped and goes on. At other times it need not know, and a write
// that the stop interrupted goes on by itself.
class NoticesStops {
public:
  NoticesStops() {
    struct sigaction notice = {};
    notice.sa_handler = noteContinued; // without SA_RESTART: a read that waits comes back
    sigaction(SIGCONT, &notice, &before_);
    continued = 0;
  }
  ~NoticesStops() { sigaction(SIGCONT, &before_, nullptr); }
  NoticesStops(const NoticesStops&) = delete;
  NoticesStops& operator=(const NoticesStops&) = delete;

private:
  struct sigaction before_ = {};
};

// While it lives, Ctrl-C waits: a write that it interrupts would lose what is buffered. A signal that asks for the end
// does not wait for a reader who may never go on.
class WritesWhole {
public:
  WritesWhole() {
    sigset_t interrupt;
    sigemptyset(&interrupt);
    sigaddset(&interrupt, SIGINT);
    pthread_sigmask(SIG_BLOCK, &interrupt, &before_);
  }
  ~WritesWhole() { pthread_sigmask(SIG_SETMASK, &before_, nullptr); }
  WritesWhole(const WritesWhole&) = delete;
  WritesWhole& operator=(const WritesWhole&) = delete;

private:
  sigset_t before_;
};

bool inputIsReady(int patience = 0) {
  pollfd input = {STDIN_FILENO, POLLIN, 0};
  const int ready = poll(&input, 1, patience);
  return ready > 0 || (ready < 0 && errno != EINTR);
}

// Waits until there is input or Ctrl-C. The signals are let in only while waiting, so none is missed between the look
// at the count and the wait. The shell has written below the prompt when the program was stopped.
void awaitInput(std::string_view prompt) {
  const auto goesOn = [prompt] {
    if (continued) {
      continued = 0;
      if (outputIsTerminal()) writeStandardOutput(prompt); // a program that reads it counts the prompts
      flushStandardOutput();
    }
    return !interrupts;
  };
  if (waitElsewhere) {
    while (goesOn() && !inputIsReady()) waitElsewhere();
    return;
  }
  sigset_t blocked;
  sigset_t before;
  sigemptyset(&blocked);
  sigaddset(&blocked, SIGINT);
  sigaddset(&blocked, SIGCONT);
  for (const int signal : endingSignals) sigaddset(&blocked, signal);
  sigprocmask(SIG_BLOCK, &blocked, &before);
  pollfd input = {STDIN_FILENO, POLLIN, 0};
  while (goesOn() && ppoll(&input, 1, nullptr, &before) < 0 && errno == EINTR) {
  }
  sigprocmask(SIG_SETMASK, &before, nullptr);
}

// Read from the standard input and not yet handed out.
struct Input {
  char text[4096]; // as much as a terminal keeps of a line, with its end
  std::size_t next = 0;
  std::size_t size = 0;
  std::size_t taken = 0;         // so many characters since the start
  std::deque<InputLine> putBack; // the next one first
  std::string script;            // a plain file as it was at first
  off_t end = 0;                 // of a plain file: what the commands add to it is not read

  ssize_t readOn() {
    struct stat status = {};
    if (taken == 0 && fstat(STDIN_FILENO, &status) == 0 && S_ISREG(status.st_mode)) {
      end = status.st_size;
      if (end <= longestScript) script.resize(static_cast<std::size_t>(end));
      if (pread(STDIN_FILENO, script.data(), script.size(), 0) != end) script.clear();
    }
    if (end == 0) return read(STDIN_FILENO, text, sizeof text);
    // Other programs may share the place in the file: it moves as if the file itself were read.
    const off_t place = lseek(STDIN_FILENO, 0, SEEK_CUR);
    if (place >= end) return 0;
    const std::size_t most = std::min(sizeof text, static_cast<std::size_t>(end - place));
    if (script.empty()) return read(STDIN_FILENO, text, most);
    lseek(STDIN_FILENO, static_cast<off_t>(most), SEEK_CUR);
    return static_cast<ssize_t>(script.copy(text, most, static_cast<std::size_t>(place)));
  }

  // What was read last is all that a terminal can pass on of one line.
  bool isFullLine() const {
    termios terminal;
    return size == sizeof text && text[size - 1] == '\n' && tcgetattr(STDIN_FILENO, &terminal) == 0 &&
           (terminal.c_lflag & ICANON) != 0;
  }
};
Input input;

// The process id of the started program, or 0. Signals that we catch or ignore are as usual in it.
pid_t spawn(const char* path, const std::vector<std::string>& words, bool readsInput) {
  std::vector<char*> arguments;
  for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
  arguments.push_back(nullptr);

  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  sigset_t usual;
  sigemptyset(&usual);
  sigaddset(&usual, SIGINT);
  sigaddset(&usual, SIGPIPE);
  sigaddset(&usual, SIGXFSZ);
  posix_spawnattr_setsigdefault(&attributes, &usual);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGDEF);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  if (!readsInput) posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);

  pid_t id = 0;
  flushStandardOutput();
  int error = posix_spawn(&id, path, &files, &attributes, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&files);
  posix_spawnattr_destroy(&attributes);
  return error == 0 ? id : 0;
}

} // namespace

std::string withoutControls(std::string_view text, std::string_view kept) {
  std::string result;
  result.reserve(text.size());
  for (const char each : text) {
    const auto byte = static_cast<unsigned char>(each);
    const bool second = byte >= 0x80 && byte < 0xA0 && result.ends_with('\xC2'); // U+0080 to U+009F
    if (second) result.pop_back();
    const bool control = second || byte < ' ' || byte == 0x7F;
    result += control && kept.find(each) == std::string_view::npos ? ' ' : each;
  }
  return result;
}

void connectMissingStreams() {
  int opened = -1; // always the lowest number that is free
  do opened = open("/dev/null", O_RDWR);
  while (opened >= 0 && opened <= STDERR_FILENO);
  if (opened >= 0) close(opened);
}

void writeToDevice(std::string_view bytes) {
  std::optional<WritesWhole> whole;
  const bool isBuffered = !__flbf(stdout) && __fpending(stdout) + bytes.size() < __fbufsize(stdout);
  if (!isBuffered) whole.emplace();
  noteOutput(std::fwrite(bytes.data(), 1, bytes.size(), stdout) == bytes.size());
}

void writeStandardOutput(std::string_view text) { writeToDevice(withoutControls(text, "\n\t")); }

void writeStandardError(std::string_view text) {
  flushStandardOutput();
  const std::string shown = withoutControls(text, "\n\t");
  const WritesWhole whole;
  std::fwrite(shown.data(), 1, shown.size(), stderr);
}

void flushStandardOutput() {
  const WritesWhole whole;
  noteOutput(std::fflush(stdout) == 0);
}

InputLine readStandardInput(std::size_t longest, std::string_view prompt) {
  if (endingCode() != 0) return {{}, false, true}; // whatever there is to read
  if (!inputWaits()) waitingForUser();
  if (!prompt.empty()) writeStandardOutput(prompt);
  flushStandardOutput();
  const NoticesStops stops; // from here on: what a write had left would be lost
  if (!input.putBack.empty()) {
    InputLine line = std::move(input.putBack.front());
    input.putBack.pop_front();
    return line;
  }
  InputLine line;
  bool any = false;
  for (;;) {
    if (input.next == input.size) {
      awaitInput(prompt);
      if (takeInterrupt()) return {{}, false, true};
      ssize_t got = input.readOn();
      if (got < 0 && errno == EINTR) continue;
      if (got <= 0) {
        line.end = !any;
        return line;
      }
      input.next = 0;
      input.size = static_cast<std::size_t>(got);
    }
    any = true;
    char character = input.text[input.next++];
    input.taken++;
    if (character == '\n') {
      if (line.text.ends_with('\r')) line.text.pop_back();
      line.cut = input.isFullLine();
      line.moreWaits = inputIsTerminal() && inputWaits();
      return line;
    }
    if (line.text.size() < longest) line.text += character;
    if (input.taken == byteOrderMark.size() && line.text == byteOrderMark) {
      line.text.clear();
      any = false;
    }
  }
}

void putBackInput(InputLine line) { input.putBack.push_front(std::move(line)); }
bool inputWaits(int patience) { return !input.putBack.empty() || input.next < input.size || inputIsReady(patience); }

void setWaitHook(void (*beforeWaiting)()) { waitHook = beforeWaiting; }
void waitingForUser() {
  if (waitHook) waitHook();
}

void setInputWait(void (*wait)()) { waitElsewhere = wait; }

int interruptDescriptor() {
  if (interruptEvent < 0) interruptEvent = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
  return interruptEvent;
}

bool inputIsTerminal() { return isatty(STDIN_FILENO) == 1; }
bool outputIsTerminal() { return isatty(STDOUT_FILENO) == 1; }

void stopProgram(int code) {
  if (stopHook) stopHook(code);
  endProcess(code);
}

void setStopHook(void (*stop)(int code)) { stopHook = stop; }

void endProcess(int code) {
  flushStandardOutput();
  if (outputError == 0) outputError = closeCopy(STDOUT_FILENO);
  if (outputError != 0 && outputError != EPIPE) { // a reader who went away has seen enough
    writeStandardError("Cannot write to the standard output: " + errorText(outputError) + "\n");
    code = std::max(code, exitFailed);
  }
  std::fflush(nullptr);
  std::exit(code);
}

void catchSignals() {
  struct sigaction interrupt = {};
  interrupt.sa_handler = countInterrupt;
  interruptDescriptor();
  // What whoever started us ignores is not for us: Ctrl-C is for a script, not for its jobs in the background.
  const auto take = [&](int signal) {
    struct sigaction before = {};
    sigaction(signal, nullptr, &before);
    if (before.sa_handler != SIG_IGN) sigaction(signal, &interrupt, nullptr); // no SA_RESTART: a read comes back
  };
  take(SIGINT);
  std::ranges::for_each(endingSignals, take);
  std::signal(SIGPIPE, SIG_IGN);
  std::signal(SIGXFSZ, SIG_IGN);
}

bool takeInterrupt() {
  const bool pending = interrupts != 0;
  interrupts = ending != 0;
  return pending;
}

int endingCode() { return ending == 0 ? 0 : 128 + ending; }

void raiseInterrupt() { interrupts = 1; }

double cpuSeconds() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }

std::int32_t ELPSTM(std::int32_t earlier) {
  static const std::time_t start = std::time(nullptr);
  return static_cast<std::int32_t>(100 * (std::time(nullptr) - start)) - earlier;
}

std::int32_t processId() { return getpid(); }

std::string executablePath() {
  std::error_code failed;
  auto path = std::filesystem::read_symlink("/proc/self/exe", failed);
  return failed ? std::string() : path.string();
}

int runShell(std::string_view command) {
  // Ctrl-C is for the command while it runs, not for us.
  struct sigaction ignore = {};
  struct sigaction before = {};
  ignore.sa_handler = SIG_IGN;
  sigaction(SIGINT, &ignore, &before);
  pid_t id = spawn("/bin/sh", {"sh", "-c", std::string(command)}, true);
  int status = 0;
  int ended = -1;
  if (id > 0) {
    shellCommand = id;
    if (ending != 0) kill(id, ending);
    while ((ended = waitpid(id, &status, 0)) < 0 && errno == EINTR) {
    }
    shellCommand = 0;
  }
  sigaction(SIGINT, &before, nullptr);
  if (ended < 0) return -1;
  return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
}

bool startProgram(std::string_view path, std::span<const std::string> arguments) {
  std::vector<std::string> words = {std::string(path)};
  words.insert(words.end(), arguments.begin(), arguments.end());
  return spawn(words[0].c_str(), words, false) > 0;
}
