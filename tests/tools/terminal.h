// terminal.h
//
// Runs the program, or a part of it, at a terminal of its own, as a person does:
//
//     Terminal terminal([] { becomeProgram({"/INTERFACE=LINE", "/NAME=HULL", "/STATUS=NEW"}); });
//     terminal.until("# ");
//     terminal.type("FILE EXIT\n");
//     EXPECT_EQ(terminal.exitCode(), 1);

#pragma once

#include "platform/process.h"
#include "tools/tempdir.h"

#include <csignal>
#include <functional>
#include <gtest/gtest.h>
#include <poll.h>
#include <pty.h>
#include <string>
#include <string_view>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

class Terminal {
public:
  explicit Terminal(const std::function<void()>& program) {
    process_ = forkpty(&screen_, nullptr, nullptr, nullptr);
    if (process_ != 0) return;
    std::signal(SIGINT, SIG_DFL); // ignored where the tests run in the background of a script
    program();
    endProcess(0);
  }
  ~Terminal() { close(screen_); }
  Terminal(const Terminal&) = delete;
  Terminal& operator=(const Terminal&) = delete;

  void type(std::string_view text) {
    seen_.clear();
    ASSERT_EQ(write(screen_, text.data(), text.size()), static_cast<ssize_t>(text.size()));
  }

  // What appears up to and with this text. The test fails when it does not come.
  std::string until(std::string_view text) {
    while (seen_.find(text) == std::string::npos) {
      pollfd ready = {screen_, POLLIN, 0};
      char more[1000];
      const ssize_t size = poll(&ready, 1, 20000) > 0 ? read(screen_, more, sizeof more) : 0;
      if (size <= 0) {
        ADD_FAILURE() << "no \"" << text << "\" in:\n" << seen_;
        break;
      }
      seen_.append(more, static_cast<size_t>(size));
    }
    return seen_;
  }

  // Ctrl-Z and "fg", while it waits for input.
  void stopAndGoOn() {
    while (readFile("/proc/" + std::to_string(process_) + "/stat").find(") S") == std::string::npos)
      std::this_thread::yield();
    seen_.clear();
    kill(process_, SIGSTOP);
    kill(process_, SIGCONT);
  }

  pid_t process() const { return process_; }

  int exitCode() {
    char rest[1000];
    while (read(screen_, rest, sizeof rest) > 0) {
    }
    int status = 0;
    waitpid(process_, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

private:
  int screen_ = -1;
  pid_t process_ = -1;
  std::string seen_;
};
