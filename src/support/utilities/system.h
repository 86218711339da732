// system.h
//
// What the program says about the machine that it runs on, and named values by which a start is configured.

#pragma once

#include <string>
#include <string_view>

struct Installation {
  std::string installation; // the computer's name after one blank
  std::string processor;
  std::string system;
  int machine = 0; // a number taken from the network adapter; year and month when there is none
};

// Asked from the system at the first call.
const Installation& UTINST();

// Named values, up to 100. Names count with their case. A name without a value gives an empty text.
// "OUTNAME" and "INPNAME" say which log and input file a run opens (run.h).
void UTNVAL(std::string_view name, std::string_view value);
std::string UTNVAL(std::string_view name);

void resetNamedValues(); // for tests
