// draw.h
//
// Drawing: pictures, lines, areas, markers, colours and texts.
//
//     BGNPIC(1);
//     COTIND(2);
//     LINE(0, 0, 0);                  // 0: go there
//     LINE(100, 50, 1);               // 1 to 255: draw, with that kind of line
//     CJUST(0.5f, 0);
//     CHARC("Sea state*NHs = 3 m");
//     ENDPIC();
//
// Everything is drawn from the current point, which is (0, 0, 0) when a picture begins. Outside a picture nothing
// is drawn (warning 8, once). Attributes can be set at any time, colours apart, and stay until they are changed;
// the colour is 1 again in each picture. Angles are in radians, sizes in user coordinates.

#pragma once

#include <span>
#include <string>
#include <string_view>

// ---- Pictures

void BGNPIC(int identifier); // 1 to 268435455; a picture that is still open is ended, with warning 7
void ENDPIC();
bool pictureIsOpen();

void RETAIN(int mode);   // 1 asks that pictures be kept, which no device of ours can: fatal at the next BGNPIC
void RLSBUF(int buffer); // there are no buffers: warning 2

// ---- Lines. Code 0 moves, 1 to 255 draws.

void LINE(float x, float y, int code); // z stays
void LINE3(float x, float y, float z, int code);
void LINER(float dx, float dy, int code); // from the current point on

// ---- Areas: closed polygons of 3 to 10000 points. Afterwards the first point is the current one.
//
//     style 1           filled with the current colour
//           2           the device's own choice; most leave the area as it is
//           3 to 127    hatches or patterns: 3 to 10, then the same again
//           128 to 8191 patterns that only the device knows

void POLY(std::span<const float> x, std::span<const float> y, int style);
void POLY3(std::span<const float> x, std::span<const float> y, std::span<const float> z, int style);

// ---- Markers, at the current point, drawn by the device

void MARKER(int type); // 0 to 255
void MSIZE(float size);
float DATMAR(); // the size; 0 as long as none was set

// ---- Colours

void COTIND(int index); // 0 to 32767; needs an open picture
int colourIndex();      // the current one

// Entries of the colour table from `first` on: red, green, blue from 0 to 1; or hue in degrees (0 red, 120 green,
// 240 blue), lightness and saturation from 0 to 1.
void COTRGB(int first, std::span<const float> red, std::span<const float> green, std::span<const float> blue);
void COTHLS(int first, std::span<const float> hue, std::span<const float> lightness,
            std::span<const float> saturation);

// ---- Texts
//
// A text is UTF-8; letters outside Latin-1 become "?". Escape sequences begin with "*", or the character that
// CESCAP sets: "*N" new line, "*C" back to the start of the line, "*L" and "*U" lower and upper case, "*." end of
// text, "**" the character itself. Whoever passes on what a user typed doubles the escape character in it:
// escaped() does.

void CHARC(std::string_view text);

void CSIZES(float width, float height); // of a character's cell; until then they follow the window
void CROTA(float radians);
void CROTAD(float degrees);

// Horizontal 0: the text begins at the current point, 0.5: centred, 1: ends there. Vertical is a part of the
// character height: 0 base line, glyphHeight / 2 (0.25) centred on the letters, glyphHeight (0.5) top of the
// letters.
void CJUST(float horizontal, float vertical);

void CFONT(int font);  // 0 simple, 1 grotesque, 2 roman, 3 roman italic, 4 roman bold; devices know more, up to 127
void CESCAP(int code); // 32 to 127
void SOFCHA(int strokes); // 1: the kernel draws the characters (the start), 0: the device does

std::string escaped(std::string_view text);

// Width of the longest line and number of lines, with the current attributes.
struct TextExtent {
  float width = 0;
  int lines = 1;
};
TextExtent DATCXC(std::string_view text);

struct CharacterAttributes {
  int strokes = 1;
  char escape = '*';
  int quality = 2;
  int font = 0;
  float width = 0.0125f;
  float height = 0.025f;
  float glyphWidth = 0.7f; // part of the cell that a glyph takes
  float glyphHeight = 0.5f;
  float sine = 0; // of the angle
  float cosine = 1;
  float angle = 0; // radians
  float horizontal = 0;
  float vertical = 0;
};
CharacterAttributes DATCHR();
