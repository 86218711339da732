/*
 * Keeps a count and a word of flags in one shared object; neither changes the other, and access is
 * unsynchronized.
 */
#include "support/numerics/counter.h"

namespace {

struct Counter {
  std::uint64_t count = 0;
  std::uint64_t flags = 0;
};

Counter counter;

} // namespace

void CNTINC() { ++counter.count; }

std::uint64_t CNTGET() { return counter.count; }

void CNTSET(std::uint64_t flags) { counter.flags = flags; }

std::uint64_t CNTVAL() { return counter.flags; }
