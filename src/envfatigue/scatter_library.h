// scatter_library.h
//
// The built-in scatter diagrams: how often each sea state occurs, in the North Atlantic and in world-wide trade. A
// new database gets both; the user can assign them to wave directions, and delete them, but not change them.

#pragma once

#include <span>
#include <string_view>
#include <vector>

// One cell of a scatter diagram.
struct SeaState {
  float hs = 0; // significant wave height, m
  float tz = 0; // zero up-crossing period, s
  float probability = 0;
};

// The cells of "KAL-NA" or "KAL-WW", by rising period and wave height; none for another name.
std::vector<SeaState> builtinScatterDiagram(std::string_view name);

// How many different values there are: a value within 0.001 of one that came before it is the same.
int classCount(std::span<const float> values);

// Writes both diagrams into the table WST of the current directory, and the spectrum shape that they name into FUN.
// 0, or 1 when one of that name exists: that is reported, and nothing more is written.
int EFWSBI();
