// columns.h
//
// Placing texts in a line whose columns count from 1, and breaking a text into lines.

#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Writes the text over what stands from the column on; the line grows with blanks as needed. What would stand before
// column 1 is left out.
void putText(std::string& line, int column, std::string_view text);

// How much of the text, in bytes, stands on a line of the given room: all of it, or up to and with its last blank or
// hyphen. 0 when its first word is longer than the line.
std::size_t lineBreak(std::string_view text, std::size_t room);
