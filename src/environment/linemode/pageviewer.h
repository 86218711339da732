// pageviewer.h
//
// Paging through printed output at a terminal.
//
//     End of page 2 (3 pages printed). Give print option? /CONTINUE-PRINT/
//
// Printed lines are kept as pages while standard input and output are both a terminal; elsewhere nothing is kept, and
// printing never stops to ask.

#pragma once

#include <string_view>

// Line mode, at start. Pages are kept from now on when a person can answer.
void GlPageViewInit();
// A line as it was printed.
void GlPageViewLine(std::string_view line);
// The page is full. True: go on printing.
bool GlPageViewAsk();
// A new command: its pages begin at 1, and it may ask again.
void GlPageViewNewCommand();
