// module.h
//
// What belongs to the program and lies near it: parts that are loaded only when they are needed, and its
// documentation.

#pragma once

#include <string>
#include <string_view>

// The address of a routine in a module, which is loaded for it and stays. The module lies beside the program or, once
// installed, in ../lib/quarnelo. Null when it is missing, or when what it needs is not installed on this machine.
void* moduleRoutine(std::string_view file, std::string_view routine);

// The path of a file of the documentation: in ../share/doc/quarnelo once installed, else in the docs folder of the
// checkout that the program was built in. Empty when there is none.
std::string documentFile(std::string_view name);
