// strokes.h
//
// The strokes of font 0, for the driver that draws its own texts. A glyph is a row of codes:
//
//     0-31      end of the glyph, or return from a call
//     32-63     x := low 4 bits, then go to the point
//     64-95     y := low 4 bits, then go to the point
//     96-127    y := low 4 bits, x := low 4 bits of the next code, then go to the point
//     128-255   call: go on at (low 4 bits x 256 + next code), and come back after these two codes
//
// Bit 4 (16) of the first three says draw, without it move. A coordinate of 0 to 10 stands for itself, 11 to 15 for
// -1 to -5. Each glyph begins at (0, 0). A capital letter is 4 units wide and 6 high; the cell of the next one
// begins 1 / 0.175 units further.

#pragma once

// The first code of a character (Latin-1). The variant is a national character set; ours is the same in all of them.
int ZPCHIX(int character, int variant = 2);

int ZPSTRK(int index);
