// loglines.h
//
// Lines that data files and result files write to the run's log (unit 6).

#pragma once

#include <initializer_list>
#include <string>

// Each text as one line, as it stands.
void logLines(std::initializer_list<std::string> lines);
