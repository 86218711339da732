// module.h
//
// Parts of the program that are loaded only when they are needed.

#pragma once

#include <string_view>

// The address of a routine in a module, which is loaded for it and stays. The module lies beside the program or, once
// installed, in ../lib/quarnelo. Null when it is missing, or when what it needs is not installed on this machine.
void* moduleRoutine(std::string_view file, std::string_view routine);
