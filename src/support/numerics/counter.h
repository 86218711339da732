// counter.h
//
// A counter and a word of flags for the whole program. Nothing in it looks at them.

#pragma once

#include <cstdint>

void CNTINC();
std::uint64_t CNTGET();

// Stores and returns the word of flags.
void CNTSET(std::uint64_t flags);
std::uint64_t CNTVAL();
