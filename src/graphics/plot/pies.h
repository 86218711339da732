// pies.h
//
// Pie charts, one segment at a time:
//
//     DEFPIE(0.5f, 0.5f, 0.3f);             // centre and radius in page coordinates
//     PIESET("PERCENT", {1});               // options, see below
//     if (PIEDEF(values))
//       for (int k = 1; k <= count; ++k)
//         HACSEG(k, names[k - 1], 30.0f * k);
//
// Options of PIESET; they hold until "DEFAULT". Lengths are character heights where not said otherwise.
//     "INSIDE" 0-2            label outside; inside if it fits, else outside; inside or none         1
//     "ROTATE" 0-1            labels along the middle of their segment                               0
//     "EXPLODE" 0-1, R        moves the segments that follow out by R (page units)                   0
//     "ANGLE" 0-3, R          segment 1 starts at R degrees (0, 1), is centred there (2), ends (3)   1, 0
//     "DATA" 0-1              shows the value, followed by the text behind the blank: "DATA kN"      0
//     "PERCENT" 0-1           shows the percentage, followed by the text                             1, "%"
//     "PRE text"              text between the segment's own and these
//     "SUM" 0-1               rounds the percentages so that they add up to 100                      0
//     "DFORMAT", "PFORMAT" kind, width, decimals       formats of value and percentage; kind 0: automatic
//     "TEXTJUST" 0-5          lines of a label: left 1, centred 2, right 3; 4, 5 by the half of the pie   2
//     "JUSTIFY" 0-1, R        outside labels in a column at distance R from the centre (page units)  0
//     "ARROW" 0-2             arrows to outside labels: none, with filled, with open head            1
//     "ARRSIZE" R             length of their heads                                                  0.3
//     "ARRLEN" 0-3, R, R      legs to outside labels: radial (0, 1), horizontal (2), both (3) (page units)  0
//     "BOXPOS" 0-2            outside labels beside the pie, above and below it, or as it suits      0
//     "BOXDIST" R             margin around a label's text                                           0.5
//     "BOXWIDTH" 0-2, R       as wide as the text, as the next label, at least R (page units)        0
//     "PIEDIST" 0-2, R        distance of labels from edges: inside (1), outside (2), both           1.0
//     "TEXTBOX", "FRAMEBOX" 0-1       fills and frames a label's box                                 1
//     "TEXTCOL", "FRAMECOL", "OUTLINE", "ARRCOL" colour, -1 automatic                                -1
//     "BOXCOL" colour, -1 as the segment, below -2 a fill pattern                                    0
//     "SEGBLANK" 0-1          without effect

#pragma once

#include <initializer_list>
#include <span>
#include <string_view>

void DEFPIE(float x, float y, float radius);

void PIESET(std::string_view option, std::initializer_list<int> whole = {}, std::initializer_list<float> real = {});

// Takes the values, by magnitude. False, with a warning, when they are all 0: there is nothing to draw then.
// REQUIRES: 1 to 30 values.
bool PIEDEF(std::span<const float> values);

// Draw segment k with its label; -k draws only the label. Hatch angle in degrees; negative: not hatched.
void HACSEG(int segment, std::string_view label, float hatchAngle);
void FILSEG(int segment, std::string_view label, int fillIndex);

// Hatch lines (also those of bars) in groups: lines in a group (1 to 9) and its width as a part of the spacing; the
// same for a second set across the first (0: none).
void HACREP(int lines, float width, int crossLines, float crossWidth);

// An arrow to (x2, y2). The head is headLength character heights long and headWidth times as wide as long.
void PLARRW(float x1, float y1, float x2, float y2, float headLength, float headWidth, bool filled);
