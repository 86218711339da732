// errors.h
//
// Errors of the published numerical routines.

#pragma once

#include <string_view>

// Reports the message with its error number, " ERROR    4 IN DGAMMA  X IS 0", and ends the run with exit code 2:
// these routines have no result to go on with.
[[noreturn]] void SETERR(std::string_view message, int number);
