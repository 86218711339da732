// grouptypes.h
//
// The data groups that the program knows by itself, whether a file has them or not.

#pragma once

#include <optional>
#include <string_view>

// The code of a data group: 10 x kind of its records + number of references. Nothing for an unknown name.
std::optional<int> predefinedCode(std::string_view group);
