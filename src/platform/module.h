// module.h
//
// Parts of the program that are loaded only when they are needed.

#pragma once

#include <string_view>

// The address of a routine in a module that lies beside the program, or, once installed, in ../lib/quarnelo. The module is loaded for it and stays. Null when
// the module is missing, or when what it needs is not installed on this machine.
void* moduleRoutine(std::string_view file, std::string_view routine);
