// banner.h
//
// The page with which a log or listing file begins: the suite's name in large letters, the program in a box of stars,
// versions, date, user and machine.

#pragma once

#include <string_view>

struct VersionRecord; // base/callbyname.h

// Writes the banner to a unit. On the standard output unit it is shown on the screen, and so also reaches the log.
//     "SHORT"            79 columns, no new page
//     "NARROW"           79 columns on a new page
//     "LONG", "WIDE"     131 columns on a new page
//     "SHORT/SMALL", "NARROW/SMALL"  with the suite's name in one line
//     "NONE"             nothing
// Any other option is "LONG" in a batch run, else "SHORT".
void UTBANR(int unit, const VersionRecord& version, std::string_view option);
