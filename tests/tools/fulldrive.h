// fulldrive.h
//
// A network drive that has no room for a while: it takes what is written to the file, loses it, and tells that once, to
// whoever closes a descriptor of the file.
//
//     loseWrites("run.jnl"); // from here on, until it has told it
//     type("SET TWO 2 2");

#pragma once

#include <string_view>

void loseWrites(std::string_view file);
