// pastedrows.h
//
// Tables with empty lines in them, in a script or pasted at a terminal, from a spreadsheet or a text with other line ends:
//
//     Hs (Include)? /)/ 1.5  5  0.3
//                                        this is not Return, which would close the table and lose the rest
//                       2.5  6  0.7
//                       )

#pragma once

#include "environment/items/item.h"
#include "environment/linemode/parentlink.h"

// The line is empty, the item is an open table, and the lines that wait go on with it. Whoever types Return, or a program
// that sends an empty line, waits for the prompt instead.
bool GlTtySeparatesRows(GlItem& item, const PrCommand& line);
