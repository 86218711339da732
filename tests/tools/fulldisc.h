// fulldisc.h
//
// A disc without room: while this lives, no file of this process can be written beyond that length.
//
//     FullDisc full(16384);
//     EXPECT_NE(saveDatabase(), 0);

#pragma once

#include <csignal>
#include <cstdint>
#include <sys/resource.h>

class FullDisc {
public:
  explicit FullDisc(std::uintmax_t length) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before_);
    rlimit tight{length, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &tight);
  }
  ~FullDisc() { setrlimit(RLIMIT_FSIZE, &before_); }
  FullDisc(const FullDisc&) = delete;
  FullDisc& operator=(const FullDisc&) = delete;

private:
  rlimit before_{};
};
