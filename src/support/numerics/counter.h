// counter.h
//
// A counter of start-ups and a word of flags, shared by the whole program: what must happen once in a run looks
// whether the counter is still 0 and then counts on.

#pragma once

#include <cstdint>

void CNTINC();
std::uint64_t CNTGET();

// Stores and returns the word of flags.
void CNTSET(std::uint64_t flags);
std::uint64_t CNTVAL();
