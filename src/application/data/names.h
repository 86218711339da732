// names.h
//
// The names that dialogs offer, of any table in the current directory.
//
//     RSLNAM(LTC::NAM, "RESPONSE")     the long term responses of that type
//     RSLNAM(TRC::NAM)                 SURGE SWAY HEAVE ... FORCE1 ... BOWACC SECL1

#pragma once

#include "database/define.h"

#include <string>
#include <string_view>
#include <vector>

// The names in key order; with a type, those of the rows whose type begins with it. Points are in natural order, P2
// before P10. Transfer functions are listed by their type, motions and exciting forces first; "BASIC" are those two
// and the sectional forces.
std::vector<std::string> RSLNAM(const db::Text& key, std::string_view type = {});

// How many rows there are, of all types or of those that begin so.
int RSNTYP(const db::Text& key, std::string_view type = {});
